"""Takes the card of the long road: a leap through a ring of fire, between neon signs.
python3 racing.py GAME      GAME is the built program. Needs python3-pil."""
import pathlib
import sys

from PIL import Image

HERE = pathlib.Path(__file__).parent
sys.path.append(str(HERE.parent))
from play import photograph

SCRIPT = """include {shared}/begin_first_race.steps
drive 20
drive jump
wait 0.47
"""

shot = photograph(sys.argv[1], "3840x2160", SCRIPT.format(shared=HERE.parents[3] / "tests/scripts/shared"),
                  "--progress", "Main_02_10", "--scene", "Racing:Racing_01_02")
# The rings in the upper half: the card's title lies on the lower one.
shot.crop((720, 0, 3840, 1755)).resize((640, 360), Image.LANCZOS).save(HERE / "racing.png", optimize=True)
