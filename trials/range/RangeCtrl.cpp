/*
 * Runs an endless practice mission. Open leads it from Briefing to Sniping, hands out the first
 * gun and shows the fight panel; from then on OnFrame listens for the two keys. Hits arrive
 * through CountHit, from the targets and from PeopleRangeCtrl, and are written where the panel
 * would show a goal.
 */
#include "trials/range/RangeCtrl.h"

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/FightPanel.h"

void RangeCtrl::OnCreate() {
  // Set before the base class runs, so that its OnCreate already finds the type.
  GameController::Instance().missionType = MissionType::Target;
  MissionDirector::OnCreate();
}

void RangeCtrl::OnStart() {
  MissionDirector::OnStart();
  StartRoutine(Open());
}

Routine RangeCtrl::Open() {
  FairyUIManager::Instance().HideAllGameOutPanel();
  SetCurMissionState(MissionState::Briefing);
  // The cameras start in this frame, and must hear that play begins.
  co_await Wait::NextFrame();
  SetCurMissionState(MissionState::Sniping);
  TakeNextWeapon();
  FairyUIManager::Instance().ShowPanelNew(PanelName::FightPanel);
  // Has to come after the panel is asked for, since the score is written into it.
  ShowScore();
}

void RangeCtrl::OnFrame() {
  if (CurMissionState() != MissionState::Sniping) return;
  if (Input().WasPressed(Key::Tab) && PlayerCtrl()->weaponCtrl->CurState() == WeaponState::Idle) TakeNextWeapon();
  if (Input().WasPressed(Key::W)) {
    // Both flags take the opposite of UseBallistics, so they agree after each press even if they
    // differed before.
    UseBallistics = ShowAimHelper = !UseBallistics;
    Wind = UseBallistics ? gust : 0;
  }
}

void RangeCtrl::TakeNextWeapon() {
  // Also keeps the remainder below from dividing by zero.
  if (weapons.empty()) return;
  PlayerCtrl()->ChangeWeapon(WeaponManager::Instance().InitWeaponData(weapons[nextWeapon], partLevel));
  // With three guns the index goes 0, 1, 2 and back to 0.
  nextWeapon = (nextWeapon + 1) % weapons.size();
}

void RangeCtrl::CountHit(const std::string& target) {
  ++hits;
  lastHit = target;
  ShowScore();
}

// In the place of a mission's goal. There is nothing to pause.
void RangeCtrl::ShowScore() const {
  const Ref<ui::Panel> hud = FairyUIManager::Instance().GetPanelObj(PanelName::FightPanel);
  // A hit without a panel is still counted, and shows with the next call that finds one.
  if (!hud) return;
  hud->Child("FightLable/btn_back").SetVisible(false);
  hud->Child("FightLable/lable_task").SetVisible(true);
  hud->Child<ui::Text>("FightLable/lable_task/lable_main/text_maingoal")
      .SetText(hits == 0 ? "Tab: next gun. W: wind and drop" : Format("Hit {0}: {1}", hits, lastHit));
}
