#pragma once

#include <functional>
#include <string>

#include "engine/scene/TSingleton.h"
#include "game/progression/ActivityType.h"

enum class ComponentCategory;
struct GameTipEntity;

// Counts, for this device, what decides whether a tip, a guide or an offer appears.
//
// While `TestNeed::noGuid` is on every `Get...` gives -1, so that neither "never", "once" nor "at least once" holds.
// Each `Set...` adds one to what is stored.
class VariousTimesManager : public TSingleton<VariousTimesManager> {
 public:
  bool canUseFreeGPS = false;  // the player is trying a lost mission again
  // What `GameTipPlusWindow` shows, and what its button does.
  const GameTipEntity* freeClipGameTipEntity = nullptr;
  std::function<void()> freeClipAction;

  int GetGameTipTimes(const std::string& tipId) const;
  void SetGameTipTimes(const std::string& tipId);
  void ResetGameTipTimes(const std::string& tipId);
  int GetMissionSuccessTimes(const std::string& missionId) const;
  void SetMissionSuccessTimes(const std::string& missionId);
  void SetMissionSuccessUpDiscountTimes(const std::string& missionId);
  static std::string GetMissionId(int chapter, int level);
  // 1 once a mode's entry has played its animation.
  int GetActivityAnimationTime(ActivityType type) const;
  void SaveActivityAnimationShow(ActivityType type);

  // A GPS is given after a lost mission that allows it: once a mission, and twice in all.
  bool CheckShowFailFreeGpsTip() const;
  void SetALLFreeGPSCpunt();
  void SetLevelFreeGPSCpuntByMissionId(const std::string& missionId);

  // Offers a level of the clip for nothing, to a player whose sniper rifle can take it without a wait.
  void ShowFreeUpClipTip();
  void ShowGameTipPluseWindow(const std::string& tipId, std::function<void()> action);
  void HideGameTipPluseWindow();
  void ShowUpDiscountWindow(ComponentCategory category);
};
