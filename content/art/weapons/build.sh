#!/bin/sh
# Builds every model and picture of this folder (about three minutes); names after the command build only those.
cd "$(dirname "$0")" || exit 1
# With one thread, since with several Blender thins a mesh differently from time to time.
blender -b -t 1 --python-exit-code 1 -P build.py ${1:+-- "$@"} | grep -E "triangles|Error|rror:"
