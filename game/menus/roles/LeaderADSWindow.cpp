/*
 * Shows one reward track and lets the player advance it with videos. The track comes with the
 * argument on showing; ShowProgress then redraws rewards, count and button from AdsRoleMgr,
 * without delay when the texts are set and over a second after a video. A finished video is
 * recorded first, then its rewards are claimed, then the window is redrawn.
 */
#include "game/menus/roles/LeaderADSWindow.h"

#include "engine/ui/Ui.h"
#include "game/menus/roles/LeaderADSItem.h"
#include "game/menus/roles/RoleOffer.h"
#include "game/progression/AdsRoleMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/pieces/RewardTrack.h"

namespace {

constexpr float kBarSeconds = 1;

}  // namespace

void LeaderADSWindow::OnInit() {
  GetChild("label_leadads/btn_ads").SetClick(this, &LeaderADSWindow::WatchVideo);
  GetChild("label_leadads/btn_quit").SetClick([this] {
    PlaySound(UISound::Cancel);
    GetTransition("close").Play([this] { HideCurPanel(); });
  });
}

void LeaderADSWindow::DoShowAnimation() {
  // Stored before the base class runs, so that anything drawn from there finds the new track.
  // Without an argument the earlier track stays.
  if (const auto item = Argument<LeaderADSItem>()) track = item->track;
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void LeaderADSWindow::OnLanguageChange() {
  RoleOffer::Describe(GetChild("label_leadads"), AdsRoleMgr::RoleOf(track));
  ShowProgress(0);
}

void LeaderADSWindow::WatchVideo() {
  PlaySound(UISound::Click);
  // `watchedFor` keeps the track of the moment of the tap, since the window may show another when
  // the video ends. Counting and claiming don't need the window, so they go on without it.
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kRoleTrack, [window = Ref(this), watchedFor = track] {
    AdsRoleMgr& tracks = AdsRoleMgr::Instance();
    tracks.WatchAdsTime(watchedFor);
    // Watched is asked after WatchAdsTime, so that the claim counts this video too.
    tracks.TryToGetReward(tracks.Watched(watchedFor), watchedFor);
    if (window) window->ShowProgress(kBarSeconds);
  });
}

void LeaderADSWindow::ShowProgress(float seconds) {
  const AdsRoleMgr& tracks = AdsRoleMgr::Instance();
  std::vector<RewardTrack::Step> steps;
  for (int index = 0; index < AdsRoleMgr::RewardCount(); ++index) {
    steps.push_back(
        {AdsRoleMgr::RewardCodeOf(index, track), AdsRoleMgr::VideosFor(index), tracks.IsClaimed(index, track)});
  }
  RewardTrack::Show(GetChild<ui::List>("label_leadads/list_reward"), steps, tracks.Watched(track), seconds);
  GetChild<ui::Text>("label_leadads/text_count")
      .SetText(Format("{0}/{1}", tracks.Watched(track), AdsRoleMgr::TrackLength()));
  GetChild<ui::Button>("label_leadads/btn_ads").SetEnabled(!tracks.IsFinished(track));
}
