"""Makes a header for each notification, with its event and the function that raises it.

    notifications.py OUTPUT_FOLDER game/core/EngineNotifications.tsv

A row whose `body` is "own" has its function written by hand, in EngineNotifications.cpp.
"""

import csv
import sys

from output import Output

HEADER = """#pragma once

#include "game/core/NotificationArguments.h"

namespace EngineNotifications {{

// {meaning}
extern {event}
{function};

}}  // namespace EngineNotifications
"""

SOURCE = """{includes}

namespace EngineNotifications {{

{definitions}
}}  // namespace EngineNotifications
"""


def arguments(row):
    """Pairs of type and name."""
    return [argument.rsplit(" ", 1) for argument in row["arguments"].split(", ") if argument]


def event(row):
    return f"Event<{', '.join(type_ for type_, _ in arguments(row))}> {row['event']};"


def function(row):
    return f"void {row['raise']}({row['arguments']})"


def path(row):
    return f"game/core/notifications/{row['event']}.h"


def header(row):
    return HEADER.format(meaning=row["meaning"], event=event(row), function=function(row))


def definition(row):
    if row["body"] == "own":
        return f"{event(row)}\n"
    names = ", ".join(name for _, name in arguments(row))
    return f"{event(row)}\n{function(row)} {{ {row['event']}({names}); }}\n"


def main(folder, source):
    with open(source, encoding="utf-8", newline="") as file:
        rows = list(csv.DictReader(file, delimiter="\t", quoting=csv.QUOTE_NONE))
    with Output(folder, source) as output:
        for row in rows:
            output.write(path(row), header(row))
        includes = "\n".join(f'#include "{name}"' for name in sorted(map(path, rows)))
        output.write("game/core/notifications/Notifications.cpp",
                     SOURCE.format(includes=includes, definitions="\n".join(map(definition, rows))))


if __name__ == "__main__":
    main(*sys.argv[1:])
