"""Tests that the leads' hands reach what they are meant for.  blender -b -P hands.py"""
import os
import sys

import numpy as np

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from motion import L, R
from view import File

HERE = os.path.dirname(os.path.abspath(__file__))
REACH = .025  # metres between skins that pass for a touch
TOUCHES = [  # clip, lead, second, hand, what it touches
    ("wait_1", 1, 1.0, R, "chest"), ("wait_2", 2, 13.8, L, "chest"), ("wait_3", 3, 0.0, L, "right_lower_arm"),
    ("wait_3", 3, 0.0, R, "left_lower_arm"), ("wait_3", 3, 15.9, R, "left_hand"), ("wait_4", 4, 6.0, R, "hips"),
    ("wait_5", 5, 2.0, L, "right_hand"), ("wait_5", 5, 20.0, L, "head"), ("front_2", 2, 8.5, L, "head"),
    ("front_4", 4, 1.0, L, "hips"), ("front_5", 5, 8.5, L, "head"), ("win_2", 2, 2.0, L, "head"),
    ("win_3", 3, 1.6, L, "chest"), ("win_5", 5, 1.4, L, "head"), ("win_all_2", 2, .9, L, "head"),
    ("win_all_3", 3, 1.6, L, "head"), ("win_all_5", 5, 1.6, L, "chest"), ("win_barely_1", 1, 1.2, L, "head"),
    ("win_barely_2", 2, 1.6, L, "chest"), ("win_barely_5", 5, 1.6, L, "chest"), ("fail_3", 3, 2.0, R, "head"),
    ("fail_4", 4, 2.0, L, "head"), ("fail_5", 5, 2.5, R, "head"), ("front_too_2", 2, 17.0, L, "head"), ("front_too_3", 3, 6.0, L, "spine")
]


def posed(f, pose):
    """Where a body's skin is, and which bone each corner follows most."""
    node = next(n for n in f.j['nodes'] if 'skin' in n)
    corners = f.j['meshes'][node['mesh']]['primitives'][0]['attributes']
    skin = f.j['skins'][node['skin']]
    world = f.world(pose)
    unbound = f.acc(skin['inverseBindMatrices']).reshape(-1, 4, 4).transpose(0, 2, 1)
    bones = np.array([np.array(world[n]) for n in skin['joints']]) @ unbound
    places = f.acc(corners['POSITION'])
    places = np.c_[places, np.ones(len(places))]
    joints, weights = f.acc(corners['JOINTS_0']).astype(int), f.acc(corners['WEIGHTS_0'])
    at = sum(weights[:, k, None] * np.einsum('vab,vb->va', bones[joints[:, k], :3], places) for k in range(4))
    names = np.array([f.j['nodes'][n]['name'] for n in skin['joints']])
    return at, names[joints[np.arange(len(joints)), weights.argmax(1)]]


stances = File(os.path.join(HERE, "stances.glb"))
faults = 0
for clip, lead, second, hand, goal in TOUCHES:
    at, bone = posed(File(os.path.join(HERE, "lead_%d.glb" % lead)), stances.clip(clip, second))
    fingers, touched = at[np.isin(bone, (hand + "hand", hand + "fingers"))], at[bone == goal]
    far = min(np.linalg.norm(touched - finger, axis=1).min() for finger in fingers)
    if far > REACH:
        faults += 1
        print("BAD", clip, "%shand ends %d mm before %s" % (hand, far * 1000, goal))
print("CHECKED", len(TOUCHES), "touches,", faults, "faults")
sys.exit(bool(faults))
