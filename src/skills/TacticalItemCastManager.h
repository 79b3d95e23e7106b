#pragma once

class OverheadPanelCastingItem;
struct ItemElement;
struct TacticalItemElement;

/// The short while between tapping an item and its effect, during which the character can be interrupted.
class TacticalItemCastManager {
 public:
  Event<const ItemElement*, int64_t> onFinishCast;  ///< the item, and which one of the player's
  Ref<OverheadPanelCastingItem> overheadPanel;

  const ItemElement* itemElement = nullptr;
  int64_t itemUniqueNo = 0;
  const TacticalItemElement* tacticalItem = nullptr;
  bool casting() const { return tacticalItem; }
  int32_t castEmotionNo() const;
  double castEndTime = 0;

  void Start(const ItemElement* item, int64_t uid);
  /// Each frame.
  void Update();
  void CancelCast();
  void FinishCast();

 private:
  void End(bool withEffect);
};
