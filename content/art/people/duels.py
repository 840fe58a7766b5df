"""How duellists stand before a round and after the last one: each carries his rifle in a way of his own, and has a rival, to
his left or to his right.  blender -b -P duels.py   writes duels.glb."""
import os
import sys

from mathutils import Vector as V

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, HERE)
from clips import clip, CLIPS, hold_low, stand, write
from motion import curve, eul, L, lerp, mixed, osc, R
from stances import ACROSS, beats, BESIDE, carried, FIST, looks, on_hip, STEEP, to_face, to_player

TO_LENS, TO_RIVAL = 28, 34  # degrees from straight ahead, to either side of him
SIDES = ("left", 1), ("right", -1)  # where his rival stands


def rests(s, leg, turned=0, wide=.03):
    """His weight on the left (leg = 1) or right one, breathing."""
    free, borne = (-.07, wide + .03, 24, 0, 0, -6), (.02, wide - .01, 10)
    return stand(0, leg * (1.06 + .10 * osc(s / 6)), 1.5 * osc(s / 4), lean=-1, l=borne if leg > 0 else free,
                 r=free if leg > 0 else borne, tw=turned)


def upright(p, out=.30):
    """The butt on his hip, the muzzle to the sky and clear of his face."""
    c = p.g["chest"]
    way = V((-out, -.16, 1))
    return p.gun(p.at("chest", (-.225, -.215, -.135)), c @ way, c @ V((0, 1, .16)), elbow=(-1, .5, -1), left=False)


def one_hand(p, k, way=ACROSS):
    """The muzzle points to his rival and past his own face, whichever side you see him from."""
    return carried(p, way=way, left=False) if k > 0 else upright(p, .45)


def trailed(p):
    """Hangs from his hand, for him it is over."""
    c = p.g["chest"]
    return p.gun(p.at("hips", (-.285, -.06, -.03)), c @ V((-.05, -.62, -.78)), c @ V((0, -.78, .62)),
                 elbow=(-.6, 1, -.2), left=False)


def level(p):
    """Before the belly, both hands round it."""
    c = p.g["chest"]
    p.gun(p.at("chest", (-.10, -.235, -.20)), c @ V((.92, -.34, .18)), elbow=(-1, .3, -.8))
    return p.fist(R, 75).fist(L, 60)


STANCES = [
    # how he stands, how far his chin is up, and how his head is tilted towards his rival
    ("across", "Rifle across the chest", lambda s, k: carried(rests(s, k, 4 * k)), -3, 5),
    ("upright", "Butt on the hip, muzzle up; the other hand on the belt",
     lambda s, k: on_hip(upright(rests(s, -k, 5 * k, .05)), L), 5, -8),
    ("low", "Rifle low before the body, on broad legs", lambda s, k: hold_low(rests(s, -k, -4 * k, .07)), -6, -4),
    ("steep", "Rifle steeply in one hand, the other on the hip",
     lambda s, k: on_hip(one_hand(rests(s, k, 3 * k, .04), k, STEEP), L), 2, 9),
    ("level", "Rifle level before the belly, in both hands", lambda s, k: level(rests(s, k, 2 * k)), 3, -6),
]


def faces(p, left, up, tilt, k):
    return looks(to_player(p, left * k, -up), 0, 0, tilt * k)


# ---- before a round: five seconds and a little more. He looks you in the eye, and at last his rival
def meets(base, up, tilt, k):

    def pose(t):
        s = 6 * t
        over = curve(s, (2.9, 0), (3.4, 1))
        p = base(s, k)
        p.q["chest"] = p.q["chest"] @ eul(0, 0, 7 * over * k)
        nod = 5 * beats(s, 1.3) + 4 * beats(s, 4.2)
        return faces(p.fk(), lerp(-TO_LENS, TO_RIVAL, over), up - nod, tilt * (1 - .6 * over), k)

    return pose


for name, meaning, base, up, tilt in STANCES:
    for side, k in SIDES:
        clip("meets_%s_%s" % (name, side), "%s; looks at you, and then at his rival to his %s" % (meaning, side), 6,
             False, prop="rifle")(meets(base, up, tilt, k))


# ---- after the last one
def ends(id, desc, base, *moves):
    """moves: (start, end, what he then does to such a pose)."""

    def pose(t, k):
        s = 12 * t
        p = base(s, k)
        for start, end, move in moves:
            share = curve(s, (start, 0), (start + .55, 1), (end - .6, 1), (end, 0))
            if share: p = mixed(p, move(base(s, k), s - start, k), share)
        return p

    for side, k in SIDES:
        clip("%s_%s" % (id, side), "%s; his rival is to his %s" % (desc, side), 12,
             prop="rifle")(lambda t, k=k: pose(t, k))


def nods_over(p, s, k):
    """To his rival: well fought."""
    return faces(p, TO_RIVAL, 1 - 11 * beats(s, 1.1, 1.7), 0, k)


def two_fingers(p, s, k):
    """To the brow, and away."""
    away = curve(s, (1.2, 0), (1.6, 1))
    return to_face(p, L, .085 + .10 * away, .125 + .03 * away, -.095 - .10 * away, (-.5, -.1, .85), (-.3, .9, .1), 20)


def fist(p, s, k):
    pulled = .09 * beats(s, .9, 1.4)
    at = p.at("chest", (.25, -.27 + pulled, .06 - pulled))
    return p.hand(L, at, (-.25, -.45, .85), (-.75, .65, .1), (.7, .4, -1), FIST)


def thumb(p, s, k):
    at = p.at("chest", (.24, -.32, .05 + .02 * osc(s / .8)))
    return looks(p.hand(L, at, (0, -.6, .8), (-.95, -.1, -.2), (.7, .3, -1), FIST), 0, 0, 6)


def neck(p, s, k):
    """Rubs it."""
    return looks(to_face(p, L, .078, -.025 + .012 * osc(s / .9), **BESIDE), 6, 6, -6)


def shakes(p, s, k):
    return looks(p, 4, 9 * osc(s / 1.1))


def at_heart(p, s, k):
    return looks(p.hand(L, p.at("chest", (.05, -.186, .06)), (-.95, -.1, .25), (0, 1, 0), (1, -.2, -.5), 6),
                 10 * beats(s, 1.2))


def winner(hold, leg):
    return lambda s, k: faces(hold(rests(s, leg * k, 3 * k, .05), k), -TO_LENS, 4, 5, k)


def loser(leg):
    """Looks past you, a little down."""
    return lambda s, k: faces(trailed(rests(s, leg * k, 0, .02)), -TO_LENS + 12, -6, -5, k)


ends("victor_fist", "Rifle across the chest; clenches a fist, and nods at his rival", winner(one_hand, 1),
     (.2, 2.6, fist), (5, 8, nods_over))
ends("victor_salute", "Butt on the hip; two fingers to the brow, and nods at his rival",
     winner(lambda p, k: on_hip(upright(p), L), -1), (.2, 2.7, two_fingers), (5, 8, nods_over))
ends("victor_thumb", "Rifle steeply in one hand; a thumb up, and nods at his rival",
     winner(lambda p, k: on_hip(one_hand(p, k, STEEP), L), 1), (.2, 2.9, thumb), (5, 8, nods_over))
ends("victor_low", "Rifle in his hanging hand, hides nobody beside him; clenches a fist, and nods at his rival",
     winner(lambda p, k: trailed(p), -1), (.2, 2.6, fist), (5, 8, nods_over))
ends("beaten_neck", "Rubs his neck, and nods at his rival", loser(1), (.5, 3.4, neck), (4.4, 7.2, nods_over))
ends("beaten_salute", "Nods at his rival, two fingers to the brow", loser(-1), (.4, 3.2, nods_over),
     (3.8, 6.4, two_fingers))
ends("beaten_heart", "Shakes his head; a hand on the heart for his rival", loser(1), (.4, 3, shakes),
     (3.8, 6.8, lambda p, s, k: faces(at_heart(p, s, k), TO_RIVAL, -2, 0, k)))

if __name__ == "__main__":
    path = os.path.join(HERE, "duels.glb")
    write(path, {id for id in CLIPS if id.startswith(("meets_", "victor_", "beaten_"))})
