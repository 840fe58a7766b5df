/*
 * Shows a launcher model swinging on a stage and, on request, a film of it firing. OnInit waits
 * for the weapon's download, and ShowLauncher then builds the model and reveals the video button.
 * PlayVideo and StopVideo create and destroy the film's stage, with the "video" controller
 * switching the page to match.
 */
#include "game/activities/festivals/HalloweenGiftWindow.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/activities/festivals/FestivalPieces.h"
#include "game/activities/festivals/GameVideo.h"
#include "game/arsenal/stage/GunView.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/ui/pieces/DownloadPage.h"

void HalloweenGiftWindow::OnInit() {
  GetChild("btn_close").SetClick([this] { Dismiss(); });
  GetChild("btn_video").SetClick(this, &HalloweenGiftWindow::PlayVideo);
  GetChild("btn_videoclose").SetClick(this, &HalloweenGiftWindow::StopVideo);
  DownloadPage::Of(GetChild("com_download"))
      .Await(Download::OfWeapon(FestivalManager::Instance().Halloweaponid), [this] { ShowLauncher(); });
}

void HalloweenGiftWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  ui::Panel& pumpkin = GetChild("HalloweenGift");
  // The endless "still" transition starts from the end of "show", so the two don't play over each
  // other.
  pumpkin.GetTransition("show").Play([&pumpkin] { pumpkin.GetTransition("still").PlayEndless(); });
}

void HalloweenGiftWindow::OnLanguageChange() {
  FestivalPieces::ShowTimeLeft(GetChild<ui::Text>("text_time"), FestivalManager::GetHalloGiftEndTime());
}

void HalloweenGiftWindow::ShowLauncher() {
  const FestivalManager& festival = FestivalManager::Instance();
  WeaponShowManager& stage = GunView::Of(GetChild<ui::Image>("Ggraph_mode"))
                                 .Show(festival.Halloweaponid, false, GunPanelType::PartsPanel, false);
  stage.SetGunScale(Vec3::One * festival.HallRpgScale);
  // Only the target angles are tweened. Yoyo swings from start to end and back for as long as the
  // stage lives, and the real clock keeps it independent of the game's time scale.
  Tweens()
      .Value(stage, festival.HallRpgRotateStartAngles, festival.HallRpgRotateEndAngles, festival.HalloRpgRotateSeconds,
             [&stage](Vec3 angles) { stage.targetEulerAngles = angles; })
      .SetEase(Ease::InOutSine)
      .SetLoops(Tween::kEndless, LoopKind::Yoyo)
      .SetClock(TimeBase::Real);
  // The film needs the same model.
  GetChild("btn_video").SetVisible(true);
}

void HalloweenGiftWindow::PlayVideo() {
  // One film at a time: a second click while the stage exists does nothing.
  if (video) return;
  PlaySound(UISound::Click);
  video = CloneTemplate("GameVideo", &Object());
  // Without the template the page stays as it was, so no empty film screen opens.
  if (!video) return;
  GetController("video").SetPage(1);
  video->Find<GameVideo>()->Play(FestivalManager::Instance().Halloweaponid, GetChild<ui::Image>("gloader_videobg"));
}

void HalloweenGiftWindow::StopVideo() {
  PlaySound(UISound::Cancel);
  GetController("video").SetPage(0);
  // The film's loop has no end of its own; destroying its stage is what stops it.
  if (video) Destroy(*video);
}
