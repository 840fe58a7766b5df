#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/LayerMask.h"
#include "game/combat/IPlayer.h"
#include "game/combat/PanicLevel.h"
#include "game/player/FightMode.h"
#include "game/player/PlayerMode.h"
#include "game/player/PlayerOccupation.h"
#include "game/progression/weapons/WeaponType.h"

class Camera;
class CameraPlayer;
class CameraWeapon;
class FPlayer;
class Gps;
class SightCtrl;
class Texture;
class UavBase;
class WeaponController;
class WeaponData;
struct Blow;
enum class PadPicType;

// The player inside a mission: hit points, cameras, the gun and its reticle. A level places one with
//   <object name="Player" template="Prefabs/Player/Player" position="EYE" angles="PITCH YAW 0"/>
class PlayerController : public Component, public IPlayer {
 public:
  static constexpr int kLastLevelWithLentRifle = 3;  // of chapter 1

  inline static Ref<PlayerController> Instance;

  FightMode fightMode = FightMode::Gun;
  PlayerMode playerMode = PlayerMode::Static;
  float maxHp = 100;
  float curHp = 100;
  float maxShield = 0;
  float curShield = 0;

  Ref<Camera> playerCamera;
  Ref<Camera> weaponCamera;   // may be absent
  Ref<Camera> specialCamera;  // made when absent
  Ref<SceneObject> weaponContainer;
  Ref<WeaponController> weaponCtrl;  // replaced when a weapon is on trial; absent when its model is missing
  Ref<SightCtrl> sightCtrl;          // made when absent
  Ref<Gps> m_Gps;                    // likewise, at the start
  Ref<FPlayer> fPlayer;              // made when he first takes out the pad
  Ref<UavBase> m_Uav;                // the mission's drone, if it has one
  LayerMask shootMask;               // what shots and the range finder see

  // A shot without a muffler frightens people around the gun; with `bulletPanicAble`, any shot those around its impact.
  PanicLevel shotPanicLevel = PanicLevel::Level_2;
  float shotPanicRadius = 100;
  bool bulletPanicAble = false;
  PanicLevel bulletPanicLevel = PanicLevel::Level_2;
  float bulletPanicRaius = 5;

  Event<PlayerOccupation> occupationChanged;

  PlayerOccupation Occupation() const { return occupation; }
  void Occupy(PlayerOccupation newOccupation);

  // Null when the camera is absent.
  CameraPlayer* PlayerCameraCtrl() const;
  CameraWeapon* WeaponCameraCtrl() const;
  WeaponType GetWeaponType() const;
  // What he sees, without the gun and the windows. Null without a camera; blank without a display.
  std::shared_ptr<Texture> CaptureCamera() const;

  float HpPercent() const { return curHp / maxHp; }
  // "37/100"
  std::string HpPercentString() const;
  bool CheckFullHp() const { return curHp >= maxHp; }
  bool CheckHpWarn() const;
  bool CheckHpError() const;
  // The whole tenths of his hit points that he has lost.
  int GetRageRatio() const;

  // ---- IPlayer
  SceneObject& CurTransform() const override { return Object(); }
  bool IsAlive() const override { return curHp > 0; }
  SceneObject& UnderFire() const override;
  // The last blow fails the mission.
  void OnHit(const Blow& blow) override;
  const Camera* Eye() const override { return playerCamera.Get(); }
  float HeightOfView(Vec3 place) const override;
  bool LooksThroughScope() const override;
  std::optional<Vec3> Muzzle() const override;

  // Puts that weapon into his hands in place of the one that he holds, and raises `WeaponChanged`. Says whether it
  // could.
  bool ChangeWeapon(std::shared_ptr<WeaponData> data);

  // The pad comes out or goes away, and calls back when that is done. One that never came out doesn't call back.
  void PlayEngineMonitorONAim(std::function<void()> callback);
  void PlayEngineMonitorOFFAim(std::function<void()> callback);
  void PlayEngineUAVAim(std::function<void()> callback);
  void PlayEngineUAVOFFAim(std::function<void()> callback);
  // Takes the drone's controls, or lets them go.
  void EngineUav(bool on);

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 protected:
  virtual void InitHp() { curHp = maxHp; }
  virtual void InitShield() { curShield = maxShield; }
  virtual void LoadWeapon();
  virtual void CardUsedCallback();
  virtual void OnHurt() {}

  bool Equip(std::shared_ptr<WeaponData> data);
  void ComputeDistance();

 private:
  FPlayer& BodyWithPad(PadPicType picture);
  void TryWeaponTrial();
  void TryUpdateHp();

  PlayerOccupation occupation = PlayerOccupation::Weapon;

  DESCRIBE(PlayerController, (Component), fightMode, playerMode, maxHp, maxShield, playerCamera, weaponCamera,
           specialCamera, weaponContainer, sightCtrl, shotPanicLevel, shotPanicRadius, bulletPanicAble,
           bulletPanicLevel, bulletPanicRaius)
};
