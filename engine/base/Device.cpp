/*
 * Answers questions about the machine from what Linux and the C library report: locale variables,
 * system calls, the heap's own figures and the machine's id file. The functions keep nothing
 * between calls.
 */
#include "engine/base/Device.h"

#include <malloc.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <random>
#include <thread>

namespace {

struct Locale {
  std::string_view prefix;
  SystemLanguage language;
};

// The first that fits counts.
constexpr Locale kLocales[] = {
    {"zh_TW", SystemLanguage::ChineseTraditional},
    {"zh_HK", SystemLanguage::ChineseTraditional},
    {"zh_MO", SystemLanguage::ChineseTraditional},
    {"zh_", SystemLanguage::ChineseSimplified},
    {"ja_", SystemLanguage::Japanese},
    {"ru_", SystemLanguage::Russian},
    {"fr_", SystemLanguage::French},
    {"de_", SystemLanguage::German},
    {"es_", SystemLanguage::Spanish},
    {"pt_", SystemLanguage::Portuguese},
    {"id_", SystemLanguage::Indonesian},
    {"af_", SystemLanguage::Afrikaans},
    {"ro_", SystemLanguage::Romanian},
};

std::string MachineName() {
  std::string name;
  std::ifstream("/etc/machine-id") >> name;
  utsname system{};
  // The host name steps in where the file is missing or empty. If uname fails as well, the name
  // stays empty.
  return name.empty() && uname(&system) == 0 ? system.nodename : name;
}

}  // namespace

SystemLanguage LanguageOfLocale(std::string_view locale) {
  // "zh_HK.UTF-8" has to meet its own row before the shorter "zh_", or it would come out as
  // ChineseSimplified.
  for (const Locale& known : kLocales) {
    if (locale.starts_with(known.prefix)) return known.language;
  }
  return SystemLanguage::English;
}

SystemLanguage Device::PreferredLanguage() {
  // In the order of precedence that POSIX sets. A variable that is set but empty counts as not
  // set.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* locale = std::getenv(variable);
    if (locale && *locale) return LanguageOfLocale(locale);
  }
  return SystemLanguage::English;
}

int Device::SystemMemoryMb() const {
  constexpr int64_t kBytesPerMb = 1 << 20;
  // Multiplied in 64 bits, since the bytes of a few gigabytes don't fit into 32.
  return static_cast<int>(int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE) / kBytesPerMb);
}

// hardware_concurrency gives 0 when it can't tell.
int Device::ProcessorCount() const { return std::max(1, static_cast<int>(std::thread::hardware_concurrency())); }

int64_t Device::AllocatedBytes() const {
  const struct mallinfo2 heap = mallinfo2();
  // Large blocks that malloc maps on their own are not part of the arena, so hblkhd is added here
  // and in ReservedBytes.
  return static_cast<int64_t>(heap.uordblks + heap.hblkhd);
}

int64_t Device::ReservedBytes() const {
  const struct mallinfo2 heap = mallinfo2();
  return static_cast<int64_t>(heap.arena + heap.hblkhd);
}

std::string Device::SystemText() const {
  utsname system{};
  if (uname(&system) != 0) return "";
  return std::string(system.sysname) + " " + system.release + " " + system.machine;
}

// The machine's name seeds a generator that draws the digits, so the id repeats without being
// stored. Another seed, generator or way of drawing would give the same machine a new id.
std::string Device::UniqueId() const {
  constexpr std::string_view kDigits = "0123456789abcdef";
  constexpr size_t kLength = 32;
  // The hash is half as wide as a machine's id, so there is no way back.
  std::mt19937_64 bits(std::hash<std::string>()(MachineName()));
  std::string id;
  while (id.size() < kLength) id += kDigits[bits() % kDigits.size()];
  return id;
}
