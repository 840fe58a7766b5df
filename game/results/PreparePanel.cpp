/*
 * Fills the briefing each time it is shown and, on the press of its button, hands over to play.
 * OnInit binds the prop slots and the button; DoShowAnimation then writes the texts, puts the
 * props back to their highest levels and starts a routine that brings up the status bar.
 * StartMission plays "close" first and changes the mission's state in the callback, so play does
 * not begin under a window that is still closing.
 */
#include "game/results/PreparePanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/mission/MissionDirector.h"
#include "game/progression/VariousTimesManager.h"
#include "game/results/CaptionView.h"
#include "game/results/MissionExit.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"

namespace {

constexpr float kStatusBarDelay = 0.1f;
constexpr int kTaskLines = 3;
constexpr int kFirstTaskLabel = 2;  // "goallabel2"
constexpr int kLastTaskPage = 3;    // page 1 has no extra task

// They are of none to a driver or a photographer.
bool AreAidsOfUse() {
  if (GameController::Instance().missionType == MissionType::Racing) return false;
  // With no director at all the aids count as of use.
  return !MissionDirector::Current() || !MissionDirector::Current()->CheckPlayerPhoto();
}

}  // namespace

void PreparePanel::OnInit() {
  props.Bind(*mainUI);
  GetChild("btn_execute").SetClick(this, &PreparePanel::StartMission);
}

// Without the base's step: a player who knows the mission may start it at once.
void PreparePanel::DoShowAnimation() {
  OnLanguageChange();
  props.Reset();
  GetChild("label_prop").SetVisible(AreAidsOfUse());
  const bool isRace = GameController::Instance().missionType == MissionType::Racing;
  GetChild<ui::Text>("btn_execute/text_execute").SetTextId(isRace ? "garage_race" : "start_mission");
  const int price = CurrentMode().RestartPrice();
  GetChild<ui::Text>("btn_execute/text_PowerNumber").SetText(ToText(price));
  GetChild("btn_execute/com_price").SetVisible(price > 0);
  GetTransition("show").Play();
  StartRoutine(ShowStatusBarAfterLoad());
}

void PreparePanel::OnLanguageChange() {
  const MissionCaption caption = MissionCaption::Current();
  ui::Panel& block = GetChild("com_desc");
  CaptionView::Present(caption, block);
  block.Child<ui::Text>("mangoallabel/text_maingoal").SetText(caption.goal);
  block.Child("mangoallabel").SetVisible(!caption.goal.empty());

  const bool isMain = GameController::Instance().missionType == MissionType::Main;
  const int tasks = isMain ? static_cast<int>(caption.extraTasks.size()) : 0;
  // Page 1 shows no extra task, page 2 one, and page 3 two or more: three tasks give min(3 + 1, 3)
  // = 3.
  block.GetController("taskState").SetPage(std::min(tasks + 1, kLastTaskPage));
  for (int i = 0; i < kTaskLines; ++i) {
    ui::Label& line = block.Child<ui::Label>(Format("goallabel{0}", kFirstTaskLabel + i));
    // Set for each line, so that lines left from a longer mission vanish. The same test keeps the
    // index below within extraTasks.
    line.SetVisible(i < tasks);
    if (i < tasks) line.SetTitle(caption.extraTasks[i].text);
  }
}

// The end of a load destroys the bar with the other windows of the menus.
Routine PreparePanel::ShowStatusBarAfterLoad() {
  co_await Wait::Seconds(kStatusBarDelay);
  // Asked after the delay, so a load that begins during that time is waited for as well.
  co_await Wait::Until([] { return !LoadingSceneManager::IsLoading(); });
  ShowPanel(PanelName::ZhuangTaiLanWindow);
}

void PreparePanel::StartMission() {
  PlaySound(UISound::Click);
  VariousTimesManager::Instance().canUseFreeGPS = false;
  GetTransition("close").Play([this] {
    HideCurPanel();
    HidePanel(PanelName::ZhuangTaiLanWindow);
    MissionExit::SetState(MissionState::Sniping);
  });
}
