/*
 * Renders a camera into a texture as large as an image is on the screen, and shows that texture in
 * the image. `Of` comes first, since it finds or adds the view on the image's object and sets the
 * image that Film writes to. Film then gives the camera its texture, and OnLateFrame keeps the
 * size and decides whether the camera draws.
 */
#include "game/ui/pieces/ModelView.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"

namespace {

// On coarser ones a barrel shows steps, unless it is drawn twice as large.
constexpr float kPixelsPerUnitOfASharpScreen = 1.75f;

}  // namespace

ModelView& ModelView::Of(ui::Image& image) {
  ModelView& view = image.Host().FindOrAdd<ModelView>();
  view.image = &image;
  return view;
}

void ModelView::Film(Camera& newCamera) {
  // The same camera keeps its texture, so a repeated call costs nothing.
  if (camera.Get() == &newCamera) return;
  if (camera) camera->SetEnabled(false);
  camera = &newCamera;
  camera->targetTexture = std::make_shared<RenderTexture>(1, 1, DepthBuffer::Yes);
  FitTexture();
  camera->SetEnabled(IsRunning());
  image->SetFit(ui::Fit::Stretch);
  image->SetTexture(camera->targetTexture);
}

void ModelView::FilmStill(Camera& newCamera) {
  Film(newCamera);
  isStill = true;
  camera->targetTexture->Resize(1, 1);  // so that what it has filmed before is drawn anew
}

void ModelView::FilmCalmly(Camera& newCamera) {
  Film(newCamera);
  isCalm = true;
}

void ModelView::OnLateFrame() {
  // Comes before HasPicture is asked, because a texture that has just been resized has to be drawn
  // again, even for a still model.
  FitTexture();
  if (!camera) return;
  const bool isDrawn = camera->targetTexture->HasPicture();
  if (isStill) camera->SetEnabled(!isDrawn);
  if (isCalm && GameManager::Instance().PictureQuality() == PictureQualityType::Low) {
    // A view without a picture is drawn at once; after that only even frames count.
    camera->SetEnabled(!isDrawn || Time().FrameCount() % 2 == 0);
  }
}

void ModelView::OnEnable() {
  if (camera) camera->SetEnabled(true);
}

void ModelView::OnDisable() {
  if (camera) camera->SetEnabled(false);
}

void ModelView::FitTexture() const {
  if (!camera) return;
  const bool smoothsEdges = GameManager::Instance().PictureQuality() > PictureQualityType::Low &&
                            Ui().PixelsPerUnit() < kPixelsPerUnitOfASharpScreen;
  // An image of 200 by 300 units at 1.5 pixels a unit gets 600 by 900 pixels above low quality,
  // and 300 by 450 at low.
  const Vec2 pixels = image->Size() * Ui().PixelsPerUnit() * (smoothsEdges ? 2.0f : 1.0f);
  // At least one pixel each way, as an image can shrink to nothing and a texture can't.
  camera->targetTexture->Resize(std::max(RoundToInt(pixels.x), 1), std::max(RoundToInt(pixels.y), 1));
}
