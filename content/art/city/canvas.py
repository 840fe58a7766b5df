"""Cloth that something holds: parasols, awnings and towels. It sags between its ribs, ends in scallops, and the light shines
through it."""
from math import cos, pi, sin

from mathutils import Vector as V

from kit import HANGS, made, shade, Z
from shared.made import CANVAS

BACK = .86  # of the paint, on the side that one sees from below
SCALLOP = (0, .55), (.28, 1), (.72, 1), (1, .55)  # along its edge, and how far down


def stretched(m, rows, stripes):
    """Cloth through rows of points, from its lower edge up. Each stripe lies between two columns. Both its sides show."""
    for below in (False, True):
        ids = [[m.vert(p - Z * (.02 * below)) for p in row] for row in rows]
        m.uv[ids[0][0]:] = [(HANGS, 0)] * (len(m.uv) - ids[0][0])
        for low, high in zip(ids, ids[1:]):
            for k, paint in enumerate(stripes):
                corners = low[k], low[k + 1], high[k + 1], high[k]
                m.face(corners[::-1 if below else 1], shade(made(paint, CANVAS), BACK if below else 1))


def scallop(m, a, b, deep, paint):
    """A tongue of cloth that hangs from the edge a to b, with its front where a is on the left. The wind stirs its hem."""
    a, b = V(a), V(b)
    out = (b - a).cross(Z).normalized() * .03
    hem = [a.lerp(b, along) + out * (down == 1) - Z * (deep * down) for along, down in SCALLOP]
    for side in (1, -1):
        m.poly([*hem, b, a][::side], shade(made(paint, CANVAS), 1 if side > 0 else BACK))
        m.uv[-6:] = [(HANGS, deep * down) for _, down in SCALLOP + ((1, 0), (0, 0))][::side]


def awning(m, a, b, out, up, paint, deep=.24, stripes=6):
    """From its front edge, which leads from a to b, back and up to the wall or the posts that hold it."""
    a, b, back = V(a), V(b), V(out) * -1 + Z * up
    rows = []
    for rise in (0, .5, 1):
        sags = [.07 * sin(pi * k / stripes) + .05 for k in range(stripes + 1)]
        rows.append([a.lerp(b, k / stripes) + back * rise - Z * (sag * (rise == .5)) for k, sag in enumerate(sags)])
    paints = ['#f6efe2' if k % 2 else paint for k in range(1, stripes + 1)]
    stretched(m, rows, paints)
    for k, stripe in enumerate(paints):
        scallop(m, rows[0][k], rows[0][k + 1], deep, stripe)


def canopy(m, radius, rim, top, paint, ribs=8):
    """A parasol's, around the vertical. `rim` and `top` are heights."""
    axis, first = m.xf.translation, len(m.points)

    def spot(column, out):
        """On a rib, or on the slack cloth between two."""
        between = column % 2
        r = radius * out * (.89 if between else 1)
        angle = pi * column / ribs
        return V((cos(angle) * r, sin(angle) * r, top - (top - rim) * out**1.35 - .035 * out * between))

    crown = m.vert((0, 0, top))
    rings = [[m.vert(spot(column, out)) for column in range(2 * ribs)] for out in (.55, 1)]
    for column in range(2 * ribs):
        after, own = (column + 1) % (2 * ribs), made(paint if column // 2 % 2 else '#f7f1e4', CANVAS)
        m.face((rings[0][column], rings[0][after], crown), own)
        m.face((rings[1][column], rings[1][after], rings[0][after], rings[0][column]), own)
        a, b = spot(column, 1), spot(column + 1, 1)
        m.poly([b - Z * .05, a - Z * .05, (0, 0, top - .06)], shade(own, BACK))
        scallop(m, a, b, .17, paint if column // 2 % 2 else '#f7f1e4')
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
