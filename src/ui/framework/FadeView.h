#pragma once
#include "engine/Tween.h"

/// The cover behind which scenes and screens change. One exists at a time.
class IFadeView : public Component {
 public:
  static constexpr float StandardFadeTime = 0.4f, LobbyFadeTime = 0.3f;
  enum class STATE : uint8_t { IDLE, OUT, WAIT, IN };  ///< clear, covering, covered, uncovering

  /// The current one; the standard view is made when there is none.
  static IFadeView& instance();
  // Views for a single change; they go when the screen is clear again.
  static void SetLoginFade();
  static void SetHomeLobbyFade();
  static void SetNoLogoFade();

  /// 0 clear, 1 fully covering.
  virtual float value() const { return cover; }
  virtual void value(float newValue) { cover = newValue; }
  virtual void SetColor(Color) {}
  virtual void FadeIn(float time);
  virtual void FadeOut(float time);
  void FadeInImmediate();
  void FadeOutImmediate();
  /// Ends when the screen is clear.
  Task FadeInTask(float time);
  /// Ends when the screen is covered.
  Task FadeOutTask(float time);

  STATE state() const { return now; }
  bool isFading() const { return isFadeOut() || isFadeIn(); }
  bool isFadeIn() const { return now == STATE::IN; }
  bool isFadeOut() const { return now == STATE::OUT; }
  bool isFadeWait() const { return now == STATE::WAIT; }
  bool isIdle() const { return now == STATE::IDLE; }

  void OnCreated() override { value(0); }
  void OnUpdate() override;

 private:
  template <class View>
  static void Replace(const char* path);
  static inline Ref<IFadeView> _instance;
  float cover = 0;
  STATE now = STATE::IDLE;
  double fromTime = 0, toTime = 0;
  bool autoDestroy = false;
};

/// A plain cover.
class FadeView : public IFadeView {
 public:
  using IFadeView::value;
  void value(float newValue) override;
  void SetColor(Color color) override;
  void OnCreated() override;

 protected:
  Ref<Image> fadeImage;
};

/// Shows a picture and one to three dots while the screen is fully covered.
class FadeView_Logo : public FadeView {
 public:
  using FadeView::value;
  void value(float newValue) override;
  void OnCreated() override;
  void OnUpdate() override;

 private:
  void LotteryLogo();
  std::vector<Ref<SceneObject>> logoImage;
  Ref<SceneObject> randomLogo, glow;
  Ref<Label> loadingText;
};

/// Comes in with a movement of its own length.
class FadeView_Transition : public FadeView_Logo {
 public:
  void FadeOut(float time) override;
};
