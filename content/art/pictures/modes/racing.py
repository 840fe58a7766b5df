"""Takes the card of the long road: wrecks fly before a tunnel.
python3 racing.py GAME      GAME is the built program. Needs python3-pil."""
import pathlib
import sys

from PIL import Image

HERE = pathlib.Path(__file__).parent
sys.path.append(str(HERE.parent))
from play import photograph

SCRIPT = """include {shared}/begin_first_race.steps
wait 1
drive clinger
wait 0.1
"""

shot = photograph(sys.argv[1], "3840x2160", SCRIPT.format(shared=HERE.parents[3]/"tests/scripts/shared"),
                  "--progress", "Main_03_20", "--scene", "Racing:Racing_03_01")
# Wrecks in the upper half: the card's title lies on the lower one.
shot.crop((600, 372, 3780, 2160)).resize((640, 360), Image.LANCZOS).save(HERE/"racing.png", optimize=True)
