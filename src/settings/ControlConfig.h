#pragma once
#include "settings/ConfigBase.h"

/// How the player fights and how the camera shakes.
class ControlConfig : public ConfigOf<ControlConfig> {
 public:
  enum class BattleStyleType : int32_t { Support, Free };
  enum class BattleStyleSetting1 : int32_t { Player, Monster };
  enum class BattleStyleSetting2 : int32_t { Distance, HPRate };
  enum class CameraShakeType : int32_t { None, Small, Middle, High };
  static constexpr int32_t CameraSensitivityMax = 200;
  static constexpr float AutoInteractTime = 0.6f;  ///< seconds

  ControlConfig();
  BattleStyleType battleStyle{};
  BattleStyleSetting1 battleStyleSetting1{};
  /// How the nearest target is picked, for each page of shortcuts. `Replace` makes two objects share one list.
  std::shared_ptr<std::vector<BattleStyleSetting2>> battleStyleSetting2;
  bool autoInteract = false;
  CameraShakeType cameraShakeType{};

  BattleStyleSetting2 GetBattleStyleSetting2(int32_t weaponIndex) const;
  void Default() override;

 private:
  void Values(OptionStore& store) override;
};
