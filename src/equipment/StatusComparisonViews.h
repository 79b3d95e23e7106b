#pragma once
#include "core/StringTable.h"
#include "items/ItemUtil.h"
#include "types/EquipParts.h"
#include "ui/framework/RowList.h"
#include "ui/widgets/DisplayWidgets.h"

struct CharacterBuffAffectInfoResponsePacket;

/// One of the numbers that a character adds up to, as players see it.
struct CharacterNumber {
  using Parameter = ItemUtil::ItemParameter;
  TextKey name;
  const char* icon;
  double (*of)(const Parameter&);
  bool isRate = false;

  std::string Text(double value) const;
  /// -1, 0 or 1; what can't be seen doesn't count.
  int Sign(double change) const;
  /// The power first, the season's bonus last.
  static const std::array<CharacterNumber, 12> all;
};

/// A line with one of them, and what a change does to it.
class EquipTotalStatusElement : public Component {
 public:
  Ref<Image> icon, arrowImage;
  Ref<Label> nameText, valueText, diffValueText;
  void Widgets(Template& t) override;
};

/// What the character adds up to, and what a change of equipment would make of it.
class EquipTotalStatusView : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;

  void SetAffectInfo(const CharacterBuffAffectInfoResponsePacket& packet, const Bags& equipItems);
  void ResetDiff() { Show({}); }
  /// `next` in place of `prev`; null is nothing.
  void SetDiff(const Bag* prev, const Bag* next);
  /// These in place of all that is worn.
  void SetDiff(const Bags& next);

  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  using Parameter = ItemUtil::ItemParameter;
  void Show(const Parameter& diff);

  Ref<Label> titleText, seasonEffectTitleText;
  Ref<SceneObject> grid, seasonEffectGrid;
  Ref<EquipTotalStatusElement> statusTemplate;
  std::vector<Ref<EquipTotalStatusElement>> lines;  // as in `CharacterNumber::all`
  Parameter current;
  Bags worn;
};

/// A line about an extra status, with the parts that it comes from.
class RandomStatusComparisonElement;

/// The extra statuses of everything that is worn, before or after a change.
class RandomStatusComparisonView : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Worn = std::map<EquipParts, Bag>;
  enum class StateChangesType : int32_t { Remove = 1, Down, Equal, Up, Add };
  struct TotalAdditionalStatusData {
    RandomStatusType randomStatusType{};
    std::set<EquipParts> containsPartsList;
    float totalValue = 0;
    StateChangesType changeType = StateChangesType::Equal;
    /// The best news come first.
    int32_t sortPriority() const { return randomStatusType + static_cast<int32_t>(changeType) * 10000; }
  };
  using Lines = std::vector<TotalAdditionalStatusData>;

  void SetCurrentEquip(Worn equipDic);
  /// With another item on one part.
  void SetNewEquip(EquipParts newEquipParts, const Bag& newEquipItem);
  void SetEquip(std::span<const int64_t> beforeEquipList, std::span<const int64_t> afterEquipList,
                const std::vector<Bag>& bagItems);
  /// What is shown for a change, of a single part if one is named.
  static Lines Compare(const Worn& before, const Worn& after, std::optional<EquipParts> changedPart = {});

  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void Show(const Lines& lines);

  Ref<Label> titleText, noneText;
  Ref<RandomStatusComparisonElement> elementTemplate;
  RowList<RandomStatusComparisonElement> partsList;
  Worn currentEquip;
};

class RandomStatusComparisonElement : public Component {
 public:
  static constexpr Color barGray{0.6f, 0.8f, 0.74f, 0.14f}, barClear{0.6f, 0.8f, 0.74f, 0.06f};
  void Init(const RandomStatusComparisonView::TotalAdditionalStatusData& data, size_t index);
  void Widgets(Template& t) override;

 private:
  Ref<Label> nameText, valueText;
  Ref<Image> iconTemplate;
  RowList<Image> iconList;
};
