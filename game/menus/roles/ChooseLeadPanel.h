#pragma once

#include <string>

#include "game/ui/FairyUIBase.h"

class TargetItem;

// Lies over the menus' stage while the player looks the leads over: it names the one in front, and sells him or leads
// on to the missions. The taps on the figures are `CameraPreview`'s. For a new player it is the first screen, and
// guides him to the first lead and into the first mission.
class ChooseLeadPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;

  void RefreshRoleInfo(const std::string& roleId);

 private:
  void Buy();
  void GoToMissions();
  void GoBack();

  // ---- The first run, in its order
  void BeginGuide();
  void PointAtFirstLead();
  void RefreshGuidBtn();
  Routine GuideToMission();

  std::string curid;     // the lead on show
  Ref<TargetItem> item;  // the guide's arrow
};
