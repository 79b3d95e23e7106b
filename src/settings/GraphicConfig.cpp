#include "settings/GraphicConfig.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "engine/KeyValueStore.h"
#include "field/PlayerController.h"
#include "social/FriendDatas.h"

void GraphicConfig::Values(OptionStore& store) {
  store.number(m_preset, "GraphicQualityPreset", PresetType::High);
  if (!store.saving()) preset(m_preset);
  store.number(drawScope_Effect, "GraphicDrawScope_Effect", DrawScopeType::All);
  store.number(drawScope_DamageValue, "GraphicDrawScope_DamageValue", DrawScopeType::All);
  if (store.loading()) {
    drawScope_SummonMob = DrawScopeType::All;
  } else {
    store.number(drawScope_SummonMob, "GraphicDrawScope_SummonMob", DrawScopeType::All);
  }
  store.number(drawNum, "OptionGraphicPersonNum", DrawNumType::High);
  store.number(drawDistance, "OptionGraphicDistance", DrawDistanceType::Long);
  store.number(screenSize, "OptionGraphicScreenSize", ScreenResolution::GetDefaultScreenSizeType());
  store.flag(showOnlyEffectiveSkills, "OptionShowOnlyEffectiveSkills", false);
  store.number(damageValueSize, "OptionDamageValueSize", SizeType::High);
  store.number(msaaQuality, "MsaaQuality", QualityType::None);
  store.number(targetFramerate, "OptionControlTargetFramerate", 30);
  store.flag(isVSync, "OptionControlVSync", false);
}

void GraphicConfig::preset(PresetType value) {
  m_preset = value;
  quality_MyPlayer = quality_Npc = QualityType::High;
  quality_Monster = quality_Map = quality_Effect = QualityType::High;
  auto rest = value == PresetType::High ? QualityType::High : QualityType::Low;
  quality_MapShader = rest;
  quality_Image = quality_Guild = quality_Friend = quality_Party = quality_OtherPlayer = rest;
}

std::array<GraphicConfig::QualityType, 11> GraphicConfig::qualities() const {
  return {quality_MyPlayer, quality_Guild, quality_Friend,    quality_Party,  quality_OtherPlayer, quality_Npc,
          quality_Monster,  quality_Map,   quality_MapShader, quality_Effect, quality_Image};
}

bool GraphicConfig::forceLowApplied() { return KeyValueStore::Local().GetInt("OptionGraphicForceLow") != 0; }
void GraphicConfig::forceLowApplied(bool value) { KeyValueStore::Local().SetInt("OptionGraphicForceLow", value); }

void GraphicConfig::SetForceLowSetting(bool ultraLow) {
  Default();
  if (ultraLow) preset(PresetType::Low);
  drawScope_Effect = DrawScopeType::Own;
  drawDistance = DrawDistanceType::Short;
  screenSize = ultraLow ? ScreenResolution::LOW : ScreenResolution::MIDDLE;
  forceLowApplied(true);
  Save();
}

std::string GraphicConfig::LowSuffix(bool low) { return low ? GameConstants::LOW_QUALITY_SUFFIX : ""; }

std::string GraphicConfig::LowImageSuffix() const {
  return quality_Image == QualityType::Middle ? "_mid" : LowSuffix(quality_Image != QualityType::High);
}

int32_t GraphicConfig::GetImageSize(int32_t size) const {
  if (quality_Image == QualityType::High) return size;
  float part = quality_Image == QualityType::Middle ? 0.75f : 0.5f;
  return 4 * static_cast<int32_t>(std::ceil(static_cast<float>(size / 4) * part));
}

Vector2 GraphicConfig::GetImageSize(Vector2 size) const {
  auto part = [this](float length) {
    return static_cast<float>(GetImageSize(static_cast<int32_t>(std::nearbyint(length))));
  };
  return {part(size.x), part(size.y)};
}

GraphicConfig::QualityType GraphicConfig::GetAvatarQuality(const FieldPlayerController* fpc) const {
  if (!fpc) return quality_OtherPlayer;
  switch (fpc->playerType) {
    case PlayerType::Mob:
      return quality_Monster;
    case PlayerType::Npc:
      return quality_Npc;
    case PlayerType::Pc:
      return quality_MyPlayer;
    default:
      break;
  }
  if (GameSystem::inst && GameSystem::inst->friendDatas->IsFriend(fpc->playerNo)) return quality_Friend;
  if (fpc->isPartyMember()) return quality_Party;
  bool inGuild = fpc->guildNo > 0 && PlayerController::inst && fpc->guildNo == PlayerController::inst->guildNo;
  return inGuild ? quality_Guild : quality_OtherPlayer;
}

GraphicConfig::QualityType GraphicConfig::GetEffectQualityType(const FieldPlayerController* fpc) const {
  if (drawScope_Effect == DrawScopeType::Nobody) return QualityType::None;
  if (drawScope_Effect == DrawScopeType::All || fpc->IsOwnPC() || fpc->IsNPC()) return quality_Effect;
  bool opponent = !PlayerController::inst || fpc->teamType != PlayerController::inst->teamType;
  if (drawScope_Effect == DrawScopeType::Own && opponent) return quality_Effect;
  return QualityType::None;
}

bool GraphicConfig::GetDamageValueDraw(const FieldPlayerController* targetFPC, int32_t atk_pl_no) const {
  if (drawScope_DamageValue != DrawScopeType::Own) return drawScope_DamageValue == DrawScopeType::All;
  if (!PlayerController::inst) return false;
  int32_t own = PlayerController::inst->playerNo;
  return atk_pl_no == own || (targetFPC && targetFPC->playerNo == own);
}

float GraphicConfig::GetDamageValueSize(float size) const {
  if (damageValueSize == SizeType::Low) return size * 0.6f;
  return damageValueSize == SizeType::Middle ? size * 0.8f : size;
}

bool GraphicConfig::GetSummonMobDraw(const FieldPlayerController* fpc) const {
  if (!fpc->IsMob() || !fpc->summonMobInfo.isSummonMob) return true;
  if (drawScope_SummonMob == DrawScopeType::Own) return fpc->summonMobInfo.isOwnSummonMob;
  return drawScope_SummonMob == DrawScopeType::All;
}

bool GraphicConfig::GetDrawSplashEffect(const FieldPlayerController* fpc) const {
  return fpc->IsOwnPC() || (!fpc->IsMob() && fpc->UsingGraphicsQuality() == QualityType::High);
}

// Nothing calls it yet.
int32_t GraphicConfig::GetMsaaQuality(QualityType quality) {
  switch (quality) {
    case QualityType::Low:
      return 2;
    case QualityType::Middle:
      return 4;
    case QualityType::High:
      return 8;
    default:
      return 1;
  }
}
