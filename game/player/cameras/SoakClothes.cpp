#include "game/player/cameras/SoakClothes.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/render/TriangleClusters.h"
#include "game/combat/HitInfo.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/RestingHead.h"
#include "game/player/cameras/KillVictim.h"

namespace {

const SceneObject& TrunkBoneNextTo(Vec3 place, const Animator& figure) {
  using enum HumanBone;
  const SceneObject* const bones[] = {figure.Bone(Hips), figure.Bone(Spine), figure.Bone(Chest), figure.Bone(Head)};
  return **std::ranges::min_element(bones, {},
                                    [place](const SceneObject* bone) { return Distance(bone->Position(), place); });
}

struct WayThrough {
  const SceneObject* part = nullptr;                                        // the bone that was struck
  Vec3 struck;                                                              // in or on him
  Vec3 in;                                                                  // how the bullet came there
  Vec3 out;                                                                 // and how it went on
  enum class Through { Skull, Head, Trunk, Limb } through = Through::Limb;  // a skull under the X-ray

  bool IsInHead() const { return through == Through::Head || through == Through::Skull; }
};

// Where the shot comes next to the middle of his trunk. Null if it goes past that, as through a leg.
std::optional<Vec3> InTrunk(Vec3 struck, Vec3 shot, const Animator& figure) {
  constexpr float kReach = 0.34f;  // metres: also past an arm that he holds before him
  constexpr int kSteps = 6;
  const Vec3 hips = figure.Bone(HumanBone::Hips)->Position();
  const Vec3 neck = figure.Bone(HumanBone::Neck)->Position();
  std::optional<Vec3> nearest;
  float least = kReach;
  for (int step = 0; step <= kSteps; ++step) {
    const Vec3 middle = Lerp(hips, neck, static_cast<float>(step) / kSteps);
    const Vec3 place = struck + shot * Dot(middle - struck, shot);
    if (Distance(place, middle) >= least) continue;
    least = Distance(place, middle);
    nearest = place;
  }
  return nearest;
}

// Who holds an arm before him is struck in both, and one looks for the blood on his trunk.
WayThrough WayBelowHead(HitPos part, const SceneObject* limb, Vec3 struck, Vec3 shot, const Animator& figure) {
  using enum WayThrough::Through;
  const bool isLeg = part == HitPos::LeftLeg || part == HitPos::RightLeg;
  const std::optional<Vec3> inTrunk = isLeg ? std::nullopt : InTrunk(struck, shot, figure);
  if (inTrunk) return {&TrunkBoneNextTo(*inTrunk, figure), *inTrunk, shot, shot, Trunk};
  return {limb, struck, shot, shot, Limb};
}

WayThrough WayOf(const NpcController& person, const HitInfo& hit, const SceneObject& part, Vec3 struck) {
  const Vec3 shot = Normalize(hit.direction);
  if (hit.hitPos == HitPos::Head) return {&part, struck, shot, shot, WayThrough::Through::Head};
  return WayBelowHead(hit.hitPos, &part, struck, shot, *person.animator);
}

WayThrough WayOf(const KillVictim& victim, Vec3 sight) {
  using enum WayThrough::Through;
  if (!victim.fleshWound) return {};
  // Where the X-ray has shown the bullet, which may be a hand's breadth from where it struck. So are a head's holes.
  const Vec3 struck = (victim.xRay ? victim.hit->hitPoint : victim.fleshWound)->Position();
  const Animator& figure = *victim.person->animator;
  if (victim.area == HitArea::Head) {
    if (!victim.xRay) return {victim.fleshWound->Parent(), struck, victim.shot, victim.shot, Head};
    const Vec3 wayIn = HumanSkeleton::WayIn(victim.shot, sight);
    return {&TrunkBoneNextTo(struck, figure), struck, wayIn, victim.shot * (2 * Dot(wayIn, victim.shot)) - wayIn,
            Skull};
  }
  WayThrough way = WayBelowHead(victim.hit->hitPos, victim.fleshWound->Parent(), struck, victim.shot, figure);
  // One has seen it go in, and looks for the blood there.
  if (victim.xRay && way.through == Trunk) way.in = way.out = HumanSkeleton::WayIn(victim.shot, sight);
  return way;
}

// The same in the figure at rest. It goes from the breast to the back, or the other way round, and near the middle:
// however he comes to lie, one of both shows. A hole in his side would be under him, or under an arm.
WayThrough AtRest(const WayThrough& way, const Mat4& toRest) {
  constexpr float kFarthestAside = 0.04f;         // metres
  constexpr float kFarthestAsideInHead = 0.018f;  // one sees a brow from both sides
  constexpr float kShareOfSlant = 0.6f;
  constexpr float kShareOfSlantInHead = 0.2f;  // a hole at the temple would be lost in his hair
  constexpr float kStraightThrough = 0.6f;
  WayThrough rest = way;
  rest.struck = toRest.TransformPoint(way.struck);
  rest.in = Normalize(toRest.TransformVector(way.in));
  rest.out = Normalize(toRest.TransformVector(way.out));
  if (way.through == WayThrough::Through::Limb) return rest;
  if (way.through == WayThrough::Through::Skull) {
    // Where the X-ray has shown the hole, but on his face rather than under his hair.
    constexpr float kFromBehind = 0.45f;
    constexpr float kShareOfSide = 0.5f;
    rest.struck.x = Clamp(rest.struck.x, -kFarthestAside, kFarthestAside);
    rest.in = Normalize(Vec3{rest.in.x * kShareOfSide, rest.in.y * kShareOfSlantInHead,
                             rest.in.z > kFromBehind ? kStraightThrough : -kStraightThrough});
    return rest;
  }
  const float farthestAside = way.IsInHead() ? kFarthestAsideInHead : kFarthestAside;
  rest.struck.x = Clamp(rest.struck.x, -farthestAside, farthestAside);
  const float ahead = rest.in.z + (rest.in.z > 0 ? kStraightThrough : -kStraightThrough);
  const float slant = way.IsInHead() ? kShareOfSlantInHead : kShareOfSlant;
  rest.in = rest.out = Normalize(Vec3{rest.in.x * slant, rest.in.y * slant, ahead});
  return rest;
}

// Where a ray that comes from outside first meets his clothes, or his skin.
Vec3 Outermost(const WayThrough& rest, Vec3 inwards, const Mesh& figure, const TriangleClusters& triangles) {
  constexpr float kFromLimb = 0.1f;  // metres: the other one is near
  constexpr float kFromBody = 0.35f;
  const float outside = rest.through == WayThrough::Through::Limb ? kFromLimb : kFromBody;
  const Vec3 from = rest.struck - inwards * outside;
  const float metres = triangles.Trace(figure, {from, inwards}, 2 * outside);
  return metres < 2 * outside ? from + inwards * metres : rest.struck;
}

struct Holes {
  SkinnedMeshRenderer* skin;
  Mat4 fromRest;  // where both are in the figure at rest
  Vec3 entry;
  Vec3 exit;
};

std::optional<Holes> HolesOf(const NpcController* person, const WayThrough& way) {
  SkinnedMeshRenderer* const skin = person && person->npcModelCtrl ? person->npcModelCtrl->GetEnableSMR() : nullptr;
  if (!skin || !skin->mesh || !way.part) return std::nullopt;
  const auto bone = std::ranges::find(skin->bones, way.part, &Ref<SceneObject>::Get);
  if (bone == skin->bones.end()) return std::nullopt;

  const Mat4 fromRest = (*bone)->WorldMatrix() * skin->mesh->bindPoses[bone - skin->bones.begin()];
  Mesh figure;
  figure.positions = skin->mesh->positions;
  figure.indices = skin->mesh->indices;
  const TriangleClusters triangles(figure, {0, static_cast<int>(figure.indices.size())});
  WayThrough rest = AtRest(way, Inverse(fromRest));
  constexpr float kBrow = 1.69f;  // metres: one would never see a hole under hair or a cap
  if (way.IsInHead()) rest.struck.y = std::min(rest.struck.y, kBrow);
  return Holes{skin, fromRest, Outermost(rest, rest.in, figure, triangles),
               Outermost(rest, -rest.out, figure, triangles)};
}

// As he stands. Of whom one can't tell: from there straight through him.
HolesInClothes InWorld(const std::optional<Holes>& holes, Vec3 struck, Vec3 shot) {
  constexpr float kThickness = 0.2f;  // metres
  if (!holes) return {struck, struck + shot * kThickness};
  return {holes->fromRest.TransformPoint(holes->entry), holes->fromRest.TransformPoint(holes->exit)};
}

Routine Soak(const NpcController* person, WayThrough way) {
  constexpr float kSeconds = 4;
  constexpr float kSecondsThroughHim = 0.2f;
  constexpr float kFirstRadius = 0.045f;
  constexpr float kLastRadius = 0.155f;
  constexpr float kLastRadiusOnFace = 0.055f;
  constexpr float kPaceOfShock = 1.1f;  // metres a second
  constexpr float kReachOfShock = 0.4f;
  const std::optional<Holes> holes = HolesOf(person, way);
  if (!holes) co_return;
  const auto [skin, fromRest, entry, exit] = *holes;
  const float last = way.IsInHead() ? kLastRadiusOnFace : kLastRadius;
  const std::vector<std::shared_ptr<Material>> clothes = skin->Materials();
  float seconds = 0;
  while (seconds < kSeconds) {
    const float radius = Lerp(std::min(kFirstRadius, last), last, std::sqrt(seconds / kSeconds));
    for (const std::shared_ptr<Material>& cloth : clothes) {
      cloth->SetVector("_Wound", {entry.x, entry.y, entry.z, radius});
      const Vec3 reached = seconds < kSecondsThroughHim ? entry : exit;
      const float shock = kPaceOfShock * seconds;
      cloth->SetVector("_Exit", {reached.x, reached.y, reached.z, shock < kReachOfShock ? shock : 0});
    }
    co_await Wait::NextFrame();
    if (Time().Scale() > 0) seconds += Time().RealDelta();
  }
}

}  // namespace

HolesInClothes HolesInClothes::Of(const KillVictim& victim) {
  return InWorld(HolesOf(victim.person.Get(), WayOf(victim, victim.shot)), victim.goal, victim.shot);
}

HolesInClothes HolesInClothes::Of(const NpcController& person, const HitInfo& hit) {
  const std::optional<Holes> holes =
      hit.collider ? HolesOf(&person, WayOf(person, hit, hit.collider->Object(), hit.point)) : std::nullopt;
  return InWorld(holes, hit.point, Normalize(hit.direction));
}

Routine SoakClothes(const KillVictim& victim, Vec3 sight) { return Soak(victim.person.Get(), WayOf(victim, sight)); }

Routine SoakClothes(const NpcController& person, const HitInfo& hit) {
  return Soak(&person, WayOf(person, hit, *hit.hitPoint->Parent(), hit.hitPoint->Position()));
}

Routine SoakClothes(const NpcController& person) {
  const SceneObject* const chest = person.animator ? person.animator->Bone(HumanBone::Chest) : nullptr;
  const Vec3 shot = -PointsTo(person, HumanBone::Chest, Vec3::Forward);
  return Soak(&person, {chest, chest ? chest->Position() : Vec3(), shot, shot, WayThrough::Through::Trunk});
}
