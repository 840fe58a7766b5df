"""What lies in the trunk of the X-ray figure, as solids and the ways of what winds. Places are the person's own: his left
is +x, he looks to -y."""
import numpy as np

from solids import ball, carve, join, rod


def lung(p, side):
    """side: 1 for his left one, which has two lobes and leaves room for the heart, -1 for the right one with three."""
    x, y, z = p[..., 0] * side, p[..., 1], p[..., 2]
    q = np.stack([x, y, z], -1)
    d = join(ball(q, (.064, .014, 1.315), (.046, .066, .088)), ball(q, (.050, .018, 1.385), (.030, .040, .042)), .030)
    d = join(d, ball(q, (.070, .030, 1.262), (.040, .048, .040)), .020)
    d = carve(d, x - .020, .012)
    d = carve(d, ball(q, (.056, -.010, 1.172), (.085, .090, .075)), .010)  # it rests on the diaphragm
    if side > 0: d = carve(d, ball(q, (.018, -.048, 1.300), (.042, .046, .050)), .012)
    cleft = np.abs(z - 1.318 - 1.05 * (y - .010)) / 1.45
    if side < 0: cleft = np.where(y < .012, np.minimum(cleft, np.abs(z - 1.335 - .1 * y)), cleft)
    return d + .0060 * np.exp(-(cleft / .0034)**2)


def heart(p):
    d = join(ball(p, (.008, -.028, 1.322), (.034, .030, .032)),
             rod(p, (.014, -.036, 1.316), (.040, -.052, 1.283), .029, .013), .014)
    d = join(d, ball(p, (-.016, -.024, 1.330), (.020, .022, .026)), .006)
    d = join(d, ball(p, (.030, -.028, 1.340), (.013, .014, .012)), .005)
    return d + .0018 * np.exp(-(groove(p) / .0030)**2)


def groove(p):
    """Between the chambers of the heart."""
    return np.abs((p[..., 0] - .020) * .80 + (p[..., 2] - 1.306) * .60 + (p[..., 1] + .060) * .2)


def vessels(p):
    """The arch with its three branches, and what leads to the lungs."""
    way = (.004, -.030, 1.345), (.000, -.030, 1.376), (.008, -.014, 1.397), (.018, .012, 1.396), (.022, .034,
                                                                                                  1.372), (.016, .044,
                                                                                                           1.270)
    d = rod(p, way[0], way[1], .0115, .0110)
    for a, b in zip(way[1:], way[2:]):
        d = join(d, rod(p, a, b, .0105), .003)
    for a, b in (((.000, -.022, 1.394), (-.014, -.016, 1.432)), ((.007, -.012, 1.400), (.012, -.010, 1.440)),
                 ((.016, .004, 1.400), (.030, -.002, 1.434))):
        d = join(d, rod(p, a, b, .0060, .0048), .005)
    return d


def veins(p):
    d = rod(p, (-.022, -.018, 1.330), (-.020, -.014, 1.408), .0095, .0090)
    d = join(d, rod(p, (-.020, -.014, 1.404), (-.044, -.012, 1.432), .0070, .0055), .006)
    d = join(d, rod(p, (-.020, -.014, 1.404), (.034, -.022, 1.430), .0065, .0050), .006)
    trunk = join(rod(p, (.022, -.050, 1.338), (.024, -.034, 1.368), .0110, .0100),
                 rod(p, (.024, -.034, 1.366), (.050, -.006, 1.356), .0090, .0060), .006)
    return np.minimum(d, join(trunk, rod(p, (.020, -.030, 1.368), (-.046, -.004, 1.350), .0085, .0060), .006))


def liver(p):
    d = join(ball(p, (-.056, -.006, 1.192), (.060, .062, .044)), ball(p, (.004, -.036, 1.206), (.050, .030, .024)),
             .026)
    d = np.maximum(d,
                   (1.150 + .42 * (p[..., 0] + .10) - p[..., 2]) * .8)  # its lower edge is sharp, and rises to the left
    return d + .0040 * np.exp(-((p[..., 0] + .010 - .15 * (p[..., 2] - 1.2)) / .0040)**2)


def stomach(p):
    d = join(ball(p, (.058, .000, 1.206), (.034, .040, .036)),
             rod(p, (.060, -.014, 1.190), (.050, -.036, 1.155), .031, .025), .020)
    d = join(d, rod(p, (.050, -.038, 1.153), (.006, -.046, 1.146), .023, .012), .012)
    return join(d, rod(p, (.022, .004, 1.236), (.046, .000, 1.214), .0080, .0110), .008)


# The frame of the large bowel, and the folds of the small one.
FRAME = [(-.070, -.030, .985), (-.082, -.022, 1.030), (-.084, -.020, 1.080), (-.078, -.028, 1.122),
         (-.050, -.050, 1.126), (-.015, -.060, 1.112), (.025, -.060, 1.114), (.060, -.046, 1.132), (.082, -.024, 1.140),
         (.086, -.018, 1.090), (.084, -.020, 1.035), (.070, -.030, .990), (.040, -.036, .968), (.012, -.020, .955)]


def coil(i):
    """The ith of six folds, from side to side and on to the next."""
    z = 1.086 - .0215 * i
    half = .058 - .0035 * abs(i - 2)
    way = 1 if i % 2 else -1
    return [(way * half * np.sin(u * np.pi / 2), -.056 + .020 * u * u + .006 * np.sin(3.1 * u + 2 * i),
             z - .0107 * u + .0060 * np.sin(5.5 * u + 1.7 * i)) for u in np.linspace(-1, 1, 11)]


def pelvis(p):
    """Its wings, sockets and seat, on one side."""
    x, y, z = p[..., 0], p[..., 1] - .020, p[..., 2]
    flare = np.clip((z - .945) / .095, 0, 1)
    wide, deep = .080 + .038 * flare**.8, .058 + .012 * flare
    d = np.abs(np.sqrt((x / wide)**2 + (y / deep)**2) - 1) * .060 - .0042
    crest = z - 1.046 + 7 * (y - .002)**2
    d = np.maximum(np.maximum(np.maximum(d, crest), .945 - z), np.maximum(-.066 - y, .026 - x))
    edge = np.sqrt(np.maximum(d, 0)**2 + (crest + .004)**2) - .0062
    d = join(d, np.maximum(edge, np.maximum(-.066 - y, .040 - x)), .006)
    d = join(d, ball(p, (.088, .008, .936), (.026, .027, .028)), .014)
    d = carve(d, ball(p, (.108, .004, .930), (.023, .022, .022)), .005)
    d = join(d, rod(p, (.080, .024, .925), (.058, .030, .872), .0150, .0135), .012)
    sacrum = np.maximum(rod(p, (0, .066, 1.035), (0, .088, .925), .040, .010, (1, 1.9, 1)), z - 1.040)
    hole = (np.abs(np.mod(z - .955, .022) - .011)**2 + (x - .013 - .10 * (z - .955))**2)**.5
    return join(d, carve(sacrum, np.maximum(hole - .0035, .950 - z), .002), .010)
