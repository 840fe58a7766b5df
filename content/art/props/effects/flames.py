"""Simulates a fire and a column of smoke, and draws each as a sheet of pictures in sequence for the shaders Blaze and
Column.
python3 flames.py [fire|column]   (needs python3-numpy, python3-pil; five minutes each, or half a one with CELLS=56
                                   for a try)

A pixel's red says how hot it glows, green how much light falls on its smoke from above, blue from the right, and alpha
how thick it is."""
import os
import sys

import numpy as np
from PIL import Image

OUT = os.path.dirname(os.path.abspath(__file__))
ASIDE = 6  # pictures in a row of the sheet, and in a column
VX, VY, VZ, HEAT, SOOT, FUEL = range(6)
FLOOR = .07  # of a picture's height


def waves(shape):
    return np.meshgrid(*(np.fft.fftfreq(n) * 2 * np.pi for n in shape[:-1]),
                       np.fft.rfftfreq(shape[-1]) * 2 * np.pi, indexing="ij")


def noise(shape, size, chance):
    """Smooth lumps of that share of the box, about -1 to 1, and alike however finely it is divided."""
    coarse = (56, 56, 56)
    kx, ky, kz = waves(coarse)
    spectrum = np.fft.rfftn(chance.standard_normal(coarse)) * np.exp(-(kx**2 + ky**2 + kz**2) * (size * 56)**2 / 4)
    spectrum[28], spectrum[:, 28], spectrum[..., 28] = 0, 0, 0
    fine = np.zeros((shape[0], shape[1], shape[2] // 2 + 1), complex)
    for x in (slice(0, 28), slice(-28, None)):
        for y in (slice(0, 28), slice(-28, None)):
            fine[x, y, :29] = spectrum[x, y]
    field = np.fft.irfftn(fine, shape)
    return (field / field.std() / 2).astype("f4")


def blurred(field, size):
    kx, ky, kz = waves(field.shape)
    return np.fft.irfftn(np.fft.rfftn(field) * np.exp(-(kx**2 + ky**2 + kz**2) * size**2 / 4), field.shape)


class Air:
    """A box of air, x to the right, y up, z away from the viewer. Speeds are in cells a step."""

    def __init__(self, shape):
        self.shape = shape
        self.state = np.zeros((*shape, 6), "f4")
        self.cells = np.stack(np.meshgrid(*(np.arange(n, dtype="f4") for n in shape), indexing="ij"), -1)
        self.waves = waves(shape)

    def carry(self):
        """Each cell takes what the wind brings it. Slice by slice, which the processor's cache can hold."""
        flat = self.state.reshape(-1, 6)
        steps = np.array([self.shape[1] * self.shape[2], self.shape[2], 1], "i4")
        moved = np.empty_like(self.state)
        for i in range(self.shape[0]):
            source = np.clip(self.cells[i] - self.state[i, ..., :3], 0, np.array(self.shape, "f4") - 1.001)
            low = source.astype("i4")
            share = source - low
            first = low[..., 0] * steps[0] + low[..., 1] * steps[1] + low[..., 2]
            moved[i] = 0
            for corner in np.ndindex(2, 2, 2):
                weight = np.prod(np.where(corner, share, 1 - share), -1)
                moved[i] += flat[first + int(np.dot(corner, steps))] * weight[..., None]
        self.state = moved

    def whirl(self, strength):
        """Gives back the small eddies that `carry` has smoothed away."""
        slope = [np.gradient(self.state[..., i]) for i in range(3)]
        curl = np.stack([slope[2][1] - slope[1][2], slope[0][2] - slope[2][0], slope[1][0] - slope[0][1]], -1)
        much = np.linalg.norm(curl, axis=-1)
        inwards = np.stack(np.gradient(much), -1)
        inwards /= np.linalg.norm(inwards, axis=-1, keepdims=True) + 1e-5
        self.state[..., :3] += strength * np.cross(inwards, curl)

    def settle(self, swelling):
        """Air can't be squeezed: it flows out of wherever `swelling` makes more of it, and nowhere else."""
        flow = [np.fft.rfftn(self.state[..., i]) for i in range(3)]
        along = sum(k * f for k, f in zip(self.waves, flow)) + 1j * np.fft.rfftn(swelling)
        squares = sum(k * k for k in self.waves)
        squares[0, 0, 0] = 1
        for i in range(3):
            self.state[..., i] = np.fft.irfftn(flow[i] - self.waves[i] * along / squares, self.shape)

    def burn(self, speed, swelling, cooling, lift):
        heat, soot, fuel = (self.state[..., i] for i in (HEAT, SOOT, FUEL))
        burnt = fuel * np.clip(heat * 2, 0, 1) * speed
        fuel -= burnt
        heat += burnt * 1.5
        heat -= cooling * (heat**3 + .35 * heat)
        np.clip(heat, 0, 2, out=heat)
        soot += burnt
        self.state[..., VY] += lift * heat
        return burnt * swelling


def picture(air, thickness, glow, smoke=.9, shade=1):
    """What is seen along z, as numbers for the shader. Smoke shades what lies below it by up to that share of the box."""
    heat, soot = air.state[..., HEAT], air.state[..., SOOT]
    dense = thickness * (soot * smoke + np.clip(heat - .12, 0, 1) * .35)
    through = np.exp(-np.cumsum(dense, 2))
    before = np.concatenate([np.ones_like(through[..., :1]), through[..., :-1]], 2)
    seen = before - through
    alpha = seen.sum(2)
    shone = np.clip(heat, 0, 1.4) + glow * blurred(np.clip(heat - .3, 0, 1) * (soot > .02), 7)
    wide = blurred(dense, 2)
    over = np.cumsum(wide[:, ::-1], 1)[:, ::-1]
    far = int(shade * over.shape[1])
    above = np.exp(-.45 * (over - wide - np.pad(over[:, far:],
                                                ((0, 0), (0, over.shape[1] - over[:, far:].shape[1]), (0, 0)))))
    right = np.exp(-.45 * (np.cumsum(wide[::-1], 0)[::-1] - wide))
    mean = [(seen * what).sum(2) / (alpha + 1e-4) for what in (shone / 1.4, above, right)]
    return np.stack([*mean, alpha], -1).swapaxes(0, 1)[::-1]


def thinning(high, wide):
    """A column's smoke is lost in the air before it comes to the edge of its picture."""
    up = 1 - (np.arange(high)[:, None] + .5) / high
    aside = abs((np.arange(wide)[None] + .5) / wide * 2 - 1)
    soft = lambda x: np.clip(x, 0, 1)**2 * (3 - 2 * np.clip(x, 0, 1))
    return soft((1 - up) / .45) * soft((1 - aside) / .38)


def column(n):
    """Smoke that billows up from a burning wreck. Its end leads back to its beginning."""
    chance = np.random.RandomState(3)
    shape = (n, n * 9 // 4 // 2 * 2, n)
    air = Air(shape)
    place = (air.cells + .5 - np.array([n / 2, shape[1] * FLOOR, n / 2], "f4")) / n
    hearth = np.exp(-(np.hypot(place[..., 0], place[..., 2]) / .085)**2 - ((place[..., 1] - .04) / .05)**2)
    top = shape[1] / n * (1 - FLOOR)
    free = np.clip(np.minimum((place[..., 1] + .1) * 14, (top - .03 - place[..., 1]) * 9), 0, 1)
    free = (free * np.clip((.49 - np.maximum(abs(place[..., 0]), abs(place[..., 2]))) * 12, 0, 1))[..., None]
    lumps = [noise((n, n, n), .06, chance) for _ in range(5)]
    each, joint, before = 3, 9, 170
    pictures = []
    for step in range(before + each * (ASIDE**2 + joint)):
        puffs = sum(np.roll(one, step * speed, 1) for one, speed in zip(lumps, (1, -1, 2)))[:, :shape[1]]
        strength = np.zeros(shape, "f4")
        strength[:, :n] = np.clip(.5 + .9 * puffs, 0, 1.6)
        air.state[..., SOOT] += hearth * strength * .34
        air.state[..., HEAT] = np.maximum(air.state[..., HEAT], hearth * strength * 1.1)
        for axis, lump in ((VX, lumps[3]), (VZ, lumps[4])):  # it sways
            air.state[:, :n, :, axis] += hearth[:, :n] * np.roll(lump, step * 2, 1) * n * .004
        heat = air.state[..., HEAT]
        air.state[..., VY] += n * .0045 * heat
        heat *= .985
        air.whirl(.35)
        air.settle(hearth * strength * .2 + .01 * heat)
        air.carry()
        air.state[..., :3] *= .988
        air.state *= free
        air.state[..., SOOT] *= .989
        if step >= before and (step - before) % each == 0:
            pictures.append(picture(air, 70 / n, 0, 1, .16))
        print(step, end=" ", flush=True)
    for i in range(joint):
        share = (i + 1) / (joint + 1)
        pictures[-joint + i] = pictures[-joint + i] * (1 - share) + pictures[i] * share
    for one in pictures:
        one[..., 3] *= thinning(*one.shape[:2])
    return pictures[joint:]


def fire(n):
    """It has burnt for a while as the sequence begins, and burns on as it ends."""
    chance = np.random.RandomState(3)
    shape = (n, n, n)
    air = Air(shape)
    place = (air.cells + .5) / n - np.array([.5, .09, .5], "f4")
    hearth = np.exp(-(np.hypot(place[..., 0], place[..., 2]) / .20)**2 - (place[..., 1] / .045)**2)
    free = np.clip(np.minimum((place[..., 1] + .09) * 14, (.88 - place[..., 1]) * 7), 0, 1)[..., None]
    lumps = [noise(shape, .045, chance) for _ in range(3)]
    pictures = []
    for step in range(90 + 2 * ASIDE**2):
        flicker = sum(np.roll(one, step * speed * n // 56, 1) for one, speed in zip(lumps, (1, -1, 2))) / 1.5
        air.state[..., FUEL] += hearth * np.clip(.12 + .36 * flicker, 0, 1)
        air.state[..., HEAT] = np.maximum(air.state[..., HEAT], hearth * np.clip(.6 + .5 * flicker, 0, 1))
        swelling = air.burn(.22, .05, .075, n * .0021)
        air.whirl(.30)
        air.settle(swelling)
        air.carry()
        air.state[..., :3] *= .985
        air.state *= free
        air.state[..., SOOT] *= .93
        if step >= 90 and step % 2 == 0:
            pictures.append(picture(air, 34 / n, .4, .16))
            pictures[-1][..., 3] *= np.clip(np.linspace(-.35, 4.5, n), 0, 1)[:, None]  # the box has a lid
        print(step, end=" ", flush=True)
    return pictures


def save(name, pictures, width):
    """The pictures are `width` wide, and as high as the box asks for."""
    high, wide = pictures[0].shape[:2]
    size = (width, round(width * high / wide))
    rows = []
    x, y = np.linspace(-1, 1, size[0])[None], np.linspace(-1, 1, size[1])[:, None]
    inside = np.clip((1 - np.maximum(abs(x), abs(y))) * 12, 0, 1)  # nothing reaches into its neighbour
    for one in pictures:
        scaled = np.stack(
            [np.asarray(Image.fromarray(one[..., c].astype("f4")).resize(size, Image.BICUBIC)) for c in range(4)], -1)
        scaled[..., 3] *= inside
        rows.append(scaled)
    sheet = np.concatenate([np.concatenate(rows[i:i + ASIDE], 1) for i in range(0, ASIDE**2, ASIDE)])
    Image.fromarray((np.clip(sheet, 0, 1) * 255).round().astype("u1"), "RGBA").save(f"{OUT}/{name}.png", optimize=True)


if __name__ == "__main__":
    for name in sys.argv[1:] or ("fire", "column"):
        simulate, cells, width = {"fire": (fire, 88, 256), "column": (column, 64, 170)}[name]
        save(name, simulate(int(os.environ.get("CELLS", cells))), width)
