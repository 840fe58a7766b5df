"""Paints the folds of cloth into one picture, which all clothes share.  blender -b -P folds.py   writes folds.png
Red and green tell how the cloth slopes to the right and downwards (the middle is level), so that folds catch the light from
wherever it comes. Blue tells how much light reaches the valleys, and on skin, where the blood shows. Where alpha is below a
half, there is nothing: between the strands at the edge of hair.
Each kind of garment has a strip that goes once round the limb and a little farther, as faces may cross its seam. Below the
strips lie what all faces share, an ear, and the edge of hair: see relief.py."""
import math
import os
import sys
from math import cos, pi, radians, sin

import bpy
import numpy as np

SIZE, MARGIN = 1024, .05
HEIGHT = 2048  # the heights of the strips are shares of SIZE all the same
# kind: first row and rows in the picture, metres round the limb, height at the strip's top and at its foot
STRIPS = dict(trunk=(16, 330, .98, 1.53, .79), leg=(352, 340, .44, 1.04, .05), arm=(698, 200, .34, .14, -.56),
              skirt=(904, 64, 1.05, 1.04, .06), hair=(974, 46, .58, 1.86, 1.40))

STEEPEST = 1.6  # the slope that the colours' ends stand for, as in Person.glsl
SMOOTH = .03, .006  # a place in the picture without folds
STILL = .03, .010  # another, for what stays where it is when a face moves
LIDS = .0025  # the height of another, for upper lids
MOST_LID = .02  # metres: how far a lid can sink as it closes
GAPE = .0118, .0148  # and between lips, from the lower one to the upper; across, from his right to his left
EYE = .0325, .1305, .04  # the middle of the left one in an ordinary face, and the width that its place is a share of

# What lies at places of its own: left and upper edge, columns and rows in the picture.
PATCHES = dict(
    face=(0, 1024, 512, 512),
    creases=(0, 1536, 512, 512),
    old=(512, 1536, 512, 512),
    fringe=(512, 1024, 512, 128),
    ear=(512, 1168, 192, 256),
    curls=(512, 1424, 192, 112),
    vest=(720, 1168, 300, 364),
)
FACE = .085, .245, .265  # half its width, its top above the chin, its height
VEST = .26, 1.43, .39  # a quarter of the way round, its top, its height
EAR = -.014, .058, .178, .094  # from its front edge, width, top, height
FRINGES = 3  # so often it lies round a head
CURLS = .100, .058  # metres that their patch is wide and high
CURL = .125  # one of them, as a share of that width
BARE = .15  # the share of the fringe before its first strands

KINDS = [None, *STRIPS, 'still', 'eye', 'lid', 'face', 'ear', 'vest', 'feather', 'curls', 'old', 'gape', 'lock']
MATERIALS = ['cloth', 'skin', 'silk', 'leather', 'metal', 'eye']  # how things shine, in the order of Person.glsl
WEAVES = ['pinstripe', 'check', 'tweed', 'knit', 'denim', 'uniform', 'wool', 'canvas', 'dots', 'fleece',
          'hoops']  # cloth with a pattern, likewise

UNIFORM = (MATERIALS + WEAVES).index('uniform')  # of his side's colour, also where it has no folds


def mark(me, strips, drawn=()):
    """Notes for each face of a mesh its strip of folds and its material, as `Body` has them in pairs, and for each corner
    where it lies in an ordinary face or ear, and how far from the edge of the hair (0 to 1)."""
    if drawn:
        me.attributes.new("drawn", 'FLOAT_VECTOR', 'POINT').data.foreach_set('vector',
                                                                             [x for place in drawn for x in place])
    me.attributes.new("cloth", 'INT', 'FACE').data.foreach_set('value', [KINDS.index(strip) for strip, _ in strips])
    me.attributes.new("material", 'INT',
                      'FACE').data.foreach_set('value',
                                               [(MATERIALS + WEAVES).index(material) for _, material in strips])


def unwrap(me):
    """Where in the picture each corner of a mesh lies. The two sides of a person differ a little. Whole numbers added
    across the picture tell the material, and those added to its height the weave."""
    cloth = me.attributes.get("cloth")
    A = radians(42)
    if cloth is None: return None
    uv = np.full((len(me.loops), 2), SMOOTH, np.float32)

    def turn_and_height(kind, p):
        q = 1 if p.x > 0 else -1
        other = 0 if q > 0 else .022
        if kind == 'arm':
            x, y, z = abs(p.x) - .172, p.y - .015, p.z - 1.402
            return np.arctan2(y, x * cos(A) + z * sin(A)) / (2 * pi) + other, z * cos(A) - x * sin(A) + other
        if kind == 'leg':
            return np.arctan2(abs(p.x) - .1, -p.y) / (2 * pi) + other, p.z + other
        return np.arctan2(p.x, .012 - p.y) / (2 * pi), p.z

    def patch(name, across, down):
        left, top, columns, rows = PATCHES[name]
        place = lambda share, size: 1 + (size - 2) * min(1, max(0, share))
        return (left + place(across, columns)) / SIZE, (top + place(down, rows)) / SIZE

    materials = np.zeros(len(me.polygons), np.int32)
    me.attributes["material"].data.foreach_get('value', materials)
    drawn = me.attributes.get("drawn")
    at = lambda i: drawn.data[i].vector
    for p, k in zip(me.polygons, cloth.data):
        if not k.value:
            if materials[p.index] == UNIFORM: uv[list(p.loop_indices), 1] += 2 + UNIFORM - len(MATERIALS)
            continue
        kind = KINDS[k.value]
        if kind == 'lock': kind = 'hair'  # one that has its own shape
        if kind == 'still':
            uv[list(p.loop_indices)] = STILL
            continue
        if kind == 'lid':
            for i, v in zip(p.loop_indices, p.vertices):
                uv[i] = at(v)[2], LIDS
            continue
        if kind == 'gape':
            for i, v in zip(p.loop_indices, p.vertices):
                x, _, up = at(v)
                uv[i] = min(.98, max(.02, .5 + x / .056)), GAPE[0] + (GAPE[1] - GAPE[0]) * up
            continue
        if kind == 'eye':  # from his left to his right
            x0, z0, wide = EYE
            for i, v in zip(p.loop_indices, p.vertices):
                x, z, _ = at(v)
                uv[i] = .5 - (x - math.copysign(x0, x)) / wide, .5 + (z - z0) / wide
            continue
        if kind in ('face', 'old'):
            half, top, high = FACE
            for i, v in zip(p.loop_indices, p.vertices):
                x, z, _ = at(v)
                uv[i] = patch(kind, .5 + x / half / 2, (top - z) / high)
            continue
        if kind == 'ear':
            front, wide, top, high = EAR
            for i, v in zip(p.loop_indices, p.vertices):
                y, z, _ = at(v)
                uv[i] = patch('ear', (y - front) / wide, (top - z) / high)
            continue
        if kind == 'vest':
            _, top, high = VEST
            for i, v in zip(p.loop_indices, p.vertices):
                x, y, z = me.vertices[v].co
                quarter = np.arctan2(abs(x), 1.4 * abs(y - .012)) / (pi / 2)  # of the way round, from front or back
                uv[i] = patch('vest', quarter, (top - z) / high)
            continue
        if kind == 'curls':
            # Its middle lies in the middle half of the patch, which leaves room for its corners.
            round_ = STRIPS['hair'][2]
            place = lambda p: [a / b for a, b in zip((turn_and_height(kind, p)[0] * round_, p.z), CURLS)]
            middle = place(p.center)
            for i, v in zip(p.loop_indices, p.vertices):
                off = [(a - b + .5) % (round_ / CURLS[0]) - .5 for a, b in zip(place(me.vertices[v].co), middle)]
                uv[i] = patch('curls', *(.25 + .5 * (b % 1) + .5 * a for a, b in zip(off, middle)))
            continue
        if kind == 'feather':
            for i, v in zip(p.loop_indices, p.vertices):
                turn, _, far = at(v)
                uv[i] = patch('fringe', .1 + .8 * turn, BARE + (1 - BARE) * far)
            continue
        if kind == 'hair' and drawn and min(at(v)[2] for v in p.vertices) < 1:
            middle = turn_and_height(kind, p.center)[0] * FRINGES % 1
            for i, v in zip(p.loop_indices, p.vertices):
                turn = turn_and_height(kind, me.vertices[v].co)[0] * FRINGES
                turn = middle + (turn - middle + .5) % 1 - .5
                uv[i] = patch('fringe', .2 + .6 * turn, BARE + (1 - BARE) * at(v)[2])
            continue
        corners = [me.vertices[i].co for i in p.vertices]
        if kind == 'trunk' and min(c.z for c in corners) < .78: kind = 'skirt'
        row, rows, _, top, foot = STRIPS[kind]
        middle = turn_and_height(kind, p.center)[0] % 1
        if kind == 'hair':  # its faces may be wider than the margins, and strands look alike everywhere
            middle = min(.96, max(.04, middle))
        for i, c in zip(p.loop_indices, corners):
            turn, height = turn_and_height(kind, c)
            turn = middle + (turn - turn_and_height(kind, p.center)[0] + .5) % 1 - .5
            # A face that closes a ring reaches all round it, and mustn't pass for the next material.
            uv[i] = np.clip(MARGIN + (1 - 2 * MARGIN) * turn, 0,
                            .99), (row + 2 + (rows - 4) * min(1, max(0, (top - height) / (top - foot)))) / SIZE
        if materials[p.index] >= len(MATERIALS):
            uv[list(p.loop_indices), 1] += 2 + materials[p.index] - len(MATERIALS)
    for p, material in zip(me.polygons, materials):
        if material < len(MATERIALS): uv[list(p.loop_indices), 0] += material
    return uv


def sm(a, b, x):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def near(v, middle, width):
    return np.exp(-((v - middle) / width)**2)


def over(a, b, round_):
    """The higher one, with a valley between them that is round_ metres soft."""
    return .5 * (a + b + np.sqrt((a - b)**2 + round_**2))


class Strip:
    fade = 1  # 0 where sleeves are sewn to the trunk: there the strips must agree

    def __init__(self, kind):
        self.row, self.rows, self.round, self.top, self.foot = STRIPS[kind]
        self.rng = np.random.RandomState(len(kind) * 7)
        self.y, self.x = np.mgrid[0:self.rows, 0:SIZE].astype(np.float32)
        self.x = ((self.x + .5) / SIZE - MARGIN) / (1 - 2 * MARGIN) * self.round
        self.y = self.top - (self.y + .5) / self.rows * (self.top - self.foot)
        self.high = np.zeros_like(self.x)
        self.lit = 1
        # No fold is drawn with a ruler.
        turn = 2 * pi * self.x / self.round
        far = .0042 * self.round**.7
        self.astray = (far * (np.sin(3 * turn + 41 * self.y) + .5 * np.sin(5 * turn - 73 * self.y + 1)),
                       far * (np.sin(2 * turn + 53 * self.y + 2) + .5 * np.sin(5 * turn + 37 * self.y)))

    def shade(self, depth, where):
        """Where arms hang beside the trunk, and legs beside each other, less light reaches the cloth."""
        self.lit = self.lit * (1 - depth * where)

    def fold(self, points, width, steep=.54, lean=.50):
        """A ridge through points (turn, height), which tapers off at both ends. Its flanks are as plane as those of cloth that is
        pushed together: the upper one is `width` metres wide and rises by `steep` metres a metre, the lower one is narrower, by
        the share `lean`. Where two folds meet, the higher one hides the other."""
        p = np.array(points, np.float32) * [self.round, 1]
        p[:, 0] += self.rng.uniform(-.006, .006)
        p[:, 1] += self.rng.uniform(-.005, .005)
        q = [0, *np.cumsum(np.hypot(*np.diff(p, axis=0).T))]
        f = np.interp(np.linspace(0, 1, 13), np.array(q) / q[-1], np.arange(len(p)))
        i = np.minimum(f.astype(int), len(p) - 2)
        k = (f - i)[:, None]
        p0, p3 = p[np.maximum(i - 1, 0)], p[np.minimum(i + 2, len(p) - 1)]
        a, b = p[i], p[i + 1]
        c = .5 * (2 * a + (b - p0) * k + (2 * p0 - 5 * a + 4 * b - p3) * k * k + (3 * a - p0 - 3 * b + p3) * k**3)
        upwards = np.sign(c[-1][0] - c[0][0])
        x, y = self.x + self.astray[0], self.y + self.astray[1]
        for turn in (-1, 0, 1):
            best = np.full_like(self.x, 9)
            along = np.zeros_like(self.x)
            side = np.zeros_like(self.x)
            for j in range(len(c) - 1):
                a, d = c[j] + [turn * self.round, 0], c[j + 1] - c[j]
                L = max(1e-6, float(d @ d))
                k = np.clip(((x - a[0]) * d[0] + (y - a[1]) * d[1]) / L, 0, 1)
                ox, oy = x - a[0] - k * d[0], y - a[1] - k * d[1]
                far = np.hypot(ox, oy)
                m = far < best
                best[m] = far[m]
                along[m] = (j + k[m]) / (len(c) - 1)
                side[m] = (upwards * (oy * d[0] - ox * d[1]))[m]
            taper = np.sin(pi * np.clip(along, .02, .98))**.6
            w = width * (.35 + .65 * taper)
            off = best / (w * np.where(side < 0, lean, 1))
            ridge = steep * w * taper * (1.04 - np.sqrt(off * off + .05))
            self.high = over(self.high, ridge, .0006)

    def seam(self, turns, heights):
        """A sewn groove: straight up where both turns are the same, else once round at a height."""
        turns, heights = [t * self.round for t in turns], sorted(heights)
        outside = lambda v, lo, hi: np.maximum(np.maximum(lo - v, v - hi), 0)
        for lap in (-1, 0, 1):
            self.high -= .0013 * np.exp(
                -(np.hypot(outside(self.x + lap * self.round, *turns), outside(self.y, *heights)) / .0026)**2)

    def soften(self, image, metres):
        """Round the limb the strip is endless, but for its margins."""
        for axis, step in ((0, (self.top - self.foot) / self.rows), (1, self.round / SIZE / (1 - 2 * MARGIN))):
            n = max(1, int(metres / step))
            k = np.hanning(2 * n + 3)[1:-1]
            k /= k.sum()
            pad = [(0, 0), (0, 0)]
            pad[axis] = (n, n)
            image = np.apply_along_axis(lambda r: np.convolve(r, k, 'valid'), axis, np.pad(image, pad, 'edge'))
        return image

    def slopes(self):
        """How the cloth rises to the right and downwards, in metres a metre."""
        return np.gradient(self.high, axis=1) / (self.round / SIZE /
                                                 (1 - 2 * MARGIN)) * self.fade, np.gradient(self.high, axis=0) / (
                                                     (self.top - self.foot) / self.rows) * self.fade

    def light(self):
        """The share that is left in the valleys."""
        return self.lit * (1 + np.minimum((self.high - self.soften(self.high, .030)) * 65, 0) * self.fade)


# Folds start at armpits, elbows, crotch, knees and shoes, and die out. Left and right differ, or one would look in a mirror.
def arm():
    s = Strip('arm')  # turn 0 is the outer side, .25 the back, .5 the side to the trunk, .75 the front
    # from the armpit round the upper arm
    s.fold([(.50, -.080), (.66, -.118), (.82, -.165), (1.00, -.200)], .021, .60)
    s.fold([(.52, -.135), (.70, -.178), (.88, -.225), (1.04, -.245)], .017, .60)
    s.fold([(.48, -.085), (.34, -.125), (.20, -.180)], .018, .60)
    s.fold([(.46, -.150), (.32, -.195), (.17, -.225)], .015, .60)
    # the crook of the elbow
    s.fold([(.72, -.268), (.86, -.262), (1.02, -.272)], .016, .80)
    s.fold([(.70, -.292), (.88, -.300), (1.08, -.322)], .018, .80)
    s.fold([(.78, -.268), (.64, -.258), (.46, -.272)], .016, .80)
    s.fold([(.80, -.296), (.62, -.304), (.42, -.330)], .018, .80)
    s.fold([(.74, -.322), (.86, -.342), (.98, -.366)], .014, .60)
    s.fold([(.10, -.300), (.24, -.312), (.38, -.298)], .010, .60)
    # down the lower arm they cross, and pile up over the wrist
    s.fold([(.60, -.340), (.76, -.382), (.96, -.412), (1.14, -.408)], .019, .60)
    s.fold([(.14, -.345), (.30, -.388), (.48, -.420), (.62, -.424)], .018, .60)
    s.fold([(.98, -.430), (.80, -.452), (.60, -.448)], .015, .60)
    s.fold([(.04, -.448), (.24, -.462), (.42, -.452)], .015, .60)
    s.fold([(.70, -.478), (.90, -.487), (1.14, -.476)], .012, .60)
    s.fold([(.20, -.486), (.42, -.490), (.62, -.480)], .012, .60)
    s.high *= sm(-.03, -.09, s.y)
    s.seam((.27, .27), (-.10, -.56))
    # The sleeve's head stands up a little behind the seam of the armhole, as it is gathered there.
    turn = 2 * pi * s.x / s.round
    beyond = -.0235 + .055 * np.cos(turn) - .0095 * np.cos(2 * turn) - s.y
    s.high += .0030 * near(beyond, .014, .010) - .0022 * near(beyond, 0, .0065)
    s.shade(.26, near(turn, pi, .9) * sm(-.02, -.12, s.y) * sm(-.50, -.36, s.y))
    return s


def leg():
    s = Strip('leg')  # turn 0 is the front, .25 its outer side
    # from the crotch over the thigh, and below the seat
    s.fold([(.80, .792), (.92, .806), (1.04, .842), (1.13, .886)], .020)
    s.fold([(.82, .768), (.96, .772), (1.10, .792)], .018)
    s.fold([(.84, .822), (.95, .852), (1.02, .892)], .014)
    s.fold([(.76, .780), (.62, .794), (.46, .806), (.34, .800)], .018)
    s.fold([(.72, .745), (.60, .742), (.46, .756)], .016)
    # down the thigh
    s.fold([(.20, .740), (.10, .690), (-.02, .650), (-.10, .625)], .030, .24)
    s.fold([(.30, .700), (.42, .655), (.52, .600)], .022, .40)
    # the knee
    s.fold([(.92, .598), (1.04, .580), (1.15, .548)], .016, .34)
    s.fold([(.78, .478), (.90, .450), (1.05, .448)], .018, .42)
    s.fold([(.46, .548), (.66, .556), (.84, .592)], .018, .64)
    s.fold([(.54, .540), (.36, .562), (.20, .600)], .017, .62)
    s.fold([(.40, .512), (.56, .506), (.76, .526)], .020, .80)
    s.fold([(.60, .486), (.42, .478), (.22, .462)], .019, .76)
    s.fold([(.46, .462), (.64, .440), (.80, .412)], .020, .62)
    # round the shin, the closer the lower, until they break over the shoe
    s.fold([(.14, .395), (.00, .358), (-.16, .318), (-.26, .300)], .022, .44)
    s.fold([(.72, .360), (.58, .330), (.40, .300), (.28, .296)], .022, .44)
    s.fold([(.84, .272), (.97, .264), (1.10, .232), (1.24, .190)], .022, .44)
    s.fold([(.30, .245), (.46, .222), (.62, .212), (.74, .222)], .020, .54)
    s.fold([(.80, .212), (.95, .178), (1.10, .168)], .022, .80)
    s.fold([(.78, .146), (.96, .126), (1.12, .134), (1.26, .158)], .021, 1.00)
    s.fold([(.34, .158), (.50, .146), (.70, .164)], .020, .82)
    s.seam((.25, .25), (1.0, .06))
    s.seam((-.2, .8), (.078, .078))
    s.shade(.30, near(s.x / s.round, .75, .16) * sm(.40, .74, s.y) * sm(.90, .80, s.y))
    s.shade(.16, sm(.30, .06, s.y))
    return s


def trunk():
    s = Strip('trunk')  # turn 0 is the front, .25 his left
    # from the armpits to where it is buttoned
    s.fold([(.185, 1.318), (.145, 1.262), (.095, 1.196), (.050, 1.150)], .030, .36)
    s.fold([(.828, 1.300), (.862, 1.222), (.900, 1.158)], .030, .28)
    s.fold([(.205, 1.262), (.175, 1.210), (.135, 1.172)], .022, .40)
    s.fold([(.800, 1.205), (.846, 1.172), (.920, 1.160)], .022, .36)
    # about the waist
    s.fold([(.300, 1.128), (.205, 1.112), (.110, 1.122), (.045, 1.144)], .026, .50)
    s.fold([(.285, 1.082), (.190, 1.066), (.095, 1.078)], .022, .54)
    s.fold([(.330, 1.050), (.230, 1.026), (.130, 1.022)], .022, .44)
    s.fold([(.690, 1.112), (.785, 1.096), (.880, 1.104), (.950, 1.130)], .025, .50)
    s.fold([(.720, 1.060), (.800, 1.046), (.890, 1.058), (.940, 1.072)], .024, .50)
    s.fold([(.160, .985), (.150, .920), (.160, .840)], .026, .26)
    s.fold([(.850, .995), (.862, .930), (.850, .850)], .024, .26)
    # down the back from the armpits, and across it where the spine bends
    s.fold([(.335, 1.300), (.385, 1.235), (.440, 1.165), (.480, 1.110)], .034, .32)
    s.fold([(.680, 1.290), (.655, 1.225), (.615, 1.165)], .030, .26)
    s.fold([(.640, 1.330), (.610, 1.275), (.570, 1.235)], .026, .16)
    s.fold([(.265, 1.124), (.390, 1.090), (.510, 1.070), (.620, 1.078)], .030, .32)
    s.fold([(.745, 1.100), (.650, 1.056), (.530, 1.028), (.430, 1.032)], .028, .32)
    s.fold([(.320, 1.012), (.420, .996), (.540, 1.004)], .022, .32)
    s.fold([(.420, .965), (.412, .890), (.420, .810)], .024, .22)
    s.seam((.5, .5), (1.50, .79))
    s.seam((-.2, .8), (.822, .822))  # down the back, and the hem
    for side in (.235, .765):
        s.seam((side, side), (1.20, .79))
    turn = abs(abs((s.x / s.round + .5) % 1 - .5) - .25)
    s.fade = 1 - sm(.115, .075, turn) * sm(1.27, 1.31, s.y) * sm(1.48, 1.45, s.y)
    s.shade(.26, near(turn, 0, .085) * sm(.90, 1.02, s.y) * sm(1.30, 1.20, s.y))
    return s


def skirt():
    s = Strip('skirt')  # hangs in long folds
    s.astray = 0, 0
    for i in range(15):
        u = (i + s.rng.uniform(-.25, .25)) / 15
        h = .93 - .12 * s.rng.rand()
        s.fold([(u, h), (u + .006, .55), (u + s.rng.uniform(-.012, .012), -.30)], .026, s.rng.uniform(.32, .64), .8)
    return s


LOCKS = (.012, .9), (.006, 1.0), (.003, 1.1), (.0017, .9), (.0011, .7)  # widths, and how much each stands out


def strands(x, y, rng, round_, widths=LOCKS):
    """How high hair lies at places in metres: strands of all widths that run down, and now and then cross. They close
    after so many metres round the head."""
    high = np.zeros_like(x)
    for width, amount in widths:
        count = int(round_ / width)
        line = rng.uniform(-1, 1, count)
        drift = width * 1.6 * np.sin(y * rng.uniform(14, 26) + rng.uniform(0, 6)) + width * .9 * np.sin(
            y * rng.uniform(40, 70) + rng.uniform(0, 6))
        across = (x + drift) / round_ * count + 8 * count
        i = across.astype(int)
        t = across - i
        t = t * t * (3 - 2 * t)
        high += amount * (line[i % count] * (1 - t) + line[(i + 1) % count] * t)
    return high


class Hair(Strip):
    """Hangs in locks, and these in strands."""

    def __init__(self):
        super().__init__('hair')
        self.high = strands(self.x, self.y, self.rng, self.round)

    def slopes(self):
        return np.gradient(self.high, axis=1) * .62, 0 * self.high

    def light(self):
        return np.clip(.90 + .055 * self.high, 0, 1)


def picture():
    import relief
    out = np.ones((HEIGHT, SIZE, 4), np.float32)
    out[:, :, :2] = .5
    for make in (trunk, leg, arm, skirt, Hair):
        s = make()
        right, down = s.slopes()
        rows = slice(s.row, s.row + s.rows)
        for channel, slope in enumerate((right, down)):
            out[rows, :, channel] = .5 + .5 * np.clip(slope / STEEPEST, -1, 1)
        out[rows, :, 2] = np.clip(s.light(), .5, 1)
    for name, (left, top, columns, rows) in PATCHES.items():
        right, down, light, cover = getattr(relief, name)(columns, rows)
        place = out[top:top + rows, left:left + columns]
        for channel, slope in enumerate((right, down)):
            place[:, :, channel] = .5 + .5 * np.clip(slope / STEEPEST, -1, 1)
        place[:, :, 2] = np.clip(light, 0, 1)
        place[:, :, 3] = np.clip(cover, 0, 1)
    return out


if __name__ == "__main__":
    sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
    image = bpy.data.images.new("folds", SIZE, HEIGHT, alpha=True)
    image.colorspace_settings.name = 'Non-Color'
    image.pixels.foreach_set(picture()[::-1].ravel())
    image.filepath_raw = os.path.join(os.path.dirname(os.path.abspath(__file__)), "folds.png")
    image.file_format = 'PNG'
    image.save()
