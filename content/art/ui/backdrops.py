"""The city behind the start and loading screens and on the lobby's cards, as the game draws it.
python3 backdrops.py build/develop/show [NAME...]      (needs python3-numpy, python3-pil and pngquant)"""
import subprocess
import sys
import tempfile
from pathlib import Path

import numpy as np
from PIL import Image, ImageEnhance

FOLDER = Path(__file__).resolve().parent / "backdrops"

# District, where the camera stands, what it looks at.
TOWN_HALL = ("cj_01", "-12 30 11", "47 17 -84")
BESIDE_TOWN_HALL = ("cj_01", "-12 30 11", "71 19 -64")
# The places of matches, on the lobby's two cards.
ARENAS = {
    "CJ_01_Night": (("cj_01", "-12 24 8", "36 9 -84"), "Night"),
    "CJ_02_Dusk": (("cj_02", "-60 24 62", "5 -8 -40"), "Dusk"),
}


def photograph(view, sky, size, field_of_view):
    district, position, target = view
    with tempfile.NamedTemporaryFile(suffix=".png") as file:
        subprocess.run([
            sys.argv[1], f"{district.upper()}_{sky}", "--from", position, "--towards", target, "--fov",
            str(field_of_view), "--size", size, "--out", file.name
        ], check=True)
        return Image.open(file.name).convert("RGB")


def graded(picture, colour, brightness):
    return ImageEnhance.Brightness(ImageEnhance.Color(picture).enhance(colour)).enhance(brightness)


def out_of_focus(picture, radius=15):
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


if wanted("city_scope"):
    scope = photograph(TOWN_HALL, "Night", "1440x1440", 22).resize((720, 720), Image.LANCZOS)
    scope.save(FOLDER / "city_scope.png", optimize=True)
if wanted("city_blurred"):
    lights = out_of_focus(photograph(BESIDE_TOWN_HALL, "Night", "1920x1080", 40).resize((960, 540), Image.LANCZOS))
    ImageEnhance.Contrast(graded(lights, 1.3, 0.6)).enhance(1.25).save(FOLDER / "city_blurred.png", optimize=True)
if wanted("city_wide"):
    save(photograph(BESIDE_TOWN_HALL, "Dusk", "2560x1440", 40), "city_wide.png")
for name, (view, sky) in ARENAS.items():
    if wanted(name):
        picture = photograph(view, sky, "1140x840", 34)
        # The card's shade is made for the day.
        save(graded(picture, 1.15, 1.3) if sky == "Night" else picture, f"{name}.png", (570, 420))
