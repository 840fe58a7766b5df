"""Bakes into a scene's corners how much sky and how much light of the lamps they see."""
import multiprocessing as mp
import os
from dataclasses import dataclass

import bpy
import numpy as np
from math import radians
from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

from kit import COAT, GLASS, GLOW, PUDDLE, SHADE
from shared.shapes import half_sphere


@dataclass
class Baked:
    """Arrays of corners, each different one once, and of triangles."""
    places: np.ndarray
    normals: np.ndarray
    colours: np.ndarray  # linear, with what the surface is made of as alpha
    lamplight: np.ndarray  # a quarter of it
    uv: np.ndarray  # what the surface's shader is told of the corner's place
    triangles: np.ndarray  # the corners of each
    surfaces: np.ndarray
    far: np.ndarray
    pieces: np.ndarray  # the name of what moves, or nothing
    surroundings: BVHTree  # all that keeps light off


def bake(m, ao=.7, reach=9.0, rays=20, lift=.06, lift_of_walls=.2):
    """lift: how far over a surface the rays start, so that thin overlays (road marks, joints) do not darken it. On walls it
    is more than their sills and lintels stand out, or each window would have dark smudges around it."""
    corners = Corners(m)
    shades = Shades(surroundings(m), ao, reach, half_sphere(rays), lift)
    far = np.array(m.far)[corners.faces]
    near = np.nonzero(~far)[0]

    inwards = corners.middles[near]
    jobs = np.array_split(np.arange(len(near)), 64)
    starts, normals = corners.places[near] * .94 + inwards * .06, corners.normals[near]
    is_wall = (abs(normals[:, 2]) < .1) & (np.linalg.norm(inwards - corners.places[near], axis=1) > .6)
    starts += normals * (is_wall * (lift_of_walls - lift))[:, None]
    sky = np.concatenate([*in_parallel(lambda part: shades.sky(starts[part].tolist(), normals[part].tolist()), jobs)])
    # From the street a room is as bright by day as those that the shader draws behind panes; by night its own lamp lights it.
    dim, indoors = np.maximum(sky, .38), np.array(m.indoors)[corners.faces][near]
    light = np.where(indoors, 1.35 + .7 * sky, dim)
    corners.colours[near, :3] *= np.where((corners.surfaces[near] >= GLOW) & (corners.surfaces[near] != COAT), 1,
                                          light)[:, None]

    lamps, lit_by = Lamps(shades, corners, ~far), m.lights + m.washes
    lamplight = np.zeros((len(corners.places), 4), np.float32)
    lamplight[:, 3] = 1
    for lit, colours in in_parallel(lambda i: lamps.light(*lit_by[i]), range(len(lit_by)), 4):
        lamplight[lit, :3] += colours
    lamplight[near, :3] *= (np.where(indoors, .85, dim) / light)[:, None]
    lamplight[:, :3] = np.clip(lamplight[:, :3], 0, 4) / 4
    corners.match_what_is_below(m.laid_on, lamplight)

    of_triangle = corners.faces_of_triangles
    return Baked(corners.places, corners.normals, corners.colours, lamplight, corners.uv, corners.triangles,
                 corners.surfaces_of_triangles,
                 np.array(m.far)[of_triangle],
                 np.array([piece or "" for piece in m.of])[of_triangle], shades.tree)


def surroundings(m):
    """Rays meet balls of leaves themselves, not the corners of the hull around them."""
    points = list(m.points)
    for i, (_, middle) in m.balls.items():
        points[i] = middle + (points[i] - middle) * .85
    faces = [
        face for face, (*_, clear, surface), piece in zip(m.faces, m.colours, m.of)
        if (surface != GLASS or clear == 1) and surface not in (PUDDLE, SHADE) and piece in (None, "boats")
    ]
    return BVHTree.FromPolygons(points, faces)


class Corners:
    """A mesh's corners with their normals and colours, each different one once."""

    def __init__(self, m):
        shape = smoothed(m)
        loops = len(shape.loops)
        normals = numbers(shape.loops, "normal", loops * 3, np.float32).reshape(-1, 3)
        points = numbers(shape.loops, "vertex_index", loops, np.int32)
        triangles = numbers(shape.loop_triangles, "loops", len(shape.loop_triangles) * 3, np.int32).reshape(-1, 3)
        self.faces_of_triangles = numbers(shape.loop_triangles, "polygon_index", len(shape.loop_triangles), np.int32)
        middles = numbers(shape.polygons, "center", len(m.faces) * 3, np.float32).reshape(-1, 3)

        places, uv = np.array([tuple(p) for p in m.points], np.float32), np.array(m.uv, np.float32)
        normals = with_own_normals(m, normals, points)
        faces = np.repeat(np.arange(len(m.faces)), [len(face) for face in m.faces])
        colours = np.array(m.colours, np.float32)[faces]
        for first, own in zip(np.searchsorted(faces, list(m.blends)), m.blends.values()):
            colours[first:first + len(own), :4] = own

        steps = [places[points] * 500, normals * 60, colours * (255, 255, 255, 65535, 1), uv[points] * 100]
        first, same = unique_rows(np.concatenate([np.round(each) for each in steps], 1).astype(np.int32))
        rgb = colours[:, :3]
        rgb = np.where(rgb <= .04045, rgb / 12.92, ((rgb + .055) / 1.055)**2.4)

        self.places, self.normals, self.uv = places[points[first]], normals[first], uv[points[first]]
        self.colours = np.concatenate([rgb[first], colours[first, 3:4]], 1)
        self.surfaces, self.faces = colours[first, 4].astype(int), faces[first]
        self.of = np.zeros(len(places), int)  # the corner of each point of the mesh
        self.of[points] = same
        self.middles = middles[self.faces]  # of the face of each corner
        self.triangles = same[triangles]
        self.surfaces_of_triangles = colours[triangles[:, 0], 4].astype(int)

    def match_what_is_below(self, laid_on, lamplight):
        """Its corners lie farther apart, so it has another light between them than one would measure there."""
        for point, below in laid_on.items():
            for light in (self.colours, lamplight):
                light[self.of[point], :3] = sum(light[self.of[k], :3] * share for k, share in below)


def smoothed(m):
    """The mesh as Blender has it, which knows the normals then."""
    shape = bpy.data.meshes.new("scene")
    shape.from_pydata(m.points, [], m.faces)
    shape.polygons.foreach_set("use_smooth", [not flat for flat in m.flat])
    shape.use_auto_smooth = True
    shape.auto_smooth_angle = radians(46)
    shape.calc_normals_split()
    shape.calc_loop_triangles()
    return shape


def numbers(entries, what, count, kind):
    found = np.empty(count, kind)
    entries.foreach_get(what, found)
    return found


def with_own_normals(m, normals, points):
    own = {i: tuple(away) for i, (away, _) in m.balls.items()} | {i: tuple(n) for i, n in m.normals.items()}
    if not own:
        return normals
    told = np.zeros((len(m.points), 3), np.float32)
    told[list(own)] = list(own.values())
    return np.where(told.any(1)[points][:, None], told[points], normals)


def unique_rows(rows):
    """-> where each different row stands first, and for all rows which of these they are."""
    whole = rows.view([('', np.int32)] * rows.shape[1]).ravel()
    _, first, same = np.unique(whole, return_index=True, return_inverse=True)
    return first, same


class Shades:
    """What keeps light off, and how that is measured."""

    def __init__(self, tree, ao, reach, rays, lift):
        self.tree, self.ao, self.reach, self.rays, self.lift = tree, ao, reach, rays, lift

    def sky(self, places, normals):
        """How much of it each place sees; near things count more."""
        seen = np.ones(len(places), np.float32)
        for i, (place, normal) in enumerate(zip(places, normals)):
            up = V(normal)
            aside = up.orthogonal().normalized()
            across = up.cross(aside)
            start = V(place) + up * self.lift
            hidden = 0.0
            for x, y, z in self.rays:
                distance = self.tree.ray_cast(start, aside * x + across * y + up * z, self.reach)[3]
                if distance is not None:
                    hidden += 1 - (distance / self.reach)**.5 * .75
            seen[i] = 1 - self.ao * hidden / len(self.rays)
        return seen


class Lamps:
    SPREAD = (0, 0, 0), (.16, .1, -.08), (-.14, -.12, -.1)  # points in a lamp: rays to them soften its shadows

    def __init__(self, shades, corners, near):
        self.shades, self.places, self.normals, self.near = shades, corners.places, corners.normals, near
        self.starts = corners.places * .97 + corners.middles * .03

    def light(self, place, colour, reach):
        """-> the corners that it reaches, and its light on each."""
        towards = np.array(place, np.float32) - self.places
        squared = (towards * towards).sum(1)
        lit = np.nonzero((squared < reach * reach) & self.near)[0]
        distance = np.sqrt(squared[lit]) + 1e-3
        facing = np.clip((towards[lit] * self.normals[lit]).sum(1) / distance * .85 + .15, 0, 1)
        light = facing * (1 - distance / reach)**2 * (9 / (9 + squared[lit])) * 3
        bright = light > .015
        lit, light = lit[bright], light[bright]
        for i, (start, normal) in enumerate(zip(self.starts[lit].tolist(), self.normals[lit].tolist())):
            start = V(start) + V(normal) * self.shades.lift
            hidden = 0
            for offset in self.SPREAD:
                ray = V(place) + V(offset) - start
                hidden += ray.length > .5 and self.shades.tree.ray_cast(start, ray, ray.length - .45)[0] is not None
            light[i] *= 1 - hidden / 3 * .92
        return lit, light[:, None] * np.array(colour, np.float32)


_work = None  # set before the processes are born, since they can't be sent what it holds: a tree, for one


def in_parallel(work, jobs, at_once=1):
    global _work
    _work = work
    with mp.get_context("fork").Pool(min(8, os.cpu_count())) as pool:
        yield from pool.imap(_do, jobs, at_once)


def _do(job):
    return _work(job)
