#include "ui/widgets/RankInfo.h"

#include "api/CommonUtil.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/social.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "resources/UISoundManager.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

// --- RankInfoStar

void RankInfoStar::Widgets(Template& t) {
  t(rankIcon, "rankIcon");
  t.optional(acquireEffect, "acquireEffect");
  t.optional(lossEffect, "lossEffect");
}

void RankInfoStar::OnCreated() {
  for (auto& effect : {acquireEffect, lossEffect}) {
    if (effect) effect->active(false);
  }
}

void RankInfoStar::SetAcquireEffect(bool active) {
  if (acquireEffect) acquireEffect->active(active);
  if (active) UISoundManager::PlaySound(UISoundManager::SoundType::StarGain);
}
void RankInfoStar::SetLossEffect(bool active) {
  if (lossEffect) lossEffect->active(active);
  if (active) UISoundManager::PlaySound(UISoundManager::SoundType::StarLoss);
}

// --- RankInfo

void RankInfo::Widgets(Template& t) {
  t(nameText, "nameText");
  t.optional(className, "className");
  t(rankIcon, "rankIcon");
  t(starArea, "starArea");
}

void RankInfo::SetInfo() {
  nameText->text(Say(Text::Common_Rank0));
  SpritePackManager::instance()->SetRankIcon(rankIcon.get(), 0);
  starArea->active(false);
}

void RankInfo::SetInfo(int32_t rank, int32_t subRank, int32_t stars) {
  auto* element = gr().arenaRankData.Find(rank, subRank);
  if (!element) return SetInfo();
  SpritePackManager::instance()->SetRankIcon(rankIcon.get(), rank);
  for (auto& star : std::exchange(starList, {})) {
    if (star) Destroy(&star->object());
  }
  nameText->text(className ? element->rankName : element->fullName());
  if (className) className->text(element->isMRP() ? "" : element->stepText());
  starArea->active(!element->isMRP());
  for (int32_t i = 0; i < element->maxStars; ++i) {
    auto* star = UIUtil::CreateUI<RankInfoStar>("UGUI/Lobby/RankInfoStar", starArea.get());
    star->isOn(i < stars);
    starList.emplace_back(star);
  }
}

// --- RankAPInfo

void RankAPInfo::Widgets(Template& t) {
  RankInfo::Widgets(t);
  t(apArea, "apArea"), t(apGauge, "apGauge"), t(apText, "apText");
  t(mrpArea, "mrpArea"), t(mrpText, "mrpText"), t.optional(mrpDiffText, "mrpDiffText");
}

void RankAPInfo::SetInfo() {
  RankInfo::SetInfo();
  if (className) className->text("");
  apArea->active(false);
  mrpArea->active(false);
}

void RankAPInfo::SetInfo(int32_t rank, int32_t subRank, int32_t apOrMrp, int32_t stars, int32_t ranking) {
  auto* element = gr().arenaRankData.Find(rank, subRank);
  if (!element) return SetInfo();
  RankInfo::SetInfo(rank, subRank, stars);
  apArea->active(!element->isMRP());
  mrpArea->active(element->isMRP());
  if (element->isMRP()) {
    if (dispRanking && className) {
      className->text("<size=70%>" + Say(Text::CommonRunkingUI2) + ":</size>" + CommonUtil::GetRankingText(ranking));
    }
    mrpText->text(CommonUtil::GetColoredAmountText(apOrMrp));
    return;
  }
  apText->text(element->ap < 1 ? "" : Say(Text::Common_RankPoint) + fmt::format(": {}/{}", apOrMrp, element->ap));
  float part = element->ap ? static_cast<float>(apOrMrp) / static_cast<float>(element->ap) : apOrMrp > 0 ? 1.f : 0.f;
  UIExtension::SetAnchorMaxX(apGauge->rect(), Clamp01(part));
}
