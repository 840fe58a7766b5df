/*
 * Drives one health bar over one followed object. `InitHurtItem` has to come first, since the
 * other methods use the bar, the kind and the full width that it stores. `Hurt` drains the bar by
 * a tween, and a drain to zero leads through `Emptied` to `Hide`, which disposes the bar.
 * Meanwhile `OnLateFrame` fits the bar to the camera in a way that depends on its kind: by scale,
 * by width and fading, or by a whole placement for a boss.
 */
#include "game/hud/EnemyHurtItem.h"

#include "engine/animation/HumanBone.h"
#include "engine/base/Clock.h"
#include "engine/base/Math.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Markers.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/Vantage.h"
#include "game/ui/TweenAnimationManager.h"

namespace {

constexpr float kDrainSeconds = 0.5f;
constexpr float kLingerSeconds = 1.5f;
constexpr float kMiddleShare = 0.6f;
constexpr float kLowShare = 0.2f;

// An opponent's bar: twice as wide as his shoulders, so that those of a row of men don't merge.
constexpr float kMetresWide = 1;
constexpr float kLeastWidth = 32;

constexpr float kFadesASecond = 5;

// A boss's bar stands no higher on the screen than this, below his banner, the player's own bar and the marks on the
// scope's rim.
constexpr float kHighest = 0.85f;
constexpr float kWidthOfSkull = 36;
constexpr float kHalfFace = 0.2f;  // metres
// From afar it is smaller.
constexpr float kMetresWideOfBoss = 2;
constexpr float kLeastSize = 0.6f;
constexpr float kLeastOverHead = 36;
constexpr float kClearOfSight = 56;  // with the numbers on its scale
constexpr float kDodgesASecond = 800;

// Whether cover hides his head, and so all of him.
bool IsInCover(const SceneObject& anchor, Vec3 eye) {
  const NpcController* const npc = anchor.FindAbove<NpcController>();
  const SceneObject* const head = npc ? npc->BoneNode(HumanBone::Head) : nullptr;
  // Someone without an NpcController or a head bone counts as visible, so his bar stays.
  if (!head) return false;
  const Vec3 way = head->Position() - eye;
  return Vantage::Obstacle(eye, Normalize(way), Length(way), LayerMask::Of({Layer_Scene})).has_value();
}

}  // namespace

void EnemyHurtItem::InitHurtItem(SceneObject& followed, Vec3 offset, BloodTipType barType, ui::ProgressBar& healthBar,
                                 float max) {
  targetObj = &followed;
  posOffset = offset;
  type = barType;
  bar = &healthBar;
  bar->SetMax(max);
  bar->SetValue(max);
  // Read before anything resizes the bar: it is the upper limit of a Pvp bar's width and the
  // divisor for a boss's scale.
  fullWidth = bar->Size().x;
  Ui().WorldMarkers().Follow(healthBar, followed, offset);
  if (type == BloodTipType::NPC) bar->Child<ui::Text>("text_number").SetText(ToText(max));
  if (type == BloodTipType::Normal) After(Wait::Seconds(kLingerSeconds), [this] { BarHide(); });
}

void EnemyHurtItem::Hurt(float max, float old, float now) {
  if (type == BloodTipType::NPC) {
    bar->Child<ui::Text>("text_number").SetText(ToText(now));
    Warn(old / max, now / max);
  }
  bar->SetMax(max);
  bar->SetValue(old);
  const Tween drain = bar->TweenValue(now, kDrainSeconds);
  if (now <= 0) drain.OnComplete([this] { Emptied(); });
}

void EnemyHurtItem::Warn(float oldShare, float share) {
  // A transition plays on the hit that crosses its threshold: a fall from 0.7 to 0.5 plays
  // "tomid", one from 0.5 to 0.1 "tolow". A further hit from 0.1 plays neither.
  if (oldShare > kMiddleShare) {
    if (share < kMiddleShare) bar->GetTransition("tomid").Play();
  } else if (oldShare > kLowShare && share < kLowShare) {
    bar->GetTransition("tolow").Play();
  }
}

void EnemyHurtItem::Emptied() {
  if (type == BloodTipType::Pvp) return Hide();
  bar->Child("n2").SetGreyed(true);
  After(Wait::Seconds(kLingerSeconds), [this] { Hide(); });
}

void EnemyHurtItem::Hide() { bar->Dispose(); }

void EnemyHurtItem::BarHide() { bar->SetVisible(false); }

void EnemyHurtItem::OnLateFrame() {
  const Camera* const camera = Ui().WorldMarkers().View();
  if (!targetObj || !camera) return;
  const Vec3 point = targetObj->Position() + posOffset;
  const Vec3 seen = camera->WorldToViewportPoint(point);
  if (type == BloodTipType::NPC) {
    const TweenAnimationManager& sizes = TweenAnimationManager::Instance();
    // Shrinks in a straight line with the depth: `Multiple` at the camera, half of it at half of
    // `farthest`, and never below `minTiple`.
    bar->SetScale(std::max(sizes.minTiple, (sizes.farthest - seen.z) * sizes.Multiple / sizes.farthest));
  } else if (type == BloodTipType::Pvp && seen.z > 0) {
    const Vec3 beside = camera->WorldToViewportPoint(point + camera->Object().Right() * kMetresWide);
    // The viewport distance between the two points is kMetresWide at his depth. If it is 0.05 on a
    // screen 1280 wide, the bar gets 64. The clamp needs a bar whose full width is at least
    // kLeastWidth.
    bar->SetWidth(std::clamp((beside.x - seen.x) * Ui().Size().x, kLeastWidth, fullWidth));
    const float shown = IsInCover(*targetObj, camera->Object().Position()) ? 0 : 1;
    // A whole fade takes a fifth of a second, so a head that passes a thin post doesn't make the
    // bar flicker.
    bar->SetAlpha(MoveTowards(bar->Alpha(), shown, kFadesASecond * Time().Delta()));
  } else if (type == BloodTipType::Boss && seen.z > 0) {
    PlaceOverBoss(*camera, point);
  }
}

// Above his head, and above the sight's middle rather than on it. Where there is no room over his head, the bar gives
// way to one side, and leaves his face free.
void EnemyHurtItem::PlaceOverBoss(const Camera& camera, Vec3 point) {
  const SceneObject& eye = camera.Object();
  const Vec2 screen = Ui().Size();
  const Vec3 seen = camera.WorldToViewportPoint(point);
  const Vec3 beside = camera.WorldToViewportPoint(point + eye.Right() + eye.Up());
  // The size on the screen of one metre at his depth, across and up. The steps below use it to
  // turn screen distances back into metres.
  const Vec2 metre = Vec2{beside.x - seen.x, beside.y - seen.y} * screen;
  const float head = camera.WorldToViewportPoint(targetObj->Position()).y;
  // With 50 units to the metre and a bar 200 wide this gives 0.5, which the lower limit raises to
  // 0.6.
  const float size = Clamp(metre.x * kMetresWideOfBoss / fullWidth, kLeastSize, 1);
  const float halfWidth = (fullWidth / 2 + kWidthOfSkull) * size;
  bar->SetScale(size);

  // From afar the offset in metres shrinks to almost nothing on the screen, so a least distance
  // over the head is kept in screen units.
  float height = std::max(seen.y, head + kLeastOverHead / screen.y);
  const float overSight = (height - 0.5f) * screen.y;
  const bool liesOnSight = Ui().WorldMarkers().ShownLens() && std::abs(overSight) < kClearOfSight &&
                           std::abs(seen.x - 0.5f) * screen.x < halfWidth;
  // `overSight` is measured before the dodge is added, so the dodge can't switch off its own cause
  // and make the bar swing. A bar 20 units above the middle is sent 36 further up, one 20 below it
  // 76.
  dodge = MoveTowards(dodge, liesOnSight ? kClearOfSight - overSight : 0, kDodgesASecond * Time().RealDelta());
  height += dodge / screen.y;

  const float cut = std::max(0.0f, height - kHighest);
  // The bar is wholly aside once the limit has taken away half of its height over the head. With
  // the height at 0.9 and the head at 0.7, 0.05 is cut, and the bar goes half the way. The divisor
  // stays above zero, because `height` was kept over `head` and the dodge only adds to it.
  const float aside = SmoothStep(Clamp01(2 * cut / (height - head)));
  Ui().WorldMarkers().Follow(*bar, *targetObj,
                             posOffset + eye.Right() * (aside * (halfWidth / metre.x + kHalfFace)) +
                                 eye.Up() * ((height - cut - seen.y) * screen.y / metre.y));
}
