"""The soundtracks of the cut-scenes: music and noises in one piece. The times are those of the cues in templates/Prefabs/CG."""
import numpy as np

from kit import band, dB, fade, knock, line, norm, put, ring, rng, shake, SR, T, thump, tone, white, Z
from players import bell, brush, cymbal, horn, piano, pluck, stereo, strings, tom, upright, vibes
import world


class Track:

    def __init__(s, seconds):
        s.y = np.zeros((int((seconds + .8) * SR), 2))

    def add(s, x, at, db=0, pan=0.0):
        """db: of its peak. Every sound comes in at the same height, so that the numbers below are the mix."""
        put(s.y, norm(x if x.ndim == 2 else stereo([(x, pan)]), dB(db)), at)

    def tune(s, play, at, beat, notes, db=0, pan=0.0):
        """One note to a beat; 0 is a rest."""
        for k, m in enumerate(notes):
            if m: s.add(play(m), at + k * beat, db, pan)

    def chord(s, notes, at, seconds, db=-16, tremolo=0):
        for m in notes:
            s.add(strings(m, seconds, .5, .4, tremolo), at, db)

    def steps(s, ground, start, end, every, db=-16):
        for at in np.arange(start, end, every):
            s.add(world.step(ground), at, db)

    def air(s, lo, hi, db):
        n = len(s.y) / SR
        s.add(fade(np.stack([band(white(n), lo, hi, 1) for _ in 'lr'], 1), .5, .5), 0, db)

    def mix(s):
        return fade(s.y, .8)


def coin():
    return ring([3100, 4870, 7300], [.16, .10, .05], [1, .6, .3], .8)


def click():
    y = Z(.3)
    for at in 0, .05:
        put(y, knock(1400, 9000, .004), at)
        put(y, ring([1900, 3300], [.03, .02], [.5, .3], .2), at)
    return y


def rustle(seconds=.45):
    t = T(seconds)
    return band(white(seconds), 1500, 8000, 1) * np.sin(np.pi * t / seconds)**2 * (1 + .5 * shake(t, .02))


def slurp():
    """Of hot coffee."""
    t = T(.6)
    return band(white(.6), 900, 4200, 1) * line(t, (0, 0), (.1, .6), (.45, 1),
                                                (.6, 0)) * (.6 + .4 * np.sin(2 * np.pi * 34 * t))


def cry():
    """A gull's."""
    t = T(.4)
    f = line(t, (0, 900), (.06, 1650), (.4, 1050))
    ph = 2 * np.pi * np.cumsum(f) / SR
    loud = line(t, (0, 0), (.04, 1), (.25, .6), (.4, 0))
    return sum(np.sin(k * ph) / k for k in (1, 2, 3, 4)) * loud * (1 + .4 * np.sin(2 * np.pi * 70 * t))


def keys(m):
    return piano(m, .9, .5)


def winter():
    S = Track(12.5)
    S.air(150, 900, -20)
    S.tune(lambda m: bell(m, .5, .6), 0, .17, (79, 79, 79, 0, 79, 79, 79, 0, 79, 82, 75, 77, 79), -12)
    S.steps('soft', .05, 2.3, .11, -12)
    S.chord((48, 55, 63), 2.3, 1.5, -18)
    S.tune(lambda m: bell(m, .6, .9), 2.5, .45, (75, 74, 72), -14)
    for start, end, notes in (4.5, 5.8, (36, 43, 39, 43, 36, 42)), (6.3, 8.2, (36, 43, 39, 43, 36, 42, 39, 43, 41)):
        S.add(rustle(.2), start, -20)
        S.tune(upright, start + .1, .19, notes, -5)
        S.steps('soft', start + .1, end - .1, .19, -12)
        S.add(thump(170, 60, .03, .06), end, -6)
    S.add(rustle(.4), 9.2, -16)
    S.tune(pluck, 9.3, .45, (60, 63, 66), -10)
    for m in 54, 60, 66:
        S.add(horn(m, .5), 10.7, -11)
    S.add(world.wood(), 11.4, -4)
    S.add(tom(36), 11.4, -7)
    S.steps('soft', 11.55, 12.5, .11, -10)
    S.tune(upright, 11.55, .12, (36, 43, 39, 43, 41, 45, 48), -5)
    return S.mix()


def first_claim():
    S = Track(10.4)
    S.air(200, 1800, -27)
    S.tune(upright, 0, .2, (38, 0, 45, 0, 41, 0, 45, 0, 38, 0, 44, 0), -8)
    S.tune(vibes, .2, .2, (74, 77, 0, 76, 0, 74, 0, 72, 0, 69), -12)
    S.chord((50, 57, 62), 2.3, .8, -20, 7)
    S.add(world.wood(), 3.02, -2)
    S.add(thump(160, 60, .04, .06), 3.02, -4)
    S.add(bell(86), 3.5, -9)
    S.tune(pluck, 4.3, .3, (69, 0, 74, 77), -11)
    for at in np.arange(.2, 9, .8):
        S.add(brush(), at, -19)
    S.tune(upright, 5.6, .2, (38, 0, 45, 0, 41, 0, 45, 0, 38, 0, 45, 0, 44, 45), -8)
    S.tune(vibes, 6.2, .2, (81, 0, 79, 77), -13)
    S.add(click(), 8.8, -6)
    S.chord((50, 57, 62, 65), 8.6, 1.7, -17, 7)
    S.add(tom(38), 9.8, -5)
    S.add(horn(50, .6), 9.8, -8)
    return S.mix()


def chapter_1():
    S = Track(14.6)
    S.air(80, 400, -34)
    S.tune(keys, .2, .4, (50, 57, 62, 65, 0, 64, 62, 0, 46, 53, 62, 65), -12)
    S.add(coin(), 3.5, -8)
    S.add(rustle(), 5.4, -20)
    S.chord((50, 57, 65), 4.3, 2.1, -20)
    S.chord((49, 57, 64, 70), 6.4, 2.2, -17, 7)
    S.tune(vibes, 6.6, .4, (81, 79, 77, 76, 74), -13)
    S.add(world.wood(), 8.8, -3)
    S.add(world.water(), 8.82, -18)
    S.tune(pluck, 9.9, .6, (57, 56), -10)
    S.add(thump(300, 900, .03, .02), 11, -10)
    S.tune(lambda m: horn(m, .4, .5, 0, 1), 11.4, .4, (57, 56, 55), -11)
    S.add(horn(54, .9, .5, 0, 1), 12.6, -11)
    S.add(slurp(), 13.55, -7)
    S.add(upright(38), 14.2, -7)
    return S.mix()


def chapter_2():
    S = Track(16)
    S.air(80, 400, -34)
    S.steps('wood', .2, 3.3, .55)
    S.tune(upright, 0, .55, (38, 45, 41, 45, 38, 44), -8)
    S.tune(vibes, 3.3, .25, (81, 79, 77, 76, 74, 73, 70, 69, 67, 65), -10)
    S.add(rustle(), 5.8, -18)
    S.chord((50, 57, 65), 5.8, 2, -19)
    S.tune(pluck, 7.7, .2, (69, 74), -12)
    S.add(coin(), 9.2, -16)
    S.chord((49, 55, 64, 70), 10, 2, -16, 7)
    for at in 12.1, 12.9:
        S.add(world.metal(900, .05), at, -3)
    for at in (*np.arange(14.2, 14.45, .06), *np.arange(14.9, 15.3, .06)):
        S.add(knock(1800, 7000, .002), at, -20)  # eight legs
    S.add(rustle(.9), 12.4, -15)
    S.add(vibes(64), 13.8, -8)
    S.add(piano(26, 2, .8), 13.8, -5)
    S.chord((50, 56, 65), 13.8, 1.4, -18, 7)
    S.tune(lambda m: horn(m, .3, .6), 15.1, .25, (62, 56), -9)
    return S.mix()


def chapter_3():
    S = Track(16)
    S.air(100, 600, -30)
    for at in rng.uniform(0, 14, 70):
        S.add(knock(900, 6000, .003), at, rng.uniform(-36, -24), .4)
    S.tune(keys, .1, .33, (53, 69, 72, 48, 69, 72, 53, 69, 74, 48, 67, 72, 53, 69), -13)
    for at in 3.1, 4.7:
        S.add(rustle(.6), at, -12)
    S.add(piano(37, 2.5, .8), 5.3, -7)
    S.chord((56, 61, 64), 5.4, 3.2, -19, 7)
    S.chord((55, 61, 64, 70), 8.8, 2.4, -16, 7)
    S.add(bell(74, .7, 1.2), 11.3, -7)
    S.add(piano(26, 3, .8), 11.3, -5)
    S.tune(keys, 12.6, .6, (69, 65, 64, 0, 62), -12)
    S.add(world.wood(), 14.2, -9)
    S.tune(lambda m: horn(m, .35, .5, 0, 1), 15, .4, (56, 55), -10)
    return S.mix()


def chapter_4():
    S = Track(16)
    S.air(300, 2500, -34)

    def waltz(at, roots, tune):
        for k, r in enumerate(roots):
            S.add(upright(r), at + k * .9, -9)
            for beat in 1, 2:
                S.add(pluck(57 if r == 41 else 58), at + k * .9 + beat * .3, -17)
                S.add(pluck(60), at + k * .9 + beat * .3, -17)
        S.tune(vibes, at, .3, tune, -11)

    waltz(0, (41, 36, 36, 41), (72, 0, 77, 76, 0, 74, 72, 74, 70, 69))
    for at in np.arange(.1, 3.6, .6):
        S.add(tone(2300, .12, d=.05, rise=.03), at, -24)
    S.add(bell(79), 4, -13)
    S.add(bell(84), 5.6, -13)
    S.add(click(), 6.7, -3)
    S.add(coin(), 7.1, -14)
    S.add(bell(89), 7.2, -10)
    S.add(click(), 8.3, -14)
    S.tune(pluck, 9.2, .3, (65, 69, 72, 0, 77), -11)
    waltz(11.4, (41, 36, 36, 41), (77, 0, 81, 79, 0, 76, 72, 74, 76, 77))
    S.chord((53, 60, 69, 77), 14.1, 1.8, -16)
    S.add(bell(89), 15, -12)
    return S.mix()


def role(gulls):
    S = Track(12.5)
    S.air(200, 1800, -26)
    S.steps('stone', .1, 4, .45)
    S.tune(upright, 0, .225, (38, 0, 0, 41, 0, 43, 44, 45) * 4, -7)
    S.tune(vibes, 1.35, .225, (74, 0, 77, 0, 0, 76, 0, 0, 69), -13)
    for at in np.arange(.45, 7.2, .9):
        S.add(brush(), at, -18)
    for at in 4.4, 4.7:
        S.add(click(), at, -5)
    S.add(rustle(.5), 5.1, -18)
    S.add(bell(86), 6, -14)
    S.add(rustle(.4), 7.2, -18)
    S.add(click(), 8.9, -6)
    S.chord((50, 57, 62, 65), 8.4, 2.8, -17, 7)
    S.add(cymbal(1.6, .6, True), 10, -16)
    S.add(tom(38), 11.6, -5)
    S.add(horn(50, .7), 11.6, -8)
    if gulls:
        for at in .6, 1.05, 2.9, 6.5, 7.5, 11.3:
            S.add(cry(), at, -14, -.3)
    else:
        for at in 8.35, 8.5:
            S.add(rustle(.12), at, -8)  # a bite
        S.add(thump(900, 250, .02, .04), 11.35, -8)  # some of it falls
    return S.mix()


TABLE = {'film/' + f.__name__: (f, -16) for f in (first_claim, winter, chapter_1, chapter_2, chapter_3, chapter_4)}
TABLE |= {'film/square': (lambda: role(False), -16), 'film/harbour': (lambda: role(True), -16)}
