"""What makes a face somebody's own. Each feature runs from -1 to 1, and 0 is the ordinary one. `drawn` lots them by a
person's name, so that he keeps his face in whatever he wears; the key `features` of a person chooses some by hand."""
import random
from math import exp

ORDINARY = dict(
    wide=0,  # the whole head
    long=0,  # the chin, downwards
    jaw=0,  # how square
    jut=0,  # the chin, forwards
    cheek=0,  # the bones
    plump=0,  # below them: hollow or full
    nose=0,  # how large
    hook=0,  # snub or hooked
    tip=0,  # of the nose: down or up
    nostrils=0,
    ridge=0,  # over the eyes
    gap=0,  # between the eyes
    eye=0,  # how large
    slant=0,  # of the eyes: outer corner down or up
    mouth=0,  # how wide
    lips=0,  # how full
    smile=0,
    brows=0,  # how bushy
    frown=0,
    ears=0,
    rims=0)  # of glasses: round or square

# Features that go together, so that one knows a face from afar by its outline.
SHAPES = (
    dict(jaw=1, wide=.5, jut=.8, ridge=.9, brows=.6, plump=-.2, long=-.1),  # square
    dict(plump=1, wide=.9, long=-.8, nose=-.4, tip=.6, jut=-.4, gap=.4),  # round
    dict(long=1, wide=-.9, hook=.8, nose=.7, plump=-.8, jaw=-.3, ears=.4),  # long
    dict(cheek=1, jaw=-1, eye=.8, wide=.2, nose=-.5, lips=.6, long=-.2),  # a heart
    dict(nostrils=1, nose=.9, lips=.8, mouth=.8, jaw=.5, brows=.9, gap=.5),  # coarse
    dict(slant=1, hook=.7, jaw=-.7, cheek=.8, mouth=-.5, gap=-.6, plump=-.7))  # a fox


def drawn(name, **chosen):
    lot = random.Random(name)
    shape = lot.choice(SHAPES)
    own = {feature: shape.get(feature, 0) * .75 + lot.uniform(-1, 1) * .5 for feature in ORDINARY}
    return {**{feature: max(-1, min(1, value)) for feature, value in own.items()}, **chosen}


def ordinary(own, x, z):
    """Where in an ordinary face lies what is at a place of this one, in metres from its middle and above its chin."""
    near = lambda v, middle, width: exp(-((v - middle) / width)**2)
    a = abs(x)
    eyes, mouth = near(z, .1305, .022), near(z, .0562, .016)
    up = .13 * own['slant'] * (a - .0325) * eyes * near(a, .0325, .022) + .0050 * own['tip'] * near(z, .092, .016)
    a -= .0021 * own['gap'] * eyes * near(a, .0325, .022)
    a /= 1 + .15 * own['mouth'] * mouth
    return (a if x > 0 else -a), z - up
