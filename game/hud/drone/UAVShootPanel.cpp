/*
 * Runs the drone gatling's controls and read-outs. Each frame the button or space bar is turned
 * into a fire or idle state for the gun, the arrows towards unseen targets are worked out again,
 * and the wheel may move the zoom. Heat, kills and mission states arrive as notifications instead.
 * The two lessons share one path: ShowLesson pauses the game and EndGuid undoes it, with a timer
 * and three flags telling which lesson is waiting or up.
 */
#include "game/hud/drone/UAVShootPanel.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Markers.h"
#include "game/core/AudioManager.h"
#include "game/core/GameMode.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/ChangeControlType.h"
#include "game/core/notifications/MissionExtraTask.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/data/rows/MissionEntity.h"
#include "game/hud/GoalList.h"
#include "game/hud/HudControls.h"
#include "game/hud/displays/UnderFire.h"
#include "game/mission/MainController.h"
#include "game/mission/drone/CameraUavGatling.h"
#include "game/mission/drone/UAVGatlingJudgeCtrl.h"
#include "game/mission/drone/UavGatling.h"
#include "game/npc/actions/RPG.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/UavBase.h"
#include "game/player/pad/UavMgr.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/GuidPanel.h"

namespace {

constexpr char kGatlingLessonMission[] = "Main_01_37";
constexpr float kGatlingLessonDelay = 2;
constexpr float kOpeningZoom = 0.5f;  // with the widest lens men are dots

// Shares of full heat above which the bar changes its colour.
constexpr float kWarm = 0.5f;
constexpr float kHot = 0.8f;

// Null while there is no player or no drone, so callers test it each time instead of keeping the
// pointer.
UavGatling* Gatling() {
  const Ref<PlayerController> player = PlayerController::Instance;
  return player && player->m_Uav ? player->m_Uav->uavGatling.Get() : nullptr;
}

const Camera* GunCamera() { return Gatling() ? Gatling()->cameraUavGatling->camera.Get() : nullptr; }

}  // namespace

void UAVShootPanel::OnInit() {
  shootButton = &GetChild("btn_shoot");
  heatBar = &GetChild<ui::ProgressBar>("temp_bar");
  slider = &GetChild<ui::Slider>("slider_mirror");

  // With no delay the hold begins at the touch itself, so the gun answers at once.
  shootButton->holdSeconds = 0;
  shootButton->On(ui::Trigger::Hold).Set([this] { isHeld = true; });
  shootButton->On(ui::Trigger::HoldEnd).Set([this] { isHeld = false; });
  heatBar->SetClick(this, &UAVShootPanel::EndGuid);
  slider->On(ui::Trigger::Changed).Set(this, &UAVShootPanel::Zoom);
  GetChild("btn_back").SetClick(HudControls::Pause);

  Object().Add<UnderFire>().Init(*mainUI);
}

void UAVShootPanel::OnAddEvent() {
  UavMgr::GatlingEnergyChanged.Add(this, &UAVShootPanel::SetTemperature);
  UavMgr::Pass.Add(this, [this] { ShowTip(TranslateText("killGoal_desc")); });
  EngineNotifications::MissionStateChanged.Add(this, &UAVShootPanel::MissionStateChanged);
  EngineNotifications::BehaviorAbleDie.Add(this, [this] { ShowTargetsLeft(); });
  EngineNotifications::MissionExtraTask.Add(this, [this] { GoalList::ShowStates(GetChild("lable_task")); });
  EngineNotifications::ChangeControlType.Add(this, [this] { HudControls::FitHand(*mainUI); });
}

// Without the base's step, whose blocker would swallow the first drag.
void UAVShootPanel::DoShowAnimation() {
  HudControls::FitHand(*mainUI);
  GetTransition("show").Play();
  slider->SetValue(slider->Max() * kOpeningZoom);
  // Called outright, so the gun camera takes the opening zoom whether or not setting the slider
  // raises its event.
  Zoom();
  // The function is handed over, not its result, so the markers can ask for the camera that is
  // current.
  Ui().WorldMarkers().SetCamera(GunCamera);
  Object().Find<UnderFire>()->Show();
  ShowTargetsLeft();
  CheckUAVGuid();
}

void UAVShootPanel::DoHideAnimation() {
  // A lesson may still have the game paused or be waiting on its timer. Ending it here keeps
  // either from outliving the HUD.
  EndGuid();
  Object().Find<UnderFire>()->Hide();
  FairyUIBase::DoHideAnimation();
}

void UAVShootPanel::OnLanguageChange() { GoalList::Show(GetChild("lable_task")); }

void UAVShootPanel::OnFrame() {
  UpdateTrigger();
  PointAside();
  if (HudControls::ZoomByWheel(*slider)) Zoom();
}

void UAVShootPanel::MissionStateChanged(MissionState, MissionState curState) {
  if (HudControls::HidesHud(curState)) HideCurPanel();
}

// A mouse can't both aim and hold the button, so the space bar holds it too.
void UAVShootPanel::UpdateTrigger() {
  // WasPressed catches a tap that began and ended between two frames, which IsHeld alone would
  // miss.
  const bool pulls = isHeld || Input().IsHeld(Key::Space) || Input().WasPressed(Key::Space);
  if (MissionCtrl::IsSniping()) Teach(pulls);
  // Written every frame, so letting go needs no event of its own: the next frame sets the gun to
  // idle.
  if (UavGatling* const gun = Gatling()) gun->ChangeState(pulls ? UavGatling::State::Fire : UavGatling::State::Idle);
}

void UAVShootPanel::Zoom() const { UavMgr::RaiseGatlingCameraFovChanged(slider->Share()); }

void UAVShootPanel::ShowTargetsLeft() const {
  const Ref<MainController> mission = MainController::Instance;
  if (!mission || !mission->gatlingJudgeCtrl) return;
  ui::Label& counter = GetChild<ui::Label>("com_left");
  const std::string left = ToText(std::ssize(mission->gatlingJudgeCtrl->TargetsLeft()));
  // The notice of a death needn't concern a target. An unchanged number means nothing was struck,
  // so nothing plays.
  if (counter.Title() == left) return;
  // An empty title marks the first count. From empty to 3 is silent; from 3 to 2 plays both
  // transitions and the kill sound.
  const bool isOpening = counter.Title().empty();
  counter.SetTitle(left);
  if (isOpening) return;
  counter.GetTransition("fewer").Play();
  GetTransition("struck").Play();
  AudioManager::Instance().PlaySound(GameSound::KillAI);
}

// Once he sees nobody, in the picture or behind what stands in it, the player must know where to turn.
void UAVShootPanel::PointAside() const {
  constexpr Vec3 kChest{0, 1.2f, 0};
  // The order is fixed by the index computed below: twice isUpright plus isFurther, so left 0,
  // right 1, below 2, above 3.
  constexpr std::array kMarks = {"com_toLeft", "com_toRight", "com_below", "com_above"};
  const Ref<MainController> mission = MainController::Instance;
  const Camera* const eye = GunCamera();
  if (!mission || !mission->gatlingJudgeCtrl || !eye) return;
  const Vec3 from = eye->Object().Position();
  struct Side {
    int targets = 0;
    bool isArmed = false;  // one of them fires at the drone
  };
  std::array<Side, kMarks.size()> aside;
  for (const SceneObject* const target : mission->gatlingJudgeCtrl->TargetsLeft()) {
    const Vec3 way = target->Position() + kChest - from;
    const Vec3 point = eye->WorldToViewportPoint(from + way);
    const Vec2 offset{point.x - 0.5f, point.y - 0.5f};
    const bool isAhead = point.z > 0;
    // One visible target is enough to aim at, so the counts gathered so far are dropped and all
    // four arrows go out.
    if (Gatling()->Sees(*target)) {
      aside = {};
      break;
    }
    // Up and down count only for targets ahead, since viewport offsets mislead behind the camera.
    // An offset of (0.1, 0.7) ahead is upright and further, hence index 3, above.
    const bool isUpright = isAhead && std::abs(offset.y) > std::abs(offset.x);
    // Left or right comes from the camera's right axis instead of the viewport, which holds behind
    // the camera too.
    const bool isFurther = isUpright ? offset.y > 0 : Dot(way, eye->Object().Right()) > 0;
    Side& side = aside[2 * isUpright + isFurther];
    ++side.targets;
    side.isArmed = side.isArmed || target->Find<RPG>();
  }
  for (std::size_t side = 0; side < kMarks.size(); ++side) {
    ui::Label& mark = GetChild<ui::Label>(kMarks[side]);
    mark.SetVisible(aside[side].targets > 0);
    mark.GetController("armed").SetPage(aside[side].isArmed);
    if (mark.Visible()) mark.SetTitle(ToText(aside[side].targets));
  }
}

void UAVShootPanel::SetTemperature(float value, bool overHeat) {
  // The heat arrives as a share and the bar counts in hundredths: 0.6 becomes 60.
  heatBar->SetValue(value * 100);
  // Each threshold passed adds one page: 0.5 gives 0, 0.6 gives 1 and 0.9 gives 2.
  heatBar->GetController("barcolor").SetPage((value > kWarm) + (value > kHot));
  shootButton->GetController("overHeat").SetPage(overHeat);
}

// ---- The lessons

void UAVShootPanel::CheckUAVGuid() {
  // Clears what an earlier show may have left, so that two timers never run for the same lesson.
  EndGuid();
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  ShootGuid = mission && mission->id == kGatlingLessonMission && !TestNeed::Instance().noGuid &&
              !MissionsManager::Instance().CheckMissionPass(mission->id);
  if (ShootGuid) lesson = After(Wait::Seconds(kGatlingLessonDelay), [this] { PointAtButton(); });
}

// Whoever presses before he is told needs no telling.
void UAVShootPanel::Teach(bool pulls) {
  if (pulls && ShootGuid) {
    EndGuid();
    // Must follow EndGuid, which clears this flag along with the other.
    heatGuid = true;
  } else if (!pulls && heatGuid) {
    PointAtHeat();
  }
}

void UAVShootPanel::PointAtButton() {
  // If the fight has stopped by the time the timer fires, the lesson is given up until the HUD is
  // shown again.
  if (!MissionCtrl::IsSniping()) return EndGuid();
  shootButton->Child("ggragh_effect").SetVisible(true);
  ShowLesson(*shootButton, "uavShoot_desc", [this] { PutOffLesson(); });
}

// He may have got out of it by dragging, with a thumb that lay there before the button came.
void UAVShootPanel::PutOffLesson() {
  EndGuid();
  if (!MissionCtrl::IsSniping()) return;
  // EndGuid has just cleared the flag. Without setting it again, a press during the new wait
  // wouldn't count as learnt, and the lesson would still come up.
  ShootGuid = true;
  lesson = After(Wait::Seconds(kGatlingLessonDelay), [this] { PointAtButton(); });
}

void UAVShootPanel::PointAtHeat() {
  // Cleared first, or Teach would begin this lesson again on the next frame without a pull.
  heatGuid = false;
  heatBar->Child("com_frame").SetVisible(true);
  heatBar->SetTouchable(true);
  ShowLesson(*heatBar, "overHeat_desc", [this] { EndGuid(); });
  // Comes after ShowLesson, which puts up the guide panel whose child is used here. A click on it
  // ends the lesson just as one on the bar does.
  FairyUIManager::Instance().GetPanelObj(PanelName::GuidPanel)->Child("n1").SetClick(this, &UAVShootPanel::EndGuid);
}

void UAVShootPanel::ShowLesson(ui::Object& object, std::string_view textId, const std::function<void()>& onEscape) {
  stopsTime = true;
  MissionCtrl::Current()->PauseGame();
  // The guide may call back after this window is gone, so the callback holds a reference and tests
  // it.
  GuidManager::Instance().ShowGuidPanel_New(object, {}, GuidFinger::Shown, {}, [self = Ref(this), onEscape] {
    if (self) onEscape();
  });
  GuidManager::Instance().SetGuidText(TranslateText(textId));
}

// Can be called at any time. The timer and both due flags are always cleared; the rest is undone
// only if a lesson is up.
void UAVShootPanel::EndGuid() {
  lesson.Stop();
  ShootGuid = heatGuid = false;
  // The flag falls before the undoing starts, so a second or nested call can't resume the game
  // twice for one pause.
  if (!std::exchange(stopsTime, false)) return;
  GuidManager::Instance().HideGuidPanel_New();
  shootButton->Child("ggragh_effect").SetVisible(false);
  heatBar->Child("com_frame").SetVisible(false);
  heatBar->SetTouchable(false);
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->UnPauseGame();
}
