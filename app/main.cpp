/*
 * Starts the program: reads the options, settles where preferences are kept, and runs the game in
 * a Session until it is closed or its script ends. A script's `restart` replaces the process by a
 * new run with the options as arguments, so the code behind Play in main is then not reached.
 * Otherwise main reports what was thrown and removes a fresh folder. Wrong usage has an exit
 * status of its own.
 */
#include <pwd.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "app/Options.h"
#include "app/Session.h"
#include "app/script/ScriptedPlayer.h"
#include "engine/base/Log.h"
#include "game/core/DebugUtil.h"

namespace fs = std::filesystem;

namespace {

constexpr int kBadUsage = 2;
constexpr std::string_view kFreshPrefix = "marchbank-fresh-";

// By the rules for desktops, a relative path counts for nothing.
std::string PlayersFolder() {
  const auto folderIn = [](const char* variable) {
    const char* const value = std::getenv(variable);
    return value && fs::path(value).is_absolute() ? fs::path(value) : fs::path();
  };
  // XDG_DATA_HOME comes first, then .local/share in HOME, then the same in the home folder of the
  // user database. An empty path isn't absolute, so finding none of them ends in the exception.
  fs::path data = folderIn("XDG_DATA_HOME");
  if (data.empty()) {
    fs::path home = folderIn("HOME");
    const passwd* const user = home.empty() ? getpwuid(getuid()) : nullptr;
    if (user) home = user->pw_dir;
    if (!home.is_absolute()) throw std::runtime_error("You have no home folder, so the game can't keep your progress.");
    data = home / ".local/share";
  }
  return data / "marchbank-and-daughter";
}

// main removes the folder with all it holds, and a restarted run gets its folder from the command
// line. The name is therefore checked before anything is deleted.
bool IsFreshFolder(const fs::path& folder) { return folder.filename().string().starts_with(kFreshPrefix); }

std::string NewFreshFolder() {
  // mkdtemp needs the six X at the very end and writes the name it chose over them, in this same
  // string.
  std::string path = fs::temp_directory_path() / (std::string(kFreshPrefix) + "XXXXXX");
  if (!mkdtemp(path.data())) throw std::system_error(errno, std::generic_category(), path);
  return path;
}

// Becomes a new run of this program at once. Nothing is destroyed, so nothing gets a chance to save.
[[noreturn]] void ExecuteAnew(const Options& options) {
  // The link names the running program itself, whatever name or folder it was started from.
  std::string program = fs::read_symlink("/proc/self/exe");
  std::vector<std::string> arguments = options.ToArguments();
  // The pointers lead into `program` and `arguments`, which must stay unchanged until execv. The
  // null marks the end of the list.
  std::vector<char*> pointers{program.data()};
  for (std::string& argument : arguments) pointers.push_back(argument.data());
  pointers.push_back(nullptr);
  execv(program.c_str(), pointers.data());
  // Reached only when execv fails; otherwise it doesn't return.
  throw std::system_error(errno, std::generic_category(), "restart");
}

int Play(Options options) {
  std::optional<DebugUtil::KeptOn> logDebug;
  if (!options.script.empty()) logDebug.emplace();
  Session session(options);
  if (!options.script.empty()) {
    ScriptedPlayer player(session, ReadScript(options.script), options.resume.value_or(Bookmark()));
    switch (player.Play()) {
      case ScriptedPlayer::Ending::Failure: return EXIT_FAILURE;
      case ScriptedPlayer::Ending::Quit: return EXIT_SUCCESS;
      case ScriptedPlayer::Ending::Restart:
        options.resume = player.bookmark;
        // Session sets its clock from this option, so the new run starts at the time read here.
        options.date = DateTime::UtcNow();
        ExecuteAnew(options);
      case ScriptedPlayer::Ending::LastLine:
        if (options.offscreen) return EXIT_SUCCESS;  // in a window, the player takes over
    }
  }
  while (session.Frame()) {
  }
  return EXIT_SUCCESS;
}

}  // namespace

int main(int count, char** arguments) {
  // Holds only when --help stands alone. Beside other words, Parse refuses it as unknown.
  if (count == 2 && std::string_view(arguments[1]) == "--help") {
    std::fputs(Options::kUsage, stdout);
    return EXIT_SUCCESS;
  }
  Options options;
  try {
    options = Options::Parse(std::span(arguments + 1, arguments + count));
  } catch (const std::invalid_argument& mistake) {
    std::fprintf(stderr, "%s\n\n%s", mistake.what(), Options::kUsage);
    return kBadUsage;
  }
  // Comes after Parse, so --record without --offscreen is refused even where there is no display.
  if (!options.offscreen && !HasDesktop()) {
    Log::Info("There is no display: playing off-screen. Ctrl+C ends the game.");
    options.offscreen = true;
  }

  int status = EXIT_FAILURE;
  try {
    // Filled in before Play, so that a restart passes the same folder on. Both functions may
    // throw, hence their place inside the try.
    if (options.dataFolder.empty()) options.dataFolder = options.fresh ? NewFreshFolder() : PlayersFolder();
    status = Play(options);
  } catch (const std::exception& error) {
    Log::Error(error.what());
    if (!options.offscreen) ShowFatalMessage(Session::kTitle, error.what());
  }
  // Stands behind the catch, so that a failed run cleans up too. The session has been destroyed by
  // then and no longer uses the folder.
  if (options.fresh && IsFreshFolder(options.dataFolder)) fs::remove_all(options.dataFolder);
  return status;
}
