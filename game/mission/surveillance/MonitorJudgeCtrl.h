#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "game/mission/surveillance/MonitorRules.h"

// Judges the task of the surveillance cameras, after each lock and each hack, and raises `MonitorMgr::Pass` once.
// Without rules it never does.
class MonitorJudgeCtrl : public Component {
 public:
  using PassElement = MonitorPassElement;
  using PassType = MonitorPassType;

  // Whether the running mission has such a judge, and he is content.
  static bool HasPassed();

  void Init(std::vector<PassElement> passElements);
  void OnStart() override;

  bool IsPass() const { return isPass; }

 private:
  void Judge();
  bool PassElementsCompleted() const;

  std::vector<PassElement> passElementsTarget;
  bool isPass = false;
};
