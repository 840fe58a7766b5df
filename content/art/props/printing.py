"""Print on things, in the type of the game's windows."""
from functools import cache

import bpy
from mathutils import Vector as V

TYPE = "/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf"


def letters(m, text, at, h, col, u=(1, 0, 0), w=(0, 1, 0), slant=0, align='CENTER'):
    """Capitals are about h high; u runs along the line, w up. Slanted, it passes for handwriting."""
    mesh = outlines(text, shear=slant, align_x=align, resolution_u=3)
    k = h / capital_height()
    ids = [m.vert(V(at) + V(u) * v.co.x * k + V(w) * (v.co.y * k - h / 2)) for v in mesh.vertices]
    for f in mesh.polygons:
        m.face([ids[i] for i in f.vertices][::1 if f.normal.z > 0 else -1], col)


def caption(m, text, at, h, col):
    """On a front."""
    letters(m, text, at, h, col, w=(0, 0, 1))


def outlines(text, **settings):
    curve = bpy.data.curves.new("text", 'FONT')
    curve.body, curve.font = text, bpy.data.fonts.load(TYPE, check_existing=True)
    for name, value in settings.items():
        setattr(curve, name, value)
    return bpy.data.meshes.new_from_object(bpy.data.objects.new("text", curve))


@cache
def capital_height():
    return max(v.co.y for v in outlines("H").vertices)


@cache
def width(text):
    """Of a line whose capitals are 1 high."""
    across = [v.co.x for v in outlines(text).vertices]
    return (max(across) - min(across)) / capital_height()
