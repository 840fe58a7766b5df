"""What travels through all districts: the light of cars, a wake, birds on the wing.   blender -b -P traffic.py"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from export import finish_pieces, leave
from kit import Mesh, PALETTE

m = Mesh()
# For the shader Beam, u runs across the light from -1 to 1, and v along it from 0 to 1.
with m.moving("beams", "beam", uv=lambda p: (p.x / 3, (-p.y - 2.1) / 11)
              if p.y < 0 else (p.x / 1.6, (p.y - 2.1) / 2.4)):
    m.flatz(-3, -13.1, 3, -2.1, .04, '#ffe9bc')
    m.flatz(-1.6, 2.1, 1.6, 4.5, .04, '#c8281c')

# For who looks along the road from behind the car: longer, and weaker. In pieces, which follow a road that bends.
with m.moving("far_beams", "beam", uv=lambda p: (p.x / 9, (-p.y - 2) / 78)):
    for y in range(-80, -2, 6):
        m.flatz(-9, y, 9, y + 6, .06, '#453d30')

with m.moving("wake", "spray", uv=lambda p: (p.x * 4, p.y * .5)):
    for g in (-1, 1):
        for k in range(6):
            edge = lambda i, out: (g * (.5 + i * .45) * (1 if out else .5 * i / 6), -1.5 + i * 2.2, .16)
            m.quad(edge(k, 0), edge(k, 1), edge(k + 1, 1), edge(k + 1, 0), (.9, .97, 1, .8 - .13 * k, PALETTE))

for kind, body, wing, tip, k in (
    ("pigeon", '#3f4854', '#56606e', '#e9ecee', .5),
    ("gull", '#f4f4f0', '#dfe4e8', '#30343a', .85),
):
    with m.moving(kind):
        m.tube([((0, y * k, z * k), r * k)
                for y, z, r in ((.3, 0, .04), (.05, 0, .12), (-.2, .02, .1), (-.33, .06, .07), (-.42, .05, .02))], body,
               6)
        tail = [(0, .2 * k, 0), (.14 * k, .55 * k, 0), (-.14 * k, .55 * k, 0)]
        m.poly(tail, wing)
        m.poly(tail[::-1], wing)
    for name, g in (("left", 1), ("right", -1)):
        with m.moving("%s_%s" % (kind, name)):
            for pts, col in ((((0, -.16, 0), (.5, -.24, .06), (.75, -.12, .03), (.7, .1, .03), (0, .16, 0)), wing),
                             (((.75, -.12, .03), (1.05, .14, -.03), (.7, .1, .03)), tip)):
                pts = [(g * x * k, y * k, z * k) for x, y, z in pts]
                m.poly(pts, col)
                m.poly([(x, y, z - .005) for x, y, z in pts[::-1]], col)

finish_pieces(m, "traffic")
leave()
