#pragma once
#include "engine/Template.h"
#include "engine/Toolkit.h"

/// Positions are pixels, times seconds.
struct TouchInfo {
  enum class Dir4 : uint8_t { Up, Down, Left, Right, None };
  Vector3 touchStartPositon, prevPosition, currentPositon;
  float touchTime = 0;
  int32_t touchId = 0;
  Vector3 touchDirection() const { return touchStartPositon - currentPositon; }
  float touchDistance() const { return touchDirection().length(); }

  /// A positive x is `Left`: directions lead back to where the touch came from.
  static Dir4 CalcDir(Vector3 way);
  /// In degrees from the negative x axis.
  static float CalcAngle(Vector3 way);
};

struct DragInfo : TouchInfo {
  Vector3 dragStartPosition;
  float dragTime = 0;
  Vector3 delta() const { return currentPositon - prevPosition; }
  Vector3 dragDirection() const { return currentPositon - dragStartPosition; }
  Dir4 dragDirection4() const { return CalcDir(dragDirection()); }
  float dragDistance() const { return dragDirection().length(); }
};

struct FlickInfo : TouchInfo {
  static constexpr float HorixontalAngleRight = 15, HorixontalAngleLeft = 165;
  Vector3 flickStartPositon;
  float currentSpeed = 0;  ///< pixels per second, of the last frame
  float flickTime = 0;
  Vector3 flickDirection() const { return flickStartPositon - currentPositon; }
  Dir4 flickDirection4() const { return CalcDir(flickDirection()); }
  float flickAngle() const { return CalcAngle(flickDirection()); }
  bool flickIsHorizontal() const { return flickAngle() < HorixontalAngleRight || flickAngle() > HorixontalAngleLeft; }
  float flickDistance() const { return flickDirection().length(); }
  float averageSpeed() const { return flickDistance() / flickTime; }
};

/// Follows one finger, or the mouse where there is no touch screen. Its owner calls `Update` once a frame.
class TouchDetector {
 public:
  struct InputInfo {
    enum class Phase : uint8_t { Non, Down, Drag, Up } phase = Phase::Non;
    Vector3 position;
    double inputedTime = 0;
    int32_t touchId = 0;
    float passedTime() const { return static_cast<float>(frameClock.realTime - inputedTime); }
    explicit operator bool() const { return phase != Phase::Non; }
  };
  Event<const TouchInfo&> onTouchStart, onTouchEnd;
  Event<const DragInfo&> onDragBegin, onDrag, onDragEnd;
  Event<const FlickInfo&> onFlick;
  float flickEnableSpeed;     ///< pixels per second
  float flickEnableDistance;  ///< pixels

  TouchDetector();
  void Reset();
  void Update();

 private:
  InputInfo CheckTouchInput();
  static InputInfo CheckMouseInput();
  TouchInfo Since(const InputInfo& input, int32_t touchId) const;
  void Drag(const InputInfo& input);
  void Up(const InputInfo& input);
  InputInfo prevInput, touchStartInput, dragStartInput, flickStartInput;
  std::optional<int32_t> enableTouchId;
};

/// Scales an object with two fingers, or with the keys for the preview's zoom. Nothing uses it yet.
class PinchScaling : public Component {
 public:
  struct Parameter {
    float minScale = 0.5f, maxScale = 2, delta = 0.5f;
  };
  Ref<RectTransform> touchArea, target;
  Parameter parameter;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};
