"""Sets, disguises and loot of the first chapter's later missions.  blender -b -P capers.py [-- names]"""
import os
import random
import sys
from math import cos, pi, radians, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from cloth import banner, tablecloth
from hand import Frame
from kit import curve, made, run, shade, Things
from printing import caption
from signs import CREAM, DARK, disc, flat, RED, STEEL, YELLOW

GOLD, WOOD, IRON, WHITE, TEAL, INK, SKIN, PLUSH = '*f5c542', '#a3744a', '#39444a', '#f4f1e8', '#2f7f78', '#22242a', '#e0b08c', '#a81f2d'
THINGS = Things(ground=False, reach=.25, ao=.4)


def ring(m, at, r, thick, col):
    """A wheel that rolls along y."""
    m.rope([(at[0], at[1] + cos(a) * r, at[2] + sin(a) * r) for a in (2 * pi * i / 14 for i in range(15))], thick, col,
           5, up=(1, 0, 0))


@THINGS.add
def viewing_balcony(d):
    """Its back is the wall.  The middle of its front is left open for a railing."""
    m = d.part("whole")
    m.box((0, -1.6, -.15), (9, 3.2, .3), CREAM, .04)
    for s in (-1, 1):
        m.box((s * 2.8, -3.12, .5), (3.4, .14, 1), CREAM, .03)
        m.box((s * 4.43, -1.6, .5), (.14, 3.1, 1), CREAM, .03)
        m.bar((s * 3.8, -2.8, -.3), (s * 3.8, 0, -2.4), .1, IRON)
        m.box((s * 4, -.6, .3), (.7, .7, .6), TEAL, .03)
        m.crown((s * 4, -.6, 1), .6, '#5f9a3c')
    m.box((0, -.3, 1.3), (2.2, .6, 2.6), IRON, .03)
    for k in range(14):  # the curtains of its French window, and the lamps behind them
        fold = ('*5c3a20', '*6e4628', '*7c5230', '*643f24')[(k * 3 + k // 4) % 4]
        m.box((-.845 + .13 * k, -.6 - .02 * (k % 2), 1.2), (.13, .06, 2.3), fold)
    for x in (-.9, -.03, .03, .9):
        m.box((x, -.66, 1.2), (.05, .05, 2.3), WHITE, .01)
    for z in (.1, .75, 1.55, 2.32):
        m.box((0, -.66, z), (1.8, .04, .05), WHITE)
    for s in (-1, 1):
        m.ball((s * .09, -.7, 1.05), .025, '%c9a550', 8, 5)
    m.box((0, -.5, 3.3), (6, .2, 1), TEAL, .04)
    caption(m, "BELLEVUE", (0, -.61, 3.3), .62, '*fff0c8')
    m.box((1.9, -3.2, .55), (1.3, .03, .6), YELLOW)
    caption(m, "DO NOT", (1.9, -3.22, .68), .19, INK)
    caption(m, "LEAN", (1.9, -3.22, .42), .19, INK)


@THINGS.add
def penthouse_window(d):
    """The lit front of a flat on a roof: curtains with the lamps behind them, and what stands before those."""
    m = d.part("whole")
    m.box((0, .1, 1.9), (13.4, .2, 3.8), IRON, .03)
    for i in range(7):
        x = -5.4 + 1.8 * i
        for k in range(12):
            fold = ('*6e3f22', '*8a5530', '*a06a3e', '*7c4a28', '*94603a')[(k * 3 + i * 2) % 5]
            m.box((x - .7425 + .135 * k, -.02 - .02 * (k % 2), 1.95), (.135, .1, 3.3), fold)
        m.box((x, -.085, 3.42), (1.62, .03, .36), '*b8854e')
        m.box((x, -.1, 1.95), (.05, .05, 3.3), IRON)
        m.box((x, -.1, 2.5), (1.62, .05, .05), IRON)
        if i in (0, 6):
            for s in (-.5, 0, .5):
                m.box((x + s, -.1, 1.95), (.34, .1, 3.3), PLUSH, .08)
    m.box((0, -.5, 3.85), (13.6, 1, .16), TEAL, .04)
    for x in (-3.6, 3.6):
        m.box((x, -.12, .55), (1.1, .1, 1.1), IRON, .03)
        m.crown((x, -.16, 1.35), .5, '#2c4a34')
    for x, w, h in ((-1.6, .7, 1.2), (-2.1, .3, 1.7), (1.5, 1.3, .8), (2.1, .4, 1.5)):  # a lamp, a sofa, a plant
        m.box((x, -.09, .3 + h / 2), (w, .03, h), '#3a2418', .01)


@THINGS.add
def loose_railing(d):
    m = d.part("whole")
    for i in range(8):
        m.box((-.945 + .27 * i, 0, 1), (.27, .1, .12), (RED, WHITE)[i % 2])
        m.bar((-.945 + .27 * i, 0, .1), (-.945 + .27 * i, 0, 1), .022, IRON)
    m.box((0, 0, .1), (2.16, .08, .1), RED)
    for lean in (-28, 28):  # it has been mended
        with m.at(0, 0, .5, roll=lean):
            m.box((0, 0, 0), (.72, .06, .1), '#e9c53a')
    b = d.part("broken", hidden=True)
    for s in (-1, 1):  # nothing but its ends is left, bent outwards
        with b.at(s * 1.05, 0, 0, 0, 14, s * -9):
            b.bar((0, 0, 0), (0, 0, .96), .022, IRON)
            b.box((-s * .1, 0, .98), (.26, .1, .12), WHITE if s < 0 else RED)
            b.box((-s * .08, 0, .1), (.2, .08, .1), RED)
    d.solid("whole_col", (-1.08, -.05, 0), (1.08, .05, .95))


def stretcher(d):
    """On wheels, 0.7 m before whoever pushes it, with a drip."""
    m = d.part("whole")
    m.box((0, -1.7, .75), (.68, 2, .03), STEEL)
    m.box((0, -1.7, .8), (.66, 1.96, .08), WHITE, .03)
    for x in (-.3, .3):
        m.bar((x * 1.16, -.72, .84), (x * 1.16, -2.68, .84), .014, '%c9ced1', 8)
        for y in (-.9, -2.5):
            m.bar((x, y, .16), (x, y, .75), .018, STEEL, 8)
            with m.at(x, y, .08):
                m.lathe([(.055, -.02), (.08, -.016), (.08, .016), (.055, .02)], DARK, 12, 'x')
    m.bar((-.3, -.9, .3), (.3, -.9, .3), .014, STEEL, 8)
    m.bar((-.3, -2.5, .3), (.3, -2.5, .3), .014, STEEL, 8)
    m.bar((.33, -.8, .8), (.33, -.8, 1.86), .012, '%c9ced1', 8)
    m.rope([(.33, -.8, 1.86), (.33, -.85, 1.88), (.33, -.9, 1.84)], .008, '%c9ced1', 6)
    m.box((.33, -.9, 1.68), (.05, .16, .26), '#bfe4ee', .02)
    m.rope([(.33, -.9, 1.55), (.32, -.95, 1.3), (.3, -1.2, 1.1), (.26, -1.6, 1.05)], .006, '#e8f4f8', 6)
    return m


def blanket(m, heights):
    """Over whatever lies there: how high it is at each place along the stretcher. A strap holds it."""
    arch = [(-.35, 0), (-.34, .25), (-.3, .6), (-.2, .88), (0, 1), (.2, .88), (.3, .6), (.34, .25), (.35, 0)]
    section = lambda y, high, k=1: [(x * k, y, .835 + high * z) for x, z in arch]
    ends = [y for y, _ in heights]
    smooth = [(y, curve(heights, y)) for y in (ends[0] + (ends[-1] - ends[0]) * i / 20 for i in range(21))]
    m.loft([section(y, high) for y, high in smooth], '#c8281e', (True, True))
    for y in (ends[0] + .5, ends[-1] - .45):
        high = curve(heights, y) + .008
        m.loft([section(y - .035, high, 1.02), section(y + .035, high, 1.02)], '#e8e2d0', (False, False))


@THINGS.add(detail=2, smooth=60)
def stretcher_patient(d):
    """His feet are towards whoever pushes."""
    m = stretcher(d)
    m.box((0, -2.46, .87), (.5, .38, .1), WHITE, .04)
    blanket(m, [(-2.27, .13), (-2.1, .25), (-1.75, .27), (-1.4, .19), (-1.05, .17), (-.92, .27), (-.84, .24),
                (-.8, .1)])
    m.ball((0, -2.42, 1.0), (.1, .125, .11), SKIN, 12, 8)
    m.ball((0, -2.45, 1.015), (.108, .12, .108), WHITE, 12, 8)
    m.ball((0, -2.36, 1.115), (.018, .024, .022), SKIN, 8, 5)
    for s in (-1, 1):
        m.ball((s * .04, -2.395, 1.108), (.016, .012, .01), DARK, 8, 4)


@THINGS.add(detail=2, smooth=60)
def stretcher_gold(d):
    """The blanket is too short for this patient."""
    m = stretcher(d)
    blanket(m, [(-2.06, .3), (-1.9, .33), (-1.5, .34), (-1.25, .33), (-1.14, .3)])
    for y in (-2.3, -.95):
        for x, z in ((-.2, .88), (0, .88), (.2, .88), (-.1, .99), (.1, .99)):
            m.box((x, y, z), (.17, .42, .1), '%f0b429', .012, taper=.8)


@THINGS.add
def chess_board(d):
    """Squares of 1.2 m."""
    m = d.part("whole")
    m.box((0, 0, .01), (10.1, 10.1, .02), '#6d4a30')
    for i in range(8):
        for j in range(8):
            m.box((1.2 * i - 4.2, 1.2 * j - 4.2, .02), (1.2, 1.2, .02), ('#efe3c4', '#5f9a7a')[(i + j) % 2])


EBONY, IVORY = '%3a3c46', '%f0ead8'
FOOT = [(.44, 0), (.46, .02), (.46, .12), (.44, .14), (.38, .17), (.36, .2), (.37, .24), (.41, .27), (.42, .3),
        (.41, .34), (.39, .42), (.38, .62)]
PAWN = [(.38, .62), (.35, .8), (.33, 1), (.31, 1.2), (.3, 1.42), (.32, 1.44), (.37, 1.45), (.385, 1.47), (.385, 1.5),
        (.37, 1.52), (.22, 1.54)] + [(.27 * cos(a), 1.755 + .27 * sin(a)) for a in (-.92 + .2 * i for i in range(13))]


def chessman(d, outline, col):
    m = d.part("whole")
    m.lathe(outline, col, 14)
    return m


@THINGS.add(detail=2)
def chess_pawn_black(d):
    chessman(d, FOOT + PAWN[1:], EBONY)


@THINGS.add(detail=2)
def chess_pawn_white(d):
    chessman(d, FOOT + PAWN[1:], IVORY)


@THINGS.add(detail=2, edges=.01)
def chess_king_black(d):
    m = chessman(
        d, FOOT + [(.3, 1), (.22, 1.7), (.37, 1.73), (.38, 1.76), (.36, 1.79), (.2, 1.86), (.27, 2.1), (.36, 2.35),
                   (.34, 2.38), (.2, 2.44), (.08, 2.47)], EBONY)
    m.box((0, 0, 2.68), (.12, .12, .5), EBONY)
    m.box((0, 0, 2.72), (.12, .4, .12), EBONY)


@THINGS.add(detail=3)
def gear_pawn(d):
    """Worn on the chest: a pawn without its foot. One looks out by a slit."""
    m = d.part("root")
    with m.at(0, .06, -1.3):
        m.lathe(PAWN, EBONY, 14)
        slit = [(cos(a) * .274, sin(a) * .274) for a in (-pi / 2 + .11 * i for i in range(-4, 5))]
        for (x0, y0), (x1, y1) in zip(slit, slit[1:]):
            m.quad((x0, y0, 1.715), (x1, y1, 1.715), (x1, y1, 1.775), (x0, y0, 1.775), SKIN)
        for s in (-1, 1):
            m.ball((s * .055, -.262, 1.745), (.026, .018, .021), WHITE, 10, 6)
            m.ball((s * .055 + .004, -.277, 1.745), (.011, .007, .012), '#1c1410', 8, 4)
    d.solid("root_col", (-.3, -.3, -.68), (.3, .3, .7), "root")


@THINGS.add
def gear_gift(d):
    """Worn on the chest: a parcel with two holes to look out of. Legs and hands show."""
    m, w, low, high = d.part("root"), .74, -.62, .56
    with m.at(0, .05, 0):
        m.box((0, 0, (low + high) / 2), (w, w * .86, high - low), '#2f7a4a', .01)
        m.box((0, 0, (low + high) / 2), (.13, w * .86 + .012, high - low + .004), YELLOW)
        m.box((0, 0, (low + high) / 2), (w + .012, .13, high - low + .004), YELLOW)
        m.box((0, 0, high), (w + .07, w * .86 + .07, .13), '#388a55', .01)
        m.box((0, 0, high), (.13, w * .86 + .084, .136), YELLOW)
        m.box((0, 0, high), (w + .084, .13, .136), YELLOW)
        for s in -1, 1:
            m.tube([((0, 0, high + .05), .03), ((s * .17, 0, high + .24), .075), ((s * .29, 0, high + .12), .06),
                    ((0, 0, high + .05), .03)], YELLOW, 7, (0, 1, 0))
            m.box((s * .13, -w * .43 - .006, .37), (.10, .012, .055), DARK)
    d.solid("root_col", (-.37, -.28, low), (.37, .38, high), "root")


@THINGS.add
def gear_air_mail(d):
    """Hangs below a pilot's seat, from his chest's bone: a parcel that its rockets have outgrown."""
    m = d.part("root")
    cords = d.part("cords", parent="root")
    m.box((0, -.1, -2.1), (1.1, .8, .7), '#c9a070', .03)
    m.box((0, -.1, -2.1), (.12, .82, .72), RED)
    for i, x in enumerate((-.38, 0, .38)):
        cords.bar((x * .3, .12, -.5), (x, -.1, -1.75), .012, DARK, 3)
        with m.at(x, -.3, -1.8, roll=x * 50):
            m.lathe([(.11, 0), (.11, .4), (.17, .4), (.01, .72)], (RED, YELLOW, RED)[i], 8)
    d.solid("root_col", (-.55, -.5, -2.45), (.55, .3, -1.75), "root")


@THINGS.add
def proposal_banner(d):
    m = d.part("whole")
    banner(m, 6.2, -2.25, -.95, '#fbe3ea', [("MARRY ME, ADA", -1.6, .56, RED)], flies=.3)
    m.bar((-3.15, 0, -.95), (3.15, 0, -.95), .025, WOOD, 6, True)
    for s in (-1, 1):
        m.bar((0, 0, .8), (s * 3.1, 0, -.95), .015, DARK, 3)


@THINGS.add
def toothpaste_poster(d):
    """9 by 4 m; "door" tips forwards about its lower edge.  Eyes look out where two teeth are missing."""
    m = d.part("whole")
    for x in (-4.6, 4.6):
        m.box((x, .15, 1.5), (.16, .16, 5.4), IRON)
    m.box((0, .15, 4.15), (9.3, .16, .16), IRON)
    m.box((0, 1.1, -.08), (9.3, 2, .16), WOOD)
    d.solid("floor_col", (-4.6, .1, -.16), (4.6, 2.1, 0))
    p = d.part("door", (0, -.1, 0), alone=True)
    p.box((0, 0, 2), (9, .08, 4), '#58c4d8')
    p.box((0, .05, 2), (8.9, .04, 3.9), '#b99a6c')
    for k, col, out in ((1, RED, .05), (.84, INK, .06)):
        flat(p, [(cos(a) * 3.6 * k, sin(a) * 1.6 * k - (1 - k) * .8) for a in (pi + pi * i / 14 for i in range(15))],
             (0, 0, 2.1), 1, col, out=out)
    for i in (0, 2, 3, 4, 5, 7):
        p.box((.7 * i - 2.45, -.07, 1.66), (.64, .02, .6), WHITE)
    for x in (-1.88, -1.62, 1.62, 1.88):
        flat(p, disc(10), (x, 0, 1.74), .22, WHITE, out=.07)
        flat(p, disc(8), (x + .02, 0, 1.7), .1, INK, out=.08)
    caption(p, "NOTHING TO HIDE", (0, -.06, 3.2), .66, WHITE)
    caption(p, "Sark's toothpaste", (0, -.06, 2.48), .3, INK)
    d.solid("door_col", (-4.5, -.05, 0), (4.5, .05, 4), "door")


@THINGS.add
def poster_bolt(d):
    m = d.part("whole")
    m.box((0, 0, 0), (.8, .1, .9), YELLOW, .03)
    m.lathe([(.3, -.22), (.3, 0)], RED, 6, 'y')
    d.part("broken", hidden=True).box((0, .1, -.3), (.8, .1, .3), YELLOW, .03)
    d.solid("whole_col", (-.45, -.22, -.48), (.45, .05, .48))


@THINGS.add
def lectern(d):
    """On a platform 0.4 m high."""
    m = d.part("whole")
    m.box((0, 0, .2), (3, 2.6, .4), PLUSH, .03)
    m.box((0, 0, .41), (2.8, 2.4, .02), shade(PLUSH, 1.3))
    m.box((0, -.65, .93), (.72, .36, 1.06), WOOD)
    for x, wide in ((-.25, .16), (0, .24), (.25, .16)):
        m.box((x, -.835, .95), (wide, .012, .8), shade(WOOD, .72))
    m.box((0, -.65, 1.49), (.86, .5, .06), shade(WOOD, 1.2), .015)
    m.box((0, -.65, .46), (.84, .46, .1), shade(WOOD, .7))
    m.rope([(.2, -.8, 1.5), (.2, -.76, 1.72), (.1, -.62, 1.78)], .01, IRON, 4)
    m.ball((.09, -.61, 1.78), .035, IRON, 6, 4)
    m.box((-.12, -.62, 1.53), (.3, .22, .02), WHITE)
    m.box((0, 1.2, 2.7), (3.6, .05, .9), WHITE)
    caption(m, "VOTE FINCH", (0, 1.16, 2.7), .42, TEAL)
    for x in (-1.45, 1.45):
        m.bar((x, 1.25, .4), (x, 1.25, 3.1), .04, IRON)


@THINGS.add(smooth=60)
def washing_line(d):
    """Two sheets, 4.4 m in all, that end half a metre above the floor. They sag between their pegs and hang in soft folds."""
    m = d.part("whole")
    m.bar((-2.3, 0, 2.4), (2.3, 0, 2.4), .015, DARK, 3)
    steps, wide, top = 24, 2.17, 2.41
    for s, col, hem in ((-1, WHITE, TEAL), (1, '#bcd8ee', RED)):
        m.bar((s * 2.3, 0, 0), (s * 2.3, 0, 2.5), .035, IRON)

        def at(i, up, out):
            x = wide * i / steps
            sag = .05 * sin(3 * pi * i / steps)**2  # four pegs
            low = (top - up) / 1.9
            fold = .08 * sin(11.5 * x + s) + .035 * sin(19 * x + 2 * s + low) + .05 * sin(2.1 * x + s)
            return s * 1.1 - wide / 2 + x, fold * low**.7 + out, up - sag * (1 - .6 * low)

        def ring(up):
            return [at(i, up, -.004) for i in range(steps + 1)] + [at(i, up, .004) for i in range(steps, -1, -1)]

        m.loft([ring(up) for up in (.5, .59, .72, 1.3, 1.9, top)], lambda i, j: made(hem if i == 1 else col, 'linen'))
        for i in range(4):
            m.box((s * 1.1 + (wide - .06) * (i / 3 - .5), 0, 2.4), (.03, .05, .11), WOOD)


def evening_paper(d, roll):
    """Fits the clip 615: before the hands, and above the knees. Its front page can be read across a square."""
    before_him = Frame(d.part("whole"), (.1366, -.0201, -.1447),
                       ((.6831, -.1003, -.7234), (.3839, .8919, .2389), (.6213, -.4409, .6478)))
    place = V((0, -.075, .185))
    with before_him as m:
        with m.at(*place, roll=roll):
            m.box((0, 0, 0), (.66, .008, .34), WHITE)
            m.box((0, 0, .105), (.62, .012, .1), RED)
            caption(m, "POST", (0, -.008, .105), .08, WHITE)
            m.box((-.12, 0, -.055), (.37, .012, .2), '#a9d4e6')
            for shape, col in (
                ([(0, .15), (0, -.06), (.14, -.06)], INK),
                ([(-.02, .11), (-.12, -.06), (-.02, -.06)], INK),
                ([(-.15, -.08), (-.1, -.15), (.1, -.15), (.16, -.08)], RED),
            ):
                flat(m, shape, (-.12, 0, -.055), .6, col, out=.008)
            for i in range(5):
                m.box((.2, 0, .03 - .042 * i), (.2, .012, .016), '#77756e')
    middle, half = before_him.M @ place, V((.33, .012, .17))
    d.solid("whole_col", middle - half, middle + half, turned=before_him.M.to_quaternion())


@THINGS.add
def prop_evening_paper(d):
    evening_paper(d, 0)


@THINGS.add
def prop_evening_paper_flipped(d):
    evening_paper(d, 180)


@THINGS.add(detail=2)
def prop_coin_bucket(d):
    """Hangs from a lowered hand."""
    m = d.part("whole")
    m.rope([(0, -.16 + cos(i * pi / 8) * .16, -sin(i * pi / 8) * .175) for i in range(-4, 5)], .011, '#b4bcc0', 6)
    side = [(.11, -.46), (.115, -.48), (.135, -.47), (.143, -.4), (.152, -.395), (.154, -.375), (.146, -.37),
            (.157, -.28), (.166, -.275), (.168, -.255), (.16, -.25), (.17, -.18), (.185, -.175), (.185, -.16),
            (.17, -.16)]
    hoops = (3, 4, 5, 7, 8, 9)
    m.lathe(side, lambda i, j: '#3d4d57' if i in hoops else '#6f8591', 12, 'y')
    for i in range(30):
        a, r = i * 2.4, .15 * ((i + .5) / 30)**.5
        heap = -.08 - .47 * r + i % 3 * .008
        with m.at(cos(a) * r, heap, sin(a) * r, pitch=90 + 25 * sin(i), roll=25 * cos(i * 2)):
            m.lathe([(.03, -.004), (.03, .004)], '%f0bc3c', 6)
    d.solid("whole_col", (-.15, -.48, -.15), (.15, -.14, .15))


@THINGS.add
def long_bench(d):
    """For two who sit 1.5 m apart, at their own place."""
    m = d.part("whole")
    for k in range(4):
        m.box((0, -.18 + .12 * k, .44), (2.8, .105, .04), shade(WOOD, (1, .88)[k % 2]))
    for k in range(3):
        m.box((0, .26 + .015 * k, .65 + .12 * k), (2.8, .03, .1), shade(WOOD, (.9, 1)[k % 2]))
    for x in (-1.3, 0, 1.3):
        m.tube([((x, -.27, 0), .028), ((x, -.2, .4), .028), ((x, .22, .4), .028)], IRON, 4, up=(1, 0, 0))
        m.tube([((x, .36, 0), .028), ((x, .24, .42), .028), ((x, .32, .96), .028)], IRON, 4, up=(1, 0, 0))


@THINGS.add
def lift_shaft(d):
    """Armoured glass round lift_cabin, with one pane open at each of three floors: 12, 18 and 24 m up."""
    m = d.part("whole")
    top, y, panes = 32, -1.1, []
    for x in (-1.35, 1.35):
        m.box((x, y, top / 2), (.14, .14, top), '*7fd0ff')
        m.box((x, 1.1, top / 2), (.14, .14, top), IRON)
    m.box((0, 1.15, top / 2), (2.7, .1, top), '#c9c2b0')
    m.box((0, 0, top + .5), (3.4, 2.8, 1), IRON, .05)
    caption(m, "FERROW", (0, -1.41, top + .5), .55, GOLD)
    below = 0
    for name, z, x in (("4", 12, -.74), ("6", 18, .74), ("8", 24, 0)):
        lo, hi = z + .5, z + 2.2
        panes += [(-1.35, 1.35, below, lo), (-1.35, x - .42, lo, hi), (x + .42, 1.35, lo, hi)]
        below = hi
        for s in (-1, 1):
            m.box((x + s * .45, y - .03, (lo + hi) / 2), (.06, .06, hi - lo), GOLD)
            m.box((x, y - .03, (lo + hi) / 2 + s * .88), (.96, .06, .06), GOLD)
        m.box((2.1, y, z + 1.4), (1.1, .1, 1.3), INK, .03)
        caption(m, name, (2.1, y - .06, z + 1.4), .9, GOLD)
        m.box((0, 1.6, z), (2.7, 1, .15), IRON)
    for x0, x1, z0, z1 in panes + [(-1.35, 1.35, below, top)]:
        m.quad((x0, y, z0), (x1, y, z0), (x1, y, z1), (x0, y, z1), '~3f8fd030')


@THINGS.add
def banquet_table(d):
    m = d.part("whole")
    tablecloth(m, 11, 1, .8, .05, WHITE, .4)
    swags, steps = 8, 8
    for side in (0, 180):  # of plush, gathered up by gold tassels
        with m.at(turn=side):
            for i in range(swags):
                lines = [[((i + k / steps - swags / 2) * 11 / swags, -(.51, .6, .57, .62, .59)[row],
                           .795 - row * (.03 + .085 * sin(pi * k / steps))) for k in range(steps + 1)]
                         for row in range(5)]
                for row, (upper, lower) in enumerate(zip(lines, lines[1:])):
                    for k in range(steps):
                        m.both([upper[k], upper[k + 1], lower[k + 1], lower[k]],
                               shade(PLUSH, (1.05, .8, 1.15, .85)[row]))
            for i in range(1, swags):
                with m.at((i - swags / 2) * 11 / swags, -.62, 0):
                    m.ball((0, 0, .74), .045, '#c9a550', 8, 5)
                    m.lathe([(.05, .5), (.035, .66), (.02, .71)], '#c9a550', 8, cap=(True, False))
    m.box((0, 0, .8), (11.02, .4, .02), PLUSH)
    for i in range(11):  # who dines here sits on both long sides
        for y in (-.36, .36):
            with m.at(-5 + i, y, .8):
                m.lathe([(.08, 0), (.125, .014)], '#fdfbf5', 6, cap=(False, '#e3ded0'))
    for i in range(9):
        with m.at(1.25 * i - 5, 0, .8):
            if i % 2:
                m.lathe([(.05, 0), (.05, .2), (.018, .28), (.018, .38)], '#2a6a3c', 7)
            else:
                m.lathe([(.09, 0), (.02, .05), (.02, .4)], '#c9a550', 6)
                m.ball((0, 0, .46), (.035, .035, .07), '*ffd070', 5, 4)


def palm(d, fronds, col, steepest):
    """Each frond is a rib that bends down as far as `steepest`, with a comb of leaves on both sides."""
    m = d.part("whole")
    m.lathe([(.2, 0), (.205, .01), (.28, .4), (.32, .405), (.325, .42), (.32, .5), (.27, .5), (.26, .45)],
            lambda i, j: shade('#b9603c', 1.15) if i > 1 else '#b9603c', 14, cap=(False, '#4a3222'))
    m.tube([((0, 0, .45), .055), ((.03, 0, .75), .036), ((0, 0, 1.05), .042), ((0, 0, 1.32), .05)],
           lambda i, j: shade(WOOD, (.8, .95, .7)[i]), 8)
    parts = 9
    rnd = random.Random(5)
    for i in range(fronds):
        green = shade(col, rnd.uniform(.8, 1.15))
        with m.at(0, 0, 1.3, turn=360 * i / fronds + rnd.uniform(-12, 12)):
            place, rib = V((0, 0, 0)), []
            for k in range(parts + 1):
                steep = radians(72 - (72 + steepest) * min(1, 1.25 * k / parts) + rnd.uniform(-3, 3))
                rib.append(place)
                place = place + V((cos(steep), 0, sin(steep))) * .085
            m.tube([(p, .009 * (1 - k / parts) + .002) for k, p in enumerate(rib)], shade(green, .8), 3, up=(0, 1, 0))
            for k in range(1, parts):
                along, long = (rib[k + 1] - rib[k]).normalized(), .3 * sin(pi * (.16 + .72 * k / parts))
                for s in (-1, 1):
                    tip = rib[k] + along * long * .6 + V((0, s * long * .75, -long * (.2 + steepest / 150)))
                    m.both([rib[k], rib[k] + along * .045, tip], shade(green, (.88, 1.08)[s > 0]))


@THINGS.add(detail=2)
def potted_palm(d):
    palm(d, 11, '#4f9a3c', 25)


@THINGS.add(detail=2)
def potted_palm_dead(d):
    """It hangs its leaves."""
    palm(d, 9, '#a8853c', 84)


@THINGS.add
def roof_ramp(d):
    """Up to a parapet, for what is rolled. It rises backwards."""
    profile = [(-.84, 0), (.84, 0), (.84, 1.1), (.78, 1.1), (-.84, .03)]
    d.part("whole").loft([[(x, *point) for point in profile] for x in (-.48, .48)], made('#d3c8b4', 'plaster'))


@THINGS.add
def standing_mirror(d):
    """With an actress's lamps round it."""
    m = d.part("whole")
    m.box((0, 0, 1.2), (1.2, .08, 2.2), '#c9a550', .03)
    for s in (-1, 1):
        m.box((s * .5, 0, .05), (.1, .7, .1), '#c9a550')
        with m.at(turn=90 + 90 * s):
            m.quad((-.45, -.045, .25), (.45, -.045, .25), (.45, -.045, 2.15), (-.45, -.045, 2.15), '*9cc4dc')
            m.quad((-.45, -.05, .9), (.45, -.05, 1.6), (.45, -.05, 1.85), (-.45, -.05, 1.15), '*e4f2fa')
        for i in range(5):
            m.ball((s * .56, 0, .5 + .42 * i), .075, '*fff0c8', 6, 4)


@THINGS.add
def red_carpet(d):
    """12 by 6 m."""
    m = d.part("whole")
    m.box((0, 0, .005), (12.3, 6.3, .01), '#c9a550')
    wine = '#5e1a3a'
    m.box((0, 0, .01), (12, 6, .02), wine)
    lies = lambda x0, y0, x1, y1, c: m.quad((x0, y0, .026), (x1, y0, .026), (x1, y1, .026), (x0, y1, .026), c)
    for s in (-1, 1):  # a woven border, and a row of lozenges
        lies(-5.7, s * 2.65 - .05, 5.7, s * 2.65 + .05, '#c9a550')
        lies(s * 5.65 - .05, -2.6, s * 5.65 + .05, 2.6, '#c9a550')
    for k in range(7):
        x = 1.5 * k - 4.5
        for r, z, c in ((.7, .026, '#8a2a4c'), (.4, .034, '#b0606e')):
            m.poly([(x - r, 0, z), (x, -r * 1.6, z), (x + r, 0, z), (x, r * 1.6, z)], c)


@THINGS.add
def bicycle(d):
    """For the clip 632, at the rider's own place."""
    m = d.part("whole")
    for y in (-.7, .45):
        ring(m, (0, y, .34), .32, .03, DARK)
    m.rope([(0, .45, .34), (0, .02, .74), (0, -.1, .3), (0, -.55, .82), (0, -.7, .34)], .028, TEAL)
    m.rope([(0, .45, .34), (0, -.1, .3)], .025, TEAL)
    m.bar((0, -.55, .8), (0, -.55, 1.05), .02, STEEL)
    m.bar((-.32, -.55, 1.05), (.32, -.55, 1.05), .02, STEEL)
    m.box((0, -.78, .88), (.36, .3, .24), '#c9a070', .03)
    m.bar((.05, -.78, .9), (.14, -.82, 1.35), .04, '#e0b060', cap=True)


@THINGS.add
def nest_floor(d):
    """Where a sniper kneels, and falls: boards, three shells and his lunch.  The front end is the one that he looks over."""
    m = d.part("whole")
    for i in range(26):
        x, end = -1.56 + .125 * i, -1.2 + .05 * (i * 5 % 4)
        m.box((x, end + 1.65, -.03), (.115, 3.3, .06), ('#b07f50', '#94683f', '#c39768', '#a0764c')[i * 7 % 4], .006)
        for y in (end + .06, .6, 1.9):
            m.box((x, y, .001), (.014, .014, .004), '#3a3431')
        for k in (-1, 1):
            m.box((x + k * .022, end + .5 + .31 * (i * 3 % 5), 0), (.004, .62, .002), '#7d5738')
    for y in (-.75, .6, 1.9):
        m.box((0, y, -.1), (3.3, .12, .08), '#7d5738')
    for x, y, turn in ((-.3, -.72, 20), (-.12, -.95, 75), (.34, -.62, 140)):
        with m.at(x, y, .008, turn):
            m.bar((-.025, 0, 0), (.025, 0, 0), .007, '#b98d35', 8, cap=True)
    with m.at(.95, -.7, 0, 25):
        m.lathe([(.05, 0), (.05, .2), (.035, .23), (.035, .26)], TEAL, 10)
        m.box((.22, .1, .02), (.2, .16, .03), '#f4f1e8', .008)
        m.box((.22, .1, .05), (.15, .11, .05), '#e0b060', .015)


if __name__ == "__main__":
    run(THINGS, "props")
