#pragma once

#include "game/core/GameMode.h"

// The missions of the table Mission, which `MainController` leads. There is one object for each of their types: the
// main line, special missions and photo missions.
class CampaignMode : public GameMode {
 public:
  explicit CampaignMode(MissionType type);

  // Takes a row of any of the three types.
  bool Choose(std::string_view rowId) const override;
  MissionContent Content() const override;
  int AnalyticsCode() const override;
  std::string CutScene(CGType moment) const override;
  int RestartPrice() const override;
  const MissionEntity* CampaignRow() const override;

 private:
  MissionType type;
};
