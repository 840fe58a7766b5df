"""The clouds of all skies: clouds.png, five panoramas one below the other.  python3 clouds.py   (needs python3-numpy, python3-pil)
Each goes once around, from the horizon up to where a line to it rises by SINE. The picture holds no colours, but which way
a cloud faces, to the right (red) and up (green), how open to the light it lies (blue), and how thick it is (alpha). The
shader Sky lights it by the sun."""
import os
import sys

import numpy as np
from PIL import Image

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE + "/../props/effects")
from textures import noise, ss

SINE = .6
W, H, FINE = 2048, 256, 2
OVER = 64
TURN = 2 * np.pi * H / SINE  # the panorama's width, where a radian is as long as upwards


class Row:

    def __init__(self, seed):
        self.R = np.random.RandomState(seed)
        self.seed = seed
        self.paint = np.zeros((H * FINE, W * FINE, 4))
        self.paint[..., :3] = .5, .5, 1

    def heap(self, turn, base, wide, high, balls=60, ragged=1.0, flat=.12):
        """A cloud on a flat base. Turn in circles; the rest in heights of the panorama."""
        R, n = self.R, H * FINE
        self.seed += 3
        x0, x1 = int((-wide * .75) * n), int((wide * .75) * n)
        y0, y1 = int((base - .3 * high - .03) * n), int((base + high * 1.35 + .03) * n)
        X, Y = np.meshgrid((np.arange(x0, x1) + .5) / n, (np.arange(y0, y1) + .5) / n - base)
        s = min(wide, high * 2.2)
        u, v = X / s, Y / s
        u1 = X + noise(u, v, self.seed, 4, 4) * .050 * s * ragged
        v1 = Y + noise(u, v, self.seed + 1, 4, 4) * .050 * s * ragged
        heads = [(R.uniform(-.34, .34) * wide, R.uniform(.55, 1)) for _ in range(3)]
        h = np.zeros(X.shape)
        for i in range(balls):
            a = R.uniform(-.5, .5) * wide
            top = high * max(.2 * (1 - abs(a) * 2 / wide),
                             *(k * max(0, 1 - (abs(a - b) / (.30 * wide))**1.6) for b, k in heads))
            b = top * R.rand()**.8
            r = (.16 + .14 * R.rand()) * high * (1.15 - .5 * b / high) * min(1, .35 + 2.2 * (.5 - abs(a) / wide))
            q = 1 - ((u1 - a)**2 + (v1 - b)**2) / (r * r)
            h = np.maximum(h, np.sqrt(np.clip(q, 0, 1)) * r + .3 * r * (q > 0) + .25 * (high - b) * .2 * (q > 0))
        h = h * ss(-flat * high, flat * high * .35, v1 + .02 * high)
        blur = lambda a, r: blurred(a, r * n)
        round_ = blur(h, .006 + .030 * high)
        gy, gx = np.gradient(round_, 1 / n)
        steep = 1 / np.sqrt(1 + gx * gx + gy * gy)
        openness = np.clip(.80 +
                           (h - blur(h, .10 * high)) / high * 2.6, .35, 1) * (.72 + .28 * ss(-.1 * high, .45 * high, Y))
        a = blur(np.minimum(h / (high * .10), 1), .005 + .022 * high)
        new = np.stack([.5 - gx * steep / 2, .5 - gy * steep / 2, openness, a], -1)
        rows = np.arange(y0, y1)
        ok = (rows >= 0) & (rows < n)
        at = np.ix_(rows[ok], (np.arange(x0, x1) + int(turn * W * FINE)) % (W * FINE))
        new, old = new[ok], self.paint[at]
        k = ss(.25, .6, new[..., 3:])
        new[..., :3] = old[..., :3] * (1 - k) + new[..., :3] * k
        new[..., 3] = np.maximum(new[..., 3], old[..., 3])
        self.paint[at] = new

    def done(self):
        x = self.paint[::-1].reshape(H, FINE, W, FINE, 4).mean((1, 3))
        x[:8, :, 3] *= np.linspace(0, 1, 8)[:, None]
        return x


def blurred(a, r):
    """Three boxes make a bell."""
    k = max(1, int(round(r * .6)))
    for axis in (0, 1) * 3:
        p = np.pad(a, [(k + 1, k) if i == axis else (0, 0) for i in (0, 1)], 'edge').cumsum(axis)
        a = (np.take(p, range(2 * k + 1, p.shape[axis]), axis) -
             np.take(p, range(0, p.shape[axis] - 2 * k - 1), axis)) / (2 * k + 1)
    return a


def heaps():
    """Fair weather: small ones far away, larger ones overhead."""
    r = Row(11)
    for base, n, wide, high in ((.05, 26, .20, .05), (.13, 15, .34, .10), (.27, 9, .55, .17), (.50, 6, .85, .24)):
        for i in range(n):
            k = r.R.uniform(.6, 1.25)
            r.heap((i + r.R.uniform(.1, .9)) / n, base + r.R.uniform(-.02, .03), wide * k, high * k, 46)
    return r.done()


def towers():
    """Mountains of cloud along the horizon."""
    r = Row(23)
    for base, n, wide, high in ((.03, 16, .50, .15), (.06, 9, .95, .34), (.09, 5, 1.25, .55)):
        for i in range(n):
            k = r.R.uniform(.65, 1.2)
            r.heap((i + r.R.uniform(.1, .9)) / n, base, wide * k, high * k, 110)
    return r.done()


def seen_from_below(near, flatness):
    """Where each pixel lies on a level sheet of clouds: across and along the wind. Flatness 1 is a true one's; less
    leaves those far away some height. OVER columns are drawn beyond both ends, or a blur would leave a seam."""
    rise, turn = np.meshgrid((np.arange(H * FINE)[::-1] + .5) / (H * FINE) * SINE,
                             (np.arange(-OVER, W * FINE + OVER) + .5) / (W * FINE) * 2 * np.pi, indexing='ij')
    far = (np.sqrt(1 - rise * rise) / (rise + near))**flatness
    # Aside of the point where the edges of all octaves meet, which would cut the clouds along a line.
    return rise, np.sin(turn) * far + 23.7, np.cos(turn) * far + 31.9


def painted(high, relief, openness, thick):
    gy, gx = np.gradient(high)
    gx, gy = gx * relief, gy * relief
    steep = 1 / np.sqrt(1 + gx * gx + gy * gy)
    paint = np.stack([.5 - gx * steep / 2, .5 + gy * steep / 2, openness, thick], -1)
    return paint[:, OVER:-OVER].reshape(H, FINE, W, FINE, 4).mean((1, 3))


def puffs(x, y, seed, cell, full):
    """Soft lumps, one in each cell, whose size follows how full it is there; how thick they are."""
    R = np.random.RandomState(seed)
    place, size = R.uniform(.22, .78, (64, 64, 2)), R.uniform(.30, .50, (64, 64))
    u, v = x / cell, y / cell
    i, j = np.floor(u).astype(int), np.floor(v).astype(int)
    thick = np.zeros(x.shape)
    for a in (-1, 0, 1):
        for b in (-1, 0, 1):
            at = (i + a) % 64, (j + b) % 64
            aside = (u - i - a - place[at][..., 0])**2 + (v - j - b - place[at][..., 1])**2
            thick += np.exp(-aside / (size[at] * (.35 + .65 * full))**2)
    return thick * full


def flocks():
    """Little soft clouds, close together like sheep, on a thin veil."""
    rise, x, y = seen_from_below(.05, .62)
    herd = noise(x, y, 3, .75, 4)
    full = ss(-.34, .22, herd)
    fine = noise(x, y, 4, 11, 4)
    thick = puffs(x + fine * .02, y - fine * .02, 3, .13, full)
    frayed = noise(x, y, 6, 30, 3)  # or those overhead would look like pebbles
    thick = np.clip(thick * (1 + .45 * fine + .35 * frayed) - .20, 0, 1.4)
    soft = blurred(thick, 2)
    openness = np.clip(.86 + .5 * (soft - blurred(thick, 14)), .4, 1)
    veil = .36 * ss(-.6, .3, herd + .3 * noise(x, y, 7, 2.2, 4))
    return painted(soft, 16, openness, np.maximum(soft * .62, veil) * ss(.01, .09, rise))


def streaks():
    """Ice that the wind combs out into long threads, thin enough for the sun to shine through."""
    rise, x, y = seen_from_below(.10, .7)
    bend = noise(x, y, 13, .5, 3)
    x, y = x + bend * .5, y + bend * .3
    patch = ss(-.42, .5, noise(x * .9, y * .45, 8, 1, 4))
    threads = noise(x * 7, y * .8, 9, 1, 5)
    tufts = noise(x * 3, y * 1.6, 10, 1, 5)
    thick = np.clip(patch * (.62 + .55 * threads + .35 * tufts), 0, 1)
    soft = blurred(thick, 2)
    return painted(soft, 10, np.clip(1 - .35 * blurred(thick, 8), .4, 1), soft * .62 * ss(.01, .09, rise))


def lid():
    """It covers all of the sky, thinner here and thicker there."""
    rise, x, y = seen_from_below(.055, 1)
    x, y = x / 1.5, y / 2.2
    bend = noise(x, y, 20, .45, 2) * .5
    high = np.clip((noise(x + bend, y - bend * .6, 15, 1, 6) + .55) / .65, 0, None)
    soft = blurred(high, 2)
    # Its underside faces nowhere near the sun: it is dark where it is thick, and thin parts let the light through.
    openness = np.clip(.22 + .86 * np.exp(-1.3 * blurred(high, 6)) + .14 * (high - blurred(high, 16)), .2, 1)
    return painted(soft, 2.1 / (.25 + rise / SINE)**.5, openness, np.minimum(soft, 1) * ss(.01, .07, rise))


if __name__ == "__main__":
    rows = np.concatenate([heaps(), towers(), flocks(), streaks(), lid()])
    Image.fromarray(np.round(np.clip(rows, 0, 1) * 255).astype("u1"), "RGBA").save(HERE + "/clouds.png", optimize=True)
