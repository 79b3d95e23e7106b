#include "field/MobManager.h"

#include "app/GameConstants.h"
#include "core/Collections.h"
#include "core/KestroLayerMask.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/CreateCharacter.h"
#include "field/FieldPlayerManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "resources/ResourceBundleManager.h"

namespace {

constexpr double silence = 30;  // seconds after which a character is taken for gone

}  // namespace

FieldPlayerController* MobManager::AddNewMob(SeatNo seat, int32_t summonerCharaNo, Vector3 position, Vector3 rotation) {
  auto* monster = CreateCharacter("mob", SceneRoot(spownMonsterRoot, "SpownMonsterRoot"), KestroLayerMask::ENEMY);
  monster->seatId = seat;
  if (summonerCharaNo > 0) monster->summonMobInfo = SummonMobInfo(summonerCharaNo);
  monsters.push_back(monster);
  monster->SetMoveImmediate(position, rotation);
  monster->toPlayerDistSqr(SquaredDistanceToPlayer(*monster));
  return monster;
}

void MobManager::RemoveSpownMonster(FieldPlayerController* monster) {
  if (!monster || !std::erase(monsters, monster)) return;
  Destroy(&monster->object());
}

FieldPlayerController* MobManager::FindSpownMonsterBySeatId(SeatNo seat) const {
  return FindWhere(monsters, [&](auto& monster) { return monster && monster->seatId == seat; });
}

FieldPlayerController* MobManager::GetFieldPlayerByScreenPosition(
    Vector2 scPos, float limDist, float adjustRadius, const Function<bool(FieldPlayerController&)>& condition) const {
  return PickOnScreen(monsters, scPos, limDist, adjustRadius, condition);
}

void MobManager::UpdateLifeBarPanel(bool updateName, bool updateIcon) {
  for (auto& monster : monsters) {
    if (monster) monster->LifeBarUpdate(updateName, updateIcon);
  }
}

void MobManager::Reset() {
  for (auto& monster : std::exchange(monsters, {})) {
    if (monster) Destroy(&monster->object());
  }
  auto kept = static_cast<size_t>(std::max(gr().constData.mobModelCashCount(), 0));
  if (models.size() > kept) models.resize(kept);
}

// --- each frame: who stays, and who is seen

void MobManager::OnUpdate() {
  if (!PlayerController::inst) return;
  for (auto& monster : List(monsters)) {
    if (!monster) continue;
    monster->toPlayerDistSqr(SquaredDistanceToPlayer(*monster));
    if (IsGone(*monster)) {
      RemoveSpownMonster(monster);
    } else {
      UpdateRendering(*monster);
    }
  }
  std::erase_if(monsters, [](auto& monster) { return !monster; });
}

bool MobManager::IsGone(const FieldPlayerController& monster) {
  if (frameClock.realTime - monster.heartbeatTime > silence) return true;
  if (monster.ignore_range_disp || monster.summonMobInfo.isOwnSummonMob) return false;
  return monster.toPlayerDistSqr() > PlayerController::inst->sqr_xxxx_recieve_radius();
}

void MobManager::UpdateRendering(FieldPlayerController& monster) {
  float distance = monster.toPlayerDistSqr(), lifeBars = gr().constData.lifebarDisplayDistance;
  bool isSeen = distance < drawMonsterDistance * drawMonsterDistance;
  if (isSeen != monster.isRendering) monster.RenderChange(isSeen);
  monster.IsInHpBarViewDist(isSeen && distance <= lifeBars * lifeBars);
}

// --- models

std::string MobManager::ModelPath(const std::string& mesh) {
  return fmt::format("{}{}/{}{}", GameConstants::RESOURCE_PATH_MOB, mesh, mesh,
                     SceneManager::inst->graphicConfig.LowMonsterSuffix());
}

MobManager::Model* MobManager::SearchMonsterModelCache(const std::string& mesh) {
  return FindIn(models, mesh, &Model::mesh);
}

Asset MobManager::GetMonsterMesh(const std::string& mesh) {
  Model* model = SearchMonsterModelCache(mesh);
  if (model && model->asset) return model->asset;
  return ResourceBundleManager::instance()->LoadResourceBundleObjectFromCache(ModelPath(mesh));
}

Asset MobManager::GetMonsterMeshOrLoad(const std::string& mesh) {
  Asset model = GetMonsterMesh(mesh);
  if (!model) StartTask(LoadMonsterResourceToCache(mesh));
  return model;
}

Task MobManager::LoadMonsterResourceToCache(std::string mesh) {
  if (mesh.empty()) co_return;
  while (Model* model = SearchMonsterModelCache(mesh)) {
    if (model->asset) co_return;
    co_await NextFrame();  // somebody loads it already
  }
  models.insert(models.begin(), {mesh, {}});
  auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(
      ModelPath(mesh), false, ResourceBundleManager::CacheLifeTime::Scene);
  if (!std::erase_if(models, [&](auto& model) { return model.mesh == mesh; })) co_return;
  if (loaded) models.insert(models.begin(), {mesh, loaded.asset});
}
