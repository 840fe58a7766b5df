"""The hair of all who aren't modelled for a poster: each style is laid in clay once, lock by lock, and then put on everybody who
wears it. Places are in millimetres from the middle between the ears: to his left, to the front, and up from the chin."""
import math
import random
from functools import cache
from math import cos, pi, radians, sin

import numpy as np
from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

import solids
from body import BROAD, C, Head, HZ, LOOSE, slot, sm
from clay import Locks
from kit import circle, mix, shade

FACES = 790


class Scalp:
    """An ordinary skull, as one sees it from its middle. Call it with places to learn how far outside each of them is."""
    TURNS, RISES = np.arange(-180, 181, 5), np.arange(-90, 91, 5)

    def __init__(self, build):
        head = Head(dict(build=build)).F
        rows = [[head.at(HZ + z, t) * 1000 for t in circle(72)] for z in (*np.linspace(-.004, .242, 60), .247, .250)]
        places = [V((p.x, -p.y, p.z - HZ * 1000)) for row in rows for p in row]
        n = len(rows[0])
        faces = [(i * n + j, i * n + (j + 1) % n, (i + 1) * n + (j + 1) % n, (i + 1) * n + j)
                 for i in range(len(rows) - 1) for j in range(n)]
        faces += [tuple(range(n)), tuple(range(len(places) - n, len(places)))]
        tree = BVHTree.FromPolygons(places, faces)
        self.far = np.array([[tree.ray_cast(V(Locks.MIDDLE), self.way(turn, rise))[3] for rise in self.RISES]
                             for turn in self.TURNS])

    @staticmethod
    def way(turn, rise):
        turn, rise = radians(turn), radians(rise)
        return V((sin(turn) * cos(rise), cos(turn) * cos(rise), sin(rise)))

    def __call__(self, places):
        q = places - Locks.MIDDLE
        far = np.linalg.norm(q, axis=-1)
        turn = (np.degrees(np.arctan2(q[..., 0], q[..., 1])) + 180) / 5
        rise = (np.degrees(np.arcsin(q[..., 2] / np.maximum(far, 1e-6))) + 90) / 5
        i, j = np.minimum(turn.astype(int), 71), np.minimum(rise.astype(int), 35)
        t, u = turn - i, rise - j
        at = lambda di, dj: self.far[i + di, j + dj]
        return far - ((at(0, 0) * (1 - t) + at(1, 0) * t) * (1 - u) + (at(0, 1) * (1 - t) + at(1, 1) * t) * u)

    def out(self, middle, way):
        way = np.array(way) / np.linalg.norm(way)
        return middle - way * self(np.array([middle + way]))[0] + way


class Style(Locks):
    """What a hairdresser needs: a scalp and his comb."""

    def __init__(self, build):
        self.scalp = scalp(build)
        self.fem = build == 'woman'

    def above(self, x, y, lift=0.):
        """A place on top of the head, as seen from above."""
        way = np.array((x, y - self.MIDDLE[1], max(8, 92**2 - x * x - (y - self.MIDDLE[1])**2)**.5))
        return self.scalp.out(self.MIDDLE, way) + way / np.linalg.norm(way) * lift

    def comb(self, c, way, wide, root=.7, tip=.3, soft=2.5):
        """Lays a lock on top of the head. way: (x, y, lift) from root to tip."""
        self.lay(c, [self.above(*place) for place in way], wide, root, tip, soft)

    def part(self, c, x, front):
        """Draws the comb from the forehead to the crown."""
        c.rod([(*self.above(x, y, 9), 5.5) for y in range(front, -31, -15)], 3, cuts=True)

    def cut(self, c, faces):
        """-> places, triangles, and how much light reaches each place."""
        hidden = lambda p: self.scalp(p) < -6
        places, tris = solids.mesh(c, faces, (-125, -190, -115), (125, 135, 330), False, 3., hidden)
        p = np.array(places)
        out = p - self.MIDDLE
        out[:, 2] = np.maximum(out[:, 2], -20)
        out /= np.linalg.norm(out, axis=1, keepdims=True)
        return places, tris, np.clip(c(p + out * 7) / 7, 0, 1)


# Where hair begins, by turn and rise: over a man's ears and temples, and a woman's.
MANS = [(0, 29), (16, 28), (32, 31), (46, 26), (56, 11), (66, -6), (74, -22), (79, -22), (86, 2), (97, 7), (108, 2),
        (118, -28), (140, -52), (180, -64)]
HIGH = [(0, 40), (20, 44), (36, 42), (50, 29), *MANS[4:]]
WOMANS = [(0, 33), (22, 33), (40, 28), (56, 14), (68, -3), (78, -15), (86, 2), (97, 6), (108, 2), (118, -27),
          (140, -50), (180, -62)]
# Over the ears, down to the neck; on a high forehead, from which hair is parted.
CURTAIN = [(0, 36), (24, 34), (42, 26), (56, 8), (66, -14), (74, -40), (90, -60), (180, -62)]
PARTED = [(0, 41), (14, 40), (28, 35), (42, 24), (54, 7), *CURTAIN[4:]]


def shorn(s, c, high=4):
    """Sides and back, combed down."""
    for turn in (*range(66, 180, 19), *range(-66, -180, -19)):
        q = 1 if turn > 0 else -1
        low = 4 if abs(turn) < 112 else -30
        s.lock(c, [(turn - 6 * q, 60, high - 7), (turn, 38, high - 6), (turn + 6 * q, 16, high / 2 - 4),
                   (turn + 10 * q, low, -5)], 10, .7, .4, 9)  # deep in the cap: from above they would be a ring of curls


def side(s):
    """Parted on his left, and combed over."""
    c = s.cap(MANS, 5)
    shorn(s, c)
    for y, high in ((57, 9), (40, 9), (22, 7), (3, 5), (-18, 4)):
        s.comb(c, [(31, y - 6, -5), (16, y, high), (-10, y + 5, high + 3), (-36, y + 2, high), (-58, y - 12, 2)], 11,
               soft=4)
    for y in (52, 28, 2):
        s.comb(c, [(37, y, -5), (50, y - 4, 3), (66, y - 12, -2)], 11, soft=5)
    s.part(c, 34, 58)
    return c


def quiff(s):
    """Up from the forehead, and back."""
    c = s.cap(MANS, 5)
    shorn(s, c)
    for x, high in ((-46, 7), (-27, 13), (-8, 17), (11, 17), (30, 12), (47, 6)):
        s.comb(c, [(x, 64 - .006 * x * x, -4), (x + 2, 60 - .006 * x * x, high), (x + 7, 36, high + 2), (x + 10, 8, 7),
                   (x + 10, -24, 1)], 11.5, soft=4)
    return c


def short(s):
    """Brushed forward, and up at the forehead."""
    c = s.cap(MANS, 6)
    shorn(s, c)
    lot = random.Random(3)
    for x in (-48, -29, -10, 10, 29, 48):
        edge = 66 - .007 * x * x
        s.comb(c, [(x * .7, -14, 0), (x * .85, 14, 4), (x, edge - 20, 7), (x + 4, edge - 1, 8 + lot.uniform(0, 3)),
                   (x + 8, edge + 5, 12 + lot.uniform(0, 3))], 11, tip=.3, soft=4)
    return c


def crop(s):
    """Brushed forward into a short fringe."""
    c = s.cap(MANS, 6)
    shorn(s, c, 3)
    for x in (-52, -35, -18, 0, 18, 35, 52):
        edge = 71 - .008 * x * x
        s.comb(c, [(x * .7, -20, 0), (x * .85, 12, 3), (x * .95, edge - 18, 5), (x, edge, 3), (x + 2, edge + 5, 0)], 11,
               tip=.75, soft=5)
    return c


def slick(s, line=MANS):
    """Combed back."""
    c = s.cap(line, 6)
    root = 40 if line is HIGH else 62
    for x in (-50, -30, -10, 10, 30, 50):
        edge = root - .007 * x * x
        s.comb(c, [(x, edge + 2, -6), (x * 1.02, edge - 12, 0), (x, 0, 1), (x * .95, -36, 0), (x * .8, -66, -1)], 11,
               tip=.7, soft=8)
    for q in (-1, 1):
        for rise, drop in ((36, 16), (18, 20), (2, 26)):
            s.lock(c, [(58 * q, rise + 4, -5), (80 * q, max(12, rise + 2), -1), (108 * q, max(10, rise - 4), 0),
                       (140 * q, rise - drop, 0), (166 * q, rise - drop * 2, -3)], 10, soft=8)
    return c


def mane(s):
    """Combed back, and down to the collar behind the ears."""
    c = slick(s)
    for turn in range(106, 255, 12):
        a = radians(turn)
        way = [s.over(turn, 48, 3), s.over(turn, 22, 5), s.over(turn, -4, 5)]
        for far, z in (86, 100), (82, 55), (79, 20), (75, -8):
            way.append(np.array((sin(a) * far * .92, -8 + cos(a) * far * 1.08, z)))
        s.lay(c, way, 12, .6, .7, 6)
    return c


def recede(s):
    return slick(s, HIGH)


def mess(s):
    """Not combed at all."""
    c = s.cap(MANS, 8)
    shorn(s, c, 7)
    lot = random.Random(8)
    for x in (-46, -23, 0, 23, 46):
        for y in (52, 20, -14, -46):
            if x * x + y * y > 58**2: continue
            a, b = lot.uniform(-16, 16), lot.uniform(4, 22)
            s.comb(c, [(x, y - 8, 0), (x + a * .3, y + b * .3, 9), (x + a, y + b, 13 + lot.uniform(0, 5))], 12, tip=.2,
                   soft=3)
    return c


def hanging(s, low, full, parting=24, fringe=None, wave=0., turned=0.):
    """Down both sides and the back. low: where it ends beside the face and in the nape; full: how far it stands off there;
    turned: how far its ends are turned inwards; fringe: how low that falls, or it is parted."""
    c = s.cap(PARTED if fringe is None else CURTAIN, 8)
    c.ball((0, -22, 194), (79, 86, 77), 12)  # else its crown would be as flat as a box

    def fall(way, turn):  # down from the last place of a way
        end, top, a = np.interp(min(turn, 360 - turn), (62, 110, 180), low), way[-1][2], radians(turn)
        for k in (.25, .5, .75, 1):
            far = 80 + full * sin(1.9 * k) - turned * k**3 + wave * sin(9 * k + turn / 30)
            way.append(np.array((sin(a) * far, -8 + cos(a) * far * 1.10, top + (end - top) * k)))
        return way

    for turn in range(66, 295, 12):
        q = 1 if turn < 180 else -1
        s.lay(c, fall([s.over(turn - 12 * q, 66, 1),
                       s.over(turn - 5 * q, 40, -1),
                       s.over(turn, 12, -4)], turn), 13, .5, .85, 9)
    if fringe is not None:
        for turn in range(-60, 61, 10):
            end = fringe - .006 * turn * turn
            s.lock(c, [(turn * .6, 76, 2), (turn * .85, 56, 6), (turn, 40, 6), (turn * 1.02, (end + 36) / 2, 6),
                       (turn * 1.02, end, 3)], 11, .6, .95, 6)
        return c
    for q in (1, -1):  # away from the parting, and down beside the face
        for i in range(5):
            way = [
                s.above(parting, 50 - 15 * i, -6),
                s.over(q * (16 + 9 * i) + parting * .55, 51, 1),
                s.over(q * (36 + 8 * i) + parting * .2, 33, 2),
                s.over(q * (53 + 5 * i), 12, 4)
            ]
            s.lay(c, fall(way, (61 + 4 * i) * q % 360)[:7], 12, .6, .55, 6)
    return c


def long(s):
    return hanging(s, (-62, -84, -92), 10, turned=6)


def waves(s):
    return hanging(s, (-26, -44, -54), 20, wave=8, turned=2)


def bob(s):
    return hanging(s, (12, 0, -4), 17, fringe=13, turned=15)


def shag(s):
    return hanging(s, (46, 26, 12), 8, fringe=16, wave=3)


def gathered(s, knot):
    """Combed from all sides to a knot behind."""
    c = s.cap(WOMANS, 5)
    for turn in range(-176, 180, 16):
        root = np.interp(abs(turn), *zip(*WOMANS)) + 2
        start, end = np.array(s.over(turn, root, -5)), np.array(s.over(180, knot, 4))
        way = [start]
        for k in (.2, .45, .72, 1):
            p = start + (end - start) * k - s.MIDDLE
            way.append(np.array(s.scalp.out(s.MIDDLE, p)) + p / np.linalg.norm(p) * 5 * min(1, 4 * k))
        s.lay(c, way, 10, .6, .6, 4)
    for q in (1, -1):
        s.lock(c, [(50 * q, 24, 2), (62 * q, 8, 8), (64 * q, -14, 9), (60 * q, -34, 7)], 5.5, 1, .2)
    return c


def bun(s):
    c = gathered(s, 42)
    x, y, z = s.over(180, 42, 24)
    c.ball((x, y, z), (31, 27, 30), 4)
    for start in (0, 2.1, 4.2):
        c.rod([(30 * cos(start + .4 * i), y - 4 - 2.5 * i, z + 30 * sin(start + .4 * i), 10 - .8 * i)
               for i in range(7)], 3)
    return c


def pony(s):
    c = gathered(s, 36)
    x, y, z = s.over(180, 36, 6)
    c.rod([(0, y, z, 14), (0, y - 20, z + 8, 18), (0, y - 31, z - 12, 22), (0, y - 33, z - 52, 22),
           (0, y - 31, z - 96, 19), (0, y - 30, z - 138, 6)], 5)
    return c


def pixie(s):
    """Short, and brushed to one side over the forehead."""
    c = s.cap(WOMANS, 8)
    shorn(s, c, 6)
    for x in (-46, -30, -14, 2, 18, 34, 48):
        edge = 68 - .007 * x * x
        s.comb(c, [(x * .6 + 16, -12, 3), (x * .8 + 11, 24, 8), (x + 4, edge - 12, 9), (x - 8, edge + 2, 6),
                   (x - 14, edge + 7, 2)], 11.5, tip=.7, soft=5)
    return c


CUTS = dict(side=side, quiff=quiff, short=short, crop=crop, slick=slick, mane=mane, recede=recede, mess=mess, long=long,
            waves=waves, bob=bob, shag=shag, bun=bun, pony=pony, pixie=pixie)
FINER = dict(mane=1060, long=1060, waves=1060, bob=980, shag=980, bun=860, pony=900)


@cache
def cast(style, build):
    s = Style(build)
    return s.cut(CUTS[style](s), FINER.get(style, FACES))


@cache
def scalp(build):
    return Scalp(build)


def pressed(place, build, high):
    """Where a hat would press hair at a place, that ends so high."""
    flat = scalp(build).out(Locks.MIDDLE, place - Locks.MIDDLE)
    share = sm(high - 62, high - 8, place[2])
    return place * (1 - share) + (flat + (place - Locks.MIDDLE) * .035) * share


@slot("head", "lock", "silk")
def put_on(m, S, hd, below=math.inf):
    """Puts the hair of a person's style on his head, or only what hangs below a height."""
    build = 'woman' if S['build'] == 'woman' else 'man'
    places, tris, light = cast(S['hairstyle'], build)
    if below < math.inf: places = [pressed(np.array(p), build, below) for p in places]
    hair = C(S['hair'])
    tris = [f[::-1] for f in tris if min(places[i][2] for i in f) < below]
    tones = [shade(hair, (.55 + .5 * k) * (.90 + .20 * sm(150, 250, p[2]))) for p, k in zip(places, light)]
    ids = {}
    for i in sorted({i for f in tris for i in f}):
        x, y, z = places[i]
        bones = {"head": 1} if z > -10 else {"head": .5, "neck": .3, "chest": .2}
        ids[i] = m.vert(V((x / 1000 * hd.k / BROAD, -y / 1000, HZ + z / 1000)), bones)
    for f in tris:
        m.face(tuple(ids[i] for i in f), 0)
        m.c[-1] = [tones[i] for i in f]


# ---- What isn't cut in clay: curls, what a clipper leaves, and the rim that shows under a hat
CURLED = dict(curly=.024, afro=.045)  # how thick
UNDER_HAT = 168


def hairline(style, fem):
    """Its height above the chin by angle, 0 = front."""
    if fem: line = [(0, .208), (25, .204), (48, .180), (62, .150), (74, .118), (90, .112), (108, .080), (180, .020)]
    else:
        line = [(0, .201), (14, .202), (32, .209), (46, .197), (57, .170), (65, .152), (72, .112), (84, .108),
                (93, .146), (107, .112), (122, .070), (142, .042), (180, .030)]
    if style == 'recede': line[:4] = (0, .222), (18, .232), (38, .226), (56, .190)

    def at(turn):
        a = abs(math.degrees((turn + pi) % (2 * pi) - pi))
        return next(y0 + (y1 - y0) * sm(x0, x1, a) for (x0, y0), (x1, y1) in zip(line, line[1:]) if a <= x1 + 1e-6)

    return at


def strands(S, line):
    """Colours a cap of hair, which thins towards its edge."""

    def paint(p, c):
        a = math.atan2(p.x, -p.y)
        nape = sm(.1, -.5, cos(a))
        soft = .25 + .3 * sm(.6, .9, abs(sin(a))) + .4 * nape
        c = mix(c, C(S['skin']), soft * sm(.014 + .020 * nape, .0, p.z - HZ - line(a)))
        return shade(c, 1 + .05 * sin(a * 5 + p.z * 25) + .10 * sm(HZ + .12, HZ + .25, p.z))

    return paint


def tonsure(m, S, hd):
    """A fringe round the back; from the temples, where it begins low, it climbs to there."""
    line = hairline('short', False)
    turns = [radians(a) for a in range(62, 299, 16)]
    last = len(turns) - 1
    high = lambda a: max(line(a) + .004, .150 + .034 * sm(radians(62), radians(105), min(a, 2 * pi - a)))
    place = lambda i, a, k, out: hd.ring(line(a) * (1 - k) + high(a) * k, [a], out if 0 < i < last else -.002)[0]
    rows = (0, -.002, .3), (.06, .007, .9), (.45, .011, 1), (.82, .0085, .8), (1, -.002, .1)
    m.loft([[place(i, a, k, out) for i, a in enumerate(turns)] for k, out, _ in rows], C(S['hair']), {"head": 1},
           (False, False), closed=False, paint=strands(S, line),
           ends=[[full * min(1, .25 + .4 * min(i, last - i)) for i in range(len(turns))] for *_, full in rows])


def cap(m, S, hd, line):
    """Lies close on the head, or curls over it."""
    style, hat = S['hairstyle'], S.get('hat')
    curled = style in CURLED and not S.get('pressed') and not hat
    thick = CURLED[style] * S.get('volume', 1) if curled else .0050 if S.get('pressed') else .009 if hat else .0045
    turns, top = circle(24), .247
    rings = []
    if hat:  # it goes on to where any hat hides its end
        rim, thin = dict(cap=(.160, .0022), beanie=(.146, .0022)).get(hat if isinstance(hat, str) else '', (.172, .003))
        for q, out in (0, -.003), (.05, .7 * thick), (.25, thick), (.60, thick), (.86, .6 * thick), (1, -.25 * thick):
            low = [min(line(a), .200) for a in turns]
            rings.append([
                hd.F.at(HZ + z, a, min(out, thin + .006 * sm(rim + .006, rim - .016, z)))
                for a, z in zip(turns, (z0 + (.200 - z0) * q for z0 in low))
            ])
    else:
        first = ((0, 0), (.035, .55), (.12, .85)) if curled else ((0, 0), (.10, .30), (.22, .75))
        for q, full in (*first, (.24, .96), (.37, 1.02), (.50, 1.08), (.63, 1.15), (.75, 1.22), (.86, 1.3), (.95, 1.3),
                        (1, 1.3)):
            ring = []
            for i, a in enumerate(turns):
                z = line(a) + (top - line(a)) * q
                out = full * thick if q else -.003
                if curled: out *= 1 + dict(curly=.22, afro=.06)[style] * sin(i * 2.7 + q * 17) * (q > .02)
                p = hd.F.at(HZ + z, a, out * (1 - .35 * sm(.185, .247, z)))
                p.z += max(0, out) * (q * q * .6 + .25 * sm(.185, .247, z)) + .008 * sm(.45, 1, q)**1.5 * curled
                if curled:
                    k = 1 - .14 * sm(.72, 1.05, q)
                    p.x, p.y = p.x * k, .005 + (p.y - .005) * k
                ring.append(p)
            rings.append(ring)
        if curled:
            last, z = rings[-1], max(p.z for p in rings[-1])
            for k, up in ((.80, .0022), (.46, .0058)):
                rings.append([V((p.x * k, .005 + (p.y - .005) * k, z * .6 + p.z * .4 + up)) for p in last])
    steep = lambda a: sm(.010, .030, abs(line(a + .12) - line(a - .12)))  # there the strands would lie across its edge
    ends = [[1 if curled else k + (1 - k) * max(.45 * sm(.75, .45, cos(a)), .40 * steep(a)) for a in turns]
            for k in (0, .35, .9)]
    m.of_kind("curls" if curled else "hair", "silk", m.loft, rings, C(S['hair']), {"head": 1}, (False, not hat),
              paint=strands(S, line), ends=ends)
    # of the finished body: `put_on` of body.py lowers the hairline
    m.shows_scalp = lambda p: -.022 < p.z - HZ - line(math.atan2(p.x, .010 - p.y)) < .034 and p.z > HZ + .05


@slot("head", "hair", "silk")
def hair(m, S, hd):
    S = dict(dict(hairstyle='short'), **S)
    style = S['hairstyle']
    covered = S.get('hat') or S.get('pressed')  # pressed hair fits below any hat, and shows when that falls
    if style == 'none': return
    if style == 'bald': return tonsure(m, S, hd)
    if style in CUTS and not covered: return put_on(m, S, hd)
    cap(m, S, hd, hairline(style, S['build'] == 'woman'))
    if style in LOOSE: put_on(m, S, hd, UNDER_HAT)
    if style == 'pony':
        m.tube([(V((0, y, HZ + z)), r) for y, z, r in ((.095, .100, .014), (.122, .100, .020),
                                                       (.136, .070, .024), (.135, .03, .020), (.130, -.02, .007))],
               C(S['hair']), {"head": 1}, 8, (1, 0, 0))
