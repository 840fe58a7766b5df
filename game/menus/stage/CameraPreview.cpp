#include "game/menus/stage/CameraPreview.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/player/cameras/FingerTouchController.h"
#include "game/player/effects/PostEffect_PreviewCamera.h"

namespace {

constexpr float kGlitchIntensity = 0.7f;

}  // namespace

void CameraPreview::OnCreate() {
  CameraBase::OnCreate();
  Instance = this;
  if (!transElements.empty()) Object().SetPosition(transElements.front().startPos);
  Object().LookAt(lookAt);

  postEffect = &Object().FindOrAdd<PostEffect_PreviewCamera>();
  postEffect->UpdateIndensity({kGlitchIntensity, kGlitchIntensity, kGlitchIntensity, kGlitchIntensity});
  ShowGlitch(0);

  FingerTouchController::Callbacks drag;
  drag.move = [this](Vec2 direction) { AroundByMobileInput(direction); };
  Object().Add<FingerTouchController>().Init(std::move(drag));
  PreviewMgr::PausePreviews.Add(this, &CameraPreview::PausePreviewsCallback);
}

void CameraPreview::OnFrame() {
  if (!transElements.empty()) Drift();
  currentAngles = Lerp(currentAngles, targetAngles, damper * Time().Delta());
  Object().LookAt(lookAt);
  Object().SetAngles(Object().Angles() + Vec3{currentAngles.x, currentAngles.y, 0});
}

void CameraPreview::AroundByMobileInput(Vec2 direction) {
  targetAngles = {verticalRange.Clamped(targetAngles.x - direction.y * sensitivity),
                  horizontalRange.Clamped(targetAngles.y + direction.x * sensitivity)};
}

void CameraPreview::PausePreviewsCallback(bool paused) {
  SetLive(!paused);
  SetEnabled(!paused);
  ResetCamTransform();
}

void CameraPreview::Drift() {
  const TransElement& run = transElements[curTransIndex];
  const Vec3 position = MoveTowards(Object().Position(), run.endPos, moveSpeed * Time().Delta());
  Object().SetPosition(position);

  const float toEnd = Distance(position, run.endPos);
  const float fromCut = hasCut ? std::min(toEnd, Distance(position, run.startPos)) : toEnd;
  ShowGlitch(Clamp01(1 - fromCut / (moveSpeed * glitchDuration / 2)));
  if (toEnd > 0) return;

  hasCut = true;
  curTransIndex = (curTransIndex + 1) % transElements.size();
  Object().SetPosition(transElements[curTransIndex].startPos);
  ResetCamTransform();
  currentAngles = targetAngles;
}

void CameraPreview::ShowGlitch(float fade) {
  postEffect->SetEnabled(fade > 0);
  postEffect->UpdateFade(fade);
}
