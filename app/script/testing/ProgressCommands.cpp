// Commands that give the player what he has not earned.
#include "app/Session.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/armour/EquipmentManager.h"

namespace {

// The codes are granted in order, so when one of them fails, those before it have already been
// added.
void Grant(ScriptedPlayer& player, Arguments arguments) {
  if (!player.session.IsFresh()) Fail("it works only with --fresh");
  for (const std::string_view code : SplitViews(arguments[0], ',')) {
    const std::optional<GetRewardItem> reward = RewardCode::Parse(code);
    // A code may be readable and still be refused by the item manager; both end the command.
    if (!reward || !ItemManager::Instance().AddRewardByRewardType(*reward)) Fail("'{0}' can't be granted", code);
  }
  player.Frames(1);  // which stores it
}

void Wear(ScriptedPlayer& player, Arguments arguments) {
  if (!player.session.IsFresh()) Fail("it works only with --fresh");
  EquipmentManager& armour = EquipmentManager::Instance();
  for (const std::string& piece : Split(arguments[0], ',')) {
    // The row is looked up first, because a misspelt name must stop here rather than be unlocked
    // and upgraded. Each piece is then unlocked, put on and raised to its highest level.
    if (!armour.GetData(piece)) Fail("the table Equipment has no row '{0}'", piece);
    armour.UnlockEquipment(piece);
    armour.SetChange(piece);
    while (!armour.IsMaxLevel(piece)) armour.UpgradeEquipment(piece);
  }
  // The change gets a frame to take effect before the next command.
  player.Frames(1);
}

}  // namespace

std::span<const Command> ProgressCommands() {
  static constexpr Command kCommands[] = {{"grant", 1, 1, Grant}, {"wear", 1, 1, Wear}};
  return kCommands;
}
