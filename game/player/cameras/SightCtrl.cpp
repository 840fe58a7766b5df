/*
 * Works out where on the reticle the bullet lands, and draws the marks and the helper there. While
 * there is a mission, each late frame derives the two scales from the held weapon, the mission and
 * the zoom, lays the marks out anew if a scale has changed, and then moves the helper.
 * SetCurrentDistance supplies the distance, from a target held on its own mark or else from the
 * range finder. The shot's offset and the helper's goal both come from MarkAt, so they agree as
 * long as the scales are up to date.
 */
#include "game/player/cameras/SightCtrl.h"

#include <algorithm>
#include <utility>

#include "engine/render/Camera.h"
#include "engine/scene/Clone.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/SightGradElement.h"
#include "game/player/weapons/BulletPath.h"
#include "game/player/weapons/WeaponController.h"

namespace {

constexpr float kHelperSpeed = 10;
constexpr float kHelperReach = 1.1f;  // radii; further out it is hidden

// As the HUD counts its read-outs.
constexpr int kWindIndicator = 1;
constexpr int kDistanceIndicator = 2;

bool HasWind(const MissionCtrl& mission) { return mission.Wind != 0 && mission.WindScale() > 0; }

const WeaponData* HeldWeapon(const MissionCtrl& mission) {
  const PlayerController* const player = mission.PlayerCtrl();
  return player && player->weaponCtrl ? player->weaponCtrl->weaponData.get() : nullptr;
}

// Marks from `first` on are left over from a layout that needed more of them. They stay in the
// list for the next one.
void HideFrom(const std::vector<Ref<SceneObject>>& marks, int first) {
  for (std::size_t i = first; i < marks.size(); ++i) marks[i]->SetActive(false);
}

}  // namespace

void SightCtrl::OnCreate() {
  HandleUIVisable(false);
  EngineNotifications::MissionStateChanged.Add(this, &SightCtrl::MissionStateChangedCallback);
  EngineNotifications::PlayInterrupted.Add(this, [this](bool on) {
    // The flag must be set before ReloadCompleted, which shows or hides the reticle through
    // HandleUIVisable, where the flag is read.
    isCutAway = on;
    ReloadCompleted();
  });
}

void SightCtrl::OnLateFrame() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  // Before the helper, whose place is reckoned in shares of these scales.
  UpdateScales(*mission);
  crossHairs->SetActive(mission->UseBallistics || HasWind(*mission));
  UpdateHelper(*mission);
}

// Being cut away outweighs every request to show the reticle, so a reload that ends during the
// film can't bring it back.
void SightCtrl::HandleUIVisable(bool visible) { cameraUI->SetEnabled(visible && !isCutAway); }

void SightCtrl::CutAway() {
  isCutAway = true;
  HandleUIVisable(false);
}

void SightCtrl::ReloadCompleted() {
  const Ref<PlayerController> player = PlayerController::Instance;
  // Asks the weapon for its mode now instead of remembering what was shown before: if the player
  // has left the scope meanwhile, the reticle stays hidden.
  HandleUIVisable(player && player->weaponCtrl && player->weaponCtrl->Mode() == AimMode::Scope);
}

void SightCtrl::MissionStateChangedCallback(MissionState /*oldState*/, MissionState curState) {
  // This only lifts the ban. The reticle returns with the next call that asks for it.
  if (curState == MissionState::Sniping) isCutAway = false;
  if (CameraBase::FilmsEnd(curState)) CutAway();
}

// ---- Where the shot goes

Vec2 SightCtrl::MarkAt(float feet) const {
  // Distance goes downwards, hence the minus: with 600 feet at the rim, 150 feet lie a quarter of
  // the radius below the centre. An unused scale has a share of 0, which leaves that axis at the
  // centre.
  return Vec2{windScale.ShareOf(currentWind), -distanceScale.ShareOf(feet)} * sightRadius;
}

Vec2 SightCtrl::OffsetAt(float feet) const {
  // An orthographic camera shows twice its orthographicSize in height. With 1080 pixels and a size
  // of 5, one unit of the reticle is 108 pixels.
  return MarkAt(feet) * (static_cast<float>(cameraUI->PixelHeight()) / (2 * cameraUI->orthographicSize));
}

void SightCtrl::SetCurrentDistance(float metres) {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  // The search below casts its rays through the marks, so the scales must fit the present zoom
  // first.
  UpdateScales(*mission);

  std::optional<float> feet = DistanceOfHeldTarget(*mission);
  // If neither source gives a distance, hasDistance turns false and the read-out is empty, but the
  // last distance goes on deciding where the shot goes.
  if (!feet && metres >= 0) feet = std::round(mission->DistanceScale * metres);
  hasDistance = feet.has_value();
  currentDistance = feet.value_or(currentDistance);
}

// Whoever holds a target on its mark has the centre on something else, above and behind it. If the distance of that
// counted, he would miss by doing it right.
std::optional<float> SightCtrl::DistanceOfHeldTarget(const MissionCtrl& mission) {
  const PlayerController* const player = mission.PlayerCtrl();
  if (!mission.UseBallistics || !player || !player->playerCamera) return std::nullopt;
  const Camera& eye = *player->playerCamera;

  constexpr int kRays = 40;  // from the centre to the rim
  // With 800 feet at the rim the rays stand 20 feet apart, and each answers for the 10 feet before
  // and behind its own distance. These bands adjoin, so no distance between the first and the last
  // is left out.
  const float between = distanceScale.baseValue / kRays;
  for (int i = 1; i <= kRays; ++i) {
    const float feet = between * static_cast<float>(i);
    const Ray ray = eye.ScreenPointToRay(eye.ScreenCenter() + OffsetAt(feet));
    Physics().RayAll(ray, (feet + between / 2) / mission.DistanceScale, player->shootMask, hits);
    const auto first = std::ranges::find_if(
        hits, [](const RayHit& hit) { return hit.object->tag != Tag_Glass && !IsPlayersRocket(hit); });
    // Scenery hides what is behind it, so this ray finds nobody; one for a greater distance passes
    // lower and may still do so.
    if (first == hits.end() || first->object->layer == Layer_Scene) continue;
    const float itsDistance = first->distance * mission.DistanceScale;
    // The ray for 400 feet ends at 410, and what it meets must be beyond 390. A man at 200 feet
    // who happens to stand on the mark of 400 is therefore passed over.
    if (itsDistance > feet - between / 2) return std::round(itsDistance);
  }
  return std::nullopt;
}

void SightCtrl::SetZoomFactor(float factor) {
  // Put this way round, the test also refuses NaN. UpdateScales divides by the factor.
  if (!(factor > 0)) return;
  zoomFactor = factor;
  if (const MissionCtrl* const mission = MissionCtrl::Current()) UpdateScales(*mission);
}

void SightCtrl::UpdateScales(const MissionCtrl& mission) {
  const WeaponData* const weapon = HeldWeapon(mission);
  // Without a weapon the last scales and the last wind stay as they are.
  if (!weapon) return;

  SightScale distance;
  if (mission.UseBallistics) {
    const float feet = 2 * weapon->GetZoom(1) * weapon->GetRange();
    // Twice the magnification puts half the distance at the rim: 800 feet at a factor of 4 become
    // 400 at 8.
    distance.baseValue = feet / zoomFactor;
    distance.step = GetGradStepValue(distance.baseValue, vMaxCount);
  }

  SightScale wind;
  if (HasWind(mission)) {
    const float gale = weapon->GetRange() * mission.WindScale();
    wind.baseValue = weapon->GetZoom(1) * gale / zoomFactor;
    wind.step = GetGradStepValue(wind.baseValue, hMaxCount);
    // The present zoom factor has no part in this step, so the wind that is read out doesn't
    // change as the player zooms.
    wind.maxZoomStep = GetGradStepValue(gale / weapon->GetMaxZoom(), vMaxCount);
  }
  // The strength is rounded up and the sign put back afterwards, so that both directions are
  // treated alike: with a step of 1, 2.1 becomes 2.5 and -2.1 becomes -2.5.
  currentWind = Sign(mission.Wind) * DiscretizeTop(std::abs(mission.Wind), wind.maxZoomStep);

  if (distance == distanceScale && wind == windScale) return;
  // Both scales are stored before either is laid out: the wind marks also look at the distance
  // scale to place their numbers.
  distanceScale = distance;
  windScale = wind;
  LayOutDistanceMarks();
  LayOutWindMarks();
}

// ---- The marks. They are laid out anew with each move of the zoom bar, so those not needed are only hidden.

void SightCtrl::LayOutDistanceMarks() {
  const int count = distanceScale.MarkCount();
  // There is a half mark before each numbered one and another after the last: four marks at 100 to
  // 400 get five halves, at 50 to 450. An unused scale has a count of 0 and would still get one,
  // at the centre, without this test.
  const int halves = distanceScale.baseValue > 0 ? count + 1 : 0;
  const auto place = [&](Marks& marks, int index, const SceneObject& original, float steps) {
    const float feet = steps * distanceScale.step;
    PlaceMark(marks, index, original, {0, -distanceScale.ShareOf(feet)}, feet);
  };
  for (int i = 0; i < count; ++i) place(vGrads, i, *vGrad, static_cast<float>(i) + 1);
  for (int i = 0; i < halves; ++i) place(vHalfGrads, i, *vGradHalf, static_cast<float>(i) + 0.5f);
  // The numbers stand upwind, where they cover no target.
  for (const Ref<SceneObject>& mark : vGrads) mark->Find<SightGradElement>()->SetSide(currentWind > 0 ? -1 : 1);
  HideFrom(vGrads, count);
  HideFrom(vHalfGrads, halves);
}

void SightCtrl::LayOutWindMarks() {
  const int count = windScale.MarkCount();
  const int halves = windScale.baseValue > 0 ? count + 1 : 0;
  const auto placePair = [&](Marks& marks, int pair, const SceneObject& original, float steps) {
    const float wind = steps * windScale.step;
    // Left before right, because PlaceMark can only append at the end of the list. Pair 3 takes
    // the indices 6 and 7.
    PlaceMark(marks, 2 * pair, original, {-windScale.ShareOf(wind), 0}, -wind);
    PlaceMark(marks, 2 * pair + 1, original, {windScale.ShareOf(wind), 0}, wind);
  };
  for (int i = 0; i < count; ++i) placePair(hGrads, i, *hGrad, static_cast<float>(i) + 1);
  for (int i = 0; i < halves; ++i) placePair(hHalfGrads, i, *hGradHalf, static_cast<float>(i) + 0.5f);
  // Who allows only for wind holds his man on this scale, and wants to see his face. Else he is held below it.
  const bool isBelow = distanceScale.baseValue > 0;
  for (const Ref<SceneObject>& mark : hGrads) mark->Find<SightGradElement>()->SetAbove(isBelow);
  HideFrom(hGrads, 2 * count);
  HideFrom(hHalfGrads, 2 * halves);
}

// `place` is in radii. Marks are placed in the order of their indices.
void SightCtrl::PlaceMark(Marks& marks, int index, const SceneObject& original, Vec2 place, float value) {
  // The list grows by one mark at a time; an index that skipped ahead would reach past its end.
  if (index == std::ssize(marks)) marks.emplace_back(&Clone(original, containerGrad.Get()));
  SceneObject& mark = *marks[index];
  mark.SetLocalPosition(Vec3{place.x, place.y, 0} * sightRadius);
  // Needed for new copies, whose originals are inactive, as well as for marks that an earlier
  // layout has hidden.
  mark.SetActive(true);
  if (auto* const number = mark.Find<SightGradElement>()) number->SetValue(value);
}

void SightCtrl::UpdateHelper(const MissionCtrl& mission) {
  const Vec3 now = aimHelper->LocalPosition();
  // The helper glides: at 60 frames a second it covers a sixth of the remaining way in each. The
  // shot's offset doesn't wait for it.
  const Vec2 place = Lerp(Vec2{now.x, now.y}, MarkAt(currentDistance), kHelperSpeed * Time().Delta());
  aimHelper->SetLocalPosition({place.x, place.y, now.z});
  // Judged by where the helper is now, not by its goal, so it vanishes only once it has glided
  // past the rim.
  aimHelper->SetActive(mission.ShowAimHelper && Length(place) <= kHelperReach * sightRadius);
}

void SightCtrl::SetTargetInAim(bool inAim) const {
  for (const Ref<SceneObject>& hint : redHints) hint->SetActive(!inAim);
  for (const Ref<SceneObject>& hint : greenHints) hint->SetActive(inAim);
}

SightCtrl::Readouts SightCtrl::CurReadouts() const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return {};
  return {.distance = hasDistance ? std::optional(currentDistance) : std::nullopt,
          .wind = currentWind,
          .indicators = (HasWind(*mission) ? kWindIndicator : 0) | (mission->UseBallistics ? kDistanceIndicator : 0)};
}
