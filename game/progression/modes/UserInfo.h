#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/progression/modes/PvpMode.h"

// Reads the fourteen facts that travel with every score, as `RankMgr::GetUserInfo` joins them. The text comes from
// other devices: a field that it lacks gives a default, and a number that is none gives 0.
class UserInfo {
 public:
  explicit UserInfo(std::string_view info);

  std::string GetCountry() const { return Field(0, "GetCountry", "0"); }
  std::string GetEquips() const { return Field(1, "GetEquips", "1*101*201*301"); }
  int GetFightPower() const { return Number(2, "GetFightPower"); }
  int GetAgentMaxScore() const { return Number(3, "GetAgentMaxScore"); }
  int GetAgentMaxRound() const { return Number(4, "GetAgentMaxRound"); }
  std::string GetWeapon() const;
  int GetPvpRepeatWin() const { return Number(6, "GetPvpRepeatWin"); }
  int GetPvpEnterPeriod(PvpMode mode) const;
  int GetPvpWinPeriod(PvpMode mode) const;
  float GetRacingBestDis() const;
  std::string GetRacingCarID() const;

 private:
  std::string Field(size_t index, std::string_view reader, std::string_view fallback) const;
  int Number(size_t index, std::string_view reader) const;

  std::vector<std::string> fields;
};
