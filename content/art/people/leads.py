"""The player's five leads. They are seen as large as a poster, so their clothes are cut, sewn and buttoned piece by piece."""
from wanted import *
from stature import between, shaped, rounded, washed

SEAM = .58  # how bright thread and shadow are along an edge


# ---- tailoring
def facing(m, T, zs, edge, col, deep=.0135, wide=.030, zip_=None):
    """The thick edges of an open jacket, with a band sewn along them. `edge`: half the opening's width by height."""
    for s in (-1, 1):
        rows = []
        for z in zs:
            across = (.004, 0), (0, deep * .6), (.002, deep), (wide - .002, deep * .92), (wide, .004), (wide + .002,
                                                                                                        -.004)
            rows.append([T.front(s * min(edge(z) + a, .97 * T.row(z)[1]), z, off) for a, off in across][::s])
        rows = [[p + V((0, .012, 0)) for p in rows[0]]] + rows
        tones = (SEAM, 1, 1, .9, SEAM)[::s]
        m.loft(rows, lambda i, j: shade(C(col), tones[j]), trunk_w, (False, False), closed=False)
        if zip_:
            steps = [zs[0] + (zs[-1] - zs[0]) * k / 44 for k in range(45)]
            teeth = (.001, -.002), (.002, .0025), (.007, .0025), (.008, -.002)
            m.plain('metal', m.loft,
                    [[T.front(s * (edge(z) + a), z, deep + off) for a, off in teeth][::s] for z in steps],
                    lambda i, j: shade(C(zip_), 1 if i % 2 else .45), trunk_w, (False, False), closed=False)


def pocket(m, T, x, low, high, col, button, half=.038, off=.006):
    """A patch pocket with a buttoned flap."""

    def piece(zs, half, tone, off):  # its lower corners are cut off
        edge = lambda z: half - (.006 if z == zs[0] else 0)
        T.strip(m, zs, lambda z: x - edge(z), lambda z: x + edge(z), shade(C(col), tone), off, trunk_w, nx=3)

    piece([low, low + .006, high], half, .95, off)
    piece([high - .036, high - .030, high + .004], half + .003, 1.05, off + .0055)
    disc(m, T.front(x, high - .022, off + .008), (0, -1, 0), .0062, .003, button, trunk_w(V((x, 0, high))), 8)


@slot("trousers")
def waist(m, S, T, z=.966, buckle='#b9a36a'):
    """Fly, pockets, loops and belt."""
    col = C(S['pants'])
    dark = shade(col, SEAM)
    T.strip(m, [.868, .90, .935, z + .004], -.003, .019, shade(col, 1.06), .0075, trunk_w, nx=1)
    for s in (-1, 1):
        slant = lambda v: .070 + (z - v) * 1.05
        lo = lambda v, s=s: min(s * slant(v), s * (slant(v) + .005))
        hi = lambda v, s=s: max(s * slant(v), s * (slant(v) + .005))
        T.strip(m, [z - .060, z - .04, z - .02, z], lo, hi, dark, .0060, trunk_w, nx=1, edge=False)
        T.strip(m, [.845, .852, .925], .088 * s - .046, .088 * s + .046, shade(col, 1.05), .0075, trunk_w, nx=3,
                back=True)
    m.plain('leather', band, m, T, z, z + .034, S['belt'], .0115)
    for x in (-.105, -.05, .05, .105):
        T.strip(m, [z - .004, z + .038], x - .0055, x + .0055, shade(col, 1.04), .0150, trunk_w, nx=1)
    m.plain('metal', m.hard_box, T.front(0, z + .017, .013), (.046, .007, .036), buckle, {"hips": 1}, .004)
    m.plain('leather', m.hard_box, T.front(0, z + .017, .0155), (.028, .005, .020), S['belt'], {"hips": 1}, .003)


def turned_collar(m, T, S, col, low=1.462, stand=1.536, out=.024, gap=27, point=.026):
    """Stands round the neck and is turned down, with a point on either side of the opening."""
    k = dict(man=1, woman=.84, strong=1.16, fat=1.12)[S['build']]
    q = [radians(a) for a in (gap, gap + 7, gap + 17, 62, 82, 104, 128, 154)]
    q += [2 * pi - a for a in reversed(q)]
    side = lambda a: min(a, 2 * pi - a)
    hem = lambda a: low - .020 * (cos(a) + 1) / 2 - point * gs(side(a), q[1], .20)
    ring = lambda r, z, drop=.026: [V((sin(a) * r * k, .012 - cos(a) * r * k, z - drop * (cos(a) + 1) / 2)) for a in q]
    m.loft([[T.at(hem(a) + .004, a, .002) for a in q], [T.at(hem(a), a, out)
                                                        for a in q], [T.at(hem(a) + .020, a, out + .007) for a in q],
            ring(.090, stand - .008),
            ring(.084, stand),
            ring(.077, stand - .002),
            ring(.070, 1.478)], lambda i, j: shade(C(col), 1 if i else SEAM), {"chest": .8, "neck": .2}, (False, False),
           closed=False)


def neckband(m, S, col):
    """The ribbed edge of a shirt without a collar."""
    k = dict(man=1, woman=.82, strong=1.15, fat=1.12)[S['build']]
    m.loft([[
        V((sin(a) * r * k, .013 - cos(a) * r * k, z - .017 * (cos(a) + 1))) for a in (2 * pi * (j + .5) / 20
                                                                                      for j in range(20))
    ] for r, z in ((.084, 1.490), (.079, 1.510), (.070, 1.515), (.058, 1.506))], col, {"chest": .85, "neck": .15},
           (False, False))


@slot("trousers", material="leather")
def straps(m, S, col, buckle, heights=(.115, .185)):
    """Round the boots."""
    for s, side in ((1, "left_"), (-1, "right_")):
        for z in heights:
            a, b, y = between(z, (.10, .0605), (.17, .0615), (.23, .0645)), between(z, (.10, .0715), (.23, .0745)), .013
            w = {side + "lower_leg": sm(.09, .16, z) * .6 + .4, side + "foot": .6 - sm(.09, .16, z) * .6}
            m.loft([[
                V((s * .104 + cos(t) * (a + o), y + sin(t) * (b + o), z + h)) for t in (2 * pi * (j + .5) / 14
                                                                                        for j in range(14))
            ] for h, o in ((-.010, -.004), (-.009, .003), (.009, .003), (.010, -.004))], col, w, (False, False))
            m.plain('metal', m.hard_box, V((s * (.104 + a + .002), y - .012, z)), (.006, .024, .022), buckle, w, .002)


def watch(m, S, leather='#2a1a12', dial='#d8c48a'):
    """On the left wrist."""
    K = 1 if S['build'] != 'woman' else .9
    u, vy = V((cos(A), 0, sin(A))), V((0, 1, 0))
    w = {"left_lower_arm": 1}
    ring = lambda t, r: [(SH + AD * t + u * (cos(a) * r * .84 * K) + vy * (sin(a) * r * K))
                         for a in (2 * pi * (j + .5) / 12 for j in range(12))]
    m.plain('leather', m.loft, [ring(t, r) for t, r in ((.488, .022), (.489, .0305), (.506, .0295), (.507, .02))],
            leather, w, (False, False))
    disc(m, SH + AD * .497 + u * .0235 * K, u, .0165, .007, dial, w, 12)


# ---- what they wear
def field_jacket(m, S):
    """A sniper's: open over a buttoned undershirt, sleeves rolled up, four pockets and a corduroy collar."""
    T0, T = trunk(S), trunk(S, .012)
    top, shirt = C(S['top']), C(S['shirt'])
    dark = shade(top, .80)
    legs(m, S, T0, S['pants'], grow=.002, top=1.03)
    shoes(m, S)
    waist(m, S, T0)
    m.loft([T.ring(z, 20, o)
            for z, o in ((1.006, -.008), (1.002, .003), (1.02, .003), (1.05, .002))] + [T.ring(z, 20) for z in UPPER],
           lambda i, j: top if i < 10 else shirt if j in (18, 19, 0) else dark, trunk_w, (True, True))
    arms(m, S, top, length=.405)
    cuff(m, S, ((.370, -.004), (.371, .010), (.398, .011), (.424, .009), (.425, -.006)), shade(top, 1.16))
    opening = lambda z: between(z, (1.0, .040), (1.20, .034), (1.48, .056))
    T.strip(m, zz(1.0, 1.462), lambda z: -opening(z) - .004, lambda z: opening(z) + .004, shirt, .0040, trunk_w, nx=6,
            edge=False)
    T.strip(m, [1.300, 1.34, 1.39, 1.43, 1.452], -.0105, .0105, shade(shirt, 1.04), .0068, trunk_w, nx=2)
    for z in (1.325, 1.365, 1.405):
        disc(m, T.front(0, z, .0080), (0, -1, 0), .0048, .002, '#5c4a38', {"chest": 1}, 8)
    facing(m, T, zz(1.0, 1.470), opening, shade(top, 1.04), zip_=S.get('zip', '#b9b4a4'))
    for s in (-1, 1):
        pocket(m, T, .104 * s, 1.232, 1.318, top, '#3a2a1c')
        pocket(m, T, .118 * s, 1.030, 1.110, top, '#3a2a1c', off=.010)
    turned_collar(m, T, S, S['collar'])
    neckband(m, S, shade(shirt, .97))
    straps(m, S, shade(C(S['shoes']), .7), '#b08d4a', (.195,))
    watch(m, S)


def biker_jacket(m, S):
    """Short, of leather, with broad lapels, zips wherever they fit, and a belt that hangs open."""
    T0, T = trunk(S), trunk(S, .010)
    top, shirt, steel = C(S['top']), C(S['shirt']), S['zip']
    legs(m, S, T0, S['pants'], grow=.001, top=1.03)
    shoes(m, S)
    waist(m, S, T0, buckle=steel)
    m.loft([T.ring(z, 20, o)
            for z, o in ((1.026, -.008), (1.022, .003), (1.05, .002))] + [T.ring(z, 20) for z in UPPER],
           lambda i, j: top if i < 9 else shirt if j in (18, 19, 0) else top, trunk_w, (True, True))
    arms(m, S, top, length=.515)
    cuff(m, S, ((.470, -.004), (.471, .0055), (.512, .0075), (.522, .0065), (.523, -.006)), shade(top, 1.5))
    opening = lambda z: between(z, (1.02, .030), (1.13, .018), (1.48, .062))
    T.strip(m, zz(1.022, 1.462), lambda z: -opening(z) - .004, lambda z: opening(z) + .004, shirt, .0040, trunk_w, nx=6,
            edge=False)
    facing(m, T, zz(1.022, 1.470), opening, shade(top, 1.15), deep=.012, zip_=steel)
    lapels(m, T, 1.16, lambda z: opening(z) + .002, .050, shade(top, 1.6), .0185)
    jacket_collar(m, T, shade(top, 1.5), .019, 1.505)
    for s in (-1, 1):
        for low, x0, lean in ((1.045, .062, .55), (1.185, .080, .35)):
            at = lambda z, d, s=s, low=low, x0=x0, lean=lean: s * (x0 + (z - low) * lean + d)
            lo, hi = sorted((0, .0055), reverse=s < 0)
            m.plain('metal', T.strip, m, [low + .015 * k for k in range(6)], lambda z: at(z, lo), lambda z: at(z, hi),
                    steel, .0055, trunk_w, nx=1, edge=False)
    m.plain('leather', band, m, T, 1.026, 1.052, shade(top, 1.5), .0075)
    m.plain('metal', m.hard_box, T.front(.062, 1.039, .016), (.030, .006, .034), steel, {"spine": 1}, .003)
    neckband(m, S, shade(shirt, .85))
    straps(m, S, shade(C(S['shoes']), 1.8), steel)


def shemagh(m, S):
    """A cloth wound round the neck."""
    k = dict(man=1, woman=.84, strong=1.14)[S['build']]
    col = C(S['shemagh'])
    n = 20
    wave = lambda t, z: 1 + .05 * sin(3 * t + z * 90) + .03 * sin(5 * t + 2)
    m.loft([[
        V((sin(t) * r * k * wave(t, z), .010 - cos(t) * r * k * 1.06 * wave(t, z), z - .020 * cos(t)))
        for t in (2 * pi * (j + .5) / n for j in range(n))
    ] for r, z in ((.070, 1.452), (.104, 1.462), (.112, 1.478), (.100, 1.492), (.104, 1.504), (.094, 1.520),
                   (.080, 1.526), (.062, 1.510))], lambda i, j: shade(col, (.72, 1, 1.05, .70, 1, 1.05, .8)[i]),
           {"chest": .7, "neck": .3}, (False, False))


@slot("trousers")
def cargo(m, S, T0):
    """Pockets on the thighs."""
    col = C(S['pants'])
    k = LEG[S['build']]
    for s in (-1, 1):
        bone = {lr(s) + "upper_leg": 1}
        m.plain('cloth', m.hard_box, V((s * (.097 + .079 * k), .0, .690)), (.030, .105, .135), shade(col, .96), bone,
                .010)
        m.plain('cloth', m.hard_box, V((s * (.097 + .083 * k), .0, .745)), (.032, .112, .045), shade(col, 1.08), bone,
                .006)


def soldier(m, S):
    """Kit over rolled sleeves; shemagh: its colour, or else a watch."""
    vest(m, dict(S, patch=None))
    T0, T = trunk(S), trunk(S, .004)
    for back, half, z in ((False, .040, 1.325), (True, .095, 1.29)):
        x = 0 if back else -.050
        T.strip(m, [z, z + .018, z + .036], x - half, x + half, S['patch'], .0300, trunk_w, back=back,
                nx=6 if back else 3)
    cargo(m, S, T0)
    if S.get('shemagh'): shemagh(m, S)
    else: watch(m, S, '#15171b', '#3fb0c9')


def greatcoat(m, S):
    """A gentleman's, with a silk scarf and a second row of buttons."""
    coat(m, S)
    T = trunk(S, .014)
    silk = C(S['silk'])
    for s in (-1, 1):
        inner = lambda z: between(z, (1.22, .012), (1.47, .050))
        lo = lambda z, s=s: min(s * inner(z), s * (inner(z) + .030))
        hi = lambda z, s=s: max(s * inner(z), s * (inner(z) + .030))
        m.plain('silk', T.strip, m, zz(1.23, 1.474), lo, hi, silk, .0165, trunk_w, nx=2)
    T.strip(m, [1.338, 1.350, 1.366], .088, .120, '#e4decf', .012, trunk_w, nx=2)
    for z in (1.20, 1.12):
        for x in (-.050, .070):
            disc(m, T.front(x, z, .020), (0, -1, 0), .0085, .004, '#b08d4a', {"spine": 1}, 10)


OUTFITS.update(field_jacket=field_jacket, biker_jacket=biker_jacket, soldier=soldier, greatcoat=greatcoat)

BOLD = dict(triangles=20000, finish=[shaped, rounded, washed])
LEADS = dict(
    lead_1=dict(
        BOLD, who="Lead role 1: sniper in a green jacket", build='man', wear='field_jacket', skin='#d69a76',
        hair='#4a2f1c', hairstyle='quiff', top='#2f4a2a', collar='#5e3d24', shirt='#d9d0bc', throat='#c8bfab',
        pants='#273044', belt='#5a3018', shoes='#4a2c18', foot='boot', iris='#3d7a9a', stubble=.22, smile=.0045,
        throat_width=.90, features=dict(faces.ORDINARY, jaw=-.3, wide=.5, long=-.3, jut=.4, ridge=.7, nose=.0, brows=.7,
                                        cheek=.9, plump=-.5, eye=1, mouth=.5)),
    lead_2=dict(
        BOLD, who="Lead role 2: woman in black and red", build='woman', cloth='leather', wear='biker_jacket',
        skin='#eebd9c', hair='#14100f', hairstyle='bob', top='#1a1b20', shirt='#b01c28', throat='#96171f',
        pants='#23252d', shoes='#141315', belt='#7a1a20', foot='boot', iris='#3f8a55', lips='#b8323a', zip='#c9c9c6',
        smile=.0050, throat_width=.92, features=dict(faces.ORDINARY, cheek=.9, lips=.6, eye=1, wide=.1, nose=-1,
                                                     nostrils=-1, slant=.7, long=-.3, plump=-.2)),
    lead_3=dict(BOLD, who="Lead role 3: soldier with heavy kit", build='strong', wear='soldier', skin='#7a4a30',
                hair='#100c0a', hairstyle='buzz', top='#a07c48', vest='#39402c', pants='#4d4a34', shoes='#3a2a1c',
                foot='boot', glove='#221f1a', sleeve=.40, shemagh='#a8452a', beard=.6, patch='#c8641e', smile=.0050,
                throat_width=.95, features=dict(faces.ORDINARY, wide=.6, jaw=.5, nose=.3, lips=.7, brows=.7, ears=-.2,
                                                eye=.8, long=-.5)),
    lead_4=dict(
        BOLD, who="Lead role 4: red-haired woman in a light vest", build='woman', wear='soldier', light=True,
        skin='#d09a74', hair='#8a3218', hairstyle='curly', top='#dcd8cc', vest='#155a68', pants='#5f5240',
        shoes='#3a2a1c', foot='boot', sleeve=.20, glove='#1e2126', iris='#4f7a3a', patch='#3fd0e0', smile=.0050,
        throat_width=.92, features=dict(faces.ORDINARY, long=-.5, cheek=.6, nose=-1, nostrils=-1, tip=.7, eye=1,
                                        mouth=.4, lips=.3)),
    lead_5=dict(
        BOLD, who="Lead role 5: grey-haired gentleman in a dark coat", build='man', wear='greatcoat', skin='#e0ae8c',
        hair='#bdb9b2', hairstyle='slick', top='#1f2740', silk='#8a1a28', shirt='#dfdbcf', tie='#3a3f52',
        pants='#1c2030', shoes='#15120f', beard=.35, age=.7, iris='#5d8fa8', smile=.0030, throat_width=.92,
        features=dict(faces.ORDINARY, long=.0, wide=.4, nose=.2, hook=.4, cheek=.7, plump=-.6, ridge=.5, brows=.5,
                      eye=.8)),
)
