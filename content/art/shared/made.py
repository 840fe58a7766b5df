"""What painted surfaces are made of, in the numbers of the shaders: PAINT, SLABS, SETTS and so on."""
import re
from enum import IntEnum
from pathlib import Path

LIST = Path(__file__).resolve().parents[2] / "shaders/include/Made.glsl"
Made = IntEnum("Made",
               {name.upper(): int(number)
                for name, number in re.findall(r"int k(\w+) = (\d+);", LIST.read_text())})
globals().update(Made.__members__)
