#pragma once
#include "platform/WebAPIResults.h"
#include "ui/framework/DialogBase.h"

class RichCountInput;

struct BirthDate {
  int32_t year = 0, month = 0, day = 0;
};

/// Asks when the player was born, before anything is sold for money. Gives nothing when the player doesn't answer.
class AgeConfirmationDialog : public MessageDialogBase_Rich<std::optional<BirthDate>> {
 public:
  using Result = std::optional<BirthDate>;
  static AgeConfirmationDialog* Create(Function<void(Result)> resultAction);
  /// Whether the player may buy: minors say that their parents agree. False when the shop can't be asked.
  static TaskOf<bool> RegistAgeVerificationCodeAndParentConsent();
  /// What the shop knows of the player's age, after a question if need be; nothing without an answer.
  static TaskOf<std::optional<AgeVerificationCode>> RegistAgeVerificationCode();

  Color tintColor() const override { return colors::black.WithAlpha(0.5f); }
  void RegistEvent() override;
  Task OnStarted() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { yesButton->button()->Select(); }
  void SelectCancelObject() override { noButton->button()->Select(); }
  void Widgets(Template& t) override;

 private:
  void Fill();
  Ref<Label> messageText2, yearLabel, monthLabel, dayLabel;
  Ref<ButtonTextPair> yesButton, noButton;
  Ref<RichCountInput> yearInput, monthInput, dayInput;
};
