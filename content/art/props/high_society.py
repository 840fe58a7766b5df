"""Things for the last missions on the Terraces, and for their five bosses.  blender -b -P high_society.py [-- names]"""
import os
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import bent, made, Model, run, shade
from printing import caption, letters
from signs import CREAM, DARK, disc, flat, RED, RUST, STEEL, stripes, YELLOW

WHITE, PINK, TEAL, WOOD, LEAF, GOLD, SILVER = '#f6f2e8', '#f0709a', '#2f9c94', '#a3744a', '#3f7a3a', '#f0b830', '#cfd5d8'
LINEN = '#e0dacb'
CONCRETE, WINE, NAVY, BLACK, BRASS, ORANGE = '#a5a39c', '#8a1f3d', '#23508f', '#17181b', '#c9973a', '#ee7a22'


def block(d, m, name, lo, hi, col, parent=None):
    """A box that is also a collider."""
    lo, hi = V(lo), V(hi)
    m.box((lo + hi) / 2, hi - lo, col)
    d.solid(name + "_col", lo, hi, parent)


def paint_pot():
    """Large enough for a wall, or for two men."""
    d = Model("paint_pot", ao=.3)
    m = d.part("whole")
    m.lathe([(.34, 0), (.42, .05), (.44, .7), (.47, .72), (.47, .78), (.4, .78), (.4, .7)], lambda i, j: WHITE
            if i in (3, 4, 5) else SILVER, 14)
    m.lathe([(.005, .7), (.4, .71)], WHITE, 14)
    for i, drip in enumerate((.3, .5, .22, .42)):
        a = .5 + i * 1.5
        m.bar((.455 * cos(a), .455 * sin(a), .74), (.44 * cos(a), .44 * sin(a), .74 - drip), .05, WHITE, 5)
    m = d.part("broken", hidden=True)
    m.lathe([(1.5, .004), (.005, .03)], WHITE, 11)
    m.lathe([(.34, .05), (.44, .3)], SILVER, 14)
    d.solid("whole_col", (-.45, -.45, 0), (.45, .45, .78), "whole")
    return d


def painters_board():
    """A scaffold of 12 m, with its board 4.6 m up."""
    d = Model("painters_board", ao=.3)
    m = d.part("whole")
    m.box((0, 0, 4.55), (12, 1, .1), WOOD)
    for x in (-5.8, -2, 2, 5.8):
        for y in (-.45, .45):
            m.bar((x, y, 0), (x, y, 5.6 if y > 0 else 4.5), .05, STEEL)
    m.bar((-5.8, .45, 5.5), (5.8, .45, 5.5), .04, STEEL)
    for x, drip in ((-4.6, .5), (-3.1, .25), (-.7, .4), (.9, .6), (2.6, .3), (4.3, .45)):
        m.box((x, -.52, 4.6 - drip / 2), (.16, .04, drip), WHITE)
    return d


def barrow_runs():
    """Three ramps of 9 m in a zigzag, each 3.5 m high, with a landing at every end. The middle one is the outer."""
    d = Model("barrow_runs", ground=False, ao=.3)
    m = d.part("whole")
    for i in range(4):
        side = (1, -1)[i % 2]
        m.box((side * 5.6, 0, i * 3.5 - .06), (2.2, 2.6, .12), ORANGE)
        m.box((side * 5.6, -1.3, i * 3.5 - .14), (2.2, .06, .28), WHITE)
        if i < 3:
            with m.at(0, (.6, -.6)[i % 2], i * 3.5 + 1.7):
                a, b = V((side * 4.5, 0, -1.75)), V((-side * 4.5, 0, 1.75))
                m.tube([(a, (.75, .08)), (b, (.75, .08))], YELLOW, 4)
    for x in (-6.7, 6.7):
        for y in (-1.3, 1.3):
            m.bar((x, y, -3.5), (x, y, 11.6), .05, STEEL)
    return d


def sun_house():
    """Six rooms in a row, 2.8 m apart, open to the front. Each has a telephone."""
    d = Model("sun_house", ao=.3)
    m = d.part("whole")
    block(d, m, "roof", (-8.6, -1.1, 2.7), (8.6, 1.2, 2.95), WHITE)
    m.box((0, 0, .05), (17.2, 2.2, .1), WOOD)
    for i in range(7):
        x = (i - 3) * 2.8
        block(d, m, f"wall_{i}", (x - .2, -1, 0), (x + .2, 1.1, 2.7), WHITE)
    for i, col in enumerate(('*e8c878', '*88c8c0', '*e8a0a8', '*a0b8e8', '*c8e098', '*d8b0e0')):
        x = (i - 2.5) * 2.8
        m.box((x, 1.05, 1.35), (2.4, .1, 2.7), col)
        m.box((x + .8, .92, 1.45), (.26, .16, .36), RED, .03)
        m.bar((x + .62, .86, 1.68), (x + .98, .86, 1.68), .05, RED, cap=True)
        with m.at(x, .1, 3.25, pitch=25):
            m.box((0, 0, 0), (2.3, 1.4, .06), NAVY)
    return d


def shutter():
    """Hangs from its hinge, and ends half a metre above the floor."""
    d = Model("shutter", ground=False, ao=.2)
    m = d.part("door")
    for i in range(8):
        m.box((0, 0, -.13 - i * .26), (2.4, .07, .26), shade(TEAL, (1, .8)[i % 2]), .02)
    flat(m, disc(14), (0, -.04, -1.2), .7, YELLOW)
    for i in range(10):
        v = V((cos(i * pi / 5), 0, sin(i * pi / 5)))
        m.bar(V((0, -.04, -1.2)) + v * .45, V((0, -.04, -1.2)) + v * .68, .035, YELLOW, 4)
    d.solid("door_col", (-1.2, -.05, -2.08), (1.2, .05, 0), "door")
    return d


def duet_hoarding():
    """A poster of two top hats, 10 m wide, on a walk of 16 m."""
    d = Model("duet_hoarding", ground=False, ao=.2)
    m = d.part("whole")
    block(d, m, "floor", (-8, -.6, -.15), (8, 3, 0), RED)
    block(d, m, "poster", (-5, -.6, 0), (5, -.45, 3.2), '*f4e2b8')
    for x in (-7.6, -2.5, 2.5, 7.6):
        for y in (-.4, 2.8):
            m.bar((x, y, -1.3), (x, y, -.1), .07, DARK)
    for x in (-3.3, 3.3):
        for z, size, col in ((1.7, (1.3, .04, 1.7), BLACK), (.8, (2.2, .04, .2), BLACK), (1.1, (1.32, .06, .3), RED)):
            m.box((x, -.62, z), size, col)
    for x in (-.7, .7):
        m.ball((x - .25, -.62, .9), (.4, .03, .3), RED)
        m.box((x + .08, -.62, 1.7), (.14, .04, 1.6), RED)
    m.box((.08, -.62, 2.45), (1.54, .05, .3), RED)
    for i in range(17):
        m.ball((i - 8, -.65, -.08), .09, '*ffe9a8', 6, 4)
    return d


def wine_balloon():
    """A bunch of grapes over a basket that stops bullets. Only its back is high: one gets in, and looks in, from everywhere else."""
    d = Model("wine_balloon", ground=False, ao=.25)
    m = d.part("whole")
    block(d, m, "floor", (-1.4, -.8, -.12), (1.4, .8, 0), WOOD)
    for name, lo, hi, top in (("front", (-1.4, -.86), (1.4, -.8), .12), ("back", (-1.4, .8), (1.4, .86), 1.05),
                              ("left", (1.4, -.86), (1.46, .86), .16), ("right", (-1.46, -.86), (-1.4, .86), .16)):
        block(d, m, name, (*lo, -.12), (*hi, top), made('#a9793f', 'planks'))
    # For who lies low in its right half: if only he had read it.
    m.box((.56, .79, .68), (1.3, .016, .56), CREAM)
    caption(m, "PLEASE REMAIN", (.56, .78, .86), .125, WINE)
    caption(m, "SEATED", (.56, .78, .61), .25, WINE)
    corners = [(-1.43, -.83), (1.43, -.83), (1.43, .83), (-1.43, .83)]
    for z, r, col in ((1.05, .07, WINE), (.65, .04, WOOD), (.25, .04, WOOD)):
        m.bar((-1.46, .86, z), (1.46, .86, z), r, col, cap=True)
    for x, y in corners:
        m.bar((x, y, 1 if y > 0 else .1), (x * .6, y * .8, 4.2), .025, CREAM)
        m.bar((x * .75, y * .87, 3), (0, 0, 3), .025, STEEL)
    for ring, (z, radius, n) in enumerate(((5, 0, 1), (6.4, 1.3, 5), (8.1, 2.2, 7), (9.9, 2.5, 8), (11.2, 1.2, 4))):
        for i in range(n):
            a = 2 * pi * (i + ring / 2) / n
            m.ball((cos(a) * radius, sin(a) * radius, z), 1.3, shade('#7a3a9a', (1, .82, 1.15)[(i + ring) % 3]), 12, 8)
    m.bar((0, 0, 11.5), (.4, 0, 13.6), .22, WOOD, cap=True)
    m.ball((-1.3, 0, 12.7), (1.7, 1.1, .25), LEAF)
    return d


def burner():
    d = Model("burner", ground=False)
    m = d.part("whole")
    m.lathe([(.26, 0), (.26, .3), (.16, .36), (.2, .5)], SILVER)
    m.lathe([(.1, .5), (.2, .7), (.01, 1.2)], '*ffa030', 8)
    return d


def valve_rope():
    """Held down by a knot as big as a fender. Without it the rope flies up."""
    d = Model("valve_rope", ground=False, ao=0)
    m = d.part("whole")
    m.rope([(-.7, 0, -1.3), (0, 0, 0), (-.9, 0, 3.2)], .05, '*e02a20')
    m.ball((0, 0, 0), (.28, .28, .38), '*e02a20')
    d.part("broken", hidden=True).rope([(-.9, 0, 3.2), (-.3, 0, 2.7), (.5, 0, 2.9), (1.2, 0, 2.6)], .05, '*e02a20')
    d.solid("whole_col", (-.34, -.34, -.45), (.34, .34, .45), "whole")
    return d


def wedding_floor():
    """Covers a villa's pool, 0.15 m high. An arch of roses stands at its back."""
    d = Model("wedding_floor", ao=.3)
    m = d.part("whole")
    block(d, m, "floor", (-6.4, -2.9, 0), (6.4, 2.9, .15), '#e8dcc8')
    m.box((0, 0, .155), (1.6, 5.8, .01), RED)
    posts = [(x, .3 + .29 * i) for x in (-1.6, 1.6) for i in range(4)]
    for i, (x, z) in enumerate(posts + [(cos(a) * 1.6, 1.46 + sin(a) * 1.6) for a in (pi * i / 16 for i in range(17))]):
        m.crown((x, 2.3, z), .3, LEAF)
        m.crown((x, 2.1, z + .05), .22, (PINK, WHITE)[i % 2])
    return d


def wedding_cake():
    """Five tiers on one thin leg."""
    d = Model("wedding_cake", ao=.3)
    m = d.part("whole")
    m.lathe([(.4, 0), (.06, .12), (.06, .75), (.66, .85), (.66, .88)], GOLD)
    for i in range(5):
        r, z = .6 - .1 * i, .88 + .24 * i
        m.lathe([(r, z), (r, z + .18), (r + .02, z + .19), (r, z + .24)], lambda k, j: (WHITE, PINK, PINK)[min(k, 2)],
                14)
    m.ball((-.06, 0, 2.18), (.05, .05, .11), BLACK)
    m.ball((.06, 0, 2.18), (.06, .06, .11), WHITE)
    b = d.part("broken", hidden=True)
    b.bar((0, 0, .08), (.7, .3, .12), .06, GOLD)
    for i in range(14):
        b.blob((cos(i * 2.4) * i * .09, sin(i * 2.4) * i * .07, .06), .46 - i * .026, (WHITE, PINK)[i % 3 == 0], i, .45)
    d.solid("whole_col", (-.5, -.5, 0), (.5, .5, 2.1), "whole")
    return d


def float_drum():
    """Lies in the water, lashed to something behind it."""
    d = Model("float_drum", ground=False, ao=.2)
    m = d.part("whole")
    with m.at(0, 0, .18):
        m.lathe([(.42, -.6), (.42, -.25), (.44, -.22), (.42, -.19), (.42, .19), (.44, .22), (.42, .25), (.42, .6)],
                lambda i, j: WHITE if i == 3 else ORANGE, 12, 'x')
    m.bar((0, .3, .4), (0, 1, .3), .04, CREAM)
    d.part("broken", hidden=True).box((0, 0, .02), (1.1, .5, .08), RUST, .03)
    d.solid("whole_col", (-.6, -.44, -.1), (.6, .44, .64), "whole")
    return d


def beach_hut():
    d = Model("beach_hut")
    m = d.part("whole")
    for i in range(7):
        m.box((0, (i - 3) * .28, .8), (2, .28, 2.8), (RED, WHITE)[i % 2])
    m.box((0, 0, 2.6), (2.4, 2.4, .8), NAVY, taper=.05)
    return d


def roulette_wheel():
    """Eight fields to stand on, 3.1 m from the middle and 0.3 m up; the green one is at the front."""
    d = Model("roulette_wheel", ao=.25)
    m = d.part("whole")
    gold, mahogany = '%c98a1c', '%6a2c16'
    field = lambda j: '#1f9a50' if j in (11, 12) else (RED, BLACK)[(j + 1) // 2 % 2]
    m.lathe([(4.3, 0), (4.3, .42), (4, .42), (3.9, .3), (2.2, .3), (2.1, .4), (1.3, .54), (.5, .8)], lambda i, j:
            (mahogany, gold, gold, field((j - 1) // 3), gold, mahogany, mahogany)[min(i, 6)], 48)
    m.lathe([(.5, .8), (.34, .86), (.2, 1.1), (.14, 1.5), (.14, 1.9), (.24, 1.98), (.28, 2.1), (.2, 2.26), (.02, 2.4)],
            gold, 24)
    for v in (V((1, 0, 0)), V((0, 1, 0))):
        m.bar(v * 1.1 + V((0, 0, 1.8)), v * -1.1 + V((0, 0, 1.8)), .06, gold, 12)
        for side in (-1.1, 1.1):
            m.ball(v * side + V((0, 0, 1.8)), .15, gold, 16, 10)
    for i in range(24):
        m.ball((cos(i * pi / 12) * 4.2, sin(i * pi / 12) * 4.2, .48), .08, '*ffe9a8', 6, 4)
    return d


def great_mirror():
    """A turntable with a dish at its front, and a crank for one who stands at its back."""
    d = Model("great_mirror", ground=False, ao=.25)
    m = d.part("whole")
    m.lathe([(1.2, -1), (1.2, -.25), (3, -.2), (3, .02), (2.84, .02), (2.84, 0)], lambda i, j:
            (DARK, DARK, BRASS)[min(i, 2)], 48, cap=(True, False))
    m.poly([(cos(a) * 2.84, sin(a) * 2.84, 0) for a in (2 * pi * k / 48 for k in range(48))], made('#6f4a30', 'planks'))
    d.solid("floor_col", (-2.8, -2.8, -.2), (2.8, 2.8, 0))
    n = 60
    ring = lambda r, y: [(cos(2 * pi * j / n) * r, y, 2.9 + sin(2 * pi * j / n) * r) for j in range(n)]
    m.loft([
        ring(.3, -1),
        ring(1.9, -1.2),
        ring(3, -1.7),
        ring(3, -1.8),
        ring(2.8, -1.8),
        ring(1.8, -1.4),
        ring(.05, -1.25)
    ], lambda i, j: BRASS if i < 4 else ('*dfeeff', '*a8c8f0')[(i + j // 3) % 2])
    d.solid("dish_col", (-2.6, -1.7, 0), (2.6, -1.3, 5.7))
    for x in (-1.2, 1.2):
        m.bar((x, .2, 0), (x, -1.2, 2.4), .08, DARK)
    m.box((0, 1, .43), (.74, .36, .86), WINE, .04)
    for z in (.05, .87):
        m.box((0, 1, z), (.8, .42, .07), BRASS, .02)
    for x in (-.37, .37):  # its wheels, one at either side
        with m.at(x, 1, .5):
            wheel = [(0, cos(a) * .2, sin(a) * .2) for a in (2 * pi * k / 24 for k in range(25))]
            m.tube([(place, .018) for place in wheel], BRASS, 8)
            for k in (0, 4, 8):
                m.bar(wheel[k], wheel[k + 12], .012, BRASS)
    return d


def cog():
    """Runs on a wall, on which its shadow lies: a level hangs up both parts."""
    d = Model("cog", ground=False, ao=.3)
    m = d.part("wheel")
    paint, edge = '#b23a12', '#d9581c'
    rim = [(.15, -.05), (.18, -.09), (.21, -.1), (.30, -.1), (.35, -.07), (.36, .08)]
    m.lathe(rim, lambda ring, _: (edge, paint, paint, edge, paint)[ring], 24, 'y')
    m.lathe([(.16, -.055), (.05, -.06)], DARK, 16, 'y')
    m.lathe([(.09, -.05), (.09, -.14), (.06, -.17)], STEEL, 12, 'y')
    for i in range(8):
        v = V((cos(i * pi / 4), 0, sin(i * pi / 4)))
        m.bar(v * .3, v * .5, .085, paint, 4, True)
    m = d.part("shadow")
    rings = [[V((cos(i * pi / 8), 0, sin(i * pi / 8))) * r for i in range(16)] for r in (.3, .62)]
    m.poly(rings[0], '!90')
    for i in range(16):
        j = (i + 1) % 16
        m.poly((rings[1][i], rings[1][j], rings[0][j], rings[0][i]), ['!00', '!00', '!90', '!90'])
    return d


def concert_stage():
    """Covers a villa's pool, 0.3 m high. A piano stands at the front, before a shell."""
    d = Model("concert_stage", ao=.3)
    m = d.part("whole")
    block(d, m, "floor", (-6.6, -3, 0), (6.6, 3, .3), WINE)
    for i in range(13):
        x, h = (i - 6) * 1.0, 4.6 - .05 * (i - 6)**2
        m.tube([((x * .9, 3, .3), .5), ((x, 3, h), .55), ((x, 2.8, h + .5), .1)], (CREAM, GOLD)[i % 2], 6)
    m.box((0, -1.6, 1.1), (2.8, 1.3, .36), BLACK, .08)
    d.solid("piano_col", (-1.4, -2.25, .3), (1.4, -.95, 1.28))
    m.box((0, -1.1, .62), (2.6, .1, .64), BLACK)
    m.box((1.5, -1.6, 1.06), (.24, 1.2, .06), WHITE)
    for x in (-1.2, 1.2):
        m.bar((x, -2.1, .3), (x, -2.1, 1), .07, GOLD)
    return d


def piano_lid():
    """Stands on its hinge. It is of steel, and says "ff"."""
    d = Model("piano_lid", ground=False, ao=0)
    m = d.part("door")
    block(d, m, "door", (-1.4, -.04, 0), (1.4, .04, 1.45), BLACK, "door")
    for x in (-.28, .28):
        m.rope([(x + dx, -.05, z)
                for dx, z in ((-.3, .24), (-.14, .24), (-.04, .5), (.06, 1), (.16, 1.22), (.32, 1.2))], .045, '%f0b838')
        m.bar((x - .17, -.05, .85), (x + .23, -.05, .85), .035, '%f0b838')
    return d


def concrete_wall():
    d = Model("concrete_wall", ao=.2)
    m = d.part("whole")
    block(d, m, "whole", (-1.98, -.2, 0), (1.98, .2, 2.5), '#d0705c')
    stripes(m, -1.98, 1.98, .1, .4, -.205, 12)
    for x in (-1.3, 0, 1.3):
        for z in (.9, 2):
            flat(m, disc(8), (x, -.2, z), .12, '#8a4438')
    return d


def wrecking_frame():
    """For three balls, 4 m apart."""
    d = Model("wrecking_frame", ao=.2)
    m = d.part("whole")
    for x in (-6.4, 6.4):
        for y in (-1, 1):
            m.bar((x, y, 0), (x, 0, 6.6), .13, YELLOW, 4)
    for z in (6, 6.7):
        m.bar((-6.6, 0, z), (6.6, 0, z), .1, YELLOW, 4, True)
    for i in range(16):
        m.bar((-6.4 + i * .8, 0, (6, 6.7)[i % 2]), (-5.6 + i * .8, 0, (6.7, 6)[i % 2]), .05, YELLOW, 4)
    for x in (-4, 0, 4):
        m.bar((x, 0, 0), (x, 0, 6), .03, DARK)
    return d


def wrecking_ball():
    """Runs on a wire. Its origin is its lowest point."""
    d = Model("wrecking_ball", ground=False, ao=0)
    d.part("whole").ball((0, 0, .7), .7, lambda i, j: YELLOW if i == 4 else DARK, 14, 9)
    return d


def latch():
    d = Model("latch", ground=False, ao=0)
    m = d.part("door")
    block(d, m, "door", (-.38, -.2, -.38), (.38, .2, .38), WHITE, "door")
    m.ball((0, -.2, 0), (.32, .14, .32), '*f03020', 12, 6)
    return d


def gold_wall():
    """Its left half is already painted."""
    d = Model("gold_wall", ground=False, ao=.2)
    m = d.part("whole")
    for row in range(9):
        for i in range(14):
            x = (i - 6.5 + (row % 2 - .5) / 2) * .6
            m.box((x, 0, .13 + row * .26), (.57, .3, .24),
                  WHITE if x > 1.5 + row % 3 * .4 else shade(GOLD, (1, .88, 1.1)[(i + row * 2) % 3]), taper=.92)
    return d


def gold_pile():
    d = Model("gold_pile")
    m = d.part("whole")
    for row in range(5):
        for i in range(5 - row):
            m.box(((i - (4 - row) / 2) * .32, 0, .11 + row * .22), (.3, .9, .22), GOLD, taper=.85)
    return d


def mixer():
    d = Model("mixer")
    m = d.part("whole")
    for x in (-.45, .45):
        for y in (-.4, .4):
            m.bar((x, y, 0), (x, 0, 1), .04, DARK)
    with m.at(0, 0, 1.05, pitch=50):
        m.lathe([(.3, -.45), (.46, -.2), (.46, .15), (.26, .6)], ORANGE, 12, cap=(True, DARK))
    return d


def ward_screen():
    """It is lined with lead."""
    d = Model("ward_screen")
    m = d.part("whole")
    for i in range(4):
        x, cloth = (i - 1.5) * .7, ('#8fd0b8', '#7cc0a8')[i % 2]
        for k in range(4):  # in folds between its rails
            m.box((x - .24 + .16 * k, (0, .012)[k % 2], 1.22), (.16, .05, 2.1), shade(cloth, (1, .88)[k % 2]))
        for z in (.16, 2.3):
            m.box((x, 0, z), (.68, .06, .05), WHITE)
        for s in (-.33, .33):
            m.box((x + s, 0, 1.2), (.03, .07, 2.3), WHITE)
    for size in ((.7, .08, .22), (.22, .08, .7)):
        m.box((0, -.01, 1.5), size, WHITE)
    d.solid("whole_col", (-1.4, -.05, 0), (1.4, .05, 2.35))
    return d


def held(name, size, col):

    def make():
        d = Model(name, ground=False, ao=0)
        d.part("whole").box((0, -.12, 0), size, col, .015)
        return d

    make.__name__ = name
    return make


def prop_gold_bar():
    """Narrower above, as it comes out of its mould, and with its fineness on all sides."""
    d = Model("prop_gold_bar", ground=False, ao=0)
    m = d.part("whole")
    wide, long, high, taper = .15, .42, .13, .7
    m.box((0, -.12, 0), (wide, long, high), '%e2a526', .012, taper)
    slope = wide / 2 * (1 - taper) / high
    for x in (-1, 1):
        at = x * (wide * (1 + taper) / 4 + .002), -.12, 0
        letters(m, "999.9 FINE GOLD", at, .034, '%80500c', (0, x, 0), V((-x * slope, 0, 1)).normalized())
    letters(m, "999.9", (0, -.12, high / 2 + .001), .05, '%80500c', (0, 1, 0), (-1, 0, 0))
    return d


def gear_bandages():
    d = Model("gear_bandages", ground=False, ao=0)
    m = d.part("root")
    rows = [(-.23, .08, .09), (-.19, .115, .14), (-.13, .135, .165), (-.07, .14, .175), (-.01, .14, .172),
            (.05, .14, .168), (.11, .125, .15), (.16, .085, .1), (.18, .03, .04)]
    for i, ((z0, a0, b0), (z1, a1, b1)) in enumerate(zip(rows,
                                                         rows[1:])):  # each turn lies over the edge of the one below
        ring = lambda z, a, b, out: [(cos(t) * (a + out), sin(t) * (b + out), z + .014 * cos(t))
                                     for t in (2 * pi * (j + .5) / 18 for j in range(18))]
        m.loft([ring(z0 - .012, a0, b0, 0),
                ring(z0 - .008, a0, b0, .007),
                ring(z1, a1, b1, .001)], LINEN if i % 2 else shade(LINEN, .92), (False, i == len(rows) - 2))
    for x in (-.06, .06):
        m.ball((x, 0, .21), (.06, .025, .045), LINEN)
    d.solid("root_col", (-.14, -.16, -.2), (.14, .16, .18))
    return d


def gear_gown():
    d = Model("gear_gown", ground=False, ao=0)
    m = d.part("root")
    rows = [(-.72, .29, .25, .022), (-.52, .265, .225, .014), (-.35, .235, .195, .005), (-.15, .215, .190, 0),
            (0, .215, .185, 0), (.13, .205, .14, 0), (.17, .14, .11, 0), (.19, .08, .08, 0)]
    angles = [2 * pi * (j + .5) / 32 for j in range(32)]
    m.loft([[(cos(t) * (a + deep * cos(8 * t)), .11 + sin(t) * (b + deep * cos(8 * t)), z) for t in angles]
            for z, a, b, deep in rows], lambda i, j: shade(LINEN, .86
                                                           if i < 2 and j % 4 in (1, 2) else 1), (False, True))
    m.loft([[(cos(t) * (a + out), .11 + sin(t) * (b + out), z) for t in angles]
            for z, a, b, out in ((-.21, .217, .191, .001), (-.205, .217, .191, .010), (-.165, .216, .190, .010),
                                 (-.16, .216, .190, .001))], '#b98a94', (False, False))
    d.solid("root_col", (-.2, -.05, -.7), (.2, .28, .18))
    return d


def gear_tuba():
    d = Model("gear_tuba", ground=False, ao=.3, reach=.2, detail=2)
    path = (((0, -.02, .25), .015), ((.05, -.14, .05), .03), ((.1, -.18, -.3), .06), ((-.08, -.2, -.42), .08),
            ((-.24, -.18, -.25), .09), ((-.27, -.16, .25), .12), ((-.29, -.18, .45), .18), ((-.3, -.2, .53), .3))
    d.part("root").tube(bent(path), '%e0a840', 14, (0, 1, 0), (True, '#6a4a14'))
    d.solid("root_col", (-.4, -.3, -.45), (.15, 0, .5))
    return d


def gear_cello():
    d = Model("gear_cello", ground=False, ao=0)
    m = d.part("root")
    for z, r in ((-.62, .27), (-.28, .21)):
        m.ball((0, -.24, z), (r, .08, r), '#b0561e', 10, 6)
    m.bar((0, -.33, -.7), (-.14, -.14, .42), .028, BLACK, cap=True)
    d.solid("root_col", (-.27, -.32, -.9), (.27, -.16, .4))
    return d


ALL = {
    f.__name__: f
    for f in (paint_pot, painters_board, barrow_runs, sun_house, shutter, duet_hoarding, wine_balloon, burner,
              valve_rope, wedding_floor, wedding_cake, float_drum, beach_hut, roulette_wheel, great_mirror, cog,
              concert_stage, piano_lid, concrete_wall, wrecking_frame, wrecking_ball, latch, gold_wall, gold_pile,
              mixer, ward_screen, gear_bandages, gear_gown, gear_tuba, gear_cello, prop_gold_bar,
              held("prop_album", (.08, .44, .36), RED))
}
if __name__ == "__main__":
    run(ALL, "high_society")
