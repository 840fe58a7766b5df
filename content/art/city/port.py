"""The port's yard: its hall, its tracks and ground, and the cargo that waits there. Farther off, its oil depot."""
import random
from math import cos, pi, sin

from mathutils import Vector as V

from buildings import puddle
from harbour import container
from kit import made, OFFICE, shade
from shared.made import ASPHALT, BRICK, FELT, PAINT, PLANKS, SETTS, SHEET, SLABS
from town import dashes, digits, manhole
from walls import Wall

CONCRETE, WHITE, YELLOW = made('#8c8d8a', FELT), '#dcd8cc', '#d9ae3c'


# ---------------------------------------------------------------- the hall
def hall(m, rnd, w=34, d=26, h=9):
    """Of brick, with two gates and a saw-tooth roof."""
    brick = made('#9c4f38', BRICK)
    m.solid((-w / 2, 0, 0), (w / 2, d, h))
    for a, u, L in (((-w / 2, 0, 0), (1, 0, 0), w), ((w / 2, 0, 0), (0, 1, 0), d), ((w / 2, d, 0), (-1, 0, 0), w),
                    ((-w / 2, d, 0), (0, -1, 0), d)):
        W = Wall(m, a, u)
        n = round(L / 5.5)
        c = L / n
        for k in range(n):
            if a[1] == 0 and u[0] == 1 and k in (1, 4):
                W.frame(c * k, 0, c * k + c, h, c * k + .5, .03, c * k + c - .5, 5.5, .4, brick)
                for q in range(5):
                    W.quad(c * k + .5, .03 + q * 1.1, c * k + c - .5, .03 + q * 1.1 + 1.0, -.38,
                           shade('#3d7a78', 1 - .04 * (q % 2)))
                m.light(W.p(c * k + c / 2, 5.5, 1.5), '#ffe0b0', 10, 1.5)
            else:
                W.frame(c * k, 0, c * k + c, h, c * k + .8, 3.2, c * k + c - .8, 7.6, .25, brick)
                W.pane(c * k + .8, 3.2, c * k + c - .8, 7.6, .25, rnd, .6, 0, '#39474a', (4, 3), room=OFFICE)
        W.bar(-.1, h - .5, L + .1, h, 0, .25, '#c9b694')
    for k in range(5):
        x0, x1 = -w / 2 + k * w / 5, -w / 2 + (k + 1) * w / 5
        for j in range(4):
            y0, y1 = d * (1 - j / 4), d * (1 - (j + 1) / 4)
            m.window((x0, y0, h), (x0, y1, h), (x0, y1, h + 3.2), (x0, y0, h + 3.2), '*ffe0b0', OFFICE, '#39474a',
                     (6, 3))
        m.poly([(x0, 0, h), (x1, 0, h), (x0, 0, h + 3.2)], brick)
        m.poly([(x1, d, h), (x0, d, h), (x0, d, h + 3.2)], brick)
        tin_slope(m, V((x0, 0, h + 3.2)), V((x1, 0, h)), d, k)


TIN = '#a9684c', '#a06248', '#b07052', '#9a5f48', '#a9684c'
MENDED = '#9aa09c', '#7d4a34', '#8d9a98', '#c08058'


def tin_slope(m, top, foot, d, seed):
    """One tooth of the roof, d metres along y: sheets that rust, some of them renewed, panes between them, and a
    gutter at its foot."""
    own = random.Random(seed + 40)
    down, up = foot - top, V((-(foot - top).z, 0, (foot - top).x)).normalized()
    at = lambda s, y, lift=0: top + down * s + V((0, y, 0)) + up * lift
    patch = lambda s0, s1, y0, y1, col, lift: m.quad(at(s0, y0, lift), at(s1, y0, lift), at(s1, y1, lift),
                                                     at(s0, y1, lift), col)
    n = 18
    wide = d / n
    for i in range(n):
        for s0, s1, lift in ((.45, 1, .02), (0, .5, .05)):  # the upper sheets lie over the lower ones
            glazed = s0 and i % 5 == 2 + seed % 2
            col = shade(own.choice(MENDED if own.random() < .12 else TIN), own.uniform(.86, 1.08))
            patch(s0, s1, wide * i, wide * i + wide, made(col, SHEET), lift)
            if glazed:
                patch(.52, .92, wide * i + .12, wide * i + wide - .12, '#5a5048', lift + .04)
                for s in (.54, .73):
                    patch(s, s + .17, wide * i + .2, wide * i + wide - .2, '*ffe7b8', lift + .06)
            elif own.random() < .55:  # rust runs down from a nail or a seam
                y, start, w = wide * (i + own.uniform(.1, .5)), s0 + own.uniform(0, .1), own.uniform(.3, .7)
                end, rust = min(s1, start + own.uniform(.3, .5)), shade(made(col, SHEET), own.uniform(.62, .8))
                ids = [
                    m.vert(at(s, q, lift + .012))
                    for s, q in ((start, y), (end, y + w * .2), (end, y + w * .8), (start, y + w))
                ]
                m.blend(ids, (rust, col, col, rust))
    patch(-.02, .05, 0, d, made('#c7b49a', SHEET), .09)
    m.quad(at(.94, 0, .1), at(1.03, 0, .1), at(1.03, d, .1), at(.94, d, .1), '#4b4f4f')
    for k in range(4):  # ventilators, which turn in the wind, below the ridge
        p = at(.2, d * (k + .5) / 4 + own.uniform(-.6, .6))
        m.lathe(tuple(p), [(.3, -.2), (.3, .45), (.52, .6), (.56, .85), (.36, 1.1), (.05, 1.18)], '#b9bfbd', 10)
    if seed == 1:  # a leak, found in time
        patch(.12, .62, d * .58, d * .58 + 3.4, made('#3d6f8f', PAINT), .13)
        for s, y in ((.14, .1), (.14, 3.1), (.6, .2), (.6, 3.2), (.37, 1.6)):
            m.box(tuple(at(s, d * .58 + y, .1)), (.4, .3, .22), made('#a5654c', BRICK))
    if seed in (0, 3):  # boards to walk on
        for k in range(9):
            patch(k / 9 + .01, k / 9 + .1, d * .3, d * .3 + .5, made('#a98d68', PLANKS), .14)


# ---------------------------------------------------------------- the ground
def strip(m, way, aside, half, z, col):
    """A band along a way on the ground, so far to its right."""
    sides = []
    for i, p in enumerate(way):
        along = (way[min(i + 1, len(way) - 1)] - way[max(i - 1, 0)]).normalized()
        right = V((along.y, -along.x))
        sides.append([(*(p + right * (aside + s * half)), z) for s in (-1, 1)])
    for (a, b), (c, d) in zip(sides, sides[1:]):
        m.quad(a, b, d, c, col)


def track(m, way, z):
    """Rails that lorries can cross, in a bed of setts."""
    way = [V(p) for p in way]
    strip(m, way, 0, 1.45, z + .018, made('#8a8378', SETTS))
    for side in (-1, 1):
        strip(m, way, side * 1.5, .09, z + .022, made('#b0aea6', SLABS))
        strip(m, way, side * .72, .13, z + .024, '#3c3e3e')
        strip(m, way, side * .76, .05, z + .03, '#a7a9a6')


def crack(m, x, y, z, own):
    """It wanders through the concrete, and weeds find it."""
    a, way = own.uniform(0, 2 * pi), [V((x, y))]
    for _ in range(own.randrange(5, 11)):
        a += own.uniform(-.7, .7)
        way.append(way[-1] + V((cos(a), sin(a))) * own.uniform(.4, 1.1))
    strip(m, way, 0, .03, z, '#55554f')
    for p in way[::3]:
        if own.random() < .4:
            m.leaves((*p, z), own.uniform(.08, .16), shade('#7a8f46', own.uniform(.85, 1.1)), own.randrange(99), .7,
                     sunk=True)


def forecourt(m, z):
    """What lorries and years have left between the port's gate and the houses: tyre marks, mended places, cracks, and
    the rain of last night."""
    own = random.Random(12)
    worn = (2, 1), (12, .66), (22, .7), (34, 1)
    for x in (-67.4, -69.2, -74.6, -76.4):
        for (y0, dark0), (y1, dark1) in zip(worn, worn[1:]):
            for side in (-.34, .34):
                tyre = (x, y0, dark0), (x + side, y0, 1), (x + side, y1, 1), (x, y1, dark1)
                tyre = tyre if side > 0 else tyre[::-1]
                m.blend([m.vert((a, b, z + .016)) for a, b, _ in tyre], [shade(CONCRETE, c) for *_, c in tyre])
    for k in range(14):
        x, y = -101 + 5.6 * (k % 7) + own.uniform(-.8, .8), 13 + 10 * (k // 7) + own.uniform(-2.5, 2.5)
        w, d = own.uniform(.5, 1.8), own.uniform(.5, 1.4)
        m.flatz(x - w - .07, y - d - .07, x + w + .07, y + d + .07, z + .012, shade(CONCRETE, .5))
        m.flatz(x - w, y - d, x + w, y + d, z + .015, shade(made('#8c8d8a', ASPHALT), own.choice((.7, .8, .95))))
    for k in range(34):
        crack(m, own.uniform(-84, -62), own.uniform(-60, 34), z + .014, own)
    for x, y, wide, deep in (
        (-76.5, 28.5, 3.4, 1.6),
        (-66.5, 25, 2.2, 3.2),
        (-80.6, 13.4, 1.5, 3),
        (-69.2, 13.2, 3.4, 1.5),
        (-64.6, 4.6, 1.4, 2.6),
        (-78.6, 2.2, 2.6, 1.3),
        (-74.6, -9, 1.2, 3.6),
        (-66.4, -14, 2.4, 1.6),
        (-82, -16, 1.6, 2.8),
        (-69, -31, 1.3, 3.4),
        (-80.6, -44, 1.7, 3),
        (-66, -58, 1.8, 3),
        (-90.4, 3, 1, 2.4),
        (-88.6, 27.5, 1.9, 1.4),
        (-62.6, 15.5, 1.2, 2),
    ):
        puddle(m, x, y, z + .034, wide, deep, int(x * 7 + y))
    # A blue way for those on foot, and the boxes that must stay free before the gates.
    for y in range(-12, 34, 2):
        m.flatz(-62.9, y, -61.7, y + 2, z + .026, shade('#4f7f96', own.uniform(.86, 1.06)))
    for x in (-63.02, -61.7):
        m.flatz(x, -12, x + .12, 34, z + .027, WHITE)
    for y in (-3.3, 13.7):
        for k in range(6):
            m.quad((-91.4, y + k * .95, z + .026), (-89.4, y + k * .95 + .5, z + .026),
                   (-89.4, y + k * .95 + .72, z + .026), (-91.4, y + k * .95 + .22, z + .026), YELLOW)
        dashes(m, (-89.3, y, 0), (-89.3, y + 5.9, 0), .14, 99, 0, YELLOW, z + .026)
    for k in range(4):  # where containers are set down, each in its numbered place
        y = 20.4 + k * 3.2
        for x in (-79.4, -66.4):
            m.flatz(x - .07, y, x + .07, y + 2.7, z + .027, WHITE)
        for side in (y, y + 2.6):
            dashes(m, (-79.4, side, 0), (-66.4, side, 0), .13, 1.3, 1.3, WHITE, z + .027)
        digits(m, k + 1, -78.4, y + .6, z + .027, 1.5, WHITE)
    for x, y in ((-72, 18.4), (-90, 14), (-65, 30)):
        with m.at(0, 0, z):
            manhole(m, x, y)
    for k in range(40):  # each joint is six metres from the next
        x, y = -125 + 6 * own.randrange(4, 11), own.uniform(8, 34)
        m.leaves((x + own.uniform(-.1, .1), y, z), own.uniform(.1, .2), shade('#7a8f46', own.uniform(.85, 1.1)), k, .7,
                 sunk=True)


# ---------------------------------------------------------------- cargo
def pallet(m, x, y, z, rot, kind):
    """With sacks, kegs, boxes or a covered load on it."""
    own = random.Random(int(x * 13 + y * 5))
    with m.at(x, y, z, rot):
        for k in (-.5, 0, .5):
            m.box((k, 0, 0), (.12, 1, .1), '#8a6a48')
        m.box((0, 0, .1), (1.25, 1.05, .05), made('#b58f62', PLANKS))
        if kind == 0:
            for row in range(4):
                for k in range(3):
                    m.box((-.4 + .4 * k, own.uniform(-.05, .05), .15 + .2 * row), (.39, .95, .2),
                          shade('#d8c49a', own.uniform(.86, 1.05)), .07)
        elif kind == 1:
            for a in (-.3, .3):
                for b in (-.25, .25):
                    m.lathe((a, b, .15), [(.22, 0), (.27, .35), (.22, .7), (.02, .7)], made('#a3683c', PLANKS), 9)
                    for up in (.12, .52):
                        m.lathe((a, b, .15 + up), [(.258, 0), (.262, .05)], '#3c4042', 9)
        elif kind == 2:
            for k in range(8):
                m.box((-.3 + .6 * (k % 2), -.25 + .5 * (k // 2 % 2), .15 + .5 * (k // 4)), (.57, .47, .47),
                      shade('#c39a68', own.uniform(.86, 1.08)), .015)
        else:
            cloth = own.choice(('#3d6f8f', '#5f7a4a', '#c87a3a'))
            m.box((0, 0, .14), (1.3, 1.1, 1.15), cloth, .16, .93)
            for k in (-.3, .3):
                m.box((k, 0, .14), (.05, 1.13, 1.17), '#e8e2d2', .16, .93)
        m.solid((-.62, -.52, 0), (.62, .52, 1.2))


def reel(m, x, y, z, rot, r=.95, cable='#2f3a40'):
    """A drum of cable that stands on its rims."""
    with m.at(x, y, z, rot):
        disc = lambda q, at: [(at, cos(k * pi / 8) * q, r + sin(k * pi / 8) * q) for k in range(16)]
        for side in (-1, 1):
            m.loft([disc(r, side * .5), disc(r, side * .42)][::side], made('#b58f62', PLANKS), (True, True))
        m.loft([disc(r * .74, .44), disc(r * .74, -.44)], made(cable, SHEET), (False, False))
        m.solid((-.5, -r, 0), (.5, r, r * 2))


def timber(m, x, y, z, rot, L=5):
    own = random.Random(int(x + y))
    with m.at(x, y, z, rot):
        for row in range(4):
            for k in (-1.6, 0, 1.6):
                m.box((0, k, row * .42), (2.1, .1, .08), '#7d6244')
            for k in range(5):
                m.box((-.82 + k * .41, own.uniform(-.12, .12), row * .42 + .08), (.39, L, .32),
                      shade(made('#d0a468', PLANKS), own.uniform(.86, 1.08)))
        m.solid((-1.05, -L / 2, 0), (1.05, L / 2, 1.7))


def forklift(m, x, y, z, rot=0, col='#e0a32e'):
    with m.at(x, y, z, rot):
        m.box((0, .45, .3), (1.15, 1.9, .75), col, .08)
        m.box((0, 1.25, .4), (1.1, .5, .85), '#33383a', .1)
        for a in (-.5, .5):
            for b, h in ((-.35, 2.1), (1.0, 2.1)):
                m.box((a, b, .9), (.07, .07, h - .9), '#33383a')
            for b in (-.25, 1.15):
                m.tube([((a * 1.02 - .1, b, .3), .3), ((a * 1.02 + .1, b, .3), .3)], '#1f2223', 10, cap=(True, True))
            m.box((a * .5, -.72, 0), (.1, .12, 2.5), '#44494b')
            m.box((a * .55, -1.3, .12), (.12, 1.1, .05), '#6a7072')
        m.box((0, .32, 2.1), (1.15, 1.5, .07), '#33383a')
        m.box((0, .55, 1.05), (.5, .5, .12), '#2a2d2e')
        m.box((0, .78, 1.1), (.5, .1, .5), '#2a2d2e')
        m.box((0, .95, 2.17), (.14, .14, .14), '*ffb040ff')
        m.solid((-.6, -.8, 0), (.6, 1.5, 2.2))


def wagon(m, x, y, z, load, rnd):
    """On a track along y. load: 'box' or 'tank'."""
    with m.at(x, y, z):
        m.box((0, 0, .85), (2.5, 10.4, .3), '#5a3f34')
        for a in (-3.4, 3.4):
            for b in (-.85, .85):
                for side in (-.76, .76):
                    m.tube([((side - .06, a + b, .45), .44), ((side + .06, a + b, .45), .44)], '#2c2f30', 12,
                           cap=(True, True))
            m.box((0, a, .4), (1.9, 2.3, .4), '#3a3d3e')
        for end in (-5.2, 5.2):
            for side in (-.8, .8):
                m.tube([((side, end, 1), .09), ((side, end * 1.08, 1), .09), ((side, end * 1.085, 1), .2)], '#33383a',
                       8, cap=(True, True))
        if load == 'box':
            container(m, 0, 0, 1.15, 0, 10, '#c2573a', rnd)
        else:
            ring = lambda r, at: [(cos(k * pi / 8) * r, at, 2.35 + sin(k * pi / 8) * r) for k in range(16)]
            m.loft([ring(r, at) for r, at in ((.5, 5), (1.15, 4.6), (1.2, 4.4), (1.2, -4.4), (1.15, -4.6), (.5, -5))],
                   lambda i, j: '#d8d4c6' if i != 2 else '#cfcabb', (True, True))
            for at in (-2.9, 0, 2.9):
                m.loft([ring(1.215, at + .09), ring(1.215, at - .09)], '#b5473a', (False, False))
            m.lathe((0, 0, 3.5), [(.4, 0), (.4, .25), (.05, .3)], '#8d9498', 10)
            m.box((.0, 0, 3.55), (.7, 4.6, .05), '#6a7072')
        m.solid((-1.25, -5.2, .3), (1.25, 5.2, 3.6))


def cargo(m, z):
    """All that waits before the hall and at the gate, where no mission has anybody stand."""
    rnd = random.Random(77)
    branch = [(-87.6 + 15.9 * t * t * (3 - 2 * t), 34 - 40 * t) for t in (k / 20 for k in range(21))]
    track(m, [(-87.6, 124), (-87.6, 50), (-87.6, -12.8)], z)
    track(m, branch + [(-71.7, y) for y in range(-18, -125, -12)], z)
    wagon(m, -87.6, 15.4, z, 'box', rnd)
    wagon(m, -87.6, -6.6, z, 'tank', rnd)
    for x, y, rot, kind in (
        (-91, 4.4, 4, 0),
        (-91, 6, -3, 0),
        (-90.9, 7.7, 8, 2),
        (-91, 10.9, 2, 3),
        (-91, 12.4, -6, 1),
        (-91, 20.6, 3, 2),
        (-91, 22.2, -4, 3),
        (-81.6, 30.2, 3, 3),
        (-81.7, 31.8, -5, 0),
        (-81.6, 33.4, 6, 2),
        (-83.2, 33.2, -4, 1),
        (-83.1, 31.5, 5, 2),
        (-91, -7.4, 3, 1),
    ):
        pallet(m, x, y, z, rot, kind)
    reel(m, -81.6, 27.6, z, 86)
    reel(m, -91, -5.2, z, 4, .8, '#8a4a34')
    reel(m, -91, 9.3, z, 88, .7)
    timber(m, -84.4, 37.5, z, 0)
    forklift(m, -84.6, 28.6, z, 60)


# ---------------------------------------------------------------- the oil depot, far beyond the yard
def oil_depot(m, x, y, z):
    """Two rows of tanks between the last houses and the sea, behind a wall that would hold their oil. x, y: the corner next
    to the yard and the houses."""
    paints, bands = ('#e9e4d8', '#d9d2c2', '#c9d2d0'), ('#b5473a', '#2f6f8f', '#3f7a5a')
    length, depth, pipes = 188, 46, -28.5
    with m.at(x - length, y - depth, z):
        m.flatz(0, 0, length, depth, .1, made('#a7a396', FELT))
        for middle, size in (((length / 2, 0), (length, .5)), ((length / 2, depth), (length, .5)),
                             ((0, depth / 2), (.5, depth)), ((length, depth / 2), (.5, depth))):
            m.box((*middle, 0), (*size, 1.6), '#b9b4a6')
    with m.at(x, y, z):
        for side in (-.5, .5):
            m.tube([((0, pipes + side, 1), .3), ((-length, pipes + side, 1), .3)], '#8d9498', 6, cap=(False, False))
        for k in range(6):
            middle = -16 - k * 31
            oil_tank(m, middle, -14, 12, 13, paints[k % 3], bands[k % 3])
            oil_tank(m, middle - 8, -37.5, 6, 15, paints[(k + 1) % 3], bands[k % 3])
            m.tube([((middle, -25, 1), .25), ((middle, pipes, 1), .25)], '#8d9498', 6, cap=(False, False))


def oil_tank(m, x, y, radius, height, paint, band):
    """With rings that stiffen it, and stairs that wind up to its roof."""
    corners = 10 + radius
    with m.at(x, y):
        m.lathe((0, 0, 0), [(radius, 0), (radius, height), (radius - .5, height + .4), (1, height + 1.6)], paint,
                corners)
        m.lathe((0, 0, 0), [(radius + .12, height * .74), (radius + .12, height * .85)], band, corners)
        for k in (.26, .5):
            m.lathe((0, 0, 0), [(radius + .1, height * k), (radius + .1, height * k + .25)], shade(paint, .75), corners)
        steps = [(-2.2 + 2.4 * k / 12, height * k / 12) for k in range(13)]
        around = lambda out, lift: [V((cos(a) * (radius + out), sin(a) * (radius + out), h + lift)) for a, h in steps]
        m.loft(list(zip(around(.1, 0), around(.1, .35), around(1.2, .35), around(1.2, 0))), '#5f6a70')
        m.tube([(p, .07) for p in around(1.15, 1.4)], '#d9ae3c', 3, cap=(False, False))
