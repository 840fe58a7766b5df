/*
 * Reorders the triangles of a mesh once, then finds those that are seen, met by a ray or near a
 * box by testing whole clusters before single triangles. The constructor sorts by facing and
 * place, Split cuts the sorted list into clusters, and PutLargestFirst orders each of them by
 * area. Clusters follow one another in the index list, which Select relies on when it joins runs.
 * They remember index ranges and boxes, so later calls need the same mesh, with indices and
 * positions unchanged. Select and Sift fill mutable lists although they are const, so neither may
 * run twice at once on one object.
 */
#include "engine/render/TriangleClusters.h"

#include <algorithm>
#include <array>
#include <bit>

namespace {

constexpr std::size_t kLargestCluster = 160;
constexpr int kTrianglesPerRange = 4000;
constexpr int kFewestRanges = 8;
constexpr std::size_t kRangesJoinedForFew = 4;
constexpr int kGapNotWorthACall = 48 * 3;

// A sort key, from the top: the triangle's group, its place on a curve through cells of one metre, and its number.
constexpr int kNumberBits = 21;
// Gives 8192 cells along an axis, from -4096 to 4095 metres. Number and place fill bits 0 to 59,
// and the group takes bits 60 to 62.
constexpr int kBitsPerAxis = 13;
constexpr int kGroupShift = kNumberBits + 3 * kBitsPerAxis;
// A sub-mesh may have up to 2097152 triangles; higher numbers would run into the bits of the
// place.
constexpr std::uint64_t kNumberMask = (1u << kNumberBits) - 1;

// Groups 0 to 5 face along an axis. Long triangles keep to themselves, or they would blow up their neighbours' boxes.
constexpr int kSlantedGroup = 6;
constexpr int kLongGroup = 7;
// About 20 degrees off the axis. The squares of a normal's parts add up to 1, so no two parts can
// both exceed this, and the order in which axes are tried does not matter.
constexpr float kAlongAxis = 0.94f;
constexpr float kLongSide = 40;

struct Triangle {
  Vec3 a, b, c;

  // The sides get length 1 before they are crossed, or the product of two tiny ones would all but
  // vanish.
  Vec3 Normal() const { return Normalize(Cross(Normalize(b - a), Normalize(c - a))); }
  float Area() const { return Length(Cross(b - a, c - a)) / 2; }
  Bounds Box() const { return {Min(a, Min(b, c)), Max(a, Max(b, c))}; }
};

// Counts in indices, not in triangles: the sixth triangle of a mesh begins at 15.
Triangle TriangleAt(const Mesh& mesh, int firstIndex) {
  const std::uint32_t* corners = &mesh.indices[firstIndex];
  return {mesh.positions[corners[0]], mesh.positions[corners[1]], mesh.positions[corners[2]]};
}

// A normal of (0, -1, 0) gives 1 * 2 + 1 = 3. Length is tested first, so a long triangle never
// joins the group of its facing.
int GroupOf(const Triangle& triangle) {
  if (Length(triangle.Box().Size()) > kLongSide) return kLongGroup;
  const Vec3 normal = triangle.Normal();
  for (int axis = 0; axis < 3; ++axis) {
    if (std::abs(normal[axis]) > kAlongAxis) return axis * 2 + (normal[axis] < 0 ? 1 : 0);
  }
  return kSlantedGroup;
}

// Puts two zero bits after each bit.
std::uint64_t Spread(std::uint64_t bits) {
  // 0b11 becomes 0b1001. The gaps leave room for the other two axes, which KeyOf shifts by one and
  // two bits.
  bits = (bits | bits << 16) & 0x1F0000FF0000FF;
  bits = (bits | bits << 8) & 0x100F00F00F00F00F;
  bits = (bits | bits << 4) & 0x10C30C30C30C30C3;
  return (bits | bits << 2) & 0x1249249249249249;
}

std::uint64_t KeyOf(const Triangle& triangle, int number) {
  constexpr int kCells = 1 << kBitsPerAxis;
  // Cells 4095 and 4096, just below and above height 0, differ in all 13 bits and would lie far
  // apart on the curve. Raised by 8, they are 4103 and 4104, which differ in the lowest four.
  const Vec3 center = triangle.Box().Center() + Vec3{0, 8, 0};  // or the street would lie on a border between cells
  std::uint64_t place = 0;
  // Places beyond the last cell count as lying in it, which loosens the clusters there but loses
  // no triangle.
  for (int axis = 0; axis < 3; ++axis) place |= Spread(Clamp(ToInt(center[axis] + kCells / 2), 0, kCells - 1)) << axis;
  // The number keeps keys distinct where group and place agree; without it Split could not divide
  // a crowded cell.
  return static_cast<std::uint64_t>(GroupOf(triangle)) << kGroupShift | place << kNumberBits | number;
}

// Whether no normal in one box can point to the eye from any place in the other.
bool FacesAway(const Bounds& places, const Bounds& normals, Vec3 eye) {
  // Adds up the largest product possible on each axis, which is never less than the true one, so a
  // doubtful cluster counts as seen. With normals of (0, 1, 0), places from 2 to 3 metres high and
  // the eye at height 0, the sum is -2: all of them face away.
  const Vec3 low = eye - places.max;
  const Vec3 high = eye - places.min;
  const Vec3 most = Max(Max(normals.min * low, normals.min * high), Max(normals.max * low, normals.max * high));
  return most.x + most.y + most.z < 0;
}

// The ray is inside the box between its last entry and its first exit over the three axes. The 0
// and the length rule out boxes behind the origin or beyond the nearest hit so far.
bool Meets(const Ray& ray, Vec3 stepsPerMetre, const Bounds& box, float length) {
  const Vec3 toMin = (box.min - ray.origin) * stepsPerMetre;
  const Vec3 toMax = (box.max - ray.origin) * stepsPerMetre;
  const Vec3 entry = Min(toMin, toMax);
  const Vec3 exit = Max(toMin, toMax);
  return std::max({entry.x, entry.y, entry.z, 0.0f}) <= std::min({exit.x, exit.y, exit.z, length});
}

float DistanceTo(const Ray& ray, const Triangle& triangle) {
  const Vec3 side = triangle.b - triangle.a;
  const Vec3 otherSide = triangle.c - triangle.a;
  const Vec3 across = Cross(ray.direction, otherSide);
  const float volume = Dot(side, across);
  // The ray runs along the triangle's plane, or the triangle has no area. The sign of the volume
  // is not asked for, so both sides can be hit.
  if (volume == 0) return kInfinity;
  const Vec3 offset = ray.origin - triangle.a;
  const Vec3 turned = Cross(offset, side);
  const float u = Dot(offset, across) / volume;
  const float v = Dot(ray.direction, turned) / volume;
  const float distance = Dot(otherSide, turned) / volume;
  return u >= 0 && v >= 0 && u + v <= 1 && distance >= 0 ? distance : kInfinity;
}

// Boxes that merely touch overlap too, their gap being 0.
bool Overlap(const Bounds& a, const Bounds& b) {
  const Vec3 gap = Max(a.min - b.max, b.min - a.max);
  return std::max({gap.x, gap.y, gap.z}) <= 0;
}

int EndOf(SubMesh range) { return range.firstIndex + range.indexCount; }

}  // namespace

bool Ring::Holds(const Bounds& thing) const {
  if (from == 0 && to == kInfinity && reach == kInfinity) return true;
  const float distance = Distance(thing.Center(), center);
  // With `to` left out, rings from 0 to 50 and from 50 to 100 never hold the same thing twice. The
  // middle decides about these two, the whole sphere around the thing about the reach.
  return from <= distance && distance < to && distance + RadiusOf(thing) <= reach;
}

TriangleClusters::TriangleClusters(Mesh& mesh, SubMesh subMesh) {
  const int count = subMesh.indexCount / 3;
  // Split looks at the first and the last key, so there must be one.
  if (count == 0) return;
  std::vector<std::uint64_t> keys(count);
  for (int number = 0; number < count; ++number) {
    keys[number] = KeyOf(TriangleAt(mesh, subMesh.firstIndex + number * 3), number);
  }
  std::ranges::sort(keys);

  const auto first = mesh.indices.begin() + subMesh.firstIndex;
  const std::vector<std::uint32_t> unsorted(first, first + subMesh.indexCount);
  for (int place = 0; place < count; ++place) {
    // The low bits of a key tell where the triangle was: number 7 is copied from indices 21 to 23.
    // The source is a copy, since the list is overwritten in place.
    std::copy_n(&unsorted[(keys[place] & kNumberMask) * 3], 3, first + place * 3);
  }

  Split(mesh, keys, subMesh.firstIndex);
  areas.reserve(count);
  // Has to follow Split, which needs the triangles in the order of their keys.
  for (Cluster& cluster : clusters) PutLargestFirst(mesh, cluster);
  // 20000 triangles may take 8 + 5 = 13 ranges, or 13 / 4 = 3 if few are wanted. With the least,
  // 8, that still leaves 2, so the limit is never 0.
  mostRanges = kFewestRanges + count / kTrianglesPerRange;
}

// Moves triangles within their cluster alone, so its range and boxes stay true. Sift can then drop
// the small ones by cutting off the end. The areas are appended in the order of the clusters, and
// `firstArea` finds them again.
void TriangleClusters::PutLargestFirst(Mesh& mesh, Cluster& cluster) {
  std::vector<std::pair<float, std::array<std::uint32_t, 3>>> triangles;
  for (int index = cluster.range.firstIndex; index < EndOf(cluster.range); index += 3) {
    const std::uint32_t* const corners = &mesh.indices[index];
    triangles.push_back({TriangleAt(mesh, index).Area(), {corners[0], corners[1], corners[2]}});
  }
  std::ranges::sort(triangles, std::greater());

  cluster.firstArea = static_cast<int>(areas.size());
  auto place = mesh.indices.begin() + cluster.range.firstIndex;
  for (const auto& [area, corners] : triangles) {
    areas.push_back(area);
    place = std::ranges::copy(corners, place).out;
  }
}

void TriangleClusters::Split(const Mesh& mesh, std::span<const std::uint64_t> keys, int firstIndex) {
  const std::uint64_t differing = keys.front() ^ keys.back();
  if (keys.size() > kLargestCluster || differing >> kGroupShift != 0) {
    // The highest bit in which the first and last key differ is 0 in the one and 1 in the other,
    // and all higher bits agree throughout. So it parts the sorted keys into two runs, neither of
    // them empty. Small runs of mixed groups are divided as well, which keeps facings apart.
    const std::uint64_t bit = std::bit_floor(differing);
    const auto middle = std::ranges::partition_point(keys, [bit](std::uint64_t key) { return (key & bit) == 0; });
    const int before = static_cast<int>(middle - keys.begin());
    Split(mesh, keys.first(before), firstIndex);
    Split(mesh, keys.subspan(before), firstIndex + before * 3);
    return;
  }

  Cluster& cluster = clusters.emplace_back();
  cluster.range = {firstIndex, static_cast<int>(keys.size()) * 3};
  for (int index = firstIndex; index < EndOf(cluster.range); index += 3) {
    const Triangle triangle = TriangleAt(mesh, index);
    cluster.bounds.Include(triangle.Box());
    cluster.normals.Include(triangle.Normal());
  }
}

void TriangleClusters::Select(const Frustum& frustum, std::optional<Vec3> eye, std::vector<SubMesh>& ranges, Runs runs,
                              const Ring& ring) const {
  ranges.clear();
  for (const Cluster& cluster : clusters) {
    if (!ring.Holds(cluster.bounds)) continue;
    if (!frustum.Touches(cluster.bounds) || (eye && FacesAway(cluster.bounds, cluster.normals, *eye))) continue;
    // Runs from 0 to 300 and from 420 to 600 are 120 indices apart, no more than 144, and become
    // one from 0 to 600. What lies between is drawn too, even if the ring does not hold it.
    if (!ranges.empty() && cluster.range.firstIndex - EndOf(ranges.back()) <= kGapNotWorthACall) {
      ranges.back().indexCount = EndOf(cluster.range) - ranges.back().firstIndex;
    } else {
      ranges.push_back(cluster.range);
    }
  }
  const std::size_t most = runs == Runs::Few ? mostRanges / kRangesJoinedForFew : mostRanges;
  if (ranges.size() > most) JoinClosest(ranges, most);
}

void TriangleClusters::Sift(const Mesh& mesh, const ViewPoint& view, TriangleSieve::Surface surface,
                            TriangleSieve& sieve, const Ring& ring, std::vector<std::uint32_t>& kept) const {
  const Frustum frustum(view);
  byDepth.clear();
  for (const Cluster& cluster : clusters) {
    if (!ring.Holds(cluster.bounds) || !frustum.Touches(cluster.bounds)) continue;
    if (!surface.twoSided && FacesAway(cluster.bounds, cluster.normals, view.position)) continue;
    byDepth.emplace_back(view.DepthOf(cluster.bounds.Center()), &cluster);
  }
  std::ranges::sort(byDepth);

  for (const auto& [depth, cluster] : byDepth) {
    const auto sizes = std::span(areas).subspan(cluster->firstArea, cluster->range.indexCount / 3);
    const float speck = sieve.SpeckAt(NearestDepth(view, cluster->bounds));
    // Areas fall, so this counts those no smaller than the speck: of 9, 4, 4 and 1 with a speck of
    // 4, three stay. The speck is that of the cluster's nearest depth.
    const auto large = std::ranges::upper_bound(sizes, speck, std::greater()) - sizes.begin();
    if (large == 0 || sieve.Hides(cluster->bounds)) continue;
    sieve.Sift(mesh.positions, std::span(mesh.indices).subspan(cluster->range.firstIndex, large * 3), surface, kept);
  }
}

void TriangleClusters::JoinClosest(std::vector<SubMesh>& ranges, std::size_t most) const {
  gaps.clear();
  for (std::size_t i = 1; i < ranges.size(); ++i) gaps.push_back(ranges[i].firstIndex - EndOf(ranges[i - 1]));
  // Leaves fewer than `most` gaps that are wider. For gaps of 200, 900, 300 and 500 and at most 3
  // ranges, this is 300: two gaps close, and 5 ranges become 3. Equal gaps close together, which
  // may leave fewer. There must be more ranges than `most`.
  const auto widestToClose = gaps.end() - static_cast<int>(most);
  std::ranges::nth_element(gaps, widestToClose);

  std::size_t last = 0;
  for (std::size_t i = 1; i < ranges.size(); ++i) {
    // The joined range ends where the one before this ended, so the gap is the one measured above.
    if (ranges[i].firstIndex - EndOf(ranges[last]) <= *widestToClose) {
      ranges[last].indexCount = EndOf(ranges[i]) - ranges[last].firstIndex;
    } else {
      ranges[++last] = ranges[i];
    }
  }
  ranges.resize(last + 1);
}

float TriangleClusters::Trace(const Mesh& mesh, const Ray& ray, float nearest, int* firstIndex) const {
  Vec3 stepsPerMetre;
  for (int axis = 0; axis < 3; ++axis) {
    // Dividing by 0 would give infinity, and infinity times a distance of 0 is not a number, which
    // would spoil the comparisons in Meets.
    stepsPerMetre[axis] = 1 / (ray.direction[axis] == 0 ? kTinyLength : ray.direction[axis]);
  }
  for (const Cluster& cluster : clusters) {
    if (!Meets(ray, stepsPerMetre, cluster.bounds, nearest)) continue;
    for (int index = cluster.range.firstIndex; index < EndOf(cluster.range); index += 3) {
      const float distance = DistanceTo(ray, TriangleAt(mesh, index));
      if (distance >= nearest) continue;
      // Each hit shortens the ray, so later clusters behind it are skipped by their boxes. Without
      // a hit, the caller gets its own limit back and `firstIndex` stays untouched.
      nearest = distance;
      if (firstIndex) *firstIndex = index;
    }
  }
  return nearest;
}

void TriangleClusters::AddWithin(const Bounds& box, const Mesh& mesh, std::vector<std::uint32_t>& corners) const {
  for (const Cluster& cluster : clusters) {
    if (!Overlap(cluster.bounds, box)) continue;
    for (int index = cluster.range.firstIndex; index < EndOf(cluster.range); index += 3) {
      const auto first = mesh.indices.begin() + index;
      // Compares boxes, so a slanted triangle may be added though it passes by the box itself. The
      // corners go behind what the list already holds.
      if (Overlap(TriangleAt(mesh, index).Box(), box)) corners.insert(corners.end(), first, first + 3);
    }
  }
}
