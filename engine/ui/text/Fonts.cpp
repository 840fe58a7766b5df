#include "engine/ui/text/Fonts.h"

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/ResourceCache.h"

namespace ui {
namespace {

constexpr std::string_view kTitleFile = "RobotoCondensed-Bold.ttf";
constexpr std::string_view kAccentsFile = "Roboto-Regular.ttf";
constexpr std::string_view kTextFile = "NotoSansCJK-Regular.ttc";
constexpr std::string_view kBoldTextFile = "NotoSansCJK-Bold.ttc";
constexpr float kTitleFallbackScale = 0.88f;  // so that full squares look as large as condensed capitals

// Its place in the two collections.
int FaceIndexOf(LetterForms forms) {
  if (forms == LetterForms::Japanese) return 0;
  return forms == LetterForms::TraditionalChinese ? 3 : 2;
}

// Dashes, quotation marks and the ellipsis.
bool IsSharedPunctuation(char32_t code) { return code >= U'\u2010' && code <= U'\u2026'; }

}  // namespace

std::shared_ptr<Fonts> Fonts::Get() { return Resources().Load<Fonts>("fonts"); }

std::shared_ptr<Fonts> Fonts::Load(const std::string& folder) {
  auto loaded = std::make_shared<Fonts>();
  loaded->folder = folder;
  return loaded;
}

Font* Fonts::MainFont(Typeface face) {
  if (face == Typeface::Title) return Open(kTitleFile, 0);
  return Open(face == Typeface::Text ? kTextFile : kBoldTextFile, FaceIndexOf(forms));
}

Fonts::Choice Fonts::Choose(Typeface face, char32_t code) {
  Font* main = MainFont(face);
  const bool isTooWide = face != Typeface::Title && forms == LetterForms::Western && IsSharedPunctuation(code);
  if (const unsigned glyph = main && !isTooWide ? main->GlyphOf(code) : 0) return {main, glyph};

  // The title face and its regular kin have the accented letters that the text face lacks; that has all the rest.
  const bool isTitle = face == Typeface::Title;
  Font* fallback =
      face == Typeface::Text ? Open(kAccentsFile, 0) : MainFont(isTitle ? Typeface::TextBold : Typeface::Title);
  if (const unsigned glyph = fallback ? fallback->GlyphOf(code) : 0) {
    return {fallback, glyph, isTitle ? kTitleFallbackScale : 1, isTitle};
  }
  return {main};
}

Font* Fonts::Open(std::string_view file, int faceIndex) {
  const auto [entry, isNew] = fonts.try_emplace({file, faceIndex});
  if (!isNew) return entry->second.get();

  const std::string path = folder + "/" + std::string(file);
  entry->second = Font::Open(Files().DevicePath(path), faceIndex);
  if (!entry->second) Log::Error("The font {0} cannot be read", path);
  return entry->second.get();
}

}  // namespace ui
