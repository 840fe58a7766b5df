#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Vector.h"

namespace GameUtil {

// ---- Readers of table cells and stored texts. None fails: unreadable text gives 0, false or the earliest date. The
// decimal sign is "." in every language.
int ToInt(std::string_view text);
// Group separators are allowed: "1,000.5".
float ToFloat(std::string_view text);
// Only "True" is true.
bool ToBool(std::string_view text);
DateTime ToDateTime(std::string_view text);
// "1,2"
Vec2 ToVector2(std::string_view text);
// "1,2,3" or "(1,2,3)"
Vec3 ToVector3(std::string_view text);
// The parts between commas, empty ones too.
std::vector<std::string> ToListString(std::string_view text);
// The two halves of the platform's "name*country". The country is "0" unless it is a number from 0 to 53.
std::string ToNickName(std::string_view text);
std::string ToCountryID(std::string_view text);

// ---- Chance. All of it comes from the engine's one source, so a seeded run repeats itself.
// From `min` up to, and without, `max`; `min` when they are equal.
int GetRandom(int min, int max);
// So many different ones, in the order drawn; fewer when the range has no more.
std::vector<int> GetRandom(int count, int minNum, int maxNum);
// An index, drawn by its weight; 0 when no weight is above 0.
int Odds(std::span<const int> weights);

// Shuffles in place; every order is equally likely.
template <class T>
std::vector<T>& ShuffleNew(std::vector<T>& list) {
  for (int left = static_cast<int>(list.size()); left > 1; --left) std::swap(list[left - 1], list[GetRandom(0, left)]);
  return list;
}

// A shuffled copy.
template <class T>
std::vector<T> Shuffle(std::vector<T> list) {
  ShuffleNew(list);
  return list;
}

// Removes a random member from a list that is not empty, and gives it.
template <class T>
T TakeRandom(std::vector<T>& list) {
  const auto drawn = list.begin() + GetRandom(0, static_cast<int>(list.size()));
  T member = std::move(*drawn);
  list.erase(drawn);
  return member;
}

// ---- The rest
// Appends a name unless it is empty or listed already.
void AddDistinct(std::vector<std::string>& names, std::string_view name);

// The names in one column of a table, each once.
template <class Rows, class Row>
std::vector<std::string> Distinct(const Rows& rows, std::string Row::*column) {
  std::vector<std::string> names;
  for (const Row& row : rows) AddDistinct(names, row.*column);
  return names;
}

// The progress of a download, "1.50 KB / 2.00 KB", in the unit that suits the total; empty for a negative count.
std::string FormatBytes(std::int64_t done, std::int64_t total);
// Of the last word of a description of the system: "Android OS 12.1" gives "12" and "1".
std::vector<std::string> GetVersionNumbers();
std::vector<std::string> GetVersionNumbers(std::string_view system);

template <class List>
void SetNull(List& list) {
  for (auto& member : list) member = nullptr;
}

// The straight line that takes `inA` to `outA` and `inB` to `outB`, also beyond them.
float LinearTranfer(float value, float inA, float inB, float outA, float outB);
// Samples of a smooth curve through the points, from the first to the last. They lie about `step` metres apart when
// `uniform`; otherwise each stretch between two points gets 1 / `step` of them. Two points are returned as they are.
std::vector<Vec3> GenerateSplinePoints(std::span<const Vec3> controlPoints, float step, bool uniform);

}  // namespace GameUtil
