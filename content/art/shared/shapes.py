"""What the kits that model things share: bodies lofted from rings, and the baking of light into their colours."""
from math import cos, pi, sin

from mathutils import Vector as V

# Of a ball of leaves: its corners' distance from the middle, in radii, as the shader Leaves has it.
HULL = 1.2584


def linear(colour):
    """What the eye sees as even steps -> how much light that is."""
    return tuple(x / 12.92 if x <= .04045 else ((x + .055) / 1.055)**2.4 for x in colour)


def half_sphere(count):
    """Rays around +z that light falls in along: the steeper, the denser."""
    return [(cos(i * 2.39996) * ((i + .5) / count)**.5, sin(i * 2.39996) * ((i + .5) / count)**.5,
             (1 - (i + .5) / count)**.5) for i in range(count)]


def rings(path, corners, up=(0, 0, 1), turn=.5, aside=((0, 1, 0), (1, 0, 0))):
    """Rings around a path of (middle, radius), or of (middle, (across, upwards)). aside: what stands for up where the path
    runs along it."""
    out = []
    for i, (middle, radius) in enumerate(path):
        along = (V(path[min(len(path) - 1, i + 1)][0]) - V(path[max(0, i - 1)][0])).normalized()
        for axis in map(V, (up, *aside)):
            rise = axis - along * along.dot(axis)
            if rise.length >= 1e-3:
                break
        rise.normalize()
        across = rise.cross(along)
        a, b = radius if isinstance(radius, tuple) else (radius, radius)
        angles = [2 * pi * (j + turn) / corners for j in range(corners)]
        out.append([V(middle) + across * (cos(t) * a) + rise * (sin(t) * b) for t in angles])
    return out


class Shapes:
    """A mesh that is told of corners by `vert` and of faces by `face`, everything placed by `xf`."""

    def __enter__(self):
        self.stack.append(self.xf)
        self.xf = self.next
        return self

    def __exit__(self, *_):
        self.xf = self.stack.pop()

    def poly(self, points, colour):
        self.face([self.vert(p) for p in points], colour)

    def quad(self, a, b, c, d, colour):
        self.poly((a, b, c, d), colour)

    def loft(self, rings, colour, cap=(True, True), closed=True):
        """rings: lists of equally many points, counter-clockwise seen from the last one. colour: one, or f(ring, segment),
        which leaves faces out by None. cap: whether the first and the last are closed, or with which colour."""
        ids = [[self.vert(p) for p in ring] for ring in rings]
        n = len(rings[0])
        of = colour if callable(colour) else lambda i, j: colour
        for i in range(len(rings) - 1):
            for j in range(n if closed else n - 1):
                paint, k = of(i, j), (j + 1) % n
                if paint:
                    self.face((ids[i][j], ids[i][k], ids[i + 1][k], ids[i + 1][j]), paint)
        for end, corners, own in ((cap[0], ids[0][::-1], (0, 0)), (cap[1], ids[-1], (len(rings) - 2, 0))):
            if end:
                self.face(corners, end if isinstance(end, str) else of(*own))

    def tube(self, path, colour, n=8, up=(0, 0, 1), cap=(True, True), turn=.5):
        self.loft(rings(path, n, up, turn), colour, cap)
