#pragma once
#include "engine/RectTransform.h"

/// What a step of the tutorial can point out.
enum class FocusObjectType : int32_t {
  // clang-format off
  Off, None, MainUI_Stick, MainUI_Attack, MainUI_Roll, MainUI_Skill1, MainUI_Skill2, MainUI_Skill3, MainUI_Action,
  MainUI_Status, MainUI_Potion1, MainUI_TacticalItem, MainUI_RelicBag, MainUI_Pouch, MainUI_MemberStatus,
  MainUI_Timer, MainUI_ArcanaUnpicked, MainMenu_Close, MainMenu_BlackSmith, MainMenu_Upgrade,
  MainMenu_CharmEvolution, MainMenu_Equip, MainMenu_Lobby, Upgrade_TargetItem, Upgrade_Select, Upgrade_Exec,
  CharmEvolution_TargetItem, CharmEvolution_Select, CharmEvolution_BulkExec, CharmEvolution_Before,
  CharmEvolution_After, CharmEvolution_Material, CharmEvolution_Exec, Equip_Slot_Weapon, Equip_Slot_Head,
  Equip_Slot_Top, Equip_Slot_Bottom, Equip_Slot_SoulArmor, Equip_Recommend, Equip_RecommendExec, Lobby_Start,
  Apprisal_Exec, Apprisal_Goddess, Dialog_OK, MainMenu_Decompose, Decompose_TargetItem, Decompose_Select,
  Decompose_Results, Decompose_BatchSelect, MainMenu_CloseAll, Lobby_DungeonLevel, Lobby_RankPanel, MainMenu_Status,
  MainMenu_Mission, MainMenu_Shop, MainMenu_Friend, MainMenu_Guild, MainMenu_StartdashMission,
  MainMenu_BeginerMission, MainMenu_luckyBox, MainMenu_PartySearch, MainMenu_Inventory, MainMenu_CharaMenu,
  MainMenu_Exchange, Lobby_NormalBattle, Lobby_RankedBattle, Lobby_SoloBattle, Lobby_AutoParty, Lobby_PartyID,
  Lobby_AddMember1, Lobby_AddMember2, Lobby_Ranking, Lobby_RankedMission, Lobby_Chat, Lobby_Emotion,
  Preparation_Chat, Preparation_Myset, Preparation_Ready, Equip_Slot_Ring1, Equip_Slot_Ring2, Equip_Slot_Amulet1,
  Equip_Slot_Amulet2, MainMenu_BuildStatusRate, BuildStatusRate_TargetItem, BuildStatusRate_Select,
  BuildStatusRate_Base, BuildStatusRate_Material, BuildStatusRate_Rate, BuildStatusRate_Exec,
  Upgrade_MaterialAutoSelect, Equip_EquipTab, Equip_CharmTab, Equip_Slot_Charm1, Equip_Slot_Charm2,
  Equip_Slot_Charm3, Equip_Slot_Charm4, Equip_Slot_Charm5, Apprisal_TargetItem, Apprisal_Gold, Apprisal_GoldSum,
  Apprisal_GoldBonus, Apprisal_ItemBonus,
  // clang-format on
};

/// The base of every screen, dialog and HUD that lies on a layer of the UI root.
class UIPanel : public Component {
 public:
  /// True when the panel has used the back key.
  virtual bool OnBackKey() { return false; }
  /// Gains or loses the focus; false refuses it.
  virtual bool SetFocus(bool isOn);
  /// Whether its last selected control is selected again when the focus comes back.
  virtual bool enableSelectableHistory() const { return true; }
  virtual void SelectFirstObject() {}
  virtual void SelectCancelObject() {}
  /// The object that shows this target, or null.
  virtual SceneObject* GetTutorialFocusObject(FocusObjectType) { return nullptr; }
};
