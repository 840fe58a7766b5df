/*
 * Runs the pause window: showing it brings up the status bar and starts a timed advert, and its
 * three buttons resume, restart or leave. Continue and Quit stop the advert's routine, play
 * "close" and do the real work in the callback, once the window has gone. RestartGame has no such
 * animation, since it must first learn whether the restart can be had.
 */
#include "game/results/StopPanel.h"

#include "engine/scene/SceneObject.h"

#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/menus/MissionStart.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/results/CaptionView.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"

void StopPanel::OnInit() {
  Object().Add<SceneVeil>();
  GetChild("btn_continue").SetClick(this, &StopPanel::Continue);
  GetChild("btn_retry").SetClick(this, &StopPanel::RestartGame);
  GetChild("btn_exit").SetClick(this, &StopPanel::Quit);
}

void StopPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  MissionExit::PresentPrice(GetChild<ui::Label>("btn_retry/com_price"), CurrentMode().RestartPrice());
  GetTransition("show").Play();
  ShowPanel(PanelName::ZhuangTaiLanWindow);
  // A window shown again would otherwise have two waits running, and two adverts to come.
  interstitial.Stop();
  interstitial = StartRoutine(ShowInterstitial());
}

void StopPanel::OnLanguageChange() { CaptionView::Present(MissionCaption::Current(), GetChild("com_desc")); }

Routine StopPanel::ShowInterstitial() {
  // Real time, so the wait does not depend on the speed of the game's own clock.
  co_await Wait::RealSeconds(QZSDKManager::Instance().adWaitTime);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kPause);
}

// While "close" plays the window takes no further press.
void StopPanel::Continue() {
  PlaySound(UISound::Click);
  // An advert still waiting must not come up over the resumed mission.
  interstitial.Stop();
  GetTransition("close").Play([this] {
    HideCurPanel();
    HidePanel(PanelName::ZhuangTaiLanWindow);
    MissionExit::SetState(MissionState::Sniping);
  });
}

void StopPanel::RestartGame() {
  PlaySound(UISound::Click);
  if (!CurrentMode().rules.mayRestart) return;

  // Read before Restart is called, so that the branches below judge the mission that was paused.
  const MissionType type = GameController::Instance().missionType;
  const int price = CurrentMode().RestartPrice();
  if (!MissionExit::Restart(price)) {
    // A refused restart leaves the pause open behind the offer.
    MissionStart::OfferStamina(price);
  } else if (type == MissionType::Target || type == MissionType::Agent) {
    DestoryCurPanel();
  } else {
    HideCurPanel();
  }
}

void StopPanel::Quit() {
  PlaySound(UISound::Cancel);
  interstitial.Stop();
  GetTransition("close").Play([this] {
    HideCurPanel();
    MissionExit::ToMenus(CurrentMode().rules.wayBack);
    WeaponManager::Instance().InitAllWeaponData();
  });
}
