#pragma once
#include "engine/EventSystem.h"
#include "engine/Graphics.h"

namespace engine {

class Tween;

/// A control that can be pressed, chosen with a pad or keys, and switched off. It draws the frame of its state ("btn",
/// "btn-down", "btn-off"), gives the texts and icons on it their colour, and shrinks under the finger.
class Selectable : public Widget,
                   public IPointerDown,
                   public IPointerUp,
                   public ISelect,
                   public IDeselect,
                   public IMove {
 public:
  bool interactable() const { return usable; }
  void interactable(bool value) { Redrawn(usable, value); }
  /// Also false in a group that is off, which leaves the looks as they are.
  bool IsInteractable() const;
  /// Looks as if it were off, and can be pressed all the same: to say why it does nothing.
  bool dull() const { return looksOff; }
  void dull(bool value) { Redrawn(looksOff, value); }
  bool pressed() const { return down; }
  bool selected() const;
  void Select() { EventSystem::current().Select(&object()); }

  /// The frames' name: "btn", "btn-go" for the main action, "btn-no" where something is lost; empty for none.
  const std::string& look() const { return frame; }
  void look(std::string value) { frame = std::move(value), Forget(); }
  /// A picture that stands for the control; darkened while it is pressed or off.
  Graphic* targetGraphic() const { return target.get(); }
  void targetGraphic(Graphic* value) { target = value, Forget(); }
  /// Shown on the corner while a pad is in use.
  const std::string& padLetter() const { return letter; }
  void padLetter(std::string value) { Redrawn(letter, std::move(value)); }

  /// Where moves lead; found by place when not set.
  Ref<Selectable> onLeft, onUp, onRight, onDown;
  bool navigable = true;
  virtual Selectable* Find(MoveDirection direction);
  /// The one nearest to the top left corner of what can be used now, or null.
  static Selectable* First();

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnSelect(UiEvent&) override {}
  void OnDeselect(UiEvent&) override {}
  void OnMove(MoveEvent& event) override;
  void OnDisabled() override;

  void Prepare() override;
  void Draw(DrawList& list) override;
  void DrawAbove(DrawList& list) override;
  bool Catches(Vector2 point) const override;
  void Widgets(Template& t) override;

 protected:
  enum class State : uint8_t { Unknown, Normal, Pressed, Off };
  State shown() const { return drawnState; }
  /// Gives a text or picture on it the colours of its state.
  virtual void Dress(Graphic& graphic) const;
  /// Whether it shrinks while it is pressed.
  virtual bool gives() const;
  void Forget() { drawnState = State::Unknown, Redraw(); }
  Ref<Graphic> target;
  std::string frame;

 private:
  Tween& Give();
  bool usable = true, looksOff = false, down = false;
  State drawnState = State::Unknown;
  std::string letter;
};

class Button : public Selectable, public IPointerClick, public ISubmit {
 public:
  Event<> clicked;
  /// As if the player did it; nothing when the button is off.
  void Click();
  void OnPointerClick(PointerEvent& event) override;
  void OnSubmit(UiEvent&) override {
    if (EventSystem::current().Counts()) Click();
  }
};

class ToggleGroup;

/// On or off. Its looks: "switch", "tab", "row", "check", or that of a button, which stays pressed while it is on.
class Toggle : public Selectable, public IPointerClick, public ISubmit {
 public:
  Toggle() { frame = "switch"; }
  bool isOn() const { return on; }
  void isOn(bool value) { Switch(value, true); }
  void SetSilently(bool value) { Switch(value, false); }
  Event<bool> changed;
  ToggleGroup* group() const { return together.get(); }
  void group(ToggleGroup* value);
  /// Shown only while it is on.
  Ref<Graphic> mark;

  void OnPointerClick(PointerEvent& event) override;
  void OnSubmit(UiEvent&) override {
    if (EventSystem::current().Counts()) Flip();
  }
  void OnDestroyed() override { group(nullptr); }
  void Draw(DrawList& list) override;
  void Measure(Axis axis, Wish& wish) override;
  void Widgets(Template& t) override;

 protected:
  void Dress(Graphic& graphic) const override;

 private:
  friend class ToggleGroup;
  void Flip();
  void Switch(bool value, bool tell);
  bool on = false;
  Ref<ToggleGroup> together;
};

/// Of its toggles, one is on.
class ToggleGroup : public Component {
 public:
  bool allowSwitchOff = false;
  const std::vector<Ref<Toggle>>& toggles() const { return members; }
  Toggle* active() const;
  void Widgets(Template& t) override;

 private:
  friend class Toggle;
  std::vector<Ref<Toggle>> members;
};

class Slider : public Selectable, public IPotentialDrag, public IDrag {
 public:
  float value() const { return current; }
  void value(float value);
  void SetSilently(float value);
  Event<float> changed;
  float minimum() const { return low; }
  float maximum() const { return high; }
  void Range(float minimum, float maximum);
  bool wholeNumbers() const { return whole; }
  void wholeNumbers(bool value) { whole = value, this->value(current); }
  /// 0 to 1.
  float fraction() const { return high > low ? (current - low) / (high - low) : 0; }

  void OnPointerDown(PointerEvent& event) override;
  void OnPotentialDrag(PointerEvent& event) override { event.useDragThreshold = false; }
  void OnDrag(PointerEvent& event) override { Follow(event); }
  void OnMove(MoveEvent& event) override;
  void Draw(DrawList& list) override;
  bool Catches(Vector2 point) const override;
  void Measure(Axis axis, Wish& wish) override;
  void Widgets(Template& t) override;

 protected:
  bool gives() const override { return false; }

 private:
  void Follow(PointerEvent& event);
  float low = 0, high = 1, current = 0;
  bool whole = false;
};

/// Shows a part of its content, which is dragged, thrown and scrolled by wheel.
class ScrollView : public Widget,
                   public IPotentialDrag,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IScroll {
 public:
  /// What moves, and the window it is seen through (its own rectangle, when there is none).
  Ref<RectTransform> content, viewport;
  bool horizontal = false, vertical = true;
  bool handsOn = true;  ///< drags along an axis on which it doesn't scroll go to the view around it
  bool inertia = true;
  bool sizesContent = false;    ///< makes it as large as it asks for, and at least as large as the window
  float deceleration = 0.135f;  ///< what is left of the speed after a second
  float wheelStep = 90;
  bool showBar = true;
  float tallest = 0;  ///< asks for its content's height, up to this; 0: asks for none
  Vector2 velocity;
  Event<Vector2> moved;

  /// 0 is the left or lower end, 1 the right or upper one.
  Vector2 normalizedPosition() const;
  void normalizedPosition(Vector2 value);
  void ScrollToTop() { normalizedPosition({normalizedPosition().x, 1}); }
  /// Moves as little as it takes to show this child of the content.
  void Show(const RectTransform& item);
  bool dragging() const { return held; }
  void StopMovement() { velocity = {}; }
  RectTransform& window() const { return viewport ? *viewport : rect(); }

  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnScroll(PointerEvent& event) override;
  void OnLateUpdate() override;
  void OnDisabled() override { held = false, velocity = {}; }
  bool Catches(Vector2 point) const override { return rect().area().Contains(point); }
  void Measure(Axis axis, Wish& wish) override;
  void PlaceChildren(Axis axis) override;
  void DrawAbove(DrawList& list) override;
  void Widgets(Template& t) override;

 protected:
  virtual void SetContentPosition(Vector2 position);
  /// How far the content may still go, at least and at most, from where it is.
  Rect Room() const;

 private:
  ScrollView* Around() const;
  bool held = false, handedOn = false;
  Vector2 start, grabbed, before;
};

class InputField : public Selectable,
                   public IPointerClick,
                   public ISubmit,
                   public IUpdateSelected,
                   public IPotentialDrag,
                   public IDrag {
 public:
  enum class Content : uint8_t { Standard, Integer, Decimal, Alphanumeric, Name, Email, Password, Pin };
  InputField() { frame = "input"; }

  const std::string& text() const { return words; }
  void text(std::string value);
  void SetSilently(std::string value);
  Event<const std::string&> changed, ended;
  /// Return was pressed.
  Event<const std::string&> submitted;

  /// In UTF-16 units; 0: none.
  int characterLimit() const { return limit; }
  void characterLimit(int value) { limit = value, SetSilently(words); }
  Content contentType() const { return content; }
  void contentType(Content value) { Redrawn(content, value); }
  bool multiLine() const { return manyLines; }
  void multiLine(bool value) { Redrawn(manyLines, value); }
  const std::string& placeholder() const { return hint; }
  void placeholder(std::string value) { Redrawn(hint, std::move(value)); }
  float fontSize() const { return size; }
  void fontSize(float value) { Redrawn(size, value); }
  bool readOnly = false;

  bool editing() const { return active; }
  /// Takes the keyboard.
  void Activate();
  void Deactivate();
  /// In bytes of the text.
  size_t caret() const { return at; }
  void caret(size_t value) { Go(value, false); }
  void SelectAll() { anchor = 0, at = words.size(), Redraw(); }
  void SelectWord();

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnPotentialDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnSubmit(UiEvent&) override { Activate(); }
  void OnDeselect(UiEvent&) override { Deactivate(); }
  void OnUpdateSelected(UiEvent& event) override;
  void OnDisabled() override;
  void Draw(DrawList& list) override;
  bool Cut() const override { return layout.preferred().x > rect().width() - 40 * look::px; }
  void Measure(Axis axis, Wish& wish) override;
  void Widgets(Template& t) override;

 protected:
  /// Whether this character may stand there. The text so far doesn't hold it yet.
  virtual bool Accepts(char32_t character, std::string_view text, size_t at) const;
  bool gives() const override { return false; }

 private:
  void Insert(std::string_view typed);
  void Erase(size_t from, size_t to);
  void Go(size_t place, bool selecting);
  void Edit();
  bool Typed(Key key);
  void Write();
  Rect Inside() const;
  std::string Shown() const;
  size_t ShownByte(size_t byte) const;
  size_t ByteAt(Vector2 screen);

  std::string words, hint, before;
  float size = look::strong;
  int limit = 0;
  Content content = Content::Standard;
  bool manyLines = false, active = false;
  size_t at = 0, anchor = 0;
  Key held = Key::None;
  double nextRepeat = 0, blinkStart = 0;
  float scrolled = 0;  // how far a text that is too long has slid to the left
  TextLayout layout;
};

/// Shows the chosen one of several texts; a click opens the list.
class Dropdown : public Selectable, public IPointerClick, public ISubmit, public ICancel {
 public:
  Dropdown() { frame = "btn"; }
  const std::vector<std::string>& options() const { return choices; }
  void options(std::vector<std::string> value);
  int value() const { return chosen; }
  void value(int index);
  void SetSilently(int index);
  Event<int> changed;
  /// Shows the chosen text.
  Ref<Label> caption;

  bool open() const { return list.alive(); }
  void Open();
  void Close();

  void OnPointerClick(PointerEvent&) override { open() ? Close() : Open(); }
  void OnSubmit(UiEvent&) override { open() ? Close() : Open(); }
  void OnCancel(UiEvent&) override { Close(); }
  void OnDisabled() override { Selectable::OnDisabled(), Close(); }
  void Draw(DrawList& list) override;
  void Measure(Axis axis, Wish& wish) override;
  void Widgets(Template& t) override;

 protected:
  // The steps of opening and closing, for pulldowns that keep what they made.
  virtual SceneObject* CreateBlocker(SceneObject& canvas);
  virtual void DestroyBlocker(SceneObject* blocker) { Destroy(blocker); }
  virtual SceneObject* CreateDropdownList(SceneObject& canvas);
  virtual void DestroyDropdownList(SceneObject* list) { Destroy(list); }
  virtual Toggle* CreateItem(SceneObject& list);
  virtual void DestroyItem(Toggle*) {}

 private:
  void PlaceList(SceneObject& canvas);
  std::vector<std::string> choices;
  int chosen = 0;
  Ref<SceneObject> blocker, list;
  std::vector<Ref<Toggle>> items;
};

}  // namespace engine
