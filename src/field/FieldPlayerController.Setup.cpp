/*
 * Sets up the three kinds of character. InitPC resets the local player, InitOPC copies another
 * player's packet and arranges its look, and InitMob builds a monster from its table row and
 * model. For a monster, SetMonster gives speed and body first, then the model is attached, and
 * SetModelColor tints all renderers below the object, so the order of attaching and colouring
 * matters. Auras are loaded by a task and arrive after the rest, which is why they repeat the
 * colouring and lighting for themselves.
 */
#include "field/FieldPlayerController.h"
#include "app/GameSystem.h"
#include "avatar/AvatarUtil.h"
#include "avatar/KestroShaders.h"
#include "battleroyale/ArcanaDatas.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "core/KestroLayerMask.h"
#include "data/tables/EmotionData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MonsterData.h"
#include "engine/Physics.h"
#include "field/AttackCollisionManager.h"
#include "field/MobManager.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "net/messages/FieldPresence.h"
#include "resources/ResourceBundleManager.h"
#include "skills/SkillControler.h"
#include "social/PartyManager.h"

namespace {

void ReceiveLight(SceneObject& model) {
  // Inactive renderers are included, since they would lack the layer when switched on later.
  for (auto* renderer : model.GetAllBelow<Renderer>(Inactive::Include)) {
    renderer->renderingLayers = KestroLayerMask::RENDERING_RECEIVE_LIGHT;
  }
}

void SetIfGiven(Material& material, int32_t id, const std::optional<Color32>& color) {
  // A colour that is not given leaves the material's own in place.
  if (color) material.Set(id, Color(*color));
}

}  // namespace

// --- the local player

void FieldPlayerController::InitPC() {
  seatId = 0;
  InitBuffStatus();
  isDead = false;
  lastDeadTime = 0;
  moveCancelTime = 0;
  moveDirection = forceVelocity = {};
  // The present place counts as valid, so SetMoveTo walks from here instead of jumping, and no old
  // goal is pursued.
  isInitializedPos = moveToPosFinished = true;
  heartbeatTime = frameClock.realTime;
  ResetInputType();
  EmotionInit();
  EndCast(false);
  arcanaData().Reset();
  if (charAnim) {
    for (auto& state : charAnim->states()) state->speed = 1;
  }
  skillContoroler->StopSkill(true);
  WeaponDispChange(true);
  rightWeapon = leftWeapon = nullptr;
  attackCollisionManager->Dispose();
  InvincibleStop();
  SetShieldEffectCount(0);
}

// --- other players

void FieldPlayerController::InitOPC(const AvatarDisplay* inAva, int32_t weaponItemNo,
                                    const ItemAttributeData& attributes, const ChrInfoResponsePacket& response,
                                    bool ignoreRange) {
  object().layer = KestroLayerMask::PLAYER;
  auto* field = SceneManager::currentField();
  // Without a current field the lookup uses number 0, as SetMonster does.
  ConstantData.runSpeed = gr().fixedCameraSettingsData.GetPlayerRunSpeed(field ? field->field_no : 0);
  playerType = PlayerType::Opc;
  // Has to come before the lines below: ResetAliveTime reads `isDead`, the party test `playerNo`
  // and the bot test `seatId`.
  InitOPC(response);
  ResetAliveTime();
  ignore_range_disp = ignoreRange;
  partyMember = PartyManager::inst && PartyManager::inst->IsPartyMember(playerNo);
  if (inAva) {
    ReserveSetAvatarTask(*inAva, weaponItemNo, attributes, SceneManager::inst->graphicConfig.GetAvatarQuality(this));
  } else if (auto nobody = avatargen::GetTempAvatarObjectInfo(avatargen::EmptyAvatarSexNo)) {
    // Without a look of its own the character gets the one for EmptyAvatarSexNo, with no quality
    // level or fixed avatar.
    SetAvatar(nobody, GraphicConfig::QualityType::None, FixedAvatarType::None);
  }
  InitShadowObject();
  if (response.summoner_transform_id > 0) StartSummonerTransform(response.summoner_transform_id);
  // The boundary itself belongs to the bots: if they began at 1000, seat 1000 would be one and 999
  // would not.
  IsBot = seatId >= NetManager::inst->startMobSeatNo;
  SceneManager::battleRoyalObjectManager->AddDeadBody(*this);
}

void FieldPlayerController::InitOPC(const ChrInfoResponsePacket& response) {
  seatId = response.inSeatNumber;
  playerNo = response.inPlayerNo;
  playerName = response.inCharaName;
  guildNo = response.guild_no;
  guildName = response.guild_name;
  guildJoinedTime = response.join_date;
  dungeonLv(response.d_level);
  stHpRate = response.hp_rate_100;
  // Death is derived from the health rate: 0 arrives dead, 1 alive. The moment of death is not
  // taken from the packet, so it counts from now.
  isDead = response.hp_rate_100 < 1;
  lastDeadTime = isDead ? frameClock.realTime : 0;
  teamType = response.teamType;
  eventstaff_type = response.eventstaff_type;
  avatarRankingRank = response.lastNiceRankingWinnersRank;
  IsLevelMax = response.isLevelMaxBonus;
  extraElementType = response.equipElementTypeLv11Over;
  characterTitleAdjectiveId = response.title_id_adjective;
  characterTitleNounId = response.title_id_noun;
  standbyPose = gr().standbyPoseData.Find(response.standby_pose_id);
  SetArenaResultEmotion(response.arena_win_emotion_id, response.arena_lose_emotion_id);
  arcanaData().SetData(response.arcana_info);
}

// --- monsters

bool FieldPlayerController::InitMob(const MobInfoResponsePacket& response, const MonsterElement* inMonster) {
  if (!inMonster) return false;
  object().layer = KestroLayerMask::ENEMY;
  SetMonster(*inMonster);
  monsterStatus = gr().fieldMonsterStatusData.Find(response.fieldMobStatusNo);
  auto* model = SceneManager::mobManager->GetMonsterMesh(inMonster->msh_name).Create(&object());
  // Layer, monster and status are already set at this point, and a false result does not take them
  // back.
  if (!model) return false;
  SetMonsterAura(*inMonster, *model);
  playerName = inMonster->monster_jname;
  playerType = PlayerType::Mob;
  teamType = response.teamType;
  avatarObject = std::make_shared<AvatarObjectInfo>(model);
  BindModel(*model);
  viewModelRenderer = model->GetBelow<SkinnedMeshRenderer>(Inactive::Include);
  ReceiveLight(*model);
  FindOrCreateMasterBone();
  if (viewModelRenderer && charAnim && !summonMobInfo.isSummonMob) charAnim->Sample();
  // Zero means no scale is given; applied as it is, it would shrink the monster to nothing.
  if (inMonster->model_scale != 0) {
    object().localScale({inMonster->model_scale, inMonster->model_scale, inMonster->model_scale});
  }
  InitShadowObject();
  // Covers what hangs below the object by now. An aura that loads later is not among it, so
  // SetMonsterAura colours its own.
  SetModelColor(*inMonster, object());
  SetSilhouetteColor();
  UpdateKeeper();
  SetStatus_Rage(response.is_in_rage_mode);
  stHpRate = response.hp_rate_100;
  return true;
}

/// Its speed and its body.
void FieldPlayerController::SetMonster(const MonsterElement& element) {
  monster = &element;
  // Walking and running are equally fast, so casting, for which DoWalking picks the walking speed,
  // does not slow a monster.
  ConstantData.walkSpeed = ConstantData.runSpeed = walkSpeed = runSpeed = element.status_mspd;
  int32_t fieldNo = SceneManager::currentField() ? SceneManager::currentField()->field_no : 0;
  // SetMoveTo reads this to tell the monsters that stay fixed.
  mobActionType = static_cast<uint8_t>(gr().fieldMonsterStatusData.GetActionType(&element, fieldNo));
  tall = element.tall;
  if (charCtrl) {
    charCtrl->height = tall;
    // The centre is never lower than the radius, so the body rests on the object's origin. A
    // height of 3 gives radius and centre 1.5; a height of 0.6 gives 0.5 for both, because the
    // radius has a lower limit.
    charCtrl->radius = std::max(0.5f, tall / 2);
    charCtrl->center = {0, std::max(charCtrl->radius, tall / 2), 0};
  }
  // The first radius of 0 ends the list: radii of 1, 2, 0, 3 give two areas, and without a 0 all
  // entries count. The areas start out empty.
  auto end = std::ranges::find(element.damage_area, 0.f, &DamageArea::damage_radius);
  damage_area_dataS.assign(static_cast<size_t>(end - element.damage_area.begin()), {});
  damage_area_updated = true;
}

void FieldPlayerController::SetMonsterAura(const MonsterElement& element, SceneObject& model) {
  auto* item = element.aura_id >= 1 ? gr().itemData.Find(element.aura_id) : nullptr;
  // An aura id below 1, an unknown item or an empty path all mean a monster without an aura.
  if (!item || item->GetModelPath(0).empty()) return;
  StartTask([&element, root = Ref(&model), path = item->GetModelPath(0)]() -> Task {
    auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(
        path + SceneManager::inst->graphicConfig.LowMonsterSuffix(), true, ResourceBundleManager::CacheLifeTime::Scene);
    // The model may have gone while the aura was loading, and then there is nothing to attach it
    // to.
    if (!loaded || !root) co_return;
    SceneObject* aura = loaded.asset.Create(root.get());
    if (!aura) co_return;
    AvatarUtil::SetShape(aura, root.get());
    SetModelColor(element, *aura);
    ReceiveLight(*aura);
  });
}

void FieldPlayerController::SetModelColor(const MonsterElement& element, SceneObject& model) {
  const std::optional<Color32>* masks[] = {&element.model_mask_color_r, &element.model_mask_color_g,
                                           &element.model_mask_color_b, &element.model_mask_color_a};
  // Kept in the order of `masks`, because the last loop pairs the two by index.
  const int32_t channels[] = {KestroShaders::ColorAId, KestroShaders::ColorBId, KestroShaders::ColorCId,
                              KestroShaders::ColorDId};
  for (auto* renderer : model.GetAllBelow<Renderer>(Inactive::Include)) {
    for (auto& material : renderer->materials()) {
      if (material->shader == KestroShaders::EffectShaderName) {
        SetIfGiven(*material, KestroShaders::tintColorId, element.model_effect_tint_color);
        SetIfGiven(*material, KestroShaders::effectElementColorId, element.model_effect_element_color);
      }
      // Set before the search by name, so that a colour found there replaces this one.
      SetIfGiven(*material, KestroShaders::baseColorId, element.model_base_color);
      std::string_view name = material->name;
      // The suffix has 11 characters and would hide the number that the loop below looks for at
      // the end of the name.
      if (name.ends_with(" (Instance)")) name.remove_suffix(11);
      for (size_t i = 0; i < 4; ++i) {  // a material of its own for each colour
        // A material called "body_2" matches at i = 1 and takes the g colour. If that colour is
        // not given, the search goes on and finds nothing.
        if (!*masks[i] || !name.ends_with(fmt::format("_{}", i + 1))) continue;
        SetIfGiven(*material, KestroShaders::baseColorId, *masks[i]);
        break;
      }
      // A count above 4 would run past both arrays, so such monsters get no channel colours, while
      // those set by name above remain. A count of 2 fills ColorAId and ColorBId.
      if (element.model_mask_color_count > 4) continue;
      for (size_t i = 0; i < element.model_mask_color_count; ++i) SetIfGiven(*material, channels[i], *masks[i]);
    }
  }
}
