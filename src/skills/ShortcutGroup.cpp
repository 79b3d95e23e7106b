/*
 * Keeps shortcuts in a grid of pages and slots, restores them from the saved configuration and
 * answers where a skill, item or emotion lies. Changes after construction go through ShortcutSet,
 * which guards the ranges and the fixed slots and saves on request. LoadShortcut walks the grid,
 * lets Read turn each saved entry into an object, and blanks what cannot be restored. The lookups
 * all run over ForEach, whose callback returns true to stop and false to go on.
 */
#include "skills/ShortcutGroup.h"

#include "core/Collections.h"
#include "data/DataText.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "items/ItemInstance.h"
#include "skills/ShortCutManager.h"

ShortcutGroup::ShortcutGroup(GroupType gruopType, int32_t pageMaxNum, int32_t slotMaxNum)
    : gruopType(gruopType), pageMaxNum(pageMaxNum), slotMaxNum(slotMaxNum) {
  // Slots start as null pointers, which differs from holding an empty ShortcutData; code reading
  // them must cope with both.
  shortcutData.assign(static_cast<size_t>(pageMaxNum),
                      std::vector<std::shared_ptr<ShortcutData>>(static_cast<size_t>(slotMaxNum)));
  if (gruopType != GroupType::Normal) return;
  // Writes the attack and step slots directly, because ShortcutSet refuses fixed slots. The size
  // checks let a page with fewer slots go without them.
  for (auto& page : shortcutData) {
    if (page.size() > 3) page[3] = SpecialShortcutData::Create(ShortcutKind::Attack);
    if (page.size() > 4) page[4] = SpecialShortcutData::Create(ShortcutKind::Step);
  }
}

std::unique_ptr<ShortcutGroup> ShortcutGroup::CreateNormalShortcut() {
  return std::make_unique<ShortcutGroup>(GroupType::Normal, ShortCutManager::standardPageMaxNum(),
                                         ShortCutManager::standardSlotMaxNum());
}
std::unique_ptr<ShortcutGroup> ShortcutGroup::CreateEmotionShortcut() {
  return std::make_unique<ShortcutGroup>(GroupType::Emotion, ShortCutManager::standardPageMaxNum(),
                                         ShortCutManager::standardSlotMaxNum());
}
std::unique_ptr<ShortcutGroup> ShortcutGroup::CreateTacticalItemShortcut() {
  // One slot per page, so a place in this group is told by its page alone.
  return std::make_unique<ShortcutGroup>(GroupType::Other, ShortCutManager::standardPageMaxNum(), 1);
}

// Null means either a place outside the grid or a slot that was never filled.
ShortcutData* ShortcutGroup::At(int32_t page, int32_t slot) const {
  if (!InRange(shortcutData, page)) return nullptr;
  auto& slots = shortcutData[static_cast<size_t>(page)];
  return InRange(slots, slot) ? slots[static_cast<size_t>(slot)].get() : nullptr;
}

void ShortcutGroup::ShortcutSet(int32_t pageIndex, int32_t slotIndex, std::shared_ptr<ShortcutData> data, bool save) {
  // A bad place or a fixed slot is ignored silently, and then nothing is saved either.
  if (!InRange(shortcutData, pageIndex) || slotIndex < 0 || slotIndex >= slotMaxNum || IsFixed(slotIndex)) return;
  // Must come before the move below, which empties data. With save set, data may not be null.
  if (save) ShortcutConfig::SaveShortcutInfo(gruopType, pageIndex, slotIndex, {data->kind(), data->saveValue()});
  shortcutData[static_cast<size_t>(pageIndex)][static_cast<size_t>(slotIndex)] = std::move(data);
}

void ShortcutGroup::ShortcutReset(int32_t pageIndex, int32_t slotIndex) {
  // Stores an empty object rather than null, and saves it, so the old entry does not return on the
  // next load.
  ShortcutSet(pageIndex, slotIndex, std::make_shared<ShortcutData>(), true);
}

// True when at least one saved entry could be read. A slot saved as empty counts too, so true does
// not mean that a skill or item was found.
bool ShortcutGroup::LoadShortcut(const CoolTimes& coolTimes) {
  bool any = false;
  for (int32_t page = 0; page < pageMaxNum; ++page) {
    for (int32_t slot = 0; slot < slotMaxNum; ++slot) {
      auto info = ShortcutConfig::LoadShortcutInfo(gruopType, page, slot);
      if (!info) {
        // Nothing saved: the slot is blanked in memory only, and the configuration stays
        // untouched.
        ShortcutSet(page, slot, std::make_shared<ShortcutData>(), false);
        continue;
      }
      // Whatever was saved for a fixed slot gives way to its own kind. ShortcutSet then refuses
      // the write, so the object from the constructor stays in place.
      if (IsFixed(slot)) info = {slot == 3 ? ShortcutKind::Attack : ShortcutKind::Step, ""};
      if (auto data = Read(*info, coolTimes)) {
        ShortcutSet(page, slot, data, false);
        any = true;
      } else {
        // An unreadable entry, such as a skill no longer in the table, is overwritten with an
        // empty one in the configuration as well.
        ShortcutReset(page, slot);
      }
    }
  }
  return any;
}

// Null tells LoadShortcut that the entry cannot be restored. An entry of kind Non gives an empty
// object instead, which counts as read.
std::shared_ptr<ShortcutData> ShortcutGroup::Read(const ShortcutConfig::ShortcutInfo& info,
                                                  const CoolTimes& coolTimes) const {
  auto number = ParseNumber<int64_t>(info.param);
  // Text that is no number becomes 0 for the skill and emotion lookups. Items use the full 64-bit
  // number instead and fail without one.
  auto no = static_cast<int32_t>(number.value_or(0));
  switch (info.kind) {
    case ShortcutKind::Non:
      return std::make_shared<ShortcutData>();
    case ShortcutKind::Skill: {
      auto* skillItem = gr().skillItemData.Find(no);
      if (!skillItem) return nullptr;
      return std::make_shared<SkillShortcutData>(InstanceOf(*skillItem, coolTimes));
    }
    case ShortcutKind::Item:
      return number ? std::make_shared<ItemShortcutData>(*number) : nullptr;
    case ShortcutKind::Emotion: {
      auto* emotion = gr().emotionData.Find(no);
      return emotion ? std::make_shared<EmotionShortcutData>(emotion) : nullptr;
    }
    default:
      // For the special kinds the kind alone picks the skill; the saved number is not used.
      return SpecialShortcutData::Create(info.kind);
  }
}

// --- what it holds

namespace {

// Collects the places of all entries of class T that match; the callback returns false even after
// a match so that the walk goes on.
template <class T>
std::vector<PageSlotIndex> PlacesOf(const ShortcutGroup& group, const Function<bool(T&)>& matches) {
  std::vector<PageSlotIndex> places;
  group.ForEach<T>([&](PageSlotIndex place, T& data) {
    if (matches(data)) places.push_back(place);
    return false;
  });
  return places;
}

// Gives 0 without an instance. Callers test the instance first, so a search for item 0 does not
// match such entries.
int32_t ItemNoOf(const ItemShortcutData& data) { return data.itemInstance ? data.itemInstance->element->itemNo : 0; }

}  // namespace

std::shared_ptr<SkillInstance> ShortcutGroup::GetRegistedSkillInstance(int32_t skillItemNo) const {
  std::shared_ptr<SkillInstance> found;
  ForEach<SkillShortcutData>([&](PageSlotIndex, SkillShortcutData& data) {
    if (data.skillItemNo() == skillItemNo) found = data.skill;
    return found != nullptr;
  });
  return found;
}

// The argument's width chooses the lookup: an int32_t is compared with the itemNo of the attached
// instance, an int64_t with itemUniqueID. Cast with care, since the wrong width silently searches
// the other number.
std::shared_ptr<ItemInstance> ShortcutGroup::GetRegistedItemInstance(int32_t itemNo) const {
  std::shared_ptr<ItemInstance> found;
  ForEach<ItemShortcutData>([&](PageSlotIndex, ItemShortcutData& data) {
    if (data.itemInstance && ItemNoOf(data) == itemNo) found = data.itemInstance;
    return found != nullptr;
  });
  return found;
}

std::shared_ptr<ItemInstance> ShortcutGroup::GetRegistedItemInstance(int64_t itemUniqueNo) const {
  std::shared_ptr<ItemInstance> found;
  ForEach<ItemShortcutData>([&](PageSlotIndex, ItemShortcutData& data) {
    // Stops at the first entry with this number even if it has no instance yet, so null can also
    // mean that the item is registered but not attached.
    if (data.itemUniqueID != itemUniqueNo) return false;
    found = data.itemInstance;
    return true;
  });
  return found;
}

// Reuses the instance already in the group, so a skill lying on page 0 and again on page 2 shares
// one state. Only a new instance asks coolTimes for its cool time.
std::shared_ptr<SkillInstance> ShortcutGroup::InstanceOf(const SkillItemElement& skillItem,
                                                         const CoolTimes& coolTimes) const {
  if (auto known = GetRegistedSkillInstance(skillItem.skill_item_no)) return known;
  return std::make_shared<SkillInstance>(&skillItem, coolTimes(skillItem));
}

// Also finds attack and step, which are SPECIAL entries and would be missed by a search for SKILL
// alone.
bool ShortcutGroup::IsRegistered(int32_t skillItemNo) const {
  return IsRegistered(ShortCutDataType::SKILL, skillItemNo) || IsRegistered(ShortCutDataType::SPECIAL, skillItemNo);
}
bool ShortcutGroup::IsRegistered(ShortCutDataType type, int64_t uniqueId) const {
  return !PlacesOf<ShortcutData>(*this, [&](ShortcutData& data) {
            return data.shortCutClassType() == type && data.uniqueId() == uniqueId;
          }).empty();
}
bool ShortcutGroup::IsRegistered(const EmotionElement* emotion) const {
  return emotion && IsRegistered(ShortCutDataType::EMOTION, emotion->emotion_no);
}

std::vector<PageSlotIndex> ShortcutGroup::GetIndexs_ItemUniqueID(int64_t uniqueID) const {
  // Zero or less is treated as no item, so entries carrying number 0 are not reported.
  if (uniqueID <= 0) return {};
  return PlacesOf<ItemShortcutData>(*this, [=](ItemShortcutData& data) { return data.itemUniqueID == uniqueID; });
}
std::vector<PageSlotIndex> ShortcutGroup::GetIndexs_ItemNo(int32_t itemNo) const {
  return PlacesOf<ItemShortcutData>(
      *this, [=](ItemShortcutData& data) { return data.itemInstance && ItemNoOf(data) == itemNo; });
}
// Looks at SkillShortcutData only; a skill held as a special entry gives no place here, although
// IsRegistered reports it.
std::vector<PageSlotIndex> ShortcutGroup::GetIndexs_SkillItemNo(int32_t skillItemNo) const {
  return PlacesOf<SkillShortcutData>(*this, [=](SkillShortcutData& data) { return data.skillItemNo() == skillItemNo; });
}
std::vector<PageSlotIndex> ShortcutGroup::GetIndexs_NodeSkillItemElementList(
    const std::vector<const SkillItemElement*>& skillItems) const {
  return PlacesOf<SkillShortcutData>(*this, [&](SkillShortcutData& data) {
    // Matches when the slot's skill is any of those listed: with skills 11 and 12 given, a slot
    // holding 12 counts 1 and is kept. The list may not contain null pointers, as each one is
    // read.
    return std::ranges::count(skillItems, data.skillItemNo(), &SkillItemElement::skill_item_no) > 0;
  });
}
