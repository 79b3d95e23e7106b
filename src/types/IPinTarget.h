#pragma once

/// What a pin on the map stands for.
enum class PinType : int32_t { Cancel, Destination, NearEnemy, InteractObject, DeadBody, NearPortal };

/// Something on the field that can be tapped and pinned.
class IPinTarget {
 public:
  virtual ~IPinTarget() = default;
  virtual bool isPinable() const = 0;
  virtual PinType pinType() const = 0;
  virtual int32_t pinTypeId() const = 0;
  virtual Vector3 position() const = 0;
  virtual float candidatePinSize() const = 0;
};
