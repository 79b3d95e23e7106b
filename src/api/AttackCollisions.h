#pragma once

class AttackCollisionManager;
class FieldPlayerController;
struct AttackCollisionParam;
struct SkillElement;

/// The volumes in which skills hit, as the master data describes them.
namespace CommonApi {

/// `use` says who uses the skill, and where; what the tables say is filled in here.
void GenerateSkillAttackCollisions(AttackCollisionManager& mane, const AttackCollisionParam& use);
void GenerateSkillAttackCollisions(FieldPlayerController& owner, const SkillElement& skill, double invokeStartTime,
                                   FieldPlayerController* targetPlayer, bool tgtPosSelected, Vector3 selectedPosition,
                                   float speed, std::string effectFooter = {});

}  // namespace CommonApi
