#include "app/GemManager.h"

#include "app/Services.h"
#include "platform/ShopWebApiService.h"

TaskOf<bool> GemManager::Update() {
  auto ask = [] { return Services::shopWebApiService().GetCoinDetail(); };
  auto coins = co_await ask();
  if (!coins.coin) coins = co_await ask();  // after a purchase the old number would look like a failure
  if (coins.coin) data = {*coins.coin, coins.free_coin};
  onUpdate(data);
  co_return coins.coin.has_value();
}
