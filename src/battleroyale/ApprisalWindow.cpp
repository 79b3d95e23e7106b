#include "battleroyale/ApprisalWindow.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "avatar/AvatarViewer.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "items/screens/ItemDescriptionView.h"
#include "resources/UISoundManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/UIUtil.h"

using Icon = ApprisalItemIcon;
using Window = ApprisalWindow;
using SoundType = UISoundManager::SoundType;

namespace {

/// How an item comes out of its box, by its rarity.
struct Look {
  int effect;
  float scale;
  SoundType sound;
};
constexpr Look looks[] = {{1, 1, SoundType::DungeonResultRare1},     {1, 1, SoundType::DungeonResultRare1},
                          {1, 1, SoundType::DungeonResultRare1},     {2, 1, SoundType::DungeonResultRare1},
                          {2, 1.25f, SoundType::DungeonResultRare2}, {3, 1.5f, SoundType::DungeonResultRare2},
                          {4, 1.5f, SoundType::DungeonResultRare3},  {5, 1.5f, SoundType::DungeonResultRare3},
                          {5, 1.5f, SoundType::DungeonResultRare1}};

const Look& LookOf(const Icon::Data& data) {
  const ItemElement* item = data.gain_item.itemElement();
  return looks[std::clamp<size_t>(item ? static_cast<size_t>(item->rarity) : 0, 0, std::size(looks) - 1)];
}

}  // namespace

// --- a box

void Icon::Widgets(Template& t) {
  t(itemIcon, "itemIcon"), t(premiumPassIcon, "premiumPassIcon"), t(protectedSlotIcon, "protectedSlotIcon");
  t(protectedSlotText, "protectedSlotText"), t(priceText, "priceText");
}

void Icon::SetData(std::optional<Data> value) {
  data = std::move(value);
  isOpen |= !data || data->gain_item.itemNo == data->box_item_no;
  openedDispData = unOpenDispData = {};
  if (data) {
    auto item = data->gain_item;
    item.relic_box_item_no = 0;
    openedDispData.Initialize(item, nullptr);
  }
  const ItemElement* box = isOpen ? nullptr : gr().itemData.Find(data->box_item_no);
  if (box) {
    const ItemElement* item = data->gain_item.itemElement();
    int32_t rate = data->gain_item.build_status_rate;
    unOpenDispData.Initialize(box, 0, 0);
    unOpenDispData.relicItemValue =
        gr().relicItemValueData.GetValue(box->relicItemValueId, item ? item->rarity : 0, rate) + rate;
  }
  SetIcon();
}

void Icon::SetBoost(int32_t itemNo, int32_t amount) {
  data.emplace();
  data->gain_item.itemNo = itemNo;
  data->gain_item.itemCount = amount;
  unOpenDispData = openedDispData = {};
  openedDispData.Initialize(data->gain_item, nullptr);
}

void Icon::SetData(const PvPvEBattleRoyalResultResponsePacket::DungeonItemBoostData& boostData) {
  SetBoost(boostData.item_no, boostData.dungeon_boost_amount);
  bool exhausted = boostData.dungeon_boost_amount <= 0 && boostData.today_boost_amount >= boostData.today_boost_limit;
  if (exhausted) openedDispData.invalidReasonText = Say(Text::DApprisalUI40);
  isOpen |= exhausted;
  using Stack = ItemCellDispData::StackDispType;
  openedDispData.displayStack = exhausted ? Stack::None : Stack::BuildStatusRate;
  openedDispData.stackText(Format("+{0:N0}", boostData.dungeon_boost_amount));
  SetIcon();
}

void Icon::SetData(const PvPvEBattleRoyalDailyBonusInfoResponsePacket::ItemBoostData& boostData) {
  SetBoost(boostData.item_no, 0);
  isOpen = true;
  if (boostData.today_boost_amount >= boostData.today_boost_limit) {
    openedDispData.invalidReasonText = Say(Text::DApprisalUI40);
  }
  openedDispData.displayStack = ItemCellDispData::StackDispType::None;
  SetIcon();
}

void Icon::ShowPrice(const ItemElement& item) {
  priceText->object().parent()->active(!item.canToInventory && item.sellPriceGold > 0);
  priceText->text(CommonUtil::GetColoredAmountText(item.sellPriceGold) + GameConstants::goldPrefix());
}

void Icon::SetIcon() {
  bool isFree = !data;
  premiumPassIcon->active(isFree && isPremimPassSlot);
  protectedSlotIcon->active(!isFree && isPremimPassSlot);
  protectedSlotText->text(isFree && isPremimPassSlot ? Say(Text::DApprisalUI10) : "");
  priceText->object().parent()->active(false);
  itemIcon->object().active(!isFree);
  const ItemElement* item = isFree   ? nullptr
                            : isOpen ? data->gain_item.itemElement()
                                     : gr().itemData.Find(data->box_item_no);
  if (item && isOpen) ShowPrice(*item);
  if (!item && (isOpen || isFree)) return itemIcon->SetNonItemIcon();
  itemIcon->Set(isOpen ? openedDispData : unOpenDispData, {}, ItemDetailsIcon::_Appraisal);
}

Icon::Times Icon::Open() {
  if (std::exchange(isOpen, true)) return {};
  if (!data) return SetIcon(), Times();
  flashEffect = engine::CreateUI(fmt::format("UGUI/Apprisal/ApprisalOpen{}", LookOf(*data).effect), &object());
  Times times{CommonUtil::GetEventTime(flashEffect.get(), 0.2f, "Flash"),
              CommonUtil::GetEventTime(flashEffect.get(), 0.7f, "Length")};
  StartTask(Reveal(times));
  return times;
}

Task Icon::Reveal(Times times) {
  const Look& look = LookOf(*data);
  co_await Seconds(times.flash);
  TweenScale::Begin(itemIcon->object(), itemIcon->object().localScale(), {look.scale, look.scale, 1},
                    std::max(0.f, times.wait - times.flash - 0.1f));
  UISoundManager::Stop();
  UISoundManager::PlaySound(look.sound);
  SetIcon();
  co_await Seconds(times.wait - times.flash);
  if (flashEffect) Destroy(flashEffect.get());
}

Icon::Times ApprisalDailyBonusItemIcon::Open() {
  if (!itemIcon->isOpen) TweenAlpha::Begin(limitText->object(), 0, 1, 0.25f);
  return itemIcon->Open();
}

// --- the bag

void ApprisalAnimationController::Widgets(Template& t) { t(bagImage, "bagImage"), t(rareEffect, "rareEffect"); }

size_t ApprisalAnimationController::GetBagIndex(float relicBagRate, int32_t killbagCount) {
  return relicBagRate < 0.5f ? 0 : killbagCount < 1 ? 1 : 2;
}

void ApprisalAnimationController::Init(int32_t maxRare, float relicBagRate, int32_t killbagCount) {
  float size = 1 + 0.25f * static_cast<float>(GetBagIndex(relicBagRate, killbagCount));
  bagImage->object().localScale({size, size, 1});
  if (auto* rarity = gr().itemRarityData.Find(maxRare)) rareEffect->color(rarity->effectColor);
  rareEffect->object().active(false);
  object().active(true);
}

/// It swells, and shines in the colour of the best that is in it.
void ApprisalAnimationController::PlayAnimation() {
  constexpr float seconds = 1.2f;
  UISoundManager::PlaySound(SoundType::DungeonResultBag);
  Vector3 size = bagImage->object().localScale();
  TweenScale::Begin(bagImage->object(), size * 0.6f, size, seconds)->ease = Ease::ElasticOut;
  rareEffect->object().active(true);
  TweenAlpha::Begin(rareEffect->object(), 0, 1, seconds / 2, seconds / 2);
  playedUntil = frameClock.realTime + seconds;
}
bool ApprisalAnimationController::IsPlaying() const { return frameClock.realTime < playedUntil; }

// --- the screen

void Window::Widgets(Template& t) {
  t(titleText, "titleText", Title), t(descText, "descText"), t(blur, "blur"), t(contents, "contents");
  t(relicTitleText, "relicTitleText"), t(relicNoneText, "relicNoneText"), t(relicCountText, "relicCountText");
  t(relicIconScrollRect, "relicIconScrollRect");
  t(dailyBonusRoot, "dailyBonusRoot"), t(dailyBonusTitleText, "dailyBonusTitleText");
  t(dailyBonusNoneText, "dailyBonusNoneText"), t(dailyBonusIconScrollRect, "dailyBonusIconScrollRect");
  t(dailyBonusHelpButton, "dailyBonusHelpButton");
  t(skipTextRoot, "skipTextRoot"), t(forceSkipButton, "forceSkipButton"), t(closeButton, "closeButton");
  t(animation, "animation"), t(DescriptionText, "DescriptionText"), t(AvaterPreview, "AvaterPreview");
  t(ModelViewer, "ModelViewer"), t(descSwitchButton, "descSwitchButton"), t(goldView, "goldView");
}

void Window::SetSelectIcon(Icon* icon) {
  if (currentSelectIcon) currentSelectIcon->SetSelect(false);
  currentSelectIcon = icon;
  if (icon) icon->SetSelect(true);
}

bool Window::OnBackKey() {
  closeButton->button()->Click();
  return true;
}

SceneObject* Window::GetTutorialFocusObject(FocusObjectType type) {
  using Type = FocusObjectType;
  switch (type) {
    case Type::Apprisal_Exec:
      return closeButton->object().active() ? &closeButton->object() : nullptr;
    case Type::Apprisal_Goddess:
      return &goldView->goddessButton()->object();
    case Type::Apprisal_Gold:
      return &goldView->object();
    case Type::Apprisal_GoldSum:
      return &goldView->total();
    case Type::Apprisal_GoldBonus:
      return &goldView->dailyBoost();
    case Type::Apprisal_ItemBonus:
      return dailyBonusRoot.get();
    case Type::Apprisal_TargetItem:
      for (auto& icon : relicIcons) {
        if (icon->isOpen && icon->data && TutorialManager::IsKeyItem(icon->data->gain_item)) return &icon->object();
      }
      return nullptr;
    default:
      return nullptr;
  }
}
