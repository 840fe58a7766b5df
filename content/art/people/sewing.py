"""Sews patches onto cloth: lapels, pockets, plackets. A patch is cut into the cloth that it lies on, so it bends as that does,
and can neither stand off nor come through."""
from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

SEWN_ON = 'trunk', 'skirt', 'vest', 'leg'  # strips of folds.py
OVER = 1.6  # a height that no shoulder reaches: a strap that ends there goes on behind
SEAM = .0026  # how wide the edge is
FLAT = 1e-5
MOST = .012  # metres that a patch stands out


def mixed(a, b, t):
    out = {}
    for w, k in ((a, 1 - t), (b, t)):
        for bone, pull in w.items():
            out[bone] = out.get(bone, 0) + pull * k
    return out


class Shears:
    """Cuts faces of a body along lines that one sees from its front or its back."""

    def __init__(self, m, faces, normals):
        self.m, self.normals = m, normals
        corners = {k for i in faces for k in m.f[i]}
        self.beside = {}
        for i, f in enumerate(m.f):
            if not corners.isdisjoint(f):
                for a, b in zip(f, f[1:] + f[:1]):
                    self.beside.setdefault(frozenset((a, b)), []).append(i)

    def split_edge(self, a, b, t):
        """A new corner between two, in all faces that meet there. It lies where the cloth is round, not on its chord."""
        m = self.m
        p = m.v[a].lerp(m.v[b], t)
        for k, share in ((a, 1 - t), (b, t)):
            normal = self.normals[k]
            if abs(normal.y) > .3:
                p.y -= share * (p - m.v[k]).dot(normal) / normal.y * .6
        new = m.vert(p, mixed(m.w[a], m.w[b], t))
        self.normals[new] = self.normals[a].lerp(self.normals[b], t).normalized()
        m.since[new] = max(m.since.get(a, a), m.since.get(b, b))
        for i in self.beside.pop(frozenset((a, b))):
            f = m.f[i]
            at = next(n for n in range(len(f)) if {f[n - 1], f[n]} == {a, b})
            if isinstance(m.c[i], list):
                before, after = m.c[i][at - 1], m.c[i][at]
                share = t if f[at - 1] == a else 1 - t
                m.c[i] = [*m.c[i][:at], tuple(x + (y - x) * share for x, y in zip(before, after)), *m.c[i][at:]]
            m.f[i] = f[:at] + (new,) + f[at:]
            for k in (a, b):
                self.beside.setdefault(frozenset((k, new)), []).append(i)
        return new

    def cut(self, faces, far):
        """Along the line where `far` is 0. Gives those faces, and parts of faces, where it is more, and the others."""
        m = self.m
        inside, outside = [], []
        for i in faces:
            f = m.f[i]
            reach = {k: far(m.v[k]) for k in f}
            for a, b in zip(f, f[1:] + f[:1]):
                if min(reach[a], reach[b]) < -FLAT and max(reach[a], reach[b]) > FLAT:
                    reach[self.split_edge(a, b, reach[a] / (reach[a] - reach[b]))] = 0
            f = m.f[i]
            more = [n for n, k in enumerate(f) if reach[k] > -FLAT]
            less = [n for n, k in enumerate(f) if reach[k] < FLAT]
            if all(reach[k] < FLAT for k in f):
                outside.append(i)
            elif all(reach[k] > -FLAT for k in f):
                inside.append(i)
            else:
                outside.append(self.part(i, less, more))
                inside.append(i)
        return inside, outside

    def part(self, i, away, kept):
        """Divides a face; gives the part that is a new one."""
        m = self.m
        f, c, new = m.f[i], m.c[i], len(m.f)
        pick = lambda which: (tuple(f[n] for n in which), [c[n] for n in which] if isinstance(c, list) else c)
        for a, b in zip(f, f[1:] + f[:1]):
            self.beside[frozenset((a, b))].remove(i)
        for index, which in ((i, kept), (new, away)):
            part, colors = pick(which)
            if index == new:
                m.f.append(part)
                m.c.append(colors)
                m.slots.append(m.slots[i])
                m.strips.append(m.strips[i])
            else:
                m.f[i], m.c[i] = part, colors
            for a, b in zip(part, part[1:] + part[:1]):
                self.beside.setdefault(frozenset((a, b)), []).append(index)
        return new

    def cut_out(self, faces, rows):
        """The patch between x = left and x = right at each height; gives its faces, and what is left beside it."""
        patch, rest = [], faces
        for (z0, left0, right0), (z1, left1, right1) in zip(rows, rows[1:]):
            lines = [
                lambda p: p.x - left0 - (left1 - left0) * (p.z - z0) / (z1 - z0), lambda p: right0 + (right1 - right0) *
                (p.z - z0) / (z1 - z0) - p.x, lambda p: p.z - z0, lambda p: z1 - p.z
            ]
            low, high = min(left0, left1), max(right0, right1)
            touched = lambda f: max(self.m.v[k].x for k in f) > low and min(self.m.v[k].x for k in f) < high and max(
                self.m.v[k].z for k in f) > z0 and min(self.m.v[k].z for k in f) < z1
            within = [i for i in rest if touched(self.m.f[i])]
            rest = [i for i in rest if not touched(self.m.f[i])]
            for line in lines:
                within, outside = self.cut(within, line)
                rest += outside
            patch += within
        return patch, rest


def seen(m, rows, out):
    """The cloth that one sees where a patch is to lie, and how it faces at its corners. out: from where one looks, or
    None for all round."""
    sewn_on = SEWN_ON if out else (*SEWN_ON, 'arm')
    cloth = [i for i, (strip, _) in enumerate(m.strips) if strip in sewn_on and len(m.f[i]) < 12]
    normals = {}
    for i in cloth:
        f = m.f[i]
        across = (m.v[f[2]] - m.v[f[0]]).cross(m.v[f[-1]] - m.v[f[1]])
        for k in f:
            normals[k] = normals.get(k, V()) + across
    for normal in normals.values():
        normal.normalize()
    tree = BVHTree.FromPolygons(m.v, [m.f[i] for i in cloth])
    low, high = min(z for z, _, _ in rows), max(z for z, _, _ in rows)
    left, right = min(x for _, x, _ in rows), max(x for _, _, x in rows)

    def is_covered(p, way):
        return tree.ray_cast(p + way * .0015, way, .06)[0] is not None

    faces = []
    for i in cloth:
        f = m.f[i]
        x, z = [m.v[k].x for k in f], [m.v[k].z for k in f]
        if m.strips[i][0] == 'leg' and min(z) > m.hem - .1: continue  # under what hangs over it
        if max(x) < left or min(x) > right or max(z) < low or min(z) > high: continue
        facing = (m.v[f[2]] - m.v[f[0]]).cross(m.v[f[-1]] - m.v[f[1]]).normalized()
        if out and facing.dot(out) <= 0: continue
        middle = sum((m.v[k] for k in f), V()) / len(f)
        if all(is_covered(middle.lerp(m.v[k], share), out or facing) for k in f for share in (0, .8)): continue
        faces.append(i)
    return faces, normals


def sew(m, rows, color, edge, out=None, raised=None):
    """rows: height, left and right end. edge: the colour of its seam, if it has one. out: from where one sees the patch;
    None for one that goes round the body. raised: how far it stands off at a place that faces somewhere."""
    rows = sorted((z, min(a, b), max(a, b)) for z, a, b in rows)
    faces, normals = seen(m, rows, out)
    shears = Shears(m, faces, normals)

    def paint(patch, beside, tone):
        for i in patch:
            m.c[i] = tone
            m.strips[i] = m.strips[i][0], m.material
        m.seams.update({k for i in patch for k in m.f[i]} & {k for i in beside for k in m.f[i]})

    patch, beside = shears.cut_out(faces, rows)
    if edge:
        paint(patch, beside, edge)
        (low, *first), *middle, (high, *last) = rows
        rows = [(low + SEAM, *first), *(r for r in middle if low + SEAM < r[0] < high - SEAM), (high - SEAM, *last)]
        patch, beside = shears.cut_out(patch, [(z, a + SEAM, b - SEAM) for z, a, b in rows if b - a > 2 * SEAM])
        for k in {k for i in patch for k in m.f[i]}:
            m.v[k] += normals[k] * max(.0012, min(MOST, raised(m.v[k], normals[k])))
    paint(patch, beside, color)
