"""Photographs the place of each mission of the campaign for its cards, from the player's nest.
python3 places.py SHOW [MISSION...]   SHOW is build/develop/show. Needs python3-pil and pngquant.
places.tsv says which object is in the middle, at which second, and how many metres of the world the picture is high."""
import csv
import pathlib
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

from PIL import Image

HERE = pathlib.Path(__file__).resolve().parent
SIZE = (576, 324)


def photograph(place):
    mission = place["mission"]
    with tempfile.TemporaryDirectory() as folder:
        shot = pathlib.Path(folder, "shot.png")
        subprocess.run([
            sys.argv[1], mission, "--on", place["object"], "--at", place["second"], "--metres", place["metres"],
            "--size", f"{2 * SIZE[0]}x{2 * SIZE[1]}", "--out", shot
        ], check=True, stdout=subprocess.DEVNULL)
        Image.open(shot).convert("RGB").resize(SIZE, Image.LANCZOS).save(shot)
        subprocess.run(
            ["pngquant", "--strip", "--speed", "1", "128", "--output", HERE / f"{mission}.png", "--force", shot],
            check=True)


with open(HERE / "places.tsv", encoding="utf-8") as table:
    wanted = [row for row in csv.DictReader(table, delimiter="\t") if len(sys.argv) == 2 or row["mission"] in sys.argv]
with ThreadPoolExecutor() as pool:
    list(pool.map(photograph, wanted))
