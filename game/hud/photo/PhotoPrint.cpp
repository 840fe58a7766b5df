#include "game/hud/photo/PhotoPrint.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/photo/PhotoFrame.h"
#include "game/mission/photo/PhotoShot.h"

namespace {

std::string_view PraiseOf(const PhotoShot& shot) {
  constexpr int kDeadCentre = 95;
  constexpr int kWellFramed = 75;
  if (!shot.isWanted) return "camera_praise0";
  return shot.score >= kDeadCentre ? "camera_praise3" : shot.score >= kWellFramed ? "camera_praise2" : "camera_praise1";
}

}  // namespace

void ShowPrint(ui::Panel& print, const PhotoShot& shot) {
  using namespace PhotoFrame;
  ui::Image& image = print.Child<ui::Image>("image_photo");
  image.SetTexture(shot.picture);
  const Vec2 window = image.Parent()->Size();
  const Vec2 picture{static_cast<float>(shot.picture->Width()), static_cast<float>(shot.picture->Height())};
  const Vec2 frame = kUpperRight - kLowerLeft;
  const Vec2 shown = picture * std::min(window.x / (frame.x * picture.x), window.y / (frame.y * picture.y));
  image.SetSize(shown);
  image.SetPosition({window.x / 2 - kCenter.x * shown.x, window.y / 2 - (1 - kCenter.y) * shown.y});

  const MissionEntity* const mission = CurrentMode().CampaignRow();
  const bool isProof = shot.isWanted && mission;
  print.Child<ui::Text>("text_proof").SetTextId(isProof ? mission->id + "_print" : "camera_evidence");
  print.Child<ui::Text>("text_praise").SetTextId(PraiseOf(shot));
}
