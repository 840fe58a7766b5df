"""The workshop in which the racing cars are shown.  blender -b -P garage.py [-- names]"""
import os
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import made, Model, PAINTED, run, shade
from props import drum
from signs import stripes, YELLOW

LEFT, RIGHT, BACK, FRONT, TOP = -5.6, 12, 4.6, -9.5, 6
FLOOR = -.07  # the cars stand on the turntable
BRICK, DADO, TIMBER, IRON, RED = '#8f5a44', '#2f4f55', '#a8744a', '#3a3f44', '#a83226'
DUSK = .13, .18, .27  # what light there is without the lamps
LAMPS = (((0, -.2, 3.7), (1.25, 1.06, .78), 3.6), ((-2.3, 3.6, 2.9), (1.1, .82, .5), 1.7),
         ((4.2, 3.4, 3.4), (.75, .72, .62), 2.6))  # place, colour, and how many metres away half of it is left


def lamplit(m):
    """Paints what the lamps throw on each corner, since the room has no light of its own."""
    for i, (face, c) in enumerate(zip(m.faces, m.colours)):
        if isinstance(c, list) or c[4] not in PAINTED:
            continue
        points = [m.points[k] for k in face]
        normal = (points[1] - points[0]).cross(points[2] - points[0]).normalized()

        def at(p):
            light = list(DUSK)
            for place, shine, reach in LAMPS:
                way = V((-place[0], -place[1], place[2])) - p
                share = max(.25, normal.dot(way.normalized())) / (1 + (way.length / reach)**2)
                light = [a + 1.45 * share * b for a, b in zip(light, shine)]
            return (*(min(1, a * b) for a, b in zip(c[:3], light)), *c[3:])

        m.colours[i] = [at(p) for p in points]


def plane(m, at, across, along, col, step=.55):
    """In small pieces, so that light can fade on it."""
    nx, ny = (max(1, round(V(way).length / step)) for way in (across, along))
    ids = [[m.vert(V(at) + V(across) * (i / nx) + V(along) * (j / ny)) for i in range(nx + 1)] for j in range(ny + 1)]
    for j in range(ny):
        for i in range(nx):
            m.face((ids[j][i], ids[j][i + 1], ids[j + 1][i + 1], ids[j + 1][i]), col)


def roller_door(m, x, w, h):
    """Its last slat is striped, and its windows show the evening."""
    for i in range(int(h / .3)):
        z = FLOOR + .3 * i
        c = '#7f8a8c' if i % 2 else '#758083'
        plane(m, (x - w / 2, BACK - .10, z), (w, 0, 0), (0, 0, .27), c)
        plane(m, (x - w / 2, BACK - .10, z + .27), (w, 0, 0), (0, .05, .03), shade(c, .6))
    stripes(m, x - w / 2, x + w / 2, FLOOR + .02, FLOOR + .26, BACK - .13, 18)
    for i in range(4):
        m.box((x - w / 2 + w * (i + .5) / 4, BACK - .12, 1.88), (w / 4 - .28, .04, .34), '#2b2f33')
        m.box((x - w / 2 + w * (i + .5) / 4, BACK - .14, 1.88), (w / 4 - .36, .03, .26), '*6f7fa8')
    for s in (-1, 1):
        m.box((x + s * (w / 2 + .12), BACK - .12, h / 2), (.24, .24, h), YELLOW, .02)
    m.box((x, BACK - .26, h + .2), (w + .6, .52, .5), IRON, .04)


def bench(m, x, w):
    y = BACK - .42
    m.box((x, y, .92), (w, .78, .09), TIMBER, .02)
    for s in (-1, 1):
        m.box((x + s * (w / 2 - .14), y, .42), (.12, .62, .94), IRON)
    for i in range(3):
        m.box((x - w * .26, y - .30, .26 + .21 * i), (w * .40, .08, .19), RED, .015)
        m.box((x - w * .26, y - .36, .30 + .21 * i), (.30, .04, .03), '#c9ced1')
    m.box((x + w * .22, y, .30), (w * .42, .60, .05), IRON)
    for i, c in enumerate(('#4f7a5a', '#c9a27a', '#4f7f8a')):
        m.box((x + w * (.10 + .12 * i), y, .46), (.24, .34, .28), c, .02)
    # On it a vice, an oil can and a lamp.
    m.box((x + w * .36, y - .22, 1.05), (.20, .30, .17), '#3f5f86', .03)
    m.box((x + w * .36, y - .42, 1.12), (.22, .08, .12), '#3f5f86', .02)
    m.bar((x + w * .36, y - .62, 1.05), (x + w * .36, y - .2, 1.05), .022, '#c9ced1', 8, True)
    with m.at(x - w * .05, y, .965):
        m.lathe([(.09, 0), (.09, .16), (.03, .24), (.02, .36)], '#c23b2a', 10)
    m.box((x - w * .32, y, 1.05), (.46, .26, .18), '#d9a32b', .02)
    # Tools on their board.
    m.box((x, BACK - .04, 1.72), (w, .05, 1.02), '#c9b48a')
    for i in range(9):
        u, k = x - w * .42 + w * .105 * i, (.34, .42, .50)[i % 3]
        m.box((u, BACK - .09, 2.06 - k / 2), (.045, .03, k), ('#c9ced1', '#59636b')[i % 2])
        m.box((u, BACK - .10, 2.08 - k), (.10, .04, .12), (RED, '#2b2d30', '#e0a52e')[i % 3], .015)


def tyre_rack(m, x, w):
    y = BACK - .40
    for s in (-1, 1):
        for d in (-.3, .3):
            m.box((x + s * w / 2, y + d, 1.35), (.07, .07, 2.8), IRON)
    for z in (.22, 1.12, 2.02):
        m.box((x, y, z), (w, .66, .05), IRON)
        for i in range(5):
            with m.at(x - w / 2 + .26 + .30 * i, y, z + .43, pitch=0, roll=90):
                m.lathe([(.22, .03), (.36, .02), (.38, .06), (.38, .14), (.36, .18), (.22, .17)], '#1e1f21', 12,
                        cap=(False, False))
    m.box((x - .3, y, 2.88), (.7, .5, .32), '#b98350', .02)
    m.box((x + .45, y, 2.84), (.5, .45, .24), '#a8744a', .02)


def shaded_lamp(m, x, y, z):
    m.bar((x, y, z + .3), (x, y, TOP), .015, '#1d1f21', 4)
    with m.at(x, y, z):
        m.lathe([(.46, 0), (.40, .10), (.12, .26), (.06, .34)], '#2f5a4a', 16, cap=(False, True))
        m.lathe([(.40, .09), (.455, .005)], '#e9e6dc', 16, cap=(False, False))
        m.ball((0, 0, .08), .13, '*ffe2a8', 10, 5)


def garage():
    """Seen from its open side. The cars stand in the middle of its floor."""
    d = Model("garage", ground=False, reach=1.2, ao=.5)
    m = d.part("whole")
    with m.at(turn=180):  # from here on x is to the viewer's right, and y leads away from him
        floor = made('#8c8880', 'concrete')
        plane(m, (LEFT, FRONT, FLOOR), (RIGHT - LEFT, 0, 0), (0, BACK - FRONT, 0), floor)
        brick = made(BRICK, 'brick')
        plane(m, (LEFT, BACK, 1.25), (RIGHT - LEFT, 0, 0), (0, 0, TOP - 1.25), brick)
        plane(m, (LEFT, FRONT, 1.25), (0, BACK - FRONT, 0), (0, 0, TOP - 1.25), brick)
        plane(m, (LEFT, BACK - .03, FLOOR), (RIGHT - LEFT, 0, 0), (0, 0, 1.3), DADO)
        plane(m, (LEFT + .03, FRONT, FLOOR), (0, BACK - FRONT, 0), (0, 0, 1.3), DADO)
        plane(m, (LEFT, BACK - .05, 1.22), (RIGHT - LEFT, 0, 0), (0, 0, .09), '#d8cfb8')
        plane(m, (LEFT + .05, FRONT, 1.22), (0, BACK - FRONT, 0), (0, 0, .09), '#d8cfb8')
        tyre_rack(m, LEFT + 1.15, 1.7)
        bench(m, -1.75, 2.9)
        roller_door(m, 3.2, 4.6, 3.2)
        with m.at(.42, BACK - .5, FLOOR):
            drum(m, '#3f6f8a', '#f1e9d8', None)
        for row in range(5):  # a chequered flag
            for k in range(8):
                u, z = -2.55 + .2 * k, 2.45 + .18 * row
                plane(m, (u, BACK - .04, z), (.2, 0, 0), (0, 0, .18), ('#1d1f21', '#e4decf')[(row + k) % 2])
        for x in (-3.7, 3.7):  # the bay that is marked on the floor
            for k in range(12):
                y = -6.6 + .75 * k
                m.poly([(x - .06, y, FLOOR + .006), (x + .06, y, FLOOR + .006), (x + .06, y + .7, FLOOR + .006),
                        (x - .06, y + .7, FLOOR + .006)], '#d9b23a')
        shaded_lamp(m, .35, 1.8, 2.55)
        shaded_lamp(m, -3.1, 3.3, 2.6)
        m.rope([(LEFT, 3.9, 4.3), (RIGHT, 3.9, 4.3)], .07, '#59636b', 6)
    lamplit(m)
    return d


def turntable():
    """Of steel plates, with a striped rim."""
    d = Model("turntable", ground=False, reach=.3)
    m = d.part("whole")
    n, r = 48, 2.75
    at = lambda i, k, z=0: (cos(2 * pi * i / n) * k, sin(2 * pi * i / n) * k, z)
    for i in range(n):
        m.poly([at(i, r, FLOOR), at(i + 1, r, FLOOR), at(i + 1, r), at(i, r)], IRON)
        m.quad(at(i, r - .16), at(i, r), at(i + 1, r), at(i + 1, r - .16), ('#d9b23a', '#26282b')[i // 2 % 2])
        steel = '#7c8285' if i // 6 % 2 else '#70767a'
        shadow = shade(steel, .35)  # of the car, which turns with it
        m.quad(at(i, 1), at(i, r - .16), at(i + 1, r - .16), at(i + 1, 1), [shadow, steel, steel, shadow])
        m.poly([at(0, 0), at(i, 1), at(i + 1, 1)], shadow)
    return d


if __name__ == "__main__":
    run(dict(garage=garage, turntable=turntable), "racing")
