"""Simulates a blast and a fire, and draws each as a sheet of pictures in sequence for the shader Blaze.
python3 flames.py [blast|fire]   (needs python3-numpy, python3-pil; ten minutes, or half a one with CELLS=56 for a try)

A pixel's red says how hot it glows, green how much light falls on its smoke from above, blue from the right, and alpha
how thick it is."""
import os
import sys

import numpy as np
from PIL import Image

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "effects")
ASIDE = 6  # pictures in a row of the sheet, and in a column
VX, VY, VZ, HEAT, SOOT, FUEL = range(6)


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


def picture(air, thickness, glow, smoke=.9):
    """What is seen along z, as numbers for the shader."""
    heat, soot = air.state[..., HEAT], air.state[..., SOOT]
    dense = thickness * (soot * smoke + np.clip(heat - .12, 0, 1) * .35)
    through = np.exp(-np.cumsum(dense, 2))
    before = np.concatenate([np.ones_like(through[..., :1]), through[..., :-1]], 2)
    seen = before - through
    alpha = seen.sum(2)
    shone = np.clip(heat, 0, 1.4) + glow * blurred(np.clip(heat - .3, 0, 1) * (soot > .02), 7)
    wide = blurred(dense, 2)
    above = np.exp(-.45 * (np.cumsum(wide[:, ::-1], 1)[:, ::-1] - wide))
    right = np.exp(-.45 * (np.cumsum(wide[::-1], 0)[::-1] - wide))
    mean = [(seen * what).sum(2) / (alpha + 1e-4) for what in (shone / 1.4, above, right)]
    return np.stack([*mean, alpha], -1).swapaxes(0, 1)[::-1]


def blast(n):
    """A torn ball of fire, which rolls up as its heat lifts it."""
    chance = np.random.RandomState(8)
    shape = (n, n, n)
    air = Air(shape)
    place = (air.cells + .5) / n - np.array([.5, .31, .5], "f4")
    away = np.linalg.norm(place, axis=-1)
    lumps = noise(shape, .05, chance) * .6 + noise(shape, .018, chance) * .4
    ball = np.clip((.14 + .05 * lumps - away) * n * .4, 0, 1)
    air.state[..., HEAT] = ball * (1.15 + 1.1 * lumps)
    air.state[..., FUEL] = ball * np.clip(1 + 2 * lumps, 0, 3)
    push = np.exp(-(away / .15)**2)[..., None]
    flow = place * (.40 + .55 * lumps[..., None]) + np.stack([noise(shape, .05, chance) for _ in range(3)], -1) * .014
    flow -= (flow * push).sum((0, 1, 2)) / push.sum()  # it doesn't fly off to a side
    air.state[..., :3] = push * n * flow
    steps = [
        0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 14, 16, 18, 20, 22, 24, 27, 30, 33, 36, 39, 42, 46, 50, 54, 58, 62,
        67, 72, 77, 82, 88, 94
    ]
    pictures = []
    for step in range(steps[-1] + 1):
        swelling = air.burn(.14, 1.75, .05, n * .001)
        air.whirl(.45)
        air.settle(swelling)
        air.carry()
        air.state[..., :3] *= .97
        if step in steps:
            pictures.append(picture(air, 90 / n, .5))
        print(step, end=" ", flush=True)
    return pictures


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


def save(name, pictures, size):
    sheet = np.zeros((size * ASIDE, size * ASIDE, 4))
    for i, one in enumerate(pictures):
        scaled = np.stack([
            np.asarray(Image.fromarray(one[..., c].astype("f4")).resize((size, size), Image.BICUBIC)) for c in range(4)
        ], -1)
        y, x = np.mgrid[0:size, 0:size] / (size - 1) * 2 - 1
        scaled[..., 3] *= np.clip((1 - np.maximum(abs(x), abs(y))) * 12, 0, 1)  # nothing reaches into its neighbour
        row, column = divmod(i, ASIDE)
        sheet[row * size:(row + 1) * size, column * size:(column + 1) * size] = scaled
    Image.fromarray((np.clip(sheet, 0, 1) * 255).round().astype("u1"), "RGBA").save(f"{OUT}/{name}.png", optimize=True)


if __name__ == "__main__":
    for name in sys.argv[1:] or ("blast", "fire"):
        simulate, cells = {"blast": (blast, 96), "fire": (fire, 88)}[name]
        save(name, simulate(int(os.environ.get("CELLS", cells))), 256)
