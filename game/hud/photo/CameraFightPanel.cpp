/*
 * Runs the photo HUD's controls, read-outs and guides around one slider, whose whole steps are the
 * zoom. A change of the slider updates the number and the viewfinder, then goes out as a sight
 * notification, which comes back here to move the camera's cross and lens. The film count is kept
 * here and copied into the held camera at each change. Every frame passes the zoom to the
 * viewfinder, reads space bar and wheel, and picks the guide page until the player's first
 * picture. A viewfinder must exist before the HUD is set up.
 */
#include "game/hud/photo/CameraFightPanel.h"

#include <algorithm>

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameMode.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/ChangeControlType.h"
#include "game/core/notifications/FightingPanelState.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/core/notifications/WeaponSightChanged.h"
#include "game/data/rows/MissionEntity.h"
#include "game/hud/HudControls.h"
#include "game/hud/displays/TimeLeft.h"
#include "game/hud/displays/UnderFire.h"
#include "game/mission/MainController.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/mission/photo/Viewfinder.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/weapons/PhotoCameraCtrl.h"
#include "game/progression/campaign/PhotoMgr.h"

namespace {

// The values are page numbers of the window's controllers, so their order must match the pages
// there.
enum GuidePage { kNoGuide, kSliderGuide, kZoomGuide, kShotGuide };
enum FilmPage { kPlentyOfFilms, kHalfOfFilms, kLastFilms };

constexpr int kFewFilms = 2;
constexpr int kZoomThatEndsSliderGuide = 20;
constexpr float kStepsPerNotch = 5;  // fine enough to come near the end of a zoom window
constexpr int kFestivalPage = 1;

WeaponController* HeldCamera() {
  return PlayerController::Instance ? PlayerController::Instance->weaponCtrl.Get() : nullptr;
}

// On the camera's own screen, which he sees while he holds it low.
void ShowViewOnCamera() {
  // A null or any other kind of weapon fails the cast and is passed over.
  if (auto* const camera = dynamic_cast<PhotoCameraCtrl*>(HeldCamera())) camera->UpdateScopeTexture();
}

// Where any of several subjects will do, one text tells it of all.
bool HasHintForEach(const PhotoPassElement& pass) { return std::ssize(pass.photoElementList) == pass.targetPhotoNum; }

// Row 0 takes the mission id with "_want" and no number, row 1 takes "_want2". In a shared text
// every row takes the unnumbered one. Outside a campaign mission, or without subjects, the id is
// empty.
std::string WordsForHint(int row) {
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  const Ref<MainController> controller = MainController::Instance;
  if (!mission || !controller || controller->photoPassElement.photoElementList.empty()) return {};
  const bool isNumbered = row > 0 && HasHintForEach(controller->photoPassElement);
  return mission->id + "_want" + (isNumbered ? ToText(row + 1) : "");
}

bool IsGuideOver() { return TestNeed::Instance().noGuid || PhotoMgr::Instance().Tourist(); }

void FollowZoom(float value) {
  WeaponController* const camera = HeldCamera();
  if (!camera) return;
  camera->SetCross(value);
  CameraPlayer* const view = PlayerController::Instance->PlayerCameraCtrl();
  // The cross follows the slider in every mode, but lens and look speed belong to the scope, so
  // outside it the view keeps its own.
  if (!view || camera->Mode() != AimMode::Scope) return;
  view->SetFoVWithBar(value);
  view->SetMirrorSensitivity(value);
}

}  // namespace

void CameraFightPanel::OnInit() {
  Instance = this;
  slider = &GetChild<ui::Slider>("slider_gun");
  films = &GetChild<ui::List>("list_filmroll");
  hints = &GetChild<ui::List>("list_photohint");
  tipguide = &GetController("tipguide");
  rightman = &GetController("rightman");

  slider->On(ui::Trigger::Changed).Set([this] { ZoomChanged(); });
  GetChild("btn_camerashot").SetClick(this, &CameraFightPanel::Shoot);
  GetChild("btn_pause").SetClick(HudControls::Pause);
  films->SetRenderer([this](int, ui::Panel& film) {
    // The whole roll takes one colour from the films left, not from each film's place. Of 10
    // films, 6 are plenty, 5 are half and 2 are last. The small count is tested first, so it wins
    // on short rolls too.
    const FilmPage page = curBullet <= kFewFilms         ? kLastFilms
                          : curBullet <= totalBullet / 2 ? kHalfOfFilms
                                                         : kPlentyOfFilms;
    film.GetController("state").SetPage(page);
  });
  hints->SetRenderer([](int row, ui::Panel& hint) {
    // Rows may be used again, so a tick from an earlier show is taken off here.
    hint.GetController("done").SetPage(0);
    hint.Child<ui::Text>("text_what").SetTextId(WordsForHint(row));
  });
  Object().Add<TimeLeft>().Init(GetChild<ui::Label>("com_time"));

  // Some who are photographed shoot back.
  Object().Add<UnderFire>().Init(*mainUI);
}

void CameraFightPanel::OnAddEvent() {
  EngineNotifications::WeaponSightChanged.Add(this, [](float value) { FollowZoom(value); });
  EngineNotifications::FightingPanelState.Add(this, [this](int page) {
    GetController("state").SetPage(page);
    if (page == 0) ShowViewOnCamera();
  });
  EngineNotifications::ShootEnter.Add(this, &CameraFightPanel::ShootEnter);
  MissionDirector::ResultDue.Add(this, [this] { DestoryCurPanel(); });
  EngineNotifications::ChangeControlType.Add(this, [this] { HudControls::FitHand(*mainUI); });
}

// Without the base's step, whose blocker would swallow the first drag.
void CameraFightPanel::DoShowAnimation() {
  const Ref<MainController> mission = MainController::Instance;
  // ShowZoom uses the viewfinder without a test, so nothing may be set up without one.
  if (!mission || !mission->viewfinder) return;
  GetController("state").SetPage(0);
  GetController("photoshow").SetPage(0);
  GetController("festival").SetPage(kFestivalPage);
  GetChild("com_photoshow").GetController("festival").SetPage(kFestivalPage);
  HudControls::FitHand(*mainUI);
  slider->SetValue(0);
  ShowZoom();
  // Frees the controls, should the window have been hidden in the middle of a shot.
  SetInCameraPlay(false);

  // Set before the current count, because the film renderer compares the two.
  totalBullet = mission->photoFilmAmount;
  SetCurBullet(totalBullet);
  NowSuccessNum = 0;
  // One line for each picture needed, which can be fewer than the subjects there are.
  hints->SetCount(mission->photoPassElement.targetPhotoNum);
  Object().Find<TimeLeft>()->Show();
  CheckGameStartGuid();
  ShowViewOnCamera();
  Object().Find<UnderFire>()->Show();
  GetTransition("show").Play();
}

void CameraFightPanel::DoHideAnimation() {
  Object().Find<UnderFire>()->Hide();
  FairyUIBase::DoHideAnimation();
}

void CameraFightPanel::OnLanguageChange() { GetChild<ui::Text>("text_name").SetText(MissionCaption::Current().goal); }

void CameraFightPanel::OnFrame() {
  if (!MainController::Instance || !MainController::Instance->viewfinder) return;
  MainController::Instance->viewfinder->zoom = GetSightDis();
  if (Input().WasPressed(Key::Space)) Shoot();
  // The wheel bypasses the slider's touch lock, so it needs its own test during a shot. The space
  // bar needs none, as Shoot refuses by itself.
  if (!inCameraPlay && HudControls::ZoomByWheel(*slider, kStepsPerNotch)) ZoomChanged();
  // The finder lights up for his first picture of all. From then on he knows a moment when he sees it.
  const bool canShoot = !IsGuideOver() && CameraCanShoot();
  CheckCanShootGuid(canShoot);
  rightman->SetPage(canShoot);
}

// ---- The films

void CameraFightPanel::SetCurBullet(int count) {
  // Must precede SetCount, since the renderer reads this field to choose the colour.
  curBullet = count;
  GetChild<ui::Text>("text_filmroll").SetText(Format("×{0}", count));
  films->SetCount(count);
  // This window's count is the one that holds; whatever the camera had is overwritten.
  if (WeaponController* const camera = HeldCamera()) camera->CurBulletNum = count;
}

void CameraFightPanel::ShootEnter() {
  const WeaponController* const camera = HeldCamera();
  // With endless films the count stays as it is. ShowMiss makes the same test before it gives one
  // back.
  if (camera && !camera->CheckBulletInfinity()) SetCurBullet(curBullet - 1);
}

// ---- The zoom

int CameraFightPanel::GetSightDis() const { return ToInt(slider->Value()); }

void CameraFightPanel::ZoomChanged() {
  ShowZoom();
  CheckGameStartGuid();
  // A dead player still sees the number move, but camera and sound no longer follow.
  if (PlayerController::Instance && !PlayerController::Instance->IsAlive()) return;
  EngineNotifications::RaiseWeaponSightChanged(slider->Share());
  AudioManager& audio = AudioManager::Instance();
  // A drag raises many changes, so the sound starts again only after the last one has run out.
  if (!audio.CheckClipPlaying(UISound::Slider)) audio.PlaySound(UISound::Slider);
}

void CameraFightPanel::ShowZoom() {
  // Steps are hundredths of the greatest zoom, and nothing shows below 1. Were the maximum 10,
  // step 50 would read ×5.0 and step 5, a bare 0.5, would read ×1.0.
  const float zoom = std::max(static_cast<float>(GetSightDis() * ConstsHelper::PHOTO_ZOOM_MAX) / 100, 1.0f);
  const bool showsSteps = TestNeed::Instance().showPhotoSliderValue;
  slider->Child<ui::Text>("text_zoom").SetText(Format(showsSteps ? "×{0:f1}({1})" : "×{0:f1}", zoom, GetSightDis()));
  Viewfinder& finder = *MainController::Instance->viewfinder;
  finder.zoom = GetSightDis();
  // Read after the new zoom is written, or the colour would lag one change behind.
  GetController("valid").SetPage(finder.IsZoomRight());
}

// Whether a press of the shutter would now bring a picture that is still wanted.
bool CameraFightPanel::CameraCanShoot() const {
  const MainController& mission = *MainController::Instance;
  const Viewfinder& finder = *mission.viewfinder;
  // The zoom is tested first, as it holds for all subjects alike and spares the search. One
  // subject that is both wanted and framed is then enough.
  return finder.IsZoomRight() && std::ranges::any_of(finder.subjects, [&](const PhotoElement& subject) {
           return mission.photoJudgeCtrl->CheckPassElement(subject) && finder.Frames(subject);
         });
}

ui::Panel& CameraFightPanel::HintOf(const PhotoElement& subject) const {
  const PhotoPassElement& pass = MainController::Instance->photoPassElement;
  // Where the lines are interchangeable, the next unticked one is taken: after two ticks, row 2.
  // Otherwise the subject's place in the list is its row.
  if (!HasHintForEach(pass)) return hints->Row(NowSuccessNum);
  return hints->Row(
      static_cast<int>(std::ranges::find(pass.photoElementList, subject) - pass.photoElementList.begin()));
}

// ---- The guides

void CameraFightPanel::CheckGameStartGuid() {
  if (IsGuideOver()) {
    tipguide->SetPage(kNoGuide);
  } else if (GetSightDis() == 0) {
    tipguide->SetPage(kSliderGuide);
  }
}

// At steps 1 to 20 the slider guide stays if it is still up. From 21 on the zoom or shot guide
// replaces it, and going back to 15 then shows none. Back at 0, ZoomChanged brings the slider
// guide again.
void CameraFightPanel::CheckCanShootGuid(bool canShoot) {
  if (!IsGuideOver() && GetSightDis() > kZoomThatEndsSliderGuide) {
    tipguide->SetPage(canShoot ? kShotGuide : kZoomGuide);
  } else if (IsGuideOver() || tipguide->Page() != kSliderGuide) {
    tipguide->SetPage(kNoGuide);
  }
}

// Once in the player's life it tells him that one picture is not always enough.
void CameraFightPanel::CheckTourist2Start() {
  PhotoMgr& photos = PhotoMgr::Instance();
  // A mission with a single hint returns before registering, so the lesson is saved for one that
  // wants more pictures.
  if (TestNeed::Instance().noGuid || photos.Tourist2() || hints->Count() <= 1) return;
  photos.RegisterTouristComplete2();
  for (int row = 0; row < hints->Count(); ++row) hints->Row(row).GetTransition("flash").Play();
  ui::Panel& guide = GetChild("com_targetguide");
  guide.SetVisible(true);
  guide.GetTransition("loop").Play([&guide] { guide.SetVisible(false); });
}
