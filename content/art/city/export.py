"""Writes the files of a scene: NAME.glb (what stands there), NAME_life.glb (what moves), NAME_col.glb (what rays hit) and
NAME.json (its places)."""
import json
import os
import sys
import time
from math import cos, radians, sin

import numpy as np

from baking import bake
from feet import leave_out_hidden, shade_feet
from kit import COAT, FACADE, FOLDING, FOLIAGE, FRONDS, GLASS, GLOW, MEADOW, PALETTE, PUDDLE, SHADE, WATER, WINDOW, WOODED
from shared.made import CANVAS, GRASS, LEAVES, PALM, SAND
from shared import glb
from sightlines import Sightlines

HERE = os.path.dirname(os.path.abspath(__file__))
LOOKS = {
    "palette": dict(pbrMetallicRoughness=dict(metallicFactor=0, roughnessFactor=.85)),
    "glass": dict(alphaMode="BLEND", pbrMetallicRoughness=dict(metallicFactor=0, roughnessFactor=.08)),
    "glow": dict(emissiveFactor=[1, 1, 1], pbrMetallicRoughness=dict(metallicFactor=0, roughnessFactor=.6)),
}
UNFOLDED = "windows", "facades", "meadow", "far_meadow", "leaves", "far_leaves", "far_woods", "fronds", "parasols"  # nodes with TEXCOORD_0


class Glb(glb.Glb):

    def __init__(self):
        super().__init__("city kit")
        self.ids = {}
        for name in LOOKS:  # in the order of PALETTE, GLASS and GLOW
            self.material(name)

    def material(self, name):
        return super().material(name, **LOOKS.get(name, dict(pbrMetallicRoughness=dict(metallicFactor=0))))

    def node(self, name, primitives, at=None, parent=None):
        node = {"name": name}
        if primitives:
            node["mesh"] = self.add("meshes", {"name": name, "primitives": primitives})
        if at:
            node["translation"] = [round(x, 3) for x in (at.x, at.z, -at.y)]
        self.ids[name] = self.hang(node, self.ids.get(parent))
        return node

    def primitive(self, triangles, places, material=None, normals=None, uv=None, colours=None, lamplight=None):
        used, joined = np.unique(triangles, return_inverse=True)
        up = lambda a: np.stack([a[:, 0], a[:, 2], -a[:, 1]], 1).astype(np.float32)
        attributes = {"POSITION": self.accessor(up(places[used]), "VEC3", glb.VERTICES, span=True)}
        if normals is not None:
            short = np.pad(np.round(up(normals[used]) * 127).astype(np.int8), ((0, 0), (0, 1)))
            attributes["NORMAL"] = self.accessor(short, "VEC3", glb.VERTICES, True)
        if uv is not None:
            attributes["TEXCOORD_0"] = self.accessor(uv[used], "VEC2", glb.VERTICES)
        for name, shares, whole in (("COLOR_0", colours, np.uint16), ("COLOR_1", lamplight, np.uint8)):
            if shares is not None:
                numbers = np.round(np.clip(shares[used], 0, 1) * np.iinfo(whole).max).astype(whole)
                attributes[name] = self.accessor(numbers, "VEC4", glb.VERTICES, True)
        primitive = {"attributes": attributes, "indices": self.corners(joined)}
        return primitive if material is None else {**primitive, "material": material}


def finish(m, name, cells=3, size=250, paint="palette", folder=".", **light):
    """folder: as seen from the scripts; light: how it is baked."""
    started, path = time.time(), os.path.join(HERE, folder, name)
    if paint == "masonry":
        shade_feet(m)
        leave_out_hidden(m)
    baked = bake(m, **light)
    if m.pieces:
        write_pieces(m, f"{path}_life.glb", baked)
    drawn = write_scenery(f"{path}.glb", baked, cells, size, paint)
    solid = write_solids(m, f"{path}_col.glb")
    if m.places:
        write_places(m, f"{path}.json", baked.surroundings)
    print(
        f"SCENE {name}: {drawn}, collision {solid} triangles, {({kind: len(all_) for kind, all_ in m.places.items()})}, "
        f"{time.time() - started:.0f} s")


def finish_pieces(m, name):
    """Writes name.glb of nothing but pieces, which don't shade each other."""
    m.flatz(0, 0, 1, 1, -99, '#000000')  # the bake needs something to cast its rays at
    write_pieces(m, os.path.join(HERE, f"{name}.glb"), bake(m))
    print(f"PIECES {name}: {', '.join(m.pieces)}")


def leave():
    """Ends Blender at once (3.4 may crash while it tidies up)."""
    sys.stdout.flush()
    os._exit(0)


# ---------------------------------------------------------------- what stands there
def write_scenery(path, baked, cells, size, paint):
    """-> what to tell of it."""
    shown = (baked.pieces == "") & ~(baked.far & unseen(baked.places[baked.triangles], size))
    triangles, far = baked.triangles[shown], baked.far[shown]
    surfaces = drawn_as(baked, triangles, baked.surfaces[shown], paint)
    file, draws = Glb(), 0

    def node(name, those, material):
        nonlocal draws
        if those.any():
            uv = baked.uv if name in UNFOLDED else None
            lamplight = None if name.startswith("far") else baked.lamplight
            file.node(
                name,
                [file.primitive(triangles[those], baked.places, material, baked.normals, uv, baked.colours, lamplight)])
            draws += 1

    middles = baked.places[triangles].mean(1)
    column, row = np.clip(((middles[:, :2] / size + .5) * cells).astype(int), 0, cells - 1).T
    for x in range(cells):
        for y in range(cells):
            here = (surfaces == PALETTE) & ~far & (column == x) & (row == y)
            node(f"chunk_{x}_{y}", here, file.material(paint))
    side = ((np.degrees(np.arctan2(middles[:, 0], middles[:, 1])) + 405) % 360 // 90).astype(int)
    for k, name in enumerate(("north", "east", "south", "west")):
        node(f"far_{name}", (surfaces == PALETTE) & far & (side == k), file.material(paint))
    for name, surface in (("meadow", MEADOW), ("leaves", FOLIAGE)):
        node(name, (surfaces == surface) & ~far, file.material(name))
        node(f"far_{name}", (surfaces == surface) & far, file.material(name))
    node("glow", (surfaces == GLOW) & ~far, GLOW)
    for name, surface in (("windows", WINDOW), ("facades", FACADE)):
        if (surfaces == surface).any():
            node(name, surfaces == surface, file.material(name[:-1]))
    node("far_woods", surfaces == WOODED, file.material("woods"))
    node("far_glow", (surfaces == GLOW) & far, GLOW)
    node("far_glass", (surfaces == GLASS) & far, GLASS)
    node("glass", (surfaces == GLASS) & ~far, GLASS)
    node("coats", surfaces == COAT, file.material("coat"))
    node("water", surfaces == WATER, file.material("water"))
    node("fronds", surfaces == FRONDS, file.material("fronds"))
    node("feet", surfaces == SHADE, file.material("feet"))
    node("puddles", surfaces == PUDDLE, file.material("puddles"))
    node("parasols", surfaces == FOLDING, file.material(paint))
    megabytes = file.save(path) / 1e6
    return f"{len(triangles)} triangles ({far.sum()} far), {len(baked.places)} vertices, {draws} draws, {megabytes:.1f} MB"


def unseen(corners, size, beyond=130):
    """Which triangles out there lie below the sea, or show their backs to the whole district and to 150 m above it."""
    a, b, c = (corners[:, i] for i in range(3))
    normals = np.cross(b - a, c - a)
    eyes = [(x, y, z) for x in (-size / 2, size / 2) for y in (-size / 2, size / 2) for z in (-10, 150)]
    back = np.max([((np.array(eye) - a) * normals).sum(1) for eye in eyes], 0) <= 0
    return (np.hypot(a[:, 0], a[:, 1]) > beyond) & (back | (corners[:, :, 2].max(1) < -4))


def drawn_as(baked, triangles, surfaces, paint):
    """What is painted has a shader of its own if it is grass, leaves or canvas, and so has level blue glass: it is water."""
    first = triangles[:, 0]
    stuff = np.round((1 - baked.colours[first, 3]) * 255 / 16)
    painted = surfaces == PALETTE
    own = {FOLIAGE: (LEAVES,), FRONDS: (PALM,), MEADOW: (GRASS,)}
    if paint == "masonry":
        own |= {MEADOW: (GRASS, SAND), FOLDING: (CANVAS,)}
    for surface, stuffs in own.items():
        surfaces = np.where(painted & np.isin(stuff, stuffs), surface, surfaces)
    red, _, blue, clear = baked.colours[first].T
    is_water = (surfaces == GLASS) & (baked.normals[first, 2] > .98) & (clear == 1) & (blue > red * 2)
    return np.where(is_water, WATER, surfaces)


# ---------------------------------------------------------------- what moves
def write_pieces(m, path, baked):
    file = Glb()
    for name, piece in m.pieces.items():
        parent, origin = piece["parent"], piece["origin"]
        node = file.node(name, pieces_primitives(file, name, piece, baked),
                         origin - m.pieces[parent]["origin"] if parent else origin, parent)
        if "heading" in piece:
            half = radians(piece["heading"]) / 2
            node["rotation"] = [0, sin(half), 0, cos(half)]
    file.save(path)


def pieces_primitives(file, name, piece, baked):
    """Lamp light is baked only into what stays in its place, and has a surface of its own."""
    own = piece["surface"]
    places = baked.places - np.array(piece["origin"], np.float32)
    primitives = []
    for surface in (PALETTE, GLASS, GLOW):
        those = (baked.pieces == name) & (baked.surfaces == surface)
        if those.any():
            primitives.append(
                file.primitive(baked.triangles[those], places,
                               file.material(own) if own else surface, baked.normals, baked.uv if own else None,
                               baked.colours, baked.lamplight if own else None))
    return primitives


# ---------------------------------------------------------------- what rays hit, and the places
def write_solids(m, path):
    """-> how many triangles."""
    file, count = Glb(), 0
    for kind, faces in m.col.items():
        if not faces:
            continue
        corners = np.array([tuple(corner) for face in faces for corner in face], np.float32)
        firsts = np.cumsum([0] + [len(face) for face in faces])
        triangles = np.array([(first, first + i, first + i + 1) for face, first in zip(faces, firsts)
                              for i in range(1,
                                             len(face) - 1)])
        count += len(triangles)
        millimetres = np.round(corners * 1000).astype(np.int64)
        _, different, same = np.unique(millimetres, axis=0, return_index=True, return_inverse=True)
        file.node(f"{kind}_col", [file.primitive(same[triangles], corners[different])])
    del file.json["materials"]
    file.save(path)
    return count


def write_places(m, path, drawn):
    if "nests" in m.places:
        Sightlines(m, drawn).note()
    m.places["lamps"] = [{
        "pos": [round(place.x, 2), round(place.z, 2), round(-place.y, 2)],
        "colour": [round(share, 3) for share in colour], "reach": reach
    } for place, colour, reach in m.lights + m.spots]
    rows = lambda places: ",\n    ".join(json.dumps(place, ensure_ascii=False) for place in places)
    kinds = ",\n  ".join(f'"{kind}": [\n    {rows(places)}\n  ]' for kind, places in m.places.items())
    with open(path, "w") as file:
        file.write("{\n  " + kinds + "\n}\n")
