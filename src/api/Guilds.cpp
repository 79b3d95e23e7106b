#include "api/Guilds.h"

#include "core/Collections.h"

TaskOf<std::vector<GuildRecruitListRespons::GuildRecruitInfo>> CommonApi::ListupRecommendedGuildStart(int32_t lv) {
  constexpr size_t most = 10;
  std::vector<GuildRecruitListRespons::GuildRecruitInfo> guilds;
  if (auto answer = co_await ListupGuildStart(0, GuildAuthType_Anyone, GuildPolicy_None, lv, "")) {
    guilds = Shuffled(answer->infoS);
    guilds.resize(std::min(guilds.size(), most));
  }
  co_return guilds;
}
