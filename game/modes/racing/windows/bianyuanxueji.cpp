#include "game/modes/racing/windows/bianyuanxueji.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"

bianyuanxueji& bianyuanxueji::Of(ui::Panel& stains) {
  bianyuanxueji& edges = stains.Host().FindOrAdd<bianyuanxueji>();
  edges.bloodList.clear();
  for (int i = 0; i < stains.ChildCount(); ++i) edges.bloodList.emplace_back(&stains.ChildAt(i))->SetVisible(false);
  return edges;
}

void bianyuanxueji::ShowBlood() {
  const auto hidden =
      std::ranges::find(bloodList, false, [](const Ref<ui::Object>& stain) { return stain->Visible(); });
  if (hidden == bloodList.end()) return;
  (*hidden)->SetVisible(true);
  After(Wait::RealSeconds(HideTime), [stain = *hidden] { stain->SetVisible(false); });
}
