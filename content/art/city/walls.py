"""Walls with windows, rooms behind open windows, and whole fronts with their shops."""
import contextlib
import random
from math import atan2, cos, degrees, pi, sin

from mathutils import Vector as V

from canvas import awning
from kit import BLINDS, HOME, made, mix, OFFICE, shade, SHOP, stuff_of, TOWN, Z
from lettering import BLADES, SHOPS, write
from shared.made import ASHLAR, BRICK, PAINT, PLANKS, PLASTER, SHEET

GLASSES = ('~31506a', '~2c4a62', '~3a5f7c', '~44708c', '~2a4356')
LIT = ('*ffd08a', '*ffbf6e', '*ffe0b0', '*fff0d2', '*ffc98f', '*d8e6ff', '*ffb45e')


class Wall:
    """A wall seen from outside: o = its lower left corner, u = to the right."""

    def __init__(self, m, o, u):
        self.m, self.o, self.u = m, V(o), V(u).normalized()
        self.n = self.u.cross(Z)

    def p(self, x, z, out=0):
        return self.o + self.u * x + Z * z + self.n * out

    def near(self, x, y, L):
        """Does a point in the scene lie on this wall's top?"""
        v = self.m.xf.inverted() @ V((x, y, 0)) - self.o
        return -.5 < v.dot(self.u) < L + .5 and abs(v.dot(self.n)) < .6

    def quad(self, x0, z0, x1, z1, out, col):
        self.m.quad(self.p(x0, z0, out), self.p(x1, z0, out), self.p(x1, z1, out), self.p(x0, z1, out), col)

    def facade(self, x0, z0, x1, z1, col, windows, floors, kind=TOWN):
        self.m.facade(self.p(x0, z0), self.p(x1, z0), self.p(x1, z1), self.p(x0, z1), col, windows, floors, kind)

    def bar(self, x0, z0, x1, z1, a, b, col, ends=True, bottom=True):
        """A block that stands out from a to b, without its back."""
        q = self.p
        self.quad(x0, z0, x1, z1, b, col)
        self.m.quad(q(x0, z1, b), q(x1, z1, b), q(x1, z1, a), q(x0, z1, a), col)
        if bottom:
            self.m.quad(q(x0, z0, a), q(x1, z0, a), q(x1, z0, b), q(x0, z0, b), col)
        if ends:
            self.m.quad(q(x0, z0, a), q(x0, z0, b), q(x0, z1, b), q(x0, z1, a), col)
            self.m.quad(q(x1, z0, b), q(x1, z0, a), q(x1, z1, a), q(x1, z1, b), col)

    def worn(self, x0, z0, x1, z1, paint, ground):
        """A piece of an old wall, whose tone changes from corner to corner, bleached above and damp where it meets the
        ground; ground(x, y): its height."""
        ids, tones = [], []
        for x, z in ((x0, z0), (x1, z0), (x1, z1), (x0, z1)):
            p = self.p(x, z)
            q = self.m.xf @ p
            light = 1 + .09 * sin(q.x * .61 + q.z * 1.3) + .07 * sin(q.y * .83 - q.z * 2.1 + q.x * .17)
            damp = max(0, min(1, 1 - (p.z - ground(p.x, p.y)) / 1.3))
            ids.append(self.m.vert(p))
            tones.append(mix(shade(paint, light), made('#6a6a44', ASHLAR), .55 * damp))
        self.m.blend(ids, tones)

    @contextlib.contextmanager
    def fixture(self, *beside):
        """What is built inside is left out where a neighbour hides it; beside: places on the bare wall next to it."""
        first = len(self.m.faces)
        yield
        self.m.fixtures.append(
            (first, len(self.m.faces), [self.m.xf @ self.p(*p, .01) for p in beside], self.m.xf.to_3x3() @ self.n))

    def solid(self, x0, z0, x1, z1, b):
        """What a bar from the wall to b is to rays and falling bodies."""
        P, Q = self.p(x0, z0, 0), self.p(x1, z1, b)
        self.m.solid([min(*v) for v in zip(P, Q)], [max(*v) for v in zip(P, Q)])

    def frame(self, X0, Z0, X1, Z1, x0, z0, x1, z1, d, wall, reveal=None):
        """Wall X0..X1, Z0..Z1 around an opening that is d deep."""
        q = self.p
        O = ((X0, Z0), (X1, Z0), (X1, Z1), (X0, Z1))
        I = ((x0, z0), (x1, z0), (x1, z1), (x0, z1))
        for i in range(4):
            j = (i + 1) % 4
            self.m.quad(q(*O[i]), q(*O[j]), q(*I[j]), q(*I[i]), wall)
            if d:
                self.m.quad(q(*I[i]), q(*I[j]), q(*I[j], -d), q(*I[i], -d), reveal or shade(wall, .86))

    def pane(self, x0, z0, x1, z1, d, rnd, lit=.42, blind=.18, frame=None, mull=(1, 1), late=0, room=HOME):
        """Glass in its frame, dark or lit, sometimes with a blind.  mull: its fields across and up;
        late: the share that is lit where people sit up."""
        r = rnd.random()
        c = shade(rnd.choice(LIT), rnd.uniform(.55, 1)) if r < lit else shade(rnd.choice(GLASSES), rnd.uniform(
            .85, 1.15))
        if lit < r < late:  # no dice of its own, which would change all that comes after it
            c = shade(LIT[int(r * 100) % len(LIT)], .85)
        drawn = (rnd.choice(BLINDS[1:]), rnd.choice(range(3))) if rnd.random() < blind else ()
        self.glass(x0, z0, x1, z1, d, c, room, frame, mull, *drawn)

    def glass(self, x0, z0, x1, z1, d, col, room=HOME, frame=None, mull=(1, 1), *blind):
        corners = self.p(x0, z0, -d), self.p(x1, z0, -d), self.p(x1, z1, -d), self.p(x0, z1, -d)
        if room is not None and not self.m.piece and not self.m.is_far:
            return self.m.window(*corners, col, room, frame, mull, *blind)
        self.m.quad(*corners, col)
        if frame:
            f = .055
            for n, L, bar in (
                (mull[0], x1 - x0, lambda a, b: (x0 + a, z0, x0 + b, z1)),
                (mull[1], z1 - z0, lambda a, b: (x0, z0 + a, x1, z0 + b)),
            ):
                for i in range(n + 1):
                    t = f / 2 + (L - f) * i / n
                    self.quad(*bar(t - f / 2, t + f / 2), -d + .05, frame)


def rail(m, pts, h=1.0, col='#2c3133', kind='bars', step=.28):
    """A railing along points on the floor."""
    for a, b in zip(pts, pts[1:]):
        a, b = V(a), V(b)
        L = (b - a).length
        W = Wall(m, a, b - a)
        W2 = Wall(m, b, a - b)
        W.bar(-.02, h - .06, L + .02, h, -.035, .035, col, False)  # no gaps at the corners
        W2.quad(0, h - .06, L, h, .035, col)
        if kind == 'glass':
            W.quad(.05, .08, L - .05, h - .07, 0, '~c4e2ea50')
            n = max(1, round(L / 1.6))
            m.col["glass"].append([m.xf @ W.p(*p) for p in ((0, 0), (L, 0), (L, h), (0, h))])
        else:
            n = max(1, round(L / step))
            W.quad(0, .08, L, .14, 0, col)
            W2.quad(0, .08, L, .14, 0, col)
        for i in range(n + 1):
            x = L * i / n
            t = .022 if kind == 'bars' else .03
            W.quad(x - t, 0, x + t, h - .05, .0, col)
            W2.quad(L - x - t, 0, L - x + t, h - .05, .0, col)


# ---------------------------------------------------------------- rooms
HILLS, BOAT, FLOWERS, SHAPES = range(4)  # what is painted


def painting(W, x, z, w, h, accent, motif):
    """In a gilt frame; x, z: its lower left corner."""
    W.bar(x - .06, z - .06, x + w + .06, z + h + .06, 0, .04, '#a8802f')
    shape = lambda pts, out, col: W.m.poly([W.p(x + a * w, z + b * h, out) for a, b in pts], col)
    disc = lambda a, b, r: [(a + cos(t * pi / 4) * r * h / w, b + sin(t * pi / 4) * r) for t in range(8)]
    W.quad(x, z, x + w, z + h, .045, ('#a9cfe0', '#f0c890', '#e9dcc2', '#f4f0e6')[motif])
    if motif == HILLS:
        shape(disc(.74, .66, .13), .05, '#fff3d0')
        shape(((.3, 0), (1, 0), (1, .34), (.7, .52)), .053, '#6f8f78')
        shape(((0, 0), (.85, 0), (.26, .62), (0, .42)), .058, '#4f7a45')
    elif motif == BOAT:
        shape(disc(.74, .66, .13), .05, '#e2573c')
        W.quad(x, z, x + w, z + h * .36, .05, '#2f6078')
        shape(((.24, .22), (.5, .22), (.57, .33), (.18, .33)), .056, '#3b2a22')
        shape(((.2, .37), (.37, .37), (.37, .88)), .056, '#fbf6ea')
        shape(((.39, .37), (.54, .37), (.39, .78)), .056, accent)
    elif motif == FLOWERS:
        W.quad(x, z, x + w, z + h * .2, .05, '#8a5f40')
        shape(((.42, .1), (.58, .1), (.62, .42), (.38, .42)), .053, '#3d6a8a')
        for a, b, col in ((.36, .6, accent), (.64, .62, '#e0b04c'), (.5, .74, '#c8503a'), (.5, .52, '#5f8a4e')):
            shape(disc(a, b, .13), .056 + .004 * (col == accent), col)
    else:
        shape(((.08, .1), (.5, .1), (.5, .9), (.08, .9)), .05, accent)
        shape(((.56, .1), (.92, .1), (.92, .46), (.56, .46)), .05, '#2f4a6a')
        shape(disc(.5, .56, .24), .056, '#e0b04c')


def bookcase(W, x, w, h, rnd):
    W.bar(x, 0, x + w, h, 0, .3, '#6b4a34')
    for row in range(int(h / .42)):
        z, a = .14 + row * .42, x + .06
        W.quad(a, z, x + w - .06, z + .34, .303, '#2a1e17')
        while a < x + w - .2:
            b = a + rnd.uniform(.07, .14)
            W.quad(a, z, b - .012, z + rnd.uniform(.2, .31), .308,
                   rnd.choice(('#b5473a', '#3d6a8a', '#d9b25c', '#e9e0cc', '#4f7a62')))
            a = b


def furnish(W, w, h, depth, kind, tone, accent):
    """A room seen from its window; W is its back wall.  All stands along the walls and leaves the floor to people."""
    m, q = W.m, W.p
    rnd = random.Random(str(m.world(W.o)))
    left, right = Wall(m, q(0, 0, depth), -W.n), Wall(m, q(w, 0, 0), W.n)
    for S, L in ((W, w), (left, depth), (right, depth)):  # wainscot and rail
        S.quad(0, 0, L, .95, .012, made(shade(tone, .62), SHEET))
        S.quad(0, .95, L, 1.02, .02, '#efe8da')
    faded = mix(accent, '#7d6a58', .65)
    for inset, lift, col in ((0, .008, faded), (.14, .014, '#cdb893'), (.24, .02, shade(faded, .75))):  # rug
        a, b, c, d = .45 + inset, w - .45 - inset, 1.15 + inset, depth - .6 - inset
        m.quad(q(a, lift, d), q(b, lift, d), q(b, lift, c), q(a, lift, c), col)
    motifs = rnd.sample((HILLS, BOAT, FLOWERS, SHAPES), 3)
    painting(W, w * .5 - .5, 1.3, 1.0, .7, accent, motifs[0])
    painting(right, depth - 1.9, 1.3, .9, .62, accent, motifs[1])
    painting(left, .8, 1.3, .8, .6, accent, motifs[2])
    bookcase(left, depth - 1.5, 1.2, 1.85, rnd)
    right.bar(.35, 0, 1.3, 2.1, 0, .03, '#efe8da')  # door
    right.quad(.43, 0, 1.22, 2.02, .035, '#7a5238')
    right.quad(1.08, .98, 1.17, 1.05, .04, '#e0b53a')
    for S, x in ((left, .02), (right, depth - .42)):  # curtains, drawn back
        for k in range(3):
            S.bar(x + k * .13, .1, x + k * .13 + .12, h - .05, 0, .2 - .05 * (k % 2), shade(accent, 1 - .14 * (k % 2)),
                  True, False)
    m.lathe(q(w - .35, 0, 1.7), [(.13, 0), (.19, .38)], '#b5623f', 6)
    m.leaves(q(w - .35, .78, 1.7), .3, '#4f8440', 3, 1.4)
    x = w * .5 - .85
    if kind == 'office':
        W.bar(x, .72, x + 1.7, .78, .75, 1.5, '#a3744a')
        for a in (x + .05, x + 1.25):
            W.bar(a, 0, a + .4, .72, .8, 1.45, '#7d5838')
        W.bar(x + .6, .45, x + 1.1, 1.15, .25, .35, '#2b3036')
        W.bar(x + .25, .86, x + .8, 1.2, 1.1, 1.14, '#1c2126')
        W.bar(x + .48, .78, x + .57, .86, 1.08, 1.16, '#1c2126')
        W.bar(x + .95, .78, x + 1.2, .85, 1.05, 1.38, '#f4f0e6')
        W.bar(x + 1.42, .78, x + 1.46, 1.08, 1.1, 1.14, '#b08c4a')
        W.bar(x + 1.3, 1.08, x + 1.58, 1.17, 1.04, 1.2, '*7fd0a0ff')
    else:
        cloth = '#5b7f86'
        W.bar(x, .1, x + 1.7, .3, .05, .84, shade(cloth, .72))
        for a in (x, x + 1.28):
            W.bar(a + .08, 0, a + .34, .1, .1, .8, '#3a2a20')
        for k in range(2):  # two seats, and what one leans on
            a = x + .86 * k
            W.bar(a, .3, a + .84, .44, .22, .9, shade(cloth, 1.12))
            W.bar(a, .44, a + .84, .92, .05, .27, cloth)
            W.quad(a + .4, .5, a + .44, .88, .274, shade(cloth, .78))
        for a in (x - .16, x + 1.7):
            W.bar(a, .06, a + .16, .6, .05, .9, cloth)
            W.bar(a - .02, .6, a + .18, .67, .05, .93, shade(cloth, 1.16))
        for a, paint in ((x + .08, accent), (x + 1.24, '#efe0c2')):
            m.loft([[q(a + s, up, out) for s, up in ((0, .48), (.38, .45), (.35, .8), (.03, .82))]
                    for out in (.28, .4)], paint, (False, shade(paint, 1.1)))
        m.tube([(q(w - .25, 0, .25), .02), (q(w - .25, 1.45, .25), .02)], '#39322c', 4)
        m.lathe(q(w - .25, 1.4, .25), [(.21, 0), (.13, .3)], '*ffe2aeff', 7)


def casing(W, a, c, b, d, frame):
    """What frames an opening from a to b and from c up to d: plain boards."""
    for x in (a - .12, b):
        W.bar(x, c, x + .12, d, 0, .06, frame, True, False)
    W.bar(a - .12, d, b + .12, d + .14, 0, .1, frame)
    W.bar(a - .14, c - .08, b + .14, c, 0, .14, frame, True, True)


def french_window(stone, spread=.75, iron='#2c3133'):
    """In masonry: a sill and a lintel of stone, two wings that stand open, and a railing. spread: how far the wings lean
    towards the wall; between piers there is less room."""

    def frames(W, a, c, b, d, frame):
        W.bar(a - .2, c - .16, b + .2, c, 0, .2, stone)
        W.bar(a - .2, d, b + .2, d + .24, 0, .12, stone)
        for x in (a - .1, b):
            W.bar(x, c, x + .1, d, 0, .07, stone, True, False)
        W.bar(a, d - .08, b, d, -.2, -.08, frame, False)
        for hinge, aside in ((a, -1), (b, 1)):
            wing(W, hinge, c + .03, d - .05, aside * spread, frame)
        rail(W.m, [W.p(a, c, .13), W.p(b, c, .13)], .36, iron, step=.26)  # nobody behind it is hidden from the street

    return frames


def wing(W, hinge, low, high, aside, frame, wide=.62):
    """Half of a window that stands open; aside: how far it leans to the right."""
    out = (W.u * aside + W.n * (1 - aside * aside)**.5) * wide
    for S in (Wall(W.m, W.p(hinge, low, .05), out), Wall(W.m, W.p(hinge, low, .05) + out, -out)):
        tall = high - low
        S.quad(0, 0, wide, tall, 0, '~9fc4d478')
        for x in (0, wide - .07):
            S.quad(x, 0, x + .07, tall, .015, frame)
        for z in (0, tall * .5, tall - .08):
            S.quad(.07, z, wide - .07, z + (.04 if 0 < z < tall - .1 else .08), .015, frame)


def slid_open(metal, steel='#39444a'):
    """In a front of glass: a frame as strong as those of its neighbours, and two bars to lean on."""

    def frames(W, a, c, b, d, _):
        for x in (a - .16, b):
            W.bar(x, c - .1, x + .16, d + .1, 0, .2, metal, True, False)
        for z in (c - .1, d):
            W.bar(a, z, b, z + .1, 0, .16, metal, False)
        for z in (c + .08, c + .22):
            W.bar(a, z, b, z + .045, .02, .06, steel, False)

    return frames


def room(m, W, x0, z0, x1, z1, rnd, wall, frame='#e9e4d8', kind='flat', depth=4.6, sill=.32, head=.42, side='front',
         glazed=None, framed=casing):
    """A real room behind a wide opening of wall W; a person can stand at the window. framed: builds what is around it."""
    t = .22
    a, b, c, d = x0 + t, x1 - t, z0 + sill, z1 - head
    W.frame(x0, z0, x1, z1, a, c, b, d, .26, wall)
    q = W.p
    m.is_indoors = True
    f, h = z0 + .04, z1 - .2
    tone = made(rnd.choice(('#d9b98f', '#b9c9b0', '#c98f76', '#a9bccb', '#e2d3b4')), PLASTER)
    dark = shade(tone, .8)
    back = -depth

    def side(paint, *corners):
        """It grows darker away from the window and under the ceiling."""
        m.blend([m.vert(q(*p)) for p in corners],
                [shade(paint, (.66 if p[2] == back else .95) * (.8 if p[1] == h else 1)) for p in corners])

    side(tone, (x0, f, back), (x1, f, back), (x1, h, back), (x0, h, back))
    side(tone, (x0, f, -.26), (x0, f, back), (x0, h, back), (x0, h, -.26))
    side(tone, (x1, f, back), (x1, f, -.26), (x1, h, -.26), (x1, h, back))
    side(made('#8a6544', PLANKS), (x0, f, -.26), (x1, f, -.26), (x1, f, back), (x0, f, back))
    side('#efe8da', (x0, h, back), (x1, h, back), (x1, h, -.26), (x0, h, -.26))
    for u, v in ((c, c), (d, h)):  # the inner side of the outer wall
        if v > u:
            m.quad(q(x1, u, -.26), q(x0, u, -.26), q(x0, v, -.26), q(x1, v, -.26), dark)
    m.quad(q(x1, f, -.26), q(x0, f, -.26), q(x0, c, -.26), q(x1, c, -.26), dark)
    w = x1 - x0
    mid = (x0 + x1) / 2
    inner = Wall(m, q(x0, f, back), W.u)
    furnish(inner, w, h - f, depth - .26, kind, tone, rnd.choice(('#b5503c', '#3f7f86', '#c9983a')))
    lamp = q(mid, f, -depth * .55)
    m.tube([(lamp + Z * 2.5, .015), (lamp + Z * (h - f), .015)], '#39322c', 3)
    m.lathe(lamp + Z * 2.2, [(.3, 0), (.06, .3)], '*ffe2aeff', 6)
    m.light(lamp + Z * 2.1, '#ffd9a0', 7, 3)
    m.is_indoors = False
    if glazed or (glazed is None and w > 4.5):  # one wing of the window stays shut
        g0, g1 = (a, a + (b - a) * .34) if rnd.random() < .5 else (b - (b - a) * .34, b)
        W.quad(g0, c, g1, d, -.12, '~a2cad860')
        m.col["glass"].append([m.xf @ q(*p, -.12) for p in ((g0, c), (g1, c), (g1, d), (g0, d))])
        for x in (g0, g1 - .06):
            W.quad(x, c, x + .06, d, -.10, frame)
        s = mid + (b - a) * .17 * (1 if g0 == a else -1)
    else:
        s = mid
    for x in (a - .0, b - .07):
        W.bar(x, c, x + .07, d, -.2, -.08, frame, True, False)
    framed(W, a, c, b, d, frame)
    H = degrees(atan2(W.n.x, -W.n.y))
    m.place("stand", q(s, f, -1.0), H, spot="window", room=kind)
    return (x0, f, x1, h, depth)


def hole_of(W, r):
    """The room's box in the building's axes."""
    a, b = W.p(r[0], r[1], 0.01), W.p(r[2], r[3], -r[4])
    return tuple(min(a[i], b[i]) for i in range(3)), tuple(max(a[i], b[i]) for i in range(3))


# ---------------------------------------------------------------- facades
STYLE = {
    'brick': dict(cell=2.75, fh=3.45, wall='#a5553f', trim='#dccdb0', frame='#efe9dc'),
    'stucco': dict(cell=2.7, fh=3.4, wall='#e7cf9d', trim='#f4ead4', frame='#6b4a38', shut='#3d7a78'),
    'office': dict(cell=3.1, fh=3.7, wall='#c7cdcf', trim='#e8e8e3', frame='#b9c2c6'),
    'tower': dict(cell=2.6, fh=3.8, wall='#5f7480', trim='#dfe5e6', frame='#9fb0b8'),
    'deco': dict(cell=2.6, fh=3.5, wall='#dcc7a2', trim='#efe0c2', frame='#4b4038'),
    'modern': dict(cell=4.2, fh=3.3, wall='#efece4', trim='#ffffff', frame='#3a3d40', wood='#b07a48'),
    'mill': dict(cell=4.0, fh=4.6, wall='#9c4f38', trim='#c9b694', frame='#39474a'),
    'old': dict(cell=2.1, fh=3.0, wall='#e0b36a', trim='#f3ead6', frame='#f3efe4', shut='#5d7f5c'),
}
BEHIND = {'office': OFFICE, 'tower': OFFICE, 'mill': OFFICE}  # the others are flats
OPENINGS = {  # what `room` is told of windows that one can open; the others are French ones
    'tower': lambda trim: dict(sill=.55, head=.2, framed=slid_open(trim)),
    'office': lambda trim: dict(framed=slid_open(trim)),
    'deco': lambda trim: dict(framed=french_window(trim, .6)),
    'modern': lambda trim: {},
}
WALLS = {'brick': BRICK, 'mill': BRICK, 'deco': ASHLAR, 'tower': PAINT}

PLINTH = .7

# How much of a wall's detail is left out.
PLAIN, UNSEEN = 1, 2
MASONRY = ('old', 'mill', 'brick', 'stucco')


def cell(W, x, z, c, fh, st, kind, rnd, lod, i, f, front, blind=()):
    """blind: cells without a window, as (column, floor)."""
    m = W.m
    wall, trim, fr = st['wall'], st['trim'], st['frame']
    X, Y = x + c, z + fh
    if kind == 'office':
        a = (x + .12, z + .8, X - .12, Y - .3, .2, (2, 1))
    elif kind == 'tower':
        a = (x + .04, z + .55, X - .04, Y - .05, .07, (1, 1))
    elif kind == 'deco':
        a = (x + c / 2 - .68, z + .85, x + c / 2 + .68, Y - .35, .3, (2, 1))
    elif kind == 'modern':
        a = (x + .3, z + .1, X - .3, Y - .45, .22, (3, 1))
    elif kind == 'mill':
        a = (x + .75, z + 1.0, X - .75, Y - .8, .3, (4, 4))
    elif kind == 'old':
        a = (x + c / 2 - .5, z + .85, x + c / 2 + .5, Y - .55, .16, (2, 2))
    else:
        bal = kind == 'stucco' and front and i % 2 == 1 and lod == 0
        a = (x + c / 2 - .6, z + (.14 if bal else .85), x + c / 2 + .6, Y - .58, .22, (2, 2 if kind == 'brick' else 1))
    x0, z0, x1, z1, d, mull = a
    behind = BEHIND.get(kind, HOME)
    if kind == 'tower':
        fr = None
    if lod:
        first = len(m.faces)
        W.frame(x, z, X, Y, x0, z0, x1, z1, 0, wall)
        W.pane(x0, z0, x1, z1, 0, rnd, frame=fr, mull=mull, room=behind)
        if (i, f) in blind:  # its dice are thrown all the same, or all that comes after it would change
            m.of[first:] = ["hidden"] * (len(m.faces) - first)
            W.quad(x, z, X, Y, 0, wall)
        elif lod == PLAIN and kind in MASONRY:
            W.quad(x0 - .12, z0 - .15, x1 + .12, z0, .03, trim)
            if (i * 5 + f * 3) % 7 == 0:  # it cools a room
                with W.fixture((x + .1, z + .3)):
                    W.bar(x0 + .15, z0 - .75, x0 + .95, z0 - .2, 0, .38, '#d3d5d0')
                    W.quad(x0 + .22, z0 - .68, x0 + .7, z0 - .27, .385, '#7d8487')
        return
    W.frame(x, z, X, Y, x0, z0, x1, z1, d, wall)
    W.pane(x0, z0, x1, z1, d, rnd, blind=.16 if kind != 'tower' else 0, lit=.42 if kind != 'tower' else .3, frame=fr,
           mull=mull, room=behind)
    if kind in ('brick', 'old', 'mill'):
        W.bar(x0 - .12, z0 - .13, x1 + .12, z0, 0, .14, trim, st['rim'], False)
    if kind in ('brick', 'mill'):
        W.bar(x0 - .14, z1, x1 + .14, z1 + .24, 0, .07, trim, False)
    if kind == 'deco':
        W.bar(x - .2, z, x + .2, Y, 0, .26, trim, True, False)
        bronze = '#8f6f4f' if (f % 2) else '#4f7a78'
        W.bar(x0, z + .12, x1, z0 - .1, 0, .06, bronze, False, False)
        W.quad(x0 + .08, z + .19, x1 - .08, z0 - .17, .064, shade(bronze, .62))
        for k in (-1, 0, 1):  # lozenges between its rims
            s, up, half, tall = x + c / 2 + k * .4, (z + z0) / 2, .19, (z0 - z) * .3
            m.poly([W.p(s - half, up, .068),
                    W.p(s, up - tall, .068),
                    W.p(s + half, up, .068),
                    W.p(s, up + tall, .068)], shade(bronze, 1.25))
    if kind == 'tower' and i % 2 == 0:
        W.bar(x - .05, z, x + .05, Y, 0, .20, trim, True, False)
    if kind in ('stucco', 'old') and (kind == 'stucco' or f % 2 == 0):
        for s0, s1 in ((x0 - .5, x0 - .04), (x1 + .04, x1 + .5)):
            W.bar(s0, z0, s1, z1, 0, .06, st['shut'], st['rim'], False)
            W.quad(s0 + .07, z0 + .12, s1 - .07, (z0 + z1) / 2 - .05, .065, shade(st['shut'], .82))
            W.quad(s0 + .07, (z0 + z1) / 2 + .05, s1 - .07, z1 - .12, .065, shade(st['shut'], .82))
    if kind == 'stucco' and bal:
        if (i * 3 + f * 5) % 11 == 0:
            m.place("stand", W.p((x0 + x1) / 2, z + .12, .45), degrees(atan2(W.n.x, -W.n.y)), spot="balcony")
        W.solid(x0 - .6, z - .04, x1 + .6, z + .12, 1.0)
        W.bar(x0 - .6, z - .04, x1 + .6, z + .12, 0, 1.0, trim)
        a, b = W.p(x0 - .55, z + .12, 0), W.p(x1 + .55, z + .12, 0)
        rail(m, [a, a + W.n * .95, b + W.n * .95, b], 1.0)
        if rnd.random() < .5:
            W.bar(x0 - .4, z + .12, x0 + .5, z + .4, .55, .9, '#b5623f')
            for k in range(3):
                m.leaves(W.p(x0 - .25 + .3 * k, z + .55, .72), .24, rnd.choice(('#5f9440', '#d2486a', '#e4a53a')),
                         k + i, 1, sunk=True)
    if kind == 'modern' and front:
        W.bar(x, z - .12, X, z + .1, 0, 1.7, trim, i == 0, True)
        W.solid(x, z - .12, X, z + .1, 1.7)
        a, b = W.p(x, z + .1, 1.62), W.p(X, z + .1, 1.62)
        rail(m, [a, b], 1.0, '#8e979b', 'glass')
        if i % 3 == f % 3:
            W.bar(X - .9, z + .1, X, Y - .12, 0, 1.5, made(st['wood'], PLANKS), True, False)


def shop(W, x0, x1, H, st, awn, rnd, words, goods, door=False):
    """Ground floor bay: shop window or door, awning, sign.  goods: what `glazing` takes."""
    m = W.m
    tr = made(st['trim'], ASHLAR)
    a, b, top = x0 + .32, x1 - .32, H - 1.0
    z0 = .05 if door else .5
    W.frame(x0, 0, x1, H, a, z0, b, top, .3, tr)
    c = shade(rnd.choice(LIT[:4]), .85)
    paint = '#4b4038' if door else '#efe9dc'
    W.glass(a, z0, b, top, .3, c if rnd.random() < .75 else '~2d4650', SHOP, paint, (2 if b - a < 3.4 else 3, 1), 0, 0,
            goods)
    W.quad(a, top - .55, b, top - .48, -.25, paint)
    m.light(W.p((a + b) / 2, 2.0, 1.0), '#ffc983', 7, .75)
    if not door:
        W.bar(a - .1, z0 - .16, b + .1, z0, 0, .1, shade(tr, .9), True, False)
    if awn:
        awning(m, W.p(a - .1, H - 1.45, 1.35), W.p(b + .1, H - 1.45, 1.35), W.n * 1.33, .65, awn)
    W.bar(a, H - .72, b, H - .2, 0, .1, shade(awn or '#3c4a52', .8), True, False)
    if words and (door or st['rim']):
        write(W, words, (a + b) / 2, H - .48, .34, .115, '*fff1d0ff', b - a - .3)


def ground_floor(W, x0, x1, gh, stone, has_lamp):
    """What is built around a window at the street: plinth, sill and lintel, and a lamp between it and the last one. No corner
    of the wall lies behind them, or all of it would be dark."""
    a, b = x0 + .8, x1 - .8
    W.bar(x0, 0, x1, PLINTH, 0, .07, stone, True, False)
    W.bar(a - .12, 1.1, b + .12, 1.23, 0, .13, stone)
    W.bar(a - .12, gh - .82, b + .12, gh - .6, 0, .09, stone)
    if has_lamp:
        W.bar(x0 - .05, 2.5, x0 + .05, 2.62, 0, .2, '#2f3a3d')
        W.bar(x0 - .1, 2.62, x0 + .1, 2.98, .1, .3, '*ffe6b0ff')
        W.bar(x0 - .13, 2.98, x0 + .13, 3.04, .07, .33, '#2f3a3d', bottom=False)
        W.m.wash(W.p(x0, 2.8, .55), '#ffc983', 5, .9)


def blade(W, x, z, h, rnd):
    """A sign that stands out from the wall, both sides lit."""
    m = W.m
    col = rnd.choice(('*38d6e0ff', '*ff5f7aff', '*ffb23eff', '*7fe06aff', '*f4f0e0ff'))
    W.bar(x - .13, z, x + .13, z + h, .25, 1.15, '#2b3238')
    word = rnd.choice([word for word in BLADES if len(word) <= h / .72])
    for s in (-1, 1):
        S = Wall(m, W.p(x - .14, z, .25) if s < 0 else W.p(x + .14, z, 1.15), W.n if s < 0 else -W.n)
        if S.n.dot(W.u) * s < 0:
            S = Wall(m, W.p(x + .14 * s, z, 1.15 if s < 0 else .25), -W.n if s < 0 else W.n)
        S.quad(.06, .06, .84, h - .06, .005, shade(col, .34))
        for k, letter in enumerate(word):
            write(S, letter, .45, h - .15 - (k + .5) * (h - .3) / len(word), .58, .02, col)
    m.light(W.p(x, z + h * .5, 1.9), '#' + col[1:7], 7, 1.1)


POSTERS = '#c8432f', '#2f6f8f', '#e0b53a', '#3d6a58', '#6a4a72', '#d9762f'


def side_door(W, x0, x1, gh, own):
    """What a side wall has at the street: a door for deliveries, posters, or a barred window; and a meter's box."""
    middle, what = (x0 + x1) / 2, own.randrange(3)
    if what == 0:
        W.bar(middle - .75, 0, middle + .75, 2.45, 0, .08, '#b9b1a2', bottom=False)
        W.quad(middle - .6, .04, middle + .6, 2.32, .085, own.choice(('#4d6a70', '#6f3a30', '#4b5a48', '#3f4a54')))
        W.quad(middle + .4, 1.0, middle + .5, 1.12, .09, '#d9c7a4')
        W.bar(middle - .9, 2.75, middle + .9, 2.87, 0, .8, '#5f686c')
    elif what == 1:
        for k in range(own.choice((2, 3))):
            x, z, ink = middle - 1.3 + k * .95, 1.1 + own.uniform(-.05, .08), own.choice(POSTERS)
            W.quad(x, z, x + .82, z + 1.16, .012, '#efe8d8')
            W.quad(x + .06, z + .34, x + .76, z + 1.1, .016, ink)
            W.quad(x + .2, z + .5, x + .62, z + .92, .02, own.choice(('#f0d9a8', '#f6efe2', '#2b3036')))
            W.quad(x + .1, z + .12, x + .72, z + .22, .016, ink)
    else:
        W.bar(middle - .95, 2.0, middle + .95, 3.1, 0, .06, '#b9b1a2')
        W.glass(middle - .85, 2.1, middle + .85, 3.0, -.065, '~2c4a62', None, '#39444a', (6, 1))
    W.bar(x1 - .75, .9, x1 - .4, 1.5, 0, .16, '#8f979b')
    W.bar(x1 - .6, 1.5, x1 - .55, gh - .2, 0, .06, '#8f979b', False, False)


SIGNS = "OSTER", "THE ANCHOR", "MARCHBANK", "SARK", "CORDE", "HASK", "VANE", "QUIST"


def side_wall(W, L, gh, floors, n, st):
    """What a house shows its neighbour: a plinth, a cornice, a drainpipe, and on some an old painted advertisement.
    -> the cells that have no window, as (column, floor)"""
    own, c, top = random.Random(str(W.m.world(W.p(0, gh)))), L / n, gh + floors * st['fh']
    with W.fixture((.25, 1.8), (L - .25, 1.8)):
        W.bar(0, 0, L, min(gh * .28, 1.3), 0, .06, mix(st['trim'], '#8d8578', .6), False, False)
    for z in (gh, top - .42):  # the upper one clears a gable's eaves
        with W.fixture((.25, z - .4), (L - .25, z - .4)):
            W.bar(0, z - .16, L, z + .06, 0, .09, st['trim'], False, False)
    first = last = 0  # columns behind the advertisement
    over = min(2, floors - 1)  # floors that it is high
    if n > 3 and over > 0 and own.random() < .75:
        first = own.randrange(n - 2)
        last = first + min(n - 1 - first, 2 if over == 1 or n < 6 else 3)
        a, b, low, high = first * c + .3, last * c - .3, top - over * st['fh'] + .25, over * st['fh'] - 1.1
        ink = own.choice(('#3d5f6a', '#8a3f30', '#4f6245', '#a8833a', '#5a4560'))
        with W.fixture((a - .1, low + .5), (b + .1, low + .5)):
            faded = lambda paint, t: made(mix(paint, st['wall'], t)[:4], stuff_of(st['wall']))
            W.quad(a, low, b, low + high, .012, faded('#efe4c8', .35))
            W.quad(a + .12, low + .12, b - .12, low + high - .12, .018, faded(ink, .3))
            write(W, own.choice(SIGNS), (a + b) / 2, low + high / 2, high * .4, .024, faded('#f4ead0', .2),
                  (b - a) * .8, 1)
    x = c * own.choice([k for k in range(1, n) if not first < k < last] or [n])
    with W.fixture((x - .15, gh + 1), (x + .15, top - 1)):
        W.bar(x - .055, .2, x + .055, top - .5, .03, .14, mix(st['trim'], '#6f7a78', .65), True, False)
    return {(i, f) for i in range(first, last) for f in range(floors - over, floors)}


def facade(m, W, L, gh, floors, kind, st, rnd, lod=0, front=True, rooms=(), ground='shop', awn=None, holes=None,
           upper=None):
    n = max(1, round(L / st['cell']))
    c = L / n
    fh = st['fh']
    gn = max(1, round(L / 4.3))
    gc = L / gn
    goods, (name, *sold) = next(SHOPS) if ground == 'shop' and front and gh and lod == 0 else (0, ('',))
    for i in range(gn if gh else 0):
        if ground == 'shop' and front and lod == 0:
            shop(W, gc * i, gc * (i + 1), gh, st, awn if i != gn // 2 else None, rnd,
                 {0: name, -1: sold[0], 1: sold[1]}.get(i - gn // 2), goods, i == gn // 2)
        elif lod == 0 and ground != 'blank':
            W.frame(gc * i, PLINTH, gc * (i + 1), gh, gc * i + .8, 1.3,
                    gc * (i + 1) - .8, gh - .9, .2, st['trim'] if ground == 'lobby' else st['wall'])
            W.pane(gc * i + .8, 1.3,
                   gc * (i + 1) - .8, gh - .9, .2, rnd, frame=st['frame'], mull=(2, 1), room=BEHIND.get(kind, HOME))
            ground_floor(W, gc * i, gc * (i + 1), gh, mix(st['trim'], '#8d8578', .5), i and ground == 'lobby')
        else:
            W.quad(gc * i, 0, gc * (i + 1), gh, 0, st['wall'])
            if lod == PLAIN and upper is None and gc > 3:
                with W.fixture((gc * i + .1, 1.8)):
                    side_door(W, gc * i, gc * (i + 1), gh, random.Random(str(m.world(W.p(gc * i, 0)))))
    if gh and lod == 0:
        W.bar(-.1, gh - .14, L + .1, gh + .14, 0, .2, st['trim'], True)
    if ground == 'shop' and front and gh and lod == 0 and floors > 1 and kind != 'old':
        blade(W, rnd.choice((.5, L - .5)), gh + .5, rnd.uniform(2.6, 4.6), random.Random(int(L * 10) + floors))
    R = {(r[0], r[1]): r for r in rooms}
    blind = ()
    if lod == PLAIN and upper is None and kind in MASONRY:
        blind = side_wall(W, L, gh, floors, n, st)
    lod = lod if upper is None else upper and UNSEEN
    for f in range(floors):
        z = gh + f * fh
        i = 0
        while i < n:
            if (f, i) in R:
                _, _, k, what = R[f, i]
                like = OPENINGS.get(kind, lambda trim: dict(framed=french_window(trim)))(st['trim'])
                r = room(m, W, c * i, z, c * (i + k), z + fh, rnd, st['wall'],
                         st['frame'] if kind != 'stucco' else '#f4ead4', what, **like)
                if holes is not None:
                    holes.append(hole_of(W, r))
                if kind == 'deco':
                    W.bar(c * i - .2, z, c * i + .2, z + fh, 0, .26, st['trim'], True, False)
                i += k
                if kind == 'modern' and front:
                    a, b = c * (i - k), c * i
                    W.bar(a, z - .12, b, z + .04, 0, 1.7, st['trim'], True, True)
                    rail(m, [W.p(a, z + .04, 1.62), W.p(b, z + .04, 1.62)], 1.0, '#5f686c', step=.2)
                continue
            cell(W, c * i, z, c, fh, st, kind, rnd, lod, i, f, front, blind)
            i += 1
        if lod == 0 and kind in ('office', 'deco') and (kind == 'office' or f == floors - 1):
            W.bar(-.06, z + fh - .16, L + .06, z + fh + .16, 0, .22, st['trim'], True)
    if kind in ('brick', 'stucco', 'old') and lod == 0:
        h = gh + floors * fh
        W.bar(-.15, h - .34, L + .15, h - .04, 0, .36, st['trim'])
        if kind == 'brick':
            for k in range(int(L / .9)):
                W.bar(.2 + k * .9, h - .62, .5 + k * .9, h - .34, 0, .24, st['trim'], True, True)
