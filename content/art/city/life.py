"""What moves in a district: writes its template, templates/Districts/NAME.xml, which its scenes hold.
Its objects are called City..., so that a script or a level that looks for "Car" finds its own."""
import os
import random
from math import cos, pi, sin

from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

from kit import Z

HERE = os.path.dirname(os.path.abspath(__file__))
# Nobody whom a briefing could mean: no white suit, straw hat or uniform.  (body, walk, its speed, height)
PEOPLE = (("office_man_2", 201, 1.5, 1), ("summer_woman", 202, 1.42, .93), ("street_man", 201, 1.5, .99),
          ("casual_woman", 202, 1.42, .93), ("boss_suit", 203, 1.1, 1), ("student", 202, 1.42, .92))
# Who else may be seen in their place.
ALIKE = dict(office_man_2="corduroy_man linen_man teal_polo denim_man grey_banker",
             summer_woman="sky_dress sage_dress burgundy_coat navy_grandma",
             street_man="green_hoodie long_hair velvet_man brown_grandpa",
             casual_woman="navy_jacket lilac_shirt teal_suit",
             boss_suit="tweed_man blue_uncle check_shirt navy_polo braces_grandpa",
             student="grey_jumper plum_suit brown_coat green_coat")
SMOKE = "particles/Scene/smoke_thin"
TRAFFIC = 6  # so many cars are in ../props/vehicles/traffic.glb


def text(p):
    """A point in the game's axes."""
    return "%g %g %g" % tuple(round(v, 2) + 0 for v in (-p[0], p[2], -p[1]))


def element(kind, *inner, **fields):
    """-> its lines"""
    head = "<" + " ".join([kind] +
                          ['%s="%s"' % (k, round(v, 2) if isinstance(v, float) else v) for k, v in fields.items()])
    return [head + ">"] + ["  " + line for lines in inner
                           for line in lines] + ["</%s>" % kind] if inner else [head + "/>"]


def spline(points, closed):
    return element("Spline", ["<points>" + "".join("<item>%s</item>" % text(p) for p in points) + "</points>"],
                   closed=str(closed).lower())


class Life:

    def __init__(self, m, name):
        self.m, self.name, self.rnd = m, name, random.Random(name)
        self.base, self.extra, self.changes, self.count = [], [], [], 0
        self.drawn = BVHTree.FromPolygons(m.points, m.faces)

    def is_free(self, a, b):
        """Can one walk from a to b, on the floor?  Tells where not."""
        blocked = [self.drawn.ray_cast(a + Z * h, b - a, (b - a).length)[0] for h in (.3, .6, 1.0, 1.6)]
        blocked += [p for p in (a, a.lerp(b, .5), b) if not self.drawn.ray_cast(p + Z * .12, -Z, .24)[0]]
        for p in filter(None, blocked):
            print("  nobody can pass at", [round(x, 1) for x in p])
            return False
        return True

    def add(self, kind, *inner, optional=False, **fields):
        self.count += 1
        (self.extra if optional and self.count % 4 == 0 else self.base).append(
            element("object", *inner, name="City%s%d" % (kind, self.count), **fields))

    def lane(self, points, cars, speed):
        self.add(
            "Lane", spline(points, False), element("Procession", speed=speed, phase=self.rnd.random()),
            element("GivesWay", room=2.2, roomForTargets=2.6), *[
                element(
                    "object",
                    element("object", name="Body",
                            template="art/props/vehicles/traffic.glb#car_%d" % self.rnd.randrange(TRAFFIC)), name="CityCar",
                    template="Scenery/Headlights") for _ in range(cars)
            ])

    def voyage(self, boat, points, z, speed):
        self.add(
            "Voyage", spline([(*p, z) for p in points], True),
            element("Procession", speed=speed, phase=self.rnd.random()),
            element("GivesWay", radius=9 if boat == "ferry" else 3, room=7, roomForTargets=9),
            element(
                "object",
                element("object", name="Wake", template="art/city/traffic.glb#wake", scale=3 if boat == "ferry" else 1),
                *[element("object", name="Smoke", template=SMOKE, position="0 6.6 -2.2", scale=1.6)] * (boat == "ferry"),
                element("node", self.figure(PEOPLE[2], 630), name="seat_1"), name="CityBoat",
                template="Prefabs/VehicleModel/" + boat))

    def figure(self, who, anim, **fields):
        phase = round(self.rnd.random(), 2)
        alike = [who[0], *ALIKE[who[0]].split()]
        body = alike[round(phase * 100) % len(alike)]
        return element("object", element("Animator", controller="animators/Person", phase=phase),
                       element("Figure", animId=anim),
                       element("object", name="Shadow", template="Prefabs/NpcModel/NpcShadow"), name="CityFigure",
                       template="Prefabs/NpcModel/" + body, scale=who[3], **fields)

    def people(self, kind, *inner, **fields):
        self.add(kind, element("GivesWay", room=3, roomForTargets=14), *inner, optional=True, **fields)

    def walkers(self, a, b, half=.3):
        """Up and down between two points; each keeps to a stretch of his own, so that a mission costs only those near it."""
        a, b = V(a), V(b)
        n = max(1, round((b - a).length / 24))
        u = (b - a).normalized()
        side = u.cross(Z) * max(half, .12)
        for i in range(n):
            p, q = a.lerp(b, i / n) + u, a.lerp(b, (i + 1) / n) - u
            steps = (.5, 1.5, 4) if (q - p).length > 10 else (.5,)
            way = [p + u * k for k in steps] + [q - u * k for k in steps[::-1]]
            if not (self.is_free(p + side, q + side) and self.is_free(p - side, q - side)):
                continue
            who = self.rnd.choice(PEOPLE)
            self.people("Walker", spline([p] + [w + side for w in way] + [q] + [w - side for w in way[::-1]], True),
                        element("Procession", speed=float(who[2] * who[3]), phase=self.rnd.random()),
                        self.figure(who, who[1]))

    def talkers(self, x, y, z):
        if not all(self.is_free(V((x, y, z)) - d, V((x, y, z)) + d) for d in (V((.8, 0, 0)), V((0, .8, 0)))):
            return
        pair = self.rnd.sample(PEOPLE, 2)
        self.people("Talkers", self.figure(pair[0], self.rnd.choice((605, 606)), position="0 0 -0.55"),
                    self.figure(pair[1], self.rnd.choice((607, 106)), position="0 0 0.55", angles="0 180 0"),
                    position=text((x, y, z)), angles="0 %d 0" % self.rnd.randrange(360))

    def sitters(self):
        for p, heading in self.m.benches[::2] + self.m.chairs[::max(5, len(self.m.chairs) // 9) | 1]:
            self.people("Sitter", self.figure(self.rnd.choice(PEOPLE), self.rnd.choice((611, 612))), position=text(p),
                        angles="0 %g 0" % -heading)

    def birds(self, kind, c, r, n):
        """A flock that circles."""
        way = [(c[0] + cos(k * pi / 4) * r * self.rnd.uniform(.85, 1.15),
                c[1] + sin(k * pi / 4) * r * self.rnd.uniform(.85, 1.15), c[2] + 2.5 * sin(k * pi / 2))
               for k in range(8)]
        birds = [
            element(
                "object",
                *[element("node", element("TweenAnimation", duration=beat), name=wing)
                  for wing in ("Left", "Right")], name="CityBird", template="Scenery/Flying" + kind.title(),
                position=text((self.rnd.uniform(-2.5, 2.5), k * 1.1, self.rnd.uniform(-1, 1)))) for k in range(n)
            for beat in (self.rnd.uniform(.13, .19) * (2.4 if kind == "gull" else 1),)
        ]
        self.add(
            "Birds", spline(way, True), element("GivesWay", radius=3.5, room=5, roomForTargets=5),
            element("object", element("SplineAnimator", spline="..", wrapMode="Repeat", realSpeed=7), *birds,
                    name="Flock", position=text(way[2])))

    def carousel(self):
        self.changes.append(
            element("node", element("RotationController", speedX=0, speedY=24, speedZ=0), name="carousel"))
        for k in (1, 2):
            self.changes.append(
                element(
                    "node",
                    element("TweenAnimation", endValue="0 0.4 0", duration=1.3, delay=1.3 * (k - 1), ease="InOutSine",
                            rounds=-1, loopKind="Yoyo", playOnStart="true"), name="horses_%d" % k))

    def fountain(self, x, y, z):
        self.add("Fountain", template="Scenery/FountainSpray", position=text((x, y, z)))

    def smoke(self, x, y, z):
        """From a chimney that ends there."""
        self.add("Smoke", template=SMOKE, position=text((x, y, z)), scale=1.6)

    def write(self):
        pieces = element("object", *self.changes, name="Pieces", template="art/city/%s_life.glb" % self.name)
        lines = element("object", element("CityLife"),
                        element("ScenePerformanceController", baseObjs="Base", extralObjs="Extra"),
                        element("object", pieces, *self.base, name="Base"), element("object", *self.extra,
                                                                                    name="Extra"))
        with open("%s/../../templates/Districts/%s.xml" % (HERE, self.name.upper()), "w") as f:
            f.write("<!-- Written by art/city/%s.py. -->\n%s\n" % (self.name, "\n".join(lines)))
