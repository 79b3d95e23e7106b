/*
 * Declares the item cell and its two extended forms, one with quantity buttons and one with
 * attribute lines. What a cell shows is chosen by two arguments of Set: a bit set of
 * IconDisplayFlags for marks and small texts, and an InfoType for the price or points line.
 * Derived cells change the layout through resource() and the handling of the rate through
 * SetBuildStatusRate, both of which the base class calls. Cells are made by a static Create and
 * can be filled again with Set.
 */
#pragma once
#include "types/EquipParts.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/TouchWidgets.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/items/ItemIconImage.h"

class ItemAttributeCell;
struct ItemCellDispData;

/// The item cell of every list and dialog: an item's icon with the marks and small texts that its flags ask for.
class ItemDetailsIcon : public ButtonControlBase<ItemDetailsIcon> {
 public:
  // The single bits come first, the named sums after the gap. _All isn't every bit: 4991 is 8191
  // without 128, 1024 and 2048, so DurabilityInfo, UpgradeExp and BuildStatusRate have to be asked
  // for. _UserMarket, 7039, is _All with BuildStatusRate added.
  enum IconDisplayFlags : int32_t {
    ItemIcon = 1,
    EquippedIcon = 2,
    BrokenIcon = 4,
    LockIcon = 8,
    UpgradeCount = 16,
    Relottery = 32,
    Durability = 64,
    DurabilityInfo = 128,
    Tier = 256,
    Amount = 512,
    UpgradeExp = 1024,
    BuildStatusRate = 2048,
    CharmTypes = 4096,

    _Upgrade = 5967,
    // Holds both durability bits, 64 and 128; SetDurability then prefers the form with the
    // maximum.
    _Repair = 463,
    _Appraisal = 6913,
    _DurabilityResult = 287,
    _RelicBag = 4937,
    // 512 + 16 + 1: picture, amount and upgrade count, with no marks.
    _Preview = 529,
    _BuildStatusRate = 2063,
    _UserMarket = 7039,
    _All = 4991,
  };
  enum class InfoType : int32_t {
    normal,
    buy,
    sell,
    gp,
    upgrade,
    exp,
    Buyback,
    gpSell,
    RecyclePoint,
    Repair,
    Recover,
    Relottery
  };
  using ButtonAction = Function<void(ItemDetailsIcon*)>;

  Ref<ItemIconImage> itemIcon;
  Ref<Image> lockIcon, equipIcon, brokenIcon, selectBG, selectCheckMark;
  Ref<IconTextPair> randomStatusScore, amountText, upgradeCountText, durability, relottery, infoText, buildStatusRate;
  Ref<Label> titleText, descriptionText, invalidReasonText;
  Ref<SceneObject> invalidRoot, seasonEffect;
  int32_t itemNo = 0;         ///< 0 for empty cells
  bool disableClick = false;  ///< the cell says why it can't be used, and takes no taps

  static ItemDetailsIcon* Create(SceneObject* parent);
  static ItemDetailsIcon* Create(SceneObject* parent, const ItemCellDispData& dispData, ButtonAction buttonAction = {},
                                 IconDisplayFlags dispFlags = _All, InfoType infoType = InfoType::normal);

  /// Without an action the cell lets touches through.
  virtual void Set(const ItemCellDispData& dispData, ButtonAction buttonAction = {}, IconDisplayFlags dispFlags = _All,
                   InfoType infoType = InfoType::normal);
  void SetNonItemIcon(ButtonAction buttonAction = {});
  /// The picture of what belongs on a part.
  static const char* DefaultIcon(EquipParts part);
  void SetAddItemIcon(ButtonAction buttonAction = {});
  /// The same picture, faint.
  void SetNoneEquipPartsIcon(EquipParts part, ButtonAction buttonAction) {
    // A quarter of full alpha, and an empty name, which switches the frame off.
    SetNoneEquipPartsIcon(part, 0.25f, "", std::move(buttonAction));
  }
  void SetNoneEquipPartsIcon(EquipParts part, float alpha, const std::string& background, ButtonAction buttonAction);
  void SetSelect(bool select, bool checkMode = false);
  void SetSeasonEffect(bool on);
  void SetEffectColor(const ItemCellDispData& dispData);
  // The callbacks are stored here but run by EnterQuantityItemDetailsIcon, which calls them
  // unchecked, so they have to be set before its buttons are used.
  void SetInputCountAction(Function<void()> plus, Function<void()> minus, Function<void(bool)> plusButtonPointer);
  void FadeIn(float duration, float delay);
  void StopAnim();
  void SetIconSize(float width, float height);

  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  // Has to name the same path that the class's own Create uses, because OnCreated builds from it
  // when the parts aren't bound yet.
  virtual const char* resource() const { return "UGUI/Common/ItemDetailsIcon"; }
  virtual void SetBuildStatusRate(const ItemCellDispData& dispData, IconDisplayFlags dispFlags);
  /// Shown only with a text.
  static void Show(const Ref<IconTextPair>& pair, const std::string& text);
  // Writes the rate into its own pair without any merging, so that an override of
  // SetBuildStatusRate can use it alone.
  void ShowRate(const ItemCellDispData& dispData, IconDisplayFlags dispFlags);
  Function<void()> onPlusButtonClicked, onMinusButtonClicked;
  Function<void(bool)> onPlusButtonPointerChanged;

 private:
  void SetDurability(const ItemCellDispData& dispData, IconDisplayFlags dispFlags);
  void SetMarks(const ItemCellDispData& dispData, IconDisplayFlags dispFlags);
  void SetTier(const ItemCellDispData& dispData, IconDisplayFlags dispFlags);
  void SetAmount(const ItemCellDispData& dispData, IconDisplayFlags dispFlags);
  void SetInfo(const ItemCellDispData& dispData, IconDisplayFlags dispFlags, InfoType infoType);
  void SetAction(ButtonAction buttonAction, bool sound);
  void SetEmpty(ButtonAction buttonAction);
};

// Joining two values of this unscoped enum gives an integer, which doesn't turn back into the enum
// by itself; without this operator, a | b couldn't be passed to Set.
inline ItemDetailsIcon::IconDisplayFlags operator|(ItemDetailsIcon::IconDisplayFlags a,
                                                   ItemDetailsIcon::IconDisplayFlags b) {
  return static_cast<ItemDetailsIcon::IconDisplayFlags>(int32_t{a} | int32_t{b});
}

/// With buttons for more and fewer of it. The owner sets the cell anew with the new quantity.
class EnterQuantityItemDetailsIcon : public ItemDetailsIcon {
 public:
  Ref<RepeatButton> plusButton, minusButton;
  Ref<SceneObject> quantityTextRoot;
  Ref<Label> quantityText;
  // Both are taken from the item data on each Set, with quantity kept between 0 and maxQuantity; a
  // negative maximum counts as 0.
  int32_t maxQuantity = 0, quantity = 0;
  // Read from the template; when true, the plus button ignores the maximum and the minus button
  // the 0.
  bool isDisableQuantityCheck = false;

  static EnterQuantityItemDetailsIcon* Create(SceneObject* parent);
  void Set(const ItemCellDispData& dispData, ButtonAction buttonAction = {}, IconDisplayFlags dispFlags = _All,
           InfoType infoType = InfoType::normal) override;
  void Widgets(Template& t) override;

 protected:
  const char* resource() const override { return "UGUI/Common/ItemDetailsIconEnterQuantity"; }
};

/// With up to five lines of attributes. Nothing uses it yet.
class ExtendedItemDetailsIcon : public ItemDetailsIcon {
 public:
  static constexpr size_t maxAttributes = 5;
  Ref<Label> buildStatusRateLabel, priceLabel;
  Ref<SceneObject> attributeRoot;
  Ref<ItemAttributeCell> attributeCellTemplate;

  static ExtendedItemDetailsIcon* Create(SceneObject* parent);
  void Set(const ItemCellDispData& dispData, ButtonAction buttonAction = {}, IconDisplayFlags dispFlags = _All,
           InfoType infoType = InfoType::normal) override;
  void Widgets(Template& t) override;

 protected:
  const char* resource() const override { return "UGUI/Common/ExtendedItemDetailsIcon"; }
  void SetBuildStatusRate(const ItemCellDispData& dispData, IconDisplayFlags dispFlags) override;

 private:
  ItemAttributeCell* AttributeCell(size_t index);
  // Grows to the most lines shown so far and never shrinks; spare cells are only switched off.
  std::vector<Ref<ItemAttributeCell>> attributeCells;
};

/// What an item's description shows: `ItemDescriptionView::DispData`.
struct ItemDescriptionDispData {
  bool dispUpgradeLv = true, dispInspection = true, dispBuildStatusRate = true, dispAttribute = true,
       dispDurability = true, dispRelottery = true, dispRandomStatus = true, dispSetEffect = true,
       dispOtherDetail = true, dispFlavorText = true, dispHaveAmount = false;
  ItemDetailsIcon::IconDisplayFlags iconDisplayFlags = ItemDetailsIcon::_All;
  static ItemDescriptionDispData Default() { return {}; }
};
