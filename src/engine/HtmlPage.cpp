#include "engine/HtmlPage.h"

#include <litehtml/litehtml.h>
// It comes with no other header.
#include <litehtml/el_td.h>

#include <set>

#include "engine/File.h"
#include "engine/LineBreaks.h"
#include "engine/Painter.h"

namespace engine {
namespace {

constexpr float unit = 1.6f * look::px;  // canvas units in a pixel of the page, so that its texts can be read

Color ToColor(const litehtml::web_color& color) {
  return Color::Bytes(uint32_t(color.red) << 24 | uint32_t(color.green) << 16 | uint32_t(color.blue) << 8 |
                      color.alpha);
}

struct PageFont {
  TextStyle style;
  bool underlined = false;
};

/// How deep a page nests elements, but for those that end by themselves.
int DepthOf(std::string_view html) {
  static const std::set<std::string, std::less<>> endAlone = {
      "area", "base",  "br",    "col",   "embed", "hr",     "img",    "input",    "link",
      "meta", "param", "wbr",   "p",     "li",    "dt",     "dd",     "tr",       "td",
      "th",   "tbody", "thead", "tfoot", "track", "source", "option", "optgroup", "colgroup"};
  int depth = 0, deepest = 0;
  for (size_t at = html.find('<'); at < html.size(); at = html.find('<', at + 1)) {
    bool closes = html.substr(at + 1).starts_with('/');
    size_t start = at + 1 + closes, end = start;
    while (end < html.size() && std::isalnum(static_cast<uint8_t>(html[end]))) ++end;
    std::string name(html.substr(start, end - start));
    std::ranges::transform(name, name.begin(), [](uint8_t c) { return static_cast<char>(std::tolower(c)); });
    if (html.substr(at).starts_with("<!--")) at = std::min(html.size(), html.find("-->", at));
    if (name.empty() || endAlone.contains(name)) continue;
    size_t tagEnd = html.find('>', end);
    if (!closes && tagEnd < html.size() && html[tagEnd - 1] == '/') continue;
    depth = std::max(depth + (closes ? -1 : 1), 0);
    deepest = std::max(deepest, depth);
    if (!closes && (name == "script" || name == "style")) at = std::min(html.size(), html.find("</" + name, end)) - 1;
  }
  return deepest;
}

/// A cell of a table. One over millions of columns would take the layout for ever.
struct Cell : litehtml::el_td {
  using el_td::el_td;
  void set_attr(const char* name, const char* value) override {
    bool spans = std::string_view(name) == "colspan" || std::string_view(name) == "rowspan";
    el_td::set_attr(name, spans && std::atoll(value) > 1000 ? "1000" : value);
  }
};

const std::string& BasicStyles() {
  static const std::string text = ReadText("assets/webpage.css");
  return text;
}

}  // namespace

/// What the page is laid out and drawn with.
struct HtmlPage::Content final : litehtml::document_container {
  HtmlPage& page;
  litehtml::context context;
  std::string html, address, title;
  std::map<std::string, std::string> styles;
  std::map<std::string, std::shared_ptr<const Texture>> pictures;
  std::set<std::string> missingStyles, missingPictures;
  std::set<std::string> usedStyles;  // each counts once, so that none can import itself
  int width = 0;
  DrawList* list = nullptr;
  Rect area;
  litehtml::document::ptr document;  // last: it uses all the others until its end

  explicit Content(HtmlPage& page) : page(page) { context.load_master_stylesheet(BasicStyles().c_str()); }

  void Parse() {
    usedStyles.clear();
    constexpr int deepest = 300;  // more would take the layout minutes, and then the stack
    document = litehtml::document::createFromUTF8(DepthOf(html) > deepest ? "" : html.c_str(), this, &context);
    width = 0;
  }
  void Fit(float newWidth) {
    int pixels = static_cast<int>(std::ceil(newWidth / unit));
    if (document && std::exchange(width, pixels) != pixels) document->render(pixels);
  }
  /// From the page's pixels, which count from the upper left corner.
  Rect Place(const litehtml::position& place) const {
    return {area.x + place.x * unit, area.y + area.height - (place.y + place.height) * unit, place.width * unit,
            place.height * unit};
  }
  static const PageFont& Font(litehtml::uint_ptr font) { return *reinterpret_cast<PageFont*>(font); }
  std::string From(const char* base, const char* reference) const {
    return Resolve(base && *base ? base : address, reference ? reference : "");
  }

  // --- texts
  litehtml::uint_ptr create_font(const char*, int size, int weight, litehtml::font_style slant, unsigned decoration,
                                 litehtml::font_metrics* metrics) override {
    constexpr int largest = 300;
    size = std::clamp(size, 1, largest);
    auto* font = new PageFont;
    font->style.size = static_cast<float>(size) * unit;
    font->style.bold = weight >= 600;
    font->style.italic = slant == litehtml::fontStyleItalic;
    font->style.rich = font->style.wrap = false;
    font->style.row = TextRow::Middle;
    font->underlined = decoration & litehtml::font_decoration_underline;
    metrics->height = size * 7 / 5;
    metrics->ascent = size * 11 / 10;
    metrics->descent = metrics->height - metrics->ascent;
    metrics->x_height = size / 2;
    metrics->draw_spaces = font->underlined;
    return reinterpret_cast<litehtml::uint_ptr>(font);
  }
  void delete_font(litehtml::uint_ptr font) override { delete reinterpret_cast<PageFont*>(font); }
  /// Lines end where a label's would.
  void split_text(const char* text, const std::function<void(const char*)>& on_word,
                  const std::function<void(const char*)>& on_space) override {
    std::string word;
    auto finish = [&] {
      if (!word.empty()) on_word(word.c_str());
      word.clear();
    };
    auto breaks = LineBreaks(text);
    auto next = breaks.begin();
    for (size_t at = 0; text[at]; ++at) {
      if (next != breaks.end() && *next == at) finish(), ++next;
      if (std::strchr(" \t\n\r\f", text[at])) {
        finish(), on_space(std::string(1, text[at]).c_str());
      } else {
        word += text[at];
      }
    }
    finish();
  }
  int text_width(const char* text, litehtml::uint_ptr font) override {
    auto width = [&](const std::string& words) {
      TextLayout layout;
      layout.Set(words, Font(font).style);
      return layout.preferred().x / unit;
    };
    bool blank = std::string_view(text).find_first_not_of(" \t\n") == std::string_view::npos;  // has no width at an end
    return static_cast<int>(std::ceil(blank ? width("x" + std::string(text) + "x") - width("xx") : width(text)));
  }
  void draw_text(litehtml::uint_ptr, const char* text, litehtml::uint_ptr font, litehtml::web_color color,
                 const litehtml::position& place) override {
    TextStyle style = Font(font).style;
    style.color = ToColor(color);
    TextLayout layout;
    layout.Set(text, style);
    Rect box = Place(place);
    layout.Fit(box);
    layout.Draw(*list);
    if (Font(font).underlined) list->Box({box.x, box.y + 0.12f * box.height, box.width, 2}, style.color);
  }
  int pt_to_px(int points) const override { return points * 4 / 3; }
  int get_default_font_size() const override { return 16; }
  const char* get_default_font_name() const override { return "sans-serif"; }
  void transform_text(std::string&, litehtml::text_transform) override {}

  // --- boxes and pictures
  void draw_list_marker(litehtml::uint_ptr, const litehtml::list_marker& marker) override {
    float size = 6 * unit;
    Rect box = Place(marker.pos);
    list->Box({box.x, box.y + (box.height - size) / 2, size, size}, ToColor(marker.color),
              Corners::Rounded(Corners::full));
  }
  void load_image(const char* source, const char* base, bool) override {
    std::string file = From(base, source);
    if (!pictures.contains(file)) missingPictures.insert(file);
  }
  void get_image_size(const char* source, const char* base, litehtml::size& size) override {
    auto found = pictures.find(From(base, source));
    if (found == pictures.end() || !found->second) return;
    size.width = found->second->width();
    size.height = found->second->height();
  }
  void draw_background(litehtml::uint_ptr, const litehtml::background_paint& ground) override {
    Rect box = Place(ground.clip_box);
    constexpr float far = 2000;  // what lies behind the whole page goes on below it, where the window is higher
    if (ground.clip_box.height >= document->height()) box.y -= far, box.height += far;
    if (ground.color.alpha) {
      float radius = std::min(ground.border_radius.top_left_x * unit, 254.0f);
      list->Box(box, ToColor(ground.color), Corners::Rounded(static_cast<uint8_t>(radius)));
    }
    auto picture = pictures.find(From(ground.baseurl.c_str(), ground.image.c_str()));
    if (ground.image.empty() || picture == pictures.end() || !picture->second) return;
    litehtml::position place(ground.position_x, ground.position_y, ground.image_size.width, ground.image_size.height);
    list->Picture(Place(place), picture->second);
  }
  void draw_borders(litehtml::uint_ptr, const litehtml::borders& borders, const litehtml::position& place,
                    bool) override {
    Rect box = Place(place);
    auto line = [&](const litehtml::border& border, Rect side) {
      if (border.width && border.style > litehtml::border_style_hidden) list->Box(side, ToColor(border.color));
    };
    float top = borders.top.width * unit, right = borders.right.width * unit;
    line(borders.top, {box.x, box.y + box.height - top, box.width, top});
    line(borders.bottom, {box.x, box.y, box.width, borders.bottom.width * unit});
    line(borders.left, {box.x, box.y, borders.left.width * unit, box.height});
    line(borders.right, {box.x + box.width - right, box.y, right, box.height});
  }
  void set_clip(const litehtml::position&, const litehtml::border_radiuses&, bool, bool) override {}
  void del_clip() override {}

  // --- the page
  void set_caption(const char* caption) override { title = caption; }
  void set_base_url(const char* base) override { address = From(nullptr, base); }
  void link(const litehtml::document::ptr&, const litehtml::element::ptr&) override {}
  void on_anchor_click(const char* reference, const litehtml::element::ptr&) override {
    page.linkClicked(From(nullptr, reference));
  }
  void set_cursor(const char*) override {}
  void import_css(std::string& text, const std::string& reference, std::string& base) override {
    std::string file = From(base.c_str(), reference.c_str());
    base = file;
    auto found = styles.find(file);
    if (found != styles.end()) {
      if (usedStyles.insert(file).second) text = found->second;
    } else {
      missingStyles.insert(file);
    }
  }
  void get_client_rect(litehtml::position& client) const override { client = {0, 0, width, width * 9 / 16}; }
  litehtml::element::ptr create_element(const char* tag, const litehtml::string_map&,
                                        const litehtml::document::ptr& owner) override {
    bool isCell = std::string_view(tag) == "td" || std::string_view(tag) == "th";
    return isCell ? std::make_shared<Cell>(owner) : nullptr;
  }
  void get_media_features(litehtml::media_features& media) const override {
    media.type = litehtml::media_type_screen;
    media.width = media.device_width = width;
    media.height = media.device_height = width * 9 / 16;
    media.color = 8;
    media.resolution = 96;
  }
  void get_language(std::string& language, std::string& culture) const override { language = "en", culture = ""; }
};

HtmlPage::HtmlPage() : content(std::make_unique<Content>(*this)) {}
HtmlPage::~HtmlPage() = default;

void HtmlPage::Show(const std::string& html, const std::string& address) {
  content->html = html;
  content->address = address;
  content->title.clear();
  content->Parse();
  Redraw();
  Relayout();
}

std::vector<std::string> HtmlPage::TakeMissingStyles() {
  auto missing = std::exchange(content->missingStyles, {});
  return {missing.begin(), missing.end()};
}
std::vector<std::string> HtmlPage::TakeMissingPictures() {
  auto missing = std::exchange(content->missingPictures, {});
  return {missing.begin(), missing.end()};
}
void HtmlPage::AddStyle(const std::string& address, std::string text) { content->styles[address] = std::move(text); }
void HtmlPage::AddPicture(const std::string& address, std::shared_ptr<const Texture> picture) {
  content->pictures[address] = std::move(picture);
  content->width = 0;  // its size moves what stands around it
  Redraw();
  Relayout();
}

const std::string& HtmlPage::title() const { return content->title; }

void HtmlPage::Measure(Axis axis, Wish& wish) {
  if (axis == Axis::Width || !content->document) return;
  content->Fit(rect().width());
  wish.Raise(static_cast<float>(content->document->height()) * unit);
}

void HtmlPage::Draw(DrawList& list) {
  if (!content->document) return;
  content->Fit(rect().width());
  content->list = &list;
  content->area = rect().area();
  content->document->draw(0, 0, 0, nullptr);
}

void HtmlPage::OnPointerClick(PointerEvent& event) {
  clicked();
  if (!content->document) return;
  Rect area = rect().area();
  Vector2 point = rect().FromScreen(event.position);
  int x = static_cast<int>((point.x - area.x) / unit), y = static_cast<int>((area.y + area.height - point.y) / unit);
  auto document = content->document;  // the click may show another page
  litehtml::position::vector changed;
  document->on_mouse_over(x, y, x, y, changed);
  document->on_lbutton_down(x, y, x, y, changed);
  document->on_lbutton_up(x, y, x, y, changed);
}

std::string HtmlPage::Resolve(const std::string& address, const std::string& reference) {
  size_t colon = reference.find_first_of(":/?#");
  if (address.empty() || (colon != reference.npos && reference[colon] == ':')) return reference;
  size_t host = address.find("://");
  size_t path = host == address.npos ? address.npos : address.find_first_of("/?#", host + 3);
  std::string server = address.substr(0, path);
  if (reference.starts_with("//")) return address.substr(0, host + 1) + reference;
  if (reference.starts_with("/")) return server + reference;
  std::string page = path == address.npos ? "/" : address.substr(path, address.find_first_of("?#", path) - path);
  if (reference.empty() || reference[0] == '#' || reference[0] == '?') return server + page + reference;
  std::string folder = page.substr(0, page.rfind('/') + 1);
  size_t end = std::min(reference.size(), reference.find_first_of("?#"));
  auto joined = std::filesystem::path("/" + folder + reference.substr(0, end)).lexically_normal().string();
  return server + joined + reference.substr(end);
}

}  // namespace engine
