/*
 * Fills one feed line: names as text, camp, head shot and own part as controller pages, then the
 * rifle's icon, and starts its transition last.
 */
#include "game/modes/pvp/match/PvpKillListItem.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/modes/Player.h"
#include "game/ui/WindowTexts.h"

void PvpKillListItem::Show(ui::Label& line) const {
  line.Child<ui::Text>("text_name1").SetText(killer.nickname);
  line.Child<ui::Text>("text_name2").SetText(victim.nickname);
  // The enum's number is the page, so both must keep the same order.
  line.GetController("camp").SetPage(static_cast<int>(killersCamp));
  line.GetController("head").SetPage(hitPos == HitPos::Head);
  line.GetController("self").SetPage(involvesSelf);
  const WeaponEntity* const weapon = ConfigManager::Instance().GetWeaponEntity(killer.weapon);
  line.SetIcon(weapon ? WindowTexts::GetWeaponURl(weapon->icon) : "");
  line.GetTransition("show").Play();
}
