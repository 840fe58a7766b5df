/*
 * Boots the game inside a test, loads scenes and missions into it, and restarts it with the
 * preferences that a killed game would have kept. The constructor and Restart share Boot, which
 * replaces the game, runs the preparation and then starts it. The loading methods step frames
 * until a condition holds and throw when the wanted state isn't reached.
 */
#include "tests/support/GameTest.h"

#include <stdexcept>

#include "engine/base/WallClock.h"
#include "engine/scene/SceneLoader.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/objects/Object.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/ui/FairyUIManager.h"
#include "trials/TrialClasses.h"

namespace {

// Visiting a stored value picks the overload for the type it holds, so an int comes back as an int
// and not as a float.
struct PreferenceWriter {
  std::string_view key;

  void operator()(int value) const { Prefs().SetInt(key, value); }
  void operator()(float value) const { Prefs().SetFloat(key, value); }
  void operator()(const std::string& value) const { Prefs().SetString(key, value); }
};

}  // namespace

GameTest::GameTest(const Preparation& prepare) { Boot(prepare); }

void GameTest::Load(const std::string& scene) {
  if (!Scenes().Load(scene)) throw std::runtime_error("there is no scene " + scene);
  Frames();
}

void GameTest::LoadMission(const std::string& missionId) {
  GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(missionId));
  LoadingSceneManager& loading = LoadingSceneManager::Instance();
  loading.LoadScene();
  AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); });
  if (loading.loadType != SceneLoadType::Scene) throw std::runtime_error("the mission doesn't load: " + missionId);
}

void GameTest::SitThroughOpening() {
  const auto isOver = [] { return MissionCtrl::Current()->CurMissionState() != MissionState::CG; };
  // A mission without a cut-scene passes the first check, and no frame is run for it.
  if (!isOver() && !AdvanceUntil(isOver, 20)) throw std::runtime_error("the opening cut-scene doesn't end");
}

void GameTest::PlayMission(const std::string& missionId) {
  LoadMission(missionId);
  SitThroughOpening();
  if (ui::Object* const loan = ui::FindShown("ActivityWeaponWindow/btn_ads")) loan->Click();
  MissionCtrl::Current()->SetCurMissionState(MissionState::Sniping);
}

void GameTest::Restart(const Preparation& prepare) {
  Prefs().CommitFlushed();
  // The values and the time are copied out first, because Boot puts a new game in place before it
  // runs the preparation.
  const PreferenceValues stored = Prefs().Committed();
  const DateTime now = DateTime::UtcNow();
  Boot([&] {
    for (const auto& [key, value] : stored) std::visit(PreferenceWriter{key}, value);
    // Committing here makes the old values count as stored again, so they also outlast a second
    // restart. The caller's preparation comes after and can overrule them.
    Prefs().CommitAll();
    DeviceClock().Set(now);
    if (prepare) prepare();
  });
}

void GameTest::Boot(const Preparation& prepare) {
  game.emplace(EngineSetup{.contentFolder = PackedFolderOfProgram()});
  RegisterTrialClasses();
  if (prepare) prepare();
  if (!game->Boot()) throw std::runtime_error("the game doesn't boot");
  FairyUIManager::Instance().opensStartScreen = false;
}
