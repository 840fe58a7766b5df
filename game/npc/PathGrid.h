#pragma once

#include <functional>
#include <vector>

#include "engine/base/Vector.h"

// A level rectangle of square cells, each free or blocked, and the shortest ways across it. A way may go diagonally,
// also past a blocked corner.
class PathGrid {
 public:
  // `size` runs along x and z. `isBlocked` is asked once about each cell's centre.
  PathGrid(Vec3 center, Vec2 size, float cellSide, const std::function<bool(Vec3)>& isBlocked);

  // Heights don't count, and a position outside stands for the nearest cell of the border.
  bool IsFree(Vec3 position) const { return !cells[CellAt(position)].blocked; }
  // The centres of the cells from the second after the start's on, and then `end` itself. Empty when there is no way,
  // and when the end lies in the start's cell or next to it.
  std::vector<Vec3> FindPath(Vec3 start, Vec3 end) const;

 private:
  static constexpr int kNoCell = -1;

  struct Cell {
    Vec3 center;
    bool blocked = false;
  };

  int CellAt(Vec3 position) const;
  int Cost(int from, int to) const;
  // For each cell that the search has reached, the one before it on the best way.
  std::vector<int> Search(int start, int goal) const;

  Vec3 corner;
  Vec2 size;
  int countX;
  int countZ;
  std::vector<Cell> cells;  // x * countZ + z
};
