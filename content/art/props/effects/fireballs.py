"""Draws blast.png and its sisters, each a fireball as a sheet of pictures in sequence for the shader Fireball.
python3 fireballs.py   (needs python3-numpy, python3-pil; a minute for each)

A fireball is a heap of lobes, with smaller ones upon them, which are flung apart, rise and roll. A pixel's red says how hot
it glows, green how much light falls on its smoke from above, blue from the right, and alpha how far inside the outline
it is: half at the edge, so that the shader can draw that crisp from any distance."""
import os

import numpy as np
from PIL import Image, ImageFilter

from fireball_times import PICTURES, seconds

OUT = os.path.dirname(os.path.abspath(__file__))
ASIDE = 6  # pictures in a row of the sheet
WIDTH = 256  # of a picture
FINE = 2  # pixels drawn for each of the sheet's
LOWEST = -.5  # of the way that lobes are flung: the ground is there, and they spread on it
ROUND = .85  # 1 would be a disc with small lobes
EDGE = 9  # pixels of the sheet over which alpha falls, about the outline


def zoom(number):
    """By how much its picture is enlarged, since it begins small. The shader knows it too."""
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


class Canvas:
    """What is seen of many balls: the nearest at each pixel, with its normal and its heat."""

    def __init__(self, scale):
        self.shape = (WIDTH * FINE, WIDTH * FINE)
        self.scale, self.middle = scale * WIDTH * FINE, WIDTH * FINE / 2  # pixels in a unit; where its origin lies
        self.depth = np.full(self.shape, -9., "f4")
        self.normal = np.zeros((*self.shape, 3), "f4")
        self.heat = np.zeros(self.shape, "f4")

    def ball(self, place, radius, heat, parent=None, share=.55):
        """parent: the place and radius of the lobe that it sits on, whose shape is seen too."""
        x, y = (self.middle + place[0] * self.scale, self.middle - place[1] * self.scale)
        r = radius * self.scale
        left, right = max(0, int(x - r)), min(self.shape[1], int(x + r) + 2)
        top, bottom = max(0, int(y - r)), min(self.shape[0], int(y + r) + 2)
        if left >= right or top >= bottom:
            return
        v, u = np.mgrid[top:bottom, left:right].astype("f4")
        nx, ny = (u - x) / r, (y - v) / r
        inside = 1 - nx * nx - ny * ny
        nz = np.sqrt(np.maximum(inside, 0))
        depth = nz * radius - place[2]
        cut = (slice(top, bottom), slice(left, right))
        seen = (inside > 0) & (depth > self.depth[cut])
        normal = np.stack([nx, ny, nz], -1)
        if parent is not None:
            at, size = parent
            wide = np.stack([(u - self.middle) / self.scale - at[0],
                             (self.middle - v) / self.scale - at[1], depth + at[2]], -1) / size
            normal = normal * share + wide * (1 - share)
        self.depth[cut][seen] = depth[seen]
        self.normal[cut][seen] = normal[seen]
        self.heat[cut][seen] = heat


def soft(field, radius):
    low, high = field.min(), field.max()
    image = Image.fromarray(((field - low) / (high - low + 1e-6)).astype("f4"))
    small = image.resize((image.width // 4, image.height // 4), Image.BOX)
    flat = Image.fromarray((np.asarray(small) * 255).astype("u1")).filter(ImageFilter.GaussianBlur(radius / 4))
    return np.asarray(flat.resize(image.size, Image.BICUBIC)).astype("f4") / 255 * (high - low) + low


def distance(inside, most):
    """From the outline, in pixels, up to that many."""
    out = np.zeros(inside.shape, "f4")
    grown = inside.copy()
    for _ in range(most):
        padded = np.pad(grown, 1, constant_values=False)
        grown = padded[1:-1, 1:-1] & padded[:-2, 1:-1] & padded[2:, 1:-1] & padded[1:-1, :-2] & padded[1:-1, 2:]
        out += grown
    return out


def drawn(balls, age, scale):
    """balls: (place, radius, how cool it is, parent)."""
    canvas = Canvas(scale)
    for place, radius, cool, parent in balls:
        canvas.ball(place, radius, cool, parent)
    inside = canvas.depth > -8
    wide = 26 * FINE
    depth = np.where(inside, canvas.depth, canvas.depth[inside].min())
    hollow = np.clip((soft(depth, 9 * FINE) - depth) * canvas.scale / (9 * FINE), -1, 1) * inside
    within = distance(inside, wide) / wide
    glow = np.interp(age, (0, .05, .12, .25, .45, .8, 1.3, 2.2, 3.2), (1.75, 1.5, 1.2, 1.0, .84, .55, .30, .10, 0))
    faced = .30 * (canvas.normal[..., 2] - .75) - .34 * canvas.normal[..., 1]  # the lobes cool from above
    heat = glow * (.64 + .52 * within**.8) + (hollow * .30 + faced - canvas.heat) * min(1, .25 + glow)
    shade = np.clip(1 - hollow * .9, .35, 1.1)
    above = np.clip(.5 + .5 * canvas.normal[..., 1], 0, 1) * shade
    right = np.clip(.5 + .5 * canvas.normal[..., 0], 0, 1) * shade
    outside = distance(~inside, EDGE * FINE)
    depth_in = distance(inside, EDGE * FINE)
    alpha = .5 + (depth_in - outside) / (2 * EDGE * FINE)
    # Colours reach a little beyond the outline, where the sheet is read between its pixels.
    layers = []
    for field in (heat / 1.75, above, right):
        spread, weight = soft(field * inside, 4 * FINE), soft(inside.astype("f4"), 4 * FINE)
        layers.append(np.where(inside, field, spread / np.maximum(weight, .02)))
    return np.stack([*layers, alpha], -1)


def fireball(seed):
    chance = np.random.RandomState(seed)
    count = 20
    ways = directions(count, -.9, chance)
    far, large = chance.uniform(.75, 1.2, count), chance.uniform(.7, 1.25, count)
    cool = chance.uniform(0, .22, count) + .16 * np.clip(ways[:, 1], 0, 1)
    medium = [directions(13, -1, chance) for _ in range(count)]
    small = [[directions(7, -.2, chance) for _ in range(13)] for _ in range(count)]
    sizes = chance.uniform(.34, .58, (count, 13))
    pictures = []
    for number in range(PICTURES):
        t = seconds(number)
        burst, swell = near(t, .085), near(t, 1.3)
        rise = .10 * near(t, 2.3)
        balls = []
        for i, way in enumerate(ways):
            radius = large[i] * (.018 + .088 * burst + .055 * swell)
            flung = .165 * burst + .085 * swell
            place = way * far[i] * flung * np.array([1.12, .9, 1.12])
            place[1] = max(place[1], LOWEST * flung + .2 * (place[1] - LOWEST * flung)) + rise
            balls.append((place, radius, cool[i], None))
            turned = rolled(medium[i], way, -1.5 * swell - .4 * burst)
            for k, aside in enumerate(turned):
                size = radius * sizes[i, k]
                at = place + aside * radius * .80
                balls.append((at, size, cool[i], (place, radius)))
                for one in rolled(small[i][k], way, -2.2 * swell):
                    out = one + aside * .7
                    out /= np.linalg.norm(out)
                    balls.append((at + out * size * .82, size * .38, cool[i], (place, radius)))
        pictures.append(drawn(balls, t, zoom(number)))
        print(number, end=" ", flush=True)
    return pictures


def outline(inside):
    """Its middle, and how far it reaches from there each way, as a share of a disc as large: four bulges at most."""
    v, u = np.nonzero(inside)
    middle = u.mean(), v.mean()
    radius = np.sqrt(inside.sum() / np.pi)
    far, way = np.hypot(u - middle[0], v - middle[1]), np.arctan2(v - middle[1], u - middle[0])
    turns = np.zeros(72)
    np.maximum.at(turns, ((way + np.pi) / (2 * np.pi) * 72).astype(int) % 72, far)
    waves = np.fft.rfft(turns / radius)
    waves[5:] = 0
    return np.array([*middle, radius]), np.fft.irfft(waves, 72)


def framed(picture):
    """Nothing reaches into its neighbour on the sheet."""
    across = abs(np.linspace(-1, 1, len(picture)))
    inside = np.clip((1 - np.maximum(across[None], across[:, None])) * 12, 0, 1)
    return np.concatenate([picture[..., :3], (picture[..., 3] * inside)[..., None]], -1)


def rounded(pictures):
    """By chance lobes heap up to a box, and the ground flattens them all: what is large becomes a ball again."""
    pictures = [framed(one) for one in pictures]
    found = [outline(one[..., 3] >= .5) for one in pictures]
    done = []
    for number, one in enumerate(pictures):
        near_by = found[max(0, number - 2):number + 3]  # or it would tremble
        reach = np.mean([way for _, way in near_by], 0)
        reach = (reach / reach.mean())**ROUND
        x, y, radius = found[number][0]
        size = len(one)
        room = min(1, (.46 * size - np.hypot(x - size / 2, y - size / 2)) / (radius * 1.08))
        v, u = np.mgrid[0:size, 0:size].astype("f4")
        turn = (np.arctan2(v - y, u - x) + np.pi) / (2 * np.pi) * 72 - .5
        wide = np.interp(turn, np.arange(-1, 73), [reach[-1], *reach, reach[0]]) / room
        u, v = np.clip(x + (u - x) * wide, 0, size - 1.01), np.clip(y + (v - y) * wide, 0, size - 1.01)
        left, top = u.astype(int), v.astype(int)
        u, v = (u - left)[..., None], (v - top)[..., None]
        done.append((one[top, left] * (1 - u) + one[top, left + 1] * u) * (1 - v) +
                    (one[top + 1, left] * (1 - u) + one[top + 1, left + 1] * u) * v)
    return done


def save(name, pictures):
    rows = [framed(one.reshape(WIDTH, FINE, WIDTH, FINE, 4).mean((1, 3))) for one in pictures]
    sheet = np.concatenate([np.concatenate(rows[i:i + ASIDE], 1) for i in range(0, PICTURES, ASIDE)])
    sheet = np.clip(sheet, 0, 1)
    sheet[sheet[..., 3] < .02] = 0
    pixels = (sheet * 255).round().astype("u1")
    pixels[..., 1:3] &= 0xfc  # nobody sees finer shades of smoke, and the file is much smaller
    Image.fromarray(pixels, "RGBA").save(f"{OUT}/{name}.png", optimize=True)


if __name__ == "__main__":
    for name, seed in (("blast", 8), ("blast_2", 34), ("blast_3", 51)):
        save(name, rounded(fireball(seed)))
