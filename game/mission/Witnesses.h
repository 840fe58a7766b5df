#pragma once

class MissionCtrl;

// A death has ended the mission. Whoever stands near the last body ducks with his hands over his head, unless he has
// fled already; fighters, and those who walk or sit, flinch.
void FrightenWitnesses(const MissionCtrl& mission);
