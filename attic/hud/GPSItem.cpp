/*
 * Moves a marker each late frame to a point 2.5 units above the followed object, held inside the
 * screen's margins. Init must supply both objects before the first death or frame is handled.
 */
#include "attic/hud/GPSItem.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Markers.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/npc/IBehaviorAble.h"

namespace {

constexpr Vec3 kOverHead{0, 2.5f, 0};
// How near its top left corner comes to the screen's edges.
constexpr Vec2 kMarginLeftTop{100, 50};
constexpr Vec2 kMarginRightBottom{80, 120};

}  // namespace

void GPSItem::Init(SceneObject& followed, ui::Object& marker) {
  targetObj = &followed;
  gpsItem = &marker;
}

void GPSItem::OnStart() {
  EngineNotifications::BehaviorAbleDie.Add(this, [this](IBehaviorAble* dead, HitType) {
    // Deaths of everybody arrive here; comparing transforms picks out the followed one.
    if (gpsItem && &dead->CurTransform() == targetObj.Get()) gpsItem->SetVisible(false);
  });
}

void GPSItem::OnLateFrame() {
  const Camera* const camera = Ui().WorldMarkers().View();
  if (!targetObj || !targetObj->IsActive() || !camera) return;
  const Vec3 seen = camera->WorldToViewportPoint(targetObj->Position() + kOverHead);
  // Viewport y grows upward and the screen's downward, hence 1 - y. Taking off half the size
  // centres the marker on the point.
  const Vec2 corner = Vec2{seen.x, 1 - seen.y} * Ui().Size() - gpsItem->ScaledSize() / 2;
  // On a screen of 1920 by 1080 the corner stays between (100, 50) and (1840, 960).
  gpsItem->SetPosition(Min(Max(corner, kMarginLeftTop), Ui().Size() - kMarginRightBottom));
}
