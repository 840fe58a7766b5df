/*
 * Writes the count on the button's mark and hides the mark when the count is zero.
 */
#include "game/shop/boxes/BoxesEntry.h"

#include "engine/ui/Ui.h"
#include "game/progression/armour/EquipmentManager.h"

void BoxesEntry::Show(ui::Panel& button) {
  const int ready = EquipmentManager::Instance().boxes.NowBoxNum();
  ui::Label& mark = button.Child<ui::Label>("remain");
  mark.SetTitle(ToText(ready));
  mark.SetVisible(ready != 0);
}
