"""The effects of the game as numbers: writes effects/effects.tsv, one row a stream of particles.
`build/develop/show particles/Scene/blast_drum --at 0.05,0.3,1 --sky Night --floor` plays one.

Columns of effects.tsv; sizes in metres and speeds in metres a second at scale 1, which multiplies both:
  effect, stream        name of the effect, name of this stream of particles
  texture, blend        picture; mix = painted over, add = light, smoke = painted over and modelled by the sun,
                        glass = flashes as it turns; fire = burns, tears and cools to smoke, with a colour of its
                        own meaning (see FIRE); sequence = likewise a sheet of flames.py (see BLAST);
                        cloud = the same, but too large to stand before the lens; column = smoke without end;
                        water = rings and foam on it, of which only the colour's alpha counts;
                        "point light" instead of a picture: size is how far it shines, reach how high it hangs
  start, burst, rate    seconds until it begins; particles at once; particles a second after that
  emit                  seconds that the rate lasts, 0 = until the effect is hidden
  life                  seconds of a particle, least|most; 0 = it stays and keeps the looks of its end
  grow                  seconds in which a staying particle runs through its sizes and colours
  shape, reach          point, ball, disc (flat on the ground), ring (its rim),
                        box (reach to the sides, 0 to reach upwards)
  aim, spread           direction of flight: out = away from the middle, else x,y,z (right, up, forward);
                        how far it strays, degrees
  speed, drag, fall     least|most; speed shrinks by e^(-drag t); pull downwards in m/s2 (less than 0: it rises)
  size                  at birth|in the middle|at the end, straight lines between
  turn                  degrees a second, either way, from any angle; "none" keeps the picture upright
  facing                camera; standing (its foot at the particle, leaning along its way; half of them are mirrored);
                        ground (lies flat); wall (its back to +z); flight (upright along its way);
                        jet (lies along its way, its left edge at the particle); tumble (over and over, by turn)
  stretch               flight: height for each m/s, at least its size; jet: width to height; else height to width
  colour                time:rrggbbaa, a space between; time runs from 0 to 1, straight lines between;
                        the picture is multiplied by it
  lit                   true: matter, as bright as the day around it; false: flames and signs, always the same
  trail                 so many puffs stand along a particle's way instead of it; it flies for half its life, and each
                        puff lasts the other half
  follows               true: moves with the effect; false: stays behind once it is born, as smoke does
  upright               true: however the effect turns, it rises in the world, as flames do
In windows a metre is 100 points of a window 1280 wide."""
import os

HERE = os.path.join(os.path.dirname(os.path.abspath(__file__)), "effects")
COLS = [
    "effect", "stream", "texture", "blend", "start", "burst", "rate", "emit", "life", "grow", "shape", "reach", "aim",
    "spread", "speed", "drag", "fall", "size", "turn", "facing", "stretch", "colour", "lit", "follows", "upright",
    "trail"
]
BASE = dict(blend="mix", start=0, burst=0, rate=0, emit=0, life="1", grow=0, shape="point", reach=0, aim="0,1,0",
            spread=0, speed="0", drag=0, fall=0, size="1|1|1", turn=0, facing="camera", stretch=1, trail=0,
            colour="0:ffffffff 1:ffffff00")

WIND = ".5,1,.2"  # smoke drifts as it rises
STANDING = dict(turn="none", facing="standing", blend="sequence")


def r(v):
    return "|".join("%g" % round(x, 3) for x in v)


def S(texture, life, size, colour, speed=(0, 0), k=1.0, **more):
    """One stream; k scales its sizes, speeds and reach."""
    d = dict(BASE, texture=texture, life=r(life if isinstance(life, tuple) else (life,)), size=r(x * k for x in size),
             colour=colour, speed=r(x * k for x in speed))
    d.update(more)
    for n in ("reach", "fall"):
        d[n] = round(d[n] * k, 3)
    return d


# Of the blend fire: heat, paleness of its soot, raggedness, and how much is left. It ends as dark smoke.
FIRE = "0:ff4020ff .12:e04028ff .4:a04838ff .62:4c4c40e8 .8:0050488c 1:00645000"
TRAIL = "0:ffc070ff .03:d07838a0 .08:5c504880 .3:4c4a4a50 .6:5858582c 1:70707000"
# It burns away before it could soot.
GAS = "0:ff4020ff .3:e04028ff .6:c04848b0 1:90507000"
# Of the blend sequence: how far it has come, paleness of its soot, heat, and how much is left.
BLAST = "0:004ca8ff .087:574cd8ff .17:834cffff .33:b650ffff .5:d458ffd8 .62:dc68ff80 .85:e078ff00 1:e078ff00"
FIRELIGHT = "0:ff904030 .3:ff904070 1:ff904000"
FLARING = "0:ffc890a0 .1:ffb06070 .18:ffa04890 .3:ff984050 .4:ff903868 .6:ff803030 .7:ff80303c 1:ff702000"
POWDER = "0:18fc00ff .08:60fc00d0 .3:a0fc00a4 .6:c8fc0078 1:f0fc0000"  # no fire, but white and torn like one
# The same for what goes up on the ground, and whose smoke hangs over the place.
BURST = "0:104ca8ff .045:574cd8ff .09:834cffff .18:b650ffff .3:d058ffff .5:e464ffc8 .75:f474ff78 1:ff80ff00"
BURNING = "0:0058ff00 .08:1458ff00 .2:3358ffff .8:cc58ffff 1:ff58ff00"
HEARTH = "0:0050ff00 .06:0850ffff .5:6650e8f0 1:cc50a800"  # what goes on burning under a blast
SOOT = "0:48484c00 .16:44444890 .4:52525480 .65:74747440 1:90909000"
GREY = "0:c8c4bc00 .15:b8b4acb0 .6:cac6be70 1:dcd8d000"
DUST = "0:b0a9a0e0 .3:aea8a0a0 1:bab6b000"
HEAVY_DUST = "0:b8b0a4ff .4:b4ada4d8 .7:bab4ac70 1:c0bcb400"
SPARK = "0:ffffffff .6:ffb060ff 1:ff502000"


def light(c, shine, life=(.3, .3), **more):
    return ("light",
            S("", life, (shine * .6, shine, shine * .5), "0:%sff .3:%sc0 1:%s00" % (c, c, c),
              **dict(dict(burst=1, blend="point light", turn="none"), **more)))


def stirred(seconds):
    """Rings that run outwards, one after another, and the foam in their middle."""
    flat = dict(facing="ground", blend="water")
    return [("rings",
             S("rings", (2.4, 3), (.5, 2.6, 4.4), "0:ffffff00 .1:ffffffff .5:ffffffa0 1:ffffff00", burst=1, rate=1,
               emit=seconds, turn=0, **flat)),
            ("foam",
             S("foam", (3, 4.5), (.7, 1.7, 2.1), "0:ffffff00 .08:fffffff0 .4:ffffff90 1:ffffff00", burst=3,
               shape="disc", reach=.35, turn=5, **flat))]


def blast(k=1.0, smoke=1.0, soot=SOOT, ground=True, bits="chip"):
    """A ball of fire that rolls up and cools to smoke, burning bits that trail theirs in arcs, and sparks. On the ground
    it drives dust and whatever lies about before it. It stays where it went off, wherever the wreck is thrown."""
    if ground:
        fire = S("burst", (8, 8.6), (11, 12.5, 16), BURST, (.3, .4), k=k, burst=1, aim=".15,1,.06", stretch=1.125,
                 **dict(STANDING, blend="cloud"))
    else:
        fire = S("blast", (4.2, 4.6), (9.5, 10.5, 13), BLAST, (84, 88), k=k, burst=1, turn="none", drag=30, fall=-.5,
                 blend="cloud")
    o = [("flash", S("glow", (.09, .12), (9, 17, 13), "0:ffe8c0c0 .5:ffc88060 1:ff904000", k=k, burst=1, blend="add")),
         ("fire", fire),
         ("smoke",
          S("smoke_2", (3, 5), (1.4, 4.4, 7), soot, (2.4, 4), k=k * smoke, burst=2, start=.9, shape="ball", reach=1.6,
            drag=.6, turn=14, fall=-.6, aim=WIND, spread=50)),
         ("streamers",
          S("smoke_2", (2, 3.4), (.3, 1, 2.4), TRAIL, (10, 21), k=k, burst=4, shape="ball", reach=1.2, drag=1.2, fall=8,
            turn=4600, aim="0,1,0", spread=70, trail=44)),
         ("sparks",
          S("spark", (.6, 1.7), (.10, .09, .03), SPARK, (9, 27), k=k, burst=70, shape="ball", reach=.2, aim="0,.7,0",
            spread=95, drag=1.1, fall=9, facing="flight", stretch=.07, blend="add")),
         ("bits",
          S(bits, (1.1, 2), (.20, .20, .16), "0:4a4038ff .8:4a4038ff 1:4a403800", (7, 17), k=k, burst=20, aim="0,1,0",
            spread=65, fall=11, turn=500, facing="tumble"))]
    o.append(("light", dict(light("", 27 * k, (1.3, 1.3), reach=3 * k)[1], colour=FLARING)))
    if ground:
        o += [("hearth",
               S("fire", (1.5, 2.1), (5, 7.5, 6), HEARTH, (.01, .01), k=k, burst=2, start=.06, shape="disc", reach=1.6,
                 stretch=.6, **STANDING)),
              ("dust",
               S("dust", (.8, 1.8), (1.4, 4, 5.6), DUST, (8, 25), k=k, burst=22, shape="ring", reach=.8, aim="out",
                 drag=3, turn="none", stretch=.4)),
              ("leaves",
               S("leaf", (1.6, 2.8), (.12, .12, .12), "0:9a7a48ff .85:9a7a48ff 1:9a7a4800", (7, 15), k=k, burst=22,
                 shape="ring", reach=1.5, aim="out", spread=40, drag=2.2, fall=.5, turn=420, facing="tumble"))]
    return [(stream, dict(d, follows="false")) for stream, d in o]


def column(tall, seconds=0, start=1.5, tone="544e4a", thickness="ff"):
    """A column of smoke. Without an end it stands for as long as the effect is seen."""
    wide = tall / 2.25
    none, full = tone + "00", tone + thickness
    smoke = "%s %g:%s" % (none, .06 if seconds else .3, full) + (" .6:%s 1:%s" % (full, none) if seconds else "")
    return [("column",
             S("column", seconds, (wide * .5, wide * (1 if seconds else .8), wide), "0:" + smoke, (.01, .01), burst=1,
               start=start, grow=0 if seconds else 6, aim=WIND, stretch=2.25, follows="true",
               **dict(STANDING, blend="column")))]


def plume(c, k=1.0, rate=9, tex="smoke_2", life=(1.6, 2.6), up=1.3):
    return [("smoke",
             S(tex, life, (.45, 1.1, 1.8), c, (up * .7, up * 1.2), k=k, rate=rate, shape="disc", reach=.18, spread=12,
               drag=.25, fall=-.35, turn=22))]


def burning(k=1.0, rate=14, reach=.55):
    """Several fires that have begun at different times. Each rises by half its height before one sees it."""
    return [("fire",
             S("fire", (1.7, 2.1), (1.8, 2, 1.8), BURNING, (.01, .01), k=k, rate=rate * .22, shape="disc",
               reach=reach * .55, follows="true", **STANDING)),
            ("heat",
             S("glow", (.4, .7), (1.6, 2.2, 1.8), "0:ff701800 .4:ff701828 1:ff501000", (.3, .9), k=k, rate=5,
               blend="add")),
            ("embers",
             S("glow", (.8, 1.6), (.05, .05, .02), SPARK, (1.6, 3.2), k=k, rate=rate * .5, shape="disc", reach=reach,
               spread=22, drag=.3, fall=-.6, blend="add")),
            ("light", dict(light("", 9 * k, (.5, .9), rate=3, burst=0, reach=1.3 * k)[1], colour=FIRELIGHT))]


def clinging(k, tall):
    """A broad, low fire that clings to what burns, and so often a tall flame out of its middle."""
    flames = dict(STANDING, shape="disc", follows="true")
    return [("low",
             S("fire", (1.2, 1.9), (1.8, 2.2, 1.9), BURNING,
               (.01, .01), k=k, rate=2.8, reach=.7, stretch=.5, **flames)),
            ("high", S("fire", (1, 1.6), (1.3, 2, 1.6), BURNING,
                       (.01, .01), k=k, rate=tall, reach=.35, **flames))] + burning(k)[2:]


def gas_flare():
    """Flames that tear off one after another, from a mouth of two metres."""
    return [("flames",
             S("fire", (.9, 1.4), (7, 10, 8), BURNING, (.01, .01), rate=3.4, shape="disc", reach=.4, follows="true",
               **STANDING)),
            light("ff9040", 24, (.5, .9), rate=3, burst=0, reach=3)]


def rammed():
    """Its fireball is small and short, since the road ahead has to be seen."""
    fireball = [(stream, dict(d, life="2|2.4") if stream == "fire" else d) for stream, d in blast(.5, ground=False)
                if stream not in ("smoke", "streamers")]
    flames = dict(STANDING, follows="true")
    return fireball + clinging(2.2, 2) + [
        ("caught",
         S("fire", (1.2, 1.6), (4, 6, 5), HEARTH, (.01, .01), burst=3, shape="disc", reach=.9, stretch=.8, **flames)),
        ("trail",
         S("smoke_2", (1, 1.8), (1.2, 2.6, 3.6), "0:38343000 .06:383430d0 .4:4c484490 1:74707000",
           (.4, 1.4), rate=26, shape="ball", reach=.5, aim=WIND, spread=40, drag=.4, fall=-1, turn=30))
    ]


def muzzle(k=1.0, life=(.05, .07), wisp=True, side=True):
    o = [("star", S("flash_1", life, (.26, .34, .30), "0:ffffffff 1:ffd0a0c0", k=k, burst=1, turn=0, blend="add")),
         ("glow", S("glow", life, (.7, .8, .5), "0:ffb860b0 1:ff804000", k=k, burst=1, blend="add"))]
    if side:
        o.insert(1, ("tongue",
                     S("flash_side", life, (.18, .24, .20), "0:ffffffff 1:ffd0a0c0", k=k, burst=1, facing="jet",
                       stretch=2.2, aim="0,0,1", speed=(.01, .01), turn="none", blend="add")))
    o.append(light("ffc070", 5 * min(k, 2) if k < 4 else 1.3 * k, life))
    if wisp:
        o.append(("wisp",
                  S("smoke_2", (.6, 1.4), (.07, .28, .5), "0:e0dcd400 .2:d8d4cc88 1:e0dcd400", (.3, 1.5), k=k, burst=7,
                    start=.03, aim="0,0,1", spread=14, drag=3, fall=-.35, turn=40)))
    return o


def ring(c, tex="ring", size=2.0, beat=True):
    o = [("ring", S(tex, 0, (size, size, size), "0:%sd8 1:%sd8" % (c, c), burst=1, grow=.2, facing="ground",
                    turn="none"))]
    return o + ([("beat",
                  S("shock", (1.3, 1.3), (size * .1, size * .7, size), "0:%s00 .2:%s90 1:%s00" %
                    (c, c, c), rate=.8, facing="ground", turn="none"))] if beat else [])


def bleed(k=1.0, n=12, c="ffffff"):
    return [("mist",
             S("dust", (.25, .5), (.15, .55, .75), "0:8a1a1ec0 .4:7a181c70 1:7a181c00", (.4, 1.6), k=k, burst=5,
               aim="out", shape="ball", reach=.05, drag=4, turn=60)),
            ("drops",
             S("blood_drop", (.2, .45), (.05, .04, .02), "0:%sff .6:%sff 1:%s00" % (c, c, c), (.5, 2), k=k, burst=n,
               aim="out", shape="ball", reach=.05, fall=5, facing="flight", stretch=.04))]


def spray(cloud, jet, puff, bit, bits, **flying):
    """What the last bullet drives out of a body along +z, and the little that comes back. It is large from its first frame."""
    mist = "0:%sc0 .4:%s60 1:%s00" % (cloud, cloud, cloud)
    solid = "0:%sff .8:%sff 1:%s00" % (bits, bits, bits)
    return [("jet",
             S(jet, (.22, .22), (.34, .44, .46), mist, (.3, .3), burst=1, aim="0,0,1", facing="jet", stretch=2.4,
               turn="none")),
            ("cone", S(puff, (.35, .65), (.07, .2, .36), mist, (3, 9), burst=38, aim="0,0,1", spread=15, drag=7,
                       turn=60)),
            ("streaks",
             S("spark", (.3, .6), (.09, .07, .04), solid.replace(bits, cloud), (2, 7), burst=26, aim="0,0,1", spread=26,
               drag=3.5, facing="flight", stretch=.09)),
            ("drops",
             S(bit, (.6, 1.1), (.022, .02, .012), solid, (1, 5), burst=44, aim="0,.1,1", spread=32, drag=2.6, fall=1.4,
               turn=200, **flying)),
            ("back",
             S(bit, (.4, .8), (.014, .012, .008), solid, (.5, 1.8), burst=14, aim="0,.2,-1", spread=50, drag=3,
               fall=1.2, turn=200, **flying))]


def splinters(n):
    """Chips of bone: most fly on with the bullet."""
    chips = lambda stream, count, aim, speed: (
        stream,
        S("chip", (.9, 1.5), (.020, .020, .016), "0:fff6e4ff .85:fff6e4ff 1:fff6e400", speed, burst=count, aim=aim,
          spread=55, drag=3, fall=.12, turn=420, facing="tumble"))
    return [chips("bone", n, "0,.15,1", (.3, 1.5)), chips("back", n // 3, "0,.3,-1", (.3, .9))]


def shards(n, aim, spread):
    """Glass that has burst: mostly splinters, and some pieces large enough to be seen from a roof."""
    c = "0:e8f6ffff .85:e8f6ffff 1:e8f6ff00"
    more = dict(aim="%g,%g,%g" % aim, spread=spread, shape="ball", facing="tumble")
    return [("shards",
             S("shard", (1.1, 1.7), (.26, .26, .24), c, (.6, 3), burst=n // 5, reach=.35, fall=9.8, turn=420, **more)),
            ("splinters",
             S("splinter", (.9, 1.5), (.15, .15, .13), c, (1, 4.5), burst=n - n // 5, reach=.3, fall=9.8, turn=900,
               **more))]


def breakage():
    return shards(50, (0, .1, -1), 55) + [("crush",
                                           S("dust", (.3, .6), (.1, .5, .7), "0:f4faffb0 1:f4faff00",
                                             (.5, 2), burst=5, aim="0,0,-1", spread=40, drag=4, turn=40))]


def struck(puffs, size, bits, speed=1.0):
    """What a bullet throws up: a jet straight out of its hole, the cloud that it leaves, and bits."""
    pale = "0:ffffffff .3:ffffffd0 1:ffffff00"
    return [("jet",
             S("dust", (.35, .6), [x * .45 for x in size], pale, (5 * speed, 12 * speed), burst=puffs, aim="0,0,-1",
               spread=9, drag=7, turn=60)),
            ("dust", S("dust", (.7, 1.6), size, pale, (.8, 4), burst=puffs, aim="0,.2,-1", spread=34, drag=4, turn=40)),
            ("bits",
             S("chip", (.6, 1), (.10, .09, .07), "0:b0b0b0ff .8:b0b0b0ff 1:b0b0b000", (2.5 * speed, 6.5 * speed),
               burst=bits, aim="0,.3,-1", spread=38, fall=10, turn=500, facing="tumble"))]


def sparkle(n, k=1.0):
    return [("sparks",
             S("spark", (.15, .45), (.07, .06, .02), SPARK, (4 * k, 11 * k), burst=n, aim="0,.1,-1", spread=62, fall=9,
               facing="flight", stretch=.05, blend="add")),
            ("flash", S("glow", .06, (.5, .6, .3), "0:ffe0a0ff 1:ffb06000", k=k, burst=1, blend="add"))]


def splash():
    """A column of white water, and the drops that it throws. They are thin, since a car's splash is five times as large.
    Water has no dark side as smoke has."""
    return [("column",
             S("mist", (.6, 1.1), (.25, .8, 1.2), "0:f4faff90 .5:f0f8fc68 1:ffffff00", (3, 7), burst=16, shape="disc",
               reach=.25, spread=13, drag=1.2, fall=7, turn=40, blend="mix")),
            ("crown",
             S("drop", (.6, 1.1), (.035, .035, .025), "0:ffffffd0 1:ffffff00", (1.5, 6.5), burst=60, shape="disc",
               reach=.3, spread=26, fall=9.8, facing="flight", stretch=.035))]


def window():
    """A house's window comes down: a burst of splinters, and large pieces that drop and flash as they turn. The glints
    are larger than any piece, for who stands a street away."""
    c = "0:e8f6ffff .9:e8f6ffff 1:e8f6ff00"
    on, off = "fff8ecff", "fff8ec00"
    twinkle = " ".join("%g:%s .%02d:%s %g:%s" % (t, off, 100 * t + 4, on, t + .09, off) for t in (.1, .32, .5, .74))
    more = dict(aim="0,0,-1", shape="ball", facing="tumble", fall=9.8)
    return [
        ("sheets", S("shard", (1.4, 2.2), (.5, .5, .5), c, (.2, 1.3), burst=24, reach=.7, turn=260, spread=75, **more)),
        ("shards", S("shard", (1.2, 2), (.28, .28, .26), c, (.4, 3), burst=40, reach=.7, turn=480, spread=65, **more)),
        ("splinters", S("splinter", (.9, 1.6), (.2, .2, .17), c, (1, 6), burst=60, reach=.5, turn=900, spread=60,
                        **more)),
        ("glints",
         S("spark", (.8, 1.8), (.4, .4, .3), "0:%s %s 1:%s" % (off, twinkle, off), (.4, 3), burst=36, reach=.7,
           spread=65, **dict(more, facing="camera"), blend="add", turn=90)),
        ("flash", S("glow", .12, (.8, 1.8, 1.2), "0:f4faffd0 1:f4faff00", burst=1, blend="add")),
        ("crush",
         S("dust", (.4, 1), (.3, 1.1, 1.7), "0:f4faffd0 1:f4faff00", (.5, 2.4), burst=10, aim="0,0,-1", spread=50,
           shape="ball", reach=.4, drag=4, turn=40))
    ]


def board(paint):
    """A painted board is struck: for a moment one sees its pieces where it stood, since it falls too fast to be watched."""

    def pieces(c, n, size, speed):
        return S("chip", (.7, 1.1), (size, size, size * .9), "0:%sff .9:%sff 1:%s00" % (c, c, c), speed, burst=n,
                 shape="ball", reach=.15, aim="0,.6,-1", spread=65, fall=6, turn=420)

    return [("paint", pieces(paint, 16, .2, (.8, 3.2))), ("rings", pieces("ffffff", 7, .14, (.8, 3.6))),
            ("wood",
             S("chip", (.6, 1), (.05, .05, .04), "0:e0b070ff .9:e0b070ff 1:e0b07000", (1.5, 5), burst=26, reach=.1,
               shape="ball", aim="0,.5,-1", spread=70, fall=7, turn=600, stretch=3.2)),
            ("shock", S("shock", (.24, .24), (.2, .9, 1.2), "0:ffffffff .5:ffffff80 1:ffffff00", burst=1, blend="add")),
            ("flash", S("flash_2", .08, (.4, .6, .3), "0:fff4d8ff 1:ffd08000", burst=1, blend="add"))]


def confetti(n=60, up=True):
    return [("paper_%d" % (i + 1),
             S("paper", (1.8, 3.0), (.10, .10, .09), "0:%sff .85:%sff 1:%s00" % (c, c, c), (4, 11) if up else (1, 7),
               burst=n // 4, aim="0,1,0" if up else "out", shape="ball", reach=.2, spread=38 if up else 0, drag=2.2,
               fall=2.2, turn=500)) for i, c in enumerate(("e2573c", "f0b429", "3f9aa8", "f3ead4"))]


EFFECTS = [  # name, text, streams
    ("blast_ground", "explosion", blast()),
    ("blast_drum", "drum explosion", blast(1.25, 1.25) +
     [("puddles",
       S("fire", (1.4, 2), (2.4, 3.2, 2.6), BURNING,
         (.01, .01), rate=2.2, emit=12, start=.9, shape="disc", reach=1.2, stretch=.6, follows="true", **STANDING)),
      ("puddles_high",
       S("fire", (1.2, 1.7), (2.2, 3.2, 2.4), BURNING,
         (.01, .01), rate=1.3, emit=11, start=.7, shape="disc", reach=.6, follows="true", **STANDING)),
      ("puddles_light", light("ff9040", 14,
                              (.5, .9), rate=3, burst=0, emit=12, start=1, reach=1)[1])] + column(13, 14, .3)),
    ("blast_powder", "a barrel under a drone's gun: fire without the smoke that would hide who comes next",
     [(n, dict(d, life="1.5|1.6", colour="0:004ca8ff .087:574cd8ff .17:834cffd0 .25:a04eff80 .33:b050ff00 1:b050ff00")
       if n == "fire" else d) for n, d in blast(.5, ground=False) if n not in ("smoke", "streamers")]),
    ("blast_wreck", "helicopter crash", blast(1.15, 1.2) + clinging(2, 1.6) + column(9, 9, .6)),
    ("blast_rocket", "rocket explosion",
     blast(1.55, .95) + [("shock", S("shock", (.35, .35), (1, 9, 12), "0:fff0d0b0 1:fff0d000", burst=1, blend="add"))]),
    (
        "blast_lens",
        "explosion through a scope",
        [  # a metre wide, and gone at once
            ("flash", S("flash_1", (.06, .09), (.6, 1.1, 1), "0:fff0c8c0 1:ffb06000", burst=1, blend="add")),
            ("fire",
             S("smoke_1", (.35, .6), (.3, .7, .8), FIRE, (.6, 1.5), burst=5, shape="ball", reach=.1, aim="out", drag=4,
               turn=70, blend="fire")),
            ("smoke",
             S("smoke_1", (.4, .8), (.3, .7, 1), "0:746e6600 .15:746e6670 1:928c8400", (.4, 1), burst=3, start=.08,
               shape="ball", reach=.2, drag=1.8, turn=25, fall=-1.6, aim=WIND, spread=60)),
            ("sparks",
             S("spark", (.25, .6), (.05, .045, .02), SPARK, (2, 6), burst=18, aim="out", drag=.8, fall=6,
               facing="flight", stretch=.08, blend="add")),
            light("ffb060", 5, (.25, .25))
        ]),
    ("blast_spread", "spread shot",
     blast(.55, .8) + [("star",
                        S("flash_2", (.10, .14),
                          (1.4, 2, 1.6), "0:ffffffff 1:ffd0a000", burst=3, shape="ball", reach=.5, blend="add"))]),
    ("blast_fireworks", "paraglider explosion", blast(.30, .9, ground=False, bits="paper") +
     [("stars_%d" % (i + 1),
       S("star", (.7, 1.3), (.09, .07, .01), "0:ffffffff .4:%sff 1:%s00" % (c, c),
         (1.4, 3.2), burst=12, aim="out", shape="ball", reach=.1, drag=1.8, fall=1, blend="add", turn=200))
      for i, c in enumerate(("ff6a8a", "ffd24a", "6ad0ff"))]),
    ("sparks_skid", "vehicle out of control", blast(.62, .9) + [*shards(26, (0, 1, 0), 75)]),
    ("blast_autumn_low", "festive rocket, low", blast(.7, .7, "0:6a3a80d0 .4:7a4a90a0 1:9a7aa800") + confetti(48)),
    ("blast_autumn_high", "festive rocket, high",
     blast(.7, .7, "0:6a3a80d0 .4:7a4a90a0 1:9a7aa800", False) + confetti(48, False) +
     [("stars",
       S("star", (.8, 1.5), (.30, .24, .05), "0:ffffffff .7:ffd080ff 1:ff804000",
         (5, 9), burst=22, aim="out", shape="ball", reach=.2, drag=1.6, fall=3, blend="add", turn=200))]),
    ("fire_piece", "the largest piece burns where it has come to lie: broad at its foot, now low, now high",
     [("low",
       S("fire", (1, 1.5), (.9, 1.2, 1), BURNING, (.01, .01), rate=2.6, emit=13, start=.9, shape="disc", reach=.2,
         stretch=.6, **STANDING)),
      ("high",
       S("fire", (.8, 1.3), (.8, 1.3, 1), BURNING, (.01, .01), rate=1.1, emit=10, start=1.1, shape="disc", reach=.1,
         **STANDING)),
      light("ff9040", 5, (.5, .9), rate=3, burst=0, emit=13, start=1, reach=.7)]),
    ("smoke_piece", "a burning piece draws an arc of smoke through the air, and smoulders where it lies",
     [("smoke",
       S("smoke_2", (1.2, 2.2), (.12, .5, .9), "0:48444000 .1:4c484490 .5:5c585444 1:80808000", (.4, .8), rate=8,
         emit=16, spread=20, drag=.3, fall=-.5, aim=WIND, turn=30)),
      ("embers",
       S("glow", (.5, 1.1), (.04, .04, .015), SPARK, (.5, 1.6), rate=6, emit=22, spread=40, fall=-.2, blend="add"))]),
    # shots and hits: the local z axis looks along the barrel, or into the surface
    ("muzzle_rifle", "muzzle flash", muzzle()),
    ("muzzle_rifle_slow", "muzzle flash at arm's length, in a world slowed to a hundredth",
     [("flash", S("glow", (.002, .002), (.08, .3, .1), "0:fff4d8ff 1:ffb06000", burst=1, blend="add")),
      ("fire", S("smoke_1", (.002, .003), (.015, .045, .06), GAS, (4, 30), burst=20, aim="0,0,1", spread=9,
                 blend="fire")),
      ("tongues",
       S("flash_side", (.002, .005), (.03, .09, .12), "0:ffffffff .4:ffb060c0 1:ff501800", (2, 12), burst=7,
         aim="0,0,1", spread=21, facing="jet", stretch=2.6, turn="none", blend="add")),
      ("tongue",
       S("flash_side", (.005, .005), (.02, .09, .12), "0:ffffffe0 .4:ffc890b0 1:ff602000", (.01, .01), burst=1,
         facing="jet", stretch=2.2, aim="0,0,1", turn="none", blend="add")),
      ("smoke",
       S("smoke_2", (.009, .013), (.02, .09, .14), "0:d8d0c400 .3:c8c0b8b0 1:d8d4cc00", (6, 34), burst=18, start=.001,
         aim="0,0,1", spread=16)), *[("gas_" + side,
                                      S("smoke_2", (.005, .009), (.012, .06, .10), "0:fff0d8d0 .25:d8d0c4a0 1:d8d4cc00",
                                        (6, 30), burst=9, aim=aim, spread=12))
                                     for side, aim in (("left", "-1,0,-.2"), ("right", "1,0,-.2"))],
      ("ring",
       S("shock", (.008, .008), (.02, .2, .3), "0:fff4e0a0 1:ffffff00", (16, 16), burst=1, start=.001, aim="0,0,1",
         facing="wall", turn="none")),
      ("sparks",
       S("spark", (.006, .011), (.004, .003, .001), SPARK, (25, 70), burst=26, aim="0,0,1", spread=22, facing="flight",
         stretch=.0005, blend="add")),
      light("ffc070", 1.5, (.007, .007))]),
    ("muzzle_marksman", "muzzle flash of a marksman", muzzle(1.9, (.07, .10))),
    ("muzzle_small", "muzzle flash of a guard", muzzle(1.25, (.05, .08), False)),
    ("muzzle_hand", "muzzle flash of an opponent", muzzle(12, (.05, .08), False)),
    ("muzzle_gatling", "muzzle flash of the turning barrels", muzzle(2.8, (.06, .09), False)),
    ("muzzle_launcher", "rocket leaves its tube", muzzle(3.2, (.08, .12)) +
     [("puff", S("smoke_1", (.4, .8), (.2, .6, .9), GREY, (4, 9), burst=5, aim="0,0,1", spread=12, drag=3, turn=40))]),
    # the game gives these four the colour of what is struck
    ("impact_dust", "bullet on a wall", struck(8, (.4, 1.4, 2.3), 12) + sparkle(6)),
    ("impact_earth", "bullet in earth or sand: clods fly up in a fountain", struck(10, (.4, 1.2, 1.9), 30, 1.6)),
    ("impact_wood", "bullet in wood", struck(4, (.2, .6, 1), 6) +
     [("splinters",
       S("chip", (.6, 1.1), (.05, .05, .04), "0:e0b880ff .9:e0b880ff 1:e0b88000",
         (2, 7), burst=26, aim="0,.3,-1", spread=48, fall=9, turn=600, facing="tumble", stretch=4))]),
    ("impact_metal", "bullet on metal", sparkle(34, 1.5) + [light("ffc070", 6, (.07, .09))] +
     [("wisp",
       S("smoke_2", (.5, 1.1), (.1, .4, .7), "0:d0ccc480 1:d0ccc400",
         (.5, 2), burst=3, aim="0,.3,-1", spread=30, drag=3, turn=40))]),
    ("impact_hail", "a bullet of the gatling: earth flies, dark enough to be seen on a sunny square",
     [("earth",
       S("dust", (.3, .5), (.35, .8, 1.1), "0:64563fd0 .3:7a6b5490 1:a0927800", (2, 6), burst=9, aim="0,.1,-1",
         spread=13, drag=3, turn=50)),
      ("skirt", S("dust", (.4, .8), (.4, 1.2, 1.8), DUST, (2, 5), burst=6, aim="0,.1,-1", spread=70, drag=4, turn=50)),
      ("bits",
       S("chip", (.6, 1.1), (.17, .16, .12), "0:4c4336ff .8:4c4336ff 1:4c433600", (5, 11), burst=10, aim="0,.1,-1",
         spread=32, fall=14, turn=600)),
      ("sparks",
       S("spark", (.15, .4), (.12, .1, .04), SPARK, (8, 18), burst=9, aim="0,0,-1", spread=60, fall=8, facing="flight",
         stretch=.06, blend="add")),
      ("flash", S("glow", .08, (1.6, 2, 1), "0:ffe0a0ff 1:ffb06000", burst=1, blend="add"))]),
    ("hail_splash",
     "a bullet of the gatling in water: drops, low and thin, since there are many and he aims between them", [
         ("crown",
          S("drop", (.25, .45), (.07, .06, .04), "0:ffffffc0 1:ffffff00", (2, 5), burst=22, shape="disc", reach=.3,
            spread=35, fall=9.8, facing="flight", stretch=.04)),
         ("ring",
          S("rings", (.6, .9), (.5, 1.8, 2.6), "0:ffffff00 .1:ffffffd0 1:ffffff00", burst=1, turn=0, facing="ground",
            blend="water"))
     ]),
    ("board_gray", "a grey board of target practice is hit", board("5d666c")),
    ("board_green", "a green one", board("2f9a52")),
    ("board_red", "a red one", board("d83a2e")),
    ("blood_hole", "bullet hole", [("hole",
                                    S("bullet_hole", 0, (.055, .055, .055), "0:6a2a28ff 1:6a2a28ff", burst=1, grow=.1,
                                      facing="wall", turn="none"))]),
    ("impact_cloth", "hit without blood", [("dust",
                                            S("dust", (.25, .5), (.08, .32, .46), "0:f0ece0d0 1:f0ece000", (.4, 1.6),
                                              burst=6, aim="out", shape="ball", reach=.03, drag=4, turn=60)),
                                           ("star",
                                            S("star", (.3, .5), (.10, .09, .02), "0:ffffffff 1:ffd06000", (1, 2.4),
                                              burst=7, aim="out", shape="ball", reach=.03, drag=3, turn=300,
                                              blend="add"))]),
    ("blood_hit", "blood", bleed(1.1, 16)),
    ("blood_wall", "blood on a wall", [("blot",
                                        S("blood_wall", 0, (1.15, 1.15, 1.15), "0:ffffffe8 1:ffffffe8", burst=1,
                                          grow=.1, facing="wall", turn="none"))]),
    ("blood_pool", "blood pool", [("pool",
                                   S("blood_pool", 0, (.25, 1.5, 2.1), "0:ffffffd8 1:fffffff0", burst=1, grow=6,
                                     facing="ground", turn="none"))]),
    ("impact_car", "zombie run over: dust and paper",
     [("dust",
       S("smoke_3", (.5, 1), (.3, .8, 1.1), "0:c8bfa8e0 .3:b8b09ca0 1:b8b09c00", (1, 3), burst=9, shape="ball",
         reach=.3, aim="out", drag=4, turn=40)),
      ("forms",
       S("paper", (.4, .8), (.13, .13, .08), "0:fff8e6ff .8:fff8e6ff 1:fff8e600", (2, 5), burst=7, shape="ball",
         reach=.3, spread=80, drag=2.2, fall=1.6, turn=420))]),
    # the bullet's flight in the kill camera
    ("trail_bullet", "trail of the last bullet", [("rings",
                                                   S("shock", (.2, .2), (.012, .025, .035),
                                                     "0:e8f4ff00 .15:e8f4ff48 1:e8f4ff00", (.3, .3), rate=12,
                                                     aim="0,0,-1", facing="wall", turn="none", follows="true")),
                                                  ("air",
                                                   S("smoke_2", (.4, .6), (.006, .014, .022), "0:f0f4f850 1:f0f4f800",
                                                     (.3, .5), rate=90, aim="0,0,-1", spread=2,
                                                     turn=60, follows="true"))]),
    ("xray_air", "whirl behind the bullet", [("whirl",
                                              S("wave", (.08, .08), (.01, .025, .035), "0:ffffff60 1:ffffff00",
                                                (.06, .06), rate=30, aim="0,0,-1", facing="wall", turn=360))]),
    ("xray_hit", "impact of the last bullet",
     [("glow", S("glow", (.12, .12), (.22, .2, .08), "0:fff4dcd0 .4:ffc88060 1:ff904000", burst=1, blend="add")),
      ("shock", S("shock", (.25, .25), (.06, .4, .6), "0:ffffff38 .4:ffffff10 1:ffffff00", burst=1, blend="add")),
      ("sparks",
       S("spark", (.2, .45), (.03, .02, .006), SPARK, (.9, 2.6), burst=22, aim="0,0,-1", spread=75, drag=3,
         facing="flight", stretch=.06, blend="add"))]),
    ("burst_blood", "blood along the last bullet",
     spray("8c0a14", "flash_side", "glow", "drop", "78060e", facing="flight", stretch=.009)),
    ("burst_dust", "dust along the last bullet", spray("ece4d2", "smoke_1", "dust", "chip", "d8ccb4")),
    ("xray_head", "head in the X-ray", splinters(26)),
    ("xray_chest", "trunk in the X-ray", splinters(30)),
    ("xray_low", "groin in the X-ray", splinters(18)),
    # fire, smoke, gas, current, water
    ("smoke_thin", "thin smoke", column(4, start=0, tone="d8d4cc", thickness="90")),
    ("smoke_thick", "thick dark smoke", column(7, start=0)),
    ("smoke_body", "thin smoke that drifts from a body and leaves it in sight",
     [("smoke",
       S("smoke_2", (1.8, 2.8), (.14, .45, .9), "0:3a363200 .15:3a363298 .5:5c565058 1:7a746c00", (1.2, 1.9), rate=8,
         shape="disc", reach=.08, aim=WIND, spread=7, drag=.2, fall=-.2, turn=22))]),
    ("fire_small", "low fire on a body", clinging(1.3, .5)),
    ("fire_tall", "tall fire on a body", clinging(1.5, 1.3)),
    ("flare", "a distress flare that lies on the ground",
     [("core", S("glow", .12, (.7, .9, .7), "0:fff0e0ff 1:ffb0a0c0", rate=20, blend="add")),
      ("jet",
       S("tongue", (.18, .3), (.3, .5, .25), "0:e0307000 .2:f03070ff 1:70388000", (.5, 1.2), rate=26, spread=14,
         turn="none", stretch=1.6, blend="fire")),
      ("sparks",
       S("spark", (.3, .6), (.06, .05, .02), "0:ffe0d0ff .5:ff6040ff 1:ff200000", (1.5, 3.8), rate=40, spread=60,
         fall=6, facing="flight", stretch=.08, blend="add")),
      ("smoke",
       S("smoke_2", (2.5, 4), (.3, 1.5, 2.8), "0:e8a09800 .1:e09088c0 .5:c8908a90 1:b8908c00", (1.2, 2), rate=7,
         shape="disc", reach=.08, aim=WIND, spread=9, drag=.25, turn=20, fall=-.3)),
      light("ff7058", 13, (.4, .7), rate=4, burst=0, reach=.8)]),
    ("fire_wreck", "a wrecked vehicle burns, and trails its smoke", clinging(2.1, 1.6) + column(15, start=.6)),
    ("fire_window", "flames lick out of a wreck's window", [("flames",
                                                             S("fire", (.9, 1.5), (1.3, 1.9, 1.6), BURNING, (.01, .01),
                                                               rate=1.7, shape="disc", reach=.25, follows="true",
                                                               **STANDING))]),
    ("sparks_burst", "electric burst", [
        light("80c0ff", 12, (.08, .2), rate=7, emit=.8),
        ("arcs",
         S("arc", (.06, .14), (.8, 1.2, .9), "0:ffffffff 1:a0d0ffff", burst=4, rate=16, emit=.9, shape="ball",
           reach=.25, turn=900, blend="add")),
        ("flash", S("glow", (.08, .2), (1.6, 2.4, 1), "0:c0e4ffff 1:60a0ff00", burst=2, rate=7, emit=.8, blend="add")),
        ("sparks",
         S("spark", (.4, .9), (.06, .05, .02), "0:ffffffff .5:a0d8ffff 1:4080ff00", (2.5, 7), burst=26, rate=30,
           emit=.6, spread=75, fall=9, facing="flight", stretch=.08, blend="add")),
        ("smoke",
         S("smoke_1", (.8, 1.5), (.35, .9, 1.3), SOOT, (.4, 1.2), burst=6, start=.1, spread=30, drag=1, turn=30,
           fall=-.5))
    ]),
    ("smoke_electric", "electric smoke", plume("0:50505400 .12:5a5a60b0 .6:80808880 1:a0a0a800", 1.0, 7) +
     [("arcs",
       S("arc", (.05, .10),
         (.5, .7, .5), "0:ffffffff 1:a0d0ffff", rate=3, shape="ball", reach=.3, turn=900, blend="add")),
      ("sparks",
       S("spark", (.4, .8), (.05, .045, .02), "0:ffffffff 1:4080ff00",
         (1.5, 4), rate=9, spread=70, fall=9, facing="flight", stretch=.08, blend="add"))]),
    ("burst_fluid", "drum bursts", [("cloud",
                                     S("smoke_1", (1.2, 2.6), (.9, 2.8, 4), "0:b0d060d0 .3:a0c45898 1:c8e09000",
                                       (1.5, 4.5), burst=16, shape="ball", reach=.3, aim="out", drag=3, turn=30)),
                                    ("drops",
                                     S("drop", (.5, .9), (.05, .05, .04), "0:c8f08cd0 1:b8f07000", (3, 8), burst=70,
                                       spread=70, fall=10, facing="flight", stretch=.05))]),
    ("gas_jet", "gas jet", [("jet",
                             S("smoke_2", (.7, 1.1), (.10, .45, .85), "0:d8f0a0c0 1:d8f0a000", (2.6, 3.6), rate=26,
                               aim="0,1,0", spread=7, drag=1.8, turn=60))]),
    ("gas_cloud", "gas cloud", [("low",
                                 S("smoke_2", (3, 5), (2.6, 4.8, 6), "0:a8c46800 .25:a0c05c50 .7:b0cc7440 1:c0dc9000",
                                   (.3, .9), rate=13, burst=9, shape="disc", reach=4, aim="out", fall=-.05, turn=10)),
                                ("wisps",
                                 S("smoke_3", (2, 3.4), (1.2, 2.8, 3.8), "0:c4e08000 .3:c0dc8048 1:d0e8a000", (.3, .8),
                                   rate=8, shape="disc", reach=3.6, spread=30, turn=16))]),
    ("burst_powder", "extinguisher bursts",
     [("powder",
       S("blast", (3, 3.4), (5, 6.4, 8), POWDER, (4, 5), burst=1, turn="none", drag=5, fall=-.1, blend="sequence")),
      ("jets",
       S("smoke_2", (1.6, 2.8), (.3, 1, 1.8), "0:ffffffff .1:ffffffa0 .4:ffffff58 1:ffffff00", (9, 18), burst=13,
         aim="0,1,0", spread=85, drag=2.2, fall=4, turn=4600, trail=24)),
      ("low",
       S("smoke_2", (1.8, 3.2), (.5, 2, 3.2), "0:ffffffe0 .4:ffffff80 1:ffffff00", (6, 15), burst=22, shape="ring",
         reach=.3, aim="out", drag=2.8, turn=24)),
      ("bits",
       S("chip", (.6, 1), (.12, .12, .10), "0:cf3a30ff .8:cf3a30ff 1:cf3a3000", (4, 8), burst=8, spread=60, fall=10,
         turn=600))]),
    ("puff_stage", "an illusionist goes or comes",
     [("flash", S("glow", (.25, .25), (2, 5, 3), "0:ffe0ffff 1:c060ff00", (0, 0), burst=1, blend="add")),
      ("smoke",
       S("smoke_3", (.7, 1.5), (.8, 1.8, 2.4), "0:f0d0ffff .3:c890f0d0 1:9060c000", (1, 7), burst=16, shape="disc",
         reach=.4, spread=22, drag=3.5, turn=30)),
      ("stars",
       S("star", (.7, 1.4), (.1, .4, .05), "0:fff0c0ff .7:fff0c0ff 1:fff0c000", (3, 7), burst=16, spread=45, drag=1.5,
         fall=3, turn=200, blend="add"))]),
    ("water_column", "hydrant", [("water",
                                  S("drop", (1.1, 1.5), (.16, .22, .26), "0:ffffffe0 .8:e0f2fac0 1:e0f2fa00",
                                    (7.2, 8.6), rate=70, spread=5, fall=9.8, facing="flight", stretch=.13)),
                                 ("spray",
                                  S("dust", (.8, 1.3), (.3, .9, 1.4), "0:e8f6fc00 .3:e8f6fc80 1:ffffff00", (3.5, 6),
                                    rate=12, spread=14, fall=5, turn=30)),
                                 ("splash",
                                  S("dust", (.4, .7), (.2, .7, 1.0), "0:ffffff90 1:ffffff00", (.6, 1.6), rate=16,
                                    shape="ring", reach=.9, aim="out", turn=30, start=1))]),
    ("dust_fall", "a body hits the ground", [("dust",
                                              S("dust", (.7, 1.3), (.3, .8, 1.1),
                                                "0:a8a29a00 .12:a8a29a58 .5:aeaaa430 1:b8b4ae00", (.8, 2.2), burst=12,
                                                blend="mix", shape="ring", reach=.4, aim="out", drag=3, turn=25)),
                                             ("bits",
                                              S("chip", (.4, .7), (.03, .03, .02),
                                                "0:9a8468ff .8:9a8468ff 1:9a846800", (1, 2.4), burst=9, shape="disc",
                                                reach=.4, spread=55, fall=9, turn=500))]),
    ("dust_landing", "heavy load lands", [("dust",
                                           S("smoke_3", (1.8, 3.2), (1, 2.2, 3.2), HEAVY_DUST, (4, 10), burst=40,
                                             shape="ring", reach=1.2, aim="out", drag=2.8, turn=22)),
                                          ("up",
                                           S("smoke_1", (1.8, 3), (1, 2.2, 3), HEAVY_DUST, (1, 3.4), burst=16,
                                             shape="ring", reach=1.8, spread=28, drag=1.5, turn=22)),
                                          ("bits",
                                           S("chip", (.7, 1.1), (.16, .16, .13), "0:9a8468ff .8:9a8468ff 1:9a846800",
                                             (4, 8), burst=18, shape="disc", reach=.8, spread=50, fall=10, turn=500))]),
    # marks: rings have a radius of 1 m
    ("ring_danger", "danger ring", ring("ff4a30")),
    ("ring_noise", "noise ring", ring("ffc83a", "wave")),
    ("ring_hazard", "hazard ring", ring("ff7a2a")),
    ("mark_landing", "landing place", ring("ffb42a", "landing", 2.2, False)),
    ("ring_drop", "ring under a load",
     ring("ff4a30", size=3.4) + [("arrows",
                                  S("down", (1, 1), (.6, .6, .6), "0:ff4a3000 .3:ff4a30ff .8:ff4a30ff 1:ff4a3000",
                                    (.6, .6), rate=1, shape="point", aim="0,-1,0", turn="none"))]),
    ("mark_lock", "lock marker", [("lock",
                                   S("lock", 0, (1.6, .8, .8), "0:ff4a3000 .5:ff4a30ff 1:ff4a30ff", burst=1, grow=.35,
                                     turn="none"))]),
    ("bubble", "speech bubble",
     [("bubble", S("bubble", 0, (.1, .66, .6), "0:ffffffff 1:ffffffff", burst=1, grow=.25, turn="none")),
      ("guadian/duihuakuang", S("star", 0, (.05, .36, .32), "0:16202cff 1:16202cff", burst=1, grow=.25, turn="none"))]),
    ("bubble_red", "speech bubble of somebody to be stopped",
     [("bubble", S("bubble", 0, (.1, .8, .72), "0:e0301eff 1:e0301eff", burst=1, grow=.25, turn="none")),
      ("guadian/duihuakuang", S("star", 0, (.05, .46, .41), "0:ffffffff 1:ffffffff", burst=1, grow=.25, turn="none"))]),
    ("alarm_armed", "car alarm waits", [("lamp",
                                         S("glow", (.35, .35), (.10, .22, .10), "0:ff303000 .5:ff3030ff 1:ff303000",
                                           rate=.5, shape="point", blend="add"))]),
    ("alarm_lamps", "car alarm lamps", [("lamps",
                                         S("glow", (.4, .4), (.9, 1.5, .9), "0:ffa03000 .4:ffb040ff 1:ff903000",
                                           burst=4, rate=8, shape="ring", reach=1.9, blend="add"))]),
    ("alarm_waves", "car alarm noise", [("wave",
                                         S("wave", (1.1, 1.1), (.6, 2.6, 4.0), "0:ffe08000 .2:ffe080c0 1:ffe08000",
                                           rate=1.4, facing="ground", turn="none"))])
]
# shots and hits: the local z axis looks along the barrel, or into the surface
# the bullet's flight in the kill camera
# fire, smoke, gas, current, water
# marks: rings have a radius of 1 m
EFFECTS += [  # for scenes and pieces without an id of their own
    ("fire_road", "fire on the road", clinging(2, 1.6) + column(11, start=0)),
    ("fire_flare", "gas that a refinery burns off at the top of a stack", gas_flare()),
    ("blast_car", "a car is rammed: it goes up, and burns as it flies", rammed()),
    ("drip", "water that drips from an edge", [("drops",
                                                S("rain", (.8, .8), (.09, .09, .09), "0:e0f0ffe0 1:e0f0ffe0", (.2, .9),
                                                  rate=1.6, aim="0,-1,0", fall=9.8, facing="flight", stretch=.05))]),
    ("rain", "rain", [("rain",
                       S("rain", (.9, .9), (.5, .5, .5), "0:c8d8e8a0 1:c8d8e8a0", (13, 15), rate=420, shape="box",
                         reach=12, aim="0,-1,0", spread=2, facing="flight", stretch=.11)),
                      ("splash",
                       S("shock", (.25, .25), (.02, .10, .16), "0:e0f0ffa0 1:e0f0ff00", rate=90, shape="disc", reach=10,
                         facing="ground"))]),
    ("leaves", "leaves", [("leaves_%d" % (i + 1),
                           S("leaf", (4, 7), (.10, .10, .10), "0:%s00 .1:%sff .9:%sff 1:%s00" % (c, c, c, c), (.8, 2),
                             rate=3, shape="box", reach=8, aim="1,-.5,.2", spread=40, turn=160))
                          for i, c in enumerate(("c8842a", "a8562a", "8f9a3a"))]),
    ("snow", "snow", [("snow",
                       S("flake", (6, 8), (.05, .05, .05), "0:ffffff00 .1:ffffffff .9:ffffffff 1:ffffff00", (.8, 1.4),
                         rate=90, shape="box", reach=10, aim="0,-1,0", spread=25, turn=60))]),
    ("glass_break", "a house's window breaks", window()),
    ("pane_hit", "bullet in a pane",
     [("hole", S("glass_crack", 0,
                 (.9, .9, .9), "0:ffffffff 1:ffffffff", burst=1, grow=.1, facing="wall", turn="none"))] + breakage()),
    ("water_splash", "splash in water", [
        *splash(), *stirred(1.2),
        ("mist",
         S("mist", (.5, .9), (.4, 1.1, 1.5), "0:f0f8fc60 1:ffffff00", (1, 2.5), burst=7, spread=30, drag=2, turn=30,
           blend="mix"))
    ]),
    ("going_under", "somebody goes under, and rings mark the place", [
        *splash(),
        ("mist",
         S("mist", (.5, 1), (.5, 1.3, 1.7), "0:f0f8fc60 1:ffffff00", (1, 2.5), burst=9, spread=30, drag=2, turn=30,
           blend="mix")), *stirred(3.5),
        ("air",
         S("foam", (1.2, 2), (.2, .5, .7), "0:ffffff00 .2:ffffffd0 1:ffffff00", start=.3, rate=5, emit=4, shape="disc",
           reach=.35, facing="ground", turn=15, blend="water"))
    ]), ("confetti", "confetti", confetti(120)),
    ("nitro", "nitro", [("flame",
                         S("flash_side", (.08, .12), (.26, .34, .2), "0:c0e8ffff .4:60a8ffff 1:3060ff00", (5, 7),
                           rate=60, aim="0,0,1", spread=3, facing="jet", stretch=2.6, blend="add")),
                        ("glow", S("glow", (.1, .1), (.6, .8, .5), "0:60a8ffa0 1:3060ff00", rate=20, blend="add"))]),
    ("exhaust", "exhaust", plume("0:70706c00 .2:80807c70 1:a0a09c00", .35, 10, life=(.5, .9))),
    ("tyre_dust", "tyre dust", [("dust",
                                 S("dust", (.5, 1), (.2, .9, 1.5), DUST, (1, 3), rate=24, aim="0,.4,-1", spread=20,
                                   drag=1.5, turn=30))])
]


def card(c):
    return [("glow", S("glow", (1.2, 1.2), (2.2, 3.2, 3.6), "0:%s00 .3:%sb0 1:%s00" % (c, c, c), rate=1.6,
                       blend="add")),
            ("stars",
             S("star", (.7, 1.4), (.10, .26, .04), "0:ffffffff .5:%sff 1:%s00" % (c, c), (.4, 1.4), rate=14,
               shape="disc", reach=1.1, aim="0,1,0", spread=30, blend="add", turn=120))]


def sheen(c):
    return [("rays", S("flash_2", 0, (4.6, 4.6, 4.6), "0:%s70 1:%s70" % (c, c), burst=2, grow=.2, turn=14,
                       blend="add")),
            ("glow", S("glow", 0, (3, 4.4, 4.2), "0:%s00 1:%s90" % (c, c), burst=1, grow=.4, blend="add"))]


def twinkle(c, n=6, reach=1.5):
    return [("stars",
             S("star", (.5, 1.1), (.02, .24, .02), "0:%s00 .5:%sff 1:%s00" % (c, c, c), rate=n, shape="ball",
               reach=reach, blend="add", turn=90))]


EFFECTS += [  # in windows
    ("LanKa", "blue card", card("5ab4ff")), ("ZiKa", "purple card", card("b070ff")),
    ("jinKa", "gold card", card("ffc84a")), ("LanDi", "behind a blue card", sheen("5ab4ff")),
    ("ZiDi", "behind a purple card", sheen("b070ff")), ("JinDi", "behind a gold card", sheen("ffc84a")),
    ("HPadd", "health comes back", [("plus",
                                     S("landing", (.8, 1.4), (.10, .26, .20), "0:7af08a00 .2:7af08aff 1:7af08a00",
                                       (.8, 1.6), rate=10, emit=1, shape="disc", reach=1.2, spread=8, turn="none")),
                                    ("glow",
                                     S("glow", (.9, .9), (2, 4, 4.4), "0:7af08a80 1:7af08a00", burst=1, blend="add"))]),
    ("GuaDian_WanJiaHuDun", "armour comes on",
     [("ring", S("shock", (.7, .7), (.4, 3, 3.6), "0:7ac8ffff 1:7ac8ff00", burst=2, blend="add")),
      ("glow", S("glow", (1, 1), (1, 3.4, 3.8), "0:7ac8ffa0 1:7ac8ff00", burst=1, blend="add"))]),
    ("GuaDian_HuDunXiaoShi", "armour breaks", [("bits",
                                                S("splinter", (.6, 1.1), (.30, .28, .20),
                                                  "0:a8dcffff .7:a8dcffff 1:a8dcff00", (2, 5), burst=18, shape="ball",
                                                  reach=.6, aim="out", fall=6, turn=400))]),
    ("UI_HJT", "behind a weapon on show", sheen("ffd890")), ("UI_jinsexuanguangtiao", "gold shine", sheen("ffc84a")),
    ("Baoxiang01", "treasure box opens", card("ffc84a") + [("coins",
                                                            S("star", (.9, 1.5),
                                                              (.24, .22, .10), "0:ffe08aff .8:ffc84aff 1:ffc84a00",
                                                              (3, 6), burst=26, spread=34, fall=7, turn=300))]),
    ("Baoxiang_green", "a green box opens",
     [("glow", S("glow", (1.2, 1.2), (2.2, 3.2, 3.6), "0:7af08a00 .3:7af08ab0 1:7af08a00", blend="add", rate=1.6)),
      ("stars",
       S("star", (0.7, 1.4), (0.1, 0.26, 0.04), "0:ffffffff .5:7af08aff 1:7af08a00", (0.4, 1.4), blend="add", rate=14,
         shape="disc", reach=1.1, spread=30, turn=120)),
      ("coins",
       S("star", (0.9, 1.5), (0.24, 0.22, 0.1), "0:c8ffd0ff .8:7af08aff 1:7af08a00", (3, 6), burst=26, spread=34,
         fall=7, turn=300))]),
    ("Baoxiang_blue", "a blue box opens",
     [("glow", S("glow", (1.2, 1.2), (2.2, 3.2, 3.6), "0:5ab4ff00 .3:5ab4ffb0 1:5ab4ff00", blend="add", rate=1.6)),
      ("stars",
       S("star", (0.7, 1.4), (0.1, 0.26, 0.04), "0:ffffffff .5:5ab4ffff 1:5ab4ff00", (0.4, 1.4), blend="add", rate=14,
         shape="disc", reach=1.1, spread=30, turn=120)),
      ("coins",
       S("star", (0.9, 1.5), (0.24, 0.22, 0.1), "0:b8e0ffff .8:5ab4ffff 1:5ab4ff00", (3, 6), burst=26, spread=34,
         fall=7, turn=300))]),
    ("Baoxiang_purple", "a purple box opens",
     [("glow", S("glow", (1.2, 1.2), (2.2, 3.2, 3.6), "0:b070ff00 .3:b070ffb0 1:b070ff00", blend="add", rate=1.6)),
      ("stars",
       S("star", (0.7, 1.4), (0.1, 0.26, 0.04), "0:ffffffff .5:b070ffff 1:b070ff00", (0.4, 1.4), blend="add", rate=14,
         shape="disc", reach=1.1, spread=30, turn=120)),
      ("coins",
       S("star", (0.9, 1.5), (0.24, 0.22, 0.1), "0:dcc0ffff .8:b070ffff 1:b070ff00", (3, 6), burst=26, spread=34,
         fall=7, turn=300))]),
    ("Burstlight_first1", "sparks of a supply box",
     [("sparks",
       S("spark", (0.3, 0.6), (0.1, 0.08, 0.03), "0:ffffffff .6:ffd890ff 1:ffb06000", (3, 6), blend="add", rate=46,
         shape="ball", reach=0.9, aim="out", fall=3, facing="flight", stretch=0.1))]),
    ("Burstlight_first2", "flash of a supply box",
     [("ring", S("shock", (0.5, 0.5), (1, 8, 11), "0:fff0d0ff 1:fff0d000", blend="add", burst=1)),
      ("flash", S("glow", (0.4, 0.5), (5, 11, 12), "0:ffffffff 1:fff0d000", blend="add", burst=2))]),
    ("Spinlight_loop", "rays behind a supply box", [("rays",
                                                     S("flash_2", 0, (9, 9, 9), "0:fff0d040 1:fff0d040", blend="add",
                                                       burst=2, grow=0.2, turn=14))]),
    ("jiasuxiaoguo", "burst in a race", [("lines",
                                          S("rain", (.25, .4), (.5, .6, .6), "0:ffffff00 .3:ffffffd0 1:ffffff00",
                                            (14, 22), rate=110, shape="ring", reach=2.6, aim="out",
                                            facing="flight", stretch=.09))]),
    ("WuQI", "new weapon", sheen("ffd890") + twinkle("ffffff")), ("UI_laselizi", "falling scraps", confetti(60, False)),
    ("UI_qiangzhihuode", "weapon won", card("ffc84a") + confetti(80)),
    ("UI_bujianshengji", "part upgraded",
     [("ring", S("shock", (.6, .6), (.3, 2.4, 3), "0:ffd070ff 1:ffb03000", burst=1, blend="add")),
      ("sparks",
       S("spark", (.4, .8), (.10, .08, .03), SPARK, (2, 6), burst=26, aim="out", shape="ball", reach=.2, fall=5,
         facing="flight", stretch=.10, blend="add"))]),
    ("Ui_Loadingbar", "head of a loading bar",
     [("glow", S("glow", (.4, .4), (.4, .6, .3), "0:ffd070ff 1:ffb03000", rate=12, blend="add")),
      ("sparks",
       S("spark", (.2, .45), (.06, .05, .02), SPARK, (1, 3), rate=26, aim="-1,.2,0", spread=40, fall=4, facing="flight",
         stretch=.10, blend="add"))]),
    ("UI_Smoke", "smoke behind a window", [("smoke",
                                            S("mist", (4, 6), (2.4, 4, 4.8), "0:8a909800 .3:8a909850 1:8a909800",
                                              (.1, .4), rate=3, shape="disc", reach=4, turn=8))]),
    ("UI_biejingyanwu", "mist behind a window", [("mist",
                                                  S("mist", (5, 7), (3, 4.6, 5.2), "0:c8d0d800 .3:c8d0d840 1:c8d0d800",
                                                    (.1, .3), rate=2.5, shape="disc", reach=5, turn=5))]),
    ("GuaDian_98K", "shine on a rifle", twinkle("fff0c0", 4, 2.4)), ("TwinkleStar_Gold1", "twinkle", twinkle("ffd060")),
    ("UI_diandisaoguang", "light runs over a picture", [("bar",
                                                         S("spark", (.9, .9), (.9, .9, .9),
                                                           "0:ffffff00 .3:ffffff90 1:ffffff00", (5, 5), rate=.4,
                                                           aim="1,0,0", turn="none", stretch=4, blend="add"))]),
    ("LoadingEffect", "dust in the light", [("dust",
                                             S("glow", (3, 5), (.04, .07, .04), "0:fff0c000 .4:fff0c090 1:fff0c000",
                                               (.1, .4), rate=16, shape="box", reach=6, spread=60, blend="add"))]),
    ("ScreenBloodEffect", "hurt", [("blots",
                                    S("blood_wall", (1.4, 2.2), (2.2, 2.4, 2.4), "0:ffffffd0 .5:ffffff90 1:ffffff00",
                                      burst=5, shape="ring", reach=4.6))])
]

RISING = ("blast_", "fire_", "smoke_")
PUFFS = ("smoke", "dust")
GLASS = ("splinter", "shard")
MATTER = PUFFS + GLASS + ("chip", "glass_crack", "drop", "blood", "bullet_hole", "leaf", "flake", "rain", "down")


def derived(effect, d):
    """The columns that follow from the others. Effects for windows have capitals in their names, or are drawn flat."""
    in_scene = effect.islower() and effect != "jiasuxiaoguo"
    streams = d["rate"] > 0 and d["facing"] not in ("jet", "ground") and d["blend"] != "point light"
    moves = any(float(v) for v in str(d["speed"]).split("|"))
    blend = d["blend"]
    if in_scene and blend == "mix":
        blend = "smoke" if d["texture"].startswith(PUFFS) else "glass" if d["texture"].startswith(GLASS) else blend
    return dict(blend=blend, lit=str(in_scene and d["blend"] == "mix" and d["texture"].startswith(MATTER)).lower(),
                follows=d.get("follows",
                              str(not (in_scene and streams and moves)).lower()),
                upright=str(effect.startswith(RISING)).lower())


def table():
    os.makedirs(HERE, exist_ok=True)
    rows = ["\t".join(COLS)]
    for i, n, st in EFFECTS:
        rows += [
            "\t".join("%g" % v if isinstance(v, float) else str(v)
                      for v in (dict(d, effect=i, stream=s, **derived(i, d))[c] for c in COLS)) for s, d in st
        ]
    open(HERE + "/effects.tsv", "w").write("\n".join(rows) + "\n")
    print(len(EFFECTS), "effects,", len(rows) - 1, "streams")


if __name__ == "__main__":
    table()
