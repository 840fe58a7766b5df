"""What a finished body goes through when it is to be seen as large as a poster: bolder shapes, rounder outlines, and colours
that a painter would have laid."""
from body import *

# How wide each part is, as a share of other people's, and how many metres the shoulders rise to the neck.
SHAPES = dict(
    man=dict(hips=.95, waist=.93, chest=1.08, arm=1.06, elbow=.90, forearm=.98, wrist=.84, hand=.94, knee=.88, calf=.96,
             ankle=.90, rise=.036), strong=dict(hips=.95, waist=.93, chest=1.04, arm=1.04, elbow=.92, forearm=1.0,
                                                wrist=.88, hand=.95, knee=.90, calf=.98, ankle=.92, rise=.014),
    woman=dict(hips=1.0, waist=.93, chest=1.0, arm=.98, elbow=.90, forearm=.95, wrist=.86, hand=.94, knee=.86, calf=.94,
               ankle=.86, rise=.022))


def between(place, *points):
    """A smooth curve through (place, value)."""
    if place <= points[0][0]: return points[0][1]
    for (a, x), (b, y) in zip(points, points[1:]):
        if place <= b: return x + (y - x) * sm(a, b, place)
    return points[-1][1]


def shaped(m, S):
    """Shoulders, waist, elbows, wrists and knees. Where bones share a corner, so do their shapes, and nothing tears."""
    k = SHAPES[S['build']]
    trousers = {i for f, part in zip(m.f, m.slots) if part == "trousers" for i in f}

    def trunk(p):
        wide = between(p.z, (.86, 1), (.97, k['hips']), (1.10, k['waist']), (1.33, k['chest']), (1.46, 1))
        rise = k['rise'] * gs(abs(p.x), .090, .045) * sm(1.40, 1.47, p.z)
        return V((p.x * wide, p.y * (.5 + .5 * wide), p.z + rise))

    def arm(p, side):
        q = V((p.x * side, p.y, p.z)) - SH
        along = q.dot(AD)
        wide = between(along, (.04, 1), (.13, k['arm']), (.285, k['elbow']), (.35, k['forearm']), (.52, k['wrist']))
        wrist = WR - SH
        q = wrist + (q - wrist) * k['hand'] if along > .54 else AD * along + (q - AD * along) * wide
        q += SH
        return V((q.x * side, q.y, q.z))

    def leg(p, side):
        wide = between(p.z, (.25, k['ankle']), (.40, k['calf']), (.505, k['knee']), (.70, 1))
        middle = V((.100 * side, .004, p.z))
        return middle + (p - middle) * wide

    def moved(i, bone):
        p, side = m.v[i], 1 if bone.startswith("left") else -1
        if bone in ("hips", "spine", "chest") or "shoulder" in bone: return trunk(p)
        if any(part in bone for part in ("arm", "hand", "fingers")): return arm(p, side)
        if "leg" in bone and i in trousers and p.z > .24: return leg(p, side)
        return p

    m.v = [
        sum((moved(i, bone) * share for bone, share in w.items()), V()) / sum(w.values()) if w else m.v[i]
        for i, w in enumerate(m.w)
    ]


def rounded(m, S, longest=.026):
    """Halves the long edges of clothes, and lifts their middles onto the curve that the normals at both ends tell of."""
    facing = []
    normals = [V() for _ in m.v]
    for f in m.f:
        a, b, c, d = (m.v[f[i]] for i in (0, 1, 2, -1))
        facing.append((c - a).cross(d - b) if len(f) > 3 else (b - a).cross(c - a))
        for i in f:
            normals[i] += facing[-1]
    normals = [n.normalized() for n in normals]
    sharp = {i for f, n in zip(m.f, facing) for i in f if n.length and normals[i].dot(n.normalized()) < .55}
    middles = {}

    def corner(place, around):
        """A new one, which moves as those around it do."""
        m.drawn.append((0, 0, 1))
        bones = {bone for i in around for bone in m.w[i]}
        return m.vert(place, {bone: sum(m.w[i].get(bone, 0) for i in around) / len(around) for bone in bones})

    def middle(a, b):
        edge = min(a, b), max(a, b)
        way = m.v[b] - m.v[a]
        if edge not in middles and way.length > longest:
            lift = V() if {a, b} & sharp else normals[b] * way.dot(normals[b]) - normals[a] * way.dot(normals[a])
            middles[edge] = corner((m.v[a] + m.v[b]) / 2 + lift * .19, edge)
        return middles.get(edge)

    old = list(zip(m.f, m.c, m.slots, m.strips))
    m.f, m.c, m.slots, m.strips = [], [], [], []
    for f, c, part, strip in old:
        c = c if isinstance(c, list) else [C(c)] * len(f)
        ring = []
        for i, tone, after, next_tone in zip(f, c, f[1:] + f[:1], c[1:] + c[:1]):
            ring.append((i, tone))
            half = middle(i, after) if part not in ("head", "gloves") and len(f) < 5 else None
            if half is not None: ring.append((half, mix(tone, next_tone, .5)))
        pieces = [ring]
        if len(ring) > len(f):
            place = sum((m.v[i] for i, _ in ring), V()) / len(ring)
            hub = corner(place, f), tuple(sum(tone[i] for tone in c) / len(c) for i in range(3))
            pieces = [(a, b, hub) for a, b in zip(ring, ring[1:] + ring[:1])]
        for piece in pieces:
            m.f.append(tuple(i for i, _ in piece))
            m.c.append([tone for _, tone in piece])
            m.slots.append(part)
            m.strips.append(strip)


def washed(m, S):
    """Colours lead the eye up to the face, and trousers are worn pale on thighs and knees."""

    def light(p, part):
        share = between(p.z, (0, .70), (.90, .92), (1.45, 1.08))
        if part == "trousers" and p.y < .01 and p.z > .25:
            front = gs(abs(p.x), .100, .042)
            share *= .84 + front * (.16 + .42 * gs(p.z, .71, .10) + .34 * gs(p.z, .50, .045))
        return share

    for n, (f, c, part) in enumerate(zip(m.f, m.c, m.slots)):
        if part in ("head", "gloves"): continue
        tones = c if isinstance(c, list) else [C(c)] * len(f)
        m.c[n] = [shade(tone, light(m.v[i], part)) for i, tone in zip(f, tones)]
