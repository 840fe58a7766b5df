/*
 * Shows the weapons handed over in the argument and keeps the player's pick in curWeaponid until
 * it is confirmed. DoShowAnimation copies the argument and settles the first pick, and tapping a
 * card changes the pick and redraws. HomeManager hears of the choice only in Confirm, so
 * cancelling leaves the errand's weapon as it was.
 */
#include "game/homebase/entrust/ChooseGunWindow.h"

#include "engine/ui/Ui.h"
#include "game/homebase/entrust/ErrandPieces.h"
#include "game/progression/home/HomeManager.h"

void ChooseGunWindow::OnInit() {
  ClosesOn(GetChild("label_choosegun/btn_cancel"));
  OnTap(GetChild("label_choosegun/btn_yes"), UISound::Click, [this] { Confirm(); });
  GetChild<ui::List>("label_choosegun/list_gun").SetRenderer(this, &ChooseGunWindow::RenderWeapon);
}

void ChooseGunWindow::DoShowAnimation() {
  const auto choice = Argument<ChooseGunItem>();
  if (!choice) return HideCurPanel();
  item = *choice;
  curWeaponid = item.data.weaponId;
  // A weapon already on the errand stays picked; otherwise the first candidate is, so confirming
  // at once gives a usable choice.
  if (curWeaponid.empty() && !item.weaponids.empty()) curWeaponid = item.weaponids.front();
  HomeWindow::DoShowAnimation();
}

void ChooseGunWindow::Refresh() {
  GetChild("label_choosegun").GetController("nohave").SetPage(item.weaponids.empty() ? 1 : 0);
  GetChild<ui::List>("label_choosegun/list_gun").SetCount(std::ssize(item.weaponids));
}

void ChooseGunWindow::RenderWeapon(int index, ui::Panel& card) {
  const std::string& id = item.weaponids[index];
  ErrandPieces::ShowWeapon(card, id);
  card.GetController("task").SetPage(id == curWeaponid ? 1 : 0);
  card.As<ui::Button>().SetSelected(id == curWeaponid);
  // The id is captured by value, because the reference points into item.weaponids, which the next
  // showing replaces.
  OnTap(card, UISound::Click, [this, id] {
    curWeaponid = id;
    Refresh();
  });
}

void ChooseGunWindow::Confirm() {
  HomeManager::Instance().SetTaskDataWeapon(item.data, curWeaponid);
  HideCurPanel();
}
