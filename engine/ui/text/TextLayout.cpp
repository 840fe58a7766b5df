/*
 * Turns a text and its look into glyphs placed in a box, in two cached stages. Shape() makes a
 * letter with its advance for each styled character; Arrange() breaks the letters into lines,
 * finds a scale and places the glyphs. A new text or look drops both stages, a new box only the
 * second, and the queries redo what is missing, so const methods write to mutable members.
 * Measure() overwrites `lines` too, but Arrange() keeps its extent, line count and glyphs apart
 * from them.
 */
#include "engine/ui/text/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/text/Fonts.h"
#include "engine/ui/text/Unicode.h"

namespace ui {
namespace {

constexpr float kSmallestWrappedScale = 0.8f;
constexpr int kShrinkSteps = 4;
// A text in a box of its measured size must fit, whatever rounding has done to either.
constexpr float kSlack = 0.05f;

// Of TextAlign and TextVAlign: how much of the spare room lies before the text.
template <class Alignment>
float RoomBefore(Alignment alignment, float spare) {
  // The enumerator's number counts halves of the spare room: with 10 units spare, 0 gives 0, 1
  // gives 5 and 2 gives 10. Reordering either enum would move the text.
  return spare * static_cast<float>(alignment) / 2;
}

// A line that starts where no line may start, and not after a line feed, was cut by EndOfLine()
// for want of room.
bool CutsAWord(const auto& lines, const auto& letters) {
  return std::ranges::any_of(lines, [&](const auto& line) {
    return line.begin > 0 && !letters[line.begin].mayStartLine && letters[line.begin - 1].code != '\n';
  });
}

}  // namespace

bool TextLayout::SetText(std::string_view newText) {
  if (text == newText) return false;
  text = newText;
  shaped = arranged = false;
  return true;
}

bool TextLayout::SetLook(const TextLook& newLook) {
  if (look == newLook) return false;
  look = newLook;
  shaped = arranged = false;
  return true;
}

bool TextLayout::SetBox(Vec2 newBox) {
  if (box.x == newBox.x && box.y == newBox.y) return false;
  box = newBox;
  arranged = false;
  return true;
}

Vec2 TextLayout::Measure(float width) const {
  Shape();
  // Only wrapped text is broken at `width`. A line of 120 measured for 100 reports 120 if it may
  // overflow, and 100 if it is to be shrunk or cut.
  const Vec2 size = BreakLines(look.fit == TextFit::Wrap ? width : kUnbounded);
  return {look.fit == TextFit::Overflow ? size.x : std::min(size.x, width), size.y};
}

Rect TextLayout::Extent() const {
  Arrange();
  return extent;
}

int TextLayout::LineCount() const {
  Arrange();
  return lineCount;
}

const std::vector<TextLayout::Glyph>& TextLayout::Glyphs() const {
  Arrange();
  return glyphs;
}

void TextLayout::Shape() const {
  if (shaped) return;
  shaped = true;
  if (!fonts) fonts = Fonts::Get();
  (look.markup ? ReadMarkup : ReadPlain)(text, characters);

  letters.clear();
  for (const StyledCharacter& character : characters) {
    Letter letter = MakeLetter(character);
    if (!letters.empty()) {
      Letter& before = letters.back();
      letter.mayStartLine = MayBreakBetween(before.code, letter.code);
      // Kerning goes into the advance of the letter before, so widths are plain sums later. It
      // needs both letters in one font, as a pair across two fonts has no common table.
      if (letter.glyph.font && letter.glyph.font == before.glyph.font) {
        before.advance += letter.glyph.font->Kerning(before.code, letter.code) * before.glyph.size;
      }
    }
    letters.push_back(letter);
  }
}

TextLayout::Letter TextLayout::MakeLetter(const StyledCharacter& character) const {
  Letter letter;
  letter.code = look.upperCase ? ToUpperCase(character.code) : character.code;
  letter.nominalSize = character.size > 0 ? character.size : look.size;
  // Line ends have no glyph and no advance, but stay in `letters` because EndOfLine() looks for
  // them.
  if (letter.code == '\n' || letter.code == '\r') return letter;

  const bool thickened = (look.bold || character.bold) && look.face == Typeface::Text;
  const Fonts::Choice choice =
      fonts->Choose(thickened ? Typeface::TextBold : look.face, letter.code == '\t' ? ' ' : letter.code);
  if (!choice.font) return letter;
  letter.glyph = {choice.font, choice.glyph, {0, 0}, letter.nominalSize * choice.scale, character.color};
  // The fallback's scale changes the glyph and its advance, while nominalSize, which sets the line
  // height, stays as asked. A fallback glyph gets no extra spacing.
  letter.advance = choice.font->Advance(choice.glyph) * letter.glyph.size + (choice.isFallback ? 0 : look.spacing);
  return letter;
}

size_t TextLayout::EndOfLine(size_t begin, float width) const {
  size_t lastBreak = begin;
  float pen = 0;
  for (size_t i = begin; i < letters.size(); ++i) {
    if (letters[i].code == '\n') return i + 1;
    if (letters[i].mayStartLine) lastBreak = i;
    pen += letters[i].advance;
    // Blanks may run past the edge, since BreakLines() trims them. With letters 3 wide and a width
    // of 10, "ab cd" passes the edge at c and breaks there, while "abcde" has no break and is cut
    // before d. A line takes at least one letter, or BreakLines() would never end.
    if (pen > width + kSlack && i > begin && !IsBlank(letters[i].code)) return lastBreak > begin ? lastBreak : i;
  }
  return letters.size();
}

Vec2 TextLayout::BreakLines(float width) const {
  lines.clear();
  Vec2 size{0, 0};
  size_t next = 0;
  // The body runs once even without letters, which gives an empty text its one line. A line feed
  // at the very end adds no further line.
  do {
    Line line{next, EndOfLine(next, width)};
    // The next line starts behind the blanks trimmed below, so they count in neither line.
    next = line.end;
    while (line.end > line.begin && IsBlank(letters[line.end - 1].code)) --line.end;
    for (size_t i = line.begin; i < line.end; ++i) {
      line.width += letters[i].advance;
      line.size = std::max(line.size, letters[i].nominalSize);
    }
    if (line.begin == line.end) line.size = look.size;
    size = {std::max(size.x, line.width), size.y + line.size * look.lineHeight};
    lines.push_back(line);
  } while (next < letters.size());
  return size;
}

// Breaks the lines anew, as narrowly as their number allows. No word is cut for it.
void TextLayout::BalanceLines(float width) const {
  // Halves the gap between a width that fails and one that holds, until they are within 1 unit.
  // From 100, it tries 50; if that takes another line, 75 comes next. `lines` must hold the breaks
  // for `width` on entry.
  const size_t count = lines.size();
  float tooNarrow = 0;
  while (width - tooNarrow > 1) {
    const float between = (tooNarrow + width) / 2;
    BreakLines(between);
    (lines.size() > count || CutsAWord(lines, letters) ? tooNarrow : width) = between;
  }
  // The last width tried may have been one that failed, so the lines are broken again at the one
  // that holds.
  BreakLines(width);
}

// Breaks the lines for the box, and gives the scale at which they fit it.
float TextLayout::FitLines() const {
  if (look.fit != TextFit::Wrap) {
    const float width = BreakLines(kUnbounded).x;
    // A line of 200 in a box of 150 gets the scale 0.75. A negative box counts as 0, which keeps
    // the scale from turning negative.
    return look.fit == TextFit::Shrink && width > box.x + kSlack ? std::max(box.x, 0.0f) / width : 1;
  }
  float scale = 1;
  for (int step = 0; step <= kShrinkSteps; ++step) {
    scale = 1 - (1 - kSmallestWrappedScale) * static_cast<float>(step) / kShrinkSteps;
    // Tries the scales 1, 0.95, 0.9, 0.85 and 0.8. Letters keep their full size while lines are
    // broken, so the box is widened instead: 190 at 0.95 allows 200. If no scale fits, the
    // smallest stays and the text runs over.
    const float height = BreakLines(box.x / scale).y * scale;
    if (lines.size() == 1 || (height <= box.y + kSlack && !CutsAWord(lines, letters))) break;
  }
  // The halving would never end from an infinite width.
  if (look.balanced && lines.size() > 1 && std::isfinite(box.x)) BalanceLines(box.x / scale);
  return scale;
}

void TextLayout::Arrange() const {
  if (arranged) return;
  arranged = true;
  Shape();
  const float scale = FitLines();

  Vec2 size{0, 0};
  for (const Line& line : lines) {
    size = {std::max(size.x, line.width * scale), size.y + line.size * look.lineHeight * scale};
  }
  if (look.fit == TextFit::Ellipsis) size.x = std::min(size.x, box.x);
  // An unbounded side takes the text's own size, which leaves no spare room and puts the extent at
  // 0 on that side.
  const Vec2 room{std::isinf(box.x) ? size.x : box.x, std::isinf(box.y) ? size.y : box.y};
  extent = {RoomBefore(look.align, room.x - size.x), RoomBefore(look.valign, room.y - size.y), size.x, size.y};
  lineCount = static_cast<int>(lines.size());

  glyphs.clear();
  const Font* mainFont = letters.empty() ? nullptr : fonts->MainFont(look.face);
  // An empty text has its extent and line count by now, but no glyphs.
  if (!mainFont) return;
  float top = extent.y;
  for (const Line& line : lines) {
    // Letters from fallback fonts share the main font's baseline. At size 20 and line height 1.2
    // it lies 12 units plus the font's drop below the line's top.
    Place(line, top + line.size * scale * (look.lineHeight / 2 + mainFont->BaselineDrop()), scale, room.x);
    top += line.size * scale * look.lineHeight;
  }
}

void TextLayout::Place(const Line& line, float baseline, float scale, float boxWidth) const {
  size_t end = line.end;
  float width = line.width;
  std::optional<Letter> ellipsis;
  // Widths are compared unscaled here, which holds because FitLines() gives the scale 1 for this
  // fit. The dots' advance is added first, then letters go from the end until the rest fits and no
  // blank stands before the dots. In a box too narrow for the dots, they remain alone.
  if (look.fit == TextFit::Ellipsis && width > boxWidth + kSlack) {
    StyledCharacter dots;
    dots.code = U'…';
    ellipsis = MakeLetter(dots);
    width += ellipsis->advance;
    while (end > line.begin && (width > boxWidth || IsBlank(letters[end - 1].code))) width -= letters[--end].advance;
  }

  float pen = RoomBefore(look.align, boxWidth - width * scale);
  const auto put = [&](const Letter& letter) {
    if (letter.glyph.font && !IsBlank(letter.code)) {
      Glyph& glyph = glyphs.emplace_back(letter.glyph);
      glyph.pen = {pen, baseline};
      glyph.size *= scale;
    }
    pen += letter.advance * scale;
  };
  for (size_t i = line.begin; i < end; ++i) put(letters[i]);
  if (ellipsis) put(*ellipsis);
}

}  // namespace ui
