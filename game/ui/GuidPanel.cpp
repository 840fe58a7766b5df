#include "game/ui/GuidPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/GuidEndAction.h"

namespace {

// At the lower right corner, so that the words and signs of a button stay legible.
Vec2 SpotFor(ui::Object& object, ui::Object& window) {
  constexpr Vec2 kFromCorner{16, 4};
  return object.PointIn(window, object.Size() - kFromCorner);
}

}  // namespace

void GuidPanel::OnInit() {
  instance = this;
  pointer = &GetChild("com_finger");
  // Not a click: callers replace the ground's click handlers.
  GetChild("n1").On(ui::Trigger::TouchEnd).Set(this, &GuidPanel::OnTapBeside);
  EngineNotifications::GuidEndAction.Add(this, &GuidPanel::OnGuidEnd);
}

// Unlike other windows it takes touches from its first frame: the player may be reaching for the object already.
void GuidPanel::DoShowAnimation() { GetTransition("show").Play(); }

void GuidPanel::OnFrame() {
  if (!CanBePressed()) return Escape();
  lift.Follow();
  pointer->SetPosition(SpotFor(*lift.Lifted(), *mainUI));
}

// Also when a change of scene takes the window away.
void GuidPanel::OnDestroy() { lift.PutBack(); }

void GuidPanel::PointAt(ui::Object& object, GuidFinger finger, std::function<void()> onEscape) {
  escapeAction = std::move(onEscape);
  if (!object) return;
  home = object.Parent();
  lift.Raise(object, GetChild("com_lifted"));

  pointer->SetPosition(SpotFor(object, *mainUI));
  pointer->SetVisible(finger == GuidFinger::Shown);
  GetController("half").SetPage(object.CenterIn(*mainUI).y > mainUI->Size().y / 2 ? 1 : 0);
}

void GuidPanel::SetGuidText(std::string_view text) {
  GetChild<ui::Text>("com_text/text_guid").SetText(text);
  GetChild("com_text").SetVisible(true);
}

void GuidPanel::End() {
  lift.PutBack();
  DestoryCurPanel();
}

void GuidPanel::OnGuidEnd(const std::function<void()>& callback) {
  End();
  if (callback) callback();
}

void GuidPanel::OnTapBeside() {
  if (++tapsBeside >= kTapsToEscape) Escape();
}

void GuidPanel::Escape() { OnGuidEnd(std::exchange(escapeAction, {})); }

bool GuidPanel::CanBePressed() const {
  const ui::Object* const object = lift.Lifted();
  return object && object->IsShown() && !object->Greyed() && object->Touchable() && home && home->IsShown();
}
