#pragma once
#include "ui/framework/UIPanel.h"

class ButtonTextPair;
class ProgressBar;
class ResourceDownloadWindow;

/// Downloads in one go what maps, monsters and effects need, so that later play doesn't stop for it. It asks first, and
/// its object is gone when all is over.
class ResourceDownload : public Component {
 public:
  enum class State : int32_t { Init, PathCheck, PrevLoad, Download, Success, Failure, Cancelled };
  static constexpr double CheckTimeMaxPerFrameMs = 10;
  static constexpr int32_t NeedFreeSpaceMb = 30;  ///< for each bundle

  /// From 0 to 1.
  using ProgressChangeEvent = Event<float>;
  using StateChangeEvent = Event<State>;

  static ResourceDownload* Create();
  virtual void Cancel();

  ProgressChangeEvent onCheckProgressChanged, onDownloadProgressChanged;
  StateChangeEvent onStateChanged;
  int32_t checkCountCurrent() const { return check.current; }
  int32_t checkCountMax() const { return check.max; }
  int32_t downloadCountCurrent() const { return download.current; }
  int32_t downloadCountMax() const { return download.max; }
  State state() const { return _state; }

  void OnCreated() override;
  void OnDestroyed() override { DestroyWindow(); }

 protected:
  using Paths = std::vector<std::string>;
  struct Count {
    int32_t current = 0, max = 0;
  };

  virtual Task Execute();
  virtual TaskOf<bool> CreateComfirmDialog();
  virtual Task CreateSuccessDialog();
  virtual Task CreateFailureDialog();
  virtual void CreateWindow();
  virtual void DestroyWindow();

  /// The bundles that the resource server has for this quality, each once.
  virtual TaskOf<Paths> NeedResourceCheck();
  virtual TaskOf<Paths> TargetMapCheck(Paths found);
  virtual TaskOf<Paths> TargetMonsterCheck(Paths found);
  virtual TaskOf<Paths> TargetEffectCheck(Paths found);
  /// Empties the paths of what was downloaded before.
  virtual TaskOf<Paths> BundleCachedCheck(Paths paths);
  /// Gives an error, or nothing.
  virtual TaskOf<std::string> DownloadTask(Paths paths);

 private:
  /// Adds the bundles of a table's records; an empty path counts, and no more.
  TaskOf<Paths> Scan(Paths found, size_t records, Function<std::string(size_t)> pathOf);
  void CountOne(Count& count, ProgressChangeEvent& changed);
  void SetState(State state);

  Ref<ResourceDownloadWindow> window;
  Count check, download;
  State _state = State::Init;
};

class ResourceDownloadWindow : public UIPanel {
 public:
  using State = ResourceDownload::State;
  Event<>& onCloseClicked() const;

  void UpdateState(State state);
  void UpdateCheckProgress(float value) { UpdateProgressBar(value); }
  void UpdateDownloadProgress(float value) { UpdateProgressBar(value); }
  void UpdateProgressBar(float value);

  void OnCreated() override;
  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override { SelectFirstObject(); }
  void Widgets(Template& t) override;

 private:
  Ref<Label> titleLabel, descriptionLabel, cautionLabel;
  Ref<ProgressBar> mainProgress;
  Ref<ButtonTextPair> closeButton;
  State state = State::Init;
};
