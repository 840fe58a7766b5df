/*
 * Turns the words of the command line into Options, and Options back into words. Parse takes the
 * two flags itself, hands each other name with the word behind it to ReadOption, and then refuses
 * combinations that don't fit. ToArguments goes the other way, so that a run can start the program
 * again with its settings. The names are spelled out in both directions and have to agree.
 */
#include "app/Options.h"

#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/storage/JsonRecord.h"

namespace {

// Takes exactly two sides, each from 1 to 8192: "1280x720" gives 1280 and 720, while "1280" and
// "1280x720x2" fail. The width may already be written when the height fails.
bool ReadSize(std::string_view text, int& width, int& height) {
  constexpr int kLargestSide = 8192;
  const auto readSide = [](std::string_view side, int& pixels) {
    return FromText(side, pixels) && pixels > 0 && pixels <= kLargestSide;
  };
  const std::vector<std::string_view> sides = SplitViews(text, 'x');
  return sides.size() == 2 && readSide(sides[0], width) && readSide(sides[1], height);
}

bool ReadOption(std::string_view name, std::string_view value, Options& options) {
  if (name == "--offscreen") return options.offscreen = ReadSize(value, options.width, options.height);
  if (name == "--fps") return FromText(value, options.framesPerSecond) && options.framesPerSecond > 0;
  if (name == "--seed") return FromText(value, options.seed.emplace());
  if (name == "--date") return FromText(value, options.date.emplace());
  if (name == "--scene") return FromText(value, options.scene);
#ifndef GAME_RELEASE
  if (name == "--progress") return FromText(value, options.progress);
#endif
  if (name == "--data") return FromText(value, options.dataFolder);
  if (name == "--script") return FromText(value, options.script);
  if (name == "--record") return FromText(value, options.recording);
  if (name == "--resume") return FromJson(value, options.resume.emplace()) && options.resume->nextStep >= 0;
  throw std::invalid_argument(Format("there is no option {0}", name));
}

}  // namespace

Options Options::Parse(std::span<const char* const> arguments) {
  Options options;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string_view name = arguments[i];
    if (name == "--fresh" || name == "--unlock-button") {
      (name == "--fresh" ? options.fresh : options.unlockButton) = true;
      continue;
    }
    const std::string_view value = ++i < arguments.size() ? arguments[i] : "";
    // ReadOption goes first, so that an unknown word at the end is reported as no option, not as
    // one with a bad value. A known option at the end gets "" and is refused here.
    if (!ReadOption(name, value, options) || value.empty()) {
      throw std::invalid_argument(Format("{0} can't be '{1}'", name, value));
    }
  }
  // A restarted run may have both: ToArguments passes on --fresh together with the folder that the
  // earlier run made.
  if (options.fresh && !options.dataFolder.empty() && !options.resume) {
    throw std::invalid_argument("--fresh makes a folder of its own: leave out --data");
  }
  if (!options.progress.empty() && !options.fresh) throw std::invalid_argument("--progress works only with --fresh");
  if (!options.recording.empty() && !options.offscreen) {
    throw std::invalid_argument("--record works only with --offscreen");
  }
  return options;
}

std::vector<std::string> Options::ToArguments() const {
  std::vector<std::string> arguments;
  // The value is worked out even when it isn't given, hence each value_or below.
  const auto add = [&](bool given, const char* name, const std::string& value) {
    if (given) arguments.insert(arguments.end(), {name, value});
  };
  add(offscreen, "--offscreen", Format("{0}x{1}", width, height));
  add(offscreen, "--fps", ToText(framesPerSecond));
  add(seed.has_value(), "--seed", ToText(seed.value_or(0)));
  add(date.has_value(), "--date", ToText(date.value_or(DateTime())));
  add(!scene.empty(), "--scene", scene);
  add(!dataFolder.empty(), "--data", dataFolder);
  add(!script.empty(), "--script", script);
  add(!recording.empty(), "--record", recording);
  add(resume.has_value(), "--resume", ToJson(resume.value_or(Bookmark())));
  if (fresh) arguments.emplace_back("--fresh");
  if (unlockButton) arguments.emplace_back("--unlock-button");
  return arguments;
}
