#include "shop/ItemSellManager.h"

#include "api/Account.h"
#include "api/Containers.h"
#include "api/Equipment.h"
#include "core/Connecting.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "ui/framework/UIManager.h"

ItemSellManager* ItemSellManager::Create() { return SceneObject::Create("ShopWindowManager")->Add<ItemSellManager>(); }

void ItemSellManager::OnCreated() { UIManager::AddDeleteUIObject(&object(), false); }

void ItemSellManager::RequestLoadPacket() {
  if (!load) load = StartTask(LoadPacket());
}

Task ItemSellManager::LoadPacket() {
  Connecting connecting;
  if (auto money = co_await CommonApi::GetCharaMoneyStart()) myMoney = money->inAccountMoney;
  if (auto bag = co_await CommonApi::GetInventoryItemListStart()) {
    myItemList = bag->inBag;
    bagFrameMax = bag->inBagFrameCount;
    bagFrameUse = static_cast<int32_t>(myItemList.size());
  }
  for (int32_t index = 0; auto& item : myItemList) item.index = ++index;
  co_await equipChecker.Initialize(co_await CommonApi::GetEquipInfoListStart());
  loaded = true;
}
