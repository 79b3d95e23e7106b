#pragma once
#include "engine/Font.h"
#include "engine/Look.h"
#include "engine/RectTransform.h"
#include "engine/Sprites.h"
#include "engine/Texture.h"

namespace engine {

/// A widget that shows something of its own.
class Graphic : public Widget {
 public:
  Color color() const { return tone; }
  void color(Color value) {
    inked = false;
    if (!std::exchange(colored, true)) Redraw();
    Redrawn(tone, value);
  }
  void SetAlpha(float alpha) { color(tone.WithAlpha(alpha)); }
  /// The colour that the control around it gives to texts and icons that have none of their own.
  void Ink(Color value) {
    if (inked) Redrawn(tone, value);
  }
  bool inked = false;
  /// Darker without a change of colour: pictures of controls that are pressed or off.
  void Dim(float value) { Redrawn(light, value); }
  /// Whether it stops touches, and how far around its rectangle it still feels them.
  bool raycastTarget = true;
  float reach = 0;

  bool Catches(Vector2 point) const override;
  void Widgets(Template& t) override;

 protected:
  Color Lit() const { return (tone * light).WithAlpha(tone.a); }
  Color tone;
  float light = 1;
  bool colored = false;  // by code or by a layout file
};

/// A sprite; without one a plain box, if it was given a colour.
class Image : public Graphic {
 public:
  const Sprite* sprite() const { return picture.get(); }
  /// The sprite must live as long as it is shown; a shared one is kept.
  void sprite(const Sprite* value) { sprite(std::shared_ptr<const Sprite>(std::shared_ptr<void>(), value)); }
  void sprite(std::shared_ptr<const Sprite> value);
  /// A sprite that ships with the client, by its name.
  void look(std::string_view name) { sprite(name.empty() ? nullptr : Sprites::Find(name)); }

  /// Below 1 only this part is shown.
  float fillAmount() const { return amount; }
  void fillAmount(float value) { Redrawn(amount, Clamp01(value)); }
  Fill fillMethod() const { return method; }
  void fillMethod(Fill value) { Redrawn(method, value); }
  bool preserveAspect() const { return aspect; }
  void preserveAspect(bool value) { Redrawn(aspect, value); }
  /// Without its colours.
  bool gray() const { return colorless; }
  void gray(bool value);
  /// Without a sprite.
  void corners(Corners value) { shape = value, Redraw(); }
  /// Blended over the colour, from top to bottom or from corner to corner.
  void shade(const Paint& value) { paint = value, Redraw(); }
  void SetNativeSize();

  void Measure(Axis axis, Wish& wish) override;
  void Draw(DrawList& list) override;
  void Widgets(Template& t) override;

 private:
  std::shared_ptr<const Sprite> picture, grayPicture;
  Corners shape;
  Paint paint;
  Fill method = Fill::FromLeft;
  float amount = 1;
  bool aspect = false, colorless = false;
};

/// A picture fed by a texture: a download, or what a camera draws.
class RawImage : public Graphic {
 public:
  const std::shared_ptr<const Texture>& texture() const { return source; }
  void texture(std::shared_ptr<const Texture> value) { Redrawn(source, std::move(value)); }
  Rect uvRect() const { return part; }
  void uvRect(Rect value) { Redrawn(part, value); }

  void Draw(DrawList& list) override;
  void Widgets(Template& t) override;

 private:
  std::shared_ptr<const Texture> source;
  Rect part{0, 0, 1, 1};
};

/// A text with tags for colour, size, bold and italic.
class Label : public Graphic {
 public:
  Label() { inked = true, raycastTarget = false, tone = look::bone; }

  const std::string& text() const { return words; }
  void text(std::string value) { Reword(words, std::move(value)); }
  float fontSize() const { return style.size; }
  void fontSize(float value) { Reword(style.size, value); }
  bool bold() const { return style.bold; }
  void bold(bool value) { Reword(style.bold, value); }
  bool italic() const { return style.italic; }
  void italic(bool value) { Reword(style.italic, value); }
  /// Off, tags are shown as they stand.
  bool rich() const { return style.rich; }
  void rich(bool value) { Reword(style.rich, value); }
  bool wrap() const { return style.wrap; }
  void wrap(bool value) { Reword(style.wrap, value); }
  /// A text that is too long shrinks to 80 % before it breaks its line, but never below a note's size.
  bool shrinks() const { return shrink; }
  void shrinks(bool value) { Reword(shrink, value); }
  float lineHeight() const { return style.lineHeight; }
  void lineHeight(float value) { Reword(style.lineHeight, value); }
  TextAlign align() const { return style.align; }
  void align(TextAlign value) { Redrawn(style.align, value); }
  TextRow row() const { return style.row; }
  void row(TextRow value) { Redrawn(style.row, value); }
  float outline() const { return style.outline; }
  void outline(float width, Color color = look::ground) {
    Redrawn(style.outline, width), Redrawn(style.outlineColor, color);
  }
  /// How many characters are shown; all when it is negative.
  int visibleCharacters() const { return visible; }
  void visibleCharacters(int value) { Redrawn(visible, value); }

  int characterCount() const { return Shaped().characterCount(); }
  Vector2 preferredSize() const { return Shaped().preferred(); }
  /// The size that another text would take here.
  Vector2 preferredSize(std::string_view other) const;
  float HeightFor(float width) const;

  void Measure(Axis axis, Wish& wish) override;
  void Draw(DrawList& list) override;
  void Widgets(Template& t) override;

 private:
  template <class T>
  void Reword(T& field, std::type_identity_t<T> value) {
    if (field != value) measured = false, Resized(field, std::move(value));
  }
  TextStyle Style() const;
  TextLayout& Shaped() const;
  std::string words;
  TextStyle style{.row = TextRow::Middle};
  bool shrink = true;
  int visible = -1;
  mutable TextLayout layout;
  // Both measurements, so that a layout of texts that stayed the same is cheap.
  bool measured = false;
  float wantedWidth = 0, measuredFor = 0, measuredHeight = 0;
};

/// Darkens its rectangle but for a hole, through which touches reach what lies below.
class CutoutMask : public Graphic {
 public:
  CutoutMask() { tone = look::ground.WithAlpha(0.62f); }
  Rect hole() const { return opening; }
  /// In the mask's own space.
  void hole(Rect value) { Redrawn(opening, value); }
  /// Opens it over another rectangle, with this much room around it.
  void FitTo(const RectTransform& target, float margin = 0);

  bool Catches(Vector2 point) const override { return Graphic::Catches(point) && !opening.Contains(point); }
  void Draw(DrawList& list) override;

 private:
  Rect opening;
};

}  // namespace engine
