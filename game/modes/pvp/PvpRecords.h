#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/modes/pvp/results/PvpTokens.h"
#include "game/progression/modes/Player.h"
#include "game/progression/modes/PvpCamp.h"
#include "game/progression/modes/PvpMode.h"
#include "game/ui/records/ActionItemBase.h"

// What a match tells its windows. They know neither of the two controllers.

// One participant's line.
struct PvpPlayerRecord {
  Player player;  // the local player's too, with the weapon that he holds
  PvpCamp camp = PvpCamp::Enemy;
  int killNum = 0;
  int dieNum = 0;
  bool isSelf = false;
  int scoreChange = 0;  // known at the end of the match
};

// Each side with the most kills first.
struct PvpStandings {
  std::vector<PvpPlayerRecord> allied;
  std::vector<PvpPlayerRecord> enemy;

  const std::vector<PvpPlayerRecord>& Of(PvpCamp camp) const { return camp == PvpCamp::Allied ? allied : enemy; }
  int Kills(PvpCamp camp) const {
    int kills = 0;
    for (const PvpPlayerRecord& record : Of(camp)) kills += record.killNum;
    return kills;
  }
};

// The argument of PvpMissionBiefingPanel.
struct PvpBriefingItem : ActionItemBase {
  PvpStandings standings;
  std::function<void()> hideAction;  // runs when the window hides, after its countdown or by somebody's order
};

// The argument of PvpSoloGetScoreWindow: both sides' kills.
struct PvpScoreItem : ActionItemBase {
  PvpScoreItem(int my, int other, std::string killer) : my(my), other(other), killer(std::move(killer)) {}

  int my;
  int other;
  std::string killer;  // if the player has just fallen: who shot him, and from how far
};

// How a round of a duel ended.
struct PvpRound {
  bool won = false;
  float seconds = 0;
  int feet = 0;           // from one to the other
  float rivalHealth = 0;  // what was left of his, of 1
};

// The argument of PvpTabWindow.
struct PvpTabWindowItem : ActionItemBase {
  bool die = false;       // the player waits to be revived
  bool playshow = false;  // the table slides in
  std::string killer;     // of the player, if he is dead: who shot him, and from how far
  // The match keeps it up to date; the table is drawn anew whenever the kills in it have changed.
  std::shared_ptr<const PvpStandings> standings;
  std::function<bool()> canRelive;       // whether diamonds would buy anything now
  std::function<void()> relive;          // they have been paid
  std::function<std::string()> watched;  // the team-mate whom the fallen sees now; empty for none
  std::function<void()> watchNext;
  std::function<void()> hideAction;  // brings the button back that opens the table
};

// The argument of PvpAccomplishWindow.
struct PvpResultItem : ActionItemBase {
  PvpMode mode = PvpMode::None;
  bool won = false;
  PvpStandings standings;
  int headShotKills = 0;
  // Which of the tier's position rewards is his, from 0: his place in the team, or the solo result's score index.
  int rewardIndex = 0;
  std::vector<PvpRound> rounds;  // of a duel
  int hitsToFall = 0;            // the player's own, in a duel that he has lost
  int healthForOneMore = 0;      // by which he would bear one hit more

  PvpTokens paid;
  int oldScore = 0;

  // By the tier that the player had before the match: call it before the score is uploaded.
  void Pay();
};
