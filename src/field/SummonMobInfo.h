#pragma once

class FieldPlayerController;

/// Who summoned a monster. Every other character has an empty one.
class SummonMobInfo {
 public:
  SummonMobInfo() = default;
  explicit SummonMobInfo(int32_t ownerCharaNo);

  bool isSummonMob = false;
  bool isOwnSummonMob = false;  ///< by the local player
  int32_t ownerCharaNo = 0;
  /// The summoner, while it stands on the field as another player.
  FieldPlayerController* ownerFPC() const;

 private:
  mutable Ref<FieldPlayerController> owner;
};
