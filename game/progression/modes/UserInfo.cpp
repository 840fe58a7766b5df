/*
 * Splits the text once at its underscores and then reads each fact by its position. The positions
 * are a contract with `RankMgr::GetUserInfo`: a fact moved there must move here as well. All
 * readers go through `Field`, which covers texts that are too short.
 */
#include "game/progression/modes/UserInfo.h"

#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameUtil.h"

UserInfo::UserInfo(std::string_view info) {
  // An empty text leaves no fields at all, which `Field` takes as a player without info and
  // answers with defaults, unlogged.
  if (!info.empty()) fields = Split(info, '_');
}

std::string UserInfo::GetWeapon() const { return Field(5, "GetWeapon", ConstsHelper::FIRST_WEAPONID); }

int UserInfo::GetPvpEnterPeriod(PvpMode mode) const {
  if (mode == PvpMode::Solo) return Number(7, "GetPvpEnterPeriod_Solo");
  return mode == PvpMode::Multi ? Number(9, "GetPvpEnterPeriod_Multi") : 0;
}

int UserInfo::GetPvpWinPeriod(PvpMode mode) const {
  if (mode == PvpMode::Solo) return Number(8, "GetPvpWinPeriod_Solo");
  return mode == PvpMode::Multi ? Number(10, "GetPvpWinPeriod_Multi") : 0;
}

float UserInfo::GetRacingBestDis() const { return GameUtil::ToFloat(Field(12, "GetRacingBestDis", "0")); }

std::string UserInfo::GetRacingCarID() const { return Field(13, "GetRacingCarID", ConstsHelper::GUIDE_RACINGCAR_ID); }

std::string UserInfo::Field(size_t index, std::string_view reader, std::string_view fallback) const {
  // Only a missing field gets the fallback; one that is there but empty is returned as it is. The
  // warning names the reader and not the text, which is to stay out of the log.
  if (index < fields.size()) return fields[index];
  if (!fields.empty()) DebugUtil::LogWarning("{0} info error", reader);
  return std::string(fallback);
}

int UserInfo::Number(size_t index, std::string_view reader) const { return GameUtil::ToInt(Field(index, reader, "0")); }
