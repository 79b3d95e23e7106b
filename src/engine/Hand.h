#pragma once
#include <map>
#include <optional>
#include <stdexcept>

#include "engine/Function.h"
#include "engine/Input.h"
#include "engine/SceneObject.h"

namespace engine {

/// Plays the program as a person does: finds what is written or drawn on the screen, and presses there. A deed lasts as
/// many frames as it takes a person; one that a person couldn't do throws `Stuck`.
class Hand {
 public:
  /// A text as it can be read ("Tap to start"), a part of it, or the name of a picture or of the object that shows it
  /// ("coin", "potionShortcut"). Where there are several, the one that can be pressed is meant.
  struct Thing {
    Thing(const char* name) : name(name) {}
    Thing(std::string name) : name(std::move(name)) {}
    Thing(SceneObject& object) : name(object.name()), object(&object) {}
    std::string name;
    std::optional<Ref<SceneObject>> object;  ///< when it is known already
  };
  struct Stuck : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  /// `frame` lets one frame pass.
  explicit Hand(Function<void()> frame) : frame(std::move(frame)) {}
  ~Hand();
  Hand(const Hand&) = delete;

  double patience = 20;   ///< seconds that it waits for something to appear, or to be free
  double tapTime = 0.05;  ///< seconds from press to release
  bool byMouse = false;   ///< instead of fingers

  bool Sees(const Thing& what) const { return Find(what); }
  /// The object that shows it, or null: a button under a dialog is seen, one that has faded away isn't.
  SceneObject* Find(const Thing& what) const;
  /// All texts on the screen, those on top first.
  static std::vector<std::string> Reads();
  /// Why a press on it wouldn't do what it promises ("it is covered by ring (TapEffect)"); empty when it would.
  static std::string Obstacle(SceneObject& target);
  /// Where it presses, in pixels.
  static Vector2 MiddleOf(const SceneObject& object);

  void Wait(double seconds);
  /// False when it has not happened within `seconds`.
  bool WaitUntil(const Function<bool()>& test, double seconds);

  /// Scrolls to it when it stands in a list, and waits until it can be pressed.
  void Tap(const Thing& what) { Hold(what, tapTime); }
  void Hold(const Thing& what, double seconds);
  void Tap(Vector2 pixels);
  void Drag(const Thing& what, const Thing& to);
  void Drag(Vector2 from, Vector2 to);
  /// Pulls the list up until this can be seen.
  void ScrollTo(const Thing& what, const Thing& list);
  /// Into a field, in place of what stands there.
  void Type(const Thing& field, const std::string& text);
  /// Holds a stick to one side with a finger of its own, until it is told otherwise; {} lets go.
  void Pull(const Thing& stick, Vector2 way);

  void Strike(Key key, double seconds = 0.05);
  /// On a pad that it plugs in when it first needs one.
  void Strike(Pad::Button button, double seconds = 0.05);
  void Tilt(Pad::Axis axis, float value);

 private:
  /// Its middle, once it can be pressed.
  Vector2 Await(const Thing& what);
  void BringIntoView(SceneObject& target);
  void Press(Vector2 pixels, double seconds);
  void Down(int finger, Vector2 pixels);
  void Up(int finger);
  int pad();

  Function<void()> frame;
  std::map<int, Vector2> fingers;
  Vector2 grip;  // where the stick was taken
  int padId = 0;
};

}  // namespace engine
