#pragma once
#include "skills/ShortcutData.h"
#include "skills/TouchButton.h"
#include "ui/framework/MainUIPart.h"

class SkillTouchButtonController;
class TapEffect;

/// One shortcut as it is seen on the screen. A `SkillTouchButtonController` decides what it shows.
class SkillTouchButton : public TouchButton, public IDrag, public IEndDrag {
 public:
  enum class NumberType : int32_t {
    None,
    ShortcutEdit,
    ChangeSet,
    Equip,
    EquipSet,
    ItemCount,
    SkilLocked,
    SkilNextLv,
    SkillUpgraded
  };
  enum class EffectType : int32_t { CoolTimeFinish, SkillLearn, SkillLevelUp };
  /// What lies on the shortcut. Empty for kinds that have nothing of their own.
  using Content = std::variant<std::monostate, std::shared_ptr<SkillInstance>, std::shared_ptr<ItemInstance>,
                               const EmotionElement*, const SkillItemElement*>;
  static constexpr Color ITEM_COUNT_COLOR{0, 0.8f, 1, 1}, ITEM_COUNT_OUTLINE_COLOR{0, 0, 1, 1};
  static constexpr float COOLING_ALPHA = 0.4f;

  Event<Vector2> onDrag;  ///< pixels from where the touch began
  Event<> onCancel;       ///< dropped on the cancel zone

  void Initialized(ShortcutKind kind, const Content& content = {});
  void SetSkill(const SkillItemElement* element);
  void SetItem(const ItemInstance* item);
  void SetEmotion(const EmotionElement* element);
  void SetNone();
  void SetFrame(const std::string& name);
  void SetSelected(bool selected);
  void SetText(NumberType type, const std::string& text);
  void SetUse(bool usable);
  void SetChargeEnable(bool on);
  void SetChargeTime(int32_t level, float part);
  void SetCoolTimeEnable(bool on);
  void SetCoolTime(double now, double start, double end);
  void SetSp(float current, float need);
  void StartEventEffect(EffectType type);
  void SetIndexImage(const std::string& number);
  /// The number keeps its size when the whole group is scaled.
  void SetScale(Vector2 scale);

  void OnCreated() override;
  void OnUpdate() override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void Widgets(Template& t) override;

 private:
  void SetIcon(std::shared_ptr<const Sprite> sprite);
  void ShowReady(bool ready);
  void Dim();
  Ref<Image> buttonImage, coolTimeImage, chargeImage, frameImage, lockIcon, gaugeImage, indexImage;
  Ref<Label> coolTimeText, itemCountText;
  Ref<SceneObject> effectObj, activeEffectObj, effectParent;
  Ref<TapEffect> tapEffect;
  std::shared_ptr<const Sprite> iconBackup;  // its own frame, also while the button is chosen
  bool isSelected = false;
  std::string defaltFrameName = "waku";
  float externalPressTime = 0;  // seconds for which the pad has held it
};

/// Where a dragged skill is dropped that should not be used after all.
class SkillCancelButton : public MainUIPart, public IPointerEnter, public IPointerExit {
 public:
  bool editMode() const { return editing; }
  void editMode(bool value) { editing = value, Show(); }
  bool dragging() const { return dragged; }
  void dragging(bool value) { dragged = value, Show(); }

  void Init() override { editMode(false); }
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnEnabled() override { Brighten(editing); }
  void OnPointerEnter(PointerEvent&) override { Brighten(true); }
  void OnPointerExit(PointerEvent&) override { Brighten(editing); }

 private:
  void Show() { object().active(editing || dragged); }
  void Brighten(bool on);
  bool editing = false, dragged = false;
};
