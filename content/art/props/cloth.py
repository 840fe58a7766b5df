"""Cloth that hangs, made in one way for all: it sags between what holds it, falls in soft folds that open towards its hem, and
print follows them. The wind stirs it where it is free (the shader Cloth)."""
from math import cos, pi, sin

import bmesh
from mathutils import Vector as V

from kit import CLOTH, colour, GLOW, made, shade
from printing import capital_height, outlines
from shared.shapes import rings

STEP = .004  # metres, over which a slope is measured
PRINT = .02  # metres before the cloth, or it would sink into its folds


class Cloth:
    """fall: where a point of it comes to lie, by two coordinates on the flat cloth. It faces whoever sees the first run to the
    right and the second up. free: how far the wind moves a point, as a length of cloth that flies from a pole."""

    def __init__(self, m, fall, free=lambda x, z: 0):
        self.m, self.fall, self.free = m, fall, free

    def vert(self, x, z, out=0):
        """out: by how much it lies before the cloth."""
        here = V(self.fall(x, z))
        normal = (V(self.fall(x + STEP, z)) -
                  V(self.fall(x - STEP, z))).cross(V(self.fall(x, z + STEP)) - V(self.fall(x, z - STEP))).normalized()
        k = self.m.vert(here + normal * out)
        self.m.normals[k] = (self.m.xf.to_3x3() @ normal).normalized()
        return k

    def corner(self, x, z, paint, kinds=(5, 0)):
        """kinds: what the shader is told of it, or of what is painted as a lamp, which shines at night."""
        paint = colour(paint)
        return (*paint[:3], kinds[paint[4] == GLOW] / 5, CLOTH, self.free(x, z), x * 2.1)

    def spread(self, xs, zs, paint):
        """Between these coordinates. paint: one, or f(column, row)."""
        ids = [[self.vert(x, z) for x in xs] for z in zs]
        for j in range(len(zs) - 1):
            for i in range(len(xs) - 1):
                own = paint(i, j) if callable(paint) else paint
                at = (i, j), (i + 1, j), (i + 1, j + 1), (i, j + 1)
                self.m.face([ids[b][a] for a, b in at], [self.corner(xs[a], zs[b], own) for a, b in at])

    def write(self, text, x, z, high, ink):
        """A line about that middle, printed on both sides."""
        shape, k = bmesh.new(), high / capital_height()
        shape.from_mesh(outlines(text, align_x='CENTER', resolution_u=3))
        bmesh.ops.scale(shape, vec=(k, k, 1), verts=shape.verts)
        bmesh.ops.translate(shape, vec=(0, -high / 2, 0), verts=shape.verts)
        self.print(shape, x, z, ink)

    def print(self, shape, x, z, ink, reads=True):
        """That flat shape on both sides. reads: it is the same way round on the back, and each letter lies flat, as the game
        spares only flat ones when it thins what is far off."""
        letters = letters_of(shape) if reads else ()
        shape.normal_update()
        for side, kinds in ((1, (4, 3)), (-1, (2, 1))):
            mirrored = side if reads else 1
            at = [(x + v.co.x * mirrored, z + v.co.y) for v in shape.verts]
            ids = [self.vert(*p, PRINT * side) for p in at]
            for own in letters:
                self.flatten([(ids[i], at[i]) for i in own], PRINT * side)
            for face in shape.faces:
                corners = [v.index for v in face.verts]
                if (face.normal.z > 0) != (mirrored > 0):  # what one sees from behind is the cloth's back, too
                    corners.reverse()
                self.m.face([ids[i] for i in corners], [self.corner(*at[i], ink, kinds) for i in corners])
        shape.free()

    def flatten(self, corners, out):
        """Lays them into the plane that touches the cloth in their middle. corners: their numbers and coordinates."""
        x, z = (sum(p[axis] for _, p in corners) / len(corners) for axis in (0, 1))
        middle = V(self.fall(x, z))
        right = (V(self.fall(x + STEP, z)) - V(self.fall(x - STEP, z))).normalized()
        normal = right.cross(V(self.fall(x, z + STEP)) - V(self.fall(x, z - STEP))).normalized()
        up = normal.cross(right)
        for k, (a, b) in corners:
            self.m.points[k] = self.m.xf @ (middle + right * (a - x) + up * (b - z) + normal * out)

    def sew_on(self, outline, ink):
        """A patch of these corners."""
        shape = bmesh.new()
        shape.faces.new([shape.verts.new((x, z, 0)) for x, z in outline])
        for n in range(1, 12):  # cut, so that it bends with the cloth
            bmesh.ops.bisect_plane(shape, geom=[*shape.verts, *shape.edges, *shape.faces], plane_co=(n * .2, 0, 0),
                                   plane_no=(1, 0, 0))
        self.print(shape, 0, 0, ink, False)


def letters_of(shape):
    """-> the numbers of the corners of each piece that hangs together."""
    shape.verts.index_update()
    left, found = set(range(len(shape.verts))), []
    shape.verts.ensure_lookup_table()
    for first in range(len(shape.verts)):
        if first in left:
            left.discard(first)
            piece = [first]
            for k in piece:
                for edge in shape.verts[k].link_edges:
                    other = edge.other_vert(shape.verts[k]).index
                    if other in left:
                        left.discard(other)
                        piece.append(other)
            found.append(piece)
    return found


def steps(start, end, about):
    n = max(1, round(abs(end - start) / about))
    return [start + (end - start) * k / n for k in range(n + 1)]


def banner(m, width, low, top, paint, lines=(), deep=.034, sag=.06, flies=.03, border=None):
    """Its upper corners are held, and so are the lower ones unless it `flies` there. lines: (text, height, size, ink); border: the
    paint of its edges."""
    high = top - low

    def fall(x, z):
        u, t = 2 * x / width, (top - z) / high
        loose = max(0, 1 - u**4)
        fold = sin(x * 5.2 + 1.1 * sin(x * 1.9) + u * t * 1.6) + .2 * sin(x * 11.3 + t * 2)
        return (x * (1 - .012 * t * loose), -deep * fold * loose * (.45 + .55 * t),
                z - sag * (1 - u * u) * (1 - .25 * t))

    xs, zs = steps(-width / 2, width / 2, .1), steps(low, top, .24)
    if border:
        zs = [low, low + .05, *steps(low + .05, top - .05, .24)[1:-1], top - .05, top]
    cloth = Cloth(m, fall, lambda x, z: flies * max(0, 1 - (2 * x / width)**2) * (.3 + (top - z) / high))
    cloth.spread(xs, zs, (lambda i, j: border if j in (0, len(zs) - 2) else paint) if border else paint)
    for text, z, size, ink in lines:
        cloth.write(text, 0, z, size, ink)


def tarpaulin(m, width, low, top, paint):
    """Tied by its corners and down both sides, so that its weight draws folds from corner to corner. The wind bellies it."""
    high = top - low

    def fall(x, z):
        u, t = 2 * x / width, (top - z) / high
        loose = max(0, 1 - u**4)
        swags = sin(17 * (t + .17 * u * u) + 1.5 * sin(u * 2.2 + 1)) * max(0, 1 - 1.4 * t) * .085
        hanging = sin(x * 6.1 + 1.3 * sin(x * 2.3 + t) + u * t * 2) * min(1, t * 1.7) * .1
        tied = .025 * sin(t * 5 * pi)**2 * u**6  # it is drawn in between two knots
        return (x * (1 - tied), -(.13 * sin(pi * min(1, t * 1.1)) * (1 - u * u) + (swags + hanging) * loose),
                z - (.17 * (1 - t)**2 + .04) * (1 - u * u))

    xs, zs = steps(-width / 2 + .06, width / 2 - .06, .13), steps(low + .06, top - .06, .13)
    xs, zs = [-width / 2, *xs, width / 2], [low, *zs, top]
    hem = shade(paint, 1.22)
    Cloth(m, fall, lambda x, z: .1 * max(0, 1 - (2 * x / width)**2)).spread(
        xs, zs, lambda i, j: hem if i in (0, len(xs) - 2) or j in (0, len(zs) - 2) else paint)


def flag(m, long, heights, paint):
    """Flies from a pole at x = 0, to the left if `long` is negative. heights: where its stripes meet, from its lower edge on;
    paint: one, or f(column, stripe)."""

    def fall(x, z):
        out = abs(x)
        return x, .05 * sin(out * 5.5 + z * 1.2) * min(1, out * 2), z - .06 * out * out / abs(long)

    cloth = Cloth(m, fall, lambda x, z: abs(x) * .35)
    cloth.spread(sorted(steps(0, long, .1)), heights, paint)
    return cloth


def curtain(m, width, low, top, paint, deep=.045, fold=.155, hem=None):
    """Gathered at its rail. hem: the paint of its lowest hand's breadth."""

    def fall(x, z):
        t = (top - z) / (top - low)
        place = x / fold + .25 * sin(x * 7.3) * t
        return x + .012 * sin(place * 4 * pi) * t, deep * (.6 + .4 * t) * sin(2 * pi * place), z

    zs = [low, low + .12, *steps(low + .12, top, .65)[1:]]
    Cloth(m, fall).spread(steps(-width / 2, width / 2, fold / 7), zs, lambda i, j: hem if hem and j == 0 else paint)


def tablecloth(m, width, deep, top, low, paint, fold=.24, corner=.05, round_=False, hem=None):
    """It lies on a table of that size at that height, and hangs down in folds as far as `low`. round_: the table is, and `width` wide;
    hem: the paint of its edge."""
    r = width / 2 if round_ else corner
    a, b = width / 2 - r, (width if round_ else deep) / 2 - r
    sides = (2 * a, pi * r / 2, 2 * b, pi * r / 2) * 2  # from the front's left end on
    around = sum(sides)
    folds = max(3, round(around / fold))

    def rim(along):
        """-> a point of the table's edge, and which way is out."""
        side, along = 0, along % around
        while side < 7 and along > sides[side]:
            along -= sides[side]
            side += 1
        turn = (side // 2 - 1) * pi / 2 + (along / r if side % 2 else 0)
        x, y = ((-a, -b), (a, -b), (a, b), (-a, b))[(side + 1) // 2 % 4]
        way = 0 if side % 2 else along
        out = V((cos(turn), sin(turn), 0))
        return V((x - out.y * way, y + out.x * way, 0)) + out * r, out

    def fall(x, z):
        edge, out = rim(x)
        t = max(0, (top - z) / (top - low))
        place = x / around * folds + .22 * sin(x / around * 14 * pi)
        wave = .5 + .5 * sin(2 * pi * place)
        own = .75 + .25 * sin(x / around * 10 * pi + 1)
        away = .008 + .012 * min(1, t * 12) + (.018 + .1 * wave * own) * t**.75 * min(1, (top - low) / .4)
        return edge + out * away + V((0, 0, z + .012 * wave * t))

    down = top - low
    zs = [low, low + min(.05, down * .2), *(low + down * k for k in (.4, .72, .94)), top]
    cloth = Cloth(m, fall)
    cloth.spread([around * k / (folds * 6) for k in range(folds * 6 + 1)], zs, lambda i, j: hem
                 if hem and j == 0 else paint)
    # What lies on the table.
    rims = [rim(around * k / (folds * 2)) for k in range(folds * 2)]
    ids = [m.vert(edge + out * .008 + V((0, 0, top))) for edge, out in rims]
    for k in ids:
        m.normals[k] = (m.xf.to_3x3() @ V((0, 0, 1))).normalized()
    m.face(ids, [(*colour(paint)[:3], 1, CLOTH, 0, 0)] * len(ids))


def sack(m, path, paint, corners=28, folds=11):
    """Of coarse cloth, tied up. path: (middle, its two radii, how deep its folds are there), from its foot on."""
    cloth, hoops = made(paint, 'sacking'), rings([place[:2] for place in path], corners)
    for (middle, _, deep), hoop in zip(path, hoops):
        for j, point in enumerate(hoop):
            hoop[j] = V(middle) + (point - V(middle)) * (1 + deep * sin(2 * pi * j * folds / corners))
    along, around = [1], max(sum((a - b).length for a, b in zip(hoop, hoop[1:])) for hoop in hoops)
    for (a, *_), (b, *_) in zip(path, path[1:]):
        along.append(along[-1] + (V(b) - V(a)).length)  # far from 0, where the shader Sacking has a bag's flat middle
    corner = lambda i, j: (*cloth, along[i], j * around / corners)
    m.loft(hoops, lambda i, j: [corner(i, j), corner(i, j + 1),
                                corner(i + 1, j + 1), corner(i + 1, j)], (False, False))
    m.poly(hoops[0][::-1], shade(paint, .8))
    m.poly(hoops[-1], shade(paint, .45))
