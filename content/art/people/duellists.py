"""Those whom one meets in matches. Each has a face, a build and an outfit of his own, and any of them can be on either side:
shirts and jackets in a pure grey take their side's colour in the game, the darker the grey the deeper. All else keeps its
own, so that they look like people in clothes: it is charcoal, brown, sand, mustard or olive, since red or blue would tell of the other side."""
from math import atan2, cos, pi, radians, sin

from mathutils import Matrix, Vector as V
from mathutils.bvhtree import BVHTree

from body import arms, C, chin_strap, HZ, ring_xy, round_helmet, slot, span
from clothes import (band, BUCKLE, hoodie, jacket, legs, low_kit, OPEN, OUTFITS, pouch, shell, stitched, strap,
                     thigh_pockets, trunk, zz)
from footwear import shoes
from kit import circle, shade

M, W, F, B = 'man', 'woman', 'fat', 'strong'
CLOTH, YOKE, PIPING = '#808080', '#6c6c6c', '#b0b0b0'  # of his side's colour
CHARCOAL = '#2b2e33'
KHAKI, OLIVE, SAND, BROWN = '#75654a', '#4b4f35', '#94845f', '#54402e'  # trousers and hats: both sides wear each
SLATE, STONE, MUSTARD, CREAM = '#41454a', '#a39a85', '#a67c2c', '#cfc3a4'
STEEL = '#6c7076'
BROAD = {M: 1, W: .88, B: 1.12, F: 1.08}

HAT_CORNERS = 36


# ---- What is worn below


def shirt(m, S):
    """Tucked in, with a darker yoke and piping at the cuffs, over trousers with large pockets."""
    T0, T = trunk(S), trunk(S, .004)
    top, yoke = C(CLOTH), C(YOKE)
    legs(m, S, T0, S['pants'], grow=.009)
    stitched(m, S, T0)
    thigh_pockets(m, S)
    shoes(m, S)
    shell(m, T, [1.0, 1.02] + OPEN, lambda i, j: yoke if i >= 8 else top, cap=(False, True))
    T.strip(m, zz(1.03, 1.470), -.012, .012, shade(yoke, 1.15), .0035)
    stand_up_collar(m, S, yoke)
    arms(m, S, top, length=S.get('sleeve', .515), glove=S.get('glove'), cuff=yoke)
    low_kit(m, dict(S, light=True), T0, off=.010, edge=.012)


def stand_up_collar(m, S, col):
    k = {M: 1, W: .86, B: 1.16, F: 1.12}[S['build']]
    rings = ((.070, .074, 1.456, .022), (.101, .110, 1.462, .021), (.099, .104, 1.482, .015), (.087, .088, 1.508, .012),
             (.078, .078, 1.524, .012), (.070, .070, 1.525, .012), (.064, .064, 1.500, .012))
    m.loft([[
        V((sin(t) * r * k, .012 - cos(t) * (r if cos(t) < 0 else front) * k, z - dip * (cos(t) + 1)))
        for t in circle(20)
    ] for r, front, z, dip in rings], lambda i, j: shade(col, .7 if j in (0, 19) else 1
                                                         if i < 4 else .6), {"chest": .75, "neck": .25}, (False, False))


def anorak(m, S):
    """Hangs over the trousers, with a hood thrown back."""
    hoodie(m, dict(S, top=CLOTH, full=True))


def blouson(m, S):
    """Open at the neck over a dark shirt. A coat would hide the legs, and look like a gown on one who kneels or runs."""
    jacket(m, dict(S, full=True))


# ---- What is worn over it


def webbing(m, T, z0, z1, col, off):
    """A belt whose edges lie on the cloth, however he bends."""
    band(m, T, z0, z1, col, off, edge=off + .004)


def beside(T, z, degrees, off):
    """A place on his side, from his front round to his left, and how what lies there is turned."""
    a, b = (T.at(z, radians(degrees + d)) for d in (-4, 4))
    along = (b - a).normalized()
    out = V((along.y, -along.x, 0))
    return T.at(z, radians(degrees)) + out * off, Matrix.Rotation(atan2(along.y, along.x), 3, 'Z')


def plate(m, T, zs, half, col, off, back=False):
    """Lies before or behind the trunk, with webbing sewn on."""
    m.of_kind("vest", "cloth", T.lay, m, zs, lambda z: -half(z), half, col, off, back=back, nx=4)


def clip(m, at, w, wide=.040):
    """A plastic buckle."""
    m.box(at, (wide, .011, .024), BUCKLE, w, .003)
    m.box(at + V((0, -.004, 0)), (wide * .45, .008, .015), STEEL, w, .002)


def carrier(m, S):
    """A plate before and one behind, held by a broad belt and padded straps, with magazines, a radio and a name tape."""
    k, T, v = BROAD[S['build']], trunk(S, .006), C(S['vest'])
    chest, waist = {"chest": 1}, {"chest": .4, "spine": .6}
    webbing(m, T, 1.092, 1.205, shade(v, .82), .012)
    half = lambda z: k * (.128 if z < 1.31 else .128 - .040 * min(1, (z - 1.31) / .08))
    for back in (False, True):
        plate(m, T, [1.085, 1.15, 1.22, 1.28, 1.33, 1.385, 1.402], half, v, .030, back)
    for s in (-1, 1):
        strap(m, T, .082 * s * k, .024, 1.370, 1.370, shade(v, 1.2), .026)
        clip(m, T.front(.082 * s * k, 1.388, .032), chest, .050)
        for z in (1.122, 1.172):
            at, rot = beside(T, z, 64 * s, .015)
            m.box(at, (.040, .014, .024), BUCKLE, waist, .004, rot)
    for x in (-.078, 0, .078):
        pouch(m, T, x * k, 1.140, (.066, .028, .104), shade(v, 1.45), .030, waist)
    T.lay(m, [1.318, 1.346], -.052 * k, .052 * k, PIPING, .0335)  # the name tape
    m.box(T.front(.094 * k, 1.262, .044), (.046, .030, .082), BUCKLE, chest, .006)
    m.tube([(T.front(.106 * k, 1.30, .044), .0045), (T.front(.112 * k, 1.455, .046), .003)], '#101113', chest, 5)
    pouch(m, T, -.070 * k, 1.258, (.084, .022, .066), shade(v, 1.25), .030, chest)
    m.box(T.front(0, 1.25, .060, True), (.20 * k, .060, .20), shade(v, 1.2), chest, .018)
    m.box(T.front(0, 1.235, .096, True), (.14 * k, .030, .11), shade(v, .95), chest, .010)


def chest_rig(m, S, off=.006):
    """Magazines across the ribs on a broad band, which hangs from two straps."""
    k, T, v = BROAD[S['build']], trunk(S, off), C(S['vest'])
    chest, ribs = {"chest": 1}, {"chest": .55, "spine": .45}
    webbing(m, T, 1.120, 1.222, v, .003)
    for s in (-1, 1):
        strap(m, T, .090 * s * k, .0185, 1.215, 1.215, shade(v, 1.25), .012)
        clip(m, T.front(.090 * s * k, 1.335, .017), chest)
        at, rot = beside(T, 1.170, 68 * s, .013)
        m.box(at, (.060, .024, .074), shade(v, 1.35), ribs, .008, rot)
    T.lay(m, [1.300, 1.318], -.076 * k, .076 * k, shade(v, 1.2), .010)
    clip(m, T.front(0, 1.309, .016), chest, .034)
    for x in (-.105, -.035, .035, .105):
        pouch(m, T, x * k, 1.164, (.062, .027, .112), shade(v, 1.4), .003, ribs)
    m.tube([(T.front(-.098 * k, 1.39, .016), .011), (T.front(-.095 * k, 1.345, .022), .013)], BUCKLE, chest, 7)


def harness(m, S):
    """Of leather: braces that meet in a ring, and a belt full of pouches."""
    k, T, v = BROAD[S['build']], trunk(S, .014 if S['wear'] == 'scout' else .006), C(S['vest'])
    chest, hips = {"chest": 1}, {"hips": .7, "spine": .3}
    x = (.118 if S['wear'] == 'scout' else .088) * k  # beside a hood
    m.of_kind(None, 'leather', webbing, m, T, 1.010, 1.062, v, .008)
    for s in (-1, 1):
        m.of_kind(None, 'leather', strap, m, T, x * s, .017, 1.060, 1.060, v, .012)
        clip(m, T.front(x * s, 1.315, .017), chest, .036)
        for angle in (48, 82, 116):
            at, rot = beside(T, 1.010, angle * s, .022)
            m.box(at, (.052, .036, .088), shade(v, 1.25), hips, .010, rot)
            m.box(at + V((0, 0, .030)), (.057, .041, .030), shade(v, .85), hips, .006, rot)
    m.of_kind(None, 'leather', T.lay, m, [1.222, 1.246], .008 - x, x - .008, v, .013)
    m.tube([(T.front(cos(a) * .021, 1.234 + sin(a) * .021, .018), .0042) for a in (2 * pi * i / 10 for i in range(11))],
           STEEL, chest, 5, (0, 1, 0))
    m.box(T.front(0, 1.036, .012), (.058, .010, .046), STEEL, hips, .004)
    pouch(m, T, -.100 * k, 1.345, (.056, .022, .070), shade(v, 1.3), .011, chest, material='leather')


def bandolier(m, S):
    """Cartridges from his left shoulder to his right hip, over a short jacket with a belt."""
    T, v = trunk(S, .014), C(S['vest'])
    chest = {"chest": .7, "spine": .3}
    middle = lambda z: .092 - .55 * (1.41 - z)
    for back in (False, True):
        m.of_kind(None, 'leather', T.lay, m, [1.052, 1.13, 1.18, 1.23, 1.28, 1.33, 1.38, 1.425],
                  lambda z: middle(z) - .030, lambda z: middle(z) + .030, v, .007 if back else .014, back=back, nx=2)
    m.of_kind(None, 'leather', strap, m, T, .088, .029, 1.400, 1.400, v, .014)
    slant = V((.84, 0, -.54))
    for i in range(9):
        z = 1.110 + .0325 * i
        at = T.front(middle(z), z, .0155)
        m.tube([(at - slant * .027, .0072), (at + slant * .016, .0072), (at + slant * .030, .0030)], '#8d7a4c', chest,
               6, (0, 1, 0))
        m.box(at + V((0, -.004, 0)), (.017, .010, .015), shade(v, .8), chest)
    m.of_kind(None, 'leather', webbing, m, T, 1.022, 1.066, v, .008)
    m.box(T.front(0, 1.044, .014), (.056, .010, .048), STEEL, {"spine": 1}, .004)
    for x in (-.108, .108):
        pouch(m, T, x, 1.010, (.070, .030, .080), shade(v, 1.25), .012, {"hips": .7, "spine": .3}, material='leather')


def fighter(wear, kit):

    def outfit(m, S):
        wear(m, S)
        kit(m, S)

    return outfit


OUTFITS.update(trooper=fighter(shirt, carrier), skirmisher=fighter(shirt, chest_rig), woodsman=fighter(shirt, harness),
               scout=fighter(anorak, harness), ranger=fighter(blouson, bandolier))

# ---- On the head


@slot("head")
def headset(m, S, h=None):
    H = {"head": 1}
    # Its bow lies on his hair.
    head, middle = BVHTree.FromPolygons(m.v, m.f), V((0, .012, HZ + .145))
    ways = [V((sin(radians(a)), 0, cos(radians(a)))) for a in range(-90, 91, 15)]
    far = [.2 - head.ray_cast(middle + way * .2, -way)[3] for way in ways]
    span(far, radians(15))
    m.tube([(middle + way * (f + .003), (.009, .005)) for way, f in zip(ways, far)], '#23262a', H, 6, (0, 1, 0))
    for s in (-1, 1):
        m.tube([(V((.078 * s, .012, HZ + .135)), .034), (V((.108 * s, .012, HZ + .135)), .030)], '#2c3035', H, 10,
               (0, 1, 0))
    m.tube([
        (V((.100, -.010, HZ + .11)), .004),
        (V((.070, -.085, HZ + .055)), .004),
        (V((.030, -.118, HZ + .050)), .007),
    ], '#17191b', H, 5)


@slot("head")
def goggles(m, S, h=None):
    """Pushed up on the helmet."""
    H = {"head": 1}
    m.loft([round_helmet(a, off) for a, off in ((11, -.002), (11.5, .0035), (22.5, .0035), (23, -.002))], BUCKLE, H,
           (False, False))
    for s in (-1, 1):
        m.box((.036 * s, -.116, HZ + .212), (.066, .030, .046), '#1d2023', H, .010)
        m.plain('metal', m.hard_box, V((.036 * s, -.131, HZ + .212)), (.052, .006, .032), '#39434a', H, .004)


@slot("head")
def headband(m, S, h=None):
    """Drawn tight round forehead and hair, and tied behind, with its ends hanging down."""
    H, middle, turns = {"head": 1}, V((0, .012, HZ)), 36
    head = BVHTree.FromPolygons(m.v, m.f)

    def ring(off, z):
        ways = [V((sin(t), -cos(t), 0)) for t in circle(turns)]
        from_ = [middle + V((0, 0, z - .012 * way.y)) for way in ways]  # higher before than behind
        reach = lambda at, way: .25 - head.ray_cast(at + way * .25, -way)[3]
        far = [max(reach(at + V((0, 0, up)), way) for up in (-.006, 0, .006)) for at, way in zip(from_, ways)]
        round_ = far[-6:] + far + far[:6]
        span(round_, 2 * pi / turns)
        return [at + way * (f + off) for at, way, f in zip(from_, ways, round_[6:])]

    m.loft([ring(-.006, .167), ring(.0040, .169), ring(.0050, .183), ring(.0040, .196), ring(-.006, .198)], CLOTH, H,
           (False, False))
    at = max(ring(.006, .170), key=lambda p: p.y)
    m.box(at, (.032, .022, .028), YOKE, H, .008)
    for x, drop in ((-.030, .105), (.022, .135)):
        m.tube([(at, (.012, .004)), (at + V((x * .6, .018, -drop * .5)), (.015, .004)),
                (at + V((x, .012, -drop)), (.017, .003))], CLOTH, H, 6, (0, 1, 0))


def eased(rings, steps=3):
    """Rings between these, so that an outline has no corners: one looks at a duellist's head from near when he is hit."""
    rings = [rings[0], *rings, rings[-1]]
    rounded = [[(b + (c - a) * t / 2 + (2 * a - 5 * b + 4 * c - d) * t * t / 2 + (3 * b - a - 3 * c + d) * t**3 / 2)
                for a, b, c, d in zip(*around)] for around in zip(rings, rings[1:], rings[2:], rings[3:])
               for t in (i / steps for i in range(steps))]
    return [*rounded, rings[-1]]


@slot("head")
def beret(m, S):
    """Drawn down over his right ear."""
    H = {"head": 1}
    m.loft([[p + V((-.020 * k, 0, .006 - .020 * k * (.5 - p.x / .2))) for p in ring_xy(w, f, b, z, HAT_CORNERS, .010)]
            for w, f, b, z, k in eased([(.088, .096, .111, .172, 0), (.091, .099, .114, .174, 0),
                                        (.091, .099, .114, .190, 0), (.112, .112, .128, .214, .5),
                                        (.115, .112, .130, .232, 1), (.092, .090, .106, .252, 1),
                                        (.045, .045, .052, .262, 1), (.008, .008, .009, .264, 1)], 2)], S['hatcol'], H)
    m.loft([ring_xy(.0925, .1005, .1155, z, HAT_CORNERS, .010) for z in (.172, .188)], '#1b1c1f', H, (False, False))
    m.box((.040, -.104, HZ + .212), (.022, .008, .026), STEEL, H, .004)


@slot("head")
def felt_hat(m, S):
    """Its crown is pinched in front and dented on top."""
    H, col = {"head": 1}, C(S['hatcol'])

    def pinched(p):
        up, front = max(0, (p.z - HZ - .200) / .070), max(0, -p.y / .09)
        dent = .014 * up**2 * max(0, 1 - (p.x / .045)**2)
        return V((p.x * (1 - .24 * min(1, up) * front**2), p.y, p.z - dent))

    crown = [(.0900, .0990, .1130, .178), (.0890, .0980, .1115, .215), (.0850, .0920, .1060, .250),
             (.0760, .0820, .0950, .272), (.0560, .0600, .0710, .280), (.0060, .0070, .0080, .281)]
    m.loft([[pinched(p) for p in ring_xy(*r, HAT_CORNERS)] for r in eased(crown)], col, H)
    m.loft([ring_xy(w, f, b, z, HAT_CORNERS) for w, f, b, z in ((.0915, .1005, .1145, .180), (.0910, .1000, .1135, .203))],
           shade(col, .45), H, (False, False))
    brim = [(.086, .095, .108, .182, 0), (.115, .120, .135, .184, -.001), (.135, .140, .158, .192, -.002),
            (.1385, .143, .1615, .1925, -.003), (.1385, .143, .1615, .190, -.003), (.115, .120, .135, .180, -.001),
            (.086, .095, .108, .174, 0)]
    m.loft([ring_xy(w, f, b, z, HAT_CORNERS, t) for w, f, b, z, t in brim], col, H, (False, False))


@slot("head")
def kerchief(m, S):
    """Bound over the whole head. It is drawn in folds to the knot behind."""
    H = {"head": 1}

    def drawn(p):
        back, up = max(0, p.y / .115), (p.z - HZ - .160) / .108
        fold = sin(up * 23 + abs(p.x) * 40) * .0022 * back * (1 - up) + .0012 * sin(up * 31 - p.x * 25)
        return p + V((p.x, p.y, 0)).normalized() * fold

    m.loft([[drawn(p) for p in ring_xy(*r, HAT_CORNERS, tilt=.16 * r[0])]
            for r in eased([(.0865, .0945, .110, .160), (.0895, .0985, .1135, .162), (.0905, .0995, .1150, .190),
                            (.0860, .0945, .1090, .220), (.0700, .0780, .0900, .248), (.0400, .0450, .0520, .264),
                            (.0070, .0080, .0090, .268)])], S['hatcol'], H)
    at = V((0, .116, HZ + .150))
    m.box(at, (.036, .026, .030), shade(C(S['hatcol']), .8), H, .008)
    for x, drop in ((-.036, .085), (.030, .100)):
        m.tube([(at, (.014, .005)), (at + V((x * .6, .020, -drop * .5)), (.020, .005)),
                (at + V((x, .014, -drop)), (.024, .003))], S['hatcol'], H, 6, (0, 1, 0))


@slot("head")
def shawl(m, S):
    """Wound about neck and shoulders."""
    k = {M: 1, W: .88, B: 1.15, F: 1.12}[S['build']]
    rings = ((.066, .066, 1.436), (.120, .104, 1.420), (.140, .122, 1.434), (.138, .122, 1.456), (.119, .110, 1.470),
             (.112, .106, 1.474), (.117, .110, 1.486), (.111, .106, 1.506), (.094, .092, 1.518), (.066, .066, 1.500))
    turns = circle(30)
    wound = lambda t, z: 1 + .035 * sin(3 * t + z * 70) + .025 * sin(7 * t - z * 130)
    m.loft([[
        V((sin(t) * w * k * wound(t, z), .012 - cos(t) * d * k * wound(t, z), z - .014 * cos(t) + .007 * sin(2 * t)))
        for t in turns
    ] for w, d, z in rings], lambda i, j: YOKE if i in (4, 5) else CLOTH, {"chest": .7, "neck": .3}, (False, False))


def in_his_sides_colour(m, S):
    """Tells the game which cloth is."""
    for i, c in enumerate(m.c):
        tones = c if isinstance(c, list) else [C(c)]
        if all(max(t[:3]) - min(t[:3]) < .002 for t in tones) and m.strips[i][1] not in ('skin', 'eye', 'metal'):
            m.strips[i] = m.strips[i][0], 'uniform'


def duellist(who, wear, **own):
    return dict(
        dict(who=who, build=M, wear=wear, top=CLOTH, vest=CHARCOAL, pants=KHAKI, shoes='#211d1a', foot='boot',
             glove='#26272a', hatcol=OLIVE, weaves=dict(top=None, trousers='canvas'), hides=False, triangles=8200,
             grip=True, held=(.042, .045), finish=[in_his_sides_colour] + [chin_strap] * (own.get('hat') == 'helmet')),
        **own)


def in_jacket(who, **own):
    return duellist(who, 'ranger', **dict(dict(top='#6a6a6a', shirt='#25272b', vest='#3a2818', pants=BROWN), **own))


DUELLISTS = dict(
    fighter_1=duellist("Duellist: auburn and bearded, headset, plate carrier", 'trooper', skin='#e6b090',
                       hair='#74452a', hairstyle='crop', beard=.5, face=[headset], pants=SAND,
                       features=dict(jaw=.8, wide=.5, nose=-.3)),
    fighter_2=duellist("Duellist: broad and dark, beanie, beard, plate carrier", 'trooper', build=B, skin='#6b4229',
                       hair='#120e0c', hairstyle='short', hat='beanie', beard=.8, hatcol=MUSTARD, vest='#30281f',
                       pants=SLATE, features=dict(wide=.7, lips=.7, plump=.5)),
    fighter_3=duellist("Duellist: a woman with long dark hair and a cap, chest rig", 'skirmisher', build=W,
                       skin='#efc6a8', hair='#2a1c16', hairstyle='long', pressed=True, hat='cap', hatcol=STONE,
                       pants=KHAKI, vest='#33302b', features=dict(cheek=.8, slant=.6)),
    fighter_4=in_jacket("Duellist: an old man with a white moustache, short jacket and bandolier", skin='#dda382',
                        hair='#c2bcb2', hairstyle='short', hat='cap', moustache=True, age=.9, hatcol='#6a5a44',
                        pants=STONE, features=dict(long=.8, nose=.9, hook=.6)),
    fighter_5=duellist("Duellist: lean, headband, leather harness", 'woodsman', skin='#c48a64', hair='#1a1411',
                       hairstyle='slick', face=[headband], stubble=.6, vest='#3b2a1c', pants=SAND,
                       features=dict(wide=-.6, long=.5, plump=-.9)),
    fighter_6=duellist("Duellist: stout and bald, full beard, leather harness", 'woodsman', build=F, skin='#eab498',
                       hair='#6a4a34', hairstyle='bald', beard=1.1, moustache=True, vest='#33261b', pants=BROWN,
                       extra=[shawl], features=dict(wide=.9, jaw=1, nose=.6, ears=.6)),
    fighter_7=duellist("Duellist: a dark woman with an Afro and a headband, plate carrier", 'trooper', build=W,
                       skin='#6a422c', hair='#14100e', hairstyle='afro', volume=.7, face=[headband],
                       pants=OLIVE, features=dict(eye=.6, lips=.9)),
    fighter_8=duellist("Duellist: long fair hair, goatee, kerchief, chest rig", 'skirmisher', skin='#f0c8aa',
                       hair='#c9a25c', hairstyle='shag', pressed=True, hat=kerchief, beard=.4, goatee=True,
                       moustache=True, hatcol=CREAM, pants=SLATE, vest='#2e3134',
                       features=dict(long=.9, wide=-.7, nose=.5)),
    fighter_9=duellist("Duellist: masked, in an anorak, leather harness", 'scout', skin='#d9a07c', hair='#2b1f17',
                       mask='#4d463b', vest='#2c2521', pants=STONE, features=dict(brows=.8)),
    fighter_10=duellist("Duellist: moustache, helmet and goggles, plate carrier", 'trooper', skin='#8d5a3c',
                        hair='#17110e', hairstyle='buzz', hat='helmet', face=[goggles], moustache=True, vest='#3a3d31',
                        hatcol='#7b7a5c', pants=KHAKI, features=dict(jaw=.5, wide=.4)),
    fighter_11=in_jacket("Duellist: an old lady with glasses and a beret, short jacket and bandolier", build=W,
                         skin='#e8bfa5', hair='#d6d2cb', hairstyle='bob', pressed=True, hat=beret, glasses=True, age=1,
                         hatcol='#2f2924', pants=SLATE, features=dict(hook=.5, plump=-.3)),
    fighter_12=duellist("Duellist: a fair woman with a beanie, plate carrier", 'trooper', build=W, skin='#f2cdb2',
                        hair='#d8b06a', browcol='#9c7a42', hairstyle='bob', pressed=True, hat='beanie', iris='#4a7fa8',
                        vest='#3b3a30', hatcol=CREAM, pants=BROWN, features=dict(wide=.4, jaw=.4, smile=.3)),
    fighter_13=duellist("Duellist: a woman with short black hair and a headset, leather harness", 'scout', build=W,
                        skin='#e3b48c', hair='#15110f', hairstyle='pixie', face=[headset], vest='#36281d', pants=SLATE,
                        features=dict(slant=1, cheek=.8, nose=-.6)),
    fighter_14=duellist("Duellist: a woman with long red hair and a kerchief, chest rig", 'skirmisher', build=W,
                        skin='#f0c4a6', hair='#8a3b1a', hairstyle='waves', pressed=True, hat=kerchief, iris='#3f6b4a',
                        vest='#3a2f25', hatcol=MUSTARD, pants=OLIVE, features=dict(long=.3, lips=.6)),
    fighter_15=duellist("Duellist: young, curly, glasses, an anorak and a leather harness", 'scout', skin='#b57a52',
                        hair='#1d1511', hairstyle='curly', glasses=True, frame='#17181a', vest='#2f2620', pants=SAND,
                        features=dict(nose=.4, ears=.6, plump=-.5)),
    fighter_16=duellist("Duellist: a broad, close-cropped man with a beard, chest rig", 'skirmisher', build=B,
                        skin='#d69a78', hair='#3a2a20', hairstyle='buzz', beard=.35, extra=[shawl], vest='#26282b',
                        pants=KHAKI, features=dict(jaw=1, wide=.8, ridge=1, mouth=.6)),
    fighter_17=duellist("Duellist: a brown woman with her hair up and a headset, plate carrier", 'trooper', build=W,
                        skin='#a9714c', hair='#17110e', hairstyle='bun', face=[headset], vest='#30281f', pants=STONE,
                        features=dict(cheek=.6, mouth=.6, lips=.7, long=.4)),
    fighter_18=duellist("Duellist: old and dark, white beard, kerchief, leather harness", 'woodsman', skin='#5f3a27',
                        hair='#cfcac0', hairstyle='short', hat=kerchief, beard=.9, moustache=True, age=.9,
                        vest='#3b2a1c', hatcol=STONE, pants=BROWN, features=dict(nostrils=.7, wide=.3)),
    fighter_19=duellist("Duellist: a fair boy with tousled hair, an anorak and a leather harness", 'scout',
                        skin='#f2cdb2', hair='#b8935a', hairstyle='mess', girth=.93, iris='#4a7fa8', vest='#33261b',
                        pants=KHAKI, features=dict(plump=.5, long=-.5, nose=-.6, ears=.7)),
    fighter_20=duellist("Duellist: a stout woman with glasses and a grey bob, chest rig", 'skirmisher', build=W,
                        girth=1.16, skin='#e6b498', hair='#8b857d', hairstyle='bob', glasses=True, frame='#17181a',
                        age=.6, vest='#3a3d31', pants=BROWN, features=dict(plump=1, wide=.7, jaw=.3)),
    fighter_21=duellist("Duellist: lean, black hair combed back, headband, plate carrier", 'trooper', skin='#dcae86',
                        hair='#15110f', hairstyle='recede', face=[headband], goatee=True, beard=.3,
                        moustache=True, vest='#2b2e33', pants=SLATE, features=dict(slant=.9, cheek=.9, nose=-.4)),
    fighter_22=in_jacket("Duellist: a gentleman with a hat and a thin moustache, short jacket and bandolier",
                         skin='#c99070', hair='#2a1f18', hairstyle='side', hat=felt_hat, moustache=True,
                         hatcol='#8a7550', pants='#5c5340', features=dict(long=.6, wide=-.8, hook=.7)),
    fighter_23=duellist("Duellist: a woman with sunglasses, a cap and fair hair, leather harness", 'woodsman', build=W,
                        skin='#e9b48e', hair='#c9a25c', hairstyle='waves', pressed=True, hat='cap', glasses='sun',
                        vest='#33261b', hatcol=SAND, pants=OLIVE, features=dict(jaw=.5, lips=.5)),
    fighter_24=duellist("Duellist: round, walrus moustache, helmet and goggles, chest rig", 'skirmisher', build=F,
                        skin='#eeb094', hair='#5a4030', hairstyle='short', hat='helmet', face=[goggles], moustache=True,
                        stubble=.5, vest='#30281f', hatcol='#55584a', pants=SAND,
                        features=dict(plump=1, nose=.7, wide=.8)),
)
