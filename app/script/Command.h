#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "app/script/Words.h"

class ScriptedPlayer;

// A word that a script's line may begin with. tests/scripts/README.md tells of each.
struct Command {
  static constexpr std::size_t kAny = SIZE_MAX;

  std::string_view name;
  std::size_t leastArguments;
  std::size_t mostArguments;
  void (*run)(ScriptedPlayer& player, Arguments arguments);  // throws the reason when it fails
};

// Each subject has a file of this name with its table. A new one is also entered in Command.cpp.
std::span<const Command> AimCommands();
std::span<const Command> DeviceCommands();
std::span<const Command> FlowCommands();
std::span<const Command> InputCommands();
std::span<const Command> MarksmanCommands();
std::span<const Command> RacingCommands();
std::span<const Command> WindowCommands();
// These lie in testing/, which a released build lacks.
std::span<const Command> CallCommands();
std::span<const Command> CostCommands();
std::span<const Command> EnduranceCommands();
std::span<const Command> MatchCommands();
std::span<const Command> ProgressCommands();

// Throws the reason when there is no such command, or it takes another number of arguments.
const Command& FindCommand(std::string_view name, std::size_t argumentCount);
