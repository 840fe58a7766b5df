/*
 * Takes a breakable prop from its table row to its end. OnStart loads sound and model and then
 * calls the kind's Init; ScenePropCollider passes hits to OnHit, which calls the kind's DoLogic
 * when the hit points run out. The locator, or the start of play in a mission with autoGps, shows
 * the tips once, and going off hides them. Without a row OnStart stops early, and there is neither
 * model nor outline.
 */
#include "game/npc/sceneprops/ScenePropController.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Template.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/Gps.h"
#include "game/core/notifications/HitTargetShowAni.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/ScenePropEntity.h"
#include "game/effects/EffectController.h"
#include "game/effects/HighlightingCtrl.h"
#include "game/effects/HighlightingMgr.h"
#include "game/npc/props/ShowBroken.h"
#include "game/npc/sceneprops/ScenePropCollider.h"

std::string ScenePropController::ModelPath(const ScenePropEntity& row, int index) {
  const std::vector<std::string> names = Split(row.prefab, '|');
  // For a prefab of "a|b", index 1 gives "Prefabs/PropModel/b", and index 2 or -1 gives an empty
  // path.
  return index >= 0 && index < std::ssize(names) ? "Prefabs/PropModel/" + names[index] : "";
}

void ScenePropController::OnCreate() {
  EngineNotifications::Gps.Add(this, [this] { ShowTipsOnce(); });
  EngineNotifications::MissionStateChanged.Add(this, [this](MissionState oldState, MissionState state) {
    const MissionCtrl* const mission = MissionCtrl::Current();
    // A return to Sniping from a state other than Briefing does not count as the start.
    const bool playBegins = oldState == MissionState::Briefing && state == MissionState::Sniping;
    if (playBegins && mission && mission->autoGps) ShowTipsOnce();
  });
}

void ScenePropController::OnStart() {
  const ScenePropEntity* const row =
      propEntityId.empty() ? nullptr : ConfigManager::Instance().GetScenePropEntity(propEntityId);
  if (!row) return;
  curHp = maxHp;
  if (!row->hitClip.empty()) hitClip = Resources().Load<AudioClip>("Audios/" + row->hitClip);
  LoadModel(*row);
  GameObjectUtil::SetLayer(Object(), Layer_Prop);
  hlCtrl = &HighlightingMgr::InitHighlightingCtrl(Object(), HighlightingMgr::Instance().scenePropColor);
  // Runs even when no model could be loaded, so a kind has to check `model` before it uses it.
  Init();
}

void ScenePropController::LoadModel(const ScenePropEntity& row) {
  const std::string path = ModelPath(row, modelIndex);
  const SceneObject* const original = path.empty() ? nullptr : LoadTemplate(path);
  if (!original) return;
  model = &GameObjectUtil::Clone(*original, &Object(), Vec3::Zero, original->LocalScale(), Vec3::Zero);
  animator = model->Find<Animator>();
  for (Collider* const box : model->FindAllBelow<Collider>()) box->Object().FindOrAdd<ScenePropCollider>().Init(*this);
}

void ScenePropController::OnHit(const Blow& blow) {
  const bool isShot = blow.hitType == HitType::Bullet || blow.hitType == HitType::RPG;
  // invincible2Player stops bullets and rockets only; blows of other types still wear the prop
  // down.
  if (isActive || (isShot && invincible2Player)) return;
  curHp = std::max(0.0f, curHp - blow.damage);
  if (isShot) EngineNotifications::RaiseHitTargetAction();
  if (curHp > 0) return;

  DebugUtil::Log("执行道具逻辑");
  // Set before DoLogic, so that a blow which comes back to this prop from its own effects is
  // ignored and cannot set it off twice.
  isActive = true;
  if (hitClip) AudioManager::Instance().PlaySound2D(hitClip);
  HideTips();
  DoLogic();
  EventsManager::Instance().ThrowEvent(MissionEventType::目标死亡, nullptr, &Object());
}

// An id that is no number counts as 0, which KindByRow turns into "none" for the rows of the
// hazards.
int ScenePropController::RowNumber() const { return TryParse<int>(propEntityId).value_or(0); }

void ScenePropController::Break() {
  if (model) ShowBroken(*model);
  if (animator) animator->SetBool("Destroy", true);
}

void ScenePropController::MakePanic() const {
  if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->CreatePanic(Object().Position(), panicRadius, panicLevel);
  }
}

// ---- Tips

void ScenePropController::ShowTipsOnce() {
  // The exchange stands last, so a call that comes before the model is there does not use up the
  // one showing.
  if (useGps && model && !isActive && !std::exchange(gpsEffectd, true)) ShowTips();
}

void ScenePropController::RegisterTips(EffectController* effect) {
  if (effect) tipsList.emplace_back(effect);
}

// Needs the hlCtrl that OnStart sets. ShowTips is called only once a model is there, and so after
// OnStart has loaded it.
void ScenePropController::ShowOutline() { hlCtrl->Show(Outline::Fade::Yes); }

// They are forgotten too: a hidden effect is free for anybody.
void ScenePropController::HideTips() {
  for (const Ref<EffectController>& tip : std::exchange(tipsList, {})) {
    if (tip) tip->Hide();
  }
  if (arrowTips) arrowTips->SetActive(false);
  if (hlCtrl) hlCtrl->Hide();
}
