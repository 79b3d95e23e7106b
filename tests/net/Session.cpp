/*
 * Points the client at the servers that the test itself runs, before GameSystem is created and its
 * NetManager fetched.
 */
#include "tests/net/Session.h"

#include "net/NetManager.h"

SessionTest::SessionTest() {
  web.Use();
  ServerInfo::currentServerInfo->port = server.port();
  ServerInfo::currentServerInfo->serverMappingInfoList = {{120, "127.0.0.1", server.port(), true}};
  AccountInfo::inst().unique_id = "ann";
  SceneObject::Create("GameSystem")->Add<GameSystem>();
  net = NetManager::inst.get();
}

int32_t SessionTest::SignIn() { return Result(net->StartAuth({}, true)); }
// Only sets the flag; nothing is sent.
void SessionTest::ComeOnline() { net->isLogined = true; }
