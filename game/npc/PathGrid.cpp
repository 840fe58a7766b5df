/*
 * Divides a rectangle into cells and finds ways between them with whole-number costs. `FindPath`
 * turns both positions into cell indices, lets `Search` note for each reached cell where it was
 * reached from, and follows these notes back from the goal. Everything relies on one numbering, x
 * * countZ + z, which the constructor sets up by the order in which it adds cells.
 */
#include "game/npc/PathGrid.h"

#include <algorithm>
#include <limits>
#include <queue>
#include <tuple>

namespace {

// 14 to 10 comes close to the square root of 2, and whole numbers keep ties between ways exact.
constexpr int kStraightCost = 10;
constexpr int kDiagonalCost = 14;

}  // namespace

PathGrid::PathGrid(Vec3 center, Vec2 size, float cellSide, const std::function<bool(Vec3)>& isBlocked)
    : corner(center - Vec3{size.x, 0, size.y} / 2),
      size(size),
      countX(std::max(1, RoundToInt(size.x / cellSide))),
      countZ(std::max(1, RoundToInt(size.y / cellSide))) {
  cells.reserve(countX * countZ);
  for (int x = 0; x < countX; ++x) {
    // z must be the inner loop, or the indices would not match x * countZ + z.
    for (int z = 0; z < countZ; ++z) {
      const Vec3 middle = corner + Vec3{x + 0.5f, 0, z + 0.5f} * cellSide;
      cells.push_back({middle, isBlocked(middle)});
    }
  }
}

int PathGrid::CellAt(Vec3 position) const {
  // The clamp and the factor countX - 1 keep the index within the grid. On 40 metres of 40 cells,
  // 20.4 metres from the corner give 0.51 * 39 = 19.89, which is cell 20.
  const int x = RoundToInt(Clamp01((position.x - corner.x) / size.x) * (countX - 1));
  const int z = RoundToInt(Clamp01((position.z - corner.z) / size.y) * (countZ - 1));
  return x * countZ + z;
}

// The cheapest way if nothing were blocked: diagonal as far as possible, then straight. Cells 5
// and 2 apart cost 2 * 14 + 3 * 10 = 58. It serves both as the price of a single step and as the
// estimate of the rest.
int PathGrid::Cost(int from, int to) const {
  const int alongX = std::abs(from / countZ - to / countZ);
  const int alongZ = std::abs(from % countZ - to % countZ);
  return kDiagonalCost * std::min(alongX, alongZ) + kStraightCost * std::abs(alongX - alongZ);
}

// A*: of equally promising cells the one nearer to the goal comes first, then the one that was found first.
std::vector<int> PathGrid::Search(int start, int goal) const {
  struct Visit {
    int cost = std::numeric_limits<int>::max();
    int foundAs = 0;
    bool closed = false;
  };
  using Candidate = std::tuple<int, int, int, int>;  // whole estimate, estimate of the rest, found as, cell

  std::vector<int> before(cells.size(), kNoCell);
  std::vector<Visit> visits(cells.size());
  std::priority_queue<Candidate, std::vector<Candidate>, std::greater<>> open;
  int found = 0;
  visits[start].cost = 0;
  open.emplace(0, 0, 0, start);
  while (!open.empty() && !visits[goal].closed) {
    const int cell = std::get<3>(open.top());
    open.pop();
    // A cell is queued again whenever a cheaper way to it turns up. The cheapest entry comes out
    // first, and the later ones are skipped here.
    if (std::exchange(visits[cell].closed, true)) continue;

    const int cellX = cell / countZ;
    const int cellZ = cell % countZ;
    for (int x = std::max(cellX - 1, 0); x <= std::min(cellX + 1, countX - 1); ++x) {
      for (int z = std::max(cellZ - 1, 0); z <= std::min(cellZ + 1, countZ - 1); ++z) {
        const int next = x * countZ + z;
        Visit& visit = visits[next];
        const int cost = visits[cell].cost + Cost(cell, next);
        // A blocked goal thus gets no predecessor and no path, while a blocked start isn't tested
        // and can be left. At equal cost the earlier way stays.
        if (cells[next].blocked || visit.closed || cost >= visit.cost) continue;
        // The number is given once and kept when a cheaper way is found later.
        if (before[next] == kNoCell) visit.foundAs = ++found;
        visit.cost = cost;
        before[next] = cell;
        open.emplace(cost + Cost(next, goal), Cost(next, goal), visit.foundAs, next);
      }
    }
  }
  return before;
}

std::vector<Vec3> PathGrid::FindPath(Vec3 start, Vec3 end) const {
  const int first = CellAt(start);
  const int goal = CellAt(end);
  const std::vector<int> before = Search(first, goal);
  std::vector<Vec3> path;
  // The walk stops at the cell next to the start. For the cells A, B, C, D it collects D and C, so
  // the path is C, D and then `end`. An unreached goal has no predecessor, and nothing is
  // collected.
  for (int cell = goal; before[cell] != kNoCell && before[cell] != first; cell = before[cell]) {
    path.push_back(cells[cell].center);
  }
  std::ranges::reverse(path);
  if (!path.empty()) path.push_back(end);
  return path;
}
