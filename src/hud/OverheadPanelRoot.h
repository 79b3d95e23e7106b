#pragma once
#include "hud/OverheadPanelFPC.h"
#include "hud/OverheadPanels.h"
#include "ui/framework/UIPanel.h"

class PvPvEBattleRoyalObjectController;

/// All panels that float over things of the field.
class OverheadPanelRoot : public UIPanel {
 public:
  static OverheadPanelRoot* Create();
  OverheadPanelFPC* AddPanelPC(FieldPlayerController* controller);
  OverheadPanelFPC* AddPanelOPC(FieldPlayerController* controller);
  OverheadPanelReticle* AddPanelReticle();
  OverheadPanelReticle* AddPanelAutoTarget();
  OverheadPanelCastingItem* AddPanelCastingItem();
  OverheadPanelNPC* AddPanelNPC(NPCController* controller);
  OverheadPanelPortal* AddPanelPortal(PortalController* controller);
  OverheadPanelMobDrop* AddPanelMobDrop(MobDropObject* drop);
  void AddPanelBattleRoyalObjectName(PvPvEBattleRoyalObjectController* controller);

  void OnLateUpdate() override;
  void Widgets(Template& t) override;
  static constexpr int order = 20;  // after the camera

 private:
  template <class Panel>
  Panel* Add(const char* path, SceneObject* parent = nullptr);
  void Place(OverheadPanelAbstract& panel, const Camera& camera) const;
  Ref<SceneObject> npcPanelRoot, opcPanelRoot, portalPanelRoot;
  std::vector<Ref<OverheadPanelAbstract>> panelList;
  double nextLifebarCheckTime = 0;
};
