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
  /// Where there is none to choose, it doesn't ask.
  void SetChoice(bool exists);

  void OnCreated() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

  // --- lines of text, also for other screens
  using EquipStatusData = InventoryListResponsePacket::EquipStatusData;
  /// The numbers of equipment in the order in which they are shown, with their names.
  static std::array<std::pair<TextKey, int64_t>, 9> StatusNumbers(const EquipStatusData& status);
  using AddText = Function<void(const std::string& label, const std::string& value)>;
  /// What equipment gives to its owner.
  static void AppendBaseEffect(const AddText& addText, const ItemElement& element, int32_t upgradeLv);
  static void AppendBaseEffect(const AddText& addText, const Bag& item);
  /// What an item does, and what it gives to who wears it.
  static std::string Summary(const ItemElement& element);
  /// Each line ends with a line break.
  static void AppendDetailText(const DispData& dispData, std::string& text, const Bag& item);
  static void AppendDurability(std::string& text, const ItemElement& element,
                               const InventoryListResponsePacket::DurabilityData& info);
  static std::string GetRelotteryText(int32_t amount, int32_t limit);
  /// How many items of a set are worn, once `replaceItem` has taken its place.
  static int32_t GetEquipSetCount(int32_t targetSetId, std::span<const int64_t> equipList, const Bags& bagItemList,
                                  const ItemElement* replaceItem = nullptr,
                                  EquipParts replaceItemParts = EquipParts::MAX);

 private:
  static void AppendStatus(const AddText& addText, const ItemElement* element, const EquipStatusData& status);
  /// How many fit on a stack, and what that is called.
  static std::pair<std::string, int32_t> MaxStackOf(const ItemElement& element);
  static std::string OtherDetail(const Bag* item, const ItemElement& element);

  /// The blocks behind the tabs.
  enum Block : uint8_t { Attributes, SeasonEffect, RandomStatuses, SetEffects, OtherDetails, FlavorText, BlockCount };

  void Show(Function<void()> fill);
  Task Transition();
  void Fill(const Bag* item, const ItemElement& element, const std::string& suffix, int32_t equipSetCount,
            int32_t haveAmount);
  void SetEquipment(const Bag* item, const ItemElement& element);
  void SetOtherItem(const ItemElement& element);
  void SetRelottery(const Bag* item, const ItemElement& element);
  void SetAttribute(const ItemElement& element, std::vector<int32_t> ids);
  void SetRandomStatus(const Bag& item, const ItemElement& element);
  void SetRandomStatusPreview(const ItemElement& element);
  void SetSetEffect(const ItemElement& element, int32_t equipSetCount);
  void SetTabs();
  void OpenTab(TabType type);
  void Clear();
  void OnClickAttributeDetail();
  void CloseDialog();

  // What it is made of, from top to bottom.
  Ref<ScrollView> _scrollRect;
  Ref<SceneObject> _iconRoot;
  Ref<ItemDetailsIcon> _itemIcon;
  Ref<ItemTypeIconName> _typeIconName;
  Ref<IconTextPair> _rarity;
  Ref<LabelTextPair> _subKind, _inspection, _buildStatusRate, _durability, _maxStack, _upgradeCount;
  Ref<LabelTextPair> _relotteryAmount, _relotteryRepair, _haveAmount;
  Ref<SceneObject> _baseStatusRoot, _tabRoot, _subStatusRoot, _attributeHelp;
  Ref<Button> _attributeButton;    ///< the whole block
  Ref<LabelTextPair> _baseStatus;  ///< one line, as the others are
  Ref<Image> _durabilityGauge;
  std::array<Ref<SceneObject>, BlockCount> blocks;
  Ref<Label> _setEffectTitle, _otherDetailValue, _flavorText;

  std::vector<Ref<ButtonTextPair>> tabs;  // by `TabType`
  std::vector<Ref<LabelTextPair>> baseStatusList;
  std::vector<Ref<ItemDescriptionRandomStatusCell>> randomSubStatusList, setEffectList;
  std::vector<Ref<ItemAttributeCell>> attributeList;
  Ref<ItemAttributeDetail> attributeDetail;
  Ref<ItemAttributeCell> seasonEffectCell;

  DispData dispData;
  std::array<bool, BlockCount> filled{};
  bool asks = false, hasChoice = true;
  Function<void()> waitingFill;
  bool appears = true;  // nothing has to fade out first
  Ref<DialogBase> dialog;
  std::vector<int32_t> attributes;
};
