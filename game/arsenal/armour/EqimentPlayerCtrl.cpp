/*
 * Drives the figure's animator, hangs weapons on it and turns it. A change of state goes to the
 * animator as numbers, and the animator's end events bring the passing movements back to IDLE.
 * Weapons for the back and for the hand both go through Carry, which empties the holder first.
 * Swipes move a target angle, which OnFrame follows once InitRot has switched that on.
 */
#include "game/arsenal/armour/EqimentPlayerCtrl.h"

#include "engine/base/Clock.h"
#include "game/core/AnimListener.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/data/ConfigManager.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// Measured from the hand, and used by EquipWeapon only; on the back, the weapon stays as
// MakeCarried placed it.
constexpr Vec3 kPlaceInHand{-0.001f, -0.11f, 0.139f};
constexpr Vec3 kAnglesInHand{13.062f, 5.57f, 1.996f};
constexpr float kScaleInHand = 1.5f;

// The hand round the grip is where the knob of a closed bolt would be.
void LiftBolt(const std::string& weaponId, SceneObject& gun) {
  constexpr float kDegrees = 100;
  const SceneObject* const model = WeaponManager::GetWeaponPrefab(weaponId, WeaponDisplayPos::Game);
  // Whether the gun has such a bolt is read from its in-game model, but the bolt that turns is
  // that of the copy in the hand.
  const WeaponController* const action = model ? model->Find<WeaponController>() : nullptr;
  SceneObject* const bolt = action && action->lsGun ? gun.Descendant("bolt") : nullptr;
  if (bolt) bolt->SetLocalAngles({0, 0, kDegrees});
}

}  // namespace

void EqimentPlayerCtrl::OnEnable() {
  if (PlayerAni) AnimListener::ListenTo(*PlayerAni, *this);
  ShowShadows(false);
}

void EqimentPlayerCtrl::OnStart() {
  Instance = this;
  // Both start from the angles of the model, so that they agree before the first swipe.
  if (PlayerAni) curEulerAngles = targetEulerAngles = PlayerAni->Object().LocalAngles();
}

void EqimentPlayerCtrl::OnFrame() {
  if (!slerp || !PlayerAni) return;
  // Capped at 1, so a long frame lands on the target and not beyond it. At a factor of 0.25, a
  // turn from 0 to 40 goes to 10, then to 17.5.
  curEulerAngles = Lerp(curEulerAngles, targetEulerAngles, std::min(Time().Delta() * ConstsHelper::ROLE_DAMPER, 1.0f));
  curEulerAngles.z = 0;
  PlayerAni->Object().SetLocalAngles(curEulerAngles);
}

void EqimentPlayerCtrl::ChangeState(State state) {
  // The same state again does nothing, so a running movement is not restarted and a new curType
  // waits for another state.
  if (state == curState) return;
  curState = state;
  if (!PlayerAni) return;
  PlayerAni->SetInteger(ConstsHelper::StateID, static_cast<int>(state));
  if (state == State::IDLE || state == State::IDLE2) PlayerAni->SetInteger("IdleID", static_cast<int>(curType));
  if (state == State::SPECAIL) PlayerAni->SetInteger("SpecialID", static_cast<int>(curType));
}

// A movement also ends when the next one cuts it short, and that one must go on.
void EqimentPlayerCtrl::OnAnimEnd(int stateId) {
  const bool endsByItself = curState == State::SPECAIL || curState == State::SPIN;
  // If SPECAIL (1) cuts SPIN (2) short, the end of 2 arrives while the state is 1 and is ignored.
  if (endsByItself && stateId == static_cast<int>(curState)) ChangeState(State::IDLE);
}

void EqimentPlayerCtrl::SetVisable(bool visible) { GameObjectUtil::SetMeshsVisable(Object(), visible); }

// ---- Weapons

void EqimentPlayerCtrl::InitWeapon(const std::string& weaponId) {
  curWeapon = weaponId;
  UpdateWeapon();
}

void EqimentPlayerCtrl::UpdateWeapon() {
  ShowShadows(!curWeapon.empty());
  if (!curWeapon.empty() && weaponContainer) Carry(curWeapon, *weaponContainer);
}

void EqimentPlayerCtrl::EquipWeapon(const std::string& weaponId) {
  // Carry comes last because it empties the hand: an empty id leaves the old weapon there, while
  // an id that yields no weapon leaves the hand empty.
  if (weaponId.empty() || !gunContainer || !Carry(weaponId, *gunContainer)) return;
  GameObjectUtil::SetParent(*weaponObj, gunContainer.Get(), kPlaceInHand, Vec3::One * kScaleInHand, kAnglesInHand);
  LiftBolt(weaponId, *weaponObj);
}

bool EqimentPlayerCtrl::Carry(const std::string& weaponId, SceneObject& holder) {
  // Only this holder is emptied. weaponObj then means the latest weapon made, whichever holder has
  // it.
  holder.DestroyChildren();
  weaponEntity = ConfigManager::Instance().GetWeaponEntity(weaponId);
  weaponObj = ShopItemSetting::MakeCarried(weaponId, holder);
  if (weaponObj) GameObjectUtil::SetLayer(*weaponObj, Layer_UI);
  return static_cast<bool>(weaponObj);
}

void EqimentPlayerCtrl::ShowShadows(bool shown) {
  if (playerShadow) playerShadow->SetActive(shown);
  if (weaponShadow) weaponShadow->SetActive(shown);
}

// ---- Turning

void EqimentPlayerCtrl::InitRot(Vec3 angles) {
  slerp = false;
  curEulerAngles = targetEulerAngles = angles;
  if (PlayerAni) PlayerAni->Object().SetLocalAngles(angles);
  // An offset that comes before then is not lost: it is added to the target and followed from the
  // next frame.
  After(Wait::NextFrame(), [this] { slerp = true; });
}

void EqimentPlayerCtrl::UpdateRotOffset(Vec3 offset) {
  // Offsets add up and are not wrapped at 360, so repeated swipes can turn the figure round more
  // than once.
  targetEulerAngles.y += ConstsHelper::ROLE_SENSITIVITY * offset.y;
}

void EqimentPlayerCtrl::SetRot(float yaw) {
  // Leaves the followed angles alone, so it lasts only while slerp is off; after InitRot, the next
  // OnFrame writes over it.
  if (PlayerAni) PlayerAni->Object().SetLocalAngles({0, yaw, 0});
}
