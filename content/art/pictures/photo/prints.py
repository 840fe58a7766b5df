"""Takes the prints of the list of photo missions: each ghost in his disguise, as a witness has caught him.
python3 prints.py GAME [MISSION...]   GAME is the built program. Needs python3-pil."""
import pathlib
import sys

from PIL import Image

HERE = pathlib.Path(__file__).parent
sys.path.append(str(HERE.parent))
from play import photograph

# Who is in the middle, the notches of the zoom, and how many of the screen's 1,440 lines the print takes.
PRINTS = {
    "Photo_01_01": ("Bride chest", 18, 1100),
    "Photo_01_02": ("GreenRider chest", 18, 1000),
    "Photo_01_03": ("Widow chest", 18, 1000),
    "Photo_02_01": ("Captain chest", 14, 560),
    "Photo_02_02": ("Tenor chest", 19, 1000),
    "Photo_02_03": ("Cook chest", 14, 620),
    "Photo_03_01": ("Monster head", 14, 900),
    "Photo_03_02": ("Foreman chest", 17, 700),
    "Photo_03_03": ("Giant chest", 11, 1080),
    "Photo_01_04": ("Dancer chest", 18, 1100),
    "Photo_01_05": ("Tired chest", 18, 1000),
    "Photo_02_04": ("Lookout chest", 18, 900),
    "Photo_02_05": ("Soprano chest", 19, 1000),
    "Photo_03_04": ("Dancer head", 14, 900),
    "Photo_03_05": ("Mason chest", 17, 700),
}
SCRIPT = """until PreparePanel/btn_execute
tap PreparePanel/btn_execute
until CameraFightPanel/btn_camerashot
wheel {notches}
wait 3
aim {ghost}
"""

for mission in sys.argv[2:] or PRINTS:
    ghost, notches, side = PRINTS[mission]
    shot = photograph(sys.argv[1], "2560x1440", SCRIPT.format(notches=notches, ghost=ghost), "--scene", mission)
    box = (1280 - side // 2, 720 - side // 2, 1280 + side // 2, 720 + side // 2)
    shot.crop(box).resize((384, 384), Image.LANCZOS).save(HERE / (mission + ".png"))
