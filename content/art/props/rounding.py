"""Rounds the hard edges of a part, as those of real things are: each catches the light. For what a picture shows from
near; it takes two to three times the triangles."""
from math import radians

import bpy

SHARP = 50  # degrees: of a box with a bevel of its own, the edges are round already


def rounded(mesh, radius):
    """Changes the mesh: its edges get that radius, in metres, where the faces on both sides share their corners."""
    paints, numbers = [], []
    for paint in mesh.colours:
        if paint not in paints:
            paints.append(paint)
        numbers.append(paints.index(paint))
    shape = bpy.data.meshes.new("sharp")
    shape.from_pydata(mesh.points, [], mesh.faces)
    for _ in paints:
        shape.materials.append(None)
    shape.polygons.foreach_set("material_index", numbers)
    shape.polygons.foreach_set("use_smooth", [True] * len(numbers))
    shape.use_auto_smooth, shape.auto_smooth_angle = True, radians(SHARP)
    thing = bpy.data.objects.new("sharp", shape)
    bpy.context.collection.objects.link(thing)
    bevel = thing.modifiers.new("edges", 'BEVEL')
    bevel.width, bevel.segments, bevel.limit_method, bevel.angle_limit = radius, 1, 'ANGLE', radians(SHARP)
    thing.modifiers.new("light", 'WEIGHTED_NORMAL').keep_sharp = True  # large faces stay flat
    soft = thing.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    soft.calc_normals_split()

    mesh.points, mesh.faces, mesh.colours, mesh.normals = [], [], [], {}
    known = {}  # a corner that two normals meet in counts twice
    for face in soft.polygons:
        if face.normal.length < .5:
            continue  # it has no area
        corners = []
        for loop, point in zip(face.loop_indices, face.vertices):
            normal = soft.loops[loop].normal
            normal = (normal if normal.length > .5 else face.normal).normalized()
            key = (point, *(round(x, 2) for x in normal))
            if key not in known:
                known[key] = len(mesh.points)
                mesh.points.append(soft.vertices[point].co.copy())
                mesh.normals[known[key]] = normal
            corners.append(known[key])
        mesh.faces.append(tuple(corners))
        mesh.colours.append(paints[face.material_index])
    bpy.data.objects.remove(thing)
