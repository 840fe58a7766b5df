/*
 * Works out how to film one deed: which point to look at, from which offset, and how the target is
 * described as a FilmStar. Place finds the point, and Wish, Star and AwayFromBlasts take such a
 * point as `watched`. The answers hang on the manner of the deed, on whether it is a loss and on
 * the target's state, which is read anew at each call, so they can change while he falls or
 * drives. Mission and player may be absent and are checked before use.
 */
#include "game/player/cameras/WatchedDeed.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/Bomb.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropBomb.h"
#include "game/npc/props/PropLoad.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr float kWatchedHeight = 0.8f;  // above the target's feet
constexpr float kAboveThing = 0.5f;     // clear of what it stands on
// How many metres a ray goes down in search of ground. What lies deeper counts as not found.
constexpr float kHighestWatched = 60;

// ---- Where the camera would stand, from the target

constexpr float kLoadsInPicture = 1.1f;   // so many times its length away
constexpr float kNearestToLoad = 0.6f;    // of the usual distance
// In these offsets z is the way the rotation looks, so a negative z puts the camera back along it;
// y is height.
constexpr Vec3 kFromWreck{0, 2.6f, -11};  // on the side of the sniper, who has a free sight of it
constexpr float kShareForPerson = 0.65f;
constexpr float kShareFromNear = 0.72f;
constexpr Vec3 kFromSitter{0, 1, -4.2f};            // he is seen from the front: it was his face that had to be proved
constexpr Vec3 kFromThing{1.3f, 1.5f, -1.9f};       // by its size
constexpr Vec3 kFromHighThing{1.6f, -0.3f, -2.2f};  // before the sky and the town, not before dark water
constexpr float kHigh = 5;                          // metres over whatever is below
constexpr float kSmallestThing = 0.6f;              // metres
constexpr Vec3 kFromEscapingVehicle{-4.2f, 2.2f, -6.5f};
constexpr float kLengthOfVan = 6.5f;
constexpr Vec3 kFromSaved{-1.9f, 0.75f, -2.7f};

// From who is thrown off a balcony or a ladder or falls down a house front, out over the edge. Zero of who has no depth
// beside him.
Vec3 WayDown(const NpcController& person, Vec3 watched) {
  constexpr float kBeside = 1.6f;  // metres
  constexpr float kDeep = 3;
  constexpr int kSides = 8;
  constexpr LayerMask kGround = LayerMask::Of({Layer_Scene});
  // The watched point is about 0.8 m above his feet, which is added so that the depth counts from
  // them.
  const bool isFalling =
      person.CurHitType() == HitType::Drop || !Vantage::Obstacle(watched, -Vec3::Up, kDeep + kWatchedHeight, kGround);
  if (!isFalling) return Vec3::Zero;
  Vec3 sum;
  for (int side = 0; side < kSides; ++side) {
    const Vec3 way = Quat::Euler(0, 360.0f * static_cast<float>(side) / kSides, 0) * Vec3::Forward;
    // A side is open if no wall stands within 1.6 m and the ground there is more than 3.8 m
    // beneath the watched point.
    const bool isOpen = !Vantage::Obstacle(watched, way, kBeside, kGround) &&
                        !Vantage::Obstacle(watched + way * kBeside, -Vec3::Up, kDeep + kWatchedHeight, kGround);
    if (isOpen) sum += way;
  }
  // Opposite sides cancel out: two open neighbours add up to about 1.85 and give a direction,
  // while eight open sides give none.
  return Length(sum) > 1 ? Normalize(sum) : Vec3::Zero;
}

// Who hides under the ground is watched where he will come up.
Vec3 AboveGround(Vec3 point) {
  constexpr LayerMask kGround = LayerMask::Of({Layer_Scene});
  constexpr float kDeepestHole = 6;
  const Vec3 dry = Water::SurfaceOver(point);
  // Water goes first. With ground somewhere beneath him he isn't buried, and the point stays as it
  // is.
  if (dry != point || Vantage::Obstacle(point, -Vec3::Up, kHighestWatched, kGround)) return dry;
  // The ray starts 6 m above him and comes down. If it meets ground after 4 m, the surface is 2 m
  // over the point and the result 2.8 m over it.
  const auto ground = Vantage::Obstacle(point + Vec3::Up * kDeepestHole, -Vec3::Up, kDeepestHole, kGround);
  return ground ? point + Vec3::Up * (kDeepestHole - *ground + kWatchedHeight) : point;
}

}  // namespace

// Null if the target is no person, so the methods here check it before use.
NpcController* WatchedDeed::Person() const { return target->Find<NpcController>(); }

float WatchedDeed::SizeOf(const SceneObject& thing) {
  float size = 0;
  for (const MeshRenderer* const shown : thing.FindAllBelow<MeshRenderer>()) {
    const Vec3 extent = shown->WorldBounds().Size();
    // The widest single mesh counts, not their sum: parts of 4 m and 3 m give 4. Height is
    // ignored, and without a mesh the size is 0, which the callers here raise to a least value.
    size = std::max({size, extent.x, extent.z});
  }
  return size;
}

PropLoad* WatchedDeed::Load(Vec3 watched) const {
  constexpr float kReach = 0.6f;
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(watched, kReach, LayerMask::Of({Layer_Scene, Layer_Prop}), touched);
  for (const Ref<Collider>& part : touched) {
    // The first touched part that belongs to a load decides.
    if (PropLoad* const load = part->Object().FindAbove<PropLoad>()) return load;
  }
  return nullptr;
}

Vec3 WatchedDeed::Place() const {
  if (const auto* const prop = target->Find<PropBase>()) {
    if (manner == Manner::Shattered && prop->centerPoint) return prop->centerPoint->Position();
    // Small shifts don't count as a fall; it must have sunk by more than 0.8 m.
    const bool hasFallen = target->Position().y < placeAtFirst.y - kWatchedHeight;
    const float drop =
        hasFallen
            ? Vantage::Obstacle(placeAtFirst, -Vec3::Up, kHighestWatched, LayerMask::Of({Layer_Scene})).value_or(0)
            : 0;
    // The point stays over the first place, however far the thing has rolled. If the ground is 3 m
    // down, it lies 2.5 m beneath that place, unless water there lifts it.
    return Water::SurfaceOver(placeAtFirst + Vec3::Up * (kAboveThing - drop));
  }
  const NpcController* const person = Person();
  const SceneObject* const hips = person ? person->BoneNode(HumanBone::Hips) : nullptr;
  return AboveGround(hips ? hips->Position() + Vec3::Up * kAboveHips : target->Position() + Vec3::Up * kWatchedHeight);
}

FilmStar::State WatchedDeed::State() const {
  using enum FilmStar::State;
  const bool isDriven = target->FindAbove<VehicleController>() != nullptr;
  // Whoever isn't on the dead layer counts as living, and drives off just if the deed is a loss
  // and he belongs to a vehicle.
  if (target->layer != Layer_Dead) return isLoss && isDriven ? DrivesOff : Lives;
  return manner == Manner::AsItHappens && !isDriven ? Falls : Dead;
}

VehicleController* WatchedDeed::Vehicle() const {
  auto* const vehicle = target->FindAbove<VehicleController>();
  // For a dead passenger the vehicle is not told of: the dead must be the vehicle itself or pass
  // as its driver.
  const bool isTold =
      vehicle && (target->layer != Layer_Dead || &vehicle->Object() == target.Get() || vehicle->CheckDriver(*target));
  return isTold ? vehicle : nullptr;
}

bool WatchedDeed::IsBodyInOpen() const {
  const NpcController* const person = Person();
  return person && !person->IsAlive() && !person->CurVehicle();
}

bool WatchedDeed::IsBlast() const {
  using enum HitType;
  constexpr HitType kBlasts[] = {Bomb, NpcBomb, RPG, Gas, MieHuoQi};
  const NpcController* const person = Person();
  // A wreck is a blast even without a person, as when the target is a vehicle.
  return manner == Manner::Wreck || (person && std::ranges::count(kBlasts, person->CurHitType()) > 0);
}

bool WatchedDeed::IsRunOver() const {
  const NpcController* const person = Person();
  return person && person->hitByVehicle && !person->IsAlive() && person->CurHitType() == HitType::Vehicle;
}

std::optional<Vec3> WatchedDeed::AwayFromBlasts(Vec3 watched) const {
  constexpr float kReach = 9;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return std::nullopt;
  // The burst counts in full at any distance, unlike the drums and vests below, which fade with
  // theirs.
  Vec3 away = burst ? Normalize(Flat(watched - *burst)) : Vec3::Zero;
  const auto flee = [&](const SceneObject& blast) {
    const Vec3 way = Flat(watched - blast.Position());
    // At 3 m a blast weighs two thirds, and at 9 m nothing.
    if (Length(way) < kReach) away += Normalize(way) * (1 - Length(way) / kReach);
  };
  for (const PropBomb* const drum : mission->Object().FindAllBelow<PropBomb>()) {
    if (drum->IsTrigger()) flee(drum->Object());
  }
  for (const Bomb* const vest : mission->Object().FindAllBelow<Bomb>()) {
    // His own vest is left out, since it gives no direction away from him.
    if (vest->HasGoneOff() && &vest->Object() != target.Get()) flee(vest->Object());
  }
  // Blasts on opposite sides can cancel out, and then there is no answer, just as without any
  // blast.
  return away == Vec3::Zero ? std::nullopt : std::optional(Normalize(away));
}

bool WatchedDeed::IsStruckDown() const {
  using enum HitType;
  const bool isTold = manner == Manner::SlowMotion || manner == Manner::Wreck || manner == Manner::AsItHappens;
  const NpcController* const person = Person();
  // Without a dead person the answer is yes just for a vehicle in one of the three manners. Below
  // this line there is a dead person to ask for his blow.
  if (!isTold || !person || person->IsAlive()) return isTold && target->Find<VehicleController>();
  const HitType blow = person->CurHitType();
  return IsBlast() || blow == Bullet || blow == Npc || blow == Electric;
}

bool WatchedDeed::HasFriendsAbout() const {
  constexpr float kReach = 2.2f;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  return mission && std::ranges::any_of(mission->Object().FindAllBelow<NpcController>(), [&](NpcController* person) {
           return &person->Object() != target.Get() && person->IsAlive() && !person->invincible2All &&
                  Distance(person->Object().Position(), target->Position()) < kReach;
         });
}

const SceneObject* WatchedDeed::Backdrop() const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  return manner == Manner::Saved && mission ? mission->backdrop.Get() : nullptr;
}

Vec3 WatchedDeed::Wish(Vec3 watched, Vec3 usual) const {
  // The cases are tried in order and the first that fits returns, so the special ones must stay
  // before the general ones. The result is an offset from the watched point, not a place.
  if (const VehicleController* const vehicle = isLoss && manner == Manner::AsItHappens ? Vehicle() : nullptr) {
    const float share = std::max(1.0f, SizeOf(vehicle->Object()) / kLengthOfVan);
    return Quat::LookRotation(Flat(vehicle->Object().Forward())) * kFromEscapingVehicle * share;
  }
  if (const SceneObject* const backdrop = Backdrop()) {
    const Vec3 toBackdrop = Normalize(Flat(backdrop->Position() - watched));
    // Puts him between the camera and the backdrop, about 3.3 m off on the level and 0.75 m up.
    return Vec3::Up * kFromSaved.y - toBackdrop * Length(Flat(kFromSaved));
  }
  // The rotation looks against his own forward, so the negative z of the offset lies before his
  // face.
  if (manner == Manner::Saved) return Quat::LookRotation(Flat(-target->Forward())) * kFromSaved;
  const Ref<PlayerController> player = PlayerController::Instance;
  if (manner == Manner::Shattered && player) {
    const Quat fromPlayer = Quat::LookRotation(Flat(watched - player->Object().Position()));
    const bool isHigh = !Vantage::Obstacle(watched, -Vec3::Up, kHigh, LayerMask::Of({Layer_Scene}));
    // The offset grows with the thing: at 1 m across the camera is 1.9 m back, and from 0.6 m
    // downwards it stays at 1.14 m.
    return fromPlayer * (isHigh ? kFromHighThing : kFromThing) * std::max(SizeOf(*target), kSmallestThing);
  }
  if (!player || (manner != Manner::Wreck && manner != Manner::AsPhotographed)) {
    // The usual offset counts from the feet, the result from the watched point 0.8 m higher.
    const Vec3 wish = usual - Vec3::Up * kWatchedHeight;
    const bool fallsOff = Person() && !Person()->IsAlive() && Person()->CurHitType() == HitType::Drop;
    const bool isNear = fallsOff || (isLoss && manner == Manner::AsItHappens);
    if (manner != Manner::Buried) return wish * (isNear ? kShareFromNear : 1);
    const PropLoad* const load = Load(watched);
    // A load of 6 m with a wish of 5 m gives 1.32, so the camera goes 6.6 m away. One of 2 m would
    // give 0.44 and is held at 0.6, as is a missing load.
    return wish * std::max(kNearestToLoad, load ? kLoadsInPicture * SizeOf(load->Object()) / Length(wish) : 0);
  }
  if (manner == Manner::AsPhotographed && Person()) {
    return Quat::LookRotation(Flat(-target->Forward())) * kFromSitter;
  }
  // From here on the player exists and the manner is Wreck or AsPhotographed.
  const Vec3 line = Flat(watched - player->Object().Position());
  const Quat fromPlayer = Quat::LookRotation(line);
  if (manner == Manner::AsPhotographed) return fromPlayer * kFromSitter;
  // Only from the side one knows a burnt car for one.
  if (const auto* const vehicle = target->FindAbove<VehicleController>()) {
    const Vec3 side = Flat(vehicle->Object().Right());
    constexpr float kShareForTrain = 1.35f;
    // A length of 8 m gives 1.23; anything from about 8.8 m on is held at 1.35.
    const float share = Clamp(SizeOf(vehicle->Object()) / kLengthOfVan, 1, kShareForTrain);
    // Of the two sides the one that points away from the player is taken, so that the offset,
    // which goes back along it, ends on his side of the vehicle.
    return Quat::LookRotation(Dot(side, line) > 0 ? side : -side) * kFromWreck * share;
  }
  return fromPlayer * kFromWreck * (Person() ? kShareForPerson : 1);
}

FilmStar WatchedDeed::Star(Vec3 watched, float vessel) const {
  constexpr float kHalfVehicle = 4;
  constexpr float kWorthOfItsBack = 0.2f;  // where the face matters: rather half hidden by a rail
  const bool isInWreck = manner == Manner::Wreck && target->FindAbove<VehicleController>();
  const bool isFaceWanted = manner == Manner::AsPhotographed || manner == Manner::Saved;
  const NpcController* const person = Person();
  const bool isKnownByFace = person && person->IsAlive() && !target->FindAbove<VehicleController>();
  // Looked for with the dead alone. It then goes into `gaze` in place of a look, so the living and
  // the dead share that field.
  const Vec3 wayDown = person && !person->IsAlive() ? WayDown(*person, watched) : Vec3::Zero;
  // What he has died of tells more than the town: a load, from its front, or what he falls from.
  const bool isBackdropGiven = manner == Manner::Buried || wayDown != Vec3::Zero || Backdrop();
  // A vehicle adds 4 m of room about the point, so that its own body isn't taken for an obstacle.
  // The backdrop counts for nothing where the deed itself dictates the side.
  return {.place = watched,
          .ownRoom = vessel + (isInWreck || target->Find<VehicleController>() ? kHalfVehicle : 0),
          .state = State(),
          .worthOfBack = isFaceWanted ? kWorthOfItsBack : FilmStar::kWorthOfOtherSide,
          .worthOfBackdrop = isBackdropGiven ? 0 : FilmStar::kWorthOfBackdrop,
          .gaze = isKnownByFace ? Vantage::GazeOf(*person) : wayDown};
}
