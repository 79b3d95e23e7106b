#pragma once
#include "battleroyale/ArcanaIcons.h"
#include "net/messages/BattleRoyalItems.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

struct ItemElement;

/// An arcana for sale.
class ArcanaGoodsCell : public ButtonControlBase<ArcanaGoodsCell> {
 public:
  using Goods = PvPvEBattleRoyalShopObjectLineupElement;
  const PvPvEBattleRoyalArcanaElement* arcanaElement = nullptr;
  const Goods* lineupElement = nullptr;
  static ArcanaGoodsCell* Create(SceneObject* parent);
  void Init(const PvPvEBattleRoyalArcanaElement& arcana, const Goods& lineup, const ItemElement& costItem,
            int32_t possessionAmount);
  void UpdateCostPossession(int32_t possessionAmount);
  void OnSelect(bool isSelected) { select->active(isSelected); }
  /// In another colour when the player has less.
  static std::string PriceText(int32_t price, int32_t possessionAmount);
  void Widgets(Template& t) override;

 private:
  Ref<Image> backgroundImage, priceIcon;
  Ref<ArcanaIcon> arcanaIcon;
  Ref<Label> nameText, descriptionText, priceText;
  Ref<SceneObject> select;
};

class PvPvEBattleRoyalShopView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalShopView";
  Ref<SceneObject> goodsViewGrid;
  Ref<ArcanaIcon> arcanaIcon;
  Ref<Label> nameText, descriptionText;
  Ref<Label> possessionLabelText, possessionValueText, requiredAmountLabelText, requiredAmountValueText;
  Ref<ButtonTextPair> buyButton;
  void Widgets(Template& t) override;
};

/// A shop on the field of a match: arcana for coins that the player has found there.
class PvPvEBattleRoyalShopViewController : public FrameWindowController {
 public:
  using Lineup = PvPvEBattleRoyalShopObjectLineupInfoResponsePacket;
  static PvPvEBattleRoyalShopViewController* Create(const Lineup& lineup, int32_t shopObjectId);
  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;
  void OnDestroyed() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  void CreateGoods();
  void OnSelect(ArcanaGoodsCell* cell);
  void ShowCoins();
  Task BuyTask();
  void RemoveItem(ArcanaGoodsCell::Goods bought);
  Lineup packet;
  int32_t shopObjectId = 0, costItemAmount = 0;
  const ItemElement* costItemElement = nullptr;
  Ref<PvPvEBattleRoyalShopView> view;
  std::vector<Ref<ArcanaGoodsCell>> goodsCells;
  Ref<ArcanaGoodsCell> currentSelect;
  bool needUpdatePouch = false;
};
