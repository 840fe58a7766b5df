/*
 * Draws a track of daily gifts and lets the player claim them, beside a figure wearing the event's
 * suit. Refresh rebuilds the texts, the state page and the track from FestivalManager, and runs
 * again on each HalloweenRefresh notification and language change. A claim goes through Claim to
 * the manager, whose callback raises that notification, so the window redraws itself from the new
 * state. The suit is shown separately, once its download is ready.
 */
#include "game/activities/festivals/HalloweenSignWindow.h"

#include "engine/ui/Ui.h"
#include "game/activities/festivals/FestivalPieces.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/core/notifications/HalloweenRefresh.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/RewardTrack.h"

namespace {

// The pages of "state".
enum TaskPage { kTaskOpen, kGiftWaits, kDoneForToday, kAllClaimed };

// The first match wins, so the order matters: the end of the whole track hides the state of the
// day, and a reward already taken today hides a waiting gift. The numbers returned are pages of
// the controller, so the enum must keep their order.
TaskPage TaskPageOf(const FestivalManager& festival) {
  if (festival.AllTaskIsNotOver()) return kAllClaimed;
  if (festival.HalloweenPanelRewardIsGet()) return kDoneForToday;
  return festival.HasGiftToClaim() ? kGiftWaits : kTaskOpen;
}

}  // namespace

void HalloweenSignWindow::OnInit() {
  GetChild("btn_close").SetClick([this] { Dismiss(); });
  GetChild("btn_play").SetClick([this] { FestivalPieces::LeaveForMissions(*this, FairyUIManager::kPhotoPage); });
}

void HalloweenSignWindow::OnAddEvent() {
  EngineNotifications::HalloweenRefresh.Add(this, &HalloweenSignWindow::Refresh);
}

void HalloweenSignWindow::DoShowAnimation() {
  // The festival's state is checked for changes before the window is shown.
  FestivalManager::Instance().CheckRefresh();
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  DownloadPage::Of(GetChild("Ggraph_mode/com_download")).Await(Download::OfArmour(), [this] { ShowSuit(); });
}

void HalloweenSignWindow::Refresh() {
  const FestivalManager& festival = FestivalManager::Instance();
  const int today = festival.GetRewardTime();
  const int tasksDone = festival.GetNowDayTaskComplete() ? 1 : 0;
  GetController("state").SetPage(TaskPageOf(festival));
  // Days count from zero inside and from one on screen: today = 0 reads as day 1.
  GetChild<ui::Text>("text_daynumber").SetText(Format(TranslateText("halloween_daynumber"), today + 1));
  GetChild<ui::Text>("text_taskdesc_0").SetText(Format(TranslateText("halloween_taskdesc"), tasksDone, 1));

  std::vector<RewardTrack::Step> steps;
  for (int day = 0; day < festival.DayCount(); ++day) {
    steps.push_back({festival.HallweenGiftList[day].rewardCode, day + 1, festival.IsClaimed(day)});
  }
  ui::List& track = GetChild<ui::List>("list_giftgroup");
  // Progress counts the days before today, plus one if today's task is done. On the third day
  // today is 2, so the track stands at 2 before the win and at 3 after it.
  RewardTrack::Show(track, steps, today + tasksDone);
  for (int day = 0; day < track.Count(); ++day) {
    ui::Panel& gift = track.Row(day).Child("btn_reward");
    gift.Child("beckon").SetVisible(festival.CanClaim(day));
    gift.SetClick([this, day] { Claim(day); });
  }
}

void HalloweenSignWindow::ShowSuit() const {
  const FestivalManager& festival = FestivalManager::Instance();
  EquipmentList pieces;
  for (const std::string& id : Split(festival.HalloweenEquipmentPath, '*')) {
    // An id without an entity is skipped, and the figure wears the rest.
    if (const EquipmentEntity* const piece = EquipmentManager::GetEntity(id)) pieces.push_back(piece);
  }
  FigureView& view = FigureView::Of(GetChild<ui::Image>("Ggraph_mode/img_figure"));
  view.TakeGestures(GetChild("Ggraph_mode"));
  EqimentPlayerCtrl& figure = view.Show(pieces);
  figure.Object().SetLocalScale(festival.halloweenScale);
  figure.InitRot(festival.halloweenRotate);
  figure.ChangeState(EqimentPlayerCtrl::State::IDLE);
}

void HalloweenSignWindow::Claim(int day) {
  // Each row gets a click handler, even for days that can't be claimed, so those are turned away
  // here.
  if (!FestivalManager::Instance().CanClaim(day)) return;
  PlaySound(UISound::Click);
  // The transition swallows all touches, so nothing is claimed twice.
  GetTransition("owned").Play(
      [day] { FestivalManager::Instance().GetHallReward(day, [] { EngineNotifications::RaiseHalloweenRefresh(); }); });
}
