#pragma once
#include "api/CommonApi.h"
#include "app/AccountInfo.h"
#include "app/GameSystem.h"
#include "field/SceneManager.h"
#include "platform/Platform.h"

/// The client's session and a game server, in one program over a real connection.
struct SessionTest : testing::Test {
  TestLoop loop;
  localworld::GameServer server;
  localworld::WebServer web{server};
  NetManager* net = nullptr;

  SessionTest();
  int32_t SignIn();
  /// As if the character were on a field.
  void ComeOnline();
  localworld::Client& client() { return *server.clients.at(0); }

  /// What a task gives, after as many frames as it needs. They are short: the network takes real time, and the client
  /// may not give up on it meanwhile.
  template <class T>
  T Result(TaskHandle<T> task) {
    for (double end = frameClock.realTime + 1e4; !task.ended() && frameClock.realTime < end;) loop.Frame(0.001);
    EXPECT_TRUE(task.ended());
    return task.result();
  }
  template <class T>
  T Result(TaskOf<T> task) {
    return Result(GameSystem::inst->StartTask(std::move(task)));
  }
};
