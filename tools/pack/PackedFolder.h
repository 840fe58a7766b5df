#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

// The folder that the game reads. Files that are already as they should be stay untouched, so packing again is quick.
class PackedFolder {
 public:
  explicit PackedFolder(std::filesystem::path folder) : folder(std::move(folder)) {}

  void Copy(const std::filesystem::path& source, const std::string& path);
  void Write(const std::string& path, std::string_view content);
  // For a file that somebody else writes, or has written for good: where it belongs.
  std::filesystem::path Claim(const std::string& path);
  // Writes the index, and removes what earlier runs left behind.
  void Finish();

 private:
  std::filesystem::path folder;
  std::set<std::string> paths;
  std::set<std::string> lowerCasePaths;
};
