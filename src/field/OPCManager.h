#pragma once
#include "types/AvatarDisplay.h"
#include "types/ItemRecords.h"
#include "types/SeatNo.h"
#include "types/TeamType.h"

class FieldPlayerController;
struct ChrInfoResponsePacket;

/// The other players on the field. It draws the nearest ones, as many as the field allows.
class OPCManager : public Component {
 public:
  static inline Ref<OPCManager> inst;
  static bool IsPvpField() { return inst && inst->m_isPvpField; }
  static constexpr float drawDistance = 30;

  Event<FieldPlayerController*> onAdd, onRemove;
  using List = std::vector<Ref<FieldPlayerController>>;
  const List& opcList() const { return players; }

  FieldPlayerController* AddNewOPC(const ChrInfoResponsePacket& response, Vector3 position, Vector3 rotation,
                                   bool ignoreRange);
  /// A look that came before its character.
  void AddAvatarInfoTemp(SeatNo seat, const AvatarDisplay& disp, int32_t equipWeaponItemNo,
                         const ItemAttributeData& itemAttributeData);
  FieldPlayerController* GetOPCBySeatId(SeatNo seat) const;
  FieldPlayerController* GetOPCByPlayerNo(int32_t playerNo) const;
  std::vector<FieldPlayerController*> GetTeamMember() const;
  FieldPlayerController* GetFieldPlayerByScreenPosition(Vector2 scPos, float limDist, float adjustRadius,
                                                        const Function<bool(FieldPlayerController&)>& condition) const;
  /// With `ignoreParty` a member of the party only loses its seat.
  void Remove(FieldPlayerController* character, bool ignoreParty);
  void Reset();
  void UpdateLifeBarPanel(bool updateName, bool updateIcon);
  /// Someone who watches a fight in which the local player takes part.
  bool IsSpectator(std::optional<TeamType> team) const;
  int32_t GetDrawPersonNum() const;
  void CheckPvField();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  struct AvatarInfo {
    SeatNo seatId;
    AvatarDisplay disp;
    int32_t equipWeaponItemNo = 0;
    ItemAttributeData itemAttributeData;
    double available = 0;  // until then
  };
  static bool IsInRange(const FieldPlayerController& character);
  void UpdateExistOPCIdList();
  void CreateDrawOPCList();
  int32_t MaxPvpPersonNum() const;
  List players;
  std::vector<AvatarInfo> avaInfoTemp;
  Ref<SceneObject> spownOpcRoot;
  TeamType m_playerType{};
  bool m_isPvpField = false;
  int32_t MAX_PVP_PLAY_PERSON_NUM = 20, MAX_PVP_WATCH_PERSON_NUM = 20;
  double opcExistUpdateWaitStartTime = 0;
};
