/*
 * Puts the skill, action and cancel buttons on the screen and ties them to the controllers that
 * ShortCutManager owns. Widgets binds the template's objects, OnCreated makes a button for each
 * bound place, and Init gives the buttons their touch and pad identities. RegistEvent and
 * UnregistEvent then pair button and controller by index, so the order of _skillButtons carries
 * meaning. The remaining methods adjust size, position, input and visibility.
 */
#include "skills/ShortcutButtons.h"

#include "settings/UIConfig.h"
#include "skills/ShortCutManager.h"

using ButtonType = TouchButtonManager::ButtonType;

std::string ShortcutButtons::resourcePath() { return "UGUI/MainUI/ShortcutButtons"; }

void ShortcutButtons::Widgets(Template& t) {
  t.list(places, "_skillButtons", 7);
  t(_actionButton, "_actionButton"), t(_cancelButton, "_cancelButton"), t(_inEditObject, "_inEditObject");
  t.list(handles, "handle", 0);
  t.list(padIcons, "padIcon", 0), t.optional(actionPadIcon, "actionPadIcon");
}

void ShortcutButtons::OnCreated() {
  // Needs the places already bound by Widgets; a place's index becomes its button's index.
  for (auto& place : places) {
    _skillButtons.push_back(CreateUI<SkillTouchButton>("UGUI/MainUI/SkillTouchButton", place.get()));
  }
  editMode(false);
  for (auto& button : _skillButtons) button->Initialized(ShortcutKind::Non);
}

void ShortcutButtons::Init() {
  editMode(false);
  SetScale({ScaleDefault, ScaleDefault});
  SetOffset(OffsetDefault);
  // Identities count on from ShortCut1 and Fire1, so the button at index 2 gets ShortCut1 + 2 and
  // Fire1 + 2. Both enums must keep these values consecutive.
  for (size_t i = 0; i < _skillButtons.size(); ++i) {
    auto number = static_cast<int>(i);
    _skillButtons[i]->buttonType = static_cast<ButtonType>(static_cast<int>(ButtonType::ShortCut1) + number);
    _skillButtons[i]->actionType =
        static_cast<PadInput::ActionType>(static_cast<int>(PadInput::ActionType::Fire1) + number);
  }
  _actionButton->buttonType = ButtonType::DungeonAction;
  _actionButton->actionType = PadInput::ActionType::DungeonAction;
  _cancelButton->Init();
}

void ShortcutButtons::RegistEvent() {
  ShortCutManager* shortcuts = ShortCutManager::m_inst;
  if (!shortcuts) return;
  auto& controllers = shortcuts->shortcutControllers();
  // The shorter list sets the limit; a button or controller beyond it stays unpaired.
  for (size_t i = 0; i < std::min(controllers.size(), _skillButtons.size()); ++i) {
    controllers[i]->RegistEvent(_skillButtons[i].get());
  }
  shortcuts->actionButtonController.RegistEvent(_actionButton.get());
  _cancelButton->RegistEvent();
}

// Walks the same index pairs as RegistEvent, so neither list may be reordered between the two
// calls.
void ShortcutButtons::UnregistEvent() {
  ShortCutManager* shortcuts = ShortCutManager::m_inst;
  if (!shortcuts) return;
  auto& controllers = shortcuts->shortcutControllers();
  for (size_t i = 0; i < std::min(controllers.size(), _skillButtons.size()); ++i) {
    controllers[i]->UnRegistEvent(_skillButtons[i].get());
  }
  shortcuts->actionButtonController.UnRegistEvent(_actionButton.get());
  _cancelButton->UnregistEvent();
}

void ShortcutButtons::UpdateSetting(const MainUIConfig& config) {
  SetScale(config.padRightScale);
  SetOffset(config.padRightOffset);
}

void ShortcutButtons::SetScale(Vector2 scale) {
  object().localScale({std::clamp(scale.x, ScaleMin, ScaleMax), std::clamp(scale.y, ScaleMin, ScaleMax), 1});
  for (auto& button : _skillButtons) button->SetScale(scale);
}
void ShortcutButtons::SetOffset(Vector2 offset) {
  // The bounds of x are negated and swapped because clamp needs the lower one first: x runs from
  // -200 to 0 and y from 0 to 200, so {-250, 30} becomes {-200, 30}.
  rectTra().anchoredPosition(
      {std::clamp(offset.x, -OffsetMax, -OffsetMin), std::clamp(offset.y, OffsetMin, OffsetMax)});
}

void ShortcutButtons::inputEnable(bool value) {
  if (!value) TouchButtonManager::Reset();
  enabled(value);
  for (auto& button : _skillButtons) button->enabled(value);
}

// The first button answers for the first three, since the setter switches them together. Without
// buttons the answer is false.
bool ShortcutButtons::skillActive() const { return !_skillButtons.empty() && _skillButtons[0]->object().activeSelf(); }
void ShortcutButtons::skillActive(bool value) {
  for (size_t i = 0; i < std::min<size_t>(ShortCutManager::EditableSkillSlotNum, _skillButtons.size()); ++i) {
    _skillButtons[i]->object().active(value);
  }
}

// No separate flag is kept; the active state of _inEditObject is the edit mode.
bool ShortcutButtons::editMode() const { return _inEditObject->activeSelf(); }
void ShortcutButtons::editMode(bool value) {
  _inEditObject->active(value);
  _cancelButton->editMode(value);
}

void ShortcutButtons::active(bool value) {
  MainUIPart::active(value);
  object().active(value);
}
