/*
 * Turns an animated skeleton into a body that falls, and steers the fall. Fit puts colliders,
 * bodies and joints on the bones and leaves the bodies kinematic. While a clip plays, FollowClip
 * writes its speeds into them, so that the motion goes on when SetLimp frees them. From then on
 * OnStep works the muscles and frees caught limbs, while Throw, FallFlat and Push change
 * velocities. `bodies`, `followed`, `sockets` and `secondsTorn` share one index, and hips and
 * chest must come first in it, so the order of the rig's limbs matters.
 */
#include "engine/physics/Ragdoll.h"

#include <algorithm>
#include <utility>

#include "engine/animation/HumanBone.h"
#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/ColliderGroup.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float kReachFromHips = 1.35f;  // to the fingertips of a raised arm
constexpr float kDrag = 0.05f;
constexpr float kAngularDrag = 0.75f;
constexpr float kFastestKnock = 3;  // metres a second that a blow gives one limb
constexpr float kFastestClip = 7;   // and the most that is taken over from a clip
constexpr float kFastestSpin = 12;  // radians a second

Collider& AddCollider(const RagdollRig::Shape& shape, SceneObject& bone) {
  if (shape.form == RagdollRig::Form::Box) {
    auto& box = bone.FindOrAdd<BoxCollider>();
    box.center = shape.center;
    box.size = shape.size;
    return box;
  }
  if (shape.form == RagdollRig::Form::Sphere) {
    auto& sphere = bone.FindOrAdd<SphereCollider>();
    sphere.center = shape.center;
    sphere.radius = shape.radius;
    return sphere;
  }
  auto& capsule = bone.FindOrAdd<CapsuleCollider>();
  capsule.center = shape.center;
  capsule.radius = shape.radius;
  capsule.height = shape.height;
  capsule.axis = CapsuleAxis::X;
  return capsule;
}

// Goes by the hips' box, not by the name of the build: 0.45 m in y counts as fat, 0.4 m doesn't.
bool IsFat(const RagdollRig& rig) {
  constexpr float kWidestFirm = 0.4f;  // metres
  return std::ranges::any_of(
      rig.shapes, [](const RagdollRig::Shape& part) { return part.bone == "hips" && part.size.y > kWidestFirm; });
}

}  // namespace

void Ragdoll::OnCreate() {
  if (rig) Fit(rig);
}

// A bone that the skeleton lacks is skipped, and the bodies after it move up in the list.
void Ragdoll::Fit(std::shared_ptr<RagdollRig> build) {
  rig = std::move(build);
  colliders.clear();
  bodies.clear();
  muscles = {};
  if (!rig) return;

  for (const RagdollRig::Shape& shape : rig->shapes) {
    if (SceneObject* bone = Bone(shape.bone)) colliders.emplace_back(&AddCollider(shape, *bone))->seeksContacts = false;
  }
  for (const RagdollRig::Limb& limb : rig->limbs) {
    if (SceneObject* bone = Bone(limb.bone)) AddLimb(limb, *bone);
  }
  SetLimp(false);
}

void Ragdoll::SetLimp(bool limp) {
  // Before the bodies are freed, while the limbs still sit in their joints, and only on the
  // change: noted again in mid-fall, a torn limb's place would be taken for its socket.
  if (limp && !isLimp) NoteJoints();
  isLimp = limp;
  if (rig && IsFat(*rig)) SoftenTrunk();
  for (const Ref<Rigidbody>& body : bodies) {
    if (body) body->isKinematic = !limp;
  }
  for (const Ref<Collider>& collider : colliders) {
    if (!collider) continue;
    collider->isTrigger = !limp;
    if (!collider->Object().Find<Rigidbody>()) collider->SetEnabled(!limp);
  }
}

// A belly gives way on the ground. As stiff as it is for bullets, a fat man would lie propped up on the edges of his
// boxes.
void Ragdoll::SoftenTrunk() {
  constexpr float kGivesWay = 0.8f;
  const float share = isLimp ? kGivesWay : 1;
  for (const RagdollRig::Shape& shape : rig->shapes) {
    const SceneObject* const bone = Bone(shape.bone);
    if (auto* const box = bone ? bone->Find<BoxCollider>() : nullptr) {
      // Worked out from the rig, not from the box as it is, so that repeated calls don't shrink it
      // further: 0.5 m becomes 0.4 m when limp, and 0.5 m again afterwards.
      box->size = {shape.size.x, shape.size.y * share, shape.size.z * share};
    }
  }
}

void Ragdoll::FollowClip(float seconds) {
  const bool isFirst = followed.empty();
  followed.resize(bodies.size());
  for (std::size_t i = 0; i < bodies.size(); ++i) {
    if (!bodies[i]) continue;
    const SceneObject& bone = bodies[i]->Object();
    const Collider* const solid = bone.Find<Collider>();
    const Pose now{solid ? solid->Placed().pose.position : bone.Position(), bone.Rotation()};
    const Pose before = std::exchange(followed[i], now);
    if (isFirst || seconds <= 0) continue;
    const Quat turn = now.rotation * Inverse(before.rotation);
    // The vector part of a quaternion is the axis times the sine of half the angle, so for a small
    // turn twice its length is the angle: 0.1 radians in 0.02 s make 0.05 * 2 / 0.02 = 5 radians a
    // second. The sign of w picks the shorter way round.
    const Vec3 axis = Vec3{turn.x, turn.y, turn.z} * Sign(turn.w);
    // Keeps the direction and never divides by zero: with a limit of 7, a speed of 14 is halved
    // and one of 3 is multiplied by 7 / 7.
    const auto atMost = [](Vec3 speed, float most) { return speed * (most / std::max(Length(speed), most)); };
    bodies[i]->velocity = atMost((now.position - before.position) / seconds, kFastestClip);
    bodies[i]->angularVelocity = atMost(axis * (2 / seconds), kFastestSpin);
  }
}

void Ragdoll::OnStep() {
  if (!isLimp) return;
  if (bodies.size() > 1 && bodies[0] && bodies[1]) muscles.Pull(*bodies[0], *bodies[1]);
  FreeCaughtLimbs();
}

void Ragdoll::NoteJoints() {
  sockets.assign(bodies.size(), {});
  secondsTorn.assign(bodies.size(), 0);
  for (std::size_t i = 0; i < bodies.size(); ++i) {
    const auto* const joint = bodies[i] ? bodies[i]->Object().Find<CharacterJoint>() : nullptr;
    if (!joint || !joint->connectedBody) continue;
    sockets[i] = joint->connectedBody->Object().ToLocal(bodies[i]->Object().Position());
  }
}

// A head in a low roof, or a hand in a wall, would stay there and stretch him as he falls. It passes through until it
// is back in its joint. A hard landing tears it for a moment, too: if it passed through then, it would stay below.
void Ragdoll::FreeCaughtLimbs() {
  constexpr float kTorn = 0.16f;  // metres
  constexpr float kJoined = 0.08f;
  constexpr float kSeconds = 0.1f;
  for (std::size_t i = 0; i < bodies.size(); ++i) {
    const auto* const joint = bodies[i] ? bodies[i]->Object().Find<CharacterJoint>() : nullptr;
    Collider* const flesh = joint ? bodies[i]->Object().Find<Collider>() : nullptr;
    if (!flesh || !joint->connectedBody) continue;
    const Vec3 socket = joint->connectedBody->Object().ToWorld(sockets[i]);
    const float gap = Distance(socket, bodies[i]->Object().Position());
    // Only more than 0.1 s on end above 0.16 m lets a limb pass through. Between the two limits it
    // stays as it is, solid or not, so at 0.12 m it doesn't flicker from one to the other.
    secondsTorn[i] = gap > kTorn ? secondsTorn[i] + Clock::kStepLength : 0;
    if (secondsTorn[i] > kSeconds) flesh->isTrigger = true;
    if (gap < kJoined) flesh->isTrigger = false;
  }
}

void Ragdoll::HoldByHips() {
  muscles.StaySeated();
  const SceneObject* const trunk = Bone(NodeNameOf(HumanBone::Chest));
  for (const Ref<Rigidbody>& body : bodies) {
    // The chest and what hangs from it stay free, all else is frozen. Without a chest bone nothing
    // is.
    if (!body || !trunk || &body->Object() == trunk || body->Object().IsBelow(*trunk)) continue;
    body->movesAlong = body->turnsAbout = Vec3::Zero;
  }
}

// A body that the simulation hasn't taken in yet isn't asleep, so one who has just gone limp
// doesn't pass for lying still.
bool Ragdoll::IsAtRest() const {
  return isLimp && std::ranges::all_of(bodies, [](const Ref<Rigidbody>& body) { return !body || body->IsSleeping(); });
}

float Ragdoll::Speed() const {
  float fastest = 0;
  for (std::size_t i = 0; i < std::min<std::size_t>(bodies.size(), 2); ++i) {
    if (bodies[i]) fastest = std::max(fastest, Length(bodies[i]->velocity));
  }
  return fastest;
}

void Ragdoll::Throw(Vec3 velocity, Vec3 spin) {
  muscles.Tumble();
  for (const Ref<Rigidbody>& body : bodies) {
    if (!body) continue;
    // Each limb starts with the speed it would have in a rigid whole, so the spin doesn't tear at
    // the joints: 2 radians a second about z give a head 0.6 m above the hips 1.2 m/s along -x.
    const Vec3 fromHips = body->Object().Position() - bodies[0]->Object().Position();
    body->velocity = velocity + Cross(spin, fromHips);
    body->angularVelocity = spin;
  }
}

void Ragdoll::FallFlat(float seconds) {
  constexpr float kTurning = 3.5f;  // radians a second, if he is upright
  constexpr float kEagerness = 7;   // per second
  constexpr float kFalling = 1.5f;  // metres a second
  if (!isLimp || bodies.size() < 2 || !bodies[0] || !bodies[1]) return;
  const bool isFalling = bodies[0]->velocity.y < -kFalling;
  if (!isFalling && !muscles.IsTumbling()) return;
  if (isFalling) muscles.Trail();  // else he may lie there already, and would never come to rest
  Vec3 middle;
  float mass = 0;
  for (const Ref<Rigidbody>& body : bodies) {
    if (!body) continue;
    middle += body->Object().Position() * body->mass;
    mass += body->mass;
  }
  // Turned about this point, the speeds added below cancel out by mass, and the path of his flight
  // stays the same.
  middle = middle / mass;
  const Vec3 trunk = Normalize(bodies[1]->Object().Position() - bodies[0]->Object().Position());
  const float faceUp = Dot(Cross(bodies[1]->Object().Forward(), Vec3::Up), trunk);
  // The first part tips the trunk towards the horizontal, by the sine of its slope: 0.5 * 3.5 =
  // 1.75 radians a second at 30 degrees, nothing once it is level. The second rolls him about his
  // trunk and fades as the chest's forward comes to point up.
  const Vec3 wanted = (Cross(trunk, Normalize(Flat(trunk))) + trunk * faceUp) * kTurning;
  const Vec3 spin = (bodies[0]->angularVelocity + bodies[1]->angularVelocity) / 2;
  const Vec3 more = (wanted - spin) * CatchUpShare(kEagerness, seconds);
  for (const Ref<Rigidbody>& body : bodies) {
    if (!body) continue;
    body->velocity += Cross(more, body->Object().Position() - middle);
    body->angularVelocity += more;
  }
}

// Goes from the struck body along the joints. A jointed limb takes at most its mass times 3 m/s, a
// body without a joint all that is left: of 10 newton seconds a hand of 0.5 kg takes 1.5, a
// forearm of 2 kg takes 6, and 2.5 go on. Only the struck body is hit at `point`. A zero impulse
// never enters the loop, so it is never normalized.
void Ragdoll::Push(const Collider& struck, Vec3 point, Vec3 impulse) {
  float left = Length(impulse);
  for (Rigidbody* body = struck.Body(); body && left > 0;) {
    const auto* joint = body->Object().Find<CharacterJoint>();
    const float taken = joint ? std::min(left, body->mass * kFastestKnock) : left;
    if (body == struck.Body()) {
      body->AddForceAtPoint(Normalize(impulse) * taken, point, ForceMode::Impulse);
    } else {
      body->AddForce(Normalize(impulse) * taken, ForceMode::Impulse);
    }
    left -= taken;
    body = joint ? joint->connectedBody.Get() : nullptr;
  }
}

SceneObject* Ragdoll::Bone(const std::string& name) const {
  SceneObject* bone = Object().Descendant(name);
  if (!bone) Log::ErrorOnce("The ragdoll of '{0}' finds no bone '{1}'", Object().name, name);
  return bone;
}

void Ragdoll::AddLimb(const RagdollRig::Limb& limb, SceneObject& bone) {
  auto& body = bone.FindOrAdd<Rigidbody>();
  body.mass = limb.mass;
  body.drag = kDrag;
  body.angularDrag = kAngularDrag;
  bodies.emplace_back(&body);

  if (limb.jointedTo.empty()) {
    bone.FindOrAdd<ColliderGroup>().radius = kReachFromHips;
  } else if (SceneObject* trunk = Bone(limb.jointedTo)) {
    auto& joint = bone.FindOrAdd<CharacterJoint>();
    // The trunk's own limb may come later in the rig; AddLimb then finds this body and fills in
    // its mass.
    joint.Connect(trunk->FindOrAdd<Rigidbody>());
    joint.lowLimits = limb.lowLimits;
    joint.highLimits = limb.highLimits;
    muscles.Add(joint);
  }
}
