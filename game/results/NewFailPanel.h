#pragma once

#include "game/results/FailureWindow.h"

class RoleShow;
struct MissionCaption;

// A mission is lost: why, what became of its goals, and the ways on.
class NewFailPanel : public FailureWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowLead();
  void ShowWay(const MissionCaption& caption);
  int RetryPrice() const override;
  void OfferStamina() override;

  Ref<RoleShow> roleShow;
};
