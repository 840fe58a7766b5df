"""Closes trousers at the waist, below the top. Whoever bends parts the two there, and one would look through him."""
import numpy as np
from mathutils import Vector as V

import folds
from body import trunk_w

LINING = .02  # its place across the strip of legs: Pressed and IsInsideHem of the shaders know it by that
SHARES = ((.035, .86), (.070, .64), (.072, 0))  # metres above the rim, and how wide it still is there
LOWEST, HIGHEST = .80, 1.06  # where rims of trousers are
FEWEST, STEEPEST = 16, .02  # edges of a rim, and metres that they rise: a coat leaves only rags of trousers


def on_legs(uv):
    first, rows, *_ = folds.STRIPS['leg']
    down = uv[:, 1] % 1 * folds.SIZE
    return (uv[:, 0] < 1) & (down > first - 8) & (down < first + rows + 8)


def rim(d):
    """The edges of trousers that have a face on one side only, as corners of d, the way round that a lid needs."""
    _, same = np.unique(np.round(d['pos'], 4), axis=0, return_inverse=True)
    same = same.reshape(-1)
    legs = on_legs(d['uv'])
    faces = {}
    for t in d['tri']:
        for a, b in ((t[0], t[1]), (t[1], t[2]), (t[2], t[0])):
            faces.setdefault(tuple(sorted((same[a], same[b]))), []).append((b, a))
    lone = [sides[0] for sides in faces.values() if len(sides) == 1]
    return same, [(a, b) for a, b in lone
                  if legs[a] and legs[b] and all(LOWEST < d['pos'][k][1] < HIGHEST for k in (a, b))]


def closed(d, weights_of):
    """Arrays of rig.arrays with a lid that rises from the trousers' rim, ever narrower, and bends with the trunk.
    weights_of: joints and weights as the arrays have them."""
    same, edges = rim(d)
    flat = [edge for edge in edges if abs(d['pos'][edge[0]][1] - d['pos'][edge[1]][1]) < STEEPEST]
    if len(flat) < FEWEST: return d
    corners = {}  # of each place on the rim
    for k in (k for edge in edges for k in edge):
        corners.setdefault(same[k], k)
    first, many = len(d['pos']), len(corners)
    row = {place: i for i, place in enumerate(corners)}
    rim_ = list(corners.values())
    from_ = d['pos'][rim_]
    middle = (from_.min(0) + from_.max(0)) / 2
    added = {k: [d[k][rim_]] for k in ('pos', 'nor', 'col', 'uv', 'joints', 'weights')}
    out = from_ - middle
    out[:, 1] = 0
    out /= np.linalg.norm(out, axis=1, keepdims=True)
    for up, wide in SHARES:
        places = middle + (from_ - middle) * (wide, wide > 0, wide) + (0, up, 0)
        joints, weights = weights_of([trunk_w(V((x, -z, y))) for x, y, z in places])
        for k, rows in dict(pos=places, nor=out, col=d['col'][rim_], uv=d['uv'][rim_], joints=joints,
                            weights=weights).items():
            added[k].append(rows)
    tri = []
    for a, b in edges:
        a, b = row[same[a]], row[same[b]]
        for level in range(len(SHARES)):
            low, high = first + level * many, first + (level + 1) * many
            tri.append((low + a, low + b, high + b))
            if level + 1 < len(SHARES): tri.append((low + a, high + b, high + a))
    made = dict(d, **{k: np.concatenate([d[k], *rows]).astype(d[k].dtype) for k, rows in added.items()})
    made['uv'][first:, 0] = LINING
    made['tri'] = np.concatenate([d['tri'], np.array(tri, d['tri'].dtype)])
    made['mat'] = np.concatenate([d['mat'], np.zeros(len(tri), d['mat'].dtype)])
    made['poly'] = np.concatenate([d['poly'], np.full(len(tri), -1, d['poly'].dtype)])
    return made
