#pragma once

#include <functional>

#include "game/menus/map/MapBoard.h"
#include "game/menus/map/MapLife.h"
#include "game/menus/map/MapOpening.h"
#include "game/menus/map/MapRoute.h"
#include "game/menus/map/MapStep.h"
#include "game/ui/FairyUIBase.h"

struct MissionEntity;
enum class SelectType;

// The map of the campaign: a chapter's missions along the road through its district, the chosen one on a card, and its
// start. Its other tabs are the money mission that is on offer, and the bosses, whose window lies over it.
class MapPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  // A button that takes the player to another screen.
  void BindExit(std::string_view button, std::function<void()> open);
  void RenderChapter(int index, ui::Panel& row);
  void RenderLevel(int index, ui::Panel& row);
  void RenderSpecial(int index, ui::Panel& row);

  static SelectType& Tab();
  bool IsOpen(SelectType tab) const;
  void ChooseTab(SelectType tab);
  void ChooseChapter(int number);
  void ChooseLevel(const MissionEntity& mission);
  void Open(const MissionEntity& mission);
  void ChooseBoss(const MissionEntity& boss);
  void LookAtChosen();
  // If the player has won since the map was last on show.
  void CelebrateStep();
  void AdvanceStep();
  void AdvanceOpening();
  void EndOpening();
  void MakeRoom();
  void ShowStops();
  // Points to the next mission while that is out of sight.
  void PointBack();
  void OpenBosses(const MissionEntity* boss);
  void OnBossesClosed();
  void TellNews();
  const MissionEntity* BossOnMap() const;
  // That of the tab.
  const MissionEntity* MissionOnCard() const;
  void ShowChoice();
  void ShowRoute();
  void ShowChapterReward();
  void IntroduceSpecials();

  // From the card in that window.
  void Start(const MissionEntity& mission, const FairyUIBase& window);
  void StartChosenBoss();
  void OpenChapterReward();
  void OpenMore();
  void GoHome();

  MapBoard board;
  MapStep step;
  MapOpening opening;
  Ref<MapLife> life;
  Ref<MapRoute> route;
  const MissionEntity* chosen = nullptr;   // on the route
  const MissionEntity* special = nullptr;  // drawn for the chapter, and kept until a mission starts
  int chapter = 1;                         // of the chosen mission
};
