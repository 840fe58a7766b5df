"""The jokes of the hill's last pictures: what lies beside the dead there, or comes down on them.
blender -b -P encores.py [-- names]"""
import os
import sys
from math import cos, pi, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import run, shade, Things
from printing import caption
from signs import flat, RED

WHITE, INK, LEAF, WOOD, STRAW, SILVER = '#f4f1e8', '#22242a', '#5f9a3c', '#7a4e2c', '#e2c074', '%c3ccd2'
THINGS = Things("whole", reach=.15, ao=.4, edges=.004, detail=1.7)


@THINGS.add(edges=0, detail=1)
def served_sausages(m, d):
    """Well done, and on a silver dish."""
    m.lathe([(.13, 0), (.17, .006), (.24, .022), (.32, .036), (.335, .042), (.33, .049), (.31, .044), (.235, .03),
             (.16, .024)], SILVER, 26)
    for i, (y, turn, skin) in enumerate(((-.13, 5, '%8a3c1a'), (-.02, -6, '%4a2214'), (.09, 3, '%74321a'))):
        burnt = shade(skin, .3)  # where the grill was
        with m.at(.0, y, .075 + .01 * i, turn=turn, pitch=4):
            marks = [x + s * .009 for x in (-.12, -.06, 0, .06, .12) for s in (-1, 1)]
            girth = [(-.21, .006), (-.2, .028), (-.17, .044), *((x, .05) for x in marks), (.17, .044), (.2, .028),
                     (.21, .006)]
            m.tube([((x, .16 * x * x, 0), r) for x, r in girth], lambda i, j: burnt
                   if 2 < i < 13 and i % 2 else skin, 14)
            for s in (-1, 1):
                m.ball((s * .215, .0074, 0), (.014, .01, .01), shade(skin, .8), 6, 4)
    m.rope([(-.17 + .034 * k, -.135 + .05 * (k % 2), .13 - .001 * k) for k in range(11)], .009, '#f6c81e', 8)
    for x, k in ((-.26, 1), (.27, .9)):
        with m.at(x, .02, .045, k=k):
            for j in range(7):
                m.ball((.03 * cos(j * .9), .03 * sin(j * .9), .02 + .008 * (j % 3)), .022, shade(LEAF, .8 + .07 * j), 7,
                       4)


@THINGS.add(edges=0, smooth=60)
def lifebelt(m, d):
    """For one who has only pretended that he can't swim."""
    corners, thick = 32, 14

    def ring(k):
        a = 2 * pi * k / corners
        return [(cos(a) * (.27 + cos(b) * .075), sin(a) * (.27 + cos(b) * .075), .062 - sin(b) * .062)
                for b in (2 * pi * i / thick for i in range(thick))]

    m.loft([ring(k) for k in range(corners + 1)], lambda i, j: RED if i % 8 in (0, 1, 7) else WHITE, (False, False))
    for q in range(4):
        a, b = (pi / 2 * (q + t) for t in (.14, .86))
        way = [(a + (b - a) * t / 8, .352 + .03 * sin(pi * t / 8)) for t in range(9)]
        m.rope([(cos(x) * r, sin(x) * r, .062) for x, r in way], .009, STRAW, 6)


@THINGS.add(edges=0, smooth=50)
def dead_bulb(m, d):
    """An idea that has burnt out: the glass is black above its wire. The foot is wide, so that it stays upright."""
    brass = '%b07a26'
    m.lathe([(.2, 0), (.21, .01), (.21, .03), (.2, .04)], WOOD, 24)
    m.lathe([(.085, .04), (.085, .07)] + [((.07, .08)[k % 2], .075 + .012 * k) for k in range(6)] + [(.07, .15)], brass,
            20, cap=(False, False))
    glass = [(.072, .15), (.09, .19), (.13, .25), (.16, .31), (.17, .365), (.155, .42), (.11, .465), (.05, .488),
             (0, .49)]
    soot = (1, 1, 1, .85, .5, .2, .1, .1)
    tint = lambda k: shade('%9c9580', soot[k])
    m.lathe(glass, lambda i, j: [tint(i), tint(i), tint(min(i + 1, 7)), tint(min(i + 1, 7))], 24, cap=(False, False))


@THINGS.add
def use_the_stairs(m, d):
    """It stood before the lift."""
    with m.at(0, 0, .01, pitch=-9, roll=3):
        m.box((0, 0, .23), (.62, .02, .46), '#1f5fae', .008)
        m.box((0, -.004, .23), (.58, .018, .42), WHITE, .006)
        flight = [(-.17, 0)] + [(x + dx, z) for x, z in ((-.17 + .068 * i, .032 * (i + 1)) for i in range(5))
                                for dx in (0, .068)]
        flat(m, flight + [(.17, 0)], (0, -.015, .245), 1, '#1f5fae')
        caption(m, "PLEASE USE", (0, -.016, .172), .078, INK)
        caption(m, "THE STAIRS", (0, -.016, .076), .078, RED)


if __name__ == "__main__":
    run(THINGS, "terraces")
