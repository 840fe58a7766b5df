#pragma once

// What a win changes on the map, before the player's eyes: its stop is stamped, the way runs on, the next stop opens.
// After a chapter's last mission there is no next one: 0.
class MapStep {
 public:
  enum class Stage { Before, Stamped, OnTheWay, Arrived, Over };

  void Begin(int wonLevel, int nextLevel);
  void Advance(float seconds);
  void Finish() { now = kOver; }

  Stage At() const;
  bool IsRunning() const { return now < kOver; }
  int Won() const { return won; }
  int Next() const { return next; }
  // How much of the way is made.
  float Progress() const;
  // How large the stop of that level is, for its usual size.
  float SizeOf(int level) const;

 private:
  // Seconds from its beginning.
  static constexpr float kStamp = 0.35f;
  static constexpr float kSetOut = 0.8f;
  static constexpr float kArrival = 1.45f;
  static constexpr float kOver = 1.8f;

  int won = 0;
  int next = 0;
  float now = kOver;
};
