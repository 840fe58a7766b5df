"""How the trousers and boots of those who are modelled for a poster differ from other people's: stouter shapes, rounder
outlines, and colours that a painter would have laid."""
from mathutils import Vector as V

from body import C, gs, sm
from kit import mix, shade

# How wide each part is, as a share of other people's.
SHAPES = dict(
    man=dict(hips=.97, waist=.94, knee=1.0, calf=1.10, ankle=1.06, foot=1.14),
    strong=dict(hips=1.0, waist=.98, knee=1.02, calf=1.14, ankle=1.10, foot=1.18),
    woman=dict(hips=1.06, waist=.92, knee=.94, calf=1.06, ankle=1.02, foot=1.12),
)


def between(place, *points):
    """A smooth curve through (place, value)."""
    if place <= points[0][0]: return points[0][1]
    for (a, x), (b, y) in zip(points, points[1:]):
        if place <= b: return x + (y - x) * sm(a, b, place)
    return points[-1][1]


def shaped(m, S):
    """Where bones share a corner, so do their shapes, and nothing tears."""
    k = SHAPES[S['build']]

    def trunk(p):
        wide = between(p.z, (.86, 1), (.97, k['hips']), (1.10, k['waist']))
        return V((p.x * wide, p.y * (.5 + .5 * wide), p.z))

    def leg(p, side):
        wide = between(p.z, (.25, k['ankle']), (.40, k['calf']), (.505, k['knee']), (.70, 1))
        middle = V((.100 * side, .004, p.z))
        return middle + (p - middle) * wide

    def foot(p, side):
        ankle = V((.105 * side, .015, 0))
        return ankle + (p - ankle) * k['foot']

    def moved(p, bone):
        side = 1 if bone.startswith("left") else -1
        if bone in ("hips", "spine"): return trunk(p)
        if "foot" in bone or "toes" in bone: return foot(p, side)
        return leg(p, side) if "leg" in bone and p.z > .24 else p

    m.v = [
        sum((moved(p, bone) * share for bone, share in w.items()), V()) / sum(w.values()) if w else p
        for p, w in zip(m.v, m.w)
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
