/*
 * Moves the countdown on by a page at two labels of `filling`, which starts to repeat once `show`
 * has ended.
 */
#include "attic/modes/pvp/PVPPreparePanel.h"

#include "engine/ui/Ui.h"

void PVPPreparePanel::OnInit() {
  GetChild("com_wait").SetClick([this] { HideCurPanel(); });
  for (const std::string_view label : {"filled", "emptied"}) {
    GetTransition("filling").SetHook(label, [this] {
      // Pages run 0, 1, 2, 3 and then 0 again.
      curIndex = curIndex == maxindex ? 0 : curIndex + 1;
      GetController("countDown").SetPage(curIndex);
    });
  }
}

void PVPPreparePanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play([this] { GetTransition("filling").PlayEndless(); });
}
