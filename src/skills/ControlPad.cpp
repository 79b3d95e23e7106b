#include "skills/ControlPad.h"

#include "app/GameSystem.h"
#include "battleroyale/SelectableObjectManager.h"
#include "engine/Canvas.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/ObjectTapManager.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIExtension.h"

using ButtonType = TouchButtonManager::ButtonType;

std::string ControlPad::resourcePath() { return "UGUI/MainUI/ControlPad"; }
std::string ShortcutButtons::resourcePath() { return "UGUI/MainUI/ShortcutButtons"; }

// --- the whole pad

void ControlPad::Widgets(Template& t) { t(_touchStick, "_touchStick"); }

void ControlPad::OnCreated() {
  _shortcutButtons = CreateUI<ShortcutButtons>(ShortcutButtons::resourcePath(), &object());
}

void ControlPad::Init() {
  screen = TouchScreen::Create();
  _touchStick->Init();
  _shortcutButtons->Init();
  screen->stickInputEvent = [] {
    Vector2 value = PadInput::GetValue(PadInput::ActionStickType::PinPointer);
    return Vector2{value.x, -value.y};
  };
  screen->zoomInputEvent = [] { return -PadInput::GetValue(PadInput::ActionAxisType::CameraZoom); };
  screen->resetInputEvent = [] { return PadInput::GetButtonDown(PadInput::ActionType::PinSelect); };
}

void ControlPad::RegistEvent() {
  _touchStick->RegistEvent();
  _shortcutButtons->RegistEvent();
  screen->onTap.Add(this, [](Vector2 place) {
    if (!PlayerController::inst) return;
    PlayerController::inst->TapPanel(place);
    GameSystem::inst->objectTapManager->TapPanel(place);
  });
}

void ControlPad::UnregistEvent() {
  _touchStick->UnregistEvent();
  _shortcutButtons->UnregistEvent();
  if (screen) screen->onTap.Remove(this);
}

void ControlPad::UpdateSetting(const MainUIConfig& config) {
  _touchStick->UpdateSetting(config);
  _shortcutButtons->UpdateSetting(config);
}

void ControlPad::OnDestroyed() {
  if (screen) Destroy(&screen->object());
}

void ControlPad::active(bool value) {
  MainUIPart::active(value);
  if (screen) screen->object().active(value);
  _shortcutButtons->active(value);
  _touchStick->object().active(value);
}

bool ControlPad::inputEnable() const {
  return enabled() || (screen && screen->enabled()) || _touchStick->inputEnable() || _shortcutButtons->inputEnable();
}
void ControlPad::inputEnable(bool value) {
  enabled(value);
  if (screen) screen->enabled(value);
  _touchStick->inputEnable(value);
  _shortcutButtons->inputEnable(value);
}

// --- the buttons at the right

void ShortcutButtons::Widgets(Template& t) {
  t.list(places, "_skillButtons", 7);
  t(_actionButton, "_actionButton"), t(_cancelButton, "_cancelButton"), t(_inEditObject, "_inEditObject");
  t.list(handles, "handle", 0);
  t.list(padIcons, "padIcon", 0), t.optional(actionPadIcon, "actionPadIcon");
}

void ShortcutButtons::OnCreated() {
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
  for (size_t i = 0; i < std::min(controllers.size(), _skillButtons.size()); ++i) {
    controllers[i]->RegistEvent(_skillButtons[i].get());
  }
  shortcuts->actionButtonController.RegistEvent(_actionButton.get());
  _cancelButton->RegistEvent();
}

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
  rectTra().anchoredPosition(
      {std::clamp(offset.x, -OffsetMax, -OffsetMin), std::clamp(offset.y, OffsetMin, OffsetMax)});
}

void ShortcutButtons::inputEnable(bool value) {
  if (!value) TouchButtonManager::Reset();
  enabled(value);
  for (auto& button : _skillButtons) button->enabled(value);
}

bool ShortcutButtons::skillActive() const { return !_skillButtons.empty() && _skillButtons[0]->object().activeSelf(); }
void ShortcutButtons::skillActive(bool value) {
  for (size_t i = 0; i < std::min<size_t>(ShortCutManager::EditableSkillSlotNum, _skillButtons.size()); ++i) {
    _skillButtons[i]->object().active(value);
  }
}

bool ShortcutButtons::editMode() const { return _inEditObject->activeSelf(); }
void ShortcutButtons::editMode(bool value) {
  _inEditObject->active(value);
  _cancelButton->editMode(value);
}

void ShortcutButtons::active(bool value) {
  MainUIPart::active(value);
  object().active(value);
}

// --- the action button

void ActionTouchButton::Widgets(Template& t) {
  TouchButton::Widgets(t);
  t(image, "image"), t(coolImage, "coolImage");
}

void ActionTouchButton::mode(Mode value) {
  using Atlas = SpritePackManager::AtlasType;
  static constexpr std::pair<Atlas, const char*> looks[] = {{Atlas::MenuIcon, "clear"},
                                                            {Atlas::D, "Window_Close"},
                                                            {Atlas::MainUI, "Menu_Interact"},
                                                            {Atlas::MainUI, "Menu_DropPick"}};
  _mode = value;
  auto [atlas, name] = looks[static_cast<size_t>(value)];
  for (auto& picture : {image, coolImage}) SpritePackManager::instance()->GetSprite(picture.get(), atlas, name);
  object().active(value != Mode::None);
}

void ActionTouchButton::interactable(bool value) {
  _interactable = value;
  UIExtension::CanvasGroup(object()).alpha(value ? 1 : 0.5f);
}

void ActionTouchButton::SetProgress(float progress) {
  image->fillAmount(progress);
  image->color(progress < 1 ? Color(0, 1, 0) : colors::white);
}

bool ActionTouchButtonController::autoInteractConfig() { return SceneManager::inst->controlConfig.autoInteract; }

void ActionTouchButtonController::RegistEvent(ActionTouchButton* newButton) {
  button = newButton;
  if (!button) return;
  SelectableObjectManager* objects = SceneManager::selectableObjectManager;
  button->mode(ActionTouchButton::Mode::None);
  button->onButtonUp.Add(this, [] { SceneManager::selectableObjectManager->Action(); });
  OnSelectObject(objects->selectObject());
  objects->onSelect.Add(this, [this](ISelectableObject* selected) { OnSelectObject(selected); });
}

void ActionTouchButtonController::UnRegistEvent(ActionTouchButton* oldButton) {
  if (oldButton) oldButton->onButtonUp.Remove(this);
  if (SceneManager::selectableObjectManager) SceneManager::selectableObjectManager->onSelect.Remove(this);
}

void ActionTouchButtonController::OnSelectObject(ISelectableObject* selected) {
  using Mode = ActionTouchButton::Mode;
  autoInteractObject = false;
  autoInteractTime = 0;
  if (!button) return;
  button->SetProgress(1);
  if (!selected) return button->mode(Mode::None);
  button->interactable(selected->hasInteractCondition());
  if (selected->forceSelect()) return button->mode(Mode::Cancel);
  bool isDrop = selected->selectableType() == ISelectableObject::Type::Drop;
  button->mode(isDrop ? Mode::DropPick : Mode::Interact);
  autoInteractObject = selected->hasInteractCondition() && selected->enableAutoInteract();
  if (enableAutoInteract()) button->SetProgress(0);
}

void ActionTouchButtonController::Update() {
  PlayerController* player = PlayerController::inst;
  if (!button || !player || !enableAutoInteract()) return;
  Vector3 way = player->moveDirection + player->forceVelocity;
  bool stands = way.x * way.x + way.z * way.z < 0.1f;
  bool isIdle = stands && !player->isAnyAction() && !player->knockbackEnable() && !player->blowedEnable();
  autoInteractTime = isIdle ? autoInteractTime + frameClock.realDelta : 0;
  button->SetProgress(Clamp01(autoInteractTime / ControlConfig::AutoInteractTime));
  if (autoInteractTime < ControlConfig::AutoInteractTime) return;
  autoInteractTime = 0;
  button->PressExec(true);
  button->PressExec(false);
}
