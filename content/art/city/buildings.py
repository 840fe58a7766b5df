"""Roofs with all that stands on them, and whole buildings."""
import random
from math import atan2, cos, degrees, hypot, pi, radians, sin

from mathutils import Vector as V

from canvas import canopy
from kit import colour, HANGS, HOME, made, PUDDLE, shade, stuff_of, Z
from shared.made import BRICK, CANVAS, FELT, GRASS, PANTILES, PLANKS, PLASTER, SHEET, SLABS
from walls import BEHIND, facade, GLASSES, LIT, side_wall, STYLE, Wall, WALLS


# ---------------------------------------------------------------- roofs
def tank(m, x, y, z):
    for a in (-.8, .8):
        for b in (-.8, .8):
            m.box((x + a, y + b, z), (.14, .14, 2.2), '#5a4334')
    m.lathe((x, y, z + 2.1), [(1.3, 0), (1.25, 2.3)], '#94664a', 14)
    m.lathe((x, y, z + 4.4), [(1.45, 0), (.06, 1.0)], '#5f6a6c', 14)
    m.lathe((x, y, z + 2.1), [(.02, 0), (1.29, .01)], '#6e4c36', 14)
    for k in (.3, 1.1, 1.9):
        m.lathe((x, y, z + 2.1 + k), [(1.31, 0), (1.31, .08)], '#3f3a36', 14)
    m.solid((x - 1.1, y - 1.1, z + 2), (x + 1.1, y + 1.1, z + 5))


def aircon(m, x, y, z, rot=0):
    with m.at(x, y, z, rot):
        m.box((0, 0, .15), (1.5, 1.1, .95), made('#c9cecd', SHEET), .05)
        m.box((0, 0, 0), (1.3, .9, .15), '#6d7376')
        m.lathe((0, 0, 1.1), [(.46, 0), (.44, .06), (.38, .06), (.37, .01)], lambda i, j:
                ('#b3babb', '#dfe3e2', '#3a4043')[i], 10)
        for k in range(3):  # the fan
            a = k * 2.1
            m.poly([(cos(b) * r, sin(b) * r, 1.125) for b, r in ((a, .08), (a + .1, .35), (a + .8, .35))], '#8f989a')
        for k in range(4):  # louvres
            m.quad((-.6, -.556, .3 + .17 * k), (.1, -.556, .3 + .17 * k), (.1, -.556, .4 + .17 * k),
                   (-.6, -.556, .4 + .17 * k), '#7f888b')
        m.solid((-.75, -.55, 0), (.75, .55, 1.1))


def duct(m, x, y, z, L, rot=0):
    with m.at(x, y, z, rot):
        m.box((0, 0, .25), (L, .7, .6), '#b9c0c2', .04)
        for k in range(int(L / 1.6)):
            m.box((-L / 2 + .8 + k * 1.6, 0, .2), (.08, .8, .7), '#99a2a5')
        m.box((L / 2, 0, .25), (.8, .8, 1.3), '#aab2b4', .04)
        m.solid((-L / 2, -.35, 0), (L / 2 + .4, .35, .9))


def vent(m, x, y, z, h=.7):
    m.tube([((x, y, z), .09), ((x, y, z + h), .09)], '#9aa2a4', 5, cap=(False, False))
    m.lathe((x, y, z + h), [(.2, 0), (.03, .16)], '#7f888b', 5)


def chimney(m, x, y, z, h=1.5):
    m.box((x, y, z), (1.3, .6, h), made('#a5654c', BRICK))
    m.box((x, y, z + h), (1.45, .75, .12), '#b9ab96')
    for k in (-.35, 0, .35):
        m.tube([((x + k, y, z + h + .1), .12), ((x + k, y, z + h + .5), .09)], '#8a4a34', 5)


LINEN = '#f4f0e6', '#d8563e', '#8fb4c4', '#f4f0e6', '#e4b53a', '#6f8fae', '#f0dcd0'


def washing(m, x, y, z, L=5, seed=1):
    """A line of it, along local x."""
    own = random.Random(seed)
    for a in (-L / 2, L / 2):
        m.box((x + a, y, z), (.07, .07, 1.75), '#7a6450')
    m.box((x, y, z + 1.68), (L, .025, .025), '#d9d4c8')
    a = x - L / 2 + .35
    while a < x + L / 2 - .7:
        b, low = a + own.uniform(.4, 1.0), own.uniform(.55, 1.1)
        col, blown = own.choice(LINEN), own.uniform(-.12, .2)
        for way, paint in ((1, shade(col, .9)), (-1, col)):  # with a fold in its middle
            ids = []
            for k in range(3):
                across, fold = a + (b - a) * (0, .42, 1)[k], .08 * (k == 1)
                for down in (.03 * (k == 1), low + .04 * (k % 2)):
                    ids.append(m.vert((across, y + (blown + fold) * down / low, z + 1.68 - down)))
                    m.uv[-1] = HANGS, down
            for k in (0, 2):
                m.face([ids[k + i] for i in (2, 0, 1, 3)][::way], made(paint, CANVAS))
        a = b + own.uniform(.08, .3)


def clutter(m, x0, y0, x1, y1, z, seed, homes=True):
    """What gathers on a flat roof over the years, in its back half: missions have people at its front."""
    own = random.Random(seed)
    w, back = x1 - x0, y1 - 1.3
    for k in range(4):  # mended places, and boards to walk on
        x, y = own.uniform(x0 + 2, x1 - 2), own.uniform(y0 + 2, y1 - 2)
        m.flatz(x - own.uniform(.8, 1.8), y - own.uniform(.5, 1.4), x + own.uniform(.5, 1.5), y + .6,
                z + .045 + k * .004, made(own.choice(('#7f7c76', '#8c867c', '#a39d92')), FELT))
    m.box(((x0 + x1) / 2, back + .5, z + .1), (w * .8, .14, .14), '#a2a8a8')
    m.box((x0 + w * .3, (back + y0 + (y1 - y0) * .5) / 2, z + .1), (.14, (y1 - y0) * .5 - 1, .14), '#a2a8a8')
    for k in range(max(2, int(w / 5))):
        vent(m, x0 + 1.2 + own.random() * (w - 2.4), back - own.uniform(0, 1), z, own.uniform(.5, 1))
    if homes:
        chimney(m, x0 + w * own.choice((.1, .88)), back - .2, z, own.uniform(1.2, 1.9))
        washing(m, x0 + w * .5, back - 1.6, z, min(6, w * .4), seed)


def skylight(m, x, y, z, w=2.4, d=1.6):
    m.box((x, y, z), (w, d, .35), '#dfe2e0')
    m.quad((x - w / 2 + .1, y - d / 2 + .1, z + .4), (x + w / 2 - .1, y - d / 2 + .1, z + .4),
           (x + w / 2 - .1, y + d / 2 - .1, z + .7), (x - w / 2 + .1, y + d / 2 - .1, z + .7), '*ffe7b8')
    for k in range(5):  # its bars
        a = x - w / 2 + .1 + (w - .26) * k / 4
        m.quad((a, y - d / 2 + .1, z + .42), (a + .06, y - d / 2 + .1, z + .42), (a + .06, y + d / 2 - .1, z + .72),
               (a, y + d / 2 - .1, z + .72), '#59646a')
    m.solid((x - w / 2, y - d / 2, z), (x + w / 2, y + d / 2, z + .5))


def hut(m, x, y, z, wall, cap, rot=0):
    """The head of the stairs."""
    with m.at(x, y, z, rot):
        m.box((0, 0, 0), (3.2, 3.4, 2.6), wall if stuff_of(wall) else made(wall, PLASTER))
        m.box((0, 0, 2.6), (3.6, 3.8, .18), cap, .04)
        m.box((0, -1.72, 0), (1.0, .08, 2.05), '#4d6a70')
        m.box((0, -1.9, 2.2), (.3, .2, .12), '*ffe2aeff')
        m.light((0, -2.3, 2.1), '#ffd39a', 6)
        m.solid((-1.6, -1.7, 0), (1.6, 1.7, 2.7))


def dish(m, x, y, z):
    """It looks up to the south, with its receiver on an arm."""
    grey, white = '#777d80', '#dfe3e3'
    m.tube([((x, y, z), .05), ((x, y, z + 1.15), .05)], grey, 8)
    way = V((.6, -.6, .53)).normalized()
    back = V((x, y, z + 1.2))
    m.tube([(back + way * h, r) for h, r in ((0, .1), (.04, .34), (.13, .56), (.05, .3))], white, 18)
    m.tube([(back + way * .05, .014), (back + way * .52, .014)], grey, 4)
    m.tube([(back + way * .46, .045), (back + way * .58, .045)], grey, 6)


def dial(W, x, z, r, face):
    """A clock's: its rim of brass, its lit face and the marks of the hours. -> what draws a hand on it"""
    for radius, out, paint in ((r, .14, '#8f6f3a'), (r * .87, .2, face)):
        W.m.poly([W.p(x + cos(t * pi / 20) * radius, z + sin(t * pi / 20) * radius, out) for t in range(40)], paint)

    def mark(a, lift, corners):
        """Turned by a from twelve o'clock."""
        W.m.quad(*(W.p(x + sin(a) * p + cos(a) * q, z + cos(a) * p - sin(a) * q, lift) for p, q in corners), '#2f2a26')

    for hour in range(12):
        mark(hour * pi / 6, .24, ((r * .83, .06), (r * .83, -.06), (r * .7, -.06), (r * .7, .06)))
    return lambda a, long, half: mark(a, .28, ((long, half * .6), (long, -half * .6), (-.35, -half), (-.35, half)))


def mast(m, x, y, z, h=7):
    m.tube([((x, y, z), .1), ((x, y, z + h), .03)], '#8d979b', 5)
    for k in (.6, .75, .9):
        m.box((x, y, z + h * k), (1.3 * (1.2 - k), .05, .05), '#8d979b')
    m.box((x, y, z + h), (.16, .16, .16), '*ff4a3aff')


def planter(m, x, y, z, w=1.6, d=.6, seed=1, col='#c9b9a0'):
    m.box((x, y, z), (w - .08, d - .08, .46), made(shade(col, .9), PLASTER))
    m.box((x, y, z + .44), (w, d, .12), made(col, PLASTER), top='#5a4636')
    rnd = random.Random(seed)
    for k in range(max(1, int(w / .6))):
        m.leaves((x - w / 2 + .35 + k * .6, y, z + .68), .38, rnd.choice(('#5f9440', '#6da348', '#4f8440', '#c4567a')),
                 seed + k, .8, sunk=True)
    m.solid((x - w / 2, y - d / 2, z), (x + w / 2, y + d / 2, z + .7))


def parasol(m, x, y, z, col='#d8563e', seats=True, rot=0):
    with m.at(x, y, z, rot):
        m.tube([((0, 0, 0), .03), ((0, 0, 2.86), .03)], '#e9e4d8', 5)
        canopy(m, 1.6, 2.17, 2.78, col)
        if seats:
            laid_table(m, col)
            for a in (20, 110, 200, 290):
                with m.at(cos(radians(a)) * .95, sin(radians(a)) * .95, 0, a + 90):
                    chair(m)


def laid_table(m, col):
    """Round its parasol's pole, with a rim in the parasol's colour and what the last guests have left."""
    m.lathe((0, 0, 0), [(.27, 0), (.24, .04), (.05, .09), (.04, .7)], '#3a3f42', 5)
    m.lathe((0, 0, .70), [(.52, 0), (.55, .035), (.49, .045)], lambda i, j: (shade(col, .9), '#fbf7ee')[i], 12)
    for x, y, tall, paint in ((.25, .17, .08, '#d8563e'), (-.28, .2, .08, '#3d6a8a'), (-.13, -.24, .17, '#e9b64a')):
        m.lathe((x, y, .745), [(.085, .006), (.03, .013), (.045, tall)], lambda i, j: ('#d5d9d6', paint)[i], 4)


def chair(m, col='#b98350'):
    """Of bent iron, with a seat and two slats of wood."""
    m.chairs.append((m.xf.translation.copy(), m.heading(180)))
    iron = '#3a3f42'
    m.box((0, 0, .42), (.42, .42, .045), col, top=shade(col, 1.12))
    for a in (-.18, .18):
        m.tube([((a * 1.1, .2, 0), .02), ((a, .17, .42), .02)], iron, 3, cap=(False, False))
        m.tube([((a * 1.1, -.25, 0), .02), ((a, -.19, .43), .02), ((a, -.26, .92), .018)], iron, 3, cap=(False, False))
    for z, k in ((.6, .92), (.77, 1)):
        m.box((0, -.235, z), (.42, .03, .11), shade(col, k))


def pergola(m, x, y, z, w=5, d=3.4, rot=0):
    with m.at(x, y, z, rot):
        for a in (-w / 2, w / 2):
            for b in (-d / 2, d / 2):
                m.box((a, b, 0), (.16, .16, 2.6), '#c49a6a')
        for b in (-d / 2, d / 2):
            m.box((0, b, 2.6), (w + .6, .12, .18), '#c49a6a')
        for k in range(int(w / .6) + 1):
            m.box((-w / 2 + k * .6, 0, 2.78), (.08, d + .6, .12), '#d3ab7c')
        m.box((-w * .25, d * .3, 0), (w * .4, .8, .42), '#e6e0d2', .04)
        m.box((w * .2, 0, 0), (.9, .9, .4), '#8a6544', .03)
        m.box((0, 0, 2.5), (.2, .2, .1), '*ffdca4ff')
        m.light((0, 0, 2.2), '#ffc983', 8, 1.2)


def coping(W, L, z, depth, col, rnd):
    """Single stones on a ledge that is seen from close by."""
    n = round(L / 1.1)
    q = W.p
    for i in range(n):
        a, b = L * i / n + .008, L * (i + 1) / n - .008
        W.m.quad(q(a, z + .012, .08), q(b, z + .012, .08), q(b, z + .012, -depth), q(a, z + .012, -depth),
                 shade(col, rnd.uniform(.86, 1.0)))
        W.m.quad(q(a, z, .082), q(b, z, .082), q(b, z + .012, .08), q(a, z + .012, .08), shade(col, .8))


def nest_things(m, x, y, z, rot=0):
    """What lies beside the sniper: field glasses, a flask, an open box of cartridges."""
    with m.at(x, y, z, rot):
        for s in (-.045, .045):
            m.tube([((s, -.08, .04), .036), ((s, .02, .04), .03), ((s * .85, .07, .04), .022)], '#23282b', 9,
                   cap=(True, True))
        m.tube([((.16, .04, .04), .04), ((.36, .06, .04), .04), ((.365, .06, .04), .032), ((.42, .066, .04), .032)],
               '#4f6b5c', 10, cap=(True, True))
        m.box((-.27, .01, 0), (.2, .12, .08), '#5f6b45', .006, top='#2b3026')
        for k in range(6):
            m.lathe((-.34 + .028 * k, .01 + .03 * (k % 2), .07), [(.009, 0), (.009, .035), (.003, .055)], '#c9a04a', 6)


def parapet(m, x0, y0, x1, y1, h, wall, cap, e=1.0, t=.3, rnd=None, deck='#9b9892', step=4.0):
    """Flat roof with its parapet; the floor is tiled in slightly different tones."""
    cap, wall = made(shade(cap, .88), PLASTER), wall if stuff_of(wall) else made(wall, PLASTER)
    for a, u, L in (((x0, y0, h), (1, 0, 0), x1 - x0), ((x1, y0, h), (0, 1, 0), y1 - y0),
                    ((x1, y1, h), (-1, 0, 0), x1 - x0), ((x0, y1, h), (0, -1, 0), y1 - y0)):
        W = Wall(m, a, u)
        W.quad(0, 0, L, e, 0, wall)
        W.bar(-.08, e, L + .08, e + .12, -t - .05, .08, cap, False)
        if any(W.near(x, y, L) for x, y in m.ledges):
            coping(W, L, e + .12, t + .05, cap, random.Random(int(L * 10)))
        q = W.p
        m.quad(q(L - t, e + .01, -t - .05), q(t, e + .01, -t - .05), q(t, e + .12, -t - .05),
               q(L - t, e + .12, -t - .05), cap)
        m.quad(q(L - t, 0, -t), q(t, 0, -t), q(t, e, -t), q(L - t, e, -t), shade(wall, .92))
        a, b = q(0, 0, -t), q(L, e + .1, 0)
        m.solid([min(a[i], b[i]) for i in range(3)], [max(a[i], b[i]) for i in range(3)])
    tiles(m, x0 + t - .05, y0 + t - .05, x1 - t + .05, y1 - t + .05, h + .02,
          made(deck, FELT if isinstance(deck, str) else PLANKS), step, rnd)
    if isinstance(deck, str):
        weathered(m, x0 + t, y0 + t, x1 - t, y1 - t, h + .035, made(deck, FELT))


def tiles(m, x0, y0, x1, y1, z, col, step=3.0, rnd=None, vary=.05, edge=None):
    """A floor; of slabs, unless its paint says otherwise."""
    rnd = rnd or random.Random(int(x0 * 7 + y0 * 3))
    nx, ny = max(1, round((x1 - x0) / step)), max(1, round((y1 - y0) / step))
    cols = col if isinstance(col, (list, tuple)) and isinstance(col[0], str) else [col]
    cols = [c if stuff_of(c) else made(c, SLABS) for c in cols]
    for i in range(nx):
        for j in range(ny):
            m.flatz(x0 + (x1 - x0) * i / nx, y0 + (y1 - y0) * j / ny, x0 + (x1 - x0) * (i + 1) / nx,
                    y0 + (y1 - y0) * (j + 1) / ny, z, shade(cols[(i + j) % len(cols)], rnd.uniform(1 - vary, 1 + vary)))


def blot(m, x, y, z, r, paint, light, seed):
    """A soft patch on a floor of that paint: wear, a stain, or with more light what feet have polished."""
    rnd, n = random.Random(seed), 7
    rim = [(2 * pi * k / n + seed, r * rnd.uniform(.6, 1)) for k in range(n)]
    ids = [m.vert((x + cos(a) * q, y + sin(a) * q, z)) for a, q in rim]
    middle = m.vert((x, y, z))
    for k in range(n):
        m.blend((ids[k], ids[(k + 1) % n], middle), (paint, paint, shade(paint, light)))


def puddle(m, x, y, z, wide, deep, seed):
    """Rain that stands in a hollow. The shader Puddle gives it its shore, where the alpha runs out."""
    own, n = random.Random(seed), 12
    rim = [(x + cos(2 * pi * k / n) * wide * q, y + sin(2 * pi * k / n) * deep * q, z) for k in range(n)
           for q in (own.uniform(.8, 1.1),)]
    ids, middle = [m.vert(p) for p in rim], m.vert((x, y, z))
    bottom = colour('#4c4a45')[:3]
    for k in range(n):
        m.blend((ids[k], ids[(k + 1) % n], middle), [(*bottom, a, PUDDLE) for a in (0, 0, 1)])


def weathered(m, x0, y0, x1, y1, z, paint, each=45, light=(.62, 1.12)):
    """Blots all over a floor, one for so many square metres. No two of one height overlap, or they would flicker."""
    rnd = random.Random(int(x0 * 5 + y1 * 3))
    most = min(x1 - x0, y1 - y0) / 2
    laid = []
    for k in range(round((x1 - x0) * (y1 - y0) / each)):
        r = min(rnd.uniform(1, 3.2), most)
        x, y = rnd.uniform(x0 + r, x1 - r), rnd.uniform(y0 + r, y1 - r)
        below = {layer for other_x, other_y, reach, layer in laid if hypot(x - other_x, y - other_y) < r + reach}
        layer = next(free for free in range(len(laid) + 1) if free not in below)
        laid.append((x, y, r, layer))
        blot(m, x, y, z + .002 * layer, r, paint, light[rnd.random() < .3], k)


def roof_things(m, w, d, h, kind, wall, cap, rnd):
    """Local: x -w/2..w/2, y 0..d."""
    if kind in ('plant', 'brick', 'garden'):
        hut(m, w * .2, d * .66, h, wall, cap, rnd.choice((0, 90, -90)))
    if kind == 'brick' and w > 9:
        tank(m, -w * .25, d * .7, h)
    if kind in ('plant', 'brick'):
        for i in range(3):
            aircon(m, -w * .32 + i * 2.1, d * (.28 + .1 * (i % 2)), h)
        duct(m, w * .12, d * .3, h, min(5, w * .3), rnd.choice((0, 90)))
        skylight(m, -w * .05, d * .55, h)
        dish(m, w * .38, d * .2, h)
        mast(m, w * .4, d * .85, h, rnd.uniform(4, 7))
    for x in (-w * .44 + .9, w * .44 - .9):
        m.place("stand", (x, 1.1 if kind != 'garden' else 1.6, h + (.02 if kind != 'garden' else .07)), 0, spot="roof")
    if kind == 'garden':
        m.solid((-w * .42, d * .1, h), (w * .42, d * .48, h + .07))
    if kind == 'garden':
        tiles(m, -w * .42, d * .1, w * .42, d * .48, h + .07, made(['#b98a5c', '#c2946a'], PLANKS), 1.6, rnd)
        pergola(m, -w * .2, d * .3, h + .07, min(5, w * .35))
        parasol(m, w * .22, d * .28, h + .07, rnd.choice(('#3d8f8a', '#d8563e', '#e4b53a')))
        for k in range(int(w / 2.4)):
            planter(m, -w * .42 + 1.2 + k * 2.3, .75, h, 1.8, .6, k)
        m.flatz(-w * .42, d * .55, -w * .02, d * .92, h + .08, made('#6f9a48', GRASS))
        for k in range(3):
            m.leaves((-w * .35 + k * 1.7, d * .75 + (k % 2) * 1.2, h + .5), .7, '#5d8a3a', k, .8)
    if kind == 'vents':
        for i in range(4):
            m.lathe((-w * .3 + i * w * .2, d * .5, h), [(.25, 0), (.25, .7), (.4, .7), (.4, .95), (.1, 1.1)], '#b4babc',
                    8)
        skylight(m, 0, d * .25, h, w * .3, 1.6)
        aircon(m, w * .3, d * .7, h)


def mansard(m, w, d, h, col, trim, H=3.2, rnd=None, inset=1.5):
    """A steep slated top floor with dormers."""
    a = [(-w / 2 - .2, -.2), (w / 2 + .2, -.2), (w / 2 + .2, d + .2), (-w / 2 - .2, d + .2)]
    b = [(-w / 2 + inset, inset), (w / 2 - inset, inset), (w / 2 - inset, d - inset), (-w / 2 + inset, d - inset)]
    m.loft([[(*p, h) for p in a], [(*p, h + H) for p in b]], made(col, PANTILES), (False, False))
    tiles(m, -w / 2 + inset, inset, w / 2 - inset, d - inset, h + H, made('#9a9c9c', FELT), 4, rnd)
    skylight(m, w * .1, d * .5, h + H)
    aircon(m, -w * .12, d * .45, h + H)
    aircon(m, -w * .12 + 2, d * .45, h + H)
    for k in range(max(1, int(w / 3.2))):
        x = -w / 2 + w * (k + .5) / max(1, int(w / 3.2))
        m.box((x, .75, h + .5), (1.3, 1.3, 1.8), trim)
        W = Wall(m, (x - .65, .1, h + .5), (1, 0, 0))
        W.pane(.2, .25, 1.1, 1.6, -.01, rnd or random.Random(k), frame='#efe9dc', mull=(2, 1))
        m.box((x, .75, h + 2.3), (1.55, 1.6, .2), col)
    m.solid((-w / 2, 0, h), (w / 2, d, h + H * .5))
    m.solid((-w / 2 + inset * .6, inset * .6, h + H * .5), (w / 2 - inset * .6, d - inset * .6, h + H))
    for x in (-w * .32, w * .32):
        m.box((x, d * .5, h + H), (1.2, .7, 1.5), '#a5654c')
        m.tube([((x - .3, d * .5, h + H + 1.5), .12), ((x - .3, d * .5, h + H + 1.95), .1)], '#7a4a38', 6)
        m.tube([((x + .3, d * .5, h + H + 1.5), .12), ((x + .3, d * .5, h + H + 1.95), .1)], '#7a4a38', 6)


def slope(m, a, b, c, d, col, rows=5, windows=0, rnd=random):
    """A tiled slope: a, b along the eaves, c, d along the ridge."""
    a, b, c, d = map(V, (a, b, c, d))
    col = made(col, PANTILES)
    n = (b - a).cross(d - a).normalized()
    for k in range(rows):
        s, t = k / rows, (k + 1) / rows
        p, q, row = a.lerp(d, s), b.lerp(c, s), shade(col, (1, .955)[k % 2] * rnd.uniform(.98, 1.02))
        m.quad(p + n * .05, q + n * .05, b.lerp(c, t), a.lerp(d, t), row)
        m.quad(p - Z * .08, q - Z * .08, q + n * .05, p + n * .05,
               row)  # its lower edge, or the sky would show between the rows
    for k in range(windows):  # roof windows
        P = lambda u, v: a.lerp(d, v).lerp(b.lerp(c, v), u) + n * .1
        u = (k + .5) / windows
        e = .5 / (b - a).length
        v = .34
        f = .62 / (d - a).length
        m.quad(P(u - e * 1.25, v - f * 1.15), P(u + e * 1.25, v - f * 1.15), P(u + e * 1.25, v + f * 1.15),
               P(u - e * 1.25, v + f * 1.15), '#efe9dc')
        q = [p + n * .03 for p in (P(u - e, v - f), P(u + e, v - f), P(u + e, v + f), P(u - e, v + f))]
        m.poly(q, rnd.choice(LIT + GLASSES))


def hipped_roof(m, first, last, low, high, inset, col):
    """Tiled on all sides, and flat on top, so much further in."""
    rnd = random.Random(7)
    (x0, y0), (x1, y1) = first, last
    eaves = [V((x, y, low)) for x, y in ((x0, y0), (x1, y0), (x1, y1), (x0, y1))]
    top = [V((x, y, high)) for x, y in ((x0 + inset, y0 + inset), (x1 - inset, y0 + inset), (x1 - inset, y1 - inset),
                                        (x0 + inset, y1 - inset))]
    for k in range(4):
        after = (k + 1) % 4
        slope(m, eaves[k], eaves[after], top[after], top[k], col, 6, 0, rnd)
        m.tube([(eaves[k] + Z * .03, .12), (top[k] + Z * .05, .12)], shade(col, .85), 5, cap=(True, True))
        m.tube([(top[k] + Z * .05, .12), (top[after] + Z * .05, .12)], shade(col, .85), 5, cap=(True, True))
    m.poly(top, made('#8c867c', FELT))
    m.poly([p - Z * .09 for p in reversed(eaves)], '#efe9dc')


def gable(m, w, d, h, col, wall, H=3.5, over=.4, along=False, windows=0, rnd=None):
    """Ridge from front to back (or along the front)."""
    rnd = rnd or random.Random(int(w * 10 + d))
    X, Y = w / 2 + over, d + over
    e = h - H * over / (d / 2 if along else w / 2)
    if along:
        a, b, c, f, r0, r1 = (-X, -over, e), (X, -over, e), (X, Y, e), (-X, Y, e), (-X, d / 2, h + H), (X, d / 2, h + H)
        S = ((a, b, r1, r0), (c, f, r0, r1))
        T = (
            ((w / 2, 0, h), (w / 2, d, h), (w / 2, d / 2, h + H * .97)),
            ((-w / 2, d, h), (-w / 2, 0, h), (-w / 2, d / 2, h + H * .97)),
        )
    else:
        a, b, c, f, r0, r1 = (X, -over, e), (X, Y, e), (-X, Y, e), (-X, -over, e), (0, -over, h + H), (0, Y, h + H)
        S = ((a, b, r1, r0), (c, f, r0, r1))
        T = (((-w / 2, 0, h), (w / 2, 0, h), (0, 0, h + H * .97)), ((w / 2, d, h), (-w / 2, d, h), (0, d, h + H * .97)))
    for q in S:
        slope(m, *q, col, max(3, int(H * 1.3)), windows, rnd)
        m.quad(*[V(p) - Z * .08 for p in (q[1], q[0], q[3], q[2])], shade(wall, .7))
        m.col["building"].append([m.xf @ V(p) for p in q])
    for t in T:
        m.poly(t, wall)
    for p, q, r, o in (((a, r0, f, (0, 0)),) if not along else ()):
        m.quad(V(f) - Z * .3, V(r0) - Z * .3, r0, f, '#f3ead6')
        m.quad(V(r0) - Z * .3, V(a) - Z * .3, a, r0, '#f3ead6')
    m.tube([(V(r0) + Z * .02, .13), (V(r1) + Z * .02, .13)], shade(col, .85), 5, cap=(True, True))


# ---------------------------------------------------------------- buildings
def faces_an_eye(m, W, L):
    """Could any nest see the front of this wall?"""
    if not m.eyes:
        return True
    n = m.xf.to_3x3() @ W.n
    for x, y, h, y0, y1 in m.eyes:
        for t in (0, L / 2, L):
            v = m.xf @ W.p(t, 0) - V((x, y, 0))
            v.z = 0
            a = (degrees(atan2(v.x, -v.y)) - h + 180) % 360 - 180
            if n.dot(v) < -.04 * v.length and y0 - 4 < a < y1 + 4:
                return True
    return False


def back_wall(W, L, gh, floors, st, kind):
    """What a plain wall has that looks away from the district: few windows, each left out where a neighbour stands
    before it."""
    n = max(1, round(L / st['cell']))
    c, blind, own = L / n, side_wall(W, L, gh, floors, n, st), random.Random(str(W.m.world(W.p(L, gh))))
    columns = [i for i in range(n) if own.random() < .65] or [n // 2]
    for f in range(floors):
        for i in columns:
            x, z = c * (i + .5), gh + f * st['fh'] + .85
            if (i, f) not in blind:
                with W.fixture((x - .7, z + .6)):
                    W.pane(x - .5, z, x + .5, z + st['fh'] - 1.4, -.02, own, frame=st['frame'], mull=(2, 2),
                           room=BEHIND.get(kind, HOME))
                    W.bar(x - .62, z - .13, x + .62, z, 0, .1, st['trim'], False, False)


def building(m, w, d, floors, kind, seed=1, gh=4.3, sides='frbl', fine='f', rooms=None, roof='plant', ground='shop',
             awn='#b33a34', deck='#9b9892', name=None, crown=True, **colours):
    """Front on y = 0, body behind it.  sides: which walls are seen, fine: which of them in detail,
    rooms: {'f': [(floor, first cell, cells, 'flat' or 'office')]}.  -> height of the roof"""
    st = dict(STYLE[kind], **colours)
    st['wall'] = made(st['wall'], WALLS.get(kind, PLASTER))
    rnd = random.Random(seed)
    at = m.xf.translation
    st['rim'] = max(abs(at.x), abs(at.y)) < 66
    h = gh + floors * st['fh']
    holes = []
    rooms = rooms or {}
    for k, a, u, L in (('f', (-w / 2, 0, 0), (1, 0, 0), w), ('r', (w / 2, 0, 0), (0, 1, 0), d),
                       ('b', (w / 2, d, 0), (-1, 0, 0), w), ('l', (-w / 2, d, 0), (0, -1, 0), d)):
        if k not in sides:
            W = Wall(m, a, u)
            W.quad(0, 0, L, h, 0, shade(st['wall'], .95))
            if faces_an_eye(m, W, L):
                back_wall(W, L, gh, floors, st, kind)
        else:
            W = Wall(m, a, u)
            facade(m, W, L, gh, floors, kind, st, rnd, 0 if k in fine or k in rooms else 1, k in fine, rooms.get(k, ()),
                   ground, awn, holes, 1 if not faces_an_eye(m, W, L) else None)
    m.carved((-w / 2, 0, 0), (w / 2, d, h), holes)
    if roof == 'mansard':
        mansard(m, w, d, h, '#5b6870', st['trim'], 3.4, rnd)
    elif roof == 'gable':
        gable(m, w, d, h, deck if deck != '#9b9892' else '#b5573c', st['wall'], w * .38, windows=2, rnd=rnd)
    elif roof == 'ridge':
        gable(m, w, d, h, deck if deck != '#9b9892' else '#b5573c', st['wall'], d * .3, along=True, windows=3, rnd=rnd)
    elif roof:
        parapet(m, -w / 2, 0, w / 2, d, h, st['wall'], st['trim'], rnd=rnd, deck=deck)
        roof_things(m, w, d, h, roof, st['wall'], st['trim'], rnd)
        if roof != 'garden':
            clutter(m, -w / 2, 0, w / 2, d, h, seed, kind not in BEHIND)
    return h
