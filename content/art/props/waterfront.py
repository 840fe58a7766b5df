"""Things of the harbour's feasts, funerals and thefts.  blender -b -P waterfront.py [-- names]"""
import os
import random
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from boats import lapping
from cloth import tablecloth
from harbour import board, BRASS, cask, GOLD, HEMP, NAVY, PLANK, POLISHED, SILVER, table, WHITE, WOOD
from kit import curve, Model, run, shade, Things
from printing import caption, letters, width
from signs import DARK, RED, RUST, STEEL, YELLOW

THINGS = Things("whole", reach=.3)
PINK, LEAF, BLACK, CHINA, SILK = '#f48fb1', '#4f9a4a', '#1d1c22', '#fbfaf5', '#efe6ea'


def blooms(m, points, colours, r):
    rnd = random.Random(4)
    for i, p in enumerate(points):
        m.crown(p, r * 1.5, LEAF)
        m.crown(V(p) + V((rnd.uniform(-r, r), -r, rnd.uniform(-r, r) * .6)), r * 1.2, colours[i % len(colours)])


def bars(m, a, b, count):
    a, b = V(a), V(b)
    for i in range(count + 1):
        p = a.lerp(b, i / count)
        m.bar(p, p + V((0, 0, 2.4)), .022, STEEL, 4)
    for z in (.1, 2.4):
        m.bar(a + V((0, 0, z)), b + V((0, 0, z)), .045, RUST, 4)


def keg(m):
    with m.at(0, 0, .4):
        cask(m, .4, 1.05, PLANK, 'y')


# ---------------------------------------------------------------- wedding and funeral
@THINGS.add
def wedding_arch(m, d):
    bow = [(1.25 * cos(a), 0, 1.7 + 1.1 * sin(a)) for a in (pi * i / 12 for i in range(13))]
    line_ = [(1.25, 0, z / 3) for z in range(5)] + bow + [(-1.25, 0, z / 3) for z in range(4, -1, -1)]
    m.rope(line_, .04, WHITE)
    blooms(m, line_[1:-1], (PINK, WHITE, RED), .17)
    m.box((0, -3, .01), (1.7, 7, .02), '#b8283c')


def gear_carnation():
    """Large enough to be missed through a scope."""
    d = Model("gear_carnation", ground=False, reach=.05)
    m = d.part("root")
    for count, far, out, size in (9, .062, -.03, .034), (7, .036, -.052, .03), (3, .012, -.068, .024):
        for i in range(count):
            a = 2 * pi * (i + out * 40) / count
            with m.at(.085 + far * cos(a), out, .05 + far * sin(a), roll=-a * 180 / pi):
                m.ball((0, 0, 0), (size, .008, size * .8), shade('#ff4f9a', .85 + .3 * (i % 3) / 2), 9, 5)
    d.solid("root_col", (0, -.08, -.03), (.17, 0, .13))
    return d


THINGS["gear_carnation"] = gear_carnation


@THINGS.add
def feast_table(m, d):
    table(m, 1.28, WHITE)
    tablecloth(m, 1.3, .82, .822, .3, WHITE)
    for s in (-1, 1):  # a runner, and flowers at the corners
        m.quad(
            *[(s * x, y, z)
              for x, y, z in ((.675, -.17, .5), (.675, .17, .5), (.655, .17, .824), (.655, -.17, .824))][::s], RED)
        for y in (-.42, .42):
            m.crown((s * .66, y, .78), .075, PINK)
    m.quad((-.655, -.17, .825), (.655, -.17, .825), (.655, .17, .825), (-.655, .17, .825), RED)


def frame(m, width, high, edge, thick, col):
    """Four bevelled boards around a panel, in the plane y = 0."""
    for s in (-1, 1):
        m.box((0, 0, s * (high - edge) / 2), (width, thick, edge), col, .008)
        m.box((s * (width - edge) / 2, 0, 0), (edge, thick, high - edge * 2), col, .008)


def handle(m):
    """To carry a coffin by, on a wall that faces -y."""
    for s in (-1, 1):
        m.ball((s * .17, -.02, 0), (.035, .02, .045), GOLD, 12, 7)
        m.bar((s * .17, -.02, 0), (s * .17, -.075, -.02), .012, GOLD, 8)
    m.bar((-.21, -.075, -.02), (.21, -.075, -.02), .018, GOLD, 10, True)
    for s in (-1, 1):
        m.ball((s * .21, -.075, -.02), .026, GOLD, 10, 7)


def coffin_wall(m, long, fields, handles, wood=WOOD):
    """Panelled outside, at -y, and quilted with silk inside."""
    m.box((0, 0, .77), (long, .05, .42), shade(wood, .85))
    m.box((0, -.02, .575), (long + .1, .12, .07), shade(wood, 1.12), .025)
    m.box((0, -.006, .975), (long + .07, .1, .05), shade(wood, 1.12), .018)
    wide = (long - .04) / fields
    for i in range(fields):
        with m.at((i - (fields - 1) / 2) * wide, -.032, .78):
            frame(m, wide - .02, .33, .05, .03, wood)
            if handles:
                handle(m)
    pads = round(long / .2)
    wide = (long - .12) / pads
    for i in range(pads):
        m.box(((i - (pads - 1) / 2) * wide, .04, .77), (wide, .045, .34), SILK, .018)


@THINGS.add(smooth=50)
def coffin(m, d):
    """On a bier; who lies in it lies 0.6 m up."""
    m.box((0, 0, .06), (1.3, 2.75, .12), BLACK, .03)
    tablecloth(m, 1.2, 2.62, .54, .1, '#4a2a5c', .2)
    m.box((0, 0, .57), (.86, 2.3, .06), WHITE)
    for turn in (90, -90):
        with m.at(turn=turn), m.at(0, -.43):
            coffin_wall(m, 2.36, 3, True)
    for turn in (0, 180):
        with m.at(turn=turn), m.at(0, -1.15):
            coffin_wall(m, .92, 1, False)


@THINGS.add(ground=False, smooth=50)
def coffin_lid(m, d):
    """The origin is its hinge."""
    light = shade(WOOD, 1.12)
    with m.at(-.46):
        m.box((0, 0, .025), (.99, 2.43, .05), light, .018)
        m.box((0, 0, .075), (.88, 2.32, .07), WOOD, .02, .93)
        m.box((0, 0, .125), (.62, 2.06, .05), light, .018, .92)
        for y in range(9):  # its lining
            for x in (-1, 0, 1):
                m.box((x * .26, (y - 4) * .24, -.006), (.26, .24, .03), SILK, .013)
        for s in (-1, 1):
            for y in (-.8, .8):
                m.ball((s * .39, y, .12), (.028, .028, .018), GOLD, 10, 6)
    blooms(m, [(-.46, y, .2) for y in (-.3, 0, .3)], (WHITE,), .11)


@THINGS.add(ground=False, reach=.05)
def claim_approved(m, d):
    """Pinned to the lining of the coffin's lid, and placed like that."""
    ink = '#b8242c'
    with m.at(-.29, 0, -.03, turn=3):
        m.box((0, 0, 0), (.37, 1.16, .006), '#f6f0e0')
        for x in (-.16, .16):
            m.box((x, 0, -.004), (.012, 1.1, .002), ink)
        for y in (-.544, .544):
            m.box((0, y, -.004), (.332, .012, .002), ink)
        for text, x, high in ("YOUR CLAIM IS", -.095, .062), ("APPROVED", .04, .15):
            letters(m, text, (x, 0, -.0055), high, ink, (0, -1, 0), (-1, 0, 0))


@THINGS.add(ground=False)
def water_ski(m, d):
    """Its end is at the origin, its tip 2 m before it."""
    way = [(-y, z, half) for y, z, half in ((0, 0, .07), (.05, 0, .085), (1.45, 0, .09), (1.62, .014, .09),
                                            (1.78, .055, .082), (1.9, .11, .062), (1.97, .155, .035))]
    m.loft([[(-half, y, z), (half, y, z), (half, y, z + .025), (-half, y, z + .025)] for y, z, half in way],
           lambda i, j: RED if i < 4 else YELLOW)
    m.box((0, -.85, .03), (.05, 1.1, .004), WHITE)
    m.box((0, -.86, .05), (.13, .1, .05), DARK, .015)


@THINGS.add
def wreath(m, d):
    for x, y in ((-.4, 0), (.4, 0), (0, .6)):
        m.bar((x, y, 0), (0, .12, 1.5), .02, BLACK, 4)
    blooms(m, [(.42 * cos(pi * i / 6), 0, 1.1 + .42 * sin(pi * i / 6)) for i in range(12)], (WHITE, '#b79be0'), .1)
    m.box((0, -.2, .55), (.22, .01, .6), BLACK)


@THINGS.add(ground=False)
def bass_drum(m, d):
    """This and the tuba hang on one who stands at the origin."""
    with m.at(0, -.55, 1.05):
        m.lathe([(.38, -.2), (.38, -.15), (.36, -.15), (.36, .15), (.38, .15), (.38, .2)], lambda i, j: RED
                if i == 2 else GOLD, 14, 'x', (WHITE, WHITE))


@THINGS.add(ground=False)
def tuba(m, d):
    m.rope([(.2 * cos(pi * i / 5), -.33, 1.15 + .27 * sin(pi * i / 5)) for i in range(11)], .055, GOLD)
    m.tube([((.2, -.33, 1.15), .07), ((.26, -.33, 1.6), .11), ((.3, -.38, 1.85), .17), ((.32, -.42, 1.95), .3)], GOLD,
           10, cap=(True, DARK))
    m.bar((0, -.33, 1.42), (0, -.12, 1.6), .018, GOLD)


# ---------------------------------------------------------------- tea
@THINGS.add
def tea_trolley(m, d):
    for z in (.3, .88):
        m.slab((0, 0, z), (.6, .95, .04), WHITE)
    for x in (-.27, .27):
        for y in (-.44, .44):
            m.bar((x, y, .08), (x, y, .9), .018, BRASS, 5)
            m.ball((x, y, .06), (.03, .06, .06), DARK)
    m.rope([(-.27, .44, .9), (-.27, .6, 1), (.27, .6, 1), (.27, .44, .9)], .018, BRASS)


@THINGS.add(edges=.004, smooth=60)
def teapot(m, d):
    china = '%f4f2ec'
    belly = [(0, .115), (.03, .165), (.08, .2), (.14, .212), (.2, .2), (.26, .165), (.31, .115), (.335, .09)]
    band = lambda i, j: '%2f5fb0' if 7 <= i <= 9 else china
    m.lathe([(.1, 0), (.105, .008)] + [(curve(belly, h), h) for h in (.01 + .325 * i / 15 for i in range(16))], band,
            28)
    m.lathe([(.1, .33), (.1, .342), (.08, .36), (.05, .372), (.018, .378), (.014, .39), (.03, .4), (.032, .412),
             (.02, .424), (0, .428)], lambda i, j: '%2f5fb0' if i == 0 or i > 4 else china, 24)
    path = [(-.17, .1, .052), (-.22, .115, .046), (-.265, .155, .037), (-.295, .21, .03), (-.32, .265, .025),
            (-.355, .305, .023)]
    m.tube([((0, y, z), r) for y, z, r in path], china, 16)
    m.bar((0, -.3545, .3045), (0, -.357, .307), .017, DARK, 12, True)
    m.rope([(0, .2 + .125 * sin(pi * i / 10), .275 - .18 * i / 10 + .03 * sin(pi * i / 10)) for i in range(11)], .018,
           china, 12)
    b = d.part("broken", hidden=True)
    b.lathe([(.1, 0), (.17, .06)], CHINA, 7)
    for i in range(7):
        b.blob((.22 * cos(i * 2.4), .3 * sin(i * 2.4), .02), .05, CHINA, i, .4)
    d.solid("whole_col", (-.22, -.3, 0), (.22, .3, .42), "whole")


# ---------------------------------------------------------------- cages
@THINGS.add
def cage(m, d):
    """3.4 m by 2.4; its front, at the origin, leaves 1.4 m for the gate."""
    for s in (-1, 1):
        bars(m, (s * .7, 0, 0), (s * 1.7, 0, 0), 4)
        bars(m, (s * 1.7, 0, 0), (s * 1.7, 2.4, 0), 8)
    bars(m, (-1.7, 2.4, 0), (1.7, 2.4, 0), 12)
    board(m, "BONDED GOODS", (0, -.05, 2.53), 2.1, .14, RED)


@THINGS.add
def cage_gate(m, d):
    """The origin is its hinge."""
    bars(m, (0, 0, 0), (1.4, 0, 0), 5)


@THINGS.add(ground=False, edges=.006, detail=2)
def padlock(m, d):
    """Hangs from a staple on a plate across two of the gate's bars, 0.15 m behind it."""
    m.box((0, .115, .36), (.40, .02, .26), STEEL, .008)
    for x in (-.14, .14):
        m.ball((x, .102, .36), (.022, .012, .022), DARK, 8, 6)
    m.rope([(0, .11, .47), (0, .02, .475), (0, -.06, .45), (0, -.085, .39), (0, -.06, .33), (0, .02, .305),
            (0, .11, .31)], .022, DARK, 10, up=(1, 0, 0))
    m.box((0, 0, 0), (.46, .14, .38), POLISHED, .045)
    m.box((0, 0, 0), (.38, .152, .3), shade(POLISHED, .82), .02)
    m.rope([(-.14, 0, .1)] + [(-.14 * cos(pi * i / 12), 0, .24 + .15 * sin(pi * i / 12))
                              for i in range(13)] + [(.14, 0, .1)], .036, SILVER, 10)
    with m.at(0, -.078, -.02):
        m.lathe([(.075, -.008), (.08, 0)], SILVER, 12, 'y')
        m.lathe([(.03, -.01), (.03, 0)], DARK, 10, 'y')
        m.box((0, -.005, -.035), (.024, .01, .06), DARK)
    # Its shackle, on the ground.
    d.part("broken", hidden=True).rope([(-.14, -.42, -1.06)] +
                                       [(-.14 * cos(pi * i / 12), -.28 + .15 * sin(pi * i / 12), -1.06)
                                        for i in range(13)] + [(.14, -.36, -1.06)], .036, SILVER, 10, up=(0, 0, 1))
    d.solid("whole_col", (-.27, -.1, -.22), (.27, .1, .42), "whole")


# ---------------------------------------------------------------- loads
@THINGS.add
def rolling_barrel(m, d):
    keg(m)


@THINGS.add
def chock(m, d):
    """Holds back what lies at its +x."""
    m.loft([[(-.4, y, 0), (.4, y, 0), (-.15, y, .55), (-.4, y, .55)] for y in (.45, -.45)], RED)
    d.part("broken", hidden=True).box((-.6, -.9, .05), (.7, .25, .1), RED)
    d.solid("whole_col", (-.42, -.47, 0), (.4, .47, .6), "whole")


@THINGS.add
def coin_crate(m, d):
    """Hangs from a red block 2 m up; `rope` is the beam above it, which meets a wall 1.2 m behind."""
    m.box((0, 0, .5), (1.1, 1, 1), PLANK, .02)
    for z in (.06, .94):
        m.box((0, 0, z), (1.16, 1.06, .12), WOOD)
    with m.at(0, -.5, .5):
        m.lathe([(.3, -.03), (.3, 0)], GOLD, 12, 'y')
    for x in (-.5, .5):
        m.bar((x, 0, 1), (0, 0, 1.8), .025, HEMP, 4)
    m.ball((0, 0, 2), (.27, .2, .33), RED)
    r = d.part("rope", alone=True)
    r.bar((0, 0, 2.3), (0, 0, 3), .03, HEMP, 4)
    r.box((0, .5, 3.05), (.2, 1.5, .22), DARK)
    b = d.part("landed", hidden=True)
    b.lathe([(.95, 0), (.55, .22), (.05, .5)], GOLD, 10)
    for i in range(5):
        with b.at(.9 * cos(i * 1.3), .9 * sin(i * 1.3), .1, i * 50, 12):
            b.box((0, 0, 0), (1, .28, .05), PLANK)
    d.solid("whole_col", (-.55, -.5, 0), (.55, .5, 1), "whole")


@THINGS.add(ground=False)
def raft(m, d):
    """3 m by 8; the origin is in its deck, 0.4 m above the water."""
    for i in range(16):
        m.box((0, -3.75 + i * .5, -.04), (3, .46, .08), shade(PLANK, 1 - i % 3 * .07))
    for x in (-1.2, 1.2):
        for y in (-3, -1, 1, 3):
            with m.at(x, y, -.45):
                cask(m, .38, 1.1, '#3a6ea8', 'y', 6)
    water = d.part("lapping", (0, 0, -.26), parent="whole", alone=True)  # or waves hide it when the raft sinks
    for x in (-1.2, 1.2):
        for y in (-3, -1, 1, 3):
            lapping(water, [(x + a, y + b) for a, b in ((-.37, -.55), (.37, -.55), (.37, .55), (-.37, .55))], '2b4f78')


@THINGS.add(ground=False)
def speed_buoy(m, d):
    m.lathe([(.6, -.2), (.6, .3), (.08, .5), (.05, 2)], YELLOW, 10)
    with m.at(0, -.07, 2.3):
        m.lathe([(.7, -.03), (.7, 0)], RED, 20, 'y')
        m.lathe([(.54, -.05), (.54, 0)], WHITE, 20, 'y')
    caption(m, "5", (0, -.13, 2.3), .66, DARK)


@THINGS.add(ground=False, reach=.1, edges=.002)
def speeding_ticket(m, d):
    """Leans on whom it is for."""
    with m.at(0, 0, .01, pitch=-42, roll=-4):
        m.box((0, 0, .2), (.6, .012, .4), '#fdfaf0')
        m.box((0, -.007, .355), (.6, .004, .09), NAVY)
        caption(m, "HARBOUR POLICE", (0, -.01, .355), .052, WHITE)
        caption(m, "SPEEDING", (0, -.008, .22), .1, RED)
    high, whole = .044, width("25 KNOTS TOO FAST")
    for name, text, side in ("excess", "25 KNOTS", -1), ("verdict", "TOO FAST", 1):
        line = d.part(name, parent="whole")
        with line.at(0, 0, .01, pitch=-42, roll=-4):
            caption(line, text, (side * (whole - width(text)) / 2 * high, -.008, .08), high, DARK)


def ledger(m, col):
    """Lies with its back to -x."""
    for z in (-.037, .037):
        m.box((0, 0, z), (.3, .4, .008), col)
    m.box((-.146, 0, 0), (.014, .4, .08), col, .005)
    for y in (-.12, .12):
        m.box((-.15, y, 0), (.014, .03, .082), BRASS)
    m.box((-.004, 0, 0), (.28, .38, .068), '#efe4c8')
    for z in (-.02, 0, .02):  # its sheets
        m.box((-.004, 0, z), (.283, .383, .003), '#cdbf9c')


@THINGS.add(edges=.003, detail=2)
def ledger_desk(m, d):
    table(m, 1.6, WOOD)
    m.box((0, 0, .823), (.62, .5, .006), '#2f5a44')
    for x, count in ((-.6, 6), (.6, 3)):
        for i in range(count):
            with m.at(x, 0, .862 + i * .083, 180 * (i % 2) + 9 * (i * 5 % 4) - 14):
                ledger(m, ('#8f2f2a', '#2f4a6e', '#3f6a4a', '#7a5230')[i % 4])


if __name__ == "__main__":
    run(THINGS, "waterfront")
