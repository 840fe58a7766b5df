"""Photographs the rooms behind the panes into one picture.  blender -b -P rooms.py [-- name ...]   writes rooms.png
The shader's include/Room.glsl puts them back into space. Each is taken from outside its open front, which fills the
frame, and lit by its own lamps. Rows, from the top: flats, more flats, offices, shops."""
import os
import random
import sys
from math import cos, pi, sin

import numpy as np

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from interior import (boards, coffee_bar, crate, cushion, floor_lamp, locker, office_chair, picture, plant, rug, screen,
                      seat, shelf, sofa, table)
from kit import shade
from studio import photograph_all, photograph_sharply
from walls import BOAT, bookcase, HILLS, painting, Wall

WIDTH, HEIGHT, DEPTH = 4.0, 3.0, 4.0
EYE = 2.6  # high, as most who look in stand on a roof
CELL = 768, 576  # pixels
COLUMNS = 4
BRIGHTEST = 1.25  # what becomes white


def shell(m, tone, floor='#9a7350', ceiling='#f2ede2', wainscot=True):
    """Floor, ceiling and three walls; returns the walls: back, left, right."""
    w, h, d = WIDTH / 2, HEIGHT, DEPTH
    rnd = random.Random(tone)
    boards(m, -w, 0, w, d, 0, floor, rnd, .25, 1.6, .12)
    m.quad((-w, d, h), (w, d, h), (w, 0, h), (-w, 0, h), ceiling)
    walls = Wall(m, (-w, d, 0), (1, 0, 0)), Wall(m, (-w, 0, 0), (0, 1, 0)), Wall(m, (w, d, 0), (0, -1, 0))
    for W, L in zip(walls, (2 * w, d, d)):
        W.quad(0, 0, L, h, 0, tone)
        W.quad(0, 0, L, .14, .015, '#efe8da')
        W.quad(0, h - .1, L, h, .015, '#efe8da')
        if wainscot:
            W.quad(0, .14, L, .9, .012, shade(tone, .68))
            W.quad(0, .9, L, .96, .02, '#efe8da')
    return walls


def curtains(left, right, col):
    for W, x in ((left, .1), (right, DEPTH - .62)):
        for k in range(4):
            W.bar(x + k * .13, .1, x + k * .13 + .12, HEIGHT - .15, 0, .16 - .05 * (k % 2),
                  shade(col, 1 - .16 * (k % 2)), True, False)


def lamp(m, x=0, y=1.9, z=2.35, col='#d9a05a', r=.3):
    m.tube([((x, y, z + .2), .012), ((x, y, HEIGHT), .012)], '#15181a', 4, cap=(False, False))
    m.lathe((x, y, z), [(r, 0), (r * .7, .26)], '*ffe0a8ff', 12)


def lounge(m):
    back, left, right = shell(m, '#dcb98a')
    curtains(left, right, '#b5503c')
    rug(m, 0, 2.3, w=2.6, d=1.8)
    sofa(m, 0, 3.4, w=2.0, col='#4f7f86')
    cushion(m, -.6, 3.4, .46, 12)
    cushion(m, .55, 3.4, .46, -9, '#e9dcc2')
    painting(back, 1.4, 1.45, 1.2, .8, '#b5503c', BOAT)
    floor_lamp(m, 1.65, 3.5)
    bookcase(left, 1.5, 1.3, 1.9, random.Random(1))
    plant(m, -1.6, 3.5, h=1.2)
    table(m, 0, 2.3, w=.9, d=.5, h=.38)


def library(m):
    back, left, right = shell(m, '#8fa79a')
    curtains(left, right, '#d8c9a0')
    for x in (-1.3, 0, 1.3):
        shelf(m, x, 3.8, w=1.25, h=2.3, seed=int(x * 10) + 40)
    rug(m, 0, 2.2, w=2.6, d=1.7, cols=('#2f5a62', '#e0cda8', '#8a3f3a'))
    sofa(m, -1.2, 2.3, rot=-65, w=1.05, col='#a8553a')
    table(m, 1.2, 2.5, w=.8, d=.8)
    floor_lamp(m, -1.65, 3.2)
    lamp(m)


def bedroom(m):
    back, left, right = shell(m, '#a9bccb', wainscot=False)
    curtains(left, right, '#f0e6cf')
    m.box((0, 3.85, 0), (1.9, .1, 1.15), '#7a5238', .02)
    m.box((0, 2.85, .12), (1.7, 1.95, .3), '#efe8da', .05)
    m.box((0, 2.5, .3), (1.76, 1.3, .16), '#b5503c', .05)
    for x in (-.42, .42):
        m.box((x, 3.55, .42), (.66, .36, .14), '#ffffff', .05)
    for x in (-1.35, 1.35):
        m.box((x, 3.7, 0), (.5, .42, .5), '#8a5f40', .01)
        m.lathe((x, 3.7, .5), [(.08, 0), (.02, .03), (.02, .16)], '#c9a25c', 8)
        m.lathe((x, 3.7, .66), [(.15, 0), (.1, .2)], '*ffd9a0ff', 10)
    picture(back, 1.5, 1.6, 1.0, .65)
    right.bar(1.1, .05, 2.7, 2.2, 0, .5, '#c7a27a')
    right.bar(1.89, .1, 1.91, 2.15, .5, .51, '#7a5238')


def kitchen(m):
    back, left, right = shell(m, '#e9dcb4', '#b9a98c', wainscot=False)
    curtains(left, right, '#4f8a7a')
    back.bar(0, 0, 3.2, .86, 0, .6, '#3f7f86')
    back.bar(0, .86, 3.2, .92, 0, .64, '#e9e1cf')
    back.quad(0, .92, 4, 1.5, .01, '#f6f2e8')
    for k in range(5):
        back.bar(.06 + k * .63, .12, .62 + k * .63, .8, .6, .62, '#56969c')
        if k != 2:
            back.bar(.06 + k * .63, 1.55, .62 + k * .63, 2.25, 0, .34, '#56969c')
    back.bar(3.28, 0, 3.95, 1.9, 0, .62, '#e8ecea')
    back.bar(1.3, .92, 1.9, .95, .1, .5, '#23282b')
    for x, c in ((.3, '#d8563e'), (.55, '#e0b53a'), (2.3, '#e9e1cf'), (2.6, '#a8483a')):
        m.lathe((x - 2, 3.65, .92), [(.08, 0), (.09, .2), (.03, .22)], c, 9)
    table(m, 0, 2.0, w=1.3, d=.8)
    for x in (-.9, .9):
        seat(m, x, 2.0, rot=90 if x < 0 else -90)
    m.lathe((0, 2.0, .74), [(.1, 0), (.17, .09), (.15, .09), (.02, .03)], '#d8903a', 12)
    lamp(m, 0, 2.0, 1.95)


def dining(m):
    back, left, right = shell(m, '#c98f76')
    curtains(left, right, '#e9dcc2')
    rug(m, 0, 2.2, w=3, d=2, cols=('#3a4a6a', '#e0cda8', '#8a3f3a'))
    table(m, 0, 2.2, w=1.8, d=.9, col='#7a5238')
    for x in (-.5, .5):
        seat(m, x, 2.95, col='#7a5238')
        seat(m, x, 1.45, rot=180, col='#7a5238')
    for x in (-.15, .15):
        m.lathe((x, 2.2, .74), [(.04, 0), (.012, .03), (.012, .22)], '#e9e1cf', 8)
    back.bar(1.0, .05, 3.0, .95, 0, .45, '#6b4a34')
    for k in range(3):
        back.bar(1.05 + k * .65, .12, 1.65 + k * .65, .88, .45, .465, '#8a6044')
    painting(back, 1.3, 1.3, 1.4, .85, '#3f7f86', HILLS)
    plant(m, 1.6, 3.5, h=1.3, seed=4)
    lamp(m, 0, 2.2, 1.9, r=.36)


def parlour(m):
    back, left, right = shell(m, '#c9b8d0', '#7d5a3c')
    curtains(left, right, '#6a4a72')
    m.box((-.7, 3.6, 0), (1.5, .62, 1.2), '#2f2420', .02)  # a piano
    m.box((-.7, 3.2, .68), (1.5, .3, .08), '#2f2420', .01)
    m.box((-.7, 3.17, .76), (1.36, .2, .015), '#fbf7ec')
    seat(m, -.7, 2.6, rot=180, stool=True)
    painting(back, .7, 1.5, 1.1, .75, '#c9983a', BOAT)
    sofa(m, 1.35, 2.6, rot=70, w=1.3, col='#b5503c')
    rug(m, 0, 2.0, w=2.2, d=1.5, cols=('#c9983a', '#e9dcc2', '#6a4a72'))
    floor_lamp(m, .45, 3.6)
    bookcase(left, 1.3, 1.2, 1.7, random.Random(7))


def nursery(m):
    back, left, right = shell(m, '#f0d890', '#b98f62', wainscot=False)
    curtains(left, right, '#5f9fc0')
    for z in (.25, 1.35):
        m.box((-1.25, 3.2, z), (1.0, 1.6, .22), '#f4f0e6', .03, bottom=True)
        m.box((-1.25, 3.0, z + .2), (1.04, 1.2, .12), ('#5f9fc0', '#d8563e')[z > 1], .03)
    for x in (-1.73, -.77):
        for y in (2.42, 3.98):
            m.box((x, y, 0), (.07, .07, 1.9), '#c49a6a')
    shelf(m, 1.1, 3.8, w=1.4, h=1.3, seed=17)
    for k, c in enumerate(('#d8563e', '#e0b53a', '#3d8f8a', '#f4f0e6', '#5f8a4e')):
        back.quad(1.7 + k * .4, 2.2 - .06 * (k % 2), 1.95 + k * .4, 2.5 - .06 * (k % 2), .02, c)
    rug(m, .5, 2.1, w=1.8, d=1.3, cols=('#5f9fc0', '#f4f0e6', '#d8563e'))
    for x, y, c in ((.3, 2.2, '#e0b53a'), (.62, 2.1, '#d8563e'), (.45, 1.8, '#3d8f8a')):
        m.box((x, y, 0), (.22, .22, .22), c, .02)
    lamp(m, .2, 2.2, 2.3, r=.3)


def study(m):
    back, left, right = shell(m, '#6f8f8a', '#7d5a3c')
    curtains(left, right, '#c9983a')
    table(m, .2, 3.3, w=1.7, d=.75, col='#8a5f40')
    screen(m, -.1, 3.35, .74, kind=0)
    office_chair(m, .1, 2.6, rot=180, col='#7a3f3a')
    m.lathe((.8, 3.4, .74), [(.08, 0), (.02, .03), (.02, .25)], '#c9a25c', 8)
    m.lathe((.8, 3.4, .99), [(.16, 0), (.1, .18)], '*9fe0b0ff', 10)
    painting(back, 1.5, 1.55, 1.3, .8, '#b5503c', HILLS)
    bookcase(left, 1.2, 1.9, 2.3, random.Random(23))
    sofa(m, 1.45, 2.2, rot=80, w=1.5, col='#c9983a')
    lamp(m, 0, 2.0, 2.35)


def panels(m, n=3):
    for k in range(n):
        m.quad((-1.3, .8 + k * 1.1, HEIGHT - .02), (-1.3, 1.2 + k * 1.1, HEIGHT - .02),
               (1.3, 1.2 + k * 1.1, HEIGHT - .02), (1.3, .8 + k * 1.1, HEIGHT - .02), '*f4f6ffff')


def chart(W, x):
    """A map of the world."""
    W.bar(x, 1.15, x + 1.6, 2.15, 0, .03, '#efe8da')
    W.quad(x + .05, 1.2, x + 1.55, 2.1, .035, '#7fb0c4')
    for land in (
        ((.1, .85), (.4, .9), (.28, .55), (.2, .6)),
        ((.27, .5), (.4, .4), (.3, .08)),
        ((.45, .6), (.6, .55), (.55, .15), (.47, .4)),
        ((.46, .65), (.55, .9), (.92, .85), (.8, .5), (.68, .4), (.6, .6)),
        (
            (.8, .3),
            (.92, .3),
            (.9, .15),
            (.8, .18),
        ),
    ):
        W.m.poly([W.p(x + .05 + a * 1.5, 1.2 + b * .9, .04) for a, b in reversed(land)], '#c9a25c')


def notes(W, x):
    W.bar(x, 1.2, x + 1.5, 2.2, 0, .03, '#b98a5c')
    rnd = random.Random(8)
    for k in range(14):
        a, b, s = x + .08 + k % 5 * .28, 1.27 + k // 5 * .31, rnd.uniform(.15, .22)
        W.quad(a, b, a + s, b + s * 1.1, .035, rnd.choice(('#f4f0e6', '#f4f0e6', '#e9d060', '#d8705a', '#7fb0a0')))


def clock(W, x):
    for r, out, col in ((.25, .03, '#23282b'), (.21, .04, '#f4f0e6')):
        W.m.poly([W.p(x + .5 + cos(t * pi / 9) * r, 1.95 + sin(t * pi / 9) * r, out) for t in range(18)], col)
    W.quad(x + .485, 1.95, x + .515, 2.12, .05, '#23282b')
    W.quad(x + .5, 1.935, x + .62, 1.965, .05, '#23282b')


def diplomas(W, x):
    for k in range(3):
        W.bar(x + k * .5, 1.5, x + .38 + k * .5, 2.0, 0, .03, '#2f2a26')
        W.quad(x + .04 + k * .5, 1.54, x + .34 + k * .5, 1.96, .035, '#efe8da')
        W.quad(x + .1 + k * .5, 1.75, x + .28 + k * .5, 1.78, .04, '#8a7a6a')


def cabinets(W):
    for k in range(4):
        W.bar(.4 + k * .75, 0, 1.1 + k * .75, 1.1, 0, .45, '#8fa0a8')
        for z in (.2, .5, .8):
            W.bar(.65 + k * .75, z, .85 + k * .75, z + .04, .45, .47, '#3a4144')


def files(W):
    """Flat, as the shader lays them on the wall: from aslant, deep shelves would be bent."""
    rnd = random.Random(14)
    for z in (0, .5, 1, 1.5):
        W.bar(.4, z, 3.5, z + .05, 0, .14, '#c9b08a')
        x = .45
        while x < 3.4:
            col = rnd.choice(('#3f6f86', '#b5503c', '#e9e1cf', '#5f7a5a', '#d8a84a'))
            for _ in range(rnd.choice((3, 5, 8))):  # binders of one kind
                if x < 3.38:
                    W.bar(x, z + .05, x + .07, z + .37, .02, .11, shade(col, rnd.uniform(.85, 1.05)))
                    W.quad(x + .015, z + .2, x + .055, z + .29, .115, '#f4f0e6')
                x += .08
            x += rnd.choice((0, .06, .2))
    W.bar(.4, 2, 3.5, 2.05, 0, .14, '#c9b08a')


def sides(one, other, col, beside, along, over=None):
    """The side walls of an office: a painted one, with a door and what hangs beside it, and one with what stands along it."""
    one.quad(0, .14, DEPTH, HEIGHT - .1, .005, col)
    one.bar(.25, 0, 1.15, 2.1, 0, .03, '#efe8da')
    one.quad(.32, 0, 1.08, 2.03, .035, '#a3744a')
    beside(one, 1.6)
    along(other)
    if over:
        over(other, 1.2)


def office(m):
    back, left, right = shell(m, '#dfe3e2', '#7f93a8', wainscot=False)
    panels(m)
    for x in (-1, 1):
        for y in (1.5, 3.2):
            table(m, x, y, w=1.4, d=.7, col='#8d8f8c')
            screen(m, x - .1, y, .74, 180 if y < 2 else 0, kind=int(x + y))
            office_chair(m, x, y - .65 if y > 2 else y + .6, rot=180 if y > 2 else 0, col='#3f5f86')
    back.bar(.3, 1.2, 1.9, 2.2, 0, .03, '#ffffff')
    for k, c in enumerate(('#d8563e', '#3f7f86', '#e0b53a')):
        back.quad(.5 + k * .42, 1.4, .8 + k * .42, 1.6 + k * .2, .035, c)
    back.bar(2.4, 0, 3.8, 1.3, 0, .4, '#8fa0a8')
    sides(left, right, '#7fa3a8', chart, cabinets, clock)


def bureau(m):
    back, left, right = shell(m, '#cfd6c4', '#8a8f7a', wainscot=False)
    panels(m, 2)
    table(m, .1, 2.6, w=1.9, d=.85, col='#8a5f40')
    office_chair(m, .1, 3.3, col='#2b3036')
    screen(m, .5, 2.65, .74, 180, kind=1)
    shelf(m, -1.2, 3.8, w=1.4, h=2.1, seed=12, things='files')
    picture(back, 2.0, 1.4, 1.3, .8, ('#d9e2dc', '#3f7f86', '#e0b53a'))
    plant(m, 1.6, 3.5, h=1.5, seed=9)
    seat(m, -.3, 1.6, rot=170, col='#3f5f86')
    sides(right, left, '#a3b58f', diplomas, files)


def meeting(m):
    back, left, right = shell(m, '#c3ced6', '#8f8378', wainscot=False)
    panels(m)
    table(m, 0, 2.3, w=1.2, d=2.4, col='#c49a6a')
    for y in (1.5, 2.3, 3.1):
        for s in (-1, 1):
            office_chair(m, s * .95, y, rot=90 * -s, col='#c8553c')
    back.bar(.9, 1.1, 3.1, 2.3, 0, .04, '#1c2126')
    back.quad(.95, 1.15, 3.05, 2.25, .045, '*274a6aff')
    for k in range(5):
        back.quad(1.15 + k * .36, 1.3, 1.4 + k * .36, 1.45 + (k * 7 % 5) * .15, .05, '*e0a04aff')
    sides(left, right, '#cf8f78', clock, cabinets, notes)


def archive(m):
    back, left, right = shell(m, '#e2d3b4', '#9a8a74', wainscot=False)
    panels(m, 2)
    locker(m, -1.1, 3.7, n=4, col='#5f7f86')
    shelf(m, 1.0, 3.8, w=1.7, h=2.2, seed=21, things='files')
    table(m, .2, 2.1, w=1.7, d=.8)
    screen(m, -.2, 2.1, .74, 180, kind=0)
    office_chair(m, .2, 2.8, col='#7a4a62')
    sides(right, left, '#d8b878', notes, cabinets, diplomas)


def display(m, things, top=.3):
    """What stands in a shop's window."""
    m.box((0, .55, 0), (WIDTH - .1, .8, top), '#c9a77c', .02)
    for i, thing in enumerate(things):
        thing((i - (len(things) - 1) / 2) * (WIDTH - .5) / len(things), .55, top)


def hat(m, col):

    def stand(x, y, z):
        m.lathe((x, y, z), [(.26, 0), (.26, .02), (.14, .04), (.12, .16), (.04, .18)], col, 14)
        m.lathe((x, y, z + .045), [(.143, 0), (.138, .035)], '#2f2420', 14)

    return stand


def heap(m, cols, s=.2, n=6):

    def stand(x, y, z):
        for k in range(n):
            m.box((x + (k % 3 - 1) * s * 1.1, y + (k // 3 % 2 - .5) * s * 1.3, z + .02),
                  (s, s, s * (.4 + .25 * (k * 5 % 4))), cols[k % len(cols)], .015)

    return stand


def fruit(m, col):

    def stand(x, y, z):
        crate(m, x, y, z, s=.62, h=.2)
        for k in range(15):
            m.blob((x - .22 + k % 5 * .11, y - .13 + k // 5 * .13, z + .24), .085, col, k, 1, 1)

    return stand


def cakes(m, cols):

    def stand(x, y, z):
        for k, c in enumerate(cols):
            m.lathe((x + (k - .5) * .34, y, z), [(.1, 0), (.02, .02), (.02, .06 + .06 * k), (.15, .07 + .06 * k),
                                                 (.15, .09 + .06 * k)], '#f4f0e6', 10)
            m.lathe((x + (k - .5) * .34, y, z + .09 + .06 * k), [(.13, 0), (.13, .08), (.03, .11)], c, 10)

    return stand


def boutique(m):
    back, left, right = shell(m, '#f0dcc8', '#c7a27a', wainscot=False)
    rnd = random.Random(5)
    colours = ('#c8503a', '#3d7a8a', '#e0b04c', '#efe6d2', '#5f8a4e', '#7a4a62', '#2f4a6a')
    for W, a, b in ((back, .3, 2.3), (left, 1.0, 3.3), (right, .7, 3.0)):
        W.bar(a, 1.85, b, 1.88, .28, .31, '#c9a25c')
        x = a + .06
        while x < b - .1:
            t = rnd.uniform(.08, .15)
            W.bar(x, 1.8 - rnd.uniform(.7, 1.15), x + t - .02, 1.8, .1, .5, rnd.choice(colours))
            x += t
    back.bar(2.6, .3, 3.6, 2.3, 0, .05, '#c9a25c')
    back.quad(2.67, .37, 3.53, 2.23, .055, '#dfeaf0')
    table(m, 0, 2.1, w=1.3, d=.8, col='#efe6d8')
    for k in range(4):
        m.box((-.45 + k * .3, 2.1, .74), (.25, .4, .08 + .06 * (k % 3)), colours[k], .01)
    for x in (-1.1, 0, 1.1):
        lamp(m, x, 2.4, 2.45, r=.17)
    display(m, (
        hat(m, '#c8503a'),
        heap(m, ('#e0b04c', '#3d7a8a', '#efe6d2')),
        hat(m, '#2f6a7a'),
        heap(m, ('#7a4a62', '#efe6d2', '#c8503a')),
        hat(m, '#e0b04c'),
    ))


def cafe(m):
    back, left, right = shell(m, '#7fa89a', '#b98a5c')
    coffee_bar(m, 0, 3.0, w=3.0)
    for z in (1.45, 1.9, 2.3):
        back.bar(.3, z, 3.7, z + .04, 0, .25, '#8a5f40')
        for k in range(14):
            back.bar(.4 + k * .23, z + .04, .5 + k * .23, z + .2 + .04 * (k * 5 % 4), .08, .18,
                     ('#d8563e', '#e9e1cf', '#3d8f6a', '#e0b53a', '#7a4a34')[k * 3 % 5])
    for x in (-1.15, 1.15):
        table(m, x, 1.5, w=.7, d=.7)
        seat(m, x - .1, 2.05)
        seat(m, x + .05, .95, rot=180)
    for x in (-1.1, 0, 1.1):
        lamp(m, x, 2.5, 2.1, r=.2)
    display(m, [
        cakes(m, c)
        for c in (('#e9c0c8', '#6b3f2a'), ('#f4e2b0', '#d8382f'), ('#8fc09a', '#e9c0c8'), ('#6b3f2a', '#f4e2b0'))
    ], .6)


def grocer(m):
    back, left, right = shell(m, '#efe0b8', '#c9bfa8', wainscot=False)
    rnd = random.Random(3)
    colours = ('#c8503a', '#3d7a8a', '#e0b04c', '#efe6d2', '#5f8a4e', '#d8803a', '#7a4a62')
    for W, a, b in ((back, .1, 3.9), (left, .8, 3.6), (right, .4, 3.2)):
        for z in (.15, .62, 1.1, 1.55, 2.0):
            W.bar(a, z, b, z + .04, 0, .42, '#8a5f40')
            x = a + .04
            while x < b - .2:
                t = rnd.uniform(.1, .24)
                W.bar(x, z + .04, x + t - .02, z + rnd.uniform(.18, .38), .1, .38, rnd.choice(colours))
                x += t
    for x, c in ((-.8, '#d8382f'), (0, '#e0a040'), (.8, '#7fa04c')):
        crate(m, x, 2.1, s=.75, h=.5)
        for k in range(9):
            m.blob((x - .22 + k % 3 * .22, 1.95 + k // 3 * .15, .54), .1, c, k, 1, 1)
    panels(m, 2)
    display(m, [fruit(m, c) for c in ('#e08a2a', '#c8302a', '#8fb03a', '#e0c040', '#7a3a5a')], .5)


def tailor(m):
    back, left, right = shell(m, '#b5685a', '#8a6044')
    for x in (-1.3, 1.3):
        shelf(m, x, 3.8, w=1.2, h=2.2, seed=int(x * 7) + 31, things='boxes')
    painting(back, 1.5, 1.5, 1.0, .7, '#c9983a', BOAT)
    m.box((0, 3.0, 0), (2.2, .6, .9), '#8a5f40', .01)
    m.box((0, 3.0, .9), (2.3, .68, .05), '#c9a25c', .01)
    m.lathe((.8, 3.0, .95), [(.09, 0), (.02, .04), (.02, .2)], '#c9a25c', 8)
    m.lathe((.8, 3.0, 1.15), [(.14, 0), (.09, .16)], '*9fe0b0ff', 10)
    rug(m, 0, 1.9, w=1.8, d=1.2)
    display(m, (
        heap(m, ('#2f4a6a', '#e9dcc2', '#b5503c')),
        hat(m, '#efe6d2'),
        heap(m, ('#c9983a', '#5f8a4e', '#b5503c')),
        hat(m, '#2f4a6a'),
    ))
    lamp(m, 0, 2.2, 2.2, r=.34)


ROOMS = (lounge, kitchen, library, bedroom, dining, parlour, nursery, study, office, bureau, meeting, archive, boutique,
         cafe, grocer, tailor)

LAMPS = (
    ("lamp", (0, 2.0, HEIGHT - .12), 95, (1.6, 1.6)),
    ("window", (0, -.3, 1.8), 60, (WIDTH, HEIGHT), (pi / 2, 0, 0), (.9, .95, 1)),
)
VIEW = (0, -DEPTH, EYE), (pi / 2, 0, 0), dict(sensor_width=WIDTH, lens=DEPTH, shift_y=(HEIGHT / 2 - EYE) / WIDTH)


def develop(taken):
    paint = np.sqrt(np.clip(taken[..., :3] / BRIGHTEST, 0, 1))  # the shader squares it
    paint = np.round(paint * 127) / 127  # half of a picture's steps take half the room
    return np.concatenate((paint, np.ones_like(paint[..., :1])), 2)


photograph_all(ROOMS, LAMPS, VIEW, CELL, COLUMNS, develop, "rooms.png", photograph_sharply)
