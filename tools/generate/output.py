"""Where a generator's files go.

    with Output(sys.argv[1], source="content/tables/schema.txt") as output:
        output.write("game/data/rows/ItemEntity.h", text)
"""

import sys
from pathlib import Path


class Output:
    """Leaves a file alone when its text is the same, and removes those that this script no longer makes."""

    def __init__(self, folder, source):
        self.folder = Path(folder)
        script = Path(sys.argv[0])
        self.banner = f"// Made by tools/generate/{script.name} from {source}. Change those, not this.\n"
        self.ledger = self.folder / f"{script.stem}.files"
        self.written = []

    def __enter__(self):
        return self

    def write(self, name, text):
        path = self.folder / name
        text = self.banner + text
        if not path.exists() or path.read_text(encoding="utf-8") != text:
            path.parent.mkdir(parents=True, exist_ok=True)
            path.write_text(text, encoding="utf-8")
        self.written.append(name)

    def __exit__(self, error, *_):
        if error:
            return
        earlier = self.ledger.read_text(encoding="utf-8").splitlines() if self.ledger.exists() else []
        for name in set(earlier) - set(self.written):
            (self.folder / name).unlink(missing_ok=True)
        self.ledger.write_text("\n".join(self.written), encoding="utf-8")
