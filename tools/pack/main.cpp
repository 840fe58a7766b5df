// pack DATA FONTS CONTENT...: turns the content folders into the files that the game reads, and checks them.
#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <ranges>
#include <vector>

#include "engine/base/LogCapture.h"
#include "engine/base/Text.h"
#include "engine/storage/FileStore.h"
#include "game/flow/Game.h"
#include "tools/pack/Checks.h"
#include "tools/pack/PackedFolder.h"
#include "tools/pack/Tables.h"
#include "tools/pack/ThinnedModels.h"

#ifndef GAME_RELEASE
#include "trials/TrialClasses.h"
#endif

namespace fs = std::filesystem;

namespace {

constexpr char kResourceList[] = "resources.tsv";

// What makes or explains content is no content itself.
bool IsShipped(const fs::path& file) {
  constexpr std::array kAuthorsOnly = {".py", ".pyc", ".sh", ".md", ".html"};
  return std::ranges::find(kAuthorsOnly, file.extension().string()) == kAuthorsOnly.end();
}

// Each folder lists its own. The game reads one list, under the first one's heading.
void PackResourceList(const std::vector<fs::path>& contents, PackedFolder& packed) {
  std::string all;
  for (const fs::path& content : contents) {
    const std::string list = ReadWholeFile(content / kResourceList).value_or("");
    for (const std::string_view line : Lines(list) | std::views::drop(all.empty() ? 0 : 1)) (all += line) += '\n';
  }
  packed.Write(kResourceList, all);
}

// They are too large for the repository. `fonts` is laid out as Debian does it.
void PackFonts(const fs::path& fonts, PackedFolder& packed) {
  for (const fs::path font :
       {"truetype/roboto/unhinted/RobotoCondensed-Bold.ttf", "truetype/roboto/unhinted/RobotoCondensed-Regular.ttf",
        "opentype/noto/NotoSansCJK-Regular.ttc", "opentype/noto/NotoSansCJK-Bold.ttc"}) {
    packed.Copy(fonts / font, "fonts" / font.filename());
  }
}

void Pack(const std::vector<fs::path>& contents, const fs::path& fonts, const fs::path& data) {
  PackedFolder packed(data);
  for (const fs::path& content : contents) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(content)) {
      const fs::path path = entry.path().lexically_relative(content);
      const bool isMerged = IsTableSource(path) || path == kResourceList;
      if (entry.is_regular_file() && IsShipped(path) && !isMerged) packed.Copy(entry, path);
    }
  }
  PackThinnedModels(data, packed);
  PackTables(contents, packed);
  PackResourceList(contents, packed);
  PackFonts(fonts, packed);
  packed.Finish();
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 4) {
    std::fputs("usage: pack DATA FONTS CONTENT...\n", stderr);
    return 2;
  }
  LogCapture log;
  Guarded("Packing", [&] {
    Pack({arguments + 3, arguments + count}, arguments[2], arguments[1]);
    const Game game({.contentFolder = arguments[1]});
#ifndef GAME_RELEASE
    RegisterTrialClasses();
#endif
    CheckContent();
  });
  for (const std::string& error : log.errors) std::fprintf(stderr, "%s\n", error.c_str());
  return log.errors.empty() ? 0 : 1;
}
