#pragma once

#include <functional>
#include <string>

#include "game/core/CGType.h"
#include "game/progression/ItemType.h"
#include "game/ui/FairyUIBase.h"

namespace ui {
class Text;
}

// What the windows of a won mission share: the way on, through the closing cut-scene to the next mission or the menus.
// That way outlasts the window and the mission's controller, so its steps are plain functions.
class PassWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 protected:
  using Step = std::function<void()>;

  // Of the campaign row that GameController holds, in whatever mode.
  static std::string CampaignId();
  // Whether this is the first win of the last opening mission, after which the player gets a rifle of his own.
  static bool HasJustFinishedOpening();
  // Loads the next of the opening missions, if one is due; says whether it did.
  static bool LoadNextOpeningMission();
  // Between two curtains, and then runs `next`; `covered` runs behind the first. False when the mission has none of
  // that type.
  static bool PlayCutScene(CGType type, const Step& next, const Step& covered = {});

  // Plays the effect of that template in the graph, in place of an earlier one.
  void ShowEffect(std::string_view graphName, std::string_view templatePath) const;
  // Shows "+" and a rising number, in real time.
  static void CountUp(ui::Text& counter, int from, int to, float seconds);
  // Plays a video that pays the amount once more. `paid` follows if this window still exists.
  void DoubleByVideo(ItemType currency, int amount, const Step& paid);

  // Acts once a show. `onward` follows the closing cut-scene, or runs at once and is followed by an interstitial.
  void Continue(const Step& onward);
};
