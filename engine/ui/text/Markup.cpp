/*
 * Turns text into characters that each carry their own colour, size and weight. At every position
 * the reader first tries to take a tag; failing that, an escaping backslash is dropped and one
 * character is stored with the values now in force. Each kind of tag has its own stack, so tags of
 * different kinds may overlap without being nested. Stripping goes through the same reader and so
 * agrees with it on what a tag is.
 */
#include "engine/ui/text/Markup.h"

#include <array>

#include "engine/base/Text.h"
#include "engine/ui/style/Style.h"

namespace ui {
namespace {

constexpr int kLargestSize = 400;

// The values of the open tags of one kind, without the heap. Tags nested deeper than it holds change nothing.
template <class T>
class OpenTags {
 public:
  // Slot 0 holds the default, which leaves seven levels for tags. Deeper down, the seventh stays
  // in force.
  T Current() const { return values[std::min(depth, values.size() - 1)]; }
  void Open(T value) {
    // The depth is counted even when the value isn't stored, so that every end tag still closes
    // its own start.
    if (++depth < values.size()) values[depth] = value;
  }
  // An end tag without a start leaves the depth at 0 instead of wrapping round.
  void Close() { depth -= depth > 0; }

 private:
  std::array<T, 8> values{};
  size_t depth = 0;
};

class MarkupReader {
 public:
  // Takes a tag off the text if one starts it.
  bool TakeTag(std::string_view& text) {
    if (!text.starts_with('[')) return false;
    const size_t end = text.find(']');
    // Without a closing bracket or with an unknown name, as in "[3]", the text stays untouched and
    // the bracket is read as a character.
    if (end == std::string_view::npos || !Obey(text.substr(1, end - 1))) return false;
    text.remove_prefix(end + 1);
    return true;
  }

  StyledCharacter Styled(char32_t code) const { return {code, colors.Current(), sizes.Current(), bold.Current()}; }

 private:
  bool Obey(std::string_view tag) {
    const size_t sign = tag.find('=');
    if (sign != std::string_view::npos) return Open(tag.substr(0, sign), tag.substr(sign + 1));
    if (tag == "b") {
      bold.Open(true);
    } else if (tag == "/b") {
      bold.Close();
    } else if (tag == "/color") {
      colors.Close();
    } else if (tag == "/size") {
      sizes.Close();
    } else {
      return false;
    }
    return true;
  }

  // A value that makes no sense leaves the text as it was, but the tag still pairs with its end.
  bool Open(std::string_view name, std::string_view value) {
    if (name == "color") {
      const std::optional<Color> color = Style::Get()->FindColor(value);
      colors.Open(color ? color : colors.Current());
      return true;
    }
    if (name != "size") return false;
    const int size = ParseInt(value);
    // "[size=500]" opens 400; a number that isn't above 0 opens the current size once more.
    sizes.Open(size > 0 ? static_cast<float>(std::min(size, kLargestSize)) : sizes.Current());
    return true;
  }

  OpenTags<std::optional<Color>> colors;
  OpenTags<float> sizes;
  OpenTags<bool> bold;
};

}  // namespace

void ReadPlain(std::string_view text, std::vector<StyledCharacter>& characters) {
  characters.clear();
  while (!text.empty()) characters.emplace_back().code = TakeCharacter(text);
}

void ReadMarkup(std::string_view text, std::vector<StyledCharacter>& characters) {
  characters.clear();
  MarkupReader reader;
  while (!text.empty()) {
    if (reader.TakeTag(text)) continue;
    // Only the backslash goes here. The character behind it is taken at once, before the next look
    // for a tag, so "\\[b]" reads as "[b]". Before anything else a backslash is kept.
    if (text.starts_with("\\[") || text.starts_with("\\\\")) text.remove_prefix(1);
    characters.push_back(reader.Styled(TakeCharacter(text)));
  }
}

// Escapes are resolved as well, so the result may hold brackets and must be escaped before it is
// used as markup again.
std::string StripMarkup(std::string_view text) {
  std::vector<StyledCharacter> characters;
  ReadMarkup(text, characters);
  std::string plain;
  for (const StyledCharacter& character : characters) AppendCharacter(plain, character.code);
  return plain;
}

std::string EscapeMarkup(std::string_view text) {
  std::string escaped;
  // Going byte by byte is enough: in UTF-8 all bytes of a longer character are 0x80 or above and
  // can't be mistaken for these two.
  for (const char byte : text) {
    if (byte == '[' || byte == '\\') escaped += '\\';
    escaped += byte;
  }
  return escaped;
}

}  // namespace ui
