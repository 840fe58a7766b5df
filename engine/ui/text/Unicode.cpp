/*
 * Decides where a line of text may break and which capital belongs to a small letter. Both rest on
 * small tables: two lists of punctuation, and ranges of letters that ToUpperCase() and IsLetter()
 * share. Characters outside the ranges have no capital here and come back unchanged.
 */
#include "engine/ui/text/Unicode.h"

#include <algorithm>
#include <string_view>

namespace ui {
namespace {

constexpr std::u32string_view kNeverStartsLine =
    U"!%),.:;?]}»’”…、。〉》」』】〕！％），．：；？］｝・ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
constexpr std::u32string_view kNeverEndsLine = U"([{«‘“〈《「『【〔（［｛";

struct CaseRange {
  char32_t first;
  char32_t last;
  char32_t firstCapital;
  unsigned step;  // 2 where small and capital letters take turns
};

// A capital lies as far into its range as the small letter does. With step 2, ă is 2 past ā and
// becomes Ă, 2 past Ā; Ă itself is 1 past ā, an odd distance, and stays. The gap between ö and ø
// leaves out the sign ÷.
constexpr CaseRange kSmallLetters[] = {
    {U'a', U'z', U'A', 1}, {U'à', U'ö', U'À', 1}, {U'ø', U'þ', U'Ø', 1}, {U'ÿ', U'ÿ', U'Ÿ', 1}, {U'ā', U'į', U'Ā', 2},
    {U'ĺ', U'ň', U'Ĺ', 2}, {U'ŋ', U'ŷ', U'Ŋ', 2}, {U'ź', U'ž', U'Ź', 2}, {U'ș', U'ț', U'Ș', 2}, {U'α', U'ρ', U'Α', 1},
    {U'σ', U'ω', U'Σ', 1}, {U'а', U'я', U'А', 1}, {U'ѐ', U'џ', U'Ѐ', 1}, {U'ß', U'ß', U'ẞ', 1},
};

// Written without blanks between words: a line may end after any of them.
bool IsEastAsian(char32_t code) {
  // Hangul syllables, from 0xAC00, lie outside these ranges, as Korean puts blanks between words.
  return (code >= 0x2E80 && code <= 0x9FFF) || (code >= 0xF900 && code <= 0xFFEF) || code >= 0x20000;
}

bool IsLetter(char32_t code) {
  return ToUpperCase(code) != code || std::ranges::any_of(kSmallLetters, [code](const CaseRange& range) {
           return code >= range.firstCapital && code <= range.firstCapital + (range.last - range.first);
         });
}

}  // namespace

char32_t ToUpperCase(char32_t code) {
  for (const CaseRange& range : kSmallLetters) {
    if (code < range.first || code > range.last) continue;
    return (code - range.first) % range.step == 0 ? range.firstCapital + (code - range.first) : code;
  }
  return code;
}

bool IsBlank(char32_t code) { return code == ' ' || code == '\t' || code == '\n' || code == '\r' || code == U'\u3000'; }

bool MayBreakBetween(char32_t before, char32_t after) {
  if (IsBlank(after)) return false;
  // Within spaced writing only a hyphen before a letter allows a break: "well-known" may part,
  // "3-5" may not.
  if (!IsBlank(before) && !IsEastAsian(before) && !IsEastAsian(after)) return before == '-' && IsLetter(after);
  // After a blank or beside East Asian writing a break is allowed unless the punctuation forbids
  // it, so 。 never starts a line.
  return kNeverStartsLine.find(after) == std::u32string_view::npos &&
         kNeverEndsLine.find(before) == std::u32string_view::npos;
}

}  // namespace ui
