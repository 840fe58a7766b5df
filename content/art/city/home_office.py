"""What tells that a firm of marksmen lives in the family house of cj_home.py."""
import random
from math import cos, pi, sin

from interior import picture, rifle, ring
from kit import shade
from lettering import write

RAIL = .95  # how high the panelling is
WOOD, PAPER, CLOTH, BRASS = '#6e4a32', '#8b9672', '#b5623a', '#c9a550'


def lining(W, x0, z0, x1, z1):
    """Panels to the height of a sill, and striped paper above."""
    if z0 < RAIL - .01:
        top = min(z1, RAIL)
        n = max(1, round((x1 - x0) / .62))
        w = (x1 - x0) / n
        for i in range(n):
            x = x0 + w * i
            W.quad(x, z0, x + w, top, 0, WOOD)
            if w > .3 and top - z0 > .5:
                W.bar(x + .07, z0 + .18, x + w - .07, top - .09, 0, .012, shade(WOOD, 1.16))
                W.quad(x + .12, z0 + .23, x + w - .12, top - .14, .014, shade(WOOD, .92))
        if z1 > RAIL:
            W.bar(x0, RAIL - .03, x1, RAIL + .02, 0, .035, shade(WOOD, 1.2), False)
        z0 = top
    if z1 - z0 < .01:
        return
    n, k = max(1, round((x1 - x0) / .16)), max(1, round((z1 - z0) / .7))
    for i in range(n):
        for j in range(k):
            W.quad(x0 + (x1 - x0) * i / n, z0 + (z1 - z0) * j / k, x0 + (x1 - x0) * (i + 1) / n,
                   z0 + (z1 - z0) * (j + 1) / k, 0, shade(PAPER, 1.05 if i % 2 else .93))


def curtains(W, x0, x1, low, high):
    """Drawn to both sides of a window, on a brass rod."""
    W.bar(x0 - .38, high + .10, x1 + .38, high + .125, .09, .115, BRASS)
    for a in (x0 - .34, x1 - .02):
        for k in range(6):
            W.bar(a + k * .06, max(low - .25, .03), a + k * .06 + .06, high + .11, .055, (.10, .13)[k % 2],
                  shade(CLOTH, (.86, 1.06)[k % 2]))


def street_map(W, x, z, w, h):
    """The town between its hills and the sea, as it hangs in every police station."""
    W.bar(x, z, x + w, z + h, .03, .034, '#e8dcc0')
    W.quad(x + .03, z + .03, x + w - .03, z + h * .3, .036, '#6fa3b8')
    rnd = random.Random(4)
    for i in range(9):
        for j in range(5):
            a, b = x + .05 + i * (w - .1) / 9, z + h * .34 + j * h * .125
            W.quad(a, b, a + (w - .1) / 9 * rnd.uniform(.7, .86), b + h * .1, .036,
                   rnd.choice(('#c9b48c', '#d4a27a', '#b9c096', '#c9b48c')))


def case_board(W, x, z, w=2.5, h=1.25):
    """Cork, with the map in its middle and red wool from there to the photographs, which the films pin on."""
    W.bar(x - .05, z - .05, x + w + .05, z + h + .05, 0, .025, shade(WOOD, .7))
    W.quad(x, z, x + w, z + h, .028, '#b98a5c')
    street_map(W, x + w * .31, z + h * .2, w * .38, h * .62)
    rnd = random.Random(12)
    for a, b, col in ((.025, .07, '#f4f0e6'), (.15, .06, '#e9d060'), (.33, .03, '#f4f0e6'), (.45, .02, '#f4f0e6'),
                      (.6, .03, '#7fb0a0'), (.72, .08, '#f4f0e6'), (.87, .05, '#d8705a'), (.34, .86, '#f4f0e6'),
                      (.52, .87, '#e9d060')):
        s = rnd.uniform(.10, .15)
        W.quad(x + w * a, z + h * b, x + w * a + s, z + h * b + s * .8, .031, col)
    for (a, b), (c, d) in (((.1, .86), (.42, .6)), ((.1, .42), (.40, .42)), ((.24, .7), (.48, .66)),
                           ((.78, .8), (.58, .6)), ((.9, .42), (.62, .44)), ((.78, .8), (.9, .42))):
        p, q = (x + w * a, z + h * b), (x + w * c, z + h * d)
        W.m.tube([(W.p(*p, .06), .004), (W.p(*q, .06), .004)], '#c8281e', 4)
        for end in (p, q):
            W.bar(end[0] - .011, end[1] - .011, end[0] + .011, end[1] + .011, .03, .066, '#d83a2a')


def sign(W, x, z, w=2.6, h=.30):
    """The firm's own."""
    W.bar(x - w / 2, z, x + w / 2, z + h, 0, .04, '#1f3a38')
    for a in (z + .02, z + h - .035):
        W.quad(x - w / 2 + .03, a, x + w / 2 - .03, a + .015, .043, BRASS)
    write(W, "MARCHBANK & DAUGHTER", x, z + h / 2, .13, .045, '#e6c678', w - .2)


def gun_rack(W, x, z):
    """Three rifles over one another, and a target that somebody is proud of."""
    for a in (.12, 1.05):
        W.bar(x + a, z - .2, x + a + .09, z + 1.0, 0, .04, shade(WOOD, .75))
    for k, col in enumerate(('#7a4a2c', '#4b5145', '#5f3a26')):
        rifle(W, x, z + .40 * k, 1.25, col)


def target(W, x, z, r=.27):
    W.bar(x - r - .05, z - r - .05, x + r + .05, z + r + .05, 0, .015, '#efe6d2')
    for k, col in enumerate(('#23282b', '#efe6d2', '#23282b', '#c8281e')):
        ring(W, x, z, r * (.75 - .25 * k) if k < 3 else 0, r * (1 - .25 * k), .018, col)
    for a, b in ((.01, .02), (-.015, .005), (.02, -.015), (.0, -.02), (-.02, .03)):
        W.m.poly([W.p(x + a + cos(t * pi / 4) * .009, z + b + sin(t * pi / 4) * .009, .021) for t in range(8)],
                 '#0c0c0e')


def cabinets(m, x, y, z, n=2, rot=0, open_drawer=1):
    """For papers. One drawer never closes."""
    with m.at(x, y, z, rot):
        for i in range(n):
            a = (i - (n - 1) / 2) * .5
            m.box((a, 0, 0), (.48, .5, 1.28), '#5d7268', .01)
            for k in range(4):
                out = .16 if i == open_drawer and k == 3 else 0
                m.box((a, -.26 - out / 2, .04 + k * .31), (.44, .02 + out, .28), '#6f867a', .006, bottom=True)
                m.box((a, -.285 - out, .2 + k * .31), (.12, .02, .02), BRASS, bottom=True)
                m.box((a, -.275 - out, .25 + k * .31), (.09, .008, .04), '#f4f0e6', bottom=True)
                if out:
                    for j in range(4):
                        m.box((a, -.29 - .03 * j, .3 + k * .31), (.36, .006, .06), ('#e9d9a8', '#d8c48a')[j % 2])


def trophies(W, x, z, n=4, step=.17):
    """Cups for shooting, on a shelf or a mantelpiece."""
    for k in range(n):
        h = (.22, .15, .26, .17)[k % 4]
        p = W.p(x + step * k, z, .2)
        W.m.lathe(tuple(p), [(.045, 0), (.045, .03), (.012, .05), (.014, h * .45), (.05, h * .6), (.06, h), (.052, h)],
                  (BRASS, '#b9c0c2')[k % 2], 12)


def family(W, x, z):
    """Pictures in many frames, as they gather on a wall."""
    for a, b, w, h, cols in ((0, .1, .42, .55, ('#3d4a3c', '#e9d9b8', '#b5523a')), (.5, 0, .55, .40,
                                                                                    ('#7fa0ac', '#5f7a4c', '#f0e2b8')),
                             (.5, .46, .36, .30, ('#e9dcc2', '#3d6a78',
                                                  '#d8903a')), (.93, .46, .36, .36, ('#5a3a34', '#d8b08a', '#e9dcc2')),
                             (1.12, .02, .30, .36, ('#c9b48c', '#7a4a3a', '#f4f0e6'))):
        picture(W, x + a, z + b, w, h, cols, (BRASS, '#2f2a26')[int(a * 10) % 2])
