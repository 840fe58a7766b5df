#pragma once

#include <string>
#include <string_view>

// A new, empty folder that goes, with all that is in it, when this does.
class TemporaryFolder {
 public:
  // Where the system has folders in memory, they spare a test the waits for a busy disk.
  enum class Place { Memory, Disk };

  explicit TemporaryFolder(Place place = Place::Memory);
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;
  ~TemporaryFolder();

  const std::string& Path() const { return path; }
  std::string PathOf(std::string_view name) const { return (path + "/").append(name); }

  // Makes the folders on the way.
  void Write(std::string_view name, std::string_view bytes) const;
  // Empty for a file that isn't there.
  std::string Read(std::string_view name) const;

 private:
  std::string path;
};
