"""The two loot boxes in two layers each, body and lid, so that a window can open them. 512 x 512 with alpha.
blender -b -P boxes.py"""
import os
import sys

import bpy
from mathutils import Vector as V

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, "../../people"))
from kit import build, hexc, Mesh, reset, shade

GOLD = '#f6b52c'
BOXES = {'supply_box': ('#5f7a5a', '#39473a'), 'luxury_box': ('#4a2f7a', '#e0a63a')}


def add(mesh, rough, metal=0.0, glow=0.0):
    material = bpy.data.materials.new('m')
    material.use_nodes = True
    nodes, links = material.node_tree.nodes, material.node_tree.links
    surface, colour = nodes['Principled BSDF'], nodes.new('ShaderNodeVertexColor')
    colour.layer_name = 'Col'
    links.new(colour.outputs[0], surface.inputs['Base Color'])
    links.new(colour.outputs[0], surface.inputs['Emission'])
    for name, value in (('Roughness', rough), ('Metallic', metal), ('Emission Strength', glow)):
        surface.inputs[name].default_value = value
    build('o', mesh, smooth=24, ao=0, mat=material)


def body(paint, trim, luxury):
    walls, bands, light = Mesh(), Mesh(), Mesh()
    for side in (-1, 1):
        walls.box((0, side * .55, .5), (1.68, .1, 1), paint, None, .02)
        walls.box((side * .8, 0, .5), (.1, 1.16, .99), paint, None, .02)
        bands.box((0, side * .57, .97), (1.77, .13, .1), trim, None, .02)
        bands.box((side * .82, 0, .968), (.12, 1.24, .1), trim, None, .02)
        for x in (-.62, .62):
            bands.box((x, side * .61, .5), (.16, .06, .98), trim, None, .015)
    bands.box((0, 0, .06), (1.77, 1.27, .12), trim, None, .03)
    light.box((0, 0, .66), (1.5, 1, .04), '#ffe9b0')
    if luxury:
        bands.box((0, -.63, .66), (.36, .1, .4), GOLD, None, .04)
        bands.box((0, -.69, .64), (.07, .04, .16), '#2a1c0a', None, .01)
    else:
        for z in (.3, .52, .74):
            walls.box((0, -.605, z), (1, .03, .05), shade(hexc(paint), .7), None, .01)
        bands.box((0, -.63, .52), (.44, .05, .44), '#c9f24b', None, .02)
        for z in (.4, .54):
            outline = ((-.13, .12), (0, .01), (.13, .12), (.13, .05), (0, -.07), (-.13, .05))
            chevron = [V((x, -.655, z + up)) for x, up in outline]
            bands.loft([chevron, [p + V((0, -.02, 0)) for p in chevron]], '#24301f')
    add(walls, .55)
    add(bands, .38, .2, .12)
    add(light, .9, 0, 2.2)


def lid(paint, trim, luxury):
    cover, bands = Mesh(), Mesh()
    height, bevel = (.34, .11) if luxury else (.2, .04)
    bands.box((0, 0, 1.06), (1.8, 1.3, .09), trim, None, .02)
    cover.box((0, 0, 1.05 + height / 2), (1.7, 1.2, height), paint, None, bevel)
    for x in (-.62, .62):
        bands.box((x, 0, 1.07 + height / 2), (.16, 1.25, height), trim, None, .04)
    add(cover, .55)
    add(bands, .38, .2, .12)


def lamp(place, energy, colour, size):
    light = bpy.data.lights.new('a', 'AREA')
    light.energy, light.color, light.size = energy, colour, size
    holder = bpy.data.objects.new('a', light)
    bpy.context.scene.collection.objects.link(holder)
    holder.location = place
    holder.rotation_euler = (V((0, 0, .5)) - V(place)).to_track_quat('-Z', 'Y').to_euler()


def shoot(name):
    scene = bpy.context.scene
    lens = bpy.data.cameras.new('c')
    lens.type = 'ORTHO'
    lens.ortho_scale = 2.2
    scene.camera = bpy.data.objects.new('c', lens)
    scene.collection.objects.link(scene.camera)
    towards = V((-.28, -1, .42)).normalized()
    scene.camera.location = V((0, 0, .68)) + towards * 9
    scene.camera.rotation_euler = (-towards).to_track_quat('-Z', 'Y').to_euler()
    lamp((-3, -4, 4.5), 420, (1, .95, .88), 2)
    lamp((3.6, 1.5, 2.5), 460, (.5, .74, 1), 1.5)
    lamp((-2.5, 3, 3), 260, (1, .74, .5), 1.5)
    lamp((0, -5, .4), 60, (1, .9, .8), 3)
    scene.world = bpy.data.worlds.new('w')
    scene.world.use_nodes = True
    sky = scene.world.node_tree.nodes['Background'].inputs
    sky[0].default_value, sky[1].default_value = (.3, .34, .42, 1), .8
    scene.render.engine = 'CYCLES'
    scene.cycles.samples = 48
    scene.cycles.max_bounces = 2
    scene.cycles.use_denoising = False
    scene.render.film_transparent = True
    scene.render.resolution_x = scene.render.resolution_y = 512
    scene.view_settings.view_transform = 'Standard'
    scene.render.filepath = f'{HERE}/{name}.png'
    bpy.ops.render.render(write_still=True)


for box, (paint, trim) in BOXES.items():
    for layer in (body, lid):
        reset()
        layer(paint, trim, box == 'luxury_box')
        shoot(f'{box}_{layer.__name__}')
