"""Whether the game reads the constants of ConstsHelper.h, so that whoever changes one changes the game."""

import re
from pathlib import Path

HEADER = "game/core/ConstsHelper.h"
CONSTANT = re.compile(r"^inline constexpr .*?(\w+)(?:\[\])? =", re.M)
NO_CODE = re.compile(r'//.*|"(?:\\.|[^"\\\n])*"')
READING = re.compile(r"\bConstsHelper::(?:LocalRecorderKey::)?(\w+)")
WORD = re.compile(r"\w+")


def number(name):
    """Of that constant, for checks of the content that it rules."""
    header = Path(__file__).resolve().parents[2] / HEADER
    return float(re.search(rf"\b{name} = ([\d.]+)", header.read_text(encoding="utf-8"))[1])


def faults(project, sources):
    read = set()
    for file in sources:
        code = NO_CODE.sub("", file.read_text(encoding="utf-8"))
        read.update((WORD if "using namespace ConstsHelper" in code else READING).findall(code))
    for name in CONSTANT.findall((project / HEADER).read_text(encoding="utf-8")):
        if name not in read:
            yield f"{HEADER}: nothing reads {name}"
