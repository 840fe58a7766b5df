/*
 * Runs the pause menu, whose buttons go back to play, restart or leave for the map. RestartPrice
 * feeds both the label and the charge, so the two agree.
 */
#include "attic/results/PauseWindow.h"

#include "attic/results/WantedPhoto.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/results/MissionExit.h"
#include "game/results/SceneVeil.h"
#include "game/ui/panels/MapPanel.h"

namespace {

// A positive price of the mode counts as 1: a mode that asks 5 costs 1 here, and 0 stays free.
int RestartPrice() { return CurrentMode().RestartPrice() > 0 ? 1 : 0; }

}  // namespace

void PauseWindow::OnInit() {
  Object().Add<SceneVeil>();
  GetChild("btn_continue").SetClick(this, &PauseWindow::Continue);
  GetChild("btn_restart").SetClick(this, &PauseWindow::RestartGame);
  GetChild("btn_quit").SetClick(this, &PauseWindow::Quit);
}

void PauseWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const int price = RestartPrice();
  GetChild<ui::Label>("btn_restart").SetTitle(price > 0 ? Format("-{0}", price) : "");
  GetChild("btn_restart/n2").SetVisible(price > 0);
  GetTransition("show").Play();
}

void PauseWindow::DoHideAnimation() {
  GetTransition("hide").Play([this] { FairyUIBase::DoHideAnimation(); });
}

void PauseWindow::OnLanguageChange() { PresentDossier(GetChild("com_info")); }

void PauseWindow::Continue() {
  PlaySound(UISound::Click);
  HideCurPanel();
  // Set here and not in DoHideAnimation, because a restart and a quit hide the window too.
  MissionExit::SetState(MissionState::Sniping);
}

void PauseWindow::RestartGame() {
  PlaySound(UISound::Click);
  if (MissionExit::Restart(RestartPrice())) return HideCurPanel();
  // After a refused restart the window stays open, and the callback runs the whole attempt again.
  MissionExit::OfferStamina([window = Ref(this)] {
    if (window) window->RestartGame();
  });
}

void PauseWindow::Quit() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  MissionExit::ToMenus(PanelName::MapPanel);
}
