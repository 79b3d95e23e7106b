#include "api/Players.h"

#include "api/GameCommandApi.h"

TaskOf<ServerApiResult> ServerAPI::ChangeHomeField(int32_t fieldNo, int32_t entranceNo) {
  auto answer = co_await GameCommandApi::CallCommand("ChangeHome", fieldNo, entranceNo);
  auto result = answer ? answer->Number(0) : std::nullopt;
  co_return static_cast<ServerApiResult>(result.value_or(GAMEAPIRESULT_FAIL));
}
