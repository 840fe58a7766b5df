/*
 * Compares the storage's state with that of the frame before, so the notice appears when saving
 * begins to fail and doesn't return during the same failure.
 */
#include "game/core/StorageWatch.h"

#include <limits>

#include "engine/storage/Preferences.h"
#include "engine/ui/Ui.h"

void StorageWatch::OnFrame() {
  const bool wasFailing = std::exchange(isFailing, Prefs().IsFailing());
  if (wasFailing || !isFailing || notice) return;

  notice = &Ui().Packages().Create("Platform", "StorageNotice");
  notice->SetOrder(std::numeric_limits<int>::max());
  Ui().Root().AddChild(*notice);
  notice->Child<ui::Button>("box/btn_ok").SetClick([this] { notice->Dispose(); });
}
