#pragma once

#include <memory>

#include "game/modes/pvp/PvpRecords.h"
#include "game/ui/FairyUIBase.h"

// The table during a match. After the player's death a bar counts down to his return, and sells an earlier one; the
// table then opens and closes by its button, so that he can watch the match.
class PvpTabWindow : public FairyUIBase {
 public:
  static constexpr int reLiveDim = 10;  // diamonds

  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnFrame() override;

 private:
  void FollowMatch();
  void ShowWatched(const std::string& name);
  void BuyRevival();

  std::shared_ptr<PvpTabWindowItem> item;
  float reTime = 0;  // seconds until he is back
  // What is on show, so that a quiet frame writes nothing.
  int killsShown = -1;
  int secondShown = -1;
  std::string watchedShown;
};
