"""Takes the README's pictures from the running game.
python3 pictures.py GAME [NAME...]      GAME is the built program. Needs python3-pil."""
import pathlib
import sys

from PIL import Image

HERE = pathlib.Path(__file__).parent
sys.path.append(str(HERE.parent/"content/art/pictures"))
from play import photograph

SHARED = HERE.resolve().parent/"tests/scripts/shared"
BEGIN = f"include {SHARED}/begin_mission.steps\n"
READ_TIP = "until WindWindow/label_wind/btn_quit\ntap WindWindow/label_wind/btn_quit\ngone WindWindow\n"
HAND_OVER = "look Sorrel when Sorrel plays 628\n"
# Each shot is the steps that lead to it, and how the game is started. Four shots share one picture.
PICTURES = {
    "mission": [(BEGIN+"wait 1.5\n", "--scene", "Main_02_26")],
    "scopes": [
        (BEGIN+"look QueensPawn\n", "--scene", "Main_01_27"),
        (BEGIN+"look Banker\n"+READ_TIP+"look Banker\n", "--scene", "Main_03_01"),
        (BEGIN+HAND_OVER, "--scene", "Main_02_26"),
        (BEGIN+HAND_OVER+"shoot Sorrel head\nwait 0.95\n", "--scene", "Main_02_26")],
    "modes": [
        (f"include {SHARED}/begin_first_race.steps\nwait 1\ndrive jump\nwait 1.2\ndrive jump\nwait 0.6\n",
         "--progress", "Main_03_20", "--scene", "Racing:Racing_03_01"),
        (f"include {SHARED}/take_card.steps\nwait 3.2\n", "--progress", "Main_02_20", "--scene", "Agent:Agent_quay_5"),
        ("until FightPanel/FightLable/btn_fire\nwait 1\n", "--progress", "Main_02_20", "--scene", "Pvp:6"),
        ("until ActivityWeaponWindow/btn_quit\ntap ActivityWeaponWindow/btn_quit\n"+BEGIN+"wait 13\n",
         "--progress", "Main_02_20", "--scene", "Tower:Tower_01_01")],
}
WIDTH, HEIGHT = 1280, 720

for name in sys.argv[2:] or PICTURES:
    shots = PICTURES[name]
    columns = 1 if len(shots) == 1 else 2
    size = (WIDTH//columns, HEIGHT//columns)
    sheet = Image.new("RGB", (WIDTH, HEIGHT))
    for i, (steps, *options) in enumerate(shots):
        shot = photograph(sys.argv[1], f"{size[0]*2}x{size[1]*2}", steps, *options, windows=True)
        sheet.paste(shot.resize(size, Image.LANCZOS), (i % columns*size[0], i//columns*size[1]))
    sheet.save(HERE/(name+".jpg"), quality=90)
