#pragma once

/// The gates of the field.
class PortalManager : public Component {
 public:
  bool isMobFieldInPlaced = false;  ///< what the server placed at the entrance stands there
  void AddNewPortal(int32_t /*portalId*/, int32_t /*toFieldNo*/, int32_t /*toEntransNo*/, Vector3) {
    NotBuilt("portals");
  }
  void AddNewPortal(const struct FieldPortalElement&) { NotBuilt("portals"); }
  void RemoveFromPortalId(int32_t /*portalId*/) { NotBuilt("portals"); }
  void Reset() { NotBuilt("portals"); }
};
