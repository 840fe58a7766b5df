#include <algorithm>
#include <array>
#include <span>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/core/Water.h"
#include "game/npc/Adrift.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/RestingHead.h"
#include "game/npc/RestingLimbs.h"
#include "game/npc/Support.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/LastShot.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/LyingFigure.h"
#include "game/player/cameras/SceneryShapes.h"
#include "game/player/cameras/SetDressing.h"
#include "game/player/cameras/Vantage.h"

// How the picture comes about: he is laid out, the set is cleared, and the camera gets its place.

namespace {

constexpr float kWide = 1.8f;  // times as much of the place, for one who is no sight from near

// Of what is left of a wreck, or of a drum that has burst. Pieces of it may still be high in the air, or far off.
Bounds BoundsOf(const SceneObject& fire) {
  constexpr Vec3 kOfFlames{1.6f, 0.5f, 1.6f};
  constexpr float kReach = 6;
  constexpr float kSecondsOfRoll = 1.2f;
  Bounds bounds{fire.Position() - kOfFlames, fire.Position() + kOfFlames};
  for (const MeshRenderer* const part : fire.FindAllBelow<MeshRenderer>()) {
    const Bounds piece = part->WorldBounds();
    if (Distance(piece.Center(), fire.Position()) < kReach) bounds.Include(piece);
  }
  // It may still roll.
  if (const auto* const body = fire.Find<Rigidbody>()) {
    const Vec3 way = Flat(body->velocity) * kSecondsOfRoll;
    bounds.Include(Bounds{bounds.min + way, bounds.max + way});
  }
  return bounds;
}

// From the nearest place on that `film` makes something of.
template <typename Film>
auto FirstAsHeLies(NpcController& person, std::span<const float> turns, const Film& film) -> decltype(film()) {
  constexpr float kSteps[] = {0, 0.7f, 1.3f};  // metres
  constexpr int kWays = 6;
  int triesLeft = 4;  // each is dear
  for (const float metres : kSteps) {
    for (int way = 0; way < (metres > 0 ? kWays : 1); ++way) {
      const Vec3 aside = Quat::Euler(0, 360.0f * static_cast<float>(way) / kWays, 0) * Vec3::Forward * metres;
      for (const float degrees : turns) {
        if (!Tableau::TurnAsHeLies(person, degrees, aside)) continue;
        if (auto found = film()) return found;
        if (--triesLeft == 0) return {};
      }
    }
  }
  return {};
}

}  // namespace

std::optional<LastShot> LastShot::Of(NpcController& person, CameraBase& camera, Tableau::Seen seen, bool mayBeWide) {
  Bystanders bystanders(*camera.camera, person);
  std::optional<LastShot> shot = Before(nullptr, person, camera, seen, mayBeWide);
  if (shot) shot->bystanders = std::move(bystanders);
  return shot;
}

std::optional<LastShot> LastShot::ClearOf(const SceneObject& fire, NpcController& person, CameraBase& camera) {
  constexpr float kTurns[] = {0, 40, -40, 80, -80, 130, -130, 180};  // degrees, from the player's side
  constexpr float kClearances[] = {3.2f, 1.7f};  // metres: all of a burning car is seen behind him, if there is room
  constexpr float kHighestStep = 3;
  constexpr float kLargest = 5;  // pieces of it may lie far off
  constexpr float kThickness = 0.12f;
  // A wreck may still rock, and would take him along.
  if (const MissionCtrl* const mission = MissionCtrl::Current()) person.Object().SetParent(mission->NpcContainer.Get());
  const Vec3 placeBefore = person.Object().Position();
  const Bounds flames = BoundsOf(fire);
  const Vec3 middle = flames.Center();
  const Ref<PlayerController> player = PlayerController::Instance;
  const Vec3 towardsPlayer = player ? Flat(player->Object().Position() - middle) : -fire.Forward();
  const auto layOut = [&](float turn, float clearance, float leastWorth) -> std::optional<LastShot> {
    const Vec3 way = Quat::LookRotation(towardsPlayer) * Quat::Euler(0, turn, 0) * Vec3::Forward;
    const Vec3 half = flames.Size() / 2;
    const float toEdge = std::min(half.x / std::max(std::abs(way.x), 0.01f), half.z / std::max(std::abs(way.z), 0.01f));
    const Vec3 above = middle + way * (std::min(toEdge, kLargest) + clearance) + Vec3::Up * kHighestStep;
    const auto ground = Physics().RayNearest({above, -Vec3::Up}, 3 * kHighestStep, kGroundOfTheDead);
    if (!ground || Water::Covers(ground->point)) return std::nullopt;
    const Vec3 hips = person.animator->Bone(HumanBone::Hips)->Position();
    person.Object().SetPosition(person.Object().Position() + ground->point + Vec3::Up * kThickness - hips);
    return Before(&fire, person, camera, Tableau::Seen::Moved, /*mayBeWide=*/false, leastWorth);
  };
  const auto findPlace = [&]() -> std::optional<LastShot> {
    // The blast may have thrown him clear of it.
    const Vec3 trunk = LyingFigure::TrunkOf(person);
    if (Min(Max(trunk, flames.min), flames.max) != trunk) {
      auto shot = Before(&fire, person, camera, Tableau::Seen::Lying, /*mayBeWide=*/false, LastShotPlace::kPoor);
      if (shot) return shot;
    }
    for (const float leastWorth : {LastShotPlace::kPoor, -kInfinity}) {
      for (const float turn : kTurns) {
        for (const float clearance : kClearances) {
          if (auto shot = layOut(turn, clearance, leastWorth)) return shot;
        }
      }
    }
    return std::nullopt;
  };
  if (auto shot = findPlace()) {
    SetDressing::ClearSmoke(person, shot->watched + shot->offset);
    NpcWounds::Blacken(person);
    return shot;
  }
  person.Object().SetPosition(placeBefore);
  return std::nullopt;
}

std::optional<LastShot> LastShot::Before(const SceneObject* backdrop, NpcController& person, CameraBase& camera,
                                         Tableau::Seen seen, bool mayBeWide, float leastWorth, float headingBefore,
                                         bool isTurnedRound) {
  const GuestsAside aside;
  constexpr float kKnownHeading = 0.3f;
  constexpr float kClearHeading = 0.68f;  // of who points nearly to the lens, one doesn't notice another one
  const LyingFigure fallen(person);
  if (seen != Tableau::Seen::Moved && !fallen.HasComeDown()) return std::nullopt;
  ShapeBelongingsAround(fallen.trunk, SetDressing::kReachOfThings);
  NpcWounds::PutOut(person.Object());
  const Vec3 eye = camera.Object().Position();
  const LastShotPlace::Previous previous{eye, seen == Tableau::Seen::Moved ? headingBefore : fallen.HeadingFrom(eye)};
  const bool isHeadingKnown = std::abs(previous.heading) > kKnownHeading;
  const int taste = GameController::Instance().GetMissionLevel() + 1;
  Vec3 front = eye;
  Tableau::HeadAt headAt = isHeadingKnown ? LyingFigure::HeadAt(previous.heading) : LastShotPlace::HeadIn(taste);
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!backdrop && mission) backdrop = mission->backdrop.Get();
  if (backdrop) {  // he turns his back to it
    front = fallen.trunk * 2 - backdrop->Position();
    if (!isHeadingKnown) headAt = LyingFigure::HeadAt(fallen.HeadingFrom(front));
  }
  // Only in another picture may he lie in another way.
  const bool isEyeFixed = backdrop && seen == Tableau::Seen::Moved;
  const bool isOnlyTurned = person.Object().Find<Tableau>();
  const bool isLaidOut = Tableau::Arrange(person, seen, front, headAt, LastShotPlace::TasteInPoses(taste), isEyeFixed);
  if (!isLaidOut && seen != Tableau::Seen::Lying) return std::nullopt;
  const LyingFigure figure(person);
  const bool isUnderLoad = person.CurHitType() == HitType::JZX;
  // Rather than his back or his soles, one sees him lie in another way.
  const bool hasHisPlace = person.CurVehicle() || isUnderLoad || person.npcModelCtrl->Limbs().muscles.IsSeated();
  const bool mayBeMoved = seen == Tableau::Seen::Lying && !isLaidOut && !hasHisPlace;
  const bool liesBadly = figure.StandsOnHead() || figure.IsArched() || figure.LiesOnFaceFarFrom(eye);
  const bool liesOnSide = figure.LiesOnSide();
  const float headingToKeep = std::abs(previous.heading) > kClearHeading ? previous.heading : 0;
  std::array<float, 7> turns{70, -70, 140, -140, 0, 40, -40};  // degrees
  if (backdrop && headingToKeep != 0) {
    // Before it, his head stays where it was.
    std::ranges::stable_partition(turns, [&](float degrees) {
      constexpr float kClear = 0.3f;
      const Vec3 way = Quat::Euler(0, -degrees, 0) * (front - fallen.trunk);
      return fallen.HeadingFrom(fallen.trunk + way) * headingToKeep > kClear * std::abs(headingToKeep);
    });
  }
  const auto moved = [&](float least = -kInfinity) {
    if (!liesBadly && !liesOnSide) {
      // Rather the very body that one has seen fall, only turned round or a step aside.
      const auto film = [&] {
        const float enough = std::max(least, LastShotPlace::kPoor);
        return Before(backdrop, person, camera, Tableau::Seen::Moved, mayBeWide, enough, headingToKeep);
      };
      if (auto shot = FirstAsHeLies(person, turns, film)) return shot;
    }
    return Before(backdrop, person, camera, Tableau::Seen::Moved, mayBeWide, least, headingToKeep);
  };
  const bool isNoSight = liesBadly || figure.HasHeadInAir() || figure.HasFeetInProp();
  if (mayBeMoved && isNoSight) {
    if (auto shot = moved()) return shot;
  }
  const bool isWide = !person.Object().Find<Adrift>() && !isUnderLoad && !SetDressing::ClearLimbs(person);
  if (isWide && !mayBeWide && mayBeMoved) return moved();
  const std::optional<LastShotPlace> best =
      isWide && !mayBeWide ? std::nullopt : LastShotPlace::For(figure, backdrop, isWide ? kWide : 1, previous, taste);
  if (!best || best->worth <= leastWorth) {
    Tableau::Undo(person);
    return std::nullopt;
  }
  const float heading = figure.HeadingFrom(best->place);
  // What the mission names behind him, or a hedge, may have driven the camera to where his arm or his boots are before
  // his face.
  constexpr float kMostCovered = 0.5f;
  constexpr float kMostCoveredAlone = 0.3f;
  const bool isCovered = figure.ShareOfFaceCovered(best->place) > (backdrop ? kMostCovered : kMostCoveredAlone) ||
                         (backdrop && figure.ShowsSoles(best->place)) ||
                         (isTurnedRound && figure.IsSeenFromCrown(best->place));
  if (isCovered && leastWorth >= LastShotPlace::kPoor) {
    Tableau::Undo(person);
    return std::nullopt;
  }
  if (mayBeMoved && (isCovered || !figure.ShowsFace(best->place))) {
    if (auto shot = moved()) return shot;
  }
  if (mayBeMoved && liesOnSide) {
    if (auto shot = moved(figure.IsCurledUp() ? -kInfinity : best->worth)) return shot;
  }
  // The camera has gone over to his other side. Turned round with it, he lies across the picture as he fell. That may
  // cost no more of the picture than it is worth.
  constexpr float kCostOfOtherWay = 20;
  const bool isReversed = std::abs(heading) > kClearHeading && heading * headingToKeep < 0;
  if (mayBeMoved && isReversed) {
    const float asBefore = LastShotPlace::WorthOfHeading(previous, previous.heading, backdrop);
    const float otherwise = LastShotPlace::WorthOfHeading(previous, heading, backdrop);
    const float least = std::max(best->worth + asBefore - otherwise - kCostOfOtherWay, LastShotPlace::kPoor);
    for (const float degrees : {180.0f, 150.0f, -150.0f}) {
      if (!Tableau::TurnAsHeLies(person, degrees, Vec3::Zero)) continue;
      auto shot = Before(backdrop, person, camera, Tableau::Seen::Moved, mayBeWide, least, previous.heading,
                         /*isTurnedRound=*/true);
      if (shot) return shot;
    }
    auto shot = Before(backdrop, person, camera, Tableau::Seen::Moved, mayBeWide, least, previous.heading,
                       /*isTurnedRound=*/true);
    if (shot) return shot;
  }
  constexpr float kWorthOfMoving = 25;
  if (mayBeMoved && best->worth < LastShotPlace::kPoor) {
    if (auto shot = moved(best->worth + kWorthOfMoving)) return shot;
  }
  const bool turnsHead = figure.GazeTowards(best->place) != Vantage::GazeOf(person);
  // From his other side, an arm that he has flung away from there would seem to be lost.
  constexpr float kOtherSide = 80;  // degrees
  const bool isSeenAnew = turnsHead || Angle(Flat(eye - figure.trunk), Flat(best->place - figure.trunk)) > kOtherSide;
  const std::optional<HumanBone> hiddenArm = figure.ArmHiddenFrom(best->place);
  const bool mayLayArm = !figure.IsSitting() && (isOnlyTurned || (mayBeMoved && isSeenAnew));
  const bool laysHidden = mayLayArm && hiddenArm && RestingLimbs::LayArmAtSide(person, *hiddenArm);
  const std::optional<HumanBone> armBehindHead = figure.ArmBehindHead(best->place);
  const bool mayLayAny = !figure.IsSitting() && (isOnlyTurned || !hasHisPlace);
  const bool laysArm = (mayLayAny && armBehindHead && RestingLimbs::LayArmAtSide(person, *armBehindHead)) || laysHidden;
  const bool liesAsFallen = !figure.IsSitting() && !hasHisPlace && (isOnlyTurned || !isLaidOut);
  const bool dropsArms = liesAsFallen && !person.Object().Find<Adrift>() && RestingLimbs::DropArms(person);
  const bool keepsSeat = figure.IsSitting() && !isLaidOut;
  const bool hasMoved = (!keepsSeat && SetDressing::ClearFurniture(person, best->place)) || isLaidOut || turnsHead ||
                        laysArm || dropsArms;
  SetDressing::ClearFalling(person, best->place);
  Framing::ClearSight(best->place, figure.body, person.Object());
  Tableau::LayOutOthers(person.Object(), best->place);
  Framing::ThinOutHeap(person, best->place);
  if (turnsHead) RestingHead::Turn(person, best->place);
  LastShot shot(person, camera, *best);
  shot.hasMoved = hasMoved;
  if (auto* const tableau = person.Object().Find<Tableau>()) tableau->ComeDown();
  if (turnsHead) RestingHead::Turn(person, best->place);  // also while he comes down
  person.Object().FindOrAdd<RestingLimbs>();
  return shot;
}
