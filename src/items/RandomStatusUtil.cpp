#include "items/RandomStatusUtil.h"

#include "core/StringTable.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemRandomStatusData.h"
#include "items/ItemUtil.h"

namespace {
// In the order of `RandomStatusType`: their wordings are called so.
constexpr const char* names[] = {
    // clang-format off
    "NONE", "ATK", "MATK", "RESIST_PHYS", "RESIST_MAG", "COOL_SPEED", "MOVE_SPEED", "INTERACT_SPEED",
    "PLAYER_DAMAGE_RATE", "MONSTER_DAMAGE_RATE", "HEAL_RECV_RATE", "CRI_RATE", "CRI_RATE_RESIST", "ATK_RATE",
    "MATK_RATE", "HP", "HP_RATE", "ARCANA", "SP_RECOVERY", "ARCANA_DAMAGE_RATE", "ARCANA_BAD_COND_RATE",
    "RESIST_ARCANA_DAMAGE_RATE", "BOSS_DAMAGE_RATE", "SKILL_DAMAGE_RATE", "PHYS_ATTACK_DAMAGE_RATE",
    "MAG_ATTACK_DAMAGE_RATE", "CRI_DAMAGE_RATE", "D_EXP_RATE", "SP_RECOVERY_RATE", "ITEM_HP_RECOVERY_RATE",
    "RESIST_ARCANA_BAD_COND_RATE", "CRI", "CRI_RESIST", "BLOCK", "BLOCK_RATE", "HIT", "HIT_RATE", "ADD_DEF",
    "ADD_DEF_RATE", "ADD_MDEF", "ADD_MDEF_RATE",
    // clang-format on
};
static_assert(std::size(names) == RandomStatusType_ADD_MDEF_RATE + 1);
}  // namespace

std::string RandomStatusUtil::Wording(std::string_view prefix, RandomStatusType statusType) {
  if (statusType < 0 || statusType >= static_cast<int32_t>(std::size(names))) return {};
  return Say(fmt::format("{}RandomStatusType_{}", prefix, names[statusType]));
}

bool RandomStatusUtil::IsRateDisp(RandomStatusType statusType) {
  auto* type = gr().itemRandomStatusTypeData.Find(statusType);
  return !type || type->isRateDisp;
}

std::string RandomStatusUtil::GetValueStr(float effectValue, bool isRate) {
  const char* sign = effectValue < 0 ? "-" : "+";
  float value = std::abs(effectValue);
  return isRate ? Format("{0}{1:F2}%", sign, value) : Format("{0}{1}", sign, std::lrint(value));
}

int32_t RandomStatusUtil::CalcRandomStatusTypeScore(const AdditionalStatus& status, bool isPhysical) {
  auto* type = gr().itemRandomStatusTypeData.Find(status.status_type);
  if (!type) return 0;
  return static_cast<int32_t>(status.status_value * (isPhysical ? type->phyScoreRate : type->magScoreRate));
}

int32_t RandomStatusUtil::CalcRandomStatusTypeScore(const std::vector<AdditionalStatus>& statuses, bool isPhysical) {
  int32_t score = 0;
  for (auto& status : statuses) score += CalcRandomStatusTypeScore(status, isPhysical);
  return score;
}

std::vector<RandomStatusType> RandomStatusUtil::GetHaveStatuses(const std::vector<Bag>& bags) {
  std::vector<RandomStatusType> types;
  for (auto& bag : bags) {
    for (auto& status : bag.additional_status_array) {
      if (std::ranges::count(types, status.status_type) == 0 && !ItemUtil::IsLockedRandomStatus(bag, status)) {
        types.push_back(status.status_type);
      }
    }
  }
  return types;
}
