"""Rounds the hard edges of a part, as those of real things are: each catches the light. For what a picture shows from
near; it takes two to three times the triangles."""
from math import radians

import bpy

SHARP = 50  # degrees: of a box with a bevel of its own, the edges are round already


def rounded(mesh, radius):
    """Changes the mesh: its edges get that radius, in metres, where the faces on both sides share their corners. What tells a
    shader its place, corner by corner, stays as it is: it is soft already."""
    soft = [isinstance(paint, list) and len(paint[0]) > 5 for paint in mesh.colours]
    kept = [([mesh.points[i] for i in face], [mesh.normals.get(i) for i in face], paint)
            for face, paint, is_soft in zip(mesh.faces, mesh.colours, soft) if is_soft]
    mesh.faces = [face for face, is_soft in zip(mesh.faces, soft) if not is_soft]
    mesh.colours = [paint for paint, is_soft in zip(mesh.colours, soft) if not is_soft]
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
    smooth = thing.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    smooth.calc_normals_split()

    mesh.points, mesh.faces, mesh.colours, mesh.normals = [], [], [], {}
    known = {}  # a corner that two normals meet in counts twice
    for face in smooth.polygons:
        if face.normal.length < .5:
            continue  # it has no area
        corners = []
        for loop, point in zip(face.loop_indices, face.vertices):
            normal = smooth.loops[loop].normal
            normal = (normal if normal.length > .5 else face.normal).normalized()
            key = (point, *(round(x, 2) for x in normal))
            if key not in known:
                known[key] = len(mesh.points)
                mesh.points.append(smooth.vertices[point].co.copy())
                mesh.normals[known[key]] = normal
            corners.append(known[key])
        mesh.faces.append(tuple(corners))
        mesh.colours.append(paints[face.material_index])
    bpy.data.objects.remove(thing)
    for points, normals, paint in kept:
        first = len(mesh.points)
        mesh.points += points
        mesh.faces.append(tuple(range(first, first + len(points))))
        mesh.colours.append(paint)
        mesh.normals |= {first + k: normal for k, normal in enumerate(normals) if normal}
