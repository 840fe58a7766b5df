"""The hands of all who aren't modelled for a poster: cast once, like clay, and then put on everybody's wrists.
Places here are in millimetres: along the arm from the wrist, to the little finger, and out of the palm."""
from functools import cache
from math import atan2, cos, pi, radians, sin

import numpy as np
from mathutils import Vector as V

import solids
from body import C, slot, sm
from clay import Clay
from kit import mix, shade
from rig import AD, PALM, TIP, WR

FACES = 440
FINE = 800  # of those who hold things before the camera
KNUCKLES, TIPS = 92, (TIP - WR).length * 1000  # where the two bones of the fingers begin
ROWS = (-29, 86, 1.00), (-9.8, 90, 1.08), (9.8, 87, 1.02), (28.5, 80, .84
                                                            )  # to the little finger, its knuckle, how long
BONES = (39, 3), (24, 14), (19, 26)  # how long the parts of a finger are, and how far they are bent at rest, in degrees
ON_TRIGGER = (39, 4), (24, 34), (19, 42)  # the same of the forefinger that lies in a trigger guard
RADII = 10.4, 9.6, 9.0, 7.4
THUMB = (14, -22, 7, 13), (44, -42, 13, 12), (71, -53, 24, 10.6), (95, -55, 37, 8)


def ways(at_trigger=False):
    """Of each finger, its joints with their radii."""
    out = []
    for row, (v, knuckle, long) in enumerate(ROWS):
        a, u, thick = knuckle, 0, .90 if row == 3 else 1
        way = [(a - 16, v * .92, u + 1, RADII[0] * thick * .9), (a, v, u, RADII[0] * thick)]
        for (length, bent), radius in zip(ON_TRIGGER if at_trigger and row == 0 else BONES, RADII[1:]):
            bent = radians(bent + 2.5 * row)  # most the little one
            a, u = a + length * long * cos(bent), u + length * long * sin(bent)
            way.append((a, v * (1.04 if radius > 8 else 1.02), u, radius * thick))
        out.append(way)
    return out


def nail(way):
    """The places of one, in rows from its bed to its edge, on the back of a finger's end."""
    (*joint, _), (*tip, radius) = (np.array(p, float) for p in way[-2:])
    along = np.array(tip) - joint
    along /= np.linalg.norm(along)
    back = np.cross(along, (0, 1, 0))
    back *= -np.sign(back[2]) / np.linalg.norm(back)
    across = np.cross(along, back)
    rows = []
    for ahead, out in (-.55, .2), (-.40, .7), (.35, .7), (.80, .5):
        ball = radius * (1 - max(0, ahead)**2)**.5  # where the tip rounds itself
        rows.append([
            tip + along * radius * ahead + (back * cos(turn) + across * sin(turn)) * (ball + out)
            for turn in map(radians, (-52, -20, 20, 52))
        ])
    return rows


@cache
def cast(faces_wanted, at_trigger):
    """-> corners, triangles, which of the corners lie on fingers, how far each is from the middle of one, and those round the
    open wrist, in their order."""
    palm, fingers, whole = (Clay(alike=False) for _ in range(3))
    palm.rod([(-60, 0, 0, 26.3), (-40, 0, 0, 24.4), (-14, 0, 0, 20.2), (8, 0, 0, 20.5)], 5, flat=(1, .84, 1.11))
    for v, knuckle, _ in ROWS:
        palm.rod([(6, v * .48, 0, 14), (knuckle - 8, v, 0, 11.5)], 9)
    palm.ball((40, -24, 11), (28, 15, 12), 8)  # the balls of the thumb and of the hand
    palm.ball((38, 25, 8), (30, 12, 12), 8)
    palm.rod(THUMB, 6)
    for way in ways(at_trigger):
        fingers.rod(way, 1.4)
    whole.lay(palm, (20, 0, 10), 130, 1)
    whole.lay(fingers, (110, 0, 10), 110, 5)
    places, faces = solids.mesh(whole, faces_wanted, (-48, -72, -34), (185, 50, 62), False, 2.)
    spots = np.array(places)
    on_finger = fingers(spots) < palm(spots) + 1
    middles = np.array([v for v, *_ in ROWS])
    gap = np.abs(spots[:, 1:2] - middles).min(1)
    once = {}  # edges with a face on one side only
    for face in faces:
        for a, b in zip(face, face[1:] + face[:1]):
            if once.pop((b, a), None) is None: once[a, b] = True
    rim = sorted({k for edge in once for k in edge if places[k][0] < -30}, key=lambda k: atan2(*places[k][1:]))
    return places, faces, on_finger, gap, rim


def sew(m, arm, hand, axis, middle, color):
    """Closes the gap between two rings of corners, which may differ in number."""
    up = axis.orthogonal().normalized()
    aside = axis.cross(up)

    def turns(ring):
        angle = lambda k: atan2((m.v[k] - middle).dot(aside), (m.v[k] - middle).dot(up)) % (2 * pi)
        ring = sorted(ring, key=angle)
        return ring, [angle(k) for k in ring]

    (a, at), (b, bt) = turns(arm), turns(hand)
    i = j = 0
    while i < len(a) or j < len(b):
        next_a = at[i + 1] if i + 1 < len(a) else 2 * pi + at[0] if i < len(a) else 99
        next_b = bt[j + 1] if j + 1 < len(b) else 2 * pi + bt[0] if j < len(b) else 99
        if next_a < next_b:
            face = a[i], a[(i + 1) % len(a)], b[j % len(b)]
            i += 1
        else:
            face = a[i % len(a)], b[(j + 1) % len(b)], b[j]
            j += 1
        p, q, r = (m.v[k] for k in face)
        out = p - middle - axis * (p - middle).dot(axis)
        m.face(face if (q - p).cross(r - p).dot(out) > 0 else face[::-1], color)


@slot("gloves", material="skin")
def hand(m, side, flip, skin, glove, k, wrist=None, grip=False, nails=False):
    """Half open. flip: mirrors a place for the right one; k: its size; wrist: the ring of
    a bare arm, on which it grows; grip: the right forefinger stays at a trigger,
    whatever the others do; nails: it is as fine as a close-up needs."""
    if glove: m.material = "leather"
    color = C(glove or skin)
    rosy = color if glove else mix(color, (.78, .30, .24), .24)
    at_trigger = grip and side == "right_"
    places, faces, on_finger, gap, rim = cast(FINE if nails else FACES, at_trigger)
    first = len(m.v)
    tones = []
    for (a, v, u), is_finger, far in zip(places, on_finger, gap):
        fingers = float(is_finger and not (at_trigger and v < -19.5)) * sm(KNUCKLES - 14, KNUCKLES + 10, a)
        tips = fingers * sm(TIPS / k - 7, TIPS / k + 7, a)
        lower = sm(4, -30, a)
        m.vert(
            flip(WR + (AD * a + PALM * u + V((0, v, 0))) * (k / 1000)), {
                side + bone: share
                for bone, share in (("fingers", fingers - tips), ("fingertips", tips),
                                    ("hand", (1 - fingers) * (1 - lower)), ("lower_arm", lower)) if share
            })
        joint = max(sm(9, 2, abs(a - KNUCKLES + 4)), sm(9, 2, abs(a - TIPS)), sm(150, 172, a))
        tones.append(shade(mix(color, rosy, joint * (u < 8 or a > 150)), 1 - .22 * fingers * sm(7, 10, far)))
    for face in faces:
        face = face if side == "right_" else face[::-1]
        m.face(tuple(first + i for i in face), 0)
        m.c[-1] = [tones[i] for i in face]
    for way in (*ways(at_trigger), THUMB) if nails and not glove else ():
        bone = {side + ("hand" if way is THUMB else "fingertips"): 1}
        rows = [[flip(WR + (AD * a + PALM * u + V((0, v, 0))) * (k / 1000)) for a, v, u in row] for row in nail(way)]
        rows = [row if (side == "left_") == (way is THUMB) else row[::-1] for row in rows]
        pale = mix(color, (1, .86, .80), .45)
        m.loft(rows, lambda i, j: shade(rosy, .9) if i == 0 else pale, bone, (False, False), closed=False)
    if wrist: sew(m, wrist, [first + i for i in rim], flip(AD), flip(WR), color)
