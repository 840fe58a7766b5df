"""How the leads stand on the menus' stage: their weight on one leg, breathing, with a glance now and then, and each in a way
of his own.  blender -b -P stances.py   writes stances.glb, which also holds the clips of clips.py that they need there."""
import os
import sys
from math import asin, atan2, degrees, radians

from mathutils import Quaternion as Q, Vector as V

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
from clips import clip, CLIPS, hold_low, stand, write
from motion import curve, eul, L, mixed, osc, Pose, R, sgn

Pose.FORE_HAND = .082, .35, .85, 55  # their fingers close round it
BORROWED = "103", "104", "205", "back"


def poised(t, side, look=(0, 0, 0), turned=0, wide=.02, ahead=-.07):
    """Weight on the left (side = 1) or right leg; the hips lean over it, the shoulders the other way."""
    breath = osc(t, 5)
    s = side * (.88 + .12 * osc(t, 1, .3) + .06 * osc(t, 2, .1))
    glance = curve(t, (0, 0), (.14, 0), (.18, 1), (.29, 1), (.34, 0), (.60, 0), (.65, .7), (.76, .7), (.82, 0), (1, 0))
    nod = curve(t, (0, 0), (.36, 0), (.40, 1), (.45, 0), (.87, 0), (.91, .7), (.96, 0), (1, 0))
    free = (ahead, wide + .03, 24, 0, 0, -6)
    borne = (.02, wide - .01, 10)
    p = stand(t, s * 1.7, breath, lean=-1, look=(look[0] + 3 * nod, look[1], look[2] + 16 * side * glance),
              l=borne if side > 0 else free, r=free if side > 0 else borne, tw=turned)
    return p


def on_hip(p, sd, curl=25, back=.50):
    """back: how far the elbow points there."""
    k = sgn(sd)
    return p.hand(sd, p.at("hips", (.166 * k, -.040, .080)), (-.35 * k, -.75, -.45), (-k, .1, -.1), (k, back, -.05),
                  curl)


def in_pocket(p, sd, deep=.118):
    """So far from the middle that the cloth hides it."""
    k = sgn(sd)
    return p.hand(sd, p.at("hips", (deep * k, -.025, -.070)), (-.10 * k, -.20, -1), (-k, .15, 0), (.8 * k, .85, -.3),
                  10)


# On the home screen they are one scene, which all of them begin together: what one does, others answer.
SCENE = 24

FLAT, FIST = -18, 105  # how far fingers bend


def during(t, start, end, soft=.8):
    """How far something is under way that happens between two seconds of the scene."""
    return curve(t * SCENE, (start, 0), (start + soft, 1), (end - soft, 1), (end, 0))


def acts(id, desc, base, *moves, prop=None):
    """base: how one stands, by time. moves: (start, end, what one then does to such a pose, by time)."""

    def pose(t):
        p = base(t)
        for start, end, move in moves:
            k = during(t, start, end)
            if k: p = mixed(p, move(base(t), t * SCENE - start), k)
        return p

    clip(id, desc, SCENE, prop=prop)(pose)


def looks(p, down=0, left=0, tilt=0):
    p.q["head"] = p.q["head"] @ eul(down, tilt, left * .65)
    p.q["neck"] = p.q["neck"] @ eul(0, 0, left * .35)
    return p.fk()


def to_face(p, sd, x, z, y=-.235, fingers=(-.35, -.25, .9), palm=(-.2, 1, .1), curl=10, elbow=(.8, -.05, -.8)):
    """Brings a hand before or beside the face."""
    k = sgn(sd)
    mirror = lambda v: (v[0] * k, *v[1:])
    return p.hand(sd, p.at("head", (x * k, y, z)), mirror(fingers), mirror(palm), mirror(elbow), curl)


def to_player(p, left=0, down=0):
    """Turns the face to whoever looks at him from ahead, or from so many degrees to his left."""
    way = p.g["head"] @ V((0, -1, 0))
    return looks(p, down + degrees(asin(way.z)), left - degrees(atan2(way.x, -way.y)))


def greets(p, s):
    """Looks up at the player, who has just come, and nods."""
    return to_player(p, 0, 9 * curve(s, (.5, 0), (.8, 1), (1.2, 0)) - 2)


def through_hair(p, s, sd=L, full=0):
    k = sgn(sd)
    return looks(to_face(p, sd, .122 + full, .17 + .02 * osc(s / 1.2), -.02, (-.35, .5, .75), (-1, 0, .1), 15), -3,
                 -10 * k, 8 * k)


def at_chin(p, s):
    """Strokes his beard."""
    return looks(to_face(p, L, .040, -.050 - .012 * osc(s / 1.6), -.112, (-.8, .1, .55), (-.2, 1, .2), 34), 2, -8)


BESIDE = dict(y=.030, fingers=(-.45, .80, .40), palm=(-1, -.15, -.1), curl=22, elbow=(.55, -.8, -1))  # his neck


def at_neck(p, s):
    return looks(to_face(p, R, .078, -.025 + .012 * osc(s / .9), **BESIDE), 9, 14, 4)


def thumb_up(p, s):
    at = p.at("chest", (.24, -.32, .05 + .02 * osc(s / .8)))
    return looks(p.hand(L, at, (0, -.6, .8), (-.95, -.1, -.2), (.7, .3, -1), FIST), -5, -16, 6)


def at_watch(p, s):
    at = p.at("spine", (.06, -.30, .12))
    return looks(p.hand(L, at, (-.85, -.35, .2), (0, .35, 1), (1, .2, -.7), 30), 22, 6)


ACROSS, CLOSE = (.68, -.44, .585), (.70, -.32, .62)


def upright(p):
    """A long gun in the right hand alone, balanced before that shoulder: across the chest it would seem to hang there."""
    c = p.g["chest"]
    return p.gun(p.at("chest", (-.205, -.235, -.20)), c @ V((-.13, -.10, 1)), c @ V((.85, .5, .05)),
                 elbow=(-1, .35, -.6), left=False).fist(R, 75)


def carried(p, along=.26, turn=-20, over=.078, way=ACROSS, left=True):
    """A long gun before the chest, the muzzle over the left shoulder and ahead, the butt back below the right arm: so the
    forearm lies along the stock's outer side, and the hand round its grip. It is low enough for the longest barrel to leave
    his face free. The left hand lies so far along the barrel, turned so many degrees round it from below, and closes on the
    side that one sees from ahead; for a gesture it may let go."""
    c = p.g["chest"]
    at, fwd = p.at("chest", (-.155, -.27, -.19)), c @ V(way).normalized()
    up = c @ V((-.55, .20, .72))
    up = (up - fwd * up.dot(fwd)).normalized()
    side = up.cross(fwd)
    p.gun(at, fwd, up, elbow=(-1, 0, -.35), left=False).fist(R, 75)
    if not left: return p
    round_ = Q(fwd, -radians(turn))
    return p.hand(L, at + fwd * along + up * over, round_ @ (-side + .6 * fwd), round_ @ up, (.9, .1, -1), 80)


def inspects(p, s):
    """Looks along the barrel, and tilts his head."""
    return looks(carried(p, .29), 4, 20, 7 * osc(s / 2.4))


def wipes(p, s):
    return looks(carried(p, .31 + .05 * osc(s / .8)), 12, 10)


def beats(s, *moments):
    """1 at each of these seconds, and 0 between them."""
    return max(curve(s, (at - .22, 0), (at, 1), (at + .22, 0)) for at in moments)


def hums(p, s):
    """A tune, to which her head and shoulders sway."""
    p.q["chest"] = p.q["chest"] @ eul(0, 2.2 * osc(s / 1.5), 2 * osc(s / 3))
    return looks(p.fk(), 2 + 3 * osc(s / .75), 4 * osc(s / 3), 7 * osc(s / 1.5, 1, .06))


def late(t, share):
    """So that no two sway alike."""
    return (t + share) % 1


# ---- in front, with a weapon: each looks up at the player first
GREETING = .2, 2.6, greets
acts("front_1", "Rifle across the chest; wipes its barrel, and looks along it",
     lambda t: carried(to_player(poised(t, 1, turned=-12))), GREETING, (5, 9.4, wipes), (14.5, 18.5, inspects),
     prop="rifle")
acts("front_2", "Rifle close across the chest; runs one through her hair, and lifts her chin",
     lambda t: carried(to_player(poised(t, 1, turned=8)), .27, way=CLOSE), GREETING,
     (6.5, 10.5, lambda p, s: through_hair(upright(p), s)), (16, 19, lambda p, s: to_player(p, -14, -9)), prop="rifle")
acts("front_3", "Rifle low before the body, on broad legs; lifts it, and loosens his neck",
     lambda t: hold_low(to_player(poised(t, -1, turned=-6, wide=.06, ahead=-.10))), GREETING,
     (5.5, 9.5, lambda p, s: looks(carried(p), 14, 10)), (15, 19, lambda p, s: looks(p, 6, 0, 16 * osc(s / 4))),
     prop="rifle")
acts("front_4", "Rifle upright in one hand, the other on the hip; hums a tune, and puts up a thumb",
     lambda t: on_hip(upright(to_player(poised(t, -1, turned=4, wide=.04))), L), GREETING, (5, 11, hums),
     (16.5, 19.5, thumb_up), prop="rifle")
acts("front_5", "Rifle low in both hands; strokes his beard",
     lambda t: hold_low(to_player(poised(t, -1, turned=-6, wide=.01))), GREETING, (6, 10.5, at_chin),
     (16, 19.5, lambda p, s: looks(p, -8, 18, -4)), prop="rifle")


# ---- every other time
def to_others(p, s):
    """Looks round at whoever waits behind him."""
    return looks(p, 3, 34 * curve(s, (.5, 0), (1.2, 1), (2.2, 1), (3, -1), (4, -1), (4.6, 0)), -3)


def hefts(p, s):
    """Feels how his rifle balances."""
    return looks(carried(p, .29, way=(*ACROSS[:2], ACROSS[2] - .08 + .08 * osc(s / 1.3))), 9, 12, 4)


def peers_out(p, s):
    """Into the distance, a hand above the eyes."""
    return looks(to_face(p, L, .050, .150, -.165, (-.95, -.15, .12), (0, .35, -1), FLAT), -2, 16 * osc(s / 4), 3)


def at_nails(p, s):
    turned = osc(s / 2.6)
    at = p.at("chest", (.135, -.305, .085))
    return looks(p.hand(L, at, (-.45, -.30, .8), (.35 * turned, 1, .25), (.9, .1, -.8), 75), 17, -10, 7)


def yawns(p, s):
    return looks(to_face(p, L, .014, -.030, -.122, (-.75, -.2, .55), (-.1, 1, 0), 8), -11, 0, 6)


def at_pouches(p, s):
    """Counts what he has with him."""
    at = p.at("spine", (.085 * osc(s / 1.7), -.212, .125))
    return looks(p.hand(L, at, (-.9, -.1, -.25), (0, 1, 0), (1, .1, -.8), 10), 21, 5 * osc(s / 1.7))


def at_tie(p, s):
    at = p.at("chest", (.005 + .008 * osc(s / .8), -.205, .085))
    return looks(p.hand(L, at, (-.6, 0, .8), (0, 1, 0), (1, 0, -.8), 48), -5, 0, 5 * osc(s / 1.6))


acts("front_too_1", "As front_1; looks round at the others, and hefts his rifle",
     lambda t: carried(to_player(poised(t, 1, turned=-12))), (4, 9, to_others), (14, 18, hefts), prop="rifle")
acts("front_too_2", "As front_2; looks at her nails, and yawns",
     lambda t: carried(to_player(poised(t, 1, turned=8)), .27, way=CLOSE),
     (3.5, 9, lambda p, s: at_nails(upright(p), s)), (15.5, 18.5, lambda p, s: yawns(upright(p), s)), prop="rifle")
acts("front_too_3", "As front_3; counts his pouches, and looks round",
     lambda t: hold_low(to_player(poised(t, -1, turned=-6, wide=.06, ahead=-.10))), (4, 8.5, at_pouches),
     (14, 18.6, lambda p, s: looks(p, -4, 30 * osc(s / 4.6))), prop="rifle")
acts("front_too_4", "As front_4; peers into the distance, and looks at her watch",
     lambda t: on_hip(upright(to_player(poised(t, -1, turned=4, wide=.04))), L), (4, 8, peers_out),
     (14.5, 17.8, at_watch), prop="rifle")
acts("front_too_5", "As front_5; straightens his tie, and looks at his watch",
     lambda t: hold_low(to_player(poised(t, -1, turned=-6, wide=.01))), (4, 7.6, at_tie), (14, 17.4, at_watch),
     prop="rifle")


# ---- waiting: each has ways of his own, by which one knows him
def on_strap(p):
    """Round that of his bag."""
    return p.hand(R, p.at("chest", (-.032, -.192, .085)), (.70, .15, .70), (.1, 1, -.1), (-1, .1, -1), 62)


acts("wait_1", "A hand in the pocket, the other on his bag's strap; rubs his neck, looks at his boots, and up again",
     lambda t: on_strap(in_pocket(poised(late(t, .3), 1, turned=6), L)), (4, 7.6, at_neck),
     (11.5, 15, lambda p, s: looks(p, 20, 4, 3)), (18.5, 21.5, lambda p, s: looks(p, -10, -20, 5)))


def off_shoulder(p, s):
    """Flicks a speck off it."""
    away = .035 * beats(s, 1.3, 1.75)
    at = p.at("chest", (-.140 - away, -.112 - away, .152))
    return looks(p.hand(L, at, (-.90, .25, .10), (.1, .45, -.9), (.7, -.9, -.1), 12), 12, -32, -6)


acts("wait_2", "A hand on the hip, the other arm hangs; looks at her nails, and flicks a speck off her shoulder",
     lambda t: on_hip(poised(late(t, .55), -1, turned=-10), R, 5),
     (4.5, 9, lambda p, s: looks(at_nails(p, s), 5, 26, -10)), (12.8, 15.8, off_shoulder),
     (18, 21, lambda p, s: looks(p, -4, 24, 5)))


def folded(p):
    """Both forearms across the chest, the left one above, each hand round the other arm."""
    c = p.g["chest"]
    p.hand(R, p.at("chest", (.125, -.235, -.055)), c @ V((.95, .10, .28)), c @ V((0, .95, -.2)), (-1, -.25, -.75), 25)
    return p.hand(L, p.at("chest", (-.150, -.245, -.020)), c @ V((-.95, .30, .22)), c @ V((0, .95, -.2)),
                  (1, -.25, -.75), 25)


def broad(t):
    return poised(late(t, .8), 1, look=(-2, 0, 0), wide=.06)


def fist_in_palm(p, s):
    """Again and again, gently."""
    away = .07 * (1 - beats(s, 1.3, 2.3, 3.3))
    p.hand(L, p.at("chest", (.015, -.300, -.085)), (-.35, -.75, .45), (-1, .1, .1), (1, .1, -.8), 10)
    return looks(
        p.hand(R, p.at("chest", (-.040 - away, -.300, -.085)), (.55, -.75, .15), (.2, .2, 1), (-1, .1, -.8), 85), 8, 6)


def chuckles(p, s):
    """With his whole chest."""
    p.q["chest"] = p.q["chest"] @ eul(1.6 * osc(s * 2.2) - 4)
    return looks(p.fk(), -7 + 2 * osc(s * 2.2, 1, .2), 14, -5)


acts("wait_3", "Arms folded, on broad legs; chuckles, and beats a fist into his palm", lambda t: folded(broad(t)),
     (7.4, 10.4, lambda p, s: chuckles(folded(p), s)), (13.6, 18.2, fist_in_palm),
     (20, 22.6, lambda p, s: looks(p, 6 * osc(s / 1.3), 12)))


def waves(p, s):
    """To whoever is in front."""
    at = p.at("chest", (.315 + .02 * osc(s / .75), -.15, .22))
    return looks(p.hand(L, at, (.10 + .32 * osc(s / .75), -.1, 1), (0, -1, 0), (.8, .2, -1), FLAT), -4, 8, 7)


acts("wait_4", "A hand on the holster, the other arm hangs; hums a tune, and waves",
     lambda t: on_hip(poised(late(t, .15), 1, turned=-14), R, 10), (9.6, 12.6, waves), (15.5, 22.5, hums))


def straightens_cuff(p, s):
    tug = .008 * osc(s / 1.1)
    p.hand(L, p.at("spine", (-.010, -.265, .020)), (-.92, -.30, .10), (0, .9, -.35), (1, .1, -.7), 30)
    return looks(
        p.hand(R, p.at("spine", (.085 + tug, -.275, .015)), (.80, -.10, .25), (.1, .8, -.5), (-1, .1, -.7), 40), 12)


acts("wait_5", "A hand on the hip; straightens his cuff, looks at his watch, strokes his beard",
     lambda t: on_hip(poised(late(t, .42), -1, look=(-1, 0, 0), turned=-8, wide=.0), R, back=0),
     (.6, 4.4, straightens_cuff), (10.6, 13.8, at_watch), (17.5, 22, at_chin))


# ---- after a won mission: each in his own way, and in a greater one when the extra tasks are done, too
def cheer(id, desc, pose, sec=3.6):
    """From his way to stand in front into a pose, and on into the same; `pose` is told how many seconds it has lasted."""

    def moves(t):
        s = t * sec
        return mixed(CLIPS["front_" + id[-1]]['fn'](0), pose(s), curve(s, (.1, 0), (.8, 1), (sec - .7, 1), (sec, 0)))

    clip(id, desc, sec, False, prop="rifle")(moves)


def to_viewer(p, up=0):
    """A winner is seen a little from his right."""
    return to_player(p, -12, -up)


def clenches_fist(s):
    """Yes!"""
    pulled = .09 * beats(s, 1.1, 1.6)
    p = upright(poised(0, 1, turned=-12))
    at = p.at("chest", (.25, -.27 + pulled, .06 - pulled))
    return to_viewer(p.hand(L, at, (-.25, -.45, .85), (-.75, .65, .1), (.7, .4, -1), FIST), 3)


def flicks_hair(s):
    p = upright(poised(0, 1, turned=8))
    return to_viewer(through_hair(p, .3 + .5 * s), 2)


def blows_kiss(s):
    """From her fingertips, over her open hand."""
    away = curve(s, (1.1, 0), (1.5, 1))
    p = upright(poised(0, 1, turned=8))
    at_lips = V((.030, -.112, -.040)), V((-.55, -.25, .8)), V((-.1, 1, .3))
    held_out = V((.050, -.235, -.035)), V((-.55, -.80, .12)), V((0, .1, 1))
    (x, y, z), fingers, palm = (a.lerp(b, away) for a, b in zip(at_lips, held_out))
    return looks(to_viewer(to_face(p, L, x, z, y, fingers, palm, FLAT), 2), 4 * away)


def at_heart(s):
    """A fist on the chest, twice."""
    p = upright(poised(0, -1, turned=-6, wide=.06))
    away = .05 * (1 - beats(s, 1.1, 1.6, 2.2, 2.4))
    return to_viewer(
        p.hand(L, p.at("chest", (.05, -.183 - away, .06)), (-.95, -.1, .25), (0, 1, 0), (1, -.2, -.5), FIST), 2)


def salutes_flat(s):
    """As soldiers do: fingertips at the brow, and down again."""
    up = curve(s, (.5, 0), (.85, 1), (2.6, 1), (3.0, 0))
    p = upright(poised(0, -1, turned=-4, wide=.06))
    return to_viewer(
        to_face(p, L, .150, .105 - .10 * (1 - up), -.105 - .08 * (1 - up), (-.80, -.05, .60), (-.35, -.75, -.55), FLAT),
        2)


def approves(s):
    return to_viewer(thumb_up(upright(poised(0, 1, turned=-2, wide=.03)), s), 3)


def waves_high(s):
    swing = osc(s / .62)
    p = upright(poised(0, 1, look=(0, 4, 0), turned=-2, wide=.03))
    at = p.at("chest", (.300 + .035 * swing, -.17, .36))
    return to_viewer(p.hand(L, at, (.12 + .30 * swing, -.05, 1), (0, -1, 0), (1, .1, -.6), FLAT), 6)


def salutes(s):
    """Two fingers to the brow, and away."""
    p = upright(poised(0, -1, turned=-6))
    away = curve(s, (1.6, 0), (2.0, 1))
    return to_viewer(
        to_face(p, L, .085 + .10 * away, .125 + .03 * away, -.095 - .10 * away, (-.5, -.1, .85), (-.3, .9, .1), 20), 2)


def bows(s):
    bent = curve(s, (.8, 0), (1.4, 1), (1.9, 1), (2.7, 0))
    p = poised(0, -1, look=(-2 + 10 * bent, 0, 0), turned=-6)
    p.q["spine"] = p.q["spine"] @ eul(16 * bent)
    p.q["chest"] = p.q["chest"] @ eul(12 * bent)
    p = upright(p.fk())
    return p.hand(L, p.at("chest", (-.03, -.172, -.02)), (-.95, -.05, .3), (0, 1, 0), (1, -.1, -.6), 8)


def presents_arms(s):
    """Upright before him in both hands, and a nod."""
    up = curve(s, (.5, 0), (1.0, 1))
    p = poised(0, -1, turned=-4, wide=.06)
    p = carried(p, .30 + .04 * up, way=V(ACROSS).lerp(V((.42, -.30, .85)), up))
    return looks(to_viewer(p, 3), 9 * beats(s, 1.6, 2.3))


def kisses_barrel(s):
    """Both hands round the upright rifle, and the cheek against it."""
    near = curve(s, (.9, 0), (1.5, 1), (2.3, 1), (2.8, 0))
    p = carried(poised(0, 1, turned=8), .33, way=(.46, -.28, .84))
    return looks(to_viewer(p, 1), 4 * near, 10 * near, -12 * near)


def taps_scope(s):
    """Pats the scope that has seen it all."""
    p = carried(poised(0, 1, turned=-12))
    c = p.g["chest"]
    tap = .045 * (1 - beats(s, 1.2, 1.55, 1.9))
    p.hand(L, p.at("chest", (-.11, -.34 - tap * .4, .07 + tap)), c @ V((-.85, -.3, -.2)), c @ V((0, .5, -.85)),
           (1, -.1, -.6), 12)
    return looks(to_viewer(p, 0), 10 * beats(s, 1.5), 0)


def over_arm(s):
    """As a gentleman carries it home: the barrel lies in the crook of his left arm."""
    nod = beats(s, 1.5, 2.1)
    p = poised(0, -1, turned=-6)
    c = p.g["chest"]
    p.gun(p.at("chest", (-.10, -.235, -.20)), c @ V((.92, -.34, .18)), (0, 0, 1), elbow=(-1, .3, -.8), left=False)
    p.hand(L, p.at("chest", (-.02, -.265, -.12)), c @ V((-.95, .05, .25)), c @ V((0, .9, -.4)), (1, -.2, -.9), 25)
    return looks(to_viewer(p, 1), 6 * nod)


def presents(s):
    """Holds it out in both hands, and pulls it to her heart."""
    out = curve(s, (.4, 0), (1.0, 1), (1.7, 1), (2.2, 0))
    p = poised(0, 1, turned=-2, wide=.03)
    p.gun(p.at("chest", (-.17, -.25 - .17 * out, -.10 - .04 * out)),
          V((.72, -.20, .66)).lerp(V((.96, -.1, .12)), out), (0, -.2, 1), .36, (-1, 0, -.6), True, (1, 0, -.7))
    return looks(to_viewer(p, 3), 0, 0, 8 * out)


# ---- after one that was nearly lost
def wipes_brow(s):
    """With the back of his hand, and shakes it off."""
    across = curve(s, (.7, 0), (1.7, 1))
    off = curve(s, (1.8, 0), (2.2, 1))
    p = upright(poised(0, 1, look=(5, 0, 0), turned=-12))
    wipe = to_face(p, L, -.045 + .10 * across + .10 * off, .128 - .16 * off, -.150 - .12 * off, (-.85, -.2, .25),
                   (0, -1, .1), 16)
    return looks(to_viewer(wipe, 2), 7 * (1 - off), 0, 5)


def breathes_out(s):
    """A hand on the heart, and the head back."""
    out = curve(s, (.6, 0), (1.3, 1), (2.0, 1), (2.6, 0))
    p = upright(poised(0, 1, turned=8))
    p.hand(L, p.at("chest", (.03, -.150, .03)), (-.95, -.1, .25), (0, 1, 0), (1, -.1, -.7), 6)
    return looks(to_viewer(p), -15 * out, 0, 7)


def rubs_neck(s):
    p = upright(poised(0, -1, turned=-6, wide=.06))
    ahead = curve(s, (.3, 1), (.9, 0))  # round his chest, not through it
    p = to_face(p, L, .078 + .12 * ahead, -.025 + .014 * osc(s / .9), **{**BESIDE, 'y': .03 - .22 * ahead})
    return looks(to_viewer(p), 8 - 12 * curve(s, (1.4, 0), (2.2, 1)), -6, -8)


def fans_herself(s):
    p = upright(poised(0, 1, turned=-2, wide=.03))
    p = to_face(p, L, .105 + .028 * osc(s / .34), .03, -.17, (-.15, -.2, 1), (-.75, .6, .1), -4)
    return looks(to_viewer(p, 6), 0, 0, 6)


def loosens_collar(s):
    tug = .014 * osc(s / .7)
    p = upright(poised(0, -1, turned=-6))
    p.hand(L, p.at("neck", (.030 + tug, -.105, -.005)), (-.85, .1, .5), (0, 1, -.2), (1, 0, -.8), 42)
    return looks(to_viewer(p, 3), -5, 6 * osc(s / 1.4), 5)


def wins(role, *ways):
    for id, meaning, (desc, pose) in zip(
        ("win", "win_all", "win_too", "win_barely"),
        ("victory", "victory with all extra tasks", "another victory", "a victory that hung by a thread"), ways):
        cheer("%s_%d" % (id, role), "Lead role %d, %s: %s" % (role, meaning, desc), pose)


wins(1, ("clenches a fist", clenches_fist), ("a thumb up", approves), ("pats the scope", taps_scope),
     ("wipes his brow", wipes_brow))
wins(2, ("runs a hand through her hair", flicks_hair), ("blows a kiss", blows_kiss),
     ("leans her cheek against the barrel", kisses_barrel), ("a hand on the heart, breathes out", breathes_out))
wins(3, ("a fist on the heart", at_heart), ("salutes", salutes_flat), ("presents arms, and nods", presents_arms),
     ("rubs his neck", rubs_neck))
wins(4, ("a thumb up", approves), ("waves, high", waves_high), ("holds the rifle out, and hugs it", presents),
     ("fans herself", fans_herself))
wins(5, ("salutes with two fingers", salutes), ("a bow", bows), ("the rifle in the crook of his arm, nods", over_arm),
     ("loosens his collar", loosens_collar))


# ---- after a lost one
def beaten(t):
    p = poised(t, -1, look=(15, 0, 0))
    for bone, bent in (("spine", 6), ("chest", 9), ("neck", 10)):
        p.q[bone] = p.q[bone] @ eul(bent)
    return p.arms((8, 14, 8), (8, 14, 14))


def before_eyes(p, s):
    """A hand over the face."""
    return looks(to_face(p, R, .012, .105, -.150, (.45, -.15, .9), (-.1, 1, .1), 8), 12, 0, 3 * osc(s / 2))


def on_head(p, s):
    """Both hands: how could that happen?"""
    for sd in (L, R):
        k = sgn(sd)
        p.hand(sd, p.at("head", (.075 * k, -.01, .215)), p.g["head"] @ V((-.7 * k, .6, .2)), p.g["head"] @ V(
            (-.2 * k, 0, -1)), (k, -.1, .2), 8)
    return looks(p, -16, 9 * osc(s / 2.2))


def at_nose(p, s):
    """Pinches its bridge."""
    return looks(to_face(p, R, .022, .118, -.175, (.4, .2, .85), (.1, 1, 0), 48), 8, 0, 4)


def shakes_head(p, s):
    return looks(p, 2, 13 * osc(s / 1.2))


def sighs(p, s):
    return looks(p, -14 * curve(s, (.3, 0), (1, 1)))


def turns_away(p, s):
    return looks(on_hip(p, L), -8, 34)


acts("fail_1", "Head down; shakes it, rubs the neck, and sighs", beaten, (.6, 3, shakes_head), (4.5, 7.5, at_neck),
     (9, 11, sighs))
acts("fail_2", "Head down, a hand on the hip; looks away, and shakes it", lambda t: on_hip(beaten(t), R),
     (.5, 4, turns_away), (5.5, 8, shakes_head), (9, 11, sighs))
acts("fail_3", "Head down; a hand over the eyes, and shakes it", beaten, (.4, 4.2, before_eyes), (5, 7.5, shakes_head),
     (9, 11, sighs))
acts("fail_4", "Both hands on the head, and then they drop", beaten, (.3, 4, on_head), (5.5, 8, shakes_head),
     (9, 11, sighs))
acts("fail_5", "Head down; pinches the bridge of the nose, and sighs", beaten, (.6, 4.6, at_nose), (6, 8.5, sighs),
     (9.5, 11.3, shakes_head))

if __name__ == "__main__":
    own = [id for id in CLIPS if id.startswith(("front_", "wait_", "win_", "fail"))]
    path = os.path.join(HERE, "stances.glb")
    write(path, {*BORROWED, *own})
