"""Draws blast.png and its sisters, each a fireball as a sheet of pictures in sequence for the shader Fireball.
python3 fireballs.py   (needs python3-numpy, python3-pil; a minute for each)

A fireball is a heap of lobes, with smaller ones upon them, which are flung apart, rise and roll, and fray as they cool to
smoke. A pixel's red says how hot it glows, green how much light falls on its smoke from above, blue from the right, and
alpha how thick it is."""
import os

import numpy as np
from PIL import Image

from fireball_times import PICTURES, seconds
from textures import AIR_STEP, CELLS, lit_from, ss, turbulence

OUT = os.path.dirname(os.path.abspath(__file__))
ASIDE = 6  # pictures in a row of the sheet
WIDTH = 256  # of a picture
HOTTEST = 1.75
LOWEST = -.5  # of the way that lobes are flung: the ground is there, and they spread on it
SHARE = .9  # of its picture that it fills at most
FRAYS = .16  # of its reach, within which its edge wears off


def enlarged(number):
    """By how much its picture is, since it begins small. The shader knows it too."""
    return 1 + 1.8 * np.exp(-number / 3.5)


def near(t, slow):
    return 1 - np.exp(-t / slow)


def directions(count, lowest, chance):
    """Evenly spread, but not too evenly."""
    up = lowest + (1 - lowest) * (np.arange(count) + .5) / count
    around = np.arange(count) * 2.39996 + chance.uniform(-.35, .35, count)
    aside = np.sqrt(1 - up * up)
    return np.stack([aside * np.cos(around), up, aside * np.sin(around)], 1)


def rolled(ways, outwards, angle):
    """Smoke on a lobe rolls over it: up inside, and down on its outer side."""
    axis = np.array([outwards[2], 0, -outwards[0]])
    axis = axis / (np.linalg.norm(axis) + 1e-6)
    return (ways * np.cos(angle) + np.cross(axis, ways) * np.sin(angle) + np.outer(ways @ axis, axis) *
            (1 - np.cos(angle)))


def magnified(field, factor):
    """The same air, from its middle on; it repeats."""
    at = ((np.arange(CELLS) + .5 - CELLS / 2) / factor + CELLS / 2 - .5) % CELLS
    before = at.astype(int)
    share = (at - before).astype("f4")[:, None, None]
    for axis in range(3):
        turned = np.moveaxis(field, axis, 0)
        turned = turned[before] * (1 - share) + turned[(before + 1) % CELLS] * share
        field = np.moveaxis(turned, 0, axis)
    return field


def softened(field, cells):
    wave = np.exp(-2 * (np.pi * cells * np.fft.fftfreq(CELLS))**2)
    low = wave[:, None, None] * wave[None, :, None] * wave[None, None, :CELLS // 2 + 1]
    return np.fft.irfftn(np.fft.rfftn(field) * low, s=field.shape).astype("f4")


def filled(lobes, reach):
    """How deep each cell of the air lies in a lobe, and how cool that is. Lobes: (place, radius, coolness). Cells go by depth,
    downwards, and to the right."""
    line = ((np.arange(CELLS) + .5) / CELLS - .5).astype("f4")
    deep, cool = np.full((CELLS,) * 3, -1, "f4"), np.zeros((CELLS,) * 3, "f4")
    for (right, up, back), radius, coolness in lobes:
        middle = np.array([back, -up, right])
        far = radius + FRAYS * reach
        first, last = (((middle + way * far + .5) * CELLS).astype(int).clip(0, CELLS) for way in (-1, 1))
        if (first >= last).any():
            continue
        cut = tuple(slice(a, b + 2) for a, b in zip(first, last))
        z, y, x = (line[along] - at for along, at in zip(cut, middle))
        within = radius - np.sqrt(z[:, None, None]**2 + y[None, :, None]**2 + x[None, None]**2)
        deepest = within > deep[cut]
        deep[cut][deepest], cool[cut][deepest] = within[deepest], coolness
    return deep, cool


def drawn(lobes, number, swirls):
    t, scale = seconds(number), enlarged(number) * SHARE
    lobes = [(place * scale, radius * scale, cool) for place, radius, cool in lobes]
    reach = max(np.linalg.norm(place) + radius for place, radius, _ in lobes)
    deep, cool = filled(lobes, reach)

    turn = 1.4 * number / (PICTURES - 1)  # one pattern of swirls becomes the other
    swirl = magnified(swirls[0] * np.float32(np.cos(turn)) + swirls[1] * np.float32(np.sin(turn)), reach / .45)
    age = np.clip(t / 1.6, 0, 1)
    frayed = deep / (FRAYS * reach) + swirl * (.55 + .75 * age) - .45 * age
    dense = ss(-.15 - .1 * age, .35 + .8 * age, frayed).astype("f4") * (1 - .45 * age)

    covering = dense * np.interp(t, (0, .5, 1, 2, 4), (34, 30, 22, 12, 6)) * AIR_STEP
    seen = np.exp(covering - np.cumsum(covering, 0)) * (1 - np.exp(-covering))
    thick = seen.sum(0)

    def shown(field):
        return (field * seen).sum(0) / np.maximum(thick, 1e-3)

    above, below, left, right = (shown(lit_from(dense * 1.3, axis, end)) for axis in (1, 2) for end in (False, True))

    # It cools from above and from outside, and last of all in the clefts between its lobes.
    glow = np.interp(t, (0, .05, .12, .25, .45, .8, 1.3, 2.2, 3.2), (1.75, 1.5, 1.25, 1.08, .92, .62, .34, .10, 0))
    cleft = softened(dense, .075 * reach * CELLS) - .5
    high = (.5 - (np.arange(CELLS) + .5) / CELLS)[None, :, None] / max(reach, .1)
    cooling = min(1, .3 + glow)
    heat = shown(glow * (.80 + .75 * cleft) + (1.15 * cleft - .7 * cool - .10 * swirl - .24 * high) * cooling)
    heat -= .20 * (above - below) * cooling

    def modelled(lit, shaded):
        return np.clip(.5 + .62 * (lit - shaded), 0, 1) * (.55 + .45 * np.clip(lit + shaded, 0, 1))

    return np.stack([heat / HOTTEST, modelled(above, below), modelled(right, left), thick], -1)


def fireball(seed):
    chance = np.random.RandomState(seed)
    count = 20
    ways = directions(count, -.9, chance)
    far, large = chance.uniform(.6, 1.25, count), chance.uniform(.65, 1.3, count)
    cool = chance.uniform(0, .22, count) + .16 * np.clip(ways[:, 1], 0, 1)
    small = [directions(13, -1, chance) for _ in range(count)]
    sizes = chance.uniform(.34, .58, (count, 13))
    swirls = [turbulence(chance, .22, 2).astype("f4") for _ in range(2)]
    pictures = []
    for number in range(PICTURES):
        t = seconds(number)
        burst, swell = near(t, .085), near(t, 1.3)
        flung = .165 * burst + .085 * swell
        lobes = []
        for i, way in enumerate(ways):
            radius = large[i] * (.018 + .088 * burst + .055 * swell)
            place = way * far[i] * flung * np.array([1.12, .9, 1.12])
            place[1] = max(place[1], LOWEST * flung + .2 * (place[1] - LOWEST * flung)) + .10 * near(t, 2.3)
            lobes.append((place, radius, cool[i]))
            for aside, size in zip(rolled(small[i], way, -1.5 * swell - .4 * burst), sizes[i]):
                lobes.append((place + aside * radius * .80, radius * size, cool[i]))
        pictures.append(drawn(lobes, number, swirls))
        print(number, end=" ", flush=True)
    return pictures


def framed(picture):
    """As large as on the sheet, where it doesn't reach into its neighbour."""
    layers = [
        np.asarray(Image.fromarray(picture[..., k].astype("f4")).resize((WIDTH,) * 2, Image.BICUBIC)) for k in range(4)
    ]
    across = abs(np.linspace(-1, 1, WIDTH))
    inside = np.clip((1 - np.maximum(across[None], across[:, None])) * 10, 0, 1)
    return np.stack([*layers[:3], layers[3] * inside], -1)


def save(name, pictures):
    rows = [framed(one) for one in pictures]
    sheet = np.concatenate([np.concatenate(rows[i:i + ASIDE], 1) for i in range(0, PICTURES, ASIDE)]).clip(0, 1)
    sheet[sheet[..., 3] < .015] = 0
    pixels = (sheet * 255).round().astype("u1")
    pixels[..., 1:3] &= 0xfc  # nobody sees finer shades of smoke, and the file is much smaller
    Image.fromarray(pixels, "RGBA").save(f"{OUT}/{name}.png", optimize=True)


if __name__ == "__main__":
    for name, seed in (("blast", 71), ("blast_2", 82), ("blast_3", 73)):
        save(name, fireball(seed))
