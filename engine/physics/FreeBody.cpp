#include "engine/physics/FreeBody.h"

#include <BulletCollision/CollisionShapes/btCompoundShape.h>

#include <algorithm>
#include <utility>

#include "engine/physics/BulletMath.h"
#include "engine/scene/SceneObject.h"

namespace {

// A body sleeps once it has been slower than both for two seconds.
constexpr float kRestingSpeed = 0.25f;
constexpr float kRestingSpin = 1;

// Thin things spin up wildly about their length and shake their joints, so no axis is much easier than the hardest.
constexpr float kLeastInertiaShare = 0.5f;

constexpr float kSameOffset = 0.01f;
constexpr float kBareRadius = 0.5f;  // gives a body without colliders its inertia

bool IsFinite(Vec3 v) { return std::isfinite(LengthSquared(v)); }

}  // namespace

FreeBody::FreeBody(btDynamicsWorld& world, Rigidbody& owner, std::span<const SolidPart> solids)
    : SolidBody(world), body(owner), parts(solids.begin(), solids.end()) {
  owner.simulated = this;
  previous = current = shown = readBack = ObjectPose();
  for (const SceneObject* above = owner.Object().Parent(); above; above = above->Parent()) ++depth;
  for (const SolidPart& part : parts) partOffsets.push_back(InObjectAxes(part));

  const btTransform placement = BuildShape();
  massInObject = ToBullet(current).inverseTimes(placement);
  Enter(placement, owner.SafeMass(), parts.empty() ? SolidPart() : parts.front());
  native->setFlags(BT_DISABLE_WORLD_GRAVITY);
  native->setSleepingThresholds(kRestingSpeed, kRestingSpin);

  if (parts.size() == 1) {
    // The ground is a sheet without thickness: a fast body looks along its way.
    const PlacedShape& only = parts.front().shape;
    const float core = only.radius + std::min({only.halfSize.x, only.halfSize.y, only.halfSize.z});
    native->setCcdMotionThreshold(core);
    native->setCcdSweptSphereRadius(core / 2);
  }
}

FreeBody::~FreeBody() {
  body.simulated = nullptr;
  if (body.isKinematic) body.velocity = body.angularVelocity = Vec3::Zero;
}

bool FreeBody::Fits(std::span<const SolidPart> now) const {
  if (now.size() != parts.size()) return false;
  for (size_t i = 0; i < now.size(); ++i) {
    if (!now[i].IsLike(parts[i]) || Distance(InObjectAxes(now[i]), partOffsets[i]) > kSameOffset) return false;
  }
  return true;
}

void FreeBody::IgnoreIfEntangled(FreeBody& other) {
  for (const SolidPart& own : parts) {
    for (const SolidPart& theirs : other.parts) {
      if (!own.group || own.group != theirs.group || !Touches(own.shape, Vec3::Zero, theirs.shape)) continue;
      native->setIgnoreCollisionCheck(other.native.get(), true);
      other.native->setIgnoreCollisionCheck(native.get(), true);
      return;
    }
  }
}

void FreeBody::TakeHandMove() {
  const Pose now = ObjectPose();
  if (now == readBack) return;
  if (now.position != readBack.position) previous.position = current.position = now.position;
  if (now.rotation != readBack.rotation) previous.rotation = current.rotation = now.rotation;
  shown = readBack = now;
  native->setCenterOfMassTransform(ToBullet(current) * massInObject);
  native->activate();
}

void FreeBody::BeforeStep(Vec3 gravity) {
  // What a step's hook does to the object belongs to this step's way, and is drawn as smoothly.
  const Pose start = current;
  TakeHandMove();
  if (Distance(start.position, current.position) <= kLongestWayInStep) previous = start;
  TakeSettings(gravity);
  TakePushes();
}

void FreeBody::AfterStep() {
  if (native->isActive()) current = FromBullet(native->getWorldTransform() * massInObject.inverse());
  body.velocity = FromBullet(native->getLinearVelocity());
  body.angularVelocity = FromBullet(native->getAngularVelocity());
}

void FreeBody::Show(float blend) {
  Pose pose = current;
  if (body.interpolate && blend < 1 && previous != current) {
    pose = {Lerp(previous.position, current.position, blend), Lerp(previous.rotation, current.rotation, blend)};
  }
  if (pose == shown && ObjectPose() == readBack) return;
  body.Object().SetPose(pose.position, pose.rotation);
  shown = pose;
  readBack = ObjectPose();
}

Pose FreeBody::ObjectPose() const { return {body.Object().Position(), body.Object().Rotation()}; }

Vec3 FreeBody::InObjectAxes(const SolidPart& part) const {
  const Pose object = ObjectPose();
  return Inverse(object.rotation) * (part.shape.pose.position - object.position);
}

// Returns where the centre of mass lies.
btTransform FreeBody::BuildShape() {
  if (parts.size() <= 1) {
    const PlacedShape only = parts.empty() ? PlacedShape{.pose = current, .radius = kBareRadius} : parts.front().shape;
    shape = ConvexShapeOf(only);
    return ToBullet(only.pose);
  }

  Bounds centers;
  for (const SolidPart& part : parts) centers.Include(part.shape.pose.position);
  const btTransform placement = ToBullet(Pose{centers.Center(), current.rotation});
  auto compound = std::make_unique<btCompoundShape>();
  for (const SolidPart& part : parts) {
    partShapes.push_back(ConvexShapeOf(part.shape));
    compound->addChildShape(placement.inverseTimes(ToBullet(part.shape.pose)), partShapes.back().get());
  }
  shape = std::move(compound);
  return placement;
}

void FreeBody::TakeSettings(Vec3 gravity) {
  const btVector3 pull = ToBullet(body.useGravity ? gravity : Vec3::Zero);
  if (pull != native->getGravity()) native->activate();
  if (!native->isActive()) return;

  btVector3 inertia;
  shape->calculateLocalInertia(body.SafeMass(), inertia);
  inertia.setMax(btVector3(1, 1, 1) * inertia[inertia.maxAxis()] * kLeastInertiaShare);
  native->setMassProps(body.SafeMass(), inertia);
  native->updateInertiaTensor();
  native->setGravity(pull);
  native->setDamping(body.drag, body.angularDrag);
  native->setLinearFactor(ToBullet(body.movesAlong));
  native->setAngularFactor(ToBullet(body.turnsAbout));
}

void FreeBody::TakePushes() {
  const Vec3 lever = current.position - FromBullet(native->getCenterOfMassPosition());
  const Vec3 moment = std::exchange(body.pendingMoment, {}) + Cross(lever, std::exchange(body.pendingImpulse, {}));
  const Vec3 velocity = body.velocity * body.movesAlong;
  const Vec3 spin =
      (body.angularVelocity + FromBullet(native->getInvInertiaTensorWorld() * ToBullet(moment))) * body.turnsAbout;
  if (!IsFinite(velocity) || !IsFinite(spin)) return;
  if (velocity == FromBullet(native->getLinearVelocity()) && spin == FromBullet(native->getAngularVelocity())) return;

  native->setLinearVelocity(ToBullet(velocity));
  native->setAngularVelocity(ToBullet(spin));
  native->activate();
}
