/*
 * Finds the command for a line's first word by asking the subjects' tables in turn, and checks the
 * number of arguments before the command is handed out.
 */
#include "app/script/Command.h"

#include <algorithm>

namespace {

constexpr std::span<const Command> (*kSubjects[])() = {
    AimCommands,  DeviceCommands, FlowCommands,      InputCommands, MarksmanCommands, RacingCommands, WindowCommands,
#ifndef GAME_RELEASE
    CallCommands, CostCommands,   EnduranceCommands, MatchCommands, ProgressCommands,
#endif
};

}  // namespace

const Command& FindCommand(std::string_view name, std::size_t argumentCount) {
  for (const auto subject : kSubjects) {
    const std::span<const Command> commands = subject();
    const auto command = std::ranges::find(commands, name, &Command::name);
    if (command == commands.end()) continue;
    if (argumentCount < command->leastArguments) Fail("too few arguments");
    if (argumentCount > command->mostArguments) Fail("too many arguments");
    // This refers into the subject's own table, so a table has to outlive the call, as a static
    // one does.
    return *command;
  }
  Fail("there is no such command");
}
