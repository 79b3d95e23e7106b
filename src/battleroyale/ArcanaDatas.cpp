#include "battleroyale/ArcanaDatas.h"

#include "battleroyale/MyArcanaDatas.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "net/AskServer.h"

// --- any character's

void ArcanaDatas::SetData(const PvPvEBattleRoyalArcanaPickResponsePacket& response) {
  List& owned = data.my_arcana_array;
  int32_t replaced = response.old_arcana_id >= 1 ? response.old_arcana_id : response.picked_arcana_data.arcana_id;
  auto slot = std::ranges::find(owned, replaced, &Arcana::arcana_id);
  if (slot == owned.end()) slot = std::ranges::find(owned, 0, &Arcana::arcana_id);
  if (slot == owned.end()) slot = owned.emplace(slot);
  *slot = response.picked_arcana_data;
  data.pickable_arcana_array.clear();
  onUpdatePicked(owned);
}

void ArcanaDatas::AddArcanaData(const Arcana& arcana) {
  List& owned = data.my_arcana_array;
  auto slot = std::ranges::find(owned, arcana.arcana_id, &Arcana::arcana_id);
  if (slot == owned.end()) slot = owned.emplace(slot);
  *slot = arcana;
  onUpdatePicked(owned);
}

void ArcanaDatas::Reset() {
  data = {};
  lastEffectIndex = 0;
  onUpdatePicked(data.my_arcana_array);
}

int32_t ArcanaDatas::arcanaSlotNum() { return gr().constData.GetValue("arcanaSlotNum", 5); }

void ArcanaDatas::CheckLineup(List& lineup) const {
  if (IsFull()) std::erase_if(lineup, [this](const Arcana& arcana) { return !Owns(arcana.arcana_id); });
}

int32_t ArcanaDatas::GetCurrentLv(int32_t id) const {
  auto found = std::ranges::find(data.my_arcana_array, id, &Arcana::arcana_id);
  return found == data.my_arcana_array.end() ? 0 : found->arcana_lv;
}

// --- the local player's

void MyArcanaDatas::SetData(const PvPvEBattleRoyalArcanaGetInfoResponsePacket& response) {
  if (response.result == GAMEAPIRESULT_OK) SetData(response.arcana_info);
}

void MyArcanaDatas::SetData(const PvPvEBattleRoyalArcanaInfo& info) {
  ArcanaDatas::SetData(info);
  onUpdateUnpicked(data.pickable_arcana_array);
  initialied = true;
}

void MyArcanaDatas::SetData(const PvPvEBattleRoyalArcanaPickResponsePacket& response) {
  if (!initialied || response.result != GAMEAPIRESULT_OK) {
    TellServer(PvPvEBattleRoyalArcanaGetInfoRequestPacket());
    return;
  }
  ArcanaDatas::SetData(response);
  onUpdateUnpicked(data.pickable_arcana_array);
}

void MyArcanaDatas::AddArcanaData(const Arcana& arcana) {
  ArcanaDatas::AddArcanaData(arcana);
  onUpdateUnpicked(data.pickable_arcana_array);
  initialied = true;
}

void MyArcanaDatas::Reset() {
  initialied = false;
  ArcanaDatas::Reset();
  onUpdateUnpicked(data.pickable_arcana_array);
}

void MyArcanaDatas::OnPick(int32_t id) { TellServer(PvPvEBattleRoyalArcanaPickRequestPacket{id}); }
