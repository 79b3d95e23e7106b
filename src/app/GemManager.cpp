#include "app/GemManager.h"

#include "app/Services.h"
#include "platform/ShopWebApiService.h"

TaskOf<bool> GemManager::Update() {
  auto coins = co_await Services::shopWebApiService().GetCoinDetail();
  data = coins.ok() ? GemData{coins.coin, coins.free_coin} : GemData();
  onUpdate(data);
  co_return coins.ok();
}
