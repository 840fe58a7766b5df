/*
 * Fills the folder file by file and clears out the rest at the end. Copy and Write both get their
 * target from Claim, which notes the path, and Finish deletes the files that were not noted, so it
 * has to come last.
 */
#include "tools/pack/PackedFolder.h"

#include <fstream>
#include <vector>

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

namespace fs = std::filesystem;

void PackedFolder::Copy(const fs::path& source, const std::string& path) {
  const fs::path target = Claim(path);
  // Equal times count as unchanged, which is why the source's time is put on the copy below.
  if (fs::exists(target) && fs::last_write_time(target) == fs::last_write_time(source)) return;
  fs::remove(target);
  fs::copy_file(source, target);
  fs::last_write_time(target, fs::last_write_time(source));
}

void PackedFolder::Write(const std::string& path, std::string_view content) {
  const fs::path target = Claim(path);
  if (ReadWholeFile(target) == content) return;
  if (!(std::ofstream(target, std::ios::binary) << content << std::flush)) {
    Log::Error("{0} can't be written", target.string());
  }
}

void PackedFolder::Finish() {
  std::string index;
  // The size is read from the disk, so a claimed file must exist by now.
  for (const std::string& path : paths) index += Format("{0} {1}\n", fs::file_size(folder / path), path);
  Write(std::string(FileStore::kIndex), index);

  // Files are gathered first, so that nothing is deleted under the running iterator.
  std::vector<fs::path> stale;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file() && !paths.contains(entry.path().lexically_relative(folder))) stale.push_back(entry);
  }
  for (const fs::path& file : stale) fs::remove(file);
}

fs::path PackedFolder::Claim(const std::string& path) {
  // "Ui/A.xml" and "ui/a.xml" would be one file on Windows.
  if (!lowerCasePaths.insert(ToLower(path)).second) Log::Error("content/{0}: another file has this name", path);
  paths.insert(path);
  fs::create_directories((folder / path).parent_path());
  return folder / path;
}
