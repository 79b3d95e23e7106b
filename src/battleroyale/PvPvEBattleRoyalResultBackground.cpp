/*
 * Plays the background that leads from the field to the result of a match. Reset puts every layer
 * into its hidden state, and Play then brings them on one after another, each step waiting for the
 * one before it. The times come from the template.
 */
#include "battleroyale/PvPvEBattleRoyalResultBackground.h"

#include "engine/Animation.h"
#include "engine/Tween.h"
#include "resources/UISoundManager.h"

void PvPvEBattleRoyalResultBackground::Widgets(Template& t) {
  t(blur, "blur"), t(backgroundImage, "backgroundImage"), t(uiEffect, "uiEffect"), t(overlay, "overlay");
  t.value(blurFadeOutTime, "blurFadeOutTime"), t.value(backgroundFadeInTime, "backgroundFadeInTime");
  t.value(animationDelayTime, "animationDelayTime"), t.value(fadeDelayTime, "fadeDelayTime");
  t.value(fadeOutTime, "fadeOutTime");
}

// The overlay is made transparent, not inactive, because Play only changes its colour.
void PvPvEBattleRoyalResultBackground::Reset() {
  blur->object().active(false);
  backgroundImage->object().active(false);
  uiEffect->active(false);
  overlay->color(colors::clear);
}

Task PvPvEBattleRoyalResultBackground::Play(bool escapeSuccess) {
  blur->object().active(true);
  TweenColor::Begin(blur->object(), colors::white, colors::black, blurFadeOutTime);
  co_await GameSeconds(blurFadeOutTime);
  backgroundImage->object().active(true);
  TweenColor::Begin(backgroundImage->object(), colors::black, colors::white, backgroundFadeInTime);
  TweenColor::Begin(blur->object(), colors::black, colors::clear, backgroundFadeInTime);  // the field is seen again
  // The blur must outlast its own fade, which takes backgroundFadeInTime, before it is switched
  // off.
  co_await GameSeconds(backgroundFadeInTime + animationDelayTime);
  blur->object().active(false);
  UISoundManager::PlaySound(escapeSuccess ? UISoundManager::SoundType::DungeonEscape
                                          : UISoundManager::SoundType::DungeonFailed);
  uiEffect->active(true);
  // Without an animation there is nothing to wait for, and only fadeDelayTime passes.
  if (auto* animation = uiEffect->GetBelow<Animation>()) co_await Until([=] { return !animation->isPlaying(); });
  co_await GameSeconds(fadeDelayTime);
  TweenAlpha::Begin(*uiEffect, 1, 0, fadeOutTime);  // from here on the title says it
  // The overlay stays at 60 percent black after the task has ended.
  TweenColor::Begin(overlay->object(), colors::clear, colors::black.WithAlpha(0.6f), fadeOutTime);
  co_await GameSeconds(fadeOutTime);
}
