"""Shapes that several goods and signs are made of."""
from math import cos, pi, sin

from mathutils import Vector as V


def disc(m, c, n, u, w, prof, col, face, k=40):  # prof: (height along n, radius)
    rings = [[c + n * h + (u * cos(2 * pi * i / k) + w * sin(2 * pi * i / k)) * q for i in range(k)] for h, q in prof]
    m.loft(rings, col, None, (True, False))
    m.face([m.vert(p) for p in rings[-1]], face)


def outline(m, points, thick, col):
    """A flat shape, raised by so much towards whoever looks on."""
    m.loft([points, [p + V((0, -thick, 0)) for p in points]], col)


def star(out, dent):
    """Its ten corners, round the middle."""
    radii = (out, dent) * 5
    return [(r * sin(pi * i / 5), r * cos(pi * i / 5)) for i, r in enumerate(radii)]


def ball(m, c, r, col, tall=1.0, k=24):
    m.tube([(V(c) + V((0, 0, -cos(a) * r * tall)), max(sin(a) * r, .004)) for a in (pi * i / 14 for i in range(15))],
           col, None, k, (0, 1, 0))
