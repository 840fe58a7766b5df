/*
 * Builds a film actor from one of three bodies: a player in armour, the cast body, or the object
 * itself. The sequence then gives it clips, faces and errands for its limbs. Those calls just
 * store what they are told, apart from starting the clip. The work on the bones is done anew in
 * each late frame, on top of the pose that the skeleton has by then, and a limb whose errand is
 * idle is left to the clip.
 */
#include "game/mission/films/CGFigure.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/mission/CGCtrl.h"
#include "game/npc/AnimId.h"
#include "game/npc/Face.h"
#include "game/npc/Grasp.h"
#include "game/npc/PoseShift.h"
#include "game/progression/armour/EquipmentManager.h"

namespace {

constexpr float kMostHeadTurn = 80;
constexpr float kNeckShare = 0.4f;
// An arm of 0.6 m counts as reaching 0.582 m, so the back begins to bend before the elbow is quite
// straight.
constexpr float kMostStretch = 0.97f;  // of an arm's length
constexpr float kMostLean = 40;
constexpr float kElbowsOut = 0.6f;  // against 1 downwards

constexpr float kNeverInDusk = 1000;  // metres

// Show() picks a row by the number of its Expression, so the rows must keep the order of that
// enum. What a row leaves out has its default.
constexpr Face::Look kFaces[] = {
    /*Calm*/ {.smile = 0.15f, .brows = 0.05f},
    /*Smile*/ {.wide = 0.3f, .smile = 0.75f, .brows = 0.15f, .squint = 0.4f},
    /*Grin*/ {.open = 0.3f, .wide = 0.8f, .smile = 1, .brows = 0.3f, .squint = 0.7f},
    /*Surprise*/ {.open = 0.5f, .wide = -0.4f, .brows = 1, .lids = -1, .worry = 0.3f},
    /*Dismay*/ {.open = 0.6f, .wide = 0.3f, .smile = -0.8f, .brows = 0.6f, .lids = -0.9f, .worry = 1},
    /*Worry*/ {.wide = -0.3f, .smile = -0.5f, .brows = 0.2f, .lids = -0.2f, .worry = 1},
    /*Frown*/ {.wide = -0.2f, .smile = -0.6f, .brows = -0.9f, .squint = 0.5f},
    /*Smug*/ {.wide = 0.2f, .smile = 0.6f, .brows = 0.3f, .lids = 0.35f, .squint = 0.2f, .skew = 0.6f, .cock = 0.5f},
    /*Doubt*/ {.wide = -0.3f, .smile = -0.4f, .brows = -0.1f, .squint = 0.4f, .skew = 0.5f, .cock = 1},
    /*Wince*/ {.open = 0.15f, .wide = 0.8f, .smile = -0.5f, .brows = -0.6f, .lids = 0.5f, .squint = 1, .sneer = 0.9f},
    /*Blow*/ {.open = 0.2f, .wide = -1, .brows = 0.3f},
    /*Asleep*/ {.smile = 0.2f, .lids = 1},
};

// The default pieces are what he wears without armour, so a single one of them that is not worn
// means that something else has taken its place.
bool WearsArmour() {
  const auto isWorn = [](std::string_view piece) { return EquipmentManager::Instance().IsWorn(std::string(piece)); };
  return !std::ranges::all_of(EquipmentManager::kDefaultPieces, isWorn);
}

// Turns the bone about its own position until the point at `from` lies in the direction of `to`.
// The distance stays as it was, so `to` is reached only if it is equally far from the bone.
void Swing(SceneObject& bone, Vec3 from, Vec3 to) {
  bone.Turn(Quat::FromTo(from - bone.Position(), to - bone.Position()), Space::World);
}

// Bends the back by as much as the shoulder is too far from the point.
void Lean(SceneObject& spine, Vec3 shoulder, Vec3 point, float reach) {
  const float lacking = Distance(shoulder, point) - reach;
  if (lacking <= 0) return;
  const Vec3 back = shoulder - spine.Position();
  // The shoulder moves on an arc about the spine, and an arc divided by its radius is the angle in
  // radians. If 0.1 m is lacking and the back is 0.5 m long, that is 0.2, or about 11.5 degrees.
  const float degrees = std::min(Degrees(lacking / Length(back)), kMostLean);
  spine.Turn(RotateTowards(Quat(), Quat::FromTo(back, point - spine.Position()), degrees), Space::World);
}

}  // namespace

float CGFigure::Errand::Share() const {
  // An errand without a duration is done at once, which also avoids a division by zero. Halfway
  // through its seconds the share is 0.5.
  return seconds > 0 ? Eased(Ease::InOutSine, static_cast<float>(Time().GameTime() - start) / seconds) : 1;
}

void CGFigure::OnCreate() {
  const SceneObject* const inArmour =
      isPlayer && WearsArmour() ? LoadTemplate("Prefabs/Player/Skin/Player_CG") : nullptr;
  const SceneObject* const cast = inArmour ? inArmour : body.Get();
  SceneObject& model = cast ? Clone(*cast, &Object()) : Object();
  GameObjectUtil::SetLayer(model, Layer_CG);
  features = &model.FindOrAdd<Face>();
  model.FindOrAdd<Grasp>();
  animator = &model.FindOrAdd<Animator>();
  // A body that brings its own controller keeps it.
  if (!animator->controller) animator->controller = Resources().Load<AnimatorController>("animators/Person");
  // These two come last, because without the animator and the features they would store their
  // values and show nothing.
  Perform(clip);
  Show(face);
}

// Without a film above it the figure keeps its own materials. It is not tried again, since isLit
// is set either way.
void CGFigure::PutInLight() const {
  const CGCtrl* const film = Object().FindAbove<CGCtrl>();
  if (!film) return;
  for (SkinnedMeshRenderer* const part : Object().FindAllBelow<SkinnedMeshRenderer>()) {
    Material& material = part->OwnMaterial();
    material.SetShader("Portrait");
    material.SetVector("_Key", {film->key.x, film->key.y, film->key.z, kNeverInDusk});
    material.SetVector("_Edge", {film->edge.x, film->edge.y, film->edge.z, film->fill});
  }
}

void CGFigure::OnLateFrame() {
  if (!std::exchange(isLit, true)) PutInLight();  // by now he has put on his armour
  // The hands come before the head, because a far reach bends the spine, and that carries the head
  // along. TurnHead then measures from where the head really is.
  if (!leftHand.IsIdle()) MoveHand(leftHand, "left");
  if (!rightHand.IsIdle()) MoveHand(rightHand, "right");
  if (!head.IsIdle()) TurnHead(head);
}

// May be called before OnCreate: the clip is then stored, and OnCreate plays it.
void CGFigure::Perform(const std::string& newClip) {
  clip = newClip;
  if (animator) AnimId(clip).PlayOn(*animator);
}

void CGFigure::Show(Expression newFace) {
  face = newFace;
  if (features) features->atEase = kFaces[static_cast<std::size_t>(face)];
}

void CGFigure::Direct(Limb limb, Ref<SceneObject> target, float seconds) {
  Errand& errand = limb == Limb::Head ? head : limb == Limb::LeftHand ? leftHand : rightHand;
  // The new errand sets out from the old target, which is read before the errand is overwritten.
  // An absent target leads the limb back to the clip, and once it is there the errand is idle.
  errand = {.from = errand.to, .to = target, .start = Time().GameTime(), .seconds = seconds};
  if (limb == Limb::Head && features) features->watched = target;
}

void CGFigure::TurnHead(const Errand& errand) const {
  SceneObject& skull = *animator->Bone(HumanBone::Head);
  const Quat posed = Quat::LookRotation(skull.Forward());
  const auto facing = [&](const Ref<SceneObject>& target) {
    if (!target) return posed;
    // Measured from the clip's own direction: for a target 120 degrees to the side, the head stops
    // at 80.
    return RotateTowards(posed, Quat::LookRotation(target->Position() - skull.Position()), kMostHeadTurn);
  };
  // The rotation in world space that leads from the clip's direction to the wanted one. Applied to
  // the skull's full rotation, it keeps the tilt that the clip gives the head.
  const Quat turn = Slerp(facing(errand.from), facing(errand.to), errand.Share()) * Inverse(posed);
  const Quat turned = turn * skull.Rotation();
  // The neck takes part of the turn, 20 degrees of 50, and carries the skull with it. The skull's
  // final rotation was therefore worked out beforehand and is set afterwards, so the neck's share
  // is not added to it.
  animator->Bone(HumanBone::Neck)->Turn(Slerp(Quat(), turn, kNeckShare), Space::World);
  skull.SetRotation(turned);
}

// The hand's socket takes the target's place and axes, as if the target hung on it.
void CGFigure::MoveHand(const Errand& errand, const std::string& side) const {
  SceneObject& upperArm = *animator->Bone(side + "_upper_arm");
  SceneObject& lowerArm = *animator->Bone(side + "_lower_arm");
  SceneObject& hand = *animator->Bone(side + "_hand");
  SceneObject& spine = *animator->Bone(HumanBone::Spine);
  const SceneObject& socket = *hand.Descendant(side + "_prop");

  // The socket, where the clip has it, stands in for an absent end, so the hand glides out of the
  // clip or back into it.
  const SceneObject& from = errand.from ? *errand.from : socket;
  const SceneObject& to = errand.to ? *errand.to : socket;
  const float share = errand.Share();
  const Quat turn = Slerp(from.Rotation(), to.Rotation(), share) * Inverse(socket.Rotation());
  const Quat handRotation = turn * hand.Rotation();
  // The wrist lies off the socket, so that offset is turned along with the hand and added to the
  // socket's goal. This and the hand's rotation must be known before the bones below are moved,
  // since they carry the socket with them.
  const Vec3 wrist = Lerp(from.Position(), to.Position(), share) + turn * (hand.Position() - socket.Position());

  const float upper = Distance(upperArm.Position(), lowerArm.Position());
  const float lower = Distance(lowerArm.Position(), hand.Position());
  Lean(spine, upperArm.Position(), wrist, (upper + lower) * kMostStretch);
  // The elbow points down and somewhat outwards, away from the neck. This is read after Lean,
  // which has moved the shoulder.
  const Vec3 bend =
      Normalize(Flat(upperArm.Position() - animator->Bone(HumanBone::Neck)->Position())) * kElbowsOut - Vec3::Up;
  const Vec3 elbow = JointBetween(upperArm.Position(), wrist, upper, lower, bend);
  Swing(upperArm, lowerArm.Position(), elbow);
  // The upper arm has to be swung first: it takes the lower arm and the hand along, and their new
  // positions are read here.
  Swing(lowerArm, hand.Position(), wrist);
  hand.SetRotation(handRotation);
}
