"""Heads and hands modelled like clay: soft shapes are joined and carved, and hair is laid on lock by lock.
Places here are in millimetres: to his left, to the front, and up from the chin of an ordinary head."""
from math import cos, pi, radians, sin

import numpy as np
from mathutils import Vector as V

import folds
import solids
from body import C, gs, sm
from kit import mix, shade
from rig import AD, KNU, mx, PALM, WR

CHIN = 1.5323
MOUTH, EYES = 53.6, 134.6  # where Person.glsl moves them
SIZE = 1090  # of such a head, where an ordinary one measures a metre
ORDINARY = dict(
    lips=4.4,  # how thick
    mouth=29,  # half its width
    smile=3,  # how far up its corners are
    teeth=1.8,  # how far they lie before the groove between the lips
    eye=22.8,  # half its width
    apart=36.5,  # how far each is from the middle
    ball=24,  # an eyeball's size
    iris=1.45,  # how many times larger it is than other people's
    inward=1.2,  # how far his pupils are towards the nose, so that they seem to meet at who looks at him
    lids=(12.8, 8),  # how far up and down they are open
    slant=1.5,
    ears=1,
    neck=54,
    wide=91,  # half his head's width
    jaw=66,  # half the width of its angle
    chin=14,  # and of the chin
    long=0,  # how far down the chin reaches
    cheeks=1,  # how full
    full=0,  # and how much fuller between cheekbone and jaw
    ridge=1,  # over the eyes
    corners=0,  # how much light at least reaches those between eyes and nose
    nose=1,  # how large
    tip=14,  # how far it stands out
    low=0)  # and how much longer it is


def near_surface(solid, grid):
    """What a solid says of a grid; away from its surface, only roughly."""
    some = grid[2::4, 2::4, 2::4]
    rough = solid(some.reshape(-1, 3)).reshape(some.shape[:3])
    for axis, size in enumerate(grid.shape[:3]):
        rough = np.repeat(rough, 4, axis)
        rough = np.take(rough, np.minimum(np.arange(size), rough.shape[axis] - 1), axis)
    near = abs(rough) < 10 * abs(grid[1, 0, 0, 0] - grid[0, 0, 0, 0])
    rough[near] = solid(grid[near])
    return rough


class Clay:
    """Shapes laid on or cut out one after the other. Call it with places to learn how far outside each of them is."""

    AT_ONCE = 6000

    def __init__(self, steps=(), alike=True):
        self.steps = list(steps)
        self.alike = alike  # both sides

    def lay(self, shape, middle, reach, soft, cuts=False):
        self.steps.append((shape, np.array(middle, np.float32), reach + 2.5 * soft + 4, soft, cuts))

    def ball(self, at, size, soft=8, cuts=False):
        size = size if isinstance(size, tuple) else (size,) * 3
        self.lay(lambda p: solids.ball(p, at, size), at, max(size), soft, cuts)

    def rod(self, way, soft=6, cuts=False, flat=(1, 1, 1)):
        """Through places with a radius each: (x, y, z, r)."""
        for a, b in zip(way, way[1:]):
            a, b = np.array(a, float), np.array(b, float)
            middle = (a + b)[:3] / 2
            self.lay(lambda p, a=a, b=b: solids.rod(p - middle, a[:3] - middle, b[:3] - middle, a[3], b[3], flat),
                     middle,
                     np.linalg.norm(a - b) / 2 + max(a[3], b[3]) / min(flat), soft, cuts)

    def __call__(self, places):
        p = np.array(places, float)
        if p.ndim == 4: return near_surface(self, p)
        if self.alike: p[..., 0] = abs(p[..., 0])
        flat = p.reshape(-1, 3)
        d = np.full(len(flat), 60.)
        middles, reaches = np.array([step[1] for step in self.steps]), np.array([[step[2]] for step in self.steps])
        for first in range(0, len(flat), self.AT_ONCE):  # neighbours, which few shapes reach
            some, out = flat[first:first + self.AT_ONCE], d[first:first + self.AT_ONCE]
            reached = ((some.min(0) - middles < reaches) & (middles - some.max(0) < reaches)).all(1)
            for step in np.flatnonzero(reached):
                shape, middle, reach, soft, cuts = self.steps[step]
                near = np.flatnonzero((abs(some - middle) < reach).all(1))
                out[near] = (solids.carve if cuts else solids.join)(out[near], shape(some[near]), soft)
        return d.reshape(p.shape[:-1])

    def lit(self, places):
        """How much light reaches places from above and ahead: less below a brow, a nose, a lip and a chin."""
        steps = (3, 5, 8, 12, 17, 23, 30, 40, 52)
        total = np.zeros(len(places))
        ways = [np.array(way) / np.linalg.norm(way) for way in ((0, .7, .8), (.5, .6, .7), (-.5, .6, .7), (0, .9, .3))]
        for way in ways:
            total += np.minimum.reduce([self(places + way * step) / (.30 * step) for step in steps]).clip(0, 1)
        return total / len(ways)

    def front(self, x, z, far=150., over=0.):
        """How far to the front its surface is, or what lies so thickly over it."""
        ways = np.linspace(far, 20, 261)
        d = self(np.stack([np.full_like(ways, x), ways, np.full_like(ways, z)], -1)) - over
        i = int(np.argmax(d < 0))
        return ways[i] + (ways[i - 1] - ways[i]) * -d[i] / (d[i - 1] - d[i]) if i else 20.

    def out(self, middle, way):
        """Where one leaves it for good on the way from its middle."""
        steps = np.linspace(30, 190, 321)
        way = np.array(way) / np.linalg.norm(way)
        inside = np.flatnonzero(self(np.array(middle) + steps[:, None] * way) < 0)
        return np.array(middle) + way * steps[inside[-1] if len(inside) else 0]


def ordinary_height(z):
    """In metres above the chin of an ordinary head."""
    z = z / SIZE
    rise, fall = np.clip(z / .045, 0, 1), np.clip((.235 - z) / .075, 0, 1)
    return z + .007 * rise * rise * (3 - 2 * rise) * fall * fall * (3 - 2 * fall)


def almond(f, x, up):
    """Where an eye's lids end above or below a place beside its middle."""
    reach = f['lids'][0 if up else 1]
    share = np.clip(1 - abs((x + (1.5 if up else -1)) / f['eye'])**2.1, 0, 1)**.72
    return f['slant'] * x / f['eye'] + (1 if up else -1) * reach * share


def plain_head(c, f):
    """Without eyes, nose and mouth, and as round as a painter would simplify it. f: see ORDINARY."""
    wide, jaw, cheeks, down = f['wide'], f['jaw'], f['cheeks'], f['long']
    c.ball((0, -13, 176), (wide, 106, 95), 1)
    c.ball((0, 24, 138), (wide - 17, 70, 66), 26)  # brow and temples
    c.ball((0, 30, 82), (wide - 24 + 4 * cheeks, 62, 56), 26)  # down to the mouth
    c.rod([(0, 60, 20 - down, 18), (f['chin'], 57, 21 - down, 18), (jaw - 18, 18, 42 - .7 * down, 18),
           (wide - 24, -8, 100, 16)], 34)
    c.ball((42, c.front(42, 98) - 20, 98), (24, 20, 20), 14 + 8 * cheeks)  # cheeks, which a smile lifts
    if f['full']: c.ball((44, c.front(44, 72) - 20 + 3 * f['full'], 72), (20, 20, 24), 26)
    c.ball((0, c.front(0, 60) - 22, 58), (32, 25, 24), 16)  # teeth behind the lips
    c.ball((0, c.front(0, 14 - down) - 14, 16 - down), (14, 16, 13), 14)


def features(c, f):
    """Sockets with a brow above them, and a nose with a bridge and an underside."""
    ridge, nose = f['ridge'], f['nose']
    c.ball((f['apart'] + 1, c.front(f['apart'], 136) + 15, 136), (27, 19, 17), 14, cuts=True)
    below = lambda x, z, deep, r: (x, c.front(x, z) - r - deep, z, r)  # so far under the skin, which then swells
    c.rod([below(13, 158, 3 - 2 * ridge, 9), below(36, 163, 3 - 2 * ridge, 9), below(58, 155, 4 - 2 * ridge, 8)], 14)
    end = 98 - f['low']
    root, tip = c.front(0, 146), c.front(0, end - 1)
    out = f['tip']
    c.rod([(0, root - 8, 150, 7), (0, root + (tip - root) * .45 - 3.5, 122 - .5 * f['low'], 7.4 * nose),
           (0, tip + out - 9 * nose, end + 2, 8.6 * nose)], 9)
    c.ball((0, tip + out - 8 * nose, end), (10.5 * nose, 10 * nose, 9 * nose), 6)
    wing = 12.5 * nose
    c.ball((wing, c.front(wing, end - 5) - 3.5, end - 5), (6.4 * nose, 9, 6.4 * nose), 7)


def skull(f):
    """A head with its neck, but for hair. f: see ORDINARY."""
    c = Clay()
    plain_head(c, f)
    features(c, f)
    x = f['apart']
    eye = c.eye = np.array((x, c.front(x, EYES) + 3.5 - f['ball'], EYES))
    c.round = float(f['ball'])
    c.ball(tuple(eye), (c.round + 1.5, c.round + 1.5, c.round - 2), 6)
    # mouth
    lips, mouth, smile = f['lips'], f['mouth'], f['smile']
    line = lambda share: MOUTH + smile * share**2
    bare = Clay(c.steps)
    at = lambda share, up, deep, r: (mouth * share, bare.front(mouth * share,
                                                               line(share) + up) + deep, line(share) + up, r)
    upper, lower = [], []
    for share in np.linspace(0, 1, 9):
        full = (1 - share**2.4)**.6
        bow = 1 - .16 * np.exp(-(share / .13)**2)
        upper.append(at(share, lips * .74 * full * bow, -1.2 - 1.6 * share, .7 + lips * .66 * full))
        lower.append(at(share, -lips * .92 * full, -1.4 - 1.4 * share, .7 + lips * .82 * full))
    c.rod(upper, 3)
    c.rod(lower, 3)
    c.ball((0, bare.front(0, MOUTH - lips * 2.6 - 5) + 3.5, MOUTH - lips * 2.6 - 5), (19, 6, 4.5), 8, cuts=True)
    c.rod([at(share, 0, 1 - .9 * share, 1.5 - .8 * share) for share in np.linspace(0, 1, 7)], 1.8, cuts=True)
    # ears
    c.scalp = Clay(c.steps)
    k, x = f['ears'], c.out((0, -4, 126), (1, 0, 0))[0] - 1
    c.rod([(x - 2, 6, 122 - 24 * k, 4.5 * k), (x + 5, -6, 122 - 8 * k, 4), (x + 11, -15, 124 + 14 * k, 3.4),
           (x + 10, -12, 124 + 28 * k, 3.4), (x + 5, 2, 124 + 33 * k, 3.4), (x, 10, 124 + 20 * k, 3.2)], 3)
    c.ball((x + 3, -5, 126), (4, 13, 23 * k), 4)
    c.rod([(x + 5, -6, 124 + 20 * k, 2.2), (x + 7, -9, 124 + 4 * k, 2.4), (x + 2, 0, 122 - 10 * k, 2.6)], 2)
    # neck
    n = f['neck']
    c.rod([(0, -18, 70, n - 2), (0, -16, 10, n - 4), (0, -12, -90, n + 2)], 9, flat=(1, .94, 1))
    c.rod([(n - 6, -16, 60, 10), (14, n - 24, -78, 8)], 12)
    c.rod([(n - 22, -34, 20, 18), (n + 34, -22, -86, 24)], 22)

    # the eye's opening, down to the ball
    def opening(p):
        x, z = p[..., 0] - eye[0], p[..., 2] - eye[2]
        across = np.maximum(np.maximum(z - almond(f, x, True), almond(f, x, False) - z), abs(x) - f['eye'])
        return np.maximum(across, c.round - 1.5 - np.linalg.norm(p - eye, axis=-1))

    c.lay(opening, tuple(eye), c.round + 6, 1.2, True)
    return c


def world(p):
    return V((p[0] / 1000, -p[1] / 1000, CHIN + p[2] / 1000))


def bones_of(p):
    """The head keeps the face; the neck turns with it the less the lower it is."""
    head = sm(-8, 70, p[2])
    head = max(head, sm(34, 56, p[1]) * sm(-34, -12, p[2]))
    chest = .6 * sm(-46, -84, p[2])
    return {"head": head, "neck": (1 - head) * (1 - chest), "chest": (1 - head) * chest}


def drawn(p, nose=1., low=0.):
    """Where in an ordinary face a place lies: see folds.py. Its painted nose has its edge where this one's wings end."""
    z = float(np.interp(p[2], (-999, MOUTH + 8, 90 - low, 126, 999), (-999, MOUTH + 8, 90, 126, 999)))
    wing, painted, far = 18.9 * nose, 21.8, 46
    x = abs(p[0])
    beside = float(np.interp(x, (0, wing, far, 999), (0, painted, far, 999)))
    x += (beside - x) * sm(70, 82, z) * sm(122, 106, z)
    return (x if p[0] > 0 else -x) / SIZE, float(ordinary_height(z))


class Locks:
    """Hair that is laid on a scalp lock by lock."""
    MIDDLE = np.array((0, -8., 160))

    def over(self, turn, rise, lift=0.):
        """A place over the scalp: degrees to his left from the front, and up from the horizon."""
        turn, rise = radians(turn), radians(rise)
        way = np.array((sin(turn) * cos(rise), cos(turn) * cos(rise), sin(rise)))
        return self.scalp.out(self.MIDDLE, way) + way * lift

    def cap(self, line, thick):
        """Short hair, or what fills the ground between locks. line: from which rise on it grows, by turn."""
        c = Clay(alike=False)

        def shape(p):
            q = p - self.MIDDLE
            turn = np.degrees(np.arctan2(abs(q[:, 0]), q[:, 1]))
            rise = np.degrees(np.arctan2(q[:, 2], np.hypot(q[:, 0], q[:, 1])))
            inside = (rise - np.interp(turn, *zip(*line))) * 1.7
            return np.maximum(self.scalp(p) - thick * np.clip(inside / 9, .12, 1), -inside)

        c.lay(shape, self.MIDDLE, 190, 2)
        return c

    def lock(self, c, way, wide, root=.72, tip=.16, soft=2.2):
        """way: (turn, rise, lift) from root to tip. soft: how far it melts into its neighbours."""
        steps = np.linspace(0, len(way) - 1, 3 * len(way) - 2)
        way = [np.interp(steps, range(len(way)), part) for part in zip(*way)]
        self.lay(c, [self.over(*place) for place in zip(*way)], wide, root, tip, soft)

    def lay(self, c, places, wide, root, tip, soft):
        share = np.linspace(0, 1, len(places))
        thick = wide * np.interp(share, (0, .25, .6, .85, 1), (root, 1, .95, .62, tip))
        c.rod([(*place, r) for place, r in zip(places, thick)], soft)


class Bust(Locks):
    """Puts a head on a body that has none."""

    def __init__(self, m, S, **own):
        self.m, self.S, self.f = m, S, {**ORDINARY, **own}
        self.clay = skull(self.f)
        self.scalp = self.clay.scalp

    def add(self, places, faces, color, cloth, material, bones=bones_of, sinks=None):
        """color, and how far a lid's corner sinks: for each place, or one for all; color may also be told by place."""
        m = self.m
        first = len(m.v)
        for i, p in enumerate(places):
            m.vert(world(p), bones(p) if callable(bones) else bones)
            m.drawn.append((*drawn(p, self.f['nose'], self.f['low']), 1 if sinks is None else sinks[i]))
        tones = color if isinstance(color, list) else [color(p) if callable(color) else C(color) for p in places]
        m.slot = "head"
        for f in faces:
            kinds = {cloth(places[k]) for k in f} if callable(cloth) else {cloth}
            m.cloth = kinds.pop() if len(kinds) == 1 else None  # or it would show what lies beside its picture
            m.material = material
            m.face(tuple(first + i for i in f), 0)
            m.c[-1] = [tones[i] for i in f]
        m.slot, m.cloth, m.material = "top", "trunk", "cloth"

    def solid(self, clay, faces, lo, hi, *look, step=2., alike=True, **more):
        places, quads = solids.mesh(clay, faces, lo, hi, alike, step)
        self.add([np.array(p) for p in places], [q[::-1] for q in quads], *look, **more)

    def skin(self, faces=6500):
        S, f = self.S, self.f
        skin = C(S['skin'])
        red = mix(skin, (.80, .26, .20), .34)
        fem = S['build'] == 'woman'
        lips = C(S.get('lips', mix(skin, (.72, .22, .22), .50 if fem else .30)))
        stubble = mix(skin, C(S['hair']), S.get('stubble', 0))

        def paint(p):
            x, y, z = abs(p[0]), p[1], p[2]
            if y < 20: return mix(skin, red, .3 * gs(x, 90, 12) * gs(z, 126, 40))
            blush = .30 if fem else .10
            c = mix(skin, red, blush * (gs(x, 46, 17) * gs(z, 98, 14) + gs(x, 0, 13) * gs(z, 94, 11)))
            c = mix(c, shade(skin, .62), .35 * gs(x, f['apart'], 17) * gs(z, 137 + f['lids'][0], 6))
            c = mix(c, shade(skin, 1.15), .5 * gs(x, f['apart'], 18) * gs(z, 118, 9))  # little light reaches there
            c = mix(c, shade(skin, 1.12), .5 * gs(x, 0, 30) * gs(z, 178, 22))
            if S.get('stubble'):
                edge = 72 + .30 * max(0, x - 26)
                c = mix(c, stubble,
                        sm(edge + 7, edge - 7, z) * sm(-22, 4, z) * (1 - .8 * gs(x, 44, 14) * gs(z, 76, 11)))
            line = MOUTH + f['smile'] * min(1.1, x / f['mouth'])**2
            within = max(0, 1 - (x / (f['mouth'] - 1))**2.2)
            high, low = line + f['lips'] * 1.6 * within - 1.2 * gs(x, 0, 4), line - f['lips'] * 1.9 * within
            c = mix(c, lips,
                    sm(high + 1.1, high - .7, z) * sm(low - 1.1, low + .9, z) * sm(f['mouth'], f['mouth'] - 4, x))
            return c

        face = "old" if S.get('age', 0) >= .5 else "face"
        kind = lambda p: face if p[1] > 18 and 2 < p[2] < 230 else None
        places, quads = solids.mesh(self.clay, faces, (-104, -122, -88), (104, 140, 286), True, 1.6)
        places = np.array(places)
        lit, z = self.clay.lit(places), places[:, 2]
        # A neck has long faces, on which each corner's own light would be a streak: it is darkest below the chin.
        lit += (.30 + .55 * np.clip((-10 - z) / 70, 0, 1) - lit) * np.clip((12 - z) / 18, 0, 1)
        from_corner = np.hypot(abs(places[:, 0]) - self.f['apart'] + .8 * self.f['eye'], z - EYES - 5)
        lit = np.maximum(lit, self.f['corners'] * np.clip(2 - from_corner / 10, 0, 1))
        shadow = [(.54 + .46 * min(1, 1.15 * share))**power for share in lit
                  for power in (.75, 1, 1.08)]  # blood shines through
        tones = [tuple(np.array(paint(p)) * shadow[3 * i:3 * i + 3]) for i, p in enumerate(places)]
        self.add(places, [q[::-1] for q in quads], tones, kind, "skin")

    def eyes(self):
        S, f, clay = self.S, self.f, self.clay
        fem = S['build'] == 'woman'
        skin = C(S['skin'])
        e, R, w = clay.eye, clay.round, f['eye']
        on_ball = lambda x, z, more=0.: np.array((x, max(0, (R + more)**2 - x * x - z * z)**.5, z))
        for q in (-1, 1):
            at = lambda p: np.array(((e[0] + p[0]) * q, e[1] + p[1], e[2] + p[2]))

            def strip(rows, *look, **more):
                n = len(rows[0])
                faces = [(i * n + j, i * n + j + 1, (i + 1) * n + j + 1, (i + 1) * n + j)[::q]
                         for i in range(len(rows) - 1) for j in range(n - 1)]
                self.add([at(p) for r in rows for p in r], faces, *look, bones={"head": 1}, **more)

            xs = [w * k for k in (-1, -.8, -.55, -.28, 0, .28, .55, .8, 1)]
            first = len(self.m.v)
            high, deep = max(14, f['lids'][0] + 3), max(13, f['lids'][1] + 4)
            rows = (-deep, 0), (-.54 * deep, 0), (0, 0), (.57 * high, 0), (high, -1.4)
            strip([[on_ball(x, z, more) for x in xs] for z, more in rows],
                  S.get('iris', '#4a3322'), "eye", "eye")
            middle = np.array(drawn((e[0] * q, 0, EYES)))
            painted = np.array((folds.EYE[0] * q + f['inward'] * q / 1000, middle[1]))
            tall, wide = S.get('grown', (1, 1))
            for i in range(first, len(self.m.v)):
                x, z = painted + (np.array(self.m.drawn[i][:2]) - middle) * (1, tall / wide) / f['iris']
                self.m.drawn[i] = x, z, 1
            # The upper lid rolls out from under the skin above it.
            xs = [w * k for k in (-.97, -.88, -.74, -.56, -.36, -.14, .08, .3, .5, .68, .82, .92, .97)]
            top, low = (lambda x: almond(f, x, True)), (lambda x: almond(f, x, False))
            rows, sinks = [], []
            sunk = lambda x: 2.6 * (abs(x) / w)**6  # its ends, or they would stick out beside the eye
            for up, over, share in ((-1.0, 2.0, 1), (.5, 3.8, 1), (2.2, 3.8, .9), (4.6, 3.6, .45), (7.2, 1.2, 0)):
                rows.append([on_ball(x, top(x) + up * (1 if abs(x) < w * .95 else .5), over - sunk(x)) for x in xs])
                most = folds.MOST_LID * 990  # just below 1, where the shader would begin again at 0
                sinks += [share * min(most, top(x) - low(x)) / 1000 / folds.MOST_LID for x in xs]
            lash = C('#15100e') if fem else mix(skin, (.10, .06, .05), .80)
            lid = shade(skin, .80)
            strip(rows, lambda p, lash=lash: lash
                  if abs(p[2] - e[2] - top(abs(p[0]) - e[0])) < 1.3 else lid, "lid", "skin", sinks=sinks)
            rim = mix(skin, (.92, .55, .48), .45)
            strip([[on_ball(x,
                            low(x) + up, over - sunk(x)) for x in xs]
                   for up, over in ((-2.6, .8), (-.9, 1.9), (.6, .5))], lambda p: rim, None, "skin")

    def gape(self):
        """What opens between the lips."""
        f = self.f
        xs = f['mouth'] * np.linspace(-.72, .72, 13)
        line = lambda x: MOUTH + f['smile'] * (x / f['mouth'])**2
        open_ = lambda x: (1 - (x / xs[-1])**4)**.5  # at rest it tapers off towards the corners
        row = lambda up: [np.array((x, self.clay.front(abs(x), line(x)) + f['teeth'], line(x) + up * open_(x)))
                          for x in xs]
        n = len(xs)
        self.add(
            row(-.7) + row(.45), [(j, j + 1, n + j + 1, n + j) for j in range(n - 1)], (.20, .05, .04), "gape", "skin",
            {"head": 1}, [0] * n + [1] * n)

    def freckles(self, spots):
        """Each a little disc, since the corners of a face lie too far apart to paint them. spots: (x, z, radius)."""
        for x, z, wide in spots:
            ring = [(x + wide * cos(turn), z + wide * sin(turn)) for turn in (2 * pi * i / 6 for i in range(6))]
            self.add([np.array((x, self.clay.front(abs(x), z) + .5, z)) for x, z in ring], [tuple(range(6))],
                     mix(C(self.S['skin']), (.50, .20, .09), .42), None, "skin", {"head": 1})

    def brows(self, way, thick):
        """way: from the nose outwards, (x, z, share of the thickness)."""
        hair = C(self.S['hair'])
        c = Clay()
        steps = np.linspace(0, len(way) - 1, 12)
        x, z, k = (np.interp(steps, range(len(way)), part) for part in zip(*way))
        c.rod([(x, self.clay.front(x, z) + .4, z, thick * k) for x, z, k in zip(x, z, k)], 1.5, flat=(1, 1.4, 1))
        places, quads = solids.mesh(c, 420, (-64, 40, 130), (64, 115, 180), True, 1.5)
        places = [np.array(p) for p in places]
        self.add(places, [q[::-1] for q in quads],
                 C(self.S.get('browcol', shade(hair, .8 if sum(hair) < 1.6 else .72))), "lock", "silk", {"head": 1})

    # ---- hair
    def grow(self, c, faces, alike=False, cloth="lock"):
        """Turns locks into a mesh, lighter at their tips and ridges."""
        hair = C(self.S['hair'])
        places, quads = solids.mesh(c, faces, (-130, -150, -70), (130, 140, 345), alike, 2.5)
        tone = lambda p: shade(hair, .86 + .22 * sm(150, 270, p[2]))
        bones = lambda p: {"head": 1} if p[2] > -20 else {"head": .5, "neck": .3, "chest": .2}
        self.add([np.array(p) for p in places], [q[::-1] for q in quads], tone, cloth, "silk", bones)

    def beard(self, thick, cheek=70, faces=2600, chin=0, long=0, lip=True):
        """cheek: how high it grows beside the mouth; chin: with a width, only so far from the middle."""
        f, c = self.f, Clay()

        def shape(p):
            x, y, z = abs(p[:, 0]), p[:, 1], p[:, 2]
            top = cheek + 150 * np.clip((x - 40) / 50, 0, 1)**2.2 - 10 * np.exp(-((x - 34) / 12)**2)
            inside = np.minimum(top - z, (y + 14) * 1.0)
            inside = np.minimum(inside, z + 20 + (y - 50) * .25)
            mouth = np.hypot(x / (f['mouth'] + 3.5),
                             (z - MOUTH + (1 if lip else -6)) / (f['lips'] * 2 + (2.2 if lip else 9))) - 1
            inside = np.minimum(inside, mouth * 12)
            if chin: inside = np.minimum(inside, chin - x - .35 * np.clip(24 - z, 0, 60))
            up = np.clip(130 - z, 0, 200)  # to where the hair begins, in front of the ears
            inside = np.minimum(inside, np.minimum(130 - z, 8 + .3 * up**1.35 - y))
            full = thick * np.clip((y + 22) / 60, .25, 1) * np.clip(
                (150 - z) / 70, .3, 1) * (1 + long * np.exp(-(x / 26)**2) * np.clip((40 - z) / 40, 0, 1))
            return np.maximum(self.clay.scalp(p) - full * np.clip(inside / 14, .08, 1), -inside)

        c.lay(shape, (0, 30, 40), 130, 1)
        places, quads = solids.mesh(c, faces, (-94, -30, -50), (94, 135, 152), True, 2)
        hair, skin = C(self.S['hair']), C(self.S['skin'])
        self.add([np.array(p) for p in places], [q[::-1] for q in quads],
                 lambda p: mix(hair, skin, .12 * sm(cheek - 6, cheek + 26, p[2])), "lock", "silk", {"head": 1})

    def moustache(self, way, thick, faces=500):
        """way: from the middle outwards, (x, z, share of the thickness)."""
        c = Clay()
        steps = np.linspace(0, len(way) - 1, 12)
        x, z, k = (np.interp(steps, range(len(way)), part) for part in zip(*way))
        c.rod([(x, self.clay.front(x, z) + thick * .35 * k, z, thick * k) for x, z, k in zip(x, z, k)], 1.5)
        places, quads = solids.mesh(c, faces, (-64, 20, 20), (64, 135, 110), True, 1.5)
        self.add([np.array(p) for p in places], [q[::-1] for q in quads], C(self.S['hair']), "lock", "silk",
                 {"head": 1})


def without(m, *parts):
    m.keep([i for i, part in enumerate(m.slots) if part not in parts])


def rope(m, way, color, cloth, material, faces=700, soft=4, step=3, bones={"chest": .85, "neck": .15}):
    """Something thick that lies round a neck, through places with a radius each, from one end to the other."""
    c = Clay(alike=False)
    for part in way:
        c.rod(part, soft)
    points = np.array([p for part in way for p in part])
    reach = points[:, 3:].max() + 6
    places, quads = solids.mesh(c, faces, points[:, :3].min(0) - reach, points[:, :3].max(0) + reach, False, step)
    first = len(m.v)
    for p in places:
        m.vert(world(p), bones)
        m.drawn.append((0, 0, 1))
    m.cloth, m.material = cloth, material
    for q in quads:
        m.face(tuple(first + i for i in q[::-1]), 0)
        m.c[-1] = [color(places[i]) if callable(color) else C(color) for i in q[::-1]]
    m.cloth, m.material = "trunk", "cloth"


# ---- hands
GRIPPED = 28  # degrees by which `Pose.gun` closes the fingers: then they lie round a grip


def hand(m, S, side, color):
    """A hand with all its fingers, which closes round a rifle. Places: along the arm from the wrist, to the little finger,
    and out of the palm."""
    k = dict(man=1.03, woman=.90, strong=1.13, fat=1.06)[S['build']]
    flip = V if side == "left_" else mx
    pivot = KNU - WR
    pivot = np.array((pivot.dot(AD), pivot.y, pivot.dot(PALM))) * 1000
    palm, fingers, whole = (Clay(alike=False) for _ in range(3))
    turn = radians(GRIPPED)

    def opened(a, u):
        """Where a place of a finger is while the hand is at rest."""
        a, u = a - pivot[0], u - pivot[2]
        return a * cos(turn) + u * sin(turn) + pivot[0], u * cos(turn) - a * sin(turn) + pivot[2]

    rows = -29.5, -10, 9.5, 28
    palm.rod([(-50, 0, 0, 19), (4, 0, 0, 20)], 4, flat=(1, .86, 1.12))
    for i, v in enumerate(rows):
        palm.rod([(4, v * .45, 0, 14), (62 - abs(i - 1) * 2.5, v, 0, 11)], 9)
    palm.ball((34, -24, 11), (26, 15, 13), 8)
    palm.ball((34, 24, 8), (27, 12, 13), 8)
    gestures = side == "left_"  # the other one only holds
    palm.rod([(18, -26, 8, 13), (45, -47, 13, 11), (64, -58, 21, 10),
              (82, -64, 31, 8)] if gestures else [(18, -26, 8, 13), (48, -43, 15, 11), (72, -46, 29, 10),
                                                  (93, -38, 43, 8)], 5)
    for i, v in enumerate(rows):
        long, r = (.96, 1.05, .98, .82)[i], (9.6, 9.8, 9.3, 8.2)[i]
        points = [(58 - abs(i - 1) * 2.5, 0), (64 + 30 * long, 1), (70 + 42 * long, 20), (62 + 30 * long, 42)]
        if gestures:  # bent evenly, so that it can be flat as well as a fist
            for j, (part, bend) in enumerate(((38, 20), (26, 50), (20, 75))):
                a, u = points[j]
                points[j + 1] = a + part * long * cos(radians(bend)), u + part * long * sin(radians(bend))
        elif i == 0:
            points = [(56, 0), (96, 3), (119, 15), (122, 32)]  # on the trigger
        way = []
        for j, (a, u) in enumerate(points):
            a, u = opened(a, u)
            way.append((a, v * (1 - .05 * j), u, r * (1.08, 1.02, .93, .80)[j]))
        fingers.rod(way, 1.2)
    whole.lay(palm, (20, 0, 10), 130, 1)
    whole.lay(fingers, (90, 0, 10), 90, 5)
    tone = C(color)
    red = mix(tone, (.78, .30, .24), .12) if m.material == "skin" else tone
    before, m.slot = m.slot, "gloves"
    places, quads = solids.mesh(whole, 2400, (-60, -80, -50), (160, 52, 72), False, 2.)
    first = len(m.v)
    spots = np.array(places)
    for (a, v, u), is_finger in zip(places, fingers(spots) < palm(spots)):
        bend, lower = is_finger * sm(50, 80, a), sm(2, -26, a)
        m.vert(flip(WR + (AD * a + PALM * u + V((0, v, 0))) * (k / 1000)),
               {side + "fingers": bend, side + "hand": (1 - bend) * (1 - lower), side + "lower_arm": lower})
        m.drawn.append((0, 0, 1))
    bent = [mix(tone, red, sm(60, 100, p[0])) for p in places]
    for q in quads:
        q = q if (side == "left_") == LEFT_FACES_OUT else q[::-1]
        m.face(tuple(first + i for i in q), 0)
        m.c[-1] = [bent[i] for i in q]
    m.slot = before


LEFT_FACES_OUT = AD.cross(V((0, 1, 0))).dot(PALM) > 0  # or the three directions would be a mirror image
