// Commands that play a mission as a person would. tests/solutions/README.md tells of each.
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/marksman/Marksman.h"

namespace {

// Makes a plain function out of a method of `Marksman`. The table holds bare function pointers,
// which can't carry a method along, so it is passed as a template argument and each deed gets its
// own instance.
template <void (Marksman::*kDeed)(const Marksman::Order&)>
void Obey(ScriptedPlayer& player, Arguments arguments) {
  (player.AsMarksman().*kDeed)(Marksman::Order::Read(arguments));
}

void Await(ScriptedPlayer& player, Arguments arguments) { player.AsMarksman().Await(arguments); }

// Both numbers may be left out and are then 0. The first has to be given for the second to be
// read, since they are told apart by their order alone.
void Photograph(ScriptedPlayer& player, Arguments arguments) {
  float seconds = 0;
  int slips = 0;
  if (!arguments.empty() && !FromText(arguments[0], seconds)) Fail("seconds are wanted");
  if (arguments.size() > 1 && !FromText(arguments[1], slips)) Fail("a number of films is wanted");
  player.AsMarksman().Photograph(seconds, slips);
}

}  // namespace

std::span<const Command> MarksmanCommands() {
  static constexpr Command kCommands[] = {
      {"await", 1, Command::kAny, Await},
      {"look", 1, Command::kAny, Obey<&Marksman::Look>},
      {"shoot", 1, Command::kAny, Obey<&Marksman::ShootOnce>},
      {"kill", 1, Command::kAny, Obey<&Marksman::Kill>},
      {"defend", 1, Command::kAny, Obey<&Marksman::Defend>},
      {"mark", 1, 1, Obey<&Marksman::Mark>},
      {"hack", 1, 1, Obey<&Marksman::Hack>},
      {"strafe", 1, 1, Obey<&Marksman::Strafe>},
      {"photograph", 0, 2, Photograph},
  };
  return kCommands;
}
