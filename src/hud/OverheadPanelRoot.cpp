#include "hud/OverheadPanelRoot.h"

#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "core/KestroLayerMask.h"
#include "engine/Physics.h"
#include "field/NPCController.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "field/TargetCameraWork.h"
#include "hud/OverheadPanelBattleRoyalObject.h"
#include "hud/PortalManager.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/UIUtil.h"

bool OverheadPanelAbstract::IsBehindWall() const {
  Vector3 from = position3D();
  Vector3 toCamera = (Camera::main()->object().position() - from).normalized();
  float reach = Distance(from, PlayerController::inst->object().position());
  return Physics::Ray(from, toCamera, reach, 1u << KestroLayerMask::WALL).has_value();
}

void OverheadPanelRoot::Widgets(Template& t) {
  t(npcPanelRoot, "npcPanelRoot"), t(opcPanelRoot, "opcPanelRoot"), t(portalPanelRoot, "portalPanelRoot");
}

/// With the panels of the local player, who lives as long.
OverheadPanelRoot* OverheadPanelRoot::Create() {
  auto* root =
      UIUtil::CreateUI<OverheadPanelRoot>("UGUI/OverheadPanel/OverheadPanelRoot", CanvasManager::Layer::LifeBar);
  PlayerController& player = *PlayerController::inst;
  player.overheadPanel = root->AddPanelPC(&player);
  player.overheadPanel->InitAll();
  player.TargetCameraWork()->lockonPanel = root->AddPanelReticle();
  player.TargetCameraWork()->autoTargetPanel = root->AddPanelAutoTarget();
  ShortCutManager::m_inst->tacticalItemCastManager.overheadPanel = root->AddPanelCastingItem();
  return root;
}

// --- panels

template <class Panel>
Panel* OverheadPanelRoot::Add(const char* path, SceneObject* parent) {
  auto* panel = UIUtil::CreateUI<Panel>(fmt::format("UGUI/OverheadPanel/{}", path), parent ? parent : &object());
  panel->object().active(false);
  panelList.push_back(panel);
  return panel;
}

OverheadPanelFPC* OverheadPanelRoot::AddPanelPC(FieldPlayerController* controller) {
  auto* panel = Add<OverheadPanelFPC>(OverheadPanelFPC::Path(*controller));
  panel->controller = controller;
  return panel;
}

OverheadPanelFPC* OverheadPanelRoot::AddPanelOPC(FieldPlayerController* controller) {
  auto* panel = Add<OverheadPanelFPC>(OverheadPanelFPC::Path(*controller), opcPanelRoot.get());
  panel->controller = controller;
  return panel;
}

OverheadPanelReticle* OverheadPanelRoot::AddPanelReticle() { return Add<OverheadPanelReticle>("OverheadPanelReticle"); }

OverheadPanelReticle* OverheadPanelRoot::AddPanelAutoTarget() {
  return Add<OverheadPanelAutoTarget>("OverheadPanelAutoTarget");
}

OverheadPanelCastingItem* OverheadPanelRoot::AddPanelCastingItem() {
  return Add<OverheadPanelCastingItem>("OverheadPanelCastingItem");
}

OverheadPanelNPC* OverheadPanelRoot::AddPanelNPC(NPCController* controller) {
  auto* panel = Add<OverheadPanelNPC>("OverheadPanelNPC", npcPanelRoot.get());
  panel->controller = controller;
  return panel;
}

OverheadPanelPortal* OverheadPanelRoot::AddPanelPortal(PortalController* controller) {
  auto* panel = Add<OverheadPanelPortal>("OverheadPanelPortal", portalPanelRoot.get());
  panel->controller = controller;
  return panel;
}

OverheadPanelMobDrop* OverheadPanelRoot::AddPanelMobDrop(MobDropObject* drop) {
  auto* panel = Add<OverheadPanelMobDrop>("OverheadPanelMobDrop", portalPanelRoot.get());
  panel->Init(*drop);
  return panel;
}

void OverheadPanelRoot::AddPanelBattleRoyalObjectName(PvPvEBattleRoyalObjectController* controller) {
  Add<OverheadPanelPvPvEBattleRoyalObject>("OverheadPanelBattleRoyalObject", portalPanelRoot.get())->controller =
      controller;
}

// --- each frame

void OverheadPanelRoot::OnLateUpdate() {
  Camera* camera = Camera::main();
  if (!camera) return;
  std::erase_if(panelList, [&](const Ref<OverheadPanelAbstract>& panel) {
    if (!panel) return true;
    if (!panel->existOwner()) return Destroy(&panel->object()), true;
    Place(*panel, *camera);
    panel->Update_EveryFrame();
    return false;
  });
  if (frameClock.realTime <= nextLifebarCheckTime) return;
  for (auto& panel : panelList) panel->Update_1sec();
  nextLifebarCheckTime = frameClock.realTime + 1;
}

void OverheadPanelRoot::Place(OverheadPanelAbstract& panel, const Camera& camera) const {
  auto place = [&]() -> std::optional<Vector2> {
    if (!panel.dispEnable()) return {};
    Vector3 point = camera.WorldToScreen(panel.position3D());
    Vector2 screen = camera.pixels();
    if (point.z <= 0 || point.x < 0 || point.y < 0 || point.x > screen.x || point.y > screen.y) return {};
    if (panel.culled()) return {};
    return UIExtension::RectTransform(object()).FromScreen({point.x, point.y});
  }();
  if (place) {
    auto& rect = UIExtension::RectTransform(panel.object());
    bool glides = panel.lerpPosition() && panel.object().activeSelf();
    rect.anchoredPosition(glides ? Lerp(rect.anchoredPosition(), *place, 10 * frameClock.realDelta) : *place);
    UIExtension::CanvasGroup(panel.object()).alpha(panel.alpha());
  }
  panel.object().active(place.has_value());
}
