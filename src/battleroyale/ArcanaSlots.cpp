#include "battleroyale/ArcanaSlots.h"

#include "app/GameSystem.h"
#include "battleroyale/MyArcanaDatas.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "field/TargetCameraWork.h"
#include "resources/UISoundManager.h"
#include "skills/ControlPadIcon.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/PadInput.h"
#include "ui/framework/UIExtension.h"

void ArcanaSlots::Widgets(Template& t) {
  t(pickedRoot, "pickedRoot"), t(offers, "offers");
  t.list(pickedslots, "pickedslots", 5), t.list(unpickedslots, "unpickedslots", 2);
}

void ArcanaSlots::Init() {
  using enum PadInput::ActionType;
  if (auto& icon = unpickedslots[0]->padIcon) icon->actionType(ArcanaLeft);
  if (auto& icon = unpickedslots[1]->padIcon) icon->actionType(ArcanaRight);
  OnUpdatePicked({});
  ShowOffer({});
}

void ArcanaSlots::RegistEvent() {
  MyArcanaDatas& arcana = *GameSystem::inst->arcanaData;
  OnUpdatePicked(arcana.data.my_arcana_array);
  OnUpdateUnpicked(arcana.data.pickable_arcana_array);
  arcana.onUpdatePicked.Add(this, &ArcanaSlots::OnUpdatePicked);
  arcana.onUpdateUnpicked.Add(this, &ArcanaSlots::OnUpdateUnpicked);
  for (size_t i = 0; i < unpickedslots.size(); ++i) {
    unpickedslots[i]->onClick.Add(this, [this, i](ArcanaPickedIcon*) { Pick(i); });
  }
}

void ArcanaSlots::UnregistEvent() {
  GameSystem::inst->arcanaData->onUpdatePicked.Remove(this);
  GameSystem::inst->arcanaData->onUpdateUnpicked.Remove(this);
  for (auto& slot : unpickedslots) slot->onClick.Remove(this);
}

void ArcanaSlots::OnUpdatePicked(const ArcanaDatas::List& arcana) {
  for (size_t i = 0; i < pickedslots.size(); ++i) {
    pickedslots[i]->SetElement(i < arcana.size() ? arcana[i].element() : nullptr);
    pickedslots[i]->object().active(i < arcana.size());  // the others would hide the field
  }
}

/// Towers and score attacks have a dialog for it.
void ArcanaSlots::OnUpdateUnpicked(const ArcanaDatas::List& arcana) {
  auto* match = GameSystem::battleRoyal();
  bool isTower = match && match->battleRoyalElement->type == PvPvEBattleRoyalElement::Type::Solo_Weapon;
  if (!GameSystem::isScoreAttackArena() && !isTower) nextUnpickIds = arcana;
}

void ArcanaSlots::ShowOffer(const ArcanaDatas::List& offer) {
  for (size_t i = 0; i < unpickedslots.size(); ++i) {
    auto* element = i < offer.size() ? offer[i].element() : nullptr;
    unpickedslots[i]->SetElement(element);
    unpickedslots[i]->object().active(element);
  }
}

void ArcanaSlots::OnUpdate() {
  if (nextUnpickIds && nextUnpickDispTime < frameClock.realTime) {
    if (!nextUnpickIds->empty()) UISoundManager::PlaySound(UISoundManager::SoundType::ArcanaPick);
    ShowOffer(*nextUnpickIds);
    nextUnpickIds.reset();
  }
  if (bool fights = TargetCameraWork::isFighting(); fights != folded) {
    folded = fights;
    for (auto& slot : unpickedslots) slot->Fold(folded);
  }
  KeepAboveStick();
  if (PadInput::GetButtonUp(PadInput::ActionType::ArcanaLeft)) Pick(0);
  if (PadInput::GetButtonUp(PadInput::ActionType::ArcanaRight)) Pick(1);
}

/// The party stands there, too: they lie over it until the player fights, and then beside it.
void ArcanaSlots::KeepAboveStick() {
  if (!stick) return;
  constexpr float corner = 24, party = 372;  // nobody touches a round stick at its corners
  const RectTransform& place = *offers->parent();
  float rise = UIExtension::AreaOn(place, *stick).top() - corner - place.area().y;
  offers->anchoredPosition(rise > 0 ? Vector2{folded ? party : 0, rise} : Vector2());
}

void ArcanaSlots::Pick(size_t index) {
  auto* picked = index < unpickedslots.size() ? unpickedslots[index]->arcanaElement : nullptr;
  if (!picked) return;
  int32_t id = picked->id;
  UISoundManager::PlaySound(UISoundManager::SoundType::ArcanaChoice);
  for (auto& slot : unpickedslots) {
    bool isPicked = slot->arcanaElement && slot->arcanaElement->id == id;
    isPicked ? slot->OnSelected() : slot->OnNotSelected();
  }
  MyArcanaDatas::OnPick(id);
  nextUnpickDispTime = frameClock.realTime + 1;  // the card flies off first
}

void ArcanaSlots::CheckMenuButtonEnable() {
  auto* room = GameSystem::dungeonController.get();
  bool shown = TutorialManager::enable() || (room && room->enableArcana());
  object().active(shown);
  pickedRoot->active(shown);
}
