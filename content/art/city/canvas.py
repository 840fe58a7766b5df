"""Cloth that something holds: parasols, awnings and towels. It sags between its ribs, ends in scallops, and the light shines
through it."""
from math import cos, pi, sin

from mathutils import Vector as V

from kit import HANGS, made, mix, shade, Z
from shared.made import CANVAS

WHITE = '#f6f0e3'
BACK = .86  # of the paint, on the side that one sees from below
HEM = (0, .5), (.2, .9), (.5, 1), (.8, .9), (1, .5)  # a scallop's: along its edge, and how far down
SMALL_HEM = (0, .62), (.22, .88), (.5, 1), (.78, .88), (1, .62)  # one strip runs round the rim, and only its end is cut


def scallop(m, a, b, deep, paint, hem=HEM):
    """A tongue of cloth that hangs from the edge a to b, with its front where a is on the left. The wind stirs its hem."""
    out = (b - a).cross(Z).normalized() * .03
    m.poly([*(a.lerp(b, along) + out * (down == 1) - Z * (deep * down) for along, down in hem), b, a],
           made(paint, CANVAS))
    m.uv[-len(hem) - 2:] = [(HANGS, deep * down) for _, down in hem + ((1, 0), (0, 0))]


def awning(m, a, b, out, up, paint, deep=.24, stripes=None):
    """From its front edge, which leads from a to b, back and up to the wall or the posts that hold it."""
    a, b, back, first = V(a), V(b), V(out) * -1 + Z * up, len(m.points)
    stripes = stripes or max(3, round((b - a).length / .85))
    edge = [a.lerp(b, k / stripes) for k in range(stripes + 1)]
    slack = [Z * (.07 * sin(pi * k / stripes) + .05) for k in range(stripes + 1)]
    rows = [[m.vert(p + back * rise - sag * (rise == .5)) for p, sag in zip(edge, slack)] for rise in (0, .5, 1)]
    below = Z * (deep * .55)  # which also hides the scallops' backs
    m.quad(b - below, a - below, a + back - below, b + back - below, shade(made(mix(paint, WHITE, .45), CANVAS), BACK))
    m.uv[first:] = [(HANGS, 0)] * (len(m.points) - first)
    for k in range(stripes):
        stripe = paint if k % 2 else WHITE
        for low, high in zip(rows, rows[1:]):
            m.face((low[k], low[k + 1], high[k + 1], high[k]), made(stripe, CANVAS))
        scallop(m, edge[k], edge[k + 1], deep, stripe)


def canopy(m, radius, rim, top, paint, ribs=8):
    """A parasol's, around the vertical. `rim` and `top` are heights."""
    axis, first = m.xf.translation, len(m.points)

    def spot(rib, out, slack=0, lower=0):
        """slack: by how much the cloth there lies in from a straight line between two ribs."""
        r, angle = radius * out * (1 - slack), 2 * pi * rib / ribs
        return V((cos(angle) * r, sin(angle) * r, top - (top - rim) * out**1.35 - slack * out * .3 - lower))

    crown = m.vert((0, 0, top))
    inner, outer = ([m.vert(spot(rib, out)) for rib in range(ribs)] for out in (.55, 1))
    for rib in range(ribs):
        after, stripe = (rib + 1) % ribs, paint if rib % 2 else WHITE
        cloth, edge = made(stripe, CANVAS), (spot(rib, 1), spot(rib + .5, 1, .11), spot(rib + 1, 1))
        middle = m.vert(edge[1])
        m.face((inner[rib], inner[after], crown), cloth)
        for corners in ((outer[rib], middle, inner[rib]), (middle, inner[after], inner[rib]), (middle, outer[after],
                                                                                               inner[after])):
            m.face(corners, cloth)
        for a, b in zip(edge, edge[1:]):
            scallop(m, a, b, .17, stripe, SMALL_HEM)
        m.poly([spot(rib + 1, 1, .05, .08), spot(rib, 1, .05, .08), (0, 0, top - .06)], shade(cloth, BACK))
    for i in range(first, len(m.points)):  # how the shader Masonry folds it when snow lies
        m.uv[i] = tuple((m.points[i] - axis).xy)


def towel(m, y0, y1, half, top, paint):
    """Somebody's, over a mattress whose surface lies at that height. It hangs down on both sides, and is never quite straight."""
    across = (-half - .035, -.16), (-half - .02, .004), (-half * .35, .014), (half * .4, .006), (half + .02,
                                                                                                 .004), (half + .035,
                                                                                                         -.13)
    n = 7
    rows = [[
        m.vert((x + .03 * sin(k * 1.1), y0 + (y1 - y0) * k / n + .05 * x, top + up + .009 * sin(k * 2.4 + x * 9)))
        for x, up in across
    ] for k in range(n + 1)]
    for k, (low, high) in enumerate(zip(rows, rows[1:])):
        own = '#fbf7ee' if k % 2 else paint
        for i in range(len(across) - 1):
            m.face((low[i], low[i + 1], high[i + 1], high[i]), own)
