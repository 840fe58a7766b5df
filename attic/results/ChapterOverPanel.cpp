/*
 * Presents the caught man's poster with sounds timed by the show, then waits for its button.
 */
#include "attic/results/ChapterOverPanel.h"

#include "attic/results/WantedPhoto.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"

void ChapterOverPanel::OnInit() {
  GetChild("btn_next").SetClick(this, &ChapterOverPanel::Close);
  // The sounds hang on named points of the transition, so they follow its timing.
  for (const char* const hit : {"target1", "target2", "target3"}) {
    GetTransition("show").SetHook(hit, [] { AudioManager::Instance().PlaySound(GameSound::HitNpc); });
  }
}

void ChapterOverPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<ChapterOverPanelItem>();
  PresentWantedPoster(GetChild("com_info"), item ? item->manEntity : nullptr);
  GetTransition("show").Play();
}

void ChapterOverPanel::Close() {
  const auto item = Argument<ChapterOverPanelItem>();
  // Runs while the panel is still up, before it hides.
  if (item && item->closeAction) item->closeAction();
  HideCurPanel();
}
