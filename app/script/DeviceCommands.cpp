// Commands for what befalls the device that the game runs on.
#include "app/Session.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/StandIn.h"
#include "engine/base/WallClock.h"
#include "game/sdk/SDKLinkUI.h"
#include "game/sdk/local/LocalPlatform.h"

namespace {

void Background(ScriptedPlayer& player, Arguments arguments) {
  const float seconds = Number(arguments[0]);
  if (seconds < 0) Fail("only a restart can set the clock back");
  // The hand must drop its fingers here, or the next press of one that was held would fail as
  // being down already.
  player.hand.Forget();
  player.session.SpendInBackground(seconds);
  player.Frames(1);
}

// The next run starts at the time that the clock is left at.
void Restart(ScriptedPlayer& player, Arguments arguments) {
  // Without an argument the clock stays as it is. "+90" skips ninety seconds forward and "-90" as
  // many back, while a bare "90" fails.
  if (!arguments.empty()) {
    const char sign = arguments[0].front();
    if (sign != '+' && sign != '-') Fail("the seconds need their sign");
    const float seconds = Number(arguments[0].substr(1));
    DeviceClock().Skip(TimeSpan::FromSeconds(sign == '+' ? seconds : -seconds));
  }
  // This only notes the ending. `Play` looks at it once this command has returned.
  player.End(ScriptedPlayer::Ending::Restart);
}

void SetPlatform(ScriptedPlayer& player, Arguments arguments) {
  const std::string_view name = arguments[0];
  const std::string_view value = arguments[1];
  const bool isKnown = (name == "online" && (value == "true" || value == "false")) ||
                       (name == "videoResult" && EnumFromName<VideoResult>(value));
  if (!isKnown) Fail("the stand-in has no such setting");
  // Kept in the bookmark, so that the setting is still known after a restart.
  player.bookmark.standIn[std::string(name)] = value;
  // The file has to be written before the platform reads it again in the next line, or the old
  // values would stay in force.
  OverrideStandIn(player.bookmark.standIn);
  dynamic_cast<LocalPlatform&>(Platform()).ReadParameterFile();
}

}  // namespace

std::span<const Command> DeviceCommands() {
  static constexpr Command kCommands[] = {
      {"background", 1, 1, Background},
      {"restart", 0, 1, Restart},
      {"platform", 2, 2, SetPlatform},
  };
  return kCommands;
}
