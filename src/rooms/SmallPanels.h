#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "net/messages/PvpRoom.h"

class FieldPlayerController;
class RankInfoStar;
struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalGlobalsPlayerData;

/// How many players are ready, behind dots that move.
std::string ReadinessText(int32_t count, int32_t max);

/// Seconds, and nothing else.
class CountPanel : public Component {
 public:
  Ref<Label> _countLabel;
  void Widgets(Template& t) override { t(_countLabel, "_countLabel"); }
};

/// Warns of an enemy who moves near the player.
class FootstepsIndicatorPanel : public Component {
 public:
  enum class FootstepsArea : uint8_t { None, InInnerArea, InOuterArea, OutSide };
  Task OnStarted() override;
  void OnUpdate() override;
  void OnDisabled() override { distanceSqrAvg = distanceSqrAvgMax(); }
  void Widgets(Template& t) override;

 private:
  FieldPlayerController* GetNearestPlayer() const;
  FootstepsArea GetArea(const FieldPlayerController* player);
  void SetFootStepIcon(FootstepsArea area);
  float distanceSqrAvgMax() const { return outerRadiusSqr * 1.2f; }
  Ref<Image> _footIcon;
  Ref<SceneObject> _effectObj;
  float innerRadiusSqr = 100, outerRadiusSqr = 225, distanceSqrAvg = 0;
  FootstepsArea _prevArea = FootstepsArea::None;
};

/// For how long the player still has to live to earn points.
class APGainNotice : public Component {
 public:
  void Init(const PvPvEBattleRoyalElement& element);
  void RoomInfoUpdate(const PvpRoomDetailInfo& info);
  void ResponseNotify(PvpNotifyType in_type);
  void UpdatePlayerData(const PvPvEBattleRoyalGlobalsPlayerData& data);
  void SetDisp(bool isGain, double remainSec);
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> _apGainTextBefore, _apGainTextAfter;
  Ref<RankInfoStar> _star;
  double getTime = 0, getAliveTime = 0, apGainAliveTime = 0;
  bool isCounting = false, isMRP = false;
};
