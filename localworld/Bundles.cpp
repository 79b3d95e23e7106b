#include "localworld/Bundles.h"

#include "app/GameConstants.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/LoginBonusData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "data/tables/TutorialData.h"
#include "engine/ZipArchive.h"
#include "field/NPCManager.h"
#include "localworld/DataSet.h"
#include "localworld/WebServer.h"
#include "localworld/bundles/Figures.h"
#include "resources/ResourceBundleManager.h"

namespace localworld {
namespace {

/// What the table tells the client to keep: another program may make other bundles.
uint32_t Version() {
  std::error_code unimportant;
  auto built = std::filesystem::last_write_time("/proc/self/exe", unimportant).time_since_epoch();
  return static_cast<uint32_t>(std::chrono::duration_cast<std::chrono::seconds>(built).count());
}

}  // namespace

std::optional<std::vector<uint8_t>> MakeBundle(const std::string& path) {
  std::string folder = path.substr(0, path.find('/')), name = path.substr(path.rfind('/') + 1);
  if (path == "commonassetbundle") {
    Package package;
    package.Template(name, "<object name=\"commonassetbundle\"/>");
    return package.Finish();
  }
  if (folder == "avatar") return path.starts_with("avatar/weapon/") ? MakeWeapon(name) : MakeAvatarPart(name);
  if (folder == "monster") return MakeMonster(name);
  if (folder == "npc") return MakePerson(name);
  if (folder == "motion") return MakeMotions(name);
  if (folder == "effect") return MakeEffect(name);
  if (folder == "map") return MakeMap(name);
  if (folder == "object") return MakeObject(name);
  if (folder == "banner") return MakePicture(path);
  if (folder == "videos") return MakeVideo(name);
  return MakeSound(path);
}

std::vector<std::string> BundlePaths() {
  std::vector<std::string> paths{"commonassetbundle"};
  auto add = [&](std::string path) {
    if (!path.empty() && std::ranges::find(paths, path) == paths.end()) paths.push_back(std::move(path));
  };
  auto both = [&](const std::string& path) {
    if (path.empty()) return;
    add(path), add(path + "_low");
  };
  for (const char* name : {"sysmotion", "emotion", "skillmotion", "master"}) add(std::string("motion/") + name);
  for (const char* name : {"slug", "boar", "moth", "golem", "eater", "scarab"})
    both(fmt::format("monster/{0}/{0}", name));
  for (auto& sound : SoundPaths()) add(sound);
  for (const char* sex : {"m", "f"}) add(fmt::format("avatar/{0}/{0}_cm_0006/{0}_cm_0006_ctb", sex));
  LoadData();
  for (auto* field : gr().fieldData.values()) both(field->landscape), add(field->ambientSound);
  add(NPCManager::DEFAULT_NPC_MODEL_PATH);
  for (auto* npc : gr().npcData.values()) both(npc->modelPath);
  for (auto* item : gr().itemData.values()) both(item->GetModelPath(0)), both(item->GetModelPath(1));
  for (auto* hair : gr().charaHairTypeList.values()) both(hair->resourcePath);
  for (auto* face : gr().charaFaceTypeList.values()) both(face->resourcePath);
  for (auto* effect : gr().effectData.values()) both("effect/" + effect->effect_path);
  for (auto* object : gr().pvPvEBattleRoyalObjectData.values()) both(object->modelPath);
  for (auto* object : gr().fieldObjectData.values()) both(object->resource_path);
  both("object/ofo0101_safezone02/ofo0101_safezone02");
  for (auto* season : gr().battlePassSeasonData.values()) {
    for (const std::string& image : {season->bannerImage1, season->bannerImage2}) {
      for (const char* ending : {"", "_EN", "_JP"}) {
        if (std::filesystem::exists("localworld/web/" + image + ending + ".png")) add(image + ending);
      }
    }
  }
  for (auto* tip : gr().tutorialTipsData.values()) add(tip->videoPath);
  for (auto* bonus : gr().loginBonusEventData.values()) add(bonus->GetBackgroundImage1Path());
  return paths;
}

void ServeBundles(WebServer& web) {
  for (auto platform :
       {RuntimePlatform::Android, RuntimePlatform::IPhone, RuntimePlatform::WindowsStore, RuntimePlatform()}) {
    ServeBundles(web, "/resources/game_resources_pub/" + GameConstants::GetResourceDirPath(platform));
  }
}

void ServeBundles(WebServer& web, const std::string& path) {
  web.On(path + "RevisionInfo.zip", [](const WebRequest&) {
    std::string table = "path,version,size,crc\n";
    for (const std::string& bundle : BundlePaths()) {
      table += fmt::format("{}{},{},0,0\n", bundle, ResourceBundleManager::FileExtension, Version());
    }
    ZipWriter archive;
    archive.Add("RevisionInfo.csv", table);
    auto file = archive.Finish();
    return WebAnswer{std::string(file.begin(), file.end()), "application/zip"};
  });
  web.Made(path, [](const std::string& file) -> std::optional<std::string> {
    std::string_view extension = ResourceBundleManager::FileExtension;
    if (!file.ends_with(extension)) return {};
    auto bundle = MakeBundle(file.substr(0, file.size() - extension.size()));
    if (!bundle) return {};
    return std::string(bundle->begin(), bundle->end());
  });
}

}  // namespace localworld
