#pragma once

#include <array>

// Values that several rooms of the game share. Each is the one that holds: the rules read it. Angles are degrees,
// durations seconds, distances metres.
namespace ConstsHelper {

// The sniper's view. The narrowest view and its sensitivity are indexed by the level of the scope.
inline constexpr float FOVDefault = 50;
inline constexpr float FOVMax = 50;
inline constexpr std::array<float, 6> FOVMin = {20, 12, 9, 7, 5, 4};
inline constexpr float SensitivityMax = 1;
inline constexpr std::array<float, 6> SensitivityMin = {0.8f, 0.7f, 0.6f, 0.4f, 0.3f, 0.2f};

// The view of the drone's gatling.
inline constexpr float FOVDefault_Gatling = 40;
inline constexpr float FOVMax_Gatling = 40;
inline constexpr std::array<float, 1> FOVMin_Gatling = {5};
inline constexpr float SensitivityMax_Gatling = 1;
inline constexpr std::array<float, 1> SensitivityMin_Gatling = {0.2f};

// The view of a surveillance camera. Lock ranges are shares of the screen's height.
inline constexpr float FOVDefault_Monitor = 60;
inline constexpr float FOVMax_Monitor = 60;
inline constexpr std::array<float, 1> FOVMin_Monitor = {40};
inline constexpr float SensitivityMax_Monitor = 1;
inline constexpr std::array<float, 1> SensitivityMin_Monitor = {0.5f};
inline constexpr float LockRange_Height_Default_Monitor = 0.2f;
inline constexpr std::array<float, 1> LockRange_Height_Monitor = {0.4f};

// Forces given to bodies that are hit, struck or dropped.
inline constexpr float PlayerBulletForce = 30;
inline constexpr float NpcBulletForce = 20;  // at another person; his action may give its own
inline constexpr float NpcAttackForce = 30;
inline constexpr float VehicleForce = 10;  // for each metre a second
inline constexpr float DropPropForce = 50;

// The full lengths of the bars that show a weapon's stats.
inline constexpr float Max_Damage = 2300;
inline constexpr float Max_Range = 2738;
inline constexpr float Max_Stability = 120;
inline constexpr float Max_ZoomLevels = 25;
inline constexpr float Max_ClipSize = 11;
inline constexpr float Max_ReloadTime = 6.5f;

// Weapons.
inline constexpr float GunDamageRatio_Range = 0.8f;  // share of the damage left to a weapon of too short a range
inline constexpr float DAILY_WEAPONOFF = 0.8f;       // share of the price asked in the day's offer
inline constexpr int WEAPON_PUSH_DISCOUNT = 70;      // per cent to pay for a weapon tried in target practice
inline constexpr float WEAPON_RELOAD_SPEED_MAX = 2;
inline constexpr char GUIDE_WEAPONID[] = "108";  // the borrowed one of the opening missions
inline constexpr char FIRST_WEAPONID[] = "101";  // the first of his own
inline constexpr char PHOTOGRAPH_CAMERA_ID[] = "301";

// How a swipe turns the figures and weapons on show: degrees for a unit, and how fast they follow.
inline constexpr float ROLE_SENSITIVITY = 0.3f;
inline constexpr float ROLE_DAMPER = 10;
inline constexpr float WEAPON_SENSITIVITY_Y = 0.1f;
inline constexpr float WEAPON_DAMPER = 10;

// Stamina and tickets.
inline constexpr int Max_Power = 50;  // whatever the table Item says
inline constexpr int PowerCost_Main = 1;
inline constexpr int PowerCost_Special = 1;
inline constexpr int PowerCost_Boss = 2;
inline constexpr int Max_PvpTicket_Normal = 6;  // tickets refill by themselves up to here
inline constexpr int Pvp_NeedTicket = 1;

// The campaign.
inline constexpr int MaxChapterCount = 4;
inline constexpr int MaxLevelCount = 35;  // main levels of a chapter
inline constexpr int MinBossLevelCount = 36;
inline constexpr int MaxBossLevelCount = 40;
inline constexpr int ChaptetBossLevelCount = 5;
inline constexpr int FAIL_ALLFREEGPSCOUNT = 2;    // free GPS gadgets after failed levels, over all levels
inline constexpr int ENTRUST_UNLOCKMAXCOUNT = 3;  // desks for errands that can be bought

// Plays a day in the side modes: free ones, and further ones for an advertisement.
inline constexpr int HD_TargetCount = 1;  // beyond the remote value `targetFreeTime`
inline constexpr int HD_TargetCount_AD = 1;
inline constexpr int HD_AgentNormalCount_Free = 3;
inline constexpr int HD_AgentNormalCount_AD = 2;
inline constexpr int PHOTO_LEVEL_NUM_DAILY = 3;

// The agent mode. Odds are per cent.
inline constexpr int AGENT_NORMAL_MAX_REGION = 4;
inline constexpr float AGENT_PLAYER_MAX_HP = 100;  // without armour
inline constexpr float AGENT_HP_WARN_PERCENT = 25;
inline constexpr float AGENT_HP_ERROR = 10;
inline constexpr int AGENT_COIN_DROP_ODDS = 10;
inline constexpr int AGENT_DIAMOND_DROP_ODDS = 1;
inline constexpr int AGENT_TOKEN_DROP_0DDS = 10;
inline constexpr int AGENT_TRIAL_LEVEL_PUSH = 2;
inline constexpr int AGENT_TRIAL_LEVEL_LIMIT = 3;
inline constexpr float BOSS_HURT_MAX_PERCENT = 30;  // of any boss's hit points, by one blow
inline constexpr float PLAYER_REVIVE_INVINCIBLE_DURATION = 10;

// What a run of the agent mode scores. Skilful kills count on top of plain ones.
inline constexpr float RATIO_DAMAGE = 0;
inline constexpr float RATIO_KILL = 30;
inline constexpr float RATIO_HEAD_KILL = 50;
inline constexpr float RATIO_PROP_KILL = 50;
inline constexpr float RATIO_SPECIALWEAPON_KILL = 50;
inline constexpr float RATIO_VICTORY = 1;
inline constexpr float RATIO_DEFEATED = 0.6f;

// Photo missions.
inline constexpr int PHOTO_ZOOM_MAX = 8;
inline constexpr float PHOTO_DIS_MAXSCORE = 70;   // the distance that scores highest
inline constexpr float PHOTO_DIS_MINSCORE = 200;  // the distance that scores lowest
inline constexpr int PHOTO_SCORE_MAX = 100;
inline constexpr int PHOTO_SCORE_MIN = 50;
inline constexpr int PHOTO_SCORE_AWARD_RATIO = 10;  // coins for a point of the average score
inline constexpr int PHOTO_AWARD_RATIO = 2;

// What tower defence pays in a day, at most.
inline constexpr int TowerDefenseMaxCandy = 300;
inline constexpr int TowerDefenseMaxMoney = 600;

// Racing.
inline constexpr int RACING_KillMaxCount = 50;
inline constexpr char GUIDE_RACINGCAR_ID[] = "101";
inline constexpr char RACING_LEVEL_INFINITE[] = "Racing_01_03";  // the endless road
inline constexpr char RACING_CAMERA_NAME[] = "CameraRacing";
inline constexpr char RACING_TRACK_NAME[] = "Track_01";
inline constexpr char RacingCarPath[] = "Prefabs/Racing/CarModel/UI/";

// How far the camera draws in a race, and how near things come to life. The lesser ones are for low picture quality.
inline constexpr float RACING_VIEW_DISTANCE_MAX = 350;
inline constexpr float RACING_VIEW_OBJ_MAX = 300;
inline constexpr float RACING_VIEW_DISTANCE_MIN = 250;
inline constexpr float RACING_VIEW_OBJ_MIN = 200;

// What a race scores, and the endless road's tokens: a base, and one more for so many points, up to a limit.
inline constexpr float RACING_SCORE_DIS_RATIO = 0.5f;
inline constexpr float RACING_SCORE_ZOMBIE_LEVEL_1_RATIO = 10;
inline constexpr float RACING_SCORE_ZOMBIE_LEVEL_2_RATIO = 30;
inline constexpr int RACING_INFINITE_TOKEN_BASE = 100;
inline constexpr int RACING_INFINITE_TOKEN_ADD_LIMIT = 5000;
inline constexpr float RACING_INFINITE_TOKEN_ADD_RATIO = 10;

// Megabytes of memory: the least of a fast device, and the most of one that starts at low or middle picture quality.
inline constexpr int SystemMemorySize_Min = 3072;
inline constexpr int GraphicsMemorySize_Min = 512;
inline constexpr int SystemMemoryLow = 3072;
inline constexpr int SystemMemoryMid = 6144;

// Parameters of the animators.
inline constexpr char StateID[] = "StateID";
inline constexpr char IdleAction[] = "IdleAction";
inline constexpr char WalkAction[] = "WalkAction";
inline constexpr char AttackAction[] = "AttackAction";
inline constexpr char HurtAction[] = "HurtAction";
inline constexpr char DieAction[] = "DieAction";
inline constexpr char SpecialAction[] = "SpecialAction";
inline constexpr char ClimbAction[] = "ClimbAction";
inline constexpr char RunAction[] = "RunAction";
inline constexpr char DropAction[] = "DropAction";
inline constexpr char JumpAction[] = "JumpAction";

// Ids of the death animations, for people whose level gives no list of them.
inline constexpr char NormalDieAnim[] = "502";
inline constexpr char HitDieAnim[] = "506";
inline constexpr char ElectricDieAnim[] = "501";
inline constexpr char HipDieAnim[] = "505";

// Keys of preferences. A counter for one mission or tip has that id appended to its key.
inline constexpr char COME_ACTIVITY_ANI[] = "COME_ACTIVITY_ANI";
inline constexpr char TIP_UNLOCKCHAPTER_KEY[] = "TIP_UNLOCKCHAPTER_KEY";
inline constexpr char FREE_FREEUPCLIP_KEY[] = "FREE_FREEUPCLIP_KEY";
inline constexpr char FREE_FREEUPCLIPALL_KEY[] = "FREE_FREEUPCLIP_KEY";
inline constexpr char FAIL_UPGRADETIP_KEY[] = "FAIL_UPGRADETIP_KEY";
inline constexpr char FAIL_LEVELFREEGPSCOUNT_KEY[] = "FAIL_LEVELFREEGPSCOUNT_KEY";
inline constexpr char FAIL_ALLFREEGPSCOUNT_KEY[] = "FAIL_ALLFREEGPSCOUNT_KEY";
inline constexpr char VTM_MISSIONSUCCESSTIMES_KEY[] = "VTM_MISSIONSUCCESSTIMES_KEY";
inline constexpr char VTM_MISSIONSUCCESS_KEY[] = "VTM_MISSIONSUCCESS_KEY";
inline constexpr char VTM_GAMETIPTIMES_KEY[] = "VTM_GAMETIPTIMES_KEY";
inline constexpr char VTM_MEIRIPASS_KEY[] = "VTM_MEIRIPASS_KEY";
inline constexpr char MAX_UNLOCKLEVEL_KEY[] = "MAXUNLOCKLEVEL_KEY";
inline constexpr char GUIDE_STEP_KEY[] = "GUIDE_STEP_KEY";

namespace LocalRecorderKey {
inline constexpr char Sound_Key[] = "Sound_Key";
inline constexpr char Music_Key[] = "Music_Key";
}  // namespace LocalRecorderKey

}  // namespace ConstsHelper
