"""What a level puts up to tell its place from all others.   blender -b -P landmarks.py"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from export import finish_pieces, leave
from kit import Mesh
from lettering import write
from walls import Wall

m = Mesh()
with m.moving("roof_sign"):
    steel = '#39424a'
    for x in (-6, -3, 0, 3, 6):
        m.box((x, .1, 0), (.1, .1, 4.6), steel)
        m.tube([((x, 1.2, 0), .04), ((x, .15, 3.4), .04)], steel, 4)
    for z in (1.7, 2.7, 4.5):
        m.box((0, .1, z), (12.4, .08, .08), steel)
    m.box((0, .06, 2.62), (12.5, .04, 1.95), '*5a1410ff')
    W = Wall(m, (0, 0, 0), (1, 0, 0))
    write(W, "PELLAMAR POST", 0, 3.6, 1.5, 0, '*ff6458ff', 12)
    write(W, "FIRST WITH THE WORST", 0, 2.22, .55, 0, '*ffe0a0ff', 12)
    for k in range(25):
        m.lathe((-6 + k * .5, 0, 4.6), [(.02, 0), (.09, .09), (.02, .2)], '*ffe0a0ff', 5)
finish_pieces(m, "landmarks")
leave()
