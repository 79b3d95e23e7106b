/*
 * Puts two kinds of messages on the screen during a match. For the timed ones, the view sorts a
 * field's rows into groups once, then picks the best active row of each group whenever the count
 * time changes and hands it to a cell. The cell plays its opening in a task, then watches the time
 * itself and switches its object off when the row is over, which frees it for the next message.
 * Banners work apart from this: one row fills the banner, and its fade closes it.
 */
#include "battleroyale/PvPvEBattleRoyalMessages.h"

#include "battleroyale/PvPvEBattleRoyalController.h"
#include "battleroyale/TutorialDungeonGuideManager.h"
#include "core/Format.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalMessageData.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

namespace {

using Parameter = PvPvEBattleRoyalInGameMessageElement::MessageParameter;
// In seconds, for both kinds: how long a cell's effect stays once its text is up, and how long a
// banner waits before it fades.
constexpr float shownFor = 3;

/// The time is what is left of the match, in seconds.
bool IsActive(const PvPvEBattleRoyalInGameMessageElement& element, int32_t time) {
  // Time counts down, so the beginning is the larger number. With 300 and 240 a row is active from
  // 300 to 241 and over at 240, so a row that begins at 240 follows without an overlap.
  return element.endTime < time && time <= element.beginTme;
}

SceneObject* CreateEffect(const char* folder, const std::string& name, SceneObject& parent) {
  // No name gives null, which Replace takes as "leave it empty".
  return name.empty() ? nullptr : engine::CreateUI(fmt::format("effect/{}/{}", folder, name), &parent);
}

// Cells are used again, so the former message's object has to go first or the two would lie on
// each other.
void Replace(Ref<SceneObject>& object, SceneObject* next) {
  if (object) Destroy(object.get());
  object = next;
}

// A missing colour hides the image, so that nothing of the previous row's colour stays visible.
void Tint(const Ref<Image>& image, const std::optional<Color32>& color) {
  image->enabled(color.has_value());
  if (color) image->color(*color);
}

}  // namespace

// --- timed messages

void PvPvEBattleRoyalInGameMessageCell::Widgets(Template& t) {
  t(iconRoot, "iconRoot"), t(effectRoot, "effectRoot");
  t(messageRoot1, "messageRoot1"), t(message1, "message1"), t(messageRoot2, "messageRoot2"), t(message2, "message2");
}

// Serves new and reused cells alike. The element is kept as a pointer, so the row has to outlive
// the display. Switching the object on also marks the cell as taken for the view.
void PvPvEBattleRoyalInGameMessageCell::Initialize(PvPvEBattleRoyalController& match, const Element& element) {
  battleRoyalController = &match;
  messageElement = &element;
  object().active(true);
  effectRoot->active(false);
  display.Stop();  // it would hide the new message's effect
  display = StartTask(Display());
}

// An effect gets a quarter of a second alone before the icon and text appear; without one they
// appear at once.
Task PvPvEBattleRoyalInGameMessageCell::Display() {
  if (!messageElement->effectName.empty()) {
    Replace(effectObject, CreateEffect("UIEffects", messageElement->effectName, *effectRoot));
    effectRoot->active(true);
    co_await GameSeconds(0.25);
  }
  iconRoot->active(!messageElement->icon.empty());
  Replace(iconObject, CreateEffect("IconEffect", messageElement->icon, *iconRoot));
  UpdateMessages();
  // From here on OnUpdate watches the time and may close the cell. Before that it leaves a fresh
  // cell alone, as the texts are not filled in yet.
  isInitalized = true;
  co_await GameSeconds(shownFor);
  effectRoot->active(false);
}

void PvPvEBattleRoyalInGameMessageCell::UpdateMessages() {
  // Counts to the end of the message, not of the match: at 305 with an endTime of 240, 65 seconds
  // are left and the text gets "01:05". The limit of 0 keeps a late call from printing a negative
  // time.
  int32_t left = std::max(0, battleRoyalController->GetCountTime() - messageElement->endTime);
  std::string time = fmt::format("{:02}:{:02}", left / 60, left % 60);
  // A text goes through Format just when its row names a parameter; otherwise it is shown as it
  // is. An empty one hides its whole root.
  auto show = [&](SceneObject& root, Label& label, const std::string& message, Parameter parameter) {
    root.active(!message.empty());
    label.text(parameter == Parameter::None ? message : Format(message, time));
  };
  show(*messageRoot1, *message1, messageElement->message1, messageElement->messageParameter1);
  show(*messageRoot2, *message2, messageElement->message2, messageElement->messageParameter2);
}

void PvPvEBattleRoyalInGameMessageCell::OnUpdate() {
  if (!isInitalized) return;
  // The state is checked as well as the time, so a message also ends when the match stops being
  // played within the message's time.
  bool isOver = !battleRoyalController || battleRoyalController->GetState() != PvController::PvState::Playing ||
                !IsActive(*messageElement, battleRoyalController->GetCountTime());
  if (isOver) {
    isInitalized = false;
    effectRoot->active(false);
    return object().active(false);
  }
  // Texts without a parameter stay as Display set them; the others are written again at every
  // update to keep their time running.
  bool changes =
      messageElement->messageParameter1 != Parameter::None || messageElement->messageParameter2 != Parameter::None;
  if (changes) UpdateMessages();
}

bool PvPvEBattleRoyalInGameMessageView::isAnyShown() const {
  // A cell counts from Initialize on, so also during its opening effect, when it has no text yet.
  return std::ranges::any_of(messageCells, [](auto& cell) { return cell->object().activeSelf(); });
}

Task PvPvEBattleRoyalInGameMessageView::OnStarted() {
  battleRoyalController = GameSystem::battleRoyal();
  if (!battleRoyalController) return {};
  std::vector<int32_t> groups;
  for (auto* row :
       gr().pvPvEBattleRoyalInGameMessageData.Find(battleRoyalController->battleRoyalFieldElement->fieldNo)) {
    auto group = std::ranges::find(groups, row->group_no);
    // Taken before the push_back below, which may invalidate the iterator. For a new group it
    // equals the old size, which is the very slot that emplace_back then makes. Group numbers 7,
    // 3, 7 thus fill slots 0, 1 and 0.
    size_t index = group - groups.begin();
    if (group == groups.end()) groups.push_back(row->group_no), messageGroupData.emplace_back();
    messageGroupData[index].push_back(row);
  }
  return {};
}

void PvPvEBattleRoyalInGameMessageView::OnUpdate() {
  if (!battleRoyalController || battleRoyalController->GetState() != PvController::PvState::Playing) return;
  int32_t time = battleRoyalController->GetCountTime();
  // Stores the new time and compares the old one, so the groups are searched once for each change
  // of the time and not at every frame.
  if (std::exchange(prevUpdateTime, time) == time) return;
  for (auto& group : messageGroupData) {
    const Element* chosen = nullptr;
    for (auto* row : group) {
      // Only a higher priority displaces the row chosen so far, so among equals the earlier one
      // wins: of the active priorities 1, 2, 2 the second row is shown.
      if (IsActive(*row, time) && (!chosen || row->priority > chosen->priority)) chosen = row;
    }
    if (chosen) Show(*chosen);
  }
}

// Looks for a cell in three steps: the one that already shows this group, then a free one, then a
// new one. Taking the group's own cell first is what keeps a group to one message at a time.
void PvPvEBattleRoyalInGameMessageView::Show(const Element& element) {
  auto cell = std::ranges::find_if(messageCells, [&](auto& cell) {
    return cell->object().activeSelf() && cell->messageElement->group_no == element.group_no;
  });
  // The same row is chosen again at each change of the time while it lasts; starting it anew would
  // replay its effect.
  if (cell != messageCells.end() && (*cell)->messageElement->id == element.id) return;
  if (cell == messageCells.end()) {
    cell = std::ranges::find_if(messageCells, [](auto& free) { return !free->object().activeSelf(); });
  }
  if (cell == messageCells.end()) {
    messageCells.push_back(
        UIUtil::CreateUI<PvPvEBattleRoyalInGameMessageCell>("UGUI/MainUI/InGameMessageCell", listView.get()));
    // The push_back may have moved the cells in memory, so the iterator is taken afresh.
    cell = std::prev(messageCells.end());
  }
  (*cell)->Initialize(*battleRoyalController, element);
  bool isTimed = element.messageParameter1 != Parameter::None || element.messageParameter2 != Parameter::None;
  // Reached just when a row is newly shown, because a repeated one has returned above.
  if (element.priority >= 2 && !isTimed) {
    TutorialDungeonGuideManager::AddEvent(TutorialDungeonGuideManager::Type::Wave);
  }
}

// --- events

/// Two run from top to bottom, four from corner to corner.
static Paint PaintOf(const std::vector<Color>& colors) {
  // Further colours are ignored. With three, the first two are used; with one, the index is min(0,
  // 1) = 0, so both ends get the same colour.
  if (colors.size() >= 4) return {colors[0], colors[1], colors[2], colors[3]};
  return colors.empty() ? Paint() : Paint(colors[0], colors[std::min<size_t>(colors.size() - 1, 1)]);
}

void PvPvEBattleRoyalInGameEventMessageView::Widgets(Template& t) {
  t(icon1, "icon1"), t(icon2, "icon2"), t(message, "message");
  t(backgroundImage, "backgroundImage"), t(backgroundImageEffect, "backgroundImageEffect");
  t.list(frameLine, "frameLine", 2), t.list(backgroundLine, "backgroundLine", 2);
}

void PvPvEBattleRoyalInGameEventMessageView::ShowMessage(int32_t messageId) {
  // An unknown id leaves the banner as it is.
  if (auto* element = gr().pvPvEBattleRoyalInGameEventMessageData.Find(messageId)) ShowMessage(*element);
}

void PvPvEBattleRoyalInGameEventMessageView::ShowMessage(const Element& element) {
  message->text(element.message);
  message->color(colors::white);
  message->shade(PaintOf(element.textColor));
  for (auto& icon : {icon1, icon2}) {
    SpritePackManager::instance()->ShowSprite(icon.get(), SpritePackManager::AtlasType::GameEvent, element.icon);
  }
  Tint(backgroundImage, element.textBackgroundColor);
  Tint(backgroundImageEffect, element.textBackgroundEffectColor1);
  for (auto& line : frameLine) {
    Tint(line, element.lineColor);
    // The outline is the Image of the line's parent, so each frame line needs a parent that has
    // one.
    Tint(line->object().parent()->Get<Image>(), element.lineOutlineColor);
  }
  for (auto& line : backgroundLine) Tint(line, element.backgroundLineColor);
  object().active(true);
  // Shared by all banners: isShown asks about the one that was filled last.
  latest = this;
  TweenScale::Begin(object(), {1, 0, 1}, {1, 1, 1}, 0.25f)->ease = Ease::Out;
  // Also the banner's clock: it waits 3 seconds, fades for 0.25 and then switches the object off.
  auto* fade = TweenAlpha::Begin(object(), 1, 0, 0.25f, shownFor);
  // Removing this view's handler first keeps it from piling up if Begin hands back the tween of an
  // earlier message.
  fade->finished.Remove(this);
  fade->finished.Add(this, [this] { object().active(false); });
}
