#pragma once

#include "game/menus/HomeOffers.h"
#include "game/ui/FairyUIBase.h"

namespace ui {
class List;
}

// The menu over the stage, from which everything outside missions is reached.
class HomePanel : public FairyUIBase {
 public:
  inline static Ref<HomePanel> Instance;

  int selectindex = 0;  // the track of `AdsRoleMgr` that LeaderADSWindow shows

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;

  // The offer of that track's lead.
  void OpenTrack(int track);

 private:
  void BindUnlock();
  void OpenLeadChoice();

  void ShowPlayer();
  void ShowNewcomers();
  void ShowRedPoints();
  void ShowCampaign();
  void ShowOffers();
  void ShowCards(ui::List& list, const std::vector<HomeOffer>& offers);
  void ShowTracks();
};
