// Commands that leave the game to a player of their own, for a mission or for hours. tests/solutions/README.md tells of
// each.
#include <filesystem>

#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/testing/Attempt.h"
#include "app/script/testing/Campaigner.h"
#include "app/script/testing/LastPicture.h"
#include "app/script/testing/RandomPlayer.h"

namespace {

// A folder is named from that of the script.
std::string FolderOf(const ScriptedPlayer& player, std::string_view name) {
  return std::filesystem::path(player.Step().place).replace_filename(name);
}

void Solve(ScriptedPlayer& player, Arguments arguments) {
  if (arguments.size() > 1 && arguments[1] != "pictures") Fail("only 'pictures' may follow the folder");
  const bool withPictures = arguments.size() > 1;
  const LastPicture ending;
  if (!SolveMission(player, FolderOf(player, arguments[0]), withPictures)) Fail("the mission is not won");
  ending.Check(player, withPictures);
}

void StandIdle(ScriptedPlayer& player, Arguments arguments) { LetMissionStand(player, Number(arguments[0])); }

void PlayCampaign(ScriptedPlayer& player, Arguments arguments) {
  Campaigner(player, FolderOf(player, arguments[0])).PlayThrough();
}

void Roam(ScriptedPlayer& player, Arguments arguments) {
  RandomPlayer(player, FolderOf(player, arguments[1])).Roam(Number(arguments[0]));
}

}  // namespace

std::span<const Command> EnduranceCommands() {
  static constexpr Command kCommands[] = {
      {"solve", 1, 2, Solve},
      {"idle", 1, 1, StandIdle},
      {"campaign", 1, 1, PlayCampaign},
      {"roam", 2, 2, Roam},
  };
  return kCommands;
}
