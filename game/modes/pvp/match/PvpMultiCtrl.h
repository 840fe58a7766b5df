#pragma once

#include <memory>
#include <vector>

#include "game/combat/HitPos.h"
#include "game/modes/pvp/match/PvpMatchCtrl.h"
#include "game/modes/pvp/match/TeamTalk.h"

class IPvpPlayer;
class PvpMultiVirtualPlayerCtrl;

// Four against four and against the clock, on the root of an arena. Each death is a kill for the other side, and the
// dead come back on a free point of their own. The mates are too weak to win without the player. A tie is played on
// until it is broken.
class PvpMultiCtrl : public PvpMatchCtrl {
 public:
  static constexpr float kSeconds = 90;

  inline static Ref<PvpMultiCtrl> Instance;

  // Four points or more each. Which side gets which is drawn for every match, as far as the player has a view of his
  // mates from both.
  std::vector<Ref<SceneObject>> enemyBornPointList;
  std::vector<Ref<SceneObject>> alliedBornPointList;

  // The level of the scope that is lent to the player, so that he knows a face on the other side.
  int lentScope = 0;

  std::vector<Ref<PvpMultiVirtualPlayerCtrl>> virtualPlayerCtrlList;  // the opponents first
  float timer = kSeconds;                                             // seconds left
  bool isOT = false;                                                  // overtime has begun
  int alliedKillNum = 0;
  int enemyKillNum = 0;
  int selfKillNum = 0;
  int selfDieNum = 0;
  TeamTalk talk{*this};

  PvpMultiCtrl() : PvpMatchCtrl(PvpMode::Multi) {}

  void OnCreate() override;
  void OnFrame() override;

  // Somebody of that side to attack; null for nobody. It may be the player, even while he is dead.
  SceneObject* GetTarget(PvpCamp camp) const;
  void CountSelfKill(const Player& victim, HitPos hitPos);
  // After the killer has counted it. The player is told from the others by the address of his record.
  void AnnounceKill(const Player& killer, const Player& victim, PvpCamp killersCamp, HitPos hitPos = HitPos::Body);

  // Whether the player falls in a slow picture, and that one stands in it as who has shot him.
  bool IsInOwnFall(const PvpMultiVirtualPlayerCtrl& other) const;

  // Whether the player waits to be revived, in a match that goes on for long enough to be worth it.
  bool CanRelive() const;
  // Ends his wait.
  void DoMyRelive();

  // Among equal kills, who has died less often comes first; among equals, the player.
  PvpStandings Standings() const override;
  bool CheckWin(PvpCamp camp) const;
  // For developers: ends the match at 20:10 or 10:20.
  void PvpEndTest(bool isWin);

 private:
  struct PlayerRelive {
    Ref<IPvpPlayer> iPvpPlayer;
    float reliveTime;
  };

  void InitPlayers() override;
  void InitSelf();
  void InitOther(Player& other, PvpCamp camp, int number);
  SceneObject& TakeBornPoint(PvpCamp camp, bool isPlayer = false);

  void ShowScore() override;
  void ShowLiving() const;
  void ShowTabPanel(bool isDead);
  void RunClock();
  // Whether no further opponent may aim at the player now.
  bool IsSpared() const;
  void TimeUp();
  void HonourTheBest();

  void SelfDieCallback(NpcController* killer);
  // The player falls to him, and sees him for a slow moment before the table opens.
  void ShowOwnKiller(PvpMultiVirtualPlayerCtrl& killer);
  void PlayerDieCallback(IPvpPlayer& dead);
  void DoRelive();
  void Relive(IPvpPlayer& dead);

  int GetScore(bool isWin, int place) const;
  int RewardIndex() const override;
  int LeavePenalty() const override { return GetScore(false, 0); }

  std::vector<Ref<SceneObject>> enemyUnusedPointList;
  std::vector<Ref<SceneObject>> alliedUnusedPointList;
  std::vector<PlayerRelive> deadList;
  std::string ownKiller;
  std::shared_ptr<PvpStandings> standings = std::make_shared<PvpStandings>();  // the score table reads it

  DESCRIBE(PvpMultiCtrl, (PvpMatchCtrl), enemyBornPointList, alliedBornPointList, lentScope)
};
