"""Photographs the running game, for pictures that show it. Needs python3-pil."""
import pathlib
import subprocess
import tempfile

from PIL import Image


def photograph(game, size, steps, *options, windows=False):
    """What a new player's screen shows, with or without the windows, after those steps of a script."""
    with tempfile.TemporaryDirectory() as folder:
        script, shot = pathlib.Path(folder, "steps.script"), pathlib.Path(folder, "shot.png")
        take = f"{'picture' if windows else 'view'} {shot}\n"
        # What is seen for the first time may still lack its texture.
        script.write_text(f"{steps}{take}wait 0.1\n{take}")
        subprocess.run([game, "--offscreen", size, "--seed", "1", "--fresh", *options, "--script", script], check=True,
                       stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
        return Image.open(shot).convert("RGB")
