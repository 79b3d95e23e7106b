#pragma once

/// The players whom one can watch, and whom one watches now.
class IWatchablePlayerDatas {
 public:
  virtual ~IWatchablePlayerDatas() = default;
  virtual bool isCanQuit() const { return true; }
  virtual void UpdateInfo() {}
};
class WatchablePlayerDatas : public IWatchablePlayerDatas {};
/// In an arena the round ends it, not the player.
class ArenaWatchablePlayerDatas : public WatchablePlayerDatas {
 public:
  bool isCanQuit() const override { return false; }
};

/// Lets a player who is out watch those who still fight.
class PvPvEWatchingController : public Component {
 public:
  static PvPvEWatchingController* Create(std::shared_ptr<IWatchablePlayerDatas>) {
    NotBuilt("watching others");
    return SceneObject::Create("PvPvEWatchingController")->Add<PvPvEWatchingController>();
  }
  void End() { Destroy(&object()); }
};
