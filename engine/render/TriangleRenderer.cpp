/*
 * Hands the list's view and triangles to `Build`, unless only solids are wanted.
 */
#include "engine/render/TriangleRenderer.h"

#include "engine/render/DrawList.h"

void TriangleRenderer::Submit(DrawList& list) {
  if (!list.WantsOnlySolids()) Build(list.View(), list.Triangles());
}
