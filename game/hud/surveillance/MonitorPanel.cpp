/*
 * Turns the buttons, slider and wheel into calls on the current surveillance phase and
 * `MonitorMgr`, and draws what the manager's notifications report: camera, lock progress, target
 * and pass. `ChangeCamera` just asks the phase for another camera; slider, number and frame are
 * set in `MonitorChangedCallback`. Zooming, switching and locking are also passed to the guide,
 * which keeps its own lesson. `OnInit` has to come first, as it stores the panels that the other
 * methods write to. `OnFrame` keeps a made-up clock running beside all this.
 */
#include "game/hud/surveillance/MonitorPanel.h"

#include <array>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Markers.h"
#include "game/core/GameManager.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/ChangeControlType.h"
#include "game/core/notifications/MissionExtraTask.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RoleEntity.h"
#include "game/hud/GoalList.h"
#include "game/hud/HudControls.h"
#include "game/hud/surveillance/MonitorGuide.h"
#include "game/mission/MainController.h"
#include "game/mission/surveillance/Monitor.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/mission/surveillance/SurveillancePhase.h"
#include "game/player/cameras/CameraBase.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

const Camera* WatchingCamera() {
  const CameraBase* const view = CameraBase::LiveStandIn();
  return view ? view->camera.Get() : nullptr;
}

// Writes the dossier out, and lets its texts come letter by letter.
void FillDossier(ui::Panel& card, const MonitorTargetInfo& info) {
  // A target without data gets a default `RoleData`, so the card is overwritten and shows nothing
  // of the target before him. In the same way a missing role row gives the risk picture an empty
  // address.
  const RoleData data = info.data.value_or(RoleData());
  const ConfigManager& tables = ConfigManager::Instance();
  const RoleEntity* const role = tables.GetRoleEntity(info.id);
  card.GetController("colorType").SetPage(data.colorType);
  card.Child<ui::Loader>("gloader_head").SetUrl(data.headUrl);
  card.Child<ui::Loader>("gloader_weapon").SetUrl(data.weaponurl);
  card.Child<ui::Loader>("gloader_risk").SetUrl(role ? role->signUrl : "");

  // Sets the text and returns a reference to its field, so that the four fields can be gathered
  // for the letter effect below.
  const auto write = [&](std::string_view name, const std::string& text) {
    ui::Text& field = card.Child<ui::Text>(name);
    field.SetText(text);
    return Ref(&field);
  };
  // A name without a language row is taken as the name itself, and its dot becomes a space:
  // "Noel·Pastern" is written "Noel Pastern". With a row, it is a key to translate.
  const bool isDrawnName = !tables.GetLanguageEntity(data.name);  // "Noel·Pastern"
  const std::string name = isDrawnName ? Replace(data.name, "·", " ") : FairyUIBase::TranslateText(data.name);
  const std::array fields = {write("text_name", name), write("text_desc", FairyUIBase::TranslateText(data.identity)),
                             write("text_organize", FairyUIBase::TranslateText(data.group)),
                             write("text_wanted", "Bank: " + data.bankNum)};
  FairyUIManager::Instance().SetFightDescMessy(fields);
}

}  // namespace

void MonitorPanel::OnInit() {
  Instance = this;
  label = &GetChild("lable_monitor");
  frame = &label->Child("centerframe");
  dossier = &label->Child("com_desc");
  slider = &label->Child<ui::Slider>("slider");
  guide = &Object().Add<MonitorGuide>();
  guide->Init(*label);

  label->Child("btn_back").SetClick(HudControls::Pause);
  label->Child("btn_changel").SetClick([this] { ChangeCamera(-1); });
  label->Child("btn_changer").SetClick([this] { ChangeCamera(1); });
  label->Child("btn_launch").SetClick(this, &MonitorPanel::Launch);
  slider->On(ui::Trigger::Changed).Set([this] { ZoomChanged(); });
  // The phase numbers cameras from 0 while the icons count from 1, so entry 0 gets icon 1. Which
  // entry is selected is asked of the phase as the entry is drawn; no copy is kept here.
  label->Child<ui::List>("list_cameraserial").SetRenderer([](int index, ui::Panel& entry) {
    const SurveillancePhase* const phase = SurveillancePhase::Current();
    entry.As<ui::Button>().SetSelected(phase && phase->GetMonitorId() == index);
    entry.Child<ui::Loader>("gloader_number").SetUrl(MissionsManager::GetMissionLevelIcon(index + 1));
  });
}

void MonitorPanel::OnAddEvent() {
  MonitorMgr::MonitorChanged.Add(this, &MonitorPanel::MonitorChangedCallback);
  MonitorMgr::LockedUpdate.Add(this, &MonitorPanel::LockedUpdateCallback);
  MonitorMgr::Framed.Add(this, &MonitorPanel::PutFrameOn);
  MonitorMgr::LockProgress.Add(this, &MonitorPanel::LockProgressCallback);
  MonitorMgr::LockAble.Add(this, [this](bool able) { label->GetController("aimState").SetPage(able); });
  // The guide ends before the tip appears, so hints of the lesson do not stand beside the news
  // that the goal is found.
  MonitorMgr::Pass.Add(this, [this] {
    guide->End();
    ShowTip(TranslateText("findGoal_desc"));
  });
  EngineNotifications::MissionStateChanged.Add(this, &MonitorPanel::MissionStateChanged);
  EngineNotifications::MissionExtraTask.Add(this, [this] { GoalList::ShowStates(label->Child("lable_task")); });
  EngineNotifications::ChangeControlType.Add(this, [this] { HudControls::FitHand(*label); });
}

// Without the base's step, whose blocker would swallow the first drag.
void MonitorPanel::DoShowAnimation() {
  const SurveillancePhase* const phase = SurveillancePhase::Current();
  Ui().WorldMarkers().SetCamera(WatchingCamera);
  HudControls::FitHand(*label);
  // Undoes what an earlier show may have left: a frame still following a point goes back to the
  // middle.
  PutFrameOn(nullptr);
  StartClock();
  // The truth value serves as the page: 1 with two cameras or more, 0 with a single one or without
  // a phase.
  label->GetController("switch").SetPage(phase && phase->GetMonitorCount() > 1);
  label->Child("btn_launch").SetVisible(phase && MainController::Instance->monitorLaunchBtnVisable);
  GetTransition("show").Play();
  label->Child("com_show").GetTransition("changeMode").Play();
  guide->Begin();
}

void MonitorPanel::OnLanguageChange() {
  const SurveillancePhase* const phase = SurveillancePhase::Current();
  // Without a phase the list is emptied and the title falls back to camera 1.
  CtrlShootNum(phase ? phase->GetMonitorId() : 0);
  GoalList::Show(label->Child("lable_task"));
}

void MonitorPanel::OnFrame() {
  RunClock();
  // The wheel moves the slider from code, so the change is reported here by hand, through the same
  // method as a drag.
  if (HudControls::ZoomByWheel(*slider)) ZoomChanged();
}

void MonitorPanel::MissionStateChanged(MissionState, MissionState curState) {
  if (HudControls::HidesHud(curState)) HideCurPanel();
}

// ---- The controls. None acts once the verdict is in.

void MonitorPanel::ChangeCamera(int step) {
  SurveillancePhase* const phase = SurveillancePhase::Current();
  if (!phase || !MissionCtrl::IsSniping()) return;
  PlaySound(UISound::ChangeMonitor);
  // The switch comes first, so that the id read for the guide is that of the new camera.
  phase->ChangeMonitor(step);
  guide->CameraChanged(phase->GetMonitorId());
}

void MonitorPanel::MonitorChangedCallback(int id) {
  // `CurFov` is used as a share of the slider's range: on a slider from 0 to 100, 0.25 puts the
  // handle at 25. `ZoomChanged` goes the other way and sends the slider's share to the manager.
  slider->SetValue(Lerp(slider->Min(), slider->Max(), SurveillancePhase::Current()->CurMonitor()->CurFov()));
  CtrlShootNum(id);
  PutFrameOn(nullptr);
  label->Child("com_show").GetTransition("changeMode").Play();
}

void MonitorPanel::CtrlShootNum(int index) {
  const SurveillancePhase* const phase = SurveillancePhase::Current();
  label->Child<ui::List>("list_cameraserial").SetCount(phase ? phase->GetMonitorCount() : 0);
  // Ids count from 0 and the title from 1: id 2 is shown as 3.
  label->Child<ui::Text>("text_cameraserial").SetText(Format(TranslateText("cameraNum_title"), index + 1));
}

void MonitorPanel::ZoomChanged() {
  guide->Zoomed();
  MonitorMgr::MonitorCameraFovChanged(slider->Share());
}

void MonitorPanel::Launch() {
  // The checks run from the general to the particular: outside sniping nothing happens, without a
  // target one tip appears, and a target that refuses the launch brings another. A launch that
  // works shows no tip here.
  if (!MissionCtrl::IsSniping()) return;
  const Ref<IMonitored>& target = MonitorMgr::Instance().curTarget;
  if (!target) return ShowTip(TranslateText("notarget_desc"));
  if (!target->Launched()) ShowTip(TranslateText("invalidtarget_desc"));
}

// ---- The target

void MonitorPanel::PutFrameOn(SceneObject* point) {
  if (point) return Ui().WorldMarkers().Follow(*frame, *point);
  // Released before it is placed, as markers that still followed a point would pull the frame off
  // the middle again.
  Ui().WorldMarkers().Release(*frame);
  frame->SetPosition(Ui().Size() / 2);
}

void MonitorPanel::LockProgressCallback(float value) {
  // Both ends count as not locking: at 0.4 the bar is 40 percent full and the page is 1, while at
  // 0 and at 1 the page is 0.
  const bool isLocking = value > 0 && value < 1;
  frame->Child<ui::Image>("com_dataloading/virtual_bar").SetFillAmount(value);
  label->GetController("dataLoadingState").SetPage(isLocking);
}

void MonitorPanel::LockedUpdateCallback(IMonitored* target) {
  FairyUIManager::Instance().StopFightDescMessy();
  ui::Controller& desc = label->GetController("desc");
  ui::Transition& closing = dossier->GetTransition("descClose");
  // Page 0 waits for the end of the transition, so the dossier stays in sight while it closes.
  if (!target) return closing.Play([&desc] { desc.SetPage(0); });

  // No further progress comes after the lock that ends the task.
  LockProgressCallback(0);
  const MonitorTargetInfo& info = target->GetMonitorInfo();
  FillDossier(*dossier, info);
  // Has to precede the new page. A closing still under way turns the page to 0 at its end, which
  // would take the new dossier away.
  closing.Stop();
  desc.SetPage(1);
  dossier->GetTransition("descShow").Play();
  guide->Locked(info.id);
}

// ---- The clock

// At an hour that suits the light.
void MonitorPanel::StartClock() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  // Hours above 23 run past midnight: 26 gives two in the morning under the next day's date.
  // Without a mission the daytime range is used.
  const int hour = mission && mission->CheckNightScene() ? Random().Range(19, 30) : Random().Range(9, 17);
  const int minute = Random().Range(0, 30);
  const int second = Random().Range(0, 29);
  const DateTime now = TimeMgr::Instance().NowTime();
  // Kept as a distance, so the clock runs on with game time. If it is 14:00:00 and the lot falls
  // on 21:10:05, the shift is 7:10:05, and `RunClock` adds it to the current time.
  clockShift = now.Date().AddHours(hour).AddMinutes(minute).AddSeconds(second) - now;
  // No second equals -1, so the call below writes the text at once.
  shownSecond = -1;
  RunClock();
}

void MonitorPanel::RunClock() {
  const DateTime time = TimeMgr::Instance().NowTime() + clockShift;
  // Called each frame, but the text is formatted anew just when the second differs from the one
  // last shown.
  if (std::exchange(shownSecond, time.Second()) == time.Second()) return;
  label->Child<ui::Text>("text_MonitorDate").SetText(time.ToString("dd-MM-yyyy HH:mm:ss"));
}
