#include "hud/PickUpEffect.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "engine/Camera.h"
#include "hud/MenuButton.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/UiParticles.h"

void PickUpEffect::Widgets(Template& t) {
  t(trajectoryParticleSystem, "trajectoryParticleSystem"), t(storageParticleSystem, "storageParticleSystem");
}

void PickUpEffect::Init(MenuButton* target) {
  if (!targetButton) targetButton = target;
}

void PickUpEffect::CreateEffect(const ItemElement& item, Vector3 position) {
  auto* rarity = gr().itemRarityData.Find(item.rarity);
  if (rarity) CreateEffect(position, rarity->effectColor, rarity->pickUpEffectEmitCount);
}

void PickUpEffect::CreateKillBagEffect(Vector3 position) {
  auto* setting = gr().constData.Find("PvPvEBattleRoyalKillBagEffect");
  if (!setting) return;
  auto color = Color::FromHtml(setting->GetValue(0, std::string()));
  CreateEffect(position, color.value_or(Color::Bytes(0xffeb04ff)), setting->GetValue(1, 30));
}

void PickUpEffect::CreateEffect(Vector3 start, Color color, int32_t emitCount) {
  if (!targetButton || emitCount <= 0) return;
  targetButton->SetScale(1.1f, 1);
  object().position(UIUtil::FromField(start));
  trajectoryParticleSystem->color(color);
  trajectoryParticleSystem->Emit(emitCount);
  particleCount = trajectoryParticleSystem->particles.size();
}

/// Free at first, then drawn to the button, ever harder.
void PickUpEffect::OnLateUpdate() {
  if (particleCount == 0 || !targetButton) return;
  auto& particles = trajectoryParticleSystem->particles;
  Vector3 target = trajectoryParticleSystem->object().ToLocal(targetButton->object().position());
  for (auto& particle : particles) {
    particle.position = Lerp(particle.position, Vector2{target.x, target.y}, std::pow(particle.passed(), timePowPower));
  }
  size_t arrived = std::exchange(particleCount, particles.size()) - particles.size();
  if (arrived == 0) return;
  storageParticleSystem->object().position(targetButton->object().position());
  storageParticleSystem->Emit(static_cast<int>(arrived));
}
