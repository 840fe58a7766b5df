"""How the leads stand on the menus' stage: their weight on one leg, breathing, with a glance now and then, and each in a way
of his own.  blender -b -P stances.py   writes stances.glb, which also holds the clips of clips.py that they need there."""
import sys, os

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from clips import *

LIFTED = .042  # how much higher a gun lies in their hands, as in leads.py


def gun(s, at, fwd, up=(0, 0, 1), fore=.34, elbow=(-1, .2, -.8), left=True, lelbow=(.45, 0, -1)):
    """As other people hold one, but with fingers that close round grip and fore-end."""
    fwd = V(fwd).normalized()
    up = (V(up) - fwd * V(up).dot(fwd)).normalized()
    side = up.cross(fwd)
    s.hand(R, at, fwd, side, elbow, 28)
    if left:
        s.hand(L,
               V(at) + fwd * fore + up * (.040 + LIFTED), (fwd * .35 - side * .85 + up * .1), up - side * .25, lelbow,
               30)
    return s


Pose.gun = gun
BORROWED = "103", "104", "205", "back", "win", "fail"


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


def across_chest(p, rise=.46):
    """A long gun, muzzle up beside the face, its scope in sight."""
    c = p.g["chest"]
    return p.gun(p.at("chest", (-.125, -.215, -.155)), c @ V((.70, -.58, rise)), c @ V((-.5, -.5, .6)), .33,
                 (-1, .4, -.6), True, (1, .2, -.7))


def at_shoulder(p, *at):
    """Upright in the right hand."""
    return p.hand(R, p.at("hips", at), (-.26, -.04, 1), (1, .1, .25), (-1, .45, -.4), 34)


# ---- in front, with a weapon
@clip("front_1", "Wipes the barrel of the rifle, and looks up", 9, prop="rifle")
def front_1(t):
    busy = curve(t, (0, 0), (.06, 1), (.46, 1), (.54, 0), (1, 0))
    p = poised(t, 1, look=(13 * busy, 6 * busy, 12 * busy), turned=-12)
    c = p.g["chest"]
    return p.gun(p.at("chest", (-.125, -.225, -.165)), c @ V((.76, -.50, .40)), c @ V((-.45, -.5, .65)),
                 .33 + .065 * busy * osc(t, 7), (-1, .4, -.6), True, (1, .2, -.7))


clip("front_2", "Butt on the hip, muzzle up, the other hand on the hip", 8,
     prop="rifle")(lambda t: on_hip(at_shoulder(poised(t, 1, turned=8), -.235, -.13, .14), L))
clip("front_3", "Rifle low before the body, on broad legs", 8,
     prop="rifle")(lambda t: hold_low(poised(t, -1, turned=-6, wide=.06, ahead=-.10)))
clip("front_4", "Rifle across the chest, the other leg bears", 8,
     prop="rifle")(lambda t: across_chest(poised(t, -1, turned=4, wide=.04), .60))
clip("front_5", "Butt on the hip, a hand in the pocket", 8,
     prop="rifle")(lambda t: in_pocket(at_shoulder(poised(t, -1, turned=-6, wide=.01), -.235, -.12, .13), L))

# ---- waiting
clip("wait_1", "A hand in the pocket, the other on the hip",
     9)(lambda t: on_hip(in_pocket(poised(t, 1, turned=6), L), R))
clip("wait_2", "A hand on the hip, the other arm hangs", 8)(lambda t: on_hip(poised(t, -1, turned=-10), R))


@clip("wait_3", "Arms folded, on broad legs", 9)
def wait_3(t):
    p = poised(t, 1, look=(-2, 0, 0), wide=.06)
    c = p.g["chest"]
    p.hand(R, p.at("chest", (.085, -.185, .045)), c @ V((1, .10, .12)), c @ V((0, 1, .2)), (-1, -.1, -.75), 12)
    return p.hand(L, p.at("chest", (-.105, -.180, .005)), c @ V((-1, .22, .05)), c @ V((0, 1, .1)), (1, -.1, -.75), 12)


clip("wait_4", "A hand on the holster, the other arm hangs", 8)(lambda t: on_hip(poised(t, 1, turned=-14), R, 10))


@clip("wait_5", "Straightens his cuff", 10)
def wait_5(t):
    p = poised(t, -1, look=(-1, 0, 0), turned=-8, wide=.0)
    tug = .006 * osc(t, 3) * curve(t, (0, 0), (.1, 1), (.4, 1), (.5, 0), (1, 0))
    p.hand(L, p.at("spine", (-.010, -.265, .020)), (-.92, -.30, .10), (0, .9, -.35), (1, .1, -.7), 30)
    return p.hand(R, p.at("spine", (.085 + tug, -.275, .015)), (.80, -.10, .25), (.1, .8, -.5), (-1, .1, -.7), 40)


# ---- after a won mission, beside `win`
def cheer(id, desc, pose, sec=4):
    """From the rifle held low into a pose, in which it breathes on; `pose` is told how far it has come."""

    def moves(t):
        k = curve(t * sec, (.2, 0), (1.0, 1))
        return mixed(hold_low(poised(0, 1, turned=-6)), pose(t, k), k)

    clip(id, desc, sec, False, prop="rifle")(moves)


def salutes(t, k):
    p = at_shoulder(poised(0, -1, look=(-3, 0, 0), turned=-6), -.235, -.12, .13)
    away = curve(t, (0, 0), (.45, 0), (.58, 1), (1, 1))  # from the brow, with a flick
    at = p.at("head", (.150 + .10 * away, -.125 - .10 * away, .165 + .03 * away))
    return p.hand(L, at, (-.55 + .5 * away, -.25, .85), (-.35, -.35, -.6), (1, .1, -.5), -4)


def pumps(t, k):
    p = at_shoulder(poised(0, 1, look=(-5, 0, 0), turned=10), -.235, -.12, .13)
    jerk = curve(t, (0, 0), (.26, 0), (.34, 1), (.46, .5), (1, .5))
    return p.hand(L, p.at("chest", (.265, -.20, .27 - .12 * jerk)), elbow=(.45, .1, -1), curl=75)


cheer("win_2", "Lead role, victory: a salute from the brow", salutes)
cheer("win_3", "Lead role, victory: a fist", pumps)
cheer("win_4", "Lead role, victory: the rifle across the chest, chin up",
      lambda t, k: across_chest(poised(0, -1, look=(-7, -4, 8), turned=-14), .70))

if __name__ == "__main__":
    own = [id for id in CLIPS if id.startswith(("front_", "wait_", "win_"))]
    write(os.path.join(os.path.dirname(os.path.abspath(__file__)), "stances.glb"), {*BORROWED, *own})
