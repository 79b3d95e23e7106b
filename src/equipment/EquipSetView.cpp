#include "equipment/EquipSetView.h"

#include "avatar/AvatarUtil.h"
#include "core/Collections.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "data/tables/SkillItemData.h"
#include "engine/Parts.h"
#include "equipment/EquipSetManager.h"
#include "equipment/SkillMenu.h"
#include "ui/widgets/SelectBar.h"

namespace {

constexpr int32_t skillEntry = 1;
constexpr std::array mainParts{EquipParts::RIGHT, EquipParts::HEAD, EquipParts::TOP, EquipParts::UNDER,
                               EquipParts::ACCESSARY1};
constexpr std::array avatarParts{AvatarParts::RIGHT,      AvatarParts::TOP,        AvatarParts::ACCESSARY1,
                                 AvatarParts::ACCESSARY2, AvatarParts::ACCESSARY3, AvatarParts::ACCESSARY4,
                                 AvatarParts::ACCESSARY5};

}  // namespace

void EquipSetView::Widgets(Template& t) {
  constexpr const char* names[] = {"equipTabButton", "accessoryTabButton", "skillTabButton", "avatarTabButton"};
  for (size_t i = 0; i < tabButtons.size(); ++i) t.optional(tabButtons[i], names[i]);
  t.optional(content, "content");
}

void EquipSetView::OnCreated() {
  if (!content) BuildParts("UGUI/MySet/EquipSetView", *this);
  for (size_t i = 0; i < tabButtons.size(); ++i) {
    auto type = static_cast<ContentType>(i);
    tabButtons[i]->clicked.Add(this, [this, type] {
      if (type != currentSelect) OnSwitchTabButton(type);
    });
  }
}

void EquipSetView::Init(const EquipSet& equipSet, const Bags& newItems, const Shortcuts& skills) {
  set = equipSet;
  items = newItems;
  skillShortcut = skills;
  if (IsEmpty()) set = {};
  OnSwitchTabButton(currentSelect);
}

const EquipSetView::Bag* EquipSetView::Find(int64_t itemUniqueNo) const {
  auto found = std::ranges::find(items, itemUniqueNo, &Bag::itemUniqueNo);
  return itemUniqueNo > 0 && found != items.end() ? &*found : nullptr;
}

const WeaponCategoryElement* EquipSetView::WeaponCategory() const {
  auto* item = ItemOn(EquipParts::RIGHT);
  return ItemUtil::GetWeaponCategoryElement_Item(item ? item->itemNo : 0);
}

int32_t EquipSetView::WeaponIndex() const {
  auto* category = WeaponCategory();
  return category ? category->weaponIndex : 0;
}

// --- the rows

void EquipSetView::OnSwitchTabButton(ContentType type) {
  for (auto& bar : bars) Destroy(&bar->object());
  for (auto& bar : skillBars) Destroy(&bar->object());
  bars.clear(), skillBars.clear();
  selected = -1;
  currentSelect = type;
  for (size_t i = 0; i < tabButtons.size(); ++i) SelectBar::Select(tabButtons[i].get(), i == static_cast<size_t>(type));

  if (type == ContentType::Skill) return AddSkills();
  if (type == ContentType::Avatar) {
    auto* weapon = WeaponCategory();
    for (AvatarParts part : avatarParts) AddBar(EquipPartsBar::DispData::Of(part, ItemOn(part), weapon), ItemOn(part));
    return;
  }
  for (EquipParts part : EquipSetManager::equipPartsSort) {
    bool isMain = std::ranges::count(mainParts, part) > 0;
    if (isMain == (type == ContentType::Equip)) AddBar(EquipPartsBar::DispData::Of(part, ItemOn(part)), ItemOn(part));
  }
}

void EquipSetView::AddBar(const EquipPartsBar::DispData& data, const Bag* item) {
  auto row = static_cast<int32_t>(bars.size());
  int64_t uid = item ? item->itemUniqueNo : 0;
  bars.push_back(EquipPartsBar::Create(&content->content->object()));
  bars.back()->SetDispData(data, [this, row, uid] {
    Select(row);
    onSelectItem(uid);
  });
}

void EquipSetView::AddSkills() {
  if (!skillShortcut || !InRange(skillShortcut->pageS, WeaponIndex())) return;
  std::set<int64_t> known;
  for (auto& entry : skillShortcut->pageS[static_cast<size_t>(WeaponIndex())].dataS) {
    auto* skill = entry.type == skillEntry ? gr().skillItemData.Find(static_cast<int32_t>(entry.anything_no)) : nullptr;
    if (!skill || !known.insert(entry.anything_no).second) continue;
    auto row = static_cast<int32_t>(skillBars.size());
    skillBars.push_back(SkillMenuBar::Create(&content->content->object()));
    skillBars.back()->SetElement_Detail(skill);
    skillBars.back()->onClick.Add(this, [this, row](SkillMenuBar* bar) {
      Select(row);
      onSelectSkill(bar->element);
    });
  }
}

void EquipSetView::Select(int32_t row) {
  auto mark = [&](bool on) {
    if (InRange(bars, selected)) bars[static_cast<size_t>(selected)]->SetHighlight(on);
    if (InRange(skillBars, selected)) SelectBar::Select(skillBars[static_cast<size_t>(selected)].get(), on);
  };
  mark(false);
  selected = row;
  mark(true);
}
