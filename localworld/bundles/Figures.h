#pragma once
#include "engine/Animation.h"
#include "localworld/bundles/Model.h"

namespace localworld {

/// The skeleton of all characters, arms spread, looking along +z. assets/avatar/base/cm_0001_base.object has the same,
/// but for what swings.
const Rig& HumanRig();

/// Simple figures ("boar_low") look like the others here.
inline std::string WithoutLow(const std::string& name) { return name.substr(0, name.rfind("_low")); }

// Each gives the bundle's file, or nothing when it makes none of that name.
using MadeBundle = std::optional<std::vector<uint8_t>>;
/// "m_001_hair", "f_tp_cm_0003_tops", "c_cp_0002_cap" …
MadeBundle MakeAvatarPart(const std::string& name);
/// "sw_r_0003", "sh_r_0001" …
MadeBundle MakeWeapon(const std::string& name);
MadeBundle MakeMonster(const std::string& name);
/// Somebody who lives here: "mira", "ferryman" …
MadeBundle MakePerson(const std::string& name);
/// The same as a part of something else: its object, as a template names it.
std::string AddPerson(Package& package, const std::string& name, Vector3 place = {}, float turn = 0);
/// "motion/sysmotion" and the like.
MadeBundle MakeMotions(const std::string& name);
MadeBundle MakeMap(const std::string& name);
/// What one walks on, seen from above: "grass", "earth", "cobbles" … It goes on over its edges.
struct GroundPicture {
  float wide = 0, light = 0;  ///< in meters, and on average
  Bitmap picture;
};
const GroundPicture& GroundOf(const std::string& kind);
MadeBundle MakeObject(const std::string& name);
MadeBundle MakeEffect(const std::string& name);
/// "banner/pass_EN" …: the pictures of localworld/web/banner.
MadeBundle MakePicture(const std::string& path);
/// "Sound/160", "bgm/harbour", "ambient/meadow" …
MadeBundle MakeSound(const std::string& path);
std::vector<std::string> SoundPaths();

/// "skill", "portal": what tips show, with sound.
MadeBundle MakeVideo(const std::string& name);
/// An Ogg file of notes: when each starts, and how many halftones over A3 it is.
std::vector<uint8_t> MakeChimes(float seconds, const std::vector<std::pair<float, float>>& notes);

/// What "m" and "f" do when they have time: how they stand, and what players can do on a wish.
std::vector<AnimationClip> PersonMotions(const std::string& who);
/// The motions of one monster, by its kind.
std::vector<AnimationClip> MonsterMotions(const std::string& kind);

/// A template with one mesh that follows the rig; the mesh is packed already.
std::string SkinnedTemplate(const std::string& name, const std::string& materials, const Rig& rig, const Builder& mesh,
                            const std::string& more = "");
/// One that stands still.
std::string PlainTemplate(const std::string& name, const std::string& materials, const std::string& more = "");
/// A material whose channels have these colours.
std::string MaterialText(const std::string& name, const std::vector<std::string>& colors, const std::string& more = "");

}  // namespace localworld
