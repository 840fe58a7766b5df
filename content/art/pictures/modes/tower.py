"""Takes the card of tower defence: the thieves of trials/content/scenes/winter_poster.xml at work in the snow.
python3 tower.py SHOW      SHOW is the built program of that name. Needs python3-pil."""
import pathlib
import subprocess
import sys
import tempfile

from PIL import Image

HERE = pathlib.Path(__file__).parent

with tempfile.TemporaryDirectory() as folder:
    shot = pathlib.Path(folder, "shot.png")
    subprocess.run([sys.argv[1], "winter_poster", "--size", "2048x1280", "--at", "3", "--out", shot], check=True)
    Image.open(shot).convert("RGB").resize((1024, 640), Image.LANCZOS).save(HERE / "tower.png", optimize=True)
