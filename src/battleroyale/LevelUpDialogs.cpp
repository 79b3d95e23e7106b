#include "battleroyale/LevelUpDialogs.h"

#include "core/Wordings.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/widgets.h"
#include "data/tables/ContentsData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/LevelsData.h"
#include "data/tables/SkillItemData.h"
#include "resources/UISoundManager.h"
#include "ui/framework/UIUtil.h"

using LvUpDialog = PvPvEBattleRoyalResultLvUpDialog;
using UnlockDialog = PvPvEBattleRoyalResultLvUpUnlockContentsDialog;

// --- the level

void LvUpDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(lvTitleText, "lvTitleText"), t(lvValueText, "lvValueText");
}

LvUpDialog* LvUpDialog::Create(int32_t newLv) {
  auto* dialog = UIUtil::CreatePanelUI<LvUpDialog>("UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalResultLvUpDialog",
                                                   CanvasManager::Layer::Dialog);
  dialog->Fill({}, {.title = Say(Text::DResultUI28),
                    .message = Say(Text::Common_TapToNext),
                    .yesText = Say(Text::CloseUI1),
                    .bgType = BackgroundType::BlurButton});
  dialog->ClosableAfter(CloseTapInvalidSec);
  dialog->lvTitleText->text(Say(Text::Common_PlayerLvShort));
  dialog->lvValueText->text(std::to_string(newLv));
  UISoundManager::PlaySound(UISoundManager::SoundType::LevelUp);
  return dialog;
}

// --- what it unlocks

void UnlockDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  static constexpr const char* names[][3] = {
      {"unlockSkillRoot", "unlockSkillTitleText", "unlockSkillValueText"},
      {"unlockEmoRoot", "unlockEmoTitleText", "unlockEmoValueText"},
      {"unlockPoseRoot", "unlockPoseTitleText", "unlockPoseValueText"},
      {"unlockContentsRoot", "unlockContentsTitleText", "unlockContentsValueText"}};
  for (size_t i = 0; i < groups.size(); ++i) {
    t(groups[i].root, names[i][0]), t(groups[i].title, names[i][1]), t(groups[i].value, names[i][2]);
  }
}

UnlockDialog::UnlockContentsData UnlockDialog::Unlocked(int32_t oldLv, int32_t newLv) {
  UnlockContentsData data;
  auto add = [&](Kind kind, const std::string& name) { data[kind] += "・" + name + "\n"; };
  for (int32_t lv = oldLv + 1, last = std::min(newLv, gr().levelsData.maxLv()); lv <= last; ++lv) {
    for (auto* node : gr().skillTreeNodeList.FindByLearnLv(lv)) add(Skills, node->skillItem()->fullName());
    for (auto* emotion : gr().emotionData.FindByLearnLv(lv)) add(Emotions, emotion->emotion_name);
    for (auto* pose : gr().standbyPoseData.FindByLearnLv(lv)) add(Poses, pose->title);
    for (auto* content : gr().contentsData.FindByLv(lv)) add(Contents, content->name);
  }
  return data;
}

UnlockDialog* UnlockDialog::Create(const UnlockContentsData& data) {
  if (std::ranges::all_of(data, &std::string::empty)) return nullptr;
  auto* dialog = UIUtil::CreatePanelUI<UnlockDialog>(
      "UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalResultLvUpUnlockContentsDialog", CanvasManager::Layer::Dialog);
  dialog->Fill({},
               {.title = Say(Text::DResultUI13), .yesText = Say(Text::CloseUI1), .bgType = BackgroundType::BlurButton});
  static constexpr TextKey titles[] = {Text::DResultUI18, Text::DResultUI1, Text::DResultUI9, Text::DResultUI27};
  for (size_t i = 0; i < data.size(); ++i) {
    Group& group = dialog->groups[i];
    group.root->active(!data[i].empty());
    group.title->text(Say(titles[i]));
    group.value->text(data[i]);
  }
  return dialog;
}

// --- both

std::vector<Ref<DialogBase>> OpenLevelUpDialogs(int32_t levelBefore, int32_t level) {
  Ref<DialogBase> unlocked = UnlockDialog::Create(UnlockDialog::Unlocked(levelBefore, level));
  return {LvUpDialog::Create(level), unlocked};  // what is made last lies on top
}

Task ShowLevelUp(int32_t levelBefore, int32_t level) {
  for (auto& dialog : OpenLevelUpDialogs(levelBefore, level)) co_await Gone(dialog);
}
