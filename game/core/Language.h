#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/base/Device.h"
#include "game/data/rows/LanguageEntity.h"

// A language that the game speaks.
struct Language {
  SystemLanguage name;
  std::string LanguageEntity::*column;
  // Where a comma means decimals this is a blank, so that "2.5" on a gun's dial is never read as thousands.
  std::string_view thousandsSign;

  // In the order of the settings' list; English is the first.
  static std::span<const Language> All();
  // English for one that the game doesn't speak.
  static const Language& Of(SystemLanguage name);

  // English where the row isn't translated. "&" becomes a line break.
  std::string TextOf(const LanguageEntity& row) const;
};
