"""Things of the harbour's missions.  blender -b -P harbour.py [-- names]"""
import os
import random
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from boats import Hull, tub
from cars import shadow
from cloth import tablecloth
from gear import lined
from kit import curve, Model, run, shade, Things
from printing import caption, letters
from props import container
from signs import DARK, disc, flat, RED, STEEL, wrap, YELLOW

WOOD, PLANK, HEMP, NAVY, WHITE = '#7a5233', '#b98a5c', '#e3c98a', '#24395c', '#f6f2e8'
BRASS, GOLD, ORANGE, FISH = '#c9a550', '#ffd23e', '#f0622a', '#b9ccd6'
POLISHED, SILVER = '%d9a02e', '%cfd6da'
THINGS = Things("whole", reach=.3)


def board(m, text, at, width, h, col=NAVY, ink=WHITE):
    x, y, z = at
    m.box(at, (width, .06, h * 2), col, .01)
    caption(m, text, (x, y - .04, z), h, ink)


def fish(m, length, col=FISH, back='#4f7a96'):
    """Lies on its side along x, the head at +x."""
    k, corners, steps = length, m.corners(8), 3 + int(5 * m.detail)
    width = [(-.42, .022), (-.33, .035), (-.12, .115), (.14, .142), (.36, .1), (.47, .04), (.5, .01)]
    along = [-.42 + .92 * i / steps for i in range(steps + 1)]

    def scales(i, j):
        height = sin(2 * pi * (j + 1) / corners)
        return back if height > .35 else shade(col, 1.18 if height < -.5 else 1)

    m.tube([((x * k, 0, 0), (curve(width, x) * k * .55, curve(width, x) * k)) for x in along], scales, 8)
    m.both([(-.36 * k, 0, 0), (-.57 * k, 0, .16 * k), (-.49 * k, 0, 0), (-.57 * k, 0, -.16 * k)], back)
    m.both([(-.12 * k, 0, .1 * k), (.16 * k, 0, .13 * k), (.02 * k, 0, .21 * k), (-.06 * k, 0, .23 * k)], back)
    for s in (-1, 1):
        m.ball((.37 * k, s * .047 * k, .025 * k), .021 * k, WHITE, 8, 5)
        m.ball((.375 * k, s * .056 * k, .025 * k), .014 * k, DARK, 8, 5)
        m.both([(.2 * k, s * .075 * k, -.02 * k), (.05 * k, s * .12 * k, -.07 * k), (.16 * k, s * .08 * k, -.06 * k)],
               back)


def cask(m, r, length, col, axis='z', staves=16):
    """Of staves, with iron hoops."""
    bulge = lambda t: r * (1 - .8 * t * t)
    paint = lambda i, j: shade(col, (.62 if j % 2 else 1 - .16 * (j * 7 % 5) / 4))
    angle = [2 * pi * (i // 2 + (.04 if i % 2 else .96) - .5) / staves for i in range(1, 2 * staves + 1)]
    place = dict(z=lambda x, y, h: (x, y, h), x=lambda x, y, h: (h, x, y), y=lambda x, y, h: (y, h, x))[axis]
    ring = lambda t, k=1: [place(cos(a) * bulge(t) * k, sin(a) * bulge(t) * k, length * t) for a in angle]
    m.loft([ring(-.465, .9), ring(-.5, .92)] + [ring(t / 10)
                                                for t in range(-5, 6)] + [ring(.5, .92), ring(.465, .9)], paint,
           (shade(col, .8), shade(col, .8)))
    for t in (-.44, -.24, .24, .44):
        m.lathe([(bulge(t - .03) * 1.012, length * (t - .03)), (bulge(t) * 1.016, length * t),
                 (bulge(t + .03) * 1.012, length * (t + .03))], '%3a3e42', 2 * staves, axis, (False, False))


def table(m, width, cloth, laid=False):
    """laid: the cloth hangs down in folds."""
    m.slab((0, 0, .78), (width, .8, .08), cloth)
    if laid:
        tablecloth(m, width + .01, .81, .824, .5, cloth)
    m.box((0, 0, .7), (width - .12, .68, .09), shade(WOOD, .8))
    for x in (-1, 1):
        for y in (-.32, .32):
            m.bar((x * (width / 2 - .1), y, 0), (x * (width / 2 - .1), y, .75), .035, WOOD, 4)


def bollard(m, h=.55):
    m.lathe([(.26, 0), (.19, .08), (.17, h - .16), (.27, h - .1), (.27, h - .03), (.2, h)], '#39424a', 20)


# ---------------------------------------------------------------- wind
@THINGS.add
def windsock(m, d):
    """`cloth` blows along -x, which is the game's +x."""
    m.lathe([(.22, 0), (.2, .12), (.045, .14), (.035, 3.5)], WHITE, 8)
    d.part("cloth", (0, 0, 3.25),
           alone=True).tube([((-.08 - .36 * i, 0, -.012 * i * i), .3 - .036 * i) for i in range(6)], lambda i, j:
                            (ORANGE, WHITE)[i % 2], 10)


@THINGS.add
def pennant(m, d):
    m.lathe([(.18, 0), (.16, .1), (.035, .12), (.025, 4.2)], WHITE, 8)
    m.ball((0, 0, 4.24), .07, GOLD)
    c = d.part("cloth", (0, 0, 3.75), alone=True)
    edge = lambda i, s: (-.25 * i, .09 * sin(i * 1.5), s * .38 * (1 - i / 8.2))
    for i in range(8):
        c.both([edge(i, -1), edge(i + 1, -1), edge(i + 1, 1), edge(i, 1)], YELLOW if 2 <= i < 4 else RED)


# ---------------------------------------------------------------- everyday
@THINGS.add
def tackle(m, d, rod=1):
    """Round one who sits with his hands before him. The line ends 2.6 m below his feet."""
    green = '#3f8f7a'
    m.box((0, .04, .17), (.44, .38, .34), green)
    m.box((0, .04, .39), (.48, .42, .1), shade(green, 1.2), .025)
    for x in (-.14, .14):  # its straps and their buckles
        m.box((x, .04, .2), (.045, .4, .39), WOOD)
        m.box((x, -.17, .3), (.06, .02, .06), GOLD)
    y, z = -.25 - 2.65 * rod, .62 + 1.33 * rod
    m.tube([((0, -.25, .62), .022), ((0, -.25 - 1.35 * rod, .62 + .88 * rod), .016), ((0, y, z), .008)], '#3a2a20', 5)
    m.bar((0, -.13, .3), (0, -.36, .7), .03, DARK, 8, True)  # it holds the rod when nobody does
    m.bar((0, y, z), (0, y - .1, -2.6), .006, WHITE, 3)
    with m.at(0, -.36, .66):
        m.lathe([(.055, -.03), (.055, .03)], DARK, 8, 'x')
    with m.at(.48, -.12):
        m.lathe([(.12, 0), (.155, .27), (.17, .27), (.17, .3), (.14, .3), (.135, .24)], lambda i, j: RED
                if i == 0 else WHITE, 8, cap=(False, '#4f86a8'))
        m.rope([(-.16, 0, .29), (-.12, 0, .42), (.12, 0, .42), (.16, 0, .29)], .01, STEEL, 3, up=(0, 1, 0))
        m.both([(-.05, .02, .2), (.06, .02, .2), (.1, .02, .4), (.02, .02, .36), (-.06, .02, .41)], FISH)


@THINGS.add
def boat_tackle(m, d):
    """With a short rod: from a boat the long one reaches past the lens that films him."""
    tackle(m, d, .5)


@THINGS.add
def fish_boxes(m, d):
    for x, y, z, c in ((-.42, 0, 0, '#4f86a8'), (.42, .05, 0, YELLOW), (-.38, .03, .3, ORANGE)):
        m.box((x, y, z + .14), (.76, .52, .28), c, .015)
        m.box((x, y, z + .28), (.66, .42, .02), WHITE)
        for k in (-.12, .1):
            with m.at(x, y + k, z + .32, 0, 80):
                fish(m, .55)


@THINGS.add
def cask_table(m, d):
    with m.at(z=.5):
        cask(m, .4, 1, PLANK)
    for x, y in ((-.15, .05), (.12, -.1)):
        with m.at(x, y, 1):
            m.lathe([(.05, 0), (.05, .14), (.055, .18)], lambda i, j: (YELLOW, WHITE)[i], 8)


@THINGS.add(reach=.4, ground=False)
def dinghy(m, d):
    """The floor lies 0.2 m above the water, and the thwart, which can be left out, suits one who sits at the origin."""
    h = Hull(3.8, 1.5, .2, .52, .16)
    h.build(m, '#3d5a66', deck=PLANK, open_=(-1, 1.55), n=11)
    h.afloat(d, "whole")
    tub(m, h, -1.16, 1.6, .2, '#dcd3bf', PLANK, .1)
    d.part("thwart", parent="whole").box((0, .08, .6), (1.36, .34, .06), WOOD)
    # Its motor, which sits on the stern by a clamp, and is steered by a handle.
    m.box((0, 2, .62), (.26, .3, .4), DARK, .05)
    m.box((0, 2, .64), (.268, .308, .06), RED)
    m.box((0, 2.02, .15), (.1, .16, .6), '#8a9298', .02)
    m.box((0, 1.84, .54), (.18, .1, .14), '#8a9298', .01)
    m.bar((0, 1.88, .62), (0, 1.72, .645), .018, '#8a9298', 6, True)
    m.bar((0, 1.79, .634), (0, 1.7, .648), .028, DARK, 6, True)
    d.solid("whole_col", (-.7, -1.6, -.2), (.7, 1.9, .2))


@THINGS.add
def drain(m, d):
    """A metre of the gutter between the old quay and the port."""
    m.box((0, 0, -.05), (1.1, 1, .1), '#6f7272')


# ---------------------------------------------------------------- customs
@THINGS.add(reach=.6)
def customs_booth(m, d):
    m.box((0, 0, 1.3), (2.6, 2.2, 2.6), WHITE, .03)
    m.box((0, 0, .45), (2.66, 2.26, .9), NAVY, .02)
    m.box((0, -1.1, 1.65), (2, .04, 1), '~22313d')
    m.slab((0, 0, 2.68), (3.2, 2.8, .16), RED, .04)
    board(m, "CUSTOMS", (0, -1.2, 3.2), 3.2, .42)
    m.box((-1.7, -.6, .55), (.3, .3, 1.1), NAVY, .03)
    for i in range(8):
        m.box((-2.1 - .5 * i, -.6, 1), (.5, .1, .14), (RED, WHITE)[i % 2])
    d.solid("whole_col", (-1.3, -1.1, 0), (1.3, 1.1, 2.7))


@THINGS.add(edges=.004, detail=2)
def customs_desk(m, d):
    table(m, 1.2, NAVY)
    m.box((0, -.405, .78), (1.2, .01, .03), GOLD)
    for i in range(4):  # forms
        with m.at(-.28, 0, .83 + .028 * i, (-4, 7, -9, 3)[i]):
            m.box((0, 0, 0), (.32, .42, .026), (WHITE, '#e3d3a8')[i % 2])
    m.box((.05, -.2, .84), (.18, .13, .04), DARK)
    m.box((.05, -.2, .862), (.14, .09, .01), '#3a4f9a')
    with m.at(.3, 0, .82):
        m.lathe([(.09, 0), (.09, .04), (.025, .06), (.025, .14), (.055, .17), (.03, .22)], RED, 8)


@THINGS.add(reach=.06, ground=False, edges=.003)
def prop_envelope(m, d):
    """So fat that banknotes look out of it."""
    m.box((.02, -.14, 0), (.05, .36, .24), '#dba838', .012)
    for s in (-1, 1):
        with m.at(.02 + s * .0255, -.14, 0, turn=s * 90):
            for x in (-.165, .165):
                m.rope([(x, 0, .11 * x / abs(x) * s), (0, 0, 0)], .0022, '#a87a1e', 5)
    for i in range(6):
        with m.at(.004 + .0065 * i, -.33 - .008 * (i * 5 % 4), .004 * (i % 3), 0, 3 * (i % 3) - 3):
            m.box((0, 0, 0), (.005, .1, .19), shade('#7fbf80', 1 - .07 * (i % 3)))
            m.box((0, -.02, 0), (.0056, .03, .05), '#e8f0d8')
    d.solid("whole_col", (0, -.38, -.12), (.05, .04, .12))


# ---------------------------------------------------------------- cranes and ropes
@THINGS.add(reach=.6)
def derrick(m, d):
    """Its tip is 4.8 m ahead and 9 m up. The cable comes from a winch 4.2 m to its left and 1.7 m ahead."""
    m.slab((0, 0, .15), (1.6, 1.6, .3), '#8d8a82', .05)
    m.lathe([(.3, .3), (.2, 8)], YELLOW, 8)
    m.tube([((0, -.2, 3), .17), ((0, -4.8, 9), .11)], YELLOW, 6)
    m.ball((0, -4.8, 9), (.12, .3, .3), RED)
    m.rope([(4.2, -1.7, .8), (0, 0, 8), (0, -4.8, 9.2)], .035, DARK, 4)


@THINGS.add(reach=1, ground=False)
def slung_container(m, d):
    container(m, 6.06, '#c8502f')
    letters(m, "ANVILS", (1.24, 0, 1.35), .8, WHITE, (0, 1, 0), (0, 0, 1))
    letters(m, "ANVILS", (-1.24, 0, 1.35), .8, WHITE, (0, -1, 0), (0, 0, 1))
    rope = d.part("rope", (0, 0, 4.4))
    rope.bar((0, 0, 0), (0, 0, 2), .035, DARK, 4)
    for x in (-1.1, 1.1):
        for y in (-2.9, 2.9):
            rope.bar((x, y, -1.8), (0, 0, 0), .03, DARK, 4)
    d.solid("whole_col", (-1.22, -3.03, 0), (1.22, 3.03, 2.6))


@THINGS.add(edges=.006, detail=1.6)
def loot(m, d):
    """A long-case clock, a picture, a chest."""
    gold = '%d9a83a'
    m.box((0, 0, .12), (.54, .36, .24), shade(WOOD, .8), .02)
    m.box((0, 0, .84), (.4, .28, 1.2), WOOD)
    m.box((0, 0, 1.7), (.54, .36, .5), WOOD, .02)
    m.box((0, 0, 1.97), (.62, .42, .06), shade(WOOD, 1.25))
    m.loft([[(-.27, y, 2), (.27, y, 2), (0, y, 2.16)] for y in (.17, -.17)], shade(WOOD, .85))
    m.ball((0, -.02, 2.2), .05, GOLD, 6, 4)
    m.box((0, -.145, .86), (.22, .01, .9), '#22130d')  # the pendulum behind its pane
    m.box((0, -.152, .95), (.02, .01, .7), GOLD)
    with m.at(0, -.152, .62):
        m.lathe([(.075, -.012), (.075, 0)], GOLD, 8, 'y')
    with m.at(0, -.18, 1.7):
        m.lathe([(.22, -.012), (.22, 0)], GOLD, 14, 'y')
        m.lathe([(.19, -.02), (.19, 0)], WHITE, 14, 'y')
        for k in range(4):
            with m.at(roll=90 * k):
                m.box((0, -.023, .15), (.024, .004, .045), DARK)
        for turn, long, wide in ((-52, .1, .026), (62, .145, .018)):  # ten past ten
            with m.at(roll=turn):
                m.box((0, -.028, long / 2), (wide, .006, long), DARK)
    with m.at(.75, -.1, .45, 0, -14):  # a ship at sunset
        for x, z, w, h in (0, .42, .84, .09), (0, -.42, .84, .09), (.38, 0, .09, .92), (-.38, 0, .09, .92):
            m.box((x, 0, z), (w, .07, h), gold, .02)
        m.box((0, 0, 0), (.7, .03, .8), '#e8a05a')
        flat(m, [(-.34, -.39), (.34, -.39), (.34, -.08), (-.34, -.08)], (0, -.018, 0), 1, '#2f6078')
        flat(m, disc(24, .1), (.12, -.017, .0), 1, '#f8dc9a')
        flat(m, [(-.17, -.08), (.09, -.08), (.05, -.15), (-.13, -.15)], (0, -.022, 0), 1, '#4a2418')
        for side in ([(-.05, -.06), (-.05, .22), (-.17, -.06)], [(-.03, -.06), (-.03, .17), (.07, -.06)]):
            flat(m, side, (0, -.022, 0), 1, WHITE)
    with m.at(-.7, -.1):
        wood, iron = '#6e3322', '#3b3f44'
        for i in range(4):  # planks
            m.box((0, 0, .055 + .11 * i), (.8, .5, .107), shade(wood, (1, .9, 1.06, .95)[i]), .006)
        m.box((0, 0, .44), (.72, .42, .02), '#2a120c')
        with m.at(0, .25, .45, pitch=68):  # open, and round as such lids are
            lid = [(.25 - .25 * cos(t), .2 * sin(t)) for t in (pi * i / 12 for i in range(13))]
            m.loft([[(x, y, z) for y, z in lid] for x in (.4, -.4)], wood)
            for x in (-.3, 0, .3):
                m.loft([[(x + w, .25 + (y - .25) * 1.03, z * 1.05) for y, z in lid] for w in (.035, -.035)], iron)
        for x in (-.3, .3):
            m.box((x, 0, .22), (.07, .53, .46), iron, .008)
            for z in (.06, .2, .34):
                m.ball((x, -.268, z), (.014, .008, .014), gold, 8, 5)
        m.box((0, -.262, .36), (.16, .03, .17), gold, .01)
        m.box((0, -.28, .35), (.018, .006, .05), DARK)
        rnd = random.Random(4)
        m.ball((0, 0, .4), (.33, .18, .16), shade('#a87a1c', 1), 16, 8)
        for i in range(64):  # coins
            a, r = 2.39996 * i, (i / 64)**.5
            with m.at(
                    cos(a) * r * .32,
                    sin(a) * r * .18, .405 + .155 * (1 - r * r)**.5, 0, rnd.uniform(-50, 50), rnd.uniform(-50, 50)):
                m.lathe([(.04, -.004), (.04, .004)], gold, 7)
        m.rope([(-.2 + .04 * i, -.2 - .075 * sin(i * .55), .5 - .012 * i + .03 * cos(i)) for i in range(9)], .014,
               '%f6f0e4', 8)


def laid_rope(m, path, r):
    """Of three strands, along (y, z) points that lie close together. Each turns once in six times its thickness."""
    strands, turn = ([], [], []), 0
    for k, (y, z) in enumerate(path):
        before, after = V(path[max(k - 1, 0)]), V(path[min(k + 1, len(path) - 1)])
        way = (after - before).normalized()
        turn += (V((y, z)) - before).length / (2 * r)
        for i, strand in enumerate(strands):
            aside, over = cos(turn + 2 * pi * i / 3) * r * .5, sin(turn + 2 * pi * i / 3) * r * .5
            strand.append(((aside, y - over * way.y, z + over * way.x), r * .58))
    for strand, light in zip(strands, (1, .84, .93)):
        m.tube(strand, shade(HEMP, light), 6)


@THINGS.add(ground=False)
def hawser(m, d):
    """From a bollard at the origin to a boat 3.4 m ahead and 1.1 m below. Broken, its torn end hangs over the quay."""
    sag = lambda t: (-3.4 * t, .4 - 1.5 * t - .5 * sin(pi * t) * .6)
    laid_rope(m, [sag(i / 90) for i in range(91)], .075)
    b = d.part("broken", hidden=True)
    laid_rope(b, [(-.65 * sin(pi / 2 * t), .4 - .62 * t**1.4) for t in (i / 30 for i in range(31))], .075)
    for i in range(3):  # its strands come apart, and then their yarns
        a = 2 * pi * i / 3 + .5
        x, y = cos(a), sin(a)
        b.tube([((x * .036, -.65 + y * .036, -.19), .04), ((x * .045, -.65 + y * .045, -.27), .042),
                ((x * .06, -.65 + y * .06, -.34), .036)], shade(HEMP, (1, .84, .93)[i]), 10)
        for k in range(9):
            t = 2.4 * k
            u, v = x * .06 + cos(t) * .02, -.65 + y * .06 + sin(t) * .02
            low = -.43 - .035 * (k * 5 % 4)
            b.tube([((u, v, -.32), .011), ((u + x * .008 + cos(t) * .008, v + y * .008 + sin(t) * .008, -.39), .009),
                    ((u + x * .02 + cos(t) * .022, v + y * .02 + sin(t) * .022, low), .004)],
                   shade(HEMP, (1.08, .88, .98)[k % 3]), 5)
    post = d.part("bollard")
    bollard(post)
    for i in range(3):  # the rope's loop: after one and a third turns each strand meets the next
        turns = [(2 * pi * k / 36, 2 * pi * (k / 27 + i / 3)) for k in range(37)]
        post.tube([((cos(a) * (.24 + cos(t) * .037), sin(a) * (.24 + cos(t) * .037), .28 + sin(t) * .037), .043)
                   for a, t in turns], shade(HEMP, (1, .84, .93)[i]), 6)
    for i in range(4):
        y, z = sag((i + .8) / 4.8)
        d.solid("rope_%d_col" % i, (-.2, y - .36, z - .24), (.2, y + .36, z + .24), "whole")


@THINGS.add(reach=.5)
def hoist(m, d):
    """Stands 2.2 m before a house: a beam, two ropes, and a loft's landing 13.2 m up, beside them."""
    m.box((0, .9, 17), (.26, 2.8, .3), WOOD, .02)
    m.box((0, 0, 16.8), (2, .2, .2), WOOD, .02)
    for x in (-.85, .85):
        m.bar((x, 0, 0), (x, 0, 16.8), .028, HEMP, 4)
    m.slab((-1.9, 1, 13.12), (1.8, 2.4, .16), PLANK)
    for x in (-2.6, -1.2):
        m.bar((x, 0, 13.05), (x, 2.2, 11.6), .06, WOOD, 4)
    m.box((-1.9, 2.1, 14.25), (1.3, .2, 2.1), '#3a2a20', .02)


@THINGS.add(ground=False)
def hoist_shackle(m, d):
    """A bar that runs on the hoist's ropes, and the pin on which all hangs."""
    d.part("bar").box((0, 0, .42), (1.9, .12, .12), DARK, .02)
    m.lathe([(.25, -.075), (.285, -.06), (.3, -.025), (.3, .025), (.285, .06), (.25, .075)], RED, 40, 'y')
    m.lathe([(.13, -.085), (.14, -.08), (.14, .08), (.13, .085)], STEEL, 32, 'y')
    m.lathe([(.075, -.11), (.09, -.1), (.09, .1), (.075, .11)], WHITE, 24, 'y')
    d.part("broken", hidden=True).box((0, 0, .27), (.2, .12, .2), RED, .03)
    d.solid("whole_col", (-.32, -.15, -.3), (.32, .15, .36), "whole")


@THINGS.add(ground=False)
def hoist_pallet(m, d):
    """Hangs 2.9 m below its shackle."""
    for i in range(5):
        m.box((0, -.56 + .28 * i, .1), (1.5, .24, .06), PLANK)
    for x in (-.68, .68):
        m.box((x, 0, .04), (.12, 1.4, .08), WOOD)
        for y in (-.62, .62):
            m.bar((x, y, .1), (0, 0, 2.7), .018, HEMP, 8)
    b = d.part("landed", hidden=True)
    for i in range(6):
        with b.at(.5 * sin(i * 2.4), .5 * cos(i * 2.4), .04 + .03 * i, i * 67):
            b.box((0, 0, 0), (1.4, .22, .05), PLANK)
    d.solid("whole_col", (-.75, -.7, 0), (.75, .7, .13))


# ---------------------------------------------------------------- the port
@THINGS.add(edges=.005, detail=2)
def bell_post(m, d):
    m.lathe([(.3, 0), (.29, .1), (.1, .17), (.07, .2), (.07, 2.7)], RED, 10)
    m.box((.3, 0, 2.62), (.8, .1, .1), RED)
    m.bar((.06, 0, 2.25), (.36, 0, 2.6), .025, RED, 8)
    with m.at(.5, 0, 1.95):
        side = [(0, .33), (.05, .285), (.16, .225), (.34, .195), (.46, .165), (.53, .1), (.56, .02)]
        m.lathe([(.27, .02), (.315, -.012)] + [(curve(side, h), h) for h in (.56 * i / 14 for i in range(15))],
                POLISHED, 14, cap=(DARK, True))
        for z in .07, .39:
            m.lathe([(curve(side, z) + .002, z - .012), (curve(side, z) + .01, z), (curve(side, z) + .002, z + .012)],
                    POLISHED, 14, cap=(False, False))
        m.lathe([(.03, .54), (.03, .63)], DARK, 8)
        m.ball((0, 0, -.03), .05, DARK, 8, 6)
    m.bar((.5, 0, 1.1), (.5, 0, 1.92), .018, HEMP, 8)
    m.ball((.5, 0, 1.1), .035, HEMP, 8, 6)


@THINGS.add(reach=.8)
def open_container(m, d):
    """Its mouth is at the origin, and it reaches 6 m back."""
    c = '#2f7f8a'
    walls = dict(left=((1.12, 0, 0), (1.22, 6, 2.6)), right=((-1.22, 0, 0), (-1.12, 6, 2.6)),
                 roof=((-1.22, 0, 2.5), (1.22, 6, 2.6)), back=((-1.22, 5.9, 0), (1.22, 6, 2.6)))
    for name, (lo, hi) in walls.items():
        m.box((V(lo) + V(hi)) / 2, V(hi) - V(lo), c)
        d.solid(name + "_col", lo, hi)
    m.box((0, 3, .02), (2.3, 6, .04), PLANK)
    for i in range(15):
        m.box((0, .2 + .4 * i, 2.61), (2.3, .16, .04), shade(c, 1.1))
        for x in (-1.23, 1.23):
            m.box((x, .2 + .4 * i, 1.3), (.05, .16, 2.4), shade(c, .9))


def container_door(m, d, text, col):
    """Hinged at the origin, on the container's right."""
    leaf = d.part("door", alone=True)
    leaf.box((1.22, -.05, 1.3), (2.44, .08, 2.6), col, .02)
    for x in (.25, 2.19):
        leaf.bar((x, -.12, .1), (x, -.12, 2.5), .03, STEEL, 5)
    caption(leaf, text, (1.22, -.1, 1.75), .34, WHITE)
    d.solid("door_col", (0, -.1, 0), (2.44, 0, 2.6), "door")
    return leaf


@THINGS.add
def gong_door(m, d):
    container_door(m, d, "GONGS", '#c8502f')


@THINGS.add
def stowaway_door(m, d):
    """With air holes, a doormat and the milk."""
    leaf = container_door(m, d, "NOBODY", '#3f8f5a')
    for i in range(5):
        flat(leaf, disc(8), (.62 + .3 * i, -.1, 1.2), .13, DARK)
    m.box((1.22, -.55, .02), (1.1, .6, .04), HEMP)
    for x in (2, 2.2):
        with m.at(x, -.45):
            m.lathe([(.06, 0), (.06, .2), (.03, .3)], WHITE, 8)


@THINGS.add(edges=.006, detail=2.2)
def gong(m, d):
    f = d.part("frame")
    for x in (-.55, .55):
        f.box((x, 0, .9), (.08, .1, 1.8), RED)
        f.box((x, 0, .05), (.1, .5, .1), RED)
    f.box((0, 0, 1.8), (1.34, .12, .1), RED)
    # Once struck, it swings about its beam.
    for part, beam in ((m, 1.7), (d.part("broken", (0, 0, 1.7), hidden=True), 0)):
        with part.at(z=beam - .5):
            part.lathe([(.01, -.09), (.07, -.085), (.12, -.06), (.14, -.042), (.3, -.036), (.305, -.045), (.33, -.045),
                        (.335, -.034), (.42, -.03), (.445, -.015), (.45, .04)], lambda i, j: POLISHED
                       if i != 4 else '%a8741c', 16, 'y')
            for x in (-.2, .2):
                part.bar((x, 0, .37), (x, 0, .56), .014, HEMP, 8)
    d.solid("whole_col", (-.45, -.1, .75), (.45, .1, 1.65), "whole")


# ---------------------------------------------------------------- dealings
@THINGS.add(edges=.004, detail=2.2, smooth=50)
def champagne(m, d):
    """A very large bottle in a cooler, on a bollard."""
    b = d.part("bollard")
    bollard(b, .7)
    b.lathe([(.15, .7), (.175, .715), (.23, .97), (.245, .975), (.245, .99), (.22, .99), (.21, .93)], SILVER, 12,
            cap=(True, '#dcebf2'))
    for s in (-1, 1):
        b.rope([(s * .225, y, z) for y, z in ((-.05, .9), (-.05, .84), (0, .82), (.05, .84), (.05, .9))], .012, SILVER,
               8)
    for i in range(14):  # ice
        with b.at(.19 * cos(i * 2.4), .19 * sin(i * 2.4), .96, i * 40, i * 25):
            b.box((0, 0, 0), (.065, .065, .065), '#e6f4fa', .01)
    glass, foil = '~1d6b3c', '%d9a02e'
    neck = [(1.3, .15), (1.38, .135), (1.47, .085), (1.54, .058), (1.62, .05)]
    m.lathe([(.15, .9), (.15, 1.05), (.1535, 1.052), (.1535, 1.25),
             (.15, 1.252)] + [(curve(neck, z), z) for z in (1.3 + .032 * i for i in range(11))], lambda i, j: WHITE
            if i == 2 else glass, 12)
    m.lathe([(.056, 1.56), (.053, 1.64), (.062, 1.65), (.062, 1.67), (.052, 1.68), (.06, 1.72), (.05, 1.745),
             (.02, 1.755)], foil, 12)
    wrap(m, disc(20), .1535, 1.17, .1, foil)
    for z in 1.065, 1.235:
        m.lathe([(.1545, z - .006), (.1545, z + .006)], foil, 12, cap=(False, False))
    foam = d.part("broken", hidden=True)
    for i in range(5):
        foam.ball((.13 * sin(i * 2.4), .13 * cos(i * 2.4), 1 + .03 * i), .13, WHITE, 8, 6)
    d.solid("whole_col", (-.21, -.21, .8), (.21, .21, 1.76), "whole")


@THINGS.add(reach=.06, ground=False)
def prop_paddle(m, d):
    m.bar((0, .05, 0), (0, -.2, 0), .015, WOOD)
    with m.at(0, -.34):
        m.lathe([(.17, -.012), (.17, .012)], '#ffc81e', 32, 'x')
    d.solid("whole_col", (-.02, -.5, -.17), (.02, .05, .17))


@THINGS.add
def auction_sign(m, d):
    for x in (-1.9, 1.9):
        m.bar((x, 0, 0), (x, 0, 3.4), .05, WHITE)
    board(m, "FISH AUCTION", (0, -.06, 3.1), 4.2, .36)


@THINGS.add(edges=.004, detail=2)
def lot_swordfish(m, d):
    table(m, 2, WHITE, True)
    with m.at(-.1, 0, 1.04):
        fish(m, 1.6)
        m.tube([((.76, 0, 0), .035), ((1.45, 0, .03), .006)], '#4f7a96', 5)


@THINGS.add(edges=.004, detail=2)
def lot_snappers(m, d):
    table(m, 2, WHITE, True)
    for x, y, z in ((-.45, -.15, .95), (.45, -.15, .95), (0, .12, 1.1)):
        with m.at(x, y, z):
            fish(m, .85, '#f2a08a', '#d8503e')


@THINGS.add(edges=.004, detail=2)
def lot_ticking(m, d):
    """A tunny with an alarm clock and three sticks strapped to it."""
    table(m, 2, WHITE, True)
    with m.at(0, 0, 1.06):
        fish(m, 1.75, back=NAVY)
        for z in (-.1, 0, .1):
            m.bar((-.4, -.17, z), (.3, -.17, z), .05, RED, 8, True)
            m.rope([(.3, -.17, z), (.36, -.19, z + .02), (.34, -.22, .1), (.2, -.24, .1)], .008, DARK, 8)
        for x in (-.3, .22):  # tape, all round
            m.rope([(x, -.215 * cos(t), .17 * sin(t)) for t in (pi * i / 8 for i in range(17))], .012, '#2f3338', 8)
        with m.at(-.02, -.25, .1):
            m.lathe([(.2, .05), (.225, .04), (.225, -.03), (.215, -.045), (.195, -.045)], POLISHED, 14, 'y')
            flat(m, disc(40), (0, -.046, 0), .38, WHITE)
            for k in range(12):
                with m.at(roll=30 * k):
                    m.box((0, -.05, .165), (.014 if k % 3 else .022, .004, .03), DARK)
            for turn, long, wide in ((0, .15, .016), (105, .11, .024)):
                with m.at(roll=turn):
                    m.box((0, -.055, long / 2 - .015), (wide, .006, long), DARK)
            m.lathe([(.018, -.064), (.018, -.05)], RED, 8, 'y')
            for x in (-.13, .13):
                with m.at(x, 0, .205, roll=x * 240):
                    m.ball((0, 0, .035), (.075, .075, .055), POLISHED, 10, 7)
                    m.bar((0, 0, -.05), (0, 0, .02), .014, DARK, 8)
            m.rope([(.1 * cos(t), 0, .26 + .1 * sin(t)) for t in (pi * i / 8 for i in range(9))], .012, DARK, 8)


def rolling_barrel(m, col, filling):
    """Both its lids are open."""
    with m.at(z=.5):
        cask(m, .5, 1.05, col, 'x')
        for s in (-1, 1):
            for i in range(19):
                a, far = 2.39996 * i, .36 * ((i + .3) / 19)**.5
                m.ball((s * (.55 - far * .16), far * sin(a), far * cos(a)), (.035, .085, .085), filling, 9, 5)


@THINGS.add
def coin_barrel(m, d):
    rolling_barrel(m, PLANK, '%e8b020')


@THINGS.add
def pickle_barrel(m, d):
    rolling_barrel(m, PLANK, '#4fa83a')


@THINGS.add
def loose_barrel(m, d):
    """A barrel of coins as a vehicle: it rolls as it moves, and runs over whoever stands below."""
    wheel = d.part("wheel_1", (0, 0, .5), alone=True)
    with wheel.at(z=-.5):
        rolling_barrel(wheel, PLANK, '%e8b020')
    d.solid("ram_col", (-.6, -.35, .05), (.6, .35, 1.1))
    shadow(d, .6, .34, .03)


@THINGS.add
def loading_ramp(m, d):
    """2.4 m wide and 16 m long, and 3.6 m high at its end. It rises from the origin towards its front."""
    length, top, n = 16, 3.6, 50
    at = lambda t: (-t * length, t * top)
    for i in range(n):
        y, z = at((i + .5) / n)
        m.box((0, y, z + .02), (2.4, length / n * .93, .08), shade(PLANK, (1, .93, 1.05)[i % 3]))
    for x in (-1.1, 1.1):
        m.bar((x, 0, -.02), (x, -length, top - .1), .09, WOOD, 4)
        for t in (.3, .55, .8):
            y, z = at(t)
            m.bar((x, y, 0), (x, y, z - .1), .08, WOOD, 4)
            m.bar((x, y + .7, 0), (x, y - .5, z - .1), .05, WOOD, 4)


@THINGS.add(ground=False)
def quay_rails(m, d):
    """40 m of a tramway, let into the paving."""
    for x in (-.72, .72):
        m.box((x, 0, .01), (.26, 40, .02), '#5a5652')
        m.box((x, 0, .03), (.08, 40, .04), '#c3ccd2')


@THINGS.add(ground=False)
def sunken_safe(m, d):
    """Held above the water by four magnets, whose ropes end on posts 5.5 m away."""
    m.box((0, 0, .6), (1.2, 1.2, 1.4), '#dfe5e8', .06)
    m.blob((.2, .1, 1.3), .35, '#5f8f3a', sq=.35)
    for turn in range(0, 360, 90):
        with m.at(turn=turn):
            with m.at(0, -.62, .4):
                m.lathe([(.2, -.05), (.2, 0)], GOLD, 10, 'y')
            m.rope([(-.2, -.72, 1), (-.2, -1, 1), (0, -1.15, 1), (.2, -1, 1), (.2, -.72, 1)], .075, RED)
            for x in (-.2, .2):
                m.bar((x, -.6, 1), (x, -.73, 1), .078, WHITE)
            m.bar((0, -1.15, 1), (0, -5.5, 1.3), .03, HEMP, 4)
            m.bar((0, -5.5, .1), (0, -5.5, 1.4), .05, WOOD, 6, True)


@THINGS.add(ground=False)
def boom(m, d):
    """17 m of floats on a chain, which close off a piece of water, between two buoys with lamps."""
    for k in range(9):
        with m.at((k - 4) * 1.75, 0, .06):
            m.lathe([(.2, -.78), (.42, -.66), (.42, -.2), (.43, -.2), (.43, .2), (.42, .2), (.42, .66), (.2, .78)],
                    lambda i, j: ('#e8632a', WHITE)[i in (2, 3, 4)], 10, 'x')
    m.bar((-8.6, 0, .1), (8.6, 0, .1), .05, '#4a4f54', 4)
    for x in (-8.6, 8.6):
        with m.at(x):
            m.lathe([(.5, -.3), (.62, .2), (.5, .6), (.12, .8), (.1, 2)], '#e8b53a', 10)
            m.ball((0, 0, 2.1), .17, '*ffd080')


# ---------------------------------------------------------------- hats
def hat(name, rows, col, bobble=None):

    def make():
        d = Model(name, ground=False, reach=.08, ao=.5, detail=2)
        m = d.part("root")
        lined(m, rows, col, '#3a3630', n=28)
        if bobble:
            m.ball((0, .012, rows[-1][0] + .03), .04, bobble)
        d.solid("root_col", (-.14, -.14, .03), (.14, .16, .17))
        return d

    return make


THINGS["gear_sailor_cap"] = hat("gear_sailor_cap", [(.022, .112, .13, .012), (.072, .114, .132, .012),
                                                    (.098, .146, .162, .012), (.112, .156, .171, .012),
                                                    (.128, .152, .167, .012), (.142, .130, .145, .012),
                                                    (.149, .085, .100, .012)], lambda i, j: NAVY
                                if i == 0 else WHITE, RED)
THINGS["gear_souwester"] = hat("gear_souwester", [(-.01, .19, .24, .05), (.06, .116, .134, .012),
                                                  (.13, .104, .12, .012), (.175, .05, .06, .012)], YELLOW)

if __name__ == "__main__":
    run(THINGS, "harbour")
