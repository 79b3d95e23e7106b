#pragma once
#include "ui/framework/UIPanel.h"

class FieldPlayerController;
class MobDropObject;
class NPCController;

/// The name, life bar and icons over a character.
class OverheadPanelFPC : public Component {
 public:
  Ref<FieldPlayerController> controller;
  void InitAll() {}
  void InitLifebar() {}
  void InitIcon() {}
  void UpdateDisplay() {}
  void UpdateHpRate() {}

  // Icons that matches add.
  void KillIconUpdate() {}
  void ToggleBoxUpdate(std::optional<bool>) {}
  void HasKeyUpdate() {}
  void AddEndBossRank() {}
};

class OverheadPanelNPC : public Component {
 public:
  void npcName(const std::string&) {}
  void iconName(const std::string&) {}
};

/// The mark on the character that the player fights.
class OverheadPanelReticle : public Component {
 public:
  virtual void UpdateTarget(FieldPlayerController*) {}
};

/// All panels that float over things of the field.
class OverheadPanelRoot : public UIPanel {
 public:
  OverheadPanelFPC* AddPanelOPC(FieldPlayerController*) { return NotBuilt("panels over heads"), nullptr; }
  OverheadPanelNPC* AddPanelNPC(NPCController*) { return NotBuilt("panels over heads"), nullptr; }
  void AddPanelMobDrop(MobDropObject*) { NotBuilt("panels over heads"); }
};
