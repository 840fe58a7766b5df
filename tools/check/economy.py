"""The arsenal, shops, items, roles, home base, sign-in and game pass."""

import re
from collections import defaultdict

from constants import number
from content import integers, parts

UPGRADE_STEPS = 5
WEAPON_CLASSES = "Sniper Rpg Sling Camera Shotgun Rifle Pistol".split()
WEAPON_PARTS = sorted("muffler muzzle ammo body grip scope clip".split())
UPGRADE_COSTS = "coinCost diamondCost tokenCost waitTime accCost".split()
# Where each figure's bar ends in the windows.
BARS = {figure: number(f"Max_{figure[0].upper()}{figure[1:]}")
        for figure in ("damage", "range", "stability", "zoomLevels", "clipSize", "reloadTime")}
# What a mission asks for, and the weapon's figure that answers it.
DEMANDS = {"damage": "damage", "range": "range", "stability": "stability", "clipSize": "clipSize",
           "maxZoom": "zoomLevels"}
# Those for coins that carry a player through the campaign, in their order.
CAMPAIGN_RIFLES = "101 102 105 106 109 110 112 113".split()
# How far a scope magnifies at each level of the part, whatever the weapon: see FOVMin in ConstsHelper.h.
SCOPE_ZOOMS = [2.5, 4.5, 6, 7.5, 10.5, 13.5]
ALWAYS_BEST_SCOPE = ("205", "301")
ZOOM_EXEMPTION = "3"
ARMOUR_BONUSES = "up_hp_percent up_hp up_attack up_defense_percent up_defense up_CriDamage".split()
SKILLS = ("HpUp SniperReloadTime SniperClip SniperFiringInterval SniperSightShake PistolRifleReloadTime AimAssist "
          "BulletDrop WildSpeed BulletLineHide").split()
TEXT_COLUMNS = {
    "Equipment": "equipName equipTitle", "PlayerRole": "name", "Item": "name", "GameItem": "name", "HomeItem": "name",
    "HomeSkill": "name desc", "WorkBench": "desc", "BlackMarketShop": "title", "Shop": "name desc descForWin",
    "NewShop": "name desc", "SugarShop": "title", "Activity": "title titleDesc windowDesc", "Prop": "desc",
}


def steps(cell):
    return [float(part) for part in cell.split("/")] if cell else [0.0] * UPGRADE_STEPS


def coins(weapon):
    return integers(weapon.price, "/")[0]


def diamonds(weapon):
    return integers(weapon.price, "/")[1]


def is_rifle(weapon):
    return weapon.id.startswith("1")


def upgrades_of(content, weapon):
    return [row for row in content["WeaponUpgrade"] if row.gunID == weapon.id]


def fully_upgraded(content, weapon):
    upgrades = [row for row in upgrades_of(content, weapon) if row.category != "muffler"]
    return {figure: weapon.number(figure) + sum(sum(steps(row[figure])) for row in upgrades) for figure in BARS}


def check_economy_texts(content):
    for table, columns in TEXT_COLUMNS.items():
        content[table].expect(len(content[table]), "has no rows")
        content[table].columns_name_texts(columns)


def check_weapons(content):
    weapons = content["Weapon"]
    weapons.has_rows("101 104 108 109 201 202 205 208 301")
    for column in ("name", "sort"):
        weapons.expect(len(set(weapons.column(column))) == len(weapons), f"two weapons share a {column}")
    for row in weapons:
        row.expect(coins(row) + diamonds(row) > 0, "would be given away")
        row.expect(not 0 < coins(row) < 10, "a coin price below 10 counts as none")
        row.expect(row.weaponType in WEAPON_CLASSES, f"there is no weapon class {row.weaponType}")
        row.expect(1 <= row.number("level") <= 4, "belongs to no chapter")
        row.names_rows("WeaponParts", row.name)
        categories = sorted(upgrade.category for upgrade in upgrades_of(content, row))
        row.expect(row.weaponType == "Camera" or categories == WEAPON_PARTS, "needs an upgrade row for each part")
        for figure, value in fully_upgraded(content, row).items():
            row.expect(0 <= value <= BARS[figure], f"{figure} ends at {value}, its bar at {BARS[figure]}")
    for row in content["WeaponParts"]:
        for column in ("muzzlePosition", "muzzleScale", "scopeUIPosition"):
            row.expect(len(parts(row[column])) == UPGRADE_STEPS + 1, f"{column} needs a vector for each level")


def check_upgrades(content):
    for row in content["WeaponUpgrade"]:
        row.names_rows("Weapon", row.gunID)
        for column in [*BARS, *UPGRADE_COSTS]:
            row.expect(len(steps(row[column])) == UPGRADE_STEPS, f"{column} needs {UPGRADE_STEPS} numbers")
        for price, wait, hurry in zip(steps(row.coinCost), steps(row.waitTime), steps(row.accCost)):
            row.expect(int(wait * 0.75) < 1 or min(price, hurry) >= 1, "waits without a price to end the wait")


def check_zoom_is_true(content):
    for row in content["Weapon"]:
        added = [steps(upgrade.zoomLevels) for upgrade in upgrades_of(content, row)]
        zooms = [row.number("zoomLevels") + sum(sum(part[:level]) for part in added)
                 for level in range(UPGRADE_STEPS + 1)]
        is_fixed = row.id in ALWAYS_BEST_SCOPE
        true_zooms = SCOPE_ZOOMS[-1:] * len(SCOPE_ZOOMS) if is_fixed else SCOPE_ZOOMS
        row.expect(zooms == true_zooms, f"promises the zooms {zooms}, its scope gives {true_zooms}")
        row.expect(is_fixed or ZOOM_EXEMPTION not in parts(row.excludeProperty), "would pass any demand for zoom")
    for row in content["WeaponUpgrade"]:
        row.expect(row.category == "scope" or not any(steps(row.zoomLevels)), "only a scope adds zoom")
    demands = [int(zoom) for zoom in SCOPE_ZOOMS]
    for row in content["Mission"]:
        row.expect(row.number("maxZoom") in [0, *demands], f"maxZoom names a scope's level by one of {demands}")


def check_weapons_on_offer(content):
    weapons = content["Weapon"]
    first, first_for_diamonds = weapons.get("101"), weapons.get("104")
    first.expect(coins(first) and not diamonds(first), "must cost coins only")
    first_for_diamonds.expect(diamonds(first_for_diamonds), "must cost diamonds")
    for chapter in "1234":
        own = [row for row in weapons if row.level == chapter]
        weapons.expect(coins(list(filter(is_rifle, own))[0]), f"chapter {chapter} must open with a rifle for coins")
        offers = [row for row in own if row.flag("use") and not coins(row)]
        weapons.expect(offers and is_rifle(min(offers, key=lambda row: row.number("damage"))),
                       f"chapter {chapter} has no rifle for diamonds to recommend")


def check_a_new_rifle_beats_the_old_one(content):
    rifles = [content["Weapon"].get(rifle) for rifle in CAMPAIGN_RIFLES]
    for old, new in zip(rifles, rifles[1:]):
        best = fully_upgraded(content, old)
        for figure in ("damage", "range"):
            new.expect(new.number(figure) >= best[figure], f"its {figure} is less than {old.name}'s with all parts")


def check_most_missions_ask_for_nothing_new(content):
    missions = [row for row in content["Mission"] if row.id.startswith("Main")]
    rises = sum(any(row.number(demand) > before.number(demand) for demand in DEMANDS)
                for before, row in zip(missions, missions[1:]))
    content["Mission"].expect(2 * rises < len(missions), f"{rises} of {len(missions)} missions begin at the workbench")


def check_coins_can_win_every_mission(content):
    rifles = [(row.number("level"), fully_upgraded(content, row))
              for row in content["Weapon"] if is_rifle(row) and coins(row)]
    for row in content["Mission"]:
        kind, chapter, *_ = row.id.split("_")
        if kind in ("Main", "Special"):
            within_reach = [figures for level, figures in rifles if level <= int(chapter)]
            row.expect(any(all(figures[figure] >= row.number(demand) for demand, figure in DEMANDS.items())
                           for figures in within_reach), "asks for more than any rifle for coins can have")


def check_armour(content):
    armour = content["Equipment"]
    armour.has_rows("1 3 5 6 12 13 101 104 201 205 301 302 406 414")
    suits = defaultdict(list)
    for row in armour:
        slot = int(row.id) // 100
        row.expect(slot <= 4 and row.quality in list("0123"), "bad slot or quality")
        row.expect(slot == 4 or row.Path, "has no model")
        row.pays(row.RewardCode, several=False)
        for column in ("cost_token", "cost_Diamond"):
            row.expect(len(parts(row[column], "/")) == UPGRADE_STEPS, f"{column} needs {UPGRADE_STEPS} prices")
        for index, column in enumerate(ARMOUR_BONUSES):
            values = steps(row[column])
            row.expect(len(values) == UPGRADE_STEPS + 1 and any(values) == all(values),
                       f"{column} needs a value for each level, all or none of them 0")
            row.expect(any(values) or index != row.number("mainPermit"), "lacks its main attribute")
        for extra in parts(row.Extra, ","):
            row.expect(re.fullmatch(r"[0-5]/[0-6]/\d+", extra), f"bad extra attribute {extra}")
        if row.Series != "-1":
            suits[row.Series].append(slot)
    for series, slots in suits.items():
        armour.expect(series in list("34567") and sorted(slots) == [0, 1, 2, 3],
                      f"suit {series} needs one piece for each of the four slots")


def check_roles(content):
    roles = content["PlayerRole"]
    roles[0].expect(roles[0].lockType == "Free", "the first role must be free")
    for row in roles:
        row.expect(row.lockType in (("Free",) if row.price == "0" else ("Coin", "Diamond")), "bad price")
        row.expect(re.fullmatch(r"([0-3]_-?[\d.]+%)?", row.buff), f"bad buff {row.buff}")
        row.names_texts(row.buff and f"role0{row.id}_buff")

    content["AdsRole"].counts("id", 0, 4)
    *rungs, top = content["AdsRole"]
    for row in rungs:
        row.pays(row.code, "Item Equipment", several=False)
    top.expect(len(parts(top.code)) == len(parts(top.rewardIcon)) == 3, "needs three roles and three pictures")
    top.expect(set(parts(top.code)) <= {f"Role_{row.id}" for row in roles}, "names a role that doesn't exist")


def check_items(content):
    content["Item"].has_rows("Diamond Coin Power Ticket Token AirdropBox LuxuryBox Candy")
    content["GameItem"].has_rows("Bullet Shield Gps")
    content["HomeItem"].has_rows("BlackCoin Friend Chip NetCard")
    for row in content["MailReward"]:
        family = {"Item": 1, "Weapon": 2, "Equipment": 3}.get(row.Name)
        if row.expect(int(row.id) // 100 == family, "the id's hundreds don't fit the Name"):
            row.names_rows(row.Name, row.itemId)
    for row in content["Prop"]:
        row.expect((row.propType == "-1") == (not row.desc), "needs a text exactly when it has a tip")


def check_home_base(content):
    skills, bench = content["HomeSkill"], content["WorkBench"]
    skills.expect(skills.column("type") == SKILLS, "must hold the ten skills in order")
    for row in skills:
        row.expect("{0}" in content.texts[row.desc].EN, "its description doesn't show its value")
        row.pays(row.unlockPrice, "Item", several=False)
        for column in ("upgradePrice", "upgradePrice2"):
            prices = parts(row[column], "/")
            row.expect(len(prices) == len(steps(row.data)) - 1, f"{column} needs a price for each step")
            row.names_rows("Item", *(price.split("_")[0] for price in prices))

    bench.counts("level", 0)
    unlocks = [row.flag("unlockSkill") for row in bench]
    bench.expect(sum(unlocks) == len(SKILLS) and not unlocks[0], "the levels above 0 must unlock each skill once")
    for row in bench[:-1]:
        row.pays(row.upgradePrice, "HomeItem")
    bench[-1].expect(not bench[-1].upgradePrice, "the last level must have no price")

    for row in content["BlackMarketShop"]:
        row.pays(row.rewardCode, several=False)
        row.expect(row.number("getPrice") > 0 and row.number("getTime") and 1 <= row.number("rewardLevel") <= 3,
                   "bad price, limit or level")


def check_shops(content):
    shop = content["Shop"]
    shop.has_rows("15 16 18 19 20 21 25 71 89 90 91 93")
    for row in [*shop, *content["NewShop"]]:
        row.pays(row.code)
        means = ["Ads", "Diamond", "Free"] + (["Coin"] if row.category == "Prop" else [])
        row.expect(row.priceType in means, f"can't be paid with {row.priceType}")
        row.expect(row.priceType in ("Ads", "Free") or row.number("price") > 0, "costs nothing")
    shop.get("71").expect(len(parts(shop.get("71").code, ",")) == 4, "needs four codes")
    for row in map(shop.get, ("18", "19")):
        row.expect(row.countType == "Day", "must be a daily offer")

    candy = content["SugarShop"]
    candy.expect(sum(row.flag("RewardType") for row in candy) == 1, "needs exactly one outfit row")
    for row in candy:
        row.pays(row.rewardCode, several=False)
        needed = int(row.getTime) if row.flag("PriceAdd") else 1
        row.expect(len(parts(row.getPrice)) == needed, f"needs {needed} prices")


def check_new_shop(content):
    shop = content["NewShop"]
    shop.has_rows("7 15 28 29 30 31 32 33")
    shop.get("7").expect(len(parts(shop.get("7").url)) == 4, "needs a picture for each chapter")
    for currency in ("Coin", "Diamond"):
        sizes = [int(row.code.split("_")[2]) for row in shop if row.category == currency and "," not in row.code]
        shop.expect(sizes and sizes == sorted(sizes), f"the {currency} packs must rise in size")
    for row in shop:
        if row.category == "Gift" and row.id not in ("29", "33"):
            row.expect(re.fullmatch(r"((Item_Coin|Item_Diamond|Weapon)\w+,)*Weapon_\w+", row.code),
                       "a gift holds coins or diamonds and ends with a weapon")
    props = {tuple(row.code.split("_")[1:3]) for row in shop if row.category == "Prop"}
    shop.expect(props == {(row.id, level) for row in content["GameItem"] for level in "123"},
                "needs three levels of each prop")


def check_ladders(content):
    content["Activity"].counts("id", 0, 3)
    content["SevenDay"].counts("id", 1, 7)
    for row in content["SevenDay"]:
        row.pays(row.code, "Item Weapon Equipment", several=False)

    content["Permit"].counts("id", 0)
    for row in content["Permit"]:
        row.expect(row.number("point") == 100 * int(row.id), "tiers lie 100 points apart")
        row.pays(row.specialReward)
        if row.normalReward:
            row.pays(row.normalReward, several=False)
        needed = 2 if row.rewardType == "1" else 1
        for column in ("specialReward", "specialIcon", "rewardbg"):
            row.expect(len(row[column].split(",")) == needed, f"{column} needs {needed} entries")

    content["PlayerExp"].counts("level", 1)
    for row in content["PlayerExp"]:
        row.expect(1 <= row.number("ExpNeed") <= 10, "must be within reach of one full bar of stamina")
        row.pays(row.Reward, "Item", several=False)


def check_rewards_in_managers(content):
    for manager in content.managers.values():
        for holder in manager.root.iter():
            for place, element in enumerate(holder):
                manager.names_texts(element.get("desc"), element.get("taskTitle"))
                if "rewardCode" in element.attrib:
                    manager.pays(element.get("rewardCode"))
                for code in element.get("RewardCodes", "").split() + element.get("upgradeList", "").split():
                    manager.pays(code, "Item HomeItem")
                if element.tag == "WeaponTrial":
                    manager.names_rows("Weapon", element.get("id"))
                elif element.tag == "ItemSnatch" and element.get("item") not in content["Item"]:
                    manager.names_rows("Weapon" if element.get("isWeapon") else "Equipment", element.get("id", "?"))
                elif element.tag == "Spin":
                    manager.expect(len(holder) == 8 and element.get("id") == str(place), "a wheel counts 0 to 7")
                    if element.get("rewardType") not in content["Item"]:
                        manager.names_rows("Weapon", element.get("rewardId", "?"))
