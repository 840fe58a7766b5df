#pragma once

#include "game/ui/FairyUIBase.h"

struct MissionEntity;

// The map of the campaign: a chapter's missions along a route, the chosen one on a card, and its start.
class MapPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void RenderChapter(int index, ui::Panel& row);
  void RenderLevel(int index, ui::Panel& row);
  void ChooseChapter(int number);
  void ChooseLevel(const MissionEntity& mission);
  void Open(const MissionEntity& mission);
  void ShowChoice();
  void ShowDownload();
  void Start();
  void OpenMore();
  void GoHome();

  const MissionEntity* chosen = nullptr;
  int chapter = 1;  // of the chosen mission
  bool isDownloading = false;
};
