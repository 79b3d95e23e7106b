#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

class DrawList;

/// The fonts that texts are written in. Characters that the first one lacks are looked up in the fallback fonts.
class Fonts {
 public:
  enum class Face : uint8_t { Japanese, Korean, Chinese, Taiwanese, Thai };
  /// In the order in which they are searched. Texts that are already laid out stay as they are.
  static void SetFallback(std::vector<Face> order);
  /// Whether any of them can show this character.
  static bool Has(char32_t character);
  /// Pixels in a canvas unit: letters are drawn for exactly this size. Lists with texts must be filled again after a
  /// change; layouts stay valid.
  static inline float pixelsPerUnit = 1;
};

enum class TextAlign : uint8_t { Left, Center, Right };
enum class TextRow : uint8_t { Top, Middle, Bottom };

/// The length of the tag that a rich text begins with, or 0 where it is shown as it stands.
size_t TagLength(std::string_view text);

/// All sizes are canvas units (1.5 for each pixel of the look's measures).
struct TextStyle {
  float size = 39;
  Color color;
  bool bold = false, italic = false;
  /// Tags are obeyed: <color=#ffd36b>, <size=40>, <size=80%>, <b>, <i>, <s>, <align=left>, <indent=15%> and their
  /// closing tags. Others are shown as they stand.
  bool rich = true;
  bool wrap = true;
  /// Where a text doesn't fit into its box, it shrinks down to this size, if that keeps it on one line, and only then
  /// breaks its lines. 0: it never shrinks.
  float smallest = 0;
  float lineHeight = 1.4f;  ///< of the size
  TextAlign align = TextAlign::Left;
  TextRow row = TextRow::Top;
  float outline = 0;
  Color outlineColor = colors::black;
  /// What lies behind the text. Colours too dark for it are lightened. Clear: all colours stay.
  Color ground = colors::clear;
  bool operator==(const TextStyle&) const = default;
};

/// A text, shaped once, and its lines for the box it was last fitted into. Needs no window.
class TextLayout {
 public:
  /// Does nothing when neither has changed.
  void Set(std::string_view text, const TextStyle& style);

  /// The size it takes when only its own line ends break lines.
  Vector2 preferred() const;
  /// Its height when lines are at most `width` wide. Leaves the layout as it is.
  float HeightFor(float width) const;

  /// Breaks the lines for this box; without it, the text stands in a box of its preferred size. Everything below speaks
  /// of this box, y up, in the same space as it.
  void Fit(Rect box);
  Rect bounds() const;  ///< what the lines take of the box, or beyond it
  int lineCount() const;
  /// How many characters a reader sees: tags don't count, and letters joined with their marks count once.
  int characterCount() const;
  /// Shows only the first `visible` characters when it isn't negative.
  void Draw(DrawList& list, int visible = -1) const;

  /// The caret before the character that starts at this byte of the text. Meant for texts that aren't rich.
  Rect Caret(size_t byte) const;
  size_t ByteAt(Vector2 point) const;
  /// One line up (-1) or down (1) from the caret at this byte.
  size_t ByteInLine(size_t byte, int lines) const;

 private:
  struct Glyph {
    uint32_t index;  ///< in its font
    uint32_t byte;   ///< of the shown text
    uint16_t span;   ///< the stretch of equal style
    uint8_t font;
    bool startsCharacter : 1, mayBreakBefore : 1, space : 1, lineEnd : 1;
    float advance;
    Vector2 offset;
  };
  struct Span {
    size_t start = 0;  ///< byte of the shown text
    float size = 0, indent = 0;
    bool bold = false, italic = false, struck = false;
    std::optional<Color> color;
    std::optional<TextAlign> align;
  };
  struct Line {
    size_t first, last;  ///< glyphs, with the spaces at its end
    float width;         ///< without them
    float size, indent;  ///< of its largest letters; from its left edge
  };
  void ReadTags();
  void Shape();
  void ShapeRun(size_t from, size_t to, size_t span, uint8_t font);
  void MarkBreaks();
  std::vector<Line> Break(float width) const;
  float HeightOf(const std::vector<Line>& lines) const;
  float LeftOf(const Line& line) const;
  float BaselineOf(const Line& line, float top) const;
  size_t LineOf(size_t byte) const;
  Color InkOf(const Span& span) const;
  void DrawLetters(DrawList& list, int visible, float outline) const;

  std::string source, shown;  ///< as set, and without its tags
  TextStyle style;
  std::vector<Span> spans;
  std::vector<Glyph> glyphs;
  std::vector<Line> lines;
  Vector2 natural;
  Rect box;
  float scale = 1;
};

/// The colour, mixed with white in steps of a tenth until it can be read on this ground.
Color Legible(Color color, Color ground);

/// The next or previous place for a caret: letters joined with their marks stay whole.
size_t NextCharacter(std::string_view text, size_t byte);
size_t PreviousCharacter(std::string_view text, size_t byte);

}  // namespace engine
