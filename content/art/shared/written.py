"""Text files that a script writes, and that nobody edits by hand. With --check it only tells whether they are as it would
write them; `tools/check/run` asks all such scripts that."""
import argparse
import os
from pathlib import Path

PROJECT = Path(__file__).resolve().parents[3]


def main(files, description):
    """files: what each path holds."""
    parser = argparse.ArgumentParser(description=description)
    parser.add_argument("--check", action="store_true", help="write nothing, but fail if a file is not up to date")
    check = parser.parse_args().check
    stale = [path for path, text in files.items() if not path.exists() or path.read_text() != text]
    for path in stale:
        if check:
            print(f"{os.path.relpath(path, PROJECT)} is not what its script writes today")
        else:
            path.parent.mkdir(parents=True, exist_ok=True)
            path.write_text(files[path])
    if not check:
        print(f"{len(stale)} of {len(files)} files changed")
    return bool(check and stale)
