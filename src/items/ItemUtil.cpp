#include "items/ItemUtil.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "core/wordings/items.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/MotionData.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "items/EffectScript.h"
#include "net/messages/CharacterStatus.h"
#include "ui/widgets/InformTextWindow.h"

namespace {

using Kind = ItemElement::NewItemKind;
using SubKind = ItemElement::NewItemSubKind;

int32_t Rounded(float value) { return static_cast<int32_t>(std::nearbyint(value)); }

/// The name of what stands in a table, empty for the rest.
template <class Key>
std::string NameIn(std::initializer_list<std::pair<Key, TextKey>> names, Key key) {
  for (auto& [known, wording] : names) {
    if (known == key) return Say(wording);
  }
  return {};
}

template <class Value>
void AddOnce(std::vector<Value>& list, Value value) {
  if (std::ranges::count(list, value) == 0) list.push_back(value);
}

}  // namespace

int32_t ItemUtil::GetWeaponCategoryNo(int32_t itemNo) {
  auto* item = itemNo == 0 ? nullptr : gr().itemData.Find(itemNo);
  return item ? item->itemsubKind : bareHands;
}

const WeaponCategoryElement* ItemUtil::GetWeaponCategoryElement(int32_t cateNo) {
  auto& categories = gr().weaponCategoryData;
  auto* element = categories.Find(cateNo, 0);
  return element ? element : categories.Find(bareHands, 0);
}

const WeaponCategoryElement* ItemUtil::GetWeaponCategoryElement() {
  return GetWeaponCategoryElement(PlayerController::inst ? PlayerController::inst->GetEquipWeaponCategory()
                                                         : bareHands);
}

int64_t ItemUtil::PriceOfWhatIsSold(const Bags& items) {
  int64_t total = 0;
  for (auto& item : items) {
    auto* element = item.itemElement();
    if (element && !element->canToInventory) total += element->sellPriceGold * item.itemCount;
  }
  return total;
}

bool ItemUtil::IsInSeason(const ItemElement& element) {
  return element.seasonId > 0 && PlayerController::inst && element.seasonId == PlayerController::inst->arenaSeasonId();
}

ItemUtil::UseRecoveryItemState ItemUtil::UseCheckRecoveryItem(const ItemElement& itemEle, bool isHPMax) {
  return isHPMax && itemEle.adjustHP > 0 ? UseRecoveryItemState::HPMAX : UseRecoveryItemState::OK;
}

bool ItemUtil::MayUseWithPopUp(const ItemElement& itemEle, bool isHPMax) {
  if (UseCheckRecoveryItem(itemEle, isHPMax) == UseRecoveryItemState::OK) return true;
  InformTextWindow::ShowText(Say(Text::ItemCheckUI32, Say(Text::StatusStrUI1)), true);
  return false;
}

std::string ItemUtil::NameOfEquip(EquipSite equipSite) {
  return NameIn<EquipSite>({{EquipSite::RightHand, Text::ItemBagMenuUI7},
                            {EquipSite::Head, Text::ItemDetailUI13},
                            {EquipSite::Tops, Text::ItemDetailUI14},
                            {EquipSite::Bottoms, Text::ItemDetailUI15},
                            {EquipSite::Accessory1, Text::ItemDetailUI96},
                            {EquipSite::Accessory2, Text::ItemDetailUI124_D},
                            {EquipSite::Accessory3, Text::ItemDetailUI125_D},
                            {EquipSite::Accessory4, Text::ItemDetailUI126_D},
                            {EquipSite::Accessory5, Text::ItemDetailUI127_D},
                            {EquipSite::Accessory6, Text::ItemDetailUI128_D},
                            {EquipSite::Accessory7, Text::ItemDetailUI129_D},
                            {EquipSite::Accessory8, Text::ItemDetailUI130_D},
                            {EquipSite::Accessory9, Text::ItemDetailUI131_D},
                            {EquipSite::Accessory10, Text::ItemDetailUI132_D}},
                           equipSite);
}

std::string ItemUtil::KindName(uint8_t itemKind, uint8_t subKind) {
  auto kind = static_cast<Kind>(itemKind);
  auto sub = static_cast<SubKind>(subKind);
  if (kind == Kind::ARMOR && sub >= SubKind::RING && sub <= SubKind::CHARM_STAR) {
    return Say(Text::ItemDetailUI16);
  }
  return NameIn<Kind>({{Kind::ASTERISK, Text::ItemBagMenuUI5},
                       {Kind::USE, Text::ItemBagMenuUI6},
                       {Kind::WEAPON, Text::ItemBagMenuUI7},
                       {Kind::ARMOR, Text::ItemBagMenuUI8},
                       {Kind::COLLECTION, Text::ItemBagMenuUI11},
                       {Kind::AVATAR_WEAPON, Text::ItemBagMenuUI9},
                       {Kind::AVATAR_ARMOR, Text::ItemBagMenuUI10}},
                      kind);
}

std::string ItemUtil::SubKindName(uint8_t itemKind, uint8_t subKind) {
  auto sub = static_cast<SubKind>(subKind);
  if (subKind == 0) return Say(Text::ItemBagMenuUI5);
  switch (static_cast<Kind>(itemKind)) {
    case Kind::WEAPON:
    case Kind::AVATAR_WEAPON: {
      auto* category = gr().weaponCategoryData.Find(subKind, 0);
      return category ? category->weaponCategoryName : "";
    }
    case Kind::ARMOR:
      if (auto mark = GetCharmMark(sub); !mark.empty()) return std::string(mark);
      return NameIn<SubKind>({{SubKind::HEAD, Text::ItemDetailUI13},
                              {SubKind::TOP_BODY, Text::ItemDetailUI14},
                              {SubKind::UNDER_BODY, Text::ItemDetailUI15},
                              {SubKind::ACCESSORY, Text::ItemDetailUI100},
                              {SubKind::JEWEL, Text::ItemDetailUI36},
                              {SubKind::SOUL_ARMOR, Text::ItemDetailUI96},
                              {SubKind::RING, Text::ItemDetailUI97},
                              {SubKind::AMULET, Text::ItemDetailUI98},
                              {SubKind::TACTICAL_ITEM, Text::ItemDetailUI116_D}},
                             sub);
    case Kind::AVATAR_ARMOR:
      return NameIn<SubKind>({{SubKind::TOP_BODY, Text::ItemDetailUI15_D},
                              {SubKind::COMPOSITE_HEAD_TOP_UNDER, Text::ItemDetailUI15_D},
                              {SubKind::COMPOSITE_HEAD_TOP, Text::ItemDetailUI15_D},
                              {SubKind::COMPOSITE_TOP_UNDER, Text::ItemDetailUI15_D},
                              {SubKind::ACCESSORY, Text::ItemDetailUI16},
                              {SubKind::COMPOSITE_ALL, Text::ItemDetailUI55}},
                             sub);
    default:
      return NameIn<SubKind>({{SubKind::SELL_ITEM, Text::ItemBagMenuUI38},
                              {SubKind::ENHANCE_STONE, Text::ItemBagMenuUI37},
                              {SubKind::GP_EXCHANGE, Text::ItemBagMenuUI36}},
                             sub);
  }
}

std::string_view ItemUtil::GetCharmMark(SubKind subKind) {
  constexpr std::string_view marks[] = {"●", "▲", "■", "◆", "★"};
  if (subKind < SubKind::CHARM_CIRCLE || subKind > SubKind::CHARM_STAR) return {};
  return marks[static_cast<int>(subKind) - static_cast<int>(SubKind::CHARM_CIRCLE)];
}

std::string ItemUtil::GetDropItemName(const ItemElement* itemElement, int32_t itemAmount, int32_t relicItemValue) {
  if (!itemElement) return {};
  if (itemElement->isGoldCoupon()) {
    return Format("{0} x {1:N0}", Say(Text::Common_Gold), itemElement->sellPriceGold * itemAmount);
  }
  std::string name = itemElement->fullName();
  if (relicItemValue > 0) name += Format(GameConstants::relicValueFormat, relicItemValue);
  return itemAmount >= 2 ? Format("{0} x {1}", name, itemAmount) : name;
}

bool ItemUtil::IsLockedRandomStatus(const Bag& bag, const AdditionalStatus& status) {
  auto* item = bag.itemElement();
  if (status.group_type == RandomStatusGroupType_Main || !item) return false;
  int32_t subSlot = 0;
  for (auto& other : bag.additional_status_array) {
    if (other.group_type == status.group_type) break;
    if (other.group_type != RandomStatusGroupType_Main) ++subSlot;
  }
  return bag.upgrade_count < gr().itemLevelData.GetRandomStatusUnlockLevel(item->upgTableId, subSlot);
}

bool ItemUtil::IsSameCharmType(const Bag& item1, const Bag& item2) {
  auto *a = item1.itemElement(), *b = item2.itemElement();
  if (!a || !b || !a->isCharm() || !b->isCharm() || a->tier != b->tier) return false;
  auto *charmA = gr().charmData.Find(a->charmTableId), *charmB = gr().charmData.Find(b->charmTableId);
  return charmA && charmB && charmA->charmCategoryId == charmB->charmCategoryId;
}

std::vector<int32_t> ItemUtil::GetHaveAttributeGroups(const Bags& bags) {
  std::vector<int32_t> groups;
  for (auto& bag : bags) {
    for (int32_t id : bag.itemAttributeData.item_attribute_id_list.value_or(std::vector<int32_t>())) {
      if (auto* attribute = gr().itemAttributeData.Find(id)) AddOnce(groups, attribute->filterGroup);
    }
  }
  return groups;
}

// --- what items add up to

void ItemUtil::ItemParameter::SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff, int64_t power) {
  auto& total = buff.total;
  float leastCritical = gr().constData.GetValue<float>("CriticalAttackMinMagnification", 1);
  *this = {.inspection = power,
           .hp = total.addMHP,
           .atk = total.physicsMaxAtkPower,
           .matk = total.magicMaxAtkPower,
           .def = total.add_AddDef,
           .mdef = total.add_AddMdef,
           .upAtkCritical = total.addCritical,
           .upDefCritical = total.addCriticalResist,
           .criticalDamage = leastCritical + (total.addCriticalDamageRate - 1),
           .block = total.block,
           .hit = total.hit};
}

void ItemUtil::ItemParameter::SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff,
                                             const PlayerStatus& status) {
  SetTotalStatus(buff, int64_t{status.Inspection()});
}

void ItemUtil::ItemParameter::SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff,
                                             const ChrStatResponsePacket& status) {
  SetTotalStatus(buff, int64_t{status.inspection});
}

void ItemUtil::ItemParameter::SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff,
                                             const PlayerStatus& status, const Bags& equipItems) {
  SetTotalStatus(buff, status);
  for (auto& item : equipItems) {
    if (item.itemUniqueNo) AddSeasonEffect(item.itemElement());
  }
}

void ItemUtil::ItemParameter::AddSeasonEffect(const ItemElement* element) {
  if (element && IsInSeason(*element)) seasonEffect += element->seasonEffect * 0.01f;
}

void ItemUtil::ItemParameter::AddItemStatus(const Bag& item) {
  auto* element = item.itemElement();
  if (item.itemUniqueNo == 0 || !element) return;
  auto& status = item.equip_status;
  inspection += CommonUtil::CalcInspection(item);
  hp += status.HP;
  atk += status.Atk, matk += status.MAtk, def += status.AddDef, mdef += status.AddMDef;
  upAtkCritical += status.Cri, upDefCritical += status.ResistCri;
  block += status.Block, hit += status.Hit;
  AddSeasonEffect(element);
  AddRandomStatus(item);
  AddScriptStatus(item);
}

void ItemUtil::ItemParameter::AddRandomStatus(const Bag& item) {
  for (auto& status : item.additional_status_array) {
    if (IsLockedRandomStatus(item, status)) continue;
    float value = status.status_value;
    if (status.status_type == RandomStatusType_CRI_RATE) upAtkCritical += Rounded(value);
    if (status.status_type == RandomStatusType_CRI_RATE_RESIST) upDefCritical += Rounded(value);
    if (status.status_type == RandomStatusType_CRI_DAMAGE_RATE) criticalDamage += value * 0.01f;
    if (status.status_type == RandomStatusType_BLOCK) block += Rounded(value);
    if (status.status_type == RandomStatusType_HIT) hit += Rounded(value);
  }
}

void ItemUtil::ItemParameter::AddScriptStatus(const Bag& item) {
  auto* element = item.itemElement();
  if (!element) return;
  auto add = [this](const CommonUtil::ScriptParseInfo& info, const std::vector<float>& numbers) {
    if (numbers.empty()) return;
    float value = numbers[0];
    if (info.cmdCodeStr == "upAtkCritical") upAtkCritical += Rounded(value);
    if (info.cmdCodeStr == "critical_cancel") upDefCritical += Rounded(value);
    if (info.cmdCodeStr == "upCriticalDamageRate") criticalDamage += value * 0.01f;
    if (info.cmdCodeStr == "upBlock") block += Rounded(value);
    if (info.cmdCodeStr == "upHit") hit += Rounded(value);
  };
  CommonUtil::GenerateEquipStatusScriptParameters(add, element->script);
}

void ItemUtil::ItemParameter::SetDiff(const ItemParameter& current, const ItemParameter& next) {
  *this = {next.inspection - current.inspection,
           next.hp - current.hp,
           next.atk - current.atk,
           next.matk - current.matk,
           next.def - current.def,
           next.mdef - current.mdef,
           next.upAtkCritical - current.upAtkCritical,
           next.upDefCritical - current.upDefCritical,
           next.criticalDamage - current.criticalDamage,
           next.block - current.block,
           next.hit - current.hit,
           next.seasonEffect - current.seasonEffect};
}

// --- how strong an item makes its owner

int32_t CommonUtil::CalcInspection(const InventoryListResponsePacket::Bag& bag) {
  auto* item = bag.itemElement();
  if (!item) return 0;
  auto base = static_cast<float>(item->inspectionBaseVal);
  auto part = [&](const char* constant, int32_t steps) {
    return Rounded(base * static_cast<float>(steps) * (gr().constData.GetValue<float>(constant) * 0.01f));
  };
  // Extra statuses count once their slots are open.
  auto openSlots = gr().itemLevelData.CalcUnlockedSubSlotNum(item->upgTableId, bag.upgrade_count);
  float statuses = 0;
  int32_t subSlots = 0;
  for (auto& status : bag.additional_status_array) {
    bool isMain = status.group_type == RandomStatusGroupType_Main;
    if (!isMain && openSlots && subSlots >= *openSlots) continue;
    if (!isMain) ++subSlots;
    auto* value = gr().itemRandomStatusValueData.Find(status.value_id, status.value_index);
    if (value) statuses += value->fightPowerRate;
  }
  return item->inspectionBaseVal + part(GameConstants::FIGHTING_POWER_COEF_ITEM_RARE, item->rarity - 1) +
         part(GameConstants::FIGHTING_POWER_COEF_BUILD_UP, bag.upgrade_count) +
         part(GameConstants::FIGHTING_POWER_COEF_BUILD_STATUS_RATE, bag.build_status_rate) + Rounded(statuses * base);
}
