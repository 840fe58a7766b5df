"""Lets cloth fall into folds by itself. A garment is a flat net, endless to the sides, that lies on a body and has more cloth
in some places than there is room, as in the crook of an elbow or above a shoe. It can only give way outwards."""
import numpy as np

STEP = .0035  # metres between threads
FRICTION = .02  # how much of its way along the body cloth goes back at each step
CLING = .002  # and how much nearer to the body it comes
STIFF = .5  # how strongly long threads resist a bend


def between(grid, rows, columns):
    """What lies in a grid, endless to the sides, at broken rows and columns."""
    i, j = rows.astype(int)[:, None], columns.astype(int)[None]
    v, u = rows[:, None] - i, columns[None] - j
    j, k = j % grid.shape[1], (j + 1) % grid.shape[1]
    upper, lower = (grid[n, j] * (1 - u) + grid[n, k] * u for n in (i, i + 1))
    return upper * (1 - v) + lower * v


def resized(grid, rows, columns):
    return between(grid, np.linspace(0, len(grid) - 1.001, rows), np.arange(columns) / columns * grid.shape[1])


def uneven(high):
    """How much each place lies below those around it."""
    rows = np.pad(high, ((1, 1), (0, 0)), 'edge')
    return (np.roll(high, 1, 1) + np.roll(high, -1, 1) + rows[:-2] + rows[2:]) / 4 - high


def settle(high, wide, tall, along, across, twist, steps):
    """Moves the knots of the net until its threads have their lengths. along, across: how much too long these are, as shares."""
    rows, columns = high.shape
    dx, dy = wide / columns, tall / rows
    home = np.stack(np.broadcast_arrays(np.arange(columns)[None] * dx, np.arange(rows)[:, None] * dy), -1)
    at = np.concatenate([home, high[..., None]], -1).astype(np.float32)
    home = home.astype(np.float32)
    x, y = dx * (1 + across), dy * (1 + along)
    threads = [((0, 1), x, 1), ((1, 0), y, 1), ((1, 1), np.hypot(x + twist * dy, y), .5),
               ((1, -1), np.hypot(x - twist * dy, y), .5), ((0, 2), 2 * x, STIFF), ((2, 0), 2 * y, STIFF),
               ((0, 4), 4 * x, STIFF * .3), ((4, 0), 4 * y, STIFF * .3)]
    for _ in range(steps):
        moved = np.zeros_like(at)
        for (down, right), length, share in threads:
            a, b = at[:rows - down], np.roll(at, -right, 1)[down:]
            way = b - a
            way[..., 0] = (way[..., 0] + wide / 2) % wide - wide / 2
            far = np.sqrt((way * way).sum(-1)) + 1e-9
            pull = way * ((far - length[:rows - down]) / far * (.5 * share))[..., None]
            moved[:rows - down] += pull
            moved[down:] -= np.roll(pull, right, 1)
        at += moved * .30
        at[..., :2] += (home - at[..., :2]) * FRICTION
        high = at[..., 2] - .45 * uneven(uneven(at[..., 2]))  # no thread bends in a corner
        at[..., 2] = np.maximum(high * (1 - CLING), 0)
    return at[..., 2]


def drape(wide, tall, along, across, twist, seed):
    """How high the cloth stands off the body, in metres. The rest are functions of the turn (0 to 1) and the depth (metres)."""
    rng = np.random.RandomState(seed)
    high = None
    chances = [rng.uniform(0, 1, (max(3, int(tall / .06)), int(wide / .06))) for _ in range(2)]  # no tailor cuts evenly
    for step, steps in ((STEP * 3, 500), (STEP * 1.7, 300), (STEP, 160)):
        rows, columns = int(tall / step), int(wide / step)
        turn, depth = np.meshgrid((np.arange(columns) + .5) / columns, (np.arange(rows) + .5) / rows * tall)
        if high is None:
            high = rng.uniform(0, .004, (rows, columns))
            for _ in range(3):
                high = (high + np.roll(high, 1, 1) + np.roll(high, -1, 1)) / 3
        else:
            high = resized(high, rows, columns)
        more, turned = (resized(lot, rows, columns) for lot in chances)
        high = settle(high, wide, tall, *(f(turn, depth) * (.35 + 1.3 * more) for f in (along, across)),
                      twist(turn, depth) + .12 * (turned - .5), steps)
    return high
