"""Tells size, triangles, draws and nodes of each model, and fails if one is faulty.  Needs python3-numpy.
models.py              all of them
models.py crane drum   those with one of these words in their name"""
import pathlib
import sys

import numpy as np

HERE = pathlib.Path(__file__).resolve().parent
sys.path.append(str(HERE.parent))
from shared import glb

# Each material is a draw. A car also has polished paint and tinted glass, and a piece of road is a whole landscape.
MOST_MATERIALS, MOST_OF_CARS, MOST_OF_RACES = 4, 5, 8


class Model:

    def __init__(self, path):
        self.most_materials = MOST_OF_CARS if path.parent.name == "vehicles" else MOST_MATERIALS
        if path.name.startswith(("road_", "car_", "shown_")):
            self.most_materials = MOST_OF_RACES
        self.json, self.numbers = glb.read(path)
        self.nodes = self.json["nodes"]

    def read(self, accessor):
        return glb.rows(self.json, self.numbers, accessor)

    def primitives(self, node):
        return self.json["meshes"][node["mesh"]]["primitives"] if "mesh" in node else []

    def corners(self, indices, outer=np.eye(4)):
        """Of all that is seen at first, in the model's space."""
        for node in (self.nodes[i] for i in indices):
            if is_hidden(node):
                continue
            placed = outer @ matrix(node)
            if not node["name"].endswith("_col"):
                for primitive in self.primitives(node):
                    yield self.read(primitive["attributes"]["POSITION"]) @ placed[:3, :3].T + placed[:3, 3]
            yield from self.corners(node.get("children", []), placed)

    def faults(self):
        names = [node["name"] for node in self.nodes]
        if len(set(names)) < len(names):
            yield "two nodes share a name"
        if len(self.json["materials"]) > self.most_materials:
            yield f"more than {self.most_materials} materials"
        for node in self.nodes:
            for primitive in self.primitives(node):
                attributes = primitive["attributes"]
                places = self.read(attributes["POSITION"])
                if self.read(primitive["indices"]).max() >= len(places):
                    yield "a triangle without a corner"
                if not np.isfinite(places).all():
                    yield "a corner that is nowhere"
                if "NORMAL" in attributes:
                    lengths = np.linalg.norm(self.read(attributes["NORMAL"]), axis=1)
                    if (abs(lengths - 1) > .02).any():
                        yield "a normal that isn't one metre long"


def is_hidden(node):
    return node.get("extras", {}).get("hidden", False)


def matrix(node):
    x, y, z, w = node.get("rotation", (0, 0, 0, 1))
    turn = np.array([[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                     [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                     [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]])
    placed = np.eye(4)
    placed[:3, :3] = turn * np.array(node.get("scale", (1, 1, 1)))
    placed[:3, 3] = node.get("translation", (0, 0, 0))
    return placed


def row(path, model):
    drawn = [
        primitive for node in model.nodes if not node["name"].endswith("_col") and not is_hidden(node)
        for primitive in model.primitives(node)
    ]
    size = np.ptp(np.concatenate(list(model.corners(model.json["scenes"][0]["nodes"]))), axis=0)
    triangles = sum(len(model.read(primitive["indices"])) // 3 for primitive in drawn)
    nodes = " ".join(f"({node['name']})" if is_hidden(node) else node["name"] for node in model.nodes)
    kilobytes = path.stat().st_size // 1024
    return [path.relative_to(HERE), *(f"{side:.2f}" for side in size), triangles, len(drawn), kilobytes, nodes]


def main(words):
    """-> whether a model is faulty."""
    faulty = False
    print("file", "width", "height", "length", "triangles", "draws", "KB", "nodes (hidden at first: in brackets)",
          sep="\t")
    for path in sorted(HERE.glob("*/*.glb")):
        if words and not any(word in path.stem for word in words):
            continue
        model = Model(path)
        print(*row(path, model), sep="\t")
        for fault in sorted(set(model.faults())):
            print(f"{path.relative_to(HERE)}: {fault}", file=sys.stderr)
            faulty = True
    return faulty


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
