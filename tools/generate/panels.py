"""Makes a header for each window's name, and the table of their packages and layers, from content/windows/windows.txt."""

import sys

from output import Output

NAME = """#pragma once

#include "game/ui/PanelName.h"

namespace PanelName {{
inline constexpr PanelName::Id {name}{{"{name}"}};
}}
"""

TABLE = """#include "game/ui/PanelTable.h"

namespace {{

constexpr PanelRow kRows[] = {{
{rows}}};

constexpr PanelName::Id kReturnPanels[] = {{{store}}};
constexpr PanelName::Id kTrackedPages[] = {{{page}}};

}}  // namespace

std::span<const PanelRow> PanelTable() {{ return kRows; }}
std::span<const PanelName::Id> ReturnPanels() {{ return kReturnPanels; }}
std::span<const PanelName::Id> TrackedPages() {{ return kTrackedPages; }}
"""


def member(enum, name):
    return "std::nullopt" if name == "-" else f"{enum}::{name}"


def main(folder, source):
    rows, lists = {}, {"store": {}, "page": {}}
    with open(source, encoding="utf-8") as lines:
        for number, line in enumerate(lines, 1):
            words = line.partition("#")[0].split()
            if not words:
                continue
            if len(words) < 3 or words[0] in rows:
                sys.exit(f"{source}:{number}: expected a new name, a package and a layer")
            name, package, layer, *places = words
            rows[name] = f'    {{{{"{name}"}}, {member("UIPackageName", package)}, {member("GComNodeType", layer)}}},\n'
            for place in places:
                kind, _, position = place.partition("=")
                if kind not in lists or not position.isdigit() or int(position) in lists[kind]:
                    sys.exit(f"{source}:{number}: '{place}' is no free place of 'store' or 'page'")
                lists[kind][int(position)] = f'{{"{name}"}}'

    with Output(folder, source) as output:
        for name in rows:
            output.write(f"game/ui/panels/{name}.h", NAME.format(name=name))
        ordered = {kind: ", ".join(places[i] for i in sorted(places)) for kind, places in lists.items()}
        output.write("game/ui/PanelTable.cpp", TABLE.format(rows="".join(rows.values()), **ordered))


if __name__ == "__main__":
    main(*sys.argv[1:])
