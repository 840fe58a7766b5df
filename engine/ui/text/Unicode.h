#pragma once

// What setting text needs to know of Latin, Greek, Cyrillic, Chinese and Japanese writing.
namespace ui {

char32_t ToUpperCase(char32_t code);
// Blanks at the end of a line take no room.
bool IsBlank(char32_t code);
bool MayBreakBetween(char32_t before, char32_t after);

}  // namespace ui
