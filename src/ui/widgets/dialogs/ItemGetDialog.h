#pragma once
#include "data/tables/AchievementData.h"
#include "ui/framework/Dialogs.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class AchievementCharacterTitleCellView;
struct LoginBonusExtractionData;

/// Says what the player has received. Add the things in the frame in which it is created.
class ItemGetDialog : public OkDialog, public IPointerClick {
 public:
  static constexpr float CloseTapInvalidSec = 1.5f;  ///< a tap before that is taken for one that came too late
  static ItemGetDialog* CreateItemGet(Function<void(bool)> resultAction, DialogOptions options);

  void AddItem(const std::vector<AchievementElement::RewardInfo>& rewards);
  void AddItem(const std::vector<LoginBonusExtractionData>& items);
  void AddItem(int32_t itemNo, int32_t num);
  void AddItem(const ItemElement* element, int32_t num);
  /// With its own level and statuses.
  void AddItem(const InventoryListResponsePacket::Bag& item) { uniqueItemList.push_back(item); }
  // With the effect, money flies to the display when the dialog closes.
  void AddGem(int64_t amount, bool effect) { Add(gem, amount, effect); }
  void AddGold(int64_t amount, bool effect) { Add(gold, amount, effect); }
  void AddBattlePassExp(int64_t amount, bool effect) { Add(battlePassExp, amount, effect); }
  void AddShard(int64_t amount, bool effect) { Add(shard, amount, effect); }
  void AddArenaCoin(int64_t amount, bool effect) { Add(arenaCoin, amount, effect); }
  void AddExp(int32_t amount) { exp += amount; }
  void AddFlavorText(int32_t amount) { flavorText += amount; }
  void AddTitle(int32_t titleId) { titleList.push_back(titleId); }
  void ShowDetail(const ItemElement* itemElement) { itemDetail.Open(*itemElement); }
  void ShowDetail(const InventoryListResponsePacket::Bag& item) { itemDetail.Open(item); }

  void OnCreated() override;
  Task OnStarted() override;
  /// A tap on nothing in particular.
  void OnPointerClick(PointerEvent&) override { OnClick(); }
  void Close() override;
  void Widgets(Template& t) override;

 private:
  struct ItemElementAmount {
    const ItemElement* itemElement;
    int32_t amount;
  };
  void Add(int64_t& total, int64_t amount, bool effect) { total += amount, showEffect |= effect; }
  void CreateView();
  void AddIcon(const ItemCellDispData& data, Function<void()> tapped = {});

  Ref<ItemDetailsIcon> iconTemplate;
  Ref<ItemIconEffect> iconEffect;  // copied with it
  Ref<SceneObject> iconRoot, textRoot;
  Ref<AchievementCharacterTitleCellView> titleCellTemplate;
  Ref<Label> tapToCloseText;
  ItemDetailPopup itemDetail{CanvasManager::Layer::Dialog};
  std::vector<ItemElementAmount> itemList;
  std::vector<InventoryListResponsePacket::Bag> uniqueItemList;
  std::vector<int32_t> titleList;
  int64_t gem = 0, gold = 0, shard = 0, arenaCoin = 0, battlePassExp = 0;
  int32_t exp = 0, flavorText = 0;
  bool showEffect = false;
};
