#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/style/Looks.h"
#include "engine/ui/text/Markup.h"

namespace ui {

class Font;
class Fonts;

// A text set in type: measured, broken into lines and aligned in a box, in canvas units and the same on every screen.
// A text object keeps one and hands it to the painter. Setters that change nothing cost nothing, the work is done at
// the first question after a change, and its memory is reused. It needs no screen.
class TextLayout {
 public:
  static constexpr float kUnbounded = std::numeric_limits<float>::infinity();

  struct Glyph {
    Font* font = nullptr;
    unsigned index = 0;
    Vec2 pen{0, 0};  // on the baseline, from the box's top left
    float size = 0;
    std::optional<Color> color;
  };

  // Each says whether it changed something.
  bool SetText(std::string_view newText);
  bool SetLook(const TextLook& newLook);
  // A side that is kUnbounded is as long as the text needs.
  bool SetBox(Vec2 newBox);

  const std::string& Text() const { return text; }
  const TextLook& Look() const { return look; }

  // The size that the text asks for when it may be `width` wide, whatever its box. An empty text is one line high.
  Vec2 Measure(float width = kUnbounded) const;
  // What it takes up in its box, after wrapping and shrinking.
  Rect Extent() const;
  int LineCount() const;
  const std::vector<Glyph>& Glyphs() const;

 private:
  struct Letter {
    char32_t code = 0;
    Glyph glyph;
    float advance = 0;      // with kerning and spacing
    float nominalSize = 0;  // before the fallback face's own scale
    bool mayStartLine = false;
  };
  struct Line {
    size_t begin = 0;
    size_t end = 0;
    float width = 0;
    float size = 0;  // of its largest letter
  };

  void Shape() const;
  Letter MakeLetter(const StyledCharacter& character) const;
  Vec2 BreakLines(float width) const;
  size_t EndOfLine(size_t begin, float width) const;
  void BalanceLines(float width) const;
  float FitLines() const;
  void Arrange() const;
  void Place(const Line& line, float baseline, float scale, float boxWidth) const;

  std::string text;
  TextLook look;
  Vec2 box{kUnbounded, kUnbounded};

  mutable std::shared_ptr<Fonts> fonts;
  mutable std::vector<StyledCharacter> characters;
  mutable std::vector<Letter> letters;
  mutable std::vector<Line> lines;
  mutable std::vector<Glyph> glyphs;
  mutable Rect extent;
  mutable int lineCount = 0;
  mutable bool shaped = false;
  mutable bool arranged = false;
};

}  // namespace ui
