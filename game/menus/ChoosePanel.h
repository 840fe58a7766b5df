#pragma once

#include <memory>
#include <vector>

#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/MapPanel.h"

class Texture;
struct MissionEntity;

// The missions beside the campaign, over the map: on one page today's photo missions, the chosen one on a card, and
// its start; on the other tower defence, with what it may still pay today.
class ChoosePanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void ReadList();
  void RenderMission(int index, ui::Panel& row);
  void Choose(const MissionEntity& mission);
  void ShowChoice();
  void ShowTimeToNewList();
  void Start();
  void TurnTo(int tab);
  void OpenPage();
  void ShowTower() const;
  void StartTower();
  void GoBack();

  std::vector<const MissionEntity*> missions;
  std::vector<std::shared_ptr<Texture>> ownPrints;  // of each, the best that he has taken himself, or null
  const MissionEntity* chosen = nullptr;
  int minutesShown = -1;
  PanelName::Id cameFrom = PanelName::MapPanel;
};
