/*
 * Ties each supported system language to its text column and thousands sign in one fixed table. Of
 * finds a row there, and TextOf reads a text through that row's column.
 */
#include "game/core/Language.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace {

constexpr std::string_view kFixedBlank = "\u00A0";

// Of falls back on the first row, so English has to stay there.
constexpr Language kLanguages[] = {
    {SystemLanguage::English, &LanguageEntity::EN, ","},
    {SystemLanguage::ChineseSimplified, &LanguageEntity::CN_s, ","},
    {SystemLanguage::ChineseTraditional, &LanguageEntity::TC, ","},
    {SystemLanguage::Romanian, &LanguageEntity::HD, kFixedBlank},
    {SystemLanguage::Indonesian, &LanguageEntity::RI, kFixedBlank},
    {SystemLanguage::French, &LanguageEntity::FR, kFixedBlank},
    {SystemLanguage::Spanish, &LanguageEntity::ES, kFixedBlank},
    {SystemLanguage::Portuguese, &LanguageEntity::PT, kFixedBlank},
    {SystemLanguage::German, &LanguageEntity::DE, kFixedBlank},
    {SystemLanguage::Russian, &LanguageEntity::RU, kFixedBlank},
    {SystemLanguage::Japanese, &LanguageEntity::JP, ","},
    {SystemLanguage::Afrikaans, &LanguageEntity::MY, kFixedBlank},
};

}  // namespace

std::span<const Language> Language::All() { return kLanguages; }

const Language& Language::Of(SystemLanguage name) {
  // Plain Chinese has no row of its own and would end up as English.
  if (name == SystemLanguage::Chinese) name = SystemLanguage::ChineseSimplified;
  const auto found = std::ranges::find(All(), name, &Language::name);
  return found == All().end() ? All().front() : *found;
}

std::string Language::TextOf(const LanguageEntity& row) const {
  // English steps in before the replacement, so "Aim&Fire" is broken into two lines there too.
  return Replace((row.*column).empty() ? row.EN : row.*column, "&", "\n");
}
