#include "app/UnattendedPlayer.h"

#include "engine/Canvas.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/InputDialogs.h"

namespace {

/// The golden button, or what the panel selects first, or where most room is to tap.
Button* FirstOffer(UIPanel& panel) {
  auto buttons = panel.object().GetAllBelow<Button>();
  std::erase_if(buttons, [](Button* button) { return !button->IsInteractable(); });
  auto golden = std::ranges::find_if(buttons, [](Button* button) { return button->look() == "btn-go"; });
  if (golden != buttons.end()) return *golden;
  panel.SelectFirstObject();
  SceneObject* chosen = EventSystem::current().selected();
  if (chosen && chosen->IsBelow(&panel.object())) return chosen->Get<Button>();
  auto area = [](Button* button) { return button->rect().area().width * button->rect().area().height; };
  return buttons.empty() ? nullptr : *std::ranges::max_element(buttons, {}, area);
}

}  // namespace

void UnattendedPlayer::Play(Hand& hand) {
  constexpr double readingTime = 0.5;
  Ref<UIPanel> panel = CanvasManager::instance().focusedUIPanel();
  hand.Wait(readingTime);
  if (panel && panel == CanvasManager::instance().focusedUIPanel()) Act(hand, *panel);
}

void UnattendedPlayer::Act(Hand& hand, UIPanel& panel) {
  Ref<UIPanel> there = &panel;
  auto* question = dynamic_cast<TextInputDialog*>(&panel);
  if (question && question->inputField()->text().empty()) {
    hand.Type(question->inputField()->object(), "Traveller" + std::to_string(frameClock.frame % 10000));
  }
  if (!there) return;  // something has closed it meanwhile
  Button* offer = FirstOffer(panel);
  if (!offer) return;
  Vector2 middle = Hand::MiddleOf(offer->object());
  if (Hand::Obstacle(offer->object()).empty()) return hand.Tap(middle);  // at once: contents may still come up there
  SceneObject* cover = Canvas::At(middle);
  if (cover && cover->IsBelow(&panel.object())) hand.Strike(Key::Escape);  // the window's own content
}
