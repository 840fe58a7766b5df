"""Writes what the game must know of a clip into the model file itself, as the `extras` of its animation:

    {"loop": true, "groundSpeed": 1.5, "events": [{"at": 0.42, "call": "PlayAudio", "index": 0}]}

An event calls the function of that name on the components beside the animator, with `index` when there is one.
A hand-made file gives the same as custom properties of its actions. Run by people/build.sh and weapons/build.sh."""
import json
from pathlib import Path

from shared import glb

HERE = Path(__file__).parent
BLOW_SECONDS = 0.15


def write_notes(path, notes):
    model, numbers = glb.read(path)
    for animation in model.get("animations", []):
        note = {name: value for name, value in notes[animation["name"]].items() if value}
        animation.pop("extras", None)
        if note:
            animation["extras"] = note
    glb.write(path, model, numbers)


def calls_of(event):
    """The game listens to shots and blows; the other moments of clips.json are for whoever times a scene."""
    if event["name"] == "shoot":
        return [{"at": event["time"], "call": "DoShoot"}]
    if event["name"] == "hit":
        return [{"at": event["time"], "call": "EnableAttackCollider", "index": 0},
                {"at": round(event["time"] + BLOW_SECONDS, 3), "call": "DisableAttackCollider", "index": 0}]
    return []


def people():
    clips = json.loads((HERE / "people/clips.json").read_text())["clips"]
    write_notes(
        HERE / "people/clips.glb", {
            clip["id"]: {
                "loop": clip["loop"], "groundSpeed": clip.get("speed"),
                "events": [call for event in clip.get("events", []) for call in calls_of(event)]
            }
            for clip in clips
        })


def weapons():
    for weapon in json.loads((HERE / "weapons/weapons.json").read_text()):
        if weapon.get("clips"):
            notes = {name: {"loop": clip["loops"], "events": clip["events"]} for name, clip in weapon["clips"].items()}
            write_notes(HERE / "weapons" / (weapon["name"] + ".glb"), notes)


if __name__ == "__main__":
    people()
    weapons()
