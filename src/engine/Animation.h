#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Math.h"

namespace engine {

class Packed;
class Renderer;

/// A motion: how bones turn and move over time, and what happens at which moment.
class AnimationClip {
 public:
  enum class Wrap : uint8_t { Once, Loop, PingPong, ClampForever };
  /// Keys of one bone, found by its name. Between them it moves smoothly.
  struct Track {
    std::string bone;
    std::vector<float> times;
    std::vector<Quaternion> turns;        ///< one for each time, or none
    std::vector<Vector3> places, scales;  ///< the same
    void Fields(Packed& p);
  };
  struct Marker {
    float time = 0;
    std::string function, text;
    void Fields(Packed& p);
  };
  std::string name;
  float length = 0;
  Wrap wrap = Wrap::Once;
  std::vector<Track> tracks;
  std::vector<Marker> markers;

  void Fields(Packed& p);
  static constexpr std::string_view assetExtension = ".motion";
};

/// Plays named clips on the bones below its object. Those of a higher layer lie over the lower ones.
class Animation : public Component {
 public:
  struct State {
    std::string name;
    std::shared_ptr<const AnimationClip> clip;
    AnimationClip::Wrap wrap;
    float time = 0, speed = 1, weight = 0;
    int layer = 0;
    bool enabled = false;  ///< it plays
    float length() const { return clip->length; }

   private:
    friend class Animation;
    float target = 0, fadeSpeed = 0;
    std::vector<int> bones;  // one for each track
  };
  static constexpr float defaultFade = 0.3f;

  std::shared_ptr<const AnimationClip> clip;                ///< the default one
  std::vector<std::shared_ptr<const AnimationClip>> clips;  ///< what a template brings; known from the start
  bool playAutomatically = true;
  float pace = 1;  ///< of everything that plays; 0 holds it
  enum class Culling : uint8_t { AlwaysAnimate, WhileVisible } culling = Culling::AlwaysAnimate;
  /// A playing clip has come to a marker: its function and text.
  Event<const std::string&, const std::string&> marker;

  void AddClip(std::shared_ptr<const AnimationClip> clip, std::string name = {});
  void RemoveClip(std::string_view name);
  /// Null when there is no clip of that name.
  State* Find(std::string_view name);
  const std::vector<std::unique_ptr<State>>& states() const { return all; }

  /// At once, in place of all others of its layer. Without a name: the default clip. False when it is missing.
  bool Play(std::string_view name = {});
  bool CrossFade(std::string_view name, float seconds = defaultFade);
  /// Beside what plays already, in a while with this weight. At 0 it ends.
  bool Blend(std::string_view name, float weight, float seconds);
  /// When everything that plays now has come to its end.
  bool PlayQueued(std::string_view name) { return CrossFadeQueued(name, 0); }
  bool CrossFadeQueued(std::string_view name, float seconds = defaultFade);
  void Stop();
  void Stop(std::string_view name);
  bool isPlaying() const;
  bool IsPlaying(std::string_view name) const;  ///< also while it waits in the queue
  /// Takes the pose of this moment without waiting for the frame.
  void Sample();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 private:
  /// Of all clips that play, added up.
  struct Bone {
    std::string name;
    Ref<SceneObject> object;
    Vector3 place, scale;
    std::array<float, 4> turn;
    float placed, scaled, turned;  // how much each is known by
  };
  struct Queued {
    std::string name;
    float fade;
  };
  static void StepAll();
  void Step(float seconds);
  void Advance(State& state, float seconds);
  void StartQueued();
  State* Begin(std::string_view name);
  void AddPose(State& state, float weight);
  bool IsSeen();
  std::vector<std::unique_ptr<State>> all;
  std::vector<Bone> bones;
  std::vector<Queued> queue;
  Ref<Renderer> body;  // found when it is first needed
};

/// Chooses the motion beside it by switches: the clip named after the one that was set last, else the default clip.
class Animator : public Component {
 public:
  void SetBool(std::string_view parameter, bool value);
  bool GetBool(std::string_view parameter) const;

 private:
  std::vector<std::string> on;
};

}  // namespace engine
