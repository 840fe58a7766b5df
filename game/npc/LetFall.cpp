#include "game/npc/LetFall.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/LaidBody.h"
#include "game/npc/NpcController.h"
#include "game/npc/Support.h"

namespace {

// A piece is thrown clear of its wearer, up and backwards, and tumbles. It soon stops rolling.
constexpr Vec3 kToss{0.3f, 0.9f, -0.9f};  // metres a second, in the wearer's axes
constexpr Vec3 kTumble{-5, 1.5f, 1};      // radians a second
constexpr float kRollingDrag = 0.6f;

// A long gun comes back over his cover, muzzle up, and goes down on one side, clear of where he will lie.
constexpr Vec3 kSlip{1.3f, 0, -1.5f};
constexpr Vec3 kTurnFlat{-3.8f, 0.8f, 2.4f};

// On a long thing, as a rifle or a broom. It doesn't stay on its end, and beside a pier it sinks: the sea may be solid
// there.
class Topples : public Component {
 public:
  Vec3 length = Vec3::Forward;  // along it, in its own space

  void OnFrame() override {
    constexpr float kSteep = 0.35f;  // the height of its direction
    constexpr float kLeaning = 0.01f;
    constexpr float kSlow = 1;        // metres a second
    constexpr float kToppling = 14;   // radians a second, in each second
    constexpr float kAboveWater = 1;  // metres, of its middle while it stands
    constexpr float kSecondsInWater = 3;
    Rigidbody* const body = Object().Find<Rigidbody>();
    if (!body || body->isKinematic) return;
    if (body->IsSleeping()) return Destroy(*this);
    const auto below = Physics().RayNearest({Object().Position() + Vec3::Up * 0.1f, -Vec3::Up}, kAboveWater,
                                            LayerMask::Of({Layer_Scene, Layer_Collider}));
    if (below && Water::IsSurface(below->point)) {
      for (Collider* const part : Object().FindAllBelow<Collider>()) part->isTrigger = true;
      Schedule().After(Object(), Wait::Seconds(kSecondsInWater), [thing = Ref(&Object())] { Destroy(thing); });
      return Destroy(*this);
    }
    const Vec3 along = Object().Rotation() * length;
    const Vec3 up = along * Sign(along.y);
    if (up.y < kSteep || Length(body->velocity) > kSlow) return;
    const Vec3 way = Length(Flat(up)) > kLeaning ? Flat(up) : Object().Rotation() * Vec3{length.y, length.z, length.x};
    body->angularVelocity += Normalize(Cross(up, way)) * (kToppling * Time().Delta());
  }
};

// For a model without a shape of its own, which would fall through the ground: the box round what is seen of it. A long
// thing is thin there, or it would hover on the tip of its bolt, and a broom would stand on its brush.
void BoxIn(SceneObject& thing) {
  const MeshRenderer* const shown = thing.FindBelow<MeshRenderer>();
  if (!shown || !shown->mesh) return;
  const Bounds& bounds = shown->mesh->LocalBounds();
  BoxCollider& box = shown->Object().Add<BoxCollider>();
  box.center = bounds.Center();
  box.size = bounds.Size();
  constexpr float kThick = 0.06f;  // metres
  constexpr float kSlim = 3;       // times as long as wide
  int longest = 0;
  for (const int axis : {1, 2}) longest = box.size[axis] > box.size[longest] ? axis : longest;
  const std::array across{(longest + 1) % 3, (longest + 2) % 3};
  const auto [thin, wide] = std::minmax(across[0], across[1], [&](int a, int b) { return box.size[a] < box.size[b]; });
  if (box.size[longest] < kSlim * box.size[wide]) return;
  if (box.size[thin] > kThick) {
    box.center[thin] = 0;
    box.size[thin] = kThick;
  }
  Vec3 length;
  length[longest] = 1;
  thing.Add<Topples>().length = Inverse(thing.Rotation()) * shown->Object().Rotation() * length;
}

// A broom is held aslant, and the box about it would be nearly as wide as high: it would stand there.
void FitIfSlender(SceneObject& thing, const std::vector<Collider*>& shape) {
  constexpr float kThick = 0.08f;  // metres
  constexpr float kSlim = 3;       // times as long as it reaches to one side
  const MeshRenderer* const shown = thing.FindBelow<MeshRenderer>();
  if (!shown || !shown->mesh || shown->mesh->positions.empty()) return;
  const auto farthestFrom = [&](Vec3 place) {
    return *std::ranges::max_element(shown->mesh->positions, {}, [place](Vec3 p) { return Distance(p, place); });
  };
  const Vec3 end = farthestFrom(shown->mesh->positions.front());
  const Vec3 way = farthestFrom(end) - end;
  const Vec3 along = Normalize(way);
  const auto isFar = [&](Vec3 place) { return Length(Cross(place - end, along)) * kSlim > Length(way); };
  if (std::ranges::any_of(shown->mesh->positions, isFar)) return;

  for (Collider* const collider : shape) collider->SetEnabled(false);
  SceneObject& rod = shown->Object().AddChild("Rod");
  rod.layer = thing.layer;
  rod.SetLocalPosition(end + way / 2);
  rod.SetLocalRotation(Quat::FromTo(Vec3::Forward, along));
  rod.Add<BoxCollider>().size = {kThick, kThick, Length(way)};
  thing.Add<Topples>().length = Inverse(thing.Rotation()) * rod.Forward();
}

// The kill camera's world all but stands still, but not what its victim lets go of: that flies at his pace.
class Flung : public Component {
 public:
  Vec3 velocity;
  Vec3 tumble;
  float pace = 1;   // of his film
  float floor = 0;  // on which its owner stands
  // Where it stops, and how it lies there: it turns so as it comes down.
  float ground = -kInfinity;
  Quat lying;

  void OnFrame() override {
    if (isFree) return KeepDown();
    Rigidbody* const body = Object().Find<Rigidbody>();
    body->isKinematic = KillMgr::IsSlowMotion();
    if (!body->isKinematic) {
      body->velocity = velocity;
      body->angularVelocity = tumble;
      isFree = true;
      const bool isInPlay = Time().Scale() == 1 && MissionCtrl::CurrentState() == MissionState::Sniping;
      if (isInPlay) Destroy(*this);
      return;
    }
    const float seconds = Time().Delta() * KillMgr::RealTimePace() * pace;
    if (velocity == Vec3::Zero) return;
    velocity += Physics().gravity * (kHeavier * seconds);
    const Vec3 before = Object().Position();
    if (ground == -kInfinity && velocity.y < 0) SeekGround();
    Vec3 place = before + velocity * seconds;
    Quat turned = Quat::AngleAxis(Degrees(Length(tumble)) * seconds, Normalize(tumble)) * Object().Rotation();
    if (ground > -kInfinity) {
      place.y = std::max(place.y, ground);
      const bool lies = place.y <= ground;
      turned = lies ? lying : Slerp(turned, lying, Clamp01((before.y - place.y) / (before.y - ground)));
      if (lies) velocity = tumble = Vec3::Zero;
    }
    Object().SetPose(place, turned);
  }

 private:
  // A hat that comes down after its wearer would seem to hang in the air.
  static constexpr float kHeavier = 3;

  // Where a limb or the ground was in it by then, the simulation would throw it up as high as a man. As long as it is
  // in the air, it comes down at least as fast as it would by itself.
  void KeepDown() {
    constexpr float kHop = 0.5f;  // metres a second
    constexpr float kSeconds = 1.5f;
    constexpr float kHigh = 0.5f;  // metres over the floor
    const float dt = Time().Delta();
    secondsFree += dt;
    Rigidbody* const body = Object().Find<Rigidbody>();
    if (!body || secondsFree > kSeconds) return Destroy(*this);
    velocity.y += kHeavier * Physics().gravity.y * dt;
    const bool isHigh = Object().Position().y > floor + kHigh;
    body->velocity.y = std::min(body->velocity.y, isHigh ? velocity.y : std::max(velocity.y, kHop));
  }

  // Nothing else would stop it here, and it would be gone. Just above the ground it begins to turn its broad side down.
  void SeekGround() {
    constexpr float kNear = 0.15f;  // metres
    constexpr float kFarthest = 2;
    constexpr float kLevel = 0.25f;  // what is higher is furniture, which it slips off
    const MeshRenderer* const shown = Object().FindBelow<MeshRenderer>();
    if (!shown || !shown->mesh) return;
    const Bounds box = shown->WorldBounds();
    const Vec3 middle = box.Center();
    const auto below = Physics().RayNearest({middle, -Vec3::Up}, kFarthest, kGroundOfTheDead);
    if (!below || box.min.y - below->point.y > kNear || below->point.y > floor + kLevel) return;
    if (Water::IsSurface(below->point)) return;
    const Vec3 size = shown->mesh->LocalBounds().Size() * shown->Object().Scale().x;
    int thin = 0;
    for (const int axis : {1, 2}) thin = size[axis] < size[thin] ? axis : thin;
    Vec3 broadSide;
    broadSide[thin] = 1;
    broadSide = shown->Object().Rotation() * broadSide;
    const Quat fall = Quat::FromTo(broadSide, Vec3::Up * Sign(broadSide.y));
    ground = below->point.y + size[thin] / 2 + (fall * (Object().Position() - middle)).y;
    lying = fall * Object().Rotation();
  }

  bool isFree = false;  // the simulation moves it
  float secondsFree = 0;
};

// His limbs shove along what he has let go of, where it would stick in them as he falls.
class Shoved : public Component {
 public:
  Ref<NpcController> owner;

  void OnFrame() override {
    constexpr float kPace = 1.8f;  // metres a second
    constexpr float kThickness = 0.08f;
    constexpr float kLongest = 8;  // seconds
    Rigidbody* const body = Object().Find<Rigidbody>();
    const MeshRenderer* const shown = Object().FindBelow<MeshRenderer>();
    seconds += Time().Delta();
    if (!owner || !body || !shown || !shown->mesh || seconds > kLongest) return Destroy(*this);
    if (body->isKinematic) return;

    Bounds room = shown->mesh->LocalBounds();
    room.min = room.min - Vec3::One * kThickness;
    room.max = room.max + Vec3::One * kThickness;
    const auto isInside = [&](Vec3 place) { return room.Contains(shown->Object().ToLocal(place)); };
    const auto isStuck = [&](std::pair<HumanBone, HumanBone> limb) {
      const SceneObject* const from = owner->BoneNode(limb.first);
      const SceneObject* const to = owner->BoneNode(limb.second);
      return from && to && (isInside(to->Position()) || isInside((from->Position() + to->Position()) / 2));
    };
    if (!std::ranges::any_of(LaidBody::kParts, isStuck)) return;
    const Vec3 fromHips = Flat(shown->Object().ToWorld(room.Center()) - owner->BoneNode(HumanBone::Hips)->Position());
    const Vec3 away = Normalize(fromHips) * kPace;
    body->velocity = {away.x, body->velocity.y, away.z};
  }

 private:
  float seconds = 0;
};

// Once in the water it rights itself, and rocks there.
class Afloat : public Component {
 public:
  void OnLateFrame() override {
    constexpr float kHeave = 0.03f;  // metres
    constexpr float kRoll = 6;       // degrees
    constexpr float kPace = 1.7f;    // radians a second
    constexpr float kRighting = 3;   // how eagerly, per second
    const Vec3 place = Object().Position();
    if (!surface) {
      const float water = Water::SurfaceOver(place).y;
      if (place.y >= water) return;
      surface = water;
      Object().Find<Rigidbody>()->isKinematic = true;
    }

    const auto phase = static_cast<float>(Time().Now(TimeBase::Game)) * kPace;
    const Quat level = Quat::Euler(kRoll * std::sin(phase), Object().Angles().y, kRoll * std::cos(phase * 0.7f));
    Object().SetPose({place.x, *surface + kHeave * std::sin(phase), place.z},
                     Slerp(Object().Rotation(), level, CatchUpShare(kRighting, Time().Delta())));
  }

 private:
  std::optional<float> surface;
};

// It gets its body only now: while it is worn, the simulation needn't know of it.
void Part(SceneObject& thing, Vec3 velocity, Vec3 tumble) {
  NpcController* const owner = thing.FindAbove<NpcController>();
  const MissionCtrl* const mission = MissionCtrl::Current();
  thing.SetParent(mission ? &mission->Object() : nullptr);
  // On the layer of the dead it would be wedged inside the head that wore it. The last bullet's victim and all that he
  // lets go of are in focus.
  if (thing.layer != Layer_Display) GameObjectUtil::SetLayer(thing, Layer_NpcEquip);
  const std::vector<Collider*> shape = thing.FindAllBelow<Collider>(Inactive::Include);
  if (shape.empty()) BoxIn(thing);
  for (Collider* const collider : shape) {
    collider->Object().SetActive(true);
    collider->SetEnabled(true);
  }
  if (!shape.empty()) FitIfSlender(thing, shape);

  Rigidbody& body = thing.FindOrAdd<Rigidbody>();
  body.angularDrag = kRollingDrag;
  Flung& flight = thing.FindOrAdd<Flung>();
  flight.velocity = velocity;
  flight.tumble = tumble;
  if (owner) {
    flight.floor = owner->Object().Position().y;
    thing.FindOrAdd<Shoved>().owner = owner;
  }
  const float filmed = owner && owner->humanSkeleton ? owner->humanSkeleton->pace.animSpeed_Hited : 0;
  if (filmed > 0) flight.pace = filmed;
}

// All that is seen of the thing, about its origin, in the world's axes.
std::vector<Vec3> CornersOf(const SceneObject& thing) {
  constexpr std::size_t kEnough = 1500;
  std::vector<Vec3> corners;
  for (const MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) {
    if (!part->mesh || !part->IsEnabled()) continue;
    const Mat4& place = part->Object().WorldMatrix();
    const std::size_t step = part->mesh->positions.size() / kEnough + 1;
    for (std::size_t corner = 0; corner < part->mesh->positions.size(); corner += step) {
      corners.push_back(place.TransformPoint(part->mesh->positions[corner]) - thing.Position());
    }
  }
  return corners;
}

Bounds BoundsOf(const std::vector<Vec3>& corners) {
  Bounds box{corners.front(), corners.front()};
  for (const Vec3 corner : corners) box = {Min(box.min, corner), Max(box.max, corner)};
  return box;
}

// How it must be turned to lie as it would come to rest by itself: with its middle as low as can be. An open umbrella
// lies on its rim and its handle.
Quat TurnToRest(const std::vector<Vec3>& corners) {
  constexpr int kWays = 256;  // evenly about a ball
  constexpr float kGoldenAngle = 2.39996f;
  constexpr int kRounds = 12;
  const Vec3 middle = BoundsOf(corners).Center();
  Vec3 best = -Vec3::Up;
  float lowest = kInfinity;
  const auto attempt = [&](Vec3 down) {
    float height = 0;
    for (const Vec3 corner : corners) height = std::max(height, Dot(corner - middle, down));
    if (height >= lowest) return;
    lowest = height;
    best = down;
  };
  for (int way = 0; way < kWays; ++way) {
    const float y = 1 - (2 * static_cast<float>(way) + 1) / kWays;
    const float width = std::sqrt(1 - y * y);
    const float angle = kGoldenAngle * static_cast<float>(way);
    attempt({width * std::cos(angle), y, width * std::sin(angle)});
  }
  float reach = 0.1f;
  for (int round = 0; round < kRounds; ++round, reach *= 0.7f) {
    const Vec3 from = best;
    for (const Vec3 axis : {Vec3{reach, 0, 0}, Vec3{0, reach, 0}, Vec3{0, 0, reach}}) {
      attempt(Normalize(from + axis));
      attempt(Normalize(from - axis));
    }
  }
  return Quat::FromTo(best, -Vec3::Up);
}

// The way along what lies there.
Vec3 LengthOf(const std::vector<Vec3>& corners) {
  const Vec3 middle = BoundsOf(corners).Center();
  float xx = 0;
  float xz = 0;
  float zz = 0;
  for (const Vec3 corner : corners) {
    const Vec3 p = corner - middle;
    xx += p.x * p.x;
    xz += p.x * p.z;
    zz += p.z * p.z;
  }
  const float angle = std::atan2(2 * xz, xx - zz) / 2;
  return {std::cos(angle), 0, std::sin(angle)};
}

// One who lies there or will, with his feet at `feet`, as a lens sees him.
struct Lying {
  Vec3 feet;
  Vec3 towardsHead;
  Vec3 lens;
  const NpcController* ignored = nullptr;  // who isn't there yet
};

// On the ground beside him, on the side that the lens doesn't see so well. `size` is that of what is to lie there,
// along him and across.
std::optional<Vec3> RoomBehind(const Lying& him, Vec2 size, const SceneObject& thing) {
  constexpr float kHalfOfHim = 0.45f;  // metres, with his arms
  constexpr float kLevel = 0.12f;
  constexpr float kAir = 0.06f;
  constexpr LayerMask kOthers = kSolidToTheDead | LayerMask::Of({Layer_Npc, Layer_Dead, Layer_Display});
  const Vec3 across = Normalize(Cross(Vec3::Up, him.towardsHead));
  const Vec3 behind = across * (Dot(across, him.lens - him.feet) > 0 ? -1.0f : 1.0f);
  const float radius = size.y / 2;
  const auto isFree = [&](Vec3 middle, float along) {
    const Vec3 place = middle + him.towardsHead * along;
    const auto ground = Physics().RayNearest({place + Vec3::Up, -Vec3::Up}, 2, kGroundOfTheDead);
    if (!ground || std::abs(ground->point.y - him.feet.y) > kLevel || Water::IsSurface(ground->point)) return false;
    std::vector<Ref<Collider>> touched;
    Physics().SphereAll(ground->point + Vec3::Up * (radius + kAir), radius, kOthers, touched);
    return std::ranges::all_of(touched, [&](const Ref<Collider>& part) {
      return part->Object().IsBelow(thing) || (him.ignored && part->Object().FindAbove<NpcController>() == him.ignored);
    });
  };
  // Something tall stands by his feet, or it would hide what his last picture shows behind him.
  constexpr float kTall = 0.45f;
  const std::array places = size.y > kTall ? std::array{-0.1f, 0.2f, -0.5f, 0.5f} : std::array{0.8f, 0.4f, 1.2f, 0.0f};
  for (const float aside : {0.0f, 0.3f, 0.6f, 1.0f}) {
    for (const float along : places) {
      const Vec3 place = him.feet + him.towardsHead * along + behind * (kHalfOfHim + radius + aside);
      const float end = std::max(size.x / 2 - radius, 0.0f);
      if (!isFree(place, 0) || !isFree(place, end) || !isFree(place, -end)) continue;
      return Physics().RayNearest({place + Vec3::Up, -Vec3::Up}, 2, kGroundOfTheDead)->point;
    }
  }
  return std::nullopt;
}

// It lies behind its owner.
class LiesBehind : public Component {
 public:
  Ref<const NpcController> owner;
};

// Where it lies then, and how.
std::optional<std::pair<Vec3, Quat>> PoseBehind(const Lying& him, const SceneObject& thing) {
  constexpr float kAskew = 14;  // degrees
  std::vector<Vec3> corners = CornersOf(thing);
  if (corners.empty() || him.towardsHead == Vec3::Zero) return std::nullopt;
  const auto turn = [&corners](Quat by) {
    for (Vec3& corner : corners) corner = by * corner;
    return by;
  };
  const Quat rest = turn(TurnToRest(corners));
  const Quat heading = turn(Quat::LookRotation(him.towardsHead) * Inverse(Quat::LookRotation(LengthOf(corners))));
  const Quat toHisAxes = Inverse(Quat::LookRotation(him.towardsHead));
  std::vector<Vec3> besideHim = corners;
  for (Vec3& corner : besideHim) corner = toHisAxes * corner;
  const Vec3 size = BoundsOf(besideHim).Size();
  const std::optional<Vec3> place = RoomBehind(him, {size.z, size.x}, thing);
  if (!place) return std::nullopt;
  const Quat askew = turn(Quat::Euler(0, kAskew, 0));
  const Bounds box = BoundsOf(corners);
  return std::pair{*place - Vec3{box.Center().x, box.min.y, box.Center().z}, askew * heading * rest * thing.Rotation()};
}

}  // namespace

bool LetLieBehind(SceneObject& thing, Vec3 wayOfFall) {
  const NpcController* const owner = thing.FindAbove<NpcController>();
  if (!owner || !owner->filmedFrom) return false;
  const auto pose = PoseBehind({owner->Object().Position(), wayOfFall, *owner->filmedFrom, owner}, thing);
  if (!pose) return false;
  Part(thing, Vec3::Zero, Vec3::Zero);
  thing.SetPose(pose->first, pose->second);
  Rigidbody& body = *thing.Find<Rigidbody>();
  body.movesAlong = body.turnsAbout = Vec3::Zero;  // its shape is rougher than what is seen of it
  thing.Add<LiesBehind>().owner = owner;
  return true;
}

void KeepBehind(const NpcController& owner, Vec3 lens) {
  constexpr float kReach = 0.25f;  // metres: half as thick as his trunk
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const auto at = [&](HumanBone bone) { return owner.BoneNode(bone)->Position(); };
  const Vec3 hips = at(HumanBone::Hips);
  const Vec3 towardsHead = Normalize(Flat(at(HumanBone::Head) - hips));
  const auto ground = Physics().RayNearest({hips + Vec3::Up * 0.3f, -Vec3::Up}, 2, kGroundOfTheDead);
  for (const LiesBehind* const one : mission->Object().FindAllBelow<LiesBehind>()) {
    if (one->owner.Get() != &owner) continue;
    SceneObject& thing = one->Object();
    const std::vector<Vec3> corners = CornersOf(thing);
    const Vec3 across = Normalize(Cross(Vec3::Up, towardsHead));
    const float side = Sign(Dot(across, lens - hips));
    const bool isBehind = std::ranges::all_of(
        corners, [&](Vec3 corner) { return Dot(thing.Position() + corner - hips, across) * side < -kReach; });
    // It may have been put aside, as it lay before him or in his arm.
    const std::vector<MeshRenderer*> parts = thing.FindAllBelow<MeshRenderer>();
    if (isBehind && std::ranges::all_of(parts, &Renderer::IsEnabled)) continue;
    for (MeshRenderer* const part : parts) part->SetEnabled(true);
    const Vec3 feet = Vec3{hips.x, ground ? ground->point.y : hips.y, hips.z} - towardsHead * 0.9f;
    if (const auto pose = PoseBehind({feet, towardsHead, lens}, thing)) {
      thing.SetPose(pose->first, pose->second);
    } else {
      thing.SetActive(false);
    }
  }
}

void LetFall(SceneObject& thing, Quat wearer, float force) { Part(thing, wearer * kToss * force, wearer * kTumble); }

void LetSlip(SceneObject& gun, Quat holder, float side) {
  constexpr float kOnItsSide = 0.03f;  // metres
  constexpr float kAskew = 35;
  const NpcController* const owner = gun.FindAbove<NpcController>();
  Part(gun, holder * Vec3{kSlip.x * side, kSlip.y, kSlip.z},
       holder * Vec3{kTurnFlat.x, kTurnFlat.y * side, -kTurnFlat.z * side});
  if (!owner) return;
  Flung& flight = *gun.Find<Flung>();
  flight.ground = owner->Object().Position().y + kOnItsSide;
  flight.lying = holder * Quat::Euler(0, kAskew * side, 90 * side);
}

void LetFloat(SceneObject& thing) { thing.Add<Afloat>(); }
