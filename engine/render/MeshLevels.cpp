/*
 * Makes coarser forms of each large sub-mesh and picks one for a given tolerance. All forms share
 * one index list, with the whole mesh first and the thinned ones appended; the vertices are never
 * changed. A level remembers its range, its error in the mesh's units and what it preserves.
 * Levels can also be written to bytes and read back, and if those don't fit the mesh the thinning
 * is done afresh. The choice takes the last level that fits, so the order in which they are added
 * matters.
 */
#include "engine/render/MeshLevels.h"

#include <meshoptimizer.h>

#include <algorithm>
#include <array>
#include <future>
#include <numeric>

#include "engine/storage/ByteStream.h"

namespace {

// Counted in indices: 300 triangles.
constexpr int kFewestWorthThinning = 300 * 3;
// A form must have at most this share of the indices of the last one that was kept.
constexpr float kLeastSaving = 0.85f;
// At this share of a pixel nobody sees a colour or a normal that belongs to the other side of a seam.
constexpr float kSeamTolerance = 0.4f;

struct Step {
  float error;  // as a share of the mesh's size
  MeshLevels::Keep keeps;
  // All vertices in a cube of twice that size become one. That thins a mesh of many loose pieces, where edges can't
  // collapse.
  bool onGrid = false;
};

// Errors must not fall from one step to the next, as `Choose` takes the last that fits. Edge steps
// also build on each other, and a `Shape` step joins vertices for good, so no edge step that keeps
// the look may follow one.
constexpr Step kSteps[] = {{0.001f, MeshLevels::Keep::Look},      {0.002f, MeshLevels::Keep::Look},
                           {0.0035f, MeshLevels::Keep::Look},     {0.005f, MeshLevels::Keep::Look, true},
                           {0.007f, MeshLevels::Keep::Look},      {0.008f, MeshLevels::Keep::Shape},
                           {0.01f, MeshLevels::Keep::Look, true}, {0.02f, MeshLevels::Keep::Shape},
                           {0.02f, MeshLevels::Keep::Look, true}, {0.025f, MeshLevels::Keep::Look, true},
                           {0.03f, MeshLevels::Keep::Look, true}, {0.04f, MeshLevels::Keep::Look, true},
                           {0.06f, MeshLevels::Keep::Look, true}};

// A thinned face melts long before the clothes below it do. Of people with as many corners as the menus' leads, there
// are forms that thin what is above the neck less.
constexpr std::size_t kCornersOfLead = 20'000 * 3;
constexpr float kNeck = 1.48f;  // in the space of people's meshes
struct StepOfLead {
  float errorOfFace;  // as shares of the mesh's size
  float errorBelow;
};
// These go in before the ordinary steps. `errorBelow` is the one that the level is judged by.
constexpr StepOfLead kStepsOfLead[] = {{0.0003f, 0.00065f}, {0.0005f, 0.00125f}};
constexpr float kShareForClothes = 0.65f;  // of the tolerance: their folds are as fine as the mesh

// Small things that lie flat and touch nothing else are letters, or as thin as these. A thinned letter is a splinter.
struct Pieces {
  // Kept as they are in the edge steps, while `others` is thinned.
  std::vector<std::uint32_t> flat;
  std::vector<std::uint32_t> others;
  float largestLetter = 0;
};
constexpr float kLargestLetter = 1.2f;  // in the mesh's units
constexpr float kReadable = 5;          // so many times as large as the error
constexpr float kCosineOfFlat = 0.999f;

Pieces PiecesOf(const Mesh& mesh, std::span<const std::uint32_t> whole) {
  if (!mesh.skin.empty()) return {.others{whole.begin(), whole.end()}};  // nobody wears a text
  const std::vector<Vec3>& points = mesh.positions;
  std::vector<std::uint32_t> places(whole.size());  // the same wherever corners lie at one point
  // Vertices that differ only in normal, colour or the like get one number here, so a seam doesn't
  // part a piece.
  meshopt_generateShadowIndexBuffer(places.data(), whole.data(), whole.size(), points.data(), points.size(),
                                    sizeof(Vec3), sizeof(Vec3));
  std::vector<std::uint32_t> leaders(points.size());
  std::iota(leaders.begin(), leaders.end(), 0u);
  // Each place points towards the leader of its piece. The walk shortens the chain as it goes,
  // which keeps later searches quick.
  const auto leaderOf = [&](std::uint32_t place) {
    while (leaders[place] != place) place = leaders[place] = leaders[leaders[place]];
    return place;
  };
  // i - i % 3 is the first corner of the same triangle: 6 for i = 7. Joining each corner with it
  // makes triangles that share a point one piece.
  for (std::size_t i = 0; i < places.size(); ++i) leaders[leaderOf(places[i])] = leaderOf(places[i - i % 3]);

  struct Piece {
    Bounds bounds;
    Vec3 normal;
    bool isFlat = true;
    int triangles = 0;
  };
  std::vector<Piece> pieces(points.size());  // by their leader
  for (std::size_t first = 0; first < whole.size(); first += 3) {
    Piece& piece = pieces[leaderOf(places[first])];
    const auto corners = whole.subspan(first, 3);
    const Vec3 corner = points[corners[0]];
    const Vec3 normal =
        Normalize(Cross(Normalize(points[corners[1]] - corner), Normalize(points[corners[2]] - corner)));
    // A triangle without area has a zero normal. It neither sets the piece's direction nor counts
    // against its flatness.
    if (piece.normal == Vec3()) piece.normal = normal;
    // A cosine of 0.999 allows about 2.6 degrees.
    if (normal != Vec3() && Dot(normal, piece.normal) < kCosineOfFlat) piece.isFlat = false;
    for (const std::uint32_t each : corners) piece.bounds.Include(points[each]);
    ++piece.triangles;
  }

  Pieces parted;
  // A second pass, because size and flatness are known only once all triangles of a piece were
  // seen.
  for (std::size_t first = 0; first < whole.size(); first += 3) {
    const Piece& piece = pieces[leaderOf(places[first])];
    const Vec3 extent = piece.bounds.Size();
    const float size = std::max({extent.x, extent.y, extent.z});
    const bool isPrint = piece.isFlat && piece.triangles > 1 && size < kLargestLetter;
    // A piece of two triangles, such as a plain quad, is kept whole but doesn't hold back the grid
    // steps.
    if (isPrint && piece.triangles > 2) parted.largestLetter = std::max(parted.largestLetter, size);
    std::vector<std::uint32_t>& part = isPrint ? parted.flat : parted.others;
    part.insert(part.end(), whole.begin() + first, whole.begin() + first + 3);
  }
  return parted;
}

}  // namespace

MeshLevels::MeshLevels(const Mesh& mesh) {
  if (mesh.mayBeThinned && mesh.thinned && Read(mesh, *mesh.thinned)) return;
  indices = mesh.indices;
  // A `Read` that failed midway may have left levels behind.
  levelsOfSubMeshes.clear();
  for (const SubMesh& subMesh : mesh.subMeshes) {
    // Level 0 is the whole sub-mesh, so there is one even where nothing is thinned.
    std::vector<Level>& levels = levelsOfSubMeshes.emplace_back(1, Level{subMesh});
    if (mesh.mayBeThinned && subMesh.indexCount >= kFewestWorthThinning) Thin(mesh, levels);
  }
}

std::string MeshLevels::ToBytes(const Mesh& mesh) const {
  // Equal sizes mean that no form was added, so there is nothing worth storing.
  if (indices.size() == mesh.indices.size()) return {};
  ByteStream stream;
  stream.Write<std::uint32_t>(kVersion);
  stream.Write<std::uint32_t>(static_cast<std::uint32_t>(mesh.indices.size()));
  stream.Write<std::uint32_t>(static_cast<std::uint32_t>(indices.size()));
  for (const std::vector<Level>& levels : levelsOfSubMeshes) {
    stream.Write<std::uint32_t>(static_cast<std::uint32_t>(levels.size()));
    for (const Level& level : levels) {
      stream.Write<std::int32_t>(level.range.firstIndex);
      stream.Write<std::int32_t>(level.range.indexCount);
      stream.Write<float>(level.error);
      stream.Write<std::uint8_t>(static_cast<std::uint8_t>(level.keeps));
    }
  }
  std::vector<unsigned char> encoded(meshopt_encodeIndexBufferBound(indices.size(), mesh.positions.size()));
  // The bound is only an upper limit, so the buffer is cut to what was written. It goes last
  // without a length; `Read` takes all that remains.
  encoded.resize(meshopt_encodeIndexBuffer(encoded.data(), encoded.size(), indices.data(), indices.size()));
  return stream.Bytes() + std::string(encoded.begin(), encoded.end());
}

// Says no to bytes that don't fit the mesh.
bool MeshLevels::Read(const Mesh& mesh, std::string bytes) {
  ByteStream stream(std::move(bytes));
  if (stream.Read<std::uint32_t>() != kVersion || stream.Read<std::uint32_t>() != mesh.indices.size()) return false;
  const auto total = stream.Read<std::uint32_t>();
  // The whole mesh plus one form for each of the 13 steps and 2 lead steps: at most 16 times its
  // indices. Checked before the resize, so that a damaged number can't ask for huge memory.
  if (total % 3 != 0 || total > mesh.indices.size() * (std::size(kSteps) + std::size(kStepsOfLead) + 1)) return false;
  indices.resize(total);
  const auto isWithin = [&](SubMesh range) {
    // The sum is made in 64 bits because two large ints could overflow; the minimum catches
    // negative values.
    return std::min(range.firstIndex, range.indexCount) >= 0 &&
           std::cmp_less_equal(std::int64_t{range.firstIndex} + range.indexCount, indices.size());
  };
  for (std::size_t subMesh = 0; subMesh < mesh.subMeshes.size(); ++subMesh) {
    std::vector<Level>& levels = levelsOfSubMeshes.emplace_back();
    // Also stops when the bytes run out, whatever `count` claims.
    for (auto count = stream.Read<std::uint32_t>(); count > 0 && stream.Remaining() > 0; --count) {
      Level& level = levels.emplace_back();
      level.range.firstIndex = stream.Read<std::int32_t>();
      level.range.indexCount = stream.Read<std::int32_t>();
      level.error = stream.Read<float>();
      level.keeps = static_cast<Keep>(stream.Read<std::uint8_t>());
      if (!isWithin(level.range)) return false;
    }
  }
  const auto* const end = reinterpret_cast<const unsigned char*>(stream.Bytes().data() + stream.Bytes().size());
  // 0 means that decoding succeeded. The indices must then also name vertices that this mesh has.
  return meshopt_decodeIndexBuffer(indices.data(), indices.size(), end - stream.Remaining(), stream.Remaining()) == 0 &&
         std::ranges::max(indices) < mesh.positions.size();
}

void MeshLevels::Thin(const Mesh& mesh, std::vector<Level>& levels) {
  const float* points = &mesh.positions[0].x;
  const std::size_t pointCount = mesh.positions.size();
  // Turns errors given as shares into the mesh's units. It is taken from all vertices, not just
  // this sub-mesh's: at size 2, a share of 0.005 is 0.01.
  const float size = meshopt_simplifyScale(points, pointCount, sizeof(Vec3));
  const auto first = indices.begin() + levels[0].range.firstIndex;
  // A copy, because the next call rewrites this range and later inserts may move `indices`.
  const std::vector<std::uint32_t> whole(first, first + levels[0].range.indexCount);
  // Neighbours come one after the other, so that a corner is worked out once for all of them.
  meshopt_optimizeVertexCache(&*first, whole.data(), whole.size(), pointCount);
  if (!mesh.skin.empty() && whole.size() >= kCornersOfLead) ThinLead(mesh, whole, size, levels);
  const Pieces pieces = PiecesOf(mesh, whole);
  std::vector<std::uint32_t> collapsed = pieces.others;

  // A mission's first picture waits for this. Those on a grid all begin with the whole mesh, so another thread makes
  // them.
  using Forms = std::array<std::vector<std::uint32_t>, std::size(kSteps)>;
  // The thread only reads the shared data and writes its own `forms`. If this function returns
  // early, the future's destructor waits for the thread, so the locals it refers to outlast it.
  std::future<Forms> thinningOnGrid = std::async(std::launch::async, [&] {
    Forms forms;
    for (std::size_t i = 0; i < forms.size(); ++i) {
      if (!kSteps[i].onGrid) continue;
      std::vector<std::uint32_t>& form = forms[i];
      // The result is written here and can be as long as the input; the second resize cuts it.
      form.resize(whole.size());
      form.resize(meshopt_simplifySloppy(form.data(), whole.data(), whole.size(), points, pointCount, sizeof(Vec3), 0,
                                         kSteps[i].error * 2, nullptr));
      meshopt_optimizeVertexCache(form.data(), form.data(), form.size(), pointCount);
    }
    return forms;
  });

  Forms gridded;
  for (std::size_t i = 0; i < gridded.size(); ++i) {
    const Step& step = kSteps[i];
    // Corners at one point become one vertex, so that edges can collapse across seams. This gives
    // up differences of colour and normal there.
    if (step.keeps == Keep::Shape && !collapsed.empty()) {
      meshopt_generateShadowIndexBuffer(collapsed.data(), collapsed.data(), collapsed.size(), points, pointCount,
                                        sizeof(Vec3), sizeof(Vec3));
    }
    if (step.onGrid) {
      // Waits once, at the first grid step; `get` leaves the future invalid. The edge steps before
      // it run alongside the thread.
      if (thinningOnGrid.valid()) gridded = thinningOnGrid.get();
    } else if (!collapsed.empty()) {
      // Starts from the previous step's result. The target count is 0, so only the error limits
      // it.
      collapsed.resize(meshopt_simplify(collapsed.data(), collapsed.data(), collapsed.size(), points, pointCount,
                                        sizeof(Vec3), 0, step.error, 0, nullptr));
    }
    // Grid forms include the letters and would garble them. With letters of 0.8 and size 20, the
    // step 0.005 is left out (5 * 0.1 = 0.5), but 0.01 is allowed (5 * 0.2 = 1).
    if (step.onGrid && pieces.largestLetter > kReadable * step.error * size) continue;
    std::vector<std::uint32_t> form = step.onGrid ? std::move(gridded[i]) : collapsed;
    if (!step.onGrid) form.insert(form.end(), pieces.flat.begin(), pieces.flat.end());
    // Nothing is left at this error, so the last level added serves for all greater distances.
    if (form.empty()) return;
    // After a level of 3000 indices the next may have at most 2550. A form that is passed over
    // still serves as the start for the next edge step.
    if (form.size() > levels.back().range.indexCount * kLeastSaving) continue;
    if (!step.onGrid) meshopt_optimizeVertexCache(form.data(), form.data(), form.size(), pointCount);
    // The range begins at the current end of `indices`, so it must be noted before the insert.
    levels.push_back(
        {{static_cast<int>(indices.size()), static_cast<int>(form.size())}, step.error * size, step.keeps});
    indices.insert(indices.end(), form.begin(), form.end());
  }
}

// Borders stay where they are, so that no gap opens at the neck.
void MeshLevels::ThinLead(const Mesh& mesh, std::span<const std::uint32_t> whole, float size,
                          std::vector<Level>& levels) {
  std::vector<std::uint32_t> face;
  std::vector<std::uint32_t> body;
  for (std::size_t first = 0; first < whole.size(); first += 3) {
    const auto triangle = whole.subspan(first, 3);
    // One corner above the neck is enough, so triangles that cross it go with the face and none is
    // in both parts.
    const bool isOfFace =
        std::ranges::any_of(triangle, [&](std::uint32_t corner) { return mesh.positions[corner].y > kNeck; });
    std::vector<std::uint32_t>& part = isOfFace ? face : body;
    part.insert(part.end(), triangle.begin(), triangle.end());
  }
  if (face.empty()) return;
  // Works in place, so the second step goes on from the first one's result.
  const auto thin = [&](std::vector<std::uint32_t>& part, float error) {
    part.resize(meshopt_simplify(part.data(), part.data(), part.size(), &mesh.positions[0].x, mesh.positions.size(),
                                 sizeof(Vec3), 0, error, meshopt_SimplifyLockBorder, nullptr));
  };
  for (const StepOfLead& step : kStepsOfLead) {
    thin(face, step.errorOfFace);
    thin(body, step.errorBelow);
    std::vector<std::uint32_t> form = face;
    form.insert(form.end(), body.begin(), body.end());
    meshopt_optimizeVertexCache(form.data(), form.data(), form.size(), mesh.positions.size());
    // Added without the test for saving that the ordinary steps must pass.
    levels.push_back(
        {{static_cast<int>(indices.size()), static_cast<int>(form.size())}, step.errorBelow * size, Keep::Faces});
    indices.insert(indices.end(), form.begin(), form.end());
  }
}

SubMesh MeshLevels::Choose(int subMesh, float tolerance, Keep keep, float shareForFaces) const {
  SubMesh chosen;
  for (const Level& level : levelsOfSubMeshes[subMesh]) {
    // With the look wanted, a level that only keeps the shape must be finer: an error of 0.008
    // needs a tolerance of 0.02 instead of 0.008, if `shareForFaces` is 1.
    const bool seamsShow = keep == Keep::Look && level.keeps == Keep::Shape;
    // Ordinary levels thin faces like the rest, so the caller's share applies to them. If it is
    // 0.5, an error of 0.001 needs a tolerance of 0.002, while a `Faces` level of 0.00125 fits
    // from about 0.0019.
    const float share =
        (seamsShow ? kSeamTolerance : 1) * (level.keeps == Keep::Faces ? kShareForClothes : shareForFaces);
    // No early exit: a later level that fits replaces an earlier one.
    if (level.error <= tolerance * share) chosen = level.range;
  }
  return chosen;
}
