// The part of PlayerController that takes photos: which subjects there are, how well one is framed, and the picture.

#include <algorithm>
#include <array>
#include <iterator>
#include <numeric>
#include <utility>

#include "engine/animation/HumanBone.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "game/core/Layers.h"
#include "game/core/ScreenShotHelper.h"
#include "game/hud/photo/CameraFightPanel.h"
#include "game/mission/MainController.h"
#include "game/mission/photo/PhotoFrame.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/mission/photo/PhotoShot.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/effects/EffectManager.h"

namespace {

constexpr Vec3 kCrown{0, 0.25f, 0};  // above the bone of the head
// Measured to each side of the head's bone, so the head counts as 0.26 wide.
constexpr float kHalfHead = 0.13f;
constexpr std::array kTrunk = {HumanBone::Chest, HumanBone::Hips, HumanBone::LeftUpperArm, HumanBone::RightUpperArm};

// Only the scene's own geometry counts here. People in the way are the business of
// IsBehindSomebody.
bool IsHidden(Vec3 point, Vec3 eye) {
  const Vec3 way = point - eye;
  return Vantage::Obstacle(eye, Normalize(way), Length(way), LayerMask::Of({Layer_Scene})).has_value();
}

// What a picture shows of a subject.
struct Outline {
  Vec3 bottom, top;

  Vec3 Middle() const { return (bottom + top) / 2; }
};

// From the hat, however he crouches, to the shoes, or to the belt of who stands behind a parapet: a print of half a man
// and half a wall would show neither.
Outline OutlineOf(const SceneObject& subject, Vec3 eye) {
  constexpr Vec3 kShin{0, 0.3f, 0};
  const auto* const person = subject.Find<NpcController>();
  const SceneObject* const head = person ? person->BoneNode(HumanBone::Head) : nullptr;
  const SceneObject* const hips = person ? person->BoneNode(HumanBone::Hips) : nullptr;
  const Vec3 feet = subject.Position();
  // Whatever lacks these bones is taken to be 1.9 high, twice kMiddle, standing on its position.
  if (!head || !hips) return {feet, feet + PhotoFrame::kMiddle * 2};
  // The ray aims 0.3 above the feet, since at their level the ground itself could stop it. If even
  // the shins are hidden, the outline starts at the hips.
  return {IsHidden(feet + kShin, eye) ? hips->Position() : feet, head->Position() + kCrown};
}

using People = std::vector<NpcController*>;

// Needs a running mission, and finds only those placed below its object.
People Everybody() { return MissionCtrl::Current()->Object().FindAllBelow<NpcController>(); }

// Whether somebody else stands before that point of him. Extras have nothing that a ray could meet.
bool IsBehindSomebody(const NpcController& person, const People& people, Vec3 point, Vec3 eye) {
  constexpr float kHalfWidth = 0.3f;
  constexpr float kHeight = 1.8f;
  const Vec3 way = point - eye;
  return std::ranges::any_of(people, [&](const NpcController* other) {
    // He can't hide himself, and whoever has invincible2All set is passed over.
    if (other == &person || other->invincible2All) return false;
    const Vec3 feet = other->Object().Position();
    // How far along the way, seen from above, the line comes closest to the other: 0 at the eye, 1
    // at the point. With the point 10 away and somebody 4 ahead and 0.2 aside, this is 0.4.
    const float share = Dot(Flat(feet - eye), Flat(way)) / Dot(Flat(way), Flat(way));
    const Vec3 passed = eye + way * share - feet;
    // He hides the point only if he stands between the two, less than 0.3 aside, and the line
    // passes at the height of his body. From an eye 10 up to a point 1 up, the line is still 6.4
    // high at share 0.4, so it goes over him.
    return share > 0 && share < 1 && Length(Flat(passed)) < kHalfWidth && passed.y > 0 && passed.y < kHeight;
  });
}

bool IsInSight(const NpcController& person, const People& people, HumanBone part, Vec3 eye) {
  const SceneObject* const node = person.BoneNode(part);
  // A bone that the model lacks counts as seen, so that it can't spoil the share.
  return !node || (!IsHidden(node->Position(), eye) && !IsBehindSomebody(person, people, node->Position(), eye));
}

// How much of somebody can be seen, 0 to 1. Without his head he might be anybody.
float ShareInSight(const NpcController& person, Vec3 eye) {
  const People people = Everybody();
  if (!IsInSight(person, people, HumanBone::Head, eye)) return 0;
  const auto seen = std::ranges::count_if(kTrunk, [&](HumanBone part) { return IsInSight(person, people, part, eye); });
  // The head is one part and the trunk four, so the result goes in fifths: head, chest and hips
  // alone give 0.6.
  return static_cast<float>(1 + seen) / static_cast<float>(1 + kTrunk.size());
}

// Both sides of the head and its crown must be in the frame, not just the bone in its middle.
bool HoldsHead(const Camera& camera, Vec3 head) {
  const Vec3 aside = camera.Object().Right() * kHalfHead;
  return std::ranges::all_of(std::array{head - aside, head + aside, head + kCrown},
                             [&](Vec3 point) { return PhotoFrame::Holds(camera.WorldToViewportPoint(point)); });
}

}  // namespace

// Called when a subject's moment begins or ends. A beginning replaces whatever moment the object
// had; an end removes only the moment with its own id. If 4 has already replaced 3, a late end of
// 3 leaves 4 in the list.
void PlayerController::PhotoValidCallback(SceneObject* object, int id, bool valid) {
  // An object has one moment at a time.
  std::erase_if(photoElementList,
                [&](const PhotoElement& pending) { return pending.obj == object && (valid || pending.id == id); });
  if (valid) photoElementList.push_back({object, id});
}

// A print must show who he is, and what he does.
PhotoError PlayerController::WhatIsWrongWithFrame(const PhotoElement& element) const {
  // Since the share goes in fifths, this asks for the head and at least two of the four parts of
  // the trunk: 0.4 fails, 0.6 passes.
  constexpr float kMost = 0.55f;
  if (!playerCamera || !element.obj) return PhotoError::Target;
  const Vec3 eye = playerCamera->Object().Position();
  const Vec3 middle = OutlineOf(*element.obj, eye).Middle();
  if (!PhotoFrame::Holds(playerCamera->WorldToViewportPoint(middle))) return PhotoError::Frame;
  const auto* const person = element.obj->Find<NpcController>();
  const SceneObject* const head = person ? person->BoneNode(HumanBone::Head) : nullptr;
  if (!head) return PhotoError::None;
  if (!HoldsHead(*playerCamera, head->Position())) return PhotoError::Head;
  return ShareInSight(*person, eye) < kMost ? PhotoError::Hidden : PhotoError::None;
}

bool PlayerController::IsInPhotoFrame(const PhotoElement& element) const {
  return WhatIsWrongWithFrame(element) == PhotoError::None;
}

// Zero means that the frame was refused. TakeShot relies on that to tell framed subjects from the
// rest.
int PlayerController::GetPhotoScore(const PhotoElement& element) const {
  if (!IsInPhotoFrame(element)) return 0;
  const Outline seen = OutlineOf(*element.obj, playerCamera->Object().Position());
  const float shareShown = PhotoFrame::ShareHeld(playerCamera->WorldToViewportPoint(seen.bottom).y,
                                                 playerCamera->WorldToViewportPoint(seen.top).y);
  return PhotoFrame::Score(playerCamera->WorldToViewportPoint(seen.Middle()), playerCamera->Aspect(), shareShown);
}

// Looser than the frame: the middle may be anywhere on the screen, and of a person it is enough
// that the head or the hips can be seen. It finds those he may be trying to photograph.
bool PlayerController::IsOnScreen(const PhotoElement& element) const {
  if (!playerCamera || !element.obj) return false;
  const Vec3 eye = playerCamera->Object().Position();
  const Vec3 middle = playerCamera->WorldToViewportPoint(OutlineOf(*element.obj, eye).Middle());
  // Clamping leaves a number unchanged only when it lies between 0 and 1, that is on the screen.
  const bool isAhead = middle.z > 0 && Clamp01(middle.x) == middle.x && Clamp01(middle.y) == middle.y;
  const auto* const person = element.obj->Find<NpcController>();
  if (!isAhead || !person) return isAhead;
  const People people = Everybody();
  return IsInSight(*person, people, HumanBone::Head, eye) || IsInSight(*person, people, HumanBone::Hips, eye);
}

PhotoError PlayerController::WhatIsWrongWithZoom() const {
  if (CheckZoomValid() || !CameraFightPanel::Instance) return PhotoError::None;
  // A sight value below the mission's least asks him to go closer; the only other case left here
  // is one above the most.
  const bool isFar = CameraFightPanel::Instance->GetSightDis() < MainController::Instance->photoSightDisMin;
  return isFar ? PhotoError::Closer : PhotoError::Farther;
}

// Of all who are in sight, it is about whom he aims at.
PhotoError PlayerController::WhyNobodyIsFramed() const {
  const Ref<MainController> mission = MainController::Instance;
  const Ref<PhotoJudgeCtrl> judge = mission ? mission->photoJudgeCtrl : nullptr;
  if (!judge) return PhotoError::Target;
  // Starts with the moments open now and adds those of the mission that the judge accepts, so that
  // somebody whose moment isn't open can be named too.
  std::vector<PhotoElement> inSight = photoElementList;
  std::ranges::copy_if(mission->photoPassElement.photoElementList, std::back_inserter(inSight),
                       [&](const PhotoElement& one) { return judge->CheckPassElement(one); });
  // This also drops entries whose object is gone, which the measuring below would dereference.
  std::erase_if(inSight, [this](const PhotoElement& one) { return !IsOnScreen(one); });
  // Added after the screen test because they pass a stricter one: still there, no longer wanted
  // and properly framed. They let the answer be that he was already taken.
  std::ranges::copy_if(photographed, std::back_inserter(inSight), [&](const PhotoElement& one) {
    return one.obj && !judge->Wants(*one.obj) && IsInPhotoFrame(one);
  });
  const auto aimedAt = std::ranges::min_element(inSight, {}, [this](const PhotoElement& one) {
    const Vec3 middle = OutlineOf(*one.obj, playerCamera->Object().Position()).Middle();
    const Vec3 seen = playerCamera->WorldToViewportPoint(middle);
    // The sideways part is multiplied by the aspect, so both parts are in screen heights. On a
    // 16:9 screen, 0.1 of the width counts as about 0.18.
    return Length(Vec2{(seen.x - PhotoFrame::kCenter.x) * playerCamera->Aspect(), seen.y - PhotoFrame::kCenter.y});
  });
  if (aimedAt == inSight.end()) return PhotoError::Target;

  const PhotoError frame = WhatIsWrongWithFrame(*aimedAt);
  // Checked before the zoom, since no zoom would make a picture of him count again.
  if (frame == PhotoError::None && !judge->Wants(*aimedAt->obj)) return PhotoError::Taken;
  if (const PhotoError zoom = WhatIsWrongWithZoom(); zoom != PhotoError::None) return zoom;
  // TakeShot comes here only when no open moment is framed, so a faultless frame and zoom mean
  // that his moment isn't open.
  return frame == PhotoError::None ? PhotoError::Early : frame;
}

bool PlayerController::CheckZoomValid() const {
  const Ref<MainController> mission = MainController::Instance;
  if (!mission || !CameraFightPanel::Instance) return false;
  const int zoom = CameraFightPanel::Instance->GetSightDis();
  // Both limits are allowed values.
  return zoom >= mission->photoSightDisMin && zoom <= mission->photoSightDisMax;
}

// A refusal calls back at once, a picture in the next frame. The subject leaves the open moments
// meanwhile and returns if no picture comes.
void PlayerController::TakeShot(std::function<void(const PhotoShot&)> callback) {
  // Of several in the frame, who proves something, or else whom he aims at.
  const Ref<PhotoJudgeCtrl> judge = MainController::Instance->photoJudgeCtrl;
  const auto isWanted = [&judge](const PhotoElement& one) { return judge && judge->CheckPassElement(one); };
  const auto framed = std::ranges::max_element(photoElementList, {}, [&](const PhotoElement& one) {
    const int score = GetPhotoScore(one);
    // Pairs compare their first part first, so a wanted subject with 55 beats an unwanted one with
    // 95. The score must be above zero, or a wanted subject outside the frame would win over one
    // inside it.
    return std::pair(score > 0 && isWanted(one), score);
  });
  // The frame is judged before the zoom. Since framed subjects rank highest, failing here means
  // that none of the open moments is in the frame.
  if (framed == photoElementList.end() || !IsInPhotoFrame(*framed)) return callback({.error = WhyNobodyIsFramed()});
  if (!CheckZoomValid()) return callback({.error = WhatIsWrongWithZoom()});

  const Outline seen = OutlineOf(*framed->obj, playerCamera->Object().Position());
  const Vec3 middle = playerCamera->WorldToViewportPoint(seen.Middle());
  const float bottom = playerCamera->WorldToViewportPoint(seen.bottom).y;
  const float top = playerCamera->WorldToViewportPoint(seen.top).y;
  const PhotoShot shot{.element = *framed,
                       .middle = {middle.x, middle.y},
                       .height = top - bottom,
                       .isWhole = PhotoFrame::ShareHeld(bottom, top) > 0.95f,
                       .score = GetPhotoScore(*framed),
                       .isWanted = isWanted(*framed)};
  // The place is kept as a number, because erasing makes the iterator useless. From here on only
  // the copy in the shot is used.
  const auto place = framed - photoElementList.begin();
  photoElementList.erase(framed);
  // Held before the wait, so that what was just measured still fits the picture taken a frame
  // later. Only the failing path below releases it; after a success the hold is still in place
  // when the callback runs.
  Time().Hold(*this);
  After(Wait::NextFrame(), [this, shot, place, callback = std::move(callback)] {
    if (const std::shared_ptr<Texture> picture = CaptureCamera()) {
      PhotoShot taken = shot;
      taken.picture = picture;
      // WhyNobodyIsFramed searches this list to recognise somebody already taken.
      photographed.push_back(shot.element);
      return callback(taken);
    }
    Time().Release(*this);
    // The list may have shrunk during the wait, so the old place is capped at its present end:
    // place 3 in a list of one becomes 1.
    photoElementList.insert(photoElementList.begin() + std::min(place, std::ssize(photoElementList)), shot.element);
    callback({.error = PhotoError::Target});
  });
}

// Speech bubbles are meant for the player, and no film sees them.
std::shared_ptr<Texture> PlayerController::CaptureCamera() const {
  if (!playerCamera) return nullptr;
  EffectManager::Instance().ShowBubbles(false);
  const auto picture =
      ScreenShotHelper::Capture(playerCamera.Get(), playerCamera->PixelWidth(), playerCamera->PixelHeight());
  EffectManager::Instance().ShowBubbles(true);
  return picture;
}

// Fractions are dropped: 70 and 75 give 72. With no photos the answer is 0, which also avoids
// dividing by zero.
int PlayerController::GetPhotoScoreAverage() const {
  if (photoScoreList.empty()) return 0;
  return std::reduce(photoScoreList.begin(), photoScoreList.end()) / static_cast<int>(photoScoreList.size());
}
