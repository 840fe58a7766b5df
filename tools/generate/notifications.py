"""Makes the notification hub from its list: an event and a raising function for each row.

    notifications.py OUTPUT_FOLDER game/core/EngineNotifications.tsv

A row whose `body` is "own" has its function written by hand, in EngineNotifications.cpp.
"""

import csv
import sys

from output import Output

HEADER = """#pragma once

#include "game/core/NotificationArguments.h"

namespace EngineNotifications {{

{}
}}  // namespace EngineNotifications
"""

SOURCE = """#include "game/core/NotificationList.h"

namespace EngineNotifications {{

{}
}}  // namespace EngineNotifications
"""


def arguments(row):
    """Pairs of type and name."""
    return [argument.rsplit(" ", 1) for argument in row["arguments"].split(", ") if argument]


def event(row):
    return f"Event<{', '.join(type_ for type_, _ in arguments(row))}> {row['event']};"


def function(row):
    return f"void {row['raise']}({row['arguments']})"


def declaration(row):
    return f"// {row['meaning']}\nextern {event(row)}\n{function(row)};\n"


def definition(row):
    if row["body"] == "own":
        return f"{event(row)}\n"
    names = ", ".join(name for _, name in arguments(row))
    return f"{event(row)}\n{function(row)} {{ {row['event']}({names}); }}\n"


def main(folder, source):
    with open(source, encoding="utf-8", newline="") as file:
        rows = list(csv.DictReader(file, delimiter="\t", quoting=csv.QUOTE_NONE))
    with Output(folder, source) as output:
        output.write("game/core/NotificationList.h", HEADER.format("\n".join(map(declaration, rows))))
        output.write("game/core/NotificationList.cpp", SOURCE.format("\n".join(map(definition, rows))))


if __name__ == "__main__":
    main(*sys.argv[1:])
