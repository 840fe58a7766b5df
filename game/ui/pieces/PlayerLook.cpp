/*
 * Looks up a country's flag and a rank tier's icon in the tables, and a tier's name in the texts;
 * a missing row becomes an empty string.
 */
#include "game/ui/pieces/PlayerLook.h"

#include "game/data/ConfigManager.h"
#include "game/data/rows/CountryEntity.h"
#include "game/data/rows/PvpRankEntity.h"
#include "game/ui/FairyUIManager.h"

namespace PlayerLook {

std::string Flag(std::string_view countryId) {
  const CountryEntity* const country = ConfigManager::Instance().GetCountryEntity(countryId);
  return country ? FairyUIManager::GetFlagPhotoPath(PhotoPath::Flag, country->photoF) : "";
}

std::string TierIcon(int level) {
  const PvpRankEntity* const tier = ConfigManager::Instance().GetPvpRankEntityByLevel(level);
  return tier ? tier->iconUrl : "";
}

// Level 3 asks for the text `pvp_rankName3`, without a look at the tier's row.
std::string TierName(int level) { return FairyUIManager::GetLanguageStr(Format("pvp_rankName{0}", level)); }

}  // namespace PlayerLook
