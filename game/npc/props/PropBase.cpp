/*
 * Carries a prop from its table row to its going off. Creation loads the model named by the row
 * and then takes it over: layer, colliders, materials and outline. From then on a pulse, a ring
 * and an outline mark the live prop, until Trigger sets isTrigger, which shuts them off and keeps
 * OnHit from firing again. A hack comes in through Launched and ends in the same Trigger.
 */
#include "game/npc/props/PropBase.h"

#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/combat/MissionCtrl.h"
#include "game/combat/Within.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/LauchGuid.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/ParameterManager.h"
#include "game/data/rows/PropEntity.h"
#include "game/effects/EffectManager.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropCollider.h"
#include "game/npc/props/ShowBroken.h"

namespace {

constexpr std::string_view kBrightness = "_Value";
constexpr Vec3 kRingLift{0, 0.1f, 0};

// A car's model also brings the volumes in which it runs people over when it is driven.
bool IsPartOfTheShape(const SceneObject& node) { return node.name != "ram_col" && node.name != "release_col"; }

}  // namespace

void PropBase::OnCreate() {
  // A row that Init has already set is kept; otherwise the authored id decides.
  if (!Entity) Entity = ConfigManager::Instance().GetPropEntity(id);
  LoadModel();
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->RegisterProp(this);
  if (!monitorInfo.id.empty()) IMonitored::Appeared(*this);
  TakeModel();
}

void PropBase::Init(const PropEntity& row) {
  id = row.id;
  // Only the address is kept, so the row must outlive the prop.
  Entity = &row;
  if (!Object().IsActiveInHierarchy() && !model) return;  // its creation is still to come
  Destroy(model);
  LoadModel();
  TakeModel();
}

// Needs LoadModel to have run, because the colliders and the renderer are looked up below this
// object. Authored references are left alone, and without a model there is no outline.
void PropBase::TakeModel() {
  GameObjectUtil::SetLayer(Object(), Layer_Prop);
  FitColliders();
  if (!meshRenderer) meshRenderer = Object().FindBelow<Renderer>();
  if (meshRenderer) materialList = meshRenderer->Materials();
  if (!centerPoint) centerPoint = &Object();
  if (model) hlCtrl = &HighlightingMgr::Instance().InitHighlightingCtrl(*model);
}

void PropBase::OnStart() {
  EventsManager::Instance().NotifEvent.Add(this, &PropBase::NotifEventCallback);
  EngineNotifications::MissionStateChanged.Add(this, &PropBase::MissionStateChangedCallback);
  HandleBrightness(true);
}

// Up from 1, and to and fro between the bounds.
void PropBase::OnLateFrame() {
  // An offset of 0 would leave no range to swing in.
  if (!changeBrightness || isTrigger || brightnessOffset <= 0) return;
  pulseSeconds += Time().Delta();
  // With offset 0.25 and speed 0.5 the value starts at 1, reaches 1.25 after half a second, falls
  // to 0.75 at 1.5 seconds and is back at 1 after 2.
  ApplyBrightness(1 - brightnessOffset +
                  PingPong(brightnessOffset + pulseSeconds * brightnessSpeed, 2 * brightnessOffset));
}

void PropBase::OnHit(ByPlayer byPlayer) {
  // Trigger itself checks neither condition. Launched calls it directly, so a hack also works on a
  // shielded prop.
  if (!isTrigger && !(byPlayer == ByPlayer::Yes && shieldPlayer)) Trigger();
}

void PropBase::Trigger() {
  MarkTriggered();
  MakePanic();
  ThrowTriggered();
}

void PropBase::HandleBrightness(bool open) {
  changeBrightness = open && Pulses();
  pulseSeconds = 0;
  // The pulse may stop at any brightness, so the materials are put back to 1.
  if (!open) ApplyBrightness(1);
}

void PropBase::HandleRadiusEffect(bool open) {
  // A spent prop shows no new ring, but hiding works at any time, which MarkTriggered relies on.
  if (open && !isTrigger) ShowRing();
  if (!open && radiusEffect) radiusEffect->Hide();
}

const MonitorTargetInfo& PropBase::GetMonitorInfo() {
  // The random data is drawn once and then kept, so repeated calls describe the same target. If
  // the id has no role row, data stays null and the next call looks again.
  const RoleEntity* const role = monitorInfo.data ? nullptr : ConfigManager::Instance().GetRoleEntity(monitorInfo.id);
  if (role) {
    monitorInfo.data = ParameterManager::Instance().GetRoleRandomData(*role, "");
    monitorInfo.data->weaponurl.clear();
  }
  return monitorInfo;
}

void PropBase::HandleOutline(bool show) {
  if (!hlCtrl) return;
  if (!show) hlCtrl->Hide();
  // Showing is refused once the prop has gone off or been hacked, while hiding always goes
  // through.
  if (show && !isTrigger && !monitorLaunched) hlCtrl->Show(monitorInfo.outlineColor);
}

bool PropBase::Launched() {
  // The flag is set before anything else, so the steps below happen once. A repeated call does
  // nothing and still returns true.
  if (std::exchange(monitorLaunched, true)) return true;
  HandleOutline(false);
  Trigger();
  EventsManager::Instance().ThrowEvent(MissionEventType::骇入成功, nullptr, &Object());
  DebugUtil::Log("道具骇入：{0}", Object().name);
  AudioManager::Instance().PlaySound(GameSound::MonitorLaunch);
  if (guideProp) EngineNotifications::RaiseLauchGuidAction();
  return true;
}

void PropBase::MarkTriggered() {
  // Comes first, so listeners of WentOff already see a triggered prop, and a hit that they cause
  // is turned away by OnHit.
  isTrigger = true;
  if (model) ShowBroken(*model);
  HandleOutline(false);
  WentOff();
  HandleBrightness(false);
  HandleRadiusEffect(false);
}

void PropBase::MakePanic() const {
  if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->CreatePanic(Object().Position(), panicRadius, panicLevel);
  }
}

void PropBase::ThrowTriggered() const {
  EventsManager::Instance().ThrowEvent(MissionEventType::道具触发, nullptr, &Object());
}

EffectController* PropBase::PlayRing(std::string_view effectId, float scale) {
  // An existing ring is played again as it is, so a different effectId or offset has no effect by
  // then. If making it failed, the next call tries again.
  if (!radiusEffect) {
    radiusEffect = EffectManager::Instance().InitEffect(effectId, &Object(), radiusEffectPosOffset + kRingLift,
                                                        radiusEffectRotOffset, scale, 0);
  }
  if (radiusEffect) radiusEffect->Play();
  return radiusEffect.Get();
}

float PropBase::ScaleForRadius(float metres) const {
  const float scale = Object().LocalScale().x;
  // The effect hangs below the prop and grows with it, so the prop's scale is divided out: 6
  // metres on a prop of scale 2 gives 3. Only x is read, which takes the scale to be even. Zero is
  // caught before the division.
  return scale == 0 ? 0 : metres / scale;
}

EffectController* PropBase::PlayOn(SceneObject* parent, std::string_view effectId, Vec3 position, float scale) {
  EffectController* const effect =
      parent ? EffectManager::Instance().InitEffect(effectId, parent, position, Vec3::Zero, scale, 0) : nullptr;
  if (effect) effect->Play();
  return effect;
}

std::vector<Ref<NpcController>> PropBase::NpcsWithin(float radius) const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return {};
  return Within(mission->AllNpcList, Object().Position(), radius);
}

void PropBase::LoadModel() {
  // Without a row or a template, model is left as it was, so users of model have to check it.
  if (!Entity) {
    DebugUtil::LogError("加载道具模型出错：entity为空！ 道具名称：{0}", Object().name);
    return;
  }
  const SceneObject* const original = LoadTemplate("Prefabs/Props/Model/Model_" + Entity->id);
  if (!original) return;
  model = &GameObjectUtil::Clone(*original, &Object());
  for (Collider* const box : model->FindAllBelow<Collider>()) box->SetEnabled(IsPartOfTheShape(box->Object()));
}

void PropBase::FitColliders() {
  for (Collider* const collider : Object().FindAllBelow<Collider>()) {
    // Adds a PropCollider only where there is none, so running this again after Init is harmless
    // to those already there and just hands them this prop.
    collider->Object().FindOrAdd<PropCollider>().Init(*this);
  }
}

void PropBase::ApplyBrightness(float value) {
  for (const std::shared_ptr<Material>& material : materialList) {
    // Materials without that property are passed over, so a model may mix pulsing and plain parts.
    if (material && material->HasProperty(kBrightness)) material->SetFloat(kBrightness, value);
  }
}
