#pragma once

// Gives each `MissionType` its `GameMode`.
void RegisterModes();
