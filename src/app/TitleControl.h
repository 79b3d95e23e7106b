#pragma once
#include "app/TitleWindow.h"
#include "core/TaskBlockGroup.h"

/// Leads the player from the title into the game.
class TitleControl : public Component {
 public:
  static TitleControl* Create();
  Task OnStarted() override;

  // Without a button of their own in the title's menu.
  void OnClickResourceDownload() { Begin(&TitleControl::ResourceDownloadTask); }
  void OnClickRestore() { Begin(&TitleControl::RestoreTask); }
  void OnClickCacheClear() { Begin(&TitleControl::CacheClearTask); }

 private:
  using Step = Task (TitleControl::*)();
  /// One at a time: does nothing while another one runs.
  void Begin(Step step);
  void Begin(Function<Task()> step);

  // --- getting ready
  Task Exec();
  Task PlayBGM(bool isFading = false);
  Task SetScreenResolution();
  Task ReadCharacters();
  void CreateWindow();
  void ShowCharacter(const CharacterListDatas::CharaInfo& character);
  void AddButtons();
  void DestroyWindow();

  // --- into the game
  Task GameStartTask();
  TaskOf<bool> CheckBan();
  Task MakeCharacter();
  Task LoginTask();
  Task RenameTask();
  TaskOf<std::string> AskNewName(std::string current);

  // --- the menu
  Task GameQuitTask();
  Task AccountTask();
  Task ConfigTask();
  static Task WebViewTask(std::string path);
  Task ResourceDownloadTask();
  Task RestoreTask();
  Task CacheClearTask();

  Ref<TitleWindow> window;
  bool isBusy = false;
  TaskBlockGroup taskBlockGroup;
};
