#include "battleroyale/ArcanaIcons.h"

#include "app/GameConstants.h"
#include "resources/EffectManager.h"
#include "ui/framework/SpritePackManager.h"

using Arcana = PvPvEBattleRoyalArcanaElement;

namespace {

std::string LevelText(const Arcana* element) {
  return element && element->lv > 0 ? fmt::format("{}{}", GameConstants::arcanaLvPrefix, element->lv) : "";
}

}  // namespace

// --- flat

void ArcanaIcon::Widgets(Template& t) { t(background, "background"), t(iconImage, "iconImage"), t(lvText, "lvText"); }

void ArcanaIcon::SetElement(const Arcana* element) {
  static const std::map<Arcana::Type, Color> colors{{Arcana::Type::Support, {0.2f, 1, 0.2f, 0.5f}},
                                                    {Arcana::Type::Attack, {1, 0.2f, 0.2f, 0.3f}},
                                                    {Arcana::Type::Extension, {0.2f, 0.2f, 1, 0.5f}},
                                                    {Arcana::Type::Evolve, {1, 0.2f, 0.2f, 0.3f}}};
  background->enabled(element);
  iconImage->enabled(element);
  std::string level = LevelText(element);
  lvText->enabled(!level.empty());
  lvText->text(level);
  if (!element) return;
  if (auto color = colors.find(element->type); color != colors.end()) background->color(color->second);
  SpritePackManager::instance()->GetSprite(iconImage.get(), SpritePackManager::AtlasType::D, element->iconName);
}

// --- a card

void Arcana3DIcon::Widgets(Template& t) { t(cardRoot, "cardRoot"), t(tapRoot, "tapRoot"), t(lvText, "lvText"); }

SceneObject* Arcana3DIcon::PlayEffect(const std::string& name, float seconds, SceneObject* parent) {
  return EffectManager::StartUIEffect(name, seconds, 0, 1, 0, parent);
}

void Arcana3DIcon::HideLevel() {
  if (auto* fade = lvText->object().Get<TweenAlpha>()) fade->enabled(false);
  lvText->text("");
}

void Arcana3DIcon::RemoveCard(double seconds) {
  if (cardEffect) DestroyAfter(cardEffect.get(), seconds);
  cardEffect = nullptr;
}

void Arcana3DIcon::SetElement(const Arcana* element) {
  HideLevel();
  RemoveCard(0);
  if (!element) return;
  lvText->text(LevelText(element));
  OnEnabled();
  cardEffect = PlayEffect(element->card_effect, 0, cardRoot.get());
}

/// The level comes in a little later than the card.
void Arcana3DIcon::OnEnabled() {
  if (!lvText->text().empty()) TweenAlpha::Begin(lvText->object(), 0, 1, 0.2f, 0.4f);
}

void Arcana3DIcon::OnSelected() {
  HideLevel();
  RemoveCard(0.3);
  PlayEffect("ARCANA_CARD_TAP", 1, tapRoot.get());
}

void Arcana3DIcon::OnNotSelected() {
  HideLevel();
  RemoveCard(0);
}

// --- with words

void ArcanaDescription::Widgets(Template& t) {
  t.optional(arcanaIcon, "arcanaIcon");
  t(nameText, "nameText"), t(descriptionText, "descriptionText");
}

void ArcanaDescription::SetElement(const Arcana* element) {
  if (arcanaIcon) arcanaIcon->SetElement(element);
  bool hasLevel = element && element->lv >= 2;
  nameText->text(!element ? "" : hasLevel ? element->name + " " + LevelText(element) : element->name);
  descriptionText->text(element ? element->description : "");
}
void ArcanaDescription::OnSelected() {
  if (arcanaIcon) arcanaIcon->OnSelected();
}
void ArcanaDescription::OnNotSelected() {
  if (arcanaIcon) arcanaIcon->OnNotSelected();
}

// --- slots

void ArcanaPickedIcon::Widgets(Template& t) { t(arcanaIcon, "arcanaIcon"); }

void ArcanaPickedIcon::SetElement(const Arcana* element) {
  if (element && element == arcanaElement) return;  // the card goes on as it is
  arcanaElement = element;
  arcanaIcon->SetElement(element);
}
void ArcanaPickedIcon::OnSelected() {
  arcanaElement = nullptr;
  arcanaIcon->OnSelected();
}
void ArcanaPickedIcon::OnNotSelected() {
  arcanaElement = nullptr;
  arcanaIcon->OnNotSelected();
}

void ArcanaUnpickIcon::Widgets(Template& t) {
  ArcanaPickedIcon::Widgets(t);
  t.optional(arcanaDetails, "arcanaDetails");
}

void ArcanaUnpickIcon::SetElement(const Arcana* element) {
  arcanaElement = element;
  arcanaIcon->SetElement(element);
  if (!arcanaDetails) return;
  arcanaDetails->object().active(element);
  arcanaDetails->SetElement(element);
  if (auto* tween = arcanaDetails->object().Get<Tween>()) tween->Start(tween->duration, tween->delay);
}
void ArcanaUnpickIcon::HideDetails() {
  if (arcanaDetails) arcanaDetails->object().active(false);
}
void ArcanaUnpickIcon::OnSelected() {
  ArcanaPickedIcon::OnSelected();
  HideDetails();
}
void ArcanaUnpickIcon::OnNotSelected() {
  ArcanaPickedIcon::OnNotSelected();
  HideDetails();
}
