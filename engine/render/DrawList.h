#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/render/Frustum.h"
#include "engine/render/LightPicker.h"
#include "engine/render/Mesh.h"
#include "engine/render/Pool.h"
#include "engine/render/Shader.h"
#include "engine/render/TriangleList.h"
#include "engine/render/TriangleSieve.h"

class Bend;
class Panorama;
class Renderer;
class TriangleClusters;

constexpr float kNoWater = -1e6f;

// One material on one piece of geometry.
struct DrawItem {
  const Material* material = nullptr;
  GeometryKind kind = GeometryKind::Single;
  const Mesh* mesh = nullptr;  // none: the list's own triangles
  SubMesh range;
  bool sifted = false;  // the range is one of the list's sifted indices, not of the mesh's own
  int firstRow = 0;     // of its placement, or its bones'
  int rowCount = 0;
  std::span<const Vec4> features;  // of a skinned mesh
  float waterLevel = kNoWater;     // of the pool that it is in
  gl::State state;
  LightSet lights;
  int order = 0;
  float depth = 0;
};

// `Still` is what looks the same in each picture from one place; `Live` is the rest, like water and clear panes.
enum class SceneryParts { All, Still, Live };

// All that one picture shows, as the renderers hand it in. The memory is used again.
class DrawList {
 public:
  static constexpr int kRowsPerPlacement = 3;

  struct Options {
    float tolerance = 0;                           // in pixels: how far a thinned mesh may stray
    const LightPicker* lights = nullptr;           // none: nothing is lit
    const Material* silhouette = nullptr;          // only solid things, all drawn with this material
    const Material* silhouetteWithGaps = nullptr;  // or with this one, if one looks through them in places
    // Sorts out what the target wouldn't show. Add the scenery first.
    TriangleSieve* sieve = nullptr;
    Vec2 pixels{0, 0};  // of the target that it sifts for
    float speck = 0;    // in pixels: sifting drops smaller triangles
    SceneryParts scenery = SceneryParts::All;
    float plantsSwayWithin = 0;       // metres: nearer ones are live
    float sceneryWithin = kInfinity;  // metres: what reaches farther is left out
    // Looks up through water at this height: what lies lower is left out, and faces are seen from behind too, since
    // piers have no undersides.
    float water = -kInfinity;
    std::span<const Pool> pools;
    const Panorama* panorama = nullptr;  // hides things behind the scenery that it shows
    const Bend* bend = nullptr;
  };

  void Begin(const ViewPoint& newView, const Options& newOptions);
  // Has the renderer hand in what it draws, if it is in view.
  void Add(Renderer& renderer);
  // `FittedView` will have it in view, too. It is drawn later, into the same depths.
  void LeaveRoomFor(const Renderer& renderer);
  // A call that draws no pixel: as effects draw, or as a single mesh does, whose corners all lie in one point.
  void AddNothingWith(const Material& material);
  void AddNothingWith(const Material& material, const Mesh& point);
  // Solid things first, in the order that draws fastest; then blended ones from far to near.
  void Sort();

  // For `Renderer::Submit`.
  const ViewPoint& View() const { return view; }
  float MetresPerPixel() const { return view.MetresPerPixel(present.bounds.Center()); }  // on whoever hands in
  void AddMesh(const Mesh& mesh, const Mat4& placement);
  // `bones` lead from the mesh's space to the world. The features are read when the list is drawn.
  void AddSkinnedMesh(const Mesh& mesh, std::span<const Mat4> bones, std::span<const Vec4> features);
  void AddScenery(const Mesh& mesh, int subMesh, const TriangleClusters& clusters, const Material& material,
                  bool moves);
  TriangleList& Triangles() { return triangles; }
  bool WantsOnlySolids() const { return options.silhouette != nullptr; }

  // Triangles over all else, whatever their depth.
  TriangleList& BeginTopmostTriangles();
  // The view with its planes fitted to what is in it, for the finest depths.
  ViewPoint FittedView() const;

  std::span<const DrawItem> Solids() const { return std::span(items).first(solidCount); }
  std::span<const DrawItem> Blended() const { return std::span(items).subspan(solidCount); }
  std::span<const Vec4> RowsOf(const DrawItem& item) const {
    return std::span(rows).subspan(item.firstRow, item.rowCount);
  }
  const TriangleList& Triangles() const { return triangles; }
  std::span<const std::uint32_t> SiftedIndices() const { return siftedIndices; }
  const LightPicker* Lights() const { return options.lights; }

 private:
  void AddSubMeshes(const Mesh& mesh, GeometryKind kind, std::span<const Mat4> placements,
                    std::span<const Vec4> features = {});
  // The item for a material at the present renderer's place; none if it isn't drawn in this list.
  std::optional<DrawItem> ItemFor(const Material* material, bool seeThrough) const;
  void AddRows(const Mat4& placement);
  float WaterLevelAt(const Bounds& body) const;
  void TakeTriangles();
  void MarkPeople();

  ViewPoint view;
  Frustum frustum;
  Options options;

  std::vector<DrawItem> items;
  std::size_t solidCount = 0;
  std::vector<Vec4> rows;
  TriangleList triangles;
  std::size_t takenRuns = 0;
  std::vector<SubMesh> ranges;
  std::vector<std::uint32_t> siftedIndices;
  float nearestThing = kInfinity;
  float farthestScenery = 0;

  // Of whoever is handing in.
  struct {
    const Renderer* renderer = nullptr;
    Bounds bounds;
    LightSet lights;
    int order = 0;
  } present;
};
