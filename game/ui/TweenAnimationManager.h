#pragma once

#include <vector>

#include "engine/base/Vector.h"
#include "engine/scene/TSingleton.h"
#include "engine/tween/Ease.h"
#include "game/ui/FontType.h"
#include "game/ui/records/RewardShowItem.h"

// The timings and sizes of movements that code drives, for designers to tune. Times are seconds, sizes canvas units.
class TweenAnimationManager : public TSingleton<TweenAnimationManager> {
 public:
  // Rewards on their way to the status bar: the reward window adds them, the bar flies them and empties the list.
  std::vector<RewardShowItem> showitemList;
  float CreateRewardTime = 0.05f;
  float FirstRewardFlyTime = 0.28f;
  float SecondRewardFlyTime = 0.45f;
  float EndRewardTime = 0.16f;
  float RewardTextTrunTime = 0.8f;
  Ease Reward_firstFly = Ease::OutCubic;
  Ease Reward_SecondFly = Ease::InCubic;
  Ease Reward_text_firstFly = Ease::OutQuad;

  // Cards that are turned over.
  float Card_Turn_Time = 0;
  float Card_Delay_time = 0;

  // Numbers that fly off a hit.
  FontType HurtFont = FontType::Font1;
  float HurtNum_FirstFlyTime = 0.18f;
  float HurtNum_SecondFlyTime = 0.6f;
  Ease KillNum_show_TweenEase = Ease::OutBack;

  // Loot on its way into the bag.
  float EnemyDeadDropItemShowTime = 0.28f;
  float EnemyDeadDropFlyTime = 0.6f;
  float EnemyDeadDropItemHideTime = 0.16f;
  float EnemyDeadDropBagShowTime = 0.15f;
  Ease EnemyDeadDropEase = Ease::InCubic;
  Vec2 CoinSize{48, 48};
  Vec2 DiamondSize{52, 52};
  Vec2 TokenSize{48, 48};

  // The bars of health and armour are as wide as their greatest value says, between these.
  float MinHpSize = 0;
  float MaxHpSize = 0;
  float MinHpValue = 0;
  float MaxHpValue = 0;
  float MinAmrSize = 0;
  float MaxAmrSize = 0;
  float MinAmrValue = 0;
  float MaxAmrValue = 0;

  // A cost that falls off its button.
  float textDownValue = 48;
  float textshowRunTime = 0.32f;
  float textShowHideTime = 0.24f;
  Ease textDownshowType = Ease::OutCubic;
  Ease textDownhideType = Ease::InCubic;
  int Tower_TextSize = 32;

  // Enemies' health bars shrink with their distance, in metres.
  float farthest = 200;
  float Multiple = 1;
  float minTiple = 0.5f;

  int MapPanelCodeNum = 3;  // random characters that run ahead of a text's reveal

  DESCRIBE(TweenAnimationManager, (Component), CreateRewardTime, FirstRewardFlyTime, SecondRewardFlyTime, EndRewardTime,
           RewardTextTrunTime, Reward_firstFly, Reward_SecondFly, Reward_text_firstFly, Card_Turn_Time, Card_Delay_time,
           HurtFont, HurtNum_FirstFlyTime, HurtNum_SecondFlyTime, KillNum_show_TweenEase, EnemyDeadDropItemShowTime,
           EnemyDeadDropFlyTime, EnemyDeadDropItemHideTime, EnemyDeadDropBagShowTime, EnemyDeadDropEase, CoinSize,
           DiamondSize, TokenSize, MinHpSize, MaxHpSize, MinHpValue, MaxHpValue, MinAmrSize, MaxAmrSize, MinAmrValue,
           MaxAmrValue, textDownValue, textshowRunTime, textShowHideTime, textDownshowType, textDownhideType,
           Tower_TextSize, farthest, Multiple, minTiple, MapPanelCodeNum)
};
