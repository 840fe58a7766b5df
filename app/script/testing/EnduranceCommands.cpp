// Commands that leave the game to a player of their own, for a mission or for hours. tests/solutions/README.md tells of
// each.
#include <filesystem>
#include <functional>
#include <utility>

#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/testing/Attempt.h"
#include "app/script/testing/Campaigner.h"
#include "app/script/testing/CutWatch.h"
#include "app/script/testing/FallWatch.h"
#include "app/script/testing/LastPicture.h"
#include "app/script/testing/RandomPlayer.h"

namespace {

// A folder is named from that of the script.
std::string FolderOf(const ScriptedPlayer& player, std::string_view name) {
  // Replaces what follows the last slash: with the script at tests/run.txt, "office" becomes
  // tests/office.
  return std::filesystem::path(player.Step().place).replace_filename(name);
}

bool AsksForPictures(Arguments arguments) {
  if (arguments.size() > 1 && arguments[1] != "pictures") Fail("only 'pictures' may follow");
  return arguments.size() > 1;
}

void Solve(ScriptedPlayer& player, Arguments arguments) {
  const bool withPictures = AsksForPictures(arguments);
  const LastPicture ending;
  FallWatch fall;
  // Made before the mission is played, since it learns of the dead by events that it hears only
  // from its construction on.
  CutWatch cuts;
  // The hook that was there still runs in each frame, ahead of the watches, and returns when the
  // mission is over.
  const std::function<void()> usual = std::exchange(player.afterFrame, {});
  player.afterFrame = [&] {
    if (usual) usual();
    fall.Look();
    cuts.Look();
  };
  const bool isWon = SolveMission(player, FolderOf(player, arguments[0]), withPictures);
  // The ending is checked only after a win. The watches report either way, and before the command
  // fails, so a lost mission leaves its remarks in the log too.
  if (isWon) ending.Check(player, withPictures);
  player.afterFrame = usual;
  fall.Report();
  cuts.Report();
  if (!isWon) Fail("the mission is not won");
}

void StandIdle(ScriptedPlayer& player, Arguments arguments) {
  LetMissionStand(player, Number(arguments[0]), AsksForPictures(arguments));
}

void Lose(ScriptedPlayer& player, Arguments arguments) {
  // A word that names no such kind gives an empty optional, and the mission isn't begun.
  const std::optional<MissionFailType> way = EnumFromWord<MissionFailType>(arguments[0]);
  if (!way) Fail("a kind of fail is wanted, as levels name it");
  LoseMission(player, *way);
}

void PlayCampaign(ScriptedPlayer& player, Arguments arguments) {
  // Made anew for each command, so tallies and counters start from zero while the game goes on
  // from where it stands.
  Campaigner(player, FolderOf(player, arguments[0])).PlayThrough();
}

void Roam(ScriptedPlayer& player, Arguments arguments) {
  // The number comes first in the script and the folder second, unlike in the other commands that
  // take a folder.
  RandomPlayer(player, FolderOf(player, arguments[1])).Roam(Number(arguments[0]));
}

}  // namespace

std::span<const Command> EnduranceCommands() {
  // The numbers are the fewest and the most arguments of each, which is why the functions read the
  // required ones without counting. The optional second one of "solve" and "idle" is the word
  // "pictures".
  static constexpr Command kCommands[] = {
      {"solve", 1, 2, Solve},           {"idle", 1, 2, StandIdle}, {"lose", 1, 1, Lose},
      {"campaign", 1, 1, PlayCampaign}, {"roam", 2, 2, Roam},
  };
  return kCommands;
}
