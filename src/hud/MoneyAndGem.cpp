#include "hud/MoneyAndGem.h"

#include "api/CommonUtil.h"
#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"

void MoneyAndGem::Widgets(Template& t) {
  t(_moneyImage, "_moneyImage"), t(_money, "_money"), t(_gemImage, "_gemImage"), t(_gem, "_gem");
  t(_addGemButton, "_addGemButton"), t(_addImage, "_addImage");
}

void MoneyAndGem::Init() {
  UpdateAddMark();
  object().active(IsSignedIn());
}

void MoneyAndGem::UpdateAddMark() {
  if (_addImage) _addImage->object().active(MainMenuExec::GetDisp(UIManagerKind::ADD_GEM));
}

void MoneyAndGem::RegistEvent() {
  _addGemButton->clicked.Add(this, [] { MainMenuExec::CreateUIManager(UIManagerKind::ADD_GEM); });
  if (auto& player = PlayerController::inst) {
    Set(money, _money.get(), player->playerStatus.money());
    player->playerStatus.onUpdateMoney.Add(this, [this](int64_t value) { Set(money, _money.get(), value); });
  }
  if (!GameSystem::inst) return;
  auto& gems = *GameSystem::inst->gemManager;
  Set(gem, _gem.get(), gems.data.gem);
  gems.onUpdate.Add(this, [this](const GemManager::GemData& data) { Set(gem, _gem.get(), data.gem); });
}

void MoneyAndGem::UnregistEvent() {
  _addGemButton->clicked.Remove(this);
  if (PlayerController::inst) PlayerController::inst->playerStatus.onUpdateMoney.Remove(this);
  if (GameSystem::inst) GameSystem::inst->gemManager->onUpdate.Remove(this);
}

void MoneyAndGem::Set(Amount& amount, Label* text, int64_t value) {
  amount.to = value;
  if (isDisplayEffects) return;
  amount.from = value;
  Show(text, value);
}

void MoneyAndGem::Show(Label* text, int64_t value) { text->text(CommonUtil::GetColoredAmountText(value)); }

// --- while coins and gems fly in

void MoneyAndGem::UpdateMoneyEffect(float rate) { Show(_money.get(), money.At(rate)); }

void MoneyAndGem::UpdateGemEffect(float rate) { Show(_gem.get(), gem.At(rate)); }

void MoneyAndGem::Scale(Image* icon, float rate) {
  if (icon) icon->object().localScale({rate, rate, 1});
}

void MoneyAndGem::EndEffect() {
  isDisplayEffects = false;
  Set(money, _money.get(), money.to);
  Set(gem, _gem.get(), gem.to);
  SetMoneyIconScale(1);
  SetGemIconScale(1);
}
