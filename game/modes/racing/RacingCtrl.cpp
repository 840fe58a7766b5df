/*
 * Takes a race through its mission states, from the opening to the result.
 * MissionStateChangedCallback is the hub: entering Briefing loads the scene and makes the car and
 * then the camera, and leaving Sniping for Pass or Fail leads, after a delay, to the result
 * window. BeginPlay starts the engine and opens the panels of the race. The distance and the
 * counters of zombies run over feed the score, and from it come the caption, the records and the
 * pay on the endless road. A missing car, camera prefab or track row is logged or passed over
 * rather than ending the race.
 */
#include "game/modes/racing/RacingCtrl.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/GameUtil.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/data/rows/RacingEntity.h"
#include "game/effects/EffectManager.h"
#include "game/modes/racing/car/CameraRacing.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/windows/RacingFightPanel.h"
#include "game/modes/racing/zombies/RacingZombieCtrl.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/KillNodePanel.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/PreparePanel.h"
#include "game/ui/panels/RacingFightPanel.h"
#include "game/ui/panels/RacingPauseWindow.h"
#include "game/ui/records/EndlessRaceItem.h"

namespace {

constexpr Vec3 kRaceGravity{0, -30, 0};

constexpr float kKilometre = 1000;
constexpr int kStreakThatDoubles = 250;  // would double a track's reward, if streaks counted so far

void StopEngineSounds() {
  AudioManager::Instance().StopSound(GameSound::CarNormal);
  AudioManager::Instance().StopSound(GameSound::CarBurst);
}

}  // namespace

void RacingCtrl::OnCreate() {
  // Set first, so that whatever the base class reaches from its own OnCreate can already find the
  // race.
  Instance = this;
  MissionDirector::OnCreate();
  StopEngineSounds();
}

// Saves the former gravity in the same step as it sets the new one. Calls must alternate with
// OnDisable, since a second OnEnable in a row would save the race's own gravity as the usual one.
void RacingCtrl::OnEnable() { usualGravity = std::exchange(Physics().gravity, kRaceGravity); }

void RacingCtrl::OnDisable() { Physics().gravity = usualGravity; }

void RacingCtrl::OnStart() {
  MissionDirector::OnStart();
  const bool hasOpening = !GameController::Instance().GetCgID(CGType::MissionStart).empty();
  SetCurMissionState(hasOpening ? MissionState::CG : MissionState::Briefing);
}

void RacingCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  MissionDirector::MissionStateChangedCallback(oldState, curState);

  using enum MissionState;
  // Compares both ends of the change, so only the steps named below are handled here; the base
  // class has already seen every change.
  const auto moved = [&](MissionState from, MissionState to) { return oldState == from && curState == to; };
  if (moved(None, CG)) {
    // Raised here when there is an opening. Without one ShowBriefing raises it, so it comes once
    // on either way into the briefing.
    EngineNotifications::RaiseMissionEntitiesLoaded();
    PlayOpeningCG(GameUtil::ToInt(GameController::Instance().GetCgID(CGType::MissionStart)));
  } else if (moved(None, Briefing) || moved(CG, Briefing)) {
    RacingZombieCtrl::Preload();
    LoadScene();
    // The car has to come before the camera, because CreateCamera hands carCtrl to it.
    CreateCar();
    CreateCamera();
    // Runs a frame later, after this callback has returned, so oldState is captured by value.
    After(Wait::NextFrame(), [this, oldState] { ShowBriefing(/*announceLoaded=*/oldState == None); });
  } else if (moved(Sniping, Fail) || moved(Sniping, Pass)) {
    isTriggerEnd = curState == Pass;
    if (isTriggerEnd) CelebrateCrossing();
    ShowSettlementWindow(isTriggerEnd);
  }
}

void RacingCtrl::ShowBriefing(bool announceLoaded) {
  if (announceLoaded) EngineNotifications::RaiseMissionEntitiesLoaded();
  // The state may have moved on during the frame of waiting; then the panel stays closed.
  if (CurMissionState() == MissionState::Briefing) FairyUIManager::Instance().ShowPanelNew(PanelName::PreparePanel);
}

void RacingCtrl::CreateCar() {
  const std::string carId = RacingCarMgr::Instance().CurCarID();
  const RacingCarEntity* const row = ConfigManager::Instance().GetRacingCarEntity(carId);
  // Whichever piece is lacking, the function logs it and leaves carCtrl null, which BeginPlay and
  // CelebrateCrossing test for.
  if (!row) return DebugUtil::LogError("curCarEntity is null_____{0}", carId);
  const SceneObject* const prefab = RacingCarMgr::GetCarPrefab(carId, RacingCarDisplayPos::Game);
  if (prefab) carCtrl = GameObjectUtil::Clone(*prefab, &Object()).Find<RacingCarCtrl>();
  // Catches both a missing prefab and a clone in which no RacingCarCtrl was found.
  if (!carCtrl) return DebugUtil::LogError("carPrefab is null_____{0}", row->name);
  carCtrl->Init(*row);
}

void RacingCtrl::CreateCamera() {
  const SceneObject* const prefab = RacingMgr::GetCameraPrefab();
  if (prefab) cameraRacing = GameObjectUtil::Clone(*prefab, &Object()).FindBelow<CameraRacing>();
  if (!cameraRacing) return DebugUtil::LogError("cameraPrefab is null");
  cameraRacing->Init(carCtrl.Get());
}

PanelName::Id RacingCtrl::PauseWindow() const {
  return infinite ? PanelName::RacingPauseWindow : MissionDirector::PauseWindow();
}

void RacingCtrl::BeginPlay() {
  if (carCtrl) carCtrl->EngineStart();
  // The cast leaves fightPanel null if no panel came back or if it is of another type.
  fightPanel =
      dynamic_cast<RacingFightPanel*>(FairyUIManager::Instance().ShowPanelNew(PanelName::RacingFightPanel).Get());
  FairyUIManager::Instance().ShowPanelNew(PanelName::KillNodePanel);
  AudioManager::Instance().PlaySound(UISound::MissionStart);
}

// For a moment time runs slowly, while paper rains on the line.
void RacingCtrl::CelebrateCrossing() {
  constexpr float kSlowness = 0.3f;
  constexpr float kSlowSeconds = 0.6f;  // as the race counts them
  constexpr char kConfetti[] = "199";
  constexpr float kConfettiScale = 4;
  constexpr float kConfettiSeconds = 4;
  constexpr float kBeforeWinner = 36;  // metres: nearer to the camera it would hide him
  Time().Slow(*this, kSlowness);
  // Time runs at 0.3, so 0.6 seconds of the race last 0.6 / 0.3 = 2 seconds for the player.
  // Release must name the same owner as Slow.
  After(Wait::Seconds(kSlowSeconds), [this] { Time().Release(*this); });
  if (!carCtrl) return;
  // One burst on each side of the road, ahead of the car: at z 1000 both stand at z 1036.
  for (const float side : {-7.0f, 7.0f}) {
    const Vec3 place{side, 1, carCtrl->Object().Position().z + kBeforeWinner};
    EffectManager::Instance().PlayEffect(kConfetti, nullptr, place, Vec3::Zero, kConfettiScale, kConfettiSeconds);
  }
}

void RacingCtrl::ShowSettlementWindow(bool isWin) {
  // Only the first call gets through; later ones find settlemented set, so a single result is
  // scheduled.
  if (std::exchange(settlemented, true)) return;
  StopEngineSounds();

  After(Wait::Seconds(isWin ? settlementIntervalPass : settlementIntervalFail), [this, isWin] {
    // If the state has gone back to None during the wait, no window opens.
    if (CurMissionState() != MissionState::None) ShowResult(isWin);
  });
}

void RacingCtrl::ShowResult(bool isWin) const {
  FairyUIManager& windows = FairyUIManager::Instance();
  // A win and a lost track use the common panels. Only a loss on the endless road gets the summary
  // of the run.
  if (isWin || !infinite) {
    windows.ShowPanelNew(isWin ? PanelName::NewVictoryPanel : PanelName::NewFailPanel);
  } else {
    const auto run = std::make_shared<EndlessRaceItem>();
    run->score = GetCurScore();
    run->maxDis = maxDis;
    run->bestScore = RacingMgr::Instance().BestScore();
    run->bestDis = RacingMgr::Instance().BestDis();
    run->tokens = GetTokenInfinite();
    windows.ShowPanelNew(PanelName::AgentSuccessWindow, run);
  }
}

MissionEarnings RacingCtrl::Racingreward(const RacingEntity& track) {
  constexpr int kPerCent = 100;
  const std::optional<GetRewardItem> code = RewardCode::Parse(track.rewardCode);
  // A reward code that cannot be parsed pays nothing.
  if (!code) return {};
  // The share is in per cent, and 100 for a track not passed before. If rewardReduce were 50, a
  // reward of 200 would pay 200 * 50 / 100 = 100 on a later win. As a double it keeps the fraction
  // until the end.
  const double share = RacingMgr::Instance().CheckPass(track.id) ? QZSDKManager::Instance().rewardReduce : kPerCent;
  return {.reward = ToInt(code->getCount * share / kPerCent), .currency = ItemManager::GetItemType(code->id)};
}

int RacingCtrl::GetCurScore() const {
  using namespace ConstsHelper;
  // Only normal and chasing zombies score; those counted as bomb or strong appear in the caption's
  // total but not here. The parts are summed first and made an integer once.
  return ToInt(static_cast<float>(maxDis) * RACING_SCORE_DIS_RATIO +
               static_cast<float>(killZombiesNormal) * RACING_SCORE_ZOMBIE_LEVEL_1_RATIO +
               static_cast<float>(killZombiesChase) * RACING_SCORE_ZOMBIE_LEVEL_2_RATIO);
}

int RacingCtrl::GetTokenInfinite() const {
  using namespace ConstsHelper;
  const int forScore = ToInt(static_cast<float>(GetCurScore()) / RACING_INFINITE_TOKEN_ADD_RATIO);
  // The limit caps only the part earned by the score, and the base is paid at any score. Were the
  // base 20 and the limit 100, a score worth 130 would pay 120.
  return RACING_INFINITE_TOKEN_BASE + std::min(forScore, RACING_INFINITE_TOKEN_ADD_LIMIT);
}

std::string RacingCtrl::GetMissionID() const { return racingEntity ? racingEntity->id : ""; }

MissionCaption RacingCtrl::Caption() const {
  MissionCaption caption = MissionDirector::Caption();
  if (!racingEntity) return caption;
  const auto text = [](std::string_view id) { return FairyUIBase::TranslateText(id); };
  if (!journey.route.empty() && CurMissionState() == MissionState::Briefing) {
    std::string route;
    for (const std::string_view land : SplitViews(journey.route, ' ')) {
      // The separator goes before each land but the first, so two lands read as one, a dot, and
      // the other.
      route += (route.empty() ? "" : " · ") + text(Format("racing_land_{0}", land));
    }
    caption.description += "\n\n" + route;
  }
  const float length = TrackLength();
  caption.goal = text(racingEntity->title);
  // A length of 0 would divide by zero, so it counts as no way done. Otherwise 500 of 2000 metres
  // gives 0.25, and running past the end stays at 1.
  caption.wayDone = length > 0 ? Clamp01(static_cast<float>(maxDis) / length) : 0;
  // After the finish the line gives score, zombies run over and streak, with the best score below.
  // Until then, or after a wreck, it gives the way covered.
  if (isTriggerEnd) {
    const int runOver = killZombiesNormal + killZombiesChase + killZombiesBomb + killZombiesStrong;
    // Shown only while isBestScore is false; once RecordPass has found a new best, a text saying
    // so takes its place.
    const int best = RacingMgr::BestScoreOn(racingEntity->id);
    caption.record =
        Format("{0} {1}   {2}   {3}\n{4}", text("racing_score"), FairyUIBase::NumConversion(GetCurScore()),
               Format(text("racing_run_over"), runOver), Format(text("range_streak"), KillHoldTime),
               isBestScore ? text("range_new_best") : Format(text("racing_best"), FairyUIBase::NumConversion(best)));
  } else {
    // In kilometres with two decimals: 1250 of 3000 metres reads 1.25 / 3.00.
    caption.record = Format("{0:0.00} / {1:0.00} {2}", static_cast<float>(maxDis) / kKilometre, length / kKilometre,
                            text("racing_unit"));
  }
  return caption;
}

MissionEarnings RacingCtrl::Earnings() const {
  MissionEarnings earnings = racingEntity ? Racingreward(*racingEntity) : MissionEarnings();
  // Multiplied before dividing, since these are integers: a streak of 50 on a reward of 100 gives
  // 5000 / 250 = 20, while 50 / 250 alone would be 0.
  earnings.streakBonus = KillHoldTime * earnings.reward / kStreakThatDoubles;
  return earnings;
}

void RacingCtrl::RecordPass() {
  // Racingreward pays less for a track already passed, so the earnings of this win have to be read
  // before the pass is registered.
  RacingMgr::Instance().RegisterPass(GetMissionID());
  isBestScore = RacingMgr::RegisterScoreOn(GetMissionID(), GetCurScore());
}

// On the endless road a wreck is the way to be paid.
void RacingCtrl::RecordLoss() {
  // A lost track records nothing and pays nothing here.
  if (!infinite) return;
  // The same function fills the tokens in ShowResult, so the sum shown and the sum paid agree as
  // long as the counters stand still.
  ItemManager::Instance().AddItem(ItemType::Token, GetTokenInfinite());
  RacingMgr::Instance().UpdateBestDis(maxDis);
  RacingMgr::Instance().UpdateBestScore(GetCurScore());
}
