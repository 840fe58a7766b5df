"""The shooter's gloved hand, modelled like clay while it holds something loosely, and then laid flat for its bones.
Places here are in millimetres: forward of the wrist, toward the thumb, and off the back of the hand."""
from functools import cache
from math import pi

import numpy as np
from mathutils import Matrix, Quaternion as Q, Vector as V
from mathutils.bvhtree import BVHTree

import arms
import folds
import solids
from clay import Clay
from kit import hexc, shade
from shapes import Paint, Part

FACES = 2300
STEP = 1.5
ROWS = 'index', 'middle', 'ring', 'little'
BENT = dict(index=(16, 26, 16), middle=(20, 30, 18), ring=(24, 33, 18), little=(28, 36, 18), thumb=(0, 14, 20))
FAN = 5.5  # degrees between two fingers, so that they don't melt into one
RADII = dict(index=1, middle=1.02, ring=.98, little=.88)
SUEDE, LEATHER = 1, 3  # the whole numbers by which Person.glsl knows what has a soft sheen, and what shines
PLAIN = .03, .006  # a place in the picture of folds without any


def sm(a, b, x):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def local(place):
    """Of the right hand, from a place in metres."""
    x, y, z = place - arms.HEAD["hand_r"]
    return np.array((-y, x, z)) * 1000


def in_metres(place):
    return arms.hp("_r", *(x / 1000 for x in place))


class Hand:
    """The right one; `lay` puts it, or its mirror image, on an arm."""

    def __init__(self):
        self.pose = pose = arms.Pose()
        for name in (*ROWS, 'thumb'):
            axis = arms.flex_axis(name, "_r")
            for i, degrees in enumerate(BENT[name]):
                pose.q[f"{name}_{i + 1}_r"] = Q(axis, np.radians(degrees))
        for name in ROWS:
            row = arms.FINGERS[name][0] / .0205
            pose.q[f"{name}_1_r"] = Q(V((0, 0, 1)), np.radians(FAN * row)) @ pose.q[f"{name}_1_r"]
        pose.fk()
        self.joints = {name: self.chain(name) for name in (*ROWS, 'thumb')}
        self.palm, self.fingers = self.shape_palm(), {name: self.shape_finger(name) for name in self.joints}
        self.places, self.quads = self.cast()
        self.tree = BVHTree.FromPolygons([V(p) for p in self.places], self.quads)

    def chain(self, name):
        """Its joints and its tip."""
        last = f"{name}_3_r"
        tip = self.pose.p[last] + self.pose.g[last] @ (arms.TIP[name + "_r"] - arms.HEAD[last])
        return [local(p) for p in (*(self.pose.p[f"{name}_{i}_r"] for i in (1, 2, 3)), tip)]

    def shape_palm(self):
        c = Clay(alike=False)
        c.rod([(-110, 0, 0, 34), (-30, 0, 0, 31.5), (2, 0, 0, 30)], 5, flat=(1, 1, 1.24))
        for name in ROWS:
            a, b, _ = self.joints[name][0]
            c.rod([(6, b * .52, 0, 15.5), (a - 5, b, -1, 12.8)], 10)
            c.ball((a - 2, b, 4.5), (12, 9, 9), 7)  # knuckles
        root, bend = self.joints['thumb'][:2]
        c.rod([(4, 16, -8, 14), (*root, 17), (*(root * .35 + bend * .65), 15)], 12)
        c.ball((42, 22, -13), (30, 17, 13), 9)  # its ball, and the one across the palm
        c.ball((36, -27, -10), (34, 13, 13), 9)
        c.rod([(74, 36, -5, 6), (56, 46, -14, 6)], 13)  # the web
        c.ball((62, -2, -40), (30, 24, 22), 12, cuts=True)
        return c

    def shape_finger(self, name):
        c = Clay(alike=False)
        one, two, three, tip = self.joints[name]
        between = lambda a, b, t: a * (1 - t) + b * t
        if name == 'thumb':
            way = [(one, 15.5), (between(one, two, .6), 14.4), (two, 14.6), (between(two, three, .5), 12.9),
                   (three, 13.3), (between(three, tip, .45), 12.5), (between(three, tip, .68), 10.8)]
        else:
            k = RADII[name]
            way = [(between(one, two, -.25), 10.2), (between(one, two, .1), 11.0 * k), (between(one, two,
                                                                                                .6), 10.2 * k),
                   (two, 10.7 * k), (between(two, three, .5), 9.7 * k), (three, 9.9 * k),
                   (between(three, tip, .4), 9.4 * k), (between(three, tip, .66), 8.0 * k)]
        c.rod([(*place, radius) for place, radius in way], 2.5)
        return c

    def cast(self):
        """-> corners and faces."""
        whole = Clay(alike=False)
        whole.lay(self.palm, (30, 0, 0), 170, 1)
        for name, finger in self.fingers.items():
            middle = sum(self.joints[name]) / 4
            whole.lay(finger, middle, 75, 9 if name == 'thumb' else 4)
        places, quads = solids.mesh(whole, FACES, (-95, -62, -95), (195, 125, 45), False, STEP)
        return [np.array(p) for p in places], quads

    def along(self, name, place):
        """How far along a finger a place is, in millimetres from its first joint, and where its joints are on that way."""
        joints, best, done, ends = self.joints[name], (1e9, 0), 0, []
        for a, b in zip(joints, joints[1:]):
            length = np.linalg.norm(b - a)
            t = (place - a) @ (b - a) / length
            inner = np.clip(t, -40 if done == 0 else 0, length)
            far = np.linalg.norm(a + (b - a) / length * inner - place)
            best = min(best, (far, done + (t if done == 0 and t < 0 else inner)))
            done += length
            ends.append(done)
        return best[1], ends

    def weights(self, place):
        """Which bones a place follows."""
        far = {name: float(finger(place[None])[0]) for name, finger in self.fingers.items()}
        name = min(far, key=far.get)
        along, (first, second, _) = self.along(name, place)
        thumb = name == 'thumb'
        held = float(sm(-16, 16, along) * sm(16, 0, far[name]) if thumb else sm(-9, 9, along) * sm(7, 0, far[name]))
        bend, tip = float(sm(first - 7, first + 7, along)), float(sm(second - 6, second + 6, along))
        share = {f"{name}_1": held * (1 - bend), f"{name}_2": held * bend * (1 - tip), f"{name}_3": held * bend * tip}
        lower = float(sm(12, -30, place[0]))
        share.update(hand=(1 - held) * (1 - lower), forearm=(1 - held) * lower)
        return {bone + "_r": x for bone, x in share.items() if x > .004}

    def flat(self, place, weights):
        """Where a place of the posed hand is at rest."""
        total = Matrix(((0,) * 4,) * 4)
        for bone, share in weights.items():
            move = Matrix.Translation(
                self.pose.p[bone]) @ self.pose.g[bone].to_matrix().to_4x4() @ Matrix.Translation(-arms.HEAD[bone])
            total += move * (share / sum(weights.values()))
        return local(total.inverted() @ in_metres(place))

    def onto(self, place, way, off=0.):
        """Where one meets it on the way through a place, or so far before it."""
        way = V(way).normalized()
        hit = self.tree.ray_cast(V(place) - way * 90, way)
        return np.array((hit[0] or V(place)) - way * off)

    def over(self, a, b, off=0.):
        """Likewise on its back."""
        return self.onto((a, b, 0), (0, 0, -1), off)

    def under(self, a, b, off=0.):
        """In its palm."""
        return self.onto((a, b, 0), (0, 0, 1), off)

    def around(self, a, turn, off=0.):
        """On its wrist, by the angle from the thumb to the back."""
        return self.onto((a, 0, 0), (0, -np.cos(turn), -np.sin(turn)), off)

    def on_thumb(self, far, aside, off=0.):
        """On the thumb's inner side, by the share of its length."""
        one, two, three, tip = self.joints['thumb']
        way = [one, two, three, tip]
        i = min(int(far * 3), 2)
        place, along = way[i] + (way[i + 1] - way[i]) * (far * 3 - i), tip - one
        inwards = np.cross(along, (0, 0, 1))
        inwards = inwards / np.linalg.norm(inwards) * .45 + (0, 0, 1)
        across = np.cross(inwards, along)
        return self.onto(place + across / np.linalg.norm(across) * aside, inwards, off)


@cache
def hand():
    return Hand()


class Glove:
    """Puts the hand on the end of an arm, with what is sewn on its glove."""

    def __init__(self, m, end, leather, palm, back, pad, accent):
        self.m, self.end = m, end
        self.leather, self.palm, self.back, self.pad, self.accent = map(hexc, (leather, palm, back, pad, accent))
        self.tones = {}
        self.hand = hand()

    def build(self):
        hand = self.hand
        self.add(hand.places, hand.quads, [self.tone(place) for place in hand.places], SUEDE)
        rounded = lambda t: (1 - abs(2 * t - 1)**5)**.5
        self.patch(lambda t, s, off: hand.over(4 + 62 * t, -1 + 2 * t + s * (19 + 10 * t) * rounded(t), off), self.back)
        self.patch(lambda t, s, off: hand.under(14 + 62 * t, -9 + 3 * t + s * (17 + 9 * t) * rounded(t), off),
                   self.palm, -1, 2)
        self.patch(lambda t, s, off: hand.on_thumb(.20 + .70 * t, s * (9.5 - 2 * t) * rounded(t), off), self.palm, -1)
        for name in ROWS:
            a, b, _ = hand.joints[name][0]
            self.dome((a - 6, b), 12, 8.6, 3.6)
        self.strap()

    def add(self, places, faces, tones, material, weights=None):
        """Faces between places of the posed hand, as they lie at rest."""
        own = [weights or self.hand.weights(np.array(place)) for place in places]
        flat = [self.hand.flat(place, w) for place, w in zip(places, own)]
        swapped = lambda w: {bone[:-2] + self.end: share for bone, share in w.items()}
        ids = [self.m.vert(arms.hp(self.end, *(place / 1000)), swapped(w)) for place, w in zip(flat, own)]
        for i, tone in zip(ids, tones):
            self.tones[tuple(self.m.v[i])] = tone
            self.m.uv[i] = material + PLAIN[0], PLAIN[1]
        paint = Paint(tones[0], 0, 'person', lambda place: self.tones[tuple(place)])
        for face in faces:
            corners = [ids[i] for i in face]
            self.m.face(corners if self.end == "_r" else corners[::-1], paint)

    def tone(self, place):
        """Dark in the creases of the joints."""
        far = {name: float(finger(place[None])[0]) for name, finger in self.hand.fingers.items()}
        name = min(far, key=far.get)
        on_finger = float(sm(6, 0, far[name] - float(self.hand.palm(place[None])[0])))
        along, (first, second, _) = self.hand.along(name, place)
        crease = max(np.exp(-((along - joint) / 3.2)**2) for joint in (first, second))
        return shade(self.leather, 1 - .22 * crease * on_finger)

    def sheet(self, rows, tone, material, weights=None, turned=False):
        wide = len(rows[0])
        faces = [(i * wide + j, (i + 1) * wide + j, (i + 1) * wide + j + 1, i * wide + j + 1)
                 for i in range(len(rows) - 1) for j in range(wide - 1)]
        if turned: faces = [face[::-1] for face in faces]
        places = [place for row in rows for place in row]
        tones = [tone(i, j) if callable(tone) else tone for i in range(len(rows)) for j in range(wide)]
        self.add(places, faces, tones, material, weights)

    def patch(self, place, color, side=1, thick=1.3):
        """Sewn on, with a groove along its edge. place: by the shares of its length and of half its width, and how high."""
        along, across = [0, .03, .07, .2, .35, .5, .65, .8, .93, .97,
                         1], [-1, -.95, -.89, -.6, -.3, 0, .3, .6, .89, .95, 1]
        edge = lambda i, j: min(i, len(along) - 1 - i, j, len(across) - 1 - j)
        rows = [[place(t, s, (-.5, thick, thick, thick)[min(edge(i, j), 3)]) for j, s in enumerate(across)]
                for i, t in enumerate(along)]
        self.sheet(rows, lambda i, j: shade(color, (.45, .50, 1, 1)[min(edge(i, j), 3)]), SUEDE, turned=side < 0)

    def dome(self, middle, along, across, high, steps=6):
        """A pad on its back that swells from its edge, half as long and as wide as told."""
        rows = []
        for i in range(steps + 1):
            rows.append([])
            for j in range(steps + 1):
                u, v = 2 * i / steps - 1, 2 * j / steps - 1
                x, y = u * np.sqrt(1 - v * v / 2), v * np.sqrt(1 - u * u / 2)  # a square made round
                swell = high * min(1, 2.4 * (1 - x * x - y * y))**.5 if x * x + y * y < .999 else -.8
                rows[-1].append(self.hand.over(middle[0] + x * along, middle[1] + y * across, swell))
        self.sheet(rows, self.pad, LEATHER, {"hand_r": 1})

    def strap(self):
        """Round the wrist, with a tab that holds it."""

        def band(first, last, ends, high, tone):
            turns = [2 * pi * j / 24 for j in range(first, last + 1)]
            rows = [[self.hand.around(a, turn, off) for turn in turns] for a, off in zip(ends, (-.5, high, high, -.5))]
            self.sheet(rows, tone, LEATHER, turned=True)

        band(0, 24, (-39, -38, -20, -19), 2.4, self.pad)
        band(14, 20, (-37, -36.4, -21.6, -21), 4, lambda i, j: self.accent if j > 4 else shade(self.pad, 1.4))


class Sleeve:
    """Of a canvas jacket, with its cuff; on the left one lies a watch."""
    ROWS = [(-.95, .060, .062), (-.47, .055, .057), (-.36, .052, .055), (-.30, .0535, .056), (-.265, .052, .055),
            (-.240, .0485, .0515), (-.215, .0505, .0525), (-.190, .0465, .0485), (-.168, .0480, .0490),
            (-.146, .0445, .0455), (-.126, .0455, .0455), (-.106, .0425, .0420), (-.090, .0425, .0415),
            (-.078, .0405, .0395)]
    CUFF = [(-.083, .0400, .0385), (-.082, .0430, .0415), (-.079, .0436, .0422), (-.050, .0424, .0408),
            (-.047, .0414, .0396), (-.0475, .0385, .0365), (-.060, .0370, .0340), (-.066, .0280, .0240)]
    CORNERS = 18

    def __init__(self, m, end, sleeve, cuff):
        self.m, self.end, self.sleeve, self.cuff = m, end, sleeve, cuff

    def build(self):
        self.tube(self.ROWS, self.sleeve, 'canvas')
        self.tube(self.CUFF, self.cuff, None)
        if self.end == "_l": self.watch()

    def tube(self, rows, color, weave):
        """Rows: along the arm from the wrist, half the width and half the height. Folds run round it askew."""
        side = arms.side(self.end)
        rings, first = [], len(self.m.v)
        for i, (a, wide, high) in enumerate(rows):
            ring = []
            for j in range(self.CORNERS + 1):
                t = 2 * pi * j / self.CORNERS - pi / 2  # it is sewn below
                loose = 1 + (.022 * np.sin(2 * t + i * 1.9) if weave else 0)
                ring.append(
                    arms.hp(self.end, a + (.006 * np.sin(t + i) if weave and 1 < i < len(rows) - 1 else 0),
                            np.cos(t) * wide * loose * side,
                            np.sin(t) * high * loose))
            rings.append(ring)
        self.m.loft(rings, Paint(color, 0, 'person'), [self.weights(row[0]) for row in rows], (False, False),
                    closed=False)
        _, rows_, _, top, foot = folds.STRIPS['arm']
        start = folds.STRIPS['arm'][0]
        for i, (a, *_) in enumerate(rows):
            down = (top + .54 + max(a, -.54) * .95) / (top - foot)
            for j in range(self.CORNERS + 1):
                across = folds.MARGIN + (1 - 2 * folds.MARGIN) * j / self.CORNERS
                self.m.uv[first + i * (self.CORNERS + 1) + j] = (across, (start + 2 + (rows_ - 4) * down) / folds.SIZE +
                                                                 2 + folds.WEAVES.index(weave)) if weave else PLAIN

    def weights(self, a):
        """Of a ring around the arm at a: where two bones meet, it follows both."""
        bent = float(sm(-arms.FORE - .06, -arms.FORE + .06, a))
        return {bone + self.end: share for bone, share in (("upperarm", 1 - bent), ("forearm", bent)) if share}

    def watch(self):
        """Inside the left wrist, where the shooter sees it."""
        on_arm, m, first = {"forearm" + self.end: 1}, self.m, len(self.m.v)
        strap = [(-.108, .0420, .0410), (-.107, .0452, .0442), (-.089, .0450, .0436), (-.088, .0420, .0400)]
        ring = lambda a, wide, high: [
            arms.hp(self.end, a,
                    np.cos(t) * wide * arms.side(self.end),
                    np.sin(t) * high) for t in np.arange(16) * pi / 8
        ]
        m.loft([ring(*row) for row in strap], '#17181b', on_arm, (False, False))
        middle, down = arms.hp(self.end, -.098, .010, -.0425), V((-.2, 0, -1)).normalized()
        m.spin([(0, .017), (.006, .019), (.009, .019), (.0105, .0165), (.0095, .0150, '#12262e')], Paint('#3a3d42', .5),
               (-middle.y, middle.z, -middle.x), down, 20)
        up = V((0, -1, 0))
        right = down.cross(up)
        at = lambda x, y: middle + down * .0112 + right * x + up * y
        m.quad(at(-.009, .002), at(.009, .002), at(.009, -.003), at(-.009, -.003), '#7fd0c0')
        m.quad(at(-.005, .0075), at(.005, .0075), at(.005, .0055), at(-.005, .0055), '#d98a3a')
        m.w[first:] = [on_arm] * (len(m.v) - first)


def mesh(sleeve='#59604a', cuff='#474d3c', leather='#9a7850', palm='#c2a070', back='#74583a', pad='#2a2622',
         accent='#c9742e'):
    """Both arms."""
    m = Part()
    for end in ("_r", "_l"):
        Sleeve(m, end, sleeve, cuff).build()
        Glove(m, end, leather, palm, back, pad, accent).build()
    return m
