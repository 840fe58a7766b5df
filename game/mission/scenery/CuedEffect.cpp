#include "game/mission/scenery/CuedEffect.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/core/Water.h"
#include "game/effects/EffectManager.h"
#include "game/npc/KillMgr.h"
#include "game/player/cameras/CameraBase.h"

namespace {

constexpr float kSecondsUnderXRay = 0.06f;  // of game time, which all but stands still

constexpr float kSecondsOfEffect = 9;

constexpr float kBehindHim = 0.9f;  // metres
constexpr float kNearLens = 8;

// What bursts from somebody who is being filmed flies up behind him, not into the lens.
Vec3 BehindHim(Vec3 place) {
  const CameraBase* const film = CameraBase::LiveStandIn();
  if (!film || film->type != CameraType::Kill) return place;
  const Vec3 way = Flat(place - film->Object().Position());
  return Length(way) < kNearLens ? place + Normalize(way) * kBehindHim : place;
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
    const Vec3 place = particles->Object().Position();
    if (!hasSteppedBack) particles->Object().SetPosition(BehindHim(place));
    hasSteppedBack = hasSteppedBack || particles->Object().Position() != place;
    particles->Play();
  }
  if (!effect.empty()) {
    const Vec3 place = Water::SurfaceOver(BehindHim(Object().Position()));
    EffectManager::Instance().PlayEffect(effect, nullptr, place, Vec3::Zero, Object().Scale().x, kSecondsOfEffect);
  }
  source = AudioManager::Instance().PlaySound2D(clip, loop);
  playId = source ? source->PlayId() : 0;
}

void CuedEffect::Stop() {
  if (source && source->PlayId() == playId) source->Stop();
  if (particles) particles->Stop();
}
