"""What makes a figure somebody's own: belly, shoulders, seat, a bent back. `drawn` lots them by a person's name, as faces.py
does for faces, and his key `figure` chooses some by hand. `shape` moves the finished body, so that all that he wears fits."""
import math
import random

# Each runs from 0, or -1 where it can be the other way, to 1.
PLAIN = dict(
    belly=0,
    chest=0,  # how deep and broad
    shoulders=0,  # sloping or square
    hips=0,
    seat=0,
    stoop=0)  # a round back

TAILORED = dict(PLAIN, shoulders=-.7)  # of those whose clothes lie in many thin layers

#             from, to: by build
SPREAD = dict(
    man=dict(belly=(-.15, .55), chest=(-.7, .5), shoulders=(-.5, .8), hips=(-.2, .3), seat=(0, .6)),
    strong=dict(belly=(-.2, .7), chest=(.3, 1), shoulders=(.6, 1.2), hips=(-.2, .2), seat=(.2, .6)),
    fat=dict(belly=(.4, 1.1), chest=(-.2, .5), shoulders=(-.5, .3), hips=(.2, .9), seat=(.4, 1)),
    woman=dict(belly=(-.1, .35), chest=(-.5, .8), shoulders=(-.3, .5), hips=(-.1, 1), seat=(.2, 1)),
)


def drawn(name, S):
    lot = random.Random("figure of " + name)
    own = {**PLAIN, **{part: lot.uniform(*ends) for part, ends in SPREAD[S['build']].items()}}
    age = S.get('age', 0)
    own['stoop'] = max(0, age - .3) * lot.uniform(.7, 1.4)
    own['shoulders'] -= .5 * age
    own['belly'] += .35 * age * lot.random()
    return own


# Metres by which shoulders are broader than the skeleton's, by build: heads are larger than life, too.
BROAD = dict(man=.019, strong=.022, fat=.012, woman=.008)
HANGS = math.radians(42)  # so far arms are from hanging at rest


def near(v, middle, width):
    return math.exp(-((v - middle) / width)**2)


def ramp(a, b, v):
    t = max(0, min(1, (v - a) / (b - a)))
    return t * t * (3 - 2 * t)


# Where clothes have their rings. Between them all layers stay flat, or one would come through another.
RINGS = .68, .80, .88, .95, 1.02, 1.08, 1.15, 1.22, 1.30, 1.36, 1.41, 1.445, 1.52


def bulge(z, middle, width):
    """`near`, for the trunk at a height."""
    low, high = max(((a, b) for a, b in zip(RINGS, RINGS[1:]) if a <= z), default=RINGS[:2])
    return near(low, middle, width) + (near(high, middle, width) - near(low, middle, width)) * (z - low) / (high - low)


def shape(m, S):
    """Moves the corners of a body that stands as the skeleton rests: its front is at -y."""
    own = {**PLAIN, **S.get('figure', {})}
    belly, stoop = own['belly'], own['stoop']
    # Else trousers would come through the coat that a belly pushes out.
    is_covered = S['wear'] in ('suit', 'hoodie', 'jacket', 'coat', 'bathrobe', 'worker') or not S.get('tucked', True)
    trousers = {k for f, (cloth, _) in zip(m.f, m.strips) if cloth == 'leg' for k in f}
    for i, (p, w) in enumerate(zip(m.v, m.w)):
        if p.z > 1.52: continue  # heads have faces.py
        out = abs(p.x)
        side = math.copysign(1, p.x)
        arm = sum(k for bone, k in w.items() if "arm" in bone or "hand" in bone or "finger" in bone)
        trunk = 1 - arm
        z, y = p.z, p.y
        front = ramp(.03, -.05, y)
        middle = 1 - ramp(.05, .18, out)
        if trunk > 0 and z > .70:
            # A belly hangs: it is fullest below its middle, and pushes what he wears before it.
            round_ = bulge(z, 1.07, .115) if z > 1.07 else bulge(z, 1.07, .150)
            within = .75 if is_covered and i in trousers else 1
            push = trunk * belly * round_ * within
            p.y -= push * (.050 * front * middle + .004)
            # Beside him hang his arms.
            p.x -= trunk * side * max(0, out - .172) * .70 * bulge(z, 1.06, .17)
            breast = bulge(z, 1.31, .10)
            p.y -= trunk * own['chest'] * breast * .012 * front * middle
            p.x += trunk * side * own['chest'] * breast * .012 * ramp(.05, .15, out)
            p.x += trunk * side * own['hips'] * bulge(z, .90, .11) * .016 * ramp(.04, .14, out)
            p.y += trunk * within * own['seat'] * bulge(z, .905, .070) * .018 * ramp(.02, .09, y)
            # The back rounds itself, and the chest sinks in.
            p.y += trunk * stoop * .030 * bulge(z, 1.37, .10) * (1 - .4 * front)
        if z > 1.22:
            # Shoulders end in a corner, from which the arms hang. They fall when the arms do, so they stand high at rest.
            square = .012 + .012 * own['shoulders'] - .008 * stoop
            p.z += square * ramp(.075, .165, out) * ramp(1.33, 1.44, z) * (1 - ramp(.24, .34, out))
            p.x += side * (.004 + .008 * own['shoulders']) * ramp(.09, .17, out) * ramp(1.20, 1.32,
                                                                                        z) * (1 - ramp(.24, .46, out))
            # What turns with the arm gets it in the direction that points outwards once the arm hangs.
            turned = HANGS * min(1, arm + .5 * w.get("left_shoulder", 0) + .5 * w.get("right_shoulder", 0))
            broad = BROAD[S['build']] * ramp(.07, .17, out) * ramp(1.22, 1.34, z) * (1 - ramp(.24, .46, out))
            p.x += side * broad * math.cos(turned)
            p.z += broad * math.sin(turned)
        if i in trousers and z < .80:
            # A thigh, a knee, a calf, and a leg that hardly narrows to the shoe.
            slim = 1 - .05 * near(z, .500, .07) - .03 * ramp(.42, .10, z)
            x0 = .100
            p.x = side * (x0 + (out - x0) * slim)
            p.y = .006 + (y - .006) * slim + .009 * near(z, .36, .09) * ramp(.0, .05, y)
