"""Those whom one mission, or two, send the player after: each known again by his outline, one colour, his hair and his bearing.
What a briefing says of somebody holds for him, too. Who has to be told from others of his kind isn't here."""
from math import cos, radians, sin

from mathutils import Vector as V
from mathutils.bvhtree import BVHTree

from body import HZ
from clothes import bow, trunk
from kit import circle
from wanted import (B, bowler, chain, chops, cuff, curled, disc, dome, eyeshade, F, flat_cap, GOLD, H, loupes, M,
                    monocle, recolour, top_hat, walrus)

COMPANY = dict(pants='#1f2026', shoes='#15110f')


def eye_patch(m, S, h):
    """Over the right eye: a cup, with its band over the forehead and round the hair."""
    col = '#14130f'
    out = V((-.28, -1, .06)).normalized()
    side = out.cross(V((0, 0, 1))).normalized()
    up = side.cross(out)
    middle = h.at(-.034, .128, .010)
    cup = (.0255, -.012), (.0255, .003), (.0225, .0062), (.0120, .0085)
    m.of_kind('still', 'leather', m.loft,
              [[middle + side * (cos(t) * r) + up * (sin(t) * r * .94) + out * far for t in circle(16)]
               for r, far in cup], col, H, (False, True))
    head = BVHTree.FromPolygons(m.v, [f for f, slot in zip(m.f, m.slots) if slot == 'head'])
    way = [(-36, .138), (-62, .150), (-95, .164), (-135, .158), (-180, .150), (-225, .160), (-265, .172), (-300, .180),
           (-330, .182), (-345, .173), (-358, .156), (-372, .138)]  # round from the front over his right, and how high

    def on_head(turn, z):
        turn = radians(turn)
        from_middle = V((sin(turn), -cos(turn), 0))
        far = V((0, .010, HZ + z)) + from_middle * .3
        return head.ray_cast(far, -from_middle)[0], from_middle

    rings = []
    for (t0, z0), (t1, z1) in zip(way, way[1:]):
        for k in (0, .25, .5, .75):
            t, z = t0 + (t1 - t0) * k, z0 + (z1 - z0) * k
            rings.append([
                p + away * off for (p, away), off in ((on_head(t, z - .0030), -.003), (on_head(t, z - .0028), .0030),
                                                      (on_head(t, z + .0028), .0030), (on_head(t, z + .0030), -.003))
            ])
    m.of_kind('still', 'leather', m.loft, rings, col, H, (False, False), closed=False)


def oversleeves(m, S):
    """What a bookkeeper wears against ink."""
    cuff(m, S, [(.372, .002), (.374, .009), (.42, .010), (.508, .008), (.510, .002)], '#1d1e24')


def sleeve_garters(m, S):
    cuff(m, S, [(.165, .002), (.167, .010), (.190, .010), (.192, .002)], S['garter'])
    for side in (-1, 1):
        recolour(m, side, '#23242c', "fingers")


def neckerchief(m, S):
    """Knotted, its two ends on the chest."""
    T = trunk(S, .010)
    k = 1.10 if S['build'] == 'strong' else 1
    m.loft([[V((sin(t) * r * k, .012 - cos(t) * r * k * 1.04, z - .022 * cos(t))) for t in circle(16)]
            for r, z in ((.070, 1.468), (.094, 1.476), (.092, 1.502), (.070, 1.512))], S['kerchief'],
           {"chest": .7, "neck": .3}, (False, False))
    for s in (-1, 1):
        m.tube([(T.front(0, 1.458, .022), (.014, .012)), (T.front(.020 * s, 1.385, .014), (.020, .006)),
                (T.front(.030 * s, 1.345, .012), (.010, .004))], S['kerchief'], {"chest": 1}, 6, (0, -1, 0))


def bathing_cap(m, S):
    dome(m, ((.088, .096, .112, .158, .034), (.091, .099, .115, .162, .034), (.091, .099, .115, .200, .016),
             (.078, .086, .098, .236), (.046, .052, .060, .258), (.012, .014, .014, .264)), S['hatcol'])
    dome(m, ((.093, .101, .117, .166, .034), (.093, .101, .117, .180, .030)), S['band'], cap=(False, False))


# yapf: disable
SOUGHT = dict(
    # the old town
    pike=dict(
        who="Pike, in white: black shirt, black band, a moustache like two daggers", build=M, wear='suit',
        skin='#d9a27f', hair='#14100e', hairstyle='short', top='#e4ddce', shirt='#1c1c22', tie='#b0202c',
        pants='#dcd4c4', shoes='#17120f', square='#b0202c', hat='fedora', hatcol='#e4ddce', face=[curled],
        iris='#7d9a86', girth=.92,
        features=dict(long=1, wide=-.7, hook=1, nose=.8, plump=-1, cheek=.8), figure=dict(belly=-.1, shoulders=.8)),
    abel_rost=dict(
        who="Abel Rost, the round brother: mustard check, ginger walrus", build=F, wear='suit', skin='#f0b090',
        hair='#b4561f', hairstyle='crop', pressed=True, top='#b58a32', shirt='#efe6d0', tie='#2f5a45', pants='#a67d2c',
        shoes='#4a2c18', weaves=dict(top='check', trousers='check'), face=[walrus],
        features=dict(wide=1, plump=1, long=-.8, nose=.6), figure=dict(belly=1.1)),
    viktor_rost=dict(
        who="Viktor Rost, the long brother: mustard check, ginger whiskers", build=M, wear='suit', skin='#f0b698',
        hair='#b4561f', hairstyle='crop', pressed=True, top='#b58a32', shirt='#efe6d0', tie='#2f5a45', pants='#a67d2c',
        shoes='#4a2c18', weaves=dict(top='check', trousers='check'), face=[chops], girth=.9,
        features=dict(long=1, wide=-.8, nose=1, hook=.7, ears=.8), figure=dict(belly=-.1, stoop=.6)),
    lorrimer=dict(
        who="Mr Lorrimer: a shaven skull on a burgundy suit, black walrus, gold chain", build=B, wear='suit',
        skin='#c98e6a', hair='#15100d', hairstyle='none', top='#6e1f30', shirt='#17161b', pants='#65192b',
        shoes='#120f0d', open=True, face=[walrus], weaves=dict(top=None, trousers=None), age=.5, brow=.3,
        extra=[lambda m, S: chain(m, trunk(S, .010), ((-.050, 1.455), (0, 1.36), (.050, 1.455)), GOLD, .008)],
        features=dict(jaw=1, wide=.8, ears=.8, brows=1), figure=dict(shoulders=1.2, chest=1)),
    boone=dict(
        who="Boone, the bookkeeper: bald with white tufts, bow tie, black oversleeves", build=M, wear='shirt',
        skin='#efc4aa', hair='#e3ded4', hairstyle='bald', top='#e6e0d0', sleeve=.525, waistcoat='#3f6a5c', closed=1.26,
        bow='#b0392c', pocket=False, glasses=True, frame='#c08d35', extra=[oversleeves], age=.9, girth=.9,
        features=dict(long=-.3, wide=-.4, ears=1, nose=.8, tip=-.6, jaw=-1, plump=-.6),
        figure=dict(stoop=.9, shoulders=-.6, belly=.3), **COMPANY),
    quill=dict(
        who="Quill, the paymaster: violet suit, bowler, monocle, white whiskers", build=F, wear='suit', skin='#eaa888',
        hair='#e6e1d8', hairstyle='short', top='#5d2f6a', shirt='#efe8da', tie='#d0a23a', pants='#552a61',
        shoes='#15110f', square='#d0a23a', hat=bowler, hatcol='#43234d', face=[chops, monocle],
        weaves=dict(top=None, trousers=None), age=.8,
        features=dict(wide=1, plump=1, nose=.7, jut=.5), figure=dict(belly=1.2, shoulders=.2)),
    forger=dict(
        who="The forger: green eyeshade, magnifiers, ink to the knuckles", build=M, wear='shirt', skin='#ecc2a4',
        hair='#8f8a82', hairstyle='mess', top='#d9cfb6', sleeve=.525, waistcoat='#7a4a26', closed=1.24, tie='#2f5a8c',
        pocket=False, face=[eyeshade, loupes], garter='#b0392c', extra=[sleeve_garters], stubble=.5, age=.7, girth=.93,
        features=dict(long=.6, nose=1, hook=.3, jaw=-.8, ears=.7), figure=dict(stoop=.8), **COMPANY),
    pry=dict(
        who="Pry, the blackmailer in white: platinum hair combed back, pink shirt, goatee", build=M, wear='suit',
        skin='#f0c0a0', hair='#e9d9ae', hairstyle='slick', browcol='#a58a52', top='#e4dfd4', shirt='#d98a9c',
        pants='#dcd6ca', shoes='#c9a27a', open=True, beard=.35, goatee=True, girth=.93,
        features=dict(jaw=-.7, cheek=1, slant=.9, smile=1, wide=-.3), figure=dict(chest=.2, shoulders=.2)),
    dandy=dict(
        who="The dandy of the red kiosk: lilac silk, ginger locks, a waxed moustache", build=B, wear='suit',
        cloth='silk', skin='#f0bd9f', hair='#b4561f', hairstyle='quiff', top='#8d78b4', shirt='#f0eadc',
        pants='#83709f', shoes='#e4ddce', square='#e8d27a', face=[curled],
        extra=[lambda m, S: bow(m, trunk(S, .008), '#2f7a6a', 1.455, 1.5)],
        features=dict(plump=.5, smile=1, tip=.8, jaw=.2), figure=dict(shoulders=1, belly=.3)),
    fixer=dict(
        who="Ferrow's fixer: an eye patch, iron-grey hair, petrol blue", build=M, wear='suit', skin='#d59a78',
        hair='#a9a6a0', hairstyle='slick', top='#1f5a68', shirt='#17181d', tie='#d9d4c8', pants='#1b505d',
        shoes='#14110f', face=[eye_patch], stubble=.35, age=.6, weaves=dict(top=None, trousers=None),
        features=dict(jaw=1, ridge=.8, long=.4, plump=-.7), figure=dict(shoulders=.8)),
    # the harbour
    dunnage=dict(
        who="Dunnage, the smuggler in white: straw hat, a red beard down to his tie", build=M, wear='suit',
        skin='#df9370', hair='#a8401a', hairstyle='short', top='#e4dfd0', shirt='#6f9fb8', pants='#dad4c4',
        shoes='#7a4a2a', open=True, hat='straw', hatcol='#e3cf9c', band='#23406a', beard=1.6, moustache=True, girth=1.1,
        features=dict(wide=.7, nose=.9, brows=1), figure=dict(belly=.7, chest=.6)),
    grabbe=dict(
        who="Mr Grabbe: green plaid, a flat cap, grey whiskers and no neck", build=F, wear='suit', skin='#e39a7a',
        hair='#8f8a82', hairstyle='short', top='#4f7a3c', shirt='#efe2bd', tie='#a8392c', pants='#6b5a3c',
        shoes='#3a2416', hat=flat_cap, hatcol='#5a6a34', face=[chops], age=.7,
        weaves=dict(top='check', trousers='tweed'),
        features=dict(wide=1, plump=.8, jaw=.8, long=-1, brows=1), figure=dict(belly=1.2, stoop=.5)),
    bosun=dict(
        who="The bosun: striped jersey, white beard, a nose that has seen weather", build=B, wear='hoodie', hood=False,
        skin='#e08a68', hair='#ece8e0', hairstyle='crop', pressed=True, top='#24406e', pants='#23262e',
        shoes='#14110f', foot='boot', beard=1.5, moustache=True, age=.9, kerchief='#b82f2a', extra=[neckerchief],
        weaves=dict(top='hoops'),
        features=dict(nose=1, nostrils=1, plump=.7, wide=.6), figure=dict(belly=.9, shoulders=.9)),
    treasurer=dict(
        who="The treasurer: morning grey, a monocle, a white walrus", build=F, wear='suit', skin='#f0a890',
        hair='#f0ece4', hairstyle='crop', pressed=True, top='#8b8f9a', shirt='#f0ebe0', tie='#c23a5a', pants='#3a3c44',
        shoes='#14110f', square='#c23a5a', face=[walrus, monocle], age=.8, weaves=dict(top=None, trousers='pinstripe'),
        features=dict(wide=.8, plump=1, ears=.6, nose=.8), figure=dict(belly=1)),
    coyle=dict(
        who="Mr Coyle, always angry: crimson face, orange crop, a tartan suit", build=F, wear='suit', skin='#e07a5c',
        hair='#d0651c', hairstyle='crop', top='#9c2f2c', shirt='#e9dfc6', tie='#1d3f38', pants='#8d2926',
        shoes='#15110f', weaves=dict(top='check', trousers='check'), brow=.4, girth=1.04,
        features=dict(frown=1, brows=1, jaw=1, long=-1, wide=1, jut=1, ears=.7), figure=dict(belly=.9, shoulders=.9)),
    heir=dict(
        who="The heir in white: golden curls, a boater, a pink bow", build=M, wear='suit', skin='#f6cfb6',
        hair='#dcae54', hairstyle='curly', browcol='#b98a3c', top='#e8e2d4', shirt='#f0ebe0', pants='#ded7c8',
        shoes='#c98a5a', square='#e07a9a', extra=[lambda m, S: bow(m, trunk(S, .008), '#d8557f', 1.455, 1.6)],
        iris='#4a8fc0', lips='#d8796a', girth=.88, stubble=0,
        features=dict(long=-.6, plump=.8, nose=-1, tip=1, eye=1, jaw=-.8, smile=1), figure=dict(shoulders=-.4)),
    sorrel=dict(
        who="Mr Sorrel, deceased: powdered, rouged, in his last tailcoat", build=M, wear='tailcoat', skin='#dfd8cc',
        hair='#1b1a1c', hairstyle='slick', top='#17171c', shirt='#f0ece2', waistcoat='#8f86a6', pants='#17171c',
        shoes='#0f0e0d', cheek=.8, lips='#a8586a', moustache=True, age=.7, girth=.9,
        features=dict(long=.9, plump=-1, cheek=1, nose=.5), figure=dict(shoulders=.2)),
    veck=dict(
        who="Veck, the other marksman: an eye patch, a bottle-green jacket, a red neckerchief", build=M,
        cloth='leather', wear='jacket', skin='#b97c58', hair='#14100e', hairstyle='crop', pressed=True, top='#28503c',
        shirt='#b9ad94', pants='#4a4238', shoes='#2a1d14', foot='boot', face=[eye_patch], stubble=.7,
        kerchief='#b82f2a', extra=[neckerchief],
        features=dict(cheek=1, hook=.9, plump=-1, long=.5), figure=dict(shoulders=.7)),
    purser=dict(
        who="The seasick purser: green about the nose, navy and gold, hair all over the place", build=M, wear='uniform',
        skin='#c3c596', hair='#6a4426', hairstyle='mess', top='#2a3a66', sleeve=.525, tie='#14161f', pants='#26345a',
        shoes='#12110f', tabs='#dcb04a', lips='#9aa07c', glasses=True, girth=.9,
        features=dict(long=.8, eye=.9, jaw=-.9, smile=-1, ears=.8), figure=dict(stoop=.8)),
    # the terraces
    umpire=dict(
        who="The umpire: sunburnt under a white cap, a blazer with broad stripes", build=M, wear='suit', skin='#dc9a7a',
        hair='#e9e4da', hairstyle='short', top='#e2dccd', shirt='#e9e4d8', tie='#1f6a48', pants='#dad4c4',
        shoes='#e4dfd2', hat='cap', hatcol='#e9e4d8', weaves=dict(top='pinstripe'), glasses='sun', moustache=True,
        age=.7, girth=.94,
        features=dict(long=.7, nose=1, hook=.4, jut=.6), figure=dict(belly=.5)),
    fiddler=dict(
        who="Who steals violins: a purple velvet suit, black locks, a bow at the throat", build=M, wear='suit',
        cloth='silk', skin='#ecc6ae', hair='#17110e', hairstyle='shag', top='#6a2f86', shirt='#f0e9da', pants='#23202b',
        shoes='#14110f', face=[curled], extra=[lambda m, S: bow(m, trunk(S, .010), '#f0e9da', 1.450, 1.9)], beard=.3,
        goatee=True, girth=.92,
        features=dict(long=.8, cheek=1, slant=1, hook=.5), figure=dict(shoulders=.1)),
    general=dict(
        who="The general: a white walrus, a monocle, a belly full of campaigns", build=M, wear='uniform',
        skin='#e08f70', hair='#f0ece4', hairstyle='short', top='#6f7a44', sleeve=.525, tie='#3a3d26', pants='#8d3a2c',
        shoes='#2a1d14', foot='boot', hat='police', hatcol='#8d3a2c', tabs='#dcb04a', face=[walrus, monocle], age=1,
        girth=1.1,
        features=dict(wide=.8, plump=.8, nose=1, brows=1), figure=dict(belly=1, chest=.6)),
    diver=dict(
        who="The blackmailer at the pool: yellow cap, waxed moustache, scarlet trunks", build=F, wear='shirt',
        polo='tee', sleeve=0, foot='bare', hem=.62, tucked=False, skin='#f0aa8c', hair='#15100d', hairstyle='short',
        top='#1f4f8c', pants='#c8302a', shoes='#f0aa8c', hat=bathing_cap, hatcol='#f0c02c', band='#c8302a',
        face=[curled],
        features=dict(wide=.8, plump=1, smile=1, jaw=.4), figure=dict(belly=1.1, chest=.5)),
    guru=dict(
        who="The guru: saffron, a bald crown, a white beard down to his belt", build=M, wear='shirt', polo='tee',
        tucked=False, skin='#b87a52', hair='#f0ece2', hairstyle='bald', top='#d8861f', pants='#c9741c',
        shoes='#b87a52', foot='bare', beard=1.6, moustache=True, age=.9, girth=.95, weaves=dict(top=None),
        features=dict(long=.8, nose=.8, ears=1, eye=.6, smile=.6), figure=dict(belly=.5)),
    strongman=dict(
        who="Who carries off architects: a fairground's strong man, bald, in a striped vest", build=B, wear='shirt',
        polo='tee', sleeve=0, skin='#dc9c78', hair='#15100d', hairstyle='none', top='#b82f2a', pants='#23242c',
        shoes='#3a2416', foot='boot', face=[curled], braces='#e4dfd2',
        features=dict(jaw=1, wide=.7, brows=1, ridge=1), figure=dict(chest=1, shoulders=1.2, belly=.2)),
    # the old town again
    sweep=dict(
        who="Deadeye of the chimneys: a sweep's top hat, soot, a red neckerchief", build=M, wear='hoodie', hood=False,
        skin='#8a6a56', hair='#1b1512', hairstyle='short', top='#2a2930', pants='#24232a', shoes='#14110f', foot='boot',
        hat=top_hat, hatcol='#1d1c22', band='#b82f2a', kerchief='#b82f2a', extra=[neckerchief], stubble=.9, girth=.9,
        weaves=dict(top=None),
        features=dict(long=1, plump=-1, hook=.7, cheek=.8), figure=dict(shoulders=.6)),
)
# yapf: enable
