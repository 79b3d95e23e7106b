#pragma once
#include "core/ScreenResolution.h"
#include "settings/ConfigBase.h"

class FieldPlayerController;

/// How well things are drawn, and which of them.
class GraphicConfig : public ConfigOf<GraphicConfig> {
 public:
  enum class PresetType : int32_t { None, Low, High };
  enum class QualityType : int32_t { None, Low, Middle, High };
  enum class DrawScopeType : int32_t { Nobody, Own, All };
  enum class DrawNumType : int32_t { None, Low, Middle, High, High2 };
  enum class DrawDistanceType : int32_t { None, Short, Middle, Long };
  enum class SizeType : int32_t { None, Low, Middle, High };

  /// A quality that takes the lowest of its steps for any value outside them.
  template <QualityType lowest>
  class QualityFrom {
   public:
    QualityFrom(QualityType quality = QualityType::High)
        : value(quality < lowest || quality > QualityType::High ? lowest : quality) {}
    operator QualityType() const { return value; }

   private:
    QualityType value;
  };
  using Quality3Step = QualityFrom<QualityType::Low>;
  using Quality2Step = QualityFrom<QualityType::Middle>;

  GraphicConfig() { Default(), Load(); }

  PresetType preset() const { return m_preset; }
  /// Also sets the qualities.
  void preset(PresetType value);
  Quality3Step quality_MyPlayer, quality_Guild, quality_Friend, quality_Party, quality_OtherPlayer, quality_Npc;
  Quality2Step quality_Monster, quality_Map, quality_MapShader, quality_Effect;
  Quality3Step quality_Image;

  DrawScopeType drawScope_Effect{}, drawScope_DamageValue{};
  SizeType damageValueSize{};
  DrawScopeType drawScope_SummonMob{};  ///< never read from the store
  DrawNumType drawNum{};
  DrawDistanceType drawDistance{};
  ScreenResolution::ScreenSizeType screenSize{};
  bool showOnlyEffectiveSkills = false;
  QualityType msaaQuality{};
  int32_t targetFramerate = 0;
  bool isVSync = false;

  /// Whether the options were once lowered on their own, for a device with little memory.
  static bool forceLowApplied();
  static void forceLowApplied(bool value);
  /// Lowers and saves them.
  void SetForceLowSetting(bool ultraLow);

  /// Whether the change shows only after a new login.
  bool IsRequestRelogin(const GraphicConfig& newConfig) const { return qualities() != newConfig.qualities(); }
  void RevertReloginSetting(const GraphicConfig& newConfig) { preset(newConfig.m_preset); }

  // Which resources are loaded.
  bool UseEffectLowQuality() const { return quality_Effect != QualityType::High; }
  bool UseNpcLowQuality() const { return quality_Npc != QualityType::High; }
  bool UseMapLowQuality() const { return quality_Map != QualityType::High; }
  bool UseFieldObjectLowQuality() const { return UseMapLowQuality(); }
  bool UseMapShaderLowQuality() const { return quality_MapShader != QualityType::High; }
  bool UseMonsterLowQuality() const { return quality_Monster != QualityType::High; }
  std::string LowEffectSuffix() const { return LowSuffix(UseEffectLowQuality()); }
  std::string LowNpcSuffix() const { return LowSuffix(UseNpcLowQuality()); }
  std::string LowMapSuffix() const { return LowSuffix(UseMapLowQuality()); }
  std::string LowFieldObjectSuffix() const { return LowSuffix(UseFieldObjectLowQuality()); }
  std::string LowMonsterSuffix() const { return LowSuffix(UseMonsterLowQuality()); }
  std::string LowImageSuffix() const;
  int32_t GetImageSize(int32_t size) const;
  Vector2 GetImageSize(Vector2 size) const;

  // What is drawn of a character; it may be null.
  QualityType GetAvatarQuality(const FieldPlayerController* fpc) const;
  QualityType GetPreviewAvatarQuality(const FieldPlayerController*) const { return QualityType::High; }
  QualityType GetEffectQualityType(const FieldPlayerController* fpc) const;
  bool GetDamageValueDraw(const FieldPlayerController* targetFPC, int32_t atk_pl_no) const;
  float GetDamageValueSize(float size) const;
  bool GetSummonMobDraw(const FieldPlayerController* fpc) const;
  bool GetDrawSplashEffect(const FieldPlayerController* fpc) const;
  /// Samples for each pixel.
  static int32_t GetMsaaQuality(QualityType quality);

 private:
  void Values(OptionStore& store) override;
  static std::string LowSuffix(bool low);
  std::array<QualityType, 11> qualities() const;
  PresetType m_preset{};
};
