#pragma once

#include <optional>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "game/npc/Tableau.h"
#include "game/player/cameras/Bystanders.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Framing.h"
#include "game/player/cameras/LastShotPlace.h"

class NpcController;
class PostEffect_Bokeh;

// The picture that a mission leaves of one who lies dead in the open. The camera stands near, where one knows his face,
// and slowly goes round him. He lies across its middle, whole or from his head to his hips, and behind him is as much
// of the town as can be, a little out of focus.
class LastShot {
 public:
  // One has begun, of him.
  inline static Event<NpcController&> Begun;

  // None where no camera fits, or too little would be seen of him. If a thing cuts through him there is only a wide
  // one.
  static std::optional<LastShot> Of(NpcController& person, CameraBase& camera, Tableau::Seen seen, bool mayBeWide);
  // Likewise with the wreck, the fire or the load behind him in which he has died. He lies clear of it: at the cut one
  // doesn't see how he came there.
  static std::optional<LastShot> ClearOf(const SceneObject& fire, NpcController& person, CameraBase& camera);

  // A soft light, and by night a lamp, which come up as `share` goes from 0 to 1. The lamp stays where it began.
  static void LightUp(const NpcController& person, const CameraBase& camera, Vec3 place, Vec3 towardsCamera,
                      float share = 1);

  // Prints the camera's picture, about whom it shows at that point, as the last one is: `share` goes from 0 to 1.
  static void Print(CameraBase& camera, Vec3 point, float share);

  // Instead of a cut from where the camera was, it goes there in one move, if nothing is in the way and he lies as he
  // did: the dead don't turn their heads before one's eyes.
  void GlideFrom(Vec3 eye, Quat gaze, float fieldOfView);
  // Places the camera for the next frame. False once he can't be seen any more.
  bool Film(float passed);

 private:
  LastShot(NpcController& person, CameraBase& camera, const LastShotPlace& place);

  // Without a backdrop, that of the mission. None if no picture is worth more than `leastWorth`. Who has been moved
  // rather lies across it as he did before, with `headingBefore` (see `LastShotPlace::Previous`). If he is turned round
  // only for that, it may not cost his face.
  static std::optional<LastShot> Before(const SceneObject* backdrop, NpcController& person, CameraBase& camera,
                                        Tableau::Seen seen, bool mayBeWide, float leastWorth = -kInfinity,
                                        float headingBefore = 0, bool isTurnedRound = false);

  // What the camera looks at, where he lies by now.
  Vec3 Watched() const;
  struct View {
    Quat rotation;
    float slope = 0;  // from its middle to its upper edge, one metre before the lens
  };
  // Whence the camera comes, against where it stands at last. If it can't move, its lens does.
  struct Approach {
    float turn = 0;  // degrees
    float rise = 0;
    float farther = 0;    // by so much of its distance
    float wider = 0.35f;  // by so much, the picture shows more
  };
  struct Glide {
    Vec3 offset;
    Quat gaze;
    float fieldOfView;
  };
  View ViewFromPlace() const;
  void GoWithCarrier();
  void FrameHim();
  void Pan();
  bool IsWholeInView() const;
  bool HasRoomForCompany() const;
  bool HasRoomForBackdrop() const;
  Vec3 OffsetOnGlide(float part) const;
  // Another one in missions that follow one another.
  void ChooseApproach();
  Vec3 OffsetOnWay(float left) const;
  // For as long as so much of the way is left.
  View ViewOnWay(float part);
  bool CutsOffHeads(float part);
  bool CutsOffSigns(float part);
  void ChooseDrift();
  // Whether all that rises above him is far behind him. What is near belongs to the picture, and must be known.
  bool IsBackdropFar() const;
  void Focus(float seconds);

  Ref<NpcController> person;
  Ref<CameraBase> camera;
  Ref<PostEffect_Bokeh> lens;
  Bystanders bystanders;
  bool isNew = true;
  bool hasMoved = false;  // his body, his head or a chair, for this picture
  LastShotPlace::Extent extent;
  Vec3 watched;
  Vec3 offset;           // from there to the camera
  float leastSize;       // of what the picture shows at last, against a near one
  float size = 0;        // likewise, with room for all of him
  float below = 0;       // the picture's middle: where he lies, by half its height
  float carrierHeading;  // degrees
  Vec3 carrierPlace;
  bool hasCompany;  // see `LastWord`
  View atLast;      // once the camera has come near
  float seconds = 0;
  float pan = 0;    // degrees, from between his shoulders to the middle of the picture
  float drift = 0;  // degrees a second
  float wantedDrift = 0;
  float nextLook = 0;      // seconds
  float nextWatch = 0;     // over those who flee towards him
  bool wasHidden = false;  // at the last look
  Framing::Since since = Framing::Since::Cut;
  Approach approach;
  float left = 0;  // of the way on which the camera comes near, from 1 to 0
  std::optional<Glide> glide;
  float blur = 0;
  float wantedBlur = 0;
};
