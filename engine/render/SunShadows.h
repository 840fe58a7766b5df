#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/Quality.h"
#include "engine/render/ScenePainter.h"
#include "engine/render/ShadowFocus.h"

class Scenery;

// Three shadow maps, of which only the cheapest is drawn every frame: all of the scenery, kept until the sun or the
// scenery changes; the scenery in the camera's focus, kept until that moves on; and everything else in the focus.
class SunShadows {
 public:
  explicit SunShadows(ScenePainter& painter);

  void SetQuality(const Quality& quality);
  // Brings the maps up to date for a camera that draws these layers. Changes the bound target.
  void Update(const ViewPoint& view, LayerMask layers, Scenery* scenery);
  // Until the next update there are no shadows.
  void Forget();

  // Binds the maps as they were last updated.
  const ShadowUniforms& Bind() const;

 private:
  struct Caster {
    Renderer* renderer;
    Vec3 center;
    float radius;
  };

  void UpdateStill(Scenery& scenery, bool focusMoved);
  void UpdateMoving();
  void DrawScenery(Scenery& scenery, const ViewPoint& sunView, int layer);
  void Begin(const ViewPoint& sunView);
  void Draw();

  ScenePainter& painter;
  DrawList list;
  Material silhouette{"Silhouette"};
  gl::Object framebuffer;
  gl::Object stillMaps;
  gl::Object movingMap;
  int stillSize = 0;
  int movingSize = 0;

  ShadowUniforms uniforms;
  ShadowFocus focus;
  Vec3 toSun;
  Ref<Scenery> drawnScenery;
  std::vector<Caster> casters;
  std::vector<Bounds> seenCasters;
};
