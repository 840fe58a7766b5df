#pragma once

#include <string>

// Makes a new player one who has come as far as this mission of the campaign: all before it passed, with their lessons
// seen and their experience gained, and the least rifle that will do in his hands. His purse is a new player's.
// Throws the reason when there is no such mission.
void PrepareProgress(const std::string& missionId);
// Likewise one who has passed the last of the main missions too.
void PrepareFinishedCampaign();
