"""The jokes of the hill's last pictures: what lies beside the dead there, or comes down on them.
blender -b -P encores.py [-- names]"""
import os
import sys
from math import cos, hypot, pi, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import run, shade, Things
from punchlines import line_of
from signs import BOLT, disc, flat, RED, TRI, YELLOW

WHITE, INK, WOOD, STRAW, SILVER = '#f4f1e8', '#22242a', '#7a4e2c', '#e2c074', '%c3ccd2'
THINGS = Things("whole", reach=.15, ao=.4, edges=.004, detail=1.7)


def notice(m, d, wide, high, rim, ground, *lines, pitch=-14, roll=3):
    """A board that leans back. A line is its text, its height over the foot, that of its capitals, and its colour."""
    with m.at(0, 0, .01, pitch=pitch, roll=roll):
        m.box((0, 0, high / 2), (wide, .02, high), rim, .008)
        m.box((0, -.004, high / 2), (wide - .045, .018, high - .045), ground, .006)
    for i, (text, z, h, col) in enumerate(lines):
        line_of(d, f"line_{i}", (0, 0, .01, pitch, roll, -.0155), text, z, h, col)


def stroke(m, points, thick, y, col):
    """A thick line on a front."""
    for (x, z), (to_x, to_z) in zip(points, points[1:]):
        along = hypot(to_x - x, to_z - z)
        u, w = (to_x - x) / along * thick / 2, (to_z - z) / along * thick / 2
        flat(m, [(x - u - w, z - w + u), (x - u + w, z - w - u), (to_x + u + w, to_z + w - u),
                 (to_x + u - w, to_z + w + u)], (0, y, 0), 1, col)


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


@THINGS.add
def use_the_stairs(m, d):
    """It stood before the lift."""
    blue = '#1f5fae'
    notice(m, d, .62, .46, blue, WHITE, ("PLEASE USE", .172, .078, INK), ("THE STAIRS", .076, .078, RED), pitch=-9)
    with m.at(0, 0, .01, pitch=-9, roll=3):
        flight = [(-.17, 0)] + [(x + dx, z) for x, z in ((-.17 + .068 * i, .032 * (i + 1)) for i in range(5))
                                for dx in (0, .068)]
        flat(m, flight + [(.17, 0)], (0, -.015, .245), 1, blue)


@THINGS.add
def flat_battery(m, d):
    """Of a bicycle that had to go uphill."""
    m.box((0, 0, .17), (.56, .13, .34), INK, .02)
    m.box((.3, 0, .17), (.05, .1, .15), SILVER, .01)
    for wide, col, y in ((.5, WHITE, -.066), (.47, '#3a3e46', -.067)):
        high = wide - .22
        flat(m, [(-wide / 2, -high / 2), (wide / 2, -high / 2), (wide / 2, high / 2), (-wide / 2, high / 2)],
             (0, y, .17), 1, col)
    line_of(d, "left", (0, 0, 0, 0, 0, -.0715), "0 %", .17, .19, '#ff4a38')


@THINGS.add
def share_price(m, d):
    """What he listened to."""
    notice(m, d, .64, .5, INK, WHITE, ("SHARES", .41, .075, INK))
    with m.at(0, 0, .01, pitch=-14, roll=3):
        for z in (.09, .17, .25, .33):
            stroke(m, [(-.28, z), (.28, z)], .005, -.0145, SILVER)
        stroke(m, [(-.27, .3), (-.19, .335), (-.12, .27), (-.05, .31), (.03, .2), (.09, .225), (.185, .1)], .034, -.016,
               RED)
        flat(m, [(.11, .09), (.235, .165), (.235, .04)], (0, -.0175, 0), 1, RED)


@THINGS.add
def learn_to_fly(m, d):
    """The guru's offer."""
    notice(m, d, .64, .48, WHITE, '#2f8fd0', ("LEARN", .385, .1, WHITE), ("TO FLY", .245, .125, '#ffe14a'),
           ("FREE LESSON", .085, .065, WHITE))


@THINGS.add
def do_not_touch(m, d):
    """Beside a fuse box."""
    notice(m, d, .62, .52, INK, YELLOW, ("DO NOT", .2, .092, INK), ("TOUCH", .085, .092, INK))
    with m.at(0, 0, .01, pitch=-14, roll=3):
        flat(m, TRI, (0, -.015, .38), .25, INK)
        flat(m, BOLT, (0, -.0165, .362), .15, YELLOW)


@THINGS.add
def hard_hats(m, d):
    """The rule of a building site, for one in a felt hat."""
    notice(m, d, .62, .56, WHITE, '#1f5fae', ("HARD HATS", .2, .066, WHITE), ("ONLY", .11, .066, WHITE))
    with m.at(0, 0, .01, pitch=-14, roll=3):
        dome = [(cos(pi * i / 14) * .125, sin(pi * i / 14) * .13) for i in range(15)]
        flat(m, disc(20), (0, -.015, .33), .16, WHITE)
        flat(m, dome, (0, -.0165, .365), 1, YELLOW)
        flat(m, [(-.165, -.014), (.165, -.014), (.165, .014), (-.165, .014)], (0, -.018, .365), 1, YELLOW)


@THINGS.add
def out_ball(m, d):
    """The umpire's last call."""
    notice(m, d, .5, .36, RED, WHITE, ("OUT", .18, .175, RED), roll=-4)
    m.ball((-.2, -.2, .066), .066, '#cfe83a', 18, 12)


@THINGS.add
def one_all(m, d):
    """A slate, on which somebody has kept the score of a duel."""
    notice(m, d, .6, .42, WOOD, '#27483c', ("1 : 1", .21, .21, WHITE), roll=-3)


@THINGS.add
def minister_case(m, d):
    """The luggage of a porter who isn't one."""
    leather, brass = '#5a3420', '%b07a26'
    m.box((0, 0, .21), (.6, .16, .42), leather, .02)
    m.box((0, 0, .3), (.606, .166, .012), shade(leather, .6))
    m.rope([(-.09, 0, .415), (-.08, 0, .46), (-.04, 0, .475), (.04, 0, .475), (.08, 0, .46), (.09, 0, .415)], .014,
           shade(leather, .7), 8)
    for x in (-.285, .285):
        for z in (.03, .39):
            m.box((x, 0, z), (.05, .17, .05), brass, .008)
    m.box((0, -.083, .18), (.5, .006, .17), WHITE, .002)
    line_of(d, "owner", (0, 0, 0, 0, 0, -.094), "MINISTER", .18, .08, RED)


@THINGS.add
def sold_view(m, d):
    """The estate agent's board."""
    notice(m, d, .62, .46, '#1f5fae', WHITE, ("SEA VIEW", .345, .09, '#1f5fae'), roll=-3)
    with m.at(0, 0, .01, pitch=-14, roll=-3):
        flat(m, [(-.285, .06), (.285, .06), (.285, .25), (-.285, .25)], (0, -.0145, 0), 1, RED)
    line_of(d, "stamp", (0, 0, .01, -14, -3, -.0175), "SOLD", .155, .14, WHITE)


@THINGS.add
def bank_holiday(m, d):
    """On two legs, for who lies in the water before it."""
    for x in (-.5, .5):
        m.box((x, .03, .35), (.07, .05, .7), WOOD, .006)
    with m.at(0, 0, .35):
        m.box((0, 0, .42), (1.5, .04, .84), '#1c5a44', .012)
        m.box((0, -.006, .42), (1.42, .036, .76), WHITE, .008)
    line_of(d, "who", (0, 0, .35, 0, 0, -.0275), "BANK", .58, .24, '#1c5a44')
    line_of(d, "when", (0, 0, .35, 0, 0, -.0275), "HOLIDAY", .24, .24, RED)


if __name__ == "__main__":
    run(THINGS, "terraces")
