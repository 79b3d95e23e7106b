#include "app/GemManager.h"

#include "app/Services.h"
#include "platform/ShopWebApiService.h"

TaskOf<bool> GemManager::Update() {
  auto coins = co_await Services::shopWebApiService().GetCoinDetail();
  if (coins.coin) data = {*coins.coin, coins.free_coin};
  onUpdate(data);
  co_return coins.coin.has_value();
}
