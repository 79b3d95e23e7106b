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
  struct Entry {
    Ref<OverheadPanelAbstract> panel;
    float distance = 0;     // from the camera
    Vector2 place;          // on the screen, without the way it gives
    Rect words;             // around its place
    Vector2 given;          // from there, where another name stands
    float aside = 0;        // from above the head, off a giant's face
    bool isBehind = false;  // a plate or button of the screen
    double hasRoomAt = 0;   // among the other names
    float clearness = 0;    // follows these two
    bool hasRoom() const { return frameClock.realTime >= hasRoomAt; }
  };
  void Place(Entry& entry, const Camera& camera) const;
  float Aside(const Entry& entry, Vector2 head, float highest, const Camera& camera) const;
  void KeepApart();
  void FindPlates();
  bool IsBehind(const Entry& entry) const;
  Ref<SceneObject> npcPanelRoot, opcPanelRoot, portalPanelRoot;
  std::vector<Entry> panelList;
  std::vector<Entry*> names;  // these two are kept from frame to frame for their room alone
  std::vector<Rect> taken;
  std::vector<Rect> plates;  // of the screen, which hide names
  bool isFighting = false;
  size_t nextLook = 0;
  double nextPlates = 0, nextLifebarCheckTime = 0;
};
