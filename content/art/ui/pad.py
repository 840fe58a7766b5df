"""What the tablet in the player's hands shows.   python3 pad.py      (needs rsvg-convert)"""
import subprocess
from pathlib import Path

FOLDER = Path(__file__).resolve().parent / "pad"
INK, PANEL, LINE, TEXT, PRIMARY = "#0B121B", "#16222F", "#2B3D50", "#EEF3F6", "#C9F24B"


def box(x, y, w, h, radius, fill, stroke="none"):
    return f'<rect x="{x}" y="{y}" width="{w}" height="{h}" rx="{radius}" fill="{fill}" stroke="{stroke}" stroke-width="3"/>'


def desktop():
    """A plan of the town under a status bar."""
    blocks = "".join(box(-30 + x * 104, 30 + y * 92, 86, 74, 6, "#111B27") for x in range(8) for y in range(5))
    route = f'<path d="M65 456V297H273V113H585V205H672" fill="none" stroke="{LINE}" stroke-width="6" stroke-dasharray="4 12" stroke-linecap="round"/>'
    signal = "".join(box(20 + i * 11, 25 - i * 5, 7, 6 + i * 5, 1, PRIMARY) for i in range(4))
    battery = box(610, 12, 38, 18, 4, "none", TEXT) + box(614, 16, 23, 10, 1, TEXT) + box(650, 17, 4, 8, 1, TEXT)
    return box(0, 0, 672, 456, 0, INK) + blocks + route + box(0, 0, 672, 42, 0, PANEL) + signal + battery


PICTURES = {
    # The screen shows the middle of a square picture.
    "desktop": (672, 672, f'<g transform="translate(0 108)">{desktop()}</g>'),
    "tile": (128, 128, box(3, 3, 122, 122, 24, PANEL, LINE)),
    "card": (320, 340, box(3, 3, 314, 334, 24, PANEL, PRIMARY) + box(40, 240, 240, 68, 14, PRIMARY) +
             f'<path d="M146 254L182 274L146 294Z" fill="{INK}"/>'),
    "spinner": (
        256, 256,
        f'<g fill="none" stroke-width="10" stroke-linecap="round"><circle cx="128" cy="128" r="118" stroke="{LINE}"/>'
        f'<path d="M128 10A118 118 0 0 1 246 128" stroke="{PRIMARY}"/></g>'),
}

if __name__ == "__main__":
    for name, (width, height, shapes) in PICTURES.items():
        svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">{shapes}</svg>'
        subprocess.run(["rsvg-convert", "-o", FOLDER / f"{name}.png"], input=svg.encode(), check=True)
