"""The hill around the terraced district: meadows that are green in their hollows and gold above, woods, olive groves and
vineyards, and paths that wind up between them to the houses. Nobody comes nearer to it than 120 m."""
import random
from math import cos, hypot, pi, sin

from mathutils import Vector as V
from mathutils.bvhtree import BVHTree
from mathutils.interpolate import poly_3d_calc

from background import far_tree
from kit import FLATS, made, mix, PATH, shade, TOWN, VILLA, Z
from shared.made import ASHLAR, FELT, PANTILES
from walls import Wall


def steps(*stretches):
    """Coordinates from the first stretch's start on; stretch: its start, its end and about how far apart they are."""
    found = []
    for start, end, apart in stretches:
        n = round((end - start) / apart)
        found += [start + (end - start) * k / n for k in range(n)]
    return found + [stretches[-1][1]]


# The ground's corners stand where these cross, before they stray.
INNER, NEAR, FAR = 121, 300, 460  # as far as the district's own ground, as a scope shows each branch, as one sees trees
XS = steps((-800, -FAR, 68), (-FAR, -NEAR, 27), (-NEAR, -INNER, 12), (-INNER, INNER, 12.1), (INNER, NEAR, 12),
           (NEAR, FAR, 27), (FAR, 800, 68))
YS = [-128, -118, -113, -107, *steps((-95, INNER, 12), (INNER, NEAR, 12), (NEAR, FAR, 23), (FAR, 880, 60))]

GREEN = '#7c9347'  # of moist hollows
SHADY = '#4f6b33'  # under trees
VINES, ROWS_APART = '#6a8a3c', 3.4

# Those that begin at the gardens go on where the paths between the plots end.
PATHS = (
    ((-58, 124), (-64, 150), (-34, 178), (-62, 214), (-24, 250), (-58, 300), (-30, 350), (-70, 420), (-50, 520)),
    ((36, 124), (30, 148), (64, 176), (38, 212), (86, 246), (70, 300), (120, 350), (100, 430), (140, 520)),
    ((-148, 78), (-158, 112), (-134, 150), (-176, 186), (-150, 232), (-212, 268), (-190, 330), (-250, 400)),
    ((130, 20), (158, 44), (150, 84), (190, 110), (176, 156), (226, 190), (210, 250), (270, 300), (260, 390)),
    ((-320, 168), (-262, 196), (-176, 186), (-110, 206), (-62, 214), (-10, 224), (38, 212), (110, 200), (176, 156),
     (250, 140), (330, 160)),
    ((-300, 92), (-262, 130), (-262, 196), (-300, 250)),
)


def way_through(places, n=9):
    """A path's points, a few metres apart."""
    points = [V(p) for p in places]
    points = [points[0] * 2 - points[1], *points, points[-1] * 2 - points[-2]]
    way = []
    for a, b, c, d in zip(points, points[1:], points[2:], points[3:]):
        way += [(2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t**3) / 2
                for t in (k / n for k in range(n))]
    return way + [points[-2]]


def knolls(x, y):
    """How high they rise, from -1 to 1. Hollows between them are moist."""
    return .6 * sin(x * .026 + 1.3 + sin(y * .011)) * sin(y * .031 + x * .007) + .4 * sin(x * .061 -
                                                                                          y * .018) * cos(y * .053 + 2)


def woods(x, y):
    """How deep within one a place lies, below 0 outside."""
    wood = sin(x * .034 + y * .013 + 2) * sin(y * .038 - x * .010 + .6) + .4 * sin(x * .083 - 1) * sin(y * .077 +
                                                                                                       x * .03)
    return wood - .36


def within(x, y, plots):
    """How far a place lies inside one of these ellipses of middle and radii: 0 outside, and 1 from near its rim on."""
    return max(min(1, max(0, (1.08 - hypot((x - a) / p, (y - b) / q)) * 5)) for a, b, p, q in plots)


VINEYARDS = (104, 150, 38, 20), (-112, 158, 26, 22), (-6, 282, 40, 24), (232, 92, 34, 26), (-212, 142, 30, 24)
OLIVES = (4, 156, 30, 17), (-196, 224, 30, 24), (136, 262, 36, 26), (176, 22, 26, 22), (-96, 262, 26, 24)


class Hillside:
    """height: the land's, by place; road: its points with their heights; meadow: its paint; shore: the same, by place."""

    def __init__(self, m, height, road, meadow, shore):
        self.m, self.land, self.road, self.meadow, self.shore = m, height, road, meadow, shore
        self.random = random.Random(5)
        self.ways = [way_through(places) for places in PATHS]
        self.taken = []  # by houses and trees: x, y and radius

    def height(self, x, y):
        rise = min(1, max(0, max(abs(x), y) - 124) / 60) * min(1, max(0, y + 80) / 50)
        z = self.land(x, y) - .35 + rise * 5 * knolls(x, y)
        if max(abs(x), y) < 124:  # under the district's own ground, also where a large face cuts across a hollow
            return z - .15
        # The road lies free, also where a large face passes under it.
        away, level = min((hypot(p.x - x, p.y - y), p.z) for p in self.road)
        return min(z, level - .9 + max(0, away - (18 if abs(x) < NEAR - 12 else 36)) * .3)

    def to_road(self, x, y):
        return min((p.x - x)**2 + (p.y - y)**2 for p in self.road[::3])**.5

    # ---------------------------------------------------------------- the ground
    def build_ground(self):
        """Of triangles whose corners run into each other."""
        m, corners, ids, paints, triangles = self.m, {}, {}, {}, []
        for i, x in enumerate(XS):
            for j, y in enumerate(YS):
                free = min(1, max(0, max(abs(x), y) - INNER - 1) / 20) * min(1, max(0, y + 90) / 20)
                free *= 0 < i < len(XS) - 1 and 0 < j < len(YS) - 1
                if free:
                    x1 = x + free * self.random.uniform(-.25, .25) * (XS[i + 1] - XS[i - 1]) / 2
                    y1 = y + free * self.random.uniform(-.25, .25) * (YS[j + 1] - YS[j - 1]) / 2
                else:
                    x1, y1 = x, y
                corners[i, j] = V((x1, y1, self.height(x1, y1)))
        for at, p in corners.items():
            ids[at] = k = m.vert(p)
            paints[at], m.uv[k] = self.cover(p)
        for i in range(len(XS) - 1):
            for j in range(len(YS) - 1):
                if -INNER <= XS[i] and XS[i + 1] <= INNER and YS[j + 1] <= INNER:
                    continue  # the district has its own
                a, b, c, d = (i, j), (i + 1, j), (i + 1, j + 1), (i, j + 1)
                for three in ((a, b, c), (a, c, d)) if (i + j) % 2 else ((a, b, d), (b, c, d)):
                    m.blend([ids[at] for at in three], [paints[at] for at in three])
                    triangles.append([ids[at] for at in three])
        self.triangles = triangles
        self.ground = BVHTree.FromPolygons(m.points, triangles)

    def cover(self, p):
        """-> the paint there, and the row of vines with how much soil shows between them."""
        x, y = p.x, p.y
        if y < -95:
            return self.shore(*p), (0, 0)
        out = max(abs(x), y) - INNER
        green = .42 - .95 * knolls(x, y) - out / 330 + .5 * max(0, 1 - out / 45)
        paint = mix(self.meadow, self.as_meadow(GREEN), min(1, max(0, green)))
        paint = mix(paint, self.as_meadow(SHADY), min(1, max(0, woods(x, y) * 7 + .7)))
        vines = within(x, y, VINEYARDS)
        paint = mix(paint, self.as_meadow(VINES), vines)
        return paint, ((y + 7 * sin(x * .03)) / ROWS_APART, .62 * vines)

    def as_meadow(self, paint):
        """That paint on what the meadow is made of."""
        return (*mix(paint, paint, 0)[:3], *self.meadow[3:])

    def slope(self, x, y):
        """How high the ground is."""
        p = self.ground.ray_cast(V((x, y, 999)), -Z)[0]
        return p.z if p else self.height(x, y)

    def tread_paths(self):
        """They lie on the meadow and are as light and green as that is."""
        m = self.m
        for way in self.ways:
            rows = []
            for k, p in enumerate(way):
                aside = (way[min(k + 1, len(way) - 1)] - way[max(k - 1, 0)]).normalized().orthogonal()
                row = []
                for out in (-3.4, 0, 3.4):
                    q = p + aside * out
                    hit, _, face, _ = self.ground.ray_cast(V((*q, 999)), -Z)
                    if hit is None:
                        break
                    i = m.vert(hit + Z * (.12 + p.length * .0006))
                    m.uv[i] = out * .5, PATH
                    below = self.triangles[face]
                    m.laid_on[i] = list(zip(below, poly_3d_calc([m.points[v] for v in below], hit)))
                    row.append(i)
                rows.append(row)
            for low, high in zip(rows, rows[1:]):
                if len(low) == len(high) == 3:
                    for k in (0, 1):
                        m.face((low[k + 1], low[k], high[k], high[k + 1]), self.meadow)

    # ---------------------------------------------------------------- houses and trees
    def take(self, x, y, r, from_path=2.2):
        """Whether nothing stands there yet, nor does a road or path pass."""
        if (abs(x) < 128 + r and y < 128 + r) or self.to_road(x, y) < r + 5:
            return False
        if any((x - a)**2 + (y - b)**2 < (r + q)**2 for a, b, q in self.taken):
            return False
        if any((p.x - x)**2 + (p.y - y)**2 < (r + from_path)**2 for way in self.ways for p in way):
            return False
        self.taken.append((x, y, r))
        return True

    def settle(self):
        rnd = random.Random(77)
        for way in self.ways:  # houses stand beside the paths
            for p in way[12::5]:
                q = p + V((rnd.choice((-1, 1)) * rnd.uniform(15, 22), rnd.uniform(-4, 8)))
                if max(abs(q.x), q.y) > 165 and rnd.random() < .62 and self.take(*q, 13, 0):
                    far_building(self.m, *q, self.slope(*q) + .6, rnd)
        for _ in range(420):  # farther off in hamlets
            x, y = rnd.uniform(-650, 650), rnd.uniform(-85, 540)
            is_hamlet = sin(x * .021 + 1) * sin(y * .027 + x * .004) > .1
            if max(abs(x), y) > 290 and is_hamlet and self.take(x, y, 13):
                far_building(self.m, x, y, self.slope(x, y) + .6, rnd)
        self.line_paths(rnd)
        self.plant_olives(rnd)
        self.plant_woods(rnd)
        self.strew_thickets(rnd)

    def line_paths(self, rnd):
        """Cypresses accompany them for a while."""
        for number, way in enumerate(self.ways):
            for k, p in enumerate(way[2:-1:2]):
                if max(abs(p.x), p.y) < 400 and sin(k * .22 + number * 2) > .3:
                    aside = (way[2 * k + 3] - p).normalized().orthogonal() * (3.6 if number % 2 else -3.6)
                    q = p + aside
                    if self.take(*q, 1, 1.6):
                        far_tree(self.m, *q, self.slope(*q) + .1, rnd.uniform(1.1, 1.6), '#3f6b3c', rnd, 3.6)

    def plant_olives(self, rnd):
        """In rows along the slope, as far as its knolls let them."""
        for a, b, p, q in OLIVES:
            for k in range(int(-p / 7), int(p / 7) + 1):
                for r in range(int(-q / 7), int(q / 7) + 1):
                    x, y = a + k * 7 + r % 2 * 3 + rnd.uniform(-1, 1), b + r * 7 + 3 * sin(k * .8) + rnd.uniform(-1, 1)
                    if hypot((x - a) / p, (y - b) / q) < 1 and rnd.random() < .9 and self.take(x, y, 1.5):
                        self.plant(x, y, rnd.uniform(1.7, 2.5), '#7f9060', rnd, .45)

    def plant_woods(self, rnd):
        """Crown beside crown. Only at a wood's hem does one see trunks."""
        greens = '#5f8a3e', '#4f7f45', '#6f9440', '#577f4a', '#7d8f4c'
        for apart, start, end in ((6.2, INNER, 300), (9, 300, 620)):
            n = int(end / apart)
            for i in range(-n, n + 1):
                for j in range(int(-75 / apart), n + 1):
                    x, y = (i + rnd.uniform(-.4, .4)) * apart, (j + rnd.uniform(-.4, .4)) * apart
                    deep = woods(x, y)
                    if not start < max(abs(x), y) <= end or deep < 0 or max(within(x, y, VINEYARDS), within(
                            x, y, OLIVES)):
                        continue
                    if not self.take(x, y, apart * .36, 3):
                        continue
                    radius = apart * rnd.uniform(.52, .72)
                    kind = greens[int(3 + 2.4 * sin(x * .05) * sin(y * .06 + 1) + rnd.random()) % 5]
                    if woods(x, y - 8) < 0 or deep < .05:
                        self.plant(x, y, radius, kind, rnd, rnd.uniform(.25, .7))
                    else:
                        z, turn = self.slope(x, y) + radius * rnd.uniform(.8, 1.2), rnd.uniform(0, 2 * pi)
                        for k in range(3 if max(abs(x), y) < 240 else 1):  # near by, one ball would be topiary
                            a, out = turn + 2.1 * k, radius * .45 * (k > 0)
                            self.m.far_leaves((x + cos(a) * out, y + sin(a) * out, z + radius * (.25, -.15, -.3)[k]),
                                              radius * (.82, .66, .6)[k] * (1 if max(abs(x), y) < 240 else 1.22),
                                              shade(kind, rnd.uniform(.86, 1.1)), .85)

    def plant(self, x, y, r, green, rnd, bare):
        """A tree, as one sees it from below its slope. bare: how much of its trunk shows, of the crown's radius."""
        m, z, green = self.m, self.slope(x, y), shade(green, rnd.uniform(.9, 1.08))
        if max(abs(x), y) > 300:
            side = Z.cross(V((-x, -y, 0))).normalized() * r * .1
            m.poly([V((x, y, z - .5)) - side, V((x, y, z - .5)) + side, V((x, y, z + r * (bare + .6)))], '#6f5a46')
            return m.far_leaves((x, y, z + r * (bare + .6)), r, green, .85)
        lean, turn = rnd.uniform(-.25, .25) * r, rnd.uniform(0, 2 * pi)
        m.tube([((x, y, z - .5), r * .1), ((x + lean, y, z + r * (bare + .5)), r * .06)],
               rnd.choice(('#6f5a46', '#7a6248', '#66584a')), 4, cap=(False, False))
        for k, (out, up, size) in enumerate(((0, .85, .78), (.5, .5, .6), (.5, .55, .55))):
            a = turn + k * 2.6
            m.leaves((x + lean + cos(a) * r * out, y + sin(a) * r * out, z + r * (bare + up)), r * size,
                     shade(green, rnd.uniform(.93, 1.07)), rnd.randrange(9999), .8)

    def strew_thickets(self, rnd):
        """Shrubs and rocks in groups, most of them before a wood, and lone trees; between them the meadow is open."""
        kinds = '#5f8a3e', '#7a8f4a', '#6f8c50', '#d0b23f', '#8f78b4', '#5f8a3e'
        for group in range(700):
            x, y = rnd.uniform(-330, 330), rnd.uniform(-70, 340)
            deep = woods(x, y)
            if max(abs(x), y) < 130 or deep > .05 or rnd.random() > .16 + (deep > -.14):
                continue
            if deep < -.2 and rnd.random() < .5 and self.take(x, y, 3):
                self.plant(x, y, rnd.uniform(2.6, 4), kinds[group % 3], rnd, .5)
            elif rnd.random() < .35 and self.take(x, y, 1.6):
                r = rnd.uniform(1, 2.2)
                self.m.blob((x, y, self.slope(x, y)), r, made(rnd.choice(('#a2967e', '#94897a')), FELT), group, .6, 1)
            for k in range(rnd.randrange(3, 8)):
                turn, out, r = rnd.uniform(0, 2 * pi), rnd.uniform(1, 4.5), rnd.uniform(.6, 1.5)
                p = x + cos(turn) * out, y + sin(turn) * out * .7
                if self.take(*p, r * .5):
                    kind = kinds[group % 6 if k % 3 else 0]
                    self.m.far_leaves((*p, self.slope(*p) + r * .35), r, shade(kind, rnd.uniform(.88, 1.1)), .75)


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
