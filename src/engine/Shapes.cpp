/*
 * Assembles common pieces of user interface from scene objects, images, labels and layouts, and
 * compares and rewords field names. Nearly every piece starts with Child, which makes an object
 * filling its parent; the others dress an object the caller already has. Measures are multiplied
 * by `look::px` here, so callers pass plain look pixels.
 */
#include "engine/Shapes.h"

#include "engine/Canvas.h"

namespace engine::shapes {

SceneObject* Child(SceneObject* parent, std::string name) {
  auto* object = SceneObject::Create(std::move(name), parent);
  RectTransform::Of(*object).Fill();
  return object;
}

LayoutElement& Size(SceneObject& object, float width, float height, float grow) {
  auto* element = object.GetOrAdd<LayoutElement>();
  // A negative measure becomes exactly -1 without scaling. Least and wanted size are the same, so
  // only `grow` can ask for more. A second call changes the same element, as for an icon that Icon
  // has already sized.
  Vector2 size{width < 0 ? -1 : width * look::px, height < 0 ? -1 : height * look::px};
  element->least(size);
  element->wanted(size);
  element->grow({grow, grow});
  return *element;
}

Label* Text(SceneObject* parent, std::string name, std::string text, float size, bool bold) {
  auto* label = Child(parent, std::move(name))->Add<Label>();
  label->text(std::move(text));
  label->fontSize(size * look::px);
  label->bold(bold);
  return label;
}

Image* Icon(SceneObject* parent, std::string name, std::string_view sprite, float size) {
  auto* icon = Child(parent, std::move(name))->Add<Image>();
  icon->look(sprite);
  icon->preserveAspect(true);
  icon->inked = true;
  // Pointer events go to the control the icon lies on.
  icon->raycastTarget = false;
  icon->Ink(look::bone);
  Size(icon->object(), size, size);
  return icon;
}

Image* Plain(SceneObject* parent, std::string name, Paint paint) {
  auto* image = Child(parent, std::move(name))->Add<Image>();
  image->color(colors::white);
  image->shade(paint);
  image->raycastTarget = false;
  return image;
}

void Diamond(SceneObject& object) {
  auto* image = object.Add<Image>();
  image->color(look::lamp);
  // Cut corners of full size leave a diamond of the square.
  image->corners({Corners::Cut, Corners::full, Corners::full, Corners::full, Corners::full});
  Size(object, 20, 20);
}

void Rule(SceneObject& object) {
  auto* image = object.Add<Image>();
  Color faded = look::brass.WithAlpha(0);
  image->color(colors::white);
  image->shade({look::brass, faded, look::brass, faded});
  Size(object, -1, 2);
}

void Content(SceneObject& control, std::string text, std::string_view icon, float place) {
  // Any `place` above 0, so also 1, takes the centered style with bold 28 text and narrower sides;
  // 0 takes plain 26 text.
  bool centered = place > 0;
  float side = centered ? 16 : 24;
  Stack<HorizontalLayout>(control, 12, {side, side, 4, 4})->align({place, 0.5f});
  if (!icon.empty()) Icon(&control, "icon", icon);
  Label* label = Text(&control, "text", std::move(text), centered ? 28 : 26, centered);
  if (centered) label->align(TextAlign::Center);
}

VerticalLayout* Dialog(SceneObject& window) {
  auto behind = [&](const char* name, std::string_view sprite) {
    auto* image = Child(&window, name)->Add<Image>();
    image->look(sprite);
    // Without this the column would line up shadow and board as rows. Both are made first, so they
    // come before the dialog's contents among the children.
    image->object().Add<LayoutElement>()->ignoreLayout(true);
    return image;
  };
  Image* shadow = behind("Shadow", "shadow");
  shadow->raycastTarget = false;
  shadow->rect().Fill(-40, -52, -40, -28);
  behind("Board", "window");
  // The 300 is only a start, since the fitter below sets the height; the width stays 800.
  window.rect()->Pin({0.5f, 0.5f}, {800 * look::px, 300 * look::px});
  window.Add<ContentSizeFitter>()->vertical(ContentSizeFitter::Fit::Wanted);
  return Stack(window, 16, {40, 40, 26, 40});
}

HorizontalLayout* Header(SceneObject& header) {
  header.rect()->Anchors({0, 1}, {1, 1});
  header.rect()->pivot({0.5f, 1});
  // The anchors span the parent's width, so 0 adds nothing to it, while 88 is the whole height.
  // The pivot hangs the board from the top edge.
  header.rect()->sizeDelta({0, 88 * look::px});
  header.rect()->anchoredPosition({});
  auto* shade = Plain(&header, "Shade", {look::board, look::boardBelow});
  shade->object().Add<LayoutElement>()->ignoreLayout(true);
  shade->rect().Fill(-400, 0, -400, 0);  // also beside a notch
  // A child of the shade, so that the line reaches as far sideways as the shade does.
  auto* rule = Plain(&shade->object(), "Rule", look::brass);
  rule->rect().Anchors({0, 0}, {1, 0});
  rule->rect().sizeDelta({0, 2 * look::px});
  rule->rect().anchoredPosition({});
  return Stack<HorizontalLayout>(header, 16, {24, 24, 8, 8});
}

SceneObject* Scroll(ScrollView& view) {
  SceneObject* window = Child(&view.object(), "viewport");
  constexpr float ring = 12 * look::px;  // what a focused control draws around itself
  // Widened at the sides only; the scroll view uses the same measures above and below once an end
  // is reached.
  window->Add<RectMask>()->padding({-ring, 0, -ring, 0});
  SceneObject* content = Child(window, "content");
  // Fixed at the top left, the content grows to the right and downwards when the view sizes it.
  content->rect()->Anchors({0, 1}, {0, 1});
  content->rect()->pivot({0, 1});
  view.viewport = window->rect();
  view.content = content->rect();
  view.sizesContent = true;
  return content;
}

// --- names

namespace {

std::string_view WithoutPrefix(std::string_view name) {
  // Only a leading "m_" goes, then all underscores: "m_price" gives "price", but "_m_price" gives
  // "m_price".
  if (name.starts_with("m_")) name.remove_prefix(2);
  while (name.starts_with('_')) name.remove_prefix(1);
  return name;
}

}  // namespace

// Ignores case for plain Latin letters only. Underscores inside still count: "close_button"
// differs from "closeButton".
bool SameName(std::string_view a, std::string_view b) {
  auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
  return std::ranges::equal(WithoutPrefix(a), WithoutPrefix(b), {}, lower, lower);
}

std::string Caption(std::string_view field) {
  static const std::set<std::string_view> kinds{"text",  "label", "button", "btn",    "image",    "img",    "icon",
                                                "input", "field", "slider", "toggle", "dropdown", "scroll", "rect",
                                                "view",  "value", "object", "obj",    "root",     "pair",   "panel"};
  auto isUpper = [](char c) { return c >= 'A' && c <= 'Z'; };
  std::vector<std::string> words;
  std::string_view name = WithoutPrefix(field);
  for (size_t i = 0; i < name.size(); ++i) {
    // A run of capitals stays one word: "playerHP" gives "player" and "hp". After the prefix is
    // gone the first character is no underscore, so a word exists before letters are added.
    bool starts = i == 0 || name[i - 1] == '_' || (isUpper(name[i]) && !isUpper(name[i - 1]));
    if (name[i] == '_') continue;
    if (starts) words.emplace_back();
    words.back() += isUpper(name[i]) ? static_cast<char>(name[i] + 32) : name[i];
  }
  while (words.size() > 1 && kinds.contains(words.back())) words.pop_back();
  // "max_price_text" has lost its "text" by now and reads "Max price". A lone kind stays: "_icon"
  // reads "Icon".
  std::string caption = fmt::format("{}", fmt::join(words, " "));
  if (!caption.empty() && caption[0] >= 'a' && caption[0] <= 'z') caption[0] -= 32;
  return caption;
}

}  // namespace engine::shapes
