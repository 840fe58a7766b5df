#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// Markup in texts, nested at will: [color=#RRGGBB]...[/color] (or a colour's name: [color=primary]),
// [size=40]...[/size], [b]...[/b]. "\[" is a plain bracket; so is any bracket that opens no tag.
namespace ui {

struct StyledCharacter {
  char32_t code = 0;
  std::optional<Color> color;
  float size = 0;  // 0: that of the text
  bool bold = false;
};

// Replaces `characters` by those of `text`. Bytes that are no UTF-8 read as U+FFFD.
void ReadPlain(std::string_view text, std::vector<StyledCharacter>& characters);
void ReadMarkup(std::string_view text, std::vector<StyledCharacter>& characters);

// The text without its tags.
std::string StripMarkup(std::string_view text);
// Makes any text, a player's name for one, safe to put into markup.
std::string EscapeMarkup(std::string_view text);

}  // namespace ui
