#pragma once
#include "types/IPinTarget.h"

struct PvPvEBattleRoyalMapPinResponsePacket;

/// The pins that a battle royale's team sets for each other, one for each character.
class PinManager {
 public:
  struct PinInfo {
    int32_t charaNo = 0;  ///< whose it is; 0 for one that the game set
    PinType type{};
    int32_t type_id = 0;  ///< the object or the dead player
    Vector3 position;     ///< on the map: without a height
    double pinnedTime = 0, expireTime = 0;
    std::string name, iconName;
  };
  /// A pin was set, or taken back: its type is then `Cancel`.
  Event<const PinInfo&> onUpdate;
  const std::vector<PinInfo>& memberPinInfos() const { return pins; }
  const std::optional<PinInfo>& lastPinInfo() const { return last; }

  static bool isPinable();
  void ExecPin(PinType type, int32_t id, Vector3 place);
  /// Whether it may is for the caller to say.
  void ExecPinInternal(PinType type, int32_t id, Vector3 place);
  void ExecRePin();
  /// Only this client sees it.
  void ExecSystemPin(PinType type, int32_t id, Vector3 place);
  void RemoveMyPin();
  void RemovePin(int32_t charaNo);
  bool IsPinned(PinType type, int32_t typeId) const;
  void OnUpdatePin(const PvPvEBattleRoyalMapPinResponsePacket& message);
  void Update();
  void Reset();

 private:
  static PinInfo Create(int32_t charaNo, PinType type, int32_t id, Vector3 place);
  void UpdatePin(const PinInfo& info);
  std::vector<PinInfo> pins;
  std::optional<PinInfo> last;
};
