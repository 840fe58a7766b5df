"""What stands in streets and squares: trees, lamps, benches, stalls, cars, a carousel."""
import contextlib
import functools
import os
import random
from math import cos, pi, sin

import numpy as np
from mathutils import Vector as V

from canvas import awning
from kit import COAT, colour, made, PALETTE, shade, Z
from lettering import write
from shared import glb
from shared.made import PALM, PLANKS, PLASTER, SAND
from walls import Wall

BARK = made('#6a5240', PLASTER)

# Where boughs end and how far their leaves reach, and the middle of the crown, for a tree as tall as it is by nature.
TREES = (  # a plane, broad and open; a lime, tall and close; a locust, whose boughs lie in storeys
    ((0, .1, 4.5, 1.05), (.95, .3, 3.85, .92), (-.65, .8, 3.75, .92), (-.5, -.85, 3.65, .92), (1.1, -.65, 3.05, .68),
     (-1.35, .3, 2.9, .66)),
    ((.05, 0, 5.05, .8), (.5, .3, 4.3, .95), (-.45, -.3, 4.0, .98), (.35, -.6, 3.4, .92), (-.4, .65, 3.35, .92)),
    ((.3, .1, 4.55, .92), (-.75, .4, 4.1, .86), (.9, -.6, 3.7, .88), (.3, 1.0, 3.3, .8), (-1.1, -.5, 3.1, .84)),
)


def tree(m, x, y, z=0, seed=1, k=1.0, col=None, solid=True):
    rnd = random.Random(seed)
    col = col or rnd.choice(('#5d8a3a', '#6d9440', '#74963c', '#557f3c'))
    t = rnd.uniform(0, 360)
    k *= rnd.uniform(.88, 1.15)
    with m.at(x, y, z, t):
        lean = V((rnd.uniform(-.2, .2), rnd.uniform(-.2, .2), 0))
        fork = (lean * .4 + V((0, 0, rnd.uniform(1.75, 2.1)))) * k
        m.tube([((0, 0, 0), .24 * k), ((.02, 0, .3 * k), .13 * k), (fork, .1 * k)], BARK, 5, cap=(False, False))
        boughs = [((V(p) + lean + V([rnd.uniform(-.12, .12) for _ in p])) * k, r * k * rnd.uniform(1.1, 1.3))
                  for *p, r in rnd.choice(TREES)]
        tall = boughs[0][0].z
        for i, (p, r) in enumerate(boughs):
            m.tube([(fork - Z * .1 * k, .06 * k), (p, .02 * k)], BARK, 3, cap=(False, False))
            light = .74 + .36 * (p.z / tall)**2  # the sun bleaches those on top
            m.leaves(p, r, shade(col, light * rnd.uniform(.95, 1.05)), seed * 9 + i, .72, boughs[:i] + boughs[i + 1:])
        if solid:
            m.solid((-.15, -.15, 0), (.15, .15, 3 * k))


def street_tree(m, x, y, z=0, seed=1, k=1.0):
    """In a bed of earth with a kerb around it, as paving leaves for a tree."""
    for r, up, paint in ((.86, .03, made('#b5ac9a', PLASTER)), (.72, .04, made('#6b5a44', SAND))):
        m.flatz(x - r, y - r, x + r, y + r, z + up, paint)
    tree(m, x, y, z, seed, k)


def cypress(m, x, y, z=0, seed=1, h=7, col='#3f6b3a'):
    rnd = random.Random(seed)
    h *= rnd.uniform(.85, 1.15)
    m.tube([((x, y, z), .1), ((x, y, z + h * .2), .08)], BARK, 4, cap=(False, False))
    col = shade(col, rnd.uniform(.9, 1.15))
    for up, r, tall in ((.34, .78, .31), (.55, .7, .33), (.76, .46, .27)):
        m.leaves((x, y, z + h * up), r, col, seed, h * tall / r)


def drifts(m, x0, x1, y, deep, z, plants, rnd, edge=True):
    """Fills a bed as gardeners do: each plant in a group of its own kind, carpets before shrubs. edge: the bed ends at a
    wall, over which some hang."""
    x, last = x0 + .3, None
    while x < x1 - .5:
        end = min(x1 - .3, x + rnd.uniform(1.6, 5))
        last = rnd.choice([c for c in plants + ('#6f8c50', '#5f8a3e') if c != last])
        kind = rnd.choice(('carpet', 'carpet', 'shrubs', 'trailing')[:4 if edge else 3])
        while x < end:
            r = rnd.uniform(.36, .52) if kind != 'shrubs' else rnd.uniform(.55, .85)
            back = {'carpet': rnd.uniform(.45, .9), 'shrubs': rnd.uniform(.35, .6), 'trailing': .93}[kind]
            col = shade(last, rnd.uniform(.88, 1.1))
            m.leaves((x, y - deep * back, z + r * (.35 if kind == 'shrubs' else .2)), r, col, int(x * 7), .8,
                     sunk=kind != 'trailing')
            if kind == 'trailing':
                m.leaves((x + rnd.uniform(-.2, .2), y - deep - .14, z - rnd.uniform(.25, .6)), r * .8, col, int(x * 9),
                         1.3)
            x += r * rnd.uniform(1.1, 1.6)
        x += rnd.choice((0, .2, .9))


def frond(m, foot, heading, length, lift, droop, col):
    """A palm's leaf: a folded ribbon along its rib, which the shader Fronds cuts into leaflets."""
    out = V((cos(heading), sin(heading), 0))
    across = Z.cross(out)
    rib = lambda q: foot + out * (length * q**.9) + Z * (lift * sin(min(q * 1.5, 1) * pi / 2) - droop * q**2.4)
    marks = (.06, .3, .54, .78, 1)
    for side in (1, -1):
        edge = lambda q: rib(q) + (across * side - Z * .55) * (length * .27 * (1 - .55 * q))
        for face in (1, -1):
            ids = [(m.vert(rib(q)), m.vert(edge(q))) for q in marks]
            for (a, b), q in zip(ids, marks):
                m.uv[a], m.uv[b] = (-1 - q, 0), (-1 - q, 1)
            for (a, b), (c, d) in zip(ids, ids[1:]):
                m.face((a, c, d, b)[::-side * face], made(shade(col, 1 if face > 0 else .8), PALM))


def palm(m, x, y, z=0, seed=1, h=7):
    rnd = random.Random(seed)
    h *= rnd.uniform(.85, 1.2)
    a = rnd.uniform(0, 6.28)
    dx, dy = cos(a) * h * .12, sin(a) * h * .12
    m.tube([((x, y, z), .24), ((x + dx * .2, y + dy * .2, z + h * .35), .17),
            ((x + dx * .6, y + dy * .6, z + h * .7), .14), ((x + dx, y + dy, z + h), .15)], '#8d7355', 7)
    crown = V((x + dx, y + dy, z + h))
    m.leaves(crown + Z * .05, .36, '#7a7a46', seed, 1.2)
    for i in range(15):  # an outer wreath that hangs, and an inner one that stands up
        inner = i > 8
        L, lift = (rnd.uniform(1.8, 2.3), rnd.uniform(1.3, 1.8)) if inner else (rnd.uniform(2.5, 3.2),
                                                                                rnd.uniform(.5, 1.0))
        frond(m, crown + Z * .1, i * 2.4 + a, L, lift, .5 if inner else 1.9,
              shade('#6a9a3c' if inner else '#55883a', rnd.uniform(.88, 1.12)))
    m.solid((x - .2, y - .2, z), (x + .2, y + .2, z + 3))


def lamp(m, x, y, z=0, rot=0, col='#2f3a3d', two=False):
    """Street lamp; the arm reaches to local -y."""
    with m.at(x, y, z, rot):
        m.lathe((0, 0, 0), [(.14, 0), (.13, .3), (.07, .38), (.05, 5.2)], col, 7)
        for s in ((1, -1) if two else (1,)):
            m.tube([((0, 0, 5.0), .035), ((0, -.5 * s, 5.45), .035), ((0, -1.2 * s, 5.5), .03)], col, 6)
            m.box((0, -1.45 * s, 5.42), (.24, .65, .1), col)
            m.box((0, -1.45 * s, 5.36), (.18, .5, .06), '*ffe6b0ff', bottom=True)
            m.light((0, -1.5 * s, 4.9), '#ffcf8a', 15, 2.0)
        m.solid((-.1, -.1, 0), (.1, .1, 5))


def globe(m, x, y, z=0, h=3.4):
    m.lathe((x, y, z), [(.13, 0), (.12, .3), (.05, .4), (.045, h - .2), (.1, h - .15)], '#2f3a3d', 8)
    with m.moving("globes"):  # the brightest things of the night are rounder than all else that stands there
        ball = [(.298 * sin(pi * t / 10), .27 - .298 * cos(pi * t / 10)) for t in range(11)]
        m.lathe((x, y, z + h - .15), [(max(r, .01), up) for r, up in ball], '*fff0cbff', 28)
    m.light((x, y, z + h + .2), '#ffd79a', 12, 1.5)
    m.foot((x - .1, y - .1, z), (x + .1, y + .1, z + 1.5))


def bench(m, x, y, z=0, rot=0):
    with m.at(x, y, z, rot):
        for i in range(3):
            m.box((0, -.16 + .16 * i, .42), (1.8, .13, .05), '#a36b3f')
        for i in range(2):
            m.box((0, .26 + .03 * i, .58 + .15 * i), (1.8, .04, .12), '#a36b3f')
        for a in (-.75, .75):  # of cast iron, with a rest for the arm
            for way in (((-.27, 0), (-.22, .36), (-.24, .64), (.26, .66)), ((.34, 0), (.22, .38), (.3, .95))):
                m.tube([((a, y, up), .03) for y, up in way], '#2f3336', 4, (1, 0, 0), (False, True))
        m.solid((-.9, -.25, 0), (.9, .35, .45))
        m.benches.append((m.xf @ V((.35, -.06, 0)), m.heading(0)))


def bin_(m, x, y, z=0):
    green = '#3d6b58'
    m.lathe((x, y, z), [(.24, 0), (.27, .05), (.28, .58), (.28, .76), (.31, .83), (.31, .9), (.18, .98)], lambda i, j:
            ('#2a3a34', (green, '#35604f')[j % 2], '#e0c25a' if j % 3 else '#efe6cc', green, '#8f9a94', green)[i], 9)
    m.foot((x - .24, y - .24, z), (x + .24, y + .24, z + .9))


def hydrant(m, x, y, z=0):
    m.lathe((x, y, z), [(.17, 0), (.13, .06), (.13, .55), (.17, .57), (.14, .7), (.04, .78)], '#c8372d', 8)
    m.foot((x - .15, y - .15, z), (x + .15, y + .15, z + .8))
    m.tube([((x - .22, y, z + .42), .06), ((x + .22, y, z + .42), .06)], '#e0b53a', 6, cap=(True, True))


def bollards(m, a, b, n, z=0):
    for i in range(n):
        t = i / (n - 1)
        m.lathe((a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t, z), [(.15, 0), (.14, .3), (.1, .39), (.02, .42)],
                '#cfc8b8', 7)
        m.foot((a[0] + (b[0] - a[0]) * t - .12, a[1] + (b[1] - a[1]) * t - .12, z),
               (a[0] + (b[0] - a[0]) * t + .12, a[1] + (b[1] - a[1]) * t + .12, z + .4))


def signal(m, x, y, z=0, rot=0, arm=5.5):
    with m.at(x, y, z, rot):
        m.tube([((0, 0, 0), .11), ((0, 0, 6.1), .08)], '#3b4448', 7)
        m.tube([((0, 0, 5.9), .07), ((0, -arm, 6.2), .05)], '#3b4448', 6, cap=(False, True))
        for yy, zz in ((-arm + .3, 5.3), (-.0, 2.6)):
            m.box((.22, yy, zz), (.26, .34, 1.0), '#262c2f')
            for k, c in enumerate(('*35d07aff', '*8a5a1cff', '*5a1c1cff')):
                m.box((.365, yy, zz + .12 + .29 * k), (.03, .2, .2), c)
        m.solid((-.1, -.1, 0), (.1, .1, 5))


def kiosk(m, x, y, z=0, rot=0, col='#2f7f78', roof='#e8e0cc'):
    with m.at(x, y, z, rot):
        m.box((0, 0, 0), (2.8, 2.2, 1.0), col, solid="building")
        W = Wall(m, (-1.4, -1.1, 1.0), (1, 0, 0))
        W.quad(0, 0, 2.8, 1.35, -.3, '*ffdfa8')
        for a in (-1.34, 1.34):
            for b in (-1.04, 1.04):
                m.box((a, b, 1.0), (.12, .12, 1.4), '#f0e8d6')
        m.box((0, .2, 1.0), (2.6, 1.7, 1.35), shade(col, .8))
        m.box((0, -1.2, 1.0), (2.9, .5, .06), '#d9c7a4')
        m.box((0, 0, 2.4), (3.5, 3.0, .14), roof, .04)
        m.lathe((0, 0, 2.54), [(1.5, 0), (.1, .7)], col, 4)
        m.box((0, -1.52, 2.42), (2.2, .06, .4), '#d8563e')
        write(Wall(m, (0, -1.55, 2.62), (1, 0, 0)), "PELLAMAR POST", 0, 0, .24, .01, '*fff1d0ff', 2)
        m.light((0, -1.8, 2.0), '#ffcf8a', 7, 1.2)
        for k in range(5):
            m.box((-1.0 + k * .5, -1.2, 1.06), (.3, .3, .12),
                  ('#d8563e', '#f0c040', '#4f9fb0', '#f5f0e4', '#6da348')[k])


def falling_water(m, x, y, z):
    """The fountain's jets, veils and foam.  For the shader Spray, u tells threads of water apart and v runs with them, in metres."""

    def sheet(rows, threads, alpha):
        way, ids = 0, []
        for i, row in enumerate(rows):
            way += (row[0] - rows[i - 1][0]).length if i else 0
            ids.append([m.vert(p) for p in row])
            m.uv[-len(row):] = [(threads[0] + (threads[1] - threads[0]) * j / (len(row) - 1), way)
                                for j in range(len(row))]
        for i in range(len(rows) - 1):
            for j in range(len(rows[0]) - 1):
                m.face((ids[i][j], ids[i + 1][j], ids[i + 1][j + 1], ids[i][j + 1]), (.9, .97, 1, alpha[i], PALETTE))

    def ring(c, profile, threads, alpha, n=20):
        sheet([[V((c[0] + cos(2 * pi * j / n) * r, c[1] + sin(2 * pi * j / n) * r, z + h)) for j in range(n + 1)]
               for r, h in profile], (0, threads), alpha)

    def fall(r0, h0, r1, h1, rise, n=6):
        return [(r0 + (r1 - r0) * t, h0 + (h1 - h0) * t * t + rise * 4 * t * (1 - t))
                for t in (i / n for i in range(n + 1))]

    with m.moving("water", "spray"):
        ring((x, y), fall(.02, 4.4, 1.5, 2.15, 1.25, 8), 34, (.95, .9, .8, .7, .6, .5, .45, .4, .4))
        ring((x, y), fall(2.25, 2.15, 2.75, .39, 0, 4), 90, (.85, .7, .6, .55))
        ring((x, y), [(2.6, .41), (3.0, .43), (3.5, .41), (4.2, .4)], 46, (1, .6, .3))
        ring((x, y), [(1.2, 2.16), (1.7, 2.17), (2.2, 2.16)], 24, (.9, .6))
        for k in range(10):  # jets from the rim
            u = V((cos(k * pi / 5), sin(k * pi / 5), 0))
            side = u.cross(Z)
            arc = fall(5.15, .6, 3.2, .39, 1.25, 8)
            sheet([[
                V((x, y, z + h)) + u * r + (side * cos(j * pi / 2) +
                                            (Z + u * (1 - i / 4)).normalized() * sin(j * pi / 2)) * (.03 + .011 * i)
                for j in range(5)
            ] for i, (r, h) in enumerate(arc)], (k * 7, k * 7 + 3), [.95 - .05 * i for i in range(8)])
            lands = x + u.x * 3.2, y + u.y * 3.2
            ring(lands, [(.02, .405), (.3, .406), (.75, .405)], 9, (1, .8), 8)
            ring(lands, fall(.04, .4, .34, .4, .26, 3), 13, (.8, .7, .5), 8)


def fountain(m, x, y, z=0):
    s = made('#c9c1af', PLASTER)

    def ring(r0, r1, h, zz=0, n=32):
        for j in range(n):
            a, b = 2 * pi * j / n, 2 * pi * (j + 1) / n
            P = lambda r, t, k: (x + cos(t) * r, y + sin(t) * r, z + zz + k)
            m.quad(P(r1, a, 0), P(r1, b, 0), P(r1, b, h), P(r1, a, h), s)
            m.quad(P(r1, a, h), P(r1, b, h), P(r0, b, h), P(r0, a, h), shade(s, 1.06))
            m.quad(P(r0, b, 0), P(r0, a, 0), P(r0, a, h), P(r0, b, h), shade(s, .9))

    ring(5.2, 5.8, .55)
    m.lathe((x, y, z), [(5.25, .38), (.1, .381)], '~5fb4c4', 32)
    ring(5.75, 7.2, .16)
    m.lathe((x, y, z), [(.9, .3), (.55, .6), (.45, 1.4), (.7, 1.55), (2.2, 2.0), (2.25, 2.15), (1.9, 2.12), (.3, 2.1)],
            s, 14)
    m.lathe((x, y, z), [(2.0, 2.13), (.2, 2.14)], '~7fc8d4', 14)
    m.lathe((x, y, z), [(.3, 2.1), (.22, 3.0), (.9, 3.3), (.95, 3.4), (.2, 3.38), (.12, 4.0), (.2, 4.15), (.02, 4.4)],
            s, 10)
    for k in range(10):
        a = k * pi / 5
        m.lathe((x + cos(a) * 5.17, y + sin(a) * 5.17, z + .38), [(.09, 0), (.07, .14), (.045, .24)], '#8a7444', 8)
    falling_water(m, x, y, z)
    m.solid((x - 4.8, y - 4.8, z), (x + 4.8, y + 4.8, z + .5))
    m.feet.pop()  # the shade of its corners would lie on the round step
    m.solid((x - 1, y - 1, z), (x + 1, y + 1, z + 3.4))
    m.light((x, y, z + 1.2), '#8fdcf0', 9, 1.2)


def billboard(m, x, y, z, rot=0, w=9, h=4, legs=2.2):
    """The firm's own: an umbrella over the town."""
    with m.at(x, y, z, rot):
        for a in (-w * .35, 0, w * .35):
            m.box((a, .2, 0), (.16, .16, legs + h * .8), '#454d50')
            m.tube([((a, 1.6, 0), .05), ((a, .3, legs + h * .6), .05)], '#454d50', 5)
        m.box((0, .05, legs), (w + .3, .2, h + .3), '#39424a')
        W = Wall(m, (-w / 2, -.06, legs + .15), (1, 0, 0))
        W.quad(0, 0, w, h, 0, '*1f4a62ff')
        for words, at, size, col in (("MARCHBANK", .74, .19, '*fff3dcff'), ("AND DAUGHTER", .5, .145, '*fff3dcff'),
                                     ("ACCIDENTS WILL HAPPEN", .22, .08, '*f0b53cff')):
            write(W, words, w * .66, h * at, h * size, .03, col, w * .6)
        c, r = w * .18, h * .36
        for k in range(6):
            a, b = pi * k / 6, pi * (k + 1) / 6
            m.poly([W.p(c + cos(t) * r, h * .54 + sin(t) * r, .03)
                    for t in (a, (a + b) / 2, b)] + [W.p(c, h * .54, .03)], ('*e2573cff', '*f0b53cff')[k % 2])
        W.quad(c - .05, h * .3, c + .05, h * .54, .03, '*fff3dcff')
        for k, tall in enumerate((.12, .2, .15, .24, .13)):
            a = c - r + k * r * .4
            m.poly([
                W.p(*p, .04) for p in ((a, h * .06), (a + r * .36, h * .06), (a + r * .36, h * tall),
                                       (a + r * .18, h * (tall + .07)), (a, h * tall))
            ], '*9cc8d0ff')
        m.solid((-w / 2, -.05, legs), (w / 2, .2, legs + h))
        m.light((0, -2.5, legs + h * .4), '#f0b53c', 9, .8)


def bus_stop(m, x, y, z=0, rot=0):
    with m.at(x, y, z, rot):
        for a in (-1.9, 1.9):
            m.box((a, .5, 0), (.1, .1, 2.4), '#3b4448')
            m.box((a, -.7, 0), (.08, .08, 2.4), '#3b4448')
        m.box((0, -.1, 2.4), (4.4, 1.8, .12), '#e8ece9', .03)
        W = Wall(m, (-1.85, .5, .3), (1, 0, 0))
        W.quad(0, 0, 3.7, 2.0, 0, '~b9dbe460')
        m.box((0, .2, .42), (2.6, .4, .06), '#a36b3f')
        m.box((1.85, -.1, .4), (.12, 1.1, 1.7), '*ffe9c4ff')
        m.light((0, -.4, 2.1), '#fff0d0', 6, 1.2)
        m.col["glass"].append([m.xf @ W.p(*p) for p in ((0, 0), (3.7, 0), (3.7, 2), (0, 2))])


def flag(m, x, y, z, h=9, cols=('#d8563e', '#f6efe2'), rot=0, waves=True):
    with m.at(x, y, z, rot):
        m.tube([((0, 0, 0), .09), ((0, 0, h), .05)], '#e6e6e2', 6)
        m.blob((0, 0, h + .1), .14, '#e0b53a', 1, 1, 1)
        # The shader Cloth takes the distance from the pole, and a number that is this flag's own.
        with m.moving("flags", "cloth", uv=lambda p: (p.x, x + y)) if waves else contextlib.nullcontext():
            rows = (0, .25, .5, .75, 1, 1.5)
            cloth = [[(a, 0 if waves else .2 * sin(a * 2.4), h - 1.6 + up - .1 * a)
                      for a in (.06 + i * .26 for i in range(11))] for up in rows]
            paint = lambda row, column: cols[row == 1 or column == 2]
            m.loft(cloth, paint, (False, False), False)
            if not waves:
                m.loft(cloth[::-1], lambda row, column: shade(paint(4 - row, column), .85), (False, False), False)


def steps(m, x0, x1, y, z0, z1, run=.36, col='#d5cdbd', n=None):
    """A flight that rises towards +y from (y, z0); -> y of its top."""
    col = made(col, PLASTER)
    n = n or max(1, round((z1 - z0) / .17))
    h = (z1 - z0) / n
    for i in range(n):
        # From below one sees no treads, and the flight would be a ramp, but for the shade under each step's edge.
        for low, high, tone in ((0, .74, .84), (.74, 1, .60)):
            m.poly([(x, y + run * i, z0 + h * (i + up)) for x, up in ((x0, low), (x1, low), (x1, high), (x0, high))],
                   shade(col, tone))
        m.flatz(x0, y + run * i, x1, y + run * (i + 1), z0 + h * (i + 1), shade(col, 1 + .03 * (i % 2)))
    m.floor([(x0, y, z0), (x1, y, z0), (x1, y + run * n, z1), (x0, y + run * n, z1)])
    for x, s in ((x0, 1), (x1, -1)):
        m.poly([(x, y, z0), (x, y + run * n, z1), (x, y + run * n, z0)][::-s], shade(col, .85))
    return y + run * n


CARS = ('#c8372d', '#e4e2da', '#3b5f86', '#2c2f33', '#8f979c', '#d9a032', '#4f7a62', '#6f2f3a', '#b9c4c9')
UNSEEN = .45  # metres: what is below a car and faces down
MODELS = dict(sedan=('car_0', 'car_3', 'car_4'), taxi=('car_1',), van=('car_2',))  # of those that drive by


@functools.cache
def faces_of_vehicle(path, part):
    """-> its corners, and its faces as (three of them, paint); the coat's is None, as each car has its own."""
    file, numbers = glb.read(os.path.join(os.path.dirname(__file__), "../props/vehicles", path))
    node = next(node for node in file["nodes"] if node["name"] == part)
    corners, faces = {}, []
    for primitive in file["meshes"][node["mesh"]]["primitives"]:
        surface = file["materials"][primitive["material"]]["name"]
        if surface in ("lapping", "shadow"):
            continue  # the district has its own
        places, paints = (glb.rows(file, numbers, primitive["attributes"][what]) for what in ("POSITION", "COLOR_0"))
        shared = [corners.setdefault((round(x, 3), round(-z, 3), round(y, 3)), len(corners)) for x, y, z in places]
        triangles = glb.rows(file, numbers, primitive["indices"]).astype(int).reshape(-1, 3)
        for triangle in triangles:
            a, b, c = places[triangle]
            away = np.cross(b - a, c - a)
            inwards = -away[0] * np.sign(a[0] + b[0] + c[0])
            if max(a[1], b[1], c[1]) < UNSEEN * 1.6 and max(-away[1] * 1.4, inwards * 1.4) > np.linalg.norm(away):
                continue  # nobody looks up at it, nor at the wheels from within
            r, g, b = (paints[triangle, :3].mean(0)**(1 / 2.2)).tolist()
            if surface == "glow":  # its lamps are off
                paint = '#8f1f1c' if r > 2 * g else '#d9dcd8'
            else:  # its panes shine as its coat does
                paint = None if surface == "coat" else (r, g, b, 1.0, COAT if surface == "tinted" else PALETTE)
            faces.append(([shared[i] for i in triangle], paint))
    return list(corners), faces


def car(m, x, y, z=0, rot=0, col=None, kind='sedan', seed=1, rise=(0, 0)):
    """A parked car, front to local -y. rise: of the ground, to its left and back."""
    rnd = random.Random(seed * 7 + int(x * 3 + y))
    col = col or ('#e8b21f' if kind == 'taxi' else rnd.choice(CARS))
    corners, faces = faces_of_vehicle("traffic.glb", rnd.choice(MODELS[kind]))
    with m.at(x, y, z, rot, rise):
        ids = [m.vert(p) for p in corners]
        for face, paint in faces:
            m.face([ids[i] for i in face], paint or (*colour(col)[:3], 1.0, COAT))
        m.solid((-.9, -2.25, .2), (.9, 2.25, .95))
        front, back, top = (-.9, 2.0, 1.92) if kind == 'van' else (-.25, 1.1, 1.42)
        m.solid((-.75, front, .95), (.75, back, top))


def bicycle(m, x, y, z=0, rot=0, col='#3d8f8a'):
    """Along local x, leaning a little."""
    with m.at(x, y, z, rot):
        lean = lambda a, h: (a, .12 * h, h)
        for a in (-.52, .52):
            rim = [(cos(k * pi / 5), sin(k * pi / 5)) for k in range(11)]
            for p, q in zip(rim, rim[1:]):
                face = [lean(a + u * r, .34 + v * r) for (u, v), r in ((p, .34), (q, .34), (q, .28), (p, .28))]
                m.poly(face, '#25282b')
                m.poly(face[::-1], '#25282b')
        joints = dict(back=(-.52, .34), pedals=(-.08, .3), saddle=(-.2, .82), head=(.36, .84), front=(.52, .34))
        for way in ('back pedals saddle head pedals', 'back saddle', 'head front'):
            m.tube([(lean(*joints[j]), .02) for j in way.split()], col, 3, (0, 1, 0), (False, False))
        m.box((-.2, .1, .82), (.26, .12, .06), '#3a2c24')
        m.box((.34, .11, .94), (.05, .5, .04), '#8f979c')


def kerbside(m, x, y, z, rot, kind):
    """One of the things that stand along a kerb, which is on local -y. Nothing is higher than a man's chest."""
    with m.at(x, y, z, rot):
        wide = .5
        if kind == 0:  # bicycles at their hoop
            wide = 0
            m.tube([((-.35, 0, 0), .03), ((-.35, 0, .75), .03), ((.35, 0, .75), .03), ((.35, 0, 0), .03)], '#8f979c', 4,
                   (0, 1, 0))
            bicycle(m, .05, -.3, 0, 0, '#c8372d')
            bicycle(m, -.1, .22, 0, 180, '#3d6a8a')
        elif kind == 1:  # newspapers
            for k, col in enumerate(('#c8372d', '#e0b53a', '#2f6f8f')):
                m.box((k * .52 - .52, 0, .12), (.46, .4, .9), col)
                m.box((k * .52 - .52, .205, .55), (.36, .02, .34), '#e9e6dc')
                m.box((k * .52 - .52, 0, 0), (.3, .3, .12), '#2f3336')
            wide = .78
        elif kind == 2:  # parking meters
            for k in (-.12, .12):
                m.tube([((k, 0, .95), .07), ((k, 0, 1.25), .08)], '#6f7a7e', 6)
            m.tube([((0, 0, 0), .035), ((0, 0, 1.0), .035)], '#4b5458', 5)
            wide = .1
        elif kind == 3:  # a letter box
            m.lathe((0, 0, 0), [(.27, 0), (.27, .1), (.23, .14), (.23, 1.15), (.29, 1.2), (.27, 1.27), (.05, 1.36)],
                    '#b5302a', 8)
            m.box((0, .23, .98), (.28, .03, .05), '#1b1c1e')
            wide = .25
        elif kind == 4:  # a cabinet of the telephone company
            m.box((0, 0, 0), (1.1, .42, .1), '#8f8a80')
            m.box((0, 0, .1), (1.04, .36, 1.05), '#6f8272')
            m.box((0, .182, .15), (.02, .01, .94), '#4b5a4e')
            m.box((.24, .185, .5), (.3, .01, .42), '#e9dcb8')
            m.solid((-.52, -.18, 0), (.52, .18, 1.15))
        else:  # put out for the dustmen
            for k, (a, b, r) in enumerate(((-.3, 0, .34), (.2, .12, .3), (-.02, -.2, .27))):
                m.blob((a, b, r * .7), r, '#2b3034', k + int(x), .8, 1)
            m.box((.62, -.05, 0), (.5, .4, .36), '#b98f5e')
            m.box((.6, 0, .36), (.4, .36, .26), '#c49a6a')
        m.foot((-wide, -.2, 0), (wide, .2, .9))


def garland(m, a, b, n=9, sag=.7):
    """Bulbs on a wire."""
    a, b = V(a), V(b)
    P = [a.lerp(b, i / n) - Z * sag * 4 * (i / n) * (1 - i / n) for i in range(n + 1)]
    for p, q in zip(P, P[1:]):
        m.tube([(p, .015), (q, .015)], '#2c3133', 3, cap=(False, False))
    for i, p in enumerate(P[1:-1]):
        m.lathe(tuple(p - Z * .24), [(.02, 0), (.1, .1), (.03, .22)], ('*ffe0a0ff', '*ffc870ff', '*fff0d0ff')[i % 3], 5)
    m.light(P[n // 2] - Z * .4, '#ffc878', 10, .9)


def lappet(m, a, b, col):
    """A tongue of cloth that hangs from the edge a to b, and stirs at its hem."""
    a, b = V(a), V(b)
    with m.moving("flags", "cloth", uv=lambda p: (.02 * (p.z < min(a.z, b.z) - .05), a.x + a.y)):
        m.poly([
            a.lerp(b, along) - Z * down for along, down in ((0, 0), (0, .28), (.25, .38), (.75, .38), (1, .28), (1, 0))
        ], col)


def boxed_fruit(m, col, seed):
    """A crate of it, which leans towards whoever buys, and its price."""
    own, wood = random.Random(seed), '#b98a5c'
    level = lambda y: .17 + .09 * y
    low, high = [[(x, y, up + level(y)) for x, y in ((-.24, -.47), (.24, -.47), (.24, .47), (-.24, .47))]
                 for up in (-.17, 0)]
    m.loft([low, high], wood, (False, shade(col, .6)))
    for k in range(8):
        x, y, r = -.12 + .24 * (k % 2) + own.uniform(-.02, .02), -.35 + .23 * (k // 2), own.uniform(.11, .13)
        middle, first = V((x, y, level(y) - .02)), len(m.points)
        rim = [V((cos(t) * r, sin(t) * r, 0)) for t in (k + q * 2 * pi / 7 for q in range(7))]
        m.loft([[middle + p for p in rim], [middle + p * .87 + Z * r * .48
                                            for p in rim], [middle + p * .42 + Z * r * .84 for p in rim]],
               shade(col, own.uniform(.82, 1.12)), (False, True))
        for i in range(first, len(m.points)):  # round to the eye
            m.normals[i] = (m.points[i] - m.xf @ (middle - Z * r * .15)).normalized()
    m.quad((-.1, -.49, .12), (.1, -.49, .12), (.1, -.47, .27), (-.1, -.47, .27), '#fbf7ee')


def stall(m, x, y, z=0, rot=0, col='#d8563e', seed=1):
    """Market stall."""
    rnd = random.Random(seed)
    with m.at(x, y, z, rot):
        for a in (-1.4, 1.4):
            for b in (-.9, .9):
                m.box((a, b, 0), (.08, .08, 2.12 if b < 0 else 2.58), '#b98350')
        m.box((0, -.35, 0), (2.8, 1.1, .8), made('#c49a6a', PLANKS))
        m.box((0, -.35, .8), (2.92, 1.2, .05), '#8a6544')
        awning(m, (-1.65, -1.4, 2.1), (1.65, -1.4, 2.1), (0, -2.4, 0), .62, col, stripes=6)
        for i in range(6):
            s, t = -1.65 + .55 * i, -1.1 + .55 * i
            lappet(m, (t, 1.0, 2.72), (s, 1.0, 2.72), '#f7f1e4' if i % 2 else col)
        # The lappets also show the awning to one who looks along its slope.
        for side in (-1.65, 1.65):
            edge = [(side, -1.4 + .6 * i, 2.1 + .155 * i) for i in range(5)]
            for i in range(4):
                lappet(m, edge[i], edge[i + 1], '#f7f1e4' if i % 2 else col)
        for i in range(5):
            with m.at(-1.1 + i * .55, -.35, .85):
                boxed_fruit(m, rnd.choice(('#e0702f', '#d8382f', '#6fa03a', '#f0c040', '#8a4f8a', '#f5ead0')), i)
        m.box((0, -.3, 2.1), (.2, .2, .1), '*ffe2aeff')
        m.light((0, -1.2, 1.9), '#ffc983', 7, 1)
        m.solid((-1.4, -.9, 0), (1.4, .2, .95))


def horse(m, coat, mane, cloth):
    """At the gallop, towards local -y; the top of its saddle is the origin."""
    limb = lambda pts, col, n=6, x=0: m.tube([((x, y, z), r) for y, z, r in pts], col, n, (1, 0, 0), (True, True))
    limb([(.6, -.22, .08), (.5, -.24, .2), (.3, -.25, .235), (0, -.27, .21), (-.3, -.25, .235), (-.48, -.22, .19),
          (-.56, -.2, .08)], coat, 10)
    limb([(-.36, -.2, .19), (-.5, .02, .145), (-.58, .22, .11), (-.66, .34, .09)], coat, 8)
    limb([(-.6, .37, .07), (-.7, .33, .105), (-.82, .2, .075), (-.9, .1, .06), (-.92, .07, .035)], coat, 8)
    limb([(-.66, .45, .03), (-.54, .36, .06), (-.44, .17, .07), (-.32, 0, .055), (-.24, -.04, .02)], mane, 5)
    limb([(.56, -.14, .03), (.72, -.12, .07), (.82, -.3, .085), (.84, -.52, .05), (.92, -.66, .01)], mane, 5)
    limb([(-.82, .2, .083), (-.84, .175, .079)], cloth, 8)  # bridle
    limb([(-.43, -.08, .185), (-.46, -.03, .172)], '#e4b53a', 8)  # collar
    limb([(.2, -.25, .243), (0, -.26, .232), (-.17, -.25, .24)], cloth, 10)
    limb([(.2, .05, .04), (.12, -.04, .1), (-.08, -.05, .1), (-.17, .04, .035)], '#6a3a26', 6)
    for s in (-1, 1):
        limb([(-.63, .42, .03), (-.62, .54, .004)], coat, 4, s * .055)
        m.blob((s * .088, -.745, .33), .018, '#1c1a18', 1, 1, 1)
        for leg in (((-.38, -.3, .095), (-.66, -.42 + s * .05, .05), (-.62 + s * .06, -.68 + s * .05, .035)),
                    ((.38, -.28, .125), (.44, -.56, .065), (.66, -.66, .042), (.76 + s * .05, -.86, .035))):
            limb(leg, coat, 6, s * .12)
            limb([(*leg[-1][:2], .04), (leg[-1][0] + .02, leg[-1][1] - .08, .052)], '#e4b53a', 6, s * .12)


def carousel(m, x, y, z=0):
    """The node "carousel_step" stands still, "carousel" turns, and in it "horses_1" and "horses_2" rise and sink."""
    n, gold, cream, red, red_step = 16, '#e4b53a', '#f1e7d2', '#c8432f', '#a8402f'
    with m.moving("carousel_step", "masonry"):
        m.lathe((x, y, z), [(4.36, 0), (4.36, .06), (4.32, .08), (4.32, .35), (4.28, .39), (4.1, .42)], lambda i, j:
                (gold, gold, red_step, red_step, gold)[i], 60)
        m.lathe((x, y, z + .42), [(4.1, 0), (3.6, .012)], made('#b98a5c', PLANKS), 60)
    P = lambda r, t, h: (x + cos(t) * r, y + sin(t) * r, z + h)
    with m.moving("carousel", origin=(x, y, z)):
        m.lathe((x, y, z), [(3.6, .42), (3.6, .49), (3.4, .49), (1.3, .49), (.9, .49)], lambda i, j: gold
                if i != 2 else ('#c99a5c', '#a9743f')[j // 3 % 2], 3 * n)
        m.lathe((x, y, z), [(1.05, .47), (1.05, 1.0), (.9, 1.1), (.9, 2.7), (1.0, 2.8), (1.5, 3.6)], lambda i, j:
                (red, gold, ('*ffdf9fff', '#2f7f78')[j // 2 % 2], gold, cream)[i], 24)
        m.lathe((x, y, z), [(4.6, 3.6), (2.9, 4.15), (1.3, 4.85), (.15, 5.6)], lambda i, j: (red, cream)[j % 2], n)
        m.lathe((x, y, z + 5.4), [(.2, 0), (.3, .3), (.05, .8)], gold, 8)
        for j in range(n):
            a, b = 2 * pi * (j - .5) / n, 2 * pi * (j + .5) / n
            m.poly([P(4.6, b, 3.58), P(4.6, a, 3.58), P(0, 0, 3.7)], ('#f0d9a8', '#d9a860')[j % 2])
            A, B = V(P(4.6, a, 0)), V(P(4.6, b, 0))
            W, L = Wall(m, A, B - A), (B - A).length
            scallop = [W.p(L / 2 - cos(t * pi / 6) * L / 2, 3.3 - sin(t * pi / 6) * .3)
                       for t in range(7)] + [W.p(L, 3.6), W.p(0, 3.6)]
            m.poly(scallop, ('#2f7f78', red)[j % 2])
            m.poly(scallop[::-1], cream)
            W.bar(0, 3.56, L, 3.68, -.03, .04, gold, False)
            m.poly([W.p(L / 2 + cos(t * pi / 4) * .3, 3.3 + sin(t * pi / 4) * .15, .015) for t in range(8)], gold)
            for t in (0, L / 2):
                m.lathe(W.p(t, 3.68), [(.02, 0), (.07, .03), (.09, .09), (.07, .15), (.02, .18)], '*ffe0a0ff', 8)
        for j in range(8):
            m.tube([(P(2.75, j * pi / 4, .47), .028), (P(2.75, j * pi / 4, 3.62), .028)], gold, 6)
    for j in range(8):
        team = "horses_%d" % (j % 2 + 1)
        with m.moving(team, origin=(x, y, z), parent="carousel"), m.at(*P(2.75, j * pi / 4, 1.5),
                                                                       j * 45), m.at(0, .24, 0):
            horse(
                m,
                *(('#f4eee0', gold, red), ('#7a4a30', '#2f2420', '#2f7f78'), ('#d9c7a4', cream, '#3d6a9a'),
                  ('#3a3634', cream, red))[j % 4])
            m.pieces["saddle_%d" % (j + 1)] = dict(surface=None, origin=m.xf.translation.copy(), parent=team,
                                                   heading=j * 45)
    for r, low, high in ((3, 0, .45), (1, .45, 3.6), (3, 3.6, 4.2)):
        m.solid((x - r, y - r, z + low), (x + r, y + r, z + high))
    m.light((x, y, z + 3), '#ffc878', 14, 2.2)


def hoist(m, L=2.6):
    """A beam over a wall's edge with pulley and rope; the load hangs at local (0, -2.2, -1.6)."""
    m.box((0, -L / 2 + .8, 0), (.22, L + 1.6, .28), '#c8963a', .03)
    m.tube([((0, 1.2, -.6), .06), ((0, -.9, .02), .06)], '#8a6a34', 5)
    m.lathe((0, -2.2, -.22), [(.05, 0), (.16, .06), (.16, .2)], '#39424a', 8)
    m.tube([((0, -2.2, -1.6), .02), ((0, -2.2, -.2), .02)], '#d9c7a4', 4)


def pigeon(m, x, y, z, rot=0):
    with m.at(x, y, z, rot):
        m.blob((0, 0, .13), .1, '#7d8a96', 1, .8, 1)
        m.blob((0, -.1, .24), .055, '#5f7a78', 2, 1, 1)
        m.poly([(-.05, .05, .15), (.05, .05, .15), (0, .26, .09)], '#5f6c78')
        m.poly([(.05, .05, .15), (-.05, .05, .15), (0, .26, .09)], '#5f6c78')
        m.box((0, -.17, .22), (.02, .05, .02), '#e0a040')
