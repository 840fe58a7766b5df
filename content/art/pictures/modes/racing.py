"""Takes the card of the long road: a leap through a ring of fire, by the sea.
python3 racing.py GAME      GAME is the built program. Needs python3-pil."""
import pathlib
import sys

from PIL import Image

HERE = pathlib.Path(__file__).parent
sys.path.append(str(HERE.parent))
from play import photograph

SCRIPT = """include {shared}/begin_first_race.steps
wait 1
drive jump
wait 1.2
drive jump
wait 0.3
"""

shot = photograph(sys.argv[1], "3840x2160", SCRIPT.format(shared=HERE.parents[3] / "tests/scripts/shared"),
                  "--progress", "Main_03_20", "--scene", "Racing:Racing_03_01")
# The rings in the upper half: the card's title lies on the lower one.
shot.crop((690, 225, 3090, 1575)).resize((640, 360), Image.LANCZOS).save(HERE / "racing.png", optimize=True)
