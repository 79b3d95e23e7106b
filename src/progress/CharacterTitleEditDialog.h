#pragma once
#include "core/TaskBlockGroup.h"
#include "data/tables/ContentsData.h"
#include "progress/AchievementCharacterTitleCellView.h"
#include "ui/framework/Dialogs.h"
#include "ui/widgets/SmartScrollController.h"

/// Puts the player's title together from the words that were earned.
class CharacterTitleEditDialog : public YesNoDialog {
 public:
  using Result = Function<void(bool, int32_t adjective, int32_t noun)>;
  /// Without numbers it begins with the present title.
  static CharacterTitleEditDialog* Create(Result resultAction, int32_t currentAdjectiveId = -1,
                                          int32_t currentNounId = -1,
                                          CanvasManager::Layer layer = CanvasManager::Layer::Dialog);
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  struct Word {
    const CharacterTitleElement* element;
    bool seen;
  };
  using Layout = AchievementCharacterTitleCellView::Layout;
  struct Column {
    Layout layout;
    Ref<SmartScrollController> scroll;
    std::vector<Word> words;
    int32_t current = 0, edit = 0;
  };
  void Init(int32_t adjective, int32_t noun);
  Task FetchTitleData();
  void ShowWords(Column& column);
  void ShowWord(Column& column, SceneObject* cell, int32_t index);
  void Select(Column& column, int32_t index);
  void ScrollTo(Column& column);
  void OnRandomSelect();
  void OnClickYes();
  Task ChangeRequestTask();
  Column adjectives{Layout::Right}, nouns{Layout::Left};
  Ref<ButtonTextPair> randomSetButton;
  TaskBlockGroup taskBlockGroup;
};
