#include "game/mission/scenery/CuedEffect.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/npc/KillMgr.h"

namespace {

constexpr float kSecondsUnderXRay = 0.06f;  // of game time, which all but stands still

}  // namespace

void CuedEffect::OnStart() {
  PrepareEvents(triggerEvents, Object());
  PrepareEvents(stopEvents, Object());
  EventsManager::Instance().NotifEvent.Add(this, &CuedEffect::HandleNotifEvent);
}

void CuedEffect::HandleNotifEvent(const MissionEvent& event) {
  if (AnyMatches(stopEvents, event)) Stop();
  if (!AnyMatches(triggerEvents, event)) return;
  // Under the last bullet's slow motion a burst would hang before the victim, so it waits until the world goes on.
  const float wait = KillMgr::IsSlowMotion() ? std::max(delay, kSecondsUnderXRay) : delay;
  After(Wait::Seconds(wait), [this] { Play(); });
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
