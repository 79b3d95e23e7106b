#pragma once
#include "equipment/PartsSetController.h"
#include "items/ItemCellDispData.h"
#include "types/EquipParts.h"
#include "ui/framework/ButtonWidgets.h"

/// What is worn on a part: only the item with its name.
class MySetItemCell;

/// A row with one part of the character and what is worn there.
class EquipPartsBar : public Component {
 public:
  static constexpr const char* templatePath = "UGUI/EquipSet/EquipPartsBar";
  using AccessaryKind = PartsSetController::AccessaryKind;
  struct DispData {
    std::string partsNameText;
    bool isDisable = false;
    bool isDispKeyIcon = false;  ///< the slot is closed
    std::string effectText;
    ItemCellDispData itemCellDispData;
    const ItemElement* itemElement = nullptr;
    float remainingTime = 0;  ///< seconds in which the item's special buff still works

    /// `item` may be null.
    static DispData Of(EquipParts part, const InventoryListResponsePacket::Bag* item,
                       AccessaryKind kind = AccessaryKind::Open, int64_t buffRemainTime = 0);
    /// A hand without an item shows the weapon that is equipped there.
    static DispData Of(AvatarParts part, const InventoryListResponsePacket::Bag* item,
                       const WeaponCategoryElement* weapon, AccessaryKind kind = AccessaryKind::Open);
  };

  static EquipPartsBar* Create(SceneObject* parent);
  void SetDispData(const DispData& data, Function<void()> buttonAction);
  void SetHighlight(bool on);
  static std::string GetItemSpecialBuffRemainingTime(float time);

  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> partsNameText, effectText, remainingTimeText;
  Ref<Image> disableImage, keyIcon;
  Ref<MySetItemCell> itemCell;
  float itemBuffRemainingTime = 0;
};

/// A scrolling list of such rows, with the way to the stored sets.
class EquipPartsListView : public Component {
 public:
  Ref<ButtonTextPair> mySetButton;
  Ref<ScrollView> partsScrollRect;
  void Widgets(Template& t) override;
};
