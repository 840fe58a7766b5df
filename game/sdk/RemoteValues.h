#pragma once

// The values that the platform may tune, with their defaults. Each one's key in the parameter list is its name. A list
// may arrive at any time, so read them at each use.
struct RemoteValues {
  bool logDebug = false;        // the switch of `DebugUtil`, which is on until a list arrives
  bool bloodEffect = true;      // the installation's blood switch; the player has one of his own
  int mapAdsTime = 3;           // hours until the map's diamond offer returns
  int mapAdsSkipTime = 1;       // hours that the skip-time window takes off that wait
  int mapAdsDiaCount = 5;       // diamonds of that offer
  float rewardCoefficient = 1;  // factor of the campaign's rewards
  int rewardReduce = 10;        // per cent kept of a repeated reward
  float adWaitTime = 0;         // real seconds from opening a window to its interstitial
  int videoCoin = 1000;         // coins for a video
  int videoDiamond = 2;         // diamonds for a video
  int targetFreeTime = 1;       // free plays of target practice a day
  int roleRecomTime = 3;        // role recommendations a day on the home screen
  int powerCap = 10;            // stamina refills up to this
  int agentTrialOdds = 100;     // per cent: the weapon trial on the first level of an agent run
  bool agentTrialAD = true;     // that trial costs a video

  // The values of the last parameter list. One that is missing keeps its default; so does one that is no number or
  // out of range, which is logged.
  static RemoteValues FromParameterList();
};
