"""Photographs what each mission of the campaign is about, the money missions too, for their cards.
python3 places.py SHOW [MISSION...]   SHOW is build/develop/show. Needs python3-numpy and python3-pil.
places.tsv says which object is in the middle, at which second, and how many metres of the world the picture is high;
from which side of its front the camera sees it, in degrees YAW:PITCH; how many metres to the right of the object's foot
and above it that middle lies; and the camera's field of view, which is wide in a small room, where it has to stand near.
Nights of tower defence name no object. Their thieves pose in trials/content/scenes/NIGHT_posed.xml, which has a camera.
The map shows only its middle when it has to list much: face, danger and joke lie there."""
import csv
import pathlib
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

import numpy as np
from PIL import Image

HERE = pathlib.Path(__file__).resolve().parent
SIZE = (1152, 648)
SHOT = "1728x972"  # made smaller, which smooths its edges
QUALITY = 76  # all cards together stay below 20 MB
STARTS = 4  # of the game; one takes the pictures of many missions
BRIGHTNESS = 0.42  # of a picture of the night: the card is small, and shaded


def order(place, shot):
    subject = [
        place["mission"], "--on", place["object"], "--metres", place["metres"], "--side", place["side"], "--shift",
        place["shift"], "--fov", place["fov"]
    ] if place["object"] else [place["mission"] + "_posed"]
    return "\t".join([*subject, "--at", place["second"], "--size", SHOT, "--out", str(shot)])


def printed(picture):
    """Longer exposed if it is dark, and then on harder paper, or the night would be fog. Its lights don't burn out."""
    light = np.asarray(picture) / 255
    power = min(1, np.log(BRIGHTNESS) / np.log(light.mean()))
    light **= power
    hardness = min(.9, .3 + 1.6 * (1 - power))
    light += hardness * (light**2 * (3 - 2 * light) - light)
    grey = light.mean(2, keepdims=True)
    light = np.clip(grey + (light - grey) * (1 + hardness / 4), 0, 1)
    return Image.fromarray((light * 255).round().astype("uint8"))


def photograph(shots):
    """The first mission twice: a game's first picture lacks the signs in bubbles."""
    repeated = [shot for shot in shots[:1] if shot[0]["object"]]
    orders = "\n".join(order(place, shot) for place, shot in repeated + shots)
    subprocess.run([sys.argv[1], "-"], input=orders, text=True, check=True, stdout=subprocess.DEVNULL)


def save(shot):
    card = printed(Image.open(shot).convert("RGB").resize(SIZE, Image.LANCZOS))
    card.save(HERE / shot.with_suffix(".jpg").name, quality=QUALITY, optimize=True, progressive=True)


with open(HERE / "places.tsv", encoding="utf-8") as table:
    wanted = [row for row in csv.DictReader(table, delimiter="\t") if len(sys.argv) == 2 or row["mission"] in sys.argv]
with tempfile.TemporaryDirectory() as folder, ThreadPoolExecutor(STARTS) as pool:
    shots = [(place, pathlib.Path(folder, place["mission"] + ".png")) for place in wanted]
    missions = [shot for shot in shots if shot[0]["object"]]
    nights = [[shot] for shot in shots if not shot[0]["object"]]  # a game begins only once with a scene of its own
    list(pool.map(photograph, filter(None, [missions[start::STARTS] for start in range(STARTS)] + nights)))
    list(pool.map(save, [shot for _, shot in shots]))
