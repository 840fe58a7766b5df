/*
 * Sums up the home base on one screen and leads to its other windows. Once shown, it looks at
 * HomeManager about four times a second and redraws itself. Showing it resumes the preview stage
 * and hiding it pauses the stage, so a change of windows must hide the old one first.
 */
#include "game/homebase/HousePanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/panels/BlackPanel.h"
#include "game/ui/panels/EntrustPanel.h"
#include "game/ui/panels/SkillPanel.h"
#include "game/ui/panels/WorkDescWindow.h"
#include "game/ui/pieces/Countdown.h"
#include "game/ui/records/HouseItemBase.h"

namespace {

// Of real time, so the looks go on when game time stands still.
constexpr float kSecondsBetweenLooks = 0.25f;

}  // namespace

void HousePanel::OnInit() {
  OnTap(GetChild("btn_back"), UISound::Cancel, [this] { GoTo(infoPanel); });
  OnTap(GetChild("btn_entrust"), UISound::Click, [this] { GoTo(PanelName::EntrustPanel); });
  OnTap(GetChild("btn_skill"), UISound::Click, [this] { GoTo(PanelName::SkillPanel); });
  OnTap(GetChild("btn_bm"), UISound::Click, [this] { GoTo(PanelName::BlackPanel); });
  // The workbench and the button on it open the same window. Unlike GoTo, this leaves the hub
  // shown.
  for (const char* const path : {"com_work", "com_work/btn_upgarde"}) {
    OnTap(GetChild(path), UISound::Click, [] { ShowPanel(PanelName::WorkDescWindow); });
  }
}

void HousePanel::DoShowAnimation() {
  if (const auto item = Argument<HouseItemBase>()) infoPanel = item->infoPanel;
  HomeWindow::DoShowAnimation();
  PreviewMgr::HandlePreviewsPause(false);
  ShowMarketTime();
  // Each show starts KeepCurrent again; without this, every further show would add another endless
  // loop.
  StopAllRoutines();
  StartRoutine(KeepCurrent());
}

void HousePanel::DoHideAnimation() {
  HomeWindow::DoHideAnimation();
  PreviewMgr::HandlePreviewsPause(true);
}

void HousePanel::ShowMarketTime() {
  // When the time is up this calls itself, and so counts towards the next midnight.
  Countdown::Show(GetChild<ui::Text>("btn_bm/text_state"), {.end = Countdown::Midnight(),
                                                            .sentence = TranslateText("house_market_time"),
                                                            .ended = [this] { ShowMarketTime(); }});
}

// Nothing announces that an errand's time is up, or that the workbench has been raised.
Routine HousePanel::KeepCurrent() {
  while (true) {
    co_await Wait::RealSeconds(kSecondsBetweenLooks);
    Refresh();
  }
}

void HousePanel::Refresh() {
  const HomeManager& home = HomeManager::Instance();
  GetChild<ui::Text>("com_work/text_state").SetText(LevelText(home.workBenchLevel()));
  // The maximum is tested first, so no price is asked for when there is no further level.
  const bool canRaise = !home.WorkBenchIsMaxLevel() && home.CanPay(home.GetUpgradePriceList());
  GetChild("com_work").GetController("due").SetPage(canRaise ? 1 : 0);
  GetChild("com_work/btn_upgarde").SetVisible(!home.WorkBenchIsMaxLevel());

  const std::vector<HomeSkill> skills = EnumValues<HomeSkill>();
  // Normal and extra skills are counted together.
  const auto learnt = std::ranges::count_if(skills, [&](HomeSkill skill) { return home.CheckSkillUnlock(skill); });
  GetChild<ui::Text>("btn_skill/text_state").SetText(Format(TranslateText("house_learnt"), learnt, skills.size()));
  ShowErrands();
}

void HousePanel::ShowErrands() {
  const HomeManager& home = HomeManager::Instance();
  const std::vector<const EntrustTask*> running = home.GetEntrustOnTask();
  // The data is dereferenced, so every running errand must have its own.
  const auto finished = std::ranges::count_if(
      running, [&](const EntrustTask* task) { return HomeManager::TaskIsComplete(*home.GetDataByTaskId(task->id)); });

  ui::Text& state = GetChild<ui::Text>("btn_entrust/text_state");
  // Finished errands come before running ones. With three under way and one of them finished, the
  // text counts 1 and the button is marked as due; with none finished it counts 3. Only when
  // nothing is under way does it count the errands on offer.
  if (finished > 0) {
    state.SetText(Format(TranslateText("house_finished"), finished));
  } else if (!running.empty()) {
    state.SetText(Format(TranslateText("house_running"), running.size()));
  } else {
    state.SetText(Format(TranslateText("house_offered"), home.GetEntrustTask().size()));
  }
  GetChild("btn_entrust").GetController("due").SetPage(finished > 0 ? 1 : 0);
}
