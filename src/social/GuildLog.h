#pragma once
#include "net/messages/GuildBoard.h"
#include "social/GuildWindows.h"
#include "ui/widgets/SmartScrollController.h"

/// A row of the log: a date, what happened, or nothing.
class GuildLogBar : public Component {
 public:
  void Set(const std::string& date, const std::string& event);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<SceneObject> titleRoot, messageRoot;
  Ref<Label> title, message;
};

/// What has happened in the guild.
class GuildLogContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Guild/GuildLogContentView";
  Ref<SmartScrollController> scrollRect;
  void Widgets(Template& t) override { t(scrollRect, "scrollRect"); }
};

class GuildLogContentController : public GuildPage<GuildLogContentView> {
 public:
  struct LogElement {
    std::optional<DateTime> dateTime;
    std::optional<GuildEventLog> log;
  };
  /// The rows for these events, the oldest first: a date stands above its first event.
  static std::vector<LogElement> Rows(const std::vector<GuildEventLog>& logs);
  static std::string GetEventText(const GuildEventLog& log);
  Task OnStarted() override;

 private:
  std::vector<LogElement> messageElements;
};
