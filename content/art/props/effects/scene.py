"""The effects in the world. Their names are those of the table Effect."""
from ingredients import (around, blast, bleed, bloodless, board, breakage, BURNING, burnt_out, clinging, column, DUST,
                         gore, GREY, HEARTH, HEAVY_DUST, muzzle, paper, plume, ring, shards, short_blast, SOOT, SPARK,
                         sparkle, splash, splinters, STANDING, stirred, struck, WIND, without)
from particles import effect, later, light, stream


def window():
    """A house's window comes down: a burst of splinters, and large pieces that drop and flash as they turn. The glints
    are larger than any piece, for who stands a street away."""
    c = "0:e8f6ffff .9:e8f6ffff 1:e8f6ff00"
    on, off = "fff8ecff", "fff8ec00"
    twinkle = " ".join("%g:%s .%02d:%s %g:%s" % (t, off, 100 * t + 4, on, t + .09, off) for t in (.1, .32, .5, .74))
    more = dict(aim="0,0,-1", shape="ball", facing="tumble", fall=9.8)
    return [
        stream("sheets", "shard", life=(1.4, 2.2), size=(.5, .5, .5), colour=c, speed=(.2, 1.3), burst=24, reach=.7,
               turn=260, spread=75, **more),
        stream("shards", "shard", life=(1.2, 2), size=(.28, .28, .26), colour=c, speed=(.4, 3), burst=40, reach=.7,
               turn=480, spread=65, **more),
        stream("splinters", "splinter", life=(.9, 1.6), size=(.2, .2, .17), colour=c, speed=(1, 6), burst=60, reach=.5,
               turn=900, spread=60, **more),
        stream("glints", "glint", life=(.8, 1.8), size=(.32, .32, .24), colour=f"0:{off} {twinkle} 1:{off}",
               speed=(.4, 3), burst=36, reach=.7, spread=65, **dict(more, facing="camera"), blend="add", turn=90),
        stream("flash", "glow", life=.12, size=(.8, 1.8, 1.2), colour="0:f4faffd0 1:f4faff00", burst=1, blend="add"),
        stream("crush", "dust", life=(.4, 1), size=(.3, 1.1, 1.7), colour="0:f4faffd0 1:f4faff00", speed=(.5, 2.4),
               burst=10, aim="0,0,-1", spread=50, shape="ball", reach=.4, drag=4, turn=40),
    ]


def gas_flare():
    """Flames that tear off one after another, from a mouth of two metres."""
    return [
        stream("flames", "fire", life=(.9, 1.4), size=(7, 10, 8), colour=BURNING, speed=(.01, .01), rate=3.4,
               shape="disc", reach=.4, follows=True, **STANDING),
        light("ff9040", 24, (.5, .9), rate=3, burst=0, reach=3),
    ]


def rammed():
    """Its fireball is small and short, since the road ahead has to be seen."""
    flames = dict(STANDING, follows=True)
    return short_blast(.34, 2, .2, .8) + clinging(2.2, 2) + [
        stream("caught", "fire", life=(1.2, 1.6), size=(4, 6, 5), colour=HEARTH, speed=(.01, .01), burst=3,
               shape="disc", reach=.9, stretch=.8, **flames),
        stream("trail", "smoke_2", life=(1, 1.8), size=(1.2, 2.6, 3.6),
               colour="0:38343000 .06:383430d0 .4:4c484490 1:74707000", speed=(.4, 1.4), rate=26, shape="ball",
               reach=.5, aim=WIND, spread=40, drag=.4, fall=-1, turn=30),
    ]


FESTIVE = "0:6a3a8000 .1:6a3a80d0 .4:7a4a90a0 1:9a7aa800"

BLASTS = [
    # explosion
    effect("blast_ground", *blast(), upright=True),
    # drum explosion
    effect(
        "blast_drum", *blast(1.25),
        stream("puddles", "fire", life=(1.4, 2), size=(2.4, 3.2, 2.6), colour=BURNING, speed=(.01, .01), rate=2.2,
               emit=12, start=.9, shape="disc", reach=1.2, stretch=.6, follows=True, **STANDING),
        stream("puddles_high", "fire", life=(1.2, 1.7), size=(2.2, 3.2, 2.4), colour=BURNING, speed=(.01, .01),
               rate=1.3, emit=11, start=.7, shape="disc", reach=.6, follows=True, **STANDING),
        light("ff9040", 14, (.5, .9), "puddles_light", rate=3, burst=0, emit=12, start=1, reach=1), *column(8, 12, 2),
        upright=True),
    # a barrel under a drone's gun: fire without the smoke that would hide who comes next
    effect("blast_powder", *short_blast(.5, 1.5, .35, .9), upright=True),
    # helicopter crash
    effect("blast_wreck", *blast(1.15), *later(clinging(2, 1.6), 1.5), *column(8, 9, 1.8), upright=True),
    # rocket explosion
    effect("blast_rocket", *blast(1.55), upright=True),
    # explosion through a scope
    effect(
        "blast_lens",
        stream("flash", "flash_1", life=(.06, .09), size=(.6, 1.1, 1), colour="0:fff0c8c0 1:ffb06000", burst=1,
               blend="add"),
        stream("fire", "blast", life=(.8, .9), size=(.85, 1.05, 1.15), colour=burnt_out(.8, .3, .7, pace=1.7),
               speed=(.1, .1), burst=1, turn="none", blend="cloud"),
        stream("smoke", "smoke_1", life=(.4, .8), size=(.3, .7, 1), colour="0:746e6600 .15:746e6670 1:928c8400",
               speed=(.4, 1), burst=3, start=.08, shape="ball", reach=.2, drag=1.8, turn=25, fall=-1.6, aim=WIND,
               spread=60),
        stream("sparks", "spark", life=(.25, .6), size=(.05, .045, .02), colour=SPARK, speed=(2, 6),
               burst=18, aim="out", drag=.8, fall=6, facing="flight", stretch=.08, blend="add"),
        light("ffb060", 5, (.25, .25)), upright=True),
    # spread shot
    effect(
        "blast_spread", *blast(.55),
        stream("star", "flash_2", life=(.10, .14), size=(1.4, 2, 1.6), colour="0:ffffffff 1:ffd0a000", burst=3,
               shape="ball", reach=.5, blend="add"), upright=True),
    # paraglider explosion
    effect(
        "blast_fireworks", *blast(.30, ground=False, bits="paper"), *[
            stream("stars_%d" % (i + 1), "star", life=(.7, 1.3), size=(.09, .07, .01),
                   colour=f"0:ffffffff .4:{c}ff 1:{c}00", speed=(1.4, 3.2), burst=12, aim="out", shape="ball", reach=.1,
                   drag=1.8, fall=1, blend="add", turn=200) for i, c in enumerate(("ff6a8a", "ffd24a", "6ad0ff"))
        ], upright=True),
    # vehicle out of control
    effect("sparks_skid", *blast(.62), *shards(26, (0, 1, 0), 75)),
    # festive rocket, low
    effect("blast_autumn_low", *blast(.7, dyed=FESTIVE), *paper(48), upright=True),
    # festive rocket, high
    effect(
        "blast_autumn_high", *blast(.7, ground=False, dyed=FESTIVE), *paper(48, False),
        stream("stars", "star", life=(.8, 1.5), size=(.30, .24, .05), colour="0:ffffffff .7:ffd080ff 1:ff804000",
               speed=(5, 9), burst=22, aim="out", shape="ball", reach=.2, drag=1.6, fall=3, blend="add", turn=200),
        upright=True),
    # the largest piece burns where it has come to lie: broad at its foot, now low, now high
    effect(
        "fire_piece",
        stream("low", "fire", life=(1, 1.5), size=(.9, 1.2, 1), colour=BURNING, speed=(.01, .01), rate=2.6, emit=13,
               start=.9, shape="disc", reach=.2, stretch=.6, **STANDING),
        stream("high", "fire", life=(.8, 1.3), size=(.8, 1.3, 1), colour=BURNING, speed=(.01, .01), rate=1.1, emit=10,
               start=1.1, shape="disc", reach=.1, **STANDING),
        light("ff9040", 5, (.5, .9), rate=3, burst=0, emit=13, start=1, reach=.7), upright=True),
    # a burning piece draws an arc of smoke through the air, and smoulders where it lies
    effect(
        "smoke_piece",
        stream("smoke", "smoke_2", life=(1.2, 2.2), size=(.12, .5, .9),
               colour="0:48444000 .1:4c484490 .5:5c585444 1:80808000", speed=(.4, .8), rate=8, emit=16, spread=20,
               drag=.3, fall=-.5, aim=WIND, turn=30),
        stream("embers", "glow", life=(.5, 1.1), size=(.04, .04, .015), colour=SPARK, speed=(.5, 1.6), rate=6, emit=22,
               spread=40, fall=-.2, blend="add"), upright=True),
]

# The local z axis looks along the barrel, or into the surface.
SHOTS = [
    # muzzle flash
    effect("muzzle_rifle", *muzzle()),
    # muzzle flash at arm's length, in a world slowed to a hundredth
    effect(
        "muzzle_rifle_slow",
        stream("flash", "glow", life=(.002, .002), size=(.16, .42, .14), colour="0:fff4d8ff 1:ffb06000", burst=1,
               blend="add"),
        stream("fire", "glow", life=(.002, .003), size=(.04, .1, .11), colour="0:ffa85068 .4:ff782850 1:ff501800",
               speed=(4, 30), burst=12, aim="0,0,1", spread=9, blend="add"),
        # Light alone would be white before the sky.
        *[
            stream(name, "jet", life=life, size=(.06, .15, .17),
                   colour="0:e84028ff .3:b84030f4 .6:88404cb0 1:50406000", speed=speed, burst=burst, aim="0,0,1",
                   spread=spread, facing="jet", stretch=2.6, turn="none", blend="fire")
            for name, life, speed, burst, spread in (("flame", (.004, .005), (2, 3), 1, 1),
                                                     ("flames", (.003, .005), (2, 9), 4, 12))
        ],
        stream("tongues", "flash_side", life=(.002, .003), size=(.045, .08, .09),
               colour="0:ffffffe0 .4:ffb06088 1:ff501800", speed=(1.5, 6), burst=4, aim="0,0,1", spread=8, facing="jet",
               stretch=2.4, turn="none", blend="add"),
        stream("tongue", "flash_side", life=(.004, .004), size=(.05, .12, .14),
               colour="0:ffffffe0 .4:ffb87090 1:ff602000", speed=(.01, .01), burst=1, facing="jet", stretch=2.2,
               aim="0,0,1", turn="none", blend="add"),
        stream("smoke", "smoke_2", life=(.009, .013), size=(.02, .09, .14), colour="0:d8d0c400 .3:c8c0b8b0 1:d8d4cc00",
               speed=(6, 34), burst=18, start=.001, aim="0,0,1", spread=16), *[
                   stream("gas_" + side, "smoke_2", life=(.005, .009), size=(.012, .06, .10),
                          colour="0:fff0d8d0 .25:d8d0c4a0 1:d8d4cc00", speed=(6, 30), burst=9, aim=aim, spread=12)
                   for side, aim in (("left", "-1,0,-.2"), ("right", "1,0,-.2"))
               ],
        stream("ring", "shock", life=(.008, .008), size=(.02, .2, .3), colour="0:fff4e0a0 1:ffffff00", speed=(16, 16),
               burst=1, start=.001, aim="0,0,1", facing="wall", turn="none"),
        stream("sparks", "spark", life=(.006, .011), size=(.004, .003, .001), colour=SPARK, speed=(25, 70),
               burst=26, aim="0,0,1", spread=22, facing="flight", stretch=.0005, blend="add"),
        light("ffc070", 1.5, (.007, .007))),
    # muzzle flash of a marksman
    effect("muzzle_marksman", *muzzle(1.9, (.07, .10), wisp=.6)),
    # muzzle flash of a guard
    effect("muzzle_small", *muzzle(1.25, (.05, .08), wisp=0)),
    # muzzle flash of an opponent
    effect("muzzle_hand", *muzzle(12, (.05, .08), wisp=0)),
    # muzzle flash of the turning barrels
    effect("muzzle_gatling", *muzzle(2.8, (.06, .09), wisp=0)),
    # rocket leaves its tube
    effect(
        "muzzle_launcher", *muzzle(3.2, (.08, .12)),
        stream("puff", "smoke_1", life=(.4, .8), size=(.2, .6, .9), colour=GREY, speed=(4, 9), burst=5, aim="0,0,1",
               spread=12, drag=3, turn=40)),
    # bullet on a wall; the game gives this and the next three the colour of what is struck
    effect("impact_dust", *struck(1.5, 16), *sparkle(6)),
    # bullet in earth or sand: clods fly up in a fountain
    effect("impact_earth", *struck(1.3, 30, 1.5)),
    # bullet in wood
    effect(
        "impact_wood", *struck(.7, 6),
        stream("splinters", "chip", life=(.6, 1.1), size=(.05, .05, .04), colour="0:e0b880ff .9:e0b880ff 1:e0b88000",
               speed=(2, 7), burst=26, aim="0,.3,-1", spread=48, fall=9, turn=600, facing="tumble", stretch=4)),
    # bullet on metal
    effect(
        "impact_metal", *sparkle(34, 1.5), light("ffc070", 6, (.07, .09)),
        stream("wisp", "smoke_2", life=(.5, 1.1), size=(.1, .4, .7), colour="0:d0ccc480 1:d0ccc400", speed=(.5, 2),
               burst=3, aim="0,.3,-1", spread=30, drag=3, turn=40, floor="wall")),
    # bullet in a goblet or a bottle: its large shards are cut from it by the game, which gives the drops the colour of
    # what was in it
    effect(
        "impact_glass",
        stream("splinters", "splinter", life=(.9, 1.5), size=(.055, .055, .05),
               colour="0:e8f6ffff .85:e8f6ffff 1:e8f6ff00", speed=(.8, 4.5), burst=54, shape="ball", reach=.12,
               aim="0,.3,.4", spread=80, fall=9.8, turn=900, facing="tumble"),
        stream(
            "glints", "glint", life=(.5, 1.2), size=(.09, .09, .06),
            colour="0:fff8ec00 .1:fff8ecff .2:fff8ec00 .42:fff8ecff .55:fff8ec00 .74:fff8ecff .85:fff8ec00 1:fff8ec00",
            speed=(.6, 3), burst=20, shape="ball", reach=.12, aim="0,.3,.4", spread=80, fall=9.8, turn=90, blend="add"),
        *[
            stream(name, "drop", life=(.5, 1.1), size=size, colour="0:ffffffff .85:ffffffff 1:ffffff00", speed=speed,
                   burst=burst, shape="ball", reach=.1, aim="0,.35,.3", spread=75, fall=9.8, facing="flight",
                   stretch=stretch, blend="wet") for name, size, speed, burst, stretch in (
                       ("bits", (.017, .014, .01), (.3, 3.2), 60, .006),
                       ("beads", (.009, .008, .006), (.3, 4), 150, .004),
                       ("threads", (.008, .006, .004), (1.2, 3.6), 14, .035),
                   )
        ],
        stream("crush", "dust", life=(.25, .5), size=(.06, .26, .36), colour="0:f4faff90 1:f4faff00", speed=(.4, 1.4),
               burst=5, aim="0,.2,.3", spread=60, drag=4, turn=40)),
    # a bullet of the gatling: earth flies, dark enough to be seen on a sunny square
    effect(
        "impact_hail",
        stream("earth", "dust", life=(.3, .5), size=(.35, .8, 1.1), colour="0:64563fd0 .3:7a6b5490 1:a0927800",
               speed=(2, 6), burst=9, aim="0,.1,-1", spread=13, drag=3, turn=50, floor="wall"),
        stream("skirt", "dust", life=(.4, .8), size=(.4, 1.2, 1.8), colour=DUST, speed=(2, 5), burst=6, aim="0,.1,-1",
               spread=70, drag=4, turn=50, floor="wall"),
        stream("bits", "chip", life=(.6, 1.1), size=(.17, .16, .12), colour="0:4c4336ff .8:4c4336ff 1:4c433600",
               speed=(5, 11), burst=10, aim="0,.1,-1", spread=32, fall=14, turn=600),
        stream("sparks", "spark", life=(.15, .4), size=(.12, .1, .04), colour=SPARK, speed=(8, 18), burst=9,
               aim="0,0,-1", spread=60, fall=8, facing="flight", stretch=.06, blend="add"),
        stream("flash", "glow", life=.08, size=(1.6, 2, 1), colour="0:ffe0a0ff 1:ffb06000", burst=1, blend="add")),
    # a bullet of the gatling in water: drops, low and thin, since there are many and he aims between them
    effect(
        "hail_splash",
        stream("crown", "drop", life=(.25, .45), size=(.07, .06, .04), colour="0:ffffffc0 1:ffffff00", speed=(2, 5),
               burst=22, shape="disc", reach=.3, spread=35, fall=9.8, facing="flight", stretch=.04),
        stream("ring", "rings", life=(.6, .9), size=(.5, 1.8, 2.6), colour="0:ffffff00 .1:ffffffd0 1:ffffff00", burst=1,
               turn=0, facing="ground", blend="water")),
    # a grey board of target practice is hit
    effect("board_gray", *board("5d666c")),
    # a green one
    effect("board_green", *board("2f9a52")),
    # a red one
    effect("board_red", *board("d83a2e")),
    # bullet hole
    effect(
        "blood_hole",
        stream("hole", "bullet_hole", life=0, size=(.055, .055, .055), colour="0:6a2a28ff 1:6a2a28ff", burst=1, grow=.1,
               facing="wall", turn="none")),
    # hit without blood
    effect(
        "impact_cloth",
        stream("dust", "dust", life=(.25, .5), size=(.08, .32, .46), colour="0:f0ece0d0 1:f0ece000", speed=(.4, 1.6),
               burst=6, aim="out", shape="ball", reach=.03, drag=4, turn=60),
        stream("star", "star", life=(.3, .5), size=(.10, .09, .02), colour="0:ffffffff 1:ffd06000", speed=(1, 2.4),
               burst=7, aim="out", shape="ball", reach=.03, drag=3, turn=300, blend="add")),
    # blood
    effect("blood_hit", *bleed(1.1, 16)),
    # blood on a wall
    effect(
        "blood_wall",
        stream("blot", "blood_wall", life=0, size=(1.15, 1.15, 1.15), colour="0:ffffffe8 1:ffffffe8", burst=1, grow=.1,
               facing="wall")),
    # blood pool
    effect(
        "blood_pool",
        stream("pool", "blood_pool", life=0, size=(1.2, 3.6, 4.4), colour="0:ffffff00 .06:ffffffd8 1:fffffff0", burst=1,
               grow=5, facing="ground")),
    # zombie run over: dust and paper
    effect(
        "impact_car",
        stream("dust", "smoke_3", life=(.5, 1), size=(.3, .8, 1.1), colour="0:c8bfa8e0 .3:b8b09ca0 1:b8b09c00",
               speed=(1, 3), burst=9, shape="ball", reach=.3, aim="out", drag=4, turn=40),
        stream("forms", "paper", life=(.4, .8), size=(.13, .13, .08), colour="0:fff8e6ff .8:fff8e6ff 1:fff8e600",
               speed=(2, 5), burst=7, shape="ball", reach=.3, spread=80, drag=2.2, fall=1.6, turn=420)),
]

# The last bullet in the film of it.
FILMED = [
    # trail of the last bullet
    effect(
        "trail_bullet",
        stream("rings", "shock", life=(.2, .2), size=(.012, .025, .035), colour="0:e8f4ff00 .15:e8f4ff48 1:e8f4ff00",
               speed=(.3, .3), rate=12, aim="0,0,-1", facing="wall", turn="none", follows=True),
        # A wisp that is drawn out behind it, of a few that lie over each other.
        stream("air", "smoke_2", life=(.2, .3), size=(.016, .022, .03), colour="0:f0f4f800 .25:f0f4f86c 1:f0f4f800",
               speed=(.04, .1), rate=22, aim="0,0,-1", spread=1, facing="jet", stretch=9, turn="none", follows=True)),
    # whirl behind the bullet
    effect(
        "xray_air",
        stream("whirl", "wave", life=(.08, .08), size=(.01, .025, .035), colour="0:ffffff60 1:ffffff00",
               speed=(.06, .06), rate=30, aim="0,0,-1", facing="wall", turn=360)),
    # impact of the last bullet: a torn flash, gone at once, short streaks back the way it came, and threads and dust
    effect(
        "xray_hit",
        stream("flash", "flash_1|flash_2", life=(.05, .05), size=(.11, .14, .06),
               colour="0:fff4dcff .5:ffd8a0c0 1:ffa05000", burst=3, turn=40, facing="tumble", blend="add"),
        stream("sparks", "spark", life=(.10, .26), size=(.011, .009, .003), colour=SPARK, speed=(.8, 3.4), burst=30,
               aim="0,0,-1", spread=68, drag=6, facing="flight", stretch=.035, blend="add"),
        stream("dust", "dust", life=(.15, .3), size=(.03, .13, .20), colour="0:d8d0c470 .4:d8d0c430 1:d8d0c400",
               speed=(.2, .9), burst=4, aim="0,0,-1", spread=48, drag=6, turn=60),
        stream("threads", "chip", life=(.3, .6), size=(.006, .006, .004), colour="0:d8d0c4ff .8:d8d0c4ff 1:d8d0c400",
               speed=(.5, 2.2), burst=9, aim="0,0,-1", spread=55, drag=4, fall=2, turn=500, facing="tumble")),
    # blood along the last bullet
    effect("burst_blood", *gore()),
    # dust along the last bullet
    effect("burst_dust", *bloodless()),
    # head in the X-ray
    effect("xray_head", *splinters(26)),
    # trunk in the X-ray
    effect("xray_chest", *splinters(30)),
    # groin in the X-ray
    effect("xray_low", *splinters(18)),
]

# Fire, smoke, gas, current and water.
OUTBREAKS = [
    # thin smoke
    effect("smoke_thin", *column(4, start=0, tone="d8d4cc", thickness="90"), upright=True),
    # thick dark smoke
    effect("smoke_thick", *column(7, start=0), upright=True),
    # thin smoke that drifts from a body and leaves it in sight
    effect(
        "smoke_body",
        stream("smoke", "smoke_2", life=(1.8, 2.8), size=(.24, .6, 1),
               colour="0:3a363200 .2:3a363270 .5:5c565048 1:7a746c00", speed=(.9, 1.6), rate=13, shape="disc",
               reach=.08, aim=WIND, spread=7, drag=.2, fall=-.2, turn=22), upright=True),
    # low fire on a body
    effect("fire_small", *clinging(1.3, .5), upright=True),
    # tall fire on a body
    effect("fire_tall", *clinging(1.5, 1.3), upright=True),
    # a distress flare that lies on the ground; by day it lights nothing
    effect(
        "flare",
        stream("core", "glow", life=.12, size=(.7, .9, .7), colour="0:fff0e0ff 1:ffb0a0c0", rate=20, blend="add"),
        stream("jet", "tongue", life=(.18, .3), size=(.3, .5, .25), colour="0:e0307000 .2:f03070ff 1:70388000",
               speed=(.5, 1.2), rate=26, spread=14, turn="none", stretch=1.6, blend="fire"),
        stream("sparks", "spark", life=(.3, .6), size=(.06, .05, .02), colour="0:ffe0d0ff .5:ff6040ff 1:ff200000",
               speed=(1.5, 3.8), rate=40, spread=60, fall=6, facing="flight", stretch=.08, blend="add"),
        stream("smoke", "smoke_2", life=(2.5, 4), size=(.3, 1.5, 2.8),
               colour="0:e8a09800 .1:e09088c0 .5:c8908a90 1:b8908c00", speed=(1.2, 2), rate=7, shape="disc", reach=.08,
               aim=WIND, spread=9, drag=.25, turn=20, fall=-.3)),
    # a wrecked vehicle burns, and trails its smoke; until its fireball has thinned, flames would hang before that
    effect("fire_wreck", *later(clinging(2.1, 1.6), 1.5), *column(11, start=2.2), upright=True),
    # flames lick out of a wreck's window
    effect(
        "fire_window",
        stream("flames", "fire", life=(.9, 1.5), size=(1.3, 1.9, 1.6), colour=BURNING, speed=(.01, .01), start=1.6,
               rate=1.7, shape="disc", reach=.25, follows=True, **STANDING), upright=True),
    # electric burst
    effect(
        "sparks_burst", light("80c0ff", 12, (.08, .2), rate=7, emit=.8),
        stream("arcs", "arc", life=(.06, .14), size=(.8, 1.2, .9), colour="0:ffffffff 1:a0d0ffff", burst=4, rate=16,
               emit=.9, shape="ball", reach=.25, turn=900, blend="add"),
        stream("flash", "glow", life=(.08, .2), size=(1.6, 2.4, 1), colour="0:c0e4ffff 1:60a0ff00", burst=2, rate=7,
               emit=.8, blend="add"),
        stream("sparks", "spark", life=(.4, .9), size=(.06, .05, .02), colour="0:ffffffff .5:a0d8ffff 1:4080ff00",
               speed=(2.5, 7), burst=26, rate=30, emit=.6, spread=75, fall=9, facing="flight", stretch=.08,
               blend="add"),
        stream("smoke", "smoke_1", life=(.8, 1.5), size=(.35, .9, 1.3), colour=SOOT, speed=(.4, 1.2), burst=6, start=.1,
               spread=30, drag=1, turn=30, fall=-.5)),
    # electric smoke
    effect(
        "smoke_electric", *plume("0:50505400 .12:5a5a60b0 .6:80808880 1:a0a0a800", 1.0, 7),
        stream("arcs", "arc", life=(.05, .10), size=(.5, .7, .5), colour="0:ffffffff 1:a0d0ffff", rate=3, shape="ball",
               reach=.3, turn=900, blend="add"),
        stream("sparks", "spark", life=(.4, .8), size=(.05, .045, .02), colour="0:ffffffff 1:4080ff00", speed=(1.5, 4),
               rate=9, spread=70, fall=9, facing="flight", stretch=.08, blend="add"), upright=True),
    # drum bursts
    effect(
        "burst_fluid",
        stream("cloud", "smoke_1", life=(1.2, 2.6), size=(.9, 2.8, 4), colour="0:b0d060d0 .3:a0c45898 1:c8e09000",
               speed=(1.5, 4.5), burst=16, shape="ball", reach=.3, aim="out", drag=3, turn=30),
        stream("drops", "drop", life=(.5, .9), size=(.05, .05, .04), colour="0:c8f08cd0 1:b8f07000", speed=(3, 8),
               burst=70, spread=70, fall=10, facing="flight", stretch=.05)),
    # gas jet
    effect(
        "gas_jet",
        stream("jet", "smoke_2", life=(.7, 1.1), size=(.10, .45, .85), colour="0:d8f0a0c0 1:d8f0a000", speed=(2.6, 3.6),
               rate=26, aim="0,1,0", spread=7, drag=1.8, turn=60)),
    # gas cloud
    effect(
        "gas_cloud",
        stream("low", "smoke_2", life=(3, 5), size=(2.6, 4.8, 6),
               colour="0:a8c46800 .25:a0c05c50 .7:b0cc7440 1:c0dc9000", speed=(.3, .9), rate=13, burst=9, shape="disc",
               reach=4, aim="out", fall=-.05, turn=10, floor="ground"),
        stream("wisps", "smoke_3", life=(2, 3.4), size=(1.2, 2.8, 3.8), colour="0:c4e08000 .3:c0dc8048 1:d0e8a000",
               speed=(.3, .8), rate=8, shape="disc", reach=3.6, spread=30, turn=16, floor="ground")),
    # extinguisher bursts
    effect(
        "burst_powder",
        stream("powder", "smoke_2", life=(.7, 1.4), size=(.4, 1.7, 2.6), colour="0:fffffff0 .3:ffffffa0 1:ffffff00",
               speed=(2, 7), burst=24, shape="ball", reach=.25, spread=85, drag=3, turn=40, fall=-.2),
        stream("jets", "smoke_2", life=(1.2, 2), size=(.3, 1, 1.8),
               colour="0:ffffffff .1:ffffffa0 .4:ffffff58 1:ffffff00", speed=(9, 18), burst=13, aim="0,1,0", spread=85,
               drag=2.2, fall=4, turn=4600, trail=24),
        stream("low", "smoke_2", life=(1.2, 2), size=(.5, 2, 3.2), colour="0:ffffffe0 .4:ffffff80 1:ffffff00",
               speed=(6, 15), burst=22, shape="ring", reach=.3, aim="out", drag=2.8, turn=24, floor="ground")),
    # an illusionist goes or comes
    effect(
        "puff_stage",
        stream("flash", "glow", life=(.25, .25), size=(2, 5, 3), colour="0:ffe0ffff 1:c060ff00", speed=(0, 0), burst=1,
               blend="add"),
        stream("smoke", "smoke_3", life=(.7, 1.5), size=(.8, 1.8, 2.4), colour="0:f0d0ffff .3:c890f0d0 1:9060c000",
               speed=(1, 7), burst=16, shape="disc", reach=.4, spread=22, drag=3.5, turn=30),
        stream("stars", "star", life=(.7, 1.4), size=(.1, .4, .05), colour="0:fff0c0ff .7:fff0c0ff 1:fff0c000",
               speed=(3, 7), burst=16, spread=45, drag=1.5, fall=3, turn=200, blend="add")),
    # hydrant
    effect(
        "water_column",
        stream("water", "drop", life=(1.1, 1.5), size=(.16, .22, .26), colour="0:ffffffe0 .8:e0f2fac0 1:e0f2fa00",
               speed=(7.2, 8.6), rate=70, spread=5, fall=9.8, facing="flight", stretch=.13),
        stream("spray", "dust", life=(.8, 1.3), size=(.3, .9, 1.4), colour="0:e8f6fc00 .3:e8f6fc80 1:ffffff00",
               speed=(3.5, 6), rate=12, spread=14, fall=5, turn=30),
        stream("splash", "dust", life=(.4, .7), size=(.2, .7, 1.0), colour="0:ffffff90 1:ffffff00", speed=(.6, 1.6),
               rate=16, shape="ring", reach=.9, aim="out", turn=30, start=1)),
    # a body hits the ground: low about him, since what lay over him would make him look transparent
    effect(
        "dust_fall",
        stream("dust", "dust", life=(.45, .95), size=(.25, .85, 1.35),
               colour="0:d0c8bc00 .07:d0c8bc50 .4:d0cac030 1:d4cec400", speed=(1.6, 3.6), burst=16, shape="ring",
               reach=.6, aim="out", drag=3.2, turn=25, floor="ground"),
        stream("bits", "chip", life=(.4, .8), size=(.011, .011, .009), colour="0:9c8e7aff .8:9c8e7aff 1:9c8e7a00",
               speed=(1.6, 3.8), burst=12, shape="ring", reach=.45, spread=40, fall=9.8, turn=500)),
    # heavy load lands
    effect(
        "dust_landing",
        stream("dust", "smoke_3", life=(1.2, 2.3), size=(.8, 2.6, 3.6), colour=HEAVY_DUST, speed=(7, 15), burst=26,
               shape="ring", reach=1.2, aim="out", drag=4, turn=22, floor="ground"),
        stream("shock", "dust", life=(.3, .6), size=(.7, 2.4, 3.4), colour="0:d8ccb8ff .4:ccc0aca0 1:c4b8a400",
               speed=(13, 20), burst=26, shape="ring", reach=1, aim="out", drag=5, turn=30, floor="ground"),
        # from beside the load: it would shine through a large one
        stream("up", "smoke_1", life=(1.2, 2.2), size=(.8, 2.4, 3.4), colour=HEAVY_DUST, speed=(2, 5), burst=11,
               shape="ring", reach=2.6, spread=24, drag=3, turn=22, floor="ground"),
        stream("bits", "chip", life=(.7, 1.3), size=(.05, .05, .04), colour="0:7c6850ff .8:7c6850ff 1:7c685000",
               speed=(3, 8), burst=40, shape="disc", reach=1, spread=55, fall=10, turn=600)),
]

# Rings have a radius of 1 m.
MARKS = [
    # danger ring
    effect("ring_danger", *ring("ff4a30")),
    # noise ring
    effect("ring_noise", *ring("ffc83a", "wave")),
    # hazard ring
    effect("ring_hazard", *ring("ff7a2a")),
    # landing place
    effect("mark_landing", *ring("ffb42a", "landing", 2.2, False)),
    # ring under a load
    effect(
        "ring_drop", *ring("ff4a30", size=3.4),
        stream("arrows", "down", life=(1, 1), size=(.6, .6, .6), colour="0:ff4a3000 .3:ff4a30ff .8:ff4a30ff 1:ff4a3000",
               speed=(.6, .6), rate=1, shape="point", aim="0,-1,0", turn="none")),
    # lock marker
    effect(
        "mark_lock",
        stream("lock", "lock", life=0, size=(1.6, .8, .8), colour="0:ff4a3000 .5:ff4a30ff 1:ff4a30ff", burst=1,
               grow=.35, turn="none")),
    # speech bubble
    effect(
        "bubble",
        stream("bubble", "bubble", life=0, size=(.1, .66, .6), colour="0:ffffffff 1:ffffffff", burst=1, grow=.25,
               turn="none"),
        stream("guadian/duihuakuang", "star", life=0, size=(.05, .36, .32), colour="0:16202cff 1:16202cff", burst=1,
               grow=.25, turn="none")),
    # speech bubble of somebody to be stopped
    effect(
        "bubble_red",
        stream("bubble", "bubble", life=0, size=(.1, .8, .72), colour="0:e0301eff 1:e0301eff", burst=1, grow=.25,
               turn="none"),
        stream("guadian/duihuakuang", "star", life=0, size=(.05, .46, .41), colour="0:ffffffff 1:ffffffff", burst=1,
               grow=.25, turn="none")),
    # car alarm waits
    effect(
        "alarm_armed",
        stream("lamp", "glow", life=(.35, .35), size=(.10, .22, .10), colour="0:ff303000 .5:ff3030ff 1:ff303000",
               rate=.5, shape="point", blend="add")),
    # car alarm lamps
    effect(
        "alarm_lamps",
        stream("lamps", "glow", life=(.4, .4), size=(.9, 1.5, .9), colour="0:ffa03000 .4:ffb040ff 1:ff903000", burst=4,
               rate=8, shape="ring", reach=1.9, blend="add")),
    # car alarm noise
    effect(
        "alarm_waves",
        stream("wave", "wave", life=(1.1, 1.1), size=(.6, 2.6, 4.0), colour="0:ffe08000 .2:ffe080c0 1:ffe08000",
               rate=1.4, facing="ground", turn="none")),
]

# For scenes and pieces without an id of their own.
SCENERY = [
    # fire on the road
    effect("fire_road", *clinging(2, 1.6), *column(11, start=0), upright=True),
    # gas that a refinery burns off at the top of a stack
    effect("fire_flare", *gas_flare(), upright=True),
    # a car is rammed: it goes up, and burns as it flies
    effect("blast_car", *rammed(), upright=True),
    # water that drips from an edge
    effect(
        "drip",
        stream("drops", "rain", life=(.8, .8), size=(.09, .09, .09), colour="0:e0f0ffe0 1:e0f0ffe0", speed=(.2, .9),
               rate=1.6, aim="0,-1,0", fall=9.8, facing="flight", stretch=.05)),
    effect(
        "rain",
        stream("rain", "rain", life=(.9, .9), size=(.5, .5, .5), colour="0:c8d8e8a0 1:c8d8e8a0", speed=(13, 15),
               rate=420, shape="box", reach=12, aim="0,-1,0", spread=2, facing="flight", stretch=.11),
        stream("splash", "shock", life=(.25, .25), size=(.02, .10, .16), colour="0:e0f0ffa0 1:e0f0ff00", rate=90,
               shape="disc", reach=10, facing="ground")),
    effect(
        "leaves", *[
            stream("leaves_%d" % (i + 1), "leaf", life=(4, 7), size=(.10, .10, .10),
                   colour=f"0:{c}00 .1:{c}ff .9:{c}ff 1:{c}00", speed=(.8, 2), rate=3, shape="box", reach=8,
                   aim="1,-.5,.2", spread=40, turn=160) for i, c in enumerate(("c8842a", "a8562a", "8f9a3a"))
        ]),
    effect(
        "snow",
        stream("snow", "flake", life=(6, 8), size=(.05, .05, .05),
               colour="0:ffffff00 .1:ffffffff .9:ffffffff 1:ffffff00", speed=(.8, 1.4), rate=90, shape="box", reach=10,
               aim="0,-1,0", spread=25, turn=60)),
    effect(  # seen from a window, where the light of its lamps reaches it
        "snow_afar",
        stream("snow", "flake", blend="mix", life=(6, 8), size=(.15, .15, .15),
               colour="0:ffffff00 .1:ffffffff .9:ffffffff 1:ffffff00", speed=(.8, 1.4), rate=300, shape="box", reach=10,
               aim="0,-1,0", spread=25, turn=60)),
    # a house's window breaks
    effect("glass_break", *window()),
    # bullet in a clear pane
    effect("pane_hit", *breakage()),
    # splash in water
    effect("water_splash", *splash(), *stirred(1.2)),
    # somebody goes under, and rings mark the place
    effect(
        "going_under", *splash(), *stirred(3.5),
        stream("air", "foam", life=(1.2, 2), size=(.2, .5, .7), colour="0:ffffff00 .2:ffffffd0 1:ffffff00", start=.3,
               rate=5, emit=4, shape="disc", reach=.35, facing="ground", turn=15, blend="water")),
    # somebody falls flat on the water: it is thrown up beside him, all round
    # without foam: on his face and his wet clothes it would be torn paper
    effect("falls_flat", *around(splash()), *without(stirred(2.5), "foam")),
    # a blast throws it up: whom it has killed floats in its middle
    effect("blast_water", *splash(), *without(stirred(3.5), "foam")),
    # about a body that the waves rock
    effect(
        "afloat",
        stream("rings", "rings", life=(3, 3.8), size=(.9, 2.6, 3.8),
               colour="0:ffffff00 .15:ffffffb0 .5:ffffff60 1:ffffff00", rate=.5, shape="disc", reach=.3,
               facing="ground", blend="water")),
    # and if he bleeds: it spreads in the water, thinner and thinner
    effect(
        "blood_water",
        stream("blood", "mist", life=0, size=(.4, 1, 1.5), colour="0:780a1000 .08:780a1070 .5:780a106c 1:780a1054",
               burst=14, grow=6, shape="disc", reach=.6, facing="ground", floor="ground", blend="stain")),
    effect("confetti", *paper(120)),
    effect(
        "nitro",
        stream("flame", "flash_side", life=(.08, .12), size=(.26, .34, .2), colour="0:c0e8ffff .4:60a8ffff 1:3060ff00",
               speed=(5, 7), rate=60, aim="0,0,1", spread=3, facing="jet", stretch=2.6, blend="add"),
        stream("glow", "glow", life=(.1, .1), size=(.6, .8, .5), colour="0:60a8ffa0 1:3060ff00", rate=20, blend="add")),
    effect("exhaust", *plume("0:70706c00 .2:80807c70 1:a0a09c00", .35, 10, life=(.5, .9))),
    effect(
        "tyre_dust",
        stream("dust", "dust", life=(.5, 1), size=(.2, .9, 1.5), colour=DUST, speed=(1, 3), rate=24, aim="0,.4,-1",
               spread=20, drag=1.5, turn=30)),
]

IN_THE_WORLD = [*BLASTS, *SHOTS, *FILMED, *OUTBREAKS, *MARKS, *SCENERY]
