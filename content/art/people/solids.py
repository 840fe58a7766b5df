"""Soft solids, blended and carved, then turned into meshes. A solid is a function: how far places are outside of it."""
import bpy
import numpy as np

STEP = .003


def ball(p, c, r):
    q = (p - np.array(c)) / np.array(r)
    k = np.sqrt((q * q).sum(-1))
    return k * (k - 1) / np.maximum(np.sqrt(((q / np.array(r))**2).sum(-1)), 1e-6)


def rod(p, a, b, ra, rb=None, flat=(1, 1, 1)):
    """From a to b, with a radius for each end."""
    s = np.array(flat)
    p, a, b = p * s, np.array(a) * s, np.array(b) * s
    t = np.clip(((p - a) @ (b - a)) / ((b - a) @ (b - a)), 0, 1)
    return np.sqrt(((p - a - t[..., None] * (b - a))**2).sum(-1)) - (ra + (ra if rb is None else rb) * t - ra * t)


def join(a, b, soft=.010):
    h = np.clip(.5 + .5 * (b - a) / soft, 0, 1)
    return b + (a - b) * h - soft * h * (1 - h)


def carve(a, b, soft=.004):
    return -join(-a, b, soft)


def mesh(solid, faces, lo, hi, alike=False, step=STEP, hidden=None):
    """Corners and triangles of a solid's surface between two corners of space. alike: the solid knows one side only, and
    the other is its mirror image. hidden: which places nobody sees."""
    lo, hi = np.array(lo), np.array(hi)
    n = np.ceil((hi - lo) / step).astype(int)
    g = np.stack(np.meshgrid(*(lo[i] + step * np.arange(n[i]) for i in range(3)), indexing='ij'), -1)
    d = solid(np.concatenate([np.abs(g[..., :1]), g[..., 1:]], -1) if alike else g)
    into = d < 0
    corner = lambda a, o: a[tuple(slice(o[i], n[i] - 1 + o[i]) for i in range(3))]
    cubes = [(i, j, k) for i in (0, 1) for j in (0, 1) for k in (0, 1)]
    at, num = np.zeros((*(n - 1), 3)), np.zeros(n - 1)
    for a in cubes:
        for ax in range(3):
            if a[ax]:
                continue
            b = tuple(a[i] + (i == ax) for i in range(3))
            da, db = corner(d, a), corner(d, b)
            cut = corner(into, a) != corner(into, b)
            t = np.where(cut, da / np.where(cut, da - db, 1), 0)
            at += np.where(cut[..., None], corner(g, a) + t[..., None] * (corner(g, b) - corner(g, a)), 0)
            num += cut
    used = num > 0
    ids = np.full(used.shape, -1)
    ids[used] = np.arange(used.sum())
    quads = []
    for ax in range(3):
        u, v = (ax + 1) % 3, (ax + 2) % 3
        a, b = (tuple(slice(1, -1) if i != ax else s for i in range(3)) for s in (slice(None, -1), slice(1, None)))
        c = np.argwhere(into[a] != into[b]) + 1
        c[:, ax] -= 1
        ring = []
        for du, dv in ((1, 1), (0, 1), (0, 0), (1, 0)):
            e = c.copy()
            e[:, u] -= du
            e[:, v] -= dv
            ring.append(ids[tuple(e.T)])
        ring = np.stack(ring, 1)
        quads += np.where(into[tuple(c.T)][:, None], ring, ring[:, ::-1]).tolist()
    places = at[used] / num[used][:, None]
    if hidden:
        seen = ~hidden(places)
        quads = [q for q in quads if seen[q].any()]
    me = bpy.data.meshes.new("solid")
    me.from_pydata(places.tolist(), [], quads)
    ob = bpy.data.objects.new("solid", me)
    bpy.context.collection.objects.link(ob)
    thin = ob.modifiers.new("thin", 'DECIMATE')
    thin.ratio = min(1, faces / (2 * len(quads)))
    thin.use_symmetry, thin.symmetry_axis = alike, 'X'
    done = ob.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    out = [tuple(v.co) for v in done.vertices], [tuple(p.vertices) for p in done.polygons]
    bpy.data.objects.remove(ob)
    return out
