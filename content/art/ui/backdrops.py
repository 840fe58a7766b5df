"""The city behind the loading screen, drawn by the game itself: blurred, and sharp through the scope.
python3 backdrops.py build/develop/show      (needs python3-pil)"""
import subprocess
import sys
import tempfile
from pathlib import Path

from PIL import Image, ImageEnhance, ImageFilter

FOLDER = Path(__file__).resolve().parent / "backdrops"


def photograph(size, field_of_view):
    with tempfile.NamedTemporaryFile(suffix=".png") as file:
        subprocess.run([sys.argv[1], "art/city/cj_01.glb", "--sky", "Night", "--from", "-12 30 11", "--towards", "47 17 -84",
                        "--fov", str(field_of_view), "--size", size, "--out", file.name], check=True)
        return Image.open(file.name).convert("RGB")


photograph("1440x1440", 22).resize((720, 720), Image.LANCZOS).save(FOLDER / "city_scope.png", optimize=True)
wide = photograph("1280x720", 40).filter(ImageFilter.GaussianBlur(9)).resize((320, 180), Image.LANCZOS)
wide = ImageEnhance.Brightness(ImageEnhance.Color(wide).enhance(0.8)).enhance(0.36)
wide.save(FOLDER / "city_blurred.png", optimize=True)
