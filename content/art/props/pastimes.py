"""What the hill does with its time: sunbathing, diving, hiding, dining, racing.  blender -b -P pastimes.py [-- names]"""
import os
import sys
from math import cos, radians, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from cloth import banner, tablecloth
from kit import bent, Model, run, shade, Things
from signs import BOLT, CREAM, DARK, disc, flat, FONT, RED, STEEL, TRI, write, YELLOW

WHITE, TEAL, WOOD, GOLD, SILVER, BLUE, WICKER = '#f6f2e8', '#2f9c94', '#a3744a', '#e0b040', '#cfd5d8', '#23508f', '#d2a860'
FONT.update({"3": "111001111001111", "4": "101101111001001", "5": "111100111001111"})
THINGS = Things(ground=False, reach=.3, ao=.4)


def game(x, y, z):
    """A point as a level gives it."""
    return V((-x, -z, y))


def wheels(m, xs, ys, r):
    for x in xs:
        for y in ys:
            with m.at(x, y, r):
                m.lathe([(r, -.05), (r, .05)], DARK, 12, 'x', (SILVER, SILVER))


@THINGS.add
def sun_mirror(d):
    """Its middle is 1.7 m up."""
    m = d.part("whole")
    for a in (0, 2.1, 4.2):
        m.bar((cos(a) * .4, sin(a) * .4, 0), (0, 0, 1.25), .025, DARK)
    with m.at(0, 0, 1.7, pitch=-15):
        m.lathe([(.42, -.04), (.5, -.03), (.5, .03), (.42, .04)], GOLD, 16, 'y', ('*e8f6ff', '*e8f6ff'))


@THINGS.add
def plunger(d):
    m = d.part("whole")
    m.box((0, 0, .25), (.5, .4, .5), RED, .03)
    m.lathe([(.07, .5), (.07, .53), (.045, .56), (.026, .56), (.026, .9)], SILVER, 16)
    m.tube([((x, 0, .9), r) for x, r in ((-.26, .03), (-.24, .042), (.24, .042), (.26, .03))], DARK, 14)
    flat(m, BOLT, (0, -.2, .25), .4, YELLOW)


@THINGS.add
def luggage(d):
    m = d.part("whole")
    for x, z, w, h, c in ((-.55, 0, 1, .6, WOOD), (.55, 0, 1, .5, BLUE), (-.3, .6, .9, .4, RED),
                          (.6, .5, .7, .45, CREAM), (0, 1, .7, .3, TEAL)):
        m.box((x, 0, z + h / 2), (w, .6, h), c, .03)
        for side in (-1, 1):
            m.box((x + side * w * .3, 0, z + h / 2), (.06, .62, h + .02), DARK)


@THINGS.add
def diving_tower(d):
    """The board is 5 m up, and ends 1.8 m before the ladder's mast."""
    m = d.part("whole")
    for x in (-.4, .4):
        m.bar((x, 0, 0), (x, 0, 5.9), .05, WHITE, cap=True)
        m.bar((x * 2, -.9, 0), (x, 0, 3.4), .04, RED)
        m.bar((x, 0, 4), (x * .7, -1, 4.95), .04, RED)
        flat(m, TRI, (x, 0, 6.1), .5, YELLOW)
    for i in range(1, 17):
        m.bar((-.4, 0, i * .3), (.4, 0, i * .3), .03, RED)
    m.box((0, -.85, 4.95), (.7, 1.9, .1), TEAL, .02)


@THINGS.add
def diving_tub(d):
    m = d.part("whole")
    m.lathe([(.9, .3), (1, 1.1), (.9, 1.1), (.9, .98)], lambda i, j: (RED, WHITE)[j // 2 % 2], 20,
            cap=(DARK, '#35c4ee'))
    wheels(m, (-.95, .95), (-.55, .55), .28)


@THINGS.add
def chock(d):
    m = d.part("whole")
    m.box((0, 0, .35), (.8, .8, .7), YELLOW, .02, .45)
    m.bar((0, 0, .7), (0, 0, 1.5), .05, DARK, 12)
    m.ball((0, 0, 1.6), .3, YELLOW, 20, 12)
    d.part("broken", hidden=True).box((.3, .5, .08), (.8, .6, .16), YELLOW, .02)
    d.solid("whole_col", (-.4, -.4, 0), (.4, .4, 1.9), "whole")


@THINGS.add
def zebra_crossing(d):
    """8 m across, with an island in the middle."""
    m = d.part("whole")
    for y in (1, 2, 3):
        for side in (-1, 1):
            m.box((0, side * (y + .2), 0), (3, .5, .14), WHITE)
    m.box((0, 0, 0), (4.6, .9, .2), YELLOW, .04)


@THINGS.add
def crossing_light(d):
    """Each lamp lies deep in a tube, under a visor."""
    for name, lit in (("whole", 0), ("broken", 1)):
        m = d.part(name, hidden=lit == 1)
        m.bar((0, 0, 0), (0, 0, 2.2), .06, SILVER, 14)
        m.box((0, .02, 2.8), (.7, .26, 1.3), DARK, .05)
        for i, (on, off) in enumerate((('*ff3020', '#4a2622'), ('*30ff70', '#24402e'))):
            with m.at(0, -.11, 3.1 - .6 * i):
                m.lathe([(.29, 0), (.29, -.05), (.265, -.05), (.262, -.01)], '#3a3f44', 28, 'y', (False, False))
                flat(m, disc(28, .262), (0, -.012, 0), 1, on if i == lit else off)
                arc = [radians(15 * k) for k in range(1, 12)]
                for r, col in ((.292, '#2b2f33'), (.28, '#17191b')):
                    rows = [[(cos(a) * r, -.04 - y * sin(a), sin(a) * r) for a in arc] for y in (0, .12)]
                    m.loft(rows if r > .29 else rows[::-1], col, (False, False), closed=False)
    d.solid("whole_col", (-.4, -.2, 2.1), (.4, .2, 3.5), "whole")


@THINGS.add
def hamper(d):
    """For the hotel's towels, or one guest. A shot lays its sides flat."""

    def side(m):
        for i in range(6):
            m.box((0, 0, .11 + i * .22), (1.3, .06, .22), shade(WICKER, 1 - .14 * (i % 2)))

    whole, broken = d.part("whole"), d.part("broken", hidden=True)
    for turn in (0, 90, 180, 270):
        with whole.at(turn=turn), whole.at(0, -.62):
            side(whole)
        with broken.at(turn=turn), broken.at(0, -.62, .05 + turn / 5000, pitch=90):
            side(broken)
    broken.box((0, 0, .05), (1.2, 1.2, .1), shade(WICKER, .8))  # as high as the dead lie on what has burst
    whole.box((0, 0, 1.37), (1.4, 1.4, .1), WICKER, .03)
    whole.box((.3, -.7, 1.1), (.45, .04, .5), WHITE)
    d.solid("whole_col", (-.68, -.68, 0), (.68, .68, 1.42), "whole")


TRAILS = (
    ((-3.4, -2.4), (-2.2, -1.8), (-1.4, .6), (-.9, 2.9), (.6, 3.2), (1.1, 1.9), (2.2, 1.3)),
    ((-3.4, -.6), (-2.4, -1), (-1.6, -3), (0, -3.3), (.3, -1), (.2, 1.2), (1.3, 3.5), (2.2, 3.9)),
    ((-3.4, 1.2), (-2.2, 1.5), (-.6, .5), (1, -.4), (1.1, -2.8), (2.2, -3.9)),
    ((-3.4, 3), (-2.4, 2.9), (-2.6, .6), (-1.6, -1), (-.2, -2.1), (1.2, -1.7), (2.2, -1.3)),
)


@THINGS.add
def wet_footprints(d):
    """Four trails that cross, each through its points (x, z) of a level."""
    m = d.part("whole")
    for trail in TRAILS:
        points = [game(x, .012, z) for x, z in trail]
        for _ in range(6):
            points = points[:1] + [a.lerp(b, t) for a, b in zip(points, points[1:]) for t in (.25, .75)] + points[-1:]
        last, foot = points[0], 1
        for p in points:
            if (p - last).length < .27:
                continue
            ahead = (p - last).normalized()
            across = ahead.cross(V((0, 0, 1)))
            for along, size in ((.05, (.11, .16)), (-.08, (.075, .09))):
                flat(m, [(x * size[0], y * size[1]) for x, y in disc(8)], p + across * .06 * foot + ahead * along, 1,
                     '#1d3350', across, ahead)
            last, foot = p, -foot


@THINGS.add
def cushion(d):
    """Its top is the origin."""
    m = d.part("whole")
    m.ball((0, -.15, -.1), (.6, .7, .15), '#b8309a', 12)
    for x in (-.45, .45):
        for y in (-.65, .35):
            m.ball((x, y, -.2), (.06, .06, .12), GOLD, 6, 3)


@THINGS.add
def plinth(d):
    """1 m high."""
    m = d.part("whole")
    for z, w, h in ((.08, 1, .16), (.52, .75, .74), (.94, .95, .12)):
        m.box((0, 0, z), (w, w, h), '#7d8a8c', .02)
    m.box((0, -.38, .6), (.4, .02, .16), GOLD)


FLOORS = (18, 14.7, 11.4, 8.1, 4.8, 0)


@THINGS.add
def fire_escape(d):
    """Five flights along z beside a wall at x = 0, in turn the outer and the inner."""
    m = d.part("whole")
    for i, (top, foot) in enumerate(zip(FLOORS, FLOORS[1:])):
        x, end = ((3.2, 1), (1.1, -1))[i % 2]
        m.box(game(2.15, top - .08, end * 4.2), (4.3, 2, .16), RED)
        for k in range(16):
            m.box(game(x, top + (foot - top) * (k + .5) / 16 - .1, end * (3 - k * .4)), (2, .4, .2),
                  (STEEL, SILVER)[k % 2])
        for edge in (x - 1, x + 1):
            for up, r in ((-.15, .1), (1, .03)):
                m.bar(game(edge, top + up, end * 3.2), game(edge, foot + up, -end * 3.2), r, RED)
        m.rope([game(u, top + 1, end * w) for u, w in ((4.2, 3.2), (4.2, 5.2), (0, 5.2))], .03, RED)
    for x in (.1, 4.2):
        for z in (-5.2, 5.2):
            m.bar(game(x, 0, z), game(x, 19, z), .09, RED, cap=True)


@THINGS.add
def runaway_piano(d):
    """A vehicle. Its keys look to the side on which one sees it strike, and are painted on their fronts, too: one sees
    it from below. Behind, it shows its sounding board."""
    case, board = '#9a5a30', '#dcb070'
    m = d.part("body", turn=180)
    m.box((-.1, 0, .85), (.55, 1.7, 1.4), case, .03)
    m.box((-.1, 0, 1.57), (.63, 1.78, .05), shade(case, .8), .015)
    for y in (-.42, .42):
        m.box((.178, y, 1.2), (.02, .7, .5), board, .008)
    m.box((.178, 0, .42), (.02, 1.5, .42), board, .008)
    m.box((.32, 0, .8), (.36, 1.7, .14), case, .02)
    for y in (-.77, .77):
        m.box((.44, y, .45), (.09, .09, .6), case, .01)
    m.box((.36, 0, .83), (.33, 1.5, .16), WHITE)
    for i in range(11):
        m.box((.3, (i - 5) * .13, .92), (.18, .05, .03), DARK)
        if i % 7 not in (2, 6):
            m.box((.524, (i - 5) * .13, .87), (.004, .06, .08), DARK)
        m.box((.524, (i - 5) * .13 + .065, .83), (.004, .01, .16), DARK)
    m.box((.2, 0, 1.2), (.02, .5, .34), WHITE)
    m.box((-.385, 0, .85), (.02, 1.5, 1.2), board)
    for y in (-.72, -.24, .24, .72):
        m.box((-.4, y, .85), (.05, .09, 1.3), case, .01)
    wheels(m, (-.3, .3), (-.7, .7), .1)
    d.solid("ram_col", (-.9, -1.05, -.3), (.9, .6, 1.4))


def lather(m, a, b, z, col):
    """A soft heap of foam that fills an ellipse with these half axes."""
    heaps = []
    for i in range(60):  # as seeds lie in a sunflower
        far, turn = ((i + .5) / 60)**.5, i * 2.39996
        heaps.append((a * far * cos(turn), b * far * sin(turn), .1 + .04 * sin(i * 2.1)))

    corners, colours = [], []
    for i in range(29):
        for j in range(45):
            u, v = i / 14 - 1, j / 22 - 1
            x, y = a * u * (1 - v * v / 2)**.5, b * v * (1 - u * u / 2)**.5
            rise = (max(r + .03 - ((x - p)**2 + (y - q)**2) / (1.6 * r + .03), 0) for p, q, r in heaps)
            h = (.055**6 + sum(k**6 for k in rise))**(1 / 6)
            corners.append(m.vert((x, y, z + h * min(2.5 * (1 - (x / a)**2 - (y / b)**2), 1))))
            colours.append(shade(col, .7 + 2.2 * min(h, .135)))
    for i in range(28):
        for j in range(44):
            k = [i * 45 + j, i * 45 + 45 + j, i * 45 + 46 + j, i * 45 + j + 1]
            m.face([corners[c] for c in k], [colours[c] for c in k])


@THINGS.add
def bathtub(d):
    """A vehicle, for one who sits 0.3 m up, to his waist in foam."""
    foam = '#e2edf3'
    m = d.part("body")
    with m.at(0, -.15, k=(.64, 1.05, 1)):  # wide enough for the elbows of who steers
        m.lathe([(.7, .25), (.92, .45), (1, .78), (1.06, .81), (1.05, .84), (.95, .83), (.89, .7)], WHITE, 26,
                cap=(WHITE, foam))
    with m.at(0, -.15):
        lather(m, .57, .935, .695, foam)
    tap = [((0, -1.17, .8), .035), ((0, -1.17, 1.02), .032), ((0, -1.11, 1.12), .032), ((0, -.98, 1.12), .032),
           ((0, -.92, 1.07), .032), ((0, -.92, 1), .036)]
    m.tube(bent(tap, 2), GOLD, 8, (1, 0, 0))
    for x in (-.14, .14):
        with m.at(x, -1.13, .83):
            m.lathe([(.025, 0), (.025, .07), (.06, .08), (.05, .12)], GOLD, 8)
    m.bar((0, .92, .8), (0, .92, 2), .025, GOLD)
    wheels(m, (-.7, .7), (-.8, .5), .27)
    for y in (-.8, .5):
        m.bar((-.72, y, .27), (.72, y, .27), .05, GOLD)


def race_numbers():
    """Dice for the top of a bathtub's pole, with the number on five sides."""
    for n, c in zip("12345", (RED, BLUE, TEAL, '#8a3fb0', '#e8571c')):
        d = Model("race_number_" + n, ground=False, ao=0)
        m = d.part("whole")
        m.box((0, 0, 0), (.6, .6, .6), c, .02)
        write(m, n, (0, 0, .3), .44, WHITE, (-1, 0, 0), w=(0, -1, 0))
        for turn in (0, 90, 180, 270):
            with m.at(turn=turn):
                write(m, n, (0, -.3, 0), .44, WHITE)
        yield d


THINGS["race_numbers"] = lambda: list(race_numbers())


@THINGS.add
def finish_banner(d):
    """Over 9 m of road."""
    m = d.part("whole")
    for x in (-4.5, 4.5):
        m.bar((x, 0, -.5), (x, 0, 4.6), .08, WHITE, cap=True)
    banner(m, 9, 3.22, 4.57, lambda i, j: (DARK, WHITE)[(i // 5 + j // 2) % 2], deep=.065, sag=.12)


@THINGS.add
def supper_table(d):
    """Its top is 0.9 m up."""
    m = d.part("whole")
    with m.at(0, .15):
        tablecloth(m, 3.6, 1.6, .9, .08, '#7a1f3a', .3)


@THINGS.add(detail=2)
def cloche(d):
    m = d.part("whole")
    m.lathe([(.27, 0), (.275, .015), (.27, .03), (.245, .04), (.243, .2), (.235, .3), (.21, .4), (.165, .48), (.1, .54),
             (.03, .565)], '%6a757d', 24)
    m.ball((0, 0, .6), .045, '%d8a83c')


@THINGS.add
def goblet(d):
    """Of clear glass, so that one sees what is in it."""
    clear = '~e4f2f66c'
    m = d.part("whole")
    m.lathe([(.125, 0), (.12, .012), (.03, .03), (.016, .06), (.014, .19), (.03, .225), (.10, .27), (.148, .34),
             (.155, .42), (.138, .53)], clear, 20, cap=(True, False))
    m.lathe([(.02, .232), (.092, .277), (.139, .343), (.145, .40)], '#8c1230', 16, cap=(False, '#b02444'))
    b = d.part("broken", hidden=True)
    b.lathe([(.27, 0), (.28, .004), (.12, .006)], '#8c1230', 11, cap=(False, True))
    b.lathe([(.125, .004), (.12, .014), (.03, .03), (.016, .06), (.014, .15)], clear, 14, cap=(True, False))
    d.solid("whole_col", (-.18, -.18, 0), (.18, .18, .52), "whole")


@THINGS.add
def water_tank(d):
    m = d.part("whole")
    m.lathe([(1.6, 0), (1.6, 2.8)], lambda i, j: shade(WOOD, 1 - .12 * (j % 2)), 24)
    m.lathe([(1.75, 2.8), (.05, 3.6)], RED, 24)
    for z in (.4, 1.4, 2.4):
        m.lathe([(1.62, z), (1.62, z + .08)], DARK, 24, cap=(False, False))


if __name__ == "__main__":
    run(THINGS, "terraces")
