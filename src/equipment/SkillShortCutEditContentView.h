#pragma once
#include "net/messages/Equipment.h"
#include "skills/LearnSkillDatas.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowAbstract.h"

class ShortcutButtons;
class SkillDetailView;
class SkillMenuBar;
class TabView;
struct WeaponCategoryElement;

/// The page on which the player lays skills on the shortcuts.
class SkillShortCutEditContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/SkillMenu/SkillShortCutEditContentView";
  Ref<CanvasGroup> rootCanvas;
  Ref<Label> slotNameText, skillShortcutText;
  Ref<ScrollView> skillScroll;
  Ref<SkillDetailView> detailView;
  Ref<ButtonTextPair> setButton;
  Ref<TabView> weaponTabs;
  Ref<Image> equippedMark;  ///< on the tab of the weapon in hand
  Ref<SceneObject> shortcutButtonsRoot;
  Ref<ShortcutButtons> shortcutButtons;
  void OnCreated() override;
  void Widgets(Template& t) override;
};

/// A tap on a skill lays it on the chosen slot at once. The server only hears of it from the Set button; without that
/// everything is as before when the page closes.
class SkillShortCutEditContentViewController : public FrameContentViewControllerAbstract<SkillShortCutEditContentView> {
 public:
  using LearnInfo = LearnSkillDatas::LearnInfo;
  /// Its owner keeps `skillData` as long as the page is there.
  static SkillShortCutEditContentViewController* Create(const LearnSkillDatas* skillData);
  bool IsModified() const { return modified; }

  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  void Run(Task task);
  Task Begin();
  Task Send();
  void TakeBaseline();
  void IsModified(bool value);

  void SwitchWeaponCategory(const WeaponCategoryElement& category);
  void OnSkillSlotSelected(std::optional<int32_t> slot);
  void UpdateSkills();
  void SelectCurrentShortcutSkill();
  void SelectSkill(const LearnInfo& info);
  void TemporarySetting();
  bool SwapShortcuts();
  bool SetTemporaryShortcut();
  const SkillItemElement* SkillOnSlot(int32_t slot) const;

  const LearnSkillDatas* skillData = nullptr;
  std::vector<InventoryListResponsePacket::Bag> bag;
  PacketShortcut::GroupInfo baseline;  // what the server has
  std::set<int64_t> equippedSkills;    // all skills on it
  const WeaponCategoryElement* weapon = nullptr;
  std::optional<int32_t> slot;
  LearnInfo selected;
  std::vector<Ref<SkillMenuBar>> rows;
  int32_t initialPage = 0;
  bool modified = false;
};
