#include "app/UnattendedPlayer.h"

#include "engine/Application.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/InputDialogs.h"

namespace {

constexpr double readingTime = 0.5;

/// Where a player taps to go on, when nothing else is offered.
Button* Largest(const UIPanel& panel) {
  auto buttons = panel.object().GetAllBelow<Button>();
  std::erase_if(buttons, [](Button* button) { return !button->IsInteractable(); });
  auto area = [](Button* button) { return button->rect().area().width * button->rect().area().height; };
  return buttons.empty() ? nullptr : *std::ranges::max_element(buttons, {}, area);
}

}  // namespace

void UnattendedPlayer::Create() {
  SceneObject* place = SceneObject::Create("UnattendedPlayer");
  place->SurviveScenes();
  place->Add<UnattendedPlayer>();
}

void UnattendedPlayer::OnUpdate() {
  UIPanel* panel = CanvasManager::instance().focusedUIPanel();
  if (seen.get() != panel) {
    seen = panel;
    since = frameClock.realTime;
  }
  if (!panel || !Application::unattended() || frameClock.realTime < since + readingTime) return;
  since = frameClock.realTime;
  Act(*panel);
}

void UnattendedPlayer::Act(UIPanel& panel) {
  auto* question = dynamic_cast<TextInputDialog*>(&panel);
  if (question && question->inputField()->text().empty()) {
    question->inputField()->text("Traveller" + std::to_string(frameClock.frame % 10000));
  }
  for (Button* button : panel.object().GetAllBelow<Button>()) {
    if (button->look() == "btn-go" && button->IsInteractable()) return button->Click();  // golden: press this next
  }
  panel.SelectFirstObject();
  SceneObject* chosen = EventSystem::current().selected();
  bool isOffered = chosen && chosen->IsBelow(&panel.object());
  if (auto* button = isOffered ? chosen->Get<Button>() : Largest(panel)) button->Click();
}
