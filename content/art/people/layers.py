"""Tops for bodies that are seen as large as a poster: layers of cloth over a modelled trunk, each with its own thickness,
edges and folds. Places are those of clay.py."""
from math import cos, sin

import numpy as np

import rig
import solids
from body import C, sm, trunk_w
from clay import CHIN, Clay, near_surface, world
from kit import shade
from rig import A, SH

ARM = np.array((sin(A), 0, -cos(A)))  # along the left one
SHOULDER = np.array((172, -15, SH.z * 1000 - CHIN * 1000))
BODIES = dict(
    man=dict(ribs=(156, 108), chest=48, waist=(136, 97), hips=(179, 126), yoke=(62, 60, 55), arm=(54, 48, 41, 42, 27)),
    strong=dict(ribs=(176, 120), chest=57, waist=(156, 112), hips=(184, 128), yoke=(68, 69, 65),
                arm=(67, 60, 49, 50, 31)),
    woman=dict(ribs=(126, 91), chest=47, waist=(104, 79), hips=(168, 117), yoke=(49, 47, 43), arm=(42, 36, 31, 32, 21)),
)


def figure(build):
    """Trunk and arms."""
    c, b = Clay(), BODIES[build]
    fem = build == 'woman'
    c.ball((0, -8, -215), (*b['ribs'], 165), 1)
    c.rod([(0, -22, -72, b['yoke'][0]), (95, -20, -104, b['yoke'][1]), (164, -15, -136, b['yoke'][2])], 22)
    if fem: c.ball((56, 62, -212), (52, b['chest'], 50), 16)
    else: c.ball((60, 48, -180), (72, b['chest'], 58), 22)
    c.ball((78, -62, -180), (70, 42, 80), 22)
    c.ball((0, -6, -400), (*b['waist'], 150), 30)
    c.ball((0, -10, -545), (*b['hips'], 95), 34)
    wide, deep = b['hips']
    c.rod([(0, -10, -560, deep), (0, -10, -800, deep)], 30, flat=(deep / wide, 1, 1))  # where a coat hangs
    way = [tuple(SHOULDER + ARM * t) + (r,) for t, r in zip((0, 135, 285, 370, 540), b['arm'])]
    c.rod(way, 16)
    return c


class Spot:
    """What a layer may want to know of places: along the arm and round it, and whether they are on one."""

    def __init__(self, p):
        self.x, self.y, self.z = p.T
        self.side = abs(self.x)
        q = np.stack([self.side, self.y, self.z], -1) - SHOULDER
        self.along = q @ ARM
        off = q - self.along[:, None] * ARM
        self.out = off @ np.array((cos(A), 0, sin(A)))  # from its middle, away from the trunk
        self.round = np.arctan2(off[:, 1], self.out)
        self.far = np.linalg.norm(off, axis=-1)
        step = lambda a, b, v: np.clip((v - a) / (b - a), 0, 1)
        self.arm = step(-10, 80, self.along) * step(100, 70, self.far)
        self.front = self.y > -10


def folds_of(b):
    """How far cloth stands out or sinks in: it bunches at elbows and wrists, hangs from the shoulders, gathers at the waist."""
    near = lambda v, middle, width: np.exp(-((v - middle) / width)**2)
    ridge = lambda turn: 1 - 1.9 * abs(np.sin(turn / 2))**.8
    q = np.sign(b.x)
    sleeve = ridge(b.along / 5.2 + 1.6 * np.sin(b.round + .7 * q) + .8 * np.sin(2 * b.round + b.along / 60))
    sleeve *= (.25 + .9 * near(b.along, 285, 62) +
               .7 * near(b.along, 470, 55)) * (.65 + .35 * np.sin(b.round * 1 + b.along / 42))
    hang = ridge(b.side / 9 + b.z / 34 + 1.4 * np.sin(b.z / 70 + q)) * near(b.side, 110, 50) * near(b.z, -270, 110) * .6
    gather = ridge(b.z / 7.5 + 1.5 * np.sin(b.x / 46) + .8 * np.sin(b.x / 21 + 1)) * near(b.z, -470, 60) * .8
    return sleeve * b.arm + (hang + gather) * (1 - b.arm)


class Layer:
    """thick: how far its outside is from the body. within: how far places are inside its outline, by Spot. color: one, or
    by Spot and place. fold: how deep its folds are."""

    def __init__(self, thick, within, color, fold=0, material="cloth"):
        self.thick, self.within, self.color, self.fold, self.material = thick, within, color, fold, material


def hollows(solid, places, quads):
    """How deep places lie in folds, seams and below flaps: 0 in the open, 1 where hardly any light comes."""
    normals = np.zeros_like(places)
    for q in quads:
        a, b, c = places[[q[0], q[1], q[-1]]]
        normals[list(q)] += np.cross(b - a, c - a)
    normals /= np.maximum(np.linalg.norm(normals, axis=-1, keepdims=True), 1e-6)
    if (solid(places + 3 * normals) < solid(places - 3 * normals)).mean() > .5: normals = -normals
    free = [np.clip(solid(places + normals * step) / step, 0, 1) for step in (4, 8, 14, 22)]
    return 1 - np.mean(free, axis=0)


def mottled(places):
    """No cloth that is worn has one tone: how bright it is, by place."""
    x, y, z = places.T / 1000
    waves = np.sin(210 * x + 90 * z + 2) + np.sin(170 * z - 130 * y) + np.sin(260 * y + 190 * x - 120 * z + 1)
    return 1 + .045 * waves


def sewn(m, S, layers, faces=9000, shadow=0):
    """Puts a top on a body. shadow: how dark its folds and seams are painted. Gives the figure below it."""
    body = figure(S['build'])

    def each(p):
        d, b = body(p), Spot(p)
        crease = folds_of(b)
        out = []
        for layer in layers:
            thick = layer.thick(b) if callable(layer.thick) else layer.thick
            out.append(np.maximum(d - thick - layer.fold * crease, -layer.within(b)))
        return np.array(out)

    places, quads = solids.mesh(lambda g: near_surface(lambda p: each(p).min(0), g), faces, (-580, -190, -730),
                                (580, 200, -10), False, 4.)
    places = np.array(places)
    first = len(m.v)
    weights = soft_weights(places, quads, BODIES[S['build']]['arm'])
    for p, w in zip(places, weights):
        m.vert(world(p), w)
        m.drawn.append((0, 0, 1))
    middles = np.array([places[list(q)].mean(0) for q in quads])
    spots = Spot(middles)
    which = np.abs(each(middles)).argmin(0)
    places = straightened(places, quads, which)
    for i, p in enumerate(places, first):
        m.v[i] = world(p)
    tones = (1 - shadow * hollows(lambda p: each(p).min(0), places, quads)) * mottled(places) if shadow else []
    for q, layer, at, arm in zip(quads, which, middles, spots.arm):
        layer = layers[layer]
        color = C(layer.color(at) if callable(layer.color) else layer.color)
        is_skin = color == C(S['skin'])
        if shadow and not is_skin:  # pale cloth sends light into its own folds
            color = [shade(color, tones[i]**(1 - .75 * min(1, max(color)))) for i in q[::-1]]
        m.cloth = None if is_skin or layer.material == "metal" else "arm" if arm > .5 else "trunk"
        m.material = "skin" if is_skin else layer.material
        m.face(tuple(first + i for i in q[::-1]), color)
    m.cloth, m.material = "trunk", "cloth"
    return body


def straightened(places, quads, pieces):
    """Corners, so that two pieces of cloth meet in a clean line, where triangles would leave teeth."""
    sides = {}
    for q, piece in zip(quads, pieces):
        for a, b in zip(q, q[1:] + q[:1]):
            sides.setdefault((min(a, b), max(a, b)), []).append(piece)
    next_to = {}
    for (a, b), both_ in sides.items():
        if len(set(both_)) > 1:
            next_to.setdefault(a, []).append(b)
            next_to.setdefault(b, []).append(a)
    line = np.array([(i, *ends) for i, ends in next_to.items() if len(ends) == 2])
    moved = places.copy()
    for _ in range(12):
        moved[line[:, 0]] = .5 * moved[line[:, 0]] + .25 * (moved[line[:, 1]] + moved[line[:, 2]])
    way = moved - places
    far = np.linalg.norm(way, axis=-1, keepdims=True)
    return places + way * np.minimum(1, 5 / np.maximum(far, 1e-6))


def soft_weights(places, quads, thickness):
    """Arms and trunk share the cloth about the armpits, but the ribs below stay where they are."""
    names = [b[0] for b in rig.BONES]
    w = np.zeros((len(places), len(names)))
    b = Spot(places)
    thick = np.interp(b.along, (0, 135, 285, 370, 540), thickness)
    arms = b.arm * np.clip(np.maximum(3.6 + 2 * b.out / thick, (b.along - 110) / 60), 0, 1)
    for i, p in enumerate(places):
        side = "left_" if p[0] > 0 else "right_"
        arm = arms[i]
        for bone, share in trunk_w(world(p)).items():
            w[i, names.index(bone)] += share * (1 - arm)
        lower = sm(225, 345, b.along[i])
        upper = sm(-10, 60, b.along[i])
        w[i, names.index(side + "shoulder")] += arm * (1 - upper)
        w[i, names.index(side + "upper_arm")] += arm * upper * (1 - lower)
        w[i, names.index(side + "lower_arm")] += arm * upper * lower
    edges = np.array([(q[i], q[i - 1]) for q in quads for i in range(len(q))])
    count = np.maximum(np.bincount(edges.ravel(), minlength=len(places)), 1)[:, None]
    for _ in range(14):
        around = np.zeros_like(w)
        np.add.at(around, edges[:, 0], w[edges[:, 1]])
        np.add.at(around, edges[:, 1], w[edges[:, 0]])
        w = .5 * w + .5 * around / count
    return [{names[j]: row[j] for j in np.flatnonzero(row > .01)} for row in w]


# ---- outlines, in millimetres inside
def both(*parts):
    return np.minimum.reduce(np.broadcast_arrays(*parts))


def either(*parts):
    return np.maximum.reduce(np.broadcast_arrays(*parts))


def amid(low, v, high):
    return np.minimum(v - low, high - v)


def around_neck(b, r=64):
    """Outside a neckline that is lower in front, and reaches up to the collar behind."""
    behind = np.clip((-14 - b.y) / 40, 0, 1)
    return np.hypot(b.x, (b.y + 14) * .9) - r + (1 - behind) * np.clip(-80 - b.z, -40, 200) * .9 + 18 * behind


def sleeves(b, to):
    """The trunk, and arms so far."""
    return np.where(b.arm > .3, to - b.along, 300)


def in_front(b, *edges):
    """Outside an opening whose half width is given by (height, width)."""
    return np.where(b.front, b.side - np.interp(b.z, *zip(*edges)), 300)


def tucked(thick):
    """Cloth that ends inside the trousers."""
    return lambda b: thick - 30 * np.clip((-478 - b.z) / 60, 0, 1) * (1 - b.arm)


def sleeveless(b):
    """The trunk, as far as the armholes."""
    return np.maximum(-20 - b.along, b.far - 80)
