#include "social/GuildLog.h"

#include "api/Guilds.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/wordings/social.h"
#include "engine/Parts.h"

using Page = GuildLogContentController;

void GuildLogBar::Widgets(Template& t) {
  t(titleRoot, "titleRoot"), t(title, "title"), t(messageRoot, "messageRoot"), t(message, "message");
}
void GuildLogBar::OnCreated() { BuildParts("UGUI/Guild/GuildLogBar", *this); }
void GuildLogBar::Set(const std::string& date, const std::string& event) {
  titleRoot->active(!date.empty());
  messageRoot->active(!event.empty());
  title->text(date), message->text(event);
}

std::vector<Page::LogElement> Page::Rows(const std::vector<GuildEventLog>& logs) {
  std::vector<LogElement> rows;
  std::optional<std::chrono::local_days> current;
  for (const GuildEventLog& log : logs) {
    auto day = std::chrono::floor<std::chrono::days>(log.create_date);
    if (current != day) {
      if (!rows.empty()) rows.push_back({});
      rows.push_back({day, {}});
      current = day;
    }
    rows.push_back({{}, log});
  }
  return rows;
}

std::string Page::GetEventText(const GuildEventLog& log) {
  static constexpr TextKey texts[] = {Text::DGuildUI37, Text::DGuildUI38, Text::DGuildUI39,
                                      Text::DGuildUI40, Text::DGuildUI41, Text::DGuildUI42};
  auto index = static_cast<size_t>(log.event_log_type) - 1;
  return index < std::size(texts) ? Say(texts[index], log.option1, log.option2) : "";
}

Task Page::OnStarted() {
  auto busy = taskBlockGroup.Block("StartContent");
  Connecting overlay;
  constexpr int32_t mostPages = 100;
  std::vector<GuildEventLog> logs;
  for (int32_t page = 0; page < mostPages; ++page) {
    auto answer = co_await CommonApi::GuildLogListStart(guild().guildNo, page);
    if (!answer || answer->result != GAMEAPIRESULT_OK || answer->event_log_list.empty()) break;
    logs.insert(logs.end(), answer->event_log_list.begin(), answer->event_log_list.end());
  }
  std::ranges::reverse(logs);
  messageElements = Rows(logs);
  auto& list = *contentView()->scrollRect;
  list.onLoadCellEvent.Add(this, [this](SceneObject* cell, int32_t index, bool) {
    bool exists = index >= 0 && static_cast<size_t>(index) < messageElements.size();
    cell->active(exists);
    if (!exists) return;
    auto& [date, log] = messageElements[index];
    cell->GetOrAdd<GuildLogBar>()->Set(date ? FormatDate(*date, Say(Text::Common_TimeFormat3)) : "",
                                       log ? GetEventText(*log) : "");
  });
  auto count = static_cast<int32_t>(messageElements.size());
  list.Show(count);
  if (count) list.SetPosition(count - 1);
}
