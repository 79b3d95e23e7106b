/*
 * Lays shader effects over the main camera's picture, with one component for each kind of effect.
 * A static SetBegin finds or adds the component on the camera's object and fills in its values.
 * From then on the foundation calls into the subclass: ShaderPath names the shader, Animate takes
 * over the current value and RenderImageEffect hands the values to the shader. SetFinish destroys
 * the component, which the end of an animation doesn't do. A new effect with a single value can
 * derive from ImageEffectFade and needs little more than a shader path and its own SetBegin.
 */
#pragma once
#include "engine/Camera.h"
#include "engine/ScreenShader.h"
#include "engine/Texture.h"

/// Changes the picture that a camera has drawn. Most effects lead one value from a start to an end when they begin:
/// `ImageEffectMosaic::SetBegin(1, 1, 40)`. Nothing begins one yet.
class ImageEffectFoundation : public Component {
 public:
  // AnimRate goes from 0 to 1 while AnimCounter runs up to AnimTime. AnimFrom may be larger than
  // AnimTo, which leads the value downwards.
  float AnimFrom = 0, AnimTo = 0, AnimTime = 0, AnimCounter = 0, AnimRate = 0;
  void SetAnim(float time, float from, float to);
  // With a time of 0 the next CalcAnim sets the rate to 1, so the animation is finished at once.
  void ResetAnim() { SetAnim(0, 0, 0); }
  void CalcAnim();
  float GetAnimState() const { return GetAnimState(AnimFrom, AnimTo); }
  // From 1 to 40, a rate of 0.5 gives 20.5. Effects with several values pass their own pairs and
  // share the one rate.
  float GetAnimState(float from, float to) const { return from + (to - from) * AnimRate; }
  // The exact comparison works because CalcAnim assigns 1 itself once the time is up.
  bool IsAnimFinish() const { return AnimRate == 1; }

  /// On the main camera. Null without one.
  template <class T>
  static T* SetBegin(const Function<void(T&)>& initialize) {
    // An effect that is already there is used again, so beginning twice overwrites its values
    // instead of stacking a second one. The component belongs to the camera's object; the caller
    // only borrows the pointer.
    T* effect = Camera::main() ? Camera::main()->object().GetOrAdd<T>() : nullptr;
    if (effect) initialize(*effect);
    return effect;
  }
  template <class T = ImageEffectFoundation>
  static void SetFinish() {
    if (Camera::main()) Destroy(Camera::main()->object().Get<T>());
  }
  /// A picture that ships with the client; null for an empty or unknown path.
  static std::shared_ptr<Texture> LoadTex(std::string_view path);

  void OnEnabled() override;
  void OnDisabled() override;
  Task OnStarted() override;

 protected:
  // Asked for at the first draw, not when the component is made.
  virtual const char* ShaderPath() const = 0;
  /// Where the animated value goes; false for effects that stand still.
  virtual bool Animate() { return false; }
  // The standard Process calls this ahead of its draw, with the shader loaded. It stays empty for
  // effects that have no values to hand over.
  virtual void RenderImageEffect(ScreenShader&) {}
  /// `picture` is what the camera has drawn.
  virtual void Process(const RenderTexture& picture);
  // Null until the first draw. Process runs only once it is there, so overrides use it without a
  // check.
  std::shared_ptr<ScreenShader> EffectMaterial;
};

/// Those that only have one value.
class ImageEffectFade : public ImageEffectFoundation {
 public:
  float Fade = 0;

 protected:
  // Stores the value, then yields true through the comma operator, which keeps the task in
  // OnStarted going.
  bool Animate() override { return Fade = GetAnimState(), true; }
  void RenderImageEffect(ScreenShader& s) override { s.Set("_Fade", Fade); }
  // A subclass's own SetBegin hides the foundation's template of that name; this reaches it for
  // them. The result is null without a main camera.
  template <class T>
  static T* Begin(float time, float from, float to) {
    return SetBegin<T>([=](T& effect) { effect.SetAnim(time, from, to); });
  }
};

class ImageEffectMonoTone : public ImageEffectFade {
 public:
  static void SetBegin(float time, float from, float to) { Begin<ImageEffectMonoTone>(time, from, to); }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectMonoTone"; }
};

class ImageEffectNegaPosi : public ImageEffectFade {
 public:
  static void SetBegin(float time, float from, float to) { Begin<ImageEffectNegaPosi>(time, from, to); }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectNegaPosi"; }
};

class ImageEffectSepiaTone : public ImageEffectFade {
 public:
  static void SetBegin(float time, float from, float to) { Begin<ImageEffectSepiaTone>(time, from, to); }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectSepiaTone"; }
};

class ImageEffectLattice : public ImageEffectFade {
 public:
  // These two stay as SetBegin left them; only Fade is animated.
  float Size = 16;
  Color FillColor = colors::black;
  static void SetBegin(float time, float size, Color fillColor, float from, float to);

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectLattice"; }
  void RenderImageEffect(ScreenShader& s) override;
};

class ImageEffectMosaic : public ImageEffectFade {
 public:
  static void SetBegin(float time, float from, float to) { Begin<ImageEffectMosaic>(time, from, to); }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectMosaic"; }
  // The animated value serves as the size here, and _Fade isn't set.
  void RenderImageEffect(ScreenShader& s) override { s.Set("_Size", Fade); }
};

class ImageEffectRubbedGlass : public ImageEffectFade {
 public:
  static void SetBegin(float time, float from, float to) { Begin<ImageEffectRubbedGlass>(time, from, to); }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectRubbedGlass"; }
  void RenderImageEffect(ScreenShader& s) override;
};

class ImageEffectSwirl : public ImageEffectFade {
 public:
  Vector2 Center;
  float Radius = 0;
  /// The radius is a part of the screen's height.
  static void SetBegin(float time, float radius, float fromPower, float toPower);

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectSwirl"; }
  void RenderImageEffect(ScreenShader& s) override;
};

/// An iris: dark but for a hole with a soft edge.
class ImageEffectHole : public ImageEffectFoundation {
 public:
  Vector2 Center;
  // The current sizes in pixels, which Animate works out from the pairs below.
  float InSize = 0, OutSize = 0;
  /// The centre in parts of the screen from its top left corner, the sizes in parts of its height.
  static void SetBegin(float time, float centerX, float centerY, float fromInSize, float toInSize, float fromOutSize,
                       float toOutSize);

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectHole"; }
  bool Animate() override;
  void RenderImageEffect(ScreenShader& s) override;
  // In pixels, with the start in x and the end in y: 0.5 to 0 on a height of 720 is kept as (360,
  // 0).
  Vector2 inSizes, outSizes;  // from, to
};

class ImageEffectDistortion : public ImageEffectFoundation {
 public:
  // Power and Width reach the shader as they are, while Speed is first multiplied by the game
  // time.
  Vector2 Power, Width, Speed;
  static void SetBegin(Vector2 power, Vector2 width, Vector2 speed);

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectDistortion"; }
  void RenderImageEffect(ScreenShader& s) override;
};

/// An old screen.
class ImageEffectCRT : public ImageEffectFoundation {
 public:
  static void SetBegin() {
    // The qualified name is needed because this SetBegin hides the template. There is nothing to
    // fill in, so the initializer is empty.
    ImageEffectFoundation::SetBegin<ImageEffectCRT>([](auto&) {});
  }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectCRT"; }
};

/// Blood at the edges.
class ImageEffectDamage : public ImageEffectFoundation {
 public:
  // Loaded as the component is made. When it is null, RenderImageEffect leaves the shader's
  // texture unset and the effect is still drawn.
  std::shared_ptr<Texture> DamageTex = LoadTex("effect/blood0");
  static void SetBegin() {
    ImageEffectFoundation::SetBegin<ImageEffectDamage>([](auto&) {});
  }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectDamage"; }
  void RenderImageEffect(ScreenShader& s) override;
};

class ImageEffectFire : public ImageEffectFoundation {
 public:
  std::shared_ptr<Texture> FireTex = LoadTex("effect/fire0");
  static void SetBegin() {
    ImageEffectFoundation::SetBegin<ImageEffectFire>([](auto&) {});
  }

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectFire"; }
  void RenderImageEffect(ScreenShader& s) override;
};

class ImageEffectBlur : public ImageEffectFoundation {
 public:
  // Animate overwrites this from the task's first round on, so the default holds only until then.
  // Spread isn't touched by SetBegin.
  int32_t Iteration = 3;
  float Spread = 0.6f;
  static void SetBegin(float time, int32_t from, int32_t to);

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectBlur"; }
  // The cast cuts off the fraction: going from 0 to 3, the count is 2 for the last third of the
  // time and becomes 3 only at the end.
  bool Animate() override { return Iteration = static_cast<int32_t>(GetAnimState()), true; }
  void Process(const RenderTexture& picture) override;
};

class ImageEffectMotionBlur : public ImageEffectFoundation {
 public:
  // Process clamps this to between 0 and 0.92 and writes the result back.
  float blurAmount = 0.8f;
  bool extraBlur = false;
  static void SetBegin(float amount, bool extra);

 private:
  const char* ShaderPath() const override { return "Shaders/ImageEffect/ImageEffectMotionBlur"; }
  void Process(const RenderTexture& picture) override;
  // The mixed picture of the last draw, which goes into the next one. Null before the first.
  std::shared_ptr<RenderTexture> accumTexture;
};

/// Faces a camera, turning about the vertical axis only. Nothing uses it yet.
class BillBoard : public Component {
 public:
  // May be left unset, and OnUpdate then does nothing.
  Ref<Camera> cameraToLookAt;
  void OnUpdate() override;
  void Widgets(Template& t) override;
};
