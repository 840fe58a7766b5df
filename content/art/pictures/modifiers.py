"""The twelve modifiers of the armour, 256 x 256 with alpha.  blender -b -P modifiers.py -- all [part parts]
(single ones: NAMES="coin flask" before the command). All stand upright and face -y."""
import os
import sys
from math import cos, pi, radians, sin

import numpy as np
from mathutils import Matrix, Vector as V

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = HERE, os.path.join(HERE, "..", "people")
from kit import Mesh, reset
from studio import add, light, points, save, share, shoot

BRASS, STEEL, PAPER, DARK, RED, LEAF, LIME = '#e9b040', '#b4c0ca', '#efe4c8', '#20262d', '#d8382f', '#3f9a5c', '#c9f24b'


def turned(x=0, y=0, z=0, at=(0, 0, 0)):
    return Mesh(
        Matrix.Translation(at) @ Matrix.Rotation(radians(z), 4, 'Z') @ Matrix.Rotation(radians(y), 4, 'Y')
        @ Matrix.Rotation(radians(x), 4, 'X'))


def lathe(m, profile, col, n=40):
    """Round about z; the profile is (height, radius)."""
    m.loft([[V((cos(2 * pi * i / n) * r, sin(2 * pi * i / n) * r, z)) for i in range(n)] for z, r in profile], col)


def disc(m, x, z, r, y0, y1, col, tall=1):
    m.loft([[V((x + cos(2 * pi * i / 40) * r, y, z + sin(2 * pi * i / 40) * r * tall)) for i in range(40)]
            for y in (y0, y1)], col)


def sheet(m, outline, y, col, thick=.02):
    m.loft([[V((x, y + d, z)) for x, z in outline] for d in (0, -thick)], col)


def wire(m, points, r, col):
    m.tube([(p, r) for p in points], col, None, 10, (0, 1, 0))


def arc(x, y, z, r, first=0, last=360):
    return [(x + cos(radians(a)) * r, y, z + sin(radians(a)) * r) for a in range(first, last + 1, 10)]


def heart_line(k):
    return [(k * sin(t)**3, k * (13 * cos(t) - 5 * cos(2 * t) - 2 * cos(3 * t) - cos(4 * t)) / 16)
            for t in (2 * pi * (i + .5) / 48 for i in range(48))]


def coin():
    m = turned(0, 14, -8)
    disc(m, 0, 0, 1, .09, -.06, '#c98a24')
    wire(m, arc(0, -.06, 0, .94), .075, BRASS)
    add(m, .3, .6, .15)
    k = turned(0, 14, -8)
    wire(k, [(0, -.09, 0), (.05, -.09, -.4), (.16, -.09, -.7)], .035, '#2c7a46')
    for a in (45, 135, 225, 315):
        c, s = cos(radians(a)), sin(radians(a))
        sheet(k, [(x * c - (z + .35) * s, x * s + (z + .35) * c) for x, z in heart_line(.31)], -.07, LEAF, .06)
    add(k, .35, .1, .15)


def gum():
    m = turned(0, -32)
    m.box((-.25, 0, 0), (1.6, .34, .72), '#4fd1a5', None, .04)
    m.box((-.25, 0, 0), (.8, .35, .73), '#f6f8f2', None, .04)
    disc(m, -.25, 0, .24, -.17, -.19, '#f582ae')
    add(m, .4, 0, .08)
    k = turned(0, -32)
    k.box((.62, .07, 0), (.6, .08, .6), STEEL, None, .02)
    k.box((.72, -.05, 0), (.5, .08, .6), STEEL, None, .02)
    add(k, .25, .6, .15)
    g = turned(0, -32)
    g.box((1.0, -.05, 0), (.75, .05, .54), '#f9a9c8', None, .02)
    add(g, .7, 0, .1)


def level():
    m = turned(0, -35)
    m.box((0, 0, 0), (2.3, .26, .62), '#f5c431', None, .04)
    for x in (-1.15, 1.15):
        m.box((x, 0, 0), (.2, .3, .68), DARK, None, .05)
    m.box((0, -.12, 0), (.95, .06, .42), DARK, None, .03)
    for x in (-.76, .76):
        disc(m, x, 0, .15, 0, -.14, DARK)
    add(m, .45, 0, .05)
    g = turned(0, -35)
    g.tube([((x, -.13, 0), .14) for x in (-.4, .4)], LIME, None, 16)
    disc(g, 0, .02, .11, -.2, -.28, '#ffffff', .65)
    for x in (-.17, .17):
        g.box((x, -.2, 0), (.025, .16, .27), DARK)
    add(g, .2, 0, .4)


def flask():
    m = turned(0, 10)
    lathe(m, [(0, .36), (.05, .42)] + [(z / 10, .42) for z in range(2, 15, 2)], lambda i, j:
          ('#c8342c', '#8f2320', '#23323f')[i % 2 + (j // 3) % 2])
    add(m, .4, 0, .08)
    k = turned(0, 10)
    lathe(k, [(1.4, .43), (1.46, .43), (1.6, .3), (1.72, .28)], STEEL)
    lathe(k, [(-.03, .4), (.1, .435)], STEEL)
    add(k, .25, .6, .15)
    c = turned(0, 10)
    lathe(c, [(1.72, .24), (1.92, .25)], PAPER)
    add(c)
    u = turned(at=(.85, -.35, 0))
    lathe(u, [(0, .24), (.48, .34), (.48, .3), (.42, .29)], PAPER)
    lathe(u, [(.42, .29), (.43, .29)], '#8a4a1c')
    wire(u, arc(.31, 0, .26, .15, -90, 90), .04, PAPER)
    add(u, .4, 0, .08)


def chart():
    m = turned(0, -8)
    fold = lambda x, z, lift=0: V((x, -.26 * abs((x + 1) * 2 % 2 - 1) - lift, z))
    for i in range(40):
        for j in range(28):
            x, z = i / 20 - 1, j / 20 - .7
            river = abs(z + .3 * sin(x * 2.6 + .6) + .2) < .11
            col = '#5aa9d6' if river else '#9cc27a' if (x + .6)**2 + (
                z - .4)**2 < .06 else '#cdbb92' if i % 6 == 2 or j % 7 == 4 else PAPER
            m.quad(fold(x, z), fold(x + .05, z), fold(x + .05, z + .05), fold(x, z + .05), col)
    for s in (-1, 1):
        wire(m, [fold(.72 + d * .14, .3 + d * s * .14, .02) for d in (-1, 1)], .04, RED)
    for i in range(6):
        wire(m, [fold(x, -.55 + (x + .85) * .55, .02) for x in (-.85 + i * .24, -.73 + i * .24)], .025, RED)
    add(m, .8, 0, .05)


def watch():
    m = turned(0, 12)
    disc(m, 0, 0, .8, .16, -.05, BRASS)
    wire(m, arc(0, -.03, 0, .78), .1, BRASS)
    m.tube([((0, 0, .8), .08), ((0, 0, .95), .08), ((0, 0, .96), .15), ((0, 0, 1.08), .15)], BRASS, None, 14, (0, 1, 0))
    wire(m, arc(0, 0, 1.18, .22), .04, BRASS)
    for i in range(9):
        a = radians(80 - i * 17)
        wire(m, arc(.1 + cos(a) * 1.1, .05 * (i % 2), .3 + sin(a) * 1.05, .11), .028, BRASS)
    add(m, .28, .6, .15)
    k = turned(0, 12)
    disc(k, 0, 0, .7, 0, -.07, PAPER)
    hand = lambda a, r0, r1, w: wire(k, [(sin(radians(a)) * r, -.08, cos(radians(a)) * r) for r in (r0, r1)], w, DARK)
    [hand(a, .52, .63, .03 if a % 90 == 0 else .016) for a in range(0, 360, 30)]
    hand(305, -.06, .34, .035)
    hand(55, -.08, .52, .026)
    disc(k, .24, -.28, .12, 0, -.1, '#59626b')
    disc(k, .24, -.28, .07, 0, -.11, DARK)
    add(k, .4, 0, .1)


def earplugs():
    for x, lean in ((-.5, -24), (.5, 20)):
        m = turned(0, lean, 0, (x, 0, 0))
        lathe(m, [(0, .3), (.04, .37), (.14, .37), (.22, .3), (.7, .27), (.9, .21), (1.02, .12), (1.06, .02)],
              '#ff8a2b')
        add(m, .85, 0, .12, 50)
    k = Mesh()
    wire(k, [(-.5 * cos(t) - .3 * sin(2 * t), 0, .05 - .8 * sin(t)) for t in (pi * i / 30 for i in range(31))], .04,
         '#4da6ff')
    add(k, .5, 0, .15)


def umbrella():
    m = turned(-12, 24)
    ring = lambda a: [
        V((cos(2 * pi * i / 32) * r, sin(2 * pi * i / 32) * r, .72 * cos(a) + .09 * sin(a)**6 * abs(sin(pi * i / 4))))
        for i in range(32) for r in [1.1 * sin(a) * (1 - .05 * abs(sin(pi * i / 4)))]
    ]
    m.loft([ring(radians(a)) for a in range(90, 0, -11)], lambda i, j: ('#3c5f9a', '#dfe6ee')[j // 4 % 2], None,
           (False, True))
    add(m, .5, 0, .08)
    k = turned(-12, 24)
    wire(k, [(0, 0, .95), (0, 0, -.8)], .035, STEEL)
    wire(k, [(0, 0, -.7)] + arc(.2, 0, -1.0, .2, 180, 370), .07, '#a8642e')
    add(k, .35, .2, .1)


def shoes():
    rows = ((-.95, .08, .5), (-.88, .24, .56), (-.6, .29, .54), (-.25, .29, .64), (0, .31, .52), (.35, .34, .34),
            (.7, .29, .28), (.92, .18, .21), (1.02, .05, .1))
    for at in ((.25, .75, .1), (0, 0, 0)):
        m = turned(0, 0, -18, at)
        m.loft([[V((x, cos(pi * i / 12) * w, .14 + sin(pi * i / 12)**.6 * h)) for i in range(12)] + [V((x, -w, .14))]
                for x, w, h in rows], lambda i, j: DARK if i in (1, 2) and 3 < j < 8 else PAPER
               if i == 4 else '#9a5226')
        add(m, .25, 0, .08, 50)
        k = turned(0, 0, -18, at)
        k.loft([[V((x * 1.03, s * (w + .03), z)) for s in (-1, 1) for x, w, _ in rows[::-s]] for z in (.07, .15)],
               '#3a2a20')
        k.box((-.66, 0, .02), (.55, .56, .16), '#3a2a20', None, .05)
        for x, z in ((-.18, .76), (-.04, .69), (.1, .62)):
            k.tube([((x, y, z - abs(y) * .35), .022) for y in (-.14, 0, .14)], PAPER)
        add(k, .6)


def heart():
    m = Mesh()
    m.loft([[V((x * cos(a), -.36 * sin(a), z * cos(a))) for x, z in heart_line(1)]
            for a in (radians(d) for d in range(-88, 89, 11))], RED)
    add(m, .25, 0, .12, 60)
    k = Mesh()
    beat = [(-1.1, .05), (-.4, .05), (-.24, .4), (.02, -.42), (.22, .22), (.34, .05), (1.1, .05)]
    for a, b in zip(beat, beat[1:]):
        wire(k, [(x - .1, -.42, z - .1) for x, z in (a, b)], .05, '#fff6e6')
    add(k, .4, 0, .6)


def photograph():
    b = turned(0, 9, 0, (.15, .1, 0))
    b.box((0, 0, 0), (1.5, .02, 1.8), '#cbbd9c')
    add(b, .8)
    m = turned(0, -9)
    m.box((0, 0, 0), (1.5, .02, 1.8), PAPER)
    m.box((0, -.01, .1), (1.26, .02, 1.36), '#bf9c68')
    sheet(m, [(-.63, -.58), (.63, -.58), (.63, -.1), (.2, .02), (-.63, -.18)], -.021, '#9a7748', .002)
    for x, h, k in ((-.22, .34, 1), (.3, -.02, .7)):
        disc(m, x, h, .17 * k, -.02, -.03, '#4c3520', 1.15)
        sheet(m, [(x - .3 * k, -.58), (x + .3 * k, -.58), (x + .26 * k, h - .3 * k), (x, h - .17 * k),
                  (x - .26 * k, h - .3 * k)], -.024, '#4c3520', .006)
    m.box((-.22, -.03, .46), (.52, .01, .05), '#33220f')
    m.box((-.22, -.03, .55), (.3, .01, .16), '#33220f')
    wire(m, [(-.4 + i * .03, -.015, -.74 + .035 * sin(i * 1.3)) for i in range(26)], .01, '#5a4a78')
    add(m, .7, 0, .08)


def opinion():
    m = turned(0, -20)
    m.tube(
        [((x, .05, z), r)
         for (x, _,
              z), r in zip(arc(0, 0, 0, .62, 20, 230), [.06 + .13 * sin(pi * min(i / 26 + .05, 1))
                                                        for i in range(22)])], '#dfe6ee', None, 16, (0, 1, 0))
    wire(m, [(.58, .05, .22), (.56, 0, -.1), (.3, -.05, -.3)], .04, STEEL)
    disc(m, .12, -.32, .3, .12, -.16, '#46586b')
    wire(m, [(.2, -.1, -.5), (.5, -.15, -.85), (.95, -.2, -.95)], .04, '#46586b')
    m.tube([((.9, -.2, -.95), .06), ((.96, -.2, -.95), .12), ((1.14, -.2, -.95), .12), ((1.2, -.2, -.95), .05)],
           '#7d8d9c')
    add(m, .35, .1, .08, 50)
    g = turned(0, -20)
    wire(g, arc(.12, -.17, -.32, .17), .035, LIME)
    for r in (.45, .66, .87):
        wire(g, arc(.45, 0, -.2, r, -30, 30), .04, LIME)
    add(g, .4, 0, .6)


THINGS = (coin, gum, level, flask, chart, watch, earplugs, umbrella, shoes, heart, photograph, opinion)
want = os.environ.get("NAMES", "").split()
for thing in share([t for t in THINGS if not want or t.__name__ in want]):
    reset()
    thing()
    q = np.concatenate(list(points()))
    lo, hi = q.min(0), q.max(0)
    light((lo + hi) / 2, max(hi - lo) * .95)
    save(shoot((256, 256), (.2, 1, -.28), margin=1.12, spp=24), "equip/modifier_" + thing.__name__)
