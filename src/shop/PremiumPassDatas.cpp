#include "shop/PremiumPassDatas.h"

#include "api/CommonUtil.h"
#include "api/Exchange.h"
#include "core/Collections.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/shop.h"
#include "core/wordings/social.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/Dialogs.h"

Task PremiumPassDatas::Update() {
  auto answer = co_await Exchange<PremiumPassGetDataResponsePacket>(PremiumPassGetDataRequestPacket());
  if (!answer || answer->result != GAMEAPIRESULT_OK) co_return;
  data.assign(answer->pass_data_list.rbegin(), answer->pass_data_list.rend());
  onUpdate(data);
}

const PremiumPassData* PremiumPassDatas::Find(PremiumPassType type) const {
  return FindIn(data, type, &PremiumPassData::pass_type);
}

bool PremiumPassDatas::Holds(PremiumPassType type) const {
  auto* pass = Find(type);
  return pass && !isExpired(pass->pass_expire_time_span_ms);
}

bool PremiumPassDatas::isExpired(int64_t unixTimeMS) {
  using std::chrono::milliseconds;
  return ServerTimeManager::Moment(milliseconds(unixTimeMS) + serverTimeZone) <
         SceneManager::serverTimeManager->EmulationMoment();
}

std::vector<PremiumPassType> PremiumPassDatas::UncheckedPasses() const {
  std::vector<PremiumPassType> found;
  for (auto& pass : data) {
    if (!pass.pass_expire_notice_flg && isExpired(pass.pass_expire_time_span_ms)) found.push_back(pass.pass_type);
  }
  return found;
}

Task PremiumPassDatas::ExpireTask() {
  auto passes = UncheckedPasses();
  const FieldElement* field = SceneManager::currentField();
  if (!TutorialManager::isDoneCompel() || passes.empty() || !field || !field->isHomeOrLobby()) co_return;
  std::string message = Say(Text::DPremiumPassUI5);
  for (auto type : passes) message += "・" + GetPassName(type, true) + "\n";
  auto answered = std::make_shared<bool>(false);
  co_await Gone(Ref(OkDialog::Create([answered](bool) { *answered = true; }, {.message = message})));
  if (!*answered) co_return;
  for (auto type : passes) {
    co_await Exchange<PremiumPassExpireNoticeFlgResponsePacket>(PremiumPassExpireNoticeFlgRequestPacket{type});
  }
  co_await Update();
}

std::string PremiumPassDatas::GetPassName(PremiumPassType type, bool flatText) {
  std::string name;
  if (type == PremiumPassType_BagPass) name = Say(Text::DPremiumPassUI2);
  if (type == PremiumPassType_GoldPass) name = Say(Text::DPremiumPassUI1);
  return flatText ? CommonUtil::ToFlatText(name, true) : name;
}

std::string PremiumPassDatas::GetEffectText(PremiumPassType type) {
  ConstData& constants = gr().constData;
  if (type == PremiumPassType_BagPass) {
    return Format(Say(Text::DPremiumPassUI4), constants.GetValue<int32_t>("PremiumBagPassPvPvECompensationCount"));
  }
  if (type == PremiumPassType_GoldPass) {
    return Format(Say(Text::DPremiumPassUI3), constants.GetValue<float>("PremiumGoldPassPvPvEGoldRate"));
  }
  return "";
}

std::string PremiumPassDatas::GetExpireText(PremiumPassType type) const {
  auto* pass = Find(type);
  if (!pass) return "";
  DateTime end = CommonUtilBase::UnixTimeStampToDateTime_msec(pass->pass_expire_time_span_ms);
  return Say(Text::DPremiumPassUI6) + ": " + FormatDate(end, Say(Text::Common_TimeFormat));
}

void PremiumPassDatas::ClickDetail(PremiumPassType type) const {
  std::string effect = GetEffectText(type), end = GetExpireText(type);
  if (!effect.empty() || !end.empty())
    OkDialog::Create({}, {.title = GetPassName(type), .message = effect + "\n" + end});
}
