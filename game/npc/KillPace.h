#pragma once

#include "engine/base/Describe.h"

// How fast a kill goes that is shown under the X-ray, in real time. A film has its own numbers; where one is 0, the
// usual one of `KillMgr` holds.
struct KillPace {
  // ---- The bullet's last stretch
  float thresholdDis = 0;                    // so far from the body, the flesh begins to open
  float bulletSpeed_ThresholdON_During = 0;  // the pace of the flight while it opens
  float bulletSpeed_ThresholdON_Later = 0;   // and from then on

  float thresholdONSpeed = 0;  // of the opening
  float thresholdOFFSpeed = 0;

  // ---- The wound and the fall
  float animSpeed_Hited = 0;    // of the victim
  float animSpeed_Head = 0;     // of the organs
  float animProgress_Head = 0;  // how much of the organ's clip is waited for

  KillPace Or(const KillPace& usual) const {
    KillPace result = *this;
    for (float KillPace::*const number :
         {&KillPace::thresholdDis, &KillPace::bulletSpeed_ThresholdON_During, &KillPace::bulletSpeed_ThresholdON_Later,
          &KillPace::thresholdONSpeed, &KillPace::thresholdOFFSpeed, &KillPace::animSpeed_Hited,
          &KillPace::animSpeed_Head, &KillPace::animProgress_Head}) {
      if (result.*number <= 0) result.*number = usual.*number;
    }
    return result;
  }

  DESCRIBE(KillPace, (), thresholdDis, bulletSpeed_ThresholdON_During, bulletSpeed_ThresholdON_Later, thresholdONSpeed,
           thresholdOFFSpeed, animSpeed_Hited, animSpeed_Head, animProgress_Head)
};
