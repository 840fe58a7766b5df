"""Whether the game reads the constants of ConstsHelper.h, so that whoever changes one changes the game."""

import re

HEADER = "game/core/ConstsHelper.h"
LAST_BLOCK = "// Nothing reads what follows"
CONSTANT = re.compile(r"^inline constexpr .*?(\w+)(?:\[\])? =", re.M)
NO_CODE = re.compile(r'//.*|"(?:\\.|[^"\\\n])*"')
READING = re.compile(r"\bConstsHelper::(?:LocalRecorderKey::)?(\w+)")
WORD = re.compile(r"\w+")


def faults(project, sources):
    read = set()
    for file in sources:
        code = NO_CODE.sub("", file.read_text(encoding="utf-8"))
        read.update((WORD if "using namespace ConstsHelper" in code else READING).findall(code))

    living, _, idle = (project / HEADER).read_text(encoding="utf-8").partition(LAST_BLOCK)
    for name in CONSTANT.findall(living):
        if name not in read:
            yield f"{HEADER}: nothing reads {name}; let its rule do so, or move it to the last block"
    for name in CONSTANT.findall(idle):
        if name in read:
            yield f"{HEADER}: {name} is read; move it out of the last block"
