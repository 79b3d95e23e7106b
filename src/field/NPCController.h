#pragma once
#include "field/FieldPlayerController.h"

class OverheadPanelNPC;
struct NPCElement;

/// One of the people of the field, or a thing that is spoken to like one.
class NPCController : public FieldPlayerController {
 public:
  const NPCElement* npcElement() const { return m_npcElement; }
  void npcElement(const NPCElement* value);
  bool isLodModel = false;  ///< looks like all others

  void Init();
  /// For those that look like players: finds the parts of the model.
  void InitCustomNPC();
  void SetName(const std::string& name);
  void SetVisible(bool visible);
  /// Whether it is there at this time.
  bool IsForceDisp() const { return isDisplayableTime; }
  void CheckDispAtLevelAndTime();
  /// A tap on the name above the head is meant for it too.
  bool IsNameAt(Vector2 pixels) const;
  /// It has been tapped.
  void ExecNPCTap();
  /// Speaks and opens its menu. Players of the staff do the same.
  static Task ExecNPCFunctionTask(const NPCElement* element, Ref<FieldPlayerController> character);

  bool isObjNPC() const override;
  Task OnStarted() override;
  void OnUpdate() override {}
  void OnLateUpdate() override;

 private:
  Task ExecNPCTapTask();
  Task AnimationPlay(std::string mosion_name, bool wait_motion_play);
  const NPCElement* m_npcElement = nullptr;
  bool isDisplayableTime = false;
  bool m_isUpdateTask = false;
  bool m_is_enabled_weapon = true;
  Task AddResidentEffect();
  Ref<EffectController> effectCtrler;
  Ref<OverheadPanelNPC> namePanel;
};
