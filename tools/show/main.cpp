/*
 * Turns orders into PNG sheets of pictures. An order comes from the arguments, or one from each
 * line of the standard input when the only argument is "-". All are parsed and completed before
 * the display opens; then each runs its subjects through a Studio and joins what comes back into
 * one sheet. The display serves all orders, and a running game is handed on from one to the next.
 * The exit code is 2 for an order that can't be parsed, 1 for one that failed and 0 otherwise.
 */
#include <algorithm>
#include <cstdio>
#include <iostream>

#include "engine/base/Text.h"
#include "engine/platform/Display.h"
#include "engine/render/RenderWorld.h"
#include "engine/storage/FileStore.h"
#include "game/flow/Game.h"
#include "tools/show/Studio.h"
#include "tools/show/WindowStudio.h"
#include "trials/TrialClasses.h"

namespace {

// Pictures of one size, row by row.
Image SheetOf(const std::vector<Image>& pictures, int columns) {
  // Needs at least one picture, and takes the first one's size for all.
  const int width = pictures.front().width;
  const int height = pictures.front().height;
  const int count = static_cast<int>(pictures.size());
  columns = std::min(columns, count);
  // The rows are rounded up: five pictures in three columns make two rows, and the place left over
  // stays black.
  Image sheet = Image::Filled(width * columns, height * ((count + columns - 1) / columns), Color::Black);
  for (int i = 0; i < count; ++i) {
    for (int y = 0; y < height; ++y) {
      // Counted in pixels. With three columns of 640 by 480, the fifth picture (i = 4) starts 480
      // rows down and 640 pixels in.
      const int place = (i / columns * height + y) * sheet.width + i % columns * width;
      std::copy_n(pictures[i].pixels.begin() + y * width * Image::kChannels, width * Image::kChannels,
                  sheet.pixels.begin() + place * Image::kChannels);
    }
  }
  return sheet;
}

// Windows are drawn a pixel to the unit, and when they have come to rest.
void FillInDefaults(ShowOptions& options) {
  // Set up for IsWindow, which lists files while no game has started yet.
  const FileStore files(PackedFolderOfProgram());
  // One window among the subjects decides for the whole order.
  const bool windows = std::ranges::any_of(options.subjects, IsWindow);
  // A width of 0 means that no size was given, so the height is replaced with it.
  if (options.width == 0) {
    std::tie(options.width, options.height) = windows ? std::pair(1280, 720) : std::pair(640, 480);
  }
  if (options.moments.empty()) options.moments = {windows ? 1.0f : 0.0f};
}

void Start(std::optional<Game>& game, Display& display) {
  // Emplacing destroys a game that is still there before it builds the next. The new one needs the
  // classes and the display again, hence one function for all three.
  game.emplace(EngineSetup{.contentFolder = PackedFolderOfProgram()});
  RegisterTrialClasses();
  Rendering().Attach(display);
}

// The game starts once for all but cut-scenes: in one that goes on, their district is gone, and a dialog covers them.
// Nor do they leave it fit for others.
bool Photograph(std::optional<Game>& game, Display& display, const ShowOptions& options) {
  std::vector<Image> pictures;
  int mostOfOne = 0;
  for (const std::string& subject : options.subjects) {
    const bool isCutScene = IsCutScene(subject);
    // Two missions, a cut-scene and another mission take three starts: the second mission uses the
    // first one's game, and the last finds none.
    if (!game || isCutScene) Start(game, display);
    const std::vector<Image> taken = Studio(*game, options).Photograph(subject);
    if (isCutScene) game.reset();
    // A subject without pictures ends the order, and no sheet is saved.
    if (taken.empty()) return false;
    mostOfOne = std::max(mostOfOne, static_cast<int>(taken.size()));
    pictures.insert(pictures.end(), taken.begin(), taken.end());
  }
  // By default the subject with the most pictures sets the columns, so subjects with equally many
  // get a row each.
  return SheetOf(pictures, options.columns > 0 ? options.columns : mostOfOne).SavePng(options.output);
}

// The first order says how large the views are.
bool Show(std::vector<ShowOptions> orders) {
  std::ranges::for_each(orders, FillInDefaults);
  const ShowOptions& first = orders.front();
  const std::unique_ptr<Display> display =
      Display::Open({.title = "show", .width = first.width, .height = first.height, .offscreen = true});
  // Declared after the display and so destroyed before it, while what it draws on still exists.
  std::optional<Game> game;
  bool shown = true;
  // Photograph stands before the &&, so later orders run even after one has failed.
  for (const ShowOptions& order : orders) shown = Photograph(game, *display, order) && shown;
  return shown;
}

std::vector<std::vector<std::string>> ReadOrders() {
  std::vector<std::vector<std::string>> orders;
  // Split at tabs, so that an argument may hold spaces.
  for (std::string line; std::getline(std::cin, line);) orders.push_back(Split(line, '\t'));
  return orders;
}

}  // namespace

int main(int count, char** arguments) {
  std::vector<std::vector<std::string>> lines{{arguments + 1, arguments + count}};
  if (lines.front() == std::vector<std::string>{"-"}) lines = ReadOrders();
  std::vector<ShowOptions> orders;
  for (const std::vector<std::string>& line : lines) {
    const std::optional<ShowOptions> options =
        ShowOptions::Parse(std::vector<std::string_view>(line.begin(), line.end()));
    if (!options) {
      std::fputs(std::string(ShowOptions::kUsage).c_str(), stderr);
      return 2;
    }
    orders.push_back(*options);
  }
  // An empty input is no failure: it gives 0.
  return orders.empty() || Show(std::move(orders)) ? 0 : 1;
}
