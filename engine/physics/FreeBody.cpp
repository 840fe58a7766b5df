#include "engine/physics/FreeBody.h"

#include <BulletCollision/CollisionShapes/btCompoundShape.h>

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/physics/BulletMath.h"
#include "engine/scene/SceneObject.h"

namespace {

// A body may sleep once it has got nowhere for a while, however fast it shivers meanwhile: a limb that is wedged in a
// railing never becomes slow.
constexpr float kRestingSeconds = 0.6f;
constexpr float kRestingMetres = 0.02f;
constexpr float kRestingDegrees = 8;

// The longer it has been awake, the wider "nowhere" is taken, so that nothing creeps for ever.
constexpr float kStrictSeconds = 2;
constexpr float kLenientSeconds = 4;
constexpr float kMostLeniency = 6;

// Thin things spin up wildly about their length and shake their joints, so no axis is much easier than the hardest.
constexpr float kLeastInertiaShare = 0.5f;

constexpr float kWallClearance = 0.025f;
constexpr float kSameOffset = 0.01f;
constexpr float kBareRadius = 0.5f;  // gives a body without colliders its inertia

bool IsFinite(Vec3 v) { return std::isfinite(LengthSquared(v)); }

struct NearestFixed : btCollisionWorld::ClosestRayResultCallback {
  NearestFixed(const btVector3& from, const btVector3& to, int layers) : ClosestRayResultCallback(from, to) {
    m_collisionFilterMask = layers;
  }

  bool needsCollision(btBroadphaseProxy* proxy) const override {
    return (proxy->m_collisionFilterGroup & m_collisionFilterMask) != 0 &&
           static_cast<const btCollisionObject*>(proxy->m_clientObject)->isStaticOrKinematicObject();
  }
};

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
  Stir();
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
  Stir();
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
  if (native->isActive()) {
    KeepOutOfWalls();
    current = FromBullet(native->getWorldTransform() * massInObject.inverse());
    WatchForRest();
  } else {
    restingSeconds = 0;  // whatever wakes it gets a full while to move it
  }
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
  if (pull != native->getGravity()) Stir();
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
  Stir();
}

// Ground and walls are sheets without thickness, and the library sees only where a step ends: once a body's middle is
// through, it is pushed out on the wrong side.
void FreeBody::KeepOutOfWalls() {
  const btVector3 from = ToBullet(current) * massInObject.getOrigin();
  btTransform placement = native->getWorldTransform();
  if (parts.empty() || FromBullet(from) == FromBullet(placement.getOrigin())) return;

  NearestFixed wall(from, placement.getOrigin(), native->getBroadphaseHandle()->m_collisionFilterMask);
  world.rayTest(from, placement.getOrigin(), wall);
  if (!wall.hasHit()) return;

  const btVector3& normal = wall.m_hitNormalWorld;
  const btVector3 velocity = native->getLinearVelocity();
  placement.setOrigin(wall.m_hitPointWorld + normal * kWallClearance);
  native->setLinearVelocity(velocity - normal * std::min(0.0f, velocity.dot(normal)));
  native->setCenterOfMassTransform(placement);
}

void FreeBody::WatchForRest() {
  awakeSeconds += Clock::kStepLength;
  restingSeconds += Clock::kStepLength;
  const float leniency = Lerp(1, kMostLeniency, InverseLerp(kStrictSeconds, kLenientSeconds, awakeSeconds));
  if (Distance(current.position, restingPose.position) > kRestingMetres * leniency ||
      Angle(current.rotation, restingPose.rotation) > kRestingDegrees * leniency) {
    restingPose = current;
    restingSeconds = 0;
  }
  // The library puts bodies that touch or are jointed to sleep together, once all have long been below their limits.
  const bool mayRest = restingSeconds >= kRestingSeconds;
  native->setSleepingThresholds(mayRest ? kInfinity : 0, mayRest ? kInfinity : 0);
  native->setDeactivationTime(mayRest ? kInfinity : 0);
}

void FreeBody::Stir() {
  awakeSeconds = restingSeconds = 0;
  native->activate();
}
