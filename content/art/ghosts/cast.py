"""The people inside the ghosts.  blender -b -P cast.py [-- names]"""
import os
import sys

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "..", "people"))
from people import build_one, F, M, W
from wanted import bowler, cape, flat_cap, pearls, walrus


def cloak(m, S):
    cape(m, ((1.488, .078, .090), (1.455, .140, .125), (1.40, .205, .150), (1.25, .232, .170), (1.0, .260, .200),
             (.66, .310, .260)), S['cloak'], S['lining'], 84, 12, .030)


def blacken(m, S):
    m.c = [(.02, .02, .035)] * len(m.c)


def rider(**own):
    return dict(wear='suit', shirt='#e9e4d6', pants='#d9d2bd', shoes='#15120f', foot='boot', extra=[cloak],
                cloak=own['top'], lining='#b3202c', tie='#e9e4d6', **own)


def singer(**own):
    return dict(wear='robe', top='#e6ebf2', fur='#b9c6dc', pants='#22242a', shoes='#17120f', **own)


def bricklayer(**own):
    return dict(wear='shirt', top='#d5dde0', sleeve=.36, pants='#8d999e', shoes='#4d5558', foot='boot',
                hatcol='#7d898e', braces='#39444a', pocket=False, **own)


SHOWMAN = dict(build=F, wear='suit', skin='#eeb592', hair='#7a4a28', hairstyle='bald', top='#1f5fb0', shirt='#f4f1e6',
               tie='#2d4a6b', pants='#5a4028', shoes='#2a1a12', glasses=True, moustache=True, cloak='#4a2a5c',
               lining='#c9862b', extra=[cloak])
CAST = dict(
    bride=dict(build=W, wear='dress', skin='#f0c7a8', hair='#b4481e', hairstyle='bun', top='#f2f6fa', sash='#bcd4e6',
               shoes='#e4decf', foot='heel', low=.05, flare=.17, sleeve=.50, lips='#c8142a', extra=[pearls]),
    rider_blue=rider(build=M, skin='#f3cdb2', hair='#c8641e', hairstyle='mess', top='#31528c', glasses=True),
    rider_green=rider(build=M, skin='#a8714e', hair='#17110e', hairstyle='curly', top='#2f7350', moustache=True),
    rider_plum=rider(build=M, skin='#eaa888', hair='#d9d5cd', hairstyle='bald', top='#7a3470', face=[walrus], age=.8),
    widow=dict(build=M, wear='robe', skin='#dca07c', hair='#2a1c14', hairstyle='recede', top='#9a9ca6', fur='#55565f',
               pants='#22242a', shoes='#4a2c1a', face=[walrus], stubble=.5, nose=1.25),
    drowned_captain=dict(build=M, wear='coat', skin='#a9d2c0', hair='#dfe8e2', hairstyle='short', top='#2f5a66',
                         shirt='#b9cfc8', pants='#24404a', shoes='#ffc21e', foot='sneaker', low=.08, hat='police',
                         hatcol='#cfe0da', beard=1.6, moustache=True, age=1, stain='#3f8a4a', scarf='#3f8a4a'),
    singer_man=singer(build=M, skin='#d9a07c', hair='#3a2a20', hairstyle='side', stubble=.3),
    singer_heavy=singer(build=F, skin='#eaa888', hair='#8a5a34', hairstyle='bald', moustache=True),
    cabin_hand=dict(build=M, wear='fishwife', skin='#dfa583', hair='#c9c5bd', hairstyle='short', top='#b3342a',
                    bands='#f1ece0', skirt='#24304a', apron='#e8b22a', pants='#24304a', shoes='#e8b22a', foot='boot',
                    beard=1.3, moustache=True, age=.9, head=1.2),
    swimmer=dict(build=F, wear='hoodie', hood=False, skin='#eeb592', hair='#8b857d', hairstyle='bald', top='#5a2a7a',
                 pants='#482263', shoes='#f2b62e', foot='boot', moustache=True, age=.7),
    bricklayer=bricklayer(build=M, skin='#d48f6a', hair='#3c2a1c', hairstyle='short', face=[walrus], hat=flat_cap),
    foreman=bricklayer(build=F, skin='#eaa888', hair='#8a5a34', hairstyle='short', beard=.8, hat=bowler),
    showman=SHOWMAN,
    showman_shadow=dict(SHOWMAN, extra=[cloak, blacken]),
)

for name in sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else CAST:
    build_one(name, CAST[name], HERE)
