"""Takes the card of the long road: wrecks fly before a tunnel.
python3 racing.py GAME      GAME is the built program. Needs python3-pil."""
import pathlib
import subprocess
import sys
import tempfile

from PIL import Image

HERE = pathlib.Path(__file__).parent
SCRIPT = """include {shared}/begin_first_race.steps
wait 1
drive clinger
wait 0.1
view {file}
"""

with tempfile.TemporaryDirectory() as folder:
    script, shot = pathlib.Path(folder, "race.script"), pathlib.Path(folder, "shot.png")
    script.write_text(SCRIPT.format(shared=HERE.parents[3]/"tests/scripts/shared", file=shot))
    subprocess.run([sys.argv[1], "--offscreen", "3840x2160", "--seed", "1", "--fresh", "--progress", "Main_03_20",
                    "--scene", "Racing:Racing_03_01", "--script", script],
                   check=True, stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
    # Wrecks in the upper half: the card's title lies on the lower one.
    picture = Image.open(shot).convert("RGB").crop((600, 372, 3780, 2160))
    picture.resize((640, 360), Image.LANCZOS).save(HERE/"racing.png", optimize=True)
