#pragma once
#include "api/GameCommandApi.h"

class FieldPlayerController;
struct MobfieldInResponse;
struct SkillItemElement;

/// The ways to other maps, and what a map and its people need in memory.
namespace CommonApi {

/// The server answers by sending the player there.
void MapChange(int32_t map_no, int32_t entrance_no = 0);
void MapChange(int32_t map_no, Vector3 position, float angle);
/// Whether the player, who waits for it, is being sent there.
TaskOf<bool> IsOnTheWay();
inline void MapchangeRandomPos(int32_t map_no) { GameCommandApi::RequestCommand("mapchange_rpos", map_no); }
inline void MapchangeRandomPos(int32_t map_no, Vector3 pos) {
  GameCommandApi::RequestCommand("mapchange_rpos", map_no, pos.x, pos.y, pos.z);
}
/// How far away the server should still tell of others.
void SetObjRecieveRadius(float distance);
/// Asks the player whether to leave a room, and goes back to where it was entered from.
void ExitRoomStart();

/// The map's root object, or null.
TaskOf<SceneObject*> LoadMapScene(std::string path);
/// What a field needs beside its map: objects, monsters, effects, music. Gives a path that can't be had, if there is
/// one.
TaskOf<std::string> LoadMapResourceStart(std::shared_ptr<const MobfieldInResponse> mobfieldin,
                                         std::vector<std::string> add_resource_paths = {});

/// The skills that these items use, each once, perhaps with those that follow from them.
std::vector<std::string> SkillItemsToSkills(const std::vector<const SkillItemElement*>& items,
                                            bool includeDerivationSkill);
void AddSkills(std::vector<std::string>& skills, std::string targetSkill, bool derivation);
/// The footer chooses an arcana's variant of the effects.
TaskHandle<void> LoadSkillResourceStart(std::vector<const SkillItemElement*> items, FieldPlayerController* owner,
                                        std::string elementFooter = {});

}  // namespace CommonApi
