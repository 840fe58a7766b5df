"""Photographs the tracks for the garage, and paints what zombies leave on the windscreen.  python3 pictures.py GAME"""
import math
import random
import sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from PIL import Image, ImageChops, ImageDraw, ImageFilter

HERE = Path(__file__).resolve().parent
sys.path.append(str(HERE.parent / "pictures"))
from play import photograph

PICTURES = HERE.parent / "pictures/races"
SIZE = (312, 336)
# Seconds after the first piece of road, where each track shows its place best.
MOMENTS = {
    "Racing_01_01": 3, "Racing_01_02": 26, "Racing_02_01": 19, "Racing_02_02": 3, "Racing_03_01": 15,
    "Racing_03_02": 38, "Racing_04_01": 17, "Racing_04_02": 24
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


class Splat:
    """White, to be tinted. It is painted large, so that its edges come out smooth."""

    def __init__(self, seed):
        self.dice, self.picture = random.Random(seed), Image.new("L", (1024, 1024))
        self.draw = ImageDraw.Draw(self.picture)

    def drop(self, x, y, radius):
        self.draw.ellipse((x - radius, y - radius, x + radius, y + radius), fill=255)

    def streak(self, x, y, to_x, to_y, first, last):
        for step in range(61):
            share = step / 60
            self.drop(x + (to_x - x) * share, y + (to_y - y) * share, first + (last - first) * share)

    def save(self, name):
        """Thick in its middle, where it is darker, with a wet shine along the upper edges."""
        shape = self.picture.filter(
            ImageFilter.GaussianBlur(9)).point(lambda value: max(0, min(255, (value - 110) * 8)))
        inside = shape.filter(ImageFilter.GaussianBlur(26))
        shine = ImageChops.subtract(inside, ImageChops.offset(inside, 10, 16), 0.35)
        light = ImageChops.add(inside.point(lambda value: 205 - value * 70 // 255), shine)
        Image.merge("LA", (light, shape)).resize((256, 256), Image.LANCZOS).save(PICTURES / f"{name}.png",
                                                                                 optimize=True)


def burst():
    """Of one who flew against the windscreen. It runs down."""
    splat = Splat(5)
    splat.drop(500, 420, 180)
    for number in range(17):
        angle, reach = number * math.tau / 17 + splat.dice.uniform(-0.2, 0.2), splat.dice.uniform(200, 400)
        x, y = 500 + math.cos(angle) * reach, 420 + math.sin(angle) * reach
        splat.streak(500, 420, x, y, 70, 10)
        splat.drop(x, y, splat.dice.uniform(12, 42))
    for x, length in ((380, 430), (500, 540), (610, 380)):
        splat.streak(x, 420, x, 420 + length, 24, 14)
        splat.drop(x, 420 + length, 30)
    splat.save("splat_burst")


def spray():
    """Drops that came from one side, the small ones farthest."""
    splat = Splat(8)
    for _ in range(90):
        far = splat.dice.random()**0.7
        angle = splat.dice.gauss(-0.5, 0.3)
        x, y = 120 + math.cos(angle) * far * 860, 760 + math.sin(angle) * far * 860
        size = splat.dice.uniform(0.4, 1) * (58 - 46 * far)
        splat.streak(x, y, x + math.cos(angle) * size * 3, y + math.sin(angle) * size * 3, size, size * 0.3)
    splat.save("splat_spray")


def hand():
    """Of one who tried to hold on."""
    splat = Splat(3)
    splat.streak(450, 400, 560, 420, 120, 112)
    splat.streak(470, 470, 540, 480, 110, 100)
    for x, y, to_x, to_y, size in ((400, 330, 330, 120, 40), (470, 300, 450, 60, 42), (550, 300, 570, 70, 41),
                                   (620, 340, 690, 140, 36), (400, 470, 230, 360, 44)):
        splat.streak(x, y, to_x, to_y, size, size * 0.85)
    for x, length, size in ((400, 420, 34), (470, 520, 42), (545, 470, 38), (610, 330, 28)):
        splat.streak(x, 480, x + 30, 480 + length, size, 8)
    splat.save("splat_hand")


def lump():
    """What slides off slowly."""
    splat = Splat(11)
    for _ in range(16):
        splat.drop(splat.dice.gauss(500, 110), splat.dice.gauss(330, 70), splat.dice.uniform(50, 120))
    for _ in range(8):
        x, length = splat.dice.uniform(330, 670), splat.dice.uniform(180, 560)
        splat.streak(x, 360, x, 360 + length, 40, 12)
        splat.drop(x, 360 + length, splat.dice.uniform(18, 40))
    for _ in range(14):
        splat.drop(splat.dice.uniform(120, 900), splat.dice.uniform(80, 620), splat.dice.uniform(6, 26))
    splat.save("splat_lump")


if __name__ == "__main__":
    PICTURES.mkdir(exist_ok=True)
    for paint in (burst, spray, hand, lump):
        paint()
    with ThreadPoolExecutor(3) as pool:
        list(pool.map(lambda row: track(sys.argv[1], row), MOMENTS))
