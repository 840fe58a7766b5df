"""Lands of the races that one drives through, over or between: tunnel, bridge, avenue, quay and corniche.
What comes every few metres on both sides tells how fast one drives."""
import random
from math import cos, pi, sin

from mathutils import noise, Vector as V

from kit import colour, made, shade
from lands import (CONC, container_stack, FLATS, GOODS, house, L, many, pane, rock, SEA, shop_glass, SHOPS, street_lamp,
                   VERGE, W, wall, YELLOW)
from printing import letters
from signs import DARK, flat

DEEP = -12  # the sea under bridge and corniche
STEEL, ROCK = '#c4492f', '#c2a982'
NEON = ('*ff4f9a', '*35dcff', '*ffd24a', '*8dff6a', '*ff7a3a')
NAMES = ('PIANO', 'CAPRI', 'NOVA', 'RIO', 'CHIC', 'OPERA', 'CIRCO')  # of bars and cinemas


def river(x, y):
    """Banks that fall to a deep water."""
    return -.06 - min(1, max(0, abs(x) - VERGE) / 9) * 17


def cliff(x, y):
    """Up behind a wall on the right, to the top of a hill; down to the sea on the left."""
    a = max(0, abs(x) - VERGE)
    return -.06 - min(1, a / 14) * 17 if x > 0 else -.06 + min(1, a / .5) * 4.5 + min(a, 36) * .2 - max(a - 36, 0) * .06


def deep_sea(m):
    m.poly([(-260, -L, DEEP), (260, -L, DEEP), (260, 0, DEEP), (-260, 0, DEEP)], made('#2f7288', 'water'))


# ---------------------------------------------------------------- tunnel
TUBE = [(12.5, 0), (12.9, 1.3), (13, 3.2), (12.6, 5), (10.6, 7.4), (6.2, 9.1), (0, 9.7)]
TUBE += [(-x, z) for x, z in TUBE[-2::-1]]
HILL = [(95, -1.5), (66, 6), (49, 15), (36, 16), (22, 24), (9, 25), (0, 20)]
HILL += [(-8, 21), (-19, 17), (-31, 21), (-52, 19), (-68, 9), (-95, -1.5)]


def tube(m, start=0, end=-L):
    """With the hill that it leads through. Its lamps light the vault about them, and lie as a sheen on the road."""
    tiles, band, vault = made('#d8cdb4', 'ashlar'), '#2f7f8a', made('#6b645a', 'concrete')
    for i, ((x, z), (p, r)) in enumerate(zip(TUBE, TUBE[1:])):
        c = (tiles, band, tiles, vault)[min(i, 11 - i, 3)]
        m.poly([(x, start, z), (x, end, z), (p, end, r), (p, start, r)], c)
    for (x, z), (p, r) in zip(HILL, HILL[1:]):
        m.poly([(p, start, r), (p, end, r), (x, end, z), (x, start, z)], made(ROCK, 'sand'))
    for s in (1, -1):
        m.poly([(s * W, end, .06), (s * 12.6, end, .06), (s * 12.6, start, .06), (s * W, start, .06)][::s], CONC)
    for i in range(round((start - end) / 6.25)):
        y = start - 6.25 * (i + .5)
        for s in (1, -1):
            m.box((s * 7.6, y, 8.28), (1.0, 3.0, .10), '#3a3733')
            m.box((s * 7.6, y, 8.2), (.7, 2.7, .16), '*fff3dc')
            for near, far, long, below, lit in ((6.8, 8.7, 2.0, .06, '*ffc98a'), (6.3, 9.9, 2.9, .03, '#b99a72')):
                a, b = (far, near) if s > 0 else (-near, -far)
                at = lambda x, q: (x, y + q, 8.56 - .386 * (abs(x) - 7.6) - below)
                m.poly([at(a, long), at(a, -long), at(b, -long), at(b, long)], lit)
            m.box((s * 12.75, y, 4.1), (.1, .5, .3), '*ff9a3a')
        if i % 4 == 1:  # a rib, and the way out
            for (x, z), (p, r) in zip(TUBE[3:-3], TUBE[4:-3]):
                q = lambda a, b, k: (a * k, y + .5, b * k)
                m.poly([q(x, z, 1), q(x, z, .95), q(p, r, .95), q(p, r, 1)][::-1], '#8a8174')
                m.poly([(x * .95, y + .5, z * .95), (x * .95, y - .5, z * .95), (p * .95, y - .5, r * .95),
                        (p * .95, y + .5, r * .95)], '#7a7266')
            m.box((-12.5, y + 3, 2.6), (.12, 1.5, .7), '*49e08a')


def tunnel(m, rnd, k, h):
    tube(m)


def crag(m, y, from_vault, from_hill):
    """The rock between a part of the vault and the hill's edge above it: weathered ledges, with a dark joint below each."""
    steps = 16
    # Alike wherever two parts meet.
    rough = lambda x, z: noise.noise(V((x, z, 5)))
    layer = lambda x, z: z * .24 + x * .018 + .8 * rough(x * .07, z * .05)
    juts = lambda x, z: 1.3 * (1 - (layer(x, z) % 1)**2) + 3.6 * rough(x * .07, z * .09) + .45 * rough(x * .33, z * .4)

    def spot(edges, t):
        """-> a place, and where the rock faces there, but for its edges."""
        (x0, z0), (x1, z1) = edges
        x, z = x0 + (x1 - x0) * t, z0 + (z1 - z0) * t
        free = min(1, 8 * t * (1 - t))
        facing = V((juts(x - .5, z) - juts(x + .5, z), 1, juts(x, z - .5) - juts(x, z + .5)))
        return V((x, y + free * juts(x, z), z + free * .5 * rough(z * .3 + 9, x * .3))), facing.normalized()

    def paint(p):
        within = layer(p.x, p.z) % 1
        tone = .95 + .12 * sin(7 * (layer(p.x, p.z) // 1)) + .2 * rough(p.x * .5, p.z * .3)
        return made(shade(ROCK, tone * (.75 if within > .8 else 1)), 'concrete')

    rows = [[spot(edges, k / steps) for k in range(steps + 1)] for edges in zip(from_vault, from_hill)]
    for k in range(steps):
        for at in (((0, k), (1, k), (1, k + 1)), ((0, k), (1, k + 1), (0, k + 1))):
            corners = [rows[a][b] for a, b in at]
            (p, _), (q, _), (r, _) = corners
            edge = (q - p).cross(r - p).normalized()  # softened: neither chiselled nor molten
            ids = [m.vert(place) for place, _ in corners]
            m.normals |= {i: (edge + facing * .8).normalized() for i, (_, facing) in zip(ids, corners)}
            m.face(ids, [paint(place) for place, _ in corners])


def portal(m, y):
    """The face of the hill."""
    between = lambda p, q, t: tuple(a + (b - a) * t for a, b in zip(p, q))
    for i, ((a, b), (c, d)) in enumerate(zip(zip(TUBE, TUBE[1:]), zip(HILL, HILL[1:]))):
        parts = max(2, round(abs(d[0] - c[0]) / 5))
        for k in range(parts):
            ends = k / parts, (k + 1) / parts
            crag(m, y, [between(a, b, t) for t in ends], [between(c, d, t) for t in ends])
        out = lambda p, k: (p[0] * k, y + .8, p[1] * k)
        m.poly([out(a, 1), out(b, 1), out(b, 1.14), out(a, 1.14)], made('#d9cdb2', 'ashlar'))
        m.poly([out(b, 1), out(a, 1), (a[0], y, a[1]), (b[0], y, b[1])], '#b3a88e')
        for k in range(2):  # what grows along the edge
            t = k / 2 + .2
            x, z = c[0] + (d[0] - c[0]) * t, c[1] + (d[1] - c[1]) * t
            m.crown((x, y - 1.5, z + .4), 2.6 - k * .7, ('#7f8a4a', '#6f7d42')[k], .7)
    rnd = random.Random(3)
    for i in range(22):  # what has fallen from it, and what has grown since
        s, x = (1, -1)[i % 2], 16 + 2.9 * i + rnd.uniform(-1.5, 1.5)
        if i % 3:
            rock(m, s * x, y + rnd.uniform(.5, 3), 0, rnd.uniform(.8, 2.2), shade(ROCK, rnd.uniform(.8, 1)), i)
        else:
            m.crown((s * x, y + 2.5, .6), 1.5, ('#7f8a4a', '#6f7d42')[i % 2], .7)
    for x in (-7.6, -2.5, 2.5, 7.6):  # the lanes are open
        m.box((x, y + 1, 8.9 - abs(x) * .16), (1.5, .2, 1.3), DARK)
        flat(m, [(-.15, .5), (-.15, -.1), (-.5, -.1), (0, -.55), (.5, -.1), (.15, -.1), (.15, .5)],
             (x, y + 1.12, 8.9 - abs(x) * .16), 1, '*49e08a', u=(-1, 0, 0))


# ---------------------------------------------------------------- bridge
SPAN = 3 * L  # from tower to tower: the land's three pieces in their order


def pylon(m, y):
    for s in (1, -1):
        m.box((s * 14.3, y, 8), (1.7, 2.4, 48), STEEL, 0, .8)
        m.box((s * 14.3, y, -13), (5, 7, 6), CONC)
        m.box((s * 13.9, y, 32.4), (.7, .7, .7), '*ff5040')
    for z, t in ((9.5, 1.6), (18, 1.2), (25, 1.2), (31, 1.6)):
        m.box((0, y, z), (27.6, 1.6, t), STEEL)
    for s in (1, -1):
        m.bar((s * 13.2, y, 10), (-s * 13.2, y, 17.6), .3, STEEL, 4)


def cable(m, height, start=0, end=L):
    """The two that carry the road, by their height so many metres into the piece."""
    n = round((end - start) / 6.25)
    P = [start + 6.25 * i for i in range(n + 1)]
    for s in (1, -1):
        m.rope([(s * 13.6, -q, height(q)) for q in P], .24, STEEL, 5)
        for q in P[:-1]:
            if height(q) > 2.5:
                m.bar((s * 13.6, -q, 0), (s * 13.6, -q, height(q)), .06, '#e0b8a4', 3)
            m.box((s * 13.6, -q, height(q) + .4), (.3, .3, .3), '*fff0d0')


def deck(m, start=0, end=-L):
    for s in (1, -1):
        m.poly([(s * W, end, .07), (s * 13.9, end, .07), (s * 13.9, start, .07), (s * W, start, .07)][::s], CONC)
        m.poly([(s * 13.9, end, .07), (s * 13.9, end, -1.6), (s * 13.9, start, -1.6), (s * 13.9, start, .07)][::s],
               STEEL)
        m.box((s * 13.9, (start + end) / 2, 1.2), (.12, start - end, .12), STEEL)
        for i in range(round((start - end) / 3.125)):
            m.box((s * 13.9, start - 3.125 * i, .6), (.1, .1, 1.2), STEEL, ends=False)


def bridge(m, rnd, k, h):
    deep_sea(m)
    deck(m)
    if k == 1:
        pylon(m, -1)
    cable(m, lambda q: 4 + 27 * (2 * (L * (k - 1) + q) / SPAN - 1)**2)


# ---------------------------------------------------------------- avenue
def tower(m, s, y, w, floors, rnd, col):
    """Offices over lit shops."""
    front, H = 20 + rnd.uniform(0, 1.5), floors * 3.4 + 4.6
    near, far, back = (s * front, y), (s * front, y - w), (s * (front + 14), y)
    kind = rnd.choice((SHOPS, SHOPS, FLATS))
    wall(m, *(near, far)[::s], 4.6, H, round(w / 2.6), floors, col, kind)
    wall(m, *(back, near)[::s], 0, H, 5, floors + 1, shade(col, .9), kind)
    m.box((s * (front + 7), y - w / 2, 4.45), (15.6, w, .5), DARK)
    pane(m, s, front, y - w, y, 0, 4.4, made(shade(col, .5), 'ashlar'))
    for i in range(round(w / 3)):  # windows of shops, so far out that the wall doesn't bulge through them in a bend
        a = y - .4 - 3 * i
        shop_glass(m, s, front - .18, a - 2.6, a, .45, 3.9, random.Random(round(a * 100) + floors).choice(GOODS))
    neon = rnd.choice(NEON)
    pane(m, s, front - .85, y - w + .2, y - .2, 4.25, 4.7, neon)
    z = rnd.uniform(6.5, 8)
    with m.at(s * (front - 1.7), y - 1.2, z):  # a sign that hangs over the pavement, to be read by who drives
        name, glow = rnd.choice(NAMES), rnd.choice(NEON)
        high = .6 + 1.8 * len(name)
        m.box((0, 0, high / 2), (2.3, .3, high), DARK)
        for x, w, bottom, h in (
            (0, 2.1, .1, .1),
            (0, 2.1, high - .2, .1),
            (-1, .1, .1, high - .2),
            (1, .1, .1, high - .2),
        ):
            m.poly([(x + w / 2, .17, bottom), (x - w / 2, .17, bottom), (x - w / 2, .17, bottom + h),
                    (x + w / 2, .17, bottom + h)], glow)
        for i, letter in enumerate(name):
            letters(m, letter, (0, .175, high - 1.2 - 1.8 * i), 1.4, glow, u=(-1, 0, 0), w=(0, 0, 1))
    return H


def avenue(m, rnd, k, h):
    for s in (1, -1):
        m.poly([(s * 12.2, -L, .10), (s * 34, -L, .10), (s * 34, 0, .10), (s * 12.2, 0, .10)][::s],
               made('#7d7a80', 'slabs'))
        y = -.2
        for w in ((17, 15, 17), (24, 25), (16, 33))[(k + (s > 0)) % 3]:
            tower(m, s, y, w - .6, rnd.randint(7, 17), rnd,
                  rnd.choice(('#8c98a8', '#b08a78', '#6f7f94', '#c2b49c', '#7c6f8c')))
            y -= w
        for i in range(2):
            street_lamp(m, s, -6 - 25 * i)
            with m.at(s * 15, -16 - 25 * i, 0):
                m.box((0, 0, .4), (1.6, 3.4, .6), '#57525c')
                m.crown((0, 0, 2.6), 1.5, '#5f8a3a')
                m.bar((0, 0, .4), (0, 0, 2), .12, '#5f4a38', 4)
    if k == 2:  # strings of lamps from house to house
        for y in (-8, -24, -40):
            P = [(19.5 - 3.9 * i, y, 13.5 - 3.4 * (1 - ((i - 5) / 5)**2)) for i in range(11)]
            m.rope(P, .04, DARK, 3)
            for i, (x, q, z) in enumerate(P[1:-1]):
                m.box((x, q, z - .35), (.55, .55, .55), NEON[(i + round(-y)) % 5])
    if k == 3:  # traffic lights that have been green for years
        for s in (1, -1):
            m.bar((s * 12.6, -4, 0), (s * 12.6, -4, 7), .14, DARK, 6)
        m.bar((12.6, -4, 6.9), (-12.6, -4, 6.9), .12, DARK, 4)
        for x in (-7.6, -2.5, 2.5, 7.6):
            m.box((x, -4, 6.3), (.6, .4, 1.7), DARK)
            m.poly([(x + .2 * cos(pi * i / 4), -3.78, 5.8 + .2 * sin(pi * i / 4)) for i in range(8)][::-1], '*49e08a')
        for i in range(13):
            x = -9.6 + 1.6 * i
            m.poly([(x - .4, -12, .02), (x + .4, -12, .02), (x + .4, -8, .02), (x - .4, -8, .02)], '#d8d4c8')


# ---------------------------------------------------------------- quay
def hull(m, rnd, x, length, wide, high, paint):
    """Of a ship that lies along the whole piece, its bow ahead."""
    ring = lambda z, k: [(x + wide / 2 * a * k, -25 + b * length / 2, z)
                         for a, b in ((-1, 1), (-1, -.6), (-.55, -.88), (0, -1), (.55, -.88), (1, -.6), (1, 1))][::-1]
    m.loft([ring(SEA - .3, .86), ring(SEA + 1.4, .93),
            ring(SEA + 1.7, .94), ring(high, 1)], lambda i, j: made(('#a8402f', '#ece4d2', paint)[i], 'sheet'),
           (False, '#8f7f6a'))


def open_gate(m, y, rnd):
    """Of a lit shed, from y on: crates stand before its back wall, which is dim under the roof."""
    low, high = colour('*e8a860'), colour('*8a5a34')
    m.poly([(-17.96, y + q, z) for q, z in ((0, 0), (6, 0), (6, 4.6), (0, 4.6))], [low, low, high, high])
    for lamp in (1.5, 4.5):
        pane(m, -1, 17.94, y + lamp - .5, y + lamp + .5, 3.9, 4.05, '*fff0cc')
    q = .2
    while q < 5:
        wide = rnd.uniform(.9, 1.5)
        for tier in range(rnd.randrange(1, 4)):
            paint = rnd.choice(('*7a4a28', '*8a5a30', '*5f4a3a', '*6a3a26'))
            pane(m, -1, 17.94, y + q, min(y + q + wide, y + 5.9), tier * .95, tier * .95 + .88, paint)
        q += wide + rnd.choice((.05, .05, .9))


def quay(m, rnd, k, h):
    m.poly([(15.2, -L, SEA), (95, -L, SEA), (95, 0, SEA), (15.2, 0, SEA)], made('#2f6478', 'water'))
    for i in range(5):  # bollards
        with m.at(14.6, -5 - 10 * i, 0):
            m.lathe([(.28, 0), (.2, .5), (.36, .6), (.3, .75)], YELLOW, 8)
    if k == 1:  # a freighter with its load
        hull(m, rnd, 23.5, 47, 13, 3.4, '#2f4a5f')
        for i in range(3):
            for x in (20, 23.4, 26.8):
                container_stack(m, x, -10.5 - 12.6 * i, 3.4, rnd, rnd.choice((2, 3, 4)))
    elif k == 2:  # a ferry, all lamps lit
        hull(m, rnd, 24, 48, 13, 4.4, '#ece4d2')
        for z, w, l in ((6, 11, 38), (8.8, 10, 32), (11.4, 8, 22)):
            m.box((24, -22, z), (w, l, 2.6), '#f4eede')
            for i in range(round(l / 2.6)):
                a = -22 + l / 2 - .8 - 2.6 * i
                pane(m, 1, 24 - w / 2 - .03, a - 1.5, a, z - .5, z + .6, '*ffdc9a')
        m.tube([((24, -26, 12.5), 1.9), ((24, -27, 17), 1.6)], '#c8503c', 8, cap=(False, DARK))
    else:  # a gantry crane
        for x, q in ((15.6, -17), (15.6, -33), (27, -17), (27, -33)):
            m.box((x, q, 11), (1, 1, 24), '#3f7f9a')
        for q in (-17, -33):
            m.box((21.3, q, 13), (12, .8, 1.2), '#3f7f9a')
            m.bar((15.6, q, 1), (27, q, 13), .25, '#3f7f9a', 4)
        m.box((31, -25, 23.5), (66, 3.4, 1.8), '#3f7f9a')
        m.bar((20, -25, 34), (60, -25, 24), .16, '#3f7f9a', 4)
        m.bar((20, -25, 34), (20, -25, 24), .5, '#3f7f9a', 4)
        m.box((38, -25, 21), (3, 3, 3), '#ece4d2')
        for q in (-17, -33):
            m.box((15.6, q, 23.4), (1, 1, .5), '*ff5040')
    for i in range(4):
        x = -18 - 3.2 * (i % 2)
        if (i + k) % 4:
            container_stack(m, x, -6.4 - 12.5 * i, 0, rnd, rnd.choice((2, 3, 3, 4)))
            container_stack(m, x - 3.2, -6.4 - 12.5 * i, 0, rnd, rnd.choice((3, 4, 5)))
        else:  # a shed with its gate open
            m.box((-24, -6.4 - 12.5 * i, 3.5), (12, 12, 7), made('#a85a42', 'brick'))
            open_gate(m, -9.4 - 12.5 * i, rnd)
            m.box((-24, -6.4 - 12.5 * i, 7.2), (12.8, 12.6, .5), made('#5d666c', 'sheet'))
    for s, y in ((1, -20), (-1, -45)):
        street_lamp(m, s, y)
    for x in (-14.4, -13.4):  # rails of the crane
        m.box((x, -L / 2, .08), (.12, L, .1), '#6d6a66')


# ---------------------------------------------------------------- corniche
def cypress(m, x, y, z, h, seed):
    col = ('#3f5f3a', '#466a3e', '#395634')[seed % 3]
    for up, r, tall in ((.34, .84, .31), (.55, .76, .33), (.76, .5, .27)):
        m.crown((x, y, z + h * up), r, col, h * tall / r)
    m.bar((x, y, z - .3), (x, y, z + h * .1), .16, '#5f4a38', 4)


def pine(m, x, y, z, h, seed):
    """With a flat crown, like an umbrella."""
    m.tube([((x, y, z - .5), .24), ((x + .5, y, z + h * .5), .18), ((x + .2, y + .3, z + h), .12)], '#8a6248', 5)
    for a, b in ((-1.4, .6), (1.5, -.5)):
        m.crown((x + a, y + b, z + h + .3), 2.3, '#56783c', .45)


def corniche(m, rnd, k, h):
    deep_sea(m)
    stone = made('#cbb994', 'ashlar')
    m.poly([(-13.7, -L, 0), (-13.7, 0, 0), (-14.1, 0, 4.7), (-14.1, -L, 4.7)], stone)
    m.box((-14.4, -L / 2, 4.75), (.9, L, .3), '#e4d8bc')
    for i in range(10):  # over the sea
        m.box((13.3, -2.5 - 5 * i, .5), (.4, .4, 1), '#e4d8bc')
        m.box((13.3, -2.5 - 5 * i, 1.1), (.55, .55, .2), '#f2ead6')
    m.box((13.3, -L / 2, .8), (.08, L, .08), '#f2ead6')
    for i in range(6):
        y = -3 - 8.4 * i
        cypress(m, -16.2, y, h(-16.2, y), rnd.uniform(7, 10.5), i + k)
        if i % 2:  # flowers hang over the wall
            m.crown((-14, y - 4, 4.6), 1.5, ('#c8407a', '#d8563c', '#b04a9a')[(i + k) % 3], .7)
    if k != 2:
        y = -2
        while y > -38:
            w = rnd.uniform(9, 12)
            house(m, -1, y, w, rnd.choice((2, 3)), rnd, 21 + rnd.uniform(0, 5), h(-24, y), False,
                  rnd.choice(('#f4e8d0', '#f0cfa4', '#e8b08c', '#f7f0e0')))
            y -= w + rnd.uniform(4, 8)
    else:
        many(m, rnd, 6, 22, 42, lambda x, y, z, i: pine(m, x, y, z, rnd.uniform(5, 8), i), h, (-1,))
    for i in range(2 + k % 2):
        y = -9 - 16 * i
        pine(m, 17.5, y, h(17.5, y), rnd.uniform(6.5, 8), i + k)
    for i in range(2):  # sails far below
        x, y = rnd.uniform(45, 110), rnd.uniform(-L + 8, -8)
        m.box((x, y, DEEP + .4), (1.6, 6, 1), '#f4ecd8', 0, 1.15)
        m.both([(x, y + .4, DEEP + 9), (x, y + .4, DEEP + 1.4), (x, y - 3, DEEP + 1.4)], '#f7f0e0')
