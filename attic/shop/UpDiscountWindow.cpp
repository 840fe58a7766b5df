/*
 * Shows the icon and the translated name of the part named by the record it was opened with; the
 * icon is chosen to suit the equipped weapon.
 */
#include "attic/shop/UpDiscountWindow.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/parts/PartLooks.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/records/UpDiscountWindowItem.h"

void UpDiscountWindow::Fill() {
  const auto item = Argument<UpDiscountWindowItem>();
  // Without a record, or with one that names no part, the panel hides before anything is written
  // to it.
  if (!item || item->updiscountCategory == ComponentCategory::none) return HideCurPanel();
  const ComponentCategory part = item->updiscountCategory;
  GetChild<ui::Loader>("gloader_part").SetUrl(PartLooks::Icon(part, *WeaponManager::Instance().curWeaponData));
  Write("text_part", TranslateText(PartLooks::NameId(part)));
}
