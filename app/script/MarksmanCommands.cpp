// Commands that play a mission as a person would. tests/solutions/README.md tells of each.
#include <filesystem>

#include "app/script/Command.h"
#include "app/script/RandomPlayer.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/marksman/Attempt.h"
#include "app/script/marksman/Campaigner.h"
#include "app/script/marksman/Marksman.h"

namespace {

template <void (Marksman::*kDeed)(const Marksman::Order&)>
void Obey(ScriptedPlayer& player, Arguments arguments) {
  (player.AsMarksman().*kDeed)(Marksman::Order::Read(arguments));
}

void Await(ScriptedPlayer& player, Arguments arguments) { player.AsMarksman().Await(arguments); }

void Photograph(ScriptedPlayer& player, Arguments /*arguments*/) { player.AsMarksman().Photograph(); }

// A folder is named from that of the script.
std::string FolderOf(const ScriptedPlayer& player, std::string_view name) {
  return std::filesystem::path(player.Step().place).replace_filename(name);
}

void Solve(ScriptedPlayer& player, Arguments arguments) {
  if (arguments.size() > 1 && arguments[1] != "pictures") Fail("only 'pictures' may follow the folder");
  if (!SolveMission(player, FolderOf(player, arguments[0]), arguments.size() > 1)) Fail("the mission is not won");
}

void PlayCampaign(ScriptedPlayer& player, Arguments arguments) {
  Campaigner(player, FolderOf(player, arguments[0])).PlayThrough();
}

void Roam(ScriptedPlayer& player, Arguments arguments) {
  RandomPlayer(player, FolderOf(player, arguments[1])).Roam(Number(arguments[0]));
}

void StandIdle(ScriptedPlayer& player, Arguments arguments) { LetMissionStand(player, Number(arguments[0])); }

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
      {"photograph", 0, 0, Photograph},
      {"solve", 1, 2, Solve},
      {"campaign", 1, 1, PlayCampaign},
      {"roam", 2, 2, Roam},
      {"idle", 1, 1, StandIdle},
  };
  return kCommands;
}
