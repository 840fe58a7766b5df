#pragma once

#include <string>
#include <string_view>

// Preferences whose keys and values are encoded. That hides them from a casual look and protects nothing: no secret
// belongs here. An encoded key never meets a plain one of the same name. Every change is flushed at once.
namespace UPlayerUtils {

// A missing, damaged or differently typed value gives the default and is left as it is.
int GetInt(std::string_view key, int defaultValue = 0);
std::string GetString(std::string_view key, std::string_view defaultValue = {});

void Save(std::string_view key, int value);
void Save(std::string_view key, std::string_view value);
// Keeps the highest value of all. Says whether it is this one.
bool SaveBest(std::string_view key, int value);
void DeleteKey(std::string_view key);

}  // namespace UPlayerUtils
