"""What lies beyond the streets: hills and far houses."""
import random
from math import atan2, cos, degrees, hypot, pi, radians, sin

from mathutils import Vector as V

from kit import colour, FLATS, made, mix, OFFICES, shade, TOWN, wooded, Z
from shared.made import FELT, GRASS, PANTILES, PLASTER
from walls import Wall

WOODS_AT = 1400  # metres from the middle, where the shader Woods has trees of the usual size


def hills(m, r0, r1, h, cols, seed=1, n=40, base=0, a0=0, a1=360, floor=0.35, hidden=0, apart=1, fields=None):
    """A ring of hills as the middle sees it: its slopes up to the ridge. Woods cover them, or else fields with farms and a
    few trees; unless told, near ones have fields. hidden: so many rows at its foot lie behind houses, and nothing stands
    there; apart: how far the trees do."""
    rnd, up, whole = random.Random(seed), 6, a1 - a0 >= 360
    fields = r0 < 1200 if fields is None else fields
    across = n * 2

    def spot(i, k):
        """Where column i meets row k, how wooded it is there, and what the shader Woods is told of it."""
        own = random.Random(seed * 7919 + k * 997 + (i % across if whole else i))
        i += own.uniform(-.3, .3) * (0 < i < across or whole)
        a, t = radians(a0 + (a1 - a0) * i / across), (k + own.uniform(-.25, .25) * (0 < k < up)) / up
        ridge = floor + (1 - floor) * (.5 + .5 * sin(a * 3 + seed) *
                                       cos(a * 5 + seed * 2)) + .07 * sin(a * 13 + seed) + .05 * sin(a * 31 + seed * 3)
        e = ridge * h * t**(1.15 + .35 * sin(a * 17 + seed * 5)) * (1.2 - .2 * t) * (1 if whole else min(
            1, 5 * min(i, across - i) / across))
        r = r0 + (r1 - r0) * 2 / 3 * t * (1 + .06 * sin(a * 7 + seed))
        trees = sin(a * 11 + seed + k * .9) * cos(a * 19 - k * 1.3 + seed * 3) + (t - .5) * .7 + own.uniform(-.2, .2)
        return V((sin(a) * r, cos(a) * r, base + e)), trees, (a * WOODS_AT, (base + e) / r * WOODS_AT)

    spots = [[spot(i, k) for i in range(across + 1)] for k in range(up + 1)]
    ids = [[m.vert(p) for p, *_ in row] for row in spots]
    for row, known in zip(ids, spots):
        m.uv[row[0]:row[-1] + 1] = [place for *_, place in known]
    has_trees = lambda i, k: 0 <= k < up and spots[k][i][1] > .22
    field = None
    for k, i in ((k, i) for k in range(up) for i in range(across)):
        idx = ids[k][i], ids[k][i + 1], ids[k + 1][i + 1], ids[k + 1][i]
        around = [spots[q][j] for q, j in ((k, i), (k, i + 1), (k + 1, i + 1), (k + 1, i))]
        corners = [p for p, *_ in around]
        if not fields:
            tints = [mix(shade(cols[0], .85), cols[-1], min(1, max(0, .6 - w))) for _, w, _ in around]
            m.blend(idx, [wooded(tint) for tint in tints])
            if k == up - 1:
                treetops(m, corners[3], corners[2], tints[3], tints[2], rnd, apart)
            continue
        if not field or rnd.random() < .65:
            field = shade(mix(cols[0], rnd.choice(FIELDS), .75), rnd.uniform(.94, 1.06))
        m.face(idx, wooded(WOODS[0]) if has_trees(i, k) else made(field, GRASS))
        if k >= hidden:
            if has_trees(i, k):
                woods(m, corners, not has_trees(i, k - 1), rnd, apart)
            else:
                farmland(m, corners, rnd)


def island(m, turn, r, wide, h, sea, seed):
    """Wooded hills in the sea with cliffs at their feet, as the middle sees them: `wide` and `h` in metres."""
    rnd, half = random.Random(seed), degrees(wide / r / 2)
    for at, size, tall, nearer in ((.1, .9, 1, 0), (-.62, .55, .62, 60), (.7, .42, .45, 110)):
        r0, a0, a1 = r - nearer, turn + half * (at - size), turn + half * (at + size)
        hills(m, r0, r0 + 420, h * tall, ('#55803c', '#688f48', '#8a9a58'), seed, round(wide * size / 42), sea, a0, a1,
              .62)
        n = round(wide * size / 16)
        # One long rock face, whose colour runs over into the wood's: single pale faces looked like a row of blocks.
        foot = [(V((sin(a) * q, cos(a) * q, sea - 1)), rnd.uniform(.5, .9) * h * .09 * min(1, 6 * min(k, n - k) / n),
                 shade('#a89f80', rnd.uniform(.95, 1.05))) for k in range(n + 1)
                for a, q in ((radians(a0 + (a1 - a0) * k / n), r0 - 4 - rnd.uniform(0, 1.5)),)]
        for (a, low, left), (b, high, right) in zip(foot, foot[1:]):
            back = V((a.x, a.y, 0)).normalized() * 7
            corners = a, b, b + back + Z * (high + 1), a + back + Z * (low + 1)
            ids = [m.vert(p) for p in corners]
            m.blend(ids, (left, right, '#7f8a56', '#7f8a56'))
            for i in ids:  # as light as the slope over it, or it would be a dark band
                m.normals[i] = (Z * 3 - back.normalized()).normalized()


WOODS = '#5f842a', '#67932a', '#52802c', '#7fa02c', '#5f8a24', '#98a030'
FIELDS = '#a3c238', '#8cb032', '#bcc244', '#e2c552', '#84a82e', '#b0bc48', '#c79f58'


def woods(m, corners, edge, rnd, apart=1):
    """Crowns that hide a wood's ground from those who look up the slope. edge: trunks show at its lower end."""
    A, B, C, D = corners
    n = max(2, round((B - A).length / max(10, A.length_squared / 76000) / apart))  # the farther, the fewer
    for k in range(n):
        s, t = (k + rnd.uniform(.2, .8)) / n, (.07, .4)[k % 2] + rnd.uniform(0, .2)
        far_crown(m,
                  A.lerp(B, s).lerp(D.lerp(C, s), t), rnd.uniform(7, 10), rnd.choice(WOODS[1:]), rnd, edge and t < .3)


def far_crown(m, p, r, col, rnd, trunk=True):
    """A tree, as the middle sees it."""
    side = Z.cross(V((-p.x, -p.y, 0))).normalized()
    top = p + Z * r * (1.5 if trunk else 1)
    if trunk:
        m.poly([p + side * x * r + Z * z * r for x, z in ((-.12, -.2), (.12, -.2), (0, 1.6))], '#6a4c36')
    m.far_leaves(top, r, col, rnd.uniform(.85, 1.05))


def treetops(m, a, b, col, to, rnd, apart=1):
    """The crowns on a far ridge, as large as those that the shader Woods draws below them."""
    radius = hypot(a.x, a.y) * .0052
    n = max(2, round((b - a).length / radius / 1.35 / apart))
    for k in range(n):
        along, r = (k + rnd.uniform(.2, .8)) / n, radius * rnd.uniform(.75, 1.15)
        m.far_leaves(a.lerp(b, along) + Z * r * rnd.uniform(-.1, .35), r, mix(col, to, along), .85)


def farmland(m, corners, rnd):
    """What stands on a field, and what parts it from the next."""
    A, B, C, D = corners
    if rnd.random() < .6:  # a hedge, or a wall of field stones
        h, col = rnd.choice(((2.2, made('#6a9434', GRASS)), (2.8, made('#5f8a30', GRASS)), (1.5, '#d3c9b0')))
        m.quad(A, B, B + Z * h, A + Z * h, col)
    if rnd.random() < .3:  # a path up the slope
        w = (B - A).normalized() * 1.4
        m.quad(A - w + Z, A + w + Z, D + w + Z, D - w + Z, '#dccb9c')
    for _ in range(rnd.choice((0, 0, 0, 1, 1))):
        far_crown(m, A.lerp(B, rnd.random()), rnd.uniform(4.5, 7), rnd.choice(WOODS[1:]), rnd)
    if rnd.random() < .16:
        farm(m, A.lerp(B, .5).lerp(D.lerp(C, .5), .4), rnd)


def farm(m, p, rnd):
    w, d, h, g = rnd.uniform(12, 18), rnd.uniform(8, 10), rnd.uniform(5.5, 7), rnd.uniform(3.5, 4.5)
    col, tile = rnd.choice(
        ('#efe6d2', '#e6cfa4', '#d9b08a', '#f1ece0')), made(rnd.choice(('#b5603f', '#a9503a', '#8f4a3a')), PANTILES)
    with m.at(p.x, p.y, p.z + 1.8, degrees(atan2(-p.x, p.y)) + rnd.uniform(-40, 40)):
        m.quad((-w / 2, -d / 2, -6), (w / 2, -d / 2, -6), (w / 2, -d / 2, 0), (-w / 2, -d / 2, 0), shade(col, .8))
        m.facade((-w / 2, -d / 2, 0), (w / 2, -d / 2, 0), (w / 2, -d / 2, h), (-w / 2, -d / 2, h), col, round(w / 3), 2,
                 FLATS)
        for s in (-1, 1):
            m.poly([(s * w / 2, -d / 2 * s, -6), (s * w / 2, d / 2 * s, -6), (s * w / 2, d / 2 * s, h),
                    (s * w / 2, 0, h + g), (s * w / 2, -d / 2 * s, h)], shade(col, .93))
        m.quad((-w / 2 - .5, -d / 2 - .6, h - .5), (w / 2 + .5, -d / 2 - .6, h - .5), (w / 2 + .5, 0, h + g),
               (-w / 2 - .5, 0, h + g), tile)


def far_tree(m, x, y, z, r, col, rnd, tall=1.0):
    """A crown of few faces, for woods that only a scope tells from a hill's colour."""
    place = m.xf @ V((x, y, z))
    if 2 < r < 5 and tall < 1.2 and max(abs(place.x), abs(place.y)) < NEAR_SLOPES:
        return near_tree(m, x, y, z - 1.4, r, col, rnd)
    middle, col = (x, y, z + r * .45 * tall), shade(col, rnd.uniform(.92, 1.08))
    if max(abs(place.x), abs(place.y)) < NEAR_SLOPES:
        m.leaves(middle, r, col, int(x * 7), .8 * tall, sunk=True)
    else:
        m.far_leaves(middle, r, col, .8 * tall)


NEAR_SLOPES = 290


def near_tree(m, x, y, z, r, col, rnd):
    """For the first slopes outside a district, where a scope shows each branch."""
    lean = rnd.uniform(-.3, .3) * r
    m.tube([((x, y, z - 1), r * .16), ((x + lean * .5, y, z + r * 1.3), r * .1)], '#7a5a40', 5, cap=(False, False))
    for k in range(3):
        a = 2.1 * k + rnd.uniform(0, 1)
        q = r * (.78, .6, .5)[k]
        m.leaves((x + lean + cos(a) * r * .42 * (k > 0), y + sin(a) * r * .42 * (k > 0), z + r * (1.75, 1.45, 1.35)[k]),
                 q, shade(col, rnd.uniform(.92, 1.08)), rnd.randrange(9999), .78)


def far_car(m, x, y, z, rot, rnd, in_scope=False):
    """in_scope: so near that a scope shows its wheels."""
    with m.at(x, y, z, rot):
        paint = rnd.choice(('#c9ccd0', '#3a4a5c', '#8f2f2a', '#e2ddd0', '#2f5f6f', '#d9a032', '#4a4d50'))
        if in_scope:
            return wheeled_car(m, paint)
        m.box((0, 0, .25), (1.75, 4.2, .65), paint)
        m.box((0, .2, .9), (1.6, 2.2, .55), '#27343f', taper=.8, top=paint)


def wheeled_car(m, paint):
    ring = lambda half, front, back, up: [(-half, front, up), (half, front, up), (half, back, up), (-half, back, up)]
    m.loft(
        [ring(.84, -2.05, 2.05, .24),
         ring(.88, -2.2, 2.18, .5),
         ring(.86, -2.12, 2.14, .8),
         ring(.78, -1.9, 2, .92)], lambda i, j: shade(paint, (.7, 1, 1.08)[min(i, 2)]), (False, True))
    m.loft([ring(.76, -.95, 1.62, .92), ring(.6, -.3, 1.15, 1.36)], '#27343f', (False, False))
    m.loft([ring(.62, -.34, 1.19, 1.36), ring(.56, -.24, 1.08, 1.43)], paint, (False, True))
    for side in (-1, 1):
        m.quad(
            *[(side * w, y, up)
              for w, y, up in ((.775, .3, .92), (.775, .42, .92), (.62, .42, 1.36), (.62, .3, 1.36))][::side], paint)
        for middle in (-1.32, 1.34):
            for radius, out, col in ((.34, .89, '#1d1f22'), (.2, .9, '#a9b0b4')):
                m.poly([(side * out, middle + cos(k * pi / 4) * radius, .34 + sin(k * pi / 4) * radius)
                        for k in range(8)][::side], col)
        a, b = sorted((side * .5, side * .82))
        m.quad((a, -2.21, .56), (b, -2.21, .56), (b, -2.16, .72), (a, -2.16, .72), '#f0ead6')
        m.quad((b, 2.2, .56), (a, 2.2, .56), (a, 2.17, .74), (b, 2.17, .74), '#a8231d')


WALL_KINDS = (TOWN, FLATS, FLATS, OFFICES)


def far_house(m, x, y, w, d, h, col, kind, bay=3.2, floor=3.4, base=0):
    """The walls that somebody in the district can see: its eyes are up to 125 m from the middle."""
    n, r = max(1, round(h / floor)), 125
    for a, u, L, seen in (
        ((x - w / 2, y - d / 2, base), (1, 0, 0), w, y - d / 2 > -r),
        ((x + w / 2, y - d / 2, base), (0, 1, 0), d, x + w / 2 < r),
        ((x + w / 2, y + d / 2, base), (-1, 0, 0), w, y + d / 2 < r),
        ((x - w / 2, y + d / 2, base), (0, -1, 0), d, x - w / 2 > -r),
    ):
        if seen:
            Wall(m, a, u).facade(0, 0, L, h, col, max(1, round(L / bay)), n, kind)


def far_roof(m, x, y, w, d, h, col, rnd):
    """A flat roof behind its parapet, with what stands on it."""
    felt = made(rnd.choice(('#a8a49c', '#b5aea2', '#9fa1a1', '#b4957f')), FELT)
    edge, inner = shade(col, 1.12), h - .7
    for a, u, L in (((x - w / 2, y - d / 2, 0), (1, 0, 0), w), ((x + w / 2, y - d / 2, 0), (0, 1, 0), d),
                    ((x + w / 2, y + d / 2, 0), (-1, 0, 0), w), ((x - w / 2, y + d / 2, 0), (0, -1, 0), d)):
        Wall(m, a, u).bar(-.3, h - .6, L + .3, h + .35, -.45, .35, edge, False, False)
    m.flatz(x - w / 2, y - d / 2, x + w / 2, y + d / 2, inner + .72, shade(felt, rnd.uniform(.92, 1.06)))
    m.box((x + w * .15, y + d * .1, h), (4, 4, 2.8), shade(col, .94))
    m.box((x + w * .15, y + d * .1, h + 2.8), (4.4, 4.4, .25), edge)
    if rnd.random() < .4:
        m.lathe((x - w * .2, y - d * .1, h), [(.9, 0), (1.3, 1.8), (1.25, 4), (.1, 5)], '#8a6048', 6)
    for q in range(3):
        m.box((x - w * .2 + q * 2.4, y + d * .25, h), (1.6, 1.3, 1.1), '#c3c8c8')
    if rnd.random() < .3:  # a roof garden
        m.box((x + w * .2, y - d * .28, h), (w * .34, d * .2, .5), made('#5f873a', GRASS))
        for k in range(3):
            far_tree(m, x + w * (.08 + .12 * k), y - d * .28, h + .8, 1.3, '#5d8a3a', rnd)


def far_grid(m, x, y, w, d, h, col, rnd):
    """A house just outside the district: a plain one, one whose upper floors stand back, or one with a pitched roof."""
    kind, form = rnd.choice(WALL_KINDS), rnd.choice(('plain', 'plain', 'stepped', 'pitched', 'pitched'))
    bay, floor, ground = rnd.uniform(2.8, 3.6), rnd.uniform(3.2, 3.7), rnd.uniform(3.8, 4.6)
    far_house(m, x, y, w, d, ground, shade(col, .82), OFFICES, 4.4, ground)
    if form == 'stepped' and h > 16:
        low = h - 2 * floor
        far_house(m, x, y, w, d, low - ground, col, kind, bay, floor, ground)
        m.box((x, y, low), (w + .7, d + .7, .9), shade(col, 1.12), top=made('#b5aea2', FELT))
        w, d = w - 5, d - 5
        far_house(m, x, y, w, d, h - low, shade(col, 1.05), kind, bay, floor, low)
    else:
        far_house(m, x, y, w, d, h - ground, col, kind, bay, floor, ground)
    if form == 'pitched':
        far_pitched(m, x, y, w, d, h, col, rnd)
    else:
        far_roof(m, x, y, w, d, h, col, rnd)


def far_pitched(m, x, y, w, d, h, col, rnd):
    """Over its cornice a steep storey of slate with windows, or a hipped roof of tiles."""
    ring = lambda inset, up: [(x + i * (w / 2 - inset), y + j * (d / 2 - inset), h + up)
                              for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    m.loft([ring(0, -.7), ring(-.6, -.2), ring(-.6, .3)], shade(col, 1.14), (False, False))
    low, chimney = ring(-.5, .3), rnd.choice(('#a5654c', '#b9a58c'))
    if rnd.random() < .6:
        slate, top = rnd.choice(('#5b6870', '#6b625c', '#4f5d68')), ring(1.5, 4.2)
        for k, long in enumerate((w, d, w, d)):
            n = (k + 1) % 4
            m.facade(low[k], low[n], top[n], top[k], slate, max(2, round(long / 4)), 1, FLATS)
        m.poly(top, made(shade(slate, 1.25), FELT))
        high = 4.2
    else:
        high, tiles_ = min(w, d) * .27, made(rnd.choice(('#a9503a', '#8f4a3a', '#b5603f')), PANTILES)
        along = max(0, abs(w - d) / 2)
        a, b = ((x - along, y, h + high), (x + along, y, h + high)) if w > d else ((x, y - along, h + high),
                                                                                   (x, y + along, h + high))
        for k, ends in enumerate(((b, a), (b,), (a, b), (a,)) if w > d else ((a,), (b, a), (b,), (a, b))):
            m.poly([low[k], low[(k + 1) % 4], *ends], shade(tiles_, (1, .94, .97, .9)[k]))
    for k in (-.22, .2):
        m.box((x + w * k, y + d * k * .5, h + high * .4), (1.6, 1.1, high * .6 + 1.6), chimney)


def far_gables(m, x, y, w, d, h, cols, rnd):
    """A row of narrow gabled houses whose fronts look to the middle."""
    s = -1 if y > 0 else 1
    n = max(2, round(w / rnd.uniform(8, 11)))
    c = w / n
    tiles_ = made(('#a9503a', '#8f4a3a', '#6b7478', '#b5603f', '#9c5540'), PANTILES)
    with m.at(x, y, 0, 0 if s < 0 else 180):
        for i in range(n):
            a, b = -w / 2 + c * i, -w / 2 + c * (i + 1)
            e = h * rnd.uniform(.8, 1.12)
            g = c * rnd.uniform(.4, .55)
            k = shade(rnd.choice(cols), rnd.uniform(.92, 1.06))
            t = shade(rnd.choice(tiles_), rnd.uniform(.92, 1.08))
            f, across = max(2, round(e / 3.1)), max(2, round(c / 2.5))
            W = Wall(m, (a, -d / 2, 0), (1, 0, 0))
            W.facade(0, 0, c, e, k, across, f)
            q = W.p
            m.poly([q(0, e), q(c, e), q(c / 2, e + g)], made(k, PLASTER))
            W.bar(0, e - .12, c, e + .1, 0, .18, '#e6dfce', False)
            m.facade(q(c / 2 - 1, e + .15, .04), q(c / 2 + 1, e + .15, .04), q(c / 2 + 1, e + 2.1, .04),
                     q(c / 2 - 1, e + 2.1, .04), k, 1, 1, FLATS)
            r = (a + b) / 2
            o = .25
            m.quad((b + o, -d / 2 - o, e - o), (b + o, d / 2, e - o), (r, d / 2, e + g), (r, -d / 2 - o, e + g), t)
            m.quad((a - o, d / 2, e - o), (a - o, -d / 2 - o, e - o), (r, -d / 2 - o, e + g), (r, d / 2, e + g),
                   shade(t, .93))
            for out, at, u in (
                (i == n - 1, b, 1),
                (i == 0, a, -1),
            ):  # higher than their neighbour, or the row's free end
                side = Wall(m, (at, -d / 2 * u, 0), (0, u, 0))
                if out:
                    side.facade(0, 0, d, e, shade(k, .95), 3, f)
                else:
                    side.quad(0, h * .75, d, e, 0, made(shade(k, .95), PLASTER))
            if rnd.random() < .6:
                m.box((r + c * .22, rnd.uniform(-.2, .3) * d, e + g * .3), (.9, .8, g * .5 + 1.3), '#a5654c')
