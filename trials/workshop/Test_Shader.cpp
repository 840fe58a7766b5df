/*
 * One routine runs the whole show: it puts a dissolving shader on the figure, clones a skeleton
 * into the same pose, burns the opening out to its radius, waits in slowed time for the skeleton's
 * animation, closes the opening and puts the shaders back. The list `materials` is shared: `Burn`
 * writes to what it holds, and while it is filled no second run starts.
 */
#include "trials/workshop/Test_Shader.h"

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/Renderer.h"
#include "game/core/GameObjectUtil.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcContent.h"

void Test_Shader::ThresholdEditor() {
  // A second run would note "Dissolve" as the usual shader and leave the figure with it.
  if (materials.empty() && thresholdPoint) StartRoutine(Show());
}

Routine Test_Shader::Show() {
  Renderer* const renderer = Object().FindBelow<Renderer>();
  const SceneObject* const original = NpcContent::Load("HumanSkeleton_Avatar");
  if (!renderer || !original) co_return;

  // Kept apart from `materials`, which also gets the skeleton's look: the loop that restores the
  // shaders needs `flesh` and `usualShaders` to match index by index.
  const std::vector<std::shared_ptr<Material>> flesh = renderer->Materials();
  std::vector<std::string> usualShaders;
  for (const std::shared_ptr<Material>& material : flesh) {
    usualShaders.push_back(material->ShaderName());
    material->SetShader("Dissolve");
    material->SetColor("_BackColor", Color::Black);
    material->SetFloat("_EdgeLength", 0.05f);
    material->SetFloat("_MaxDistance", 1);
    material->SetFloat("_DistanceEffect", 1);
  }
  // A new one each time: its organs burst only once.
  const Ref<HumanSkeleton> skeleton = GameObjectUtil::Clone(*original, &Object()).Find<HumanSkeleton>();
  if (const Animator* const body = Object().Find<Animator>()) {
    Animator& bones = skeleton->Object().FindOrAdd<Animator>();
    bones.controller = body->controller;
    bones.phase = body->phase;
    bones.Play(body->StateName(), body->NormalizedTime());
  }
  skeleton->Init(HitArea::Head, KillMgr::Instance());
  materials = flesh;
  materials.push_back(skeleton->look);

  co_await Burn(0, thresholdValue);
  Log::Info("消融");
  Time().Slow(*this, 0.5f);
  // Shared with the callback, so the flag outlives whichever of the two ends first.
  const auto hasBurst = std::make_shared<bool>();
  skeleton->PlayHitAreaAnim([hasBurst] { *hasBurst = true; });
  while (!*hasBurst) co_await Wait::NextFrame();
  // Released before the opening closes, so this routine slows only the burst.
  Time().Release(*this);
  co_await Burn(thresholdValue, 0);
  Log::Info("恢复");

  for (std::size_t i = 0; i < flesh.size(); ++i) flesh[i]->SetShader(usualShaders[i]);
  Destroy(skeleton->Object());
  materials.clear();
}

Routine Test_Shader::Burn(float from, float to) {
  // At a speed of 2 a burn takes about half a second of `Time()`. The middle is read anew each
  // frame, so the opening follows a moving point.
  for (float t = 0; t < 1; t += Time().Delta() * thresholdSpeed) {
    const Vec3 middle = thresholdPoint->Position();
    for (const std::shared_ptr<Material>& material : materials) {
      material->SetVector("_StartPoint", {middle.x, middle.y, middle.z, 0});
      material->SetFloat("_Threshold", Lerp(from, to, thresholdCurve.Evaluate(t)));
    }
    co_await Wait::NextFrame();
  }
}
