"""What people have on their feet."""
import math
from math import cos, pi, sin

from mathutils import Vector as V

from body import BOOT, C, slot, sm
from kit import circle, mix, shade
from rig import mx

X = .108  # how far a foot is from the middle


@slot("trousers", material="skin")
def feet(m, S, toes=True):
    """Bare ones, or what one sees of them in pumps."""
    high = lambda t: .40 + .60 * sin(t) if sin(t) > 0 else .40 * (1 - abs(sin(t))**.5)  # with a flat sole
    rows = ((.066, .012, .036), (.058, .024, .058), (.036, .030, .080), (.004, .0315, .092), (-.030, .0325, .076),
            (-.070, .0360, .054), (-.108, .0420, .038), (-.136, .0430, .029), (-.150, .0360, .022))
    if not toes: rows = [(y, a * .86, h) for y, a, h in rows[:6]] + [(-.120, .030, .030)]
    for s, f in (("left_", V), ("right_", mx)):
        foot, front = {s + "foot": 1}, {s + "toes": 1}
        m.loft([[f(V((.108 + a * cos(t), y, h * high(t)))) for t in circle(12)] for y, a, h in rows], S['skin'],
               [foot] * 6 + [{s + "foot": .5, s + "toes": .5}] + [front] * (len(rows) - 7))
        for x, tip, r in ((-.0290, -.196, .0128), (-.0070, -.192, .0092), (.0090, -.184, .0086), (.0230, -.174, .0080),
                          (.0350, -.162, .0076)) if toes else ():
            way = ((-.128 - .1 * x, r, r), (tip + 2.6 * r, r, r * .92), (tip + r, r, r * 1.06),
                   (tip + .3 * r, r * .9, r * .86), (tip, r * .85, r * .40))
            m.tube([(f(V((.108 + x, y, z))), thick) for y, z, thick in way], S['skin'], front, 8)


# From the heel to the toe: where (the back is more), half the width, and the height of the upper.
LAST = [(.072, .020, .050), (.056, .0355, .072), (-.030, .0385, .072), (-.066, .0415, .060), (-.100, .0450, .0490),
        (-.150, .0445, .0405), (-.190, .0295, .0310), (-.205, .0130, .0230)]
PUMP = [(.058, .020, .055), (.047, .028, .053), (0, .033, .040), (-.046, .0355, .034), (-.095, .041, .036),
        (-.108, .041, .0437), (-.150, .031, .036), (-.187, .0127, .0266)]
TREAD = dict(sneaker=.026, boot=.022, ankle=.022, heel=.012)  # how thick a sole is, in metres


def bones(side, y):
    """The front of a shoe bends with the toes."""
    front = sm(-.070, -.115, y)
    return {side + "foot": 1 - front, side + "toes": front}


def upper(m, kind, col, sole, accent, side, f):
    """What covers the foot, rounded all over, with a cap on its toes."""
    tread, last = TREAD.get(kind, .016), PUMP if kind == 'heel' else LAST
    if kind in ('sneaker', 'ankle', 'boot'): last = [(y * 1.02, a * 1.05, h * 1.06) for y, a, h in last]
    turns = [pi * k / 7 for k in range(8)]
    flat = lambda v, k: math.copysign(abs(v)**k, v)
    # pumps are open there
    narrow = lambda y: 1.25 if kind == 'heel' and y > -.100 else 1
    rings = [[
        f(V((X + a * flat(cos(t), .75 / narrow(y)), y, tread - .004 + (h - tread + .004) * flat(sin(t), .70))))
        for t in turns
    ] for y, a, h in last]
    capped = shade(col, 1.12 if sum(col) < 1.2 else .90)

    def tone(i, j):
        if kind == 'sneaker':
            if i >= 5: return sole  # of rubber
            return accent if i == 2 and j in (1, 5) else col
        return capped if i >= 4 else col

    m.loft(rings, tone, [bones(side, y) for y, _, _ in last])
    for step in (-.106, -.088, -.070) if kind in ('shoe', 'sneaker', 'ankle', 'boot') else ():  # laces
        top = lambda y: next(h0 + (h1 - h0) * (y - y0) / (y1 - y0) for (y0, _, h0), (y1, _, h1) in zip(last, last[1:])
                             if y >= y1)
        lace = shade(col, .55) if sum(col) > .9 else mix(col, (1, 1, 1), .30)
        row = [(x, y, top(y) + rise) for y in (step - .0035, step + .0035)
               for x, rise in ((-.017, -.0012), (0, .0024), (.017, -.0012))]
        ids = [m.vert(f(V((X + x, y, z))), bones(side, step)) for x, y, z in row]
        for q in ((1, 0, 3, 4), (2, 1, 4, 5)):
            q = [ids[k] for k in q]
            m.face(q if side == "right_" else q[::-1], lace)


def bottom(m, kind, sole, side, f):
    """The sole, with a heel of its own below leather shoes."""
    tread, last = TREAD.get(kind, .016), PUMP if kind == 'heel' else LAST
    wide = 1.05 if kind in ('sneaker', 'ankle', 'boot') else 1
    rows = []
    for y, a, _ in last:
        a, y = a * wide + .0045, y * (1.02 if wide > 1 else 1) + math.copysign(.004, y)
        hollow = .007 * sm(.030, .016, y) * sm(-.075, -.045, y) if kind in ('shoe', 'ankle', 'boot') else 0
        rows.append([
            f(V((X + x, y, z))) for x, z in ((-a * .94, hollow), (-a, tread * .55), (-a * .97, tread), (a * .97, tread),
                                             (a, tread * .55), (a * .94, hollow))
        ])
    m.loft(rows, lambda i, j: shade(sole, .8) if j == 5 else sole, [bones(side, y) for y, _, _ in last])


def shaft(m, col, side, f):
    """A boot's: the instep goes on into it; it is narrowest at the ankle, laced in front and turned over at its rim."""
    rows = ((.040, .0425, .0800, .107, .000, .004), (.066, .0450, .0720, .107, .002, .012),
            (.094, .0465, .0600, .106, .010, .010), (.125, .0485, .0585, .105, .014, .004),
            (.180, .0580, .0680, .104, .015, 0), (BOOT - .022, .0605, .0705, .1035, .015, 0),
            (BOOT - .021, .0640, .0740, .103, .015, 0), (BOOT, .0645, .0745, .103, .015, 0), (BOOT + .001, .045, .05,
                                                                                              .103, .015, 0))
    bends = [{side + "foot": 1 - k, side + "lower_leg": k} for k in (0, 0, .4, .8, 1, 1, 1, 1, 1)]
    m.loft([[f(V((x + cos(t) * a, y + sin(t) * b, z - lean * sin(t)))) for t in circle(12)]
            for z, a, b, x, y, lean in rows], lambda i, j: shade(col, .72) if i > 4 else col, bends, (False, True))


@slot("trousers", material="leather")
def shoes(m, S):
    kind = S.get('foot', 'shoe')
    if kind == 'bare': return feet(m, S)
    col = C(S['shoes'])
    sole = C({'sneaker': '#dcd8ce', 'boot': '#171513', 'ankle': '#171513'}.get(kind) or shade(col, .45))
    accent = C(S['top']) if sum(col) > 1.5 else C('#d8d4ca')
    first = len(m.v)
    if kind == 'heel': feet(m, S, toes=False)
    for side, f in (("left_", V), ("right_", mx)):
        upper(m, kind, col, sole, accent, side, f)
        bottom(m, kind, sole, side, f)
        if kind == 'boot': shaft(m, col, side, f)
    if kind == 'heel':
        for v in m.v[first:]:
            v.z += .026 * sm(-.075, .015, v.y)
        for side, f in (("left_", V), ("right_", mx)):
            m.tube([(f(V((X, y, z))), r) for y, z, r in ((.040, .046, .017), (.046, .022, .0095), (.047, 0, .0085))],
                   sole, {side + "foot": 1}, 6, (0, 1, 0))
