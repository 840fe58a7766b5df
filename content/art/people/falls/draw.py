"""python3 draw.py found/body_back_1.json   draws its falls one below the other, each from its
side and from above."""
import json
import sys

from PIL import Image, ImageDraw

SIZE, METRE, GROUND = 150, 66, 14
SKIN, LEFT, RIGHT, TRUNK = (200, 160, 130), (150, 60, 60), (60, 110, 70), (90, 100, 130)
COLOURS = [TRUNK] * 5 + [SKIN] * 3 + [LEFT] * 11 + [RIGHT] * 11
ALONG = [lambda p: (p[1], p[2], p[0]), lambda p: (p[1], .95 + p[0] * .9, p[2])]
ASIDE = [lambda p: (p[0], p[2], -p[1]), lambda p: (p[0], .95 - p[1] * .9, p[2])]


def draw(fall, every=4):
    frames = fall['frames'][::every]
    sheet = Image.new('RGB', (SIZE * len(frames), SIZE * 2), (225, 225, 220))
    pen = ImageDraw.Draw(sheet)
    x, y, _ = fall['frames'][-1]['places']['head']
    views = ASIDE if abs(x) > abs(y) else ALONG
    for i, frame in enumerate(frames):
        for row, seen in enumerate(views):
            middle, ground = (i + .5) * SIZE, (row + 1) * SIZE - GROUND
            if not row: pen.rectangle([i * SIZE, ground, (i + 1) * SIZE, SIZE], fill=(190, 185, 170))
            limbs = [(seen(c[:3]), seen(c[3:6]), c[6], colour) for c, colour in zip(frame['capsules'], COLOURS)]
            for a, b, r, colour in sorted(limbs, key=lambda limb: limb[0][2] + limb[1][2]):
                light = 1 + max(-.35, min(.35, (a[2] + b[2]) * .3))
                ends = [(middle + x * METRE, ground - y * METRE) for x, y, _ in (a, b)]
                fill, r = tuple(min(255, int(k * light)) for k in colour), r * METRE
                pen.line(ends, fill=fill, width=round(2 * r))
                for x, y in ends:
                    pen.ellipse([x - r, y - r, x + r, y + r], fill=fill)
        pen.text((i * SIZE + 3, 2), fall['name'] if i == 0 else '%.2f' % (i * every / 30), fill=(0, 0, 0))
    return sheet


for path in sys.argv[1:]:
    with open(path) as file:
        sheets = [draw(fall) for fall in json.load(file)]
    whole = Image.new('RGB', (max(s.width for s in sheets), sum(s.height for s in sheets)))
    for i, s in enumerate(sheets):
        whole.paste(s, (0, i * SIZE * 2))
    whole.save(path.replace('.json', '.png'))
