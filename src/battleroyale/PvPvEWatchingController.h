#pragma once
#include "engine/Controls.h"
#include "net/messages/Matching.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/UIPanel.h"

class FieldPlayerController;
class MiniMap;

/// The players whom one can watch, and whom one watches now.
class IWatchablePlayerDatas {
 public:
  struct Info {
    WatchableData data;
    Ref<FieldPlayerController> fpc;  ///< once it is known
  };
  virtual ~IWatchablePlayerDatas() = default;
  std::vector<Info> playerList;
  size_t currentSelectIndex = 0;
  bool isExistAnyPlayer() const { return !playerList.empty(); }
  virtual bool isCanQuit() const { return true; }
  /// Asks the server again, from time to time.
  virtual TaskHandle<void> UpdateInfo() { return {}; }
  virtual Info* GetCurrent();
  virtual void SwitchNext();
  virtual void Reset();
};

class WatchablePlayerDatas : public IWatchablePlayerDatas, public std::enable_shared_from_this<WatchablePlayerDatas> {
 public:
  static constexpr double UpdateInterval = 5;
  TaskHandle<void> UpdateInfo() override;
  void Reset() override;

 private:
  static Task Refresh(std::shared_ptr<WatchablePlayerDatas> self);
  void Take(std::vector<WatchableData> news);
  bool disposed = false;
  double nextDataUpdateTime = 0;
};
/// In an arena the round ends it, not the player.
class ArenaWatchablePlayerDatas : public WatchablePlayerDatas {
 public:
  bool isCanQuit() const override { return false; }
};

class PvPvEWatchingPad : public UIPanel {
 public:
  Ref<ButtonTextPair> exitButton, switchButton;
  Ref<SceneObject> notWatchableObj;
  bool OnBackKey() override;
  void SelectFirstObject() override { switchButton->button()->Select(); }
  void SelectCancelObject() override { exitButton->button()->Select(); }
  void OnCreated() override;
  void OnDestroyed() override;
  void Widgets(Template& t) override;

 private:
  Ref<MiniMap> minimap;
};

/// Lets a player who is out watch those who still fight.
class PvPvEWatchingController : public Component {
 public:
  static PvPvEWatchingController* Create(std::shared_ptr<IWatchablePlayerDatas> watchablePlayerDatas);
  void End();
  void NextTarget() { datas->SwitchNext(); }
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  void Init();
  bool Follow(IWatchablePlayerDatas::Info& current);
  std::shared_ptr<IWatchablePlayerDatas> datas;
  std::optional<SeatNo> watchedSeat;
  Vector3 startPosition;
  Ref<SceneObject> dummyTarget;
  Ref<PvPvEWatchingPad> pad;
};
