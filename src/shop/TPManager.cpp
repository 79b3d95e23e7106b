#include "shop/TPManager.h"

#include "api/Items.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"

Task TPManager::Update() {
  constexpr int32_t usualBox = 100050001;
  ConstData& constants = gr().constData;
  luckyBoxUnitPrice = constants.GetValue("LuckyBox_TPCost", luckyBoxUnitPrice);
  tpMax = constants.GetValue("LuckyBox_TPMax", tpMax);
  lotteryItem = gr().itemData.Find(constants.GetValue("LuckyBox_OpenItem", usualBox));
  auto answer = co_await CommonApi::LuckyBoxGetTPRequest();
  if (!answer) co_return;
  tp = answer->treasure_point;
  onUpdate(tp);
  MainMenuExec::SetNoticeState(UIManagerKind::LUCKY_BOX,
                               luckyBoxUnitPrice ? static_cast<int32_t>(tp / luckyBoxUnitPrice) : 0);
}
