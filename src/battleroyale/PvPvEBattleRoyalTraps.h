#pragma once
#include "battleroyale/PvPvEBattleRoyalObjectController.h"

/// Hurts who comes too near. The client only finds the hit; the server does the harm.
class PvPvEBattleRoyalTrap : public PvPvEBattleRoyalObjectController {
 public:
  bool isIgnorePlayerCanInteract() const override { return true; }
  bool enableAutoInteract() const override { return false; }
  float interactMaxTimeSec() const override { return 0; }
  void OnInteractFinish(TeamType, bool) override {}
  void SetModelState() override {}
  void OnUpdate(PvController::PvState pvState, float playTime, float remainTime) override;
  bool IsInInteractRange(FieldPlayerController* player) final;

 protected:
  /// Of a player who can be hurt at all.
  virtual bool Hits(FieldPlayerController& player) = 0;
  bool IsNear() { return PvPvEBattleRoyalObjectController::IsInInteractRange(nullptr); }
  void OnInteractFinishResult(const PvPvEBattleRoyalObjectInteractResponsePacket&) override {}
  /// Traps beat in time with the match: the remaining time of the next beat after now.
  float NextBeat() const;
  void Hurt(FieldPlayerController& player, Vector3 place);
  void Rest();
  float playTimeSec = 0, remainTimeSec = 0;
};

/// A volume that moves for a while within a trap's beat.
struct InteractCollisionMove {
  float startTimeSec = 0, endTimeSec = 0;
  Vector3 InitialPosition, movePerSec;
};

/// Spears that thrust up.
class PvPvEBattleRoyalObjectController_Spears : public PvPvEBattleRoyalTrap {
 public:
  bool isIntaractable() const override {
    return collisionPassTime >= 0 && PvPvEBattleRoyalObjectController::isIntaractable();
  }
  void OnUpdate(PvController::PvState pvState, float playTime, float remainTime) override;
  void SetModelState() override { Rest(); }

 private:
  bool Hits(FieldPlayerController& player) override;
  static constexpr InteractCollisionMove thrust{1.3f, 1.4f, {0, 1, 0}, {0, 1, 0}};
  float nextInteractDungeonTime = INFINITY, collisionPassTime = -1;
  std::vector<SeatNo> hittedPlayers;
};

/// A rock that falls on who steps under it.
class PvPvEBattleRoyalObjectController_RockFall : public PvPvEBattleRoyalTrap {
 public:
  using PvPvEBattleRoyalTrap::status;
  void status(Status value) override;
  void FinishInteract() override;
  void OnUpdate(PvController::PvState pvState, float playTime, float remainTime) override;
  void SetModelState() override { Rest(); }

 private:
  bool Hits(FieldPlayerController& player) override;
  void OnInteractFinishResult(const PvPvEBattleRoyalObjectInteractResponsePacket&) override {
    isSendingInteract = false;
  }
  static constexpr float omenTime = 2.5f, strikeTime = 3;
  float collisionPassTime = -1;
  bool isSendingInteract = false, tutorialOmen = false;
};

/// Hurts again and again.
class PvPvEBattleRoyalObjectController_TrapSwamp : public PvPvEBattleRoyalTrap {
 private:
  bool Hits(FieldPlayerController& player) override;
  float nextInteractDungeonTime = INFINITY;
};

/// Two crossed bars of fire that turn with the match's clock.
class PvPvEBattleRoyalObjectController_Firebar : public PvPvEBattleRoyalTrap {
 public:
  void OnUpdate(PvController::PvState pvState, float playTime, float remainTime) override;

 private:
  bool Hits(FieldPlayerController& player) override;
  static constexpr float hitDistance = 0.5f, halfLength = 4;
  float interval = 0, rotation = 0;
};
