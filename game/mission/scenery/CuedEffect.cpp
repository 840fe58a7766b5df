#include "game/mission/scenery/CuedEffect.h"

#include <algorithm>
#include <utility>

#include "engine/audio/AudioSource.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/npc/KillMgr.h"
#include "game/player/cameras/CameraBase.h"

namespace {

constexpr float kSecondsUnderXRay = 0.06f;  // of game time, which all but stands still

constexpr float kBehindHim = 0.9f;  // metres
constexpr float kNearLens = 8;

// What bursts from somebody who is being filmed flies up behind him, not into the lens.
void StepBack(SceneObject& burst, const SceneObject& lens) {
  const Vec3 way = Flat(burst.Position() - lens.Position());
  if (Length(way) < kNearLens) burst.Move(Normalize(way) * kBehindHim, Space::World);
}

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
  if (particles) {
    const CameraBase* const film = CameraBase::LiveStandIn();
    const bool isFilmed = film && film->type == CameraType::Kill;
    if (isFilmed && !std::exchange(hasSteppedBack, true)) StepBack(particles->Object(), film->Object());
    particles->Play();
  }
  source = AudioManager::Instance().PlaySound2D(clip, loop);
  playId = source ? source->PlayId() : 0;
}

void CuedEffect::Stop() {
  if (source && source->PlayId() == playId) source->Stop();
  if (particles) particles->Stop();
}
