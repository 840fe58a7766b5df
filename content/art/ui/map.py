"""The campaign's map: each chapter's picture, and where on it its missions' stops lie, which is where they play.
python3 map.py SHOW [CHAPTER...]     SHOW is build/develop/show. Needs python3-numpy and python3-pil.
Writes backdrops/map_CHAPTER.jpg and ../../tables/MapStop.tsv."""
import csv
import math
import subprocess
import sys
import tempfile
from pathlib import Path
from typing import NamedTuple
from xml.etree import ElementTree

import numpy as np
from PIL import Image, ImageEnhance

ART = Path(__file__).resolve().parent
CONTENT = ART.parents[1]
SIZE = (1600, 900)  # units of the window
SHARPNESS = 1.68  # pixels to the unit
# What the window's buttons never cover, however the map is moved: left, top, right, bottom.
FREE = (166, 150, 1126, 762)
APART = 76  # from stop to stop
WHEEL = np.array([0, 62])  # from a stop to its wheel


def pixels(units):
    return tuple(np.round(np.multiply(units, SHARPNESS)).astype(int))


class View(NamedTuple):
    """A part of a chapter's picture, and the camera that sees it."""
    district: str
    sky: str
    position: tuple
    target: tuple
    field_of_view: float
    grade: tuple = (1, 1)  # colour and brightness: the town is paler than the sea
    box: tuple = (0, 0, *SIZE)

    def size(self):
        return np.subtract(self.box[2:], self.box[:2])

    def place(self, point):
        """Of a point of the world, on the chapter's picture."""
        ahead = np.subtract(self.target, self.position)
        ahead = ahead / np.linalg.norm(ahead)
        right = np.cross((0, 1, 0), ahead)
        right /= np.linalg.norm(right)
        way = np.subtract(point, self.position)
        scale = self.size()[1] / 2 / math.tan(math.radians(self.field_of_view / 2)) / (way @ ahead)
        return np.add(self.box[:2], self.box[2:]) / 2 + scale * np.array([way @ right, -(way @ np.cross(ahead, right))])

    def photograph(self):
        width, height = self.size() * 2
        with tempfile.NamedTemporaryFile(suffix=".png") as file:
            subprocess.run([
                sys.argv[1], f"{self.district}_{self.sky}", "--from", " ".join(map(str, self.position)), "--towards",
                " ".join(map(str, self.target)), "--fov", str(self.field_of_view), "--size",
                f"{width}x{height}", "--out", file.name
            ], check=True, stdout=subprocess.DEVNULL)
            size = pixels(self.size())
            picture = Image.open(file.name).convert("RGB").resize(size, Image.LANCZOS)
        colour, brightness = self.grade
        return ImageEnhance.Brightness(ImageEnhance.Color(picture).enhance(colour)).enhance(brightness)


CHAPTERS = {
    1: [View("CJ_01", "Sunny", (21, 124, 78), (24, 0, -16), 50, (1.35, 1.03))],
    2: [View("CJ_02", "Sunny", (-20, 152, -112), (18, 0, 13), 50)],
    3: [View("CJ_03", "Sunny", (-38, 192, -160), (14, 15, -10), 50)],
    # All the town: the square on the left, beside it harbour and terraces.
    4: [
        View("CJ_01", "Night", (36, 112, 62), (38, 0, -26), 50, (1.25, 1.35), (0, 0, 850, 900)),
        View("CJ_02", "Dusk", (17, 150, -110), (55, 0, 15), 50, (1.1, 1.12), (856, 0, 1600, 447)),
        View("CJ_03", "Dusk", (8, 190, -174), (60, 15, -24), 50, (1.05, 1.08), (856, 453, 1600, 900)),
    ],
}


def rows_of(path):
    with open(path, encoding="utf-8") as table:
        return list(csv.DictReader(table, delimiter="\t"))


def numbers(text):
    return np.array([float(number) for number in text.split()])


def turn(angles):
    """Pitch, yaw and roll as a matrix."""
    (sx, sy, sz), (cx, cy, cz) = np.sin(np.radians(angles)), np.cos(np.radians(angles))
    pitch = np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]])
    yaw = np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]])
    return yaw @ pitch @ np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]])


def find(parent, name, origin=np.zeros(3), axes=np.eye(3)):
    """Where in the world the template's object of that name stands."""
    for child in parent:
        if child.tag not in ("object", "node"):
            continue
        position = origin + axes @ numbers(child.get("position", "0 0 0"))
        if child.get("name") == name:
            return position
        found = find(child, name, position, axes @ turn(numbers(child.get("angles", "0 0 0"))))
        if found is not None:
            return found
    return None


def spread(places, have_wheel, lows, highs):
    """Moves the stops apart where they would touch, each no further from its place than it must."""
    stops = places.copy()
    owners = [*range(len(stops)), *np.flatnonzero(have_wheel)]
    shifts = np.array([(0, 0)] * len(stops) + [tuple(WHEEL)] * int(np.sum(have_wheel)), float)
    for step in range(4000):
        stops += (places - stops) * 0.02 * (1 - step / 4000)
        discs = stops[owners] + shifts
        for i in range(len(discs)):
            way = discs - discs[i]
            distance = np.hypot(*way.T)
            for j in np.flatnonzero((distance < APART) & (np.array(owners) != owners[i])):
                push = way[j] / max(distance[j], 1e-3) * (APART - distance[j]) * 0.25
                stops[owners[j]] += push
                stops[owners[i]] -= push
        stops = np.clip(stops, lows, highs - np.outer(have_wheel, WHEEL))
    return stops


def stops_of(chapter):
    scenes = {row["id"]: row["scene"] for row in rows_of(CONTENT / "tables/Level.tsv")}
    wheels = {row["id"] for row in rows_of(CONTENT / "tables/Mission.tsv") if row["getSpin"]}
    missions, places, lows, highs = [], [], [], []
    for row in rows_of(ART / "places/places.tsv"):
        mission = row["mission"]
        if not mission.startswith(f"Main_{chapter:02}") or int(mission[-2:]) > 35:  # bosses have a window of their own
            continue
        template = ElementTree.parse(CONTENT / f"templates/Bundles/MissionPrefabs/{mission}.xml").getroot()
        view = next(view for view in CHAPTERS[chapter] if scenes[mission].startswith(view.district))
        missions.append(mission)
        places.append(view.place(find(template, row["object"])))
        lows.append(np.maximum(FREE[:2], np.add(view.box[:2], APART / 2)))
        highs.append(np.minimum(FREE[2:], np.subtract(view.box[2:], APART / 2)))
    have_wheel = np.array([mission in wheels for mission in missions])
    return dict(zip(missions, spread(np.array(places), have_wheel, np.array(lows), np.array(highs))))


def picture_of(chapter):
    picture = Image.new("RGB", pixels(SIZE), "#0B1119")
    for view in CHAPTERS[chapter]:
        picture.paste(view.photograph(), pixels(view.box[:2]))
    return picture


if __name__ == "__main__":
    for number in [int(chapter) for chapter in sys.argv[2:]] or CHAPTERS:
        picture_of(number).save(ART / f"backdrops/map_{number}.jpg", quality=80, optimize=True, progressive=True)
    with open(CONTENT / "tables/MapStop.tsv", "w", encoding="utf-8") as table:
        print("id", "x", "y", sep="\t", file=table)
        for number in CHAPTERS:
            for mission, (x, y) in stops_of(number).items():
                print(mission, round(x), round(y), sep="\t", file=table)
