#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Service.h"

// The packed, read-only files that the game ships with. Paths are relative, with "/", and in any case. Only files that
// the folder's index lists can be reached, so no path leads out of it.
class FileStore : public Service<FileStore> {
 public:
  static constexpr std::string_view kIndex = "index.txt";  // each line has a file's size and its path

  // Without a folder there are only the files that are put in.
  explicit FileStore(std::string folder = {});

  bool Exists(std::string_view path) const;
  // The whole content; absent when there is no such file or it can't be read.
  std::optional<std::string> Read(std::string_view path) const;
  // For a library that maps a large file instead of reading it. Empty for one that is missing or in memory.
  std::string DevicePath(std::string_view path) const;
  // Of the files whose paths start and end so, in their own case, sorted.
  std::vector<std::string> List(std::string_view prefix, std::string_view suffix = {}) const;

  // Of the folder: the files that are missing, or not as long as they were when they were packed. Logs each.
  std::vector<std::string> FindDamaged() const;

  // Keeps a file in memory, in place of a packed one of that path.
  void Put(std::string_view path, std::string content);
  void Remove(std::string_view path);

 private:
  struct Entry {
    std::string path;
    std::optional<std::string> content;  // absent for those in the folder
    std::int64_t size = 0;               // of those in the folder
  };

  std::string folder;
  std::map<std::string, Entry> entries;  // by the path in lower case
};

inline FileStore& Files() { return FileStore::Current(); }

// Of any file of the device.
std::optional<std::string> ReadWholeFile(const std::string& path);
// "data" beside the running program, where the build puts the packed files.
std::string PackedFolderOfProgram();
