#include "game/npc/Corpse.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Adrift.h"
#include "game/npc/AnimId.h"
#include "game/npc/CaughtLimbs.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/RestingHead.h"
#include "game/npc/Slump.h"
#include "game/npc/props/PropLoad.h"

namespace {

constexpr LayerMask kSurroundings = LayerMask::Of({Layer_Scene, Layer_Collider});
constexpr LayerMask kSupports = LayerMask::Of({Layer_Scene, Layer_Collider, Layer_Vehicle});
constexpr float kStillAfter = 2;       // seconds without a move
constexpr float kSlowestMove = 0.02f;  // metres a second
constexpr float kFastestGround = 0.1f;
constexpr float kFastestRoll = 1;     // degrees a second
constexpr float kHighestKerb = 0.2f;  // that he may lie across

// From head to feet, on the ground.
constexpr float kShortestLying = 0.8f;  // metres
constexpr float kSteepestSlope = 0.7f;
constexpr float kHeadOfStanding = 1.4f;
constexpr float kHeadOfLying = 0.7f;
constexpr float kMarrow = 0.04f;     // of trunk and head, whose middles lie some 10 cm above the ground
constexpr float kTiltingSpeed = 50;  // degrees a second

// The trunk has landed when its fall stops.
constexpr float kFallingSpeed = 1.2f;  // metres a second
constexpr float kLandedSpeed = 0.5f;
constexpr float kBraked = 0.6f;  // or by so much of the fastest
constexpr const char* kThud = "Audios/world/fall";
constexpr std::string_view kDustEffect = "194";
constexpr float kDustSeconds = 2;

constexpr float kLeastDepth = 0.4f;
constexpr float kComingUp = 0.9f;  // metres a second

}  // namespace

void Corpse::Init(NpcController& person) {
  npc = &person;
  depth = DepthInPool(person);
  isInPit = depth > 0;
  if (isInPit && Water::Covers(Object().Position())) return;  // water shows no soft shadows
  constexpr float kBackwards = 2;                             // for each metre up
  if (isInPit) wayOut = Object().Forward() * -kBackwards;
  using enum HumanBone;
  shades = {{Hips, Chest, 0.15f},
            {LeftUpperArm, RightUpperArm, 0.1f},
            {LeftUpperLeg, RightUpperLeg, 0.11f},
            {Neck, Head, 0.1f, 0.12f},
            {LeftUpperLeg, LeftLowerLeg, 0.085f},
            {RightUpperLeg, RightLowerLeg, 0.085f},
            {LeftLowerLeg, LeftFoot, 0.06f},
            {RightLowerLeg, RightFoot, 0.06f},
            {LeftUpperArm, LeftLowerArm, 0.055f},
            {RightUpperArm, RightLowerArm, 0.055f},
            {LeftLowerArm, LeftHand, 0.045f},
            {RightLowerArm, RightHand, 0.045f},
            {LeftFoot, LeftFoot, 0.04f, 0.13f},
            {RightFoot, RightFoot, 0.04f, 0.13f},
            {LeftHand, LeftHand, 0.035f, 0.07f},
            {RightHand, RightHand, 0.035f, 0.07f}};
  const std::shared_ptr<Mesh> quad = Mesh::Load("Quad");
  for (Shade& shade : shades) {
    shade.ground = &Object().AddChild("shadow");
    shade.ground->layer = Layer_Dead;
    MeshRenderer& renderer = shade.ground->Add<MeshRenderer>();
    renderer.mesh = quad;
    renderer.castShadows = false;
    renderer.SetMaterial(std::make_shared<Material>("Underneath"));
  }
}

void Corpse::OnLateFrame() {
  const Vec3 chest = PlaceOf(HumanBone::Chest);
  const Vec3 moved = chest - std::exchange(lastChest, chest);
  secondsStill = Length(moved) > kSlowestMove * Time().Delta() ? 0 : secondsStill + Time().Delta();
  const bool isCarried = IsCarried();
  const bool isAnimated = npc->npcModelCtrl->state == RagdollState::Animated;
  // A boat that moves or rolls takes him along as he lies. Limp, he would slide about on it.
  // Under the X-ray his flesh would leave its bones.
  if (isCarried && isAnimated && !KillMgr::IsSlowMotion() && npc->animator->IsEnabled()) {
    FreeCaughtLimbs(*npc->animator);
  }
  if (secondsStill > kStillAfter) return;

  if (!KillMgr::IsSlowMotion() && Adrift::Take(*npc)) {
    for (const Shade& shade : shades) shade.ground->SetActive(false);
    return;
  }
  if (isInPit) ComeUp();
  for (const Shade& shade : shades) Lay(shade);
  if (isInPit) return;
  ListenForGround(moved.y);
  if (!isAnimated) FallFlat();
  if (!isAnimated || isCarried) return;
  LieOnSlope();
  npc->npcModelCtrl->Limbs().FollowClip(Time().Delta());
  // A load that falls on him lays him down itself, with his legs out.
  if (npc->CurHitType() == HitType::JZX) return;
  // Who only sinks back, in a coffin or a bath, fits in there as he lies.
  if (AnimId(npc->curAnimId).family != StateID::Die) return;
  HoldUpHead();
  ComeDown();
  StepUp();
  // Under the X-ray, flesh and bones must stay together.
  if (!KillMgr::IsSlowMotion() && (HasMetSomething() || IsBeyondEdge())) {
    npc->GoLimp(*npc->BoneNode(HumanBone::Spine), Vec3::Zero, 0);
  }
}

float Corpse::DepthInPool(const NpcController& person) {
  const SceneObject* const chest = person.animator->Bone(HumanBone::Chest);
  if (!chest || !person.Object().Find<Floats>() || !IsUpright(*person.animator)) return 0;
  const Vec3 feet = person.Object().Position();
  const Vec3 above{feet.x, chest->Position().y, feet.z};
  const auto surface = Physics().RayNearest({above, -Vec3::Up}, above.y - feet.y, LayerMask::Of({Layer_Scene}));
  const float metres = surface ? surface->point.y - feet.y : 0;
  return metres > kLeastDepth ? metres : 0;
}

std::optional<Vec3> Corpse::SplashIfSunk(const NpcController& person) {
  constexpr std::string_view kSplash = "187";
  constexpr float kSeconds = 6;
  const SceneObject* const head = person.BoneNode(HumanBone::Head);
  const bool comesUp = person.Object().Find<Adrift>() || person.Object().Find<Floats>();
  if (!head || comesUp || !Water::Covers(head->Position())) return std::nullopt;
  const Vec3 surface = Water::SurfaceOver(head->Position());
  EffectManager::Instance().PlayEffect(kSplash, nullptr, surface, Vec3::Zero, 1, kSeconds);
  return surface;
}

// Limp, from far up, he would come down on his feet or on his head, as chance has it. Whom a blast has thrown turns
// over only until he lies flat in the air, or he would strike the ground head first.
void Corpse::FallFlat() const {
  constexpr float kFarUp = 2.2f;  // metres
  constexpr float kFlat = 0.15f;  // of his chest over his hips
  Ragdoll& limbs = npc->npcModelCtrl->Limbs();
  const bool hasTurnedOver =
      limbs.muscles.IsTumbling() && PlaceOf(HumanBone::Chest).y - PlaceOf(HumanBone::Hips).y < kFlat;
  if (!hasTurnedOver && Physics().RayNearest({PlaceOf(HumanBone::Chest), -Vec3::Up}, kFarUp, kSupports)) return;
  limbs.FallFlat(Time().Delta());
}

// Whoever is struck in the chest drops his head, and a brim would hide his face for as long as he stands.
void Corpse::HoldUpHead() const {
  constexpr float kLowest = 0.35f;  // the sine of the angle to where his chest points
  constexpr float kSunk = 0.35f;    // metres, of his hips
  constexpr float kStanding = 0.75f;
  const Vec3 trunk = PointsTo(*npc, HumanBone::Chest, Vec3::Up);
  const Vec3 gaze = PointsTo(*npc, HumanBone::Head, Vec3::Forward);
  const float height = PlaceOf(HumanBone::Hips).y - Object().Position().y;
  const float lowest = Lerp(1, kLowest, InverseLerp(kSunk, kStanding, height));
  const float below = -Dot(gaze, trunk);
  if (below <= lowest) return;
  const Vec3 level = Normalize(gaze + trunk * below);
  const Quat raised = Quat::FromTo(gaze, level * std::sqrt(1 - lowest * lowest) - trunk * lowest);
  for (const Animator* const figure :
       {npc->animator.Get(), npc->humanSkeleton ? npc->humanSkeleton->animator.Get() : nullptr}) {
    if (!figure) continue;
    SceneObject& head = *figure->Bone(HumanBone::Head);
    head.SetRotation(raised * head.Rotation());
  }
}

// While his clip lays him down, he is lifted to where he can lie. Out of a hole he is also thrown back, or his legs
// would hover over it.
void Corpse::ComeUp() {
  const float step = std::min(depth, kComingUp * Time().Delta());
  depth -= step;
  Object().SetPosition(Object().Position() + (Vec3::Up + wayOut) * step);
}

// The one whom the camera shows is heard as near as he is seen.
void Corpse::ListenForGround(float rise) {
  if (hasLanded || Time().Delta() <= 0) return;
  const float speed = -rise / Time().Delta();
  isFalling = isFalling || speed > kFallingSpeed;
  hardest = std::max(hardest, speed);
  if (!isFalling || speed > std::max(kLandedSpeed, hardest * kBraked) || !IsTrunkDown()) return;
  hasLanded = true;
  const auto thud = Resources().Load<AudioClip>(kThud);
  AudioManager& audio = AudioManager::Instance();
  if (MissionCtrl::CurrentState() == MissionState::Sniping) {
    audio.PlaySound3D(thud, Object().Position());
  } else {
    audio.PlaySound2D(thud);
    hasBeenSeenLanding = true;
    RaiseDust();
    ShakeThings();
    Landed();
  }
}

// On his knees he has not landed yet.
bool Corpse::IsTrunkDown() const {
  constexpr float kHighest = 0.35f;
  return Physics().RayNearest({PlaceOf(HumanBone::Chest), -Vec3::Up}, kHighest, kSupports).has_value();
}

// Under a roof floors are clean.
void Corpse::RaiseDust() const {
  constexpr float kHighestRoof = 15;  // metres
  constexpr float kSoftFall = 2;      // metres a second
  constexpr float kHardFall = 5;
  constexpr float kFarFall = 11;  // from a roof
  constexpr float kLeastScale = 0.85f;
  constexpr float kMostScale = 1.35f;
  constexpr float kMoreIfFar = 1;
  const Vec3 chest = PlaceOf(HumanBone::Chest);
  if (District::SightAlong({chest, Vec3::Up}, kHighestRoof) < kHighestRoof) return;
  const auto ground = Physics().RayNearest({chest, -Vec3::Up}, kHeadOfStanding, kSurroundings);
  const float scale = Lerp(kLeastScale, kMostScale, InverseLerp(kSoftFall, kHardFall, hardest)) +
                      kMoreIfFar * InverseLerp(kHardFall, kFarFall, hardest);
  if (!ground) return;
  EffectManager::Instance().PlayEffect(kDustEffect, nullptr, ground->point, Vec3::Zero, scale, kDustSeconds);
}

// What lies loose about him hops as he hits the ground.
void Corpse::ShakeThings() const {
  constexpr float kReach = 1.8f;  // metres
  constexpr float kHop = 0.45f;   // of his own speed
  constexpr float kFastest = 1;   // metres a second: higher up, hats would seem to hang in the air
  constexpr float kAway = 0.4f;   // of the hop
  constexpr float kRoll = 2.5f;   // radians a second for each metre a second
  const Vec3 chest = PlaceOf(HumanBone::Chest);
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(chest, kReach, LayerMask::Of({Layer_NpcEquip, Layer_Display, Layer_Dead}), touched);
  std::vector<const Rigidbody*> shaken;
  for (const Ref<Collider>& part : touched) {
    Rigidbody* const thing = part->Body();
    if (!thing || thing->isKinematic || thing->Object().FindAbove<NpcController>()) continue;
    if (std::ranges::find(shaken, thing) != shaken.end()) continue;
    shaken.push_back(thing);
    const Vec3 way = Flat(thing->Object().Position() - chest);
    const Vec3 hop = (Vec3::Up + Normalize(way) * kAway) *
                     (std::min(kHop * hardest, kFastest) * std::max(1 - Length(way) / kReach, 0.0f));
    thing->velocity += hop;
    thing->angularVelocity += Cross(Vec3::Up, hop) * kRoll;
  }
}

void Corpse::OnDestroy() {
  for (const Shade& shade : shades) Destroy(shade.ground);
}

Vec3 Corpse::PlaceOf(HumanBone bone) const { return npc->animator->Bone(bone)->Position(); }

void Corpse::LieOnSlope() {
  // What has fallen on him is no ground, or his legs would stick out of it in the air.
  const auto groundAt = [](Vec3 place) -> std::optional<RayHit> {
    std::vector<RayHit> hits;
    Physics().RayAll({place + Vec3::Up * kHeadOfLying, -Vec3::Up}, kHeadOfStanding * 2, kSurroundings, hits);
    std::erase_if(hits, [](const RayHit& hit) { return hit.object->FindAbove<PropLoad>() != nullptr; });
    const auto nearest = std::ranges::min_element(hits, {}, &RayHit::distance);
    return nearest == hits.end() ? std::nullopt : std::optional(*nearest);
  };
  const Vec3 head = PlaceOf(HumanBone::Head);
  const auto atHead = groundAt(head);
  const auto atFeet = groundAt((PlaceOf(HumanBone::LeftFoot) + PlaceOf(HumanBone::RightFoot)) / 2);
  if (!atHead || !atFeet) return;

  Vec3 along = atHead->point - atFeet->point;
  const float length = Length(Flat(along));
  if (length < kShortestLying || std::abs(along.y) > length * kSteepestSlope) return;
  // Beyond the edge of a kerb his head hangs free, or his trunk would sink into the stone, and rise from it as he goes
  // limp.
  for (const HumanBone part : {HumanBone::Chest, HumanBone::Hips}) {
    const auto below = groundAt(PlaceOf(part));
    if (!below) continue;
    const Vec3 toPart = below->point - atFeet->point;
    const float slope = toPart.y / std::max(Length(Flat(toPart)), kShortestLying);
    along.y = std::max(along.y, std::min(slope, kSteepestSlope) * length);
  }
  const float lying = InverseLerp(kHeadOfStanding, kHeadOfLying, head.y - atHead->point.y);
  const Quat wanted = Lerp(Quat(), Quat::FromTo(Flat(along), along), lying);
  const Quat before = std::exchange(tilt, RotateTowards(tilt, wanted, kTiltingSpeed * Time().Delta()));
  Object().SetRotation(tilt * Inverse(before) * Object().Rotation());
}

// His clip knows one level. Who stood on a kerb would hover beside it, once nothing of him rests on it any more.
void Corpse::ComeDown() {
  constexpr float kResting = 0.3f;  // metres over the ground of his clip
  constexpr float kDeepest = 2 * kHighestKerb;
  float gap = kInfinity;
  using enum HumanBone;
  for (const HumanBone part : {Head, Chest, Hips, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot}) {
    const Vec3 place = PlaceOf(part);
    const float height = npc->animator->Object().ToLocal(place).y;
    if (height > kResting) continue;
    const auto ground =
        Physics().RayNearest({place + Vec3::Up * kHighestKerb, -Vec3::Up}, kDeepest + 2 * kResting, kSurroundings);
    gap = std::min(gap, ground ? place.y - ground->point.y - height : kInfinity);
  }
  if (gap <= 0 || gap > kDeepest) {
    sinking = 0;
    return;
  }
  sinking += Length(Physics().gravity) * Time().Delta();
  Object().SetPosition(Object().Position() - Vec3::Up * std::min(gap, sinking * Time().Delta()));
}

// The other way about, he would come to lie in a low step, and rise out of it as he goes limp. While he falls, nobody
// sees it.
void Corpse::StepUp() {
  constexpr float kFastest = 1.2f;  // metres a second
  float sunk = kHighestKerb;
  using enum HumanBone;
  for (const HumanBone part : {Head, Chest, Hips, LeftFoot, RightFoot}) {
    const Vec3 place = PlaceOf(part);
    const float height = npc->animator->Object().ToLocal(place).y;
    const auto ground = Physics().RayNearest({place + Vec3::Up * kHighestKerb, -Vec3::Up},
                                             std::max(height, 0.0f) + 2 * kHighestKerb, kSurroundings);
    sunk = std::min(sunk, ground ? ground->point.y + height - place.y : 0);
  }
  if (sunk > 0) Object().SetPosition(Object().Position() + Vec3::Up * std::min(sunk, kFastest * Time().Delta()));
}

// Whether he has met what stands on the ground, or his trunk or his head sinks into it, as into a low step: his clip
// lays him on flat ground.
bool Corpse::HasMetSomething() const {
  std::vector<Ref<Collider>> touched;
  // What falls on him buries him in its own way.
  const auto isSolid = [](const Ref<Collider>& thing) { return !thing->Object().FindAbove<PropLoad>(); };
  for (const Ref<NpcCollider>& part : npc->npcModelCtrl->bodyColliders) {
    if (!part || !part->collider) continue;
    PlacedShape shape = part->collider->Placed();
    const Vec3 marrow = shape.pose.position;
    shape.pose.position += Vec3::Up * kHighestKerb;
    Physics().ShapeAll(shape, kSurroundings, touched);
    if (std::ranges::any_of(touched, isSolid)) return true;
    constexpr std::array kMustNotSink{HumanBone::Head, HumanBone::Spine, HumanBone::Hips};
    if (std::ranges::find(kMustNotSink, part->bone) == kMustNotSink.end()) continue;
    Physics().SphereAll(marrow, kMarrow, kSurroundings, touched);
    if (std::ranges::any_of(touched, isSolid)) return true;
  }
  return false;
}

bool Corpse::IsCarried() {
  const SceneObject* const carrier = Object().Parent();
  if (!carrier) return false;
  const Pose now{carrier->Position(), carrier->Rotation()};
  const Pose before = std::exchange(lastCarrier, now);
  if (Time().Delta() > 0) speed = Distance(before.position, now.position) / Time().Delta();
  return Distance(before.position, now.position) > kFastestGround * Time().Delta() ||
         Angle(before.rotation, now.rotation) > kFastestRoll * Time().Delta();
}

bool Corpse::IsBeyondEdge() const {
  const float floor = Object().Position().y;
  const Vec3 head = PlaceOf(HumanBone::Head);
  const float height = std::max(head.y - floor, 0.0f) + 2 * kHighestKerb;
  return !Physics().RayNearest({head + Vec3::Up * kHighestKerb, -Vec3::Up}, height, kSurroundings);
}

// It is darkest where he touches the ground. Only in a film it also lies on whatever stands out of that a little: to
// spare himself takes time.
void Corpse::Lay(const Shade& shade) const {
  constexpr float kLeast = 0.04f;  // as in the shader
  constexpr float kUnevenness = 0.08f;
  constexpr float kStoutest = 1.4f;
  const Vec3 from = PlaceOf(shade.from);
  const Vec3 bone = PlaceOf(shade.to) - from;
  const Vec3 way = shade.from == shade.to ? -npc->animator->Bone(shade.from)->Right() : Normalize(bone);
  const Vec3 to = from + bone + way * shade.beyond;
  const float farthest = shade.radius / std::sqrt(kLeast);
  const auto ground = Physics().RayNearest({(from + to) / 2 + Vec3::Up * kHighestKerb, -Vec3::Up},
                                           kHighestKerb + farthest + std::abs(to.y - from.y) / 2, kSurroundings);
  shade.ground->SetActive(ground.has_value());
  if (!ground) return;

  // What is sunk in it, or lies below it, hides none of its sky.
  const auto [lowest, highest] =
      std::minmax({Dot(from - ground->point, ground->normal), Dot(to - ground->point, ground->normal)});
  if (highest < -shade.radius) return shade.ground->SetActive(false);

  const Vec3 onGround = to - from - ground->normal * Dot(to - from, ground->normal);
  const Quat facing = Quat::LookRotation(-ground->normal, onGround);
  // Who is stout, or wears thick clothes, touches the ground all the same.
  const float radius = Clamp(lowest, shade.radius, shade.radius * kStoutest);
  const auto seenFromGround = [&](Vec3 end) {
    const Vec3 place = Inverse(facing) * (end - ground->point);
    return Vec4{place.x, place.y, std::min(place.z, -radius), radius};
  };
  const Vec4 start = seenFromGround(from);
  const Vec4 end = seenFromGround(to);
  // How far beside it the shade is no longer seen.
  const float height = -std::max(start.z, end.z);
  const float reach = std::pow(height * radius * radius / kLeast, 1 / 3.0f);
  const float aside = std::sqrt(std::max(reach * reach - height * height, 0.0f));
  const Vec2 size{2 * aside, Length(onGround) + 2 * aside};
  shade.ground->SetPose(ground->point, facing);
  shade.ground->SetLocalScale({size.x, size.y, 1});
  const MissionState state = MissionCtrl::CurrentState();
  const bool isFilmed =
      state == MissionState::KillCam || state == MissionState::DeathCam || state == MissionState::Pass;
  Material& material = shade.ground->Find<MeshRenderer>()->OwnMaterial();
  material.sparesPeople = isFilmed;
  material.SetFloat("_Unevenness", isFilmed ? kUnevenness : 0);
  material.SetVector("_From", start);
  material.SetVector("_To", end);
  material.SetVector("_Size", {size.x, size.y, 0, 0});
}
