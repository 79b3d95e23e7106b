#pragma once
#include "social/GuildData.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

/// A window about guilds. There are two: for those who are in one, and for those who look for one.
class GuildWindow : public FrameWindowController {
 public:
  MyGuildDataController dataController;  ///< the pages share it
  /// Opens the one that suits the player now, in place of this window. Every change of the player's guild ends here.
  static void ReOpenGuildWindow(FrameWindowControllerAbstract& window);
  /// What the player's own character shows.
  static void SetOwnGuild(int32_t number, const std::string& name);
  UIManagerKind uiManagerKind() const override;

 protected:
  /// False when nobody knows whether the player has a guild; the window closes then.
  TaskOf<bool> Load();
  /// The player's guild has changed elsewhere.
  void ReOpenForNews();
};

template <class View>
class GuildPage : public FrameContentViewControllerAbstract<View> {
 protected:
  GuildWindow& window() { return static_cast<GuildWindow&>(*this->frameWindowController); }
  MyGuildDataController& guild() { return window().dataController; }
};

/// A page on which the guild's emblem is chosen.
template <class View>
class GuildEmblemPage : public GuildPage<View> {
 protected:
  int32_t emblemNo = 1;
  void ShowEmblem() {
    View& view = *this->contentView();
    GuildUtil::ShowEmblem(view.emblemImage, emblemNo);
    view.emblemSelectButton->clicked.Clear();
    view.emblemSelectButton->clicked.Add(this, [this] {
      if (!this->taskBlockGroup.isBlocking()) this->StartTask(ChooseEmblem());
    });
  }

 private:
  Task ChooseEmblem() {
    auto busy = this->taskBlockGroup.Block("EmblemTask");
    int32_t chosen = co_await GuildUtil::ChooseEmblem(emblemNo);
    if (std::exchange(emblemNo, chosen) != chosen) ShowEmblem();
  }
};

/// The player's guild.
class GuildManagerWindowController : public GuildWindow {
 public:
  enum class Category : int32_t { Info, BulletinBoard, Member, Log, Apply, Function, Appoint, QuitGuild };
  static GuildManagerWindowController* Create() {
    return FrameWindowControllerAbstract::Create<GuildManagerWindowController>("GuildManagerWindowController");
  }
  void OnCreated() override;
  Task OnStarted() override;
  void OnUpdate() override;

 private:
  Task QuitGuildTask();
  bool needUpdateInfo = false;
};

/// For players without a guild: they find one or found one.
class GuildSearchWindowCntroller : public GuildWindow {
 public:
  enum class Category : int32_t { Search, Create };
  static GuildSearchWindowCntroller* Create() {
    return FrameWindowControllerAbstract::Create<GuildSearchWindowCntroller>("GuildSearchWindowCntroller");
  }
  Task OnStarted() override;
  void OnUpdate() override;
  void OnBackController() override;

 private:
  bool isReady = false;
};
