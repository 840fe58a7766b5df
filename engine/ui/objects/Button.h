#pragma once

#include "engine/ui/objects/Label.h"
#include "engine/ui/style/Style.h"

namespace ui {

// A label that gives under the finger. It takes the look of its state (pressed, disabled, selected) from the style,
// and offers these three as controllers to its children. One that nobody listens to passes clicks on to its parent.
class Button : public Label {
 public:
  bool toggles = false;  // a click switches `Selected` and raises `Changed`
  bool instant = false;  // clicks when the finger comes down

  bool Selected() const { return selected; }
  void SetSelected(bool newSelected);
  bool Pressed() const { return pressed; }
  // Makes it a tab: a click selects that page, and it is selected while that page is.
  void SetPage(Controller& controller, int page);

  void Click(const EventContext& context = {}) override;
  bool WantsClick() const override;
  bool IsControl() const override { return true; }
  Controller* OwnController(std::string_view controllerName) override;
  void OnFingerDown(Finger& finger) override;
  void OnFingerMoved(Finger& finger) override;
  void OnFingerUp(Finger& finger) override;
  bool Advance() override;

 protected:
  StateLook CurrentLook() const override;
  bool IsOpaqueByNature() const override { return true; }
  void OnGreyedChanged() override { OnStateChanged(CurrentLook()); }

 private:
  StateLook TargetLook() const;
  void SetPressed(bool newPressed);
  void OnStateChanged(const StateLook& before);
  void UpdateControllers();
  void FollowPage();

  bool selected = false;
  bool pressed = false;
  Ref<Controller> tabs;
  int tabPage = 0;
  StateLook fadeFrom;
  float fade = 1;  // from `fadeFrom` to the look of its state
};

}  // namespace ui
