#pragma once

class MissionCtrl;

// A death has ended the mission. Whoever stands near the last body turns to it and takes fright, each in his own way,
// and stays so for the last picture. Who flees runs on; fighters and those who can't get up flinch.
void FrightenWitnesses(const MissionCtrl& mission);
