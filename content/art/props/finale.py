"""What the last thirteen missions need, up to the founder's last night.  blender -b -P finale.py [-- names]"""
import os
import sys
from math import cos, pi, sin

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from boats import lapping
from cloth import sack, tablecloth
from kit import made, mix, run, shade, Things
from printing import width
from reprises import BRASS, INK, OAK, PAPER, placard, print_on
from signs import DARK, disc, flat, RED, STEEL, stripes, YELLOW
from waterfront import coffin_wall, SILK

THINGS = Things("whole", reach=.3, ao=.4)
GREEN, SAFE, GILT = '#2f6b45', '#3f6a5c', '%d8a83c'


def named(name, build, *args, **baked):
    """One of several models from the same function."""
    THINGS.add(lambda m, d: build(m, d, *args), name, **baked)


def banner(m, d, top, bottom, width, cloth, ink):
    placard(m, (top, bottom), width, cloth, ink)


# ---------------------------------------------------------------- rain
def umbrella(m, d, cloth, holed=False, falls=True):
    """`holed`: a barrel is its stick, which has scorched the cloth round its muzzle.  One that never falls has no solid
    handle: cameras would take it for a wall before whoever holds it."""
    rings = [(.62, .60), (.48, .73), (.27, .82), (.05 if holed else .01, .86)]
    rings = [[(cos(i * pi / 5) * r, sin(i * pi / 5) * r, z) for i in range(10)] for r, z in rings]
    m.loft(rings, lambda i, j: shade(cloth, (1, .85)[j % 2] * (.3 if holed and i == 2 else 1)), (False, not holed))
    m.loft([[(x, y, z - .01) for x, y, z in ring] for ring in reversed(rings)], shade(cloth, .6), (False, False))
    if holed:
        m.box((0, 0, -.12), (.06, .13, .45), OAK, .01)
        m.bar((0, 0, 0), (0, 0, 1.3), .028, DARK, 6, True)
        m.bar((0, 0, 1.2), (0, 0, 1.34), .05, DARK, 6, True)
        for x, y, z in rings[1][::2]:
            m.bar((0, 0, .45), (x, y, z - .01), .008, STEEL, 4)
    else:
        m.bar((0, 0, -.12), (0, 0, .9), .008, STEEL, 5)
    # Dropped, it lies on its rim and its handle, which is the heavier end.
    d.solid("whole_col", (-.52, -.52, .58), (.52, .52, .6))
    if falls:
        d.solid("handle_col", (-.07, -.07, -.34 if holed else -.12), (.07, .07, .4))


named("prop_umbrella_red", umbrella, '#e0483a', ground=False)
named("prop_umbrella_yellow", umbrella, '#ffc83a', ground=False)
named("prop_umbrella_blue", umbrella, '#4aa0e0', ground=False)
named("prop_umbrella_holed", umbrella, '#ffc83a', True, ground=False)
named("flying_umbrella", umbrella, '#e0483a', False, False, ground=False)


# ---------------------------------------------------------------- the Patience
def round_bar(m, x, y, z, r, thick, paint, n, corners):
    """Upright, as it hangs on a wall. paint: of each segment."""
    ring = [(x + sin(2 * pi * i / n) * r, y, z + cos(2 * pi * i / n) * r) for i in range(n + 1)]
    m.tube([(p, thick) for p in ring], lambda i, j: paint(i), corners, (0, 1, 0), (False, False))


def window_frame(m, x):
    """Round the opening of a cabin, 1.7 m wide."""
    for s in (-1, 1):
        m.box((x + s * .88, -.12, 1.5), (.09, .07, 1.72), OAK)
    m.box((x, -.12, 2.33), (1.85, .07, .09), OAK)
    m.box((x, -.16, .69), (1.95, .16, .07), OAK, .015)


def porthole(m, x, z):
    m.poly([(x + u, -.13, z + v) for u, v in disc(14, .25)], '#27465c')
    round_bar(m, x, -.13, z, .26, .04, lambda i: BRASS, 14, 4)


def life_ring(m, x, z):
    round_bar(m, x, -.19, z, .3, .085, lambda i: RED if i % 5 < 2 else PAPER, 20, 6)


def wall_lamp(m, x, z):
    m.box((x, -.13, z), (.12, .05, .3), BRASS)
    with m.at(x, -.24, z - .1):
        m.lathe([(.05, -.02), (.075, .03), (.075, .17), (.05, .22)], '*ffe0a0', 10)
        m.lathe([(.09, .2), (.03, .27)], BRASS, 10)


@THINGS.add(ground=False)
def patience(m, d):
    """The origin is on deck, in the middle of the cabins' wall. Six cabins, 3 m apart; the side deck is 2 m wide."""
    plan = [(-13, -2), (12, -2), (18, 1.5), (12, 5), (-13, 5), (-14.5, 1.5)]
    m.loft([[(x * k, 1.5 + (y - 1.5) * k, z) for x, y in plan]
            for k, z in ((.92, -2.8), (.94, -1.9), (1, -.15), (1, 0))], lambda i, j: (RED, '#1f3550', BRASS)[i],
           (False, False))
    m.poly([(x, y, 0) for x, y in plan], '#c9a070')
    lapping(d.part("lapping", (0, 0, -2.5), parent="whole", alone=True),
            [(x * .94, 1.5 + (y - 1.5) * .94) for x, y in plan], '7a2f2a')
    print_on(m, "PATIENCE", 0, -2.05, -.85, .62, '*e8c870')
    wall = made(PAPER, 'planks')
    m.box((0, 1.7, 3.15), (18.6, 3.6, 1.7), wall, .05)
    m.box((0, -.1, 2.55), (18.62, .04, .05), BRASS)
    m.box((0, 0, .35), (18.4, .2, .7), wall)
    m.box((0, 2.6, 1.15), (18.4, 1.6, 2.3), PAPER)
    m.box((0, 1.75, 1.15), (18, .05, 2.3), '*d89a58')
    for i in range(60):  # panelled
        m.box((.3 * i - 8.85, 1.72, 1.15), (.02, .02, 2.3), '*b0743c')
    m.box((0, 1.72, 1.12), (18, .04, .06), '*8a5428')
    for i in range(7):
        m.box((3 * i - 9, .9, 1.15), (1.3 if 0 < i < 6 else 1.28, 2.02, 2.3), wall)
    for i in range(6):
        window_frame(m, 3 * i - 7.5)
        porthole(m, 3 * i - 7.5, 3.2)
    for i in range(1, 6):
        life_ring(m, 3 * i - 9, 1.45) if i % 2 else wall_lamp(m, 3 * i - 9, 1.75)
    m.box((0, 1.7, 4.05), (19.4, 4.2, .14), '#1f3550', .03)
    m.box((5, 1.7, 4.9), (5, 3, 1.6), PAPER, .1)
    m.box((5, 1.7, 5.1), (5.06, 3.06, .55), '#27465c')
    with m.at(-3, 1.7, 4.1):
        m.lathe([(1, 0), (.95, 1.4), (.93, 1.9), (.9, 2.4)], lambda i, j: (YELLOW, PAPER, DARK)[i], 14)
    for i in range(13):
        m.bar((2 * i - 12.5, -1.95, 0), (2 * i - 12.5, -1.95, .6), .025, BRASS, 5)
    m.bar((-12.5, -1.95, .6), (11.5, -1.95, .6), .025, BRASS, 5)


def limb(*joints, thick=.055):
    """Parts of a shadow: an arm through these points."""
    parts = [[(x + u, z + v) for u, v in disc(14, thick)] for x, z in joints]
    for (x, z), (u, v) in zip(joints, joints[1:]):
        across = V((z - v, u - x)).normalized() * thick
        parts.append([(x + across.x, z + across.y), (x - across.x, z - across.y), (u - across.x, v - across.y),
                      (u + across.x, v + across.y)])
    return parts


def blind(m, d, *worn):
    """Pleats of paper, with the cabin's lamp behind them. The shadow is as false as a shadow can be: it says nothing of who
    stands behind."""
    m.box((0, 0, 2.34), (1.7, .06, .06), BRASS)
    blind = d.part("door", alone=True)
    folds, foot, high = 18, .69, 1.62
    for i in range(2 * folds):
        low, top = (foot + high * k / (2 * folds) for k in (i, i + 1))
        light = mix('*f2bd66', '*ffe9b4', 1 - abs(i / folds - 1.25)**2 / 1.6)
        front, back = (-.012, 0) if i % 2 else (0, -.012)
        blind.poly([(-.86, front, low), (.86, front, low), (.86, back, top), (-.86, back, top)],
                   shade(light, (1, .93)[i % 2]))
    blind.box((0, 0, .71), (1.72, .035, .045), OAK, .008)

    half = [(.2, .7), (.19, .95), (.22, 1.2), (.245, 1.36), (.22, 1.45), (.13, 1.51), (.06, 1.56)]
    body = half + [(-x, z) for x, z in reversed(half)]
    head = [(x * .84, z * 1.08 + 1.71) for x, z in disc(32, .14)]
    ears = [[(s * .119 + x, 1.7 + z) for x, z in disc(10, .02)] for s in (-1, 1)]
    neck = [(-.055, 1.5), (.055, 1.5), (.055, 1.64), (-.055, 1.64)]
    for outline in [body, neck, head, *ears, *worn]:
        middle = sum((V(p) for p in outline), V((0, 0))) / len(outline)
        blurred = [V(p) + (V(p) - middle).normalized() * .02 for p in outline]
        flat(blind, [tuple(p) for p in blurred], (0, -.02, 0), 1, '*b07c48', out=.002)
        flat(blind, outline, (0, -.02, 0), 1, '*6a4a30', out=.008)
    for i in range(1, folds):
        z = foot + high * i / folds
        flat(blind, [(-.86, z - .003), (.86, z - .003), (.86, z + .003), (-.86, z + .003)], (0, -.02, 0), 1, '*8c6238',
             out=.014)


AKIMBO = [part for s in (-1, 1) for part in limb((s * .2, 1.4), (s * .44, 1.14), (s * .2, .98))]
AT_EASE = [part for s in (-1, 1) for part in limb((s * .21, 1.4), (s * .3, 1.1), (s * .3, .8))]


@THINGS.add(ground=False)
def cabin_blind(m, d):
    blind(m, d, *AKIMBO)


@THINGS.add(ground=False)
def cabin_blind_cook(m, d):
    puffs = [[(x + at, z + 2.08 + up) for x, z in disc(24, .1)] for at, up in ((-.11, 0), (0, .03), (.11, 0))]
    blind(m, d, *AKIMBO, [(-.125, 1.8), (.125, 1.8), (.15, 2.08), (-.15, 2.08)], *puffs)


@THINGS.add(ground=False)
def cabin_blind_hat(m, d):
    crown = [(cos(a) * .15, 1.82 + sin(a)**.7 * .17) for a in (pi * i / 20 for i in range(21))]
    blind(m, d, *AT_EASE, [(-.24, 1.8), (.24, 1.8), (.25, 1.83), (-.25, 1.83)], crown)


@THINGS.add(ground=False)
def cabin_blind_guest(m, d):
    """With a glass."""
    arms = limb((.2, 1.4), (.42, 1.2), (.52, 1.5)) + limb((-.21, 1.4), (-.3, 1.1), (-.3, .8))
    bowl = [(.46, 1.86), (.58, 1.86), (.565, 1.7), (.52, 1.65), (.475, 1.7)]
    blind(m, d, *arms, bowl, [(.51, 1.5), (.53, 1.5), (.53, 1.68), (.51, 1.68)])


# ---------------------------------------------------------------- the funeral, the bakery
@THINGS.add
def open_coffin(m, d):
    """Along y, for one who lies 0.77 m up."""
    m.box((0, 0, .28), (1.3, 2.75, .56), '#4a2a58', .02)
    m.box((0, 0, .68), (.86, 2.3, .24), SILK, .03)
    for turn, aside, *wall in (90, -.43, 2.36, 3, True, '#4f2d1f'), (0, -1.15, .92, 1, False, '#4f2d1f'):
        for side in (turn, turn + 180):
            with m.at(turn=side), m.at(0, aside):
                coffin_wall(m, *wall)
    for y in (-1.7, 1.7):
        m.bar((0, y, 0), (0, y, 1), .03, BRASS, 5)
        for i in range(10):
            u, v = cos(i * pi / 5), sin(i * pi / 5)
            m.crown((0, y + u * .3, 1.3 + v * .3), .15, '#3f7a3c', 1)
            for s in (-1, 1):
                m.crown((s * .1, y + u * .32, 1.3 + v * .32), .085, ('#ffffff', '#e8466b')[i % 2], 1)


named("farewell_banner", banner, "FAREWELL, MRS ABEL", "SANDWICHES AFTERWARDS", 5.4, '#22201e', '*f4efe2')
named("bakery_banner", banner, "CRUMB & SONS", "BAKERS. THE BANK IS NEXT DOOR", 5, '*7a4420', '*ffe2a0')


@THINGS.add(ground=False, detail=2)
def prop_sack(m, d):
    sack(m, [((0, -.79, 0), (.1, .14), 0), ((.005, -.775, 0), (.155, .205), 0), ((.01, -.74, 0), (.19, .25), 0),
             ((.005, -.63, 0), (.208, .268), 0), ((0, -.5, 0), (.21, .27), .01), ((0, -.38, 0), (.195, .245), .03),
             ((-.01, -.26, 0), (.16, .2), .07), ((0, -.18, 0), (.11, .135), .14), ((0, -.12, 0), (.07, .08), .16),
             ((0, -.08, 0), (.05, .055), .1), ((0, -.04, .01), (.075, .085), .14), ((0, 0, .01), (.1, .12), .14)],
         '#cdb98a')
    m.rope([(cos(a) * .064, -.1, sin(a) * .07) for a in (i * pi / 6 for i in range(13))], .014, '#7a5a34', 8,
           up=(0, 1, 0))
    d.solid("whole_col", (-.2, -.78, -.26), (.2, 0, .26))


@THINGS.add(edges=.004)
def powder_room_sign(m, d):
    """Off the hotel's door, with a leg to stand on."""
    with m.at(0, .06, .26, pitch=-8):
        m.bar((0, .02, -.28), (0, .02, .1), .02, BRASS, 10)
        m.box((0, .012, .23), (.8, .02, .46), BRASS)
        m.box((0, 0, .23), (.75, .02, .41), '#f3e8ee')
        print_on(m, "POWDER", 0, -.012, .31, .125, '#8a2f55')
        print_on(m, "ROOM", 0, -.012, .15, .125, '#8a2f55')


# ---------------------------------------------------------------- locks and safes
@THINGS.add(ground=False)
def big_padlock(m, d):
    m.box((0, -.1, 0), (.62, .2, .52), '#e2502c', .05)
    m.box((0, -.2, 0), (.5, .02, .4), BRASS, .008)
    m.rope([(cos(i * pi / 12) * .2, -.1, .26 + sin(i * pi / 12) * .28) for i in range(13)], .05, '#aeb8bd', 12,
           up=(0, 1, 0))
    flat(m, disc(20, .06), (0, -.212, .03), 1, INK, out=.003)
    flat(m, [(-.022, 0), (.022, 0), (.04, -.13), (-.04, -.13)], (0, -.212, .02), 1, INK, out=.003)
    flat(d.part("broken", hidden=True, alone=True), disc(7, .26), (0, 0, 0), 1, INK, out=.03)
    d.solid("whole_col", (-.36, -.24, -.3), (.36, 0, .56), "whole")


@THINGS.add(ground=False)
def walking_safe(m, d):
    """Worn from the thighs up, through the opening below."""
    def ring(x, y, z):
        return [(-x, -y, z), (x, -y, z), (x, y, z), (-x, y, z)]

    m.box((0, 0, 1.55), (1.2, 1, 1.4), SAFE, .06, ends=False)
    m.loft([ring(.55, .45, 2.249), ring(.55, .45, 2.25)], SAFE, (False, True))
    # Hollow, or its black floor would hide the head that it tips off.
    hollow = ('#121416', '#121416', BRASS, SAFE)
    m.loft([ring(.45, .35, 2.15), ring(.45, .35, .9), ring(.45, .35, .85), ring(.48, .38, .848), ring(.56, .46, .851)],
           lambda i, j: hollow[i], (True, False))
    m.box((0, -.5, 1.55), (1, .06, 1.2), shade(SAFE, 1.25), .02)
    m.box((0, -.53, 1.72), (.58, .02, .18), BRASS, .006)
    m.box((0, -.545, 1.72), (.5, .02, .1), '*ffe9a0')
    print_on(m, "LOCKE", 0, -.535, 1.98, .14, '#f2d070')
    for x in (-.42, .42):
        for z in (1.05, 2.05):
            with m.at(x, -.53, z):
                m.lathe([(.012, -.02), (.03, -.015), (.035, .01)], BRASS, 12, 'y')
    with m.at(0, -.53, 1.3):
        m.lathe([(.03, -.12), (.06, -.11), (.07, -.06), (.15, -.05), (.2, -.03), (.21, 0)], BRASS, 28, 'y')
        for a in (i * pi / 3 for i in range(3)):
            m.bar((cos(a) * .27, -.08, sin(a) * .27), (-cos(a) * .27, -.08, -sin(a) * .27), .016, '#dfe5e8', 8)
            for s in (-1, 1):
                m.ball((s * cos(a) * .27, -.08, s * sin(a) * .27), .03, '#dfe5e8', 10, 6)
    for s in (-1, 1):
        m.box((s * .61, 0, 1.55), (.02, .7, 1.1), BRASS)
        m.box((s * .62, 0, 1.55), (.02, .62, 1.02), SAFE)


# ---------------------------------------------------------------- the clock
@THINGS.add(ground=False)
def clock_hand(m, d):
    """Points up; "door" turns about z."""
    hand = d.part("door", alone=True)
    hand.box((0, 0, .7), (.22, .06, 2.2), INK, taper=.4)
    m.ball((0, .05, 0), .1, INK)


@THINGS.add(ground=False)
def clock_stage(m, d):
    """On which clocks are mended: its top is at the origin, and it stands on a roof's ridge."""
    m.box((0, 0, -.06), (10, 5.5, .12), made('#a9824f', 'planks'))
    for y in (-2.6, 0, 2.6):
        m.box((0, y, -.2), (10, .14, .16), OAK)
    for x in (-4.8, -2.4, 2.4, 4.8):
        for y in (-2.6, 2.6):
            m.box((x, y, -.28 - .3 * abs(x) / 2), (.14, .14, .1 + .3 * abs(x)), OAK)


@THINGS.add(ground=False)
def clock_face(m, d):
    """Covers that of the town hall, whose hands never move."""
    ring = [(cos(i * pi / 45), sin(i * pi / 45)) for i in range(90)]
    m.poly([(x * 2, 0, z * 2) for x, z in ring], '*fff3d4ff')
    # Rims over the tower's own, which has fewer corners and its middle 0.4 m lower.
    for r0, y0, r1, y1, col in (2, -.03, 2.3, -.03, BRASS), (2.3, -.03, 2.36, .06, BRASS), (2.36, .06, 2.8, .45,
                                                                                            '#cdbf9f'):
        for (a, b), (c, e) in zip(ring, ring[1:] + ring[:1]):
            m.quad((a * r0, y0, b * r0), (a * r1, y1, b * r1), (c * r1, y1, e * r1), (c * r0, y0, e * r0), col)
    m.bar((0, 0, 0), (0, -.25, 0), .17, BRASS, 32, True)
    for i in range(12):
        length = .5 if i % 3 == 0 else .3
        with m.at(0, 0, 0, roll=i * 30):
            m.box((0, -.02, 1.85 - length / 2), (.14 if i % 3 == 0 else .1, .03, length), INK)


@THINGS.add(ground=False)
def tower_gallery(m, d):
    """The origin is on its floor, at the wall."""
    m.box((0, -.9, -.15), (7.6, 1.8, .3), '#e6dcc4', .04)
    for x in (-3, 0, 3):
        m.bar((x, -1.5, -.3), (x, 0, -1.6), .12, '#cdbf9f', 4)
    for i in range(9):
        m.bar((.92 * i - 3.68, -1.7, 0), (.92 * i - 3.68, -1.7, .7), .025, BRASS, 5)
    m.bar((-3.7, -1.7, .7), (3.7, -1.7, .7), .03, BRASS, 5)


# ---------------------------------------------------------------- supper
def dynamite(m, x, y, z):
    m.bar((x, y, z), (x, y, z + .42), .055, '#c8382c', 14, True)
    for band in (.05, .33):
        m.bar((x, y, z + band), (x, y, z + band + .04), .057, '#efe0c0', 14)
    m.bar((x, y, z + .42), (x, y, z + .48), .008, INK, 6)
    with m.at(x, y, z + .46):
        m.lathe([(.004, 0), (.03, .04), (.026, .08), (.002, .17)], '*ffb040', 10)


def soup(m, bad):
    m.lathe([(.13, 0), (.14, .02), (.1, .05), (.24, .1), (.33, .17), (.35, .24), (.37, .28), (.35, .28)], PAPER, 14)
    for s in (-1, 1):
        m.rope([(s * (.33 + .09 * sin(i * pi / 6)), 0, .14 + .1 * i / 6) for i in range(7)], .016, GILT, 8,
               up=(0, 1, 0))
    m.lathe([(.33, .28), (.01, .29)], '#e07030', 12)
    if bad:
        green, dark = '%5cc83a', '%2c7a2a'  # a snake
        m.rope([(.08 * sin(i * .42), .1 * sin(i * .42 - 1), .28 + .0225 * i) for i in range(31)], .05,
               lambda ring, seg: dark if ring % 5 == 0 else green, 8, up=(1, 0, 0))
        m.ball((0, -.1, .97), (.09, .16, .07), green, 14, 9)
        for s in (-1, 1):
            m.ball((s * .055, -.17, 1.01), .026, '#fff8d0', 10, 6)
            m.ball((s * .065, -.19, 1.015), .014, INK, 8, 5)
            m.bar((0, -.34, .94), (s * .03, -.42, .94), .008, '#d8302a', 5)
        m.bar((0, -.24, .96), (0, -.34, .94), .01, '#d8302a', 5)


def fish(m, bad):
    m.tube([((0, -.36, .1), .02), ((0, -.32, .11), (.07, .06)), ((0, -.18, .12), (.11, .11)),
            ((0, .04, .12), (.1, .12)), ((0, .22, .12), (.05, .06)), ((0, .3, .13), .025)], '%7ab0c8', 14)
    m.both([(0, .28, .13), (0, .42, .27), (0, .39, .14), (0, .42, .02)], '#5a90a8')
    for s in (-1, 1):
        m.ball((s * .075, -.27, .14), .016, INK)
    if bad:
        m.ball((0, 0, .38), .2, INK, 10, 6)
        m.bar((0, 0, .55), (0, .06, .7), .02, PAPER, 4)
        m.ball((0, .06, .72), .05, '*fff0a0', 5, 4)
    else:
        m.ball((0, 0, .3), (.09, .12, .09), YELLOW)


def cake(m, bad):
    for z, wide in ((.02, .31), (.18, .22)):
        m.lathe([(wide - .01, z), (wide, z + .02), (wide, z + .14), (wide - .02, z + .16), (.01, z + .16)], '#f4a9c4',
                14)
        for i in range(13):
            a = 2 * pi * i / 13
            m.ball((cos(a) * wide * .96, sin(a) * wide * .96, z + .155), wide * .13, '#fff4ec', 7, 3)
    for y in (-.15, 0, .15):
        if bad:
            dynamite(m, 0, y, .34)
        else:
            m.bar((0, y, .34), (0, y, .52), .014, '#ffffff', 5)
            m.ball((0, y, .55), .025, '*fff0a0', 5, 4)


def course(m, d, dish, bad):
    """On a trolley."""
    tablecloth(m, .75, .95, .8, .3, '#f2eee4')
    m.rope([(-.32, .48, .7), (-.32, .6, .86), (-.26, .63, .9), (.26, .63, .9), (.32, .6, .86), (.32, .48, .7)], .016,
           GILT, 8)
    for x in (-.3, .3):
        for y in (-.38, .38):
            m.bar((x, y, .12), (x, y, .5), .016, GILT, 8)
            with m.at(x, y, .08):
                m.lathe([(.05, -.018), (.08, -.014), (.08, .014), (.05, .018)], DARK, 9, 'x')
                m.lathe([(.04, -.022), (.04, .022)], GILT, 8, 'x')
    with m.at(z=.8):
        m.lathe([(.2, 0), (.28, .004), (.37, .018), (.38, .024), (.36, .022)], '%c4ccd2', 14)
        dish(m, bad)


for dish in (soup, fish, cake):
    named("course_" + dish.__name__, course, dish, False, detail=2)
    named("course_" + dish.__name__ + "_bad", course, dish, True, detail=2)


# ---------------------------------------------------------------- the press, the fair
@THINGS.add
def printing_press(m, d):
    """Three hatches in its top, 2.4 m up and 6 m apart."""
    m.box((0, 0, 1.2), (16, 2.6, 2.4), '#34506a', .06)
    print_on(m, "THE COURIER: TOMORROW'S NEWS TONIGHT", 0, -1.32, 2, .36, '*ffe2a0')
    for x in (-6, 0, 6):
        m.box((x, 0, 2.4), (1.5, 1.5, .05), YELLOW)
        m.box((x, 0, 2.42), (1.2, 1.2, .05), INK)
        m.box((x, -2.2, .25), (1.6, 1.8, .5), DARK, .03)
        for i in range(3):
            m.box((x, -1.7 - .52 * i, .62), (.9, .42, .24), PAPER, .02)
    for x in (-3, 3):
        m.tube([((x - 1.5, -1.7, .8), .75), ((x + 1.5, -1.7, .8), .75)], PAPER, 14)
        for i in range(5):
            m.box((x + .55 * i - 1.1, -2.42, .9), (.4, .04, .5), '#77726a')


@THINGS.add(ground=False)
def headline(m, d):
    """Rises out of the press."""
    m.box((0, 0, 1.6), (2.9, .05, 1.2), '*f4efe2')
    print_on(m, "TULL SEEN", 0, -.04, 1.9, .32)
    print_on(m, "HERE", 0, -.04, 1.36, .46, '*d02818')
    for s in (-1, 1):
        m.bar((s * 1.3, 0, -1.2), (s * 1.3, 0, 1), .04, STEEL, 5)


named("fair_banner", banner, "QUARREL ARMS", "NOTHING GETS THROUGH", 4.4, '#c8372d', PAPER)


@THINGS.add
def turntable(m, d):
    m.lathe([(2.2, 0), (2.2, .1), (2, .12), (.01, .12)], lambda i, j: (DARK, (YELLOW, DARK)[j % 2], '#dfe5e8')[i], 24)


@THINGS.add
def seeking_shield(m, d):
    """Stands 1.3 m before the middle of its turntable, and listens with two horns."""
    m.box((0, -1.3, 1.7), (2, .14, 3.2), '#dfe5e8', .04)
    stripes(m, -.95, .95, .2, .6, -1.38, 6)
    print_on(m, "NO", 0, -1.38, 1.9, .7, RED)
    for s in (-1, 1):
        with m.at(s * .55, -1.3, 3.5):
            m.lathe([(.34, -.5), (.12, -.15), (.05, .2)], BRASS, 10, 'y')


@THINGS.add(edges=.006, detail=2.5)
def show_gong(m, d):
    """The disc, "door", turns about y."""
    for x in (-.8, .8):
        m.box((x, 0, 1.1), (.1, .1, 2.2), RED)
        m.box((x, 0, .05), (.12, .6, .1), RED)
    m.box((0, 0, 2.2), (1.9, .14, .12), RED)
    disc = d.part("door", (0, 0, 1.35), alone=True)
    disc.lathe([(.01, -.13), (.09, -.122), (.16, -.09), (.19, -.06), (.43, -.05), (.437, -.064), (.47, -.064),
                (.477, -.048), (.60, -.042), (.635, -.02), (.65, .05)], lambda i, j: '%a8741c'
               if i == 4 else '%ffc024', 16, 'y')
    for x in (-.25, .25):
        disc.bar((x, 0, .57), (0, 0, .8), .016, '#d9bf8a', 8)
    d.solid("door_col", (-.65, -.12, -.65), (.65, .12, .65), "door")


# ---------------------------------------------------------------- the last night
for number, title in enumerate(("CHANDELIER WEATHER", "TWO FOR ONE", "MOVING DAY", "THE LIGHT OF HIS LIFE"), 1):
    named("claim_%d" % number, banner, "CLAIM No. %d" % number, title, 3.6, '*7a2733', '*ffe2a0')


# ---------------------------------------------------------------- what the bosses of agent runs stand behind
def boss_plate(m, d, paint, ink, *lines):
    """Steel, chest-high to a large man, with what he has to say."""
    m.box((0, 0, .74), (1.5, .1, 1.48), paint, .03)
    m.box((0, -.05, 1.43), (1.5, .06, .1), STEEL, .02)
    stripes(m, -.72, .72, .06, .24, -.06, 6)
    for z in (.3, 1.1):  # behind it: ribs, struts and a handle
        m.box((0, .08, z), (1.36, .06, .09), STEEL, .01)
    for x in (-.5, .5):
        m.box((x, .1, .74), (.09, .1, 1.36), STEEL, .01)
        m.bar((x, .12, 1.05), (x, .5, .02), .028, DARK, 6, True)
    for x in (-.16, .16):
        m.bar((x, .05, .82), (x, .15, .82), .018, DARK, 6)
    m.bar((-.18, .15, .82), (.18, .15, .82), .022, DARK, 6, True)
    high = min(.46, 1.9 / max(len(line) for line in lines), 1.36 / max(width(line) for line in lines))
    for i, line in enumerate(lines):
        print_on(m, line, 0, -.06, .84 - (i - (len(lines) - 1) / 2) * high * 1.15, high, ink)


for name, paint, ink, *lines in (
    ("missed", '#dfe5e8', RED, "MISSED"),
    ("reserved", '*7a2733', PAPER, "RESERVED"),
    ("sample", '#dfe5e8', '*2f6b45', "FREE", "SAMPLE"),
    ("no_entry", '*c8281e', PAPER, "NO", "ENTRY"),
    ("stop", '*1f4f9a', PAPER, "STOP"),
    ("beware", '#ffc81e', INK, "BEWARE OF", "THE BOSS"),
    ("closed", '*c8281e', PAPER, "CLOSED"),
    ("no_anchoring", '*1f4f9a', PAPER, "NO", "ANCHORING"),
    ("no_flash", '#ffc81e', INK, "NO", "FLASH"),
    ("gone_fishing", '*2f6b45', PAPER, "GONE", "FISHING"),
    ("quiet", '*7a2733', '*ffe2a0', "QUIET", "PLEASE"),
    ("lost", '*1f4f9a', '*ffe2a0', "LOST", "AT SEA"),
    ("private", '*2f6b45', '*ffe2a0', "PRIVATE"),
    ("occupied", '*c8281e', PAPER, "OCCUPIED"),
    ("out_of_order", '#ffc81e', INK, "OUT OF", "ORDER"),
    ("do_not_disturb", '*c8281e', PAPER, "DO NOT", "DISTURB"),
    ("checked_out", '#dfe5e8', '*2f6b45', "CHECKED", "OUT"),
    ("paid", '#dfe5e8', RED, "PAID", "IN FULL"),
):
    named("plate_" + name, boss_plate, paint, ink, *lines)

if __name__ == "__main__":
    run(THINGS, "props")
