"""Paints the folds of cloth into one picture, which all clothes share.  blender -b -P folds.py   writes folds.png
Red and green tell how the cloth slopes to the right and downwards (the middle is level), so that folds catch the light from
wherever it comes. Blue tells how much light reaches the valleys, and on skin, where the blood shows. Where alpha is below a
half, there is nothing: between the strands at the edge of hair.
Each kind of garment has a strip that goes once round the limb and a little farther, as faces may cross its seam. Below the
strips lie what all faces share, an ear, and the edge of hair: see relief.py."""
import sys, os, math
import numpy as np, bpy
from math import pi, sin, cos, radians

SIZE, MARGIN = 1024, .05
HEIGHT = 2048  # the heights of the strips are shares of SIZE all the same
# kind: first row and rows in the picture, metres round the limb, height at the strip's top and at its foot
STRIPS = dict(trunk=(16, 330, .98, 1.53, .79), leg=(352, 340, .44, 1.04, .05), arm=(698, 200, .34, .14, -.56),
              skirt=(904, 64, 1.05, 1.04, .06), hair=(974, 46, .58, 1.86, 1.40))

STEEPEST = 1.6  # the slope that the colours' ends stand for, as in Person.glsl
SMOOTH = .03, .006  # a place in the picture without folds
STILL = .03, .010  # another, for what stays where it is when a face moves
LIDS = .0025  # the height of another, for upper lids
MOST_LID = .02  # metres: how far a lid can sink as it closes
GAPE = .0118, .0148  # and between lips, from the lower one to the upper; across, from his right to his left
EYE = .0325, .1305, .04  # the middle of the left one in an ordinary face, and the width that its place is a share of

# What lies at places of its own: left and upper edge, columns and rows in the picture.
PATCHES = dict(face=(0, 1024, 512, 512), creases=(0, 1536, 512, 512), old=(512, 1536, 512, 512),
               fringe=(512, 1024, 512, 128), ear=(512, 1168, 192, 256), curls=(512, 1424, 192, 112),
               vest=(720, 1168, 300, 364))
FACE = .085, .245, .265  # half its width, its top above the chin, its height
VEST = .26, 1.43, .39  # half its width, its top, its height
EAR = -.014, .058, .178, .094  # from its front edge, width, top, height
FRINGES = 3  # so often it lies round a head
CURLS = .100, .058  # metres that their patch is wide and high
CURL = .125  # one of them, as a share of that width
BARE = .15  # the share of the fringe before its first strands

KINDS = [None, *STRIPS, 'still', 'eye', 'lid', 'face', 'ear', 'vest', 'feather', 'curls', 'old', 'gape']
MATERIALS = ['cloth', 'skin', 'silk', 'leather', 'metal', 'eye']  # how things shine, in the order of Person.glsl


def mark(me, strips, drawn=()):
    """Notes for each face of a mesh its strip of folds and its material, as `Body` has them in pairs, and for each corner
    where it lies in an ordinary face or ear, and how far from the edge of the hair (0 to 1)."""
    if drawn:
        me.attributes.new("drawn", 'FLOAT_VECTOR', 'POINT').data.foreach_set('vector',
                                                                             [x for place in drawn for x in place])
    me.attributes.new("cloth", 'INT', 'FACE').data.foreach_set('value', [KINDS.index(strip) for strip, _ in strips])
    me.attributes.new("material", 'INT', 'FACE').data.foreach_set('value',
                                                                  [MATERIALS.index(material) for _, material in strips])


def unwrap(me):
    """Where in the picture each corner of a mesh lies. The two sides of a person differ a little. Whole numbers added
    across the picture tell the material."""
    cloth = me.attributes.get("cloth")
    A = radians(42)
    if cloth is None: return None
    uv = np.full((len(me.loops), 2), SMOOTH, np.float32)

    def turn_and_height(kind, p):
        q = 1 if p.x > 0 else -1
        other = 0 if q > 0 else .012
        if kind == 'arm':
            x, y, z = abs(p.x) - .172, p.y - .015, p.z - 1.402
            return np.arctan2(y, x * cos(A) + z * sin(A)) / (2 * pi) + other, z * cos(A) - x * sin(A) + other
        if kind == 'leg': return np.arctan2(abs(p.x) - .1, -p.y) / (2 * pi) + other, p.z + other
        return np.arctan2(p.x, .012 - p.y) / (2 * pi), p.z

    def patch(name, across, down):
        left, top, columns, rows = PATCHES[name]
        place = lambda share, size: 1 + (size - 2) * min(1, max(0, share))
        return (left + place(across, columns)) / SIZE, (top + place(down, rows)) / SIZE

    drawn = me.attributes.get("drawn")
    at = lambda i: drawn.data[i].vector
    for p, k in zip(me.polygons, cloth.data):
        if not k.value: continue
        kind = KINDS[k.value]
        if kind == 'still':
            uv[list(p.loop_indices)] = STILL
            continue
        if kind == 'lid':
            for i, v in zip(p.loop_indices, p.vertices):
                uv[i] = at(v)[2], LIDS
            continue
        if kind == 'gape':
            for i, v in zip(p.loop_indices, p.vertices):
                x, _, up = at(v)
                uv[i] = min(.98, max(.02, .5 + x / .056)), GAPE[0] + (GAPE[1] - GAPE[0]) * up
            continue
        if kind == 'eye':  # from his left to his right
            x0, z0, wide = EYE
            for i, v in zip(p.loop_indices, p.vertices):
                x, z, _ = at(v)
                uv[i] = .5 - (x - math.copysign(x0, x)) / wide, .5 + (z - z0) / wide
            continue
        if kind in ('face', 'old'):
            half, top, high = FACE
            for i, v in zip(p.loop_indices, p.vertices):
                x, z, _ = at(v)
                uv[i] = patch(kind, .5 + x / half / 2, (top - z) / high)
            continue
        if kind == 'ear':
            front, wide, top, high = EAR
            for i, v in zip(p.loop_indices, p.vertices):
                y, z, _ = at(v)
                uv[i] = patch('ear', (y - front) / wide, (top - z) / high)
            continue
        if kind == 'vest':
            half, top, high = VEST
            for i, v in zip(p.loop_indices, p.vertices):
                x, _, z = me.vertices[v].co
                uv[i] = patch('vest', abs(x) / half, (top - z) / high)
            continue
        if kind == 'curls':
            # Its middle lies in the middle half of the patch, which leaves room for its corners.
            round_ = STRIPS['hair'][2]
            place = lambda p: [a / b for a, b in zip((turn_and_height(kind, p)[0] * round_, p.z), CURLS)]
            middle = place(p.center)
            for i, v in zip(p.loop_indices, p.vertices):
                off = [(a - b + .5) % (round_ / CURLS[0]) - .5 for a, b in zip(place(me.vertices[v].co), middle)]
                uv[i] = patch('curls', *(.25 + .5 * (b % 1) + .5 * a for a, b in zip(off, middle)))
            continue
        if kind == 'feather':
            for i, v in zip(p.loop_indices, p.vertices):
                turn, _, far = at(v)
                uv[i] = patch('fringe', .1 + .8 * turn, BARE + (1 - BARE) * far)
            continue
        if kind == 'hair' and drawn and min(at(v)[2] for v in p.vertices) < 1:
            middle = turn_and_height(kind, p.center)[0] * FRINGES % 1
            for i, v in zip(p.loop_indices, p.vertices):
                turn = turn_and_height(kind, me.vertices[v].co)[0] * FRINGES
                turn = middle + (turn - middle + .5) % 1 - .5
                uv[i] = patch('fringe', .2 + .6 * turn, BARE + (1 - BARE) * at(v)[2])
            continue
        corners = [me.vertices[i].co for i in p.vertices]
        if kind == 'trunk' and min(c.z for c in corners) < .78: kind = 'skirt'
        row, rows, _, top, foot = STRIPS[kind]
        middle = turn_and_height(kind, p.center)[0] % 1
        for i, c in zip(p.loop_indices, corners):
            turn, height = turn_and_height(kind, c)
            turn = middle + (turn - middle + .5) % 1 - .5
            # A face that closes a ring reaches all round it, and mustn't pass for the next material.
            uv[i] = np.clip(MARGIN + (1 - 2 * MARGIN) * turn, 0,
                            .99), (row + 2 + (rows - 4) * min(1, max(0, (top - height) / (top - foot)))) / SIZE
    for p, material in zip(me.polygons, me.attributes["material"].data):
        uv[list(p.loop_indices), 0] += material.value
    return uv


def sm(a, b, x):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


class Strip:
    fade = 1  # 0 where sleeves are sewn to the trunk: there the strips must agree

    def __init__(s, kind):
        s.row, s.rows, s.round, s.top, s.foot = STRIPS[kind]
        s.rng = np.random.RandomState(len(kind) * 7)
        s.y, s.x = np.mgrid[0:s.rows, 0:SIZE].astype(np.float32)
        s.x = ((s.x + .5) / SIZE - MARGIN) / (1 - 2 * MARGIN) * s.round
        s.y = s.top - (s.y + .5) / s.rows * (s.top - s.foot)
        s.high = np.zeros_like(s.x)

    def fold(s, points, width, high=1.0, lean=.55):
        """A ridge through points (turn, height), which tapers off at both ends and falls more steeply on its lower side."""
        p = np.array(points, np.float32) * [s.round, 1]
        p[:, 0] += s.rng.uniform(-.008, .008)
        p[:, 1] += s.rng.uniform(-.006, .006)
        q = [0, *np.cumsum(np.hypot(*np.diff(p, axis=0).T))]
        t = np.linspace(0, 1, 9)
        f = np.interp(t, np.array(q) / q[-1], np.arange(len(p)))
        i = np.minimum(f.astype(int), len(p) - 2)
        k = (f - i)[:, None]
        p0, p3 = p[np.maximum(i - 1, 0)], p[np.minimum(i + 2, len(p) - 1)]
        a, b = p[i], p[i + 1]
        c = .5 * (2 * a + (b - p0) * k + (2 * p0 - 5 * a + 4 * b - p3) * k * k + (3 * a - p0 - 3 * b + p3) * k**3)
        for turn in (-1, 0, 1):
            best = np.full_like(s.x, 9)
            along = np.zeros_like(s.x)
            side = np.zeros_like(s.x)
            for j in range(len(c) - 1):
                a, d = c[j] + [turn * s.round, 0], c[j + 1] - c[j]
                L = max(1e-6, float(d @ d))
                k = np.clip(((s.x - a[0]) * d[0] + (s.y - a[1]) * d[1]) / L, 0, 1)
                ox, oy = s.x - a[0] - k * d[0], s.y - a[1] - k * d[1]
                far = np.hypot(ox, oy)
                m = far < best
                best[m] = far[m]
                along[m] = (j + k[m]) / (len(c) - 1)
                side[m] = (oy * abs(d[0]) - ox * d[1] * np.sign(d[0] or 1))[m]
            taper = np.sin(pi * np.clip(along, .02, .98))**.7
            w = width * (.45 + .55 * taper) * np.where(side < 0, lean, 1)
            s.high += high * width * .78 * taper * np.exp(-(best / w)**1.7)

    def seam(s, turns, heights):
        """A sewn groove: straight up where both turns are the same, else once round at a height."""
        turns, heights = [t * s.round for t in turns], sorted(heights)
        outside = lambda v, lo, hi: np.maximum(np.maximum(lo - v, v - hi), 0)
        for lap in (-1, 0, 1):
            s.high -= .0013 * np.exp(-(np.hypot(outside(s.x + lap * s.round, *turns), outside(s.y, *heights)) /
                                       .0026)**2)

    def soften(s, image, metres):
        """Round the limb the strip is endless, but for its margins."""
        for axis, step in ((0, (s.top - s.foot) / s.rows), (1, s.round / SIZE / (1 - 2 * MARGIN))):
            n = max(1, int(metres / step))
            k = np.hanning(2 * n + 3)[1:-1]
            k /= k.sum()
            pad = [(0, 0), (0, 0)]
            pad[axis] = (n, n)
            image = np.apply_along_axis(lambda r: np.convolve(r, k, 'valid'), axis, np.pad(image, pad, 'edge'))
        return image

    def slopes(s):
        """How the cloth rises to the right and downwards, in metres a metre."""
        return np.gradient(s.high, axis=1) / (s.round / SIZE /
                                              (1 - 2 * MARGIN)) * s.fade, np.gradient(s.high, axis=0) / (
                                                  (s.top - s.foot) / s.rows) * s.fade

    def light(s):
        """The share that is left in the valleys."""
        return 1 + np.minimum((s.high - s.soften(s.high, .030)) * 26, 0) * s.fade


def arm():
    s = Strip('arm')  # turn 0 is the outer side, .25 the back, .5 the side to the trunk, .75 the front
    for h, w in ((-.245, .012), (-.268, .010), (-.290, .011), (-.314, .010), (-.338, .012)):  # the crook of the elbow
        k = (h + .290) * 1.1
        s.fold([(.52, h + k * .9), (.66, h + k * .3), (.78, h), (.90, h + k * .5), (1.02, h + k * 1.3)], w, 1.1)
    for h in (-.262, -.318):
        s.fold([(.06, h + .01), (.20, h), (.36, h - .012)], .012, .7)
    for a, b in (((.60, -.05), (.92, -.19)), ((.48, -.10), (.72, -.22)), ((.38, -.06), (.16, -.20)), ((.98, -.12),
                                                                                                      (1.16, -.24))):
        s.fold([a, ((a[0] + b[0]) / 2 + .03, (a[1] + b[1]) / 2), b], .015, .75)
    for a, b in (((.62, -.37), (.94, -.42)), ((.12, -.36), (.42, -.43)), ((.86, -.45), (1.22, -.43)),
                 ((.40, -.47), (.76, -.455)), ((.10, -.485), (.44, -.495)), ((.72, -.495), (1.04, -.48))):
        s.fold([a, ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 - .008), b], .011, .85)
    s.seam((.27, .27), (-.10, -.56))
    s.fade = sm(-.02, -.10, s.y)
    return s


def leg():
    s = Strip('leg')  # turn 0 is the front, .25 its outer side
    for i, (a, b) in enumerate((((-.20, .870), (.10, .905)), ((-.22, .842), (.06, .850)), ((-.20, .815), (.03, .795)),
                                ((-.23, .785), (-.02, .740)))):
        s.fold([a, ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 + .006), b], .013, .95 - .1 * i)  # from the crotch
    for a, b in (((.44, .850), (.72, .800)), ((.40, .800), (.66, .745)), ((.34, .88), (.60, .86))):
        s.fold([a, ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 - .010), b], .014, .9)  # under the seat
    for h, q in ((.575, 1), (.548, .8), (.462, -.9), (.436, -1)):  # round the knee, which itself is smooth
        s.fold([(.10, h), (.24, h - q * .012), (.38, h - q * .030)], .013, .9)
        s.fold([(-.12, h + .006), (-.25, h - q * .010), (-.40, h - q * .030)], .013, .9)
    for h in (.535, .505, .478):
        s.fold([(.36, h + .006), (.50, h), (.65, h + .008)], .011, 1.0)
    s.fold([(.05, .70), (.16, .64), (.22, .56)], .016, .6)
    s.fold([(-.04, .40), (.10, .34), (.26, .27)], .016, .6)
    s.fold([(.60, .40), (.48, .33), (.34, .28)], .016, .6)
    for a, b, h in ((-.22, .16, .212), (.02, .36, .178), (-.30, .06, .146), (-.08, .30, .117), (.40, .72, .165),
                    (.46, .74, .125), (.28, .52, .142)):
        s.fold([(a, h + .012), ((a + b) / 2, h - .004), (b, h + .010)], .013, 1.0)  # where they rest on the shoes
    s.seam((.25, .25), (1.0, .06))
    s.seam((-.2, .8), (.092, .092))
    return s


def trunk():
    s = Strip('trunk')  # long ones hang from the armpits, short ones gather above the hips
    front = (((.200, 1.345), (.160, 1.265), (.115, 1.200), .013, .60), ((.212, 1.300), (.165, 1.190), (.095, 1.095),
                                                                        .016, .85),
             ((.222, 1.245), (.185, 1.130), (.115, 1.030), .016, .80), ((.232, 1.180), (.205, 1.085), (.160, 1.005),
                                                                        .014, .65))
    back = (((.295, 1.345), (.345, 1.260), (.405, 1.195), .014, .60),
            ((.288, 1.290), (.335, 1.180), (.410, 1.090), .017, .85), ((.280, 1.230), (.315, 1.130), (.380, 1.045),
                                                                       .016, .75))
    hips = (((.300, 1.105), (.235, 1.080), (.150, 1.088), .013, .85), ((.325, 1.070), (.250, 1.045), (.165, 1.060),
                                                                       .013, .90), ((.310, 1.035), (.245, 1.008),
                                                                                    (.185, 1.018), .012, .70),
            ((.330, 1.118), (.400, 1.090), (.480, 1.100), .014, .85), ((.345, 1.078), (.420, 1.050), (.495, 1.064),
                                                                       .014, .75))
    for q in (-1, 1):
        for *line, w, h in front[q < 0:] + back[:2 + (q < 0)] + hips:
            j = s.rng.uniform(-1, 1, (3, 2)) * [.012, .014] + [0, .012 * q]
            s.fold([(x * q + i, z + k) for (x, z), (i, k) in zip(line, j)], w * s.rng.uniform(.85, 1.2),
                   h * s.rng.uniform(.7, 1.05))
    for a, b, c in (((-.16, .975), (-.10, .925), (-.02, .900)), ((.18, .965), (.11, .915), (.05, .880)),
                    ((.22, .95), (.27, .90), (.34, .875)), ((-.22, .95), (-.29, .89),
                                                            (-.36, .870)), ((.40, .96), (.48, .92), (.56, .915))):
        s.fold([a, b, c], .014, .65)
    for q in (-1, 1):  # from the shoulders over chest and shoulder blades
        for *line, w, h in (((.148, 1.425), (.105, 1.330), (.075, 1.235), .015, .55), ((.105, 1.435), (.070, 1.360),
                                                                                       (.052, 1.290), .012, .45),
                            ((.190, 1.290), (.130, 1.262), (.060, 1.258), .013, .50), ((.350, 1.430), (.405, 1.350),
                                                                                       (.440, 1.250), .015, .55)):
            j = s.rng.uniform(-1, 1, (3, 2)) * [.010, .012]
            s.fold([(x * q + i, z + k) for (x, z), (i, k) in zip(line, j)], w, h * s.rng.uniform(.7, 1.1))
    for x, y in ((.06, 1.22), (-.09, 1.16), (.17, 1.14), (.36, 1.20), (-.38, 1.17), (.48, 1.10), (-.25, 1.02), (.02,
                                                                                                                1.04)):
        s.fold([(x - .05, y + .05), (x, y), (x + .05, y - .03)], .034, .32, 1)  # it nowhere lies quite flat
    s.seam((.5, .5), (1.40, .79))
    s.seam((.41, .59), (1.405, 1.405))
    s.seam((-.2, .8), (.822, .822))  # down the back, its yoke, the hem
    for side in (.235, .765):
        s.seam((side, side), (1.20, .79))
    turn = abs(abs((s.x / s.round + .5) % 1 - .5) - .25)
    s.fade = 1 - sm(.115, .075, turn) * sm(1.27, 1.31, s.y) * sm(1.48, 1.45, s.y)
    return s


def skirt():
    s = Strip('skirt')  # hangs in long folds
    for i in range(15):
        u = (i + s.rng.uniform(-.25, .25)) / 15
        h = .93 - .12 * s.rng.rand()
        s.fold([(u, h), (u + .006, .55), (u + s.rng.uniform(-.012, .012), -.30)], .024, .55, 1)
    return s


LOCKS = (.012, .9), (.006, 1.0), (.003, 1.1), (.0017, .9), (.0011, .7)  # widths, and how much each stands out


def strands(x, y, rng, round_, widths=LOCKS):
    """How high hair lies at places in metres: strands of all widths that run down, and now and then cross. They close
    after so many metres round the head."""
    high = np.zeros_like(x)
    for width, amount in widths:
        count = int(round_ / width)
        line = rng.uniform(-1, 1, count)
        drift = width * 1.6 * np.sin(y * rng.uniform(14, 26) + rng.uniform(0, 6)) + width * .9 * np.sin(
            y * rng.uniform(40, 70) + rng.uniform(0, 6))
        across = (x + drift) / round_ * count + 8 * count
        i = across.astype(int)
        t = across - i
        t = t * t * (3 - 2 * t)
        high += amount * (line[i % count] * (1 - t) + line[(i + 1) % count] * t)
    return high


class Hair(Strip):
    """Hangs in locks, and these in strands."""

    def __init__(s):
        super().__init__('hair')
        s.high = strands(s.x, s.y, s.rng, s.round)

    def slopes(s):
        return np.gradient(s.high, axis=1) * .62, 0 * s.high

    def light(s):
        return np.clip(.90 + .055 * s.high, 0, 1)


def picture():
    import relief
    out = np.ones((HEIGHT, SIZE, 4), np.float32)
    out[:, :, :2] = .5
    for make in (trunk, leg, arm, skirt, Hair):
        s = make()
        right, down = s.slopes()
        rows = slice(s.row, s.row + s.rows)
        for channel, slope in enumerate((right, down)):
            out[rows, :, channel] = .5 + .5 * np.clip(slope / STEEPEST, -1, 1)
        out[rows, :, 2] = np.clip(s.light(), .5, 1)
    for name, (left, top, columns, rows) in PATCHES.items():
        right, down, light, cover = getattr(relief, name)(columns, rows)
        place = out[top:top + rows, left:left + columns]
        for channel, slope in enumerate((right, down)):
            place[:, :, channel] = .5 + .5 * np.clip(slope / STEEPEST, -1, 1)
        place[:, :, 2] = np.clip(light, 0, 1)
        place[:, :, 3] = np.clip(cover, 0, 1)
    return out


if __name__ == "__main__":
    sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
    image = bpy.data.images.new("folds", SIZE, HEIGHT, alpha=True)
    image.colorspace_settings.name = 'Non-Color'
    image.pixels.foreach_set(picture()[::-1].ravel())
    image.filepath_raw = os.path.join(os.path.dirname(os.path.abspath(__file__)), "folds.png")
    image.file_format = 'PNG'
    image.save()
