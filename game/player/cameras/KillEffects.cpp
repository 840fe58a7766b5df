/*
 * Plays the particles and the sound that go with the film's bullet, from the muzzle through its
 * flight to the strike and the exit. The effects begun here go through Play, which gathers their
 * particle systems in one list, and OnFrame sets the pace of that list anew, so it has to run for
 * as long as they are seen. The trail begins with the first frame in which the flight has
 * progressed, and PlayImpact hides it.
 */
#include "game/player/cameras/KillEffects.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/effects/ParticleSystem.h"
#include "game/core/AudioManager.h"
#include "game/core/Layers.h"
#include "game/effects/EffectManager.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/KillFlight.h"
#include "game/player/cameras/KillLens.h"
#include "game/player/cameras/KillVictim.h"
#include "game/player/weapons/WeaponController.h"

namespace {

constexpr std::string_view kTrail = "169";
constexpr std::string_view kEntry = "170";
constexpr std::string_view kHeadWound = "171";
constexpr std::string_view kWhirl = "172";
constexpr std::string_view kTrunkWound = "173";
constexpr std::string_view kGroinWound = "179";
constexpr std::string_view kBlood = "1731";
constexpr std::string_view kDust = "1732";
constexpr const char* kStrikeSound = "Audios/world/strike";
constexpr Vec3 kBulletTail{0, 0, -0.015f};
constexpr float kEndless = 0;

std::string_view WoundEffectOf(HitArea area) {
  if (area == HitArea::Head) return kHeadWound;
  return area == HitArea::Egg ? kGroinWound : kTrunkWound;
}

}  // namespace

// Victim, flight, lens and bullet are kept as references and must outlive this object.
KillEffects::KillEffects(const KillVictim& victim, const KillFlight& flight, const KillLens& lens, SceneObject& bullet)
    : victim(victim), flight(flight), lens(lens), bullet(bullet) {
  // Copied before a new flash is made below, so that OnFrame doesn't set the pace of that one.
  for (ParticleSystem* const stream : EffectManager::Instance().CurStreams()) earlier.emplace_back(stream);
  // Where he was not dead at once, the shot had its usual flash: so near, it would cover half the valley.
  constexpr float kReachOfFlash = 1.5f;
  const Vec3 muzzle = flight.Route().At(0);
  bool hasFlashed = false;
  for (const Ref<ParticleSystem>& stream : earlier) {
    if (Distance(stream->Object().Position(), muzzle) > kReachOfFlash) continue;
    stream->Clear();
    hasFlashed = true;
  }
  const Ref<PlayerController> player = PlayerController::Instance;
  if (hasFlashed && player && player->weaponCtrl) player->weaponCtrl->CreateMuzzleFire();
}

void KillEffects::OnFrame() {
  // About 49 degrees between the line of sight and the bullet's way. Looking along that way, from
  // behind or from ahead, the sine is near 0.
  constexpr float kRingsFrom = 0.75f;  // the sine of the angle from which one sees them
  const float progress = flight.Progress();
  if (progress > 0 && !trail) {
    trail = Play(kTrail, &bullet, kBulletTail, Vec3::Zero, 1, kEndless);
    // The list holds just the trail's own systems here, as long as nothing was played before it.
    rings = streams;
  }
  // Before the return below, since what bursts out at the strike needs its pace after the flight
  // is over.
  for (const auto* const some : {&streams, &earlier}) {
    for (const Ref<ParticleSystem>& stream : *some) {
      if (stream) stream->playbackSpeed = KillMgr::RealTimePace();
    }
  }
  if (progress >= 1) return;
  // From behind, the rings of its trail would fill the picture.
  const bool showsRings =
      Length(Cross(Normalize(bullet.Position() - lens.Position()), flight.Route().Direction())) > kRingsFrom;
  for (const Ref<ParticleSystem>& stream : rings) {
    // Each system below the trail is in the list itself, so none has to pass this on to its
    // children.
    if (stream) showsRings ? stream->Play(WithChildren::No) : stream->Stop(WithChildren::No);
  }
}

void KillEffects::PlayImpact() {
  constexpr float kBeforeOrgan = 0.11f;  // clear of clothes and bones
  constexpr float kBeforeSkin = 0.02f;
  if (trail) trail->Hide();
  AudioManager::Instance().PlaySound2D(Resources().Load<AudioClip>(kStrikeSound));
  // Bones are pierced where one sees it.
  const Vec3 way = flight.Route().Direction();
  // Set back from the wound towards where the bullet came from: by 2 cm along its way, or by 11 cm
  // under the X-ray, where the direction depends on the line of sight too.
  const Vec3 entry =
      (victim.inTheOpen ? victim.clothes.entry : bullet.Position()) -
      (victim.xRay ? HumanSkeleton::WayIn(way, Normalize(bullet.Position() - lens.Position())) * kBeforeOrgan
                   : way * kBeforeSkin);
  PlayAtBullet(kEntry, entry);
  if (!victim.xRay) return;
  Play(kWhirl, &bullet, kBulletTail, Vec3::Zero, 1, kEndless);
  PlayAtBullet(WoundEffectOf(victim.area), entry);
}

void KillEffects::PlayExit() { PlayAtBullet(KillMgr::CheckBloodEffect() ? kBlood : kDust, bullet.Position()); }

void KillEffects::PlayPassage() {
  constexpr float kShare = 0.2f;  // or it would hide whom the bullet is for
  PlayAtBullet(KillMgr::CheckBloodEffect() ? kBlood : kDust, bullet.Position(), kShare);
}

// Large enough to tell from afar.
void KillEffects::PlayAtBullet(std::string_view id, Vec3 place, float share) {
  constexpr float kSeconds = 1.5f;
  const float lensShare = std::min(lens.FieldOfView() / lens.usualFieldOfView, 1.0f);
  // A narrow lens magnifies, so the effect shrinks with it, and grows with the root of the
  // distance: at a quarter of the usual field of view and 16 metres, 0.25 * 4 = 1. Nearer than one
  // metre counts as one.
  const float scale = share * lensShare * std::sqrt(std::max(Distance(lens.Position(), place), 1.0f));
  Play(id, nullptr, place, bullet.Angles(), scale, kSeconds);
}

EffectController* KillEffects::Play(std::string_view id, SceneObject* parent, Vec3 position, Vec3 angles, float scale,
                                    float seconds) {
  EffectController* const effect = EffectManager::Instance().PlayEffect(id, parent, position, angles, scale, seconds);
  if (!effect) return nullptr;
  // Whatever is started without passing here keeps the pace it has.
  for (ParticleSystem* const stream : effect->Object().FindAllBelow<ParticleSystem>()) streams.emplace_back(stream);
  return effect;
}
