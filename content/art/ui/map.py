"""The campaign's map: each chapter's picture, where on it its missions' stops lie, and what moves on it.
python3 map.py SHOW [CHAPTER...]     SHOW is build/develop/show. Needs python3-numpy, python3-pil and pngquant.
python3 map.py                       only the stops and the ways between them, after a road has changed
Writes backdrops/map_CHAPTER.jpg, what moves on it into backdrops/map_CHAPTER.json, ../../tables/MapStop.tsv, the
turning roof of its carousel, and without a CHAPTER also the pictures of cars and boats beside them."""
import json
import math
import subprocess
import sys
import tempfile
from pathlib import Path
from typing import NamedTuple
from xml.etree import ElementTree

import numpy as np
from PIL import Image, ImageDraw, ImageEnhance, ImageFilter

from cityscape import Camera, Cityscape, CONTENT, everything, is_far, MARK, Part, SEA, within

ART = Path(__file__).resolve().parent
SHARPNESS = 1.5  # pixels to the unit of the window
STOPS = 40  # of a chapter
STEP = 4  # metres between two points of a route
ROOM = 8  # of these a boat keeps from whatever stands before its way
STROLLERS = 28  # in each chapter, about
CAROUSEL_TURNS = 12  # pictures of it
CAROUSEL_SPEED = 24  # degrees a second


class Map(NamedTuple):
    sky: dict
    camera: Camera  # its picture is measured in units
    road: list  # which leads through the chapter, by points of the picture: it never crosses itself, and keeps 150 units
    # from the lower edge, or the window's buttons would cover its stops
    districts: dict
    fillings: list = []  # more of them, where the districts end
    ground: list = []
    grade: tuple = (1.12, 1, 1.06)  # colour, brightness, contrast
    is_night: bool = False
    afloat: dict = {}  # which boats of a district lie on this map's water, if not all
    voyages: list = []  # over the sea, in place of those of the districts


def sky_of(name, **changes):
    return {**json.loads((CONTENT / f"art/city/sky_{name}.json").read_text()), **changes}


def early_sky(name, sun):
    """Warm light from low down, with long blue shadows."""
    sky = sky_of(name, shadow_range=300)
    sky["sun"] = {**sky["sun"], "direction": sun, "colour": [3.0, 2.35, 1.5]}
    return {**sky, "ambient": {"above": [.30, .42, .66], "below": [.26, .24, .24]}}


# Of the town: a street with the houses on its south side, the avenue with those on its east side, a lawn with trees.
EAST_STREET = within(30, -11.5, 131, 26)
AVENUE = within(-11.3, 11, 33, 127)
LAWN = within(16.5, -66, 31.5, -53.5, 14)
FOUNTAIN = (50, 2, -41)
CAROUSEL = (20.5, .15, -38)
# Of the harbour: rows of houses with their gardens, and a double row of trees.
SUBURB, ALLEY = within(142, -148, 262, 0), within(124, -130, 149, 70, 14)
# Houses behind the old town. They have no backs.
ROWS = within(30, -110, 69, -64)
# Of the terraces: the beach with its palms, on both sides of the lighthouse.
BEACHES = within(-125, 102, -13, 128, 14), within(6, 102, 125, 128, 14)


def town(node, low, high):
    """Without the plain backs of its blocks, which missions see from below."""
    behind = (low[:, 2] > 25.5) & ((low[:, 0] > 33) | (high[:, 0] < -33))
    beyond = (high[:, 2] < -36) & (high[:, 0] < -47)
    beside = (low[:, 0] > 105.5) & (high[:, 2] < -11) & (low[:, 2] > -95)
    return ~(behind | beyond | beside) & (not is_far(node))


def open_square(node, low, high):
    """The town without the houses that stand between its square and who looks from the south."""
    on_avenue = np.abs(low[:, 0]) < 11.4
    on_kerb = low[:, 2] < (9.9 if node == "leaves" else 9)  # whole trees, lamps and bins
    south = (high[:, 2] > 7.2) & ((high[:, 1] > .2) & ~on_kerb | (low[:, 2] > 11) & ~on_avenue)
    return town(node, low, high) & ~south & ((node != "feet") | (high[:, 2] < 9.6))


def harbour(node, low, high):
    """With the rows behind its quays, its nearest suburb and tanks, but without the hoists under the warehouses' roofs,
    which from above look like shards of these."""
    if node == "water" or not is_far(node):
        hoist = np.zeros(len(low), bool)
        for z, bottom in (52.5, 22.3), (-5.4, 17.7):
            hoist |= np.all((low > (-75.5, bottom, z - 1.7)) & (high < (-70.5, 99, z + 1.7)), axis=1)
        return ~hoist
    fronts = (node == "facades") & (abs(low[:, 0]) < 125) & (high[:, 2] < -40) & (low[:, 2] > -125)
    suburb = np.all(high - low < 70, axis=1) & (low[:, 0] > 104) & (low[:, 2] > -111) & (high[:, 0] < 262)
    return fronts | suburb


def lawns(corners):
    return [Part("cj_01", LAWN, (x - 16.5, 0, z + 66)) for x, z in corners]


def square_map():
    """The square and its avenue, over the trees of a park."""
    fillings = [Part("cj_01", EAST_STREET, (160, 0, -125), 180)]
    fillings += [Part("cj_01", within(-131, -11.5, -47, 26), (-178, 0, z), 180) for z in (-49, -87, -125, -163)]
    fillings += [Part("cj_01", AVENUE, (x, 0, -242)) for x in (-195, -150, 0, 124.5, 170, 215)]
    fillings += [Part("cj_01", AVENUE, (x, 0, -127)) for x in (-195, -150, 124.5, 170, 215)]
    fillings += [Part("cj_01", AVENUE, (x, 0, -358)) for x in (0, 44)]
    fillings += [Part("cj_01", AVENUE, (0, 0, z), 180) for z in (-104, -220)]
    return Map(
        sky=early_sky("01_Sunny", (-.62, .55, .3)),
        camera=Camera((30, 62, 62), (24, 0, -40), 46, (2200, 840)),
        road=[(720, 364), (650, 432), (706, 508), (916, 499), (1078, 538), (1152, 433), (1169, 360), (1169, 290),
              (1201, 253), (1263, 290), (1242, 401), (1301, 487), (1319, 558), (1323, 615), (1289, 669), (1251, 691),
              (1185, 695), (706, 672), (317, 693), (209, 659), (336, 591), (633, 604)],
        districts={"cj_01": Part("cj_01", open_square)},
        fillings=fillings + lawns([(x, z) for x in range(-96, 133, 17) if abs(x + 3) > 18 for z in (12.5, 27)]),
        ground=[(-900, -900, 900, 900)],
        grade=(1.3, 1, 1.12),
    )


def harbour_map():
    """The basin and the old town behind it, from the sea."""
    lighthouse = within(-69, 61, -59.5, 71)  # its roof would look out from behind the window's buttons

    def open_quay(node, low, high):
        return harbour(node, low, high) & ~(lighthouse(node, low, high) & (high[:, 1] > .3))

    return Map(
        sky=early_sky("02_Sunny", (-.5, .5, .45)),
        camera=Camera((-55, 75, 122), (8, 0, -10), 42, (2200, 840)),
        road=[(1576, 682), (1597, 620), (1606, 519), (1583, 445), (1549, 376), (1541, 303), (1483, 272), (1445, 347),
              (1411, 420), (1340, 422), (1250, 410), (1230, 443), (1284, 470), (1230, 548), (1165, 648), (1090, 682),
              (1030, 650), (1042, 596), (1101, 515), (1162, 445), (1139, 387), (1076, 376), (1007, 425), (932, 502),
              (904, 582), (844, 666), (743, 648), (663, 609), (582, 582), (519, 628), (444, 651), (387, 600),
              (335, 542), (358, 468), (433, 416), (513, 381), (640, 361), (743, 347), (835, 333), (892, 322)],
        districts={"cj_02": Part("cj_02", open_quay)},
        fillings=[Part("cj_02", SUBURB, (x, 0, z)) for x in (-330, -202, -74, 54, 182) for z in (-111, -259, -407)] +
        [Part("cj_02", SUBURB, (120, 0, 37))],
        ground=[(-900, -900, 900, -125), (-900, -125, -125, 125), (125, -125, 900, 125)],
        grade=(1.3, 1, 1.16),
    )


def terraces_map():
    """The hill with its winding road, from the sea."""
    sky = early_sky("03_Sunny", (-.5, .5, .45))
    lighthouse = within(-10, 114, 3, 128)  # it would hide the road behind it

    def open_road(node, low, high):
        return ~(lighthouse(node, low, high) & (high[:, 1] > 2.5))

    return Map(
        sky={**sky, "sun": {**sky["sun"], "colour": [2.75, 2.4, 1.9]}, "fog": {**sky["fog"], "density": .0002}},
        camera=Camera((-85, 78, 195), (-20, -12, 12), 42, (2200, 840)),
        road=[(190, 442), (393, 490), (629, 542), (880, 597), (1100, 644), (1336, 684), (1509, 690), (1650, 676),
              (1716, 613), (1681, 526), (1509, 456), (1257, 405), (974, 361), (707, 325), (519, 299), (456, 259),
              (503, 217), (629, 196), (880, 198), (1163, 223)],
        districts={"cj_03": Part("cj_03", open_road)},
        grade=(1.1, 1, 1.14),
    )


def city_map():
    """All the town in the evening: the square with the harbour beside it, and the terraces across the water."""
    sky = sky_of("02_Dusk", clouds=[], shadow_range=420, bloom=.5, lamps=2.4)
    sky["sun"] = {**sky["sun"], "direction": [-.7, .30, .1], "colour": [1.05, .47, .38]}
    sky["ambient"] = {"above": [.13, .18, .42], "below": [.11, .10, .18]}
    sky["fog"] = {**sky["fog"], "start": 480, "density": .0003, "most": .1}
    sky["glow"] = {"paint": .3, "shine": 2.4}

    def square(node, low, high):
        """With a park in place of the tower on its avenue, which would hide the quay behind it, and of what stands and
        hangs before that. The pavement keeps its light."""
        tower = (high[:, 0] < np.where(low[:, 2] < -11.5, -6.9, -11.2)) & (low[:, 2] < -8.5) & (high[:, 1] > .3)
        on_map = low[:, 0] > np.where(high[:, 2] < -11, -48, -34)
        return open_square(node, low, high) & on_map & (~tower | (node == "lamp"))

    def gables(node, low, high):
        return harbour(node, low, high) & ROWS(node, low, high) & (high[:, 1] > .3)

    def quays(node, low, high):
        edge = np.select([low[:, 2] > 64, high[:, 2] < -30], [-84, -72], -97)
        on_map = (low[:, 0] > edge) | (node == "water")
        return harbour(node, low, high) & on_map & ~gables(node, low, high)

    def hillside(node, low, high):  # without its sea
        return everything(node, low, high) & ((high[:, 1] > 0) | (node != "water"))

    def lowest_villas(node, low, high):
        row = np.all((low > (-112, -9, 42)) & (high < (112, 99, 100)), axis=1)
        return hillside(node, low, high) & row & (not is_far(node))

    districts = {
        "cj_01": Part("cj_01", square, yaw=180), "cj_02": Part("cj_02", quays, (144, 0, 28)),
        "cj_03": Part("cj_03", hillside, (78, .8, 322), 180)
    }  # yapf: disable
    fillings = [Part("cj_01", EAST_STREET, (-160, 0, -50.6)), Part("cj_02", ALLEY, (-80, 0, 275), 90)]
    fillings += [Part("cj_01", AVENUE, (x, 0, 127), 180) for x in (-124.5, -170, -215)]
    fillings += [Part("cj_02", gables, (243, 0, -147), 180)]  # turned round
    fillings += [Part("cj_03", beach, (x, .8, 322), 180) for beach in BEACHES for x in (-172, 328)]
    fillings += [Part("cj_03", lowest_villas, (x, .8, 322), 180) for x in (-144, 300)]
    fillings += lawns([(x, z) for x in (13.5, 29.5) for z in range(13, 116, 13)])
    # The avenue meets a street on the quay.
    fillings += [Part("cj_01", within(-48, -9, 48, 9, .3), (0, 0, 138), 180),
                 Part("cj_01", within(-11.3, -128, 11.3, -90, .3), (0, -.04, 11), 180)]  # yapf: disable
    fillings += lawns([(50, -14), (68, -14), (62, -34), (78, -34), (130, -14), (146, -14), (130, -40), (146, -42),
                       (202, -14), (217, -14), (-46, -41), (-46, -55), (35, -14), (35, -34), (35, -54), (52, 94),
                       (52, 110), (52, 126), (35, 110), (35, 126)] + [(x, z) for x in (-28, 14)
                                                                      for z in (-24, -38, -52)])
    # A street without cars leads over a bridge to the beach.
    street = within(47, -11.5, 115, 9, .3)
    bridge = lambda node, low, high: street(node, low, high) & node.startswith("chunk")
    fillings.append(Part("cj_01", bridge, (281, .2, 101), -90))
    near = lambda node, low, high: (high[:, 2] < 130) & (node != "lamp_path")
    return Map(
        sky=sky,
        camera=Camera((98, 175, -190), (102, 0, 106), 37, (2200, 900)),
        road=[(246, 600), (323, 668), (421, 659), (512, 640), (566, 668), (572, 716), (640, 733), (760, 734), (870, 732),
              (940, 706), (995, 660), (1045, 700), (1108, 718), (1193, 704), (1305, 702), (1410, 706), (1500, 702),
              (1590, 690), (1655, 640), (1692, 555), (1664, 463), (1690, 400), (1703, 352), (1676, 312), (1645, 276),
              (1560, 262), (1400, 262), (1300, 258), (1170, 257), (1104, 255), (1083, 232), (1073, 193), (1040, 180),
              (900, 180), (686, 180)],
        districts=districts,
        fillings=fillings,
        ground=[(-900, -600, 900, -97), (-900, -97, 84, 28), (-900, 28, 50, 152), (269, -97, 900, 152)],
        grade=(1.12, 1.45, 1.08),
        is_night=True,
        afloat={"cj_02": near, "cj_03": near},
        voyages=[
            [(-200, 184), (330, 184)],
            [(330, 170), (-200, 170)],
            [(152 + 30 * math.cos(k * math.tau / 32), 143 + 12 * math.sin(k * math.tau / 32)) for k in range(33)],
        ],
    )


MAPS = {1: square_map(), 2: harbour_map(), 3: terraces_map(), 4: city_map()}


def numbers(text):
    return np.array([float(number) for number in text.split()])


def bend(points, parts=16):
    """A smooth line through the points."""
    points = np.array([points[0], *points, points[-1]], float)
    share = np.arange(parts)[:, None] / parts
    line = []
    for before, start, end, after in zip(points, points[1:], points[2:], points[3:]):
        out, into = (end - before) / 2, (after - start) / 2
        line.append(start + share * out + share**2 * (3 * (end - start) - 2 * out - into) + share**3 *
                    (2 * (start - end) + out + into))
    return np.concatenate([*line, points[-1:]])


def along(points, step, closed=False):
    """The path through the points, in equal steps."""
    points = np.array([*points, points[0]] if closed else points, float)
    lengths = np.concatenate([[0], np.cumsum(np.linalg.norm(np.diff(points, axis=0), axis=1))])
    at = np.linspace(0, lengths[-1], round(lengths[-1] / step) + 1)
    return np.transpose([np.interp(at, lengths, column) for column in points.T])


# What follows a path of that name: its kind, metres a second, and metres from one to the next.
KINDS = {
    "CityLane": ("car", 5.5, 60), "CityVoyage": ("boat", 3.5, 400), "CityWalker": ("walker", 1.3, 400)
}  # yapf: disable


def routes_of(plan):
    """What drives, sails and walks: its kind, its path in the world, its speed, and how many follow each other."""
    for name, part in plan.districts.items():
        life = ElementTree.parse(CONTENT / f"templates/Districts/{name.upper()}.xml").getroot()
        for path in life.iter("object"):
            kind = path.get("name", "").rstrip("0123456789")
            if kind in KINDS and (kind != "CityVoyage" or not plan.voyages):
                points = np.array([numbers(item.text) for item in path.find("Spline/points")])
                if name == "cj_01" and kind == "CityLane":  # where this map has its streets
                    points = along(points, STEP)
                    points = points[part.keep("street", points, points) & np.all(np.abs(points) < 128, axis=1)]
                if kind == "CityWalker" and not part.keep("street", points, points).all():
                    continue
                points = part.place(points)
                closed = path.find("Spline").get("closed") == "true"
                yield KINDS[kind], along(points, STEP, closed)
    for voyage in plan.voyages:
        yield ("boat", 4, 300), along([(x, SEA, z) for x, z in voyage], STEP)


def lanes_of(plan, city, clean):
    """The routes as they run across the picture, with what hides them."""
    routes = list(routes_of(plan))
    camera = plan.camera._replace(size=clean.size)
    city.mark(np.concatenate([path for _, path in routes]))
    marked = np.abs(np.asarray(city.photograph(camera), int) - np.asarray(clean, int)).sum(2)
    for (kind, speed, apart), path in routes:
        lane = []
        for index, point in enumerate(path):
            ahead = path[min(index + 1, len(path) - 1)] - path[max(min(index, len(path) - 2), 0)]
            (x, y), metre = camera.look(point)
            across, down = camera.look(point + ahead)[0] - (x, y)
            turn = math.degrees(math.atan2(across, -down / SIGHT[1]))  # as the pictures of vehicles count it
            column, row = np.round(camera.look(point + MARK)[0]).astype(int)
            inside = 2 <= column < clean.width - 2 and 2 <= row < clean.height - 2
            seen = inside and marked[row - 2:row + 3, column - 2:column + 3].max() > 40
            lane.append((x / SHARPNESS, y / SHARPNESS, metre / SHARPNESS, turn % 360, float(seen)))
        lane = np.array(lane)
        if kind != "walker":  # long enough to look out on both sides of what hides its middle
            hidden = lane[:, 4] == 0
            wide = np.flatnonzero(hidden[1:] & hidden[:-1])
            lane[np.unique(np.clip([wide - 1, wide + 2], 0, len(lane) - 1)), 4] = 0
        if kind == "boat":  # high, too: it would lie on the jib of a crane that hides only spots of its way
            hidden = np.flatnonzero(lane[:, 4] == 0)
            lane[np.unique(np.clip(np.add.outer(hidden, range(-ROOM, ROOM + 1)), 0, len(lane) - 1)), 4] = 0
        if lane[:, 4].any():
            shown = np.flatnonzero(lane[:, 4])
            lane = lane[max(shown[0] - 1, 0):shown[-1] + 2]
            yield {
                "kind": kind, "seconds": round(len(lane) * STEP / speed, 1), "count": max(1, round(len(lane) * STEP / apart)),
                "path": [[round(x), round(y), round(metre, 1), round(turn), int(seen)] for x, y, metre, turn, seen in lane]
            }  # yapf: disable


def carousel_of(plan, city, clean):
    """Its roof as it turns by an eighth, after which it looks the same: one picture beside the other, and their place."""
    place = plan.districts["cj_01"].place([CAROUSEL])[0]
    camera = plan.camera._replace(size=clean.size)
    middle, metre = camera.look(place + (0, 3.5, 0))
    side = round(11 * metre)
    corner = np.round(middle - side / 2).astype(int)
    # Nearer by its lens alone, so that every point of that picture has one of the map.
    angle = 2 * math.degrees(math.atan(math.tan(math.radians(camera.field_of_view / 2)) * 1.5 * side / clean.height))
    near = Camera(camera.position, tuple(place + (0, 3.5, 0)), angle, (2 * side, 2 * side))
    equations, results = [], []
    for point in place + np.array([(-4, 0, -4), (4, 0, -4), (4, 0, 4), (-4, 0, 4)]):
        (x, y), (u, v) = camera.look(point)[0] - corner, near.look(point)[0]
        equations += [(x, y, 1, 0, 0, 0, -u * x, -u * y), (0, 0, 0, x, y, 1, -v * x, -v * y)]
        results += [u, v]
    warp = np.linalg.solve(np.array(equations), np.array(results))

    roof = Image.new("L", (side, side))
    for radius, height in ((4.75, 3.3), (4.75, 3.7), (3, 4.3), (1.4, 5), (.5, 6)):
        rim = [place + (radius * math.cos(k * math.tau / 32), height, radius * math.sin(k * math.tau / 32))
               for k in range(32)]  # yapf: disable
        ImageDraw.Draw(roof).polygon([tuple(camera.look(point)[0] - corner) for point in rim], 255)
    roof = roof.filter(ImageFilter.GaussianBlur(.8))
    sheet = Image.new("RGBA", (side * CAROUSEL_TURNS, side))
    for k in range(CAROUSEL_TURNS):
        turned = city.photograph(near, k / CAROUSEL_TURNS * 45 / CAROUSEL_SPEED)
        whole = clean.copy()
        whole.paste(turned.transform((side, side), Image.PERSPECTIVE, warp, Image.BICUBIC), tuple(corner))
        one = graded(plan, whole).crop((*corner, *(corner + side)))
        one.putalpha(roof)
        sheet.paste(one, (k * side, 0))
    return sheet, [*(round(float(number) / SHARPNESS, 2) for number in (*corner, side))]


def mean_around(values, reach):
    """Of the square that reaches so far from each point."""
    for axis, length in enumerate(values.shape):
        edges = [(reach + 1, reach) if side == axis else (0, 0) for side in (0, 1)]
        sums = np.pad(values, edges, mode="edge").cumsum(axis)
        ends = np.arange(length) + 2 * reach + 1
        values = (sums.take(ends, axis) - sums.take(ends - 2 * reach - 1, axis)) / (2 * reach + 1)
    return values


def becalmed(picture, water):
    """With low waves, and no colour of a boat or quay in them."""
    reach, left = 7, .3
    colours = np.asarray(picture, float)
    share = np.maximum(mean_around(water.astype(float), reach), .001)
    level = np.dstack([mean_around(colour * water, reach) for colour in np.moveaxis(colours, 2, 0)]) / share[..., None]
    return Image.fromarray(np.where(water[..., None], level + left * (colours - level), colours).round().astype("u1"))


def calmed(picture, brightest, faint):
    """So that stops stand out from it: texture is fainter, edges stay, and no window or lamp outshines them.
    `faint` is how much light may vary around a point that is texture."""
    reach, texture, glare = 9, .65, .45
    colours = np.asarray(picture) / 255
    light = colours.mean(2)
    mean = mean_around(light, reach)
    variance = mean_around(light**2, reach) - mean**2
    slope = variance / (variance + faint)
    smooth = mean_around(slope, reach) * light + mean_around(mean - slope * mean, reach)
    calm = smooth + texture * (light - smooth)
    calm -= (1 - glare) * np.maximum(calm - brightest, 0)
    colours *= (calm / np.maximum(light, .001))[..., None]
    return Image.fromarray((np.clip(colours, 0, 1) * 255).round().astype("u1"))


def graded(plan, picture):
    for change, amount in zip((ImageEnhance.Color, ImageEnhance.Brightness, ImageEnhance.Contrast), plan.grade):
        picture = change(picture).enhance(amount)
    return calmed(picture, .62, .0008) if plan.is_night else calmed(picture, .8, .02)


def scattered(mask, count, apart, seed):
    """Some places of the mask, in units."""
    places, chance = [], np.random.default_rng(seed)
    for y, x in chance.permutation(np.argwhere(mask))[:20000] / SHARPNESS:
        if len(places) < count and all(math.hypot(x - a, y - b) > apart for a, b in places):
            places.append((round(x), round(y)))
    return places


def make_map(chapter, show):
    plan = MAPS[chapter]
    with tempfile.TemporaryDirectory() as folder:
        life = [part._replace(keep=plan.afloat.get(name, everything)) for name, part in plan.districts.items()]
        city = Cityscape(folder, show, plan.sky, [*plan.districts.values(), *plan.fillings], life, plan.ground)
        camera = plan.camera._replace(size=tuple(int(side * SHARPNESS) for side in plan.camera.size))
        clean = city.photograph(camera)
        later = city.photograph(camera, .4)
        carousel = carousel_of(plan, city, clean) if "cj_01" in plan.districts else None
        lanes = list(lanes_of(plan, city, clean))
    walks = [lane for lane in lanes if lane["kind"] == "walker"]
    for lane in walks:
        lane["count"] = max(1, round(STROLLERS / len(walks)))
    red, green, blue = np.moveaxis(np.asarray(clean, int), 2, 0)
    moved = np.abs(np.asarray(later, int) - np.asarray(clean, int)).sum(2) > 6
    water = (moved & (blue > red * 1.8) & (blue > green)).astype("u1") * 255
    water = np.asarray(Image.fromarray(water).filter(ImageFilter.MedianFilter(7))) > 0
    still = graded(plan, becalmed(clean, water))
    still.save(ART / f"backdrops/map_{chapter}.jpg", quality=80, optimize=True, progressive=True)
    lit = (red > 225) & (red > blue * 1.25)
    facts = {"size": plan.camera.size, "night": plan.is_night, "lanes": lanes}
    facts["glints"] = scattered(water, 170, 22, chapter)
    if plan.is_night:
        facts["windows"] = scattered(lit, 60, 30, chapter)
    if "cj_01" in plan.districts:
        (x, y), metre = plan.camera.look(plan.districts["cj_01"].place([FOUNTAIN])[0])
        facts["fountain"] = [round(x), round(y), round(metre, 1)]
    if carousel:
        facts["carousel"] = carousel[1]
        save_sprites(carousel[0], f"map_carousel_{chapter}")
    (ART / f"backdrops/map_{chapter}.json").write_text(json.dumps(facts, separators=(",", ":")) + "\n")


class Fleet(NamedTuple):
    models: list
    turns: int  # from how many sides each is seen
    cell: int  # of the sheet, in pixels
    metres: float  # which that shows
    distance: float  # of the camera
    grid: int  # so many stand side by side before it


CARS = Fleet([f"art/props/vehicles/traffic.glb#car_{k}" for k in range(6)], 32, 64, 7, 800, 16)
BOATS = Fleet([f"Prefabs/VehicleModel/{name}" for name in ("motor_boat", "fishing_boat", "ferry")], 12, 288, 32, 1300,
              6)
SIGHT = np.array((0, .53, -.848))  # from them to whoever looks at the map


def sprites_of(fleet, show):
    """The fleet from all sides, each row a model that turns to the right."""
    grey = [.3, .3, .3]
    sky = sky_of("01_Sunny", clouds=[], bloom=0, sky={"top": grey, "horizon": grey, "below": grey, "stars": 0})
    sky["fog"] = {**sky["fog"], "density": 0, "most": 0}
    count = len(fleet.models) * fleet.turns
    rows = count // fleet.grid
    places = [((k % fleet.grid + .5 - fleet.grid / 2) * fleet.metres, 0,
               (rows / 2 - k // fleet.grid - .5) * fleet.metres / SIGHT[1]) for k in range(count)]  # yapf: disable
    objects = "".join(f'<object name="One" template="{fleet.models[k // fleet.turns]}" layer="Layer_Scene" '
                      f'position="{x} {y} {z}" angles="0 {k % fleet.turns * 360 / fleet.turns} 0"/>'
                      for k, (x, y, z) in enumerate(places))
    # With half a place to spare at each edge: those in front look a little larger.
    angle = 2 * math.degrees(math.atan((rows + 1) * fleet.metres / 2 / fleet.distance))
    camera = Camera(tuple(SIGHT * fleet.distance), (0, 0, 0), angle,
                    ((fleet.grid + 1) * fleet.cell * 2, (rows + 1) * fleet.cell * 2))
    pictures = []
    for shown in (objects, ""):
        with tempfile.TemporaryDirectory() as folder:
            city = Cityscape(folder, show, sky, [], ground=[(-9, -9000, 9, -8990)], objects=shown)
            pictures.append(np.asarray(city.photograph(camera), int))
    covered = np.abs(pictures[0] - pictures[1]).max(2) > 5
    picture = Image.fromarray(np.dstack([pictures[0], covered * 255]).astype("u1"))
    sheet = Image.new("RGBA", (fleet.turns * fleet.cell, len(fleet.models) * fleet.cell))
    for k, place in enumerate(places):
        (x, y), _ = camera.look(place)
        one = picture.crop([round(side) for side in (x - fleet.cell, y - fleet.cell, x + fleet.cell, y + fleet.cell)])
        one = np.asarray(one, float)
        one[..., :3] *= one[..., 3:] / 255  # what is clear gives no colour to the edge
        one = one.reshape(fleet.cell, 2, fleet.cell, 2, 4).mean((1, 3))
        one[..., :3] /= np.maximum(one[..., 3:] / 255, .01)
        sprite = Image.fromarray(np.clip(one, 0, 255).astype("u1"))
        under = trail_of(fleet, k % fleet.turns, sprite)
        sheet.paste(Image.alpha_composite(under, sprite), (k % fleet.turns * fleet.cell, k // fleet.turns * fleet.cell))
    return sheet


def trail_of(fleet, turn, sprite):
    """A boat's wake, or a car's shadow."""
    angle = turn / fleet.turns * math.tau
    scale = 4 * fleet.cell / fleet.metres
    alpha = np.asarray(sprite)[..., 3]
    half = np.hypot(*(np.argwhere(alpha > 99) - fleet.cell / 2).T).max() / fleet.cell * fleet.metres * .9

    def at(across, ahead):
        x, z = across * math.cos(angle) + ahead * math.sin(angle), ahead * math.cos(angle) - across * math.sin(angle)
        return fleet.cell * 2 + x * scale, fleet.cell * 2 - z * scale * SIGHT[1]

    mask = Image.new("L", (fleet.cell * 4, fleet.cell * 4))
    draw = ImageDraw.Draw(mask)
    if fleet is BOATS:
        wide = half * .32
        for side in (-1, 1):
            draw.polygon([
                at(side * wide * .3, half * .7),
                at(side * wide * 1.5, -half * 1.5),
                at(side * wide * .8, -half * 1.3)
            ], 150)
        draw.polygon([
            at(-wide * .6, -half * .6),
            at(wide * .6, -half * .6),
            at(wide * .3, -half * 1.7),
            at(-wide * .3, -half * 1.7)
        ], 110)
        colour, soft = (235, 248, 255), 12
    else:
        draw.polygon([at(-1.1, -2.3), at(1.1, -2.3), at(1.1, 2.3), at(-1.1, 2.3)], 150)
        colour, soft = (14, 18, 30), 9
    mask = mask.filter(ImageFilter.GaussianBlur(soft)).resize((fleet.cell, fleet.cell), Image.LANCZOS)
    inwards = np.minimum(np.arange(fleet.cell), np.arange(fleet.cell)[::-1]) / (fleet.cell * .15)
    mask = Image.fromarray((np.asarray(mask) * np.clip(np.minimum(inwards[:, None], inwards), 0, 1)).astype("u1"))
    trail = Image.new("RGBA", mask.size, colour)
    trail.putalpha(mask)
    return trail


def save_sprites(sheet, name):
    file = ART / f"backdrops/{name}.png"
    sheet.save(file)
    subprocess.run(["pngquant", "--force", "--strip", "--speed", "1", "--output", file, "256", file], check=True)


def photograph_traffic(show):
    for name, fleet in (("cars", CARS), ("boats", BOATS)):
        save_sprites(sprites_of(fleet, show), f"map_{name}")


def write_stops():
    """Equally far apart on each chapter's road, with the points between them."""
    bends = 4  # from stop to stop
    chapters_bar = 158  # with the room that a stop's ring needs above it
    with open(CONTENT / "tables/MapStop.tsv", "w", encoding="utf-8") as table:
        print("id", "x", "y", "way", sep="\t", file=table)
        for chapter, plan in MAPS.items():
            line = bend(plan.road)
            length = np.linalg.norm(np.diff(line, axis=0), axis=1).sum()
            points = np.round(along(line, length / (STOPS - 1) / bends)).astype(int)
            points[:, 1] = np.minimum(points[:, 1], plan.camera.size[1] - chapters_bar)
            for stop in range(STOPS):
                way = points[max(stop - 1, 0) * bends + 1:stop * bends]
                print(f"Main_{chapter:02}_{stop + 1:02}", *points[stop * bends], " ".join(f"{x},{y}" for x, y in way),
                      sep="\t", file=table)


if __name__ == "__main__":
    if len(sys.argv) > 1:
        program, chapters = sys.argv[1], [int(chapter) for chapter in sys.argv[2:]]
        for number in chapters or MAPS:
            make_map(number, program)
        if not chapters:
            photograph_traffic(program)
    write_stops()
