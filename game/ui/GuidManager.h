#pragma once

#include <functional>
#include <string>

#include "engine/base/Event.h"
#include "engine/scene/TSingleton.h"

namespace ui {
class Object;
}

enum class GuidFinger { Hidden, Shown };

// Leads new players by the hand: with tips to read, and with steps that dim all but the one thing to press.
class GuidManager : public TSingleton<GuidManager> {
 public:
  inline static Event<> selectRoleAction;
  static void RaiseSelectRoleAct() { selectRoleAction(); }

  // Shows that row of the table of tips; `closeAction` runs when the player has closed it, or at once if there is no
  // such row. The caller counts the tip.
  void ShowGameTipWindow(const std::string& tipId, std::function<void()> closeAction = {});
  // Shows and counts a tip that has never been shown; says whether it did.
  bool ShowGameTipOnce(const std::string& tipId, std::function<void()> closeAction = {});

  // Starts a step, in place of a running one: the object is lifted over a dimmed screen, where it goes on working, also
  // while time stands still. Both actions have run, in their order, when this returns.
  // Nobody is locked in: the step ends by itself when the object can't be pressed any more, or at the third tap beside
  // it. Only then `escapeAction` runs: whoever has stopped time for the step lets it run there.
  void ShowGuidPanel_New(ui::Object& object, const std::function<void()>& showAction = {},
                         GuidFinger finger = GuidFinger::Shown, const std::function<void()>& setAction = {},
                         std::function<void()> escapeAction = {});
  // Says something to the step, in the half of the screen that the object leaves free. The text is shown as it is.
  void SetGuidText(std::string_view text);
  // Ends the step, if there is one, and puts the object back.
  void HideGuidPanel_New();
};
