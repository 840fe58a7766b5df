"""Whether the game reads the constants of ConstsHelper.h, so that whoever changes one changes the game."""

import re

HEADER = "game/core/ConstsHelper.h"
CONSTANT = re.compile(r"^inline constexpr .*?(\w+)(?:\[\])? =", re.M)
NO_CODE = re.compile(r'//.*|"(?:\\.|[^"\\\n])*"')
READING = re.compile(r"\bConstsHelper::(?:LocalRecorderKey::)?(\w+)")
WORD = re.compile(r"\w+")


def faults(project, sources):
    read = set()
    for file in sources:
        code = NO_CODE.sub("", file.read_text(encoding="utf-8"))
        read.update((WORD if "using namespace ConstsHelper" in code else READING).findall(code))
    for name in CONSTANT.findall((project / HEADER).read_text(encoding="utf-8")):
        if name not in read:
            yield f"{HEADER}: nothing reads {name}"
