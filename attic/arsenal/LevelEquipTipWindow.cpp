/*
 * Lets the player start a mission despite thin armour, go to the armour screen, or cancel. Each of
 * the three buttons hides the window.
 */
#include "attic/arsenal/LevelEquipTipWindow.h"

#include "attic/arsenal/LevelEquipTipWindowItem.h"
#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/MapPanel.h"

void LevelEquipTipWindow::OnInit() {
  GetChild("btn_kaishi").SetClick(this, &LevelEquipTipWindow::StartAnyway);
  GetChild("btn_shenji").SetClick(this, &LevelEquipTipWindow::GoToArmour);
  GetChild("btn_quxiao").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
  });
}

void LevelEquipTipWindow::DoShowAnimation() { GetTransition("show").Play(); }

void LevelEquipTipWindow::StartAnyway() {
  // Taken before the window is hidden, as the callback runs afterwards. Without a record or
  // callback the button just closes the window.
  const auto item = Argument<LevelEquipTipWindowItem>();
  PlaySound(UISound::Click);
  HideCurPanel();
  if (item && item->StartGame) item->StartGame();
}

void LevelEquipTipWindow::GoToArmour() {
  PlaySound(UISound::Click);
  FairyUIManager::Instance().ShowEquimentPanel(ToEquimentPanel::Choose);
  HidePanel(PanelName::MapPanel);
  HideCurPanel();
}
