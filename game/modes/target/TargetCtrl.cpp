/*
 * Runs target practice from briefing to verdict. BeginPlay measures the places and raises the
 * first wave; from then on OnFrame runs down the clock and the wave's time, while hits come in
 * through the callbacks given to each board. Both paths can lead to NextWave or TargetEnd.
 * validHitNum decides the win, and its share of targetNum sets how long waves stand, how far away
 * they rise and how much a hit wins. A board's place stays in usedSpawnList until the board has
 * ended, so falling waves and new ones overlap there.
 */
#include "game/modes/target/TargetCtrl.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/audio/AudioSource.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/data/rows/TargetEntity.h"
#include "game/hud/HuodongTipInfoPanel.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/modes/target/TargetSpawn.h"
#include "game/player/PlayerController.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/modes/TargetManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/DBFailedWindow.h"
#include "game/ui/panels/DBSuccessWindow.h"
#include "game/ui/panels/HuodongTipInfoPanel.h"
#include "game/ui/panels/RandomAttWindow.h"
#include "game/ui/records/RandomAttWindowItem.h"

namespace {

constexpr int kColors = 3;

constexpr float kHitSoundDelay = 0.3f;
constexpr float kWinDelay = 0.5f;
constexpr float kResultDelay = 1.5f;

constexpr float kHurrySeconds = 10;  // from which the clock ticks faster
constexpr float kHurriedTicking = 1.6f;
constexpr int kLastBoards = 3;           // that the last wave leaves to be hit
// With 2 seconds a hit on average, the first wins 3.8 and the rate sinks towards 0.2.
constexpr float kFirstHitCounts = 1.9f;  // times what a hit wins on average; the last counts as much less
constexpr float kFullClock = 0.6f;       // from this share of its first time on, the clock takes ever less
constexpr int kStreak = 5;               // hits in a row that are cheered
constexpr int kShownStreak = 3;
constexpr float kWhim = 0.15f;  // by how much of its whole range a wave's time may differ from what the hour asks
constexpr float kSecondsForBullsEye = 1;
constexpr float kSecondsForStreak = 2;

constexpr int kBaseCoins = 2000;
constexpr int kCoinsAChapter = 3000;

float DistanceTo(const SceneObject& place) {
  return Distance(place.Position(), PlayerController::Instance->Object().Position());
}

BoardColor AnyColor() { return static_cast<BoardColor>(Random().Range(0, kColors)); }

BoardColor AnyColorBut(BoardColor color) {
  // Adding 1 or 2 and wrapping around reaches just the other two: from 2 that gives 0 or 1.
  return static_cast<BoardColor>((static_cast<int>(color) + Random().Range(1, kColors)) % kColors);
}

}  // namespace

void TargetCtrl::OnCreate() {
  Instance = this;
  GameController::Instance().missionType = MissionType::Target;
  MissionDirector::OnCreate();
  if (allSpawnList.empty()) {
    for (TargetSpawn* const place : Object().FindAllBelow<TargetSpawn>()) allSpawnList.emplace_back(place);
  }
  targetType = AnyColor();
}

void TargetCtrl::OnDestroy() {
  AudioManager::Instance().StopSound(GameSound::CountDown);
  MissionDirector::OnDestroy();
}

MissionEarnings TargetCtrl::Earnings() const {
  return {.reward = kBaseCoins + kCoinsAChapter * CampaignRoute::FarthestChapter(), .growsWithLead = false};
}

void TargetCtrl::RecordPass() {
  if (const TargetEntity* const range = GameController::Instance().CurTargetEntity()) {
    isBestTime = TargetManager::RegisterTime(range->id, ToInt(totalTime));
  }
  TargetManager::Instance().CountPlay();
  TaskMgr::Instance().RegisterTask(TaskType::打靶, 1);
}

// ---- The run

void TargetCtrl::Begin() { SetCurMissionState(MissionState::Briefing); }

void TargetCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  MissionDirector::MissionStateChangedCallback(oldState, curState);

  using enum MissionState;
  const auto moved = [&](MissionState from, MissionState to) { return oldState == from && curState == to; };
  FairyUIManager& windows = FairyUIManager::Instance();
  if (moved(None, Briefing)) {
    windows.ShowPanelNew(PanelName::RandomAttWindow,
                         std::make_shared<RandomAttWindowItem>(RandomAttWindowItem::kOneByOne));
  } else if (moved(Sniping, Pass) || moved(Sniping, Fail)) {
    After(Wait::Seconds(kResultDelay), [this, &windows, curState] {
      if (CurMissionState() != curState) return;
      windows.HidePanelNew(PanelName::HuodongTipInfoPanel);
      windows.ShowPanelNew(curState == Pass ? PanelName::DBSuccessWindow : PanelName::DBFailedWindow);
    });
  }
}

void TargetCtrl::BeginPlay() {
  fullClock = totalTime;
  for (const Ref<TargetSpawn>& place : allSpawnList) {
    meanDistance += DistanceTo(place->Object()) / static_cast<float>(allSpawnList.size());
  }
  // WhereToRise cuts from both ends of this list, so it must be sorted from near to far before the
  // first CreateWave.
  std::ranges::sort(allSpawnList, {}, [](const auto& place) { return DistanceTo(place->Object()); });
  CreateWave();
  TakeUpWeapon();
  FairyUIManager::Instance().ShowPanelNew(PanelName::HuodongTipInfoPanel);
  if (const Ref<HuodongTipInfoPanel> hud = HuodongTipInfoPanel::Instance) {
    const TargetEntity* const range = GameController::Instance().CurTargetEntity();
    hud->ShowTarget(targetType, range ? range->id + "_trick" : "");
    hud->RefreshNumText(validHitNum, targetNum);
  }
  AudioManager& audio = AudioManager::Instance();
  ticking = audio.PlaySound2D(audio.GetGameClip(GameSound::CountDown), /*loop=*/true);
}

void TargetCtrl::OnFrame() {
  MissionDirector::OnFrame();
  // Once the last hit is in, the clock stands still until the delayed TargetEnd, so a won run
  // can't time out.
  if (CurMissionState() != MissionState::Sniping || CheckWin()) return;

  totalTime -= Time().Delta();
  if (ticking) ticking->pitch = totalTime < kHurrySeconds ? kHurriedTicking : 1;
  ShowClock();
  if (totalTime <= 0) {
    TargetEnd();
    AudioManager::Instance().PlaySound(GameSound::TimeOver1);  // after the verdict, which silences all
  } else if ((waveSeconds -= Time().Delta()) <= 0) {
    NextWave();
  }
}

void TargetCtrl::ShowClock() const {
  if (!HuodongTipInfoPanel::Instance) return;
  // The time a master would have left now: what he ends with, less what the hits to come will
  // still win back. It is shown as no less than 1.
  const float mastersPace = static_cast<float>(masterSeconds) - SecondsStillToWin();
  HuodongTipInfoPanel::Instance->RefreshTimeText(totalTime, std::max(ToInt(mastersPace), 1));
}

void TargetCtrl::TargetEnd() {
  if (CurMissionState() == MissionState::None) return;
  SetCurMissionState(CheckWin() ? MissionState::Pass : MissionState::Fail);
  HideWave();
}

// ---- The waves

void TargetCtrl::Turn() {
  // With hitsATurn set, the first wave comes here with 0 hits: it sets the next turn and the first
  // wind, but announces nothing and keeps the colour. With hitsATurn 4 and 5 hits at a later turn,
  // the next is due at 9.
  hitsAtNextTurn = validHitNum + hitsATurn;
  if (gale > 0) Blow(Random().Range(gale / 2, gale));
  if (validHitNum == 0) return;
  Tell("turn");
  if (!turnsColor) return;
  targetType = AnyColorBut(targetType);
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->ShowTarget(targetType);
}

// From the other side than before.
void TargetCtrl::Blow(float strength) {
  Wind = Wind > 0 ? -strength : strength;
  if (windsock) windsock->SetLocalAngles({0, Wind > 0 ? 0.f : 180.f, 0});
}

void TargetCtrl::CreateWave() {
  ++waveIndex;
  // This comes before the boards get their colours, so the wave already follows the new one.
  if (hitsATurn > 0 && validHitNum >= hitsAtNextTurn) Turn();
  // Halfway through, a whim of 0.15 makes the share 0.65: from 6 s towards 3 s that gives 4.05 s.
  waveSeconds = Lerp(waveDurationMax, waveDurationMin, Clamp01(ShareOfCourse() + Random().Range(-kWhim, kWhim)));
  const bool isLast = targetNum - validHitNum <= kLastBoards;
  std::vector<Ref<TargetSpawn>> unused = WhereToRise(isLast);
  int wanted = wantedOfWave;
  int left = Random().Range(waveTargetMin, waveTargetMax + 1);
  if (isLast) {
    wanted = targetNum - validHitNum;
    left = static_cast<int>(unused.size());
    // A last wave that runs out of time is followed by another one, as no more hits are wanted
    // than before; the flag keeps it from being announced twice.
    if (!std::exchange(isLastWave, true)) {
      if (gale > 0) Blow(gale);
      BeginLastWave();
    }
  }
  for (; left > 0 && !unused.empty(); --left) {
    TargetSpawn& place = *GameUtil::TakeRandom(unused);
    // wanted counts down, so the first boards have the colour that counts. With wantedOfWave 1 the
    // rest are drawn from all colours and may match too.
    const BoardColor color = wanted-- > 0 ? targetType : wantedOfWave > 1 ? AnyColorBut(targetType) : AnyColor();
    usedSpawnList.emplace_back(&place);
    // A shot tells boards apart by name.
    place.CreateTarget(
        color, Format("{0}-{1}-{2}", color == targetType ? "Wanted" : "Innocent", waveIndex, left),
        {.hitedCallback = [this](const TargetBase& hit, bool bullsEye) { TargetHitedCallback(hit, bullsEye); },
         .endCallback = [this, &place] { TargetEndCallback(place); }},
        /*isLively=*/isLast);
  }
}

// Of the free places, first those that are near, later those that are far, and at last all.
std::vector<Ref<TargetSpawn>> TargetCtrl::WhereToRise(bool isLast) const {
  std::vector<Ref<TargetSpawn>> places = allSpawnList;
  std::erase_if(places, [](const auto& place) { return place->target; });
  // With 12 free places and waveTargetMax 6, 8 are kept and 4 spared. At the start the farthest 4
  // go, halfway the nearest 2 and the farthest 2, near the end the nearest 4.
  const auto spare = std::ssize(places) - std::max<std::ptrdiff_t>(waveTargetMax, std::ssize(places) * 2 / 3);
  if (isLast || spare <= 0) return places;
  const int tooNear = RoundToInt(static_cast<float>(spare) * ShareOfCourse());
  return {places.begin() + tooNear, places.end() - (spare - tooNear)};
}

void TargetCtrl::BeginLastWave() const {
  Tell("lastWave");
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->ShowLastWave(ToInt(totalTime));
}

void TargetCtrl::HideWave() {
  for (const Ref<TargetSpawn>& place : usedSpawnList) place->HideTarget();
}

void TargetCtrl::NextWave() {
  HideWave();
  if (!CheckWin()) CreateWave();
}

bool TargetCtrl::CheckAliedTargetExist() const {
  return std::ranges::any_of(usedSpawnList, [this](const auto& place) {
    // Boards that were hit or are lying down stay in the list until they end, so IsUp has to sort
    // them out.
    return place->target && place->target->type == targetType && place->target->IsUp();
  });
}

void TargetCtrl::TargetHitedCallback(const TargetBase& board, bool bullsEye) {
  if (CheckWin()) return;  // what falls until the verdict changes nothing
  const bool isValid = board.type == targetType;
  if (isValid) {
    CountHit(board, bullsEye);
    Praise(bullsEye);
  } else {
    streak = 0;
    // This may push the clock below 0; OnFrame then ends the run on its next pass.
    ChangeTime(-hitErrorTime);
    if (CombatMarks::Open) CombatMarks::Open->ShowKillTipItem("hitError_key", false, false);
  }
  // RingBell reads the streak when it rings, so another hit within these 0.3 s changes this note
  // too.
  After(Wait::Seconds(kHitSoundDelay), [this, isValid, bullsEye] {
    if (isValid) return RingBell(bullsEye);
    AudioManager::Instance().PlaySound(GameSound::Minus);
  });
  if (CheckWin()) {
    After(Wait::Seconds(kWinDelay), [this] { TargetEnd(); });
  } else if (!CheckAliedTargetExist()) {
    NextWave();
  }
}

void TargetCtrl::CountHit(const TargetBase& board, bool bullsEye) {
  // More than one shot since the last valid hit means that one missed or struck a wrong board, so
  // the row restarts at 1 with this hit.
  const int shots = ShootBulletNum - std::exchange(shotsAtLastHit, ShootBulletNum);
  streak = shots > 1 ? 1 : streak + 1;
  bestStreak = std::max(bestStreak, streak);
  bullsEyes += bullsEye;
  // Worked out before validHitNum grows, so the first hit wins the full first rate. A board at
  // twice the mean distance wins twice the seconds.
  const float seconds = SecondsAHit() * DistanceTo(board.Object()) / meanDistance;
  ++validHitNum;
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->RefreshNumText(validHitNum, targetNum);
  const float praise = (bullsEye ? kSecondsForBullsEye : 0) + (streak % kStreak == 0 ? kSecondsForStreak : 0);
  // With a full clock of 90, 72 s left give (1 - 0.8) / 0.4 = 0.5, and from 54 s down a hit wins
  // all. A win that rounds to 0 is neither added nor shown.
  const float room = fullClock > 0 ? Clamp01((1 - totalTime / fullClock) / (1 - kFullClock)) : 1;
  if (const float won = std::round((seconds + praise) * room); won > 0) ChangeTime(won);
}

float TargetCtrl::ShareOfCourse() const { return static_cast<float>(validHitNum) / static_cast<float>(targetNum); }

float TargetCtrl::SecondsAHit() const {
  return secondsAHit * Lerp(kFirstHitCounts, 2 - kFirstHitCounts, ShareOfCourse());
}

float TargetCtrl::SecondsStillToWin() const {
  const float last = secondsAHit * (2 - kFirstHitCounts);
  // The rate falls in a straight line, so the mean of the next hit's and the final one's is
  // multiplied by the hits left. With secondsAHit 2 and 5 of 10 hits done: (2 + 0.2) / 2 * 5 =
  // 5.5.
  return (SecondsAHit() + last) / 2 * static_cast<float>(targetNum - validHitNum);
}

void TargetCtrl::ChangeTime(float seconds) {
  totalTime += seconds;
  ShowClock();
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->PlayTimeTras(seconds);
}

void TargetCtrl::Praise(bool bullsEye) const {
  const bool isCheered = streak % kStreak == 0;
  if (isCheered) Tell("streak");
  if (!CombatMarks::Open) return;
  const char* const words = bullsEye && !isCheered   ? "range_bullseye"
                            : streak >= kShownStreak ? "range_streak"
                                                     : "hitTrue_key";
  CombatMarks::Open->ShowKillTipItem(words, true, isCheered || bullsEye, streak);
}

// Up the scale with each hit in a row, and down again after a mistake. A bull's-eye rings an octave higher.
void TargetCtrl::RingBell(bool bullsEye) const {
  constexpr int kScale[] = {0, 2, 4, 5, 7, 9, 11, 12};  // semitones
  AudioManager& audio = AudioManager::Instance();
  AudioSource* const bell = audio.PlaySound2D(audio.GetGameClip(GameSound::TargetScore));
  // The third hit in a row is 4 semitones up, a pitch of 1.26; as a bull's-eye it is 16 up, or
  // 2.52. From the eighth on the scale stays at its top.
  const int step = kScale[std::clamp(streak - 1, 0, static_cast<int>(std::size(kScale)) - 1)] + (bullsEye ? 12 : 0);
  if (bell) bell->pitch = std::exp2(static_cast<float>(step) / 12);
}

void TargetCtrl::Tell(const char* signal) const {
  EventsManager::Instance().ThrowEvent(MissionEventType::触发事件, nullptr, &Object(), {signal});
}

void TargetCtrl::TargetEndCallback(TargetSpawn& place) {
  // Runs as the board's last step, since the board may be destroyed here; WhereToRise passes over
  // the place for as long as it has a target.
  std::erase(usedSpawnList, Ref(&place));
  place.ClearChild();
}
