"""What is worn on cloth moves as the cloth beneath it: webbing and braid bend with it, and a pouch or a medal turns as a whole.
With weights of its own it would stand off as soon as somebody bends, and stay in the air when he lies."""
from mathutils import Vector as V
from mathutils.bvhtree import BVHTree
from mathutils.interpolate import poly_3d_calc

from beneath import CLOTH
from body import sm

RIGID = .13  # metres that a thing is long at most which turns as a whole, but for what lies on a shoulder
HANGS = .97  # a height from which hems and tails have a fall of their own
COLLAR = 1.475  # and one from which collars stay with the trunk when he bows his head
REACH = .06  # farther off, a cape or a boa hangs by itself


def is_of_arm(bone):
    return 'arm' in bone or 'shoulder' in bone


def parts(m):
    """The faces of each piece that hangs together, in the order in which they were built."""
    towards = list(range(len(m.v)))

    def find(k):
        while towards[k] != k:
            towards[k] = towards[towards[k]]
            k = towards[k]
        return k

    for f in m.f:
        for k in f[1:]:
            a, b = sorted((find(f[0]), find(k)))
            towards[b] = a
    out = {}
    for i, f in enumerate(m.f):
        out.setdefault(find(f[0]), []).append(i)
    return [out[first] for first in sorted(out)]


class Beneath:
    """The cloth that was fastened so far, of some kinds."""

    def __init__(self, m, faces, kinds):
        self.m = m
        self.faces = [m.f[i] for i in faces if m.strips[i][0] in kinds and len(m.f[i]) < 12]
        self.tree = BVHTree.FromPolygons(m.v, self.faces)

    def weights(self, place):
        """How the nearest cloth moves, and how far it is."""
        at, _, i, far = self.tree.find_nearest(place)
        f, w = self.faces[i], {}
        for k, share in zip(f, poly_3d_calc([self.m.v[k] for k in f], at)):
            for bone, pull in self.m.w[k].items():
                w[bone] = w.get(bone, 0) + share * pull
        return w, far


def joined(own, place, cloth, far):
    """The weights of what lies at a place on that cloth. Above the collar bones only the arms' pull is the cloth's."""
    high = sm(COLLAR - .04, COLLAR, place.z)
    arm = sum(pull for bone, pull in cloth.items() if is_of_arm(bone))
    trunk = {bone: pull for bone, pull in own.items() if pull and not is_of_arm(bone)} or {"chest": 1}
    whole = sum(trunk.values())
    w = {bone: pull * (1 if is_of_arm(bone) else 1 - high) for bone, pull in cloth.items()}
    for bone, pull in trunk.items():
        w[bone] = w.get(bone, 0) + high * (1 - arm) * pull / whole
    loose = sm(REACH * .6, REACH, far)
    return {bone: w.get(bone, 0) * (1 - loose) + own.get(bone, 0) * loose for bone in {**w, **own}}


def fasten(m):
    """For a body whose sleeves are set in."""
    if not m.holes: return

    def is_cape(corners):  # it was cut to go along with both sleeves
        across = [m.v[k].x for k in corners]
        return max(across) - min(across) > .4 and any(bone.endswith('upper_arm') for k in corners for bone in m.w[k])

    def is_body(part):  # trunk and sleeves, trousers, skirts, shoes, hands and head
        kinds, corners = {m.strips[i][0] for i in part}, {k for i in part for k in m.f[i]}
        return (m.slots[part[0]] in ('head', 'gloves') or m.strips[part[0]][1] == 'skin' or 'skirt' in kinds
                or 'leg' in kinds and len(part) > 100 or "head" in m.w[m.f[part[0]][0]]
                or not corners.isdisjoint(m.holes) or max(m.v[k].z for k in corners) < .30 or is_cape(corners))

    all_parts = parts(m)
    worn = [part for part in all_parts if not is_body(part)]
    is_worn = {i for part in worn for i in part}
    cloth = [i for i in range(len(m.f)) if i not in is_worn and m.slots[i] != 'head']
    on_sleeve, beside_it = Beneath(m, cloth, CLOTH), Beneath(m, cloth, ('trunk', 'leg', 'skirt'))
    for part in worn:
        corners = sorted({k for i in part for k in m.f[i]})
        places = [m.v[k] for k in corners]
        beneath = on_sleeve if any(is_of_arm(bone) for bone in m.w[corners[0]]) else beside_it
        size = max(max(p[i] for p in places) - min(p[i] for p in places) for i in range(3))
        is_rigid = size < RIGID and not any(p.z > 1.42 and abs(p.x) > .07 for p in places)
        if is_rigid:
            middle = sum(places, V()) / len(places)
            whole = joined(m.w[corners[0]], middle, *beneath.weights(middle))
        for k in corners:
            if is_rigid: m.w[k] = whole
            elif m.v[k].z > HANGS: m.w[k] = joined(m.w[k], m.v[k], *beneath.weights(m.v[k]))
        if len(part) > 60:  # a vest, with pouches on it
            cloth += part
            beside_it = Beneath(m, cloth, ('trunk', 'leg', 'skirt', 'vest'))
