#pragma once

/// A gate that leads elsewhere.
class PortalController : public Component {
 public:
  enum class PortalType : int32_t { NORMAL, MYTOWER, EVOLUTION, QUEST_MAP, CHALLENGE, USER_RAID, ETC };
  PortalType portalType{};
  int32_t toFieldNo = 0;  ///< 0: it stays in the field
  int32_t toEntransNo = 0;
  std::optional<Vector3> sendPosition;
  std::vector<int32_t> UnlockAchieveIDs;
  std::vector<bool> UnlockAchieveStates;  ///< which of them are achieved
  bool enabledByAchieve = true, enabledByMatching = true, enabledByParty = true;
  bool UnlockPortal() const { return enabledByAchieve && enabledByMatching && enabledByParty; }
};

/// The gates of the field.
class PortalManager : public Component {
 public:
  void AddNewMyTowerPortal(Vector3) { NotBuilt("portals"); }
  /// The first one that the position touches, or null.
  PortalController* GetCollidedPortal(Vector3) { return NotBuilt("portals"), nullptr; }
  void Reset() { NotBuilt("portals"); }
};
