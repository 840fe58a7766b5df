/*
 * Builds a person at his start, passes on what the mission and the game announce, and lets him
 * fall. OnCreate settles his type and subscribes him; OnStart runs Init, which gives him hit
 * points, a body, a first animation and his equipment. After that OnFrame drives the timed work,
 * and curHp decides which parts of it still run. The action in curAction is the script's hold on
 * him, so falling ends it first.
 */
#include "game/npc/NpcController.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Template.h"
#include "game/core/AnimListener.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/CardUsed.h"
#include "game/core/notifications/Gps.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/RPGLockTarget.h"
#include "game/core/notifications/ShowAction.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEntity.h"
#include "game/data/rows/NpcEquipEntity.h"
#include "game/effects/EffectController.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/npc/AnimId.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/actions/ActionBase.h"
#include "game/progression/armour/EquipmentManager.h"

namespace {

constexpr float kLeastKeepDistance = 0.5f;
constexpr float kCorpseSearchInterval = 0.1f;
constexpr float kSecondsBeforeFall = 0.5f;
constexpr float kSecondsBeforeHiding = 2;

// Where in their loops a person's animations begin. It follows from the name, so that no two people breathe in step and
// the game's own random numbers are left alone.
float PhaseOf(const std::string& name) { return RandomGenerator(std::hash<std::string>()(name)).Value(); }

// The scale multiplies the template's own, so a template of scale 2 and a stature of 1.04 give
// 2.08. An animator that brings its own controller keeps it.
SceneObject& CloneFigure(const SceneObject& original, SceneObject& parent, float scale, float phase) {
  SceneObject& figure = GameObjectUtil::Clone(original, &parent, Vec3::Zero, original.LocalScale() * scale);
  Animator& animator = figure.FindOrAdd<Animator>();
  if (!animator.controller) animator.controller = Resources().Load<AnimatorController>("animators/Person");
  animator.phase = phase;
  return figure;
}

}  // namespace

void NpcController::OnCreate() {
  // A type set by the level wins over the one that follows from the prop. It must be settled here,
  // because InitHp asks for it at the start.
  if (npcType == NpcType::None) npcType = NpcContent::TypeByProp(propId);

  EventsManager::Instance().NotifEvent.Add(this, &NpcController::HandleNotifEvent);
  EngineNotifications::MissionStateChanged.Add(this, &NpcController::MissionStateChangedCallback);
  EngineNotifications::Gps.Add(this, &NpcController::GpsCallback);
  EngineNotifications::RPGLockTarget.Add(this, &NpcController::RPGLockTargetCallback);
  EngineNotifications::CardUsed.Add(this, &NpcController::CardUsedCallback);
  EngineNotifications::BehaviorAbleDie.Add(this, &NpcController::BehaviorAbleDieCallback);
}

void NpcController::OnStart() { Init(); }

void NpcController::OnFrame() {
  // The timer runs only while the search is switched on. With frames of 0.03 s the fourth one
  // reaches 0.12 and searches; the reset to zero drops the 0.02 left over, so the interval is a
  // minimum.
  if (ifSearchCorpse && (searchTimer += Time().Delta()) >= kCorpseSearchInterval) {
    searchTimer = 0;
    LogicSearchCorpse();
  }
  if (isDrop && IsAlive()) LogicFall();
  if (lookPlayer && IsAlive()) FacePlayer();
  // This has no test for life, because the pool of blood comes after death.
  if (createDeadBlood) LogicDeadBlood();
}

void NpcController::DoLogic(float dt) {
  // OnFrame does not call this. A person without a state machine passes through it unchanged.
  if (npcFSMMgr) npcFSMMgr->OnUpdate(dt);
}

// ---- Setting up

void NpcController::Init() {
  // The order matters: the mission registers a person whose hit points are already filled in, and
  // InitBody needs the model that LoadModel made. Without a model the body is skipped, but the
  // rest still runs.
  InitHp();
  LoadModel();
  if (Collider* const own = Object().Find<Collider>()) Destroy(*own);
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RegisterNpc(this);
  if (!monitorInfo.id.empty()) IMonitored::Appeared(*this);
  // A level that writes 0.2 gets 0.5; larger values stay.
  keepDistance = std::max(keepDistance, kLeastKeepDistance);
  if (npcModel) InitBody();
  InitAction();
  InitDefaultEquips();
  if (viewElement.show) {
    if (const SceneObject* const cone = NpcContent::Load("ViewEffect")) {
      viewEffect = &GameObjectUtil::Clone(*cone, &Object(), viewElement.pos, viewElement.scale, viewElement.eulerAngle);
      GameObjectUtil::SetLayer(*viewEffect, Layer_Npc);
    }
  }
  if (HasHpBar()) {
    EngineNotifications::ShowAction.Add(this, [this] {
      if (!IsAlive() || !INpcMarks::Open) return;
      INpcMarks::Open->ShowHealth(*this);
      // The old value is given as full, so someone who has already fallen from 100 to 60 has his
      // loss shown as soon as the bar appears.
      if (curHp < maxHp) UpdateHpBar(maxHp);
    });
  }
}

void NpcController::InitHp() {
  if (const MissionCtrl* const mission = MissionCtrl::Current()) maxHp = mission->HitPointsOf(*this);
  // This comes second, so for a teammate the player's equipment overrides what the mission says.
  // Without a mission, anyone else keeps the maxHp of the level.
  if (npcType == NpcType::Teammate) maxHp = static_cast<float>(EquipmentManager::Instance().GetHPShow());
  curHp = maxHp;
}

float NpcController::AttackOf(float authored) const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  return mission ? mission->AttackOf(*this, authored) : authored;
}

void NpcController::LoadModel() {
  npcEntity = ConfigManager::Instance().GetNpcEntity(npcEntityId);
  if (!npcEntity) {
    Log::Error("{0} has no body: the table Npc has no row \"{1}\"", Name(), npcEntityId);
    // Leaving here, before the clearing below, keeps an earlier model in place when the new id is
    // unknown.
    return;
  }
  if (npcModel) {
    DebugUtil::Log("Old Npc Model Destroy. Npc:{0}", Name());
    Destroy(npcModel);
    if (humanSkeleton) Destroy(humanSkeleton->Object());
  }
  // Both are needed: a row that names a hatted body, and a person who wears a hat. Otherwise he
  // gets the plain prefab.
  const bool isHatted = !npcEntity->hatted.empty() && WearsHat(*this);
  const SceneObject* const body = NpcContent::Load(isHatted ? npcEntity->hatted : npcEntity->prefab);
  if (!body) return;

  SceneObject& container = modelContainer ? *modelContainer : Object();
  // Scale and phase are worked out once and shared by body and skeleton, so the bones match the
  // body in size and move in step with it.
  const float scale = NpcContent::StatureOf(*npcEntity);
  const float phase = PhaseOf(Name());
  npcModel = &CloneFigure(*body, container, scale, phase);

  if (!hasSkeleton || !KillMgr::CheckBloodEffect()) return;
  if (const SceneObject* const skeleton = NpcContent::Load("HumanSkeleton_Avatar")) {
    humanSkeleton = CloneFigure(*skeleton, container, scale, phase).Find<HumanSkeleton>();
  }
}

void NpcController::InitBody() {
  Destroy(shadow);
  ForgetCorpse();
  // Someone who was laid out as dead or put on display becomes an ordinary person again; other
  // layers are left alone.
  if (Object().layer == Layer_Dead || Object().layer == Layer_Display) GameObjectUtil::SetLayer(Object(), Layer_Npc);

  animator = npcModel->Find<Animator>();
  AnimListener::ListenTo(*animator, *this);
  // The default animation is announced a frame later; one who sits must not be seen standing until then.
  AnimId(defaultAnimId).PlayOn(*animator);

  npcModelCtrl = &npcModel->FindOrAdd<NpcModelController>();
  npcModelCtrl->Init(*this, *npcEntity);
  npcModelCtrl->SetRagdollState(RagdollState::Animated);
  if (npcModelCtrl->smr_Default) hlCtrl = &HighlightingMgr::InitHighlightingCtrl(npcModelCtrl->smr_Default->Object());

  const SceneObject* const blob = showShadow ? NpcContent::Load("NpcShadow") : nullptr;
  if (!blob) return;
  shadow = &GameObjectUtil::Clone(*blob, &Object());
  GameObjectUtil::SetLayer(*shadow, Layer_Npc);
  // Going through the setter, and not just leaving the new shadow on, keeps it hidden for someone
  // who is already riding.
  SetShadowVisable(true);
}

void NpcController::InitAction() {
  After(Wait::NextFrame(), [this] {
    if (!IsAlive()) return;
    // InitBody has already put the clip on the animator. Emptying the id makes ChangeAnim take the
    // same animation as a new one and announce it.
    curAnimId.clear();
    ChangeAnim(defaultAnimId);
  });
}

// ---- What it hears

void NpcController::HandleNotifEvent(const MissionEvent& event) {
  // Panic is taken up whoever sent the event, while the equipment events below count only when
  // this person's own object is the sender.
  if (event.eventType == MissionEventType::制造恐慌) CreatePanicCallback(event);

  const bool shows = event.eventType == MissionEventType::展示装备;
  if ((shows || event.eventType == MissionEventType::隐藏装备) && event.sender == &Object()) {
    const MissionCtrl* const mission = MissionCtrl::Current();
    if (shows && mission && mission->IsShownUp(*this)) return;
    for (const std::string& equipId : event.parameters) HandleEquip(equipId, shows);
  }
}

void NpcController::MissionStateChangedCallback(MissionState /*oldState*/, MissionState /*state*/) {
  if (curAction && curAction->IsTooLate()) curAction->Exit();
}

void NpcController::RPGLockTargetCallback(NpcController* target) {
  const bool locked = target == this;
  // Everyone hears of every lock. Those whose effect is already in the right state stop here, so a
  // repeated lock does not restart it; a null target switches it off for all.
  if (!rpgLockEffect || rpgLockEffect->Object().IsActive() == locked) return;
  if (locked) {
    rpgLockEffect->Play();
  } else {
    rpgLockEffect->Hide();
  }
}

void NpcController::CardUsedCallback() {
  const float share = CurrentMode().Buff(FightAdditionType::敌人血量降低);
  if (share <= 0) return;
  curHp = maxHp = std::max(1.0f, share * maxHp);
  DebugUtil::Log("敌人血量降低{0}%", share);
}

void NpcController::BehaviorAbleDieCallback(IBehaviorAble* dead, HitType /*type*/) {
  if (!CurrentMode().rules.bossTakesAllWithHim) return;
  const auto* const other = dynamic_cast<const NpcController*>(dead);
  // A boss is not struck by the news of his own death, and the death of anyone but a boss changes
  // nothing.
  if (other && other != this && other->npcType == NpcType::Boss) Succumb(HitType::Npc, HumanBone::Spine);
}

// ---- Falling and leaving

void NpcController::OnDrop() {
  if (!IsAlive()) return;
  // The action goes first, so that it no longer steers him when the falling clip starts.
  ExitAction();
  ChangeAnim(dropAnim);
  SetShadowVisable(false);
  // The clip gets half a second before he starts to sink. Until then isDrop is unset, so neither
  // LogicFall nor the shin's contact with the ground can kill him.
  After(Wait::Seconds(kSecondsBeforeFall), [this] {
    dropVelocityCur = 0;
    isDrop = true;
  });
}

void NpcController::LogicFall() {
  const float seconds = Time().Delta();
  dropTimer += seconds;
  if (dropTimer >= dropTimeMax) {
    DebugUtil::Log("{0} drop die.", Name());
    Succumb(HitType::Drop, HumanBone::LeftLowerLeg);  // while `isDrop` is set, so that it kills a boss too
    isDrop = false;
    dropTimer = 0;
  }
  // The speed grows by 10 m/s each second and reaches the default limit of 20 after two seconds;
  // the last step may pass it slightly, as the test comes before the addition. A fall of the full
  // five seconds covers about 80 m: 20 while gaining speed and 60 after that.
  if (dropVelocityCur < dropVelocityMax) dropVelocityCur += seconds * dropAceleratedVeocity;
  Object().Move(-Vec3::Up * dropVelocityCur * seconds);
}

void NpcController::Hide() {
  // The mission lets go of him at once, though he stays in sight for two more seconds.
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RemoveNpc(this);
  After(Wait::Seconds(kSecondsBeforeHiding), [this] { Object().SetActive(false); });
}

void NpcController::ExitAction() {
  // The slot is emptied before Exit runs, so an action that Exit sets as the next one is not wiped
  // out afterwards.
  if (const Ref<ActionBase> action = std::exchange(curAction, nullptr)) action->Exit();
}

void NpcController::SetCurAction(ActionBase* action) { curAction = action; }

// ---- Its parts

SceneObject* NpcController::BoneNode(HumanBone bone) const {
  // Bones are found through their colliders, so a bone that cannot be hit gives null even though
  // the model has it.
  const NpcCollider* const collider = npcModelCtrl ? npcModelCtrl->GetBodyColliderByBone(bone) : nullptr;
  return collider ? &collider->Object() : nullptr;
}

void NpcController::SetShadowVisable(bool visible) {
  // A rider's shadow stays off even when it is asked for; whoever lets him out has to ask again.
  if (shadow) shadow->SetActive(visible && !curVehicle);
}

void NpcController::SetViewEffectVisable(bool visible) {
  if (viewEffect) viewEffect->SetActive(visible);
}

bool NpcController::IsKillTarget() const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  // Outside a mission nobody is a target.
  return mission && mission->CheckKillTarget(this);
}
