#pragma once

#include "engine/scene/SceneObject.h"

// The lights of a box that is being opened: sparks while it rattles, a flash, and the rays that stay.
class SupplyBoxPriManager : public Component {
 public:
  Ref<SceneObject> Burstlight_first1;
  Ref<SceneObject> Burstlight_first2;
  Ref<SceneObject> Spinlight_loop;

  void OnEnable() override { HideAll(); }

  void HideAll() const {
    ShowEffect1(false);
    ShowEffect2(false);
    ShowSpinlight_loop(false);
  }
  void ShowEffect1(bool shown) const { Burstlight_first1->SetActive(shown); }
  void ShowEffect2(bool shown) const { Burstlight_first2->SetActive(shown); }
  void ShowSpinlight_loop(bool shown) const { Spinlight_loop->SetActive(shown); }

  DESCRIBE(SupplyBoxPriManager, (Component), Burstlight_first1, Burstlight_first2, Spinlight_loop)
};
