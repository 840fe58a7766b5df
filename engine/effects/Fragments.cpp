/*
 * Cuts a triangle mesh into separate small meshes. BreakUp scatters middles over the surface,
 * gives each triangle to the nearest one, and splits those that straddle a border. A lot then
 * decides which pieces are kept; a kept one may be bent, and either gets a back and a rim or is
 * replaced by a flat shard. Ownership depends on position alone, so neighbouring triangles agree
 * about their border. One random generator serves these steps in turn, so changing the order of
 * draws changes the outcome for a given seed.
 */
#include "engine/effects/Fragments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <set>
#include <tuple>

namespace {

struct Corner {
  Vec3 position;
  Vec3 normal;
  Vec4 color{1, 1, 1, 1};
};

using Triangle = std::array<Corner, 3>;

// The shares of space that the pieces are cut from. Their borders are ragged.
class Plots {
 public:
  // Each new middle is the one of 12 drawn vertices that lies farthest from the middles so far,
  // which keeps the pieces of similar size. The mesh must have at least one position. With few
  // vertices the same middle may be taken twice; OwnerOf then finds the first, and the piece of
  // the second stays empty.
  Plots(const Mesh& whole, int count, RandomGenerator& chance) {
    constexpr int kCandidates = 12;
    const auto draw = [&] { return whole.positions[chance.Index(whole.positions.size())]; };
    middles.push_back(draw());
    while (std::ssize(middles) < count) {
      Vec3 farthest = draw();
      for (int i = 1; i < kCandidates; ++i) {
        const Vec3 candidate = draw();
        if (Room(candidate) > Room(farthest)) farthest = candidate;
      }
      middles.push_back(farthest);
    }
    // Roughly the width of one piece: a diagonal of 2 m and 16 pieces give 0.5 m.
    spacing = Length(whole.LocalBounds().Size()) / std::sqrt(static_cast<float>(count));
  }

  int Count() const { return static_cast<int>(middles.size()); }
  // Metres for which a border may run straight.
  float Grain() const { return 0.2f * spacing; }

  int OwnerOf(Vec3 point) const {
    constexpr float kWaves = 11;  // radians over the width of a piece
    constexpr float kDepth = 0.05f;
    const Vec3 wave =
        Vec3{point.y + 0.7f * point.z, point.z + 0.7f * point.x, point.x + 0.7f * point.y} * (kWaves / spacing);
    // Shifting the point before the search bends the otherwise straight borders. At a spacing of
    // 0.5 m it moves by at most 0.025 m along each axis.
    const Vec3 torn = point + Vec3{std::sin(wave.x), std::sin(wave.y), std::sin(wave.z)} * (kDepth * spacing);
    const auto nearest =
        std::ranges::min_element(middles, {}, [&](Vec3 middle) { return LengthSquared(middle - torn); });
    return static_cast<int>(nearest - middles.begin());
  }

 private:
  float Room(Vec3 point) const {
    float room = kInfinity;
    for (const Vec3 middle : middles) room = std::min(room, LengthSquared(middle - point));
    return room;
  }

  std::vector<Vec3> middles;
  float spacing = 0;
};

Corner Between(const Corner& a, const Corner& b) {
  return {(a.position + b.position) / 2, Normalize(a.normal + b.normal), (a.color + b.color) * 0.5f};
}

// Where the share of one ends on the way to the other: the same point from either side.
Corner BorderBetween(const Corner& a, const Corner& b, const Plots& plots) {
  constexpr int kSteps = 5;
  const auto [ax, ay, az] = a.position;
  const auto [bx, by, bz] = b.position;
  // Halving from the other end could stop at a slightly different point, so the lesser position
  // always goes first.
  if (std::tie(bx, by, bz) < std::tie(ax, ay, az)) return BorderBetween(b, a, plots);
  // The ends must have different owners. `near` stays inside this owner's share and `far` outside
  // it; five halvings leave 1/32 of the side between them.
  const int owner = plots.OwnerOf(a.position);
  Corner near = a;
  Corner far = b;
  for (int step = 0; step < kSteps; ++step) {
    const Corner middle = Between(near, far);
    (plots.OwnerOf(middle.position) == owner ? near : far) = middle;
  }
  return Between(near, far);
}

// Along a straight line, if that is short enough. Says whether it was.
bool CutAtBorder(const Triangle& triangle, const std::array<int, 3>& owners, const Plots& plots,
                 std::vector<std::vector<Triangle>>& pieces) {
  for (int i = 0; i < 3; ++i) {
    const int next = (i + 1) % 3;
    const int last = (i + 2) % 3;
    // Corner i stands alone if the other two agree, since Share has already dealt with three equal
    // owners. For owners {2, 5, 5}, piece 2 gets the tip and piece 5 the remaining quad as two
    // triangles. Three different owners end in false.
    if (owners[next] != owners[last]) continue;
    const Corner toNext = BorderBetween(triangle[i], triangle[next], plots);
    const Corner toLast = BorderBetween(triangle[i], triangle[last], plots);
    // Nothing has been pushed yet, so Share can still split the whole triangle.
    if (Distance(toNext.position, toLast.position) > plots.Grain()) return false;
    // These three keep the winding of the original, on which Facing and the rims rely.
    pieces[owners[i]].push_back({triangle[i], toNext, toLast});
    pieces[owners[next]].push_back({toNext, triangle[next], triangle[last]});
    pieces[owners[next]].push_back({toNext, triangle[last], toLast});
    return true;
  }
  return false;
}

// Needs one list in `pieces` for each plot. The recursion ends when the corners agree, a cut is
// short enough, or the longest side is within the grain; then the owner of the centre takes the
// triangle whole.
void Share(const Triangle& triangle, const Plots& plots, std::vector<std::vector<Triangle>>& pieces) {
  const auto& [a, b, c] = triangle;
  const std::array owners{plots.OwnerOf(a.position), plots.OwnerOf(b.position), plots.OwnerOf(c.position)};
  if (owners[0] == owners[1] && owners[0] == owners[2]) {
    pieces[owners[0]].push_back(triangle);
    return;
  }
  if (CutAtBorder(triangle, owners, plots, pieces)) return;
  const float ab = Distance(a.position, b.position);
  const float bc = Distance(b.position, c.position);
  const float ca = Distance(c.position, a.position);
  const float longest = std::max({ab, bc, ca});
  if (longest <= plots.Grain()) {  // three pieces meet there
    pieces[plots.OwnerOf((a.position + b.position + c.position) / 3)].push_back(triangle);
    return;
  }
  // Its longest side goes first.
  const Triangle turned = longest == ab ? triangle : longest == bc ? Triangle{b, c, a} : Triangle{c, a, b};
  // Turning the corners round has put the longest side between the first two without changing the
  // winding.
  const Corner middle = Between(turned[0], turned[1]);
  Share({turned[0], middle, turned[2]}, plots, pieces);
  Share({middle, turned[1], turned[2]}, plots, pieces);
}

// Each cross product is twice as long as its triangle's area, so large triangles weigh more.
Vec3 Facing(const std::vector<Triangle>& piece) {
  Vec3 sum;
  for (const auto& [a, b, c] : piece) sum += Cross(b.position - a.position, c.position - a.position);
  return Normalize(sum);
}

// Rolls it up about an axis of its own.
void Curl(std::vector<Triangle>& piece, Vec3 middle, float bend, RandomGenerator& chance) {
  const Vec3 facing = Facing(piece);
  const Vec3 any{chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f)};
  const Vec3 along = Normalize(Cross(facing, any));
  const float how = bend * chance.Range(-1.0f, 1.0f);
  for (Triangle& triangle : piece) {
    for (Corner& corner : triangle) {
      const float out = Dot(corner.position - middle, along);
      // A parabola: at 2 per metre, a corner 0.1 m out moves by 0.02 m, and one 0.2 m out by 0.08
      // m. Corners at the same place move alike, so Close still finds the sides that join.
      corner.position += facing * (how * out * out);
      // The slope there is 2 * how * out, 0.4 for that first corner, and the normal tilts against
      // it.
      corner.normal = Normalize(corner.normal - along * (2 * how * out * Dot(corner.normal, facing)));
    }
  }
}

// Collects the triangles of one piece; Finish comes last. Corners aren't shared, because front,
// back and rim differ in normal and colour.
class Builder {
 public:
  Builder(Vec3 middle, const Breakage& how) : middle(middle), how(how) { mesh->mayBeThinned = false; }

  void Add(const Triangle& front) {
    const auto& [a, b, c] = front;
    for (const Corner& corner : front) Add(corner.position, corner.normal, corner.color);
    for (const Corner& corner : {a, c, b}) Add(Under(corner), -corner.normal, how.inside);
  }

  // Where nothing joins on to the side from `a` to `b`.
  void AddRim(const Corner& a, const Corner& b) {
    // Points away from the triangle only if the side is given in winding order.
    const Vec3 outwards = Normalize(Cross(b.position - a.position, a.normal));
    for (const Vec3 place : {a.position, Under(a), b.position, b.position, Under(a), Under(b)}) {
      Add(place, outwards, how.inside);
    }
  }

  std::shared_ptr<Mesh> Finish() {
    mesh->Finish();
    return mesh;
  }

 private:
  // Back and rim both take their lower corners from here, so they meet.
  Vec3 Under(const Corner& corner) const { return corner.position - corner.normal * how.thickness; }

  void Add(Vec3 place, Vec3 normal, Vec4 color) {
    // Must come before the position is pushed: the size until then is the new corner's index.
    mesh->indices.push_back(static_cast<std::uint32_t>(mesh->positions.size()));
    mesh->positions.push_back(place - middle);
    mesh->normals.push_back(normal);
    mesh->colors.push_back(color);
  }

  Vec3 middle;
  Breakage how;
  std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
};

using Place = std::array<int, 3>;

Place PlaceOf(const Corner& corner) {
  constexpr float kSteps = 1000;  // a metre
  return {ToInt(corner.position.x * kSteps), ToInt(corner.position.y * kSteps), ToInt(corner.position.z * kSteps)};
}

// Neighbours run along their common side in opposite directions, so a side whose reverse is
// missing is open and gets a rim. The set must be complete before the second loop, since a
// neighbour may come later in the list.
std::shared_ptr<Mesh> Close(const std::vector<Triangle>& piece, Vec3 middle, const Breakage& how) {
  std::set<std::pair<Place, Place>> sides;
  for (const Triangle& triangle : piece) {
    for (int i = 0; i < 3; ++i) sides.emplace(PlaceOf(triangle[i]), PlaceOf(triangle[(i + 1) % 3]));
  }
  Builder builder(middle, how);
  for (const Triangle& triangle : piece) {
    builder.Add(triangle);
    for (int i = 0; i < 3; ++i) {
      const Corner& a = triangle[i];
      const Corner& b = triangle[(i + 1) % 3];
      if (!sides.contains({PlaceOf(b), PlaceOf(a)})) builder.AddRim(a, b);
    }
  }
  return builder.Finish();
}

// The hull of points on a plane, counter-clockwise.
std::vector<Vec2> HullOf(std::vector<Vec2> points) {
  // Twice the area of the triangle, positive for a left turn: 1 for (0, 0), (1, 0), (1, 1).
  const auto turn = [](Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); };
  std::ranges::sort(points, [](Vec2 a, Vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
  std::vector<Vec2> hull;
  for (int side = 0; side < 2; ++side) {
    // Keeps the second pass from removing corners that the first one found.
    const std::size_t start = hull.size();
    for (const Vec2 point : points) {
      while (hull.size() >= start + 2 && turn(hull[hull.size() - 2], hull.back(), point) <= 0) hull.pop_back();
      hull.push_back(point);
    }
    hull.pop_back();  // the other side begins with it
    std::ranges::reverse(points);
  }
  // Few corners are left, those that stand out most.
  constexpr std::size_t kCorners = 5;
  while (hull.size() > kCorners) {
    // The corner that spans the smallest triangle with its neighbours goes. Areas are measured
    // anew each time, as a removal changes those beside it.
    const std::size_t count = hull.size();
    std::size_t flattest = 0;
    float least = kInfinity;
    for (std::size_t i = 0; i < count; ++i) {
      const float area = turn(hull[(i + count - 1) % count], hull[i], hull[(i + 1) % count]);
      if (area >= least) continue;
      least = area;
      flattest = i;
    }
    hull.erase(hull.begin() + static_cast<std::ptrdiff_t>(flattest));
  }
  return hull;
}

std::shared_ptr<Mesh> Shard(const std::vector<Triangle>& piece, Vec3 middle, Vec4 color) {
  const Vec3 facing = Facing(piece);
  // A cross product with a nearly parallel vector would almost vanish, so a level pane facing (0,
  // 1, 0) takes Right instead of Up.
  const Vec3 right = Normalize(Cross(facing, std::abs(facing.y) < 0.7f ? Vec3::Up : Vec3::Right));
  // Right, up and facing are ordered so that the counter-clockwise hull winds towards `facing`.
  const Vec3 up = Cross(facing, right);
  std::vector<Vec2> points;
  for (const Triangle& triangle : piece) {
    for (const Corner& corner : triangle) {
      const Vec3 from = corner.position - middle;
      points.push_back({Dot(from, right), Dot(from, up)});
    }
  }
  const std::vector<Vec2> hull = HullOf(std::move(points));
  auto mesh = std::make_shared<Mesh>();
  mesh->mayBeThinned = false;
  const auto add = [&](Vec2 corner, float nearEdge) {
    mesh->positions.push_back(right * corner.x + up * corner.y);
    mesh->normals.push_back(facing);
    mesh->colors.push_back({color.x, color.y, color.z, nearEdge});
  };
  Vec2 heart;
  for (const Vec2 corner : hull) heart = heart + corner * (1 / static_cast<float>(hull.size()));
  add(heart, 0);
  for (const Vec2 corner : hull) add(corner, 1);
  const auto corners = static_cast<std::uint32_t>(hull.size());
  for (std::uint32_t i = 0; i < corners; ++i) {
    // A fan around the heart, which is vertex 0. With five corners the last triangle is 0, 5, 1.
    mesh->indices.insert(mesh->indices.end(), {0, 1 + i, 1 + (i + 1) % corners});
  }
  mesh->Finish();
  return mesh;
}

Vec3 MiddleOf(const std::vector<Triangle>& piece) {
  Bounds bounds;
  for (const Triangle& triangle : piece) {
    for (const Corner& corner : triangle) bounds.Include(corner.position);
  }
  return bounds.Center();
}

}  // namespace

std::vector<Fragment> BreakUp(const Mesh& whole, const Breakage& how, RandomGenerator& chance) {
  if (whole.positions.empty() || how.pieces < 1) return {};
  const Plots plots(whole, how.pieces, chance);
  const auto corner = [&](std::uint32_t index) {
    return Corner{whole.positions[index], whole.normals[index],
                  whole.colors.empty() ? Vec4{1, 1, 1, 1} : whole.colors[index]};
  };
  std::vector<std::vector<Triangle>> pieces(plots.Count());
  // Indices left over after the last full triangle are ignored: of seven, six are used.
  for (std::size_t i = 0; i + 2 < whole.indices.size(); i += 3) {
    Share({corner(whole.indices[i]), corner(whole.indices[i + 1]), corner(whole.indices[i + 2])}, plots, pieces);
  }

  std::vector<Fragment> fragments;
  for (std::vector<Triangle>& piece : pieces) {
    // Emptiness is tested first, so an empty piece uses up no draw.
    if (piece.empty() || chance.Value() > how.share) continue;
    // Taken before the bend, so it stays the piece's place in the whole mesh.
    const Vec3 middle = MiddleOf(piece);
    if (how.bend > 0) Curl(piece, middle, how.bend, chance);
    fragments.push_back({how.splinters ? Shard(piece, middle, how.inside) : Close(piece, middle, how), middle});
  }
  return fragments;
}
