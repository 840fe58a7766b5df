// What pictures cost a machine without a graphics card.
#include <algorithm>
#include <ctime>
#include <memory>
#include <numeric>
#include <vector>

#include "app/Session.h"
#include "app/script/Command.h"
#include "app/script/ScriptedPlayer.h"
#include "engine/base/Log.h"
#include "engine/render/RenderWorld.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/PictureQualityType.h"

namespace {

// Adds up whole seconds and nanoseconds: 2 s and 500000000 ns make 2500.
double MillisecondsOf(clockid_t clock) {
  timespec time;
  clock_gettime(clock, &time);
  return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

// Milliseconds of a processor, which depend less than the clock on what else the machine does. They are logged in the
// end.
class Costs {
 public:
  explicit Costs(std::string name) : name(std::move(name)) {}
  // A copy would log the same costs a second time when it goes.
  Costs(const Costs&) = delete;
  ~Costs() {
    // Without a picture there is no mean and no slowest one, so nothing is logged.
    if (!mainThread.empty()) Report();
  }

  bool DrawFrame(Session& session) {
    // The first clock counts the work of all threads, the main one included, and the second only
    // that of the thread which calls. Their difference is thus what the other threads did.
    const double allBefore = MillisecondsOf(CLOCK_PROCESS_CPUTIME_ID);
    const double mainBefore = MillisecondsOf(CLOCK_THREAD_CPUTIME_ID);
    const bool running = session.DrawnFrame([] { Rendering().ReadScreen(); });  // waits for the picture
    allThreads.push_back(MillisecondsOf(CLOCK_PROCESS_CPUTIME_ID) - allBefore);
    mainThread.push_back(MillisecondsOf(CLOCK_THREAD_CPUTIME_ID) - mainBefore);
    triangles.push_back(Rendering().Stats().triangles);
    return running;
  }

 private:
  void Report() const {
    // The distance from the beginning is the number of pictures before the slowest: 0 means that
    // it was the very first, which may have had things to prepare.
    const auto slowest = std::ranges::max_element(mainThread);
    Log::Info("cost of {0}: {1:f0} ms in all threads, {2:f0} in the main one, {3:f0} triangles, in {4} pictures", name,
              MeanOf(allThreads), MeanOf(mainThread), MeanOf(triangles), mainThread.size());
    Log::Info("  slowest: {0:f0} ms in the main thread, after {1} pictures", *slowest, slowest - mainThread.begin());
  }

  // Of all, as some views are drawn only every other frame.
  static double MeanOf(const std::vector<double>& values) {
    // Relies on the destructor's check, as an empty list would divide by zero. The sum is a
    // double, like the values.
    return std::reduce(values.begin(), values.end()) / static_cast<double>(values.size());
  }

  std::string name;
  std::vector<double> allThreads;
  std::vector<double> mainThread;
  std::vector<double> triangles;
};

// Of whatever he does until the next call.
void MeasureCosts(ScriptedPlayer& player, Arguments arguments) {
  // Lets go of the costs measured so far, which logs them before the next account begins. Without
  // arguments that is all the command does.
  player.drawFrame = nullptr;
  if (arguments.empty()) return;
  // Shared, because Costs can't be copied and the function that holds it may be. It lives as long
  // as that function does.
  const auto costs = std::make_shared<Costs>(std::string(TextOf(arguments)));
  player.drawFrame = [&player, costs] { return costs->DrawFrame(player.session); };
}

void ChooseQuality(ScriptedPlayer& /*player*/, Arguments arguments) {
  const int level = static_cast<int>(Number(arguments[0]));
  // Checked as a number, before it is made a quality. Fractions have been cut off by then: 2.9
  // passes as 2, and 0.9 fails as 0.
  if (level < static_cast<int>(PictureQualityType::Low) || level > static_cast<int>(PictureQualityType::High)) {
    Fail("a level is wanted, from 1 to 3");
  }
  GameManager::Instance().SetPictureQuality(static_cast<PictureQualityType>(level));
  GameController::Instance().UpdatePicQuality();
}

}  // namespace

std::span<const Command> CostCommands() {
  static constexpr Command kCommands[] = {{"cost", 0, Command::kAny, MeasureCosts}, {"quality", 1, 1, ChooseQuality}};
  return kCommands;
}
