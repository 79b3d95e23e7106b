#pragma once
#include "field/FieldObjectManager.h"
#include "field/NPCController.h"
#include "hud/MinimapFillManager.h"
#include "hud/PinManager.h"
#include "hud/PortalManager.h"
#include "net/messages/CharacterStatus.h"

class MobDropObject;

/// What an icon of the map stands for, and how the icon looks.
class MapTarget {
 public:
  /// When it changes, the icon gets its looks anew.
  enum class IconKind : int32_t {
    NONE,
    OPC,
    TEAM,
    ENEMY,
    NPC,
    PORTAL,
    FIELD_OBJECT,
    MOB_DROP,
    BATTLEROYAL_OBJECT,
    BATTLEROYAL_OBJECT_INTARACTED_ALLY,
    BATTLEROYAL_OBJECT_INTARACTED,
    PIN,
    ENDBOSS_NONTARGETED,
    ENDBOSS_TARGETED,
    UNOPEN
  };
  /// A higher one is drawn above a lower one.
  enum class LayerKind : int32_t { PORTAL, FIELD_OBJECT, NPC, MOB, OPC, PLAYER };
  struct Looks {
    IconKind kind = IconKind::NONE;
    std::string iconName;
    Color color = colors::white;
  };

  virtual ~MapTarget() = default;
  virtual int32_t id() const = 0;
  virtual Vector3 position() const = 0;
  virtual bool enable() const = 0;  ///< it still exists
  virtual bool visible() const { return true; }
  /// Its icon stays at the rim when it lies outside.
  virtual bool visibleOutside() const { return false; }
  virtual LayerKind layer() const { return LayerKind::FIELD_OBJECT; }
  virtual bool isBig() const { return true; }
  virtual Looks looks() const = 0;
  virtual std::optional<float> fixAngle() const { return {}; }  ///< in the world, degrees
  /// Before each placement. A minimap shows only what lies around the player.
  virtual void Update(bool /*inRadarBuff*/, bool /*isMinimap*/) {}
};

/// Another player.
class TargetOPC : public MapTarget {
 public:
  explicit TargetOPC(FieldPlayerController* character) : controller(character) {}
  int32_t id() const override;
  Vector3 position() const override;
  bool enable() const override { return controller.alive(); }
  bool visible() const override;
  LayerKind layer() const override { return LayerKind::OPC; }
  bool isBig() const override { return false; }
  Looks looks() const override;
  void Update(bool inRadar, bool) override { inRadarBuff = inRadar; }

 protected:
  Ref<FieldPlayerController> controller;

 private:
  bool inRadarBuff = false;
};

/// One of the player's team in a room.
class TargetTeam : public TargetOPC {
 public:
  using TargetOPC::TargetOPC;
  bool visible() const override { return true; }
  bool visibleOutside() const override { return true; }
  bool isBig() const override { return true; }
  Looks looks() const override;
  void Update(bool inRadar, bool isMinimap) override;

 private:
  std::string weaponIcon;
};

class TargetMOB : public MapTarget {
 public:
  explicit TargetMOB(FieldPlayerController* character);
  int32_t id() const override;
  Vector3 position() const override;
  bool enable() const override { return controller.alive(); }
  bool visible() const override;
  LayerKind layer() const override { return LayerKind::MOB; }
  Looks looks() const override;
  void Update(bool inRadarBuff, bool isMinimap) override;

 private:
  Ref<FieldPlayerController> controller;
  MinimapFillManager::FindType findType{};
};

class TargetNPC : public MapTarget {
 public:
  explicit TargetNPC(NPCController* npc) : controller(npc) {}
  int32_t id() const override;
  Vector3 position() const override;
  bool enable() const override { return controller.alive(); }
  bool visible() const override;
  LayerKind layer() const override { return LayerKind::NPC; }
  bool isBig() const override { return false; }
  Looks looks() const override;

 private:
  Ref<NPCController> controller;
};

class TargetPortal : public MapTarget {
 public:
  explicit TargetPortal(PortalController* portal) : controller(portal) {}
  int32_t id() const override;
  Vector3 position() const override;
  bool enable() const override { return controller.alive(); }
  bool visible() const override;
  LayerKind layer() const override { return LayerKind::PORTAL; }
  Looks looks() const override { return {IconKind::PORTAL, "mmap_portal"}; }

 private:
  Ref<PortalController> controller;
};

class TargetFieldObject : public MapTarget {
 public:
  explicit TargetFieldObject(FieldObjectController* object) : controller(object) {}
  int32_t id() const override;
  Vector3 position() const override;
  bool enable() const override { return controller.alive(); }
  Looks looks() const override;

 private:
  Ref<FieldObjectController> controller;
};

/// Somebody whom the radar found, as they were then.
class TargetRaderOPC : public MapTarget {
 public:
  explicit TargetRaderOPC(MapRadarResponsePacket::MapRadarElement found) : controller(std::move(found)) {}
  int32_t id() const override { return static_cast<int32_t>(controller.seatNo); }
  Vector3 position() const override { return controller.pos; }
  bool enable() const override { return true; }
  LayerKind layer() const override { return LayerKind::OPC; }
  bool isBig() const override { return false; }
  Looks looks() const override;

 private:
  MapRadarResponsePacket::MapRadarElement controller;
};

class TargetMobDrop : public MapTarget {
 public:
  explicit TargetMobDrop(const MobDropObject& drop);
  int32_t id() const override { return uid; }
  Vector3 position() const override { return gameObject->position(); }
  bool enable() const override { return gameObject.alive(); }
  bool isBig() const override { return false; }
  Looks looks() const override { return {IconKind::MOB_DROP, "treasure"}; }

 private:
  int32_t uid;
  Ref<SceneObject> gameObject;
};

class TargetBattleRoyalObject : public MapTarget {
 public:
  explicit TargetBattleRoyalObject(PvPvEBattleRoyalObjectController* object);
  int32_t id() const override;
  Vector3 position() const override;
  bool enable() const override;
  bool visible() const override;
  bool visibleOutside() const override;
  Looks looks() const override;
  std::optional<float> fixAngle() const override { return wallAngle; }
  void Update(bool inRadarBuff, bool isMinimap) override;

 private:
  Ref<PvPvEBattleRoyalObjectController> controller;
  std::optional<float> wallAngle;
  MinimapFillManager::FindType findType{};
};

class TargetPin : public MapTarget {
 public:
  explicit TargetPin(PinManager::PinInfo info) : pin(std::move(info)) {}
  int32_t id() const override { return pin.charaNo; }
  Vector3 position() const override { return pin.position; }
  bool enable() const override { return pin.type != PinType::Cancel; }
  bool visibleOutside() const override { return true; }
  Looks looks() const override { return {IconKind::PIN, pin.iconName}; }

 private:
  PinManager::PinInfo pin;
};
