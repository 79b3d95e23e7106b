#pragma once
#include "equipment/StatusComparisonViews.h"
#include "ui/framework/ButtonWidgets.h"

class AvatarViewer;
class DialogBase;
class ItemAttributeCell;
class ItemDescriptionView;
class ItemTypeIconName;

/// Opens a part of a page over the others, which take no presses and no keys until it is closed again. The hand goes to
/// `next`.
void OpenOver(SceneObject& part, bool open, Selectable& next);

/// What was chosen for a part: its description, or the character with it, and the button that puts it on.
class EquipDetailView : public Component {
 public:
  Ref<ButtonTextPair> descSwitchButton, equipmentChangeButton;
  Ref<SceneObject> previewRootObj, descriptionRootObj;
  Ref<Label> nameText;
  Ref<AvatarViewer> avatarViewer;
  Ref<ItemDescriptionView> descriptionText;
  void Widgets(Template& t) override;
};

/// The attributes of everything that is worn.
class EquipAttributesView : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  void SetCurrentEquip(const std::map<EquipParts, Bag>& equipDic);
  void Set(std::vector<int32_t> attrs);
  void OnCreated() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  void OpenDialog();
  Ref<Label> titleText;
  Ref<SceneObject> contentsView;
  Ref<Button> touchArea;
  std::vector<Ref<ItemAttributeCell>> cells;
  std::vector<int32_t> attributes;
  Ref<DialogBase> dialog;
};

/// What the main charm gives, and what the others add when they belong to its set.
class CharmSetView : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Worn = std::map<EquipParts, Bag>;
  void SetData(const Worn& equipDictionary);
  void SetNone() { SetData({}); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  static std::string GetBonusText(const Worn& equipDictionary);
  Ref<Label> titleText, attributeTitleText, attributeDescriptionText, bonusLabelText, bonusValueText, noteText;
  Ref<ItemTypeIconName> typeIconName;
  Ref<SceneObject> attributeRoot;
  Ref<ItemAttributeCell> itemAttributeCell;
};

/// One set of equipment beside another.
class EquipmentStatusComparisonView : public Component {
 public:
  Ref<ButtonTextPair> backButton;
  void SetData(std::span<const int64_t> leftEquipList, std::span<const int64_t> rightEquipList,
               const std::vector<InventoryListResponsePacket::Bag>& bagItems,
               const CharacterBuffAffectInfoResponsePacket& packet);
  void Widgets(Template& t) override;

 private:
  Ref<EquipTotalStatusView> totalStatusView;
  Ref<RandomStatusComparisonView> randomStatusView;
};
