"""Parts of the districts put together into one scene, for whoever photographs more of the city than a mission has.
Needs python3-numpy and python3-pil."""
import json
import math
import re
import shutil
import struct
import subprocess
from pathlib import Path
from typing import Callable, NamedTuple
from xml.etree import ElementTree

import numpy as np
from PIL import Image

CONTENT = Path(__file__).resolve().parents[2]
NUMBERS = {5120: "i1", 5121: "u1", 5123: "u2", 5125: "u4", 5126: "f4"}
WIDTHS = {"SCALAR": 1, "VEC2": 2, "VEC3": 3, "VEC4": 4}
PAVING = (23139, 20416, 16058, 61423)
SEA = -2.2
MARK = np.array((0, 1, 0))  # from a point to its mark
MIRROR = (-1, 1, 1)  # files are right-handed, the world is not


class Part(NamedTuple):
    """Of a district: the triangles for which `keep(node, low, high)` holds, by its own corners in the game's world."""
    district: str
    keep: Callable
    position: tuple = (0, 0, 0)
    yaw: float = 0

    def place(self, points):
        """Where in the made-up scene the district's own points lie."""
        angle = math.radians(self.yaw)
        x, y, z = np.transpose(points)
        turned = x * math.cos(angle) + z * math.sin(angle), y, z * math.cos(angle) - x * math.sin(angle)
        return np.transpose(turned) + self.position


def everything(node, low, high):
    return np.ones(len(low), bool)


def within(left, near, right, far, top=99):
    return lambda node, low, high: np.all((low >= (left, -9, near)) & (high <= (right, top, far)), axis=1)


def is_far(node):
    return node.startswith("far") or node == "facades"


def load(path):
    """What a model's file describes, and what reads one of its accessors."""
    content = path.read_bytes()
    size = struct.unpack("<I", content[12:16])[0]
    tree, data = json.loads(content[20:20 + size]), content[28 + size:]

    def read(index):
        like = tree["accessors"][index]
        view = tree["bufferViews"][like["bufferView"]]
        kind, width = np.dtype(NUMBERS[like["componentType"]]), WIDTHS[like["type"]]
        steps = view.get("byteStride", kind.itemsize * width), kind.itemsize
        start = view.get("byteOffset", 0) + like.get("byteOffset", 0)
        return np.ndarray((like["count"], width), kind, data, start, steps), like

    return tree, read


class Model:
    """A model's file in the making, of triangles from others."""

    def __init__(self):
        self.tree = {
            "asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": []}], "materials": [], "bufferViews": [],
            "accessors": [], "meshes": [], "nodes": [], "extensionsUsed": ["KHR_mesh_quantization"],
            "extensionsRequired": ["KHR_mesh_quantization"]
        }  # yapf: disable
        self.data = bytearray()

    def add_numbers(self, values, like):
        """As an accessor; `like` tells their type."""
        if values.dtype.itemsize * values.shape[1] % 4 and like["type"] != "SCALAR":
            values = np.pad(values, ((0, 0), (0, 4 - values.shape[1])))
        data = values.tobytes()
        view = {"buffer": 0, "byteOffset": len(self.data), "byteLength": len(data)}
        if values.dtype.itemsize == 1:
            view["byteStride"] = 4
        self.data += data + bytes(-len(data) % 4)
        self.tree["bufferViews"].append(view)
        limits = {"min": values.min(0).tolist(), "max": values.max(0).tolist()} if "min" in like else {}
        self.tree["accessors"].append(
            {**like, **limits, "count": len(values), "bufferView": len(self.tree["bufferViews"]) - 1})
        return len(self.tree["accessors"]) - 1

    def add_triangles(self, corners, indices, material):
        """`corners` has pairs of values and an accessor that is like theirs, by what they mean."""
        used, indices = np.unique(indices, return_inverse=True)
        self.tree["materials"].append(material)
        count = {"componentType": 5125, "type": "SCALAR"}
        return {
            "attributes": {name: self.add_numbers(values[used], like)
                           for name, (values, like) in corners.items()},
            "indices": self.add_numbers(indices.reshape(-1, 1).astype("<u4"),
                                        count), "material": len(self.tree["materials"]) - 1
        }

    def add_node(self, name, primitives, parent=None, **pose):
        self.tree["meshes"].append({"name": name, "primitives": primitives})
        siblings = parent.setdefault("children", []) if parent else self.tree["scenes"][0]["nodes"]
        siblings.append(len(self.tree["nodes"]))
        self.tree["nodes"].append({"name": name, "mesh": len(self.tree["meshes"]) - 1, **pose})
        return self.tree["nodes"][-1]

    def add_file(self, path, keep, pose=None):
        """Without a pose its nodes stay where they are, and on what carries them: horses on their carousel."""
        tree, read = load(path)
        parents = {child: index for index, node in enumerate(tree["nodes"]) for child in node.get("children", ())}
        added = {}
        for index, node in enumerate(tree["nodes"]):
            primitives = []
            for part in tree["meshes"][node["mesh"]]["primitives"] if "mesh" in node else ():
                corners = {name: read(index) for name, index in part["attributes"].items()}
                indices = read(part["indices"])[0].reshape(-1, 3)
                triangles = corners["POSITION"][0][indices] * MIRROR
                kept = indices[keep(node["name"], triangles.min(1), triangles.max(1))]
                if len(kept):
                    primitives.append(self.add_triangles(corners, kept, tree["materials"][part["material"]]))
            if primitives and pose is None:
                own = {key: node[key] for key in ("translation", "rotation", "scale") if key in node}
                added[index] = self.add_node(node["name"], primitives, added.get(parents.get(index)), **own)
            elif primitives:
                self.add_node(node["name"], primitives, **pose)

    def add_flats(self, boxes, height, paint, material):
        """Level rectangles: left, near, right, far."""
        corners = np.array([(-x, height, z) for left, near, right, far in boxes
                            for x, z in ((left, near), (left, far), (right, far), (right, near))], "<f4")  # yapf: disable
        indices = np.array([(k, k + 2, k + 1, k, k + 3, k + 2) for k in range(0, len(corners), 4)])

        def each(value, kind, component, width):
            return np.tile(np.array(value, kind), (len(corners), 1)), {
                "componentType": component, "type": width, "normalized": True
            }  # yapf: disable

        self.add_node(material, [
            self.add_triangles(
                {
                    "POSITION": (corners, {"componentType": 5126, "type": "VEC3", "min": 0}), "NORMAL": each(
                        (0, 127, 0), "i1", 5120, "VEC3"), "COLOR_0": each(paint, "<u2", 5123, "VEC4")
                }, indices, {"name": material})
        ])

    def save(self, path):
        self.tree["buffers"] = [{"byteLength": len(self.data)}]
        text = json.dumps(self.tree).encode()
        text += b" " * (-len(text) % 4)
        with open(path, "wb") as file:
            file.write(struct.pack("<4sII", b"glTF", 2, 28 + len(text) + len(self.data)))
            file.write(struct.pack("<I4s", len(text), b"JSON") + text)
            file.write(struct.pack("<I4s", len(self.data), b"BIN\0") + self.data)


class Camera(NamedTuple):
    position: tuple
    target: tuple
    field_of_view: float
    size: tuple  # of its picture

    def look(self, point):
        """Where on the picture that point of the world is, or each of them, and how large a metre is there."""
        ahead = np.subtract(self.target, self.position)
        ahead = ahead / np.linalg.norm(ahead)
        right = np.cross((0, 1, 0), ahead)
        right /= np.linalg.norm(right)
        way = np.subtract(point, self.position)
        scale = self.size[1] / 2 / math.tan(math.radians(self.field_of_view / 2)) / (way @ ahead)
        across, up = way @ right, way @ np.cross(ahead, right)
        return np.array(self.size) / 2 + scale[..., None] * np.stack([across, -up], -1), scale


class Cityscape:
    """A copy of the game's data in `folder`, with the made-up scene in it. `show` is the program of that name."""
    OWN = "art", "art/cityscape", "scenes", "templates", "templates/Districts"

    def __init__(self, folder, show, sky, parts, life=(), ground=(), objects=""):
        """sky: as in art/city/sky_*.json
        life: whose people and boats show, but nothing that drives, sails or flies; `keep` chooses from what floats
        ground: bare land, as boxes of left, near, right, far
        objects: whatever else a scene's file may have"""
        self.program, self.data = Path(folder) / "show", Path(folder) / "data"
        packed = Path(show).resolve().parent / "data"
        shutil.copy(show, self.program)
        self.link(packed)
        self.files = dict(line.split(" ", 1)[::-1] for line in (packed / "index.txt").read_text().splitlines())

        model, lamps = Model(), []
        for part in parts:
            half = math.radians(part.yaw) / 2
            x, y, z = part.position
            pose = {"translation": [-x, y, z], "rotation": [0, -math.sin(half), 0, math.cos(half)]}
            model.add_file(CONTENT / f"art/city/{part.district}.glb", part.keep, pose)
            for lamp in json.loads((CONTENT / f"art/city/{part.district}.json").read_text())["lamps"]:
                place = np.array([lamp["pos"]]) * MIRROR
                if part.keep("lamp", place, place)[0]:
                    lamps.append({**lamp, "pos": (part.place(place)[0] * MIRROR).tolist()})
        if ground:
            model.add_flats(ground, -.1, PAVING, "masonry")
        self.model = model
        self.save_model()
        self.write("art/cityscape/city.json",
                   json.dumps({"lamps": lamps, "water": [{"pos": [0, SEA, 0], "heading": 0}]}))
        self.write("art/cityscape/sky_made.json", json.dumps(sky))
        # Nobody walks here, but without something to stand on it would be a mere backdrop.
        files = "cityscape/city.glb", "city/cj_home_col.glb", "cityscape/city.json", "cityscape/sky_made.json"
        self.write("resources.tsv", (packed / "resources.tsv").read_text() + f"Cityscape\tscene\t{'|'.join(files)}\n")
        objects += "".join(self.add_life(number, part) for number, part in enumerate(life))
        self.write(
            "scenes/Cityscape.xml", '<scene><object name="District" layer="Layer_Scene">'
            f'<District scene="Cityscape"/></object>{objects}</scene>')

    def save_model(self):
        self.model.save(self.data / "art/cityscape/city.glb")
        self.index("art/cityscape/city.glb")

    def mark(self, points):
        """From now on lamps of a colour that nothing else has hang above them."""
        for x, y, z in points + MARK:
            self.model.add_flats([(x - .7, z - .7, x + .7, z + .7)], y, (65535, 0, 65535, 65535), "glow")
        self.save_model()

    def link(self, packed, within=""):
        """All but the folders that get files of their own."""
        (self.data / within).mkdir()
        for entry in (packed / within).iterdir() if (packed / within).exists() else ():
            name = f"{within}/{entry.name}".lstrip("/")
            if name not in self.OWN:
                (self.data / name).symlink_to(entry)
        for name in self.OWN:
            if name.rpartition("/")[0] == within:
                self.link(packed, name)

    def write(self, name, content):
        (self.data / name).unlink(missing_ok=True)
        (self.data / name).write_text(content)
        self.index(name)

    def index(self, name):
        self.files[name] = (self.data / name).stat().st_size
        (self.data / "index.txt").unlink(missing_ok=True)
        (self.data / "index.txt").write_text("".join(f"{size} {name}\n" for name, size in self.files.items()))

    def add_life(self, number, part):
        pieces, file = Model(), f"art/cityscape/life_{number}.glb"
        pieces.add_file(CONTENT / f"art/city/{part.district}_life.glb", part.keep)
        pieces.save(self.data / file)
        self.index(file)
        life = (CONTENT / f"templates/Districts/{part.district.upper()}.xml").read_text()
        life = re.sub(r'    <object name="City(Lane|Voyage|Birds)\d*">.*?\n    </object>\n', "", life, flags=re.S)
        self.write(f"templates/Districts/Life_{number}.xml", life.replace(f"art/city/{part.district}_life.glb", file))
        scene = ElementTree.parse(CONTENT / f"scenes/{part.district.upper()}_Sunny.xml").getroot()
        others = [
            ElementTree.tostring(child, "unicode") for child in scene if child.get("name") not in ("District", "Life")
        ]
        position = " ".join(map(str, part.position))
        return (f'<object name="Alive" layer="Layer_Scene" position="{position}" angles="0 {part.yaw} 0">'
                f'<object name="Life" template="Districts/Life_{number}"/>{"".join(others)}</object>')

    def photograph(self, camera, moment=0):
        """Twice as sharp as asked for, then scaled down."""
        width, height = (2 * side for side in camera.size)
        file = self.program.with_name("picture.png")
        subprocess.run([
            self.program, "Cityscape", "--from", " ".join(map(str, camera.position)), "--towards", " ".join(
                map(str, camera.target)), "--fov",
            str(camera.field_of_view), "--size", f"{width}x{height}", "--at",
            str(moment), "--out", file
        ], check=True, stdout=subprocess.DEVNULL)
        return Image.open(file).convert("RGB").resize(camera.size, Image.LANCZOS)
