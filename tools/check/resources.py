"""Whether the models, pictures and sounds that the tables name are in resources.tsv or ui/urls.tsv, and the files of
resources.tsv in the art."""

import functools
import json
import re
import struct
from pathlib import Path

from content import parts

GLB_HEADER, GLB_CHUNK_HEADER = 12, 8  # bytes
HOLD_SLOTS = [f"equip_{slot}" for slot in range(1, 6)]
AS_WRITTEN = "*"
PERSON = "Prefabs/NpcModel/*"


def as_written(columns):
    return dict.fromkeys(columns.split(), AS_WRITTEN)


# For each table and column, the resource paths that a cell stands for.
PATHS = {
    "Activity": as_written("bgUrl activityTitleIcon titleBG windowTitleUrl windowDescUrl weaponIcon costIcon"),
    "AdsRole": as_written("rewardIcon"),
    "Agent": as_written("scene"),
    "AgentCard": as_written("url"),
    "BlackMarketShop": as_written("rewardbgUrl url"),
    "CG": as_written("addScene"),
    "Country": {"photoF": "Flag/*", "photoY": "Flag/*"},
    "Effect": {"prefab": "particles/Scene/*"},
    "EffectUI": as_written("prefab"),
    "Emoji": {"material": "Materials/Emoji/*", "icon": AS_WRITTEN},
    "Equipment": {"Path": "Bundles/Player/Bones/*", "url": AS_WRITTEN},
    "GameItem": as_written("icon rewardIcon"),
    "GameTip": as_written("icon"),
    "HomeItem": as_written("icon rewardIcon"),
    "HomeSkill": as_written("skillUrl"),
    "Item": as_written("icon rewardIcon aniIcon acAniIcon spinicon luckyDraw rankBgIcon"),
    "Level": {"characterModel": PERSON, **as_written("scene lockIcon passIcon")},
    "Mission": as_written("getItemIcon bossicon"),
    "NewShop": {"url": "NewShopImage/*"},
    "Npc": {"prefab": PERSON, "hatted": PERSON},
    "NpcEquip": {"name": PERSON},
    "NpcProp": {"prefab": PERSON},
    "Permit": as_written("normalIcon specialIcon normalRewardBg rewardbg"),
    "PlayerRole": {"prefab": "Bundles/Player/*", "rolePhoto": AS_WRITTEN},
    "Plug": as_written("rewardUrl"),
    "Prop": {"id": "Prefabs/Props/Model/Model_*", "icon": AS_WRITTEN},
    "Pvp": as_written("scene"),
    "PvpRank": as_written("iconUrl updradeRewardIcon updradeRewardBg"),
    "PvpShop": as_written("icon bgUrl"),
    "Racing": as_written("scene icon passIcon"),
    "RacingCar": {"name": "Bundles/Racing/Cars/*_Game", "carUIPath": "Prefabs/Racing/CarModel/UI/*",
                  **as_written("modeIcon icon rewardBgIcon")},
    "RacingObstacle": {"id": "Prefabs/Racing/Obstacle/Obstacle_*"},
    "Role": as_written("headUrl signUrl"),
    "Scene": as_written("name"),
    "SceneProp": {"prefab": "Prefabs/PropModel/*", "hitClip": "Audios/*"},
    "SevenDay": as_written("url"),
    "Shop": as_written("icon bgUrl buttonIcon"),
    "SugarShop": as_written("rewardUrl"),
    "Target": as_written("scene"),
    "Theatres": as_written("scene"),
    "TowerDefense": as_written("scene"),
    "Vehicle": {"model": "Prefabs/VehicleModel/*", "audio": "Audios/*"},
    "WantedMan": {"preview": PERSON, **as_written("photo npcphoto")},
    "Weapon": {"name": "Bundles/Weapons/Game/*_Game Bundles/Weapons/Shop/*_Shop Bundles/Weapons/Home/*_Home "
                       "Bundles/Weapons/Prop/*_Prop",
               "icon": "GunImage/*", "getrewardIcon": "GunImage/*", "shootClip": "Audios/Gun/*",
               **as_written("numberUrl scopeIcon rewardIcon")},
}
LOOKS_LIKE_A_PATH = re.compile(r"ui://|\w/[a-z]\w*[a-z]")


def paths_of(cell, patterns):
    for name in filter(None, re.split("[|,]", cell)):
        for pattern in patterns.split():
            yield name if name.startswith("ui://") else pattern.replace("*", name)


def named_by_tables(content):
    for table, columns in PATHS.items():
        for row in content[table]:
            for column, patterns in columns.items():
                yield from ((row, path) for path in paths_of(row[column], patterns))
    for row in content["Npc"]:
        has_dossier = not row.prefab.startswith("zombie") and not find_file(content, f"ghosts/{row.prefab}.glb")
        if has_dossier:
            yield from ((row, f"NpcHeadImage/{row.id}_{variant}") for variant in (1, 2))
    for row in content["NpcProp"]:
        for column in HOLD_SLOTS:
            clips = row[column].partition(",")[2]
            yield from ((row, clip) for clip in paths_of(clips, AS_WRITTEN))


def named_by_managers(content):
    for manager in content.managers.values():
        pattern = "GunImage/*" if manager.name == "CardMgr" else AS_WRITTEN
        for element in manager.root.iter():
            for attribute, value in element.attrib.items():
                if attribute.lower().endswith("url"):
                    yield from ((manager, path) for path in paths_of(value, pattern))


@functools.cache
def names_inside(path):
    """A model's nodes and clips, or a table's rows."""
    data = path.read_bytes()
    if path.suffix != ".glb":
        return {line.split("\t")[0] for line in data.decode().splitlines()}
    (length,) = struct.unpack_from("<I", data, GLB_HEADER)
    model = json.loads(data[GLB_HEADER + GLB_CHUNK_HEADER:][:length])
    return {entry.get("name") for entry in model.get("nodes", []) + model.get("animations", [])}


def find_file(content, name):
    return next(filter(Path.exists, (content.folder / "art" / name, content.folder / name)), None)


def check_named_resources(content):
    addresses = find_file(content, "ui/urls.tsv")
    known = {*content.resources.by_id, *(names_inside(addresses) if addresses else ())}
    for place, path in [*named_by_tables(content), *named_by_managers(content)]:
        is_template = find_file(content, f"templates/{path}.xml")
        place.expect(path in known or is_template, f"resources.tsv has no {path}")


def check_listed_files(content):
    for row in content.resources:
        row.expect(content.resources.get(row.resource) is row, f"{row.resource} stands twice")
        for entry in parts(row.file):
            name, _, inner = entry.partition("#")
            path = find_file(content, name)
            if row.expect(path, f"there is no file {name}") and inner:
                row.expect(inner in names_inside(path), f"{name} holds no {inner}")


def check_tables_agree_with_the_art(content):
    if skeleton := find_file(content, "people/clips.glb"):
        for row in content["NpcProp"]:
            for node in filter(None, (row[column].partition(",")[0] for column in HOLD_SLOTS)):
                row.expect(node in names_inside(skeleton), f"the skeleton has no node {node}")
    if catalogue := find_file(content, "weapons/weapons.json"):
        made = {weapon["name"].capitalize(): weapon for weapon in json.loads(catalogue.read_bytes())}
        for row in content["Weapon"]:
            row.expect(row.id == str(made[row.name]["id"]), "has another id in weapons.json")
        for row in content["WeaponParts"]:
            for column, value in made[row.id].get("parts", {}).items():
                row.expect(row[column] == value, f"weapons.json says that {column} is {value}")


def check_no_path_column_is_forgotten(content):
    for name, table in content.tables.items():
        for column in set(table.columns) - set(PATHS.get(name, ())) - {"price", "code"}:
            table.expect(not any(map(LOOKS_LIKE_A_PATH.search, table.column(column))),
                         f"{column} holds paths: add it to PATHS in tools/check/resources.py")
