#include "hud/ToolTipWindow.h"

int32_t ToolTipWindow::ShowToolTips(const std::string&, Vector3) { return NotBuilt("tooltips"), 0; }
void ToolTipWindow::RemoveToolTip(int32_t) {}
