#!/usr/bin/env python3
"""Writes the templates of the guns in the player's hands, from weapons.json and the table Weapon."""
import csv
import json
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parent.parent
OUTPUT = CONTENT / "templates/Bundles/Weapons/Game"
sys.path.append(str(HERE.parent))
from shared import written

# In the order of the audio manager's list of shots.
SHOTS = ("bolt_light bolt_medium bolt_heavy bolt_huge semi rifle pistol shotgun gatling silenced silenced_heavy "
         "rocket sling camera").split()
HEAVY_SHOTS = ("bolt_heavy", "bolt_huge", "shotgun")
CASES = {"bolt": "Effects/EmptyCase", "semi": "Effects/EmptyCase", "pump": "Effects/EmptyShell"}
BURST_METRES = 8  # of a bullet that a card makes burst: the agent's enemies stand well apart
COUNTING = {"ember"}  # they show their rounds beside the scope
EXPLODING = ("flint",)  # each of its bullets, but only a little
ROCKETS = {"0": "Missile_01", "1": "Missile_Halloween", "2": "Missile_02"}  # by the column "festival"
BLAST_METRES = {"torrent": 7}  # lent to agents, whom a wider one would rob of their fights; the others have 10
ROCKET_SPEEDS = {"sleigh": 90}  # lent against running thieves; the others' follow their level

# How the gun leaves each pose: it swings up from below, is pulled to the eye, and sinks away from it.
CURVES = {
    "ready": "0:0 0.25:0.55 0.6:0.93 1:1", "idle": "0:0 0.15:0.1 0.55:0.75 0.85:0.97 1:1",
    "lift": "0:0 0.3:0.5 0.7:0.92 1:1", "move": "0:0 0.2:0.1 0.8:0.9 1:1"
}
# Degrees at a kick of 1 and the widest view. The view ends where it began: the next shot needs no new aim.
RECOIL_UP, RECOIL_BACK = 7, 0.7


def numbers(*values):
    return " ".join("%g" % (round(value, 4) + 0) for value in values)


def pose(name, p):
    place = (p["right"], p["up"], p["forward"])
    hold = ' endTime="%g"' % p["seconds"] if name == "move" else ""
    return '<%sTrans pos="%s" rot="%s" loopTime="%g"%s curve="%s"/>' % (name, numbers(
        *place), numbers(-p["pitch"], p["yaw"], -p["roll"]), p["seconds"], hold, CURVES[name])


def template(weapon, row):
    kind, kick, shot = weapon["kind"], weapon["kick"], row["shootClip"].removesuffix("_3d")
    fields = {"shootAudioIndex": SHOTS.index(shot)}
    if kind in CASES:
        fields["muffledAudioIndex"] = SHOTS.index("silenced_heavy" if shot in HEAVY_SHOTS else "silenced")
        if weapon["name"] not in EXPLODING:
            fields["bulletDmgRadius"] = BURST_METRES
    if "bolt" in weapon["clips"]:
        fields["lsGun"] = "true"
    if kind == "pump":
        fields["bulletPenetrate"] = "false"
    mounts = {"animWeapon": ".", "bulletBornPoint": "**/bullet_born"}
    mounts.update({"muzzlePoint": "**/muzzle", "scopePoint": "**/scope"} if kind in CASES else {})
    if weapon["name"] in COUNTING:
        mounts["gunEffect"] = "**/RoundCounter"
    attributes = lambda values: " ".join('%s="%s"' % pair for pair in values.items())
    controller = "ShotgunCtrl" if kind == "pump" else "WeaponController"
    if weapon["name"] in EXPLODING:
        controller = "SniperSpreadCtrl"
    if kind == "launcher":
        controller = "RPGCtrl"
        mounts["fireContainer"] = "**/bullet_born"
    if kind == "camera":
        controller = "PhotoCameraCtrl"
        mounts["smr"] = "**/screen"
    sway = 1.3 - float(row["stability"]) / 120

    lines = [
        "<!-- Written by art/weapons/templates.py. -->",
        '<object template="art/weapons/%s.glb">' % weapon["name"], '  <Animator controller="animators/Gun"/>'
    ]
    if weapon["name"] in COUNTING:
        lines.append('  <node name="gun"><object name="RoundCounter" template="Effects/RoundCounter"/></node>')
    if kind in CASES:
        lines.append('  <WeaponAnimatorEvent ejectPoint="**/eject" emptyCase="@%s"/>' % CASES[kind])
    lines += ["  <%s %s" % (controller, attributes(fields)), " " * (len(controller) + 4) + attributes(mounts) + ">"]
    lines += ["    " + pose(name, p) for name, p in weapon["poses"].items()]
    if kind == "launcher":
        speed = ROCKET_SPEEDS.get(weapon["name"], 35 + 5 * int(row["level"]))
        radius = ' damageRadius="%d"' % BLAST_METRES[weapon["name"]] if weapon["name"] in BLAST_METRES else ""
        lines += [
            '    <missileSetting prefab="@Prefabs/Bullet/%s" bornPoint="**/bullet_born" virtualModelList="**/rocket"/>'
            % ROCKETS[row["festival"]],
            '    <missileParam maxVelocity="%d"%s/>' % (speed, radius),
        ]
    lines += [
        '    <breathingSetting xPeak="%.2f" yPeak="%.2f" cycle="3.2" interval="0.5"/>' % (sway * .7, sway * .6),
        '    <recoilSetting upDis="%s" upTime="0.06" downDis="%s" downTime="0.24" backDis="%s" backTime="0.2"/>' %
        (numbers(RECOIL_UP * kick), numbers((RECOIL_UP + RECOIL_BACK) * kick), numbers(RECOIL_BACK * kick)),
        "  </%s>" % controller, "</object>"
    ]
    return "\n".join(lines) + "\n"


def templates():
    weapons = {str(weapon.get("id")): weapon for weapon in json.loads((HERE / "weapons.json").read_text())}
    with open(CONTENT / "tables/Weapon.tsv", newline="") as table:
        return {
            OUTPUT / (row["name"] + "_Game.xml"): template(weapons[row["id"]], row)
            for row in csv.DictReader(table, delimiter="\t")
        }


if __name__ == "__main__":
    sys.exit(written.main(templates(), __doc__))
