#include "game/player/cameras/LastShot.h"

#include <algorithm>
#include <array>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderWorld.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/Water.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectController.h"
#include "game/effects/PostEffect_Bokeh.h"
#include "game/npc/Adrift.h"
#include "game/npc/Corpse.h"
#include "game/npc/Furniture.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcWounds.h"
#include "game/npc/RestingHead.h"
#include "game/npc/Support.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/sceneprops/SceneTrapPropController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/SceneryShapes.h"

namespace {

constexpr int kTurnStep = 20;
constexpr float kWide = 1.8f;  // times as much of the place, for one who is no sight from near

// A kind of picture: where the camera may stand, in metres from him, and between which turns from the end where his
// head is. Each mission has its own favourite. All but the one from above are low enough for a horizon.
struct Kind {
  float nearestHead;  // degrees
  float farthestFromHead;
  float aside;
  float above;
  float size;  // of what the picture shows at least
  LastShot::Extent extent = LastShot::Extent::Whole;
  float cost = 0;
};
constexpr Kind kKinds[] = {
    {35, 115, 1.9f, 0.45f, 0.75f},                              // low, near the ground
    {35, 125, 2.1f, 0.55f, 0.8f},                               // as one who comes upon him sees him
    {15, 50, 1.5f, 0.6f, 0.55f, LastShot::Extent::Bust},        // all his length behind his face
    {40, 130, 0.8f, 1.7f, 0.8f, LastShot::Extent::Whole, 70}};  // from above, where walls are near
constexpr int kFavourites = 3;                                  // the first of them: from above there is only a floor
constexpr float kSizeOfSitter = 0.75f;
constexpr int kWithBackdrop = 1;   // that the mission names: of those, the one with most of the place
constexpr float kLongLens = 2.2f;  // and from so many times as far, which brings the two together
// Where none of them is good.
constexpr Kind kLastResorts[] = {
    {0, 180, 2.4f, 0.9f, 0.9f, LastShot::Extent::Whole, 6},  {0, 180, 1.9f, 0.65f, 0.9f, LastShot::Extent::Whole, 7},
    {0, 180, 1.9f, 1.3f, 0.9f, LastShot::Extent::Whole, 25}, {0, 180, 1.1f, 2.6f, 1.15f, LastShot::Extent::Whole, 90},
    {0, 180, 4.5f, 3.6f, 1.5f, LastShot::Extent::Whole, 75}, {0, 180, 3, 5.5f, 1.6f, LastShot::Extent::Whole, 100}};
constexpr float kCostOfOtherKind = 22;
constexpr float kSolesInFront = 115;  // degrees from his head: they would hide his face
constexpr float kCostOfSoles = 40;
constexpr float kSideOn = 78;  // likewise: he would lie there like a log, where he could lead into the place
constexpr float kCostOfSideOn = 32;
// On the line of the shot, which was open, as through a long lens.
constexpr float kMetresOnLine[] = {7, 12, 20, 35};
constexpr float kSizeOnLine = 1.9f;
constexpr float kCostOfLine = 12;
constexpr float kBackdropHeight = 0.7f;

// What a place is worth.
constexpr float kWorthOfFace = 100;
constexpr float kFaceInProfile = 0.6f;  // the cosine of the angle from which one knows him; more is worth no more
constexpr float kFaceCovered = -0.8f;   // as if he looked away
constexpr float kFaceInView = 0.7f;     // likewise, from which his head may stay as it is
constexpr float kWorthOfSight = 12;
constexpr float kWorthOfWhole = 220;
constexpr float kWorthOfOpenView = 170;
constexpr float kWorthOfClearHead = 60;
constexpr float kWorthOfClearChest = 25;
constexpr float kWorthOfDepth = 60;  // behind him; from above, one sees only what he lies on
constexpr float kWorthOfLongLens = 10;
constexpr float kWorthOfNamedBackdrop = 70;  // by the mission
constexpr float kWorthOfBackdropInMiddle = 25;
constexpr float kWorthOfHeadAtSide = 8;         // that the mission prefers
constexpr float kWorthOfSameSide = 4;           // as the picture before
constexpr float kWorthOfSameHeading = 55;       // likewise: whoever falls to the left doesn't lie to the right
constexpr float kHeadingBeforeBackdrop = 0.4f;  // of that, where the mission says what is to be seen behind him
constexpr float kWorthOfOpenSide = 5;
constexpr float kLeastOfHimSeen = 0.7f;

// Of half the picture. Who hangs over a rail is as tall as it.
constexpr float kBelow = 0.34f;
constexpr float kBelowIfHanging = -0.1f;
constexpr float kHighestLyingTrunk = 0.65f;  // over his feet

constexpr float kHalfHeight = 0.86f;  // metres in the picture, where he lies
constexpr float kDefocus = 0.2f;
constexpr float kLastDrift = 5.5f;
constexpr float kLastDriftStart = 1.5f;
constexpr float kWiderAtFirst = 0.28f;
constexpr float kSecondsToComeNear = 1.9f;
constexpr float kLastDriftLookAhead = 2;  // seconds
constexpr float kFollowSpeed = 6;
constexpr float kSecondsUntilNextLook = 0.8f;
constexpr float kFromHead = 0.7f;        // to his hips: what the camera looks at
constexpr float kFastestCarrier = 1.2f;  // metres a second
constexpr float kHighestLying = 1.2f;    // his trunk, over what is below him
constexpr float kLyingHead = 0.16f;
constexpr float kLyingLimb = 0.12f;
constexpr float kFromHeadOfBust = 0.3f;
constexpr HumanBone kEnds[] = {HumanBone::Head, HumanBone::LeftHand, HumanBone::RightHand, HumanBone::LeftFoot,
                               HumanBone::RightFoot};
constexpr HumanBone kEndsOfBust[] = {HumanBone::Head, HumanBone::LeftUpperArm, HumanBone::RightUpperArm,
                                     HumanBone::Hips};
constexpr float kReachOfThings = 6;  // metres in which they may stand before him

// From head to feet.
using Body = std::array<Framing::Ball, 4>;

Body BodyOf(const NpcController& person) {
  using enum HumanBone;
  constexpr float kOverWater = 0.1f;
  const auto at = [&](HumanBone bone) {
    const Vec3 place = person.animator->Bone(bone)->Position();
    const Vec3 dry = Water::SurfaceOver(place);
    return dry == place ? place : dry + Vec3::Up * kOverWater;
  };
  return {{{at(Head), kLyingHead},
           {at(Chest), kLyingLimb},
           {at(Hips), kLyingLimb},
           {(at(LeftFoot) + at(RightFoot)) / 2, kLyingLimb}}};
}

std::span<const HumanBone> Ends(LastShot::Extent extent) {
  if (extent == LastShot::Extent::Bust) return kEndsOfBust;
  return kEnds;
}

float HeadingOfCarrier(const NpcController& person) {
  const SceneObject* const carrier = person.Object().Parent();
  return carrier ? carrier->Rotation().EulerAngles().y : 0;
}

// Of his head, the crown.
Vec3 EndAt(const NpcController& person, HumanBone bone) {
  constexpr float kToCrown = 0.22f;
  const Vec3 place = person.animator->Bone(bone)->Position();
  return bone == HumanBone::Head ? place + PointsTo(person, bone, Vec3::Up) * kToCrown : place;
}

// Between his shoulders.
Vec3 TrunkOf(const NpcController& person, float fromHead = kFromHead) {
  return Lerp(person.animator->Bone(HumanBone::Head)->Position(), person.animator->Bone(HumanBone::Hips)->Position(),
              fromHead);
}

// All that is seen of a thing which a director would have put aside: a chair or a suitcase, but no wall. Whatever
// somebody has let go of is one, like an open umbrella.
std::vector<MeshRenderer*> MovableThing(const SceneObject& shape) {
  constexpr float kLargest = 1.4f;  // metres
  const auto* const prop = shape.FindAbove<PropBase>();
  const auto* const shown = shape.FindAbove<MeshRenderer>();
  if (!prop && !shown) return {};
  std::vector<MeshRenderer*> parts = (prop ? prop->Object() : shown->Object()).FindAllBelow<MeshRenderer>();
  if (shown && LayerMask::Of({Layer_NpcEquip, Layer_Display}).Has(shown->Object().layer)) return parts;
  const bool isLarge = std::ranges::any_of(parts, [](const MeshRenderer* part) {
    const Vec3 size = part->WorldBounds().Size();
    return std::max({size.x, size.y, size.z}) > kLargest;
  });
  return isLarge ? std::vector<MeshRenderer*>() : parts;
}

// Puts aside what goes through one of his limbs. False if that is a rail or a floor. What he wears may, and so may what
// he has come to sit on: without it he would sit on air.
bool ClearLimbs(const NpcController& person) {
  constexpr float kSoft = 0.04f;   // metres that he may sink into what he lies on
  constexpr float kToSeat = 0.3f;  // from his hips
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const auto below = Physics().RayNearest({at(HumanBone::Hips), -Vec3::Up}, kToSeat, kSolidToTheDead);
  const std::vector<MeshRenderer*> seat = below ? MovableThing(*below->object) : std::vector<MeshRenderer*>();
  return std::ranges::all_of(LaidBody::kParts, [&](const auto& part) {
    const Vec3 way = at(part.second) - at(part.first);
    std::vector<RayHit> hits;
    Physics().RayAll({at(part.first) + Vec3::Up * kSoft, Normalize(way)}, Length(way), kSolidToTheDead, hits);
    return std::ranges::all_of(hits, [&](const RayHit& hit) {
      if (hit.object->FindAbove<NpcController>() == &person) return true;
      const std::vector<MeshRenderer*> thing = MovableThing(*hit.object);
      if (thing != seat) {
        for (MeshRenderer* const shown : thing) shown->SetEnabled(false);
      }
      return !thing.empty() || hit.object->tag == Tag_Glass;
    });
  });
}

bool GoesThroughTheDead(const MeshRenderer& piece) {
  constexpr float kReach = 0.4f;
  std::vector<Ref<Collider>> touched;
  const Bounds box = piece.WorldBounds();
  Physics().SphereAll(box.Center(), Length(box.Size()) / 2 + kReach, LayerMask::Of({Layer_Dead}), touched);
  return std::ranges::any_of(touched, [&](const Ref<Collider>& part) {
    const Vec3 inside = piece.Object().ToLocal(part->Object().Position());
    const Bounds& own = piece.mesh->LocalBounds();
    return Min(Max(inside, own.min), own.max) == inside;
  });
}

// What he or others have thrown off may yet come to rest before him, a ladder may still tip over above him, or it lies
// right before the lens at `place`, and a piece of a wreck may lie in somebody.
void ClearOfFalling(const NpcController& person, Vec3 place) {
  constexpr float kSlow = 0.3f;  // metres a second
  constexpr float kSmall = 0.6f;
  constexpr float kForeground = 0.7f;  // of the way to him
  constexpr float kFlames = 0.6f;      // metres: half their width, which would cover him from beside him
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const Rigidbody* const thing : mission->Object().FindAllBelow<Rigidbody>()) {
    const SceneObject& object = thing->Object();
    const bool isThrownOff =
        object.layer == Layer_NpcEquip || object.layer == Layer_Display || object.Find<SceneTrapPropController>();
    if (!isThrownOff || thing->isKinematic || object.FindAbove<NpcController>() ||
        Distance(object.Position(), TrunkOf(person)) > kReachOfThings) {
      continue;
    }
    const bool isFalling = Length(thing->velocity) >= kSlow;
    const bool burnsBeforeHim =
        IsDebris(object) && Distance(object.Position(), place) < Distance(TrunkOf(person), place) + kFlames;
    for (EffectController* const flames : object.FindAllBelow<EffectController>()) {
      if (burnsBeforeHim) flames->Object().SetActive(false);
    }
    for (MeshRenderer* const part : object.FindAllBelow<MeshRenderer>()) {
      const Bounds box = part->WorldBounds();
      const bool isLarge = Length(box.Size()) > kSmall;
      const bool isBeforeHim = Distance(box.Center(), place) < kForeground * Distance(TrunkOf(person), place);
      if (isLarge && (isFalling || isBeforeHim || (IsDebris(object) && GoesThroughTheDead(*part)))) {
        part->SetEnabled(false);
      }
    }
  }
}

// Whom the same blast has killed lies elsewhere, or one couldn't tell whose picture it is.
void ClearOfOtherDead(const NpcController& person) {
  constexpr float kReach = 2;  // metres
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const auto hipsOf = [](const NpcController& one) { return one.animator->Bone(HumanBone::Hips)->Position(); };
  for (const NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    const bool isDead = other != &person && other->Object().layer == Layer_Dead && other->BoneNode(HumanBone::Hips);
    if (!isDead || Distance(hipsOf(*other), hipsOf(person)) > kReach) continue;
    for (Renderer* const part : other->Object().FindAllBelow<Renderer>()) part->SetEnabled(false);
  }
}

// It lies neither in him nor between him and the lens at `place`.
bool ClearOfFurniture(const NpcController& person, Vec3 place) {
  constexpr float kPartsOfWay[] = {0.25f, 0.5f, 0.75f};
  std::vector<Vec3> taken = LaidBody::PlacesOfDeadAbout(person);
  for (const HumanBone bone : {HumanBone::Head, HumanBone::Hips, HumanBone::LeftFoot}) {
    for (const float part : kPartsOfWay) {
      taken.push_back(Lerp(person.animator->Bone(bone)->Position(), place, part));
    }
  }
  return KnockOverFurniture(taken, place);
}

// He may still be falling, from far up. And around one who is carried away, things come and go.
bool HasComeDown(const NpcController& person) {
  const auto* const corpse = person.Object().Find<Corpse>();
  return Physics().RayNearest({TrunkOf(person), -Vec3::Up}, kHighestLying, Vantage::kObstacles) &&
         !(corpse && corpse->Speed() > kFastestCarrier);
}

// His head rolls to one side, unless he shows his face anyhow. Of who sits it hangs, and would have to rise.
Vec3 GazeTowards(const NpcController& person, Vec3 place) {
  constexpr float kUpright = 0.14f;  // his chest over his hips
  const Vec3 gaze = Vantage::GazeOf(person);
  const auto height = [&](HumanBone bone) { return person.animator->Bone(bone)->Position().y; };
  if (height(HumanBone::Chest) - height(HumanBone::Hips) > kUpright) return gaze;
  const bool isKnown = Dot(gaze, Normalize(place - person.animator->Bone(HumanBone::Head)->Position())) > kFaceInView;
  return isKnown ? gaze : RestingHead::GazeFor(person, place);
}

// Of eyes and mouth, behind his own shoulder, arm or knee, or behind the brim of his hat.
float ShareOfFaceCovered(Vec3 place, const NpcController& person) {
  using enum HumanBone;
  struct Cover {
    HumanBone from;
    HumanBone to;
    float thickness;  // half of it
  };
  constexpr Cover kCovers[] = {{Chest, Hips, 0.18f},
                               {LeftUpperArm, RightUpperArm, 0.1f},
                               {LeftUpperArm, LeftLowerArm, 0.08f},
                               {RightUpperArm, RightLowerArm, 0.08f},
                               {LeftLowerArm, LeftHand, 0.07f},
                               {RightLowerArm, RightHand, 0.07f},
                               {LeftUpperLeg, LeftLowerLeg, 0.11f},
                               {RightUpperLeg, RightLowerLeg, 0.11f},
                               {LeftLowerLeg, LeftFoot, 0.08f},
                               {RightLowerLeg, RightFoot, 0.08f}};
  constexpr Vec3 kFace[] = {{0.04f, 0.13f, 0.09f}, {-0.04f, 0.13f, 0.09f}, {0, 0.05f, 0.1f}};
  constexpr int kSteps = 5;
  constexpr float kBrim = 0.35f;  // the cosine of the angle to the crown
  const Vec3 crown = PointsTo(person, Head, Vec3::Up);
  const Vec3 gaze = GazeTowards(person, place);
  const Vec3 aside = Cross(crown, gaze);
  const Vec3 head = person.animator->Bone(Head)->Position();
  if (Dot(Normalize(place - head), crown) > kBrim) return 1;
  const auto isCovered = [&](Vec3 local) {
    const Vec3 part = head + aside * local.x + crown * local.y + gaze * local.z;
    const Vec3 way = Normalize(part - place);
    return std::ranges::any_of(kCovers, [&](const Cover& cover) {
      const Vec3 from = person.animator->Bone(cover.from)->Position();
      const Vec3 to = person.animator->Bone(cover.to)->Position();
      for (int step = 0; step <= kSteps; ++step) {
        const Vec3 limb = Lerp(from, to, static_cast<float>(step) / kSteps);
        const float along = Dot(limb - place, way);
        if (along < Distance(place, part) && Distance(place + way * along, limb) < cover.thickness) return true;
      }
      return false;
    });
  };
  return static_cast<float>(std::ranges::count_if(kFace, isCovered)) / std::size(kFace);
}

// Once he has turned his head as far as it goes.
bool ShowsFace(const NpcController& person, Vec3 place) {
  constexpr float kLeast = 0.15f;  // the cosine of the angle from which one sees more than his ear
  const Vec3 head = person.animator->Bone(HumanBone::Head)->Position();
  return Dot(GazeTowards(person, place), Normalize(place - head)) > kLeast;
}

// On a chair, or against a wall.
bool IsSitting(const Body& body) {
  constexpr float kUpright = 0.2f;  // his chest over his hips
  return body[1].center.y - body[2].center.y > kUpright;
}

// Limp against a wall, on which he could slide no farther.
bool StandsOnHead(const Body& body) {
  constexpr float kHips = 0.35f;  // metres over his head
  constexpr float kFeet = 0.5f;
  const float head = body[0].center.y;
  return body[2].center.y - head > kHips && body[3].center.y - head > kFeet;
}

// With his hips in the air, on his heels and shoulders.
bool IsArched(const Body& body) {
  constexpr float kHeight = 0.12f;
  return !IsSitting(body) && body[2].center.y - std::max(body[0].center.y, body[3].center.y) > kHeight;
}

// So far away that one hasn't seen how he lies; then he may as well show his face.
bool LiesOnFaceFarFrom(Vec3 eye, const NpcController& person) {
  constexpr float kFar = 6;        // metres
  constexpr float kOnBack = 0.2f;  // how far his front points up; on his side, he may yet roll over
  return Distance(eye, TrunkOf(person)) > kFar && person.animator->Bone(HumanBone::Chest)->Forward().y < kOnBack;
}

// Over an open manhole, say, where nothing is below them.
bool HasFeetInProp(const NpcController& person) {
  constexpr float kRadius = 0.05f;
  return std::ranges::any_of(std::array{HumanBone::LeftFoot, HumanBone::RightFoot}, [&](HumanBone foot) {
    return Physics().SphereTouchesAny(person.animator->Bone(foot)->Position(), kRadius, LayerMask::Of({Layer_Prop}));
  });
}

// He may sit, and what hides his legs isn't on the way from his head to his feet. A table may hide them.
float ShareCrossed(Vec3 place, const Body& body) {
  constexpr float kLegsOfSitter = 0.2f;
  const Framing::Subject whole = body;
  const float legs = Vantage::ShareCrossed(place, whole.last(2)) * (IsSitting(body) ? kLegsOfSitter : 1);
  return (Vantage::ShareCrossed(place, whole.first(3)) + legs) / 2;
}

float ShareOfForeground(Vec3 place, Vec3 trunk, float size) {
  constexpr float kAspect = 1.78f;
  return Vantage::ShareOfForeground(place, trunk, size * kHalfHeight / Distance(place, trunk), kAspect);
}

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

// What one would see of him first.
bool ShowsSoles(Vec3 place, const Body& body) {
  return !IsSitting(body) &&
         Angle(Flat(place - body[1].center), Flat(body.front().center - body.back().center)) > kSolesInFront;
}

struct Candidate {
  Vec3 place;
  float size = 1;
  LastShot::Extent extent = LastShot::Extent::Whole;
  float worth = 0;
};

// Which way round he lies changes more slowly than the kinds of pictures, so that each is seen both ways.
Tableau::HeadAt HeadIn(int taste) { return taste / 2 % 2 == 0 ? Tableau::HeadAt::Left : Tableau::HeadAt::Right; }

// As he has fallen, seen from there: from 1 for his head on the left to -1, and 0 where he points to the camera.
float HeadingSeenFrom(Vec3 eye, const NpcController& person) {
  const Vec3 trunk = TrunkOf(person);
  const Vec3 length = Normalize(Flat(trunk - person.animator->Bone(HumanBone::Hips)->Position()));
  return Dot(Cross(length, Vec3::Up), Normalize(Flat(eye - trunk)));
}

Tableau::HeadAt HeadSeenFrom(Vec3 eye, const NpcController& person) {
  return HeadingSeenFrom(eye, person) > 0 ? Tableau::HeadAt::Left : Tableau::HeadAt::Right;
}

// What one has seen of him until the cut.
struct Previous {
  Vec3 eye;
  float heading = 0;  // see `HeadingSeenFrom`; 0 of who was not seen to fall
};

// What can be told without looking for what stands before him.
std::vector<Candidate> PlacesAbout(const NpcController& person, const SceneObject* backdrop, Vec3 trunk,
                                   const Body& body, float size, const Previous& previous, int taste) {
  const Vec3 length = Flat(body.front().center - body.back().center);
  const Vec3 along = Normalize(length);
  const Kind& favourite = kKinds[backdrop ? kWithBackdrop : taste % kFavourites];
  const auto* const tableau = person.Object().Find<Tableau>();
  const Vec3 openSide = tableau ? tableau->OpenSide() : Vec3::Zero;
  const Vec3 toBackdrop = backdrop ? Normalize(Flat(backdrop->Position() - trunk)) : Vec3::Zero;
  const float headSide = HeadIn(taste) == Tableau::HeadAt::Left ? 1 : -1;
  const bool isSitting = IsSitting(body);
  // From beside his head one sees as well as from square to him which way he lies.
  constexpr float kTellsHeading = 1.7f;
  std::vector<Candidate> places;
  const auto consider = [&](Vec3 place, float shown, LastShot::Extent extent, float worth) {
    if (!Vantage::HasRoom(place)) return;
    const Vec3 toPlace = Normalize(place - body.front().center);
    const float most = Lerp(kFaceInProfile, kFaceCovered, ShareOfFaceCovered(place, person));
    worth += kWorthOfFace * std::min(Dot(GazeTowards(person, place), toPlace), most);
    places.push_back({place, shown, extent, worth});
  };
  const Quat first = backdrop ? Quat::LookRotation(-toBackdrop) : Quat();
  for (int turn = 0; turn < 360; turn += kTurnStep) {
    const Vec3 side = first * Quat::Euler(0, static_cast<float>(turn), 0) * Vec3::Forward;
    const float depth = Vantage::DepthBehind(trunk + Vec3::Up * kBackdropHeight, -side);
    const float toHead = Angle(side, along);
    const float across = Dot(along, Cross(Vec3::Up, side));
    const float told = backdrop      ? kHeadingBeforeBackdrop * across
                       : toHead < 90 ? Clamp(kTellsHeading * across, -1, 1)
                                     : across;
    const float worthOfSide = kWorthOfHeadAtSide * headSide * across + kWorthOfSameHeading * previous.heading * told +
                              kWorthOfSameSide * Dot(side, Normalize(Flat(previous.eye - trunk))) +
                              kWorthOfOpenSide * Dot(side, openSide) - kWorthOfNamedBackdrop * Dot(side, toBackdrop) -
                              (toHead > kSolesInFront && !isSitting ? kCostOfSoles : 0) +
                              (backdrop && turn == 0 ? kWorthOfBackdropInMiddle : 0);
    const auto stand = [&](const Kind& kind, float cost) {
      // Who sits is best seen from his feet.
      if (!isSitting && (toHead < kind.nearestHead || toHead > kind.farthestFromHead)) return;
      if (!isSitting && !backdrop && toHead > kSideOn) cost += kCostOfSideOn;
      const float worthOfBackdrop = kWorthOfDepth * depth * std::max(0.0f, 1 - kind.above / kind.aside);
      const float shown = isSitting ? std::max(kind.size, kSizeOfSitter) : kind.size;
      const Vec3 offset = (side * kind.aside + Vec3::Up * kind.above) * size;
      const LastShot::Extent extent = isSitting ? LastShot::Extent::Whole : kind.extent;
      consider(trunk + offset, shown * size, extent, worthOfSide + worthOfBackdrop - cost);
      if (!backdrop || &kind != &favourite) return;
      const Vec3 farther = (side * (kind.aside * kLongLens) + Vec3::Up * kind.above) * size;
      consider(trunk + farther, shown * size, extent, worthOfSide + worthOfBackdrop - cost + kWorthOfLongLens);
    };
    for (const Kind& kind : kKinds) stand(kind, kind.cost + (&kind == &favourite ? 0 : kCostOfOtherKind));
    for (const Kind& kind : kLastResorts) stand(kind, kCostOfOtherKind + kind.cost);
  }
  if (const Ref<PlayerController> player = PlayerController::Instance; player && player->playerCamera) {
    const Vec3 line = player->playerCamera->Object().Position() - trunk;
    for (const float metres : kMetresOnLine) {
      if (metres < Length(line)) {
        consider(trunk + Normalize(line) * metres, kSizeOnLine, LastShot::Extent::Whole, -kCostOfLine);
      }
    }
  }
  return places;
}

std::optional<Candidate> PlaceFor(const NpcController& person, const SceneObject* backdrop, Vec3 trunk,
                                  const Body& body, float size, const Previous& previous, int taste) {
  return PlaceSearch::Best(
      PlacesAbout(person, backdrop, trunk, body, size, previous, taste), -kInfinity,
      {[&](Candidate& one) {
         const float seen = Vantage::ShareOfDeadSeen(one.place, body, person);
         one.worth -= seen < kLeastOfHimSeen ? kInfinity : kWorthOfSight * (1 - seen);
       },
       [&](Candidate& one) { one.worth -= kWorthOfSight * 2 * Vantage::ShareBehindPeople(one.place, body, person); },
       [&](Candidate& one) {
         constexpr float kAboutHead = 0.27f;
         constexpr float kAboutChest = 0.35f;
         one.worth -= kWorthOfClearHead * Vantage::ShareHiddenAbout(one.place, body.front().center, kAboutHead) +
                      kWorthOfClearChest * Vantage::ShareHiddenAbout(one.place, trunk, kAboutChest);
       },
       [&](Candidate& one) { one.worth -= kWorthOfWhole * ShareCrossed(one.place, body); },
       [&](Candidate& one) {
         const Vec3 lowest = IsSitting(body) ? body[1].center : trunk;  // that must be clear
         one.worth -= kWorthOfOpenView * ShareOfForeground(one.place, lowest, one.size);
       }});
}

}  // namespace

std::optional<LastShot> LastShot::ClearOf(const SceneObject& fire, NpcController& person, CameraBase& camera) {
  constexpr float kTurns[] = {0, 40, -40, 80, -80, 130, -130, 180};  // degrees, from the player's side
  constexpr float kClearances[] = {3.2f, 1.7f};  // metres: all of a burning car is seen behind him, if there is room
  constexpr float kHighestStep = 3;
  constexpr float kLargest = 5;  // pieces of it may lie far off
  // A wreck may still rock, and would take him along.
  if (const MissionCtrl* const mission = MissionCtrl::Current()) person.Object().SetParent(mission->NpcContainer.Get());
  const Vec3 placeBefore = person.Object().Position();
  const Bounds flames = BoundsOf(fire);
  const Vec3 middle = flames.Center();
  const Ref<PlayerController> player = PlayerController::Instance;
  const Vec3 towardsPlayer = player ? Flat(player->Object().Position() - middle) : -fire.Forward();
  for (const float turn : kTurns) {
    const Vec3 way = Quat::LookRotation(towardsPlayer) * Quat::Euler(0, turn, 0) * Vec3::Forward;
    const Vec3 half = flames.Size() / 2;
    const float toEdge = std::min(half.x / std::max(std::abs(way.x), 0.01f), half.z / std::max(std::abs(way.z), 0.01f));
    for (const float clearance : kClearances) {
      const Vec3 above = middle + way * (std::min(toEdge, kLargest) + clearance) + Vec3::Up * kHighestStep;
      const auto ground = Physics().RayNearest({above, -Vec3::Up}, 3 * kHighestStep, kGroundOfTheDead);
      if (!ground || Water::Covers(ground->point)) continue;
      const Vec3 hips = person.animator->Bone(HumanBone::Hips)->Position();
      person.Object().SetPosition(person.Object().Position() + ground->point + Vec3::Up * kLyingLimb - hips);
      if (auto shot = Before(&fire, person, camera, Tableau::Seen::Moved, /*mayBeWide=*/false)) {
        ClearOfOtherDead(person);
        NpcWounds::Blacken(person);
        return shot;
      }
    }
  }
  person.Object().SetPosition(placeBefore);
  return std::nullopt;
}

std::optional<LastShot> LastShot::Before(const SceneObject* backdrop, NpcController& person, CameraBase& camera,
                                         Tableau::Seen seen, bool mayBeWide) {
  constexpr float kKnownHeading = 0.3f;
  if (seen != Tableau::Seen::Moved && !HasComeDown(person)) return std::nullopt;
  ShapeBelongingsAround(TrunkOf(person), kReachOfThings);
  NpcWounds::PutOut(person.Object());
  const Vec3 eye = camera.Object().Position();
  const Previous previous{eye, seen == Tableau::Seen::Moved ? 0 : HeadingSeenFrom(eye, person)};
  const int taste = GameController::Instance().GetMissionLevel() + 1;
  Vec3 front = eye;
  Tableau::HeadAt headAt = std::abs(previous.heading) > kKnownHeading ? HeadSeenFrom(eye, person) : HeadIn(taste);
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!backdrop && mission) backdrop = mission->backdrop.Get();
  if (backdrop) {  // he turns his back to it
    front = TrunkOf(person) * 2 - backdrop->Position();
    if (std::abs(previous.heading) <= kKnownHeading) headAt = HeadSeenFrom(front, person);
  }
  // Only in another picture may he lie in another way.
  const bool isEyeFixed = backdrop && seen == Tableau::Seen::Moved;
  const bool isLaidOut = Tableau::Arrange(person, seen, front, headAt, taste + taste / kFavourites, isEyeFixed);
  if (!isLaidOut && seen != Tableau::Seen::Lying) return std::nullopt;
  const Body body = BodyOf(person);
  // Rather than his back or his soles, one sees him lie in another way.
  const bool hasHisPlace =
      person.CurVehicle() || person.CurHitType() == HitType::JZX || person.npcModelCtrl->Limbs().muscles.IsSeated();
  const bool mayBeMoved = seen == Tableau::Seen::Lying && !isLaidOut && !hasHisPlace;
  const auto moved = [&] { return Before(backdrop, person, camera, Tableau::Seen::Moved, mayBeWide); };
  if (mayBeMoved && (StandsOnHead(body) || IsArched(body) || HasFeetInProp(person) || LiesOnFaceFarFrom(eye, person))) {
    if (auto shot = moved()) return shot;
  }
  const Vec3 trunk = TrunkOf(person);
  const bool isWide = !person.Object().Find<Adrift>() && !ClearLimbs(person);
  const std::optional<Candidate> best =
      isWide && !mayBeWide ? std::nullopt
                           : PlaceFor(person, backdrop, trunk, body, isWide ? kWide : 1, previous, taste);
  if (!best) {
    Tableau::Undo(person);
    return std::nullopt;
  }
  // What the mission names behind him may have drawn the camera to where his arm or his boots are before his face.
  constexpr float kMostCovered = 0.5f;
  const bool isCovered =
      backdrop && (ShareOfFaceCovered(best->place, person) > kMostCovered || ShowsSoles(best->place, body));
  if (mayBeMoved && (isCovered || !ShowsFace(person, best->place))) {
    if (auto shot = moved()) return shot;
  }
  const bool turnsHead = GazeTowards(person, best->place) != Vantage::GazeOf(person);
  const bool keepsSeat = IsSitting(body) && !isLaidOut;
  const bool hasMoved = (!keepsSeat && ClearOfFurniture(person, best->place)) || isLaidOut || turnsHead;
  ClearOfFalling(person, best->place);
  Framing::ClearSight(best->place, body, person.Object());
  Framing::ThinOutHeap(person, best->place);
  if (turnsHead) RestingHead::Turn(person, best->place);
  LastShot shot(person, camera, best->place, best->size, best->extent);
  shot.hasMoved = hasMoved;
  if (auto* const tableau = person.Object().Find<Tableau>()) tableau->ComeDown();
  return shot;
}

LastShot::LastShot(NpcController& person, CameraBase& camera, Vec3 place, float size, Extent extent)
    : person(&person),
      camera(&camera),
      extent(extent),
      watched(Watched()),
      offset(place - watched),
      size(size),
      carrierHeading(HeadingOfCarrier(person)) {
  if (GameManager::Instance().PictureQuality() > PictureQualityType::Low) {
    lens = &camera.Object().FindOrAdd<PostEffect_Bokeh>();
  }
  constexpr float kStep = 1.07f;
  constexpr float kMostGrowth = 2.2f;
  seconds = kSecondsToComeNear;  // he must fit at last, too
  for (Pan(); !IsWholeInView() && this->size < kMostGrowth * size; Pan()) this->size *= kStep;
  atLast = ViewFromPlace();
  seconds = 0;
  ChooseDrift();
  drift = wantedDrift;
  nextLook = kSecondsUntilNextLook;
  blur = wantedBlur = IsBackdropFar() ? 1 : 0;
  LightUp(person, camera, watched, offset);
}

// A soft light from above and aside, which tells him from the place where he lies. By night he also lies in the light
// of a lamp that one doesn't see.
void LastShot::LightUp(const NpcController& person, const CameraBase& camera, Vec3 place, Vec3 towardsCamera,
                       float share) {
  constexpr std::string_view kName = "Light of the last picture";
  constexpr std::string_view kLampName = "Lamp of the last picture";
  constexpr Vec3 kFromAbove{42, -35, 0};
  constexpr float kByDay = 0.35f;
  constexpr float kByNight = 1.3f;
  constexpr Color kLampColor{1, 0.86f, 0.68f, 1};
  constexpr float kLamp = 2.3f;
  constexpr float kReachOfLamp = 7;
  constexpr float kOverHim = 2.3f;
  const auto lightOf = [](SceneObject& parent, std::string_view name) -> Light& {
    SceneObject* const own = parent.Child(name);
    return (own ? *own : parent.AddChild(std::string(name))).FindOrAdd<Light>();
  };
  const float night = Rendering().atmosphere.lamps;
  const float brightness = SmoothStep(Clamp01(share));
  Light& light = lightOf(camera.Object(), kName);
  light.cullingMask = LayerMask::Of({Layer_Display, Layer_Dead});
  light.intensity = Lerp(kByDay, kByNight, night) * brightness;
  light.Object().SetLocalAngles(kFromAbove);
  if (night == 0) return;
  const bool isNew = !person.animator->Object().Child(kLampName);
  Light& lamp = lightOf(person.animator->Object(), kLampName);
  lamp.kind = LightKind::Point;
  lamp.color = kLampColor;
  lamp.intensity = kLamp * night * brightness;
  lamp.range = kReachOfLamp;
  if (isNew) {
    lamp.Object().SetPosition(place + Normalize(Flat(towardsCamera)) * (kOverHim / 2) + Vec3::Up * kOverHim);
  }
}

void LastShot::GlideFrom(Vec3 eye, Quat gaze, float fieldOfView) {
  constexpr float kFarthestRound = 80;  // degrees
  constexpr float kNearest = 0.9f;      // metres
  constexpr float kMostForeground = 0.04f;
  constexpr float kPartsOfWay[] = {0.2f, 0.4f, 0.6f, 0.8f};
  if (hasMoved) return;
  glide = {eye - watched, gaze, fieldOfView};
  const auto isClear = [&, before = eye](float part) mutable {
    const Vec3 place = watched + OffsetOnGlide(part);
    return Length(place - watched) > kNearest && Vantage::HasRoom(place) &&
           Vantage::IsFree(std::exchange(before, place), place) &&
           ShareOfForeground(place, watched, size) < kMostForeground;
  };
  if (Angle(Flat(glide->offset), Flat(offset)) > kFarthestRound || !std::ranges::all_of(kPartsOfWay, isClear)) {
    return glide.reset();
  }
  since = Framing::Since::Before;
  blur = 0;
}

// Round him, and not past him.
Vec3 LastShot::OffsetOnGlide(float part) const {
  return Normalize(Lerp(Normalize(glide->offset), Normalize(offset), part)) *
         Lerp(Length(glide->offset), Length(offset), part);
}

LastShot::View LastShot::ViewFromPlace() const {
  const float slope =
      size * (1 + kWiderAtFirst * (1 - SmoothStep(seconds / kSecondsToComeNear))) * kHalfHeight / Length(offset);
  const Vec3 angles = Quat::LookRotation(-offset).EulerAngles();
  const float feet = person->animator->Bone(HumanBone::LeftFoot)->Position().y;
  const float wanted = watched.y - feet < kHighestLyingTrunk ? kBelow : kBelowIfHanging;
  const float below = wanted * Length(Flat(offset)) / Length(offset);  // from above there is no horizon
  return {Quat::Euler(angles.x - Degrees(std::atan(below * slope)), angles.y + pan, 0), slope};
}

// He lies across the middle.
void LastShot::Pan() {
  if (offset.y > Length(Flat(offset))) return;  // looking down, it would only turn the picture
  const Quat level = Quat::LookRotation(-Flat(offset));
  float left = kInfinity;
  float right = -kInfinity;
  for (const HumanBone bone : Ends(extent)) {
    const Vec3 part = Inverse(level) * (EndAt(*person, bone) - watched - offset);
    if (part.z <= 0) continue;
    left = std::min(left, part.x / part.z);
    right = std::max(right, part.x / part.z);
  }
  if (left <= right) pan = Degrees(std::atan((left + right) / 2));
}

// Neither his head nor a hand or a foot may touch the frame; of a bust, only his head.
bool LastShot::IsWholeInView() const {
  constexpr float kFrame = 0.92f;
  constexpr float kMargin = 0.08f;  // metres: a hat, or a shoe
  const View view = ViewFromPlace();
  const std::span<const HumanBone> ends = Ends(extent);
  return std::ranges::all_of(extent == Extent::Bust ? ends.first(1) : ends, [&](HumanBone bone) {
    const Vec3 part = Inverse(view.rotation) * (EndAt(*person, bone) - watched - offset);
    const float reach = kFrame * view.slope * part.z;
    return part.z > 0 && std::abs(part.y) < reach - kMargin &&
           std::abs(part.x) < reach * camera->camera->Aspect() - kMargin;
  });
}

Vec3 LastShot::Watched() const { return TrunkOf(*person, extent == Extent::Bust ? kFromHeadOfBust : kFromHead); }

// On a ship that turns, the camera is on board.
void LastShot::TurnWithCarrier() {
  const float heading = HeadingOfCarrier(*person);
  offset = Quat::Euler(0, heading - std::exchange(carrierHeading, heading), 0) * offset;
}

bool LastShot::Film(float passed) {
  if (!person) return false;
  // What he has dropped lies where it has fallen, if one has seen it fall.
  if (since == Framing::Since::Cut) {
    Keepsake::Lay(*person, {watched + offset, atLast.rotation, atLast.slope, camera->camera->Aspect()});
  }
  seconds += passed;
  TurnWithCarrier();
  const auto* const tableau = person->Object().Find<Tableau>();
  if (!tableau || !tableau->IsComingDown()) {
    watched = Lerp(watched, Watched(), CatchUpShare(kFollowSpeed, passed));
    Pan();
  }
  drift = Lerp(drift, wantedDrift, CatchUpShare(kLastDriftStart, passed));
  offset = Quat::Euler(0, drift * passed, 0) * offset;
  nextLook -= passed;
  if (nextLook <= 0) {
    nextLook = kSecondsUntilNextLook;
    if (Vantage::ShareOfDeadSeen(watched + offset, BodyOf(*person), *person) < kLeastOfHimSeen / 2) {
      if (lens) lens->defocus = 0;
      return false;
    }
    if (wantedDrift != 0) ChooseDrift();
    wantedBlur = IsBackdropFar() ? 1 : 0;
  }

  const View view = ViewFromPlace();
  camera->SetFieldOfView(2 * Degrees(std::atan(view.slope)));
  camera->Object().SetPose(watched + offset, view.rotation);
  if (glide) {
    constexpr float kSeconds = 1.1f;
    const float share = SmoothStep(seconds / kSeconds);
    camera->Object().SetPose(watched + OffsetOnGlide(share), Slerp(glide->gaze, view.rotation, share));
    camera->SetFieldOfView(Lerp(glide->fieldOfView, camera->FieldOfView(), share));
  }
  Framing::CloseSet(*camera->camera, person->Object(), std::exchange(since, Framing::Since::Before));
  Focus(passed);
  return true;
}

// It goes on as long as nothing comes between the two.
void LastShot::ChooseDrift() {
  const Body body = BodyOf(*person);
  const float crossed = ShareCrossed(watched + offset, body);
  const float foreground = ShareOfForeground(watched + offset, watched, size);
  const float covered = ShareOfFaceCovered(watched + offset, *person);
  const auto isGood = [&](float degrees) {
    const Vec3 place = watched + Quat::Euler(0, degrees * kLastDriftLookAhead, 0) * offset;
    return Vantage::HasRoom(place) && Vantage::ShareOfDeadSeen(place, body, *person) == 1 &&
           ShareOfFaceCovered(place, *person) <= covered && ShareCrossed(place, body) <= crossed &&
           ShareOfForeground(place, watched, size) <= foreground;
  };
  if (wantedDrift != 0) {
    if (!isGood(wantedDrift)) wantedDrift = 0;
    return;
  }
  for (const float wanted : {-kLastDrift, kLastDrift}) {
    if (isGood(wanted)) wantedDrift = wanted;
  }
}

bool LastShot::IsBackdropFar() const {
  constexpr float kHeights[] = {0.35f, 0.7f};  // of half the picture, above its middle
  constexpr int kColumns = 4;                  // on each side
  constexpr float kFar = 3;                    // by his distance
  const View view = ViewFromPlace();
  const Vec3 place = watched + offset;
  const float reach = kFar * Length(offset);
  for (const float height : kHeights) {
    for (int column = -kColumns; column <= kColumns; ++column) {
      const float aside = static_cast<float>(column) / kColumns * camera->camera->Aspect();
      const Vec3 way = Normalize(view.rotation * Vec3{aside * view.slope, height * view.slope, 1});
      if (Vantage::Obstacle(place, way, reach) || !Vantage::IsDrawnFree(place, place + way * reach)) return false;
    }
  }
  return true;
}

// The ground is as far away as he is in the rows of the picture in which he lies.
void LastShot::Focus(float seconds) {
  constexpr float kRadius = 0.3f;
  constexpr float kBlurSpeed = 3;
  if (!lens) return;
  blur = Lerp(blur, wantedBlur, CatchUpShare(kBlurSpeed, seconds));
  const Vec3 middle = camera->camera->WorldToViewportPoint(watched);
  const float flatness = Length(Flat(offset)) / Length(offset);  // from above, all is equally far away
  lens->defocus = kDefocus * flatness * flatness * blur;
  lens->focus = middle.y;
  lens->focusReach = kRadius;
  lens->focusShare = 1;
  lens->ripple = 0;
}
