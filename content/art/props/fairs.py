"""Processions, fairs and sieges: the middle of the last chapter.  blender -b -P fairs.py [-- names]"""
import os
import sys
from math import cos, pi, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import made, run, shade, Things
from reprises import BRASS, HEMP, INK, OAK, PAPER, placard, print_on
from signs import DARK, RED, STEEL, YELLOW

THINGS = Things("whole", reach=.3, ao=.4)
IRON, NAVY, CANVAS, GILT = '#39444a', '#23395b', '#e8c468', '*ffc93c'
GOLD = '%f0b838'


def circle(r, n, y=0, z=0, stretch=1):
    """A closed ring that faces the front."""
    return [(sin(2 * pi * i / n) * r, y, z + cos(2 * pi * i / n) * r * stretch) for i in range(n + 1)]


def face_disc(m, r, y, z, col):
    with m.at(0, y, z):
        m.lathe([(r, -.015), (r, .015)], col, 18, 'y')


# ---------------------------------------------------------------- lanterns, noon, tea
def lantern(m, col):
    m.rope([(-.2, .12, .9), (-.2, .05, 2.5), (-.2, -.3, 2.85)], .03, HEMP, 5)
    lantern_paper(m, col)
    with m.at(-.2, -.3, 2.55):
        for z in (-.255, .225):
            m.lathe([(.1, z), (.1, z + .03)], '#4a2c20', 8)


def lantern_paper(m, col, wider=0):
    """Over hoops."""
    with m.at(-.2, -.3, 2.55):
        hoops = [(cos(a) * .24 + wider, sin(a) * .25) for a in (pi * (k / 16 - .5) for k in range(2, 15))]
        m.lathe([(r * (1, .95)[k % 2], z) for k, (r, z) in enumerate(hoops)], col, 12)


@THINGS.add(ground=False, detail=2.4)
def lantern_pole(m, d):
    lantern(m, '*ffc860')


@THINGS.add(ground=False, detail=2.4)
def lantern_pole_dark(m, d):
    lantern(m, '#d8cdb8')


@THINGS.add(ground=False, detail=2.4)
def lantern_pole_red(m, d):
    """With no light in it."""
    lantern(m, '#a8281c')


@THINGS.add(ground=False, detail=2.4)
def lantern_red_light(m, d):
    """Hides the paper of `lantern_pole_red` while it burns: deep colours, which stay red in the glow around it."""
    heat = '*900603', '*a80a04', '*d8200b', '*ec3110', '*ee3311', '*ef3512'  # from either end to the flame
    lantern_paper(m, lambda ring, _: heat[min(ring, 11 - ring)], .006)


@THINGS.add(smooth=60)
def pumpkin(m, d):
    """With a candle in it."""
    at = lambda a, t, k: (sin(a) * cos(t) * .3 * k, sin(a) * sin(t) * .3 * k, .18 - cos(a) * .22 * (.8 + .2 * sin(a)))
    m.loft([[at(pi * (i + .3) / 14.6, pi * j / 32, .9 + .1 * abs(sin(pi * j / 8))) for j in range(64)]
            for i in range(15)], '#f07a1c', (True, True))
    m.tube([((0, 0, .33), .045), ((.01, 0, .42), .03), ((.05, 0, .47), .026)], '#4f7a34', 8)
    for s in (-1, 1):
        for half in ([(.045, .245), (.15, .245), (.1, .325)], [(0, .165), (0, .085), (.1, .105), (.16, .195),
                                                               (.08, .17), (.04, .14)]):
            m.loft([[(s * x, y, z) for x, z in half[::s]] for y in (-.16, -.302)], '*ffc850', (True, True))


@THINGS.add
def street_clock(m, d):
    """Its `door` is the minute hand."""
    m.lathe([(.4, 0), (.32, .5), (.13, .7), (.1, 2.3)], NAVY, 10)
    with m.at(0, 0, 3.3):
        m.lathe([(1.1, -.14), (1.1, .14)], NAVY, 24, 'y')
        for hour in range(12):
            with m.at(roll=30 * hour):
                m.box((0, -.18, .83), (.07, .02, .2), INK if hour else RED)
        m.box((0, -.19, .24), (.13, .02, .55), INK)
    face_disc(m, .98, -.15, 3.3, '*fff6dc')
    d.part("door", (0, -.22, 3.3), alone=True).box((0, 0, .36), (.08, .02, .9), RED)


@THINGS.add
def parcel_cart(m, d):
    for k in range(5):
        m.box((-.312 + .156 * k, 0, .32), (.148, 1.06, .04), shade('#b98a5c', (1, .88)[k % 2]))
    for s in (-1, 1):
        m.box((s * .4, 0, .3), (.04, 1.14, .09), '#2f6b8f')
        m.box((0, s * .55, .3), (.8, .04, .09), '#2f6b8f')
        m.box((0, s * .38, .2), (.84, .06, .06), IRON)
    m.rope([(-.32, .52, .3), (-.32, .62, 1), (.32, .62, 1), (.32, .52, .3)], .025, IRON, 5)
    m.bar((-.33, .57, .65), (.33, .57, .65), .018, IRON, 5)
    m.bar((-.2, .62, 1), (.2, .62, 1), .034, RED, 6, True)
    for x in (-.42, .42):
        for y in (-.38, .38):
            with m.at(x, y, .14):
                m.lathe([(.14, -.03), (.14, .03)], DARK, 10, 'x')
                m.lathe([(.07, -.036), (.07, .036)], YELLOW, 6, 'x')


@THINGS.add
def egg_tray(m, d):
    """Two dozen, to be held on the knees."""
    m.box((0, 0, .03), (.56, .4, .06), '#9a8f86', .01)
    for i in range(24):
        m.ball((-.225 + .09 * (i % 6), -.14 + .093 * (i // 6), .09), (.036, .036, .05),
               ('#f6e3cc', '#e0ae80')[i * 7 % 3 == 0], 10, 6)


@THINGS.add
def tea_banner(m, d):
    placard(m, ("TEA", "WHEN THE BELL GOES"), 3.4, PAPER, '#8a2433')


# ---------------------------------------------------------------- the arms fair, the fun fair
def dummy(m):
    """A stuffed sack that is tied off at the neck. The cloth gathers towards the cord."""
    n = 28
    sack = [(.40, .02, 0), (.45, .07, .01), (.445, .30, 0), (.415, .75, 0), (.41, 1.15, 0), (.385, 1.34, .012),
            (.30, 1.47, .05), (.185, 1.545, .10), (.165, 1.575, .10), (.205, 1.63, .06), (.235, 1.72, .02),
            (.235, 1.82, 0), (.19, 1.93, .02), (.09, 1.99, .06), (.03, 2.01, 0)]
    m.loft([[(cos(t) * r * (1 + gather * cos(7 * t)), sin(t) * r * (1 + gather * cos(7 * t)), z)
             for t in (2 * pi * (j + .5) / n for j in range(n))]
            for r, z, gather in sack], lambda i, j: shade(CANVAS, .80 if j in (0, n // 2) or i == 0 else 1))
    m.lathe([(.175, 1.535), (.195, 1.545), (.195, 1.57), (.175, 1.58)], HEMP, 14)
    for i, (r, col) in enumerate(((.27, RED), (.18, PAPER), (.09, RED))):
        face_disc(m, r, -.41 - .008 * i, 1.08, col)
    for s in (-1, 1):
        m.ball((s * .08, -.2, 1.79), .04, INK, 6, 4)
    m.box((0, -.21, 1.67), (.13, .03, .025), INK)


@THINGS.add(ground=False)
def target_dummy(m, d):
    dummy(m)


@THINGS.add(ground=False)
def gear_dummy(m, d):
    """The same, worn on the chest."""
    root = d.part("root", parent="whole")
    with root.at(0, .06, -1.3):
        dummy(root)
    d.solid("root_col", (-.35, -.3, -1.2), (.35, .4, .6), "root")


@THINGS.add(smooth=60)
def dummy_head(m, d):
    """Torn off at the neck, and empty."""
    n = 28
    skin = [(.13, .12, 1), (.165, .04, 1), (.205, .085, 0), (.235, .175, 0), (.235, .275, 0), (.19, .385, 0),
            (.09, .445, 0), (.03, .465, 0)]
    m.loft([[(cos(t) * r, sin(t) * r, z - torn * (.02 + .03 * (j % 3)))
             for j, t in ((j, 2 * pi * (j + .5) / n) for j in range(n))] for r, z, torn in skin], CANVAS)
    for s in (-1, 1):
        m.ball((s * .08, -.2, .245), .04, INK, 6, 4)
    m.box((0, -.21, .125), (.13, .03, .025), INK)


@THINGS.add
def arms_banner(m, d):
    placard(m, ("QUARREL ARMS", "FOR ALL THE FAMILY"), 4.4, '#8a2433', PAPER)


@THINGS.add
def big_wheel_stand(m, d):
    for y in (-1.15, 1.15):
        for s in (-1, 1):
            m.bar((s * 4.4, y * 1.5, 0), (0, y, 8.8), .11, PAPER, 6, True)
    m.bar((0, -1.25, 8.8), (0, 1.25, 8.8), .35, RED, 12, True)
    m.box((0, 0, .1), (9.6, 4, .2), '#a8402f', .04)


@THINGS.add(ground=False)
def big_wheel(m, d):
    """Turns about its hub. Six gondolas hang 6 m from that. No spoke passes before them."""
    for y in (-.8, .8):
        m.rope(circle(6, 24, y), .06, BRASS, 5)
        m.rope(circle(3, 12, y), .04, PAPER, 4)
        for rim in circle(6, 12, y)[1::2]:
            m.bar((0, y, 0), rim, .045, PAPER, 4)
    for i, bulb in enumerate(circle(6, 48, -.88)[:-1] + circle(3, 24, -.88)[:-1]):
        m.ball(bulb, .062, ('*ffe0a0', '*fff6dc')[i % 2], 10, 5)
    for x, _, z in circle(6, 6)[:-1]:
        m.bar((x, -.8, z), (x, .8, z), .05, IRON, 5)


@THINGS.add(ground=False)
def gondola(m, d):
    """Its floor is 2.4 m below its hook."""
    m.box((0, 0, -2.45), (2.1, 1.1, .1), IRON)
    for s in (-1, 1):
        m.box((0, s * .55, -2.1), (2.1, .05, .7), '#2f7f78', .015)
        m.box((s * 1.03, 0, -2.1), (.05, 1.1, .7), '#2f7f78', .015)
        m.rope([(s * 1.03, 0, -1.8), (s * 1.03, 0, -.35), (0, 0, 0)], .03, BRASS, 5)
    for x in (-.06, .06):
        m.ball((x, -.58, -2.02), (.09, .02, .09), '*ff7a9a', 8, 4)
    m.poly([(-.14, -.595, -2.06), (0, -.595, -2.25), (.14, -.595, -2.06)], '*ff7a9a')


# ---------------------------------------------------------------- the fuse, the bait
@THINGS.add(ground=False)
def fused_keg(m, d):
    """On a window's sill among files. Its fuse comes along the wall from 13 m to the right."""
    m.box((0, -.2, -.05), (2, .7, .1), OAK)
    m.lathe([(.3, 0), (.4, .25), (.4, .6), (.3, .85)], RED, 12)
    print_on(m, "TNT", 0, -.42, .43, .2, PAPER)
    for i in range(8):
        m.box(((-.7, .7)[i % 2], -.1, .11 + .23 * (i // 2)), (.45, .4, .21), (PAPER, HEMP, NAVY)[i % 3], .01)
    m.rope([(0, -.1, .83), (.12, -.2, 1.02), (1.02, -.36, .97), (1.08, -.36, -.5), (3, -.3, 1.8), (5.5, -.3, -1),
            (8, -.3, 1.8), (10.5, -.3, -1), (13, -.3, 1.2)], .03, '#e8cf9a', 8)


@THINGS.add
def chimney_stack(m, d):
    m.box((0, 0, 1), (1.1, .8, 2), '#a5523a', .02)
    m.box((0, 0, 2.05), (1.25, .95, .14), '#d9cfc0', .02)
    for x in (-.28, .28):
        with m.at(x, 0, 2.1):
            m.lathe([(.16, 0), (.12, .5)], '#c8764a', 8)


@THINGS.add
def decoy_switch(m, d):
    m.bar((0, 0, 0), (0, 0, 1.3), .04, IRON, 6)
    m.box((0, 0, 1.55), (.6, .3, .6), PAPER, .03)
    face_disc(m, .2, -.17, 1.55, '*ff3a2a')
    on = d.part("broken", hidden=True, alone=True)
    on.bar((0, 0, 0), (0, 0, 1.3), .04, IRON, 6)
    on.ball((0, 0, 1.55), .26, '*fff0c0', 10, 6)
    d.solid("whole_col", (-.35, -.25, 1.2), (.35, .25, 1.9))


# ---------------------------------------------------------------- the office
def files(m, x, y, z, count, seed):
    for i in range(count):
        with m.at(x, y, z + .14 + .28 * i, turn=(seed * 37 + i * 53) % 24 - 12):
            m.box((0, 0, 0), (.62, .48, .26), (PAPER, HEMP, PAPER, '#9db4c8')[(seed + i * 3) % 4], .015)


@THINGS.add
def office_porch(m, d):
    """Its wall is at the origin. The balcony's floor is 3.5 m up."""
    m.box((0, -.05, 1.4), (2.2, .1, 2.8), '#2f6b45', .02)
    for s in (-1, 1):
        m.bar((s * 2.9, -1.2, 0), (s * 2.9, -1.2, 2.8), .16, PAPER, 10)
    m.box((0, -.7, 3.15), (6.6, 1.4, .7), NAVY, .03)
    print_on(m, "MARCHBANK & DAUGHTER", 0, -1.42, 3.15, .33, GILT)
    for i, count in enumerate((2, 4, 5, 6, 5, 4, 2)):
        files(m, (i - 3) * .66, -.6, 0, count, i)
    for i in range(9):
        files(m, (i - 4) * .7, -1.15, 3.5, 2 + i % 2, i)
    d.solid("balcony_col", (-3.3, -1.4, 2.8), (3.3, 0, 3.5))


@THINGS.add(ground=False)
def claims_bale(m, d):
    """Hangs from a jib whose wall is 3 m behind."""
    settled = d.part("settled", alone=True, hidden=True)  # paper doesn't splinter
    for i in range(16):
        x, y = (i % 4 - 1.5), (i // 4 - 1.5)
        files(m, x * .64, y * .52, 0, 3, i)
        files(settled, x * .8, y * .7, 0, 1 + i * 7 % 3, i)
    for x in (-.9, .9):
        m.rope([(0, 0, 2), (x, -1.08, .85), (x, -1.08, 0), (x, 1.08, 0), (x, 1.08, .85), (0, 0, 2)], .035, DARK, 4)
    m.box((0, 0, 2), (.35, .25, .5), YELLOW, .04)
    jib = d.part("rope", (0, 0, 2.2))
    jib.bar((0, 0, 0), (0, 0, .8), .03, DARK, 5)
    jib.bar((0, -.2, .8), (0, 3, .8), .08, IRON, 6, True)
    jib.bar((0, .4, .8), (0, 3, 2.2), .04, IRON, 5)
    d.solid("whole_col", (-1.5, -1.3, 0), (1.5, 1.3, .85))


# ---------------------------------------------------------------- keys, shields
def key(m):
    ring = circle(.2, 16)
    m.rope([ring[-2], *ring, ring[1]], .05, GOLD, 8, up=(0, 1, 0))
    m.bar((0, 0, .2), (0, 0, 1.35), .05, GOLD, 10, True)
    for z, long in ((1.28, .32), (1.14, .2), (1, .32)):
        m.box((long / 2, 0, z), (long, .06, .09), GOLD)


@THINGS.add(ground=False, detail=1.6, edges=.006)
def great_key(m, d):
    key(m)


@THINGS.add(ground=False, detail=1.6, edges=.006)
def great_racket(m, d):
    m.bar((0, 0, -.1), (0, 0, .75), .05, GOLD, 10, True)
    ring = circle(.24, 18, z=1.07, stretch=1.35)
    m.rope([ring[-2], *ring, ring[1]], .035, GOLD, 8, up=(0, 1, 0))
    for k in (-.12, 0, .12):
        m.bar((k, 0, .79), (k, 0, 1.35), .01, '*ffffff', 3)
        m.bar((-.22, 0, 1.07 + k * 1.3), (.22, 0, 1.07 + k * 1.3), .01, '*ffffff', 3)


@THINGS.add
def key_post(m, d):
    """Its key sticks out to the right, at the height of a man's hands."""
    m.box((0, 0, .08), (1.04, .84, .16), STEEL, .03)
    m.box((0, 0, .95), (.9, .7, 1.7), IRON, .05)
    m.box((0, -.35, .95), (.76, .03, 1.5), BRASS, .01)
    m.box((0, -.365, .95), (.7, .02, 1.44), '#2c4a55', .008)
    for x in (-.29, .29):
        for z in (.3, 1.6):
            with m.at(x, -.378, z):
                m.lathe([(.012, -.018), (.03, -.012), (.035, .01)], STEEL, 12, 'y')
    print_on(m, "VAULT", 0, -.378, 1.3, .17, '#f0c850')
    with m.at(.45, 0, 1.25):
        m.lathe([(.2, -.01), (.2, .02), (.16, .035)], BRASS, 20, 'x')
    m.bar((0, 0, 1.8), (0, 0, 3), .05, IRON, 6)
    m.ball((0, 0, 3.4), .5, '*ff2a1a', 20, 12)
    with m.at(1.15, 0, 1.25, roll=-90):
        key(m)


@THINGS.add
def gun_shield(m, d):
    """Steel below, armoured glass above."""
    m.box((0, 0, .55), (1.9, .1, 1.1), '#56666e', .02)
    print_on(m, "M & D", 0, -.06, .6, .3, BRASS)
    m.rope([(-.92, 0, 1.1), (-.92, 0, 2.5), (.92, 0, 2.5), (.92, 0, 1.1)], .05, '#56666e', 5)
    m.both([(-.9, 0, 1.1), (.9, 0, 1.1), (.9, 0, 2.5), (-.9, 0, 2.5)], '~a0d8ff14')
    for s in (-1, 1):
        m.box((s * .8, .2, .05), (.12, 1, .1), IRON)


# ---------------------------------------------------------------- money
@THINGS.add
def sidecar(m, d):
    """For a motorcycle's left side."""
    paint = lambda ring, seg: '%f2e6c8' if seg in (0, 7, 8, 15) else '%b8281e'  # a stripe along each side
    m.tube([((0, y, z), (wide, high))
            for y, wide, high, z in ((.98, .05, .04, .6), (.94, .13, .1, .59), (.82, .22, .2, .56), (.6, .3, .29, .53),
                                     (.2, .34, .34, .52), (-.3, .34, .33, .52), (-.7, .29, .27, .5),
                                     (-.95, .21, .19, .47), (-1.1, .12, .11, .45), (-1.17, .04, .04, .44))], paint, 16)
    rim = [(cos(t) * .24, .1 + sin(t) * .42, .84 - .05 * sin(t)**2) for t in (2 * pi * i / 24 for i in range(25))]
    m.poly(rim[:-1], '#2a1c16')
    m.rope(rim, .03, '#5a3420', 8)
    m.rope([(cos(t) * .25, -.36, .76 + sin(t) * .3) for t in (pi * i / 10 for i in range(11))], .014, '%d8dee2', 6)
    m.both([(cos(t) * .245, -.36, .76 + sin(t) * .29) for t in (pi * i / 10 for i in range(11))], '~c8e4f028')
    for y in (-.5, .45):
        m.bar((-.8, y, .33), (.42, y * .3, .3), .03, IRON, 8)
    with m.at(.46, 0, .32):
        m.lathe([(.26, -.05), (.31, -.045), (.325, 0), (.31, .045), (.26, .05)], DARK, 28, 'x', (False, False))
        m.lathe([(.262, -.03), (.262, .03)], '%d8dee2', 28, 'x')
        m.lathe([(.07, -.05), (.07, .07), (.04, .09)], '%b8281e', 14, 'x')
        m.tube([((0, cos(t) * .37, sin(t) * .37), (.085, .012))
                for t in (pi * (.04 + .92 * i / 12) for i in range(13))], '%b8281e', 8, up=(1, 0, 0))
    with m.at(0, .7, .76):
        m.lathe([(.16, 0), (.23, .07), (.24, .17), (.19, .28), (.08, .36), (.07, .39), (.13, .46)],
                made('#b9a36c', 'sacking'), 16)
        m.lathe([(.075, .355), (.09, .375), (.075, .395)], OAK, 12)


@THINGS.add(ground=False)
def dog(m, d):
    """A dachshund: long, low and sure of himself."""
    fur, belly, muzzle = '#8a4a22', '#c48a55', '#d9b98c'
    coat = lambda ring, seg: belly if seg in (5, 6, 7) else fur
    m.tube([((0, .47, .37), (.05, .05)), ((0, .42, .37), (.12, .13)), ((0, .28, .35), (.15, .155)),
            ((0, 0, .345), (.135, .14)), ((0, -.24, .36), (.155, .175)), ((0, -.36, .42), (.125, .15)),
            ((0, -.43, .54), (.085, .10)), ((0, -.47, .64), (.08, .09))], coat, 12)
    m.tube([((0, -.385, .70), (.05, .05)), ((0, -.43, .715), (.105, .10)), ((0, -.52, .71), (.115, .105)),
            ((0, -.60, .685), (.085, .08)), ((0, -.70, .655), (.058, .052)), ((0, -.79, .645), (.048, .042)),
            ((0, -.815, .645), (.03, .028))], lambda ring, seg: muzzle if ring > 3 else fur, 12)
    m.ball((0, -.822, .665), (.032, .026, .024), INK, 8, 5)
    m.tube([((0, -.385, .475), (.122, .142)), ((0, -.41, .525), (.108, .126))], RED, 12)
    m.ball((0, -.53, .45), (.026, .014, .03), GILT, 8, 5)
    for s in (-1, 1):
        m.tube([((s * .095, -.47, .775), (.02, .045)), ((s * .135, -.475, .72), (.022, .07)),
                ((s * .148, -.485, .62), (.022, .075)), ((s * .14, -.49, .555), (.016, .045))], OAK, 8, up=(0, 1, 0))
        m.ball((s * .062, -.585, .74), (.02, .02, .022), INK, 8, 5)
        m.ball((s * .072, -.6, .748), .006, '#ffffff', 5, 3)
        for y, thigh in ((-.25, .07), (.33, .085)):
            m.tube([((s * .10, y, .36), thigh), ((s * .115, y + .01, .22), thigh * .8), ((s * .11, y, .09), .04),
                    ((s * .11, y, .03), .042)], fur, 8, up=(0, 1, 0))
            m.ball((s * .11, y - .03, .03), (.05, .07, .035), muzzle, 8, 5)
    d.part("tail", (0, .45, .40), alone=True).tube([((0, 0, 0), .036), ((0, .10, .05), .032), ((0, .2, .14), .025),
                                                    ((0, .27, .27), .012)], fur, 8)


@THINGS.add(ground=False)
def bank_sign(m, d):
    m.box((0, 0, 0), (12, .2, 1.5), NAVY, .04)
    print_on(m, "LOCKE'S SAVINGS BANK", 0, -.12, 0, .65, GILT)


@THINGS.add(ground=False)
def prop_net(m, d):
    """A landing net, held up like an umbrella, and aslant, clear of his face."""
    m.bar((0, 0, -.35), (0, 0, 1.4), .022, OAK, 8)
    bag = lambda r, z: [(x, y - .57, z) for x, _, y in circle(r, 24)]
    m.rope(bag(.55, 1.4), .026, '#e0602a', 8)
    deep = ((.55, 1.4), (.53, 1.25), (.47, 1.1), (.37, .96), (.23, .84), (.06, .77))
    for r, z in deep[1:]:
        m.rope(bag(r, z)[::2], .007, PAPER, 3)
    for i in range(0, 24, 2):
        m.rope([bag(r, z)[i] for r, z in deep], .007, PAPER, 3)
    m.blob((0, -.57, .92), .15, GOLD, 1, sub=2, rough=.08)
    for v in m.points:
        v.x -= .6 * v.z


if __name__ == "__main__":
    run(THINGS, "props")
