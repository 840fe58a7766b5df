"""What stands once beside the road of a race, and is remembered.  blender -b -P sights.py [-- names]
Each is seen for three seconds, from 200 m on: large, plain, and known by its outline. Those that span the road leave 24 m
free, and 9 m above it. The road runs towards -y."""
import os
import random
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import made, Model, run, shade
from lands import SHOPS, VILLA, wall, WARES
from printing import letters
from signs import flat

STONE, STONE2, WOOD = '#c9b896', '#b3a183', '#8a6444'


def sight(name):
    d = Model("sight_" + name, ground=False, reach=2.5, ao=.5, smooth=40)
    return d, d.part("whole")


def ring(m, P, n=10, rows=None, col='#ffffff', cap=(True, True)):
    """P: (centre, (half width, half depth)) upwards."""
    m.loft([[(c[0] + cos(2 * pi * (j + .5) / n) * r[0], c[1] + sin(2 * pi * (j + .5) / n) * r[1], c[2])
             for j in range(n)] for c, r in P], col, cap)


def duck():
    """A bath duck, 13 m tall."""
    d, m = sight("duck")
    y, o = '#ffd23c', '#f0782a'
    ring(m, [((0, .6, -.8), (4.2, 5.6)), ((0, .5, 1.2), (5.6, 7.2)), ((0, .4, 3.4), (5.2, 6.6)),
             ((0, 0, 5.2), (3.4, 4.2)), ((0, -1.6, 6.2), (2.4, 2.6))], 14, col=y)
    with m.at(0, 6.6, 3.6, 0, -35):
        m.loft([[(-2, 0, -1), (2, 0, -1), (2, 0, 1), (-2, 0, 1)],
                [(-.6, 3.2, -.2), (.6, 3.2, -.2), (.6, 3.2, .3), (-.6, 3.2, .3)]][::-1], y)
    m.ball((0, -2.4, 8.6), (3.1, 3.2, 3.2), y, 14, 8)
    m.loft([[(cos(a) * 1.5, -4.9, 8 + sin(a) * .75) for a in (2 * pi * i / 8 for i in range(8))],
            [(cos(a) * 1.7, -6.6, 7.9 + sin(a) * .3) for a in (2 * pi * i / 8 for i in range(8))]][::-1], o)
    for s in (1, -1):
        m.ball((s * 1.5, -4.9, 9.6), (.55, .4, .7), '#1d2226', 8, 5)
        m.ball((s * 1.6, -5.2, 9.9), (.18, .14, .2), '#ffffff', 6, 4)
        m.ball((s * 5.1, 1.2, 2.8), (1.0, 3.4, 1.7), shade(y, .93), 10, 5)
    return d


def petrol():
    """A roof over two pumps, a shop behind them, and a board with the name and the price; for each side of the road."""
    d = Model("sight_petrol", ground=False, reach=2.5, ao=.5, smooth=40)
    cream, paint = '#f4ecd8', '#c8412f'
    for name, s in (("left", 1), ("right", -1)):
        m = d.part(name, alone=True)
        m.box((s * 3, 0, -1.4), (19, 26, 2.9), made('#a39c8e', 'slabs'))
        front, corner = s * 6, (s * 6, 7)
        wall(m, *(corner, (front, -7))[::s], .05, 3.8, 4, 1, cream, SHOPS)
        wall(m, *((s * 12, 7), corner)[::s], .05, 3.8, 2, 1, shade(cream, .94), VILLA)
        m.box((s * 9, 0, 4), (6.8, 14.8, .7), paint)
        m.box((-s, 0, 5.05), (8, 12, .5), cream)
        m.box((-s, 0, 5.1), (8.2, 12.2, .34), paint, ends=False)
        for y in (-3, 3):
            m.box((-s, y, 2.4), (.35, .35, 4.8), cream, ends=False)
            m.box((-s, y, .14), (1.5, 3.4, .2), '#d8d0c0')
            m.box((-s, y, 4.76), (1, 2, .08), '*fff0d4')
            for k in (-1, 1):
                m.box((-s, y + k, 1), (.6, .8, 1.6), paint)
                m.box((-s, y + k, 1.5), (.64, .5, .4), '*d4f2ff')
        with m.at(-4.6 * s, 11.4):
            m.box((0, 0, 1.5), (.3, .3, 3.2), '#5f666b', ends=False)
            m.box((0, 0, 5), (3.8, .4, 3.8), paint)
            m.box((0, .1, 4.3), (3.3, .3, 1.5), cream)
            letters(m, 'BENCO', (0, .21, 6), .95, cream, u=(-1, 0, 0), w=(0, 0, 1))
            letters(m, '127', (0, .26, 4.3), 1.1, '#2b2f33', u=(-1, 0, 0), w=(0, 0, 1))
    return d


def boards():
    """Four that praise what is no longer sold."""
    d = Model("sight_boards", ground=False, reach=2.5, ao=.5, smooth=40)
    for i, (name, paper, ink) in enumerate((("cup", '#f0e2c4', '#8a4434'), ("fish", '#3f7f8a', '#f4ecd8'),
                                            ("boot", '#e0a52e', '#4a3a2c'), ("bottle", '#c8503c', '#f7e0b0'))):
        m = d.part(name, alone=True)
        for x in (-2.6, 2.6):
            m.box((x, -.2, 2.2), (.24, .24, 5), '#6d5a48', ends=False)
        m.box((0, 0, 4.6), (8, .16, 4), made('#8a7050', 'planks'))
        m.box((0, .05, 4.6), (7.7, .16, 3.7), paper)
        m.box((0, -.4, 2.45), (7.4, .9, .1), '#6d5a48')
        for k, y in enumerate((6.1, 3.1)):  # lines in the paper's own tone
            flat(m, [(-3.6, -.12), (3.6, -.12), (3.6, .12), (-3.6, .12)], (0, .15, y), 1, shade(paper, .8), u=(-1, 0, 0))
        for part in WARES[(0, 1, 2, 4)[i]]:
            flat(m, part, (0, .16, 4.6), 2.5, ink, u=(-1, 0, 0))
    return d


def lighthouse():
    d, m = sight("lighthouse")
    m.lathe([(6.5, -2), (6, .8), (5, 1.6)], '#8d8a80', 9)
    for k in range(6):
        m.lathe([(3 - .26 * k, 1.4 + 3.2 * k), (2.74 - .26 * k, 1.4 + 3.2 * (k + 1))], ('#f4ecdc', '#c8412f')[k % 2],
                12, cap=(False, False))
    m.lathe([(2.4, 20.4), (2.4, 20.9), (1.2, 20.9)], '#3a4248', 12)
    m.lathe([(1.2, 20.9), (1.2, 23)], '*fff2c4', 8)
    m.lathe([(1.9, 23), (.1, 25)], '#c8412f', 12)
    m.box((-5, 3, 3), (5, 6, 4), '#f4ecdc')
    m.box((-5, 3, 5.4), (5.6, 6.6, .9), '#8a3f30', 0, .5)
    return d


def windmill():
    d, m = sight("windmill")
    m.lathe([(4.2, -.5), (3.6, 6), (2.7, 13)], '#f0e6d0', 8)
    m.lathe([(4.7, 5), (4.7, 5.4)], WOOD, 8)
    m.lathe([(3, 13), (2.4, 14.6), (.3, 16.4)], '#8a4534', 8)
    for z in (2.4, 8):
        for a in (0, 1, 2, 3):
            with m.at(0, 0, z, 45 + 90 * a - 22.5):
                m.box((0, -3.75 + z * .1, 0), (1, .5, 1.6), '#34505f')
    s = d.part("sails", (0, -3.6, 13.2), alone=True)
    s.bar((0, 1.6, 0), (0, -.5, 0), .3, WOOD, 6, True)
    for a in range(4):
        with s.at(0, -.3, 0, 0, 0, 90 * a):
            s.box((0, 0, 5.4), (.28, .22, 10.8), WOOD)
            s.both([(.2, 0, 2), (2.1, 0, 2), (2.1, 0, 10.6), (.2, 0, 10.6)], '#f7efe0')
            for q in range(5):
                s.both([(.2, -.05, 2.5 + 1.7 * q), (2.1, -.05, 2.5 + 1.7 * q), (2.1, -.05, 2.75 + 1.7 * q),
                        (.2, -.05, 2.75 + 1.7 * q)], '#b5483a')
    return d


def balloons():
    """One node for each."""
    d = Model("sight_balloons", ground=False, reach=2, ao=.4, smooth=60)
    for name, a, b in (("red", '#d8432f', '#f7efe0'), ("blue", '#2f7fa8', '#ffd23c'), ("green", '#4f9a5a', '#f0a040')):
        m = d.part(name, alone=True)
        P = [(1.2, 5), (3.4, 7.6), (5.2, 11), (5.6, 14), (4.7, 16.8), (2.6, 18.6), (.2, 19.2)]
        m.lathe(P, lambda i, j: (a, b)[j // 2 % 2] if i != 2 else shade(a, .85), 16, cap=(False, False))
        m.box((0, 0, .9), (1.9, 1.9, 1.5), '#a8744a', 0, 1.1)
        for x, y in ((1, 1), (1, -1), (-1, 1), (-1, -1)):
            m.bar((x * .9, y * .9, 1.6), (x * .8, y * .8, 5.1), .05, '#6d5a48', 3)
        m.ball((0, 0, 3), (.35, .35, .9), '*ffb040', 6, 4)
    return d


def town_gate():
    """The old city's: one drives through it."""
    d, m = sight("town_gate")
    for s in (1, -1):
        m.box((s * 15.4, 0, 8), (6, 7, 16.4), STONE)
        m.box((s * 15.4, 0, 16.7), (7, 8, 1), STONE2)
        for i in range(3):
            for e in (1, -1):
                m.box((s * (13 + 2.4 * i), e * 3.3, 18), (1.3, 1.2, 1.7), STONE)
        m.loft([[(s * 15.4 + x * 2.6, y * 2.6, 17.2) for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1))],
                [(s * 15.4 + x * .1, y * .1, 24) for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1))]], '#5f6f7d')
        m.bar((s * 15.4, 0, 23.8), (s * 15.4, 0, 27), .08, '#3a4248', 4)
        m.both([(s * 15.4, 0, 27), (s * 15.4 + 2.6, 0, 26.3), (s * 15.4, 0, 25.5)], '#c8412f')
        for z in (6, 11):
            for e in (1, -1):
                m.box((s * 15.4, e * 3.52, z), (1.1, .1, 2.4), '#2f3a40')
    n = 12
    A = [(cos(pi * i / n) * 12.5, 5.2 + sin(pi * i / n) * 5.3) for i in range(n + 1)]
    for e in (1, -1):
        for (x, z), (u, w) in zip(A, A[1:]):
            P = [(x, e * 2.6, z), (u, e * 2.6, w), (u, e * 2.6, 14), (x, e * 2.6, 14)]
            m.poly(P if e < 0 else P[::-1], shade(STONE, (1, .95)[int(x + 99) % 2]))
            Q = [(x * .985, e * 2.75, z), (u * .985, e * 2.75, w), (u * 1.05, e * 2.75, w + .9),
                 (x * 1.05, e * 2.75, z + .9)]
            m.both(Q, '#e4d8bc')
    for (x, z), (u, w) in zip(A, A[1:]):
        m.poly([(x, -2.6, z), (x, 2.6, z), (u, 2.6, w), (u, -2.6, w)], shade(STONE, .7))
    m.box((0, 0, 14.3), (25.5, 6, .8), STONE2)
    for i in range(9):
        for e in (1, -1):
            m.box((-11.2 + 2.8 * i, e * 2.6, 15.4), (1.5, .7, 1.5), STONE)
    for e in (1, -1):  # a clock on either side
        m.loft([[(cos(a) * r, e * q, 12.2 + sin(a) * r * 1) for a in (2 * pi * i / 16 * e for i in range(16))]
                for r, q in ((1.75, 2.6), (1.75, 3.1))][::-1], '*fff4d8')
        m.box((.35, e * 3.14, 12.5), (.9, .06, .16), '#2b2f33')
        m.box((0, e * 3.14, 12.8), (.16, .06, 1.4), '#2b2f33')
    return d


def rock_arch():
    d, m = sight("rock_arch")
    rnd = random.Random(4)
    n, rings = 9, []
    P = [(21, -1.5, 6.5), (19, 5, 5), (16.5, 11, 4.2), (11, 16, 3.2), (3, 17.6, 2.8), (-5, 17, 3), (-12, 14, 3.8),
         (-17, 8, 5), (-20, -1.5, 7)]
    for i, (x, z, r) in enumerate(P):
        a, b = P[max(0, i - 1)], P[min(len(P) - 1, i + 1)]
        t = V((b[0] - a[0], 0, b[1] - a[1])).normalized()
        u = V((t.z, 0, -t.x))
        rings.append([
            V((x, 0, z)) + u * cos(2 * pi * j / n) * r * rnd.uniform(.75, 1.1) + V(
                (0, 1, 0)) * sin(2 * pi * j / n) * r * rnd.uniform(1, 1.35) for j in range(n)
        ])
    m.loft(rings, lambda i, j: ('#c9713f', '#b8603a', '#d98a52', '#c47a48')[(i + j) % 4])
    return d


def skeleton():
    """Of something that once crossed the desert: the road runs through its ribs."""
    d, m = sight("skeleton")
    bone, dark = '#f0e6cf', '#d9ccb0'
    spine = lambda y: 15.5 + 1.2 * sin(y * .12)
    for i in range(8):
        y, k = -19 + 5.4 * i, 1 - .016 * (i - 3.2)**2
        m.ball((0, y, spine(y)), (1.1, 1.5, 1.1), dark, 7, 4)
        for s in (1, -1):
            R = [(s * (.6 + (13.6 * k + .8) * sin(a)**.8), y - 1.2 * sin(a), spine(y) * (.5 + .5 * cos(a)) * 1.02 - .2)
                 for a in (pi * q / 6 for q in range(7))]
            R = [(x if q < 4 else s * max(12.9, abs(x)), yy, z) for q, (x, yy, z) in enumerate(R)][:6]
            m.tube([(p, .62 - .07 * q) for q, p in enumerate(R)], bone, 6)
    m.tube([((0, 20, 14.6), 1.1), ((4, 26, 10), .9), ((10, 31, 5.4), .65), ((15, 36, 1.6), .4), ((19, 42, .2), .12)],
           dark, 6)
    with m.at(-20, -27, 1.4, 205, 0, 0, 1.15):  # the skull has rolled beside the road: three horns and a frill
        m.loft([[(cos(a) * r, y, 4.6 + sin(a) * r * .95) for a in (2 * pi * (i + .5) / 12 for i in range(12))]
                for r, y in ((2.2, .6), (5.6, 1.7), (5.2, 2.4), (1.8, 1.6))][::-1], dark)
        m.loft([[(x * w, y, z0 if z < 0 else z1) for x, z in ((-1, -1), (1, -1), (.8, 1), (-.8, 1))]
                for y, w, z0, z1 in ((2, 2.7, .4, 6.2), (-2, 2.4, 0, 5.4), (-5, 1.5, .2, 3.6), (-7, .5, -.6, 1.7))
                ][::-1], bone)
        for s in (1, -1):
            m.ball((s * 2.15, -1.2, 4), (.55, .8, .8), '#3a2e26', 8, 5)
            m.tube([((s * 1.6, -.8, 5.4), .62), ((s * 2.3, -3.6, 7.6), .42), ((s * 2.5, -6.6, 8.6), .06)], bone, 7)
        m.tube([((0, -5.2, 3.3), .5), ((0, -6.4, 5.2), .06)], bone, 7)
    return d


def hollow_log():
    """A trunk as thick as a house, with a road through it."""
    d, m = sight("hollow_log")
    rnd = random.Random(8)
    n, y0, y1 = 16, 13, -13
    R = lambda r, y, q=1: [(cos(2 * pi * j / n) * r *
                            (1 + .05 * q * sin(j * 2.3)), y, 4.4 + sin(2 * pi * j / n) * r * .66) for j in range(n)]
    out, inn = [R(17.4, y, 1) for y in (y0, 4, -4, y1)], [R(15, y, 0) for y in (y0, y1)]
    m.loft(out, lambda i, j: ('#7a5a40', '#8a6848', '#6d5038')[(i + j * 2) % 3], (False, False))
    m.loft(inn[::-1], '#c9a272', (False, False))
    for a, b in ((out[0], inn[0]), (out[-1], inn[-1])):
        for j in range(n):
            k = (j + 1) % n
            m.both([a[j], a[k], b[k], b[j]], ('#e0bd8a', '#d4ad78')[j % 2])
    for x, y, t in ((9, 6, 20), (-6, -7, -25)):  # branches
        m.tube([((x, y, 14), 1.4), ((x + t * .12, y, 18), .9), ((x + t * .2, y, 21), .3)], '#7a5a40', 6)
    for i in range(9):
        m.blob((rnd.uniform(-10, 10), rnd.uniform(-11, 11), 16.2), rnd.uniform(.7, 1.6), '#6f9a4a', i, .5, 1, .2)
    return d


def snowman():
    d, m = sight("snowman")
    for z, r in ((4, 5.4), (11, 4), (16.6, 2.9)):
        m.ball((0, 0, z), r, '#f4f7fa', 14, 8)
    m.loft([[(cos(a) * .5, -2.6, 16.6 + sin(a) * .5) for a in (2 * pi * i / 7 for i in range(7))],
            [(0, -6.2, 16.2)] * 7][::-1], '#f0782a')
    for x in (-1, 1):
        m.ball((x * 1.05, -2.6, 17.6), .38, '#23282c', 7, 4)
        m.tube([((x * 3.6, 0, 11.6), .25), ((x * 7.2, -.5, 14.6), .16), ((x * 8.4, -.6, 16.8), .08)], WOOD, 5)
        m.tube([((x * 7.2, -.5, 14.6), .14), ((x * 9.2, -.5, 15), .06)], WOOD, 4)
    for z in (9.4, 11, 12.6):
        m.ball((0, -3.95 + abs(z - 11) * .22, z), .42, '#23282c', 7, 4)
    m.lathe([(3, 14.1), (3.2, 14.6), (2.7, 15)], '#c8412f', 14)
    m.box((1.6, -2.9, 12.6), (1.2, .4, 3.4), '#c8412f')
    m.lathe([(3.3, 18.9), (3.3, 19.2)], '#2b3036', 12)
    m.lathe([(2.1, 19.2), (2.3, 22.4)], '#2b3036', 12)
    m.lathe([(2.16, 19.4), (2.2, 20.2)], '#c8412f', 12, cap=(False, False))
    return d


def viaduct():
    """A railway crosses the road; `sights.tsv` sends the train."""
    d, m = sight("viaduct")
    for x in (-44, -29, -14.6, 14.6, 29, 44):
        m.box((x, 0, 4.6), (2.4, 4, 10.4), '#a8574a', 0, .9)
    for a, b in ((-44, -29), (-29, -14.6), (-14.6, 14.6), (14.6, 29), (29, 44)):
        n, w, c = 8, (b - a) / 2 - 1.1, (a + b) / 2
        P = [(c + cos(pi * i / n) * w, 8.8 + sin(pi * i / n) * min(3, w * .4) - .2) for i in range(n + 1)]
        for e in (1, -1):
            for (x, z), (u, q) in zip(P, P[1:]):
                m.both([(x, e * 1.9, z), (u, e * 1.9, q), (u, e * 1.9, 12.2), (x, e * 1.9, 12.2)],
                       ('#b8645a', '#a8574a')[int(x + 99) % 2])
        for (x, z), (u, q) in zip(P, P[1:]):
            m.poly([(x, -1.9, z), (x, 1.9, z), (u, 1.9, q), (u, -1.9, q)], '#8a463c')
    m.box((0, 0, 12.5), (96, 4.6, .6), '#d8c8ac')
    for s in (1, -1):
        m.box((0, s * 2.2, 13.2), (96, .12, .9), '#4a5258', ends=False)
    return d


def flyover():
    """A road that crossed this one, until its middle fell. `sights.tsv` leaves a bus on the edge."""
    d, m = sight("flyover")
    rnd, concrete = random.Random(4), made('#b5ada0', 'concrete')
    for s, end in ((1, 5), (-1, 7)):
        for x in (15.5, 34, 54):
            m.box((s * x, 0, 4), (1.8, 5, 9.6), concrete, 0, .85)
            m.box((s * x, 0, 9.1), (2.4, 9, .9), concrete)
        edge = [(end + rnd.uniform(-1.4, 1.4), 4.6 - 9.2 * i / 6) for i in range(7)]
        for (a, y), (b, q) in zip(edge, edge[1:]):
            top, under = ([(s * x, v, z) for x, v in ((a, y), (b, q), (72, q), (72, y))] for z in (10.3, 9.4))
            m.poly(top[::s], made('#5c5f63', 'asphalt'))
            m.poly(under[::-s], '#8f887c')
            m.both([(s * a, y, 10.3), (s * b, q, 10.3), (s * b, q, 9.4), (s * a, y, 9.4)], '#cfc6b6')
            for k in (.3, .7):  # the iron in it
                x, v = a + (b - a) * k, y + (q - y) * k
                m.rope([(s * x, v, 9.8), (s * (x - 1.3), v + .2, 9.6), (s * (x - 1.9), v, 8.7 - k)], .05, '#8a4b2c', 3)
        for y in (4.6, -4.6):
            m.box((s * (end + 36.5), y, 10.7), (69, .3, 1.0), concrete)
            m.box((s * (end + 36.5), y, 9.8), (69, .34, .3), '*ffb030' if y > 0 else '#e0a52e')
    return d


def sandcastle():
    d, m = sight("sandcastle")
    c = ('#e3c07f', '#d9b470')
    m.box((0, 0, 2.5), (14, 14, 6), c[0], 0, .94)
    for x, y, r, h in ((7, 7, 3, 11), (-7, 7, 3, 11), (7, -7, 3, 11), (-7, -7, 3, 11), (0, 0, 3.8, 17)):
        with m.at(x, y, 0):
            m.lathe([(r * 1.12, -1), (r * .9, h), (r * 1.1, h + .4), (r * 1.1, h + 1.4)], c[1], 10)
            for i in range(5):
                a = 2 * pi * i / 5
                m.box((cos(a) * r * .9, sin(a) * r * .9, h + 2), (.9, .9, 1.3), c[0])
    m.bar((0, 0, 18), (0, 0, 24), .12, WOOD, 4)
    m.both([(0, 0, 24), (4.2, 0, 22.8), (0, 0, 21.4)], '#c8412f')
    with m.at(11, -8, 0, 30, 25):  # the spade
        m.bar((0, 0, 2), (0, 0, 13), .35, '#f0b429', 6, True)
        m.box((0, 0, 1.2), (3.6, .3, 4.4), '#2f7fa8')
    return d


def ski_jump():
    """It ends above the road, where they fly across."""
    d, m = sight("ski_jump")
    P = [(46, 33), (38, 24), (30, 18), (23, 15.4), (17, 15)]
    for (a, p), (b, q) in zip(P, P[1:]):
        m.poly([(a, -2, p), (a, 2, p), (b, 2, q), (b, -2, q)][::-1], '#f4f8fb')
        m.poly([(a, -2, p - .6), (a, 2, p - .6), (b, 2, q - .6), (b, -2, q - .6)], '#7d8a95')
        for s in (1, -1):
            m.both([(a, s * 2, p + .8), (b, s * 2, q + .8), (b, s * 2, q - .7), (a, s * 2, p - .7)], '#2f7fa8')
    for x, z in ((44, 30), (31, 18), (18.4, 14.6)):
        for s in (1, -1):
            m.bar((x, s * 1.8, -2), (x, s * 1.8, z), .28, '#7d8a95', 5)
        m.bar((x, -1.8, z * .3), (x, 1.8, z * .8), .12, '#7d8a95', 4)
    m.box((47.5, 0, 34), (4, 5, 4), '#c8412f')
    return d


def hoop():
    """Lit at night, and driven through."""
    d, m = sight("hoop")
    n, cols = 22, ('*ff5a40', '*ffd23c', '*40d0ff', '*fff4d8')
    A = [(cos(a) * 13.8, 1 + sin(a) * 12.5) for a in (pi * (-.08 + 1.16 * i / n) for i in range(n + 1))]
    for i, ((x, z), (u, w)) in enumerate(zip(A, A[1:])):
        m.bar((x, 0, z), (u, 0, w), .5, '#b03a30' if i % 2 else '#f4ecdc', 6)
        m.ball(((x + u) / 2 * .965, -.35, (z + w) / 2 * .965), .34, cols[i % 4], 6, 4)
    return d


def fire_ring():
    """Hangs from the wire over a ramp, to be flown through."""
    d = Model("fire_ring", ground=False, reach=.5, ao=.2)
    m = d.part("whole")
    n = 18
    for i in range(n):
        a, b = 2 * pi * i / n, 2 * pi * (i + 1) / n
        m.bar((cos(a) * 3.4, 0, sin(a) * 3.4), (cos(b) * 3.4, 0, sin(b) * 3.4), .16, '*ff9a30' if i % 2 else '#5a4a42',
              5)
    for s in (1, -1):
        m.bar((s * 2, 0, 2.75), (s * 2, 0, 5.6), .05, '#3a4248', 3)
    return d


def wire():
    """With little flags, from one side of the road to the other."""
    d = Model("wire", ground=False, reach=.5, ao=.2)
    m = d.part("whole")
    for s in (1, -1):
        m.bar((s * 13.3, 0, 0), (s * 13.3, 0, 11.2), .16, '#c8412f', 6, True)  # in a tunnel, behind its wall
    m.bar((-13.3, 0, 10.8), (13.3, 0, 10.8), .05, '#3a4248', 3)
    for i in range(20):
        x = -12.2 + 1.285 * i
        m.both([(x - .45, 0, 10.8), (x + .45, 0, 10.8), (x, 0, 9.7)],
               ('#d8432f', '#ffd23c', '#2f7fa8', '#f7efe0')[i % 4])
    return d


def flags():
    """For those who cheer: held at the foot. And a ski, which hangs on a foot."""
    d = Model("flags", ground=False, reach=.3, ao=.2, smooth=30)
    for name, a, b in (("red", '#d8432f', '#f7efe0'), ("blue", '#2f7fa8', '#ffd23c'), ("green", '#4f9a5a', '#f7efe0')):
        m = d.part(name, alone=True)
        m.bar((0, 0, -.3), (0, 0, 1.7), .022, '#8a6444', 4)
        for i in range(4):
            x, u = .02 + .28 * i, .02 + .28 * (i + 1)
            w = lambda q: .07 * sin(q * 6)
            for z0, z1, c in ((.95, 1.3, a), (1.3, 1.65, b)):
                m.both([(x, w(x), z0), (u, w(u), z0), (u, w(u), z1), (x, w(x), z1)], c)
    d.part("ski", alone=True).box((0, .05, -.09), (.12, 2.1, .04), '#e0a52e')
    return d


def flare():
    """A refinery burns off its gas at the top, 17 m above the road."""
    d, m = sight("flare")
    m.lathe([(2.6, -3), (2.6, 1), (1.5, 1.6), (1.2, 15), (1.9, 16.6), (1.9, 17), (1.3, 17)], '#8f8a82', 12)
    for k in range(3):
        m.lathe([(1.5 - .05 * k, 4 + 3.4 * k), (1.5 - .05 * k, 5.4 + 3.4 * k)], '#c8412f', 12)
    m.lathe([(2.9, 13.4), (2.9, 13.6)], '#3a4248', 12)
    for i in range(8):
        a = 2 * pi * i / 8
        m.bar((2.8 * cos(a), 2.8 * sin(a), 13.5), (2.8 * cos(a), 2.8 * sin(a), 14.7), .06, '#3a4248', 4)
    m.lathe([(2.85, 14.6), (2.85, 14.75)], '#3a4248', 12, cap=(False, False))
    for i in range(3):
        a = 2 * pi * i / 3 + .4
        m.bar((7 * cos(a), 7 * sin(a), -3), (1.2 * cos(a), 1.2 * sin(a), 12.5), .12, '#6a6660', 4)
    return d


def pier():
    """Of stone, under the big wheel, at the water's edge. Steps lead down to the beach."""
    d, m = sight("pier")
    stone = made(STONE, 'ashlar')
    m.box((0, 0, -1.7), (20.6, 10.6, 3), stone)
    m.box((0, 0, -2.1), (20.8, 10.8, 2.4), made('#6f705c', 'ashlar'))  # wet, up to the tide's mark
    m.box((0, 0, -.12), (21, 11, .24), made('#b08a60', 'planks'))
    for i in range(2):
        m.box((-10.8 - .6 * i, 0, -1.1 - .35 * i), (.6, 3, 1.5), stone)
    return d



ALL = {
    "sight_" + f.__name__: f
    for f in (duck, lighthouse, windmill, balloons, town_gate, rock_arch, skeleton, hollow_log, snowman, viaduct,
              flyover, sandcastle, ski_jump, hoop, flare, petrol, boards, pier)
}
ALL.update(flags=flags, fire_ring=fire_ring, wire=wire)

if __name__ == "__main__":
    run(ALL, "racing")
