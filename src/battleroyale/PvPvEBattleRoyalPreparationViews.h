#pragma once
#include "net/messages/BattleRoyalMatch.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/RowList.h"

class DialogBase;
class ItemAmountIconButton;
class ItemAttributeCell;
struct SkillItemElement;

/// What a member of the team will fight with, and whether it is ready.
class PvPvEBattleRoyalPreparationEquipView : public Component {
 public:
  static constexpr const char* path = "UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalPreparationEquipView";
  /// Where a set names its items.
  enum class EquipParts : uint8_t { TOPS, BOTTOMS, CAPS, WEAPON1 };
  static PvPvEBattleRoyalPreparationEquipView* CreateUI(SceneObject* parent);

  void Init(int32_t characterNo, Function<void(const SkillItemElement&)> onSkillIconClicked,
            Function<void(const std::vector<int32_t>&)> onAttributeButtonClicked);
  void SetStatus(PvPvEBattleRoyalPreparationStatus status);
  /// The weapon and skills of a stored set; without an index, of what is worn.
  void SetEquipUI(std::optional<int32_t> setIndex);
  void SetSkillUI(std::optional<int32_t> setIndex);
  /// Who has none is not asked about them.
  void SetAttributeUI(std::vector<int32_t> ids);
  void Widgets(Template& t) override;

 private:
  Task LoadSets(int32_t characterNo);
  const PvPvEBattleRoyalEquipAndSkillInfo* Chosen(std::optional<int32_t> setIndex) const;
  Ref<Image> weaponTypeIcon;
  std::vector<Ref<ItemAmountIconButton>> skillIcon;
  Ref<Button> attributeButton;
  Ref<SceneObject> inPreparationObj, readyObj;
  Ref<Label> skillLabelText, inPreparationMessage, readyMessage;
  std::shared_ptr<PvPvEBattleRoyalGetEquipAndSkillInfoResponsePacket> mySetData;  // once it is known
  std::vector<int32_t> attributes;
  Function<void(const SkillItemElement&)> onSkillIconClicked;
};

/// The attributes of somebody's equipment; a tap explains them.
class PvPvEBattleRoyalPreparationAttributeListView : public Component {
 public:
  void Open(const std::vector<int32_t>& ids);
  void OnCreated() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  void ShowDescriptions();
  Ref<Label> titleText;
  Ref<ItemAttributeCell> attributeCellTemplate;
  Ref<Button> closeButton, touchArea;
  RowList<ItemAttributeCell> cells;
  std::vector<int32_t> attributes;
  Ref<DialogBase> dialog;
};
