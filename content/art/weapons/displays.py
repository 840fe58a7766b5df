#!/usr/bin/env python3
"""Writes the templates of the weapons as the menus show them, and of their fittings. Run it after weapons.json changed."""
import json
import math
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
TEMPLATES = HERE.parent.parent / "templates"
sys.path.append(str(HERE.parent))
from shared import glb_file, written

LEVELS = range(6)

SCALE = 3  # of a weapon on its stand
CAMERA_Z = -5
SIDE_VIEW = 90  # yaw: muzzle to the right, the bolt towards the viewer
# Half the picture's width at a metre from the camera. Prefabs/GunCamera shows at least that much.
HALF_WIDTH = math.tan(math.radians(28 / 2)) * 16 / 9
SHORTEST = 0.6  # metres: anything shorter is nearly as tall as long, and is framed as if it had this length
MUZZLE_ROOM = 0.1  # metres kept free for what is screwed onto the barrel

# The poses that show the whole weapon: its pitch and yaw, and its share of the picture's width.
WHOLE_VIEWS = {
    "GetGun": (-7, 104, 0.86),
    "BlueGunRecom": (-12, 108, 0.86),
    "GunRecom": (-8, 105, 0.86),
}

# The close-up of each part: its mount point, the weapon's yaw, and how far the point is from the camera.
CLOSE_UPS = {
    "ammo": ("ammo", 110, 2.8),
    "body": ("body", 105, 3.8),
    "grip": ("grip", 70, 3.3),
    "clip": ("clip", 100, 3.1),
    "muzzle": ("muzzle", 115, 3.9),
    "scope": ("scope", 60, 2.7),
    "muffler": ("muzzle", 115, 3.9),
}
# By which share of half the picture's width the muzzle stands right of its middle, so that most of the gun stays in it.
MUZZLE_ASIDE = 0.25

# From where a new fitting slides onto its mount point.
ARRIVALS = {"Scopes": "0 0.06 0", "Muzzles": "0 0 0.08", "Ammos": "0 0.04 0"}


def text(*numbers):
    return " ".join(f"{round(number, 3) + 0:g}" for number in numbers)


def mirrored(point):
    """The art is right-handed, the game's world left-handed."""
    return -point[0], point[1], point[2]


def node_places(model):
    file, _ = glb_file.read(HERE / f"{model}.glb")
    return {node.get("name"): node.get("translation", (0, 0, 0)) for node in file["nodes"]}


def effect_nodes(weapon):
    """The node in the middle of a part. A launcher has the rocket at its mouth, and its sights on the tube."""
    nodes = {part: f"{part}_effect" for part in ("muzzle", "ammo", "scope")}
    if weapon["kind"] == "launcher":
        nodes.update(ammo=nodes["muzzle"], scope="body")
    return {part: node for part, node in nodes.items() if node in node_places(weapon["name"])}


def close_up(weapon, part):
    """The pose of the weapon that brings the part into the middle of the picture."""
    mount, yaw, distance = CLOSE_UPS[part]
    node = effect_nodes(weapon).get(mount)
    point = node_places(weapon["name"])[node] if node else weapon["points"].get(mount, weapon["middle"])
    x, y, z = (SCALE * (a - b) for a, b in zip(mirrored(point), mirrored(weapon["middle"])))
    sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
    aside = MUZZLE_ASIDE * HALF_WIDTH * distance if mount == "muzzle" else 0
    position = text(aside - (x * cos + z * sin), -y, CAMERA_Z + distance - (z * cos - x * sin))
    return f'    <{part}Info pos="{position}" rot="0 {yaw} 0" scale="{SCALE}"/>'


def half_length(weapon):
    return max(weapon["length"], SHORTEST) * SCALE / 2


def list_distance(weapon):
    """Of the gun list's camera: as near as it can be while the weapon turns about its middle."""
    return (half_length(weapon) + MUZZLE_ROOM * SCALE) / math.sin(math.atan(HALF_WIDTH))


def whole_view(weapon, pose):
    """The place at which butt and muzzle are equally far from the picture's edges."""
    pitch, yaw, share = WHOLE_VIEWS[pose]
    sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
    reach = share * HALF_WIDTH
    distance = half_length(weapon) * sin / reach
    x = half_length(weapon) * cos * reach
    camera_z = -list_distance(weapon) if pose == "GunRecom" else CAMERA_Z
    return f'{pose}Trans="{text(x, 0, camera_z + distance)}" {pose}Angles="{pitch} {yaw} 0"'


def weapon_templates(weapon):
    name = weapon["name"].capitalize()
    shows_cartridge = weapon["kind"] != "launcher"
    mounts = " ".join(f'{mount}Point="**/{mount}"' for mount in weapon["points"] if mount != "ammo" or shows_cartridge)
    pointed_at = effect_nodes(weapon) | ({"ammo": "ammo"} if shows_cartridge and "ammo" in weapon["points"] else {})
    effects = " ".join(f'{part}EffectPoint="**/{node}"' for part, node in pointed_at.items())
    offset = text(*(-number for number in mirrored(weapon["middle"])))
    close_ups = "\n".join(close_up(weapon, part) for part in CLOSE_UPS)
    whole_views = "\n      ".join(whole_view(weapon, pose) for pose in WHOLE_VIEWS)
    yield f"Bundles/Weapons/Shop/{name}_Shop", f"""<object name="{name}_Shop">
  <object name="model" template="art/weapons/{weapon['name']}.glb#gun" position="{offset}">
    <node name="frame"><GunBody/></node>
  </object>
  <ShopItemSetting id="{weapon['id']}" aniMoveTime="0.6"
      {whole_views}
      gunCurve="0:0 0.3:0.6 0.65:0.94 1:1" cameraCurve="0:0 0.2:0.1 0.8:0.9 1:1"
      {mounts}
      {effects}>
    <gunCameraInfo pos="{text(0, 0, -list_distance(weapon))}"/>
    <originInfo rot="0 {SIDE_VIEW} 0" scale="{SCALE}"/>
{close_ups}
  </ShopItemSetting>
</object>"""
    yield f"Bundles/Weapons/Home/{name}_Home", f"""<object name="{name}_Home" template="Bundles/Weapons/Shop/{name}_Shop">
  <ShopItemSetting><originInfo rot="0" scale="1"/></ShopItemSetting>
</object>"""


def fitting(folder, name, component):
    return f"Prefabs/Shop/{folder}/{name}", f"""<object template="art/weapons/parts/{name}.glb">
  <{component}/>
  <WeaponComponetCtrl arrivesFrom="{ARRIVALS[folder]}"/>
  <TweenAnimation duration="0.3" ease="InCubic" realTime="true"/>
</object>"""


def templates():
    """Their names and contents."""
    for weapon in json.loads((HERE / "weapons.json").read_text()):
        if weapon.get("id") and "points" in weapon:
            yield from weapon_templates(weapon)
    for level in LEVELS:
        yield fitting("Scopes", f"scope_{level}", 'GunScope m_Renderer="**/tube" mr_JingPian="**/lens"')
        yield fitting("Muzzles", f"muzzle_{level}", 'GunMuzzle fireEffectPoint="**/fire_point"')
        yield fitting("Ammos", f"ammo_{level}", "GunAmmo")
    yield fitting("Muzzles", "muffler_1", 'GunMuffler fireEffectPoint="**/fire_point"')


if __name__ == "__main__":
    head = "<!-- Written by art/weapons/displays.py. -->"
    sys.exit(written.main({TEMPLATES / f"{name}.xml": f"{head}\n{body}\n" for name, body in templates()}, __doc__))
