"""What lies beside the road of the races: the ground, what grows on it, what people have built, and the lands of both.
In the axes of road.py: x is to the left, and the road runs along -y."""
import random
from math import copysign, cos, pi, sin

from mathutils import noise, Vector as V

from kit import colour, FACADE, FRONDS, LAMP_POOL, made, mix, shade, WINDOW
from signs import flat

RUST, CONC, YELLOW = '#8a4b2c', '#a39c8e', '#e0a52e'
# Some lands' asphalt has a colour of its own.
TAR = dict(plain='#3d4045', desert='#6a5a49', gorge='#7d5d47', snow='#505b66')
L, W, KERB = 50.0, 11.0, 10.42  # length of a piece, half width of the paving, where its kerb begins
VERGE = 14  # from here on a land has its own height


def drifts(m, rnd, col, tar):
    """Sand or snow that the wind has laid against the kerbs. It thins out towards the lanes, where it has the road's colour."""
    steps = 14
    for i in range(7):
        s, y, long = rnd.choice((1, -1)), -L * (i + rnd.uniform(.2, .6)) / 7, rnd.uniform(1.6, 3.4)
        wide = [rnd.uniform(.7, 1.5) for _ in range(7)]
        # From the kerb to the rim: how much of the way, and how thin it lies there.
        shades = [(q, made(mix(col, tar, thin), 'asphalt')) for q, thin in ((0, .1), (.35, .3), (.7, .75), (1, 1))]

        def place(k, q):
            t = k / steps
            n = min(5, int(t * 6))
            u = t * 6 - n
            reach = (wide[n] + (wide[n + 1] - wide[n]) * u * u * (3 - 2 * u)) * sin(pi * t)**1.5
            return s * (KERB - q * reach), y + long * (1 - 2 * t), .03

        for k in range(steps):
            for (p, near), (q, far) in zip(shades, shades[1:]):
                quad = [place(k + 1, q), place(k + 1, p), place(k, p), place(k, q)]
                m.poly(quad[::s], [far, near, near, far][::s])


# What the signs of shops show, about 1 m wide: a cup, a fish, a boot, a loaf, and a bottle.
WARES = [
    [[(-.4, .3), (.25, .3), (.15, -.3), (-.3, -.3)],
     [(.24, .2), (.45, .2), (.45, -.12), (.18, -.12), (.2, 0), (.33, 0), (.33, .09), (.23, .09)],
     [(-.5, -.36), (.35, -.36), (.35, -.44), (-.5, -.44)]],
    [[(-.5, 0), (-.25, .24), (.05, .24), (.28, .04), (.5, .26), (.5, -.26), (.28, -.04), (.05, -.24), (-.25, -.24)]],
    [[(-.2, .45), (.2, .45), (.2, -.05), (.5, -.2), (.5, -.42), (-.2, -.42)]],
    [[(-.5, -.25), (.5, -.25), (.5, .05), (.32, .27), (-.32, .27), (-.5, .05)]],
    [[(-.2, -.5), (.2, -.5), (.2, .1), (.08, .26), (.08, .5), (-.08, .5), (-.08, .26), (-.2, .1)]],
]


# ---------------------------------------------------------------- heights, the same at both ends of a piece
def swell(x, y, far, bumps):
    """From the verge up to `far` metres, with hills that end within the piece."""
    a = abs(x) - VERGE
    if a < 0:
        return -.06
    s = sin(pi * min(1, max(0, -y / L)))**2
    return -.06 + min(1, a / 30) * far * (1 + .5 * sin(x * .11)) + s * min(
        1, a / 14) * bumps * (noise.noise(V((x * .045, y * .06, 3))) + .25)


def hilly(x, y):
    return swell(x, y, 1.7, 2.4)


def flat_land(x, y):
    return swell(x, y, .9, .3) if abs(x) > 40 else -.06


def level(x, y):
    """Without bumps. A third piece has room for a sight that needs that."""
    return swell(x, y, 1.7, 0)


def shore(x, y, behind=hilly):
    """The sea is on the left."""
    return behind(x, y) if x < VERGE else -.06 - min(1, (x - VERGE) / 24) * 2.2


def level_shore(x, y):
    return shore(x, y, level)


def pass_road(x, y):
    """Along a slope: up on the right, down on the left."""
    a = max(0, abs(x) - VERGE)
    return swell(x, y, 1, 2) + (min(1, a / 45) * 17 if x < 0 else -min(1, a / 40) * 9)


SEA = -1.2
FAR = 230
BEACH = '#e3cf9c', '#dcc690', '#d2c38a'
DUNES = '#93a05a', '#87964f', '#9da564'  # behind it, on the side away from the sea
STREETS = '#a89f8e', '#9f9686', '#a89f8e'  # of a town that begins or ends; meadows lie behind them


def land(m, h, cols, seed, stuffs, cols2=None, wide=False, floor=None):
    """wide: it reaches as far as the fog lets one see, where in a bend its edge would hang before the sky.
    cols: colours to draw from; cols2: those at the far end; stuffs: of the near half and the far one.
    floor: two colours that take turns in soft patches instead."""
    X = [W, 13.95, 14, 19, 26, 36, 50, 70, 95] + ([140, FAR] if wide else [])
    rnd = random.Random(seed)
    n = 8

    green = lambda c, j: j > 2 and (c is STREETS or c is BEACH and s < 0)

    def pick(c, j):
        k = rnd.randrange(len(c)) if j > 2 else 0
        return DUNES[k] if green(c, j) else c[k]

    def ripe(i, j, s):
        """Alike at both ends, where any other piece may follow."""
        soft = .7 if j < 4 else 1  # beside the road the patches are narrow
        return .5 + (.45 * sin(i * 1.2 + j * 1.9 + seed * 2 + s) * min(1, i, n - i) + .27 * sin(j * 2.1)) * soft

    for s in (1, -1):
        g = [[(s * x, -L * i / n, h(s * x, -L * i / n)) for x in X] for i in range(n + 1)]
        for i in range(n):
            for j in range(len(X) - 1):
                c = pick(cols, j)
                if cols2:
                    c = mix(c, pick(cols2, j), min(1, max(0, (i + rnd.uniform(0, 1) - 1.5) / (n - 3))))
                q = (g[i][j], g[i + 1][j], g[i + 1][j + 1], g[i][j + 1])
                stuff = 'grass' if green(cols2 if cols2 and 2 * i >= n else cols, j) else stuffs[2 * i >= n]
                c = made(shade(c, rnd.uniform(.97, 1.03)), stuff)
                if floor:
                    c = [made(mix(*floor, ripe(i + a, j + b, s)), stuff) for a, b in ((0, 0), (1, 0), (1, 1), (0, 1))]
                    c = c if s > 0 else c[::-1]
                m.poly(q if s > 0 else q[::-1], c)
                if wide and X[j] >= 70: m.poly(q[::-1] if s > 0 else q, c)  # seen where a bend folds it over


def sea(m):
    for x0, x1, c in ((24, 27, '#f0ece0'), (27, 44, made('#4f9aa8', 'water')), (44, 95, made('#2f7288', 'water'))):
        m.poly([(x0, -L, SEA), (x1, -L, SEA), (x1, 0, SEA), (x0, 0, SEA)], c)


# ---------------------------------------------------------------- what grows
def shrub(m, x, y, z, k, seed):
    rnd = random.Random(seed)
    for i in range(2):
        m.crown((x + rnd.uniform(-.5, .5) * k, y + rnd.uniform(-.5, .5) * k, z + .28 * k),
                rnd.uniform(.32, .55) * k, ('#7f8a4a', '#8f8f52', '#6f7d42')[i % 3], .75)


def green_tree(m, x, y, z, h, seed, cols=('#5f8a3a', '#72994a', '#4f7a38')):
    rnd = random.Random(seed)
    m.tube([((x, y, z - .2), .2), ((x + .1, y, z + h * .6), .12)], '#6d5a48', 5)
    a = rnd.uniform(0, 6)
    for k, r, off in ((.66, .25, .13), (.72, .23, -.13), (.92, .21, 0)):
        m.crown((x + cos(a) * off * h, y + sin(a) * off * h, z + h * k), h * r, cols[seed % 3])


def leafy(place, along, off):
    """A corner of a palm's leaf or a fir's bough, which the shader Fronds cuts into leaflets: how far along its rib, and how far
    off it, from 0 to 1."""
    return place, along, off


def leaf(m, corners, col):
    m.poly([place for place, _, _ in corners],
           [(*colour(col)[:3], 1, FRONDS, -1 - along, off) for _, along, off in corners])


def fir(m, x, y, z, h, seed, snow=False, tone=None, wide=1, leans=.02):
    """Whorls of boughs that hang, each pointed where it ends. Far from the road there are fewer of them."""
    rnd = random.Random(seed)
    near = abs(x) < 21
    c, n, whorls = tone or ('#3f6a4a', '#4a7a4f', '#356044')[seed % 3], 7 if near else 5, 6 if near else 4
    m.tube([((x, y, z - .3), .022 * h), ((x, y, z + h * .5), .01 * h)], '#5f4a38', 5)
    lean = rnd.uniform(-leans, leans) * h
    for k in range(whorls):
        t = k / (whorls - 1)
        low, tip, r = .13 + .64 * t, .38 + .62 * t, (.25 - .18 * t) * h * wide
        turn = rnd.uniform(0, 6)
        rim = []
        for i in range(2 * n):
            out = r * (rnd.uniform(.9, 1.2) if i % 2 == 0 else .66)
            a, drop = turn + pi * i / n, (.012 * h if i % 2 else .045 * h)
            rim.append(V((x + lean * t + cos(a) * out, y + sin(a) * out, z + h * low - drop)))
        top = V((x + lean * t, y, z + h * tip))
        under = (x + lean * t, y, z + h * (low + .03))

        def boughs(reach, lifted, col):
            for i in range(0, 2 * n, 2):
                at = lambda j: top.lerp(rim[j % (2 * n)], reach) + V((0, 0, lifted))
                crest, end = leafy(top + V((0, 0, lifted)), .1, 0), leafy(at(i), .8, 0)
                leaf(m, [leafy(at(i - 1), .5, .8), end, crest], shade(col, .94))
                leaf(m, [end, leafy(at(i + 1), .5, .8), crest], col)

        boughs(1, 0, shade(c, .8 + .36 * t))
        if near:
            for a, b in zip(rim, rim[1:] + rim[:1]):
                m.poly([b.lerp(under, .1), a.lerp(under, .1), under], made(shade(c, .5), 'foliage'))
        if snow:  # it lies on the boughs, and has slid off their ends
            boughs(rnd.uniform(.66, .78), .012 * h, '#eef3f6')


def frond(m, foot, heading, length, lift, droop, col):
    """A palm's leaf, folded along its rib."""
    out, across = V((cos(heading), sin(heading), 0)), V((-sin(heading), cos(heading), 0))
    up = V((0, 0, 1))
    rib = lambda q: foot + out * (length * q**.9) + up * (lift * sin(min(q * 1.5, 1) * pi / 2) - droop * q**2.4)
    marks = (.06, .4, .72, 1)
    for side in (1, -1):
        edge = lambda q: rib(q) + (across * side - up * .55) * (length * .27 * (1 - .55 * q))
        for p, q in zip(marks, marks[1:]):
            corners = [leafy(rib(p), p, 0), leafy(rib(q), q, 0), leafy(edge(q), q, 1), leafy(edge(p), p, 1)]
            leaf(m, corners, col)
            leaf(m, corners[::-1], col)


def palm(m, x, y, z, h, seed):
    """Its trunk is ringed where old fronds have been. An outer wreath of them hangs, and an inner one stands up."""
    rnd = random.Random(seed)
    top = V((x + rnd.uniform(-.9, .9), y + rnd.uniform(-.6, .6), z + h))
    foot, bow = V((x, y, z - .2)), V((x * .7 + top.x * .3, y, z + h * .55))
    trunk = [(foot.lerp(bow, t).lerp(bow.lerp(top, t), t), (.21 - .09 * t) * (1.12, .9)[i % 2])
             for i, t in enumerate((0, .16, .32, .5, .66, .82, 1))]
    m.tube(trunk, lambda i, j: ('#9a7f5e', '#7d6444')[i % 2], 5, cap=(False, False))
    for i in range(13):
        inner = i > 8
        length, lift = ((rnd.uniform(2.1, 2.6), rnd.uniform(1.3, 1.8)) if inner else
                        (rnd.uniform(2.9, 3.6), rnd.uniform(.5, 1.1)))
        tone = shade('#5f8144' if inner else '#4a6b3c', rnd.uniform(.85, 1.12))
        frond(m, top, i * 2.4 + seed, length, lift, .5 if inner else 2.1, tone)


def cactus(m, x, y, z, h):
    """Ribbed, and round at its ends."""
    ribs = lambda i, j: ('#4f7d42', '#6f9c58')[j % 2]
    m.tube([((x, y, z - .2), .27), ((x, y, z + h - .16), .29), ((x, y, z + h), .18)], ribs, 6, cap=(False, True))
    for s, k in ((1, .45), (-1, .62)):
        elbow, tip = (x + s * .9, y, z + h * k), (x + s * .95, y, z + h * (k + .3))
        m.tube([((x, y, z + h * k), .18), (elbow, .2), (tip, .16)], ribs, 6, cap=(False, True))


def rock(m, x, y, z, r, col, seed, top=None, high=1):
    """A boulder of blunt faces; `top` lies on it: snow, moss or sand."""
    rnd = random.Random(seed)
    sides, turn, long = 7 if r > 1 else 5, rnd.uniform(0, 6), rnd.uniform(.75, 1.3)
    rings = []
    for out, up in ((1.05, -.3), (1, .3), (.5, .72)):
        rings.append([])
        for j in range(sides):
            a, q = turn + 2 * pi * j / sides, out * r * rnd.uniform(.86, 1.12)
            rings[-1].append((x + cos(a) * long * q, y + sin(a) * q, z + (up + rnd.uniform(-.08, .08)) * r * high))
    tones = [rnd.uniform(.86, 1.1) for _ in range(sides)]
    stone = lambda i, j: made(shade(col, tones[j] * (.9, 1.08)[i]), 'plaster')
    lies = top and made(top, 'sand')
    m.loft(rings, lambda i, j: lies if top and i and j % 3 else stone(i, j), (False, False))
    m.poly(rings[-1], lies or stone(1, 0))


def butte(m, x, y, z, r, t, rnd):
    """What wind has left of a plain: cliffs in layers, harder and softer ones by turns, over a skirt of rubble."""
    sides = 11
    rough = [1 + .13 * sin(2.1 * j + r) + rnd.uniform(-.07, .07) for j in range(sides)]
    rings = []
    profile = [(1.55, -.04), (1.05, .18)]
    for k in range(4):
        up, wide = .18 + .2 * k, 1 - .05 * k
        profile += [(wide, up + rnd.uniform(.12, .16)), (wide - .1, up + .2)]
    for q, high in profile:
        k = rnd.uniform(-.025, .025)
        ways = [(2 * pi * j / sides, r * (q * rough[j] + k)) for j in range(sides)]
        rings.append([(x + cos(a) * out, y + sin(a) * out * .9, z + t * high) for a, out in ways])
    layers = [rnd.choice(('#b5683f', '#c47a4a', '#a85c3a', '#cf8a58', '#d9a070')) for _ in rings]
    layers[0] = '#c08050'
    m.loft(rings, lambda i, j: made(shade(layers[i], 1 + .05 * sin(j * 2.7 + i)), 'plaster'), (False, '#d8a26a'))


NOWHERE = 0, 0, 0, 0  # in place of a building


def aside(x, y, building):
    """Where a tree stands that would grow through a building's roof: as far behind that. building: x, y, depth, width."""
    at_x, at_y, deep, wide = building
    if abs(x - at_x) < deep / 2 + 1 and abs(y - at_y) < wide / 2 + 1:
        return x + copysign(deep + 2, x)
    return x


def many(m, rnd, n, near, far, plant, h, sides=(1, -1), building=NOWHERE):
    """Scatters them; the nearer ones stand closer together."""
    for i in range(n):
        s = sides[i % len(sides)]
        x, y = s * (near + (far - near) * rnd.random()**1.5), -L * (i + rnd.random()) / n
        x = aside(x, y, building)
        plant(x, y, h(x, y), i)


# ---------------------------------------------------------------- what people have built
def pane(m, s, x, y0, y1, z0, z1, col):
    """On a wall that faces the road from the side s."""
    P = [(s * x, y0, z0), (s * x, y1, z0), (s * x, y1, z1), (s * x, y0, z1)]
    m.poly(P if s < 0 else [P[1], P[0], P[3], P[2]], col)


# What shops sell, by its strip of ../city/goods.png: to the signs in WARES, and others.
SOLD, GOODS = (1, 4, 16, 12, 6), range(1, 18)


def shop_glass(m, s, x, y0, y1, z0, z1, goods, frame=4):
    """A shop's lit window, in which the shader draws what is for sale. frame: which of its paints the bars have."""
    across = max(1, round((y1 - y0) / 1.7))
    told = (2 | frame << 2 | across - 1 << 5 | goods << 11) / 65535  # as `glazing` in ../city/kit.py
    a, b = (y0, y1) if s < 0 else (y1, y0)
    half, high = (y1 - y0) / 2, (z1 - z0) / 2
    m.poly([(s * x, a, z0), (s * x, b, z0), (s * x, b, z1), (s * x, a, z1)],
           [(1, .82, .6, told, WINDOW, u, v) for u, v in ((-half, -high), (half, -high), (half, high), (-half, high))])


WALLS = ('#e8c48a', '#d98a66', '#f0e2c4', '#9fb8a8', '#c96a52', '#e0a860', '#a8bccb', '#d9b0a0')
AWNINGS = ('#c8503c', '#3f7f8a', '#5f7d4a', '#d98a2e')

TOWN, FLATS, SHOPS, VILLA = range(4)  # as the shader Facade knows windows


def wall(m, p, q, z0, z1, windows, floors, col, kind):
    """From p to q, with its face to the right. The shader draws its windows."""
    house = 64 * (int(abs(p[0] * 7 + p[1] * 13)) % 12)  # each has its own curtains and lamps
    corners = ((p, z0, 0, 0), (q, z0, windows, 0), (q, z1, windows, floors), (p, z1, 0, floors))
    m.poly([(*at, z) for at, z, _, _ in corners],
           [(*colour(col)[:3], 1 - 16 * kind / 255, FACADE, house + u, v) for _, _, u, v in corners])


def house(m, s, y, w, floors, rnd, front=18.6, z=0, shop=True, col=None):
    """One of a street: y is its end that is met first."""
    col = col or rnd.choice(WALLS)
    kind = rnd.choice((TOWN, TOWN, FLATS if shop else VILLA))
    H, mid, back = floors * 3.1 + .7, y - w / 2, front + 9
    n, low = max(2, round(w / 2.5)), 3.4 if shop else 0
    near, far = (s * front, y), (s * front, y - w)
    if shop:
        shops = max(1, round(w / 3.4))
        for i in range(shops):  # each on its own, as the road bends what is in them
            a, b = (s * front, y - w * i / shops), (s * front, y - w * (i + 1) / shops)
            wall(m, *(a, b)[::s], z, z + low, 1, 1, shade(col, .8), SHOPS)
    wall(m, *(near, far)[::s], z + low, z + H, n, floors - shop, col, kind)
    wall(m, *((s * back, y), near)[::s], z - .8, z + H, 3, floors, shade(col, .94), kind)
    m.poly([(s * back, y - w, z), (s * back, y, z), (s * back, y, z + H), (s * back, y - w, z + H)][::s], col)
    if floors < 4:
        a, b, c = front - .5, front + 4.5, back + .3
        R = lambda q: [(s * a, q, z + H - .1), (s * c, q, z + H - .1), (s * b, q, z + H + 2.2)]
        m.loft([R(y - w - .1), R(y + .1)] if s < 0 else [R(y + .1), R(y - w - .1)],
               made(rnd.choice(('#b5543a', '#96604a', '#66717a')), 'tiles'))
        m.box((s * (front + 6.5), y - rnd.uniform(2, w - 2), z + H + 1.9), (.8, 1.1, 2.2), made('#a8664c', 'brick'))
    else:
        m.box((s * (front + 4.5), mid, z + H + .15), (9.8, w + .2, .5), made(shade(col, .85), 'ashlar'))
        if rnd.random() < .5:
            m.box((s * (front + 5), mid, z + H + 1.5), (3, 3.4, 2.4), made(shade(col, .9), 'plaster'))
    if w > 8:
        k = 1 + floors % 2
        bottom = z + .6 + 3.1 * k if shop else z + H / floors
        m.box((s * (front - .5), mid, bottom), (1, w * .55, .16), shade(col, .85))
        balustrade(m, s * (front - .95), mid, bottom + .08, w * .55)
    if not shop:
        dwelling(m, s, y, w, floors, rnd, front, z, H, n, col)
    if shop:
        shop_front(m, s, front, y, w, z, shops)
        c = rnd.choice(AWNINGS)
        for i in range(6):
            a, b = mid + w * (-.44 + .88 * i / 6), mid + w * (-.44 + .88 * (i + 1) / 6)
            m.both([(s * front, a, z + 3.5), (s * front, b, z + 3.5), (s * (front - 1.7), b, z + 2.8),
                    (s * (front - 1.7), a, z + 2.8)], c if i % 2 else '#f4ecd8')
        if rnd.random() < .6:  # a sign that hangs over the pavement
            with m.at(s * (front - .9), y - 1.2, z + 4.3):
                m.box((0, 0, 0), (1.3, .1, 1.0), c)
                m.box((0, .07, 0), (1.12, .04, .82), '#f7efdc')
                for part in WARES[int(-y * 3) % len(WARES)]:
                    flat(m, part, (0, .1, 0), .72, shade(c, .6), u=(-1, 0, 0))


def shop_front(m, s, front, y, w, z, windows):
    """A door, and what is for sale to its sides."""
    rnd = random.Random(round(-y * 100) + windows * 7 + (s > 0))
    wide, door = w / windows, rnd.randrange(windows)
    wood, sold = rnd.choice(('#3f5f5a', '#8a4434', '#41546d', '#6d4a34', '#4a5a3a')), SOLD[int(-y * 3) % len(SOLD)]
    put = lambda a, b, low, high, c, out: pane(m, s, front - out, a, b, z + low, z + high, c)
    for i in range(windows):
        middle, half = y - wide * (i + .5), wide * .42
        put(middle - half - .12, middle + half + .12, 0, 3, wood, .12)
        if i == door:
            put(middle - .78, middle + .78, 0, 2.75, mix(wood, '#fff4dc', .7), .15)
            put(middle - .6, middle + .6, .06, 2.55, shade(wood, .8), .18)
            shop_glass(m, s, front - .21, middle - .4, middle + .4, z + .95, z + 2.35, sold)
        else:
            shop_glass(m, s, front - .16, middle - half, middle + half, z + .6, z + 2.85, sold)


def dwelling(m, s, y, w, floors, rnd, front, z, H, windows, col):
    """What a house without a shop shows to the road: courses of stone, a door, and flowers below its windows."""
    stone, storey = mix(col, '#fff4dc', .55), H / floors
    for k in range(1, floors + 1):
        m.box((s * (front - .04), y - w / 2, z + storey * k - .06), (.24 if k == floors else .14, w, .18), stone)
    at = lambda i: y - w * (i + .5) / windows  # the middle of a window
    door = at(windows // 2)
    m.box((s * front, door, z + 1.32), (.20, 1.56, 2.64), stone)
    m.box((s * (front - .03), door, z + 1.16), (.22, 1.16, 2.24),
          rnd.choice(('#3f6f6a', '#8a4a34', '#4a5f7a', '#6d4a34')))
    m.box((s * (front - .4), door, z + 2.74), (.9, 1.9, .10), made('#b5543a', 'tiles'))
    blossom = rnd.choice(('#c8407a', '#d8563c', '#e8b04a', '#f0e6ea'))
    for i in range(windows):
        k = 1 if i % 2 else floors - 1
        if floors > 1 and (w <= 8 or k > 1):
            sill = z + storey * (k + .20)
            m.box((s * (front - .18), at(i), sill), (.34, 1.1, .24), '#a85a3c')
            m.crown((s * (front - .22), at(i), sill + .2), .42, blossom, .7)


def balustrade(m, x, y, z, wide):
    """Of iron, with flowers."""
    iron = '#3a4248'
    m.box((x, y, z + .9), (.07, wide, .07), iron)
    bars, s = round(wide / .36), 1 if x > 0 else -1
    for i in range(bars + 1):  # each a strip that faces the road and who comes
        a = y + wide * (i / bars - .5)
        P = [(x, a, z), (x - s * .04, a - .05, z), (x - s * .04, a - .05, z + .9), (x, a, z + .9)]
        m.poly(P[::s], iron)
    for i in (-1, 1):
        m.box((x, y + i * wide * .25, z + .2), (.3, wide * .34, .26), '#a85a3c')
        for q, col in ((-.08, '#d8563c'), (.08, '#e08aa0')):
            m.crown((x, y + wide * (i * .25 + q), z + .42), .34, col, .75)


def lamp_pool(m, x, y, r):
    """The light that a street lamp throws on the ground by night. It is cut up, so that it bends with the road."""
    rows = (-1, .42), (-.42, 1), (.42, 1), (1, .42)  # an octagon
    for (a, p), (b, q) in zip(rows, rows[1:]):
        corners = (p, a), (q, b), (-q, b), (-p, a)
        m.poly([(x + u * r, y + v * r, .13) for u, v in corners], [(1, .8, .46, .6, LAMP_POOL, *at) for at in corners])


def street_lamp(m, s, y, x=12.9, banner=None):
    m.bar((s * x, y, 0), (s * x, y, 6.6), .09, '#3f474b', 5)
    m.bar((s * x, y, 6.5), (s * (x - 2.2), y, 7.0), .06, '#3f474b', 4)
    m.box((s * (x - 2.3), y, 6.9), (.9, .4, .18), '*ffe0a8')
    lamp_pool(m, s * (x - 3.4), y, 6.8)
    if banner:
        m.both([(s * (x + .1), y, 5.6), (s * (x + 1.1), y, 5.6), (s * (x + 1.1), y, 3.4), (s * (x + .6), y, 3.0),
                (s * (x + .1), y, 3.4)], banner)
        sun = [(cos(pi * i / 8) * r, sin(pi * i / 8) * r) for i in range(16) for r in ((.38, .22)[i % 2],)]
        for u in (1, -1):
            for picture, z in ((sun, 4.4), ([(-.5, -.07), (.5, -.07), (.5, .07), (-.5, .07)], 5.3)):
                flat(m, picture, (s * (x + .6), y, z), 1, '#f4ecd8', u=(u, 0, 0), out=.02)


def poles(m, s):
    """With two wires, which hang alike where pieces meet."""
    for y in (-12.5, -37.5):
        m.bar((s * 13.5, y, -.2), (s * 13.5, y, 7.6), .13, '#6d5a48', 4)
        m.box((s * 13.5, y, 7.1), (1.7, .14, .14), '#5f4d3e')
        for x in (-.7, .7):
            P = [(s * 13.5 + x, y + q, 6.1 + 1.1 * (1 - abs(q) / 12.5)**2) for q in (12.5, 6, 0, -6, -12.5)]
            for a, b in zip(P, P[1:]):
                m.both([a, b, *((x - s * .03, y, z - .07) for x, y, z in (b, a))], '#4a4038')


def stall(m, rnd, x, y, s, z=0):
    """Fruit under an awning."""
    c = rnd.choice(AWNINGS)
    m.box((x, y, z + .55), (1.7, 3, .9), made('#a8744a', 'planks'))
    for j in range(3):  # what they sell
        m.box((x, y - 1 + j, z + 1.1), (1.4, .8, .25),
              rnd.choice(('#d8432f', '#e8a02e', '#7fa04a', '#c8407a', '#f0e0b0')))
    for j in range(4):
        a, b = y - 1.8 + .9 * j, y - .9 + .9 * j
        m.both([(x - s * 1.3, a, z + 2.5), (x - s * 1.3, b, z + 2.5), (x + s * 1.2, b, z + 3.1),
                (x + s * 1.2, a, z + 3.1)], (c, '#f7f0e0')[j % 2])
    for q in (-1.7, 1.7):
        m.bar((x - s * 1.2, y + q, z), (x - s * 1.2, y + q, z + 2.5), .05, '#f0e8d8', 3)


def container_stack(m, x, y, z, rnd, high):
    for k in range(high):
        c = rnd.choice(('#c8503c', '#3f7f8a', '#e0a52e', '#4f7a5a', '#46617f', '#d98a4a', '#e4dcc8'))
        m.box((x + rnd.uniform(-.2, .2), y, z + 1.3 + 2.6 * k), (2.5, 12, 2.55), made(c, 'sheet'))


# ---------------------------------------------------------------- the lands: (height, colours of the ground, what stands there)
def desert(m, rnd, k, h):
    drifts(m, rnd, '#c99f6b', TAR['desert'])
    poles(m, -1)
    taken = lambda x, y: k == 3 and x > 0 and y > -31  # by a sight
    free = lambda plant: lambda x, y, z, i: taken(x, y) or plant(x, y, z, i)
    many(m, rnd, 8, 15, 45, free(lambda x, y, z, i: shrub(m, x, y, z, rnd.uniform(.7, 1.4), i + k * 9)), h)
    many(m, rnd, 5, 15, 32, free(lambda x, y, z, i: cactus(m, x, y, z, rnd.uniform(2.2, 4))), h)
    for i in range(2 + k % 2):  # rocks that the wind has left
        s = (1, -1)[(i + k) % 2]
        x, y, r, t = s * rnd.uniform(34, 62), -8 - 17 * i - rnd.uniform(0, 6), rnd.uniform(4, 9), rnd.uniform(9, 19)
        if taken(x, y):
            x = 62
        butte(m, x, y, h(x, y), r, t, rnd)
    for i in range(3):
        x, y = rnd.choice((1, -1)) * rnd.uniform(17, 40), rnd.uniform(-L + 4, -4)
        x = -x if taken(x, y) else x
        rock(m, x, y, h(x, y), rnd.uniform(.7, 1.9), '#b5794f', i + k, '#d9ab74')


def bathing_hut(m, y, c):
    """Of striped boards on a low floor; its white gable and its door face the road."""
    white, front, back, half, eaves, ridge = '#f7f2e6', 15.5, 18.2, 1.1, 2.45, 3.45
    m.box((-(front + back) / 2 + .25, y, .12), (back - front + .9, 2 * half + .2, .36), made('#b08a60', 'planks'))
    for s in (1, -1):  # the long walls
        for i in range(5):
            a, b = (-(front + (back - front) * q / 5) for q in (i, i + 1))
            P = [(a, y + s * half, .2), (b, y + s * half, .2), (b, y + s * half, eaves), (a, y + s * half, eaves)]
            m.poly(P[::-s], (c, white)[i % 2])
        # The roof hangs over on all sides, with a white edge.
        low, high = (y + s * (half + .28), eaves - .2), (y, ridge + .06)
        for z, col in ((0, made(shade(c, .82), 'planks')), (-.1, white)):
            P = [(-front + .35, low[0], low[1] + z), (-back - .2, low[0], low[1] + z),
                 (-back - .2, high[0], high[1] + z), (-front + .35, high[0], high[1] + z)]
            m.poly(P[::-s] if z == 0 else P[::s], col)
        board = low, high, (high[0], high[1] - .24), (low[0], low[1] - .2)
        m.poly([(-front + .36, *p) for p in board][::-s], white)
    at = lambda q, z, out=0: (-front + out, y + q, z)
    m.poly([at(-half, .2), at(half, .2), at(half, eaves), at(0, ridge), at(-half, eaves)], c)
    for a, b, low, high, col, out in ((-half, -.86, .2, eaves, white, .03), (.86, half, .2, eaves, white, .03),
                                      (-.56, .56, .2, 2.2, white, .03), (-.42, .42, .3, 2.06, shade(c, .62), .06),
                                      (-.24, .24, 1.35, 1.8, '*ffc87800', .09)):
        m.poly([at(a, low, out), at(b, low, out), at(b, high, out), at(a, high, out)], col)


def coast(m, rnd, k, h):
    drifts(m, rnd, '#e0cb98', TAR['plain'])
    sea(m)
    for i in range(4):
        street_lamp(m, (1, -1)[i % 2], -6.25 - 12.5 * i)
    huts = (-16.8, -L / 2, 3.3, L) if k == 1 else NOWHERE
    many(m, rnd, 6, 15, 18, lambda x, y, z, i: palm(m, x, y, z, rnd.uniform(5.5, 7.5), i + k), h, building=huts)
    for i in range(9):  # umbrellas and towels
        x, y, c = 17 + rnd.uniform(0, 7), -3 - 5.2 * i, rnd.choice(AWNINGS)
        z = h(x, y)
        m.bar((x, y, z), (x, y, z + 2.1), .04, '#f0e8d8', 3)
        m.loft([[(x + cos(2 * pi * (j + .5) / 8) * r, y + sin(2 * pi * (j + .5) / 8) * r, z + v) for j in range(8)]
                for r, v in ((1.5, 1.8), (.05, 2.4))], lambda i, j: (c, '#f7f0e0')[j % 2], (False, False))
        m.poly([(x + .6, y - 2, z + .05), (x + 1.5, y - 2, z + .02), (x + 1.5, y - .2, z + .02),
                (x + .6, y - .2, z + .05)], rnd.choice(AWNINGS))
    for i in range(2):
        x, y = rnd.uniform(48, 85), rnd.uniform(-L + 8, -8)
        with m.at(x, y, SEA, rnd.uniform(0, 360)):
            m.box((0, 0, .3), (1.5, 5, .9), '#f4ecd8', 0, 1.15)
            m.bar((0, .4, .6), (0, .4, 7.5), .07, '#6d5a48', 3)
            m.both([(0, .3, 7.2), (0, .3, 1.2), (0, -2.6, 1.2)], rnd.choice(('#f7f0e0', '#e0a52e', '#c8503c')))
    y = -2
    while y > -44 and k < 3:  # bathing huts, or villas
        if k == 1:
            bathing_hut(m, y - 1.2, rnd.choice((*AWNINGS, '#5f9ab0', '#e8b44a')))
            y -= 3.4
        else:
            w = rnd.uniform(7, 9)
            house(m, -1, y, w, 2, rnd, 19 + rnd.uniform(0, 4), h(-20, y), False,
                  rnd.choice(('#f7f0e0', '#f0dcc0', '#f4e8d8')))
            y -= w + rnd.uniform(3, 6)
    many(m, rnd, 4, 15, 17, lambda x, y, z, i: palm(m, x, y - 1, z, rnd.uniform(5, 7), i + k + 9), h, (-1,), huts)
    many(m, rnd, 9, 36, 70, lambda x, y, z, i: shrub(m, x, y, z, rnd.uniform(1.6, 3), i + k), h, (-1,))


def town(m, rnd, k, h):
    for s in (1, -1):
        m.poly([(s * 12.2, -L, .10), (s * 19, -L, .10), (s * 19, 0, .10), (s * 12.2, 0, .10)][::s],
               made('#bdb3a0', 'slabs'))
        m.poly([(s * 15.4, -L, .11), (s * 18.2, -L, .11), (s * 18.2, 0, .11), (s * 15.4, 0, .11)][::s],
               made('#6d6e70', 'asphalt'))
        y = -.1
        while y > -L + 4:
            w = min(rnd.uniform(7.5, 12), L + y - .1)
            w = L + y - .1 if L + y - w < 6 else w
            house(m, s, y, w,
                  rnd.choice((2, 3, 3, 4, 5)) if k < 3 else rnd.choice((4, 5, 6)), rnd, 18.4 + rnd.uniform(0, .8))
            y -= w
        for i in range(2):
            street_lamp(m, s, -8 - 25 * i - 6 * (s > 0), banner=rnd.choice(AWNINGS))
        if k != 2:
            for i in range(2):
                green_tree(m, s * 14.2, -3 - 25 * i, .1, 4.4, i + k)
    if k == 2:
        market(m, rnd)


def market(m, rnd):
    """Stalls along both pavements, and pennants over the road."""
    for s in (1, -1):
        for i in range(9):
            stall(m, rnd, s * 14.3, -4 - 5.2 * i, s)
    for y in (-7, -19, -31, -43):
        P = [(18.4 - 1.84 * i, y, 10.5 - 2.2 * (1 - ((i - 10) / 10)**2)) for i in range(21)]
        m.rope(P[::4], .025, '#4a4038', 3)
        for i, (x, q, z) in enumerate(P[1:-1]):
            m.both([(x - .45, q, z), (x + .45, q, z), (x, q, z - 1.1)], (*AWNINGS, '#f7f0e0')[i % 5])


CROPS = ('#8a78b8', '#e3b93c', '#d9c172', '#7fa04a', '#c8604a', '#a3b85c')


# Across a row of plants: stalks, and what grows on them.
RIDGE = (-.7, -.2), (.7, -.2), (.72, .28), (.42, .74), (-.42, .74), (-.72, .28)


def fields(m, rnd, k, h):
    for s in (1, -1):
        c = CROPS[(k * 2 + (s > 0) * 3) % 6]
        for i in range(5):
            x = s * (16.4 + 2.1 * i)
            m.loft([[(x + a, q, h(x, q) + b) for a, b in RIDGE] for q in (-1, -17, -33, -49)],
                   lambda i, j: made((c, '#6f8f3e')[j in (1, 5)], 'leaves') if j else None, (False, False))
    for i in range(5):
        s = (1, -1)[i % 2]
        x, y = s * rnd.uniform(29, 46), -5 - 9 * i
        if k == 2:
            with m.at(x, y, h(x, y) + .75, rnd.uniform(0, 90)):
                m.lathe([(.8, -.7), (.8, .7)], '#e0c070', 10, 'x')
        else:
            x = aside(x, y, (-33, -20, 13, 21) if k == 3 else NOWHERE)  # of the farm
            green_tree(m, x, y, h(x, y), rnd.uniform(5, 7.5), i + k)
    for i in range(5):
        green_tree(m, (1, -1)[i % 2] * 14.6, -5 - 9.6 * i + rnd.uniform(-4, 4), 0, rnd.uniform(3.6, 6.8), i + k + 5,
                   ('#5f8a3a', '#86a04a', '#4a7438'))
    if k != 1:  # a farm
        s = (1, -1)[k % 2]
        x, y = s * 33, -26
        z = h(x, y)
        for w, d, u, c, r in ((12, 8, 0, '#b5483a', '#6d5a50'), (7, 7, 12, '#f0e6d0', '#a8503a')):
            m.box((x, y + u, z + 2), (d, w, 4.6), made(c, 'planks'))
            R = lambda q: [(x - d / 2 - .5, q, z + 4.2), (x + d / 2 + .5, q, z + 4.2), (x, q, z + 7)]
            m.loft([R(y + u + w / 2 + .4), R(y + u - w / 2 - .4)], made(r, 'tiles'))
            pane(m, s, abs(x) - d / 2 - .04, y + u - 1.3, y + u + 1.3, z, z + 3, '#f4ecd8')
            pane(m, s, abs(x) - d / 2 - .07, y + u - 1.1, y + u + 1.1, z, z + 2.8, shade(c, .8))
        gable(m, x, y + 15.55, z, '#f4ecd8', shade('#f0e6d0', .8))


def gable(m, x, y, z, frame, door):
    """A gate with a frame and a small window above it, on a wall that faces who comes."""
    for w, high, c, out in ((1.6, 3.1, frame, 0), (1.4, 2.9, door, .03)):
        m.poly([(x + w, y + out, z - .3), (x - w, y + out, z - .3), (x - w, y + out, z + high),
                (x + w, y + out, z + high)], c)
    for w, c, out in ((.6, frame, .38), (.42, '#3f4a50', .41)):
        m.poly([(x + w, y + out, z + 5.3 - w), (x - w, y + out, z + 5.3 - w), (x - w, y + out, z + 5.3 + w),
                (x + w, y + out, z + 5.3 + w)], c)


def birch(m, x, y, z, h, seed):
    rnd = random.Random(seed)
    lean = rnd.uniform(-.08, .08) * h
    m.tube([((x, y, z - .2), .016 * h), ((x + lean, y, z + h * .8), .008 * h)], '#d8d4c6', 5)
    c = ('#9aa846', '#86a04a', '#b8a844')[seed % 3]
    for up, r, off in ((.56, .17, .07), (.80, .15, -.05)):
        m.crown((x + lean * up + off * h, y, z + h * up), h * r, c, 1.25)


def undergrowth(m, x, y, z, r, seed, bloom=None):
    """A low bush, and the spikes of foxgloves above it."""
    m.crown((x, y, z + r * .3), r, ('#6f9440', '#86a04a', '#5c8238')[seed % 3], .7)
    for i in range(4 if bloom else 0):
        a = seed + 1.7 * i
        q, top = (x + cos(a) * r * .6, y + sin(a) * r * .6), z + r * (1.7 + .3 * i)
        m.both([(q[0] - .12, q[1], z + r * .6), (q[0] + .12, q[1], z + r * .6), (q[0], q[1], top)], bloom)


def forest(m, rnd, k, h):
    """Stands of firs, each of one age and tone with its young ones before it, and clearings between them."""
    tones = '#2f5a48', '#4a7a4f', '#5f8440', '#3a6650', '#6a8a4c', '#35604a'
    for i in range(8):
        s, y0 = (1, -1)[i % 2], -L * (i // 2 + rnd.uniform(.2, .8)) / 4
        x0, age, tone = 17 + 6 * rnd.random(), rnd.uniform(7, 13), tones[(i * 5 + k) % 6]
        for j in range(3):
            x, y = s * (x0 + j * rnd.uniform(2, 9)), max(-L, min(0, y0 + rnd.uniform(-5, 5)))
            fir(m, x, y, h(x, y),
                age * (rnd.uniform(.3, .5), 1, rnd.uniform(.7, 1.25))[j], i + j + k, False,
                shade(tone, rnd.uniform(.88, 1.15)), rnd.uniform(.7, 1.15), .06)
    many(m, rnd, 4, 15.5, 30, lambda x, y, z, i: birch(m, x, y, z, rnd.uniform(5, 8.5), i + k), h)
    many(m, rnd, 4, 14.6, 20, lambda x, y, z, i: shrub(m, x, y, z, rnd.uniform(.6, 1.3), i + k * 3), h)
    many(m, rnd, 5, 15, 24, lambda x, y, z, i: rock(m, x, y, z, rnd.uniform(.4, 1.3), '#8b8c82', i + k, '#7d9650'), h,
         (-1, 1))
    many(
        m, rnd, 14, 14.5, 20, lambda x, y, z, i: undergrowth(m, x, y, z, rnd.uniform(.35, .75), i,
                                                             (None, '#d870b0', None, '#f4e08a')[i % 4]), h)
    for i in range(k):  # felled
        x, y = (1, -1)[i % 2] * 16.2, -12 - 13 * i
        for a, b in ((-.5, .3), (.5, .3), (0, 1.1)):
            m.bar((x + a, y, h(x, y) + b), (x + a, y - 5.5, h(x, y) + b), .42, '#8a6a4a', 6, '#d9b98a')


def snow(m, rnd, k, h):
    drifts(m, rnd, '#eef2f6', TAR['snow'])
    hut = ((1, -1)[k % 2] * 21, -30, 8.4, 10) if k != 3 else NOWHERE
    many(m, rnd, 22, 15, 46, lambda x, y, z, i: fir(m, x, y, z, rnd.uniform(5, 10), i + k, True), h, building=hut)
    for i in range(4):
        x, y = -rnd.uniform(19, 34), -4 - 12 * i
        rock(m, x, y, h(x, y), rnd.uniform(1.5, 3.4), '#8d8a8c', i + k, '#eaf0f7', 1.5)
    for i in range(5):
        for s in (1, -1):
            m.bar((s * 13.2, -2 - 10 * i, 0), (s * 13.2, -2 - 10 * i, 3.2), .06, '#d8432f', 3)
    if hut != NOWHERE:
        x, y = hut[:2]
        s, z = copysign(1, x), h(x, y)
        m.box((x, y, z + 1.4), (6, 8, 4.2), made('#8a5a3a', 'planks'))
        R = lambda q: [(x - 4.2, q, z + 3), (x + 4.2, q, z + 3), (x, q, z + 6.2)]
        m.loft([R(y + 5), R(y - 5)], '#eef3f6')
        for u in (-2, 2):
            pane(m, s, abs(x) - 3.04, y + u - .7, y + u + .7, z + 1.2, z + 2.5, '*ffd890')
        m.box((x - s * 1.6, y + 1, z + 5.6), (.9, .9, 2.6), made('#8d8a86', 'ashlar'))
        for a, wide, low, high, c, out in ((-1.4, .75, -.6, 2.3, '#e4ecf2', 0), (-1.4, .6, -.6, 2.15, '#4f7a5a', .03),
                                           (1.3, .85, .9, 2.6, '#e4ecf2', 0), (1.3, .7, 1.05, 2.45, '*ffd890', .03)):
            front = y + 4.04 + out
            m.poly([(x + a + wide, front, z + low), (x + a - wide, front, z + low), (x + a - wide, front, z + high),
                    (x + a + wide, front, z + high)], c)


def works(m, rnd, k, h):
    for s in (1, -1):
        for i in range(3):
            if (i + k + s) % 3:
                container_stack(m, s * rnd.uniform(17, 19), -9 - 16 * i, h(s * 18, -9), rnd, rnd.choice((1, 2, 3)))
            else:  # a tank
                x, y = s * 22, -9 - 16 * i
                with m.at(x, y, h(x, y)):
                    m.lathe([(4.6, -.3), (4.6, 6.5), (3.6, 7.6), (.4, 8)],
                            made(rnd.choice(('#e4dcc8', '#b9c4c9', '#c9a27a')), 'sheet'), 12)
                    m.lathe([(4.66, 4.6), (4.66, 5.4)], rnd.choice(AWNINGS), 12, cap=(False, False))
    for i in range(2):
        x, y = (1, -1)[(i + k) % 2] * rnd.uniform(34, 50), -14 - 22 * i
        t = rnd.uniform(20, 30)
        for q in range(4):
            m.tube([((x, y, t * q / 4 - .4), 1.7 - .2 * q), ((x, y, t * (q + 1) / 4 - .4), 1.5 - .2 * q)],
                   ('#d8cfc0', '#c8503c')[q % 2] if q > 1 else '#b0705a', 8, cap=(False, True))
        m.box((x, y, t + .3), (.7, .7, .5), '*ff5040')
    street_lamp(m, 1, -12)
    street_lamp(m, -1, -37)
