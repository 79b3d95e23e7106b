#pragma once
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
  /// In the order in which they are searched. Texts laid out before keep their looks until they are set again.
  static void SetFallback(std::vector<Face> order);
  /// Pixels in a canvas unit: letters are drawn for exactly this size. Lists with texts must be filled again after a
  /// change; layouts stay valid.
  static inline float pixelsPerUnit = 1;
};

enum class TextAlign : uint8_t { Left, Center, Right };
enum class TextRow : uint8_t { Top, Middle, Bottom };

/// All sizes are canvas units (1.5 for each pixel of the look's measures).
struct TextStyle {
  float size = 39;
  Color color;
  bool bold = false, italic = false;
  bool rich = true;  ///< <color=#ffd36b>, <size=40>, <size=80%>, <b>, <i> and their closing tags; others are shown
  bool wrap = true;
  /// Where a text doesn't fit into its box, it shrinks down to this size, if that keeps it on one line, and only then
  /// breaks its lines. 0: it never shrinks.
  float smallest = 0;
  float lineHeight = 1.4f;  ///< of the size
  TextAlign align = TextAlign::Left;
  TextRow row = TextRow::Top;
  float outline = 0;
  Color outlineColor = colors::black;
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

  /// Breaks the lines for this box. Everything below speaks of this box, y up, in the same space as it.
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
    uint32_t index;       ///< in its font
    uint32_t byte;        ///< of the text, without tags
    uint16_t font, span;  ///< span: the stretch of equal style
    float advance;
    Vector2 offset;
  };
  struct Span {
    float size;
    bool bold, italic, colored;
    Color color;
  };
  struct Line {
    size_t first, last;  ///< glyphs, without the spaces at the end
    float width, height, baseline;
    size_t nextByte;
  };
  std::vector<Line> Break(float width, float scale) const;

  std::string source, shown;  ///< as set, and without its tags
  TextStyle style;
  std::vector<Glyph> glyphs;
  std::vector<Span> spans;
  std::vector<uint32_t> breaks, characters;  ///< bytes of `shown` at which lines may end and characters start
  std::vector<Line> lines;
  Rect box;
  float scale = 1;
};

/// The next or previous place for a caret: letters joined with their marks stay whole.
size_t NextCharacter(std::string_view text, size_t byte);
size_t PreviousCharacter(std::string_view text, size_t byte);

}  // namespace engine
