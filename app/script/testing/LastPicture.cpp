#include "app/script/testing/LastPicture.h"

#include <algorithm>

#include "app/Session.h"
#include "app/script/ScriptedPlayer.h"
#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "game/core/EngineNotifications.h"
#include "game/core/EventsManager.h"
#include "game/mission/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Framing.h"

namespace {

// Seconds.
constexpr float kLongestSlowMotion = 20;
constexpr float kBeforeResult = 0.1f;

constexpr float kFrame = 0.95f;  // of the picture

// One of them is enough. Whoever has gone under is where he did.
std::vector<Vec3> PointsOf(const NpcController& person) {
  std::vector<Vec3> points;
  for (const HumanBone bone : {HumanBone::Head, HumanBone::Hips, HumanBone::LeftFoot, HumanBone::RightFoot}) {
    if (const SceneObject* const node = person.BoneNode(bone)) points.push_back(Framing::AboveWater(node->Position()));
  }
  return points;
}

// Where a thing that hung there has landed.
Vec3 GroundBelow(Vec3 point) {
  constexpr float kHighestDrop = 60;
  constexpr LayerMask kGround = LayerMask::Of({Layer_Scene});
  return point - Vec3::Up * Framing::Obstacle(point, -Vec3::Up, kHighestDrop, kGround).value_or(0);
}

bool IsInFrame(Vec3 point, const Camera& view) {
  const Vec3 place = view.WorldToViewportPoint(point);
  return place.z > 0 && std::max(std::abs(place.x - 0.5f), std::abs(place.y - 0.5f)) < kFrame / 2;
}

bool IsSeen(Vec3 point, const Camera& view) {
  constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene, Layer_Collider});
  constexpr float kOwnRoom = 1;  // he may lie against a wall, in a box, or below what fell
  const Vec3 eye = view.Object().Position();
  return IsInFrame(point, view) &&
         !Framing::Obstacle(eye, Normalize(point - eye), Distance(point, eye) - kOwnRoom, kWalls) &&
         Framing::IsDrawnFree(eye, point);
}

}  // namespace

LastPicture::LastPicture() {
  EngineNotifications::BehaviorAbleDie.Add(this, [this](IBehaviorAble* actor, HitType type) {
    NoteIfAskedFor(actor->CurTransform());
    isBuried = type == HitType::Collide || type == HitType::JZX;
  });
  EventsManager::Instance().NotifEvent.Add(this, [this](const MissionEvent& event) {
    using enum MissionEventType;
    if (event.sender && (event.eventType == 到达终点 || event.eventType == 道具触发)) NoteIfAskedFor(*event.sender);
  });
}

void LastPicture::NoteIfAskedFor(SceneObject& doer) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const auto asksFor = [&](const PassElement& element) { return Lists(element.Targets, doer); };
  // Nobody sees a stage hand.
  const auto* const person = doer.Find<NpcController>();
  if (mission && (!person || !person->invincible2All) && std::ranges::any_of(mission->passElements, asksFor)) {
    subject = &doer;
    placeOfDeed = doer.Position();
  }
}

void LastPicture::Check(ScriptedPlayer& player, bool withPictures) const {
  const auto now = [] { return Time().Now(TimeBase::Game); };
  const double end = now() + MissionCtrl::Current()->settlementIntervalPass - kBeforeResult;
  if (!player.AdvanceUntil([] { return Time().Scale() == 1; }, kLongestSlowMotion)) Fail("the slow motion doesn't end");
  Look(player, "slow_motion_ends", withPictures, IsInFrame);
  player.AdvanceUntil([&] { return now() > end; }, MissionCtrl::Current()->settlementIntervalPass);
  Look(player, "last", withPictures, isBuried ? IsInFrame : IsSeen);
}

void LastPicture::Look(ScriptedPlayer& player, std::string_view moment, bool withPictures, Test isShown) const {
  if (withPictures) {
    player.session.DrawnFrame([&] { Rendering().ReadScreen().SavePng(Format("{0}.png", moment)); });
  }
  if (!subject) return;
  // In his own scope the player sees where it happened, and nothing follows a body that falls out of it.
  const CameraBase* const film = CameraBase::LiveStandIn();
  const Camera& view = film ? *film->camera : *PlayerController::Instance->playerCamera;
  const auto* const person = film ? subject->Find<NpcController>() : nullptr;
  const bool isHit = person ? std::ranges::any_of(PointsOf(*person), [&](Vec3 point) { return isShown(point, view); })
                            : IsInFrame(subject->Position(), view) || IsInFrame(placeOfDeed, view) ||
                                  IsInFrame(GroundBelow(placeOfDeed), view);
  if (!isHit) {
    Fail("the picture misses {0}: {1}, from {2}, deed at {3}", subject->name, moment, view.Object().Position(),
         placeOfDeed);
  }
}
