#pragma once

#include "engine/scene/Component.h"
#include "game/progression/ActivityType.h"

class ActivityPanel;
struct ActivityEntity;

namespace ui {
class Button;
class Panel;
}  // namespace ui

// A mode's card in the hub: what the mode is, what a play costs, and why it is locked. A tap selects it.
class btn_mode : public Component {
 public:
  // Of a row of the hub's list.
  static btn_mode& Of(ui::Panel& row);

  void Init(ActivityType mode, const ActivityEntity& row, ActivityPanel& hub);

  // Whether a tap would select it.
  bool IsSelectable() const;
  // Introduces a mode that has become playable with its tip, once on a device.
  void ShowLockAnimation();

 private:
  void CtrlActivityUnlockShow() const;
  void ActivityTitleShow() const;
  void ActivityTimeEndShow() const;
  void LableCostShow() const;
  void Lab_PostionShow() const;
  void UpdateMoneylIst() const;
  void SetDownloadList() const;
  void AgentTypeButtonCtrl();
  void StepRegion(int step);

  Ref<ui::Button> card;
  Ref<ActivityPanel> manager;
  const ActivityEntity* entity = nullptr;
  ActivityType type = ActivityType::None;
};
