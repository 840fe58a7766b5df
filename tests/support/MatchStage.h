#pragma once

#include <cstdint>
#include <string_view>

#include "game/combat/HitPos.h"
#include "tests/support/GameTest.h"

class NpcController;
class PvpMatchCtrl;

// A match of a new player's, loaded without a search.
class MatchStage : public GameTest {
 public:
  // Rows of the table Pvp.
  static constexpr std::string_view kSolo = "2";
  static constexpr std::string_view kTeam = "11";
  static constexpr std::string_view kTeamAtNight = "16";

  // Returns as the line-up opens.
  PvpMatchCtrl& LoadMatch(std::string_view rowId, uint64_t seed = 1);
  // Waits for the next line-up, and cuts its countdown short.
  void BeginPlay();
  // A bullet of the player's, which has left no gun: the kill camera has nothing to film.
  static void Shoot(NpcController& victim, float damage, HitPos where = HitPos::Body);
};
