/*
 * Moves the camera of the menus' stage and turns taps on the leads into choices. Each frame
 * advances the drift or reads the taps, shifts two shares between 0 and 1 toward the present
 * situation, and lets the angles follow the drag; Place then derives position, direction and field
 * of view from these values. A second camera on a child object draws the leads over the first
 * one's picture, so Place has to keep their fields of view equal.
 */
#include "game/menus/stage/CameraPreview.h"

#include <algorithm>
#include <cmath>

#include "engine/input/InputState.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/stage/Stage.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"
#include "game/core/Layers.h"
#include "game/effects/PostEffect_Bokeh.h"
#include "game/menus/roles/RoleGuide.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/menus/stage/PlayerNvCollider.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/player/cameras/touch/FingerTouchController.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/ChooseLeadPanel.h"

namespace {

constexpr float kStandBackSeconds = 0.7f;
// A narrower screen shows as much from side to side as this one, and more above and below.
constexpr float kLeastAspect = 16.f / 9;
constexpr LayerMask kLeads = LayerMask::Of({Layer_Player});
constexpr float kDefocus = 0.09f;       // of what is behind them
constexpr float kDefocusBelow = 0.13f;  // while one sees the floor on which they stand
constexpr float kGloom = 0.07f;         // a dark ground lets them stand out
constexpr float kGloomOfChoice = 0.08f;

}  // namespace

void CameraPreview::OnCreate() {
  CameraBase::OnCreate();
  Instance = this;
  // Read before the first Place, which widens from this value; reading it later would build one
  // widening on another.
  usualFieldOfView = FieldOfView();
  runPos = transElements.empty() ? Object().Position() : transElements.front().startPos;

  // The leads are drawn onto the loft and the city, which are out of focus. At low quality the camera has no such lens,
  // and doesn't drift: so without a graphics card, too, the loft costs next to nothing.
  if (GameManager::Instance().PictureQuality() > PictureQualityType::Low) {
    lens = &Object().Add<PostEffect_Bokeh>();
  }
  // Without this the leads would be drawn by both cameras, and go through the lens with the
  // background.
  camera->cullingMask = camera->cullingMask & ~kLeads;
  leadsCamera = &Object().AddChild("Leads").Add<Camera>();
  leadsCamera->cullingMask = kLeads;
  // Clears nothing and, with its greater depth, draws after the first camera, so the leads land on
  // the finished picture.
  leadsCamera->clear = CameraClear::Nothing;
  leadsCamera->depth = camera->depth + 0.5f;
  leadsCamera->nearClipPlane = camera->nearClipPlane;
  // Sets the pose before the first frame. It writes to `leadsCamera`, so that has to exist by now.
  Place();

  FingerTouchController::Callbacks drag;
  drag.move = [this](Vec2 direction) { AroundByMobileInput(direction); };
  Object().Add<FingerTouchController>().Init(std::move(drag));
  PreviewMgr::PausePreviews.Add(this, &CameraPreview::PausePreviewsCallback);
}

void CameraPreview::OnFrame() {
  const bool isChoosing = CheckLeadPanel();
  if (isChoosing) {
    HandleTaps();
  } else if (!transElements.empty() && lens) {
    Drift();
  }
  // A frame of 0.07 s moves the share by 0.1. When the panel closes midway, the camera turns back
  // from where it is, without a jump.
  choiceShare = Clamp01(choiceShare + (isChoosing ? 1 : -1) * Time().Delta() / kStandBackSeconds);
  const PlayerNv* const chosen = PreviewMgr::Instance().GetCurPlayerNv();
  // The row is for a choice with nobody in front; as soon as a lead comes forward, the share runs
  // back toward `choicePos`.
  const bool isRow = isChoosing && !(chosen && chosen->IsInFront());
  rowShare = Clamp01(rowShare + (isRow ? 1 : -1) * Time().Delta() / kStandBackSeconds);
  currentAngles = Lerp(currentAngles, targetAngles, damper * Time().Delta());
  Place();
}

bool CameraPreview::CheckLeadPanel() { return FairyUIManager::Instance().PanelIsShow(PanelName::ChooseLeadPanel); }

void CameraPreview::AroundByMobileInput(Vec2 direction) {
  // The target itself is clamped, so a drag beyond the limit isn't stored up and a drag back acts
  // at once.
  targetAngles = {verticalRange.Clamped(targetAngles.x - direction.y * sensitivity),
                  horizontalRange.Clamped(targetAngles.y + direction.x * sensitivity)};
}

void CameraPreview::PausePreviewsCallback(bool paused) {
  SetLive(!paused);
  leadsCamera->SetEnabled(!paused);
  SetEnabled(!paused);
  // Resets the target alone; `currentAngles` eases back to it once OnFrame runs again.
  ResetCamTransform();
}

void CameraPreview::Drift() {
  const TransElement& run = transElements[curTransIndex];
  runPos = MoveTowards(runPos, run.endPos, moveSpeed * Time().Delta());
  // MoveTowards stops exactly on its goal, so the comparison holds. The camera then cuts to the
  // start of the next run, and after the last one to the first.
  if (runPos != run.endPos) return;
  curTransIndex = (curTransIndex + 1) % transElements.size();
  runPos = transElements[curTransIndex].startPos;
}

void CameraPreview::Place() {
  const float share = SmoothStep(choiceShare);
  // The inner blend picks the standing place between choice and row, the outer one how far the
  // camera has left its run.
  Object().SetPosition(Lerp(runPos, Lerp(choicePos, rowPos, SmoothStep(rowShare)), share));
  Object().LookAt(Lerp(lookAt, choiceLookAt, share));
  // Added after LookAt, which sets the angles afresh each time, so the drag neither gets lost nor
  // piles up.
  Object().SetAngles(Object().Angles() + Vec3{currentAngles.x, currentAngles.y, 0});
  // At 4:3 the factor is (16/9) / (4/3) = 1.33, so a usual 60 degrees becomes about 75. At 16:9 or
  // wider it stays 1.
  const float height = std::tan(Radians(usualFieldOfView / 2)) * std::max(kLeastAspect / camera->Aspect(), 1.f);
  SetFieldOfView(2 * Degrees(std::atan(height)));
  leadsCamera->fieldOfView = FieldOfView();
  if (!lens) return;
  lens->defocus = Lerp(kDefocus, kDefocusBelow, share);
  lens->gloom = Lerp(kGloom, kGloomOfChoice, share);
}

void CameraPreview::HandleTaps() {
  for (const Touch& touch : Input().Touches()) {
    if (touch.phase != TouchPhase::Began || !Ui().IsSceneTouch(touch.id)) continue;
    std::vector<RayHit> hits;
    Physics().RayAll(camera->ScreenPointToRay(touch.position), kInfinity, LayerMask::All(), hits);
    for (const RayHit& hit : hits) {
      const PlayerNvCollider* const lead = hit.object->Find<PlayerNvCollider>();
      // A ray can meet both shapes of a lead, or several leads, so the hits are tried until one
      // uses up the tap.
      if (lead && Tap(*lead)) return;
    }
  }
}

bool CameraPreview::Tap(const PlayerNvCollider& hit) {
  PlayerNv& lead = *hit.playerNV;
  // Each lead carries one shape for the front and one for the back. A shape whose state doesn't
  // fit returns false, which leaves the tap to the next hit.
  if (hit.colliderType == PlayerNvCollider::ColliderType::F_IDLE) {
    if (lead.CurState() != PlayerNv::State::FIDLE) return false;
    lead.Pose();
    return true;
  }
  if (lead.CurState() != PlayerNv::State::BIDLE) return false;

  PreviewMgr& stage = PreviewMgr::Instance();
  const bool isGuided = RoleGuide::AwaitsChoice();
  const PlayerNv* const inFront = stage.GetCurPlayerNv();
  // Under guidance just the marked lead can be picked. Otherwise a lead in front who can't go back
  // yet blocks the choice, and with nobody in front it is free.
  if (isGuided ? !hit.guidPlayer : inFront && !inFront->backAble()) return false;
  AudioManager::Instance().PlaySound(UISound::Set);
  stage.SelectPlayerRole(lead.RoleId());
  if (isGuided) GuidManager::RaiseSelectRoleAct();
  return true;
}
