#pragma once
#include "net/messages/Equipment.h"
#include "ui/widgets/items/ItemDetailsIcon.h"

class DialogBase;
class ItemAttributeCell;
class ItemAttributeDetail;
class ItemDescriptionRandomStatusCell;
struct ItemElement;
namespace CommonUtil {
struct ScriptTextParam;
}

/// Tells everything about one item: one that is owned, or one of the master data. It changes from item to item with a
/// short animation, so the new one is there a moment later.
class ItemDescriptionView : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using DispData = ItemDescriptionDispData;
  enum class TabType : int32_t { Attribute, RandomStatus, Other };

  TabType priorityTab = TabType::Attribute;  ///< opened when it has something to show
  bool dispCharmDetail = false;              ///< the only attribute of a charm comes with its description

  void Init(DispData dispData = {});
  /// `equipSetCount`: how many items of its set are worn, see `GetEquipSetCount`.
  void SetData(const Bag& item, int32_t equipSetCount = 0);
  void SetData(const ItemElement& element, int32_t equipSetCount, int32_t haveAmount);
  /// What a relic box holds, with its value.
  void SetRelicData(const ItemElement& element, int32_t relicScore);
  /// Asks the player to choose an item.
  void SetNone();

  void OnDisabled() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

  // --- lines of text, also for other screens
  using AddText = Function<void(const std::string& label, const std::string& value)>;
  /// What equipment gives to its owner.
  static void AppendBaseEffect(const AddText& addText, const ItemElement& element, int32_t upgradeLv);
  static void AppendBaseEffect(const AddText& addText, const Bag& item);
  /// Each line ends with a line break.
  static void AppendDetailText(const DispData& dispData, std::string& text, const Bag& item);
  static void AppendDurability(std::string& text, const ItemElement& element,
                               const InventoryListResponsePacket::DurabilityData& info);
  static void AppendSeasonEffect(std::string& text, const ItemElement& element);
  static std::string GetRelotteryText(int32_t amount, int32_t limit);
  /// How many items of a set are worn, once `replaceItem` has taken its place.
  static int32_t GetEquipSetCount(int32_t targetSetId, std::span<const int64_t> equipList, const Bags& bagItemList,
                                  const ItemElement* replaceItem = nullptr,
                                  EquipParts replaceItemParts = EquipParts::MAX);

 private:
  using EquipStatusData = InventoryListResponsePacket::EquipStatusData;
  static void AppendStatus(const AddText& addText, const ItemElement* element, const EquipStatusData& status);

  void PlayTransitionAnimation(Function<void()> fill);
  void OnTransitionEvent();
  void Fill(const Bag* item, const ItemElement& element, const std::string& suffix, int32_t equipSetCount,
            int32_t haveAmount);
  void SetEquipment(const Bag* item, const ItemElement& element);
  void SetOtherItem(const ItemElement& element);
  void SetRelottery(const Bag* item, const ItemElement& element);
  void SetAttribute(const ItemElement& element, std::vector<int32_t> ids);
  void SetSeasonEffect(const ItemElement& element);
  void SetRandomStatus(const Bag& item, const ItemElement& element);
  void SetRandomStatusPreview(const ItemElement& element);
  void SetSetEffect(const ItemElement& element, int32_t equipSetCount);
  void SetOtherDetail(const Bag* item, const ItemElement& element);
  void SetTab();
  void OpenTab(TabType type);
  void Clear();
  void OnClickAttributeDetail();
  void CloseDialog();

  // What it is made of, from top to bottom.
  Ref<ScrollView> _scrollRect;
  Ref<ItemTypeIconName> _typeIconName;
  Ref<SceneObject> _nameDividerLine, _iconRoot;
  Ref<ItemDetailsIcon> _itemIcon;
  Ref<IconTextPair> _rarity;
  Ref<LabelTextPair> _inspection, _baseStatus, _buildStatusRate, _durability;
  Ref<SceneObject> _baseStatusRoot;
  Ref<Image> _durabilityGauge;
  Ref<LabelTextPair> _maxStack, _subKind, _upgradeCount;
  Ref<SceneObject> _relotteryRoot;
  Ref<LabelTextPair> _relotteryAmount, _relotteryRepair;
  Ref<SceneObject> _haveAmountRoot;
  Ref<Label> _haveAmountText;
  Ref<SceneObject> _tabRoot;
  std::vector<Ref<ButtonTextPair>> tabs;  // by `TabType`
  Ref<SceneObject> _attributeRoot, _seasonEffectRoot;
  Ref<Label> _attributeTitle, _seasonEffectTitle;
  Ref<SceneObject> _randomStatusRoot, _subStatusRoot;
  Ref<Label> _randomSubTitle;
  Ref<SceneObject> _setEffectRoot, _otherDetailRoot, _flavorTextRoot;
  Ref<Label> _setEffectTitle, _otherDetailValue, _flavorText;

  std::vector<Ref<LabelTextPair>> baseStatusList;
  std::vector<Ref<ItemDescriptionRandomStatusCell>> randomSubStatusList, setEffectList;
  std::vector<Ref<ItemAttributeCell>> attributeList;
  Ref<ItemAttributeDetail> attributeDetail;
  Ref<ItemAttributeCell> seasonEffectCell;

  DispData dispData;
  std::set<SceneObject*> filled;  // the groups behind the tabs that have something to show
  Function<void()> waitingFill;
  bool skipFadeOut = false;
  Ref<DialogBase> dialog;
  std::vector<int32_t> attributes;
};
