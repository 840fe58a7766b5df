"""Writes the templates of the races: cars, obstacles, stages, sights and missions.  python3 write.py

road.tsv tells what stands on each stage (x to the left, as in all art; `half` is half of the width that is left for it),
tracks.tsv what stands at the end of a track, how hard its bends pull, and which stages it takes from which piece on;
journey.tsv through which lands it leads, and sights.tsv what one sees there once. Sizes are read from the models."""
import csv
import sys
from collections import defaultdict
from pathlib import Path

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parent.parent
sys.path.append(str(HERE.parent))
from shared import glb_file, written

RUN_OUT = 5  # sections behind the finish
SECTION = 50  # metres, like the pieces of ../props/road.py
FOG = {"Sunny": "#A4D0EC", "Dusk": "#E8A584", "Night": "#2A3558", "Dawn": "#EFC9B4", "Daybreak": "#DC9A80"}
HEAD = "<!-- Written by content/art/road/write.py. -->\n"

STAGE_LENGTH = 300
LANES = 10.1  # half their width, up to the line beside the kerb
ENDLESS = "Racing_01_03"
FREE_START, FREE_HALF = 150, 1.6  # metres of each track on which the middle is free
SAFE_SECONDS = 2  # after a knock
SPEED_ZONES = (6, 12, 18, 24, 36, 48)
HILL = 150  # metres from one slope of the sheet to the next
CREST = 0.08  # the most by which the slope falls in a section: so no crest hides what is 100 m ahead
SALUTE = 2.4  # seconds from the finish to the result: the winner stands by then
WRECKS = dict(
    zip((f"Car{n:02}" for n in range(1, 13)),
        "hatchback sedan bus lorry taxi motorbike sedan_2 pickup van cabriolet ambulance removal_van".split()))
UNHARMED = {
    "Car01": "hatchback", "Car04": "lorry", "Car05": "taxi", "Car08": "pickup", "Car09": "van", "Car11": "ambulance"
}
ONCOMING, CROSSING = 18, 3  # metres a second
HIGHEST = (35, 5.2)  # metres behind a ramp, and above the road, where the middle of a flying car is
LOW_ROOF = 1.4  # under a lower one the crew is made smaller, or their heads would show through it
STRAY = 0.6  # metres by which zombies leave their file: who drives along it still meets them all
SCRAPING_REACH = 0.55  # of an obstacle's trigger beyond its box: as far as a zombie stands out from the car


def rows(path):
    with open(path) as file:
        return list(csv.DictReader(file, delimiter="\t"))


def numbers(*values):
    return " ".join(f"{round(value, 2) + 0:g}" for value in values)


def bounds(model):
    """Of the model's collision boxes: half the width, the height, the back and the front."""
    file, _ = glb_file.read(CONTENT / model)
    corners = []
    for node in file["nodes"]:
        if node["name"].endswith("_col"):
            box = file["accessors"][file["meshes"][node["mesh"]]["primitives"][0]["attributes"]["POSITION"]]
            corners += [[a + b for a, b in zip(box[end], node.get("translation", (0, 0, 0)))] for end in ("min", "max")]
    x, y, z = zip(*corners)
    return min(-min(x), max(x)), max(y), min(z), max(z)


def box(half, height, back, front, more=""):
    return (f'  <BoxCollider center="{numbers(0, height / 2, (back + front) / 2)}" '
            f'size="{numbers(2 * half, height, front - back)}"{more}/>')


def car(name):
    model = f"art/props/racing/car_{name.lower()}.glb"
    half, height, back, front = bounds(model)
    nose = numbers(0, 1, front - 0.5)
    behind_wheel = numbers(-0.8, 0.45, back + 0.35)  # smoke from there hides neither driver nor road
    wheels = {end: f"wheel_{end}_left wheel_{end}_right" for end in ("front", "back")}
    lines = [
        f'<object template="{model}">', '  <Rigidbody mass="1500"/>',
        box(half, height, back, front),
        '  <RacingCarCtrl RotateCuver="-1:-1 -0.65:-0.85 -0.35:-0.4 -0.12:-0.06 0:0 0.12:0.06 0.35:0.4 0.65:0.85 1:1"',
        f'      meshs="body body/bumper body/brake_lamps {wheels["front"]} {wheels["back"]}" CarShadow="CarShadow" hurtDuration="{SAFE_SECONDS}"',
        '      BurstFireShowParticals="nitro_1/Flame nitro_2/Flame Burst" BurstFireHideParticals="nitro_1/Fumes nitro_2/Fumes"',
        '      playerContainer="player_container" teammateContainer="teammate_container"',
        f'      AttachPoints="{" ".join(f"attach_{n}" for n in range(8))}"/>',
        f'  <RacingCarLook body="body" bumper="body/bumper" frontWheels="{wheels["front"]}" backWheels="{wheels["back"]}"',
        '      whileRolling="Rolling" whileScraping="Scraping" whileBattered="Battered" whileSkidding="Skidding" whileWrecked="Wrecked" whileBraking="body/brake_lamps" crash="Crash" landing="Landing"/>'
    ]
    if height < LOW_ROOF:
        lines += [f'  <node name="{seat}_container" scale="0.88"/>' for seat in ("player", "teammate")]
    for pipe in ("nitro_1", "nitro_2"):
        lines += [
            f'  <node name="{pipe}">', '    <object name="Flame" template="Prefabs/Racing/Effect/Flame"/>',
            '    <object name="Fumes" template="particles/Scene/exhaust"/>', '  </node>'
        ]
    lines += [
        f'  <object name="Rolling" template="Prefabs/Racing/Effect/Rolling" position="{numbers(0, 0, back)}"/>',
        f'  <object name="Scraping" template="Prefabs/Racing/Effect/Scraping" position="{numbers(half, 0.7, 0)}" active="false"/>',
        f'  <object name="Crash" template="Prefabs/Racing/Effect/Crash" position="{nose}"/>',
        f'  <object name="Landing" template="Prefabs/Racing/Effect/Landing" position="{numbers(0, 0.1, back)}"/>',
        f'  <object name="Burst" template="Prefabs/Racing/Effect/Burst" position="{numbers(0, 0, back)}" active="false"/>',
        f'  <object name="Battered" template="Prefabs/Racing/Effect/Battered" position="{behind_wheel}" active="false"/>',
        f'  <object name="Skidding" template="Prefabs/Racing/Effect/Skidding" position="{numbers(0, 0, back)}" active="false"/>',
        '  <object name="Wrecked" template="particles/Scene/blast_wreck" position="0 0.8 0" active="false"/>',
        '</object>'
    ]
    return f"Bundles/Racing/Cars/{name}_Game", lines


def obstacle(row, room, unharmed=False):
    """`room` is half the width that the stages leave for it."""
    kind, slow_down = row["id"], float(row["slowDown"])
    model = f"art/props/racing/Obstacle_{kind}.glb"
    if kind in WRECKS:
        model = f"art/props/vehicles/{UNHARMED[kind]}_parked.glb" if unharmed else f"art/props/vehicles/{WRECKS[kind]}_wreck.glb"
    half, height, back, front = bounds(model)
    lines = ["<object>", f'  <object name="Model" template="{model}"/>']
    if kind == "JZX":  # across the road
        half, back, front = front, -half, half
        lines[1] = lines[1].replace("/>", ' angles="0 90 0"/>')
    if unharmed:
        back, front = -front, -back
        lines[1] = lines[1].replace("/>", ' angles="0 180 0"/>')
    if kind in WRECKS or kind == "JZX":
        place, size = numbers(0, min(height * 0.55, 1.3), back - 0.2), numbers(half, max(1, half * 0.6), 1)
        lamps = "headlights" if unharmed else "hazard_lamps"
        lines.append(f'  <object name="Lamps" template="art/props/racing/{lamps}.glb" position="{place}" '
                     f'scale="{size}"/>')

    trigger = ' isTrigger="true"'
    if kind == "Pass":
        lines += [box(half, height, back, front, trigger), "  <RacingObstaclePass/>"]
    elif kind == "ShangPo":
        lines += [
            box(half - 0.8, height, back, front, trigger),
            '  <RacingObstacleSpringboard JumpCuver="0:0.04 0.2:0.62 0.46:0.9 0.72:0.62 0.92:0 0.96:0.02 1:0"',
            '      LandingIndex="4" RiseCuver="0:0 0.08:1 0.46:0.2 0.8:-0.5 0.94:0" JumpAngle="-22"/>'
        ]
    elif kind == "JiaSuDai":
        # A jump that never leaves the road: for 50 m the car is fast, and can't be steered.
        lines += [
            box(half, height, back, front,
                trigger), '  <RacingObstacleSpringboard JumpCuver="0:0 0.5:0 0.55:0" LandingIndex="1"',
            '      RiseCuver="0:0 0.1:1 0.4:1 0.5:0" JumpAngle="-2.5"/>'
        ]
    else:
        half = min(half, room)
        # It must leave faster than the car, which it has slowed, comes after it.
        push = 5200 - 65 * slow_down
        wreck = f' wreck="art/props/vehicles/{WRECKS[kind]}_wreck.glb"' if unharmed else ""
        fire = ' fire="particles/Scene/blast_car"' if kind in WRECKS else ""
        lines += [
            f'  <Rigidbody mass="{20 + 4 * slow_down:g}"/>',
            box(half, height, back, front, ' seeksContacts="false"'),
            box(half + SCRAPING_REACH, max(height, 1.6), back - 0.3, front + 0.3, trigger),
            f'  <RacingObstacleCtrl SlowDownValue="{slow_down:g}" HitPower="{24 * slow_down * (slow_down > 15):g}" '
            'ExplosionDirection="0.62 -0.4 -2.4"',
            f'      MassForceProportion="{push:g}" MassForceProportionBurst="7400"{wreck}{fire}/>'
        ]
    return f"Prefabs/Racing/Obstacle/Obstacle_{kind}{'_Unharmed' * unharmed}", lines + ["</object>"]


def stage(name, things, heavy):
    """`heavy`: the kinds from which stripes on the road keep off."""
    lines = [f'<object name="{name}">', "  <RacingStageCtrl/>"]

    def add(label, template, x, z, more="", inside="", height=0):
        start = f'  <object name="{label}" template="{template}" position="{numbers(x, height, z)}"{more} active="false"'
        lines.append(f"{start}>\n    {inside}\n  </object>" if inside else f"{start}/>")

    wrecks = (thing for thing in reversed(things) if thing["what"] == "obstacle" and thing["kind"] in WRECKS)
    burning = next((thing for thing in wrecks if thing["kind"] != "Car06"), None)
    for number, thing in enumerate(things, 1):
        kind, x, z = thing["kind"], -float(thing["x"]), float(thing["z"])
        if thing["what"] == "runner":
            x += STRAY * (0, 1, -.8, .4, -1, .7, -.3)[number % 7]
            add(f"Zombie_{number}", f"Prefabs/Racing/Zombie/Zombie_{kind}", x, z, ' angles="0 180 0"')
            continue
        template = f"Prefabs/Racing/Obstacle/Obstacle_{kind}"
        if thing["what"] == "oncoming":
            add(f"{kind}_{number}", f"{template}_Unharmed", x, z,
                inside=f'<RacingObstacleCtrl travel="0 0 {-ONCOMING}"/>')
        elif thing["what"] == "standing":
            add(f"{kind}_{number}", f"{template}_Unharmed", x, z, ' angles="0 180 0"')
        elif thing["what"] == "crossing":
            travel = numbers(-CROSSING if x > 0 else CROSSING, 0, 0)
            add(f"{kind}_{number}", template, x, z, inside=f'<RacingObstacleCtrl travel="{travel}"/>')
        else:
            add(f"{kind}_{number}", template, x, z)
        if thing is burning:
            lines.append(f'  <object name="Fire" template="Prefabs/Racing/Effect/Effect_Fire01" '
                         f'position="{numbers(x, 1, z + 0.8)}" active="false">\n'
                         f'    <RacingEffectCtrl parentObstacle="/{kind}_{number}"/>\n  </object>')
    for thing in things:
        if thing["what"] in ("obstacle", "standing") and thing["kind"] in heavy:
            x, half = -float(thing["x"]), float(thing["half"])
            left, right = max(x - half, -LANES), min(x + half, LANES)  # no paint on the kerb
            add("LeadOut", "Prefabs/Racing/Effect/LeadOut", (left + right) / 2, float(thing["z"]),
                f' scale="{numbers((right - left) / 2, 1, 1)}"')
    for good in (thing for thing in things if thing["kind"] in ("ShangPo", "JiaSuDai")):
        add("LeadIn", "Prefabs/Racing/Effect/LeadIn", -float(good["x"]), float(good["z"]))
    ramps = [thing for thing in things if thing["kind"] == "ShangPo"]
    for ramp in ramps:
        add("FireRing", "Prefabs/Racing/Effect/FireRing", -float(ramp["x"]),
            float(ramp["z"]) + HIGHEST[0], height=HIGHEST[1])
    if ramps:
        add("JumpShow", "Prefabs/Racing/Effect/JumpShow", 0, float(ramps[0]["z"]) + HIGHEST[0])
    if name == "finish":
        line = next(thing for thing in things if thing["kind"] == "Pass")
        add("Cheers", "Prefabs/Racing/Effect/Cheers", 0, float(line["z"]))
        add("RunOut", "Prefabs/Racing/Effect/RunOut", 0, STAGE_LENGTH)
    return f"Bundles/Racing/Stages/{name}", lines + ["</object>"]


def opening(things):
    """The same stage as a track's first: whoever doesn't steer yet comes to no harm."""
    return [
        thing for thing in things
        if thing["what"] == "runner" or float(thing["z"]) > FREE_START or abs(float(thing["x"])) -
        float(thing["half"]) > FREE_HALF
    ]


def speed_zones(gains, limit):
    lines = [f'    <trackSpeedElements speedLimit="{limit}">']
    lines += [f'      <TrackSpeedElement trackIndex="{piece}" speedAdd="{gain}"/>' for piece, gain in gains.items()]
    return [*lines, "    </trackSpeedElements>"]


def crowd(thing, x, z):
    """It faces the road."""
    people = int(thing["scale"])
    return (f'  <object name="Crowd" position="{numbers(x, 0.1, z)}" angles="0 {90 if x < 0 else -90} 0">'
            f'<RoadCrowd cast="@Prefabs/Racing/Crowd" people="{people}" length="{numbers(people * 1.7)}"/>'
            '<AudioSource clip="Audios/world/crowd_cheer" volume="0.5" spatial="true"/></object>')


def sight(name, things):
    lines = ["<object>"]
    for thing in things:
        x, z = -float(thing["x"]), float(thing["z"])
        if thing["what"] == "crowd":
            lines.append(crowd(thing, x, z))
            continue
        lines.append(f'  <object name="Thing" template="{thing["what"]}" position="{numbers(x, float(thing["y"]), z)}" '
                     f'angles="0 {thing["turn"] or 0} 0" scale="{thing["scale"]}">')
        if "props/vehicles/" in thing["what"] and float(thing["y"]) > 1:
            lines.append('    <node name="VehicleShadow" active="false"/>')  # it would hang in the air
        if thing["spin"]:
            lines.append(
                f'    <node name="{thing["spin"]}"><RotationController speedX="0" speedY="0" speedZ="50"/></node>')
        if thing["speed"]:
            lines.append(f'    <RoadTraveller speed="{thing["speed"]}" startsAhead="{thing["ahead"]}"/>')
        lines.append("  </object>")
    return f"Bundles/Racing/Sights/{name}", lines + ["</object>"]


def profile(percents, count):
    """The slope at the beginning of each of so many sections. Each percentage holds in one place, and they come by turns."""
    slopes = []
    for section in range(count):
        place, share = divmod(section * SECTION / HILL, 1)
        before, after = (percents[(int(place) + k) % len(percents)] for k in (0, 1))
        slopes.append((before + (after - before) * share) / 100)
    return slopes


def journey(legs, length, slide, winding):
    """Each land's pieces by turns, and its sights evenly spread. `length` is the track's, in sections."""
    sections, slopes, sights, lights, weathers = [], [], [], [], []
    for number, leg in enumerate(legs):
        land, first = leg["land"], len(sections)
        last = first + round(float(leg["metres"]) / SECTION)
        if number == len(legs) - 1:
            last = length + RUN_OUT if length else last
        if number > 0:
            sections.append(f'{legs[number - 1]["land"]}_{land}')
        pieces = len(list((CONTENT / "art/props/racing").glob(f"road_{land}_?.glb")))
        sections += [f"{land}_{place % pieces + 1}" for place in range(last - len(sections))]
        if leg["weather"]:
            weathers.append((first, last, leg["weather"]))
        if lights and (lights[-1][1], leg["light"]) == ("Night", "Dawn"):
            lights.append((first, "Daybreak"))  # half of the one and of the other would be a murky grey
        if leg["light"]:
            lights.append(((first + last) // 2, leg["light"]))
        slopes += profile([float(percent) for percent in leg["slopes"].split()], last - first)
        seen = min(last, length) if length else last
        names = leg["sights"].split()
        for order, name in enumerate(names):
            place = first + 1 + round((order + 0.5) * (seen - first - 2) / len(names))
            while name.startswith("petrol") and sections[place] != f"{land}_3":  # which has room for it
                place += 1
            sights.append((place, name))
    streets = [place for place, section in enumerate(sections) if section[:-1] in ("town_", "avenue_")]
    sights += [(place, f"{what}_{place % 3 + 1}") for place in streets for what in ("traffic", "passers")]
    walks = [place for place, section in enumerate(sections) if section[:-1] in ("coast_", "lanes_", "quay_")]
    sights += [(place, "passers_3") for place in walks[::3]]
    sights.append((0, "start"))
    if not length:  # it begins anew
        sections[0] = f'{legs[-1]["land"]}_{legs[0]["land"]}'
    for place in range(1, len(slopes)):
        slopes[place] = max(slopes[place], slopes[place - 1] - CREST)
    # Sharper bends pull no harder.
    lines = [
        f'    <journey slide="{numbers(float(slide) / float(winding))}" winding="{winding}" '
        f'route="{" ".join(leg["land"] for leg in legs) if length else ""}"', f'        slopes="{numbers(*slopes)}">',
        "      <sections>"
    ]
    lines += [f"        <item>@Bundles/Racing/Prefabs/road_{section}</item>" for section in sections]
    lines += ["      </sections>"]
    lines += [f'      <Sight section="{place}" look="@Bundles/Racing/Sights/{name}"/>' for place, name in sights]
    lines += [
        f'      <Light section="{place}" sky="art/city/sky_{light}.json" fog="{FOG[light]}"/>'
        for place, light in lights
    ]
    lines += [
        f'      <Weather section="{first}" end="{last}" look="@Prefabs/Racing/Effect/{look}"/>'
        for first, last, look in weathers
    ]
    return [*lines, "    </journey>"]


def mission(name, bands, strips, legs):
    kind = ' infinite="true"' if name == ENDLESS else ""
    first, *others = bands[0]["stages"].split()
    if name == ENDLESS:
        openings = " ".join(f"{stage}_start" for stage in (first, *others))
        bands = [{**bands[0], "stages": openings}, {**bands[0], "from": "2"}, *bands[1:]]
    else:
        bands = [{**bands[0], "stages": " ".join([f"{first}_start", *others])}]
    lines = [f'<object name="{name}">', f'  <RacingCtrl skyline="/Skyline"{kind} settlementIntervalPass="{SALUTE}">']
    for level, band in enumerate(bands, 1):
        lines += [
            f'    <RacingStageElement index="{band["from"]}" stageLevel="Level_{min(level, 3)}">', "      <stageList>"
        ]
        lines += [f"        <item>@Bundles/Racing/Stages/{stage}</item>" for stage in band["stages"].split()]
        lines += ["      </stageList>", "    </RacingStageElement>"]
    if name == ENDLESS:
        lines += speed_zones(dict.fromkeys(SPEED_ZONES, 5), 88)
    else:
        stages = bands[0]["stages"].split()
        steady = round(20 / (len(stages) - 1), 1)  # from 60 to 80 by the last piece
        lines += speed_zones({piece: 4 if stage in strips else steady for piece, stage in enumerate(stages[1:], 2)}, 80)
    length = 0 if name == ENDLESS else len(bands[0]["stages"].split()) * STAGE_LENGTH // SECTION
    lines += journey(legs, length, bands[0]["slide"], bands[0]["winding"])
    skyline = f'  <object name="Skyline" layer="Layer_Scene" template="art/props/racing/skyline_{bands[0]["skyline"]}.glb"/>'
    return f"Bundles/MissionPrefabs/{name}", lines + ["  </RacingCtrl>", skyline, "</object>"]


def grouped(table, column):
    groups = defaultdict(list)
    for row in table:
        groups[row[column]].append(row)
    return groups.items()


def templates():
    """Their names, and the lines of each."""
    road = rows(HERE / "road.tsv")
    for row in rows(CONTENT / "tables/RacingCar.tsv"):
        yield car(row["name"])

    room = {thing["kind"]: float(thing["half"]) for thing in road}
    obstacles = rows(CONTENT / "tables/RacingObstacle.tsv")
    for row in obstacles:
        yield obstacle(row, room.get(row["id"], STAGE_LENGTH))
        if row["id"] in UNHARMED:
            yield obstacle(row, STAGE_LENGTH, unharmed=True)

    tracks = grouped(rows(HERE / "tracks.tsv"), "track")
    heavy = {row["id"] for row in obstacles if float(row["slowDown"]) > 15}
    firsts = {stage for name, (band, *_) in tracks for stage in band["stages"].split()[:None if name == ENDLESS else 1]}
    for name, things in grouped(road, "stage"):
        yield stage(name, things, heavy)
        if name in firsts:
            yield stage(f"{name}_start", opening(things), heavy)

    for name, things in grouped(rows(HERE / "sights.tsv"), "sight"):
        yield sight(name, things)

    legs = dict(grouped(rows(HERE / "journey.tsv"), "track"))
    strips = {thing["stage"] for thing in road if thing["kind"] == "JiaSuDai"}
    for name, bands in tracks:
        yield mission(name, bands, strips, legs[name])


if __name__ == "__main__":
    files = {CONTENT / "templates" / f"{name}.xml": HEAD + "\n".join(lines) + "\n" for name, lines in templates()}
    sys.exit(written.main(files, __doc__))
