"""Puts together binary glTF 2.0 files, and reads their numbers. Each kit of the art adds its own meshes and nodes."""
import json
from pathlib import Path

import numpy as np

from shared.glb_file import read, write

VERTICES, INDICES = 34962, 34963  # what a view of the buffer is for
NUMBERS = {'int8': 5120, 'uint8': 5121, 'uint16': 5123, 'uint32': 5125, 'float32': 5126}
WIDTHS = {'SCALAR': 1, 'VEC2': 2, 'VEC3': 3, 'VEC4': 4, 'MAT4': 16}


class Glb:
    """A file in the making: `json` is what it says, `buffer` its numbers. Entries know each other by their index."""

    def __init__(self, maker, **scene):
        self.buffer = bytearray()
        self.common_view = None
        self.json = dict(asset=dict(version="2.0", generator=maker), scene=0, scenes=[dict(scene, nodes=[])])

    def add(self, key, entry):
        entries = self.json.setdefault(key, [])
        entries.append(entry)
        return len(entries) - 1

    def view(self, data, **more):
        self.buffer += bytes(-len(self.buffer) % 4)
        self.buffer += data
        return self.add('bufferViews',
                        dict(buffer=0, byteOffset=len(self.buffer) - len(data), byteLength=len(data), **more))

    def accessor(self, array, kind, target=None, normalized=False, span=False):
        """span: with its least and greatest numbers, which readers want of places and times."""
        array = np.ascontiguousarray(array)
        view = dict(target=target) if target else {}
        if array.dtype == np.int8:  # as fine as the game keeps normals; the fourth number fills up
            view['byteStride'] = 4
            self.json['extensionsUsed'] = self.json['extensionsRequired'] = ["KHR_mesh_quantization"]
        data = array.tobytes()
        place = dict(bufferView=self.view(data, **view)) if self.common_view is None else self.within_common_view(data)
        entry = dict(place, componentType=NUMBERS[array.dtype.name], count=len(array), type=kind)
        if normalized:
            entry['normalized'] = True
        if span:
            entry['min'], entry['max'] = ([float(x) for x in np.atleast_1d(end)]
                                          for end in (array.min(0), array.max(0)))
        return self.add('accessors', entry)

    def share_view(self):
        """From here on all accessors lie in one view: thousands of short ones would else need as many."""
        self.common_view = self.view(b"")

    def within_common_view(self, data):
        view = self.json['bufferViews'][self.common_view]
        self.buffer += bytes(-len(self.buffer) % 4)
        offset = len(self.buffer) - view['byteOffset']
        self.buffer += data
        view['byteLength'] = offset + len(data)
        return dict(bufferView=self.common_view, byteOffset=offset)

    def corners(self, triangles):
        """An accessor of which corners the triangles join, as short as it can be."""
        corners = np.ravel(triangles)
        return self.accessor(corners.astype(np.uint16 if corners.max() < 65535 else np.uint32), "SCALAR", INDICES)

    def material(self, name, **look):
        """The material of that name, described when it is first used."""
        for i, known in enumerate(self.json.get('materials', [])):
            if known['name'] == name:
                return i
        return self.add('materials', dict(name=name, **look))

    def hang(self, node, parent=None):
        """Adds a node under that one, or else to the scene."""
        i = self.add('nodes', node)
        if parent is None:
            self.json['scenes'][0]['nodes'].append(i)
        else:
            self.json['nodes'][parent].setdefault('children', []).append(i)
        return i

    def save(self, path):
        """-> its bytes. A file that says the same already is left alone."""
        self.json['buffers'] = [dict(byteLength=len(self.buffer))]
        self.buffer += bytes(-len(self.buffer) % 4)
        if not says(path, self.json, self.buffer):
            write(path, self.json, self.buffer)
        return Path(path).stat().st_size


def noted(**notes):
    """What the game must know of a clip, which its animation in the file takes along:

        "extras": {"loop": true, "groundSpeed": 1.5, "events": [{"at": 0.42, "call": "PlayAudio", "index": 0}]}

    An event calls the function of that name on the components beside the animator, with `index` when there is one. A
    hand-made file gives the same as custom properties of its actions."""
    told = {name: value for name, value in notes.items() if value}
    return dict(extras=told) if told else {}


def rows(model, buffer, accessor):
    """What an accessor holds, as the game takes it: shares, where whole numbers stand for them."""
    entry = model['accessors'][accessor]
    view = model['bufferViews'][entry['bufferView']]
    number = np.dtype(next(name for name, code in NUMBERS.items() if code == entry['componentType']))
    width = WIDTHS[entry['type']]
    step = view.get('byteStride', width * number.itemsize) // number.itemsize
    start = view.get('byteOffset', 0) + entry.get('byteOffset', 0)
    found = np.frombuffer(buffer, number, entry['count'] * step, start).reshape(-1, step)[:, :width].astype(float)
    return found / np.iinfo(number).max if entry.get('normalized') else found


def says(path, model, buffer):
    """Whether the game would find the same there."""
    unread = "asset", "scene", "buffers", "extensionsRequired"
    told = lambda m: {key: value for key, value in m.items() if key not in unread}
    if not Path(path).exists():
        return False
    known, numbers = read(path)
    return numbers == buffer and told(known) == told(json.loads(json.dumps(model)))
