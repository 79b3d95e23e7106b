#pragma once
#include "settings/LocalRecords.h"
#include "skills/ShortcutData.h"
#include "types/PageSlotIndex.h"

/// Shortcuts in pages and slots. On the normal group's pages, slots 3 and 4 are always attack and step.
class ShortcutGroup {
 public:
  using GroupType = ShortcutConfig::GroupType;
  using CoolTimes = Function<std::shared_ptr<CoolTimeInfo>(const SkillItemElement& skillItem)>;

  ShortcutGroup(GroupType gruopType, int32_t pageMaxNum, int32_t slotMaxNum);
  static std::unique_ptr<ShortcutGroup> CreateNormalShortcut();
  static std::unique_ptr<ShortcutGroup> CreateEmotionShortcut();
  static std::unique_ptr<ShortcutGroup> CreateTacticalItemShortcut();

  const GroupType gruopType;
  const int32_t pageMaxNum, slotMaxNum;
  /// By page and slot. Null until something is placed.
  std::vector<std::vector<std::shared_ptr<ShortcutData>>> shortcutData;
  /// Null for places that do not exist, too.
  ShortcutData* At(int32_t page, int32_t slot) const;

  /// Nothing happens outside the group and on fixed slots. `save` keeps it on this device.
  void ShortcutSet(int32_t pageIndex, int32_t slotIndex, std::shared_ptr<ShortcutData> data, bool save);
  void ShortcutReset(int32_t pageIndex, int32_t slotIndex);
  /// What this device has kept. False when it has nothing that can be used.
  bool LoadShortcut(const CoolTimes& coolTimes);

  // The first that holds it, page by page, or null.
  std::shared_ptr<SkillInstance> GetRegistedSkillInstance(int32_t skillItemNo) const;
  std::shared_ptr<ItemInstance> GetRegistedItemInstance(int32_t itemNo) const;
  std::shared_ptr<ItemInstance> GetRegistedItemInstance(int64_t itemUniqueNo) const;
  /// The skill's own instance in this group, or a new one.
  std::shared_ptr<SkillInstance> InstanceOf(const SkillItemElement& skillItem, const CoolTimes& coolTimes) const;

  bool IsRegistered(int32_t skillItemNo) const;
  bool IsRegistered(ShortCutDataType type, int64_t uniqueId) const;
  bool IsRegistered(int64_t uniqueID) const { return IsRegistered(ShortCutDataType::ITEM, uniqueID); }
  bool IsRegistered(const EmotionElement* emotion) const;
  std::vector<PageSlotIndex> GetIndexs_ItemUniqueID(int64_t uniqueID) const;
  std::vector<PageSlotIndex> GetIndexs_ItemNo(int32_t itemNo) const;
  std::vector<PageSlotIndex> GetIndexs_SkillItemNo(int32_t skillItemNo) const;
  std::vector<PageSlotIndex> GetIndexs_NodeSkillItemElementList(
      const std::vector<const SkillItemElement*>& skillItems) const;

  /// Visits every filled slot, page by page; true from `visit` ends it.
  template <class T = ShortcutData>
  void ForEach(const Function<bool(PageSlotIndex, T&)>& visit) const {
    for (int32_t page = 0; page < pageMaxNum; ++page) {
      for (int32_t slot = 0; slot < slotMaxNum; ++slot) {
        auto* data = dynamic_cast<T*>(At(page, slot));
        if (data && visit({page, slot}, *data)) return;
      }
    }
  }

 private:
  bool IsFixed(int32_t slotIndex) const { return gruopType == GroupType::Normal && (slotIndex == 3 || slotIndex == 4); }
  std::shared_ptr<ShortcutData> Read(const ShortcutConfig::ShortcutInfo& info, const CoolTimes& coolTimes) const;
};
