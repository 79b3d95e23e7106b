#pragma once
#include "engine/EventSystem.h"

/// Navigation, submit and cancel by the player's own key settings. Submitting presses the selected control like a
/// finger, so buttons that tell a tap from a hold work with keys and pads.
class KestroPadInputModule : public InputModule {
 public:
  float inputActionsPerSecond = 10;  ///< repeats of a held direction
  float repeatDelay = 0.5f;
  bool forceModuleActive = false;
  /// While it is set, nothing else can be touched, clicked or selected.
  Ref<SceneObject> forceSendObject;
  /// Under the mouse pointer.
  SceneObject* GetCurrentFocusedObject();

  bool ShouldActivate() override;
  void Activate() override;
  void Update() override;
  void Process() override;

 protected:
  void Press(PointerEvent& pointer) override;
  void Release(PointerEvent& pointer) override;

 private:
  bool Elsewhere(SceneObject* target) const;
  bool SendMoveEventToSelectedObject();
  void SendSubmitEventToSelectedObject();
  void SendPointerUp();
  Ref<SceneObject> pointerDownSentObject;
  double m_PrevActionTime = 0;
  Vector2 m_LastMoveVector, m_MousePosition;
  int m_ConsecutiveMoveCount = 0;
  bool mouseMoved = false;
};
