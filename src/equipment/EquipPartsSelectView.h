#pragma once
#include "equipment/EquipDetailViews.h"
#include "equipment/EquipSetManager.h"
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/widgets/items/ItemDetailsIcon.h"

/// A part of the character in the equipment window.
class EquipmentPartItemIcon : public Component {
 public:
  EquipParts parts{};
  ItemElement::NewItemSubKind itemSubKind{};  ///< what it holds, or should hold
  ItemDetailsIcon* icon() const { return _icon.get(); }

  /// Null for an empty part. Charms have a shape, also while they are missing.
  void Set(const InventoryListResponsePacket::Bag* item, ItemElement::NewItemSubKind missingShape, bool usable);
  /// The line between charms of one set.
  void ShowLine(bool on);
  void PlayEffect();
  Event<EquipmentPartItemIcon*> onClick;
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<ItemDetailsIcon> _icon;
  Ref<SceneObject> effectObj, glowBar, lineEffectObj;
  Ref<Image> lockIcon;
  Ref<Label> charmPartsText;
};

/// The page of the equipment window.
class EquipPartsSelectView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/EquipSet/EquipPartsSelectView";
  /// As in `EquipSetManager::equipPartsSort`.
  std::array<Ref<EquipmentPartItemIcon>, EquipSetManager::equipPartsSort.size()> equipIcons;
  Ref<Button> infoButton;
  Ref<SceneObject> statusPanel, charmDetailPanel, equipPanel, charmPanel, moreInformationViewRoot;
  Ref<ItemDescriptionView> itemDescription;
  Ref<EquipTotalStatusView> totalStatusView;
  Ref<CharmSetView> charmSetView;
  Ref<ButtonTextPair> removeEquipmentButton, autoEquipmentButton, equipmentButton, equipTab, charmTab,
      moreInformationCloseButton;
  Ref<Image> charmLockIcon;
  Ref<EquipAttributesView> equipAttributesView;
  Ref<RandomStatusComparisonView> randomStatusComparisonView;

  EquipmentPartItemIcon* GetEquipIcon(EquipParts parts) const;
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void OnCreated() override;
  void Widgets(Template& t) override;
};
