"""The waves of all waters: ripples.png, which goes on beyond its edges.  python3 ripples.py   (needs python3-numpy, python3-pil)
Red and green hold how the water slopes along the picture's sides, blue the net of light that such waves cast on the floor of
a basin. The shader Water lays it twice over each water, in two sizes."""
import os, numpy as np
from PIL import Image

N, FINE = 256, 6
SLOPES = 3.2  # so many standard deviations to either side
R = np.random.RandomState(4)


def sea(lowest, highest, spread):
    """The slopes of waves of so many to the picture's side. spread: 0 all in one direction, 1 in every."""
    k = np.fft.fftfreq(N, 1 / N)
    X, Y = np.meshgrid(k, k)
    size = np.hypot(X, Y)
    along = np.abs(X * .94 + Y * .34) / np.maximum(size, 1)
    there = (size >= lowest) * np.exp(-(size / highest)**2) / np.maximum(size, 1)**2.1 * (spread +
                                                                                          (1 - spread) * along**3)
    waves = np.fft.fft2(R.normal(size=(N, N))) * there
    return [np.fft.ifft2(1j * q * waves).real for q in (X, Y)]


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


a, b = sea(3, 40, .35)
calm = sea(4, 9, 1)
net = light_on_floor(*(even(s) for s in calm), 5.5)
paint = np.stack([.5 + even(a) / SLOPES / 2, .5 + even(b) / SLOPES / 2, np.clip(net, 0, 3) / 3], -1)
Image.fromarray((np.clip(paint, 0, 1) * 255 + .5).astype(np.uint8)).save(
    os.path.dirname(os.path.abspath(__file__)) + "/ripples.png", optimize=True)
