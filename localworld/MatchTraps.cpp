#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "localworld/Match.h"

namespace localworld {

/// Who comes too near is hurt, again and again. Only rocks fall once, and leave time to get away.
void Match::Spring(Object& trap, const PvPvEBattleRoyalObjectElement& kind) {
  constexpr double fallTime = 3;
  if (kind.isRockFall()) {
    rocks[trap.object_id] = now() + fallTime;
    return Use(trap);
  }
  constexpr int32_t tough = 8, tougher = 25;  // so many hits one survives
  if (Client* there = client()) fields.Wound(*there, who().maxHp() / (kind.isSwamp() ? tougher : tough));
}

void Match::DropRocks() {
  constexpr int32_t tough = 3;
  std::erase_if(rocks, [this](auto& rock) {
    if (now() < rock.second) return false;
    const Object& trap = *std::ranges::find(objects, rock.first, &Object::object_id);
    auto* kind = gr().pvPvEBattleRoyalObjectData.Find(trap.object_master_id, 0);
    Client* there = client();
    bool isUnder = kind && Distance(who().position, trap.pop_pos) < kind->collisionSize;
    if (there && isUnder) fields.Wound(*there, who().maxHp() / tough);
    return true;
  });
}

}  // namespace localworld
