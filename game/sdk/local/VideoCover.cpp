/*
 * Runs the cover as a routine that answers its request once, after the loop. The close button only
 * disposes of the cover; the loop then finds the reference empty and ends.
 */
#include "game/sdk/local/VideoCover.h"

#include <limits>

#include "engine/base/Math.h"
#include "engine/ui/Ui.h"

Routine ShowVideoCover(PlatformRequest request, float seconds) {
  const Ref<ui::Panel> cover = &Ui().Packages().Create("Platform", "VideoCover");
  cover->SetOrder(std::numeric_limits<int>::max());
  Ui().Root().AddChild(*cover);
  cover->Child<ui::Button>("btn_close").SetClick([cover] { cover->Dispose(); });
  const Ref<ui::ProgressBar> countdown = &cover->Child<ui::ProgressBar>("countdown");

  // Frame by frame, so that time spent in the background doesn't count as watched.
  for (float left = seconds; cover && left > 0; left -= Time().RealDelta()) {
    countdown->SetValue(left / seconds);
    countdown->SetTitle(ToText(CeilToInt(left)));
    co_await Wait::NextFrame();
  }

  // Answer before disposing, because the reference is what tells a finished countdown from a
  // closed one.
  request.Answer(NameOf(cover ? VideoResult::complete : VideoResult::closed));
  if (cover) cover->Dispose();
}
