#include "engine/render/DrawList.h"

#include <algorithm>
#include <tuple>

#include "engine/render/Bend.h"
#include "engine/render/MeshBuffers.h"
#include "engine/render/Panorama.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/render/TriangleClusters.h"
#include "engine/scene/SceneObject.h"

namespace {

// Among blended things: stains first, then the scenery's panes, which have no one distance, then those of things, and
// at last particles: fire and smoke bulge out of their middle, and a pane in their midst would stand grey before them.
constexpr int kOnSurfaceOrder = -2000;
constexpr int kSceneryOrder = -1000;
constexpr int kPaneOrder = -500;
constexpr int kTopmostOrder = 1000000;

// The depth buffer's steps grow with the square of the distance and shrink with the near plane. Through a scope the
// usual one would let a far face fight with its own eyes, so it moves out to where the picture is this high, in metres.
constexpr float kHeightOfNearPlane = 0.24f;

// In metres: where a pixel covers less, one sees who somebody is. A thinned face would melt there, so it may stray only
// by this share of what else may.
constexpr float kPixelThatShowsFaces = 0.012f;
constexpr float kShareForFaces = 0.3f;
constexpr float kChin = 1.5f;  // in the space of people's meshes; arms alone don't reach it

// What reaches past the eye, as arms and rifle do, is thinned as if it began this share of its radius away.
constexpr float kNearestShare = 0.7f;

float FarthestNearPlane(const ViewPoint& view) {
  return std::max(view.nearPlane, kHeightOfNearPlane / (2 * view.halfHeight));
}

bool IsSolid(const DrawItem& item) { return item.state.blend == gl::Blend::Off && item.state.depthTest; }

bool IsMirrored(const Mat4& matrix) {
  return Dot(Cross(matrix.columns[0].Xyz(), matrix.columns[1].Xyz()), matrix.columns[2].Xyz()) < 0;
}

}  // namespace

void DrawList::Begin(const ViewPoint& newView, const Options& newOptions) {
  view = newView;
  frustum = Frustum(view);
  options = newOptions;
  items.clear();
  rows.clear();
  triangles.Clear();
  solidCount = takenRuns = 0;
  nearestThing = kInfinity;
  farthestScenery = 0;
  siftedIndices.clear();
  if (view.orthographic) options.sieve = nullptr;
  if (options.sieve) options.sieve->Begin(view, options.pixels, FarthestNearPlane(view), options.speck, options.water);
}

void DrawList::Add(Renderer& renderer) {
  const Bounds bounds = renderer.WorldBounds();
  // What stands still while the road bends is seen where it is.
  const bool isBentIntoView = options.bend && frustum.Touches(options.bend->Around(bounds));
  if (!isBentIntoView && !frustum.Touches(bounds)) return;
  const bool isScenery = renderer.AsScenery() != nullptr;
  if (isScenery) {
    farthestScenery = std::max(farthestScenery, FarthestDepth(view, bounds));
  } else {
    const float nearest = NearestDepth(view, bounds);
    if (nearest > view.farPlane) return;
    nearestThing = std::min(nearestThing, nearest);
  }

  present = {&renderer, bounds, {}, isScenery ? kSceneryOrder : 0};
  if (options.lights) {
    const auto what = isScenery ? LightPicker::For::Scenery : LightPicker::For::Thing;
    present.lights = options.lights->Pick(bounds, renderer.Object().layer, what);
  }
  renderer.Submit(*this);
  TakeTriangles();
}

void DrawList::LeaveRoomFor(const Renderer& renderer) {
  const Bounds bounds = renderer.WorldBounds();
  if (frustum.Touches(bounds)) nearestThing = std::min(nearestThing, NearestDepth(view, bounds));
}

void DrawList::AddNothingWith(const Material& material) {
  present = {};
  triangles.Use(material);
  triangles.AddQuad({});
  TakeTriangles();
}

void DrawList::AddNothingWith(const Material& material, const Mesh& point) {
  present = {};
  std::optional<DrawItem> item = ItemFor(&material, true);
  if (!item) return;
  item->mesh = &point;
  if (!point.skin.empty()) item->kind = GeometryKind::Skinned;
  item->range = {0, static_cast<int>(point.indices.size())};
  item->firstRow = static_cast<int>(rows.size());
  item->rowCount = kRowsPerPlacement;
  AddRows(Mat4());
  items.push_back(*item);
}

ViewPoint DrawList::FittedView() const {
  if (view.orthographic || farthestScenery == 0) return view;
  ViewPoint fitted = view;
  fitted.nearPlane = Clamp(nearestThing, view.nearPlane, FarthestNearPlane(view));
  fitted.farPlane = std::max(view.farPlane, farthestScenery);
  return fitted;
}

std::optional<DrawItem> DrawList::ItemFor(const Material* material, bool seeThrough) const {
  const Shader* shader = material ? material->GetShader() : nullptr;
  if (!shader || !shader->ShowsBy(Rendering().atmosphere.lamps)) return std::nullopt;
  DrawItem item;
  item.material = material;
  item.state = shader->StateFor(*material, seeThrough);
  if (options.water > -kInfinity) item.state.cullBackFaces = false;
  if (WantsOnlySolids()) {
    if (item.state.blend != gl::Blend::Off) return std::nullopt;
    item.material = shader->HasGaps() && options.silhouetteWithGaps ? options.silhouetteWithGaps : options.silhouette;
    item.state = {.cullBackFaces = false};
  }
  if (shader->IsLit()) item.lights = present.lights;
  item.order = material->order + (shader->LiesOnSurface() ? kOnSurfaceOrder : present.order);
  item.depth = view.DepthOf(present.bounds.Center());
  return item;
}

void DrawList::AddRows(const Mat4& placement) {
  const auto& [x, y, z, origin] = placement.columns;
  rows.insert(rows.end(), {{x.x, y.x, z.x, origin.x}, {x.y, y.y, z.y, origin.y}, {x.z, y.z, z.z, origin.z}});
}

float DrawList::WaterLevelAt(const Bounds& body) const {
  const Vec3 middle = body.Center();
  for (const Pool& pool : options.pools) {
    const float level = pool.bounds.max.y;
    if (body.min.y >= level || level >= body.max.y || !pool.Covers(middle)) continue;
    // The pool's near wall hides whoever's feet one would see beside the water.
    const Vec3 fromEye = Vec3{middle.x, body.min.y, middle.z} - view.position;
    const Vec3 seenAt = view.position + fromEye * ((level - view.position.y) / std::min(fromEye.y, -1e-3f));
    if (pool.Covers(seenAt)) return level;
  }
  return kNoWater;
}

void DrawList::AddMesh(const Mesh& mesh, const Mat4& placement) {
  AddSubMeshes(mesh, GeometryKind::Single, {&placement, 1});
}

void DrawList::AddSkinnedMesh(const Mesh& mesh, std::span<const Mat4> bones, std::span<const Vec4> features) {
  if (!bones.empty()) AddSubMeshes(mesh, GeometryKind::Skinned, bones, features);
}

void DrawList::AddSubMeshes(const Mesh& mesh, GeometryKind kind, std::span<const Mat4> placements,
                            std::span<const Vec4> features) {
  const auto& materials = present.renderer->sharedMaterials;
  const float scale = LargestScale(placements[0]);
  if (materials.empty() || !(scale > 0)) return;
  const bool isHidden = (options.sieve && options.sieve->Hides(present.bounds)) ||
                        (options.panorama && options.panorama->Hides(present.bounds));
  const int firstRow = static_cast<int>(rows.size());
  for (const Mat4& placement : placements) AddRows(placement);

  const float nearest = std::max(NearestDepth(view, present.bounds), RadiusOf(present.bounds) * kNearestShare);
  const Vec3 nearestPoint = view.position + view.forward * nearest;
  const float pixel = view.MetresPerPixel(nearestPoint);
  const auto keep = WantsOnlySolids() ? MeshLevels::Keep::Shape : MeshLevels::Keep::Look;
  const bool showsFace = kind == GeometryKind::Skinned && keep == MeshLevels::Keep::Look &&
                         mesh.LocalBounds().max.y > kChin && pixel < kPixelThatShowsFaces;
  const float tolerance = options.tolerance * pixel / scale;
  const MeshBuffers& buffers = mesh.Buffers();
  for (int subMesh = 0; subMesh < std::ssize(mesh.subMeshes); ++subMesh) {
    const Material* material = materials[std::min<std::size_t>(subMesh, materials.size() - 1)].get();
    std::optional<DrawItem> item = ItemFor(material, buffers.IsSeeThrough(subMesh));
    if (!item || (isHidden && item->state.depthTest)) continue;
    if (!IsSolid(*item)) item->order += kPaneOrder;
    item->kind = kind;
    item->mesh = &mesh;
    item->range = buffers.Levels().Choose(subMesh, tolerance, keep, showsFace ? kShareForFaces : 1);
    item->firstRow = firstRow;
    item->rowCount = static_cast<int>(rows.size()) - firstRow;
    item->features = features;
    if (kind == GeometryKind::Skinned) item->waterLevel = WaterLevelAt(present.bounds);
    item->state.mirrored = IsMirrored(placements[0]);
    items.push_back(*item);
    if (material->GetShader()->IsOneLayer()) {
      // Depths first, also those of all other parts of him.
      DrawItem& depths = items.emplace_back(*item);
      depths.state.blend = gl::Blend::Keep;
      depths.state.depthWrite = true;
      --depths.order;
    }
  }
}

void DrawList::AddScenery(const Mesh& mesh, int subMesh, const TriangleClusters& clusters, const Material& material,
                          bool moves) {
  const bool isForShadows = WantsOnlySolids() && view.orthographic;
  if (moves && isForShadows) return;  // water lies lower than all that it could shade
  std::optional<DrawItem> item = ItemFor(&material, mesh.Buffers().IsSeeThrough(subMesh));
  if (!item) return;
  const bool isPlant = material.GetShader()->HasGaps();
  Ring ring{.center = view.position, .reach = options.sceneryWithin};
  if (isPlant && options.scenery != SceneryParts::All) {
    (options.scenery == SceneryParts::Live ? ring.to : ring.from) = options.plantsSwayWithin;
    if (ring.to == 0) return;
  } else {
    const SceneryParts part = moves || !IsSolid(*item) ? SceneryParts::Live : SceneryParts::Still;
    if (options.scenery != SceneryParts::All && options.scenery != part) return;
  }
  item->mesh = &mesh;
  if (moves) --item->order;  // water comes last, when all that hides it is drawn
  item->firstRow = static_cast<int>(rows.size());
  item->rowCount = kRowsPerPlacement;
  AddRows(Mat4());

  const bool twoSided = !item->state.cullBackFaces;
  if (options.sieve) {
    const int first = static_cast<int>(siftedIndices.size());
    const bool hides = IsSolid(*item) && !isPlant;
    clusters.Sift(mesh, view, {.twoSided = twoSided, .opaque = hides}, *options.sieve, ring, siftedIndices);
    item->sifted = true;
    item->range = {first, static_cast<int>(siftedIndices.size()) - first};
    if (item->range.indexCount > 0) items.push_back(*item);
    return;
  }

  // A shadow map is drawn on top of a picture's own calls, and its triangles are cheap.
  const auto runs = WantsOnlySolids() ? TriangleClusters::Runs::Few : TriangleClusters::Runs::Tight;
  clusters.Select(frustum, twoSided || view.orthographic ? std::nullopt : std::optional(view.position), ranges, runs,
                  ring);
  for (const SubMesh range : ranges) {
    item->range = range;
    items.push_back(*item);
  }
}

TriangleList& DrawList::BeginTopmostTriangles() {
  present = {nullptr, {view.position, view.position}, {}, kTopmostOrder};
  return triangles;
}

void DrawList::TakeTriangles() {
  for (; takenRuns < triangles.Runs().size(); ++takenRuns) {
    const TriangleList::Run& run = triangles.Runs()[takenRuns];
    std::optional<DrawItem> item = ItemFor(run.material, true);
    if (!item || run.indexCount == 0) continue;
    item->kind = GeometryKind::InWorld;
    item->range = {run.firstIndex, run.indexCount};
    if (present.order == kTopmostOrder) item->state = gl::FlatState(item->state.blend);
    items.push_back(*item);
  }
}

// Only for a picture with a veil that spares them: it takes time.
void DrawList::MarkPeople() {
  const auto sparesThem = [](const DrawItem& item) { return item.state.marks == gl::Marks::SparePeople; };
  if (std::ranges::none_of(Blended(), sparesThem)) return;
  for (DrawItem& item : std::span(items).first(solidCount)) {
    item.state.marks = item.kind == GeometryKind::Skinned ? gl::Marks::SetPerson : gl::Marks::Clear;
  }
}

void DrawList::Sort() {
  TakeTriangles();
  const auto firstBlended = std::partition(items.begin(), items.end(), IsSolid);
  solidCount = firstBlended - items.begin();
  MarkPeople();

  // Small things hide the scenery behind them, so they go first; equal ones end up side by side.
  std::ranges::sort(items.begin(), firstBlended, {}, [](const DrawItem& item) {
    return std::tuple(-item.order, item.kind, item.material, item.mesh, item.range.firstIndex, item.lights,
                      item.firstRow);
  });
  std::ranges::sort(firstBlended, items.end(), {}, [](const DrawItem& item) {
    return std::tuple(item.order, -item.depth, item.firstRow, item.range.firstIndex);
  });
}
