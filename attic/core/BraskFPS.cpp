/*
 * Counts frames over half a second of real time and shows them as a rate, so a paused or slowed
 * game clock doesn't distort the reading.
 */
#include "attic/core/BraskFPS.h"

#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "engine/ui/objects/Text.h"
#include "game/core/AboveWindows.h"

void BraskFPS::OnCreate() {
  Objects().MakePersistent(Object());
  label = &MakeAboveWindows<ui::Text>("BraskFPS");
  label->SetFontSize(fontSize);
  label->SetColor(fontColor);
  label->SetPosition(position);
  label->SetText("FPS: 0");
}

void BraskFPS::OnFrame() {
  constexpr int kReadingsPerSecond = 2;
  constexpr float kSecondsOfReading = 1.0f / kReadingsPerSecond;
  ++count;
  time += Time().RealDelta();
  if (time < kSecondsOfReading) return;
  label->SetText(Format("FPS: {0}", count * kReadingsPerSecond));
  count = 0;
  // Keeps the excess for the next reading: 31 frames in 0.51 s show 62 and leave 0.01 s.
  time -= kSecondsOfReading;
}

void BraskFPS::OnDestroy() {
  if (label) label->Dispose();
}
