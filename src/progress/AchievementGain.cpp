#include "api/Account.h"
#include "api/Achievements.h"
#include "api/OwnCharacter.h"
#include "api/Results.h"
#include "battleroyale/LevelUpDialogs.h"
#include "core/Connecting.h"
#include "core/wordings/items.h"
#include "core/wordings/progress.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "progress/AchievementManager.h"
#include "progress/AchievementWindowController.h"
#include "ui/widgets/dialogs/DetailDialogs.h"
#include "ui/widgets/dialogs/ItemGetDialog.h"

namespace {

using Elements = std::vector<const AchievementElement*>;

TextKey MessageOf(ServerApiResult result) {
  switch (result) {
    case GAMEAPIRESULT_TOO_MANY_MONEY:
      return Text::AchievementMenuUI16;
    case GAMEAPIRESULT_TOO_MANY_AMOUNT:
    case GAMEAPIRESULT_INVENTRY_STACK_TOO_MANY:
      return Text::AchievementMenuUI19;
    case GAMEAPIRESULT_INVENTRY_STACK_OVERFLOW:
      return Text::AchievementMenuUI20;
    default:
      return ReasonOf(result, Text::AchievementMenuUI17);
  }
}

/// Asks for the rewards, a few at a time, and sorts them by what the server said.
TaskOf<OrderedMap<ServerApiResult, Elements>> Ask(Elements elements) {
  constexpr int32_t unansweredMost = 5;
  Connecting shown;
  OrderedMap<ServerApiResult, Elements> results;
  Elements unanswered;
  std::vector<std::pair<const AchievementElement*, ExchangeHandle<AchieveGainResponsePacket>>> asked;
  auto collect = [&] {
    std::erase_if(asked, [&](auto& question) {
      auto& [element, answer] = question;
      if (!answer.ended()) return false;
      auto packet = MessageIn<AchieveGainResponsePacket>(answer.result());
      (packet ? results[packet->result] : unanswered).push_back(element);
      return true;
    });
    return asked.size();
  };
  for (auto* element : elements) {
    while (collect() > unansweredMost) co_await NextFrame();
    asked.emplace_back(element, CommonApi::AchieveGainStart(element->achive_no));
  }
  while (collect()) co_await NextFrame();
  if (!unanswered.empty()) co_await SceneManager::achievementManager->BeginUpdate(true);
  for (auto* element : unanswered) {
    bool isGained = AchievementManager::ContainsClearedAndGained(element->achive_no);
    results[isGained ? GAMEAPIRESULT_OK : GAMEAPIRESULT_TIMEOUT].push_back(element);
  }
  co_return results;
}

Task ShowRewards(Elements elements) {
  auto* dialog = ItemGetDialog::CreateItemGet(
      {}, {.title = Say(Text::AchievementCategoryUI18), .message = Say(Text::AchievementCategoryUI19)});
  std::vector<AchievementElement::RewardInfo> rewards;
  for (auto* element : elements) rewards.insert(rewards.end(), element->rewards.begin(), element->rewards.end());
  dialog->AddItem(MergedRewards(rewards));
  co_await Gone(Ref(dialog));
}

Task ShowFailures(OrderedMap<ServerApiResult, Elements> results) {
  std::string lines;
  for (auto& [result, elements] : results) {
    lines += Say(MessageOf(result)) + "\n";
    for (auto* element : elements) lines += element->name + "\n";
    lines += "\n";
  }
  auto title =
      results.size() == 1 ? TitleOf(results.begin()->first, Text::AchievementMenuUI6) : Text::AchievementMenuUI6;
  co_await Gone(Ref(OkDialogWithList::CreateWithText({}, {.title = Say(title)}, lines)));
}

}  // namespace

Task AchievementContentViewController::GainRewards(std::vector<AchievementInfo> infos) {
  int32_t levelBefore = OwnLevel();
  Elements elements;
  for (auto& info : infos) {
    if (info.hasReward()) elements.push_back(info.element);
  }
  auto results = co_await Ask(elements);
  if (auto* received = results.Find(GAMEAPIRESULT_OK)) {
    co_await ShowRewards(*received);
    results.erase(GAMEAPIRESULT_OK);
  }
  if (!results.empty()) co_await ShowFailures(results);
  co_await CommonApi::GetCharaStatusStart();
  if (OwnLevel() != levelBefore) co_await ShowLevelUp(levelBefore, OwnLevel());
}
