// How a body looks under the X-ray and the GPS. The looks are worn by twins of its renderers, so that everybody else
// keeps sharing one material.
#include <algorithm>
#include <type_traits>
#include <utility>

#include "engine/render/MeshRenderer.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcGun.h"
#include "game/npc/NpcMask.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/PoolManager.h"
#include "game/npc/vehicles/VehicleController.h"

namespace {

// Renderers of worn or held things and of vehicles are sorted by these names: a part with no
// material of a matching shader is left untouched by the X-ray.
constexpr std::string_view kPlainShader = "Lit";
constexpr std::string_view kLensShader = "Glass";
constexpr std::string_view kDissolveShader = "Dissolve";
constexpr const char* kGlassShader = "XRayGlass";

// Null without a person, without a skeleton, or when the skeleton has no current area, so callers
// must test the result.
const HumanSkeleton::ThresholdArea* WoundOf(const Ref<NpcController>& npc) {
  return npc && npc->humanSkeleton ? npc->humanSkeleton->CurThresholdArea() : nullptr;
}

bool IsPlain(const std::shared_ptr<Material>& material) { return material && material->ShaderName() == kPlainShader; }
bool IsLens(const std::shared_ptr<Material>& material) { return material && material->ShaderName() == kLensShader; }

// A twin of that renderer, drawn beside it.
template <typename Kind>
Kind& AddTwin(const Kind& part, std::string name, std::shared_ptr<Material> material) {
  // The child takes the layer of its parent, so the same cameras draw both. Bones are copied only
  // for skinned renderers, which need them to follow the pose.
  SceneObject& child = part.Object().AddChild(std::move(name));
  child.layer = part.Object().layer;
  Kind& twin = child.template Add<Kind>();
  twin.mesh = part.mesh;
  if constexpr (std::is_same_v<Kind, SkinnedMeshRenderer>) twin.bones = part.bones;
  twin.SetMaterial(std::move(material));
  return twin;
}

}  // namespace

// Makes the body's twin once and leaves it disabled. Both renderers exist or neither does, which
// is why `WearLooks` tests only `smr_Default` before it uses the two.
void NpcModelController::InitSMR() {
  smr_Default = Object().FindBelow<SkinnedMeshRenderer>();
  if (!smr_Default) return;

  smr_Threshold = &smr_Default->Object().AddChild("looks").Add<SkinnedMeshRenderer>();
  smr_Threshold->mesh = smr_Default->mesh;
  smr_Threshold->bones = smr_Default->bones;
  smr_Threshold->sharedMaterials = smr_Default->sharedMaterials;
  smr_Threshold->SetEnabled(false);
}

SkinnedMeshRenderer* NpcModelController::GetEnableSMR() const {
  for (const Ref<SkinnedMeshRenderer>& twin : {smr_Default, smr_Threshold}) {
    if (twin && twin->IsEnabled()) return twin.Get();
  }
  return nullptr;
}

NpcMask* NpcModelController::WornMask() const {
  if (!npcCtrl) return nullptr;
  for (const Ref<NpcEquip>& piece : npcCtrl->npcEquipList) {
    if (auto* const mask = dynamic_cast<NpcMask*>(piece.Get())) return mask;
  }
  return nullptr;
}

// A mask keeps its twin on afterwards: without a look, the two are alike.
void NpcModelController::WearLooks(bool worn) {
  if (!smr_Default) return;
  smr_Default->SetEnabled(!worn);
  smr_Threshold->SetEnabled(worn);
  if (!worn) return;

  // Assigned, not appended: whatever an earlier look had gathered from props, vehicles or panes
  // drops out. Anything else that is to dissolve must therefore be added after this call.
  lookMaterials = smr_Threshold->Materials();
  if (NpcMask* const mask = WornMask()) {
    mask->SwitchMeshRenderer(false);
    for (const std::shared_ptr<Material>& material : mask->mr_Threshold->Materials()) lookMaterials.push_back(material);
  }
}

void NpcModelController::SetLookValue(std::string_view property, float value) {
  for (const std::shared_ptr<Material>& material : lookMaterials) material->SetFloat(property, value);
}

// ---- The X-ray

void NpcModelController::ThresholdON(Callback done) {
  // The order matters. `WearLooks` starts the list afresh, the next steps add things and vehicle
  // to it, and only then does the loop give the dissolve shader to all that was gathered. Needs
  // `npcCtrl` with a skeleton, as the helpers and the fade dereference them.
  WearLooks(true);
  // One material serves every pane, so a single entry in `lookMaterials` drives them all.
  const auto clear = std::make_shared<Material>(kGlassShader);
  if (smr_Threshold) glass.emplace_back(&AddTwin(*smr_Threshold, "glass", clear).Object());
  if (NpcMask* const mask = WornMask()) glass.emplace_back(&AddTwin(*mask->mr_Threshold, "glass", clear).Object());
  IncludeThings(clear);
  HideVehicle();
  const KillMgr& settings = KillMgr::Instance();
  for (const std::shared_ptr<Material>& material : lookMaterials) {
    material->SetShader(kDissolveShader);
    material->SetColor("_BackColor", settings.backColor);
    material->SetFloat("_EdgeLength", settings.thresholdEdgeLength);
  }
  // Added after the loop, as is the skeleton's `look`, so that both keep their own shaders while
  // still receiving the radius and the centre of the opening.
  clear->SetColor("_BackColor", settings.backColor);
  lookMaterials.push_back(clear);
  if (WoundOf(npcCtrl)) lookMaterials.push_back(npcCtrl->humanSkeleton->look);
  updateThresholdPoint = true;
  thresholdFade.Stop();
  thresholdFade = StartRoutine(FadeThreshold(Fade::In, std::move(done)));
}

// A vest or a newspaper would hide the wound.
void NpcModelController::IncludeThings(const std::shared_ptr<Material>& clear) {
  // By that of his own opening: a pistol that he drops would come back before his ribs, and a cap before his scalp.
  constexpr float kReachOfHeld = 4;
  constexpr float kReachOfWorn = 1.7f;
  const auto include = [&](const SceneObject& thing, float reach) {
    for (MeshRenderer* const part : thing.FindAllBelow<MeshRenderer>()) {
      const auto vanishes = [](const std::shared_ptr<Material>& each) { return IsPlain(each) || IsLens(each); };
      // Tested on the shared materials first, so that `Materials()` is asked only of parts that
      // have something to dissolve. A part without materials is skipped too.
      if (std::ranges::none_of(part->sharedMaterials, vanishes)) continue;
      for (const std::shared_ptr<Material>& material : part->Materials()) {
        if (!vanishes(material)) continue;
        material->SetFloat("_MaxDistance", reach);
        (IsLens(material) ? lenses : lookMaterials).push_back(material);
      }
      // The name "glass" is relied on elsewhere: `NpcPropController` looks for it to hide the
      // outline of a thing that is dropped.
      glass.emplace_back(&AddTwin(*part, "glass", clear).Object());
    }
  };
  for (const Ref<NpcEquip>& piece : npcCtrl->npcEquipList) {
    // A mask is among the looks already.
    if (piece && piece.Get() != WornMask()) include(piece->Object(), kReachOfWorn);
  }
  if (curPropCtrl) include(curPropCtrl->Object(), kReachOfHeld);
  if (npcCtrl->npcGun) include(npcCtrl->npcGun->Object(), kReachOfHeld);
  // Those of a telescope would float before his chest.
  lookMaterials.insert(lookMaterials.end(), lenses.begin(), lenses.end());
}

// Whatever would be left of a car in which he sits would lie about his neck.
void NpcModelController::HideVehicle() {
  constexpr float kReach = 12;  // by that of his own opening
  const VehicleController* const vehicle = npcCtrl->CurVehicle();
  // On foot there is nothing to hide, and a vehicle that counts as a place stays visible.
  if (!vehicle || vehicle->IsPlace()) return;
  for (MeshRenderer* const part : vehicle->Object().FindAllBelow<MeshRenderer>()) {
    // Below it there are also those who ride in it, with all that they wear.
    if (part->Object().FindAbove<NpcController>() || std::ranges::none_of(part->sharedMaterials, IsPlain)) continue;
    for (const std::shared_ptr<Material>& material : part->Materials()) {
      // A part may mix shaders. Only the plain materials are taken, because the closing fade gives
      // the plain shader back to the list.
      if (!IsPlain(material)) continue;
      material->SetFloat("_MaxDistance", kReach);
      lookMaterials.push_back(material);
    }
  }
}

// Closes from the full radius, not from wherever an opening fade had got to. The twins stay worn
// afterwards, with their usual shaders restored.
void NpcModelController::ThresholdOFF(Callback done) {
  thresholdFade.Stop();
  thresholdFade = StartRoutine(FadeThreshold(Fade::Out, std::move(done)));
}

Routine NpcModelController::FadeThreshold(Fade fade, Callback done) {
  const HumanSkeleton::ThresholdArea* const wound = WoundOf(npcCtrl);
  const float radius = wound ? wound->value : 0;
  const KillPace& pace = npcCtrl->humanSkeleton->pace;
  const float speed = fade == Fade::In ? pace.thresholdONSpeed : pace.thresholdOFFSpeed;

  // `t` runs from 0 to 1 at a rate of `speed` per second. With a speed of 2 and a scaled frame of
  // 0.016 s it grows by 0.032 a frame, so the fade takes about 32 frames, or half a second.
  for (float t = 0; t < 1; t += Time().Delta() * KillMgr::RealTimePace() * speed) {
    const float eased = KillMgr::Instance().thresholdCurve.Evaluate(t);
    // With a radius of 0.4 and an eased value of 0.25, opening gives 0.1 and closing gives 0.3.
    // Without a wound the radius is 0 and nothing opens.
    SetLookValue("_Threshold", radius * (fade == Fade::In ? eased : 1 - eased));
    co_await Wait::NextFrame();
  }

  if (fade == Fade::Out) {
    updateThresholdPoint = false;
    for (const std::shared_ptr<Material>& material : lookMaterials) material->SetShader(kPlainShader);
    // Must follow the loop above, which has just made the lenses plain along with the rest.
    // Emptying the list keeps them from being gathered twice at the next X-ray.
    for (const std::shared_ptr<Material>& lens : std::exchange(lenses, {})) lens->SetShader(kLensShader);
    for (const Ref<SceneObject>& pane : glass) Destroy(pane);
    glass.clear();
    if (wound) npcCtrl->humanSkeleton->SetVisbale(false);
  }
  // Called last, so that after a closing it finds the shaders restored and the panes given up.
  if (done) done();
}

// After the posing, so that the opening stays on a body that falls.
void NpcModelController::OnLateFrame() {
  const HumanSkeleton::ThresholdArea* const wound = updateThresholdPoint ? WoundOf(npcCtrl) : nullptr;
  if (!wound) return;
  const Vec3 middle = wound->point->Position();
  // The list holds flesh, things, vehicle, panes and skeleton, so one centre keeps all their
  // openings together.
  for (const std::shared_ptr<Material>& material : lookMaterials) {
    material->SetVector("_StartPoint", {middle.x, middle.y, middle.z, 0});
  }
}

// ---- The GPS

void NpcModelController::HighlightON(Callback done) {
  // Starts the list afresh with body and mask only, so what he holds doesn't glow.
  WearLooks(true);
  for (const std::shared_ptr<Material>& material : lookMaterials) {
    material->SetColor("_AddColor", PoolManager::Instance().highlightColor);
  }
  highlightFade.Stop();
  highlightFade = StartRoutine(FadeHighlight(Fade::In, std::move(done)));
}

void NpcModelController::HighlightOFF(Callback done) {
  highlightFade.Stop();
  highlightFade = StartRoutine(FadeHighlight(Fade::Out, std::move(done)));
}

// Ends the glow at once, but leaves the twins worn and calls no `done`.
void NpcModelController::ResetHighlight() {
  highlightFade.Stop();
  SetLookValue("_AddValue", 0);
}

Routine NpcModelController::FadeHighlight(Fade fade, Callback done) {
  const PoolManager& settings = PoolManager::Instance();
  const float speed = fade == Fade::In ? settings.highlightONSpeed : settings.highlightOFFSpeed;

  for (float t = 0; t < 1; t += Time().Delta() * speed) {
    const float eased = settings.highlightCurve.Evaluate(t);
    SetLookValue("_AddValue", fade == Fade::In ? eased : 1 - eased);
    co_await Wait::NextFrame();
  }

  // The loop ends before it writes the value for `t` = 1, so the exact end is set here. It must
  // precede `WearLooks(false)`, since a mask keeps its twin and would otherwise keep a trace of
  // the glow.
  SetLookValue("_AddValue", fade == Fade::In ? 1 : 0);
  if (fade == Fade::Out) WearLooks(false);
  if (done) done();
}

// Does nothing for a person without a mask; other equipment keeps its layer.
void NpcModelController::SwitchEquipsLayer(bool defaultLayer) {
  if (NpcMask* const mask = WornMask()) {
    GameObjectUtil::SetLayer(mask->Object(), defaultLayer ? Layer_NpcEquip : Layer_Display);
  }
}
