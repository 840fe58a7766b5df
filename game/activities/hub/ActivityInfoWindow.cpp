/*
 * Fills a dialog with the title, description and pictures of the activity passed as its argument,
 * and closes on a click on the button or background.
 */
#include "game/activities/hub/ActivityInfoWindow.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/ActivityEntity.h"
#include "game/ui/records/ActivityInfoItem.h"

void ActivityInfoWindow::OnInit() {
  GetChild("bg").SetClick([this] { Dismiss(); });
  GetChild("btn_close").SetClick([this] { Dismiss(); });
}

void ActivityInfoWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  const auto item = Argument<ActivityInfoItem>();
  // Without an item or its entity the window still opens, but keeps the contents it had.
  if (!item || !item->activityEntity) return;

  const ActivityEntity& mode = *item->activityEntity;
  GetChild<ui::Loader>("gloader_title").SetUrl(mode.windowTitleUrl);
  GetChild<ui::Loader>("gloader_desc").SetUrl(mode.windowDescUrl);
  GetChild<ui::Text>("text_title").SetTextId(mode.title);
  GetChild<ui::Text>("text_desc").SetTextId(mode.windowDesc);
}
