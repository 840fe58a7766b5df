"""Things for the missions on the Terraces: pools, gardens, sport and building.  blender -b -P terraces.py [-- names]"""
import os
import random
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from cloth import tablecloth, tarpaulin
from kit import bent, made, Model, run, shade
from signs import DARK, disc, flat, RED, STEEL, YELLOW

WHITE, PINK, TEAL, WOOD, LEAF, GOLD, SILVER = '#f6f2e8', '#f0709a', '#2f9c94', '#a3744a', '#3f7a3a', '#e0b040', '#cfd5d8'


def flamingo(m):
    """Its neck and head, which stand at the foot of the bed."""
    along = lambda way: [((0, y, z), r) for y, z, r in way]
    neck = along(((.12, -.02, .10), (-.02, .03, .125), (-.15, .20, .115), (-.06, .42, .092), (.04, .62, .08),
                  (.02, .81, .077), (-.11, .92, .09), (-.23, .90, .092), (-.31, .85, .06)))
    m.tube(bent(neck, 3), PINK, 16, (1, 0, 0))
    beak = along(((-.27, .875, .066), (-.34, .835, .058), (-.395, .765, .044), (-.405, .70, .022), (-.395, .67, .004)))
    beak = bent(beak, 3)
    m.tube(beak[:4], WHITE, 14, (1, 0, 0))
    m.tube(beak[3:], DARK, 14, (1, 0, 0))
    for side in (-1, 1):
        m.ball((side * .078, -.21, .925), (.014, .026, .026), WHITE, 12, 7)
        m.ball((side * .087, -.215, .925), (.01, .014, .014), DARK, 10, 6)


def air_bed():
    """A flamingo to lie on, 0.2 m high."""
    d = Model("air_bed", ground=False, smooth=60)
    m = d.part("whole")
    end = [(1.115, .012), (1.112, .045), (1.09, .083), (1.05, .108), (.99, .117)]
    for i in range(5):
        x = (i - 2) * .21
        bolster = [(-y, r) for y, r in end] + [(0, .115)] + end[::-1]
        m.tube([((x, y, .1), r) for y, r in bolster], (PINK, WHITE)[i % 2], 16)
    for side in (-1, 1):
        m.rope([(side * .53, y, .1) for y in (-1, 1)], .012, shade(PINK, .8), 6)  # the seam
        wing = (
            (.50, -.72, .13, .02),
            (.54, -.55, .17, .085),
            (.55, -.2, .19, .10),
            (.55, .2, .22, .07),
            (.57, .42, .27, .012),
        )
        m.tube(bent([((side * x, y, z), r) for x, y, z, r in wing], 3), shade(PINK, .93), 12)
    with m.at(0, -1.15, .1):
        flamingo(m)
    return d


def beach_ball():
    d = Model("beach_ball", detail=2)
    gores = lambda i, j: (RED, WHITE, YELLOW, WHITE, '#2f6fc0', WHITE)[j // 4]
    d.part("whole").ball((0, 0, .36), .36, gores, 12, 8)
    d.part("broken", hidden=True).ball((0, 0, .04), (.42, .34, .04), gores, 12, 4)
    d.solid("whole_col", (-.34, -.34, 0), (.34, .34, .7), "whole")
    return d


def bicycle():
    """Electric, and shaped for the motorcyclist's clip. Nothing of it stops a bullet."""
    d = Model("bicycle", reach=.2)
    m = d.part("body")
    crank, saddle, head = (0, .02, .30), (0, .14, .74), (0, -.42, .88)
    for a, b in ((crank, saddle), (crank, head), (saddle, head), (crank, (0, .58, .35)), (saddle, (0, .58, .35)),
                 ((0, -.40, 1.04), (0, -.60, .35))):
        m.bar(a, b, .028, TEAL)
    m.bar((0, -.08, .47), (0, -.32, .79), .06, DARK, cap=True)
    bars = d.part("handlebar", (0, -.41, 1.05), alone=True)
    bars.tube(
        bent([((x, y, z), .014) for x, y, z in ((-.36, .03, 0), (-.2, 0, 0), (-.07, -.03, -.01), (.07, -.03, -.01),
                                                (.2, 0, 0), (.36, .03, 0))], 3), SILVER, 10)
    for s in (-1, 1):
        bars.bar((s * .23, .005, 0), (s * .37, .032, 0), .02, DARK, 10, True)
        bars.rope([(s * .2, -.01, 0), (s * .21, -.055, -.015), (s * .33, -.045, -.03)], .007, SILVER, 6)
    m.box((0, .14, .77), (.16, .28, .05), DARK, .02)
    m.box((0, .58, .74), (.18, .46, .02), STEEL)
    for name, y in (("wheel_front", -.60), ("wheel_back", .58)):
        p = d.part(name, (0, y, .35), alone=True)
        p.lathe([(.29, 0), (.32, -.03), (.35, 0), (.32, .03), (.29, 0)], '#1b1c1e', 16, 'x', (False, False))
        for i in range(4):
            v = V((0, cos(i * pi / 4), sin(i * pi / 4))) * .3
            p.bar(v, -v, .008, SILVER, 4)
    return d


def umpire_chair():
    """A beach chair on stilts, open to the front only. Its floor is 1.5 m up."""
    d = Model("umpire_chair")
    m = d.part("whole")
    for x in (-.5, .5):
        for y in (-.6, .5):
            m.bar((x * 1.3, y * 1.2, 0), (x, y, 1.5), .045, WHITE)
    for i in range(1, 5):
        y = -.72 + .024 * i
        m.bar((-.6, y, i * .3), (.6, y, i * .3), .03, WHITE)
    m.box((0, .05, 1.72), (1.1, .6, .46), WOOD)
    for name, lo, hi in (("floor", (-.6, -.8, 1.44), (.6, .55, 1.5)), ("left", (.56, -.8, 1.5), (.62, .55, 3.4)),
                         ("right", (-.62, -.8, 1.5), (-.56, .55, 3.4)), ("back", (-.6, .5, 1.5), (.6, .56, 3.4)),
                         ("roof", (-.7, -1, 3.4), (.7, .6, 3.48))):
        lo, hi = V(lo), V(hi)
        for i in range(7):
            a, b = lo.copy(), hi.copy()
            a.y, b.y = lo.y + (hi.y - lo.y) * i / 7, lo.y + (hi.y - lo.y) * (i + 1) / 7
            m.box((a + b) / 2, b - a, ('#23508f', WHITE)[i % 2])
        d.solid(name + "_col", lo, hi)
    return d


def tennis_ball():
    d = Model("tennis_ball", ground=False, ao=0, detail=2)
    m = d.part("whole")
    m.ball((0, 0, 0), .07, '#d4e63a', 16, 9)
    seam = [(cos(a) * .055, sin(a) * .055, .044 * sin(2 * a)) for a in (i * pi / 12 for i in range(25))]
    m.rope(seam, .004, '#f4f4e4', 8)
    return d


def grill():
    d = Model("grill")
    m = d.part("whole")
    m.box((0, 0, .78), (1.5, .7, .3), DARK, .05)
    m.box((0, 0, .93), (1.36, .56, .02), '*ff7a2a')
    m.box((0, .38, 1.2), (1.5, .12, .6), '#8e3a30', .05)
    m.box((0, .31, 1.2), (1.32, .03, .44), '#3a3432', .01)
    m.bar((-.3, .3, 1.42), (.3, .3, 1.42), .025, SILVER, cap=True)
    for i in range(7):
        m.bar((-.54 + i * .18, -.18, .98), (-.54 + i * .18, .14, .98), .04, '#8a4526', cap=True)
    for x in (-.65, .65):
        for y in (-.28, .28):
            m.bar((x, y, 0), (x, y, .7), .03, STEEL)
    return d


def sea_view():
    """A canvas on two poles, painted on both sides. It hangs across x, from 1.6 to 4.2 m up."""
    d = Model("sea_view", ground=False, ao=.2)
    m = d.part("whole")
    for x in (-2.1, 2.1):
        m.bar((x, 0, .7), (x, 0, 4.3), .045, WOOD, cap=True)
    m.box((0, 0, 2.9), (4.3, .04, 2.7), WHITE)
    sheet = lambda x0, z0, x1, z1: [(x0, z0), (x1, z0), (x1, z1), (x0, z1)]
    shapes = [
        (sheet(-2.05, 2.8, 2.05, 4.15), '#8fd0f4'),
        (sheet(-2.05, 1.65, 2.05, 2.8), '#1c6fb8'),
        ([(x + 1.2, z + 3.55) for x, z in disc(28, .4)], '#ffd23a'),
        ([(-1.3, 2.6), (-.2, 2.6), (-.7, 3.8)], WHITE),
        ([(-1.2, 2.3), (-.3, 2.3), (-.05, 2.55), (-1.45, 2.55)], RED),
    ]
    shapes += [(sheet(x, z, x + .55, z + .06), WHITE) for x, z in ((.3, 2.4), (1.2, 2.15), (-.2, 1.9), (-1.7, 1.95))]
    for turn in (0, 180):
        with m.at(turn=turn):
            for i, (shape, col) in enumerate(shapes):
                flat(m, shape, (0, -.02, 0), 1, col, out=.006 * (i + 1))
    d.solid("whole_col", (-2.15, -.04, 1.55), (2.15, .04, 4.25))
    return d


def hedge_bay():
    """Clipped yew on three sides of a patch of lawn, open at the back; bullets end in it."""
    d = Model("hedge_bay", reach=1)
    m = d.part("whole")
    m.slab((0, -.4, .01), (6.1, 6.1, .03), '#8a7c64')
    for i in range(8):  # mown up and down
        m.slab((-2.625 + i * .75, -.4, .03), (.75, 6, .03), made(('#4a7a38', '#5f9046')[i % 2], 'grass'), 0)
    for name, c, size in (("front", (0, -1.1, 1.1), (3.6, .6, 2.2)), ("left", (1.5, .2, 1.1), (.6, 2, 2.2)),
                          ("right", (-1.5, .2, 1.1), (.6, 2, 2.2))):
        m.box(c, size, made(LEAF, 'leaves'), .16)
        d.solid(name + "_col", V(c) - V(size) / 2, V(c) + V(size) / 2)
    for x in (-1.5, 1.5):
        m.crown((x, -1.1, 2.45), .42, '#4f8f44', 1)
    for i in range(9):
        m.crown((-1.5 + i * .375, -1.5, .12), .26, ('#e0607f', '#f2d04a', '#f6f2e8')[i % 3])
    return d


def garden_tap():
    d = Model("garden_tap", detail=2, smooth=50)
    m = d.part("whole")
    m.lathe([(.2, 0), (.2, .06), (.19, .08), (.1, .1), (.09, .13), (.09, .88), (.075, .92)], STEEL, 12)
    with m.at(0, -.12, .85):
        m.lathe([(.235 + .04 * (1 - cos(a)), -.04 * sin(a)) for a in (2 * pi * k / 8 for k in range(9))], RED, 16, 'y',
                (False, False))
        for turn in (0, 90):
            with m.at(roll=turn):
                m.bar((-.25, 0, 0), (.25, 0, 0), .03, RED, 8)
        m.lathe([(.075, -.045), (.085, -.03), (.085, .03)], RED, 10, 'y')
        m.lathe([(.035, -.06), (.04, -.045)], '%c9a550', 8, 'y')
    d.solid("whole_col", (-.32, -.25, 0), (.32, .2, 1.2))
    return d


def red_carpet():
    d = Model("red_carpet", ao=.1)
    m = d.part("whole")
    m.slab((0, 0, .008), (2.3, 12, .016), GOLD, .004)
    m.slab((0, 0, .016), (2.1, 12, .02), '#b01f2c', .004)
    for x in (-.86, .86):  # woven in
        m.quad((x - .035, -5.98, .034), (x + .035, -5.98, .034), (x + .035, 5.98, .034), (x - .035, 5.98, .034), GOLD)
    for k in range(11):
        y = k * 1.1 - 5.5
        m.poly([(-.36, y, .034), (0, y - .5, .034), (.36, y, .034), (0, y + .5, .034)], '#7f1420')
    return d


def towel_on(m, x, z, a, b):
    """It hangs down from there in folds, which open towards its hem."""
    across, rings = [k / 2 - 1 for k in range(5)], []
    for i in range(6):
        fold = .01 + .011 * (5 - i)
        front = [(x + .4 * t, fold * sin(t * 7.3 + x) - .012, z - 1 + .2 * i) for t in across]
        rings.append(front + [(p, q + .024, up) for p, q, up in front[::-1]])
    m.loft(rings, lambda i, j: (a, b)[i % 2])


def hotel_towels():
    """For the hotel's front: five floors of eight balconies, from the second floor's rail up. One place is left free."""
    d = Model("hotel_towels", ground=False, ao=0)
    m = d.part("whole")
    rnd = random.Random(4)
    for floor in range(5):
        for bay in range(-4, 4):
            x, colour = bay * 4.154 + rnd.uniform(-.9, .9), rnd.choice((RED, YELLOW, TEAL, PINK, '#2f6fc0', '#7a4fa8'))
            if (floor, bay) != (1, -1):
                towel_on(m, x, floor * 3.3, colour, WHITE)
    return d


def towel_line():
    """The fortieth towel, on 6.6 m of line that swings about the origin. Small flags tell from afar that it is one."""
    d = Model("towel_line", ground=False, ao=0)
    m = d.part("door")
    m.bar((-.22, 0, .05), (.22, 0, .05), .03, WOOD)
    m.bar((0, 0, .05), (0, 0, -6.6), .012, '#efe3c4')
    for i in range(8):
        z, colour = -.55 - i * .72, (RED, WHITE, '#2f6fc0', YELLOW)[i % 4]
        for side in (1, -1):
            m.poly([(0, -.012 * side, z), (.34, -.012 * side, z - .13), (0, -.012 * side, z - .26)][::side], colour)
    m.bar((-.45, 0, -6.6), (.45, 0, -6.6), .025, DARK)
    towel_on(m, 0, -6.6, RED, WHITE)
    return d


def towel():
    """The same, on the floor."""
    d = Model("towel", ao=.1)
    m = d.part("whole")
    for i in range(5):
        m.box(((i - 2) * .13, .02 * (i % 2), .02), (.13, .42, .035), (RED, WHITE)[i % 2], .01)
    return d


def diversion_sign():
    """A shot spins its arrow round."""
    d = Model("diversion_sign")
    for name, turn in (("whole", 0), ("broken", 180)):
        m = d.part(name, hidden=turn > 0)
        m.bar((0, .06, 0), (0, .06, 2.2), .05, STEEL)
        with m.at(0, 0, 2.2, roll=turn):
            m.box((0, 0, 0), (2, .06, 1.1), YELLOW, .02)
            flat(m, [(-.8, -.14), (.2, -.14), (.2, .14), (-.8, .14)], (0, -.03, 0), 1, DARK, out=.01)
            flat(m, [(.2, -.42), (.85, 0), (.2, .42)], (0, -.03, 0), 1, DARK, out=.01)
            if turn:  # bare steel round the bullet's hole
                for r, colour, out in ((.036, '#8d9498', .016), (.024, '#050505', .02)):
                    dent = [(r * (1 + .2 * sin(i * 4)) * cos(i * pi / 6) - .15, r * sin(i * pi / 6) + .01) for i in range(12)]
                    flat(m, dent, (0, -.03, 0), 1, colour, out=out)
    d.solid("whole_col", (-1, -.1, 1.65), (1, .1, 2.75))
    return d


def garden_steps():
    """A flight that rises 2.45 m in 8 m towards the back, and a landing of 3 m with posts for a gate."""
    d = Model("garden_steps", ground=False, ao=.4)
    m = d.part("whole")
    for i in range(13):
        y0, y1, top = i * 8 / 12 - .33, (i + 1) * 8 / 12 - .33 if i < 12 else 11, i * 2.45 / 12
        m.box((0, (y0 + y1) / 2, top - 1), (2.6, y1 - y0, 2), ('#c4b292', '#a8956f')[i % 2])
    for x in (-1, 1):
        m.box((x * 1.15, 10.7, 3.2), (.4, .4, 1.9), WHITE)
        m.ball((x * 1.15, 10.7, 4.3), .2, WHITE)
        m.box((x * 3.3, 10.7, 2.6), (3.9, .8, 2.2), made(LEAF, 'leaves'), .2)
    return d


def garden_gate():
    d = Model("garden_gate", ao=.2)
    m = d.part("door", (-.92, 0, 0))
    for i in range(9):
        m.box((.1 + i * .205, 0, .75), (.13, .04, 1.3 + .2 * sin(i * pi / 8)), '#2f6fc0')
    for z in (.4, 1.1):
        m.box((.92, .03, z), (1.84, .04, .1), '#2f6fc0')
    return d


def painting():
    """A sunset in a gilt frame, seen from both sides."""
    d = Model("painting", ground=False, ao=.2)
    m = d.part("whole")
    m.box((0, 0, .55), (1.3, .07, 1.1), GOLD, .02)
    m.box((0, 0, .72), (1.08, .09, .54), '#e8743a')
    m.box((0, 0, .28), (1.08, .09, .34), '#28487f')
    with m.at(.15, 0, .64):
        m.lathe([(.18, -.055), (.18, .055)], '#ffe27a', 28, 'y')
    return d


def big_bottle():
    """Whatever stands in it shows when it breaks."""
    d = Model("big_bottle", ao=.3, smooth=50)
    green, label = '~1f7a44', '#f6efdc'
    m = d.part("whole")
    m.lathe([(.1, 0), (.13, .012), (.14, .05), (.14, .45), (.125, .52), (.07, .595), (.048, .65), (.045, .7)], green,
            20, cap=(True, False))
    m.lathe([(.143, .15), (.143, .37)], label, 20, cap=(False, False))
    for z in (.165, .34):
        m.lathe([(.1445, z), (.1445, z + .014)], GOLD, 20, cap=(False, False))
    m.lathe([(.05, .62), (.051, .74), (.058, .745), (.058, .775), (.045, .8)], '%d9a83a', 16, cap=(False, True))
    flat(m, disc(14, .042), (0, -.1455, .27), 1, '#7a1f34')
    m = d.part("broken", hidden=True)
    spilt = [
        .2 + .05 * sin(2 * a + 1) + .035 * sin(3 * a) + .02 * sin(7 * a + 2) for a in (i * pi / 18 for i in range(36))
    ]
    flat(m, [(r * cos(i * pi / 18), r * sin(i * pi / 18)) for i, r in enumerate(spilt)], (.03, .02, 0), 1, '#7a1f34',
         w=(0, 1, 0), out=.006)
    m.lathe([(.13, 0), (.14, .05), (.14, .08)], green, 14)
    d.solid("whole_col", (-.16, -.16, 0), (.16, .16, .8), "whole")
    return d


def great_diamond():
    """Fits into a big bottle."""
    d = Model("great_diamond", ground=False, ao=0)
    facets = lambda i, j: ('*8fe0f6', '*ffffff', '*c4f2ff')[(i + j) % 3]
    d.part("whole").lathe([(.005, .07), (.13, .22), (.125, .235), (.075, .285)], facets, 9)
    return d


def wine_glass(m, drink):
    m.lathe([(.034, 0), (.007, .014), (.006, .085)], '#dfe9ec', 8, cap=(False, False))
    m.lathe([(.006, .085), (.034, .11), (.042, .155)], drink, 8, cap=(False, shade(drink, 1.2)))
    for side in ([(.042, .155), (.036, .2)], [(.036, .2), (.042, .155)]):
        m.lathe(side, '#eef6f8', 8, cap=(False, False))


def high_table():
    """Its cloth falls to the floor in folds."""
    d = Model("high_table", smooth=50)
    m = d.part("whole")
    tablecloth(m, .88, 0, 1, .02, WHITE, .26, round_=True)
    for x, y, drink in ((.22, .1, '#f2c14a'), (-.2, .12, '#b3243a'), (-.02, -.25, '#f2c14a')):
        with m.at(x, y, 1):
            wine_glass(m, drink)
    return d


def racket():
    d = Model("prop_racket", ground=False, ao=0)
    m = d.part("whole")
    m.bar((0, 0, -.08), (0, 0, .28), .018, DARK, cap=True)
    with m.at(0, 0, .45, k=(1, .8, 1)):
        m.lathe([(.18, -.014), (.18, .014)], RED, 12, 'x', (WHITE, WHITE))
    return d


def next_storey():
    """What masons have built so far on an unfinished house: a pale ground for who stands before it. 27 m wide."""
    d = Model("next_storey", ao=.3)
    m = d.part("whole")
    rnd = random.Random(7)
    grey, timber = '#c9c6bd', '#d9b878'

    def blocks(x0, x1, rows, gap=None):
        """Courses of blocks, each a little shorter than the one below; `gap` is a window."""
        for r in range(rows):
            a, b = x0 + max(0, r - rows + 3) * rnd.uniform(.2, .5), x1 - max(0, r - rows + 3) * rnd.uniform(.2, .5)
            open_ = gap and 3 <= r < 8
            for u, v in ((a, gap[0]), (gap[1], b)) if open_ else ((a, b),):
                n = max(1, round((v - u) / .9))
                m.box(((u + v) / 2, 0, .15 + r * .3), (v - u - .06, .2, .3), shade(grey, .8))  # mortar
                for i in range(n):
                    w = (v - u) / n
                    m.box((u + w * (i + .5), 0, .15 + r * .3), (w - .03, .28, .28), shade(grey, rnd.uniform(.9, 1.05)))
        if gap:
            m.box(((gap[0] + gap[1]) / 2, 0, 2.42), (gap[1] - gap[0] + .5, .3, .16), timber)

    blocks(-13.5, -8.6, 11, (-11.8, -10.2))
    blocks(-3.9, .6, 10)
    blocks(4.9, 9.4, 11, (6.4, 7.9))
    for x in (-8.2, -4.3, 1, 4.5, 9.8, 13.4):
        m.box((x, .1, 1.75), (.42, .42, 3.5), shade(grey, .93))
        for q in (-.12, .12):
            m.bar((x + q, .1, 3.5), (x + q, .1, 4.3), .025, '#8a5a3c', 4)
    for x0, x1 in ((-8, -4.5), (10, 13.2)):
        with m.at((x0 + x1) / 2, .12, 0):
            tarpaulin(m, x1 - x0, .25, 3.3, '#3f7fb8')
    m.box((2.75, 1.3, 1.3), (3.1, 2.3, 2.6), '#e9e4d6', .04)  # the foreman's cabin
    m.box((2.75, 1.3, 2.66), (3.3, 2.5, .12), '#4d8f83')
    m.box((2.1, .13, 1.55), (1.1, .05, .8), '#31485a')
    m.box((3.6, .13, 1.05), (.8, .05, 2), '#4d8f83')
    for x, h in ((-12.6, 3.9), (-1.8, 3.3)):
        m.box((x, .9, h - .04), (2.6, 1, .08), timber)
        for q in (-1.2, 1.2):
            m.bar((x + q, .5, 0), (x + q, .5, h + .9), .035, '#8f9aa0', 5)
            m.bar((x + q, 1.3, 0), (x + q, 1.3, h + .9), .035, '#8f9aa0', 5)
        m.bar((x - 1.2, .5, h + .8), (x + 1.2, .5, h + .8), .03, '#8f9aa0', 5)
    d.solid("whole_col", (-13.5, -.15, 0), (13.5, .3, 3.2))
    return d


def block_pallet():
    """Blocks as high as a man's belt: he who stands behind them shows chest and head."""
    d = Model("block_pallet", reach=.5)
    m = d.part("whole")
    rnd = random.Random(3)
    # Nothing shows between them: a strip of a man there would look like a fault.
    for x, z, wide, high in ((0, .475, 2.26, .64), (-.2, .9, 1.86, .21)):
        m.box((x, 0, z), (wide, .44, high), '#8d8a82')
    for s in (-1, 1):
        for y in (-.2, .2):
            m.box((s * .578, y, .05), (1.15, .1, .1), '#a9824f')
        m.box((s * .578, 0, .13), (1.155, .54, .05), '#c79c63')
        for r in range(4):
            for i in range(3):
                if s > 0 and r == 3 and i == 2:
                    continue
                m.box((s * .578 + (i - 1) * .385, 0, .265 + r * .22), (.37, .48, .205),
                      shade('#c9c6bd', rnd.uniform(.88, 1.06)))
    for x in (-1, -.3):
        m.box((x, 0, .6), (.05, .5, .9), '#2f6f9f')
    d.solid("whole_col", (-1.2, -.25, 0), (1.2, .25, 1.03))
    return d


ALL = {
    f.__name__: f
    for f in (air_bed, beach_ball, bicycle, umpire_chair, tennis_ball, grill, sea_view, hedge_bay, garden_tap,
              red_carpet, hotel_towels, towel_line, towel, diversion_sign, garden_steps, garden_gate, painting,
              big_bottle, great_diamond, high_table, racket, next_storey, block_pallet)
}
if __name__ == "__main__":
    run(ALL, "terraces")
