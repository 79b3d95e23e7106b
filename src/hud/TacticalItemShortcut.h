#pragma once
#include "hud/PotionShortcutButton.h"
#include "net/messages/Inventory.h"
#include "skills/ControlPadIcon.h"
#include "ui/framework/MainUIPart.h"

struct FieldElement;

/// The first tactical item in the match's pouch.
class TacticalItemShortcut : public MainUIPart {
 public:
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void CheckMenuButtonEnable() override;
  void OnUpdate() override;
  void Widgets(Template& t) override { t(mainIcon, "mainIcon"), t.optional(padIcon, "padIcon"); }

 private:
  void OnMapChanged(const FieldElement* field);
  void OnUpdateBag(const Items& items);
  void OnItemUsed(int32_t itemNo, int64_t itemUid, int32_t itemCount);
  Ref<PotionShortcutButton> mainIcon;
  Ref<ControlPadIcon> padIcon;
};
