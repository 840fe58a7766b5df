"""What several effects consist of: colours by time, and groups of streams."""
from fireball_times import picture_at, PICTURES
from particles import changed, light, stream, without

WIND = ".5,1,.2"  # smoke drifts as it rises
FIREBALLS = "blast|blast_2|blast_3"
STANDING = dict(turn="none", facing="standing", blend="sequence")
# Of the blend fire: heat, paleness of its soot, raggedness, and how much is left. It ends as dark smoke.
FIRE = "0:ff4020ff .12:e04028ff .4:a04838ff .62:4c4c40e8 .8:0050488c 1:00645000"
TRAIL = "0:5c4c4400 .12:584c4668 .3:4c4a4a4c .6:58585824 1:70707000"
FIRELIGHT = "0:ff904030 .3:ff904070 1:ff904000"
FLARING = "0:ffc89058 .1:ffb06040 .18:ffa04850 .3:ff984030 .4:ff90383c .6:ff803020 .7:ff803028 1:ff702000"
# Of the blend sequence: how far it has come, paleness of its soot, heat, and how much is left.
BURNING = "0:0058ff00 .08:1458ff00 .2:3358ffff .8:cc58ffff 1:ff58ff00"
HEARTH = "0:0050ff00 .06:0850ffff .5:6650e8f0 1:cc50a800"  # what a blast has set alight
SOOT = "0:48484c00 .16:44444890 .4:52525480 .65:74747440 1:90909000"
GREY = "0:c8c4bc00 .15:b8b4acb0 .6:cac6be70 1:dcd8d000"
DUST = "0:b0a9a0e0 .3:aea8a0a0 1:bab6b000"
SWEPT = "0:b8a488a8 .2:a0948484 .5:948c8048 1:908a8000"  # a ring that a blast drives over the ground
HEAVY_DUST = "0:b8b0a4ff .4:b4ada4d8 .7:bab4ac70 1:c0bcb400"
FLASH = "0:ffe0a058 .3:ffb04050 .7:ff802030 1:ff601000"  # it outshines the day, for a moment
GLARE = "0:fff0c058 .3:ffc8604c .7:ff983828 1:ff702000"
BRAND = "0:fffbe0ff .3:ffd860ff .65:ff8a20ff 1:d8381000"  # sparks that are seen before a sunny wall, too
SPARK = "0:ffffffff .6:ffb060ff 1:ff502000"


def burnt_out(life, fades, gone, heat="ff", soot=(.2, .54), pace=1):
    """The colours of a fireball that is eaten up between those seconds: the same four as of the blend sequence. Small ones
    burn at a faster pace."""
    course = []
    for moment in sorted({0, .06, .12, .2, .32, .5, .75, 1.1, 1.6, 2.3, 3.2, 4.4, fades, gone, life}):
        if moment <= life:
            come = picture_at(moment * pace) / (PICTURES - 1)
            pale = soot[0] + (soot[1] - soot[0]) * moment / life
            left = min(1, max(0, (gone - moment) / (gone - fades)))
            come, pale, left = ("%02x" % round(255 * share) for share in (come, pale, left))
            course.append(f"{moment / life:.3g}:{come}{pale}{heat}{left}")
    return " ".join(course)


def blast(scale=1.0, ground=True, bits="chip", dyed=None):
    """A ball of fire that rolls up and cools to smoke, burning bits that trail theirs in arcs, and sparks. On the ground
    it drives dust and whatever lies about before it. It stays where it went off, wherever the wreck is thrown. dyed: the
    colours of more smoke, from fireworks."""
    streams = [
        stream("flash", "glow", life=(.07, .09), size=(7, 10, 8), colour="0:ffe8c068 .5:ffc8803c 1:ff904000",
               speed=(84, 88), drag=30, scale=scale, burst=1, blend="add"),
        stream("wave", "shock", life=(.17, .17), size=(1.5, 6, 9),
               colour="0:fff0d000 .25:fff0d030 .5:fff0d020 1:fff0d000", speed=(32, 34), drag=30, scale=scale, burst=1,
               blend="add"),
        *fireball(scale, ground),
        stream("streamers", "smoke_2", life=(1.3, 2.3), size=(.7, 1.6, 2.6), colour=TRAIL, speed=(8, 15), scale=scale,
               burst=3, shape="ball", reach=1.2, drag=.5, fall=9, turn=4600, spread=70, trail=32),
        stream("sparks", "spark", life=(.5, 1.5), size=(.24, .20, .05), colour=BRAND, speed=(16, 44), scale=scale,
               burst=64, shape="ball", reach=.2, aim="0,.7,0", spread=95, drag=1.3, fall=9, facing="flight",
               stretch=.10, blend="mix"),
        stream("bits", bits, life=(1.1, 2), size=(.20, .20, .16), colour="0:4a4038ff .8:4a4038ff 1:4a403800",
               speed=(7, 17), scale=scale, burst=20, spread=65, fall=11, turn=500, facing="tumble"),
        light(FLARING, 22 * scale, (1.3, 1.3), reach=4 * scale),
        light(FLASH, 19 * scale, (.2, .2), "flare", reach=5 * scale),
    ]
    if ground:
        streams += swept_ground(scale)
    if dyed:
        streams.append(
            stream("smoke", "smoke_2", life=(2, 3.5), size=(1, 3, 5), colour=dyed, speed=(2, 4), scale=scale, burst=7,
                   start=.5, shape="ball", reach=2, drag=.6, turn=14, fall=-.6, aim=WIND, spread=50))
    return [{**row, "follows": False} for row in streams]


def short_blast(scale, life, fades, gone):
    """In the air, and it hides nobody for long: it is eaten up between those seconds."""
    streams = without(blast(scale, ground=False), "streamers", "behind")
    for lobe, pace in (("fire", 1), ("before", 1.5)):
        streams = changed(streams, lobe, life="%g|%g" % (life, life + .1),
                          colour=burnt_out(life, fades, gone, pace=pace))
    return streams


def fireball(scale, ground):
    """A large lobe between smaller ones, which are flung out of it and burn out sooner, two behind it and two before. On
    the ground its middle hangs low: it stands there, from wherever it is seen."""

    def lobes(name, picture):
        return stream(name, picture, life=(1.7, 2.6), size=(4, 5.2, 6),
                      colour=burnt_out(2.2, .65, 1.7, soot=(.18, .4), pace=1.5), speed=(9, 16), scale=scale, burst=2,
                      shape="ball", reach=.5, aim="0,.6,0" if ground else "out", spread=80, drag=8, fall=-1, turn=3,
                      stretch=1.35, blend="cloud")

    return [
        lobes("behind", "blast_2"),
        stream("fire", FIREBALLS, life=(2.5, 3.6), size=(7.6, 8.6, 9.6),
               colour=burnt_out(3.1, .9, 2.3, soot=(.18, .46), pace=1.25), speed=(12, 24) if ground else (80, 92),
               scale=scale, burst=1, turn="none", lean=8 if ground else 40, drag=30, fall=-1, blend="cloud"),
        lobes("before", "blast_3"),
    ]


def swept_ground(scale):
    """What a blast drives outwards. Sunny paving is as bright as any gets, so the fire's light is painted on it."""
    return [
        stream("glare", "glow", life=(.2, .2), size=(20, 26, 26), colour=GLARE, speed=(2, 2), drag=30, scale=scale,
               burst=1, facing="ground", blend="glare"),
        stream("dust", "dust", life=(.9, 1.6), size=(1.6, 4.4, 6), colour=SWEPT, speed=(14, 19), scale=scale, burst=28,
               shape="ring", reach=.8, aim="out", drag=3, turn="none", stretch=.4, floor="ground"),
        stream("leaves", "leaf", life=(1.6, 2.8), size=(.12, .12, .12), colour="0:9a7a48ff .85:9a7a48ff 1:9a7a4800",
               speed=(7, 15), scale=scale, burst=22, shape="ring", reach=1.5, aim="out", spread=40, drag=2.2, fall=.5,
               turn=420, facing="tumble"),
    ]


def column(tall, seconds=0, start=1.5, tone="6c6660", thickness="d0"):
    """A column of smoke. Without an end it stands for as long as the effect is seen."""
    wide = tall / 2.25
    none, full = tone + "00", tone + thickness
    smoke = "%s %g:%s" % (none, .06 if seconds else .3, full) + (f" .6:{full} 1:{none}" if seconds else "")
    return [
        stream("column", "column", life=seconds, size=(wide * .5, wide * (1 if seconds else .8), wide),
               colour="0:" + smoke, speed=(.01, .01), burst=1, start=start, grow=0 if seconds else 6, aim=WIND,
               stretch=2.25, follows=True, turn="none", facing="standing", blend="column")
    ]


def plume(colour, scale=1.0, rate=9, texture="smoke_2", life=(1.6, 2.6), up=1.3):
    return [
        stream("smoke", texture, life=life, size=(.45, 1.1, 1.8), colour=colour, speed=(up * .7, up * 1.2), scale=scale,
               rate=rate, shape="disc", reach=.18, spread=12, drag=.25, fall=-.35, turn=22)
    ]


def burning(scale=1.0, rate=14, reach=.55):
    """Several fires that have begun at different times. Each rises by half its height before one sees it."""
    return [
        stream("fire", "fire", life=(1.7, 2.1), size=(1.8, 2, 1.8), colour=BURNING, speed=(.01, .01), scale=scale,
               rate=rate * .22, shape="disc", reach=reach * .55, follows=True, **STANDING),
        stream("heat", "glow", life=(.4, .7), size=(1.6, 2.2, 1.8), colour="0:ff701800 .4:ff701828 1:ff501000",
               speed=(.3, .9), scale=scale, rate=5, blend="add"),
        stream("embers", "glow", life=(.8, 1.6), size=(.05, .05, .02), colour=SPARK, speed=(1.6, 3.2), scale=scale,
               rate=rate * .5, shape="disc", reach=reach, spread=22, drag=.3, fall=-.6, blend="add"),
        light(FIRELIGHT, 9 * scale, (.5, .9), rate=3, burst=0, reach=1.3 * scale),
    ]


def clinging(scale, tall):
    """A broad, low fire that clings to what burns, and so often a tall flame out of its middle."""
    flames = dict(STANDING, shape="disc", follows=True)
    return [
        stream("low", "fire", life=(1.2, 1.9), size=(1.8, 2.2, 1.9), colour=BURNING, speed=(.01, .01), scale=scale,
               rate=2.8, reach=.7, stretch=.5, **flames),
        stream("high", "fire", life=(1, 1.6), size=(1.3, 2, 1.6), colour=BURNING, speed=(.01, .01), scale=scale,
               rate=tall, reach=.35, **flames),
    ] + burning(scale)[2:]


def muzzle(scale=1.0, life=(.05, .07), wisp=1.0, side=True):
    """wisp: how large its smoke is, by the flash. It must not hide who fired."""
    streams = [
        stream("star", "flash_1", life=life, size=(.26, .34, .30), colour="0:ffffffff 1:ffd0a0c0", scale=scale, burst=1,
               turn=0, blend="add"),
        stream("glow", "glow", life=life, size=(.7, .8, .5), colour="0:ffb860b0 1:ff804000", scale=scale, burst=1,
               blend="add"),
    ]
    if side:
        streams.insert(
            1,
            stream("tongue", "flash_side", life=life, size=(.18, .24, .20), colour="0:ffffffff 1:ffd0a0c0", scale=scale,
                   burst=1, facing="jet", stretch=2.2, aim="0,0,1", speed=(.01, .01), turn="none", blend="add"))
    streams.append(light("ffc070", 5 * min(scale, 2) if scale < 4 else 1.3 * scale, life))
    if wisp:
        streams.append(
            stream("wisp", "smoke_2", life=(.6, 1.4), size=(.07, .28, .5), colour="0:e0dcd400 .2:d8d4cc58 1:e0dcd400",
                   speed=(.3, 1.5), scale=scale * wisp, burst=7, start=.03, aim="0,0,1", spread=14, drag=3, fall=-.35,
                   turn=40))
    return streams


def sparkle(count, scale=1.0):
    return [
        stream("sparks", "spark", life=(.15, .45), size=(.07, .06, .02), colour=SPARK, speed=(4 * scale, 11 * scale),
               burst=count, aim="0,.1,-1", spread=62, fall=9, facing="flight", stretch=.05, blend="add"),
        stream("flash", "glow", life=.06, size=(.5, .6, .3), colour="0:ffe0a0ff 1:ffb06000", scale=scale, burst=1,
               blend="add"),
    ]


def struck(size, bits, speed=1.0):
    """What a bullet throws up: a jet straight out of its hole, a thin cloud that spreads from it, and bits."""
    return [
        stream("jet", "dust", life=(.2, .45), size=(.14 * size, .4 * size, .62 * size),
               colour="0:ffffffff .4:ffffffa8 1:ffffff00", speed=(2 * speed, 11 * speed), burst=8, aim="0,.35,-1",
               spread=13, drag=7, turn=60, floor="wall"),
        stream("dust", "smoke_3", life=(.35, .7), size=(.3 * size, .8 * size, 1.15 * size),
               colour="0:ffffffc8 .3:ffffff88 1:ffffff00", speed=(.5, 2.6), burst=5, shape="ball", reach=.16,
               aim="0,.3,-1", spread=70, drag=4, turn=40, fall=-.2, floor="wall"),
        stream("bits", "chip", life=(.5, .9), size=(.11, .10, .07), colour="0:f0f0f0ff .8:f0f0f0ff 1:f0f0f000",
               speed=(3.5 * speed, 9 * speed), burst=bits, aim="0,.3,-1", spread=42, fall=12, turn=700,
               facing="tumble"),
    ]


def shards(count, aim, spread):
    """Glass that has burst: mostly splinters, and some pieces large enough to be seen from a roof."""
    pale = "0:e8f6ffff .85:e8f6ffff 1:e8f6ff00"
    flying = dict(aim="%g,%g,%g" % aim, spread=spread, shape="ball", facing="tumble")
    return [
        stream("shards", "shard", life=(1.1, 1.7), size=(.26, .26, .24), colour=pale, speed=(.6, 3), burst=count // 5,
               reach=.35, fall=9.8, turn=420, **flying),
        stream("splinters", "splinter", life=(.9, 1.5), size=(.15, .15, .13), colour=pale, speed=(1, 4.5),
               burst=count - count // 5, reach=.3, fall=9.8, turn=900, **flying),
    ]


def glints(count, size, seconds, **flight):
    """What flashes as it turns and falls, each piece in its own time and for a moment only."""
    on, off = "fff8ecff", "fff8ec00"
    twinkle = " ".join("%g:%s %g:%s %g:%s" % (t, off, t + .025, on, t + .06, off) for t in (.04, .17, .33, .52, .74))
    return stream("glints", "glint", life=seconds, size=(size, size, size * .7), colour=f"0:{off} {twinkle} 1:{off}",
                  burst=count, fall=9.8, turn=90, blend="add", shape="ball", **flight)


def breakage():
    return shards(50, (0, .1, -1), 55) + [
        glints(22, .15, (.5, 1.5), speed=(.6, 3.4), reach=.3, aim="0,.1,-1", spread=55),
        stream("crush", "dust", life=(.3, .6), size=(.1, .5, .7), colour="0:f4faffb0 1:f4faff00", speed=(.5, 2),
               burst=5, aim="0,0,-1", spread=40, drag=4, turn=40)
    ]


def bleed(scale=1.0, count=12, colour="ffffff"):
    """Seen from afar, on clothes of any colour: what is dark shows on light ones, the fine spray about it on dark and red."""
    return [
        stream("spray", "dust", life=(.25, .45), size=(.3, .95, 1.15), colour="0:ffa0a0b0 .3:f0707080 1:e0505000",
               speed=(.4, 1.6), scale=scale, burst=4, aim="out", shape="ball", reach=.05, drag=4, turn=60),
        stream("mist", "dust", life=(.3, .6), size=(.2, .5, .6), colour="0:4a0408e8 .4:56080ca0 1:56080c00",
               speed=(.3, 1.2), scale=scale, burst=6, aim="out", shape="ball", reach=.05, drag=4, turn=60),
        stream("drops", "blood_drop", life=(.2, .45), size=(.05, .04, .02),
               colour=f"0:{colour}ff .6:{colour}ff 1:{colour}00", speed=(.5, 2), scale=scale, burst=count, aim="out",
               shape="ball", reach=.05, fall=5, facing="flight", stretch=.04),
    ]


def bloodless(cloud="ece4d2", bits="d8ccb4"):
    """What the last bullet drives out of a body along +z where no blood is shown. It is large from its first frame."""
    mist = f"0:{cloud}c0 .4:{cloud}60 1:{cloud}00"
    solid = f"0:{bits}ff .8:{bits}ff 1:{bits}00"
    return [
        stream("jet", "smoke_1", life=(.22, .22), size=(.34, .44, .46), colour=mist, speed=(.3, .3), burst=1,
               aim="0,0,1", facing="jet", stretch=2.4, turn="none"),
        stream("cone", "dust", life=(.35, .65), size=(.07, .2, .36), colour=mist, speed=(3, 9), burst=38, aim="0,0,1",
               spread=15, drag=7, turn=60),
        stream("streaks", "spark", life=(.3, .6), size=(.09, .07, .04), colour=solid.replace(bits, cloud), speed=(2, 7),
               burst=26, aim="0,0,1", spread=26, drag=3.5, facing="flight", stretch=.09),
        stream("drops", "chip", life=(.6, 1.1), size=(.022, .02, .012), colour=solid, speed=(1, 5), burst=44,
               aim="0,.1,1", spread=32, drag=2.6, fall=1.4, turn=200),
        stream("back", "chip", life=(.4, .8), size=(.014, .012, .008), colour=solid, speed=(.5, 1.8), burst=14,
               aim="0,.2,-1", spread=50, drag=3, fall=1.2, turn=200),
    ]


def gore():
    """Blood that the last bullet draws out of a body along +z. It bursts out, and is soon held by the air: a mist that
    spreads and hangs there, and drops that slow down, round themselves and fall."""

    def drops(name, number, size, aim, spread, speed, life):
        return stream(name, "drop", life=life, size=(size, size, size * .7), colour="0:860a12ff .8:7a0810ff 1:7a081000",
                      speed=speed, burst=number, aim=aim, spread=spread, drag=2, fall=2.4, facing="flight", stretch=.03,
                      blend="wet")

    return [
        # Facing the lens it would be drawn before whoever it comes out of.
        stream("cloud", "mist", life=(.35, .75), size=(.05, .26, .44),
               colour="0:8a0a1200 .06:8a0a1268 .35:7c081040 1:7c081000", speed=(.5, 4), burst=26, aim="0,.04,1",
               spread=20, drag=3.6, turn="none", facing="jet", stretch=1.35, blend="mix"),
        stream("burst", "blood_spray", life=(.12, .24), size=(.10, .30, .36),
               colour="0:ffffffff .4:ffffffa0 1:ffffff00", speed=(.3, .9), burst=3, aim="0,0,1", spread=16, drag=1.5,
               facing="jet", stretch=1.2, turn="none", blend="mix"),
        drops("spray", 130, .005, "0,.1,1", 34, (1, 6), (.7, 1.3)),
        drops("drops", 26, .010, "0,.16,1", 28, (1.2, 5), (.8, 1.4)),
        drops("blobs", 4, .015, "0,.2,1", 22, (1.5, 3.6), (.9, 1.4)),
        drops("back", 14, .005, "0,.25,-1", 50, (.6, 2), (.5, .9)),
    ]


def splinters(count):
    """Chips of bone: most fly on with the bullet."""

    def chips(name, number, aim, speed):
        return stream(name, "chip", life=(.9, 1.5), size=(.020, .020, .016),
                      colour="0:fff6e4ff .85:fff6e4ff 1:fff6e400", speed=speed, burst=number, aim=aim, spread=55,
                      drag=3, fall=.12, turn=420, facing="tumble")

    return [chips("bone", count, "0,.15,1", (.3, 1.5)), chips("back", count // 3, "0,.3,-1", (.3, .9))]


def board(paint):
    """A painted board is struck: for a moment one sees its pieces where it stood, since it falls too fast to be watched."""

    def pieces(name, colour, count, size, speed):
        return stream(name, "chip", life=(.7, 1.1), size=(size, size, size * .9),
                      colour=f"0:{colour}ff .9:{colour}ff 1:{colour}00", speed=speed, burst=count, shape="ball",
                      reach=.15, aim="0,.6,-1", spread=65, fall=6, turn=420)

    return [
        pieces("paint", paint, 16, .2, (.8, 3.2)),
        pieces("rings", "ffffff", 7, .14, (.8, 3.6)),
        stream("wood", "chip", life=(.6, 1), size=(.05, .05, .04), colour="0:e0b070ff .9:e0b070ff 1:e0b07000",
               speed=(1.5, 5), burst=26, reach=.1, shape="ball", aim="0,.5,-1", spread=70, fall=7, turn=600,
               stretch=3.2),
        stream("shock", "shock", life=(.24, .24), size=(.2, .9, 1.2), colour="0:ffffffff .5:ffffff80 1:ffffff00",
               burst=1, blend="add"),
        stream("flash", "flash_2", life=.08, size=(.4, .6, .3), colour="0:fff4d8ff 1:ffd08000", burst=1, blend="add"),
    ]


def splash():
    """A bowl of water is thrown outwards, a column shoots up out of its middle, and both rain back as drops."""
    rising = "0:ffffffff .25:ffffffe8 .5:ffffffb0 .8:ffffff58 1:ffffff00"
    standing = dict(speed=(.01, .01), turn="none", facing="standing")
    return [
        stream("crown", "crown", life=(.75, .9), size=(.7, 1.9, 2.5),
               colour="0:ffffffff .3:ffffffe0 .65:ffffff80 1:ffffff00", burst=2, shape="disc", reach=.06, spread=4,
               stretch=.62, **standing),
        stream("column", "gush", life=(.95, 1.3), size=(.35, .95, .85), colour=rising, burst=2, shape="disc", reach=.12,
               spread=7, start=.06, stretch=1.9, **standing),
        stream("drops", "drop", life=(.7, 1.4), size=(.016, .016, .011), colour="0:f4fcffc8 .7:eef8fca0 1:eef8fc00",
               speed=(2.2, 5.6), burst=200, shape="disc", reach=.3, spread=32, fall=9.8, facing="flight", stretch=.016,
               blend="wet"),
        stream("mist", "mist", life=(.8, 1.4), size=(.5, 1.3, 1.9), colour="0:ffffff00 .15:ffffff50 1:ffffff00",
               speed=(1, 3), burst=6, start=.1, spread=30, drag=1.5, fall=1.5, turn=30),
    ]


def around(splash):
    """The same about a body that lies in its middle, out of which no column can rise, and which no veil may cover. A bowl
    as wide as a man would be a row of teeth: all is drops, which fly up to a knee's height and fall back at once."""
    streams = without(splash, "column", "crown")
    # Large or opaque ones would fly at the lens as white balls, and be confetti in the evening sun.
    streams = changed(streams, "drops", shape="ring", reach=.62, size=".010|.009|.006", speed=".6|3", spread=40,
                      burst=380, life=".4|.8", stretch=.02, colour="0:d0e8f488 .7:d0e8f470 1:d0e8f400")
    return [
        *without(streams, "mist"),
        stream("spray", "smoke_2", life=(.35, .6), size=(.16, .42, .55),
               colour="0:e4f6ff90 .4:e4f6ff78 .7:e4f6ff38 1:e4f6ff00", speed=(.8, 2.9), burst=30, shape="ring",
               reach=.6, spread=26, fall=9.8, turn=60, floor="ground")
    ]


def stirred(seconds):
    """Rings that run outwards, one after another, and the foam in their middle."""
    flat = dict(facing="ground", blend="water")
    return [
        stream("rings", "rings", life=(2.4, 3), size=(.5, 2.6, 4.4),
               colour="0:ffffff00 .1:ffffffff .5:ffffffa0 1:ffffff00", burst=1, rate=1, emit=seconds, turn=0, **flat),
        stream("foam", "foam", life=(3, 4.5), size=(.7, 1.7, 2.1),
               colour="0:ffffff00 .08:fffffff0 .4:ffffff90 1:ffffff00", burst=3, shape="disc", reach=.35, turn=5,
               **flat),
    ]


def paper(count=60, up=True):
    return [
        stream("paper_%d" % (i + 1), "paper", life=(1.8, 3.0), size=(.10, .10, .09),
               colour=f"0:{colour}ff .85:{colour}ff 1:{colour}00", speed=(4, 11) if up else (1, 7), burst=count // 4,
               aim="0,1,0" if up else "out", shape="ball", reach=.2, spread=38 if up else 0, drag=2.2, fall=2.2,
               turn=500) for i, colour in enumerate(("e2573c", "f0b429", "3f9aa8", "f3ead4"))
    ]


def ring(colour, texture="ring", size=2.0, beat=True):
    circle = [
        stream("ring", texture, life=0, size=(size, size, size), colour=f"0:{colour}d8 1:{colour}d8", burst=1, grow=.2,
               facing="ground", turn="none")
    ]
    if not beat:
        return circle
    return [
        *circle,
        stream("beat", "shock", life=(1.3, 1.3), size=(size * .1, size * .7, size),
               colour=f"0:{colour}00 .2:{colour}90 1:{colour}00", rate=.8, facing="ground", turn="none")
    ]
