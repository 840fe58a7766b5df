"""What an effect is: streams of particles, each a row of effects.tsv.

Its columns; sizes in metres and speeds in metres a second at scale 1, which multiplies both:
  effect, stream        name of the effect, name of this stream of particles
  texture, blend        picture, or several with | between them, of which each play shows one; mix = painted over, add = light, smoke = painted over and modelled by the sun,
                        glass = flashes as it turns; wet = a round drop that glints, whatever the picture; fire = burns, tears and cools to smoke, with a colour of its
                        own meaning (see FIRE); sequence = likewise a sheet of flames.py (see BURNING);
                        cloud = one of fireballs.py (see burnt_out); column = smoke without end;
                        glare = painted over like mix, but under all else: firelight on sunny ground;
                        stain = lies on a surface, like mix but never hidden by it;
                        water = rings and foam on it, of which only the colour's alpha counts;
                        gush = water that is thrown up, and tears as the colour's alpha falls;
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
  lean                  degrees by which an upright picture leans either way; half of those are mirrored
  facing                camera; standing (its foot at the particle, leaning along its way; half of them are mirrored);
                        ground (lies flat); wall (its back to +z); flight (upright along its way);
                        jet (lies along its way, its left edge at the particle); tumble (over and over, by turn)
  stretch               flight: height for each m/s, at least its size; jet: width to height; else height to width
  colour                time:rrggbbaa, a space between; time runs from 0 to 1, straight lines between;
                        the picture is multiplied by it
  floor                 none; ground or wall, which lies at the effect's height or at its back (+z): people stand before
                        such a veil, which would make them look transparent; and of the blend smoke a puff thins
                        towards it, and isn't cut by it along a line
  lit                   true: matter, as bright as the day around it; false: flames and signs, always the same
  follows               true: moves with the effect; false: stays behind once it is born, as smoke does
  upright               true: however the effect turns, it rises in the world, as flames do
  trail                 so many puffs stand along a particle's way instead of it; it flies for half its life, and each
                        puff lasts the other half
In windows a metre is 100 points of a window 1280 wide."""

# The columns in their order, with what they hold where a stream doesn't say. None follows from the others.
COLUMNS = dict(effect=None, stream=None, texture=None, blend=None, start=0, burst=0, rate=0, emit=0, life=None, grow=0,
               shape="point", reach=0, aim="0,1,0", spread=0, speed=None, drag=0, fall=0, size=None, turn=0, lean=0,
               facing="camera", stretch=1, colour=None, floor="none", lit=None, follows=None, upright=None, trail=0)

# Pictures of matter, which the day lights, and how each is painted. All others shine, or are signs.
MATTER = {
    **dict.fromkeys(("smoke_1", "smoke_2", "smoke_3", "dust"), "smoke"),
    **dict.fromkeys(("splinter", "shard"), "glass"),
    **dict.fromkeys(("crown", "gush"), "gush"),
    **dict.fromkeys(("blood_pool", "blood_wall", "bullet_hole"), "stain"),
    **dict.fromkeys(("blood_drop", "chip", "down", "drop", "flake", "leaf", "mist", "rain"), "mix"),
}


def span(numbers):
    return "|".join(f"{round(number, 3):g}" for number in numbers)


def stream(name, texture, life, size, colour, speed=(0, 0), scale=1.0, **columns):
    """`scale` multiplies sizes, speeds, reach and fall."""
    row = {
        **COLUMNS,
        "stream": name,
        "texture": texture,
        "life": span(life if isinstance(life, tuple) else (life,)),
        "size": span(length * scale for length in size),
        "colour": colour,
        "speed": span(each * scale for each in speed),
        **columns,
    }
    return {**row, "reach": round(row["reach"] * scale, 3), "fall": round(row["fall"] * scale, 3)}


def light(colour, shine, life=(.3, .3), name="light", **columns):
    """`colour`: rrggbb, which fades, or a course of colours."""
    fading = colour if ":" in colour else f"0:{colour}ff .3:{colour}c0 1:{colour}00"
    return stream(name, "", life, (shine * .6, shine, shine * .5), fading,
                  **{"burst": 1, "blend": "point light", "turn": "none", **columns})


def changed(streams, name, **columns):
    """The same, but for these columns of the stream of that name."""
    return [{**row, **columns} if row["stream"] == name else row for row in streams]


def later(streams, seconds):
    return [{**row, "start": row["start"] + seconds} for row in streams]


def without(streams, *names):
    return [row for row in streams if row["stream"] not in names]


def first(row):
    """Of its pictures, which are all alike."""
    return row["texture"].split("|")[0]


def stays_behind(row):
    """What comes out of a moving thing little by little, and flies: smoke, but no jet of flame."""
    flies = any(float(speed) for speed in row["speed"].split("|"))
    return flies and row["rate"] > 0 and row["facing"] not in ("jet", "ground") and row["blend"] != "point light"


def effect(name, *streams, upright=False):
    """One in the world. Its matter is lit by the day. upright: as in the columns, for all its streams."""
    return [{
        **row,
        "effect": name,
        "blend": row["blend"] or MATTER.get(first(row), "mix"),
        "lit": row["blend"] is None and first(row) in MATTER,
        "follows": not stays_behind(row) if row["follows"] is None else row["follows"],
        "upright": upright,
    } for row in streams]


def in_window(name, *streams):
    """One over a window, which no sun lights, and which all of it follows."""
    return [{
        **row,
        "effect": name,
        "blend": row["blend"] or "mix",
        "lit": False,
        "follows": True,
        "upright": False,
    } for row in streams]


def cell(value):
    return str(value).lower() if isinstance(value, bool) else f"{value:g}" if isinstance(value, float) else str(value)


def table(effects):
    rows = [row for streams in effects for row in streams]
    lines = ["\t".join(COLUMNS), *("\t".join(cell(row[column]) for column in COLUMNS) for row in rows)]
    return "\n".join(lines) + "\n"
