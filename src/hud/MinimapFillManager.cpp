#include "hud/MinimapFillManager.h"

#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "net/messages/CharacterStatus.h"

bool MinimapFillManager::enableFill() { return GameSystem::isPvPvEMultiDungeon(); }

void MinimapFillManager::Reset() {
  area = {};
  filldata.clear();
  enemyFindDict.clear();
  objectFindDict.clear();
  float distance = gr().constData.GetValue("Minimap_UnopenIconDispDist", 80.f);
  UnopenIconDispDistSqr = distance * distance;
  onFillReset(area);
}

void MinimapFillManager::InitFill(const MapFillGetResponsePacket& response) {
  constexpr int32_t most = 4096;  // along a side
  constexpr float farthest = 1e5f;
  bool sound = response.one_data_width > 0 && response.one_data_width < farthest &&
               std::abs(response.offset_x) < farthest && std::abs(response.offset_z) < farthest;
  int32_t count = sound ? std::clamp(response.map_one_side_num, 0, most) : 0;
  area = {count, response.one_data_width, {response.offset_x, response.offset_z}};
  filldata.assign(size_t(count) * count, false);
  onFillReset(area);
  std::vector<Cell> fresh;
  auto& bytes = response.map_fill_data.fill_map;
  for (size_t i = 0; i < std::min(bytes.size(), filldata.size()); ++i) {
    if (bytes[i]) Fill(fresh, {static_cast<int32_t>(i) % count, static_cast<int32_t>(i) / count});
  }
  if (!fresh.empty()) onFill(fresh);
}

void MinimapFillManager::Fills(const std::vector<MapFillDiffData>& datas) {
  std::vector<Cell> fresh;
  for (auto& data : datas) Fill(fresh, {data.index_x, data.index_z});
  if (!fresh.empty()) onFill(fresh);
}

void MinimapFillManager::Fill(std::vector<Cell>& fresh, Cell cell) {
  if (cell.x < 0 || cell.z < 0 || cell.x >= area.chunkCount || cell.z >= area.chunkCount) return;
  auto known = filldata[size_t(cell.z) * area.chunkCount + cell.x];
  if (!known) fresh.push_back(cell);
  known = true;
}

bool MinimapFillManager::IsFilled(Vector3 position) const {
  if (area.chunkCount == 0) return true;
  auto index = [&](float place, float start) {
    float cell = std::ceil((place - start) / area.unitSize);
    return static_cast<size_t>(std::clamp(cell, 0.f, static_cast<float>(area.chunkCount - 1)));
  };
  return filldata[index(position.z, area.offset.y) * area.chunkCount + index(position.x, area.offset.x)];
}

Vector3 MinimapFillManager::CenterOf(const std::vector<Cell>& cells) const {
  Vector3 sum;
  for (auto& cell : cells) sum += Vector3{static_cast<float>(cell.x), 0, static_cast<float>(cell.z)};
  return sum / static_cast<float>(cells.size()) * area.unitSize + Vector3{area.offset.x, 0, area.offset.y};
}

// --- what is seen

void MinimapFillManager::OnCreateFPC(FieldPlayerController* character) { enemyFindDict.erase(character->seatId); }
void MinimapFillManager::OnCreateObject(PvPvEBattleRoyalObjectController* object) { objectFindDict.erase(object->uid); }

MinimapFillManager::FindType MinimapFillManager::CheckFindType(const FieldPlayerController& character,
                                                               bool inRadarBuff) {
  if (!enableFill()) return FindType::Player;
  bool isShown = inRadarBuff || (character.IsMob() && character.monster && character.monster->alwaysMinimapDisp);
  return Check(enemyFindDict[character.seatId], isShown, character.object().position(), character.toPlayerDistSqr());
}

MinimapFillManager::FindType MinimapFillManager::CheckFindType(const PvPvEBattleRoyalObjectController& object,
                                                               bool inRadarBuff) {
  if (!enableFill()) return FindType::Player;
  bool isShown = inRadarBuff || object.element->alwaysMinimapDisp;
  return Check(objectFindDict[object.uid], isShown, object.position(), object.toPlayerDistSqr());
}

/// Once seen it stays so, as long as its ground is explored.
MinimapFillManager::FindType MinimapFillManager::Check(FindType& known, bool isShown, Vector3 place,
                                                       float toPlayerDistSqr) const {
  if (!isShown && !IsFilled(place)) return known = FindType::None;
  if (known == FindType::Player || toPlayerDistSqr < UnopenIconDispDistSqr) return known = FindType::Player;
  bool isNearAlly = std::ranges::any_of(OPCManager::inst->opcList(), [&](auto& other) {
    return other && other->teamType == PlayerController::inst->teamType &&
           (other->object().position() - place).squaredLength() < UnopenIconDispDistSqr;
  });
  return known = isNearAlly ? FindType::Player : FindType::Sonar;
}
