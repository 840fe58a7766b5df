/*
 * Films deaths by blast, fire or falling weight, and turns to a witness once the blast is over.
 * Before the deed, the three other Await methods go through AwaitEndOf, which takes the picture
 * over in slow motion until StopAwaiting gives it back. After it, VictimOfFire and IsWagonThrown
 * judge the thing held in `fire`, while ShowBurst brings time back to its pace and then chooses
 * whom or what to show. They share the deed, `watched` and `offset`, so the target has to be set
 * before a place is derived from it.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/Water.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Face.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/props/PropBomb.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/SceneryShapes.h"

// What bursts or burns: a bomb whose fuse is lit, a thing that was shot, and whom a fire has killed.

void CameraDeath::AwaitBlast(PropBomb& bomb) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const std::vector<Ref<SceneObject>> left = mission->LastTargets();
  // An empty list would pass all_of, hence the check before it. One person in a vehicle, or
  // outside the bomb's damage radius, is enough to call the film off.
  const bool isLast = !left.empty() && std::ranges::all_of(left, [&](const Ref<SceneObject>& one) {
    const auto* const person = one->Find<NpcController>();
    return person && !person->CurVehicle() && Distance(one->Position(), bomb.Object().Position()) < bomb.damageRadius;
  });
  // `fire` changes only if the film has really begun; a refusal leaves the former one.
  if (isLast && AwaitEndOf(*left.front())) fire = &bomb.Object();
}

void CameraDeath::AwaitLoad(SceneObject& target) {
  // The film of the last shot has to yield first, since AwaitEndOf refuses while another is on.
  if (const Ref<CameraKill> film = CameraKill::Instance) film->HandOver();
  AwaitEndOf(target);
}

void CameraDeath::AwaitVehicle(SceneObject& target) {
  constexpr float kLeastSeen = 0.7f;
  if (!AwaitEndOf(target)) return;
  // He may also go the other way, and there may be a railing.
  const Vec3 wish = Wish();
  // Tries the wished side, its mirror image in z, then both a metre higher. The first with room
  // and more than 0.7 of the target in sight wins. If none has, isPlaceGiven ends false and the
  // place from AwaitEndOf stays.
  for (const Vec3 side : {wish, {wish.x, wish.y, -wish.z}, wish + Vec3::Up, Vec3{wish.x, wish.y + 1, -wish.z}}) {
    isPlaceGiven = Vantage::HasRoom(watched + side) && Star().ShareInSight(watched + side) > kLeastSeen;
    if (!isPlaceGiven) continue;
    offset = side;
    Object().SetPosition(watched + offset);
    return LookAtTarget();
  }
}

bool CameraDeath::AwaitEndOf(SceneObject& target) {
  constexpr float kMetres = 4.5f;
  constexpr float kPace = 0.4f;         // one sees who it is
  constexpr float kLongestWait = 2.5f;  // real seconds
  // Nothing has been changed up to here, so a refusal needs no undoing.
  if (!MissionCtrl::IsSniping() || LiveStandIn() || !CurrentMode().rules.killCamEndsMission) return false;
  SetTarget(&target);
  watched = deed.Place();
  ShapeSceneryAround(watched, kMetres);
  followed = watched;
  offset = PlaceSearch::Before(*deed.target, kMetres) - watched;
  swing = 0;
  Object().SetPosition(watched + offset);
  LookAtTarget();
  isAwaiting = true;
  EffectManager::Instance().ShowBubbles(false);
  EngineNotifications::RaisePlayInterrupted(true);
  SetLive(true);
  Time().Slow(*this, kPace);
  // Counted in real seconds because time is slowed: at a pace of 0.4, these 2.5 seconds are one
  // second of play.
  After(Wait::RealSeconds(kLongestWait), [this] { StopAwaiting(); });
  return true;
}

// Somebody has survived it.
void CameraDeath::StopAwaiting() {
  // Clearing the flag as it is read makes a second call, or a timer that comes late, do nothing.
  // What follows takes back what AwaitEndOf has set.
  if (!std::exchange(isAwaiting, false)) return;
  isPlaceGiven = false;
  Time().Release(*this);
  SetLive(false);
  EffectManager::Instance().ShowBubbles(true);
  EngineNotifications::RaisePlayInterrupted(false);
}

NpcController* CameraDeath::VictimOfFire() const {
  constexpr float kReach = 9;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!fire || !mission) return nullptr;
  NpcController* nearest = nullptr;
  float least = kReach;
  for (NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    if (person->IsAlive() || person->invincible2All || !mission->CheckKillTarget(person)) continue;
    const SceneObject* const hips = person->BoneNode(HumanBone::Hips);
    // Without hips he gets `least` itself, so the next line drops him before it would read their
    // position.
    const float metres = hips ? Distance(hips->Position(), fire->Position()) : least;
    if (metres >= least || Water::Covers(hips->Position())) continue;
    least = metres;
    nearest = person;
  }
  return nearest;
}

bool CameraDeath::IsWagonThrown() {
  constexpr float kLeastLength = 10;
  constexpr float kWay = 0.6f;
  constexpr float kRoof = 4;  // it may also tip over
  if (!fire) return false;
  const Vec3 roof = fire->Position() + fire->Up() * kRoof;
  // The exchange stands first so that the roof is stored at each look, whatever the size. As the
  // point lies 4 metres up, tipping counts too: 9 degrees on the spot move it by about 0.63, just
  // over kWay.
  return Distance(std::exchange(roofOfFire, roof), roof) > kWay && WatchedDeed::SizeOf(*fire) > kLeastLength;
}

// Whom a thing there would have harmed, or who has lost it.
NpcController* CameraDeath::WitnessAt(Vec3 place) {
  constexpr float kReach = 2;  // metres on the ground
  const MissionCtrl* const mission = MissionCtrl::Current();
  NpcController* nearest = nullptr;
  float least = kReach;
  if (!mission) return nullptr;
  for (NpcController* const person : mission->Object().FindAllBelow<NpcController>()) {
    const Vec3 way = person->Object().Position() - place;
    const bool isThere = person->IsAlive() && !person->toolMan && person->BoneNode(HumanBone::Head);
    // Height is judged apart from the way on the ground, so somebody a floor above or below is no
    // witness.
    if (!isThere || std::abs(way.y) > kReach || Length(Flat(way)) >= least) continue;
    least = Length(Flat(way));
    nearest = person;
  }
  return nearest;
}

NpcController* CameraDeath::NamedWitness() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const SceneObject* const named = mission ? mission->backdrop.Get() : nullptr;
  return named ? WitnessAt(named->Position()) : nullptr;
}

void CameraDeath::TurnTo(NpcController& witness) {
  // The manner has to be set before the place is taken: it decides how far and to which side
  // TakePlace lets the camera swing.
  SetTarget(&witness.Object(), Manner::Saved);
  watched = deed.Place();
  TakePlace(Wish());
  LookAtTarget();
  Tableau::LayOutOthers(witness.Object(), Object().Position());
}

// Time hardly passes at first, and is back as its pieces come down.
Routine CameraDeath::ShowBurst(bool wasStruck) {
  constexpr float kDuration = 1;
  const float slowest = wasStruck ? 0.05f : 0.3f;  // or the film would begin with a still picture
  constexpr float kSmallThing = 0.6f;              // metres
  const bool isSmall = WatchedDeed::SizeOf(*deed.target) <= kSmallThing;  // of a large one, the pieces tell it
  // Real time drives the loop, or the slowness would prolong itself. The square keeps the start
  // slow: after half a second, a pace that began at 0.05 is 0.05 + 0.95 * 0.25, about 0.29.
  for (float seconds = 0; seconds < kDuration; seconds += Time().RealDelta()) {
    const float share = seconds / kDuration;
    Time().Slow(*this, Lerp(slowest, 1, share * share));
    co_await Wait::NextFrame();
  }
  Time().Release(*this);
  deed.manner = Manner::AsItHappens;
  // The target may have gone during the waits, which is why its size was taken before them.
  if (!deed.target) co_return;
  NpcController* const neighbour = isSmall ? WitnessAt(watched) : nullptr;
  if (NpcController* const witness = neighbour ? neighbour : NamedWitness()) {
    if (witness->npcModelCtrl) witness->npcModelCtrl->Object().FindOrAdd<Face>().Gasp();
    TurnTo(*witness);
    co_return;
  }
  constexpr float kStepBack = 2.2f;  // those who stood round it come into the picture
  constexpr float kLower = 0.5f;     // and the town behind them
  watched = deed.Place();
  // Height grows far less than distance: an offset of (3, 2, -1) becomes (6.6, 2.2, -2.2).
  const Vec3 wish = Vec3{offset.x, offset.y * kLower, offset.z} * kStepBack;
  // With room and a free line the wish is taken exactly, and the swing stays as it was; otherwise
  // TakePlace searches and chooses a new one.
  if (Vantage::HasRoom(watched + wish) && Vantage::IsFree(watched + wish, watched)) {
    followed = watched;
    offset = wish;
    Object().SetPosition(watched + offset);
  } else {
    TakePlace(wish);
  }
  LookAtTarget();
}
