#pragma once
#include "ui/widgets/items/ItemAmountIcon.h"

/// The rewards beside a place in a ranking.
class RankPoint_RankingBarController : public Component {
 public:
  /// Null for nothing, or an item that there isn't. Gold and gems can't be clicked.
  static ItemAmountIconButton* CreateIcon(SceneObject* parent, int32_t itemNo, int32_t amount,
                                          Function<void(ItemAmountIconButton*)> onClick);
  static ItemAmountIconButton* CreateGoldIcon(SceneObject* parent, int32_t amount);
};
