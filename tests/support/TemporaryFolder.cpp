/*
 * Makes a uniquely named folder, in memory if that is wanted and writable, and removes it with its
 * contents in the destructor.
 */
#include "tests/support/TemporaryFolder.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

TemporaryFolder::TemporaryFolder(Place place) {
  constexpr const char* kMemoryFolder = "/dev/shm";
  const bool inMemory = place == Place::Memory && access(kMemoryFolder, W_OK) == 0;
  path = (inMemory ? kMemoryFolder : std::filesystem::temp_directory_path()) / "marchbank-XXXXXX";
  // mkdtemp replaces the six X in place, so path holds the real name afterwards.
  if (!mkdtemp(path.data())) throw std::runtime_error("can't make " + path);
}

TemporaryFolder::~TemporaryFolder() {
  // With an error code remove_all reports failure without throwing, which a destructor must not
  // do.
  std::error_code ignored;
  std::filesystem::remove_all(path, ignored);
}

void TemporaryFolder::Write(std::string_view name, std::string_view bytes) const {
  const std::filesystem::path file = PathOf(name);
  std::filesystem::create_directories(file.parent_path());
  std::ofstream(file, std::ios::binary) << bytes;
}

std::string TemporaryFolder::Read(std::string_view name) const {
  std::ostringstream bytes;
  bytes << std::ifstream(PathOf(name), std::ios::binary).rdbuf();
  return bytes.str();
}
