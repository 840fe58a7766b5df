/*
 * Writes a prize as its reward text, where weapons and pieces always count one.
 */
#include "game/progression/luck/ItemSnatch.h"

#include "engine/base/Text.h"

std::string ItemSnatch::Code(int amount) const {
  if (IsItem()) return Format("Item_{0}_{1}", item, amount);
  return Format("{0}_{1}_1", isWeapon ? "Weapon" : "Equipment", id);
}
