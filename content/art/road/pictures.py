"""Photographs the tracks for the garage, and paints what zombies leave on the windscreen.  python3 pictures.py GAME"""
import math
import random
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from PIL import Image, ImageDraw, ImageFilter

HERE = Path(__file__).resolve().parent
sys.path.append(str(HERE.parent / "pictures"))
from play import photograph

PICTURES = HERE.parent / "pictures/races"
SIZE = (312, 336)
# Seconds after the first piece of road, where each track shows its place best.
MOMENTS = {
    "Racing_01_01": 6, "Racing_01_02": 14, "Racing_02_01": 1, "Racing_02_02": 5, "Racing_03_01": 4, "Racing_03_02": 3,
    "Racing_04_01": 6, "Racing_04_02": 26
}
TO_THE_ROAD = """until PreparePanel/btn_execute
tap PreparePanel/btn_execute
until GameTipWindow/label_gametip/btn_continue
tap GameTipWindow/label_gametip/btn_continue
gone GameTipWindow
until GameTipWindow/label_gametip/btn_continue
tap GameTipWindow/label_gametip/btn_continue
gone GameTipWindow
"""


def track(game, row):
    steps = f"{TO_THE_ROAD}drive {MOMENTS[row]}\n"
    shot = photograph(game, "640x480", steps, "--progress", "Main_01_13", "--scene", f"Racing:{row}")
    height = 400
    width = height * SIZE[0] // SIZE[1]
    left = (shot.width - width) // 2
    shot = shot.crop((left, 20, left + width, 20 + height)).resize(SIZE, Image.LANCZOS)
    shot.quantize(160).save(PICTURES / f"{row}.png", optimize=True)


def splat():
    """White, to be tinted. It is painted large, so that its edges come out smooth."""
    dice, size = random.Random(5), 1024
    picture = Image.new("L", (size, size))
    draw = ImageDraw.Draw(picture)

    def drop(x, y, radius):
        draw.ellipse((x - radius, y - radius, x + radius, y + radius), fill=255)

    drop(500, 420, 190)
    for number in range(15):
        angle, reach = number * math.tau / 15 + dice.uniform(-0.15, 0.15), dice.uniform(220, 400)
        for step in range(40):
            share = step / 40
            drop(500 + math.cos(angle) * reach * share, 420 + math.sin(angle) * reach * share, 62 - 46 * share)
        drop(500 + math.cos(angle) * reach, 420 + math.sin(angle) * reach, dice.uniform(16, 44))
    for x, length in ((380, 430), (500, 540), (610, 380)):  # it runs down
        draw.rounded_rectangle((x - 20, 420, x + 20, 420 + length), 20, fill=255)
        drop(x, 420 + length, 32)
    shape = picture.filter(ImageFilter.GaussianBlur(9)).point(lambda value: max(0, min(255, (value - 110) * 8)))
    light = shape.filter(ImageFilter.GaussianBlur(26)).point(lambda value: 150 + value * 105 // 255)
    Image.merge("LA", (light, shape)).resize((256, 256), Image.LANCZOS).save(PICTURES / "splat.png", optimize=True)


if __name__ == "__main__":
    PICTURES.mkdir(exist_ok=True)
    splat()
    with ThreadPoolExecutor(3) as pool:
        list(pool.map(lambda row: track(sys.argv[1], row), MOMENTS))
