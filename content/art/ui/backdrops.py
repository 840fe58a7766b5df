"""The city behind the start and loading screens and on the lobby's cards, as the game draws it.
python3 backdrops.py build/develop/show [NAME...]      (needs python3-numpy, python3-pil and pngquant)"""
import subprocess
import sys
import tempfile
from pathlib import Path

import numpy as np
from PIL import Image, ImageEnhance

FOLDER = Path(__file__).resolve().parent / "backdrops"

# Scene, where the camera stands, what it looks at.
BESIDE_TOWN_HALL = ("-12 30 11", "71 19 -64")
TOWN_HALL = ("CJ_01_Dusk", "-12 30 11", "47 17 -84")
TOWN = ("CJ_01_Dusk", *BESIDE_TOWN_HALL)
WORKBENCH = ("hideout", "1 1.5 -3", "-4 1.5 1.6")
# The places of matches, on the lobby's two cards. The first is made brighter: the card's shade is made for the day.
ARENAS = {
    "CJ_01_Night": (("CJ_01_Night", "-12 24 8", "36 9 -84"), 1.15, 1.3),
    "CJ_02_Dusk": (("CJ_02_Dusk", "-60 24 62", "5 -8 -40"), 1, 1),
}


def photograph(view, size, field_of_view):
    scene, position, target = view
    with tempfile.NamedTemporaryFile(suffix=".png") as file:
        subprocess.run([
            sys.argv[1], scene, "--from", position, "--towards", target, "--fov",
            str(field_of_view), "--size", size, "--out", file.name
        ], check=True)
        return Image.open(file.name).convert("RGB")


def graded(picture, colour, brightness):
    return ImageEnhance.Brightness(ImageEnhance.Color(picture).enhance(colour)).enhance(brightness)


def out_of_focus(picture, radius):
    """As a lens sees it: lights become discs, and outshine what is dull."""
    brightness = 6  # of a light, over that of a wall
    light = np.pad((np.asarray(picture) / 255)**brightness, ((radius, radius), (radius, radius), (0, 0)), "edge")
    height, width = light.shape[:2]
    y, x = np.ogrid[-radius:radius + 1, -radius:radius + 1]
    disc = np.zeros((height, width))
    disc[:2 * radius + 1, :2 * radius + 1] = np.clip(radius + 0.5 - np.hypot(x, y), 0, 1)
    spread = np.fft.rfft2(disc / disc.sum())[..., None] * np.fft.rfft2(light, axes=(0, 1))
    blurred = np.fft.irfft2(spread, (height, width), axes=(0, 1))[2 * radius:, 2 * radius:]
    return Image.fromarray((np.clip(blurred, 0, 1)**(1 / brightness) * 255).astype("uint8"))


def save(picture, name, size=(1600, 900)):
    path = FOLDER / name
    picture.resize(size, Image.LANCZOS).save(path)
    subprocess.run(["pngquant", "--force", "--strip", "--output", path, path], check=True)


def wanted(name):
    return len(sys.argv) == 2 or name in sys.argv


def rays(side=640, count=14):
    """White beams from the middle, which turn behind what has been won."""
    y, x = np.mgrid[-1:1:side * 1j, -1:1:side * 1j]
    far = np.hypot(x, y)
    beam = np.clip(np.sin(np.arctan2(y, x) * count) * far * side / count / 4 + .5, 0, 1)  # as sharp everywhere
    alpha = Image.fromarray((beam * np.clip(1 - far, 0, 1)**1.3 * 255).astype("uint8"))
    picture = Image.new("LA", alpha.size, 255)
    picture.putalpha(alpha)
    return picture


if wanted("rays"):
    rays().save(FOLDER / "rays.png", optimize=True)
if wanted("city_scope"):
    scope = photograph(TOWN_HALL, "1440x1440", 22).resize((720, 720), Image.LANCZOS)
    scope.save(FOLDER / "city_scope.png", optimize=True)
# What windows stand before.
for name, view, field_of_view, radius in (("city_blurred", TOWN, 40, 6), ("workshop", WORKBENCH, 45, 4)):
    if wanted(name):
        sharp = photograph(view, "1920x1080", field_of_view).resize((960, 540), Image.LANCZOS)
        graded(out_of_focus(sharp, radius), 1.25, 1).save(FOLDER / f"{name}.jpg", quality=88, optimize=True)
if wanted("city_wide"):
    save(photograph(TOWN, "2560x1440", 40), "city_wide.png")
for name, (view, colour, brightness) in ARENAS.items():
    if wanted(name):
        save(graded(photograph(view, "1140x840", 34), colour, brightness), f"{name}.png", (570, 420))
