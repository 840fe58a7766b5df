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
// Things that are no scenery but stand, as sandbags do, have a map of their own. What moves is drawn on a copy of it.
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

  // Those that are no scenery.
  enum class Things { All, Standing, Moving };
  // Changes whenever the shadows of standing things look different. 0 while all count as moving.
  int StandingVersion() const { return standing.isDrawn ? standing.version : 0; }
  // Where their shadows fall.
  void AddReach(ShadeReach& reach, Things whose) const;

  // Binds the maps as they were last updated, without what moves if only standing things are asked for.
  const ShadowUniforms& Bind(Things whose = Things::All) const;

 private:
  struct Caster {
    Renderer* renderer;
    Vec3 center;
    float radius;
  };

  // A thing that only its object can move.
  struct Rigid {
    const Renderer* renderer;
    const Mesh* mesh;
    std::uint32_t pose;

    auto operator<=>(const Rigid&) const = default;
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
  void UpdateThings();
  // Puts those that have stood for a while behind the others, and draws their map if that can be kept.
  void FindStanding(const ViewPoint& sunView);
  void ListCasters(std::span<const Caster> some, const ViewPoint& sunView);
  void BindMap(const gl::Object& onto, gl::Object& map);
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
  std::size_t movingCasters = 0;  // the others stand

  // Those of the last picture, with how long they have been where they are.
  std::vector<std::pair<Rigid, int>> rigid;
  std::vector<std::pair<Rigid, int>> rigidBefore;
  struct {
    std::vector<Rigid> things;
    std::vector<Rigid> thingsBefore;
    Mat4 worldToMap;
    bool isDrawn = false;
    int version = 0;
    gl::Object map;
    gl::Object framebuffer;
  } standing;

  mutable std::vector<Bounds> boxes;
  std::vector<Bounds> seenCasters;
  std::vector<DrawItem> portion;
};
