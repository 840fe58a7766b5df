"""The clouds of all skies: clouds/*.png, a panorama of each kind.  python3 clouds.py   (needs python3-numpy, python3-pil)
Each goes once around, from the horizon up to where a line to it rises by SINE. The pictures hold no colours, but from which
side a cloud gets its light, the right (red) or above (green), how much of it there is (blue), and how thick the cloud is
(alpha). The shader Sky lights it by the sun."""
import multiprocessing
import os
import sys

import numpy as np
from PIL import Image, ImageDraw

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(HERE + "/../props/effects")
from textures import noise, ss

SINE = .6
W, H = 3072, 384  # of a panorama
FLAT_W, FLAT_H, FINE = 2048, 256, 2  # of those that are sheets, which have nothing so fine to show
OVER = 64


def blurred(a, r):
    """Three boxes make a bell."""
    k = max(1, int(round(r * .6)))
    for axis in (0, 1) * 3:
        p = np.pad(a, [(k + 1, k) if i == axis else (0, 0) for i in (0, 1)], 'edge').cumsum(axis)
        a = (np.take(p, range(2 * k + 1, p.shape[axis]), axis) -
             np.take(p, range(0, p.shape[axis] - 2 * k - 1), axis)) / (2 * k + 1)
    return a


# ---------------------------------------------------------------- heaped clouds
# They are bodies: balls that sit on balls, with a grain that makes cauliflower of them. Light comes into them from five sides,
# and what the eye gets of it is added up slice by slice, the nearest first.
GRAIN = 160  # pixels, after which it repeats
SKIN = 5  # pixels until a cloud is as dense as it gets
DENSITY = .16


def grain(largest):
    """Rounded bumps with creases between them, in all sizes up to that one."""
    R, f = np.random.RandomState(5), np.fft.fftfreq(GRAIN)
    waves = np.sqrt(f[:, None, None]**2 + f[None, :, None]**2 + f[None, None, :GRAIN // 2 + 1]**2)
    bumps = np.zeros((GRAIN,) * 3, np.float32)
    for k, share in enumerate((1, .85, .7, .55)):
        band = np.exp(-((waves * largest / 2**k - 1) / .45)**2)
        swell = np.fft.irfftn(np.fft.rfftn(R.standard_normal(bumps.shape)) * band, s=bumps.shape)
        bumps += (abs(swell / swell.std()) - .8) * share / 2**k
    return bumps


def balls(R, wide, high, deep, count):
    """Two or three heads over a broad foot, and smaller balls on them. -> rows of x, y away from the eye, z, radius"""
    heads = [(R.uniform(-.33, .33), R.uniform(.55, 1)) for _ in range(3)]
    big = []
    for _ in range(count):
        x = R.uniform(-.5, .5)
        top = max(.24 * (1 - abs(x) * 2), *(tall * max(0, 1 - (abs(x - at) / .3)**1.6) for at, tall in heads))
        z = top * R.rand()**.7
        r = (.14 + .15 * R.rand()) * (1.15 - .5 * z) * min(1, .3 + 2.4 * (.5 - abs(x)))
        y = R.uniform(-.5, .5) * (1 - .6 * z) * (1 - 1.2 * x * x)
        big.append((x * wide, y * deep, z * high, max(r * high, 4)))
    small = []
    for x, y, z, r in big:
        for _ in range(5):
            out = R.standard_normal(3) * (1, 1, .9)
            out[2] = abs(out[2]) + .1
            out *= .85 * r / np.linalg.norm(out)
            small.append((x + out[0], y + out[1], z + out[2], r * R.uniform(.3, .55)))
    return np.array(big + small)


def heap(seed, wide, high, count):
    """A cloud on a flat base, in pixels. -> its paint from below upwards, and how many rows of it lie below its base"""
    R = np.random.RandomState(seed)
    deep = max(wide * .45, high * .9)
    rough = min(14, .09 * high + 1.2)
    near = rough * 1.6  # so far the grain may reach out of a ball
    margin = int(.22 * high + 14)
    X = np.arange(int(wide * 1.2 + 2 * margin))
    X = X - len(X) / 2
    Z = np.arange(int(high * 1.5 + 2 * margin)) - margin
    all_ = balls(R, wide, high, deep, count)
    ox, oy, oz = R.randint(0, GRAIN, 3)
    columns, rows = (np.arange(len(X)) + ox) % GRAIN, (np.arange(len(Z)) + oz) % GRAIN
    sides, seen, passed = np.zeros((5, len(Z), len(X))), np.ones((len(Z), len(X))), np.zeros((len(Z), len(X)))
    step = max(1.5, deep / 110)
    behind = lambda thick, axis: np.cumsum(thick, axis) - thick
    # Deep inside there is still the light that has been scattered there.
    light = lambda thick: .62 * np.exp(-.55 * thick) + .38 * np.exp(-.09 * thick)
    for y in np.arange(-deep * .75, deep * .75, step):
        inside = np.full(seen.shape, -1e4)
        for bx, by, bz, r in all_[abs(all_[:, 1] - y) < all_[:, 3] + near]:
            x0, x1 = np.searchsorted(X, (bx - r - near, bx + r + near))
            z0, z1 = np.searchsorted(Z, (bz - r - near, bz + r + near))
            deeper = r - np.sqrt((X[None, x0:x1] - bx)**2 + (y - by)**2 + (Z[z0:z1, None] - bz)**2)
            inside[z0:z1, x0:x1] = np.maximum(inside[z0:z1, x0:x1], deeper)
        bumps = BUMPS[high > 90][int(y + oy) % GRAIN][rows][:, columns] * rough
        inside = np.minimum(inside + np.minimum(bumps, rough * .8), Z[:, None] * .5 + bumps * .5)
        thick = np.clip(inside / SKIN, 0, 1) * DENSITY
        if not thick.any():
            continue
        hides = 1 - np.exp(-thick * step)
        ways = (behind(thick[:, ::-1], 1)[:, ::-1], behind(thick, 1), behind(thick[::-1], 0)[::-1], behind(thick,
                                                                                                           0), passed)
        for side, way in zip(sides, ways):
            side += seen * hides * light(way)
        passed += thick * step
        seen *= 1 - hides
    right, left, above, below, front = sides / np.maximum(1 - seen, 1e-3)
    open_ = np.clip((right + left + above * 2 + front) * .24 + .05, 0, 1)
    open_ *= .62 + .38 * ss(-.1 * high, .8 * high, Z)[:, None]
    tilt = lambda one, other: .5 + .5 * (one - other) / (one + other + .15)
    return np.stack([tilt(right, left), tilt(above, below), open_, 1 - seen], -1), margin


def painted_heap(order):
    turn, base, *shape = order
    return turn, base, *heap(*shape)


def skyline(seed, ranks, count):
    """Heaps all around. Ranks: how high each stands, how many there are, how wide and how high; the nearest last, all in heights
    of the panorama."""
    R, orders = np.random.RandomState(seed), []
    for base, n, wide, high in ranks:
        for i in range(n):
            k = R.uniform(.62, 1.22)
            orders.append(((i + R.uniform(.1, .9)) / n, base + R.uniform(-.02, .02), R.randint(1 << 30), wide * k * H,
                           high * k * H, count))
    paint = np.zeros((H, W, 4))
    paint[..., :3] = .5, .5, 1
    with multiprocessing.Pool(min(4, os.cpu_count())) as pool:
        for turn, base, new, margin in pool.imap(painted_heap, orders):
            rows = np.arange(len(new)) + int(base * H) - margin
            there = (rows >= 0) & (rows < H)
            at = np.ix_(rows[there], (np.arange(new.shape[1]) + int(turn * W)) % W)
            new, old = new[there], paint[at]
            thick = new[..., 3:] + old[..., 3:] * (1 - new[..., 3:])
            over = new[..., 3:] / np.maximum(thick, 1e-3)
            paint[at] = np.concatenate([old[..., :3] * (1 - over) + new[..., :3] * over, thick], -1)
    paint[-12:, :, 3] *= np.linspace(1, 0, 12)[:, None]
    return closed(paint[::-1])


def closed(paint):
    """Without the small gaps amid the clouds, which would look like holes cut in paper."""
    there = np.pad(paint[..., 3] > .6, ((1, 1), (0, 0)))  # one gets around it, above and below
    sky = Image.fromarray(np.where(there, 255, 0).astype("u1")).copy()  # that can be drawn on
    ImageDraw.floodfill(sky, (0, 0), 255)
    ImageDraw.floodfill(sky, (0, H + 1), 255)
    gaps = ss(.02, .2, blurred((np.asarray(sky)[1:-1] == 0).astype(float), 4))
    thick = blurred(paint[..., 3], 9) + 1e-3
    around = [blurred(paint[..., k] * paint[..., 3], 9) / thick for k in range(3)]
    filled = np.stack([*around, np.ones_like(thick)], -1)
    return paint + (filled - paint) * gaps[..., None]


def heaps():
    """Fair weather: small ones far away, larger ones overhead."""
    return skyline(11, ((.05, 26, .20, .05), (.13, 15, .34, .10), (.27, 9, .55, .17), (.50, 6, .85, .24)), 46)


def towers():
    """Mountains of cloud along the horizon."""
    return skyline(23, ((.03, 16, .50, .15), (.06, 9, .95, .34), (.09, 5, 1.25, .55)), 90)


# ---------------------------------------------------------------- sheets of cloud
def seen_from_below(near, flatness):
    """Where each pixel lies on a level sheet of clouds: across and along the wind. Flatness 1 is a true one's; less
    leaves those far away some height. OVER columns are drawn beyond both ends, or a blur would leave a seam."""
    rise, turn = np.meshgrid((np.arange(FLAT_H * FINE)[::-1] + .5) / (FLAT_H * FINE) * SINE,
                             (np.arange(-OVER, FLAT_W * FINE + OVER) + .5) / (FLAT_W * FINE) * 2 * np.pi, indexing='ij')
    far = (np.sqrt(1 - rise * rise) / (rise + near))**flatness
    # Aside of the point where the edges of all octaves meet, which would cut the clouds along a line.
    return rise, np.sin(turn) * far + 23.7, np.cos(turn) * far + 31.9


def painted(high, relief, openness, thick):
    gy, gx = np.gradient(high)
    gx, gy = gx * relief, gy * relief
    steep = 1 / np.sqrt(1 + gx * gx + gy * gy)
    paint = np.stack([.5 - gx * steep / 2, .5 + gy * steep / 2, openness, thick], -1)
    return paint[:, OVER:-OVER].reshape(FLAT_H, FINE, FLAT_W, FINE, 4).mean((1, 3))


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
    curl = noise(x, y, 17, 1.3, 3)  # or they would fan out from the horizon like rays
    x, y = x + bend * .4 + curl * .10, y + bend * .3
    patch = ss(-.42, .5, noise(x * .9, y * .45, 8, 1, 4))
    threads = noise(x * 6, y * 1.5, 9, 1, 5)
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


def enlarged(paint):
    """To the size of the heaped ones."""
    layers = [Image.fromarray(paint[..., k].astype(np.float32)).resize((W, H), Image.BICUBIC) for k in range(4)]
    return np.stack([np.asarray(layer) for layer in layers], -1)


if __name__ == "__main__":
    BUMPS = grain(20), grain(53.3)  # of small and large heaps; the processes that paint them are born with it
    os.makedirs(HERE + "/clouds", exist_ok=True)
    for kind in heaps, towers, flocks, streaks, lid:
        rows = kind() if kind in (heaps, towers) else enlarged(kind())
        rows[rows[..., 3] < .01] = .5, .5, 1, 0
        half_steps = np.round(np.clip(rows, 0, 1) * 127.5) * 2  # which nobody sees, and which take a quarter less room
        picture = Image.fromarray(np.minimum(half_steps, 255).astype("u1"), "RGBA")
        picture.save(f"{HERE}/clouds/{kind.__name__}.png", optimize=True)
