"""Whether the code keeps to its floors. docs/architecture.md tells why, and how a lower class reaches a higher."""

import os
import re

# From the ground up. Each folder of modes/ is a room of its own.
FLOORS = {
    "ground": "core data sdk ui progression",
    "stage": "combat effects npc player mission hud",
    "screens": "menus results shop arsenal activities homebase",
    "modes": "modes",
    "flow": "flow",
}
# Their rooms stand on one another, in the order above. Those of other floors stand side by side.
STAIRS = {"stage"}

FLOOR_OF = {room: floor for floor, rooms in FLOORS.items() for room in rooms.split()}
HEIGHT = {
    room: (height, step if floor in STAIRS else 0)
    for height, (floor, rooms) in enumerate(FLOORS.items())
    for step, room in enumerate(rooms.split())
}

# These rooms ask the mode what holds, never who it is. They may tell the campaign's kinds of mission apart.
SHARED_BY_MODES = {"core", "combat", "effects", "npc", "player", "mission"}
MODES_MANAGERS = "game/progression/modes/"
MODE_NAME = re.compile(r"\bMissionType::(?:Pvp|Agent|Tower|Target|Racing)\b|\busing enum MissionType\b")
SETTER = re.compile(r"void GameController::Set\w+\(")

INCLUDE = re.compile(r'\s*#\s*include\s*(?:"([^"]*)"|<((?:game|app|attic|trials|tests|tools|bench)/[^>]*)>)')


def room_of(path):
    """Of a path like game/npc/props/PropGas.h; None outside the rooms."""
    top, *folders = path.split("/")[:-1] or [""]
    depth = 2 if folders[:1] == ["modes"] else 1
    return "/".join(folders[:depth]) if top == "game" and len(folders) >= depth else None


def floor_of(room):
    return FLOOR_OF.get(room.split("/")[0]) if room else None


def include_fault(room, header):
    """What is wrong when a file of this room includes the header, if anything."""
    if header != os.path.normpath(header) or not header.startswith(("engine/", "game/")):
        return f"the game includes only engine/... and game/..., by their plain paths: {header}"
    other = room_of(header)
    own_floor, other_floor = floor_of(room), floor_of(other)
    if not other_floor:
        return None  # the engine's, or reported where it lies
    if HEIGHT[other.split("/")[0]] > HEIGHT[room.split("/")[0]]:
        return f"an include goes up, from {room} ({own_floor}) to {header} ({other_floor})"
    if own_floor == other_floor == "modes" and other != room:
        return f"{room} includes another mode's {header}; what two modes share sinks"
    if room in SHARED_BY_MODES and header.startswith(MODES_MANAGERS):
        return f"{room} includes a mode's {header}; ask CurrentMode() or the mission's controller"
    return None


def faults_of(room, lines):
    """Pairs of line number and fault."""
    in_setter = False
    for number, line in enumerate(lines, 1):
        if line[:1].strip():  # definitions begin and end at the margin
            in_setter = bool(SETTER.match(line))
        if include := INCLUDE.match(line):
            if fault := include_fault(room, include[1] or include[2]):
                yield number, fault
        elif room in SHARED_BY_MODES and not in_setter and (name := MODE_NAME.search(line.split("//")[0])):
            yield number, f"{room} names a mode ({name[0]}); ask CurrentMode() or the mission's controller"


def sources(root):
    return sorted(file for file in root.glob("game/**/*") if file.suffix in (".h", ".cpp"))


def faults(root):
    """Of the sources in game/ below this folder."""
    for file in sources(root):
        room = room_of(file.relative_to(root).as_posix())
        if not room:
            yield f"{file}:1: it lies in no room"
        elif not floor_of(room):
            yield f"{file}:1: the room {room} has no floor: give it one in tools/check/floors.py"
        else:
            for number, fault in faults_of(room, file.read_text(encoding="utf-8").splitlines()):
                yield f"{file}:{number}: {fault}"
