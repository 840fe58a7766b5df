/*
 * Shows the player's death through his own eyes. The entry point clears weapon, sight and hands
 * from the view, then puts a component on the player's camera that fixes the start, the floor and
 * the directions once. From these and the seconds since the hit it works out the whole pose anew
 * each late frame, so no error adds up. Apart from that, a timer may cut to the shooter if the
 * mission has been lost by then.
 */
#include "game/player/FallDown.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/combat/Blow.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/cameras/PaleWorld.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/cameras/Vantage.h"
#include "game/player/pad/FPlayer.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/player/weapons/WeaponController.h"

namespace {

// Seconds since the hit.
constexpr float kFacesShooter = 0.3f;
constexpr float kBeginsToFall = 0.12f;
constexpr float kLands = 0.62f;
constexpr float kRifleLands = 0.74f;
constexpr float kComesToRest = 1.1f;
constexpr float kSeesShooter = 1.05f;

// How far below his eye the floor may be. The lowest from which he looks out over what stands before him is the one.
constexpr float kFloors[] = {1.35f, 1.1f, 0.85f, 0.65f, 0.5f};
constexpr float kBelowBoards = 0.3f;  // nothing may stick out of them
constexpr float kEyeOfLying = 0.32f;  // above it
constexpr float kFreeView = 7;

constexpr float kTippedOver = 60;  // degrees
constexpr float kLookDown = 2;
constexpr float kJolt = 7;          // as his head strikes, and comes to rest
constexpr float kSlowlySinks = 10;  // a second, from then on
// Once more he lifts his head, and it sinks back.
constexpr float kStirs = 1.0f;
constexpr float kStirsMost = 1.45f;
constexpr float kGivesUp = 1.95f;
constexpr float kLiftsHead = 13;
constexpr float kLiftsEye = 0.07f;  // metres

constexpr Vec3 kInHands{0.18f, -0.24f, 0.5f};  // from the eye
constexpr Vec3 kOnFloor{-0.05f, 0.07f, 0.92f};
constexpr Vec3 kLiesOnSide{0, 64, 48};  // degrees
constexpr Vec3 kTurnsLeft{0, 0, -140};  // that it still has to turn when he lets it go

constexpr const char* kThud = "Audios/world/fall";
constexpr const char* kClatter = "Audios/world/metal_2";

// 0 before `from`, 1 after `to`, and even in between: from 0.12 to 0.62, it is 0.5 at 0.37.
float Share(float from, float to, float seconds) { return Clamp01(InverseLerp(from, to, seconds)); }

// Moves the view after all that turns it in a frame.
class Fall : public Component {
 public:
  // To be called as soon as the component is added: the frames build on what is stored here.
  void Begin(PlayerController& player, Vec3 towardsShooter) {
    SceneObject& eye = Object();
    start = eye.Position();
    view = eye.Rotation();
    // A blast has no direction, and a rotation can't be made from zero: he then falls the way he
    // looks.
    shooter = Quat::LookRotation(towardsShooter == Vec3::Zero ? eye.Forward() : towardsShooter);
    // Level, so that he lies flat even if he was shot from a roof.
    const Vec3 ahead = Normalize(Flat(shooter * Vec3::Forward));
    heading = Quat::LookRotation(ahead);

    // For a depth of 1.35 the eye would lie 1.03 below the start, and the way down must be free to
    // 1.65, both beneath him and a metre ahead. The lying eye also needs room around it and 7
    // metres of open view.
    const auto seesOut = [&](float depth) {
      const Vec3 below = start - Vec3::Up * (depth + kBelowBoards);
      const Vec3 lying = start - Vec3::Up * (depth - kEyeOfLying);
      const auto isFree = [](Vec3 from, Vec3 to) {
        return Vantage::IsFree(from, to) && Vantage::IsDrawnFree(from, to);
      };
      return Vantage::HasRoom(lying) && isFree(start, below) && isFree(start, below + ahead) &&
             isFree(lying, lying + ahead * kFreeView);
    };
    // The depths run from the deepest up, so the first that fits is the lowest. If none does, the
    // last is taken, 0.5, which leaves the eye 0.18 below where it was.
    const auto* const depth = std::ranges::find_if(kFloors, seesOut);
    floor = start - Vec3::Up * (depth == std::end(kFloors) ? std::end(kFloors)[-1] : *depth);
    if (SceneObject* const boards = CloneTemplate("Prefabs/Player/NestFloor", &player.Object())) {
      boards->SetPose(floor, heading);
    }

    const WeaponController* const gun = player.weaponCtrl.Get();
    // Null without a gun in hand; the fall then goes on with neither rifle nor clatter.
    rifle = gun && gun->weaponEntity ? ShopItemSetting::MakeCarried(gun->weaponEntity->id, player.Object()) : nullptr;
    if (rifle) GameObjectUtil::SetLayer(*rifle, Layer_NpcEquip);
  }

  void OnLateFrame() override {
    // True in the one frame that steps over the moment, say from 0.61 to 0.63 for 0.62, so each
    // sound plays once however long the frames are.
    const float before = std::exchange(seconds, seconds + Time().Delta());
    const auto passes = [&](float moment) { return before < moment && seconds >= moment; };
    if (passes(kLands)) {
      AudioManager::Instance().PlaySound2D(Resources().Load<AudioClip>(kThud));
      Object().Find<CameraPlayer>()->HandlePostEffect_GaussianBlur(true);
    }
    if (rifle && passes(kRifleLands)) AudioManager::Instance().PlaySound2D(Resources().Load<AudioClip>(kClatter));

    const float drop = Share(kBeginsToFall, kLands, seconds);
    // Leaps from 0 to 1 as he lands, then fades out by 1.1 seconds.
    const float jolt = seconds < kLands ? 0 : 1 - Share(kLands, kComesToRest, seconds);
    const float sunk = kSlowlySinks * std::max(seconds - kLands, 0.0f);
    // Climbs from 0 at 1.0 seconds to 1 at 1.45, and is back at 0 from 1.95 on.
    const float effort =
        SmoothStep(Share(kStirs, kStirsMost, seconds)) - SmoothStep(Share(kStirsMost, kGivesUp, seconds));
    const Quat upright = Slerp(view, shooter, SmoothStep(Share(0, kFacesShooter, seconds)));
    // At 1.45 seconds the jolt is over and the effort full: 60 degrees, plus 8.3 sunk, less 13
    // lifted, leaves him tipped by 55.3.
    const Quat lying =
        heading * Quat::Euler(kLookDown - kLiftsHead / 3 * effort, 0, 0) *
        Quat::AngleAxis(kTippedOver + sunk - kJolt * jolt * std::cos(jolt * 9) - kLiftsHead * effort, Vec3::Forward);
    // Squared, as things fall: halfway through the time, at 0.37 seconds, he has come a quarter of
    // the way down. Place and rotation share the same weight, so he is tipped over fully just as
    // he lands.
    Object().SetPose(Lerp(start, floor + Vec3::Up * (kEyeOfLying + 0.03f * jolt + kLiftsEye * effort), drop * drop),
                     Slerp(upright, lying, drop * drop));
    if (rifle) MoveRifle();
  }

 private:
  void MoveRifle() const {
    // Counted from the hit itself: the rifle leaves his hands before he begins to fall.
    const float drop = Share(0, kRifleLands, seconds);
    const Vec3 from = start + view * kInHands;
    const Vec3 to = floor + heading * kOnFloor;
    const Vec3 place = Lerp(from, to, drop);
    // Sideways it moves evenly and downwards ever faster, like a thing thrown. The extra turn is
    // nothing at both ends and greatest midway, -140 * 0.25 = -35 degrees, so it starts just as he
    // held it and ends on its side.
    rifle->SetPose(
        {place.x, Lerp(from.y, to.y, drop * drop), place.z},
        Slerp(view, heading * Quat::Euler(kLiesOnSide), drop) * Quat::Euler(kTurnsLeft * (drop * (1 - drop))));
  }

  float seconds = 0;
  Vec3 start;
  Vec3 floor;
  Quat view;
  Quat shooter;
  Quat heading;
  Ref<SceneObject> rifle;
};

// It stays with a falling drone.
void ShowShooter(const Ref<NpcController>& shooter) {
  // Called about a second after the hit, when the shooter may be gone or another camera live, so
  // everything is looked up afresh.
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (CameraBase::LiveStandIn()) return;
  if (!mission || !mission->cameraDeath || mission->CurMissionState() != MissionState::Fail || !shooter) return;
  CameraDeath& film = *mission->cameraDeath;
  const bool isOnStage = shooter->IsAlive() && !shooter->invincible2All;
  if (isOnStage && film.CanWatch(shooter->Object(), CameraDeath::Manner::AsPhotographed)) film.WatchLoss();
}

}  // namespace

void FallDown(PlayerController& player, const Blow& lethal) {
  const Vec3 towardsShooter = lethal.direction;  // zero for a blast
  if (towardsShooter != Vec3::Zero) {
    // Set before the checks below, so the shooter can be shown even if the player's own camera
    // isn't live and no fall is played.
    player.After(Wait::Seconds(kSeesShooter), [shooter = lethal.attacker] { ShowShooter(shooter); });
  }
  CameraPlayer* const view = player.PlayerCameraCtrl();
  // At his pad, he sees what his cameras see.
  if (!view || !view->IsLive()) return;
  if (player.weaponCtrl) player.weaponCtrl->SetCross(0);
  if (player.sightCtrl) player.sightCtrl->CutAway();
  // Or a view narrowed by aiming would stay so throughout the fall.
  view->SetFieldOfView(ConstsHelper::FOVDefault);
  if (player.fPlayer) player.fPlayer->Object().SetActive(false);
  if (CameraWeapon* const hands = player.WeaponCameraCtrl()) hands->SetWeaponVisable(false);
  view->Object().Add<Fall>().Begin(player, towardsShooter);
  if (view->camera) PaleTheWorld(*view->camera, nullptr);
}
