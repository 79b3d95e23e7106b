#include "app/UnattendedPlayer.h"

#include "engine/Application.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/InputDialogs.h"

namespace {

constexpr double readingTime = 0.5;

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
  auto buttons = panel.object().GetAllBelow<Button>();
  std::erase_if(buttons, [](Button* button) { return !button->IsInteractable(); });
  for (Button* button : buttons) {
    if (button->look() == "btn-go") return button->Click();  // golden: press this next
  }
  panel.SelectFirstObject();
  SceneObject* chosen = EventSystem::current().selected();
  auto* button = chosen ? chosen->Get<Button>() : nullptr;
  if (!std::ranges::count(buttons, button)) button = buttons.empty() ? nullptr : buttons.front();
  if (button) button->Click();
}
