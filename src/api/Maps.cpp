#include "api/Maps.h"

#include "api/CommonUtil.h"
#include "api/OwnCharacter.h"
#include "app/GameConstants.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/api.h"
#include "data/DataText.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/SkillData.h"
#include "data/tables/SkillItemData.h"
#include "field/MobManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/LastEnteredInfo.h"
#include "net/NetManager.h"
#include "net/messages/FieldPresence.h"
#include "resources/EffectManager.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SceneRendering.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIManager.h"

void CommonApi::MapChange(int32_t map_no, int32_t entrance_no) {
  const FieldEntranceElement* entrance = gr().fieldEntranceData.Find(map_no, entrance_no);
  if (!entrance) return GameCommandApi::RequestCommand("mapchange", map_no);
  MapChange(map_no, {entrance->position_x, entrance->position_y, entrance->position_z}, entrance->angle);
}
void CommonApi::MapChange(int32_t map_no, Vector3 position, float angle) {
  GameCommandApi::RequestCommand("mapchange", map_no, position.x, position.y, position.z, angle);
}

TaskOf<bool> CommonApi::IsOnTheWay() {
  constexpr double patience = 20;
  double latest = frameClock.realTime + patience;
  co_await Until([=] { return !IsSettled() || frameClock.realTime > latest; });
  co_return !IsSettled();
}

void CommonApi::SetObjRecieveRadius(float distance) {
  if (SceneManager::isInstanceField() && !OPCManager::IsPvpField()) {
    distance = gr().constData.GetValue("MaxInstanceDistance", 60.f);
  }
  constexpr float margin = 20;
  PlayerController::inst->xxxx_recieve_radius = distance + margin;
  GameCommandApi::RequestCommand("SetObjRecieveRadius", distance + margin);
}

namespace {

Task ExitRoom() {
  const FieldElement* field = gr().fieldData.Find(OwnField());
  std::string message;
  if (field && field->is_random_dungeon()) {
    message = Say(Text::MainMenuManagerUI4);
  } else if (field && field->is_non_rule_map()) {
    message = Say(Text::MainMenuManagerUI5);
  }
  UIManager::MainUIVisible(false);
  if (co_await AskYesNo({.title = Say(Text::MainMenuManagerUI3), .message = message})) {
    constexpr int32_t afterFight = 2, usual = 3;
    bool isFight = field && field->field_rule == FieldVsRule::PvP;
    int32_t before = LastEnteredInfo::lastFieldNo();  // none if the player went in on another device
    CommonApi::MapChange(before ? before : NetManager::inst->homeFieldNo, isFight ? afterFight : usual);
  }
  if (IsOnline()) UIManager::MainUIVisible(true);  // the title stands alone
}

}  // namespace

void CommonApi::ExitRoomStart() { CommonUtilBase::StartTask(ExitRoom()); }

// --- loading a map

TaskOf<SceneObject*> CommonApi::LoadMapScene(std::string path) {
  Scenes::Load("SceneField");
  co_await NextFrame();
  CommonUtil::ConvertPipelineCamera();
  auto map = co_await ResourceBundleManager::LoadMapBundle(path);
  if (!map.error.empty()) co_return nullptr;
  SceneObject* root = map.asset.Create();
  if (!root) co_return nullptr;
  if (auto* shadows = root->GetBelow<ShadowSetting>()) {
    shadows->ApplySetting(!SceneManager::inst->graphicConfig.UseMapLowQuality());
  }
  co_return root;
}

namespace {

/// The models of a field's monsters, if it has few kinds of them.
std::vector<std::string> MonsterMeshes(const MobfieldInResponse& entry) {
  std::vector<int32_t> monsters;
  for (auto* placed : gr().fieldMonsterData.GetMobsInField(entry.inFieldNumber)) {
    if (!std::ranges::count(monsters, placed->monster_no)) monsters.push_back(placed->monster_no);
  }
  if (gr().constData.GetValue(GameConstants::LOAD_MONSTERRESOURCE_MAX_NUMBER, 0) <
      static_cast<int32_t>(monsters.size()))
    return {};
  monsters.insert(monsters.end(), entry.mob_idS.begin(), entry.mob_idS.end());
  std::vector<std::string> meshes;
  std::set<std::string> skillSets;
  for (int32_t number : monsters) {
    const MonsterElement* monster = gr().monsterData.Find(number);
    if (monster && skillSets.insert(monster->ai_skill_set_id).second) meshes.push_back(monster->msh_name);
  }
  return meshes;
}

std::vector<std::string> ObjectPaths(const MobfieldInResponse& entry) {
  DateTime now = SceneManager::serverTimeManager->SeverTimeInSeconds();
  return gr().fieldObjectData.GetResourcePaths(entry.inFieldNumber, now,
                                               SceneManager::inst->graphicConfig.LowMapSuffix());
}

std::vector<const EffectElement*> MissingEffects(const MobfieldInResponse& entry) {
  const FieldElement* field = gr().fieldData.Find(entry.inFieldGeometryNumber);
  if (!field || !FieldVsRuleExtensions::IsPreLoadPvPEffect(field->field_rule)) return {};
  std::vector<const EffectElement*> effects;
  for (auto* effect : gr().effectData.GetNecessaryPvPEffects()) {
    bool isNew = !EffectManager::instance()->IsCached(effect->effect_id) && !std::ranges::count(effects, effect);
    if (isNew) effects.push_back(effect);
  }
  return effects;
}

TaskOf<bool> LoadPath(std::string path) {
  using Resources = ResourceBundleManager;
  auto loaded = co_await Resources::instance()->LoadResourceBundleObject(path, Resources::LoadPriority::Normal,
                                                                         Resources::CacheLifeTime::Scene);
  ++NetManager::inst->progress_current;
  co_return bool(loaded);
}

}  // namespace

TaskOf<std::string> CommonApi::LoadMapResourceStart(std::shared_ptr<const MobfieldInResponse> mobfieldin,
                                                    std::vector<std::string> add_resource_paths) {
  std::map<std::string, TaskHandle<bool>> loads;
  for (auto& path : ObjectPaths(*mobfieldin)) loads[path];
  for (auto& path : add_resource_paths) loads[path];
  loads.erase("");
  auto effects = MissingEffects(*mobfieldin);
  NetManager& net = *NetManager::inst;
  net.progress_max = static_cast<int32_t>(loads.size() + effects.size());
  net.progress_current = 0;

  for (auto& [path, load] : loads) load = net.StartTask(LoadPath(path));
  EffectManager& effectManager = *SceneManager::effectManager;
  if (EffectManager::needChangeEffectQuality) {
    effectManager.ClearCache();
    co_await EffectManager::ChangeSystemEffectQualityTask();
  }
  for (auto* effect : effects) {
    co_await effectManager.LoadEffectResource(effect, true);
    ++net.progress_current;
  }
  std::string missing;
  for (auto& [path, load] : loads) {
    if (!co_await load) missing = path;
  }
  for (auto& mesh : MonsterMeshes(*mobfieldin)) SceneManager::mobManager->GetMonsterMeshOrLoad(mesh);
  co_return missing;
}

// --- what skills need

void CommonApi::AddSkills(std::vector<std::string>& skills, std::string targetSkill, bool derivation) {
  while (!targetSkill.empty() && !std::ranges::count(skills, targetSkill)) {
    skills.push_back(targetSkill);
    const SkillElement* skill = derivation ? gr().skillData.Find(targetSkill) : nullptr;
    targetSkill = skill ? skill->derivation_skill_id : "";
  }
}

std::vector<std::string> CommonApi::SkillItemsToSkills(const std::vector<const SkillItemElement*>& items,
                                                       bool includeDerivationSkill) {
  std::vector<std::string> skills;
  for (auto* item : items) {
    if (item) AddSkills(skills, item->charge0_normal_skill_id, includeDerivationSkill);
  }
  return skills;
}

namespace {

/// Skills can call monsters, by commands such as "summon_mob 12".
Task LoadSummoned(std::string script) {
  static const std::set<std::string_view> summoning{"summon_mob", "summon_mob2", "summon_mob3", "summon_mob4",
                                                    "summon_object"};
  for (auto& command : SplitText(script, ';')) {
    auto words = SplitText(command, ' ');
    bool summons = words.size() >= 2 && summoning.contains(words[0]);
    auto number = summons ? ParseNumber<int32_t>(words[1]) : std::nullopt;
    if (const MonsterElement* monster = number ? gr().monsterData.Find(*number) : nullptr) {
      co_await SceneManager::mobManager->LoadMonsterResourceToCache(monster->msh_name);
    }
  }
}

Task LoadSkillResource(std::vector<const SkillItemElement*> items, Ref<FieldPlayerController> owner,
                       std::string elementFooter) {
  auto skills = CommonApi::SkillItemsToSkills(items, true);
  for (auto& id : skills) {
    const SkillElement* skill = gr().skillData.Find(id);
    if (skill && !skill->script.empty()) co_await LoadSummoned(skill->script);
  }
  if (owner) EffectManager::instance()->LoadEffectsBySkillIds(skills, owner, elementFooter);
}

}  // namespace

TaskHandle<void> CommonApi::LoadSkillResourceStart(std::vector<const SkillItemElement*> items,
                                                   FieldPlayerController* owner, std::string elementFooter) {
  return CommonUtilBase::StartTask(LoadSkillResource(std::move(items), owner, std::move(elementFooter)));
}
