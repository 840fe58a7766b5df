"""A building site: the raw building with its scaffold, the crane and a digger."""
import random
from math import cos, pi, sin

from mathutils import Vector as V

from buildings import puddle, tiles
from kit import made, shade
from shared.made import BRICK, FELT, PLANKS
from walls import rail, Wall


def tower_crane(m, x, y, z, H=40, rot=0, L=36, col='#e0a92c', drop=14):

    def lattice(a, b, w, n, t=.12):
        a, b = V(a), V(b)
        d = (b - a).normalized()
        u = V((1, 0, 0)) if abs(d.x) < .9 else V((0, 1, 0))
        v = d.cross(u)
        C = [(u * i + v * j) * w / 2 for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        for c in C:
            m.tube([(a + c, t), (b + c, t)], col, 4, cap=(False, False))
        for k in range(n):
            for i in range(4):
                p, q = a.lerp(b, k / n) + C[i], a.lerp(b, (k + 1) / n) + C[(i + 1) % 4]
                m.tube([(p, t * .6), (q, t * .6)], shade(col, .9), 3, cap=(False, False))

    with m.at(x, y, z, 0):
        m.box((0, 0, 0), (5, 5, 1.2), '#a9a59b', solid="building")
        lattice((0, 0, 1.2), (0, 0, H), 1.7, int(H / 2.4))
        m.solid((-.9, -.9, 1), (.9, .9, H))
        with m.at(0, 0, H, rot):
            m.box((0, 0, 0), (2.4, 2.4, .8), '#39424a')
            lattice((0, 0, .8), (0, 0, 7.5), 1.2, 3)
            lattice((0, 1, 1.6), (0, -L, 1.6), 1.2, int(L / 2.6), .09)
            lattice((0, 1, 1.6), (0, 12, 1.6), 1.2, 5, .09)
            m.box((0, 11, -.6), (2.2, 2.4, 2.6), '#8f8a80')
            m.tube([((0, 0, 7.5), .06), ((0, -L * .7, 2.3), .06)], '#39424a', 4)
            m.tube([((0, 0, 7.5), .06), ((0, 11, 2.3), .06)], '#39424a', 4)
            m.box((1.7, -.9, -.6), (1.5, 1.9, 2.1), '#f1ede2', .06)
            m.box((1.7, -.95, .1), (1.54, 1.94, 1.0), '~22313d')
            t = -L * .72
            m.box((0, t, .8), (1.4, 1.6, .4), '#39424a')
            m.tube([((0, t, -drop), .03), ((0, t, .8), .03)], '#39424a', 3)
            m.box((0, t, -drop - .1), (.4, .4, .5), col)
            m.box((0, -L, 1.2), (.3, .3, .3), '*ff4a3aff')
            m.solid((-.7, -L, 1), (.7, 11, 2.2))
            m.prop("crate_load", (0, t, -drop))


def skeleton(m, w, d, floors, fh=3.5, seed=1, edge=None):
    """Raw building: slabs, columns, some brick walls, stairs; front to -y."""
    rnd = random.Random(seed)
    con, boards = made('#b9b4a9', FELT), made('#c49a6a', PLANKS)
    nx, ny = round(w / 6), round(d / 6)
    for f in range(floors + 1):
        z = f * fh
        m.box((0, d / 2, z - .3), (w + .6, d + .6, .3), shade(con, 1.02 - .02 * (f % 2)), bottom=f > 0, top=None)
        tiles(m, -w / 2 - .3, -.3, w / 2 + .3, d + .3, z + .01, con, 3, rnd, .03)
        m.solid((-w / 2 - .3, -.3, z - .3), (w / 2 + .3, d + .3, z))
        if f == floors:
            break
        for i in range(nx + 1):
            for j in range(ny + 1):
                x, y = -w / 2 + .3 + (w - .6) * i / nx, .3 + (d - .6) * j / ny
                m.box((x, y, z), (.5, .5, fh - .3), shade(con, .95))
                m.solid((x - .25, y - .25, z), (x + .25, y + .25, z + fh - .3))
        if f < floors - 1:
            for i in range(nx):
                if rnd.random() < .35:
                    a = -w / 2 + (w) * i / nx + .5
                    b = a + w / nx - 1
                    hh = rnd.choice((1.1, fh - .3, 2.0))
                    yy = rnd.choice((d - .4, d * .55))
                    m.box(((a + b) / 2, yy, z), (b - a, .22, hh), shade(made('#b5694a', BRICK), rnd.uniform(.95, 1.08)))
                    m.solid((a, yy - .11, z), (b, yy + .11, z + hh))
        m.light((0, d * .4, z + 2.8), '#fff0d0', 12, .5)
    z = floors * fh
    for i in range(nx + 1):
        for j in range(ny + 1):
            x, y = -w / 2 + .3 + (w - .6) * i / nx, .3 + (d - .6) * j / ny
            for k in range(4):
                m.box((x + (k % 2 - .5) * .3, y + (k // 2 - .5) * .3, z), (.035, .035, rnd.uniform(.9, 1.5)), '#8a5a3c')
    own = random.Random(seed + 50)
    for k in range(14):  # on the topmost slab lies what the next one needs, and the rain
        x, y = own.uniform(-w / 2 + 2, w / 2 - 2), own.uniform(2, d - 2)
        if k % 2:
            puddle(m, x, y, z + .04, own.uniform(1, 2.6), own.uniform(.8, 1.8), k)
            continue
        with m.at(x, y, z, own.choice((0, 90)) + own.uniform(-8, 8)):
            for q in range(5):
                m.box((q * .32 - .64, own.uniform(-.3, .3), .02), (.28, 3.2, .07), shade(boards, own.uniform(.82, 1.1)))
    for f in range(floors):  # yellow safety rails on open edges
        if f:
            rail(m, [(w / 2 + .1, d, f * fh), (w / 2 + .1, -.1, f * fh), (-w / 2 - .1, -.1, f * fh),
                     (-w / 2 - .1, d, f * fh)][::-1], 1.0, '#e0a92c', step=2.4)


def scaffold(m, x0, x1, y, z, h, col='#8f9aa0'):
    n = max(1, round((x1 - x0) / 2.6))
    k = int(h / 2.1)
    for i in range(n + 1):
        for q in (0, -1.1):
            m.tube([((x0 + (x1 - x0) * i / n, y + q, z), .04), ((x0 + (x1 - x0) * i / n, y + q, z + h), .04)], col, 4,
                   cap=(False, False))
    for j in range(1, k + 1):
        m.box(((x0 + x1) / 2, y - .55, z + j * 2.1 - .08), (x1 - x0, 1.0, .07), '#c49a6a', bottom=True)
        m.solid((x0, y - 1.05, z + j * 2.1 - .08), (x1, y - .05, z + j * 2.1))
        for e in (.5, 1.0):
            m.tube([((x0, y - 1.1, z + j * 2.1 + e), .03), ((x1, y - 1.1, z + j * 2.1 + e), .03)], col, 4,
                   cap=(False, False))


def digger(m, x, y, z, rot=0, col='#e0a92c'):
    with m.at(x, y, z, rot):
        for a in (-1.05, 1.05):
            m.box((a, 0, 0), (.55, 3.6, .85), '#2c2f33', .15)
            m.solid((a - .3, -1.8, 0), (a + .3, 1.8, .85))
        m.box((0, .5, .9), (2.3, 3.2, 1.3), col, .1)
        m.box((-.6, -.8, 1.0), (1.1, 1.5, 1.9), '~2a4356', .05)
        m.box((-.6, -.8, 2.9), (1.2, 1.6, .1), col)
        m.solid((-1.2, -1.6, .8), (1.2, 2.1, 2.9))
        m.tube([((.5, -1, 1.6), .26), ((.5, -3.2, 3.9), .22), ((.5, -5.2, 2.6), .16)], col, 5)
        m.tube([((.5, -5.1, 2.8), .18), ((.5, -5.6, .9), .12)], col, 5)
        m.box((.5, -5.4, .1), (1.1, 1.0, .9), '#5f6468', .1, .8)


def heap(m, x, y, r, high, paint, seed):
    """Of sand or gravel, as it has slid down."""
    own = random.Random(seed)
    bumps = [own.uniform(0, 6.3) for _ in range(3)]
    slid = lambda a, k: 1 + k * (.10 * sin(2 * a + bumps[0]) + .07 * sin(3 * a + bumps[1]) + .04 * sin(7 * a + bumps[2])
                                 )
    turns = [2 * pi * k / 20 for k in range(20)]
    m.loft([[(x + cos(a) * r * out * slid(a, out), y + sin(a) * r * out * slid(a, out), high * up) for a in turns]
            for out, up in ((1, -.05), (.86, .08), (.6, .38), (.34, .74), (.16, .94), (.04, 1))], paint, (False, True))
