#pragma once
#include "core/CommonUtilBase.h"

/// Says that the client is connecting, for as long as this exists and the wait lasts: `Connecting shown;`
class Connecting {
 public:
  explicit Connecting(float wait = 0.5f) { CommonUtilBase::CreateConnectDialog(wait); }
  ~Connecting() { CommonUtilBase::DeleteConnectDialog(); }
  Connecting(const Connecting&) = delete;
  Connecting& operator=(const Connecting&) = delete;
};
