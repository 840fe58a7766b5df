"""Photographs what each mission of the campaign is about, for its cards.
python3 places.py SHOW [MISSION...]   SHOW is build/develop/show. Needs python3-numpy, python3-pil and pngquant.
places.tsv says which object is in the middle, at which second, and how many metres of the world the picture is high;
from which side of its front the camera sees it, in degrees YAW:PITCH; and how many metres to the right of the object's
foot and above it that middle lies."""
import csv
import os
import pathlib
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

import numpy as np
from PIL import Image

HERE = pathlib.Path(__file__).resolve().parent
SIZE = (576, 324)
STARTS = 4  # of the game; one takes the pictures of many missions
BRIGHTNESS = 0.36  # of a picture of the night: the card is small, and shaded


def order(place, shot):
    return "\t".join([
        place["mission"], "--on", place["object"], "--at", place["second"], "--metres", place["metres"], "--side",
        place["side"], "--shift", place["shift"], "--size", f"{2 * SIZE[0]}x{2 * SIZE[1]}", "--out", str(shot)
    ])


def printed(picture):
    """Longer exposed if it is dark. Its lights don't burn out."""
    light = np.asarray(picture) / 255
    brightness = light.mean()
    power = min(1, np.log(BRIGHTNESS) / np.log(brightness))
    return Image.fromarray((light**power * 255).round().astype("uint8"))


def photograph(shots):
    orders = "\n".join(order(place, shot) for place, shot in shots)
    subprocess.run([sys.argv[1], "-"], input=orders, text=True, check=True, stdout=subprocess.DEVNULL)


def save(shot):
    printed(Image.open(shot).convert("RGB").resize(SIZE, Image.LANCZOS)).save(shot)
    alone = {**os.environ, "OMP_NUM_THREADS": "1"}  # or the threads of many wait for each other
    subprocess.run(["pngquant", "--strip", "128", "--output", HERE / shot.name, "--force", shot], check=True, env=alone)


with open(HERE / "places.tsv", encoding="utf-8") as table:
    wanted = [row for row in csv.DictReader(table, delimiter="\t") if len(sys.argv) == 2 or row["mission"] in sys.argv]
with tempfile.TemporaryDirectory() as folder, ThreadPoolExecutor() as pool:
    shots = [(place, pathlib.Path(folder, place["mission"] + ".png")) for place in wanted]
    list(pool.map(photograph, filter(None, (shots[start::STARTS] for start in range(STARTS)))))
    list(pool.map(save, [shot for _, shot in shots]))
