// Commands that take the luck out of a team match.
#include "app/script/Command.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"

namespace {

void Disarm(ScriptedPlayer& /*player*/, Arguments arguments) {
  const std::optional<PvpCamp> camp = EnumFromName<PvpCamp>(arguments[0]);
  if (!camp) Fail("the sides are Allied and Enemy");
  if (!PvpMultiCtrl::Instance) Fail("there is no team match");
  for (const Ref<PvpMultiVirtualPlayerCtrl>& other : PvpMultiCtrl::Instance->virtualPlayerCtrlList) {
    if (other->camp == *camp) other->aiEntity.damage = 0;
  }
}

}  // namespace

std::span<const Command> MatchCommands() {
  static constexpr Command kCommands[] = {{"disarm", 1, 1, Disarm}};
  return kCommands;
}
