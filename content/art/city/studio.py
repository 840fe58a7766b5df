"""A photographer's studio for things that a shader shows as pictures."""
import os
import sys
from export import leave
from math import pi

import bpy
import numpy as np
from PIL import Image

from kit import GLOW, Mesh
from shared.shapes import linear

SAMPLES = 96
SAMPLES_OF_PAINT = 24
GRAIN = .07
DARKEST = .004  # paint whose light one can tell


def material(name, shines):
    made = bpy.data.materials.new(name)
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    nodes.clear()
    paint = nodes.new('ShaderNodeAttribute')
    paint.attribute_name = "paint"
    surface = nodes.new('ShaderNodeEmission' if shines else 'ShaderNodeBsdfDiffuse')
    if shines:  # lamps of their own throw the light, and with less noise
        seen = nodes.new('ShaderNodeMath')
        seen.operation, seen.inputs[1].default_value = 'MULTIPLY', 1.6
        links.new(nodes.new('ShaderNodeLightPath').outputs['Is Camera Ray'], seen.inputs[0])
        links.new(seen.outputs[0], surface.inputs['Strength'])
    links.new(paint.outputs['Color'], surface.inputs['Color'])
    links.new(surface.outputs[0], nodes.new('ShaderNodeOutputMaterial').inputs['Surface'])
    return made


def light(kind, place, power, size, turn=(0, 0, 0), col=(1, .93, .82)):
    lamp = bpy.data.lights.new("light", 'AREA')
    lamp.energy, lamp.color, lamp.shape, lamp.size, lamp.size_y = power, col, 'RECTANGLE', *size
    thing = bpy.data.objects.new("light", lamp)
    thing.location, thing.rotation_euler = place, turn
    thing.visible_camera = False
    bpy.context.collection.objects.link(thing)


def photograph(furnish, lamps, view, pixels):
    """What `furnish` builds into a mesh, in the light of `lamps`, as arguments for `light`, or without any its bare paint.
    view: where the camera stands, which way it turns, and its settings.  -> the picture's rows from the top, each pixel with
    its linear light and alpha."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    m = Mesh()
    furnish(m)
    me = bpy.data.meshes.new("room")
    me.from_pydata(m.points, [], m.faces)
    paint = me.color_attributes.new("paint", 'FLOAT_COLOR', 'CORNER').data
    for face, col in zip(me.polygons, m.colours):
        face.material_index = col[4] == GLOW
        for i in face.loop_indices:
            paint[i].color = (*linear(col[:3]), 1)
    me.materials.append(material("painted", not lamps))
    me.materials.append(material("shining", True))
    scene = bpy.context.scene
    scene.collection.objects.link(bpy.data.objects.new("room", me))
    for place, col, _ in m.lights if lamps else ():
        light("glow", place, 9, (.2, .2), (0, 0, 0), col)
        light("glow", place, 9, (.2, .2), (pi, 0, 0), col)
    for lamp in lamps:
        light(*lamp)
    place, turn, settings = view
    camera = bpy.data.cameras.new("eye")
    for name, value in settings.items():
        setattr(camera, name, value)
    eye = bpy.data.objects.new("eye", camera)
    eye.location, eye.rotation_euler = place, turn
    scene.collection.objects.link(eye)
    scene.camera = eye
    scene.render.engine = 'CYCLES'
    scene.cycles.samples, scene.cycles.seed = SAMPLES if lamps else SAMPLES_OF_PAINT, 1
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces, scene.cycles.sample_clamp_indirect = 3, 2
    scene.render.threads_mode, scene.render.threads = 'FIXED', os.cpu_count()
    scene.render.resolution_x, scene.render.resolution_y = pixels
    scene.render.film_transparent = True
    scene.view_settings.view_transform = 'Raw'
    scene.render.image_settings.file_format = 'OPEN_EXR'
    scene.render.filepath = path = bpy.app.tempdir + "photograph.exr"
    bpy.ops.render.render(write_still=True)
    image = bpy.data.images.load(path)
    taken = np.empty((pixels[1], pixels[0], 4), np.float32)
    image.pixels.foreach_get(taken.ravel())
    os.remove(path)
    return taken[::-1]


def smooth(image):
    """Takes the grain out of even surfaces, and leaves edges."""
    total, weight = np.zeros_like(image), np.zeros((*image.shape[:2], 1), np.float32)
    padded = np.pad(image, ((3, 3), (3, 3), (0, 0)), 'edge')
    for dy in range(7):
        for dx in range(7):
            other = padded[dy:dy + image.shape[0], dx:dx + image.shape[1]]
            like = np.exp(-((other - image)**2).sum(2, keepdims=True) / GRAIN**2)
            total += other * like
            weight += like
    return total / weight


def enlarged(image):
    """Twice as large, and soft."""
    for axis in 0, 1:
        before, after = (np.roll(np.pad(image, [(1, 1) if i == axis else (0, 0) for i in range(3)], 'edge'), way, axis)
                         for way in (1, -1))
        inner = [slice(1, -1) if i == axis else slice(None) for i in range(3)]
        pair = [image * .75 + other[tuple(inner)] * .25 for other in (before, after)]
        shape = [n * 2 if i == axis else n for i, n in enumerate(image.shape)]
        image = np.stack(pair, axis + 1).reshape(shape)
    return image


def photograph_sharply(furnish, lamps, view, pixels):
    """The same for things of even paint: their light is soft, so half the size will do for it, and has little grain."""
    paint = photograph(furnish, (), view, pixels)
    lit = photograph(furnish, lamps, view, [n // 2 for n in pixels])
    wide, high = lit.shape[1], lit.shape[0]
    small = np.maximum(paint.reshape(high, 2, wide, 2, 4).mean((1, 3)), DARKEST)
    shade = smooth(smooth(np.sqrt(lit[..., :3] / small[..., :3])))**2
    return np.concatenate((paint[..., :3] * enlarged(shade), paint[..., 3:]), 2)


def save(sheet, path):
    """Rows from the top, as they shall lie in the file."""
    steps = np.round(np.clip(sheet, 0, 1) * 255).astype('u1')
    Image.fromarray(steps[..., :3] if steps[..., 3].min() == 255 else steps).save(path, optimize=True)


def photograph_all(things, lamps, view, cell, columns, develop, file, take=photograph):
    """Writes one picture with a cell for each of `things`, and ends Blender. If the command line names some, only theirs
    are taken anew.  develop: makes what lies in the file of what `take` gives."""
    path = os.path.join(os.path.dirname(os.path.abspath(__file__)), file)
    wanted = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else []
    width, height = cell
    sheet = np.zeros((height * -(-len(things) // columns), width * columns, 4), np.float32)
    if wanted:
        known = bpy.data.images.load(path)
        known.colorspace_settings.name = 'Non-Color'
        sheet = np.array(known.pixels, np.float32).reshape(sheet.shape)[::-1].copy()
    for i, furnish in enumerate(things):
        if not wanted or furnish.__name__ in wanted:
            y, x = i // columns * height, i % columns * width
            sheet[y:y + height, x:x + width] = develop(take(furnish, lamps, view, cell))
    save(sheet, path)
    leave()
