#include "game/player/weapons/ShotEffects.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/audio/AudioClip.h"
#include "engine/district/District.h"
#include "engine/district/Glazing.h"
#include "engine/effects/DecalRenderer.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/storage/ResourceCache.h"
#include "engine/tween/Tweener.h"
#include "game/combat/IHitAble.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/EngineNotifications.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/core/notifications/BulletFlies.h"
#include "game/effects/BreakWindow.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/effects/HoleInPane.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/sceneprops/SceneDropPropController.h"
#include "game/player/weapons/BulletPath.h"
#include "game/player/weapons/Struck.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// In the order of `Struck::Stuff`.
constexpr const char* kImpactEffects[] = {"103", "202", "203", "204", "207"};
constexpr const char* kImpactSounds[] = {"Audios/world/concrete_1", "Audios/world/earth_1", "Audios/world/planks_1",
                                         "Audios/game/hit_item", "Audios/world/glass_1"};
constexpr float kImpactScale = 1.2f;  // a miss must be seen from hundreds of metres
constexpr float kImpactSeconds = 2;
constexpr float kImpactVolume = 0.4f;  // heard at any distance, as it is seen

constexpr char kHailEffect[] = "196";
constexpr char kHailSplashEffect[] = "197";
constexpr float kHailVolume = 0.6f;
constexpr const char* kHailSounds[] = {"Audios/world/hail_1", "Audios/world/hail_2", "Audios/world/hail_3"};

constexpr char kSplashEffect[] = "187";
constexpr char kSplashSound[] = "Audios/world/water_1";
constexpr float kSplashScale = 0.8f;
constexpr float kSplashSeconds = 3;

constexpr char kGlassEffect[] = "188";
constexpr float kGlassSeconds = 3;
constexpr float kHoleInGlass = 0.4f;  // metres
constexpr char kGlassSound[] = "Audios/world/glass_1";

constexpr float kBeforeWall = 1;
constexpr float kDeepestWindow = 2.5f;  // behind the wall's collider, to a slanting ray
constexpr float kFarthestHouse = 500;

constexpr char kBloodEffect[] = "104";
constexpr float kBloodScale = 0.85f;
constexpr float kBloodSpreadSeconds = 0.2f;
constexpr float kSecondsOfBloodPerMetre = 0.16f;
constexpr float kForEver = 0;

constexpr float kOffSurface = 0.05f;

Quat IntoSurface(const RayHit& hit) { return Quat::LookRotation(-hit.normal); }

EffectController* PlayOnSurface(const char* effectId, const RayHit& hit, float scale, float seconds) {
  return EffectManager::Instance().PlayEffect(effectId, nullptr, hit.point + hit.normal * kOffSurface,
                                              IntoSurface(hit).EulerAngles(), scale, seconds);
}

void PlayHere(const char* sound, float volume) {
  AudioManager& audio = AudioManager::Instance();
  audio.Vary(audio.PlaySound2D(Resources().Load<AudioClip>(sound), /*loop=*/false, volume));
}

// Blood ends at the edge of a wall: beside it, its mark is smaller. `reach` is that of the
// whole mark, in metres.
float RoomForMark(const RayHit& surface, float reach) {
  constexpr float kLeast = 0.25f;
  constexpr float kStep = 0.8f;
  constexpr int kDirections = 12;
  const Quat facing = IntoSurface(surface);
  const auto isOnIt = [&](Vec3 way) {
    const Vec3 before = surface.point + way + surface.normal * kOffSurface;
    const auto hit =
        Physics().RayNearest({before, -surface.normal}, 2 * kOffSurface, LayerMask::Of({surface.object->layer}));
    return hit && hit->object == surface.object;
  };
  float room = 1;
  for (int i = 0; i < kDirections; ++i) {
    const Vec3 way = facing * Quat::Euler(0, 0, 360.0f * static_cast<float>(i) / kDirections) * Vec3::Up;
    while (room > kLeast && !isOnIt(way * (reach * room))) room *= kStep;
  }
  return room;
}

Glazing* Windows() { return District::Instance ? District::Instance->Windows() : nullptr; }

// All of a district's walls are one collider, and small things like dormers and trees have none. Only the picture knows
// what the bullet comes to: close to the wall, or else on its way there.
bool BreakWindowIn(const RayHit& wall, const Ray& shot) {
  if (!Windows() || !wall.object || wall.object->Parent() != &Windows()->Object()) return false;
  const Ray end{wall.point - shot.direction * kBeforeWall, shot.direction};
  return BreakWindow(end, kBeforeWall + kDeepestWindow) || BreakWindow(shot, wall.distance);
}

// A veranda before a house front hides its windows, and has no collider of its own.
bool StandsInRoom(Vec3 person, Vec3 wall) {
  return std::ranges::any_of(Objects().FindAll<MeshRenderer>(), [&](const MeshRenderer* thing) {
    const Bounds bounds = thing->WorldBounds();
    return bounds.Contains(person) && bounds.Contains(wall);
  });
}

// Only the window right behind him: one elsewhere on the bullet's way would burst for no reason that one sees.
bool BreakWindowBehind(const RayHit& person, const RayHit& wall, const Ray& shot) {
  constexpr float kFarthest = 2;
  constexpr float kBehindWall = 0.5f;  // the collider isn't quite where its picture is
  constexpr float kOffWall = 0.3f;
  const float length = Distance(person.point, wall.point);
  if (length > kFarthest || !Windows() || !wall.object || wall.object->Parent() != &Windows()->Object()) return false;
  if (StandsInRoom(person.point, wall.point + wall.normal * kOffWall)) return false;
  return BreakWindow({person.point, shot.direction}, length + kBehindWall);
}

// What the ray hits below the surface is the bed.
bool SplashInWater(const Ray& shot, const RayHit& hit, RateOfFire rate) {
  const float surface = Water::SurfaceOver(hit.point).y;
  if (surface <= hit.point.y || shot.origin.y <= surface) return false;
  const Vec3 place = shot.origin + shot.direction * ((surface - shot.origin.y) / shot.direction.y);
  const bool isHail = rate == RateOfFire::Hail;
  EffectManager::Instance().PlayEffect(isHail ? kHailSplashEffect : kSplashEffect, nullptr, place, Vec3::Zero,
                                       isHail ? 1 : kSplashScale, kSplashSeconds);
  return true;
}

// In a sign: it falls whole, and in its last picture one looks for where it was struck.
void LeaveHoleInSign(const RayHit& hit) {
  constexpr float kSize = 0.4f;  // metres, of the picture
  static Ref<DecalRenderer> holes;
  if (!hit.object || !hit.object->FindAbove<SceneDropPropController>()) return;
  if (!holes) {
    MissionCtrl* const mission = MissionCtrl::Current();
    SceneObject* const made = CloneTemplate("Effects/BulletHoles", mission ? &mission->Object() : nullptr);
    holes = made ? made->Find<DecalRenderer>() : nullptr;
  }
  if (holes) holes->Paint(hit.point, hit.normal, kSize, hit.object.Get());
}

void ThrowUpWhatItStrikes(const Ray& shot, const RayHit& hit) {
  LeaveHoleInSign(hit);
  const Struck struck = Struck::At(hit, shot);
  const int stuff = static_cast<int>(struck.stuff);
  EffectController* const effect = PlayOnSurface(kImpactEffects[stuff], hit, kImpactScale, kImpactSeconds);
  if (effect) effect->Dye(struck.dust);
  PlayHere(kImpactSounds[stuff], kImpactVolume);
}

void RaiseDust(const Ray& shot, const RayHit& hit, RateOfFire rate) {
  const IHitAble* const thing = hit.object ? hit.object->Find<IHitAble>() : nullptr;
  if (thing && thing->Splinters()) return;
  const bool isWet = SplashInWater(shot, hit, rate);
  if (rate != RateOfFire::Hail) return isWet ? PlayHere(kSplashSound, kImpactVolume) : ThrowUpWhatItStrikes(shot, hit);
  if (!isWet) PlayOnSurface(kHailEffect, hit, 1, kImpactSeconds);
  // The ring of a single hit would stutter. It is another sound a hand's breadth further on.
  const int place = ToInt(std::abs(hit.point.x + hit.point.z) * 10);
  PlayHere(kHailSounds[place % std::size(kHailSounds)], kHailVolume);
}

bool IsOnUnharmed(const RayHit& hit) {
  const NpcCollider* const part = IsOnPerson(hit) ? hit.object->Find<NpcCollider>() : nullptr;
  const NpcController* const person = part ? part->GetNpcCtrl() : nullptr;
  return person && (person->invincible2All || person->invincible2Player);
}

// The ground doesn't: there he will lie in a pool, and a second one a few steps away would seem to be that pool.
bool TakesBlood(const RayHit& person, const RayHit& wall) {
  return IsOnPerson(person) && wall.object && wall.object->tag == Tag_Building &&
         Distance(person.point, wall.point) <= WeaponManager::Instance().rayBloodDis;
}

const RayHit* GetRaycastHitBlood(std::span<const RayHit> hits) {
  for (std::size_t i = 1; i < hits.size(); ++i) {
    if (TakesBlood(hits[i - 1], hits[i])) return &hits[i];
  }
  return nullptr;
}

void SplashBlood(const RayHit& wall) {
  constexpr float kFarthestDrop = 0.47f;
  constexpr float kLeastRoom = 0.35f;  // at the very edge, nearly all of it flies past
  if (!KillMgr::ShowsBlood()) return;
  const float room = RoomForMark(wall, kFarthestDrop);
  if (room < kLeastRoom) return;
  if (EffectController* const splash = PlayOnSurface(kBloodEffect, wall, 0, kForEver)) {
    Tweens().Scale(splash->Object(), Vec3::One * (kBloodScale * room), kBloodSpreadSeconds);
  }
}

// The kill camera takes seconds, in which a car without its driver has rolled over.
class PlaceOnThing {
 public:
  explicit PlaceOnThing(const RayHit& hit) : hit(hit) {
    if (!hit.object) return;
    point = hit.object->ToLocal(hit.point);
    tip = hit.object->ToLocal(hit.point + hit.normal);
  }

  RayHit Now() const {
    RayHit moved = hit;
    if (!hit.object) return moved;
    moved.point = hit.object->ToWorld(point);
    moved.normal = Normalize(hit.object->ToWorld(tip) - moved.point);
    return moved;
  }

 private:
  RayHit hit;
  Vec3 point;
  Vec3 tip;  // of the normal
};

// As the film's bullet passes it. Its shards all but stand still until he is struck.
void BreakGlass(const PlaceOnThing& place, Vec3 way, Component& gun) {
  const auto shatter = [place, way, isWhole = std::make_shared<bool>(true)] {
    if (!std::exchange(*isWhole, false)) return;
    const RayHit pane = place.Now();
    PlayOnSurface(kGlassEffect, pane, 1, kGlassSeconds);
    BreakHole(pane, way);
    LeaveShards(pane.point, pane.normal, kHoleInGlass);
    PlayHere(kGlassSound, kImpactVolume);
  };
  EngineNotifications::BulletFlies.Clear();
  EngineNotifications::BulletFlies.Add(&gun, [place, way, shatter](const Vec3& bullet) {
    if (Dot(bullet - place.Now().point, way) > 0) shatter();
  });
  EngineNotifications::AfterKillShow(gun, shatter);
}

}  // namespace

void PlayShootEffect(const Ray& shot, std::span<const RayHit> hits, Component& gun, RateOfFire rate) {
  if (hits.empty()) {
    BreakWindow(shot, kFarthestHouse);  // there are no colliders beyond the district
    return;
  }
  // Whom it can't harm, it seems to have missed.
  hits = hits.subspan(std::ranges::find_if_not(hits, IsOnUnharmed) - hits.begin());
  if (hits.empty()) return;
  // Both wait for the kill camera, whose bullet has yet to pass the pane or the person.
  if (!IsOnPerson(hits.front())) {
    const Ref<SceneObject>& thing = hits.front().object;
    if (thing && thing->tag == Tag_Glass) return BreakGlass(PlaceOnThing(hits.front()), shot.direction, gun);
    EngineNotifications::AfterKillShow(gun, [shot, place = PlaceOnThing(hits.front()), rate] {
      const RayHit hit = place.Now();
      if (!BreakWindowIn(hit, shot)) RaiseDust(shot, hit, rate);
    });
    return;
  }
  if (const RayHit* const wall = GetRaycastHitBlood(hits)) {
    const float flight = kSecondsOfBloodPerMetre * Distance(hits.front().point, wall->point);
    EngineNotifications::AfterKillShow(gun, [&gun, flight, shot, person = hits.front(), wall = *wall] {
      gun.After(Wait::Seconds(flight), [shot, person, wall] {
        if (!BreakWindowBehind(person, wall, shot)) SplashBlood(wall);
      });
    });
  }
  // Earth flies up around whom a hail of bullets strikes.
  const auto ground = std::ranges::find_if_not(hits, IsOnPerson);
  if (rate == RateOfFire::Hail && ground != hits.end()) RaiseDust(shot, *ground, rate);
}
