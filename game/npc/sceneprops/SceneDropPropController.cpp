/*
 * Drops a prop from startPos to endPos along a timed curve, turns it on the way, and strikes the
 * people whom its model touches. DoLogic starts the curve, contacts passed on by ScenePropCollider
 * reach OnContact, and the curve's end calls Land. The state goes from Dropping to End, by way of
 * Collide if somebody is hit, and ChangeState acts only on a real change. The object follows the
 * curve, while LetGo hands the model over to physics, so the two may end in different places.
 */
#include "game/npc/sceneprops/SceneDropPropController.h"

#include <algorithm>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/ConstsHelper.h"
#include "game/core/Layers.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectManager.h"
#include "game/npc/CurvesController.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/ShowBroken.h"
#include "game/npc/sceneprops/PlayWorldSound.h"

namespace {

constexpr int kFirstFallingRow = 100;
constexpr float kCrushingDamage = 99999;
constexpr float kSecondsToClearLedge = 0.5f;
constexpr float kLyingFlat = 90;  // degrees
constexpr float kFallenMass = 10;
constexpr float kHighUp = 3;  // metres

constexpr char kLandingMark[] = "119";
constexpr Vec3 kLandingMarkLift{0, 0.1f, 0};
constexpr float kMarkOfFlowerpot = 0.5f;
constexpr float kMarkOfOthers = 0.6f;

// The height of its lowest corner.
float BottomOf(const BoxCollider& box) {
  const SceneObject& node = box.Object();
  const Vec3 half = box.size / 2;
  const Quat turn = node.Rotation();
  // How far the box reaches below its centre: each half size counts by how upright its axis
  // stands. A box of 2 x 1 x 0.2 reaches down 0.5 when upright, but only 0.1 once turned 90
  // degrees about its x axis.
  const float reach = std::abs((turn * Vec3::Right).y) * half.x + std::abs((turn * Vec3::Up).y) * half.y +
                      std::abs((turn * Vec3::Forward).y) * half.z;
  return node.ToWorld(box.center).y - reach;
}

// It falls so fast that by the next frame he would stand in it.
void LieOnHead(const NpcController& npc, SceneObject& board) {
  constexpr float kToCrown = 0.2f;  // metres
  const SceneObject* const head = npc.BoneNode(HumanBone::Head);
  const BoxCollider* const box = board.FindBelow<BoxCollider>();
  if (!head || !box) return;
  // It is only ever lifted. With the head at 1.6 and the board's bottom at 1.2 it goes up 0.6;
  // with the bottom at 2 it stays.
  board.Move(Vec3::Up * std::max(0.0f, head->Position().y + kToCrown - BottomOf(*box)), Space::World);
}

}  // namespace

void SceneDropPropController::Init() {
  // Rows 100, 101 and 102 give 花盆, 广告牌 and 空调. Another number leaves the type as 花盆.
  const int number = RowNumber() - kFirstFallingRow;
  if (number >= 0 && number <= static_cast<int>(Type::空调)) type = static_cast<Type>(number);
  if (damage != 0) damage = kCrushingDamage;
  startPos = Object().Position();
  endPos = {startPos.x + dropOffsetX, dropHeight, startPos.z + dropOffsetZ};
  if (!model) return;
  body = &model->FindOrAdd<Rigidbody>();
  // While kinematic and without gravity, the model is carried by the object on the curve instead
  // of falling by itself.
  body->isKinematic = true;
  body->useGravity = body->interpolate = false;
  body->mass = kFallenMass;
}

void SceneDropPropController::ShowTips() {
  const float scale = type == Type::花盆 ? kMarkOfFlowerpot : kMarkOfOthers;
  RegisterTips(
      EffectManager::Instance().PlayEffect(kLandingMark, nullptr, endPos + kLandingMarkLift, Vec3::Zero, scale, 0));
  ShowOutline();
}

void SceneDropPropController::DoLogic() {
  if (!model) return;
  state = State::Dropping;
  AudioManager::Instance().PlaySound3D(GameSound::PropDrop, startPos);
  for (Collider* const box : model->FindAllBelow<Collider>()) box->seeksContacts = true;
  // Only a free body feels walls and the ground.
  After(Wait::Seconds(kSecondsToClearLedge), [this] {
    // A hit or a landing within the half second has already set the body's mode. A prop that
    // landed in shards must stay kinematic.
    if (state == State::Dropping) body->isKinematic = false;
  });
  // The middle point lies straight above the landing place, at the height of the ledge. The
  // callback holds a Ref because the prop may be gone before the curve ends.
  CurvesController::Instance().DoCurve(Object(), startPos, {endPos.x, startPos.y, endPos.z}, endPos, dropTime,
                                       [self = Ref(this)] {
                                         if (self) self->Land();
                                       });
}

void SceneDropPropController::OnFrame() {
  if (state != State::Dropping) return;
  float angle = rotateSpeed * Time().Delta();
  // Keeps the whole turn within 90 degrees either way: at 80 degrees a step of 20 is cut to 10,
  // and later steps become 0.
  if (type == Type::广告牌) angle = std::clamp(angle, -kLyingFlat - tumbled, kLyingFlat - tumbled);
  tumbled += angle;
  Object().Turn(Quat::AngleAxis(angle, Vec3::Right));
}

void SceneDropPropController::OnContact(Collider& other) {
  // Collide still lets contacts through, so one prop can strike several people before it ends.
  if (state == State::Ready || state == State::End) return;
  const SceneObject& touched = other.Object();
  if (NpcCollider* const bone = touched.Find<NpcCollider>()) {
    Crush(*bone);
  } else if (touched.tag == Tag_Ground || (touched.tag == Tag_Building && !fallsAlong)) {
    // Land returns early for a prop that falls along, so its landing sound has to come from here.
    if (fallsAlong) PlayWorldSound(GameSound::PropHitGround, model->Position());
    ChangeState(State::End);
  }
}

void SceneDropPropController::Crush(NpcCollider& bone) {
  NpcController* const npc = bone.GetNpcCtrl();
  // One person has many bones that may touch it, but he is struck once.
  if (!npc || std::ranges::count(hitedList, Ref(npc)) > 0) return;
  hitedList.emplace_back(npc);
  ChangeState(State::Collide);
  if (type == Type::广告牌) {
    LieOnHead(*npc, *model);
    // With dropHeight 0, somebody standing at 4 m makes the board fall along, and somebody at 2 m
    // does so only if it rebounds.
    if (reboundForce > 0 || npc->Object().Position().y > dropHeight + kHighUp) FallAlong();
  }
  // A harmless prop has still changed state by now, and so has made its panic.
  if (damage == 0) return;

  const Vec3 point = bone.Object().Position();
  const Blow blow{.damage = damage,
                  .point = point,
                  .collider = bone.CurCollider(),
                  .force = ConstsHelper::DropPropForce,
                  .direction = Normalize(point - model->Position()),
                  .hitType = HitType::Collide};
  // By the next frame this call has finished moving the board. The blow is copied, as the local
  // one is gone by then.
  npc->After(Wait::NextFrame(), [npc, blow] { npc->OnHit(blow); });
}

// Whom it strikes high above the ground, he falls from rest. At its own speed it would pass through him, and even from
// rest unless it bounces off him.
void SceneDropPropController::FallAlong() {
  LetGo();
  body->velocity = reboundDir * reboundForce;
  body->angularVelocity = Vec3::Zero;
  fallsAlong = true;
}

void SceneDropPropController::ChangeState(State newState) {
  const State oldState = std::exchange(state, newState);
  if (oldState == newState) return;
  // Dropping is left once, for Collide or for End, so there is one panic for each fall.
  if (oldState == State::Dropping) MakePanic();
  if (newState == State::Collide) {
    body->isKinematic = false;
    body->useGravity = true;
    if (reboundForce > 0) body->AddForce(reboundDir * reboundForce, ForceMode::VelocityChange);
  } else {
    AudioManager::Instance().StopSound(GameSound::PropDrop);
    LetGo();
  }
}

// The curve takes no heed of the ground, and may have dipped the model into it.
void SceneDropPropController::LetGo() {
  // Out from under the object, the model no longer follows the curve. A board that falls along
  // comes through here twice, in FallAlong and again at End.
  model->SetParent(Object().Parent());
  MissionCtrl* const mission = MissionCtrl::Current();
  if (mission && mission->backdrop == &Object()) mission->backdrop = model;  // which is no longer where the curve ends
  if (const BoxCollider* const box = model->FindBelow<BoxCollider>()) {
    // With dropHeight 0, a bottom at -0.3 is raised by 0.3, and one at 0.5 is left alone.
    model->Move(Vec3::Up * std::max(0.0f, dropHeight - BottomOf(*box)), Space::World);
  }
  body->isKinematic = false;
  body->useGravity = body->interpolate = true;
}

void SceneDropPropController::SettleDown() {
  const bool isLoose = type == Type::广告牌 && body && !body->isKinematic && !body->IsSleeping();
  const BoxCollider* const box = isLoose ? model->FindBelow<BoxCollider>() : nullptr;
  if (!box || state == State::Ready) return;
  int thin = 0;
  // Finds the box's thinnest axis. For a size of 2 x 1 x 0.2 it goes from 0 to 1 to 2.
  for (const int axis : {1, 2}) thin = box->size[axis] < box->size[thin] ? axis : thin;
  Vec3 side;
  side[thin] = 1;
  side = box->Object().Rotation() * side;
  // Turns the thin axis upright by the shorter way: if it points somewhat downwards, it goes
  // straight down and not up.
  model->SetRotation(Quat::FromTo(side, Vec3::Up * Sign(side.y)) * model->Rotation());
  // Unlike LetGo this also lowers the board, so that one caught in the air comes down to
  // dropHeight.
  model->Move(Vec3::Up * (dropHeight - BottomOf(*box)), Space::World);
  body->velocity = body->angularVelocity = Vec3::Zero;
}

void SceneDropPropController::Land() {
  if (fallsAlong) return;
  // Has to come before the broken shape is set, since LetGo frees the body that is made kinematic
  // below. If the model touched ground earlier this changes nothing, but the sound and the pieces
  // still follow.
  ChangeState(State::End);
  PlayWorldSound(GameSound::PropHitGround, endPos);
  if (model->Descendant("broken")) ThrowPieces(*model, endPos, kBroken);
  if (!ShowBroken(*model)) return;
  body->isKinematic = true;  // the shards have no shape to lie on
  model->SetPosition(endPos);
  model->SetRotation(Quat());
}
