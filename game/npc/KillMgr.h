#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Curve.h"
#include "engine/base/Math.h"
#include "engine/scene/TSingleton.h"
#include "game/combat/HitPos.h"
#include "game/npc/DieDir.h"
#include "game/npc/HitArea.h"
#include "game/npc/KillPace.h"

struct HitInfo;

// The rules and settings of a kill that is shown under the X-ray.
class KillMgr : public TSingleton<KillMgr>, public KillPace {
 public:
  using HitArea = ::HitArea;

  static constexpr float kSlowMotion = 0.01f;  // the time scale under the kill camera

  struct DieAnimElement {
    std::string id;
    HitPos hitPos = HitPos::Body;
    DieDir dieDir = DieDir::Forward;
    bool isThrown = false;  // off his feet, as only a heavy rifle does it

    DESCRIBE(DieAnimElement, (), id, hitPos, dieDir, isThrown)
  };

  KillMgr() : KillPace{1.5f, 0.01f, 2, 1, 1, 1, 1, 1} {}

  // ---- The opening
  Curve thresholdCurve;
  float thresholdEdgeLength = 0.02f;  // the width of its glowing rim
  Color backColor;                    // the inside of the body

  std::vector<DieAnimElement> DieAnimElements;  // how he falls
  float leastDamageToThrow = 0;                 // some shots of so much damage throw people off their feet
  float leastDamageToThrowAll = 0;              // and all of so much

  // ---- The picture
  float camEndBrightness = 1;
  Curve blurCurve;  // by the progress of the flight

  static constexpr float kGoodFall = 0.2f;

  // None for limbs and neck.
  static HitArea GetHitArea(const HitInfo& hit);
  static bool CheckXRayArea(const HitInfo& hit) { return GetHitArea(hit) != HitArea::None; }
  // Whether both the player and the mode allow blood.
  static bool ShowsBlood();
  // For the organs under the X-ray the installation must allow it, too.
  static bool CheckBloodEffect();
  static bool IsSlowMotion() { return Time().Scale() < kSlowMotion * 2; }
  // The factor that gives a speed in game time its usual pace on the screen, however slow the world is.
  static float RealTimePace();

  // One of the postures for that hit, else the first of all; empty when there are none. Of those that are worth less
  // than `kGoodFall`, only the best two.
  std::string GetDieAnimID(HitPos pos, DieDir dir, float damage = 0,
                           const std::function<float(const std::string& id)>& worthOf = {});

 private:
  std::vector<std::string> lastFalls;  // the latest first

  DESCRIBE(KillMgr, (Component, KillPace), thresholdCurve, thresholdEdgeLength, backColor, DieAnimElements,
           leastDamageToThrow, leastDamageToThrowAll, camEndBrightness, blurCurve)
};
