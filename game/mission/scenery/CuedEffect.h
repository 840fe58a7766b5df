#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/SceneObject.h"
#include "game/combat/EventCue.h"

class AudioClip;
class AudioSource;
class ParticleSystem;

// A sound, particles or both, which begin at mission events: a gong, a band, a splash. The player hears it however far
// away he is, for it is often his cue. Triggered again it starts over. A loop ends with the mission at the latest.
class CuedEffect : public Component {
 public:
  std::shared_ptr<AudioClip> clip;
  bool loop = false;
  Ref<ParticleSystem> particles;  // with those below it; they should not `playOnEnable`
  std::string effect;  // a row of the table Effect, as large as this object; under water it comes at the surface
  EventCues triggerEvents = FromStart();
  float delay = 0;  // seconds after each trigger
  EventCues stopEvents;

  void OnStart() override;

 private:
  void HandleNotifEvent(const MissionEvent& event);
  void Play();
  void Stop();

  Ref<AudioSource> source;  // pooled: ours only while it plays `playId`
  uint64_t playId = 0;
  bool hasSteppedBack = false;  // from the camera that films the last bullet

  DESCRIBE(CuedEffect, (Component), clip, loop, particles, effect, triggerEvents, delay, stopEvents)
};
