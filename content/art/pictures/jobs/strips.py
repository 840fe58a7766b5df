"""Takes the strips of the map's money missions: each crew at work.
python3 strips.py GAME [MISSION...]   GAME is the built program. Needs python3-pil."""
import pathlib
import sys

from PIL import Image

HERE = pathlib.Path(__file__).parent
sys.path.append(str(HERE.parent))
from play import photograph

SIZE = (800, 200)
# Seconds into the mission, who stands beside the strip's title, and how many of the screen's 3,840 columns it takes.
STRIPS = {
    "Special_01_01": (3, "Robber* chest", 1200),
    "Special_01_02": (2, "Pig5", 900),
    "Special_01_03": (3, "Thief3 chest", 900),
    "Special_01_04": (13, "FirstVan", 1400),
    "Special_01_05": (3, "Bailer3 chest", 700),
    "Special_02_01": (3, "Roller3 chest", 1500),
    "Special_02_02": (4, "Finder1 chest", 1200),
    "Special_02_03": (3, "Sign", 1750),
    "Special_02_04": (3, "Thief3 chest", 1000),
    "Special_02_05": (3, "Ace chest", 700),
    "Special_03_01": (3, "Thief1 chest", 1000),
    "Special_03_02": (3, "Banker chest", 640),
    "Special_03_03": (3, "Teacher chest", 800),
    "Special_03_04": (5, "Burglar1 chest", 700),
    "Special_03_05": (3, "Painter chest", 700),
    "Special_04_01": (3, "Collector2 chest", 700),
    "Special_04_02": (3, "Lantern4", 900),
    "Special_04_03": (5, "Outfit chest", 700),
    "Special_04_04": (5, "CentreTop chest", 900),
    "Special_04_05": (5, "Netter1 chest", 900),
}
SCRIPT = """until PreparePanel/btn_execute
tap PreparePanel/btn_execute
until FightPanel/FightLable/btn_fire
wait {seconds}
aim {who}
"""

for mission in sys.argv[2:] or STRIPS:
    seconds, who, width = STRIPS[mission]
    height = width * SIZE[1] // SIZE[0]
    shot = photograph(sys.argv[1], "3840x2160", SCRIPT.format(seconds=seconds, who=who), "--scene", mission)
    left, top = 1920 - width * 3 // 5, 1080 - height // 2
    box = (left, top, left + width, top + height)
    shot.crop(box).resize(SIZE, Image.LANCZOS).quantize(128).save(HERE / (mission + ".png"), optimize=True)
