"""What lies beside the dead in last pictures with a few words on it, and tells the mission's joke.
blender -b -P placards.py [-- names]"""
import os
import sys
from math import cos, pi, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import run, Things
from punchlines import GOLD, INK, line_of, print_on, SILVER, WHITE
from signs import disc, flat, RED, YELLOW

THINGS = Things("whole", reach=.15, ao=.4, edges=.004, detail=1.7)


def board(m, d, width, height, cloth, frame, lines, pitch=-22, roll=4):
    """It leans back a little, with `lines` of (text, height of its middle, size, colour)."""
    with m.at(0, 0, .02, pitch=pitch, roll=roll):
        m.box((0, 0, height / 2), (width, .022, height), frame, .008)
        m.box((0, -.006, height / 2), (width - .05, .024, height - .05), cloth, .004)
    for i, (text, z, size, col) in enumerate(lines):
        line_of(d, f"line_{i + 1}", (0, 0, .02, pitch, roll, -.021), text, z, size, col)


@THINGS.add
def two_buttons(m, d):
    """A remote control for a chandelier and for a party. The wrong one is lit."""
    place = (0, 0, .02, -26, -4)
    with m.at(0, 0, .02, pitch=-26, roll=-4):
        m.box((0, 0, .2), (.64, .07, .4), INK, .03)
        m.box((0, -.004, .2), (.58, .07, .34), '#3a4048', .012)
        m.bar((.25, 0, .38), (.25, 0, .6), .008, SILVER, 8)
        m.ball((.25, 0, .61), .02, RED, 10, 6)
        for x, col in (-.145, '#8f1f18'), (.145, '*4fe06a'):
            with m.at(x, 0, .245):
                m.lathe([(.03, -.078), (.07, -.07), (.084, -.056), (.086, -.036)], col, 22, 'y', (True, False))
                m.lathe([(.086, -.044), (.1, -.044), (.1, -.034)], SILVER, 22, 'y', (False, False))
        m.box((0, -.036, .2), (.012, .006, .3), INK)
    for name, x, text, col in ("left", -.145, "DROP", '*ff6a58'), ("right", .145, "PARTY", '*7df090'):
        line = d.part(name, parent="whole")
        with line.at(*place[:3], pitch=place[3], roll=place[4]):
            print_on(line, text, x, -.041, .085, .068, col)


@THINGS.add
def two_for_one(m, d):
    """A shop's bargain."""
    board(m, d, .6, .56, '#f6d34a', RED, [("2 FOR", .42, .125, INK), ("1", .185, .27, RED)])


@THINGS.add
def no_pushing(m, d):
    """The rule of a bus stop, for one who was about to."""
    board(m, d, .74, .42, WHITE, '#1f5fb0', [("PLEASE DON'T", .31, .082, '#1f5fb0'), ("PUSH", .155, .17, RED)], roll=-4)


@THINGS.add
def bulletproof(m, d):
    """An armoured car's boast, and what came of it."""
    board(m, d, .84, .42, '#1d2430', SILVER, [("BULLET", .29, .125, WHITE), ("PROOF", .125, .125, WHITE)], roll=-5)
    with m.at(0, 0, .02, pitch=-22, roll=-5):
        for i in range(9):
            a, long = 2 * pi * i / 9 + .3, (.13, .08, .105)[i % 3]
            flat(m, [(cos(a + .25) * .03, sin(a + .25) * .03), (cos(a) * long, sin(a) * long),
                     (cos(a - .25) * .03, sin(a - .25) * .03)][::-1], (.3, -.026, .2), 1, SILVER)
        flat(m, disc(16, .042), (.3, -.029, .2), 1, INK)


@THINGS.add
def checkmate(m, d):
    """The last entry on the scoreboard of a game of chess."""
    board(m, d, .66, .46, WHITE, '#17a673', [("CHECK", .325, .14, INK), ("MATE", .14, .15, RED)])


@THINGS.add(edges=.01)
def winners_podium(m, d):
    """For the first, and whatever she sits on."""
    m.box((0, 0, .21), (1, 1, .42), WHITE)
    m.box((0, 0, .42), (1.06, 1.06, .05), '#c8372d')
    print_on(m, "1", 0, -.503, .2, .27, '#c8372d')


@THINGS.add
def smile_please(m, d):
    """What a street camera asks for."""
    board(m, d, .6, .66, '#2f7fd8', WHITE, [("SMILE!", .115, .12, WHITE)], roll=-4)
    with m.at(0, 0, .02, pitch=-22, roll=-4):
        face = lambda r: [(cos(2 * pi * i / 30) * r, sin(2 * pi * i / 30) * r) for i in range(30)]
        flat(m, face(.2), (0, -.02, .415), 1, YELLOW)
        for s in (-1, 1):
            flat(m, [(x * .55 + s * .07, z + .06) for x, z in face(.04)], (0, -.023, .415), 1, INK)
        mouth = [(-cos(pi * i / 14) * .125, -.03 - sin(pi * i / 14) * .1) for i in range(15)]
        flat(m, mouth, (0, -.023, .415), 1, INK)


@THINGS.add
def tissue_box(m, d):
    """For one who can't stand flowers. Beside his head one still reads all of it."""
    m.box((0, 0, .13), (.56, .26, .26), '#2f7fa8', .012)
    m.box((0, 0, .262), (.3, .1, .006), '#1d4f6a')
    for turn, high, wide in ((0, .2, .12), (55, .16, .1), (-50, .17, .1)):
        with m.at(0, 0, .25, turn=turn):
            m.both([(-.05, 0, 0), (.05, 0, 0), (wide, .02, high * .8), (.03, -.02, high), (-.04, .03, high * .78),
                    (-wide, -.01, high * .95)], '#fbfbf8')
    line_of(d, "sneeze", (0, 0, 0, 0, 0, -.133), "ACHOO", .13, .1, WHITE)


if __name__ == "__main__":
    run(THINGS, "props")
