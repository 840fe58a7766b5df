"""What people hold up behind the dead in last pictures.  blender -b -P verdicts.py [-- names]"""
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import run, Things
from printing import letters
from signs import RED

CARD, INK = '#f6f2e4', '#22242a'
THINGS = Things("whole", reach=.06, ground=False, ao=.3)


def score(number, frame):
    """Before the palm of a hand that waves, to be read from both sides. On a stick it would leave the last picture."""

    def build(m, d):
        x, y = .06, -.06
        m.box((x, y, 0), (.014, .36, .44), frame, .004)
        m.box((x, y, 0), (.02, .31, .39), CARD, .004)
        for side in (-1, 1):
            letters(m, number, (x + side * .0125, y, 0), .24, INK, (0, 0, side), (0, -1, 0))
        d.solid("whole_col", (x - .02, y - .18, -.22), (x + .02, y + .18, .22))

    THINGS.add(build, "prop_score_" + number)


for number, frame in (("10", RED), ("9", '#1f4f9a')):
    score(number, frame)

if __name__ == "__main__":
    run(THINGS, "props")
