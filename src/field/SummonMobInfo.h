#pragma once

/// Who summoned a monster. Every other character has an empty one.
struct SummonMobInfo {
  SummonMobInfo() = default;
  explicit SummonMobInfo(int32_t ownerCharaNo);

  bool isSummonMob = false;
  bool isOwnSummonMob = false;  ///< by the local player
  int32_t ownerCharaNo = 0;
};
