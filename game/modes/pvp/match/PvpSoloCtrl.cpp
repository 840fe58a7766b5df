/*
 * Runs a duel as a chain of rounds. InitPlayers picks a place, a wind and the opponent's point;
 * OnFrame then drives the opponent's logic while both live. A death of either ends in Record,
 * which counts it once and either ends the match or starts the wait that leads to InitNextRound.
 * The player's controller is made anew each round, while the opponent's is kept. `isRecord` and
 * `secondsToNextRound` tell the delayed steps whether the round they belong to is still on show.
 */
#include "game/modes/pvp/match/PvpSoloCtrl.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/base/Random.h"
#include "engine/district/District.h"
#include "engine/input/InputState.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "game/combat/BulletFlight.h"
#include "game/core/Layers.h"
#include "game/core/notifications/ClearUnloadedProp.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/effects/EffectManager.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"
#include "game/modes/pvp/match/PvpSoloVirtualPlayerCtrl.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

constexpr float kSecondsBetweenRounds = 3;
constexpr float kSecondsToSeeHimFall = 0.8f;  // of them, before a tap ends the rest
constexpr float kSecondsUntilCut = 0.5f;
constexpr float kSecondsOfFall = 1;
constexpr float kSecondsOfDefeat = 1.1f;  // of slow time
constexpr float kPaceOfEarlierFilm = 1.6f;
constexpr float kPaceOfEarlierFall = 0.6f;
constexpr float kPaceOfLastFall = 0.4f;
constexpr float kStrongestWind = 30;
constexpr Vec3 kSightFrom{0, 1.5f, 0};
constexpr Vec3 kSightTo{0, 0.5f, 0};

// How far apart the two begin, in metres: through a beginner's scope somebody on a distant roof is a speck, and the
// best shoot far, in the wind, but never at one whom their scopes don't show well.
struct Reach {
  int lastTier;
  float least;
  float most;
};
constexpr Reach kReaches[] = {{4, 0, 29}, {12, 25, 50}, {std::numeric_limits<int>::max(), 30, 52}};

Reach ReachOfPlayer() {
  // Finds the first row whose `lastTier` is not below his level: level 4 gets 0 to 29 metres, 5
  // gets 25 to 50, and 13 gets 30 to 52. The last row's bound is the greatest int, so there is a
  // row for any level.
  return *std::ranges::lower_bound(kReaches, PvpMgr::GetLevel(PvpMode::Solo), {}, &Reach::lastTier);
}

// The entries of a tier's `resultSolo`.
enum ScoreIndex { kCleanWin, kCloseWin, kCloseLoss, kCleanLoss };

}  // namespace

void PvpSoloCtrl::OnCreate() {
  Instance = this;
  PvpMatchCtrl::OnCreate();
  EngineNotifications::ShootEnter.Add(this, &PvpSoloCtrl::HearShot);
}

// ---- A round

void PvpSoloCtrl::InitPlayers() {
  roundSeconds = 0;
  placeOfRound = ChoosePlace();
  const SelfElement& element = selfElementList[placeOfRound];
  ShowCoverOf(element);
  // The first row of reaches begins at 0 metres, so its tiers shoot without wind.
  Wind = ReachOfPlayer().least > 0 ? Random().Range(-kStrongestWind, kStrongestWind) : 0;
  SpawnSelf(*element.bornPoint);
  // The player's controller is new in each round and needs its listener again.
  selfCtrl->OnDie.Add(this, &PvpSoloCtrl::SelfDieCallback);

  const std::vector<Ref<SceneObject>> points = RivalsPoints(element);
  if (points.empty()) return Log::Error("enemy born point null.");
  SceneObject& point = *points[Random().Index(points.size())];
  const Player& other = PvpMgr::Instance().pvpPlayerList.at(0);
  const PvpAIEntity* const row = RowOf(other, PvpCamp::Enemy);
  if (!row) return;

  if (!otherCtrl) {
    otherCtrl = SpawnOther("Prefabs/PvpVirtualPlayer_Solo", "Enemy").Find<PvpSoloVirtualPlayerCtrl>();
    // Added once, because he stays for the whole match: a second listener would count a headshot
    // twice.
    otherCtrl->DieCallback.Add(this, &PvpSoloCtrl::OtherDieCallback);
  }
  // He has to stand there before Init, which takes the limits of his view from the way he faces
  // and may then move him to a cover.
  otherCtrl->StandOn(point);
  otherCtrl->Init(other, *row, point.Find<BornPoint>());
}

std::vector<Ref<SceneObject>> PvpSoloCtrl::RivalsPoints(const SelfElement& element) {
  // A copy, so that the filter leaves the arena's own list whole for later rounds.
  std::vector<Ref<SceneObject>> points = element.relationPointList;
  std::erase_if(points, [&element, reach = ReachOfPlayer()](const Ref<SceneObject>& point) {
    const float metres = Distance(point->Position(), element.bornPoint->Position());
    return metres < reach.least || metres > reach.most;
  });
  return points;
}

// Each round looks different: one of the other places follows.
size_t PvpSoloCtrl::ChoosePlace() const {
  std::vector<size_t> places;
  for (size_t place = 0; place < selfElementList.size(); ++place) {
    // Before the first round `placeOfRound` is just 0 and rules nothing out.
    const bool isNew = rounds.empty() || place != placeOfRound;
    if (isNew && !RivalsPoints(selfElementList[place]).empty()) places.push_back(place);
  }
  // If no other place has a point within reach, the present one is used again.
  return places.empty() ? placeOfRound : places[Random().Index(places.size())];
}

void PvpSoloCtrl::ShowCoverOf(const SelfElement& element) {
  for (const SelfElement& each : selfElementList) {
    // Compares addresses: `element` has to be the one in the list, for a copy would match none and
    // switch off the covers.
    if (each.cover) each.cover->SetActive(&each == &element);
  }
}

void PvpSoloCtrl::InitNextRound() {
  // Cleared before the test for an abandoned match, or OnFrame would keep coming back here.
  secondsToNextRound = 0;
  if (isAbandoned) return;
  // Lifts any slow time that this object still holds, as when a tap cuts a fall short.
  Time().Release(*this);
  EngineNotifications::RaiseClearUnloadedProp(otherCtrl.Get());
  EffectManager::Instance().ClearPool();
  isRecord = false;
  if (District::Instance && rounds.size() <= laterScenes.size()) {
    // Record has already added the finished round: after the first one the size is 1 and entry 0
    // is taken. When the list runs out, the scene stays as it is.
    District::Instance->SetScene(laterScenes[rounds.size() - 1]);
  }
  InitPlayers();
  InitKillOrDeathCamera();
  SetCurMissionState(MissionState::Briefing);
}

// From where the player is, his cover would hide how he falls. Only the kill that decides the match is filmed at
// leisure.
void PvpSoloCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  // Before the first kill 0 + 1 is below 2, and the film runs faster. With one kill behind him the
  // next decides, and the pace is left alone.
  if (curState == MissionState::Sniping && cameraKill && selfKillNum + 1 < kTargetKillNum) {
    cameraKill->pace = kPaceOfEarlierFilm;
  }
  PvpMatchCtrl::MissionStateChangedCallback(oldState, curState);
}

void PvpSoloCtrl::ShowScore() {
  pvpScoreInfoPanel->RefreshInfo(selfKillNum, otherKillNum);
  pvpScoreInfoPanel->ShowCaption("pvp_title_01");
}

// A tap ends it.
void PvpSoloCtrl::WaitForNextRound() {
  secondsToNextRound -= Time().Delta();
  // 3 - 0.8 leaves 2.2: a tap counts once less than that remains.
  const bool mayTap = secondsToNextRound < kSecondsBetweenRounds - kSecondsToSeeHimFall;
  if (secondsToNextRound <= 0 || (mayTap && Input().IsTapped())) InitNextRound();
}

void PvpSoloCtrl::OnFrame() {
  PvpMatchCtrl::OnFrame();
  if (secondsToNextRound > 0) return WaitForNextRound();
  // Who has won stays as he fired, so that the fallen sees his face.
  if (!IsSniping() || !otherCtrl || !otherCtrl->IsAlive() || !selfCtrl->IsAlive()) return;
  // Counts while both live and the match is being played, so briefings and films don't lengthen
  // the round.
  roundSeconds += Time().Delta();
  otherCtrl->DoLogic(Time().Delta());
}

// Whom it strikes has felt it by the next frame, and has not been missed.
void PvpSoloCtrl::HearShot() {
  if (!otherCtrl) return;
  const SceneObject& eye = selfCtrl->playerCamera->Object();
  const float metres = Distance(eye.Position(), otherCtrl->Object().Position());
  // The line of sight as it was at the shot, drawn out to the opponent's distance, where OnMiss
  // measures how near it came.
  const BulletFlight bullet{eye.Position(), eye.Position() + eye.Forward() * metres};
  After(Wait::NextFrame(), [this, bullet] {
    // A fatal hit has moved the match on to the kill camera by now, and the shot is not reported
    // as a miss.
    if (IsSniping()) otherCtrl->OnMiss(bullet);
  });
}

// ---- Its kill

void PvpSoloCtrl::SelfDieCallback() {
  if (!selfCtrl->HasBody()) {
    // Without a body there is no fall to watch: the camera turns to the shooter, and the kill is
    // counted when it is done.
    return selfCtrl->PlayerCameraCtrl()->LockTarget(otherCtrl->Object(), [this] { Record(false); });
  }
  // This kill isn't counted yet, hence the + 1: at 0 it is an earlier fall, at 1 the last one.
  WatchOwnFall(*otherCtrl, otherKillNum + 1 < kTargetKillNum ? kPaceOfEarlierFall : kPaceOfLastFall);
  selfCtrl->After(Wait::Seconds(kSecondsOfDefeat), [this] {
    Time().Release(*this);
    Record(false);
    otherCtrl->Triumph();
  });
}

void PvpSoloCtrl::OtherDieCallback(HitPos hitPos) {
  if (hitPos == HitPos::Head) ++headShootNum;
  Record(true);
  const bool isFilmed = cameraKill && cameraKill->IsLive();
  // Here Record has already counted the kill, so the plain count tells whether the match goes on.
  if (!isFilmed && selfKillNum < kTargetKillNum) After(Wait::Seconds(kSecondsUntilCut), [this] { WatchRivalsFall(); });
  // Nothing lies over the picture while the bullet strikes and he falls. Until then, this time stands still.
  After(Wait::Seconds(kSecondsOfFall), [this, hitPos] { EndFilmOfRound(hitPos); });
}

void PvpSoloCtrl::EndFilmOfRound(HitPos hitPos) {
  // InitNextRound clears the flag, so a wait left over from the last round stops here.
  if (!isRecord) return;  // a tap has ended it
  Time().Release(*this);
  if (isAbandoned || settlemented) return;
  CombatMarks::ShowKillTipList(HitType::Bullet, hitPos);
  ShowRoundsScore();
}

// No bullet has struck him. From where the player is, his cover would hide it.
void PvpSoloCtrl::WatchRivalsFall() {
  if (isAbandoned || !cameraDeath) return;
  if (!cameraDeath->WatchFall(*otherCtrl)) return;
  Time().Slow(*this, kPaceOfEarlierFall);
}

void PvpSoloCtrl::Record(bool self) {
  // The first death of a round sets the flag; a second one before the next round changes no count.
  if (isAbandoned || std::exchange(isRecord, true)) return;
  const int kills = ++(self ? selfKillNum : otherKillNum);
  // A lost round shows its score now, as the fall has been seen. A won one waits for
  // EndFilmOfRound.
  if (!self) ShowRoundsScore(ShotBy(*otherCtrl));
  rounds.push_back({self, roundSeconds, FeetTo(*otherCtrl), otherCtrl->curHp / otherCtrl->maxHp});
  if (kills >= kTargetKillNum) {
    PvpEnd(self);
    if (!self) TellWhatArmourWouldDo();
    return;
  }

  // Leaving the sniping state stops the opponent's logic and makes hits on either of them count
  // for nothing.
  SetCurMissionState(MissionState::None);
  secondsToNextRound = kSecondsBetweenRounds;
}

void PvpSoloCtrl::TellWhatArmourWouldDo() const {
  const float health = selfCtrl->maxHp;
  const float hit = EquipmentManager::Instance().DamageThrough(otherCtrl->aiEntity.damage);
  result->hitsToFall = CeilToInt(health / hit);
  // With 100 health and hits of 30 he falls at the fourth, since 3.33 is rounded up. Four hits
  // take 120, 20 too many, and 1 more makes 21: with 121 health he would outlast the fourth.
  result->healthForOneMore = ToInt(static_cast<float>(result->hitsToFall) * hit - health) + 1;
}

void PvpSoloCtrl::ShowRoundsScore(const std::string& killer) {
  pvpScoreInfoPanel->mainUI->SetVisible(true);
  // Has to come before the window, which takes its counts from those stored here.
  pvpScoreInfoPanel->RefreshInfo(selfKillNum, otherKillNum);
  pvpScoreInfoPanel->ShowGetScore(killer);
}

// ---- The score

int PvpSoloCtrl::GetScoreIndex(bool self) const {
  const int own = self ? selfKillNum : otherKillNum;
  const int other = self ? otherKillNum : selfKillNum;
  // At 2 to 1 the winner gets kCloseWin and the loser kCloseLoss; at 2 to 0 they get kCleanWin and
  // kCleanLoss.
  if (other == kTargetKillNum) return own == 0 ? kCleanLoss : kCloseLoss;
  return own == kTargetKillNum && other > 0 ? kCloseWin : kCleanWin;
}

// Whoever leaves pays as for a close loss, whatever the score is.
int PvpSoloCtrl::LeavePenalty() const { return EntryOf(ScoreTable(), kCloseLoss); }

PvpStandings PvpSoloCtrl::Standings() const {
  return {.allied = {{.player = selfCtrl->player,
                      .camp = PvpCamp::Allied,
                      .killNum = selfKillNum,
                      .dieNum = otherKillNum,
                      .isSelf = true,
                      .scoreChange = GetScore(true)}},
          .enemy = {{.player = PvpMgr::Instance().pvpPlayerList.at(0),
                     .camp = PvpCamp::Enemy,
                     .killNum = otherKillNum,
                     .dieNum = selfKillNum,
                     .scoreChange = GetScore(false)}}};
}

void PvpSoloCtrl::RelateionPointsTest() {
  for (SelfElement& element : selfElementList) {
    // Rebuilt from nothing, so running it again adds no point twice by itself, but relations made
    // by hand are lost.
    element.relationPointList.clear();
    for (const OtherElement& others : otherElementList) {
      for (const Ref<SceneObject>& point : others.bornPointList) {
        // From 1.5 metres above the player's point to 0.5 above the other's; things outside the
        // scene layer don't block the view.
        const auto wall = Physics().Between(element.bornPoint->Position() + kSightFrom, point->Position() + kSightTo,
                                            LayerMask::Of({Layer_Scene}));
        if (point != element.bornPoint && !wall) element.relationPointList.push_back(point);
      }
    }
  }
}
