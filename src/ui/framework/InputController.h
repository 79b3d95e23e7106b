#pragma once
#include "engine/Input.h"

/// Where input comes from: keys, and the buttons and axes of the first pad, each with a number that is kept in stored
/// key settings.
class InputController {
 public:
  enum class InputSourceType : int32_t { Keyboard = 1, Button = 2, Axis = 3 };
  /// Button0 to Button19, Axis1 to Axis10 and the mouse wheel.
  enum class InputAxisName : int32_t { Button0 = 0, Axis1 = 20, MouseScroll = 30, Count = 31 };
  static constexpr float DefaultThreshold = 0.2f;

  static constexpr InputSourceType TypeOf(InputAxisName name) {
    return name < InputAxisName::Axis1 ? InputSourceType::Button : InputSourceType::Axis;
  }
  static std::string NameOf(InputAxisName name);

  /// One key, one pad button, or one direction of an axis.
  class InputSource {
   public:
    virtual ~InputSource() = default;
    virtual InputSourceType type() const = 0;
    virtual int32_t id() const = 0;
    virtual bool isDown() const = 0;  ///< became pressed in this frame
    virtual bool isUp() const = 0;
    virtual bool isPress() const = 0;
    virtual float value01() const { return isPress() ? 1 : 0; }
    /// Advances it by one frame.
    virtual void Update() {}

    /// As it is kept in the key settings: "1,97", "2,3" or "3,21,0.2,True".
    static std::string Save(const InputSource& source);
    static std::unique_ptr<InputSource> Load(std::string_view text);
  };

  /// Nothing is pressed while somebody writes: then the keys are letters.
  class InputSource_Key : public InputSource {
   public:
    explicit InputSource_Key(Key key) : key(key) {}
    InputSourceType type() const override { return InputSourceType::Keyboard; }
    int32_t id() const override { return static_cast<int32_t>(key); }
    bool isDown() const override { return Input::Pressed(key) && !IsWriting(); }
    bool isUp() const override { return Input::Released(key) && !IsWriting(); }
    bool isPress() const override { return Input::Held(key) && !IsWriting(); }

   private:
    static bool IsWriting();
    Key key;
  };

  class InputSource_Button : public InputSource {
   public:
    explicit InputSource_Button(InputAxisName key) : key(key) {}
    InputSourceType type() const override { return InputSourceType::Button; }
    int32_t id() const override { return static_cast<int32_t>(key); }
    bool isDown() const override { return now && !before; }
    bool isUp() const override { return before && !now; }
    bool isPress() const override { return now; }
    void Update() override;

   private:
    InputAxisName key;
    bool before = false, now = false;
  };

  class InputSource_Axis : public InputSource {
   public:
    InputSource_Axis(InputAxisName key, float threshold, bool negative)
        : key(key), threshold(threshold), negative(negative) {}
    /// With the usual threshold; the wheel has none.
    explicit InputSource_Axis(InputAxisName key, bool negative = false)
        : InputSource_Axis(key, key == InputAxisName::MouseScroll ? 0 : DefaultThreshold, negative) {}
    InputSourceType type() const override { return InputSourceType::Axis; }
    int32_t id() const override { return static_cast<int32_t>(key); }
    bool isDown() const override { return nowValue > threshold && prevValue <= threshold; }
    bool isUp() const override { return nowValue <= threshold && prevValue > threshold; }
    bool isPress() const override { return nonThresholdedValue01() > threshold; }
    float value01() const override { return isPress() ? nonThresholdedValue01() : 0; }
    float nonThresholdedValue01() const { return Clamp01(nowValue); }
    void Update() override;

    const InputAxisName key;
    float threshold;
    bool negative;

   private:
    float prevValue = 0, nowValue = 0;  // in the source's own direction
  };

  /// Finds what the player presses, for a new binding.
  class InputDetector {
   public:
    /// What is held already doesn't count.
    InputDetector() { Update(); }
    void Update();
    std::unique_ptr<InputSource> Detect() const;
    std::unique_ptr<InputSource> UpdateAndDetectInput() {
      Update();
      return Detect();
    }

   private:
    std::array<float, static_cast<size_t>(InputAxisName::Count)> current{}, previous{};
  };
};
