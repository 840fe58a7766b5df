"""What the cut-scenes show of people: Doctor Dray's patients before and after, the founder in oil, and whom the first claim names.
blender -b -P album.py [-- photos|founder|exhibit|claim]"""
import os
import subprocess
import sys

import numpy as np
from PIL import Image, ImageDraw, ImageFilter, ImageFont

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = HERE, os.path.join(HERE, "..", "people")
import people
from portraits import seen
from studio import art, ground, over

FONT = "/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf"
PEOPLE = people.PEOPLE
# The clothes stay, and by them one knows who it was. Each: whose, how he looked, how he looks; and how far he turns away.
PATIENTS = (
    ("plum_suit",
     dict(face_of="crone", age=1, hair='#7d7872', glasses=True, features=dict(nose=1, hook=1, jaw=1, smile=-1)),
     dict(face_of="doll", age=0, skin='#f6d2bc', hair='#e0b452', hairstyle='waves', lips='#d0304a', iris='#3f8ac0',
          features=dict(nose=-1, tip=1, eye=1, lips=1, smile=1, jaw=-1)), 16),
    ("mobster", dict(face_of="brute", glasses=False, features=dict(nose=1, ridge=1, jaw=1, brows=1, frown=1, smile=-1)),
     dict(face_of="choirboy", glasses=False, beard=None, stubble=0, skin='#f2cbb2', hair='#c8641f', hairstyle='shag',
          iris='#4f9a6a', features=dict(nose=-1, tip=1, eye=1, ears=1, plump=1, brows=-1, frown=-1, smile=1)), -16),
    ("silas", {},
     dict(face_of="colonel", hair='#6e4020', browcol='#5a3418', hairstyle='bald', face=[], beard=1.0, age=.4,
          skin='#d09a78', iris='#4a3a20', features=dict(nose=1, plump=1, jaw=.6, wide=1)), 12),
)


def printed(im):
    """As a photographer's studio hands it over: on warm paper, a little faded, with grain."""
    a = np.asarray(im.convert("RGB")).astype('f4') / 255
    grey = a @ np.array((.3, .59, .11), 'f4')
    a = a * .62 + grey[..., None] * np.array((1.06, .96, .80), 'f4') * .38
    a = .05 + .93 * a + np.random.default_rng(2).normal(0, .012, grey.shape)[..., None]
    return Image.fromarray((np.clip(a, 0, 1) * 255).astype('u1'))


def photos():
    """The faces are made for these pictures alone: their bodies go again."""
    size = 384, 480
    sitters = {
        "patient_%d_%s" % (number, when): (PEOPLE[whose] | looks, number, when, turn)
        for number, (whose, before, after, turn) in enumerate(PATIENTS, 1)
        for when, looks in (("before", before), ("after", after))
    }
    try:
        for body, (looks, *_) in sitters.items():
            people.build_one(body, looks)
        subprocess.run(["tools/build", "develop", "content"], cwd=art("..", ".."),
                       check=True)  # where `show` finds them
        for body, (_, number, when, turn) in sitters.items():
            low, high = (1.28, .56) if number < 3 else (.95, .90)
            _, im = next(
                seen([body], turn if when == "before" else -turn, "101" if number < 3 else "109", 1, low, high, size,
                     .05))
            printed(over(ground(size, '#a08a6a', '#3e3226', (.5, .42), 1.0),
                         im)).save(art("pictures", "film", body + ".jpg"), quality=90)
    finally:
        for body in sitters:
            path = art("people", body + ".glb")
            if os.path.exists(path): os.remove(path)


def painted(im):
    """In strokes: each spot takes the middle colour of those about it, and the canvas shows through."""
    soft = im.filter(ImageFilter.MedianFilter(7)).filter(ImageFilter.SMOOTH)
    a = np.asarray(Image.blend(im, soft, .75)).astype('f4')
    rnd = np.random.default_rng(5)
    strokes = Image.fromarray((rnd.random(im.size[::-1]) * 255).astype('u1')).filter(ImageFilter.GaussianBlur(3))
    relief = np.asarray(strokes.filter(ImageFilter.EMBOSS)).astype('f4') - 128
    a = a * np.array((1.04, .97, .84)) + relief[..., None] * .9
    return Image.fromarray(np.clip(a, 0, 255).astype('u1'))


def founder():
    """Head to watch chain. The number on the counter must be read."""
    size = 768, 980
    _, im = next(seen(["silas"], 13, "109", 1, .95, .88, size, .05))
    picture = painted(over(ground(size, '#6a4a2c', '#140d08', (.42, .36), .95), im).convert("RGB"))
    gold = np.asarray(im.convert("RGB")).astype(int)
    ys, xs = np.nonzero((gold[..., 0] > 170) & (gold[..., 2] < 70) & (gold[..., 1] > 110))
    x, y = np.median(xs[ys > ys.max() - 60]), ys.max() - 36  # of the counter
    pen = ImageDraw.Draw(picture)
    pen.ellipse((x - 23, y - 23, x + 23, y + 23), '#e2b748')
    pen.text((x, y), "1", '#3a260c', ImageFont.truetype(FONT, 44), "mm")
    picture.save(art("pictures", "film", "founder.jpg"), quality=90)


def exhibit():
    """His head and shoulders, for a large panel: he looks straight at who looks at him."""
    size = 768, 800
    _, im = next(seen(["silas"], 0, "101", 1, 1.36, .52, size, .0))
    picture = painted(over(ground(size, '#8a6238', '#1c120a', (.57, .42), .95), im).convert("RGB"))
    left = 118  # so that his nose is in the middle
    picture.crop((left, 0, left + 640, 800)).save(art("pictures", "film", "founder_bust.jpg"), quality=88)


def claim():
    """Who is named in the first one."""
    size = 256, 320
    _, im = next(seen(["pike"], 14, "101", 2, 1.28, .56, size, .05))
    printed(over(ground(size, '#a08a6a', '#3e3226', (.5, .42), 1.0), im)).save(art("pictures", "film", "pike.jpg"),
                                                                               quality=90)


if __name__ == "__main__":
    os.makedirs(art("pictures", "film"), exist_ok=True)
    wanted = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else ["photos", "founder", "exhibit", "claim"]
    for what in wanted:
        dict(photos=photos, founder=founder, exhibit=exhibit, claim=claim)[what]()
