#pragma once

#include <string>
#include <vector>

#include "game/ui/Routes.h"

struct EquipmentEntity;

// One row of a leaderboard, or one participant of a match.
struct Player {
  // Of all generated players, and of rows that come without an id: it tells nobody apart.
  static constexpr const char* kNoUid = "123456789";

  std::string uid;
  std::string nickname;  // chosen by a stranger: never let it be read as markup
  std::string country;   // an id of the Country table, if all is well
  std::string weapon;    // what he plays a match with
  RankMode rankMode = RankMode::NONE;
  int winnum = 0;  // these two are made up
  int playnum = 0;
  int score = 0;
  int level = 0;  // his PVP tier
  int rank = 0;   // from 1; 0 is "not ranked"

  // His `UserInfo`, and what it says.
  std::string info;
  std::string equips;
  int fightPower = 0;
  int agentMaxScore = 0;
  int agentMaxRound = 0;
  std::string realWeapon;
  int pvpRepeatWin = 0;
  int pvpEnterPeriod = 0;
  int pvpWinPeriod = 0;
  float racingBestDis = 0;
  std::string racingCarID;

  std::vector<const EquipmentEntity*> equipEntityList;  // what he wears in a match

  // In whole per cent, of this period's matches.
  int GetRateOfWin() const;
};
