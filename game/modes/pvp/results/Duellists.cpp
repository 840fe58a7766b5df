#include "game/modes/pvp/results/Duellists.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/modes/pvp/PvpRecords.h"
#include "game/progression/armour/EquipmentManager.h"

namespace {

void ShowOne(ui::Image& image, const PvpPlayerRecord& record) {
  const EquipmentList suit =
      record.isSelf ? EquipmentManager::Instance().GetCurEquipmentEntityList() : record.player.equipEntityList;
  EqimentPlayerCtrl& figure = FigureView::Of(image).Show(suit);
  figure.EquipWeapon(record.player.weapon);
  figure.Init(SeriesType::None);
  figure.ChangeState(EqimentPlayerCtrl::State::IDLE2);
}

}  // namespace

void Duellists::Show(ui::Panel& window, const PvpStandings& standings) {
  const bool isSolo = standings.allied.size() == 1 && standings.enemy.size() == 1;
  window.GetController("kind").SetPage(isSolo);
  if (!isSolo) return;
  ShowOne(window.Child<ui::Image>("img_own"), standings.allied.front());
  ShowOne(window.Child<ui::Image>("img_other"), standings.enemy.front());
}
