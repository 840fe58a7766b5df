"""Photographs what shops show in their windows into one picture.  blender -b -P goods.py [-- name ...]   writes goods.png
Each strip is one shop's, in the order of SHOPS in lettering.py; the last is for all that have no sign. The shader's
include/Room.glsl repeats a strip along the counter behind the pane."""
import os
import random
import sys
from math import cos, degrees, pi, sin

import numpy as np

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import shade
from lettering import write
from studio import photograph_all, smooth
from walls import BOAT, painting, Wall

WIDTH, HEIGHT = 2.4, 1.05  # metres
BELOW = .05  # of it, before the counter's edge
STRIP = 512, 224  # pixels
COLUMNS = 2
TILT = .16  # one looks down a little
BRASS, STEEL, WOOD, DARK, CREAM, PAPER = '#c9983a', '#aab4b8', '#8a5f40', '#2b2a2c', '#efe6d2', '#f6f2e6'
RED, BLUE, GREEN, YELLOW, PINK = '#c23a2e', '#2f6a8a', '#4f8a4e', '#e0ae3c', '#e08aa0'


def step(m, x, w, h, col=CREAM, y=.25, d=.3):
    m.box((x, y, 0), (w, d, h), col, .01)
    return h


def ball(m, x, y, z, r, col, sq=1.0):
    m.lathe((x, y, z), [(r * cos(a), r * sq * (1 + sin(a))) for a in (k * pi / 10 for k in range(-5, 6))], col, 20)


def card(m, x, text, col=PAPER, ink=DARK, y=-.02, h=.12):
    """A price, or a word, on a small easel."""
    w = .1 + .055 * len(text)
    W = Wall(m, (x - w / 2, y, 0), (1, 0, 0))
    W.bar(0, 0, w, h, 0, .012, col)
    write(W, text, w / 2, h / 2, h * .5, .016, ink, w * .85)


def dial(m, x, y, z, r, face=PAPER, rim=BRASS, hour=2):
    """A clock's, that looks to the street."""
    with m.at(x, y, z):
        disc = lambda r, d, col: m.tube([((0, d, 0), r), ((0, d - .02, 0), r)], col, 32, cap=(True, True))
        disc(r, 0, rim)
        disc(r * .86, -.012, face)
        for k in range(12):
            a = k * pi / 6
            m.box((sin(a) * r * .7, -.036, cos(a) * r * .7 - r * .04), (r * .06, .004, r * .08), DARK)
        for a, long, w in ((hour * pi / 6, .42, .07), (hour * 2.1, .62, .05)):
            m.tube([((0, -.04, 0), r * w), ((sin(a) * r * long, -.04, cos(a) * r * long), r * w * .6)], DARK, 6)


def bottle(m, x, y, z=0, h=.34, col='#2f4a34', label=CREAM, r=.042):
    m.lathe((x, y, z), [(r, 0), (r, h * .58), (r * .35, h * .75), (r * .35, h)], col, 18)
    m.lathe((x, y, z + h * .15), [(r * 1.02, 0), (r * 1.02, h * .3)], label, 18)
    m.lathe((x, y, z + h * .93), [(r * .42, 0), (r * .42, h * .09)], RED, 12)


def cake(m, x, y, z, col, top, r=.14):
    m.lathe((x, y, z), [(r * .6, 0), (r * .15, .02), (r * .15, .1), (r * 1.15, .11), (r * 1.15, .125)], PAPER, 24)
    m.lathe((x, y, z + .125), [(r, 0), (r, .09)], col, 24)
    m.lathe((x, y, z + .2), [(r * 1.03, 0), (r * 1.03, .03), (r * .9, .04)], top, 24)
    for k in range(7):
        ball(m, x + cos(k * .9) * r * .7, y + sin(k * .9) * r * .7, z + .235, .02, RED)


def pot(m, x, y, z, r, col, lid=None):
    """For tea: with its spout and handle."""
    m.lathe((x, y, z), [(r * .7, 0), (r, r * .5), (r * .95, r * .95), (r * .5, r * 1.35), (r * .12, r * 1.42)], col, 24)
    ball(m, x, y, z + r * 1.4, r * .12, lid or DARK)
    m.tube([((x + r * .8, y, z + r * .5), r * .2), ((x + r * 1.3, y, z + r * .9), r * .13),
            ((x + r * 1.5, y, z + r * 1.35), r * .1)], col, 10)
    m.tube([((x + cos(a) * r * .95, y, z + r * 1.2 + sin(a) * r * .9), r * .06)
            for a in (k * pi / 8 for k in range(9))], lid or DARK, 8, (0, 1, 0))


def cup(m, x, y, z, col=PAPER):
    m.lathe((x, y, z), [(.07, 0), (.07, .008)], col, 18)
    m.lathe((x, y, z + .01), [(.025, 0), (.045, .06), (.04, .055)], col, 18)


def hat(m, x, y, z, col, brim=.17, crown=.09, h=.12, band=DARK, top=.9, stand=.0):
    if stand:
        m.lathe((x, y, z), [(.07, 0), (.012, .02), (.012, stand)], BRASS, 14)
    z += stand
    m.lathe((x, y, z), [(brim, .012), (brim, .02), (crown, .028), (crown, h * .6), (crown * top, h),
                        (crown * top * .6, h + .012)], col, 28)
    m.lathe((x, y, z + .028), [(crown * 1.03, 0), (crown * 1.03, h * .25)], band, 28)


def flowers(m, x, y, z, cols, n=9, vase=BLUE, r=.06, h=.2, seed=1):
    rnd = random.Random(seed)
    m.lathe((x, y, z), [(r * .7, 0), (r, h * .4), (r * .6, h * .85), (r * .8, h)], vase, 18)
    for k in range(n):
        a, out, up = k * 2.4, rnd.uniform(.03, .17), rnd.uniform(.1, .25)
        p = x + cos(a) * out, y + sin(a) * out * .6, z + h + up
        m.tube([((x, y, z + h * .9), .006), (p, .005)], '#4f7a38', 5)
        m.blob(p, rnd.uniform(.035, .05), cols[k % len(cols)], k, .8, 1)
        m.blob((p[0] + .03, p[1] + .02, p[2] - .07), .03, '#5f9440', k, .5, 1)


def books(m, x0, x1, y, z, seed, most=.27):
    rnd, x = random.Random(seed), x0
    while x < x1:
        w, h = rnd.uniform(.025, .05), rnd.uniform(.65, 1) * most
        col = rnd.choice((RED, BLUE, GREEN, YELLOW, '#6a4a72', CREAM, '#7a3a2a', '#2f3f5a'))
        m.box((x + w / 2, y, z), (w - .003, .17, h), col, .003)
        m.box((x + w / 2, y - .004, z + h * .7), (w - .002, .17, .012), BRASS)
        x += w


def lumen(m):
    card(m, -.95, "CAKES")
    card(m, .72, "COFFEE")
    for x, h, a, b in ((-.98, .16, '#e9c0c8', PAPER), (-.6, .05, '#6b3f2a', '#8a5a3c'), (-.22, .2, '#f0dca0', PINK)):
        cake(m, x, .25, step(m, x, .34, h), a, b)
    pot(m, .3, .2, step(m, .3, .34, .1), .13, STEEL)
    for k in range(6):
        cup(m, .58 + k % 3 * .17, .1 + k // 3 * .2, 0, (PAPER, '#9fc4c0')[k % 2])
    for k in range(3):  # beans
        m.lathe((.62 + k * .2, .42, 0), [(.08, 0), (.085, .28), (.06, .34), (.065, .4)],
                ('#a8744a', WOOD, '#5a3a2a')[k], 14)


def pfeil(m):
    dial(m, -.9, .3, .3, .22, hour=10)
    m.box((-.9, .34, 0), (.3, .12, .12), WOOD, .01)
    m.box((-.35, .25, 0), (.34, .16, .42), WOOD, .02)  # on the mantelpiece
    m.lathe((-.35, .25, .42), [(.12, 0), (.02, .07)], '#6b4530', 4)
    dial(m, -.35, .16, .25, .12, hour=2)
    m.lathe((.05, .25, 0), [(.08, 0), (.08, .02), (.03, .03)], BRASS, 18)
    dial(m, .05, .25, .14, .1, face='#cfe4e0', rim=RED, hour=7)
    for x in (-.05, .05):
        ball(m, .05 + x, .25, .23, .035, RED)
    m.box((.72, .4, 0), (.72, .04, .66), '#2f4a4a', .005)
    for k in range(10):
        x, z, col = .46 + k % 5 * .13, .36 + k // 5 * -.28, (BRASS, STEEL, '#b5703a')[k % 3]
        m.tube([((x + cos(a) * .028, .36, z + .2 + sin(a) * .028), .008) for a in (q * pi / 5 for q in range(11))], col,
               6, (0, 1, 0))
        m.box((x, .36, z + .02), (.014, .014, .155), col)
        m.box((x + .02, .36, z + .03), (.035, .012, .02), col)
        m.box((x + .016, .36, z + .065), (.026, .012, .014), col)


def kettle(m):
    for x, h, r, col in ((-.92, .0, .17, BRASS), (-.42, .2, .12, '#b5603a'), (.0, .0, .13, STEEL)):
        pot(m, x, .25, h and step(m, x, .34, h, WOOD), r, col)
    for k in range(9):
        x, z = .34 + k % 4 * .15 + (k // 4) * .075, k // 4 * .17
        if k < 8 or z:
            m.box((x, .3, z), (.13, .13, .16), (RED, GREEN, BLUE, YELLOW)[k * 3 % 4], .008)
            m.box((x, .232, z + .045), (.09, .002, .07), CREAM)
    for x in (.98, 1.1):
        cup(m, x, .1, 0)
    card(m, .55, "TEA", '#2f4a3a', CREAM, -.02)


def vane(m):
    m.box((0, .25, 0), (2.2, .46, .1), '#dfe8ea', .01)
    rnd = random.Random(4)
    for k in range(70):
        m.blob((rnd.uniform(-1.05, 1.05), rnd.uniform(.06, .44), .11), rnd.uniform(.03, .05), '#eef6f8', k, .6, 1)
    for k in range(9):
        x, col, s = -.92 + k * .23, ('#8fa9b5', '#d8785a', '#b9c4c4')[k // 3], (1, 1.1, .9)[k // 3]
        body = [(-.2, .004), (-.16, .03), (-.06, .052), (.05, .05), (.13, .03), (.17, .012)]
        with m.at(x, .22, .19, 62):
            m.tube([((a * s, 0, 0), r * s) for a, r in body], col, 12)
            for z in (-.05, .05):
                m.poly([(.15 * s, 0, 0), (.25 * s, 0, z * 1.3), (.25 * s, 0, z * .2)], shade(col, .8))
            ball(m, -.14 * s, -.03, .01, .009, DARK)
    for x in (-.35, .33):
        m.lathe((x, .12, .13), [(.05, 0), (.05, .03), (.01, .05)], YELLOW, 14)
    card(m, -.9, "FRESH", BLUE, PAPER, -.02, .1)
    m.box((.98, .4, .1), (.3, .1, .5), BLUE, .01)
    write(Wall(m, (.83, .35, .1), (1, 0, 0)), "ICE", .15, .3, .12, .01, PAPER)


def loom(m):
    ball(m, -.9, .25, .14, .17, '#5f9fb5')  # a globe
    for k, (a, z, r) in enumerate(((.2, .36, .07), (-.5, .25, .06), (.5, .22, .05))):
        m.blob((-.9 + sin(a) * .14, .13, z), r, '#8faa5a', k, 1, 1)
    m.lathe((-.9, .25, 0), [(.12, 0), (.03, .03), (.02, .14)], WOOD, 18)
    for a in (0, 2.1, 4.2):  # a telescope
        m.tube([((-.3, .25, .5), .014), ((-.3 + cos(a) * .2, .25 + sin(a) * .16, 0), .012)], WOOD, 8)
    m.tube([((-.55, .2, .44), .03), ((-.3, .25, .53), .032), ((-.29, .25, .535), .045), ((.08, .3, .66), .05)], BRASS,
           18)
    m.tube([((.07, .3, .655), .055), ((.1, .3, .665), .055)], DARK, 18)
    for k in range(6):  # spectacles
        x, z, col = .42 + k % 2 * .3, .08 + k // 2 * .17, (DARK, RED, BRASS, BLUE, '#7a4a34', DARK)[k]
        m.box((x, .3 + k // 2 * .05, z - .07), (.26, .05, .05), CREAM, .005)
        for s in (-.05, .05):
            m.tube([((x + s + cos(a) * .038, .26 + k // 2 * .05, z + .025 + sin(a) * .032), .007)
                    for a in (q * pi / 8 for q in range(17))], col, 6, (0, 1, 0))
    for k in range(3):  # rolled maps
        m.tube([((.98 + k * .06, .3, 0), .028), ((1.0 + k * .08, .34, .5 - k * .05), .028)],
               (PAPER, '#e9d8a8', CREAM)[k], 12)


def fontana(m):
    for k in range(9):
        x = -1.08 + k * .12
        bottle(m, x, .36, step(m, x, .12, .16, WOOD, .36, .16), .36, ('#2f4a34', '#5a1f28', '#2f4a34')[k % 3])
    for x in (-.95, -.65):  # in straw
        m.lathe((x, .14, 0), [(.07, 0), (.085, .07), (.06, .14)], '#c9a25c', 18)
        m.lathe((x, .14, .14), [(.06, 0), (.018, .07), (.016, .16)], '#3f5a3a', 14)
    m.lathe((-.25, .14, 0), [(.14, 0), (.15, .05), (.14, .1)], '#e0b04c', 28)
    m.lathe((-.25, .14, .1), [(.11, 0), (.115, .04), (.11, .08)], CREAM, 28)
    for k in range(5):  # pasta in jars
        x = .16 + k * .2
        m.lathe((x, .34, 0), [(.075, 0), (.075, .3), (.06, .32)],
                ('#e9c878', '#d8a850', '#e9c878', '#9aa860', '#d8885a')[k], 18)
        m.lathe((x, .34, .32), [(.065, 0), (.065, .04)], WOOD, 18)
    for k in range(12):
        m.tube([((.2 + k % 4 * .012, .12 + k // 4 * .012, .02 + k % 3 * .01), .006),
                ((.62 + k % 4 * .012, .12 + k // 4 * .012, .02 + k % 3 * .01), .006)], '#e9c878', 5)
    m.box((.4, .13, 0), (.05, .07, .07), RED)
    for k in range(6):
        ball(m, .8 + k % 3 * .1, .08 + k // 3 * .1, 0, .05, RED)


def post(m):
    for k in range(4):
        x = -.96 + k * .36
        W = Wall(m, (x - .15, .3 - k % 2 * .1, 0), (1, 0, 0))
        W.bar(0, 0, .3, .42, 0, .01, PAPER if k % 2 else '#e9dfc8')
        write(W, ("GAZETTE", "NEWS", "HERALD", "MAIL")[k], .15, .37, .05, .013, DARK, .26)
        W.quad(.03, .17, .2 if k % 2 else .27, .32, .013, ('#8a9aa0', '#b59a80', '#7f8f7a', '#a88a8a')[k])
        for q in range(5):
            W.quad(.03, .03 + q * .026, .27, .042 + q * .026, .013, '#8f8a80')
    for k in range(8):
        x, col = .44 + k % 4 * .12, (BLUE, DARK, RED, GREEN)[k % 4]
        z = step(m, x, .12, .12, WOOD, .38, .14) if k > 3 else 0
        m.box((x, .38 if k > 3 else .16, z), (.075, .06, .07), col, .01)
        m.lathe((x, .38 if k > 3 else .16, z + .07), [(.018, 0), (.018, .025)], BRASS, 10)
    m.lathe((1.04, .25, 0), [(.06, 0), (.06, .13)], RED, 18)
    for k in range(5):
        m.tube([((1.04, .25, .1), .006), ((1.0 + k * .02, .22 + k * .01, .3), .007)],
               (BLUE, YELLOW, DARK, GREEN, RED)[k], 6)


def hask(m):
    for x, z, s in ((-1.0, 0, .34), (-.64, 0, .3), (-.84, .27, .28), (-.34, 0, .24), (-.36, .2, .18)):
        m.box((x, .3, z), (s, s * .8, s * .8), '#c49a6a', .004)
        m.box((x, .3 - s * .4 - .002, z), (s * .16, .004, s * .8), '#e0c79a')
        m.box((x, .3, z + s * .8), (s * .16, s * .8, .003), '#e0c79a')
    for x, col in ((.18, RED), (.78, BLUE)):  # models of the firm's vans
        m.box((x + .06, .2, .06), (.4, .2, .26), col, .02)
        m.box((x - .2, .2, .06), (.14, .2, .16), col, .03)
        m.box((x - .215, .2, .13), (.115, .204, .07), '#bcd8e0', .01)
        m.box((x - .02, .2, .05), (.52, .205, .03), DARK)
        write(Wall(m, (x - .14, .1, .06), (1, 0, 0)), "HASK", .2, .14, .1, .003, PAPER)
        for w in (-.17, .17):
            m.tube([((x + w, .12, .05), .05), ((x + w, .085, .05), .05)], DARK, 18, cap=(True, True))
            m.tube([((x + w, .1, .05), .025), ((x + w, .08, .05), .025)], STEEL, 12, cap=(True, True))


def fleurs(m):
    for k, (x, cols, vase) in enumerate(((-.98, (RED, '#a8283a'), BLUE), (-.56, (PINK, PAPER), CREAM),
                                         (-.12, (YELLOW, '#e8883a'), GREEN), (.3, (PAPER, '#d8c0e0'), '#7a4a62'))):
        flowers(m, x, .25, k % 2 * step(m, x, .26, .1 + .1 * (k % 2), WOOD), cols, 13, vase, .075, .24, k)
    m.box((.82, .4, 0), (.62, .03, .5), WOOD)
    for k in range(12):
        x, z, col = .6 + k % 4 * .145, .03 + k // 4 * .16, (RED, YELLOW, PINK, '#8f6fb0', '#e8883a')[k * 3 % 5]
        m.box((x, .37, z), (.11, .01, .14), PAPER)
        m.blob((x, .365, z + .08), .032, col, k, 1, 1)


def quist(m):
    hat(m, -.98, .2, 0, DARK, .15, .1, .22, RED, 1.04)
    hat(m, -.6, .3, 0, '#e3c88a', .19, .095, .1, BLUE, .96, .2)
    hat(m, -.22, .15, 0, '#7a4a34', .17, .095, .13, DARK, .82)
    hat(m, .12, .32, 0, RED, .14, .1, .1, DARK, .85, .28)
    hat(m, .42, .15, 0, '#3f5a4a', .16, .095, .12, BRASS, .85)
    hat(m, .95, .3, step(m, .95, .4, .12, '#5a2f4a'), DARK, .16, .11, .24, '#8f3f5a', 1.04)
    m.tube([((.68, .08, .02), .012), ((1.1, .05, .03), .012)], DARK, 8)
    m.tube([((1.04, .053, .029), .014), ((1.1, .05, .03), .014)], PAPER, 8, cap=(True, True))
    for k in range(4):
        W = Wall(m, (.64 + k * .07, .2 - k * .01, 0), (1, .1 * k, 0))
        W.bar(0, 0, .08, .12, 0, .003, PAPER)
        W.quad(.025, .04, .055, .08, .005, (RED, DARK)[k % 2])


def corde(m):
    m.box((-.55, .32, 0), (1.0, .24, .62), '#3a2420', .015)
    m.box((-.55, .14, .27), (1.0, .16, .06), '#3a2420', .008)
    m.box((-.55, .12, .325), (.9, .11, .015), PAPER)
    for k in range(25):
        m.box((-.98 + k * .036, .17, .33), (.002, .11, .012), DARK)
        if k % 7 not in (2, 6):
            m.box((-.962 + k * .036, .14, .335), (.018, .07, .015), DARK)
    m.box((-.55, .19, .37), (.34, .01, .2), PAPER)
    for k in range(5):
        m.box((-.55, .183, .41 + k * .03), (.28, .002, .004), DARK)
    with m.at(.45, .25, 0):  # a violin
        for z, r in ((.13, .12), (.34, .095)):
            m.tube([((0, .03, z), r), ((0, -.03, z), r)], '#b5602f', 28, cap=(True, True))
        m.box((0, 0, .2), (.13, .06, .1), '#b5602f')
        m.box((0, -.04, .28), (.03, .02, .42), DARK)
        m.box((0, -.04, .1), (.05, .012, .1), DARK)
        for s in (-1, 1):
            m.box((s * .045, -.034, .18), (.008, .004, .1), DARK)
    m.tube([((.66, .3, .05), .006), ((.72, .3, .7), .005)], '#8a5f40', 6)
    m.lathe((.95, .3, 0), [(.12, 0), (.1, .02), (.015, .03), (.015, .3)], BRASS, 18)
    m.box((.95, .3, .3), (.32, .02, .24), WOOD)
    m.box((.95, .285, .32), (.26, .01, .2), PAPER)
    for k in range(6):
        m.box((.95, .278, .345 + k * .026), (.22, .002, .004), DARK)


def oster(m):
    crust = '#c8853f', '#b5703a', '#d89a50'
    for k in range(5):
        x = -1.0 + k * .21
        m.tube([((x, .45, .07 + a), r) for a, r in ((0, .05), (.1, .055), (.55, .045), (.62, .01))], crust[k % 3], 12)
    m.box((-.6, .4, 0), (1.1, .2, .28), '#a8804a', .02)
    for k in range(4):
        x = -.98 + k * .26
        m.lathe((x, .14, 0), [(.09, 0), (.125, .04), (.1, .1), (.03, .13)], crust[(k + 1) % 3], 24)
        for a in (-.04, .04):
            m.box((x + a, .07, .085), (.012, .12, .03), '#f0dcae')
    for q in range(2):
        z = step(m, .55, 1.0, .04 + .2 * q, WOOD, .15 + .26 * q, .24)
        for k in range(7):
            ball(m, .14 + k * .138, .15 + .26 * q, z, .06, crust[(k + q) % 3], .65)
            m.box((.14 + k * .138, .13 + .26 * q, z + .07), (.05, .012, .008), PAPER)


def locke(m):
    for x, s, col in ((-.88, .5, '#3f4a50'), (-.3, .38, '#3a5a4a'), (.14, .28, '#6a3030')):
        m.box((x, .3, 0), (s, .3, s), col, .015)
        m.box((x, .145, s * .07), (s * .86, .012, s * .86), shade(col, 1.25), .004)
        m.tube([((x, .14, s * .52), s * .12), ((x, .12, s * .52), s * .11)], STEEL, 24, cap=(True, True))
        m.tube([((x, .125, s * .52), s * .05), ((x, .1, s * .52), s * .05)], DARK, 18, cap=(True, True))
        m.box((x + s * .27, .125, s * .42), (s * .05, .03, s * .2), BRASS, .004)
    for k in range(6):
        x, s = .44 + k % 3 * .26, (1, .8, 1.15)[k % 3]
        z = step(m, x, .24, .24, WOOD, .4, .14) if k > 2 else 0
        y = .4 if k > 2 else .16
        m.box((x, y, z), (.13 * s, .05, .11 * s), (BRASS, STEEL, '#b5703a')[k * 2 % 3], .012)
        m.tube([((x + cos(a) * .042 * s, y, z + .12 * s + sin(a) * .055 * s), .011)
                for a in (q * pi / 8 for q in range(9))], STEEL, 8, (0, 1, 0))
        m.box((x, y - .028, z + .03 * s), (.016, .004, .04), DARK)


def sark(m):
    for k, col in enumerate(('#b5303a', '#2f7a5a', '#2f5a9a', '#d8a030')):  # a chemist's great flasks
        x = -1.0 + k * .27
        m.lathe((x, .34, .12 * (k % 2) and step(m, x, .24, .12, WOOD, .34, .2)), [(.05, 0), (.1, .08), (.105, .16),
                                                                                  (.04, .3), (.03, .42), (.045, .43)],
                col, 24)
        ball(m, x, .34, .43 + .12 * (k % 2), .04, '#e0e8e4', 1.4)
    for k in range(10):
        x, z = .12 + k % 5 * .13, k // 5 * .2
        m.lathe((x, .4, z), [(.05, 0), (.05, .14), (.055, .145), (.045, .17), (.01, .19)], PAPER, 18)
        m.lathe((x, .4, z + .04), [(.0515, 0), (.0515, .05)], (BLUE, GREEN, RED)[k % 3], 18)
    for k in range(12):
        m.box((.84 + k % 3 * .12, .14, k // 3 * .05), (.11, .08, .047),
              (PINK, '#b8d8b0', CREAM, '#b0c8e0')[(k + k // 3) % 4], .008)
    m.box((.94, .4, 0), (.34, .04, .52), '#2f6a5a', .01)
    m.box((.94, .375, .2), (.07, .012, .24), PAPER)
    m.box((.94, .374, .285), (.24, .012, .07), PAPER)


def anchor(m):
    with m.at(-.85, .3, .27):
        m.tube([((0, .2, 0), .2), ((0, .08, 0), .25), ((0, -.08, 0), .25), ((0, -.2, 0), .2)], WOOD, 24,
               cap=(True, True))
        for y in (-.17, -.1):
            m.tube([((0, y, 0), .245 + y * .1), ((0, y - .03, 0), .235 + y * .1)], STEEL, 24)
        m.tube([((0, -.19, 0), .19), ((0, -.21, 0), .19)], '#a8744a', 24, cap=(True, True))
        m.tube([((0, -.2, -.1), .02), ((0, -.3, -.1), .02), ((0, -.3, -.15), .015)], BRASS, 10)
    m.box((-.85, .3, 0), (.5, .3, .06), DARK)
    for k in range(5):
        x, z = -.4 + k * .16, .12 * (k % 2)
        if z:
            step(m, x, .15, z, WOOD)
        m.lathe((x, .25, z), [(.055, 0), (.05, .14)], '#d8922a', 18)
        m.lathe((x, .25, z + .14), [(.052, 0), (.058, .03), (.03, .05)], PAPER, 18)
        m.tube([((x + .05 + sin(a) * .04, .25, z + .075 + cos(a) * .045), .009)
                for a in (q * pi / 6 for q in range(7))], '#c8d4d4', 6, (0, 1, 0))
    for k in range(4):
        x, y = .52 + k % 2 * .34 + k // 2 * .14, .12 + k // 2 * .26
        z = step(m, x, .32, .12, WOOD, y, .24) if k > 1 else 0
        m.lathe((x, y, z), [(.1, 0), (.14, .05), (.145, .06), (.1, .09), (.02, .1)], ('#d89a50', '#c8853f')[k % 2], 24)
        for a in (0, 1.57):
            with m.at(x, y, z + .085, degrees(a)):
                m.box((0, 0, 0), (.17, .012, .012), '#8a5228')


def moss(m):
    for x, col, trim in ((-.9, '#a8283a', BRASS), (-.32, '#2f6a7a', PAPER), (.3, '#e0c060', '#7a4a34')):
        m.lathe((x, .28, 0), [(.1, 0), (.012, .02), (.012, .2)], DARK, 14)
        skirt = [(.2, .16), (.17, .3), (.085, .46), (.115, .62), (.12, .7), (.05, .77), (.035, .78)]
        m.lathe((x, .28, 0), skirt, col, 24)
        m.lathe((x, .28, .44), [(.089, 0), (.091, .04)], trim, 24)
        m.lathe((x, .28, .77), [(.035, 0), (.03, .07), (.01, .1)], '#d9b48c', 16)
        for k in range(6):
            a = k * pi / 3 + .3
            m.tube([((x + cos(a) * .19, .28 + sin(a) * .19, .17), .008),
                    ((x + cos(a) * .085, .28 + sin(a) * .085, .45), .005)], shade(col, .75), 5)
    for k in range(3):  # gloves
        x, col = .66 + k * .2, (DARK, CREAM, RED)[k]
        m.tube([((x, .25, 0), .035), ((x, .25, .14), .03), ((x, .25, .17), .04), ((x, .25, .25), .042)], col, 14)
        for q in range(4):
            m.tube([((x - .03 + q * .02, .25, .24), .011),
                    ((x - .04 + q * .027, .25, .34 - abs(q - 1.5) * .015), .009)], col, 8)
        m.tube([((x + .035, .25, .18), .012), ((x + .075, .25, .25), .01)], col, 8)


def tull(m):
    books(m, -1.12, -.45, .36, step(m, -.78, .74, .22, WOOD, .36, .22), 3)
    books(m, -1.1, -.62, .14, 0, 8, .2)
    rnd = random.Random(6)
    for k in range(6):
        m.box((-.34 + rnd.uniform(-.02, .02), .2, k * .035), (.26 - k * .015, .18, .033),
              (RED, CREAM, BLUE, GREEN, YELLOW, '#6a4a72')[k], .004)
    for k in range(3):  # the newest, face on
        W = Wall(m, (-.1 + k * .24, .2 + k % 2 * .1, 0), (1, 0, 0))
        W.bar(0, 0, .2, .29, 0, .03, (BLUE, RED, GREEN)[k])
        write(W, ("THE SHOT", "NIGHTS", "UMBRELLA")[k], .1, .235, .035, .034, PAPER, .16)
        W.quad(.05, .05, .15, .17, .033, (YELLOW, DARK, PINK)[k])
    painting(Wall(m, (.72, .4, 0), (1, 0, 0)), .02, .14, .4, .3, RED, BOAT)


def others(m):
    """Pots, baskets and fruit: for any shop."""
    for k, (x, col) in enumerate(((-1.0, '#b5603a'), (-.62, BLUE), (.95, '#b5603a'))):
        m.lathe((x, .3, 0), [(.08, 0), (.12, .18), (.13, .2), (.11, .2)], col, 20)
        rnd = random.Random(k)
        for q in range(16):
            m.blob((x + rnd.uniform(-.12, .12), .3 + rnd.uniform(-.08, .08), .24 + rnd.uniform(0, .22)), .06, '#5f9440',
                   q, .8, 1)
    for k in range(3):
        x, col = -.2 + k * .38, (RED, YELLOW, '#8fb03a')[k]
        m.lathe((x, .22, 0), [(.12, 0), (.16, .12), (.165, .13)], '#b98a50', 20)
        for q in range(10):
            ball(m, x + cos(q * 2.4) * .022 * q**.8, .22 + sin(q * 2.4) * .022 * q**.8, .12 + .004 * (10 - q), .045,
                 col)


WINDOWS = lumen, pfeil, kettle, vane, loom, fontana, post, hask, fleurs, quist, corde, oster, locke, sark, anchor, moss, tull, others
LAMPS = (("above", (-.5, -.6, 2.2), 68, (1.6, .8), (.3, 0, 0), (1, .95, .88)),
         ("street", (.4, -2.2, .9), 44, (2.4, 1.4), (pi / 2, 0, 0), (.92, .96, 1)))
MIDDLE = HEIGHT / 2 - BELOW
VIEW = (0, -3 * cos(TILT), MIDDLE + 3 * sin(TILT)), (pi / 2 - TILT, 0, 0), dict(type='ORTHO', ortho_scale=WIDTH)


def develop(taken):
    alpha = np.clip(taken[..., 3:], 0, 1)
    paint = np.sqrt(np.clip(taken[..., :3] / np.maximum(alpha, .01), 0, 1)) * (alpha > .01)
    return np.concatenate((smooth(paint), alpha), 2)


photograph_all(WINDOWS, LAMPS, VIEW, STRIP, COLUMNS, develop, "goods.png")
