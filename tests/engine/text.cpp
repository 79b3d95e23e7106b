#include "engine/Font.h"
#include "engine/Letters.h"
#include "engine/Painter.h"

namespace {

TextLayout Laid(std::string_view text, Rect box, TextStyle style = {.size = 40}) {
  TextLayout layout;
  layout.Set(text, style);
  layout.Fit(box);
  return layout;
}

/// What stands on each line, found as a reader of carets would.
std::vector<std::string> LinesOf(std::string_view text, float width) {
  TextLayout layout = Laid(text, {0, 0, width, 1000});
  std::vector<std::string> lines;
  float y = INFINITY;
  for (size_t at = 0; at < text.size(); at = NextCharacter(text, at)) {
    float row = layout.Caret(at).y;
    if (row < y) lines.emplace_back();
    y = row;
    lines.back() += text.substr(at, NextCharacter(text, at) - at);
  }
  return lines;
}

TEST(engine_text, LinesBreakWhereTheirScriptAllows) {
  using Lines = std::vector<std::string>;
  EXPECT_EQ(LinesOf("Remove this friend?", 260), (Lines{"Remove this ", "friend?"}));
  EXPECT_EQ(LinesOf("one\ntwo\n\nfour", 260), (Lines{"one\n", "two\n", "\n", "four"}));
  EXPECT_EQ(LinesOf("Donaudampfschiff", 300), (Lines{"Donau", "dampfschiff"}));
  EXPECT_EQ(LinesOf("Verkaufspreis", 230), (Lines{"Verkaufs", "preis"}));
  EXPECT_EQ(LinesOf("これは「本」です。", 200), (Lines{"これは", "「本」", "です。"}));
  EXPECT_EQ(LinesOf("次にスキルを選んでください。", 480), (Lines{"次にスキルを", "選んでください。"}));
  EXPECT_EQ(LinesOf("デイリーボーナス", 210), (Lines{"デイリー", "ボーナス"}));
  EXPECT_EQ(LinesOf("ตัดบรรทัดระหว่างคำ", 200), (Lines{"ตัดบรรทัด", "ระหว่างคำ"}));
}

TEST(engine_text, TagsStyleTheTextAndUnknownOnesAreShown) {
  struct Case {
    std::string_view text;
    int characters;
  };
  for (auto& [text, characters] : {Case{"<color=red>ab</color>c", 3},
                                   {"<b><i>a</b></i>", 1},
                                   {"a<pcname>b", 10},
                                   {"1 < 2", 5},
                                   {"<size=x>a</size>", 1},
                                   {"</color>a", 1},
                                   {"ก็น้ำ", 2}}) {
    EXPECT_EQ(Laid(text, {0, 0, 900, 100}).characterCount(), characters) << text;
  }
  float plain = Laid("ab", {}).preferred().y;
  EXPECT_FLOAT_EQ(Laid("a<size=150%>b</size>", {}).preferred().y, plain * 1.5f);
  EXPECT_EQ(Laid("<b>", {}, {.size = 40, .rich = false}).characterCount(), 3);
}

TEST(engine_text, ALongLabelShrinksBeforeItBreaks) {
  TextStyle style{.size = 40, .smallest = 32};
  Vector2 whole = Laid("Remove this friend", {}, style).preferred();
  TextLayout shrunk = Laid("Remove this friend", {0, 0, whole.x * 0.85f, 100}, style);
  EXPECT_EQ(shrunk.lineCount(), 1);
  EXPECT_LE(shrunk.bounds().width, whole.x * 0.85f + 0.1f);
  TextLayout broken = Laid("Remove this friend", {0, 0, whole.x * 0.7f, whole.y * 1.8f}, style);
  EXPECT_EQ(broken.lineCount(), 2);
  EXPECT_LE(broken.bounds().height, whole.y * 1.8f + 0.5f);
}

TEST(engine_text, CaretsStandBetweenWholeCharactersAndAreFoundByTheirPlace) {
  std::string text = "aé\nผู้ 友👍🏽b";
  TextLayout layout = Laid(text, {10, 20, 500, 300});
  std::vector<size_t> carets{0};
  while (carets.back() < text.size()) carets.push_back(NextCharacter(text, carets.back()));
  EXPECT_EQ(carets.size(), 9u);
  for (size_t at : carets) {
    Rect caret = layout.Caret(at);
    EXPECT_EQ(layout.ByteAt(caret.center()), at);
    if (at > 0) EXPECT_EQ(NextCharacter(text, PreviousCharacter(text, at)), at);
  }
  EXPECT_EQ(layout.ByteInLine(1, 1), text.find("ผู้") + std::string("ผู้").size());
  EXPECT_EQ(layout.ByteInLine(text.size(), -1), text.find('\n'));
  EXPECT_EQ(layout.ByteInLine(text.size(), 1), text.size());
}

TEST(engine_text, OnlyTheFirstCharactersAreDrawnWhenAsked) {
  TextLayout layout = Laid("a b<b>cd</b>", {0, 0, 900, 100});
  for (auto [visible, letters] : {std::pair{0, 0}, {2, 1}, {3, 2}, {-1, 4}}) {
    DrawList list;
    layout.Draw(list, visible);
    DrawBatch batch;
    batch.Add(list, {});
    EXPECT_EQ(batch.quadCount(), size_t(letters)) << visible;
  }
}

TEST(engine_text, TheLanguageDecidesWhichFontWritesSharedCharacters) {
  using enum Fonts::Face;
  uint8_t japanese = Letters::FontFor(U'直', false);
  Fonts::SetFallback({Chinese, Taiwanese, Japanese, Korean, Thai});
  uint8_t chinese = Letters::FontFor(U'直', false);
  Fonts::SetFallback({Japanese, Korean, Chinese, Taiwanese, Thai});
  EXPECT_NE(japanese, chinese);
  EXPECT_EQ(Letters::FontFor(U'直', false), japanese);
  EXPECT_EQ(Letters::FontFor(U'a', true), Letters::FontFor(U'Ж', true));
}

TEST(engine_text, DarkColoursAreLightenedUntilTheyCanBeRead) {
  Color board = *Color::FromHtml("#14251f"), white = colors::white;
  EXPECT_EQ(Legible(white, board), white);
  Color blue = Legible(*Color::FromHtml("darkblue"), board);
  EXPECT_GT(blue.r, 0.3f);
  EXPECT_GT(blue.b, blue.r);
}

}  // namespace
