/*
 * Remembers who or what last did something the mission asked for, and where, then judges the
 * pictures after the win against it. Events fill subject and placeOfDeed during play. Check drives
 * the player on to the end of the slow motion and then to just before the result, and at both
 * moments Look fails if the subject is out of the frame. For a person whom a film shows, Check
 * then draws the scene with and without him, counts the pixels that differ, and fails if too few
 * do.
 */
#include "app/script/testing/LastPicture.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

#include "app/Session.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/testing/ReposeMarks.h"
#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Vantage.h"

namespace {

// Seconds.
constexpr float kLongestSlowMotion = 20;
// The last picture has to be judged before the result is due, so the wait ends this much earlier.
constexpr float kBeforeResult = 0.1f;

// Of the picture.
constexpr float kFrame = 0.95f;
constexpr float kLeastShare = 0.002f;
// Both limits must be met. He who fills 0.4 % of the picture passes the first, but if he would
// fill 2 % with nothing before him, he needs 0.5 % and fails.
constexpr float kLeastUnhidden = 0.25f;  // of himself
constexpr float kPercent = 100;

// One of them is enough. Whoever has gone under is where he did.
std::vector<Vec3> PointsOf(const NpcController& person) {
  std::vector<Vec3> points;
  for (const HumanBone bone : {HumanBone::Head, HumanBone::Hips, HumanBone::LeftFoot, HumanBone::RightFoot}) {
    // A bone that is missing is skipped. If none is left the list is empty, and he counts as out
    // of the picture.
    if (const SceneObject* const node = person.BoneNode(bone)) points.push_back(Water::SurfaceOver(node->Position()));
  }
  return points;
}

// Where a thing that hung there has landed.
Vec3 GroundBelow(Vec3 point) {
  constexpr float kHighestDrop = 60;
  constexpr LayerMask kGround = LayerMask::Of({Layer_Scene});
  // With no ground within 60 m the drop is 0 and the point itself comes back.
  return point - Vec3::Up * Vantage::Obstacle(point, -Vec3::Up, kHighestDrop, kGround).value_or(0);
}

bool IsInFrame(Vec3 point, const Camera& view) {
  const Vec3 place = view.WorldToViewportPoint(point);
  // The picture runs from 0 to 1 each way, so with 0.95 of it a point must lie between 0.025 and
  // 0.975. A point behind the camera has no positive z and is out.
  return place.z > 0 && std::max(std::abs(place.x - 0.5f), std::abs(place.y - 0.5f)) < kFrame / 2;
}

// How much of the picture changes when `hide` takes something of him away: nothing where that is hidden, too far away
// or too dark to be told.
float ShareOfPicture(const SceneObject& person, Camera& view, const std::function<void(bool hidden)>& hide) {
  // The differences of three channels of up to 255 each are added, so 8 in each of them is just
  // enough.
  constexpr int kLeastDifference = 24;  // of 765
  const std::vector<SkinnedMeshRenderer*> parts = person.FindAllBelow<SkinnedMeshRenderer>();
  // Without this his shadow would vanish together with him, and the ground it fell on would count
  // as part of him.
  for (Renderer* const part : parts) part->castShadows = false;
  Camera* const cameras[] = {&view};
  const Image with = Rendering().Capture(cameras);
  // Nothing may advance between the two captures, or moving things would count as him. The
  // callback must undo with false what it did with true, as the film goes on using the scene.
  hide(true);
  const Image without = Rendering().Capture(cameras);
  hide(false);
  for (Renderer* const part : parts) part->castShadows = true;

  std::size_t changed = 0;
  for (std::size_t pixel = 0; pixel < with.pixels.size(); pixel += Image::kChannels) {
    int difference = 0;
    // A fourth channel, if there is one, is stepped over and not compared.
    for (std::size_t i = pixel; i < pixel + 3; ++i) difference += std::abs(with.pixels[i] - without.pixels[i]);
    if (difference >= kLeastDifference) ++changed;
  }
  // The size counts channels, not pixels, so the changed pixels are multiplied by the channels of
  // each before dividing.
  return static_cast<float>(changed * Image::kChannels) / static_cast<float>(with.pixels.size());
}

float ShareOfBody(const SceneObject& person, Camera& view) {
  std::vector<SkinnedMeshRenderer*> parts = person.FindAllBelow<SkinnedMeshRenderer>();
  // Parts that are already off are left out; otherwise showing him again would switch them on for
  // good.
  std::erase_if(parts, [](const Renderer* part) { return !part->IsEnabled(); });
  return ShareOfPicture(person, view, [&](bool hidden) {
    for (Renderer* const part : parts) part->SetEnabled(!hidden);
  });
}

float ShareOfHead(const NpcController& person, Camera& view) {
  constexpr float kNothing = 0.001f;
  SceneObject& head = *person.BoneNode(HumanBone::Head);
  // The head is no renderer of its own here but a bone, so it is shrunk to a thousandth to take it
  // out of the picture. Its size is read when the callback is made, before anything shrinks it,
  // and is what it gets back.
  return ShareOfPicture(person.Object(), view, [&head, size = head.LocalScale()](bool hidden) {
    head.SetLocalScale(hidden ? size * kNothing : size);
  });
}

// Who has gone under, lies below what fell on him or sits in a vehicle is told by that.
bool IsInTheOpen(const NpcController& person) {
  const SceneObject* const head = person.BoneNode(HumanBone::Head);
  // Check relies on this test for the head bone, which it and ShareOfHead use afterwards without
  // asking.
  return head && !Water::Covers(head->Position()) && !person.CurVehicle();
}

// What has burst may be told by one whom the mission was about, and who lies before it, or by what the mission names.
bool ShowsItsEffect(const std::function<bool(Vec3 point)>& isShown) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (mission && mission->backdrop && isShown(mission->backdrop->Position())) return true;
  // Only the dead who were targets count, and one point of one of them in the picture is enough.
  // The living would prove nothing about the effect.
  return mission && std::ranges::any_of(mission->Object().FindAllBelow<NpcController>(), [&](NpcController* person) {
           return !person->IsAlive() && !person->invincible2All && mission->CheckKillTarget(person) &&
                  std::ranges::any_of(PointsOf(*person), isShown);
         });
}

}  // namespace

LastPicture::LastPicture() {
  EngineNotifications::BehaviorAbleDie.Add(this, [this](IBehaviorAble* actor, HitType type) {
    NoteIfAskedFor(actor->CurTransform());
    isBuried = type == HitType::Collide || type == HitType::JZX;
  });
  EventsManager::Instance().NotifEvent.Add(this, [this](const MissionEvent& event) {
    using enum MissionEventType;
    // Arrivals and props count only if the mission lists the doer, as deaths do. The last kind of
    // event is noted without that question.
    if (event.sender && (event.eventType == 到达终点 || event.eventType == 道具触发)) NoteIfAskedFor(*event.sender);
    if (event.sender && event.eventType == 拍照成功) Note(*event.sender);
  });
}

void LastPicture::NoteIfAskedFor(SceneObject& doer) {
  const MissionDirector* const mission = MissionDirector::Current();
  const auto asksFor = [&](const PassElement& element) { return Lists(element.Targets, doer); };
  // Nobody sees a stage hand.
  const auto* const person = doer.Find<NpcController>();
  // A doer who is no person passes the middle test, so props can be noted as well.
  if (mission && (!person || !person->invincible2All) && std::ranges::any_of(mission->passElements, asksFor)) {
    Note(doer);
  }
}

void LastPicture::Note(SceneObject& doer) {
  subject = &doer;
  // The place is kept apart from the subject, which may fall or be moved afterwards; Look accepts
  // either.
  placeOfDeed = doer.Position();
}

void LastPicture::Check(ScriptedPlayer& player, bool withPictures) const {
  const auto now = [] { return Time().Now(TimeBase::Game); };
  constexpr float kLongestWait = 8;
  if (!player.AdvanceUntil([] { return Time().Scale() == 1; }, kLongestSlowMotion)) Fail("the slow motion doesn't end");
  Look(player, "slow_motion_ends", withPictures);
  // Whether this wait succeeds is not asked: when it runs out, the picture is judged as it then
  // stands.
  player.AdvanceUntil([&] { return now() > MainController::Instance->ResultAt() - kBeforeResult; }, kLongestWait);
  Look(player, "last", withPictures);

  // In his own scope the player sees where it happened, and nothing follows a body that falls out of it.
  const CameraBase* const film = CameraBase::LiveStandIn();
  // Without a film, a subject, or a body to draw there is nothing to measure, and Check ends with
  // the two looks done above.
  const auto* const person = film && subject && !isBuried ? subject->Find<NpcController>() : nullptr;
  const auto* const body = person ? person->Object().FindBelow<SkinnedMeshRenderer>() : nullptr;
  if (!body || !IsInTheOpen(*person)) return;
  Camera& view = *film->camera;
  // The mask belongs to the film's camera, so it is kept here and put back once the measuring is
  // done.
  const LayerMask all = view.cullingMask;
  const LayerMask own = LayerMask::Of({body->Object().layer});
  // Who lies in a heap of his fellows is known by the heap.
  view.cullingMask = all & (~LayerMask::Of({Layer_Npc, Layer_Dead, Layer_NpcEquip}) | own);
  // The first picture from a new place is drawn in another way than those after it, which would count as difference.
  Camera* const cameras[] = {&view};
  Rendering().Capture(cameras);
  // Here the scenery still stands before him, so this is what the player sees of him.
  const float seen = ShareOfBody(*subject, view);
  const float head = ShareOfHead(*person, view);
  // Now only his own layer is drawn, which tells how much he would fill with nothing in the way.
  // Compared with the share before, it shows how far he is hidden.
  view.cullingMask = own;
  const float whole = ShareOfBody(*subject, view);
  view.cullingMask = all;
  // A direction of length 1, so its height is the sine of the angle: 0.5 means that the lens looks
  // down from 30 degrees above his head.
  const Vec3 toLens = Normalize(view.Object().Position() - person->BoneNode(HumanBone::Head)->Position());
  Log::Info(
      "picture: {0} fills {1:f2} % of {2:f2} %, his head {3:f2} %, turned to the lens by {4:f2}, from {5:f0} degrees "
      "above",
      subject->name, seen * kPercent, whole * kPercent, head * kPercent, Dot(Vantage::GazeOf(*person), toLens),
      Degrees(std::asin(toLens.y)));
  // How a body rests says something only about the dead; a subject who has merely arrived is
  // alive.
  if (!person->IsAlive()) {
    const ReposeMarks repose = ReposeMarks::Of(*person);
    Log::Info(
        "repose: {0:f1} % of {1} are pierced, {2} of {3} joints straight, {4:f2} m above the ground, his trunk "
        "{5:f2} m, {6} parts in others",
        repose.pierced * kPercent, subject->name, repose.straight, ReposeMarks::kJoints, repose.hovering,
        repose.daylight, repose.tangled);
  }
  if (seen < kLeastShare || seen < whole * kLeastUnhidden) {
    Fail("nobody would know {0} in the last picture: he fills {1:f2} % of it, and unhidden {2:f2} %", subject->name,
         seen * kPercent, whole * kPercent);
  }
}

void LastPicture::Look(ScriptedPlayer& player, std::string_view moment, bool withPictures) const {
  if (withPictures) {
    player.session.DrawnFrame([&] { Rendering().ReadScreen().SavePng(Format("{0}.png", moment)); });
  }
  if (!subject) return;
  const CameraBase* const film = CameraBase::LiveStandIn();
  // Without a film the player's own camera is what is on the screen.
  const Camera& view = film ? *film->camera : *PlayerController::Instance->playerCamera;
  const auto isShown = [&](Vec3 point) { return IsInFrame(point, view); };
  const auto* const person = film ? subject->Find<NpcController>() : nullptr;
  // A person in a film must be seen himself. Anything else, and everyone when no film runs, may
  // also be told by the place of the deed, the ground below it or the effect.
  const bool isHit = person ? std::ranges::any_of(PointsOf(*person), isShown)
                            : isShown(subject->Position()) || isShown(placeOfDeed) ||
                                  isShown(GroundBelow(placeOfDeed)) || ShowsItsEffect(isShown);
  if (!isHit) {
    Fail("the picture misses {0}: {1}, from {2}, deed at {3}", subject->name, moment, view.Object().Position(),
         placeOfDeed);
  }
}
