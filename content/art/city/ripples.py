"""The waves of all waters: ripples.png, which goes on beyond its edges.  python3 ripples.py   (needs python3-numpy, python3-pil)
Red and green hold how the water's surface leans along the picture's sides, blue the net of light that such waves cast on the floor of
a basin. The shader Water lays it over each water in several sizes."""
import os

import numpy as np
from PIL import Image

N, FINE = 256, 6
SLOPES = 3.2  # so many standard deviations to either side
CHOPPY = .8  # 0: round waves; 1: some crests would break
R = np.random.RandomState(4)


def sea(lowest, highest, spread):
    """The height of waves of so many to the picture's side, and how its points swing towards the crests. spread: 0 all in one
    direction, 1 in every."""
    k = np.fft.fftfreq(N, 1 / N)
    X, Y = np.meshgrid(k, k)
    size = np.hypot(X, Y)
    along = np.abs(X * .94 + Y * .34) / np.maximum(size, 1)
    there = (size >= lowest) * np.exp(-(size / highest)**2) / np.maximum(size, 1)**2.1 * (spread +
                                                                                          (1 - spread) * along**3)
    waves = np.fft.fft2(R.normal(size=(N, N))) * there
    swing = [np.fft.ifft2(1j * q / np.maximum(size, 1) * waves).real for q in (X, Y)]
    return np.fft.ifft2(waves).real, swing


def leans(height):
    return [(np.roll(height, 1, side) - np.roll(height, -1, side)) / 2 for side in (1, 0)]


def at(picture, x, y):
    """Between its points, and beyond its edges."""
    i, j = np.floor(x).astype(int), np.floor(y).astype(int)
    u, v = x - i, y - j
    p = lambda a, b: picture[(j + b) % N, (i + a) % N]
    return (p(0, 0) * (1 - u) + p(1, 0) * u) * (1 - v) + (p(0, 1) * (1 - u) + p(1, 1) * u) * v


def choppy(height, swing):
    """Real waves have sharp crests and wide troughs, since the water runs together under the crests."""
    tightest = -min((np.roll(s, -1, side) - np.roll(s, 1, side)).min() / 2 for s, side in zip(swing, (1, 0)))
    swing = [s * CHOPPY / tightest for s in swing]
    X, Y = np.meshgrid(np.arange(N) * 1., np.arange(N) * 1.)
    x, y = X, Y
    for _ in range(40):
        x, y = X - at(swing[0], x, y), Y - at(swing[1], x, y)
    return at(height, x, y)


def even(a):
    return a / a.std()


def light_on_floor(a, b, depth):
    """Where the sun's rays end that each point of the water bends."""
    i = (np.arange(N * FINE) + .5) / FINE
    fine = lambda s: np.array([np.interp(i, np.arange(-1, N + 1) + .5, np.r_[r[-1], r, r[0]]) for r in s])
    a, b = (fine(fine(s).T).T for s in (a, b))
    X, Y = np.meshgrid(i, i)
    ends = np.histogram2d(((Y + b * depth) % N).ravel(), ((X + a * depth) % N).ravel(), N,
                          ((0, N), (0, N)))[0] / FINE**2
    return (ends * 2 + sum(np.roll(ends, s, q) for s in (-1, 1) for q in (0, 1))) / 6


a, b = leans(choppy(*sea(4, 34, .3)))
calm = leans(sea(4, 9, 1)[0])
net = light_on_floor(*(even(s) for s in calm), 5.5)
paint = np.stack([.5 + even(a) / SLOPES / 2, .5 + even(b) / SLOPES / 2, np.clip(net, 0, 3) / 3], -1)
Image.fromarray((np.clip(paint, 0, 1) * 255 + .5).astype(np.uint8)).save(
    os.path.dirname(os.path.abspath(__file__)) + "/ripples.png", optimize=True)
