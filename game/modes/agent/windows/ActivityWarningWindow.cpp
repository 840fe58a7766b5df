/*
 * Shows what a region demands beside what the agent has, and starts the run there. Nowlevel is the
 * region on view: it comes from the window's argument, the two step buttons change it, and Refresh
 * draws the window from it, so a change has to be followed by Refresh. Start checks the plays
 * left, shows a video if the next one needs it, and hands over to BeginRun.
 */
#include "game/modes/agent/windows/ActivityWarningWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/LoadingSceneManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/ActivityManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/records/AvtivityWaringItem.h"

namespace {

// Regions count from 1, so the length of the list is also the number of the last one: with 5
// entries, region 5.
int LastRegion() { return static_cast<int>(ActivityManager::Instance().AgentHardList.size()); }

}  // namespace

void ActivityWarningWindow::OnInit() {
  GetChild("btn_continue").SetClick(this, &ActivityWarningWindow::Start);
  GetChild("btn_zuo").SetClick(this, &ActivityWarningWindow::StepBack);
  GetChild("btn_you").SetClick(this, &ActivityWarningWindow::StepOn);
  GetChild("btn_quxiao").SetClick([this] { Dismiss(); });
  GetChild("btn_shenji").SetClick([this] {
    PlaySound(UISound::Click);
    HidePanel(PanelName::ActivityPanel);
    FairyUIManager::Instance().ShowEquimentPanel(ToEquimentPanel::Activity);
    DestoryCurPanel();
  });
}

void ActivityWarningWindow::DoShowAnimation() {
  const auto item = Argument<AvtivityWaringItem>();
  // Without the argument there is no region to show, so the panel goes before anything is drawn.
  if (!item) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();
  Nowlevel = item->StartGameIndex;
  Refresh();
  GetTransition("show").Play();
}

void ActivityWarningWindow::Refresh() const {
  const ActivityManager& activities = ActivityManager::Instance();
  int hp = 0;
  int attack = 0;
  activities.GetHPandAttack(Nowlevel, hp, attack);
  ShowNeed("health", EquipmentManager::Instance().GetHPShow(), hp);
  ShowNeed("attack", EquipmentManager::Instance().GetAttackShow(), attack);

  GetChild<ui::Text>("text_level").SetText(Format(TranslateText("event_warninglevel"), Nowlevel));
  GetController("short").SetPage(activities.IsHardToAgent(Nowlevel));
  GetController("first").SetPage(Nowlevel == 1);
  GetController("last").SetPage(Nowlevel == LastRegion());
  GetController("video").SetPage(AgentMgr::Instance().Left().NextNeedsVideo());
}

void ActivityWarningWindow::ShowNeed(std::string_view row, int has, int needs) const {
  ui::Panel& line = GetChild("list_infoAtt").Child(row);
  line.Child<ui::Text>("text_power").SetText(Format("{0}/{1}", has, needs));
  // Having exactly what is needed is enough: 100 of 100 counts as met.
  line.GetController("met").SetPage(has >= needs);
}

void ActivityWarningWindow::StepBack() {
  if (Nowlevel <= 1) return;
  PlaySound(UISound::Click);
  --Nowlevel;
  Refresh();
}

void ActivityWarningWindow::StepOn() {
  // The end of the list is checked first, so there the button stays silent. With 5 regions and 3
  // unlocked, a step from 2 leads to 3, but a step from 3 shows the tip and changes nothing.
  if (Nowlevel == LastRegion()) return;
  if (Nowlevel >= AgentMgr::Instance().GetMaxUnlockRegion()) return ShowTip(TranslateText("activity_codetxt2"));
  PlaySound(UISound::Click);
  ++Nowlevel;
  Refresh();
}

void ActivityWarningWindow::Start() {
  PlaySound(UISound::Click);
  const PlaysLeft left = AgentMgr::Instance().Left();
  if (left.IsNone()) return ShowTip(TranslateText("event_noround"));
  if (!left.NextNeedsVideo()) return BeginRun();
  // The window may be gone when the video ends; then no run begins.
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kAgentRun, [window = Ref(this)] {
    if (window) window->BeginRun();
  });
}

void ActivityWarningWindow::BeginRun() const {
  DestoryCurPanel();
  // LoadScene takes no argument, so the mission and its region have to be set before it.
  AgentMgr::Instance().InitAgentMission(AgentMgr::Mode::NORMAL, Nowlevel);
  LoadingSceneManager::Instance().LoadScene();
}
