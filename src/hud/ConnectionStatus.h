#pragma once
#include "ui/framework/CanvasManager.h"

/// The frame rate, the ping and the server's time, for players who want to see them.
class ConnectionStatus : public Component {
 public:
  static void Create(CanvasManager::Layer) { NotBuilt("the frame rate on the screen"); }
};
