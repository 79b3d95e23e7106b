#pragma once

/// The gates of the field.
class PortalManager : public Component {
 public:
  void Reset() { NotBuilt("portals"); }
};
