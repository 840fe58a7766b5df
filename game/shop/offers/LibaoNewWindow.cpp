/*
 * Presents the row of its record with the weapon's name, blank if there is none, or hides without
 * a row.
 */
#include "game/shop/offers/LibaoNewWindow.h"

#include "game/ui/records/LibaoWindowItem.h"

void LibaoNewWindow::Fill() {
  const auto item = Argument<LibaoWindowItem>();
  if (!item || !item->shopEntity) return HideCurPanel();
  const std::string weapon = Present(*item->shopEntity).WeaponId();
  Write("text_desc", weapon.empty() ? "" : TranslateText("weapon_" + weapon + "_name"));
}
