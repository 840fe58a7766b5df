/*
 * Makes the engine's services, runs them in a fixed order once a frame, and takes them down again.
 * A frame goes from time and input through the steps of physics to the frame hooks, then poses,
 * late hooks and the picture; storing and freeing come last. Most of the order matters, because
 * each stage works on what the ones before it have left.
 */
#include "engine/Engine.h"

#include "engine/EngineClasses.h"
#include "engine/animation/AnimationWorld.h"
#include "engine/audio/AudioMixer.h"
#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Scheduler.h"
#include "engine/base/WallClock.h"
#include "engine/input/InputState.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/MessageQueue.h"
#include "engine/scene/SceneLoader.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/PlatformClassList.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/ResourceCache.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/paint/Canvas.h"
#include "engine/ui/stage/Stage.h"

// Each may use those above it while it is made and destroyed.
struct Engine::Services {
  explicit Services(const EngineSetup& setup) : setup(setup) {}

  // A copy, so the caller's may go. It stands first because members are made in the order of their
  // declaration, and several below read it.
  const EngineSetup setup;

  Log log;
  Device device;
  Clock clock;
  WallClock wallClock{setup.repeatable ? WallClock::Source::Frames : WallClock::Source::System};
  RandomSource random{setup.seed};
  Scheduler scheduler;

  FileStore files{setup.contentFolder};
  Preferences preferences{setup.preferencesFolder};
  ClassRegistry classes;

  InputState input;
  MessageQueue messages;
  PlatformClassList platformClasses;

  ResourceCache resources;
  RenderWorld rendering;
  PhysicsWorld physics;
  AudioMixer audio;
  Tweener tweens;
  AnimationWorld animation;
  ui::Stage stage;
  ui::Canvas canvas;
  World world{setup.layerNames};
  SceneLoader scenes;
};

Engine::Engine(const EngineSetup& setup) : services(std::make_unique<Services>(setup)) {
  if (!setup.repeatable) services->device.language = Device::PreferredLanguage();
  RegisterEngineClasses(services->classes);
  // Waiting for the disk shows least while a scene loads; done there, it needn't happen in play.
  services->scenes.Loaded.Add(&services->preferences, [](const std::string&, SceneMode mode) {
    // Only a scene that replaces the others gets further: what the old one used may now be
    // released.
    if (mode != SceneMode::Replace) return;
    Prefs().CommitAll();
    Resources().ReleaseUnused();
  });
}

// Objects and routines go first, while all that they might call is still there.
Engine::~Engine() {
  // Services is still whole here. Its members are destroyed after this body, from the last to the
  // first.
  services->world.Close();
  services->scheduler.Clear();
}

void Engine::Frame(double seconds, Picture picture) {
  Services& s = *services;
  s.clock.BeginFrame(seconds);
  s.wallClock.OnFrame(seconds);
  s.audio.Advance();
  s.world.RunStarts();

  s.messages.Deliver();
  s.input.BeginFrame();
  // The size comes before the input, so that touches are judged by the screen as it is now.
  s.stage.SetScreenSize(s.rendering.ScreenWidth(), s.rendering.ScreenHeight());
  s.stage.HandleInput();

  // Runs as often as the clock says, which may be several times in a long frame or not at all in a
  // short one. Code in Hook::Step can't count on one step a frame.
  while (s.clock.NextStep()) {
    s.physics.BeginStep();
    s.world.Run(Hook::Step);
    s.physics.FinishStep();
  }
  s.physics.ShowBodies();

  s.world.Run(Hook::Frame);
  s.scheduler.ResumeDue();
  s.tweens.Update();
  s.stage.Advance();

  // After the frame hooks, so a movement they start shows in this very frame, and before the late
  // ones, which find the bones already posed.
  s.animation.Pose(s.clock.Delta());
  s.world.Run(Hook::LateFrame);
  s.stage.LateUpdate();
  s.audio.Submit();
  if (picture == Picture::Draw && s.rendering.CanDraw()) {
    s.rendering.DrawCameras();
    // After the cameras, so the windows lie on top of the scene.
    s.canvas.Draw(s.stage);
  }

  s.preferences.CommitFlushed();  // before the player sees what it holds
  if (picture == Picture::Draw) PictureReady();

  // Routines go before the freeing, so what they destroy is freed in this frame too.
  s.scheduler.ResumeAtEndOfFrame();
  s.world.FreeDestroyed();
  s.stage.FreeDisposed();
}

void Engine::SetPaused(bool paused) {
  if (paused) {
    services->input.CancelTouches();
    services->audio.Suspend();
  }
  services->world.TellApplicationPause(paused);
  // Last, so that it includes what the objects stored when they were told of the pause.
  if (paused) services->preferences.CommitAll();
}
