"""Words on walls, in the typeface of the game's titles, and Pellamar's names."""
import functools
import itertools

import bpy

FONT = "/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf"
# Each with its strip of goods.png, counted from 1; its name, and its wares.
SHOPS = itertools.cycle(
    enumerate((("CAFÉ LUMEN", "COFFEE", "CAKES"), ("PFEIL & SON", "CLOCKS", "KEYS"),
               ("THE BRASS KETTLE", "TEA", "SOUP"), ("VANE", "FISH", "ICE"), ("LOOM OPTICS", "LENSES", "MAPS"),
               ("LA FONTANA", "WINE", "PASTA"), ("PELLAMAR POST", "NEWS", "INK"), ("HASK", "BOXES", "VANS"),
               ("MILLE FLEURS", "ROSES", "SEEDS"), ("QUIST", "HATS", "MAGIC"), ("CORDE", "PIANOS", "MUSIC"),
               ("OSTER", "BREAD", "BUNS"), ("LOCKE & CO", "SAFES", "LOCKS"), ("SARK", "PILLS", "SOAP"),
               ("THE ANCHOR", "ALE", "PIES"), ("MOSS", "GOWNS", "GLOVES"), ("TULL", "BOOKS", "PRINTS")), 1))
BLADES = ("BAR", "CAFE", "HOTEL", "JAZZ", "DELI", "KINO", "TAXI", "LOANS")


@functools.lru_cache(None)
def outline(text, smooth):
    """-> points, with capitals 1 high and the middle at x = 0; triangles; width; the font's own height of capitals."""
    curve = bpy.data.curves.new("text", 'FONT')
    curve.body, curve.font, curve.resolution_u, curve.space_character = text, bpy.data.fonts.load(
        FONT, check_existing=True), smooth, 1.08
    me = bpy.data.meshes.new_from_object(bpy.data.objects.new("text", curve))
    P = [v.co.xy.copy() for v in me.vertices]
    lo, hi = min(p.x for p in P), max(p.x for p in P)
    k = 1 / (max(p.y for p in P) if text == "H" else outline("H", 1)[3])
    faces = [tuple(f.vertices)[::1 if f.normal.z > 0 else -1] for f in me.polygons]
    return [((p.x - (lo + hi) / 2) * k, p.y * k) for p in P], faces, (hi - lo) * k, 1 / k


def write(W, text, x, z, h, out, col, most=99, smooth=None):
    """On wall W, with its middle at (x, z): capitals h high, or less if it would be wider than `most`."""
    P, faces, width, _ = outline(text, smooth or (2 if h > .7 else 1))
    h = min(h, most / width)
    ids = [W.m.vert(W.p(x + a * h, z + (b - .5) * h, out)) for a, b in P]
    for f in faces:
        W.m.face([ids[i] for i in f], col)
