#include "battleroyale/Talks.h"

#include "core/LanguageNames.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "hud/TweenMessageManager.h"
#include "tutorial/SceneStates.h"
#include "tutorial/TutorialTipsDialog.h"
#include "ui/framework/FadeView.h"
#include "ui/widgets/talk/PagedMessageWindowControl.h"

namespace {

template <class T>
Task HoldNoticesWhile(Ref<T> screen) {
  while (screen) {
    SceneManager::tweenMessageManager->SetHoldTime(1);
    co_await NextFrame();
  }
}

}  // namespace

Task ShowTalk(std::string wordingKey, std::vector<const TutorialTipsElement*> tips) {
  if (HasWording(wordingKey)) {
    auto* talk = PagedMessageWindowControl2::Create();
    talk->SetMessageInfo(Voice(Say(wordingKey)));
    co_await HoldNoticesWhile(Ref(talk));
  }
  if (!tips.empty()) co_await HoldNoticesWhile(Ref(TutorialTipsDialog::Create(std::move(tips))));
}

Task ShowTalkFor(std::string_view wordingKey, TutorialTipsElement::Type tips, int32_t number) {
  std::string key = fmt::format("{}{}", wordingKey, number);
  co_await Until([] { return IFadeView::instance().isIdle(); });
  SceneManager::tweenMessageManager->SetHoldTime(1);
  co_await Seconds(0.5);
  co_await ShowTalk(std::move(key), gr().tutorialTipsData.Find(tips, static_cast<uint16_t>(number)));
}
