/*
 * Checks how text is measured, broken into lines and fitted into a box, without drawing it. Set
 * builds a layout from a named type of the style, and the tests compare its glyphs, widths and
 * line counts. Limits are mostly given as the measured width of another text, so they follow the
 * font instead of fixed numbers. The markup reader is tested directly.
 */
#include <gmock/gmock.h>

#include "engine/ui/style/Style.h"
#include "engine/ui/text/Font.h"
#include "engine/ui/text/TextLayout.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/TestEngine.h"

namespace {

using testing::ElementsAre;
using ui::TextFit;

class Texts : public testing::Test, public TestEngine {
 protected:
  // The type must exist in the style, since the result is dereferenced unchecked. Without a box
  // the text has endless room and breaks only where it says so itself.
  static ui::TextLayout Set(std::string_view text, std::string_view type, Vec2 box = {kInfinity, kInfinity},
                            TextFit fit = TextFit::Wrap) {
    ui::TextLook look = *ui::Style::Get()->FindType(type);
    look.markup = true;
    look.fit = fit;
    ui::TextLayout layout;
    layout.SetLook(look);
    layout.SetText(text);
    layout.SetBox(box);
    return layout;
  }
  static float WidthOf(std::string_view text, std::string_view type = "body") { return Set(text, type).Measure().x; }

  // A new line starts wherever a glyph's baseline differs from the one before. The first baseline
  // is minus infinity, so the first glyph always opens a line and back() has something to count
  // in. Spaces have no glyph and aren't counted: "aim at the" gives 8.
  static std::vector<int> GlyphsPerLine(const ui::TextLayout& layout) {
    std::vector<int> counts;
    float baseline = -kInfinity;
    for (const ui::TextLayout::Glyph& glyph : layout.Glyphs()) {
      if (std::exchange(baseline, glyph.pen.y) != glyph.pen.y) counts.push_back(0);
      ++counts.back();
    }
    return counts;
  }
};

// A closing tag brings back the value that held before its opening tag, so d is red again after
// the inner colour ends. The surplus closing tag is dropped without effect, and e has neither
// colour nor size of its own.
TEST_F(Texts, MarkupNestsAndWhatIsNoTagStaysText) {
  std::vector<ui::StyledCharacter> read;
  ui::ReadMarkup("a[color=#FF0000]b[size=40][color=primary]风[/color]d[/size][/color][/color]e", read);
  ASSERT_EQ(read.size(), 5u);
  EXPECT_EQ(read[1].color, Color(1, 0, 0, 1));
  EXPECT_EQ(read[2].color, ui::Style::Get()->FindColor("primary"));
  EXPECT_EQ(read[3].color, Color(1, 0, 0, 1));
  EXPECT_EQ(read[3].size, 40);
  EXPECT_EQ(read[4].color, std::nullopt);
  EXPECT_EQ(read[4].size, 0);

  EXPECT_EQ(ui::StripMarkup("[clan] [color=nonsense]x[/color] [size=9"), "[clan] x [size=9");
  // Ends in a backslash on purpose: the escaped name must not take away the meaning of the tag
  // that is appended to it.
  const std::string name = R"([size=400]Big\[b]\)";
  EXPECT_EQ(ui::StripMarkup(ui::EscapeMarkup(name) + "[b]!"), name + "!");
}

TEST_F(Texts, EveryLanguageHasItsLettersInBothFaces) {
  for (const char* type : {"title", "body"}) {
    const ui::TextLayout layout = Set("Straße Ținta œuvre año Привет 狙击 繁體 スナイパー …", type);
    EXPECT_EQ(layout.Glyphs().size(), 35u);
    // Index 0 is the glyph a font shows for a character it lacks.
    for (const ui::TextLayout::Glyph& glyph : layout.Glyphs()) EXPECT_NE(glyph.index, 0u) << type;
  }
  // Titles show small letters as capitals, accented and Cyrillic ones included, so both spellings
  // are equally wide.
  EXPECT_EQ(WidthOf("éțя", "title"), WidthOf("ÉȚЯ", "title"));
  EXPECT_NEAR(WidthOf("狙击", "title"), 2 * 44 * 0.88f, 0.01f);
}

// Digits of the value type share one width, so a running number keeps its length when a 1 turns
// into an 8.
TEST_F(Texts, PairsAreKernedButCountersDoNotJump) {
  EXPECT_LT(WidthOf("AV", "title"), WidthOf("A", "title") + WidthOf("V", "title") - 0.5f);
  EXPECT_FLOAT_EQ(WidthOf("1,171", "value"), WidthOf("8,008", "value"));
}

TEST_F(Texts, LinesBreakBetweenWordsAndNeverBeforeAFullStop) {
  EXPECT_THAT(GlyphsPerLine(Set("aim at the wind\nnow", "body", {WidthOf("aim at the"), kInfinity})),
              ElementsAre(8, 4, 3));
  // Four signs of 22 units fit, but then the full stop would open the second line. The sign before
  // it moves down with it, leaving 3 and 4.
  EXPECT_THAT(GlyphsPerLine(Set("迎着大风。瞄准", "body", {4 * 22, kInfinity})), ElementsAre(3, 4));
  EXPECT_THAT(GlyphsPerLine(Set("00000", "body", {WidthOf("00"), kInfinity})), ElementsAre(2, 2, 1));
  // Even with no width at all a line takes one glyph, so the breaking still gets to the end.
  EXPECT_THAT(GlyphsPerLine(Set("no", "body", {0, kInfinity})), ElementsAre(1, 1));
  EXPECT_FLOAT_EQ(Set("", "body").Measure().y, 32);
}

// Filling the first line as far as possible would leave "life" alone below, 13 and 4 letters. The
// title is balanced into 8 and 9 instead, and a long word moves to the next line uncut.
TEST_F(Texts, ATitleLeavesNoWordAloneAndCutsNone) {
  const Vec2 box{WidthOf("The light of his l", "hero"), kInfinity};
  EXPECT_THAT(GlyphsPerLine(Set("The light of his life", "hero", box)), ElementsAre(8, 9));
  EXPECT_THAT(GlyphsPerLine(Set("An understanding", "hero", {WidthOf("understanding", "hero"), kInfinity})),
              ElementsAre(2, 13));
}

// A height of 32 is one line, so wrapping is no way out. The wrapping fit then shrinks the
// letters, but not below 0.8 of their size, while Shrink goes on until the text fits, here at half
// its width.
TEST_F(Texts, WhatIsTooLongShrinksOrIsCut) {
  const std::string text = "Rather a long title";
  const float width = WidthOf(text);

  const ui::TextLayout tight = Set(text, "body", {width * 0.9f + 1, 32});
  EXPECT_EQ(tight.LineCount(), 1);
  EXPECT_NEAR(tight.Glyphs()[0].size, 22 * 0.9f, 0.01f);
  EXPECT_NEAR(Set(text, "body", {width / 3, 32}).Glyphs()[0].size, 22 * 0.8f, 0.01f);
  EXPECT_NEAR(Set(text, "body", {width / 2, 32}, TextFit::Shrink).Extent().width, width / 2, 0.01f);

  const ui::TextLayout cut = Set(text, "body", {width / 2, 32}, TextFit::Ellipsis);
  const ui::TextLayout::Glyph& dots = cut.Glyphs().back();
  EXPECT_EQ(dots.index, dots.font->GlyphOf(U'…'));
  EXPECT_LE(dots.pen.x + WidthOf("…"), width / 2);
}

TEST_F(Texts, ACounterNeedsNoNewMemory) {
  ui::TextLayout counter = Set("1200", "value");
  // Laying the text out once fills the buffers before counting starts. The new text has the same
  // length and must get by with them.
  counter.Glyphs();
  const AllocationCounter allocations;
  counter.SetText("1201");
  EXPECT_EQ(counter.Glyphs().size(), 4u);
  EXPECT_EQ(allocations.Count(), 0);
}

}  // namespace
