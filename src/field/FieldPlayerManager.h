#pragma once
#include "types/SeatNo.h"
#include "types/TeamType.h"

class FieldPlayerController;
class NPCController;
struct NPCElement;

/// Finds characters of the field, whoever keeps them.
class FieldPlayerManager : public Component {
 public:
  static inline Ref<FieldPlayerManager> inst;
  using Characters = std::vector<FieldPlayerController*>;

  FieldPlayerController* GetFieldPlayerBySeatId(SeatNo seat) const;
  using NpcTest = Function<bool(NPCController&)>;
  using Test = Function<bool(FieldPlayerController&)>;
  /// Other players come before the people of the field.
  FieldPlayerController* GetFieldPlayerByScreenPosition(Vector2 scPos, float limDist, float adjustRadius,
                                                        const NpcTest& npcCondition, const Test& opcCondition) const;
  /// Whom an attack may hit, by the bits of an `AttackCollisionElement`.
  Characters GetTargets(const FieldPlayerController& owner, int32_t hitTgtType) const;
  Characters GetTargets(int32_t hitTgtType, TeamType owner_team, SeatNo owner_seat) const;
  void GetTargets(Characters& list, int32_t hitTgtType, TeamType owner_team, SeatNo owner_seat) const;
  /// What a player of the staff does when it is spoken to, or null.
  const NPCElement* GetEventStaffNPC(int32_t playerNo);
  void ClearConstCache() { eventStaffNPCDict.reset(); }
  void Remove(SeatNo seat, bool ignoreParty);
  void Reset();
  float GetDrawDist() const;

  void OnCreated() override { inst = this; }

 private:
  std::optional<std::unordered_map<int32_t, const NPCElement*>> eventStaffNPCDict;
};

/// The character nearest to the camera among those that a screen point lies on, or null. `radius` widens them: a
/// number, or one for each.
template <class List, class Radius, class Test>
auto PickOnScreen(const List& characters, Vector2 scPos, float limDist, const Radius& radius, const Test& accepts) {
  decltype(characters.front().get()) chosen = nullptr;
  float nearest = std::numeric_limits<float>::max();
  for (auto& character : characters) {
    if (!character || (accepts && !accepts(*character))) continue;
    float adjustRadius;
    if constexpr (std::is_arithmetic_v<Radius>) {
      adjustRadius = radius;
    } else {
      adjustRadius = radius(*character);
    }
    auto depth = character->IsHitScreenPosition(scPos, limDist, adjustRadius);
    if (depth && *depth < nearest) nearest = *depth, chosen = character.get();
  }
  return chosen;
}
