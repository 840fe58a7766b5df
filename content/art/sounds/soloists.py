"""The players whom one hears up close. A tone is duller as it begins and fades, and brighter the harder it is blown or
bowed; no two players of a section begin, tune or shake alike. Each function plays one note or stroke. Strings sound thin
until the mix lends them a `body`."""
from players import *

SHADES = 12


def spectrum(kind, f, k, force):
    """How strong the harmonics k at f Hz are when played with that force, 0..1."""
    near = lambda at, width: np.exp(-(np.log2(f / at) / width)**2)
    if kind == 'trumpet': return (1 + 1.6 * near(1250, .7)) / (1 + (f / (850 * 5**force))**2.6)
    if kind == 'trombone': return (1 + 1.3 * near(560, .8)) / (1 + (f / (330 * 7**force))**2.4)
    if kind == 'horn': return (1 + near(430, .8)) / (1 + (f / (300 * 4.5**force))**2.4)
    if kind == 'flute': return np.where(k == 1, 1, (.25 + .75 * force) / k**1.8) / (1 + (f / 2800)**3)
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
    w = shades(kind, float(round(np.max(f) / 8) * 8 + 8))
    at = (np.cumsum(f) / SR + rng.random()) % 1 * N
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
        breath = np.minimum(1, u / (rise * rng.uniform(.85, 1.2)))**1.4 * line(u, (0, 1), (.08, 1), (.28, 1 - grow),
                                                                               (max(.3, s), 1)) * np.where(
                                                                                   u < s, 1, np.exp(-(u - s) / .07))
        breath *= 1 + .025 * shake(t, .07)
        g = detune(
            f,
            rng.normal(0, 3.5) + 2 * shake(t, .22) - 55 * np.exp(-u / .012) +
            trembling(u, 7, .35, rng.uniform(4.7, 5.5)))
        hiss = np.diff(rng.standard_normal(len(t)), prepend=0) * (.03 * np.exp(-u / .02) +
                                                                  (.035 if kind == 'flute' else .004))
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
        bow = np.minimum(1, u /
                         (attack * rng.uniform(.8, 1.25)))**1.3 * (1 + swell * np.sin(np.pi * np.clip(u / s, 0, 1))) / (
                             1 + swell) * np.where(u < s, 1, np.exp(-(u - s) / .11))
        g = detune(
            f,
            rng.normal(0, 4.5) + 2.5 * shake(t, .25) - 16 * np.exp(-u / .03) +
            trembling(u, rng.uniform(10, 17), .12, rng.uniform(5, 6.1)))
        scrape = np.diff(rng.standard_normal(len(t)), prepend=0) * (.02 + .10 * np.exp(-u / .03))
        voices.append(((tone_of('bow', g, v * bow * (1 + .1 * shake(t, .11))) + scrape) * bow,
                       np.clip(seat + (i - (players - 1) / 2) * .17, -1, 1)))
    return stereo(voices) * (np.clip((t[-1] - t) / .02, 0, 1) * v / players**.6 * .3)[:, None]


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
    y = sum(g * np.sin(2 * np.pi * hz(m) * k * t + k) * np.exp(-t / (d * e))
            for k, g, e in ((1, 1, 1), (1.5, .65, .75), (1.98, .4, .55), (2.44, .25, .4), (2.89, .15, .3), (.84, .35,
                                                                                                            .07)))
    put(y, knock(110, 1300, .011), 0, .3 + .5 * v)
    return y * np.minimum(1, t / .0015) * np.clip((t[-1] - t) / .1, 0, 1) * v * .5
