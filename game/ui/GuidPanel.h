#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/objects/Lift.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/GuidManager.h"

// One step of the guide: a dimmed screen with one object lifted over it. GuidManager opens and ends it. Its child "n1"
// is the dimmed ground, for callers who let a tap anywhere go on.
class GuidPanel : public FairyUIBase {
 public:
  static constexpr int kTapsToEscape = 3;

  inline static Ref<GuidPanel> instance;

  void OnInit() override;
  void DoShowAnimation() override;
  void OnFrame() override;
  void OnDestroy() override;

  void PointAt(ui::Object& object, GuidFinger finger, std::function<void()> onEscape);
  // Shows the text, as it is, in the half of the screen that the object leaves free.
  void SetGuidText(std::string_view text);
  // Puts the object back and destroys the window.
  void End();

 private:
  void OnGuidEnd(const std::function<void()>& callback);
  void OnTapBeside();
  void Escape();
  bool CanBePressed() const;

  ui::Lift lift;
  Ref<ui::Panel> home;  // of the lifted object
  Ref<ui::Object> pointer;
  std::function<void()> escapeAction;
  int tapsBeside = 0;
};
