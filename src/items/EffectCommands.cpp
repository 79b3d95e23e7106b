#include "core/StringTable.h"
#include "data/DataText.h"
#include "items/EffectScript.h"

namespace CommonUtil {
namespace {

using Mode = ScriptParseInfo::ParseMode;

/// Commands whose parameters are read alike.
struct Commands {
  /// A letter for each parameter: I whole number, i the same in percent, L large whole number, F number, f fraction
  /// shown in percent, p percent, S text.
  std::string_view modes;
  /// A wording, or behind "=" the text itself: one for all, or, between bars, one for each.
  std::string_view texts;
  std::string_view codes;
  std::string_view label = {};  ///< stands behind each text
  bool isCondition = false;
};
constexpr bool condition = true;

constexpr std::string_view valid = "=■条件を満たす場合有効";
constexpr std::string_view damageUp = "CorrectionEffectUI127", damageResist = "CorrectionEffectUI128";
constexpr std::string_view absorbs = "=吸収", inflicts = "=付与", resists = "=耐性";
constexpr std::string_view elements =
    "CorrectionEffectUI65|CorrectionEffectUI66|CorrectionEffectUI67|CorrectionEffectUI68|CorrectionEffectUI69|"
    "CorrectionEffectUI70|=無属性攻撃";

constexpr Commands attack[] = {
    {"L", "Name_RandomStatusType_ATK|Name_RandomStatusType_MATK", "upAtk upMagAtk"},
    {"p",
     "Name_RandomStatusType_RESIST_PHYS|Name_RandomStatusType_RESIST_MAG|Name_RandomStatusType_COOL_SPEED|"
     "Name_RandomStatusType_MOVE_SPEED|Name_RandomStatusType_INTERACT_SPEED",
     "upResistPhys upResistMag upCoolSpeedRate upMoveSpeedRate upInteractSpeedRate"},
};
constexpr Commands rates[] = {
    {"p",
     "Name_RandomStatusType_PLAYER_DAMAGE_RATE|Name_RandomStatusType_MONSTER_DAMAGE_RATE|"
     "Name_RandomStatusType_HEAL_RECV_RATE|Name_RandomStatusType_CRI_RATE|Name_RandomStatusType_CRI_RATE_RESIST|"
     "Name_RandomStatusType_ATK_RATE|Name_RandomStatusType_MATK_RATE",
     "upPlayerDamageRate upMonsterDamagerRate upHealhpBonusRate upAtkCritical critical_cancel upAtkRate upMagAtkRate"},
    {"L", "Name_RandomStatusType_HP", "upHp"},
    {"p", "Name_RandomStatusType_HP_RATE", "upHpRate"},
    {"L", "Name_RandomStatusType_SP_RECOVERY", "upSPRecovery"},
    {"p",
     "Name_RandomStatusType_ARCANA_DAMAGE_RATE|Name_RandomStatusType_ARCANA_BAD_COND_RATE|"
     "Name_RandomStatusType_RESIST_ARCANA_DAMAGE_RATE|Name_RandomStatusType_BOSS_DAMAGE_RATE|"
     "Name_RandomStatusType_SKILL_DAMAGE_RATE|Name_RandomStatusType_PHYS_ATTACK_DAMAGE_RATE|"
     "Name_RandomStatusType_MAG_ATTACK_DAMAGE_RATE|Name_RandomStatusType_CRI_DAMAGE_RATE|"
     "Name_RandomStatusType_D_EXP_RATE|Name_RandomStatusType_SP_RECOVERY_RATE|"
     "Name_RandomStatusType_ITEM_HP_RECOVERY_RATE|Name_RandomStatusType_RESIST_ARCANA_BAD_COND_RATE",
     "upArcanaDamageRate upArcanaBadCondRate resist_arcanadamagerate upBossDamageRate upSkillDamageRate "
     "upPhysAtkDamageRate upMagAtkDamageRate upCriticalDamageRate upDExpRate upSPRecoveryRate itemHealHpBonusRate "
     "resist_arcanarate"},
};
constexpr Commands defence[] = {{"L", "CorrectionEffectUI192_D|CorrectionEffectUI193_D", "upBlock upHit"}};

constexpr Commands triggers[] = {
    {"", "", "Passive_Only Active_Only WvW_Only Yuki_Only echo"},
    {"F", "", "scriptproposal"},
    {"FLL", "", "scriptproposal_dependDex"},
    {"", "", "cond_phys_damaged cond_mag_damaged"},
    {"", valid, "cancel_if cancel_not do_if", {}, condition},
    {"S", valid, "if_right_weapon if_left_weapon if_two_weapon", {}, condition},
    {"I",
     valid,
     "if_right_weapon_element if_left_weapon_element if_caps_element if_tops_element if_bottoms_element",
     {},
     condition},
    {"", "=パーティー結成時", "if_party", {}, condition},
    {"", "", "t_def t_atk"},
    {"",
     "=1秒毎に|=2.5秒毎に|=5秒毎に|=10秒毎に|=60秒毎に",
     "t_schedule t_schedule_2.5 t_schedule_5 t_schedule_10 t_schedule_60",
     {},
     condition},
    {"", "", "t_superarmor t_damage_calc t_damage_calc_p t_critical_calc"},
    {"FFS", "", "on_damage"},
};
constexpr Commands treasure[] = {
    {"p", "CorrectionEffectUI194_D|CorrectionEffectUI195_D|CorrectionEffectUI196_D|CorrectionEffectUI197_D",
     "upInteractSpeedTreasureBoxRate upInteractSpeedDoorRate upInteractSpeedTreasureBoxDisappearRate upReviveBonus"},
};
constexpr Commands others[] = {
    {"F", "", "blow blowHitPos speedset revive"},
    {"S", "", "forceeffect"},
    {"F", "", "invincibel"},
    {"FFF", "", "hide"},
    {"L", "",
     "creation explode explode_land projectile projectile2 projectile3 explode_land_once mapchange append_damage "
     "self_damage"},
    {"L", "=HP回復(固定)", "heal_hp"},
    {"F", "=HP回復(割合)", "heal_hp_rate"},
    {"L", "=HPダメージ付与(固定)", "fix_damage"},
    {"F", "=HPダメージ付与(割合)", "fix_damage_rate"},
    {"L", "=SP回復(固定)", "heal_sp"},
    {"F", "=SP回復(割合)", "heal_sp_rate"},
    {"L", "=SPダメージ付与(固定)", "sp_fix_damage"},
    {"F", "=SPダメージ付与(割合)", "sp_damage"},
    {"", "", "heal_sleep heal_stun heal_sick heal_poison heal_silence heal_condition gohome"},
    {"i", "CrystalCaseMenuUI24|CrystalCaseMenuUI25", "upAtkrate_player upAtkrate_mob"},
    {"FF", "", "up_p_m_damageRate"},
    {"I", "", "sp_costAdd"},
    {"F", "", "sp_costAdd_rate"},
    {"L", "", "learning_skill"},
    {"F", "", "superarmor"},
    {"LL", "", "skill_damege_up"},
    {"F", "", "up_attack_element_rate up_defence_element_rate"},
    {"L", "", "gainBaseExp gainJobExp"},
    {"FFF", "", "guts"},
    {"FFFF", "", "hide2"},
    {"", "", "swarpR playerWarp"},
    {"FF", "", "Invincible"},
    {"F", "", "Regene"},
    {"L", "", "additional_damage hp_recovery_timespan sp_recovery_timespan"},
    {"F", "", "upScale"},
    {"FF", "", "upScaleRate antiHealNoRefresh"},
    {"FIFFLS", "", "sacrifice"},
    {"FF", "", "add_last_damage"},
    {"", "", "ItemSpecialBuff"},
    {"ILL", "", "summon_mob"},
    {"ILLFFF", "", "summon_mob2"},
    {"ILL", "", "summon_mob3"},
    {"IFFFFF", "", "summon_mob4"},
    {"F", "", "summon_kill"},
    {"IF", "", "summon_delete"},
    {"II", "", "summon_attack"},
    {"I", "", "summon_target summon_back summon_warp"},
    {"IFFFF", "", "summon_object"},
    {"IF", "", "transform"},
    {"F", "", "cancel_transform"},
    {"I", "CorrectionEffectUI121", "upPhyDamageBaseMax upMagDamageBaseMax"},
    {"IFFFF", "CorrectionEffectUI123", "upHealDamageBaseMax"},
    {"FF", "CrystalCaseMenuUI26", "upSpeedRate"},
    {"II", "CrystalCaseMenuUI26", "upSpeed"},
    {"FII", "", "upChargeSpeedRate_dependDex"},
    {"FF", "=チャージ時間加速|CorrectionEffectUI18|=詠唱速度|=ヒット判定範囲拡張",
     "upChargeSpeedRate upAttackSpeedRate upCastSpeedRate upCollisionRate"},
    {"F", "=SP消費", "upCostSpCutRate"},
    {"FF", "=ステップ回避無敵時間|=スキル射程", "rolling_up upRangeRate"},
    {"F", "CorrectionEffectUI21|=獲得ジョブ経験値|CorrectionEffectUI23", "upExpRate upJobExpRate upItemDropRate"},
    {"F", "", "upMonsterIdDropRate upRaceDropRate"},
    {"L", "=戦闘力|=インベントリ重量", "upInspection upBagWeight"},
    {"fF", "=最大SP|CorrectionEffectUI14|CorrectionEffectUI15|CorrectionEffectUI3|=最大SP",
     "upSpRate upDefRate upMagDefRate upHprAdd upSprAdd"},
    {"fII", "", "upHprAdd_dependDex upSprAdd_dependDex"},
    {"IF", "=最大SP", "upSp"},
    {"FF", "StatusMainUI17", "upAtkMulti"},
    {"IF", "=MINATK|CorrectionEffectUI11", "upMinAtk upMaxAtk"},
    {"FF", "StatusMainUI18", "upMagAtkMulti"},
    {"IF",
     "=MINMATK|CorrectionEffectUI13|CorrectionEffectUI14|CorrectionEffectUI117|CorrectionEffectUI15|"
     "CorrectionEffectUI118",
     "upMinMagAtk upMaxMagAtk upDef upAdd_Def upMagDef upAdd_MagDef"},
    {"IF", "", "upHpr upSpr"},
    {"fII", "CorrectionEffectUI3|=最大SP", "upHpr_dependDex upSpr_dependDex"},
    {"IF", "CorrectionEffectUI64", "upDefCritical"},
    {"iF", "CorrectionEffectUI5|CorrectionEffectUI6|CorrectionEffectUI7|CorrectionEffectUI8|CorrectionEffectUI9",
     "upStrRate upIntRate upVitRate upMenRate upDexRate"},
    {"IF", "CorrectionEffectUI5|CorrectionEffectUI6|CorrectionEffectUI7|CorrectionEffectUI8|CorrectionEffectUI9",
     "upStr upInt upVit upMen upDex"},
    {"IF", "CorrectionEffectUI5|CorrectionEffectUI7|CorrectionEffectUI6|CorrectionEffectUI8|CorrectionEffectUI9",
     "upStrMulti upVitMulti upIntMulti upMenMulti upDexMulti"},
    {"I", "=5ステ上限|=STR上限|=INT上限|=VIT上限|=MEN上限|=DEX上限",
     "upBase5StatusLimitFix upStrStatusLimitFix upIntStatusLimitFix upVitStatusLimitFix upMenStatusLimitFix "
     "upDexStatusLimitFix"},
    {"fF", "", "upMonsterIdDamageRate upMonsterIdRegistRate"},
    {"fL", "=対召喚獣ダメージ増加", "upSummonMobDamageRate"},
    {"IL", "", "upMonsterIdDamageFix"},
    {"IF", "", "upMonsterIdRegistFix"},
    {"If", "", "upRaceDamageRate upRaceRegistRate"},
    {"IL", "", "upRaceDamageFix upRaceRegistFix"},
    {"Ii", "=距離タイプ", "upDistanceTypeDamageRate", damageUp},
    {"Ii", "=距離タイプ", "upDistanceTypeResistRate", damageResist},
    {"IL", "=距離タイプ", "upDistanceTypeDamageFix", damageUp},
    {"IL", "=距離タイプ", "upDistanceTypeResistFix", damageResist},
    {"iF", elements, "upResistFire upResistWater upResistWind upResistEarth upResistLight upResistDark upResistNormal",
     damageResist},
    {"iF", elements, "AbsorbFire AbsorbWater AbsorWind AbsorEarth AbsorLight AbsorDark AbsorNormal", absorbs},
    {"iF", elements, "upFireDamage upWaterDamage upWindDamage upEarthDamage upLightDamage upDarkDamage upNormalDamage",
     damageUp},
    {"IL", "", "upJobDamageFix upJobResistFix"},
    {"fF", "", "upJobDamageRate upJobResistRate upJobLimitOverDamageRate"},
    {"fL", "", "upJobLimitOverDamageResistRate"},
    {"", "", "stun_avoid"},
    {"iF", "=病気|=気絶|=毒|=睡眠|=沈黙|=混乱|=恐怖", "sick stun poison sleep silence confusion fear", inflicts},
    {"iI", "=呪い", "curse", inflicts},
    {"iFFFF", "=凍結", "frostbite", inflicts},
    {"iF", "=回復減衰|=感電", "antiHeal electricshock", inflicts},
    {"iFFLF", "=出血", "bleeding", inflicts},
    {"iF", "=ダッシュ禁止|=移動禁止|=石化|=閃光|=暗黒|=拘束", "restrict_dash stop petrification flash blind detention",
     inflicts},
    {"i", "=状態異常", "resist_condition", resists},
    {"iF", "=気絶|=毒|=睡眠|=凍結", "resist_stunrate resist_poisonrate resist_sleeprate resist_frostbiterate", resists},
    {"i", "=感電", "resist_electricshockrate", resists},
    {"iF", "=ダッシュ禁止", "resist_restrictDashrate", resists},
    {"i", "=混乱|=沈黙|=回復減衰|=出血|=石化|=移動禁止|=暗黒|=閃光|=拘束|=恐怖|=呪い|=吹き飛ばし",
     "resist_confusionrate resist_silencerate resist_antiHealrate resist_bleedingrate resist_petrificationrate "
     "resist_stoprate resist_blindrate resist_flashrate resist_detentionrate resist_fearrate resist_curserate "
     "resist_blowrate",
     resists},
    {"i", "ConditionCaseUI30|ConditionCaseUI31|CorrectionEffectUI135|CorrectionEffectUI136|CorrectionEffectUI137",
     "resist_slowdownrate resist_atkspddownrate resist_castslowdownrate resist_weaponbreakrate resist_armorbreakrate"},
    {"i", "CorrectionEffectUI135",
     "upDaggerRegistRate upThSwordRegistRate upBluntRegistRate upGunRegistRate upThBowRegistRate upKnuckleRegistRate "
     "upWandRegistRate upSpearRegistRate"},
    {"iF", "=武器破壊|=防具破壊", "weapon_break armor_break"},
    {"Lf", "", "restrict_skill"},
};

std::string TextOf(std::string_view text) { return text.starts_with('=') ? std::string(text.substr(1)) : Say(text); }

ScriptParseTable TableOf(std::initializer_list<std::span<const Commands>> parts) {
  constexpr std::string_view letters = "IiLFfpS";
  ScriptParseTable table;
  for (auto& part : parts) {
    for (auto& commands : part) {
      std::vector<Mode> modes;
      for (char letter : commands.modes) modes.push_back(static_cast<Mode>(letters.find(letter)));
      auto texts = SplitText(commands.texts, '|');
      auto codes = SplitText(commands.codes, ' ');
      for (size_t i = 0; i < codes.size(); ++i) {
        std::string text = texts.empty() ? "" : TextOf(texts[texts.size() == 1 ? 0 : i]) + TextOf(commands.label);
        table.push_back({codes[i], std::move(text), commands.isCondition, modes});
      }
    }
  }
  return table;
}

ScriptParseTable all, ofEquipment;

}  // namespace

const ScriptParseTable& parseModeInfos() {
  if (all.empty()) all = TableOf({triggers, attack, treasure, rates, others});
  return all;
}

const ScriptParseTable& parseModeInfosForEquipStatus() {
  if (ofEquipment.empty()) ofEquipment = TableOf({attack, rates, defence});
  return ofEquipment;
}

void ResetScriptParser() { all.clear(), ofEquipment.clear(); }

}  // namespace CommonUtil
