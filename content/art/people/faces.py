"""What makes a face somebody's own. Each feature runs from -1 to 1, and 0 is the ordinary one. `drawn` lots them by a
person's name, so that he keeps his face in whatever he wears; the key `features` of a person chooses some by hand."""
import random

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


def drawn(name, **chosen):
    lot = random.Random(name)
    return {**{feature: lot.uniform(-1, 1) for feature in ORDINARY}, **chosen}
