#pragma once

class NpcController;

// How a dead person has come to lie, in numbers by which a machine finds the worst of many.
struct ReposeMarks {
  float pierced = 0;   // share of his skin that is beyond a wall, a floor or a thing, seen from his hips
  int straight = 0;    // of his shoulders, elbows, hips and knees
  float hovering = 0;  // metres between the ground and his head, trunk, hands or feet, whichever is highest
  float daylight = 0;  // likewise, of his head and trunk only
  int tangled = 0;     // parts of him that go through other people

  static constexpr int kJoints = 8;
  static ReposeMarks Of(const NpcController& person);
};
