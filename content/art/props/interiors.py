"""What is inside a car or a bus: seats, the driver's place, and what one holds on to."""
from contextlib import contextmanager
from math import cos, pi, sin

from mathutils import Vector as V

from kit import shade

DARK, CHROME, DIAL, RUBBER = '#2a2c2f', '#c9ced1', '#e9e4d4', '#17181a'


@contextmanager
def padded(m):
    """What is made meanwhile is soft: no edge of it looks hard, and that costs no triangles."""
    first = len(m.faces)
    yield
    normals = {}
    for face in m.faces[first:]:
        a, b, c = (m.points[i] for i in (face[0], face[1], face[-1]))
        for i in face:
            normals[i] = normals.get(i, V()) + (b - a).cross(c - a).normalized()
    m.normals.update({i: normal.normalized() for i, normal in normals.items() if normal.length > .01})


def rest(m, x, y, z, hide):
    """For a head."""
    rings = []
    for up, size in ((-.088, .68), (-.060, .94), (0, 1), (.060, .94), (.088, .68)):
        w, d = .135 * size, .055 * size
        quarter = [(w, -d * .45), (w, d * .45), (w * .72, d)]
        half = [(w * .72, -d), *quarter]
        rings.append([(x + u * sx, y + v * sx, z + up) for sx in (1, -1) for u, v in half])
    m.loft(rings, hide)


def seat(m, x, y, floor, wide, hide, head=True):
    """A cushion, and a back that is hollow between its bolsters. Its sitter's place is at y. Plainer without detail."""
    fine = m.detail > 1
    panel = shade(hide, 1.22)
    rows = []
    for z, back, width in ((.20, .175, .92), (.36, .215, 1), (.62, .285, .98), (.76, .325, .86),
                           (.81, .355, .62))[::1 if fine else 2]:
        w = wide / 2 * width
        side = [(w - .10, 0), (w - .07, -.035), (w, -.03), (w, .05), (w - .06, .085)]
        rows.append([(x + u * sx, y + back + v, floor + z) for sx, points in ((1, side), (-1, side[::-1]))
                     for u, v in points])
    with padded(m):
        m.box((x, y - .03, floor + .19), (wide, .52, .18), hide, .05 * fine)
        m.loft(rows, lambda i, j: panel if j == 9 else hide)
        if head:
            rest(m, x, y + .385, floor + .93, hide)
    if head and fine:
        for aside in (-.06, .06):
            m.bar((x + aside, y + .37, floor + .79), (x + aside, y + .385, floor + .87), .008, CHROME, 4)


def armchair(m, x, y, f, wide, hide):
    """A seat that everybody looks into: quilted leather between bolsters, with a rest for the head."""
    dark = shade(hide, .72)
    m.box((x, y - .03, f + .13), (wide - .06, .50, .14), dark, .02)
    with padded(m):
        for side in (-1, 1):
            m.box((x + side * (wide / 2 - .05), y - .03, f + .22), (.10, .52, .15), hide, .045)
        for k in range(3):
            m.box((x, y - .19 + k * .16, f + .235), (wide - .19, .155, .10), hide, .035)
    with m.at(x, y + .20, f + .22, 0, -13):
        m.box((0, .05, .29), (wide - .04, .07, .58), dark, .03)
        for side in (-.06, .06):
            m.bar((side, .04, .55), (side, .04, .62), .008, CHROME, 5)
        with padded(m):
            for side in (-1, 1):
                m.box((side * (wide / 2 - .05), 0, .28), (.09, .13, .54), hide, .04)
            for k in range(4):
                m.box((0, .005, .08 + k * .135), (wide - .18, .08, .13), hide, .03)
            rest(m, 0, .03, .67, hide)


def open_doors(m, w, y, belt, hide):
    """The doors of an open car from within: armrests, pockets and handles."""
    dark = shade(hide, .72)
    for side in (-1, 1):
        m.box((side * (w - .03), y - .2, belt - .22), (.07, .74, .09), hide, .03)
        m.box((side * (w - .015), y - .2, belt - .38), (.03, .9, .16), dark, .012)
        m.box((side * (w - .05), y - .42, belt - .10), (.03, .12, .025), CHROME, .01)


def console(m, y, f, hide):
    """Between the front seats, with the gear lever."""
    m.box((0, y - .10, f + .17), (.17, .95, .24), shade(hide, .72), .04)
    m.bar((0, y - .32, f + .27), (0, y - .36, f + .42), .011, CHROME, 6)
    m.box((0, y - .365, f + .44), (.045, .045, .05), RUBBER, .02)


def steering_wheel(m, r):
    """Round, about the origin, with three spokes and a boss."""
    n = 26
    rim = lambda t, q: (cos(t) * (r + cos(q) * .014), sin(q) * .014, sin(t) * (r + cos(q) * .014))
    with padded(m):
        m.loft([[rim(2 * pi * i / n, pi / 2 * k) for k in range(4)] for i in range(n + 1)][::-1], RUBBER,
               (False, False))
    for t in (0, pi, -pi / 2):
        m.bar((0, .012, 0), (cos(t) * r, 0, sin(t) * r), .013, '#8d9396', 4)
    m.lathe([(.062, -.005), (.055, .028), (.03, .034)], RUBBER, 12, 'y', (False, True))
    m.bar((0, 0, 0), (0, -.22, -.02), .03, RUBBER, 5)


def dials(m, x, y, z):
    """Under a hood before the driver, and a screen beside them."""
    m.box((x, y - .03, z + .035), (.38, .17, .09), DARK, .03)
    for aside in (-.085, .085):
        with m.at(x + aside, y + .057, z + .035):
            m.lathe([(.036, 0), (.034, .004)], DIAL, 10, 'y', (False, True))
            m.bar((0, .006, 0), (aside * .25, .006, .024), .003, '#d8241c', 4)
    m.box((0, y + .05, z - .035), (.25, .02, .11), RUBBER)
    m.quad(*[(u, y + .062, z - .035 + v) for u, v in ((.11, -.04), (-.11, -.04), (-.11, .04), (.11, .04))], '*3f7484')


def rails(m, rows, x, floor, roof):
    """What those who stand in a bus hold on to, and the lamps above them."""
    y0, y1 = rows[0], rows[-1] + .4
    for sx in (1, -1):
        for y in rows[sx < 0::2]:
            m.bar((x * sx, y + .33, floor), (x * sx, y + .33, roof), .017, '#f0b429', 6)
        m.bar((x * sx, y0, roof - .12), (x * sx, y1, roof - .12), .016, '#f0b429', 6)
        m.box((x * 1.25 * sx, (y0 + y1) / 2, roof - .012), (.14, y1 - y0, .02), '*fff0cf')


def ledges(m, x, y0, y1, z):
    """Below the windows of a bus."""
    for side in (1, -1):
        m.box((side * x, (y0 + y1) / 2, z), (.09, y1 - y0, .03), DARK)
