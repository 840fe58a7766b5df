"""Lands of the races whose walls stand right beside the road: a gorge, and the lanes of an old town."""
from math import cos, pi, sin

from kit import made, shade
from lands import drifts, house, L, pane, rock, TAR, VERGE, W, WALLS
from signs import DARK

STRATA = ('#9c6048', '#b07a5c', '#a46a4e', '#d2ae82', '#9a5e48', '#bd8a68', '#8a5444', '#c8a074', '#a8704f', '#bd9468')
# Of the gorge's wall, from its foot: how far from the road's middle, and how high.
WALL = ((12.6, -.1), (13.6, 1.5), (13.1, 3.2), (14.4, 6.6), (13.7, 8.2), (15.6, 13), (14.8, 14.6), (17.2, 20),
        (16.8, 22), (20, 27), (48, 29))


def canyon(x, y):
    a = abs(x) - VERGE
    return -.06 if a < 0 else min(1, a / 5) * 27 + min(1, a / 36) * 2


def gorge(m, rnd, k, h):
    """Layers of red rock, in which people once lived."""
    n = 10
    for s in (1, -1):
        rough = [[rnd.uniform(-.5, 1.6) * min(1, z / 5) for _, z in WALL] for _ in range(n)]
        rough[0] = [.4 * min(1, z / 5) for _, z in WALL]  # alike where pieces meet
        tone = [rnd.uniform(.94, 1.05) for _ in range(n)]
        ring = lambda i: [(s * (x + out), -L * i / n, z) for (x, z), out in zip(WALL, rough[i % n])]
        m.loft([ring(i) for i in range(n + 1)][::-s], lambda i, j: made(shade(STRATA[j], tone[i]), 'plaster'),
               (False, False), closed=False)
        m.poly([(s * W, -L, .06), (s * 13.4, -L, .06), (s * 13.4, 0, .06), (s * W, 0, .06)][::s],
               made('#c99f6b', 'sand'))
        for i in range(5):  # what has fallen down
            rock(m, s * rnd.uniform(12.7, 13.3), -4 - 10 * i, 0, rnd.uniform(.4, .9), STRATA[i], i + k)
    drifts(m, rnd, '#c99f6b', TAR['gorge'])
    if k == 1:
        dwellings(m, rnd)
    elif k == 2:
        rock_bridge(m, rnd, -25)
    else:
        rope_bridge(m, -16, 13.5)
        rope_bridge(m, -37, 17)


def dwellings(m, rnd):
    """Houses of clay under the overhangs, lamps in their windows."""
    for s in (1, -1):
        for i in range(7):
            y, z = -4 - 6.4 * i, (3.2, 8.2)[(i + (s > 0)) % 2]
            w, high = rnd.uniform(3.6, 5), rnd.uniform(2.6, 4)
            m.box((s * 14.6, y, z + high / 2), (3.4, w, high), made(shade('#d9a878', rnd.uniform(.92, 1.06)),
                                                                    'plaster'))
            for q in (-1.1, 1.1):
                pane(m, s, 12.88, y + q - .35, y + q + .35, z + .9, z + 1.9, '*ffc070')
            for q in (-1.2, 0, 1.2):  # the ends of its beams
                m.bar((s * 13, y + q, z + high - .35), (s * 12.4, y + q, z + high - .35), .1, '#6d4a34', 4, True)
        for i in range(3):
            y = -7.3 - 12.8 * i
            for q in (-.3, .3):
                m.bar((s * 12.5, y + q, 0), (s * 12.9, y + q, 4.4), .05, '#8a6a4a', 3)
            for z in range(1, 8):
                m.bar((s * (12.5 + .05 * z), y - .3, .55 * z), (s * (12.5 + .05 * z), y + .3, .55 * z), .04, '#8a6a4a',
                      3)


def rock_bridge(m, rnd, y):
    """It grew when the river still ran here."""
    rings = []
    for i in range(13):
        t = i / 6 - 1
        x, z = 18 * t, 13.6 + 4.5 * (1 - t * t)
        wide, high = 3.2 + 2.2 * t * t + rnd.uniform(-.4, .4), 1.5 + 2.6 * t * t
        rings.append([(x, y + cos(pi * (j + .5) / 4) * wide, z + sin(pi * (j + .5) / 4) * high) for j in range(8)])
    m.loft(rings[::-1], lambda i, j: made(STRATA[(j * 2 + i % 2) % 6], 'plaster'), (False, False))


def rope_bridge(m, y, high):
    at = lambda t, q=0, up=0: (15.5 * t, y + q, high - 2.4 * (1 - t * t) + up)
    steps = [i / 13 - 1 for i in range(27)]
    for t in steps:
        m.box(at(t), (.8, 1.7, .1), '#8a6a4a')
    for q in (-.95, .95):
        m.rope([at(t, q, 1.1) for t in steps[::2]], .05, '#4a3a2c', 3)
        for t in steps[::3]:
            m.bar(at(t, q), at(t, q, 1.1), .03, '#4a3a2c', 3)
    for t in (-.55, 0, .55):
        m.box(at(t, 0, -.7), (.4, .4, .55), '*ffb860')


def lanes(m, rnd, k, h):
    """Tall houses lean over the road, with washing and arches between them."""
    for s in (1, -1):
        m.poly([(s * W, -L, .08), (s * 13, -L, .08), (s * 13, 0, .08), (s * W, 0, .08)][::s], made('#bdb3a0', 'slabs'))
        y = -.1
        while y > -L + 4:
            w = min(rnd.uniform(6, 9), L + y - .1)
            w = L + y - .1 if L + y - w < 5 else w
            house(m, s, y, w, rnd.choice((3, 4, 5, 5)), rnd, 12.9 + rnd.uniform(0, .5), shop=rnd.random() < .4)
            y -= w
        for i in range(4):  # lanterns
            q = -6 - 12.5 * i - 5 * (s > 0)
            m.bar((s * 12.9, q, 4.7), (s * 11.8, q, 4.9), .05, DARK, 4)
            m.box((s * 11.8, q, 4.5), (.35, .35, .55), '*ffd08a')
    if k == 2:
        for y in (-13, -38):
            arch_house(m, rnd, y)
    for y in ((-8, -20, -33, -45), (-26,), (-5, -17, -29, -41))[k - 1]:
        washing(m, rnd, y, rnd.uniform(8.5, 12))


def washing(m, rnd, y, high):
    at = lambda t: (13 * t, y, high - .9 * (1 - t * t))
    m.rope([at(i / 6 - 1) for i in range(13)], .03, '#e8e0d0', 3)
    for i in range(9):
        x, _, z = at(i / 5 - .8 + rnd.uniform(-.04, .04))
        w, long = rnd.uniform(.5, 1), rnd.uniform(.9, 1.9)
        m.both([(x - w, y, z), (x + w, y, z), (x + w * .95, y - .15, z - long), (x - w * .95, y - .15, z - long)],
               rnd.choice(('#f4ecd8', '#c8503c', '#3f7f8a', '#f7f0e0', '#e0a52e', '#8aa8c0', '#f4ecd8')))


def arch_house(m, rnd, y):
    """A storey that spans the road."""
    c = rnd.choice(WALLS)
    under = [(13.2 * cos(pi * i / 8), 4.6 + 4.2 * sin(pi * i / 8)) for i in range(9)]
    for q in (y + 2.6, y - 2.6):
        face = [(x, q, z) for x, z in under] + [(-13.2, q, 13), (13.2, q, 13)]
        for (x, _, z), (p, _, r) in zip(face[:9], face[1:9]):
            P = [(x, q, z), (p, q, r), (p, q, 13), (x, q, 13)]
            m.poly(P if q < y else P[::-1], made(c, 'plaster'))
        for x in (-9, -5.4, -1.8, 1.8, 5.4, 9):
            P = [(x - .6, q, 10), (x + .6, q, 10), (x + .6, q, 11.8), (x - .6, q, 11.8)]
            s = 1 if q > y else -1
            m.poly([(a, b + s * .03, z) for a, b, z in (P[::-1] if s > 0 else P)],
                   '*ffd89a' if abs(x) < 6 else '#4a5a66')
    m.loft([[(x, q, z) for x, z in under] for q in (y + 2.6, y - 2.6)], made(shade(c, .8), 'plaster'), (False, False),
           closed=False)
    R = lambda x: [(x, y + 3, 12.9), (x, y, 15), (x, y - 3, 12.9)]
    m.loft([R(13.2), R(-13.2)], made('#b5543a', 'tiles'))
