"""The cars of the garage, 512 x 320 with alpha.  blender -b -P cars.py -- all [part parts]"""
import os
import sys

import numpy as np

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = HERE, os.path.join(HERE, "..", "people")
from kit import reset
from studio import art, light, points, save, share, shoot
from view import place

for name in share(["sparrow", "magpie", "badger", "heron", "walrus"]):
    reset()
    place(art("props", "racing", "car_%s.glb" % name), turn=-40, only=lambda node: node not in ("CarShadow", "brake_lamps"))
    q = np.concatenate(list(points()))
    lo, hi = q.min(0), q.max(0)
    light((lo + hi) / 2, max(hi - lo) * .8, 2)
    save(shoot((512, 320), (0, 1, -.25)), "../props/pictures/cars/" + name)
