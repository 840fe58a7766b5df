/*
 * Shows the state of a race and passes the player's input on to the car. Notifications bring
 * changes of health, energy, score and kills, while the frame step polls what may change without
 * one: keys, distance, score and the end of a burst. The car is fetched when the panel is shown,
 * and without it most handlers return early. Steering and bursting ask whether the race is moving,
 * and they also end the guide that teaches them.
 */
#include "game/modes/racing/windows/RacingFightPanel.h"

#include <algorithm>

#include "engine/input/InputState.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/RacingCarEnergyed.h"
#include "game/core/notifications/RacingCarHpChanged.h"
#include "game/core/notifications/RacingCarScoreShow.h"
#include "game/core/notifications/RacingZombieDead.h"
#include "game/data/rows/RacingEntity.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/windows/bianyuanxueji.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/ui/GuidManager.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr float kDamageTrailSeconds = 0.8f;
constexpr float kEnergySeconds = 0.2f;
constexpr float kSteeringGuideDelay = 2;
constexpr float kBurstGuideDelay = 0.3f;
constexpr float kKilometre = 1000;
constexpr const char* kEnergyBars[] = {"bar_dashplus", "btn_dash/bar_dash"};
constexpr float kUrgesAfter = 5;  // seconds with a full burst
constexpr float kUrgesEvery = 3;
constexpr Vec2 kRoomOfScoreTip{76, 50};
constexpr float kRiseOfScoreTip = 90;
constexpr float kAboveRoad = 0.35f;  // of the screen's height: further down it would hide where the road leads
constexpr const char* kScoreTipByLevel[] = {"normal", "mid", "high"};

float StreakScale(int kills) {
  if (kills >= 100) return 1.74f;
  if (kills >= 50) return 1.45f;
  if (kills >= 30) return 1.32f;
  return kills >= 10 ? 1.2f : 1;
}

ui::Panel& MakeScoreTip() { return Ui().Packages().Create("Fight", "com_ScoreTip"); }

// Neither paused, nor over, nor stopped for a guide.
bool IsRaceMoving() { return MissionCtrl::IsSniping() && Time().Scale() > 0; }

}  // namespace

void RacingFightPanel::OnInit() {
  for (const auto& [name, holds] : {std::pair("btn_leftarrow", &holdsLeft), std::pair("btn_rightarrow", &holdsRight)}) {
    const auto hold = [this, holds](bool isHeld) {
      *holds = isHeld;
      // Called right away as well as in OnFrame, so that a touch takes effect without waiting for
      // the next frame.
      Steer();
    };
    GetChild(name).On(ui::Trigger::TouchBegin).Set([hold] { hold(true); });
    GetChild(name).On(ui::Trigger::TouchEnd).Set([hold] { hold(false); });
  }
  GetChild("btn_dash").SetClick(this, &RacingFightPanel::Dash);
  GetChild("btn_pause").SetClick(this, &RacingFightPanel::Pause);
  MakeScoreTip().Dispose();  // its file is read now, not at the first kill
}

void RacingFightPanel::OnAddEvent() {
  EngineNotifications::MissionStateChanged.Add(this, &RacingFightPanel::MissionStateChangedCallback);
  EngineNotifications::RacingCarHpChanged.Add(this, &RacingFightPanel::RacingHpCtrl);
  EngineNotifications::RacingCarEnergyed.Add(this, &RacingFightPanel::CtrlTrudgeShow);
  EngineNotifications::RacingCarScoreShow.Add(this, &RacingFightPanel::CtrlScoreShow);
  EngineNotifications::RacingZombieDead.Add(this, &RacingFightPanel::CtrlZombieDeadBloodShow);
}

// Without the base's step, which would keep the thumbs off the arrows while the car is already moving.
void RacingFightPanel::DoShowAnimation() {
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  car = race ? race->carCtrl : nullptr;
  if (!car) return;

  GetController("modeType").SetPage(race->infinite ? 0 : 1);
  if (race->racingEntity) GetChild<ui::Text>("text_name").SetTextId(race->racingEntity->title);
  ShowGoal(*race);
  mainUI->SetVisible(true);
  GetChild("com_controls").SetVisible(true);
  GetChild("com_kill").GetTransition("TipShow").Stop();
  killnum = 0;
  // No real distance or score is -1, so the first frame writes both texts even when they are zero.
  shownDistance = shownScore = -1;
  xueji = &bianyuanxueji::Of(GetChild("Ggraph_effect_blood"));
  ui::Graph& speedLines = GetChild<ui::Graph>("Ggraph_dasheffect");
  WindowEffect::Play(speedLines, "particles/UI/jiasuxiaoguo");
  // Its ring lies flat, and is to face the player.
  if (speedLines.Held()) speedLines.Held()->SetLocalAngles({90, 0, 0});

  // The health at this moment becomes the full length of the bar.
  RacingHpCtrl(ToInt(car->curHp), /*max=*/true);
  for (const char* const name : kEnergyBars) {
    GetChild<ui::ProgressBar>(name).SetMax(static_cast<float>(car->maxEnergy));
    GetChild<ui::ProgressBar>(name).SetValue(0);
  }
  CtrlTrudgeShow(car->curEnergy);
  SetGuide(Guide::None);
  StartRoutine(ShowGuide(Guide::Steering, kSteeringGuideDelay));
}

void RacingFightPanel::OnFrame() {
  if (!car) return;
  Steer();
  if (Input().WasPressed(Key::Space)) Dash();
  // The car says nothing when a burst has run out.
  if (GetChild("Ggraph_dasheffect").Visible() != ShowsBurst()) CtrlTrudgeShow(car->curEnergy);

  const RacingCtrl& race = *RacingCtrl::Instance;
  CtrlScoreShow(race.GetCurScore());
  if (std::exchange(shownDistance, race.maxDis) != race.maxDis) {
    const float kilometres = static_cast<float>(race.maxDis) / kKilometre;
    GetChild<ui::Text>("com_score/text_mile").SetText(Format("{0:0.00}", kilometres));
    GetChild<ui::ProgressBar>("bar_way").SetValue(static_cast<float>(race.maxDis));
  }
  UrgeToBurst();
}

void RacingFightPanel::ShowGoal(const RacingCtrl& race) {
  const int best = RacingMgr::Instance().BestDis();
  // On the endless road the bar runs towards the best distance so far. Without one there is
  // nothing to measure against, and it is hidden.
  GetChild("bar_way").SetVisible(!race.infinite || best > 0);
  GetChild<ui::ProgressBar>("bar_way").SetMax(race.infinite ? static_cast<float>(best) : race.TrackLength());
  GetChild("com_score/row_best").SetVisible(race.infinite && best > 0);
  GetChild<ui::Text>("com_score/text_best").SetText(Format("{0:0.00}", static_cast<float>(best) / kKilometre));
}

void RacingFightPanel::UrgeToBurst() {
  const bool isWasted = IsRaceMoving() && car->CheckBurstReady();
  // Firing the burst or stopping the race sets the count back to zero, so the five seconds have to
  // pass in one go.
  fullFor = isWasted ? fullFor + Time().Delta() : 0;
  if (fullFor < kUrgesAfter) return;
  // Taking off three seconds instead of starting anew gives the first urge at 5 seconds and the
  // next at 8 and 11, as the count climbs from 2 to 5 each time.
  fullFor -= kUrgesEvery;
  GetTransition("DashUrge").Play();
}

void RacingFightPanel::MissionStateChangedCallback(MissionState /*oldState*/, MissionState state) {
  // Otherwise an arrow held at the moment of the pause could go on steering after it.
  if (state == MissionState::Paused) holdsLeft = holdsRight = false;
  if (state == MissionState::Pass) mainUI->SetVisible(false);
  if (state == MissionState::Fail) GetChild("com_controls").SetVisible(false);
}

// ---- What it shows

void RacingFightPanel::RacingHpCtrl(int curHp, bool max) {
  ui::ProgressBar& bar = GetChild<ui::ProgressBar>("bar_hp");
  ui::Image& trail = bar.Child<ui::Image>("bar_2");
  const int shown = std::max(curHp, 0);
  // The bar still has its old value here, which tells whether the health has changed; SetValue
  // therefore has to come later. A shake that is under way is not started again by further hits.
  if (max) {
    bar.SetMax(static_cast<float>(shown));
    trail.SetFillAmount(1);
  } else if (ToInt(bar.Value()) != shown && !GetTransition("HpShake").IsPlaying()) {
    GetTransition("HpShake").Play();
  }
  bar.SetValue(static_cast<float>(shown));
  bar.Child<ui::Text>("title").SetText(Format("{0}/{1}", shown, bar.Max()));
  // The bar jumps and the trail follows within 0.8 seconds. The older tween is ended first, or two
  // would pull at the same fill. Share is read after SetValue, so the trail aims at the new
  // health.
  Tweens().KillAll(trail);
  ui::TweenFill(trail, bar.Share(), kDamageTrailSeconds);
}

void RacingFightPanel::CtrlTrudgeShow(int curPower) {
  if (!car) return;
  for (const char* const name : kEnergyBars) {
    ui::ProgressBar& bar = GetChild<ui::ProgressBar>(name);
    // A burst drains it step by step, which is smooth enough.
    if (car->IsBursting()) {
      bar.SetValue(static_cast<float>(curPower));
    } else {
      bar.TweenValue(static_cast<float>(curPower), kEnergySeconds);
    }
  }
  const bool isFull = curPower >= car->maxEnergy;
  // A full bar and a running burst look alike, but the button below takes touches only in the
  // first case.
  const int page = isFull || car->IsBursting() ? 1 : 0;
  GetController("dashState").SetPage(page);
  GetChild("bar_dashplus").GetController("barState").SetPage(page);
  GetChild("btn_dash").GetController("state").SetPage(page);
  GetChild("btn_dash").SetTouchable(isFull && !car->IsBursting());
  GetChild("Ggraph_dasheffect").SetVisible(ShowsBurst());
}

// The pause is part of the condition, so the effect vanishes when the race stands still and
// OnFrame brings it back afterwards.
bool RacingFightPanel::ShowsBurst() const { return car->IsBursting() && IsRaceMoving(); }

void RacingFightPanel::CtrlScoreShow(int score) {
  // Called by the notification and again in every frame; the text is made anew only if the number
  // differs.
  if (std::exchange(shownScore, score) != score) {
    GetChild<ui::Text>("com_score/text_score").SetText(NumConversion(score));
  }
}

void RacingFightPanel::CtrlZombieDeadBloodShow(int zombieLevel, const Vec3& screenPoint, int score) {
  if (!car || !MissionCtrl::IsSniping()) return;
  ShowScoreTip(zombieLevel, screenPoint, score);
  xueji->ShowBlood();
  GetChild("com_score").GetTransition("ScoreAdd").Play();
  CountStreak();
}

void RacingFightPanel::ShowScoreTip(int zombieLevel, Vec3 screenPoint, int score) {
  ui::Panel& tips = GetChild("com_tips");
  ui::Panel& tip = MakeScoreTip();
  Vec2 place = tips.FromRoot(Ui().ScreenToRoot({screenPoint.x, screenPoint.y}));
  place.y = std::min(place.y, Ui().Size().y * kAboveRoad);
  // Of several who fall at once each number rises in a column of its own, by turns to the right and to the left.
  std::erase(scoreTips, nullptr);
  // With y growing downwards, a place is taken if it is less than 76 to either side of another tip
  // and between 50 above and 140 below it. The 140 are the 90 that a tip rises and its room of 50.
  const auto covers = [&place](const Ref<ui::Panel>& other) {
    const Vec2 apart = place - other->Position();
    return std::abs(apart.x) < kRoomOfScoreTip.x && apart.y > -kRoomOfScoreTip.y &&
           apart.y < kRiseOfScoreTip + kRoomOfScoreTip.y;
  };
  const float room = kRoomOfScoreTip.x;
  // Steps grow and change sides: 76, -152, 228, -304. From the first place that leads to +76, -76,
  // +152 and -152, until a column is free.
  for (float step = room; std::ranges::any_of(scoreTips, covers); step = -step - std::copysign(room, step)) {
    place.x += step;
  }
  scoreTips.emplace_back(&tip);
  tips.AddChild(tip);
  tip.SetPosition(place);
  for (const char* const name : {"text_score", "text_scoreBG"}) tip.Child<ui::Text>(name).SetText(NumConversion(score));
  // Levels outside the list take the nearest look: 0 is shown as "normal", 5 as "high".
  const int look = std::clamp<int>(zombieLevel, 1, std::ssize(kScoreTipByLevel)) - 1;
  // The tip disposes of itself when its transition ends. The list holds it by Ref, and the erase
  // at the next kill clears out what has gone.
  tip.GetTransition(kScoreTipByLevel[look]).Play([&tip] { tip.Dispose(); });
}

void RacingFightPanel::CountStreak() {
  ++killnum;
  // A reference, so the race's own record is raised. Once it is above the limit it stays as it is,
  // though the streak on the screen counts on.
  int& best = RacingCtrl::Instance->KillHoldTime;
  if (best <= ConstsHelper::RACING_KillMaxCount) best = std::max(best, killnum);

  ui::Panel& box = GetChild("com_kill");
  box.SetScale(StreakScale(killnum));
  box.Child<ui::Text>("text_killnumber").SetText(ToText(killnum));
  // The length of this transition is the time allowed between two kills. Another kill starts it
  // afresh; if it plays to its end, the streak is over and the count returns to zero.
  box.GetTransition("TipShow").Stop();
  box.GetTransition("TipShow").Play([this] { killnum = 0; });
}

// ---- What the player does

void RacingFightPanel::Steer() {
  const bool left = holdsLeft || Input().IsHeld(Key::Left) || Input().IsHeld(Key::A);
  const bool right = holdsRight || Input().IsHeld(Key::Right) || Input().IsHeld(Key::D);
  if (!car) return;
  if (!left && !right) {
    // The exchange sees to it that the car is told to stop turning once per release, not in every
    // frame without input.
    if (std::exchange(firstHeld, Dir::Forward) != Dir::Forward) car->StopTurning();
    return;
  }
  // Stays as it is while both are held. Left alone makes it Left; if right joins in, the car turns
  // right, and when right is let go it turns left again. If both begin in the same frame, left
  // counts as first and the car goes right.
  if (left != right || firstHeld == Dir::Forward) firstHeld = left ? Dir::Left : Dir::Right;
  // Comes after the line above, so that the order of the presses is known even if they began while
  // the race stood still.
  if (!IsRaceMoving()) return;

  EndGuide(Guide::Steering);
  if (left && (!right || firstHeld == Dir::Right)) {
    car->TurningLeft();
  } else {
    car->TurningRight();
  }
}

void RacingFightPanel::Dash() {
  // CheckBurstReady guards the space bar, which doesn't pass through the button and its touchable
  // state.
  if (!car || !IsRaceMoving() || !car->CheckBurstReady()) return;
  PlaySound(UISound::Click);
  car->ChangeRunningMode(RunningMode::Burst);
  EndGuide(Guide::Burst);
}

void RacingFightPanel::Pause() {
  if (!IsRaceMoving()) return;
  PlaySound(UISound::Click);
  RacingCtrl::Instance->SetCurMissionState(MissionState::Paused);
}

// ---- The guides

void RacingFightPanel::CheckGuidDash() { StartRoutine(ShowGuide(Guide::Burst, kBurstGuideDelay)); }

// A tip that has been seen ends the routine before the wait. If the race is gone or not moving
// after it, nothing is shown and the tip isn't marked as seen, so a later call can still bring it.
Routine RacingFightPanel::ShowGuide(Guide guide, float delay) {
  const char* const tipId = guide == Guide::Steering ? "tip037" : "tip038";
  if (VariousTimesManager::Instance().GetGameTipTimes(tipId) != 0) co_return;
  // Held by Ref across the wait and in the callback, since the race may end in either time.
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  co_await Wait::RealSeconds(delay);
  if (!race || !IsRaceMoving()) co_return;

  race->PauseGame();
  SetGuide(guide);
  // The race stays paused until this callback, which first marks the tip as seen.
  GuidManager::Instance().ShowGameTipWindow(tipId, [race, tipId] {
    VariousTimesManager::Instance().SetGameTipTimes(tipId);
    if (race) race->UnPauseGame();
  });
}

// Sets the page and the animation together. Both animations are stopped first, so that changing
// from one guide to the other leaves one playing.
void RacingFightPanel::SetGuide(Guide guide) {
  GetController("guildType").SetPage(static_cast<int>(guide));
  GetTransition("arrowGuild").Stop();
  GetTransition("dashGuid").Stop();
  if (guide != Guide::None) GetTransition(guide == Guide::Steering ? "arrowGuild" : "dashGuid").PlayEndless();
}

// Steer calls this in every frame in which it turns the car, so it must leave a guide for the
// burst alone.
void RacingFightPanel::EndGuide(Guide guide) {
  if (GetController("guildType").Page() == static_cast<int>(guide)) SetGuide(Guide::None);
}
