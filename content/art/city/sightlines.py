"""Which nests can see and hit which place of a scene, and whether people have room there."""
import math
from math import atan2, cos, degrees, pi, sin

from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

from kit import Z


def up(place):
    """A place of the scene's file, in the axes of the scripts."""
    return V((place[0], -place[2], place[1]))


def near(place):
    return [round(x, 1) for x in place]


class Sightlines:
    """What is drawn stops a glance, and what is solid a bullet."""

    def __init__(self, m, drawn):
        quads = m.col["ground"] + m.col["building"]
        corners = [corner for quad in quads for corner in quad]
        self.drawn = drawn
        self.solid = BVHTree.FromPolygons(corners, [(i, i + 1, i + 2, i + 3) for i in range(0, len(corners), 4)])
        self.places = m.places
        self.shielded = []  # places that a nest sees, but can't hit

    def note(self):
        """Writes into the places which nests see them, drops standing points that none does, and tells of wrong heights,
        narrow places and blocked ways."""
        standing = self.places.get("stand", [])
        for place in standing:
            place["seen"] = self.nests_of(up(place["pos"]) + Z * 1.1)
        self.places["stand"] = [place for place in standing if place["seen"]]
        for place in self.places["stand"]:
            self.check_height(up(place["pos"]), place.get("spot", "stand"))
            self.check_room(up(place["pos"]), place.get("spot", "stand"))
        for route in self.places.get("routes", []):
            self.note_route(route)
        for prop in self.places.get("props", []):
            self.note_prop(prop)
        if self.shielded:
            some = self.shielded[::max(1, len(self.shielded) // 8)]
            print(f"  seen but shielded by the collision mesh: {len(self.shielded)}, for instance", some)

    def note_route(self, route):
        points = [up(point) for point in route["points"]]
        ways = list(zip(points, points[1:]))
        seen = [self.nests_of(a.lerp(b, i / 8) + Z * 1.1) for a, b in ways for i in range(8)]
        names = [nest["name"] for nest in self.places["nests"]]
        share = lambda name: sum(any(nest.startswith(name) for nest in nests) for nests in seen) / len(seen)
        route["seen"] = {name: round(share(name), 2) for name in names}
        for point in points:
            self.check_height(point, route["name"])
        for a, b in ways:
            self.check_way(a, b, route["name"])

    def note_prop(self, prop):
        place = up(prop["pos"])
        prop["seen"] = self.nests_of(place + Z * .6)
        if prop["kind"] == "crate_load":
            prop["falls_to"] = round(self.solid.ray_cast(place - Z * 3, -Z)[0].z, 2)
        else:
            self.check_height(place, prop["kind"])

    def nests_of(self, place):
        """Names and distances of the nests with a free line to the chest or the head."""
        found = []
        for nest in self.places.get("nests", []):
            eye = up(nest["pos"])
            line = place - eye
            yaw = (degrees(atan2(line.x, -line.y)) - nest["heading"] + 180) % 360 - 180
            pitch = degrees(math.asin(line.z / line.length))
            if not (nest["yaw"][0] <= yaw <= nest["yaw"][1] and nest["pitch"][0] <= pitch <= nest["pitch"][1]
                    and 25 < line.length < 260):
                continue
            if not self.is_free(self.drawn, eye, place):
                continue
            if self.is_free(self.solid, eye, place):
                found.append(f"{nest['name']} {round(line.length)} m")
            else:
                self.shielded.append((nest["name"], near(place), near(self.solid.ray_cast(eye, line)[0])))
        return found

    @staticmethod
    def is_free(tree, eye, place):
        lines = [target - eye for target in (place, place + Z * .5)]
        return any(tree.ray_cast(eye, line, line.length - .2)[0] is None for line in lines)

    def is_on_floor(self, place, most):
        """Whether the floor is no farther below or above than that."""
        floor = self.floor(place)
        return floor is not None and abs(floor - place.z) <= most

    def floor(self, place):
        """How high it lies there, or None."""
        hit = self.solid.ray_cast(place + Z * .9, -Z, 3)[0]
        return hit and hit.z

    def check_height(self, place, what):
        if not self.is_on_floor(place, .08):
            print(f"  height of {what} at {near(place)}: floor is {self.floor(place)}")

    def check_room(self, place, what):
        """Is there space for a person?"""
        directions = [V((cos(k * pi / 4), sin(k * pi / 4), 0)) for k in range(8)]
        if any(self.drawn.ray_cast(place + Z * height, d, .24)[0] for height in (.45, 1.0, 1.55) for d in directions):
            print(f"  something stands in {what} at {near(place)}")

    def check_way(self, a, b, what):
        """Is the way from a to b free and on the floor?"""
        way = b - a
        aside = V((-way.y, way.x, 0)).normalized() * .2
        for start in (a + side + Z * height for height in (.5, 1.2) for side in (-aside, aside)):
            hit = self.drawn.ray_cast(start, way, way.length)[0]
            if hit:
                return print(f"  {what}: blocked at {near(hit)}")
        for place in (a.lerp(b, i / 12) for i in range(1, 12)):
            if not self.is_on_floor(place, .3):
                return print(f"  {what}: floor at {near(place)} is {self.floor(place)}")
