"""What lies beside the dead in last pictures, or comes down on them, and tells the joke. Each is plain from three
metres: large, with one clear outline.  blender -b -P punchlines.py [-- names]"""
import os
import random
import sys
from math import atan2, cos, pi, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from cloth import flag, sack
from hand import cut, grip, guard
from kit import curve, run, shade, Things
from printing import letters, width
from signs import DARK, disc, flat, RED, STEEL, YELLOW
from square import cabbage, sun_hat

WHITE, INK, LEAF, GOLD, WOOD, STRAW, CARD = '#f4f1e8', '#22242a', '#5f9a3c', '%d9a83a', '#7a4e2c', '#e2c074', '#c79a63'
THINGS = Things("whole", reach=.15, ao=.4, edges=.004, detail=1.7)
SILVER = '%c3ccd2'


def print_on(m, text, x, y, z, h, col=INK):
    letters(m, text, (x, y, z), h, col, w=(0, 0, 1))


def line_of(d, name, place, text, z, h, col=INK):
    """Printed on what leans at `place`, as a part of its own."""
    line = d.part(name, parent="whole")
    with line.at(*place[:3], pitch=place[3], roll=place[4]):
        print_on(line, text, 0, place[5], z, h, col)


def heart(m, at, k, col):
    points = [(.5 * sin(a)**3, .03 + (13 * cos(a) - 5 * cos(2 * a) - 2 * cos(3 * a) - cos(4 * a)) / 32)
              for a in (2 * pi * i / 28 for i in range(28))]
    flat(m, points, at, k, col)


def rose(m, r, col):
    """Its cups of petals open upwards, each turned against the next."""
    corners = 12
    for k, low, high, turn, light in ((1, 0, .8, 0, .9), (.74, .12, 1.0, .5, 1), (.46, .2, 1.1, .2, 1.1)):
        lobes = lambda width, z: [(cos(a) * w, sin(a) * w, z * r + (w - width * r) * .8)
                                  for a in (2 * pi * i / corners for i in range(corners))
                                  for w in ((width + .09 * k * cos(4 * a + turn * pi)) * r,)]
        m.loft([
            lobes(.3 * k, low),
            lobes(.92 * k, (low + high) * .45),
            lobes(k, high * .85),
            lobes(1.06 * k, high),
            lobes(.84 * k, high * .93),
            lobes(.6 * k, high * .6)
        ], lambda i, j: shade(col,
                              light * (1, 1, 1.12, 1.05, .7)[i]), (False, True))
    m.ball((0, 0, .8 * r), (.2 * r, .2 * r, .3 * r), shade(col, .8), 6, 3)


def brake(m):
    """The disc of one, upright."""
    m.lathe([(.135, -.012), (.135, -.003)], SILVER, 20, 'y')
    m.lathe([(.126, -.003), (.126, .003)], '#555c62', 20, 'y')
    m.lathe([(.135, .003), (.135, .012)], SILVER, 20, 'y')
    m.lathe([(.056, -.03), (.062, -.024), (.066, .016)], '%5d656b', 14, 'y')
    for k in range(14):  # holes that cool it
        a, r = 2 * pi * k / 14, (.085, .112)[k % 2]
        flat(m, disc(8, .007), (cos(a) * r, -.0125, sin(a) * r), 1, INK)
    for k in range(5):
        a = 2 * pi * k / 5
        flat(m, disc(9, .009), (cos(a) * .038, -.0305, sin(a) * .038), 1, INK)


# ---------------------------------------------------------------- chapter 1
@THINGS.add
def piano_stool(m, d):
    """With a round seat of red plush that screws up and down."""
    for i in range(4):
        a = pi * (i + .5) / 2
        m.rope([(cos(a) * r, sin(a) * r, z) for r, z in ((.05, .24), (.09, .19), (.15, .1), (.19, .03), (.22, .02))],
               .02, WOOD, 7)
    m.lathe([(0, .17), (.05, .18), (.06, .24), (.025, .27), (.025, .4), (.16, .41), (.2, .43), (.2, .455), (0, .455)],
            WOOD, 20)
    m.lathe([(.205, .45), (.215, .48), (.2, .52), (.12, .54), (0, .545)], RED, 20)
    m.lathe([(.208, .448), (.222, .455), (.222, .468), (.208, .475)], GOLD, 20)


@THINGS.add
def bootblack_box(m, d):
    """With a pair that already shines, at the height of a crouching man's hands."""
    m.box((0, 0, .15), (.46, .32, .26), WOOD, .012)
    m.box((0, 0, .29), (.50, .36, .03), shade(WOOD, 1.25), .008)
    for z in (.07, .23):
        m.box((0, 0, z), (.466, .326, .022), GOLD, .003)
    for x in (-.075, .075):
        with m.at(x, 0, .305):
            m.box((0, -.01, .008), (.092, .285, .016), '#2a1a12', .004)
            m.ball((0, -.085, .03), (.046, .072, .036), '%c4602c', 14, 9)
            m.box((0, .045, .045), (.078, .15, .070), '%c4602c', .022)
            m.box((0, .045, .082), (.050, .10, .004), '#2a1a12')
            for y in (-.045, -.025):
                m.box((0, y, .066), (.05, .006, .008), '#f3ead6')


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


@THINGS.add(edges=0, smooth=66)
def bouquet(m, d):
    """A bride's, as it lies after she has thrown it: half turned to its front."""
    rnd = random.Random(3)
    with m.at(0, 0, .18, turn=-50, pitch=65):
        for i in range(9):
            a = 2 * pi * i / 9
            m.tube([((cos(a) * .03, sin(a) * .03, -.27 + .02 * (i % 3)), .007),
                    ((cos(a) * .014, sin(a) * .014, -.13), .007), ((cos(a) * .07, sin(a) * .07, .05), .006)],
                   shade('#4f8a38', rnd.uniform(.8, 1.15)), 6)
        m.lathe([(.034, -.19), (.038, -.17), (.03, -.13), (.038, -.08), (.034, -.07)], '#fbe9f0', 12)
        for i in range(10):
            a = 2 * pi * i / 10
            with m.at(cos(a) * .125, sin(a) * .125, .03, turn=a * 180 / pi, roll=-18):
                leaf = [(-.05, 0), (-.01, .032), (.04, .03), (.085, 0), (.04, -.03), (-.01, -.032)]
                m.both([(x, y, -abs(y) * .35) for x, y in leaf], shade(LEAF, rnd.uniform(.75, 1.15)))
        places = [(0, 0)] + [(cos(a) * r, sin(a) * r) for count, r, turn in ((5, .088, 0), (8, .15, .5))
                             for a in (2 * pi * (i + turn) / count for i in range(count))]
        for i, (x, y) in enumerate(places):
            out = (x * x + y * y)**.5
            with m.at(x, y, .085 - out * out * 3.4, turn=0 if not out else atan2(y, x) * 180 / pi, roll=out * 330):
                rose(m, .05, ('#f7d9dd', '#e8607c', '#c92748', '#fbf1ea', '#f0a2b2')[i * 2 % 5])
        for i in range(14):
            a = 2.4 * i
            m.ball((cos(a) * .12, sin(a) * .12, .09 + .012 * (i % 2)), .009, WHITE, 6, 3)
        for s in (-1, 1):  # a bow
            m.tube([((0, -.036, -.13), .006), ((s * .05, -.062, -.095), .02), ((s * .085, -.056, -.125), .017),
                    ((s * .05, -.05, -.155), .012), ((0, -.036, -.13), .006)], '#f48aa8', 8)
            m.tube([((0, -.036, -.13), (.009, .003)), ((s * .03, -.07, -.2), (.013, .003)),
                    ((s * .05, -.06, -.29), (.013, .003))], '#f48aa8', 6)


@THINGS.add
def hatted_cabbage(m, d):
    """It has his `hat` on, which it can take off, and holds its head higher than he does."""
    cabbage(m, .15)
    hat = d.part("hat", (0, .01, .262), parent="whole")
    with hat.at(pitch=7, roll=-8):
        sun_hat(hat)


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


@THINGS.add
def butler_book(m, d):
    """From which he has learned it this morning. It stands, a little open."""
    cover = '#8a2433'
    m.box((0, -.045, .25), (.42, .02, .5), cover, .006)
    m.box((0, .06, .25), (.42, .02, .5), cover, .006)
    m.box((-.205, .008, .25), (.02, .12, .5), shade(cover, .8), .006)
    m.box((.0, .008, .25), (.39, .085, .47), WHITE)
    for z in (.03, .47):
        m.box((0, -.056, z), (.36, .004, .012), GOLD)
    for name, text, z, h in (("title", "BUTLER", .325, .082), ("rest", "IN A DAY", .2, .062)):
        print_on(d.part(name, parent="whole"), text, 0, -.062, z, h, '#f6d36a')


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
    m.lathe([(.13, 0), (.17, .006), (.23, .022), (.30, .036), (.315, .042), (.31, .049), (.29, .044), (.225, .03),
             (.16, .016)], SILVER, 26)
    for i in range(13):  # lettuce
        a = 2 * pi * i / 13 + rnd.uniform(-.1, .1)
        r = .15 + .045 * (i % 2)
        with m.at(cos(a) * r, sin(a) * r, .035, turn=a * 180 / pi, roll=-rnd.uniform(12, 34)):
            rows = [[(x, y * wide, .02 * sin(7 * y + i) * (x + .05) / .1 + .25 * y * y + .012 * (j % 2) * (abs(y) > .7))
                     for j, y in enumerate((-1, -.66, -.33, 0, .33, .66, 1))]
                    for x, wide in ((-.07, .02), (-.03, .05), (.02, .072), (.06, .066), (.09, .036))]
            green = shade('#79b548', rnd.uniform(.75, 1.1))
            rows = [[(x, y, z * .12 + .004) for x, y, z in row] for row in rows]
            paint = lambda i, j: shade(green, 1.45 if j in (2, 3) and i < 3 else 1)
            m.loft(rows, paint, (False, False), closed=False)
            m.loft(rows[::-1], shade(green, .8), (False, False), closed=False)
    m.lathe([(.13, .03), (.125, .075), (.1, .11), (.085, .115), (.07, .14), (.04, .15), (0, .155)], '#f1e2b4', 16)
    for x, y, k in ((-.2, -.12, 1), (.2, -.13, 1), (.06, -.215, .9), (.23, .06, .95), (-.23, .05, .9)):
        m.ball((x, y, .075), .036 * k, '%d2281c', 12, 8)
        m.lathe([(.0, .0), (.012, .0)], LEAF, 8)
        with m.at(x, y, .075 + .034 * k):
            for j in range(5):
                with m.at(turn=72 * j):
                    m.both([(0, -.004, .002), (.02, 0, -.001), (0, .004, .002)], '#3f7a2c')
    for x in (-.085, -.035):
        with m.at(x, -.19, .085, pitch=58, turn=14):
            m.lathe([(.044, -.005), (.044, .005)], '#f2c22c', 14)
            m.lathe([(.037, .004), (.037, .0075)], '#fdf3b8', 14)
            for j in range(8):
                with m.at(0, 0, .008, turn=45 * j):
                    flat(m, [(.006, -.003), (.033, -.010), (.033, .010), (.006, .003)], (0, 0, 0), 1, '#f6d84c',
                         w=(0, 1, 0))
    with m.at(-.03, 0, .235, turn=90, pitch=-24, k=2.4):
        grip(m, '#6b3a20')
        guard(m)
        cut(m, [(-.046, .028), (-.050, .054), (-.042, .062), (.135, .062), (.142, .054), (.142, .030)], .0135,
            '%5d666d', .004)
        cut(m, [(-.03, .012), (-.03, .030), (.125, .030), (.125, .016)], .012, '%24272b', .003)
        for s in (-1, 1):
            for i in range(5):
                m.box((s * .0137, .036 - .007 * i, .048), (.0012, .0028, .02), INK)
            m.box((s * .0137, -.05, .052), (.0012, .034, .012), INK)
        m.box((0, -.132, .065), (.004, .01, .006), INK)
        m.bar((0, -.135, .047), (0, -.1435, .047), .0075, INK, 10, True)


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
    """Off its hook: it lies with its text up, and is thick enough to stay above its own soft shadow. Its letters are
    parts, like those below."""
    m.box((0, 0, .025), (.62, .36, .05), YELLOW, .006)
    m.rope([(-.24, .17, .046), (-.16, .3, .038), (.02, .36, .036), (.15, .29, .038), (.24, .17, .046)], .008, DARK, 5)
    for name, text, y in ("first", "OUT OF", .075), ("second", "ORDER", -.075):
        letters(d.part(name, parent="whole"), text, (0, y, .053), .115, INK)


@THINGS.add(edges=0)
def returned_parcel(m, d):
    """What the firm has been sent goes back."""
    m.box((0, 0, .19), (.56, .3, .38), CARD)
    for x in (-.17, .17):
        m.box((x, 0, .19), (.034, .304, .384), '#e0cb98')
    y = -.16  # well before the tape, so that it covers that from afar, too
    m.box((0, y, .19), (.44, .016, .26), WHITE)
    print_on(m, "RETURN", 0, y - .012, .27, .066, RED)
    print_on(d.part("address", parent="whole"), "TO SENDER", 0, y - .012, .185, .054, RED)
    with m.at(0, y - .016, .105):  # the bullet that it was about
        m.box((-.03, 0, 0), (.11, .012, .05), GOLD)
        flat(m, [(.025, -.025), (.06, -.02), (.088, 0), (.06, .02), (.025, .025)], (0, -.007, 0), 1, '#b06a3a')


@THINGS.add
def brake_case(m, d):
    """Open, and full of what cars have lost."""
    leather, lining = '#7a3a1e', '#c9a878'
    m.box((0, 0, .05), (.62, .38, .1), leather, .016)
    m.box((0, 0, .1), (.57, .33, .006), lining)
    with m.at(0, .19, .1, pitch=-14):
        m.box((0, .03, .19), (.62, .07, .38), leather, .016)
        m.box((0, -.007, .19), (.56, .006, .32), lining)
        for x in (-.18, .18):
            m.box((x, -.012, .19), (.018, .004, .3), shade(leather, .8))
    for x in (-.29, .29):
        for z in (.02, .085):
            m.box((x, -.178, z), (.05, .034, .034), GOLD, .005)
    for x in (-.16, .16):
        m.box((x, -.192, .07), (.05, .012, .045), GOLD, .003)
    m.rope([(-.07, -.19, .05), (-.06, -.225, .045), (.06, -.225, .045), (.07, -.19, .05)], .01, shade(leather, .7), 8)
    for x, y, turn in (-.17, .02, -14), (.0, -.01, 4), (.17, .03, 16):
        with m.at(x, y, .16, turn=turn, pitch=-22):
            brake(m)
            m.box((.1, -.004, .06), (.07, .055, .12), '%c8281a', .014)
            m.box((.1, -.033, .06), (.04, .006, .07), '%e0e4e6', .002)


@THINGS.add
def do_not_lean(m, d):
    """It hung on the railing that has given way."""
    place = (0, 0, .02, -38, 4, -.016)
    with m.at(*place[:3], pitch=place[3], roll=place[4]):
        m.box((0, 0, .2), (.74, .024, .4), YELLOW, .008)
        for x in (-.33, .33):
            m.bar((x, 0, .38), (x * 1.03, .01, .47), .008, STEEL, 5)
    line_of(d, "order", place, "DO NOT", .285, .115)
    line_of(d, "deed", place, "LEAN", .115, .135, RED)


@THINGS.add
def poison_bottle(m, d):
    """A good year."""
    m.lathe([(.0, .0), (.1, .0), (.115, .02), (.115, .27), (.1, .33), (.045, .4), (.04, .52), (.05, .525), (.05, .55),
             (.0, .55)], '~2c6b38', 18)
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
    """Her last scene. Its `clap` turns about z."""

    def stick(part):
        part.box((.29, 0, 0), (.58, .03, .06), WHITE, .004)
        for i in range(5):
            x = .05 + .115 * i
            flat(part, [(x, -.03), (x + .06, -.03), (x + .09, .03), (x + .03, .03)], (0, -.0155, 0), 1, INK)

    clap = d.part("clap", (-.265, .197, .463), parent="whole")
    with clap.at(pitch=-24, roll=3):
        stick(clap)
    with m.at(0, 0, .02, pitch=-24, roll=3):
        m.box((0, 0, .19), (.58, .025, .38), '#22242a', .006)
        with m.at(-.29, 0, .41):
            stick(m)
        print_on(m, "THE END", 0, -.015, .2, .115, WHITE)
        for z in (.1, .31):
            m.box((0, -.013, z), (.52, .004, .006), WHITE)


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
def no_smoking(m, d):
    """The rule of a yard full of paint, petrol and fireworks."""
    with m.at(0, 0, .02, pitch=-22, roll=-4):
        m.box((0, 0, .21), (.76, .022, .44), RED, .008)
        m.box((0, -.006, .21), (.7, .024, .38), WHITE, .004)
        print_on(m, "NO", 0, -.021, .3, .135, RED)
        print_on(m, "SMOKING", 0, -.021, .13, .112, INK)


@THINGS.add
def keep_fit(m, d):
    """The park's advice."""
    with m.at(0, 0, .02, pitch=-22, roll=4):
        m.box((0, 0, .21), (.62, .022, .44), '#2f8a4a', .008)
        m.box((0, -.006, .21), (.57, .024, .39), YELLOW, .004)
        print_on(m, "KEEP", 0, -.021, .305, .15, INK)
        print_on(m, "FIT!", 0, -.021, .12, .17, RED)


@THINGS.add
def five_aces(m, d):
    """His last hand."""
    with m.at(0, 0, .01, pitch=-30):
        for i in range(5):
            with m.at(0, -.012 * i, -.1, roll=16 * i - 32):
                m.box((0, 0, .38), (.19, .006, .27), '#b9b2a0', .002)
                m.box((0, -.002, .38), (.182, .006, .262), WHITE, .002)
                print_on(m, "A", -.052, -.0065, .462, .075, RED)
                heart(m, (-.052, -.0065, .385), .06, RED)
                if i == 4:
                    heart(m, (.02, -.0065, .34), .1, RED)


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
def crab(m, d):
    """Real sea legs. It walks sideways."""
    shell, belly = '%e8481c', '#f6b184'
    m.ball((0, 0, .11), (.15, .105, .062), shell, 18, 10)
    m.ball((0, -.01, .088), (.135, .098, .045), belly, 16, 8)
    for s in (-1, 1):
        for k in range(4):
            y, out = .06 - .045 * k, .05 - .05 * k
            m.rope([(s * .11, y, .1), (s * .2, y + out * .6, .15), (s * .25, y + out, .07),
                    (s * .27, y + out * 1.2, 0)], .0135, shell, 7)
        m.bar((s * .045, -.085, .14), (s * .055, -.1, .2), .01, shell, 7)
        m.ball((s * .055, -.102, .215), .029, WHITE, 12, 8)
        m.ball((s * .052, -.127, .215), .013, INK, 9, 6)
        m.rope([(s * .11, -.06, .11), (s * .2, -.12, .13), (s * .2, -.17, .19)], .019, shell, 8)
        with m.at(s * .2, -.175, .2, roll=s * 14):
            m.ball((0, 0, .035), (.075, .042, .06), shell, 14, 9)
            for side, wide, tall in ((-s, .036, .19), (s, .024, .16)):
                m.tube([((side * .034, 0, .045), (wide, .034)), ((side * .062, 0, .1), (wide * .85, .026)),
                        ((side * .05, 0, .14), (wide * .55, .016)), ((side * .014, 0, tall), .003)], shell, 10)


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


@THINGS.add(detail=1)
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
def magnet(m, d):
    """It has found something made of iron: his helmet."""
    arc = [(-.15, .1)] + [(-cos(a) * .15, .27 + sin(a) * .15) for a in (pi * i / 10 for i in range(11))] + [(.15, .1)]
    with m.at(0, 0, .01, roll=-12):
        m.tube([((x, 0, z), .062) for x, z in arc], '%d8221a', 12, up=(0, 1, 0))
        for x in (-.15, .15):
            m.box((x, 0, .055), (.11, .11, .1), SILVER)
        m.rope([(.3 * t, .16 * t * t, .47 + .62 * t - .84 * t * t) for t in (i / 9 for i in range(10))], .011,
               '#d9bf8a', 8)


# ---------------------------------------------------------------- chapter 4
@THINGS.add
def lucky_coin(m, d):
    """For a shopping trolley. It stands on its edge, as only a lucky one does."""
    r = .19
    with m.at(0, 0, r, pitch=-5):
        m.lathe([(r * .94, -.02), (r, -.013), (r, .013), (r * .94, .02), (r * .8, .021), (r * .79, .013)], '%e0a92e',
                24, 'y', (False, '%c8902a'))
        m.lathe([(r * .79, -.013), (r * .8, -.021), (r * .94, -.02)], '%e0a92e', 24, 'y', ('%c8902a', False))
        for i in range(16):
            a = 2 * pi * i / 16
            m.ball((cos(a) * r * .71, -.013, sin(a) * r * .71), (.009, .006, .009), '%f0c85a', 6, 3)
        for y in (-.016, -.0165):
            print_on(m, "7", 0, y, 0, .175, '#7a1f18')


@THINGS.add
def do_not_kick(m, d):
    """The lid of a barrel, for one who has never left an obstacle unkicked."""
    with m.at(0, 0, .02, pitch=-30, roll=-4):
        ring = lambda r, y: [(cos(2 * pi * i / 32) * r, y, .31 + sin(2 * pi * i / 32) * r) for i in range(32)]
        m.loft([ring(.31, .02), ring(.31, -.02)], '%3a3e42')
        for i in range(6):  # its boards
            x, y = -.2875 + .115 * i, -.022 - .002 * (i % 2)
            rim = [(x + .0145 * k, (.285**2 - min(abs(x + .0145 * k), .285)**2)**.5) for k in range(-4, 5)]
            flat(m, [(u, -v) for u, v in rim] + rim[::-1], (0, y, .31), 1,
                 shade('#c08a4a', (1, .88, 1.06, .94, 1.02, .9)[i]))
    place = (0, 0, .02, -30, -4, -.028)
    line_of(d, "order", place, "DO NOT", .4, .1, '#fbf6e8')
    line_of(d, "deed", place, "KICK", .235, .15, '#fbf6e8')


@THINGS.add(ground=False, smooth=50)
def shark_fin(m, d):
    """Swims towards y; the origin is in the water line."""
    outline = [(z, curve([(-.2, .42), (0, .34), (.15, .2), (.3, .02), (.42, -.16), (.47, -.26)],
                         z), curve([(-.2, -.3), (0, -.22), (.15, -.2), (.3, -.23), (.42, -.29), (.47, -.31)], z))
               for z in (-.2 + .67 * i / 10 for i in range(11))]
    ring = [(cos(2 * pi * i / 16), sin(2 * pi * i / 16)) for i in range(16)]
    m.loft([[(x * .055 * (1.05 - z / .5), (front + back) / 2 + y * (front - back) / 2, z) for x, y in ring]
            for z, front, back in outline], lambda i, j: shade('#5d6b78', .85 + .03 * i))


@THINGS.add
def jack_box(m, d):
    """Open, for `jack`."""
    blue = '#2a63b8'
    for s in (-1, 1):
        m.box((0, s * .31, .33), (.66, .04, .62), blue, .008)
        m.box((s * .31, 0, .33), (.04, .58, .62), blue, .008)
        for z in (.04, .62):
            m.box((0, s * .325, z), (.7, .03, .07), YELLOW, .006)
            m.box((s * .325, 0, z), (.03, .62, .07), YELLOW, .006)
    m.box((0, 0, .05), (.6, .6, .04), INK)
    for x, z, r in (-.16, .42, .05), (.14, .22, .05), (.12, .46, .035), (-.12, .2, .035):
        flat(m, disc(14, r), (x, -.332, z), 1, RED)
    with m.at(0, .33, .64, pitch=-24):
        m.box((0, 0, .3), (.66, .035, .6), blue, .008)
        m.box((0, -.02, .3), (.54, .02, .48), YELLOW, .004)


@THINGS.add(ground=False, smooth=60)
def jack(m, d):
    """Comes out of a box; the origin is in the foot of his spring."""
    coil = [(cos(a) * .13, sin(a) * .13, .02 + .5 * i / 48) for i in range(49) for a in (2 * pi * i / 9,)]
    m.tube([(point, .018) for point in coil], SILVER, 6)
    for i in range(12):  # a ruff
        a = 2 * pi * i / 12
        m.ball((cos(a) * .15, sin(a) * .15, .56), (.07, .07, .045), (RED, YELLOW)[i % 2], 8, 5)
    m.ball((0, 0, .78), (.2, .19, .22), '#fbe3cf', 18, 12)
    m.ball((0, -.2, .77), .055, RED, 12, 8)
    for s in (-1, 1):
        m.ball((s * .08, -.165, .85), (.042, .03, .055), WHITE, 10, 7)
        m.ball((s * .075, -.192, .85), (.02, .014, .028), INK, 8, 6)
        m.ball((s * .2, .0, .84), (.09, .09, .1), '#f08a28', 10, 7)
        m.ball((s * .13, -.14, .73), (.04, .03, .035), '#f0a2a2', 9, 6)
    m.tube([((x, -.185 + 1.2 * x * x, .655 + 2.4 * x * x), .017) for x in (.022 * i for i in range(-5, 6))], RED, 6)
    m.lathe([(.17, .93), (.15, .96), (.0, 1.32)], '#2a63b8', 16)
    m.ball((0, 0, 1.33), .055, YELLOW, 10, 7)


def notice(m, d, paper, frame, *lines):
    """Leans beside whom it has not helped. Each line: its text and colour, from the top."""
    wide, high, gap, margin = .72, .44, .045, .06
    place = (0, 0, .02, -34, -4, -.012)
    with m.at(*place[:3], pitch=place[3], roll=place[4]):
        m.box((0, .003, high / 2), (wide, .018, high), frame, .006)
        m.box((0, -.004, high / 2), (wide - .05, .012, high - .05), paper)
    sizes = [min(.13, (wide - 2 * margin) / width(text)) for text, _ in lines]
    top = (high + sum(sizes) + gap * (len(lines) - 1)) / 2
    for i, ((text, ink), size) in enumerate(zip(lines, sizes)):
        line_of(d, f"line_{i + 1}", place, text, top - size / 2, size, ink)
        top -= size + gap


for name, *notice_of in (
    ("burglar_proof", '#fdfaf0', '#1f3f8f', ("GUARANTEED", '#1f3f8f'), ("BURGLAR-PROOF", RED)),
    ("no_shooting", '#fdfaf0', RED, ("NO SHOOTING", RED), ("AFTER 10 P.M.", INK)),
):
    THINGS.add(lambda m, d, args=tuple(notice_of): notice(m, d, *args), name)


@THINGS.add
def get_well_card(m, d):
    """For a doctor who made nobody well."""
    for s in (-1, 1):
        with m.at(0, s * .1, 0, pitch=s * 14):
            m.box((0, 0, .2), (.56, .008, .4), '#fdfaf0', .003)
    with m.at(0, -.1, 0, pitch=-14):
        y = -.006
        for x, z, w, h in ((0, .385, .54, .014), (0, .015, .54, .014), (.263, .2, .014, .37), (-.263, .2, .014, .37)):
            flat(m, [(x - w / 2, z - h / 2), (x + w / 2, z - h / 2), (x + w / 2, z + h / 2), (x - w / 2, z + h / 2)],
                 (0, y, 0), 1, '#2f9a4a')
        heart(m, (0, y - .002, .075), .1, '#e8204a')
    place = (0, -.1, 0, -14, 0, -.008)
    line_of(d, "wish", place, "GET WELL", .305, .08, '#22763a')
    line_of(d, "time", place, "SOON", .185, .08, '#22763a')


@THINGS.add
def country_for_sale(m, d):
    """An agent's board, so high that it looks over an admiral's hat: the state has lost its only citizen."""
    with m.at(0, 0, .01, pitch=-12, roll=3):
        for x in (-.27, .27):
            m.box((x, .02, .3), (.045, .03, .6), WOOD, .004)
        m.box((0, 0, .44), (.7, .024, .42), '#f8f5ea', .006)
        m.box((0, -.004, .605), (.7, .024, .09), '#1f3f8f', .004)
        m.box((0, -.004, .24), (.7, .024, .03), RED, .004)
    place = (0, 0, .01, -12, 3, -.02)
    line_of(d, "goods", place, "COUNTRY", .605, .06, WHITE)
    line_of(d, "offer", place, "FOR SALE", .46, .115, RED)
    line_of(d, "praise", place, "SEA VIEW", .32, .06)


@THINGS.add
def lost_tooth(m, d):
    """Out of a smile nine metres wide: it stands on its two roots."""
    root, corners = '#e6d6b0', 28
    for side in (-1, 1):
        m.tube([((side * .085, 0, .01), .016), ((side * .08, 0, .07), .036), ((side * .062, 0, .16), .058),
                ((side * .05, 0, .24), .07)], root, 14, (0, 1, 0))

    def ring(wide, deep, z, cusps=0):
        turns = (2 * pi * i / corners for i in range(corners))
        return [(cos(a) * wide, sin(a) * deep, z + cusps * cos(2 * a)) for a in turns]

    m.loft([
        ring(.09, .06, .185),
        ring(.122, .085, .205),
        ring(.142, .102, .26),
        ring(.15, .11, .33),
        ring(.138, .1, .385, .012),
        ring(.105, .076, .405, .02),
        ring(.06, .045, .392, .012),
        ring(.02, .015, .376)
    ], WHITE)


def label(m, wide, high, paint, border):
    """A board that leans back, with a border; what is printed on it lies 0.016 before its middle."""
    m.box((0, 0, high / 2), (wide, .018, high), border, .006)
    m.box((0, -.004, high / 2), (wide - .06, .018, high - .06), paint, .004)


@THINGS.add(edges=0)
def account_closed(m, d):
    """Pasted across a portrait 1.5 m wide, whose front it lies on."""
    with m.at(roll=9):
        m.box((0, .004, 0), (1.62, .008, .66), RED)
        m.box((0, 0, 0), (1.55, .01, .59), '#fffaf0')
    place = (0, 0, 0, 0, 9, -.008)
    line_of(d, "subject", place, "ACCOUNT", .155, .19, RED)
    line_of(d, "state", place, "CLOSED", -.105, .26, RED)


@THINGS.add
def house_wins(m, d):
    """It hung over a card table."""
    with m.at(0, 0, .02, pitch=-20, roll=-4):
        label(m, .8, .54, '#14683c', GOLD)
    place = (0, 0, .02, -20, -4, -.016)
    line_of(d, "who", place, "THE HOUSE", .4, .1, WHITE)
    line_of(d, "when", place, "ALWAYS", .27, .1, '#ffd24a')
    line_of(d, "what", place, "WINS", .13, .12, WHITE)


@THINGS.add
def service_card(m, d):
    """Off a restaurant's table: the guest has looked after herself."""
    with m.at(0, .15, 0, pitch=18):
        m.box((0, 0, .24), (.74, .012, .48), '#fdfaf0', .003)
    with m.at(0, -.15, 0, pitch=-18):
        label(m, .74, .48, '#fffaf0', '#8a2433')
    place = (0, -.15, 0, -18, 0, -.016)
    line_of(d, "what", place, "SERVICE", .355, .115, '#8a2433')
    line_of(d, "not", place, "NOT", .235, .08, INK)
    line_of(d, "where", place, "INCLUDED", .115, .1, '#8a2433')


@THINGS.add
def tomorrows_paper(m, d):
    """It knew a day before."""
    with m.at(0, 0, .02, pitch=-22, roll=5):
        m.box((0, .012, .31), (.66, .012, .6), '#cfc8b4', .003)
        m.box((0, 0, .31), (.66, .014, .6), '#f6f1e2', .003)
        m.box((0, -.004, .53), (.61, .014, .12), RED)
        for x, z, wide in ((-.2, .085, .2), (-.2, .05, .2), (.21, .085, .18), (.21, .05, .18)):
            m.box((x, -.004, z), (wide, .01, .014), '#9a9484')
        urn = [(-.04, -.09), (.04, -.09), (.025, -.055), (.075, 0), (.06, .05), (.08, .075), (-.08, .075), (-.06, .05),
               (-.075, 0), (-.025, -.055)]
        flat(m, urn, (0, -.008, .09), .85, '#c0512c')
    place = (0, 0, .02, -22, 5, -.013)
    line_of(d, "day", place, "TOMORROW", .53, .085, WHITE)
    line_of(d, "victim", place, "MAN HIT", .395, .115, INK)
    line_of(d, "cause", place, "BY URN", .24, .115, INK)


@THINGS.add
def claim_denied(m, d):
    """A form of the firm, and its usual answer."""
    with m.at(0, 0, .02, pitch=-24, roll=-6):
        m.box((0, 0, .3), (.62, .014, .58), '#fffdf4', .003)
        m.box((0, -.003, .5), (.56, .014, .13), '#23395b')
        for i in range(5):
            m.box((-.03 * (i % 2), -.003, .44 - .075 * i), (.5 - .06 * (i % 2), .012, .013), '#a9a493')
        with m.at(0, -.012, .25, roll=12):
            m.box((0, 0, 0), (.62, .004, .27), RED)
            m.box((0, -.002, 0), (.585, .004, .235), '#fffdf4')
    line_of(d, "title", (0, 0, .02, -24, -6, -.012), "CLAIM", .5, .09, WHITE)
    stamp = d.part("answer", parent="whole")
    with stamp.at(0, 0, .02, pitch=-24, roll=-6), stamp.at(0, -.0165, .25, roll=12):
        print_on(stamp, "DENIED", 0, 0, 0, .13, RED)


@THINGS.add
def accident_board(m, d):
    """Of an office that counts them."""
    for x in (-.5, .5):
        m.bar((x, .04, 0), (x, .04, 1.8), .025, SILVER)
        m.box((x, .04, .02), (.06, .5, .04), DARK)
    with m.at(0, 0, .7):
        label(m, 1.3, 1.12, '#fffdf4', '#1f7a4a')
    place = (0, 0, .7, 0, 0, -.016)
    line_of(d, "days", place, "DAYS WITHOUT", .95, .13, '#176238')
    line_of(d, "what", place, "ACCIDENT", .74, .15, '#176238')
    line_of(d, "count", place, "0", .33, .45, RED)


@THINGS.add
def overruled(m, d):
    """The last thing that a court has said, about its judge."""
    with m.at(0, 0, .02, pitch=-20, roll=4):
        label(m, 1.06, .34, WOOD, GOLD)
    line_of(d, "verdict", (0, 0, .02, -20, 4, -.016), "OVERRULED", .17, .135, '#ffe08a')


@THINGS.add
def retirement_card(m, d):
    """From a firm that has retired him."""
    with m.at(0, .1, 0, pitch=14):
        m.box((0, 0, .24), (.74, .01, .48), '#fdfaf0', .003)
    with m.at(0, -.1, 0, pitch=-14):
        label(m, .74, .48, '#fff6dc', '#2f6fb0')
        for x, z, paint in ((-.29, .4, RED), (.29, .4, YELLOW), (-.29, .075, '#2f9a4a'), (.29, .075, '#e8709a')):
            flat(m, disc(16, .035), (x, -.015, z), 1, paint)
    place = (0, -.1, 0, -14, 0, -.016)
    line_of(d, "wish", place, "HAPPY", .33, .13, RED)
    line_of(d, "reason", place, "RETIREMENT", .17, .083, '#23395b')


@THINGS.add
def red_means_stop(m, d):
    """For one who has followed a red light."""
    with m.at(0, 0, .02, pitch=-18, roll=-4):
        label(m, .62, .7, INK, '#e8e2d0')
        flat(m, disc(28, .12), (0, -.015, .53), 1, '*ff3a28')
    place = (0, 0, .02, -18, -4, -.016)
    line_of(d, "what", place, "MEANS", .315, .095, WHITE)
    line_of(d, "order", place, "STOP", .15, .17, '#ff5a48')


@THINGS.add
def dough_sack(m, d):
    """A baker's, from the bank next door. It is so wide that it stands."""
    cloth = '#e6d5ae'
    sack(m, [((0, 0, 0), (.3, .24), 0), ((0, 0, .02), (.345, .272), 0), ((0, 0, .06), (.37, .29), 0),
             ((0, 0, .15), (.38, .298), 0), ((0, 0, .25), (.38, .3), 0), ((0, 0, .34), (.35, .278), .01),
             ((0, 0, .41), (.29, .235), .04), ((0, 0, .45), (.21, .175), .08), ((0, 0, .475), (.15, .13), .06),
             ((0, 0, .5), (.15, .13), .06), ((0, 0, .535), (.2, .16), .1), ((0, 0, .57), (.23, .18), .12)], cloth)
    m.tube([((0, 0, .47), (.16, .14)), ((0, 0, .5), (.16, .14))], RED, 18)
    for x, turn, lean in ((-.13, 20, -24), (-.02, -15, -5), (.1, 30, 18)):
        with m.at(x, 0, .52, turn=turn, roll=lean):
            m.box((0, 0, .1), (.13, .006, .2), '#7fc07a', .002)
            m.box((0, -.002, .1), (.095, .006, .16), '#d8efcf', .002)
    line_of(d, "what", (0, 0, 0, 0, 0, -.31), "DOUGH", .23, .115, '#7a2f1c')


@THINGS.add
def own_obituary(m, d):
    """What a runner carried without having read it. It lies on cloth, which gives way."""
    with m.at(0, 0, .1, pitch=-22, roll=-5):
        m.box((0, .012, .33), (.66, .012, .68), '#cfc8b4', .003)
        m.box((0, 0, .33), (.66, .014, .68), INK, .003)
        m.box((0, -.003, .33), (.61, .014, .63), '#f6f1e2')
        m.box((0, -.006, .235), (.46, .014, .41), '#8fc3d6')
        y = -.0145
        flat(m, [(-.21, -.2), (.21, -.2), (.15, -.09), (-.15, -.09)], (0, y, .235), 1, RED)
        flat(m, [(-.05, -.13), (.05, -.13), (.05, -.05), (-.05, -.05)], (0, y - .001, .235), 1, '#d99a72')
        flat(m, [(cos(a) * .095, sin(a) * .125) for a in (2 * pi * i / 28 for i in range(28))], (0, y - .002, .285), 1,
             '#eab48c')
        for s in (-1, 1):
            flat(m, disc(10, .013), (s * .036, y - .004, .305), 1, INK)
            m.box((s * .036, y - .004, .334), (.042, .002, .01), INK)
            flat(m, [(0, .01), (s * .05, .014), (s * .078, .034), (s * .062, -.008), (0, -.016)], (0, y - .004, .245),
                 1, INK)
    place = (0, 0, .1, -22, -5, -.013)
    line_of(d, "title", place, "TOMORROW", .595, .066, INK)
    line_of(d, "page", place, "OBITUARIES", .495, .08, RED)


@THINGS.add
def tips_board(m, d):
    """Before a terrace on which it rains money."""
    for s in (-1, 1):
        with m.at(0, s * .2, 0, pitch=s * 12):
            for x in (-.4, .4):
                m.bar((x, .02, 0), (x, .02, .5), .02, WOOD)
            with m.at(0, 0, .22):
                label(m, .9, .92, '#2a3a34', WOOD)
    place = (0, -.2, 0, -12, 0, -.018)
    line_of(d, "what", place, "TIPS", .86, .26, '#ffe08a')
    line_of(d, "how", place, "WELCOME", .52, .14, WHITE)
    with m.at(0, -.2, 0, pitch=-12):
        heart(m, (0, -.016, .33), .12, '#ff6a5a')


@THINGS.add
def goodbye_flag(m, d):
    """On a pole that stands in a boat: somebody leaves her father's ship."""
    m.bar((0, 0, 0), (0, 0, 2.5), .025, WOOD)
    m.ball((0, 0, 2.52), .05, GOLD, 10, 6)
    cloth = flag(m, -1.3, (1.71, 1.76, 2.08, 2.4, 2.45), lambda i, j: RED if i == 0 or j in (0, 3) else WHITE)
    cloth.write("BYE,", -.62, 2.23, .23, INK)
    cloth.write("DAD!", -.62, 1.93, .25, RED)


@THINGS.add(ground=False, edges=0)
def canvas_hole(m, d):
    """In a painting, seen from before it: a shot has gone through, and the canvas is torn."""
    ring = lambda near, far, turn: [(cos(a) * r, sin(a) * r)
                                    for a, r in ((2 * pi * i / 14 + turn, (near, far)[i % 2]) for i in range(14))]
    flat(m, ring(.036, .062, 0), (0, 0, 0), 1, '#e9dcc0')
    flat(m, ring(.024, .044, .1), (0, -.002, 0), 1, INK)


@THINGS.add(edges=0)
def tumbleweed(m, d):
    """It comes by wherever men meet at noon."""
    rnd = random.Random(12)
    for i in range(64):
        turn, tilt = rnd.uniform(0, 360), rnd.uniform(-90, 90)
        r, start, bow = rnd.uniform(.2, .31), rnd.uniform(0, 2 * pi), rnd.uniform(1.4, 3)
        with m.at(rnd.uniform(-.02, .02), rnd.uniform(-.02, .02), .31, turn=turn, pitch=tilt):
            m.tube([((cos(start + bow * k / 5) * r * (1 - .06 * k), 0, sin(start + bow * k / 5) * r *
                      (1 - .06 * k)), .011 - .0015 * k)
                    for k in range(6)], rnd.choice(('#80603a', '#664a2a', '#977248')), 4, (0, 1, 0))


@THINGS.add(edges=0, smooth=60)
def black_cat(m, d):
    """It sits down on whose luck has run out, and looks at the lens."""
    fur = '#202028'
    m.tube([((0, .06, 0), (.12, .14)), ((0, .055, .06), (.145, .165)), ((0, .03, .16), (.13, .14)),
            ((0, -.01, .26), (.095, .1)), ((0, -.04, .34), (.07, .075))], fur, 18)
    m.ball((0, -.07, .41), (.1, .088, .086), fur, 18, 12)
    m.ball((0, -.145, .385), (.042, .03, .028), shade(fur, 1.5), 10, 7)
    m.ball((0, -.172, .396), (.012, .008, .009), '#e08a96', 7, 5)
    for s in (-1, 1):
        m.tube([((s * .055, -.06, .455), (.048, .024)), ((s * .068, -.058, .515), (.024, .013)),
                ((s * .076, -.056, .55), .003)], fur, 8)
        m.ball((s * .04, -.146, .425), (.024, .016, .024), '*ffd838', 12, 8)
        m.ball((s * .04, -.161, .425), (.006, .005, .019), INK, 7, 6)
        m.tube([((s * .05, -.07, .25), (.036, .04)), ((s * .05, -.115, .12), .028), ((s * .05, -.12, .03), .028)], fur,
               10)
        m.ball((s * .05, -.14, .022), (.034, .046, .022), fur, 10, 6)
        m.ball((s * .11, .0, .06), (.055, .11, .07), fur, 12, 8)
        for k in (-1, 0, 1):
            m.bar((s * .03, -.165, .385), (s * .14, -.16, .385 + .022 * k), .002, WHITE, 4)
    m.tube([((.02, .2, .03), .034), ((.15, .2, .03), .032), ((.23, .1, .03), .03), ((.24, -.04, .03), .028),
            ((.17, -.13, .035), .02)], fur, 10)


@THINGS.add(ground=False, edges=0, smooth=60)
def loose_egg(m, d):
    """The one that rolls off."""
    m.ball((0, 0, 0), (.046, .046, .06), '#f3e2c4', 14, 10)


@THINGS.add(ground=False, edges=0, smooth=60)
def egg_stain(m, d):
    """Down a car's door."""
    rim = [(cos(a) * r * 1.25, sin(a) * r)
           for a, r in ((2 * pi * i / 26, .115 + .028 * sin(2.4 * i)) for i in range(26))]
    flat(m, rim, (0, 0, 0), 1, '#fffdf2')
    for x, long, wide in ((-.075, .2, .018), (.01, .3, .022), (.085, .16, .015)):
        flat(m, [(x - wide, -.05), (x + wide, -.05), (x + wide * .8, -long), (x, -long - wide), (x - wide * .8, -long)],
             (0, -.001, 0), 1, '#fffdf2')
    m.ball((.01, -.01, .005), (.058, .03, .055), '#ffb21c', 16, 9)
    for s in (-1, 1):
        m.ball((s * .1, -.012, .05), (.03, .018, .036), '#f3e2c4', 9, 6)


@THINGS.add(ground=False)
def vault_feet(m, d):
    """They keep a vault so far off the ground that somebody finds room below it."""
    for x in (-1.08, 1.08):
        for y in (-.9, .9):
            m.box((x, y, .15), (.34, .34, .3), '#39444a', .03)
            m.box((x, y, .02), (.42, .42, .04), '#2b2f33', .01)


def rosette(place, paint):
    """Of a race, as large as a face."""

    def build(m, d):
        with m.at(0, 0, .03, pitch=-16):
            for s in (-1, 1):
                with m.at(s * .07, .01, .2, roll=s * 14):
                    flat(m, [(-.06, 0), (.06, 0), (.06, -.2), (0, -.15), (-.06, -.2)], (0, 0, 0), 1, shade(paint, .8))
            folds = [(cos(a) * r, .34 + sin(a) * r) for a, r in ((pi * i / 16, (.21, .235)[i % 2]) for i in range(32))]
            m.loft([[(x, y, z) for x, z in folds] for y in (.015, -.015)], paint, (True, True))
            m.loft([[(cos(a) * .15, y, .34 + sin(a) * .15) for a in (2 * pi * i / 28 for i in range(28))]
                    for y in (-.01, -.024)], WHITE, (True, True))
        line_of(d, "place", (0, 0, .03, -16, 0, -.028), place, .34, .11, INK)

    return build


THINGS.add(rosette("1ST", '#e0a020'), "rosette_first")
THINGS.add(rosette("2ND", '#3a6fc0'), "rosette_second")

if __name__ == "__main__":
    run(THINGS, "props")
