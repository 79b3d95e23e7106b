#include "settings/LocalRecords.h"

#include "api/OwnCharacter.h"
#include "app/Services.h"
#include "engine/Window.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"

using Block = RecordStorageService::RecordBlock;

namespace {

Block Root() { return Services::localPrefsService().GetRecordBlock(); }
Block Named(const std::string& key) { return Services::localPrefsService().GetRecordBlock(key); }
/// Where a character without a number keeps its records: nowhere.
Block Nowhere() { return RecordStorageService().GetRecordBlock(); }

}  // namespace

Block DebugConfig::Block() { return Named("__Debug__"); }

bool DebugConfig::GetDebugConsoleDispTypes(int32_t index, bool defaultValue) {
  return Block().Get("DebugConsole_DispTypes" + std::to_string(index), defaultValue);
}
void DebugConfig::SetDebugConsoleDispTypes(int32_t index, bool value) {
  Block().Set("DebugConsole_DispTypes" + std::to_string(index), value);
}
bool DebugConfig::GetDebugConsoleDispStackTraces(int32_t index, bool defaultValue) {
  return Block().Get("DebugConsole_DispStackTraces" + std::to_string(index), defaultValue);
}
void DebugConfig::SetDebugConsoleDispStackTraces(int32_t index, bool value) {
  Block().Set("DebugConsole_DispStackTraces" + std::to_string(index), value);
}

Block ApplicationConfig::Block() { return Root(); }

std::string ApplicationConfig::isFirstLaunchKey() {
  // The session writes the first of these, as it reports each step of a first launch.
  return Root().HasKey("LonginStatusReporter_State") ? "LonginStatusReporter_State" : "isFirstLaunch";
}
ApplicationConfig::FirstLaunchState ApplicationConfig::firstLaunchState() {
  return Root().Get<FirstLaunchState>(isFirstLaunchKey());
}
void ApplicationConfig::firstLaunchState(FirstLaunchState value) {
  Root().Set(isFirstLaunchKey(), value);
  Root().Save();
}
bool ApplicationConfig::isInherited() {
  return Root().Get<bool>("isInherited") || firstLaunchState() != FirstLaunchState::Default;
}
void ApplicationConfig::isInherited(bool value) { Root().Set("isInherited", value); }

Version ApplicationConfig::lastCacheAbortVersion() {
  return Version::Parse(Root().Get<std::string>("LastResourceBundleCacheVersion")).value_or(Version{{0, 0, 0, -1}});
}
void ApplicationConfig::lastCacheAbortVersion(const Version& value) {
  Root().Set("LastResourceBundleCacheVersion", value.ToText());
}
Vector2 ApplicationConfig::lastScreenResolution() {
  Vector2 now = Window::size();
  return Root().Get("LastScreenResolution", now);
}
void ApplicationConfig::lastScreenResolution(Vector2 value) {
  Root().Set("LastScreenResolution", value);
  Root().Save();
}

Block CharacterConfig::Block() {
  int32_t playerNo = OwnNumber();
  return playerNo ? Named(std::to_string(playerNo)) : Nowhere();
}

std::string ShortcutConfig::GetGroupKey(GroupType groupType) {
  switch (groupType) {
    case GroupType::Normal:
      return "Skill";
    case GroupType::Emotion:
      return "Emotion";
    default:
      return "Exception";
  }
}

std::string ShortcutConfig::CreateShortcutBlockBaseKey(int32_t playerNo, GroupType groupType, int32_t pageIndex,
                                                       int32_t slotIndex) {
  return fmt::format("{}/Shortcut/{}/{}/{}", playerNo, GetGroupKey(groupType), pageIndex, slotIndex);
}

namespace {
int32_t LocalCharacter() { return PlayerController::inst ? PlayerController::inst->playerStatus.charaNo : 0; }
}  // namespace

std::optional<ShortcutConfig::ShortcutInfo> ShortcutConfig::LoadShortcutInfo(const std::string& blockKey) {
  auto block = Named(blockKey);
  if (!block.HasKey("Kind")) return {};
  return ShortcutInfo{block.Get<ShortcutKind>("Kind"), block.Get<std::string>("Param"), block.Get<float>("CoolStart"),
                      block.Get<float>("CoolEnd")};
}
std::optional<ShortcutConfig::ShortcutInfo> ShortcutConfig::LoadShortcutInfo(GroupType groupType, int32_t pageIndex,
                                                                             int32_t slotIndex) {
  return LoadShortcutInfo(groupType, pageIndex, slotIndex, LocalCharacter());
}
std::optional<ShortcutConfig::ShortcutInfo> ShortcutConfig::LoadShortcutInfo(GroupType groupType, int32_t pageIndex,
                                                                             int32_t slotIndex, int32_t playerNo) {
  return LoadShortcutInfo(CreateShortcutBlockBaseKey(playerNo, groupType, pageIndex, slotIndex));
}

void ShortcutConfig::SaveShortcutInfo(GroupType groupType, int32_t pageIndex, int32_t slotIndex,
                                      const ShortcutInfo& info) {
  SaveShortcutInfo(groupType, pageIndex, slotIndex, LocalCharacter(), info);
}
void ShortcutConfig::SaveShortcutInfo(GroupType groupType, int32_t pageIndex, int32_t slotIndex, int32_t playerNo,
                                      const ShortcutInfo& info) {
  if (!playerNo) return;
  auto block = Named(CreateShortcutBlockBaseKey(playerNo, groupType, pageIndex, slotIndex));
  block.Set("Kind", info.kind);
  block.Set("Param", info.param);
  block.Set("CoolStart", info.coolStartTime);
  block.Set("CoolEnd", info.coolEndTime);
  block.Save();
}

Block LinkedSetConfig::GetRecordBlock(Key key) {
  return Named(fmt::format("LinkedSetConfig/{}/{}", key.playerNo, key.index));
}
LinkedSetConfig::Contents LinkedSetConfig::Load(Key key) {
  auto block = GetRecordBlock(key);
  if (!block.HasKey("name")) return {};
  return {block.Get<std::string>("name"), block.Get<int32_t>("equipSetIndex"),
          block.Get<int32_t>("skillShortcutSetIndex")};
}
void LinkedSetConfig::Save(Key key, const Contents& contents) {
  auto block = GetRecordBlock(key);
  block.Set("name", contents.name);
  block.Set("equipSetIndex", contents.equipSetIndex);
  block.Set("skillShortcutSetIndex", contents.skillShortcutSetIndex);
  block.Save();
}

Block PopUpConditionConfig::Block() { return Named("PopUpConditionConfig"); }
