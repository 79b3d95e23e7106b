#include "api/Rooms.h"

#include "api/GameCommandApi.h"
#include "api/OwnCharacter.h"
#include "net/LastEnteredInfo.h"

TaskOf<std::shared_ptr<MobfieldInfoRespons>> CommonApi::GetMobfieldInfoStart(int32_t field_no) {
  auto answer = co_await Exchange<MobfieldInfoRespons>(MobfieldInfoRequest{field_no});
  if (answer) std::ranges::sort(answer->infoS, {}, &MobfieldInfo::channel);
  co_return answer;
}

void CommonApi::PvpEnterMap(int64_t room_uid) {
  constexpr int32_t lastOrdinaryField = 29999;
  constexpr int64_t firstRoomAsMap = 2100000000;
  if (OwnField() <= lastOrdinaryField) LastEnteredInfo::SaveLastState();
  GameCommandApi::RequestCommand("mapchange", static_cast<int32_t>(room_uid + firstRoomAsMap));
}
