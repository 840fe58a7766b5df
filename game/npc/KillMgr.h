#pragma once

#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Curve.h"
#include "engine/base/Math.h"
#include "engine/scene/TSingleton.h"
#include "game/npc/DieDir.h"
#include "game/npc/HitArea.h"
#include "game/player/weapons/HitPos.h"

struct HitInfo;

// The rules and settings of a kill that is shown under the X-ray. Speeds count in real time. A kill camera may replace
// some of the numbers with its own.
class KillMgr : public TSingleton<KillMgr> {
 public:
  using HitArea = ::HitArea;

  static constexpr float kSlowMotion = 0.01f;  // the time scale under the kill camera

  struct DieAnimElement {
    std::string id;
    HitPos hitPos = HitPos::Body;
    DieDir dieDir = DieDir::Forward;

    DESCRIBE(DieAnimElement, (), id, hitPos, dieDir)
  };

  // ---- The bullet's last stretch
  float thresholdDis = 1.5f;                     // so far from the body, the flesh begins to open
  float bulletSpeed_ThresholdON_During = 0.01f;  // the pace of the flight while it opens
  float bulletSpeed_ThresholdON_Later = 2;       // and from then on

  // ---- The opening
  Curve thresholdCurve;
  float thresholdONSpeed = 1;
  float thresholdOFFSpeed = 1;
  float thresholdEdgeLength = 0.02f;  // the width of its glowing rim
  Color backColor;                    // the inside of the body

  // ---- The wound and the fall
  float animSpeed_Hited = 1;    // of the victim
  float animSpeed_Head = 1;     // of the organs
  float animProgress_Head = 1;  // how much of the organ's clip is waited for
  std::vector<DieAnimElement> DieAnimElements;

  // ---- The picture
  float camEndBrightness = 1;
  Curve blurCurve;  // by the progress of the flight

  std::string lastFilm;  // the order of pictures of the last kill camera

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

  // One of the postures for that hit, else the first of all; empty when there are none.
  std::string GetDieAnimID(HitPos pos, DieDir dir) const;

  DESCRIBE(KillMgr, (Component), thresholdDis, bulletSpeed_ThresholdON_During, bulletSpeed_ThresholdON_Later,
           thresholdCurve, thresholdONSpeed, thresholdOFFSpeed, thresholdEdgeLength, backColor, animSpeed_Hited,
           animSpeed_Head, animProgress_Head, DieAnimElements, camEndBrightness, blurCurve)
};
