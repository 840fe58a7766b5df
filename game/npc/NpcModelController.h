#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/HumanBone.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/NpcModel.h"
#include "game/npc/RagdollState.h"

class NpcCollider;
class NpcController;
class NpcMask;
class NpcPropController;
class Ragdoll;
struct HitInfo;
struct NpcEntity;
struct NpcEquipEntity;
struct NpcPropEntity;

// The body of a person, on the root of its model: where it can be hit, how it falls, what it holds, and how it looks
// under the X-ray and the GPS. Any bare model of the people's skeleton will do; `Init` adds all the rest.
class NpcModelController : public Component {
 public:
  using Callback = std::function<void()>;

  Ref<NpcController> npcCtrl;
  Ref<NpcPropController> curPropCtrl;           // absent until an animation first needs the prop
  std::vector<Ref<NpcCollider>> bodyColliders;  // from the hips outwards, depth first
  RagdollState state = RagdollState::Animated;
  Callback hitCallback;                 // given to every shot until it is replaced; the bullet calls it on arrival
  std::shared_ptr<HitInfo> curHitInfo;  // the last on one of its colliders
  Ref<SkinnedMeshRenderer> smr_Default;
  Ref<SkinnedMeshRenderer> smr_Threshold;  // its twin on a child object, drawn in its place during the looks

  // Once, right after cloning, while the skeleton is still in its rest pose.
  void Init(NpcController& npc, const NpcEntity& row);
  void OnStep() override;
  void OnLateFrame() override;

  NpcModel GetModelType() const { return npcModel; }
  // Null when there is none.
  NpcCollider* GetBodyColliderByBone(HumanBone bone) const;
  SkinnedMeshRenderer* GetEnableSMR() const;  // whichever of the twins is drawn
  // The socket that a piece of equipment hangs on. Null, and a line in the log, for an unknown one.
  SceneObject* GetGD(const NpcEquipEntity& row) const;

  // The caller switches the animator off for a ragdoll.
  void SetRagdollState(RagdollState newState);
  Ragdoll& Limbs() const { return *ragdoll; }
  // The force of a blow, on the bone of one of its colliders. Any other object is ignored.
  void AddForce(const SceneObject& hurtBone, Vec3 direction, float force);

  // What it is seen to hold falls from its dead hand.
  void DropProp();

  // The event of the shooting clips.
  void DoShoot();

  // ---- The X-ray look: the flesh burns away round the current area of the person's skeleton, and closes again.
  // Both keep their pace in slow motion.
  void ThresholdON(Callback done);
  void ThresholdOFF(Callback done);

  // ---- The glow of the GPS. A new fade replaces the one that runs, whose `done` is then never called.
  void HighlightON(Callback done = {});
  void HighlightOFF(Callback done = {});
  void ResetHighlight();
  // Puts a mask on its usual layer, or on the one that is drawn through walls.
  void SwitchEquipsLayer(bool defaultLayer);

 private:
  enum class Fade { In, Out };

  // NpcModelController.cpp
  void InitColliders();
  void NpcAnimChangedCallback(NpcController* npc, const std::string& animId);
  void TakeProp(const NpcPropEntity& row, std::string_view socket);

  // NpcModelControllerLooks.cpp
  void InitSMR();
  NpcMask* WornMask() const;
  void WearLooks(bool worn);
  void IncludeThings(const std::shared_ptr<Material>& clear);
  void HideVehicle();
  void SetLookValue(std::string_view property, float value);
  Routine FadeThreshold(Fade fade, Callback done);
  Routine FadeHighlight(Fade fade, Callback done);

  NpcModel npcModel = NpcModel::None;
  Ref<Ragdoll> ragdoll;
  Ref<Collider> shin;
  std::vector<std::shared_ptr<Material>> lookMaterials;  // of the twins, while they are worn
  std::vector<std::shared_ptr<Material>> lenses;         // of what he wears and holds, under the X-ray
  std::vector<Ref<SceneObject>> glass;                   // what the X-ray leaves of him and his things
  bool updateThresholdPoint = false;
  RoutineHandle thresholdFade;
  RoutineHandle highlightFade;

  DESCRIBE(NpcModelController, (Component), DoShoot)
};
