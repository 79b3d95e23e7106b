#pragma once
#include "data/DataAbstract.h"
#include "types/ServerMapping.h"

struct ServerMappingElement : ServerMappingInfo {
  void Columns(TableRow& row);
};

/// The file that names the game servers. The client keeps them as a `ServerMappingInfoList`.
class ServerMappingData : public DataAbstract<ServerMappingElement> {
 public:
  ServerMappingData();
};
