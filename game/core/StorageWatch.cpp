#include "game/core/StorageWatch.h"

#include <limits>

#include "engine/storage/Preferences.h"
#include "engine/ui/Ui.h"

void StorageWatch::OnFrame() {
  if (!Prefs().IsFailing()) return;
  SetEnabled(false);

  const Ref<ui::Panel> notice = &Ui().Packages().Create("Platform", "StorageNotice");
  notice->SetOrder(std::numeric_limits<int>::max());
  Ui().Root().AddChild(*notice);
  notice->Child<ui::Button>("box/btn_ok").SetClick([notice] { notice->Dispose(); });
}
