"""What the ghosts hide under, what they carry, and what stands around them.  blender -b -P disguises.py [-- names]"""
import os
import random
import sys
from math import cos, pi, radians, sin

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "..", "props"))
from kit import curve, run, shade, Things

BLACK, BRASS, WOOD, BONE = '#101116', '#d9ad45', '#6b4226', '#eef2e6'
# Worn things have their origin at their socket: in the head at the brow, or on the breastbone.
WORN = Things("root", "gear_", boxed=True, ground=False, reach=.1, ao=.4)
SCENERY = Things("root", reach=.5, ao=.4)


def drape(m, rows, col, y=0, flutes=9, folds=.07):
    """Cloth that hangs in folds, which deepen towards the hem; rows: (half width, half depth, height) from the hem up."""
    n = flutes * 4
    rings = []
    for i, (w, b, z) in enumerate(rows):
        deep = folds * (1 - i / (len(rows) - 1))
        waves = [(2 * pi * j / n, 1 + deep * cos(flutes * 2 * pi * j / n + .8 * sin(4 * pi * j / n))) for j in range(n)]
        rings.append([(cos(t) * w * k, y + sin(t) * b * k, z - .15 * w * (k - 1)) for t, k in waves])
    m.loft(rings, lambda i, j: shade(col, .86 if j % 4 in (1, 2) and i < len(rows) - 2 else 1))


def eyes(m, y, z, col, r=(.022, .012, .028), apart=.042):
    for s in (-1, 1):
        m.ball((s * apart, y, z), r, col)


# From the hem up: half width, half depth, height, and how far round from the back it reaches, in degrees.
VEIL = ((.212, .172, -.36, 94), (.214, .170, -.27, 98), (.158, .165, -.19, 104), (.133, .158, -.08, 110),
        (.130, .156, .04, 116), (.112, .134, .11, 120), (.02, .02, .155, 120))


def veil(m, col):
    """Falls from the crown over shoulders and back, and leaves the face free. It ends at the shoulder blades, or it would
    stand off whoever crouches."""
    n = 60
    wave = lambda j: cos(.85 * j + 1.3 * sin(.31 * j))
    rings = []
    for i, (wide, deep, z, reach) in enumerate(VEIL):
        folds = .022 * (1 - i / (len(VEIL) - 1))
        turns = [(radians(90 + reach * (2 * j / n - 1)), 1 + folds * wave(j)) for j in range(n + 1)]
        rings.append([(cos(t) * wide * k, .012 + sin(t) * deep * k, z) for t, k in turns])
    shaded = lambda dark: lambda i, j: shade(col, dark * (.97 + .03 * wave(j + .5)))
    m.loft(rings, shaded(1), (False, False), closed=False)
    m.loft([r[::-1] for r in rings], shaded(.7), (False, False), closed=False)


# All round, so that nobody knows who is under it.
LOWERED = ((.27, .22, -.48), (.22, .19, -.27), (.14, .155, -.12), (.125, .15, .04), (.09, .11, .125), (.02, .02, .155))


def wreath(m):
    for j in range(12):
        m.ball((cos(j * pi / 6) * .118, .01 + sin(j * pi / 6) * .14, .07), .028, ('#f7d9e2', '#4f9a5c')[j % 2], 6, 4)


def mourning_hat(m):
    m.lathe([(.20, .062), (.21, .070), (.20, .078), (.118, .084), (.108, .15), (.02, .165)], BLACK, 20)
    m.tube([((.09, .03, .12), .012), ((.13, .08, .21), .03), ((.14, .16, .24), .008)], '#5d5f6b', 6)


@WORN.add
def bridal_veil(m, d):
    veil(m, '#eef6ff')
    wreath(m)


@WORN.add
def bridal_veil_lowered(m, d):
    drape(m, LOWERED, '#eef6ff', .01)
    wreath(m)


@WORN.add
def mourning_veil(m, d):
    veil(m, '#2c2d35')
    mourning_hat(m)


@WORN.add
def mourning_veil_lowered(m, d):
    drape(m, LOWERED, '#3c3d46', .01)
    mourning_hat(m)


@WORN.add
def empty_collar(m, d):
    """False shoulders above the head, and a collar with nothing in it."""
    drape(m, ((.29, .21, -.02), (.30, .21, .25), (.31, .20, .46), (.26, .17, .55), (.10, .10, .59)), '#23252f', .125,
          folds=.05)
    with m.at(0, .125, .57):
        m.lathe([(.10, 0), (.19, .035), (.19, .06), (.10, .05), (.125, .14), (.11, .14)], '#f4f1e6', 14,
                cap=(False, '#5c0f18'))
    for z in (.08, .20, .32, .44):
        for s in (-1, 1):
            m.ball((s * .07, -.085, z), .018, BRASS, 6, 4)


@WORN.add
def choir_hood(m, d):
    drape(m, ((.22, .19, -.29), (.145, .16, -.17), (.135, .15, .03), (.10, .12, .12), (.02, .03, .16)), '#cdd8ea', .02)
    m.ball((0, -.105, -.05), (.092, .06, .125), '#ffffff', 12, 8)
    eyes(m, -.155, -.015, BLACK)


@WORN.add(detail=2, edges=.006)
def gramophone(m, d):
    """Its horn is made of petals."""
    brass = '%e0b24c'
    with m.at(0, -.27, -.42):
        m.box((0, 0, .005), (.36, .36, .14), WOOD)
        m.box((0, 0, -.075), (.4, .4, .025), shade(WOOD, .8))
        m.lathe([(.15, .076), (.15, .087), (.045, .088), (.002, .089)], lambda i, j: '#b3202c' if i == 2 else BLACK, 16)
        m.rope([(-.18, 0, 0), (-.25, 0, 0), (-.25, 0, .08), (-.31, 0, .08)], .01, brass, 8)
        m.tube([((.02, .06, .10), .016), ((.09, .11, .112), .018), ((.14, .135, .13), .02), ((.158, .128, .18), .021),
                ((.16, .12, .26), .022)], brass, 8)
        with m.at(.16, .12, .25, 25, 50):
            flare = [(0, .022), (.08, .034), (.16, .052), (.24, .083), (.31, .122), (.37, .18), (.41, .24), (.43, .29)]
            outside = [(curve(flare, .43 * i / 10), .43 * i / 10) for i in range(11)]
            inside = [(r - .006, z + .004) for r, z in outside[:0:-1]]
            m.lathe(outside + inside, lambda i, j: shade(brass, (1.06, .94)[j // 2 % 2] * (1 if i < 14 else .55)), 14)


@WORN.add
def gramophone_cloth(m, d):
    """From afar it is more of his robe."""
    drape(m, ((.27, .27, -1.15), (.27, .27, -.50), (.26, .25, -.20), (.18, .18, -.04), (.03, .05, .02)), '#e6ebf2',
          -.16)


@WORN.add
def tarpaulin(m, d):
    drape(m, ((.42, .40, -1.12), (.38, .36, -.50), (.35, .29, .08), (.20, .21, .33), (.15, .17, .52), (.03, .03, .60)),
          '#1b2630', .11)


@WORN.add
def lamp_pole(m, d):
    m.rope([(0, .04, -.3), (0, .10, 1.25), (0, -.05, 1.45), (0, -.30, 1.42)], .016, BLACK, up=(1, 0, 0))
    with m.at(0, -.30, 1.16):
        m.lathe([(.10, -.16), (.16, -.04), (.16, .06), (.09, .17)], '*9dffc8', 10)
        m.lathe([(.12, .16), (.02, .26)], BLACK, 10)


@WORN.add
def monster_head(m, d):
    green = '#5a2a7a'
    m.ball((0, -.03, -.03), (.21, .27, .22), green, 12, 8)
    m.ball((0, -.21, -.11), (.15, .11, .06), '#7d1420')
    for s in (-1, 1):
        m.ball((s * .12, -.17, .14), .075, '*f4ff7a')
        m.ball((s * .125, -.235, .15), (.016, .016, .045), BLACK)
        m.both([(s * .18, 0, .08), (s * .42, .14, .20), (s * .33, .12, .02), (s * .42, .14, -.10), (s * .18, 0, -.12)],
               '#f2842e')
        for x in (.03, .08, .12):
            m.tube([((s * x, -.31 + x * .4, -.06), .018), ((s * x, -.32 + x * .4, -.14), .002)], BONE, 5, up=(1, 0, 0))
    m.both([(0, -.14, .15), (0, -.04, .50), (0, .04, .33), (0, .18, .48), (0, .20, .25), (0, .36, .28), (0, .22, 0)],
           '#f2842e')


@WORN.add
def skull_mask(m, d):
    m.ball((0, -.015, -.035), (.112, .14, .115), '*b8f0dc', 12, 8)
    m.box((0, -.075, -.16), (.135, .15, .11), '*b8f0dc', .025)
    eyes(m, -.135, -.035, BLACK, (.034, .022, .034), .048)
    m.ball((0, -.15, -.095), (.014, .012, .022), BLACK)
    for x in (-.04, -.013, .013, .04):
        m.box((x, -.15, -.165), (.007, .006, .05), BLACK)


def giant_head(m, tint):
    m.ball((0, -.01, 0), (.21, .22, .25), tint('#b98a5c'), 12, 8)
    m.blob((0, -.10, -.24), .19, tint('#7a3b1d'), 3, 1.2)
    m.ball((0, -.24, -.02), (.05, .07, .06), tint('#c8642e'))
    eyes(m, -.195, .08, tint('#ffffff'), (.04, .02, .03), .085)
    for s in (-1, 1):
        m.tube([((s * .16, 0, .13), .07), ((s * .34, 0, .18), .058), ((s * .44, 0, .33), .04),
                ((s * .40, 0, .54), .004)], tint(BONE), 8, up=(0, 1, 0))


@WORN.add(name="giant_head")
def painted_giant_head(m, d):
    giant_head(m, lambda col: col)


@WORN.add(name="giant_head_shadow")
def shadow_of_giant_head(m, d):
    giant_head(m, lambda col: '#050509')


def lantern(m, glass):
    with m.at(0, -.24, 0, 0, -90):
        m.lathe([(.09, -.15), (.095, -.12), (.07, -.10)], BRASS, 8)
        m.lathe([(.065, -.10), (.085, 0), (.06, .10)], glass, 8, cap=(False, False))
        m.lathe([(.085, .10), (.03, .16)], BRASS, 8)
        m.rope([(0, -.07, .11), (0, -.05, .24), (0, .05, .24), (0, .07, .11)], .007, BRASS, 5, up=(1, 0, 0))


@SCENERY.add(name="prop_storm_lantern", ground=False, reach=.1)
def storm_lantern(m, d):
    lantern(m, '*ffd890')


@SCENERY.add(name="prop_red_lantern", ground=False, reach=.1)
def red_lantern(m, d):
    lantern(m, '*ff2414')


@SCENERY.add
def flour_cart(m, d):
    m.box((0, 0, .55), (1.0, 1.7, .08), WOOD, .01)
    for s in (-1, 1):
        m.box((s * .5, 0, .70), (.04, 1.7, .22), shade(WOOD, 1.3))
        m.tube([((s * .55, .2, .42), .42), ((s * .61, .2, .42), .42)], '#b5473a', 14)
        m.bar((s * .4, -.8, .56), (s * .4, -1.6, .66), .025, WOOD, cap=True)
        m.bar((s * .4, -.7, 0), (s * .4, -.7, .55), .025, WOOD)
    for i, at in enumerate(((-.22, -.45, .78), (.22, -.4, .78), (-.22, .4, .78), (.22, .45, .78), (0, 0, 1.04))):
        m.ball(at, (.25, .42, .19), shade('#efe6d2', 1 - .04 * i), 8, 6)


@SCENERY.add
def buffet(m, d):
    m.box((0, 0, .42), (2.4, .8, .72), '#f4f1ea', .02)
    for i, x in enumerate((-.85, -.1, .65)):
        with m.at(x, 0, .78):
            m.lathe([(.28, 0), (.30, .025)], '#c9ced3', 12)
            for j in range(7):
                m.ball((cos(j * .9) * .19, sin(j * .9) * .19, .06), .05, ('#e8654a', '#f3c13a', '#6fae4a')[(i + j) % 3],
                       6, 4)
    for x in (-.48, .28, 1.05):
        m.bar((x, .2, .78), (x, .2, 1.05), .018, BONE)
        m.ball((x, .2, 1.09), (.025, .025, .045), '*ffd080', 6, 4)


@SCENERY.add
def tea_stove(m, d):
    m.lathe([(.26, 0), (.28, .25), (.29, .5), (.30, .72)], lambda i, j: '*ff8a30'
            if i == 1 and j % 2 else '#33302e', 14)
    m.lathe([(.19, .72), (.21, .82), (.14, .97), (.03, 1.02)], '#c8502e', 12)
    m.tube([((.16, 0, .82), .04), ((.33, 0, .99), .018)], '#c8502e', 6)
    m.rope([(-.13, 0, .96), (-.09, 0, 1.14), (.09, 0, 1.14), (.13, 0, .96)], .012, BLACK, up=(0, 1, 0))


@SCENERY.add
def brick_wall(m, d):
    rnd = random.Random(4)
    for row in range(7):
        for i in range(6 - row // 2):
            m.box((-.8 + i * .31 + row % 2 * .15, 0, .065 + row * .135), (.295, .2, .125),
                  shade('#b5573a', rnd.uniform(.8, 1.15)))


@SCENERY.add
def podium(m, d):
    m.lathe([(.7, 0), (.55, 1.1), (.62, 1.1), (.62, 1.2)], lambda i, j: BRASS if i else ('#b3202c', BONE)[j % 2], 14)


@SCENERY.add
def searchlight(m, d):
    m.box((0, 0, .1), (1.3, 1.3, .2), '#39444a', .03)
    for s in (-1, 1):
        m.box((s * .82, 0, .65), (.08, .25, 1.1), '#39444a', .01)
    with m.at(0, 0, 1.1, 0, -14):
        m.tube([((0, .7, 0), .3), ((0, .45, 0), .68), ((0, -.5, 0), .76)], '#7d898e', 16)
        m.tube([((0, -.5, 0), .70), ((0, -.62, 0), .45), ((0, -.66, 0), .05)], '*fff0c0', 16)


if __name__ == "__main__":
    run({**WORN, **SCENERY}, HERE)
