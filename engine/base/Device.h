#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Enum.h"
#include "engine/base/Service.h"

// The names are stored in the player's settings.
NAMED_ENUM(SystemLanguage, English, Chinese, ChineseSimplified, ChineseTraditional, Japanese, Russian, French, German,
           Spanish, Portuguese, Indonesian, Afrikaans, Romanian);

// The language of a locale's name such as "pt_BR.UTF-8"; English for any that is not listed above.
SystemLanguage LanguageOfLocale(std::string_view locale);

// The machine that the game runs on. Its screen is the display's business, its clock the WallClock's.
class Device : public Service<Device> {
 public:
  // What the operating system's user has chosen.
  static SystemLanguage PreferredLanguage();

  SystemLanguage language = SystemLanguage::English;  // the engine sets the preferred one, except where runs repeat
  int graphicsMemoryMb = 0;                           // 0 where the driver doesn't tell
  bool drawsSlowly = false;                           // a player waits for pictures that the processor has to draw

  int SystemMemoryMb() const;
  int ProcessorCount() const;
  // Of the heap: what is in use, and what has been taken from the system.
  int64_t AllocatedBytes() const;
  int64_t ReservedBytes() const;
  // "Linux 6.1.0 aarch64"
  std::string SystemText() const;
  // 32 hexadecimal digits, the same in every run. The machine's own id can't be told from it.
  std::string UniqueId() const;
};
