#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/render/Quality.h"
#include "engine/render/ScenePainter.h"
#include "engine/render/ShadeReach.h"
#include "engine/render/ShadowFocus.h"

class Scenery;

// Three shadow maps, of which only the cheapest is drawn every frame: all of the scenery, kept until the sun or the
// scenery changes; the scenery in the camera's focus, kept until that moves on; and everything else in the focus.
// A wide view has few triangles to spare: its next focus is drawn into a spare layer, over several pictures.
class SunShadows {
 public:
  explicit SunShadows(ScenePainter& painter);

  void SetQuality(const Quality& quality);
  // Brings the maps up to date for a camera that draws these layers. Changes the bound target.
  void Update(const ViewPoint& view, LayerMask layers, Scenery* scenery);
  // Changes whenever the shadows of still things look different.
  int Version() const { return version; }
  // Until the next update there are no shadows.
  void Forget();

  // Where moving things' shadows fall.
  void AddReach(ShadeReach& reach) const;

  // Binds the maps as they were last updated.
  const ShadowUniforms& Bind() const;

 private:
  struct Caster {
    Renderer* renderer;
    Vec3 center;
    float radius;
  };

  // The next focus, and how far its scenery has come.
  struct Draft {
    ShadowFocus focus;
    int layer = 0;
    int drawnIndices = 0;
  };

  void DrawWhole(Scenery& scenery);
  void Refocus(const ShadowFocus& wanted, Scenery* scenery, bool atOnce);
  void TakeFocus(const ShadowFocus& next, int layer);
  void UpdateMoving();
  // Goes on with the draft for so many indices, and says whether it is finished.
  bool DrawScenery(Scenery& scenery, Draft& map, int mostIndices);
  void Begin(const ViewPoint& sunView);
  void Draw(std::span<const DrawItem> items);

  ScenePainter& painter;
  DrawList list;
  Material silhouette{"Silhouette"};
  Material leafShade{"LeafShade"};
  gl::Object framebuffer;
  gl::Object stillMaps;
  gl::Object movingMap;
  int stillSize = 0;
  int movingSize = 0;

  ShadowUniforms uniforms;
  ShadowFocus focus;
  std::optional<Draft> draft;
  ShadowFocus onScenery;  // as it was seen from here
  ViewPoint lookedFrom;
  int version = 0;
  std::int64_t lastFrame = 0;
  Vec3 toSun;
  Ref<Scenery> drawnScenery;
  std::vector<Caster> casters;
  mutable std::vector<Bounds> boxes;
  std::vector<Bounds> seenCasters;
  std::vector<DrawItem> portion;
};
