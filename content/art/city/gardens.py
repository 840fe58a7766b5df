"""The plots of the hillside: terraces held by walls, their beds, stairs and drives, and what grows there."""
import random
from math import cos, sin

from mathutils import Vector as V

from buildings import tiles
from furniture import drifts, steps
from kit import made, shade, Z
from shared.made import ASHLAR, GRASS, SAND, SETTS
from walls import Wall


def pine(m, x, y, z=0, seed=1, k=1.0):
    """Umbrella pine."""
    rnd = random.Random(seed)
    k *= rnd.uniform(.85, 1.2)
    a = rnd.uniform(0, 6.3)
    dx, dy = cos(a) * .5 * k, sin(a) * .5 * k
    m.tube([((x, y, z - .4), .24 * k), ((x + dx * .5, y + dy * .5, z + 3 * k), .17 * k),
            ((x + dx, y + dy, z + 5.4 * k), .12 * k)], '#7a5640', 6)
    for i, (p, q, h, r) in enumerate(
        ((0, 0, 6.3, 2.2), (1.5, .4, 5.9, 1.5), (-1.3, .8, 5.95, 1.6), (.2, -1.5, 5.9, 1.5))):
        m.leaves((x + dx + p * k, y + dy + q * k, z + h * k), r * k, shade('#4f7f45', rnd.uniform(.9, 1.12)),
                 seed * 5 + i, .48)
    m.solid((x - .2, y - .2, z - .4), (x + .2, y + .2, z + 4 * k))


def hedge(m, a, b, z, h=1.2, col='#4f8440'):
    a, b = V((*a, z)), V((*b, z))
    n = max(1, round((b - a).length / 1.3))
    for i in range(n):
        m.leaves(a.lerp(b, (i + .5) / n) + Z * h * .42, .95, shade(col, .93 + .05 * (i % 3)), i, h * .75, sunk=True)


def bushes(m, x, y, z, n, seed, r=1.6):
    rnd = random.Random(seed)
    for i in range(n):
        m.leaves((x + rnd.uniform(-r, r), y + rnd.uniform(-r, r), z + .25), rnd.uniform(.4, .9),
                 rnd.choice(('#5f9440', '#4f8440', '#7fae4c', '#c4567a', '#8f6fb0', '#e0a53c')), seed + i, .75)


def ivy(W, x, z, half, tall, rnd):
    """It hangs down a wall from there in strands, each thinner and shorter the farther out."""
    col = rnd.choice(('#4f7a38', '#5f8a3e', '#557f3c'))
    strands = max(2, round(half * 1.7))
    for i in range(strands):
        out = (2 * (i + .5) / strands - 1)
        down, end = 0, tall * (1 - .55 * abs(out)) * rnd.uniform(.6, 1)
        while down < end:
            r = .56 - .3 * down / end
            in_wall = W.p(x, z - down, -20), 20 / .7
            W.m.leaves(W.p(x + half * out * .8 + rnd.uniform(-.14, .14), z - down, .1), r,
                       shade(col, rnd.uniform(.85, 1.1)), rnd.randrange(999), 1.25, (in_wall,))
            down += r * 1.7


STONES = '#b9a583', '#cfc8b8', '#a59a88', '#c2a078'  # of a plot's walls
PLANTS = (
    ('#8f78b4', '#8f78b4', '#7f9a6a'),
    ('#5f8a3e', '#c2467e', '#4f7a38'),
    ('#7a9a4c', '#d9b13c', '#5f8a3e'),
    ('#6f8c50', '#e8e0e4', '#4f7a38'),
)


def garden(m, x0, x1, y, z, H, seed):
    """Beds before the wall of a terrace at height z, each lower than the one behind it and held by a wall of its own."""
    rnd, stone, plants = random.Random(seed * 5), STONES[seed % 4], PLANTS[seed // 2 % 4]
    drop = z - min(H(x, y - 3.8) for x in (x0, (x0 + x1) / 2, x1))
    beds = 3 if drop > 4.6 else 2 if drop > 2.8 else 1
    deep = 3.9 / max(2, beds)
    for k in range(beds):
        top = z - drop * (k + 1) / (beds + 1) - .1
        a, b = x0 + rnd.choice((-.6, 0, 1.8, 3.5)) * k, x1 - rnd.choice((-.6, 0, 2.6, 5)) * k
        foot = min(H(a, y - deep), H(b, y - deep)) - .7
        earth = made('#86704e' if k % 2 else '#7a6648', SAND)
        m.quad((a, y - deep, top - .06), (b, y - deep, top - .06), (b, y, top + .35), (a, y, top + .35), earth)
        for at, u, L in (((a, y - deep, foot), (1, 0, 0), b - a), ((b, y - deep, foot), (0, 1, 0), deep),
                         ((a, y, foot), (0, -1, 0), deep)):
            W = Wall(m, at, u)
            n, rows = max(1, round(L / 3.5)), (0, .8, 1.7, top - foot) if top - foot > 2.2 else (0, .8, top - foot)
            for i in range(n):
                for low, high in zip(rows, rows[1:]):
                    W.worn(L * i / n, low, L * (i + 1) / n, high, made(stone, ASHLAR), H)
            W.bar(-.06, top - foot - .04, L + .06, top - foot + .1, -.34, .06, shade(stone, 1.14))
        m.solid((a, y - deep, foot), (b, y, top))
        drifts(m, a, b, y, deep, top, plants, random.Random(seed * 5 + k))
        # These dice decided on the plants that stood here. They still fall, or the next wall would stand elsewhere.
        for _ in range(sum(max(1, round(L / 3.5)) for L in (b - a, deep, deep))):
            rnd.random()
        x = a + .6
        while x < b - .5:
            r = rnd.uniform(.5, .85)
            rnd.random(), rnd.choice(plants), rnd.random()
            x += r * rnd.choice((1.7, 2.2, 3.4))
        m.wash(((a + b) / 2, y - deep * .5, top + 1), '#ffb868', 7, 1)
        y -= deep


def garden_stairs(m, x0, x1, y0, y1, z, H, seed):
    """From the meadow beside a terrace up to its height."""
    stone = STONES[seed % 4]
    foot = H((x0 + x1) / 2, y0) - .1
    n = round((z - foot) / .19)
    run = (y1 - y0) / n
    steps(m, x0, x1, y0, foot, z, run, shade(stone, 1.1), n)
    for x in (x0, x1):  # walls along it
        for a, b in ((0, .5), (.5, 1)):
            A, B = (V((x, y0 + (y1 - y0) * t, foot + (z - foot) * t)) for t in (a, b))
            for s in (1, -1):
                out = V((.14 * s, 0, 0))
                below_a, below_b = (V((x, p.y, H(x, p.y) - .8)) + out for p in (A, B))
                m.poly([below_a, below_b, B + out + Z * .45, A + out + Z * .45][::s], made(stone, ASHLAR))
            m.quad(A + V((-.17, 0, .45)), A + V((.17, 0, .45)), B + V((.17, 0, .45)), B + V((-.17, 0, .45)),
                   shade(stone, 1.14))


def bank(m, x0, x1, y0, y1, z, H, seed):
    """Earth heaped up beside a terrace, from its wall at x0 down to the meadow at x1, and what grows there."""
    rnd, way = random.Random(seed * 3), (1 if x1 > x0 else -1)
    soft = lambda t: t * t * (3 - 2 * t) if 0 < t < 1 else float(t > 0)

    def heap(y, t):
        """It runs out into the meadow on both free sides."""
        return (z - H(x0, y)) * .3 * soft(1 - t) * soft((y - y0) / (y1 - y0) * 1.6)

    def up(y, t):  # near a road the ground lies lower
        return H(x0 + (x1 - x0) * t, y) + heap(y, t) - .1 - .5 * soft(1 - heap(y, t) / .25)

    across, deep, ids = 5, 7, {}
    for i in range(across + 1):
        for j in range(deep + 1):
            t, y = i / across, y0 + (y1 - y0) * j / deep
            ids[i, j] = k = m.vert((x0 + (x1 - x0) * t, y, up(y, t)))
            slope = (up(y, t + .05) - up(y, t - .05)) / (.1 * (x1 - x0)), (up(y + .2, t) - up(y - .2, t)) / .4
            m.normals[k] = V((-slope[0], -slope[1], 1)).normalized()
            if heap(y, t) < .4:
                m.sunk.append(k)
    for i in range(across):
        for j in range(deep):
            corners = [ids[at] for at in ((i, j), (i + 1, j), (i + 1, j + 1), (i, j + 1))][::way]
            m.face(corners, m.lawn)
    for k in range(9):
        y, t = rnd.uniform(y0 + .6, y1 - .6), rnd.uniform(.1, .8)
        r = rnd.uniform(.45, .95)
        m.leaves((x0 + (x1 - x0) * t, y, up(y, t) + r * .3), r,
                 shade(rnd.choice(PLANTS[seed // 2 % 4] + ('#5f8a3e', '#4f7a38')), rnd.uniform(.9, 1.1)), k, .8,
                 sunk=True)


def terrace(m, x0, y0, x1, y1, z, H, col='#c9b48e', deck=('#c2b8a4', '#bdb39e'), step=2.2, rnd=random, rail_=None,
            wall='#b9a583'):
    """A platform on the slope with stone walls down into the ground; H(x, y) in the same axes."""
    m.decks.append((*(m.xf @ V((x0, y0, 0))).xy, *(m.xf @ V((x1, y1, 0))).xy))
    tiles(m, x0, y0, x1, y1, z, deck, step, rnd, .015)
    low = min(H(x, y) for x in (x0, x1) for y in (y0, y1)) - .8
    for a, u, L in (((x0, y0, low), (1, 0, 0), x1 - x0), ((x1, y0, low), (0, 1, 0), y1 - y0),
                    ((x1, y1, low), (-1, 0, 0), x1 - x0), ((x0, y1, low), (0, -1, 0), y1 - y0)):
        W = Wall(m, a, u)
        n = max(1, round(L / 4))
        h = z - low
        k = max(1, round(h / 1.6))
        for i in range(n):
            for j in range(k):
                rnd.uniform(.9, 1.04)  # so that all else stays where it is
                W.worn(L * i / n, h * j / k, L * (i + 1) / n, h * (j + 1) / k, made(wall, ASHLAR), H)
        W.bar(-.1, h - .25, L + .1, h + .05, -.45, .12, '#e2d8c2')
        for i in range(0, n + 1, 3):  # garden lamps at its foot
            x, y = W.p(L * i / n, 0, .9).xy
            m.wash((x, y, H(x, y) + .7), '#ffb868', 7, 1)
    m.solid((x0, y0, low), (x1, y1, z))
    m.floor([(x0, y0, z), (x1, y0, z), (x1, y1, z), (x0, y1, z)])
    own = random.Random(int(x0 * 3 + y0 * 7 + z))  # so that all else stays where it is
    drop = z - max(H(x0, y0), H(x1, y0))
    W = Wall(m, (x0, y0, z), (1, 0, 0))
    if drop > 1.5:
        n = max(1, round((x1 - x0) / 7))
        for k in range(n + 1):  # pillars hold it
            x = (x1 - x0) * k / n
            left, right = max(x - .35, 0), min(x + .35, x1 - x0)  # beyond a corner it would stand free
            W.bar(left, -drop - 1.2, right, -.25, 0, .22, made(shade(wall, 1.06), ASHLAR), bottom=False)
        for k in range(n):
            if own.random() < .6:
                ivy(W, (x1 - x0) * (k + own.uniform(.2, .8)) / n, -.1, own.uniform(1.2, 2.6),
                    min(drop - .2, own.uniform(1.2, 4)), own)
    for k in range(int((x1 - x0) / 4.5)):  # plants that hang over the front wall, bushes at its foot
        x = x0 + rnd.uniform(.5, x1 - x0 - .5)
        c = rnd.choice(('#5f9440', '#4f8440', '#6da348', '#c2467e', '#b04a8a'))
        if rnd.random() < .6:
            for q in range(rnd.choice((2, 3))):
                m.leaves((x + rnd.uniform(-.9, .9), y0 - .3, z + .02 - q * .62),
                         rnd.uniform(.45, .8) * (1 - .16 * q), shade(c, rnd.uniform(.9, 1.1)), k * 7 + q, .8)
        x = x0 + rnd.uniform(0, x1 - x0)
        m.leaves((x, y0 - .9, H(x, y0 - .9) + .2), rnd.uniform(.6, 1.15), rnd.choice(('#5f8a3e', '#6f9440', '#7a9a4c')),
                 k, .75)


def yard(m, s, seed, gate, planted):
    """Around the paved yard behind a house: a gate to the lane and, if it is planted, a lawn with a flower bed and a low hedge.
    s: 1 or -1, for mirrored."""
    for x in (gate - 2.05, gate + 2.05):
        m.box((x, 14.3, 0), (.46, .46, 1.15), made(STONES[seed % 4], ASHLAR))
        m.box((x, 14.3, 1.15), (.6, .6, .1), '#e2d8c2', .02)
        m.box((x, 14.3, 1.25), (.2, .2, .24), '*ffe6b0ff')
        m.foot((x - .23, 14.07, 0), (x + .23, 14.53, 1.15))
    if not planted:
        return
    rnd = random.Random(seed * 17)
    a, b = sorted((-s * 15.3, -s * 8))
    m.flatz(a, 10.9, b, 13.6, .035, made('#5f873a', GRASS))
    m.flatz(a + 1, 11.4, b - 1, 12.5, .045, made('#7a6648', SAND))
    drifts(m, a + 1, b - 1, 12.5, 1.1, .04, PLANTS[seed // 2 % 4], rnd, False)
    green = rnd.choice(('#4f7a38', '#5f8a3e', '#557f3c'))
    for x0, x1 in ((-15.3, gate - 2.3), (gate + 2.3, 15)):
        m.flatz(x0, 13.9, x1, 14.7, .035, made('#7a6648', SAND))
        hedge(m, (x0 + .3, 14.3), (x1 - .3, 14.3), 0, .62, green)


def drive(m, start, end, H, half=1.7):
    """A paved way from a yard's gate up to the kerb of the road. It never lies below the meadow."""
    a, b, n = V(start), V(end), 6
    ways = [a.lerp(b, k / n) for k in range(n + 1)]
    for p in ways[1:-1]:
        p.z = max(p.z, max(H(p.x + x, p.y) for x in (-half, 0, half)) + .06)
    stone = made('#b5a78e', SETTS)
    for k, (p, q) in enumerate(zip(ways, ways[1:])):
        corners = [(p.x - half, p.y, p.z), (p.x + half, p.y, p.z), (q.x + half, q.y, q.z), (q.x - half, q.y, q.z)]
        m.quad(*corners, shade(stone, (1, .96)[k % 2]))
        for x, way in ((half, 1), (-half, -1)):
            m.quad(*[(c.x + x, c.y, c.z + z) for c, z in ((p, -1), (q, -1), (q, .1), (p, .1))][::way],
                   made('#cfc4ac', ASHLAR))
            m.quad(*[(c.x + x - way * e, c.y, c.z + .1) for c, e in ((p, 0), (q, 0), (q, .2), (p, .2))][::way],
                   '#d9d0bd')
