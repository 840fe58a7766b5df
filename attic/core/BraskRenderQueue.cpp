/*
 * Checks at the start that the object has a renderer whose first material is set, and logs an
 * error otherwise.
 */
#include "attic/core/BraskRenderQueue.h"

#include "attic/core/BraskLog.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

void BraskRenderQueue::OnStart() {
  // Comes before the early returns, so the component is off whichever way the check ends.
  SetEnabled(false);
  if (!autoPlay) return;
  const Renderer* const renderer = Object().Find<Renderer>();
  if (!renderer) return BraskLog::Error("当前对象找不到 渲染对象");
  if (renderer->sharedMaterials.empty() || !renderer->sharedMaterials.front()) BraskLog::Error("当前对象找不到 材质球");
}
