"""How one walks from stop to stop on the campaign's map: through streets and over squares, as far as they can be seen."""
import heapq
import math

import numpy as np

from cityscape import CONTENT, load, MIRROR, SEA

CELL = 8  # units of the map's window
REACH = -420, 520  # metres, beyond which no map shows the ground
STEP = 1.0  # metres between two samples of the ground
SHORE = SEA + .5  # what is lower is water
STAIR = 0.7  # metres that one climbs with a step
SIGHT_STEP, SIGHT_FAR = 1.5, 180  # metres
GROUND, WATER, ROOF = 1, 2.5, 7  # what a unit of the way costs
SOFTNESS = 9  # cells of the way that are averaged
FLATNESS = 1.5  # units by which the stored way may differ


class Relief:
    """How high the scene is at each place, and which of its ground one can walk on."""

    def __init__(self, parts, lanes):
        corners = np.concatenate([some for part in parts for some in self.triangles(part)])
        lowest, highest = (np.clip(edge[[0, 2]], *REACH) for edge in (corners.min((0, 1)), corners.max((0, 1))))
        self.low = np.floor(lowest)
        size = np.ceil((highest - self.low) / STEP).astype(int) + 1
        self.height = np.full(size, SEA)
        for points in self.samples(corners):
            at, inside = self.cells(points)
            np.maximum.at(self.height, tuple(at[inside].T), points[inside, 1])
        self.is_ground = self.flood(lanes)

    @staticmethod
    def triangles(part):
        tree, read = load(CONTENT / f"art/city/{part.district}.glb")
        for node in tree["nodes"]:
            if not node["name"].startswith(("chunk", "far_", "meadow")) or "mesh" not in node:
                continue
            for piece in tree["meshes"][node["mesh"]]["primitives"]:
                if tree["materials"][piece["material"]]["name"] not in ("masonry", "meadow"):
                    continue
                corners = read(piece["attributes"]["POSITION"])[0] * MIRROR
                corners = corners[read(piece["indices"])[0].reshape(-1, 3)]
                corners = corners[part.keep(node["name"], corners.min(1), corners.max(1))]
                yield part.place(corners.reshape(-1, 3)).reshape(-1, 3, 3)

    @staticmethod
    def samples(corners):
        """Points all over the triangles, no further apart than the cells."""
        edges = np.linalg.norm(corners - np.roll(corners, 1, 1), axis=2).max(1)
        parts = np.ceil(edges / STEP * 1.4).clip(1, 400).astype(int)
        for count in np.unique(parts):
            some = corners[parts == count]
            u, v = np.array([(a, b) for a in range(count + 1) for b in range(count + 1 - a)]).T / count
            for few in np.array_split(some, max(1, len(some) * len(u) // 4_000_000)):
                yield (few[:, None, 0] * (1 - u - v)[:, None] + few[:, None, 1] * u[:, None] +
                       few[:, None, 2] * v[:, None]).reshape(-1, 3)

    def cells(self, points):
        at = np.floor((points[..., [0, 2]] - self.low) / STEP).astype(int)
        return at, np.all((at >= 0) & (at < self.height.shape), axis=-1)

    def flood(self, lanes):
        """Whatever a walk from the points of those lanes reaches."""
        at, inside = self.cells(lanes)
        at = at[inside]
        at = at[np.abs(self.height[tuple(at.T)] - lanes[inside, 1]) < 1]
        reached = np.zeros(self.height.shape, bool)
        reached[tuple(at.T)] = True
        while True:
            before = reached.sum()
            for axis in (0, 1):
                can_step = np.abs(np.diff(self.height, axis=axis)) < STAIR
                for _ in range(8):
                    one, other = (reached[:-1], reached[1:]) if axis == 0 else (reached[:, :-1], reached[:, 1:])
                    other |= one & can_step
                    one |= other & can_step
            if reached.sum() == before:
                return reached & (self.height > SHORE)

    def seen(self, chosen, camera):
        """Those of the chosen cells that nothing hides from the camera."""
        at = np.argwhere(chosen)
        points = np.insert((at + .5) * STEP + self.low, 1, self.height[tuple(at.T)], axis=1)
        way = np.subtract(camera.position, points)
        way /= np.linalg.norm(way, axis=1)[:, None]
        free = np.ones(len(points), bool)
        for far in np.arange(SIGHT_STEP, SIGHT_FAR, SIGHT_STEP):
            above = points + way * far
            cell, inside = self.cells(above)
            free[inside] &= self.height[tuple(cell[inside].T)] < above[inside, 1] + .3
        return points[free]


def cheapest(costs, start, end):
    """The cells from start to end."""
    start, end = (tuple(np.clip(np.array(at) // CELL, 0, np.subtract(costs.shape, 1)).astype(int))
                  for at in (start, end))
    steps = [(x, y, math.hypot(x, y)) for x in (-1, 0, 1) for y in (-1, 0, 1) if x or y]
    spent, came, border = {start: 0}, {}, [(0, start)]
    while border:
        _, at = heapq.heappop(border)
        if at == end:
            break
        for x, y, length in steps:
            to = at[0] + x, at[1] + y
            if not (0 <= to[0] < costs.shape[0] and 0 <= to[1] < costs.shape[1]):
                continue
            total = spent[at] + length * (costs[at] + costs[to]) / 2
            if total < spent.get(to, math.inf):
                spent[to], came[to] = total, at
                heapq.heappush(border, (total + math.dist(to, end), to))
    way = [end]
    while way[-1] != start:
        way.append(came[way[-1]])
    return way[::-1]


def thinned(points):
    """Without those that lie on a straight line."""
    if len(points) < 3:
        return points
    start, end = points[0], points[-1]
    way = end - start
    off = points - start
    length = max(np.hypot(*way), 1e-6)
    apart = np.abs(way[0] * off[:, 1] - way[1] * off[:, 0]) / length
    farthest = int(apart.argmax())
    if apart[farthest] < FLATNESS:
        return np.array([start, end])
    return np.concatenate([thinned(points[:farthest + 1]), thinned(points[farthest:])[1:]])


class Streets:
    """What each cell of the map's picture costs who walks there."""

    def __init__(self, parts, lanes, camera):
        relief = Relief(parts, lanes)
        size = tuple(math.ceil(side / CELL) for side in camera.size)
        costs = np.full(size, float(ROOF))
        quarters = np.arange(-.375, .5, .25) * STEP
        spots = np.array([(x, 0, z) for x in quarters for z in quarters])
        for chosen, cost in ((relief.height < SHORE, WATER), (relief.is_ground, GROUND)):
            points = (relief.seen(chosen, camera)[:, None] + spots).reshape(-1, 3)
            at = np.floor(camera.look(points)[0] / CELL).astype(int)
            costs[tuple(at[np.all((at >= 0) & (at < size), axis=1)].T)] = cost
        # In the middle of a street rather than along its walls.
        padded = np.pad(costs, 2, "edge")
        around = sum(padded[x:x + size[0], y:y + size[1]] for x in range(5) for y in range(5)) / 25
        self.costs = costs + (around - costs).clip(0) * .35

    def way_between(self, start, end):
        """The points where it bends, without the two stops."""
        cells = (np.array(cheapest(self.costs, start, end)) + .5) * CELL
        points = np.concatenate([[start], cells[1:-1], [end]])
        soft = []
        for index in range(len(points)):
            reach = min(SOFTNESS // 2, index, len(points) - 1 - index)  # so that both ends stay
            soft.append(points[index - reach:index + reach + 1].mean(0))
        return thinned(np.array(soft))[1:-1]
