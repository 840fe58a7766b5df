#pragma once

#include <string>

#include "game/combat/MissionFailType.h"

class ScriptedPlayer;

// A campaign mission from its briefing to its verdict, past whatever lessons it gives. Both say how it went in a line
// of the log that begins with "outcome:".

// Plays the running mission by its solution in that folder. Says whether it is won; throws the
// reason when the solution gets nowhere.
bool SolveMission(ScriptedPlayer& player, const std::string& folder, bool withPictures = false);
// Lets it stand for so long, and remarks on people who float, pass through walls or stand inside each other. Throws
// when it is won, or lost without a picture of the reason.
void LetMissionStand(ScriptedPlayer& player, float seconds, bool withPictures = false);
// Brings that loss about, and photographs what the player sees of it.
void LoseMission(ScriptedPlayer& player, MissionFailType way);
