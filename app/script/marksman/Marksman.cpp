/*
 * Plays the shooting of a mission: it chooses a target, keeps the line of fire on it and touches
 * the fire button. Look, ShootOnce and Kill hand Engage a deed, to be tried whenever the aim is
 * steady, and a goal that ends the hunt without one. At each glance Engage chooses the spot and
 * fits the zoom; in each frame it watches and follows. Each round of its loop must let a frame
 * pass, through Idle or the follower's stroke, or time would stand still. CheckPatience ends a
 * hunt that takes too long by throwing.
 */
#include "app/script/marksman/Marksman.h"

#include <algorithm>
#include <numbers>

#include "app/Session.h"
#include "app/script/ScriptedPlayer.h"
#include "app/script/Targets.h"
#include "app/script/Windows.h"
#include "app/script/marksman/Condition.h"
#include "app/script/marksman/Follower.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/input/InputState.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/objects/Slider.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameMode.h"
#include "game/hud/GunHud.h"
#include "game/mission/Viewpoint.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/rockets/RPGCtrl.h"

namespace {

constexpr std::string_view kFireButton = "FightPanel/btn_fire";
constexpr std::string_view kZoomSlider = "FightPanel/slider_mirror";

// His usual error: so many pixels, and along a moving target's way what that travels in so many seconds.
constexpr float kMissPixels = 2.5f;
constexpr float kMissSeconds = 0.025f;

// Seconds.
constexpr float kPatience = 100;
constexpr float kGlance = 0.2f;  // from one look round to the next
constexpr float kLookingTime = 1;
constexpr float kLongTurn = 1;  // for a longer one he zooms out

constexpr float kWideZoom = 0.3f;
constexpr float kZoomSlack = 0.06f;
constexpr float kFastestPicture = 0.45f;  // heights of the screen a second: he zooms no closer on what moves
constexpr float kZoomInDegrees = 1.5f;

constexpr float kLeastWidth = 24.0f / 720;  // of a thing to be shot, in heights of the screen
constexpr float kReachSlack = 1.05f;
constexpr int kMostPictures = 6;

// Null while there is no player or he is busy with something other than a weapon, so callers must
// ask before they aim.
WeaponController* HeldGun() {
  const Ref<PlayerController> player = PlayerController::Instance;
  return player && player->Occupation() == PlayerOccupation::Weapon ? player->weaponCtrl.Get() : nullptr;
}

float NarrowestView(const WeaponController& gun) {
  // A gun without upgrade data counts as level 0, and the clamp keeps a level from reaching beyond
  // the table.
  return ConstsHelper::FOVMin[gun.upgradeData ? Clamp(gun.upgradeData->scopeLevel, 0, WeaponData::kMaxLevel) : 0];
}

// A bullet takes none.
float FlightSeconds(const WeaponController& gun, float metres) {
  const auto* const launcher = dynamic_cast<const RPGCtrl*>(&gun);
  if (!launcher) return 0;
  const MissileParam& flight = launcher->missileParam;
  // A rocket that starts from rest loses half its time of acceleration against one at full speed.
  // At 20 m/s and 10 m/s² it needs 100 / 20 + 20 / 10 / 2 = 6 s for 100 m, besides the delay.
  return launcher->createMissileDelay + metres / flight.maxVelocity +
         flight.maxVelocity / flight.acceleratedVeocity / 2;
}

bool AnyLives(const Marksman::Order& order) {
  return std::ranges::any_of(order.patterns,
                             [](const std::string& pattern) { return !LivingMatches(pattern).empty(); });
}

// A plain name may also be that of a mere mark.
std::vector<SceneObject*> CandidatesOf(const std::string& pattern) {
  std::vector<SceneObject*> candidates = LivingMatches(pattern);
  SceneObject* const named = candidates.empty() && !Contains(pattern, "*") ? FindNamed(pattern) : nullptr;
  // What can live but does not is left out, so a dead person's name does not bring him back as a
  // mark.
  if (named && named->IsActive() && !CanLive(*named)) candidates.push_back(named);
  return candidates;
}

// The spot that he has in mind, and what he has seen of it.
struct Pursuit {
  std::optional<Spot> spot;
  Vec3 velocity;

  // Keeps his spot while that is as good as the new one. Says whether it has changed.
  bool TurnTo(const std::optional<Spot>& next, Vec3 eye) {
    const bool isSameTarget = spot && next && spot->target == next->target;
    // A spot on the same anchor is given up only when it is hidden and the new one is in sight, so
    // the aim does not jump about at each glance.
    if (isSameTarget && spot->anchor == next->anchor && (spot->IsInSight(eye) || !next->IsInSight(eye))) return false;
    spot = next;
    // Another target starts with no velocity and a fresh reaction time. Another spot on the same
    // target keeps both.
    if (!isSameTarget) *this = Pursuit(next);
    return true;
  }

  // In every frame. Says whether it has been in sight for long enough to react.
  bool Watch(Vec3 eye) {
    constexpr float kSmoothing = 0.1f;
    const double now = Time().Now(TimeBase::Game);
    // While game time stands still nothing is measured, which also avoids dividing by zero.
    if (now > lastLook) {
      const Vec3 position = spot->target->Position();
      // Takes a tenth of the new value in each frame: for a target that sets off at 2 m/s it reads
      // 0.2 and then 0.38. This keeps a single jerk from throwing the lead off.
      velocity = Lerp(velocity, (position - lastPosition) / static_cast<float>(now - lastLook), kSmoothing);
      lastPosition = position;
      lastLook = now;
    }
    // Someone who has died counts as hidden, so no further shot goes at him. A mark that cannot
    // live is judged by sight alone.
    if (!spot->IsInSight(eye) || (CanLive(*spot->target) && !IsLiving(*spot->target))) lastHidden = now;
    return now - lastHidden >= Condition::kReactionSeconds;
  }

  explicit Pursuit(const std::optional<Spot>& spot = {})
      : spot(spot), lastPosition(spot ? spot->target->Position() : Vec3()) {}

 private:
  Vec3 lastPosition;
  double lastLook = Time().Now(TimeBase::Game);
  // Starts as if hidden until now, so even a target in plain sight has to be watched for a
  // reaction first. It copies lastLook, which must be declared before it.
  double lastHidden = lastLook;
};

}  // namespace

Marksman::Order Marksman::Order::Read(Arguments words) {
  const auto when = std::ranges::find(words, "when");
  const Arguments whom(words.begin(), when);
  if (whom.empty() || whom.size() > 2) Fail("names are wanted, with commas between them, and at most one part");
  // "Anna,Bert head when it stands" gives two patterns, the part "head" and the condition "it
  // stands". Names and part are copied, but the condition is a view of the words, which must
  // outlive the order.
  return {.patterns = Split(whom[0], ','),
          .part = std::string(whom.size() > 1 ? whom[1] : ""),
          .condition = when == words.end() ? Arguments() : Arguments(when + 1, words.end())};
}

// DrawMiss draws from the nerves, so these must be initialised before the miss; the order of
// declaration in the class decides that.
Marksman::Marksman(ScriptedPlayer& player) : player(player), nerves(Random().Bits()), miss(DrawMiss()) {}

// ---- Orders

void Marksman::Await(Arguments words) {
  Condition condition(words, sightings);
  // No target is passed, so a clause about "it" finds no subject here.
  for (Progress(); IsPlaying() && !condition.HasHeld();) Idle("it doesn't happen");
}

void Marksman::Look(const Order& order) {
  // Set when the target is first held steadily, which is also when the picture is taken. The deed
  // and the goal both measure from it, so the look ends in time even if the target slips away
  // afterwards.
  std::optional<double> since;
  const auto look = [&](const Spot& spot, Vec3 /*eye*/) {
    if (!since) {
      since = Time().Now(TimeBase::Game);
      TakePicture(spot.target->name);
    }
    return Time().Now(TimeBase::Game) > *since + kLookingTime;
  };
  Engage(order, look, [&] { return since && Time().Now(TimeBase::Game) > *since + kLookingTime; });
}

void Marksman::ShootOnce(const Order& order) {
  Engage(order, Firing(order), [] { return false; });
}

void Marksman::Kill(const Order& order) {
  // Waits for the first of them to appear, since the hunt below would otherwise be over before it
  // began. Each round there ends with a shot or with the last death.
  for (Progress(); IsPlaying() && !AnyLives(order);) Idle("none of them lives");
  while (IsPlaying() && AnyLives(order)) Engage(order, Firing(order), [&] { return !AnyLives(order); });
}

void Marksman::Defend(const Order& order) {
  while (IsPlaying()) ShootOnce(order);
}

bool Marksman::TakePicture(std::string_view subject) {
  // The result says whether a frame has been drawn, and Firing relies on that to let one pass
  // itself when there was none.
  if (!takesPictures || pictures == kMostPictures) return false;
  const std::string file = Format("{0}_{1}.png", ++pictures, subject);
  player.session.DrawnFrame([&] { Rendering().ReadScreen().SavePng(file); });
  return true;
}

// ---- Time

bool Marksman::IsPlaying() const {
  const MissionState state = MissionCtrl::CurrentState();
  return !player.HasEnded() && (state == MissionState::Sniping || state == MissionState::Paused);
}

// Patience runs in real time, so it also runs out while the game is paused or slowed.
void Marksman::Progress() { lastProgress = Time().Now(TimeBase::Real); }

void Marksman::CheckPatience(std::string_view obstacle) const {
  if (Time().Now(TimeBase::Real) > lastProgress + kPatience) Fail("{0}", obstacle);
}

void Marksman::Idle(std::string_view obstacle) {
  CheckPatience(obstacle);
  player.Frames(1);
}

// ---- Aiming

void Marksman::Engage(const Order& order, const Deed& deed, const Goal& isReached) {
  Condition condition(order.condition, sightings);
  Follower follower(player);
  Pursuit pursuit;
  double nextGlance = 0;
  for (Progress(); IsPlaying();) {
    // Asked in every round, because frames have passed since the last one and the lines below
    // dereference the player, his camera and his gun.
    if (!HeldGun() || !GunHud::Open) {
      Idle("he has no gun in his hands");
      continue;
    }
    const Camera& camera = *PlayerController::Instance->playerCamera;
    const Vec3 eye = camera.Object().Position();
    if (Time().Now(TimeBase::Real) >= nextGlance) {
      if (isReached()) return;
      // What the follower has learnt belongs to the old spot and would mislead him on the new one.
      if (pursuit.TurnTo(Choose(order, condition, eye), eye)) follower.Forget();
      if (pursuit.spot) FitZoom(camera, follower);
      // Counted from here, as a drag of the zoom slider takes time of its own.
      nextGlance = Time().Now(TimeBase::Real) + kGlance;
    }
    // The anchor may vanish between two glances; then he waits for the next one to choose again.
    if (!pursuit.spot || !pursuit.spot->anchor) {
      Idle("none of them lives");
      continue;
    }

    const Spot spot = *pursuit.spot;
    const bool hasSeenIt = pursuit.Watch(eye);
    // Asked before the test below and not within it, where a hidden target would cut the asking
    // short and leave gaps in the looks.
    const bool isTime = condition.HasHeld(spot.target.Get());
    // Aims where the target will be when the shot arrives: at 2 m/s and 1.5 s of flight, 3 m
    // ahead. For a bullet the flight is 0 and the point is the spot itself.
    const Vec3 point = spot.Position() + pursuit.velocity * FlightSeconds(*HeldGun(), Distance(eye, spot.Position()));
    // From degrees to pixels a second: 3 degrees at 720 pixels for a view of 20 degrees are 108.
    const Vec2 pace = follower.Pace() * (static_cast<float>(camera.PixelHeight()) / camera.fieldOfView);
    if (hasSeenIt && isTime && follower.IsSteady(camera) && deed(spot, eye)) return;

    CheckPatience(!hasSeenIt ? "it stays hidden" : !isTime ? "the moment doesn't come" : "he gets no clear shot");
    // With a drawn miss of 1 to the side and a pace of 108 pixels a second, he errs by 2.5 pixels
    // and by another 2.7 along the target's way. The miss stays the same until a shot is fired.
    follower.Follow(camera, point, miss * kMissPixels + pace * (miss.x * kMissSeconds));
  }
}

// The first who is in sight and meets the condition; else the first in sight; else he watches where the first hides.
std::optional<Spot> Marksman::Choose(const Order& order, const Condition& condition, Vec3 eye) {
  std::optional<Spot> inSight;
  std::optional<Spot> hidden;
  for (const std::string& pattern : order.patterns) {
    for (SceneObject* const candidate : CandidatesOf(pattern)) {
      const std::optional<Spot> spot = Spot::MostExposed(*candidate, order.part, eye);
      // Asks Holds and not HasHeld, whose single queue of looks would mix up the candidates. The
      // reaction is waited for later, in Engage.
      if (spot && condition.Holds(candidate) && IsSafe(order, *spot, eye)) return spot;
      if (!inSight) inSight = spot;
      if (!hidden) hidden = Spot::MiddleOf(*candidate);
    }
  }
  return inSight ? inSight : hidden;
}

// Wide for a long turn, and else as close as the target's pace allows.
void Marksman::FitZoom(const Camera& camera, Follower& follower) {
  ui::Slider* const slider = SliderNamed(kZoomSlider);
  // After a change of target the error still belongs to the old one until the follower has looked,
  // so the zoom waits for a later glance.
  if (!slider || !follower.HasLooked()) return;

  float share = slider->Share();
  if (follower.Error() < kZoomInDegrees + Length(follower.Pace()) * kGlance || share == 0) {
    // The view is chosen so that the target crosses at most 0.45 heights a second: at 9 degrees a
    // second it must be 20 degrees high. Between a widest view of 60 and a narrowest of 10 that is
    // a share of 0.8.
    share = InverseLerp(ConstsHelper::FOVMax, NarrowestView(*HeldGun()), Length(follower.Pace()) / kFastestPicture);
    share = Clamp(share, kWideZoom, 1.0f);
  }
  if (Follower::SecondsToTurn(camera, follower.Error()) > kLongTurn) share = kWideZoom;
  if (std::abs(share - slider->Share()) < kZoomSlack) return;
  // The thumb has to leave the view before the hand drags the slider. Letting go also forgets the
  // last look, so the next fitting waits for a new one.
  follower.LetGo();
  SlideTo(player, *slider, share);
}

// ---- Firing

Marksman::Deed Marksman::Firing(const Order& order) {
  // Holds the order by reference, so the deed must not outlive it.
  return [this, &order](const Spot& spot, Vec3 eye) {
    const WeaponController& gun = *HeldGun();
    const bool isZoomedIn = gun.CurState() == WeaponState::Open && gun.CurBulletNum > 0;
    // No button while he reloads, while someone is in the way or while the button is covered; then
    // the deed is not done and Engage keeps following.
    const std::optional<Vec2> button = isZoomedIn && IsSafe(order, spot, eye) ? TouchSpotOf(kFireButton) : std::nullopt;
    if (!button) return false;

    CheckSize(spot, eye);
    // What bursts may be gone when the frame of the shot ends.
    const std::string name = spot.target->name;
    const float metres = Distance(eye, spot.Position());
    const int shots = MissionCtrl::Current()->ShootBulletNum;
    // The first finger is busy turning the view, so the second one fires.
    Input().FingerDown(Hand::NumberOf(Hand::Finger::Second), *button);
    Input().FingerUp(Hand::NumberOf(Hand::Finger::Second), *button);
    if (!TakePicture(name)) player.Frames(1);
    // The same count of shots means that the gun did not go off, and he tries again with the same
    // miss. Whether he still plays is asked first, as the shot may have ended the mission.
    if (IsPlaying() && MissionCtrl::Current()->ShootBulletNum == shots) return false;

    Log::Info("marksman: fires at {0}, {1:f0} m away", name, metres);
    miss = DrawMiss();
    // Waits until the shot has arrived and he could have seen what came of it, before he chooses
    // again.
    player.Advance(Condition::kReactionSeconds + FlightSeconds(gun, metres));
    return true;
  };
}

// The dead and the wanted may be in the line of fire.
bool Marksman::IsSafe(const Order& order, const Spot& spot, Vec3 eye) {
  return !spot.Endangers(eye, [&](const NpcController& person) {
    const auto names = [&](const std::string& pattern) { return Matches(person.Name(), pattern); };
    return MissionCtrl::Current()->CheckTarget(&person) || std::ranges::any_of(order.patterns, names);
  });
}

// A campaign mission must not ask for a shot at what its scope hardly shows.
void Marksman::CheckSize(const Spot& spot, Vec3 eye) {
  const MissionEntity* const row = CurrentMode().CampaignRow();
  if (!row || spot.target->Find<NpcMissileCtrl>() || !spot.anchor->Find<IHitAble>()) return;
  const Viewpoint scope = Viewpoint::OfRifle(eye, *row);
  // A person is judged by his distance, with 5% to spare: a reach of 200 m allows 210. Other
  // things are judged by the width that can be seen of them.
  if (spot.target->Find<NpcController>()) {
    const float metres = Distance(eye, spot.Position());
    if (metres > scope.Reach() * kReachSlack) Fail("at {0:f0} m he is too far for {1}", metres, scope.name);
    return;
  }
  // In degrees, like the field of view: a scope of 12 degrees asks for 0.4. A width of 0.3 would
  // be reported as 18 pixels of 720.
  const float least = kLeastWidth * scope.fieldOfView;
  const float width = spot.VisibleWidth(eye, least);
  if (width < least) Fail("it is only {0:f0} pixels wide in {1}", width / scope.fieldOfView * 720, scope.name);
}

// Normally distributed.
Vec2 Marksman::DrawMiss() {
  // The lower bound keeps the logarithm finite and the length below about 3.04, so the error on a
  // still target stays under 8 pixels.
  const float length = std::sqrt(-2 * std::log(nerves.Range(0.01f, 1.0f)));
  const float angle = nerves.Range(0.0f, 2 * std::numbers::pi_v<float>);
  return Vec2{std::cos(angle), std::sin(angle)} * length;
}
