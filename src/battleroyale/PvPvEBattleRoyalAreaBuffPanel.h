#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

struct PvPvEBattleRoyalAreaInfoEventPacket;
struct PvPvEBattleRoyalFieldAreaElement;

/// What acts on the player in the part of the field where the player stands.
class PvPvEBattleRoyalAreaBuffPanel : public Component {
 public:
  static constexpr double UPDATE_INTERVAL = 1.5;
  void Init(int32_t fieldId);
  void SetAreaBuff(const PvPvEBattleRoyalAreaInfoEventPacket& packet);
  void OnUpdate() override;
  void Widgets(Template& t) override { t(uiRoot, "uiRoot"), t(areaBuffText, "areaBuffText"); }

 private:
  using Element = PvPvEBattleRoyalFieldAreaElement;
  /// All buffs of an area count in the rectangle of its first one.
  const Element& AreaOf(const Element& buff) const;
  std::string Text() const;
  Ref<SceneObject> uiRoot;
  Ref<Label> areaBuffText;
  std::vector<const Element*> currentFieldAreaElements, currentAreaBuffs;
  double nextUpdateTime = 0;
};
