#pragma once

/// Loads what the first field needs, in the background, and says how far it is.
class DownloadResourceBundle : public Component {
 public:
  std::string PathDownloadFailed;  ///< what went wrong; empty as long as nothing did
  bool IsDoneLoadSysmotion = false;
  bool IsFirstLoginLoad = false;
  int32_t CurrentProgressForLogin = 0;  ///< percent
  bool IsDoneForLogin = false;
  int32_t CurrentProgressForAll = 0;
  bool IsDoneForAll = false;

  /// What fields where players fight each other need.
  static Task LoadPvpRequireEffects();

  void OnCreated() override;
  Task OnStarted() override;

 private:
  void Advance(int32_t next);
  void Progress(int32_t max, int32_t num);
  int32_t start = 0, end = 0;  // of the stage that runs, from 0 to 200
};
