"""Matches, the agent mode, tower defence, target practice and racing."""

import re
import xml.etree.ElementTree as ElementTree
from collections import Counter, defaultdict

from content import integers, parts

SOLO, MULTI = "0", "1"
ENEMY, ALLIED = "0", "1"
REGIONS = list("1234")
ROOMS_OF_A_POINT = 2  # for who plays the agent mode for weeks
CARD_QUALITIES = list("012")
MANNERS_OF_DUELLISTS = 3  # quick, steady, patient: they take turns from level to level
SECONDS_FOR_THE_SLOW = 4  # that some opponents of each level let pass before they take aim
SECONDS_OF_A_WAVE = 7  # in which who needs three to find a board hits one, and often a second
MATES_ADVANTAGE = 0.82  # in hits that each side's men bear from the other's: more, and who does nothing may win
ROCKETS_LENT = 2  # to an agent before he must reload, or they end his rooms without him
COUNTRIES = 54
ROAD_PIECE = 300  # metres
NOSE = 8  # metres from a car's middle to where it touches the finish


def seeks_in_time(get, prefix="seek"):
    return 0 < float(get(f"{prefix}DurationMin")) <= float(get(f"{prefix}DurationMax"))


def check_stages(content):
    for table in ("Pvp", "Agent", "Target", "TowerDefense", "Racing"):
        for row in content[table]:
            row.expect(row.scene in content.playable_scenes(), f"there is no scene {row.scene}")
            row.expect(re.fullmatch(r"\w+", row.prefab), "has no template")
            row.expect(row.region in REGIONS, "belongs to no region")
    for mode in (SOLO, MULTI):
        content["Pvp"].expect(any(row.mode == mode and row.region == "1" for row in content["Pvp"]),
                              f"region 1 has no map of mode {mode}")

    targets, towers = content["Target"], content["TowerDefense"]
    targets[0].expect(targets[0].id == "Target_01_01", "Target_01_01 must come first")
    towers.expect(any(row.flag("open") for row in towers), "no stage is open")
    for row in targets:
        row.names_texts(f"{row.id}_trick")
    for row in [*targets, *towers]:
        row.names_texts(row.title, row.desc)
        row.names_rows("CG", row["cg"])


def check_later_stages_ask_for_more(content):
    for table, controller, figure in (("Target", "TargetCtrl", "targetNum"),
                                      ("TowerDefense", "TowerDefenseCtrl", "maxWave")):
        asked = 10  # where the template leaves it as it is
        for row in content[table]:
            level = ElementTree.parse(content.folder / f"templates/Bundles/MissionPrefabs/{row.prefab}.xml")
            now = int(next((own.get(figure) for own in level.iter(controller) if own.get(figure)), asked))
            row.expect(now >= asked, f"its {figure} is {now}, after {asked} on the stage before it")
            asked = now


def check_waves_wait_for_the_slow(content):
    for row in content["Target"]:
        level = ElementTree.parse(content.folder / f"templates/Bundles/MissionPrefabs/{row.prefab}.xml")
        up = max(float(own.get("waveDurationMin", 0)) for own in level.iter("TargetCtrl"))
        row.expect(up >= SECONDS_OF_A_WAVE, f"its boards may fall after {up:g} s")


def check_courses_can_be_mastered(content):
    for row in content["Target"]:
        level = ElementTree.parse(content.folder / f"templates/Bundles/MissionPrefabs/{row.prefab}.xml")
        course = next(level.iter("TargetCtrl"))
        wanted, boards = int(course.get("wantedOfWave", 1)), int(course.get("waveTargetMin"))
        row.expect(wanted <= boards, f"wants {wanted} boards of a wave that may have {boards}")
        won_back = float(course.get("secondsAHit")) * int(course.get("targetNum"))
        left, whole = int(course.get("masterSeconds", 0)), float(course.get("totalTime")) + won_back
        row.expect(0 < left < whole, f"its best title wants {left} of {whole:g} s left")


def check_ranks(content):
    opponents = {(row.mode, row.camp, int(row.level)) for row in content["PvpAI"]}
    sides = {"aiSolo": [(SOLO, ENEMY)], "aiMulti": [(MULTI, ENEMY), (MULTI, ALLIED)]}
    content["PvpRank"].counts("level", 1)
    reached = 0
    for row in content["PvpRank"]:
        low, high = integers(row.score, "-")
        row.expect(reached == low < high, f"its scores must begin at {reached}")
        reached = high
        row.names_texts(f"pvp_rankName{row.level}")
        row.pays(row.updradeReward, "Item")
        row.pays(row.seasonReward, "Item")
        row.expect(row.number("playerHp") > 0, "the player has no health")
        for column, needed in sides.items():
            levels, weights = zip(*(integers(entry, ",") for entry in parts(row[column])))
            row.expect(sum(weights) > 0 and levels[0] == min(levels), f"{column} must begin with the easiest")
            row.expect(all((*side, level) in opponents for side in needed for level in levels),
                       f"{column} names a level that PvpAI lacks")


def check_duels_are_fair(content):
    """He who is hit knows it before he falls; and who wins half of his duels rises, ever more slowly."""
    duellists = {int(row.level): row for row in content["PvpAI"] if row.mode == SOLO}
    for row in duellists.values():
        row.expect(row.number("seekDurationMax") >= SECONDS_FOR_THE_SLOW, "finds everybody at once")
    least = 0
    for row in content["PvpRank"]:
        for level, _ in (integers(entry, ",") for entry in parts(row.aiSolo)):
            row.expect(duellists[level].number("damage") < row.number("playerHp"), f"level {level} kills by one shot")
        clean_win, win, loss, clean_loss = integers(row.resultSolo)
        share = (loss + clean_loss) / (loss + clean_loss - clean_win - win)
        row.expect(least <= share <= 0.5, f"to stay in it, one must win {share:.0%} of all duels, after {least:.0%}")
        least = share


def check_match_results(content):
    for row in content["PvpRank"]:
        solo = integers(row.resultSolo)
        row.expect(len(solo) == 4 and solo == sorted(solo, reverse=True) and solo[1] > 0 > solo[2],
                   "resultSolo needs two gains and two losses, falling")
        won, lost = map(integers, row.resultMulti.split(","))
        row.expect(len(won) == len(lost) == 4 and min(won) > 0 > max(lost), "resultMulti needs 4 gains and 4 losses")
        rewards = [row.soloRankReward, *row.multiRankReward.split(",")]
        row.expect([len(integers(places)) for places in rewards] == [4, 4, 4], "needs rewards for four places each")


def check_opponents(content):
    rifles = {row.id for row in content["Weapon"] if row.weaponType == "Sniper"}
    for row in content["PvpAI"]:
        row.expect(row.number("hp") > 0 and row.number("damage") > 0, "must hurt and have health")
        row.expect(seeks_in_time(row.number) and seeks_in_time(row.number, "reSeek"), "bad seeking times")
        row.expect(0 <= row.number("strikeBackOdds") <= 100, "the odds are per cent")
        row.expect(set(row.weapons.split(",")) <= rifles, "may carry sniper rifles only")
        row.names_rows("Equipment", *re.split("[,|]", row.equip))
    for mode in (SOLO, MULTI):
        enemies = [row for row in content["PvpAI"] if (row.mode, row.camp) == (mode, ENEMY)]
        for weaker, row in zip(enemies, enemies[1:]):
            row.expect(row.number("hp") > weaker.number("hp"), "must bear more than the level before it")
        for weaker, row in zip(enemies, enemies[MANNERS_OF_DUELLISTS:]):
            row.expect(row.number("damage") > weaker.number("damage"), "must hurt more than the last of his manner")
    foes = {row.level: row for row in content["PvpAI"] if (row.mode, row.camp) == (MULTI, ENEMY)}
    for row in content["PvpAI"]:
        if row.camp == ALLIED:
            foe = foes[row.level]
            borne, dealt = row.number("hp") / foe.number("damage"), foe.number("hp") / row.number("damage")
            row.expect(borne <= MATES_ADVANTAGE * dealt, "is too strong: his side would win without the player")
    if manager := content.managers.get("PvpMgr"):
        steps = list(manager.root.iter("Attribute"))
        manager.expect(steps and all(seeks_in_time(step.get) for step in steps), "bad seeking times")


def check_match_rewards(content):
    shop = content["PvpShop"]
    shop[0].expect(shop[0].id == "1" and "Power" in shop[0].code, "the first offer must be stamina, with id 1")
    for row in shop:
        prices = integers(row.price)
        row.expect(len(prices) == row.number("exchangeTimes") and prices == sorted(prices) and prices[0] > 0,
                   "needs a rising price for each purchase")
        row.pays(row.code, "Item Prop Weapon")
        row.names_texts(row.name)

    reached = 0
    for row in content["Rank"]:
        first, last = integers(row.ranking, "-")
        row.expect(reached + 1 == first <= last, f"its places must begin at {reached + 1}")
        reached = last
        for column in ("pvpReward", "agentReward", "racingReward"):
            row.pays(row[column], "Item")
    content["Rank"].expect(reached >= 100, "must reach place 100")


def check_agent_routes(content):
    if manager := content.managers.get("ActivityManager"):
        manager.expect([hard.get("level") for hard in manager.root.iter("AgentHard")] == REGIONS, "needs levels 1 to 4")
    if not (manager := content.managers.get("AgentMgr")):
        return
    districts = defaultdict(set)
    for row in content["Agent"]:
        districts[row.point].add(row.scene.rpartition("_")[0])
    rooms = Counter(row.point for row in content["Agent"])
    manager.expect(min(rooms.values()) >= ROOMS_OF_A_POINT, "each point needs a choice of rooms")
    routes = manager.root.get("pathList").split()
    for route in routes:
        points = route.split("-")
        manager.expect(len(points) <= 5, f"{route} has too many points")
        manager.expect(all(districts[point] for point in points), f"{route} has a point without a fight")
        manager.expect(len(set().union(*map(districts.get, points))) == 1, f"{route} leaves its district")
    regions = list(manager.root.iter("NormalElement"))
    manager.expect([region.get("region") for region in regions] == REGIONS, "needs regions 1 to 4")
    for region in regions:
        manager.expect(max(integers(region.get("paths"), "-")) < len(routes), "a region names a missing route")


def check_agent_fights(content):
    content["AgentNpc"].has_rows("1 2 3 4 5 6 7 8 9")
    for row in content["AgentNpc"]:
        row.expect(row.number("basicHp") >= 1 and row.number("basicDamage") >= 1, "must hurt and have health")

    cards = content["AgentCard"]
    with_effect = set(range(32)) - {1, 22}
    for row in cards:
        row.names_texts(row.cardDesc)
        row.expect(int(row.type) in with_effect and row.number("value") > 0, "does nothing")
        row.expect(row.quality in CARD_QUALITIES and 0 <= int(row.cardType) <= 7, "bad quality or cardType")
        leads = [cards[integers(entry, ",")[0]] for entry in parts(row.relateSet)]
        row.expect(row.number("odds") > 0 and (not leads or any(not lead.relateSet for lead in leads)),
                   "can never be offered")
    for quality in CARD_QUALITIES:
        cards.expect(sum(row.quality == quality and not row.relateSet for row in cards) >= 3,
                     f"needs three cards of quality {quality} that are offered from the start")


def check_lent_launchers(content):
    if not (manager := content.managers.get("CardMgr")):
        return
    launchers = {row.id: row for row in content["Weapon"] if row.weaponType == "Rpg"}
    for loan in manager.root.find("agentWeaponList"):
        if loan.get("id") not in launchers:
            continue
        rockets = launchers[loan.get("id")].number("clipSize")
        for part in content["WeaponUpgrade"]:
            if part.gunID == loan.get("id") and part.clipSize:
                rockets += sum(integers(part.clipSize, "/")[:int(loan.get("level"))])
        manager.expect(rockets <= ROCKETS_LENT, f"lends launcher {loan.get('id')} with {rockets:g} rockets")


def check_racing(content):
    content["Racing"].has_rows("Racing_01_03")
    content["Racing"].columns_name_texts("name desc title tip")
    last_piece = ElementTree.parse(content.folder / "templates/Bundles/Racing/Stages/finish.xml")
    finish = next(float(thing.get("position").split()[-1]) for thing in last_piece.iter("object")
                  if thing.get("template", "").endswith("Obstacle_Pass"))
    for row in content["Racing"]:
        row.pays(row.rewardCode, "Item", several=False)
        row.plays_cut_scenes(row.cgStart, row.cgEnd)
        template = ElementTree.parse(content.folder / f"templates/Bundles/MissionPrefabs/{row.prefab}.xml")
        for stages in template.iter("stageList"):
            for name, count in Counter(item.text for item in stages).items():
                row.expect(count == 1, f"has the stage {name} {count} times")
            if template.find("RacingCtrl").get("infinite") != "true":
                length = f"{(ROAD_PIECE * (len(stages) - 1) + finish - NOSE) / 1000:.2f} km"
                row.expect(length in content.texts[row.title]["EN"], f"its goal doesn't tell that it is {length} long")

    cars = content["RacingCar"]
    cars[0].expect(cars[0].id == "101" and not cars[0].price, "the first car must be free, with id 101")
    for row in cars:
        costs = parts(row.upgradeCost)
        for column in ("hp", "nitrogen", "froce", "oil"):
            row.expect(len(parts(row[column])) == len(costs) + 1, f"{column} needs a value for each level")
        row.names_texts(row.nameKey)
        row.pays(row.rewardCode, "Car")
        row.pays(",".join(costs + parts(row.price)), "Item")

    content["RacingZombie"].has_rows("Normal Chase Bomb Strong")
    obstacles = content["RacingObstacle"]
    obstacles.has_rows("Pass JZX ShangPo LJX01 LJX02 LuZhui01 LZ01 LZ02 LZ03 DiCi JiaSuDai TieWang TieZhaLan")
    obstacles.has_rows(" ".join(f"Car{number:02}" for number in range(1, 13)))
    for row in obstacles:
        row.expect(row.number("damage") >= 0 and 0 <= row.number("hitSound") < 45, "bad damage or sound")


def check_effects_and_countries(content):
    effects = [101, *range(103, 114), *range(119, 123), 129, 133, 134, *range(139, 149), 150, 155, 156, 162, 163, 165,
               167, *range(169, 174), *range(175, 186)]
    content["Effect"].has_rows(" ".join(map(str, effects)))
    content["Emoji"].has_rows("25")

    countries = content["Country"]
    countries.counts("id", 0, COUNTRIES - 1)
    countries.columns_name_texts("name")
    countries.expect(sorted(map(int, countries.column("index"))) == list(range(COUNTRIES)), "needs each index once")
    countries.expect(set(countries.column("role_id")) >= set(content["PlayerRole"].column("id")),
                     "a role has no country")
