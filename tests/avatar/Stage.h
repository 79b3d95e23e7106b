#pragma once
#include "avatar/avatargen.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/GameServer.h"
#include "localworld/WebServer.h"
#include "resources/EffectBehaviours.h"
#include "resources/ResourceBundleManager.h"
#include "tests/Screens.h"

/// The data and the bundles of the local world, as the client gets them over HTTP.
struct Stage {
  TestLoop loop;
  Screens screens;
  localworld::GameServer game;
  localworld::WebServer web{game};

  Stage() {
    RegisterEffectBehaviours();
    localworld::LoadData();
    localworld::ServeBundles(web, "/bundles/");
    auto ready = ResourceBundleManager::instance()->Initialize(web.Url("/bundles/"));
    RunUntil([&] { return ready.ended(); });
    avatargen::Init();
  }
  /// Downloads take real time.
  bool RunUntil(const Function<bool()>& test, double seconds = 20) {
    for (Stopwatch watch; !test() && watch.seconds() < seconds;) loop.Frame();
    return test();
  }
  template <class T>
  T Wait(TaskHandle<T> task) {
    EXPECT_TRUE(RunUntil([&] { return task.ended(); }));
    return task.result();
  }
};
