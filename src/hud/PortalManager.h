#pragma once
#include "types/DateTime.h"

class OverheadPanelPortal;
struct FieldPortalElement;

enum class PortalLooksType : int32_t { Entrance, Field, PvPvEExit, PvPvENext };

struct PortalDestination {
  int32_t field = 0, entrance = 0;
  std::optional<Vector3> position = {};
};

/// A gate that leads elsewhere, once it is unlocked.
class PortalController : public Component {
 public:
  enum class PortalType : int32_t { NORMAL, MYTOWER, EVOLUTION, QUEST_MAP, CHALLENGE, USER_RAID, ETC };
  int32_t portal_id = 0;  ///< 0 without one
  PortalType portalType{};
  PortalLooksType locksType{};
  int32_t toFieldNo = 0;  ///< 0: it stays in the field
  int32_t toEntransNo = 0;
  std::optional<Vector3> sendPosition;  ///< where it leads
  int32_t ToFloorId = 0;                ///< in a dungeon of floors
  float collidedDist = 1;               ///< it works from here on
  bool IsMinimapEnable = true;
  std::optional<DateTime> DispEndDate;
  bool inFieldTeleport() const { return toFieldNo == 0 && sendPosition; }

  float DispNameTall = 4;  ///< how high the name floats
  void SetText(const std::string& text);

  // --- the lock
  std::vector<int32_t> UnlockAchieveIDs;
  std::vector<bool> UnlockAchieveStates;  ///< which of them are achieved
  bool enabledByAchieve = true, enabledByMatching = true, enabledByParty = true;
  bool UnlockPortal() const { return enabledByAchieve && enabledByMatching && enabledByParty; }
  void UnlockCheck();
  void OnClearAchievement(int32_t achieve_id);
  /// Only shows it as locked or open.
  void SetPortalDisable(bool disable);
  void SetPortalEffect(const std::string& eff_name);
  void SetPortalEffect(PortalLooksType looks);

  void OnCreated() override;
  void OnUpdate() override;

 private:
  friend class PortalManager;
  bool LeadsToSoloField() const;
  void ShowLock();
  void ShowEffect(const std::string& effectName, SceneObject* effect);
  Ref<OverheadPanelPortal> overheadPanel;
  std::string releaseEffect, notReleasedEffect, effectName;
  Ref<SceneObject> effectObject;
};

/// The gates of the field.
class PortalManager : public Component {
 public:
  using PortalType = PortalController::PortalType;
  Event<PortalController*> onAdd;
  bool isMobFieldInPlaced = false;  ///< those that the server names at the entrance stand there
  const std::vector<Ref<PortalController>>& portals() const { return portalList; }

  PortalController* AddNewPortal(Vector3 position, PortalDestination to = {}, int32_t portalId = 0,
                                 PortalLooksType looks = PortalLooksType::Entrance,
                                 PortalType type = PortalType::NORMAL);
  /// Null while its time has not come; then it appears later.
  PortalController* AddNewPortal(const FieldPortalElement& portalEle);
  PortalController* AddNewMyTowerPortal(Vector3 pos) {
    return AddNewPortal(pos, {}, 0, PortalLooksType::Entrance, PortalType::MYTOWER);
  }

  /// Since it came here the player has stood outside of all portals. One in which it arrives doesn't take it back.
  bool hasArrived = false;
  /// The first one that the position touches, or null.
  PortalController* GetCollidedPortal(Vector3 pos) const;
  PortalController* GetNear(Vector3 pos, float radius) const;
  PortalController* FromPortalId(int32_t portal_id) const;
  bool ExistFromPortalId(int32_t portal_id) const { return FromPortalId(portal_id); }
  void Remove(PortalController* portal);
  void RemoveFromPortalId(int32_t portal_id) { Remove(FromPortalId(portal_id)); }
  void Reset();

  /// Gives the portal there other looks.
  void ChangeNearPortal(Vector3 pos, PortalLooksType looks);
  // Where there is none, these make one.
  void SetPortalDisableNear(Vector3 pos, float radius, bool disable);
  void SetPortalFloorIdNear(Vector3 pos, float radius, int32_t floor_id);
  void PortalUnlockCheck();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  PortalController* CreateFrom(const FieldPortalElement& portalEle);
  std::vector<Ref<PortalController>> portalList;
  std::vector<const FieldPortalElement*> reserve_potalList;  // wait for their time
};
