#pragma once

/// The device's screen, the share of it that is drawn, and the part that nothing hides.
class ScreenResolution {
 public:
  enum ScreenSizeType : int32_t { LOW, MIDDLE, HIGH, MAX };
  static constexpr const char* GRA_SCREEN_SIZE_PREFS_KEY = "OptionGraphicScreenSize";

  static int32_t DeviceScreenWidth();
  static int32_t DeviceScreenHeight();
  static float ScreenResolutionRate() { return screenRate; }
  static ScreenSizeType GetDefaultScreenSizeType() { return HIGH; }

  static void SetResolution(ScreenSizeType screenSizeType);
  /// By height; never above the device's own.
  static void SetResolution(int32_t height);

  static int32_t GetScreenWidthForWebView() { return DeviceScreenWidth(); }
  static int32_t GetScreenHeightForWebView() { return DeviceScreenHeight(); }

  /// In pixels. In landscape both sides keep as much room as the side with the notch.
  static Rect safeArea();
  /// In fractions of the screen.
  static Rect safeArea01();
  /// In whole pixels of the device.
  static Rect safeAreaDeviceScreen();

  /// The rule behind `safeArea`.
  static Rect Symmetric(Rect free, float screenWidth);

 private:
  static inline float screenRate = 1;
};
