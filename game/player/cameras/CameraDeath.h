#pragma once

#include <optional>

#include "game/core/MissionState.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/LastShot.h"
#include "game/player/cameras/WatchedDeed.h"

class PlayerMissileCtrl;
class PropBomb;
class VehicleController;

// Watches how a mission ended when no bullet of the player's won it. It takes over when the mission enters DeathCam,
// and passes the mission at once; for a loss the mission calls it itself.
class CameraDeath : public CameraBase {
 public:
  using Manner = WatchedDeed::Manner;
  // One blast may kill several. Whom the level's rules name is shown, not who stood beside him.
  enum class Importance { Bystander, Named };

  Vec3 offsetTrans;         // from the target, in the world
  float timeScale = 1;      // of the slow motion
  int frame = 20;           // how many frames that lasts
  bool beginsNear = true;   // right beside who is struck down, before it goes to `offsetTrans`
  bool hasLastShot = true;  // a picture of its own, of how he lies; else this one stays

  CameraDeath() : CameraBase(CameraType::Kill) {}

  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;

  void SetTarget(SceneObject* target, Manner manner = Manner::SlowMotion, Importance importance = Importance::Named);
  // For a loss: takes it for its target if it can be seen from anywhere.
  bool CanWatch(SceneObject& target, Manner manner = Manner::AsItHappens);
  // Whom the player has just shot in the midst of a match, and who is about to hit the ground: in a last picture of him
  // like a mission's, if there is room for one. False if he can't be seen from anywhere.
  bool WatchFall(NpcController& victim);
  // From now on, if there is a target.
  void Watch();
  // Likewise, and one sees at once by whom the mission was lost: from nearby, in a world that pales about him.
  void WatchLoss();

 private:
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  // In the midst of play, if the last of them stand by that bomb: one sees them, and only then the blast.
  void AwaitBlast(PropBomb& bomb);
  // From before him, in slow motion. False if another film is on, or play is over.
  bool AwaitEndOf(SceneObject& target);
  // From where it films his death, too: the mission knows from which side one sees the two meet.
  void AwaitVehicle(SceneObject& target);
  // Also from the film of the last shot: what follows from it comes down on him.
  void AwaitLoad(SceneObject& target);
  void StopAwaiting();
  // The last rocket, on its way.
  void FollowRocket(PlayerMissileCtrl& shot);
  void FilmRocket();
  void WatchBurst();
  void LeaveRocket();
  Vec3 Wish() const { return deed.Wish(watched, offsetTrans); }
  FilmStar Star() const { return {watched, ownRoom, deed.State()}; }
  // Whether it shows from anywhere.
  bool FindOffset(Vec3 wish);
  // From where it shows, on the side of `wish` if that can be.
  void TakePlace(Vec3 wish);
  // Both take a place, if there is one for that; `eye` is where a film until now was taken from.
  bool GoOnFrom(std::optional<Vec3> eye, Vec3 wish);
  bool BeginNear(std::optional<Vec3> eye, Vec3 wish);
  bool IsHigh(std::optional<Vec3> eye) const;
  void LookForLanding();
  bool IsDown() const;  // dead, and on the ground
  bool HasSettled() const;
  void ComeNearer(float seconds);
  bool IsHeadUnderLoadSeen() const;
  bool IsBackdropAtUpperEdge() const;
  // `comesToRest`: he, or what the camera looks at.
  bool BeginLastShot(bool comesToRest);
  bool DoOthersFall() const;
  void ShowBlood();
  void WoundWhomOthersShot();
  // The one whom the mission was about and who died in what has burst or burns, or beside it. Null if nothing has.
  NpcController* VictimOfFire() const;
  // Something as large has moved since the last look, and would come down on whoever was laid beside it.
  bool IsWagonThrown();
  // He may have come to lie with it away from the camera.
  void LookForFace();
  // One who hides shows through what he hides in or behind.
  void ShowThroughCover();
  // Where it will be, unless he moves.
  Vec3 PlaceAfter(float seconds) const;
  void LookAtTarget();
  static NpcController* WitnessAt(Vec3 place);
  // Whom the mission tells of: he is beside what it names to be seen.
  static NpcController* NamedWitness();
  void TurnTo(NpcController& witness);
  // `wasStruck`: one has seen the bullet come.
  Routine ShowBurst(bool wasStruck);

  WatchedDeed deed;
  std::int64_t frameOfNamed = -1;  // in which one was given
  Ref<SceneObject> fire;           // what has burst or burns: the target, or what has killed him
  Vec3 roofOfFire;                 // at the last look
  float secondsWatched = 0;
  float secondsDown = 0;        // since he has hit the ground
  float awaitsOthersUntil = 0;  // those who fall with him, in seconds watched
  float sizeOfLoad = 0;         // that lies on him
  float ownRoom = 0;            // metres about the target in which nothing counts as hiding it
  float nextLook = 0;           // seconds
  bool hasSettled = false;      // has been noticed
  bool hasSunk = false;
  bool hasLanding = false;  // known, of one who falls far
  bool isAtRest = false;    // once and for all
  std::optional<LastShot> lastShot;
  Vec3 lastWatched;  // at the last look
  Vec3 watched;
  Vec3 followed;              // stays behind by the length of a leash
  Vec3 offset;                // from there to the camera
  float swing = 0;            // degrees a second
  bool isAwaiting = false;    // the last blast
  bool isPlaceGiven = false;  // by the mission, as it awaits a vehicle
  Ref<PlayerMissileCtrl> rocket;
  std::optional<float> secondsSinceRocket;  // has burst or missed; none while no rocket is filmed
  float secondsWithRocket = 0;
  bool hasRocketWon = false;
  Ref<Camera> colours;  // of a loss: draws the target into the pale world

  DESCRIBE(CameraDeath, (CameraBase), offsetTrans, timeScale, frame, beginsNear, hasLastShot)
};
