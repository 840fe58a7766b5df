"""Makes PanelName and the table of the windows' packages and layers from content/windows/windows.txt."""

import sys

from output import Output

NAMES = """#pragma once

#include "engine/base/Enum.h"

// A member's name is also that of the window's class and of its file in content/windows.
NAMED_ENUM(PanelName,
{members});
"""

TABLE = """#pragma once

#include "game/ui/PanelRow.h"

// In the order of PanelName.
inline constexpr PanelRow kPanelTable[] = {{
{rows}}};

inline constexpr PanelName kReturnPanels[] = {{{store}}};
inline constexpr PanelName kTrackedPages[] = {{{page}}};
"""


def member(enum, name):
    return "std::nullopt" if name == "-" else f"{enum}::{name}"


def main(folder, source):
    names, rows, lists = [], [], {"store": {}, "page": {}}
    with open(source, encoding="utf-8") as lines:
        for number, line in enumerate(lines, 1):
            words = line.partition("#")[0].split()
            if not words:
                continue
            if len(words) < 3 or words[0] in names:
                sys.exit(f"{source}:{number}: expected a new name, a package and a layer")
            name, package, layer, *places = words
            names.append(name)
            rows.append(f"    {{{member('UIPackageName', package)}, {member('GComNodeType', layer)}}},  // {name}\n")
            for place in places:
                kind, _, position = place.partition("=")
                if kind not in lists or not position.isdigit() or int(position) in lists[kind]:
                    sys.exit(f"{source}:{number}: '{place}' is no free place of 'store' or 'page'")
                lists[kind][int(position)] = member("PanelName", name)

    ordered = {kind: ", ".join(panels[place] for place in sorted(panels)) for kind, panels in lists.items()}
    with Output(folder, source) as output:
        output.write("game/ui/PanelName.h", NAMES.format(members=",\n".join(f"           {name}" for name in names)))
        output.write("game/ui/PanelTable.h", TABLE.format(rows="".join(rows), **ordered))


if __name__ == "__main__":
    main(*sys.argv[1:])
