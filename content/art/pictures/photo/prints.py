"""Takes the prints of the list of photo missions: each ghost in his disguise, as a witness has caught him.
python3 prints.py GAME [MISSION...]   GAME is the built program. Needs python3-pil."""
import pathlib
import subprocess
import sys
import tempfile

from PIL import Image

HERE = pathlib.Path(__file__).parent
# Who is in the middle, the notches of the zoom, and how many of the screen's 1,440 lines the print takes.
PRINTS = {"Photo_01_01": ("Bride chest", 18, 1100), "Photo_01_02": ("GreenRider chest", 18, 1000),
          "Photo_01_03": ("Widow chest", 18, 1000), "Photo_02_01": ("Captain chest", 14, 560),
          "Photo_02_02": ("Tenor chest", 19, 1000), "Photo_02_03": ("Cook chest", 14, 620),
          "Photo_03_01": ("Monster head", 14, 480), "Photo_03_02": ("Foreman chest", 17, 700),
          "Photo_03_03": ("Giant chest", 11, 1080)}
SCRIPT = """until PreparePanel/btn_execute
tap PreparePanel/btn_execute
until CameraFightPanel/btn_camerashot
wheel {notches}
wait 3
aim {ghost}
view {file}
"""

for mission in sys.argv[2:] or PRINTS:
    ghost, notches, side = PRINTS[mission]
    with tempfile.TemporaryDirectory() as folder:
        script, shot = pathlib.Path(folder, "print.script"), pathlib.Path(folder, "shot.png")
        script.write_text(SCRIPT.format(notches=notches, ghost=ghost, file=shot))
        subprocess.run([sys.argv[1], "--offscreen", "2560x1440", "--seed", "1", "--fresh", "--scene", mission, "--script", script],
                       check=True, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
        box = (1280-side//2, 720-side//2, 1280+side//2, 720+side//2)
        Image.open(shot).convert("RGB").crop(box).resize((384, 384), Image.LANCZOS).save(HERE/(mission+".png"))
