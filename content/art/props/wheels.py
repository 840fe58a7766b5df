"""Wheels of cars."""
from math import cos, pi, sin

from mathutils import Vector as V


def wheel(m, r, w, sx, rim='#b9bec2', spokes=5, n=15, tyre='#1e1f21'):
    o = lambda P: [(a, b * sx) for a, b in P] if sx > 0 else [(a, b * sx) for a, b in reversed(P)]
    q = w / 2
    R = r * .66
    m.lathe(o([(r * .93, -q), (r, -q + .03), (r, q - .03), (r * .95, q), (R * 1.03, q)]), tyre, n, 'x',
            cap=(True, False) if sx > 0 else (False, True))

    def col(i, j):
        i = i if sx > 0 else 2 - i
        return rim if i != 1 or j % 3 else '#232527'

    m.lathe(o([(R * 1.04, q + .001), (R * .93, q - .012), (R * .34, q - .020), (R * .22, q + .004)]), col, n, 'x',
            cap=(False, True) if sx > 0 else (True, False))


def alloy_wheel(m, r, w, rim, spokes):
    """Its outer side is at +x. A tyre, a dished rim and spokes; in detail also blocks of tread, and a brake."""
    fine = m.detail > 2
    n = m.corners(10 if fine else 8) * 2
    q, R = w / 2, r * .66
    groove = .014 if fine else 0

    def ring(x, k, groove=0):
        radii = [k - groove * (j // 2 % 2) for j in range(n)]
        return [(x, cos(2 * pi * j / n) * radius, sin(2 * pi * j / n) * radius) for j, radius in enumerate(radii)]

    wall = [(q - .020, r * .97), (q, r * .88), (q - .014, R)]
    if fine:
        wall = [(q - .035, r * .985), (q - .010, r * .955), (q, r * .89), (q - .006, R * 1.05), (q - .014, R)]
    m.loft([ring(-x, k) for x, k in wall[fine::-1]] +
           [ring(-q * .62, r, groove), ring(q * .62, r, groove)] + [ring(x, k) for x, k in wall], '#1b1c1e',
           (True, False))
    if fine:
        m.loft([ring(-.014, r + .001), ring(.014, r + .001)], '#0c0d0e', (False, False))
    lip = [ring(q - .012, R * 1.02)] if fine else []
    m.loft([*lip, ring(q - .002, R * (.985 if fine else 1.01)),
            ring(q - .022, R * .90),
            ring(q - .075, R * .86)], rim, (False, False))
    m.loft([ring(q - .075, R * .87), ring(q - .080, R * .66)], '#141517', (False, '#141517'))
    if fine:
        m.loft([ring(q - .078, R * .67), ring(q - .070, R * .64), ring(q - .070, R * .2)], '#7d8387', (False, False))
    m.lathe([(R * .27, q - .075), (R * .27, q - .028), (R * .22, q - .014), (R * .10, q - .010)], rim, 10, 'x',
            cap=(False, True))
    for i in range(spokes):
        t = 2 * pi * i / spokes
        out, aside = V((0, cos(t), sin(t))), V((0, -sin(t), cos(t)))
        rows = []
        for k, half, x in ((.20, .052, q - .022), (.45, .036, q - .030), (.72, .032, q - .024), (.93, .046, q - .012)):
            c = out * (R * k)
            rows.append([
                c + aside * (half * u) + V((x - d, 0, 0))
                for u, d in ((-1, .045), (-1, .010), (-.55, 0), (.55, 0), (1, .010), (1, .045))
            ])
        m.loft(rows[::-1], rim, (False, False), closed=False)
        if fine:
            c = out * (R * .17)
            m.tube([((q - .016, c.y, c.z), .011), ((q - .003, c.y, c.z), .009)], '#9aa1a6', 6)
