#pragma once

#include <functional>
#include <map>
#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Math.h"
#include "engine/scene/TSingleton.h"
#include "game/npc/NpcGunCategory.h"

class AsyncPool;
class FireLine;
class Mask;
class NpcBullet;

// Keeps the small things that every shot needs, so that they are made once: people's bullets and the player's tracers.
// Also holds the mask that darkens the screen between two stages of a mission.
class PoolManager : public TSingleton<PoolManager> {
 public:
  using Callback = std::function<void()>;

  enum class NpcBulletTarget { Player, Npc };
  enum class NpcBulletType { Pistol, Rifle, Sniper };
  enum class FireLineType { Gatling, PlayerSniper };

  // ---- Authored

  std::vector<Ref<SceneObject>> Bullet2Player;  // templates, by NpcBulletType
  std::vector<Ref<SceneObject>> Bullet2Npc;
  int Rifle2PlayerBulletLimit = 5;  // in flight at a time
  Ref<SceneObject> maskPrefab;
  // The glow of a person whom the GPS has found.
  Color highlightColor;
  Curve highlightCurve;
  float highlightONSpeed = 1;
  float highlightOFFSpeed = 1;

  void OnCreate() override;

  static NpcBulletType GetBulletType(NpcGunCategory category);
  // A bullet over the limit is not fired, and never arrives.
  void CreateBullet(NpcBulletTarget target, NpcBulletType type, Vec3 start, Vec3 end, Callback arrived);
  int GetBulletVisableCount(NpcBulletTarget target, NpcBulletType type) const;
  int GetBulletsMaxLimit(NpcBulletTarget target, NpcBulletType type) const;
  // The player sees only the last metres of a bullet that comes at him.
  static Vec3 GetBulletBornPos(NpcBulletTarget target, Vec3 start, Vec3 end);
  static Vec3 GetBulletEndPos(NpcBulletTarget target, NpcBulletType type, Vec3 end);
  // Forgets the bullets, which are left to their scene.
  void ClearPool() { bulletPools.clear(); }

  // Over a few metres no tracer shows, and `arrived` runs at once.
  void PlayFireLine(FireLineType type, Vec3 start, Vec3 end, Callback arrived);
  FireLine* GetFireLine(FireLineType type);

  // Each calls back when its fade has ended. Hiding does nothing before the first showing.
  void ShowMask(Callback dark);
  void HideMask(Callback clear);

 private:
  NpcBullet* GetBullet(NpcBulletTarget target, NpcBulletType type);

  std::map<std::pair<NpcBulletTarget, NpcBulletType>, std::vector<Ref<NpcBullet>>> bulletPools;
  Ref<AsyncPool> fireLine_Gatling;
  Ref<AsyncPool> fireLine_PlayerSniper;
  Ref<Mask> mask;

  DESCRIBE(PoolManager, (Component), Bullet2Player, Bullet2Npc, Rifle2PlayerBulletLimit, maskPrefab, highlightColor,
           highlightCurve, highlightONSpeed, highlightOFFSpeed)
};
