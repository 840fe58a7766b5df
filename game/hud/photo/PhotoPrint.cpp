#include "game/hud/photo/PhotoPrint.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/photo/PhotoShot.h"
#include "game/player/PhotoFrame.h"

namespace {

std::string_view PraiseOf(const PhotoShot& shot) {
  constexpr int kDeadCentre = 95;
  constexpr int kWellFramed = 85;
  if (!shot.isWanted) return "camera_praise0";
  if (!shot.isWhole) return "camera_praise4";
  return shot.score >= kDeadCentre ? "camera_praise3" : shot.score >= kWellFramed ? "camera_praise2" : "camera_praise1";
}

std::string ProofOf(const PhotoShot& shot) {
  constexpr int kFalseGhost = 9;  // who is never wanted, but has words of his own
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  if (!mission || !(shot.isWanted || shot.element.id == kFalseGhost)) return "camera_evidence";
  return mission->id + "_print" + (shot.element.id > 1 ? ToText(shot.element.id) : "");
}

// The finder's frame, cut closer to a small subject, but never into the air that a head needs.
Vec2 CutFor(const PhotoShot& shot) {
  constexpr float kAir = 1.35f;      // times the subject's height
  constexpr float kClosest = 0.65f;  // of the frame; closer, the print would be coarse
  const Vec2 frame = PhotoFrame::kUpperRight - PhotoFrame::kLowerLeft;
  return frame * Clamp(shot.height * kAir / frame.y, kClosest, 1);
}

// Its place is as near the subject as the frame allows. Who was aside of its middle remains so.
Vec2 MiddleOfCut(Vec2 subject, Vec2 cut) {
  using namespace PhotoFrame;
  return {Clamp(subject.x, kLowerLeft.x + cut.x / 2, kUpperRight.x - cut.x / 2),
          Clamp(subject.y, kLowerLeft.y + cut.y / 2, kUpperRight.y - cut.y / 2)};
}

}  // namespace

void ShowPrint(ui::Panel& print, const PhotoShot& shot) {
  ui::Image& image = print.Child<ui::Image>("image_photo");
  image.SetTexture(shot.picture);
  const Vec2 window = image.Parent()->Size();
  const Vec2 picture{static_cast<float>(shot.picture->Width()), static_cast<float>(shot.picture->Height())};
  const Vec2 cut = CutFor(shot);
  const Vec2 middle = MiddleOfCut(shot.middle, cut);
  const Vec2 shown = picture * std::min(window.x / (cut.x * picture.x), window.y / (cut.y * picture.y));
  image.SetSize(shown);
  image.SetPosition({window.x / 2 - middle.x * shown.x, window.y / 2 - (1 - middle.y) * shown.y});

  print.Child<ui::Text>("text_proof").SetTextId(ProofOf(shot));
  print.Child<ui::Text>("text_praise").SetTextId(PraiseOf(shot));
}
