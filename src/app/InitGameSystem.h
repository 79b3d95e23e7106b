#pragma once
#include "platform/XMLSetting.h"

/// The start-up: everything the client needs before its title. The logo scene shows while it runs.
class InitGameSystem : public Component {
 public:
  bool AllowShowDialog = false;  ///< the screen has faded in, so the start-up may begin
  bool IsDoneInit = false;
  static constexpr int subtask_num = 26;

  Task OnStarted() override;

  // The codes that error messages show.
  struct InitErrorCode {
    enum : int32_t {
      openBrowser = 24,
      displayTitle,
      loadSetting = 30,
      loadRevision,
      loadMultiLanguage,
      loadSystemData,
      loadRevisionInfo = 41,
    };
  };
  /// Says what failed, and offers the official site. Whoever shows it tries again afterwards.
  static Task OfficialSiteDialogTask(std::string msg, std::string err_code, bool useRetry);
  /// Learns which version the game server runs, and which one this client was made for.
  static Task ServerVersionCheck();
  /// Tells the store what the shop sells for money. Where one of them didn't answer, it may be tried again later.
  static Task OpenStore();

 private:
  // --- the sequence
  void TaskCountUp(const std::string& message = {});
  Task Open();
  Task LoadSettings();
  Task CheckClient();
  Task TidyCache();
  Task SignIn();
  Task AskForAccount();
  TaskOf<bool> FindWorld();
  Task FindServer();
  Task ChooseWorld();
  TaskOf<std::optional<SelectServerItem>> AskForWorld();
  Task AgreeToTerms();
  Task CheckAccount();
  Task LoadData();
  Task CreateGame();
  Task Finish();

  // --- checks
  /// Never ends: the client does.
  Task ShowErrorDialog();
  Task ShowOfficialSiteDialog(std::string msg, int32_t err_code);
  Task DisplayTerms();
  Task CheckReviewInfo();
  Task CheckOpenBrowser();
  Task CheckDispTitle();
  void CheckFreeMemorySpace();

  // --- downloads
  Task DownloadSystemDatRevisionInfo();
  Task LoadMultiLanguage();
  Task LoadSystemData();

  int subtask_count = 0;
  bool alreadyShowTerms = false;
  int32_t consentTermsVersion = 0;
  TaskHandle<void> spriteLoad;
};
