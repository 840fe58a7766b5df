"""Photographs the last wave of each night at the tree, for the card that announces it.
python3 nights.py APP [NIGHT...]   APP is build/develop/app. Needs python3-pil and pngquant."""
import pathlib
import subprocess
import sys
import tempfile

from PIL import Image

HERE = pathlib.Path(__file__).resolve().parent
SIZE = (576, 324)
SHARE = 0.6  # of the view
# Seconds after the last wave has come, at which its thieves are at the tree: or still above it.
NIGHTS = {"Tower_01_01": 11, "Tower_01_02": 11, "Tower_01_03": 11, "Tower_02_01": 11, "Tower_02_02": 11,
          "Tower_02_03": 11, "Tower_03_01": 8.3, "Tower_03_02": 11, "Tower_03_03": 11}  # yapf: disable
SCRIPT = """
until ActivityWeaponWindow/btn_quit
tap ActivityWeaponWindow/btn_quit
until PreparePanel/btn_execute
tap PreparePanel/btn_execute
until FightPanel/btn_fire
call {night} TowerDefenseCtrl.missionTime 34.2
slide FightPanel/FightLable/slider_mirror 40
wait 0.5
aim Gifts
wait {seconds}
view night.png
"""


def photograph(night, seconds):
    with tempfile.TemporaryDirectory() as folder:
        shot = pathlib.Path(folder, "night.png")
        pathlib.Path(folder, "night.script").write_text(SCRIPT.format(night=night, seconds=seconds), encoding="utf-8")
        subprocess.run([
            pathlib.Path(sys.argv[1]).resolve(), "--offscreen", "1728x972", "--seed", "3", "--fresh", "--scene",
            f"Tower:{night}", "--progress", "Main_01_15", "--script", "night.script"
        ], check=True, cwd=folder, stdout=subprocess.DEVNULL)
        picture = Image.open(shot).convert("RGB")
        rim = (1 - SHARE) / 2
        box = [side * share for share in (rim, 1 - rim) for side in picture.size]
        picture.resize(SIZE, Image.LANCZOS, box=box).save(shot)
        subprocess.run(
            ["pngquant", "--strip", "--speed", "1", "128", "--output", HERE / f"{night}.png", "--force", shot],
            check=True)


for night, seconds in NIGHTS.items():
    if len(sys.argv) == 2 or night in sys.argv:
        photograph(night, seconds)
