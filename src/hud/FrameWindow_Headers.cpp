#include "hud/FrameWindow_Headers.h"

#include "api/CommonUtil.h"
#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "core/wordings/widgets.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "shop/TPManager.h"

// --- frames

void FrameWindow_Headers::Widgets(Template& t) {
  FrameWindow::Widgets(t);
  t.optional(place, "headerParts");
}

void FrameWindow_Headers::Listen(MainUIPart* part) {
  part->Init();
  part->RegistEvent();
  parts.push_back(part);
}

void FrameWindow_Headers::OnDestroyed() {
  for (auto& part : parts) {
    if (part) part->UnregistEvent();
  }
}

// --- amounts

void MoneyHeader::Widgets(Template& t) { t(money, "money"), t.optional(icon, "icon"); }

void MoneyHeader::Init() {
  if (icon) icon->look(iconName), icon->color(look::lamp);
  object().active(IsSignedIn());
}

void MoneyHeader::SetMoney(int64_t value) { money->text(CommonUtil::GetColoredAmountText(value)); }

void GXHeader::RegistEvent() {
  auto& player = PlayerController::inst->playerStatus;
  SetMoney(player.gx());
  player.onUpdateGX.Add(this, [this](int64_t value) { SetMoney(value); });
}
void GXHeader::UnregistEvent() { PlayerController::inst->playerStatus.onUpdateGX.Remove(this); }

void ShardHeader::RegistEvent() {
  auto& player = PlayerController::inst->playerStatus;
  SetMoney(player.shard());
  player.onUpdateShard.Add(this, [this](int64_t value) { SetMoney(value); });
}
void ShardHeader::UnregistEvent() { PlayerController::inst->playerStatus.onUpdateShard.Remove(this); }

void TPHeader::SetPoints(int64_t value) {
  int64_t most = GameSystem::inst->tpManager->tpMax;
  money->text(fmt::format("{} / {}", CommonUtil::GetColoredAmountText(value), CommonUtil::GetColoredAmountText(most)));
}

void TPHeader::RegistEvent() {
  auto& points = *GameSystem::inst->tpManager;
  SetPoints(points.tp);
  points.onUpdate.Add(this, [this](int64_t value) { SetPoints(value); });
}
void TPHeader::UnregistEvent() { GameSystem::inst->tpManager->onUpdate.Remove(this); }

// --- the paid shop

void PaidShopFrameWindow::Widgets(Template& t) {
  FrameWindowAbstract::Widgets(t);
  t(freeGem, "freeGem"), t(freeGemName, "freeGemName"), t(paidGem, "paidGem"), t(paidGemName, "paidGemName");
}

void PaidShopFrameWindow::OnCreated() {
  FrameWindowAbstract::OnCreated();
  auto& gems = *GameSystem::inst->gemManager;
  SetGem(gems.data);
  freeGemName->text(Say(Text::GXShopMainUI3));
  paidGemName->text(Say(Text::GXShopMainUI2));
  gems.onUpdate.Add(this, [this](const GemManager::GemData& data) { SetGem(data); });
}

void PaidShopFrameWindow::SetGem(const GemManager::GemData& data) {
  paidGem->text(CommonUtil::GetColoredAmountText(data.paidGem()));
  freeGem->text(CommonUtil::GetColoredAmountText(data.freeGem));
}

void PaidShopFrameWindow::OnDestroyed() {
  if (GameSystem::inst) GameSystem::inst->gemManager->onUpdate.Remove(this);
}
