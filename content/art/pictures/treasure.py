"""Coins and diamonds, as the shop and the counters show them."""
import random
from math import cos, pi, sin

from mathutils import Matrix, Vector as V

from kit import hexc, mix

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
