#pragma once

#include <vector>

#include "attic/results/OlderPassWindow.h"
#include "game/progression/ItemType.h"

class MissionDirector;

// A won mission as an account that is added up row by row. Only here do head shots, accidents and the settlement card
// pay.
class SuccessWindow : public OlderPassWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  struct Row {
    std::string_view titleId;
    int amount = 0;
    bool isShown = true;  // it is paid either way
  };

  // After a wanted man: his poster, the chapter's cut-scene, and the posters of the next chapter.
  static void ChapterOverPanelShow();
  static void ChapterStaratPanelShow();

  Routine RevealRows(int total);
  void PayTower(MissionDirector& night) const;
  void RenderRow(int index, ui::Panel& row);
  void ShowDoubled();

  ItemType curtype = ItemType::Coin;
  std::vector<Row> rows;
  int getAllReward = 0;
};
