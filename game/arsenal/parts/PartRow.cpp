/*
 * Draws one part of a weapon as a list row, with the delivery mark taken from the current offer
 * and a pip for each level. It keeps no state, so a row has to be presented again after a
 * purchase, a change of selection or the end of a wait.
 */
#include "game/arsenal/parts/PartRow.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/parts/PartLooks.h"
#include "game/arsenal/parts/PartPurchase.h"

namespace {

// The pages of a pip, and of the row's "delivery".
enum PipState { kPipEmpty, kPipBought, kPipNext, kPipFull };
enum Delivery { kNoDelivery, kOnItsWay, kDelivered };

// At level 2, pips 1 and 2 are bought and 3 is next if the row is selected; the rest are empty.
PipState StateOfPip(int pip, int level, bool isSelected) {
  if (pip <= level) return kPipBought;
  return isSelected && pip == level + 1 ? kPipNext : kPipEmpty;
}

Delivery DeliveryOf(PricePage page) {
  if (page == PricePage::Waiting) return kOnItsWay;
  return page == PricePage::Arrived ? kDelivered : kNoDelivery;
}

}  // namespace

void PartRow::Present(const WeaponData& weapon, ComponentCategory part, bool isSelected, ui::Panel& row) {
  row.As<ui::Button>().SetSelected(isSelected);
  row.Child<ui::Loader>("gloader_iconparts").SetUrl(PartLooks::Icon(part, weapon));
  row.Child<ui::Text>("text_name").SetTextId(PartLooks::NameId(part));
  row.GetController("delivery").SetPage(DeliveryOf(PartPurchase::Offer(weapon, part).page));
  const int level = weapon.GetComponentCategoryLevel(part);
  const int highest = WeaponData::HighestLevelOf(part);
  for (int pip = 1; pip <= WeaponData::kMaxLevel; ++pip) {
    ui::Panel& mark = row.Child(Format("com_level_{0}", pip));
    mark.SetVisible(pip <= highest);
    // At the highest level every pip takes the full state, which overrides the bought one.
    mark.GetController("state").SetPage(level == highest ? kPipFull : StateOfPip(pip, level, isSelected));
  }
}
