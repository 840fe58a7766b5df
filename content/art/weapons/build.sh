#!/bin/sh
# Builds every model and picture of this folder (about two minutes); names after the command build only those.
cd "$(dirname "$0")" || exit 1
blender -b --python-exit-code 1 -P build.py ${1:+-- "$@"} | grep -E "triangles|Error|rror:"
/usr/bin/python3 ../clip_notes.py
