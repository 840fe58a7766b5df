#pragma once

#include <memory>
#include <vector>

#include "game/ui/FairyUIBase.h"

struct BossPanelItemBase;
struct MissionEntity;

// A chapter's five bosses, over the map: the file of the chosen one, his mission and its start. It also celebrates a
// boss who has just been beaten; then nothing can be chosen, and the only way leads on.
class BOSSPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

 private:
  void RenderBoss(int index, ui::Panel& row);
  void Choose(const MissionEntity& boss);
  void ShowFile();
  void ShowProgress();
  void Celebrate();
  void Start();
  void Leave();

  std::shared_ptr<BossPanelItemBase> item;
  std::vector<const MissionEntity*> bosses;
  const MissionEntity* chosen = nullptr;
};
