#pragma once

#include <string>

// Makes a new player one who has come as far as this mission of the campaign: all before it passed, with their lessons
// seen and their experience gained, and the least rifle that will do in his hands. His purse is a new player's.
// Throws the reason when there is no such mission. Not in a released build.
void PrepareProgress(const std::string& missionId);
