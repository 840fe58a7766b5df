"""Coins, diamonds, rounds and armour plates, as the shop and the counters show them."""
import random
from math import cos, pi, sin

from mathutils import Matrix, Vector as V

from kit import hexc, mix, Mesh

GOLD, GOLD2, BLUE = '#f6b52c', '#b9741a', '#4fb9ff'


def solid(m, pts, thick, col):
    m.loft([pts, [V(p) + V(thick) for p in pts]], col)


def coin(m, c, n=(0, 0, 1), r=.5, t=.11, k=32, metal=GOLD, dark=GOLD2, face='#e39a1f'):
    c, n = V(c), V(n).normalized()
    w = V((0, 0, 1) if abs(n.z) < .8 else (0, 1, 0))
    w = (w - n * w.dot(n)).normalized()
    u = w.cross(n)
    ring = lambda h, q: [c + n * h + (u * cos(2 * pi * i / k) + w * sin(2 * pi * i / k)) * q for i in range(k)]
    R = [
        ring(*p) for p in ((-t / 2, r - .02), (-t / 2 + .02, r), (t / 2 - .02, r), (t / 2, r - .02), (t / 2, r - .09),
                           (t / 2 - .025, r - .11))
    ]
    m.loft(R, lambda i, j: dark if i == 4 else metal, None, (True, False))
    m.face([m.vert(p) for p in R[-1]], face)
    for off, a, b in ((0, .05, .24), (-.21, .13, .035), (.21, .13, .035)):
        o = c + n * (t / 2 - .006) + w * off
        solid(m, [o + u * x * a + w * y * b for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1))], n * .022, metal)


def stack(m, x, y, n, rnd, r=.5, z=0, **paint):
    for i in range(n):
        coin(m, (x + rnd.uniform(-.03, .03), y + rnd.uniform(-.03, .03), z + .055 + i * .115), r=r, **paint)


def gem(m, c, r, tilt=(0, 0, 0), col=BLUE):
    R = Matrix.Rotation(tilt[2], 3, 'Z') @ Matrix.Rotation(tilt[0], 3, 'X') @ Matrix.Rotation(tilt[1], 3, 'Y')
    c = V(c)
    rnd = random.Random(int(r * 1000 + c.x * 100 + c.z * 10))
    ring = lambda q, z, n, o=0: [
        c + R @ V((q * r * cos(2 * pi * (i + o) / n), q * r * sin(2 * pi * (i + o) / n), z * r)) for i in range(n)
    ]
    top, mid, gir, cul = ring(.58, .42, 8), ring(.86, .24, 8, .5), ring(1, 0, 8), c + R @ V((0, 0, -.95 * r))
    f = lambda *p: m.face([m.vert(x) for x in p],
                          mix(mix(hexc(col), (1, 1, 1), rnd.uniform(0, .5)), (.02, .20, .55), rnd.uniform(0, .55)))
    f(*top)
    for i in range(8):
        j = (i + 1) % 8
        f(top[i], mid[i], top[j])
        f(top[i], gir[i], mid[i])
        f(mid[i], gir[j], top[j])
        f(mid[i], gir[i], gir[j])
        f(gir[i], cul, gir[j])


def heap(m, w, d, z, n, rnd):
    """Loose coins, higher in the middle."""
    for i in range(n):
        a = 2 * pi * i * .618
        q = (i / n)**.5
        coin(m, (cos(a) * q * w, sin(a) * q * d, z + (1 - q * q) * .42 * w + rnd.uniform(0, .05)),
             (rnd.uniform(-.5, .5) + cos(a) * q * .5, -.55 + rnd.uniform(-.4, .4), 1), .30, .075, 20)


def cartridge(x, y, lean):
    """Its case and its tip, and a function for rings about it: each lies at a height and has a radius."""
    turn = Matrix.Rotation(lean, 3, 'Y')
    ring = lambda z, q: (V((x, y, 0)) + turn @ V((0, 0, z)), q)
    case, tip = Mesh(), Mesh()
    case.tube([ring(0, .26), ring(.05, .27), ring(.09, .22), ring(.13, .27), ring(1.0, .25), ring(1.12, .19),
               ring(1.26, .185)], GOLD, None, 28, (0, 1, 0))
    tip.tube([ring(1.24, .18), ring(1.45, .165), ring(1.66, .115), ring(1.82, .05), ring(1.88, .012)], '#3d4853', None,
             28, (0, 1, 0))
    return case, tip, ring


def plate_ring(q, y):
    """The outline of an armour plate, so much smaller and so far back, and bent about its wearer."""
    return [
        V((x * q, y - .10 * (x * q)**2, .75 + (z - .75) * q))
        for x, z in ((-.62, 1.42), (-.3, 1.56), (.3, 1.56), (.62, 1.42), (.66, .8), (.55, .38), (.3, .1), (0, -.02),
                     (-.3, .1), (-.55, .38), (-.66, .8))
    ]
