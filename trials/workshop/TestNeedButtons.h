#pragma once

#include <string>

#include "engine/base/Vector.h"
#include "engine/scene/TSingleton.h"

// What goes with `TestNeed`'s switches: short cuts for those who develop and test the game. A script presses one by its
// name: `call TestNeed AddPower`.
class TestNeedButtons : public TSingleton<TestNeedButtons> {
 public:
  std::string racingMissionID;
  int showType = 1;  // of RandomAttWindowItem
  std::string saveableKey;

  // ---- What he owns
  void AddPower();
  void AddITemTest();
  void AddPower2();
  void CostPower();
  void CostPower2();
  void CostAllPower();  // but one
  void AddTicket();
  void CostTicket();
  void CostTicketMax();
  void CostCurr();
  void CostAllGps();
  void AddGamePassPoint();
  void UnlockAllEquipment();
  void MaxEquiment();
  void ReEquipmentData();
  void AddSupplyboxTime();
  void SetIosUnlock();
  void SetWeaponMax();
  void TestRewardAdd();
  void ClearSaveable();

  // ---- Windows
  void ShowTicketWindow();  // the game pass
  void TestHomePanel();
  void OpenCGmaskPanel();
  void ShowEvalutionPanel();
  void ShowPvpUp();
  void TestShowRanAttWin();
  void TestShowTip();

  // ---- Missions. Each does nothing where it doesn't apply.
  void PassMainLevel();
  void FailMainLevel();
  void PassCG();
  void PassPvpMulti();
  void FailPvpMulti();
  void StartRacingMission();
  void LoadScene();  // a district alone

  // ---- Into the log
  void CheckAudiolistener();
  void TestDistance();
  void TestAngle();

  // Degrees, clockwise.
  static float VectorAngle(Vec2 from, Vec2 to);

  DESCRIBE(TestNeedButtons, (Component), racingMissionID, showType, saveableKey, AddPower, AddITemTest, AddPower2,
           CostPower, CostPower2, CostAllPower, AddTicket, CostTicket, CostTicketMax, CostCurr, CostAllGps,
           AddGamePassPoint, UnlockAllEquipment, MaxEquiment, ReEquipmentData, AddSupplyboxTime, SetIosUnlock,
           SetWeaponMax, TestRewardAdd, ClearSaveable, ShowTicketWindow, TestHomePanel, OpenCGmaskPanel,
           ShowEvalutionPanel, ShowPvpUp, TestShowRanAttWin, TestShowTip, PassMainLevel, FailMainLevel, PassCG,
           PassPvpMulti, FailPvpMulti, StartRacingMission, LoadScene, CheckAudiolistener, TestDistance, TestAngle)
};
