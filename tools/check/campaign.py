"""Missions, their texts, and the people and things in them."""

import re

from content import Place, parts

CHAPTERS = range(1, 5)
LEVELS_PER_CHAPTER = 40
LAST_STORY_LEVEL = 35  # those above are the bosses

# With `roleShow` a level opens with the lead's own cut-scene for its scene (PlayerRoleMgr::GetRoleCGId).
ROLE_CUT_SCENES = {f"CJ_{district}_{light}": [str(first + role) for role in range(5)]
                   for district, first in (("01", 1008), ("02", 1003)) for light in ("Sunny", "Night")}

NUMBER = r"-?\d*\.?\d+"
VECTOR = ",".join([NUMBER] * 3)
BOX, SPHERE, CAPSULE = rf"{VECTOR}\|{VECTOR}", rf"{VECTOR}\|{NUMBER}", rf"{VECTOR}\|{NUMBER}\|{NUMBER}"
HIT_SHAPES = {"hips": BOX, "spine": BOX, "neck": BOX, "egg": BOX, "head": SPHERE, "atkCollider": SPHERE}


def check_texts(content):
    for row in content.texts.values():
        row.expect(" & " not in row.EN, "an & is shown as a line break")


def check_chapters(content):
    missions = content["Mission"]
    for chapter in CHAPTERS:
        missions.has_rows(" ".join(f"Main_{chapter:02}_{level:02}" for level in range(1, LEVELS_PER_CHAPTER + 1)))
        missions.expect(any(row.id.startswith(f"Special_{chapter:02}_") for row in missions),
                        f"chapter {chapter} has no money mission")
    missions.expect(sum("Photo" in row.id and row.flag("open") for row in missions) >= 3,
                    "fewer than three photo missions are open")


def check_missions(content):
    for row in content["Mission"]:
        row.expect(re.fullmatch(r"(Coin|Diamond|Token),\d+", row.rewards), f"bad rewards '{row.rewards}'")
        row.expect(row.number("damage") >= 1, "with damage below 1 its targets have no hit points")
        row.names_rows("WantedMan", *parts(row.wantedManId))
        row.plays_cut_scenes(row.cg)
        row.expect((content.folder / f"templates/Bundles/MissionPrefabs/{row.level}.xml").exists(), "has no level")
        level = content["Level"].get(row.level)
        is_boss = row.id.startswith("Main") and int(row.id[-2:]) > LAST_STORY_LEVEL
        if row.expect(level, f"Level has no row '{row.level}'") and is_boss:
            level.expect(1 <= level.number("whichMission") <= LAST_STORY_LEVEL, "whichMission is no story level")
    for row in content["ExMission"]:
        row.expect(row.missionType == "Main" and row.missionId in content["Mission"], "names no main mission")
    for row in content["Theatres"]:
        row.names_rows("Level", row.prefab)


def check_no_level_is_forgotten(content):
    """The game finds a level only through its rows, and would never say that one has none."""
    missions = {row.level for row in content["Mission"]}
    for row in content["Level"]:
        row.expect(row.id in missions, f"no mission plays {row.id}: it needs a row in Mission.tsv, too")
    named = {cell for name, table in content.tables.items() if name != "Mission" for row in table for cell in row.cells.values()}
    for path in content.folder.glob("templates/Bundles/MissionPrefabs/*.xml"):
        if path.stem != "Example":
            Place(content, path).expect(path.stem in named, "no table names it, so nobody can play it. A mission needs a row in "
                                                            "Level.tsv and one in Mission.tsv")


def check_levels(content):
    content["Level"].columns_name_texts("name desc title tip bossName")
    for row in content["Level"]:
        row.names_texts(f"{row.id}_name", f"{row.id}_desc", f"{row.id}_title")
        row.names_rows("WantedMan", row.wantedManId)
        row.plays_cut_scenes(row.cgStart, row.cgEnd)
        if row.flag("roleShow") and not row.cgStart:
            row.plays_cut_scenes(*ROLE_CUT_SCENES.get(row.scene, []))
        row.names_rows("Weapon", row.trialWeapon)
        row.expect(row.scene in content.playable_scenes(), f"there is no scene {row.scene}")


def check_rows_that_code_names(content):
    content["Npc"].has_rows("101 151 152 153 154 155 282 283 286 287 288 290 451 452 453 454 501 502")
    content["NpcProp"].has_rows("101 102 105 109 117 120 221 222 223 224")
    content["NpcCollider"].has_rows("501")
    content["Vehicle"].has_rows("103 150")
    content["WantedMan"].has_rows("1001")
    content["Role"].has_rows("19")
    content["CG"].has_rows("201 1003 1004 1005 1006 1007 1008 1009 1010 1011 1012")
    tips = [*range(1, 10), *range(12, 16), 18, 20, *range(23, 32), *range(36, 39)]
    content["GameTip"].has_rows(" ".join(f"tip{number:03}" for number in tips))


def check_dossiers_and_scenery(content):
    content["WantedMan"].columns_name_texts("name occupation desc")
    content["GameTip"].columns_name_texts("title info")
    content["Role"].columns_name_texts("name desc identity organization")
    for row in content["Role"]:
        row.expect(re.fullmatch(r"([01](\|[01]){3})?", row.range), "range needs four flags, or none")
    for row in content["CG"]:
        row.expect(row.id.isdigit(), "the id must be a number")
        row.expect(row.addScene in ["", *content["Scene"].column("name")], f"there is no scene {row.addScene}")
    for row in [*content["SceneProp"], *content["Vehicle"]]:
        row.expect(int(row.id) // 100 == row.number("category"), "the category must be the hundreds of the id")


def check_people(content):
    weapons = {row.name for row in content["Weapon"] if row.weaponType != "Camera"}
    held = {row.name for row in content["NpcProp"] if row.flag("pvp")}
    content["NpcProp"].expect(weapons == held, f"the pvp rows and the weapons differ in {sorted(weapons ^ held)}")
    for row in content["NpcProp"]:
        for column in (f"equip_{slot}" for slot in range(1, 6)):
            row.expect(not row[column] or row[column].count(",") == 1, f"{column} needs a node, a comma and clips")
    for row in content["NpcCollider"]:
        for column in content["NpcCollider"].columns[1:]:
            row.expect(re.fullmatch(HIT_SHAPES.get(column, CAPSULE), row[column]), f"{column} has the wrong shape")


def check_campaign_managers(content):
    for manager in filter(None, map(content.managers.get, ("MissionsManager", "PhotoMgr", "ParameterManager"))):
        for element in manager.root.iter():
            manager.names_texts(*map(element.get, ("lang_key", "identity", "group", "key")))
            manager.names_rows("Mission", *re.findall(r"Photo_\d\d_\d\d", " ".join(element.attrib.values())))
