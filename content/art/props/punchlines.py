"""What lies beside the dead in last pictures, or comes down on them, and tells the joke. Each is plain from three
metres: large, with one clear outline.  blender -b -P punchlines.py [-- names]"""
import os
import random
import sys
from math import cos, pi, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from hand import cut, grip, guard
from kit import run, shade, Things
from printing import letters
from signs import DARK, disc, flat, RED, STEEL, YELLOW

WHITE, INK, LEAF, GOLD, WOOD, STRAW, CARD = '#f4f1e8', '#22242a', '#5f9a3c', '#d9a83a', '#7a4e2c', '#e2c074', '#c79a63'
THINGS = Things("whole", reach=.15, ao=.4)


def print_on(m, text, x, y, z, h, col=INK):
    letters(m, text, (x, y, z), h, col, w=(0, 0, 1))


def heart(m, at, k, col):
    points = [(.5 * sin(a)**3, .03 + (13 * cos(a) - 5 * cos(2 * a) - 2 * cos(3 * a) - cos(4 * a)) / 32)
              for a in (2 * pi * i / 28 for i in range(28))]
    flat(m, points, at, k, col)


def plain_fish(m, long, body, belly):
    """Its head towards x, on its side as it leaps: what is above is its back."""
    m.loft([[(x * long, cos(a) * wide * long * .5, sin(a) * high * long) for a in (2 * pi * i / 12 for i in range(12))]
            for x, wide, high in ((-.36, .02, .028), (-.2, .09, .085), (.02, .16, .15), (.2, .17, .15), (.36, .12, .10),
                                  (.47, .05, .04))], lambda i, j: belly if j in (7, 8, 9, 10) else body)
    tail = [(-.34, .02), (-.52, .17), (-.47, 0), (-.52, -.17), (-.34, -.02)]
    m.both([(x * long, 0, z * long) for x, z in tail], shade(body, .75))
    m.both([(x * long, 0, z * long) for x, z in ((-.12, .1), (-.08, .22), (.16, .2), (.2, .13))], shade(body, .75))
    for s in (-1, 1):
        m.ball((.33 * long, s * .065 * long, .03 * long), .034 * long, WHITE, 9, 6)
        m.ball((.34 * long, s * .088 * long, .03 * long), .018 * long, INK, 8, 5)
        m.both([(x * long, s * y * long, z * long) for x, y, z in ((.14, .08, -.02), (-.02, .16, .02), (0, .13, -.09))],
               shade(body, .75))


# ---------------------------------------------------------------- chapter 1
@THINGS.add(ground=False)
def sandwich_board(m, d):
    """For a man's breast and his back, at 1.1 m."""
    for s in (-1, 1):
        with m.at(turn=90 - 90 * s):
            m.box((0, -.24, -.02), (.62, .025, .92), '#f6d34a', .01)
            m.box((0, -.236, -.02), (.66, .018, .96), RED, .01)
            print_on(m, "2 FOR", 0, -.257, .22, .165, INK)
            print_on(m, "1", 0, -.257, -.2, .42, RED)
    for x in (-.17, .17):
        m.rope([(x, -.24, .44), (x, -.1, .47), (x, .1, .47), (x, .24, .44)], .018, WOOD, 5)


@THINGS.add
def bouquet(m, d):
    """A bride's, as it lies after she has thrown it: the flowers to its front."""
    rnd = random.Random(3)
    with m.at(0, 0, .15, pitch=82):
        m.lathe([(.022, -.26), (.03, -.2), (.045, -.06), (.12, .02)], LEAF, 10)
        m.lathe([(.05, -.17), (.042, -.1), (.055, -.09)], '#f6e9f0', 10)
        for i in range(9):
            a = 2 * pi * i / 9
            with m.at(cos(a) * .13, sin(a) * .13, .03, turn=a * 180 / pi):
                m.ball((0, 0, 0), (.07, .04, .014), shade(LEAF, rnd.uniform(.8, 1.15)), 6, 4)
        blooms = [(0, 0, .13)] + [(cos(a) * r, sin(a) * r, z) for count, r, z in ((6, .075, .105), (9, .135, .05))
                                  for a in (2 * pi * (i + r * 4) / count for i in range(count))]
        for i, place in enumerate(blooms):
            colour = ('#fbf3ee', '#f08aa4', '#d8385a', '#fbf3ee', '#f6b8c4')[i % 5]
            m.ball(place, (.046, .046, .04), colour, 9, 6)
            with m.at(place[0] * 1.12, place[1] * 1.12, place[2] + .02):
                m.ball((0, 0, 0), (.026, .026, .026), shade(colour, .82), 7, 5)
        for s in (-1, 1):  # a bow
            m.tube([((0, -.05, -.14), .008), ((s * .07, -.09, -.1), .022), ((s * .09, -.08, -.17), .016),
                    ((0, -.05, -.14), .008)], '#f48aa8', 6)
            m.tube([((0, -.05, -.14), .012), ((s * .05, -.09, -.24), .014), ((s * .08, -.08, -.34), .012)], '#f48aa8',
                   5)


@THINGS.add
def hatted_cabbage(m, d):
    """It has his hat on, and holds its head higher than he does."""
    rnd = random.Random(5)
    m.ball((0, 0, .15), (.15, .15, .15), '#a9cf6a', 14, 9)
    for i in range(7):  # leaves, with their ribs
        a = 2 * pi * i / 7 + .2
        with m.at(cos(a) * .045, sin(a) * .045, .135, turn=a * 180 / pi - 90, pitch=rnd.uniform(-8, 6)):
            m.ball((0, .075, 0), (.115, .05, .135), ('#7fb548', '#93c257', '#6fa63e')[i % 3], 10, 7)
            m.rope([(0, .118, -.11), (0, .13, 0), (0, .11, .09)], .007, '#dcebb0', 5)
    with m.at(0, .01, .262, pitch=7, roll=-8):
        m.lathe([(.21, .012), (.215, 0), (.12, 0)], WHITE, 20)
        m.lathe([(.215, 0), (.21, .012), (.125, .014), (.122, .05), (.115, .12), (.09, .14), (.03, .125)], WHITE, 20)
        m.lathe([(.128, .014), (.126, .048)], '#35507a', 20)


@THINGS.add
def wet_floor(m, d):
    """A board that has seen it coming."""
    for s in (-1, 1):
        with m.at(0, s * .11, 0, pitch=s * 10):
            m.box((0, 0, .31), (.5, .018, .62), YELLOW, .008)
            m.box((0, 0, .6), (.2, .03, .04), shade(YELLOW, .8), .008)
    with m.at(0, -.11, 0, pitch=-10):
        y = -.012
        flat(m, [(-.5, -.42), (.5, -.42), (0, .5)], (0, y, .38), .44, INK)
        flat(m, [(-.5, -.42), (.5, -.42), (0, .5)], (0, y - .002, .372), .36, YELLOW)
        with m.at(0, y - .006, .335):  # he slips
            flat(m, disc(12, .022), (-.035, 0, .075), 1, INK)
            for a, b, wide in (((-.028, .05), (.008, -.008), .032), ((.008, -.008), (.062, .018), .02),
                               ((.062, .018), (.092, .05), .016), ((.008, -.012), (.05, -.034), .02),
                               ((.05, -.034), (.086, -.03), .016), ((-.026, .042), (-.068, .012),
                                                                    .014), ((-.02, .045), (.026, .07), .013)):
                dx, dz = b[0] - a[0], b[1] - a[1]
                k = wide / 2 / (dx * dx + dz * dz)**.5
                flat(m, [(a[0] - dz * k, a[1] + dx * k), (a[0] + dz * k, a[1] - dx * k), (b[0] + dz * k, b[1] - dx * k),
                         (b[0] - dz * k, b[1] + dx * k)], (0, 0, 0), 1, INK)
        print_on(m, "WET FLOOR", 0, y - .004, .1, .062)


@THINGS.add(ground=False)
def name_board(m, d):
    """For the breast of a driver who waits for Mr Ulm."""
    m.box((0, 0, 0), (.56, .02, .34), WHITE, .004)
    m.box((0, -.011, .155), (.56, .004, .03), YELLOW)
    m.box((0, -.011, -.155), (.56, .004, .03), YELLOW)
    print_on(m, "ULM", 0, -.014, 0, .19)


@THINGS.add
def armed_supper(m, d):
    """A pistol, medium rare, on a silver dish."""
    rnd = random.Random(2)
    m.lathe([(.13, 0), (.15, .008), (.30, .04), (.31, .05), (.29, .048), (.16, .02)], '#c8d0d6', 26)
    for i in range(11):
        a = 2 * pi * i / 11
        r = .17 + .02 * (i % 2)
        with m.at(cos(a) * r, sin(a) * r, .05, turn=a * 180 / pi):
            m.ball((0, 0, .01), (.085, .07, .03), shade('#74b043', rnd.uniform(.85, 1.2)), 7, 5)
    m.ball((0, 0, .07), (.15, .12, .1), '#f0dfa8', 12, 7)  # potatoes
    for x, y in ((-.19, -.13), (.2, -.12), (.05, -.2)):
        m.ball((x, y, .085), .038, '#d8362a', 9, 6)
    for x in (-.075, -.03):
        with m.at(x, -.185, .095, pitch=60, turn=12):
            m.lathe([(.042, -.006), (.042, .006)], '#f7d43c', 14)
            m.lathe([(.033, .004), (.033, .008)], '#fdf0a0', 14)
    with m.at(-.03, 0, .235, turn=90, pitch=-24, k=2.4):
        grip(m, '#7a3f20')
        guard(m)
        cut(m, [(-.046, .026), (-.050, .056), (-.040, .062), (.135, .062), (.142, .054), (.142, .030)], .0135,
            '#c2ccd2', .004)
        cut(m, [(-.03, .012), (-.03, .030), (.125, .030), (.125, .016)], .012, '#17181a', .003)


@THINGS.add
def car_portrait(m, d):
    """Of the one whom he loved."""
    with m.at(0, -.1, .02, pitch=-50):
        m.box((0, .01, .25), (.6, .02, .5), WOOD)
        for x, z, w, h in ((0, .475, .66, .06), (0, .025, .66, .06), (.3, .25, .06, .5), (-.3, .25, .06, .5)):
            m.box((x, -.005, z), (w, .05, h), GOLD, .012)
        y = -.003
        flat(m, [(-.28, .05), (.28, .05), (.28, .45), (-.28, .45)], (0, y, 0), 1, '#bfe0ee')
        flat(m, [(-.28, .05), (.28, .05), (.28, .15), (-.28, .15)], (0, y - .002, 0), 1, '#8d979c')
        flat(m, [(-.24, .13), (.24, .13), (.245, .19), (.13, .215), (.075, .275), (-.085, .275), (-.15, .21),
                 (-.235, .2)], (0, y - .004, 0), 1, '#d8261e')
        flat(m, [(-.125, .21), (-.01, .21), (-.01, .26), (-.08, .26)], (0, y - .006, 0), 1, '#e8f6fa')
        flat(m, [(.01, .21), (.11, .21), (.068, .26), (.01, .26)], (0, y - .006, 0), 1, '#e8f6fa')
        for x in (-.145, .145):
            flat(m, disc(18, .048), (x, y - .007, .132), 1, INK)
            flat(m, disc(14, .024), (x, y - .009, .132), 1, '#dfe5e8')
        heart(m, (.0, y - .005, .365), .15, '#f0406a')
        for x, k in ((-.13, .07), (.13, .07)):
            heart(m, (x, y - .005, .36), k, '#f0406a')


@THINGS.add
def out_of_order(m, d):
    """Off its hook: it lies with its text up."""
    m.box((0, 0, .012), (.62, .36, .024), YELLOW, .006)
    m.rope([(-.24, .17, .02), (-.16, .3, .012), (.02, .36, .01), (.15, .29, .012), (.24, .17, .02)], .008, DARK, 5)
    for text, y in ("OUT OF", .075), ("ORDER", -.075):
        letters(m, text, (0, y, .026), .115, INK)


@THINGS.add
def returned_parcel(m, d):
    """What the firm has been sent goes back."""
    m.box((0, 0, .19), (.56, .3, .38), CARD, .012)
    for x in (-.17, .17):
        m.box((x, 0, .19), (.03, .308, .388), '#e4d2a4')
    y = -.152
    m.box((0, y, .19), (.44, .006, .26), WHITE)
    for text, z, h in ("RETURN", .27, .066), ("TO SENDER", .185, .054):
        print_on(m, text, 0, y - .005, z, h, RED)
    with m.at(0, y - .012, .105):  # the bullet that it was about
        m.box((-.03, 0, 0), (.11, .012, .05), GOLD, .004)
        flat(m, [(.025, -.025), (.06, -.02), (.088, 0), (.06, .02), (.025, .025)], (0, -.007, 0), 1, '#b06a3a')


@THINGS.add
def brake_case(m, d):
    """Open, and full of what cars have lost."""
    m.box((0, 0, .05), (.62, .38, .1), '#8a3f1f', .012)
    with m.at(0, .19, .1, pitch=-14):
        m.box((0, .03, .19), (.62, .07, .38), '#8a3f1f', .012)
        m.box((0, -.007, .19), (.56, .006, .32), '#d9b98a')
    for x in (-.29, .29):
        m.box((x, -.19, .05), (.06, .012, .1), GOLD)
    for i, (x, y, turn) in enumerate(((-.17, .02, -14), (.0, -.01, 4), (.17, .03, 16))):
        with m.at(x, y, .16, turn=turn, pitch=-22):
            m.lathe([(.135, -.012), (.135, .012)], '#b9c3c9', 20, 'y')
            m.lathe([(.06, -.03), (.06, .016)], '#70797f', 14, 'y')
            for k in range(5):
                a = 2 * pi * k / 5
                flat(m, disc(7, .009), (cos(a) * .038, -.032, sin(a) * .038), 1, INK)
            m.box((.1, -.004, .06), (.07, .05, .12), '#e0301e', .012)


@THINGS.add
def poster_tooth(m, d):
    """The third that the advertisement has lost."""
    with m.at(0, 0, .02, roll=9):
        for x in (-.1, .1):
            m.loft([[(x * k + cos(a) * r, sin(a) * r, z) for a in (2 * pi * i / 12 for i in range(12))]
                    for r, z, k in ((.03, 0, 1.3), (.07, .1, 1.15), (.1, .24, 1))], '*e9dcc0')
        m.loft([[(cos(a) * .21 * k, sin(a) * .13 * k, z + dent * cos(a)**2) for a in (2 * pi * i / 20
                                                                                      for i in range(20))]
                for k, z, dent in ((.86, .2, 0), (1, .27, 0), (1.06, .38, 0), (.98, .46, .02), (.72, .49, .04),
                                   (.3, .475, .02))], '*f4faff')
        m.ball((-.1, -.12, .38), (.03, .02, .055), '*ffffff', 8, 6)


@THINGS.add
def draped_paper(m, d):
    """Over one who naps in the park, from his breast to his hips. Its front page stands on its head."""
    across = [(-.44, -.17), (-.36, -.02), (-.2, .1), (0, .13), (.2, .1), (.36, -.02),
              (.44, -.17)]  # of its front, and how high

    def height(y):
        return next(a + (b - a) * (y - u) / (v - u) for (u, a), (v, b) in zip(across, across[1:]) if y <= v + 1e-6)

    def patch(x0, x1, y0, y1, col, up=.004):
        cuts = sorted({y0, y1, *(y for y, _ in across if y0 < y < y1)})
        for a, b in zip(cuts, cuts[1:]):
            m.both([(x0, a, height(a) + up), (x1, a, height(a) + up), (x1, b, height(b) + up), (x0, b, height(b) + up)],
                   col)

    patch(-.42, .42, -.44, .44, WHITE, 0)
    patch(-.38, .38, -.36, -.2, RED)
    m.both([(x, y, height(y) + .004) for x, y in ((-.004, -.44), (.004, -.44), (.004, .44), (-.004, .44))], '#bdb9ac')
    for x0, x1, y0, y1 in ((-.36, -.04, -.17, .16), (.04, .2, .0, .16)):
        patch(x0, x1, y0, y1, '#a9d4e6')
    patch(-.3, -.14, -.1, .05, INK, .008)
    for i in range(6):
        patch(.24, .36, -.16 + .055 * i, -.135 + .055 * i, '#77756e')
        patch(-.36 + .13 * i, -.26 + .13 * i, .2, .22, '#77756e')
    slope = (height(-.2) - height(-.36)) / .16
    letters(m, "POST", (0, -.28, height(-.28) + .012), .12, WHITE, u=(-1, 0, 0), w=(0, -1, -slope))


@THINGS.add
def snapshot(m, d):
    """Taken a second too early."""
    with m.at(0, 0, .01, pitch=-34):
        m.box((0, 0, .27), (.46, .012, .54), '#fbfaf5', .004)
        y = -.008
        flat(m, [(-.2, .13), (.2, .13), (.2, .51), (-.2, .51)], (0, y, 0), 1, '#8fd0e8')
        oval = lambda x, z, w, h, n=22: [(x + cos(2 * pi * i / n) * w, z + sin(2 * pi * i / n) * h) for i in range(n)]
        for shape, colour in (
            ([(-.17, .13), (.17, .13), (.13, .21), (.05, .245), (-.05, .245), (-.13, .21)], '#35507a'),
            ([(-.04, .245), (.04, .245), (0, .15)], WHITE),
            ([(-.012, .235), (.012, .235), (.018, .15), (-.018, .15)], RED),
            (oval(0, .365, .097, .118), '#2a211c'),
            (oval(0, .345, .085, .1), '#f0c4a0'),
            (oval(-.034, .375, .012, .016, 10), INK),
            (oval(.034, .375, .012, .016, 10), INK),
            ([(-.055, .322), (.055, .322), (.036, .288), (0, .276), (-.036, .288)], WHITE),
        ):
            y -= .0015
            flat(m, shape, (0, y, 0), 1, colour)


@THINGS.add
def do_not_lean(m, d):
    """It hung on the railing that has given way."""
    with m.at(0, 0, .02, pitch=-38, roll=4):
        m.box((0, 0, .2), (.74, .024, .4), YELLOW, .008)
        for x in (-.33, .33):
            m.bar((x, 0, .38), (x * 1.03, .01, .47), .008, STEEL, 5)
        print_on(m, "DO NOT", 0, -.016, .285, .115)
        print_on(m, "LEAN", 0, -.016, .115, .135, RED)


@THINGS.add
def steering_wheel(m, d):
    """All that he has got of the limousine."""
    with m.at(0, -.08, -.03, pitch=-58):
        m.rope([(cos(a) * .25, 0, .26 + sin(a) * .25) for a in (2 * pi * i / 24 for i in range(25))], .026, '#26282c',
               8, up=(0, 1, 0))
        for a in (pi / 2 + .0, pi * 7 / 6, pi * 11 / 6):
            m.bar((0, 0, .26), (cos(a) * .24, 0, .26 + sin(a) * .24), .018, '#c9d0d4', 6)
        m.ball((0, 0, .26), (.075, .04, .075), '#9a2733', 12, 7)
        m.bar((0, .02, .26), (0, .3, .2), .025, STEEL, 7, True)


@THINGS.add
def domino(m, d):
    """The last to fall."""
    with m.at(0, 0, .01, roll=-9, pitch=-12):
        m.box((0, 0, .3), (.31, .09, .6), '#f6f1e4', .018)
        m.box((0, -.046, .3), (.25, .008, .014), INK)
        for z in (.16, .44):
            for x in (-.08, .08):
                for k in (-.08, 0, .08):
                    flat(m, disc(12, .027), (x, -.047, z + k), 1, INK)


@THINGS.add
def poison_bottle(m, d):
    """A good year."""
    m.lathe([(.0, .0), (.1, .0), (.115, .02), (.115, .27), (.1, .33), (.045, .4), (.04, .52), (.05, .525), (.05, .55),
             (.0, .55)], '#2f7a3c', 18)
    m.lathe([(.036, .55), (.04, .6), (.0, .605)], '#c79a63', 10)
    m.lathe([(.1175, .07), (.1175, .26)], '#f8f2dc', 24, cap=(False, False))
    y = -.122
    for a, b in (((-.055, .09), (.055, .145)), ((.055, .09), (-.055, .145))):
        m.bar((a[0], y, a[1]), (b[0], y, b[1]), .009, INK, 5, True)
        for x, z in (a, b):
            m.ball((x, y, z), .014, INK, 6, 4)
    m.ball((0, y + .004, .195), (.046, .014, .042), INK, 12, 7)
    m.box((0, y, .155), (.046, .012, .034), INK)
    for s in (-1, 1):
        flat(m, disc(9, .012), (s * .019, y - .0135, .193), 1, '#f8f2dc')


@THINGS.add
def clapperboard(m, d):
    """Her last scene."""
    with m.at(0, 0, .02, pitch=-24, roll=3):
        m.box((0, 0, .19), (.58, .025, .38), '#22242a', .006)
        for z, tilt in ((.41, 0), (.47, -11)):
            with m.at(-.29, 0, z, roll=tilt):
                m.box((.29, 0, 0), (.58, .03, .06), WHITE, .004)
                for i in range(5):
                    x = .05 + .115 * i
                    flat(m, [(x, -.03), (x + .06, -.03), (x + .09, .03), (x + .03, .03)], (0, -.0155, 0), 1, INK)
        print_on(m, "THE END", 0, -.015, .2, .115, WHITE)
        for z in (.1, .31):
            m.box((0, -.013, z), (.52, .004, .006), WHITE)


@THINGS.add
def bus_ticket(m, d):
    """Punched already."""
    with m.at(0, 0, .01, pitch=-40, roll=-5):
        m.box((0, 0, .18), (.66, .008, .36), '#f7a93c', .002)
        m.box((0, -.004, .18), (.6, .004, .3), '#fbe6bd')
        print_on(m, "14", -.17, -.008, .18, .2, RED)
        print_on(m, "ONE", .13, -.008, .235, .085)
        print_on(m, "WAY", .13, -.008, .125, .085)
        flat(m, disc(12, .022), (.285, -.006, .3), 1, INK)


@THINGS.add
def dumbbell(m, d):
    """One more."""
    with m.at(0, 0, .15, turn=14):
        m.bar((-.2, 0, 0), (.2, 0, 0), .024, STEEL, 8, True)
        for s in (-1, 1):
            for x, r, col in ((.19, .15, '#e0301e'), (.26, .12, '#26282c'), (.315, .08, '#26282c')):
                with m.at(s * x, 0, 0):
                    m.lathe([(r * .92, -.032), (r, -.022), (r, .022), (r * .92, .032)], col, 18, 'x')


@THINGS.add
def fire_bucket(m, d):
    """Kept full for such a case."""
    with m.at(0, 0, .01, roll=8):
        m.lathe([(.12, 0), (.19, .3), (.2, .31), (.19, .32), (.17, .3)], '#e0241c', 20)
        m.ball((0, 0, .3), (.17, .17, .05), '#e2c58a', 14, 6)
        m.rope([(-.19, 0, .31), (-.17, -.13, .38), (0, -.2, .42), (.17, -.13, .38), (.19, 0, .31)], .009, STEEL, 6)
        with m.at(0, -.158, .16, pitch=13):
            print_on(m, "FIRE", 0, -.004, 0, .1, WHITE)


@THINGS.add
def tissue_box(m, d):
    """Bless you."""
    m.box((0, 0, .1), (.44, .24, .2), '#3f9ad8', .01)
    m.box((0, 0, .201), (.24, .09, .004), '#1d4a70')
    for x, z, k in ((-.1, .08, .04), (.02, .13, .05), (.12, .06, .035)):
        m.ball((x, -.1215, z), (k, .002, k), WHITE, 10, 5)
    rnd = random.Random(6)
    for i in range(7):
        a = pi * i / 6
        m.both([(-.04 * cos(a), .02 * sin(a), .19), (-.13 * cos(a), .05 * sin(a) - .03, .34 + rnd.uniform(-.03, .06)),
                (-.13 * cos(a + .5), .05 * sin(a + .5) - .03, .33 + rnd.uniform(-.03, .06)),
                (-.04 * cos(a + .5), .02, .19)], '#fdfdfb')


@THINGS.add
def postage_due(m, d):
    """Of a size that goes with the parcels."""
    with m.at(0, 0, .02, pitch=-38, roll=-6):
        m.box((0, 0, .23), (.5, .008, .42), '#fbf6e6')
        for i in range(9):
            for z in (.02, .44):
                m.ball((-.24 + .06 * i, 0, z), (.02, .005, .02), '#fbf6e6', 8, 4)
        for i in range(7):
            for x in (-.25, .25):
                m.ball((x, 0, .05 + .06 * i), (.02, .005, .02), '#fbf6e6', 8, 4)
        m.box((0, -.004, .23), (.43, .006, .35), '#b8324a')
        print_on(m, "POSTAGE", 0, -.009, .33, .07, WHITE)
        print_on(m, "DUE", 0, -.009, .18, .14, WHITE)


@THINGS.add
def no_fireworks(m, d):
    """The market's rule, which still holds."""
    with m.at(0, 0, .01, pitch=-16, roll=5):
        ring = lambda r: [(cos(2 * pi * i / 30) * r, .31 + sin(2 * pi * i / 30) * r) for i in range(30)]
        m.loft([[(x, y, z) for x, z in ring(.3)] for y in (.012, -.012)], '#c8ccd0')
        flat(m, ring(.298), (0, -.0125, 0), 1, '#d8261e')
        flat(m, ring(.235), (0, -.015, 0), 1, WHITE)
        with m.at(0, -.018, .31, roll=-34):
            flat(m, [(-.04, -.05), (.04, -.05), (.04, .1), (-.04, .1)], (0, 0, 0), 1, INK)
            flat(m, [(-.062, .1), (.062, .1), (0, .18)], (0, 0, 0), 1, INK)
            flat(m, [(-.009, -.2), (.009, -.2), (.009, -.05), (-.009, -.05)], (0, 0, 0), 1, INK)
        with m.at(0, -.022, .31, roll=-45):
            flat(m, [(-.25, -.03), (.25, -.03), (.25, .03), (-.25, .03)], (0, 0, 0), 1, '#d8261e')


@THINGS.add
def wish_coin(m, d):
    """One wish has come true."""
    with m.at(0, 0, .24, pitch=-10, roll=7):
        m.lathe([(.22, -.03), (.24, -.022), (.24, .022), (.22, .03)], '*f5b92e', 30, 'y')
        m.lathe([(.195, -.034), (.2, -.028)], '*ffd860', 30, 'y')
        star = [(sin(pi * i / 5) * (.15, .065)[i % 2], cos(pi * i / 5) * (.15, .065)[i % 2]) for i in range(10)]
        flat(m, star, (0, -.036, 0), 1, '#a8701a')


@THINGS.add
def rabbit(m, d):
    """White, out of a hat, and not impressed."""
    fur = '#fbfbf8'
    m.ball((0, .06, .13), (.11, .15, .13), fur, 14, 9)
    m.ball((0, .2, .1), .05, fur, 9, 6)
    m.ball((0, -.06, .27), (.078, .09, .082), fur, 12, 8)
    for s in (-1, 1):
        with m.at(s * .035, -.03, .325, roll=s * 24, pitch=14):
            m.ball((0, 0, .075), (.03, .018, .095), fur, 9, 7)
            m.ball((0, -.011, .075), (.018, .01, .075), '#f5a9b6', 8, 6)
        m.ball((s * .062, -.1, .285), (.016, .018, .02), '#c8203a', 8, 5)
        m.ball((s * .07, -.1, .03), (.035, .075, .03), fur, 8, 5)
        m.ball((s * .09, .06, .07), (.05, .1, .07), fur, 9, 6)
        for k in (-1, 0, 1):
            m.bar((s * .02, -.14, .25), (s * .1, -.15, .25 + .018 * k), .002, '#b9bcc0', 4)
    m.ball((0, -.15, .258), .014, '#f08aa0', 7, 5)


# ---------------------------------------------------------------- chapter 2
@THINGS.add
def stuck_saw(m, d):
    """In a piece of the plank that it has cut."""
    for s in (-1, 1):
        m.box((.0, s * .052, .045), (.5, .1, .09), '#d98a45', .006)
        m.box((.0, s * .052, .046), (.506, .05, .05), '#b86a2c')
    with m.at(-.04, 0, .13, roll=-16, k=.85):
        m.both([(x, 0, z) for x, z in ((-.30, -.02), (.34, -.09), (.34, .09), (-.30, .05))], '#d3dade')
        teeth = 18
        for i in range(teeth):
            x, z = -.3 + .64 * i / teeth, -.02 - .07 * i / teeth
            m.both([(x, 0, z), (x + .64 / teeth, 0, z - .07 / teeth), (x + .02, 0, z - .028)], '#eef2f4')
        m.box((.41, 0, .0), (.19, .045, .2), '#e0512a', .03)
        m.box((.42, 0, .0), (.08, .06, .09), '#5a2410', .02)


@THINGS.add
def caught_fish(m, d):
    """It lands on who only pretended to fish."""
    with m.at(0, 0, .1, roll=6):
        plain_fish(m, .62, '#f08a2c', '#ffe2a8')


@THINGS.add
def lifebuoy(m, d):
    """Thrown with care, and too late."""
    turn = 24
    m.rope([(cos(a) * .3, sin(a) * .3, .06) for a in (2 * pi * i / turn for i in range(turn + 1))], .075, '#f7f4ec', 10)
    for k in range(4):
        middle = pi / 4 + k * pi / 2
        m.rope([(cos(a) * .3, sin(a) * .3, .06) for a in (middle + (i - 2) * .13 for i in range(5))], .079, '#e0301e',
               10)
    m.rope([(cos(a) * (.39 + .03 * abs(sin(2 * a))), sin(a) * (.39 + .03 * abs(sin(2 * a))), .06)
            for a in (2 * pi * i / 32 for i in range(33))], .011, '#d9bf8a', 5)


@THINGS.add
def bath_duck(m, d):
    """Somebody takes it along for the evening swim."""
    yellow = '#ffd21e'
    m.ball((0, .02, .11), (.15, .2, .12), yellow, 16, 10)
    with m.at(0, .2, .16, pitch=35):
        m.ball((0, 0, 0), (.06, .09, .03), yellow, 9, 6)
    m.ball((0, -.1, .29), (.1, .1, .1), yellow, 14, 9)
    m.ball((0, -.205, .275), (.055, .06, .018), '#f0701e', 10, 6)
    for s in (-1, 1):
        m.ball((s * .055, -.18, .325), .02, INK, 8, 6)
        m.ball((s * .058, -.197, .332), .007, WHITE, 6, 4)
        m.ball((s * .14, .04, .13), (.03, .11, .065), shade(yellow, .93), 10, 6)


@THINGS.add
def old_boot(m, d):
    """What is thrown at those who make a noise by night."""
    leather = '#5e3216'
    m.loft([[(cos(a) * w, y + sin(a) * long, z) for a in (2 * pi * i / 12 for i in range(12))]
            for y, w, long, z in ((-.06, .055, .16, .02), (-.06, .06, .165, .06), (-.03, .058, .14, .1),
                                  (.04, .055, .075, .14), (.05, .056, .07, .22), (.05, .064, .08, .32))], leather,
           (True, '#2a1608'))
    m.loft([[(cos(a) * .064, -.06 + sin(a) * .175, z) for a in (2 * pi * i / 12 for i in range(12))]
            for z in (0, .025)], INK)
    m.box((0, .07, .012), (.1, .07, .03), INK)
    for i in range(4):
        m.bar((-.035, -.05 + .028 * i, .125 + .035 * i), (.035, -.05 + .028 * i, .135 + .035 * i), .006, '#e8d8a8', 4)
    with m.at(0, -.19, .045):  # it has a hole
        m.ball((0, 0, 0), (.035, .03, .022), '#e0b08c', 8, 5)


@THINGS.add
def love_letter(m, d):
    """It has come in at the wrong window."""
    with m.at(0, 0, .02, pitch=-62):
        m.box((0, 0, .16), (.48, .01, .32), '#fbeef2', .003)
        for s in (-1, 1):
            m.bar((s * .235, -.007, .31), (0, -.007, .15), .004, '#d9a8b8', 4)
        heart(m, (0, -.009, .155), .19, '#e8204a')


@THINGS.add
def white_flag(m, d):
    """It stands in whoever has not surrendered."""
    m.bar((0, 0, -.06), (0, 0, .72), .014, WOOD, 7, True)
    m.ball((0, 0, .73), .024, GOLD, 8, 5)
    columns = [(x, .05 * sin(x * 13)) for x in (.014 + .055 * i for i in range(10))]
    for (x0, y0), (x1, y1) in zip(columns, columns[1:]):
        m.both([(x0, y0, .36), (x1, y1, .36), (x1, y1, .7), (x0, y0, .7)], '#fdfdfb')


@THINGS.add
def fragile_label(m, d):
    """Delivery was free."""
    with m.at(0, 0, .02, pitch=-42, roll=-5):
        m.box((0, 0, .19), (.62, .014, .38), '#fdfaf0', .004)
        y = -.009
        for x, z, w, h in ((0, .365, .6, .016), (0, .015, .6, .016), (.292, .19, .016, .35), (-.292, .19, .016, .35)):
            flat(m, [(x - w / 2, z - h / 2), (x + w / 2, z - h / 2), (x + w / 2, z + h / 2), (x - w / 2, z + h / 2)],
                 (0, y, 0), 1, RED)
        print_on(m, "FRAGILE", 0, y, .09, .105, RED)
        flat(m, [(-.065, .085), (.065, .085), (.05, .0), (.012, -.028), (.012, -.062), (.045, -.076), (-.045, -.076),
                 (-.012, -.062), (-.012, -.028), (-.05, .0)], (0, y, .26), 1, INK)  # a glass, and its crack
        flat(m, [(-.004, .086), (.018, .086), (.03, .052), (.004, .036), (.018, .004), (-.012, .04), (.012, .056)],
             (0, y - .002, .26), 1, WHITE)


@THINGS.add(ground=False)
def olive_twig(m, d):
    """For the beak of a dove."""
    m.rope([(-.1, 0, .012), (0, 0, 0), (.11, -.01, -.03)], .006, WOOD, 5)
    for i, x in enumerate((-.1, -.065, -.03, .03, .065, .1)):
        for s in (-1, 1):
            with m.at(x, 0, 0, roll=s * 62 - (25 if x > 0 else -25)):
                m.ball((0, 0, .04), (.014, .008, .036), LEAF, 6, 4)


@THINGS.add
def sold_tag(m, d):
    """Going, going."""
    with m.at(0, 0, .02, pitch=-40, roll=5):
        m.loft([[(x, y, z) for x, z in ((-.31, .02), (.24, .02), (.34, .12), (.34, .24), (.24, .34), (-.31, .34))]
                for y in (-.008, .008)][::-1], '#f2d9a0')
        flat(m, disc(12, .022), (.285, -.01, .18), 1, INK)
        m.rope([(.285, -.01, .18), (.4, -.04, .22), (.46, .02, .12), (.5, .1, .1)], .008, RED, 5)
        print_on(m, "SOLD", -.04, -.011, .18, .17, RED)


@THINGS.add
def abacus(m, d):
    """It doesn't add up."""
    with m.at(0, 0, .01, pitch=-14):
        for x in (-.28, .28):
            m.box((x, 0, .22), (.04, .05, .44), WOOD, .006)
        for z in (.02, .42):
            m.box((0, 0, z), (.6, .05, .04), WOOD, .006)
        for row, (colour, left) in enumerate((('#e0301e', 5), ('#ffd21e', 2), ('#2f7fd8', 6), ('#3f9a4a', 3))):
            z = .1 + .08 * row
            m.bar((-.27, 0, z), (.27, 0, z), .005, STEEL, 5)
            for i in range(8):
                x = -.24 + .044 * i if i < left else .24 - .044 * (7 - i)
                m.ball((x, 0, z), (.02, .034, .034), colour, 9, 6)


@THINGS.add
def alarm_clock(m, d):
    """Now they may wake."""
    red = '#e0301e'
    with m.at(0, 0, .02, pitch=-8, roll=-6):
        with m.at(0, 0, .2):
            m.lathe([(.15, -.07), (.17, -.06), (.17, .06), (.15, .07)], red, 22, 'y')
            m.lathe([(.145, -.076), (.145, -.07)], WHITE, 22, 'y')
            for i in range(12):
                a = 2 * pi * i / 12
                flat(m, disc(7, .008 if i % 3 else .014), (sin(a) * .118, -.078, cos(a) * .118), 1, INK)
            for x, z, w in ((.0, .085, .012), (-.07, .0, .014)):
                m.bar((0, -.083, 0), (x, -.083, z), w / 2, INK, 5)
        for s in (-1, 1):
            m.bar((s * .08, 0, .08), (s * .14, 0, .0), .018, STEEL, 6, True)
            with m.at(s * .1, 0, .37, roll=s * 30):
                m.ball((0, 0, 0), (.08, .08, .055), '#f2c53a', 12, 6)
        m.bar((0, 0, .36), (0, 0, .45), .01, STEEL, 5)
        m.ball((0, 0, .45), .022, STEEL, 8, 5)


@THINGS.add
def third_light(m, d):
    """Three matches: two burnt down, and one that had just been lit."""
    m.box((0, 0, .045), (.42, .26, .09), '#c8281e', .006)
    m.box((0, -.131, .045), (.38, .004, .06), '#5a3a2a')
    m.box((0, 0, .092), (.3, .17, .004), '#f6d34a')
    for x, high, lean in ((-.12, .2, -14), (0, .25, 5), (.12, .4, 12)):
        with m.at(x, 0, .08, roll=lean):
            m.box((0, 0, high / 2), (.022, .022, high), '#e8cf9a')
            burnt = high < .3
            m.ball((0, 0, high + .01), (.02, .02, .032), '#17171a' if burnt else '#d8261e', 8, 6)
            if burnt:
                m.bar((0, 0, high), (.025, 0, high + .07), .008, '#17171a', 5, True)
            else:
                m.lathe([(.0, high + .01), (.04, high + .05), (.032, high + .1), (.0, high + .2)], '*ffb020', 9)


@THINGS.add
def spent_rocket(m, d):
    """It has come back to its sender."""
    with m.at(0, 0, -.03, roll=14, pitch=-6):
        m.lathe([(0, 0), (.07, .2), (.075, .2)], '#2f62d8', 16)
        for i, colour in enumerate(('#e0301e', WHITE, '#e0301e', WHITE)):
            m.lathe([(.066, .2 + .075 * i), (.066, .275 + .075 * i)], colour, 16)
        m.lathe([(.05, .49), (.055, .51), (.0, .5)], '#17171a', 12)
        m.bar((.078, 0, .25), (.078, 0, 1.02), .011, WOOD, 6, True)
        m.rope([(0, 0, .5), (-.02, 0, .56), (.02, 0, .62), (-.03, 0, .67)], .008, '#8a8478', 5)


@THINGS.add
def ship_in_bottle(m, d):
    """For once it isn't he who is in the bottle."""
    with m.at(0, 0, .17, turn=8):
        m.lathe([(.0, -.3), (.13, -.3), (.155, -.27), (.155, .12), (.12, .2), (.045, .25), (.04, .38), (.05, .385),
                 (.05, .41)], '~d8f0f45a', 20, 'x', cap=(False, False))
        m.lathe([(.036, .36), (.04, .45), (.0, .455)], '#c79a63', 10, 'x')
        m.box((-.08, 0, -.105), (.34, .14, .03), '#3f9ad8', .01)
        m.loft([[(x * k - .08, y * k, z) for x, y in ((-.1, -.03), (.08, -.03), (.13, 0), (.08, .03), (-.1, .03))]
                for z, k in ((-.095, .8), (-.05, 1))], '#7a3f20')
        for x, high in ((-.12, .13), (-.03, .15)):
            m.bar((x, 0, -.05), (x, 0, high - .01), .006, WOOD, 5)
            for z in (-.03, .045):
                m.both([(x - .04, -.012, z), (x + .045, -.012, z), (x + .035, -.025, z + .062),
                        (x - .03, -.025, z + .062)], WHITE)
        m.both([(-.03, 0, high - .01), (.025, 0, high - .022), (-.03, 0, high - .034)], RED)


@THINGS.add
def custard_pie(m, d):
    """This one found a queen."""
    rnd = random.Random(4)
    with m.at(0, 0, .03, pitch=-14, roll=7):
        m.lathe([(.2, 0), (.26, .05), (.275, .055), (.25, .06)], '#c8d0d6', 22)
        m.lathe([(.25, .05), (.255, .08), (.22, .1)], '#d99a4a', 22)
        for count, r, z, size in ((11, .18, .11, .062), (7, .1, .15, .06), (1, 0, .19, .07)):
            for i in range(count):
                a = 2 * pi * i / count + r * 9
                m.ball((cos(a) * r, sin(a) * r, z), (size, size, size * rnd.uniform(.8, 1)), '#fffaf0', 9, 6)
        m.ball((0, 0, .275), .045, '#e01f36', 10, 7)


@THINGS.add
def bad_news(m, d):
    """The one piece that the ferry had aboard."""
    with m.at(0, 0, .01, pitch=-44, roll=-5):
        m.box((0, 0, .25), (.6, .012, .5), '#f6f1e4', .002)
        y = -.0075
        for x, z, w, h, colour in ((0, .455, .54, .03, '#77756e'), (-.15, .1, .24, .16, '#a9b4ba'), (0, .208, .54, .008,
                                                                                                     INK)):
            flat(m, [(x - w / 2, z - h / 2), (x + w / 2, z - h / 2), (x + w / 2, z + h / 2), (x - w / 2, z + h / 2)],
                 (0, y, 0), 1, colour)
        print_on(m, "BAD", 0, y, .385, .085)
        print_on(m, "NEWS", 0, y, .275, .085)
        for i in range(6):
            z = .17 - .026 * i
            flat(m, [(.0, z - .006), (.27, z - .006), (.27, z + .006), (.0, z + .006)], (0, y, 0), 1, '#77756e')


@THINGS.add
def magnet(m, d):
    """It has found something made of iron: his helmet."""
    arc = [(-.15, .1)] + [(-cos(a) * .15, .27 + sin(a) * .15) for a in (pi * i / 10 for i in range(11))] + [(.15, .1)]
    with m.at(0, 0, .01, roll=-12):
        m.tube([((x, 0, z), .062) for x, z in arc], '#e0241c', 8, up=(0, 1, 0))
        for x in (-.15, .15):
            m.box((x, 0, .055), (.1, .1, .1), '#dfe6ea', .008)
        m.rope([(0, 0, .47), (.02, .02, .58), (.12, .04, .62), (.2, .1, .5), (.3, .16, .3)], .012, '#d9bf8a', 5)


@THINGS.add
def weight(m, d):
    """As strongmen lift them."""
    m.loft([[(x * k, y * k, z) for x, y in ((-.23, -.15), (.23, -.15), (.23, .15), (-.23, .15))]
            for z, k in ((0, .97), (.02, 1), (.3, .72), (.33, .66))], '#2d3238')
    m.rope([(cos(a) * .085, 0, .33 + sin(a) * .1) for a in (pi * i / 8 for i in range(9))], .022, '#2d3238', 7,
           up=(0, 1, 0))
    with m.at(0, -.135, .155, pitch=-8.5):
        print_on(m, "1 t", 0, -.004, 0, .16, WHITE)


@THINGS.add
def card_hand(m, d):
    """Four aces, and one that came out of a sleeve."""
    with m.at(0, 0, .0, pitch=-30):
        for i, (suit, colour) in enumerate((("A", INK), ("A", RED), ("A", INK), ("A", RED), ("A", INK))):
            with m.at((i - 2) * .075, -.006 * i, .03 - .012 * abs(i - 2), roll=(i - 2) * 15):
                m.box((0, 0, .2), (.22, .005, .33), '#fdfcf7', .002)
                print_on(m, suit, -.065, -.005, .3, .07, colour)
                if colour == RED:
                    heart(m, (.01, -.004, .17), .14, RED)
                else:
                    flat(m, [(0, .08), (.065, 0), (.06, -.035), (.03, -.045),
                             (.01, -.03), (.022, -.075), (-.022, -.075), (-.01, -.03), (-.03, -.045), (-.06, -.035),
                             (-.065, 0)], (.01, -.003, .17), 1, INK)


if __name__ == "__main__":
    run(THINGS, "props")
