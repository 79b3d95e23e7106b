#include "engine/Graphics.h"

#include "engine/Template.h"

namespace engine {
namespace {

Paint operator*(const Paint& paint, Color color) {
  return {paint.topLeft * color, paint.topRight * color, paint.bottomLeft * color, paint.bottomRight * color};
}

std::shared_ptr<const Sprite> Grayed(const Sprite& sprite) {
  Bitmap bitmap = sprite.bitmap();
  for (size_t i = 0; i < bitmap.pixels.size(); i += 4) {
    uint8_t* pixel = &bitmap.pixels[i];
    pixel[0] = pixel[1] = pixel[2] = static_cast<uint8_t>((pixel[0] * 54 + pixel[1] * 183 + pixel[2] * 19) / 256);
  }
  return std::make_shared<Sprite>(std::move(bitmap), sprite.border(), sprite.size());
}

}  // namespace

bool Graphic::Catches(Vector2 point) const {
  Rect box = rect().area();
  return raycastTarget &&
         Rect{box.x - reach, box.y - reach, box.width + 2 * reach, box.height + 2 * reach}.Contains(point);
}

void Graphic::Widgets(Template& t) {
  t.value(tone, "color"), t.value(colored, "colored"), t.value(inked, "inked"), t.value(raycastTarget, "raycastTarget"),
      t.value(reach, "reach");
}

// --- pictures

void Image::sprite(std::shared_ptr<const Sprite> value) {
  if (picture == value) return;
  bool sameSize = picture && value && picture->size() == value->size();
  picture = std::move(value);
  grayPicture = nullptr;
  Redraw();
  if (!sameSize) Relayout();
}

void Image::gray(bool value) {
  Redrawn(colorless, value);
  if (!value) grayPicture = nullptr;
}

void Image::SetNativeSize() {
  if (picture) rect().size(picture->size());
}

void Image::Measure(Axis axis, Wish& wish) {
  if (!picture || !picture->border().none()) return;
  wish.wanted = std::max(wish.wanted, axis == Axis::Width ? picture->size().x : picture->size().y);
}

void Image::Draw(DrawList& list) {
  if (!picture && !colored) return;
  if (picture && colorless && !grayPicture) grayPicture = Grayed(*picture);
  const Sprite* shown = colorless ? grayPicture.get() : picture.get();
  Rect box = rect().area();
  Paint colors = paint * Lit();
  if (shown && aspect && shown->size().x > 0 && shown->size().y > 0) {
    float scale = std::min(box.width / shown->size().x, box.height / shown->size().y);
    Vector2 size = shown->size() * scale, corner = box.center() - size / 2;
    box = {corner.x, corner.y, size.x, size.y};
  }
  if (amount < 1) {
    shown ? list.Filled(box, *shown, method, amount, colors) : list.Filled(box, method, amount, colors);
  } else {
    shown ? list.Frame(box, *shown, colors) : list.Box(box, colors, shape);
  }
}

void Image::Widgets(Template& t) {
  Graphic::Widgets(t);
  t.value(picture, "sprite"), t.value(shape, "corners"), t.value(paint, "shade");
  t.value(method, "fillMethod"), t.value(amount, "fillAmount"), t.value(aspect, "preserveAspect"),
      t.value(colorless, "gray");
}

void RawImage::Draw(DrawList& list) {
  if (source) list.Picture(rect().area(), source, Lit(), part);
}

void RawImage::Widgets(Template& t) {
  Graphic::Widgets(t);
  t.value(source, "texture"), t.value(part, "uvRect");
}

// --- texts

TextStyle Label::Style() const {
  TextStyle full = style;
  full.color = tone;
  full.smallest = shrink ? std::min(style.size, std::max(style.size * 0.8f, look::note)) : 0;
  // Colours from tags and code may have been chosen for light paper.
  if (style.outline <= 0 && (!inked || tone == look::bone)) full.ground = look::board;
  return full;
}

TextLayout& Label::Shaped() const {
  layout.Set(words, Style());
  return layout;
}

Vector2 Label::preferredSize(std::string_view other) const {
  TextLayout measured;
  measured.Set(other, Style());
  return measured.preferred();
}

float Label::HeightFor(float width) const { return words.empty() ? 0 : Shaped().HeightFor(width); }

void Label::Measure(Axis axis, Wish& wish) {
  if (words.empty()) return;
  if (axis == Axis::Width) {
    if (!measured) wantedWidth = preferredSize().x, measuredFor = -1;
    measured = true;
    wish.wanted = std::max(wish.wanted, wantedWidth);
  } else {
    float width = rect().width();
    if (measuredFor != width) measuredFor = width, measuredHeight = layout.HeightFor(width);
    wish.Raise(measuredHeight);
  }
}

void Label::Draw(DrawList& list) {
  if (words.empty()) return;
  Shaped().Fit(rect().area());
  layout.Draw(list, visible);
}

void Label::Widgets(Template& t) {
  Graphic::Widgets(t);
  t.value(words, "text"), t.value(style, "style"), t.value(shrink, "shrinks"), t.value(visible, "visibleCharacters");
}

// --- the hole in the dark

void CutoutMask::FitTo(const RectTransform& target, float margin) {
  auto corners = target.worldCorners();
  Vector3 low = object().ToLocal(corners[0]), high = object().ToLocal(corners[2]);
  hole({low.x - margin, low.y - margin, high.x - low.x + 2 * margin, high.y - low.y + 2 * margin});
}

void CutoutMask::Draw(DrawList& list) {
  Rect box = rect().area(), gap = box.Intersection(opening);
  if (gap.width <= 0 || gap.height <= 0) return list.Box(box, tone);
  list.Box({box.x, gap.top(), box.width, box.top() - gap.top()}, tone);
  list.Box({box.x, box.y, box.width, gap.y - box.y}, tone);
  list.Box({box.x, gap.y, gap.x - box.x, gap.height}, tone);
  list.Box({gap.right(), gap.y, box.right() - gap.right(), gap.height}, tone);
}

}  // namespace engine
