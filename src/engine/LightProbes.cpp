#include "engine/LightProbes.h"

namespace engine {

LightAround LightProbes::At(Vector3 place) const {
  if (last && last->place == place) return last->light;
  LightAround sum{};
  float weights = 0;
  for (const Probe& probe : probes) {
    float away = (probe.place - place).squaredLength() + 0.1f, weight = 1 / (away * away);
    if (weight < weights * 0.0001f) continue;  // so far away that nobody sees it
    for (size_t i = 0; i < sum.size(); ++i) sum[i] += probe.light[i] * weight;
    weights += weight;
  }
  for (Vector3& light : sum) light = light * (1 / std::max(weights, 1e-9f));
  last = Probe{place, sum};
  return sum;
}

}  // namespace engine
