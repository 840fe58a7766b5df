/*
 * Shows one hidden stain per call, at a changing place in the panel, and hides it again by a timer
 * of its own.
 */
#include "game/modes/racing/windows/bianyuanxueji.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"

namespace {

constexpr int kMostAtOnce = 2;  // or they would hide the road

}  // namespace

bianyuanxueji& bianyuanxueji::Of(ui::Panel& stains) {
  bianyuanxueji& edges = stains.Host().FindOrAdd<bianyuanxueji>();
  // Emptied first, or a second call for the same panel would list its children twice.
  edges.bloodList.clear();
  for (int i = 0; i < stains.ChildCount(); ++i) edges.bloodList.emplace_back(&stains.ChildAt(i))->SetVisible(false);
  return edges;
}

void bianyuanxueji::ShowBlood() {
  const auto isVisible = [](const Ref<ui::Object>& stain) { return stain->Visible(); };
  if (bloodList.empty() || std::ranges::count_if(bloodList, isVisible) >= kMostAtOnce) return;
  // Neighbours differ in look.
  latest = (latest + Random().Range(1, 4)) % static_cast<int>(bloodList.size());
  // The step is 1 to 3: with five stains, 4 and a step of 2 give 6 % 5 = 1.
  const Ref<ui::Object> stain = bloodList[latest];
  stain->SetVisible(true);
  After(Wait::RealSeconds(HideTime), [stain] { stain->SetVisible(false); });
}
