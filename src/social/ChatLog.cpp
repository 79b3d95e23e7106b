/*
 * Shows the latest lines of the chosen channels in a scroll view. Store events fill or trim a
 * queue of pending lines, and OnUpdate turns that queue into cells once per frame, taking them
 * from a pool where it can. Hidden cells go back to the pool. RegistEvent must run for new lines
 * to arrive, and UnregistEvent ends that.
 */
#include "social/ChatLog.h"

#include "app/GameSystem.h"
#include "core/wordings/social.h"
#include "field/PlayerController.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/TranslationButton.h"

std::string ChatLogCell::TextOf(const ChatElement& line, const std::string& message) {
  // Ann's "hi" becomes "Ann: hi"; a system line or one without a name stays "hi".
  bool hasSender = line.chat_type && !line.chat_type->isSystem && !line.name.empty();
  return hasSender ? line.name + ": " + message : message;
}

void ChatLogCell::SetData(const ChatElement& line) {
  data = line;
  messText->text(TextOf(line, line.message));
  bool isOwn = line.character_id == PlayerController::inst->playerNo;
  translationButton->object().active(!isOwn);
  if (isOwn) return;
  // The message goes without the name, which TextOf puts back in front of the translation. The
  // line is captured by value, as the reference may be gone when the answer comes.
  translationButton->Init(line.message,
                          [this, line](const std::string& translated) { messText->text(TextOf(line, translated)); });
}

// --- the log

void ChatLog::Widgets(Template& t) { t(scrollView, "scrollView"), t.optional(emptyText, "emptyText"); }

void ChatLog::Init() {
  if (emptyText) emptyText->text(Say(Text::ChatWindowUI32));
}

void ChatLog::RegistEvent() {
  ChatDatas& chat = *GameSystem::inst->chatDatas;
  // Catches up with what was logged before; the handlers below bring just what follows.
  OnLogChanged();
  chat.onLogAdded.Add(this, &ChatLog::OnAddLog);
  chat.onLogRemoved.Add(this, &ChatLog::OnRemoveLog);
  chat.onDispLogChanged.Add(this, &ChatLog::OnLogChanged);
}

void ChatLog::UnregistEvent() {
  ChatDatas& chat = *GameSystem::inst->chatDatas;
  chat.onLogAdded.Remove(this);
  chat.onLogRemoved.Remove(this);
  chat.onDispLogChanged.Remove(this);
}

void ChatLog::SetCharacterSize(int32_t size) {
  characterSize = size;
  for (auto& cell : cellList) cell->SetSize(size);
}

void ChatLog::OnAddLog(const ChatElement& line) {
  if (!IsShown(line)) return;
  tempAddDatas.push_back(line);
  // More than LogCountMax pending lines could not be shown anyway, so the oldest is dropped before
  // a cell is made for it.
  if (tempAddDatas.size() > LogCountMax) tempAddDatas.pop_front();
}

/// The store keeps more lines than are shown, and lines can be alike: one goes only when more are shown than are kept.
void ChatLog::OnRemoveLog(const ChatElement& line) {
  auto& kept = GameSystem::inst->chatDatas->allLogDatas();
  auto count = std::ranges::count_if(kept, [this](auto& other) { return IsShown(other); });
  // The store has already erased the line, so the count is of what remains. Showing 30 while 49
  // matching lines are kept, nothing is hidden.
  if (cellList.size() + tempAddDatas.size() <= static_cast<size_t>(count)) return;
  auto cell = std::ranges::find_if(cellList, [&](auto& shown) { return shown->Shows(line); });
  if (cell != cellList.end()) Hide(cell);
}

void ChatLog::OnLogChanged() {
  tempAddDatas.clear();
  while (!cellList.empty()) Hide(cellList.begin());
  for (auto& line : GameSystem::inst->chatDatas->allLogDatas()) OnAddLog(line);
}

void ChatLog::Hide(Cells::iterator cell) {
  (*cell)->object().active(false);
  poolList.push_back(*cell);
  cellList.erase(cell);
}

/// Several lines of a frame are laid out once.
void ChatLog::OnUpdate() {
  if (tempAddDatas.empty()) return;
  while (!cellList.empty() && cellList.size() + tempAddDatas.size() > LogCountMax) Hide(cellList.begin());
  // The queue is emptied before the cells are filled, so a line that arrives meanwhile waits for
  // the next frame.
  for (auto& line : std::exchange(tempAddDatas, {})) {
    if (poolList.empty()) {
      poolList.push_back(UIUtil::CreateUI<ChatLogCell>("UGUI/MainUI/ChatLogCell", &scrollView->content->object()));
    }
    Ref<ChatLogCell> cell = poolList.back();
    poolList.pop_back();
    cell->SetData(line);
    cell->SetSize(characterSize);
    cell->object().active(true);
    // A pooled cell still has its old place among its siblings and has to move to keep the order
    // of cellList.
    cell->object().ToFront();
    cellList.push_back(cell);
  }
  if (emptyText) emptyText->object().active(false);
  scrollView->normalizedPosition({});                   // at the newest
  scrollView->Show(*cellList.back()->object().rect());  // from its beginning, however long it is
}
