#pragma once
#include "equipment/EquipPartsBar.h"
#include "equipment/EquipSet.h"
#include "net/messages/Equipment.h"

class SkillMenuBar;
struct SkillItemElement;
struct WeaponCategoryElement;

/// A set of equipment in four tabs: equipment, accessories, skills and what only shows. The player picks single things.
class EquipSetView : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using Shortcuts = std::optional<PacketShortcut::GroupInfo>;
  enum class ContentType : int32_t { Equip, Accessory, Skill, Avatar };

  Event<int64_t> onSelectItem;  ///< its unique number, 0 for an empty part
  Event<const SkillItemElement*> onSelectSkill;

  /// Without its weapon nothing of the set is shown.
  void Init(const EquipSet& equipSet, const Bags& items, const Shortcuts& skills);
  bool IsEmpty() const { return !ItemOn(EquipParts::RIGHT); }
  /// Null for an empty part.
  const Bag* ItemOn(EquipParts part) const { return Find(set.equipItemList[part]); }
  const Bag* ItemOn(AvatarParts part) const { return Find(set.avatarItemList[part]); }
  /// Where the skills for its weapon lie on the shortcuts.
  int32_t WeaponIndex() const;
  void ClearSelectBar() { Select(-1); }

  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  const Bag* Find(int64_t itemUniqueNo) const;
  void OnSwitchTabButton(ContentType type);
  void AddBar(const EquipPartsBar::DispData& data, const Bag* item);
  void AddSkills();
  const WeaponCategoryElement* WeaponCategory() const;
  void Select(int32_t row);

  std::array<Ref<Button>, 4> tabButtons;  // as in `ContentType`
  Ref<ScrollView> content;
  ContentType currentSelect = ContentType::Equip;
  EquipSet set;
  Bags items;
  Shortcuts skillShortcut;
  std::vector<Ref<EquipPartsBar>> bars;  // of the tab that is shown: these, or skills
  std::vector<Ref<SkillMenuBar>> skillBars;
  int32_t selected = -1;
};
