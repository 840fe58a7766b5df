/*
 * Fits out a person's body and joins its colliders, ragdoll and hand prop to his controller.
 * `Init` comes first, since the rest relies on the controller and the build that it stores. From
 * then on changes of animation bring the prop out or hide it, and `DoShoot` passes a shot to that
 * prop or to a worn gun. When he is hit or dies, the ragdoll goes limp, takes the push of the
 * blow, and the prop is let go.
 */
#include "game/npc/NpcModelController.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/physics/Ragdoll.h"
#include "engine/scene/Template.h"
#include "game/combat/HitInfo.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/NpcAnimChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/npc/Face.h"
#include "game/npc/Grasp.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcGun.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/NpcPropManager.h"

namespace {

// Multiplied by the `force` given to `AddForce`: a force of 2 along a direction of length 1 pushes
// with 7 newton seconds.
constexpr float kImpulseOfForce = 3.5f;  // newton seconds; with less, a shot body only sinks to its knees

// By the `container` of the NpcEquip table.
constexpr std::array<std::string_view, 5> kSockets = {"gear_head", "gear_face", "gear_chest", "gear_back", "gear_belt"};

// Its file is read behind the loading screen, not in the frame in which the person first shows it.
void PreloadProp(const std::string& propId) {
  const NpcPropEntity* const row = propId.empty() ? nullptr : ConfigManager::Instance().GetNpcPropEntity(propId);
  // Called for the loading alone, so the result is dropped. An empty or unknown id loads nothing.
  if (row) NpcPropController::ModelOf(*row);
}

// Both builds of woman share one rig, and every build not named here, None among them, gets that
// of the ordinary man.
std::string RigOf(NpcModel model) {
  switch (model) {
    case NpcModel::Man_Strong: return "strong";
    case NpcModel::Man_Fat: return "fat";
    case NpcModel::Woman_Normal:
    case NpcModel::Woman_Normal_New: return "woman";
    default: return "man";
  }
}

// The collider of the trunk sits on the chest, which leaves the spine's node to the groin.
HumanBone BoneCarriedBy(const SceneObject& node) {
  // Has to come before the loop, which would find the spine's node by its name and call the groin
  // the trunk.
  if (node.name == NodeNameOf(HumanBone::Spine)) return NpcCollider::kEgg;
  for (int number = 0; number <= static_cast<int>(HumanBone::RightLowerArm); ++number) {
    const auto bone = static_cast<HumanBone>(number);
    // The chest is left out so that its node matches nothing and falls through to Spine, the bone
    // by which the trunk is known.
    if (bone != HumanBone::Chest && node.name == NodeNameOf(bone)) return bone;
  }
  return HumanBone::Spine;
}

}  // namespace

void NpcModelController::Init(NpcController& npc, const NpcEntity& row) {
  npcCtrl = &npc;
  // Before `InitColliders`, which picks the rig by this build.
  npcModel = NpcContent::BuildOf(row);
  InitColliders();
  InitSMR();
  Object().FindOrAdd<Face>();
  Object().FindOrAdd<Grasp>();
  GameObjectUtil::SetLayer(Object(), Layer_Npc);
  EngineNotifications::NpcAnimChanged.Add(this, &NpcModelController::NpcAnimChangedCallback);
  PreloadProp(npc.propId);
}

void NpcModelController::InitColliders() {
  ragdoll = &Object().FindOrAdd<Ragdoll>();
  ragdoll->Fit(Resources().Load<RagdollRig>(RigOf(npcModel)));

  for (Collider* const collider : Object().FindAllBelow<Collider>()) {
    SceneObject& node = collider->Object();
    NpcCollider& part = node.FindOrAdd<NpcCollider>();
    part.collider = collider;
    part.bone = BoneCarriedBy(node);
    // By this link `AddForce` tells its own parts from those of another body.
    part.npcModelCtrl = this;
    node.tag = part.bone == HumanBone::Head ? Tag_NpcHead : Tag_NpcBody;
    bodyColliders.emplace_back(&part);
    // One shin stands for the whole body when the ground is sought, see `OnStep`.
    if (part.bone == HumanBone::LeftLowerLeg) shin = collider;
  }
}

// Looking for the ground is dear, so only those who are falling do it.
void NpcModelController::OnStep() {
  if (shin && npcCtrl) shin->seeksContacts = npcCtrl->isDrop;
}

// Null if no collider carries the bone. For the trunk ask for Spine, as `BoneCarriedBy` names the
// chest's collider so.
NpcCollider* NpcModelController::GetBodyColliderByBone(HumanBone bone) const {
  const auto found = std::ranges::find(bodyColliders, bone, [](const Ref<NpcCollider>& part) { return part->bone; });
  return found == bodyColliders.end() ? nullptr : found->Get();
}

SceneObject* NpcModelController::GetGD(const NpcEquipEntity& row) const {
  // The containers 0 to 4 have a socket. The range is checked before the table is read, so a 5 or
  // a negative number gives an error in the log and null, as does a body that lacks the node.
  const bool isKnown = row.container >= 0 && row.container < std::ssize(kSockets);
  SceneObject* const socket = isKnown ? Object().Descendant(kSockets[row.container]) : nullptr;
  if (!socket) Log::Error("The body {0} has no container {1} for \"{2}\"", Object().name, row.container, row.name);
  return socket;
}

void NpcModelController::SetRagdollState(RagdollState newState) {
  state = newState;
  // Only Ragdolled makes the body limp, and any other state makes it firm again.
  ragdoll->SetLimp(state == RagdollState::Ragdolled);
}

void NpcModelController::AddForce(const SceneObject& hurtBone, Vec3 direction, float force) {
  const NpcCollider* const part = hurtBone.Find<NpcCollider>();
  // A bone without a collider, or one of another body, takes no push.
  if (!part || part->npcModelCtrl.Get() != this) return;

  // Pushed at the wound itself, the body also turns with a shot that is off its middle.
  const bool isWounded = curHitInfo && curHitInfo->hitPoint && curHitInfo->hitPoint->Parent() == &hurtBone;
  const SceneObject& at = isWounded ? *curHitInfo->hitPoint : hurtBone;
  ragdoll->Push(*part->collider, at.Position(), direction * (force * kImpulseOfForce));
}

void NpcModelController::DropProp() {
  if (curPropCtrl) curPropCtrl->UnloadPorp(NpcPropController::Holder::Dead);
}

void NpcModelController::DoShoot() {
  // Asked before `TakeShot`, so that a shot which the mode holds back never gets that far.
  if (CurrentMode().rules.peopleFireOnlyInPlay && !MissionCtrl::IsSniping()) return;
  if (npcCtrl && !npcCtrl->TakeShot()) return;
  // The prop in hand goes before the worn gun, and only one of them fires. Either gets the same
  // `hitCallback`.
  if (curPropCtrl) {
    curPropCtrl->DoShoot(hitCallback);
  } else if (npcCtrl && npcCtrl->npcGun) {
    npcCtrl->npcGun->DoShoot(hitCallback);
  }
}

// The prop is made at the first animation that needs it, and seen only in those that do.
void NpcModelController::NpcAnimChangedCallback(NpcController* npc, const std::string& animId) {
  // The notification is raised for everybody's animations, so those of others are passed over
  // here, as is a person without a prop.
  if (npc != npcCtrl.Get() || npc->propId.empty()) return;

  const auto* const slot = NpcPropManager::Instance().FindSlot(npcModel, npc->propId, animId);
  if (slot) {
    const NpcPropEntity* const row = ConfigManager::Instance().GetNpcPropEntity(slot->propId);
    // Without a row the prop is left as it is, shown or hidden.
    if (!row) return;
    // The same prop is not set up again at each animation, only shown or hidden below.
    if (!curPropCtrl || curPropCtrl->npcPropEntity != row) TakeProp(*row, slot->propContainer);
  }
  // An animation without a slot hides the prop but keeps it for the next one that needs it.
  if (curPropCtrl && curPropCtrl->propModel) curPropCtrl->propModel->SetActive(slot != nullptr);
}

void NpcModelController::TakeProp(const NpcPropEntity& row, std::string_view socket) {
  SceneObject* const hand = Object().Descendant(socket);
  // Returns before anything is changed, so a prop he already holds stays where it was.
  if (!hand) return Log::ErrorOnce("The body {0} has no node \"{1}\" to hold a prop", Object().name, socket);

  if (curPropCtrl) {
    // A change of prop moves the one holder to the new hand and sets it up again with the new row.
    // A second is never made beside it.
    GameObjectUtil::SetParent(curPropCtrl->Object(), hand);
  } else if (const SceneObject* const holder = LoadTemplate("Prefabs/NpcProp")) {
    curPropCtrl = GameObjectUtil::Clone(*holder, hand).Find<NpcPropController>();
  }
  if (curPropCtrl) curPropCtrl->Init(row, *this);
}
