"""Photographs a thief for each night at the tree, for the card that announces it.
python3 nights.py SHOW [NIGHT...]   SHOW is build/develop/show. Needs python3-pil and pngquant.
They stand round the tree in trials/content/scenes/winter_thieves.xml, in the order of NIGHTS."""
import math
import pathlib
import subprocess
import sys
import tempfile

from PIL import Image, ImageEnhance

HERE = pathlib.Path(__file__).resolve().parent
SIZE = (576, 324)
TREE = (63, -38)
NIGHTS = [f"Tower_{district:02}_{night:02}" for district in (1, 2, 3) for night in (1, 2, 3)]
BESIDE = 14  # degrees, from the thief to the camera: the tree shows beside him


def place(angle, distance, height):
    x, z = math.sin(math.radians(angle)), math.cos(math.radians(angle))
    return f"{TREE[0] + distance * x:.2f} {height} {TREE[1] + distance * z:.2f}"


def photograph(night):
    angle = NIGHTS.index(night) * 360 / len(NIGHTS)
    with tempfile.TemporaryDirectory() as folder:
        shot = pathlib.Path(folder, "night.png")
        subprocess.run([
            sys.argv[1], "winter_thieves", "--from",
            place(angle + BESIDE, 8, 1.5), "--towards",
            place(angle + BESIDE / 2, 3, 1.35), "--fov", "32", "--at", "3", "--size", "1152x648", "--out", shot
        ], check=True, stdout=subprocess.DEVNULL)
        picture = Image.open(shot).convert("RGB").resize(SIZE, Image.LANCZOS)
        for change, amount in (ImageEnhance.Brightness, 1.12), (ImageEnhance.Color, 1.25), (ImageEnhance.Contrast, 1.1):
            picture = change(picture).enhance(amount)
        red, green, blue = picture.split()
        Image.merge("RGB",
                    (red.point(lambda light: light * 1.06), green, blue.point(lambda light: light * .9))).save(shot)
        subprocess.run(
            ["pngquant", "--strip", "--speed", "1", "128", "--output", HERE / f"{night}.png", "--force", shot],
            check=True)


for night in sys.argv[2:] or NIGHTS:
    photograph(night)
