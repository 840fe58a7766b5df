/*
 * Turns the shapes of a model file into pieces that can be drawn, cast shadows and be asked about
 * by ray or box. `Build` merges the file's parts by surface and passes each mesh to `Add`, which
 * makes its triangle clusters, widens its thin bars for shadows and drops the arrays that later
 * questions don't need. `Submit` and the questions walk `pieces` and `sharedMaterials` by one
 * index, so the two lists must grow together. Rays are shortened from piece to piece, which leaves
 * the nearest hit at the end.
 */
#include "engine/render/Scenery.h"

#include <array>

#include "engine/model/ModelFile.h"
#include "engine/render/DrawList.h"
#include "engine/render/MeshBuffers.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Shader.h"

namespace {

// Pieces with this shader keep `uvs` and `bakedLight` in main memory after their upload, since
// `LawnsWithin` reads both.
constexpr char kLawns[] = "Meadow";

// Panes that can be looked through are drawn late and blended; the rest of the glass hides what is behind it.
void SplitOffSeeThrough(Mesh& mesh) {
  if (mesh.colors.empty()) return;
  std::vector<std::uint32_t> opaque;
  std::vector<std::uint32_t> clear;
  for (auto corner = mesh.indices.begin(); corner != mesh.indices.end(); corner += 3) {
    // The first corner speaks for its whole triangle.
    std::vector<std::uint32_t>& kind = mesh.colors[*corner].w < MeshBuffers::kOpaqueAlpha ? clear : opaque;
    kind.insert(kind.end(), corner, corner + 3);
  }
  const int split = static_cast<int>(opaque.size());
  // Six opaque indices and three clear ones make the sub-meshes {0, 6} and {6, 3}. Each triangle
  // went into one of the two lists, so both together fill the old index array again.
  mesh.subMeshes = {{0, split}, {split, static_cast<int>(clear.size())}};
  std::ranges::copy(clear, std::ranges::copy(opaque, mesh.indices.begin()).out);
}

// Leaves the pools and basins.
Mesh SplitOffSea(Mesh& water, float level) {
  constexpr float kFlat = 0.1f;
  // Both meshes keep the full set of vertices and share out just the triangles, so no index has to
  // be renumbered.
  Mesh sea = water;
  sea.indices.clear();
  std::vector<std::uint32_t> rest;
  for (auto corner = water.indices.begin(); corner != water.indices.end(); corner += 3) {
    // With a level of minus infinity the difference is infinite, so nothing counts as sea and all
    // triangles stay in `water`.
    std::vector<std::uint32_t>& kind = std::abs(water.positions[*corner].y - level) < kFlat ? sea.indices : rest;
    kind.insert(kind.end(), corner, corner + 3);
  }
  water.indices = std::move(rest);
  return sea;
}

// Bars stand so far before their pane at most, even to a slanting ray.
constexpr float kBarsBeforePane = 0.15f;

// A flat face of several triangles, which share their corners. It has no light of its own. Only panes keep their
// normals.
Mesh FaceOf(const Mesh& mesh, SubMesh subMesh, int firstIndex) {
  const auto triangles = std::span(mesh.indices).subspan(subMesh.firstIndex, subMesh.indexCount);
  const auto first = mesh.indices.begin() + firstIndex;
  std::vector<std::uint32_t> corners(first, first + 3);
  Mesh face;
  // Grows the face from one triangle. Each sweep takes in triangles that have two or more corners
  // in the face already, and may add their third. A triangle passed over too early is caught by a
  // later sweep, so sweeps go on until one adds no corner. The indices start afresh each time,
  // hence the last sweep holds each triangle once.
  for (std::size_t known = 0; known < corners.size();) {
    known = corners.size();
    face.indices.clear();
    for (auto triangle = triangles.begin(); triangle != triangles.end(); triangle += 3) {
      const std::span<const std::uint32_t> its(triangle, 3);
      const auto placeOf = [&](std::uint32_t corner) { return std::ranges::find(corners, corner); };
      if (std::ranges::count(its, corners.end(), placeOf) > 1) continue;
      for (const std::uint32_t corner : its) {
        // For a corner that is not in the list yet this gives the list's size, which is the very
        // place it gets on the next line.
        face.indices.push_back(static_cast<std::uint32_t>(placeOf(corner) - corners.begin()));
        if (placeOf(corner) == corners.end()) corners.push_back(corner);
      }
    }
  }
  // In the order of `corners`, as the new indices count by that.
  for (const std::uint32_t corner : corners) {
    face.positions.push_back(mesh.positions[corner]);
    face.normals.push_back(mesh.normals[corner]);
    face.colors.push_back(mesh.colors[corner]);
  }
  return face;
}

Mesh MeshOf(ModelFile::Part part, const ModelFile::Node& node) {
  Mesh mesh;
  mesh.positions = std::move(part.positions);
  mesh.normals = std::move(part.normals);
  mesh.colors = std::move(part.colors);
  mesh.bakedLight = std::move(part.lampLight);
  mesh.uvs = std::move(part.uvs);
  mesh.indices = std::move(part.indices);
  const Mat4 placement = Mat4::Compose(node.position, node.rotation, node.scale);
  // Most of the cost is in the loops, which a node without any placement can do without.
  if (placement != Mat4()) {
    for (Vec3& position : mesh.positions) position = placement.TransformPoint(position);
    for (Vec3& normal : mesh.normals) normal = node.rotation * normal;
  }
  return mesh;
}

// Railings, ropes and the like, narrower than this. Finer than the texels of a shadow map, their shadows would break
// into dashes, so there they are this wide.
constexpr float kBarWidth = 0.07f;
constexpr float kLeastBarLength = 0.4f;

// The triangles of all bars, spread to that width.
Mesh BarsOf(const Mesh& mesh) {
  Mesh bars;
  for (auto corner = mesh.indices.begin(); corner != mesh.indices.end(); corner += 3) {
    // A copy, because the points are moved further down while the mesh must stay as it is.
    std::array<Vec3, 3> points{mesh.positions[corner[0]], mesh.positions[corner[1]], mesh.positions[corner[2]]};
    // The longest edge of half a bar runs across it, from the one side to the other; the second one runs along it.
    const auto edgeFrom = [&](int point) { return Length(points[(point + 1) % 3] - points[point]); };
    // Edge 0 runs from point 0 to point 1, and edge 2 from point 2 back to point 0. With `<` for
    // the one and `>=` for the other, even three equal edges give different numbers, 0 and 2.
    int shortest = 0;
    int longest = 0;
    for (const int edge : {1, 2}) {
      if (edgeFrom(edge) < edgeFrom(shortest)) shortest = edge;
      if (edgeFrom(edge) >= edgeFrom(longest)) longest = edge;
    }
    if (edgeFrom(longest) < kLeastBarLength || shortest == longest) continue;
    // The numbers of the edges add up to 3, so this is the one left over. With edge 0 the shortest
    // and edge 2 the longest it is edge 1, from point 1 to point 2, and point 0 is the one that
    // stands alone.
    const int along = 3 - shortest - longest;
    Vec3& alone = points[(along + 2) % 3];
    Vec3& start = points[along];
    Vec3& end = points[(along + 1) % 3];
    const Vec3 direction = Normalize(end - start);
    // What is left of the way to the lone point once its part along the bar is taken off, so its
    // length is the bar's true width, even where the ends are cut at a slant.
    const Vec3 across = alone - start - direction * Dot(alone - start, direction);
    const float width = Length(across);
    // Wide bars need no help, and one with next to no width has no usable direction to be spread
    // in.
    if (width >= kBarWidth || width < 1e-3f) continue;
    // Each side moves out by half of what is lacking. A width of 0.03 gives a factor of about
    // 0.67, so 0.02 on each side, and 0.03 + 2 * 0.02 makes 0.07. The other half of the bar is
    // spread alike, so the two still fit together.
    const Vec3 spread = across * ((kBarWidth / width - 1) / 2);
    alone = alone + spread;
    start = start - spread;
    end = end - spread;
    for (const Vec3 point : points) {
      bars.indices.push_back(static_cast<std::uint32_t>(bars.positions.size()));
      bars.positions.push_back(point);
    }
  }
  return bars;
}

float TracePastClearPanes(const Mesh& glass, const TriangleClusters& clusters, const Ray& ray, float length) {
  constexpr float kClear = 0.35f;  // alpha: a shop window has more
  constexpr float kBeyondPane = 0.01f;
  // Each round looks for the next hit behind the last clear pane. A clear one at 3 of 10 metres
  // makes the next search start at 3.01 with 6.99 left; a dense pane 2 metres further on then
  // gives 5.01, measured from the ray's own origin.
  for (float start = 0; start < length;) {
    int triangle = -1;
    const Ray rest{ray.origin + ray.direction * start, ray.direction};
    const float reached = start + clusters.Trace(glass, rest, length - start, &triangle);
    if (triangle < 0) return length;
    if (glass.colors[glass.indices[triangle]].w > kClear) return reached;
    // Without this step the ray could meet the same pane again and again.
    start = reached + kBeyondPane;
  }
  return length;
}

}  // namespace

OrderedMap<std::string, Mesh> SurfacesOf(const ModelFile& file) {
  OrderedMap<std::string, Mesh> surfaces;
  for (const ModelFile::Node& node : file.nodes) {
    if (node.shape == ModelFile::kNone || node.hidden || node.IsCollision()) continue;
    for (const ModelFile::Part& part : file.shapes[node.shape].parts) {
      // The file is const, so `MeshOf` gets a copy of the part, whose arrays it may then move
      // from.
      surfaces[part.material].Append(MeshOf(part, node));
    }
  }
  return surfaces;
}

void Scenery::Build(const ModelFile& file, float seaLevel) {
  Mesh water;
  for (auto& [surface, mesh] : SurfacesOf(file)) {
    if (surface == "glass") SplitOffSeeThrough(mesh);
    if (surface == "water") {
      // Held back until the loop is over. A file without water leaves this mesh empty, and `Add`
      // ignores it.
      water = std::move(mesh);
    } else {
      Add(std::move(mesh), Material::ForSurface(surface));
    }
  }
  // Water comes last: land hides it, and what is hidden needs no mirror.
  Add(SplitOffSea(water, seaLevel), Material::ForSurface("sea"), Moves::Yes);
  // After the sea has been taken out, so that it doesn't count as a pool, and before the mesh is
  // moved away.
  pools = PoolsOf(water);
  Add(std::move(water), Material::ForSurface("water"), Moves::Yes);
}

void Scenery::Add(Mesh mesh, std::shared_ptr<Material> material, Moves moves) {
  // Returns before either list has grown, so an empty mesh leaves `pieces` and `sharedMaterials`
  // in step.
  if (mesh.indices.empty()) return;
  Piece& piece = pieces.emplace_back(Piece{std::move(mesh), {}, {}, {}, moves});
  piece.mesh.mayBeThinned = false;
  piece.mesh.Finish();
  for (const SubMesh subMesh : piece.mesh.subMeshes) piece.clusters.emplace_back(piece.mesh, subMesh);
  // Panes and moving water get no bars; `Submit` finds their list empty and skips it.
  if (!material->GetShader()->MayBePane() && moves == Moves::No) piece.bars = BarsOf(piece.mesh);
  if (!piece.bars.indices.empty()) {
    piece.bars.mayBeThinned = false;
    piece.bars.Finish();
    piece.barClusters = TriangleClusters(piece.bars, piece.bars.subMeshes[0]);
  }
  // A district has a million corners, and nothing but the graphics card needs all of what they hold.
  if (Rendering().CanDraw()) {
    // Must come before the arrays are emptied, since the buffers are filled from them. Positions,
    // indices and colours stay for the rays. Normals stay for what may be a pane, because `FaceOf`
    // copies them.
    piece.mesh.Buffers();
    if (material->ShaderName() != kLawns) {  // see `LawnsWithin`
      piece.mesh.uvs = {};
      piece.mesh.bakedLight = {};
    }
    if (!material->GetShader()->MayBePane()) piece.mesh.normals = {};
  }
  bounds.Include(piece.mesh.LocalBounds());
  sharedMaterials.push_back(std::move(material));
}

std::size_t Scenery::TriangleCount() const {
  std::size_t corners = 0;
  // The widened bars are left out, being copies of triangles counted here.
  for (const Piece& piece : pieces) corners += piece.mesh.indices.size();
  return corners / 3;
}

float Scenery::Trace(const Ray& ray, float length, ClearPanes panes) const {
  for (std::size_t index = 0; index < pieces.size(); ++index) {
    const Material& material = *sharedMaterials[index];
    if (material.GetShader()->LiesOnSurface()) continue;  // the light of a lamp hides nothing
    const Piece& piece = pieces[index];
    const bool mayPass = panes == ClearPanes::Pass && material.ShaderName() == "Glass";
    for (const TriangleClusters& clusters : piece.clusters) {
      // The length that comes back is the limit for the next clusters, so a later hit can only be
      // a nearer one. If nothing is hit, the caller gets its own `length` back.
      length =
          mayPass ? TracePastClearPanes(piece.mesh, clusters, ray, length) : clusters.Trace(piece.mesh, ray, length);
    }
  }
  return length;
}

std::optional<Vec4> Scenery::PaintAt(const Ray& ray, float length) const {
  std::optional<Vec4> paint;
  for (const Piece& piece : pieces) {
    // A mesh without colours has no paint to tell of, and the ray goes through it here.
    if (piece.mesh.colors.empty()) continue;
    for (const TriangleClusters& clusters : piece.clusters) {
      // Set anew for each sub-mesh, so the paint changes only when this one was hit within the
      // length that earlier hits have left.
      int triangle = -1;
      length = clusters.Trace(piece.mesh, ray, length, &triangle);
      if (triangle >= 0) paint = piece.mesh.colors[piece.mesh.indices[triangle]];
    }
  }
  return paint;
}

std::vector<Scenery::Lawn> Scenery::LawnsWithin(const Bounds& box, std::span<const Vec2> places) const {
  // As the shader "Meadow" has a vertex's `uv`.
  constexpr float kMostSoil = 0.1f;  // between rows
  constexpr float kPath = 1.5f;
  constexpr float kBesidePath = 0.8f;  // metres from its middle
  struct Top {
    float height = -kInfinity;
    std::optional<Vec4> paint;
    Vec4 lamps;
  };
  std::vector<Top> tops(places.size());
  std::vector<std::uint32_t> corners;
  for (std::size_t index = 0; index < pieces.size(); ++index) {
    if (sharedMaterials[index]->GetShader()->LiesOnSurface()) continue;
    const Mesh& mesh = pieces[index].mesh;
    // The indices found belong to this one mesh, so those of the last piece must go.
    corners.clear();
    for (const TriangleClusters& clusters : pieces[index].clusters) clusters.AddWithin(box, mesh, corners);
    for (std::size_t first = 0; first < corners.size(); first += 3) {
      const auto [a, b, c] = std::array{corners[first], corners[first + 1], corners[first + 2]};
      const Vec3 origin = mesh.positions[a];
      const Vec3 toB = mesh.positions[b] - origin;
      const Vec3 toC = mesh.positions[c] - origin;
      // Twice the triangle's area as seen from above, with a sign for its winding. Upright walls
      // have almost none and would make the divisions below blow up.
      const float area = toB.x * toC.z - toB.z * toC.x;
      if (std::abs(area) < 1e-6f) continue;
      for (std::size_t i = 0; i < places.size(); ++i) {
        const Vec2 from{places[i].x - origin.x, places[i].y - origin.z};
        // The shares of the corners B and C in this place; A has the rest. With B 2 metres along x
        // and C 2 metres along z the area is 4, and a place at x 0.5 and z 1 gets 0.25 of B, 0.5
        // of C and 0.25 of A. The sign of the area cancels out, so either winding will do.
        const float shareB = (from.x * toC.z - from.y * toC.x) / area;
        const float shareC = (toB.x * from.y - toB.z * from.x) / area;
        if (shareB < 0 || shareC < 0 || shareB + shareC > 1) continue;
        const float height = origin.y + toB.y * shareB + toC.y * shareC;
        if (height <= tops[i].height || height > box.max.y) continue;
        // Wipes the paint of whatever lies lower before it is known whether this is a lawn. Thus a
        // roof or a pavement above a lawn hides it, and the place is left out in the end.
        tops[i] = {height, std::nullopt, {}};
        if (mesh.uvs.empty()) continue;
        const float shareA = 1 - shareB - shareC;
        const Vec2 soil = mesh.uvs[a] * shareA + mesh.uvs[b] * shareB + mesh.uvs[c] * shareC;
        // Up to `kPath`, `y` alone decides: 0.05 is lawn and 0.5 is bare soil. Beyond it `x` does:
        // at 0.5 one stands on the path, at 1 on the grass beside it.
        if (soil.y > kPath ? std::abs(soil.x) < kBesidePath : soil.y > kMostSoil) continue;
        const auto mixed = [&](const std::vector<Vec4>& of) {
          return of[a] * shareA + of[b] * shareB + of[c] * shareC;
        };
        tops[i].paint = mixed(mesh.colors);
        if (!mesh.bakedLight.empty()) tops[i].lamps = mixed(mesh.bakedLight);
      }
    }
  }
  std::vector<Lawn> lawns;
  for (std::size_t i = 0; i < places.size(); ++i) {
    if (tops[i].paint) lawns.push_back({{places[i].x, tops[i].height, places[i].y}, *tops[i].paint, tops[i].lamps});
  }
  return lawns;
}

Mesh Scenery::PaneAt(const Ray& ray, float length) const {
  // Panes are looked for a little beyond the first hit, as that may be a bar. With a bar at 4
  // metres a pane at 4.1 is still found, while one at 4.2 counts as hidden.
  float nearest = Trace(ray, length) + kBarsBeforePane;
  Mesh pane;
  for (std::size_t index = 0; index < pieces.size(); ++index) {
    const Mesh& mesh = pieces[index].mesh;
    const Material& material = *sharedMaterials[index];
    // Colours are needed for the alpha below and for `FaceOf`.
    if (!material.GetShader()->MayBePane() || pieces[index].moves == Moves::Yes || mesh.colors.empty()) continue;
    for (std::size_t subMesh = 0; subMesh < pieces[index].clusters.size(); ++subMesh) {
      int triangle = -1;
      nearest = pieces[index].clusters[subMesh].Trace(mesh, ray, nearest, &triangle);
      if (triangle < 0) continue;
      const float alpha = mesh.colors[mesh.indices[triangle]].w;
      // A nearer hit that is no pane replaces an earlier find with an empty mesh, so the nearest
      // one decides.
      pane = material.GetShader()->IsPane(alpha) ? FaceOf(mesh, mesh.subMeshes[subMesh], triangle) : Mesh();
      if (material.ShaderName() == "Glass") std::ranges::fill(pane.colors, Vec4());  // no lamp is on behind it
    }
  }
  return pane;
}

Mesh Scenery::HardPartsWithin(const Bounds& box) const {
  Mesh parts;
  std::vector<std::uint32_t> corners;
  for (std::size_t index = 0; index < pieces.size(); ++index) {
    if (!sharedMaterials[index]->GetShader()->IsHard()) continue;
    corners.clear();
    for (const TriangleClusters& clusters : pieces[index].clusters) {
      clusters.AddWithin(box, pieces[index].mesh, corners);
    }
    for (const std::uint32_t corner : corners) {
      // Each corner gets a vertex of its own, even where triangles share one. The result therefore
      // has positions and plain running indices, and no tie to the pieces.
      parts.indices.push_back(static_cast<std::uint32_t>(parts.positions.size()));
      parts.positions.push_back(pieces[index].mesh.positions[corner]);
    }
  }
  return parts;
}

// Bars are added next to the mesh they come from, not in its place.
void Scenery::Submit(DrawList& list) {
  // In the shadows of a street they would be too fat, and bars alone will do for those of a doorstep.
  const float texel = list.View().orthographic ? list.View().MetresPerPixel(list.View().position) : 0;
  // From about 0.023 to 0.14 metres for a texel. At 0.05 a bar would break up, so it is widened;
  // at 0.01 the map is fine enough. Views that are not orthographic have 0 here and get no bars.
  const bool widensBars = texel > kBarWidth / 3 && texel < kBarWidth * 2;
  for (std::size_t index = 0; index < pieces.size(); ++index) {
    const Piece& piece = pieces[index];
    for (std::size_t subMesh = 0; subMesh < piece.clusters.size(); ++subMesh) {
      list.AddScenery(piece.mesh, static_cast<int>(subMesh), piece.clusters[subMesh], *sharedMaterials[index],
                      piece.moves == Moves::Yes);
    }
    if (widensBars && !piece.bars.indices.empty()) {
      list.AddScenery(piece.bars, 0, piece.barClusters, *sharedMaterials[index], false);
    }
  }
}
