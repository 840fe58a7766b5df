#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/core/IAnimListener.h"
#include "game/npc/HitArea.h"
#include "game/npc/KillPace.h"

class Animator;
class Material;
class Mesh;

// The bones and organs inside a person. They make the body's every move unseen, until a kill is shown under the X-ray.
class HumanSkeleton : public Component, public IAnimListener {
 public:
  struct ThresholdArea {
    HitArea hitArea = HitArea::None;
    Ref<SceneObject> point;             // the middle of the opening
    Ref<SceneObject> point_Hit;         // where the bullet lands
    float value = 0;                    // the radius of the opening
    std::vector<Ref<Animator>> organs;  // that burst; the first tells when it is over

    DESCRIBE(ThresholdArea, (), hitArea, point, point_Hit, value, organs)
  };

  Ref<Animator> animator;
  std::vector<ThresholdArea> thresholdAreas;
  HitArea hitArea = HitArea::None;  // of the kill; it stays when that is over
  KillPace pace;                    // likewise
  std::shared_ptr<Material> look;   // of all its parts from `Init` on: it shows them only inside the opening

  void OnCreate() override;
  void OnLateFrame() override;
  // His bones play the same clips as he, but know nothing of what else moves him: a push, or a thing that his hands let
  // go. Holes and cracks come along.
  void Follow(const Animator& flesh);

  // Shows it for a kill in that area. For None, it stays hidden.
  void Init(HitArea area, const KillPace& pace);
  // Fills the trunk of whoever wears these clothes, who may be stouter than it is. Call it after `Init`.
  void FitInto(const Mesh& clothes);
  // Shows only bones and organs.
  void LeaveOutFlesh();
  // Of who sits with his knees drawn up, they would lie across what is struck.
  void LeaveOutLegs() { hasLegs = false; }
  void SetVisbale(bool visible);
  // Null when it has no such area.
  const ThresholdArea* GetThresholdAreaElement(HitArea area) const;
  const ThresholdArea* CurThresholdArea() const { return GetThresholdAreaElement(hitArea); }

  // Gives the bones of the current area a hole where the shot goes in and one where it comes out, and cracks that
  // spread from them. Both are turned towards whoever looks that way, who would else only see their edges.
  void Pierce(Vec3 shot, Vec3 sight);
  // The way in of a shot that one sees from aside. Turned towards him who looks, so that he sees both holes.
  static Vec3 WayIn(Vec3 shot, Vec3 sight);
  // Bursts the organs of the current area. `done` is called once in a skeleton's life, and never without an area.
  void PlayHitAreaAnim(std::function<void()> done);
  void ChangeAnim(std::string_view animId);

  void OnAnimStart(int /*stateId*/) override {}
  void OnAnimUpdate(int stateId, float progress) override;
  void OnAnimEnd(int /*stateId*/) override {}

 private:
  void ClearSkull();
  void ClearTrunk();
  void PlaceLook();

  std::function<void()> areaHitedAnimCompleteCallback;
  bool areaAnimUpdate = true;
  bool hasLegs = true;
  Ref<SceneObject> channel;  // looks through the hole where it went in, and moves with the bone
  Vec3 shotInChannel;
  float secondsPierced = 0;

  DESCRIBE(HumanSkeleton, (Component), animator, thresholdAreas)
};
