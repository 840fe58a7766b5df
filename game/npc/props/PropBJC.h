#pragma once

#include <cstdint>

#include "game/npc/props/PropAlert.h"

class AudioSource;

// A parked car with an alarm, which chirps now and then to be noticed.
class PropBJC : public PropAlert {
 public:
  float alertSoundIntervalFirst = 5;
  float alertSoundIntervalNext = 8;

  void OnStart() override;
  void Trigger() override;

 protected:
  void MissionStateChangedCallback(MissionState oldState, MissionState curState) override;

 private:
  Routine Chirp();

  Ref<EffectController> alertEffectNormal;
  Ref<EffectController> soundWaves;
  Ref<EffectController> flashingLamps;
  Ref<AudioSource> audioSource;  // pooled: ours only while it plays `chirpId`
  std::uint64_t chirpId = 0;

  DESCRIBE(PropBJC, (PropAlert), alertSoundIntervalFirst, alertSoundIntervalNext)
};
