"""What all faces share: lids, nostrils, lips and the colour of blood below the skin; an ear; a vest's
webbing; curls, and the strands in which other hair ends. Each function paints its patch of folds.png (see there) and
gives how it slopes to the right and downwards, how much light is left, and how much of it is covered."""
import numpy as np
import folds

EYE, MOUTH = (.0325, .1305), .0562  # in the ordinary face, above the chin


class Clay:
    """A surface in metres that one presses lines and hollows into; `x` is mirrored, `light` is what they leave."""

    def __init__(self, columns, rows, left, wide, top, high):
        down, across = np.mgrid[0:rows, 0:columns].astype(np.float32)
        self.across = left + (across + .5) / columns * wide
        self.z = top - (down + .5) / rows * high
        self.x = abs(self.across)
        self.step = wide / columns, high / rows
        self.high = np.zeros_like(self.z)
        self.light = np.ones_like(self.z)
        self.rng = np.random.RandomState(5)

    def off(self, points):
        """How far each place is from a line, and how far along the line."""
        best, along = np.full_like(self.z, 9), np.zeros_like(self.z)
        for i, (a, b) in enumerate(zip(points, points[1:])):
            dx, dz = b[0] - a[0], b[1] - a[1]
            t = np.clip(((self.x - a[0]) * dx + (self.z - a[1]) * dz) / (dx * dx + dz * dz), 0, 1)
            far = np.hypot(self.x - a[0] - t * dx, self.z - a[1] - t * dz)
            closer = far < best
            best[closer], along[closer] = far[closer], ((i + t) / (len(points) - 1))[closer]
        return best, along

    def line(self, points, width, depth, dark=0.0):
        """A groove that tapers off at both ends; a depth below 0 makes a ridge."""
        far, along = self.off(points)
        groove = np.exp(-(far / width)**2) * np.sin(np.pi * np.clip(along, .04, .96))**.6
        self.high -= depth * groove
        self.light *= 1 - dark * groove

    def spot(self, x, z, wide, high, dark=0.0, depth=0.0):
        round_ = np.exp(-((self.x - x) / wide)**2 - ((self.z - z) / high)**2)
        self.light *= 1 - dark * round_
        self.high -= depth * round_

    def grain(self, metres, amount):
        """Uneven at a scale, as skin is."""
        columns, rows = (int(size * step / metres) + 3 for size, step in zip(self.z.shape[::-1], self.step))
        dots = self.rng.uniform(-1, 1, (rows, columns))
        y, x = (np.linspace(0, n - 1.001, size) for n, size in zip((rows, columns), self.z.shape))
        i, j = y.astype(int), x.astype(int)
        v, u = (y - i)[:, None], (x - j)[None]
        v, u = v * v * (3 - 2 * v), u * u * (3 - 2 * u)
        at = lambda a, b: dots[np.ix_(i + a, j + b)]
        return amount * ((at(0, 0) * (1 - u) + at(0, 1) * u) * (1 - v) + (at(1, 0) * (1 - u) + at(1, 1) * u) * v)

    def done(self, fade=1):
        """Away from the middle it ends level, as the skin around it is."""
        right, down = np.gradient(self.high, axis=1) / self.step[0], np.gradient(self.high, axis=0) / self.step[1]
        return right * fade, down * fade, 1 - (1 - self.light) * fade, np.ones_like(self.z)


def eye(x, z):
    return EYE[0] + x, EYE[1] + z


def arc(points):
    return [eye(x, z) for x, z in points]


def furrow(s, depth=1.0):
    """The lines into which a face falls when it frowns, laughs, squints or takes fright, and those that stay with age."""
    for z, dip in ((.1745, .0024), (.1835, .0030), (.1930, .0026), (.2015, .0016)):  # across the forehead
        s.line([(0, z - dip), (.014, z - dip * .4), (.030, z + .0008), (.046, z - .0022)], .0016, .0013 * depth,
               .27 * depth)
    s.line([(.0058, .1440), (.0066, .1530), (.0052, .1640)], .0013, .0020 * depth, .48 * depth)  # between the brows
    s.line([(.0125, .1490), (.0120, .1560)], .0014, .0010 * depth, .20 * depth)
    s.line([(.0015, .1345), (.0110, .1385)], .0014, .0010 * depth, .26 * depth)  # across the root of the nose
    for end in ((.0330, .0120), (.0350, .0040), (.0335, -.0040), (.0290, -.0110)):  # crow's feet
        s.line(arc([(.0225, .0010 + end[1] * .25), end]), .0011, .0010 * depth, .34 * depth)
    s.line(arc([(-.0165, -.0060), (-.0060, -.0140), (.0060, -.0152), (.0170, -.0100)]), .0017, .0012 * depth,
           .26 * depth)
    s.line(arc([(-.0140, -.0110), (-.0020, -.0200), (.0110, -.0200)]), .0020, .0008 * depth, .14 * depth)
    s.line([(.0190, .0960), (.0265, .0850), (.0318, .0720), (.0335, .0590), (.0310, .0480)], .0021, .0026 * depth,
           .46 * depth)  # from the nose round the mouth
    s.line([(.0375, .0790), (.0430, .0660), (.0425, .0530)], .0019, .0012 * depth, .20 * depth)
    s.line([(.0265, .0530), (.0275, .0420), (.0240, .0330)], .0018, .0012 * depth, .24 * depth)


def edge_of_face(s):
    half = folds.FACE[0]
    inside = np.clip((half * .92 - s.x) / .016, 0, 1) * np.clip((s.z + .014) / .012, 0, 1) * np.clip(
        (.235 - s.z) / .02, 0, 1)
    return inside * inside * (3 - 2 * inside)


def creases(columns, rows):
    """What a grimace adds to a face."""
    half, top, high = folds.FACE
    s = Clay(columns, rows, -half, 2 * half, top, high)
    furrow(s)
    return s.done(edge_of_face(s))


def old(columns, rows):
    return face(columns, rows, .62)


def face(columns, rows, age=0.0):
    half, top, high = folds.FACE
    s = Clay(columns, rows, -half, 2 * half, top, high)
    if age: furrow(s, age)

    # Eyes: the fold over the upper lid, the rim of the lower one and the hollow below it, the shade in which the ball lies.
    s.line(arc([(-.0165, .0020), (-.0110, .0098), (-.001, .0128), (.0100, .0108), (.0185, .0030)]), .0013, .0011, .34)
    s.line(arc([(-.0150, .0050), (-.0080, .0160), (.0040, .0180), (.0170, .0120)]), .0034, -.0007)
    s.line(arc([(-.0155, -.0045), (-.006, -.0078), (.006, -.0076), (.0165, -.0018)]), .0012, -.0005)
    s.line(arc([(-.0180, -.0035), (-.0090, -.0118), (.0030, -.0142), (.0130, -.0118)]), .0026, .0004, .04)
    s.line(arc([(.0205, .0010), (.0260, .0035)]), .0009, .0003, .06)
    s.line(arc([(.0205, -.0015), (.0255, -.0045)]), .0009, .0003, .06)
    s.line(arc([(-.0175, .0010), (-.0110, .0062), (0, .0084), (.0100, .0068), (.0170, .0012)]), .0030, 0, .42)
    s.spot(*eye(-.0165, -.0010), .0030, .0028, .30)

    # The nose: its wings and nostrils, and the groove below it.
    s.line([(.0128, .1030), (.0178, .0985), (.0200, .0920), (.0178, .0850), (.0135, .0822)], .0016, .0017, .26)
    s.spot(.0068, .0852, .0036, .0017, .80, .0012)
    s.spot(0, .0985, .0060, .0060, 0, -.0007)
    s.line([(.0045, .0800), (.0052, .0720), (.0062, .0650)], .0015, -.0007)
    s.line([(0, .0810), (0, .0730), (0, .0655)], .0022, .0006, .07)
    s.line([(.0195, .0950), (.0258, .0830), (.0300, .0700), (.0312, .0600)], .0034, .0005, .03)

    # The mouth: its line, the lips' small creases, their corners, and the hollow over the chin.
    lips = np.exp(-(s.x / .0185)**6 - ((s.z - MOUTH) / .0062)**4)
    s.high += lips * s.grain(.0016, .00016)
    s.line([(0, MOUTH), (.0120, MOUTH + .0004), (.0205, MOUTH + .0014)], .0009, .0007, .30)
    s.line([(0, .0516), (.0110, .0520)], .0022, -.0008)
    s.spot(.0232, MOUTH + .0010, .0022, .0026, .22, .0006)
    s.line([(0, .0440), (.0090, .0442), (.0160, .0470)], .0028, .0010, .14)
    s.spot(0, .0180, .0020, .0060, .04, .0003)

    # Blood shows in cheeks, nose and lids; the forehead is paler.
    for x, z, wide, high_, dark in (
        (.0440, .0950, .0190, .0150, .11),
        (0, .0960, .0115, .0100, .10),
        (.0330, .1330, .0200, .0110, .08),
        (0, .0190, .0170, .0110, .07),
        (.0700, .0700, .0200, .0300, .06),
    ):
        s.spot(x, z, wide, high_, dark)
    s.light *= 1 - np.clip(.02 + s.grain(.0075, .018) + s.grain(.0024, .014), 0, 1)
    s.high += s.grain(.0017, .00003) + s.grain(.0009, .00002)
    return s.done(edge_of_face(s))


def vest(columns, rows):
    """One half of a fighting vest: webbing sewn on in rows, for pouches, and a seam round it all."""
    half, top, high = folds.VEST
    s = Clay(columns, rows, 0, half, top, high)
    pitch, wide = .038, .0098
    row = (s.z + .011) / pitch % 1
    band = np.clip((wide / pitch - abs(row - .5)) * pitch / .0022, 0, 1)
    sewn = np.exp(-((s.x / .042 % 1 - .5) * .042 / .0012)**2)
    s.high += .0022 * band * (1 - .12 * sewn) + s.grain(.030, .0008) + s.grain(.0028, .00022)
    s.light *= 1 - .36 * np.exp(-((row - .5 + wide / pitch) * pitch / .0028)**2) - .10 * band * sewn
    s.line([(.002, top), (.002, top - high)], .0022, .0016, .35)
    return s.done()


def ear(columns, rows):
    """The left one, seen from its side: the front edge is on the left."""
    front, wide, top, high = folds.EAR
    s = Clay(columns, rows, front, wide, top, high)
    rim = [(.006, .128), (.002, .140), (.004, .152), (.012, .160), (.022, .159), (.029, .150), (.029, .136),
           (.024, .122), (.017, .112)]
    s.line(rim, .0022, -.0016)
    s.line([(.008, .142), (.012, .152), (.020, .153), (.024, .145), (.022, .132), (.016, .121)], .0020, .0016, .34)
    s.line([(.012, .146), (.017, .140), (.018, .130), (.013, .122)], .0022, -.0012)
    s.spot(.0085, .1300, .0050, .0085, .55, .0022)
    s.spot(.0120, .1090, .0060, .0060, .08, -.0006)
    s.light *= .90
    return s.done()


def curls(columns, rows):
    """Small locks that wind round themselves, each a little knob."""
    down, across = np.mgrid[0:rows, 0:columns].astype(np.float32)
    rng = np.random.RandomState(4)
    near = np.full_like(down, 99)
    wound = np.zeros_like(down)
    size = folds.CURL * columns
    for row in range(-1, int(rows / size) + 2):
        for column in range(-1, int(columns / size) + 2):
            x, y = ((place + rng.uniform(.1, .9)) * size for place in (column, row))
            far = np.hypot(across - x, (down - y) * rng.uniform(.8, 1.25)) / size
            turn = np.arctan2(down - y, across - x) * rng.choice((-1, 1)) + rng.uniform(0, 6)
            closer = far < near
            near[closer], wound[closer] = far[closer], np.sin(far * 17 + turn)[closer]
    high = size * (.42 * np.sqrt(np.clip(1 - near * near, 0, 1)) + .045 * wound)
    light = np.clip(1.04 - .50 * near**2 + .06 * wound, .4, 1)
    return np.gradient(high, axis=1), np.gradient(high, axis=0), light, np.ones_like(high)


def fringe(columns, rows):
    """Hair at its edge, which is above: strands of all lengths."""
    down, across = np.mgrid[0:rows, 0:columns].astype(np.float32)
    round_ = .58 / folds.FRINGES
    x = across / columns / .6 * round_
    inside = ((down + .5) / rows - folds.BARE) / (1 - folds.BARE)
    rng = np.random.RandomState(9)
    high = folds.strands(x, inside * .012, rng, round_)
    ends = folds.strands(x, inside * .02, rng, round_, ((.0065, .35), (.0030, .8), (.0017, 1), (.0010, 1)))
    ends = (ends - ends.min()) / (ends.max() - ends.min())
    cover = .5 + (inside - .80 * ends**1.3) * 7
    light = np.clip(.90 + .055 * high, 0, 1)
    return np.gradient(high, axis=1) * .5, 0 * high, light, cover
