#pragma once

/// The other players on the field.
class OPCManager : public Component {
 public:
  static bool IsPvpField() { return false; }
};
