"""The hill around the terraced district: fields that dry walls hold, with their tracks, groves and hedges, and the houses among
them. Nobody comes nearer to it than 120 m."""
import random
from math import cos, sin

from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

from background import far_tree
from kit import FLATS, made, mix, shade, TOWN, VILLA, Z
from shared.made import ASHLAR, GRASS, PANTILES
from walls import Wall

# Where fields meet, before they wind along the slope.
XS = [
    -800, -720, -650, -570, -500, -445, -400, -360, -320, -285, -250, -225, -200, -180, -160, -140, -121, -98, -75, -50,
    -25, 0
]
XS += [-x for x in reversed(XS[:-1])]
YS = [
    -128, -118, -113, -107, -95, -84, -72, -56, -40, -22, -5, 15, 35, 56, 78, 100, 121, 142, 165, 190, 215, 242, 270,
    300, 330, 365, 400, 440, 480, 525, 570, 620, 670, 725, 780, 880
]

# What grows in fields: its paint, how much soil shows between its rows, which are so far apart, and whether these are of
# olive trees.
WATERED = (
    ('#71893f', .7, 3.4, False),
    ('#668a40', .65, 3.4, False),
    ('#86a04e', 0, 1, False),
    ('#789549', 0, 1, False),
    ('#98a066', .25, 7, True),
)
DRY = (
    ('#c2ad70', .2, 2.6, False),
    ('#b8a468', .2, 2.6, False),
    ('#a58f62', .3, 2.2, False),
    ('#c4b47a', 0, 1, False),
    ('#a3a269', .2, 7, True),
    ('#7f8f4a', .7, 3.4, False),
)


def crop(x, y, rnd):
    return rnd.choice(WATERED if rnd.random() > .62 + 1.1 * sin(x * .013 + 1) * cos(y * .017 - x * .006) else DRY)


def is_inside(i, j):
    """Whether the district has its own ground there."""
    return -122 < XS[i] and XS[i + 1] < 122 and j + 1 < len(YS) and YS[j + 1] < 122


class Hillside:
    """height: the land's, by place; road: its points; meadow: its paint; shore: the same, by place."""

    def __init__(self, m, height, road, meadow, shore):
        self.m, self.road, self.meadow, self.shore = m, road, meadow, shore
        self.height = lambda x, y: height(x, y) - .35
        self.random = random.Random(5)
        self.corners = {(i, j): self.corner(i, j) for i in range(len(XS)) for j in range(len(YS))}
        self.tracks = {i for i in range(len(XS)) if i % 5 == 2}
        self.walls = {at: self.wall(*at) for at in self.corners}
        self.sown = self.sow()
        self.fields, self.groves = [], []
        self.hedges = []  # also cypresses beside tracks: where, and how tall for their width
        self.weeds = []  # at the walls' feet: where, and their radii
        self.taken = []  # by houses and trees: x, y and radius

    def corner(self, i, j):
        """Terraces wind along the slope, but for the edge where the district's own ground begins."""
        x, y = XS[i], YS[j]
        free = min(1, max(0, max(abs(x), y) - 121.5) / 45) * min(1, max(0, y + 80) / 30)
        x, y = x + free * 13 * sin(y * .023 + x * .004), y + free * (9 * sin(x * .021 + 2) + 5 * sin(x * .057))
        p = V((x, y, 0))
        p.z = self.height(p.x, p.y)
        return p

    def wall(self, i, j):
        """How high the dry wall is that holds the field above it. The roads cross without any."""
        p = self.corners[i, j]
        near = [(i - a, j - b) for a in (0, 1) for b in (0, 1) if i - a >= 0 and j - b >= 0]
        if abs(p.x) < 122 and p.y < 122 or p.y < -75 or any(self.is_crossed(*at) for at in near):
            return 0
        return min(3.4, 1.1 + (max(abs(p.x), p.y) - 122) * .009) * (.55 + .45 * sin(i * 1.7 + j * 2.3))

    def is_crossed(self, i, j):
        a, b = self.corners[i, j], self.corners[min(i + 1, len(XS) - 1), min(j + 1, len(YS) - 1)]
        return any(a.x - 16 < p.x < b.x + 16 and a.y - 16 < p.y < b.y + 16 for p in self.road)

    def sow(self):
        """What grows where; a field spans several stretches of its terrace."""
        kind, sown = None, {}
        for j in range(len(YS) - 1):
            for i in range(len(XS) - 1):
                if kind is None or i in self.tracks or self.random.random() < .3:
                    x, y = (XS[i] + XS[i + 1]) / 2, (YS[j] + YS[j + 1]) / 2
                    kind = *crop(x, y, self.random), self.random.random() < .55, self.random.uniform(.95, 1.05)
                sown[i, j] = kind
        return sown

    # ---------------------------------------------------------------- fields
    def build_fields(self):
        for j in range(len(YS) - 1):
            for i in range(len(XS) - 1):
                if not is_inside(i, j):
                    (self.build_shore if YS[j] < -100 else self.build_field)(i, j)
        corners = [corner for field in self.fields for corner in field]
        self.ground = BVHTree.FromPolygons(corners, [range(k, k + 4) for k in range(0, len(corners), 4)])

    def around(self, i, j):
        """The corners of a field, from its lower left one."""
        return [self.corners[at] for at in ((i, j), (i + 1, j), (i + 1, j + 1), (i, j + 1))]

    def build_shore(self, i, j):
        corners = self.around(i, j)
        self.m.blend([self.m.vert(p) for p in corners], [self.shore(*p) for p in corners])

    def build_field(self, i, j):
        """With the wall below it. A track climbs along the left edge of some."""
        m, a, b, c, d = self.m, *self.around(i, j)
        low, right = a + Z * self.walls[i, j], b + Z * self.walls[i + 1, j]
        track = 3.2 / (b - a).length if i in self.tracks else 0
        if track:
            corners = [low, low.lerp(right, track), d.lerp(c, track), d]
            m.path(corners, (-1.6, 1.6, 1.6, -1.6), [self.meadow] * 4)
        self.till(i, j, low, right, c, d, track)
        if self.sown[i, j][3]:
            self.groves.append((low, right, c, d))
        if self.walls[i, j] + self.walls[i + 1, j] > .3:
            self.build_wall(a, b, low, right, self.random.uniform(.84, 1.04))
        if track:
            self.hedges += [(low.lerp(d, k / 3) + V((4.6, 0, 0)), 3.6) for k in range(3) if self.random.random() < .5]
        if self.random.random() < .14:  # a row along the wall
            self.hedges += [(low.lerp(right, (k + self.random.random() * .4) / 6) + V((0, 1.5, 0)), .9)
                            for k in range(6)]

    def build_wall(self, a, b, low, right, light):
        """Of field stones: no two stretches have the same colour or height."""
        own = random.Random(int(a.x * 13 + a.y * 7))
        n = max(2, round((b - a).length / 5)) if max(abs(a.x), a.y) < 330 else 1
        tops = [Z * own.uniform(0, .4) * (0 < k < n) for k in range(n + 1)]
        stones = [made(mix('#a3957c', '#8f8a66', own.random()), ASHLAR) for _ in tops]
        for k in range(n):
            p, q = k / n, (k + 1) / n
            dark, pale = (shade(stones[e], light * own.uniform(.72, 1.1)) for e in (k, k + 1))
            ids = [
                self.m.vert(v) for v in (a.lerp(b, p) - Z, a.lerp(b, q) - Z, low.lerp(right, q) + tops[k + 1],
                                         low.lerp(right, p) + tops[k])
            ]
            self.m.blend(ids, (shade(dark, .8), shade(pale, .8), pale, dark))
            if n > 1 and own.random() < .3:
                self.weeds.append((a.lerp(b, own.uniform(p, q)) - V((0, .5, 0)), own.uniform(.5, 1.3)))

    def till(self, i, j, a, b, c, d, start):
        """Draws a field from `start` on, a share of its width. Grass and hedges grow along its borders with others."""
        paint, soil, apart, _, up, light = self.sown[i, j]
        wide = (b - a).length
        rows = round((wide if up else (d - a).length) / apart)
        margin = lambda: min(.3, self.random.uniform(1.5, 6) / wide)
        near = max(abs(a.x), a.y) < 330  # farther off, nobody sees a border
        begins, ends = (near and self.sown.get((i + side, j)) != self.sown[i, j] for side in (-1, 1))
        # Cuts across it: their shares of its width, and how much of the crop is there.
        cuts = [(start, start, 0), (start + margin(), start + margin(), 1)] if begins else [(start, start, 1)]
        cuts += [(1 - margin(), 1 - margin(), 1), (1, 1, 0)] if ends else [(1, 1, 1)]
        # The same up the slope. Wherever cuts cross, they stray.
        closer = max(abs(a.x), a.y) < 260
        below, above = (closer and (self.sown.get((i, j + side)) != self.sown[i, j] or is_inside(i, j + side))
                        for side in (-1, 1))
        levels = [(0, 0), (.16, 1)] if below else [(0, 1)]
        levels += [(.82, 1), (1, 0)] if above else [(1, 1)]
        own, corners = random.Random(i * 97 + j), {}
        for q, (low, high, there) in enumerate(cuts):
            for r, (up_it, grown) in enumerate(levels):
                inside = 0 < r < len(levels) - 1
                rise = up_it + own.uniform(-.1, .1) * inside
                share = low + (high - low) * rise + own.uniform(-.03, .03) * (inside and 0 < q < len(cuts) - 1)
                p, grown = a.lerp(b, share).lerp(d.lerp(c, share), rise), grown * there
                k = self.m.vert(p)
                self.m.uv[k] = (share if up else rise) * rows, soil * grown
                corners[q, r] = k, mix(self.meadow, shade(made(paint, GRASS), light), grown)
        for q in range(len(cuts) - 1):
            for r in range(len(levels) - 1):
                ids, paints = zip(*(corners[at] for at in ((q, r), (q + 1, r), (q + 1, r + 1), (q, r + 1))))
                self.m.blend(ids, paints)
        self.fields.append([a, b, c, d])
        if begins and not start and self.random.random() < .4:
            self.hedges.extend((a.lerp(d, (k + self.random.random() * .4) / 6), .9) for k in range(6))

    # ---------------------------------------------------------------- houses and trees
    def slope(self, x, y):
        """How high the terraced ground is."""
        p = self.ground.ray_cast(V((x, y, 999)), -Z)[0]
        return p.z if p else self.height(x, y)

    def take(self, x, y, r):
        """Whether nothing stands there yet, nor does the road pass."""
        if (abs(x) < 135 + r and y < 135 + r) or any((p - V((x, y))).length < r + 5 for p in self.road[::3]):
            return False
        if any((x - a)**2 + (y - b)**2 < (r + q)**2 for a, b, q in self.taken):
            return False
        self.taken.append((x, y, r))
        return True

    def settle(self):
        rnd = random.Random(77)
        for _ in range(300):
            x, y = rnd.uniform(-650, 650), rnd.uniform(-85, 540)
            if self.take(x, y, 13):
                far_building(self.m, x, y, self.slope(x, y) + .6, rnd)
        self.plant_groves()
        for p, tall in self.hedges:
            if max(abs(p.x), p.y) < 340 and self.take(p.x, p.y, 1.2):
                wide, green = (rnd.uniform(.9, 1.2), '#3f6b3c') if tall > 1 else (rnd.uniform(1.2, 2.2), '#5f8a3e')
                far_tree(self.m, p.x, p.y, p.z + .7, wide, green, rnd, tall)
        self.plant_woods(rnd)
        for k, (p, radius) in enumerate(self.weeds):
            self.m.far_leaves(p + Z * radius * .4, radius, shade(('#5f8a3e', '#7a8f4a', '#8a8f4a')[k % 3], 1), .7)

    def plant_groves(self):
        """Their rows follow the slope."""
        for a, b, c, d in self.groves:
            if max(abs(a.x), a.y) >= 330:
                continue
            n, rows = round((b - a).length / 8), round((d - a).length / 8)
            for k in range(n * rows):
                aside = (k % n + .5) / n
                p = a.lerp(b, aside).lerp(d.lerp(c, aside), (k // n + .5) / rows)
                p += V((self.random.uniform(-1, 1), self.random.uniform(-1, 1), 1.7))
                if self.random.random() < .85 and self.take(p.x, p.y, 1.2):
                    radius = self.random.uniform(1.5, 2.3)
                    self.m.far_leaves(p, radius, shade('#7f9060', self.random.uniform(.88, 1.1)), .8)

    def plant_woods(self, rnd):
        for _ in range(3000):
            x, y = rnd.uniform(-700, 700), rnd.uniform(-95, 620)
            wood = sin(x * .047 + y * .019 + 2) * sin(y * .053 - x * .013)
            wood += .5 * sin(x * .09 - 1) * sin(y * .083 + x * .03)
            if rnd.random() >= wood * 2.4 - .45 or not self.take(x, y, 1.5):
                continue
            if rnd.random() < .2:
                far_tree(self.m, x, y, self.slope(x, y) + .8, rnd.uniform(.9, 1.3), '#3f6b3c', rnd, 3.6)
            else:
                z, radius = self.slope(x, y) + 1.4, rnd.uniform(2.2, 4.2)
                green = rnd.choice(('#5f8a3e', '#4f7f45', '#6f9440', '#577f4a', '#7d8f4c'))
                far_tree(self.m, x, y, z, radius, green, rnd, 1.0)


ROOFS = '#b5603f', '#a9503a', '#c0704c', '#8f5a44', '#c98a5c', '#8d8a84'
PLASTERS = '#f4f0e6', '#efe6d4', '#e9d2b0', '#f2ece2', '#e6c9a4', '#e8b794', '#e3aa98', '#ecd08a', '#cfd8d6', '#d2a05e'


def far_building(m, x, y, z, rnd):
    """On the slopes outside: a villa, one with a tower, a farm, flats or a chapel, on a terrace."""
    w, d, h = rnd.uniform(10, 16), rnd.uniform(8, 11), rnd.choice((3.6, 6.4, 6.6))
    c, roof = rnd.choice(PLASTERS), made(rnd.choice(ROOFS), PANTILES)
    kind = rnd.choice(('villa', 'villa', 'villa', 'tower', 'tower', 'farm', 'farm', 'flats', 'chapel'))
    tiled = kind not in ('villa', 'flats') or kind == 'villa' and rnd.random() < .6
    # Its parts: from where to where, across and in depth, and how high.
    parts = {
        'villa': ((-w / 2, w / 2, -d / 2, d / 2, h), (w / 2, w, -d * .2, d / 2, 3.3)),
        'tower': ((-w / 2, w / 2, -d / 2, d / 2, h), (w / 2 - .6, w / 2 + 4, -d * .3, -d * .3 + 4.6, h + 4.2)),
        'farm': ((-w * .9, w * .5, -3.4, 3.4, 4.1), (w * .5, w * .5 + 6.4, -6, 4.6, 5.6)),
        'flats': ((-w * .8, w * .8, -d / 2, 0, 6.6), (-w * .8, w * .4, 0, d * .6, 13)),
        'chapel': ((-6, 6, -3.6, 3.6, 6.2), (-9.4, -6, -1.7, 1.7, 12.5)),
    }[kind]
    if kind == 'farm':
        c = rnd.choice(('#c9b48e', '#bfa988', '#d6c4a2'))
    elif kind == 'chapel':
        c = '#f6f2e8'
    with m.at(x, y, z, rnd.uniform(-22, 22) * (2 if kind == 'farm' else 1)):
        for a, b, p, q, t in parts:
            f, front = max(1, round(t / 3.2)), FLATS if kind == 'flats' else VILLA if kind == 'villa' else TOWN
            for start, u, long, like in (((a, p, 0), (1, 0, 0), b - a, front), ((b, p, 0), (0, 1, 0), q - p, TOWN),
                                         ((a, q, 0), (0, -1, 0), q - p, TOWN)):
                Wall(m, start, u).facade(0, 0, long, t, c if u[0] else shade(c, .97), max(1, round(long / 3.3)), f,
                                         like)
            if tiled:
                o, i, y0 = .7, min(q - p, b - a) / 2, (p + q) / 2
                ridge = t + i * .44 + .6
                m.loft([[(a - o, p - o, t), (b + o, p - o, t), (b + o, q + o, t), (a - o, q + o, t)],
                        [(a + i, y0, ridge), (b - i, y0, ridge), (b - i, y0 + .1, ridge), (a + i, y0 + .1, ridge)]],
                       roof, (True, False))
            else:
                m.box(((a + b) / 2, (p + q) / 2, t), (b - a + 1, q - p + 1, .35), '#f4f1ea', bottom=True)
        if kind in ('villa', 'tower', 'farm'):
            m.box((-w * .2, d * .12, parts[0][4]), (.9, .8, 2.6), c)
        if kind == 'villa' and h > 4:
            m.box((0, -d / 2 - .9, 3.1), (w * .6, 1.8, .2), '#f4f1ea', bottom=True)
            m.box((0, -d / 2 - 1.75, 3.3), (w * .6, .08, .9), '#8e979b')
        m.box((w * .1, -d / 2 - 3.4, -5), (w * 1.5, 6.8, 5.05), made('#c9b48e', ASHLAR))  # the terrace, held by a wall
        if kind in ('villa', 'flats') and rnd.random() < .55:
            m.flatz(-w * .35, -d / 2 - 5.8, w * .15, -d / 2 - 3.2, .12, '~46bccb')
        m.box((w * .1, d * .1, -5), (w * 1.5, d, 4.95), made('#c9b48e', ASHLAR))
        if max(abs(x), y) < 430:
            plant_terrace(m, w * .1, -d / 2 - 6.8, w * 1.5, random.Random(int(x * 7 + y * 13)))
        for k in range(5):
            u = rnd.uniform(-.75, .95) * w
            if rnd.random() < .5:
                far_tree(m, u, d / 2 + 1.5, .6, .8, '#3f6b3c', rnd, 3.4)  # cypresses
            else:
                far_tree(m, u, d / 2 + 2, .8, rnd.uniform(1.5, 2.6), rnd.choice(('#5f8a3e', '#4f7f45')), rnd, 1.1)


def plant_terrace(m, x, y, wide, own):
    """A lower wall before that of the terrace, shrubs on the step between them, and some that hang over the upper edge."""
    m.box((x, y - 1.2, -6.5), (wide + 1.2, 2.6, 4.1), made('#b5a27e', ASHLAR))
    greens = '#5f8a3e', '#4f7f45', '#7f9060'
    for k in range(round(wide / 2.4)):
        u = x - wide / 2 + (k + own.uniform(.2, .8)) * 2.4
        m.far_leaves((u, y - 1.3, own.uniform(-2, -1.5)), own.uniform(.9, 1.6), own.choice(greens), .75)
        if own.random() < .3:
            m.far_leaves((u, y - .3, -.5), own.uniform(.6, 1), own.choice(greens), 1.3)
