/*
 * Checks a level's photo rules on paper and reports each problem at the controller's element,
 * without stopping at the first. The mission's numbers come first: pictures, films, zoom and time.
 * Then each subject is tested for a moment in which it can be taken, and for its size in the
 * picture at the lowest allowed zoom.
 */
#include "game/mission/photo/PhotoLevelCheck.h"

#include <algorithm>

#include "engine/storage/XmlFile.h"
#include "game/core/ConstsHelper.h"
#include "game/mission/MainController.h"
#include "game/mission/Viewpoint.h"
#include "game/mission/photo/Photo.h"

namespace {

constexpr float kShortestMoment = 2;
constexpr int kZoomSteps = 100;
constexpr float kShareOfPicture = 0.2f;  // that a man fills where the zoom begins to be right: a third of the print

void CheckMoments(const XmlElement& controller, const PhotoElement& subject) {
  bool hasMoment = false;
  for (const Photo* const photo : subject.obj->FindAll<Photo>()) {
    for (const PhotoAction& action : photo->photoActions) {
      // Only an action that opens the moment counts, and its id must be the one that the pass
      // element asks for.
      if (action.type != Photo::Type::ON || action.photoId != subject.id) continue;
      hasMoment = true;
      // A duration of 0 has no end of its own, so it is long enough.
      if (action.duration > 0 && action.duration < kShortestMoment) {
        controller.Report("moment {0} of {1} is too short: it needs {2} seconds", subject.id, subject.obj->name,
                          kShortestMoment);
      }
    }
  }
  if (!hasMoment) controller.Report("{0} has no <PhotoAction> with the photoId {1}", subject.obj->name, subject.id);
}

}  // namespace

void CheckPhotoRules(const XmlElement& controller, const MainController& mission, Vec3 eye) {
  const PhotoPassElement& pass = mission.photoPassElement;
  // Each subject is ticked off once, so three pictures of two subjects could not be reached.
  if (pass.targetPhotoNum < 1 || pass.targetPhotoNum > std::ssize(pass.photoElementList)) {
    controller.Report("targetPhotoNum must lie between 1 and the number of subjects");
  }
  if (mission.photoFilmAmount < pass.targetPhotoNum) controller.Report("there are fewer films than wanted pictures");
  // The upper limit counts up to the last zoom step at most. A range from 60 to 40 is reported,
  // and so is one that begins above 100.
  if (mission.photoSightDisMin > std::min(mission.photoSightDisMax, kZoomSteps)) {
    controller.Report("no zoom lies between photoSightDisMin and photoSightDisMax");
  }
  // After a last film that was well spent, nothing else would end the mission.
  const bool endsInTime =
      std::ranges::count(mission.photoFailElements, PhotoFailType::关卡超时, &PhotoFailElement::type);
  // Both are needed: the judge ignores the end of the time unless a fail element names it.
  if (mission.missionTime <= 0 || !endsInTime) {
    controller.Report("a photo mission needs a missionTime and the rule outOfTime");
  }

  const int zoom = mission.photoSightDisMin;
  // The field of view narrows evenly with the zoom: step 25 lies a quarter of the way from FOVMax
  // to the last entry of FOVMin.
  const Viewpoint camera{Format("the camera at zoom {0}", zoom), eye,
                         Lerp(ConstsHelper::FOVMax, ConstsHelper::FOVMin.back(), static_cast<float>(zoom) / kZoomSteps),
                         kShareOfPicture};
  for (const PhotoElement& subject : pass.photoElementList) {
    if (!subject.obj) {
      controller.Report("a <PhotoElement> needs an obj");
      // The checks below follow the reference, so an element without an object must be left out of
      // them.
      continue;
    }
    CheckMoments(controller, subject);
    camera.CheckSize(controller, *subject.obj);
  }
}
