#include "game/modes/pvp/results/PvpDisconnectedWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/mission/MissionCtrl.h"
#include "game/ui/panels/PVPPanel.h"

void PvpDisconnectedWindow::LeaveMatch() {
  if (LoadingSceneManager::IsLoading()) return;
  if (const auto match = GameController::Instance().missionCtrl) match->SetCurMissionState(MissionState::None);
  LoadingSceneManager::Instance().LoadUI(PanelName::PVPPanel);
}

void PvpDisconnectedWindow::OnInit() {
  GetChild("btn_close").SetClick([this] {
    AudioManager::Instance().PlaySound(UISound::Click);
    HideCurPanel();
    LeaveMatch();
  });
}

void PvpDisconnectedWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}
