"""The players whom one hears up close. A tone is duller as it begins and fades, and brighter the harder it is blown or
bowed; no two players of a section begin, tune or shake alike. Each function plays one note or stroke. Strings sound thin
until the mix lends them a `body`."""
from functools import lru_cache

import numpy as np

from kit import band, eq, hz, knock, line, norm, put, reseed, rng, shake, SR, T, white
from players import detune, few, N, stereo

SHADES = 12


def spectrum(kind, f, k, force):
    """How strong the harmonics k at f Hz are when played with that force, 0..1."""
    near = lambda at, width: np.exp(-(np.log2(f / at) / width)**2)
    if kind == 'trumpet': return (1 + 1.6 * near(1250, .7)) / (1 + (f / (850 * 5**force))**2.6)
    if kind == 'trombone': return (1 + 1.3 * near(560, .8)) / (1 + (f / (330 * 7**force))**2.4)
    if kind == 'horn': return (1 + near(430, .8)) / (1 + (f / (300 * 4.5**force))**2.4)
    if kind == 'flute': return np.where(k == 1, 1, (.25 + .75 * force) / k**1.8) / (1 + (f / 2800)**3)
    if kind == 'clarinet':  # a pipe that is closed at one end leaves out every other harmonic, but not the high ones
        return np.where(k % 2, 1, .05 + .6 / (1 + (1500 / f)**3)) / k**.7 / (1 + (f / (650 * 4**force))**2.2)
    return 1 / k / (1 + (f / (1500 * 3.2**force))**1.6)  # a bow


@lru_cache(None)
def shades(kind, f):
    """One cycle of the tone for each force, from the softest to the hardest, all equally loud."""
    k = np.arange(1, max(2, min(300, int(14000 / f))))
    S = np.zeros((SHADES, N // 2 + 1), complex)
    for row, force in zip(S, np.linspace(0, 1, SHADES)):
        row[k] = spectrum(kind, f * k, k, force) * np.exp(1j * k * k * (.07 if kind == 'bow' else .015))
    w = np.fft.irfft(S, N)
    w /= np.sqrt(np.mean(w**2, 1, keepdims=True))
    return np.concatenate([w, w[:, :1]], 1)


def tone_of(kind, f, force):
    """A tone whose pitch and force are curves."""
    return shaded(shades(kind, float(round(np.max(f) / 8) * 8 + 8)), np.cumsum(f) / SR + rng.random(), force)


def shaded(w, cycles, force):
    at = cycles % 1 * N
    i = at.astype(int)
    at -= i
    shade = np.clip(force, 0, .999) * (SHADES - 1)
    j = shade.astype(int)
    shade -= j
    cycle_of = lambda j: w[j, i] * (1 - at) + w[j, i + 1] * at
    return cycle_of(j) * (1 - shade) + cycle_of(j + 1) * shade


def trembling(u, depth, begin, rate):
    """Cents of a vibrato that sets in late and is never quite even."""
    return depth * np.clip((u - begin) / .45, 0, 1) * np.sin(2 * np.pi * np.cumsum(rate + .35 * shake(u, .3)) / SR)


def blown(kind, m, s, v=.7, seat=0.0, players=3, rise=.035, grow=.15):
    """Brass or flutes. The lips seek the note for a moment; a held one sinks after its beginning and grows again."""
    t = T(s + .45)
    f = hz(m)
    voices = []
    for i in range(players):
        u = np.maximum(0, t - .022 * rng.random())
        breath = np.minimum(1, u / (rise * rng.uniform(.85, 1.2)))**1.4
        breath *= line(u, (0, 1), (.08, 1), (.28, 1 - grow), (max(.3, s), 1))
        breath *= np.where(u < s, 1, np.exp(-(u - s) / .07))
        breath *= 1 + .025 * shake(t, .07)
        g = detune(
            f,
            rng.normal(0, 3.5) + 2 * shake(t, .22) - 55 * np.exp(-u / .012) +
            trembling(u, 7, .35, rng.uniform(4.7, 5.5)))
        airy = .035 if kind == 'flute' else .004
        hiss = np.diff(rng.standard_normal(len(t)), prepend=0) * (.03 * np.exp(-u / .02) + airy)
        voices.append(
            ((tone_of(kind, g, v * breath**1.6) + hiss) * breath, np.clip(seat + (i - (players - 1) / 2) * .16, -1, 1)))
    return stereo(voices) * (np.clip((t[-1] - t) / .02, 0, 1) * v / players**.6 * .3)[:, None]


def bowed(m, s, v=.6, seat=0.0, players=5, attack=.11, swell=.3):
    """A section of strings: the bow scrapes as it takes hold, and leans into the middle of a long note."""
    t = T(s + .5)
    f = hz(m)
    voices = []
    for i in range(players):
        u = np.maximum(0, t - .035 * rng.random())
        bow = np.minimum(1, u / (attack * rng.uniform(.8, 1.25)))**1.3
        bow = bow * (1 + swell * np.sin(np.pi * np.clip(u / s, 0, 1))) / (1 + swell)
        bow *= np.where(u < s, 1, np.exp(-(u - s) / .11))
        g = detune(
            f,
            rng.normal(0, 4.5) + 2.5 * shake(t, .25) - 16 * np.exp(-u / .03) +
            trembling(u, rng.uniform(10, 17), .12, rng.uniform(5, 6.1)))
        scrape = np.diff(rng.standard_normal(len(t)), prepend=0) * (.02 + .10 * np.exp(-u / .03))
        voices.append(((tone_of('bow', g, v * bow * (1 + .1 * shake(t, .11))) + scrape) * bow,
                       np.clip(seat + (i - (players - 1) / 2) * .17, -1, 1)))
    return stereo(voices) * (np.clip((t[-1] - t) / .02, 0, 1) * v / players**.6 * .3)[:, None]


def smooth(x, seconds):
    """Rounds the steps of a curve."""
    for _ in (0, 1):
        n = max(1, int(seconds * SR / 2))
        c = np.cumsum(np.pad(x, (n - n // 2, n // 2), 'edge'))
        x = (c[n:] - c[:-n]) / n
    return x


def solo(kind, notes, seat=0.0, players=1, slur=.045, begin=.05, tremble=14):
    """A melody on one breath or bow, of (second, note, seconds, force): the pitch glides from each note to the next, the
    tone goes on below it, and what is held begins to tremble. A note that ends early lets the next one be struck anew."""
    t = T(notes[-1][0] + notes[-1][2] + .4)
    at, m, long, force = map(np.array, zip(*notes))
    voices = []
    for i in range(players):
        u = np.maximum(0, t - .025 * rng.random() * (players > 1))
        number = np.searchsorted(at[1:] + .006 * rng.standard_normal(len(at) - 1), u, side='right')
        held = u - at[number]
        wind = smooth((held < long[number]) * 1.0, begin)
        wind = wind * smooth(force[number] * (1 + .12 * rng.standard_normal(len(at)))[number], .12)
        wind *= smooth(1 + .16 * np.sin(np.pi * np.clip(held / long[number], 0, 1)**.8) - .3 * (held < .02), .03)
        wind *= 1 + .03 * shake(t, .09)
        cents = rng.normal(0, 3) * (players > 1) + 2.5 * shake(t, .25)
        cents = cents + trembling(held, tremble, .18, rng.uniform(4.9, 5.7))
        cycles = np.cumsum(detune(hz(smooth(m[number].astype(float), slur)), cents)) / SR + rng.random()
        y = np.zeros(len(t))
        for note in set(m):  # each has a table of its own; all are in step, so that one melts into the next
            share = smooth((m[number] == note) * 1.0, slur)
            on = np.flatnonzero(share > 1e-6)
            w = shades(kind, float(round(hz(note) / 8) * 8 + 8))
            y[on] += share[on] * shaded(w, cycles[on], np.clip(wind[on], 0, 1)**1.2)
        air = np.diff(rng.standard_normal(len(t)), prepend=0)
        air *= dict(bow=.03, flute=.035, clarinet=.008).get(kind, .005) + smooth(.04 * (held < .03), .02)
        voices.append(((y + air) * wind, np.clip(seat + (i - (players - 1) / 2) * .16, -1, 1)))
    return stereo(voices) * (np.clip((t[-1] - t) / .02, 0, 1) / players**.6 * .3)[:, None]


def each(voice):
    """A player whose notes ring on by themselves, for the same melodies as a `solo`."""

    def play(notes):
        struck = [(at, voice(m, s, v)) for at, m, s, v in notes]
        y = np.zeros((int(max(at * SR + len(x) for at, x in struck)) + 2, 2))
        for at, x in struck:
            put(y, x, at)
        return y

    return play


@lru_cache(None)
def key(m, v):
    """A grand piano's key, held down. Its strings are stiff, so that high partials are sharp; they die at once together
    and then slowly apart; and each ear hears another corner of the soundboard."""
    f = hz(m)
    t = T(float(np.clip(6 * 2**(-(m - 45) / 22), 1.6, 6)))
    y = np.zeros((len(t), 2))
    stiff = max(9e-5, 3.4e-4 * 2**((m - 60) / 9))
    ringing = 2.0 * 2**(-(m - 60) / 19)
    for k in range(1, 42):
        q = k * f * np.sqrt(1 + stiff * k * k)
        if q > 9500: break
        g = (abs(np.sin(np.pi * k / 7.7)) + .06) / k**.45 / (1 + (q / (520 * 7**v))**1.9)
        d = ringing / (1 + (q / 1300)**1.15)
        u = t[:int(min(t[-1], d * 6.5) * SR)]
        for share, lasts, cents in ((.72, .28, 0), (.28, 1, rng.normal(0, 1.1))):
            wave = 2 * np.pi * detune(q, cents) * u
            fall = g * share * np.exp(-u / (d * lasts))
            for ear_, turn in enumerate(rng.normal(0, min(1.2, q / 1800), 2)):
                y[:len(u), ear_] += fall * rng.uniform(.75, 1.25) * np.sin(wave + turn)
    y /= np.sqrt(np.mean(y[:int(.3 * SR)]**2)) * 5
    y *= np.minimum(1, t / (.0045 - .003 * v))[:, None]
    put(y, knock(55, 380, .022), 0, .07)
    return put(y, knock(1200, 5200, .0022), 0, .05 * v)


def grand(m, s=2.0, v=.6):
    """The damper falls back after s seconds, sooner on the short strings."""
    y = key(m, round(v * 6) / 6)
    n = min(len(y), int((s + .6) * SR))
    t = T(7)[:n]
    return y[:n] * (v**1.2 * np.where(t < s, 1, np.exp(-(t - s) / (.16 if m < 50 else .09))) * np.clip(
        (t[-1] - t) / .05, 0, 1))[:, None]


@lru_cache(None)
def gut(m, v):
    """A guitar's string under a fingertip: soft flesh, then a little nail. It sounds thin until the mix lends it a `body`."""
    f = hz(m)
    t = T(3.2)
    y = np.zeros(len(t))
    pluck_at = rng.uniform(.16, .21)
    for k in range(1, 36):
        q = k * f * np.sqrt(1 + 4e-5 * k * k)
        if q > 9000: break
        g = abs(np.sin(np.pi * k * pluck_at)) / k**.9 / (1 + (q / (900 * 5**v))**2)
        d = 1.15 * 2**(-(m - 55) / 30) / (1 + (q / 1100)**1.2)
        u = t[:int(min(3.2, d * 6.5) * SR)]
        slack = u + 4e-5 * v * (1 - np.exp(-u / .05))
        for share, lasts, cents in ((.6, .45, 0), (.4, 1, rng.normal(0, 1.5))):  # across the top and along it
            swing = np.sin(2 * np.pi * detune(q, cents) * slack + .3 * k)
            y[:len(u)] += g * share * swing * np.exp(-u / (d * lasts))
    y = norm(y) * np.minimum(1, t / .0012)
    put(y, band(knock(300, 3500, .006), 300, 3500), 0, .10 + .10 * v)  # the finger lets go
    return y


def guitar(m, s=1.0, v=.6):
    y = gut(m, round(v * 6) / 6)
    n = min(len(y), int((s + .25) * SR))
    t = T(4)[:n]
    return y[:n] * v * .4 * np.where(t < s, 1, np.exp(-(t - s) / .045)) * np.clip((t[-1] - t) / .03, 0, 1)


def ride_cymbal(v=.5):
    """The stick's ping on a big cymbal, and its wash: plates have hundreds of tones, and the high ones go first."""
    t = T(2.2)
    y = np.zeros(len(t))
    for f in np.geomspace(320, 13500, 150) * rng.uniform(.985, 1.015, 150):
        d = .75 * (f / 1000)**-.45 * rng.uniform(.6, 1.3)
        u = t[:int(min(2.2, d * 6) * SR)]
        y[:len(u)] += rng.uniform(
            .3, 1) * (f / 4200)**1.4 / (1 + (f / 6000)**2.4) * np.sin(2 * np.pi * f * u + 6.28 * rng.random()) * np.exp(
                -u / d) * (1 - .5 * np.exp(-u / .02))
    y = norm(y) * np.minimum(1, t / .0008) * np.clip((2.2 - t) / .2, 0, 1)
    return put(y, knock(3200, 11000, .0035), 0, .5) * v * .2


def swish(s, v=.5):
    """A brush that circles on the snare."""
    t = T(s)
    return eq(white(s), (500, -22), (1800, -3), (4000, 0), (7000, -5),
              (12000, -16)) * np.sin(np.pi * np.clip(t / s, 0, 1)**1.3)**2 * (1 + .15 * shake(t, .03)) * v * .07


ride_cymbal = few(ride_cymbal)


@lru_cache(None)
def body(size=1.0):
    """What a violin's wood makes of its strings; a cello is 2.6 times that size. The narrow resonances are what gives a
    vibrato its shimmer. Each ear hears instruments of its own."""
    dice = rng.bit_generator.state
    reseed('body')
    t = T(.12 * size)
    out = []
    for _ in (0, 1):
        y = np.zeros(len(t))
        y[0] = .9
        low = [(275, .9, 14), (460, .8, 18), (540, .7, 20), (700, .5, 20)]
        high = [(f * rng.uniform(.96, 1.04), rng.uniform(.25, .9) * (1 + 1.3 * np.exp(-(np.log2(f / 2500) / .55)**2)),
                 26) for f in np.geomspace(850, 6500, 34)]
        for f, g, sharp in low + high:
            f = f * rng.uniform(.98, 1.02) / size
            d = sharp / np.pi / f
            y += rng.choice((-1, 1)) * g * 2 / d / SR * np.sin(2 * np.pi * f * t) * np.exp(-t / d)
        out.append(y)
    rng.bit_generator.state = dice
    return np.stack(out, 1)


@lru_cache(None)
def timpani(m, v=.7, d=1.0):
    """A kettle: the skin's modes lie a fifth and an octave above its note, and the felt is heard first."""
    t = T(d * 3.5)
    y = sum(g * np.sin(2 * np.pi * hz(m) * k * t + k) * np.exp(-t / (d * e)) for k, g, e in (
        (1, 1, 1),
        (1.5, .65, .75),
        (1.98, .4, .55),
        (2.44, .25, .4),
        (2.89, .15, .3),
        (.84, .35, .07),
    ))
    put(y, knock(110, 1300, .011), 0, .3 + .5 * v)
    return y * np.minimum(1, t / .0015) * np.clip((t[-1] - t) / .1, 0, 1) * v * .5
