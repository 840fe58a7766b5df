"""The races' cars from behind, which is how their drivers see them: bumpers, lamps, exhausts, wipers and wings."""
from math import cos, exp, pi, sin

from mathutils import Vector as V

from cars import Car, CHROME, SEAL
from kit import shade
from signs import write

RUBBER, PLATE, INK = '#17181a', '#f2ead2', '#27323a'
LENS, LIT, CORE, BRAKING = '*5a0c0a', '*f0281a', '*ff7058', '*ffb8a4'
REVERSE, TURN = '*b8b4a8', '*d87a18'
# Of letters and digits on a plate: strokes between the corners of a box two wide and four high.
STROKES = {
    'M': ((0, 0, 0, 4), (0, 4, 1, 2), (1, 2, 2, 4), (2, 4, 2, 0)),
    'D': ((0, 0, 0, 4), (0, 4, 1.4, 4), (1.4, 4, 2, 3), (2, 3, 2, 1), (2, 1, 1.4, 0), (1.4, 0, 0, 0)),
    '0': ((0, 0, 0, 4), (0, 4, 2, 4), (2, 4, 2, 0), (2, 0, 0, 0)),
    '1': ((1, 0, 1, 4), (1, 4, .3, 3.2)),
    '2': ((0, 4, 2, 4), (2, 4, 2, 2), (2, 2, 0, 2), (0, 2, 0, 0), (0, 0, 2, 0)),
    '3': ((0, 4, 2, 4), (2, 4, 2, 0), (2, 0, 0, 0), (.6, 2, 2, 2)),
    '4': ((0, 4, 0, 2), (0, 2, 2, 2), (2, 4, 2, 0)),
    '5': ((2, 4, 0, 4), (0, 4, 0, 2), (0, 2, 2, 2), (2, 2, 2, 0), (2, 0, 0, 0)),
}


class Racer(Car):
    """One of them. number: on its plate; lip: whether a small spoiler ends its boot; haunches: by how many metres its wings
    swell over the front and the back wheels; stripes: their colour, and how far each is from the middle."""
    number, lip, haunches, stripes = '101', True, (.08, .14), None
    span = .2

    def section(self, y):
        q = super().section(y)
        swell = sum(out * exp(-((y - axle) / .60)**2) for out, axle in zip(self.haunches, self.axles))
        w, low, top = self.w(y), self.low(y), self.zt(y)
        out = []
        for x, z in q:
            aside = smooth(.58, .92, x / w)
            up = smooth(.45, 1, (z - low) / (top - low))
            out.append((x + swell * aside * (1 - .45 * up), z + .38 * swell * aside * up))
        return out

    def race_stripes(self, m):
        """Two along bonnet, roof and boot: what the driver behind sees most of."""
        colour, middle, half = self.stripes
        front, roof_front, roof_back, back = self.cab
        ends = (-self.L / 2 + .10, front - .10), (back + self.bulge + .03, self.L / 2 - .04)
        for first, last in ends if not self.open_ else ends[:1]:
            self.stripe(m, colour, middle, half, first, last, lambda x, y: self.over(abs(x), y) + .007)
        if self.roof:
            centre, length = (roof_front + roof_back) / 2, (roof_back - roof_front) / 2 + self.bulge * .6
            crown = lambda x, y: self.H + .034 - .034 * max(abs(x) / self.roof_w, abs(y - centre) / length)**4
            self.stripe(m, colour, middle, half, roof_front - .02, roof_back + self.bulge * .4, crown)

    def stripe(self, m, colour, middle, half, first, last, height):
        n = 8
        for side in (1, -1):
            at = lambda x, k: (side * x, first + (last - first) * k / n, height(x, first + (last - first) * k / n))
            for k in range(n):
                piece = [at(middle - half, k), at(middle + half, k), at(middle + half, k + 1), at(middle - half, k + 1)]
                m.poly(piece if side > 0 else piece[::-1], colour)

    def tail_bumper(self, m):
        """See `loose_bumper`."""

    def bumper_ends(self):
        """Its lower and its upper edge."""
        top = min(self.sill + self.kick + .17, self.tail_lamp[0] - .035)
        return top - .24, top

    def loose_bumper(self, m):
        """It is a part of its own, since it may come off its bolts."""
        h = self.L / 2
        low, high = self.bumper_ends()
        paint = self.bumper or shade(self.paint, .92)
        tall = high - low
        belly = ((0, -.03), (.04, .030), (.16, .072), (.42, .088), (.70, .084), (.88, .060), (.98, .024), (1, -.02))
        self.patch(m, 1, [(low + tall * k, out) for k, out in belly], 0, .42, paint)
        strip = low + tall * .56
        self.patch(m, 1, [(strip - .026, .080), (strip - .020, .098), (strip + .020, .097), (strip + .026, .078)], 0,
                   .42, RUBBER)
        wide = self.side(h, (low + high) / 2)
        for sx in (1, -1):  # vents, with slats in them, and a reflector
            x = sx * wide * .70
            m.box((x, h + .085, low + tall * .27), (.24, .016, tall * .30), '#0c0d0e')
            for k in range(3):
                m.box((x + (k - 1) * .07, h + .094, low + tall * .27), (.014, .014, tall * .28), shade(paint, .8))
        for k in range(7):  # what the air leaves by, below
            m.box(((k - 3) * .16, h - .05, low - .045), (.016, .20, .10), '#2b2d30')
        m.loft([[(x, h + .035, low + .01), (x, h - .26, low - .06), (x, h - .26, low + .02)]
                for x in (wide * .8, -wide * .8)], '#101113')

    def lid(self, m):
        """The boot's: the gap around it, a crease across it, its handle and a lip along its edge."""
        h, (_, low) = self.L / 2, self.bumper_ends()
        top, inner = self.zt(h) - .055, self.tail_lamp[2] - .035
        for sx in (1, -1):
            m.box((sx * inner, h + .002, (low + top) / 2), (.010, .008, top - low), SEAL)
        m.box((0, h + .004, top + .004), (2 * inner, .012, .012), shade(self.paint, .62))
        if not self.lip or self.open_:
            return
        wide = self.side(h, top) * .93
        edge = lambda x: (h - .10 - .05 * (x / wide)**4, self.over(min(abs(x), wide), h - .10) - .012)
        rows = []
        for k in range(9):
            x = wide * (1 - k / 4)
            y, z = edge(x)
            rows.append([(x, y - .01, z - .02), (x, y + .09, z - .03), (x, y + .135, z + .055), (x, y + .05, z + .050)])
        m.loft(rows, shade(self.paint, .9))

    def tail_lamps(self, m):
        """Dark glass in a frame, and behind it what is lit: rings where there is room for them, else a line."""
        z0, z1, inner, run = self.tail_lamp
        tall = z1 - z0
        self.patch(m, 1, [(z0 - .026, -.02), (z0 - .018, .034), (z0 + .004, .040), (z0 + .004, .020)], inner - .024,
                   run, SEAL)
        self.patch(m, 1, [(z1 - .004, .020), (z1 - .004, .040), (z1 + .018, .034), (z1 + .026, -.02)], inner - .024,
                   run, SEAL)
        for sx in (1, -1):
            m.box((sx * (inner - .012), self.L / 2 + .020, (z0 + z1) / 2), (.022, .040, tall + .03), SEAL)
        self.patch(m, 1, [(z0, .004), (z0 + tall * .2, .026), (z1 - tall * .2, .026), (z1, .004)], inner, run, LENS)
        if not self.open_:
            self.light_bar(m)
        self.lit_shapes(m, LIT, CORE, .034)
        low = z0 + tall * .06
        self.patch(m, 1, [(low, .031), (low + tall * .13, .032)], inner + .02, run, TURN)
        for sx in (1, -1):
            m.box((sx * (inner + .045), self.L / 2 + .030, z0 + tall * .68), (.05, .012, tall * .34), REVERSE)

    def light_bar(self, m):
        """From lamp to lamp, over a black panel that holds the plate."""
        z0, z1, inner, _ = self.tail_lamp
        edge = self.L / 2
        m.box((0, edge + .004, (z0 + z1) / 2), (2 * inner, .020, z1 - z0 + .02), '%0d0e10')
        m.box((0, edge + .016, z1 - .012), (2 * inner, .016, .026), LIT)

    def lit_shapes(self, m, ring, core, out):
        z0, z1, inner, run = self.tail_lamp
        tall, h = z1 - z0, self.L / 2
        wide = self.side(h, (z0 + z1) / 2) * .97 - inner
        if tall < .15 or wide < .13:
            z = z0 + tall * .56
            self.patch(m, 1, [(z - tall * .17, out), (z + tall * .17, out)], inner + .09 * (wide > .2), run, ring)
            self.patch(m, 1, [(z - tall * .05, out + .003), (z + tall * .05, out + .003)], inner + .11 * (wide > .2),
                       run, core)
            return
        r = min(tall * .40, (wide - .07) * .5)
        for sx in (1, -1):
            x, z = sx * (inner + .08 + (wide - .08) / 2), z0 + tall * .58
            disc(m, x, h + out, z, r, r * .62, ring)
            disc(m, x, h + out + .003, z, r * .40, 0, core)
        self.patch(m, 1, [(z0 + tall * .48, out), (z0 + tall * .68, out)], inner + wide, run, ring)

    def tail_plate(self, m):
        self.lid(m)
        h = self.L / 2
        z = sum(self.tail_lamp[:2]) / 2 - .01
        m.box((0, h + .006, z), (.62, .022, .172), SEAL, .006)
        m.box((0, h + .016, z), (.54, .016, .118), PLATE, .004)
        for k, letter in enumerate('MD' + self.number):
            for a, b, c, d in STROKES[letter]:
                x = -.185 + k * .078 + .03 * (k > 1)
                p, q = V((-x - a * .024, 0, b * .019 - .038)), V((-x - c * .024, 0, d * .019 - .038))
                aside = (q - p).cross(V((0, 1, 0))).normalized() * .007
                at = V((0, h + .0255, z))
                m.both([at + p - aside, at + q - aside, at + q + aside, at + p + aside], INK)

    def exhausts(self, m):
        low, _ = self.bumper_ends()
        for x in (-.45, .45):
            exhaust(m, x, self.L / 2, low - .015)

    def brake_lamps(self, m):
        """What is seen over the others as it brakes: brighter, and with a third one behind the rear window."""
        self.lit_shapes(m, BRAKING, '*fff4ec', .042)
        if self.roof and not self.open_:
            y, z = self.cab[2] + .05, self.H - .075
            m.box((0, y + .05, z), (.46, .03, .030), BRAKING)

    def rear_window(self, m):
        """A wiper, the firm's name, and the sky in the glass."""
        _, _, c, d = self.cab
        foot, head = V((0, d + self.bulge, self.zt(d) - .02)), V((0, c + self.bulge * .6, self.H - .045))
        low, high = self.W / 2 - .30, self.roof_w - .10
        out = V((1, 0, 0)).cross(head - foot).normalized()
        out = out if out.y > 0 else -out
        on = lambda u, v, off=.012: foot.lerp(head, v) + V((u * (low + (high - low) * v), 0, 0)) + out * off
        m.both([on(-.95, .50, .006), on(.95, .74, .006), on(.95, .97, .006), on(-.95, .97, .006)], '&c8dcec1c')
        write(m, 'MARCHBANK', on(0, .60), .085, '#f4ecd8', (-1, 0, 0), .006, head - foot)
        m.bar(on(-.05, .05, .02), on(-.52, .34, .022), .011, RUBBER, 4)
        m.bar(on(-.86, .28, .018), on(-.20, .46, .018), .013, RUBBER, 4)


def smooth(low, high, x):
    k = max(0, min(1, (x - low) / (high - low)))
    return k * k * (3 - 2 * k)


def disc(m, x, y, z, r, inner, colour, n=14):
    """It faces the driver behind; a ring, if it has an inner radius."""
    at = lambda k, radius: (x - cos(2 * pi * k / n) * radius, y, z + sin(2 * pi * k / n) * radius)
    if not inner:
        m.poly([at(k, r) for k in range(n)], colour)
        return
    for k in range(n):
        m.poly([at(k, inner), at(k, r), at(k + 1, r), at(k + 1, inner)], colour)


def exhaust(m, x, h, z):
    """Two walls of a polished pipe, and the dark in it."""
    with m.at(x, h, z - .02):
        m.lathe([(.055, -.40), (.060, -.02)], '#5d6266', 8, 'y', (False, False))
        m.lathe([(.070, -.02), (.084, .13), (.084, .15), (.070, .15), (.062, .03)], lambda i, j:
                ('#8d9499', '#a9b0b4', '#7d8488', '#1b1c1e')[i], 12, 'y', (False, '#050506'))


def wing(m, y, z, wide, paint, stripe, foot, deep=.34):
    """Over the tail: a curved blade between two end plates, on two struts."""
    for x in (-wide * .55, wide * .55):
        m.loft([[(x - .016, y - .20, foot), (x + .016, y - .20, foot), (x + .016, y - .02, foot),
                 (x - .016, y - .02, foot)],
                [(x - .016, y - .06, z + .02), (x + .016, y - .06, z + .02), (x + .016, y + .10, z + .03),
                 (x - .016, y + .10, z + .03)]], '#2b2d30')
    blade = [(-.5, 0), (-.25, -.030), (.1, -.020), (.5, .050), (.5, .085), (.15, .040), (-.2, .034), (-.46, .022)]
    rows = []
    for k in range(9):
        x = wide * (1 - k / 4)
        rows.append([(x, y + a * deep, z + b + .02 * (1 - (x / wide)**2)) for a, b in blade])
    m.loft(rows, lambda i, j: stripe if i in (1, 6) else paint)
    for x in (-wide, wide):
        m.loft([[(x + side, y + a, z + b) for a, b in ((-.24, -.10), (.20, -.12), (.26, .15), (-.14, .11))]
                for side in (.016, -.016)], stripe)
