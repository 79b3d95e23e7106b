/*
 * Fills a server's group, address, port and title flag from its row, stepping over 47 unused
 * places between them.
 */
#include "data/tables/ServerMappingData.h"

void ServerMappingElement::Columns(TableRow& row) {
  row.int32(serverGroupNo, "serverGroupNo");
  row.text(connect_url, "connect_url");
  row.int32(connection_port, "connection_port");
  row.skip(47);
  row.boolean(is_title_server, "is_title_server");
}

ServerMappingData::ServerMappingData() : DataAbstract("ServerMappings") {}
