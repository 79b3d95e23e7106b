#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Math.h"

namespace engine {

/// Keys by what they mean on the player's keyboard. The numbers are kept in stored key settings. Mouse buttons count as
/// keys.
// clang-format off
enum class Key : uint16_t {
  None = 0, Backspace = 8, Tab = 9, Clear = 12, Return = 13, Pause = 19, Escape = 27, Space = 32,
  Exclaim = 33, DoubleQuote, Hash, Dollar, Percent, Ampersand, Quote, LeftParen, RightParen, Asterisk, Plus, Comma,
  Minus, Period, Slash,
  Alpha0 = 48, Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9,
  Colon = 58, Semicolon, Less, Equals, Greater, Question, At,
  LeftBracket = 91, Backslash, RightBracket, Caret, Underscore, BackQuote,
  A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Delete = 127,
  Keypad0 = 256, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, KeypadPeriod,
  KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
  UpArrow = 273, DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown,
  F1 = 282, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, F13, F14, F15,
  Numlock = 300, CapsLock, ScrollLock, RightShift, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt,
  RightCommand, LeftCommand, LeftWindows, RightWindows, AltGr,
  Help = 315, Print, SysReq, Break, Menu,
  Mouse0 = 323, Mouse1, Mouse2, Mouse3, Mouse4, Mouse5, Mouse6,  ///< left, right, middle, others
  Count = 330,
};
// clang-format on

struct Touch {
  enum class Phase : uint8_t { Began, Moved, Stationary, Ended, Canceled };
  int id = 0;
  Vector2 position, delta;  ///< pixels from the lower left corner
  Phase phase = Phase::Began;
};

/// A game controller. Known ones have their buttons and axes where these names say; others as the device counts them.
struct Pad {
  enum Button : uint8_t {
    South,
    East,
    West,
    North,
    Back,
    Guide,
    Start,
    LeftStick,
    RightStick,
    LeftShoulder,
    RightShoulder,
    DpadUp,
    DpadDown,
    DpadLeft,
    DpadRight,
    ButtonCount = 20,
  };
  enum Axis : uint8_t { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger, AxisCount = 10 };
  int id = 0;
  std::string name;
  std::array<bool, ButtonCount> buttons{};
  std::array<float, AxisCount> axes{};  ///< -1 to 1, down and right positive; triggers 0 to 1
};

/// What the player does, read once at the start of a frame: during the frame nothing here changes.
class Input {
 public:
  static bool Held(Key key);
  static bool Pressed(Key key);  ///< went down in this frame
  static bool Released(Key key);
  /// This press has done its work: nobody else sees it, nor its end.
  static void Use(Key key);
  static std::string_view Name(Key key);  ///< "A", "Keypad6", "RightArrow"

  static Vector2 mouse();  ///< pixels from the lower left corner
  static bool mousePresent();
  static Vector2 scroll();  ///< in notches; y is positive away from the player
  static const std::vector<Touch>& touches();
  static const std::vector<Pad>& pads();

  /// Text arrives between these two only; where there is no keyboard, they show one.
  static void StartTyping(Rect field);
  static void StopTyping();
  static const std::string& typed();      ///< in this frame
  static const std::string& composing();  ///< not yet decided in the input method's window
  static std::string clipboard();
  static void clipboard(const std::string& text);

  static bool focused();
  static inline Event<bool> focusChanged;
  static inline Event<bool> paused;  ///< true: the program went to the background
  static inline Event<> padsChanged;

  /// The hands of a test or a demonstration: what they do arrives with the next frame.
  class Script {
   public:
    void Press(Key key);
    void Release(Key key);
    void Type(std::string text);
    void MoveMouse(Vector2 position);
    void Scroll(Vector2 notches);
    void Touch(int id, Vector2 position);  ///< begins or moves
    void Lift(int id);
    int ConnectPad(std::string name);  ///< gives its id
    void DisconnectPad(int id);
    void PadButton(int id, int button, bool down);
    void PadAxis(int id, int axis, float value);
    void Focus(bool on);
  };
  static inline Script script;

  static void Latch();  ///< the frame loop calls it
  static void Reset();  ///< nothing is pressed, connected or waiting
};

}  // namespace engine
