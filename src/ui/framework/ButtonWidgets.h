#pragma once
#include "core/StringTable.h"
#include "engine/Controls.h"
#include "engine/Template.h"
#include "engine/Tween.h"
#include "ui/framework/UIExtension.h"

/// A widget that says which one was clicked. `Self` is the deriving class.
template <class Self>
class ButtonControlBase : public Component {
 public:
  Button* button() const { return object().template Get<Button>(); }
  Event<Self*> onClick;
  virtual void OnClick() { onClick(static_cast<Self*>(this)); }
  void OnCreated() override {
    if (button()) button()->clicked.Add(this, [this] { OnClick(); });
  }
};

/// The same, with an identifier in place of the widget.
template <class Id>
class ButtonControlBase2 : public Component {
 public:
  Button* button() const { return object().template Get<Button>(); }
  Id id{};
  Event<Id> onClick;
  virtual void OnClick() { onClick(id); }
  void OnCreated() override {
    if (button()) button()->clicked.Add(this, [this] { OnClick(); });
  }
};

/// A button with its caption.
class ButtonTextPair : public Component {
 public:
  Button* button() const { return _button.get(); }
  Label* text() const { return _text.get(); }
  /// The button's own switch; groups above it play no part.
  bool interactable() const { return _button && _button->interactable(); }
  void interactable(bool value) {
    if (_button) _button->interactable(value);
  }
  /// Takes presses only after a second: hasty taps, meant for what lay there before, would use something up unread.
  void WaitUntilRead();
  Color color() const;
  void color(Color value);
  void SetText(TextKey key) { SetText(Say(key)); }
  void SetText(const std::string& str) {
    if (_text) _text->text(str);
  }
  void Widgets(Template& t) override;

 private:
  Ref<Button> _button;
  Ref<Label> _text;
};

class ButtonIconText : public ButtonTextPair {
 public:
  Image* icon() const { return _icon.get(); }
  void Widgets(Template& t) override;

 private:
  Ref<Image> _icon;
};

/// With a price in gems.
class ButtonGemText : public ButtonTextPair {
 public:
  Label* gemText() const { return _gemText.get(); }
  void Widgets(Template& t) override;

 private:
  Ref<Label> _gemText;
};

/// A menu button with a badge for news and a lock that can fall off.
class ButtonIconNoticeText : public ButtonIconText {
 public:
  Image* notice() const { return _notice.get(); }
  Image* lockIcon() const { return _lockIcon.get(); }
  bool isLocked() const { return _isLocked; }
  void isLocked(bool value);
  /// Fades the lock while everything else is darkened.
  TaskHandle<void> UnlockWithAnimation() { return StartTask(Unlock()); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Task Unlock();
  Ref<Image> _notice, _lockIcon;
  Ref<SceneObject> _unlockAnimationObject;
  bool _isLocked = false;
};

/// Glides to each new value, and counts its percentage.
class ProgressBar : public Component {
 public:
  float currentProgress = -1;  ///< below 0 until it shows something
  void SetProgressValue(float value);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<RectTransform> barForeGroundTrans;
  Ref<Label> progressNumText;
};
