#pragma once

#include "game/mission/RemotePhase.h"

class Monitor;

// The player looks through the level's fixed cameras, one at a time, until their task is done.
class SurveillancePhase : public RemotePhase {
 public:
  // Null unless the running mission has such cameras.
  static SurveillancePhase* Current();

  // Numbers the mission's cameras, and gives it their judge.
  void OnCreate() override;

  // Whether the player looks through the cameras.
  bool MonitorState() const { return monitorState; }
  // Null while he doesn't.
  Monitor* CurMonitor() const;
  int GetMonitorId() const { return curMonitorId; }
  int GetMonitorCount() const;
  // To the next (1) or the previous (-1), and round from the last to the first.
  void ChangeMonitor(int step);

 private:
  void TakeOutPad(Callback done) override;
  void PutAwayPad(Callback done) override;
  void Engage(bool open) override;

  bool monitorState = false;
  int curMonitorId = 0;
};
