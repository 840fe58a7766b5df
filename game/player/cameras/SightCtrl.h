#pragma once

#include <optional>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Component.h"
#include "game/core/MissionState.h"
#include "game/player/cameras/SightScale.h"

class Camera;
class MissionCtrl;

// Where the shot goes, and the marks that say so. In missions with ballistics or wind the bullet lands on the mark of
// the distance and the wind that the HUD reads out; this draws those marks while the scope is up, on a cross of its
// own. In other missions it draws nothing, and the shot goes through the centre of the HUD's scope picture.
class SightCtrl : public Component {
 public:
  Ref<Camera> cameraUI;  // an orthographic overlay; its units are the reticle's
  float sightRadius = 1;
  int vMaxCount = 10;
  int hMaxCount = 10;
  Ref<SceneObject> crossHairs;
  Ref<SceneObject> aimHelper;  // shows where the shot will land
  // Parts of the helper: for when it is on nobody, and on a target.
  std::vector<Ref<SceneObject>> redHints;
  std::vector<Ref<SceneObject>> greenHints;
  Ref<SceneObject> containerGrad;
  // The inactive originals of the marks: numbered ones, and those half-way between.
  Ref<SceneObject> vGrad;
  Ref<SceneObject> vGradHalf;
  Ref<SceneObject> hGrad;
  Ref<SceneObject> hGradHalf;

  void OnCreate() override;
  void OnLateFrame() override;

  // Pixels from the screen's centre, right and up, through which the shot is cast.
  Vec2 GetShootOffset() const { return OffsetAt(currentDistance); }

  // What the range finder measures under the centre, in metres; -1 for nothing, and the last distance then still
  // counts. A target that is held on the mark of its own distance goes before it.
  void SetCurrentDistance(float metres);
  float ZoomFactor() const { return zoomFactor; }
  // The magnification that the HUD shows; above 0.
  void SetZoomFactor(float factor);
  // Whether the scope is up.
  void HandleUIVisable(bool visible);
  // The picture leaves the player's eye: no reticle, until he fights again.
  void CutAway();
  // For a gun that doesn't tell that itself: these hide the reticle, and bring it back if the scope is up.
  void ReloadStart() { HandleUIVisable(false); }
  void ReloadCompleted();
  void WeaponSightChangedCallback(float /*value*/) { ReloadCompleted(); }

  // Which hints the helper shows. No player tells it, so it stays red, as the missions' tips say.
  void SetTargetInAim(bool inAim) const;

  // What the HUD reads out of them.
  struct Readouts {
    std::optional<float> distance;
    float wind = 0;
    int indicators = 0;  // 0 none, 1 wind, 2 distance, 3 both

    bool operator==(const Readouts&) const = default;
  };
  Readouts CurReadouts() const;

  // As read out: in whole feet, and rounded to the marks.
  float CurrentDistance() const { return currentDistance; }
  float Wind() const { return currentWind; }

 private:
  using Marks = std::vector<Ref<SceneObject>>;

  // For that many feet, in this wind: in the reticle's units, and in pixels.
  Vec2 MarkAt(float feet) const;
  Vec2 OffsetAt(float feet) const;
  std::optional<float> DistanceOfHeldTarget(const MissionCtrl& mission);
  void UpdateScales(const MissionCtrl& mission);
  void LayOutDistanceMarks();
  void LayOutWindMarks();
  void PlaceMark(Marks& marks, int index, const SceneObject& original, Vec2 place, float value);
  void UpdateHelper(const MissionCtrl& mission);
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);

  SightScale distanceScale;
  SightScale windScale;
  Marks vGrads;
  Marks vHalfGrads;
  Marks hGrads;
  Marks hHalfGrads;
  float zoomFactor = 1;
  float currentDistance = 0;
  float currentWind = 0;
  bool hasDistance = false;
  bool isCutAway = false;    // to the kill or death camera, while the gun goes on with its bolt
  std::vector<RayHit> hits;  // kept for its memory

  DESCRIBE(SightCtrl, (Component), cameraUI, sightRadius, vMaxCount, hMaxCount, crossHairs, aimHelper, redHints,
           greenHints, containerGrad, vGrad, vGradHalf, hGrad, hGradHalf)
};
