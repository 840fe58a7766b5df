#include "game/player/cameras/Keepsake.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <optional>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Clone.h"
#include "engine/tween/TweenAnimation.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/npc/LaidBody.h"
#include "game/npc/LetFall.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/RestingHead.h"
#include "game/npc/Slump.h"
#include "game/npc/Support.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/ShownThing.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr std::string_view kName = "Keepsake";
constexpr float kAside = 70;   // degrees, from behind him
constexpr float kLimb = 0.1f;  // half as thick as one, with its sleeve

// What a picture shows of a ball: in halves of its height, from its middle.
struct Disc {
  Vec2 middle;
  float radius = 0;
  float depth = 0;
  float scale = 0;  // of a metre
};

Disc Seen(const Keepsake::View& view, const Framing::Ball& ball) {
  constexpr float kNearest = 0.05f;
  const Vec3 seen = Inverse(view.rotation) * (ball.center - view.place);
  const float scale = 1 / (view.slope * std::max(seen.z, kNearest));
  return {{seen.x * scale, seen.y * scale}, ball.radius * scale, seen.z, scale};
}

std::vector<Framing::Ball> LimbsOf(const NpcController& person) {
  constexpr float kHead = 0.15f;
  constexpr float kTrunk = 0.17f;
  constexpr int kSteps = 3;
  const auto at = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  std::vector<Framing::Ball> limbs{{at(HumanBone::Head) + PointsTo(person, HumanBone::Head, Vec3::Up) * 0.1f, kHead}};
  for (const auto& [from, to] : LaidBody::kParts) {
    const float thickness = from == HumanBone::Hips || from == HumanBone::Chest ? kTrunk : kLimb;
    for (int step = 0; step <= kSteps; ++step) {
      limbs.push_back({Lerp(at(from), at(to), static_cast<float>(step) / kSteps), thickness});
    }
  }
  return limbs;
}

// A tall one would cover a sign behind it as his head does.
void AddWornHats(const NpcController& person, std::vector<Framing::Ball>& limbs) {
  for (const Ref<NpcEquip>& piece : person.npcEquipList) {
    const bool isWorn =
        piece && piece->Entity().container == NpcEquip::kOnHead && piece->Object().FindAbove<NpcController>();
    if (!isWorn) continue;
    const Bounds box = ShownThing::BoundsOf(piece->Object());
    const Vec3 size = box.Size();
    limbs.push_back({box.Center(), std::max({size.x, size.y, size.z}) / 2});
  }
}

// His own limbs come first, and then his hat and those of who lies beside him.
std::vector<Framing::Ball> LimbsAbout(const NpcController& person, const MissionCtrl& mission) {
  constexpr float kReach = 3;  // metres
  std::vector<Framing::Ball> limbs = LimbsOf(person);
  AddWornHats(person, limbs);
  for (const NpcController* const other : mission.Object().FindAllBelow<NpcController>()) {
    const bool isDead = other != &person && other->Object().layer == Layer_Dead && other->BoneNode(HumanBone::Hips);
    if (!isDead || Distance(other->BoneNode(HumanBone::Hips)->Position(), limbs.front().center) > kReach) continue;
    const std::vector<SkinnedMeshRenderer*> skins = other->Object().FindAllBelow<SkinnedMeshRenderer>();
    if (!std::ranges::any_of(skins, &SkinnedMeshRenderer::IsEnabled)) continue;
    std::ranges::copy(LimbsOf(*other), std::back_inserter(limbs));
  }
  return limbs;
}

// Where it lies, and how good that is.
struct Spot {
  Vec3 foot;
  float worth = 0;
};

// `limbs` begins with his head, which it must not hide.
std::optional<Spot> Judge(Vec3 foot, Vec3 size, const std::vector<Framing::Ball>& limbs, const Keepsake::View& view) {
  constexpr float kAir = 0.04f;     // metres between him and it
  constexpr float kFrame = 0.9f;    // of half the picture
  constexpr float kBestWay = 0.7f;  // from his face, in halves of the picture's height
  constexpr float kMostHidden = 0.3f;
  constexpr float kMostHiding = 0.25f;
  constexpr float kCostOfHidden = 10;
  constexpr float kCostOfHiding = 5;
  constexpr float kAsLensMoves = 1.5f;  // towards him: by his limbs' thickness
  constexpr float kWorthOfSize = 1.5f;
  constexpr float kFrameLater = 0.72f;  // what lies farther aside will be cut off then
  constexpr float kCostOfCutOff = 8;
  constexpr int kSteps = 2;  // from its middle to each edge
  const float half = std::max(size.x, size.z) / 2;
  const Vec3 middle = foot + Vec3::Up * (size.y / 2);
  const Disc seen = Seen(view, {middle});
  const float fromAbove = std::abs(Normalize(middle - view.place).y);
  const Vec2 extent{size.x / 2 * seen.scale, (size.y + size.z * fromAbove) / 2 * seen.scale};
  if (seen.depth <= 0 || std::abs(seen.middle.x) + extent.x > kFrame * view.aspect ||
      seen.middle.y - extent.y < -kFrame) {
    return std::nullopt;
  }
  std::vector<Disc> others;
  for (const Framing::Ball& limb : limbs) {
    if (Length(Flat(limb.center - foot)) < half + limb.radius + kAir) return std::nullopt;
    others.push_back(Seen(view, limb));
  }
  int hidden = 0;
  int soonHidden = 0;
  int hiding = 0;
  for (int column = -kSteps; column <= kSteps; ++column) {
    for (int row = -kSteps; row <= kSteps; ++row) {
      const Vec2 part = seen.middle + Vec2{extent.x * static_cast<float>(column) / kSteps,
                                           extent.y * static_cast<float>(row) / kSteps};
      const auto covers = [&](const Disc& other) { return Length(part - other.middle) < other.radius; };
      if (seen.depth < others.front().depth && covers(others.front())) return std::nullopt;
      const auto other = std::ranges::find_if(others, covers);
      if (other != others.end()) ++(other->depth < seen.depth ? hidden : hiding);
      const auto willCover = [&](const Disc& limb) {
        return limb.depth < seen.depth && Length(part - limb.middle) < kAsLensMoves * limb.radius;
      };
      if (other == others.end() && std::ranges::any_of(others, willCover)) ++soonHidden;
    }
  }
  constexpr float kParts = (2 * kSteps + 1) * (2 * kSteps + 1);
  const float shareHidden = static_cast<float>(hidden) / kParts;
  const float shareHiding = static_cast<float>(hiding) / kParts;
  if (shareHidden > kMostHidden || shareHiding > kMostHiding) return std::nullopt;
  std::vector<Ref<Collider>> touched;
  constexpr LayerMask kOthers = kSolidToTheDead | LayerMask::Of({Layer_Dead, Layer_Npc, Layer_Prop});
  Physics().SphereAll(middle + Vec3::Up * kAir, std::min(half, size.y / 2), kOthers, touched);
  if (!touched.empty()) return std::nullopt;
  const float way = Length(seen.middle - others.front().middle);
  const float shareSoonHidden = static_cast<float>(soonHidden) / kParts;
  const float tooFarAside = std::max(0.0f, (std::abs(seen.middle.x) + extent.x) / view.aspect - kFrameLater);
  return Spot{foot, kWorthOfSize * extent.x - std::abs(way - kBestWay) -
                        kCostOfHidden * (shareHidden + shareSoonHidden) - kCostOfHiding * shareHiding -
                        kCostOfCutOff * tooFarAside};
}

std::optional<Vec3> PlaceBy(const NpcController& person, const std::vector<Framing::Ball>& taken, Vec3 size,
                            const Keepsake::View& view) {
  constexpr float kReach = 2.4f;  // in a heap, only farther off is room
  constexpr float kStep = 0.15f;
  constexpr float kAbove = 0.5f;
  constexpr float kLevel = 0.12f;  // metres that the ground may differ
  const Vec3 chest = person.animator->Bone(HumanBone::Chest)->Position();
  const auto groundBelow = [&](Vec3 point) {
    return Physics().RayNearest({point + Vec3::Up * kAbove, -Vec3::Up}, 3 * kAbove, kGroundOfTheDead);
  };
  const auto ground = groundBelow(chest);
  if (!ground) return std::nullopt;
  std::vector<Spot> spots;
  for (float x = -kReach; x <= kReach; x += kStep) {
    for (float z = -kReach; z <= kReach; z += kStep) {
      const auto below = groundBelow(chest + Vec3{x, 0, z});
      if (!below || std::abs(Dot(below->point - ground->point, ground->normal)) > kLevel || Water::Covers(below->point))
        continue;
      if (const auto spot = Judge(below->point, size, taken, view)) spots.push_back(*spot);
    }
  }
  std::ranges::stable_sort(spots, std::greater(), &Spot::worth);
  // Whole, or at least its middle.
  const auto isSeen = [&](Vec3 part) {
    constexpr float kBeyond = 0.25f;  // metres, or leaves right before it wouldn't count
    return Vantage::IsFree(view.place, part) &&
           Vantage::IsDrawnFree(view.place, part + Normalize(part - view.place) * kBeyond);
  };
  // Rather neither it nor its shadow lies half beyond the edge of a pier.
  const auto isOnGround = [&](const Spot& spot) {
    constexpr float kShadow = 0.2f;  // metres
    const Vec3 toEdge = Normalize(Cross(Vec3::Up, Flat(spot.foot - view.place))) * (size.x / 2 + kShadow);
    return std::ranges::all_of(std::array{-1.0f, 1.0f}, [&](float share) {
      const auto below = groundBelow(spot.foot + toEdge * share);
      return below && !Water::Covers(below->point);
    });
  };
  const auto isInSight = [&](const Spot& spot) {
    return isSeen(spot.foot + Vec3::Up * size.y) && isSeen(spot.foot + Vec3::Up * (size.y / 2));
  };
  const auto isWhole = [&](const Spot& spot) {
    const Vec3 toEdge = Normalize(Cross(Vec3::Up, Flat(spot.foot - view.place))) * (size.x / 2);
    const Vec3 middle = spot.foot + Vec3::Up * (size.y / 2);
    const Vec3 top = spot.foot + Vec3::Up * size.y;  // a hedge may hang over a corner
    return isInSight(spot) && std::ranges::all_of(std::array{-1.0f, -0.5f, 0.5f, 1.0f}, [&](float share) {
             return isSeen(middle + toEdge * share) && isSeen(top + toEdge * share);
           });
  };
  auto best = std::ranges::find_if(spots, [&](const Spot& spot) { return isOnGround(spot) && isWhole(spot); });
  if (best == spots.end()) best = std::ranges::find_if(spots, isWhole);
  if (best == spots.end()) best = std::ranges::find_if(spots, isInSight);
  return best == spots.end() ? std::nullopt : std::optional(best->foot);
}

// What was higher than wide lies on its side, its broad face is turned to the lens, and one can tell what it is.
void Topple(SceneObject& thing) {
  constexpr float kTall = 1.25f;
  constexpr float kLeast = 0.16f;  // metres
  constexpr float kMostGrowth = 2;
  const Vec3 size = ShownThing::BoundsOf(thing).Size();
  const bool isThinAside = size.x < size.z;
  const bool isTall = size.y > kTall * std::max(size.x, size.z);
  const Quat fall = !isTall ? Quat() : isThinAside ? Quat::Euler(90, 0, 0) : Quat::Euler(0, 0, 90);
  thing.SetLocalRotation(Quat::Euler(0, isThinAside ? 90 : 0, 0) * fall * thing.LocalRotation());
  const Vec3 shown = ShownThing::BoundsOf(thing).Size();
  const float growth = Clamp(kLeast / std::sqrt(shown.x * shown.y), 1, kMostGrowth);
  thing.SetLocalScale(thing.LocalScale() * growth);
}

bool HasInHand(const NpcController& person, const SceneObject& thing) {
  const auto* const shown = thing.FindBelow<MeshRenderer>();
  return shown && std::ranges::any_of(person.Object().FindAllBelow<MeshRenderer>(),
                                      [&](const MeshRenderer* part) { return part->mesh == shown->mesh; });
}

// It may be what he held or wore, which has fallen somewhere.
std::vector<MeshRenderer*> LikesAbout(Vec3 place, const SceneObject& thing, const MissionCtrl& mission) {
  constexpr float kReach = 5;
  const auto* const shown = thing.FindBelow<MeshRenderer>();
  std::vector<MeshRenderer*> likes;
  for (const Rigidbody* const other : mission.Object().FindAllBelow<Rigidbody>()) {
    auto* const part = other->Object().FindBelow<MeshRenderer>();
    const bool isLike = part && shown && part->mesh == shown->mesh;
    if (isLike && Distance(other->Object().Position(), place) < kReach) likes.push_back(part);
  }
  return likes;
}

// What one has seen fall shouldn't jump at the cut. Null if it is still in the air, far from him, out of the
// picture, or hides something. `others` begins with his head.
MeshRenderer* LyingWell(const std::vector<MeshRenderer*>& likes, const std::vector<Framing::Ball>& others,
                        const Keepsake::View& view) {
  constexpr float kAir = 0.06f;  // metres
  constexpr float kNear = 1.9f;
  const Vec3 head = others.front().center;
  const auto liesWell = [&](const MeshRenderer* like) {
    const Bounds box = like->WorldBounds();
    const Vec3 middle = box.Center();
    const float reach = box.Size().y / 2 + kAir;
    return Distance(middle, head) < kNear && Physics().RayNearest({middle, -Vec3::Up}, reach, kGroundOfTheDead) &&
           Judge({middle.x, box.min.y, middle.z}, box.Size(), others, view) && Vantage::IsDrawnFree(view.place, middle);
  };
  const auto found = std::ranges::find_if(likes, liesWell);
  return found == likes.end() ? nullptr : *found;
}

}  // namespace

void Keepsake::Drop(const NpcController& person) {
  constexpr float kForce = 0.8f;
  constexpr float kLargest = 0.35f;  // metres: more would come out of the air
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !mission->keepsake || HasInHand(person, *mission->keepsake)) return;
  // One has seen both hands of who sits or rides: it would come out of the air.
  if (IsSeated(*person.animator) || person.Object().FindAbove<VehicleController>()) return;
  // From beside his head it would cross his face, and from a gun that he aims it would stay at his arm.
  constexpr float kLow = 0.25f;  // metres over his hips
  const Vec3 hand = person.animator->Bone(HumanBone::RightHand)->Position();
  if (hand.y > person.animator->Bone(HumanBone::Hips)->Position().y + kLow) return;
  if (!LikesAbout(hand, *mission->keepsake, *mission).empty()) return;
  SceneObject& thing = Clone(*mission->keepsake, &mission->Object());
  thing.SetActive(true);
  const Vec3 size = ShownThing::BoundsOf(thing).Size();
  // What people hold or wear has a shape to fall with. A bird hasn't, which only comes to him later.
  const bool canFall = thing.FindBelow<Collider>(Inactive::Include);
  if (!canFall || std::max({size.x, size.y, size.z}) > kLargest) return Destroy(thing);
  GameObjectUtil::SetLayer(thing, person.animator->Object().layer);
  thing.SetPose(hand, person.Object().Rotation());
  LetFall(thing, person.Object().Rotation() * Quat::Euler(0, kAside, 0), kForce);
}

bool Keepsake::IsAwaited(const NpcController& person) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  return mission && mission->keepsake &&
         LikesAbout(person.animator->Bone(HumanBone::Hips)->Position(), *mission->keepsake, *mission).empty();
}

namespace {

// On its brim, where it has come down or would in a moment: on its side it shows the lens a black disc, as an ear of
// who lies before it. One on somebody stays there.
void StandUp(SceneObject& hat) {
  constexpr float kHighest = 2.5f;  // metres
  constexpr float kRadius = 0.12f;
  auto* const body = hat.Find<Rigidbody>();
  const auto* const shown = hat.FindBelow<MeshRenderer>();
  if (!body || body->isKinematic || !shown) return;
  const Vec3 middle = ShownThing::BoundsOf(hat).Center();
  const auto ground = Physics().RayNearest({middle, -Vec3::Up}, kHighest, kGroundOfTheDead);
  const bool isStill =
      ground && !ground->object->FindAbove<NpcController>() && !ground->object->FindAbove<VehicleController>();
  if (!isStill || Water::IsSurface(ground->point) ||
      Physics().SphereTouchesAny(ground->point + Vec3::Up * kRadius, kRadius, LayerMask::Of({Layer_Dead}))) {
    return;
  }
  hat.SetRotation(Quat::FromTo(shown->Object().Up(), Vec3::Up) * hat.Rotation());
  const Bounds box = ShownThing::BoundsOf(hat);
  hat.SetPosition(hat.Position() + Vec3{middle.x, ground->point.y, middle.z} -
                  Vec3{box.Center().x, box.min.y, box.Center().z});
  body->velocity = body->angularVelocity = Vec3::Zero;
  body->isKinematic = true;  // or what throws it down would go on
}

}  // namespace

void Keepsake::ClearHats(const NpcController& person, const View& view) {
  constexpr float kReach = 3;  // metres
  constexpr float kBrim = 0.8f;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  std::vector<Framing::Ball> subject{LimbsOf(person).front()};
  if (const SceneObject* const keepsake = mission->Object().Descendant(kName)) {
    const Bounds box = ShownThing::BoundsOf(*keepsake->Child(0));  // without its shadow
    subject.push_back({box.Center(), Length(Flat(box.Size())) / 2});
  }
  for (NpcEquip* const piece : mission->Object().FindAllBelow<NpcEquip>()) {
    SceneObject& hat = piece->Object();
    if (piece->Entity().container != NpcEquip::kOnHead || hat.FindAbove<NpcController>() ||
        Distance(hat.Position(), subject.front().center) > kReach) {
      continue;
    }
    StandUp(hat);
    const Bounds box = ShownThing::BoundsOf(hat);
    const Disc before = Seen(view, {box.Center(), Length(Flat(box.Size())) / 4});
    const bool hides = std::ranges::any_of(subject, [&](const Framing::Ball& ball) {
      const Disc behind = Seen(view, ball);
      return before.depth > 0 && before.depth < behind.depth &&
             Length(before.middle - behind.middle) < kBrim * (before.radius + behind.radius);
    });
    if (!hides) continue;
    for (MeshRenderer* const part : hat.FindAllBelow<MeshRenderer>()) part->SetEnabled(false);
  }
}

void Keepsake::Lay(const NpcController& person, const View& view) {
  constexpr float kTurn = 16;  // degrees, past the lens
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !mission->keepsake) return;
  if (SceneObject* const before = mission->Object().Descendant(kName)) Destroy(*before);
  // A ship takes both along.
  SceneObject* const carrier = person.Object().Parent();
  SceneObject& holder = (carrier ? *carrier : mission->Object()).AddChild(std::string(kName));
  holder.SetPose(Vec3::Zero, {});
  const Vec3 hips = person.animator->Bone(HumanBone::Hips)->Position();
  MeshRenderer* const fallen = LyingWell(LikesAbout(hips, *mission->keepsake, *mission), LimbsOf(person), view);
  // One that moves by itself isn't his own.
  const bool isLively = mission->keepsake->FindBelow<TweenAnimation>(Inactive::Include);
  if (fallen && !isLively && !person.CurVehicle()) {
    fallen->SetEnabled(true);  // or only its shadow would lie there
    const Bounds box = ShownThing::TightBoundsOf(fallen->Object());
    fallen->castShadows = true;
    GameObjectUtil::SetLayer(holder, person.animator->Object().layer);
    return ShownThing::AddSoftShadow(holder, {box.Center().x, box.min.y, box.Center().z}, box.Size());
  }
  SceneObject& thing = Clone(*mission->keepsake, &holder);
  thing.SetActive(true);
  for (Collider* const part : thing.FindAllBelow<Collider>()) part->SetEnabled(false);
  for (MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) part->castShadows = true;
  GameObjectUtil::SetLayer(holder, person.animator->Object().layer);
  Topple(thing);

  const Bounds bounds = ShownThing::BoundsOf(thing);
  const std::optional<Vec3> foot = PlaceBy(person, LimbsAbout(person, *mission), bounds.Size(), view);
  if (!foot) return Destroy(holder);
  for (MeshRenderer* const like : LikesAbout(*foot, thing, *mission)) like->SetEnabled(false);
  const Vec3 middle = bounds.Center();
  const Vec3 underneath{middle.x, bounds.min.y, middle.z};
  // From above, its foot is towards the lower edge of the picture.
  const Vec3 toLens = view.place - *foot;
  const bool isFromAbove = toLens.y > Length(Flat(toLens));
  const Vec3 front = isFromAbove ? -Flat(view.rotation * Vec3::Up) : Flat(toLens);
  const Quat rotation = Quat::LookRotation(front) * Quat::Euler(0, kTurn, 0);
  holder.SetPose(*foot - rotation * underneath, rotation);
  if (!ShownThing::Travels(thing)) ShownThing::AddSoftShadow(holder, underneath, bounds.Size());
  ShownThing::SetGoing(thing);
}
