/*
 * Runs the lesson that belongs to the current campaign mission and decides which HUD buttons show.
 * `CheckGuid` clears what an earlier show left behind, then `BeginLesson` picks by mission id and
 * starts its first tip after a delay. The first mission is a small state machine over `step`,
 * moved on by timers, by the zoom slider and by shots; the later ones are single tips that end
 * with time, with a prop's trigger or with the GPS. Some lessons pause the game, and each of these
 * has its own way to resume it.
 */
#include "game/hud/FightGuide.h"

#include <array>

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/data/rows/MissionEntity.h"
#include "game/hud/FightPanel.h"
#include "game/hud/HudControls.h"
#include "game/hud/TargetItem.h"
#include "game/hud/TargetUiShowItem.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"
#include "game/player/PlayerController.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/WindWindow.h"

namespace {

// Seconds of game time.
constexpr float kStepSeconds = 5;
constexpr float kAimSeconds = 3;
constexpr float kReadingSeconds = 8;
constexpr float kMissSeconds = 0.6f;  // until one sees that nobody falls
constexpr float kTipDelay = 1;
constexpr float kWindowDelay = 2;

constexpr float kReach = 500;      // metres
constexpr float kZoomedFrom = 25;  // of the slider's 100
constexpr std::string_view kExtraTaskSign = "ui://w8pci64efn055jl";

// By Step.
constexpr std::array<std::string_view, 6> kStepTexts = {
    "", "hud_guide_look", "hud_guide_target", "hud_guide_zoom", "hud_guide_aim", "hud_guide_fire"};

bool IsPassed(const std::string& missionId) {
  // The test setting passes every mission, which drops the lessons and grants the buttons at once.
  return TestNeed::Instance().testLevel || MissionsManager::Instance().CheckMissionPass(missionId);
}

// Null while the sight rests on nobody.
const NpcController* PersonAimedAt() {
  const Ref<PlayerController> player = PlayerController::Instance;
  if (!player || !player->playerCamera) return nullptr;
  const SceneObject& eye = player->playerCamera->Object();
  // Just the nearest hit counts: a man behind something else that the mask includes is not found.
  const auto hit = Physics().RayNearest({eye.Position(), eye.Forward()}, kReach, player->shootMask);
  const auto* const body = hit ? hit->object->Find<NpcCollider>() : nullptr;
  return body ? body->GetNpcCtrl() : nullptr;
}

// Of a mission without a target there is nothing to wait for.
bool IsAimedAtTarget() {
  const SceneObject* const head = MainController::Instance ? MainController::Instance->GetPointByGuideNpc() : nullptr;
  // True here lets `SayFireOnceAimed` finish, which would otherwise wait until the step changes.
  if (!head || !PlayerController::Instance) return true;
  const NpcController* const person = PersonAimedAt();
  return person && person->GetGuidTransformHead() == head;
}

}  // namespace

void FightGuide::Init(FightPanel& fightPanel, ui::Panel& fightLabel) {
  hud = &fightPanel;
  label = &fightLabel;
  gpsButton = &fightLabel.Child("btn_gps");
  EngineNotifications::ShootEnter.Add(this, &FightGuide::ShotFired);
}

void FightGuide::CheckGuid() {
  // Delayed tips of the previous show must end first, or they would break into the new lesson.
  // `EndGpsStep` then also resumes a game that the GPS tip had paused.
  StopAllRoutines();
  EndGpsStep();
  SetStep(Step::None);
  hasSeenFire = false;
  label->Child("gloader_goal").SetVisible(false);
  ShowButtons();

  const MissionEntity* const mission = CurrentMode().CampaignRow();
  if (mission && !TestNeed::Instance().noGuid && !IsPassed(mission->id)) BeginLesson(mission->id);
}

void FightGuide::ShowButtons() {
  const ModeRules& rules = CurrentMode().rules;
  const bool knowsAll = TestNeed::Instance().noGuid;
  label->Child("btn_back").SetVisible(rules.mayPause && (knowsAll || IsPassed("Main_01_03")));
  gpsButton->SetVisible(rules.hasGps && (knowsAll || IsPassed("Main_01_05")));
  // The GPS lesson may have left the button untouchable if the HUD was shown anew during its
  // delay.
  gpsButton->SetTouchable(true);
}

void FightGuide::BeginLesson(std::string_view missionId) {
  if (missionId == "Main_01_01") {
    SetStep(Step::Look);
    Delay(kStepSeconds, [this] { PointAtTarget(); });
  } else if (missionId == "Main_01_02") {
    Delay(kTipDelay, [this] { PointAtExtraTask(); });
  } else if (missionId == "Main_01_03") {
    Delay(kTipDelay, [this] { PointAtProp("propkill_desc"); });
  } else if (missionId == "Main_01_04" || missionId == "Main_01_09") {
    Delay(kTipDelay, [this] { PointAtProp("makenoise_desc"); });
  } else if (missionId == "Main_01_06") {
    // After its one use the button does nothing, and nobody could end the lesson.
    gpsFree = MissionCtrl::Current() && !MissionCtrl::Current()->GpsEquiped;
    if (!gpsFree) return;
    // Locked until `PointAtGps` unlocks it, so that he can't spend the free use before the tip
    // explains it.
    gpsButton->SetTouchable(false);
    Delay(kTipDelay, [this] { PointAtGps(); });
  } else if (missionId == "Main_01_07") {
    Delay(kTipDelay, [this] { StartRoutine(RecommendGps()); });
  } else if (missionId == "Main_02_01") {
    Delay(kWindowDelay, [] { Explain(windGuidBase::Lesson::Wind); });
  } else if (missionId == "Main_03_01") {
    Delay(kWindowDelay, [] { Explain(windGuidBase::Lesson::Drop); });
  }
}

void FightGuide::Delay(float seconds, std::function<void()> action) { StartRoutine(Later(seconds, std::move(action))); }

// The action is taken by value, so the coroutine owns it throughout the wait. It is dropped if the
// mission is no longer in its sniping state by then.
Routine FightGuide::Later(float seconds, std::function<void()> action) {
  co_await Wait::Seconds(seconds);
  if (MissionCtrl::IsSniping()) action();
}

void FightGuide::Say(std::string_view textId) { HudControls::Say(label->Child("com_texttip"), textId); }

// ---- The first mission

void FightGuide::SetStep(Step newStep) {
  step = newStep;
  // Stays set until the next `CheckGuid`. After lowering the scope, a player who has once been
  // told to fire needs only to zoom again and skips the aiming step.
  hasSeenFire = hasSeenFire || step == Step::Fire;
  // The number of the step is both the controller's page and the index into kStepTexts: Zoom is 3
  // and says "hud_guide_zoom". The enum, the pages and the texts have to keep the same order, and
  // the comparisons of steps rely on it too.
  label->GetController("guideOutState").SetPage(static_cast<int>(step));
  Say(kStepTexts[static_cast<size_t>(step)]);
}

void FightGuide::PointAtTarget() {
  if (step >= Step::Zoom) return;  // a miss has taught him more
  SetStep(Step::Target);
  label->GetTransition("guideTarget").Play();
  PutArrowOverTarget();
  Delay(kStepSeconds, [this] {
    if (step >= Step::Zoom) return;
    SetStep(Step::Zoom);
    CheckSlider();  // a quick player has found it by himself
  });
}

void FightGuide::PutArrowOverTarget() {
  SceneObject* const head = MainController::Instance ? MainController::Instance->GetPointByGuideNpc() : nullptr;
  // Each miss comes here again, so an arrow that still exists is kept instead of adding a second
  // one.
  if (!head || targetArrow) return;
  targetArrow = hud->FightTargetGuidShow(*head);
  PointFromEdge(*head);
}

void FightGuide::PointFromEdge(SceneObject& place) {
  // There is one edge pointer at a time; the former would go on pointing at its old place.
  if (edgePointer) edgePointer->Hide();
  edgePointer = hud->SetTargetUiShow(place);
}

bool FightGuide::HasZoomed() const { return label->Child<ui::Slider>("slider_mirror").Value() > kZoomedFrom; }

void FightGuide::CheckSlider() {
  if (step != Step::Zoom || !HasZoomed()) return;
  if (hasSeenFire) return SetStep(Step::Fire);
  TeachAiming();
}

void FightGuide::TeachAiming() {
  SetStep(Step::Aim);
  Delay(kAimSeconds, [this] { StartRoutine(SayFireOnceAimed()); });
}

Routine FightGuide::SayFireOnceAimed() {
  // Leaving the Aim step ends the wait as well, so the check below must follow: a player who has
  // lowered the scope is back at Zoom and must not be told to fire.
  co_await Wait::Until([this] { return step != Step::Aim || IsAimedAtTarget(); });
  if (step == Step::Aim) SetStep(Step::Fire);
}

// Whoever hits has won, and is no longer told anything.
void FightGuide::ShotFired() {
  if (step == Step::None) return;
  // Settled at the moment of the shot, because by the end of the delay the sight may rest on
  // someone else.
  const bool isAtOther = PersonAimedAt() && !IsAimedAtTarget();
  Delay(kMissSeconds, [this, isAtOther] {
    PutArrowOverTarget();
    if (HasZoomed()) {
      TeachAiming();
      // Said after `TeachAiming`, whose `SetStep` writes the usual text of the step; the other way
      // round the remark about the miss would be lost.
      Say(isAtOther ? "hud_guide_client" : "hud_guide_missed");
    } else {
      SetStep(Step::Zoom);
      Say("hud_guide_missed_unzoomed");
    }
  });
}

void FightGuide::CheckGuid3Replay() {
  // Aim and Fire fall back to Zoom, while the earlier steps stay as they are.
  if (step > Step::Zoom) SetStep(Step::Zoom);
}

// ---- Later missions

void FightGuide::PointAtExtraTask() {
  ui::Loader& sign = label->Child<ui::Loader>("gloader_goal");
  sign.SetUrl(kExtraTaskSign);
  sign.SetVisible(true);
  Say("extraTask_desc");
  // If the HUD is shown anew before this runs, the wait is stopped, and `CheckGuid` hides the sign
  // instead.
  Delay(kReadingSeconds, [this] {
    label->Child("gloader_goal").SetVisible(false);
    Say({});
  });
}

void FightGuide::PointAtProp(std::string_view textId) {
  PropBase* const prop = MainController::Instance ? MainController::Instance->GetGuideProp() : nullptr;
  // One that has been set off already would keep its arrow for good.
  if (!prop || prop->IsTrigger()) return;
  SceneObject& place = prop->centerPoint ? *prop->centerPoint : prop->Object();
  // The prop keeps its arrow, so another show of the HUD adds neither a second arrow nor a second
  // handler.
  if (!prop->guideAlertItem) {
    const Ref<TargetItem> arrow = prop->guideAlertItem = hud->FightTargetGuidShow(place);
    prop->WentOff.Add(arrow.Get(), [arrow] { arrow->HideTarget(true); });
  }
  PointFromEdge(place);
  Say(textId);
  StartRoutine(TakeTipAwayAfter(prop));
}

Routine FightGuide::TakeTipAwayAfter(Ref<PropBase> prop) {
  // A prop that no longer exists ends the wait too, so the tip doesn't stay for good.
  co_await Wait::Until([prop] { return !prop || prop->IsTrigger(); });
  if (edgePointer) edgePointer->Hide();
  Say({});
  // The noise calls a man to one of a hundred windows.
  if (CurrentMode().CampaignRow()->id == "Main_01_04") PutArrowOverTarget();
}

void FightGuide::PointAtGps() {
  pointsAtGps = true;
  gpsButton->SetTouchable(true);
  gpsButton->SetVisible(true);
  gpsButton->Child("ggragh_effect").SetVisible(true);
  // Pressing leads to `StopPointingAtGps`, which also undoes the pause below. The callback holds a
  // Ref, since the overlay belongs to another manager and may call when this guide is gone.
  GuidManager::Instance().ShowGuidPanel_New(*gpsButton, {}, GuidFinger::Shown, {}, [self = Ref(this)] {
    if (self) self->StopPointingAtGps();
  });
  GuidManager::Instance().SetGuidText(FairyUIManager::GetLanguageStr("usegps_desc"));
  MissionCtrl::Current()->PauseGame();
}

// Here he needs what he has just learnt, and play goes on.
Routine FightGuide::RecommendGps() {
  const Ref<MissionCtrl> mission = MissionCtrl::Current();
  ui::Object& glow = gpsButton->Child("ggragh_effect");
  glow.SetVisible(true);
  Say("loading_tip_4");
  // Counts down frame by frame rather than in one wait, so that using the GPS or losing the
  // mission takes the tip away before the eight seconds are over.
  for (float left = kReadingSeconds; left > 0 && mission && !mission->GpsEquiped; left -= Time().Delta()) {
    co_await Wait::NextFrame();
  }
  glow.SetVisible(false);
  Say({});
}

void FightGuide::EndGpsStep() {
  gpsFree = false;
  StopPointingAtGps();
}

void FightGuide::StopPointingAtGps() {
  // Both the overlay's callback and `EndGpsStep` come here, and the latter runs at each
  // `CheckGuid`. The flag lets the first call through and stops the rest, which would otherwise
  // resume a game that something else had paused.
  if (!std::exchange(pointsAtGps, false)) return;
  GuidManager::Instance().HideGuidPanel_New();
  gpsButton->Child("ggragh_effect").SetVisible(false);
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->UnPauseGame();
}

void FightGuide::Explain(windGuidBase::Lesson lesson) {
  const Ref<MissionCtrl> mission = MissionCtrl::Current();
  const auto record = std::make_shared<windGuidBase>();
  record->GuidSelectIndex = lesson;
  // The counterpart of the pause below: play goes on when the window runs this action. The mission
  // is held by Ref, as it may have ended by then.
  record->CloseAction = [mission] {
    if (mission) mission->UnPauseGame();
  };
  mission->PauseGame();
  FairyUIManager::Instance().ShowPanelNew(PanelName::WindWindow, record);
}
