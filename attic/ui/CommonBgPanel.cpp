/*
 * Publishes the panel as `Instance`, through which static calls switch its page.
 */
#include "attic/ui/CommonBgPanel.h"

void CommonBgPanel::SetController(int page) {
  if (Instance) Instance->GetController("special").SetPage(page);
}

void CommonBgPanel::OnInit() {
  // Comes first, since `SetReset` does nothing without it.
  Instance = this;
  SetReset();
}
