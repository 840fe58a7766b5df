/*
 * Decides which font draws a character. Each typeface has a condensed font and a square one; the
 * typeface and the current letter forms make one of them the main font, and the other steps in for
 * characters that the main one lacks. Fonts are opened on first use and kept by file and face
 * index, so the pointers handed out last as long as this object.
 */
#include "engine/ui/text/Fonts.h"

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/ResourceCache.h"

namespace ui {
namespace {

// Latin, Greek and Cyrillic are of one condensed family in titles and texts alike; the other two have all the rest.
constexpr std::string_view kFile = "RobotoCondensed-Regular.ttf";
constexpr std::string_view kBoldFile = "RobotoCondensed-Bold.ttf";
constexpr std::string_view kSquareFile = "NotoSansCJK-Regular.ttc";
constexpr std::string_view kBoldSquareFile = "NotoSansCJK-Bold.ttc";
constexpr float kFallbackScale = 0.88f;  // so that full squares look as large as condensed capitals

// Its place in the two collections.
int FaceIndexOf(LetterForms forms) {
  if (forms == LetterForms::Japanese) return 0;
  // Western forms share the index of Simplified Chinese; their texts need a square font only as
  // the fallback.
  return forms == LetterForms::TraditionalChinese ? 3 : 2;
}

}  // namespace

std::shared_ptr<Fonts> Fonts::Get() { return Resources().Load<Fonts>("fonts"); }

std::shared_ptr<Fonts> Fonts::Load(const std::string& folder) {
  auto loaded = std::make_shared<Fonts>();
  loaded->folder = folder;
  return loaded;
}

Font* Fonts::Condensed(Typeface face) { return Open(face == Typeface::Text ? kFile : kBoldFile, 0); }

Font* Fonts::Square(Typeface face) {
  return Open(face == Typeface::Text ? kSquareFile : kBoldSquareFile, FaceIndexOf(forms));
}

// Titles stay condensed whatever the forms, so their Chinese and Japanese characters come from the
// fallback.
Font* Fonts::MainFont(Typeface face) {
  return face == Typeface::Title || forms == LetterForms::Western ? Condensed(face) : Square(face);
}

// Under Japanese forms, a kanji in a title isn't in the condensed font and comes from the square
// one at 0.88, marked as fallback. In a text the square font is the main one, and what it lacks
// comes from the condensed font at full scale.
Fonts::Choice Fonts::Choose(Typeface face, char32_t code) {
  Font* main = MainFont(face);
  if (const unsigned glyph = main ? main->GlyphOf(code) : 0) return {main, glyph};

  // Comparing pointers works because `Open` returns the same font for the same file and index.
  const bool isCondensed = main == Condensed(face);
  Font* fallback = isCondensed ? Square(face) : Condensed(face);
  if (const unsigned glyph = fallback ? fallback->GlyphOf(code) : 0) {
    return {fallback, glyph, isCondensed ? kFallbackScale : 1, isCondensed};
  }
  // Neither font has the character: glyph 0 of the main font, its box, is drawn.
  return {main};
}

Font* Fonts::Open(std::string_view file, int faceIndex) {
  const auto [entry, isNew] = fonts.try_emplace({file, faceIndex});
  if (!isNew) return entry->second.get();

  const std::string path = folder + "/" + std::string(file);
  // A failure stays in the map as null, so the file isn't tried again and the error is logged
  // once.
  entry->second = Font::Open(Files().DevicePath(path), faceIndex);
  if (!entry->second) Log::Error("The font {0} cannot be read", path);
  return entry->second.get();
}

}  // namespace ui
