/*
 * Runs the full-screen effects: how a camera's finished picture reaches a shader, and how the
 * values for that shader change over time. Two paths meet in the component's fields. OnStarted is
 * a per-frame task that moves the animated values on and then ends, while the callback that
 * OnEnabled hangs on the camera reads them at each draw, through Process and RenderImageEffect.
 * Drawing doesn't depend on the task, so an effect keeps its last value on the screen after the
 * animation is over. The two blurs replace Process because they need several passes. BillBoard
 * stands apart and only turns its object.
 */
#include "resources/ImageEffects.h"

#include "engine/Window.h"

// --- what all share

void ImageEffectFoundation::SetAnim(float time, float from, float to) {
  AnimTime = time, AnimFrom = from, AnimTo = to, AnimCounter = AnimRate = 0;
}

// A time of 0 never reaches the division: the counter isn't below it, so the rate is 1 at once.
// With a time of 2, a counter of 0.5 gives 0.25.
void ImageEffectFoundation::CalcAnim() {
  AnimCounter += frameClock.gameDelta;
  AnimRate = AnimCounter < AnimTime ? AnimCounter / AnimTime : 1;
}

std::shared_ptr<Texture> ImageEffectFoundation::LoadTex(std::string_view path) {
  auto bitmap = path.empty() ? std::nullopt : Bitmap::Load(fmt::format("assets/{}.png", path));
  return bitmap ? std::make_shared<Texture>(std::move(*bitmap)) : nullptr;
}

void ImageEffectFoundation::OnEnabled() {
  auto* camera = object().Get<Camera>();
  if (!camera) return;
  camera->drawn.Add(this, [this, camera] {
    // The shader is loaded at the first draw and kept. If that fails, the component switches
    // itself off instead of trying again at each draw.
    if (!EffectMaterial) EffectMaterial = ScreenShader::Load(ShaderPath());
    if (!EffectMaterial) return enabled(false);
    Process(*ScreenShader::Grab(camera->pixels()));
  });
}

void ImageEffectFoundation::OnDisabled() {
  // The callback holds this component and the camera, so it is taken off again under the key it
  // was added with.
  if (auto* camera = object().Get<Camera>()) camera->drawn.Remove(this);
}

Task ImageEffectFoundation::OnStarted() {
  // The end is tested after Animate, so the value for rate 1 is still set. An effect whose Animate
  // returns false leaves in the first round.
  do {
    CalcAnim();
    if (!Animate()) co_return;
    co_await NextFrame();
  } while (!IsAnimFinish());
}

void ImageEffectFoundation::Process(const RenderTexture& picture) {
  RenderImageEffect(*EffectMaterial);
  EffectMaterial->Draw(picture);
}

// --- their own values

void ImageEffectLattice::SetBegin(float time, float size, Color fillColor, float from, float to) {
  if (auto* effect = Begin<ImageEffectLattice>(time, from, to)) effect->Size = size, effect->FillColor = fillColor;
}
void ImageEffectLattice::RenderImageEffect(ScreenShader& s) {
  ImageEffectFade::RenderImageEffect(s);
  s.Set("_Size", Size);
  s.Set("_FillColor", Vector4{FillColor.r, FillColor.g, FillColor.b, FillColor.a});
}

void ImageEffectRubbedGlass::RenderImageEffect(ScreenShader& s) {
  s.Set("_ScreenSize", Window::size());
  s.Set("_Power", Fade);
}

void ImageEffectSwirl::SetBegin(float time, float radius, float fromPower, float toPower) {
  auto* effect = Begin<ImageEffectSwirl>(time, fromPower, toPower);
  if (!effect) return;
  // Both are in pixels and worked out once: on a window of 1280 by 720, a radius of 0.5 gives the
  // centre (640, 360) and the radius 360.
  effect->Center = {static_cast<float>(Window::width() / 2), static_cast<float>(Window::height() / 2)};
  effect->Radius = Window::size().y * radius;
}
void ImageEffectSwirl::RenderImageEffect(ScreenShader& s) {
  s.Set("_ScreenSize", Window::size());
  s.Set("_Center", Center);
  s.Set("_Radius", Radius);
  s.Set("_Power", Fade);
}

void ImageEffectHole::SetBegin(float time, float centerX, float centerY, float fromInSize, float toInSize,
                               float fromOutSize, float toOutSize) {
  Vector2 screen = Window::size();
  ImageEffectFoundation::SetBegin<ImageEffectHole>([=](ImageEffectHole& effect) {
    // The height is turned over because the caller counts from the top: 0.25 on a height of 720
    // becomes 540.
    effect.Center = {screen.x * centerX, (1 - centerY) * screen.y};
    effect.inSizes = Vector2{fromInSize, toInSize} * screen.y;
    effect.outSizes = Vector2{fromOutSize, toOutSize} * screen.y;
    // Only the rate is needed, as Animate applies it to two pairs of its own.
    effect.SetAnim(time, 0, 0);
  });
}
bool ImageEffectHole::Animate() {
  InSize = GetAnimState(inSizes.x, inSizes.y);
  OutSize = GetAnimState(outSizes.x, outSizes.y);
  return true;
}
void ImageEffectHole::RenderImageEffect(ScreenShader& s) {
  s.Set("_ScreenSize", Window::size());
  s.Set("_Center", Center);
  s.Set("_InSize", InSize);
  s.Set("_OutSize", OutSize);
}

void ImageEffectDistortion::SetBegin(Vector2 power, Vector2 width, Vector2 speed) {
  ImageEffectFoundation::SetBegin<ImageEffectDistortion>([=](ImageEffectDistortion& effect) {
    effect.Power = power, effect.Width = width, effect.Speed = speed;
    effect.ResetAnim();
  });
}
void ImageEffectDistortion::RenderImageEffect(ScreenShader& s) {
  s.Set("_Power", Power);
  s.Set("_Width", Width);
  // The phase follows the game clock, so this effect moves without an animation.
  s.Set("_Phase", Speed * static_cast<float>(frameClock.gameTime));
}

void ImageEffectDamage::RenderImageEffect(ScreenShader& s) {
  if (DamageTex) s.Set("_DamageTex", *DamageTex);
}
void ImageEffectFire::RenderImageEffect(ScreenShader& s) {
  if (FireTex) s.Set("_FireTex", *FireTex);
  s.Set("_Time", static_cast<float>(frameClock.gameTime));
}

// --- those that draw more than once

void ImageEffectBlur::SetBegin(float time, int32_t from, int32_t to) {
  ImageEffectFoundation::SetBegin<ImageEffectBlur>(
      [=](ImageEffectBlur& effect) { effect.SetAnim(time, static_cast<float>(from), static_cast<float>(to)); });
}

/// At a quarter of the size, so that it costs little.
void ImageEffectBlur::Process(const RenderTexture& picture) {
  int width = picture.width() / 4, height = picture.height() / 4;
  // The offset counts in pixels of the source, which is larger in the first pass than in the
  // others. Each pass draws into a new target, so that none reads the texture it is writing.
  auto pass = [&](const RenderTexture& from, float offset) {
    auto to = std::make_shared<RenderTexture>(width, height);
    EffectMaterial->Set("_Offset",
                        Vector2{offset / static_cast<float>(from.width()), offset / static_cast<float>(from.height())});
    EffectMaterial->Draw(from, *to);
    return to;
  };
  auto soft = pass(picture, 1);
  // With a spread of 0.6, three rounds use the offsets 0.5, 1.1 and 1.7. With no rounds, only the
  // shrunken picture is left.
  for (int i = 0; i < Iteration; ++i) soft = pass(*soft, Spread * static_cast<float>(i) + 0.5f);
  // Without this, the drawing to the screen would still use the last round's offset.
  EffectMaterial->Set("_Offset", Vector2{});
  EffectMaterial->Draw(*soft);
}

void ImageEffectMotionBlur::SetBegin(float amount, bool extra) {
  ImageEffectFoundation::SetBegin<ImageEffectMotionBlur>(
      [=](ImageEffectMotionBlur& effect) { effect.blurAmount = amount, effect.extraBlur = extra; });
}

/// Each picture is mixed with those before it.
void ImageEffectMotionBlur::Process(const RenderTexture& picture) {
  blurAmount = std::clamp(blurAmount, 0.f, 0.92f);
  auto mix = [this](const RenderTexture& now, const RenderTexture& before, float part, const RenderTexture& to) {
    EffectMaterial->Set("_BeforeTex", before);
    EffectMaterial->Set("_AccumOrig", part);
    EffectMaterial->Draw(now, to);
  };
  // Decided before the extra blur swaps in a smaller texture, which would fail this test. When
  // nothing fits, at the first draw or after a change of size, the picture is mixed with itself.
  bool fits = accumTexture && accumTexture->width() == picture.width() && accumTexture->height() == picture.height();
  auto mixed = std::make_shared<RenderTexture>(picture.width(), picture.height());
  if (fits && extraBlur) {
    auto small = std::make_shared<RenderTexture>(picture.width() / 4, picture.height() / 4);
    mix(*accumTexture, *accumTexture, 1, *small);
    accumTexture = small;
  }
  // A blur amount of 0.8 hands over a part of 0.2 for the new picture; the clamp above keeps that
  // part at about 0.08 or more.
  mix(picture, fits ? *accumTexture : picture, 1 - blurAmount, *mixed);
  accumTexture = mixed;
  // Both inputs are now the same picture, so the part left over from the last mix can't bring in
  // an older one.
  EffectMaterial->Set("_BeforeTex", *mixed);
  EffectMaterial->Draw(*mixed);
}

void BillBoard::OnUpdate() {
  if (!cameraToLookAt) return;
  Vector3 way = cameraToLookAt->object().position() - object().position();
  way.y = 0;
  // With the camera straight above or below, nothing is left once the height is dropped, and there
  // is no direction to normalize. The object then keeps its rotation.
  if (way.squaredLength() > 1e-10f) object().rotation(Quaternion::LookRotation(way.normalized()));
}
void BillBoard::Widgets(Template& t) { t.optional(cameraToLookAt, "cameraToLookAt"); }
