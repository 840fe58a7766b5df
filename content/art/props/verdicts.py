"""What people hold up behind the dead in last pictures, and what comes down on them.  blender -b -P verdicts.py [-- names]"""
import os
import sys
from math import cos, pi, sin

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import run, Things
from printing import letters
from signs import flat, RED

CARD, INK, WOOD = '#f6f2e4', '#22242a', '#7a4e2c'
THINGS = Things("whole", reach=.06, ground=False, ao=.3)


def score(number, frame):
    """On a stick, to be read from both sides above a hand that waves."""

    def build(m, d):
        m.bar((0, .06, 0), (0, -.12, 0), .014, WOOD)
        m.box((0, -.29, 0), (.014, .36, .44), frame, .004)
        m.box((0, -.29, 0), (.02, .31, .39), CARD, .004)
        for side in (-1, 1):
            letters(m, number, (side * .0125, -.29, 0), .24, INK, (0, 0, side), (0, -1, 0))
        d.solid("whole_col", (-.02, -.47, -.22), (.02, .06, .22))

    THINGS.add(build, "prop_score_" + number)


for number, frame in (("10", RED), ("9", '#1f4f9a')):
    score(number, frame)

# A heart upside down, on its foot.
SPADE = [(.5 * sin(a)**3, -(13 * cos(a) - 5 * cos(2 * a) - 2 * cos(3 * a) - cos(4 * a)) / 32 + .08)
         for a in (2 * pi * i / 28 for i in range(28))]
FOOT = [(-.2, -.62), (.2, -.62), (.03, -.1), (-.03, -.1)]


@THINGS.add
def dead_mans_hand(m, d):
    """Five cards, spread, that stand on their lower edge: aces and eights."""
    for i, value in enumerate(("8", "A", "A", "8", "A")):
        lean = .42 * (i - 2)
        u, w = (cos(lean), 0, -sin(lean)), (sin(lean), 0, cos(lean))
        front = -.008 * i

        def at(x, z, out=0, u=u, w=w, front=front):
            return (u[0] * x + w[0] * z, front - out, u[2] * x + w[2] * z)

        m.both([at(x, z) for x, z in ((-.13, .02), (.13, .02), (.13, .42), (-.13, .42))], CARD)
        letters(m, value, at(-.075, .355, .003), .075, INK, u, w)
        for shape in (SPADE, FOOT):
            flat(m, shape, at(.01, .2, .002), .15, INK, u, w)


if __name__ == "__main__":
    run(THINGS, "props")
