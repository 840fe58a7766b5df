"""What keeps a car on the road of the races: each land has its own, since it is always in the picture."""
from kit import made
from lands import L, W

EDGE = W + .18  # no car's side reaches it


def both_sides(build):
    """build(m, side, point): a point's x is counted from the edge outwards."""

    def f(m):
        for s in (1, -1):
            build(m, s, lambda x, y, z: (s * (EDGE + x), y, z))

    return f


def along(m, s, point, profile, col, steps=1, height=lambda i: 1):
    """A wall with that profile, from its foot on the road's side over its top."""
    rings = [[point(x, -L * i / steps, z * height(i)) for x, z in profile] for i in range(steps + 1)]
    m.loft(rings[::-s], col, (False, False), closed=False)


@both_sides
def steel_rail(m, s, point):
    for k in range(round(L / 5)):
        m.box(point(.29, -.1 - 5 * k, .38), (.12, .16, .84), '#7d7469', ends=False)
    along(m, s, point, [(.17, .44), (.10, .60), (.17, .76), (.20, .76), (.20, .44)], made('#cfcabc', 'sheet'))


@both_sides
def log_rail(m, s, point):
    for k in range(10):
        m.bar(point(.3, -.2 - 5 * k, -.1), point(.3, -.2 - 5 * k, .95), .15, '#6d4f38', 5, True)
        for z, lift in ((.38, .04), (.74, -.04)):
            a, b = (lift, -lift) if k % 2 else (-lift, lift)
            m.bar(point(.12, -5 * k, z + a), point(.12, -5 * k - 5, z + b), .13, ('#a07850', '#8f6a46')[k % 2], 5)


@both_sides
def snow_bank(m, s, point):
    high = lambda i: (1, .8, 1.15, .9, 1.2, .75, 1.1, .95)[i % 8]
    along(m, s, point, [(0, .04), (.22, .62), (.8, .95), (1.7, .8), (2.9, -.05)], made('#eef2f6', 'sand'), 16, high)


@both_sides
def plank_fence(m, s, point):
    for k in range(20):
        m.box(point(.2, -1.2 - 2.5 * k, .5), (.12, .14, 1.05), '#e4dccb')
    for z in (.42, .82):
        m.box(point(.1, -L / 2, z), (.05, L, .2), made('#f2ecdf', 'planks'))


def stone_wall(col):

    @both_sides
    def f(m, s, point):
        high = lambda i: (1, 1.1, .8, .95, 1.15, .7, 1, .85, 1.1, .9)[i % 10]
        along(m, s, point, [(0, 0), (.06, .72), (.5, .78), (.56, 0)], made(col, 'ashlar'), 20, high)

    return f


@both_sides
def chains(m, s, point):
    iron = '#2f3538'
    for k in range(10):
        y = -.3 - 5 * k
        m.bar(point(.25, y, 0), point(.25, y, .95), .12, iron, 5)
        m.tube([(point(.25, y, .92), .17), (point(.25, y, 1.15), .06)], '#c9a040', 5, cap=(False, True))
        m.rope([point(.25, y - 5 * t, .86 - 1.3 * t * (1 - t)) for t in (0, .3, .7, 1)], .04, iron, 3,
               cap=(False, False))


@both_sides
def parapet(m, s, point):
    along(m, s, point, [(0, 0), (0, .72), (-.05, .74), (-.05, .86), (.5, .86), (.5, 0)], made('#d9cba6', 'ashlar'))
    for k in range(5):
        m.box(point(.22, -5 - 10 * k, .52), (.62, .9, 1.04), made('#e4d8b8', 'ashlar'))
        m.crown(point(.22, -5 - 10 * k, 1.2), .42, ('#c8407a', '#d8563c')[k % 2], .8)


@both_sides
def light_strip(m, s, point):
    """Of concrete; at night one sees by it where the road leads."""
    along(m, s, point, [(0, 0), (.05, .2), (.2, .42), (.22, .5)], made('#6d6f78', 'concrete'))
    along(m, s, point, [(.22, .5), (.23, .64)], '*35dcff' if s > 0 else '*ff4f9a')
    along(m, s, point, [(.23, .64), (.26, .84), (.5, .84), (.6, 0)], made('#6d6f78', 'concrete'))


EDGES = dict(avenue=light_strip, corniche=parapet, desert=stone_wall('#c9a273'), fields=plank_fence, forest=log_rail,
             gorge=stone_wall('#b98a68'), lanes=chains, snow=snow_bank, town=chains)


def posts(m):
    """They stream by, also at night, like the studs between the lanes."""
    for s in (1, -1):
        for i in range(5):
            y = -6.6 - 10 * i
            m.box((s * 11.8, y, .85), (.18, .10, 1.7), '#ece6d6', ends=False)
            m.box((s * 11.8, y, 1.45), (.22, .13, .32), '*fff0d0' if s > 0 else '*ff5a30')
    for i in range(5):
        for x in (-5.05, 0, 5.05):
            y = -6.6 - 10 * i
            m.poly([(x - .07, y - .15, .03), (x + .07, y - .15, .03), (x + .07, y + .15, .03), (x - .07, y + .15, .03)],
                   '#b8a070' if x else '#c89030')
