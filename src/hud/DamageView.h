#pragma once
#include "engine/Canvas.h"
#include "engine/Graphics.h"
#include "types/SeatNo.h"

class FieldPlayerController;
struct HitSkillResponsePacket;

/// One number.
class DamageLabel : public Component {
 public:
  Ref<CanvasGroup> canvasGroup;
  Ref<Image> blocked;            ///< for hits that were held off
  Ref<Label> text, toEnemyText;  ///< one of them is shown
  Vector3 position;              ///< in the field
  SeatNo target;
  float lifeTime = 0, moveScale = 1, side = 1, spriteScale = 1;
  void Widgets(Template& t) override;
};

/// The numbers that fly off whoever is hit.
class DamageView : public Component {
 public:
  enum class DamageType : uint8_t { ToEnemyDamage, ToOurSideDamage, Heal, Miss };
  enum class HitAttributeType : uint8_t { None, Physical, Magic };
  static DamageView& Instance();
  void AddDamageDisp(const HitSkillResponsePacket& packet, FieldPlayerController* target, FieldPlayerController* owner);
  void DestroyAll();

  Ref<DamageLabel> labelTemplate;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  struct DamageInfo {
    Ref<FieldPlayerController> target;
    SeatNo seat;
    std::string text;
    Color color;
    bool blocked = false;
    DamageType damageType{};
    float scale = 1;
    double timeOutTime = 0;
  };
  static Color ColorOf(DamageType type, HitAttributeType attribute);
  bool MayShow(const DamageInfo& hit) const;
  void AddLabel(const DamageInfo& hit);
  Vector3 FreePlace(const DamageInfo& hit) const;
  /// Hits on one target follow each other at a readable pace.
  void PushAhead(SeatNo target);
  DamageLabel* Newest(SeatNo target) const;
  void Release(size_t index);
  void Place(DamageLabel& label, const Camera& camera);

  std::vector<DamageInfo> waiting;
  std::vector<Ref<DamageLabel>> shown, pool;  // the oldest first
  static inline Ref<DamageView> inst;
};
