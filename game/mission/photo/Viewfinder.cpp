/*
 * Keeps the list of subjects whose moment is on, as the PhotoValid notifications report it, and
 * turns a press of the shutter into a picture or a reason for the miss. `TakeShot` ranks the
 * subjects by score, then checks frame and zoom, takes the chosen one off the list, holds time and
 * captures the camera a frame later. When nobody is framed, `WhyNobodyIsFramed` looks for the one
 * aimed at and explains the miss by him. After a successful capture time stays held until
 * `PutAwayPicture`.
 */
#include "game/mission/photo/Viewfinder.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <numeric>
#include <utility>

#include "engine/animation/HumanBone.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "game/core/Layers.h"
#include "game/core/notifications/PhotoValid.h"
#include "game/mission/MainController.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/mission/photo/PhotoShot.h"
#include "game/npc/NpcController.h"
#include "game/player/PhotoFrame.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr Vec3 kCrown{0, 0.25f, 0};  // above the bone of the head
constexpr float kHalfHead = 0.13f;
constexpr std::array kTrunk = {HumanBone::Chest, HumanBone::Hips, HumanBone::LeftUpperArm, HumanBone::RightUpperArm};

// Only the scene's layer is tested here; people in the way are left to `IsBehindSomebody`.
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
  // The ray goes to a point 0.3 above the feet, so what is lower than that doesn't move the
  // outline's bottom up to the hips.
  constexpr Vec3 kShin{0, 0.3f, 0};
  const auto* const person = subject.Find<NpcController>();
  const SceneObject* const head = person ? person->BoneNode(HumanBone::Head) : nullptr;
  const SceneObject* const hips = person ? person->BoneNode(HumanBone::Hips) : nullptr;
  const Vec3 feet = subject.Position();
  // Without a person's bones the outline has a fixed size, and its middle comes out at exactly
  // `kMiddle` above the position.
  if (!head || !hips) return {feet, feet + PhotoFrame::kMiddle * 2};
  return {IsHidden(feet + kShin, eye) ? hips->Position() : feet, head->Position() + kCrown};
}

using People = std::vector<NpcController*>;

const Ref<Camera>& Eye() { return PlayerController::Instance->playerCamera; }

People Everybody() { return MissionCtrl::Current()->Object().FindAllBelow<NpcController>(); }

// Whether somebody else stands before that point of him. Extras have nothing that a ray could meet.
bool IsBehindSomebody(const NpcController& person, const People& people, Vec3 point, Vec3 eye) {
  constexpr float kHalfWidth = 0.3f;
  constexpr float kHeight = 1.8f;
  const Vec3 way = point - eye;
  return std::ranges::any_of(people, [&](const NpcController* other) {
    if (other == &person || other->invincible2All) return false;
    const Vec3 feet = other->Object().Position();
    // Seen from above, this is how far along the line of sight the other one stands: 0 at the eye,
    // 1 at the point. If he is 4 m away and the point 10 m, straight behind him, it is 0.4. The
    // line at that share must then pass within 0.3 of his axis and between his feet and 1.8 above
    // them to be blocked. Whoever stands behind the point or behind the eye has a share outside 0
    // to 1 and blocks nothing.
    const float share = Dot(Flat(feet - eye), Flat(way)) / Dot(Flat(way), Flat(way));
    const Vec3 passed = eye + way * share - feet;
    return share > 0 && share < 1 && Length(Flat(passed)) < kHalfWidth && passed.y > 0 && passed.y < kHeight;
  });
}

bool IsInSight(const NpcController& person, const People& people, HumanBone part, Vec3 eye) {
  const SceneObject* const node = person.BoneNode(part);
  // A bone that the model lacks counts as seen, so it can't make a person hidden.
  return !node || (!IsHidden(node->Position(), eye) && !IsBehindSomebody(person, people, node->Position(), eye));
}

// How much of somebody can be seen, 0 to 1. Without his head he might be anybody.
float ShareInSight(const NpcController& person, Vec3 eye) {
  const People people = Everybody();
  if (!IsInSight(person, people, HumanBone::Head, eye)) return 0;
  const auto seen = std::ranges::count_if(kTrunk, [&](HumanBone part) { return IsInSight(person, people, part, eye); });
  return static_cast<float>(1 + seen) / static_cast<float>(1 + kTrunk.size());
}

// Both sides of the head, taken along the camera's right so that they suit any view, and the crown
// must all lie in the frame.
bool HoldsHead(const Camera& camera, Vec3 head) {
  const Vec3 aside = camera.Object().Right() * kHalfHead;
  return std::ranges::all_of(std::array{head - aside, head + aside, head + kCrown},
                             [&](Vec3 point) { return PhotoFrame::Holds(camera.WorldToViewportPoint(point)); });
}

}  // namespace

void Viewfinder::OnStart() { EngineNotifications::PhotoValid.Add(this, &Viewfinder::PhotoValidCallback); }

// A new moment replaces whatever the object had in the list. The end of a moment removes only the
// entry with the same id, so a late end of an earlier one leaves the newer one alone.
void Viewfinder::PhotoValidCallback(SceneObject* object, int id, bool valid) {
  // An object has one moment at a time.
  std::erase_if(subjects,
                [&](const PhotoElement& pending) { return pending.obj == object && (valid || pending.id == id); });
  if (valid) subjects.push_back({object, id});
}

// A print must show who he is, and what he does.
PhotoError Viewfinder::WhatIsWrongWithFrame(const PhotoElement& element) const {
  // The head and four parts of the trunk count a fifth each: the head with two others gives 0.6
  // and passes, with one other 0.4 and is `Hidden`.
  constexpr float kMost = 0.55f;
  if (!Eye() || !element.obj) return PhotoError::Target;
  const Vec3 eye = Eye()->Object().Position();
  const Vec3 middle = OutlineOf(*element.obj, eye).Middle();
  if (!PhotoFrame::Holds(Eye()->WorldToViewportPoint(middle))) return PhotoError::Frame;
  const auto* const person = element.obj->Find<NpcController>();
  const SceneObject* const head = person ? person->BoneNode(HumanBone::Head) : nullptr;
  // What has no head, such as a thing, needs only its middle in the frame.
  if (!head) return PhotoError::None;
  if (!HoldsHead(*Eye(), head->Position())) return PhotoError::Head;
  return ShareInSight(*person, eye) < kMost ? PhotoError::Hidden : PhotoError::None;
}

bool Viewfinder::Frames(const PhotoElement& element) const { return WhatIsWrongWithFrame(element) == PhotoError::None; }

int Viewfinder::ScoreOf(const PhotoElement& element) const {
  if (!Frames(element)) return 0;
  const Outline seen = OutlineOf(*element.obj, Eye()->Object().Position());
  const float shareShown =
      PhotoFrame::ShareHeld(Eye()->WorldToViewportPoint(seen.bottom).y, Eye()->WorldToViewportPoint(seen.top).y);
  return PhotoFrame::Score(Eye()->WorldToViewportPoint(seen.Middle()), Eye()->Aspect(), shareShown);
}

// Looser than `Frames`: the middle may be anywhere on the screen, not just in the frame, and of a
// person the head or the hips in sight are enough. It finds whom a failed shot may have been meant
// for.
bool Viewfinder::IsOnScreen(const PhotoElement& element) const {
  if (!Eye() || !element.obj) return false;
  const Vec3 eye = Eye()->Object().Position();
  const Vec3 middle = Eye()->WorldToViewportPoint(OutlineOf(*element.obj, eye).Middle());
  const bool isAhead = middle.z > 0 && Clamp01(middle.x) == middle.x && Clamp01(middle.y) == middle.y;
  const auto* const person = element.obj->Find<NpcController>();
  if (!isAhead || !person) return isAhead;
  const People people = Everybody();
  return IsInSight(*person, people, HumanBone::Head, eye) || IsInSight(*person, people, HumanBone::Hips, eye);
}

// Before the HUD has set a zoom there is nothing to complain of, though `IsZoomRight` is false
// then too.
PhotoError Viewfinder::WhatIsWrongWithZoom() const {
  if (IsZoomRight() || !zoom) return PhotoError::None;
  return *zoom < MainController::Instance->photoSightDisMin ? PhotoError::Closer : PhotoError::Farther;
}

// Of all who are in sight, it is about whom he aims at.
PhotoError Viewfinder::WhyNobodyIsFramed() const {
  const Ref<MainController> mission = MainController::Instance;
  const Ref<PhotoJudgeCtrl> judge = mission ? mission->photoJudgeCtrl : nullptr;
  if (!judge) return PhotoError::Target;
  std::vector<PhotoElement> inSight = subjects;
  std::ranges::copy_if(mission->photoPassElement.photoElementList, std::back_inserter(inSight),
                       [&](const PhotoElement& one) { return judge->CheckPassElement(one); });
  std::erase_if(inSight, [this](const PhotoElement& one) { return !IsOnScreen(one); });
  // These come after the erasure and have to pass the stricter `Frames`: somebody already
  // photographed explains a miss only if he really is in the frame and no further picture of his
  // is wanted.
  std::ranges::copy_if(photographed, std::back_inserter(inSight),
                       [&](const PhotoElement& one) { return one.obj && !judge->Wants(*one.obj) && Frames(one); });
  // Everyone left has passed `IsOnScreen` or `Frames`, which both fail without a camera or an
  // object, so both can be used here. The aspect turns the sideways distance into shares of the
  // height, so that equal distances on the screen compare as equal.
  const auto aimedAt = std::ranges::min_element(inSight, {}, [this](const PhotoElement& one) {
    const Vec3 middle = OutlineOf(*one.obj, Eye()->Object().Position()).Middle();
    const Vec3 seen = Eye()->WorldToViewportPoint(middle);
    return Length(Vec2{(seen.x - PhotoFrame::kCenter.x) * Eye()->Aspect(), seen.y - PhotoFrame::kCenter.y});
  });
  if (aimedAt == inSight.end()) return PhotoError::Target;

  const PhotoError frame = WhatIsWrongWithFrame(*aimedAt);
  // The order decides what the player is told. That no more pictures of this one are wanted comes
  // first, since no zoom would help; then the zoom, and only then the fault in the frame. If
  // nothing is wrong with either, just the moment is missing.
  if (frame == PhotoError::None && !judge->Wants(*aimedAt->obj)) return PhotoError::Taken;
  if (!IsZoomRight()) return WhatIsWrongWithZoom();
  return frame == PhotoError::None ? PhotoError::Early : frame;
}

// Both ends of the window belong to it. Without a mission or a zoom the answer is no.
bool Viewfinder::IsZoomRight() const {
  const Ref<MainController> mission = MainController::Instance;
  return mission && zoom && *zoom >= mission->photoSightDisMin && *zoom <= mission->photoSightDisMax;
}

void Viewfinder::TakeShot(std::function<void(const PhotoShot&)> callback) {
  // Of several in the frame, who proves something, or else whom he aims at.
  const Ref<PhotoJudgeCtrl> judge = MainController::Instance->photoJudgeCtrl;
  const auto isWanted = [&judge](const PhotoElement& one) { return judge && judge->CheckPassElement(one); };
  const auto framed = std::ranges::max_element(subjects, {}, [&](const PhotoElement& one) {
    const int score = ScoreOf(one);
    // Pairs compare their first half first, so a wanted subject with a score of 10 beats an
    // unwanted one with 90. One who isn't framed scores 0 and gets (false, 0), even if he is
    // wanted.
    return std::pair(score > 0 && isWanted(one), score);
  });
  // `max_element` names somebody even when all scores are 0, hence the second test of the frame.
  if (framed == subjects.end() || !Frames(*framed)) return callback({.error = WhyNobodyIsFramed()});
  if (!IsZoomRight()) return callback({.error = WhatIsWrongWithZoom()});

  // All measurements are taken at the press and copied into `shot`, because `framed` is no longer
  // valid once the entry has been erased.
  const Outline seen = OutlineOf(*framed->obj, Eye()->Object().Position());
  const Vec3 middle = Eye()->WorldToViewportPoint(seen.Middle());
  const float bottom = Eye()->WorldToViewportPoint(seen.bottom).y;
  const float top = Eye()->WorldToViewportPoint(seen.top).y;
  const PhotoShot shot{.element = *framed,
                       .middle = {middle.x, middle.y},
                       .height = top - bottom,
                       .isWhole = PhotoFrame::ShareHeld(bottom, top) > 0.95f,
                       .score = ScoreOf(*framed),
                       .isWanted = isWanted(*framed)};
  // Remembered so that a failed capture can put the subject back where he was.
  const auto place = framed - subjects.begin();
  subjects.erase(framed);
  Time().Hold(*this);
  After(Wait::NextFrame(), [this, shot, place, callback = std::move(callback)] {
    if (const std::shared_ptr<Texture> picture = PlayerController::Instance->CaptureCamera()) {
      PhotoShot taken = shot;
      taken.picture = picture;
      photographed.push_back(shot.element);
      return callback(taken);
    }
    // Without a picture the press is undone: time runs again and the subject returns to the list.
    // The list may have become shorter during the frame, so his place is limited to its present
    // size.
    Time().Release(*this);
    subjects.insert(subjects.begin() + std::min(place, std::ssize(subjects)), shot.element);
    callback({.error = PhotoError::Target});
  });
}

void Viewfinder::PutAwayPicture() { Time().Release(*this); }
