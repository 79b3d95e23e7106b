#pragma once

/// What the controls on the screen say in this frame. They write it, the local player and its camera read it.
class TouchButtonManager {
 public:
  enum class ButtonType : uint8_t {
    ShortCutChange,
    ShortCut1,
    ShortCut2,
    ShortCut3,
    ShortCut4,
    ShortCut5,
    ShortCut6,
    ShortCut7_Extra,
    CameraReset,
    DungeonAction,
  };
  /// Two-dimensional inputs: the stick; a drag that turns the camera; in y, a pinch that moves it.
  enum StyckTipe : uint8_t { Styck0, Styck1, Styck2, MAX };

  /// The button is down now.
  static void SetNow(ButtonType type) { m_Button.now |= Mask(type); }
  /// Once a frame, before anybody asks.
  static void ButtonRefresh();
  static bool On(ButtonType type) { return m_Button.on & Mask(type); }        ///< went down
  static bool Off(ButtonType type) { return m_Button.off & Mask(type); }      ///< was released
  static bool Press(ButtonType type) { return m_Button.press & Mask(type); }  ///< is held

  static void SetAnalogData(int index, Vector2 value);
  static Vector2 GetAnalogData(int index) { return Known(index) ? m_analog[static_cast<size_t>(index)] : Vector2(); }
  static void AnalogRefresh(int index) { SetAnalogData(index, {}); }
  static void Reset() { m_Button = {}, m_analog = {}; }

 private:
  struct ButtonSwitch {
    uint32_t now, before, on, off, press;
  };
  static uint32_t Mask(ButtonType type) { return 1u << static_cast<int>(type); }
  static bool Known(int index) { return index >= 0 && index < MAX; }
  static inline ButtonSwitch m_Button{};
  static inline std::array<Vector2, MAX> m_analog;
};
