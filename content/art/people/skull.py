"""The skull of the X-ray figure and the brain inside it: soft solids, blended and carved, then turned into meshes.
Places are (aside, forward, up), in metres from under the chin; both sides are alike."""
import bpy, numpy as np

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


def cranium(p):
    return join(ball(p, (0, -.020, .168), (.0725, .086, .074)), ball(p, (0, .022, .168), (.060, .060, .068)), .025)


def sockets(p):
    return ball(p, (.0305, .078, .1255), (.0185, .034, .0165))


def nostrils(p):
    return join(ball(p, (.0055, .086, .0925), (.0070, .030, .0095)), ball(p, (0, .086, .103), (.0060, .028, .0125)),
                .004)


def upper(p):
    d = cranium(p)
    d = join(d, ball(p, (0, .046, .092), (.034, .036, .034)), .014)  # the upper jaw
    d = join(d, ball(p, (0, .044, .074), (.0285, .0390, .0115)), .008)
    d = join(d, rod(p, (.012, .0765, .1455), (.046, .062, .1490), .0075, .0065), .010)  # brow
    d = join(d, rod(p, (.051, .058, .1460), (.054, .055, .112), .0060, .0070), .007)
    d = join(d, rod(p, (.030, .070, .1045), (.055, .052, .1050), .0075, .0090), .009)  # cheekbone
    d = join(d, rod(p, (.056, .050, .1050), (.0690, .004, .1130), .0065, .0042), .005)
    d = join(d, rod(p, (0, .074, .1420), (0, .0905, .1140), .0075, .0045), .007)  # nose
    d = join(d, rod(p, (.058, -.020, .110), (.052, -.014, .082), .014, .007), .012)  # behind the ear
    d = carve(d, ball(p, (.083, .040, .134), (.020, .030, .026)), .012)  # temple
    return carve(carve(d, sockets(p), .005), nostrils(p), .003)


def shell(p):
    d = upper(p)
    return np.maximum(d, -np.maximum(d + .006, cranium(p) + .005))


def jaw(p):
    d = rod(p, (0, .0745, .0160), (.016, .0700, .0165), .0115, .0105)
    d = join(d, rod(p, (.016, .0700, .0165), (.0490, .0150, .0350), .0105, .0100), .010)
    d = join(d, rod(p, (0, .0745, .0370), (.022, .0620, .0370), .0080, .0080), .012)
    d = join(d, rod(p, (.022, .0620, .0370), (.0430, .0250, .0420), .0080, .0080), .012)
    d = join(d, rod(p, (.0510, .0130, .0370), (.0610, .0040, .0990), .0120, .0060, (1.7, 1, 1)), .008)
    return join(d, ball(p, (0, .0800, .0130), (.0150, .0085, .0085)), .008)


def folds(p):
    """0 in the grooves of the brain, 1 between them."""
    x, y, z = (p[..., i] * 135 for i in range(3))
    a = np.sin(x + 2.1 * np.sin(y * .62 + .6) + 1.7 * np.sin(z * .71 + 1))
    b = np.sin(z * 1.05 + 2.0 * np.sin(y * .57 + 2) + 1.6 * np.sin(x * .66))
    c = np.sin(y * .95 + 1.8 * np.sin(x * .61 + 4) + 1.9 * np.sin(z * .58 + 3))
    return np.clip(np.abs(a + b + c) / .9, 0, 1)**.6


def brain(p):
    d = np.maximum(cranium(p) + .0125, .098 - p[..., 2]) + .0045 * (1 - folds(p))
    d = carve(d, ball(p, (0, -.01, .235), (.0035, .110, .060)), .004)
    d = np.maximum(d, .011 - sockets(p))
    return join(d, rod(p, (0, -.020, .112), (0, -.012, .080), .012, .009), .008)


def mesh(solid, faces):
    """Corners and triangles of a solid's surface."""
    lo, hi = np.array((-.093, -.120, -.006)), np.array((.093, .108, .252))
    n = np.ceil((hi - lo) / STEP).astype(int)
    g = np.stack(np.meshgrid(*(lo[i] + STEP * np.arange(n[i]) for i in range(3)), indexing='ij'), -1)
    d = solid(np.concatenate([np.abs(g[..., :1]), g[..., 1:]], -1))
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
        for i, j, k in np.argwhere(into[a] != into[b]):
            c = np.array((i, j, k)) + 1
            c[ax] -= 1
            ring = []
            for du, dv in ((1, 1), (0, 1), (0, 0), (1, 0)):
                e = c.copy()
                e[u] -= du
                e[v] -= dv
                ring.append(int(ids[tuple(e)]))
            quads.append(ring if into[tuple(c)] else ring[::-1])
    me = bpy.data.meshes.new("solid")
    me.from_pydata((at[used] / num[used][:, None]).tolist(), [], quads)
    ob = bpy.data.objects.new("solid", me)
    bpy.context.collection.objects.link(ob)
    thin = ob.modifiers.new("thin", 'DECIMATE')
    thin.ratio = min(1, faces / (2 * len(quads)))
    thin.use_symmetry, thin.symmetry_axis = True, 'X'
    done = ob.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    out = [tuple(v.co) for v in done.vertices], [tuple(p.vertices) for p in done.polygons]
    bpy.data.objects.remove(ob)
    return out


def outside(solid, start, way):
    """Where a line from inside a solid leaves it."""
    t = np.arange(0, .16, .0005)
    p = np.array(start) + t[:, None] * np.array(way) / np.linalg.norm(way)
    d = solid(np.concatenate([np.abs(p[:, :1]), p[:, 1:]], 1))
    return p[max(np.nonzero(d < 0)[0])]
