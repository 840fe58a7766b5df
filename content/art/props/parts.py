"""What any car loses as it blows up.  blender -b -P parts.py"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from mathutils import Vector as V

from cars import CHROME, SEAL
from kit import Model, run, shade


def sheet(m, rows, colour, inner, thick=.035, up=(0, 0, 1)):
    """Pressed metal through those rows of points, with another colour behind."""
    back = V(up) * thick
    m.loft([[V(p) for p in row] + [V(p) - back for p in reversed(row)] for row in rows], lambda i, j: colour
           if j < len(rows[0]) - 1 else inner, (colour, colour))


def parts():
    """Each where it sits on a sedan."""
    d = Model("parts", ground=False, reach=.3)
    paint, inner = '#f0ece4', '#8a8680'  # the game paints them like the car

    for side, name in ((1, "door_left"), (-1, "door_right")):
        m = d.part(name, (side * .88, -.32, .72))
        rows = [[(side * (out + .02 * (1 - abs(y) * 2)), y, z) for y in (-.48, -.25, 0, .25, .48)]
                for z, out in ((-.42, -.05), (-.30, 0), (-.05, .03), (.15, .01), (.24, -.03))]
        sheet(m, rows if side > 0 else [row[::-1] for row in rows], paint, inner, .07, (side, 0, 0))
        m.box((side * .035, .34, .12), (.03, .16, .03), CHROME, .006)
        frame = (-.46, .24), (-.10, .62), (.42, .64), (.48, .24)
        for (a, z), (b, r) in zip(frame, frame[1:]):
            m.bar((side * -.05 - side * (z - .24) * .4, a, z), (side * -.05 - side * (r - .24) * .4, b, r), .028, SEAL,
                  5)

    for name, y, length in (("bonnet", -1.62, .85), ("boot", 1.85, .55)):
        m = d.part(name, (0, y, .90))
        rows = [[(x, length * k, .12 * (1 - (x / .6)**2) - .10 * k * k)
                 for x in (-.6, -.42, -.40, -.15, .15, .40, .42, .6)] for k in (-.5, -.25, 0, .25, .5)]
        sheet(m, rows, paint, inner, .04)
        for x in (-.4, 0, .4):
            m.box((x, 0, -.02), (.06, length * .8, .03), shade(inner, .8))

    m = d.part("bumper", (0, -2.2, .40))
    m.tube([((-.84, .26, 0), (.035, .09)), ((-.66, .03, 0), (.04, .10)), ((0, -.04, 0), (.04, .10)),
            ((.66, .03, 0), (.04, .10)), ((.84, .26, 0), (.035, .09))], CHROME, 8)
    m.box((0, -.07, 0), (.46, .02, .10), '#f0ead6')

    m = d.part("pipe", (-.4, .9, .25))
    m.tube([((0, -.8, 0), .03), ((.05, -.2, 0), .03), ((.05, -.18, 0), .09), ((.05, .30, 0), .09), ((.05, .32, 0), .03),
            ((0, .8, .03), .03)], '#7d8387', 8)
    return d


if __name__ == "__main__":
    run(dict(parts=parts), "vehicles")
