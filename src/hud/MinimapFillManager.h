#pragma once
#include "types/SeatNo.h"

class FieldPlayerController;
class PvPvEBattleRoyalObjectController;
struct MapFillDiffData;
struct MapFillGetResponsePacket;

/// Which parts of a battle royale's map the player's side has explored, and what may be seen there.
class MinimapFillManager {
 public:
  enum class FindType : uint8_t { None, Sonar, Player };  ///< unknown, noticed from afar, seen
  struct Cell {
    int32_t x = 0, z = 0;
    bool operator==(const Cell&) const = default;
  };
  /// The square cells of a map.
  struct Grid {
    int32_t chunkCount = 0;  ///< along a side; 0: there is no fog
    float unitSize = 0;      ///< of a cell
    Vector2 offset;          ///< where it begins, in x and z
  };
  Event<const std::vector<Cell>&> onFill;
  Event<const Grid&> onFillReset;

  const Grid& grid() const { return area; }
  static bool enableFill();
  void InitFill(const MapFillGetResponsePacket& response);
  void Fills(const std::vector<MapFillDiffData>& datas);
  bool IsFilled(Vector3 position) const;
  Vector3 CenterOf(const std::vector<Cell>& cells) const;
  void Reset();

  /// Forgets whoever had its number before.
  void OnCreateFPC(FieldPlayerController* character);
  void OnCreateObject(PvPvEBattleRoyalObjectController* object);
  FindType CheckFindType(const FieldPlayerController& character, bool inRadarBuff);
  FindType CheckFindType(const PvPvEBattleRoyalObjectController& object, bool inRadarBuff);

 private:
  FindType Check(FindType& known, bool isShown, Vector3 place, float toPlayerDistSqr) const;
  void Fill(std::vector<Cell>& fresh, Cell cell);
  Grid area;
  std::vector<bool> filldata;  // by z, then x
  std::map<SeatNo, FindType> enemyFindDict;
  std::map<int32_t, FindType> objectFindDict;
  float UnopenIconDispDistSqr = 0;
};
