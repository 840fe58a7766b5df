#include "game/hud/KillNodePanel.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/notifications/KillItemHurtNumAction.h"
#include "game/core/notifications/KillitemAction.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PvpPlayerDie.h"
#include "game/hud/KillTipElement.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/ui/TweenAnimationManager.h"

namespace {

constexpr float kEntrySeconds = 1.5f;
constexpr float kWordSeconds = 0.7f;  // of an entry without a picture

// Shares of the screen.
constexpr Vec2 kBelowSight{0.5f, 0.77f};  // clear of numbers, bars and arrows
constexpr Vec2 kAboveFallen{0.5f, 0.2f};  // in the film of him
// From the hit toward the middle, and up: it must not hide the victim, but belongs to him however small he is.
constexpr float kLeastAside = 0.045f;
constexpr float kMostAside = 0.125f;
constexpr float kLeastLeap = 0.07f;
constexpr float kMostLeap = 0.2f;
constexpr float kMetresAside = 0.9f;
constexpr float kFadesAfter = 1.6f;  // leaps

// The share of the screen's height that a metre fills, so far away.
float ShareOfMetre(float distance) {
  const Ref<PlayerController> player = PlayerController::Instance;
  const CameraPlayer* const view = player ? player->PlayerCameraCtrl() : nullptr;
  return view && distance > 0 ? 1 / view->HeightAt(distance) : 1;
}

// Flies to that height while it fades in or out.
Tween Fly(ui::Object& number, float y, float alpha, float seconds) {
  ui::TweenAlpha(number, alpha, seconds).SetEase(Ease::Linear);
  return ui::TweenY(number, y, seconds).SetEase(TweenAnimationManager::Instance().KillNum_show_TweenEase);
}

}  // namespace

void KillNodePanel::OnAddEvent() {
  EngineNotifications::KillitemAction.Add(this, &KillNodePanel::KillItemCallBack);
  EngineNotifications::KillItemHurtNumAction.Add(this, &KillNodePanel::HurtNumShow);
  // Nothing flies over the film of the last bullet.
  EngineNotifications::MissionStateChanged.Add(this, [this](MissionState, MissionState state) {
    if (state == MissionState::KillCam) mainUI->DisposeChildren();
  });
  EngineNotifications::PvpPlayerDie.Add(this, [this] { mainUI->DisposeChildren(); });
}

void KillNodePanel::KillItemCallBack(const KillTipElement& element) {
  if (curKillTipItem) return;
  ui::Panel& entry = Ui().Packages().Create("Fight", "KillTipItem");
  curKillTipItem = &entry;
  mainUI->AddChild(entry);
  entry.Child<ui::Loader>("icon").SetUrl(element.icon);
  if (!element.desc.empty()) entry.Child<ui::Text>("text_desc").SetTextId(element.desc);

  entry.SetPosition(Ui().Size() * (MissionCtrl::IsSniping() ? kBelowSight : kAboveFallen));
  const bool isWord = element.icon.empty();
  entry.GetTransition(isWord ? "word" : "show").Play();
  Schedule().After(entry, Wait::Seconds(isWord ? kWordSeconds : kEntrySeconds), [&entry] { entry.Dispose(); });
}

void KillNodePanel::HurtNumShow(int damage, bool critical, const Vec3& screenPoint) {
  ui::Label& number = Ui().Packages().Create("Fight", "HurtNumber").As<ui::Label>();
  mainUI->AddChild(number);
  number.SetTitle(ToText(damage));
  number.GetController("critical").SetPage(critical);

  const Vec2 screen = Ui().Size();
  const Vec2 hit = mainUI->FromRoot(Ui().ScreenToRoot({screenPoint.x, screenPoint.y}));
  const float side = hit.x > screen.x / 2 ? -1.0f : 1.0f;
  const float metre = ShareOfMetre(screenPoint.z);
  const float aside = std::clamp(kMetresAside * metre * screen.y / screen.x, kLeastAside, kMostAside) * screen.x;
  const float leap = std::clamp(metre, kLeastLeap, kMostLeap) * screen.y;
  number.SetPosition({hit.x + side * aside, hit.y});

  const TweenAnimationManager& timing = TweenAnimationManager::Instance();
  const auto flyOff = [&number, end = hit.y - kFadesAfter * leap, seconds = timing.HurtNum_SecondFlyTime] {
    Fly(number, end, 0, seconds).OnComplete([&number] { number.Dispose(); });
  };
  Fly(number, hit.y - leap, 1, timing.HurtNum_FirstFlyTime).OnComplete(flyOff);
}
