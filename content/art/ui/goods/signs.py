"""The places that the home screen and the map lead to, each as a thing that one finds there."""
from math import cos, pi, sin

from kit import Mesh
from mathutils import Matrix, Vector as V
from shapes import ball, disc, outline, star
from studio import add
from treasure import GOLD

LIME, RED, BLUE, NAVY, PAPER, WOOD, STEEL = '#c9f24b', '#e5484d', '#3f86e0', '#22344a', '#f6efdd', '#a8642c', '#5b6877'


def flat(m, points, y, thick, colour):
    outline(m, [V((x, y, z)) for x, z in points], thick, colour)


def arsenal():
    """A rifle with a scope, on its way up."""
    m, k, g = Mesh(), Mesh(), Mesh()
    R = Matrix.Rotation(-.62, 3, 'Y')
    at = lambda x, z, y=0: R @ V((x, y, z))
    shape = lambda pts: [at(x, z, .11) for x, z in pts]
    outline(m, shape([(-1.5, -.42), (-1.5, .10), (-.7, .16), (.72, .12), (.72, -.10), (-.25, -.14), (-.42, -.52), (-.66, -.50),
                      (-.62, -.16), (-.9, -.2)]), .24, WOOD)
    add(m, .45, 0, .06, 20)
    k.tube([(at(-.6, .16), .10), (at(.3, .16), .10), (at(.32, .16), .065), (at(1.5, .16), .06), (at(1.5, .16), .10),
            (at(1.74, .16), .10)], STEEL, None, 20, (0, 1, 0))
    k.box(at(.05, -.26), (.26, .16, .34), '#39434e', None, .02, R)
    add(k, .3, .5, .08, 30)
    g.tube([(at(-.62, .46), .15), (at(-.4, .46), .15), (at(-.34, .46), .10), (at(.34, .46), .10), (at(.42, .46), .19),
            (at(.66, .46), .19)], '#2a333d', None, 24, (0, 1, 0))
    for x in (-.2, .2):
        g.box(at(x, .31), (.09, .12, .16), '#2a333d', None, .01, R)
    g.tube([(at(.655, .46), .16), (at(.675, .46), .15)], '#7fd8ff', None, 24, (0, 1, 0))
    add(g, .3, .2, .1, 30)


def shop():
    """A stall with a striped roof."""
    m, k = Mesh(), Mesh()
    m.box((0, .1, .32), (1.7, .8, .64), BLUE, None, .04)
    m.box((0, .04, .68), (1.86, .98, .10), '#ffe1ad', None, .03)
    for x in (-.82, .82):
        m.box((x, -.2, 1.0), (.09, .09, .8), '#ffe1ad')
        m.box((x, .42, 1.0), (.09, .09, .8), '#ffe1ad')
    add(m, .5, 0, .06, ao=.2)
    for i in range(7):
        x = (i - 3) * .29
        colour = RED if i % 2 == 0 else '#fff6ea'
        ring = lambda y, z: [V((x - .145, y, z)), V((x + .145, y, z)), V((x + .145, y, z - .06)), V((x - .145, y, z - .06))]
        k.loft([ring(.5, 1.86), ring(-.1, 1.74), ring(-.62, 1.40)], colour)
        flat(k, [(x - .145, 1.40), (x + .145, 1.40)] + [(x + .145 * cos(a), 1.22 - .11 * sin(a)) for a in
                                                        (pi * j / 8 for j in range(9))], -.60, .05, colour)
    add(k, .5, 0, .08, 20)
    c = Mesh()
    for x, z in ((-.42, .98), (.1, .94), (.5, .9)):
        ball(c, (x, -.2, z), .2, {-.42: '#ff9d3c', .1: LIME, .5: '#ffd24a'}[x])
    add(c, .35, 0, .1)


def events():
    """A target with a shot in the middle."""
    m = Mesh()
    for s in (-1, 1):
        m.box((s * .42, .25, .30), (.12, .10, 1.0), WOOD, None, .02, Matrix.Rotation(s * -.22, 3, 'Y'))
    add(m, .5, 0, .05)
    k = Mesh()
    for i, (r, colour) in enumerate(((.88, '#fff6ea'), (.70, RED), (.50, '#fff6ea'), (.30, RED))):
        y = .16 - .05 * i
        rim = (0, r), (.06, r), (.08, r - .02)
        disc(k, V((0, y, 1.02)), V((0, -1, 0)), V((1, 0, 0)), V((0, 0, 1)), rim, colour, colour)
    add(k, .45, 0, .1, 30)
    a = Mesh()
    tip, end = V((.02, -.10, 1.04)), V((.72, -.95, 1.66))
    a.tube([(tip, .045), (end, .045)], '#ffe1ad', None, 10, (0, 1, 0))
    d = (end - tip).normalized()
    side = d.cross(V((0, 0, 1))).normalized()
    for w in (side, d.cross(side)):
        for s in (-1, 1):
            a.loft([[end - d * .38, end - d * .30 + w * s * .18, end + d * .04 + w * s * .18, end - d * .04],
                    [p + side * .02 + V((0, 0, .02)) for p in
                     (end - d * .38, end - d * .30 + w * s * .18, end + d * .04 + w * s * .18, end - d * .04)]], LIME)
    add(a, .45, 0, .15)


def characters():
    """One in a green jacket with a fleece collar, as the first of them wears it."""
    m, k, h = Mesh(), Mesh(), Mesh()
    m.tube([((0, 0, z), q) for z, q in ((0, .62), (.3, .62), (.5, .55), (.66, .38), (.72, .2))], '#2f8a4c', None, 32,
           (0, 1, 0))
    add(m, .55, 0, .08, 50)
    k.tube([((0, 0, z), q) for z, q in ((.58, .30), (.60, .42), (.70, .40), (.78, .30))], '#f3e6c8', None, 28, (0, 1, 0))
    ball(k, (0, 0, 1.12), .40, '#f0c8a4')
    for s in (-1, 1):
        ball(k, (s * .15, -.36, 1.12), .05, '#1c2430')
        ball(k, (s * .40, .0, 1.10), .09, '#f0c8a4')
    add(k, .5, 0, .04, 50)
    h.tube([((0, .07, z), q) for z, q in ((1.22, .40), (1.34, .42), (1.48, .34), (1.56, .18))], '#6b3f22', None, 28,
           (0, 1, 0))
    h.tube([((-.22, -.22, 1.40), .12), ((.05, -.32, 1.44), .15), ((.26, -.20, 1.40), .10)], '#6b3f22', None, 16,
           (0, 0, 1))
    add(h, .45, 0, .04, 50)


def matches():
    """Blue against red."""
    m, k = Mesh(), Mesh()
    for s, coat, cap in ((-1, BLUE, '#2a62b0'), (1, RED, '#b02a32')):
        x = s * .56
        m.tube([((x, .1, z), q) for z, q in ((0, .50), (.3, .50), (.5, .44), (.66, .30), (.74, .12))], coat, None, 28,
               (0, 1, 0))
        ball(m, (x, .1, 1.04), .34, '#f0c8a4')
        k.tube([((x, .1, z), q) for z, q in ((1.10, .37), (1.24, .38), (1.40, .30), (1.46, .12))], cap, None, 28, (0, 1, 0))
        k.box((x, -.25, 1.14), (.44, .26, .05), cap, None, .02)
        k.box((x, -.235, 1.02), (.44, .06, .10), '#10161c', None, .03)
    add(m, .5, 0, .08, 50)
    add(k, .5, 0, .08, 40)
    b = Mesh()
    flat(b, [(.16, 1.62), (-.30, .70), (-.02, .74), (-.16, .02), (.32, .92), (.04, .88)], -.50, .10, '#ffd24a')
    add(b, .35, .1, .35)


def daily():
    """A calendar with a star on today."""
    m, k = Mesh(), Mesh()
    m.box((0, 0, .72), (1.4, .26, 1.44), PAPER, None, .05)
    add(m, .6, 0, .08)
    k.box((0, -.01, 1.30), (1.46, .32, .42), RED, None, .05)
    for x in (-.40, .40):
        k.tube([((x, -.02, 1.36), .07), ((x, -.02, 1.72), .07)], '#dfe7ee', None, 14, (0, 1, 0))
    add(k, .4, .05, .08)
    s = Mesh()
    flat(s, [(x, .54 + z) for x, z in star(.42, .18)], -.13, .08, '#ffb92e')
    add(s, .3, .4, .25)


def night_pass():
    """A card with the moon on it."""
    m, k = Mesh(), Mesh()
    R = Matrix.Rotation(.14, 3, 'Y')
    m.box((0, 0, .8), (1.16, .12, 1.6), GOLD, None, .05, R)
    add(m, .3, .55, .12)
    k.box((0, -.05, .8), (1.0, .10, 1.44), '#4a2f9e', None, .04, R)
    add(k, .4, 0, .15)
    s = Mesh()
    at = lambda x, z: R @ V((x, 0, z)) + V((0, -.10, .8)) 
    moon = [(.36 * cos(a), .36 * sin(a)) for a in (pi * (.30 + 1.4 * i / 20) for i in range(21))]
    bite = [(.14 + .27 * cos(a), .27 * sin(a)) for a in (pi * (1.62 - 1.24 * i / 20) for i in range(21))]
    outline(s, [at(x + .02, z + .1) for x, z in moon + bite], .06, '#ffe07a')
    outline(s, [at(x + .22, z + .2) for x, z in star(.15, .06)], .06, '#fff6d8')
    for x in (-.24, 0, .24):
        outline(s, [at(x + a, b - .46) for a, b in star(.10, .045)], .05, LIME)
    add(s, .35, .1, .45)


def mail():
    """A sealed letter."""
    m, k, s = Mesh(), Mesh(), Mesh()
    R = Matrix.Rotation(-.12, 3, 'Y')
    m.box((0, 0, .6), (1.7, .12, 1.12), PAPER, None, .04, R)
    add(m, .6, 0, .1)
    at = lambda x, z, y: R @ V((x, 0, z)) + V((0, y, .6))
    outline(k, [at(x, z, -.06) for x, z in ((-.82, .54), (.82, .54), (.08, -.10), (-.08, -.10))], .05, '#dccfae')
    add(k, .6, 0, .05)
    disc(s, at(0, -.06, -.10), V((0, -1, 0)), V((1, 0, 0)), V((0, 0, 1)), ((0, .24), (.06, .24), (.09, .20)), RED, '#c9343a')
    add(s, .35, 0, .15, 30)


def offers():
    """A price tag with a percent sign."""
    m, k = Mesh(), Mesh()
    R = Matrix.Rotation(-.5, 3, 'Y')
    at = lambda x, z, y=0: R @ V((x, 0, z)) + V((0, y, .8))
    outline(m, [at(x, z) for x, z in ((-.95, 0), (-.5, .52), (.95, .52), (.95, -.52), (-.5, -.52))], .14, '#ff5a3c')
    add(m, .4, 0, .12)
    disc(k, at(-.58, 0, -.13), V((0, -1, 0)), V((1, 0, 0)), V((0, 0, 1)), ((0, .13), (.03, .13)), '#fff6ea', '#fff6ea')
    for x, z in ((-.02, .22), (.50, -.22)):
        disc(k, at(x, z, -.13), V((0, -1, 0)), V((1, 0, 0)), V((0, 0, 1)), ((0, .15), (.05, .15)), '#fff6ea', '#fff6ea')
    outline(k, [at(x, z, -.13) for x, z in ((-.04, -.34), (.06, -.34), (.52, .34), (.42, .34))], .05, '#fff6ea')
    k.tube([(at(-.58, 0, -.2), .03), (at(-.86, .30, -.3), .03), (at(-1.05, .70, -.1), .03)], '#ffe1ad', None, 8, (0, 1, 0))
    add(k, .5, 0, .2, 30)


def campaign():
    """A folded map with a pin."""
    m = Mesh()
    fold = (-.95, .1), (-.32, -.16), (.32, .1), (.95, -.16)
    for i, colour in enumerate(('#8fd07a', '#a9e08c', '#8fd07a')):
        (x1, y1), (x2, y2) = fold[i:i + 2]
        m.loft([[V((x1, y1, 0)), V((x2, y2, 0)), V((x2, y2, 1.2)), V((x1, y1, 1.2))],
                [V((x1, y1 + .04, 0)), V((x2, y2 + .04, 0)), V((x2, y2 + .04, 1.2)), V((x1, y1 + .04, 1.2))]], colour)
        z1, z2 = ((.2, .55), (.55, .4), (.4, .8))[i]
        m.loft([[V((x1, y1 - .015, z1)), V((x2, y2 - .015, z2)), V((x2, y2 - .015, z2 + .16)), V((x1, y1 - .015, z1 + .16))],
                [V((x1, y1, z1)), V((x2, y2, z2)), V((x2, y2, z2 + .16)), V((x1, y1, z1 + .16))]], '#fff1c9')
    add(m, .6, 0, .12)
    k = Mesh()
    k.tube([((.22, -.3, z), q) for z, q in ((.50, .01), (.86, .15), (1.06, .28), (1.22, .33), (1.40, .32), (1.56, .22), (1.63, .05))],
           RED, None, 28, (0, 1, 0))
    add(k, .3, 0, .15, 50)
    e = Mesh()
    disc(e, V((.20, -.60, 1.26)), V((-.1, -1, .1)).normalized(), V((1, 0, 0)), V((0, 0, 1)), ((0, .13), (.05, .12)), '#fff6ea', '#fff6ea')
    add(e, .4, 0, .2)


def money():
    """Banknotes in a band."""
    m, k = Mesh(), Mesh()
    for i, (dx, turn) in enumerate(((.0, .05), (.05, -.06), (-.03, .02))):
        R = Matrix.Rotation(turn, 3, 'Z')
        z = .17 + .34 * i
        m.box((dx, 0, z), (1.8, .95, .30), '#58b368', None, .03, R)
        m.box((dx, 0, z + .155), (1.6, .78, .02), '#a7e3a1', None, .01, R)
        k.box((dx, 0, z), (.44, 1.0, .35), '#fff1c9', None, .02, R)
    add(m, .6, 0, .1, ao=.2)
    add(k, .5, 0, .1)
    c = Mesh()
    disc(c, V((.0, 0, 1.06)), V((0, 0, 1)), V((1, 0, 0)), V((0, 1, 0)), ((0, .17), (.04, .16)), GOLD, GOLD)
    add(c, .3, .6, .15)


def side_jobs():
    """A camera."""
    m, k, g = Mesh(), Mesh(), Mesh()
    m.box((0, 0, .52), (1.7, .56, 1.0), NAVY, None, .10)
    m.box((-.1, 0, 1.10), (.62, .44, .26), NAVY, None, .07)
    m.box((.62, 0, 1.08), (.24, .24, .14), RED, None, .04)
    add(m, .45, 0, .08)
    k.box((0, -.005, .86), (1.72, .57, .14), '#e8edf2', None, .02)
    disc(k, V((0, -.26, .48)), V((0, -1, 0)), V((1, 0, 0)), V((0, 0, 1)), ((0, .44), (.26, .42), (.30, .38), (.30, .32), (.22, .30)), '#c5d0da', '#0f2033')
    add(k, .3, .45, .1, 30)
    disc(g, V((0, -.46, .48)), V((0, -1, 0)), V((1, 0, 0)), V((0, 0, 1)), ((0, .27), (.04, .2)), '#2f7fd0', '#7fd0ff')
    g.box((.58, -.29, .86), (.24, .03, .10), '#fff6d8')
    add(g, .15, 0, .35, 30)


def elsewhere():
    """A signpost."""
    m, k = Mesh(), Mesh()
    m.tube([((0, .1, 0), .08), ((0, .1, 1.75), .08)], WOOD, None, 14, (0, 1, 0))
    ball(m, (0, .1, 1.80), .13, '#ffd24a')
    add(m, .5, 0, .08)
    for z, s, colour in ((1.36, 1, LIME), (.90, -1, '#ff9d3c'), (.46, 1, '#5cc4ff')):
        flat(k, [(s * x, z + d) for x, d in ((-.55, -.18), (.60, -.18), (.90, 0), (.60, .18), (-.55, .18))][::s], .0, .10, colour)
    add(k, .45, 0, .12)


def bosses():
    """A sheet with a wanted man."""
    m, k = Mesh(), Mesh()
    m.box((0, 0, .85), (1.3, .06, 1.7), '#f0dfb4', None, .02, Matrix.Rotation(.06, 3, 'Y'))
    add(m, .7, 0, .08)
    k.box((0, -.05, 1.46), (.98, .03, .20), RED, None, .01)
    for points in ([(-.42, .30), (.42, .30), (.40, .56), (.20, .72), (-.20, .72), (-.40, .56)],
                   [(.24 * cos(2 * pi * i / 24), .92 + .26 * sin(2 * pi * i / 24)) for i in range(24)],
                   [(-.40, 1.04), (.40, 1.04), (.40, 1.10), (.24, 1.12), (.20, 1.32), (-.20, 1.32), (-.24, 1.12), (-.40, 1.10)]):
        flat(k, points, -.035, .05, '#3a2a22')
    add(k, .6, 0, .05)


def house():
    """The firm's house, with a light on."""
    m, k = Mesh(), Mesh()
    m.box((0, 0, .42), (1.3, .8, .84), '#ffe1ad', None, .03)
    add(m, .6, 0, .08, ao=.2)
    k.loft([[V((x, y, z)) for x, z in ((-.86, .80), (.86, .80), (0, 1.52))] for y in (-.52, .52)], RED)
    k.box((.42, .1, 1.30), (.2, .2, .5), '#b5583a', None, .02)
    k.box((-.28, -.41, .30), (.36, .05, .60), WOOD, None, .02)
    add(k, .5, 0, .08, 20)
    g = Mesh()
    g.box((.30, -.41, .46), (.36, .05, .34), '#ffe07a', None, .01)
    add(g, .4, 0, .6)


def workbench():
    """A box of tools."""
    m, k = Mesh(), Mesh()
    m.box((0, 0, .36), (1.6, .8, .72), RED, None, .05)
    m.box((0, 0, .80), (1.66, .86, .16), '#c9343a', None, .04)
    m.tube([((-.5, 0, .86), .05), ((-.46, 0, 1.16), .06), ((.46, 0, 1.16), .06), ((.5, 0, .86), .05)], '#2a333d', None, 12,
           (0, 1, 0))
    add(m, .4, .05, .08, ao=.2)
    for x in (-.42, .42):
        k.box((x, -.43, .72), (.20, .06, .26), '#dfe7ee', None, .02)
    add(k, .3, .5, .1)
    w = Mesh()
    flat(w, [(-.20, .12), (.20, .52), (.30, .42), (-.10, .02)], -.40, .05, '#ffe1ad')
    disc(w, V((.27, -.40, .49)), V((0, -1, 0)), V((1, 0, 0)), V((0, 0, 1)), ((0, .15), (.05, .15)), '#ffe1ad', RED)
    add(w, .35, .2, .1)


def skills():
    """A book with a flash."""
    m, k = Mesh(), Mesh()
    R = Matrix.Rotation(.10, 3, 'Y')
    m.box((.03, .02, .78), (1.12, .26, 1.42), PAPER, None, .02, R)
    add(m, .7, 0, .08)
    for y in (-.14, .18):
        k.box((0, y, .78), (1.24, .06, 1.56), '#2f9a8c', None, .02, R)
    k.box(R @ V((-.60, 0, 0)) + V((0, .02, .78)), (.07, .36, 1.56), '#23786d', None, .02, R)
    add(k, .45, 0, .1)
    b = Mesh()
    flat(b, [(.18, 1.30), (-.24, .72), (.0, .74), (-.10, .26), (.30, .90), (.06, .88)], -.17, .06, '#ffd24a')
    add(b, .3, .1, .4)


def errands():
    """A list with ticks."""
    m, k = Mesh(), Mesh()
    m.box((0, .03, .85), (1.3, .10, 1.7), WOOD, None, .05)
    add(m, .5, 0, .06)
    k.box((0, -.04, .78), (1.10, .05, 1.42), PAPER, None, .01)
    k.box((0, -.08, 1.56), (.56, .14, .20), '#b8c4cf', None, .03)
    for z, colour in ((1.16, '#35b36a'), (.78, '#35b36a'), (.40, '#c4b594')):
        flat(k, [(-.06, z - .05), (.42, z - .05), (.42, z + .05), (-.06, z + .05)], -.065, .02, '#b7a988')
        flat(k, [(-.42, z + .02), (-.36, z + .08), (-.30, z), (-.16, z + .16), (-.10, z + .10), (-.30, z - .12)], -.065, .03,
             colour)
    add(k, .55, 0, .1)


def market():
    """A case that nobody asks about."""
    m, k = Mesh(), Mesh()
    m.box((0, 0, .52), (1.7, .52, 1.04), '#2b2f3a', None, .07)
    m.tube([((-.26, 0, 1.02), .05), ((-.24, 0, 1.26), .055), ((.24, 0, 1.26), .055), ((.26, 0, 1.02), .05)], '#454c5c', None,
           12, (0, 1, 0))
    add(m, .4, .1, .08)
    for x in (-.52, .52):
        k.box((x, -.27, .86), (.22, .05, .16), GOLD, None, .02)
    for x in (-.78, .78):
        k.box((x, 0, .52), (.18, .56, 1.08), '#4a5263', None, .04)
    add(k, .3, .4, .15)
    c = Mesh()
    spade = [(0, .82), (.25, .52), (.24, .36), (.10, .32), (.04, .38), (.10, .18), (-.10, .18), (-.04, .38), (-.10, .32), (-.24, .36),
             (-.25, .52)]
    flat(c, spade, -.265, .05, '#5fe0d0')
    add(c, .3, .1, .35)


def boards():
    """A cup."""
    m = Mesh()
    m.tube([((0, 0, z), r) for z, r in ((.34, .10), (.52, .10), (.62, .30), (.86, .48), (1.30, .56), (1.42, .60), (1.42, .50),
                                        (1.20, .44))], GOLD, None, 36, (0, 1, 0), (True, True))
    for s in (-1, 1):
        m.tube([((s * .50, 0, 1.24), .06), ((s * .82, 0, 1.20), .065), ((s * .84, 0, .92), .065), ((s * .46, 0, .78), .055)], GOLD,
               None, 12, (0, 1, 0))
    add(m, .25, .6, .18, 50)
    k = Mesh()
    k.box((0, 0, .10), (.84, .64, .20), '#3a2a5e', None, .04)
    k.box((0, 0, .27), (.56, .44, .16), '#4a3578', None, .03)
    flat(k, [(x, 1.06 + z) for x, z in star(.24, .10)], -.54, .06, '#fff6d8')
    add(k, .4, 0, .1)


SIGNS = {
    'sign_arsenal': arsenal,
    'sign_shop': shop,
    'sign_events': events,
    'sign_characters': characters,
    'sign_matches': matches,
    'sign_daily': daily,
    'sign_pass': night_pass,
    'sign_mail': mail,
    'sign_offers': offers,
    'sign_campaign': campaign,
    'sign_money': money,
    'sign_side_jobs': side_jobs,
    'sign_elsewhere': elsewhere,
    'sign_bosses': bosses,
    'sign_house': house,
    'sign_workbench': workbench,
    'sign_skills': skills,
    'sign_errands': errands,
    'sign_market': market,
    'sign_boards': boards,
}
