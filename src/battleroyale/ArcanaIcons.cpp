#include "battleroyale/ArcanaIcons.h"

#include "app/GameConstants.h"
#include "core/wordings/battleroyale.h"
#include "resources/EffectManager.h"
#include "skills/ControlPadIcon.h"
#include "ui/framework/SpritePackManager.h"

using Arcana = PvPvEBattleRoyalArcanaElement;

namespace {

std::string LevelText(const Arcana* element) {
  return element && element->lv > 0 ? fmt::format("{}{}", GameConstants::arcanaLvPrefix, element->lv) : "";
}

}  // namespace

// --- the picture

void ArcanaIcon::Widgets(Template& t) {
  t(background, "background"), t(iconImage, "iconImage"), t(lvText, "lvText");
  t.value(isCard, "card");
}

void ArcanaIcon::SetElement(const Arcana* element) {
  static const std::map<Arcana::Type, Color> colors{{Arcana::Type::Support, {0.2f, 1, 0.2f, 0.5f}},
                                                    {Arcana::Type::Attack, {1, 0.2f, 0.2f, 0.3f}},
                                                    {Arcana::Type::Extension, {0.2f, 0.2f, 1, 0.5f}},
                                                    {Arcana::Type::Evolve, {1, 0.2f, 0.2f, 0.3f}}};
  HideLevel();
  RemoveCard(0);
  background->enabled(element);
  iconImage->enabled(element);
  if (!element) return;
  lvText->text(LevelText(element));
  OnEnabled();
  if (auto color = colors.find(element->type); color != colors.end()) background->color(color->second);
  SpritePackManager::instance()->GetSprite(iconImage.get(), SpritePackManager::AtlasType::D, element->iconName);
  if (isCard) cardEffect = PlayEffect(element->card_effect, 0);
}

SceneObject* ArcanaIcon::PlayEffect(const std::string& name, float seconds) {
  return EffectManager::StartUIEffect(name, seconds, 0, 1, 0, &object());
}

void ArcanaIcon::HideLevel() {
  if (auto* fade = lvText->object().Get<TweenAlpha>()) fade->enabled(false);
  lvText->text("");
}

void ArcanaIcon::RemoveCard(double seconds) {
  if (cardEffect) DestroyAfter(cardEffect.get(), seconds);
  cardEffect = nullptr;
}

/// The level comes in a little later than the card.
void ArcanaIcon::OnEnabled() {
  if (isCard && !lvText->text().empty()) TweenAlpha::Begin(lvText->object(), 0, 1, 0.2f, 0.4f);
}

void ArcanaIcon::OnSelected() {
  HideLevel();
  RemoveCard(0.3);
  if (isCard) PlayEffect("ARCANA_CARD_TAP", 1);
}

void ArcanaIcon::OnNotSelected() {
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
  t.optional(arcanaDetails, "arcanaDetails"), t.optional(chooseText, "chooseText"), t.optional(padIcon, "padIcon");
}

void ArcanaUnpickIcon::SetElement(const Arcana* element) {
  if (chooseText) chooseText->text(Say(Text::Common_Selection));
  arcanaElement = element;
  arcanaIcon->SetElement(element);
  ShowWords();
  if (!arcanaDetails) return;
  arcanaDetails->SetElement(element);
  if (auto* tween = arcanaDetails->object().Get<Tween>()) tween->Start(tween->duration, tween->delay);
}
/// Only of what can be chosen, which alone looks like a button.
void ArcanaUnpickIcon::ShowWords() {
  button()->enabled(arcanaElement);
  bool shown = arcanaElement && !folded;
  if (arcanaDetails) arcanaDetails->object().active(shown);
  if (chooseText) chooseText->object().active(shown);
}
void ArcanaUnpickIcon::Fold(bool fold) {
  folded = fold;
  ShowWords();
  auto* room = object().Get<LayoutElement>();
  float high = room->wanted().y;
  if (folded) width = room->wanted().x;
  room->wanted({folded ? high : width, high});
  room->least(room->wanted());
}
void ArcanaUnpickIcon::OnSelected() {
  ArcanaPickedIcon::OnSelected();
  ShowWords();
}
void ArcanaUnpickIcon::OnNotSelected() {
  ArcanaPickedIcon::OnNotSelected();
  ShowWords();
}
