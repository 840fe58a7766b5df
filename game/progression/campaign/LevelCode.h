#pragma once

// The numbers by which logs and analytics know what is being played.
namespace LevelCode {

constexpr int kNone = 0;
constexpr int kPvpSolo = 10;
constexpr int kPvpTeam = 11;
constexpr int kSpecial = 20;
constexpr int kTarget = 21;
constexpr int kAgentNormal = 31;
constexpr int kAgentLoop = 32;
constexpr int kPhoto = 41;
constexpr int kTower = 51;
constexpr int kRacing = 61;

// Level 6 of chapter 1 is 106.
constexpr int OfMain(int chapter, int level) { return chapter * 100 + level; }

}  // namespace LevelCode
