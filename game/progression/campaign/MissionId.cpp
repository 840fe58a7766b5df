/*
 * Turns a mission's text id into its type, chapter and level and back again, so that other code
 * can work with the numbers and still look up records by text.
 */
#include "game/progression/campaign/MissionId.h"

#include "engine/base/Text.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"

MissionId MissionId::Parse(std::string_view id) {
  auto parts = Split(id, '_');
  // Splitting may give fewer parts; padding to three makes the indexing below valid, and "Main_02"
  // then parses with level 0.
  parts.resize(3);
  return {EnumFromName<MissionType>(parts[0]).value_or(MissionType::Main), GameUtil::ToInt(parts[1]),
          GameUtil::ToInt(parts[2])};
}

std::string MissionId::Text() const { return Format("{0}_{1:D2}_{2:D2}", NameOf(type), chapter, level); }

bool MissionId::IsBoss() const {
  return level >= ConstsHelper::MinBossLevelCount && level <= ConstsHelper::MaxBossLevelCount;
}
