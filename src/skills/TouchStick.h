/*
 * Declares the stick on the screen, with its limits and the positions it keeps between frames.
 * These positions are measured in the parent of glowRectTrans, from the place where the glow
 * rests.
 */
#pragma once
#include "skills/ControlPadConfigDragHandle.h"
#include "ui/framework/MainUIPart.h"

/// The stick at the left of the screen.
class TouchStick : public MainUIPart, public IPointerDown, public IPointerUp, public IPotentialDrag, public IDrag {
 public:
  static constexpr float OffsetMin = 0, OffsetMax = 200, ScaleMin = 0.5f, ScaleMax = 1.5f, ScaleDefault = 1;
  // NormalizeFactor has to stay 1 / GlowRadius, so that a glow at the rim publishes a length of 1.
  static constexpr float GlowRadius = 100, CancelRadius = 500, GlowSpeed = 3.5f, NormalizeFactor = 0.01f;
  static constexpr Vector2 OffsetDefault{20, 20};

  /// Another stick that moves this one, such as a pad's.
  Function<Vector2()> stickInputEvent;
  RectTransform& rectTra() const { return *object().rect(); }
  bool editMode() const;
  void editMode(bool value);
  bool inputEnable() const { return enabled(); }
  // Switching it off also drops the current touch.
  void inputEnable(bool value);
  void SetScale(Vector2 scale);
  void SetOffset(Vector2 offset);
  void ResetStick();

  void Init() override;
  void UpdateSetting(const MainUIConfig& config) override;
  void OnCreated() override;
  void OnUpdate() override;
  void OnDisabled() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { Release(); }
  // A small movement of the finger has to steer at once, without a threshold to cross first.
  void OnPotentialDrag(PointerEvent& event) override { event.useDragThreshold = false; }
  void OnDrag(PointerEvent& event) override;
  void Widgets(Template& t) override;

 private:
  void Touch(Vector2 position);
  void Release();
  void ReadSource();
  void MoveGlow();
  Ref<RectTransform> glowRectTrans;
  Ref<SceneObject> _inEditObject;
  std::vector<Ref<ControlPadConfigDragHandle>> handles;  // in edit mode
  // Also true while stickInputEvent gives a value.
  bool isTouch = false;
  // Where the glow belongs, what is published, where the glow is drawn, and the last value from
  // stickInputEvent.
  Vector2 touchPos, outputPos, glowPos, prevInputPos;
};
