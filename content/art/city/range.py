"""The shooting range: a meadow that runs north from a wooden tower, with an earth bank behind each row of targets."""
import os
import random
import sys
from math import cos, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from background import hills
from export import finish, leave
from furniture import flag, tree
from kit import Mesh, made, shade
from shared.made import GRASS

m = Mesh()
rnd = random.Random(4)
TURF, SAND, WOOD, DECK = made('#69864a', GRASS), '#84704f', '#8a6242', 6.4
# distance, middle, half width, height of the bank: high enough for the range finder while the marksman holds over
ROWS = ((50, -11, 5.5, 2.4), (100, 17, 8, 2.8), (200, -21, 8, 7.5), (300, 17, 8, 11.5), (400, -2, 10, 17))


def half_width(y):
    """Of the mown field."""
    return 30 + .02 * max(y, 0)


def ground(x, y):
    """Level in the field, rising beside and behind it."""
    out = max(abs(x) - half_width(y) - 6, y - 440, -30 - y, 0)
    return out * (.16 + .05 * sin(x * .05 + y * .021) + .04 * cos(y * .043)) * min(1, out / 30)


def meadow():
    xs = [-260, -200, -150, -115, -90, -72, -58, -46] + list(range(-36, 37, 6)) + [46, 58, 72, 90, 115, 150, 200, 260]
    ys = [-200, -130, -80, -50] + list(range(-30, 120, 6)) + list(range(120, 460, 12)) + [480, 510, 550, 600, 680]
    m.is_flat = True
    for x0, x1 in zip(xs, xs[1:]):
        for y0, y1 in zip(ys, ys[1:]):
            a, b, c, d = ((x, y, ground(x, y)) for x, y in ((x0, y0), (x1, y0), (x1, y1), (x0, y1)))
            mown = abs(x0 + x1) < 60 and -30 <= y0 < 440
            col = TURF if mown else shade(made('#5f7d46', GRASS), rnd.uniform(.94, 1.06))
            for face in ((a, b, c), (a, c, d)):
                m.poly(face, shade(col, rnd.uniform(.992, 1.008)))
                m.floor(face)
    m.is_flat = False


def bank(y, x, half, h):
    """Raked sand towards the tower, turf behind and at the ends."""
    m.is_flat = True
    section = ((0, 0, 1), (.25, .5, .6), (.6, 1, .15), (.9, 1, .15), (2, 0, 1))  # depth, height, spread of the ends
    n = 8
    jitter = lambda z: rnd.uniform(-.03, .03) * h if z else 0
    rows = [[(x + (2 * i / n - 1) * (half + spread * h * .25), y + d * h + jitter(z), z * h + jitter(z))
             for i in range(n + 1)] for d, z, spread in section]
    for k, (front, back) in enumerate(zip(rows, rows[1:])):
        for i in range(n):
            for face in ((front[i], front[i + 1], back[i + 1]), (front[i], back[i + 1], back[i])):
                m.poly(face, shade(SAND if k < 2 else TURF, rnd.uniform(.93, 1.03)))
                m.floor(face)
    for end in ([r[0] for r in rows], [r[-1] for r in reversed(rows)]):
        m.poly(end, shade(TURF, .95))
        m.floor(end)
    m.is_flat = False


def row(y, x, half, h):
    bank(y + 5, x, half, h)
    m.box((x, y + 1, 0), (2 * half, 8, .03), shade(SAND, 1.06))
    for i in range(int(half * 2 / 1.25)):  # sleepers before the targets' feet
        m.box((x - half + .62 + i * 1.25, y - 2.6, 0), (1.2, .25, .2), shade(WOOD, rnd.uniform(.8, 1.1)), .03)
    flag(m, x + half + 2 if x > -5 else x - half - 8, y, 0, 6, ('#b0503c', '#b0503c'),
         waves=False)  # clear of the rows behind it
    k = .8 + y / 200  # the board for the distance, whose figures the scene writes
    with m.at(x - half - 1.3 * k, y - 3):
        for s in (-.8, .8):
            m.box((s * k, .1, 0), (.12 * k, .12, 1.9 * k), WOOD)
        m.box((0, 0, k), (2.1 * k, .08, k), '#cfc9bb', bottom=True, solid="building")


def tower():
    for x in (-1.7, 1.7):
        for y in (-2.2, 1.2):
            m.box((x, y, 0), (.18, .18, DECK + .75), shade(WOOD, .9), .02)
    for i in range(18):
        m.box((0, -2.2 + i * .2, DECK - .06), (3.6, .19, .06), shade(WOOD, rnd.uniform(1.05, 1.25)), .008, bottom=True)
    for z in (.3, .7):
        m.box((0, 1.2, DECK + z), (3.6, .07, .1), shade(WOOD, 1.1), .01, bottom=True)
        for x in (-1.7, 1.7):
            m.box((x, -.5, DECK + z), (.07, 3.4, .1), shade(WOOD, 1.1), .01, bottom=True)


def fences():
    for side in (-1, 1):
        posts = [(side * (half_width(y) + 2), y) for y in range(12, 400, 6)]
        for (x0, y0), (x1, y1) in zip(posts, posts[1:]):
            m.box((x0, y0, 0), (.16, .16, 1.3), '#e9e2d0')
            for z in (.55, 1.05):
                m.tube([((x0, y0, z), .06), ((x1, y1, z), .06)], '#e9e2d0', 4, cap=(False, False))


def woods():
    for i in range(330):
        y = rnd.uniform(10, 520)
        x = rnd.uniform(-90, 90) if y > 445 else rnd.choice((-1, 1)) * (half_width(y) + 7 + rnd.expovariate(1 / 22))
        if i % 4:
            h = rnd.uniform(9, 16)
            fir = [(.25, 0), (.25, .12 * h), (.24 * h, .13 * h), (.11 * h, .45 * h), (.17 * h, .44 * h),
                   (.06 * h, .72 * h), (.11 * h, .71 * h), (0, h)]
            m.is_flat = True
            m.lathe((x, y, ground(x, y) - .3), fir, shade('#3f6b3f', rnd.uniform(.85, 1.2)), 6)
            m.is_flat = False
        else:
            tree(m, x, y, ground(x, y) - .3, i, 2, solid=False)


m.place("marks", (0, 0, DECK + 1.6), 180, name="eye")
meadow()
for r in ROWS:
    row(*r)
tower()
fences()
woods()
m.is_far = True
hills(m, 620, 1500, 230, ('#86a35f', '#7c9a62', '#8fae8a'), 3, 34)
hills(m, 1500, 3000, 520, ('#7d9aa0', '#8aa5b4', '#a9bccb'), 8, 34)
finish(m, "range", size=900, reach=3.0, folder="../../../trials/content/art/city")
leave()
