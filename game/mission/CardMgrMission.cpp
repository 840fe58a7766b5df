// The member of `CardMgr` that needs to know a mission.
#include <utility>

#include "game/combat/MissionCtrl.h"
#include "game/progression/CardMgr.h"

// Moves the selected card into the mission as a new object of the same type, but only if
// PlaysWithOneCard holds. The selection is emptied in doing so, and a second call finds none.
// Without a card, or with one of another type, `CardEquiped` stays as it was.
void CardMgr::EquipCard(MissionCtrl& mission) {
  if (!PlaysWithOneCard()) return;
  const std::shared_ptr<CardEntity> card = std::exchange(CardSelected, nullptr);
  if (const auto* const trial = dynamic_cast<WeaponTrial*>(card.get())) {
    mission.CardEquiped = std::make_shared<WeaponTrial>(trial->id, trial->level);
  } else if (const auto* const fight = dynamic_cast<FightAddition*>(card.get())) {
    mission.CardEquiped = std::make_shared<FightAddition>(fight->type, fight->value);
  } else if (const auto* const settlement = dynamic_cast<SettlementAddition*>(card.get())) {
    mission.CardEquiped = std::make_shared<SettlementAddition>(*settlement);
  }
}
