#include "net/NetManager.h"
#include "app/GameSystem.h"
#include "field/SceneManager.h"
#include "net/messages/BattleRoyalMatch.h"
#include "net/messages/Combat.h"
#include "net/messages/FieldPresence.h"

// What the local player does. Nobody waits for an answer.

bool NetManager::MayHit() const { return isLogin() && !SceneManager::invalidGamePlay(); }
/// Who only watches a fight doesn't take part in it.
bool NetManager::MayAct() const { return isLogin() && GameSystem::inst && !GameSystem::isPvPWatching(); }

void NetManager::SendAttack(int32_t skill_no, int64_t hitAreaNo, SeatNo seatId, float length, Vector3 hit_pos,
                            Vector3 col_angle, int32_t partNumber) {
  if (MayHit()) {
    SendPacket(HitAttackRequestPacket{skill_no, hitAreaNo, seatId, length, hit_pos, col_angle, partNumber});
  }
}
void NetManager::SendDefense(int32_t skill_no, int64_t hitAreaNo, SeatNo seatId, float length, Vector3 hit_pos,
                             Vector3 col_angle, bool isAllyHit) {
  if (MayHit() && (isAllyHit || !isDamageAnnul())) {
    SendPacket(HitDefenseRequestPacket{skill_no, hitAreaNo, seatId, length, hit_pos, col_angle});
  }
}
void NetManager::SendSummonMobAttack(int32_t skill_no, int64_t hitAreaNo, SeatNo attacker, SeatNo defender,
                                     float length, Vector3 hit_pos, Vector3 col_angle, int32_t partNumber) {
  if (MayHit()) {
    SendPacket(
        SummonAttackRequestPacket{skill_no, hitAreaNo, attacker, defender, length, hit_pos, col_angle, partNumber});
  }
}
void NetManager::SendSummonMobDefense(int32_t skill_no, int64_t hitAreaNo, SeatNo attacker, SeatNo defender,
                                      float length, Vector3 hit_pos, Vector3 col_angle, bool isAllyHit) {
  if (MayHit() && (isAllyHit || !isDamageAnnul())) {
    SendPacket(SummonHitRequestPacket{skill_no, hitAreaNo, attacker, defender, length, hit_pos, col_angle});
  }
}

void NetManager::SendMove(Vector3 pos, Vector3 rot) {
  if (MayAct()) SendPacket(MoveDetailRequestPacket{pos, rot});
}
void NetManager::SendJump(Vector2 input, Vector3 pos) {
  if (MayAct()) SendPacket(JumpRequestPacket{input.x, input.y, pos.x, pos.y, pos.z});
}
void NetManager::SendAdjustMove(int32_t skillNo, Vector3 target, Vector3 pos, bool tgtPosSelected) {
  if (MayAct()) {
    SendPacket(AdjustMoveRequestPacket{{skillNo, target.x, target.y, target.z, pos.x, pos.y, pos.z, tgtPosSelected}});
  }
}
void NetManager::SendCastSpell(int32_t skillNo, Vector3 target, Vector3 pos, bool tgtPosSelected) {
  if (MayAct()) {
    SendPacket(CastSpellRequestPacket{skillNo, target.x, target.y, target.z, pos.x, pos.y, pos.z, tgtPosSelected});
  }
}
void NetManager::SendInvokeSkill(int32_t skillNo, Vector3 target, Vector3 pos, bool tgtPosSelected,
                                 int64_t consumeItemUid) {
  if (MayAct()) {
    SendPacket(InvokeSkillRequestPacket{skillNo, target, pos.x, pos.y, pos.z, tgtPosSelected, consumeItemUid});
  }
}
void NetManager::SendUIOpen(bool open) { SendPacket(PvPvEBattleRoyalNoticeUIOpenRequestPacket{open}); }
