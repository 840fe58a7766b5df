"""Takes the prints of the list of photo missions: each ghost in his disguise, as a witness has caught him.
python3 prints.py GAME [MISSION...]   GAME is the built program. Needs python3-pil."""
import pathlib
import subprocess
import sys
import tempfile

from PIL import Image

HERE = pathlib.Path(__file__).parent
# Who is in the middle, after how many seconds, and how many of the screen's 1,440 lines the print takes.
PRINTS = {"Photo_01_01": ("Bride", 1, 900), "Photo_01_02": ("BlueRider", 0.5, 1100), "Photo_01_03": ("Widow", 1, 760),
          "Photo_02_01": ("Captain", 1, 620), "Photo_02_02": ("Alto", 1, 1100), "Photo_02_03": ("Cook", 1, 620),
          "Photo_03_01": ("Monster", 1, 560), "Photo_03_02": ("Foreman", 1, 700), "Photo_03_03": ("Giant", 1, 1000)}
SCRIPT = """until PreparePanel/btn_execute
tap PreparePanel/btn_execute
until CameraFightPanel/btn_camerashot
wheel {notches}
wait {seconds}
aim {ghost} chest
view {file}
"""

for mission in sys.argv[2:] or PRINTS:
    ghost, seconds, side = PRINTS[mission]
    with tempfile.TemporaryDirectory() as folder:
        script, shot = pathlib.Path(folder, "print.script"), pathlib.Path(folder, "shot.png")
        script.write_text(SCRIPT.format(notches=16 if ghost == "Giant" else 20, seconds=seconds, ghost=ghost, file=shot))
        subprocess.run([sys.argv[1], "--offscreen", "2560x1440", "--seed", "1", "--fresh", "--scene", mission, "--script", script],
                       check=True, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
        box = (1280-side//2, 720-side//2, 1280+side//2, 720+side//2)
        Image.open(shot).convert("RGB").crop(box).resize((384, 384), Image.LANCZOS).save(HERE/(mission+".png"))
