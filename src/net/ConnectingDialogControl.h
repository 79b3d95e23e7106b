#pragma once
#include "core/SingletonBehaviour.h"

/// The overlay that says that the client is connecting.
class ConnectingDialogControl : public SingletonBehaviour<ConnectingDialogControl> {
 public:
  static ConnectingDialogControl* inst() { return instance(); }
  void Create(float delay);
  void Delete();
  void Reset();
  bool exist() const;
};
