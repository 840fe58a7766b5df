/*
 * Picks the page and the text of a lesson by its argument, with wind as the choice when there is
 * no lesson.
 */
#include "game/hud/WindWindow.h"

#include "engine/ui/Ui.h"
#include "game/hud/windGuidBase.h"

void WindWindow::OnInit() { GetChild("label_wind/btn_quit").SetClick(this, &WindWindow::Close); }

void WindWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto lesson = Argument<windGuidBase>();
  const bool aboutDrop = lesson && lesson->GuidSelectIndex == windGuidBase::Lesson::Drop;
  GetChild("label_wind").GetController("coursetype").SetPage(aboutDrop);
  GetChild<ui::Text>("label_wind/com_texttip/text_tip").SetTextId(aboutDrop ? "fall_desc" : "wind_desc");
}

void WindWindow::Close() {
  // The lesson is fetched while the panel still stands. Its action runs last, through this local,
  // after the panel has been told to go.
  const auto lesson = Argument<windGuidBase>();
  PlaySound(UISound::Cancel);
  DestoryCurPanel();
  if (lesson && lesson->CloseAction) lesson->CloseAction();
}
