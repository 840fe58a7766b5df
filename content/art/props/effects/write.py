"""Writes effects.tsv, the values of all effects, which particles.py explains.  python3 write.py
`build/develop/show particles/Scene/blast_drum --at 0.05,0.3,1 --sky Night --floor` plays one."""
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path.append(str(HERE.parents[1]))
from particles import table
from scene import IN_THE_WORLD
from shared import written
from windows import IN_WINDOWS

if __name__ == "__main__":
    sys.exit(written.main({HERE / "effects.tsv": table([*IN_THE_WORLD, *IN_WINDOWS])}, __doc__))
