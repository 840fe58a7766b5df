#pragma once

// Where an advertisement is asked for: the first argument of `QZSDKManager::ShowAdAndVideo`. The number is only a
// label; what a video pays is up to the caller.
namespace AdPosition {

// Interstitials.
constexpr int kGunList = 3;
constexpr int kPartsWindow = 4;
constexpr int kOddLevelEnd = 5;
constexpr int kEvenLevelEnd = 6;
constexpr int kPause = 7;
constexpr int kEarlyLevelEnd = 8;

// Rewarded videos.
constexpr int kShopRow = -1;
constexpr int kShopDailyDiamonds = -2;
constexpr int kDiamonds = -3;
constexpr int kCoins = -4;
constexpr int kGps = -5;
constexpr int kDoubleLevelReward = -6;
constexpr int kStamina = -7;
constexpr int kGamePassTask = -9;
constexpr int kOffer = -10;
constexpr int kAgentCard = -12;
constexpr int kAgentRevive = -13;
constexpr int kAgentWeaponTrial = -14;
constexpr int kAgentRedeal = -15;
constexpr int kLootBox = -16;
constexpr int kSpin = -17;
constexpr int kTargetPractice = -18;
constexpr int kAgentRun = -19;
constexpr int kSkipTime = -20;
constexpr int kTowerWeaponTrial = -21;
constexpr int kDoubleLevelUpReward = -23;
constexpr int kMapSkipTime = -24;
constexpr int kMapDiamonds = -25;
constexpr int kShortage = -26;
constexpr int kGpsShortage = -27;
constexpr int kRoleTrack = -28;

}  // namespace AdPosition
