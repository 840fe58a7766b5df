"""What stands at the end of each race track, drawn round the camera.  blender -b -P skylines.py [-- names]
Each is 235 m round; the road runs towards -y.  Nobody ever comes nearer, so all but the hills is cut out of flat sheets.
Their feet are lost in the fog, and what is finer than a metre can't be seen."""
import math
import os
import random
import sys
from math import cos, pi, radians, sin

from mathutils import noise, Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import colour, line, mix, Model, run, shade

TOWN, STEEL, STONE, RED = '#8f9499', '#7d858b', '#a08f7c', '#c8473a'
HOUSES = ('#b9a58c', '#a8b0b6', '#c2b7a4', '#9aa6b2', '#b0907c')
CONTAINERS = '#a03a2c', '#2f648c', '#b07a2a', '#45704c', '#8a9094'
LAMP, WINDOW, BEACON = '*fff0c0', '*ffc878', '*ff5040'


def hills(m, seed, tall, cols=('#a9a6a0', '#a39a86'), steep=2.2):
    """Three ridges all round, the nearer the lower and the clearer, with spurs that the sun models."""
    rnd = random.Random(seed)
    for r, h, c, n, clear in ((235, tall, cols[0], 72, .6), (224, tall * .74, mix(*cols, .5), 78, .8),
                              (212, tall * .48, cols[1], 84, 1)):
        rise = lambda a: h * (.4 + .6 * abs(noise.noise(V((cos(a) * steep, sin(a) * steep, r + seed * 10))) * 1.9))
        rows = []
        for i in range(n):
            a = 2 * pi * i / n
            top, spur = rise(a) * rnd.uniform(.95, 1.05), rnd.uniform(-.5, .5) + (.5, -.5)[i % 2]
            rows.append([(cos(a) * q, sin(a) * q, z) for q, z in ((r - h * .7 - spur * h * .3, -12),
                                                                  (r - h * .3 - spur * h * .22, top * .55), (r, top))])
        for p, q in zip(rows, rows[1:] + rows[:1]):
            rock = (*colour(c)[:3], clear, 0)
            m.poly([q[0], p[0], p[1], q[1]], rock)
            m.poly([q[1], p[1], p[2], q[2]], rock)


def alps(m, seed, tall):
    """Two ranges all round, the nearer lower and clearer: pointed summits, from which spurs and gullies run down. Snow lies on
    the heights, rock shows where it is too steep for it, and woods grow below."""
    rnd = random.Random(seed)
    steps = (0, .3, .5, .68, .85, 1)
    for r, h, summits, clear in ((232, tall, 17, .75), (214, tall * .5, 23, 1)):
        heights = [h * rnd.uniform(.55, 1) for _ in range(summits)]
        columns = []  # where each stands, in summits, how high the ridge is there, and how far it stands out
        for i, (high, after) in enumerate(zip(heights, heights[1:] + heights[:1])):
            saddle, way = min(high, after) * rnd.uniform(.5, .7), rnd.uniform(.42, .58)
            columns += [(i, high, 1), (i + way * .3, high + (saddle - high) * .55, -.5),
                        (i + way * .6, high + (saddle - high) * .8, .35), (i + way, saddle, -.9),
                        (i + 1 - (1 - way) * .6, after + (saddle - after) * .8, .45),
                        (i + 1 - (1 - way) * .3, after + (saddle - after) * .5, -.4)]
        rows = []
        for place, top, spur in columns:
            row = []
            for t in steps:
                a = 2 * pi * (place + rnd.uniform(-.03, .03) * (t < 1)) / summits
                out = r - ((1 - t)**1.2 * .95 + spur * t * (1 - t) * 1.1) * top
                row.append((cos(a) * out, sin(a) * out, -12 + (top + 12) * t))
            rows.append(row)
        for p, q in zip(rows, rows[1:] + rows[:1]):
            bare = rnd.uniform(.35, .62)  # up to there snow lies only here and there
            for k in range(len(steps) - 1):
                rock = mix('#4f6a5a', '#7d8a9c', min(1, k / 2))
                for corners in ((q[k], p[k], p[k + 1]), (q[k], p[k + 1], q[k + 1])):
                    white = rnd.random() < (.25 if steps[k] < bare else .85)
                    m.poly(corners, (*colour('#eef3f8' if white and k else rock)[:3], clear, 0))


def ahead(m, left, r=200, **k):
    """with ahead(m, degrees): x runs to the left, y towards the eye."""
    a = radians(left)
    return m.at(sin(a) * r, -cos(a) * r, 0, left, **k)


# ---------------------------------------------------------------- sheets; points are (x, z)
def cut(m, pts, col, y=0):
    area = sum(a * q - b * p for (a, p), (b, q) in zip(pts, pts[1:] + pts[:1]))
    m.poly([(x, y, z) for x, z in (pts if area < 0 else pts[::-1])], col)


def block(m, x, z, w, h, col, y=0, top=1):
    cut(m, [(x - w / 2, z), (x + w / 2, z), (x + w / 2 * top, z + h), (x - w / 2 * top, z + h)], col, y)


def strip(m, a, b, r, col, y=0):
    d = (V(b) - V(a)).normalized() * r
    cut(m, [(a[0] - d.y, a[1] + d.x), (a[0] + d.y, a[1] - d.x), (b[0] + d.y, b[1] - d.x), (b[0] - d.y, b[1] + d.x)],
        col, y)


def disc(m, x, z, r, col, y=0, n=9, rough=0, seed=1):
    rnd = random.Random(seed)
    cut(m, [(x + cos(2 * pi * i / n) * r * k, z + sin(2 * pi * i / n) * r * k) for i in range(n)
            for k in [1 + rnd.uniform(-rough, rough)]], col, y)


def lamp(m, x, z, r=.8, col=LAMP):
    disc(m, x, z, r, col, 2, 4)


def turned(m, prof, col, y=0):
    """prof: (radius, height), as if it were round."""
    cut(m, prof + [(-r, z) for r, z in reversed(prof)], col, y)


def smoke(m, x, z, r, col):
    for i in range(5):
        disc(m, x + i * r * .75, z + i * r * 1.1, r * (1 + i * .33), shade(col, 1 + i * .04), -i, 9, .12, i)


def glazed(m, x0, x1, z0, z1, col, clear=1, y=0):
    """A wall with windows, which the shader draws where it finds a place (u, v)."""
    corners = [(x1, z0), (x0, z0), (x0, z1), (x1, z1)]
    m.poly([(x, y, z) for x, z in corners],
           [(*colour(col)[:3], clear, 0, 20 + x / 2.9, 20 + z / 3.7) for x, z in corners])


def roof(m, w, h, col, kind):
    """A lift's house, a mast on it, a tank on legs, a crown in steps, or a gable."""
    if kind < 2:
        block(m, w * .12, h, w * .5, 2.2, col, .1)
    if kind == 1:
        strip(m, (w * .12, h), (w * .12, h + 9), .25, STEEL, .1)
    elif kind == 2:
        for x in (-.2, .2):
            strip(m, (w * x, h), (w * x, h + 2.4), .25, col, .1)
        block(m, 0, h + 2.2, w * .5, 2.8, col, .1)
        cut(m, [(-w * .3, h + 5), (w * .3, h + 5), (0, h + 6.6)], col, .1)
    elif kind == 3:
        for k in range(3):
            block(m, 0, h + 1.7 * k, w * (.8 - .25 * k), 1.8, col, .1)
    elif kind == 4:
        cut(m, [(-w * .5, h), (w * .5, h), (w * .1, h + w * .45)], col, .1)


def tower(m, w, h, col, rnd, lit=0, top=1, clear=1):
    """Seen at its corner: one side in the sun and one in the shade. Above a ledge it may be narrower."""
    corner = w * rnd.uniform(-.25, .3)
    ledge = h * rnd.uniform(.6, .85) if top < 1 else h
    for z0, z1, k in ((-12, ledge, 1), (ledge, h, top)):
        if z1 > z0:
            glazed(m, -w / 2 * k, corner * k, z0, z1, shade(col, 1.12), clear)
            glazed(m, corner * k, w / 2 * k, z0, z1, shade(col, .74), clear)
    roof(m, w * top, h, shade(col, .8), int(h * 10) % 5)
    for z in range(7, int(h) - 3, 4):
        for k in range(int(w / 2.2)):
            if rnd.random() < lit:
                block(m, -w / 2 + 1.5 + k * 2.2, z, 1.1, 1.7, WINDOW, 2)


# ---------------------------------------------------------------- tracks
def downtown(m):
    """A dead city; the road runs towards the gap."""
    rnd = random.Random(4)
    hills(m, 1, 40)
    for i in range(54):  # from the farthest to the nearest
        a, near = rnd.uniform(-40, 40), i / 53
        with ahead(m, a, 214 - 20 * near):
            w, h = rnd.uniform(
                5, 10), (rnd.uniform(26, 62) if i < 34 else rnd.uniform(12, 26)) * (1 - abs(radians(a)) * .9)
            tower(m, w, h, rnd.choice(HOUSES), rnd, .04, rnd.choice((1, 1, .7, .55)), .55 + .45 * near)
            if h > 40 and rnd.random() < .6:
                strip(m, (0, h), (0, h + 12), .35, STEEL)


def power(m):
    """Cooling towers that still steam, and a line of pylons."""
    hills(m, 2, 26, steep=1.4)
    for a, k in ((-30, 1), (-21, 1.15), (-12, .95)):
        with ahead(m, a, 205, k=k):
            for x, w, tone in ((0, 1, .9), (2, .74, 1), (4, .36, 1.08)):  # rounded by its light
                cut(m, [(x + r * w * s, z) for s, side in ((1, 1), (-1, -1))
                        for r, z in ((15, -10), (13, 8), (9.6, 26), (9.2, 33), (10.4, 42))[::side]],
                    shade('#b3aca2', tone), x / 2)
            smoke(m, 0, 47, 7, '#e6e2dc')
    for a, h in ((3, 56), (7, 48)):
        with ahead(m, a):
            block(m, 0, -8, 4.6, h + 8, '#b0776a', top=.6)
            block(m, 0, h * .8, 3.5, h * .1, '#ece4dc', 1)
            lamp(m, 0, h + .8, 1, BEACON)
    for a, r in ((14, 205), (24, 196), (36, 186), (50, 176)):
        with ahead(m, a, r):
            for s in (-1, 1):
                strip(m, (s * 4, -6), (s * .7, 38), .45, STEEL)
            for z, w in ((25, 9), (31, 7.5), (37, 5)):
                block(m, 0, z, w * 2, .8, STEEL)
            for z in (4, 12, 19):
                strip(m, (-3.3 + z * .07, z), (3 - z * .07, z + 6), .3, STEEL)


def big_top(m, h, col):
    """A circus tent in stripes, with lamps round its eaves and a pennant."""
    eaves, top = h * .5, h
    turned(m, [(6, -8), (6, eaves), (6.8, eaves), (.3, top)], shade(col, 1.1))
    edge = lambda k, r: -r * cos(pi * k / 9)  # stripes are narrower where the tent turns away
    for k in range(1, 9, 2):
        cut(m, [(edge(k, 6), -8), (edge(k + 1, 6), -8), (edge(k + 1, 6), eaves), (edge(k, 6), eaves)], '#f4ead6', .1)
        cut(m, [(edge(k, 6.8), eaves), (edge(k + 1, 6.8), eaves), (edge(k + 1, .3), top), (edge(k, .3), top)],
            '#f4ead6', .1)
    for k in range(10):
        lamp(m, edge(k, 6.8), eaves, .3)
    strip(m, (0, top), (0, top + 3.4), .14, STEEL)
    cut(m, [(0, top + 3.4), (0, top + 1.8), (3, top + 2.6)], RED, .1)


def fair(m):
    """A big wheel and a big dipper whose lamps nobody has switched off."""
    rnd = random.Random(9)
    hills(m, 3, 30)
    with ahead(m, -17, 195):
        spot = lambda i, r: (cos(2 * pi * i / 20) * r, 31 + sin(2 * pi * i / 20) * r)
        for i in range(20):
            strip(m, spot(i, 24), spot(i + 1, 24), .6, STEEL)
            if i % 2:
                strip(m, spot(i, 0), spot(i, 24), .25, STEEL)
            lamp(m, *spot(i, 24), 1, (LAMP, BEACON)[i % 2])
            block(m, spot(i, 26)[0], spot(i, 26)[1] - 2.3, 2.6, 2.6, (RED, '#d9a83a', '#3f7f9a')[i % 3])
        for s in (-1, 1):
            strip(m, (s * 13, -8), (0, 31), .9, STEEL)
    with ahead(m, 16, 200):
        track = [(x, 17 + 15 * sin(x * .13 + .6) * (1 - abs(x) / 90) + 5 * sin(x * .29)) for x in range(-44, 46, 4)]
        for p, q in zip(track, track[1:]):
            strip(m, p, q, .7, RED)
            strip(m, (p[0], -8), p, .35, '#e0dad0')
            lamp(m, p[0], p[1] + 1, .7)
    for a, h, c in ((-2, 15, RED), (1.5, 20, '#d9a83a'), (5, 13, '#3f7f9a')):
        with ahead(m, a, 190):
            big_top(m, h, c)
    for i in range(22):  # a town, from the farthest house to the nearest
        with ahead(m, rnd.uniform(28, 62), 212 - i):
            tower(m, rnd.uniform(4.5, 8), rnd.uniform(10, 34 - i * .8), rnd.choice(HOUSES), rnd, .12,
                  rnd.choice((1, 1, .75)), .6 + .4 * i / 21)


def stacks(m, rnd, clear):
    """Two stacks of containers, seen at their corner: ribbed sides in the sun, and doors in the shade."""
    long, high, deep = 9.4, 3, 3.2
    full = rnd.randrange(7, 10)
    for x, tiers in ((-long / 2, full - rnd.randrange(3)), (long / 2, full)):
        line = rnd.choice(CONTAINERS)
        for tier in range(tiers):
            z = -4 + tier * high
            paint = (*colour(line if rnd.random() < .55 else rnd.choice(CONTAINERS))[:3], clear, 0)
            block(m, x, z, long, high, shade(paint, .42))
            block(m, x, z + .3, long - .5, high - .4, shade(paint, .84), .1)
            for rib in range(6 if clear == 1 else 0):
                block(m, x + (rib - 2.5) * 1.45, z + .45, .7, high - .8, shade(paint, 1.12), .2)
            if x > 0:
                block(m, x + (long + deep) / 2, z, deep, high, shade(paint, .36))
                for side in (-1, 1):
                    block(m, x + (long + deep + side * deep * .47) / 2, z + .3, deep * .4, high - .5, shade(paint, .58),
                          .1)


def port(m):
    """Gantry cranes, stacks of containers, and a lighthouse."""
    rnd = random.Random(6)
    hills(m, 4, 18, ('#9fb0b8', '#8fa3a8'), 1.2)
    blue = '#3f78a8'
    for a, up in ((-36, 0), (-24, 1), (-12, 0), (24, 1)):
        with ahead(m, a, 200):
            for x in (-7, 7):
                block(m, x, -8, 1.6, 44, blue)
                strip(m, (x, 35), (0, 50), .7, blue)
            block(m, 0, 20, 15, 1.6, blue)
            block(m, 3, 35, 34, 2.2, blue)
            end = (-30, 58) if up else (-38, 36)
            strip(m, (-13, 36), end, 1.1, blue)
            strip(m, (0, 50), end, .35, STEEL)
            strip(m, (0, 50), (19, 37), .35, STEEL)
            lamp(m, 0, 51, 1, BEACON)
    for far, clear, first in ((206, .62, -46), (190, 1, -42)):
        for i in range(10):
            with ahead(m, first + i * 8.4 + rnd.uniform(-.6, .6), far):
                stacks(m, rnd, clear)
    with ahead(m, 10, 196):
        turned(m, [(4.2, -8), (3.2, 18), (3, 26), (2.6, 36)], '#e6e0d6')
        turned(m, [(3.4, 17), (3.1, 24)], RED, 1)
        block(m, 0, 36, 8, 1, STEEL)
        block(m, 0, 37, 3.8, 4, LAMP)
        turned(m, [(2.8, 41), (.2, 44)], RED)


def bridge(m):
    """A suspension bridge across the whole view."""
    hills(m, 5, 34)
    paint, deck, towers = '#b5604c', 14, (-62, 46)
    with ahead(m, 0, 195):
        block(m, 0, deck - 1, 330, 2, '#9a5a4a')
        for x in towers:
            for s in (-2.4, 2.4):
                block(m, x + s, -8, 1.9, 64, paint, 1)
            for z in (8, 26, 40, 54):
                block(m, x, z, 5, 1.8, paint, 1)
            lamp(m, x, 58, 1.2, BEACON)
        middle, half = sum(towers) / 2, (towers[1] - towers[0]) / 2

        def cable(x):
            off = abs(x - middle)
            return deck + 3 + 38 * (min(off, 2 * half - off) / half)**2

        spots = [(x, max(deck, cable(x))) for x in range(-116, 102, 6)]
        for p, q in zip(spots, spots[1:]):
            strip(m, p, q, .6, paint)
            strip(m, (p[0], deck), (p[0], p[1] + .1), .2, paint)
            lamp(m, p[0], deck + 2.6, .7)


def keep(m, x, w, h, y=0):
    """A tower or a wall with its battlements, seen at its corner."""
    foot, corner = 18, x + w * .12
    for a, b, tone in ((x - w / 2, corner, 1.25), (corner, x + w / 2, .7)):
        block(m, (a + b) / 2, foot, b - a, h - foot, shade(STONE, tone), y)
        n = max(1, round((b - a) / 2.2))
        for k in range(n):
            block(m, a + (b - a) * (k + .5) / n, h - .5, (b - a) / n * .6, 2.3, shade(STONE, tone), y)
    for z in range(foot + 14, int(h) - 4, 7):
        block(m, x - w * .2, z, .8, 2, shade(STONE, .45), y + .2)


def castle(m):
    """An old town that climbs to its castle, and an aqueduct."""
    rnd = random.Random(12)
    hills(m, 6, 30, ('#a9a08c', '#9c8f6c'))
    with ahead(m, -16, 205):
        slope = [(60, -10), (44, 8), (26, 22), (15, 28)]
        turned(m, slope, '#5a5742')  # darker than the ridge behind it at any hour, or the town would hang in the air
        for i in range(70):
            z = 24 - i * .22
            x = rnd.uniform(-.95, .95) * line([(b, a) for a, b in slope], z)
            block(m, x, z - 3, 4.4, 6, rnd.choice(('#a89a84', '#9c8a70', '#b0a38c')), 1 + i * .3)
            cut(m, [(x - 2.8, z + 3), (x + 2.8, z + 3), (x, z + 5.4)], '#b5604a', 1 + i * .3)
            if rnd.random() < .3:
                block(m, x + .6, z - .5, 1, 1.4, WINDOW, 3 + i * .3)
        keep(m, 0, 26, 35, -1.5)
        for x, w, h in ((-13, 5, 46), (-4, 10, 39), (6.5, 8, 42), (13, 5, 50), (1, 5, 57)):
            keep(m, x, w, h, -1 if w > 5 else -.5)
    with ahead(m, 24, 200):
        stone = lambda tone: (*colour(shade(STONE, tone))[:3], .48, 0)  # as pale as the fog on the hills before it
        for x in (-70, 79):  # the hills from one of which it leads to the other
            with m.at(x):
                for prof, tone in (([(44, -10), (30, 10), (16, 24), (11, 29)], 1),
                                   ([(30, -10), (22, 8), (10, 22), (6, 28)], 1.1)):
                    turned(m, prof, (*colour(shade('#6f6a50', tone))[:3], .48, 0), tone)
        for i in range(-7, 9):
            block(m, i * 9, -9, 2.4, 34, stone(1.1))
            for s in (-1, 1):  # half an arch
                arc = [(i * 9 + s * (4.5 - 3.3 * cos(a)), 18.4 + 5.2 * sin(a)) for a in (0, .5, 1, 1.57)]
                for (a, b), (c, d) in zip(arc, arc[1:]):
                    cut(m, [(a, b), (c, d), (c, 25.1), (a, 25.1)], stone(.9))
        block(m, 4.5, 25, 146, 3.4, stone(1.1), .1)
        block(m, 4.5, 24.6, 146, .8, stone(.7), .2)


def observatory(m):
    """Domes and masts on dark mountains."""
    hills(m, 7, 62, ('#8f939c', '#83868a'), 3.0)
    with ahead(m, -14, 200, k=1.3):
        turned(m, [(52, -10), (34, 12), (16, 26), (12, 29)], '#7c7f80')
        for x, r in ((-7, 6), (6, 4.2)):
            with m.at(x):
                block(m, 0, 22, r * 1.7, 11.5, '#9aa1a8', -2)  # its foot is behind the crest
                turned(m, [(r * cos(a), 34 + r * sin(a)) for a in (0, .3, .6, .9, 1.2, 1.5)], '#e0e5e8', -1)
                block(m, 0, 33, r * 2.15, 1.2, '#6c7278')
                cut(m, [(r * .12, 34.6), (r * .36, 34.6), (r * .30, 34 + r * .86), (r * .12, 34 + r * .94)], WINDOW)
    for a, h in ((10, 60), (15, 74), (21, 54)):
        with ahead(m, a, 205):
            turned(m, [(30, -10), (12, 12), (1, 22)], '#7c7f80')
            for s in (-1, 1):
                strip(m, (s * 2.4, 14), (0, h), .4, RED)
            for k in range(5):
                z = 20 + (h - 24) * k / 5
                block(m, 0, z, 4.6 * (1 - (z - 14) / (h - 14)), .5, '#e0dad0')
            lamp(m, 0, h, 1.3, BEACON)
            lamp(m, 0, h * .6, 1, BEACON)


def peaks(m):
    """Mountains with snow on them."""
    alps(m, 8, 78)


def metropolis(m):
    """The heart of the city, packed."""
    rnd = random.Random(21)
    hills(m, 9, 30)
    places = [-46 + i * 1.3 for i in range(71)]
    rnd.shuffle(places)
    for i, a in enumerate(places):
        near = i / 70
        with ahead(m, a, 214 - 26 * near):
            h = (18 + 50 * math.exp(-(a / 22)**2) * rnd.uniform(.5, 1.25)) * (1 - near * .45)
            tower(m, rnd.uniform(5.5, 9), h, rnd.choice(HOUSES), rnd, .22, rnd.choice((1, 1, .75, .6)),
                  .55 + .45 * near)
            if h > 55:
                block(m, 0, h, .8, 14, STEEL)
                lamp(m, 0, h + 14, 1.1, BEACON)


def skyline(build):

    def model():
        d = Model("skyline_" + build.__name__, ground=False, reach=5, ao=0, smooth=20)
        build(d.part("far"))
        return d

    return model


if __name__ == "__main__":
    run({f.__name__: skyline(f)
         for f in (downtown, power, fair, port, bridge, castle, observatory, peaks, metropolis)}, "racing")
