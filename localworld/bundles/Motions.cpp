/*
 * Makes animation clips and monster figures out of numbers in code and packs them into bundles. A
 * motion starts as a few Pose values, mostly copied from Stand and altered, which are set at times
 * as Key values; Clip turns them into one track per bone of a rig. MakeMotions picks the sets of
 * clips that belong to a bundle's name, and PersonMotions hands out a smaller set. MakeMonster
 * joins a mesh from one of the build functions with the rig and clips of the same kind. Bone names
 * tie it all together: poses, rigs and Hang calls have to spell them alike.
 */
#include "field/AnimationClipManager.h"
#include "field/FieldPlayerController.h"
#include "localworld/bundles/Figures.h"

// Arms are spread while nothing turns them. For the right side: z -75 lowers an arm, x below 0 swings an arm or a leg
// forwards, y below 0 bends an elbow, x above 0 bends a knee. The left side mirrors y and z.

namespace localworld {
namespace {

using Wrap = AnimationClip::Wrap;

/// How far each bone is turned, in degrees, and where the hips are.
struct Pose {
  // A bone without an entry counts as unturned when Clip reads the pose, so a pose lists just what
  // differs from the rig at rest.
  std::map<std::string, Vector3> turns;
  // An offset from where the rig's root stands at rest, not a place in space; Clip adds the two.
  Vector3 hips;

  // Replaces all three angles, also those that are left out. After Turn("Hips", 0, 0, -2) a
  // Turn("Hips", 4, 14) leaves z at 0, not at -2.
  Pose& Turn(const std::string& bone, float x, float y = 0, float z = 0) { return turns[bone] = {x, y, z}, *this; }
  // Sums onto what the bone already has, so it is the one for small changes to a finished pose.
  // The order matters: a later Turn of the same bone wipes it out.
  Pose& Add(const std::string& bone, float x, float y = 0, float z = 0) { return turns[bone] += {x, y, z}, *this; }
  /// Both sides alike; written for the right one.
  Pose& Both(const std::string& bone, float x, float y = 0, float z = 0) {
    // Both("Arm", 2, 0, -81) gives the right arm (2, 0, -81) and the left one (2, 0, 81). Like
    // Turn it replaces what either side had.
    return Turn("Right" + bone, x, y, z).Turn("Left" + bone, x, -y, -z);
  }
  // Replaces the offset. Code that wants to shift a pose that is already lowered changes the hips
  // member directly.
  Pose& Hips(float x, float y, float z = 0) { return hips = {x, y, z}, *this; }
};

struct Key {
  // In seconds from the start of the clip. Keys are listed in rising order, the first at 0, and
  // the last one's time becomes the clip's length.
  float time;
  Pose pose;
};

/// Eyes are shut when somebody is hurt or asleep, and for a moment now and then.
void MoveEyes(const AnimationClip& clip, AnimationClip::Track& eyes) {
  // Shutting flattens the eyes to 12 percent of their height by scale; width and depth stay as
  // they are.
  constexpr Vector3 open{1, 1, 1}, shut{1, 0.12f, 1};
  // Looks for the words anywhere in the name, so "dead" also matches "m_deaddown", and "laugh"
  // matches "f_emo_laugh". Renaming a clip can therefore open or shut its eyes.
  auto is = [&](auto... words) { return ((clip.name.find(words) != clip.name.npos) || ...); };
  bool areShut = is("knockback", "dead", "sleep", "laugh");
  // Throws away the times that Clip has put into the track; from here on times and scales grow in
  // step.
  eyes.times = {0}, eyes.scales = {areShut ? shut : open};
  // Short loops stay without blinking, since a blink in them would come back with each round.
  if (!areShut && clip.wrap == Wrap::Loop && clip.length > 1.5f) {
    constexpr float often = 3.2f;
    // The first blink comes at 60 percent of the clip but no later than 1.6 s. A loop of 11 s
    // blinks at 1.6, 4.8 and 8 s; one of 2.6 s blinks once, at 1.56 s. Stopping 0.2 s before the
    // end leaves room for the last key, 0.12 s after the moment.
    for (float moment = std::min(clip.length * 0.6f, often * 0.5f); moment < clip.length - 0.2f; moment += often) {
      // Still open 0.06 s before the moment, shut for 0.04 s, open again 0.12 s after it. The open
      // key in front keeps the lids from sinking slowly since the blink before.
      for (auto [after, how] : {std::pair(-0.06f, open), {0.f, shut}, {0.04f, shut}, {0.12f, open}}) {
        eyes.times.push_back(moment + after), eyes.scales.push_back(how);
      }
    }
  }
  // One turn per time, as in the other tracks. It has to come last, when the number of times is
  // settled.
  eyes.turns.assign(eyes.times.size(), Quaternion());
}

// Needs at least one key, and for a loop two, as the last one is dropped there. Markers are left
// empty; callers add them to the result.
AnimationClip Clip(std::string name, Wrap wrap, const std::vector<Key>& keys, const Rig& rig = HumanRig()) {
  AnimationClip clip{std::move(name), keys.back().time, wrap};
  // Bones that some key turns. Each of them gets a key at every time, and where a pose does not
  // name it, it goes back to unturned rather than keeping its last angle.
  std::set<std::string> moved;
  for (auto& key : keys) {
    for (auto& [bone, turn] : key.pose.turns) moved.insert(bone);
  }
  // A loop's last key is its first one.
  size_t count = wrap == Wrap::Loop ? keys.size() - 1 : keys.size();
  // Every clip poses the whole body, so that none shows through another.
  for (auto& bone : rig.bones) {
    // Bones that swing are not moved by motions, so they get no track; neither do those whose name
    // ends in "Weapon".
    if (bone.name.ends_with("Weapon") || !bone.swings.empty()) continue;
    AnimationClip::Track track{bone.name};
    bool isRoot = bone.parent.empty();
    // A bone that no key turns needs one key to be held at rest. The root gets the full number
    // even if it is never turned, because its place may change from key to key.
    for (size_t i = 0; i < (moved.contains(bone.name) || isRoot ? count : 1); ++i) {
      auto turn = keys[i].pose.turns.find(bone.name);
      track.times.push_back(keys[i].time);
      track.turns.push_back(turn == keys[i].pose.turns.end() ? Quaternion() : Quaternion::Euler(turn->second));
      // For a root that rests at a height of 0.62, an offset of 0.03 gives 0.65. Other bones get
      // no places, just turns.
      if (isRoot) track.places.push_back(bone.place + keys[i].pose.hips);
    }
    // After the loop, since it replaces the times and turns that were just written.
    if (bone.name == "Eyes") MoveEyes(clip, track);
    clip.tracks.push_back(std::move(track));
  }
  return clip;
}

/// How someone stands with this in the hands.
Pose Stand(const std::string& who) {
  // Takes a weapon's name, or "m", "f" or "cm" for empty hands. A name that is none of those
  // tested below ends up with the staff's stance.
  Pose p;
  p.Both("Arm", 2, 0, -81).Both("ForeArm", 0, -20).Both("Hand", -8).Both("UpLeg", 0, 0, 3);
  // Replaces the angles of the line above for these bones; the hands keep theirs.
  if (who == "f") p.Both("Arm", 3, 0, -83).Both("ForeArm", 0, -16).Both("UpLeg", 0, 0, 1).Turn("Hips", 0, 0, -2);
  if (who == "m" || who == "f" || who == "cm") return p;
  // Ready to fight: one foot forward, knees bent.
  p.Turn("LeftUpLeg", -22, 0, -5).Turn("LeftLeg", 24).Turn("LeftFoot", -4);
  // Thigh, knee and foot nearly cancel out: 12 + 20 - 26 leaves 6 degrees, so the sole stays
  // almost level although the knee is bent.
  p.Turn("RightUpLeg", 12, 0, 7).Turn("RightLeg", 20).Turn("RightFoot", -26);
  // The body stands turned, but the face looks ahead: the y angles 14, -6 and -8 add up to 0. The
  // hips sink a little because bent knees make the legs shorter.
  p.Turn("Hips", 4, 14).Turn("Spine", 4, -6).Turn("Head", -6, -8).Hips(0, -0.055f);
  if (who == "sword") {
    p.Turn("RightArm", -28, 0, -62).Turn("RightForeArm", 0, -62).Turn("RightHand", -20);
    p.Turn("LeftArm", -34, 0, 62).Turn("LeftForeArm", 0, 70);
  } else if (who == "greatsword" || who == "axe") {
    p.Turn("RightArm", -30, 10, -58).Turn("RightForeArm", 0, -70).Turn("RightHand", -34, 0, 20);
    p.Turn("LeftArm", -46, -20, 58).Turn("LeftForeArm", 0, 66);
  } else if (who == "bow") {
    p.Turn("LeftArm", -38, 0, 52).Turn("LeftForeArm", 0, 30).Turn("RightArm", -16, 0, -62).Turn("RightForeArm", 0, -70);
  } else {  // staff
    p.Turn("RightArm", -26, 0, -58).Turn("RightForeArm", 0, -58).Turn("RightHand", -66);
    p.Turn("LeftArm", -8, 0, 70).Turn("LeftForeArm", 0, 34);
  }
  return p;
}

/// Legs swing, arms the other way round, as far as what they hold allows.
AnimationClip Walk(const std::string& who, const std::string& what) {
  bool runs = what == "run", armed = who != "m" && who != "f" && who != "cm";
  // The length covers a whole cycle, which is one step with each leg.
  float length = runs ? 0.62f : 1.04f, stride = runs ? 44 : 25, lean = runs ? 13 : 3;
  std::vector<Key> keys;
  constexpr int steps = 8;
  // Nine keys for eight steps: the last one repeats the first, as Clip expects of a loop.
  for (int i = 0; i <= steps; ++i) {
    float part = static_cast<float>(i) / steps, angle = part * 360 * degrees;
    // With a weapon the stance supplies the arms, which are then just nudged. Empty hands start
    // from an unturned pose because the arms are set in full below.
    Pose p = armed ? Stand(who) : Pose();
    for (auto [side, phase] : {std::pair{std::string("Right"), 0.f}, {"Left", 180 * degrees}}) {
      // The knee bends while the leg comes forwards and is nearly straight while it goes back.
      // When walking, a leg that passes under the body (swing 0, lift 1) bends its knee by 40 + 5
      // = 45 degrees; at its foremost point (swing 1, lift 0) the thigh is at -28 and the knee at
      // 5.
      float swing = std::sin(angle + phase), lift = std::max(std::cos(angle + phase), 0.f);
      float out = side == "Left" ? -1.f : 1.f;
      p.Turn(side + "UpLeg", -swing * stride - (runs ? 10 : 3), 0, out * 2);
      p.Turn(side + "Leg", (runs ? 78 : 40) * lift + (runs ? 14 : 5));
      p.Turn(side + "Foot", swing * 12 - 4 * lift);
      if (armed) {
        // Add, so that the hands stay where the stance holds the weapon. The plus sign moves the
        // arm back while the leg of the same side goes forwards.
        p.Add(side + "Arm", swing * (runs ? 14 : 7));
      } else {
        p.Turn(side + "Arm", swing * stride * (runs ? 1.1f : 0.9f), 0, out * -74);
        // The elbow stays bent by 82 degrees in a run and moves between 12 and 24 degrees in a
        // walk.
        p.Turn(side + "ForeArm", 0, out * -(runs ? 82.f : 18 + swing * 6));
      }
    }
    float sway = std::sin(angle);
    // Replaces the hips, and below the spine and head, of an armed stance, so its sideways turn is
    // gone while moving.
    p.Turn("Hips", lean * 0.4f, -sway * (runs ? 9 : 6), who == "f" ? -std::cos(angle) * 3 : 0);
    // The lean is shared out as 0.4 for the hips and 0.6 for the spine, and the head takes it back
    // whole, so the face stays upright however far the body leans.
    p.Turn("Spine", lean * 0.6f, sway * 7).Turn("Spine1", 0, sway * 5).Turn("Head", -lean, -sway * 3);
    // The absolute value makes the body rise twice per cycle, once for each step. In a walk the
    // offset runs from -0.022 up to 0.
    p.Hips(0, (runs ? -0.05f : -0.022f) + std::abs(std::sin(angle + 20 * degrees)) * (runs ? 0.055f : 0.022f));
    keys.push_back({length * part, p});
  }
  AnimationClip clip = Clip(who + "_" + what, Wrap::Loop, keys);
  // The legs are foremost at a quarter and at three quarters of the cycle; the sounds come just
  // before that, in a walk at about 0.25 and 0.77 s.
  clip.markers = {{length * 0.24f, "PlayFootStepSE"}, {length * 0.74f, "PlayFootStepSE"}};
  return clip;
}

// Starts from an unturned pose and not from a stance, so whoever dies ends up lying the same way
// whatever they held. "dead" ends in it, "deaddown" holds it and "revival" begins with it, which
// lets them follow each other without a jump.
Pose Lying() {
  Pose p;
  p.Turn("Hips", -86).Hips(0, -0.82f, -0.2f).Both("Arm", -20, 0, -30).Both("ForeArm", 0, -24).Both("UpLeg", 4, 0, 8);
  return p.Turn("Head", -4, 24);
}

// The leg's angles -62, 96 and -34 add up to 0, so the soles stay level at any depth. At 0.7 they
// are -43.4, 67.2 and -23.8, and the hips sink by 0.168. It replaces the legs and the hips' offset
// of the pose that is passed in, so changes to those belong after it.
Pose Crouch(Pose p, float depth) {
  return p.Both("UpLeg", -62 * depth, 0, 8).Both("Leg", 96 * depth).Both("Foot", -34 * depth).Hips(0, -0.24f * depth);
}

/// With its weight on one leg, the other at ease.
Pose Leaning(Pose p, float side) {
  // A side of 1 puts the weight on the right leg and frees the left one; -1 does the reverse.
  std::string idle = side > 0 ? "Left" : "Right";
  // Both legs tilt the same way here, which is why this isn't written with Both: that would mirror
  // the angle.
  p.Add("LeftUpLeg", 0, 0, -side * 2.6f).Add("RightUpLeg", 0, 0, -side * 2.6f).Add("Hips", 0, 0, side * 1.6f);
  p.Add(idle + "UpLeg", -7, 0, 0).Add(idle + "Leg", 13).Add(idle + "Foot", -6);
  p.Add("Spine", 0, 0, -side * 2.4f).Add("Head", 0, side * 3, side * 1.5f);
  // Added to the offset, so a stance or breath that has already lowered the hips keeps its height.
  p.hips += Vector3{side * 0.034f, -0.006f, 0};
  return p;
}

/// Who has nothing to do breathes, shifts from one leg to the other, and looks about.
AnimationClip Rest(std::string name, const Pose& stand, const Pose& breath) {
  // The copy for looking about is taken from the pose that leans right, the one for looking back
  // is built on the breath, so breathing goes on through the whole loop.
  Pose right = Leaning(stand, 1), left = Leaning(stand, -1), about = right, back = Leaning(breath, -1);
  about.Add("Head", -2, -24).Add("Spine1", -2, -5), back.Add("Head", 3, 17).Add("Spine1", 0, 4);
  // A pose that stands twice in a row is held between its two times, as from 3.8 to 5 s. The first
  // and the last key have to be the same pose for the loop to close.
  return Clip(std::move(name), Wrap::Loop,
              {{0, stand},
               {1.4f, breath},
               {2.7f, right},
               {3.8f, about},
               {5, about},
               {6.2f, right},
               {7.6f, left},
               {8.8f, back},
               {9.8f, back},
               {11, stand}});
}

/// How people stand who have chosen a pose of their own.
std::vector<AnimationClip> Poses(const std::string& who) {
  // The other two are copied before the first is changed, so each of them starts from the plain
  // stance.
  Pose guard = Stand(who), captain = guard, dreamer = guard;
  guard.Both("Arm", -18, 0, -66).Both("ForeArm", 0, -35, -75).Both("UpLeg", 0, 0, 7);
  captain.Both("Arm", 12, 0, -46).Both("ForeArm", 0, -12, -88).Both("UpLeg", 0, 0, 9).Turn("Head", -6);
  dreamer.Turn("RightArm", -46, 0, -62).Turn("RightForeArm", 0, -128, -20).Turn("Head", -12, 10);
  dreamer.Turn("LeftArm", -18, 0, 66).Turn("LeftForeArm", 0, 35, 75);
  auto clip = [&who](const char* what, const Pose& pose) {
    // Breathing tips the chest back by 2.5 degrees and the head forwards by 2, so the gaze hardly
    // moves.
    Pose breath = pose;
    breath.Add("Spine1", -2.5f).Add("Head", 2);
    return Clip(who + "_pose_" + what, Wrap::Loop, {{0, pose}, {1.4f, breath}, {2.8f, pose}});
  };
  return {clip("guard", guard), clip("captain", captain), clip("dreamer", dreamer)};
}

/// What everybody does with everything.
std::vector<AnimationClip> SystemMotions(const std::string& who) {
  Pose stand = Stand(who), breath = stand, hit = stand, fall = stand;
  // Add returns the pose itself, so the change at the end of the chain lowers the hips of this
  // same pose. The following line works alike.
  breath.Add("Spine1", -2.5f).Add("Head", 2).Add("RightArm", 0, 0, 2).Add("LeftArm", 0, 0, -2).hips.y -= 0.008f;
  hit.Add("Spine", -24).Add("Head", 16).Add("RightArm", -24, 0, 26).Add("LeftArm", -24, 0, -26).hips.z -= 0.06f;
  fall.Turn("Hips", -40).Hips(0, -0.3f, -0.1f).Both("Arm", -60, 0, -30).Both("UpLeg", -40).Both("Leg", 60);
  // The three parts of a jump share poses: "jumpa" crouches and ends in the air, "jumpb" loops
  // there, and "jumpc" starts there and lands through the same crouch.
  Pose jump = Crouch(stand, 0.7f), air = stand, roll = Crouch(stand, 1);
  air.Both("UpLeg", -30, 0, 5).Both("Leg", 44).Both("Arm", -40, 0, -30).Both("ForeArm", 0, -30);
  roll.Turn("Spine", 46).Turn("Head", 30).Both("Arm", -60, 0, -60).Both("ForeArm", 0, -90);
  Pose low = roll, turned = roll;
  // The roll goes over by way of 150 and 300 degrees back to upright. A quaternion holds where a
  // bone points but not which way it came, so each stage stays below half a turn; with fewer keys
  // the body could turn back instead of over.
  low.Turn("Hips", 150).Hips(0, -0.5f), turned.Turn("Hips", 300).Hips(0, -0.34f);
  Pose reach = stand;
  // The pose between empty hands and the stance with a weapon: "open" passes through it at 0.25 s,
  // "close" rests in it from 0.35 to 0.5 s.
  reach.Turn("RightArm", -6, 0, -40).Turn("RightForeArm", 0, -130).Turn("LeftArm", -10, 0, 60);
  auto name = [&](const char* what) { return who + "_" + what; };
  AnimationClip knockback =
      Clip(name("knockback"), Wrap::Once, {{0, stand}, {0.09f, hit}, {0.24f, hit}, {0.5f, stand}});
  knockback.markers = {{0.01f, "PlaySE", "hurt"}};
  // The order of the list below matters: PersonMotions takes its first clip as the standby, and
  // MakeMotions its fourth as "jumpa".
  bool isArmed = who != "m" && who != "f";
  return {
      isArmed ? Clip(name("standby"), Wrap::Loop, {{0, stand}, {1.3f, breath}, {2.6f, stand}})
              : Rest(name("standby"), stand, breath),
      Walk(who, "walk"),
      Walk(who, "run"),
      Clip(name("jumpa"), Wrap::Once, {{0, stand}, {0.12f, jump}, {0.3f, air}}),
      Clip(name("jumpb"), Wrap::Loop, {{0, air}, {0.4f, Pose(air).Add("Spine", 4)}, {0.8f, air}}),
      Clip(name("jumpc"), Wrap::Once, {{0, air}, {0.1f, jump}, {0.35f, stand}}),
      Clip(name("stepf"), Wrap::Once,
           {{0, stand}, {0.1f, roll}, {0.24f, low}, {0.38f, turned}, {0.5f, jump}, {0.62f, stand}}),
      knockback,
      Clip(name("dead"), Wrap::ClampForever,
           {{0, stand}, {0.15f, hit}, {0.45f, fall}, {0.8f, Lying()}, {1.1f, Lying()}}),
      Clip(name("deaddown"), Wrap::ClampForever, {{0, Lying()}, {0.5f, Lying()}}),
      Clip(name("revival"), Wrap::Once, {{0, Lying()}, {0.5f, fall}, {0.9f, Crouch(stand, 0.8f)}, {1.4f, stand}}),
      Clip(name("open"), Wrap::Once, {{0, Stand("m")}, {0.25f, reach}, {0.55f, stand}}),
      Clip(name("close"), Wrap::Once, {{0, stand}, {0.35f, reach}, {0.5f, reach}, {0.85f, Stand("m")}}),
  };
}

/// When a blow lands, as the skill's volume does ("AttackCollisionGroup"), and how long the weapon is on its way.
struct Beat {
  // Both in seconds, the first counted from the start of the clip. The hit has to lie later than
  // 0.8 times the swing, or the strike would start before the clip does.
  float hit, swing;
};

/// A blow from one pose through another: slow to draw, quick to strike, and its weight carries it on.
AnimationClip Blow(std::string name, const Pose& from, const Pose& stand, const Pose& raised, const Pose& struck,
                   Beat beat, const char* sound) {
  // Neither pose is struck and then frozen: the arm creeps a bit further back before the blow and
  // a bit further on after it.
  Pose drawn = raised, after = struck;
  drawn.Add("Spine", -3).Add("RightArm", -4);
  after.Add("Spine", 5).Add("RightArm", 8).hips.y -= 0.02f;
  // Four fifths of the swing lie before the hit and one fifth after it. For a hit at 0.2 and a
  // swing of 0.1 the strike runs from 0.12 to 0.22 s, the follow-through lasts until 0.44 s and
  // the stance is back at 0.74 s.
  float start = beat.hit - beat.swing * 0.8f, end = beat.hit + beat.swing * 0.2f;
  AnimationClip clip = Clip(std::move(name), Wrap::Once,
                            {{0, from},
                             {start * 0.7f, raised},
                             {start, drawn},
                             {end, struck},
                             {end + 0.8f * beat.swing, after},
                             {end + 2.2f * beat.swing, after},
                             {end + 2.2f * beat.swing + 0.3f, stand}});
  // The sound leads the strike by 0.03 s, but is held to 0.01 s at the earliest so that it stays
  // inside the clip.
  clip.markers = {{std::max(start - 0.03f, 0.01f), "PlaySE", sound}, {start, "ShowSwing", ""}};
  return clip;
}

// Gives seven blows and a cast for each weapon. MakeMotions calls it for the armed names; another
// name would get the staff's moves.
std::vector<AnimationClip> FightMotions(const std::string& who) {
  Pose stand = Stand(who);
  std::vector<AnimationClip> clips;
  auto name = [&](const std::string& what) { return who + "_" + what; };
  Pose last = stand;  // the blows of a row begin where the one before has ended
  auto blow = [&](const std::string& what, const Pose& raised, const Pose& struck, Beat beat, const char* sound) {
    // Relies on the calls being made in the order attack01, attack02, attack03. The second starts
    // from the pose in which the first has struck, not from the stance to which that clip returns
    // if nothing follows.
    bool follows = what == "attack02" || what == "attack03";
    clips.push_back(Blow(name(what), follows ? last : stand, stand, raised, struck, beat, sound));
    last = struck;
  };
  bool heavy = who == "greatsword" || who == "axe";
  // Sweeps to one side, to the other, and from above.
  auto with = [&](Vector3 hips, Vector3 arm, Vector3 fore, Vector3 hand, float step) {
    // Starts from the stance and replaces what a blow needs. Most of the hips' turn goes on into
    // the chest, and the head turns back by the same angle: hips at 42 give 25.2 for the chest and
    // -42 for the head.
    Pose p = stand;
    p.Turn("Hips", hips.x, hips.y, hips.z).Turn("Spine1", 0, hips.y * 0.6f).Turn("Head", 0, -hips.y);
    p.Turn("RightArm", arm.x, arm.y, arm.z).Turn("RightForeArm", fore.x, fore.y, fore.z);
    p.Turn("RightHand", hand.x, hand.y, hand.z);
    // Weapons for two hands take the left arm along with the right one; with the sword it stays as
    // in the stance.
    if (heavy) p.Turn("LeftArm", arm.x - 20, -30, 46).Turn("LeftForeArm", 0, 70);
    // The step lengthens the stride and lowers the body with it. From 0 to 1 the front thigh goes
    // from -22 to -48, the rear one from 12 to 28, and the hips from 0.06 to 0.11 below rest and
    // 0.08 forwards.
    p.Turn("LeftUpLeg", -22 - step * 26, 0, -4)
        .Turn("LeftLeg", 24 + step * 14)
        .Turn("RightUpLeg", 12 + step * 16, 0, 6);
    return p.Hips(0, -0.06f - step * 0.05f, step * 0.08f);
  };
  if (who == "sword" || heavy) {
    // One row per weapon, in the order attack01 to attack03, then skill01 to skill04; the calls
    // below pick from it by index.
    static const std::map<std::string, std::array<Beat, 7>> beats{
        {"sword",
         {{{0.2f, 0.1f}, {0.2f, 0.1f}, {0.28f, 0.1f}, {0.3f, 0.12f}, {0.3f, 0.1f}, {0.36f, 0.12f}, {0.44f, 0.14f}}}},
        {"greatsword",
         {{{0.4f, 0.15f},
           {0.4f, 0.15f},
           {0.52f, 0.14f},
           {0.44f, 0.18f},
           {0.42f, 0.14f},
           {0.5f, 0.16f},
           {0.58f, 0.2f}}}},
        {"axe",
         {{{0.34f, 0.13f},
           {0.34f, 0.13f},
           {0.46f, 0.12f},
           {0.42f, 0.16f},
           {0.42f, 0.13f},
           {0.5f, 0.14f},
           {0.58f, 0.18f}}}}};
    auto& beat = beats.at(who);
    const char* sound = heavy ? "060" : "059";
    // In each call the first pose is the one drawn back to, the second the one struck. Here the
    // hips go from 42 to -38, and attack02 swings them back from -40 to 40, so that the row runs
    // on.
    blow("attack01", with({0, 42, 0}, {-20, 40, -14}, {0, -50, 0}, {0, 30, 0}, 0),
         with({8, -38, 0}, {-30, -70, -16}, {0, -16, 0}, {0, -20, 0}, 1), beat[0], sound);
    blow("attack02", with({4, -40, 0}, {-30, -80, -10}, {0, -60, 0}, {0, -30, 0}, 0.6f),
         with({6, 40, 0}, {-10, 20, -10}, {0, -8, 0}, {0, 30, 0}, 1), beat[1], sound);
    blow("attack03", with({-12, 20, 0}, {-20, 0, 66}, {0, -50, 0}, {-40, 0, 0}, 0),
         with({24, -12, 0}, {-50, -40, -44}, {0, -6, 0}, {20, 0, 0}, 1.2f), beat[2], heavy ? "062" : "061");
    blow("skill01", with({0, 70, 0}, {-10, 60, -8}, {0, -30, 0}, {0, 30, 0}, 0),
         with({10, -120, 0}, {-20, -40, -8}, {0, -6, 0}, {0, 0, 0}, 1.1f), beat[3], "061");
    // Its deep step of 1.6 goes with the path that MakeMotions writes under the same name in the
    // "master" bundle, which carries the character forwards between 0.2 and 0.4 s.
    blow("skill02", with({-4, 30, 0}, {-40, 30, -40}, {0, -110, 0}, {0, 20, 0}, 0.2f),
         with({16, -10, 0}, {-64, -60, -24}, {0, -4, 0}, {0, 0, 0}, 1.6f), beat[4], "061");
    blow("skill03", with({-20, 0, 0}, {-20, 0, 78}, {0, -40, 0}, {-50, 0, 0}, 0),
         with({34, 0, 0}, {-60, -46, -56}, {0, -4, 0}, {30, 0, 0}, 1.4f), beat[5], "062");
    blow("skill04", with({-10, 90, 0}, {-10, 60, 40}, {0, -20, 0}, {0, 0, 0}, 0),
         with({20, -200, 0}, {-30, -30, -20}, {0, 0, 0}, {0, 0, 0}, 1.3f), beat[6], "062");
  } else if (who == "bow") {
    Pose aim = stand, drawn, free;
    // The body stands side-on, with the head turned back to look ahead: 62 and 12, less 66 and the
    // 6 of the stance's spine, leave 2 degrees.
    aim.Turn("Hips", 0, 62).Turn("Spine1", 0, 12).Turn("Head", 0, -66);
    // Arms are spread at rest, so the left one, nearly unturned on a body that stands sideways,
    // already points ahead with the bow.
    aim.Turn("LeftArm", 0, 4, 2).Turn("LeftForeArm", 0, 0).Turn("RightArm", 0, -120, -4).Turn("RightForeArm", 0, -40);
    // Copied once the aim is complete. The two then differ from it just in the right arm, so the
    // bow stays still when the string is let go.
    drawn = aim, free = aim;
    drawn.Turn("RightArm", 0, 10, -4).Turn("RightForeArm", 0, -160),
        free.Turn("RightArm", 0, 30, 0).Turn("RightForeArm", 0, -90);
    // With a swing of 0.05 the string is loosed within 0.05 s, for attack01 from 0.2 to 0.25 s.
    for (auto [what, hit] : {std::pair{"attack01", 0.24f},
                             {"attack02", 0.22f},
                             {"attack03", 0.3f},
                             {"skill01", 0.32f},
                             {"skill02", 0.36f},
                             {"skill03", 0.4f},
                             {"skill04", 0.48f}}) {
      Pose high = drawn, low = free;
      // Compared as a string_view because a comparison of two char pointers would compare
      // addresses. The tilt goes into both poses, so it lasts through the shot.
      if (std::string_view(what) == "skill03") high.Add("Spine", -26), low.Add("Spine", -26);
      blow(what, high, low, {hit, 0.05f}, "063");
    }
  } else {  // staff
    Pose raised = stand, thrust = stand, wide = stand;
    raised.Turn("RightArm", -20, 0, 40).Turn("RightForeArm", 0, -30).Turn("Spine", -10).Turn("LeftArm", -40, 0, 20);
    // The hand is set to zero on purpose: the stance bends it by -66, and a copy of the stance
    // would keep that.
    thrust.Turn("RightArm", -60, -60, -20).Turn("RightForeArm", 0, -8).Turn("RightHand", 0).Turn("Spine", 12);
    wide.Turn("RightArm", 0, -20, 10)
        .Turn("LeftArm", 0, 20, -10)
        .Turn("RightForeArm", 0)
        .Turn("LeftForeArm", 0)
        .Turn("Spine", -14);
    // These three poses serve for all seven moves of the staff, paired anew for each, with skill03
    // running from the thrust back up.
    blow("attack01", raised, thrust, {0.26f, 0.1f}, "064"), blow("attack02", wide, thrust, {0.26f, 0.1f}, "064");
    blow("attack03", raised, wide, {0.32f, 0.12f}, "064"), blow("skill01", raised, thrust, {0.36f, 0.12f}, "065");
    blow("skill02", wide, raised, {0.36f, 0.12f}, "065"), blow("skill03", thrust, raised, {0.42f, 0.14f}, "065");
    blow("skill04", raised, wide, {0.5f, 0.16f}, "066");
  }
  Pose cast = stand, cast2;
  cast.Turn("Spine", -4).Turn("LeftArm", -50, -30, 30).Turn("LeftForeArm", 0, 60).Turn("RightArm", -40, 0, -10);
  // These build a new pose from the stance, so nothing of the general one above is left for the
  // sword and the heavy weapons.
  if (who == "sword") cast = with({-10, 24, 0}, {-20, 0, 70}, {0, -50, 0}, {-40, 0, 0}, 0);  // about to strike
  if (heavy) cast = with({-8, 45, 0}, {-10, 50, 70}, {0, -20, 0}, {}, 0);
  // Copied after the choice above, so the small movement of the loop fits whichever pose was
  // chosen.
  cast2 = cast;
  cast2.Add("LeftArm", -8, 0, -6).Add("Spine", -3).hips.y += 0.01f;
  clips.push_back(Clip(name("cast"), Wrap::Loop, {{0, cast}, {0.5f, cast2}, {1, cast}}));
  return clips;
}

std::vector<AnimationClip> Emotions(const std::string& who) {
  Pose s = Stand(who);
  auto name = [&](const char* what) { return who + "_emo_" + what; };
  // Gives each change a fresh copy of the stance, so no emotion inherits angles from another.
  auto make = [&s](auto change) {
    Pose p = s;
    change(p);
    return p;
  };
  Pose bow = make([](Pose& p) { p.Turn("Spine", 38).Turn("Spine1", 14).Turn("Head", 14); });
  Pose up = make([](Pose& p) { p.Turn("RightArm", 0, 0, 58).Turn("RightForeArm", 0, -20); });
  // Both start from the same raised arm and differ in the forearm's z, 28 to one side and 22 to
  // the other; the clip goes back and forth between them.
  Pose waveA = up, waveB = up;
  waveA.Add("RightForeArm", 0, 0, 28), waveB.Add("RightForeArm", 0, 0, -22);
  Pose laugh =
      make([](Pose& p) { p.Turn("Spine", -12).Turn("Head", -14).Both("Arm", -20, 0, -50).Both("ForeArm", 0, -110); });
  Pose laugh2 = laugh;
  laugh2.Turn("Spine", 6).Turn("Head", 4);
  // The hips go down by 0.44 and back by 0.5, where a seat would be. "sit_a" ends in this pose,
  // "sit_b" loops from it and "sit_c" begins with it, so a change here keeps the three joined.
  Pose sit = make([](Pose& p) {
    p.Both("UpLeg", -84, 0, 16).Both("Leg", 78).Both("Foot", -4).Hips(0, -0.44f, -0.5f).Turn("Spine", 6);
    p.Both("Arm", -34, 0, -70).Both("ForeArm", 0, -30);
  });
  Pose sit2 = sit;
  sit2.Add("Spine1", -3).Add("Head", 2, 8);
  Pose yawn =
      make([](Pose& p) { p.Turn("Spine", -16).Turn("Head", -18).Both("Arm", -10, 0, 50).Both("ForeArm", 0, -100); });
  Pose cheer = make([](Pose& p) { p.Both("Arm", 0, 0, 66).Both("ForeArm", 0, -16).Turn("Head", -10).Hips(0, 0.03f); });
  // The crouch comes last because it replaces legs and hips; the arms set before it are left
  // alone.
  Pose cheer2 = Crouch(make([](Pose& p) { p.Both("Arm", -20, 0, 20).Both("ForeArm", 0, -90); }), 0.35f);
  Pose cry =
      make([](Pose& p) { p.Turn("Spine", 18).Turn("Head", 26).Both("Arm", -60, 0, -50).Both("ForeArm", 0, -140); });
  Pose cry2 = cry;
  cry2.Add("Spine1", 5).hips.y -= 0.012f;
  Pose look = make([](Pose& p) {
    p.Turn("Head", -4, 42).Turn("Spine1", 0, 14).Turn("RightArm", -60, 0, 10).Turn("RightForeArm", 0, -136);
  });
  // The copy keeps the raised arm, and just the head and chest turn to the other side.
  Pose look2 = look;
  look2.Turn("Head", -4, -42).Turn("Spine1", 0, -14);
  Pose go = make([](Pose& p) { p.Turn("RightArm", -74, -70, -8).Turn("Hips", 0, -16).Turn("Spine", 6); });
  Pose stretch = make([](Pose& p) {
    p.Turn("Spine", 0, 0, 18).Turn("LeftArm", 0, 0, -66).Turn("RightArm", 0, 0, -50).Turn("RightForeArm", 0, -80);
  });
  Pose stretch2 = make([](Pose& p) {
    p.Turn("Spine", 0, 0, -18).Turn("RightArm", 0, 0, 66).Turn("LeftArm", 0, 0, 50).Turn("LeftForeArm", 0, 80);
  });
  // Lifts the left leg and shifts the hips to the right, over the leg that stands. The second pose
  // does the same the other way round.
  Pose danceA = make([](Pose& p) {
    p.Turn("Hips", 0, 24, 6)
        .Both("Arm", -20, 0, 10)
        .Both("ForeArm", 0, -70)
        .Turn("LeftUpLeg", -50)
        .Turn("LeftLeg", 70)
        .Hips(0.04f, -0.02f);
  });
  Pose danceB = make([](Pose& p) {
    p.Turn("Hips", 0, -24, -6)
        .Both("Arm", -20, 0, -30)
        .Both("ForeArm", 0, -100)
        .Turn("RightUpLeg", -50)
        .Turn("RightLeg", 70)
        .Hips(-0.04f, -0.02f);
  });
  Pose cast = make([](Pose& p) { p.Both("Arm", -70, -40, -20).Both("ForeArm", 0, -30).Turn("Spine", 4); });
  Pose ready =
      Crouch(make([](Pose& p) { p.Both("Arm", -40, 0, -56).Both("ForeArm", 0, -90).Turn("Spine", 10); }), 0.4f);
  // Goes to the second pose and back, so the loop lasts two beats: 0.8 s for the dance. At 1.6 the
  // sitting loop lasts 3.2 s, long enough for MoveEyes to add a blink.
  auto loop = [&](const char* what, const Pose& a, const Pose& b, float beat) {
    return Clip(name(what), Wrap::Loop, {{0, a}, {beat, b}, {beat * 2, a}});
  };
  return {
      Clip(name("bow"), Wrap::Once, {{0, s}, {0.5f, bow}, {1.1f, bow}, {1.7f, s}}),
      Clip(name("wave"), Wrap::Once,
           {{0, s}, {0.3f, waveA}, {0.55f, waveB}, {0.8f, waveA}, {1.05f, waveB}, {1.3f, waveA}, {1.7f, s}}),
      Clip(name("laugh"), Wrap::Once,
           {{0, s},
            {0.3f, laugh},
            {0.5f, laugh2},
            {0.7f, laugh},
            {0.9f, laugh2},
            {1.1f, laugh},
            {1.3f, laugh2},
            {1.8f, s}}),
      Clip(name("sit_a"), Wrap::Once, {{0, s}, {0.35f, Crouch(s, 0.8f)}, {0.8f, sit}}),
      loop("sit_b", sit, sit2, 1.6f),
      Clip(name("sit_c"), Wrap::Once, {{0, sit}, {0.4f, Crouch(s, 0.8f)}, {0.8f, s}}),
      Clip(name("yawn"), Wrap::Once, {{0, s}, {0.7f, yawn}, {1.7f, yawn}, {2.4f, s}}),
      Clip(name("cheer"), Wrap::Once,
           {{0, s},
            {0.2f, cheer2},
            {0.4f, cheer},
            {0.65f, cheer2},
            {0.85f, cheer},
            {1.1f, cheer2},
            {1.3f, cheer},
            {1.8f, s}}),
      Clip(name("cry"), Wrap::Once,
           {{0, s}, {0.5f, cry}, {0.75f, cry2}, {1, cry}, {1.25f, cry2}, {1.5f, cry}, {2.2f, s}}),
      loop("dance", danceA, danceB, 0.4f),
      loop("shanty", danceB, cheer2, 0.45f),
      Clip(name("look"), Wrap::Once, {{0, s}, {0.5f, look}, {1, look}, {1.5f, look2}, {2, look2}, {2.5f, s}}),
      Clip(name("go"), Wrap::Once, {{0, s}, {0.25f, go}, {1, go}, {1.4f, s}}),
      Clip(name("stretch"), Wrap::Once,
           {{0, s}, {0.6f, stretch}, {1.2f, stretch}, {1.8f, stretch2}, {2.4f, stretch2}, {3, s}}),
      loop("cast", cast, Pose(cast).Add("Spine", -5), 0.6f),
      loop("ready", ready, Pose(ready).Add("Spine", 4), 0.5f),
  };
}

/// Skills that carry the character forwards.
MasterBoneData Forwards(float distance, float from, float to) {
  // The first two curves stay at 0; the third rises from 0 at the time `from` to the distance at
  // the time `to`.
  return {{{0, 0}}, {{0, 0}}, Curve::EaseInOut(from, 0, to, distance)};
}

}  // namespace

MadeBundle MakeMotions(const std::string& name) {
  Package package;
  // Takes the list by value and gives it a name, since Package::Add wants a reference that it may
  // change and a temporary would not bind to it. Each clip is filed under its own name.
  auto add = [&](std::vector<AnimationClip> clips) {
    for (AnimationClip& clip : clips) package.Add(clip);
  };
  // These names have to be known to Stand and FightMotions, and they become the front part of the
  // clips' names.
  const char* armed[] = {"sword", "greatsword", "axe", "bow", "staff"};
  if (name == "sysmotion") {
    for (const char* who : {"m", "f"}) add(SystemMotions(who)), add(Poses(who));
    for (const char* who : armed) add(SystemMotions(who));
    // Picks "m_jumpa" by its position in the list, so a clip put in front of it there would
    // silently end up here. The rename is what gives it a file of its own.
    AnimationClip jump = SystemMotions("m")[3];
    jump.name = "cm_jumpa";
    add({jump});
  } else if (name == "emotion") {
    for (const char* who : {"m", "f"}) add(Emotions(who));
  } else if (name == "skillmotion") {
    for (const char* who : armed) add(FightMotions(who));
    for (const char* kind : {"slug", "boar", "moth", "golem", "eater", "scarab"}) add(MonsterMotions(kind));
  } else if (name == "master") {
    for (const char* who : {"sword", "greatsword", "axe"}) {
      // Needs a variable for the same reason as the clips above: Add takes a reference to
      // something that can be changed.
      MasterBoneData path = Forwards(1.4f, 0.2f, 0.4f);
      package.Add(std::string(who) + "_skill02", path);
    }
  } else {
    // Any other name gives an empty result, without packing anything.
    return {};
  }
  return package.Finish();
}

std::vector<AnimationClip> PersonMotions(const std::string& who) {
  std::vector<AnimationClip> clips = Emotions(who);
  // The standby is the first of the system motions and is put in front of the emotions, so callers
  // find it at index 0.
  clips.insert(clips.begin(), SystemMotions(who)[0]);
  return clips;
}

// --- monsters, each with bones of its own

const Rig& MonsterRig(const std::string& kind) {
  // Built on the first call and kept until the program ends, so references to it stay valid. Each
  // rig starts with its root, which MonsterMotions reads as bones[0]. The boar's front legs go by
  // "UpLeg" and its hind legs by "Leg"; both hang directly on the hips.
  static const std::map<std::string, Rig> rigs{
      {"slug",
       {{{"Hips", "", {0, 0.3f, 0}},
         {"Front", "Hips", {0, 0.35f, 0.3f}},
         {"Head", "Front", {0, 0.5f, 0.55f}},
         {"Tail", "Hips", {0, 0.2f, -0.35f}}}}},
      {"boar",
       {{{"Hips", "", {0, 0.62f, 0}},
         {"Head", "Hips", {0, 0.72f, 0.42f}},
         {"LeftUpLeg", "Hips", {-0.17f, 0.5f, 0.28f}},
         {"RightUpLeg", "Hips", {0.17f, 0.5f, 0.28f}},
         {"LeftLeg", "Hips", {-0.17f, 0.5f, -0.3f}},
         {"RightLeg", "Hips", {0.17f, 0.5f, -0.3f}}}}},
      {"moth",
       {{{"Hips", "", {0, 1.1f, 0}},
         {"Head", "Hips", {0, 1.3f, 0.16f}},
         {"LeftArm", "Hips", {-0.1f, 1.2f, 0}},
         {"RightArm", "Hips", {0.1f, 1.2f, 0}},
         {"Tail", "Hips", {0, 0.95f, -0.12f}}}}},
      {"golem",
       {{{"Hips", "", {0, 1.0f, 0}},
         {"Spine", "Hips", {0, 1.35f, 0}},
         {"Head", "Spine", {0, 2.1f, 0.15f}},
         {"LeftArm", "Spine", {-0.62f, 1.95f, 0}},
         {"RightArm", "Spine", {0.62f, 1.95f, 0}},
         {"LeftForeArm", "LeftArm", {-0.72f, 1.35f, 0}},
         {"RightForeArm", "RightArm", {0.72f, 1.35f, 0}},
         {"LeftUpLeg", "Hips", {-0.3f, 0.95f, 0}},
         {"RightUpLeg", "Hips", {0.3f, 0.95f, 0}}}}},
      {"eater",
       {{{"Hips", "", {0, 1.5f, 0}},
         {"Spine", "Hips", {0, 2.1f, 0}},
         {"Head", "Spine", {0, 2.9f, 0.4f}},
         {"Jaw", "Head", {0, 2.75f, 0.45f}},
         {"LeftArm", "Spine", {-0.7f, 2.6f, 0.1f}},
         {"RightArm", "Spine", {0.7f, 2.6f, 0.1f}},
         {"LeftForeArm", "LeftArm", {-1.1f, 1.8f, 0.2f}},
         {"RightForeArm", "RightArm", {1.1f, 1.8f, 0.2f}},
         {"Tail", "Hips", {0, 0.9f, -0.4f}}}}},
  };
  auto rig = rigs.find(kind);
  // The scarab has no rig of its own and gets the slug's here, which is why its mesh and motions
  // use that one's bone names.
  return rig == rigs.end() ? rigs.at("slug") : rig->second;
}

std::vector<AnimationClip> MonsterMotions(const std::string& kind) {
  const Rig& rig = MonsterRig(kind);
  Pose rest, breath, stepA, stepB, raised, struck, hit, dead;
  breath.Turn("Head", 5).Hips(0, -0.02f);
  hit.Turn("Hips", -16).Turn("Head", 14).Hips(0, 0, -0.08f);
  struct Fall {
    Vector3 turn;
    float high;  ///< so far above the ground its hips lie; what is under it would shine through
  };
  constexpr Vector3 aside{0, 0, 82}, back{-88, 0, 0}, over{0, 0, 176};
  static const std::map<std::string, Fall> falls{{"slug", {aside, 0.27f}}, {"boar", {aside, 0.33f}},
                                                 {"moth", {back, 0.2f}},   {"golem", {back, 0.4f}},
                                                 {"eater", {back, 0.55f}}, {"scarab", {over, 0.38f}}};
  // Throws for a kind that isn't in the table, other than MonsterRig, which falls back. A new kind
  // needs an entry here.
  auto [turn, high] = falls.at(kind);
  // Clip adds the root's height at rest again, so it is taken off first. For the boar 0.33 - 0.62
  // = -0.29, and its hips end up at 0.33.
  dead.Turn("Hips", turn.x, turn.y, turn.z).Turn("Head", 20).Hips(0, high - rig.bones[0].place.y);
  if (kind == "golem" || kind == "eater") dead.Turn("LeftArm", 0, 0, -35).Turn("RightArm", 0, 0, 35);
  // A quick blow, and a heavy one that takes a second to come.
  Pose heaved, slammed;
  // Half the length of the "move" loop. This value holds for the slug and the scarab; the other
  // branches set their own.
  float beat = 0.35f;
  if (kind == "slug" || kind == "scarab") {
    stepA.Turn("Front", -9).Turn("Tail", 9).Hips(0, 0.03f), stepB.Turn("Front", 9).Turn("Tail", -9);
    raised.Turn("Front", -34).Turn("Head", -20).Hips(0, 0.04f, -0.12f);
    struck.Turn("Front", 16).Turn("Head", 14).Hips(0, 0, 0.34f);
    heaved.Turn("Hips", -18).Turn("Front", -44).Turn("Head", -26).Turn("Tail", 26).Hips(0, 0.3f, -0.16f);
    slammed.Turn("Front", 22).Turn("Head", 16).Turn("Tail", -12).Hips(0, -0.06f, 0.2f);
  } else if (kind == "boar") {
    // Legs go in diagonal pairs: the left front one with the right hind one, then the other two.
    stepA.Turn("LeftUpLeg", -32).Turn("RightUpLeg", 32).Turn("LeftLeg", 32).Turn("RightLeg", -32).Hips(0, 0.03f);
    stepB.Turn("LeftUpLeg", 32).Turn("RightUpLeg", -32).Turn("LeftLeg", -32).Turn("RightLeg", 32).Hips(0, 0.03f);
    raised.Turn("Hips", -10).Turn("Head", 34).Hips(0, 0, -0.2f),
        struck.Turn("Hips", 8).Turn("Head", -38).Hips(0, 0, 0.36f);
    heaved.Turn("Hips", 12).Turn("Head", 26).Turn("RightUpLeg", -46).Turn("LeftLeg", 20).Hips(0, -0.08f, -0.34f);
    slammed.Turn("Hips", -6).Turn("Head", 8).Turn("LeftUpLeg", -50).Turn("RightUpLeg", -50).Turn("LeftLeg", 50);
    slammed.Turn("RightLeg", 50).Hips(0, 0.12f, 0.2f);
    beat = 0.2f;
  } else if (kind == "moth") {
    // The wings beat even at rest, up by 24 degrees and down by 34, and the body rises on the
    // downstroke.
    rest.Turn("LeftArm", 0, 0, -24).Turn("RightArm", 0, 0, 24),
        breath.Turn("LeftArm", 0, 0, 34).Turn("RightArm", 0, 0, -34).Hips(0, 0.08f);
    // Has to follow the line above, as it copies the finished poses. Flying on uses the same beat,
    // just faster: 0.32 s instead of 0.4 s.
    stepA = rest, stepB = breath;
    raised.Turn("Hips", -30).Turn("LeftArm", 0, 0, -50).Turn("RightArm", 0, 0, 50).Hips(0, 0.25f, -0.2f);
    struck.Turn("Hips", 30).Turn("LeftArm", 0, 0, 46).Turn("RightArm", 0, 0, -46).Hips(0, -0.15f, 0.45f);
    heaved.Turn("Hips", -44).Turn("LeftArm", 0, 0, -64).Turn("RightArm", 0, 0, 64).Hips(0, 0.8f, -0.2f);
    slammed.Turn("Hips", 20).Turn("LeftArm", 0, 0, 60).Turn("RightArm", 0, 0, -60).Hips(0, 0.5f, 0.1f);
    beat = 0.16f;
  } else {
    // Serves both the golem and the eater. The golem has no jaw and the eater no legs; turns for
    // bones that a rig lacks have no effect, as Clip goes through the rig's bones.
    rest.Turn("LeftArm", 0, 0, 6).Turn("RightArm", 0, 0, -6), breath.Turn("Spine", 3).Turn("Jaw", 14);
    stepA.Turn("LeftUpLeg", -24).Turn("RightUpLeg", 24).Turn("LeftArm", 18).Turn("RightArm", -18).Turn("Hips", 0, 0, 4);
    stepB.Turn("LeftUpLeg", 24)
        .Turn("RightUpLeg", -24)
        .Turn("LeftArm", -18)
        .Turn("RightArm", 18)
        .Turn("Hips", 0, 0, -4);
    // Winds the body up to one side; the blow then swings the hips from 34 to -34 while the raised
    // right arm comes down.
    raised.Turn("Hips", 0, 34)
        .Turn("Spine", -10, 16)
        .Turn("RightArm", -120, 0, 30)
        .Turn("LeftArm", -20)
        .Turn("Jaw", 34);
    struck.Turn("Hips", 0, -34).Turn("Spine", 20, -20).Turn("RightArm", -70, -30).Turn("LeftArm", 30).Turn("Jaw", 4);
    struck.Hips(0, -0.1f, 0.25f);
    heaved.Turn("Spine", -24).Turn("LeftArm", -170).Turn("RightArm", -170).Turn("Head", -14).Turn("Jaw", 40);
    heaved.Hips(0, 0.08f, -0.15f);
    slammed.Turn("Hips", 14)
        .Turn("Spine", 34)
        .Turn("LeftArm", -46)
        .Turn("RightArm", -46)
        .Turn("Jaw", 4)
        .Hips(0, -0.2f, 0.25f);
    beat = 0.5f;
  }
  float wait = kind == "moth" ? 0.2f : 0.9f;
  Pose drawn = raised, trembles = heaved;
  // Copied after the branches, when the poses for this kind are set.
  drawn.Add("Hips", -3).Add("Head", -4), trembles.Add("Hips", 0, 0, 4).Add("Head", -6);
  AnimationClip damage = Clip("damage", Wrap::Once, {{0, rest}, {0.08f, hit}, {0.35f, rest}}, rig);
  damage.markers = {{0.01f, "PlaySE", "hurt_" + kind}};
  bool isLarge = kind == "golem" || kind == "eater";
  // The blow is at its end 0.02 s after this moment. With 0.5 it is raised at 0.25, drawn at 0.4,
  // struck from 0.52 to 0.66 and at rest again at 1 s.
  float quick = isLarge ? 0.6f : 0.5f;  // until they land, as "AttackCollisionGroup" has it
  // The long wind-up warns of it: the body is heaved up at 0.35 s and trembles until 0.88 s, then
  // slams down by 1.02 s and is at rest at 1.7 s.
  constexpr float heavy = 1;
  return {
      Clip("standby", Wrap::Loop, {{0, rest}, {wait, breath}, {wait * 2, rest}}, rig),
      Clip("move", Wrap::Loop, {{0, stepA}, {beat, stepB}, {beat * 2, stepA}}, rig),
      damage,
      Clip("dead", Wrap::ClampForever, {{0, rest}, {0.12f, hit}, {0.6f, dead}, {0.9f, dead}}, rig),
      Clip(kind + "_attack01", Wrap::Once,
           {{0, rest},
            {quick * 0.5f, raised},
            {quick - 0.1f, drawn},
            {quick + 0.02f, struck},
            {quick + 0.16f, struck},
            {quick + 0.5f, rest}},
           rig),
      Clip(kind + "_attack02", Wrap::Once,
           {{0, rest},
            {0.35f, heaved},
            {0.5f, trembles},
            {0.6f, heaved},
            {0.7f, trembles},
            {heavy - 0.12f, heaved},
            {heavy + 0.02f, slammed},
            {heavy + 0.3f, slammed},
            {heavy + 0.7f, rest}},
           rig),
  };
}

namespace {

// Each eye sits `apart` from the middle, so they are twice that far from each other. The dark ball
// reaches 1.2 times the size forwards and so stands out from the eye instead of vanishing in it.
// The dark paint stays set afterwards, so callers paint anew.
void Eyes(Builder& b, float apart, Vector3 at, float size, const char* color) {
  for (float x : {-1.f, 1.f}) {
    b.Paint(color).Ball({at.x + x * apart, at.y, at.z}, {size, size * 1.2f, size}, 8);
    b.Paint("#101418").Ball({at.x + x * apart, at.y, at.z + size * 0.7f}, {size * 0.5f, size * 0.7f, size * 0.5f}, 6);
  }
}

void Slug(Builder& b) {
  b.Paint(colors::white, 1);
  // Each ring follows a bone of its own, which lets the body bend between them as one skin. The
  // tube runs along z, so its second radius has to point up y; the default direction would lie
  // along the tube.
  b.Tube({{{0, 0.14f, -0.62f}, {0.05f, 0.04f}, "Tail"},
          {{0, 0.2f, -0.34f}, {0.2f, 0.17f}, "Tail"},
          {{0, 0.28f, 0}, {0.28f, 0.27f}, "Hips"},
          {{0, 0.36f, 0.32f}, {0.24f, 0.24f}, "Front"},
          {{0, 0.5f, 0.56f}, {0.2f, 0.2f}, "Head"},
          {{0, 0.52f, 0.74f}, {0.08f, 0.08f}, "Head"}},
         {0, 1, 0}, 12);
  b.Hang("Head");
  for (float x : {-1.f, 1.f}) b.Cone({x * 0.08f, 0.62f, 0.58f}, {x * 0.17f, 0.88f, 0.66f}, 0.035f, 6, 0.02f);
  // The eyes sit on the tips of the two stalks, which end at 0.17 to each side and 0.88 high, so
  // the two lines have to change together.
  Eyes(b, 0.17f, {0, 0.9f, 0.67f}, 0.06f, "#f4efe0");
  b.Hang("Hips").Paint(colors::white, 2).Ball({0, 0.6f, -0.05f}, {0.2f, 0.22f, 0.24f}, 10);  // its lamp
  b.Paint(colors::white, 3)
      .Cone({0, 0.78f, -0.05f}, {0, 0.86f, -0.05f}, 0.1f)
      .Cone({0, 0.4f, -0.05f}, {0, 0.44f, -0.05f}, 0.16f, 8, 0.15f);
}

// Hangs on hips, front and head alone, all of which the slug's rig has. The six legs belong to the
// hips and move with the body.
void Scarab(Builder& b) {
  b.Hang("Hips").Paint(colors::white, 1).Ball({0, 0.36f, -0.1f}, {0.42f, 0.32f, 0.52f}, 14);
  b.Paint(colors::white, 2).Ball({0, 0.68f, -0.12f}, {0.02f, 0.03f, 0.42f}, 8);  // where its wings meet
  b.Hang("Front").Paint(colors::white, 2).Ball({0, 0.34f, 0.36f}, {0.3f, 0.22f, 0.2f}, 12);
  b.Hang("Head").Paint(colors::white, 3).Cone({0, 0.4f, 0.5f}, {0, 0.78f, 0.76f}, 0.06f, 6, 0.02f);
  Eyes(b, 0.14f, {0, 0.42f, 0.52f}, 0.05f, "#f4efe0");
  b.Hang("Hips").Paint(colors::white, 3);
  for (float x : {-1.f, 1.f}) {
    for (float z : {-0.4f, -0.05f, 0.3f}) b.Cone({x * 0.3f, 0.28f, z}, {x * 0.66f, 0, z * 1.3f}, 0.05f, 6, 0.03f);
  }
}

void Boar(Builder& b) {
  b.Paint(colors::white, 1).Hang("Hips");
  // These rings name no bone and so follow the one set by Hang before.
  b.Tube({{{0, 0.66f, -0.58f}, {0.14f, 0.16f}},
          {{0, 0.68f, -0.3f}, {0.28f, 0.3f}},
          {{0, 0.74f, 0.1f}, {0.31f, 0.34f}},
          {{0, 0.74f, 0.42f}, {0.22f, 0.25f}}},
         {0, 1, 0}, 12);
  b.Hang("Head");
  b.Tube({{{0, 0.74f, 0.36f}, {0.22f, 0.24f}}, {{0, 0.68f, 0.66f}, {0.16f, 0.17f}}, {{0, 0.6f, 0.88f}, {0.1f, 0.09f}}},
         {0, 1, 0}, 10);
  b.Paint(colors::white, 2).Ball({0, 0.6f, 0.89f}, {0.09f, 0.08f, 0.04f}, 8);
  for (float x : {-1.f, 1.f}) {
    b.Paint(colors::white, 3).Cone({x * 0.1f, 0.56f, 0.8f}, {x * 0.18f, 0.78f, 0.94f}, 0.035f, 6);
    b.Paint(colors::white, 1).Cone({x * 0.14f, 0.88f, 0.46f}, {x * 0.24f, 1.05f, 0.42f}, 0.07f, 5);
  }
  Eyes(b, 0.125f, {0, 0.78f, 0.66f}, 0.035f, "#ffb35c");
  b.Hang("Hips").Paint(colors::white, 2);
  // Seven tufts from z 0.4 back to -0.44, each leaning a bit to one side by chance.
  for (int i = 0; i < 7; ++i) {  // reeds that grow on its back
    float z = 0.4f - static_cast<float>(i) * 0.14f;
    b.Cone({0, 1.0f, z}, {b.Chance(-0.08f, 0.08f), 1.28f, z - 0.1f}, 0.05f, 5);
  }
  // The places match those of the bones in MonsterRig, since each leg turns around its bone;
  // moving one without the other would make the legs swing off their joints.
  for (auto [bone, x, z] : {std::tuple{"LeftUpLeg", -0.17f, 0.28f},
                            {"RightUpLeg", 0.17f, 0.28f},
                            {"LeftLeg", -0.17f, -0.3f},
                            {"RightLeg", 0.17f, -0.3f}}) {
    b.Hang(bone).Paint(colors::white, 1).Cone({x, 0.56f, z}, {x, 0.1f, z}, 0.1f, 8, 0.06f);
    b.Paint(colors::white, 3).Cone({x, 0.1f, z}, {x, 0, z + 0.02f}, 0.065f, 8, 0.07f);
  }
}

void Moth(Builder& b) {
  b.Hang("Hips").Paint(colors::white, 1).Ball({0, 1.12f, 0}, {0.15f, 0.24f, 0.16f}, 10);
  b.Paint(colors::white, 3).Ball({0, 1.26f, 0.04f}, {0.18f, 0.1f, 0.18f}, 10);
  b.Hang("Tail").Paint(colors::white, 2).Cone({0, 1.0f, -0.05f}, {0, 0.55f, -0.2f}, 0.13f, 8);
  b.Hang("Head").Paint(colors::white, 1).Ball({0, 1.4f, 0.1f}, {0.13f, 0.12f, 0.13f}, 10);
  Eyes(b, 0.08f, {0, 1.42f, 0.19f}, 0.05f, "#ffd36b");
  for (float x : {-1.f, 1.f}) {
    // Hang is called again for each side, because the wings leave it set to an arm.
    b.Hang("Head").Paint(colors::white, 2).Cone({x * 0.05f, 1.5f, 0.12f}, {x * 0.2f, 1.74f, 0.22f}, 0.02f, 5);
    b.Hang(x < 0 ? "LeftArm" : "RightArm").Paint(colors::white, 2);
    // Seen from both sides, as wings are. It also evens out the mirroring: with x at -1 the same
    // list of corners runs round the other way.
    b.Flat({{x * 0.08f, 1.16f, 0},
            {x * 0.2f, 1.62f, -0.02f},
            {x * 0.95f, 1.85f, -0.05f},
            {x * 1.05f, 1.4f, -0.04f},
            {x * 0.6f, 1.1f, -0.02f}},
           true);
    b.Flat({{x * 0.08f, 1.12f, 0}, {x * 0.6f, 1.08f, -0.02f}, {x * 0.7f, 0.7f, -0.05f}, {x * 0.3f, 0.6f, -0.04f}},
           true);
    b.Paint(colors::white, 3).Ball({x * 0.72f, 1.5f, -0.035f}, {0.12f, 0.12f, 0.012f}, 10);
  }
}

/// A stone as if broken off and worn, standing upright.
void Boulder(Builder& b, Vector3 center, Vector3 size, Vector3 turn = {}) {
  // Radii are shares of the size, so 0.56 makes the widest ring 1.12 times as wide as the size
  // says. Each ring is off centre by up to 4 percent, for a worn look.
  auto ring = [&](float height, float width) {
    float x = size.x * b.Chance(-0.04f, 0.04f), z = size.z * b.Chance(-0.04f, 0.04f);
    return Builder::Ring{{x, height * size.y, z}, {size.x * width, size.z * width}};
  };
  // The elements of a braced list are evaluated from left to right, so the rings draw their
  // chances in a fixed order. Seven sides keep the stone angular.
  b.At(center, turn)
      .Tube({ring(-0.5f, 0.3f), ring(-0.38f, 0.48f), ring(0.1f, 0.56f), ring(0.36f, 0.46f), ring(0.5f, 0.24f)},
            {0, 0, 1}, 7);
  // Back to the figure's own space. Without it the next solid would be placed from the centre of
  // this stone and turned with it.
  b.At({});
}

void Golem(Builder& b) {
  const char* moss = "#6f9a5a";
  b.Hang("Hips").Paint(colors::white, 2);
  Boulder(b, {0, 1.08f, 0}, {0.62f, 0.5f, 0.46f});
  b.Hang("Spine").Paint(colors::white, 1);
  Boulder(b, {0, 1.7f, 0}, {1.04f, 0.92f, 0.72f}, {0, 0, 4});
  b.Paint(colors::white, 3)
      .Tube({{{0, 1.72f, 0.36f}, {0.3f, 0.3f}}, {{0, 1.72f, 0.47f}, {0.26f, 0.26f}}}, {0, 1, 0}, 12);  // its millstone
  b.Paint("#ffb35c").Ball({0, 1.72f, 0.47f}, {0.08f, 0.08f, 0.05f}, 8);
  b.Paint(moss).Ball({0, 2.1f, -0.16f}, {0.36f, 0.1f, 0.24f}, 9);
  b.Hang("Head").Paint(colors::white, 1);
  Boulder(b, {0, 2.3f, 0.14f}, {0.42f, 0.46f, 0.42f});
  b.Paint(colors::white, 2).Ball({0, 2.39f, 0.3f}, {0.22f, 0.05f, 0.1f}, 8);  // the brow
  for (float x : {-1.f, 1.f}) {
    b.Hang("Head").Paint("#ffb35c").Ball({x * 0.09f, 2.31f, 0.34f}, {0.05f, 0.04f, 0.04f}, 8);
    // The side with positive x is the right one, as in the rig. Hang copies the name, so the
    // joined strings may be temporary.
    std::string side = x < 0 ? "Left" : "Right";
    b.Hang(side + "Arm").Paint(colors::white, 2);
    Boulder(b, {x * 0.6f, 1.98f, 0}, {0.46f, 0.4f, 0.46f});
    Boulder(b, {x * 0.7f, 1.56f, 0}, {0.28f, 0.6f, 0.3f}, {0, 0, x * 6});
    b.Paint(moss).Ball({x * 0.62f, 2.15f, -0.04f}, {0.2f, 0.06f, 0.18f}, 8);
    b.Hang(side + "ForeArm").Paint(colors::white, 1);
    Boulder(b, {x * 0.74f, 1.06f, 0.04f}, {0.4f, 0.66f, 0.42f});
    Boulder(b, {x * 0.74f, 0.7f, 0.08f}, {0.34f, 0.3f, 0.36f});
    // The rig has no lower legs for the golem, so thigh and foot both hang on this bone and swing
    // as one.
    b.Hang(side + "UpLeg").Paint(colors::white, 2);
    Boulder(b, {x * 0.25f, 0.7f, 0}, {0.32f, 0.52f, 0.36f});
    b.Paint(colors::white, 1);
    Boulder(b, {x * 0.28f, 0.24f, 0.04f}, {0.4f, 0.5f, 0.5f});
  }
}

void Eater(Builder& b) {
  b.Paint(colors::white, 1);
  // This body stands upright, so the second radius points forwards along z, other than for the
  // slug and the boar.
  b.Tube({{{0, 0.1f, -0.9f}, {0.05f, 0.05f}, "Tail"},
          {{0, 0.5f, -0.5f}, {0.35f, 0.3f}, "Tail"},
          {{0, 1.3f, 0}, {0.62f, 0.5f}, "Hips"},
          {{0, 2.1f, 0.05f}, {0.72f, 0.56f}, "Spine"},
          {{0, 2.75f, 0.16f}, {0.42f, 0.36f}, "Spine"}},
         {0, 0, 1}, 14);
  b.Hang("Head").Ball({0, 3.1f, 0.35f}, {0.5f, 0.46f, 0.56f}, 14);
  Eyes(b, 0.24f, {0, 3.25f, 0.76f}, 0.09f, "#ff9a3c");
  b.Hang("Jaw").Ball({0, 2.76f, 0.5f}, {0.4f, 0.16f, 0.44f}, 12);
  b.Paint(colors::white, 3);
  // Seven teeth above and below, set back towards the sides to follow the curve of the mouth: z is
  // 0.86 in the middle and 0.71 at the edges.
  for (int i = -3; i <= 3; ++i) {
    float x = static_cast<float>(i) * 0.1f, z = 0.86f - std::abs(x) * 0.5f;
    // The lower teeth go with the jaw and the upper ones with the head, so they part when it
    // opens. The upper ones stand 0.04 further out, which lets the rows pass each other when shut.
    b.Hang("Jaw").Cone({x, 2.86f, z}, {x, 3.0f, z + 0.02f}, 0.04f, 5);
    b.Hang("Head").Cone({x, 2.9f, z + 0.04f}, {x, 2.76f, z + 0.06f}, 0.04f, 5);
  }
  b.Hang("Spine").Paint("#ffcf6b").Ball({0, 2.0f, 0.5f}, {0.26f, 0.3f, 0.16f}, 10);  // the light that it has eaten
  for (float x : {-1.f, 1.f}) {
    std::string side = x < 0 ? "Left" : "Right";
    b.Paint(colors::white, 1).Hang("Head").Cone({x * 0.3f, 3.4f, 0.2f}, {x * 0.6f, 4.0f, -0.2f}, 0.12f, 6);
    b.Hang(side + "Arm").Cone({x * 0.6f, 2.6f, 0.1f}, {x * 1.1f, 1.8f, 0.2f}, 0.2f, 8, 0.14f);
    b.Hang(side + "ForeArm").Cone({x * 1.1f, 1.85f, 0.2f}, {x * 1.15f, 1.0f, 0.5f}, 0.16f, 8, 0.12f);
    b.Paint(colors::white, 3);
    // Three claws per hand, which spread to 1.6 times their distance at the tips.
    for (int i = -1; i <= 1; ++i) {
      float out = static_cast<float>(i) * 0.1f;
      b.Cone({x * 1.15f + out, 1.02f, 0.5f}, {x * 1.15f + out * 1.6f, 0.7f, 0.72f}, 0.05f, 5);
    }
  }
}

}  // namespace

MadeBundle MakeMonster(const std::string& fullName) {
  // The kind is what stands before the first underscore; a name without one is taken whole. The
  // full name is kept for the model and the template.
  std::string kind = fullName.substr(0, fullName.find('_'));
  struct Kind {
    void (*build)(Builder&);
    // Three for each kind. The build functions paint the body white with a channel from 1 to 3,
    // and details such as eyes in a colour of their own with channel 0.
    std::vector<std::string> colors;
  };
  static const std::map<std::string, Kind> kinds{
      {"slug", {Slug, {"#6fae8a", "#ffd98a", "#7a5a3a"}}},   {"boar", {Boar, {"#7a5b45", "#8fae5a", "#f0e6cf"}}},
      {"moth", {Moth, {"#4a4468", "#6f66a8", "#cfc6ff"}}},   {"golem", {Golem, {"#8a8f88", "#6a6f6a", "#b9b3a0"}}},
      {"eater", {Eater, {"#2f3a52", "#40507a", "#efe6d0"}}}, {"scarab", {Scarab, {"#ffc93c", "#c8862a", "#4a3a1c"}}},
  };
  auto found = kinds.find(kind);
  if (found == kinds.end()) return {};
  // The builder keeps a pointer to this rig, so it has to outlive it; the rigs are static and do.
  const Rig& rig = MonsterRig(kind);
  Package package;
  Builder b(&rig);
  // Opens the part before anything is built. The name has to be the same as in the material's text
  // below.
  b.Part("skin");
  // Build, pack, then write the template: the builder knows which bones its mesh follows once it
  // has been packed, and the template is made from the builder.
  found->second.build(b);
  package.Add(fullName, b);
  std::string clips;
  for (AnimationClip& clip : MonsterMotions(kind)) {
    package.Add(clip);
    // Joins the names with single spaces, for the boar "standby move damage dead boar_attack01
    // boar_attack02", so the template lists exactly the clips that were packed.
    clips += (clips.empty() ? "" : " ") + clip.name;
  }
  package.Template(fullName, SkinnedTemplate(fullName,
                                             MaterialText("skin", found->second.colors,
                                                          "passes=\"Silhouette Outline\" _RimColor=\"#40404000\""),
                                             rig, b, fmt::format("<Animation clip=\"standby\" clips=\"{}\"/>", clips)));
  return package.Finish();
}

}  // namespace localworld
