"""Café furniture, and what the missions on Fountain Square ask for.  blender -b -P square.py [-- names]"""
import math
import os
import random
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from cloth import curtain as hanging, tablecloth
from kit import curve, run, shade, Things
from printing import letters
from signs import CREAM, DARK, disc, flat, RED, RHOMB, STEEL, YELLOW
from wheels import alloy_wheel

BRASS, GOLD, WOOD, IRON, SILVER, WHITE, TEAL = '#c9a550', '*f5c542', '#a3744a', '#39444a', '#d5dade', '#f4f1e8', '#2f7f78'
FRONT = dict(u=(1, 0, 0), w=(0, 0, 1))
THINGS = Things(reach=.25, ao=.45)


@THINGS.add(detail=2)
def cafe_table(d):
    """Its top is 0.74 m high."""
    m = d.part("whole")
    m.lathe([(.27, 0), (.25, .03), (.05, .07), (.03, .6)], IRON, 8)
    tablecloth(m, .92, 0, .74, .5, WHITE, .2, round_=True, hem=TEAL)
    m.lathe([(.035, .74), (.05, .8), (.025, .9)], TEAL, 6)
    m.crown((0, 0, .95), .09, RED)
    for x, y, tall, drink in ((-.27, .1, .08, '#5a3826'), (.28, -.06, .08, '#5a3826'), (.1, .3, .17, '#f0a030')):
        with m.at(x, y, .74):
            m.lathe([(.09, 0), (.09, .01), (.032, .012), (.045, tall)], lambda i, j:
                    (CREAM, CREAM, drink if tall > .1 else RED)[i], 6, cap=(False, drink))


@THINGS.add
def cafe_chair(d):
    """For the clips 611 to 615, at the sitter's own place."""
    m = d.part("whole")
    for k in range(5):
        m.box((0, -.18 + .09 * k, .435), (.44, .08, .03), shade(RED, (1, .88)[k % 2]))
    for k in range(3):
        m.box((0, .232 + .012 * k, .66 + .11 * k), (.42, .025, .085), shade(RED, (.9, 1)[k % 2]))
    for x in (-.2, .2):
        m.tube([((x * 1.08, -.23, 0), .016), ((x, -.19, .415), .016), ((x, .2, .415), .016)], IRON, 4, up=(1, 0, 0))
        m.tube([((x * 1.08, .27, 0), .016), ((x, .21, .42), .016), ((x, .265, .95), .014)], IRON, 4, up=(1, 0, 0))


@THINGS.add
def bus_stop_sign(d):
    m = d.part("whole")
    m.bar((0, 0, 0), (0, 0, 2.6), .05, IRON)
    m.box((0, 0, 1.55), (.7, .12, .9), YELLOW, .02)
    with m.at(0, 0, 3):
        m.lathe([(.55, -.05), (.55, .05)], YELLOW, 18, 'y')
    for turn in (0, 180):
        with m.at(turn=turn):
            flat(m, disc(18), (0, -.05, 3), .92, TEAL)
            letters(m, "14", (0, -.06, 3), .5, WHITE, **FRONT)
            m.box((0, -.06, 1.55), (.58, .01, .78), WHITE)
            for k in range(7):
                m.box((0, -.066, 1.25 + k * .1), (.46, .004, .025), DARK)


@THINGS.add
def curtain(d):
    """1.25 m wide, 2.7 m high."""
    m = d.part("whole")
    hanging(m, 1.25, 0, 2.7, '#b3242f', hem=BRASS)


def cabbage(m, r):
    """Its leaves have ribs."""
    rnd = random.Random(5)
    with m.at(k=r / .15):
        m.ball((0, 0, .15), (.15, .15, .15), '#a9cf6a', 14, 9)
        for i in range(7):
            a = 2 * pi * i / 7 + .2
            with m.at(cos(a) * .045, sin(a) * .045, .135, turn=a * 180 / pi - 90, pitch=rnd.uniform(-8, 6)):
                m.ball((0, .075, 0), (.115, .05, .135), ('#7fb548', '#93c257', '#6fa63e')[i % 3], 10, 7)
                m.rope([(0, .118, -.11), (0, .13, 0), (0, .11, .09)], .007, '#dcebb0', 5)


def sun_hat(m):
    """White, with a blue band."""
    m.lathe([(.21, .012), (.215, 0), (.12, 0)], WHITE, 20)
    m.lathe([(.215, 0), (.21, .012), (.125, .014), (.122, .05), (.115, .12), (.09, .14), (.03, .125)], WHITE, 20)
    m.lathe([(.128, .014), (.126, .048)], '#35507a', 20)


@THINGS.add(edges=.004, smooth=60, detail=1.7)
def dummy(d):
    """A white jacket on a stand, a cabbage and a hat."""
    m = d.part("whole")
    linen = '#ece7da'
    m.lathe([(.25, 0), (.25, .02), (.2, .035), (.04, .07), (.03, .1), (.03, 1.56)], WOOD, 14)
    body = [(.84, .215, .135), (.9, .21, .135), (1.02, .19, .12), (1.16, .2, .125), (1.3, .215, .125), (1.4, .2, .11),
            (1.46, .13, .085), (1.5, .07, .065)]
    m.loft([[(cos(t) * a, sin(t) * b, z) for t in (2 * pi * i / 24 for i in range(24))] for z, a, b in body], linen)
    for s in (-1, 1):
        m.tube([((s * .14, 0, 1.42), .07), ((s * .2, 0, 1.41), .078), ((s * .3, .0, 1.39), .07),
                ((s * .44, 0, 1.37), .06), ((s * .55, 0, 1.36), .062)], linen, 14)
        m.bar((s * .54, 0, 1.36), (s * .63, 0, 1.36), .016, WOOD, 8, True)
        m.tube([((s * .07, -.055, 1.5), (.02, .008)), ((s * .085, -.11, 1.4), (.036, .008)),
                ((s * .012, -.139, 1.16), (.006, .006))], shade(linen, .93), 8)  # a lapel
        m.box((s * .12, -.128, 1), (.1, .012, .016), shade(linen, .88))
    m.tube([((0, -.075, 1.49), (.018, .008)), ((0, -.125, 1.4), (.014, .008)), ((0, -.136, 1.2), (.02, .006))], RED, 8)
    for z in (1.1, 1):
        m.ball((0, -.138, z), (.012, .007, .012), WOOD, 8, 5)
    with m.at(z=1.5):
        cabbage(m, .15)
    with m.at(0, .01, 1.765, pitch=5, roll=-6):
        sun_hat(m)
    d.solid("whole_col", (-.24, -.15, .8), (.24, .15, 1.92))


@THINGS.add
def advertising_column(d):
    m = d.part("whole")
    bills = ('#d8563e', CREAM, '#e4b53a', '#4f7a9a', WHITE, '#b5473a', '#6fa04a')
    m.lathe([(.95, 0), (.95, .35), (.85, .4)], TEAL, 14)
    m.lathe([(.85, .4), (.85, 1.2), (.85, 2), (.85, 2.8)], lambda i, j: bills[(j // 2 * 3 + i * 2) % 7], 14)
    m.lathe([(1.05, 2.8), (1.05, 2.95), (.6, 3.25), (.08, 3.5), (.02, 3.9)], TEAL, 14)
    d.solid("whole_col", (-.7, -.7, 0), (.7, .7, 3))


@THINGS.add(detail=2)
def tip_plate(d):
    """On a drum. The coins, `door`, wait 0.45 m below the plate."""
    m = d.part("whole")
    m.lathe([(.3, 0), (.31, .01), (.31, .07), (.3, .08), (.28, .08), (.28, .46), (.3, .46), (.31, .47), (.31, .51),
             (.3, .52)], lambda i, j: '%c8281e' if i == 4 else '%f0ead8', 12)
    for k in range(8):  # the cords that stretch its skins
        x, y = cos(pi * k / 4), sin(pi * k / 4)
        for s in (-1, 1):
            far = pi * k / 4 + s * pi / 8
            m.bar((x * .29, y * .29, .08), (cos(far) * .29, sin(far) * .29, .46), .006, WHITE, 5)
    m.lathe([(.2, .52), (.32, .555), (.34, .57), (.32, .565), (.2, .55)], '%27406b', 14)
    coins = d.part("door", (0, 0, .1), alone=True)
    for x, y, n in ((-.1, 0, 5), (.1, .04, 7), (.02, -.12, 3)):
        for k in range(n):
            with coins.at(x + .01 * (-1)**k, y, k * .04):
                coins.lathe([(.084, 0), (.09, .004), (.09, .032), (.084, .036), (.07, .033)],
                            shade('%f5c542', 1 - .15 * (k % 2)), 10)


def basket(m):
    for k in range(5):
        m.box((0, -.36 + .18 * k, -.03), (2.2, .172, .05), shade(WOOD, (1, .9, 1.06)[k % 3]))
    for x in (-.9, 0, .9):
        m.box((x, 0, -.075), (.08, .9, .04), IRON)
    for y in (-.45, .45):
        m.box((0, y, .12), (2.2, .03, .3), YELLOW)
        m.bar((-1.1, y, .95), (1.1, y, .95), .03, YELLOW)
        for x in (-1.1, 1.1):
            m.bar((x, y, 0), (x, y, .95), .03, YELLOW, 8)
    with m.at(.8, -.15, 0):
        m.lathe([(.125, 0), (.13, .01), (.175, .42), (.19, .43), (.19, .45), (.17, .45), (.16, .4)], '%3d7fc4', 10,
                cap=(True, '#9cc4d8'))
        m.rope([(.18 * cos(pi * i / 8), 0, .44 + .17 * sin(pi * i / 8)) for i in range(9)], .008, STEEL, 6)


def block(m):
    """A pulley between two cheeks, with the bolt in its middle that everything hangs on."""
    red = '%d8281c'
    for s in (-1, 1):
        cheek = [(.2, .035), (.3, .04), (.308, .05), (.3, .09), (.28, .1), (.15, .1), (.14, .085), (.11, .085)]
        bolt = [(.11, .08), (.1, .1), (.095, .12), (.045, .125), (.04, .135)]
        m.lathe([(r, s * y) for r, y in cheek][::s], red, 16, 'y', cap=(s < 0, s > 0))
        m.lathe([(r, s * y) for r, y in bolt][::s], '#f4f1e8', 12, 'y')
        for k in range(6):
            m.ball((.235 * cos(pi * k / 3), s * .1, .235 * sin(pi * k / 3)), (.02, .012, .02), '%b8c2c8', 8, 4)
    m.lathe([(.27, -.036), (.22, -.02), (.22, .02), (.27, .036)], '%8a949a', 16, 'y')
    m.box((0, 0, .3), (.1, .12, .14), IRON, .02)
    m.box((0, 0, -.3), (.1, .12, .14), IRON, .02)


@THINGS.add(detail=2)
def cradle(d):
    """A window cleaner's, 2.2 m wide, its floor at the origin. It hangs on a red block 3.1 m up, which lies in it
    once it has `settled`, among slack ropes."""
    m = d.part("whole")
    basket(m)
    for x in (-1.1, 1.1):
        for y in (-.45, .45):
            m.bar((x, y, .95), (0, 0, 2.9), .015, CREAM)
    with m.at(0, 0, 3.1):
        block(m)
    settled = d.part("settled", hidden=True)
    basket(settled)
    with settled.at(-.15, .05, .1):
        with settled.at(pitch=82):
            block(settled)
    for x, y, sag in ((-1.1, -.45, -.75), (-1.1, .45, -.6), (1.1, -.45, .35), (1.1, .45, .5)):
        way = [(x, y, .95), (x * .97, y * .8, .4), (sag, y * .75, .03), (sag * .3, y * .2, .04), (-.15, .05, .2)]
        for start, end in zip(way, way[1:]):
            settled.bar(start, end, .015, CREAM)
    d.part("rope").bar((0, 0, 3.3), (0, 0, 28), .03, CREAM)
    d.solid("whole_col", (-1, -.4, -.1), (1, .4, -.02))


@THINGS.add(detail=2, edges=.008)
def safe(d):
    m = d.part("whole")
    m.box((0, 0, .83), (1.1, .8, 1.54), '#3f6b58', .05)
    m.box((0, -.405, .83), (.94, .03, 1.4), '#24443a', .01)
    m.box((0, -.42, .83), (.9, .05, 1.36), '#4f836c', .02)
    for s in (-1, 1):
        m.box((s * .42, 0, .03), (.16, .7, .06), DARK)
        m.bar((-.48, -.43, .83 + s * .46), (-.48, -.43, .83 + s * .26), .035, BRASS, 6, True)
    m.box((0, -.45, 1.36), (.4, .01, .12), '%c9a550')
    with m.at(0, -.46, .95):
        m.lathe([(.05, -.14), (.09, -.12), (.1, -.06), (.17, -.04), (.19, 0)], '%c9a550', 12, 'y')
        for a in (0, 60, 120):
            with m.at(roll=a):
                m.bar((-.26, -.09, 0), (.26, -.09, 0), .016, '%b8c2c8', 8, True)
                for end in (-.28, .28):
                    m.ball((end, -.09, 0), .034, '%b8c2c8')


@THINGS.add
def works_light(d):
    """A traffic light on a trolley. It shows green; with `door` moved 0.1 m forward, red."""
    m = d.part("whole")
    m.box((0, 0, .3), (.8, .6, .6), YELLOW, .04)
    m.bar((0, 0, .6), (0, 0, 2.2), .05, IRON)
    m.box((0, 0, 2.9), (.85, .1, 1.6), WHITE, .02)
    m.box((0, 0, 2.9), (.7, .4, 1.45), DARK, .03)
    red = d.part("door", alone=True)
    for part, y, upper, lower in ((m, -.21, '#4a1616', '*35f07a'), (red, -.13, '*ff2a1e', '#143a22')):
        flat(part, disc(14), (0, y, 3.25), .56, upper)
        flat(part, disc(14), (0, y, 2.55), .56, lower)


@THINGS.add(edges=.004, smooth=50, detail=2)
def serving_trolley(d):
    """The dish lies 0.82 m high, under the cover `door`."""
    m = d.part("whole")
    silver = '%b9c4cc'
    m.box((0, 0, .3), (.72, .82, .03), BRASS)
    tablecloth(m, .8, .9, .8, .36, WHITE)
    m.lathe([(.3, .802), (.38, .81), (.41, .824), (.40, .83), (.36, .82)], silver, 16)
    m.rope([(-.3, .45, .8), (-.3, .54, .9), (-.3, .58, .98), (-.26, .585, 1), (.26, .585, 1), (.3, .58, .98),
            (.3, .54, .9), (.3, .45, .8)], .016, '%c9a550', 8)
    for x in (-.33, .33):
        for y in (-.38, .38):
            m.bar((x, y, .1), (x, y, .5), .014, '%c9a550', 8)
            with m.at(x, y, .085):
                m.lathe([(.06, -.018), (.085, -.014), (.085, .014), (.06, .018)], DARK, 12, 'x')
                m.lathe([(.035, -.022), (.035, .022)], '%c9a550', 10, 'x')
    cover = d.part("door", (0, .38, .82), alone=True)
    form = [(0, .36), (.1, .355), (.2, .325), (.28, .27), (.34, .19), (.375, .1), (.388, .055)]
    with cover.at(0, -.38, 0):
        cover.lathe([(.385, 0), (.39, .01), (.385, .02),
                     (.37, .024)] + [(curve(form, h), h) for h in (.03 + .355 * sin(pi * i / 24)
                                                                   for i in range(13))] + [(0, .39)], silver, 18)
        cover.lathe([(.03, .385), (.016, .4), (.016, .42), (.036, .435), (.042, .455), (.034, .475), (0, .485)],
                    '%d9a83a', 12)


@THINGS.add(edges=.003, smooth=60, detail=2)
def tureen(d):
    m = d.part("whole")
    blue = '%4f7fc0'
    m.lathe([(.13, 0), (.125, .015), (.1, .035), (.15, .06), (.22, .1), (.262, .15), (.28, .2), (.29, .222),
             (.28, .226), (.255, .215)], lambda i, j: '%f2efe6' if i in (0, 6) else blue, 16, cap=(True, False))
    m.lathe([(.26, .2), (.1, .212), (.01, .214)], '#e08a30', 16)
    for s in (-1, 1):
        m.rope([(s * (.26 + .07 * sin(pi * i / 8)), .06 * cos(pi * i / 8), .17) for i in range(9)], .013, blue, 8)
    for i in range(9):
        m.ball((cos(2.4 * i) * .06 * (i % 4), sin(2.4 * i) * .06 * (i % 4), .212), (.016, .012, .006), '#5f9a3c', 8, 4)
    m.tube([((.02, 0, .2), .02), ((.12, .03, .26), .008), ((.26, .07, .36), .009)], '%c3ccd2', 8)


def pane(m, width, height, y):
    """Of small uneven faces, since it flies apart along them."""
    columns, rows = 6, 4
    dice = random.Random(1)
    inside = lambda k, last: dice.uniform(-.3, .3) * (0 < k < last)
    grid = [[(width * ((x + inside(x, columns)) / columns - .5), y, height * ((z + inside(z, rows)) / rows - .5))
             for z in range(rows + 1)] for x in range(columns + 1)]
    for x in range(columns):
        for z in range(rows):
            m.quad(grid[x][z], grid[x + 1][z], grid[x + 1][z + 1], grid[x][z + 1], '~f4fbff18')


def burnt_out(m):
    """A floodlight's housing, with its tube in two behind what is left of the pane."""
    m.box((0, .06, 0), (1.2, .28, .8), DARK, .04)
    dish = '#c4ccd0'
    for s in (-1, 1):
        m.box((s * .5625, -.14, 0), (.075, .16, .8), DARK, .01)
        m.box((0, -.14, s * .365), (1.2, .16, .07), DARK, .01)
        m.poly([(-.525, -.2, s * .33), (.525, -.2, s * .33), (.2, -.082, s * .12), (-.2, -.082, s * .12)][::-s], dish)
        m.poly([(s * .525, -.2, .33), (s * .525, -.2, -.33), (s * .2, -.082, -.12), (s * .2, -.082, .12)][::-s], dish)
        m.bar((s * .37, -.12, 0), (s * .17, -.12 - .02 * s, .03 * s), .026, CREAM, 8, cap=True)
    m.poly([(-.2, -.082, -.12), (.2, -.082, -.12), (.2, -.082, .12), (-.2, -.082, .12)], '#7d8488')
    shattered(m, .525, .33, -.2)


def shattered(m, half_width, half_height, y):
    """A pane whose front looks to -y: splinters about a hole, and cracks from there to its frame."""
    dice = random.Random(3)
    rays = 15
    turns = [2 * pi * (i + dice.uniform(-.32, .32)) / rays for i in range(rays)]
    rings = [(dice.uniform(.05, .11), dice.uniform(.17, .25)) for _ in turns]

    def at(turn, r):
        return V((cos(turn) * r, sin(turn) * r))

    def at_frame(turn):
        return at(turn, min(half_width / max(abs(cos(turn)), 1e-6), half_height / max(abs(sin(turn)), 1e-6)))

    def splinter(*corners):
        """Each hangs a little askew, and its edges are bright."""
        middle = sum(corners, V((0, 0))) / len(corners)
        lean = V((dice.uniform(-.09, .09), dice.uniform(-.09, .09)))
        place = [(p.x, y + lean.dot(p - middle), p.y) for p in corners]
        m.poly(place, '~' + dice.choice(('bcd3dc98', 'e6f2f6b8', '9fb9c470', 'cfe2ea50')))
        for a, b in zip(place, place[1:] + place[:1]):
            m.bar(a, b, .0022, '#eaf5f7', 3)

    for i, turn in enumerate(turns):
        k = (i + 1) % rays
        after = turns[k] + 2 * pi * (k == 0)
        corner = [
            V((x, z)) for x in (-half_width, half_width) for z in (-half_height, half_height)
            if 0 < (math.atan2(z, x) - turn) % (2 * pi) < after - turn
        ]
        splinter(at(turn, rings[i][1]), at_frame(turn), *corner, at_frame(after), at(after, rings[k][1]))
        if dice.random() < .45:  # of the others there is only the hole
            splinter(at(turn + .3 * (after - turn), rings[i][0]), at(turn, rings[i][1]), at(after, rings[k][1]))


@THINGS.add
def floodlight(d):
    """The lamp is 5 m up and shines down, a little to the front."""
    m = d.part("mast")
    m.box((0, .1, .42), (.9, 1.2, .56), YELLOW, .06)
    m.box((0, .1, .13), (.96, 1.3, .08), DARK)
    for s in (-1, 1):
        with m.at(s * .46, .25, .2):
            m.lathe([(.2, -.06), (.2, .06)], DARK, 10, 'x')
            m.lathe([(.09, -.07), (.09, .07)], STEEL, 6, 'x')
        for k in range(4):  # its motor breathes
            m.box((s * .452, -.26, .36 + .08 * k), (.01, .34, .035), DARK)
        m.bar((s * .4, -.45, .1), (s * .75, -.85, .03), .03, STEEL, 4)
        m.box((s * .75, -.85, .02), (.2, .2, .04), DARK)
    for k in range(4):
        m.box((0, -.506, .36 + .08 * k), (.5, .01, .035), DARK)
    m.tube([((0, 0, .7), .08), ((0, 0, 2.6), .08), ((0, 0, 2.62), .055), ((0, 0, 4.9), .055)], STEEL, 6)
    m.rope([(.2, 0, .7), (.16, .02, 1.4), (.09, 0, 2.2), (.07, 0, 4.7)], .018, DARK, 4)
    whole, broken = d.part("whole", (0, -.1, 5)), d.part("broken", (0, -.1, 5), hidden=True)
    with whole.at(pitch=20), broken.at(pitch=20):
        whole.box((0, 0, 0), (1.2, .4, .8), DARK, .04)
        whole.box((0, -.2, 0), (1.05, .04, .66), '*fffbe6')
        pane(whole, 1.04, .65, -.224)
        burnt_out(broken)
    d.solid("whole_col", (-.65, -.4, -.5), (.65, .3, .5), "whole")


@THINGS.add(edges=.006, detail=2)
def manhole(d):
    """The lid, `door`, is hinged at the back."""
    m = d.part("whole")
    m.lathe([(.72, 0), (.7, .06), (.58, .06), (.57, .045)], lambda i, j: YELLOW
            if j // 4 % 2 else DARK, 16, cap=(False, False))
    m.lathe([(.58, .03), (.58, .045)], '#08080a', 16)
    lid = d.part("door", (0, .58, .06), alone=True)
    with lid.at(0, -.58, 0):
        lid.lathe([(.16, .015), (.48, .015), (.5, 0), (.58, 0), (.58, .04), (.42, .04), (.4, .05), (.2, .05),
                   (.18, .06)], lambda i, j: '#34383b' if i < 3 else shade(STEEL, .75 + .25 * (i % 2)), 16)


@THINGS.add(detail=1.5)
def fire_engine(d):
    """Behind a cab for the crew there are shutters on both sides, and a ladder lies on top."""
    m = d.part("whole")
    red, chrome, glass = '%c8201a', '%c9ced1', '~55727f'
    m.box((0, 0, .62), (2.1, 6.8, .24), DARK)
    m.loft([[(-1.2, y0, z), (1.2, y0, z), (1.2, -1.42, z), (-1.2, -1.42, z)]
            for y0, z in ((-3.42, .72), (-3.46, 1.5), (-3.4, 1.72), (-3.16, 2.58), (-3.05, 2.66))], red, (True, True))
    m.box((0, 1, 1.7), (2.4, 4.75, 1.96), red, .05)
    m.box((0, 1, 2.71), (2.2, 4.6, .06), '#9aa3a8')
    m.both([(-1.05, -3.425, 1.78), (1.05, -3.425, 1.78), (1.02, -3.215, 2.5), (-1.02, -3.215, 2.5)], glass)
    m.box((0, -3.5, .8), (2.46, .2, .34), chrome, .04)
    m.box((0, -3.47, 1.24), (1.1, .05, .34), DARK)
    for k in range(5):
        m.box((0, -3.5, 1.11 + .065 * k), (1.06, .02, .02), chrome)
    letters(m, "FIRE", (0, -3.475, 1.6), .2, WHITE, **FRONT)
    for s in (-1, 1):
        with m.at(s * .86, -3.48, 1.25):
            m.lathe([(.17, 0), (.17, -.05), (.14, -.06)][::-1], chrome, 12, 'y')
            m.lathe([(.135, -.066), (.135, -.06)], '*fff6dc', 12, 'y')
        m.box((s * 1.14, -3.56, .8), (.12, .1, .1), '*ffa040')
        for y, wide in ((-2.86, .66), (-1.9, .72)):  # its doors
            m.box((s * 1.205, y, 2.14), (.012, wide, .66), glass)
            m.box((s * 1.205, y, 1.74), (.012, wide + .1, .03), chrome)
            m.box((s * 1.22, y + .24, 1.58), (.03, .16, .04), chrome)
            m.box((s * 1.202, y + wide / 2 + .08, 1.62), (.008, .014, 1.7), '#5a1210')
        m.bar((s * 1.2, -3.2, 2.3), (s * 1.42, -3.34, 2.36), .02, DARK)
        m.box((s * 1.44, -3.34, 2.16), (.05, .16, .4), DARK)
        m.box((s * 1.206, 0, 1.12), (.014, 6.7, .2), '#f2d23c')
        m.box((s * 1.208, 0, 1.12), (.016, 6.7, .07), WHITE)
        for y in (-.72, .52, 1.76, 2.86):  # the shutters
            wide = 1.12 if y < 2 else .82
            m.box((s * 1.2, y, 1.94), (.03, wide + .07, 1.3), chrome)
            slats = [(s * (1.216 + .012 * (k % 2)), 1.33 + .1 * (k // 2) + .085 * (k % 2)) for k in range(25)]
            for (x0, z0), (x1, z1) in zip(slats, slats[1:]):
                corners = [(x0, y - wide / 2, z0), (x0, y + wide / 2, z0), (x1, y + wide / 2, z1),
                           (x1, y - wide / 2, z1)]
                m.poly(corners[::s], '#b4bdc2' if z1 - z0 > .05 else '#7d868b')
            m.box((s * 1.235, y, 1.33), (.03, .3, .03), DARK)
        for y in (-2.35, 2.05):
            with m.at(s * 1.02, y, .52, 0 if s > 0 else 180):
                alloy_wheel(m, .52, .34, chrome, 8)
            m.tube([((s * 1.2, y + .6 * cos(pi * i / 8), .52 + .6 * sin(pi * i / 8)), .035) for i in range(9)], DARK, 6)
        with m.at(s * .72, -2.5, 2.66):
            m.lathe([(.16, 0), (.16, .04)], DARK, 12)
            m.lathe([(.14, .04), (.14, .15), (.1, .21), (.03, .23)], '*4a8fff', 12)
        m.box((s * .42, .35, 2.98), (.05, 6.2, .1), chrome)
        m.box((s * .42, 3, 2.83), (.08, .08, .24), DARK)
        m.box((s * .42, -1, 2.83), (.08, .08, .24), DARK)
        m.box((s * 1.05, 3.39, 1.2), (.16, .03, .34), '*d8241c')
    for k in range(20):
        m.bar((-.42, -2.55 + k * .31, 2.98), (.42, -2.55 + k * .31, 2.98), .022, chrome)
    with m.at(0, 3.5, 1.72):  # the hose on its reel
        m.lathe([(.5, -.42), (.5, -.38), (.2, -.38), (.2, .38), (.5, .38), (.5, .42)], chrome, 14, 'x')
        hose = [(.36 + .04 * sin(pi * k / 2), -.36 + .03 * k) for k in range(25)]
        m.lathe(hose, '#d8a03a', 14, 'x')
    d.solid("whole_col", (-1.2, -3.4, .3), (1.2, 3.4, 2.6))


@THINGS.add
def birdcage(d):
    """For the hand: it hangs along the fingers."""
    d.ground = False
    m = d.part("whole")
    for k in range(10):
        x, z = cos(k * pi / 5), sin(k * pi / 5)
        m.rope([(0, -.04, 0), (x * .15, -.1, z * .15), (x * .2, -.22, z * .2), (x * .2, -.55, z * .2)], .008, BRASS, 4,
               up=(z, 0, -x))
    m.lathe([(.21, -.6), (.21, -.54)], BRASS, 10, 'y')
    m.ball((0, -.4, 0), (.08, .11, .09), '#ffd92a')
    m.ball((0, -.27, .03), .06, '#ffd92a')


@THINGS.add
def shooting_gallery(d):
    """7 m wide. Its counter is 1 m high, its rail 2.2 m."""
    m = d.part("whole")
    m.box((0, .9, 2.1), (7, .1, 4.2), '#1f3560')
    m.box((0, .4, 2.15), (7, .3, .1), BRASS)
    m.box((0, -.6, .97), (7.1, .8, .06), WOOD)
    for k in range(14):
        x, c = -3.25 + k * .5, (RED, WHITE)[k % 2]
        m.box((x, -.6, .47), (.5, .6, .94), c)
        m.box((x, .55, 4.1), (.5, .8, .3), c)
        m.ball((x, .3, 5.1), .08, '*ffe2ae', 6, 4)
        flat(m, RHOMB, (x, .85, 3.6 - .3 * (k % 2)), .22, YELLOW)
    for x in (-3.5, 3.5):
        m.box((x, .5, 2.5), (.16, .9, 5), RED, .02)
    m.box((0, .4, 4.65), (7, .1, .8), YELLOW)
    letters(m, "EVERY PIG A PRIZE", (0, .34, 4.65), .5, RED, **FRONT)
    d.solid("whole_col", (-3.5, .85, 0), (3.5, .95, 4.2))


@THINGS.add
def target_stall(d):
    """A stall for nine boards, 7 m wide. Its three steps are 0, 1 and 2 m high, and each is 1.5 m behind the last."""
    m = d.part("whole")
    sky = '#bfe4f0', '#dcf2ee', '#ffe7b0'
    m.box((0, 4, 3.6), (7.2, .1, 4.8), sky[2])
    for k in range(0, 18, 2):
        rays = [(cos(a * pi / 18) * 5, sin(a * pi / 18) * 5) for a in (k, k + 1)]
        flat(m, [(0, 0)] + [(min(max(x, -3.5), 3.5), min(y, 3.9)) for x, y in rays], (0, 3.94, 2.05), 1, '#ffd27a')
    for k in (1, 2):
        m.box((0, 1.5 * k + .1, k - .05), (7, 1.3, .1), WOOD)
        m.box((0, 1.5 * k - .6, k - .25), (7, .08, 1.5), sky[k - 1])
        m.box((0, 1.5 * k - .62, k + .47), (7, .14, .08), YELLOW)
        for row, water in enumerate(('#9fd0e4', '#6fb0cf')):
            for j in range(7):
                x = -3 + j - row * .5 * (-1)**k
                crest = [(max(-3.5, min(x + cos(a * pi / 24) * .56, 3.5)), sin(a * pi / 24) * .3) for a in range(25)]
                flat(m, [(crest[-1][0], -.4), (crest[0][0], -.4)] + crest,
                     (0, 1.5 * k - .65 - .01 * row, k - .5 - .25 * row), 1, water)
        for x, size in ((-2.4, .5), (.3, .38), (2.2, .55)):
            for dx, r in ((-.85, .4), (-.35, .65), (.2, .8), (.8, .5)):  # round above, with one flat base
                puff = [(cos(a * pi / 20) * r, max(sin(a * pi / 20) * r, -.25)) for a in range(40)]
                flat(m, puff, (x * (-1)**k + dx * size * .7, 1.5 * k - .645, k + .1), size * .6,
                     shade(sky[k - 1], 1.06))
    m.box((0, -.6, .57), (7.3, .4, .07), WOOD)
    for k in range(14):
        x, c = -3.25 + k * .5, (RED, WHITE)[k % 2]
        m.box((x, -.6, .27), (.5, .2, .54), c)
        m.box((x, .4, 5.35), (.5, 1.4, .34), c)
        m.ball((x, -.36, 6.42), .08, '*ffe2ae', 6, 4)
    for x in (-3.55, 3.55):
        m.box((x, -.3, 3.1), (.16, .16, 6.2), WHITE, .02)
        m.box((x, 1.75, 1.4), (.08, 4.5, 2.8), TEAL)
    m.box((0, -.3, 5.9), (7.2, .1, .8), '#1f3560')
    letters(m, "OPEN BEFORE BREAKFAST", (0, -.36, 5.9), .42, YELLOW, **FRONT)
    d.solid("whole_col", (-3.5, 3.95, 0), (3.5, 4.05, 6))


@THINGS.add
def prize_wheel(d):
    """Its hub is the origin."""
    d.ground = False
    m = d.part("whole")
    m.lathe([(1.45, -.04), (1.45, .04)], WHITE, 48, 'y')
    for k in range(12):
        rim = [(cos(a * pi / 24) * 1.35, sin(a * pi / 24) * 1.35) for a in range(4 * k, 4 * k + 5)]
        flat(m, [(0, 0)] + rim, (0, -.04, 0), 1, (TEAL, '#1f3560')[k % 2])
    m.ball((0, -.05, 0), .16, BRASS)


@THINGS.add
def balloon(d):
    """Its string ends at the origin."""
    d.ground = False
    m = d.part("whole")
    m.bar((0, 0, 0), (0, 0, .7), .012, WHITE, 4)
    m.lathe([(.035, .66), (.03, .7), (.12, .78), (.24, .9), (.35, 1.06), (.41, 1.24), (.415, 1.38), (.37, 1.52),
             (.27, 1.63), (.14, 1.69), (.02, 1.705)], lambda i, j: ('%d0342a', '%f0b82c')[j // 4 % 2], 24)


@THINGS.add(smooth=60)
def necklace(d):
    """Upright, its middle at the origin."""
    d.ground = False
    m = d.part("whole")
    places = [(sin(k * pi / 11), cos(k * pi / 11)) for k in range(22)]
    for k, (x, z) in enumerate(places):
        m.ball((x * .2, 0, z * .26), .02 + .007 * (1 - z), ('#f6f1e6', '#fffaf0')[k % 2], 12, 8)
    m.lathe([(.04, -.345), (.05, -.33), (.04, -.315)], BRASS, 12)
    with m.at(0, 0, -.42):  # a cut stone, flat at the top
        m.lathe([(.008, -.085), (.075, .02), (.06, .05), (.035, .06)], lambda i, j:
                ('*0f6cb0', '*7fe4ff', '*2398dc')[(i + j) % 3], 8)


if __name__ == "__main__":
    run(THINGS, "props")
