#include "app/Session.h"

#include <chrono>
#include <random>
#include <stdexcept>
#include <thread>

#include "app/script/StandIn.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMixer.h"
#include "engine/base/Device.h"
#include "engine/base/WallClock.h"
#include "engine/render/RenderWorld.h"
#include "engine/storage/FileStore.h"
#include "game/core/TestNeed.h"
#include "game/data/ConfigManager.h"

#ifndef GAME_RELEASE
#include "trials/Progress.h"
#include "trials/TrialClasses.h"
#endif

namespace {

constexpr double kBackgroundPollSeconds = 0.05;

void Sleep(double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); }

std::unique_ptr<Display> OpenDisplay(const Options& options) {
  return Display::Open(
      {.title = Session::kTitle, .width = options.width, .height = options.height, .offscreen = options.offscreen});
}

// Without a picture or a sound the game goes on. Without anything else some screen might stay black.
bool HasAllFiles() {
  const auto isArt = [](const std::string& path) { return path.starts_with("art/"); };
  return std::ranges::all_of(Files().FindDamaged(), isArt);
}

EngineSetup SetupFor(const Options& options) {
  return {.contentFolder = PackedFolderOfProgram(),
          .preferencesFolder = options.dataFolder,
          .seed = options.seed.value_or(std::random_device()()),
          .repeatable = options.offscreen && options.seed};
}

void Prepare([[maybe_unused]] const Options& options) {
#ifndef GAME_RELEASE
  TestNeed::Instance().offersUnlock = options.unlockButton;
  // Only a folder that this very run has made is prepared.
  if (!options.fresh || options.resume) return;
  if (!options.progress.empty()) return PrepareProgress(options.progress);
  if (ConfigManager::Instance().GetMissionEntity(options.scene)) PrepareProgress(options.scene);
#endif
}

}  // namespace

Session::Session(const Options& options)
    : offscreen(options.offscreen),
      offscreenFrameSeconds(1.0 / options.framesPerSecond),
      hurried(options.offscreen && !options.script.empty()),
      repeatable(SetupFor(options).repeatable),
      fresh(options.fresh),
      game(SetupFor(options)),
      // The window opens only now: the game may have waited for an earlier run to end.
      events(*(display = OpenDisplay(options)), game) {
#ifndef GAME_RELEASE
  RegisterTrialClasses();
#endif
  if (options.date) DeviceClock().Set(*options.date);
  if (options.resume) OverrideStandIn(options.resume->standIn);
  Rendering().Attach(*display);
  Device::Current().drawsSlowly = !hurried && display->DrawsInSoftware();
  if (!offscreen) Audio().SetDevice(AudioDevice::OpenSoundCard());
  if (!options.recording.empty()) recording.emplace(options.recording);
  game.PictureReady.Add(this, [this] {
    if (inspectPicture) inspectPicture();
    display->Present();
  });
  if (!HasAllFiles() || !game.Boot(options.scene, [&] { Prepare(options); })) {
    throw std::runtime_error("The game can't start: some of its files are missing or damaged. Your progress is safe.");
  }
}

bool Session::Frame() { return Frame(hurried ? Picture::Skip : Picture::Draw); }

bool Session::DrawnFrame(const std::function<void()>& inspect) {
  inspectPicture = inspect;
  const bool running = Frame(Picture::Draw);
  inspectPicture = nullptr;
  return running;
}

void Session::SpendInBackground(double seconds) {
  events.SetState(PlatformState::InBackground);
  skippedSeconds += seconds;
  DeviceClock().Skip(TimeSpan::FromSeconds(seconds));
  events.SetState(PlatformState::Running);
  // The game has seen the right date on its return; a clock that counts frames will count these seconds with the next.
  if (repeatable) DeviceClock().Skip(TimeSpan::FromSeconds(-seconds));
}

// Input is polled after the wait, so that it is as fresh as can be when the frame uses it.
bool Session::Frame(Picture picture) {
  if (!hurried) WaitForTurn();
  PlatformState state;
  while ((state = events.Poll()) == PlatformState::InBackground) Sleep(kBackgroundPollSeconds);
  if (state == PlatformState::Quitting) return false;

  const double before = std::exchange(lastFrameAt, SecondsSinceBoot());
  const double seconds = offscreen ? offscreenFrameSeconds : lastFrameAt - before;
  game.Frame(seconds + std::exchange(skippedSeconds, 0), picture);
  if (recording) recording->Add(seconds);
  return true;
}

// A display that waits for its refresh sets the pace itself; sleeping beside it would only miss refreshes.
void Session::WaitForTurn() {
  constexpr double kFastestRefresh = 240;
  const double rate = display->WaitsForRefresh() ? kFastestRefresh : std::max(Time().targetFrameRate, 1);
  Sleep(lastFrameAt + 1 / rate - SecondsSinceBoot());
}
