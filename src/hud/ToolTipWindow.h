#pragma once

/// The small window with a text beside what it explains.
class ToolTipWindow {
 public:
  /// Gives the number with which it is taken away again.
  static int32_t ShowToolTips(const std::string& text, Vector3 position);
  static void RemoveToolTip(int32_t id);
};
