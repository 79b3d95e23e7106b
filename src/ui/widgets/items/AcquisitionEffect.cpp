/*
 * Sends coin and jewel particles to the icons of a money display and drives that display while
 * they arrive. CreateEffect picks the display and starts SetUp, which can refresh the balances
 * before it starts one stream for each positive amount. From then on OnLateUpdate moves the
 * particles and reports progress and icon scale, until both streams are empty and the object is
 * destroyed. StartEffect and EndEffect on the display bracket the run.
 */
#include "ui/widgets/items/AcquisitionEffect.h"

#include "api/Account.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "core/KestroLayerMask.h"
#include "resources/UISoundManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/UiParticles.h"

using SoundType = UISoundManager::SoundType;

namespace {
Task PlayLater(SoundType sound) {
  co_await GameSeconds(0.5);
  UISoundManager::PlaySound(sound);
}
}  // namespace

void AcquisitionEffect::Widgets(Template& t) {
  t(money.flying, "goldParticleSystem"), t(money.landed, "goldStorageParticleSystem");
  t(gems.flying, "jewelParticleSystem"), t(gems.landed, "jewelStorageParticleSystem");
}

void AcquisitionEffect::OnCreated() {
  for (UiParticles* particles : {money.flying.get(), money.landed.get(), gems.flying.get(), gems.landed.get()}) {
    particles->object().rect()->Pin({0.5f, 0.5f}, {});
    // Keeps the particles from catching taps meant for the controls below them.
    particles->raycastTarget = false;
  }
  auto& packs = *SpritePackManager::instance();
  money.sprite = packs.GetSprite(SpritePackManager::AtlasType::ItemIcon, "coin");
  gems.sprite = packs.GetSprite(SpritePackManager::AtlasType::ItemIcon, "jewel");
}

void AcquisitionEffect::CreateEffect(int64_t gold, int64_t jewel, AcquisitionOptions options) {
  if (gold < 0 && jewel < 0) return;
  IMoneyAndGemParts* target = options.targetUI;
  if (!target) {
    auto shown = CanvasManager::instance().canvas().object().GetAllBelow<IMoneyAndGemParts>();
    if (shown.empty()) return;
    // Takes the last display found when the caller names none; with none at all, no effect is
    // created.
    target = shown.back();
  }
  auto* effect = UIUtil::CreateUI<AcquisitionEffect>("UGUI/Common/AcquisitionEffect", CanvasManager::Layer::UIEffect);
  effect->object().SetLayerBelow(KestroLayerMask::UGUI);
  // Must be set before SetUp starts, which uses it in its first statement.
  effect->moneyAndGem = target;
  effect->StartTask(effect->SetUp(gold, jewel, std::move(options)));
}

Task AcquisitionEffect::SetUp(int64_t gold, int64_t jewel, AcquisitionOptions options) {
  moneyAndGem->StartEffect();
  if (options.update && gold > 0) co_await CommonApi::GetCharaMoneyStart();
  if (options.update && jewel > 0 && GameSystem::inst) co_await GameSystem::inst->gemManager->Update();
  // The display may have gone during the waits above, so it is checked again before its icons are
  // used.
  if (!moneyAndGem) co_return Destroy(&object());
  if (gold > 0) {
    // One coin stands for 10 gold: 250 gives 25 coins, 5 still gives one, and 1000 or more gives
    // 100. Gems fly one for one up to the same limit.
    Start(money, gold / 10, moneyAndGem->GetMoneyIconPosition(), options.goldStartPos, options.size);
    StartTask(PlayLater(SoundType::GoldReceive));
  }
  if (jewel > 0) {
    Start(gems, jewel, moneyAndGem->GetGemIconPosition(), options.jewelStartPos, options.size);
    StartTask(PlayLater(SoundType::GemReceive));
  }
  // Holds OnLateUpdate back until the particles exist; before that, the empty lists would end the
  // effect at once.
  initialized = true;
}

void AcquisitionEffect::Start(Stream& stream, int64_t amount, Vector3 target, std::optional<Vector3> from, float size) {
  SceneObject& flying = stream.flying->object();
  stream.landed->object().position(target);
  if (from) flying.position(*from);
  // Converted after the start position is set, because the local target depends on where the
  // flying object stands.
  Vector3 end = flying.ToLocal(target);
  stream.end = {end.x, end.y};
  // Clamped while still 64 bits wide, so a huge amount cannot overflow. The result is at least 1,
  // which marks the stream as started and keeps the division in Advance valid.
  stream.totalCount = static_cast<int>(std::clamp<int64_t>(amount, 1, 100));
  stream.flying->sprite = stream.landed->sprite = stream.sprite.get();
  stream.flying->startSize = size * 88;  // a size of 1 is as large as a small button
  stream.flying->Emit(stream.totalCount);
}

void AcquisitionEffect::OnLateUpdate() {
  if (!initialized) return;
  for (Stream* stream : {&money, &gems}) {
    if (stream->totalCount) Advance(*stream);
  }
  if (moneyAndGem && money.totalCount) {
    moneyAndGem->UpdateMoneyEffect(money.rate);
    moneyAndGem->SetMoneyIconScale(money.scale);
  }
  if (moneyAndGem && gems.totalCount) {
    moneyAndGem->UpdateGemEffect(gems.rate);
    moneyAndGem->SetGemIconScale(gems.scale);
  }
  // A stream that was not started is empty too, so it does not hold up the end. The flag makes
  // this happen once, and the extra second lets the landing particles play out.
  if (isEnd || !money.flying->particles.empty() || !gems.flying->particles.empty()) return;
  isEnd = true;
  DestroyAfter(&object(), 1);
}

void AcquisitionEffect::Advance(Stream& stream) {
  auto& particles = stream.flying->particles;
  // The clamp stops a frame of 0.125 seconds or more from overshooting the target scale.
  float step = Clamp01(frameClock.gameDelta * 8);
  float rate = 1 - static_cast<float>(particles.size()) / static_cast<float>(stream.totalCount);
  // Arrivals are the growth in the vanished share: of 25 particles, going from 22 to 20 left
  // raises the rate from 0.12 to 0.2, which makes 2. Rounding absorbs the float error.
  auto landed = static_cast<int>(std::lround((rate - stream.rate) * static_cast<float>(stream.totalCount)));
  // The icon swells as long as something lands on it.
  stream.toScale = landed > 0 ? 1.4f : Lerp(stream.toScale, 1.f, step);
  stream.scale = Lerp(stream.scale, stream.toScale, step);
  stream.rate = rate;
  stream.landed->Emit(landed);
  // Free at first, then drawn to the icon, ever harder.
  for (auto& particle : particles) {
    // The pull is 0 up to half of the way, about 0.03 at 0.75 and 1 at the end, where the particle
    // sits exactly on the target.
    float pull = std::pow(Clamp01(2 * particle.passed() - 1), 5.f);
    particle.position = Lerp(particle.position, stream.end, pull);
  }
}

void AcquisitionEffect::OnDestroyed() {
  // Also reached when SetUp gives up early; the display itself may already be gone.
  if (moneyAndGem) moneyAndGem->EndEffect();
}
