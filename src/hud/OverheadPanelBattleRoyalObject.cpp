#include "hud/OverheadPanelBattleRoyalObject.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "core/wordings/hud.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MonsterData.h"
#include "field/PlayerController.h"
#include "hud/OverheadIconCtrl.h"
#include "hud/OverheadIcons.h"
#include "hud/PinManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "ui/framework/UIUtil.h"

using AtlasType = SpritePackManager::AtlasType;

namespace {

/// Makes the widget when it is wanted and missing, and removes it when it isn't. True when it is there.
template <class T>
bool Keep(Ref<T>& widget, bool wanted, const char* path, SceneObject& parent) {
  if (wanted && !widget) widget = UIUtil::CreateUI<T>(path, &parent);
  if (!wanted && widget) Destroy(&widget->object());
  return wanted;
}

/// Whether it gives a key.
bool DropsKey(int32_t dropTableId) {
  if (dropTableId == 0) return false;
  auto& drops = gr().monsterDropData.Find(dropTableId);
  auto key =
      std::ranges::find_if(drops, [](auto* drop) { return gr().pvPvEBattleRoyalObjectData.IsKey(drop->itemNo); });
  return key != drops.end() && gr().itemData.Find((*key)->itemNo);
}

}  // namespace

void OverheadPanelBattleRoyalObjectName::portalName(const std::string& name) {
  nameLabel->text(name);
  object().active(!name.empty());
}

bool OverheadPanelPvPvEBattleRoyalObject::dispEnable() const {
  if (GameSystem::dungeonController && GameSystem::dungeonController->enablePreparationCamera()) return false;
  return controller->isRendering() || controller->selected();
}

bool OverheadPanelPvPvEBattleRoyalObject::culled() const {
  if (controller->selected()) return false;
  float distanceSqr = (PlayerController::inst->object().position() - position3D()).squaredLength();
  return distanceSqr > controller->element->overheadDispDistSqr || IsBehindWall();
}

Vector3 OverheadPanelPvPvEBattleRoyalObject::position3D() const {
  return controller->position() + Vector3{0, controller->element->overheadHeight, 0};
}

bool OverheadPanelPvPvEBattleRoyalObject::matters() const { return controller->selected(); }

void OverheadPanelPvPvEBattleRoyalObject::Update_EveryFrame() {
  using Bar = OverheadPanelBattleRoyalObjectInteractBar;
  if (Keep(interactBar, controller->selected() && controller->hasInteractCondition(), Bar::path, object())) {
    interactBar->interactLabel->text(Say(Text::DInteractUI3));
    interactBar->object().ToFront();
    float length = controller->interactMaxTimeSec();
    bool isRunning = controller->isIntaracting && length > 0;
    interactBar->interactProgress->fillAmount(isRunning ? controller->interactProgressSec / length : 0);
  }
  if (!nameLabel || !object().active()) return;
  PinManager& pins = *GameSystem::inst->pinManager;
  bool pinned = controller->isPinable() && pins.IsPinned(controller->pinType(), controller->pinTypeId());
  bool isNew = pinned && !pinIcon;
  Keep(pinIcon, pinned, OverheadIcon::normal, *nameLabel->nameRight);
  if (isNew) pinIcon->Show(AtlasType::D, "Map_pin");
}

void OverheadPanelPvPvEBattleRoyalObject::Update_1sec() {
  if (!object().active()) return;
  ShowName();
  ShowKey();
  ShowIcon(WantedIcon());
}

void OverheadPanelPvPvEBattleRoyalObject::ShowName() {
  std::string name = controller->overheadName();
  if (!nameLabel && !name.empty()) {
    Keep(nameLabel, true, OverheadPanelBattleRoyalObjectName::path, object());
    nameLabel->object().ToBack();
    nameLabel->portalName(name);
    if (Keep(dropKeyIcon, DropsKey(controller->element->dropTableId), OverheadIcon::normal, *nameLabel->nameLeft)) {
      dropKeyIcon->Show(AtlasType::Icon, "key2");
    }
  }
  if (nameLabel && controller->overheadNameChangeable()) nameLabel->portalName(name);
}

void OverheadPanelPvPvEBattleRoyalObject::ShowKey() {
  bool isNew = !interactKeyIcon;
  if (!Keep(interactKeyIcon, controller->isLocked() && GameSystem::isPvPvEDungeon(), OverheadIcon::normal, object()))
    return;
  bool has = controller->HasKey();
  if (std::exchange(hasKeyItem, has) == has && !isNew) return;
  interactKeyIcon->object().ToBack();
  interactKeyIcon->Show(AtlasType::Icon, has ? "key2" : "key");
}

OverheadPanelPvPvEBattleRoyalObject::ShowIconType OverheadPanelPvPvEBattleRoyalObject::WantedIcon() const {
  if (!controller->keeperMobSessionNoList.empty()) return ShowIconType::Keeper;
  bool canUse = (!controller->isLocked() || hasKeyItem) && controller->isIntaractable();
  return canUse ? ShowIconType::Interact : ShowIconType::None;
}

void OverheadPanelPvPvEBattleRoyalObject::ShowIcon(ShowIconType type) {
  if (std::exchange(showIconType, type) == type) return;
  if (!Keep(interactIcon, type != ShowIconType::None, OverheadIcon::blinking, object())) return;
  interactIcon->object().ToBack();
  if (type == ShowIconType::Interact) {
    interactIcon->Show(AtlasType::MainUI, "Menu_Interact");
    interactIcon->Resize(OverheadIconCtrl::normalIconSize);
  } else {
    interactIcon->Show(AtlasType::Icon, controller->element->minimapIcon);
    interactIcon->Resize(OverheadIconCtrl::bossIconSize);
  }
}
