#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Describe.h"
#include "engine/ui/style/Looks.h"
#include "engine/ui/text/Font.h"

namespace ui {

// Many characters are written differently in Japan, China and Taiwan, and quotation marks there fill a whole square.
enum class LetterForms { Western, Japanese, SimplifiedChinese, TraditionalChinese };

// The typefaces of the style, and which font draws which character. A file is opened when its first character is
// needed.
class Fonts : public Asset {
 public:
  struct Choice {
    Font* font = nullptr;  // none only when the font files are missing
    unsigned glyph = 0;
    float scale = 1;
    bool isFallback = false;  // Chinese and Japanese among condensed letters: set without letter spacing
  };

  static std::shared_ptr<Fonts> Get();
  static std::shared_ptr<Fonts> Load(const std::string& folder);

  Font* MainFont(Typeface face);
  Choice Choose(Typeface face, char32_t code);

  // Holds for the texts that are set from now on.
  void UseForms(LetterForms newForms) { forms = newForms; }

 private:
  Font* Condensed(Typeface face);
  Font* Square(Typeface face);
  Font* Open(std::string_view file, int faceIndex);

  std::string folder;
  std::map<std::pair<std::string_view, int>, std::unique_ptr<Font>> fonts;
  LetterForms forms = LetterForms::Western;
};

}  // namespace ui
