#pragma once
#include "data/tables/EmotionData.h"
#include "net/messages/Equipment.h"
#include "net/messages/Inventory.h"
#include "skills/ActionTouchButton.h"
#include "skills/ShortcutGroup.h"
#include "skills/SkillTouchButtonController.h"
#include "skills/TacticalItemCastManager.h"
#include "types/ServerApiResult.h"

class FieldPlayerController;

/// The local player's shortcuts: what lies on them, their buttons, and how long each group of skills still rests.
class ShortCutManager : public Component {
 public:
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  static inline Ref<ShortCutManager> m_inst;

  /// How many pages of shortcuts a character has, one for each kind of weapon.
  static int32_t standardPageMaxNum();
  static int32_t standardSlotMaxNum();
  static int32_t standardTotalSlotNum() { return standardPageMaxNum() * standardSlotMaxNum(); }
  static constexpr int32_t EditableSkillSlotNum = 3;  ///< from the first slot on
  static constexpr double ITEM_UPDATE_INTERVAL = 30;

  // --- the shortcuts
  ShortcutGroup* currentShortcuts() const { return normalShortcut.get(); }
  ShortcutGroup* tacItemShortcuts() const { return tacItemShortcut.get(); }
  int32_t loginCharaNo() const { return charaNo; }
  void loginCharaNo(int32_t value);
  /// From the game server, else from this device, else the usual ones.
  TaskHandle<void> LoadShortCut(int32_t in_charaNo);
  /// Of both groups; kept on this device.
  void SetShortcutData(const Items& bag, const PacketShortcut::GroupInfo& groupInfo);
  void SetShortcutData(const Items& bag, const std::vector<ShortcutElement>& elements);
  void SetShortcutDataWithoutSave(const Items& bag, const std::vector<ShortcutElement>& elements);
  PacketShortcut::GroupInfo ConvertToGroupInfo_NormalShortcut() const;
  /// True when the server has kept them.
  TaskHandle<bool> SaveCurrentShortcut_NormalShortcut();
  void RemoveAllSkill();
  void RemoveMatchSkill(const Function<bool(const SkillItemElement&)>& predicate);
  std::vector<const SkillItemElement*> ShortcutSkillItems() const;
  static std::vector<const SkillItemElement*> ShortcutSkillItems(const ShortcutGroup& group);
  static std::vector<const SkillItemElement*> ShortcutSkillItems(const PacketShortcut::GroupInfo& groupInfo);

  // --- the buttons
  const std::vector<std::unique_ptr<SkillTouchButtonController>>& shortcutControllers();
  ActionTouchButtonController actionButtonController;
  int32_t shortCutPageIndex = 0;    ///< the page shown where shortcuts are chosen
  Event<int32_t> onUpdateShortCut;  ///< the page that the buttons show
  void ShortCutChange() { ShortCutChange(shortCutPageIndex + 1); }
  void ShortCutChange(int32_t index);
  TaskHandle<void> ShortCutButtonUpdate(std::optional<Items> itemList = {});
  void ResetShortcutButton();
  void AllButtonCancel();
  /// Another button with the same skill is held.
  bool SameButtonPressCheck(const SkillTouchButtonController& button);

  // --- skills
  std::shared_ptr<CoolTimeInfo> GetCoolTimeInfo(const SkillItemElement& skillItem);
  void SetCoolTimeInfo(const SkillItemElement& skillItem, double startTime, double coolTime);
  void ClearCoolTimeInfo();
  Event<> onResetCoolTime;
  void OnDungeonLevelUp(int32_t dungeonLevel, bool effect);
  void SetForceNotUseSkill(float seconds);
  void ResetForceNotUseSkill();
  TaskHandle<void> ShortcutSkillLearningCheck();
  /// Loads the effects of the player's skills; the footer chooses an arcana's variant.
  void LoadSkillShortcutResource(const std::string& effectFooter = {});
  void LoadShortcutResource(const ShortcutGroup& group, const std::string& effectFooter);
  void LoadShortcutResource(const PacketShortcut::GroupInfo& groupInfo, FieldPlayerController* owner);
  bool DebugSkillFlag() const { return false; }

  // --- items
  std::optional<Items> equipItemList;  ///< what the character wears; nothing before the first answer
  TaskHandle<void> GetInventoryItemList();
  /// Asks for it within a second.
  void ItemListUpdateRequest();
  bool isItemUsing = false;  ///< the server has not answered yet
  void AllItemUseFlag(bool flag) { isItemUsing = flag; }
  bool isItemCasting() const { return tacticalItemCastManager.casting(); }
  TacticalItemCastManager tacticalItemCastManager;
  const ItemElement* lastUseCastItem = nullptr;
  Event<int32_t, int64_t, int32_t> onItemUsed;  ///< its number, which one it was, how many are left
  void TacticalItemCastStart(const ItemElement* itemElement, int64_t uid);
  void TacticalItemCastCancel() { tacticalItemCastManager.CancelCast(); }
  void TacticalItemUseStart(const ItemElement* itemElement, int64_t uid);
  void ItemConsume(int64_t itemUid, int32_t consumeCount);
  void ItemUse(SkillTouchButtonController*, const Function<void(bool)>& dest) { dest(false); }
  /// Whether it is the chosen page's tactical item. The second answer is always no.
  std::pair<bool, bool> GetIsEquipTacticalItem(int32_t itemNo) const;
  std::pair<bool, bool> GetIsEquipTacticalItem(const ItemElement* itemElement) const;

  /// The player only watches others fight.
  bool isPvpWatching() const { return watching; }
  void isPvpWatching(bool value);

  void OnCreated() override;
  void OnUpdate() override;

 private:
  Task Load(int32_t in_charaNo);
  Task UseTacticalItem(const ItemElement* item, int64_t uid);
  void Fill(ShortcutGroup& group, const Items& bag, const std::vector<ShortcutElement>& elements, bool save);
  std::shared_ptr<ShortcutData> ContentOf(const ShortcutGroup& group, const Items& bag, const ShortcutElement& element);
  void Show(SkillTouchButtonController& button, const ShortcutData& content);
  void RefreshButtons();
  int32_t ShownPage() const;
  void Announce(const SkillItemElement& before, const SkillInstance& now, SkillTouchButton::EffectType type);

  int32_t charaNo = 0;
  std::unique_ptr<ShortcutGroup> normalShortcut, tacItemShortcut;
  std::vector<std::unique_ptr<SkillTouchButtonController>> controllers;
  std::unordered_map<int32_t, std::shared_ptr<CoolTimeInfo>> coolTimeDict;  // by the group's number
  double nextItemUpdateTime = 0;
  bool watching = false;
};
