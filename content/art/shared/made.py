"""What painted surfaces are made of, in the numbers of the shaders: PAINT, SLABS, SETTS and so on."""
import re
from enum import IntEnum
from pathlib import Path

LIST = Path(__file__).resolve().parents[2] / "shaders/include/Made.glsl"
Made = IntEnum("Made",
               {name.upper(): int(number)
                for name, number in re.findall(r"int k(\w+) = (\d+);", LIST.read_text())})
PAINT, SLABS, SETTS, ASPHALT = Made.PAINT, Made.SLABS, Made.SETTS, Made.ASPHALT
BRICK, PLASTER, ASHLAR, PLANKS = Made.BRICK, Made.PLASTER, Made.ASHLAR, Made.PLANKS
PANTILES, FELT, GRASS, SHEET = Made.PANTILES, Made.FELT, Made.GRASS, Made.SHEET
SAND, LEAVES, PALM, CANVAS = Made.SAND, Made.LEAVES, Made.PALM, Made.CANVAS
