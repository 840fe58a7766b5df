/*
 * Puts a dressed, armed and idle figure on an image: the player's suit comes from his current
 * equipment, anybody else's from the record, while the weapon is the record's for both.
 */
#include "game/modes/pvp/results/Duellist.h"

#include "game/arsenal/armour/FigureView.h"
#include "game/modes/pvp/PvpRecords.h"
#include "game/progression/armour/EquipmentManager.h"

void Duellist::Show(ui::Image& image, const PvpPlayerRecord& record) {
  const EquipmentList suit =
      record.isSelf ? EquipmentManager::Instance().GetCurEquipmentEntityList() : record.player.equipEntityList;
  EqimentPlayerCtrl& figure = FigureView::Of(image).Show(suit);
  figure.EquipWeapon(record.player.weapon);
  figure.Init(SeriesType::None);
  figure.ChangeState(EqimentPlayerCtrl::State::IDLE2);
}
