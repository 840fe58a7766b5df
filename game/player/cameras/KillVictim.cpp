/*
 * Turns a hit into what the kill camera has to show: the line of the shot, the goal, the way he
 * will fall, and balls about head, wound and limbs that the framing must hold. One constructor
 * takes whatever is struck and sets neither person nor hit, so a mere thing is framed about its
 * goal; the other needs a hit on a person and may set up the X-ray. CloseUp is the base that Whole
 * extends and Opened reshapes by dive, which FollowXRay moves. FollowXRay and SecondsStill keep
 * state between calls and count on being given the time that has passed since the last one.
 */
#include "game/player/cameras/KillVictim.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Curve.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/combat/HitInfo.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/npc/DiePosture.h"
#include "game/npc/Face.h"
#include "game/npc/FallClip.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/LetFall.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/Slump.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/KillFilm.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/cameras/XRayEnding.h"

namespace {

constexpr float kWoundRadius = 0.16f;
constexpr float kThingRadius = 0.45f;
constexpr float kLimbRadius = 0.12f;

// The hit itself, unless the bullet goes on from an arm into the trunk, or from the belly into the chest: of all that
// it goes through, one sees the heart.
std::shared_ptr<HitInfo> AtItsWorst(std::shared_ptr<HitInfo> hit, const NpcController* person) {
  constexpr LayerMask kPeople = LayerMask::Of({Layer_Npc, Layer_Dead, Layer_Display});
  constexpr float kThroughBody = 0.7f;  // metres
  constexpr float kStep = 0.1f;
  constexpr float kBesideArm = 0.08f;
  constexpr float kWidthOfBullet = 0.02f;
  const Vec3 direction = Normalize(hit->direction);
  // The probes are all measured from the first point of impact, for a replaced hit keeps its point
  // and direction.
  for (float metres = kStep; metres < kThroughBody; metres += kStep) {
    // Read anew at each step, since the last one may have replaced the hit. Head or chest ends the
    // search.
    const HitArea area = KillMgr::GetHitArea(*hit);
    if (area == HitArea::Head || area == HitArea::Chest) break;
    std::vector<Ref<Collider>> touched;
    Physics().SphereAll(hit->point + direction * metres, area == HitArea::None ? kBesideArm : kWidthOfBullet, kPeople,
                        touched);
    for (const Ref<Collider>& body : touched) {
      const auto* const part = body->Object().Find<NpcCollider>();
      // Another person's limb may lie within reach of the probe, too.
      if (!part || part->GetNpcCtrl() != person) continue;
      // A copy, so that whoever shares the struck hit does not see it change. Only hitPos differs:
      // the wound's hitPoint stays where the bullet went in.
      HitInfo onward = *hit;
      onward.hitPos = part->GetHitPos();
      // From no area at all any part will do, from another area only the chest.
      const bool isWorse = area == HitArea::None || KillMgr::GetHitArea(onward) == HitArea::Chest;
      if (isWorse && KillMgr::CheckXRayArea(onward)) hit = std::make_shared<HitInfo>(onward);
    }
  }
  return hit;
}

// What of a head can be hit is wider than what one sees: the bullet would strike the air before a face.
Vec3 OnSkin(Vec3 struck, Vec3 shot, const Animator& figure) {
  constexpr float kRadius = 0.09f;
  const Vec3 head = figure.Bone(HumanBone::Head)->Position();
  const Vec3 up = Normalize(head - figure.Bone(HumanBone::Neck)->Position());
  const Vec3 middle = head + up * KillVictim::kHeadAboveItsBone;
  // The point on the bullet's line that is closest to the middle of the head. This holds only if
  // shot has length 1.
  const Vec3 nearest = struck + shot * Dot(middle - struck, shot);
  const float aside = std::min(Distance(nearest, middle), kRadius);
  // Back from there by half the chord through a ball of 9 cm: 5.4 cm aside of the middle, that is
  // 7.2 cm. A line that misses the ball has its distance cut to the radius, so the root is 0 and
  // not of a negative number.
  return nearest - shot * std::sqrt(kRadius * kRadius - aside * aside);
}

}  // namespace

// A hook or a tank takes bullets as a generous ball or box about it.
KillVictim::KillVictim(const HitInfo& struck) : shot(Normalize(struck.direction)), goal(struck.point) {
  constexpr float kLargest = 1;  // metre
  if (!struck.collider) return;
  const PlacedShape shape = struck.collider->Placed();
  // Of something small the middle is aimed at; on anything larger, such as a wall, the point of
  // impact stays.
  if (shape.Reach() < kLargest) goal = shape.pose.position;
  const auto* const part = dynamic_cast<const NpcCollider*>(struck.hitAble.Get());
  if (!part) return;
  NpcController& somebody = *part->GetNpcCtrl();
  if (struck.collider->Object().tag == Tag_Glass) {
    behindPane = somebody.BoneNode(HumanBone::Head);
  } else if (!somebody.CurVehicle() || IsUpright(*somebody.animator)) {
    // Who sits in a vehicle gets neither this nor behindPane, unless the glass was struck.
    inTheOpen = &somebody;
    clothes = HolesInClothes::Of(somebody, struck);
  }
}

KillVictim::KillVictim(std::shared_ptr<HitInfo> struck, Vec3 eye, SceneObject& camera, const KillFilm& film) {
  // The cast throws if something other than a person's collider was struck. The reference is taken
  // before struck is moved from, and stays with the part struck first even if the hit goes on to
  // another.
  const auto& bone = dynamic_cast<const NpcCollider&>(*struck->hitAble);
  person = bone.GetNpcCtrl();
  hit = AtItsWorst(std::move(struck), person.Get());
  area = KillMgr::GetHitArea(*hit);
  // Kept apart, because an organ may take the place of hitPoint below. CloseUp returns to this one
  // when he falls.
  fleshWound = hit->hitPoint;
  // From the eye and not from the hit's own direction. OnSkin then moves the wound along this very
  // line, so the direction still fits.
  shot = Normalize(fleshWound->Position() - eye);
  if (area == HitArea::Head) fleshWound->SetPosition(OnSkin(fleshWound->Position(), shot, *person->animator));
  const bool isSeenThrough = film.xRay && KillMgr::CheckBloodEffect();
  if (SceneObject* const organ = isSeenThrough ? bone.CreateHitPoint_KuLou(*hit) : nullptr) {
    hit->hitPoint = organ;
    xRay = &camera.Add<XRayEnding>();
    xRay->Init(*person, area, film);
  }
  goal = hit->hitPoint->Position();
  // Three answers, each overruling the one before: along the shot, where there is room to fall,
  // and the way his own clip lays him.
  wayOfFall = Normalize(Flat(shot));
  if (const auto dir = DieDirWithRoom(person->Object(), shot)) wayOfFall = Flat(WayOfFall(person->Object(), *dir));
  const Vec3 own = FallClip::WayOfLying(*person->animator, person->dieAnimXRay);
  if (own != Vec3::Zero) wayOfFall = own;
}

Vec3 KillVictim::Hips() const { return person ? person->animator->Bone(HumanBone::Hips)->Position() : goal; }

// Who stands on a vehicle, or sits on one that counts as a place, is not driving, and his legs are
// framed as usual.
bool KillVictim::IsDriving() const {
  const VehicleController* const vehicle = person ? person->CurVehicle() : nullptr;
  return vehicle && !vehicle->IsPlace() && IsSeated(*person->animator);
}

bool KillVictim::IsGoingDown() const {
  constexpr float kLeaning = 0.5f;  // the height of his back's direction
  constexpr float kHighHips = 0.6f;
  // Doubled up, he still stands.
  const bool isBent = person && person->animator->Bone(HumanBone::Head)->Position().y < Hips().y;
  // With his head below his hips he counts as going down only if the ground is within 60 cm under
  // them.
  if (isBent && !Physics().RayNearest({Hips(), -Vec3::Up}, kHighHips, LayerMask::Of({Layer_Scene}))) return false;
  // Upright, this height is 1; it drops below 0.5 once his back leans more than 60 degrees.
  return person && (-person->animator->Bone(HumanBone::Chest)->Right().y < kLeaning || IsNearGround());
}

bool KillVictim::IsChestBelow(float metres) const {
  return person && Physics().RayNearest({person->animator->Bone(HumanBone::Chest)->Position(), -Vec3::Up}, metres,
                                        LayerMask::Of({Layer_Scene}));
}

bool KillVictim::HasSunk() const {
  constexpr float kLowHips = 0.5f;
  // Measured from his object's own position, not from the ground beneath him.
  return person && person->npcModelCtrl && Hips().y - person->Object().Position().y < kLowHips;
}

float KillVictim::SecondsStill(float seconds) {
  constexpr float kSlow = 0.3f;  // metres a second
  // A thing is still from the start, so nobody waits for it.
  if (!person) return kInfinity;
  const Vec3 hips = Hips();
  // Each call stores the places for the next. A second call in the same frame would find no
  // movement and count the time twice.
  const Vec3 step = hips - std::exchange(lastHips, hips);
  const auto moved = [&](Vec3& last, HumanBone bone) {
    const Vec3 place = person->animator->Bone(bone)->Position();
    return place - std::exchange(last, place);
  };
  const Vec3 shoulder = moved(lastShoulder, HumanBone::LeftUpperArm);
  const Vec3 head = moved(lastHead, HumanBone::Head);
  // In a frame of 0.02 s head and shoulder may each move 6 mm. Carried along, they may differ from
  // the hips' step by 3 mm, and he must be on the ground, for in a free fall all of him moves
  // alike, too.
  const bool isStill = std::max(Length(head), Length(shoulder)) < kSlow * seconds;
  // A boat may carry him along.
  const bool isCarried = std::max(Length(head - step), Length(shoulder - step)) < kSlow / 2 * seconds && IsOnGround();
  // Any movement starts the count again, so this is stillness without a break.
  return secondsStill = isStill || isCarried ? secondsStill + seconds : 0;
}

void KillVictim::SetSpeed(float speed) const {
  if (!person) return;
  if (person->animator) person->animator->speed = speed;
  // The skeleton has an animator of its own, which must keep pace with the body's.
  if (person->humanSkeleton && person->humanSkeleton->animator) person->humanSkeleton->animator->speed = speed;
}

void KillVictim::SeeComing(SceneObject& bullet) const {
  constexpr float kInSight = 0.3f;  // the cosine of the angle to where he looks
  // The shot flies towards him, so its reverse is where the bullet comes from. He sees it within
  // about 72 degrees of his gaze.
  if (!person || !person->npcModelCtrl || Dot(Vantage::GazeOf(*person), Normalize(Flat(-shot))) < kInSight) return;
  person->npcModelCtrl->Object().FindOrAdd<Face>().WatchInHorror(bullet);
}

void KillVictim::ShowBlow() const {
  if (!person || !person->npcModelCtrl) return;
  // A piece that refuses to be unloaded stays on the list. Empty entries are left to the second
  // pass.
  std::erase_if(person->npcEquipList,
                [](const Ref<NpcEquip>& piece) { return piece && piece->EnclosesHim() && piece->Unload(); });
  Face& face = person->npcModelCtrl->Object().FindOrAdd<Face>();
  // Either will do, since the area and the position of a hit are told apart.
  const bool isInHead = area == HitArea::Head || (hit && hit->hitPos == HitPos::Head);
  isInHead ? face.GoSlack() : face.Gasp();
  // Whoever is struck in the chest drops his head, and a brim would hide his face.
  constexpr float kForce = 2;  // well clear of him: at his head it would seem to sit there still
  constexpr float kForceOfWholeMask = 4;
  // With the bullet, and away from the lens, or it would come down before his face.
  constexpr float kAway = 1.3f;
  // Thrown up under the X-ray, it would yet hang there as he falls.
  const Quat aim = Quat::Euler(xRay ? -45 : 0, 0, 0);
  // Zero if nobody films him; then the shot alone gives the direction. Otherwise the lens weighs
  // 1.3 against 1, so the two cannot cancel out even when they are opposed.
  const Vec3 toLens =
      person->filmedFrom ? Normalize(Flat(*person->filmedFrom - person->Object().Position())) : Vec3::Zero;
  std::erase_if(person->npcEquipList, [&](const Ref<NpcEquip>& piece) {
    if (!piece) return true;
    const NpcEquipEntity& row = piece->Entity();
    const bool isStruckOff = row.container == NpcEquip::kOnHead || (isInHead && row.container == NpcEquip::kOnFace);
    // Unload comes last because it acts: it may only be reached for a piece that is really to fly
    // off.
    if (!isStruckOff || !row.abandon || !piece->Unload()) return false;
    LetFall(piece->Object(), Quat::LookRotation(toLens * kAway - Normalize(Flat(shot))) * aim,
            piece->CoversHisFace() ? kForceOfWholeMask : kForce);
    return true;
  });
}

void KillVictim::FollowXRay(float seconds) {
  using enum XRayEnding::Step;
  constexpr float kDiveSeconds = 0.4f;
  // Compares the steps by their order, so Waiting must stay before and Closing after all those in
  // which he is open.
  const bool isOpen = xRay && xRay->CurStep() > Waiting && xRay->CurStep() < Closing;
  // Moves at a steady pace, 0.25 in a tenth of a second, and turns back from wherever it is if the
  // X-ray closes early.
  dive = MoveTowards(dive, isOpen ? 1.0f : 0.0f, seconds / kDiveSeconds);
}

// There is at least one ball, and of a person the head comes first and the wound second. Opened
// and KillStand rely on that order.
KillVictim::Body KillVictim::CloseUp() const {
  constexpr float kRippleRadius = 1.2f;
  if (sunkAt) return {{*sunkAt, kRippleRadius}};
  // The ball of a thing is shifted by 22.5 cm towards the shooter.
  if (!hit) return {{goal - shot * (kThingRadius / 2), kThingRadius}};
  const Ref<SceneObject>& point = isFalling ? fleshWound : hit->hitPoint;
  const Framing::Ball wound{Water::SurfaceOver(point ? point->Position() : goal), kWoundRadius};
  if (!person) return {wound};
  const Vec3 head = person->animator->Bone(HumanBone::Head)->Position();
  const Vec3 up = Normalize(head - person->animator->Bone(HumanBone::Neck)->Position());
  return {{Water::SurfaceOver(head + up * kHeadAboveItsBone), kHeadRadius}, wound};
}

KillVictim::Body KillVictim::Whole() const {
  Body body = CloseUp();
  if (!person || sunkAt) return body;
  using enum HumanBone;
  const bool hidesLegs = IsDriving();  // his car does
  // The feet come last, since KillStand takes the last ball for them; of a driver that is the
  // hips.
  for (const HumanBone bone : {LeftHand, RightHand, Hips, LeftFoot, RightFoot}) {
    if (hidesLegs && (bone == LeftFoot || bone == RightFoot)) continue;
    body.push_back({Water::SurfaceOver(person->animator->Bone(bone)->Position()), kLimbRadius});
  }
  return body;
}

KillVictim::Body KillVictim::AsHeWillLie(LayerMask obstacles) const {
  constexpr float kLength = 1.7f;
  constexpr float kStep = 0.42f;
  const Vec3 feet = Water::SurfaceOver(person ? person->Object().Position() + Vec3::Up * kHeadRadius : goal);
  Body body;
  // From the head's end down: 1.7, 1.28, 0.86, 0.44 and 0.02 m from his feet. What an obstacle
  // cuts off is left out, so the first ball is the farthest part that has room.
  for (float metres = kLength; metres > 0; metres -= kStep) {
    const Vec3 part = feet + wayOfFall * metres;
    if (!Vantage::Obstacle(feet, Normalize(part - feet), Distance(feet, part), obstacles)) {
      body.push_back({part, kLimbRadius});
    }
  }
  // Added without a check, so the body is never empty and its last ball is always the feet.
  body.push_back({feet, kLimbRadius});
  return body;
}

// A skull fills the picture. Of a trunk one sees head and wound, and from near the bullet's way through it.
KillVictim::Body KillVictim::Opened(Body subject, float secondsSinceHit) const {
  // Seconds since the hit against nearness: the view closes in by 0.25 s, stays until 0.6 s and
  // has let go at 0.95 s.
  static const Curve kPlunge{{0, 0.45f}, {0.25f, 1}, {0.6f, 1}, {0.95f, 0}};
  constexpr float kOpenTrunk = 0.23f;  // the radius of what the X-ray shows
  constexpr float kOpenHead = 0.14f;
  constexpr float kTowardsHeart = 0.12f;  // of the way to his head: there is more to see than at his thighs
  const float share = SmoothStep(dive);
  // The subject must not be empty. If it has a single ball, head and wound are the same one.
  Framing::Ball& head = subject[0];
  Framing::Ball& wound = subject[std::min<std::size_t>(1, subject.size() - 1)];
  const bool isHead = area == HitArea::Head;
  if (isHead) wound.center = Lerp(wound.center, head.center, share);
  wound.radius = Lerp(wound.radius, isHead ? kOpenHead : kOpenTrunk, share);
  // At 0.4 s with a full dive a trunk has nearness 1, and the head's ball merges into the wound's;
  // from 0.95 s on it is 0, and head and opened trunk are framed together. A struck head follows
  // the dive alone.
  const float nearness = isHead ? share : share * kPlunge.Evaluate(secondsSinceHit);
  // Must come before the next step, which draws the head's ball to where the wound's has got to.
  if (!isHead) wound.center = Lerp(wound.center, head.center, kTowardsHeart * nearness);
  head = {Lerp(head.center, wound.center, nearness), Lerp(head.radius, wound.radius, nearness)};
  return subject;
}
