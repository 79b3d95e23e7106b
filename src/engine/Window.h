#pragma once
#include <string>

#include "engine/Bitmap.h"
#include "engine/Event.h"

namespace engine {

class RenderTexture;

/// The one window, or the picture in memory that stands for it. All places are pixels from the lower left corner.
/// While it is open, Loop::draw draws all cameras into it, then raises `overlay`.
class Window {
 public:
  struct Options {
    int width = 1280, height = 720;
    bool offscreen = false;
    int notch = 0;  ///< pixels at the left edge outside the safe area
    std::string title;
  };
  /// Opens it, or gives the open one this size and notch. Throws std::runtime_error when nothing can be drawn here.
  static void Open(const Options& options);
  static bool isOpen();
  static bool offscreen();

  /// What the game draws.
  static int width();
  static int height();
  static Vector2 size() { return {static_cast<float>(width()), static_cast<float>(height())}; }
  static Rect safeArea();
  static inline Event<> resized;  ///< size or safe area
  static void Resize(int width, int height, int notch = 0);
  static void fullScreen(bool on);
  static bool fullScreen();
  /// In the device's list of windows.
  static void icon(const Bitmap& picture);
  /// The window's own pixels. The game may draw fewer, which are stretched over it.
  static int deviceWidth();
  static int deviceHeight();
  static void resolution(float partOfDevice);

  /// Nobody looks: frames pass without being drawn.
  static inline bool unseen = false;
  /// Whether what lies on the screen hides the whole world, which then isn't drawn.
  static inline bool (*worldIsCovered)() = [] { return false; };
  /// Raised each frame after all cameras: what lies above everything.
  static inline Event<> overlay;
  /// Shows the frame, and waits until the next one is due. An answer from a server begins one at once, which is only
  /// drawn when it is time for a new picture.
  static void Present();
  static inline int frameRate = 60;  ///< pictures a second; 0: no limit
  static void verticalSync(bool on);
  /// Whether the device's screen stays on when nobody touches anything.
  static void keepAwake(bool on);
  /// The last frame.
  static Bitmap Read();
  /// The same on the graphics card, such as the scene behind a dialog.
  static const RenderTexture& screen();
  /// What it shows now, when the last frame won't do; also while nobody looks.
  static void Redraw();

  // For the reading of devices:
  static Vector2 FromDevice(float x, float y);  ///< points from the upper left corner
  static Vector2 ToDevice(Vector2 pixels);
  static void DeviceResized();
};

/// As long as one exists frames follow each other quickly, with no more pictures than before: much takes a frame or
/// two, while there is nothing new to see.
class QuickFrames {
 public:
  QuickFrames() { ++count; }
  ~QuickFrames() { --count; }
  QuickFrames(const QuickFrames&) = delete;
  static bool wanted() { return count > 0; }

 private:
  static inline int count = 0;
};

}  // namespace engine
