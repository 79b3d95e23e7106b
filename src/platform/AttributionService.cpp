#include "platform/AttributionService.h"

#include "app/AccountInfo.h"
#include "app/GameSystemBase.h"
#include "data/tables/AchievementData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Configuration.h"
#include "engine/Http.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "platform/DnmAuthService.h"

Task AttributionService::Initialize() {
  debug = GameSystemBase::isDevelopServer();
  return {};
}

void AttributionService::SendPurchase(double price, const std::string& contentType, const std::string& contentId,
                                      const std::string& currency) {
  SendEvent("af_purchase", {{"af_revenue", fmt::format("{}", price)},
                            {"af_content_type", contentType},
                            {"af_content_id", contentId},
                            {"af_currency", currency}});
}

void AttributionService::SendAchieve(int32_t achieveNo) {
  auto* achievement = gr().achievementData.Find(achieveNo);
  if (!PlayerController::inst || !achievement) return;
  const char* reached = nullptr;
  if (achievement->achieveType() == AchieveType::ReachedCombatPower) reached = "combatpower";
  if (achievement->achieveType() == AchieveType::LevelArrival) reached = "level";
  if (achievement->achieveType() == AchieveType::MapArrival) reached = "field";
  if (!reached) return;
  SendEvent(fmt::format("qelv_achieve_reach_{}_{:06}", reached, achieveNo),
            {{"qelv_dnm_id", DnmAuthService::dunmereID()},
             {"qelv_chara_no", std::to_string(PlayerController::inst->playerStatus.charaNo)}});
}

/// An event that can't be sent is lost.
void AttributionService::SendEvent(std::string name, Values values) {
  HttpRequest::Pairs fields = {{"developer_key", Configuration::Text("attributionKey")},
                               {"app_id", Configuration::Text("googlePlayApplicationId")},
                               {"device", AccountInfo::inst().device_uid},
                               {"debug", debug ? "1" : "0"},
                               {"event", std::move(name)}};
  fields.insert(fields.end(), values.begin(), values.end());
  StartTask([fields]() -> Task {
    HttpRequest request(Configuration::Text("attributionUrl"));
    request.Form(fields);
    request.Send();
    co_await Until([&request] { return request.done(); });
  });
}
