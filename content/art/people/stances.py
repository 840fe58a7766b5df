"""How the leads stand on the menus' stage: their weight on one leg, breathing, with a glance now and then, and each in a way
of his own.  blender -b -P stances.py   writes stances.glb, which also holds the clips of clips.py that they need there."""
import sys, os

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from clips import *

Pose.FORE_HAND = .082, .35, .85, 30  # their fingers close round it
BORROWED = "103", "104", "205", "back", "fail"


def poised(t, side, look=(0, 0, 0), turned=0, wide=.02, ahead=-.07):
    """Weight on the left (side = 1) or right leg; the hips lean over it, the shoulders the other way."""
    breath = osc(t, 2)
    s = side * (.88 + .16 * osc(t, 1, .3))
    glance = curve(t, (0, 0), (.30, 0), (.36, 1), (.56, 1), (.63, 0), (1, 0))
    nod = curve(t, (0, 0), (.68, 0), (.74, 1), (.82, 0), (1, 0))
    free = (ahead, wide + .03, 24, 0, 0, -6)
    borne = (.02, wide - .01, 10)
    p = stand(t, s * 1.12, breath, lean=-1, look=(look[0] + 3 * nod, look[1], look[2] + 16 * side * glance),
              l=borne if side > 0 else free, r=free if side > 0 else borne, tw=turned)
    return p


def on_hip(p, sd, curl=25):
    k = sgn(sd)
    return p.hand(sd, p.at("hips", (.166 * k, -.040, .080)), (-.35 * k, -.75, -.45), (-k, .1, -.1), (k, .50, -.05),
                  curl)


def in_pocket(p, sd):
    k = sgn(sd)
    return p.hand(sd, p.at("hips", (.168 * k, -.045, -.045)), (-.12 * k, -.25, -1), (-k, .15, 0), (.8 * k, .85, -.3),
                  10)


def at_shoulder(p, aside=-.25, ahead=-.22):
    """Upright in the right hand, which a forearm bears from below."""
    return p.hand(R, p.at("hips", (aside, ahead, .33)), (-.22, -.04, 1), (1, .1, .22), (-.7, .5, -1), 34)


# On the home screen they are one scene, which all of them begin together: what one does, others answer.
SCENE = 12


def during(t, start, end, soft=.55):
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


def to_face(p, sd, x, z, y=-.235, fingers=(-.35, -.25, .9), palm=(-.2, 1, .1), curl=10):
    """Brings a hand before or beside the face."""
    k = sgn(sd)
    mirror = lambda v: (v[0] * k, *v[1:])
    return p.hand(sd, p.at("head", (x * k, y, z)), mirror(fingers), mirror(palm), (.8 * k, -.05, -.8), curl)


def at_nails(p, s):
    """Looks at her nails, and turns the hand."""
    return looks(to_face(p, L, .10, -.10, -.33, (-.55, -.1, .75), (.25 * osc(s / 3), 1, .2), 30), 12, 8, -5)


def through_hair(p, s, sd=L):
    k = sgn(sd)
    return looks(to_face(p, sd, .165, .17 + .02 * osc(s / 1.2), -.02, (-.35, .5, .75), (-1, 0, .1), 15), -3, -10 * k,
                 8 * k)


def at_chin(p, s):
    """Strokes his beard."""
    return looks(to_face(p, L, .035, -.045 - .018 * osc(s / 1.3), -.175, (-.8, .1, .55), (-.2, 1, .2), 34), -3, -12)


def at_neck(p, s):
    return looks(to_face(p, R, .12, -.03 + .012 * osc(s / .9), .085, (-.6, .5, .35), (-.5, -.8, 0), 15), 9, 14, 4)


def tells(p, s):
    """An open hand goes with the words."""
    beat = .035 * osc(s / 1.1)
    at = p.at("chest", (-.20, -.33, -.10 + beat))
    return looks(p.hand(R, at, (-.25, -.95, .25), (.35, -.2, 1), (-.8, .5, -.8), 5), 4 * osc(s / 1.1), 14)


def thumb_up(p, s):
    at = p.at("chest", (.24, -.32, .05 + .02 * osc(s / .8)))
    return looks(p.hand(L, at, (-.1, -.5, .85), (-1, -.1, 0), (.7, .3, -1), 78), -5, -16, 6)


def at_watch(p, s):
    at = p.at("spine", (.06, -.30, .12))
    return looks(p.hand(L, at, (-.85, -.35, .2), (0, .35, 1), (1, .2, -.7), 30), 22, 6)


def carried(p, along=.36, turn=50, over=.072):
    """A long gun before the chest, the muzzle over the left shoulder and ahead, the butt back below the right arm: so the
    forearm lies along the stock's outer side, and the hand round its grip. The left hand lies so far along the barrel, turned
    so many degrees round it from below."""
    c = p.g["chest"]
    at, fwd = p.at("chest", (-.155, -.27, -.17)), c @ V((.60, -.46, .65)).normalized()
    up = c @ V((-.29, .63, .72))
    up = (up - fwd * up.dot(fwd)).normalized()
    side = up.cross(fwd)
    p.gun(at, fwd, up, elbow=(-1, 0, -.35), left=False).fist(R, 40)
    round_ = Q(fwd, -radians(turn))
    return p.hand(L, at + fwd * along + up * over, round_ @ -side, round_ @ up, (.9, .1, -1), 30)


def inspects(p, s):
    """Looks along the barrel, and tilts his head."""
    return looks(carried(p, .33), 4, 20, 7 * osc(s / 2.4))


def wipes(p, s):
    return looks(carried(p, .40 + .065 * osc(s / .8)), 12, 10)


def late(t, share):
    """So that no two sway alike."""
    return (t + share) % 1


# ---- in front, with a weapon
acts("front_1", "Wipes the barrel of the rifle, looks along it, and up", lambda t: carried(poised(t, 1, turned=-12)),
     (.8, 4.2, wipes), (5.6, 8.2, inspects), (9, 11.4, lambda p, s: looks(p, -9, -22, 4)), prop="rifle")
acts("front_2", "Butt on the hip, muzzle up, the other hand on the hip; looks at her nails",
     lambda t: on_hip(at_shoulder(poised(t, 1, turned=8)), L), (1.5, 5, at_nails), (7.5, 10.2, through_hair),
     prop="rifle")
acts("front_3", "Rifle low before the body, on broad legs; lifts it, and loosens his neck",
     lambda t: hold_low(poised(t, -1, turned=-6, wide=.06, ahead=-.10)),
     (1.5, 4.5, lambda p, s: looks(carried(p), 14, 10)), (6.5, 9.5, lambda p, s: looks(p, 6, 0, 20 * osc(s / 3))),
     prop="rifle")
acts("front_4", "Rifle over the shoulder, a hand on the hip; runs it through her hair, and puts up a thumb",
     lambda t: on_hip(sloped(poised(t, -1, turned=4, wide=.04)), L), (1.5, 4.3, through_hair), (7, 9.4, thumb_up),
     prop="rifle")
acts("front_5", "Butt on the hip, a hand in the pocket; strokes his beard",
     lambda t: in_pocket(at_shoulder(poised(t, -1, turned=-6, wide=.01)), L), (1.5, 5, at_chin),
     (7.5, 10, lambda p, s: looks(p, -10, 20, -4)), prop="rifle")

# ---- waiting
acts("wait_1", "A hand in the pocket, the other on the hip; rubs his neck",
     lambda t: on_hip(in_pocket(poised(late(t, .3), 1, turned=6), L), R), (2.5, 5.2, at_neck),
     (7.2, 9.4, lambda p, s: looks(p, -8, -18, 5)))
acts("wait_2", "A hand on the hip, the other arm hangs; looks at her nails, and up at whoever is in front",
     lambda t: on_hip(poised(late(t, .55), -1, turned=-10), R), (3, 6.6, at_nails),
     (6.6, 8.6, lambda p, s: looks(p, -4, 24, 5)))


def folded(t):
    p = poised(late(t, .8), 1, look=(-2, 0, 0), wide=.06)
    c = p.g["chest"]
    p.hand(R, p.at("chest", (.085, -.185, .045)), c @ V((1, .10, .12)), c @ V((0, 1, .2)), (-1, -.1, -.75), 12)
    return p.hand(L, p.at("chest", (-.105, -.180, .005)), c @ V((-1, .22, .05)), c @ V((0, 1, .1)), (1, -.1, -.75), 12)


acts("wait_3", "Arms folded, on broad legs; tells something", folded, (1, 5.4, tells),
     (8.6, 11, lambda p, s: looks(p, 6 * osc(s / .8), 12)))
acts("wait_4", "A hand on the holster, the other arm hangs; ruffles her hair, and cheers whoever is in front",
     lambda t: on_hip(poised(late(t, .15), 1, turned=-14), R, 10), (1.6, 4.4, lambda p, s: through_hair(p, s, R)),
     (8, 10.4, thumb_up))


def straightens_cuff(p, s):
    tug = .008 * osc(s / 1.1)
    p.hand(L, p.at("spine", (-.010, -.265, .020)), (-.92, -.30, .10), (0, .9, -.35), (1, .1, -.7), 30)
    return looks(
        p.hand(R, p.at("spine", (.085 + tug, -.275, .015)), (.80, -.10, .25), (.1, .8, -.5), (-1, .1, -.7), 40), 12)


acts("wait_5", "A hand in the pocket; straightens his cuff, strokes his beard, looks at his watch",
     lambda t: in_pocket(poised(late(t, .42), -1, look=(-1, 0, 0), turned=-8, wide=.0), R), (.6, 3.4, straightens_cuff),
     (4.6, 7.2, at_chin), (9, 11.5, at_watch))


# ---- after a won mission: each in his own way, or in one of two that suit all
def cheer(id, desc, pose, sec=5):
    """From the rifle held low into a pose; `pose` is told how many seconds it has lasted."""

    def moves(t):
        s = t * sec
        return mixed(hold_low(poised(0, 1, turned=-6)), pose(s), curve(s, (.2, 0), (1.0, 1)))

    clip(id, desc, sec, False, prop="rifle")(moves)


def beats(s, *moments):
    """1 at each of these seconds, and 0 between them."""
    return max(curve(s, (at - .22, 0), (at, 1), (at + .22, 0)) for at in moments)


def sloped(p):
    """The rifle over the right shoulder, its trigger to the sky."""
    return p.hand(R, p.at("chest", (-.185, -.30, .06)), (.02, .62, .78), (1, .1, .06), (-.7, .3, -1), 34)


def to_viewer(p, up=0):
    """A winner is seen a little from his right."""
    return looks(p, -up, -20)


def punches_air(s):
    high = curve(s, (.9, 0), (1.25, 1), (1.5, .55), (1.8, 1), (2.05, .55), (2.35, 1))
    p = sloped(poised(0, 1, turned=2))
    return to_viewer(p.hand(L, p.at("chest", (.30, -.12, .34 + .24 * high)), elbow=(1, -.1, -.3), curl=85), 4)


def flicks_hair(s):
    p = at_shoulder(poised(0, 1, turned=6))
    return mixed(through_hair(p, 0), to_viewer(on_hip(at_shoulder(poised(0, 1, turned=6)), L), 5),
                 curve(s, (1.7, 0), (2.5, 1)))


def strikes_chest(s):
    """Twice, and then shows how strong he is."""
    strike = beats(s, 1.2, 1.65)
    p = at_shoulder(poised(0, -1, turned=-4, wide=.06))
    struck = p.hand(L, p.at("chest", (-.02, -.285 + .05 * strike, .03)), (-.95, -.1, .25), (0, 1, 0), (1, -.2, -.5), 85)
    p = at_shoulder(poised(0, -1, turned=-4, wide=.06))
    strong = p.hand(L, p.at("chest", (.36, -.16, .32)), (-.25, -.1, .95), (-1, .1, -.2), (1, 0, -.7), 85)
    return to_viewer(mixed(struck, strong, curve(s, (2.0, 0), (2.5, 1))), 3)


def rejoices(s):
    hop = beats(s, 1.2, 1.65, 2.1)
    p = sloped(poised(0, 1, look=(0, 4, 0), turned=-2, wide=.03))
    return to_viewer(p.hand(L, p.at("chest", (.27, -.08, .56 + .05 * hop)), elbow=(1, .1, -.3), curl=-18), 6)


def bows(s):
    bent = curve(s, (.8, 0), (1.4, 1), (1.9, 1), (2.7, 0))
    p = poised(0, -1, look=(-2 + 10 * bent, 0, 0), turned=-6)
    p.q["spine"] = p.q["spine"] @ eul(16 * bent)
    p.q["chest"] = p.q["chest"] @ eul(12 * bent)
    p = at_shoulder(p.fk())
    return to_viewer(p.hand(L, p.at("chest", (-.03, -.235, -.02)), (-.95, -.05, .3), (0, 1, 0), (1, -.1, -.6), 8))


def shoulders_rifle(s):
    return to_viewer(on_hip(sloped(poised(0, 1, turned=-2)), L), 3 - 10 * beats(s, 1.6))


def presents_rifle(s):
    return to_viewer(carried(poised(0, -1, turned=-4, wide=.06)), 4 - 10 * beats(s, 1.6))


cheer("win_1", "Lead role 1, victory: punches the air", punches_air)
cheer("win_2", "Lead role 2, victory: flicks her hair back, and a hand on the hip", flicks_hair)
cheer("win_3", "Lead role 3, victory: strikes his chest, and shows his strength", strikes_chest)
cheer("win_4", "Lead role 4, victory: an arm thrown up", rejoices)
cheer("win_5", "Lead role 5, victory: a bow", bows)
cheer("win_shoulder", "Any lead role, victory: the rifle over the shoulder, a hand on the hip, and a nod",
      shoulders_rifle)
cheer("win_rifle", "Any lead role, victory: the rifle before the chest, and a nod", presents_rifle)

if __name__ == "__main__":
    own = [id for id in CLIPS if id.startswith(("front_", "wait_", "win_"))]
    write(os.path.join(os.path.dirname(os.path.abspath(__file__)), "stances.glb"), {*BORROWED, *own})
