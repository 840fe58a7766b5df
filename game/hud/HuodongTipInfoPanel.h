#pragma once

#include "engine/base/Vector.h"
#include "game/hud/BoardColor.h"
#include "game/ui/FairyUIBase.h"

// Stands over the HUD in the two event modes, whose controllers open and feed it. In target practice it shows the
// colour that counts and the hits; in tower defence the gifts that are left, with what is lost and won back. In both,
// the seconds that remain.
class HuodongTipInfoPanel : public FairyUIBase {
 public:
  inline static Ref<HuodongTipInfoPanel> Instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;

  // Golden from `goldenFrom` seconds on.
  void RefreshTimeText(float seconds, int goldenFrom = 0);

  // ---- Target practice
  // With a word on what is special about this range, which may be empty.
  void ShowTarget(BoardColor color, std::string_view trickId = "") const;
  void RefreshNumText(int now, int need) const;
  void ShowLastWave(int seconds) const;
  // For the seconds that a hit has won, or cost when negative.
  void PlayTimeTras(float seconds) const;

  // ---- Tower defence
  // How much may be lost, in words across the picture.
  void ShowStakes(int gifts, int costOfCitizen) const;
  // `carried` are those that thieves are making off with, and that can still be won back.
  void ShowGifts(int left, int carried) const;
  void ShowWave(int number, bool isLast) const;

 private:
  void GiftCost(int count, bool killedCitizen) const;
  void ChristmasGiftFly(const Vec3& screenPoint, int count) const;
  // A new component of the package Fight, with that text as its "text_giftnumber", centred on the point.
  ui::Panel& AddNumber(std::string_view component, const std::string& text, Vec2 point) const;

  int secondsShown = -1;
};
