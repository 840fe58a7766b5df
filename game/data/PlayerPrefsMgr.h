#pragma once

#include "engine/scene/TSingleton.h"

struct MissionEntity;

// Three flags for each mission, kept as plain preferences.
// Whatever their names suggest, all getters are true while the flag is NOT yet set: the reward is still to be had.
class PlayerPrefsMgr : public TSingleton<PlayerPrefsMgr> {
 public:
  // The special spin at a level's end.
  bool GetSpinIsOver(const MissionEntity& mission) const;
  bool GetSpinisOver_Home(const MissionEntity& mission) const;  // of the chapter's next level; false without one
  void SetSpinIsOver(const MissionEntity& mission);

  // The normal spin at a level's end.
  bool GetNormalSpinINotOver(const MissionEntity& mission) const;
  void SetNormalSpinisOver(const MissionEntity& mission);

  // The item for passing the level.
  bool GetMissionPassReward(const MissionEntity& mission) const;
  void SaveGetMissionPassReward(const MissionEntity& mission);
};
