#pragma once

class FieldPlayerController;
class OverheadPanelReticle;

/// Whom the local player fights: chosen by a tap, or found by itself.
class TargetCameraWork : public Component {
 public:
  Ref<OverheadPanelReticle> lockonPanel, autoTargetPanel;
  FieldPlayerController* lockonTarget() const { return locked; }
  /// Chosen by itself, or hit last.
  FieldPlayerController* lifebarTarget() const { return found; }
  FieldPlayerController* anyTarget() const { return locked ? locked.get() : found.get(); }
  static bool autoTargetEnable();
  /// The player has a weapon in the hand and somebody near for it, or had so a moment ago.
  static bool isFighting();
  void SetTarget(FieldPlayerController* character);
  void TargetInit();

  Task OnStarted() override;
  void OnLateUpdate() override;

 private:
  void OnHitEvent(FieldPlayerController* attack, FieldPlayerController* defense);
  void lockonTarget(FieldPlayerController* value) { Change(locked, value); }
  void lifebarTarget(FieldPlayerController* value) { Change(found, value); }
  void Change(Ref<FieldPlayerController>& target, FieldPlayerController* value);
  static bool CanReach(FieldPlayerController* target);
  Ref<FieldPlayerController> locked, found;
  double nextAutoTargetTime = 0, lifebarTagetEndTime = 0, lastFoeNear = -10;
};
