/*
 * Stores integers and texts as masked Base64 under equally encoded keys. The first character of a
 * value, before masking, tells its type, and `Read` gives nothing unless it is the type asked for.
 * The public functions differ in the tag they pass and the default they fall back on.
 */
#include "game/sdk/UPlayerUtils.h"

#include <optional>

#include "engine/base/Text.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"

namespace UPlayerUtils {
namespace {

// All of these are the stored form: a change loses every player's values.
constexpr char kKeyMark = '~';  // no plain key and no Base64 text starts with it
constexpr char kIntTag = 'i';
constexpr char kTextTag = 's';
constexpr size_t kMaskStart = 0x5B;
constexpr size_t kMaskStep = 0x1D;

// Its own inverse.
std::string Masked(std::string bytes) {
  // The cast keeps the low byte of the sum: position 0 uses 0x5B, position 1 uses 0x78, and at
  // position 6 the sum 0x109 leaves 0x09.
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= static_cast<char>(kMaskStart + i * kMaskStep);
  return bytes;
}

std::string StoredKey(std::string_view key) { return kKeyMark + Cipher::ToBase64(Masked(std::string(key))); }

std::optional<std::string> Read(std::string_view key, char tag) {
  // A missing key and broken Base64 both end as an empty text, which has no tag.
  const std::string value = Masked(Cipher::FromBase64(Prefs().GetString(StoredKey(key))).value_or(""));
  if (!value.starts_with(tag)) return std::nullopt;
  return value.substr(1);
}

void Write(std::string_view key, char tag, std::string_view value) {
  Prefs().SetString(StoredKey(key), Cipher::ToBase64(Masked(tag + std::string(value))));
  Prefs().Flush();
}

}  // namespace

int GetInt(std::string_view key, int defaultValue) {
  return TryParse<int>(Read(key, kIntTag).value_or("")).value_or(defaultValue);
}

std::string GetString(std::string_view key, std::string_view defaultValue) {
  return Read(key, kTextTag).value_or(std::string(defaultValue));
}

void Save(std::string_view key, int value) { Write(key, kIntTag, ToText(value)); }

void Save(std::string_view key, std::string_view value) { Write(key, kTextTag, value); }

bool SaveBest(std::string_view key, int value) {
  // With nothing stored the value to beat is 0, so a first value of 0 or less is not saved.
  const bool isBest = value > GetInt(key);
  if (isBest) Save(key, value);
  return isBest;
}

void DeleteKey(std::string_view key) {
  Prefs().DeleteKey(StoredKey(key));
  Prefs().Flush();
}

}  // namespace UPlayerUtils
