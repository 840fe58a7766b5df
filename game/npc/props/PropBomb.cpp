/*
 * Plays out a bomb's end: its model bursts or gives way to a wreck, the effect made ready in
 * OnCreate plays, and NPCs within damageRadius are thrown. GetBlast supplies the look and kind of
 * the blast, so a derived class can change these without touching Trigger. Last come the bombs in
 * reach that haven't gone off: each is hit after its own fuse, and so passes the chain on.
 */
#include "game/npc/props/PropBomb.h"

#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/effects/Debris.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Flinch.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

namespace {

constexpr float kBlastForce = 80;
// In large pieces it would hang in its own shape before a film's lens until the fire covers it.
constexpr Bursting kBlownUp{.pieces = 40, .speed = 11, .isCharred = false, .share = 0.3f};
constexpr float kCovered = 0.12f;        // seconds, until the fire hides that its wreck takes its place
constexpr Vec3 kCentreOfPush{0, -2, 0};  // below the prop, so that victims fly up
constexpr std::array kPushedBones = {HumanBone::LeftUpperLeg, HumanBone::RightUpperLeg, HumanBone::LeftUpperArm,
                                     HumanBone::RightUpperArm};

}  // namespace

void PropBomb::OnCreate() {
  PropBase::OnCreate();
  const Blast blast = GetBlast();
  bombEffect = EffectManager::Instance().InitEffect(blast.effectId, &Object(), Vec3::Zero, Vec3::Zero,
                                                    blast.effectScale, blast.effectSeconds);
}

void PropBomb::Trigger() {
  const Blast blast = GetBlast();
  // The pieces are made from the model, so this comes before it is destroyed.
  if (model) ThrowPieces(*model, Object().Position(), kBlownUp);
  PropBase::Trigger();
  // A model with such a node is kept, whatever `destroysModel` says.
  if (SceneObject* const wreck = model ? model->Descendant("broken") : nullptr) {
    wreck->SetActive(false);
    After(Wait::Seconds(kCovered), [wreck = Ref(wreck)] {
      if (wreck) wreck->SetActive(true);
    });
  } else if (blast.destroysModel) {
    Destroy(model);
  }
  if (bombEffect) bombEffect->Play();
  EngineNotifications::RaiseExtraPropTriggerAction(blast.countsAs);
  AudioManager::Instance().PlaySound(GameSound::YoutongBomb);
  for (const Ref<NpcController>& npc : NpcsWithin(damageRadius)) {
    if (npc) Throw(*npc, blast.hitType);
  }
  DuckFrom(Object().Position());
  LightNeighbours();
}

void PropBomb::ShowRing() { PlayRing(kDangerRing, ScaleForRadius(damageRadius)); }

void PropBomb::Throw(NpcController& npc, HitType hitType) const {
  const HumanBone bone = kPushedBones[Random().Index(kPushedBones.size())];
  const NpcCollider* const limb = npc.npcModelCtrl ? npc.npcModelCtrl->GetBodyColliderByBone(bone) : nullptr;
  // No other bone is tried: without a collider on the chosen one, this NPC isn't hit at all.
  if (!limb) return;
  // The damage is all the health he has left. The push starts 2 below the prop: a limb 3 to the
  // side and 1 above it gives (3, 3, 0), thus 45 degrees upwards.
  npc.OnHit({.damage = npc.curHp,
             .point = npc.Object().Position(),
             .collider = limb->CurCollider(),
             .force = kBlastForce,
             .direction = Normalize(limb->Object().Position() - (Object().Position() + kCentreOfPush)),
             .hitType = hitType});
}

std::vector<PropBomb*> PropBomb::Neighbours() const {
  std::vector<PropBomb*> neighbours;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return neighbours;
  for (const Ref<PropBase>& prop : mission->AllPropList) {
    PropBomb* const bomb = prop.As<PropBomb>();
    // The radius of the bomb that lights counts, not the other's: with 5, one 4 away is lit, while
    // one 8 away needs another between them.
    if (bomb && !bomb->IsTrigger() && Distance(bomb->Object().Position(), Object().Position()) <= damageRadius) {
      neighbours.push_back(bomb);
    }
  }
  return neighbours;
}

void PropBomb::LightNeighbours() const {
  for (PropBomb* const bomb : Neighbours()) {
    bomb->After(Wait::Seconds(bomb->fuseSeconds), [bomb] { bomb->OnHit(ByPlayer::No); });
    Lit(*bomb);
  }
}
