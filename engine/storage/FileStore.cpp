/*
 * Keeps a table of files by lower-case path and reads them from the packed folder or from memory.
 * The constructor fills the table from the folder's index; `Put` and `Remove` change it later.
 * Lookups go through the table first, and an entry that has content of its own is served from
 * memory, without touching the folder.
 */
#include "engine/storage/FileStore.h"

#include <filesystem>
#include <fstream>
#include <utility>

#include "engine/base/Log.h"

FileStore::FileStore(std::string packedFolder) : folder(std::move(packedFolder)) {
  if (folder.empty()) return;
  const std::optional<std::string> index = ReadWholeFile(Format("{0}/{1}", folder, kIndex));
  if (!index) {
    Log::Error("There is no packed content in {0}", folder);
    return;
  }
  for (const std::string_view line : Lines(*index)) {
    // "12 a/My File.txt" gives size 12 and path "a/My File.txt": only the first blank separates.
    const std::size_t blank = line.find(' ');
    const std::string path(line.substr(blank + 1));
    entries[ToLower(path)] = {.path = path, .size = TryParse<std::int64_t>(line.substr(0, blank)).value_or(0)};
  }
}

bool FileStore::Exists(std::string_view path) const { return entries.contains(ToLower(path)); }

std::optional<std::string> FileStore::Read(std::string_view path) const {
  const auto found = entries.find(ToLower(path));
  if (found == entries.end()) return std::nullopt;
  const Entry& entry = found->second;
  return entry.content ? entry.content : ReadWholeFile(folder + "/" + entry.path);
}

std::string FileStore::DevicePath(std::string_view path) const {
  const auto found = entries.find(ToLower(path));
  return found == entries.end() || found->second.content ? "" : folder + "/" + found->second.path;
}

std::vector<std::string> FileStore::List(std::string_view prefix, std::string_view suffix) const {
  const std::string start = ToLower(prefix);
  const std::string end = ToLower(suffix);
  std::vector<std::string> paths;
  // The map is sorted, so the paths with this start lie side by side and the walk ends at the
  // first that differs.
  for (auto at = entries.lower_bound(start); at != entries.end() && at->first.starts_with(start); ++at) {
    if (at->first.ends_with(end)) paths.push_back(at->second.path);
  }
  return paths;
}

std::vector<std::string> FileStore::FindDamaged() const {
  std::vector<std::string> damaged;
  for (const auto& [name, entry] : entries) {
    std::error_code missing;
    // For a missing file this gives the largest uintmax_t instead of throwing, which equals no
    // size in the index.
    const std::uintmax_t size = std::filesystem::file_size(folder + "/" + entry.path, missing);
    if (entry.content || std::cmp_equal(size, entry.size)) continue;
    Log::Error("{0} is missing or damaged", entry.path);
    damaged.push_back(entry.path);
  }
  return damaged;
}

void FileStore::Put(std::string_view path, std::string content) {
  // This replaces the whole entry, so a later `Remove` does not bring back a packed file of that
  // path.
  entries[ToLower(path)] = {std::string(path), std::move(content)};
}

void FileStore::Remove(std::string_view path) { entries.erase(ToLower(path)); }

std::optional<std::string> ReadWholeFile(const std::string& path) {
  std::error_code error;
  const std::uintmax_t size = std::filesystem::file_size(path, error);
  if (error) return std::nullopt;
  std::string content(size, '\0');
  // Reading fewer bytes than the size fails the stream, so a partial content is not returned. An
  // empty file gives an empty string, not nullopt.
  if (!std::ifstream(path, std::ios::binary).read(content.data(), std::ssize(content))) return std::nullopt;
  return content;
}

// On Linux this link leads to the running program, so the result does not depend on the working
// directory.
std::string PackedFolderOfProgram() { return std::filesystem::read_symlink("/proc/self/exe").replace_filename("data"); }
