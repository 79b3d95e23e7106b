/*
 * Helpers with which screens fade, switch, colour, page and scroll their content, without keeping
 * state between calls. What is seen and touched hangs on an object's CanvasGroup: the fades run
 * its alpha over time and toggle blocksRaycasts, while the switches set its values at once. The
 * fades are coroutines, so code that depends on their end awaits them or passes a callback. Paging
 * a long text first measures how many characters fit the label, then turns that count into bytes.
 */
#include "ui/framework/UIUtil.h"

#include "engine/PictureFile.h"
#include "engine/Tween.h"

// --- fading

Task UIUtil::Fade(bool fadeIn, Ref<SceneObject> object, float fadeSec) {
  if (!object) co_return;
  UIExtension::CanvasGroup(*object);  // the tween fades the object's group
  Ref<Tween> tween = TweenAlpha::Begin(*object, fadeIn ? 0 : 1, fadeIn ? 1 : 0, fadeSec);
  // A tween that no longer exists ends the wait just like one that is disabled, so the coroutine
  // does not hang on it.
  co_await Until([tween] { return !tween || !tween->enabled(); });
}

// Raycasts are switched on before the fade, so the object already catches touches while it
// appears. With a null object Fade returns at once and the callback still runs.
Task UIUtil::Display(Ref<SceneObject> object, float fadeSec, Function<void()> finished) {
  if (object) UIExtension::CanvasGroup(*object).blocksRaycasts = true;
  co_await Fade(true, object, fadeSec);
  finished();
}

Task UIUtil::Hide(Ref<SceneObject> object, float fadeSec, Function<void()> finished) {
  co_await Fade(false, object, fadeSec);
  // Comes after the fade, so that until then touches do not fall through to what lies behind. The
  // object is tested again because it may have gone during the wait.
  if (object) UIExtension::CanvasGroup(*object).blocksRaycasts = false;
  finished();
}

Task UIUtil::Wakeup(Ref<SceneObject> object, float fadeSec, Function<void()> finished) {
  if (object) object->active(true);
  co_await Display(object, fadeSec, finished);
}

Task UIUtil::Sleep(Ref<SceneObject> object, float fadeSec, Function<void()> finished) {
  co_await Hide(object, fadeSec, finished);
  if (object) object->active(false);
}

// --- switches

void UIUtil::Visible(SceneObject* object, bool on) {
  if (!object) return;
  Interactable(object, on);
  UIExtension::CanvasGroup(*object).alpha(on ? 1 : 0);
}

// An object without a group counts as visible. One dimmed by Valid(false) does not, although it is
// drawn at half alpha, because its raycasts are off. Whether the object is active is not looked
// at.
bool UIUtil::IsVisible(const SceneObject* object) {
  if (!object) return false;
  auto* group = object->Get<CanvasGroup>();
  return !group || (group->interactable() && group->blocksRaycasts && group->alpha() > 0);
}

void UIUtil::Interactable(SceneObject* object, bool on) {
  if (!object) return;
  auto& group = UIExtension::CanvasGroup(*object);
  group.blocksRaycasts = on;
  group.interactable(on);
}

// Leaves interactable as it was, so after Visible(false) a Valid(true) alone does not make
// IsVisible true again.
void UIUtil::Valid(SceneObject* object, bool on) {
  if (!object) return;
  auto& group = UIExtension::CanvasGroup(*object);
  group.blocksRaycasts = on;
  group.alpha(on ? 1 : 0.5f);
}

// --- texts

std::string UIUtil::SetColorTag(ColorTag tag, std::string_view value) {
  // Indexed by ColorTag, so the order must follow the enum. For example caution is 1 and turns "5"
  // into "<color=red>5</color>"; a tag without a colour gives the value back unchanged.
  static constexpr std::string_view colors[] = {"",          "red",       "#ffff00",   "#008000ff",
                                                "#008000ff", "#008000ff", "#008000ff", "#00ffff",
                                                "#ffff00",   "#ff0000",   "#808080",   "#2020c0"};
  size_t index = static_cast<size_t>(tag);
  if (index >= std::size(colors) || colors[index].empty()) return std::string(value);
  return fmt::format("<color={}>{}</color>", colors[index], value);
}

// Lengthens the beginning by whole characters as long as it fits together with the dots. With 10
// units for each letter and dot and a width of 50, "abcdefgh" tries 40, 50 and 60 and becomes
// "ab...". If not even one character fits, only the dots are left.
std::string UIUtil::GetTextWithEllipsis(const Label& label, std::string text) {
  constexpr std::string_view ellipsis = "...";
  float width = label.rect().width();
  if (GetPreferredWidth(label, text) <= width) return text;
  size_t fits = 0;
  for (size_t next = NextCharacter(text, 0);; next = NextCharacter(text, next)) {
    if (GetPreferredWidth(label, text.substr(0, next) + std::string(ellipsis)) > width || next >= text.size()) break;
    fits = next;
  }
  return text.substr(0, fits) + std::string(ellipsis);
}

namespace {

/// The bytes of the text's first `count` characters; tags don't count.
size_t BytesOf(std::string_view text, size_t count) {
  // A '<' starts a tag only if its '>' follows within 40 bytes and on the same line; otherwise it
  // counts as a character. Tags right after the last counted character are taken along: two
  // characters of "<color=red>ab</color>c" give 21 bytes, closing tag included.
  size_t at = 0;
  while (at < text.size()) {
    if (text[at] == '<') {
      size_t end = text.find('>', at);
      bool tag = end != text.npos && text.substr(at, end - at).find('\n') == text.npos && end - at < 40;
      if (tag) {
        at = end + 1;
        continue;
      }
    }
    if (count-- == 0) break;
    at = NextCharacter(text, at);
  }
  return at;
}

}  // namespace

// Searches by halves for the largest count whose laid out height fits, which relies on the height
// not shrinking as characters are added. The whole text is tried first, since that is the cheap
// case.
size_t UIUtil::GetTextCountVisible(const Label& label, std::string_view text) {
  TextStyle style{
      .size = label.fontSize(), .bold = label.bold(), .rich = label.rich(), .lineHeight = label.lineHeight()};
  TextLayout layout;
  auto fits = [&](size_t count) {
    layout.Set(text.substr(0, BytesOf(text, count)), style);
    return layout.HeightFor(label.rect().width()) <= label.rect().height() + 0.5f;
  };
  layout.Set(text, style);
  // The layout must hold the whole text here, because its character count is the upper bound. The
  // lower bound of 1 is never tested, so it is also the answer when nothing fits.
  size_t least = 1, most = std::max(1, layout.characterCount());
  if (fits(most)) return most;
  while (least < most) {
    // Rounded up, or the search would not end: with 3 and 4 left, rounding down would try 3 again
    // and again.
    size_t middle = (least + most + 1) / 2;
    fits(middle) ? least = middle : most = middle - 1;
  }
  return least;
}

// Cuts off one page after the other until the text is used up. A colour still open at a cut is
// closed on that page and opened again on the next: "<color=red>abcd</color>" at two characters a
// page becomes "<color=red>ab</color>" and "<color=red>cd</color>".
std::vector<std::string> UIUtil::GetSpritTexts(const Label& label, std::string text) {
  constexpr std::string_view open = "<color=", close = "</color>";
  std::vector<std::string> pages;
  std::string carried;  // the colour that the page before was written in at its end
  while (true) {
    // Line breaks at the top of a page would only waste its room. A rest of nothing but line
    // breaks is erased whole and adds no page.
    text.erase(0, std::min(text.find_first_not_of("\r\n"), text.size()));
    if (text.empty()) return pages;
    // Takes at least one character, since a page of zero bytes would leave the text as it is and
    // the loop would not end.
    size_t count = std::max<size_t>(BytesOf(text, GetTextCountVisible(label, text)), NextCharacter(text, 0));
    std::string page = carried + text.substr(0, count);
    text.erase(0, count);
    size_t lastOpen = page.rfind(open), lastClose = page.rfind(close);
    // A colour is still open if no closing tag comes after the last opening one.
    bool goesOn = lastOpen != page.npos && (lastClose == page.npos || lastClose < lastOpen);
    carried = goesOn ? page.substr(lastOpen, page.find('>', lastOpen) - lastOpen + 1) : "";
    if (goesOn) page += close;
    pages.push_back(std::move(page));
  }
}

// Nothing calls it yet.
void UIUtil::FitTextParentRect(Label& label, bool fitVertical, bool fitHorizontal) {
  RectTransform* parent = label.rect().parent();
  if (!parent) return;
  Vector2 wanted = label.preferredSize(), room = UIExtension::Size(*parent);
  if ((fitVertical && wanted.y >= room.y) || (fitHorizontal && wanted.x >= room.x)) return;
  using Fit = ContentSizeFitter::Fit;
  auto& fitter = UIExtension::GetOrAddComponent<ContentSizeFitter>(label.object());
  fitter.vertical(fitVertical ? Fit::Wanted : Fit::Free);
  fitter.horizontal(fitHorizontal ? Fit::Wanted : Fit::Free);
}

// --- pictures

std::shared_ptr<Texture> UIUtil::ReadPNG(std::span<const uint8_t> bytes) {
  auto picture = ReadPicture(bytes);
  return picture ? std::make_shared<Texture>(std::move(*picture)) : nullptr;
}

std::shared_ptr<const Sprite> UIUtil::GenerateSprite(const std::optional<Bitmap>& picture) {
  return picture ? std::make_shared<Sprite>(*picture) : nullptr;
}

// --- places

Vector3 UIUtil::FromField(Vector3 point) {
  Camera* camera = Camera::main();
  Vector3 seen = camera ? camera->WorldToScreen(point) : Vector3();
  auto& canvas = CanvasManager::instance().canvas().rect();
  Vector2 place = canvas.FromScreen({seen.x, seen.y});
  // The depth from the camera is dropped; z is 0 in the canvas's own space, so the result lies in
  // its plane.
  return canvas.object().ToWorld({place.x, place.y, 0});
}

// Aligns the item's edge or centre with the same part of the window: 0 for the low end, 0.5 for
// the middle, 1 for the high end. In content 1000 high with a window of 400, an item of 100 at 550
// with align 1 gives (550 + 100 - 400) / 600, about 0.42. The window then covers 250 to 650, and
// the tops meet.
void UIUtil::Scroll(ScrollView* view, const RectTransform* item, Axis axis, float align) {
  if (!view || !item || !view->content) return;
  auto along = [axis](Vector2 v) { return axis == Axis::Width ? v.x : v.y; };
  const RectTransform &content = *view->content, &window = view->window();
  float room = along(content.size()) - along(window.size());
  // Content that fits needs no scrolling, and the division below needs a room above zero.
  if (room <= 0) return;
  // Where the item's low edge lies above the content's.
  Rect own = item->area(), all = content.area();
  // Goes through world space, so the item may sit at any depth below the content.
  Vector3 corner = content.object().ToLocal(item->object().ToWorld({own.x, own.y, 0}));
  float low = along({corner.x - all.x, corner.y - all.y});
  float place = Clamp01((low + along(item->size()) * align - along(window.size()) * align) / room);
  // Read first, so that the other axis keeps its position.
  Vector2 position = view->normalizedPosition();
  (axis == Axis::Width ? position.x : position.y) = place;
  view->normalizedPosition(position);
}

void UIUtil::PlayTween(SceneObject* root) {
  if (!root) return;
  for (Tween* tween : root->GetAllBelow<Tween>(Inactive::Include)) {
    tween->Reset();
    tween->PlayForward();
  }
}
