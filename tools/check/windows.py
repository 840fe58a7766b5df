"""Whether windows keep apart: one opens, closes and tells another by its name, its record or an event."""

from floors import INCLUDE, sources


def faults(root):
    """Of the sources in game/ below this folder."""
    lines = (root / "content/windows/windows.txt").read_text(encoding="utf-8").splitlines()
    windows = {line.split()[0] for line in lines if line.partition("#")[0].strip()}
    for file in sources(root):
        own = next((window for window in windows if file.stem.startswith(window)), None)
        for number, line in enumerate(file.read_text(encoding="utf-8").splitlines() if own else [], 1):
            include = INCLUDE.match(line)
            header = root / (include[1] or include[2]) if include else root
            # The headers with windows' names are generated, and lie elsewhere.
            if header.stem in windows - {own} and header.exists():
                yield f"{file}:{number}: {own} includes {header.stem}; use its name, its record or an event"
