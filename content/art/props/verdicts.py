"""What people hold up behind the dead in last pictures.  blender -b -P verdicts.py [-- names]"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import run, Things
from printing import letters
from signs import RED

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

if __name__ == "__main__":
    run(THINGS, "props")
