#pragma once
#include "hud/DrawerControl.h"
#include "hud/PotionShortcutButton.h"
#include "net/messages/Inventory.h"
#include "skills/ControlPadIcon.h"

struct FieldElement;

/// The potion that a tap uses, with a drawer of others.
class PotionShortcut : public DrawerControl {
 public:
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  /// The first index is used by the pad's first item button, others by the second.
  void SetElements(const std::vector<int32_t>& itemNos, int32_t slotIndex, bool autoReselect);

  int32_t onBackKeyOrder() const override { return 1; }
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void CheckMenuButtonEnable() override;
  void OpenImmediate() override;
  void OnEnabled() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 protected:
  void OnOpenStart() override;
  std::vector<Ref<Tween>> GetDrawerTweens() override;

 private:
  void OnMapChanged(const FieldElement* field);
  void OnUpdateBag(const Items& items);
  void OnClickCandidateItem(PotionShortcutButton* button);
  void OnItemUsed(int32_t itemNo, int64_t itemUid, int32_t itemCount);
  PotionShortcutButton* FirstWithItems() const;
  void ShowCount() { mainIcon->itemCount(selectedIcon ? selectedIcon->itemCount() : 0); }
  void MeasureDrawer();
  Ref<PotionShortcutButton> mainIcon, selectedIcon;
  Ref<Image> buttonImage;
  Ref<ControlPadIcon> padIcon;
  std::vector<Ref<PotionShortcutButton>> icons;
  int32_t shortcutIndex = 0;
  bool autoReselect = false;
};
