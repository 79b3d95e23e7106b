#include "ui/widgets/dialogs/ItemGainView.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "engine/Window.h"
#include "field/PlayerController.h"
#include "items/ItemUtil.h"
#include "resources/UISoundManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/UiParticles.h"

using Atlas = SpritePackManager::AtlasType;

// --- ItemGainView

ItemGainView* ItemGainView::Instance() {
  if (!instance) {
    instance = UIUtil::CreateUI<ItemGainView>("UGUI/InformTextWindow/ItemGainView", CanvasManager::Layer::LifeBar);
  }
  return instance;
}
void ItemGainView::Widgets(Template& t) {
  t(rootRecttra, "rootRecttra");
  t(labelTemplate, "labelTemplate");
}
void ItemGainView::OnCreated() {
  rootRecttra->object().active(false);
  labelTemplate->active(false);
}

void ItemGainView::AddGetDisp(const ItemElement& item, int32_t relicItemValue, int32_t itemCnt) {
  dispLabelList.push_back({.text = ItemUtil::GetDropItemName(&item, itemCnt, relicItemValue),
                           .iconName = item.iconPath,
                           .color = gr().itemRarityData.GetEffectColor(item.rarity)});
}
void ItemGainView::DestroyAll() {
  for (auto& label : std::exchange(dispLabelList, {})) {
    if (label.objTrans) Destroy(label.objTrans);
  }
}

void ItemGainView::OnUpdate() {
  SceneObject& root = rootRecttra->object();
  if (dispLabelList.empty() || !Camera::main()) return root.active(false);
  Follow();
  auto sinceLast = static_cast<float>(frameClock.realTime - lastCreateTime);
  createdThisFrame = sinceLast < createInterval;
  bool waits = std::ranges::any_of(dispLabelList, [](auto& label) { return !label.objTrans; });
  if (createdThisFrame && waits && dispLabelList.size() > 4) {
    // Many wait: those that are shown make room sooner.
    for (auto& label : dispLabelList) {
      if (label.objTrans) label.lifeTime += createInterval - sinceLast;
    }
    createdThisFrame = false;
  }
  std::erase_if(dispLabelList, [this](DispLabel& label) { return RemoveCheckOrUpdate(label); });
}

/// Above the player's head; hidden while that is out of sight.
void ItemGainView::Follow() {
  SceneObject& root = rootRecttra->object();
  PlayerController* player = PlayerController::inst;
  if (!player) return root.active(false);
  Vector3 head = player->object().position() + Vector3{0, player->tall * player->avatarScale() * 0.75f, 0};
  Vector3 seen = Camera::main()->WorldToScreen(head);
  Rect screen{0, 0, static_cast<float>(Window::width()), static_cast<float>(Window::height())};
  if (seen.z <= 0 || !screen.Contains({seen.x, seen.y})) return root.active(false);
  Vector2 place = object().rect()->FromScreen({seen.x, seen.y});
  float way = root.activeSelf() ? Clamp01(frameClock.realDelta * 10) : 1;
  rootRecttra->anchoredPosition(Lerp(rootRecttra->anchoredPosition(), place, way));
  root.active(true);
}

bool ItemGainView::RemoveCheckOrUpdate(DispLabel& label) {
  if (!label.objTrans) {
    if (!createdThisFrame) Show(label);
    return false;
  }
  if (label.lifeTime >= viewTime) return Destroy(label.objTrans), true;
  label.objTrans->rect()->anchoredPosition({0, label.lifeTime * 135});
  label.label->SetAlpha(Clamp01((viewTime - label.lifeTime) * 4.5f + 0.1f));
  label.lifeTime += frameClock.realDelta;
  return false;
}

void ItemGainView::Show(DispLabel& label) {
  label.objTrans = labelTemplate->Copy(&rootRecttra->object());
  label.objTrans->active(true);
  constexpr auto also = Inactive::Include;  // nothing is active while the player is out of sight
  label.label = label.objTrans->GetBelow<Label>(also);
  label.label->text(label.text);
  label.label->color(label.color);
  SpritePackManager::instance()->GetSprite(label.objTrans->GetBelow<Image>(also), Atlas::ItemIcon, label.iconName);
  lastCreateTime = frameClock.realTime;
  createdThisFrame = true;
}

// --- DungeonItemGainView

void DungeonItemGainView::Widgets(Template& t) {
  t.list(rootRecttra, "rootRecttra");
  t(labelTemplate, "labelTemplate");
}
void DungeonItemGainView::OnCreated() {
  Instance = this;
  labelTemplate->object().active(false);
  dispLabelList.resize(rootRecttra.size());
  relicValueClasses = gr().constData.GetValue("RelicItemValueClasses", relicValueClasses);
}

void DungeonItemGainView::AddGetDisp(const ItemElement& item, int32_t relicItemValue, int32_t itemCnt) {
  reserveLabels.push_back({.itemElement = &item, .relicItemValue = relicItemValue, .itemnCount = itemCnt});
}
void DungeonItemGainView::DestroyAll() {
  reserveLabels.clear();
  for (auto& label : dispLabelList) {
    if (label && label->objTrans) Destroy(&label->objTrans->object());
    label.reset();
  }
}

void DungeonItemGainView::OnUpdate() {
  if (!Camera::main()) return;
  for (size_t slot = 0; slot < dispLabelList.size(); ++slot) {
    auto& label = dispLabelList[slot];
    if (!label && !reserveLabels.empty()) {
      label = reserveLabels.front();
      reserveLabels.pop_front();
    }
    if (!label) continue;
    if (!label->objTrans) {
      Show(*label, rootRecttra[slot]);
    } else if (label->lifeTime < viewTime) {
      label->lifeTime += frameClock.realDelta;
    } else {
      Destroy(&label->objTrans->object());
      label.reset();
    }
  }
}

void DungeonItemGainView::Show(DispLabel& label, SceneObject* slot) {
  const ItemElement& item = *label.itemElement;
  label.objTrans = labelTemplate->object().Copy(slot)->Get<LabelView>();
  LabelView& view = *label.objTrans;
  view.object().active(true);
  view.Name->text(ItemUtil::GetDropItemName(&item, label.itemnCount, label.relicItemValue));
  view.Name->color(gr().itemRarityData.GetEffectColor(item.rarity));
  bool valuable = !GetRelicValueClassIcon(label.relicItemValue).empty();
  view.Flash->object().active(valuable);
  view.Highlight->object().active(valuable);
  view.icon->SetItemInfo(&item);
  PlaySe(item.tier);
  if (item.tier < 1) return;
  auto path = fmt::format("UGUI/InformTextWindow/RarityEffect/Kirakira{}", item.tier);
  auto* stars = UIUtil::CreateUI<UiParticles>(path, &view.icon->object());
  stars->Emit(stars->most);
}

std::string DungeonItemGainView::GetRelicValueClassIcon(int32_t val) const {
  if (val < 1) return "";
  constexpr const char* icons[] = {"normal", "bronze", "silver", "gold"};
  auto above = std::ranges::find_if(relicValueClasses, [=](int32_t bound) { return bound > val; });
  size_t index = std::min<size_t>(above - relicValueClasses.begin(), std::size(icons) - 1);
  return std::string("expected_value_") + icons[index];
}

void DungeonItemGainView::PlaySe(int32_t rare, float seekTime) {
  using enum UISoundManager::SoundType;
  if (rare < 0) return;
  UISoundManager::PlaySound(rare <= 2   ? ItemGetRare1
                            : rare == 3 ? ItemGetRare2
                            : rare == 4 ? ItemGetRare3
                                        : ItemGetRare4,
                            seekTime);
}
