#!/bin/sh
# Builds everything in this folder and tests it.
cd "$(dirname "$0")" || exit 1
# What lets the dead fall.
(cd falls && npm install --silent) || exit 1
# With one thread, since with several Blender thins a mesh differently from time to time.
for s in rig folds people clips stances duels xray suits gear check hands; do blender -b -t 1 --python-exit-code 1 -P $s.py || exit 1; done
