"""The Impatience, the harbour's bosses and what else floats or lifts there.  blender -b -P fleet.py [-- names]"""
import os
import sys
from math import cos, degrees, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from boats import lapping
from cloth import flag, sack, tablecloth
from harbour import board, BRASS, fish, GOLD, hat, HEMP, NAVY, PLANK, SILVER, table, WHITE, WOOD
from kit import bent, curve, run, shade, Things
from printing import caption, width
from signs import DARK, disc, flat, RED, STEEL, stripes, YELLOW

THINGS = Things("whole", reach=.3)
RUST, IRON, PINK, LEAF, SKY = '#a8583a', '#56626c', '#f27fa6', '#3f9a52', '#5aa7d8'
GAY = (RED, YELLOW, SKY, PINK, LEAF, WHITE)


def block(m, d, name, lo, hi, col, parent=None):
    """A box that stops bullets."""
    m.box((V(lo) + V(hi)) / 2, V(hi) - V(lo), col, .03)
    d.solid(name + "_col", lo, hi, parent)


def rail(m, posts, h=.9, col=WHITE):
    for a, b in zip(posts, posts[1:]):
        m.bar(V(a) + V((0, 0, h)), V(b) + V((0, 0, h)), .025, col, 4)
    for p in posts:
        m.bar(p, V(p) + V((0, 0, h)), .025, col, 4)


def spoked_wheel(m, r, col):
    m.rope([(r * cos(i * pi / 12), 0, r * sin(i * pi / 12)) for i in range(25)], r * .09, col, 7, up=(0, 1, 0))
    m.lathe([(r * .2, -r * .12), (r * .2, r * .12)], col, 12, 'y')
    for i in range(4):
        tip = V((cos(i * pi / 4), 0, sin(i * pi / 4))) * r
        m.bar(-tip, tip, r * .06, col, 6)
        for end in (-tip, tip):
            m.tube([(end, r * .05), (end * 1.16, r * .085), (end * 1.3, r * .05)], col, 6)


# ---------------------------------------------------------------- cranes
@THINGS.add(reach=.6)
def portal_crane(m, d):
    """26 m wide. A cab runs under the rear beam, at the origin; loads hang from the other, 2.8 m ahead and 12.4 m up."""
    for x in (-13, 13):
        for foot, top in ((2, 0), (-4.8, -2.8)):
            m.bar((x, foot, .5), (x, top, 12.6), .36, RED, 4)
            m.box((x, foot, .35), (1, 1.6, .7), DARK, .08)
        m.box((x, -1.4, 4), (.3, 5.6, .3), RED)
        m.box((x, -1.4, 12.9), (.9, 3.8, 1.1), RED, .05)
    for y in (0, -2.8):
        m.box((0, y, 12.9), (26, .6, 1), RED, .05)
    caption(m, "GANTRY CRANES", (0, -3.12, 12.9), .66, WHITE)


@THINGS.add(ground=False, edges=.008, detail=2)
def crane_cab(m, d):
    """Its floor hangs 6.4 m below the beam."""
    m.box((0, 0, -.08), (1.9, 1.7, .16), DARK)
    m.box((0, .82, 1.15), (1.9, .06, 2.3), '#dfe5e8')
    for x in (-.63, 0, .63):  # ribs, and what stands between them
        m.box((x + .315, .785, 1.15), (.05, .02, 2.26), '#c3cbd0')
    notice = d.part("notice", (.04, .755, .5), parent="whole")  # over the boots of one who lies there
    notice.box((0, .025, 0), (1.5, .03, .56), YELLOW, .012)
    notice.box((0, .01, 0), (1.42, .015, .48), WHITE)
    caption(notice, "DAYS WITHOUT", (.21, 0, .1), .1, DARK)
    caption(notice, "AN ACCIDENT", (.21, 0, -.08), .1, DARK)
    notice.box((-.5, .003, 0), (.3, .012, .4), DARK)
    caption(notice, "0", (-.5, -.005, 0), .3, YELLOW)
    m.box((0, -.82, .07), (1.9, .06, .14), YELLOW)  # so low that one sees over it who lies there
    stripes(m, -.95, .95, 0, .14, -.86, 9)
    m.box((0, .35, 2.35), (2, 1.1, .1), YELLOW, .02)
    for x in (-.92, .92):
        m.box((x, 0, .07), (.06, 1.7, .14), YELLOW)
        m.bar((x, .9, 0), (x * .5, .9, 6.4), .05, YELLOW, 4)  # behind the wall: they would cross out its sign
    m.box((0, 0, 6.3), (1.5, .9, .3), DARK, .04)
    d.solid("whole_col", (-.95, -.85, -.16), (.95, .85, 0))


@THINGS.add
def control_box(m, d):
    m.bar((0, .2, 0), (0, .2, 3.2), .06, IRON)
    m.ball((0, .2, 3.25), .14, '*ff4a3a')
    m.box((0, 0, 1.5), (.9, .36, 1.1), '#aab2b8', .04)
    caption(m, "CRANE", (0, -.19, 1.85), .17, DARK)
    for i, c in enumerate(('*58e070', '*ffd23e', '*ff4a3a')):
        m.ball((-.26 + .26 * i, -.19, 1.5), .08, c)
    stripes(m, -.4, .4, 1, 1.2, -.19, 5)
    d.solid("whole_col", (-.45, -.18, .95), (.45, .18, 2.05))


@THINGS.add
def coffee_stand(m, d):
    table(m, 1.6, YELLOW)
    with m.at(.3, 0, .82):
        m.lathe([(.19, 0), (.22, .04), (.22, .52), (.23, .55), (.08, .68), (.03, .69), (.04, .74)], lambda i, j: BRASS
                if i in (0, 3, 5) else STEEL, 10)
        m.bar((0, -.2, .12), (0, -.3, .12), .02, BRASS, 5, True)
    for i in range(7):
        with m.at(-.62 + .13 * (i % 4), -.2 + .16 * (i // 4), .82):
            m.lathe([(.03, 0), (.045, .1)], WHITE, 6, cap=(False, '#4a2c1c'))
    for x in (-.75, .75):
        m.bar((x, .35, .8), (x, .35, 2.5), .025, WHITE, 4)
    board(m, "COFFEE", (0, .3, 2.4), 1.8, .24, WOOD)


# ---------------------------------------------------------------- afloat
@THINGS.add(reach=.5, ground=False)
def barge(m, d):
    """16 by 8 m. Its deck lies 0.8 m above the water."""
    m.box((0, 0, .1), (8.3, 16.3, 1.3), NAVY, .15)
    for i in range(16):
        m.box((0, -7.5 + i, .75), (8, .98, .1), shade(PLANK, 1 - .06 * (i % 3)))
    for s in (-1, 1):
        for y in range(-6, 7, 3):
            with m.at(s * 4.2, y, .3):
                m.lathe([(.2, -.1), (.38, -.1), (.38, .1), (.2, .1)], DARK, 8, 'x')
    edge = (4.1, -8.1), (4.1, 8.1), (-4.1, 8.1), (-4.1, -8.1)
    lapping(d.part("lapping", parent="whole", alone=True), edge, '1b3040')
    d.solid("whole_col", (-4, -8, -.4), (4, 8, .8))


@THINGS.add
def firework_stack(m, d):
    block(m, d, "whole", (-1.05, -.5, 0), (1.05, .5, 2.7), RED)
    for z in (.45, 1.35, 2.25):
        m.box((0, 0, z + .43), (2.14, 1.04, .05), shade(RED, .6))
        caption(m, "FIREWORKS" if z > 2 else "THIS WAY UP" if z > 1 else "KEEP DRY", (0, -.51, z), .22, YELLOW)
    for i in range(5):
        with m.at(-.8 + .4 * i, 0, 2.7, roll=8 * (i - 2)):
            m.lathe([(.02, 0), (.02, .3), (.1, .3), (.1, .8), (.15, .8), (0, 1.1)], lambda a, b: GAY[(i + 1 +
                                                                                                      (a > 3)) % 6], 6)


@THINGS.add(reach=.4, ground=False)
def flower_float(m, d):
    """A dinghy's dress."""
    for i in range(26):
        a = i * pi / 13
        m.crown((.74 * sin(a), 1.85 * cos(a), .54), .2, GAY[(3, 1, 0, 4, 5)[i % 5]])


@THINGS.add(reach=.1, ground=False)
def hoop_skirt(m, d):
    """Of one who stands on a dinghy's floor: golden, as the dress below it may be. It can blow away."""
    skirt = d.part("door", alone=True)
    gores, n = 14, 56
    rows = [(.63, .22, .05), (.68, .28, .06), (.665, .42, .05), (.61, .65, .045), (.53, .86, .04), (.42, 1.02, .035),
            (.29, 1.14, .03), (.17, 1.22, .02)]
    # Each gore hangs out between its seams, and its hem is a scallop.
    hang = [abs(sin(pi * gores * (j + .5) / n)) for j in range(n)]
    skirt.loft([[(
        cos(2 * pi * (j + .5) / n) * r * (1 - deep * (1 - hang[j])),
        sin(2 * pi * (j + .5) / n) * r * (1 - deep * (1 - hang[j])),
        z + .05 * (1 - hang[j]) * (z < .3),
    ) for j in range(n)] for r, z, deep in rows], lambda i, j: shade(('#f6dd94', '#dda52c')[j * gores // n % 2], .82
                                                                     if j % 4 in (0, 3) or not i else 1))


@THINGS.add(reach=.1, ground=False, smooth=40, detail=2.5)
def float_gun(m, d):
    """A small brass cannon that fits under the skirt."""
    gun = d.part("door", alone=True)
    outline = [(.5, .16), (.2, .155), (.19, .175), (.12, .175), (.11, .145), (-.14, .13), (-.15, .15), (-.2, .15),
               (-.21, .12), (-.38, .115), (-.42, .15), (-.46, .17), (-.5, .165), (-.5, .1), (-.3, .095)]
    gun.tube([((0, y, .59 - .08 * y), r) for y, r in outline], lambda i, j: DARK if i > 12 else BRASS, 8)
    m.box((0, 0, .3), (.3, .5, .2), DARK)


@THINGS.add(reach=.4, ground=False, smooth=50, detail=2.2)
def soup_pot(m, d):
    """Floats. Who stands at the origin is in it up to the hips; the water is 0.2 m higher."""
    belly = [(-.1, .8), (-.02, .97), (.1, 1.08), (.3, 1.15), (.78, 1.16)]
    m.lathe([(curve(belly, z), z) for z in (-.1 + .055 * i for i in range(17))] + [(1.2, .8), (1.25, .84), (1.25, .87),
                                                                                   (1.2, .89), (1.1, .88), (1.05, .84),
                                                                                   (1.05, .7)], lambda i, j: '%c85a26'
            if i < 21 else '#efe6d2', 16, cap=(True, False))
    m.lathe([(1.06, .68), (1.06, .7)], '%b8752a', 16)
    for i in range(26):  # carrots, peas and leeks, thickest at the rim
        way, turn = (.98, .82, .64, .9)[i % 4], i * 2.4
        with m.at(way * cos(turn), way * sin(turn), .7):
            m.lathe([(.075 - .02 * (i % 3), -.01), (.06 - .02 * (i % 3), .015)],
                    ('#e0662a', '#6f9a3a', '#d8cf8e')[i % 3], 7, cap=(False, True))
    for s in (-1, 1):
        m.tube(
            bent([((s * x, y, z), .055) for x, y, z in ((1.12, -.32, .66), (1.4, -.28, .73), (1.52, 0, .76),
                                                        (1.4, .28, .73), (1.12, .32, .66))]), DARK, 8)
    m.bar((.5, -.3, .6), (.9, -.7, 1.9), .035, SILVER, 8, True)
    m.box((0, 1.35, .85), (.4, .45, .5), DARK, .08)
    with m.at(-.55, -.4, .95, roll=70):
        fish(m, .9)


# ---------------------------------------------------------------- the Impatience
@THINGS.add(reach=.9, ground=False, detail=2.5)
def impatience(m, d):
    """33 m long. The deck lies 3 m above the water, the bridge 5.7 m. A lane runs along each side, 2.8 m from the middle."""
    half = [(-16.5, .05), (-14.5, 1.9), (-11.5, 3.3), (-8, 4), (0, 4), (12, 4), (15, 3.5), (16.5, 2.3)]
    outline = [(w, y) for y, w in half] + [(-w, y) for y, w in half[::-1]]
    ring = lambda z, k: [(x * k, y * (.6 + .4 * k), z) for x, y in outline]
    m.loft([ring(-.6, .8), ring(.5, .9), ring(2.6, 1),
            ring(2.78, 1), ring(3, 1)], lambda i, j: (RED, NAVY, GOLD, NAVY)[i], (False, PLANK))
    rail(m, [(x * .97, y * .99, 3) for x, y in outline + outline[:1]])
    lapping(d.part("lapping", parent="whole", alone=True), [(x * .9, y * .96) for x, y in outline], '7a2f2a')
    d.solid("hull_col", (-4, -9, -.6), (4, 16, 3))
    d.solid("bow_col", (-2.4, -14.5, -.6), (2.4, -9, 3))
    block(m, d, "house", (-2, 9, 3), (2, 15, 5.7), WHITE)
    rail(m, [(x, y, 5.7) for x, y in ((-1.9, 14), (-1.9, 11.5), (-1.9, 9.1), (1.9, 9.1), (1.9, 11.5), (1.9, 14))],
         col=BRASS)
    with m.at(0, 13.6, 5.7):
        m.lathe([(1.05, 0), (1, 2.6), (1, 3.2), (.98, 3.9)], lambda i, j: (YELLOW, RED, DARK)[i], 12)
    d.solid("funnel_col", (-.9, 12.7, 5.7), (.9, 14.5, 9.6))
    with m.at(0, 9.6, 6.75):
        spoked_wheel(m, .42, WOOD)
    m.box((0, 9.45, 6.2), (.2, .2, 1), BRASS)
    block(m, d, "vault", (-1.7, -3, 3), (1.7, 3, 6.2), IRON)
    m.bar((0, -7, 3), (0, -7, 11), .12, WHITE)
    m.rope([(0, -16.3, 3.9), (0, -7, 11), (0, 13.6, 9.6)], .02, DARK, 3)
    for turn in (90, -90):
        with m.at(turn=turn):
            caption(m, "IMPATIENCE", (0, -3.99, 1.85), 1, GOLD)
            caption(m, "900 000 000", (0, -1.72, 5.8), .36, GOLD)
            with m.at(0, -1.72, 4.3):
                m.lathe([(.95, -.13), (.98, -.16), (1.06, -.16), (1.1, -.12), (1.15, 0)], BRASS, 16, 'y')
                for i in range(12):
                    m.ball((.8 * cos(i * pi / 6 + .26), -.13, .8 * sin(i * pi / 6 + .26)), .05, STEEL, 6, 2)
                with m.at(y=-.2):
                    spoked_wheel(m, .5, DARK)
            for x in (10.3, 12, 13.7):
                flat(m, disc(), (x * turn / 90, -2.01, 4.7), .6, '*ffd98a')


@THINGS.add(ground=False)
def anchor(m, d):
    """Hangs by its ring, 2.2 m above its crown."""
    m.bar((0, 0, 0), (0, 0, 2.2), .11, STEEL)
    m.bar((-.6, 0, 1.85), (.6, 0, 1.85), .08, STEEL, 6, True)
    m.rope([(.95 * sin(a), 0, .9 - .9 * cos(a)) for a in (-1.4, -.9, -.45, 0, .45, .9, 1.4)], .11, STEEL, 6,
           up=(0, 1, 0))
    for s in (-1, 1):
        m.both([(s * .65, 0, .65), (s * 1.2, 0, .55), (s * 1, 0, 1.2)], STEEL)
    d.solid("whole_col", (-.15, -.15, 0), (.15, .15, 2.2))


@THINGS.add(reach=.06, ground=False, edges=.002)
def prop_clipboard(m, d):
    m.box((.02, -.14, 0), (.012, .38, .28), WOOD)
    m.box((.02, .02, 0), (.04, .035, .12), SILVER)
    for s in (-1, 1):
        m.box((.02 + s * .008, -.15, 0), (.006, .33, .24), WHITE)
        for i in range(8):  # what has been tested
            m.box((.02 + s * .0115, -.03 - .035 * i, -.015), (.001, .007, .13 + .02 * (i % 3)), DARK)
            m.box((.02 + s * .0115, -.03 - .035 * i, .09), (.001, .016, .016), LEAF if i < 5 else DARK)
    d.solid("whole_col", (0, -.33, -.14), (.04, .05, .14))


# ---------------------------------------------------------------- the town
@THINGS.add(edges=.004, smooth=60, detail=1.6)
def decoy(m, d):
    """A coat and a hat on a mop, with a broom for a rifle."""
    coat, mop, felt = '#3f6a48', '#e9dfc6', '#2e2a2c'
    m.bar((0, 0, 0), (0, 0, 1.5), .022, PLANK, 8)
    m.bar((-.3, 0, 1.4), (.3, 0, 1.4), .018, PLANK, 8, True)
    body = [(.62, (.29, .19)), (.8, (.27, .17)), (1.02, (.235, .14)), (1.25, (.25, .135)), (1.38, (.235, .11)),
            (1.45, (.12, .085)), (1.5, (.085, .075))]
    fold = lambda z, a: 1 + .07 * sin(5 * a + z * 3) * max(0, 1.3 - z)
    m.loft([[(cos(a) * x * fold(z, a), sin(a) * y * fold(z, a), z) for a in (2 * pi * j / 32 for j in range(32))]
            for z, (x, y) in body], coat)
    m.box((0, -.16, 1.0), (.012, .03, .72), shade(coat, .6))
    for i in range(4):
        m.ball((.035, -.155 - .008 * (i > 1), 1.28 - .16 * i), (.018, .01, .018), BRASS, 8, 5)
    for s in (-1, 1):  # empty sleeves, a collar and pockets
        m.tube(
            bent([((s * .2, 0, 1.39), .075), ((s * .36, -.02, 1.3), .085), ((s * .44, -.04, 1.05), .08),
                  ((s * .46, -.07, .8), .085)]), coat, 10)
        m.both([(s * .02, -.13, 1.3), (s * .14, -.1, 1.47), (s * .04, -.1, 1.52), (0, -.12, 1.42)], shade(coat, 1.25))
        m.box((s * .14, -.165, .88), (.13, .03, .04), shade(coat, .75))
    m.ball((0, 0, 1.63), (.1, .1, .12), mop, 12, 8)
    for i in range(26):  # its strands
        a, low = i * 2 * pi / 26, 1.46 + .05 * (i * 7 % 4) / 3 + .05 * (cos(i * 2 * pi / 26) > .9)
        m.rope([(cos(a) * r, sin(a) * r, z) for r, z in ((.07, 1.73), (.118, 1.66), (.125, 1.56), (.135, low))], .018,
               shade(mop, (1, .86, .94)[i % 3]), 8)
    with m.at(z=1.7, roll=-5):
        m.lathe([(.2, -.004), (.225, .004), (.22, .014), (.125, .02), (.122, .05), (.115, .13), (.1, .155), (.05, .15),
                 (0, .135)], lambda i, j: '#8f2f2a' if i == 3 else felt, 16)
    m.bar((.16, .25, 1.32), (-.2, -.75, 1.42), .016, PLANK, 8)
    with m.at(-.2, -.75, 1.42, turn=-20):
        m.box((0, 0, 0), (.3, .05, .07), WOOD)
        m.box((0, -.08, 0), (.3, .14, .055), HEMP, .01, 1)


@THINGS.add(ground=False, smooth=50, detail=3)
def church_bell(m, d):
    """That of the harbour's church, as who stands beside it sees it."""
    bronze, dark = '%6a4c28', '%4a3520'
    side = [(0, 1.66), (.12, 1.6), (.4, 1.49), (.9, 1.4), (1.4, 1.3), (1.8, 1.16), (2.1, .92), (2.3, .6), (2.4, .2)]
    m.lathe([(1.5, .02), (1.6, -.02)] + [(curve(side, h), h) for h in (.02 + .1 * i for i in range(24))], bronze, 14)
    for z, high in ((.22, .05), (.34, .03), (1.44, .03), (1.56, .05), (1.68, .03)):
        r = curve(side, z)
        m.lathe([(r, z - high), (r + .03, z - high / 2), (r + .03, z + high / 2), (r, z + high)], dark, 14,
                cap=(False, False))
    for i in range(24):  # a wreath
        with m.at(turn=15 * i):
            m.ball((0, -curve(side, 1.24), 1.24), (.1, .035, .06), dark, 6, 2)
    m.lathe([(.3, 2.36), (.26, 2.6)], dark, 8)
    legend, high, at = "IT TOLLS FOR THEE", .13, .54
    for quarter in range(4):
        for i, letter in enumerate(legend):
            if letter == " ":
                continue
            along = (width(legend[:i + 1]) - width(letter) / 2 - width(legend) / 2) * high
            with m.at(turn=90 * quarter + degrees(along / curve(side, at))):
                caption(m, letter, (0, -curve(side, at) - .022, at), high, GOLD)


@THINGS.add(ground=False, reach=.1)
def quarrel_note(m, d):
    """What an engineer of the Impatience has to say about the other one. Its back is at the vault's door."""
    with m.at(roll=-4):
        m.box((0, -.004, 0), (.86, .008, .24), '#f4efe0')
        caption(m, "HE STARTED IT", (0, -.01, -.01), .083, DARK)
        for x in (-.38, .38):
            m.box((x, -.01, .11), (.11, .004, .045), '#d8c88a')


@THINGS.add(ground=False, reach=.1, edges=.004)
def occupied_sign(m, d):
    """Hangs on a container's door."""
    m.box((0, -.02, 0), (1.5, .04, .44), WHITE, .01)
    caption(m, "OCCUPIED", (0, -.044, 0), .23, RED)
    for x in (-.6, .6):
        m.bar((x, -.02, .2), (0, -.02, .5), .01, STEEL, 6)


@THINGS.add(ground=False, reach=.1, edges=.004, detail=2)
def wave_sign(m, d):
    """On the ferry's wheelhouse. Its back is at the wall."""
    m.box((0, -.015, 0), (1.64, .03, .72), NAVY, .01)
    m.box((0, -.032, 0), (1.56, .008, .64), WHITE)
    caption(m, "ALL PASSENGERS", (0, -.038, .14), .135, NAVY)
    caption(m, "PLEASE WAVE", (0, -.038, -.12), .175, RED)
    for x in (-.75, .75):
        for z in (-.29, .29):
            m.ball((x, -.036, z), (.014, .006, .014), BRASS, 8, 5)


@THINGS.add(smooth=60)
def cushion(m, d):
    """The firm's, with a flask of tea beside it."""
    rings = []
    for i in range(11):
        t = pi * (i / 10 - .5) * .94
        ring = []
        for j in range(40):
            a = 2 * pi * j / 40
            round_ = (abs(cos(a))**3.4 + abs(sin(a))**3.4)**(-1 / 3.4)  # nearly square
            k = round_ * cos(t)**.3
            ring.append((cos(a) * .41 * k, sin(a) * .3 * k, .16 + .155 * sin(t) * (1 - .3 * max(0, round_ - 1))))
        rings.append(ring)
    m.loft(rings, RED)
    for x in (-1, 1):
        for y in (-1, 1):
            m.ball((x * .345, y * .255, .145), .03, GOLD, 12, 7)
    caption(m, "M & D", (0, -.306, .16), .11, GOLD)
    with m.at(.62, -.05):
        m.lathe([(.065, 0), (.07, .01), (.07, .25), (.062, .275), (.05, .285)], '%2f6b4a', 20)
        m.lathe([(.071, .04), (.072, .05), (.071, .06)], '%d5dade', 20, cap=(False, False))
        m.lathe([(.056, .28), (.056, .36), (.05, .372)], '%d5dade', 20)


@THINGS.add(reach=.4, ground=False)
def veranda(m, d):
    """Glazed, 3 m wide and 2.9 m high. It hangs on a wall 1 m behind the origin, and its lamp is always on: the template
    has its light."""
    m.box((0, .9, 1.4), (2.9, .06, 2.8), '#f0d8a4')
    for i in range(10):
        m.box((-1.26 + .28 * i, .865, 1.75), (.11, .02, 1.9), '#fbeccb')
    m.box((0, .86, .42), (2.9, .04, .84), '#cfa27a')
    for i in range(5):  # panelled
        m.box((-1.14 + .57 * i, .838, .45), (.47, .02, .6), '#b98a62', .008)
        m.box((-1.14 + .57 * i, .826, .45), (.37, .02, .5), '#dcb48c', .008)
    m.box((0, .83, .07), (2.9, .04, .12), '#f0e4d0')
    m.box((0, .85, .86), (2.9, .06, .06), WHITE)
    m.box((0, .12, .02), (2.8, 1.5, .03), '#9a6a44')
    for i, (size, col) in enumerate(
        (((2.1, 1.16), '#8f2f3a'), ((1.94, 1), '#e8cf9a'), ((1.84, .9), '#2f4f6e'))):  # a rug
        m.box((0, .06, .036 + .005 * i), (*size, .01), col)
    for i in range(5):
        with m.at(-.72 + .36 * i, .06, .052, 45):
            m.box((0, 0, 0), (.22, .22, .008), ('#e8cf9a', '#b8506a')[i % 2])
    m.box((-.75, .84, 1.75), (.72, .05, .56), GOLD)
    m.box((-.75, .81, 1.75), (.6, .02, .44), SKY)
    m.box((-.75, .8, 1.62), (.6, .02, .18), LEAF)
    for z in (1.45, 1.9):
        m.box((.75, .77, z), (1.0, .2, .04), WOOD)
        for i in range(9):
            m.box((.33 + .09 * i, .78, z + .15), (.07, .14, .2 + .03 * (i * 5 % 4)), GAY[(i + int(z * 3)) % 6])
    m.bar((0, .35, 2.4), (0, .35, 2.7), .015, DARK)
    with m.at(0, .35, 2.2):
        m.lathe([(.24, 0), (.13, .22)], '*ffe2a8', 12)
    for z in (-.06, 2.75):
        m.box((0, .15, z), (3.04, 1.7, .14), WHITE)
    for x in (-1.45, 1.45):
        m.box((x, .15, 1.35), (.12, 1.7, 2.7), WHITE)
    m.box((0, -.68, .22), (2.9, .06, .44), '#b8506a')
    d.solid("whole_col", (-1.5, -.7, -.13), (1.5, 1, .05))


@THINGS.add(reach=.1, ground=False)
def veranda_dark(m, d):
    """The same window while the light is off."""
    for left, right in ((-1.4, .03), (-.03, 1.4)):  # the curtains are drawn
        folds = 30
        across = [(left + (right - left) * k / folds, -.62 + .028 * sin(k * 2.1) + .012 * sin(k * .9))
                  for k in range(folds + 1)]
        m.loft([[(x, y, z) for x, y in across] for z in (.42, 2.7)], '#8d86a6', (False, False), False)
    m.quad((-1.4, -.68, .42), (1.4, -.68, .42), (1.4, -.68, 2.7), (-1.4, -.68, 2.7), '~8fa6c03c')
    for x in (-1.38, -.47, .47, 1.38):
        m.box((x, -.69, 1.56), (.06, .05, 2.28), WHITE)
    for z in (.45, 2.12, 2.67):
        m.box((0, -.69, z), (2.8, .05, .05), WHITE)
    d.solid("whole_col", (-1.5, -.72, 0), (1.5, -.62, 2.8))


@THINGS.add
def carboy(m, d):
    """On a stand that stays."""
    d.part("stand").box((0, 0, .4), (.7, .7, .8), WHITE, .03)
    m.lathe([(.22, .8), (.3, .82), (.35, .9), (.362, 1.02), (.362, 1.26), (.345, 1.35), (.318, 1.4)], '~37b85c', 24)
    m.lathe([(.30, 1.401), (.01, 1.402)], '*7cf08e', 24, cap=(False, False))  # how far it is full
    m.lathe([(.318, 1.4), (.25, 1.49), (.16, 1.56), (.1, 1.62), (.09, 1.7), (.09, 1.78), (.11, 1.785), (.11, 1.815)],
            '~c4f0d070', 24, cap=(False, False))
    m.lathe([(.08, 1.72), (.085, 1.86)], '#b98a5c', 14)
    m.lathe([(.366, 1.0), (.366, 1.27)], '#f6efdc', 24, cap=(False, False))
    caption(m, "Zz", (0, -.373, 1.135), .2, DARK)
    d.part("broken", hidden=True).lathe([(.24, .8), (.33, .95)], LEAF, 7)
    d.solid("whole_col", (-.36, -.36, .8), (.36, .36, 1.8), "whole")


@THINGS.add
def clinic_sign(m, d):
    for x in (-2.6, 2.6):
        m.bar((x, 0, 0), (x, 0, 3.6), .05, WHITE)
    board(m, "DR SARK. SLEEP NOW, SIGN LATER", (0, -.06, 3.3), 5.8, .23, '#1f5a3c', '*d8ffd8')


# ---------------------------------------------------------------- Marl's strongroom
def steel_wall(m, d, col):
    """6 m wide and 3.6 m high, hinged along its foot."""
    leaf = d.part("door", alone=True)
    block(leaf, d, "door", (-3, -.1, 0), (3, 0, 3.6), col, "door")
    for x, z, k in ((-2.2, .8, 1), (2.1, 2.7, .8), (2.3, .6, .6)):  # patches, with their rivets
        leaf.box((x, -.05, z), (k, .14, k), shade('#7a4a36', .8 + .25 * k), .01)
        rim = [(u / 3 - .5, v) for u in range(4) for v in (-.5, .5)] + [(u, v / 3 - .5) for u in (-.5, .5)
                                                                        for v in (1, 2)]
        for u, v in rim:
            for y in (-.12, .02):
                leaf.ball((x + u * .86 * k, y, z + v * .86 * k), .022, STEEL, 6, 2)
    m.bar((-3, 0, .04), (3, 0, .04), .07, DARK)
    return leaf


@THINGS.add(ground=False)
def salvage_wall(m, d):
    caption(steel_wall(m, d, IRON), "S.S. UNSINKABLE", (0, -.13, 1.9), .42, WHITE)


@THINGS.add(ground=False)
def salvage_door(m, d):
    leaf = steel_wall(m, d, '#3f7a86')
    caption(leaf, "MARL SALVAGE", (-.5, -.13, 3), .42, YELLOW)
    leaf.box((0, -.1, 1.25), (1.5, .08, 2.3), YELLOW, .04)
    with leaf.at(0, -.17, 1.1):
        spoked_wheel(leaf, .36, RED)
    leaf.box((0, -.15, 1.9), (.5, .06, .3), '*ff4a3a')


# ---------------------------------------------------------------- Bolt's country
@THINGS.add(reach=.5)
def palace(m, d):
    """Nothing but a front."""
    block(m, d, "whole", (-1.9, -.1, 0), (1.9, .1, 3.2), WHITE)
    for x in (-1.8, 1.8):
        m.box((x, -.1, 1.8), (.6, .6, 3.6), NAVY, .04)
        m.ball((x, -.1, 3.8), .3, GOLD)
    for x in (-1, 0, 1):
        m.box((x, 0, 3.35), (.5, .2, .3), WHITE)
    m.box((0, -.1, .95), (1.1, .08, 1.9), RED, .03)
    board(m, "BOLTANIA", (0, -.14, 2.6), 2.8, .32, NAVY, GOLD)


@THINGS.add
def flagpole(m, d):
    """Rises from a locker that hides the lowered flag."""
    m.bar((0, 0, 0), (0, 0, 6.6), .06, WHITE)
    m.ball((0, 0, 6.7), .14, GOLD)
    block(m, d, "whole", (.05, -.75, 0), (2.3, -.35, 1.9), NAVY)
    caption(m, "TREASURY", (1.17, -.76, 1.3), .26, GOLD)


@THINGS.add(ground=False)
def bolt_flag(m, d):
    """Blows to the right of one who faces its front."""
    with m.at(.08):
        cloth = flag(m, 2, (0, .25, .52, .78, 1.05, 1.3), lambda i, j: RED if j in (0, 4) else NAVY)
        cloth.sew_on([(.67, 1.2), (.87, .6), (1.06, .58), (1.32, .1), (1.14, .7), (.92, .74)], '#ffd23e')
    d.solid("whole_col", (0, -.1, 0), (2.1, .1, 1.3))


# ---------------------------------------------------------------- money
@THINGS.add
def lucky_crate(m, d):
    """Its lid is hinged at the back."""
    for turn in range(0, 360, 90):
        with m.at(turn=turn):
            m.box((0, -.57, .4), (1.2, .06, .8), PLANK)
    caption(m, "?", (0, -.61, .4), .5, DARK)
    d.part("door", (0, .6, .8), alone=True).box((0, -.6, .04), (1.26, 1.26, .08), shade(PLANK, .85), .02)


@THINGS.add(reach=.1)
def socks(m, d):
    m.box((0, 0, .3), (1.08, 1.08, .6), '#5a5a78')
    for i in range(12):
        with m.at(.36 * sin(i * 2.4), .36 * cos(i * 1.7), .64 + .008 * i, i * 77):
            m.rope([(0, .2, 0), (0, .1, 0), (0, -.1, 0), (.16, -.16, 0)], .055, lambda a, b: GAY[i % 5]
                   if a else WHITE, 5)


@THINGS.add(reach=.1)
def gold_bars(m, d):
    for i in range(15):
        m.box((-.4 + .2 * (i % 5), -.35 + .35 * (i // 5), .7), (.18, .32, .14), '%f0b838' if i % 2 else '%d89a28', .02,
              .8)


@THINGS.add
def card_table(m, d):
    """With the bag on it."""
    m.lathe([(.52, 0), (.48, .05), (.17, .11), (.12, .45), (.18, .8), (1.12, .83), (1.17, .87), (1.14, .92)], WOOD, 36)
    m.lathe([(1.05, .92), (1.05, .93)], '#23683f', 36)
    tablecloth(m, 2.3, 0, .86, .1, '#7a2330', .3, round_=True)
    sack(m, [((0, 0, z), (r, r), deep)
             for r, z, deep in ((.22, .93, 0), (.31, 1, 0), (.34, 1.12, 0), (.3, 1.28, .02), (.17, 1.42, .07),
                                (.08, 1.48, .12), (.08, 1.51, .12), (.17, 1.6, .08), (.15, 1.62, .08))], HEMP)
    m.lathe([(.085, 1.475), (.105, 1.495), (.085, 1.515)], WOOD, 16)
    for i in range(8):
        with m.at(turn=45 * i + 22):
            m.box((0, -.8, .94), (.2, .15, .01), WHITE)
            m.bar((.15, -.5, .93), (.15, -.5, 1 + .03 * (i % 3)), .05, GOLD, 14, True)


THINGS["gear_nightcap"] = hat("gear_nightcap", [(.04, .114, .132, .012), (.09, .114, .132, .012), (.16, .09, .1, .02),
                                                (.23, .055, .06, .04), (.3, .015, .015, .02)], lambda i, j:
                              (WHITE, SKY)[i % 2], WHITE)

if __name__ == "__main__":
    run(THINGS, "fleet")
