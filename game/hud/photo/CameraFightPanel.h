#pragma once

#include "game/ui/FairyUIBase.h"

struct PhotoElement;
struct PhotoShot;

namespace ui {
class List;
class Panel;
class Slider;
}  // namespace ui

// The HUD of a photo mission: finder, zoom, films and the wanted pictures. It turns a press of the shutter into a
// photo, shows it while the game stands still, and reports it to the judge. It also keeps the count of the films, and
// writes it into the camera.
//
// Controls, read-outs and guides are in CameraFightPanel.cpp, the way of a photo in CameraFightPanelShot.cpp.
class CameraFightPanel : public FairyUIBase {
 public:
  inline static Ref<CameraFightPanel> Instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;
  void OnFrame() override;

  // The zoom in whole steps of the slider, 0 to 100.
  int GetSightDis() const;
  int CurBullet() const { return curBullet; }

 private:
  void SetCurBullet(int count);
  void ShootEnter();
  void ZoomChanged();
  void ShowZoom();
  bool CameraCanShoot() const;
  // The line that names that picture, which is still wanted.
  ui::Panel& HintOf(const PhotoElement& subject) const;

  void CheckGameStartGuid();
  void CheckCanShootGuid(bool canShoot);
  void CheckTourist2Start();

  void Shoot();
  void TestCamera();
  void ShowMiss(const PhotoShot& shot);
  void ShowPhoto(const PhotoShot& shot);
  void PlayScaleAnimtion();
  void TickHint(const PhotoElement& subject);
  void Report(const PhotoElement& subject);
  void CheckFilms() const;
  void SetInCameraPlay(bool playing);

  Ref<ui::Slider> slider;
  Ref<ui::List> films;
  Ref<ui::List> hints;
  Ref<ui::Controller> tipguide;
  Ref<ui::Controller> rightman;
  bool inCameraPlay = false;  // from the shutter until the shot has been shown and reported; the controls rest
  int NowSuccessNum = 0;      // hints ticked
  int totalBullet = 0;
  int curBullet = 0;
};
