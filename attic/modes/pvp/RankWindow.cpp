/*
 * Makes the close button hide its window, which must outlive the handler's reference.
 */
#include "attic/modes/pvp/RankWindow.h"

#include "engine/ui/Ui.h"

void RankWindow::Bind(ui::Panel& window) {
  window.Child("btn_close").SetClick([&window] { window.SetVisible(false); });
}
