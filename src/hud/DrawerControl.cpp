#include "hud/DrawerControl.h"

#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "skills/TouchScreen.h"

void DrawerControl::Widgets(Template& t) {
  t.optional(_contentPanel, "contentPanel");
  t.optional(_button, "button");
  t.value(defaultOpen, "defaultOpen");
  t.value(forceDrawer, "forceDrawer");
}

void DrawerControl::OnCreated() {
  _isOpen = defaultOpen;
  contentPanel(_contentPanel.get());
  if (_button) _button->clicked.Add(this, [this] { OnClickButton(); });
}

void DrawerControl::contentPanel(SceneObject* value) {
  _contentPanel = value;
  drawerTweens.reset();
  if (value) _isOpen ? OpenImmediate() : CloseImmediate();
}

std::vector<Ref<Tween>> DrawerControl::GetDrawerTweens() {
  std::vector<Ref<Tween>> found;
  if (!_contentPanel) return found;
  for (Component* component : _contentPanel->components()) {
    if (auto* tween = dynamic_cast<Tween*>(component)) found.push_back(tween);
  }
  return found;
}

std::vector<Ref<Tween>>& DrawerControl::DrawerTweens() {
  if (!drawerTweens) drawerTweens = GetDrawerTweens();
  return *drawerTweens;
}

bool DrawerControl::animationing() {
  return _contentPanel && _contentPanel->active() &&
         std::ranges::any_of(DrawerTweens(), [](auto& tween) { return tween->enabled(); });
}

void DrawerControl::OnClickButton() {
  if (!forceDrawer && animationing()) return;
  _isOpen ? OnCloseStart() : OnOpenStart();
}

bool DrawerControl::OnBackKey() {
  if (!_isOpen) return false;
  OnCloseStart();
  return true;
}

void DrawerControl::RegistEvent() {
  if (!cancelPanel) return;
  cancelPanel->onTap.Add(this, [this](Vector2) {
    if (_isOpen && !animationing()) CloseStart();
  });
}
void DrawerControl::UnregistEvent() {
  if (cancelPanel) cancelPanel->onTap.Remove(this);
}

void DrawerControl::TakesInput(bool on) {
  if (!_contentPanel) return;
  if (auto* group = _contentPanel->Get<CanvasGroup>()) group->interactable(on);
}

/// The longest movement ends it.
void DrawerControl::Play(bool open) {
  auto& tweens = DrawerTweens();
  if (tweens.empty()) return open ? OnOpenFinish() : OnCloseFinish();
  Tween* longest = tweens.front().get();
  for (auto& tween : tweens) {
    tween->Play(open);
    if (tween->duration >= longest->duration) longest = tween.get();
  }
  longest->finished.Clear();
  longest->finished.Add(this, [this, open] { open ? OnOpenFinish() : OnCloseFinish(); });
}

void DrawerControl::Jump(bool open) {
  for (auto& tween : DrawerTweens()) {
    tween->finished.Clear();
    tween->Sample(open ? 1 : 0, true);
    tween->enabled(false);
  }
}

void DrawerControl::OnOpenStart() {
  if (cancelPanel) cancelPanel->onTap({});  // closes the other drawers
  chosenBefore = EventSystem::current().selected();
  _isOpen = true;
  TakesInput(false);
  if (_contentPanel) _contentPanel->active(true);
  onOpenStarted();
  Play(true);
}

void DrawerControl::OnOpenFinish() {
  TakesInput(true);
  _isOpen = true;
  if (_contentPanel && chosenBefore && chosenBefore == EventSystem::current().selected()) {
    if (auto* first = _contentPanel->GetBelow<Selectable>()) first->Select();
  }
  onOpenFinished();
}

void DrawerControl::OnCloseStart() {
  _isOpen = false;
  TakesInput(true);
  EventSystem& events = EventSystem::current();
  bool isInside = events.selected() && _contentPanel && events.selected()->IsBelow(_contentPanel.get());
  if (isInside && chosenBefore) events.Select(chosenBefore.get());
  onCloseStarted();
  Play(false);
}

void DrawerControl::OnCloseFinish() {
  TakesInput(true);
  if (_contentPanel) _contentPanel->active(false);
  _isOpen = false;
  onCloseFinished();
}

void DrawerControl::OpenImmediate() {
  if (_contentPanel) _contentPanel->active(true);
  onOpenStarted();
  Jump(true);
  OnOpenFinish();
}

void DrawerControl::CloseImmediate() {
  onCloseStarted();
  Jump(false);
  OnCloseFinish();
}
