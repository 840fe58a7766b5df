"""The player's five leads. They are seen as large as a poster, so their clothes are cut, sewn and buttoned piece by piece."""
import random
from math import cos, pi, sin

import numpy as np
from mathutils import Vector as V

import clay
from body import C, gs, LEG, slot, sm, trunk_w
from clothes import band, legs, low_kit, OUTFITS, trunk
from footwear import shoes
from kit import Mesh, shade
from layers import amid, around_neck, both, either, in_front, Layer, sewn, sleeveless, sleeves, tucked
from stature import rounded, shaped, washed
from wanted import lr

SEAM = .58  # how bright thread and shadow are along an edge


@slot("trousers")
def waist(m, S, T, z=.966, buckle='#b9a36a'):
    """Fly, pockets, loops and belt."""
    col = C(S['pants'])
    dark = shade(col, SEAM)
    T.lay(m, [.868, .90, .935, z - .002], -.003, .019, shade(col, 1.06), .0075, trunk_w, nx=1)
    for s in (-1, 1):
        slant = lambda v: .070 + (z - v) * 1.05
        lo = lambda v, s=s: min(s * slant(v), s * (slant(v) + .005))
        hi = lambda v, s=s: max(s * slant(v), s * (slant(v) + .005))
        T.lay(m, [z - .060, z - .04, z - .02, z], lo, hi, dark, .0060, trunk_w, nx=1, edge=False)
        if S.get('long'): continue  # his coat hides the back pockets
        T.lay(m, [.845, .852, .925], .088 * s - .046, .088 * s + .046, shade(col, 1.05), .0075, trunk_w, nx=3,
              back=True)
    m.plain('leather', band, m, T, z, z + .034, S.get('belt', '#2a1a12'), .0065)
    m.plain('metal', m.hard_box, T.front(0, z + .017, .008), (.046, .007, .036), buckle, {"hips": 1}, .004)
    m.plain('leather', m.hard_box, T.front(0, z + .017, .0105), (.028, .005, .020), S.get('belt', '#2a1a12'),
            {"hips": 1}, .003)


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


@slot("trousers")
def seam(m, S, T):
    """Between the legs."""
    T.lay(m, [.785, .84, .88, .92, .97, 1.03], -.009, .009, shade(C(S['pants']), .75), .006, trunk_w, nx=1, edge=False)


def low(m, S):
    """What a lead wears below the belt."""
    T = trunk(S)
    legs(m, S, T, S['pants'], grow=.003, top=1.03)
    seam(m, S, T)
    shoes(m, S)
    if S.get('vest'):
        low_kit(m, S, trunk(S, -.009))  # or the belt would stand off his hips
        cargo(m, S, T)
    else:
        waist(m, S, T, buckle=S.get('buckle', '#b9a36a'))


# ---- what they wear above it, in millimetres
def on(body, x, z, out=0):
    return x, body.front(abs(x), z, 250.) + out, z


def mirrored(half, *middle):
    return half + [*middle] + [(-x, *rest) for x, *rest in reversed(half)]


def edged(m, body, edges, low, high, out, color, material="metal"):
    """A zip, or piping, along both edges of an open jacket, whose half width is given by (height, width)."""
    for side in (-1, 1):
        way = []
        for z in np.linspace(low, high, 22):
            x = np.interp(z, *zip(*edges)) + 2
            way.append(clay.world((x * side, body.front(x, z, 250., out), z)))
        m.of_kind(None, material, Mesh.tube, m, [(p, .0050) for p in way], color, [trunk_w(p) for p in way], 6,
                  up=(1, 0, 0))
    m.drawn += [(0, 0, 1)] * (len(m.v) - len(m.drawn))


def field_jacket(m, S):
    """A sniper's: sheepskin collar, a yoke, four pockets with buttoned flaps, patches on the elbows, open over a buttoned
    undershirt."""
    green, brown = C(S['top']), C('#6a4a2e')
    open_ = lambda b: both(in_front(b, (-600, 46), (-300, 36), (-130, 66)), around_neck(b, 64))
    hem = lambda b: both(open_(b), sleeves(b, 512), b.z + 585)
    pocket = lambda b, x, low, high, half: both(amid(low, b.z, high), half - abs(b.side - x), b.y - 20)
    across = lambda b: abs(b.x * .846 + b.z * .533 + 120)  # his bag's strap, which he wears below the jacket
    line = lambda v, wide=4.5: np.exp(-(v / wide)**2)
    seams = lambda b: np.maximum.reduce([
        line(b.along - 22) * (b.side > 110),  # round the armholes
        line((b.round + 2.2) * b.far) * (b.arm > .5),  # along the sleeves
        line((b.side - 148) - .10 * (b.z + 400)) * (b.arm < .3) * (b.z < -190),
    ])
    elbow = lambda b: np.where(b.arm > .5, 1 - np.hypot((b.along - 290) / 62, (b.round + 1.0) / .85), -9) * 40
    body = sewn(m, S, [
        Layer(tucked(1), lambda b: both(around_neck(b, 56), b.z + 575, np.where(b.arm > .3, 480 - b.along, 300)),
              S['shirt'], 1.5),
        Layer(lambda b: 13 - 5 * seams(b), hem, green, 7),
        Layer(lambda b: 16 - 4 * seams(b), lambda b: both(hem(b), b.z + 172 + .10 * b.side, np.where(b.arm > .3, 20 - b.along, 300)),
              shade(green, 1.12), 3),
        Layer(17, lambda b: both(hem(b), either(-545 - b.z, np.where(b.arm > .5, b.along - 468, -99))),
              shade(green, .66), 2),
        Layer(17, lambda b: both(hem(b), elbow(b)), brown, 3),
        Layer(21, lambda b: pocket(b, 100, -276, -190, 39), shade(green, .92), 2),
        Layer(26, lambda b: pocket(b, 100, -214, -184, 43), shade(green, 1.14), 1),
        Layer(22, lambda b: pocket(b, 108, -512, -396, 46), shade(green, .92), 2),
        Layer(27, lambda b: pocket(b, 108, -428, -390, 50), shade(green, 1.14), 1),
        Layer(4, lambda b: both(9 - b.side, b.z + 330, b.y - 20, around_neck(b, 58)), shade(C(S['shirt']), .9)),
        Layer(8, lambda b: both(13 - across(b), b.y, np.where(b.arm > .3, -99, 99)), '#5e3a1e', 0, "leather"),
    ], 15000, .75)
    for x, z in (100, -203), (108, -416):
        for side in (-1, 1):
            y = body.front(x, z, 250., 27)
            clay.rope(m, [[(x * side, y, z, 6.5), (x * side, y + 1, z, 6.5)]], '#b9a36a', None, "metal", 80, 1, 2)
    for z in (-165, -205, -245, -285):
        clay.rope(m, [[on(body, 0, z, 5) + (4,), on(body, 1, z, 6) + (4,)]], '#5c4a38', None, "leather", 60, 1, 2)
    edged(m, body, ((-600, 46), (-300, 36), (-130, 66)), -580, -170, 14, '#b9a36a')
    half = [
        on(body, 50, -215, 13) + (9,),
        on(body, 62, -180, 16) + (17,),
        on(body, 78, -135, 18) + (22,), (90, 30, -58, 25), (88, -32, -26, 27), (54, -76, -24, 27)
    ]
    clay.rope(m, [mirrored(half, (0, -88, -24, 27))],
              lambda p: shade(C('#dccaa6'), .90 + .16 * sin(p[0] * .31) * sin(p[2] * .27 + p[1] * .2)), "curls", "cloth",
              1700)


def biker_jacket(m, S):
    """Short, of leather, with broad lapels, zips wherever they fit, and a collar turned up."""
    black, steel = C(S['top']), S['zip']
    open_ = lambda b: both(in_front(b, (-560, 30), (-390, 20), (-120, 62)), around_neck(b, 50))
    outline = lambda b: both(open_(b), sleeves(b, 516), b.z + 545)
    body = sewn(m, S, [
        Layer(tucked(1), lambda b: both(around_neck(b, 47), b.z + 575, np.where(b.arm > .3, 450 - b.along, 300)),
              S['shirt'], 1.5),
        Layer(9, outline, black, 4.5, "leather"),
        Layer(13, lambda b: both(outline(b), either(-514 - b.z, np.where(b.arm > .5, b.along - 488, -99))),
              shade(black, 1.5), 0, "leather"),
        Layer(13, lambda b: both(open_(b) + 2, 56 - open_(b) - .30 * abs(b.z + 170), b.z + 330, -96 - b.z, b.y - 10),
              shade(black, 1.35), 0, "leather"),
    ])
    edged(m, body, ((-560, 28), (-390, 22), (-120, 62)), -540, -320, 14, steel)
    half = [
        on(body, 62, -150, 12) + (6,),
        on(body, 68, -112, 14) + (11,), (74, 30, -66, 16), (74, -20, -34, 17), (46, -66, -24, 17)
    ]
    clay.rope(m, [mirrored(half, (0, -76, -22, 17))], shade(black, 1.5), None, "leather", 700)


def soldier(m, S):
    """A plate carrier with pouches over rolled sleeves, and a cloth wound round the neck."""
    top, vest, skin = C(S['top']), C(S['vest']), C(S['skin'])
    wide = (-400, 215), (-350, 190), (-310, 146), (-270, 122), (-190, 112)  # cut out below the arms, which pull at it
    plate = lambda b: either(both(amid(-470, b.z, -190),
                                  np.interp(b.z, *zip(*wide)) - b.side), both(24 - abs(b.side - 86), b.z + 230))
    beside_arms = lambda b: np.where(b.arm > .5, -99, either(100 - b.along, -104 - b.out))
    pouch = lambda b, low, high: both(33 - np.minimum(abs(b.side - 78), b.side), amid(low, b.z, high), b.y - 30)
    body = sewn(m, S, [
        Layer(0, lambda b: np.where(b.arm > .3, 530 - b.along, -99), skin),
        Layer(tucked(5), lambda b: both(around_neck(b, 66), b.z + 575, sleeves(b, 318)), top, 4),
        Layer(13, lambda b: np.where(b.arm > .3, amid(290, b.along, 326), -99), shade(top, .86), 2),
        Layer(24, lambda b: both(plate(b), beside_arms(b)), vest, 1.2),
        Layer(
            27, lambda b: both(plate(b), 5 - abs(
                (b.z + 1000) % 38 - 19), b.z + 470, -210 - b.z, 105 - b.side, b.y, beside_arms(b)), shade(vest, .70)),
        Layer(50, lambda b: pouch(b, -440, -340), shade(vest, 1.15)),
        Layer(54, lambda b: pouch(b, -366, -334), shade(vest, .86)),
        Layer(29, lambda b: both(amid(-262, b.z, -226), 34 - abs(b.x + 58), b.y), S['patch']),
    ])
    clay.rope(m, [[on(body, 96, -286, 38) + (17,), on(body, 96, -222, 36) + (17,)],
                  [on(body, 106, -220, 40) + (5,), on(body, 108, -110, 44) + (3.5,)]], '#1b1d1b', None, "leather", 300,
              2)
    shemagh(m, S)


def gilet(m, S):
    """A quilted one over a short-sleeved shirt."""
    top, vest, skin = C(S['top']), C(S['vest']), C(S['skin'])
    open_ = lambda b: both(in_front(b, (-560, 40), (-300, 26), (-130, 50)), around_neck(b, 49))
    outline = lambda b: both(open_(b), b.z + 520, sleeveless(b))
    quilt = lambda b: 14 + 6 * abs(np.cos(b.z / 52 * pi))**.5
    body = sewn(
        m,
        S,
        [
            Layer(0, lambda b: np.where(b.arm > .3, 530 - b.along, -99), skin),
            Layer(tucked(3), lambda b: both(around_neck(b, 50), b.z + 575, sleeves(b, 118)), top, 2.5),
            Layer(6, lambda b: np.where(b.arm > .3, amid(100, b.along, 122), -99), S['patch']),
            Layer(7, lambda b: both(amid(57, b.far, 108), b.along + 20), shade(vest, .75), 0,
                  "silk"),  # in the armholes
            Layer(quilt, outline, vest, 0, "silk"),
        ])
    edged(m, body, ((-560, 40), (-300, 26), (-130, 50)), -516, -160, 20, '#d8c48a')
    half = [on(body, 52, -150, 16) + (13,), (66, 28, -72, 19), (68, -22, -34, 20), (42, -64, -28, 20)]
    clay.rope(m, [mirrored(half, (0, -72, -26, 20))], vest, None, "silk", 800)


def overcoat(m, S):
    """A gentleman's, open over waistcoat and tie, with a silk scarf."""
    navy, silk = C(S['top']), C(S['silk'])
    edges = (-710, 84), (-420, 44), (-130, 80)
    open_ = lambda b: both(in_front(b, *edges), around_neck(b, 61))
    outline = lambda b: both(open_(b), sleeves(b, 508), b.z + 705)
    # Wider behind, or his trousers would come through.
    thick = lambda b: 17 + 16 * np.clip((-500 - b.z) / 80, 0, 1) * np.clip(-b.y / 60, 0, 1)
    body = sewn(m, S, [
        Layer(tucked(0), lambda b: both(around_neck(b, 54), b.z + 575, np.where(b.arm > .3, 522 - b.along, 300)),
              S['shirt'], 1),
        Layer(
            6, lambda b: both(np.where(b.front, b.side - np.interp(b.z, (-340, -130), (-9, 50)), 99), b.z + 566 - .35 *
                              np.clip(70 - b.side, 0, 70), -130 - b.z, np.where(b.arm > .3, -99, 99)), '#5c343c', 1,
            "silk"),
        Layer(
            8, lambda b: both(
                np.interp(b.z, (-370, -170, -140, -112),
                          (19, 11, 9, 15)) - b.side, b.z + 360, b.y, -112 - b.z), S['tie'], 0, "silk"),
        Layer(thick, outline, navy, 4.5, 'tweed'),
        Layer(20, lambda b: both(outline(b), np.where(b.arm > .5, b.along - 456, -99)), shade(navy, 1.25), 0, 'tweed'),
        Layer(
            23, lambda b: both(
                open_(b) + 2, 58 - in_front(b, *edges) - .24 * abs(b.z + 190), b.z + 400, -104 - b.z, b.y - 10),
            shade(navy, 1.4), 0, "silk"),
        Layer(21, lambda b: both(amid(-520, b.z, -500), 40 - abs(b.side - 126), b.y - 10), shade(navy, 1.4)),
    ])
    edged(m, body, edges, -700, -400, 17, shade(navy, 1.2), 'cloth')
    half = [
        on(body, 60, -240, 17) + (6,),
        on(body, 70, -175, 18) + (12,), (84, 30, -70, 17), (84, -30, -38, 19), (50, -74, -36, 19)
    ]
    clay.rope(m, [mirrored(half, (0, -84, -34, 19))], shade(navy, 1.4), None, "cloth", 800)
    half = [on(body, 10, -116, 7) + (7,), (38, 48, -80, 10), (52, 4, -48, 11), (38, -46, -28, 11)]
    clay.rope(m, [mirrored(half, (0, -60, -24, 11))], S['shirt'], None, "cloth", 600)
    half = [on(body, x, z, 9) + (r,) for x, z, r in ((34, -352, 13), (36, -300, 15), (42, -230, 14), (52, -150, 14))]
    half += [(66, 40, -74, 14), (68, -16, -28, 15), (42, -60, -16, 15)]
    clay.rope(m, [mirrored(half, (0, -70, -14, 15))], silk, None, "silk", 1400)
    for z in (-330, -375, -420, -465):
        clay.rope(m, [[on(body, 0, z, 8) + (5,), on(body, 1, z, 9) + (5,)]], '#b08d4a', None, "metal", 60, 1, 2)


def shemagh(m, S):
    """A cloth wound twice round the neck, with a knot before the chest."""
    ring = lambda r, z, tilt, thick, turn: [(
        sin(t) * r,
        -12 + cos(t) * r * .96,
        z - cos(t + turn) * tilt,
        thick + 2.5 * sin(3 * t + z),
    ) for t in (2 * pi * i / 16 for i in range(17))]
    col = C(S['shemagh'])
    knot = [(-16, 88, -88, 12), (8, 94, -98, 15), (14, 92, -124, 13), (22, 90, -160, 17)], [(6, 94, -100, 13),
                                                                                            (-12, 92, -130, 12),
                                                                                            (-20, 90, -150, 15)]
    clay.rope(m, [ring(82, -58, 22, 16, .3),
                  ring(76, -34, 16, 14, -.4),
                  ring(88, -76, 16, 14, .1), *knot],
              lambda p: shade(col, .84 + .22 * (sin(p[0] * .25 + p[2] * .5) * sin(p[2] * .33 - p[1] * .2) > .25)),
              "trunk", "cloth", 1800, 3)


OUTFITS['low'] = low


# ---- hair
def quiff(b):
    """Short at the sides; on top it is swept up from the forehead, over to his left and back. One lock has come loose."""
    line = [(0, 33), (18, 34), (34, 33), (46, 26), (57, 9), (70, -8), (78, -16), (86, 2), (104, 4), (118, -22),
            (180, -34)]
    c = b.cap(line, 5)
    chance = random.Random(5)
    for root, high, turns in (39, 27, range(-50, 46, 11)), (54, 20, range(-80, 74, 16)), (68, 11, range(-120, 100, 24)):
        for turn in turns:
            lift = high * (.6 + .4 * gs(turn, 8, 36)) * chance.uniform(.82, 1.2)
            b.lock(c, [(turn - 4, root, -4), (turn - 3, root + 6, lift * .42), (turn + 5, root + 13, lift * .85),
                       (turn + 20, root + 20, lift * 1.08), (turn + 42, root + 24, lift * .85)], 10.5, .45, .2, 1.6)
    for turn in range(62, 300, 13):  # and lie down behind
        b.lock(c, [(turn, 70, 7), (turn + 4, 52, 5), (turn + 7, 30, 1), (turn + 9, 6, -3)], 9, .6, .3, 3)
    b.lock(c, [(-14, 48, 14), (-20, 40, 17), (-25, 31, 14), (-25, 23, 8), (-20, 18, 5)], 4.5, 1, .2, 1.5)
    b.grow(c, 7500)


def bob(b):
    """Sleek, cut sharply along the jaw, tucked behind her right ear, with a fringe that falls over the brow."""
    line = [(0, 36), (40, 30), (60, 14), (76, -4), (86, 4), (104, 4), (118, -20), (180, -40)]
    c = b.cap(line, 8)
    for turn, over, behind in ((-62, 26, 26), (-72, 22, 22), (-82, 18, 16), (-92, 14, 6)):  # her ear
        b.lock(c, [(turn + 12, 60, 6), (turn + 2, 40, 9), (turn - 12, over, 9), (-104, behind, 10), (-116, -4, 12),
                   (-124, -30, 16), (-128, -52, 18)], 9, tip=.6)
    for turn in range(-176, 180, 9):
        side = abs(turn)
        if side < 50 or -118 < turn < 0: continue
        q = (1 if turn > 0 else -1) * sm(180, 140, side)  # to the front, but for those at the nape
        end = -60 + 16 * sm(75, 180, side) - (5 if q > 0 else 0)
        k = .75 + .25 * sm(60, 90, side)
        b.lock(c, [(turn + 4, 64, 6), (turn, 36, 11 * k), (turn, 8, 14 * k), (turn, -18, 18 * k),
                   (turn - 3 * q, -38, 23 * k), (turn - 7 * q, end, 22)], 10, tip=.7)
    for turn in range(-44, 58, 5):  # from the parting on his right
        low = np.interp(turn, (-44, -20, 10, 40, 58), (22, 25, 17, 8, -4))
        b.lock(c, [(-30 + .1 * turn, 66, 4), (-14 + turn * .55, 48, 10), (turn * .92, 34, 10), (turn, low, 6)], 9,
               tip=.55)
    b.grow(c, 4600)


def cropped(b):
    line = [(0, 30), (34, 32), (50, 28), (56, 12), (70, 2), (78, -16), (86, 0), (104, 4), (118, -22), (180, -34)]
    c = b.cap(line, 5)
    c.ball((0, -4, 214), (62, 74, 50), 6)
    b.grow(c, 1800, True, cloth="curls")


def topknot(b):
    """Combed up from all sides into a knot on the crown; what is too short for it hangs beside the face."""
    line = [(0, 34), (22, 34), (40, 29), (56, 15), (68, -2), (78, -16), (86, 2), (104, 4), (118, -20), (180, -40)]
    c = b.cap(line, 7)
    for turn in range(-180, 180, 6):
        root = np.interp(abs(turn), *zip(*line)) + 2
        b.lock(c, [(turn, root, -3), (turn, root + .35 * (78 - root), 8), (turn, root + .7 * (78 - root), 9),
                   (turn, 82, 12)], 12, .5, .6, 3)
    x, y, z = b.over(180, 74, 30)
    c.ball((x, y, z), (31, 31, 27), 5)
    for lean, start in ((.5, 0), (-.6, 2), (.1, 4)):  # wound round itself
        ring = [(start + .5 * i) for i in range(11)]
        c.rod([(x + 28 * cos(t), y + 28 * sin(t), z + 3 + 26 * lean * sin(t + start), 10 - .4 * i)
               for i, t in enumerate(ring)], 2.5)
    for turn in range(-42, 60, 6):  # a fringe to both sides of her parting
        low = np.interp(turn, (-42, -24, 0, 30, 58), (14, 27, 27, 19, 2))
        b.lock(c, [(-28 + .1 * turn, 62, 6), (-16 + turn * .55, 50, 12), (turn * .92, 38, 12), (turn, low, 7)], 9.5, .6,
               .75, 4)
    b.lock(c, [(62, 12, 3), (65, -8, 9), (61, -24, 12), (66, -40, 11), (62, -52, 10)], 5.5, 1, .2)
    b.lock(c, [(-64, 12, 3), (-68, -8, 9), (-63, -24, 12), (-67, -42, 10)], 5.5, 1, .2)
    b.grow(c, 6500)


def swept(b):
    """Long silver hair, combed back from a high forehead."""
    line = [(0, 40), (22, 47), (40, 42), (56, 24), (68, 4), (78, -18), (86, 2), (104, 4), (118, -22), (180, -40)]
    c = b.cap(line, 6)
    for turn in range(-66, 67, 11):
        root = np.interp(abs(turn), *zip(*line)) + 2
        b.lock(c, [(turn, root, -3), (turn * 1.05, root + 12, 9), (turn * 1.15, min(84, root + 30), 11),
                   (turn * 1.5, 86, 8)], 8.5, .45)
    for turn in range(80, 281, 11):
        b.lock(c, [(turn, 80, 6), (turn, 45, 9), (turn, 12, 9), (turn, -16, 8),
                   (turn, -46 if 110 < turn < 250 else -18, 8)], 8)
    b.grow(c, 3600)


# ---- beards
def full_beard(b):
    b.beard(5.5, 70, long=.5)
    b.moustache([(0, 69, .7), (10, 69, 1), (22, 67, .9), (34, 64, .5)], 4)


def goatee(b):
    b.beard(7, 46, 700, 22, .8)
    b.moustache([(0, 70, .8), (10, 69, 1), (24, 63, .9), (36, 62, .55), (43, 67, .2)], 4.4)


# ---- from head to foot
def modelled(m, S):
    """Puts head, top and hands of a lead on what `low` has dressed."""
    clay.without(m, "head", "gloves", "top")
    S['over'](m, S)
    m.light_through = 'hair', 'face', 'old'
    b = clay.Bust(m, S, **S['face_of_clay'])
    b.skin()
    b.eyes()
    b.gape()
    b.brows(*S['brows'])
    b.freckles(S.get('freckles', ()))
    S['locks'](b)
    if S.get('whiskers'): S['whiskers'](b)
    m.cloth, m.material = None, "leather" if S.get('glove') else "skin"
    for side in ("left_", "right_"):
        clay.hand(m, S, side, S.get('glove', S['skin']))
    m.cloth, m.material = "trunk", "cloth"


def freckles(lot):
    return [(lot.uniform(-48, 48), lot.gauss(104, 7), lot.uniform(.8, 1.5)) for _ in range(40)]


LEAD = dict(wear='low', hairstyle='none', foot='ankle', triangles=23000, grown=(1.08, 1.10), sunk=.018,
            held=(.025, .045), hanging=.6, finish=[shaped, rounded, washed, modelled])
LEADS = dict(
    lead_1=dict(
        LEAD, who="Lead role 1: sniper in a green jacket", build='man', over=field_jacket, skin='#e8b89c',
        hair='#5d3a26', browcol='#3c2415', top='#3a4d2d', shirt='#d9d0bc', pants='#2c3a56',
        weaves=dict(trousers='denim'), triangles=30000, belt='#5a3018', shoes='#4a2c18', iris='#4f7f8e', lips='#c9806c', stubble=.10,
        locks=quiff, brows=([(13, 160, .8), (26, 165, 1.2), (43, 168, 1.0), (61, 158, .35)], 4.5),
        face_of_clay=dict(eye=27, apart=37.5, ball=30, iris=1.5, inward=1.6, lids=(15.5, 10.5), slant=2, smile=5, mouth=31, lips=5.4,
                          teeth=3.0, neck=51, wide=87, jaw=54, chin=14, long=-10, nose=1.05, tip=14, low=13, cheeks=1.2,
                          full=.6, ridge=.5)),
    lead_2=dict(
        LEAD, who="Lead role 2: woman in black and red", build='woman', over=biker_jacket, skin='#f0c6b0', hanging=1,
        sunk=.026, hair='#241a1e', top='#1a1b20', shirt='#b01c28', zip='#c9c9c6', pants='#23252d', belt='#7a1a20',
        shoes='#141315', iris='#4c7a58', lips='#b8323a', locks=bob, brows=([(14, 163, .8), (29, 168, 1), (45, 171, .7),
                                                                            (60, 164, .3)], 3.6),
        face_of_clay=dict(eye=24, apart=36, ball=27, iris=1.3, lids=(13, 8.5), slant=3.5, mouth=25, lips=5.6, smile=3,
                          neck=37, wide=85, jaw=46, chin=5, long=-7, ridge=.2, nose=.78, tip=11, low=8)),
    lead_3=dict(
        LEAD, who="Lead role 3: soldier with heavy kit", build='strong', over=soldier, skin='#70493a', hair='#100c0a',
        top='#a07c48', vest='#39402c', patch='#c8641e', shemagh='#a8452a', pants='#4d4a34', shoes='#3a2a1c',
        glove='#221f1a', locks=cropped, whiskers=full_beard, brows=([(12, 159, .9), (26, 163, 1.2), (42, 163, 1.0),
                                                                     (57, 155, .4)], 4.8),
        face_of_clay=dict(eye=23, apart=37.5, ball=26, iris=1.3, lids=(13, 9), mouth=30, lips=5.4, teeth=3, slant=0,
                          neck=62, wide=93, jaw=66, chin=17, ridge=1.2, nose=1.1, low=7)),
    lead_4=dict(
        LEAD, who="Lead role 4: red-haired woman in a light vest", build='woman', over=gilet, light=True, sunk=.026,
        skin='#ecbea4', hair='#7d3d26', top='#dcd8cc', vest='#155a68', patch='#3fd0e0', pants='#5f5240',
        shoes='#3a2a1c', glove='#1e2126', iris='#66794a', freckles=freckles(random.Random(7)), locks=topknot,
        brows=([(15, 168, .8), (30, 173, 1), (46, 173, .8),
                (60, 164, .4)], 3.8), face_of_clay=dict(eye=24.5, apart=37, ball=28, iris=1.3, lids=(14, 9),
                                                        slant=2, mouth=27, lips=5, smile=4, neck=38, wide=86, jaw=48,
                                                        chin=6, long=-6, cheeks=1.1, ridge=.1, nose=.77, tip=10,
                                                        low=8, corners=.75)),
    lead_5=dict(
        LEAD, who="Lead role 5: grey-haired gentleman in a dark coat", build='man', over=overcoat, long=True,
        skin='#e4bca6', hair='#c6c1b8', top='#1f2740', silk='#8a1a28', shirt='#dfdbcf', tie='#3a3f52', pants='#1c2030',
        shoes='#15120f', foot='shoe', age=.7, iris='#5d8fa8', locks=swept, whiskers=goatee, brows=([
            (13, 160, .9), (26, 165, 1.1), (41, 165, 1), (56, 156, .5)
        ], 4.8), face_of_clay=dict(eye=23, apart=36.5, ball=26, iris=1.25, lids=(12.5, 8.5), lips=3.8, slant=-1,
                                   ears=1.1, neck=49, wide=88, jaw=55, cheeks=.6, nose=1.06, tip=15, low=7)),
)
