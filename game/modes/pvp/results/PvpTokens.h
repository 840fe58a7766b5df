#pragma once

// The tokens that a match pays, line by line.
struct PvpTokens {
  int basic = 0;
  int rank = 0;
  int headShots = 0;
  int bonus = 0;
  int suit = 0;

  // `suitShare` is what the worn suit adds: 0.12 for twelve per cent.
  static PvpTokens Reckon(int basic, int rank, int headShotKills, float suitShare);
  int Total() const { return basic + rank + headShots + bonus + suit; }
};
