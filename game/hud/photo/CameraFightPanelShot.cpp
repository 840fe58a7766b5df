// The part of CameraFightPanel that leads a photo from the shutter to the judge.

#include <algorithm>
#include <array>

#include "engine/ui/Ui.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/notifications/PhotoOver.h"
#include "game/core/notifications/PlayerBulletExhaust.h"
#include "game/hud/photo/CameraFightPanel.h"
#include "game/hud/photo/PhotoPrint.h"
#include "game/mission/MainController.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/mission/photo/PhotoShot.h"
#include "game/mission/photo/Viewfinder.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/campaign/PhotoMgr.h"
#include "game/progression/festivals/FestivalManager.h"

namespace {

constexpr std::array kScares = {"jumpscare1", "jumpscare2", "jumpscare3"};

// Target and None share the general text, as does any value without a case of its own.
std::string_view ReasonOf(PhotoError error) {
  switch (error) {
    case PhotoError::Closer: return "camera_warning2";
    case PhotoError::Farther: return "camera_warning5";
    case PhotoError::Early: return "camera_warning6";
    case PhotoError::Frame: return "camera_warning3";
    case PhotoError::Head: return "camera_warning7";
    case PhotoError::Hidden: return "camera_warning8";
    case PhotoError::Taken: return "camera_warning4";
    case PhotoError::Target:
    case PhotoError::None: break;
  }
  return "camera_warning1";
}

}  // namespace

// Refuses while a shot is under way, so button and space bar can both call it freely. The film
// isn't counted here but in ShootEnter.
void CameraFightPanel::Shoot() {
  const Ref<PlayerController> player = PlayerController::Instance;
  const Ref<MainController> mission = MainController::Instance;
  if (inCameraPlay || !MissionCtrl::IsSniping() || !player || !player->weaponCtrl) return;
  if (!mission || !mission->viewfinder) return;
  player->weaponCtrl->DoShoot([this] { TestCamera(); });
}

void CameraFightPanel::TestCamera() {
  // Locked before the shot is asked for, because its result may come later and a second press in
  // between must be refused.
  SetInCameraPlay(true);
  MainController::Instance->viewfinder->TakeShot([hud = Ref(this)](const PhotoShot& shot) {
    // The window may have been destroyed while the picture was being taken.
    if (!hud) return;
    // The picture decides, not the error: a shot with a picture is shown even if nobody wants it.
    if (shot.picture) {
      hud->ShowPhoto(shot);
    } else {
      hud->ShowMiss(shot);
    }
  });
}

void CameraFightPanel::ShowMiss(const PhotoShot& shot) {
  // Until his first picture he doesn't know what the colour of the number means, and pays nothing to learn it.
  const bool isZoomWrong = shot.error == PhotoError::Closer || shot.error == PhotoError::Farther;
  const bool isFree = isZoomWrong && !PhotoMgr::Instance().Tourist();
  if (isFree) {
    // Gives back the film that ShootEnter took, so 5 goes to 4 and returns to 5. Endless films
    // lost none and get none.
    if (!PlayerController::Instance->weaponCtrl->CheckBulletInfinity()) SetCurBullet(curBullet + 1);
  } else {
    EventsManager::Instance().ThrowEvent(MissionEventType::拍照, nullptr, nullptr, {});
  }
  // The error is copied, since the shot is only a reference and the transition ends after this
  // call.
  GetTransition("shot_1").Play([this, error = shot.error] {
    GetChild<ui::Text>("text_wrongtip").SetTextId(ReasonOf(error));
    PlaySound(UISound::ClickWarning);
    GetTransition("wrongShotText").Play();
    GetTransition("wrongShot").Play([this] {
      // The controls stay locked until the warning has played out; only then is an empty roll
      // reported.
      SetInCameraPlay(false);
      CheckFilms();
    });
  });
}

void CameraFightPanel::ShowPhoto(const PhotoShot& shot) {
  // Any picture counts as the first, wanted or not. The call after it then finds the guide over
  // and takes its page down.
  PhotoMgr::Instance().RegisterTouristComplete();
  CheckGameStartGuid();
  ShowPrint(GetChild("com_photoshow"), shot);
  GetChild("com_photoscore").GetController("proves").SetPage(shot.isWanted);
  if (const Ref<PhotoJudgeCtrl> judge = MainController::Instance->photoJudgeCtrl) judge->KeepPrint(shot);
  for (const char* const text : {"com_photoscore/text_maxscore0", "com_photoscore/text_maxscore1"}) {
    GetChild<ui::Text>(text).SetText(ToText(shot.score));
  }

  // Runs when the photo has been shown. The subject is copied to last that long, and the judge is
  // asked then whether it is still wanted: if so a hint is ticked before the report, otherwise the
  // report follows directly.
  const auto putAway = [this, subject = shot.element] {
    GetController("photoshow").SetPage(0);
    const Ref<PhotoJudgeCtrl> judge = MainController::Instance->photoJudgeCtrl;
    judge && judge->CheckPassElement(subject) ? TickHint(subject) : Report(subject);
  };
  // The steps are chained by their ends: shutter, then photo and scare together, then putAway,
  // which at last leads to Report and unlocks the controls.
  GetTransition("shot_1").Play([this, putAway] {
    GetController("photoshow").SetPage(1);
    PlayScaleAnimtion();
    GetTransition("successShow").Play(putAway);
  });
}

// The ghosts don't like to be photographed.
void CameraFightPanel::PlayScaleAnimtion() {
  if (GameController::Instance().missionType != MissionType::Photo) return;
  const int scare = FestivalManager::Instance().GetHalloPlayAni();
  // Numbers 0 to 2 pick a scare from the array; from 3 on the empty jump plays without a sound.
  if (scare >= std::ssize(kScares)) return GetTransition("jumpempty").Play();
  PlaySound(UISound::Boss);
  GetTransition(kScares[scare]).Play();
}

void CameraFightPanel::TickHint(const PhotoElement& subject) {
  // With every line ticked there is no row left to take, so the picture is reported without one.
  if (NowSuccessNum >= hints->Count()) return Report(subject);
  PlaySound(UISound::Reward);
  // Must come before the count goes up, because HintOf may use that count as the row.
  ui::Panel& hint = HintOf(subject);
  ++NowSuccessNum;
  hint.GetTransition("complete").Play([this, subject] {
    // The report waits for the tick to finish, so the line is seen done before the judge can end
    // the mission.
    CheckTourist2Start();
    Report(subject);
  });
}

// A pass waits in the controller until time runs again, so this window outlasts the call.
void CameraFightPanel::Report(const PhotoElement& subject) {
  EngineNotifications::RaisePhotoOver(subject.obj.Get(), subject.id, true);
  EventsManager::Instance().ThrowEvent(MissionEventType::拍照成功, nullptr, subject.obj.Get(), {ToText(subject.id)});
  // Listeners get the subject before the picture is put away. The controller is tested again, as
  // they have run in between.
  if (MainController::Instance) MainController::Instance->viewfinder->PutAwayPicture();
  SetInCameraPlay(false);
  CheckFilms();
}

// Without films there is nothing left to do, even if the last one was well spent. A pass has been told by now.
void CameraFightPanel::CheckFilms() const {
  // Both ways of a shot end here, after a miss and after a report. Zero or less counts as empty.
  if (curBullet <= 0) EngineNotifications::RaisePlayerBulletExhaust();
}

void CameraFightPanel::SetInCameraPlay(bool playing) {
  inCameraPlay = playing;
  // This stops touches only; space bar and wheel are held off by the flag itself.
  for (const char* const control : {"btn_camerashot", "btn_pause", "slider_gun"}) {
    GetChild(control).SetTouchable(!playing);
  }
}
