"""What depends on all that a scene holds: the dirt and grass where things meet the ground, and what neighbours hide."""
import math
import random

import numpy as np
from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

from kit import GLASS, PALETTE, SHADE, shade, stuff_of, VERGE, Z
from shared.made import GRASS

DIRT = .16, .13, .10
LIFT = .02  # of the rim over the ground
SMALL = .6  # metres
STEP = .12  # likewise
STARTS = .35, 1.2, 2.4  # how high over a thing's foot the ground beside it is looked for: it may stand on a slope


def shade_feet(m):
    """Lays a soft dark rim on the ground around whatever stands there. The corners that are baked lie too far apart for it.
    On a lawn, grass grows tall there."""
    feet = Feet(m)
    for box in feet.boxes:
        middle = (box[0] + box[2]) / 2
        if box[4].z - box[0].z >= .25 and max(abs(middle.x), abs(middle.y)) <= 128:
            feet.surround(box)
            feet.shade_below(box, middle)


class Feet:

    def __init__(self, m):
        self.m, self.random = m, random.Random(4)
        ground = [V((0, 0, -999)) if i in m.balls else p for i, p in enumerate(m.points)]  # without the leaves over it
        self.drawn = BVHTree.FromPolygons(ground, m.faces)
        self.boxes = [corners_of(*foot) for foot in m.feet]
        corners = np.array([[tuple(corner) for corner in box] for box in self.boxes])
        self.low, self.high = corners.min(1) + .04, corners.max(1) - .04

    def ground(self, place, start):
        """Where the floor is below that height. Water has none: there the sea laps."""
        hit, normal, face, fall = self.drawn.ray_cast(V((place.x, place.y, start)), -Z, 1.6)
        return hit if hit and normal.z > .7 and fall > .03 and self.m.colours[face][4] != GLASS else None

    def surround(self, box):
        reach = min(.9, .25 + .12 * (box[4].z - box[0].z))
        foot, outer = box[:4], []
        for k in range(4):
            corner = foot[k]
            before, after = box[k - 1], foot[(k + 1) % 4]  # before the first comes one above: its rim is narrower
            outer.append(corner + ((corner - before).normalized() + (corner - after).normalized()) * reach)
        if max((foot[1] - foot[0]).length, (foot[2] - foot[1]).length) < SMALL and self.spot(foot, outer, box):
            return
        for k in range(4):
            a, b, a_out, b_out = foot[k], foot[(k + 1) % 4], outer[k], outer[(k + 1) % 4]
            count = max(1, math.ceil((b - a).length / 5))
            for i in range(count):
                start, end = i / count, (i + 1) / count
                self.rim(a.lerp(b, start), a.lerp(b, end), a_out.lerp(b_out, start), a_out.lerp(b_out, end), box)

    def spot(self, foot, outer, box):
        """In place of a rim, under what is small: it takes half as many triangles. -> whether there is room for it"""
        sides = [self.rim_on_ground(*foot[k:k + 2], *outer[k:k + 2], box[0].z, box[4].z) for k in (0, 2)]
        if not all(sides):
            return False
        corners = [side[k] for side in sides for k in (3, 2)]
        height = sum(p.z for p in corners) / 4
        near = np.array([(*((p + q) / 2).xy, height + .1) for p, q in zip(foot, outer)])
        if ((self.low < near[:, None]) & (near[:, None] < self.high)).all(2).any():
            return False  # something else stands there
        ids = [self.m.vert((p.x, p.y, p.z + LIFT)) for p in corners]
        middle = self.m.vert((*((foot[0] + foot[2]) / 2).xy, height + LIFT))
        for k in range(4):
            self.m.blend((ids[k], ids[(k + 1) % 4], middle), [(*DIRT, alpha, SHADE) for alpha in (0, 0, 1)])
        self.grow(corners[0].lerp(corners[1], self.random.random()))
        return True

    def rim(self, a, b, a_out, b_out, box):
        """One stretch of it, from a to b."""
        corners = self.rim_on_ground(a, b, a_out, b_out, box[0].z, box[4].z)
        if not corners:
            return
        middle = np.array((a + b) / 2 + (a_out - a) * .2)
        middle[2] = corners[0].z + .1
        if ((self.low < middle) & (middle < self.high)).all(1).any():
            return  # something else stands there
        if (b - a).length > 1.2 and (self.is_uneven(*corners[:2]) or self.is_uneven(*corners[2:])):
            middle, outer = a.lerp(b, .5), a_out.lerp(b_out, .5)
            self.rim(a, middle, a_out, outer, box)
            self.rim(middle, b, outer, b_out, box)
            return
        ids = [self.m.vert((q.x, q.y, p.z + LIFT)) for q, p in zip((a, b, b_out, a_out), corners)]
        self.m.blend(ids[::-1], [(*DIRT, alpha, SHADE) for alpha in (0, 0, .75, .75)])
        self.grow(corners[0].lerp(corners[1], self.random.random()))

    def is_uneven(self, p, q):
        """Whether a straight edge between these places would stand out of the ground, or lie in it."""
        middle = (p + q) / 2
        found = self.ground(middle, middle.z + .4)
        return found and abs(found.z - middle.z) > 2 * LIFT

    def rim_on_ground(self, a, b, a_out, b_out, foot, top):
        for start in STARTS:
            if foot + start > max(top, foot + .36):
                return None
            found = [
                self.ground(place, foot + start) for place in (a.lerp(a_out, .15), b.lerp(b_out, .15), b_out, a_out)
            ]
            if all(found) and found[0].z > foot - .3:
                for inner, outer in ((found[0], found[3]), (found[1], found[2])):  # the ground rises on up to the wall
                    inner.z += (inner.z - outer.z) * .15 / .85
                heights = [place.z for place in found]
                if max(heights) - min(heights) < .3 + .2 * (b - a).length and not self.is_step(found):
                    return found
        return None

    def is_step(self, corners):
        """Whether the ground between them has an edge, from which a rim would stand into the air."""
        for p, q in zip(corners, corners[1:] + corners[:1]):
            if abs(p.z - q.z) > STEP:
                middle = (p + q) / 2
                found = self.ground(middle, max(p.z, q.z) + .2)
                if not found or abs(found.z - middle.z) > .4 * abs(p.z - q.z):
                    return True
        return False

    def grow(self, place):
        """Nobody mows there."""
        radius = self.random.uniform(.2, .36)
        face = self.drawn.ray_cast(place + Z * .1, -Z, .5)[2]
        below = None if face is None else self.m.colours[face]
        if below and below[4] == PALETTE and stuff_of(below) == GRASS and self.random.random() < .25:
            green = shade(self.random.choice(VERGE), self.random.uniform(.85, 1.1))
            self.m.leaves(place, radius, green, self.random.randrange(99), .9, sunk=True)

    def shade_below(self, box, middle):
        """If one sees under it."""
        below = self.ground(middle, box[0].z - .02)
        if below and box[0].z - below.z < .3:
            self.m.blend([self.m.vert((p.x, p.y, below.z + LIFT)) for p in box[:4]], [(*DIRT, .75, SHADE)] * 4)


def corners_of(placed, lo, hi):
    return [
        placed @ V((x, y, z)) for z in (lo[2], hi[2])
        for x, y in ((lo[0], lo[1]), (hi[0], lo[1]), (hi[0], hi[1]), (lo[0], hi[1]))
    ]


def leave_out_hidden(m):
    """Of what is fixed to side walls, only what no neighbour stands close to is built."""
    drawn = BVHTree.FromPolygons(m.points, m.faces)
    for first, end, points, normal in m.fixtures:
        if all(drawn.ray_cast(point, normal, .6)[0] for point in points):
            m.of[first:end] = ["hidden"] * (end - first)
