#include "api/Tournament.h"

TaskOf<std::shared_ptr<OffisialPvPGetTeaminfoResponse>> ServerAPI::OfficialTournamentGuildInfo(int32_t tournamentNo) {
  auto answer = co_await Exchange<OGvGGetGuildResponse>(OGvGGetGuildRequest{tournamentNo});
  if (!answer) co_return nullptr;
  co_return std::make_shared<OffisialPvPGetTeaminfoResponse>(answer->info);
}

TaskOf<std::shared_ptr<OPvPGetAffTableResponse>> ServerAPI::OfficialTournamentGuildTableInfo(int32_t tournamentNo) {
  auto answer = co_await Exchange<OGvGGetAffTableResponse>(OGvGGetAffTableRequest{tournamentNo});
  if (!answer) co_return nullptr;
  auto& info = answer->info;
  co_return std::make_shared<OPvPGetAffTableResponse>(info.guild_no, info.possTimes, info.final_flg);
}
