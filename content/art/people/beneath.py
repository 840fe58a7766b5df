"""Cloth beneath other cloth. What nobody can see of a shirt below a waistcoat goes; the rest keeps its distance and moves
along with what covers it, or it would come through in teeth as soon as somebody bends."""
from mathutils import Vector as V
from mathutils.bvhtree import BVHTree
from mathutils.interpolate import poly_3d_calc

REACH = .045  # metres that a cover lies above cloth at most
CLEAR = .007  # and at least, but for what is sewn on
SEWN_ON = .003  # so much farther than it was built
STRAYED = .016  # how far thinning a mesh may push cloth through its cover
DRAWN_IN = .008  # so much are trousers narrower inside a hem
CLOTH = 'trunk', 'arm', 'leg', 'skirt'  # strips of folds.py


def over(build):
    """Marks what a function builds as worn over all that was built before."""

    def marked(m, *a, **k):
        first = len(m.v)
        made = build(m, *a, **k)
        m.over.append((first, len(m.v)))
        return made

    return marked


class Cover:

    def __init__(self, m, places, faces, keys, weights):
        """keys: which corner of the whole body each corner was."""
        began = {k: first for first, end in sorted(m.over) for k in range(first, end)}
        began.update({k: began[old] for k, old in m.since.items() if old in began})
        self.since = m.since
        self.places, self.weights = places, weights
        self.faces = [f for f in faces if all(keys[k] in began for k in f)]
        self.began = [began[keys[f[0]]] for f in self.faces]
        self.tree = BVHTree.FromPolygons(places, self.faces)

    def above(self, place, normal, key, from_below=.002):
        """How far it lies above a corner, and how its cloth moves there; nothing if that corner shows."""
        way = 0
        while way < REACH + from_below:
            at, out, i, far = self.tree.ray_cast(place + normal * (way - from_below), normal, REACH + from_below - way)
            if at is None: return None
            way += far
            if out.dot(normal) > .6 and self.since.get(key, key) < self.began[i]:
                f = self.faces[i]
                w = {}
                for k, share in zip(f, poly_3d_calc([self.places[k] for k in f], at)):
                    for bone, pull in self.weights[k].items():
                        w[bone] = w.get(bone, 0) + share * pull
                return way - from_below, w
            way += 1e-4


def normals_of(places, faces):
    out = [V() for _ in places]
    for f in faces:
        across = (places[f[2]] - places[f[0]]).cross(places[f[-1]] - places[f[1]])
        for k in f:
            out[k] += across
    return [n.normalized() for n in out]


def is_bare_limb(m, i):
    limb = lambda k: sum(pull for bone, pull in m.w[k].items() if bone.endswith(('arm', 'leg', 'hand')))
    return m.strips[i][1] == 'skin' and m.slots[i] != 'head' and all(limb(k) > .9 for k in m.f[i])


def hide(m, is_closed):
    """Takes out what lies below a closed cover, and notes in m.under how far below it each corner lies."""
    if not m.over: return
    cloth = [
        i for i, f in enumerate(m.f)
        if (m.strips[i][0] in CLOTH and m.slots[i] != 'head' or is_bare_limb(m, i)) and len(f) < 12
    ]
    normals = normals_of(m.v, [m.f[i] for i in cloth])
    cover = Cover(m, m.v, m.f, range(len(m.v)), m.w)
    corners = {k for i in cloth for k in m.f[i]}
    found = {k: cover.above(m.v[k], normals[k], k) for k in corners}
    m.under = {k: hit[0] for k, hit in found.items() if hit}
    edge = {k for f in m.f for k in f if any(q in corners and q not in m.under for q in f)}

    def is_hidden(f):
        middle = sum((m.v[k] for k in f), V()) / len(f)
        normal = sum((normals[k] for k in f), V()).normalized()
        return all(k in m.under and k not in edge
                   for k in f) and cover.above(middle, normal, max(m.since.get(k, k) for k in f))

    def is_under_top(i):  # which is closed below
        return m.strips[i][0] == 'leg' and all(m.v[k].z > m.hem + .005 for k in m.f[i])

    hidden = {i for i in cloth if is_under_top(i) or is_closed and is_hidden(m.f[i])}
    m.keep([i for i in range(len(m.f)) if i not in hidden])
    for k in {k for f, (strip, _) in zip(m.f, m.strips) if strip == 'leg' for k in f if m.v[k].z > m.hem}:
        m.v[k] -= normals[k] * DRAWN_IN
    for k in m.under:
        m.w[k] = found[k][1]


def clear(me, m, weights):
    """Presses what is covered below its cover once more, after a mesh was thinned."""
    if not m.over: return
    keys = [k.value for k in me.attributes["key"].data]
    places = [V(v.co) for v in me.vertices]
    faces = [tuple(p.vertices) for p in me.polygons]
    cover = Cover(m, places, faces, keys, weights)
    for v, normal in zip(me.vertices, normals_of(places, faces)):
        hit = keys[v.index] in m.under and cover.above(places[v.index], normal, keys[v.index], STRAYED)
        if not hit: continue
        far, weights[v.index] = hit
        v.co -= normal * max(0, min(CLEAR, m.under[keys[v.index]] + SEWN_ON) - far)
    me.update()
