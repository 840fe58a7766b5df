#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "game/modes/pvp/match/PvpKillListItem.h"
#include "game/ui/FairyUIBase.h"

// What a match lays over the HUD: both sides' kills, the clock, warnings, the kill feed, and the time for which the
// player can't be hurt. It stays while he is dead.
class PvpScoreInfoPanel : public FairyUIBase {
 public:
  // Only a forced one replaces a warning that is up, and only a passing one goes by itself.
  enum class Warning { Passing, Lasting, Forced };

  static constexpr int kLastSeconds = 10;  // in which the clock beats
  static constexpr int kKillsInFeed = 4;

  inline static Ref<PvpScoreInfoPanel> Instance;

  void OnInit() override;
  void DoShowAnimation() override;

  // A count that has changed leaps.
  void RefreshInfo(int my, int other);
  // How many of each team are in the fight. A duel doesn't say.
  void ShowLiving(int my, int other) const;
  // Those counts once more, large, for a moment, with the words for the player's death.
  void ShowGetScore(const std::string& killer) const;

  // One of these stands between the counts.
  void ShowClock(int seconds, bool isOvertime);
  void ShowCaption(std::string_view textId);

  // Until the next show, there is a button that calls `open`.
  void OfferTable(std::function<void()> open);
  // A line at the foot of the picture; none hides it.
  void ShowWords(const std::string& words);
  void ShowTabBtn(bool show);

  void ShowBarInvincible(bool show);
  void ShowWarningText(std::string_view textId, Warning kind);
  void HideWarning() const;
  void ShowKillListItem(const PvpKillListItem& kill);

 private:
  Ref<ui::Panel> com_Warning;
  int oldMy = 0;
  int oldOther = 0;
  std::optional<int> shownSeconds;
};
