"""What the last chapter needs to play the old tricks back.  blender -b -P reprises.py [-- names]"""
import os
import random
import sys
from math import cos, pi, radians, sin, sqrt

from mathutils import Vector as V

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from cloth import banner
from films import oval
from hand import sniper
from kit import run, shade, Things
from printing import letters
from signs import DARK, disc, flat, RED, STEEL, TRI, YELLOW

BRASS, INK, OAK, HEMP, PAPER = '#c9a550', '#22201e', '#7a4e2c', '#d9bf8a', '#f4efe2'
THINGS = Things("whole", reach=.3, ao=.4)
IRON = '%59636a'


def print_on(m, text, x, y, z, h, col=INK):
    letters(m, text, (x, y, z), h, col, w=(0, 0, 1))


def placard(m, lines, width, cloth, ink):
    """On two poles, above head height."""
    for s in (-1, 1):
        m.bar((s * width / 2, 0, 0), (s * width / 2, 0, 3.3), .035, OAK, 6, True)
    banner(m, width, 2.275, 3.225, cloth, [(lines[0], 2.92, .34, ink), (lines[1], 2.50, .2, ink)])


# ---------------------------------------------------------------- the piano
@THINGS.add(ground=False)
def hauling_rope(m, d):
    """A metre long, to the front: scale it."""
    m.bar((0, 0, 0), (0, -1, 0), .028, HEMP, 5)


@THINGS.add(ground=False)
def pulley_block(m, d):
    m.lathe([(.26, -.09), (.26, -.05), (.2, 0), (.26, .05), (.26, .09)], YELLOW, 14, 'x')
    m.box((0, 0, .12), (.24, .12, .5), DARK, .02)


@THINGS.add(edges=.004)
def piano_keys(m, d):
    """An octave and a half, torn out, on its edge."""
    wide, count = .062, 11
    with m.at(0, .05, .02, pitch=-14):
        m.box((0, .03, .17), (count * wide + .06, .03, .36), OAK)
        for k in range(count):
            x, up = (k - (count - 1) / 2) * wide, (0, .02, -.01)[k * 5 % 3]  # some have slipped
            m.box((x, 0, .16 + up), (wide - .006, .03, .3), '#f4f0e4')
            if k % 7 not in (2, 6) and k < count - 1:
                m.box((x + wide / 2, -.02, .22 + up), (.034, .03, .19), '#17161a')


# ---------------------------------------------------------------- the bird club, the ball
@THINGS.add
def bird_club_banner(m, d):
    placard(m, ("BIRD CLUB", "TODAY: A PIGEON"), 3.2, '#2f6b45', PAPER)


@THINGS.add
def ball_banner(m, d):
    placard(m, ("OPERA BALL", "WHITE TIE"), 3.4, '*8a2433', '*ffe2a0')


# ---------------------------------------------------------------- tomorrow's news
@THINGS.add(ground=False)
def front_page(m, d):
    m.box((0, .05, 1.7), (6.2, .1, 3.5), DARK)
    m.box((0, -.01, 1.7), (6, .04, 3.3), PAPER)
    m.box((0, -.035, 2.85), (5.7, .02, .75), RED)
    print_on(m, "TOMORROW'S COURIER", 0, -.06, 2.85, .42, PAPER)
    for i, line in enumerate(("8:15  MAN HIT BY URN", "8:16  LADY HIT BY PRETZEL", "8:17  COOK HIT BY ANVIL")):
        letters(m, line, (-2.75, -.05, 2 - .7 * i), .34, INK, w=(0, 0, 1), align='LEFT')


@THINGS.add
def chalk_cross(m, d):
    for turn, z in ((45, .012), (-45, .016)):
        with m.at(turn=turn):
            m.box((0, 0, z), (1.7, .2, .01), '*ffffff')


def hanging(d, shape, height, turn=0, broken=None, beside=.5):
    """A load on a chain, from a bracket whose wall is 3.1 m behind. It comes to lie so far beside whom it has struck."""
    whole = d.nodes["whole"].mesh
    with whole.at(turn=turn):
        shape(whole)
    fallen = d.part("landed", alone=True, hidden=True)
    if broken:
        broken(fallen)
    else:
        with fallen.at(0, -beside, .15, 15, 68, 8):
            shape(fallen)
    r = d.part("rope", (0, 0, height))
    r.bar((0, 0, 0), (0, 0, .5), .025, DARK, 5)
    r.bar((0, -.15, .5), (0, 3.1, .5), .045, DARK, 6, True)
    r.bar((0, .5, .5), (0, 3.1, 1.6), .03, DARK, 5)
    d.solid("whole_col", (-.55, -.45, 0), (.55, .45, height))


@THINGS.add(ground=False, detail=2)
def hanging_urn(m, d):
    clay, glaze, blue, soil = '#8f4a30', '#e6d6b4', '#2f5f6e', '#3d2c22'
    wall = [(.24, 0), (.27, .03), (.25, .08), (.12, .15), (.13, .2), (.3, .32), (.41, .46), (.455, .6), (.45, .7),
            (.4, .79), (.35, .85), (.37, .9), (.46, .93), (.47, .96), (.43, .98)]  # its rim curls over

    def paint(ring):
        return glaze if ring in (6, 8) else blue if ring == 7 else shade(clay, .85) if ring in (2, 3, 10) else clay

    def urn(p):
        p.lathe(wall, lambda ring, seg: paint(ring), 18)
        p.crown((0, 0, 1.02), .46, '#4f9a48', .6)
        for i in range(5):
            p.crown((cos(i * 1.26) * .27, sin(i * 1.26) * .27, 1.2), .19, '#e8466b')

    def shard(p, first, last, start, end, seed):
        """Of its wall: these rings, between two angles, with a jagged edge all round."""
        steps, rnd = 6, random.Random(seed)
        rings = []
        for radius, height in wall[first:last + 1]:
            a, b = radians(start + rnd.uniform(-13, 13)), radians(end + rnd.uniform(-13, 13))
            turns = [a + (b - a) * i / steps for i in range(steps + 1)]
            rings.append([(cos(t) * r, sin(t) * r, height) for r, way in ((radius, turns), (radius - .045, turns[::-1]))
                          for t in way])
        p.loft(rings, lambda ring, seg: paint(first + ring) if seg < steps else shade(clay, .8), (shade(clay, .8),) * 2)

    def broken(p):
        with p.at(.65, -1.18, turn=-90):  # beside the legs of whom it has struck
            heap(p)

    def heap(p):
        p.blob((0, 0, .03), .48, soil, 4, .34, 2, .1)
        p.blob((.4, -.25, 0), .24, soil, 7, .3, 2, .12)
        with p.at(.12, .2, .04, 200, 24):  # the foot, with what is left of the bowl
            p.lathe(wall[:6], lambda ring, seg: paint(ring), 18)
            for k in range(4):
                shard(p, 5, (6, 6, 7, 6)[k], 90 * k - 2, 90 * k + 92, k)
        for x, y, turn, first, last, wide, seed in ((-.42, -.32, 20, 6, 13, 70, 11), (.62, .1, 140, 5, 10, 60, 12),
                                                    (.2, -.56, 250, 8, 14, 70, 13), (-.3, -.46, 310, 6, 9, 45, 14),
                                                    (-.1, .62, 75, 6, 12, 80, 15)):
            with p.at(x, y, .02, turn, 90):  # on its back, like a bowl
                with p.at(y=0, z=-sum(wall[i][1] for i in (first, last)) / 2):
                    with p.at(y=wall[7][0]):
                        shard(p, first, last, 270 - wide / 2, 270 + wide / 2, seed)
        p.crown((-.12, -.26, .2), .3, '#4f9a48', .5)
        for x, y, z in ((-.3, -.36, .3), (.02, -.44, .26), (.2, -.2, .32), (-.1, -.14, .38)):
            p.crown((x, y, z), .14, '#e8466b')

    hanging(d, urn, 1.15, broken=broken)


@THINGS.add(ground=False, detail=2)
def hanging_pretzel(m, d):

    def pretzel(p):
        half = [(-.36, .2), (-.12, .46), (.06, .74), (.26, .96), (.5, .92), (.62, .62), (.52, .28), (.26, .12),
                (0, .09)]
        for s in (-1, 1):
            p.rope([(s * x, s * .05 * (i < 3), z) for i, (x, z) in enumerate(half)], .095, '#e0a040', 8, up=(0, 1, 0))

    hanging(d, pretzel, .75, turn=55, beside=-.45)  # to who comes along the street


@THINGS.add(ground=False, detail=2, edges=.012)
def hanging_anvil(m, d):

    def anvil(p):
        p.box((0, 0, .12), (.85, .5, .24), IRON, taper=.7)
        p.box((0, 0, .36), (.38, .28, .3), IRON)
        p.box((-.08, 0, .62), (.9, .4, .26), IRON)
        p.tube([((.36, 0, .63), .13), ((.8, 0, .7), .015)], IRON, 12)

    hanging(d, anvil, .75)


# ---------------------------------------------------------------- the 14
@THINGS.add
def boom_barrier(m, d):
    """The boom, "door", reaches 5 m to the left and turns about z."""
    m.box((0, 0, .6), (.35, .35, 1.2), '#3f566b', .03)
    boom = d.part("door", (0, -.24, 1.05), alone=True)
    for i in range(10):
        boom.box((.25 + .5 * i, 0, 0), (.5, .1, .2), (RED, PAPER)[i % 2])
    boom.box((-.5, 0, 0), (.6, .25, .4), DARK, .03)


@THINGS.add
def barrier_peg(m, d):
    m.box((0, 0, .35), (.3, .3, .7), '#e0b070', .02, 1.4)
    m.box((0, 0, .86), (.6, .5, .34), '*ff9a30', .05)
    stub = d.part("broken", hidden=True, alone=True)
    stub.box((0, 0, .08), (.3, .3, .16), '#e0b070', .02, .6)
    for i in range(4):
        with stub.at(cos(i * 1.9) * .5, sin(i * 1.9) * .5, .03, i * 50):
            stub.box((0, 0, 0), (.4, .07, .05), '#e0b070')
    d.solid("whole_col", (-.33, -.33, 0), (.33, .33, 1.05), "whole")


@THINGS.add
def sand_heap(m, d):
    """Poured from a lorry in three loads, so it has three blunt peaks, and sand has run out all round."""

    def height(x, y):
        loads = ((0, 0, 1.5), (1.35, .5, 1.05), (-1.4, .35, 1.0))
        h = sum(max(top - .62 * sqrt((x - a)**2 + (y - b)**2 + .12), 0)**5 for a, b, top in loads)**.2
        return h + .035 * sin(x * 7 + y * 3) * sin(y * 8 - x * 2) * min(h * 3, 1)

    rings, sides = 15, 44

    def point(i, j):
        turn = 2 * pi * j / sides
        far = (i / rings)**.9 * (1 + .06 * sin(turn * 5) + .04 * sin(turn * 11))
        x, y = far * 3.3 * cos(turn), far * 2.2 * sin(turn)
        return x, y, height(x, y) + .012 * (i < rings)

    def tint(p):
        return shade('#e2c58a', .93 + .05 * sin(p[0] * 9 + p[1] * 5) + .06 * min(p[2], 1))

    for i in range(rings):
        for j in range(sides):
            q = [point(i, j), point(i + 1, j), point(i + 1, j + 1), point(i, j + 1)]
            m.poly(q if i else q[:3], [tint(p) for p in (q if i else q[:3])])
    with m.at(-.9, -1.1, .5, 30, 62):  # left in it
        m.bar((0, 0, -.3), (0, 0, 1.1), .022, '#a87a48', 6)
        m.box((0, 0, 1.12), (.16, .03, .03), '#a87a48', .01)


# ---------------------------------------------------------------- anglers
def line_and_float(m, y, z):
    m.bar((0, y, z), (0, y, z - 1), .007, PAPER, 4)
    m.ball((0, y, z - 1.05), .06, '*ff5030', 8, 5)


@THINGS.add(ground=False)
def prop_rod(m, d):
    m.tube([((0, .34, 0), .022), ((0, -.45, .03), .02)], '#d9b98a', 6)
    m.tube([((0, -.45, .03), .018), ((0, -1.4, .14), .014), ((0, -2.1, .1), .009)], YELLOW, 6)
    m.tube([((-.03, -.1, -.07), .06), ((.03, -.1, -.07), .06)], STEEL, 10)
    line_and_float(m, -2.1, .1)
    d.solid("whole_col", (-.04, -2.1, -.1), (.04, .34, .15))


@THINGS.add(ground=False)
def prop_baited_rifle(m, d):
    sniper(m, d, .9, '#3a2a1e')
    line_and_float(m, -.86, .04)
    d.solid("whole_col", (-.04, -.9, -.1), (.04, .34, .15))


# ---------------------------------------------------------------- the court
def desk(m, width, height, depth, word):
    front, panels = -depth / 2, 2 * round(width / 1.8) + 1
    m.box((0, 0, height / 2), (width, depth, height), OAK)
    m.box((0, 0, height), (width + .12, depth + .12, .07), shade(OAK, 1.3), .02)
    m.box((0, 0, height - .06), (width + .05, depth + .05, .05), shade(OAK, .75))
    m.box((0, 0, .06), (width + .06, depth + .06, .12), shade(OAK, .7))
    for k in range(panels):  # each is sunk, and raised again in its middle
        x, wide, tall = (k - (panels - 1) / 2) * width / panels, width / panels - .12, height - .3
        m.box((x, front, height / 2 + .02), (wide, .012, tall), shade(OAK, .6))
        m.box((x, front - .008, height / 2 + .02), (wide - .08, .014, tall - .08), shade(OAK, 1.12))
    print_on(m, word, 0, front - .025, height * .5, .24, '*e8c870')


@THINGS.add
def jury_rail(m, d):
    desk(m, 6.6, .6, .1, "JURY")


@THINGS.add
def jury_banner(m, d):
    """Low enough to be seen with those who sit before it."""
    for s in (-1, 1):
        m.bar((s * 1.7, 0, 0), (s * 1.7, 0, 2.55), .04, OAK, 10, True)
    banner(m, 3.4, 1.71, 2.49, '#2c3f6b', [("THE JURY IS OUT", 2.1, .32, '*ffe2a0')], border=BRASS)


@THINGS.add
def judges_bench(m, d):
    desk(m, 3, 1.05, .7, "JUSTICE")


@THINGS.add
def witness_stand(m, d):
    desk(m, 1.5, .95, .25, "WITNESS")


@THINGS.add
def court_clock(m, d):
    """A minute to nine."""
    m.box((0, 0, 1.2), (.5, .3, 2.4), OAK, .03)
    with m.at(0, 0, 2.7):
        m.lathe([(.55, -.16), (.6, .26)], BRASS, 20, 'y')
        flat(m, disc(20, .48), (0, -.16, 0), 1, '*fff4d8', out=.01)
        for turn, long in ((-90, .28), (-6, .42)):
            m.bar((0, -.19, 0), (sin(radians(turn)) * long, -.19, cos(radians(turn)) * long), .025, INK, 4)


# ---------------------------------------------------------------- the judge's cars
@THINGS.add
def speed_bump(m, d):
    """Seven metres, across a road that runs to the front, with a sign at each end."""
    for i in range(10):
        m.tube([((-3.5 + .7 * i, 0, 0), (.6, .26)), ((-2.8 + .7 * i, 0, 0), (.6, .26))], (YELLOW, DARK)[i % 2], 10)
    for s in (-1, 1):
        m.bar((s * 3.6, 0, 0), (s * 3.6, 0, 1.9), .04, STEEL, 6)
        with m.at(s * 3.65 + .06, 0, 2.2, 90):
            m.both([(x * 1.1, 0, z * 1.1) for x, z in TRI], RED)
            for y in (-.01, .01):
                m.both([(x * .72, y, z * .72 - .04) for x, z in TRI], PAPER)
            m.ball((0, 0, -.24), (.2, .03, .1), INK, 8, 4)


# ---------------------------------------------------------------- the exhibition
@THINGS.add
def founder_panel(m, d):
    """The frame and the eyes of his portrait, which are 1.72 m up; "pupils" can wander 4 cm to either side."""
    m.box((0, 0, 1.45), (1.9, .08, 2.9), '#7a2733', .01)
    for s in (-1, 1):
        m.box((s * .8, -.1, .04), (.1, .6, .08), DARK)
    m.box((0, -.05, 1.62), (1.68, .04, 2.1), BRASS, .015)
    pupils = d.part("pupils", alone=True)
    for s in (-1, 1):
        flat(m, oval(s * .132, 0, .08, .042, 24), (0, -.083, 1.712), 1, '#f4efe6')
        flat(pupils, oval(s * .132, 0, .036, .038, 20), (0, -.088, 1.712), 1, '#2f7ab8')
        flat(pupils, oval(s * .132, 0, .019, .02, 16), (0, -.092, 1.712), 1, INK)
    print_on(m, "OUR FOUNDER", 0, -.05, .32, .15, '#e0c070')


# ---------------------------------------------------------------- the card game
@THINGS.add
def card_table(m, d):
    m.lathe([(.32, 0), (.3, .04), (.07, .08), (.055, .35), (.08, .69), (.6, .7), (.63, .72), (.6, .75)], OAK, 28,
            cap=(True, '#2a6844'))
    for i in range(9):
        with m.at(cos(i * 2.4) * (.15 + .04 * i), sin(i * 2.4) * (.15 + .04 * i), .756 + .001 * i, i * 37):
            m.box((0, 0, 0), (.1, .15, .004), (PAPER, PAPER, RED)[i % 3])
    m.lathe([(.07, .75), (.06, .77), (.013, .79), (.013, .96)], BRASS, 16)
    m.lathe([(.15, .91), (.13, .97), (.08, 1.01), (.015, 1.03)], '#1f6a4a', 24, cap=('*ffe2a0', True))


@THINGS.add
def fish_crates(m, d):
    """A wall of them, 4 m wide and higher than a man."""
    rnd = random.Random(4)
    for row, count in enumerate((4, 4, 4, 3)):
        for i in range(count):
            with m.at(i - (count - 1) / 2, rnd.uniform(-.08, .08), .3 + .6 * row, rnd.uniform(-4, 4)):
                m.box((0, 0, 0), (.96, 1.3, .58), rnd.choice(('#b98350', '#a8744a', '#4f7f9a')), .03)


# ---------------------------------------------------------------- the pneumatic post
def pipe(m, points, y, col):
    P = [V((x, y, z)) for x, z in points]
    for a, b in zip(P, P[1:]):
        m.bar(a, b, .11, col, 8)
        m.ball(b, .17, shade(col, .8), 8, 5)


@THINGS.add(ground=False)
def post_pipes(m, d):
    """For a wall 0.7 m behind. The brass ring leaves a cradle and returns to it; its three branches lead to the street.
    The two other lines are blue."""
    pipe(m, [(-9, 8.3), (-6, 9.5), (-1, 9.5), (2, 12), (7, 12.5), (9, 14.5), (4, 16), (-2, 15.5), (-8, 14), (-11.5, 11),
             (-9, 8.3)], 0, '#f0c860')
    for branch in (
        [(-1, 9.5), (4, 7.5), (10, 6.5), (11, 1.6)],
        [(7, 12.5), (10.5, 9.5), (10, 6.5)],
        [(-2, 15.5), (3, 13.8), (5, 10), (10.5, 9.5)],
    ):
        pipe(m, branch, .1, '#f0c860')
    pipe(m, [(-12.5, 17), (-5, 12), (0, 13), (2, 9.8), (7, 8.6), (12.5, 12)], .35, '#3f86b8')
    pipe(m, [(-5, 6.6), (-3.5, 11), (-6, 16.5), (1, 17.5), (6, 14.2), (12.5, 16)], .5, '#3f86b8')
    m.box((-9.6, -.3, 6.9), (3.4, 2, .15), STEEL)
    m.box((-9.6, -1.3, 7.2), (3.4, .05, .6), DARK)
    print_on(m, "SENDER", -9.6, -1.34, 7.2, .36, '*ffe2a0')
    with m.at(turn=180):
        print_on(m, "RETURN TO SENDER", 9.6, 1.26, 7.28, .17, '*ffe2a0')
    m.box((11, -.1, 1.1), (1.5, .7, 1.2), RED, .08)
    print_on(m, "TO", 11, -.47, 1.2, .45, '*ffe2a0')


@THINGS.add(ground=False)
def post_valve(m, d):
    """A hand wheel whose lamp goes from red to green."""
    for p, lamp in ((m, '*ff4030'), (d.part("broken", hidden=True, alone=True), '*50ff70')):
        p.rope([(cos(i * pi / 6) * .42, -.3, sin(i * pi / 6) * .42) for i in range(13)], .06, lamp, 6, up=(0, 1, 0))
        for i in range(3):
            p.bar((cos(i * pi / 3) * .42, -.3, sin(i * pi / 3) * .42),
                  (-cos(i * pi / 3) * .42, -.3, -sin(i * pi / 3) * .42), .035, PAPER, 5)
        p.ball((0, -.1, 0), .24, DARK, 8, 5)
    d.solid("whole_col", (-.5, -.4, -.5), (.5, .1, .5), "whole")


@THINGS.add(ground=False)
def post_capsule(m, d):
    """The bulge that it makes in its pipe."""
    m.ball((0, 0, 0), (.3, .42, .3), '*fff2b0', 10, 7)


if __name__ == "__main__":
    run(THINGS, "props")
