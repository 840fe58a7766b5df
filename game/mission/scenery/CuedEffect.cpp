#include "game/mission/scenery/CuedEffect.h"

#include "engine/audio/AudioSource.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"

void CuedEffect::OnStart() {
  PrepareEvents(triggerEvents, Object());
  PrepareEvents(stopEvents, Object());
  EventsManager::Instance().NotifEvent.Add(this, &CuedEffect::HandleNotifEvent);
}

void CuedEffect::HandleNotifEvent(const MissionEvent& event) {
  if (AnyMatches(stopEvents, event)) Stop();
  if (AnyMatches(triggerEvents, event)) After(Wait::Seconds(delay), [this] { Play(); });
}

void CuedEffect::Play() {
  Stop();
  if (particles) particles->Play();
  source = AudioManager::Instance().PlaySound2D(clip, loop);
  playId = source ? source->PlayId() : 0;
}

void CuedEffect::Stop() {
  if (source && source->PlayId() == playId) source->Stop();
  if (particles) particles->Stop();
}
