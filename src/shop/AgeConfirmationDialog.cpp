#include "shop/AgeConfirmationDialog.h"

#include "api/DateUtil.h"
#include "app/Services.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/shop.h"
#include "platform/ShopWebApiService.h"
#include "ui/framework/AnswerOf.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/CountInput.h"

namespace {

std::chrono::year_month_day Date(const BirthDate& birth) {
  return std::chrono::year(birth.year) / birth.month / birth.day;
}

TaskOf<std::optional<AgeVerificationCode>> AskShop() {
  Connecting overlay;
  auto answer = co_await Services::shopWebApiService().GetAgeVerificationCode();
  co_return answer.ok() ? std::optional(answer.ageVerificationCode) : std::nullopt;
}

TaskOf<std::optional<AgeVerificationCode>> NoAnswer() {
  co_await ShowOk({.title = Say(Text::GXShopItemBuyUI6), .message = Say(Text::SystemUI1)});
  co_return std::nullopt;
}

/// Nothing when the player doesn't tell. The dialog comes again until it is a day of the calendar.
TaskOf<std::optional<BirthDate>> AskPlayer() {
  for (;;) {
    auto birth = co_await AnswerOf<AgeConfirmationDialog::Result>(AgeConfirmationDialog::Create);
    if (!birth || Date(*birth).ok()) co_return birth;
    co_await ShowOk({.message = Say(Text::AgeConfirmationUI6)});
  }
}

}  // namespace

TaskOf<std::optional<AgeVerificationCode>> AgeConfirmationDialog::RegistAgeVerificationCode() {
  auto code = co_await AskShop();
  if (!code) co_return co_await NoAnswer();
  if (*code == AgeVerificationCode::AnsweredAdultWithoutReDisplay || *code == AgeVerificationCode::AnsweredNonAdult ||
      *code == AgeVerificationCode::IgnoreLocation) {
    co_return code;
  }
  for (;;) {
    auto birth = co_await AskPlayer();
    if (!birth) co_return std::nullopt;
    auto registered = co_await Services::shopWebApiService().RegisterAgeverificationCode(
        fmt::format("{:04}-{:02}-{:02}", birth->year, birth->month, birth->day));
    if (!registered.ok()) co_return co_await NoAnswer();
    if (registered.ageRegistResult == AgeRegistResult::DateError) continue;
    code = co_await AskShop();
    if (!code || *code == AgeVerificationCode::NonAnswer) co_return co_await NoAnswer();  // or one that can't be read
    co_return code;
  }
}

TaskOf<bool> AgeConfirmationDialog::RegistAgeVerificationCodeAndParentConsent() {
  auto code = co_await RegistAgeVerificationCode();
  if (code != AgeVerificationCode::AnsweredNonAdult) co_return code.has_value();
  co_return co_await AskYesNo({.message = Say(Text::AgeConfirmationUI7)});
}

AgeConfirmationDialog* AgeConfirmationDialog::Create(Function<void(Result)> resultAction) {
  auto* dialog = UIUtil::CreatePanelUI<AgeConfirmationDialog>("UGUI/AgeConfirmation/AgeConfirmationDialog",
                                                              CanvasManager::Layer::Dialog);
  dialog->resultAction = std::move(resultAction);
  dialog->Fill();
  return dialog;
}

void AgeConfirmationDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(messageText2, "messageText2");
  t(yearLabel, "yearLabel"), t(monthLabel, "monthLabel"), t(dayLabel, "dayLabel");
  t(yearInput, "yearInput"), t(monthInput, "monthInput"), t(dayInput, "dayInput");
  t(noButton, "noButton", Cancel), t(yesButton, "yesButton");
}

void AgeConfirmationDialog::Fill() {
  SetTitle(Say(Text::AgeConfirmationUI1));
  SetMessage(Say(Text::AgeConfirmationUI2));
  messageText2->text(Say(Text::AgeConfirmationUI8));
  yesButton->SetText(Text::EnterUI1);
  noButton->SetText(Text::CancelUI1);
  SetBackgroundType(BackgroundType::Tint);
  std::chrono::year_month_day today(
      std::chrono::floor<std::chrono::days>(DateTime(std::chrono::seconds(DateUtil::GetUnixTime()))));
  auto fill = [](RichCountInput& input, Label& label, TextKey caption, int32_t least, int32_t most, int32_t now) {
    label.text(Say(caption));
    input.minCount(least), input.maxCount(most), input.nowCount(now);
  };
  int32_t year = int32_t(today.year());
  fill(*yearInput, *yearLabel, Text::AgeConfirmationUI3, 1800, year, year);
  fill(*monthInput, *monthLabel, Text::AgeConfirmationUI4, 1, 12, static_cast<int32_t>(unsigned(today.month())));
  fill(*dayInput, *dayLabel, Text::AgeConfirmationUI5, 1, 31, static_cast<int32_t>(unsigned(today.day())));
}

Task AgeConfirmationDialog::OnStarted() {
  if (_scrollRect) _scrollRect->ScrollToTop();
  return {};
}

void AgeConfirmationDialog::RegistEvent() {
  Clicked(yesButton, [this] {
    Answer(BirthDate{yearInput->nowCount(), monthInput->nowCount(), dayInput->nowCount()});
  });
  Clicked(noButton, [this] { Answer({}); });
  Clicked(backgroundButton(), [this] { Answer({}); });
}

bool AgeConfirmationDialog::OnBackKey() {
  Answer({});
  return true;
}
