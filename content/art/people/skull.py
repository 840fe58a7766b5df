"""The skull of the X-ray figure and the brain inside it.
Places are (aside, forward, up), in metres from under the chin; both sides are alike."""
import numpy as np

from solids import ball, carve, join, rod

SPACE = (-.093, -.120, -.006), (.093, .108, .252)


def cranium(p):
    return join(ball(p, (0, -.020, .168), (.0725, .086, .074)), ball(p, (0, .022, .168), (.060, .060, .068)), .025)


def sockets(p):
    return ball(p, (.0305, .078, .1255), (.0185, .034, .0165))


def nostrils(p):
    return join(ball(p, (.0055, .086, .0925), (.0070, .030, .0095)), ball(p, (0, .086, .103), (.0060, .028, .0125)),
                .004)


def upper(p):
    d = cranium(p)
    d = join(d, ball(p, (0, .046, .092), (.034, .036, .034)), .014)  # the upper jaw
    d = join(d, ball(p, (0, .044, .074), (.0285, .0390, .0115)), .008)
    d = join(d, rod(p, (.012, .0765, .1455), (.046, .062, .1490), .0075, .0065), .010)  # brow
    d = join(d, rod(p, (.051, .058, .1460), (.054, .055, .112), .0060, .0070), .007)
    d = join(d, rod(p, (.030, .070, .1045), (.055, .052, .1050), .0075, .0090), .009)  # cheekbone
    d = join(d, rod(p, (.056, .050, .1050), (.0690, .004, .1130), .0065, .0042), .005)
    d = join(d, rod(p, (0, .074, .1420), (0, .0905, .1140), .0075, .0045), .007)  # nose
    d = join(d, rod(p, (.058, -.020, .110), (.052, -.014, .082), .014, .007), .012)  # behind the ear
    d = carve(d, ball(p, (.083, .040, .134), (.020, .030, .026)), .012)  # temple
    return carve(carve(d, sockets(p), .005), nostrils(p), .003)


def shell(p):
    d = upper(p)
    return np.maximum(d, -np.maximum(d + .006, cranium(p) + .005))


def jaw(p):
    d = rod(p, (0, .0745, .0160), (.016, .0700, .0165), .0115, .0105)
    d = join(d, rod(p, (.016, .0700, .0165), (.0490, .0150, .0350), .0105, .0100), .010)
    d = join(d, rod(p, (0, .0745, .0370), (.022, .0620, .0370), .0080, .0080), .012)
    d = join(d, rod(p, (.022, .0620, .0370), (.0430, .0250, .0420), .0080, .0080), .012)
    d = join(d, rod(p, (.0510, .0130, .0370), (.0610, .0040, .0990), .0120, .0060, (1.7, 1, 1)), .008)
    return join(d, ball(p, (0, .0800, .0130), (.0150, .0085, .0085)), .008)


def folds(p):
    """0 in the grooves of the brain, 1 between them."""
    x, y, z = (p[..., i] * 135 for i in range(3))
    a = np.sin(x + 2.1 * np.sin(y * .62 + .6) + 1.7 * np.sin(z * .71 + 1))
    b = np.sin(z * 1.05 + 2.0 * np.sin(y * .57 + 2) + 1.6 * np.sin(x * .66))
    c = np.sin(y * .95 + 1.8 * np.sin(x * .61 + 4) + 1.9 * np.sin(z * .58 + 3))
    return np.clip(np.abs(a + b + c) / .9, 0, 1)**.6


def brain(p):
    d = np.maximum(cranium(p) + .0125, .098 - p[..., 2]) + .0045 * (1 - folds(p))
    d = carve(d, ball(p, (0, -.01, .235), (.0035, .110, .060)), .004)
    d = np.maximum(d, .011 - sockets(p))
    return join(d, rod(p, (0, -.020, .112), (0, -.012, .080), .012, .009), .008)


def outside(solid, start, way):
    """Where a line from inside a solid leaves it."""
    t = np.arange(0, .16, .0005)
    p = np.array(start) + t[:, None] * np.array(way) / np.linalg.norm(way)
    d = solid(np.concatenate([np.abs(p[:, :1]), p[:, 1:]], 1))
    return p[max(np.nonzero(d < 0)[0])]
